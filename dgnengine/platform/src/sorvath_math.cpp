/*
 * Provides plane and space geometry on lines, planes, distances and local axes, together with
 * rounding and table interpolation. Near-parallel directions are recognised through ProductNoise,
 * which weighs a cross product against the rounding of the coordinates behind it. CrossLines and
 * ClosestPoints return shares along the two lines, and the public crossing functions then decide
 * whether these shares and the gap are acceptable. Outputs are generally cleared before the
 * checks, so the return value has to be read to tell a failure from a result at the origin.
 */
#include "platform/sorvath_math.h"

#include <algorithm>
#include <climits>

namespace {

using platform::Finite;
using platform::Point2;
using platform::Point3;

// Coordinates are trusted to this share of the largest one.
constexpr double kRelative = 1e-12;
// A little over twice the relative spacing of doubles, 2.2e-16, for the rounding in the difference
// of two coordinates.
constexpr double kRounding = 4.5e-16;

double Largest(const Point2& p)
{
    return std::max(std::fabs(p.x), std::fabs(p.y));
}
double Largest(const Point3& p)
{
    return std::max({std::fabs(p.x), std::fabs(p.y), std::fabs(p.z)});
}
// Peels off one point per call until a single one is left for the overloads above.
template <class P, class... REST>
double Largest(const P& p, const REST&... rest)
{
    return std::max(Largest(p), Largest(rest...));
}

// Tolerance that grows with coordinates beyond 1000: curve points mix forces and moments.
double Scaled(double tol, double largest)
{
    // With tol 0.01 a largest coordinate of 5000 allows 0.05; up to 1000 the tolerance stays as
    // given.
    return tol * std::max(1.0, largest / 1e3);
}

// A product of two directions below this tells nothing: parallel, or within the rounding of the points
// (largest coordinates mu, mv) that the directions of lengths lu, lv were formed from.
double ProductNoise(double lu, double mu, double lv, double mv)
{
    // The first term is an angle limit, the second the error of one direction times the length of
    // the other. Two unit directions at coordinates near 1e6 need a product above about 9e-10.
    return kRelative * lu * lv + kRounding * (mu * lv + mv * lu);
}

double Cross(const Point2& a, const Point2& b)
{
    // Positive when b points to the left of a, and zero when they are parallel.
    return a.x * b.y - a.y * b.x;
}
Point2 Between(const Point2& a, const Point2& b)
{
    return {b.x - a.x, b.y - a.y};
}
double Length(const Point2& v)
{
    return std::sqrt(v.x * v.x + v.y * v.y);
}
Point2 At(const Point2& a, const Point2& b, double t)
{
    // At t = 1 the end itself is returned, since a.x + (b.x - a.x) may differ from b.x in the last
    // digit.
    return t == 1.0 ? b : Point2(a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t);
}

// Crossing of the lines AB and CD at the shares t of AB and s of CD.
bool CrossLines(const Point2& A, const Point2& B, const Point2& C, const Point2& D, double& t, double& s)
{
    const Point2 u = Between(A, B), v = Between(C, D), w = Between(A, C);
    const double product = Cross(u, v);
    // The negated comparison also turns away NaN, which would pass a plain "less or equal" test.
    if (!(std::fabs(product) > ProductNoise(Length(u), Largest(A, B), Length(v), Largest(C, D))))
        return false;
    // Follows from A + t * u = C + s * v by crossing both sides with v, and with u for s. For A
    // (0, 0), B (4, 0), C (1, -1), D (1, 1) the product is 8, t = 2 / 8 and s = 4 / 8, so they
    // cross at (1, 0).
    t = Cross(w, v) / product;
    s = Cross(w, u) / product;
    return std::isfinite(t) && std::isfinite(s);
}

// Side of the line AB on which P lies: 1 left, -1 right, 0 on it.
int Side(const Point2& A, const Point2& B, const Point2& P, double tol)
{
    const Point2 u = Between(A, B);
    // The product is the distance of P times the length of AB, so the limit is scaled by that
    // length instead of dividing, which would fail for a line without length.
    const double product = Cross(u, Between(A, P)), limit = tol * Length(u);
    return product > limit ? 1 : product < -limit ? -1 : 0;
}

// Two lines in space: shares t, s of their closest points and the gap between these. False when parallel.
bool ClosestPoints(const Point3& A, const Point3& B, const Point3& C, const Point3& D, double& t, double& s,
                   double& gap)
{
    const Point3 u = B - A, v = D - C, w = C - A, normal = u.Cross(v);
    const double length = normal.Length();
    // Must come before the divisions by length below; it also refuses a line whose two points
    // coincide.
    if (!(length > ProductNoise(u.Length(), Largest(A, B), v.Length(), Largest(C, D)))) return false;
    const Point3 n = (1.0 / length) * normal;
    t = w.Cross(v).Dot(n) / length;
    s = w.Cross(u).Dot(n) / length;
    // The unit normal is perpendicular to both lines, so the part of w along it is their shortest
    // distance.
    gap = std::fabs(w.Dot(n));
    return std::isfinite(t) && std::isfinite(s) && std::isfinite(gap);
}

}  // namespace

