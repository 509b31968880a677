// Finds the cell of a mesh that contains a point, through a tree of boxes.
#pragma once

#include <cstdint>
#include <vector>

#include "keldra/keldra_export.h"
#include "keldra/mesh_pmcv_records.h"

class KELDRA_API CPMCvBarMeshIndex
{
public:
    static constexpr uint64_t NotFound = ~uint64_t(0);

    // Fewer points to look up need a coarser tree.
    explicit CPMCvBarMeshIndex(const DGN_MESH_PMCV_MESH& mesh, uint64_t points = NotFound);
    // Position of the cell in the mesh, the smallest of several; NotFound outside all cells.
    uint64_t Find(const dgn::def::TPOINT2D& point) const;

private:
    struct Box
    {
        double xmin, xmax, ymin, ymax;
        bool Holds(const dgn::def::TPOINT2D& p) const
        {
            return xmin <= p.x && p.x <= xmax && ymin <= p.y && p.y <= ymax;
        }
    };
    struct Item
    {
        Box box;
        uint64_t cell;
        uint32_t firstPoint, points;  // of its outline
    };
    struct TreeNode
    {
        Box box;
        uint64_t first, last;  // items [first, last)
        uint64_t left = NotFound, right = NotFound;
        uint64_t minCell;
    };

    uint64_t Build(uint64_t first, uint64_t last);
    void Find(const TreeNode& node, const dgn::def::TPOINT2D& point, uint64_t& best) const;

    std::vector<Item> m_items;
    std::vector<dgn::def::TPOINT2D> m_points;
    uint64_t m_leafItems = 8;
    std::vector<TreeNode> m_nodes;
};
