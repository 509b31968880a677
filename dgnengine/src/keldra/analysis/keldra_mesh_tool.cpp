/*
 * Measures triangles, quadrilaterals and lines between nodes, and tells where a node lies in
 * relation to a line. Points are compared coordinate by coordinate, while lists of nodes hold keys
 * that are looked up in the node map. The place that IsNodeOnLine reports is the kind of value
 * SetLineData takes to decide which end of a line gets a key.
 */
#include "keldra/keldra_mesh_tool.h"

#include "keldra/analysis/numbers.h"

namespace {

template <int N>
bool AreaAndCentre(const double (&x)[N], const double (&y)[N], double& area, DGN_POINT3D& centre)
{
    // Just x and y reach the centroid, so the area is the one in plan and the centre gets z = 0
    // even for a sloping element.
    centre.z = 0.0;
    return CDgnMathFunc::mathPolyCentroid(N, x, y, centre.x, centre.y, area);
}

bool Contains(const CArray<UINT>& keys, UINT key)
{
    return std::ranges::find(keys, key) != keys.end();
}

bool IsWithin(double value, double a, double b)
{
    // The ends may come in either order, hence the min and max.
    return value >= std::min(a, b) - DGN_TOLERANCE && value <= std::max(a, b) + DGN_TOLERANCE;
}

}  // namespace

CKeldraMeshTool::~CKeldraMeshTool() = default;

bool CKeldraMeshTool::CalcAreaCenterByPoint(const Node& a, const Node& b, const Node& c, const Node& d,
                                            double& area, DGN_POINT3D& centre)
{
    return AreaAndCentre({a.x, b.x, c.x, d.x}, {a.y, b.y, c.y, d.y}, area, centre);
}

bool CKeldraMeshTool::CalcAreaCenterByPoint(const Node& a, const Node& b, const Node& c, double& area,
                                            DGN_POINT3D& centre)
{
    return AreaAndCentre({a.x, b.x, c.x}, {a.y, b.y, c.y}, area, centre);
}

double CKeldraMeshTool::CalcDist(const Node& a, const Node& b)
{
    return CDgnMathFunc::mathLength(a.x, a.y, a.z, b.x, b.y, b.z);
}

double CKeldraMeshTool::GetLength(const Node& a, const Node& b)
{
    return CalcDist(a, b);
}

double CKeldraMeshTool::GetMaxLength(const NodeMap& nodes, const LineMap& lines)
{
    double longest = 0.0;
    for (const auto& [key, line] : lines) {
        const Node *start = nodes.Lookup(line.nStartNode), *end = nodes.Lookup(line.nEndNode);
        // A line with an unknown end node is passed over; without a usable line the result is 0.
        if (start && end) longest = std::max(longest, GetLength(*start, *end));
    }
    return longest;
}

bool CKeldraMeshTool::IsEqual(const Node& a, const Node& b)
{
    return IsSameValue(a.x, b.x) && IsSameValue(a.y, b.y) && IsSameValue(a.z, b.z);
}

bool CKeldraMeshTool::IsEqual(const T_POINT3D& a, const Node& b)
{
    return IsEqual(Node{a.x, a.y, a.z}, b);
}

bool CKeldraMeshTool::IsIntersect(const T_LINE_G& line, const Node& node)
{
    return CDgnMathFunc::mathIsPointOfLine2D(line.ptStart.x, line.ptStart.y, line.ptEnd.x, line.ptEnd.y,
                                             node.x, node.y, true);
}

bool CKeldraMeshTool::IsNodeOnLine(const Node& node, const T_LINE_G& line)
{
    return IsIntersect(line, node);
}

bool CKeldraMeshTool::IsNodeOnLine(const T_LINE_G& line, const Node& node, UINT& place)
{
    place = OffLine;
    // This box test in plan comes first: for a line from (0, 0) to (4, 0) a node at (5, 0) leaves
    // here as OffLine, whatever IsIntersect would say of it.
    if (!IsWithin(node.x, line.ptStart.x, line.ptEnd.x) || !IsWithin(node.y, line.ptStart.y, line.ptEnd.y))
        return false;
    // The ends go before the middle, so a node equal to one of them is not reported as Between.
    // IsEqual also compares z, while IsIntersect works in plan.
    if (IsEqual(line.ptStart, node))
        place = AtStart;
    else if (IsEqual(line.ptEnd, node))
        place = AtEnd;
    else if (IsIntersect(line, node))
        place = Between;
    return place != OffLine;
}

bool CKeldraMeshTool::IsArrayHaveData(const NodeMap& nodes, const CArray<UINT>& keys, UINT key, int mode)
{
    if (mode == SameKey) return Contains(keys, key);
    const Node* node = nodes.Lookup(key);
    // SamePoint also finds a node with another key at the same coordinates. The key itself must be
    // in the map, and an unknown mode gives false.
    if (mode != SamePoint || !node) return false;
    return std::ranges::any_of(keys, [&](UINT listed) {
        const Node* other = nodes.Lookup(listed);
        return other && IsEqual(*other, *node);
    });
}

bool CKeldraMeshTool::IsExistStartEndNodeKey(const T_GUS_LINE_D& line)
{
    return Contains(line.arNode, line.nStartNode) && Contains(line.arNode, line.nEndNode);
}

void CKeldraMeshTool::RemoveDuplicatedNode(CArray<UINT>& keys)
{
    // std::unique merges equal neighbours: 3, 3, 5, 3 becomes 3, 5, 3.
    keys.SetSize(std::unique(keys.begin(), keys.end()) - keys.begin());
}

void CKeldraMeshTool::SetLineData(T_GUS_LINE_D& line, UINT key, int place)
{
    if (place == AtStart) line.nStartNode = key;
    if (place == AtEnd) line.nEndNode = key;
}
