// Plane and space geometry.
// Angles are in degrees, positive counter-clockwise seen from the tip of the axis. A "line" is endless, a
// "segment" ends at its two points. A vector shorter than 1e-12 is a zero vector. A false result leaves
// number outputs 0 and outlines unchanged. Coordinates that are no finite numbers give false.
#pragma once

#include <cmath>

#include "platform/sorvath_records.h"

namespace dgn::def {
struct TPOINT2D;
}

namespace platform {

// Arguments that take a point record as well as an array of coordinates.
struct Point2
{
    double x, y;

    Point2(double px, double py) : x(px), y(py) {}
    Point2(const double* p) : x(p[0]), y(p[1]) {}
    template <class P>
    requires requires(const P& p) { p.x + p.y; }
    Point2(const P& p) : x(p.x), y(p.y) {}
    double Sum() const { return x + y; }
};
struct Point3
{
    double x, y, z;

    Point3(double px, double py, double pz) : x(px), y(py), z(pz) {}
    Point3(const double* p) : x(p[0]), y(p[1]), z(p[2]) {}
    Point3(const T_POINT3D& p) : x(p.x), y(p.y), z(p.z) {}

    friend Point3 operator+(const Point3& a, const Point3& b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend Point3 operator-(const Point3& a, const Point3& b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend Point3 operator*(double f, const Point3& a) { return {f * a.x, f * a.y, f * a.z}; }
    double Dot(const Point3& b) const { return x * b.x + y * b.y + z * b.z; }
    Point3 Cross(const Point3& b) const { return {y * b.z - z * b.y, z * b.x - x * b.z, x * b.y - y * b.x}; }
    double Length() const { return std::sqrt(Dot(*this)); }
    double Sum() const { return x + y + z; }
    void Write(double* out) const { out[0] = x, out[1] = y, out[2] = z; }
    void Write(T_POINT3D& out) const { out.x = x, out.y = y, out.z = z; }
};

// Whether all coordinates are finite numbers.
template <class... P>
bool Finite(const P&... p)
{
    return std::isfinite((p.Sum() + ...));
}

}  // namespace platform

class PLATFORM_API CDgnMathFunc
{
    using Point2 = platform::Point2;
    using Point3 = platform::Point3;

public:
    // --- Numbers ---------------------------------------------------------------------------------
    static constexpr double Get_pi() { return 3.14159265358979323846; }
    static constexpr double Get_trrad() { return Get_pi() / 180.0; }
    static constexpr double Get_trang() { return 180.0 / Get_pi(); }

    // Angles in radians.
    static double mathSin(double rad) { return std::sin(rad); }
    static double mathCos(double rad) { return std::cos(rad); }
    static double mathTan(double rad) { return std::tan(rad); }
    static double mathAsin(double x) { return std::asin(x < -1.0 ? -1.0 : x > 1.0 ? 1.0 : x); }

    static double mathInterpolate(double a, double b, double t) { return a + (b - a) * t; }
    // Linear in a list of (x, value) with ascending x; the end values outside it, 0 for an empty list, NaN
    // for NaN.
    static double InterpolateLinear(const std::vector<std::pair<double, double>>& table, double x);
    // Up to the next step of n decimals; a value within 1e-9 of a step stays there.
    static double mathRoundUp(double value, int decimals);

    // Second moments of area about an axis at the distance e from the shape's centroid.
    static double mathMomentOfInertiaRectangle(double w, double h, double e)
    {
        return w * h * h * h / 12.0 + w * h * e * e;
    }
    static double mathMomentOfInertiaTriangle(double w, double h, double e)
    {
        return w * h * h * h / 36.0 + w * h / 2.0 * e * e;
    }
    static double mathMomentOfInertiaCircle(double r) { return Get_pi() * r * r * r * r / 4.0; }

