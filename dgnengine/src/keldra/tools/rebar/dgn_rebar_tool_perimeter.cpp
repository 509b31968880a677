// Bars along the outline of a polygonal section.
#include <algorithm>

#include "keldra/dgn_rebar_tool.h"
#include "platform/sorvath_divider.h"
#include "platform/sorvath_math.h"

namespace {

using Points = CArray<T_POINT2D>;

// Above this number GetPerimeterRebarCoord refuses a polygon, which also ends the counting in
// GetMaxMainBarNo.
constexpr int64_t kMostBars = 1000;  // on the edges of a polygon
constexpr double kMostGaps = 1e9;    // a perimeter is never divided into more
constexpr double kLeastSpacing = 1e-6;

// Whether the last point repeats the first.
bool IsClosed(const Points& polygon)
{
    const int64_t n = polygon.GetSize();
    return n > 1 && dgn_math_lib::distance_2d(polygon[0], polygon[n - 1]) <= 1e-6;
}

int64_t VertexCount(const Points& polygon)
{
    return polygon.GetSize() - (IsClosed(polygon) ? 1 : 0);
}

// Fewest bars on a line: one per vertex, but 3 on a circle, however many sides it is drawn with.
int64_t FewestBars(Points line, int64_t vertices)
{
    // The repeated end point is dropped before the test for a circle. `line` is a copy, so the
    // caller's points stay.
    line.SetSize(VertexCount(line));
    return CDgnDividePolygonAutoZuv().CheckCircleType(line) ? 3 : vertices;
}

}  // namespace

bool CDgnRebarTool::GetOffsetPoint(CArray<T_POINT2D>& polygon, double offset) const
{
    return CGeomFunc::GetOffsetPoint(polygon, offset, false);
}

double CDgnRebarTool::CalcDist(const T_POINT2D& a, const T_POINT2D& b) const
{
    return dgn_math_lib::distance_2d(a, b);
}

// Measures between neighbours in the list only. For a ring the first point must be repeated at the
// end, or the gap that closes it is missed.
double CDgnRebarTool::GetBarSpaceMax(const CArray<T_POINT2D>& points) const
{
    if (points.GetSize() < 3) return 0.0;
    double space = 0.0;
    for (int64_t i = 1; i < points.GetSize(); ++i)
        space = std::max(space, CalcDist(points[i - 1], points[i]));
    return space;
}

double CDgnRebarTool::GetBarSpaceMin(const CArray<T_POINT2D>& points) const
{
    if (points.GetSize() < 3) return 0.0;
    double space = CalcDist(points[0], points[1]);
    for (int64_t i = 2; i < points.GetSize(); ++i)
        space = std::min(space, CalcDist(points[i - 1], points[i]));
    return space;
}

// Places `count` bars along the line. If the polygon repeats its first point, the divided results
// do too and have one point more than there are bars.
bool CDgnRebarTool::GetPerimeterRebarCoord(const CArray<T_POINT2D>& polygon, int64_t count,
                                           CArray<T_POINT2D>& points) const
{
    points.RemoveAll();
    const bool closed = IsClosed(polygon);
    const int64_t m = VertexCount(polygon);
    if (m < 3 || count < 1) return false;
    Points vertices = polygon;
    vertices.SetSize(m);

    CDgnDividePolygonAutoZuv divider;
    divider.Initialize();
    divider.SetPolygon(vertices);
    if (divider.CheckCircleType(vertices)) {
        if (!divider.DivideEdge_forCircle(count, closed, points)) return false;
        // The copy matters: adding may move the array's storage, and a reference to its own first
        // element would then be lost.
        if (closed) points.Add(T_POINT2D(points[0]));
        return true;
    }

    // With fewer bars than vertices the first `count` vertices are taken, without a closing point.
    if (count < m) {
        vertices.SetSize(count);
        points = vertices;
        return true;
    }
    if (count > kMostBars) return false;

    // A bar on every vertex, the others at equal distances between them.
    CArray<int> bars;
    // The vertices are taken off first, yet each entry counts the bar at the start of its edge.
    // For a square with 8 bars, 4 are divided and each edge should get 2.
    divider.DivideEdge(count - m, bars);
    int64_t sum = 0;
    for (const int n : bars) sum += n;
    // The divider's answer is checked before use. An edge with no bar would leave its first vertex
    // empty. The size is compared first, so the smallest element is only read when there is one.
    if (bars.GetSize() != m || sum != count || *std::min_element(bars.begin(), bars.end()) < 1) return false;
    for (int64_t e = 0; e < m; ++e) {
        const T_POINT2D &p = vertices[e], &q = vertices[(e + 1) % m];
        for (int j = 0; j < bars[e]; ++j) {
            // Stays below 1, because the end of an edge is the first bar of the next. With 2 bars
            // t is 0 and 0.5.
            const double t = double(j) / bars[e];
            points.Add(T_POINT2D(p.x + t * (q.x - p.x), p.y + t * (q.y - p.y)));
        }
    }
    if (closed) points.Add(vertices[0]);
    return true;
}

