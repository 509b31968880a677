/*
 * Builds edge lists for a planar mesher, runs it and joins coincident nodes in the result. The arc
 * and rectangle methods append edges as they are, while AddEdge cuts new and listed edges at the
 * points where they meet, so that the list holds pieces that touch only at ends. The clean-up
 * methods change the caller's lists in place, before RunAutoMesh takes them. CondenseAutoMesh then
 * needs the same edges and points to decide which nodes may be joined. The object's shared state
 * is the tolerance from SetTolerance, which the edge and point methods use.
 */
#include "keldra/keldra_automesh.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <vector>

#include "keldra/keldra_tolerance.h"
#include "platform/mfc_file.h"
#include "platform/zeltrin.h"

namespace {

constexpr int kMostDivisions = 1000000;

T_LINE_G Segment(const T_POINT3D& start, const T_POINT3D& end)
{
    T_LINE_G line;
    line.Set(start, end);
    return line;
}

double Distance(const T_POINT3D& p, const T_POINT3D& q)
{
    return CDgnMathFunc::mathLength(p, q);
}

bool IsOn(const T_POINT3D& point, const T_LINE_G& edge, double tol)
{
    return CDgnMathFunc::mathDistanceToLine(edge.ptStart, edge.ptEnd, point) <= tol;
}

// Points within the tolerance of an end don't count, so a cut here can't leave a tiny piece.
bool IsBetweenEnds(const T_POINT3D& point, const T_LINE_G& edge, double tol)
{
    return IsOn(point, edge, tol) && Distance(point, edge.ptStart) > tol && Distance(point, edge.ptEnd) > tol;
}

// Calls piece(from, to) along an edge that is divided at the given points.
template <class PIECE>
void ForEachPiece(const T_LINE_G& edge, std::vector<T_POINT3D> points, PIECE&& piece)
{
    // Pieces follow each other only if the points are in order from the start. An edge from 0 to
    // 10 with points 7 and 3 gives 0-3, 3-7 and 7-10; the end is added after sorting and so closes
    // the last piece.
    std::ranges::stable_sort(points, {}, [&](const T_POINT3D& p) { return Distance(edge.ptStart, p); });
    points.push_back(edge.ptEnd);
    T_POINT3D from = edge.ptStart;
    for (const T_POINT3D& to : points) {
        piece(from, to);
        from = to;
    }
}

// Angle 0 lies on the positive y axis, because the point that is turned starts at (0, radius).
T_POINT3D OnCircle(double radius, double angle)
{
    T_POINT3D point(0.0, radius, 0.0);
    CDgnMathFunc::mathRotateZ(angle, point.x, point.y, point.z);
    return point;
}

}  // namespace

CKeldra_AutoMesh::~CKeldra_AutoMesh() = default;

bool CKeldra_AutoMesh::SetTolerance(double tolerance)
{
    m_dTol = tolerance;
    return true;
}

bool CKeldra_AutoMesh::SetAutoMeshOption(double meshSize, AUTOMESH_ARGUMENTS& args) const
{
    args.nOpt20 = args.nOpt24 = args.nOpt28 = args.nOpt36 = 1;
    args.nOpt76 = 2;
    args.nMeshType = 1;
    args.dOpt88 = 1.0;
    args.Size.nOpt112 = args.Size.nOpt116 = 0;
    args.Size.dElemSize = meshSize;
    return true;
}

// --- Edges ---------------------------------------------------------------------------------------

void CKeldra_AutoMesh::AddEdge(Edges& edges, T_LINE_G edge) const
{
    if (edges.IsEmpty()) {
        edges.Add(edge);
        return;
    }
    // An edge that is already listed would only cut the others again, so the list stays as it is.
    for (const T_LINE_G& listed : edges)
        if (listed.IsSameLine(edge, m_dTol, false)) return;

    // The result is collected in a second list, because the loop below still reads the old one.
    // Pieces no longer than the tolerance are dropped.
    Edges merged;
    const auto append = [&](const T_POINT3D& from, const T_POINT3D& to) {
        if (Distance(from, to) > m_dTol) merged.Add(Segment(from, to));
    };
    // What the new edge covers of a listed one comes back as a piece of the new edge.
    const auto appendUncovered = [&](const T_POINT3D& from, const T_POINT3D& to) {
        if (!IsOn(from, edge, m_dTol) || !IsOn(to, edge, m_dTol)) append(from, to);
    };
    std::vector<T_POINT3D> onNew;
    for (const T_LINE_G& listed : edges) {
        // A crossing at an end of the listed edge leaves that edge whole, as the other piece is
        // too short for `append`. The new edge is cut later, when the crossings with all listed
        // edges are known.
        if (T_POINT3D crossing; dgn_math_lib::intersect_line_line_3d(edge, listed, crossing)) {
            ForEachPiece(listed, {crossing}, append);
            if (Distance(crossing, edge.ptStart) > m_dTol && Distance(crossing, edge.ptEnd) > m_dTol)
                onNew.push_back(crossing);
            continue;
        }
        // Without a crossing the edges may still overlap along one line. With 0-10 listed and 4-12
        // new, the listed edge is cut at 4 and the new one at 10: 0-4 stays, the covered 4-10 is
        // dropped, and the new edge brings 4-10 and 10-12.
        std::vector<T_POINT3D> onListed;
        for (const T_POINT3D& end : {edge.ptStart, edge.ptEnd})
            if (IsBetweenEnds(end, listed, m_dTol)) onListed.push_back(end);
        for (const T_POINT3D& end : {listed.ptStart, listed.ptEnd})
            if (IsBetweenEnds(end, edge, m_dTol)) onNew.push_back(end);
        ForEachPiece(listed, onListed, appendUncovered);
    }
    // Two listed edges that meet on the new one report the same point twice; the empty piece
    // between the two is dropped by `append`.
    ForEachPiece(edge, onNew, append);
    edges = std::move(merged);
}

