// The polygon slicer. Both operations walk every outline once; nothing is allocated once the buffers
// have grown.
#include <algorithm>
#include <cmath>
#include <limits>

#include "platform/sorvath_section.h"

namespace {

constexpr double kInfinite = std::numeric_limits<double>::infinity();

}  // namespace

// --- Outline, holes and lines --------------------------------------------------------------------

void CPolyMaker::AddRing(const CArray<DGL_3dp>& points, bool hole)
{
    // Results go before the input changes, because the vertex lists of a slicing are written
    // later, on request, from the rings and levels as they are then. The layers hold sums over the
    // old points and are dropped too.
    RemoveAllResult();
    m_layers.clear();
    const int begin = int(m_points.size());
    double area = 0.0;
    for (const DGL_3dp& point : points) {
        m_points.push_back({point.x(), point.y()});
        if (!std::isfinite(point.x()) || !std::isfinite(point.y())) m_finite = false;
    }
    const int end = int(m_points.size());
    // A fan of triangles from the ring's first point gives twice the signed area. The square
    // (0,0), (2,0), (2,2), (0,2) gives 4 + 4 = 8, positive because it runs counter-clockwise.
    for (int i = begin + 2; i < end; ++i) {
        const Point &a = m_points[size_t(begin)], &b = m_points[size_t(i - 1)], &c = m_points[size_t(i)];
        area += (b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y);
    }
    // The third value marks a ring that runs the wrong way: outlines have to be counter-clockwise
    // and holes clockwise, so that the material lies on the left. The stored points keep the
    // caller's order.
    m_rings.push_back({begin, end - begin, hole ? area > 0.0 : area < 0.0});
}

void CPolyMaker::SetOutterPoly(const CArray<DGL_3dp>& points)
{
    m_points.clear();
    m_rings.clear();
    m_finite = true;
    AddRing(points, false);
}

void CPolyMaker::AddInnerPoly(const CArray<DGL_3dp>& points)
{
    // Ring 0 is reserved for the outline. A hole that comes first gets an empty ring in front of
    // it, which the walks skip because it has fewer than three points.
    if (m_rings.empty()) m_rings.push_back({0, 0, false});
    AddRing(points, true);
}

void CPolyMaker::CopyRing(int ring, CArray<DGL_3dp>& points) const
{
    points.RemoveAll();
    if (ring < 0 || ring >= int(m_rings.size())) return;
    const Point* point = m_points.data() + m_rings[size_t(ring)].begin;
    points.SetSize(m_rings[size_t(ring)].count);
    for (DGL_3dp& out : points) {
        out.Set(point->x, point->y, 0.0);
        ++point;
    }
}

void CPolyMaker::GetOutterPoly(CArray<DGL_3dp>& points) const
{
    CopyRing(0, points);
}

int CPolyMaker::GetInnerPolyCount() const
{
    return std::max(0, int(m_rings.size()) - 1);
}

void CPolyMaker::GetInnerPoly(int i, CArray<DGL_3dp>& points) const
{
    // The range is checked before 1 is added, since -1 would otherwise become ring 0 and return
    // the outline. CopyRing empties the list when it gets -1.
    CopyRing(i < 0 || i >= GetInnerPolyCount() ? -1 : i + 1, points);
}

void CPolyMaker::SetSlicingLines(const CArray<DGL_Line3d>& lines)
{
    RemoveAllResult();
    m_levels.clear();
    m_levelsFinite = true;
    m_vertical = false;
    if (!lines.IsEmpty()) {
        const DGL_3dp &start = lines[0].ptStart, &end = lines[0].ptEnd;
        // The first line decides the direction for the whole set. A line from (0,0) to (1,5)
        // counts as vertical, so the x of each start becomes the level; a tie counts as
        // horizontal.
        m_vertical = std::fabs(end.y() - start.y()) > std::fabs(end.x() - start.x());
    }
    for (const DGL_Line3d& line : lines) {
        m_levels.push_back(m_vertical ? line.ptStart.x() : line.ptStart.y());
        if (!std::isfinite(m_levels.back())) m_levelsFinite = false;
    }
    // WalkBands relies on ascending levels. NaN breaks the order that std::sort needs, so a set
    // with a non-finite level stays unsorted and MakeSlicedPolygons refuses it. Equal levels stay
    // and make a band without height, which gives no result.
    if (m_levelsFinite) std::sort(m_levels.begin(), m_levels.end());
}

