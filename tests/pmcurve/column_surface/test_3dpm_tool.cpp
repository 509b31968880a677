// Surfaces are ellipsoids sampled at the curve angles, so the strength in any direction has a closed form.
#include "keldra/keldra_3dpm_tool.h"

#include <gtest/gtest.h>

#include <cmath>
#include <vector>

#include "platform/sorvath_math.h"

namespace {

using platform::Point3;

// There are six steps per quarter turn, so neighbouring curves lie 15 degrees apart.
constexpr int kDivision = 6;
// 25 points leave 24 steps from the compression end to the tension end, which is 7.5 degrees of t
// each.
constexpr int kPoints = 25;
// Curve places are counted modulo this number: place 24 is place 0 again, and place 18 lies at 270
// degrees.
constexpr int kTurn = 4 * kDivision;
// Depth of the facets below a unit sphere with steps of 15 and 7.5 degrees is 0.011; rays meet it at a slant.
constexpr double kFacet = 0.025;

// P = 300 + 1000 cos t; My and Mz are an ellipse times sin t, its centre moved by cos t.
struct Ellipsoid
{
    // 1 stores the full turn, 2 a quarter, and 3, 4 and 5 a half. MakeSurface depends on these
    // numbers for the curves it writes.
    int symmetry;
    // Row 0 gives My and row 1 gives Mz, as factors of cos theta and sin theta.
    double axis[2][2];
    double shift[2];

