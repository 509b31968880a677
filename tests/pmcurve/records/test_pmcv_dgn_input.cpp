/*
 * Runs CMeshPMCvDgnInputConverter in both directions. On the way in, a CDgnInput made of
 * separately set items, together with a table of design values, becomes the section, bars,
 * material, curves, options and forces of a DGN_MESH_PMCV_INP. On the way out, calculated lines
 * and checks become curve points and values stored under keys. The fixture owns both table and
 * converter, and a test sets an item again to replace it before converting once more.
 */
#include <gtest/gtest.h>

#include <limits>
#include <numbers>

#include "keldra/pmcurve/pmcv_geometry.h"
#include "keldra/pmcurve/records/mesh_pmcv_dgn_input_converter.h"
#include "platform/sorvath_math.h"

using namespace dgn::def;

namespace {

// Hands out references to its own two members, so it has to outlive whoever reads the polygons.
// The test holds it in a shared pointer for that reason.
struct GeneralShape : ISectionShapeGeneral
{
    const TPOLYGON2D& GetOuterPolygon() const override { return outer; }
    const std::vector<TPOLYGON2D>& GetInnerPolygon() const override { return inner; }
    TPOLYGON2D outer;
    std::vector<TPOLYGON2D> inner;
};

CDgnInput Typical(int type, std::map<int, double> dimensions)
{
    CSectionShape shape;
    shape.nCategory = 1;
    shape.pTypical =
        std::make_shared<CSectionShapeTypical>(dgn::lib::enTypicalType(type), std::move(dimensions));
    CDgnInput input;
    input.Set(shape);
    return input;
}

// fc 30, fy 400, Ec 27000, design moments 5 and 6.
class PMCvDgnInput : public testing::Test
{
protected:
    PMCvDgnInput()
    {
        table.dValue[PMDgnValue::Fc] = 30;
        table.dValue[PMDgnValue::Fy] = 400;
        table.dValue[PMDgnValue::Ec] = 27000;
        table.dValue[PMDgnValue::Mux] = 5;
        table.dValue[PMDgnValue::Muy] = 6;
        table.nRatioType = 1;
    }
    // A failed conversion is reported but the result is still returned, since ASSERT_TRUE cannot
    // be used in a function that returns a value.
    DGN_MESH_PMCV_INP Convert(const CDgnInput& input, const CArrdMain& bars = CArrdMain()) const
    {
        DGN_MESH_PMCV_INP result;
        EXPECT_TRUE(converter.CONVERT_INP(input, bars, result));
        return result;
    }

    // The converter gets the table's address before the constructor's body fills in the values, so
    // it has to read them at the time of conversion.
    dgn::link::PMDgnPart table;
    CMeshPMCvDgnInputConverter converter{&table};
};

}  // namespace

TEST_F(PMCvDgnInput, TypicalShapesFillTheirOwnDimensions)
{
    // Each dimension's value is its number plus 100.
    std::map<int, double> dimensions;
    for (int i = 0; i < 30; ++i) dimensions[i] = 100 + i;
    struct Case
    {
        int type;
        DGN_MESH_PMCV_SECT expected;
    };
    std::vector<Case> cases(12);
    for (int i = 0; i < 12; ++i) cases[size_t(i)].type = i;
    // Sets the kind and returns the expected section, so the caller can fill in the dimensions on
    // the same line. Types 0, 3 and 8 are never passed in and must give a default section.
    const auto expect = [&cases](int type, uint32_t kind) -> DGN_MESH_PMCV_SECT& {
        cases[size_t(type)].expected.Kind = kind;
        return cases[size_t(type)].expected;
    };
    // Each expected number shows which dimension it was read from: 113 is dimension 13.
    expect(1, 0).Rect = {100, 113};
    expect(2, 1).Circle = {121};
    expect(4, 2).Pipe = {121, 115};
    expect(5, 3).Box = {100, 113, 115, 118, 119, 122};
    expect(6, 5).HollowOctagon = {100, 113, 124, 125, 126};
    expect(7, 4).Octagon = {100, 113, 124, 125};
    expect(9, 6).HollowTrack = {100, 113, 126};
    expect(10, 7).Track = {100, 113};
    expect(11, 8).HalfTrack = {100, 113};
    for (const Case& c : cases)
        EXPECT_TRUE(Convert(Typical(c.type, dimensions)).Sect == c.expected) << "type " << c.type;
}

