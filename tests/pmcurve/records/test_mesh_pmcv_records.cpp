/*
 * Pins down how the input and result records compare, clean themselves up and calculate. The first
 * tests build a TDgnEngineMeshedPMInp from each of two inputs and order the two keys: inputs share
 * a key when neither is less than the other. The later tests call the records directly, with
 * numbers small enough to follow by hand: loops, regions, bar lists, strength factors, force sums,
 * units and partial copies.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/mesh_pmcv_records.h"

namespace {

// The starting input for the key tests. It has two bars and one curve point so that a case can
// move, remove or alter one of them, and each call builds a fresh input, so no case sees another's
// change.
DGN_MESH_PMCV_INP Pipe()
{
    DGN_MESH_PMCV_INP input;
    input.Sect.Kind = PMCvShape::Pipe;
    input.Sect.Pipe.D = 600.0;
    input.Sect.Pipe.T = 40.0;
    input.Bars.resize(2);
    input.Bars[1].Pos.x = 100.0;
    input.Curves.ConCurves[{1, 0}].Points = {{0.001, 20.0}};
    return input;
}

// Two keys are the same when neither orders before the other, as in a sorted container. Both being
// less at once would break such a container, so that is ruled out on each call.
bool SameKey(const DGN_MESH_PMCV_INP& a, const DGN_MESH_PMCV_INP& b)
{
    const TDgnEngineMeshedPMInp x(a), y(b);
    EXPECT_FALSE(x < y && y < x);
    return !(x < y) && !(y < x);
}

}  // namespace

TEST(MeshedPMKey, TellsApartWhatChangesTheSurface)
{
    struct Case
    {
        const char* name;
        bool same;
        void (*change)(DGN_MESH_PMCV_INP&);
    };
    // The tolerance does not hold for each dimension: a diameter of 600.00000005 still gives the
    // key of 600, while a wall of 40.000000001 already differs from one of 40.
    const Case cases[] = {
        {"nothing", true, [](DGN_MESH_PMCV_INP&) {}},
        {"within the tolerance", true, [](DGN_MESH_PMCV_INP& i) { i.Sect.Pipe.D += 5e-8; }},
        {"forces", true,
         [](DGN_MESH_PMCV_INP& i) {
             // The added force leaves the key of this pipe alone. For the rectangle further down,
             // a second moment does change the key.
             i.Forces.push_back({1.0, 2.0, 3.0});
         }},
        {"wall thickness, however little", false, [](DGN_MESH_PMCV_INP& i) { i.Sect.Pipe.T += 1e-9; }},
        {"bar position", false, [](DGN_MESH_PMCV_INP& i) { i.Bars[1].Pos.y = 1.0; }},
        {"number of bars", false, [](DGN_MESH_PMCV_INP& i) { i.Bars.pop_back(); }},
        {"option", false, [](DGN_MESH_PMCV_INP& i) { i.Option.Flags[PMCvFlag::NoUniaxialShortcut] = true; }},
        {"last code value", false,
         [](DGN_MESH_PMCV_INP& i) { i.Code.Value[PMCvCode::BarStrainAtPureTension] = 0.01; }},
        {"use of the element size", false, [](DGN_MESH_PMCV_INP& i) { i.Sect.ElemSize.Use = true; }},
        {"concrete law", false,
         [](DGN_MESH_PMCV_INP& i) {
             i.Curves.Model[PMCvModel::Concrete] = PMCvConcreteLaw::ParabolaFalling;
         }},
        {"point of a user curve", false,
         [](DGN_MESH_PMCV_INP& i) {
             // The index {1, 0} finds the curve Pipe() has put in, so this alters a point and adds
             // no curve.
             i.Curves.ConCurves[{1, 0}].Points[0].Stress = 21.0;
         }},
        {"strength-factor points", false,
         [](DGN_MESH_PMCV_INP& i) {
             i.StrnFact.Points = {{0.002, 0.65}};
         }},
    };
    for (const Case& c : cases) {
        DGN_MESH_PMCV_INP changed = Pipe();
        c.change(changed);
        EXPECT_EQ(SameKey(Pipe(), changed), c.same) << c.name;
    }
}

// A value that is no number, or is infinite, must not hide what stands behind it.
TEST(MeshedPMKey, OrdersValuesThatAreNotFinite)
{
    // Plain comparisons fail on both values: NaN is neither less nor greater than any number, and
    // infinity minus infinity is NaN, so a test on the difference cannot see two infinities as
    // equal.
    for (const double value : {std::nan(""), HUGE_VAL}) {
        DGN_MESH_PMCV_INP a = Pipe();
        a.Code.Value[PMCvCode::BarStrengthCap] = a.Bars[0].Pos.x = value;
        DGN_MESH_PMCV_INP b = a;
        EXPECT_FALSE(SameKey(a, Pipe())) << value;
        EXPECT_TRUE(SameKey(a, b)) << value;
        // Differs only in the unit, which must still count although the two fields before it hold
        // the odd value.
        b.Unit.Force = 2.0;
        EXPECT_FALSE(SameKey(a, b)) << value;
    }
}

TEST(MeshedPMKey, UniaxialAndBiaxialRequestsDoNotShareASurface)
{
    DGN_MESH_PMCV_INP uniaxial;
    uniaxial.Sect.Rect = {400.0, 400.0};
    DGN_MESH_PMCV_INP biaxial = uniaxial;
    uniaxial.Forces = {{1.0, 5.0, 0.0}};
    biaxial.Forces = {{1.0, 5.0, 5.0}};
    EXPECT_FALSE(SameKey(uniaxial, biaxial));
    // The sections are equal, so the two keys differ through the forces alone.
    EXPECT_TRUE(uniaxial.Sect == biaxial.Sect);
}

TEST(MeshedPMRecords, WholeInputsCompareWithoutOptions)
{
    DGN_MESH_PMCV_INP a = Pipe(), b = a;
    b.Option.Mode = PMCvCentre::PlasticCentroid;
    EXPECT_TRUE(a == b);
    EXPECT_FALSE(a < b || b < a);
    b.Bars[0].MatId = 3;
    // A changed MatId leaves the inputs equal under == but still orders them under <, so neither
    // operator can stand in for the other.
    EXPECT_TRUE(a == b);
    EXPECT_TRUE(a < b);
    b.Forces.resize(1);
    EXPECT_FALSE(a == b);
}

TEST(MeshedPMRecords, LoopsLoseRepeatedPoints)
{
    // The edges measure 3, 1 and the root of 10, and the last point repeats the first. Removing it
    // leaves three points and an open loop that is still valid.
    DGN_MESH_PMCV_POLY loop{{{0.0, 0.0}, {3.0, 0.0}, {3.0, 1.0}, {0.0, 0.0}}};
    EXPECT_TRUE(loop.IsClosed());
    EXPECT_DOUBLE_EQ(loop.GetMinSize(), 1.0);
    EXPECT_DOUBLE_EQ(loop.GetMaxSize(), std::sqrt(10.0));
    loop.RemoveDuplicated();
    EXPECT_EQ(loop.Points.size(), 3u);
    EXPECT_FALSE(loop.IsClosed());
    EXPECT_TRUE(loop.IsValid());
    // Index 3 is past the last point once the repeated one is gone, and the length is then zero.
    EXPECT_EQ(loop.GetLength(0, 3), 0.0);
}

TEST(MeshedPMRecords, FactorsAreAppliedAndRemoved)
{
    DGN_MESH_PMCV_NODE node;
    node.Phi = 0.65;
    node.Total.P = 100.0;
    node.Bar[PMCvBar::Tendon].Pmm[PMCvBarSum::Compressed].Mx = 10.0;
    node.ApplyFactor();
    EXPECT_FALSE(node.IsNominal);
    EXPECT_DOUBLE_EQ(node.Total.P, 65.0);
    node.RemoveFactor();
    EXPECT_DOUBLE_EQ(node.Bar[PMCvBar::Tendon].Pmm[PMCvBarSum::Compressed].Mx, 10.0);
    // With Phi at zero a division would give infinity, so the force must stay at 100.
    node.Phi = 0.0;
    node.RemoveFactor();
    EXPECT_DOUBLE_EQ(node.Total.P, 100.0);
}

TEST(MeshedPMRecords, TotalForceTakesCentresByWeight)
{
    DGN_MESH_PMCV_FSUM sum;
    // The four numbers are compression force, tension force and the centres of the two. The
    // compression centre is (100 x 10 + 300 x 20) / 400 = 17.5.
    sum.Group[PMCvForceGroup::Concrete] = {100.0, 0.0, 10.0, 0.0};
    sum.Group[PMCvForceGroup::Rebars] = {300.0, -50.0, 20.0, -5.0};
    sum.Group[PMCvForceGroup::TendonsBelowAxis] = {0.0, -150.0, 0.0, -9.0};
    sum.Group[PMCvForceGroup::TendonsAboveAxis] = {0.0, -70.0, 0.0, -8.0};
    DGN_MESH_PMCV_FDST a, b;
    sum.CalcTotalForce(a, b);
    EXPECT_DOUBLE_EQ(a.CompCentre, 17.5);
    // The first sum takes its tension from the tendons above the axis alone. The second adds
    // rebars and tendons below it: -50 - 150 = -200, with its centre at (250 + 1350) / -200 = -8.
    EXPECT_DOUBLE_EQ(a.TensForce, -70.0);
    EXPECT_DOUBLE_EQ(b.TensForce, -200.0);
    EXPECT_DOUBLE_EQ(b.TensCentre, -8.0);
}

TEST(MeshedPMRecords, RegionsTakeTheirSizesFromTheOuterLoops)
{
    DGN_MESH_PMCV_REGN region;
    // The edges are 30 and 40 in the first loop, 3 and 4 in the second. The hole has edges of
    // length 1, which would become the smallest size if inner loops counted.
    region.Outer = {{{{0, 0}, {30, 0}, {30, 40}, {0, 0}}}, {{{50, 0}, {53, 0}, {53, 4}}}};
    region.Inner = {{{{20, 1}, {21, 1}, {21, 1}, {21, 2}}}};
    region.RemoveDuplicated();
    EXPECT_EQ(region.Outer[0].Points.size(), 3u);
    EXPECT_EQ(region.Inner[0].Points.size(), 3u);
    EXPECT_DOUBLE_EQ(region.GetMaxSize(), 40) << "the way back to the first point is no edge";
    EXPECT_DOUBLE_EQ(region.GetMinSize(), 3);
}

TEST(MeshedPMRecords, BarListsNeedValuesAndLoseRepeatedBars)
{
    DGN_MESH_PMCV_BAR bar;
    bar.Dia = 25, bar.Area = 500, bar.Fy = 420, bar.Es = 200000;
    // The first and third bars are equal but not neighbours, so removal must look beyond adjacent
    // bars, and the moved bar must keep its place behind the first.
    std::vector<DGN_MESH_PMCV_BAR> bars(3, bar);
    bars[1].Pos.x = 100;
    DGN_MESH_PMCV_BAR::RemoveDuplicated(bars);
    ASSERT_EQ(bars.size(), 2u);
    EXPECT_EQ(bars[1].Pos.x, 100);
    EXPECT_TRUE(DGN_MESH_PMCV_BAR::IsValidList(bars));
    bars[1].Kind = PMCvBar::Tendon;
    EXPECT_FALSE(DGN_MESH_PMCV_BAR::IsValidList(bars)) << "a tendon without prestress";
    bar.Fy = 0;
    EXPECT_FALSE(DGN_MESH_PMCV_BAR::IsValidList({bar}));
    EXPECT_FALSE(DGN_MESH_PMCV_BAR::IsValidList({}));
}

TEST(MeshedPMRecords, ForcesAndMomentsHaveTheirOwnUnit)
{
    DGN_MESH_PMCV_UNIT unit;
    unit.Force = 10, unit.Moment = 100;
    DGN_MESH_PMCV_NODE_PMM pmm{2, 5, 3, 4};
    pmm.MultiplyUnit(unit);
    EXPECT_EQ((std::vector{pmm.P, pmm.M, pmm.Mx, pmm.My}), (std::vector<double>{20, 500, 300, 400}));
    pmm.DivideUnit(unit);
    EXPECT_EQ((std::vector{pmm.P, pmm.M, pmm.Mx, pmm.My}), (std::vector<double>{2, 5, 3, 4}));
}

TEST(MeshedPMRecords, ResultsAreCopiedWithTheNodesAskedFor)
{
    DGN_MESH_PMCV_RES source;
    source.PM3D.Lines.resize(3);
    DGN_MESH_PMCV_DSGN& check = source.Dsgn.emplace_back();
    check.Forc.Pu = 100, check.Ratio[0] = 0.8, check.Line[1].Angle = 45;
    check.Line[1].Nodes.resize(5), check.Curve[2].Nodes.resize(7);
    // Exactly one of the two requests is on in each pass, so swapped arguments would show. The
    // values and the number of lines are copied either way.
    for (const bool lines : {true, false}) {
        DGN_MESH_PMCV_RES copy;
        copy.GetData(source, lines, !lines);
        EXPECT_EQ(copy.PM3D.Lines.size(), 3u);
        ASSERT_EQ(copy.Dsgn.size(), 1u);
        const DGN_MESH_PMCV_DSGN& to = copy.Dsgn[0];
        EXPECT_EQ((std::vector{to.Forc.GetPu(), to.Ratio[0], to.Line[1].Angle}),
                  (std::vector<double>{100, 0.8, 45}));
        EXPECT_EQ(to.Line[1].Nodes.size(), lines ? 5u : 0u);
        EXPECT_EQ(to.Curve[2].Nodes.size(), lines ? 0u : 7u);
    }
}

// Needs a change that makes the record greater, not just different. Callers name Record
// themselves, because it cannot be deduced from a generic lambda.
template <class Record>
static void ExpectGreaterAfter(const char* name, void (*change)(Record&))
{
    Record a, b;
    EXPECT_TRUE(a == b && !(a < b)) << name;
    change(b);
    EXPECT_TRUE(!(a == b) && a < b && !(b < a)) << name;
}

TEST(MeshedPMRecords, PiecesOfTheInputCompareOnTheirOwn)
{
    ExpectGreaterAfter<DGN_MESH_PMCV_MATL>("material", [](auto& r) { r.Value[0] += 1; });
    ExpectGreaterAfter<DGN_MESH_PMCV_POLY>("loop", [](auto& r) { r.Points.resize(1); });
    ExpectGreaterAfter<DGN_MESH_PMCV_REGN>("region", [](auto& r) { r.Inner.resize(1); });
    ExpectGreaterAfter<DGN_MESH_PMCV_MESH_ELEM>("cell", [](auto& r) { r.Area += 1; });
    ExpectGreaterAfter<DGN_MESH_PMCV_MESH>("mesh", [](auto& r) { r.Elems.resize(1); });
    ExpectGreaterAfter<DGN_MESH_PMCV_SECT>("section", [](auto& r) { r.Kind = PMCvShape::UserMesh; });
    ExpectGreaterAfter<DGN_MESH_PMCV_BAR>("bar", [](auto& r) { r.Fy += 1; });
    ExpectGreaterAfter<DGN_MESH_PMCV_STRN_STRS>("point of a law", [](auto& r) { r.Stress += 1; });
    ExpectGreaterAfter<DGN_MESH_PMCV_CODE>("code",
                                           [](auto& r) { r.Value[PMCvCode::BarStrainAtPureTension] += 1; });
    ExpectGreaterAfter<DGN_MESH_PMCV_UNIT>("unit", [](auto& r) { r.Moment += 1; });
}

TEST(MeshedPMRecords, AnyForceOrMomentIsALoad)
{
    using Force = DGN_MESH_PMCV_FORC;
    // Values this close to zero count as no load. Below, one component of either sign is enough to
    // make a load.
    EXPECT_TRUE((Force{5e-8, 0, 0}.IsZero()));
    for (const Force& force : {Force{-1, 0, 0}, {0, 1, 0}, {0, 0, -1}}) EXPECT_FALSE(force.IsZero());
}
