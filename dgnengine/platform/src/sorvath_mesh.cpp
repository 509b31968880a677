/*
 * Fills the area enclosed by a set of lines with triangles of about a given size. SetBoundary
 * snaps the lines to an integer grid, cuts them where they touch or cross, checks that they close
 * and divides them to element size; AddFreeNodes then adds a lattice of inner nodes, and
 * Triangulate joins all nodes through the Voronoi diagram, whose neighbouring cells are the sides
 * of a Delaunay triangulation. Boundary pieces that don't come out as sides are split and the
 * diagram is built again, round after round. The three steps must run in this order, because each
 * one works on the node and piece lists left by the one before. Nodes are referred to by their
 * position in m_nodes, which only grows.
 */
#include "platform/sorvath_mesh.h"

#include <algorithm>
#include <boost/polygon/voronoi.hpp>
#include <unordered_map>

namespace {

using platform::Point2;
using Diagram = boost::polygon::voronoi_diagram<double>;

// Bounds the boundary length in element sizes, the estimate made before the lattice is filled and
// the number of pieces after each round, so a tiny element size on a large area fails early
// instead of using up memory.
constexpr double kMostTriangles = 1e6;
constexpr double kClearance = 0.7;  // least distance of a free node from others, in element sizes
constexpr int kRounds = 60;
// Nodes of all rounds together. Lines that almost lie on each other would else be halved for minutes.
constexpr size_t kMostWork = 3000000;

// A node on the integer grid, on which all decisions are exact, and its own coordinates.
struct Node
{
    // Turn and the diagram work on gx and gy, while x and y go to the output and into lengths.
    // Code that makes a node must fill both pairs for the same place.
    int64_t gx, gy;
    double x, y;
    bool corner;  // end of a line; other boundary nodes divide one
};

// Part of a boundary line that must become a side of triangles.
struct Piece
{
    int a, b;
    // When two adjacent rectangles both list their common side, that side ends up with odd false:
    // the area continues across it, yet triangles still have to line up with it.
    bool odd;  // separates inside from outside; a line given twice doesn't
};

uint64_t Key(int64_t a, int64_t b)
{
    // The cast of b to 32 bits keeps the sign bits of a negative b from overwriting the half that
    // holds a. AddNode does ask for cell -1 when a node lies at the left or bottom edge.
    return uint64_t(a) << 32 | uint64_t(uint32_t(b));
}
uint64_t SideKey(int a, int b)
{
    // Puts the smaller position first, so a side has one key whichever way it is walked.
    return a < b ? Key(a, b) : Key(b, a);
}

// Positive when a, b, c run counter-clockwise.
int64_t Turn(const Node& a, const Node& b, const Node& c)
{
    // Grid coordinates stay within about 2^30, so each product is at most about 2^60 and the
    // difference fits into 64 bits without rounding. A finer grid would break this. The value is
    // also twice the triangle's area, so divided by the length of ab it gives the distance of c
    // from that line.
    return (b.gx - a.gx) * (c.gy - a.gy) - (b.gy - a.gy) * (c.gx - a.gx);
}
double TurnExactCoordinates(const Node& a, const Node& b, const Node& c)
{
    // The same test on the unrounded coordinates, for Emit: a very thin triangle can have a
    // positive turn on the grid and none, or a negative one, in the coordinates that are handed
    // out.
    return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}
double Distance(const Node& a, const Node& b)
{
    return std::hypot(b.x - a.x, b.y - a.y);
}

class Mesher
{
public:
    explicit Mesher(double size) : m_size(size) {}

    bool SetBoundary(const CArray<T_LINE_G>& lines, const CArray<T_POINT3D>& points);
    bool AddFreeNodes();
    bool Triangulate(CArray<T_MESH_NODE_D>& nodes, CArray<T_MESH_ELEM_D>& elems);

private:
    int AddNode(double x, double y, bool corner);
    void FindContacts(const std::vector<Piece>& lines, std::vector<std::vector<int>>& contacts);
    bool IsInside(double x, double y) const;
    bool Split(std::vector<Piece>& pieces, const Piece& piece, int beside);
    bool Flood(const Diagram& diagram, std::vector<char>& inside) const;
    void Emit(const Diagram& diagram, const std::vector<int>& sites, const std::vector<char>& inside,
              CArray<T_MESH_NODE_D>& nodes, CArray<T_MESH_ELEM_D>& elems) const;

