// Volume and centre of a linear pressure on the part of an outline that lies on one side of an axis.
#include <cmath>

#include "platform/sorvath_math.h"
#include "platform/sorvath_section.h"

namespace {

// s runs along the axis, u across it into the compressed side.
struct Point
{
    double s, u;
};

// Integrals of u, u s and u² over an area.
struct Wedge
{
    double volume = 0.0, momentS = 0.0, momentU = 0.0;

    // The triangle from the origin to what of the edge is compressed. The origin lies on the axis, so that
    // the pieces of the axis which close the compressed zone add nothing.
    void AddEdge(Point a, Point b)
    {
        if (a.u <= 0.0 && b.u <= 0.0) return;
        if (a.u < 0.0 || b.u < 0.0) {
            const Point crossing = {a.s + (b.s - a.s) * a.u / (a.u - b.u), 0.0};
            (a.u < 0.0 ? a : b) = crossing;
        }
        const double area = (a.s * b.u - b.s * a.u) / 2;
        volume += area * (a.u + b.u) / 3;
        momentS += area * (a.u * (2 * a.s + b.s) + b.u * (a.s + 2 * b.s)) / 12;
        momentU += area * (a.u * a.u + a.u * b.u + b.u * b.u) / 6;
    }
};

}  // namespace

bool CSorvath_Tool::Get_TriangleCompVolmCenter(const CArray<DGN_GSEC_POLYGON>& outer,
                                               const CArray<DGN_GSEC_POLYGON>& inner, double theta, double d,
                                               double& cx, double& cy, double& V) const
{
    cx = cy = V = 0.0;
    if (!(d >= -0.5 && d < 0.5)) return false;
    const double cos = std::cos(theta * CDgnMathFunc::Get_trrad()),
                 sin = std::sin(theta * CDgnMathFunc::Get_trrad());
    const auto turned = [&](const DGN_GSEC_VERTEX& p) {
        return Point{p.dX * cos + p.dY * sin, p.dY * cos - p.dX * sin};
    };

    Point peak = {0.0, -INFINITY};
    double lowest = INFINITY;
    for (const DGN_GSEC_POLYGON& polygon : outer)
        for (const DGN_GSEC_VERTEX& vertex : polygon.arVertex) {
            const Point p = turned(vertex);
            if (p.u > peak.u) peak = p;
            if (p.u < lowest) lowest = p.u;
        }
    const double depth = (0.5 - d) * (peak.u - lowest);
    if (!(depth > 0.0)) return false;
    const Point origin = {peak.s, peak.u - depth};

    Wedge sum;
    const auto add = [&](const DGN_GSEC_POLYGON& polygon, double sign) {
        if (polygon.arVertex.IsEmpty()) return;
        const auto local = [&](const DGN_GSEC_VERTEX& vertex) {
            const Point p = turned(vertex);
            return Point{p.s - origin.s, p.u - origin.u};
        };
        Wedge ring;
        Point from = local(polygon.arVertex[polygon.arVertex.GetUpperBound()]);
        for (const DGN_GSEC_VERTEX& vertex : polygon.arVertex) {
            const Point to = local(vertex);
            ring.AddEdge(from, to);
            from = to;
        }
        if (ring.volume < 0.0) sign = -sign;  // it runs clockwise
        sum.volume += sign * ring.volume;
        sum.momentS += sign * ring.momentS;
        sum.momentU += sign * ring.momentU;
    };
    for (const DGN_GSEC_POLYGON& polygon : outer) add(polygon, 1.0);
    for (const DGN_GSEC_POLYGON& polygon : inner) add(polygon, -1.0);

    const double s = origin.s + sum.momentS / sum.volume, u = origin.u + sum.momentU / sum.volume;
    if (!(sum.volume > 0.0) || !std::isfinite(s + u + depth / sum.volume)) return false;
    cx = s * cos - u * sin;
    cy = s * sin + u * cos;
    V = depth / sum.volume;
    return true;
}
