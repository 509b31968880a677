/*
 * Checks the geometry and number helpers: rotations, angles, crossings of lines and planes,
 * distances, local axes, rounding, tables, and the line and arc type. Expected values are worked
 * out by hand and mostly stand in tables, which a loop feeds to one or several functions. Much of
 * the effort goes into the edges: parallel or zero-length input, sizes from 1e-3 to 1e9, and
 * coordinates that are no numbers. On failure many functions must give false and also a zero
 * result, so the tests check the output as well as the answer.
 */
#include <gtest/gtest.h>

#include <random>

#include "platform/sorvath_math.h"

namespace {

using Math = CDgnMathFunc;

// The tolerance is absolute and applies to each coordinate by itself, so it has to be raised for
// large values.
void ExpectPoint(const T_POINT3D& p, double x, double y, double z, double tol = 1e-12)
{
    EXPECT_NEAR(p.x, x, tol);
    EXPECT_NEAR(p.y, y, tol);
    EXPECT_NEAR(p.z, z, tol);
}

}  // namespace

TEST(Math, RotatesRightHanded)
{
    struct Case
    {
        const char* name;
        double deg, center[3], axis[3], from[3], to[3];
    };
    // The length of the axis does not matter, only its direction: -2 along z turns the other way
    // round, and 7 along x acts like 1. Turning (2, 0) by 30 degrees about z gives (2 cos 30°, 2
    // sin 30°) = (1.732, 1). With no axis the point stays where it is.
    const Case cases[] = {
        {"about z", 30, {0, 0, 0}, {0, 0, 1}, {2, 0, 5}, {std::sqrt(3.0), 1, 5}},
        {"about -z", 30, {0, 0, 0}, {0, 0, -2}, {2, 0, 5}, {std::sqrt(3.0), -1, 5}},
        {"about x", 90, {0, 0, 0}, {7, 0, 0}, {1, 2, 3}, {1, -3, 2}},
        {"the diagonal exchanges the axes", 120, {0, 0, 0}, {1, 1, 1}, {1, 2, 3}, {3, 1, 2}},
        {"about a vertical axis through a point", 180, {10, 20, 9}, {0, 0, 1}, {11, 22, 3}, {9, 18, 3}},
        {"about an inclined axis through a point", 180, {1, 1, 1}, {1, 1, 0}, {2, 1, 1}, {1, 2, 1}},
        {"no axis", 45, {0, 0, 0}, {0, 0, 0}, {1, 2, 3}, {1, 2, 3}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        T_POINT3D p(c.from[0], c.from[1], c.from[2]);
        Math::mathRotate(c.deg, c.center[0], c.center[1], c.center[2], c.axis[0], c.axis[1], c.axis[2], p.x,
                         p.y, p.z);
        ExpectPoint(p, c.to[0], c.to[1], c.to[2]);
    }
    double x = 1e9, y = 0.0;
    // -3690 is ten full turns and a quarter turn back. Computed by plain cosine, the x of 1e9
    // would leave a small residue, so the zero is compared exactly.
    Math::mathRotateZ(-3690.0, x, y, 0.0);
    EXPECT_EQ(x, 0.0) << "quarter turns leave no residue";
    EXPECT_EQ(y, -1e9);
    // x and y stand for the y and z coordinates here: (0, -1e9) turned by 90 degrees becomes (1e9,
    // 0).
    Math::mathRotateX(90.0, 0.0, x, y);
    EXPECT_EQ(x, 1e9);
}

TEST(Math, AnglesOfDirections)
{
    EXPECT_DOUBLE_EQ(Math::GetAngle(1, 1, 0, 1, true), 180.0);
    EXPECT_DOUBLE_EQ(Math::GetAngle(1, 1, 1, 0, true), 270.0);
    EXPECT_DOUBLE_EQ(Math::GetAngle(1, 1, 1, 0, false), 1.5 * Math::Get_pi());
    // The direction points just below the x axis. Adding 360 to the tiny negative angle would
    // round to 360, but the range ends before it, so 0 is expected. Two equal points also give 0.
    EXPECT_EQ(Math::GetAngle(0, 0, 1, -1e-20, true), 0.0) << "never 360";
    EXPECT_EQ(Math::GetAngle(5, 5, 5, 5, true), 0.0);

    // The vectors are 1e-9 radians apart. The cosine of that rounds to 1, so an arc cosine would
    // answer 0; the quotient checks the relative accuracy.
    EXPECT_NEAR(Math::mathCrossAngle({1, 0, 0}, {1, 1e-9, 0}) / (1e-9 * Math::Get_trang()), 1.0, 1e-12);
    EXPECT_DOUBLE_EQ(Math::mathCrossAngle({1, 0, 0}, {-1, 0, 1}), 135.0);
    EXPECT_DOUBLE_EQ(Math::mathCrossAngle2D(0, 1, 1, 0), 90.0);
    // The sign tells the sense of the turn from the first direction to the second, negative for
    // clockwise. Opposite directions give +180, also when a zero coordinate is negative.
    EXPECT_DOUBLE_EQ(Math::mathCrossAngle2DSign(0, 1, 1, 0), -90.0);
    EXPECT_DOUBLE_EQ(Math::mathCrossAngle2DSign(1, 0, -1, -0.0), 180.0);
    // Rounding can push a sine slightly past 1; the result must then be a quarter turn and not
    // NaN.
    EXPECT_EQ(Math::mathAsin(1.0 + 1e-12), Math::Get_pi() / 2.0);

    double u[3] = {3, 4, 5};
    // A vector this short has no usable direction. The call refuses it and also clears u, which
    // held 3, 4, 5 before.
    EXPECT_FALSE(Math::mathNormalize({1e-13, 0, 0}, u));
    EXPECT_EQ(u[0] + u[1] + u[2], 0.0);
    EXPECT_FALSE(Math::mathNormalize({NAN, 0, 1}, u));
    EXPECT_TRUE(Math::mathNormalize({3e8, 4e8, 0}, u));
    EXPECT_DOUBLE_EQ(u[1], 0.8);
}

TEST(Math, LinesAndSegmentsCross)
{
    // What each operation answers for the points A to D: crossing of the lines, of the segments, of the
    // segment AB with the line CD, of the half-line AB with the segment CD, and whether the segments meet.
    struct Case
    {
        const char* name;
        double a[2], b[2], c[2], d[2];
        bool lines, segments, segmentLine, halfLine, meet;
        double x, y;
    };
    // In "beyond B" the crossing (4, 0) lies past the end (1, 0), so only the whole lines and the
    // half-line find it. On a common line there is no single crossing, but the half-line still
    // reports the nearest point of CD: (2, 1) for the overlap, (6, 3) for the segments apart. A
    // segment without length only meets.
    const Case cases[] = {
        {"cross", {0, 0}, {4, 4}, {0, 4}, {4, 0}, true, true, true, true, true, 2, 2},
        {"at an end", {0, 0}, {4, 0}, {4, -1}, {4, 3}, true, true, true, true, true, 4, 0},
        {"beyond B", {0, 0}, {1, 0}, {4, -1}, {4, 3}, true, false, false, true, false, 4, 0},
        {"behind A", {5, 0}, {6, 0}, {4, -1}, {4, 3}, true, false, false, false, false, 4, 0},
        {"beyond D", {0, 0}, {4, 0}, {2, 5}, {2, 1}, true, false, true, false, false, 2, 0},
        {"parallel", {0, 0}, {4, 2}, {0, 1}, {4, 3}, false, false, false, false, false, 0, 0},
        {"overlap", {0, 0}, {4, 2}, {2, 1}, {8, 4}, false, false, false, true, true, 2, 1},
        {"end to end", {0, 0}, {4, 2}, {4, 2}, {8, 4}, false, false, false, true, true, 4, 2},
        {"on one line, apart", {0, 0}, {4, 2}, {6, 3}, {8, 4}, false, false, false, true, false, 6, 3},
        {"no length", {1, 1}, {1, 1}, {0, 0}, {2, 2}, false, false, false, false, true, 0, 0},
    };
    for (const Case& c : cases)
        for (double scale : {1e-3, 1.0, 0.1, 1e9}) {
            SCOPED_TRACE(std::string(c.name) + ", scale " + std::to_string(scale));
            double p[4][2];
            for (int i = 0; i < 2; ++i)
                p[0][i] = scale * c.a[i], p[1][i] = scale * c.b[i], p[2][i] = scale * c.c[i],
                p[3][i] = scale * c.d[i];
            // When there is no hit, the output must be zero and not whatever was there before.
            const auto at = [&](bool hit, double x, double y) {
                EXPECT_NEAR(x, hit ? scale * c.x : 0.0, 1e-12 * scale);
                EXPECT_NEAR(y, hit ? scale * c.y : 0.0, 1e-12 * scale);
            };
            // Neither 0 nor an expected coordinate at first, so the first call cannot pass by
            // leaving it untouched.
            double out[2] = {7, 7};
            EXPECT_EQ(Math::mathLineLineCross2D(p, p + 2, out), c.lines);
            at(c.lines, out[0], out[1]);
            EXPECT_EQ(Math::mathIntersectLine2D(p[0][0], p[0][1], p[1][0], p[1][1], p[2][0], p[2][1], p[3][0],
                                                p[3][1], out[0], out[1], true),
                      c.segments);
            at(c.segments, out[0], out[1]);
            EXPECT_EQ(Math::mathLineSegCross2D(p[0], p[1], p[2], p[3], out), c.halfLine);
            at(c.halfLine, out[0], out[1]);
            EXPECT_EQ(Math::mathIntersect_ccw2D(p[0], p[1], p[2], p[3]), c.meet);
            T_POINT3D X;
            EXPECT_EQ(Math::mathIntersectLine2({p[0][0], p[0][1], 0}, {p[1][0], p[1][1], 0},
                                               {p[2][0], p[2][1], 0}, {p[3][0], p[3][1], 0}, 1e-15, X),
                      c.segmentLine);
            at(c.segmentLine, X.x, X.y);
        }
    T_POINT3D X;
    // The last number is a distance past the end of the segment: 5e-8 beyond B is within 1e-7, and
    // 2e-7 is not, although it is only 5e-8 of the length 4.
    EXPECT_TRUE(Math::mathIntersectLine2({0, 0, 0}, {4, 0, 0}, {4 + 5e-8, 0, 0}, {4 + 5e-8, 1, 0}, 1e-7, X));
    EXPECT_FALSE(Math::mathIntersectLine2({0, 0, 0}, {4, 0, 0}, {4 + 2e-7, 0, 0}, {4 + 2e-7, 1, 0}, 1e-7, X));
}

// A ray from inside a closed curve always leaves it, also through the points that two segments share.
TEST(Math, HalfLineCannotSlipBetweenSegments)
{
    std::mt19937 random(5);
    std::uniform_real_distribution<> uniform(-1.0, 1.0);
    for (int run = 0; run < 2000; ++run) {
        double curve[24][2];
        for (int i = 0; i < 24; ++i) {
            double s, c;
            // The corners stand 15 degrees apart and move by up to 5 each, so neighbours stay at
            // least 5 degrees apart and keep their order round the curve.
            Math::SinCos(15.0 * i + 5.0 * uniform(random), s, c);
            curve[i][0] = 3.7e8 * c, curve[i][1] = 2.1e6 * s;  // moments and forces
        }
        // Puts the second point between a thousandth of the way to the corner and a thousand times
        // past it. Only the direction of the half-line may count, not where that point lies.
        const double f = std::pow(10.0, 3.0 * uniform(random)),
                     origin[2] = {1e7 * uniform(random), 1e5 * uniform(random)};
        // The half-line aims at a corner where two segments meet. Rounding may let both report it,
        // so two hits are fine, but none would mean that it slipped through the joint.
        const auto& target = curve[run % 24];
        const double towards[2] = {origin[0] + f * (target[0] - origin[0]),
                                   origin[1] + f * (target[1] - origin[1])};
        int hits = 0;
        double X[2];
        for (int i = 0; i < 24; ++i)
            if (Math::mathLineSegCross2D(origin, towards, curve[i], curve[(i + 1) % 24], X)) {
                ++hits;
                // The tolerances differ because x reaches 3.7e8 and y only 2.1e6.
                EXPECT_NEAR(X[0], target[0], 1.0);
                EXPECT_NEAR(X[1], target[1], 0.01);
            }
        ASSERT_GE(hits, 1) << run;
    }
}

TEST(Math, LinesAndPlanesInSpace)
{
    T_POINT3D X;
    double gap;
    // The crossing lies beyond the two points that give each line, so these lines have no ends.
    EXPECT_TRUE(Math::mathIntersectLine({0, 0, 0}, {1, 1, 1}, {4, 4, 0}, {4, 4, 1}, 3e-5, X, gap));
    ExpectPoint(X, 4, 4, 4);
    EXPECT_EQ(gap, 0.0);
    // The lines pass 2 apart. That is too far for a crossing, but the distance is still reported.
    EXPECT_FALSE(Math::mathIntersectLine({0, 0, 0}, {1, 0, 0}, {4, 1, 2}, {4, 2, 2}, 3e-5, X, gap));
    EXPECT_DOUBLE_EQ(gap, 2.0);
    EXPECT_FALSE(Math::mathIntersectLine({0, 0, 0}, {1, 0, 0}, {0, 3, 0}, {1, 3, 0}, 3e-5, X, gap))
        << "parallel";
    EXPECT_TRUE(
        Math::mathIntersectLine({0, 0, 0}, {1e8, 0, 0}, {4e7, -1e6, 2.0}, {4e7, 1e6, 2.0}, 3e-5, X, gap))
        << "the tolerance grows with the coordinates";

    // The arguments are the direction of the line, a point on it, the normal of the plane and a
    // point in it. Going along (1, 1, 1) from the origin reaches z = 2 at (2, 2, 2); along (1, 1,
    // 0) the height stays the same and there is no crossing.
    EXPECT_TRUE(Math::mathIntersectPointToPlane({1, 1, 1}, {0, 0, 0}, {0, 0, 5}, {9, 9, 2}, X));
    ExpectPoint(X, 2, 2, 2);
    EXPECT_FALSE(Math::mathIntersectPointToPlane({1, 1, 0}, {0, 0, 0}, {0, 0, 5}, {9, 9, 2}, X));

    // The first three points span x + y + z = 3. The others lie on one line, but 0.1 * 3 is not
    // exactly 0.3 in binary, so their normal need not come out as exactly zero and has to be
    // judged with a tolerance.
    const T_POINT3D plane[3] = {{3, 0, 0}, {0, 3, 0}, {0, 0, 3}},
                    flat[3] = {{0, 0, 0}, {0.1, 0.3, 0.7}, {0.3, 0.9, 2.1}};
    // The plane lies behind the point as seen along the vector, and the point is still moved back
    // from x = 5 to x = 3.
    EXPECT_TRUE(Math::project_on_plane_vector({5, 0, 0}, {1, 0, 0}, plane, 3e-5, X));
    ExpectPoint(X, 3, 0, 0);
    EXPECT_TRUE(Math::project_on_plane_vector({1, 1, 1}, {1, -1, 0}, plane, 3e-5, X)) << "already there";
    // The vector runs along the plane, so a point off the plane cannot reach it, while the point
    // of the call before was already in it.
    EXPECT_FALSE(Math::project_on_plane_vector({1, 1, 2}, {1, -1, 0}, plane, 3e-5, X));
    EXPECT_FALSE(Math::project_on_plane_vector({1, 1, 2}, {1, 0, 0}, flat, 3e-5, X)) << "collinear points";
    const double n = 1.0 / std::sqrt(3.0);
    ExpectPoint(Math::mathNormal(plane[0], plane[1], plane[2]), n, n, n);
}

TEST(Math, DistancesFromLines)
{
    // The line runs along (4, 3) with length 5, so the distance of (8, 0) is 8 * 3 / 5 = 4.8. If
    // both points of the line are the same, the distance to that point counts: sqrt(3² + 4²) = 5.
    EXPECT_DOUBLE_EQ(Math::mathDistanceFromIntersectPointToLine({0, 0, 0}, {4, 3, 0}, {8, 0, 0}), 4.8);
    EXPECT_DOUBLE_EQ(Math::mathDistanceFromIntersectPointToLine({1, 1, 1}, {1, 1, 1}, {1, 4, 5}), 5.0);
    // The foot lies past the end, at 1.28 of the length, so this distance is taken to the line
    // without ends; the end itself would be 5 away.
    EXPECT_DOUBLE_EQ(Math::mathDistanceToLine2D(0, 0, 4, 3, 8, 0), 4.8);
    EXPECT_DOUBLE_EQ(Math::mathDistanceToLine({0, 0, 0}, {4, 0, 0}, {2, 0, 3}), 3.0);
    // Here the ends do count: from (7, 0, 4) the nearest point is (4, 0, 0), at sqrt(3² + 4²) = 5.
    EXPECT_DOUBLE_EQ(Math::mathDistanceToLine({0, 0, 0}, {4, 0, 0}, {7, 0, 4}), 5.0);
    T_POINT3D X;
    // Takes a point on the line, its direction and the point to project. The line runs along y at
    // x = 1, z = 0, so only the 7 remains.
    EXPECT_TRUE(Math::mathPLCrossPoint({1, 0, 0}, {0, 2, 0}, {5, 7, 9}, X));
    ExpectPoint(X, 1, 7, 0);

    // The flag at the end says whether the end points belong to the line. Without a tolerance of
    // its own, the call takes 1e-8 beside the line as on it and 1e-6 as off it.
    EXPECT_TRUE(Math::mathIsPointOfLine2D(0, 0, 4, 4, 2, 2 + 1e-8, false));
    EXPECT_FALSE(Math::mathIsPointOfLine2D(0, 0, 4, 4, 2, 2 + 1e-6, true));
    EXPECT_TRUE(Math::mathIsPointOfLine2D(0, 0, 4, 4, 2, 2 + 1e-6, 1e-5, true));
    EXPECT_TRUE(Math::mathIsPointOfLine2D(0, 0, 4, 4, 4, 4, true));
    EXPECT_FALSE(Math::mathIsPointOfLine2D(0, 0, 4, 4, 4, 4, false));
    EXPECT_FALSE(Math::mathIsPointOfLine2D(0, 0, 4, 4, 5, 5, true));
}

// A coordinate that is no number, or infinite, must not turn into a point that looks right.
TEST(Math, RefusesCoordinatesThatAreNoNumbers)
{
    using Args = const double*;
    struct Case
    {
        const char* name;
        std::vector<double> args;
        // Brings functions with different parameters into one form: a flat list of numbers goes
        // in, an answer and a point come out. The lambdas capture nothing, which is what lets them
        // turn into plain function pointers.
        bool (*call)(Args, T_POINT3D&);
    };
    const Case cases[] = {
        {"lines",
         {0, 0, 4, 4, 0, 4, 4, 0},
         [](Args a, T_POINT3D& X) {
             return Math::mathIntersectLine2D(a[0], a[1], a[2], a[3], a[4], a[5], a[6], a[7], X.x, X.y,
                                              false);
         }},
        {"segments",
         {0, 0, 4, 4, 0, 4, 4, 0},
         [](Args a, T_POINT3D&) { return Math::mathIntersect_ccw2D(a, a + 2, a + 4, a + 6) == 1; }},
        {"half-line",
         {0, 0, 4, 4, 0, 4, 4, 0},
         [](Args a, T_POINT3D& X) {
             double point[2];
             const int result = Math::mathLineSegCross2D(a, a + 2, a + 4, a + 6, point);
             // Copied on failure as well, so the function has to clear its output itself for the
             // zero check in the loop below to hold.
             X.Set(point[0], point[1], 0);
             return result == 1;
         }},
        {"lines in space",
         {0, 0, 0, 4, 4, 0, 0, 4, 0, 4, 0, 0},
         [](Args a, T_POINT3D& X) {
             double gap;
             return Math::mathIntersectLine(a, a + 3, a + 6, a + 9, 1e-6, X, gap);
         }},
        {"segments in space",
         {0, 0, 0, 4, 4, 0, 0, 4, 0, 4, 0, 0},
         [](Args a, T_POINT3D& X) {
             T_LINE_G p, q;
             p.Set({a[0], a[1], a[2]}, {a[3], a[4], a[5]});
             q.Set({a[6], a[7], a[8]}, {a[9], a[10], a[11]});
             return dgn_math_lib::intersect_line_line_3d(p, q, X);
         }},
        {"onto a plane",
         {1, 2, 3, 0, 0, 1},
         [](Args a, T_POINT3D& X) {
             const T_POINT3D plane[3] = {{0, 0, 1}, {1, 0, 1}, {0, 1, 1}};
             return Math::project_on_plane_vector(a, a + 3, plane, 1e-6, X);
         }},
        {"foot on a line",
         {1, 2, 3, 0, 0, 1, 5, 5, 5},
         [](Args a, T_POINT3D& X) { return Math::mathPLCrossPoint(a, a + 3, a + 6, X); }},
        {"point on a segment",
         {0, 0, 4, 4, 2, 2},
         [](Args a, T_POINT3D&) {
             return Math::mathIsPointOfLine2D(a[0], a[1], a[2], a[3], a[4], a[5], true);
         }},
        {"point in an outline",
         {0, 0, 0, 9, 2, 2},
         [](Args a, T_POINT3D&) {
             const double p[3][2] = {{a[0], a[1]}, {a[2], a[3]}, {9, 0}};
             return Math::mathIsInsidePoint2D(a[4], a[5], 3, p, true);
         }},
        {"point in a plane outline",
         {0, 0, 0, 9, 2, 2},
         [](Args a, T_POINT3D&) {
             const CArray<T_POINT3D> p = {{a[0], a[1], 0}, {a[2], a[3], 0}, {9, 0, 0}};
             return CGeomFunc::IsPointInPolyline3D({a[4], a[5], 0}, p, 1e-6);
         }},
        {"area less a hole",
         {1, 1, 1, 2},
         [](Args a, T_POINT3D&) {
             // The outline has area 81 and the triangular hole 0.5. With a bad coordinate in the
             // hole the result must not be positive; NaN also fails this comparison.
             return CGeomFunc::CalcPolyArea(
                        {{{0, 0}, {9, 0}, {9, 9}, {0, 9}}, {{{a[0], a[1]}, {a[2], a[3]}, {2, 1}}}}) > 0.0;
         }},
        {"member axes",
         {0, 0, 0, 1, 0, 0, 30},
         [](Args a, T_POINT3D& X) {
             double axes[3][3];
             const bool result = Math::mathFrameLocalVector(a, a + 3, a[6], axes);
             // The second axis is copied even after a failure, so a refused member must leave
             // zeros in its axes.
             X.Set(axes[1][0], axes[1][1], axes[1][2]);
             return result;
         }},
        {"arc",
         {10, 0, 0, 0, 10, 0, 10, 90},
         [](Args a, T_POINT3D&) {
             T_LINE_G arc;
             arc.Set({a[0], a[1], a[2]}, {a[3], a[4], a[5]}, true, a[6], a[7]);
             // Set returns nothing that is used here; whether it took the arc is read from bArc.
             return arc.bArc;
         }},
        {"middle of a segment",
         {0, 0, 0, 3, 4, 0},
         [](Args a, T_POINT3D& X) {
             T_LINE_G line;
             line.Set({a[0], a[1], a[2]}, {a[3], a[4], a[5]});
             return line.GetLineCenter(X);
         }},
    };
    T_POINT3D X;
    for (const Case& c : cases) {
        // The good input has to succeed first, otherwise a function that refuses everything would
        // pass the loop below.
        EXPECT_TRUE(c.call(c.args.data(), X)) << c.name;
        // Puts NaN and both infinities in the place of one argument at a time, so a check that
        // forgets a single coordinate is found.
        for (size_t i = 0; i < c.args.size(); ++i)
            for (const double bad : {double(NAN), HUGE_VAL, -HUGE_VAL}) {
                std::vector<double> args = c.args;
                args[i] = bad;
                // Cleared so that a point from the call before cannot be taken for output of this
                // one.
                X = {};
                EXPECT_FALSE(c.call(args.data(), X)) << c.name << ", " << bad << " as argument " << i;
                ExpectPoint(X, 0, 0, 0);
            }
    }
}

TEST(Math, LocalAxes)
{
    struct Case
    {
        const char* name;
        double end[3], beta, axes[3][3];
    };
    // Sines of the slope from the vertical, one on each side of 1e-3. The member of 0.9e-3 still
    // gets the axes of a column, with local z along global X, while at 1.1e-3 local y turns level
    // along -X.
    const double r = std::sqrt(0.5), s1 = 0.9e-3, c1 = std::sqrt(1.0 - s1 * s1), s2 = 1.1e-3,
                 c2 = std::sqrt(1.0 - s2 * s2);
    // Each row of axes is one local axis in global coordinates, in the order x, y, z. The angle
    // turns y and z about the member: at 90 degrees y points up and z along -Y. Without it, a
    // horizontal member has its z axis upwards.
    const Case cases[] = {
        {"along X", {5, 0, 0}, 0, {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}}},
        {"against X", {-5, 0, 0}, 0, {{-1, 0, 0}, {0, -1, 0}, {0, 0, 1}}},
        {"rising", {5, 0, 5}, 0, {{r, 0, r}, {0, 1, 0}, {-r, 0, r}}},
        {"column", {0, 0, 3}, 0, {{0, 0, 1}, {0, -1, 0}, {1, 0, 0}}},
        {"column with rounded plan", {1e-11, -1e-11, 3}, 0, {{0, 0, 1}, {0, -1, 0}, {1, 0, 0}}},
        {"column out of plumb", {0, 3 * s1, 3 * c1}, 0, {{0, s1, c1}, {0, -c1, s1}, {1, 0, 0}}},
        {"steep member", {0, 3 * s2, 3 * c2}, 0, {{0, s2, c2}, {-1, 0, 0}, {0, -c2, s2}}},
        {"turned by 90 degrees", {5, 0, 0}, 90, {{1, 0, 0}, {0, 0, 1}, {0, -1, 0}}},
    };
    const double origin[3] = {0, 0, 0};
    double axes[3][3];
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        ASSERT_TRUE(Math::mathFrameLocalVector(origin, c.end, c.beta, axes));
        for (int i = 0; i < 3; ++i)
            ExpectPoint({axes[i][0], axes[i][1], axes[i][2]}, c.axes[i][0], c.axes[i][1], c.axes[i][2],
                        1e-10);
    }
    // Start and end are the same point, so there is no direction to build axes from.
    EXPECT_FALSE(Math::mathFrameLocalVector(origin, origin, 0, axes));

    const T_POINT3D wall[4] = {{1, 0, 0}, {1, 4, 0}, {1, 4, 3}, {1, 0, 3}},
                    line[3] = {{0, 0, 0}, {1, 1, 1}, {3, 3, 3}};
    ASSERT_TRUE(Math::mathPlaneLocalVector(4, wall, 0.0, axes));
    T_POINT3D p(2, 3, 5);
    // The wall lies at x = 1, with local x along global Y and local y upwards. Only the directions
    // change and the origin stays, so the third coordinate is 2 and not 1. mathUCS2GCS with the
    // same axes leads back.
    Math::mathTranUCS(axes, p);
    ExpectPoint(p, 3, 5, 2);
    Math::mathUCS2GCS(p.x, p.y, p.z, axes);
    ExpectPoint(p, 2, 3, 5);
    // Three points on one line span no plane.
    EXPECT_FALSE(Math::mathPlaneLocalVector(3, line, 0.0, axes));
}