// --- Numbers ---------------------------------------------------------------------------------------

double CDgnMathFunc::InterpolateLinear(const std::vector<std::pair<double, double>>& table, double x)
{
    if (table.empty()) return 0.0;
    if (std::isnan(x)) return x;
    // The table has to be in ascending order of x. Values before the first row or after the last
    // repeat the end value.
    if (x <= table.front().first) return table.front().second;
    for (size_t i = 1; i < table.size(); ++i) {
        const auto& [x0, y0] = table[i - 1];
        const auto& [x1, y1] = table[i];
        // The strict comparison skips rows with equal x, so there is no division by zero, and at a
        // jump inside the table the later row counts: (1, 10), (2, 20), (2, 30) gives 30 at 2.
        if (x < x1) return mathInterpolate(y0, y1, (x - x0) / (x1 - x0));
    }
    return table.back().second;
}

double CDgnMathFunc::mathRoundUp(double value, int decimals)
{
    const double steps = std::pow(10.0, decimals);
    // The small deduction keeps noise from adding a whole step: with one decimal 1.2000000001
    // stays 1.2, while 1.21 becomes 1.3.
    return std::ceil((value - 1e-9) * steps) / steps + 0.0;  // never -0
}

// --- Rotation and directions -----------------------------------------------------------------------

void CDgnMathFunc::mathRotate(double deg, double cx, double cy, double cz, double ax, double ay, double az,
                              double& x, double& y, double& z)
{
    // An axis along Z is handled as a plane rotation, which leaves z exactly as it was. An axis
    // pointing down reverses the sense.
    if (ax == 0.0 && ay == 0.0 && std::fabs(az) >= 1e-12) {
        double dx = x - cx, dy = y - cy;
        Turn(az > 0.0 ? deg : -deg, dx, dy);
        x = cx + dx;
        y = cy + dy;
        return;
    }
    double axis[3];
    // Without a usable axis the point stays where it is.
    if (!mathNormalize(ax, ay, az, axis[0], axis[1], axis[2])) return;
    double s, c;
    SinCos(deg, s, c);
    const Point3 k(axis), p(x - cx, y - cy, z - cz);
    // Rodrigues' formula: the part of p along the axis stays, and the part across it is turned.
    const Point3 turned = c * p + s * k.Cross(p) + (1.0 - c) * k.Dot(p) * k;
    x = cx + turned.x;
    y = cy + turned.y;
    z = cz + turned.z;
}

double CDgnMathFunc::GetAngle(double x1, double y1, double x2, double y2, bool deg)
{
    const double dx = x2 - x1, dy = y2 - y1, turn = deg ? 360.0 : 2.0 * Get_pi();
    // Points that coincide have no direction and give 0, as does NaN.
    if (!(mathLength(dx, dy, 0.0) >= 1e-12)) return 0.0;
    double angle = std::atan2(dy, dx) * (deg ? Get_trang() : 1.0);
    if (angle < 0.0) angle += turn;
    // A tiny negative angle plus a full turn can round to the full turn itself; returning 0 keeps
    // the range half-open.
    return angle < turn ? angle : 0.0;
}

// --- Crossings -------------------------------------------------------------------------------------

