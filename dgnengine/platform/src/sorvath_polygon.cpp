/*
 * Computes areas, centroids, point-in-polygon answers and parallel offsets of outlines. Sum and
 * Locate read vertices through a callable, so arrays, CArray and std::vector share one algorithm.
 * Offsetting starts with MoveSides, which keeps the vertex count. When that loses a side,
 * GetOffsetPoint goes on to ClipOffset, while mathOffsetOfPolyline fails because its fixed array
 * must get back as many vertices as it held. Both accept a repeated closing vertex, drop it for
 * the calculation and add it again afterwards.
 */
#include <algorithm>
#include <polyclipping/clipper.hpp>

#include "platform/sorvath_math.h"
#include "platform/tellimar.h"

namespace {

using platform::Point2;
using platform::Point3;

// Sums over an outline, taken from its first vertex to keep them exact far from the origin.
struct Moments
{
    double area = 0.0, x = 0.0, y = 0.0;  // signed, positive counter-clockwise
    double noise = 0.0;                   // area that rounding of the coordinates alone can give
};

// Shoelace sums in coordinates relative to vertex 0. The sides that touch vertex 0 have a zero
// product, so no closing step is needed and a repeated closing vertex changes nothing. For
// (10,10), (14,10), (10,13) the only product is 4 * 3 = 12, which gives area 6 and centroid
// (11.33, 11).
template <class GET>
Moments Sum(int n, const GET& vertex)
{
    Moments sum;
    if (n < 3) return sum;
    const Point2 origin = vertex(0);
    double largest = std::max(std::fabs(origin.x), std::fabs(origin.y)), extent = 0.0;
    Point2 last(0.0, 0.0);
    for (int i = 1; i < n; ++i) {
        const Point2 v = vertex(i), p(v.x - origin.x, v.y - origin.y);
        const double product = last.x * p.y - last.y * p.x;
        sum.area += product;
        sum.x += product * (last.x + p.x);
        sum.y += product * (last.y + p.y);
        extent = std::max({extent, std::fabs(p.x), std::fabs(p.y)});
        last = p;
    }
    largest += extent;
    sum.area /= 2.0;
    // With zero area this divides by zero, so x and y mean something only after the caller has
    // compared area with noise.
    sum.x = origin.x + sum.x / (6.0 * sum.area);
    sum.y = origin.y + sum.y / (6.0 * sum.area);
    // Rounding error grows with the distance from the origin times the size: a unit square near
    // 1e6 gets a noise of about 1e-9.
    sum.noise = 1e-15 * largest * extent;
    return sum;
}

// Outline is a separate answer so that each caller can decide whether the edge counts as inside.
enum class Place
{
    Outside,
    Outline,
    Inside
};

// Even-odd test with a ray towards larger x, combined with a distance test against each side. The
// sense of the outline does not matter.
template <class GET>
Place Locate(double x, double y, int n, const GET& vertex)
{
    if (n < 3) return Place::Outside;
    bool inside = false, onOutline = false;
    double sum = x + y;  // finite when all coordinates are
    Point2 a = vertex(n - 1);
    for (int i = 0; i < n; ++i) {
        const Point2 b = vertex(i);
        sum += b.Sum();
        const double ux = b.x - a.x, uy = b.y - a.y, product = ux * (y - a.y) - uy * (x - a.x);
        const double left = std::min(a.x, b.x), right = std::max(a.x, b.x);
        const double bottom = std::min(a.y, b.y), top = std::max(a.y, b.y);
        // The braces give the largest coordinate magnitude of this side. The relative part takes
        // over beyond 1e5; at 1e6 the tolerance is 1e-6.
        const double tol = std::max(1e-7, 1e-12 * std::max({-left, right, -bottom, top}));
        // The box limits the test to the side itself instead of its endless line. Product is
        // distance times side length, so comparing squares avoids a root, and a side of zero
        // length is decided by the box alone.
        if (x >= left - tol && x <= right + tol && y >= bottom - tol && y <= top + tol &&
            product * product <= tol * tol * (ux * ux + uy * uy))
            onOutline = true;
        // The strict comparison on both ends counts a vertex level with the point for just one of
        // two sides passing through it. In a 4 by 4 square at the origin, point (1,2) has product
        // 12 on the rising right side, which toggles, and 4 on the falling left side, which does
        // not.
        if ((a.y > y) != (b.y > y) && (product > 0.0) == (uy > 0.0)) inside = !inside;
        a = b;
    }
    // Comparisons with NaN are false and would still leave some answer above, so it is discarded
    // here.
    if (!std::isfinite(sum)) return Place::Outside;
    return onOutline ? Place::Outline : inside ? Place::Inside : Place::Outside;
}

// --- Parallel outlines -----------------------------------------------------------------------------

enum class Offset
{
    Done,
    Lost,
    // The area is within rounding noise or not finite; callers then fail without trying to clip.
    Invalid
};  // Lost: a side vanished or sides meet

// True when two sides that are no neighbours meet.
bool MeetsItself(const std::vector<Point2>& p)
{
    const size_t n = p.size();
    // Writing i + 2 < n avoids unsigned wrap-around for small n. Side 0 also skips the last side,
    // its neighbour through vertex 0, so four vertices leave the pairs 0-2 and 1-3. The cost is
    // quadratic.
    for (size_t i = 0; i + 2 < n; ++i)
        for (size_t j = i + 2; j < (i == 0 ? n - 1 : n); ++j)
            if (CDgnMathFunc::mathIntersect_ccw2D(p[i], p[i + 1], p[j], p[(j + 1) % n])) return true;
    return false;
}

// Moves the sides of an open outline outward by d. `first` takes the first vertex's place, also when the
// outline as a whole is lost.
Offset MoveSides(double d, std::vector<Point2>& p, Point2& first)
{
    const int n = int(p.size());
    const Moments sum = Sum(n, [&p](int i) { return p[size_t(i)]; });
    // The negated comparison also catches a NaN area.
    if (!(std::fabs(sum.area) > sum.noise) || !std::isfinite(sum.area + d)) return Offset::Invalid;
    // The right-hand normal (uy, -ux) points out of a counter-clockwise outline; this sign turns
    // it round for a clockwise one, so positive d always enlarges.
    const double outward = sum.area > 0.0 ? 1.0 : -1.0;

    double largest = 0.0;
    for (const Point2& v : p) largest = std::max({largest, std::fabs(v.x), std::fabs(v.y)});
    const double tol = 1e-12 * std::max(largest, std::fabs(d));

    std::vector<Point2> normal, moved;
    Offset result = Offset::Done;
    for (int i = 0; i < n; ++i) {
        const Point2 &a = p[size_t(i)], &b = p[size_t((i + 1) % n)];
        double ux, uy;
        if (!CDgnMathFunc::mathNormalize(b.x - a.x, b.y - a.y, ux, uy)) result = Offset::Lost;
        normal.emplace_back(outward * uy, -outward * ux);
    }
    for (int i = 0; i < n; ++i) {
        const Point2 &n0 = normal[size_t((i + n - 1) % n)], &n1 = normal[size_t(i)];
        // One plus the cosine of the angle between the normals. Dividing d by it puts the vertex
        // at distance d from both sides: normals (0,-1) and (1,0) with d = 2 give scale 1 and a
        // move of (2,-2). Where the outline doubles back, scale nears 0 and the corner would run
        // to infinity, so the vertex stays put.
        const double scale = 1.0 + n0.x * n1.x + n0.y * n1.y;
        if (!(scale > 1e-12)) result = Offset::Lost;
        const double f = scale > 1e-12 ? d / scale : 0.0;
        moved.emplace_back(p[size_t(i)].x + f * (n0.x + n1.x), p[size_t(i)].y + f * (n0.y + n1.y));
    }
    // Must be set before the return below, because ClipOffset picks its starting vertex by it.
    first = moved[0];
    if (result != Offset::Done) return result;
    for (int i = 0; i < n; ++i) {
        const Point2 &a = moved[size_t(i)], &b = moved[size_t((i + 1) % n)], &out = normal[size_t(i)];
        // Length of the moved side measured along its old direction, negative when it has flipped.
        // Moving a 4 by 4 square inward by 3 gives 4 - 6 = -2, so the outline is lost.
        const double length = outward * ((b.y - a.y) * out.x - (b.x - a.x) * out.y);
        if (!(length > tol)) return Offset::Lost;
    }
    // An outline that already crossed itself is not rejected for still doing so. As p is replaced
    // only after this check, ClipOffset gets the original vertices.
    if (MeetsItself(moved) && !MeetsItself(p)) return Offset::Lost;
    p = std::move(moved);
    return Offset::Done;
}

// The largest outline left when the sides move outward by d and some of them vanish. Keeps the sense of the
// outline and starts at the vertex nearest to `first`.
bool ClipOffset(double d, std::vector<Point2>& p, const Point2& first)
{
    double left = p[0].x, right = left, bottom = p[0].y, top = bottom;
    for (const Point2& v : p) {
        left = std::min(left, v.x), right = std::max(right, v.x);
        bottom = std::min(bottom, v.y), top = std::max(top, v.y);
    }
    const double extent = std::max(right - left, top - bottom) + 2.0 * std::fabs(d);
    // Clipper works on integers. The scale brings extent into 2^40 to 2^41, and as a power of two
    // it adds no rounding of its own: extent 10 has ilogb 3 and gets 2^37. Extent includes 2 * |d|
    // to leave room for growth.
    const double scale = std::exp2(40 - std::ilogb(extent));

    ClipperLib::Path path;
    for (const Point2& v : p)
        path.emplace_back(std::llround((v.x - left) * scale), std::llround((v.y - bottom) * scale));
    // Clipper returns outer pieces counter-clockwise, so the original sense is noted here and
    // restored after the choice.
    const bool ccw = ClipperLib::Orientation(path);
    ClipperLib::ClipperOffset offset(1e3);
    offset.AddPath(path, ClipperLib::jtMiter, ClipperLib::etClosedPolygon);
    ClipperLib::Paths pieces;
    offset.Execute(pieces, d * scale);

    ClipperLib::Path best;
    for (ClipperLib::Path& piece : pieces) {
        // Merges vertices that lie within a few grid steps, which would otherwise come back as
        // tiny sides.
        ClipperLib::CleanPolygon(piece, 8.0);
        // Holes have negative area and cannot win against the empty start value of 0.
        if (ClipperLib::Area(piece) > ClipperLib::Area(best)) best = piece;
    }
    if (best.size() < 3) return false;
    if (!ccw) std::reverse(best.begin(), best.end());
    p.clear();
    for (const ClipperLib::IntPoint& v : best)
        p.emplace_back(left + double(v.X) / scale, bottom + double(v.Y) / scale);
    const auto distance = [&first](const Point2& v) { return std::hypot(v.x - first.x, v.y - first.y); };
    std::rotate(
        p.begin(),
        std::min_element(p.begin(), p.end(),
                         [&distance](const Point2& a, const Point2& b) { return distance(a) < distance(b); }),
        p.end());
    return true;
}

template <class P>
bool IsClosed(const P& first, const P& last)
{
    return std::fabs(first.x - last.x) <= 1e-7 && std::fabs(first.y - last.y) <= 1e-7;
}

}  // namespace