TEST(Math, AreasProductsAndCrossingsByHand)
{
    // About its base: b h^3 / 3 for a rectangle, b h^3 / 12 for a triangle.
    EXPECT_DOUBLE_EQ(Math::mathMomentOfInertiaRectangle(2, 6, 3), 144);
    // The third argument is the distance from the centroid to the axis: 2 * 6³ / 36 = 12, plus the
    // area 6 times 2², gives 36.
    EXPECT_DOUBLE_EQ(Math::mathMomentOfInertiaTriangle(2, 6, 2), 36);
    EXPECT_DOUBLE_EQ(Math::mathArea(T_POINT3D{1, 1, 1}, T_POINT3D{1, 4, 1}, T_POINT3D{1, 1, 5}), 6);
    EXPECT_EQ(Math::mathCross2D(2, 1, 1, 3), 5);
    T_POINT3D v;
    Math::mathCross(T_POINT3D{0, 0, 1}, T_POINT3D{4, -3, 0}, v);
    // The same vector serves as input and output, so normalising in place has to work: (3, 4, 0)
    // becomes (0.6, 0.8, 0).
    EXPECT_TRUE(Math::mathNormalize(v, v));
    ExpectPoint(v, 0.6, 0.8, 0);

    double p[3];
    EXPECT_TRUE(Math::mathIntersectPointToPlane(T_POINT3D{1, 2, 1}, T_POINT3D{0, 0, 0}, T_POINT3D{0, 0, 1},
                                                T_POINT3D{9, 9, 3}, p));
    ExpectPoint({p[0], p[1], p[2]}, 3, 6, 3);
    const double axes[3][3] = {{0, 1, 0}, {-1, 0, 0}, {0, 0, 1}};  // local x along global y
    Math::mathTranUCS(axes, p);
    // Each new coordinate is the product of one row of axes with the point: (0, 1, 0) picks 6 and
    // (-1, 0, 0) gives -3.
    ExpectPoint({p[0], p[1], p[2]}, 6, -3, 3);

    const T_POINT2D origin{0, 0}, A{4, 0}, B{0, 3};
    double x = 0, y = 0;
    // The line through A and B is x / 4 + y / 3 = 1. The load (0.4, 0.3) gives 0.2 in it, so the
    // crossing lies five times as far out, at (2, 1.5).
    EXPECT_TRUE(Math::mathIntersectLinePMCv(A, B, origin, T_POINT2D{0.4, 0.3}, x, y)) << "beyond the load";
    ExpectPoint({x, y, 0}, 2, 1.5, 0);
    int valid = 0;
    // Twice the triangle's area over its long side: 4 * 3 / 5 = 2.4. With A given twice there is
    // no line, which only valid tells.
    EXPECT_NEAR(Math::mathDistanceFromIntersectPointToLine2D(A, B, origin, valid), 2.4, 1e-12);
    EXPECT_TRUE(valid);
    Math::mathDistanceFromIntersectPointToLine2D(A, A, origin, valid);
    EXPECT_FALSE(valid);
}

