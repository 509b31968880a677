/*
 * Finds the mesh cell that contains a point through a tree of bounding boxes. The constructor
 * copies the outlines of the usable cells, and Build halves them along the longer side of their
 * common box until a part is small enough for a leaf. Find goes down from the root through the
 * boxes that hold the point and tests outlines in the leaves. Where several outlines hold the
 * point, the lowest cell number wins.
 */
#include "keldra/pmcv_bar_mesh_index.h"

#include <algorithm>
#include <cmath>

#include "platform/sorvath_math.h"

using dgn::def::TPOINT2D;

CPMCvBarMeshIndex::CPMCvBarMeshIndex(const DGN_MESH_PMCV_MESH& mesh, uint64_t points)
{
    m_items.reserve(mesh.Elems.size());
    m_points.reserve(4 * mesh.Elems.size());
    // Another division costs about as much as looking at eight times the cells.
    m_leafItems = std::max<uint64_t>(8, 8 * mesh.Elems.size() / std::max<uint64_t>(points, 1));
    for (size_t cell = 0; cell < mesh.Elems.size(); ++cell) {
        const std::vector<int32_t>& nodes = mesh.Elems[cell].Nodes;
        // A cell with fewer than three nodes, an unknown node or a coordinate that isn't finite is
        // left out; the others keep their mesh numbers in `cell`.
        const bool usable = nodes.size() >= 3 && std::all_of(nodes.begin(), nodes.end(), [&](int32_t node) {
                                return node >= 0 && size_t(node) < mesh.Nodes.size() &&
                                       std::isfinite(mesh.Nodes[size_t(node)].x) &&
                                       std::isfinite(mesh.Nodes[size_t(node)].y);
                            });
        if (!usable) continue;
        const TPOINT2D& start = mesh.Nodes[size_t(nodes[0])];
        Item item{
            {start.x, start.x, start.y, start.y}, cell, uint32_t(m_points.size()), uint32_t(nodes.size())};
        for (int32_t node : nodes) {
            const TPOINT2D& p = mesh.Nodes[size_t(node)];
            m_points.push_back(p);
            item.box = {std::min(item.box.xmin, p.x), std::max(item.box.xmax, p.x),
                        std::min(item.box.ymin, p.y), std::max(item.box.ymax, p.y)};
        }
        m_items.push_back(item);
    }
    if (!m_items.empty()) Build(0, m_items.size());
}

// Makes the node for the items from first up to, but without, last and returns its index. The
// range must not be empty, as its first item seeds the box.
uint64_t CPMCvBarMeshIndex::Build(uint64_t first, uint64_t last)
{
    TreeNode node{m_items[first].box, first, last, NotFound, NotFound, NotFound};
    for (uint64_t i = first; i < last; ++i) {
        const Box& box = m_items[i].box;
        node.box = {std::min(node.box.xmin, box.xmin), std::max(node.box.xmax, box.xmax),
                    std::min(node.box.ymin, box.ymin), std::max(node.box.ymax, box.ymax)};
        node.minCell = std::min(node.minCell, m_items[i].cell);
    }
    // The node takes its place before its children, so the root is node 0. The recursion can move
    // m_nodes, so the children are entered through the index and not through a reference.
    const uint64_t index = m_nodes.size();
    m_nodes.push_back(node);
    if (last - first <= m_leafItems) return index;

    const bool alongX = node.box.xmax - node.box.xmin >= node.box.ymax - node.box.ymin;
    const auto centre = [alongX](const Item& item) {
        return alongX ? 0.5 * item.box.xmin + 0.5 * item.box.xmax : 0.5 * item.box.ymin + 0.5 * item.box.ymax;
    };
    const uint64_t middle = first + (last - first) / 2;
    const auto at = [this](uint64_t i) { return m_items.begin() + std::ptrdiff_t(i); };
    // Equal centres go by cell number, which makes the split definite.
    std::nth_element(at(first), at(middle), at(last), [&](const Item& a, const Item& b) {
        const double x = centre(a), y = centre(b);
        return x != y ? x < y : a.cell < b.cell;
    });
    const uint64_t left = Build(first, middle);
    const uint64_t right = Build(middle, last);
    m_nodes[index].left = left;
    m_nodes[index].right = right;
    return index;
}

uint64_t CPMCvBarMeshIndex::Find(const TPOINT2D& point) const
{
    uint64_t best = NotFound;
    if (!m_nodes.empty() && std::isfinite(point.x) && std::isfinite(point.y)) Find(m_nodes[0], point, best);
    return best;
}

void CPMCvBarMeshIndex::Find(const TreeNode& node, const TPOINT2D& point, uint64_t& best) const
{
    // A subtree whose lowest cell number can't beat the best so far is skipped, so the result
    // doesn't depend on the order of the visits.
    if (node.minCell >= best || !node.box.Holds(point)) return;
    if (node.left == NotFound) {
        for (uint64_t i = node.first; i < node.last; ++i) {
            const Item& item = m_items[i];
            if (item.cell >= best || !item.box.Holds(point)) continue;
            const auto outline = m_points.begin() + item.firstPoint;
            if (CGeomFunc::IsPointInPolyline2D(point, {outline, outline + item.points})) best = item.cell;
        }
        return;
    }
    Find(m_nodes[node.left], point, best);
    Find(m_nodes[node.right], point, best);
}
