/*
 * Finds, for each design position of a member, the lengths between the braced nodes just before
 * and just after it. CalcUnbracedLength first answers the cases that need no geometry: lengths
 * stored for the member, walls and members of one element. Otherwise BuildChain joins the elements
 * into one run of nodes with distances and bracing, and ChainSegments reads the lengths from that
 * run. The bracing of an inner node comes from the other elements that meet there, judged in the
 * local axes of the element before it.
 */
#include "keldra/services/frame/dgn_auto_unbraced_length.h"

#include <algorithm>
#include <cmath>

#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"

using namespace dgn::lib;
using platform::Point3;

namespace {

using Model = CDgnUnbracedLengthCalcData;
constexpr double tol = DGN_TOLERANCE;

// The local directions in which a node can't move.
enum Bracing : int
{
    Unbraced = 0,
    AlongZ = 1,
    AlongY = 2,
    AlongBoth = AlongZ | AlongY
};

// The nodes of a member from its start.
struct Chain
{
    std::vector<uint32_t> vecNode;
    std::vector<uint32_t> vecElem;  // the element that follows each node but the last
    // Distance along the chain from its first node, so the last entry is the length of the chain.
    std::vector<double> vecDist;
    std::vector<int> vecKind;  // Bracing, in the axes of the element before the node
};

// A node inside a chain.
struct Station
{
    uint32_t node = 0;
    double point[3] = {}, previous[3] = {};
    double axes[3][3] = {};
};

// Reads into a record that is used again and again.
bool ReadElement(Model& model, uint32_t id, stElem& element)
{
    // The record still holds the element read before, so type and nodes are reset and nothing of
    // it can pass for this one's.
    element.nType = stElem::Line;
    element.aNode.clear();
    return model.GetElem(id, element);
}

// Rows x, y, z; the third row of a planar element is its normal.
bool ElementAxes(Model& model, uint32_t id, const stElem& element, double axes[3][3])
{
    if (element.nType == stElem::Line) {
        double first[3] = {}, last[3] = {}, beta = 0.0;
        // Only the two end nodes set the axis; nodes between them don't count. A missing beta
        // angle is taken as 0.
        if (element.aNode.size() < 2 || !model.GetNodeCoordinate(element.aNode.front(), first) ||
            !model.GetNodeCoordinate(element.aNode.back(), last))
            return false;
        if (!model.GetElementBetaAngle(id, beta)) beta = 0.0;
        return CDgnMathFunc::mathFrameLocalVector(first, last, beta, axes);
    }
    if (element.nType != stElem::Planar) return false;

    T_POINT3D corners[4];
    // At most four corners are used: of an element with eight nodes the first four define the
    // plane.
    const size_t count = std::min(std::size(corners), element.aNode.size());
    for (size_t i = 0; i < count; ++i) {
        double point[3] = {};
        if (!model.GetNodeCoordinate(element.aNode[i], point)) return false;
        Point3(point).Write(corners[i]);
    }
    return CDgnMathFunc::mathPlaneLocalVector(int(count), corners, 0.0, axes);
}

// Less than 30 degrees apart, either way round.
bool Follows(const double direction[3], const double axis[3])
{
    // A direction in the cross-section at 45 degrees to both y and z follows neither, and the
    // callers answer that differently: a line then braces both ways, a plate with such a normal
    // not at all.
    const double angle = CDgnMathFunc::mathCrossAngle(axis, direction);
    return IsLessTol(angle, 30.0, tol) || IsGreaterTol(angle, 150.0, tol);
}

// What one neighbouring line element holds, judged by the direction to its far end. One that runs
// on within 30 degrees of the member's axis holds nothing.
Bracing LineBracing(Model& model, const Station& at, const stElem& line)
{
    if (line.aNode.empty()) return Unbraced;
    const uint32_t otherNode = line.aNode.front() == at.node ? line.aNode.back() : line.aNode.front();
    double other[3] = {}, direction[3] = {};
    if (!model.GetNodeCoordinate(otherNode, other) ||
        !CDgnMathFunc::mathNormalize(Point3(other) - at.point, direction) || Follows(direction, at.axes[0]))
        return Unbraced;

    // The foot of the far end on the member's line leaves only the part of the direction across
    // the member. With local axes along x, y and z and the node at the origin, a brace to (1, 0,
    // 1) has its foot at (1, 0, 0), is measured as (0, 0, 1) and gives AlongZ.
    T_POINT3D foot;
    if (!CDgnMathFunc::mathPLCrossPoint(at.previous, Point3(at.point) - at.previous, other, foot) ||
        !CDgnMathFunc::mathNormalize(Point3(other) - foot, direction))
        return Unbraced;
    if (Follows(direction, at.axes[1])) return AlongY;
    return Follows(direction, at.axes[2]) ? AlongZ : AlongBoth;
}

// A plate holds movement in its own plane: a normal along local y leaves z in the plane, hence
// AlongZ, and a normal along the member braces both ways.
Bracing PlateBracing(Model& model, const Station& at, uint32_t id, const stElem& plate)
{
    double axes[3][3];
    if (!ElementAxes(model, id, plate, axes)) return Unbraced;
    const double* normal = axes[2];
    if (Follows(normal, at.axes[0])) return AlongBoth;
    if (Follows(normal, at.axes[1])) return AlongZ;
    return Follows(normal, at.axes[2]) ? AlongY : Unbraced;
}

// Of the inner node k; `element` and `neighbours` are working space.
int NodeBracing(Model& model, const Chain& chain, size_t k, stElem& element,
                std::vector<uint32_t>& neighbours)
{
    const uint32_t before = chain.vecElem[k - 1], after = chain.vecElem[k];
    Station at{.node = chain.vecNode[k]};
    // The axes are taken before the loop, which overwrites `element`. A node whose data can't be
    // read counts as unbraced, which makes lengths longer, not shorter.
    if (!ReadElement(model, before, element) || !ElementAxes(model, before, element, at.axes) ||
        !model.GetNodeCoordinate(chain.vecNode[k - 1], at.previous) ||
        !model.GetNodeCoordinate(at.node, at.point))
        return Unbraced;

    neighbours.clear();
    model.GetNodeElementList(at.node, neighbours);
    int kind = Unbraced;
    for (const uint32_t id : neighbours) {
        if (id == before || id == after || !ReadElement(model, id, element)) continue;
        // Neighbours add up: one line along y and another along z give 2 | 1 = 3, which is
        // AlongBoth, and no further neighbour can change that.
        if (element.nType == stElem::Line) kind |= LineBracing(model, at, element);
        if (element.nType == stElem::Planar) kind |= PlateBracing(model, at, id, element);
        if (element.nType == stElem::Solid) kind = AlongBoth;
        if (kind == AlongBoth) break;
    }
    return kind;
}

// Nodes and elements in the direction of the first element's own nodes. False when the elements don't join.
bool WalkElements(Model& model, const std::vector<uint32_t>& ids, Chain& chain)
{
    // The second element decides at which end the walk starts, so at least two are needed.
    if (ids.size() < 2) return false;
    stElem element, second;
    bool reversedStart = false;
    for (const uint32_t id : ids) {
        std::vector<uint32_t>& nodes = element.aNode;
        if (!ReadElement(model, id, element) || nodes.size() < 2) return false;
        if (chain.vecNode.empty()) {
            if (!ReadElement(model, ids[1], second)) return false;
            // When the first element's front node lies in the second, the walk must start from the
            // back node. Elements 1-2 and 3-1 are walked as 2, 1, 3 and turned at the end to 3, 1,
            // 2, so the first element again runs from 1 to 2.
            reversedStart = std::ranges::count(second.aNode, nodes.front()) > 0;
            chain.vecNode.push_back(reversedStart ? nodes.back() : nodes.front());
        }
        if (nodes.front() != chain.vecNode.back()) std::ranges::reverse(nodes);
        if (nodes.front() != chain.vecNode.back()) return false;
        // The joint is already in the list, so the first node is left out. The id is repeated for
        // each stretch, which keeps vecElem one shorter than vecNode.
        chain.vecNode.insert(chain.vecNode.end(), nodes.begin() + 1, nodes.end());
        chain.vecElem.insert(chain.vecElem.end(), nodes.size() - 1, id);
    }
    if (reversedStart) {
        std::ranges::reverse(chain.vecNode);
        std::ranges::reverse(chain.vecElem);
    }
    return true;
}

// False also when a node has no coordinates: the lengths would come out too short.
bool BuildChain(Model& model, const std::vector<uint32_t>& ids, Chain& chain)
{
    if (!WalkElements(model, ids, chain)) return false;

    const size_t count = chain.vecNode.size();
    chain.vecDist.assign(count, 0.0);
    Point3 previous(0.0, 0.0, 0.0);
    for (size_t k = 0; k < count; ++k) {
        double point[3] = {};
        if (!model.GetNodeCoordinate(chain.vecNode[k], point)) return false;
        if (k > 0) chain.vecDist[k] = chain.vecDist[k - 1] + (Point3(point) - previous).Length();
        previous = point;
    }
    // A distance that isn't finite carries on into the later sums, so testing the last one covers
    // them all.
    if (!std::isfinite(chain.vecDist.back())) return false;

    chain.vecKind.assign(count, AlongBoth);
    stElem element;
    std::vector<uint32_t> neighbours;
    // The loop leaves the first and last node at AlongBoth; without that the searches in
    // SideLengths would run off the list.
    for (size_t k = 1; k + 1 < count; ++k)
        chain.vecKind[k] = NodeBracing(model, chain, k, element, neighbours);
    return true;
}

// Lengths between the braced nodes on either side of the fraction t of the chain; off the member those of its
// first or last stretch.
void SideLengths(const Chain& chain, double t, const stUnbracedLen& stored, stUnbracedLen& lengths,
                 stUblnRange& range)
{
    const std::vector<double>& dist = chain.vecDist;
    const double L = dist.back();
    // The bounds leave out the first and last node, so `next` stays between 1 and the last index
    // even for t below 0 or above 1. With nodes at 0, 3, 7 and 10 and t = 0.5 the target is 5 and
    // `next` is 2.
    const size_t next = size_t(std::lower_bound(dist.begin() + 1, dist.end() - 1, t * L) - dist.begin());

    // In that example, if the node at 7 isn't held in this direction, the stretch runs from 3 to
    // 10: length 7, range 0.3 to 1.
    const auto stretch = [&](Bracing direction, double& start, double& end) {
        size_t first = next - 1, last = next;
        while (!(chain.vecKind[first] & direction)) --first;  // both ends of the chain are braced
        while (!(chain.vecKind[last] & direction)) ++last;
        start = SafeDivideTol(dist[first], L, tol);
        end = SafeDivideTol(dist[last], L, tol);
        return dist[last] - dist[first];
    };
    lengths = stored;
    // Bending about y moves the member along z, so the length for y ends at nodes held along z,
    // and the other way round.
    lengths.dLy = stretch(AlongZ, range.dStartY, range.dEndY);
    lengths.dLz = stretch(AlongY, range.dStartZ, range.dEndZ);
    if (IsZeroTol(stored.dL3, tol)) lengths.dL3 = lengths.dLz;
}

// Each position is looked up slightly before and slightly after itself, because at a braced node
// the two stretches differ. With braced nodes at 0, 3, 7 and 10, position 0.3 gets 3 before and 4
// after.
void ChainSegments(const Chain& chain, const std::vector<double>& positions, const stUnbracedLen& stored,
                   std::vector<stUblnSegment>& segments)
{
    segments.resize(positions.size());
    for (size_t i = 0; i < positions.size(); ++i) {
        SideLengths(chain, positions[i] - tol, stored, segments[i].before, segments[i].rangeBefore);
        SideLengths(chain, positions[i] + tol, stored, segments[i].after, segments[i].rangeAfter);
    }
}

}  // namespace