bool CDgnMathFunc::mathIntersectLine2(const Point3& P1, const Point3& P2, const Point3& P3, const Point3& P4,
                                      double tol, T_POINT3D& X)
{
    X = T_POINT3D();
    const Point2 A(P1.x, P1.y), B(P2.x, P2.y), C(P3.x, P3.y), D(P4.x, P4.y);
    double t, s;
    if (!CrossLines(A, B, C, D, t, s)) return false;
    // P3P4 counts as an endless line, P1P2 as a segment. If the crossing falls beyond the segment,
    // the nearer end is accepted when it lies within tol of that line, and it becomes the result.
    if (t < 0.0 || t > 1.0) {
        const double distance =
            std::fabs(Cross(Between(C, D), Between(C, t < 0.0 ? A : B))) / Length(Between(C, D));
        if (!(distance <= tol)) return false;
    }
    const Point2 point = At(A, B, std::clamp(t, 0.0, 1.0));
    X.Set(point.x, point.y, 0.0);
    return true;
}

bool CDgnMathFunc::mathIntersectLine2D(double x1, double y1, double x2, double y2, double x3, double y3,
                                       double x4, double y4, double& x, double& y, bool segment)
{
    const Point2 A(x1, y1), B(x2, y2), C(x3, y3), D(x4, y4);
    x = y = 0.0;
    double t, s;
    if (!CrossLines(A, B, C, D, t, s)) return false;
    if (segment) {
        const double tol = kRelative * Largest(A, B, C, D);
        // Divided by each length, the tolerance becomes a share that can be compared with t and s.
        const double tolT = tol / Length(Between(A, B)), tolS = tol / Length(Between(C, D));
        if (t < -tolT || t > 1.0 + tolT || s < -tolS || s > 1.0 + tolS) return false;
        // A crossing accepted just outside the first segment is moved onto its end.
        t = std::clamp(t, 0.0, 1.0);
    }
    const Point2 point = At(A, B, t);
    x = point.x;
    y = point.y;
    return true;
}

// The rows are the points of each line. Both lines are endless, so the result is 0 only when they
// count as parallel or the numbers are not usable.
int CDgnMathFunc::mathLineLineCross2D(const double a[2][2], const double b[2][2], double out[2])
{
    return mathIntersectLine2D(a[0][0], a[0][1], a[1][0], a[1][1], b[0][0], b[0][1], b[1][0], b[1][1], out[0],
                               out[1], false);
}

int CDgnMathFunc::mathIntersect_ccw2D(const Point2& a1, const Point2& a2, const Point2& b1, const Point2& b2)
{
    if (!Finite(a1, a2, b1, b2)) return 0;
    const double tol = kRelative * Largest(a1, a2, b1, b2);
    const auto apart = [tol](double p1, double p2, double q1, double q2) {
        return std::max(p1, p2) < std::min(q1, q2) - tol || std::max(q1, q2) < std::min(p1, p2) - tol;
    };
    // Needed for segments on one common line: every Side below is 0 there, and without this test
    // separate ones would count as crossing.
    if (apart(a1.x, a2.x, b1.x, b2.x) || apart(a1.y, a2.y, b1.y, b2.y)) return 0;
    // A product of -1 means ends on opposite sides and 0 that an end touches the line; this must
    // hold for both segments.
    return Side(a1, a2, b1, tol) * Side(a1, a2, b2, tol) <= 0 &&
           Side(b1, b2, a1, tol) * Side(b1, b2, a2, tol) <= 0;
}

// p1 is the start of a half-line through p2, and q1q2 is a segment. Returns 1 with the meeting
// point in X, or 0 with X cleared.
int CDgnMathFunc::mathLineSegCross2D(const Point2& p1, const Point2& p2, const Point2& q1, const Point2& q2,
                                     double X[2])
{
    X[0] = X[1] = 0.0;
    const Point2 u = Between(p1, p2);
    const double length = Length(u);
    if (length < 1e-12 || !Finite(p1, p2, q1, q2)) return 0;
    // Distances of the segment's ends from the line and along it. Neighbouring segments of a curve get the
    // same figures for the point they share, so a half-line cannot slip between them.
    const double tol = kRelative * Largest(p1, p2, q1, q2);
    const Point2 w1 = Between(p1, q1), w2 = Between(p1, q2);
    double off1 = Cross(u, w1) / length, off2 = Cross(u, w2) / length;
    // Snapping to exactly 0 lets the tests below treat an end on the line as touching, whichever
    // side rounding put it.
    if (std::fabs(off1) <= tol) off1 = 0.0;
    if (std::fabs(off2) <= tol) off2 = 0.0;
    const double along1 = (u.x * w1.x + u.y * w1.y) / length, along2 = (u.x * w2.x + u.y * w2.y) / length;

    Point2 point = q1;
    double along = along1;
    if (off1 == 0.0 && off2 == 0.0) {
        // The segment lies along the line. q2 is taken if q1 is behind the start, or if both are
        // ahead and q2 is nearer.
        if (along1 < -tol || (along2 >= -tol && along2 < along1)) point = q2, along = along2;
    } else {
        if (off1 * off2 > 0.0) return 0;
        // The offsets have opposite signs or one is 0, so the difference cannot vanish. Offsets 3
        // and -1 give t = 0.75.
        const double t = off1 / (off1 - off2);
        point = At(q1, q2, t);
        along = along1 + (along2 - along1) * t;
    }
    // A meeting point behind p1 is off the half-line.
    if (along < -tol) return 0;
    X[0] = point.x;
    X[1] = point.y;
    return 1;
}