    // Theta picks the curve and t runs along it. At t = 0 P is 1300 and at t = pi it is -700;
    // there sin t is 0, so the curves of all angles meet in one point.
    Point3 At(double theta, double t) const
    {
        const double c = std::cos(t), s = std::sin(t), u = std::cos(theta), v = std::sin(theta);
        return {300.0 + 1000.0 * c, s * (axis[0][0] * u + axis[0][1] * v) + shift[0] * c,
                s * (axis[1][0] * u + axis[1][1] * v) + shift[1] * c};
    }
    // Coordinates in which the surface is the unit sphere.
    Point3 Unit(const Point3& p) const
    {
        // Undoes At: P gives cos t, which gives the shift of the centre, and what is left is
        // solved for the two moments by the inverse of the 2 x 2 matrix. The determinant must not
        // be 0. A result shorter than 1 means a point inside.
        const double c = (p.x - 300.0) / 1000.0, y = p.y - shift[0] * c, z = p.z - shift[1] * c;
        const double det = axis[0][0] * axis[1][1] - axis[0][1] * axis[1][0];
        return {c, (axis[1][1] * y - axis[0][1] * z) / det, (axis[0][0] * z - axis[1][0] * y) / det};
    }
    // Largest t for which start + t * (load - start) lies on the surface.
    double Exit(const Point3& start, const Point3& load) const
    {
        // Unit is affine, so a straight ray stays straight and keeps its parameter t. That leaves
        // |o + t d| = 1, a quadratic in t with half its middle coefficient in b, and the plus sign
        // takes the far root. A start inside makes c negative, so the root is real; a ray that
        // misses would give no number.
        const Point3 o = Unit(start), d = Unit(load) - o;
        const double a = d.Dot(d), b = o.Dot(d), c = o.Dot(o) - 1.0;
        return (-b + std::sqrt(b * b - a * c)) / a;
    }
};

// Each body has the symmetry it is stored with. The first is tilted and shifted and has none. The
// third is shifted along My, so it mirrors in Mz; the fourth is the reverse. The last is tilted
// about a fixed centre, so it repeats when both moments change sign.
constexpr Ellipsoid kEllipsoids[] = {
    {1, {{500, 90}, {-60, 300}}, {60, 40}}, {2, {{500, 0}, {0, -300}}, {0, 0}},
    {3, {{500, 0}, {0, 300}}, {60, 0}},     {4, {{500, 0}, {0, 300}}, {0, 40}},
    {5, {{500, 90}, {-60, 300}}, {0, 0}},
};

// The symmetry is passed apart from the body because storing a body with 1 writes out all its
// curves, which gives a reference for the same body stored in part.
_UMD_3DPM_DATA MakeSurface(const Ellipsoid& body, int symmetry)
{
    // Symmetry 4 mirrors in My, so its half turn runs from 90 to 270 degrees instead of from 0 to
    // 180.
    const int first = symmetry == 4 ? kDivision : 0;
    // A quarter or a half holds the curves at both its borders, 7 or 13. The full turn holds 24,
    // since a curve at 360 degrees would repeat the one at 0.
    const int count = symmetry == 1 ? kTurn : symmetry == 2 ? kDivision + 1 : 2 * kDivision + 1;
    _UMD_3DPM_DATA surface;
    surface.nValue1 = kDivision;
    surface.nValue2 = symmetry;
    surface.arPoly.SetSize(count);
    for (int i = 0; i < count; ++i) {
        _UMD_PMCV_DATA_POLY& poly = surface.arPoly[i];
        poly.dAngle = (first + i) * 90.0 / kDivision;
        const double theta = poly.dAngle * CDgnMathFunc::Get_trrad();
        for (int j = 0; j < kPoints; ++j) {
            // x goes from 0 at the compression end to 1 at the tension end, and the strain is 0.01
            // x, so a test can tell from either value where on a curve a result lies.
            const double x = double(j) / (kPoints - 1), t = x * CDgnMathFunc::Get_pi();
            const Point3 p = body.At(theta, t);
            // Point numbers start at 1, so the point at index 12 of a curve has the key 13.
            poly.mapUnit[j + 1] = {p.x, p.y, p.z, x, 0.01 * x};
        }
        // At t = pi / 2, x is 0.5 and P is 300, so the balance point coincides with the point of
        // key 13.
        const Point3 balance = body.At(theta, CDgnMathFunc::Get_pi() / 2);
        poly.dBalX = 0.5;
        poly.dBalP = balance.x;
        poly.dBalMy = balance.y;
        poly.dBalMz = balance.z;
        poly.dBalStrain = 0.005;
        // This depth grows with the angle while the other stays constant, so a value taken from
        // the wrong curve shows.
        poly.dDmax = 400.0 + poly.dAngle;
        poly.dDeff = 350.0;
    }
    return surface;
}

struct Strength
{
    // The zeros are what a search that finds nothing is expected to leave behind.
    bool found = false;
    double P = 0, My = 0, Mz = 0, strain = 0, X = 0;
    bool inside = false;
    int id = 0;
    double fraction = 0;
    bool startInside = false;
};

Strength Search(const _UMD_3DPM_DATA& surface, const Point3& start, const Point3& load,
                bool checkStart = false)
{
    // The surfaces here are in the scale of kN and m, so the tool is told so before the search.
    // UnitsChangeNothingButTheUnit leaves this call out and scales the data instead.
    CKeldra_3DPM_Tool tool;
    tool.Set_CodeLengthUnitIndex(LengthIndex::M);
    Strength s;
    s.found = tool.Get_PmcvUnitAt3DPmcvData(surface, start.x, start.y, start.z, load.x, load.y, load.z, s.P,
                                            s.My, s.Mz, s.strain, s.X, s.inside, s.id, s.fraction, checkStart,
                                            s.startInside);
    return s;
}

// Difference of two places on the turn of curves.
double Apart(double id1, double id2)
{
    // The remainder goes to the nearest multiple of the turn, so places 23.5 and 0.5 are 1 apart
    // and not 23. A plain difference would fail for results just below place 0.
    return std::fabs(std::remainder(id1 - id2, kTurn));
}

const Point3 kOrigin(0, 0, 0);

}  // namespace

