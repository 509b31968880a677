/*
 * Checks plane geometry helpers for area, centroid, containment and offset, and the divider that
 * spreads bars along an outline, against figures that can be worked by hand. The polygon tests
 * share one constant angle-shaped outline, which runs counter-clockwise without a closing point;
 * tests that need the other sense or a closed ring derive it from that outline. Expected outlines
 * are compared vertex by vertex in order, so a result must keep the start and the sense as well as
 * the shape.
 */
#include <gtest/gtest.h>

#include <numeric>

#include "platform/sorvath_divider.h"
#include "platform/sorvath_math.h"
#include "platform/tellimar.h"

namespace {

using Outline = CArray<T_POINT2D>;

const Outline kAngle = {{0, 0}, {20, 0}, {20, 4}, {4, 4}, {4, 30}, {0, 30}};

double Area(const Outline& outline)
{
    return CGeomFunc::CalcPolyArea({outline, {}});
}

Outline Reversed(const Outline& outline)
{
    Outline out;
    for (int64_t i = outline.GetUpperBound(); i >= 0; --i) out.Add(outline[i]);
    return out;
}

Outline Circle(double r, int n)
{
    Outline outline;
    for (int i = 0; i < n; ++i) {
        double s, c;
        // The angle falls from 90 degrees, so vertex 0 is the top (0, r) and the outline runs
        // clockwise; with n = 36, vertex 9 is at 0 degrees, (r, 0).
        CDgnMathFunc::SinCos(90.0 - 360.0 * i / n, s, c);
        outline.Add({r * c, r * s});
    }
    return outline;
}

void ExpectOutline(const Outline& outline, const Outline& expected, double tol = 1e-9)
{
    ASSERT_EQ(outline.GetSize(), expected.GetSize());
    for (int64_t i = 0; i < outline.GetSize(); ++i)
        EXPECT_TRUE(outline[i].IsSame(expected[i], tol)) << i << ": " << outline[i].x << ", " << outline[i].y;
}

}  // namespace

TEST(Polygon, CentroidAndArea)
{
    // The angle's two legs, 20 x 4 and 4 x 26: area 184, centroid by their first moments.
    const double area0 = 184.0, cx0 = (80.0 * 10.0 + 104.0 * 2.0) / area0,
                 cy0 = (80.0 * 2.0 + 104.0 * 17.0) / area0;
    for (double scale : {1e-3, 1.0, 1e7})
        for (double shift : {0.0, 1e5})
            for (const Outline& outline : {kAngle, Reversed(kAngle)}) {
                std::vector<double> x, y;
                for (const T_POINT2D& p : outline) {
                    x.push_back(scale * (p.x + shift));
                    y.push_back(scale * (p.y - shift));
                }
                x.push_back(x[0]);
                y.push_back(y[0]);
                double cx, cy, area;
                ASSERT_TRUE(CDgnMathFunc::mathPolyCentroid(7, x.data(), y.data(), cx, cy, area));
                // Dividing by the scale squared brings the area back to 184, so one tolerance
                // serves every size. The area has to be positive for the reversed outline too.
                EXPECT_NEAR(area / (scale * scale), area0, 1e-8);
                EXPECT_NEAR(cx / scale - shift, cx0, 1e-8);
                EXPECT_NEAR(cy / scale + shift, cy0, 1e-8);
                EXPECT_DOUBLE_EQ(CDgnMathFunc::mathArea2d(7, x.data(), y.data()), area);
            }
    const double x[] = {0.1, 0.2, 0.3}, y[] = {0.3, 0.6, 0.9};
    double cx, cy, area;
    EXPECT_FALSE(CDgnMathFunc::mathPolyCentroid(3, x, y, cx, cy, area)) << "collinear";
    const double thinX[] = {0, 1e4, 1e4, 0}, thinY[] = {0, 1e4, 1e4 + 1e-7, 1e-7};
    EXPECT_TRUE(CDgnMathFunc::mathPolyCentroid(4, thinX, thinY, cx, cy, area)) << "a sliver is an area";
    EXPECT_NEAR(area, 1e-3, 1e-7);
    EXPECT_NEAR(cx, 5e3, 1.0);

    // The 2 x 2 hole takes 4 from 184. In the next check the hole of 184 exceeds the triangle of
    // 0.5, and the result stops at 0 instead of going negative.
    EXPECT_DOUBLE_EQ(CGeomFunc::CalcPolyArea({kAngle, {Reversed({{1, 1}, {3, 1}, {3, 3}, {1, 3}})}}), 180.0);
    EXPECT_EQ(CGeomFunc::CalcPolyArea({{{0, 0}, {1, 0}, {0, 1}}, {kAngle}}), 0.0);
}

