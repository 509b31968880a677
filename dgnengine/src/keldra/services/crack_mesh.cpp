/*
 * Computes the properties of a section cracked below a given level from its triangle mesh, and
 * splits the mesh along that level. The constructor weights areas by stiffness relative to the
 * reference material and moves all points to the weighted centroid. TurnTo then stores the
 * rotation, the extents and one lump per triangle, at the triangle's index; it has to run before
 * GetResultant, GetProperties and Split, and again for each new angle. The level these take is a
 * height in the turned axes, measured from that centroid. Division does the cutting for all three.
 */
#include "keldra/services/crack_mesh.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <map>

#include "keldra/base/divide.h"
#include "platform/sorvath_math.h"

namespace {

using Point = CrackMesh::Point;
using Corners = std::array<Point, 3>;

// The absolute value makes the order of the corners irrelevant, so pieces may run either way
// round.
double Area(const Point& a, const Point& b, const Point& c)
{
    return std::fabs((b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y)) / 2;
}

Point Centroid(const Corners& p)
{
    return {(p[0].x + p[1].x + p[2].x) / 3, (p[0].y + p[1].y + p[2].y) / 3};
}

const stCrackMatl* FindMaterial(const stCrackMatlTable& table, int32_t number)
{
    const auto found = std::ranges::find(table.aMatl, number, &stCrackMatl::nMatl);
    return found == table.aMatl.end() ? nullptr : &*found;
}

// A triangle divided along a horizontal line. Points 0 to 2 are its corners, 3 and 4 the cut points.
struct Division
{
    using Piece = std::array<int, 3>;

    std::array<Point, 5> point;
    // Starts as the whole triangle, which stays the only piece when nothing is cut.
    std::array<Piece, 3> piece{{{0, 1, 2}}};
    int pieces = 1;

    Division(const Corners& corner, double level) : point{corner[0], corner[1], corner[2], {}, {}}
    {
        // 1 above the level, -1 below, 0 within the tolerance of it. A corner that counts as on
        // the line is used as a cut point itself.
        int side[3];
        for (int i = 0; i < 3; ++i)
            side[i] = IsZeroTol(corner[i].y - level, DGN_TOLERANCE) ? 0 : corner[i].y > level ? 1 : -1;
        // Heights 0, 2, 4 at level 2 give sides -1, 0, 1: corner 1 is on the line and one cut
        // makes two pieces. Heights 0, 0, 3 at level 1 leave corner 2 alone on its side, which
        // takes two cuts. At most one corner fits either case.
        for (int lone = 0; lone < 3; ++lone) {
            const int a = lone == 0 ? 1 : 0, b = lone == 2 ? 1 : 2;
            if (side[lone] == 0 && side[a] * side[b] < 0) {
                const int cut = Cut(0, a, b, level);
                piece = {{{lone, a, cut}, {lone, b, cut}}};
                pieces = 2;
            } else if (side[lone] * side[a] < 0 && side[a] == side[b]) {
                DivideInThree(lone, a, b, level);
            }
        }
    }

    Corners GetCorners(const Piece& p) const { return {point[p[0]], point[p[1]], point[p[2]]}; }

private:
    int Cut(int index, int a, int b, double level)
    {
        const Point &p = point[a], &q = point[b];
        // Both callers pass ends on opposite sides of the level, so the divisor is not 0.
        point[3 + index] = {p.x + (q.x - p.x) * (level - p.y) / (q.y - p.y), level};
        return 3 + index;
    }

    // The four-sided part is divided by the diagonal that gives the more equal halves. No slivers are made.
    void DivideInThree(int lone, int a, int b, double level)
    {
        const int cutA = Cut(0, lone, a, level), cutB = Cut(1, lone, b, level);
        // The tip comes first, then the halves for the diagonal from a to cutB, then those for b
        // to cutA. One area that is too small, even in the diagonal not chosen, leaves the
        // triangle whole.
        const Piece t[5] = {{lone, cutA, cutB}, {a, cutA, cutB}, {a, b, cutB}, {b, cutA, cutB}, {a, b, cutA}};
        double area[5];
        for (int i = 0; i < 5; ++i) {
            area[i] = Area(point[t[i][0]], point[t[i][1]], point[t[i][2]]);
            if (area[i] < DGN_TOLERANCE) return;
        }
        // 1 for equal halves: areas 3 and 1 give 0.33, 2 and 2 give 1, so the second pair would
        // win. A tie goes to the pair at 3.
        const auto evenness = [&](int i) {
            return std::min(area[i], area[i + 1]) / std::max(area[i], area[i + 1]);
        };
        const int first = IsGreaterTol(evenness(1), evenness(3), DGN_TOLERANCE) ? 1 : 3;
        piece = {t[0], t[first], t[first + 1]};
        pieces = 3;
    }
};

}  // namespace