TEST(Tool3DPM, LoadRayMeetsTheEllipsoidInEveryDirectionAndSymmetry)
{
    const CKeldra_3DPM_Tool tool;
    for (const Ellipsoid& body : kEllipsoids) {
        const _UMD_3DPM_DATA stored = MakeSurface(body, body.symmetry), full = MakeSurface(body, 1);
        // These starts lie inside all the bodies, so each ray has exactly one way out.
        for (const Point3& start : {kOrigin, Point3(-200, 0, 0), Point3(600, 50, -40)}) {
            for (int i = 1; i < 36; ++i) {
                for (int k = 0; k < 40; ++k) {
                    // t runs from 5 to 175 degrees, which leaves out the axis itself, and a covers
                    // one turn in 40 steps. The extra 0.01 i shifts each ring of directions, so
                    // the rays don't keep hitting the same places between curves.
                    const double t = i * 0.0873, a = k * 0.1571 + 0.01 * i;
                    const Point3 dir(100 * std::cos(t), 50 * std::sin(t) * std::cos(a),
                                     40 * std::sin(t) * std::sin(a));
                    SCOPED_TRACE(testing::Message() << "symmetry " << body.symmetry << " start " << start.x
                                                    << " load " << dir.x << " " << dir.y << " " << dir.z);
                    const Strength s = Search(stored, start, start + dir);
                    ASSERT_TRUE(s.found);
                    const Point3 X(s.P, s.My, s.Mz);
                    // Both numbers count lengths of the load vector from the start: a ratio of 4
                    // means the load could grow fourfold before it reaches the surface.
                    const double exact = body.Exit(start, start + dir),
                                 ratio = (X - start).Length() / dir.Length();
                    // The facets span points of a convex body, so they lie inside it and the ray
                    // meets them no later than the exact surface. The lower bound allows for their
                    // depth.
                    ASSERT_LE(ratio, exact * (1 + 1e-9));
                    ASSERT_GE(ratio, exact * (1 - kFacet));
                    // The cross product vanishes when the strength lies on the line of the ray,
                    // whatever its distance.
                    ASSERT_LT((X - start).Cross(dir).Length(), 1e-8 * X.Length() * dir.Length());

                    // The curve at the reported place runs through the point.
                    CKeldra_3DPM_Tool::Units curve;
                    _UMD_PMCV_UNIT_BALANCE balance;
                    ASSERT_TRUE(tool.Get_PmcvDataToDirID(stored, s.id, s.fraction, curve, balance));
                    double gap = 1e9;
                    for (int j = 1; j < kPoints; ++j) {
                        const auto &p = curve[j - 1], &q = curve[j];
                        // The distance is taken to each piece of the curve and the least is kept.
                        // The limit of 8 below compares with a body 2000 long in P.
                        gap = std::min(gap, CDgnMathFunc::mathDistanceToLine({p.dP, p.dMy, p.dMz},
                                                                             {q.dP, q.dMy, q.dMz}, X));
                    }
                    ASSERT_LT(gap, 8.0);

                    // The same body with all its curves written out must give the same strength
                    // and place, which checks how the tool completes a quarter or a half by
                    // mirroring.
                    const Strength f = Search(full, start, start + dir);
                    ASSERT_NEAR(s.P, f.P, 1e-6);
                    ASSERT_NEAR(s.My, f.My, 1e-6);
                    ASSERT_NEAR(s.X, f.X, 1e-9);
                    ASSERT_LT(Apart(s.id + s.fraction, f.id + f.fraction), 1e-6);

                    ASSERT_TRUE(s.inside == (ratio >= 1));
                    // The loads above are far smaller than the strength, so the two sides of the
                    // surface are tested by scaling the ray to just short of it and just past it.
                    ASSERT_TRUE(Search(stored, start, start + 0.999 * ratio * dir).inside);
                    ASSERT_FALSE(Search(stored, start, start + 1.001 * ratio * dir).inside);
                }
            }
        }
    }
}

TEST(Tool3DPM, LoadThroughAPointOfACurveGetsThatPoint)
{
    for (const Ellipsoid& body : kEllipsoids) {
        const _UMD_3DPM_DATA surface = MakeSurface(body, body.symmetry);
        // The ids cover the full turn even where a part is stored, so mirrored curves are hit as
        // well.
        for (int id = 0; id < kTurn; ++id) {
            // The two ends are left out because all curves meet there and no single id would be
            // right.
            for (int j = 1; j < kPoints - 1; ++j) {
                SCOPED_TRACE(testing::Message()
                             << "symmetry " << body.symmetry << " curve " << id << " point " << j);
                const double x = double(j) / (kPoints - 1);
                const Point3 p = body.At(id * 15.0 * CDgnMathFunc::Get_trrad(), x * CDgnMathFunc::Get_pi());
                // The ray from the origin through 0.3 p goes on through p. As p is a corner of the
                // facets, the result is exact and needs no allowance for their depth.
                const Strength s = Search(surface, kOrigin, 0.3 * p);
                ASSERT_TRUE(s.found);
                ASSERT_NEAR(s.P, p.x, 1e-5);
                ASSERT_NEAR(s.My, p.y, 1e-5);
                ASSERT_NEAR(s.Mz, p.z, 1e-5);
                ASSERT_NEAR(s.X, x, 1e-7);
                ASSERT_NEAR(s.strain, 0.01 * x, 1e-9);
                ASSERT_LT(Apart(s.id + s.fraction, id), 1e-6);
            }
        }
    }
}

