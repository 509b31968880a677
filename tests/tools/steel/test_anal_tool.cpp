/*
 * Checks the static helpers of CKeldraAnalTool that turn member forces into line forces on steel
 * plates, spread moments over bolts, find shear and moment in plate strips, and fill solver
 * records. Most force cases put the results back together and compare them with the force that
 * went in, so they test equilibrium and not a particular formula. Section dimensions are given as
 * height, width, web thickness and flange thickness.
 */
#include <gtest/gtest.h>

#include "keldra/keldra_anal_tool.h"
#include "tools/steel/steel_section.h"

namespace {

using Tool = CKeldraAnalTool;

DGNSTL_PROPERTY Property(const DGNSTL_SECTION& section)
{
    DGNSTL_PROPERTY property;
    EXPECT_TRUE(CKeldra_Tool_STL().CalcSectProperty(section, 0, property, L""));
    return property;
}

}  // namespace

// The line forces over the lengths of all plates carry the whole force back.
TEST(ForceSplit, AxialForce)
{
    struct Case
    {
        const wchar_t* shape;
        decltype(&Tool::DivideForceB) divide;
        int flanges, webs;
    };
    for (const Case& c : {Case{L"B", &Tool::DivideForceB, 2, 2}, Case{L"H", &Tool::DivideForceH, 2, 1},
                          Case{L"C", &Tool::DivideForceC, 2, 1}, Case{L"L", &Tool::DivideForceL, 1, 1}}) {
        const DGNSTL_SECTION section = Section(c.shape, {200, 100, 10, 10});
        double flange, web;
        c.divide(section, Property(section), 1000, flange, web);
        // The results are forces per length, so they are multiplied by the plate lengths, 100 for
        // a flange and 200 for a web. A positive input gives negative line forces.
        EXPECT_NEAR(c.flanges * 100 * flange + c.webs * 200 * web, -1000, 1e-9) << section.strShape.str();
        // Uniform stress: a flange carries its own area's share.
        EXPECT_NEAR(flange * 100, -1000 * 100 * 10 / Property(section).dValue[SteelProp::Area], 1e-9)
            << section.strShape.str();
        // A width of 0 must give zero forces and not a division by zero.
        c.divide(Section(c.shape, {200, 0, 10, 10}), Property(section), 1000, flange, web);
        EXPECT_EQ(flange, 0.0);
        EXPECT_EQ(web, 0.0);
    }
    double force;
    Tool::DivideForceI(50, 1000, force);
    EXPECT_EQ(force, -20);

    const Tool::NodeMap nodes = [] {
        Tool::NodeMap map;
        map[1] = {0, 0, 0};
        map[2] = {30, 40, 0};
        map[3] = {30, 40, 50};
        return map;
    }();
    Tool::LineMap lines;
    Tool::DivideForceP(lines, nodes, 1000, force);
    EXPECT_EQ(force, 0);
    lines[1] = {{1, 1, 2, {}}};
    lines[2] = {{2, 2, 3, {}}};
    // Node 9 does not exist, so this line adds no length. The other two are 50 long each, which
    // gives -1000 / 100 = -10.
    lines[3] = {{3, 3, 9, {}}};
    Tool::DivideForceP(lines, nodes, 1000, force);
    EXPECT_EQ(force, -10);
}