// --- CDgnMathFunc ----------------------------------------------------------------------------------

bool CDgnMathFunc::mathPolyCentroid(int n, const double* x, const double* y, double& cx, double& cy,
                                    double& area)
{
    // Fails with all outputs zero when the area is lost in rounding noise or a value is not
    // finite.
    const Moments sum = Sum(n, [x, y](int i) { return Point2(x[i], y[i]); });
    const bool valid = std::fabs(sum.area) > sum.noise && std::isfinite(sum.area + sum.x + sum.y);
    cx = valid ? sum.x : 0.0;
    cy = valid ? sum.y : 0.0;
    area = valid ? std::fabs(sum.area) : 0.0;
    return valid;
}

double CDgnMathFunc::mathArea2d(int n, const double* x, const double* y)
{
    const double area = std::fabs(Sum(n, [x, y](int i) { return Point2(x[i], y[i]); }).area);
    return std::isfinite(area) ? area : 0.0;
}

bool CDgnMathFunc::mathIsInsidePoint2D(double x, double y, int n, const double (*p)[2], bool edge)
{
    const Place place = Locate(x, y, n, [p](int i) { return Point2(p[i]); });
    return place == Place::Inside || (place == Place::Outline && edge);
}

bool CDgnMathFunc::mathOffsetOfPolyline(double d, int n, double (*p)[2], int /*mode*/)
{
    if (n < 3) return false;
    std::vector<Point2> outline(p, p + n);
    const bool closed = IsClosed(outline.front(), outline.back());
    if (closed) outline.pop_back();
    Point2 first(0.0, 0.0);
    if (outline.size() < 3 || MoveSides(d, outline, first) != Offset::Done) return false;
    if (closed) outline.push_back(outline.front());
    // MoveSides keeps the number of vertices, so outline holds n again; on failure the array was
    // never touched.
    for (int i = 0; i < n; ++i) {
        p[i][0] = outline[size_t(i)].x;
        p[i][1] = outline[size_t(i)].y;
    }
    return true;
}