    // --- Rotation --------------------------------------------------------------------------------
    // Sine and cosine of an angle in degrees, exact at quarter turns.
    static void SinCos(double deg, double& s, double& c)
    {
        if (std::fabs(deg) > 360.0) deg = std::fmod(deg, 360.0);
        s = std::sin(deg * Get_trrad());
        c = std::cos(deg * Get_trrad());
        if (std::fabs(s) < 1e-15) s = 0.0, c = c < 0.0 ? -1.0 : 1.0;
        if (std::fabs(c) < 1e-15) c = 0.0, s = s < 0.0 ? -1.0 : 1.0;
    }
    // About an axis of coordinates, in place.
    static void mathRotateX(double deg, double /*x*/, double& y, double& z) { Turn(deg, y, z); }
    static void mathRotateZ(double deg, double& x, double& y, double /*z*/) { Turn(deg, x, y); }
    // About the axis with direction (ax, ay, az) through (cx, cy, cz), or through the origin. A point stays
    // where it is when the direction is a zero vector.
    static void mathRotate(double deg, double cx, double cy, double cz, double ax, double ay, double az,
                           double& x, double& y, double& z);
    static void mathRotate(double deg, double ax, double ay, double az, double& x, double& y, double& z)
    {
        mathRotate(deg, 0.0, 0.0, 0.0, ax, ay, az, x, y, z);
    }

    // --- Lengths, directions, products -----------------------------------------------------------
    // Length of a vector; distances of two points.
    static double mathLength(double x, double y, double z) { return std::sqrt(x * x + y * y + z * z); }
    static double mathLength(double x1, double y1, double x2, double y2)
    {
        return mathLength(x2 - x1, y2 - y1, 0.0);
    }
    static double mathLength(double x1, double y1, double z1, double x2, double y2, double z2)
    {
        return mathLength(x2 - x1, y2 - y1, z2 - z1);
    }
    static double mathLength(const T_POINT3D& p, const T_POINT3D& q)
    {
        return mathLength(q.x - p.x, q.y - p.y, q.z - p.z);
    }
    static double mathLength(const T_POINT2D& p, const T_POINT2D& q)
    {
        return mathLength(q.x - p.x, q.y - p.y, 0.0);
    }

    // Direction from the first point to the second, in degrees [0, 360) or in radians; 0 for equal points.
    static double GetAngle(double x1, double y1, double x2, double y2, bool deg);

    // Unit vector; false and zeros for a zero vector. mathNormalize2D works in place.
    static bool mathNormalize(double x, double y, double z, double& ux, double& uy, double& uz)
    {
        const double length = mathLength(x, y, z);
        const bool valid = length >= 1e-12 && length <= 1e300;
        ux = valid ? x / length : 0.0;
        uy = valid ? y / length : 0.0;
        uz = valid ? z / length : 0.0;
        return valid;
    }
    static bool mathNormalize(double x, double y, double& ux, double& uy)
    {
        double uz;
        return mathNormalize(x, y, 0.0, ux, uy, uz);
    }
    static bool mathNormalize(const Point3& v, double u[3])
    {
        return mathNormalize(v.x, v.y, v.z, u[0], u[1], u[2]);
    }
    static bool mathNormalize(const Point3& v, T_POINT3D& u)
    {
        return mathNormalize(v.x, v.y, v.z, u.x, u.y, u.z);
    }
    static bool mathNormalize2D(double& x, double& y) { return mathNormalize(x, y, x, y); }

    static double mathDot(const Point3& a, const Point3& b) { return a.Dot(b); }
    static void mathCross(const Point3& a, const Point3& b, double out[3]) { a.Cross(b).Write(out); }
    static void mathCross(const Point3& a, const Point3& b, T_POINT3D& out) { a.Cross(b).Write(out); }
    static double mathCross2D(double x1, double y1, double x2, double y2) { return x1 * y2 - y1 * x2; }

