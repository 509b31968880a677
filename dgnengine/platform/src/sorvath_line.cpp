/*
 * Defines a line that is either straight or a circular arc in the XY plane, and finds lengths and
 * points along it. The Set methods store the ends as a straight line first and add centre, radius
 * and sense only when the data describe a usable arc. Span turns these into the swept angle, from
 * which length and position on an arc follow. Angles are in degrees, and a query that fails
 * returns false with P reset.
 */
#include <algorithm>

#include "platform/sorvath_math.h"

using platform::Finite;
using platform::Point3;

namespace {

// Angle from one direction about the centre to another in the arc's sense, [0, 360). Directions that meet
// after the ends were moved along the arc span 0, not a full circle.
double Span(const T_POINT3D& center, const T_POINT3D& from, const T_POINT3D& to, bool ccw)
{
    double span = CDgnMathFunc::mathCrossAngle2DSign(from.x - center.x, from.y - center.y, to.x - center.x,
                                                     to.y - center.y);
    // The signed angle counts the other way for a clockwise arc: 90 becomes -90 and then 270.
    if (!ccw) span = -span;
    if (span < 0.0) span += 360.0;
    return span < 360.0 - 1e-9 ? span : 0.0;
}

}  // namespace

void T_LINE_G::Set(const T_POINT3D& start, const T_POINT3D& end)
{
    *this = T_LINE_G();
    ptStart = start;
    ptEnd = end;
}

void T_LINE_G::Set(const T_POINT3D& start, const T_POINT3D& end, bool arc, double radius, double angle)
{
    // From here on the line is valid as a straight one, so each early return below leaves a chord
    // without arc data.
    Set(start, end);
    const double dx = end.x - start.x, dy = end.y - start.y,
                 half = CDgnMathFunc::mathLength(dx, dy, 0.0) / 2.0;
    // A half circle's radius may be rounded down.
    if (!arc || half < 1e-12 || radius < half * (1.0 - 1e-6)) return;
    if (!Finite(Point3(start), Point3(end)) || !std::isfinite(radius + angle)) return;
    // Distance of the centre from the chord: radius 5 and half chord 3 give 4. The maximum guards
    // the root against a radius slightly below half the chord.
    const double height = std::sqrt(std::max(0.0, (radius - half) * (radius + half)));
    // The angle's size is used only to choose between the shorter and the longer arc; its sign
    // gives the sense.
    const bool ccw = angle >= 0.0, major = std::fabs(angle) > 180.0;
    // The centre lies left of the chord for the shorter counter-clockwise arc.
    const double side = (ccw != major ? height : -height) / (2.0 * half);
    dRadius = std::max(radius, half);
    bArc = true;
    bCcw = ccw;
    // (-dy, dx) points left of the chord and has its length, which side has already divided out.
    // From (0, 0) to (6, 0) with radius 5 and angle 90, side is 4 / 6 and the centre (3, 4).
    ptCenter.Set((start.x + end.x) / 2.0 - dy * side, (start.y + end.y) / 2.0 + dx * side, start.z);
    GetLineCenter(ptRef);
}

void T_LINE_G::Set(const T_POINT3D& start, const T_POINT3D& end, bool arc, const T_POINT3D& center,
                   const T_POINT3D& ref)
{
    const T_POINT3D middle = center, through = ref;  // may be this line's own
    Set(start, end);
    // The radius comes from the start alone and in plan; the end is not compared with it.
    const double radius = CDgnMathFunc::mathLength(start.x, start.y, middle.x, middle.y);
    if (!arc || radius < 1e-12) return;
    if (!Finite(Point3(start), Point3(end), Point3(middle), Point3(through))) return;
    dRadius = radius;
    bArc = true;
    // Going counter-clockwise from the start, the arc has that sense if ref comes no later than
    // the end. With the end at 90 degrees, a ref at 45 makes it counter-clockwise and one at 200
    // clockwise.
    bCcw = Span(middle, start, through, true) <= Span(middle, start, end, true);
    ptCenter = middle;
    GetLineCenter(ptRef);
}

double T_LINE_G::GetLineAngle() const
{
    return bArc ? Span(ptCenter, ptStart, ptEnd, bCcw) : 0.0;
}

double T_LINE_G::GetLineLength() const
{
    // An arc's length is measured in plan, a straight line's in space.
    return bArc ? dRadius * GetLineAngle() * CDgnMathFunc::Get_trrad()
                : CDgnMathFunc::mathLength(ptStart, ptEnd);
}

bool T_LINE_G::GetPosByAngle(double deg, T_POINT3D& P) const
{
    P = T_POINT3D();
    // Written as a negated range so that NaN is refused too. The margin admits an angle that
    // rounding has pushed just past an end.
    if (!bArc || !(deg >= -1e-9 && deg <= GetLineAngle() + 1e-9)) return false;
    T_POINT3D point = ptStart;
    CDgnMathFunc::mathRotate(bCcw ? deg : -deg, ptCenter.x, ptCenter.y, 0.0, 0.0, 0.0, 1.0, point.x, point.y,
                             point.z);
    P = point;
    return true;
}

bool T_LINE_G::GetPosByLength(double length, T_POINT3D& P) const
{
    // Arc length over radius is the angle in radians, which Get_trang turns into degrees.
    if (bArc) return GetPosByAngle(length / dRadius * CDgnMathFunc::Get_trang(), P);
    // Copied before P is cleared, so P may be one of this line's own ends.
    const T_POINT3D start = ptStart, end = ptEnd;
    P = T_POINT3D();
    double u[3];
    if (!(length >= 0.0) || !std::isfinite(length)) return false;
    // A line without direction has only the point at length 0. Lengths beyond the end are accepted
    // and continue the line, unlike ratios above 1 in GetPosByRatio.
    if (!CDgnMathFunc::mathNormalize(Point3(end) - start, u) && length > 0.0) return false;
    P.Set(start.x + u[0] * length, start.y + u[1] * length, start.z + u[2] * length);
    return true;
}

bool T_LINE_G::GetPosByRatio(double ratio, T_POINT3D& P) const
{
    if (bArc) return GetPosByAngle(ratio * GetLineAngle(), P);
    const T_POINT3D start = ptStart, end = ptEnd;
    P = T_POINT3D();
    if (!(ratio >= 0.0 && ratio <= 1.0) || !Finite(Point3(start), Point3(end))) return false;
    P.Set(CDgnMathFunc::mathInterpolate(start.x, end.x, ratio),
          CDgnMathFunc::mathInterpolate(start.y, end.y, ratio),
          CDgnMathFunc::mathInterpolate(start.z, end.z, ratio));
    return true;
}

bool T_LINE_G::IsSameLine(const T_LINE_G& other, double tol, bool directed) const
{
    const bool same = ptStart.IsSame(other.ptStart, tol) && ptEnd.IsSame(other.ptEnd, tol);
    const bool turned = !directed && ptStart.IsSame(other.ptEnd, tol) && ptEnd.IsSame(other.ptStart, tol);
    if ((!same && !turned) || bArc != other.bArc) return false;
    // Arcs with the same ends can still differ in radius or side, which shows in their middle
    // points.
    T_POINT3D middle, otherMiddle;
    return !bArc ||
           (GetLineCenter(middle) && other.GetLineCenter(otherMiddle) && middle.IsSame(otherMiddle, tol));
}
