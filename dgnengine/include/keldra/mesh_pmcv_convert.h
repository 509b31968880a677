// Slim copies of meshed P-M results, for storing or passing them on.
#pragma once

#include "keldra/keldra_export.h"
#include "keldra/mesh_pmcv_records.h"

// What is copied of a mesh.
struct MESH_PMCV_FLAG_MESH
{
    bool Nodes = false;
    bool Elems = false;
    bool Outline = false;
};

// The bars of each kind; their sums are always copied.
struct MESH_PMCV_FLAG_NODE
{
    bool Bars[3] = {};
};

struct MESH_PMCV_FLAG_LINE
{
    bool Nodes = false;
    MESH_PMCV_FLAG_NODE Node;
};

// The moment-moment curves, the projected P-M line and the P-M line as interpolated.
struct MESH_PMCV_FLAG_DGN
{
    MESH_PMCV_FLAG_LINE Curve[3];
    MESH_PMCV_FLAG_LINE Line[2];
};

struct MESH_PMCV_FLAG
{
    bool Prop = false;
    MESH_PMCV_FLAG_MESH Mesh;
    MESH_PMCV_FLAG_LINE PM3D;  // without nodes there are no lines either
    MESH_PMCV_FLAG_DGN Dsgn;
};

// The target may be the source. Bars of compacted lines are not copied.
class KELDRA_API CMeshPMCvConvert
{
public:
    CMeshPMCvConvert() = default;
    CMeshPMCvConvert(const CMeshPMCvConvert&) = default;
    CMeshPMCvConvert& operator=(const CMeshPMCvConvert&) = default;
    virtual ~CMeshPMCvConvert();

    // All but the mesh and the bars; the design-strength nodes keep theirs.
    static void ConvertPMCv(DGN_MESH_PMCV_RES& target, const DGN_MESH_PMCV_RES& source);
    static void ConvertPMCv(DGN_MESH_PMCV_RES& target, const DGN_MESH_PMCV_RES& source,
                            const MESH_PMCV_FLAG& flag);

private:
    static MESH_PMCV_FLAG GetDefaultFlag();
    static void ConvertMesh(DGN_MESH_PMCV_MESH& target, const DGN_MESH_PMCV_MESH& source,
                            const MESH_PMCV_FLAG_MESH& flag);
    static void ConvertPM3D(DGN_MESH_PMCV_3DPM& target, const DGN_MESH_PMCV_3DPM& source,
                            const MESH_PMCV_FLAG_LINE& flag);
    static void ConvertPMCvLine(DGN_MESH_PMCV_LINE& target, const DGN_MESH_PMCV_LINE& source,
                                const MESH_PMCV_FLAG_LINE& flag);
    static void ConvertMMCvLine(DGN_MESH_MMCV_LINE& target, const DGN_MESH_MMCV_LINE& source,
                                const MESH_PMCV_FLAG_LINE& flag);
    static void ConvertPMCvNode(DGN_MESH_PMCV_NODE& target, const DGN_MESH_PMCV_NODE& source,
                                const MESH_PMCV_FLAG_NODE& flag);
    static void ConvertNodeBar(DGN_MESH_PMCV_NODE_BAR& target, const DGN_MESH_PMCV_NODE_BAR& source,
                               bool withBars);
    static void ConvertDGN(DGN_MESH_PMCV_DSGN& target, const DGN_MESH_PMCV_DSGN& source,
                           const MESH_PMCV_FLAG_DGN& flag);
};