bool CDgnMathFunc::mathIntersectLine(const Point3& P1, const Point3& P2, const Point3& P3, const Point3& P4,
                                     double tol, T_POINT3D& X, double& residual)
{
    X = T_POINT3D();
    residual = 0.0;
    double t, s, gap;
    // Parallel lines have no single pair of closest points, so the residual becomes the distance
    // of P3 from the first line.
    if (!ClosestPoints(P1, P2, P3, P4, t, s, gap)) {
        residual = mathDistanceFromIntersectPointToLine(P1, P2, P3);
        return false;
    }
    // Lines in space seldom meet exactly, so a small gap is accepted and X is taken on the second
    // line. The residual stays 0 on success.
    if (!(gap <= Scaled(tol, Largest(P1, P2, P3, P4)))) {
        residual = gap;
        return false;
    }
    (P3 + s * (P4 - P3)).Write(X);
    return true;
}

bool CDgnMathFunc::mathIntersectPointToPlane(const Point3& dir, const Point3& p, const Point3& normal,
                                             const Point3& q, T_POINT3D& X)
{
    X = T_POINT3D();
    double u[3], n[3];
    if (!mathNormalize(dir, u) || !mathNormalize(normal, n)) return false;
    // A zero slope makes this infinite or NaN without trapping in ordinary floating point; the
    // test that follows rejects both before the value is used.
    const double slope = mathDot(u, n), way = (q - p).Dot(n) / slope;
    if (!(std::fabs(slope) > kRelative) || !std::isfinite(way)) return false;
    (p + way * Point3(u)).Write(X);
    return true;
}

bool CDgnMathFunc::project_on_plane_vector(const Point3& p, const Point3& dir, const T_POINT3D plane[3],
                                           double tol, T_POINT3D& X)
{
    X = T_POINT3D();
    const Point3 normal = mathNormal(plane[0], plane[1], plane[2]), q = plane[0];
    // mathNormal reports three points without a plane as a vector of length 0.
    if (!Finite(p, dir) || normal.Length() == 0.0 || dir.Length() < 1e-12) return false;
    if (mathIntersectPointToPlane(dir, p, normal, q, X)) return true;
    // Reached when dir runs along the plane. The point is then its own projection if it already
    // lies in the plane; the normal has length 1, so the dot product is a distance.
    if (!(std::fabs((q - p).Dot(normal)) <= Scaled(tol, Largest(p, q)))) return false;
    p.Write(X);
    return true;
}

T_POINT3D CDgnMathFunc::mathNormal(const Point3& A, const Point3& B, const Point3& C)
{
    T_POINT3D normal;
    const Point3 u = B - A, v = C - A, product = u.Cross(v);
    const double length = product.Length();
    // Collinear or coinciding points fall below the noise and leave the default point as the
    // result.
    if (length > ProductNoise(u.Length(), Largest(A, B), v.Length(), Largest(A, C)) && std::isfinite(length))
        ((1.0 / length) * product).Write(normal);
    return normal;
}

// --- Distances -------------------------------------------------------------------------------------

bool CDgnMathFunc::mathPLCrossPoint(const Point3& q, const Point3& dir, const Point3& p, T_POINT3D& X)
{
    X = T_POINT3D();
    if (!Finite(q, dir, p)) return false;
    double u[3];
    const bool valid = mathNormalize(dir, u);
    (q + (p - q).Dot(u) * Point3(u)).Write(X);
    // X is written whether or not dir has a usable length, so the result has to be checked.
    return valid;
}