TEST_F(PMCvDgnInput, CurvedWallsStandAsStraightOnes)
{
    CDgnInput input = Typical(1, {{0, 300}, {13, 4000}});
    CMemberRebarWall wall;
    wall.dLength = 4000;
    input.Set(wall);
    CGeneralLineInfo info;
    // Over a length of 4000 this radius bulges by 4000 x 4000 / (8 x 1e7) = 0.2, which is the
    // tolerance used below.
    info.arLine = {{true, 1e7}};
    input.Set(info);

    // Hardly bent: the same extents, and the bars of the straight wall lie in the concrete.
    DGN_MESH_PMCV_SECT sect = Convert(input).Sect;
    ASSERT_EQ(sect.Kind, 9u);
    TPOLYGON2D outline = sect.Regions[0].Outer[0].Points;
    EXPECT_NEAR(GetMaxPointX(outline), 150, 0.2);
    EXPECT_NEAR(GetMinPointY(outline), -2000, 0.2);
    for (const TPOINT2D& bar : {TPOINT2D{-110, -1950}, TPOINT2D{110, 1950}})
        EXPECT_TRUE(CGeomFunc::IsPointInPolyline2D(bar, outline));

    // A half circle towards +x: its ends lie at y = +-2000 on the left.
    info.arLine[0].dRadius = 2000;
    input.Set(info);
    outline = Convert(input).Sect.Regions[0].Outer[0].Points;
    EXPECT_TRUE(outline.front() == outline.back());
    // Measured from the outline, because the arc's place along x is not taken for granted. With a
    // thickness of 300 the ring runs from radius 1850 to 2150, so 2100 and 1900 lie within its two
    // ends and left + 2000 is the middle of its crown.
    const double left = GetMinPointX(outline);
    for (const TPOINT2D& bar :
         {TPOINT2D{left + 10, -2100}, TPOINT2D{left + 10, 1900}, TPOINT2D{left + 2000, 0}})
        EXPECT_TRUE(CGeomFunc::IsPointInPolyline2D(bar, outline));

    info.arLine[0].dRadius = 100;  // within the wall's own thickness
    input.Set(info);
    sect = Convert(input).Sect;
    // With half the thickness at 150, the inner face would need a radius of 100 - 150 = -50. The
    // wall then falls back to the plain rectangle.
    EXPECT_EQ(sect.Kind, 0u);
    EXPECT_EQ(sect.Rect.H, 4000);
}

TEST_F(PMCvDgnInput, PlatesWithDifferentFacesAreGeneralSections)
{
    CDgnInput input = Typical(1, {{0, 1000}, {13, 200}});
    CSectionRebarPlate plate;
    // The two faces mirror each other at y = 70 and -70, which keeps the plate a rectangle.
    // Emptying one of them turns it into a section with regions.
    plate.arBar[0] = {{0, 70, 13, 126.7, 400, 2e5}};
    plate.arBar[1] = {{0, -70, 13, 126.7, 400, 2e5}};
    input.Set(plate);
    EXPECT_EQ(Convert(input).Sect.Kind, 0u);
    plate.arBar[0].clear();
    input.Set(plate);
    const DGN_MESH_PMCV_SECT sect = Convert(input).Sect;
    ASSERT_EQ(sect.Kind, 9u);
    // A corner at half the width of 1000 and half the depth of 200, so the outline is centred on
    // the origin.
    EXPECT_TRUE(sect.Regions[0].Outer[0].Points[1] == (TPOINT2D{-500, 100}));
    EXPECT_EQ(sect.Regions[0].Matl.Value[PMCvMatl::Es], 2e5);
}

TEST_F(PMCvDgnInput, GeneralSectionsKeepOpeningsBarsAndMaterial)
{
    auto general = std::make_shared<GeneralShape>();
    general->outer = {{0, 0}, {900, 0}, {900, 300}, {0, 300}};
    general->inner = {{{100, 100}, {200, 100}, {200, 200}}, {{500, 100}, {600, 100}, {600, 200}}};
    CSectionShape shape;
    shape.nCategory = 2;
    shape.pGeneral = general;
    CSectionRebarGeneral rebar;
    rebar.arBar = {{50, 50, 25, 506.7, 500, 2.1e5}};
    CDgnInput input;
    input.Set(shape);
    input.Set(rebar);

    const DGN_MESH_PMCV_INP result = Convert(input, CArrdMain(rebar.arBar));
    ASSERT_EQ(result.Sect.Regions.size(), 1u);
    EXPECT_EQ(result.Sect.Regions[0].Outer.size(), 1u);
    EXPECT_EQ(result.Sect.Regions[0].Inner.size(), 2u);
    // Strengths and Ec come from the table, while 2.1e5 is the bar's own modulus. The bar's own
    // strength of 500 appears nowhere.
    const DGN_MESH_PMCV_MATL material = {{30, 400, 400, 0, 27000, 2.1e5, 2.1e5, 0}};
    EXPECT_TRUE(result.Sect.Regions[0].Matl == material);
    EXPECT_TRUE(result.Conc == material);
    ASSERT_EQ(result.Bars.size(), 1u);
    EXPECT_EQ(result.Bars[0].Dia, 25);
    EXPECT_EQ(result.Bars[0].Area, 506.7);
    EXPECT_EQ(result.Bars[0].Fy, 400);  // the design value, not the bar's own
    EXPECT_EQ(result.Bars[0].Es, 2.1e5);
    EXPECT_EQ(result.Forces.size(), 1u);
    DGN_MESH_PMCV_OPTN option;  // without an option item the parameters alone choose the check
    option.RatioType = PMCvRatioType::ConstantAxial;
    EXPECT_TRUE(result.Option == option);
    // The table sets no such value, and the largest double then stands for no cap at all.
    EXPECT_EQ(result.Code.Value[PMCvCode::BarStrengthCap], std::numeric_limits<double>::max());
}

