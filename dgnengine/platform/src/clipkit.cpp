// Clipper works on whole numbers. Rounding alone would part edges that lie on each other at a slope and leave
// hairline strips between them, so all edges are first divided at the points that they share or pass. Each of
// these nodes keeps its own coordinates for the result.
#include "platform/clipkit.h"

#include <algorithm>
#include <map>
#include <polyclipping/clipper.hpp>

#include "platform/sorvath_math.h"

namespace {

using Contour = std::vector<T_POINT2D>;
using Key = std::pair<ClipperLib::cInt, ClipperLib::cInt>;  // a point of the grid

// Distance of p to the left of the line from a to b.
double Side(const T_POINT2D& a, const T_POINT2D& b, const T_POINT2D& p)
{
    // Twice the area of the triangle a, b, p over the length of its base. Where a and b coincide
    // this is 0 / 0, so NaN, and each comparison with it fails.
    return ((b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x)) / CDgnMathFunc::mathLength(a, b);
}

// The points of the grid that are in use, none within two units of another.
class Nodes
{
public:
    // The extent from the origin takes up to 30 bits.
    Nodes(const T_POINT2D& origin, double extent)
        : m_origin(origin), m_scale(std::ldexp(1.0, 29 - std::max(std::ilogb(extent), -500)))
    {
        // An extent from 2^k up to 2^(k+1) is scaled to between 2^29 and 2^30: 10 has k = 3, so
        // the scale is 2^26 and the extent 671088640 units. Just under 2^30 rounding could need
        // one more bit, hence the halving. The floor of -500 keeps the scale finite for tiny
        // extents.
        if (extent * m_scale >= 1073741823.0) m_scale /= 2.0;
    }

    // Two grid units in the lengths of the input, the same reach within which Add merges points;
    // for an extent of 10 about 3e-8.
    double Tolerance() const { return 2.0 / m_scale; }

    // The node that stands for p from now on.
    T_POINT2D Add(const T_POINT2D& p)
    {
        // The map is ordered by column, then row, so one lookup in each of the five columns finds
        // a node within two units. The first one found wins, and its coordinates replace those of
        // p. The order of the calls therefore matters: corners added earlier keep their exact
        // place.
        const ClipperLib::IntPoint q = OnGrid(p);
        for (ClipperLib::cInt x = q.X - 2; x <= q.X + 2; ++x) {
            const auto near = m_nodes.lower_bound({x, q.Y - 2});
            if (near != m_nodes.end() && near->first <= Key(x, q.Y + 2)) return near->second;
        }
        return m_nodes[{q.X, q.Y}] = p;
    }

    // Appends a and, in their order, the nodes that lie on the way to b.
    void AppendEdge(const T_POINT2D& a, const T_POINT2D& b, ClipperLib::Path& path) const
    {
        // Leaves out b itself, because the next edge of the ring starts with it. Both ends are
        // nodes too, but their t is exactly 0 and 1, which the strict comparison rejects.
        const ClipperLib::IntPoint from = OnGrid(a), to = OnGrid(b);
        const double dx = b.x - a.x, dy = b.y - a.y;
        std::vector<std::pair<double, ClipperLib::IntPoint>> passed;
        // Two more columns on each side catch nodes that lie within the tolerance beside a steep
        // edge. Starting at row 0 skips nothing, as the origin is the low corner of the input.
        for (auto node = m_nodes.lower_bound({std::min(from.X, to.X) - 2, 0});
             node != m_nodes.end() && node->first.first <= std::max(from.X, to.X) + 2; ++node) {
            const T_POINT2D& p = node->second;
            const double t = ((p.x - a.x) * dx + (p.y - a.y) * dy) / (dx * dx + dy * dy);
            if (t > 0.0 && t < 1.0 && std::fabs(Side(a, b, p)) <= Tolerance())
                passed.push_back({t, OnGrid(p)});
        }
        // The map yields the nodes by column, which is not their order along an edge that runs to
        // the left or straight up.
        std::sort(passed.begin(), passed.end(),
                  [](const auto& p, const auto& q) { return p.first < q.first; });
        path.push_back(from);
        for (const auto& node : passed) path.push_back(node.second);
    }

    T_POINT2D At(const ClipperLib::IntPoint& q) const
    {
        // A grid point that is a node gives back the coordinates it was entered with, free of
        // rounding. Other points, which Clipper made itself, are scaled back from the grid.
        const auto node = m_nodes.find({q.X, q.Y});
        if (node != m_nodes.end()) return node->second;
        return {m_origin.x + double(q.X) / m_scale, m_origin.y + double(q.Y) / m_scale};
    }

private:
    ClipperLib::IntPoint OnGrid(const T_POINT2D& p) const
    {
        return {std::llround((p.x - m_origin.x) * m_scale), std::llround((p.y - m_origin.y) * m_scale)};
    }