double CDgnMathFunc::mathDistanceFromIntersectPointToLine(const Point3& A, const Point3& B, const Point3& P)
{
    const Point3 u = B - A;
    const double length = u.Length();
    // The cross product is the area of a parallelogram on AB, and dividing by its base gives the
    // height. If A and B coincide, the distance to A is used.
    return length < 1e-12 ? (P - A).Length() : u.Cross(P - A).Length() / length;
}

double CDgnMathFunc::mathDistanceToLine2D(double x1, double y1, double x2, double y2, double x, double y)
{
    return mathDistanceFromIntersectPointToLine({x1, y1, 0.0}, {x2, y2, 0.0}, {x, y, 0.0});
}

double CDgnMathFunc::mathDistanceFromIntersectPointToLine2D(const Point2& A, const Point2& B, const Point2& P,
                                                            int& valid)
{
    // The flag only reports whether A and B form a line; a distance is returned in both cases.
    valid = Length(Between(A, B)) >= 1e-12;
    return mathDistanceToLine2D(A.x, A.y, B.x, B.y, P.x, P.y);
}

double CDgnMathFunc::mathDistanceToLine(const Point3& A, const Point3& B, const Point3& P)
{
    const Point3 u = B - A;
    // Before A or past B the nearest point is that end. A segment without length has a dot product
    // of 0 and stops here as well.
    if (u.Dot(P - A) <= 0.0) return (P - A).Length();
    if (u.Dot(P - B) >= 0.0) return (P - B).Length();
    return mathDistanceFromIntersectPointToLine(A, B, P);
}

bool CDgnMathFunc::mathIsPointOfLine2D(double x1, double y1, double x2, double y2, double x, double y,
                                       double tol, bool ends)
{
    const Point3 A(x1, y1, 0.0), B(x2, y2, 0.0), P(x, y, 0.0);
    if (!Finite(A, B, P)) return false;
    // A tolerance that is not positive is replaced by 1e-7, and far from the origin the limit
    // grows with the coordinates of A and B.
    const double limit = std::max(tol > 0.0 ? tol : 1e-7, kRelative * Largest(A, B));
    if (mathDistanceToLine(A, B, P) > limit) return false;
    // Without ends, points within 1e-10 of A or B do not count as on the segment.
    return ends || ((P - A).Length() > 1e-10 && (P - B).Length() > 1e-10);
}

// --- Local axes ------------------------------------------------------------------------------------

namespace {

// Turns the rows a and b about the third, right-handed with (a, b, third).
void TurnRows(double deg, double a[3], double b[3])
{
    double s, c;
    CDgnMathFunc::SinCos(deg, s, c);
    // Copies are required, since the first row is overwritten before the second is computed from
    // it.
    const Point3 a0(a), b0(b);
    (c * a0 + s * b0).Write(a);
    (c * b0 - s * a0).Write(b);
}

void ClearAxes(double axes[3][3])
{
    std::fill(axes[0], axes[0] + 9, 0.0);
}

}  // namespace

bool CDgnMathFunc::mathPlaneLocalVector(int n, const T_POINT3D* points, double beta, double axes[3][3])
{
    ClearAxes(axes);
    if (n < 3) return false;
    const Point3 origin = points[0], first = Point3(points[1]) - origin;
    // Sums the cross products of neighbouring vertices seen from points[0], twice the area vector.
    // This also works for concave outlines, and a unit square gives length 2. Working from a
    // vertex keeps rounding small for outlines far from the origin.
    Point3 normal(0.0, 0.0, 0.0);
    double extent = first.Length(), largest = Largest(origin);
    for (int i = 2; i < n; ++i) {
        const Point3 p = Point3(points[i]) - origin;
        normal = normal + (Point3(points[i - 1]) - origin).Cross(p);
        extent = std::max(extent, p.Length());
        largest = std::max(largest, Largest(Point3(points[i])));
    }
    const double length = normal.Length();
    if (!(length > ProductNoise(extent, largest, extent, largest)) || !std::isfinite(length + beta))
        return false;
    // The first edge gives local x after its part along the normal is removed, because the edges
    // of a warped outline need not lie in the mean plane.
    const Point3 z = (1.0 / length) * normal, x = first - first.Dot(z) * z;
    if (!mathNormalize(x, axes[0])) return false;
    z.Write(axes[2]);
    // z cross x gives y, so the three rows are right-handed.
    mathCross(axes[2], axes[0], axes[1]);
    if (beta != 0.0) TurnRows(beta, axes[0], axes[1]);
    return true;
}