// --- CGeomFunc -------------------------------------------------------------------------------------

bool CGeomFunc::GetOffsetPoint(CArray<T_POINT2D>& polygon, double offset, bool)
{
    if (polygon.GetSize() < 3) return false;
    std::vector<Point2> outline(polygon.begin(), polygon.end());
    const bool closed = IsClosed(outline.front(), outline.back());
    if (closed) outline.pop_back();
    Point2 first(0.0, 0.0);
    if (outline.size() < 3) return false;
    // The sign is opposite to mathOffsetOfPolyline: a positive offset shrinks, so 1 turns a 4 by 4
    // square into 2 by 2.
    const Offset result = MoveSides(-offset, outline, first);
    if (result == Offset::Invalid || (result == Offset::Lost && !ClipOffset(-offset, outline, first)))
        return false;
    if (closed) outline.push_back(outline.front());
    polygon.RemoveAll();
    for (const Point2& v : outline) polygon.Add(T_POINT2D(v.x, v.y));
    return true;
}

double CGeomFunc::CalcPolyArea(const T_COMPLEX_POLYGON2D& polygon)
{
    // Taking each area unsigned makes the sense of the outlines irrelevant: an outer 20 with holes
    // of 3 and 4 gives 13.
    const auto area = [](const T_POLYGON2D& outline) {
        const T_POINT2D* p = outline.GetData();
        return std::fabs(Sum(int(outline.GetSize()), [p](int i) { return Point2(p[i]); }).area);
    };
    double sum = area(polygon.Outer);
    for (const T_POLYGON2D& hole : polygon.arInner) sum -= area(hole);
    return sum > 0.0 && std::isfinite(sum) ? sum : 0.0;
}