TEST(Math, RoundingAndTables)
{
    EXPECT_DOUBLE_EQ(Math::mathRoundUp(412.31, 1), 412.4);
    // The sum is slightly above 0.3 in binary; rounding that up without a tolerance would give
    // 0.4.
    EXPECT_DOUBLE_EQ(Math::mathRoundUp(0.1 + 0.2, 1), 0.3);
    EXPECT_FALSE(std::signbit(Math::mathRoundUp(0.0, 1)));
    // Halves go away from zero on both sides.
    EXPECT_EQ(dgn_math_lib::round_off(2.5), 3);
    EXPECT_EQ(dgn_math_lib::round_off(-2.5), -3);
    EXPECT_EQ(dgn_math_lib::round_up(2.1 / 0.7), 3) << "a quotient that rounding lifts above 3";
    EXPECT_EQ(dgn_math_lib::round_up(3.01), 4);
    // Too large for an int, so the largest one is returned instead of an overflow.
    EXPECT_EQ(dgn_math_lib::round_up(1e99), INT32_MAX);

    // Ascending in x. Between entries the value follows a straight line: 70 is halfway from 50 to
    // 90, giving (0.7 + 0.3) / 2 = 0.5. Outside the table the nearest entry holds, an empty table
    // gives 0, and NaN stays NaN.
    const std::vector<std::pair<double, double>> table = {{40, 0.8}, {50, 0.7}, {90, 0.3}};
    for (const auto& [x, y] :
         {std::pair(10.0, 0.8), {45.0, 0.75}, {50.0, 0.7}, {70.0, 0.5}, {90.0, 0.3}, {99.0, 0.3}})
        EXPECT_DOUBLE_EQ(Math::InterpolateLinear(table, x), y) << x;
    EXPECT_EQ(Math::InterpolateLinear({}, 1.0), 0.0);
    EXPECT_TRUE(std::isnan(Math::InterpolateLinear(table, NAN)));
}