// The flanges' couple and the linear stress of the webs carry the whole moment back.
TEST(ForceSplit, Moments)
{
    const double M = 1e8;
    double flange, web;
    const DGNSTL_SECTION box = Section(L"B", {300, 200, 10, 12});
    DGNSTL_PROPERTY property;
    // The web's edge value is its bending stress times its thickness, 1e8 / 134631360 * 138 * 10 =
    // 1025.02. Both webs carry 2.6e7 of the moment that way, and the flanges take the rest as a
    // couple: 7.4e7 / (200 * 288) = 1284.25.
    property.dValue[SteelProp::Iy] = 134631360;
    Tool::DivideMxB(box, property, M, flange, web);
    EXPECT_NEAR(flange, -1284.25, 0.005);
    EXPECT_NEAR(web, -1025.02, 0.005);
    EXPECT_NEAR(flange * 200 * 288 + 2 * web * 276 * 276 / 6, -M, 1);

    const DGNSTL_SECTION h = Section(L"H", {300, 200, 10, 12});
    Tool::DivideMxH(h, Property(h), M, flange, web);
    EXPECT_NEAR(flange * 200 * 288 + web * 276 * 276 / 6, -M, 1);
    Tool::DivideMyH(h, Property(h), M, flange);
    EXPECT_NEAR(2 * flange * 200 * 200 / 6, -M, 1);
    const DGNSTL_SECTION metres = Section(L"H", {0.1, 0.055, 0.0041, 0.0057});  // IPE 100
    // The empty property shows that only the dimensions count here: 1 / (2 * 0.055 * 0.055 / 6) =
    // 991.74.
    Tool::DivideMyH(metres, {}, 1.0, flange);
    EXPECT_NEAR(flange, -991.74, 0.005);
    for (const auto& [B, tf] : {std::pair{0.0, 12.0}, {200.0, 0.0}}) {
        Tool::DivideMyH(Section(L"H", {300, B, 10, tf}), {}, M, flange);
        EXPECT_EQ(flange, 0.0);
    }

    // About the weak axis the webs are the couple; the signs are those of the moment.
    Tool::DivideMyB(box, Property(box), M, flange, web);
    // The webs act over the full height of 300 with a lever arm of 200 - 10 = 190; the flanges
    // bend over the 180 between them.
    EXPECT_NEAR(web * 300 * 190 + 2 * flange * 180 * 180 / 6, M, 1);

    double force;
    Tool::DivideMxI(60, M, force);
    EXPECT_NEAR(force * 60 * 60 / 6, -M, 1);
    Tool::DivideMxI(0, M, force);
    EXPECT_EQ(force, 0.0);

    // The same in m, where the second moments are next to nothing.
    const DGNSTL_SECTION tube = Section(L"B", {0.04, 0.03, 0.003, 0.003});
    Tool::DivideMxB(tube, Property(tube), 1, flange, web);
    EXPECT_NEAR(flange * 0.03 * 0.037 + 2 * web * 0.034 * 0.034 / 6, -1, 1e-9);
    Tool::DivideMyB(tube, Property(tube), 1, flange, web);
    EXPECT_NEAR(web * 0.04 * 0.027 + 2 * flange * 0.024 * 0.024 / 6, 1, 1e-9);
    Tool::DivideMxI(0.006, 1, force);
    EXPECT_NEAR(force * 0.006 * 0.006 / 6, -1, 1e-9);
    Tool::DivideMxB(Section(L"B", {300, 0, 10, 12}), property, M, flange, web);
    EXPECT_EQ(flange, 0.0);
    EXPECT_EQ(web, 0.0);
}

TEST(BoltGroup, ForcesMakeUpTheMoment)
{
    double sumX2, sumY2;
    EXPECT_FALSE(Tool::CalcBoltProp({}, sumX2, sumY2));
    const CArray<BOLT_COORDINATE> bolts = {{-50, 100}, {50, 100}, {-50, -100}, {50, -100}};
    ASSERT_TRUE(Tool::CalcBoltProp(bolts, sumX2, sumY2));
    EXPECT_EQ(sumX2, 10000);
    EXPECT_EQ(sumY2, 40000);

    Tool::PointMap points;
    for (const BOLT_COORDINATE& bolt : bolts) points[UINT(points.GetCount() + 1)] = {bolt.x, bolt.y};
    // A bolt gets the moment times its distance over the sum of squares: 20000 * 100 / 40000 = 50
    // in P, and 6000 * -50 / 10000 = -30 in Q.
    Tool::SetLoadToPoint(points, 20000, sumY2, 0);
    Tool::SetLoadToPoint(points, 6000, sumX2, 1);
    EXPECT_EQ(points[1].P, 50);
    EXPECT_EQ(points[1].Q, -30);
    EXPECT_EQ(Tool::CalcMomentByPointLoad(points, 0), 20000);
    EXPECT_EQ(Tool::CalcMomentByPointLoad(points, 1), 6000);
    // The negative first sign turns P around. The second is so close to zero that Q keeps its
    // direction.
    Tool::AdjustPointLoadBySign(points, -1, -5e-8);
    EXPECT_EQ(points[1].P, -50);
    EXPECT_EQ(points[1].Q, -30);

    double A, I1, I2;
    EXPECT_TRUE(Tool::CalcSectProp(false, 0, 2, 6, A, I1, I2));
    EXPECT_EQ(I1, 36);
    EXPECT_EQ(I2, 4);
    EXPECT_FALSE(Tool::CalcSectProp(true, 0.01, 0, 0, A, I1, I2));
    EXPECT_GT(I1, 0);
}