bool CDgnAutoUnbracedLength::CalcUnbracedLength(Model* model, const uint32_t& member, stUblnOut* out)
{
    m_pData = model;
    if (!out) return false;
    out->nMemb = member;
    // Cleared before the first query, so that a failure can't leave lengths of an earlier call;
    // CalcOneUnbraced takes segments that are present as a usable answer.
    out->vecSegment.clear();

    stMembElem elements;
    stMembDgnPosi positions;
    if (!m_pData || !m_pData->GetMembElem(member, elements) || !m_pData->GetMembPosi(member, positions))
        return false;
    if (!std::ranges::all_of(positions.aPosi, [](double p) { return std::isfinite(p); })) return false;

    const auto everywhere = [&](const stUnbracedLen& lengths) {
        const stUblnRange whole = {0.0, 1.0, 0.0, 1.0};
        out->vecSegment.assign(positions.aPosi.size(), {lengths, lengths, whole, whole});
        return true;
    };
    stUnbracedLen stored;
    if (!m_pData->GetUnbracedLen(member, stored)) stored = {};
    if (!std::isfinite(stored.dL3)) return false;
    // One test covers both lengths, since their sum isn't finite when either of them isn't.
    if (!stored.bAutoL) return std::isfinite(stored.dLy + stored.dLz) && everywhere(stored);

    double L = 0.0;
    // The chain measures its own distances, so a missing host length rules out only the
    // whole-length answers and doesn't stop the walk.
    const bool hasLength = m_pData->GetMemberLength(member, L);
    if (!hasLength) L = 0.0;
    stMemb record;
    if (!std::isfinite(L) || L < 0.0 || !m_pData->GetMemb(member, record)) return false;
    const stUnbracedLen wholeLength = {stored.bAutoL, L, L, stored.bAutoL3, L};
    if (record.nType == dgn::def::enMembWall || elements.aElem.size() == 1)
        return hasLength && everywhere(wholeLength);

    Chain chain;
    if (!BuildChain(*m_pData, elements.aElem, chain)) {
        if (hasLength) everywhere(wholeLength);
        return false;
    }
    ChainSegments(chain, positions.aPosi, stored, out->vecSegment);
    return true;
}