    double m_size;
    double m_left = 0.0, m_bottom = 0.0, m_scale = 1.0;  // the grid
    double m_centerX = 0.0, m_centerY = 0.0;
    int64_t m_same = 1;  // nodes this close on the grid are one
    std::vector<Node> m_nodes;
    // Finds boundary nodes by grid cell of width m_same. Lattice nodes and the midpoints that
    // Split makes on the bare grid aren't entered here, so AddNode doesn't return them.
    std::unordered_map<uint64_t, int> m_cells;
    std::vector<Piece> m_lines;   // between corners, contacts and crossings
    std::vector<Piece> m_pieces;  // the same, divided to the element size
    // AddFreeNodes appends its lattice nodes too, so from then on this holds the candidates for
    // sites that aren't part of a piece.
    std::vector<int> m_kept;      // nodes of the given points
};

// Position in m_nodes of the boundary node at this place, a new one when there is none.
int Mesher::AddNode(double x, double y, bool corner)
{
    const int64_t gx = std::llround((x - m_left) * m_scale), gy = std::llround((y - m_bottom) * m_scale);
    // Two nodes that count as one differ by at most m_same along each axis, so their cells differ
    // by at most one and the nine cells around this one are enough to search.
    const int64_t cx = gx / m_same, cy = gy / m_same;
    for (int64_t i = cx - 1; i <= cx + 1; ++i)
        for (int64_t j = cy - 1; j <= cy + 1; ++j) {
            const auto found = m_cells.find(Key(i, j));
            if (found == m_cells.end()) continue;
            Node& node = m_nodes[size_t(found->second)];
            if (std::abs(node.gx - gx) > m_same || std::abs(node.gy - gy) > m_same) continue;
            // The node keeps the coordinates it was first given, but becomes a corner as soon as
            // one caller asks for it.
            node.corner |= corner;
            return found->second;
        }
    m_nodes.push_back({gx, gy, x, y, corner});
    m_cells.emplace(Key(cx, cy), int(m_nodes.size()) - 1);
    return int(m_nodes.size()) - 1;
}

// For every line the nodes that lie on it between its ends: other lines' ends, given points and crossings.
void Mesher::FindContacts(const std::vector<Piece>& lines, std::vector<std::vector<int>>& contacts)
{
    contacts.assign(lines.size(), {});
    const auto touch = [this, &lines, &contacts](size_t line, int node) {
        const Piece& l = lines[line];
        if (node == l.a || node == l.b) return false;
        // Projects c on the line: along is its distance from a in grid units, and Turn divided by
        // length its distance from the line. The ends are left out, so a contact lies strictly
        // between them.
        const Node a = m_nodes[size_t(l.a)], b = m_nodes[size_t(l.b)], c = m_nodes[size_t(node)];
        const double dx = double(b.gx - a.gx), dy = double(b.gy - a.gy), length = std::hypot(dx, dy);
        const double along = (dx * double(c.gx - a.gx) + dy * double(c.gy - a.gy)) / length;
        // Rounding to the grid moves each of the three points by up to 0.7.
        if (along <= 0.0 || along >= length || std::fabs(double(Turn(a, b, c))) > 1.5 * length) return false;
        contacts[line].push_back(node);
        return true;
    };

    std::vector<size_t> order(lines.size());
    for (size_t i = 0; i < order.size(); ++i) order[i] = i;
    const auto left = [this, &lines](size_t i) {
        return std::min(m_nodes[size_t(lines[i].a)].gx, m_nodes[size_t(lines[i].b)].gx);
    };
    // Sorted by left end, each line needs comparing only with the following ones until one starts
    // to the right of its own right end. The margin of 2 grid units here and in the height test
    // below leaves room for the tolerance in touch.
    std::stable_sort(order.begin(), order.end(), [&left](size_t i, size_t j) { return left(i) < left(j); });
    for (size_t i = 0; i < order.size(); ++i) {
        const Piece p = lines[order[i]];
        // These have to be copies: AddNode further down may enlarge m_nodes, which would leave
        // references dangling.
        const Node a = m_nodes[size_t(p.a)], b = m_nodes[size_t(p.b)];
        for (size_t j = i + 1; j < order.size() && left(order[j]) <= std::max(a.gx, b.gx) + 2; ++j) {
            const Piece q = lines[order[j]];
            const Node c = m_nodes[size_t(q.a)], d = m_nodes[size_t(q.b)];
            if (std::max(a.gy, b.gy) + 2 < std::min(c.gy, d.gy) ||
                std::max(c.gy, d.gy) + 2 < std::min(a.gy, b.gy))
                continue;
            // Lines that share an end or touch get no crossing as well, since it would fall on or
            // right beside the node they already have in common. Overlapping lines are handled by
            // this too: each receives the ends of the other that lie on it.
            bool touched = p.a == q.a || p.a == q.b || p.b == q.a || p.b == q.b;
            if (q.a != q.b) {
                // The operator |= doesn't stop at the first hit, so every end is tried and
                // recorded. Lines of no length are skipped as targets, because touch divides by
                // the length.
                touched |= touch(order[j], p.a);
                if (p.a != p.b) touched |= touch(order[j], p.b);
            }
            if (p.a != p.b) {
                touched |= touch(order[i], q.a);
                if (q.a != q.b) touched |= touch(order[i], q.b);
            }
            const int64_t sideC = Turn(a, b, c), sideD = Turn(a, b, d), sideA = Turn(c, d, a),
                          sideB = Turn(c, d, b);
            // They cross only if the ends of each lie on different sides of the other.
            if (touched || (sideC > 0) == (sideD > 0) || (sideA > 0) == (sideB > 0)) continue;
            double x, y;
            if (!CDgnMathFunc::mathIntersectLine2D(a.x, a.y, b.x, b.y, c.x, c.y, d.x, d.y, x, y, false))
                continue;
            const int node = AddNode(x, y, true);
            contacts[order[i]].push_back(node);
            contacts[order[j]].push_back(node);
        }
    }
}

bool Mesher::SetBoundary(const CArray<T_LINE_G>& lines, const CArray<T_POINT3D>& points)
{
    // Written as a negated comparison so that a size that is not a number is turned down as well.
    if (lines.IsEmpty() || !(m_size > 0.0) || !std::isfinite(m_size)) return false;
    double right = -HUGE_VAL, top = -HUGE_VAL, length = 0.0;
    m_left = m_bottom = HUGE_VAL;
    for (const T_LINE_G& line : lines) {
        length += CDgnMathFunc::mathLength(line.ptStart.x, line.ptStart.y, line.ptEnd.x, line.ptEnd.y);
        for (const T_POINT3D& p : {line.ptStart, line.ptEnd}) {
            m_left = std::min(m_left, p.x), right = std::max(right, p.x);
            m_bottom = std::min(m_bottom, p.y), top = std::max(top, p.y);
        }
    }
    const double extent = std::max(right - m_left, top - m_bottom);
    if (!std::isfinite(length) || !(extent > 0.0) || length / m_size > kMostTriangles) return false;
    for (const T_POINT3D& p : points)
        if (!std::isfinite(p.x + p.y)) return false;
    m_centerX = (m_left + right) / 2.0;
    m_centerY = (m_bottom + top) / 2.0;
    // Scales by a power of two so that the larger extent covers between 2^29 and 2^30 grid units,
    // which fits the 32-bit input of the diagram builder. For an extent of 10, ilogb gives 3 and
    // the scale is 2^26, so the area is 671088640 units wide.
    m_scale = std::exp2(29 - std::ilogb(extent));
    // A distance of 1e-7 in the units of the drawing, but at least one grid unit. With a scale of
    // 2^26 that is 6 units; with 2^20, for an extent of 1000, the product is below 1 and the
    // result is 1.
    m_same = std::max<int64_t>(1, int64_t(1e-7 * m_scale));

    std::vector<Piece> given;
    for (const T_LINE_G& line : lines) {
        const int a = AddNode(line.ptStart.x, line.ptStart.y, true),
                  b = AddNode(line.ptEnd.x, line.ptEnd.y, true);
        if (a != b) given.push_back({a, b, true});
    }
    const size_t count = given.size();
    // A given point takes part as a line of no length, so that it may divide a line on which it lies.
    const int corners = int(m_nodes.size());
    for (const T_POINT3D& p : points)
        if (p.x >= m_left && p.x <= right && p.y >= m_bottom && p.y <= top) {
            const int node = AddNode(p.x, p.y, false);
            // A lower position means the point coincides with the end of a line and is in the mesh
            // anyway.
            if (node >= corners) given.push_back({node, node, false});
        }
    std::vector<std::vector<int>> contacts;
    FindContacts(given, contacts);

    std::unordered_map<uint64_t, size_t> found;
    for (size_t i = 0; i < count; ++i) {
        const Node& start = m_nodes[size_t(given[i].a)];
        std::vector<int>& chain = contacts[i];
        // Contacts were found in the order of the sweep. Sorted by distance from the start,
        // consecutive ones bound the parts of the line.
        std::stable_sort(chain.begin(), chain.end(), [this, &start](int a, int b) {
            return Distance(start, m_nodes[size_t(a)]) < Distance(start, m_nodes[size_t(b)]);
        });
        chain.push_back(given[i].b);
        int last = given[i].a;
        for (int next : chain) {
            // The same node can be recorded twice, for instance where three lines cross in one
            // place, and a crossing can merge with an end of the line.
            if (next == last) continue;
            const auto [place, added] = found.emplace(SideKey(last, next), m_lines.size());
            if (added)
                m_lines.push_back({std::min(last, next), std::max(last, next), true});
            else
                m_lines[place->second].odd = !m_lines[place->second].odd;
            last = next;
        }
    }

    // The boundary closes when an even number of separating lines meets in every node.
    std::vector<char> open(m_nodes.size());
    for (const Piece& line : m_lines)
        if (line.odd) open[size_t(line.a)] ^= 1, open[size_t(line.b)] ^= 1;
    // A gap leaves two nodes with an odd count and fails here. So does a single line that ends
    // inside the area, whereas one given twice passes, since its parts are no longer odd. The
    // pairing of row ends in AddFreeNodes relies on this check.
    if (std::count(open.begin(), open.end(), 1) > 0) return false;

    std::vector<char> onLine(m_nodes.size());
    for (const Piece& line : m_lines) onLine[size_t(line.a)] = onLine[size_t(line.b)] = 1;
    for (size_t i = count; i < given.size(); ++i) {
        const int node = given[i].a;
        // Points on a line were made nodes of it by FindContacts, so only those off the lines need
        // keeping, and those outside the area are dropped.
        if (!onLine[size_t(node)] && IsInside(m_nodes[size_t(node)].x, m_nodes[size_t(node)].y))
            m_kept.push_back(node);
    }

    for (const Piece& line : m_lines) {
        const Node a = m_nodes[size_t(line.a)], b = m_nodes[size_t(line.b)];
        // Rounds up so that no part is longer than the element size: a length of 2.5 at size 1
        // gives 3 parts of 0.83. The small deduction keeps a length of 3 that came out a hair too
        // long from being cut in 4.
        const int parts = std::max(1, int(std::ceil(Distance(a, b) / m_size - 1e-9)));
        int last = line.a;
        for (int i = 1; i <= parts; ++i) {
            const double t = double(i) / parts;
            const int next =
                i == parts ? line.b : AddNode(a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, false);
            if (next != last) m_pieces.push_back({last, next, line.odd});
            last = next;
        }
    }
    return true;
}

bool Mesher::IsInside(double x, double y) const
{
    bool inside = false;
    for (const Piece& line : m_lines) {
        const Node &a = m_nodes[size_t(line.a)], &b = m_nodes[size_t(line.b)];
        // Counts the boundary lines to the right of the point. Comparing with > at both ends takes
        // a node shared by two lines at just one height, so a ray through it isn't counted
        // wrongly, and it rules out level lines, for which the division would fail.
        if (line.odd && (a.y > y) != (b.y > y) && x < a.x + (b.x - a.x) * (y - a.y) / (b.y - a.y))
            inside = !inside;
    }
    return inside;
}

// Fills the region with a lattice of equilateral triangles about its middle, away from the boundary.
bool Mesher::AddFreeNodes()
{
    const double height = m_size * std::sqrt(0.75);
    // Odd rows are moved by half an element. The test is against 0 because the remainder of a
    // negative odd row is -1.
    const auto shift = [](int64_t row) { return row % 2 != 0 ? 0.5 : 0.0; };

    // Where the rows enter and leave the region.
    std::vector<std::pair<int64_t, double>> ends;
    for (const Piece& line : m_lines) {
        if (!line.odd) continue;
        const Node *a = &m_nodes[size_t(line.a)], *b = &m_nodes[size_t(line.b)];
        if (a->y > b->y) std::swap(a, b);
        const auto row = [this, height](const Node& n) {
            return int64_t(std::ceil((n.y - m_centerY) / height));
        };
        // Includes the lower end and leaves out the upper one, so a row that passes through a node
        // where two lines meet is counted by the upper line alone. Level lines give no rows, and t
        // never divides by zero.
        for (int64_t i = row(*a); i < row(*b); ++i) {
            const double t = (m_centerY + double(i) * height - a->y) / (b->y - a->y);
            ends.emplace_back(i, a->x + (b->x - a->x) * t);
        }
    }
    std::sort(ends.begin(), ends.end());
    double estimate = double(m_pieces.size());
    // Sorted by row and then by x, the ends pair up as entry and exit, as a closed boundary gives
    // each row an even number of them. An equilateral triangle covers 0.433 of the squared size,
    // hence about 2.3 triangles per such square.
    for (size_t i = 0; i + 1 < ends.size(); i += 2)
        estimate += 2.3 * (ends[i + 1].second - ends[i].second) * height / (m_size * m_size);
    if (estimate > kMostTriangles) return false;

    // Places of the lattice that are taken by the boundary or a given point, as (row, column).
    std::vector<std::pair<int64_t, int64_t>> taken;
    const double reach = kClearance * m_size;
    // Scans the lattice places in the box around a piece, widened by the clearance, and keeps
    // those nearer than that. Places near several pieces are entered repeatedly, which the merge
    // below tolerates.
    const auto take = [&](const Node& a, const Node& b) {
        const platform::Point3 from(a.x, a.y, 0.0), to(b.x, b.y, 0.0);
        const auto first = int64_t(std::ceil((std::min(a.y, b.y) - reach - m_centerY) / height));
        const auto last = int64_t(std::floor((std::max(a.y, b.y) + reach - m_centerY) / height));
        for (int64_t row = first; row <= last; ++row) {
            const double offset = m_centerX + shift(row) * m_size;
            const auto begin = int64_t(std::ceil((std::min(a.x, b.x) - reach - offset) / m_size));
            const auto end = int64_t(std::floor((std::max(a.x, b.x) + reach - offset) / m_size));
            for (int64_t column = begin; column <= end; ++column) {
                const platform::Point3 p(offset + double(column) * m_size, m_centerY + double(row) * height,
                                         0.0);
                if (CDgnMathFunc::mathDistanceToLine(from, to, p) < reach) taken.emplace_back(row, column);
            }
        }
    };
    for (const Piece& piece : m_pieces) take(m_nodes[size_t(piece.a)], m_nodes[size_t(piece.b)]);
    // Has to come before the lattice nodes are appended to m_kept, as each of those would
    // otherwise block its own surroundings.
    for (int node : m_kept) take(m_nodes[size_t(node)], m_nodes[size_t(node)]);
    std::sort(taken.begin(), taken.end());

    // Spans and taken places are both sorted by row and column, so one index moving forward
    // through taken serves all spans.
    size_t next = 0;
    for (size_t i = 0; i + 1 < ends.size(); i += 2) {
        const int64_t row = ends[i].first;
        const double offset = m_centerX + shift(row) * m_size, y = m_centerY + double(row) * height;
        const auto begin = int64_t(std::ceil((ends[i].second - offset) / m_size));
        const auto end = int64_t(std::floor((ends[i + 1].second - offset) / m_size));
        for (int64_t column = begin; column <= end; ++column) {
            while (next < taken.size() && taken[next] < std::pair(row, column)) ++next;
            if (next < taken.size() && taken[next] == std::pair(row, column)) continue;
            const double x = offset + double(column) * m_size;
            m_kept.push_back(int(m_nodes.size()));
            m_nodes.push_back(
                {std::llround((x - m_left) * m_scale), std::llround((y - m_bottom) * m_scale), x, y, false});
        }
    }
    return true;
}

// Divides a piece that is no side of a triangle. Beside a node that all but lies on it the new node stands
// opposite, or lines that nearly coincide would divide each other into pieces as short as their gap. Next to
// a corner it lies at a power of two from there: pieces that meet at a small angle would divide each other
// without end otherwise.
bool Mesher::Split(std::vector<Piece>& pieces, const Piece& piece, int beside)
{
    // Copies again, because AddNode may move the nodes.
    const Node a = m_nodes[size_t(piece.a)], b = m_nodes[size_t(piece.b)];
    const double dx = double(b.gx - a.gx), dy = double(b.gy - a.gy), length = std::hypot(dx, dy);
    double t = 0.5;
    if (a.corner != b.corner) {
        // A length of 1000 grid units gives 2^9 = 512 and t = 0.512, measured from the corner.
        // Rounding the exponent keeps t between about 0.35 and 0.71. Pieces leaving the same
        // corner are thus cut at matching distances and their new nodes don't disturb each other.
        t = std::exp2(std::round(std::log2(length / 2.0))) / length;
        if (b.corner) t = 1.0 - t;
    }
    if (beside >= 0) {
        const Node& c = m_nodes[size_t(beside)];
        const double gap = std::fabs(double(Turn(a, b, c))) / length;
        const double along = (dx * double(c.gx - a.gx) + dy * double(c.gy - a.gy)) / length;
        // For a length of 1000, a node 20 units off the piece and 300 along it gives t = 0.3,
        // while one 60 units off is ignored. The node must be farther from both ends than from the
        // piece, or a very short part would result.
        if (gap < 0.05 * length && along > gap && length - along > gap) t = along / length;
    }
    int middle = AddNode(a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, false);
    if (middle == piece.a || middle == piece.b) {
        // Too short for a node that doesn't count as one of its ends; the grid is finer than that.
        const int64_t gx = (a.gx + b.gx) / 2, gy = (a.gy + b.gy) / 2;
        const auto there = std::find_if(m_nodes.begin(), m_nodes.end(),
                                        [gx, gy](const Node& n) { return n.gx == gx && n.gy == gy; });
        middle = int(there - m_nodes.begin());
        if (middle == piece.a || middle == piece.b) return false;
        // When the search found nothing, middle equals the size of m_nodes, which is the position
        // this new node receives.
        if (there == m_nodes.end()) m_nodes.push_back({gx, gy, (a.x + b.x) / 2.0, (a.y + b.y) / 2.0, false});
    }
    pieces.push_back({piece.a, middle, piece.odd});
    pieces.push_back({middle, piece.b, piece.odd});
    return true;
}

// Colours of the diagram's edges: what the triangle side that crosses an edge is.
enum Side : size_t
{
    // Must stay 0, the colour of an edge that hasn't been given one.
    Free,
    Line,
    Boundary
};

// Marks the vertices of the diagram, each a triangle or a few on one circle, that lie inside the region.
bool Mesher::Flood(const Diagram& diagram, std::vector<char>& inside) const
{
    constexpr char unknown = 2;
    inside.assign(diagram.vertices().size(), unknown);
    const auto index = [&diagram](const Diagram::vertex_type* v) {
        return size_t(v - diagram.vertices().data());
    };
    std::vector<const Diagram::vertex_type*> open;
    // False when a place would be inside and outside.
    const auto mark = [&](const Diagram::vertex_type* v, bool value) {
        // A null vertex stands for the far end of an unbounded edge, which is outside the area, so
        // only the value false agrees with it.
        if (!v) return !value;
        char& state = inside[index(v)];
        if (state != unknown) return state == char(value);
        state = char(value);
        open.push_back(v);
        return true;
    };
    // Starts from the unbounded edges: their far end is outside, so the vertex at the near end is
    // inside only if a boundary side is crossed on the way.
    for (const Diagram::edge_type& edge : diagram.edges())
        if (!edge.vertex0() && edge.vertex1() && !mark(edge.vertex1(), edge.color() == Boundary))
            return false;
    while (!open.empty()) {
        const Diagram::vertex_type* v = open.back();
        open.pop_back();
        const Diagram::edge_type* edge = v->incident_edge();
        do {
            // Going to the next vertex crosses one triangle side, and only a boundary side changes
            // inside to outside. An inner line is crossed without a change.
            if (!mark(edge->vertex1(), bool(inside[index(v)]) != (edge->color() == Boundary))) return false;
            edge = edge->rot_next();
        } while (edge != v->incident_edge());
    }
    return true;
}

void Mesher::Emit(const Diagram& diagram, const std::vector<int>& sites, const std::vector<char>& inside,
                  CArray<T_MESH_NODE_D>& nodes, CArray<T_MESH_ELEM_D>& elems) const
{
    // Maps positions in m_nodes to positions in the output. A node gets its number with its first
    // triangle, so nodes without one aren't handed out.
    std::vector<int> number(m_nodes.size(), -1), ring;
    for (size_t i = 0; i < inside.size(); ++i) {
        if (inside[i] != 1) continue;
        const Diagram::vertex_type& v = diagram.vertices()[i];
        const Diagram::edge_type* edge = v.incident_edge();
        ring.clear();
        do {
            ring.push_back(sites[edge->cell()->source_index()]);
            edge = edge->rot_next();
        } while (edge != v.incident_edge());
        // Cuts the ring into a fan from its first node: four nodes of a square on one circle give
        // 0, 1, 2 and 0, 2, 3. The rings run counter-clockwise, and so do the elements.
        for (size_t k = 2; k < ring.size(); ++k) {
            const int corner[3] = {ring[0], ring[k - 1], ring[k]};
            if (!(TurnExactCoordinates(m_nodes[size_t(corner[0])], m_nodes[size_t(corner[1])],
                                       m_nodes[size_t(corner[2])]) > 0.0))
                continue;
            T_MESH_ELEM_D elem;
            for (int node : corner) {
                int& no = number[size_t(node)];
                if (no < 0) {
                    no = int(nodes.GetSize());
                    nodes.Add({m_nodes[size_t(node)].x, m_nodes[size_t(node)].y, 0.0, 0});
                }
                elem.aNode.Add(uint32_t(no));
            }
            elems.Add(std::move(elem));
        }
    }
}

bool Mesher::Triangulate(CArray<T_MESH_NODE_D>& nodes, CArray<T_MESH_ELEM_D>& elems)
{
    struct Wanted
    {
        Side side;
        bool found;
    };
    size_t work = 0;
    for (int round = 0; round < kRounds; ++round) {
        std::unordered_map<uint64_t, Wanted> wanted;
        std::vector<char> onBoundary(m_nodes.size());
        std::vector<int> sites;
        for (const Piece& piece : m_pieces) {
            Wanted& entry = wanted.try_emplace(SideKey(piece.a, piece.b), Wanted{Line, false}).first->second;
            // After splitting, two pieces may join the same two nodes. Two separating ones cancel
            // each other, as lines given twice do.
            if (piece.odd) entry.side = entry.side == Line ? Boundary : Line;
            for (int node : {piece.a, piece.b})
                if (!std::exchange(onBoundary[size_t(node)], 1)) sites.push_back(node);
        }
        for (int node : m_kept)
            if (!onBoundary[size_t(node)]) sites.push_back(node);
        work += sites.size();
        if (work > kMostWork) return false;

        boost::polygon::voronoi_builder<int32_t> builder;
        // The diagram reports a cell by the order of insertion, so sites has to be filled in
        // exactly this order to lead back to the nodes.
        for (int node : sites)
            builder.insert_point(int32_t(m_nodes[size_t(node)].gx), int32_t(m_nodes[size_t(node)].gy));
        Diagram diagram;
        builder.construct(&diagram);

        size_t missing = wanted.size();
        for (const Diagram::edge_type& edge : diagram.edges()) {
            const int a = sites[edge.cell()->source_index()], b = sites[edge.twin()->cell()->source_index()];
            // Each edge is listed together with its twin, so one direction is enough; both get the
            // colour, because Flood may cross from either side.
            if (a > b || !onBoundary[size_t(a)] || !onBoundary[size_t(b)]) continue;
            const auto found = wanted.find(SideKey(a, b));
            if (found == wanted.end()) continue;
            edge.color(found->second.side);
            edge.twin()->color(found->second.side);
            if (!std::exchange(found->second.found, true)) --missing;
        }
        // Only when all pieces are sides is the outline complete, and Flood can tell inside from
        // outside without leaking through a hole.
        if (missing == 0) {
            std::vector<char> inside;
            if (!Flood(diagram, inside)) return false;
            Emit(diagram, sites, inside, nodes, elems);
            return !elems.IsEmpty();
        }
        std::vector<const Diagram::cell_type*> cells(m_nodes.size());
        for (const Diagram::cell_type& cell : diagram.cells())
            cells[size_t(sites[cell.source_index()])] = &cell;
        // Of the two neighbours of the piece's start between which it leaves, the one nearer to the piece.
        const auto beside = [&](const Piece& piece) {
            const Node &a = m_nodes[size_t(piece.a)], &b = m_nodes[size_t(piece.b)];
            const Diagram::edge_type* const first = cells[size_t(piece.a)]->incident_edge();
            const Diagram::edge_type* edge = first;
            do {
                const int c = sites[edge->twin()->cell()->source_index()];
                const int d = sites[edge->next()->twin()->cell()->source_index()];
                // Both turns share the base ab, so comparing them compares the distances of c and
                // d from the piece. If no pair encloses it, the result is -1 and Split decides by
                // length alone.
                const int64_t right = Turn(a, b, m_nodes[size_t(c)]), left = Turn(a, b, m_nodes[size_t(d)]);
                if (right <= 0 && left >= 0 && Turn(a, m_nodes[size_t(c)], m_nodes[size_t(d)]) > 0)
                    return -right < left ? c : d;
                edge = edge->next();
            } while (edge != first);
            return -1;
        };
        std::vector<Piece> pieces;
        // Pieces that were found are kept but tested again in the next round, as a new node nearby
        // can take their side away.
        for (const Piece& piece : m_pieces)
            if (wanted.at(SideKey(piece.a, piece.b)).found)
                pieces.push_back(piece);
            else if (!Split(pieces, piece, beside(piece)))
                return false;
        m_pieces = std::move(pieces);
        if (double(m_pieces.size()) > kMostTriangles) return false;
    }
    return false;
}

}  // namespace

int CAutoMesh_PlanarArea::AutoMesh_PlanarArea(const CArray<T_LINE_G>& lines, const CArray<T_POINT3D>& points,
                                              AUTOMESH_ARGUMENTS& args)
{
    // Emptied first, because Emit numbers nodes by the current size of the array. After a result
    // of -1 both arrays are empty, since nodes are added only along with a triangle.
    m_nodes.RemoveAll();
    m_elems.RemoveAll();
    Mesher mesher(args.Size.dElemSize);
    return mesher.SetBoundary(lines, points) && mesher.AddFreeNodes() && mesher.Triangulate(m_nodes, m_elems)
               ? 0
               : -1;
}