TEST(PlateStrip, ShearAndMoment)
{
    double shear, moment;
    Tool::CalcWingForce({10, 10, 10}, {0, 50, 100}, shear, moment, 1);
    EXPECT_EQ(shear, -5);
    EXPECT_EQ(moment, -250);
    // The rib's shear is the sum of two forces, and its moment is 10 * 50 + 10 * 100.
    Tool::CalcRibForce({10, 10, 10}, {0, 50, 100}, shear, moment, 1);
    EXPECT_EQ(shear, 20);
    EXPECT_EQ(moment, 1500);
    for (const auto calc : {&Tool::CalcWingForce, &Tool::CalcRibForce})
        for (const int index : {-1, 2}) {
            // An index outside the list, or lists of different length, must give zeros and not a
            // read past the end.
            calc({10, 10}, {0, 50}, shear, moment, index);
            EXPECT_EQ(shear, 0);
            calc({10, 10, 10}, {0, 50}, shear, moment, 1);
            EXPECT_EQ(moment, 0);
        }

    CArray<double> values = {1, 1, 1, 1, 1, 1, 1, 1, 1};
    // The first eight values become pairs for the start and end of four equal parts, falling from
    // 8 to 0. The ninth is left alone, and a list of fewer than eight is set to zero.
    Tool::GetBeamMV(values, 8, 0);
    const double expected[] = {8, 6, 6, 4, 4, 2, 2, 0, 1};
    for (int i = 0; i < 9; ++i) EXPECT_EQ(values[i], expected[i]) << i;
    values.SetSize(7);
    Tool::GetBeamMV(values, 8, 0);
    for (const double value : values) EXPECT_EQ(value, 0);
}

TEST(PlateStrip, ForceAlongALine)
{
    Tool::NodeMap nodes;
    // The nodes lie 5 apart, so the line from node 0 to node 4 is 20 long. Position 1 runs from 5
    // to 10, where a force falling from 8 to 0 has 6 and 4.
    for (int i = 0; i <= 4; ++i) nodes[i] = {3.0 * i, 4.0 * i, 0};
    T_GUSEP_LINE_D line{{1, 0, 4, {0, 1, 2, 4, 7}}};
    double force1, force2;
    Tool::GetForceByPosition(nodes, line, 1, 8, 0, force1, force2);
    EXPECT_EQ(force1, 6);
    EXPECT_EQ(force2, 4);
    for (const int position : {-1, 3, 4}) {  // outside the list, and a node that is missing
        Tool::GetForceByPosition(nodes, line, position, 8, 0, force1, force2);
        EXPECT_EQ(force1, 0) << position;
    }
    // Start and end are now the same node, so the line has no length to divide by.
    line.nEndNode = 0;
    Tool::GetForceByPosition(nodes, line, 1, 8, 0, force1, force2);
    EXPECT_EQ(force1, 0);
}

TEST(SolverInput, Records)
{
    DGNFES_PLATE plate;
    plate.dPressure[3] = -1;
    EXPECT_FALSE(Tool::IsCompressionBlock(plate));
    // A triangle has three corners, so the fourth pressure no longer counts.
    plate.bTriangle = true;
    EXPECT_TRUE(Tool::IsCompressionBlock(plate));
    plate.dPressure[0] = -1;
    EXPECT_FALSE(Tool::IsCompressionBlock(plate));

    CArray<DGNFES_BEAM_RELEASE> releases;
    // The record keeps only the lower 32 bits of the element number, which leaves 7. End 2
    // releases nothing but still adds a record.
    for (const int end : {0, 1, 2}) EXPECT_TRUE(Tool::AddBeamRelease(releases, (int64_t(1) << 32) + 7, end));
    const char* flags[] = {"000011000000", "000000000011", "000000000000"};
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(releases[i].nElem, 7);
        EXPECT_EQ(std::string(releases[i].cRelease[0], 12), flags[i]);
    }

    DGNFES_BEAM_LOAD load;
    // Node numbers are shifted from zero-based to one-based, 2 and 3 to 3 and 4, while the element
    // number 9 is stored as given.
    Tool::SetBeamLoad(load, 2, 3, 5, 6, 9);
    EXPECT_EQ(load.dValue[load.nType - 1][0], 5);
    EXPECT_EQ(load.dValue[load.nType - 1][1], 6);
    EXPECT_EQ(load.dPosition[1], 1);
    EXPECT_EQ(load.nStartNode, 3u);
    EXPECT_EQ(load.nEndNode, 4u);
    EXPECT_EQ(load.arElem[0], 9u);
    Tool::SetBeamLoad(load, 7, 8, 0, 1);
    EXPECT_EQ(load.nStartNode, 3u);

    DGNFES_POINT_LOAD point;
    Tool::SetPointLoad(point, 4, -3);
    EXPECT_EQ(point.nNode, 5u);
    EXPECT_EQ(point.dValue[2], -3);
    DGNFES_SECT section;
    Tool::SetSectionData(section, 300, 20, L"rib");
    EXPECT_EQ(section.dSize[1], 20);
    EXPECT_EQ(section.strShape, L"SB");
}