TEST_F(PMCvDgnInput, OptionsChooseLawsElementSizeAndCheck)
{
    CDgnInput input = Typical(1, {{0, 300}, {13, 400}});
    CMeshedPMCurveOption option;
    option.bElemSize = true;
    option.dElemSize = 20;
    option.nConcLaw = 1;
    option.nCentroid = 1;
    option.bAutoTuning = false;
    option.bBarLocation[1] = false;
    option.nRatioCheck = 1;
    option.UserCurve.emplace();
    // Only the first curve of the pair, the one for concrete, gets points. The empty second one
    // must leave the rebar law at 0 and add no bar curve until it is filled further down.
    option.UserCurve->first.arPoint = {{0, 0}, {0.002, 25}};
    input.Set(option);
    DGN_MESH_PMCV_INP result = Convert(input);
    EXPECT_EQ(result.Sect.ElemSize.Size, 20);
    EXPECT_EQ(result.Option.Mode, 1u);
    EXPECT_EQ(result.Option.RatioType, 1u);
    // The whole list is compared, so an option that switches a flag other than 2 and 4 would be
    // noticed.
    const bool flags[8] = {false, false, true, false, true, false, false, false};
    for (int i = 0; i < 8; ++i) EXPECT_EQ(result.Option.Flags[i], flags[i]) << i;
    EXPECT_EQ(result.Curves.Model[PMCvModel::Concrete], 3u);
    EXPECT_EQ(result.Curves.Model[PMCvModel::Rebar], 0u);
    ASSERT_EQ(result.Curves.ConCurves.size(), 1u);
    EXPECT_EQ(result.Curves.ConCurves.begin()->second.Points[1].Stress, 25);
    EXPECT_TRUE(result.Curves.BarCurves[PMCvBar::Rebar].empty());
    option.UserCurve->second.arPoint = {{0, 0}, {0.002, 400}};
    input.Set(option);
    result = Convert(input);
    EXPECT_EQ(result.Curves.Model[PMCvModel::Rebar], 2u);
    ASSERT_EQ(result.Curves.BarCurves[PMCvBar::Rebar].size(), 1u);
    EXPECT_EQ(result.Curves.BarCurves[PMCvBar::Rebar].begin()->second.Points[1].Stress, 400);

    // Only an option item has the section tested.
    DGN_MESH_PMCV_SECT sect;
    EXPECT_TRUE(converter.ConvertSection(Typical(3, {}), sect));
    CDgnInput unknown = Typical(3, {});
    unknown.Set(option);
    EXPECT_FALSE(converter.ConvertSection(unknown, sect));
}

TEST_F(PMCvDgnInput, AxialForceAndUnitsOfTheMember)
{
    DGN_MESH_PMCV_FORC force{1, 2, 3};
    CDgnInput input = Typical(1, {{0, 1000}, {13, 200}});
    // No force has been set yet, so the call fails, and it must leave the caller's numbers as they
    // were.
    EXPECT_FALSE(converter.ConvertAxialForce(input, force));
    input.Set(CMembType{enMembNone, true});
    EXPECT_FALSE(converter.ConvertAxialForce(input, force));
    EXPECT_EQ(force.Pu, 1);
    input.Set(CForce2D{100});
    ASSERT_TRUE(converter.ConvertAxialForce(input, force));
    // The force is per unit of width: 100 x 1000 = 100000. The moments 5 and 6 come from the
    // table.
    EXPECT_TRUE(force == (DGN_MESH_PMCV_FORC{100000, 5, 6}));
    // A section without a width can have no force per width.
    CDgnInput polygon = input;
    polygon.Set(CSectionShape{2, nullptr, nullptr});
    EXPECT_FALSE(converter.ConvertAxialForce(polygon, force));
    EXPECT_EQ(force.Pu, 100000);
    // A zero force needs no width, so the same section now converts.
    polygon.Set(CForce2D{0});
    ASSERT_TRUE(converter.ConvertAxialForce(polygon, force));
    EXPECT_TRUE(force == (DGN_MESH_PMCV_FORC{0, 5, 6}));
    input.Set(CMembType{enMembColumn, false});
    // The force per width of 100 is still in this input, but the column takes the 700 as it
    // stands.
    input.Set(CForce1D{700});
    ASSERT_TRUE(converter.ConvertAxialForce(input, force));
    EXPECT_EQ(force.Pu, 700);

    DGN_MESH_PMCV_UNIT unit;
    EXPECT_TRUE(converter.ConvertOutUnit(input, unit));
    EXPECT_DOUBLE_EQ(unit.Force, 1e-3);
    EXPECT_DOUBLE_EQ(unit.Moment, 1e-6);
    input.Set(CDesignCode{enForceKgf, enLengthCm});
    EXPECT_TRUE(converter.ConvertOutUnit(input, unit));
    // One kgf times one cm is 9.80665 N x 10 mm = 98.0665 N mm, and 1e-6 turns that into kN m.
    EXPECT_DOUBLE_EQ(unit.Moment, 0.0000980665);
}

