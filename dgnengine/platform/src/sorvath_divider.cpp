/*
 * Spreads bars along the outline of a polygon. CheckCircleType tells whether the outline is round
 * enough to be treated as a circle, DivideEdge_forCircle places points at equal angles on its mean
 * circle, and DivideEdge shares extra bars among straight edges. The two circle methods both rely
 * on FindCircle, which fails when no centroid can be found.
 */
#include "platform/sorvath_divider.h"

#include <algorithm>

#include "platform/sorvath_math.h"

namespace {

constexpr int64_t kMostBars = 100000;

// Centre of an outline and the range of its vertices' distances from there.
struct Circle
{
    double x = 0.0, y = 0.0;
    double least = 0.0, mean = 0.0, largest = 0.0;
};

bool FindCircle(const CArray<T_POINT2D>& polygon, Circle& circle)
{
    const int n = int(polygon.GetSize());
    std::vector<double> x, y;
    for (const T_POINT2D& p : polygon) {
        x.push_back(p.x);
        y.push_back(p.y);
    }
    double area;
    if (!CDgnMathFunc::mathPolyCentroid(n, x.data(), y.data(), circle.x, circle.y, area)) return false;
    circle.least = HUGE_VAL;
    for (const T_POINT2D& p : polygon) {
        const double radius = CDgnMathFunc::mathLength(circle.x, circle.y, p.x, p.y);
        circle.least = std::min(circle.least, radius);
        circle.largest = std::max(circle.largest, radius);
        circle.mean += radius / n;
    }
    return true;
}

}  // namespace

bool CDgnDividePolygonAutoZuv::CheckCircleType(const CArray<T_POINT2D>& polygon) const
{
    Circle circle;
    const int64_t n = polygon.GetSize();
    // The radii may differ by 1% of their mean, so by 1 at a mean of 100. The edge limit below
    // suits twelve even vertices, whose edges measure 0.52 of the radius.
    if (n < 12 || !FindCircle(polygon, circle) || circle.largest - circle.least > 0.01 * circle.mean)
        return false;
    // The corners of a rectangle lie on a circle too, with several vertices each when they are rounded.
    for (int64_t i = 0; i < n; ++i)
        if (CDgnMathFunc::mathLength(polygon[i], polygon[(i + 1) % n]) > 0.6 * circle.mean) return false;
    return true;
}

bool CDgnDividePolygonAutoZuv::DivideEdge_forCircle(int64_t n, bool /*closed*/,
                                                    CArray<T_POINT2D>& points) const
{
    points.RemoveAll();
    Circle circle;
    if (n < 1 || n > kMostBars || !FindCircle(m_polygon, circle)) return false;
    // Measured towards vertex 0, so the first point lies in that vertex's direction; four points
    // follow at steps of 90 degrees.
    const double start = CDgnMathFunc::GetAngle(circle.x, circle.y, m_polygon[0].x, m_polygon[0].y, true);
    for (int64_t i = 0; i < n; ++i) {
        double s, c;
        CDgnMathFunc::SinCos(start + 360.0 * double(i) / double(n), s, c);
        points.Add(T_POINT2D(circle.x + circle.mean * c, circle.y + circle.mean * s));
    }
    return true;
}

bool CDgnDividePolygonAutoZuv::DivideEdge(int64_t extra, CArray<int>& counts) const
{
    counts.RemoveAll();
    const int64_t n = m_polygon.GetSize();
    if (n < 3 || extra < 0 || extra > kMostBars) return false;
    std::vector<double> length;
    for (int64_t i = 0; i < n; ++i) {
        length.push_back(CDgnMathFunc::mathLength(m_polygon[i], m_polygon[(i + 1) % n]));
        if (!std::isfinite(length.back())) return false;
    }
    std::vector<double> gap = length;
    // Every edge starts as one undivided gap, so a count is the number of gaps and not of added
    // bars.
    counts.InsertAt(0, 1, n);
    // Each extra bar goes to the edge with the widest gap at that moment. Edges of 400, 200, 400,
    // 200 with two extra bars end as 2, 1, 2, 1.
    for (; extra > 0; --extra) {
        size_t widest = 0;
        for (size_t i = 1; i < gap.size(); ++i)
            if (gap[i] > gap[widest] * (1.0 + 1e-9))
                widest = i;  // rounding doesn't decide between equal edges
        gap[widest] = length[widest] / ++counts[int64_t(widest)];
    }
    return true;
}