void CPolyMaker::SetCuttingLine(const DGL_Line3d& line)
{
    RemoveAllResult();
    m_lineStart = {line.ptStart.x(), line.ptStart.y()};
    m_lineEnd = {line.ptEnd.x(), line.ptEnd.y()};
}

void CPolyMaker::RemoveAllResult()
{
    m_outlines.clear();
    m_holes.clear();
    m_edges.clear();
    m_lists.clear();
    m_vertices.clear();
    // Without results there is nothing left to list. MakeSlicedPolygons clears this flag, while
    // MakeResult writes its lists at once and leaves it set.
    m_listed = true;
}

void CPolyMaker::ResetAll()
{
    RemoveAllResult();
    m_points.clear();
    m_rings.clear();
    m_layers.clear();
    m_finite = true;
    m_levels.clear();
    m_vertical = false;
    m_levelsFinite = true;
    m_lineStart = m_lineEnd = {};
}

// --- Bands ---------------------------------------------------------------------------------------

// Hands every edge of the ring, clipped, to the bands it passes: piece(band, s0, t0, s1, t1) with s across
// the slicing lines and t along them. Edges parallel to the lines enclose nothing and are left out.
template <class PIECE>
void CPolyMaker::WalkBands(const Ring& ring, PIECE&& piece) const
{
    if (ring.count < 3) return;
    const double* const level = m_levels.data();
    const int top = int(m_levels.size());
    // Band k lies between level[k - 1] and level[k]; the first band is open below and the last one
    // above. The number is carried from edge to edge, because an edge starts where the one before
    // it ended and the search stays short.
    int band = 0;
    Point last = Vertex(ring, ring.count - 1);
    for (int i = 0; i < ring.count; ++i) {
        const Point& point = Vertex(ring, i);
        double s = m_vertical ? last.x : last.y, t = m_vertical ? last.y : last.x;
        const double s0 = s, t0 = t;
        const double s1 = m_vertical ? point.x : point.y, t1 = m_vertical ? point.y : point.x;
        last = point;
        if (s0 == s1) continue;
        // Cuts are measured from the ends of the whole edge and not from the previous cut, so
        // rounding does not build up over many bands.
        const auto cutAt = [&](double at) { return t0 + (t1 - t0) * ((at - s0) / (s1 - s0)); };
        // An edge that starts on a level belongs to the band it moves into, hence the different
        // comparisons for the two directions. With levels 1 and 2, going up from 1 starts in band
        // 1 and going down from 1 starts in band 0.
        if (s1 > s0) {
            while (band < top && level[band] <= s0) ++band;
            while (band > 0 && level[band - 1] > s0) --band;
            // With levels 1 and 2, an edge from 0 to 3 gives 0 to 1 in band 0 and 1 to 2 in band 1
            // here; the rest, 2 to 3 in band 2, follows after the branches.
            for (; band < top && level[band] < s1; ++band) {
                const double cut = cutAt(level[band]);
                piece(band, s, t, level[band], cut);
                s = level[band];
                t = cut;
            }
        } else {
            while (band < top && level[band] < s0) ++band;
            while (band > 0 && level[band - 1] >= s0) --band;
            for (; band > 0 && level[band - 1] > s1; --band) {
                const double cut = cutAt(level[band - 1]);
                piece(band, s, t, level[band - 1], cut);
                s = level[band - 1];
                t = cut;
            }
        }
        piece(band, s, t, s1, t1);
    }
}

