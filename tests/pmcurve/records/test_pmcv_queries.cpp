/*
 * Checks how PMCv results are stored, searched and turned: angles compared round the full circle,
 * look-up and validity of lines, sums and strain factors of a section, symmetry, and the cell
 * found at a point. The tests share no state and compare with values worked out by hand; many
 * start from LineWithBalance or BarAt and then change single values. Helpers of CKeldraPMCvBase
 * are reached through the alias Base. Two numbers recur in the line tests: a usable line has at
 * least 25 nodes, and its balance node stands at index 12.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "keldra/keldra_pmcv_base.h"
#include "keldra/keldra_pmcv_ratio.h"
#include "keldra/pmcurve/pmcv_geometry.h"
#include "keldra/pmcurve/section/pmcv_mesh_symmetric.h"
#include "keldra/pmcv_bar_mesh_index.h"
#include "platform/wendrel.h"

// The using-declarations make inherited members public here, which works for protected members but
// not for private ones. The tests call them without an object, so they have to be static.
template <>
struct KeldraTestAccess<CKeldraPMCvBase> : CKeldraPMCvBase
{
    using CKeldraPMCvBase::ConvertPMCvNodeToGCS;
    using CKeldraPMCvBase::ConvertPMMToGCS;
    using CKeldraPMCvBase::ExpandPMCvLines;
    using CKeldraPMCvBase::GetBarsOfKinds;
    using CKeldraPMCvBase::GetEffectiveDepth;
    using CKeldraPMCvBase::InterpolateByTensileStrain;
    using CKeldraPMCvBase::SumElementAreas;
};
using Base = KeldraTestAccess<CKeldraPMCvBase>;

namespace {

// The balance node gets a unit moment in the direction of the angle, so the stored angle and the
// one found from the moments agree until a test changes one. At least 13 nodes are needed, because
// index 12 is written.
DGN_MESH_PMCV_LINE LineWithBalance(double angle, size_t nodes = 25)
{
    DGN_MESH_PMCV_LINE line;
    line.Angle = angle;
    line.Nodes.resize(nodes);
    line.Nodes[12].Type = PMCvNodeBlns;
    line.Nodes[12].Total.Mx = std::cos(DegreeToRadian(angle));
    line.Nodes[12].Total.My = std::sin(DegreeToRadian(angle));
    return line;
}

// Area and Es keep their defaults, so a test that depends on them has to set them itself.
DGN_MESH_PMCV_BAR BarAt(double x, double y, uint32_t kind = 0)
{
    DGN_MESH_PMCV_BAR bar;
    bar.Kind = kind;
    bar.Pos = {x, y};
    bar.Fy = 400.0;
    return bar;
}

}  // namespace

TEST(PMCvAngles, AreComparedAcrossTheFullTurn)
{
    EXPECT_EQ(GetAngleXY(-1.0, 0.0), 180.0);
    EXPECT_EQ(GetAngleXY(0.0, -1.0), 270.0);
    // Components this small count as no direction, which gives 0 and not 45 degrees.
    EXPECT_EQ(GetAngleXY(1e-8, 1e-8), 0.0);
    EXPECT_EQ(GetAngleXY(NAN, 1.0), 0.0);
    // The larger angle is the one further on along the shorter way round: 10 lies 20 degrees after
    // 350, and 90 lies 150 degrees after 300.
    EXPECT_EQ(GetMaxAngle(350.0, 10.0), 10.0);
    EXPECT_EQ(GetMinAngle(350.0, 10.0), 350.0);
    EXPECT_EQ(GetMaxAngle(90.0, 300.0), 90.0);
    EXPECT_EQ(GetMaxAngleOfArray({350.0, 5.0, 20.0}), 20.0);
    EXPECT_EQ(GetMinAngleOfArray({5.0, 350.0, 20.0}), 350.0);
    EXPECT_FALSE(IsSameAngle(10.0, 11.0));
    EXPECT_TRUE(IsBaseAngle(360.0));
}

TEST(PMCvLines, AreFoundByTheirBalanceAngle)
{
    const std::vector<double> balanceAngles = {0.0, 45.0, 90.0};
    // The result is the last balance angle not above the one sought: 30 falls between 0 and 45 and
    // gives index 0.
    EXPECT_EQ(FindPMCvLineIndexByAngle(30.0, balanceAngles), 0);
    EXPECT_EQ(FindPMCvLineIndexByAngle(45.0, balanceAngles), 1);
    EXPECT_EQ(FindPMCvLineIndexByAngle(100.0, balanceAngles), 2);
    EXPECT_EQ(FindPMCvLineIndexByAngle(100.0, {}), -1);
    EXPECT_NEAR(LineWithBalance(45.0).GetBalanceAngle(), 45.0, 1e-9);
    // Node 12 still points to 45 degrees, but 24 nodes are one too few and the angle falls back to
    // 0.
    EXPECT_EQ(LineWithBalance(45.0, 24).GetBalanceAngle(), 0.0);
}

TEST(PMCvLines, AxialRangeOfAllLinesHoldsZero)
{
    std::vector<DGN_MESH_PMCV_LINE> lines = {LineWithBalance(0.0), {}};
    for (DGN_MESH_PMCV_NODE& node : lines[0].Nodes) node.Total.P = 100.0, node.Phi = 0.5;
    lines[0].Nodes[0].Total.P = 500.0;
    double min = 0.0, max = 0.0;
    // The last argument applies Phi: 100 x 0.5 = 50 and 500 x 0.5 = 250.
    EXPECT_TRUE(lines[0].GetAxialRange(min, max, true) && min == 50.0 && max == 250.0);
    // Over a list the range takes in zero, so min is 0 although the smallest force is 100. The
    // line without nodes does not make the call fail.
    EXPECT_TRUE(GetAxialRangeOfPMCvLines(min, max, lines, false) && min == 0.0 && max == 500.0);
    EXPECT_TRUE(!GetAxialRangeOfPMCvLines(min, max, {}, false) && max == 0.0);
}

TEST(PMCvSection, BarsByKindAndTheFactorOfTheirStrain)
{
    DGN_MESH_PMCV_RSEC section;
    section.Mesh.Elems.emplace_back().Area = 900.0;
    section.Bars = {BarAt(0, 0, PMCvBar::Rebar), BarAt(1, 0, PMCvBar::Tendon), BarAt(2, 0, PMCvBar::Rebar)};
    for (DGN_MESH_PMCV_BAR& bar : section.Bars) bar.Area = 10.0, bar.Es = 200000.0;

    double concrete = 0.0, rebar = 0.0, steel = 0.0, tendon = 0.0;
    Base::SumElementAreas(section, concrete, rebar, steel, tendon);
    EXPECT_TRUE(concrete == 900 && rebar == 20 && steel == 0 && tendon == 10);
    std::vector<DGN_MESH_PMCV_BAR> bars;
    // Bars come in the order of the kinds asked for, so the tendon is first although it is second
    // in the section.
    ASSERT_EQ(Base::GetBarsOfKinds(bars, section, {PMCvBar::Tendon, PMCvBar::Rebar}), 3);
    EXPECT_EQ(bars[0].Kind, PMCvBar::Tendon);

    // ACI 318: 0.65 up to the yield strain of 0.002, 0.9 from 0.005.
    double table[21] = {};
    table[PMDgnValue::PhiCompression] = 0.65;
    table[PMDgnValue::PhiTension] = 0.9;
    table[PMDgnValue::TensionControlStrain] = 0.005;
    table[PMDgnValue::YieldStrainCap] = 1.0;
    // Fy 400 over Es 200000 gives the yield strain 0.002. A strain of 0.0035 is halfway from there
    // to 0.005, hence 0.65 + 0.5 x 0.25 = 0.775.
    for (const auto& [strain, phi] : {std::pair(0.001, 0.65), {0.0035, 0.775}, {0.006, 0.9}})
        EXPECT_NEAR(Base::InterpolateByTensileStrain(table, section, strain, 1.0), phi, 1e-12) << strain;
}

TEST(PMCvForces, ReversedMomentMirrorsTheAngleInThePMPlane)
{
    DGN_MESH_PMCV_FORC force, reversed;
    force.Pu = force.Mux = 100.0;
    reversed.SetReversedMoment(force);
    EXPECT_NEAR(force.GetPMAngle(), 45.0, 1e-9);
    EXPECT_NEAR(reversed.GetPMAngle(), 135.0, 1e-9);
    // Plain negation would turn a Muy of 0.0 into -0.0, with which atan2 can give -180 instead of
    // 180 degrees.
    EXPECT_FALSE(reversed.IsMuxNegligible() || std::signbit(reversed.Muy));
}

TEST(PMCvLines, GoverningLineTakesItsPlaceInTheSurface)
{
    DGN_MESH_PMCV_RES result;
    result.PM3D.Lines = {LineWithBalance(0.0), LineWithBalance(60.0), LineWithBalance(90.0)};
    result.Dsgn.resize(2);
    result.Dsgn[0].Ratio[PMCvRatio::My] = 0.5;
    result.Dsgn[1].Ratio[PMCvRatio::M] = 0.8;
    result.Dsgn[1].Node.Total.Mx = 1.0;
    result.Dsgn[1].Line[PMCvCheckLine::Projected] = LineWithBalance(0.0);  // turned into a plane
    result.Dsgn[1].Line[PMCvCheckLine::Projected].Angle = 45.0;
    result.Dsgn[1].Line[PMCvCheckLine::Interpolated] = LineWithBalance(45.0);
    result.SetGoverningLine();
    // The projected line also has Angle 45, but its moments still point to 0, so the balance angle
    // shows that the interpolated line was taken. It replaces the 60 degree line; an insertion
    // would have left 60 at index 2.
    EXPECT_NEAR(result.PM3D.Lines[1].GetBalanceAngle(), 45.0, 1e-9);
    EXPECT_EQ(result.PM3D.Lines[2].Angle, 90.0);
}

TEST(PMCvBase, MomentsTurnBackWithoutARestOfRounding)
{
    DGN_MESH_PMCV_NODE_PMM pmm{1e6, 0.0, 5e8, 0.0};
    Base::ConvertPMMToGCS(pmm, 90.0);
    // In doubles cos 90 degrees is about 6e-17, which would leave some 3e-8 of the 5e8 in Mx. The
    // exact comparison needs that rest cleared.
    EXPECT_EQ(pmm.Mx, 0.0);
    EXPECT_DOUBLE_EQ(pmm.My, 5e8);
}

TEST(PMCvBase, EffectiveDepthTakesBarsBeforeTendonsBeforeFibres)
{
    DGN_MESH_PMCV_RSEC section;
    section.Ymax = 200.0;
    EXPECT_EQ(Base::GetEffectiveDepth(section), 0.0);
    section.Bars = {BarAt(0.0, -180.0, 1), BarAt(0.0, -100.0, 2)};
    // Depth runs down from Ymax: 200 + 100 = 300. The bar of kind 2 is used although the one of
    // kind 1 lies deeper.
    EXPECT_EQ(Base::GetEffectiveDepth(section), 300.0);
    section.Bars.push_back(BarAt(0.0, -50.0));
    EXPECT_EQ(Base::GetEffectiveDepth(section), 250.0);
}

TEST(PMCvLines, CompactedBarsAreRebuiltAtTheirPlaces)
{
    DGN_MESH_PMCV_LINE line;
    line.Nodes.resize(1);
    line.Nodes[0].Bar[PMCvBar::Rebar].Strains = {0.001, -0.002, 0.0};
    line.Nodes[0].Bar[PMCvBar::Rebar].Stresses = {200.0, -400.0, 0.0};
    line.Compact.Angle = 90.0;
    // Each entry is x, y and area in the turned axes. Its index ties it to the strain and stress
    // at the same place in their lists.
    line.Compact.BarPos[PMCvBar::Rebar] = {{30.0, 100.0, 500.0}, {-30.0, -100.0, 500.0}, {50.0, 20.0, 500.0}};
    std::vector<DGN_MESH_PMCV_LINE> lines = {line};
    ASSERT_TRUE(Base::ExpandPMCvLines(lines));
    const auto& bar = lines[0].Nodes[0].Bar[PMCvBar::Rebar].Bars[1];
    EXPECT_DOUBLE_EQ(bar.Force, -200000.0);
    // The bar at (x, y) of the turned section stands at (y, -x) of the section's own axes.
    EXPECT_NEAR(bar.X, -100.0, 1e-9);
    EXPECT_NEAR(bar.Y, 30.0, 1e-9);
    const auto& unstressed = lines[0].Nodes[0].Bar[PMCvBar::Rebar].Bars[2];
    EXPECT_NEAR(unstressed.X, 20.0, 1e-9);
    EXPECT_NEAR(unstressed.Y, -50.0, 1e-9);
    EXPECT_FALSE(lines[0].IsCompacted());

    // The list held a copy, so line is still compacted. Two stresses against three positions make
    // the expansion fail.
    line.Nodes[0].Bar[PMCvBar::Rebar].Stresses.pop_back();
    lines = {line};
    EXPECT_FALSE(Base::ExpandPMCvLines(lines));
}

TEST(PMCvMesh, SymmetryNeedsOutlineAndBars)
{
    DGN_MESH_PMCV_MESH mesh;
    // The lower left corner stands alone: its mirror image lies on the opposite edge.
    mesh.Outline.Outer = {{{{-100.0, -200.0},
                            {100.0, -200.0},
                            {100.0, 0.0},
                            {100.0, 200.0},
                            {-100.0, 200.0},
                            {-100.0, -200.0}}}};
    const CPMCvMeshSymmetric test;
    // The vertex at (100, 0) has no counterpart on the left, where its mirror image falls within
    // an edge; the outline still counts as symmetric.
    EXPECT_TRUE(test.IsSymmetricBoth(mesh, {}));
    EXPECT_TRUE(test.IsSymmetricAboutX(mesh, {BarAt(50.0, 0.0)}));
    EXPECT_FALSE(test.IsSymmetricAboutY(mesh, {BarAt(50.0, 0.0)}));
    // Bars of kind 1 are left out of the comparison: at this same place a bar of kind 0 breaks the
    // symmetry.
    EXPECT_TRUE(test.IsSymmetricAboutY(mesh, {BarAt(50.0, 0.0, 1)}));
    DGN_MESH_PMCV_BAR thicker = BarAt(-50.0, 0.0);
    thicker.Area = 1.0;
    EXPECT_FALSE(test.IsSymmetricAboutY(mesh, {BarAt(50.0, 0.0), thicker}));

    // Tendons too, with their prestress.
    DGN_MESH_PMCV_BAR right = BarAt(50.0, 0.0, 2), left = BarAt(-50.0, 0.0, 2);
    EXPECT_FALSE(test.IsSymmetricAboutY(mesh, {right}));
    EXPECT_TRUE(test.IsSymmetricAboutY(mesh, {right, left}));
    left.Tendon.Fpe = 1000.0;
    EXPECT_FALSE(test.IsSymmetricAboutY(mesh, {right, left}));
    EXPECT_FALSE(test.IsSymmetricEither(DGN_MESH_PMCV_MESH(), {}));
}

TEST(PMCvMesh, PointsAreFoundInTheFirstCellThatHoldsThem)
{
    // A row of 20 unit cells, and one that names a node that does not exist.
    DGN_MESH_PMCV_MESH mesh;
    for (int i = 0; i <= 20; ++i) {
        mesh.Nodes.push_back({double(i), 0.0});
        mesh.Nodes.push_back({double(i), 1.0});
    }
    mesh.Elems.resize(21);
    // There are 42 nodes, so 99 is out of range. The cell cannot be hit but keeps its index, which
    // puts the unit cell starting at x = i at index i + 1.
    mesh.Elems[0].Nodes = {0, 2, 99};
    for (int i = 0; i < 20; ++i) mesh.Elems[size_t(i) + 1].Nodes = {2 * i, 2 * i + 2, 2 * i + 3, 2 * i + 1};
    const CPMCvBarMeshIndex index(mesh);
    EXPECT_EQ(index.Find({0.5, 0.5}), 1u);
    EXPECT_EQ(index.Find({17.5, 0.25}), 18u);
    // x = 10 is the common edge of cells 10 and 11; the lower index is returned.
    EXPECT_EQ(index.Find({10.0, 0.5}), 10u);
    EXPECT_EQ(index.Find({10.0, 1.5}), CPMCvBarMeshIndex::NotFound);
    EXPECT_EQ(index.Find({NAN, 0.5}), CPMCvBarMeshIndex::NotFound);
    EXPECT_EQ(CPMCvBarMeshIndex(DGN_MESH_PMCV_MESH()).Find({0.0, 0.0}), CPMCvBarMeshIndex::NotFound);
}

// Steel fibres off the plane of bending turn the neutral axis, as bars do.
TEST(PMCvQueries, UserMeshWithFibresOffCentreIsNotUniaxial)
{
    DGN_MESH_PMCV_INP input;
    input.Sect.Kind = PMCvShape::UserMesh;
    input.Sect.Mesh.Outline.Outer = {{{{-200, -200}, {200, -200}, {200, 200}, {-200, 200}}}};
    input.Forces = {{500e3, 100e6, 0}};
    DGN_MESH_PMCV_BAR fibre;
    fibre.Kind = PMCvBar::SteelFibre;
    fibre.Area = 3000;
    fibre.Pos = {0, 100};
    input.Bars = {fibre};
    EXPECT_TRUE(input.IsUniAxialMesh());
    // Moving the fibre sideways to x = 120 takes it off the plane of the single moment.
    input.Bars[0].Pos = {120, 100};
    EXPECT_FALSE(input.IsUniAxialMesh());
}

TEST(PMCvLines, NearestLineIsTheFirstOfEquallyNearOnes)
{
    const std::vector<DGN_MESH_PMCV_LINE> lines = {LineWithBalance(0), LineWithBalance(90),
                                                   LineWithBalance(180)};
    DGN_MESH_PMCV_LINE line;
    // 45 is equally far from 0 and 90, so the first line is kept. Differences are not taken across
    // the full turn: 350 is 170 from 180 but 350 from 0.
    for (const auto& [angle, nearest] : {std::pair(100, 90), {45, 0}, {350, 180}}) {
        EXPECT_TRUE(FindNearestPMCvLine(line, lines, angle));
        EXPECT_EQ(line.Angle, nearest) << angle;
    }
    EXPECT_FALSE(FindNearestPMCvLine(line, {}, 0));
}

TEST(PMCvLines, NodesNeedAFactorAndAnAxialForce)
{
    DGN_MESH_PMCV_NODE node;
    node.Phi = 0.65, node.Total.P = node.Total.M = 100;
    EXPECT_NEAR(node.GetPMAngle(true), 45, 1e-9);
    DGN_MESH_PMCV_LINE line;
    line.Nodes.assign(24, node);
    EXPECT_FALSE(IsValidPMCvLine(line)) << "too few nodes";
    line.Nodes.push_back(node);
    EXPECT_TRUE(IsValidPMCvLine(line));
    line.Nodes[3].Type = PMCvNodeBlns;
    // The comparison ignores Type but includes Phi, as the next change shows.
    EXPECT_TRUE(IsSamePMCvNodeValues(line.Nodes[3], node));
    line.Nodes[3].Phi = 0;
    EXPECT_FALSE(IsSamePMCvNodeValues(line.Nodes[3], node));
    EXPECT_FALSE(IsValidPMCvLine(line));
}

TEST(PMCvLines, AddedNodesGoWhileTwentyFiveRemain)
{
    DGN_MESH_PMCV_LINE line = LineWithBalance(0, 27);
    for (const int i : {14, 15, 16}) line.Nodes[i].Type = PMCvNodeStrain;
    CKeldraPMCvRatio::RemovePMCvNodeAddedToCalcTensStrain(line);
    // Three nodes are marked as added, but removal stops at 25, so two go and one stays at index
    // 14.
    ASSERT_EQ(line.Nodes.size(), 25u);
    EXPECT_EQ(line.Nodes[12].Type, PMCvNodeBlns);
    EXPECT_EQ(line.Nodes[14].Type, PMCvNodeStrain);
}

TEST(PMCvBase, BarGroupsTurnBackWithTheirBars)
{
    DGN_MESH_PMCV_NODE_BAR group;
    group.Bars.resize(1);
    group.Pmm[PMCvBarSum::All].Mx = group.Bars[0].Mx = 10;
    Base::ConvertPMCvNodeToGCS(group, 30.0);
    // Both the sum and the single bar are turned: 10 cos 30 = 8.66 and 10 sin 30 = 5.
    EXPECT_NEAR(group.GetMx(), 8.660254, 1e-6);
    EXPECT_NEAR(group.GetMy(), 5, 1e-6);
    EXPECT_NEAR(group.Bars[0].My, 5, 1e-6);
}

TEST(PMCvBase, EachFailureHasItsOwnMessage)
{
    // Starting with the empty string makes a status without a message fail in the same way as a
    // repeated message.
    std::set<CString> messages = {L""};
    for (const uint32_t status : {PMCvStatus::BadSection, PMCvStatus::MeshFailed, PMCvStatus::NoArea,
                                  PMCvStatus::LineFailed, PMCvStatus::SearchExhausted})
        EXPECT_TRUE(messages.insert(CKeldraPMCvBase::GetMsg(status)).second) << status;
    EXPECT_TRUE(CKeldraPMCvBase::GetMsg(0).IsEmpty());
}