TEST(Line, Arcs)
{
    // From (r, 0) to (0, r) about the origin the short way, and what the other senses and spans give.
    struct Case
    {
        const char* name;
        double angle, span, centerX, centerY, middleX, middleY;
    };
    const double r = 10.0, q = r * std::sqrt(0.5);
    // Two circles of radius 10 pass through both ends, with centres (0, 0) and (10, 10). The sign
    // of the angle gives the sense and its size the short or the long way, and the two together
    // settle the centre. An angle of 0 acts here like 90.
    const Case cases[] = {
        {"short, counter-clockwise", 90, 90, 0, 0, q, q},
        {"no angle", 0, 90, 0, 0, q, q},
        {"long, clockwise", -270, 270, 0, 0, -q, -q},
        {"short, clockwise", -90, 90, r, r, r - q, r - q},
        {"long, counter-clockwise", 270, 270, r, r, r + q, r + q},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        T_LINE_G arc;
        arc.Set({r, 0, 0}, {0, r, 0}, true, r, c.angle);
        ExpectPoint(arc.ptCenter, c.centerX, c.centerY, 0.0);
        EXPECT_NEAR(arc.GetLineAngle(), c.span, 1e-9);
        EXPECT_NEAR(arc.GetLineLength(), r * c.span * Math::Get_trrad(), 1e-9);
        T_POINT3D P;
        ASSERT_TRUE(arc.GetLineCenter(P));
        ExpectPoint(P, c.middleX, c.middleY, 0.0);

        // The same arc from its centre and a point on the way, and at half the radius.
        T_LINE_G inner;
        // The ends are moved halfway to the centre. ptRef lies on the outer arc and not on this
        // one, so it can only tell by its direction which way round is meant.
        inner.Set({(c.centerX + r) / 2, c.centerY / 2, 0}, {c.centerX / 2, (c.centerY + r) / 2, 0}, true,
                  arc.ptCenter, arc.ptRef);
        EXPECT_NEAR(inner.GetLineAngle(), c.span, 1e-9);
        EXPECT_NEAR(inner.dRadius, r / 2, 1e-12);
        EXPECT_TRUE(inner.GetPosByLength(inner.GetLineLength(), P));
        ExpectPoint(P, inner.ptEnd.x, inner.ptEnd.y, 0.0, 1e-9);
        // A position past the end of an arc is refused, unlike a length past the end of a straight
        // line.
        EXPECT_FALSE(arc.GetPosByAngle(c.span + 0.1, P));
    }

    // Ends that move towards each other by a third of the span each, then meet.
    T_LINE_G arc;
    arc.Set({r, 0, 0}, {0, r, 0}, true, r, 90);
    T_POINT3D a, b;
    // Both points are found before either end moves. Positions count from ptStart, so moving it
    // first would shift the second point.
    ASSERT_TRUE(arc.GetPosByAngle(30, a) && arc.GetPosByAngle(60, b));
    arc.ptStart = a, arc.ptEnd = b;
    // The ends were written directly, without Set, so the angle has to come from the present ends:
    // 60 - 30 = 30. When they meet, it must be 0 and not a full turn.
    EXPECT_NEAR(arc.GetLineAngle(), 30, 1e-9);
    ASSERT_TRUE(arc.GetPosByAngle(15, a) && arc.GetPosByAngle(arc.GetLineAngle() - 15, b));
    arc.ptStart = a, arc.ptEnd = b;
    EXPECT_NEAR(arc.GetLineAngle(), 0, 1e-9);

    // The ends are 14.14 apart, so the radius has to be at least 7.07.
    arc.Set({r, 0, 0}, {0, r, 0}, true, 7.0, 90);
    EXPECT_FALSE(arc.bArc) << "the radius is too short";
}

