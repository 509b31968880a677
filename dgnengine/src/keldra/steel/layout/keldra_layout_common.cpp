/*
 * Small helpers for layouts: distances, the spread of a set of positions, comparisons within
 * DGN_TOLERANCE, sorting, and the crossing of a line with a circle. They keep no state, and the
 * overloads of CalcLength and GetLength each lead to one that does the arithmetic.
 */
#include "keldra/keldra_layout_common.h"

#include <algorithm>
#include <cmath>

#include "platform/sorvath_services.h"

double CKeldra_Layout_Common::CalcLength(const WELD_POINT& p1, const WELD_POINT& p2) const
{
    return CalcLength(p1.x, p1.y, p2.x, p2.y);
}

double CKeldra_Layout_Common::CalcLength(double dx, double dy) const
{
    return std::sqrt(dx * dx + dy * dy);
}

double CKeldra_Layout_Common::CalcLength(double x1, double y1, double x2, double y2) const
{
    return CalcLength(x1 - x2, y1 - y2);
}

double CKeldra_Layout_Common::GetLength(const CArray<double>& values) const
{
    // Also keeps minmax from an empty range, for which it has no result.
    if (values.GetSize() < 2) return 0.0;
    const auto [least, most] = std::ranges::minmax(values);
    return most - least;
}

double CKeldra_Layout_Common::GetLength(const CArray<BOLT_COORDINATE>& bolts, bool alongY) const
{
    CArray<double> values;
    for (const BOLT_COORDINATE& bolt : bolts) values.Add(alongY ? bolt.y : bolt.x);
    return GetLength(values);
}

double CKeldra_Layout_Common::GetNonZeroMinValue(const double& a, const double& b) const
{
    // A zero counts as not given, so the other value wins; if both are zero, the result is zero
    // within the tolerance.
    if (IsZeroTol(a, DGN_TOLERANCE)) return b;
    if (IsZeroTol(b, DGN_TOLERANCE)) return a;
    return std::min(a, b);
}

bool CKeldra_Layout_Common::IsExist(double value, const CArray<double>& values) const
{
    return std::ranges::any_of(values, [value](double v) { return IsEqualTol(value, v, DGN_TOLERANCE); });
}

bool CKeldra_Layout_Common::IsRightAngle(double angle) const
{
    // The angle is in degrees and is not reduced to one turn: 360 and -90 give false.
    return IsExist(angle, {0.0, 90.0, 180.0, 270.0});
}

int CKeldra_Layout_Common::LineCircleIntersect(DGN_POINT3D centre, double radius, DGN_POINT3D p1,
                                               DGN_POINT3D p2, DGN_POINT3D& hit1, DGN_POINT3D& hit2) const
{
    hit1 = hit2 = DGN_POINT3D();
    const double dx = p2.x - p1.x, dy = p2.y - p1.y, fx = p1.x - centre.x, fy = p1.y - centre.y;
    const double A = dx * dx + dy * dy, B = 2.0 * (dx * fx + dy * fy),
                 C = fx * fx + fy * fy - radius * radius;
    const double D = B * B - 4.0 * A * C;
    // Rejects overflow and NaN, two points that coincide, and a line that misses the circle; both
    // hits then stay at their default.
    if (!std::isfinite(D) || A < DGN_TOLERANCE || D < 0.0) return 0;

    const auto at = [&](double t) { return DGN_POINT3D(p1.x + t * dx, p1.y + t * dy, 0.0); };
    // The line is endless, so t may lie outside 0 to 1. The smaller t comes first: from (-10, 0)
    // to (10, 0) through a radius of 5 about the origin, t is 0.25 and 0.75, giving x = -5 and 5.
    hit1 = at((-B - std::sqrt(D)) / (2.0 * A));
    if (D == 0.0) return 1;
    hit2 = at((-B + std::sqrt(D)) / (2.0 * A));
    return 2;
}

void CKeldra_Layout_Common::QuickSort(CArray<double>& values, bool descending) const
{
    CQSortD::QSortDbl(values, descending);
}