    T_POINT2D m_origin;
    double m_scale;
    std::map<Key, T_POINT2D> m_nodes;
};

// A contour of the input, on nodes.
struct Ring
{
    // At least three nodes, neighbours differ, and the first is not repeated at the end; AddRings
    // sees to this, and the division by the edge length relies on it.
    Contour points;
    ClipperLib::PolyType operand;
    bool hole;
};

void AddRings(const CLIP_POLYGON& polygon, ClipperLib::PolyType operand, Nodes& nodes,
              std::vector<Ring>& rings)
{
    // Comparing without tolerance is enough, since points merged into one node carry identical
    // coordinates by now.
    const auto same = [](const T_POINT2D& p, const T_POINT2D& q) { return p.IsSame(q, 0.0); };
    for (size_t i = 0; i < polygon.aContour.size(); ++i) {
        Contour points;
        for (const T_POINT2D& p : polygon.aContour[i]) points.push_back(nodes.Add(p));
        points.erase(std::unique(points.begin(), points.end(), same), points.end());
        // Closed input such as A B C A becomes A B C. One removal is enough, because neighbours
        // already differ.
        if (points.size() > 1 && same(points.front(), points.back())) points.pop_back();
        // A contour without a flag of its own counts as an outline.
        const bool hole = i < polygon.aHole.size() && polygon.aHole[i] != 0;
        if (points.size() >= 3) rings.push_back({std::move(points), operand, hole});
    }
}

// Edges that only touch have an end there, which is a node already.
void AddCrossings(const std::vector<Ring>& rings, Nodes& nodes)
{
    struct Edge
    {
        T_POINT2D left, right;
    };
    std::vector<Edge> edges;
    for (const Ring& ring : rings) {
        for (size_t i = 0; i < ring.points.size(); ++i) {
            const T_POINT2D &a = ring.points[i], &b = ring.points[(i + 1) % ring.points.size()];
            edges.push_back(a.x <= b.x ? Edge{a, b} : Edge{b, a});
        }
    }
    // With the edges ordered by their left ends, the inner loop below may stop at the first edge
    // that starts to the right of a's end.
    std::stable_sort(edges.begin(), edges.end(),
                     [](const Edge& a, const Edge& b) { return a.left.x < b.left.x; });

    const double tol = nodes.Tolerance();
    // Both ends must be clear of the line by more than the tolerance, on different sides. Testing
    // each edge against the other's line proves a real crossing, not just one of the prolonged
    // lines.
    const auto opposite = [tol](double s, double t) { return std::min(s, t) < -tol && std::max(s, t) > tol; };
    for (auto a = edges.begin(); a != edges.end(); ++a) {
        for (auto b = a + 1; b != edges.end() && b->left.x <= a->right.x; ++b) {
            const double from = Side(a->left, a->right, b->left), to = Side(a->left, a->right, b->right);
            if (!opposite(from, to)) continue;
            if (!opposite(Side(b->left, b->right, a->left), Side(b->left, b->right, a->right))) continue;
            // The distances of b's ends from a give the place on b: 3 on one side and -1 on the
            // other make t = 3 / 4.
            const double t = from / (from - to);
            T_POINT2D p(b->left.x + t * (b->right.x - b->left.x), b->left.y + t * (b->right.y - b->left.y));
            // An edge along an axis gives its coordinate without rounding.
            if (a->left.x == a->right.x) p.x = a->left.x;
            // Only a needs this: p is reckoned along b, where a constant coordinate gains t * 0
            // and stays exact.
            if (a->left.y == a->right.y) p.y = a->left.y;
            nodes.Add(p);
        }
    }
}

void RemoveCollinear(Contour& points, double tol)
{
    // Counts the corners kept in a row and ends once a whole round removed none. Each removal
    // gives its neighbours a new line to be tested against, so the count starts again.
    for (size_t i = 0, kept = 0; points.size() >= 3 && kept < points.size();) {
        const size_t n = points.size();
        i %= n;
        // If both neighbours are the same point, Side gives NaN, the test fails and the tip of the
        // spike is removed as well.
        if (std::fabs(Side(points[(i + n - 1) % n], points[(i + 1) % n], points[i])) > tol) {
            ++i, ++kept;
        } else {
            points.erase(points.begin() + std::ptrdiff_t(i));
            kept = 0;
        }
    }
}

// Clipper's outlines may run along each other, a hole along its outer contour too. Such edges cancel.
std::multimap<Key, Key> BoundaryEdges(const ClipperLib::Paths& paths, const Nodes& nodes)
{
    // Dividing the outlines at the nodes again gives edges that run along each other the same
    // ends, so that an edge and its reverse can be matched by their keys.
    std::multimap<Key, Key> edges;
    for (const ClipperLib::Path& outline : paths) {
        ClipperLib::Path path;
        for (size_t i = 0; i < outline.size(); ++i)
            nodes.AppendEdge(nodes.At(outline[i]), nodes.At(outline[(i + 1) % outline.size()]), path);
        for (size_t i = 0, last = path.size() - 1; i < path.size(); last = i++) {
            const Key from(path[last].X, path[last].Y), to(path[i].X, path[i].Y);
            // Looks among the edges that leave `to` for one that returns to `from`; such a pair
            // has the region on both sides and is no boundary.
            const auto [first, end] = edges.equal_range(to);
            const auto back =
                std::find_if(first, end, [&from](const auto& edge) { return edge.second == from; });
            if (back != end)
                edges.erase(back);
            else if (from != to)
                edges.emplace(from, to);
        }
    }
    return edges;
}

// Simple loops of the edges. Where several edges leave a point, the sharpest left turn stays with its region.
ClipperLib::Paths TraceLoops(std::multimap<Key, Key> edges)
{
    ClipperLib::Paths loops;
    while (!edges.empty()) {
        std::vector<Key> way = {edges.begin()->first};
        do {
            // At the start of a way there is no direction of arrival yet, so both points are the
            // same.
            const Key at = way.back(), before = way[way.size() > 1 ? way.size() - 2 : 0];
            const auto turn = [&](const auto& edge) {
                return CDgnMathFunc::mathCrossAngle2DSign(
                    double(at.first - before.first), double(at.second - before.second),
                    double(edge.second.first - at.first), double(edge.second.second - at.second));
            };
            // As many edges leave a point as reach it.
            const auto [first, end] = edges.equal_range(at);
            const auto next = std::ranges::max_element(first, end, {}, turn);
            const Key to = next->second;
            edges.erase(next);

            // Reaching a point of the way again closes a loop there. From A B C D an edge to B
            // yields the loop B C D, and the way goes on from A B. Thus no loop visits a point
            // twice, and the way ends when just its start is left.
            const auto passed = std::ranges::find(way, to);
            if (passed != way.end()) {
                loops.emplace_back();
                for (auto p = passed; p != way.end(); ++p) loops.back().emplace_back(p->first, p->second);
                way.erase(passed, way.end());
            }
            way.push_back(to);
        } while (way.size() > 1);
    }
    return loops;
}

// Appends the outlines of the result.
void Execute(ClipperLib::ClipType type, const ClipperLib::Paths& subject, const ClipperLib::Paths& clip,
             ClipperLib::Paths& out)
{
    // Keeps the nodes on straight edges, which Clipper would otherwise merge away.
    ClipperLib::Clipper clipper(ClipperLib::ioPreserveCollinear);
    clipper.AddPaths(subject, ClipperLib::ptSubject, true);
    clipper.AddPaths(clip, ClipperLib::ptClip, true);
    ClipperLib::Paths paths;
    clipper.Execute(type, paths, ClipperLib::pftNonZero, ClipperLib::pftNonZero);
    out.insert(out.end(), paths.begin(), paths.end());
}

CLIP_POLYGON Clip(ClipperLib::ClipType type, const CLIP_POLYGON& subject, const CLIP_POLYGON& clip,
                  Nodes nodes)
{
    std::vector<Ring> rings;
    AddRings(subject, ClipperLib::ptSubject, nodes, rings);
    AddRings(clip, ClipperLib::ptClip, nodes, rings);
    // Must follow both calls above and precede AppendEdge: an edge is divided only at nodes known
    // by then, and both operands need the same ones.
    AddCrossings(rings, nodes);

    ClipperLib::Paths operands[2];
    for (const Ring& ring : rings) {
        ClipperLib::Path path;
        for (size_t i = 0; i < ring.points.size(); ++i)
            nodes.AppendEdge(ring.points[i], ring.points[(i + 1) % ring.points.size()], path);
        // Outlines run counterclockwise and holes clockwise, whatever the input did. Under the
        // non-zero rule a hole then brings the winding from 1 to 0.
        if (ClipperLib::Orientation(path) == ring.hole) ClipperLib::ReversePath(path);
        operands[ring.operand == ClipperLib::ptClip].push_back(std::move(path));
    }
    ClipperLib::Paths paths;
    if (type == ClipperLib::ctXor) {
        // Clipper's own exclusive or turns some outlines round where edges overlap.
        Execute(ClipperLib::ctDifference, operands[0], operands[1], paths);
        Execute(ClipperLib::ctDifference, operands[1], operands[0], paths);
    } else {
        Execute(type, operands[0], operands[1], paths);
    }
    paths = TraceLoops(BoundaryEdges(paths, nodes));

    CLIP_POLYGON result;
    // Outlines come before holes; Intersect2Polygon needs its pieces complete when it looks for
    // the owner of a hole.
    std::stable_partition(paths.begin(), paths.end(), ClipperLib::Orientation);
    for (const ClipperLib::Path& path : paths) {
        Contour points;
        for (const ClipperLib::IntPoint& q : path) points.push_back(nodes.At(q));
        RemoveCollinear(points, nodes.Tolerance());
        if (points.size() < 3) continue;
        result.aContour.push_back(std::move(points));
        result.aHole.push_back(!ClipperLib::Orientation(path));
    }
    return result;
}

CLIP_POLYGON ToContours(const T_COMPLEX_POLYGON2D& polygon)
{
    CLIP_POLYGON result{{Contour(polygon.Outer.begin(), polygon.Outer.end())}, {0}};
    for (const T_POLYGON2D& hole : polygon.arInner) {
        result.aContour.emplace_back(hole.begin(), hole.end());
        result.aHole.push_back(1);
    }
    return result;
}

}  // namespace