TEST(Line, Segments)
{
    T_LINE_G a, b;
    a.Set({0, 0, 0}, {6, 8, 0});
    b.Set({6, 8, 0}, {0, 0, 1e-9});
    T_POINT3D P;
    // The line is 10 long, and 15 along it continues past the end to (9, 12). Going back before
    // the start is refused, and so is any position by angle on a straight line.
    EXPECT_TRUE(a.GetPosByLength(15, P));
    ExpectPoint(P, 9, 12, 0);
    EXPECT_FALSE(a.GetPosByLength(-1, P));
    EXPECT_FALSE(a.GetPosByAngle(0, P));
    // b runs the other way and ends 1e-9 off. It is the same line within the tolerance until the
    // last flag asks for the same direction too.
    EXPECT_TRUE(a.IsSameLine(b, 1e-7, false));
    EXPECT_FALSE(a.IsSameLine(b, 1e-7, true));

    struct Case
    {
        const char* name;
        T_POINT3D start, end;
        bool meet;
        double x, y;
    };
    // Segments that share a whole stretch have no single crossing and count as not meeting, while
    // a common end does count. "Fall short" would cross at (3, 4, 0) if its line went on past x =
    // 2.
    const Case cases[] = {
        {"cross", {0, 8, 0}, {6, 0, 0}, true, 3, 4},
        {"touch with an end", {3, 4, 0}, {9, 4, 0}, true, 3, 4},
        {"end to end", {6, 8, 0}, {9, 12, 0}, true, 6, 8},
        {"overlap", {3, 4, 0}, {9, 12, 0}, false, 0, 0},
        {"fold back", {6, 8, 0}, {3, 4, 0}, false, 0, 0},
        {"pass above", {0, 8, 1}, {6, 0, 1}, false, 0, 0},
        {"fall short", {0, 8, 0}, {2, 6, 0}, false, 0, 0},
        {"parallel", {0, 1, 0}, {6, 9, 0}, false, 0, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        b.Set(c.start, c.end);
        EXPECT_EQ(dgn_math_lib::intersect_line_line_3d(a, b, P), c.meet);
        // P still holds the point of the case before, so a failed call has to reset it to zero.
        ExpectPoint(P, c.x, c.y, 0);
    }
}