TEST(Tool3DPM, AxialLoadsGetTheCurveEnds)
{
    // This body has no shift, so its ends lie on the P axis at 1300 and -700.
    const _UMD_3DPM_DATA surface = MakeSurface(kEllipsoids[1], 2);
    struct Case
    {
        const char* name;
        Point3 start, load;
        double P;
        bool inside;
    };
    // Where start and load coincide there is no direction: at the origin the compression end is
    // expected, at P = -500 the tension end. A moment of 1e-9 beside P = 500 must not turn the
    // result away from the axis.
    const Case cases[] = {
        {"compression", kOrigin, {500, 0, 0}, 1300, true},
        {"tension", kOrigin, {-500, 0, 0}, -700, true},
        {"compression beyond the strength", kOrigin, {1400, 0, 0}, 1300, false},
        {"a moment of rounding only", kOrigin, {500, -1e-9, 1e-10}, 1300, true},
        {"no load", kOrigin, kOrigin, 1300, true},
        {"tension at the start of the ray", {-500, 0, 0}, {-500, 0, 0}, -700, true},
        {"start and load beyond the strength", {-800, 0, 0}, {-800, 0, 0}, -700, false},
        {"small load in a large unit", kOrigin, {1e-4, 0, 0}, 1300, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Each case expects place 18 as well, a fixed choice among the curves that meet at the
        // end.
        const Strength s = Search(surface, c.start, c.load);
        EXPECT_TRUE(s.found);
        EXPECT_NEAR(s.P, c.P, 1e-6);
        EXPECT_NEAR(s.My, 0, 1e-6);
        EXPECT_NEAR(s.Mz, 0, 1e-6);
        EXPECT_EQ(s.inside, c.inside);
        // The quarter holds Mz below 0, so +Mz is at 270 degrees.
        EXPECT_LT(Apart(s.id + s.fraction, 3 * kDivision), 1e-6);
    }
}

// Through the middle in the plane of curve 0: from a start outside the ray enters at one side, leaves at the
// other.
TEST(Tool3DPM, StartOutsideTellsLoadsBetweenEntryAndExit)
{
    const _UMD_3DPM_DATA surface = MakeSurface(kEllipsoids[1], 2);
    struct Case
    {
        const char* name;
        Point3 start, load;
        bool found, inside, startInside;
        Point3 X;
    };
    // At P = 300 the body reaches from My = -500 to 500. A load short of the entry gets the entry
    // as its strength, and one past it gets the exit. Both points are corners of the facets, hence
    // the tight limits. A missed ray leaves zeros.
    const Case cases[] = {
        {"before the entry", {300, -900, 0}, {300, -600, 0}, true, false, false, {300, -500, 0}},
        {"between", {300, -900, 0}, {300, 100, 0}, true, true, false, {300, 500, 0}},
        {"beyond the exit", {300, -900, 0}, {300, 700, 0}, true, false, false, {300, 500, 0}},
        {"in through the top", {1500, 0, 0}, {900, 0, 0}, true, true, false, {-700, 0, 0}},
        {"missed", {1500, 0, 0}, {1500, 100, 0}, false, false, false, kOrigin},
        {"start inside", {300, -100, 0}, {300, 100, 0}, true, true, true, {300, 500, 0}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The last argument asks the tool to test the start too; the other searches leave it off.
        const Strength s = Search(surface, c.start, c.load, true);
        EXPECT_EQ(s.found, c.found);
        EXPECT_EQ(s.inside, c.inside);
        EXPECT_EQ(s.startInside, c.startInside);
        EXPECT_NEAR(s.P, c.X.x, 1e-6);
        EXPECT_NEAR(s.My, c.X.y, 1e-6);
        EXPECT_NEAR(s.Mz, c.X.z, 1e-6);
    }
}

TEST(Tool3DPM, UnitsChangeNothingButTheUnit)
{
    _UMD_3DPM_DATA surface = MakeSurface(kEllipsoids[0], 1);
    const Strength kNm = Search(surface, kOrigin, {30, 12, 5});
    for (_UMD_PMCV_DATA_POLY& poly : surface.arPoly) {
        // From kN to N is 1e3 and from kN m to N mm is 1e6. The balance values are stored apart
        // from the points and must be scaled with them.
        poly.dBalP *= 1e3, poly.dBalMy *= 1e6, poly.dBalMz *= 1e6;
        for (auto& [number, unit] : poly.mapUnit) unit.dP *= 1e3, unit.dMy *= 1e6, unit.dMz *= 1e6;
    }
    Strength s;
    // This tool keeps its default length unit, and the load is the one above, scaled like the
    // surface.
    ASSERT_TRUE(CKeldra_3DPM_Tool().Get_PmcvUnitAt3DPmcvData(surface, 30e3, 12e6, 5e6, s.P, s.My, s.Mz,
                                                             s.strain, s.X, s.inside, s.id, s.fraction));
    EXPECT_NEAR(s.P, kNm.P * 1e3, 1e-3);
    EXPECT_NEAR(s.My, kNm.My * 1e6, 1);
    EXPECT_NEAR(s.Mz, kNm.Mz * 1e6, 1);
    EXPECT_NEAR(s.id + s.fraction, kNm.id + kNm.fraction, 1e-9);
}

TEST(Tool3DPM, CutAtAMomentDirection)
{
    const Ellipsoid& body = kEllipsoids[4];
    const _UMD_3DPM_DATA surface = MakeSurface(body, 1);
    const CKeldra_3DPM_Tool tool;
    for (const double angle : {0.0, 37.0, 100.0, 180.0, -170.0, -90.0}) {
        SCOPED_TRACE(angle);
        const double c = std::cos(angle * CDgnMathFunc::Get_trrad()),
                     s = std::sin(angle * CDgnMathFunc::Get_trrad());
        CKeldra_3DPM_Tool::Units curve;
        _UMD_PMCV_UNIT_BALANCE near, far;
        ASSERT_TRUE(tool.Get_PmcvDataToAngle_Cutting(surface, angle, curve, near, far));
        double area = 0;
        for (int64_t i = 0; i < curve.GetSize(); ++i) {
            // The index wraps from the last point to the first, so the closing side is checked and
            // counted too.
            const auto &p = curve[i], &q = curve[(i + 1) % curve.GetSize()];
            // This is the moment across the cutting direction, which is 0 for a point in the plane
            // through the P axis at that angle.
            EXPECT_NEAR(c * p.dMz - s * p.dMy, 0, 0.01);
            const double size = body.Unit({p.dP, p.dMy, p.dMz}).Length();
            EXPECT_LT(size, 1 + 1e-9);
            EXPECT_GT(size, 1 - kFacet);
            // The sum is signed, so the area check below also fixes the order of the points: from
            // compression over the side of positive moment to tension and back.
            area += (p.dP * (c * q.dMy + s * q.dMz) - q.dP * (c * p.dMy + s * p.dMz)) / 2;
        }
        // Ellipse with the half axes 1000 and that of the moments.
        const double moment = 1 / body.Unit({300, c, s}).Length();
        // At P = 300 Unit scales moments linearly, so a moment of 1 maps to the inverse of the
        // half axis. At 0 degrees that is 155400 / 305.9 = 507.9.
        EXPECT_NEAR(area, CDgnMathFunc::Get_pi() * 1000 * moment, 0.03 * area);
        EXPECT_NEAR(near.dP, 300, 1e-6);
        EXPECT_NEAR(c * near.dMy + s * near.dMz, moment, kFacet * moment);
        EXPECT_NEAR(c * near.dMz - s * near.dMy, 0, 0.01);
        // The far point lies on the opposite side of the same plane, so its moment along the
        // direction is negative.
        EXPECT_NEAR(c * far.dMy + s * far.dMz, -moment, kFacet * moment);
        // The balance x is 0.5 on each curve, so the neutral axis depth is half the section depth
        // at the cut, whichever curves it lies between.
        EXPECT_NEAR(near.dC, near.dDmax / 2, 1e-9);
    }
}

TEST(Tool3DPM, CutAtAnAxialForceIsClosedForEverySymmetry)
{
    const CKeldra_3DPM_Tool tool;
    for (const Ellipsoid& body : kEllipsoids) {
        const _UMD_3DPM_DATA surface = MakeSurface(body, body.symmetry);
        // 1290 lies just past the first ring of points at 300 + 1000 cos 7.5 = 1291.4, and 300
        // falls right on a ring.
        for (const double P0 : {1290.0, 800.0, 300.0, 0.0, -650.0}) {
            SCOPED_TRACE(testing::Message() << "symmetry " << body.symmetry << " P " << P0);
            CKeldra_3DPM_Tool::Units curve, part;
            // With true the tool completes the stored part to the whole curve; 0 reports success.
            ASSERT_EQ(tool.Get_MmcvDataToP0_Cutting(surface, P0, curve, true), 0);
            double area = 0;
            for (int64_t i = 0; i < curve.GetSize(); ++i) {
                const auto &p = curve[i], &q = curve[(i + 1) % curve.GetSize()];
                EXPECT_NEAR(p.dP, P0, 1e-9);
                // A positive sum means the points turn from +My to +Mz. The second body runs the
                // other way as its angle grows, so its points must be put in order to pass.
                area += (p.dMy * q.dMz - p.dMz * q.dMy) / 2;
            }
            const double c = (P0 - 300) / 1000;
            const double exact =
                CDgnMathFunc::Get_pi() * (1 - c * c) *
                std::fabs(body.axis[0][0] * body.axis[1][1] - body.axis[0][1] * body.axis[1][0]);
            // The cut has its corners on or inside the ellipse, so its area falls short, by less
            // than a tenth even close to the ends.
            EXPECT_LT(area, exact);
            EXPECT_GT(area, exact * 0.9);

            // The stored part is one arc without a jump, with its share of the turn.
            ASSERT_EQ(tool.Get_MmcvDataToP0_Cutting(surface, P0, part, false), 0);
            double length = 0, longest = 0;
            // An open arc has no closing side, so the loop starts at 1 without wrapping. Points
            // joined in the wrong order would show as one step that makes up much of the length.
            for (int64_t i = 1; i < part.GetSize(); ++i) {
                const double step =
                    CDgnMathFunc::mathLength(part[i - 1].dMy, part[i - 1].dMz, part[i].dMy, part[i].dMz);
                length += step;
                longest = std::max(longest, step);
            }
            EXPECT_LT(longest, 0.25 * length);
        }
    }
}

TEST(Tool3DPM, CutBeyondTheEndsReportsWhy)
{
    const _UMD_3DPM_DATA surface = MakeSurface(kEllipsoids[1], 2);
    const CKeldra_3DPM_Tool tool;
    CKeldra_3DPM_Tool::Units curve;
    struct Case
    {
        double P0;
        int status, points;
    };
    // 1299.5 is so close to the end at 1300 that it counts as the end itself, with a single point.
    // Past either end there is no point at all.
    for (const Case& c : {Case{1299.5, 1, 1}, {-700, 2, 1}, {1400, 3, 0}, {-800, 4, 0}}) {
        EXPECT_EQ(tool.Get_MmcvDataToP0_Cutting(surface, c.P0, curve, true), c.status) << c.P0;
        // The same curve is passed each time, so a count of 0 also shows that the point of an
        // earlier call is gone.
        EXPECT_EQ(curve.GetSize(), c.points) << c.P0;
    }
}

TEST(Tool3DPM, CurveBetweenTwoCurveIds)
{
    const _UMD_3DPM_DATA surface = MakeSurface(kEllipsoids[1], 2);
    const CKeldra_3DPM_Tool tool;
    struct Case
    {
        int id;
        double fraction, degrees, strain;
    };
    // Angles are reported above -180, up to 180 degrees.
    for (const Case& c : {Case{1, 0, 15, 0.005},
                          {1, 1, 30, 0.005},
                          {23, 0.4, -9, -0.001},
                          {11, 1, 180, -0.005},
                          {12, 0.2, -177, -0.005},
                          {-2, 0.5, -22.5, -0.005}}) {
        SCOPED_TRACE(testing::Message() << c.id << " " << c.fraction);
        CKeldra_3DPM_Tool::Units curve;
        _UMD_PMCV_UNIT_BALANCE balance;
        // Places outside the turn and a fraction of 1 are accepted: -2 and 0.5 make -1.5 steps of
        // 15 degrees, or -22.5, and 12.2 steps make 183, reported as -177.
        ASSERT_TRUE(tool.Get_PmcvDataToDirID(surface, c.id, c.fraction, curve, balance));
        // The balance angle comes back in radians, unlike the degrees stored with the curves.
        const double degrees = balance.dAngle * CDgnMathFunc::Get_trang();
        EXPECT_NEAR(degrees, c.degrees, 1e-9);
        const Point3 exact = kEllipsoids[1].At(balance.dAngle, CDgnMathFunc::Get_pi() / 2);
        // Between two curves the values are interpolated along a chord. Halfway it falls short of
        // the ellipse by 1 - cos 7.5 = 0.0086, or 4.3 of 500, just within the limit of 5.
        EXPECT_NEAR(balance.dMy, exact.y, 0.01 * 500);
        EXPECT_NEAR(balance.dMz, exact.z, 0.01 * 500);
        EXPECT_NEAR(curve[12].dMy, balance.dMy, 1e-9);
        EXPECT_NEAR(curve[12].dMz, balance.dMz, 1e-9);
        // Curves outside the stored quarter are expected with the opposite sign of strain. Place
        // 23.4 mixes 0.6 of -0.005 with 0.4 of 0.005, which gives -0.001.
        EXPECT_NEAR(balance.dStrain, c.strain, 1e-12);
    }
}

TEST(Tool3DPM, IncompleteSurfacesFail)
{
    struct Case
    {
        const char* name;
        void (*spoil)(_UMD_3DPM_DATA&);
    };
    const Case cases[] = {
        {"no divisions", [](_UMD_3DPM_DATA& s) { s.nValue1 = 0; }},
        {"negative divisions", [](_UMD_3DPM_DATA& s) { s.nValue1 = -6; }},
        {"half the curves", [](_UMD_3DPM_DATA& s) { s.arPoly.SetSize(2 * kDivision + 1); }},
        {"a shorter curve", [](_UMD_3DPM_DATA& s) { s.arPoly[3].mapUnit.RemoveKey(kPoints); }},
        {"a gap in the point numbers",
         [](_UMD_3DPM_DATA& s) {
             // One point goes and another comes, so the count is still right and just the
             // numbering is broken.
             s.arPoly[3].mapUnit.RemoveKey(2);
             s.arPoly[3].mapUnit[99] = {};
         }},
        {"no curves", [](_UMD_3DPM_DATA& s) { s.arPoly.RemoveAll(); }},
        {"points that are no numbers",
         [](_UMD_3DPM_DATA& s) {
             for (auto& poly : s.arPoly)
                 for (auto& [number, unit] : poly.mapUnit) unit.dP = std::nan("");
         }},
        {"one point each",
         [](_UMD_3DPM_DATA& s) {
             // All curves still agree in their count, but one point spans no line to cut.
             for (auto& poly : s.arPoly) poly.mapUnit.RemoveAll(), poly.mapUnit[1] = {};
         }},
    };
    const CKeldra_3DPM_Tool tool;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Each case spoils a fresh surface, so the faults don't add up.
        _UMD_3DPM_DATA surface = MakeSurface(kEllipsoids[0], 1);
        c.spoil(surface);
        CKeldra_3DPM_Tool::Units curve;
        _UMD_PMCV_UNIT_BALANCE near, far;
        // This ray leaves between curves 0 and 1, away from the spoilt curve 3, so to fail here
        // the tool has to check the whole surface.
        EXPECT_FALSE(Search(surface, kOrigin, {100, 50, 0}).found);
        EXPECT_FALSE(tool.Get_PmcvDataToDirID(surface, 3, 0.5, curve, near));
        EXPECT_FALSE(tool.Get_PmcvDataToAngle_Cutting(surface, 30, curve, near, far));
        // 5 stands apart from 1 to 4, which tell where an axial force lies on a sound surface.
        EXPECT_EQ(tool.Get_MmcvDataToP0_Cutting(surface, 300, curve, true), 5);
    }
}

TEST(Tool3DPM, SurfaceFromColumnCurves)
{
    _UMD_RC_3DPM data;
    data.nValue1 = 6;
    data.nValue2 = SectionSymmetry::BothAxes;
    data.bPM = data.bChk1 = true;
    data.arPM.SetSize(2);
    data.arChk1.SetSize(2);
    _UMD_RC_PM& pm = data.arPM[1];
    // The column data hold the angle in radians; the surface is expected to hold 30 degrees.
    pm.dAngle = CDgnMathFunc::Get_pi() / 6;
    pm.dDmax = 400;
    pm.dDeff = 340;
    pm.arUnit.SetSize(2);
    _UMD_RC_PM_UNIT& unit = pm.arUnit[1];
    unit.dPhi = 0.5, unit.dC = 0.25, unit.dP = 800, unit.dMx = 60, unit.dMy = 20, unit.dEpsT = 0.002;
    data.arChk1[1].dX = 0.4, data.arChk1[1].dPn = 700, data.arChk1[1].dMnx = 70, data.arChk1[1].dMny = 30;

    const CKeldra_3DPM_Tool tool;
    _UMD_3DPM_DATA surface;
    // Kind 1 takes the forces as they are and kind 2 multiplies them by dPhi, so 800 becomes 400.
    // The balance force stays 700 for both.
    for (const int kind : {1, 2}) {
        SCOPED_TRACE(kind);
        ASSERT_TRUE(tool.Get_ConvertToPMTool(kind, data, surface));
        ASSERT_EQ(surface.arPoly.GetSize(), 2);
        const _UMD_PMCV_DATA_POLY& poly = surface.arPoly[1];
        EXPECT_NEAR(poly.dAngle, 30, 1e-12);
        EXPECT_EQ(poly.dBalP, 700);
        EXPECT_EQ(poly.dBalMz, 30);
        EXPECT_EQ(poly.dDeff, 340);
        const _UMD_PMCV_UNIT_POLY* point = poly.mapUnit.Lookup(2);
        ASSERT_TRUE(point);
        const double phi = kind == 1 ? 1 : 0.5;
        EXPECT_EQ(point->dP, 800 * phi);
        EXPECT_EQ(point->dMy, 60 * phi);
        EXPECT_EQ(point->dMz, 20 * phi);
        EXPECT_EQ(point->dX, 0.25);
        EXPECT_EQ(point->dStrain, 0.002);
    }
    // Two curves with one set of balance values don't match, so the conversion must fail. The 7
    // shows that it leaves the target as it was.
    data.arChk1.SetSize(1);
    surface.nKind = 7;
    EXPECT_FALSE(tool.Get_ConvertToPMTool(SurfaceKind::Nominal, data, surface));
    EXPECT_EQ(surface.nKind, 7);
}

TEST(Tool3DPM, EqualRotationIgnoresTheAspect)
{
    CKeldra_3DPM_Tool crowded, equal(true);
    crowded.Set_SectionAspect(5);
    equal.Set_SectionAspect(5);
    // Equal steps put the curve before 0 at 360 - 15 = 345. An aspect of 5 draws it in to 2.5
    // degrees from the axis.
    EXPECT_DOUBLE_EQ(crowded.Get_RotationGlobalAngle(6, -1), 357.5);
    EXPECT_DOUBLE_EQ(equal.Get_RotationGlobalAngle(6, -1), 345);
}

TEST(SurfacePoint, MirroringChangesTheMomentsOnly)
{
    // The two signs go to My and Mz in that order.
    const auto p = CKeldra_3DPM_Tool().Get_CngSignPmcvUnit({1, 2, 3, 4, 5}, -1, 1);
    EXPECT_EQ((std::vector{p.dP, p.dMy, p.dMz, p.dX, p.dStrain}), (std::vector<double>{1, -2, 3, 4, 5}));
}