// False means an unknown operation or a coordinate that is NaN or too large, and leaves the result
// empty. Empty or pointlike input is valid and also gives an empty result.
bool ClipPolygon(int op, const CLIP_POLYGON& subject, const CLIP_POLYGON& clip, CLIP_POLYGON& result)
{
    // Indexed by the operation, so the order must match the values of ClipOperation.
    constexpr ClipperLib::ClipType kTypes[] = {ClipperLib::ctDifference, ClipperLib::ctIntersection,
                                               ClipperLib::ctXor, ClipperLib::ctUnion};
    constexpr double kLargest = 1e150;  // products of coordinates stay finite
    bool valid = op >= ClipOperation::Difference && op <= ClipOperation::Union;
    T_POINT2D low(kLargest, kLargest), high(-kLargest, -kLargest);
    for (const CLIP_POLYGON* polygon : {&subject, &clip}) {
        for (const Contour& contour : polygon->aContour) {
            for (const T_POINT2D& p : contour) {
                valid = valid && std::fabs(p.x) < kLargest && std::fabs(p.y) < kLargest;
                low.Set(std::min(low.x, p.x), std::min(low.y, p.y));
                high.Set(std::max(high.x, p.x), std::max(high.y, p.y));
            }
        }
    }
    // A whole-numbered origin and a scale that is a power of two put simple coordinates exactly on
    // the grid: 3 at a scale of 2^26 is 3 * 2^26.
    low.Set(std::floor(low.x), std::floor(low.y));
    const double extent = std::max(high.x - low.x, high.y - low.y);
    result = valid && extent > 0.0 ? Clip(kTypes[op], subject, clip, Nodes(low, extent)) : CLIP_POLYGON();
    return valid;
}