CrackMesh::CrackMesh(const stCrackSectInp& input)
{
    const stCrackMatl* reference = FindMaterial(*input.pMatls, input.pMatls->nRefMatl);
    const double Eref = reference ? reference->dE : 0.0;
    double all = Eref;  // no number when one of its terms is none

    m_nodes.reserve(input.pNodes->size());
    for (const auto& [number, node] : *input.pNodes) {
        m_nodes.push_back({node.x, node.y});
        m_lastNode = std::max(m_lastNode, number);
        all += node.x + node.y;
    }

    double area = 0.0;
    Point moment;
    m_triangles.reserve(input.pElems->size());
    for (const auto& [number, elem] : *input.pElems) {
        // Counted before elements are skipped, so that the numbers Split gives out start above
        // those too.
        m_lastElem = std::max(m_lastElem, number);
        if (elem.aNode.size() < 3) continue;
        const stCrackMatl* material = FindMaterial(*input.pMatls, elem.nRegionId);
        // Without a material n is 0 and the triangle adds no area. Only elements of exactly three
        // known nodes may be split, since the pieces carry over just three corners.
        Triangle t{{},
                   material ? Divide(material->dE, Eref) : 0.0,
                   0.0,
                   number,
                   material && material->bTension,
                   elem.aNode.size() == 3};
        for (size_t i = 0; i < 3; ++i) {
            const auto node = input.pNodes->find(elem.aNode[i]);
            if (node == input.pNodes->end())
                t.splittable = false;
            else
                t.corner[i] = {node->second.x, node->second.y};
        }
        const double a = t.area = t.n * Area(t.corner[0], t.corner[1], t.corner[2]);
        const Point centroid = Centroid(t.corner);
        area += a;
        moment = {moment.x + a * centroid.x, moment.y + a * centroid.y};
        m_triangles.push_back(t);
    }
    m_centre = {Divide(moment.x, area), Divide(moment.y, area)};

    // The centre is known only after all triangles are summed, hence this second pass. Bars are
    // moved along but have no part in the centre.
    const auto fromCentre = [this](const Point& p) { return Point{p.x - m_centre.x, p.y - m_centre.y}; };
    for (Point& node : m_nodes) node = fromCentre(node);
    for (Triangle& t : m_triangles)
        for (Point& corner : t.corner) corner = fromCentre(corner);
    if (input.pRebars && !IsZeroTol(Eref, DGN_TOLERANCE))
        for (const stCrackRebar& bar : *input.pRebars) {
            m_bars.push_back({fromCentre({bar.dX, bar.dY}), bar.dE / Eref, bar.dArea,
                              CDgnMathFunc::mathMomentOfInertiaCircle(bar.dDia / 2)});
            all += bar.dX + bar.dY + bar.dDia + bar.dArea + bar.dE;
        }
    // The sum itself means nothing: a NaN or an infinity in any term survives the additions, so
    // one test covers all the input.
    m_usable = std::isfinite(all + area + moment.x + moment.y) && area > 0.0;
}

