// Mirror symmetry of a mesh that the caller supplies, bars included.
#pragma once

#include <vector>

#include "keldra/mesh_pmcv_records.h"

class CPMCvMeshSymmetric
{
public:
    virtual ~CPMCvMeshSymmetric() = default;

    using Bars = std::vector<DGN_MESH_PMCV_BAR>;
    // Left and right halves mirror; upper and lower halves mirror.
    bool IsSymmetricAboutY(const DGN_MESH_PMCV_MESH& mesh, const Bars& bars) const;
    bool IsSymmetricAboutX(const DGN_MESH_PMCV_MESH& mesh, const Bars& bars) const;
    bool IsSymmetricBoth(const DGN_MESH_PMCV_MESH& mesh, const Bars& bars) const;
    bool IsSymmetricEither(const DGN_MESH_PMCV_MESH& mesh, const Bars& bars) const;

    // Positions agree within a thousandth of the outline's diagonal.
    double GetSizeTolerance(const DGN_MESH_PMCV_MESH& mesh) const;
    bool IsMeshSymmetricAboutY(const DGN_MESH_PMCV_MESH& mesh, double tolerance) const;
    bool IsMeshSymmetricAboutX(const DGN_MESH_PMCV_MESH& mesh, double tolerance) const;
    bool IsBarSymmetricAboutY(const Bars& bars, double tolerance) const;
    bool IsBarSymmetricAboutX(const Bars& bars, double tolerance) const;
    // The same to within 1e-7, steel fibres included, which the tests above pass over.
    bool IsEveryBarSymmetricAboutY(const Bars& bars) const;
    bool IsEveryBarSymmetricAboutX(const Bars& bars) const;
    bool IsSameBar(const DGN_MESH_PMCV_BAR& a, const DGN_MESH_PMCV_BAR& b, double tolerance) const;
};