void CKeldra_AutoMesh::AddEdge(Edges& edges, const Edges& added) const
{
    for (const T_LINE_G& edge : Edges(added)) AddEdge(edges, edge);  // a copy: both may be one list
}

bool CKeldra_AutoMesh::AddArc(Edges& edges, double startAngle, double endAngle, double radius,
                              int divisions) const
{
    const double span = endAngle - startAngle;
    // The sum isn't finite when either the span or the radius isn't, so one test covers both. An
    // end angle that isn't beyond the start angle is refused.
    if (!std::isfinite(span + radius) || span < DGN_TOLERANCE || divisions > kMostDivisions) return false;
    // Each point is computed from its index and not from the point before, so rounding doesn't
    // build up and neighbouring edges meet in exactly the same point. From 0 to 90 degrees in 3
    // divisions the angles are 0, 30, 60 and 90.
    const auto point = [&](int i) { return OnCircle(radius, startAngle + span * i / divisions); };
    for (int i = 0; i < divisions; ++i) edges.Add(Segment(point(i), point(i + 1)));
    return true;
}

bool CKeldra_AutoMesh::AddCircle(Edges& edges, double radius, int divisions) const
{
    return AddArc(edges, 0.0, 360.0, radius, divisions);
}

// Centred on the origin with all four sides: width 4 and height 2 give corners (-2, -1) and (2,
// 1).
bool CKeldra_AutoMesh::AddRectang(Edges& edges, double width, double height) const
{
    return AddRectang(edges, -width / 2, -height / 2, width / 2, height / 2, 0);
}

bool CKeldra_AutoMesh::AddRectang(Edges& edges, double x1, double y1, double x2, double y2,
                                  uint32_t skip) const
{
    // The two corners may come in either order; sorting them keeps the side names in `skip` true.
    const auto [left, right] = std::minmax(x1, x2);
    const auto [bottom, top] = std::minmax(y1, y2);
    if (!(skip & SkipTop)) edges.Add(Segment({left, top, 0.0}, {right, top, 0.0}));
    if (!(skip & SkipBottom)) edges.Add(Segment({left, bottom, 0.0}, {right, bottom, 0.0}));
    if (!(skip & SkipLeft)) edges.Add(Segment({left, bottom, 0.0}, {left, top, 0.0}));
    if (!(skip & SkipRight)) edges.Add(Segment({right, bottom, 0.0}, {right, top, 0.0}));
    return true;
}

bool CKeldra_AutoMesh::RemoveDuplicatedNode(Points& points) const
{
    // Going backwards keeps the indices still to be visited valid after a removal. Each point is
    // compared with the earlier ones, so the first of a group is the one that stays.
    for (int64_t i = points.GetSize() - 1; i > 0; --i) {
        const auto isSame = [&](const T_POINT3D& earlier) { return earlier.IsSame(points[i], m_dTol); };
        if (std::any_of(points.begin(), points.begin() + i, isSame)) points.RemoveAt(i);
    }
    return true;
}

bool CKeldra_AutoMesh::RemoveZeroLengthLine(Edges& edges) const
{
    // Measured against DGN_TOLERANCE, not against the tolerance set on the object.
    for (int64_t i = edges.GetSize() - 1; i >= 0; --i)
        if (IsZeroTol(edges[i].GetLineLength(), DGN_TOLERANCE)) edges.RemoveAt(i);
    return true;
}

