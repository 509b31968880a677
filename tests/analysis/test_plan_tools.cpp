// Pile groups, punching perimeters and mesh geometry.
#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <numeric>

#include "keldra/keldra_mesh_tool.h"
#include "keldra/keldra_pile_tool.h"
#include "keldra/keldra_rcf.h"

namespace {

using std::numbers::pi;

struct PileGroup : testing::Test, CKeldra_Pile_Tool
{
    CArray<PILE_COORDINATE> piles;
};

TEST_F(PileGroup, Rows)
{
    const std::vector<int64_t> cases[] = {{1},
                                          {1, 1},
                                          {1, 2},
                                          {2, 2},
                                          {2, 1, 2},
                                          {2, 3, 2},
                                          {3, 2, 3},
                                          {3, 4, 3},
                                          {4, 3, 4},
                                          {3, 4, 4, 3},
                                          {5, 5, 5},
                                          {4, 4, 4, 4},
                                          {3, 4, 3, 4, 3},
                                          {4, 3, 4, 3, 4},
                                          {4, 4, 3, 4, 4},
                                          {5, 5, 4, 5, 5},
                                          {5, 5, 6, 5, 5},
                                          {6, 5, 5, 5, 5, 5, 6}};
    CArray<int64_t> rows;
    for (const auto& expected : cases) {
        Get_PileArray(std::accumulate(expected.begin(), expected.end(), 0), rows);
        EXPECT_EQ(std::vector(rows.begin(), rows.end()), expected);
    }
    Get_PileArray(-3, rows);
    EXPECT_EQ(rows.GetSize(), 1);
}

TEST_F(PileGroup, IsCentredAndKeepsItsSpacing)
{
    for (int count = 2; count <= 80; ++count) {
        SCOPED_TRACE(count);
        Get_PileCoordinate(count, 1e9, piles, 0.0);
        ASSERT_EQ(piles.GetSize(), count);
        PILE_COORDINATE sum;
        for (const PILE_COORDINATE& pile : piles) {
            sum = {sum.x + pile.x, sum.y + pile.y};
            double nearest = HUGE_VAL;
            for (const PILE_COORDINATE& other : piles)
                if (&other != &pile)
                    nearest = std::min(nearest, std::hypot(other.x - pile.x, other.y - pile.y));
            EXPECT_NEAR(nearest, 1e9, 1e-3);
        }
        EXPECT_NEAR(std::hypot(sum.x, sum.y), 0.0, 1e-3);
    }
}

TEST_F(PileGroup, RoundedSpacings)
{
    const struct
    {
        int count;
        double step, width, height, firstX;
    } cases[] = {{7, 100.0, 2000.0, 1800.0, -500.0},
                 {5, 50.0, 1500.0, 1500.0, -750.0},
                 {13, 100.0, 2000.0, 3600.0, -1000.0},
                 {14, 100.0, 3000.0, 2800.0, -1000.0}};
    for (const auto& c : cases) {
        Get_PileCoordinate(c.count, 1000.0, piles, c.step);
        EXPECT_EQ(Get_PileFoundation_Width(piles), c.width) << c.count;
        EXPECT_EQ(Get_PileFoundation_Height(piles), c.height) << c.count;
        EXPECT_EQ(piles[0].x, c.firstX) << c.count;
        EXPECT_EQ(piles[0].y, c.height / 2.0) << c.count;
    }
    RotatePileData(piles);
    EXPECT_EQ(piles[0].x, -1400.0);
    Create_PileCoordinate(13, 1000.0, piles, 100.0);
    EXPECT_EQ(piles[12].y, -3600.0);
    for (const auto& [count, S] :
         {std::pair<int64_t, double>{-1, 1.0}, {INT64_MAX, 1.0}, {4, 0.0}, {4, NAN}}) {
        Get_PileCoordinate(count, S, piles, 0.0);
        Create_PileCoordinate(count, S, piles, 0.0);
        EXPECT_EQ(piles.GetSize(), 13);
    }
}

using Column = DGNCALC_RCF_COLM;

// Columns of 400 x 600, 3000 apart, on a footing 2000 wide; the perimeter lies at 250.
DGNCALC_RCF_INP Footing(int columns, int position, double overhang)
{
    DGNCALC_RCF_INP input;
    input.arColumn.InsertAt(0, {Column::Rectangle, position, 400.0, 600.0, 3000.0}, columns);
    input.dH = 600.0;
    input.dCover = 100.0;
    input.dB = 2000.0;
    input.dLeft = input.dRight = overhang;
    input.arRatio = {0.5, -1.0};
    return input;
}

TEST(Punching, PerimetersAtAnyOrigin)
{
    const double arc = pi * 125.0;
    const struct
    {
        const char* name;
        int columns, column, position;
        double overhang, straight;
        int arcs;
    } cases[] = {
        {"interior", 3, 1, Column::Interior, 300.0, 2000.0, 4},
        {"single", 1, 0, Column::Interior, 1000.0, 2000.0, 4},
        {"open to the left", 2, 0, Column::Edge, 300.1, 1600.2, 2},
        {"open to the right", 2, 1, Column::Edge, 300.1, 1600.2, 2},
        {"long overhang: open to the side", 2, 0, Column::Edge, 1500.0, 3000.0, 2},
        {"corner", 3, 2, Column::Corner, 300.1, 1800.1, 1},
        {"corner in the middle", 3, 1, Column::Corner, 300.0, 0.0, 0},
        {"unknown position", 2, 0, 3, 300.0, 0.0, 0},
    };
    for (const auto& c : cases)
        for (const T_POINT2D& origin : {T_POINT2D(), T_POINT2D(-12345.6, 7890.1)}) {
            SCOPED_TRACE(c.name);
            CArray<DGNCALC_RCF_COLM_OFST> results;
            ASSERT_TRUE(
                CKeldraRCF().CALC_2WAY_OFST(origin, Footing(c.columns, c.position, c.overhang), results));
            const DGNCALC_RCF_2WAY_OFST& perimeter = results[c.column].arOffset[0];
            EXPECT_EQ(perimeter.dDepth, 500.0);
            EXPECT_NEAR(perimeter.dLineLength, c.straight, 1e-6);
            EXPECT_NEAR(perimeter.dArcLength, c.arcs * arc, 1e-6);
            EXPECT_NEAR(perimeter.dInsideLength, c.straight + c.arcs * arc, 1e-6);
            EXPECT_EQ(results[c.column].arOffset[1].dDepth, 0.0);
        }
}

// Left of the column of 400 x 600 are 300 of the footing.
TEST(Punching, SingleColumnNearAnEnd)
{
    const double arc = pi * 125.0;
    const struct
    {
        const char* name;
        int position;
        double right, B, straight;
        int arcs;
    } cases[] = {
        {"edge, open to the near end", Column::Edge, 1500.0, 3000.0, 2 * 500.0 + 600.0, 2},
        {"edge, open to both ends", Column::Edge, 500.0, 3000.0, 2 * 800.0, 0},
        {"corner, open to the near end", Column::Corner, 3000.0, 2000.0, 500.0 + 1300.0, 1},
        {"corner, open to both ends", Column::Corner, 1500.0, 2000.0, 1800.0, 0},
    };
    for (const auto& c : cases)
        for (const bool mirrored : {false, true}) {
            DGNCALC_RCF_INP input = Footing(1, c.position, 300.0);
            (mirrored ? input.dLeft : input.dRight) = c.right;
            input.dB = c.B;
            CArray<DGNCALC_RCF_COLM_OFST> results;
            ASSERT_TRUE(CKeldraRCF().CALC_2WAY_OFST({}, input, results));
            const DGNCALC_RCF_2WAY_OFST& perimeter = results[0].arOffset[0];
            EXPECT_NEAR(perimeter.dLineLength, c.straight, 1e-6) << c.name;
            EXPECT_NEAR(perimeter.dArcLength, c.arcs * arc, 1e-6) << c.name;
            EXPECT_NEAR(perimeter.dInsideLength, c.straight + c.arcs * arc, 1e-6) << c.name;
        }
}

TEST(Punching, ShapeAndPartOutsideTheFooting)
{
    CArray<DGNCALC_RCF_COLM_OFST> results;
    DGNCALC_RCF_INP input = Footing(2, Column::Interior, 200.0);
    input.dRight = 1000.0;
    ASSERT_TRUE(CKeldraRCF().CALC_2WAY_OFST({}, input, results));
    EXPECT_NEAR(results[0].arOffset[0].dInsideLength, 1400.0 + pi * 250.0, 1e-6);
    EXPECT_NEAR(results[1].arOffset[0].dInsideLength, 3570.80, 0.005);
    EXPECT_EQ(results[1].arOffset[0].arPiece.GetSize(), 800);
    for (const DGNCALC_RCF_OFST_LINE& piece : results[1].arOffset[0].arPiece) {
        const double x = std::fabs(piece.ptEnd.x - 3200.0) - 200.0, y = std::fabs(piece.ptEnd.y) - 300.0;
        EXPECT_NEAR(std::hypot(std::max(x, 0.0), std::max(y, 0.0)), 250.0, 1e-9);
    }

    input.arColumn[1] = {Column::Circle, Column::Interior, 500.0, 0.0, 3000.0};
    ASSERT_TRUE(CKeldraRCF().CALC_2WAY_OFST({}, input, results));
    const DGNCALC_RCF_2WAY_OFST& circle = results[1].arOffset[0];
    EXPECT_TRUE(circle.arLine.IsEmpty());
    EXPECT_NEAR(circle.dArcLength, 1000.0 * pi, 1e-6);
    EXPECT_EQ(circle.arArc[0].ptMiddle, T_POINT2D(3200.0 - 500.0 * std::sqrt(0.5), 500.0 * std::sqrt(0.5)));

    input.arColumn[0].dSizeY = NAN;
    EXPECT_FALSE(CKeldraRCF().CALC_2WAY_OFST({}, input, results));
    EXPECT_TRUE(results.IsEmpty());
    input = Footing(1, Column::Interior, 200.0);
    input.dCover = 700.0;
    EXPECT_FALSE(CKeldraRCF().CALC_2WAY_OFST({}, input, results));
}

using Mesh = CKeldraMeshTool;

TEST(MeshTool, AreasAndLines)
{
    double area;
    DGN_POINT3D centre(1.0, 1.0, 1.0);
    ASSERT_TRUE(Mesh::CalcAreaCenterByPoint({0, 0, 5}, {0, 3, 5}, {6, 0, 5}, area, centre));
    EXPECT_EQ(std::tie(area, centre.x, centre.y, centre.z), std::tuple(9.0, 2.0, 1.0, 0.0));
    ASSERT_TRUE(Mesh::CalcAreaCenterByPoint({0, 0}, {4, 0}, {4, 2}, {0, 2}, area, centre));
    EXPECT_EQ(area, 8.0);
    EXPECT_FALSE(Mesh::CalcAreaCenterByPoint({0, 0}, {1, 1}, {2, 2}, area, centre));
    EXPECT_EQ(centre.x, 0.0);

    T_LINE_G line;
    line.Set({0.0, 0.0, 0.0}, {4.0, 2.0, 0.0});
    const std::pair<T_MESH_NODE_D, int> cases[] = {{{-1e-8, 0}, Mesh::AtStart}, {{4, 2}, Mesh::AtEnd},
                                                   {{4, 2, 1}, Mesh::Between},  {{2, 1}, Mesh::Between},
                                                   {{2, 1.1}, Mesh::OffLine},   {{6, 3}, Mesh::OffLine}};
    for (const auto& [node, expected] : cases) {
        UINT place = 7;
        EXPECT_EQ(Mesh::IsNodeOnLine(line, node, place), expected != Mesh::OffLine);
        EXPECT_EQ(Mesh::IsNodeOnLine(node, line), expected != Mesh::OffLine);
        EXPECT_EQ(int(place), expected);
    }
}

TEST(MeshTool, Keys)
{
    Mesh::NodeMap nodes;
    for (const int key : {1, 3}) nodes[key] = {0.0, 0.0, 0.0};
    nodes[2] = {2.0, 3.0, 6.0};
    Mesh::LineMap lines;
    Mesh::SetLineData(lines[1], 1, Mesh::AtStart);
    Mesh::SetLineData(lines[1], 2, Mesh::AtEnd);
    Mesh::SetLineData(lines[1], 9, Mesh::Between);
    lines[2].nEndNode = 9;
    EXPECT_EQ(Mesh::GetMaxLength(nodes, lines), 7.0);

    T_GUCFT_LINE_D line{{1, 1, 2, {1, 1, 1, 9, 9, 1}}};
    Mesh::RemoveDuplicatedNode(line.arNode);
    EXPECT_EQ(std::vector(line.arNode.begin(), line.arNode.end()), (std::vector<UINT>{1, 9, 1}));
    EXPECT_FALSE(Mesh::IsExistStartEndNodeKey(line));
    EXPECT_FALSE(Mesh::IsArrayHaveData(nodes, line.arNode, 3, Mesh::SameKey));
    EXPECT_TRUE(Mesh::IsArrayHaveData(nodes, line.arNode, 3, Mesh::SamePoint));
    EXPECT_FALSE(Mesh::IsArrayHaveData(nodes, line.arNode, 9, Mesh::SamePoint));
    EXPECT_FALSE(Mesh::IsArrayHaveData(nodes, line.arNode, 1, 2));
    line.arNode.Add(2);
    EXPECT_TRUE(Mesh::IsExistStartEndNodeKey(line));
}

}  // namespace