bool CGeomFunc::IsPointInPolyline2D(const T_POINT2D& p, const CArray<T_POINT2D>& polygon)
{
    const T_POINT2D* v = polygon.GetData();
    return Locate(p.x, p.y, int(polygon.GetSize()), [v](int i) { return Point2(v[i]); }) != Place::Outside;
}

bool CGeomFunc::IsPointInPolyline2D(const dgn::def::TPOINT2D& p,
                                    const std::vector<dgn::def::TPOINT2D>& polygon)
{
    const dgn::def::TPOINT2D* v = polygon.data();
    return Locate(p.x, p.y, int(polygon.size()), [v](int i) { return Point2(v[i]); }) != Place::Outside;
}

bool CGeomFunc::IsPointInPolyline3D(const T_POINT3D& p, const CArray<T_POINT3D>& polygon, double tol)
{
    const int n = int(polygon.GetSize());
    const T_POINT3D* v = polygon.GetData();
    if (n < 3) return false;
    double largest = 0.0, sum = Point3(p).Sum();
    Point3 normal(0.0, 0.0, 0.0);
    for (int i = 0; i < n; ++i) {
        sum += Point3(v[i]).Sum();
        largest = std::max({largest, std::fabs(v[i].x), std::fabs(v[i].y), std::fabs(v[i].z)});
        // Adds the triangles fanned out from vertex 0, so normal ends up with twice the polygon's
        // area as its length.
        if (i > 1) normal = normal + (Point3(v[i - 1]) - v[0]).Cross(Point3(v[i]) - v[0]);
    }
    if (!std::isfinite(sum)) return false;
    // The tolerance is used as given up to coordinates of 1000 and grows beyond: at 5000 it is
    // five times as large.
    tol *= std::max(1.0, largest / 1e3);
    // Comes before the plane test so that points on the sides of a polygon without area are still
    // found.
    for (int i = 0; i < n; ++i)
        if (CDgnMathFunc::mathDistanceToLine(v[i], v[(i + 1) % n], p) <= tol) return true;

    const double length = normal.Length();
    // The dot product is the distance from the plane times length, hence the factor on the right.
    if (!(length > 0.0) || !(std::fabs(normal.Dot(Point3(p) - v[0])) <= tol * length)) return false;
    // The point must lie on the inner side of the line through every side, which describes the
    // whole interior only for a convex polygon.
    for (int i = 0; i < n; ++i)
        if (!(normal.Dot((Point3(v[(i + 1) % n]) - v[i]).Cross(Point3(p) - v[i])) >= 0.0)) return false;
    return true;
}
