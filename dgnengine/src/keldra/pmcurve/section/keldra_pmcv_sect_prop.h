// Areas, centroids and second moments of a meshed section, and its shift to a centroid.
#pragma once

#include <vector>

#include "keldra/mesh_pmcv_records.h"

class CKeldraPMCvSectProp
{
public:
    virtual ~CKeldraPMCvSectProp() = default;

    using Bars = std::vector<DGN_MESH_PMCV_BAR>;
    // Both give 21, or 22 for a section without area.
    // A section with concrete. `move` shifts the mesh to its centroid; the bars are left to the caller.
    int CalcProp(const Bars& bars, DGN_MESH_PMCV_MESH& mesh, DGN_MESH_PMCV_PROP& prop, bool move) const;
    // A section of bars and steel fibres alone; second moments are about the origin of the input.
    int CalcPropByBars(const Bars& bars, DGN_MESH_PMCV_PROP& prop) const;

    // Centre of the forces of the fully compressed section, its concrete at `factor` times fc.
    bool CalcPlasticCentroid(const DGN_MESH_PMCV_RSEC& section, double factor, double& xp, double& yp) const;

    // Subtract (dx, dy) from every position; the mesh's outline stays.
    void MoveMesh(DGN_MESH_PMCV_MESH& mesh, double dx, double dy) const;
    void MoveBars(Bars& bars, double dx, double dy) const;
};
