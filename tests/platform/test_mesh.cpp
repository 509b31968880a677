/*
 * Meshes plane regions bounded by lines with CAutoMesh_PlanarArea and compares the triangles with
 * areas worked out separately. Regions start as Outline rings, AddOutline turns them into single
 * lines, and Mesh hands these to the mesher with an element size and optional points. Check holds
 * the full set of conditions; it suits lines that coincide along their whole length or not at all,
 * so where outlines overlap along part of a side the tests compare the area instead. Nodes and
 * elements are read from the mesher object after the call that made them.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <random>

#include "platform/sorvath_mesh.h"

namespace {

using Outline = std::vector<T_POINT2D>;

// The modulo joins the last vertex to the first, so an outline is listed without repeating its
// start. Four corners give four lines, the last from corner 3 back to corner 0.
void AddOutline(CArray<T_LINE_G>& lines, const Outline& outline)
{
    for (size_t i = 0; i < outline.size(); ++i) {
        const T_POINT2D &a = outline[i], &b = outline[(i + 1) % outline.size()];
        T_LINE_G line;
        line.Set({a.x, a.y, 0.0}, {b.x, b.y, 0.0});
        lines.Add(line);
    }
}

Outline Circle(double r, int n, double x = 0.0, double y = 0.0)
{
    Outline outline;
    for (int i = 0; i < n; ++i) {
        double s, c;
        CDgnMathFunc::SinCos(360.0 * i / n, s, c);
        outline.emplace_back(x + r * c, y + r * s);
    }
    return outline;
}

// Sums signed triangles fanned out from the first vertex. In a concave outline some of them are
// negative and cancel what the others cover too much, so the absolute value may be taken only at
// the end; that also makes the direction of the outline irrelevant. Fewer than three vertices give
// 0.
double Area(const Outline& outline)
{
    double sum = 0.0;
    for (size_t i = 1; i + 1 < outline.size(); ++i) {
        // Measuring from a vertex instead of the origin keeps the products small for an outline
        // that lies far away, which preserves digits.
        const T_POINT2D &o = outline[0], &a = outline[i], &b = outline[i + 1];
        sum += (a.x - o.x) * (b.y - o.y) - (a.y - o.y) * (b.x - o.x);
    }
    return std::fabs(sum) / 2.0;
}

// Each triangle adds its absolute area, so overlapping or reversed triangles enlarge the sum or
// leave it unchanged but never cancel. Check looks at orientation; this function can't reveal it.
double Area(const CAutoMesh_PlanarArea& mesher)
{
    double sum = 0.0;
    for (const T_MESH_ELEM_D& elem : mesher.AllElems()) {
        Outline triangle;
        for (uint32_t i : elem.aNode) triangle.emplace_back(mesher.AllNodes()[i].x, mesher.AllNodes()[i].y);
        sum += Area(triangle);
    }
    return sum;
}

// Returns the mesher's own code, which the tests expect to be 0 for a mesh and -1 for a refusal.
// Arguments other than the element size keep their defaults.
int Mesh(CAutoMesh_PlanarArea& mesher, const CArray<T_LINE_G>& lines, double size,
         const CArray<T_POINT3D>& points = {})
{
    AUTOMESH_ARGUMENTS args;
    args.Size.dElemSize = size;
    return mesher.AutoMesh_PlanarArea(lines, points, args);
}

// Meshes the lines and checks the triangles: positive, of the given total area, side to side, not much larger
// than asked for, and with every line covered by their sides.
void Check(const CArray<T_LINE_G>& lines, double size, double area, const CArray<T_POINT3D>& points = {})
{
    CAutoMesh_PlanarArea mesher;
    // A failed ASSERT leaves only this function, not the test that called it. A caller that loops
    // has to ask HasFatalFailure if it wants to stop.
    ASSERT_EQ(Mesh(mesher, lines, size, points), 0);
    const auto& nodes = mesher.AllNodes();
    double sum = 0.0, longest = 0.0;
    std::map<std::pair<uint32_t, uint32_t>, int> sides;
    for (const T_MESH_ELEM_D& elem : mesher.AllElems()) {
        ASSERT_EQ(elem.aNode.GetSize(), 3);
        const auto &a = nodes[elem.aNode[0]], &b = nodes[elem.aNode[1]], &c = nodes[elem.aNode[2]];
        // Twice the signed area: it is positive only for counterclockwise corners, so this refuses
        // both flat and reversed triangles.
        const double twice = (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
        ASSERT_GT(twice, 0.0);
        sum += twice / 2.0;
        for (int i = 0; i < 3; ++i) {
            const uint32_t from = elem.aNode[i], to = elem.aNode[(i + 1) % 3];
            // Sides are counted with their direction. Two counterclockwise triangles on opposite
            // sides of an edge run along it in opposite directions, as (3, 7) and (7, 3), so
            // meeting the same direction twice means that both lie on the same side of it.
            ASSERT_EQ(++sides[std::pair(from, to)], 1) << "triangles overlap";
            longest = std::max(longest, std::hypot(nodes[from].x - nodes[to].x, nodes[from].y - nodes[to].y));
        }
    }
    // The ratio makes the tolerance relative, as areas here range from 15 to the order of 1e18 in
    // the random regions.
    EXPECT_NEAR(sum / area, 1.0, 1e-12);
    EXPECT_LT(longest, 2.5 * size);

    // Sides without a neighbour lie on the lines and are as long as these together.
    double open = 0.0, length = 0.0;
    for (const auto& [side, count] : sides)
        if (!sides.count({side.second, side.first}))
            open += std::hypot(nodes[side.first].x - nodes[side.second].x,
                               nodes[side.first].y - nodes[side.second].y);
    // Keyed by the two end points in sorted order, so that a line and its reverse count as one.
    // Coordinates are compared exactly, so lines that overlap only in part stay separate.
    std::map<std::pair<std::pair<double, double>, std::pair<double, double>>, int> given;
    for (const T_LINE_G& line : lines) {
        const std::pair a(line.ptStart.x, line.ptStart.y), b(line.ptEnd.x, line.ptEnd.y);
        ++given[std::minmax(a, b)];
    }
    for (const T_LINE_G& line : lines) {
        const std::pair a(line.ptStart.x, line.ptStart.y), b(line.ptEnd.x, line.ptEnd.y);
        // A line given twice separates two regions and has triangles on both sides, so it has no
        // open side. For the two rectangles that share a side, the lines add up to 360 + 460 =
        // 820; dropping the shared 80 twice leaves 660, the boundary of both together.
        if (given[std::minmax(a, b)] == 1) length += line.GetLineLength();
    }
    EXPECT_NEAR(open / length, 1.0, 1e-9);
}

}  // namespace

TEST(Mesh, CoversRegionsExactly)
{
    struct Case
    {
        const char* name;
        std::vector<Outline> outlines;
        double size, area;
    };
    const Outline pipeOuter = Circle(250.0, 40), pipeInner = Circle(230.0, 40);
    // Expected areas belong to the polygons as given: the pipe is the difference of two 40-sided
    // polygons, not of circles. The angle has 200 * 30 + 30 * 170 = 11100, and the touching hole
    // takes 40 * 30 / 2 = 600 from 10000.
    const Case cases[] = {
        {"rectangle", {{{0, 0}, {300, 0}, {300, 500}, {0, 500}}}, 25.0, 150000.0},
        {"one triangle size larger than the region", {{{0, 0}, {3, 0}, {3, 5}, {0, 5}}}, 100.0, 15.0},
        {"pipe", {pipeOuter, pipeInner}, 39.27, Area(pipeOuter) - Area(pipeInner)},
        {"angle of 30 mm legs",
         {{{0, 0}, {200, 0}, {200, 30}, {30, 30}, {30, 200}, {0, 200}}},
         25.0,
         11100.0},
        {"box of 1 mm walls",
         {{{0, 0}, {400, 0}, {400, 300}, {0, 300}}, {{1, 1}, {1, 299}, {399, 299}, {399, 1}}},
         50.0,
         120000.0 - 398.0 * 298.0},
        {"two outlines that share a side",
         {{{0, 0}, {100, 0}, {100, 80}, {0, 80}}, {{100, 0}, {250, 0}, {250, 80}, {100, 80}}},
         20.0,
         20000.0},
        {"hole that touches the outline in one point",
         {{{0, 0}, {100, 0}, {100, 100}, {0, 100}}, {{0, 50}, {30, 30}, {30, 70}}},
         12.0,
         9400.0},
        {"flanks that meet in a sharp fan",
         {{{0, 0}, {100, 0}, {100, 3}}, {{0, 0}, {97, 5}, {93, 9}}, {{0, 0}, {90, 11}, {71, 12}}},
         9.0,
         150.0 + (97.0 * 9.0 - 93.0 * 5.0) / 2.0 + (90.0 * 12.0 - 71.0 * 11.0) / 2.0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        CArray<T_LINE_G> lines;
        for (const Outline& outline : c.outlines) AddOutline(lines, outline);
        Check(lines, c.size, c.area);
    }
}

TEST(Mesh, OutlinesMayTouchAndCrossAnywhere)
{
    // A side that ends on another's middle, and two squares that overlap: the overlap is outside.
    CAutoMesh_PlanarArea mesher;
    // The mesher is captured by reference so that its last mesh can still be examined after the
    // lambda returns. EXPECT is needed here, since ASSERT returns without a value and can't stand
    // in a lambda that returns one.
    const auto area = [&mesher](std::initializer_list<Outline> outlines) {
        CArray<T_LINE_G> lines;
        for (const Outline& outline : outlines) AddOutline(lines, outline);
        EXPECT_EQ(Mesh(mesher, lines, 7.0), 0);
        return Area(mesher);
    };
    // 100 * 40 + 38 * 50 = 5900. The upper rectangle covers only 38 of the lower one's side of
    // 100.
    EXPECT_NEAR(area({{{0, 0}, {100, 0}, {100, 40}, {0, 40}}, {{33, 40}, {71, 40}, {71, 90}, {33, 90}}}),
                5900.0, 1e-9);
    // 3600 + 2500 less the common 20 * 20 taken from both squares, 2 * 400, gives 5300.
    EXPECT_NEAR(area({{{0, 0}, {60, 0}, {60, 60}, {0, 60}}, {{40, 40}, {90, 40}, {90, 90}, {40, 90}}}),
                5300.0, 1e-9);

    // A slit far below the element size doesn't fill the mesh with elements as small as itself.
    EXPECT_NEAR(area({{{0, 0}, {100, 0}, {100, 40}, {0, 40}},
                      {{13, 40 + 1e-5}, {91, 40 + 1e-5}, {91, 90}, {13, 90}}}),
                4000.0 + 78.0 * (50.0 - 1e-5), 1e-9);
    EXPECT_LT(mesher.AllElems().GetSize(), 1000);
}

// Regions that share an edge, in metres, with corners off by the distance at which nodes are one.
TEST(Mesh, OutlinesMayMissEachOtherByATrifle)
{
    std::mt19937 random(5);
    std::uniform_real_distribution<> off(-1e-7, 1e-7);
    CAutoMesh_PlanarArea mesher;
    for (int run = 0; run < 300; ++run) {
        CArray<T_LINE_G> lines;
        // The triangle has 0.5 and the trapezoid (1 + 2) / 2 = 1.5, hence 2.0 below. Corners are
        // moved separately for each region, so the two copies of the common edge may cross, gape
        // or overlap slightly.
        for (const Outline& region : {Outline{{0, 0}, {1, 0}, {0, 1}}, {{0, 0}, {0, -1}, {2, -1}, {1, 0}}}) {
            Outline moved;
            for (const T_POINT2D& p : region) moved.emplace_back(p.x + off(random), p.y + off(random));
            AddOutline(lines, moved);
        }
        ASSERT_EQ(Mesh(mesher, lines, 0.3), 0) << run;
        ASSERT_NEAR(Area(mesher), 2.0, 1e-6) << run;
    }
}

TEST(Mesh, GivenPointsBecomeNodes)
{
    CArray<T_LINE_G> lines;
    AddOutline(lines, {{0, 0}, {300, 0}, {300, 300}, {0, 300}});
    AddOutline(lines, {{100, 100}, {200, 100}, {200, 200}, {100, 200}});
    // The first two points are about 1.6 apart, far closer than the element size of 20, and must
    // both survive. The third lies on the bottom side, the fourth in the hole and the fifth
    // outside the outline.
    const CArray<T_POINT3D> points = {
        {41.3, 57.1, 0.0}, {42.9, 57.3, 0.0}, {77.7, 0.0, 0.0}, {150.0, 150.0, 0.0}, {400.0, 10.0, 0.0}};
    Check(lines, 20.0, 80000.0, points);
    CAutoMesh_PlanarArea mesher;
    // Check keeps its mesher to itself, so the mesh is made again to look at its nodes.
    ASSERT_EQ(Mesh(mesher, lines, 20.0, points), 0);
    const auto isNode = [&mesher](const T_POINT3D& p) {
        // Exact comparison is intended: a given point has to keep its coordinates, not just have a
        // node nearby.
        return std::any_of(mesher.AllNodes().begin(), mesher.AllNodes().end(),
                           [&p](const T_MESH_NODE_D& n) { return n.x == p.x && n.y == p.y; });
    };
    for (int i = 0; i < 5; ++i) EXPECT_EQ(isNode(points[i]), i < 3) << i;
}

TEST(Mesh, RefusesWhatCannotBeMeshed)
{
    CArray<T_LINE_G> lines;
    CAutoMesh_PlanarArea mesher;
    EXPECT_EQ(Mesh(mesher, lines, 1.0), -1);
    AddOutline(lines, {{0, 0}, {10, 0}, {10, 10}, {0, 10}});
    EXPECT_EQ(Mesh(mesher, lines, 1.0), 0);
    // The size 1e-3 is a valid number but would take some 2e8 triangles to fill the 10 by 10
    // square.
    for (double size : {0.0, -1.0, 1e-3, double(NAN), double(INFINITY)})
        EXPECT_EQ(Mesh(mesher, lines, size), -1) << size;
    // The mesh of size 1.0 made before the loop must be gone too: a refused call leaves no earlier
    // result behind.
    EXPECT_TRUE(mesher.AllNodes().IsEmpty() && mesher.AllElems().IsEmpty());
    // The NaN goes into a copy, so that the next refusal can come only from the point and the last
    // one only from the gap.
    CArray<T_LINE_G> broken = lines;
    broken[1].ptEnd.y = NAN;
    EXPECT_EQ(Mesh(mesher, broken, 1.0), -1);
    EXPECT_EQ(Mesh(mesher, lines, 1.0, {{5, NAN, 0}}), -1);
    lines.RemoveAt(2);
    EXPECT_EQ(Mesh(mesher, lines, 1.0), -1) << "one side missing";
}

// Concave outlines with concave holes, of any scale, place and turn, their lines in any order and direction.
TEST(Mesh, RandomRegions)
{
    std::mt19937 random(20240607);
    const auto uniform = [&random](double a, double b) {
        return std::uniform_real_distribution<>(a, b)(random);
    };
    for (int run = 0; run < 300; ++run) {
        SCOPED_TRACE(run);
        const double scale = std::pow(10.0, uniform(-1.0, 9.0)), x0 = scale * uniform(-3.0, 3.0),
                     y0 = scale * uniform(-3.0, 3.0);
        const auto star = [&](double x, double y, double inner, double outer) {
            Outline outline;
            const int n = int(uniform(3.0, 40.0));
            const double turn = uniform(0.0, 360.0);
            for (int i = 0; i < n; ++i) {
                double s, c;
                // The offset stays below 0.8 of a step, so directions keep their order and at
                // least 0.2 of a step between neighbours.
                CDgnMathFunc::SinCos(turn + 360.0 * (i + uniform(0.0, 0.8)) / n, s, c);
                const double r = uniform(inner, outer);
                outline.emplace_back(x0 + scale * (x + r * c), y0 + scale * (y + r * s));
            }
            return outline;
        };
        CArray<T_LINE_G> lines;
        // A star of few vertices reaches in to a third of its least radius or less; the holes stay clear of
        // that.
        const Outline outer = star(0.0, 0.0, 0.8, 1.0);
        double area = Area(outer);
        AddOutline(lines, outer);
        // With six vertices, neighbours are at most 1.8 * 60 = 108 degrees apart, so a side stays
        // at least 0.8 * cos(54°) = 0.47 from the centre. The holes reach 0.2 + 0.15 = 0.35 at
        // most. Five vertices would allow 0.34, which is too near. Between the holes at least 0.1
        // remains.
        if (outer.size() > 5)
            for (double x : {-0.2, 0.2}) {
                const Outline hole = star(x, 0.0, 0.02, 0.15);
                area -= Area(hole);
                AddOutline(lines, hole);
            }
        std::shuffle(lines.begin(), lines.end(), random);
        for (T_LINE_G& line : lines)
            if (random() % 2) std::swap(line.ptStart, line.ptEnd);
        Check(lines, scale * std::pow(10.0, uniform(-1.4, 0.0)), area);
        // Stops at the first region that fails an ASSERT, with its run number in the trace.
        if (HasFatalFailure()) return;
    }
}