// Points that lie on an edge become ends of its pieces and leave the point list; the rest stay.
// Pieces aren't checked for length here, so two equal points on an edge give a piece of zero
// length: run RemoveDuplicatedNode before or RemoveZeroLengthLine after.
bool CKeldra_AutoMesh::DivideEdgeByIncludeNode(Edges& edges, Points& points) const
{
    if (points.IsEmpty()) return true;
    const auto divides = [this](const T_POINT3D& point, const T_LINE_G& edge) {
        return point != edge.ptStart && point != edge.ptEnd && IsOn(point, edge, m_dTol);
    };
    Edges divided;
    for (const T_LINE_G& edge : edges) {
        std::vector<T_POINT3D> onEdge;
        for (const T_POINT3D& point : points)
            if (divides(point, edge)) onEdge.push_back(point);
        if (onEdge.empty())
            divided.Add(edge);
        else
            ForEachPiece(edge, onEdge,
                         [&](const auto& from, const auto& to) { divided.Add(Segment(from, to)); });
    }
    Points inner;
    // Tested against the edges before division, so this must come before `edges` is replaced: in
    // the divided list a used point is an end and would no longer count as dividing. A point that
    // equals an edge's end divides nothing there and doesn't leave the list for that edge.
    for (const T_POINT3D& point : points)
        if (std::none_of(edges.begin(), edges.end(), [&](const T_LINE_G& e) { return divides(point, e); }))
            inner.Add(point);
    edges = std::move(divided);
    points = std::move(inner);
    return true;
}

// --- Meshes --------------------------------------------------------------------------------------

bool CKeldra_AutoMesh::RunAutoMesh(AUTOMESH_ARGUMENTS& args, const Edges& edges, const Points& points,
                                   Nodes& nodes, Elems& elems) const
{
    CAutoMesh_PlanarArea mesher;
    const int result = mesher.AutoMesh_PlanarArea(edges, points, args);
    // On failure the user sees a message and `nodes` and `elems` keep their contents; on success
    // both are replaced, and nMeshType in the caller's arguments may change.
    if (result == -1) {
        AfxMessageBox(CDgnMSGFunction::GetValue(L"IDS_KELDRA_MESH_FAIL"));
        return false;
    }
    if (result == 1 || result == 2) args.nMeshType = 1;
    nodes = mesher.AllNodes();
    elems = mesher.AllElems();
    return true;
}

bool CKeldra_AutoMesh::CondenseAutoMesh(const Edges& edges, const Points& points, Nodes& nodes,
                                        Elems& elems) const
{
    const uint32_t count = uint32_t(nodes.GetSize());
    // Sorting by x limits the comparison to nodes in a narrow band instead of all pairs;
    // IsEqualNode still decides.
    std::multimap<double, uint32_t> byX;
    for (uint32_t i = 0; i < count; ++i) byX.emplace(nodes[i].x, i);

    std::vector<uint32_t> newNumber(count, count), equal;  // `count`: not known yet
    uint32_t kept = 0;
    for (uint32_t i = 0; i < count; ++i) {
        if (newNumber[i] != count) continue;
        const double x = nodes[i].x, margin = 2.0 * DGN_TOLERANCE;
        equal.clear();
        for (auto j = byX.lower_bound(x - margin); j != byX.end() && j->first <= x + margin; ++j)
            if (j->second > i && newNumber[j->second] == count && IsEqualNode(nodes[i], nodes[j->second]))
                equal.push_back(j->second);
        newNumber[i] = kept;
        // Equal nodes are joined only on a given edge or point; elsewhere they stay separate. If
        // nodes 0 and 2 of three are equal and on an edge, the new numbers are 0, 1, 0 and two
        // nodes are kept.
        if (!equal.empty() && IsNodeOnPrimitiveShape(nodes[i], edges, points))
            for (const uint32_t j : equal) newNumber[j] = kept;
        // `kept` is never above i, so packing the list in place doesn't overwrite a node that is
        // still to be read.
        nodes[kept++] = nodes[i];
    }
    nodes.SetSize(kept);
    // Indices beyond the node list move down by the number of nodes removed: with 10 nodes reduced
    // to 8, index 12 becomes 10.
    for (T_MESH_ELEM_D& elem : elems)
        for (uint32_t& node : elem.aNode) node = node < count ? newNumber[node] : node - (count - kept);
    return true;
}

bool CKeldra_AutoMesh::IsEqualNode(const T_MESH_NODE_D& node, const T_MESH_NODE_D& other)
{
    return IsEqualNode(node, T_POINT3D(other.x, other.y, other.z));
}

bool CKeldra_AutoMesh::IsEqualNode(const T_MESH_NODE_D& node, const T_POINT3D& point)
{
    return T_POINT3D(node.x, node.y, node.z) == point;
}

// Compares x and y only; z plays no part.
bool CKeldra_AutoMesh::IsNodeOnLine(const T_MESH_NODE_D& node, const T_LINE_G& edge)
{
    return CDgnMathFunc::mathIsPointOfLine2D(edge.ptStart.x, edge.ptStart.y, edge.ptEnd.x, edge.ptEnd.y,
                                             node.x, node.y, true);
}

bool CKeldra_AutoMesh::IsNodeOnPrimitiveShape(const T_MESH_NODE_D& node, const Edges& edges,
                                              const Points& points)
{
    return std::any_of(points.begin(), points.end(), [&](const auto& p) { return IsEqualNode(node, p); }) ||
           std::any_of(edges.begin(), edges.end(), [&](const auto& e) { return IsNodeOnLine(node, e); });
}