TEST_F(PMCvDgnInput, ResultsComeBackWithoutTheAddedNodes)
{
    DGN_MESH_PMCV_LINE line;
    line.Angle = 90;
    line.Value[PMCvLineValue::CappedP0] = 5000;
    // Of these 28 nodes 26 points are left, and the tension node at 27 must come out as the last
    // of them, at 25.
    line.Nodes.resize(28);
    line.Nodes[0].Type = 5;  // completes the line before its compression node
    line.Nodes[1].Type = PMCvNodeComp;
    line.Nodes[1].Bar[PMCvBar::Rebar].Pmm[PMCvBarSum::All].P = 1600;
    line.Nodes[14].Type = line.Nodes[20].Type = PMCvNodeStrain;
    line.Nodes[27].Type = PMCvNodeTens;
    line.Nodes[27].Total = {-1680, 4, 5, 6};

    std::vector<C2DPMCurveData> curves;
    ASSERT_TRUE(converter.ConvertOut_3DPM({{line}}, curves));
    ASSERT_EQ(curves.size(), 1u);
    EXPECT_DOUBLE_EQ(curves[0].mapValue[PMCurveKey::Angle], std::numbers::pi / 2);
    ASSERT_EQ(curves[0].arPoint.size(), 26u);
    EXPECT_EQ(curves[0].arPoint[25].nNodeType, 3);
    EXPECT_EQ(curves[0].arPoint[25].mapValue[PMPointKey::Pn], -1680);
    EXPECT_EQ(curves[0].arPoint[25].mapValue[PMPointKey::Mny], 6);

    std::vector<DGN_MESH_PMCV_DSGN> results(1);
    TPMCurveCritData data;
    // Put in beforehand, so that a failing call which clears the data or adds to it would be
    // noticed. A result whose line has no nodes fails, and so does an empty list.
    data.mapValue[PMCritKey::BarForceAtP0] = 1;
    EXPECT_FALSE(converter.ConvertOutCritData(results, {}, 0.8, data, true));
    EXPECT_FALSE(converter.ConvertOutCritData({}, {}, 0.8, data, true));
    EXPECT_EQ(data.mapValue.size(), 1u);

    DGN_MESH_PMCV_DSGN& result = results[0];
    result.Line[PMCvCheckLine::Projected] = line;
    result.Value[PMCvCheckValue::ForceAngle] = 53;
    result.Value[PMCvCheckValue::MaxAxialStrength] = 2600;
    result.Node.Phi = 0.65;
    result.Node.Aux = 0.001;
    result.Node.Xn = 250;
    result.Node.Total = {10, 11, 12, 13};
    result.Node.Con.Beta1 = 0.85;
    result.Node.Con.Intensity = 0.84;
    result.Node.Con.StrainCu = 0.003;
    result.Node.Bar[PMCvBar::Rebar].Bars.resize(1);
    result.Node.Bar[PMCvBar::Rebar].Bars[0].My = 77;
    ASSERT_TRUE(converter.ConvertOutCritData(results, {900, 3, -4}, 0.8, data, true));
    // In the order of PMCritKey. The derived ones are 4000 = 0.8 x 5000, -1600 as the rebar force
    // of the compression node with its sign turned, and 5 as the root of 3 x 3 + 4 x 4. The others
    // are copied from the line, the check, its node and the given force.
    const double expected[17] = {53,   5000, 4000, -1600, 10,  11,   12,   13,   0.001,
                                 0.65, 900,  5,    2600,  250, 0.84, 0.85, 0.003};
    // Reading a missing key gives 0, and since no expected value is 0 a gap would fail here.
    for (int i = 0; i < PMCritKey::Count; ++i) EXPECT_DOUBLE_EQ(data.mapValue[i], expected[i]) << i;
    EXPECT_EQ(data.Curve.arPoint.size(), 26u);
    EXPECT_EQ(data.NodeData.arBar[0][8], 77);
}