bool CDgnMathFunc::mathFrameLocalVector(const double I[3], const double J[3], double beta, double axes[3][3])
{
    ClearAxes(axes);
    const Point3 member = Point3(J) - Point3(I);
    if (!std::isfinite(beta) || !mathNormalize(member, axes[0])) return false;
    // A column built or entered a hair out of plumb keeps the axes of a vertical one.
    const bool vertical = mathLength(member.x, member.y, 0.0) <= 1e-3 * member.Length();
    // Crossing the up direction with the member needs the two apart, so a vertical member uses
    // global X instead of Z. A member along X gets y = Y and z = Z; one pointing up gets y = -Y
    // and z = X.
    const Point3 x = axes[0], up = vertical ? Point3(1.0, 0.0, 0.0) : Point3(0.0, 0.0, 1.0);
    if (!mathNormalize(up.Cross(x), axes[1])) {
        ClearAxes(axes);
        return false;
    }
    mathCross(axes[0], axes[1], axes[2]);
    // Turned last, about the member's own axis, so row 0 stays as it is.
    if (beta != 0.0) TurnRows(beta, axes[1], axes[2]);
    return true;
}

// --- dgn_math_lib ----------------------------------------------------------------------------------

namespace {

int ToInt(double value)
{
    // Converting a double outside int's range is undefined in C++, so it is limited first; NaN
    // becomes 0.
    return std::isnan(value) ? 0 : int(std::clamp(value, double(INT_MIN), double(INT_MAX)));
}

}  // namespace

int dgn_math_lib::round_off(double value)
{
    // Halves go away from zero: 2.5 gives 3 and -2.5 gives -3.
    return ToInt(std::round(value));
}

int dgn_math_lib::round_up(double value)
{
    // A value such as 3.0000000001 counts as 3 and is not raised to 4.
    return ToInt(std::ceil(value - 1e-9));
}

bool dgn_math_lib::intersect_line_line_3d(const T_LINE_G& a, const T_LINE_G& b, T_POINT3D& X)
{
    const Point3 A = a.ptStart, B = a.ptEnd, C = b.ptStart, D = b.ptEnd;
    const double tol = std::max(1e-7, kRelative * Largest(A, B, C, D));
    const double la = (B - A).Length(), lb = (D - C).Length();
    X = T_POINT3D();
    if (!Finite(A, B, C, D)) return false;

    double t, s, gap;
    // Divided by the longer length, the cross product is how far the shorter segment strays
    // sideways from the longer one's direction. Within tol they count as parallel, and a segment
    // without length falls here too.
    const bool along = (B - A).Cross(D - C).Length() <= tol * std::max(la, lb);
    if (!along && ClosestPoints(A, B, C, D, t, s, gap)) {
        // Multiplying by the lengths turns the shares into distances, so tol means the same for
        // short and long segments.
        if (gap > tol || t * la < -tol || t * la > la + tol || s * lb < -tol || s * lb > lb + tol)
            return false;
        (A + std::clamp(t, 0.0, 1.0) * (B - A)).Write(X);
        return true;
    }
    // Parallel segments meet in one point only end to end; a segment of no length is a point itself.
    if (la <= tol || lb <= tol) {
        // If both have no length, A is tested against the other segment, whose distance is then
        // simply that to C.
        const bool point = la <= tol;
        const Point3 p = point ? A : C;
        if (!(point ? CDgnMathFunc::mathDistanceToLine(C, D, p) <= tol
                    : CDgnMathFunc::mathDistanceToLine(A, B, p) <= tol))
            return false;
        p.Write(X);
        return true;
    }
    // Tries the four pairings of ends. A negative dot product means that the segments leave the
    // shared end in opposite directions: 0 to 1 and 1 to 2 meet at 1.
    for (const auto& [p, other] : {std::pair(A, B), std::pair(B, A)})
        for (const auto& [q, next] : {std::pair(C, D), std::pair(D, C)})
            if ((q - p).Length() <= tol && (other - p).Dot(next - q) < 0.0) {
                p.Write(X);
                return true;
            }
    // Parallel segments that overlap have no single common point, so they fail just like separate
    // ones.
    return false;
}