void CrackMesh::TurnTo(double angle)
{
    CDgnMathFunc::SinCos(angle * CDgnMathFunc::Get_trang(), m_sin, m_cos);
    constexpr double kFar = std::numeric_limits<double>::max();
    Extent e{kFar, -kFar, kFar, -kFar};
    for (const Point& node : m_nodes) {
        const Point p = Turn(node);
        e = {std::min(e.minX, p.x), std::max(e.maxX, p.x), std::min(e.minY, p.y), std::max(e.maxY, p.y)};
    }
    m_extent = e;

    m_lumps.clear();
    m_lumps.reserve(m_triangles.size());
    for (const Triangle& t : m_triangles) {
        const Corners p = Turned(t);
        // These moments are about the centre and don't depend on the level, so GetResultant can
        // add a whole triangle without turning it again.
        const auto [low, high] = std::minmax({p[0].y, p[1].y, p[2].y});
        // A material that works in tension is never passed over as cracked.
        m_lumps.push_back({low, t.tension ? kFar : high, MomentsOf(p, t.area)});
    }
}

Point CrackMesh::ToCaller(const Point& p) const
{
    // The constructor shifted before TurnTo turned, so the way back undoes the turn first.
    const Point q = TurnBack(p);
    return {q.x + m_centre.x, q.y + m_centre.y};
}

Corners CrackMesh::Turned(const Triangle& t) const
{
    return {Turn(t.corner[0]), Turn(t.corner[1]), Turn(t.corner[2])};
}

CrackMesh::Moments CrackMesh::MomentsOf(const Corners& p, double area)
{
    // Exact integrals of 1, y and y * y over the triangle. Heights 0, 0, 3 with area 2 give 2, 2 *
    // 3 / 3 = 2 and 2 * (9 + 9) / 12 = 3.
    const double a = p[0].y, b = p[1].y, c = p[2].y, sum = a + b + c;
    return {area, area * sum / 3, area * (sum * sum + a * a + b * b + c * c) / 12};
}

// Calls `part` with the turned corners and weighted area of each part that works. A triangle that
// can't be split counts wholly or not at all, by its centroid.
template <class PART>
void CrackMesh::ForEachWorkingPart(const Triangle& t, double level, PART&& part) const
{
    const auto offer = [&](const Corners& p) {
        if (t.tension || Centroid(p).y - level >= -DGN_TOLERANCE) part(p, t.n * Area(p[0], p[1], p[2]));
    };
    const Corners p = Turned(t);
    const auto [low, high] = std::minmax({p[0].y, p[1].y, p[2].y});
    if (!t.splittable || low >= level || high <= level) return offer(p);
    const Division division(p, level);
    for (int i = 0; i < division.pieces; ++i) offer(division.GetCorners(division.piece[i]));
}

CrackMesh::Resultant CrackMesh::GetResultant(double level) const
{
    Moments sum;
    for (size_t i = 0; i < m_lumps.size(); ++i) {
        const Lump& lump = m_lumps[i];
        if (lump.low >= level)
            sum.Add(lump.moments);
        else if (lump.high > level)
            ForEachWorkingPart(m_triangles[i], level,
                               [&](const Corners& p, double area) { sum.Add(MomentsOf(p, area)); });
    }
    for (const Bar& bar : m_bars) {
        const double y = Turn(bar.place).y;
        // Above the level the triangles already count the material in the bar's place, so one unit
        // of n is taken off: n = 7 and area 100 give 600 there and 700 below.
        const double area = (IsNotNegativeTol(y - level, DGN_TOLERANCE) ? bar.n - 1 : bar.n) * bar.area;
        sum.Add({area, area * y, area * y * y});
    }
    // The integrals of y - level and of y * (y - level). Area 2 with moments 2 and 3 at level -1
    // gives 4 and 5.
    return {sum.first - level * sum.area, sum.second - level * sum.first};
}