// The integrals over a band need only the outline's pieces inside it: the joining edges run along the
// slicing lines, where they add nothing to the contour integrals of t ds.
bool CPolyMaker::MakeSlicedPolygons()
{
    RemoveAllResult();
    if (!m_finite || !m_levelsFinite || m_rings.empty() || m_points.empty()) return false;
    m_bands.assign(m_levels.size() + 1, {0.0, 0.0, 0.0, 0.0, {kInfinite, -kInfinite, kInfinite, -kInfinite}});

    // Coordinates from a vertex keep the accuracy of a section far from the origin.
    const Point origin = m_points[0];
    const double originS = m_vertical ? origin.x : origin.y, originT = m_vertical ? origin.y : origin.x;
    for (size_t r = 0; r < m_rings.size(); ++r) {
        WalkBands(m_rings[r], [&](int k, double s0, double t0, double s1, double t1) {
            Band& band = m_bands[size_t(k)];
            // During the walk the Y sides of the box hold s and the X sides hold t, whatever the
            // direction. They need the full coordinates, so this comes before the origin is taken
            // off.
            band.box.minY = std::min({band.box.minY, s0, s1});
            band.box.maxY = std::max({band.box.maxY, s0, s1});
            band.box.minX = std::min({band.box.minX, t0, t1});
            band.box.maxX = std::max({band.box.maxX, t0, t1});
            const double ds = s1 - s0;
            s0 -= originS, s1 -= originS, t0 -= originT, t1 -= originT;
            // These are the exact integrals of t, t squared / 2 and s t over ds along a straight
            // piece. For a 2 by 2 square at the origin cut at y = 1, the right side gives band 0
            // an area of 1 * (2 + 2) / 2 = 2, and the left side, at t = 0, adds nothing.
            band.area += ds * (t0 + t1) / 2.0;
            band.momentT += ds * (t0 * t0 + t0 * t1 + t1 * t1) / 6.0;
            band.momentS += ds * (s0 * (2.0 * t0 + t1) + s1 * (t0 + 2.0 * t1)) / 6.0;
        });
        if (r == 0)
            for (Band& band : m_bands) band.gross = std::fabs(band.area);
    }

    // With horizontal lines the area is the integral of x dy, positive for a counter-clockwise
    // outline. With vertical lines it is that of y dx, which has the opposite sign.
    const double sign = m_vertical ? -1.0 : 1.0;
    for (size_t k = 0; k < m_bands.size(); ++k) {
        const Band& band = m_bands[k];
        const double area = sign * band.area;
        // A hole that fills the band leaves a remainder of rounding size, judged against the area
        // before the holes were taken off. A band without pieces compares 0 with 0 and is dropped
        // as well.
        if (area <= 1e-13 * band.gross) continue;
        // The centroid of a sliver of rounding size may fall outside it.
        const Box& box = band.box;
        const double t = std::clamp(originT + sign * band.momentT / area, box.minX, box.maxX);
        const double s = std::clamp(originS + sign * band.momentS / area, box.minY, box.maxY);
        // Here s and t become x and y again: with vertical lines s is x, so the centre and the box
        // sides change places. The last value is the band number, which is also its list number in
        // ListBands.
        if (m_vertical)
            m_outlines.push_back({area, s, t, {box.minY, box.maxY, box.minX, box.maxX}, int(k)});
        else
            m_outlines.push_back({area, t, s, box, int(k)});
    }
    m_listed = false;
    return !m_outlines.empty();
}

// Vertex lists of all bands. A hole follows the outline; the way there and back is passed twice.
void CPolyMaker::ListBands() const
{
    m_listed = true;
    // The first walk counts, using end as the counter: two points for a piece, then two more per
    // ring for the way there and back. These upper limits give each band its own stretch of
    // m_vertices, so that the second walk can add to the bands in mixed order without moving
    // anything.
    m_lists.assign(m_bands.size(), {0, 0});
    for (const Ring& ring : m_rings)
        WalkBands(ring, [&](int k, double, double, double, double) { m_lists[size_t(k)].end += 2; });
    int size = 0;
    for (List& list : m_lists) {
        const int most = list.end == 0 ? 0 : list.end + 2 * int(m_rings.size());
        list = {size, size};
        size += most;
    }
    m_vertices.resize(size_t(size));

    const auto add = [this](List& list, const Point& point) {
        if (list.end == list.begin || !(m_vertices[size_t(list.end - 1)] == point))
            m_vertices[size_t(list.end++)] = point;
    };
    for (const Ring& ring : m_rings) {
        // Where the ring starts in each band; -1 while it has no piece there.
        m_starts.assign(m_lists.size(), -1);
        WalkBands(ring, [&](int k, double s0, double t0, double s1, double t1) {
            List& list = m_lists[size_t(k)];
            add(list, m_vertical ? Point{s0, t0} : Point{t0, s0});
            // This index also holds when add left the point out as a repeat, because the equal
            // point is then the last one in the list.
            if (m_starts[size_t(k)] < 0) m_starts[size_t(k)] = list.end - 1;
            add(list, m_vertical ? Point{s1, t1} : Point{t1, s1});
        });
        if (m_rings.size() == 1) break;
        for (size_t k = 0; k < m_lists.size(); ++k) {
            if (m_starts[k] < 0) continue;
            // The ring is closed at its own start, then the path returns to the first point of the
            // list, from where the next ring sets out. For the first ring in a band the two are
            // the same point and the second is left out.
            add(m_lists[k], m_vertices[size_t(m_starts[k])]);
            add(m_lists[k], m_vertices[size_t(m_lists[k].begin)]);
        }
    }
    for (List& list : m_lists)
        while (list.end - list.begin > 1 &&
               m_vertices[size_t(list.end - 1)] == m_vertices[size_t(list.begin)])
            --list.end;
}

