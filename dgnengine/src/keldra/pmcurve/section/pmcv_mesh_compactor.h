// Copies of meshes without unused nodes.
#pragma once

#include "keldra/mesh_pmcv_records.h"

class CPMCvMeshCompactor
{
public:
    virtual ~CPMCvMeshCompactor() = default;

    // Numbers the nodes in the order in which the cells use them. False, with an empty output, for a mesh
    // that is not valid or names a node it doesn't have.
    bool Compact(DGN_MESH_PMCV_MESH& output, const DGN_MESH_PMCV_MESH& input) const;
};
