/*
 * Checks where CDgnRebarTool places bars along an outline set in by the cover, and how many. The
 * spacing can lower the count asked for but doesn't raise it, and at least one bar per vertex, or
 * three on a circle, remain. Outlines of 36 and 72 sides are laid out as circles, one of 8 as a
 * polygon. Closed and RegularPolygon prepare such outlines for the tests.
 */
#include <gtest/gtest.h>

#include "keldra/dgn_rebar_tool.h"

namespace {

using Points = CArray<T_POINT2D>;

const Points kColumn = {{0, 0}, {600, 0}, {600, 400}, {0, 400}};

Points Closed(Points outline)
{
    // The point is copied first, so that Add isn't handed a reference into the array that it may
    // have to move.
    outline.Add(T_POINT2D(outline[0]));
    return outline;
}

Points RegularPolygon(int n, double radius, double x = 0, double y = 0)
{
    Points points;
    for (int i = 0; i < n; ++i)
        points.Add({x + radius * std::cos(2 * M_PI * i / n), y + radius * std::sin(2 * M_PI * i / n)});
    return points;
}

}  // namespace

TEST(PerimeterBars, StandOnVerticesAndDivideSidesEvenly)
{
    Points bars;
    // Set in by 50, the sides are 500 and 300 long. Four bars take the vertices; the other three
    // halve both sides of 500 and then the first of 300, so the last side stays undivided.
    ASSERT_TRUE(CDgnRebarTool().GetRebarCoord_ZuvSect(kColumn, 7, 50, 200, bars));
    const Points expected = {{50, 50}, {300, 50}, {550, 50}, {550, 200}, {550, 350}, {300, 350}, {50, 350}};
    ASSERT_EQ(bars.GetSize(), expected.GetSize());
    for (int64_t i = 0; i < bars.GetSize(); ++i) EXPECT_TRUE(bars[i] == expected[i]) << i;
}

TEST(PerimeterBars, Number)
{
    const Points pier = {{0, 0}, {20000, 0}, {20000, 3000}, {0, 3000}}, circle = RegularPolygon(72, 300);
    // A gap has to be smaller than the spacing. At 250 two gaps on 500 are just too wide, so each
    // long side gets three and the total is 3 + 2 + 3 + 2 = 10; at 260 two are enough and 8
    // remain.
    const struct
    {
        const char* name;
        const Points& outline;
        int64_t count;
        double spacing;
        int64_t expected;
    } cases[] = {
        {"no fewer than vertices", kColumn, 0, 200, 4},
        // Bars on 500 x 300: gaps below 200 take 3 + 2 + 3 + 2.
        {"no more than the spacing needs", kColumn, 50, 200, 10},
        {"a gap equal to the spacing is too wide", kColumn, 50, 250, 10},
        {"the gap back to the first bar counts", kColumn, 50, 260, 8},
        {"no spacing", kColumn, 50, 0, 4},
        {"spacing allows more bars than can be placed", pier, 100, 25, 100},
        {"the corners of a drawn circle need no bars", circle, 12, 25, 12},
        {"at least three on a circle", circle, 0, 25, 3},
    };
    const CDgnRebarTool tool;
    for (const auto& c : cases) {
        Points bars;
        EXPECT_TRUE(tool.GetRebarCoord_ZuvSect(c.outline, c.count, 50, c.spacing, bars)) << c.name;
        EXPECT_EQ(bars.GetSize(), c.expected) << c.name;
        // A repeated first point of the outline adds no bar, it only repeats the first one.
        EXPECT_TRUE(tool.GetRebarCoord_ZuvSect(Closed(c.outline), c.count, 50, c.spacing, bars)) << c.name;
        EXPECT_EQ(bars.GetSize(), c.expected + 1) << c.name;
        EXPECT_TRUE(bars[0] == bars[c.expected]) << c.name;
    }
    EXPECT_EQ(tool.GetMaxMainBarNo(kColumn, 50, 200, true), 7u);  // 1600 / 200, less one
    EXPECT_EQ(tool.GetMaxMainBarNo(circle, 50, 200, true), 6u);   // 500 pi / 200, less one
    EXPECT_EQ(tool.GetMaxMainBarNo({{0, 0}, {1, 0}}, 0, 1, false), 2u);
    EXPECT_GT(tool.GetMaxMainBarNo(RegularPolygon(8, 1e15), 0, 1e-6, true), 1000000u);
}

TEST(PerimeterBars, AroundACircle)
{
    Points bars;
    ASSERT_TRUE(CDgnRebarTool().GetRebarCoord_ZuvSect(RegularPolygon(36, 500, 700, -300), 100, 50, 50, bars));
    // The cover is measured from the flat sides, which lie 500 cos(pi / 36) from the centre; going
    // back out to a vertex divides by that cosine.
    const double radius = 500 - 50 / std::cos(M_PI / 36);
    ASSERT_EQ(bars.GetSize(), 57);  // first count with a chord below 50
    for (int i = 0; i < 57; ++i) {
        EXPECT_NEAR(bars[i].x, 700 + radius * std::cos(2 * M_PI * i / 57), 1e-6) << i;
        EXPECT_NEAR(bars[i].y, -300 + radius * std::sin(2 * M_PI * i / 57), 1e-6) << i;
    }
}

TEST(PerimeterBars, FailureKeepsThePoints)
{
    const struct
    {
        const char* name;
        Points outline;
        int64_t count;
        double cover, spacing;
    } cases[] = {
        {"two points", {{0, 0}, {600, 0}}, 4, 50, 200},
        {"cover wider than the section", kColumn, 4, 300, 200},
        {"too many on a polygon", RegularPolygon(8, 500), 1001, 50, 1},
        {"too many on a circle", RegularPolygon(36, 500), 100001, 50, 0.001},
    };
    for (const auto& c : cases) {
        // A point is put in beforehand to show that a failing call leaves the caller's list alone.
        Points bars = {{1, 2}};
        EXPECT_FALSE(CDgnRebarTool().GetRebarCoord_ZuvSect(c.outline, c.count, c.cover, c.spacing, bars))
            << c.name;
        EXPECT_EQ(bars.GetSize(), 1) << c.name;
    }
}