// --- Area between two heights --------------------------------------------------------------------

// Upward edges have the material on their left: their x counts as positive, that of downward edges as
// negative. Coordinates count from the first vertex.
void CPolyMaker::MakeLayers()
{
    m_layers.clear();
    if (!m_finite || m_points.empty()) return;
    const Point origin = m_points[0];
    m_heights.clear();
    // Layers reach from one vertex height to the next, so no edge begins or ends inside one and
    // the width changes linearly over it.
    for (const Point& point : m_points) m_heights.push_back(point.y - origin.y);
    std::sort(m_heights.begin(), m_heights.end());
    m_heights.erase(std::unique(m_heights.begin(), m_heights.end()), m_heights.end());
    for (size_t i = 0; i + 1 < m_heights.size(); ++i)
        m_layers.push_back({m_heights[i], m_heights[i + 1] - m_heights[i], {}, {}, 0.0, 0.0, 0.0});

    for (const Ring& ring : m_rings) {
        if (ring.count < 3) continue;
        Point last = Vertex(ring, ring.count - 1);
        for (int i = 0; i < ring.count; ++i) {
            Point a = last, b = last = Vertex(ring, i);
            if (a.y == b.y) continue;
            const double sign = b.y > a.y ? 1.0 : -1.0;
            if (sign < 0.0) std::swap(a, b);
            const double x = a.x - origin.x, y = a.y - origin.y, top = b.y - origin.y;
            // The heights came from the same subtraction, so y is found exactly. The height top is
            // in the list for the same reason, which ends the loop before the end of m_heights.
            const auto first = std::lower_bound(m_heights.begin(), m_heights.end(), y);
            for (auto at = first; *at < top; ++at) {
                Layer& layer = m_layers[size_t(at - m_heights.begin())];
                const double x0 = x + (b.x - a.x) * ((at[0] - y) / (top - y));
                const double dx = (b.x - a.x) * (layer.height / (top - y));
                // At the fraction f of the layer's height the edge is at x0 + f dx. The width w
                // and the sum q of x squared / 2 are kept as coefficients of f. A rectangle 4 wide
                // that starts at the origin has w = {4, 0} and q = {8, 0, 0}.
                layer.w[0] += sign * x0;
                layer.w[1] += sign * dx;
                layer.q[0] += sign * x0 * x0 / 2.0;
                layer.q[1] += sign * x0 * dx;
                layer.q[2] += sign * dx * dx / 2.0;
            }
        }
    }
    // A layer takes over the sums of what lies below it, so this has to run upwards; the lowest
    // layer keeps its zeros.
    for (size_t i = 1; i < m_layers.size(); ++i) {
        Layer& layer = m_layers[i];
        m_layers[i - 1].SumUpTo(1.0, layer.area, layer.momentX, layer.momentY);
    }
}

