// Text files with intermediate data of the meshed P-M calculation, for developers.
#pragma once

#include <vector>

#include "keldra/mesh_pmcv_records.h"
#include "platform/mfc.h"
#include "platform/sorvath_math.h"

// Boundary lines of a region, in any order, and points that the mesh must contain.
struct DGN_MESH_PMCV_EDGE
{
    CArray<T_LINE_G> Lines;
    CArray<T_POINT3D> Points;
};

class CKeldraMeshPMCvTextOut
{
public:
    virtual ~CKeldraMeshPMCvTextOut() = default;

    // Sets the path and makes its folder. False without the folder, or when the file exists and must stay.
    bool SetFile(const CString& path, bool overwrite);

    // Each writes one file. One that cannot be written is skipped silently.
    void WriteMesh(const DGN_MESH_PMCV_RSEC& section) const;
    void WriteMesh(const DGN_MESH_PMCV_MESH& mesh) const;
    void WriteEdgeNodes(const DGN_MESH_PMCV_EDGE& edges) const;
    void WritePMCvLines(const std::vector<DGN_MESH_PMCV_LINE>& lines, const DGN_MESH_PMCV_NODE& strength,
                        const DGN_MESH_PMCV_FORC& force, const DGN_MESH_PMCV_UNIT& unit) const;
    // The moments at the design force's axial load beside those without axial load.
    void WriteMMCurve(const DGN_MESH_MMCV_LINE& forceCurve, const DGN_MESH_MMCV_LINE& zeroCurve,
                      const DGN_MESH_PMCV_FORC& force) const;

private:
    void WriteMesh(const DGN_MESH_PMCV_MESH& mesh, const std::vector<DGN_MESH_PMCV_BAR>& bars) const;

    CString m_path;
};