bool CGeomFunc::Intersect2Polygon(const T_COMPLEX_POLYGON2D& a, const T_COMPLEX_POLYGON2D& b,
                                  CArray<T_COMPLEX_POLYGON2D>& out)
{
    CLIP_POLYGON common;
    ClipPolygon(ClipOperation::Intersection, ToContours(a), ToContours(b), common);
    out.RemoveAll();
    for (size_t i = 0; i < common.aContour.size(); ++i) {
        T_POLYGON2D outline;
        for (const T_POINT2D& p : common.aContour[i]) outline.Add(p);
        if (!common.aHole[i]) {
            out.Add({outline, {}});
            continue;
        }
        // A hole belongs to the smallest piece round it.
        T_COMPLEX_POLYGON2D* owner = nullptr;
        // Nothing is added to `out` during this search, so the pointer to the owner stays valid.
        for (T_COMPLEX_POLYGON2D& piece : out) {
            const auto inside = [&piece](const T_POINT2D& p) { return IsPointInPolyline2D(p, piece.Outer); };
            if (!std::all_of(outline.begin(), outline.end(), inside)) continue;
            if (!owner || CalcPolyArea({piece.Outer, {}}) < CalcPolyArea({owner->Outer, {}})) owner = &piece;
        }
        if (owner) owner->arInner.Add(outline);
    }
    return !out.IsEmpty();
}