bool CPolyMaker::GetBandCentroid(double low, double high, double& cx, double& cy, double& area)
{
    cx = cy = area = 0.0;
    if (m_layers.empty()) MakeLayers();
    if (m_layers.empty() || !(low < high) || !std::isfinite(high - low)) return false;

    // A sliver of the outline beyond the band still belongs to it.
    const Point origin = m_points[0];
    const double bottom = origin.y + m_layers.front().y;
    const double top = origin.y + m_layers.back().y + m_layers.back().height;
    if (std::fabs(low - bottom) <= 1e-7) low = std::min(low, bottom);
    if (std::fabs(high - top) <= 1e-7) high = std::max(high, top);

    double sum[2][3];
    for (const int side : {0, 1}) {
        const double y = (side == 0 ? low : high) - origin.y;
        // The search starts at the second layer, so above[-1] exists even for a height below the
        // outline. The fraction is then clamped to 0, or to 1 for a height above the outline.
        const auto above = std::partition_point(m_layers.begin() + 1, m_layers.end(),
                                                [y](const Layer& layer) { return layer.y <= y; });
        const Layer& layer = above[-1];
        layer.SumUpTo(std::clamp((y - layer.y) / layer.height, 0.0, 1.0), sum[side][0], sum[side][1],
                      sum[side][2]);
    }
    // The band from 1 to 3 is what lies below 3 less what lies below 1. The difference carries the
    // rounding of both sums, so it is compared with the larger one; the negated test refuses NaN
    // too.
    const double found = sum[1][0] - sum[0][0];
    if (!(found > 1e-13 * std::fabs(sum[1][0]))) return false;
    area = found;
    cx = origin.x + (sum[1][1] - sum[0][1]) / area;
    cy = std::clamp(origin.y + (sum[1][2] - sum[0][2]) / area, low, high);
    return true;
}

// --- Single cut ----------------------------------------------------------------------------------