    // Angle between two vectors, 0..180; 0 with a zero vector.
    static double mathCrossAngle(const Point3& a, const Point3& b)
    {
        return std::atan2(a.Cross(b).Length(), a.Dot(b)) * Get_trang();
    }
    static double mathCrossAngle2D(double x1, double y1, double x2, double y2)
    {
        return std::fabs(mathCrossAngle2DSign(x1, y1, x2, y2));
    }
    // Angle from the first vector to the second, (-180, 180].
    static double mathCrossAngle2DSign(double x1, double y1, double x2, double y2)
    {
        const double angle = std::atan2(x1 * y2 - y1 * x2, x1 * x2 + y1 * y2) * Get_trang();
        return angle <= -180.0 ? 180.0 : angle;
    }

    // --- Polygons --------------------------------------------------------------------------------
    // The outline may run either way and may repeat its first vertex at the end. Areas are not negative.

    // False for fewer than 3 vertices or no area.
    static bool mathPolyCentroid(int n, const double* x, const double* y, double& cx, double& cy,
                                 double& area);
    static double mathArea2d(int n, const double* x, const double* y);
    // Triangle in space.
    static double mathArea(const Point3& p, const Point3& q, const Point3& r)
    {
        return (q - p).Cross(r - p).Length() / 2.0;
    }
    // True inside. A point on the outline, within 1e-7 or 1e-12 of the largest coordinate, gives `edge`.
    static bool mathIsInsidePoint2D(double x, double y, int n, const double (*p)[2], bool edge);
    // Moves every side by d along its normal, outward for positive and inward for negative d whichever way
    // the outline runs, and keeps the number and order of the vertices. False, with the outline unchanged,
    // when a side has no length, would vanish or turn round, or when the outline would meet itself.
    static bool mathOffsetOfPolyline(double d, int n, double (*p)[2], int mode);

    // --- Crossings -------------------------------------------------------------------------------
    // Segment P1P2, ends within tol of the line included, with the line P3P4, all in the plane z = 0.
    static bool mathIntersectLine2(const Point3& P1, const Point3& P2, const Point3& P3, const Point3& P4,
                                   double tol, T_POINT3D& X);
    // Two lines, or two segments with their ends; false when parallel.
    static bool mathIntersectLine2D(double x1, double y1, double x2, double y2, double x3, double y3,
                                    double x4, double y4, double& x, double& y, bool segment);
    // Two lines: 1, or 0 when they are parallel.
    static int mathLineLineCross2D(const double a[2][2], const double b[2][2], double out[2]);
    static bool mathIntersectLinePMCv(const Point2& A, const Point2& B, const Point2& O, const Point2& F,
                                      double& x, double& y)
    {
        return mathIntersectLine2D(A.x, A.y, B.x, B.y, O.x, O.y, F.x, F.y, x, y, false);
    }
    // 1 when two segments have a point in common, also when they touch or overlap, else 0.
    static int mathIntersect_ccw2D(const Point2& a1, const Point2& a2, const Point2& b1, const Point2& b2);
    // Half-line from p1 through p2 with the segment q1q2, ends included: 1, else 0. A segment along the
    // half-line is met at its nearer end ahead of p1.
    static int mathLineSegCross2D(const Point2& p1, const Point2& p2, const Point2& q1, const Point2& q2,
                                  double X[2]);
    static int mathLineSegCross2D(const Point2& p1, const Point2& p2, const Point2& q1, const Point2& q2,
                                  T_POINT2D& X)
    {
        double point[2];
        const int result = mathLineSegCross2D(p1, p2, q1, q2, point);
        X.Set(point[0], point[1]);
        return result;
    }
    // Two lines in space that pass within tol x max(1, largest coordinate / 1000) of each other. X lies on
    // the second; the residual is their gap, 0 when they count as crossing.
    static bool mathIntersectLine(const Point3& P1, const Point3& P2, const Point3& P3, const Point3& P4,
                                  double tol, T_POINT3D& X, double& residual);
    // Line through p along dir with the plane through q; false when parallel or for a zero vector.
    static bool mathIntersectPointToPlane(const Point3& dir, const Point3& p, const Point3& normal,
                                          const Point3& q, T_POINT3D& X);
    static bool mathIntersectPointToPlane(const Point3& dir, const Point3& p, const Point3& normal,
                                          const Point3& q, double X[3])
    {
        T_POINT3D point;
        const bool result = mathIntersectPointToPlane(dir, p, normal, q, point);
        Point3(point).Write(X);
        return result;
    }
    // p moved along dir onto the plane of three points. A point within tol of the plane is there already
    // when dir runs along the plane.
    static bool project_on_plane_vector(const Point3& p, const Point3& dir, const T_POINT3D plane[3],
                                        double tol, T_POINT3D& X);
    // Unit normal of three points, right-handed in their order; zeros when they are collinear.
    static T_POINT3D mathNormal(const Point3& A, const Point3& B, const Point3& C);

