/*
 * Tests CountsOnce, which takes outlines and holes and tells whether the section's area is counted
 * just once. Outline, Box and Circle build the polygons; kValid holds shapes that must pass alone
 * and fail when doubled. The other tests cover an outline that crosses itself, and several
 * outlines and holes placed on, in and over one another.
 */
#include "platform/outline_test.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <vector>

namespace {

using platform::CountsOnce;
using Polygons = CArray<DGN_GSEC_POLYGON>;
using Vertices = std::vector<DGN_GSEC_VERTEX>;

DGN_GSEC_POLYGON Outline(const Vertices& vertices)
{
    DGN_GSEC_POLYGON polygon;
    for (const DGN_GSEC_VERTEX& vertex : vertices) polygon.arVertex.Add(vertex);
    return polygon;
}

DGN_GSEC_POLYGON Box(double x1, double y1, double x2, double y2)
{
    return Outline({{x1, y1}, {x2, y1}, {x2, y2}, {x1, y2}});
}

Vertices Circle(int count)
{
    Vertices vertices;
    for (int i = 0; i < count; ++i) {
        const double angle = 2.0 * std::numbers::pi * i / count;
        vertices.push_back({300.0 * std::cos(angle), 300.0 * std::sin(angle)});
    }
    return vertices;
}

// Outlines may be closed by repeating the first vertex or left open, run either way, and repeat
// points. A slit is a path walked there and back: the outer loop returns to (0, 0), goes to (100,
// 100), runs round the hole in the opposite direction and comes back the same way, so the slit
// itself encloses nothing.
const struct
{
    const char* name;
    Vertices vertices;
} kValid[] = {
    {"plate", {{0, 0}, {3000, 0}, {3000, 1}, {0, 1}}},
    {"clockwise tee, closed",
     {{0, 400}, {600, 400}, {600, 300}, {350, 300}, {350, 0}, {250, 0}, {250, 300}, {0, 300}, {0, 400}}},
    {"repeated and collinear",
     {{0, 0}, {0, 0}, {100, 0}, {300, 0}, {300, 500}, {300, 500}, {300, 500}, {0, 500}, {0, 200}}},
    {"circle", Circle(360)},
    {"slit to a hole",
     {{0, 0},
      {500, 0},
      {500, 800},
      {0, 800},
      {0, 0},
      {100, 100},
      {100, 700},
      {400, 700},
      {400, 100},
      {100, 100}}},
    {"slits to two holes that touch",
     {{0, 0},
      {500, 0},
      {500, 800},
      {0, 800},
      {0, 0},
      {100, 100},
      {100, 400},
      {100, 700},
      {400, 700},
      {400, 400},
      {100, 400},
      {400, 400},
      {400, 100},
      {100, 100}}},
    {"C whose ends touch",
     {{0, 0},
      {500, 0},
      {500, 800},
      {0, 800},
      {0, 400},
      {100, 400},
      {100, 700},
      {400, 700},
      {400, 100},
      {100, 100},
      {100, 400},
      {0, 400}}},
    {"squares that share a corner",
     {{0, 0}, {100, 0}, {100, 100}, {200, 100}, {200, 200}, {100, 200}, {100, 100}, {0, 100}}},
};

TEST(OutlineTest, PassesValidOutlinesAnywhereAndFindsThemTwice)
{
    for (const auto& c : kValid)
        for (const double scale : {1.0, 1e-6, 1.0 / 25.4, 1e6})
            for (const double angle : {0.0, 1e-7, 45.0, 90.0, 200.0})
                for (const double distance : {0.0, 1e7}) {
                    SCOPED_TRACE(testing::Message()
                                 << c.name << " " << scale << " " << angle << " " << distance);
                    DGN_GSEC_POLYGON once = Outline(c.vertices);
                    once.Rotate(angle);
                    // The shift is applied before scaling, so distance and size keep their ratio
                    // and rounding weighs the same at each scale. The plate's side of 3000 becomes
                    // 3e-3 at the smallest scale and 3e9 at the largest, which leaves no room for
                    // a fixed tolerance in length units.
                    for (DGN_GSEC_VERTEX& vertex : once.arVertex)
                        vertex = {scale * (vertex.dX + distance), scale * (vertex.dY - distance)};
                    EXPECT_TRUE(CountsOnce({once}, {}));
                    EXPECT_FALSE(CountsOnce({once, once}, {}));
                    DGN_GSEC_POLYGON twice = once;
                    // One polygon that runs round the same loop twice, so the doubling has to be
                    // found within a single outline and not just by comparing outlines.
                    twice.arVertex.Append(once.arVertex);
                    EXPECT_FALSE(CountsOnce({twice}, {}));
                    EXPECT_FALSE(CountsOnce({}, {twice})) << "hole";
                }
}

// Two triangles that meet where the sides cross: the second, s times as high and as wide, counts against the
// first. So the areas differ by 2 s² / (1 + s²).
TEST(OutlineTest, RefusesAnOutlineThatCrossesItselfByMoreThanAHundredth)
{
    for (const auto& [s, passes] : {std::pair(0.06, true), {0.08, false}, {1.0, false}}) {
        // The long side passes through the origin and meets the closing side on the x axis there.
        // The triangles have 75000 and 75000 s² with opposite signs. For s = 0.06 the areas differ
        // by 0.0072 / 1.0036 = 0.7 %, which passes; for s = 0.08 it is 0.0128 / 1.0064 = 1.3 %,
        // which doesn't.
        const DGN_GSEC_POLYGON crossed = Outline({{300, 0}, {300, 500}, {-300 * s, -500 * s}, {-300 * s, 0}});
        EXPECT_EQ(CountsOnce({crossed}, {}), passes) << s;
    }
    // Comparisons with NaN are false, so a test that asks only whether a difference is too large
    // would let this outline through.
    const double nan = std::nan("");
    EXPECT_FALSE(CountsOnce({Outline({{0, 0}, {300, nan}, {300, 500}})}, {}));
}

TEST(OutlineTest, OutlinesMayTouchButNotLieOverEachOther)
{
    const DGN_GSEC_POLYGON web = Box(100, 0, 200, 500), hole = Box(120, 100, 180, 400);
    // Some overlap is accepted: the flange round the web's end shares 100 * 40 = 4000 with it, out
    // of its own 42000. An outline that lies wholly within another fails unless a hole makes room:
    // web and inner box count 50000 + 18000, and the hole takes the 18000 back.
    const struct
    {
        const char* name;
        Polygons outlines, holes;
        bool passes;
    } cases[] = {{"flange on a web", {web, Box(0, 500, 300, 600)}, {}, true},
                 {"flange round the end of a web", {web, Box(0, 460, 300, 600)}, {}, true},
                 {"another concrete in a hole", {web, hole}, {hole}, true},
                 {"the same without the hole", {web, hole}, {}, false},
                 {"a former, smaller section", {web, Box(80, 0, 200, 550)}, {}, false},
                 {"section with a hole, both twice", {web, web}, {hole, hole}, false},
                 {"its hole twice", {web}, {hole, hole}, false},
                 {"a hole that reaches beyond the edge", {web}, {Box(150, 0, 300, 500)}, true}};
    for (const auto& c : cases) EXPECT_EQ(CountsOnce(c.outlines, c.holes), c.passes) << c.name;

    // The vertices lie on one line and the sides run back and forth over each other, so the area
    // is zero. Turning adds up rounding errors that push vertices off the line, and what area
    // appears is only noise, against which no meaningful ratio can be formed. Such a hole must
    // still pass.
    DGN_GSEC_POLYGON flat = Outline({{150, 100}, {150, 230}, {150, 400}, {150, 170}, {150, 310}, {150, 190}});
    for (int turn = 0; turn < 50; ++turn) {
        flat.Rotate(7.0);
        EXPECT_TRUE(CountsOnce({}, {flat})) << "rounding crosses its sides " << turn;
    }
}

}  // namespace