TEST(Polygon, PointInside)
{
    struct Case
    {
        double x, y;
        int place;  // 1 inside, 0 on the outline, -1 outside
    };
    // The points at y = 4 lie level with a horizontal side and its end vertices, where a count of
    // ray crossings is easily wrong. The values around x = 4 bracket the tolerance: 5e-8 off the
    // side still counts as on it, 1e-6 does not.
    const Case cases[] = {{2, 15, 1},  {10, 15, -1},       {10, 2, 1},       {2, 4, 1},  {30, 4, -1},
                          {-5, 4, -1}, {4, 15, 0},         {4, 4, 0},        {20, 0, 0}, {4 + 5e-8, 15, 0},
                          {0, 31, -1}, {4 + 1e-6, 15, -1}, {4 - 1e-6, 15, 1}};
    double p[7][2];
    std::vector<dgn::def::TPOINT2D> points;
    for (int i = 0; i < 7; ++i) {
        p[i][0] = kAngle[i % 6].x, p[i][1] = kAngle[i % 6].y;
        points.push_back({p[i][0], p[i][1]});
    }
    for (const Case& c : cases) {
        SCOPED_TRACE(std::to_string(c.x) + ", " + std::to_string(c.y));
        EXPECT_EQ(CDgnMathFunc::mathIsInsidePoint2D(c.x, c.y, 7, p, true), c.place >= 0);
        EXPECT_EQ(CDgnMathFunc::mathIsInsidePoint2D(c.x, c.y, 7, p, false), c.place > 0);
        EXPECT_EQ(CGeomFunc::IsPointInPolyline2D({c.x, c.y}, kAngle), c.place >= 0);
        EXPECT_EQ(CGeomFunc::IsPointInPolyline2D({c.x, c.y}, points), c.place >= 0);
    }

    // The plane is x + y + z = 3. A height of 1e-5 on the edge is about 6e-6 off it, within 3e-5,
    // while (1, 1, 1.01) is about 6e-3 off; (4, -2, 1) lies in the plane but outside the triangle.
    const CArray<T_POINT3D> triangle = {{3, 0, 0}, {0, 3, 0}, {0, 0, 3}};
    EXPECT_TRUE(CGeomFunc::IsPointInPolyline3D({1, 1, 1}, triangle, 3e-5));
    EXPECT_TRUE(CGeomFunc::IsPointInPolyline3D({1.5, 1.5, 1e-5}, triangle, 3e-5)) << "on the edge";
    EXPECT_FALSE(CGeomFunc::IsPointInPolyline3D({1, 1, 1.01}, triangle, 3e-5)) << "off the plane";
    EXPECT_FALSE(CGeomFunc::IsPointInPolyline3D({4, -2, 1}, triangle, 3e-5));
}

TEST(Polygon, SidesMoveParallel)
{
    const Outline inner = {{1, 1}, {19, 1}, {19, 3}, {3, 3}, {3, 29}, {1, 29}};
    const Outline outer = {{-1, -1}, {21, -1}, {21, 5}, {5, 5}, {5, 31}, {-1, 31}};
    for (bool reversed : {false, true})
        for (bool closed : {false, true}) {
            const auto prepare = [reversed, closed](const Outline& outline) {
                Outline out = reversed ? Reversed(outline) : outline;
                if (closed) out.Add(out[0]);
                return out;
            };
            Outline polygon = prepare(kAngle);
            // The two functions take opposite signs: a positive distance moves the sides inward
            // here and outward in mathOffsetOfPolyline, whichever way the outline runs. From 1
            // inside, moving out by 2 ends 1 outside.
            ASSERT_TRUE(CGeomFunc::GetOffsetPoint(polygon, 1.0));
            ExpectOutline(polygon, prepare(inner));
            const int n = int(polygon.GetSize());
            double p[7][2];
            for (int i = 0; i < n; ++i) p[i][0] = polygon[i].x, p[i][1] = polygon[i].y;
            ASSERT_TRUE(CDgnMathFunc::mathOffsetOfPolyline(2.0, n, p, 0));
            Outline moved;
            for (int i = 0; i < n; ++i) moved.Add({p[i][0], p[i][1]});
            ExpectOutline(moved, prepare(outer));
        }

    double square[5][2] = {{0, 0}, {5, 0}, {10, 0}, {10, 10}, {0, 10}};
    EXPECT_TRUE(CDgnMathFunc::mathOffsetOfPolyline(-1.0, 5, square, 0));
    EXPECT_DOUBLE_EQ(square[1][0], 5.0) << "a vertex on a straight side moves along its normal";
    EXPECT_DOUBLE_EQ(square[1][1], 1.0);
    // The square is now 8 wide, from 1 to 9, so -4 leaves no width and the larger moves would turn
    // the sides round. A refused move must not write to the array.
    for (double d : {-4.0, -5.0, -50.0, double(NAN)})
        EXPECT_FALSE(CDgnMathFunc::mathOffsetOfPolyline(d, 5, square, 0)) << d;
    EXPECT_DOUBLE_EQ(square[3][1], 9.0) << "unchanged";
}