// The chains of the outlines on the left of the line are joined along it: seen from the line's start,
// material begins where an outline leaves the kept side and ends where one enters it.
bool CPolyMaker::MakeResult()
{
    RemoveAllResult();
    const double dx = m_lineEnd.x - m_lineStart.x, dy = m_lineEnd.y - m_lineStart.y;
    const double length = std::hypot(dx, dy);
    if (!m_finite || m_rings.empty() || !(length > 0.0) || !std::isfinite(length)) return false;
    const double ux = dx / length, uy = dy / length;
    const auto left = [&](const Point& p) { return ux * (p.y - m_lineStart.y) - uy * (p.x - m_lineStart.x); };
    const auto along = [&](const Point& p) {
        return ux * (p.x - m_lineStart.x) + uy * (p.y - m_lineStart.y);
    };

    m_crossings.clear();
    m_entries.clear();
    m_exits.clear();
    for (int r = 0; r < int(m_rings.size()); ++r) {
        const Ring& ring = m_rings[size_t(r)];
        if (ring.count < 3) continue;
        const int first = int(m_crossings.size());
        Point last = Vertex(ring, ring.count - 1);
        double lastLeft = left(last);
        for (int i = 0; i < ring.count; ++i) {
            const Point& point = Vertex(ring, i);
            const double pointLeft = left(point);
            // A vertex on the line does not count as kept. A ring that touches the line from the
            // other side therefore makes no crossing, and round a ring entries and exits alternate
            // in equal numbers, which the pairing below needs.
            if ((lastLeft > 0.0) != (pointLeft > 0.0)) {
                Crossing crossing{};
                if (pointLeft == 0.0 || lastLeft == 0.0) {
                    crossing.point = pointLeft == 0.0 ? point : last;
                } else {
                    // Distances of 3 and -1 give 3 / 4: the cut lies at three quarters of the
                    // edge.
                    const double ratio = lastLeft / (lastLeft - pointLeft);
                    crossing.point = {last.x + (point.x - last.x) * ratio,
                                      last.y + (point.y - last.y) * ratio};
                    // On a line parallel to an axis the common coordinate is set exactly, so that
                    // rounding cannot move the cut off the line.
                    if (uy == 0.0) crossing.point.y = m_lineStart.y;
                    if (ux == 0.0) crossing.point.x = m_lineStart.x;
                }
                crossing.along = along(crossing.point);
                // Movement along the line per unit to its left. Of two crossings at the same
                // point, the one with the smaller slope comes first just inside the kept side, and
                // the sort uses this to break the tie.
                crossing.slope = (along(point) - along(last)) / (pointLeft - lastLeft);
                crossing.ring = r;
                crossing.vertex = i;
                // Leads to the next crossing of the same ring; the last one is turned back to the
                // first after the loop. For an exit the value is replaced later by the entry it is
                // joined to.
                crossing.next = int(m_crossings.size()) + 1;
                (pointLeft > 0.0 ? m_entries : m_exits).push_back(int(m_crossings.size()));
                m_crossings.push_back(crossing);
            }
            last = point;
            lastLeft = pointLeft;
        }
        if (int(m_crossings.size()) > first) {
            m_crossings.back().next = first;
        } else if (lastLeft > 0.0) {
            // This ring lies wholly on the left and is kept as it is. Holes are read backwards
            // because CloseResult takes counter-clockwise vertices.
            const int begin = int(m_vertices.size());
            for (int i = 0; i < ring.count; ++i)
                AddVertex(begin, Vertex(ring, r == 0 ? i : ring.count - 1 - i));
            CloseResult(r == 0 ? m_outlines : m_holes, begin);
        }
    }

    const auto before = [this](int a, int b) {
        const Crossing &p = m_crossings[size_t(a)], &q = m_crossings[size_t(b)];
        return p.along != q.along ? p.along < q.along : p.slope < q.slope;
    };
    std::sort(m_entries.begin(), m_entries.end(), before);
    std::sort(m_exits.begin(), m_exits.end(), before);
    // In sorted order the exits and entries pair up. A U whose arms span 0 to 1 and 3 to 4 has
    // exits at 0 and 3 and entries at 1 and 4, which gives the cutting edges 0 to 1 and 3 to 4.
    for (size_t i = 0; i < m_exits.size(); ++i) {
        Crossing& exit = m_crossings[size_t(m_exits[i])];
        exit.next = m_entries[i];
        const Point& end = m_crossings[size_t(m_entries[i])].point;
        if (exit.point == end) continue;
        m_edges.push_back(exit.point);
        m_edges.push_back(end);
    }
    // From an unused entry the path follows the ring to its exit, then the line to the paired
    // entry, until it is back at the start. No two exits share an entry, so it has to return
    // there. Holes that cross the line become part of an outline this way.
    for (const int start : m_entries) {
        if (m_crossings[size_t(start)].traced) continue;
        const int begin = int(m_vertices.size());
        int at = start;
        do {
            Crossing& entry = m_crossings[size_t(at)];
            const Crossing& exit = m_crossings[size_t(entry.next)];
            const Ring& ring = m_rings[size_t(entry.ring)];
            entry.traced = true;
            AddVertex(begin, entry.point);
            // Both numbers name the first vertex after the crossing, so the exit's own vertex is
            // already beyond the line and is left out.
            for (int i = entry.vertex; i != exit.vertex; i = i + 1 == ring.count ? 0 : i + 1)
                AddVertex(begin, Vertex(ring, i));
            AddVertex(begin, exit.point);
            at = exit.next;
        } while (at != start);
        CloseResult(m_outlines, begin);
    }
    if (m_outlines.empty()) m_holes.clear();
    return !m_outlines.empty();
}

void CPolyMaker::AddVertex(int begin, const Point& point)
{
    if (int(m_vertices.size()) == begin || !(m_vertices.back() == point)) m_vertices.push_back(point);
}