void CrackMesh::GetProperties(double level, stCrackSectOut& out) const
{
    double A = 0.0, Sx = 0.0, Sy = 0.0, Ix = 0.0, Iy = 0.0, Ixy = 0.0;  // about the centre
    const auto add = [&](double area, const Point& p, double ownIx, double ownIy, double ownIxy) {
        A += area;
        Sx += area * p.x;
        Sy += area * p.y;
        Ix += ownIx + area * p.y * p.y;
        Iy += ownIy + area * p.x * p.x;
        Ixy += ownIxy + area * p.x * p.y;
    };
    for (size_t i = 0; i < m_lumps.size(); ++i) {
        if (m_lumps[i].high <= level) continue;
        ForEachWorkingPart(m_triangles[i], level, [&](const Corners& turned, double area) {
            // Parts are cut in the turned axes but summed in the unturned ones, so the results
            // refer to the caller's directions, with the centroid measured from m_centre.
            const Corners p = {TurnBack(turned[0]), TurnBack(turned[1]), TurnBack(turned[2])};
            const Point c = Centroid(p);
            double yy = 0.0, xx = 0.0, xy = 0.0;
            for (const Point& corner : p) {
                yy += (corner.y - c.y) * (corner.y - c.y);
                xx += (corner.x - c.x) * (corner.x - c.x);
                xy += (corner.x - c.x) * (corner.y - c.y);
            }
            // A triangle's own inertia is area / 12 times the squared corner offsets: -1, -1, 2
            // with area 2 give 2 / 12 * 6 = 1.
            add(area, c, area / 12 * yy, area / 12 * xx, area / 12 * xy);
        });
    }
    for (const Bar& bar : m_bars) {
        const double n = IsNotNegativeTol(Turn(bar.place).y - level, DGN_TOLERANCE) ? bar.n - 1 : bar.n;
        add(n * bar.area, bar.place, n * bar.inertia, n * bar.inertia, 0.0);
    }
    out.dArea = A;
    out.dCx = A < DGN_TOLERANCE ? 0.0 : Sx / A;
    out.dCy = A < DGN_TOLERANCE ? 0.0 : Sy / A;
    // Moves the inertias from the centre to the centroid, as dCy * Sy is A * dCy * dCy. With an
    // area below the tolerance they stay about the centre.
    out.dIx = Ix - out.dCy * Sy;
    out.dIy = Iy - out.dCx * Sx;
    out.dIxy = Ixy - out.dCx * Sy;
}

// Expects the nodes and elements as the constructor read them: each crossed triangle is taken out
// under its old number, and new numbers start after the highest ones found then.
void CrackMesh::Split(double level, stMeshNodeMap& nodes, stMeshElemMap& elems) const
{
    std::vector<const Triangle*> crossed;
    for (size_t i = 0; i < m_lumps.size(); ++i)
        if (m_lumps[i].low < level && m_lumps[i].high > level && m_triangles[i].splittable)
            crossed.push_back(&m_triangles[i]);
    // New numbers follow the order of the old ones.
    std::ranges::sort(crossed, {}, &Triangle::key);

    // Neighbours share their cut points, also those of regions that were meshed apart.
    constexpr double kSamePlace = 1e-10;
    std::map<double, uint32_t> nodeOnAxis;  // by the place along it
    for (const auto& [number, node] : nodes) {
        const Point p = Turn({node.x - m_centre.x, node.y - m_centre.y});
        if (std::fabs(p.y - level) <= kSamePlace) nodeOnAxis.emplace(p.x, number);
    }

    uint32_t lastNode = m_lastNode, lastElem = m_lastElem;
    for (const Triangle* t : crossed) {
        const Division division(Turned(*t), level);
        if (division.pieces == 1) continue;
        const stAutoMeshElem whole = std::move(elems.extract(t->key).mapped());
        // Indexed like Division's points: 0 to 2 are the corners, 3 and 4 the cuts.
        uint32_t number[5] = {whole.aNode[0], whole.aNode[1], whole.aNode[2]};
        for (int cut = 0; cut < division.pieces - 1; ++cut) {
            const double x = division.point[3 + cut].x;
            // Finds the first node from kSamePlace left of x onward; the next test rejects one too
            // far to the right.
            auto place = nodeOnAxis.lower_bound(x - kSamePlace);
            if (place == nodeOnAxis.end() || place->first > x + kSamePlace) {
                const Point p = ToCaller(division.point[3 + cut]);
                ++lastNode;
                nodes[lastNode] = {lastNode, p.x, p.y};
                place = nodeOnAxis.emplace(x, lastNode).first;
            }
            number[3 + cut] = place->second;
        }
        for (int i = 0; i < division.pieces; ++i) {
            const auto [a, b, c] = division.piece[i];
            do ++lastElem;
            while (elems.contains(lastElem));  // only where the numbers have run round
            elems[lastElem] = {lastElem, {number[a], number[b], number[c]}, whole.nRegionId};
        }
    }
}