    // --- Distances -------------------------------------------------------------------------------
    // Foot of the perpendicular from p on the line through q along dir; false, with q, for a zero vector.
    static bool mathPLCrossPoint(const Point3& q, const Point3& dir, const Point3& p, T_POINT3D& X);
    // Distance of P from the line AB, from A when A and B are one point.
    static double mathDistanceFromIntersectPointToLine(const Point3& A, const Point3& B, const Point3& P);
    static double mathDistanceToLine2D(double x1, double y1, double x2, double y2, double x, double y);
    // The same; valid is 0 when A and B are one point, else 1.
    static double mathDistanceFromIntersectPointToLine2D(const Point2& A, const Point2& B, const Point2& P,
                                                         int& valid);
    // Distance of P from the segment AB.
    static double mathDistanceToLine(const Point3& A, const Point3& B, const Point3& P);
    // True within tol (1e-7 when 0) of the segment. With ends false a point that coincides with an end,
    // within 1e-10, is not on it.
    static bool mathIsPointOfLine2D(double x1, double y1, double x2, double y2, double x, double y,
                                    double tol, bool ends);
    static bool mathIsPointOfLine2D(double x1, double y1, double x2, double y2, double x, double y, bool ends)
    {
        return mathIsPointOfLine2D(x1, y1, x2, y2, x, y, 0.0, ends);
    }

    // --- Local axes: three unit vectors as rows --------------------------------------------------
    static void mathUCS2GCS(double& x, double& y, double& z, const double axes[3][3])
    {
        const double p[3] = {x, y, z};
        x = p[0] * axes[0][0] + p[1] * axes[1][0] + p[2] * axes[2][0];
        y = p[0] * axes[0][1] + p[1] * axes[1][1] + p[2] * axes[2][1];
        z = p[0] * axes[0][2] + p[1] * axes[1][2] + p[2] * axes[2][2];
    }
    static void mathGCS2UCS(double& x, double& y, double& z, const double axes[3][3])
    {
        const Point3 p(x, y, z);
        x = p.Dot(axes[0]);
        y = p.Dot(axes[1]);
        z = p.Dot(axes[2]);
    }
    static void mathTranUCS(const double axes[3][3], double p[3]) { mathGCS2UCS(p[0], p[1], p[2], axes); }
    static void mathTranUCS(const double axes[3][3], T_POINT3D& p) { mathGCS2UCS(p.x, p.y, p.z, axes); }
    // Axes of a plane: row 3 its normal, right-handed in point order, row 1 from the first point to the
    // second, both turned about the normal by beta. False when the points are collinear.
    static bool mathPlaneLocalVector(int n, const T_POINT3D* points, double beta, double axes[3][3]);
    // Axes of a member: row 1 from I to J. At beta 0 row 3 lies in the vertical plane and points upward, or
    // along global X for a vertical member, one whose ends differ in plan by at most 1/1000 of its length;
    // beta turns rows 2 and 3 about row 1.
    static bool mathFrameLocalVector(const double I[3], const double J[3], double beta, double axes[3][3]);

private:
    static void Turn(double deg, double& a, double& b)
    {
        double s, c;
        SinCos(deg, s, c);
        const double a0 = a;
        a = a0 * c - b * s;
        b = a0 * s + b * c;
    }
};

// A segment or an arc in a plane of constant z. Its ends may be moved along it.
struct PLATFORM_API T_LINE_G
{
    T_POINT3D ptStart, ptEnd;
    T_POINT3D ptCenter;
    T_POINT3D ptRef;  // the arc's midpoint when it was set
    double dRadius = 0.0;
    bool bArc = false;
    bool bCcw = false;  // counter-clockwise from start to end