UINT CDgnRebarTool::GetMaxMainBarNoBySimpleMethod(const CArray<T_POINT2D>& outline, double cover,
                                                  double spacing) const
{
    const int64_t vertices = VertexCount(outline);
    Points line = outline;
    if (!(spacing >= kLeastSpacing) || !GetOffsetPoint(line, cover) || line.GetSize() < 3)
        return UINT(vertices);
    double perimeter = 0.0;
    // The modulo brings in the edge from the last point to the first. On a closed line that edge
    // has practically no length and does no harm.
    for (int64_t i = 0; i < line.GetSize(); ++i)
        perimeter += CalcDist(line[i], line[(i + 1) % line.GetSize()]);
    // Limited before the conversion, so a huge quotient still fits the integer.
    const auto gaps = int64_t(std::min(kMostGaps, perimeter / spacing));
    // A line of 300 by 500 has a perimeter of 1600, so a spacing of 100 gives 16 gaps and the
    // result 15.
    return UINT(std::max(gaps, FewestBars(line, vertices)) - 1);
}

UINT CDgnRebarTool::GetMaxMainBarNo(const CArray<T_POINT2D>& outline, double cover, double spacing,
                                    bool simpleOnly) const
{
    const int64_t vertices = VertexCount(outline);
    if (vertices < 3 || !(spacing >= kLeastSpacing)) return UINT(vertices);
    // Held as a signed number, since the subtraction below may go under zero.
    const int64_t estimate = GetMaxMainBarNoBySimpleMethod(outline, cover, spacing);
    if (simpleOnly) return UINT(estimate);

    Points line = outline, points;
    if (!GetOffsetPoint(line, cover) || line.GetSize() < 3) return UINT(vertices);
    // The gap from the last bar back to the first counts like the others.
    if (!IsClosed(line)) line.Add(T_POINT2D(line[0]));
    // The estimate ignores the corners, so the count starts somewhat below it and goes up until
    // the widest gap is less than the spacing.
    for (int64_t count = std::max(FewestBars(line, vertices), estimate - vertices / 2);; ++count) {
        // More bars than can be placed: the spacing doesn't limit their number.
        if (!GetPerimeterRebarCoord(line, count, points)) return UINT(count > kMostBars ? count : vertices);
        if (GetBarSpaceMax(points) < spacing) return UINT(count);
        // Ends the count for circles, for which GetPerimeterRebarCoord sets no such limit itself.
        if (count > kMostBars) return UINT(count + 1);
    }
}

bool CDgnRebarTool::GetRebarCoord_ZuvSect(const CArray<T_POINT2D>& outline, int64_t count, double cover,
                                          double spacing, CArray<T_POINT2D>& points) const
{
    Points line = outline, bars;
    if (!GetOffsetPoint(line, cover)) return false;
    const int64_t most = GetMaxMainBarNo(outline, cover, spacing, false);
    const int64_t fewest = FewestBars(line, VertexCount(line));
    // The count is raised to the fewest bars first and cut to the most afterwards, so the spacing
    // has the last word. With limits of 4 and 12, a count of 2 becomes 4 and 20 becomes 12. The
    // bars go to a local list, which leaves `points` untouched on failure.
    if (!GetPerimeterRebarCoord(line, std::min(most, std::max(fewest, count)), bars)) return false;
    points = bars;
    return true;
}