TEST(Polygon, OffsetLosesSides)
{
    // A chamfer of 1 vanishes; the square that is left keeps the start and the sense of the outline.
    Outline chamfered = {{0, 0}, {0, 10}, {9, 10}, {10, 9}, {10, 0}, {0, 0}};
    // The chamfer lies on x + y = 19 and moves to about 16.17, beyond the new corner (8, 8) with
    // its sum of 16, so it drops out.
    ASSERT_TRUE(CGeomFunc::GetOffsetPoint(chamfered, 2.0));
    ExpectOutline(chamfered, {{2, 2}, {2, 8}, {8, 8}, {8, 2}, {2, 2}});

    // Two blocks joined by a neck of 2: the larger block stays, although no side turns round.
    Outline dumbbell = {{0, 0},   {10, 0},  {10, 4}, {20, 4}, {20, 0},  {32, 0},
                        {32, 10}, {20, 10}, {20, 6}, {10, 6}, {10, 10}, {0, 10}};
    double p[12][2];
    for (int i = 0; i < 12; ++i) p[i][0] = dumbbell[i].x, p[i][1] = dumbbell[i].y;
    // The neck of 2 would get a width of -1. This function works in the given array and cannot
    // return fewer points, so it refuses, while GetOffsetPoint keeps the 9 x 7 block and drops the
    // 7 x 7 one.
    EXPECT_FALSE(CDgnMathFunc::mathOffsetOfPolyline(-1.5, 12, p, 0));
    ASSERT_TRUE(CGeomFunc::GetOffsetPoint(dumbbell, 1.5));
    EXPECT_EQ(dumbbell.GetSize(), 4);
    EXPECT_NEAR(Area(dumbbell), 9.0 * 7.0, 1e-9);

    Outline nothing = kAngle;
    EXPECT_FALSE(CGeomFunc::GetOffsetPoint(nothing, 2.5));
    ExpectOutline(nothing, kAngle);
}

TEST(Divider, SpreadsBarsOverSides)
{
    CDgnDividePolygonAutoZuv divider;
    CArray<int> counts;
    divider.Initialize();
    divider.SetPolygon({{0, 0}, {300, 0}, {300, 500}, {0, 500}});
    // Gaps 300, 500: the long sides first, then 300 against 250, and so on.
    const int expected[][4] = {{1, 1, 1, 1}, {1, 2, 1, 1}, {1, 2, 1, 2},
                               {2, 2, 1, 2}, {2, 2, 2, 2}, {2, 3, 2, 2}};
    for (int extra = 0; extra < 6; ++extra) {
        // The counts are parts per side and add up to 4 + extra. Each further part goes to the
        // side with the longest gap, and a tie goes to the lower side number: from {1, 2, 1, 2}
        // the gaps are 300, 250, 300, 250, so side 0 is split next.
        ASSERT_TRUE(divider.DivideEdge(extra, counts));
        for (int i = 0; i < 4; ++i) EXPECT_EQ(counts[i], expected[extra][i]) << extra << ", side " << i;
    }
    ASSERT_TRUE(divider.DivideEdge(996, counts));
    EXPECT_EQ(std::accumulate(counts.begin(), counts.end(), 0), 1000);
    EXPECT_FALSE(divider.DivideEdge(-1, counts));
    divider.SetPolygon({{0, 0}, {300, 0}, {300, NAN}, {0, 500}});
    EXPECT_FALSE(divider.DivideEdge(1, counts));
}

TEST(Divider, SpreadsBarsOverCircles)
{
    CDgnDividePolygonAutoZuv divider;
    EXPECT_TRUE(divider.CheckCircleType(Circle(250, 36)));
    EXPECT_FALSE(divider.CheckCircleType(Circle(250, 8))) << "an octagon has sides";
    Outline oval = Circle(250, 36);
    for (T_POINT2D& p : oval) p.x *= 1.02;
    EXPECT_FALSE(divider.CheckCircleType(oval));
    // The vertices lie 289.8 to 290.5 from the centre, closer to equal than those of the oval, so
    // distances alone would pass this as a circle; the long straight sides must rule it out.
    const Outline rounded = {{250, 148},   {249, 149},   {248, 150},   {-248, 150}, {-249, 149}, {-250, 148},
                             {-250, -148}, {-249, -149}, {-248, -150}, {248, -150}, {249, -149}, {250, -148}};
    EXPECT_FALSE(divider.CheckCircleType(rounded)) << "a rectangle with rounded corners";

    CArray<T_POINT2D> points;
    divider.SetPolygon(Circle(250, 36));
    ASSERT_TRUE(divider.DivideEdge_forCircle(4, true, points));
    ExpectOutline(points, {{0, 250}, {-250, 0}, {0, -250}, {250, 0}});
    EXPECT_FALSE(divider.DivideEdge_forCircle(0, true, points));
}
