/*
 * Copies the cells and renumbers their nodes by first use, copying a node when it first appears.
 * The output is written last, so it may be the same object as the input.
 */
#include "keldra/pmcurve/section/pmcv_mesh_compactor.h"

#include <utility>

bool CPMCvMeshCompactor::Compact(DGN_MESH_PMCV_MESH& output, const DGN_MESH_PMCV_MESH& input) const
{
    DGN_MESH_PMCV_MESH compact;
    compact.Elems = input.Elems;
    std::vector<int32_t> number(input.Nodes.size(), -1);
    bool valid = input.IsValid(), used = false;
    for (DGN_MESH_PMCV_MESH_ELEM& elem : compact.Elems)
        for (int32_t& node : elem.Nodes) {
            valid = valid && node >= 0 && size_t(node) < input.Nodes.size();
            if (!valid) break;
            int32_t& no = number[size_t(node)];
            if (no < 0) {
                no = int32_t(compact.Nodes.size());
                compact.Nodes.push_back(input.Nodes[size_t(node)]);
            }
            node = no;
            used = true;
        }
    if (!valid) compact = {};
    // Where the cells use no node at all, the mesh is copied as it stands.
    if (valid && !used) compact = input;
    output = std::move(compact);
    return valid;
}