    void Set(const T_POINT3D& start, const T_POINT3D& end);
    // An arc of the given radius. The sign of the spanned angle is the sense, positive counter-clockwise;
    // above 180 degrees it is the longer arc, 0 gives the shorter one counter-clockwise. A radius that
    // doesn't reach both ends leaves a segment.
    void Set(const T_POINT3D& start, const T_POINT3D& end, bool arc, double radius, double angle);
    // The arc about the centre that passes the direction of ref.
    void Set(const T_POINT3D& start, const T_POINT3D& end, bool arc, const T_POINT3D& center,
             const T_POINT3D& ref);

    double GetLineLength() const;
    // Spanned angle in degrees, 0 for a segment.
    double GetLineAngle() const;

    // False beyond the arc; a length on a segment may exceed it. GetPosByAngle is false for a segment.
    bool GetPosByLength(double length, T_POINT3D& P) const;
    bool GetPosByRatio(double ratio, T_POINT3D& P) const;
    bool GetPosByAngle(double deg, T_POINT3D& P) const;
    bool GetLineCenter(T_POINT3D& P) const { return GetPosByRatio(0.5, P); }

    // The same two ends, either way round unless directed.
    bool IsSameLine(const T_LINE_G& other, double tol, bool directed) const;
};

namespace dgn_math_lib {

inline double distance_2d(const T_POINT2D& p, const T_POINT2D& q)
{
    return CDgnMathFunc::mathLength(p, q);
}
// Nearest whole number, halves away from zero.
PLATFORM_API int round_off(double value);
// Next whole number upward; a value within 1e-9 of a whole number stays there.
PLATFORM_API int round_up(double value);
// True when two segments meet in exactly one point, ends included.
PLATFORM_API bool intersect_line_line_3d(const T_LINE_G& a, const T_LINE_G& b, T_POINT3D& X);

}  // namespace dgn_math_lib

class PLATFORM_API CGeomFunc
{
public:
    // Parallel outline at the given distance, inward for a positive one; a repeated closing point stays
    // repeated. Where a side vanishes the largest piece that is left, false when nothing is.
    static bool GetOffsetPoint(CArray<T_POINT2D>& polygon, double offset, bool = false);
    // Area of the outer outline less its holes, never below 0.
    static double CalcPolyArea(const T_COMPLEX_POLYGON2D& polygon);
    // The pieces common to both polygons; false, with an empty list, when there is none.
    static bool Intersect2Polygon(const T_COMPLEX_POLYGON2D& a, const T_COMPLEX_POLYGON2D& b,
                                  CArray<T_COMPLEX_POLYGON2D>& out);
    // True inside and on the outline, within 1e-7 or 1e-12 of the largest coordinate.
    static bool IsPointInPolyline2D(const T_POINT2D& p, const CArray<T_POINT2D>& polygon);
    static bool IsPointInPolyline2D(const dgn::def::TPOINT2D& p,
                                    const std::vector<dgn::def::TPOINT2D>& polygon);
    // True when p lies in a plane convex polygon, its edge included, within tol x max(1, largest coordinate /
    // 1000).
    static bool IsPointInPolyline3D(const T_POINT3D& p, const CArray<T_POINT3D>& polygon, double tol);
};