// Turns the vertices from `begin` on into a result, or drops them when they enclose nothing.
void CPolyMaker::CloseResult(std::vector<Result>& results, int begin)
{
    int end = int(m_vertices.size());
    while (end - begin > 1 && m_vertices[size_t(end - 1)] == m_vertices[size_t(begin)]) --end;

    Result result{};
    result.box = {kInfinite, -kInfinite, kInfinite, -kInfinite};
    const Point* const p = m_vertices.data();
    double x0 = 0.0, y0 = 0.0;
    for (int i = begin; i < end; ++i) {
        const double x = p[i].x - p[begin].x, y = p[i].y - p[begin].y;
        // The sums count from the first vertex, and area is doubled until the end. A 4 by 2
        // rectangle gives 8 + 8 = 16 and a cx sum of 64 + 32 = 96, so the centre is at 96 / (3 *
        // 16) = 2.
        const double cross = x0 * y - x * y0;
        result.area += cross;
        result.cx += cross * (x0 + x);
        result.cy += cross * (y0 + y);
        Box& box = result.box;
        box = {std::min(box.minX, p[i].x), std::max(box.maxX, p[i].x), std::min(box.minY, p[i].y),
               std::max(box.maxY, p[i].y)};
        x0 = x, y0 = y;
    }
    const double size = std::max(result.box.maxX - result.box.minX, result.box.maxY - result.box.minY);
    // The limit grows with the square of the size and so does not depend on the unit. Clockwise
    // vertices and NaN fail the test too.
    if (end - begin < 3 || !(result.area > 1e-16 * size * size)) {
        m_vertices.resize(size_t(begin));
        return;
    }
    result.cx = std::clamp(p[begin].x + result.cx / (3.0 * result.area), result.box.minX, result.box.maxX);
    result.cy = std::clamp(p[begin].y + result.cy / (3.0 * result.area), result.box.minY, result.box.maxY);
    result.area /= 2.0;
    result.list = int(m_lists.size());
    m_lists.push_back({begin, end});
    m_vertices.resize(size_t(end));
    results.push_back(result);
}

int CPolyMaker::GetCuttingEdgeCount() const
{
    return int(m_edges.size() / 2);
}

bool CPolyMaker::GetCuttingEdge(int i, DGL_3dp& start, DGL_3dp& end) const
{
    start = end = DGL_3dp();
    if (i < 0 || i >= GetCuttingEdgeCount()) return false;
    const Point &a = m_edges[size_t(2 * i)], &b = m_edges[size_t(2 * i + 1)];
    start.Set(a.x, a.y, 0.0);
    end.Set(b.x, b.y, 0.0);
    return true;
}

// --- Results -------------------------------------------------------------------------------------

void CPolyMaker::CopyList(const std::vector<Result>& results, int i, CArray<DGL_3dp>& points) const
{
    points.RemoveAll();
    if (i < 0 || i >= int(results.size())) return;
    // The first read after a slicing fills the lists, although this method is const.
    if (!m_listed) ListBands();
    const List& list = m_lists[size_t(results[size_t(i)].list)];
    const Point* point = m_vertices.data() + list.begin;
    points.SetSize(list.end - list.begin);
    for (DGL_3dp& out : points) {
        out.Set(point->x, point->y, 0.0);
        ++point;
    }
}

int CPolyMaker::GetResultPolyCount() const
{
    return int(m_outlines.size());
}
int CPolyMaker::GetResultHolePolyCount() const
{
    // Zero after a slicing, where the holes are already worked into the band polygons.
    return int(m_holes.size());
}
void CPolyMaker::GetResultPoly(int i, CArray<DGL_3dp>& points) const
{
    CopyList(m_outlines, i, points);
}
void CPolyMaker::GetResultHolePoly(int i, CArray<DGL_3dp>& points) const
{
    CopyList(m_holes, i, points);
}

bool CPolyMaker::GetResultCentroid(int i, double& cx, double& cy, double& area) const
{
    return Centroid(m_outlines, i, cx, cy, area);
}

bool CPolyMaker::GetResultHoleCentroid(int i, double& cx, double& cy, double& area) const
{
    return Centroid(m_holes, i, cx, cy, area);
}

bool CPolyMaker::Centroid(const std::vector<Result>& results, int i, double& cx, double& cy, double& area)
{
    cx = cy = area = 0.0;
    if (i < 0 || i >= int(results.size())) return false;
    const Result& result = results[size_t(i)];
    cx = result.cx, cy = result.cy, area = result.area;
    return true;
}

bool CPolyMaker::GetResultMaxMin(int i, double& maxX, double& minX, double& maxY, double& minY) const
{
    maxX = minX = maxY = minY = 0.0;
    if (i < 0 || i >= GetResultPolyCount()) return false;
    const Box& box = m_outlines[size_t(i)].box;
    maxX = box.maxX, minX = box.minX, maxY = box.maxY, minY = box.minY;
    return true;
}
