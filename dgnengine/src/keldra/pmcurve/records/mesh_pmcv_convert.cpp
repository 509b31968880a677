/*
 * Copies a meshed P-M result, with flags deciding which node lists, mesh parts and bar lists go
 * along, while angles, line values and node totals are copied regardless. The work runs from the
 * top down: result, surface or design check, line, node, bar group, each level handing on the
 * flags of its part. What a flag leaves out stays as a newly made object has it.
 */
#include "keldra/mesh_pmcv_convert.h"

#include <algorithm>
#include <utility>

namespace {

// N is deduced from both arrays, so arrays of different length do not compile.
template <class T, size_t N>
void CopyArray(T (&target)[N], const T (&source)[N])
{
    std::copy(source, source + N, target);
}

// Appends a copy of each source item.
template <class T, class Convert>
void ConvertList(std::vector<T>& target, const std::vector<T>& source, Convert convert)
{
    // With the room reserved first, the loop does not reallocate. Each new item starts
    // default-constructed and is filled in place by convert, so fields that convert skips keep
    // their defaults.
    target.reserve(target.size() + source.size());
    for (const T& item : source) convert(target.emplace_back(), item);
}

}  // namespace

CMeshPMCvConvert::~CMeshPMCvConvert() = default;

MESH_PMCV_FLAG CMeshPMCvConvert::GetDefaultFlag()
{
    MESH_PMCV_FLAG flag;
    // Surface, design curves and design lines keep their nodes by default; the flags not set here
    // keep the values that MESH_PMCV_FLAG starts with.
    flag.Prop = flag.PM3D.Nodes = true;
    for (MESH_PMCV_FLAG_LINE& curve : flag.Dsgn.Curve) curve.Nodes = true;
    for (MESH_PMCV_FLAG_LINE& line : flag.Dsgn.Line) line.Nodes = true;
    return flag;
}

void CMeshPMCvConvert::ConvertPMCv(DGN_MESH_PMCV_RES& target, const DGN_MESH_PMCV_RES& source)
{
    ConvertPMCv(target, source, GetDefaultFlag());
}

void CMeshPMCvConvert::ConvertPMCv(DGN_MESH_PMCV_RES& target, const DGN_MESH_PMCV_RES& source,
                                   const MESH_PMCV_FLAG& flag)
{
    // The result is built apart and moved in at the end. So target may be the same object as
    // source, and nothing that target held before survives beside the selected parts.
    DGN_MESH_PMCV_RES copy;
    ConvertMesh(copy.Mesh, source.Mesh, flag.Mesh);
    if (flag.Prop) copy.Prop = source.Prop;
    ConvertPM3D(copy.PM3D, source.PM3D, flag.PM3D);
    ConvertList(copy.Dsgn, source.Dsgn, [&](auto& to, const auto& from) { ConvertDGN(to, from, flag.Dsgn); });
    copy.Status = source.Status;
    target = std::move(copy);
}

void CMeshPMCvConvert::ConvertMesh(DGN_MESH_PMCV_MESH& target, const DGN_MESH_PMCV_MESH& source,
                                   const MESH_PMCV_FLAG_MESH& flag)
{
    if (flag.Nodes) target.Nodes = source.Nodes;
    if (flag.Elems) target.Elems = source.Elems;
    if (flag.Outline) target.Outline = source.Outline;
}

void CMeshPMCvConvert::ConvertPM3D(DGN_MESH_PMCV_3DPM& target, const DGN_MESH_PMCV_3DPM& source,
                                   const MESH_PMCV_FLAG_LINE& flag)
{
    // Without nodes the surface gets no lines at all, whereas a design line without nodes still
    // keeps its angle and values.
    if (!flag.Nodes) return;
    ConvertList(target.Lines, source.Lines,
                [&](auto& to, const auto& from) { ConvertPMCvLine(to, from, flag); });
}

void CMeshPMCvConvert::ConvertPMCvLine(DGN_MESH_PMCV_LINE& target, const DGN_MESH_PMCV_LINE& source,
                                       const MESH_PMCV_FLAG_LINE& flag)
{
    target.Angle = source.Angle;
    CopyArray(target.Value, source.Value);
    if (!flag.Nodes) return;
    ConvertList(target.Nodes, source.Nodes,
                [&](auto& to, const auto& from) { ConvertPMCvNode(to, from, flag.Node); });
}

// Works as ConvertPMCvLine does, but there is no angle to copy and Value is assigned as a whole.
void CMeshPMCvConvert::ConvertMMCvLine(DGN_MESH_MMCV_LINE& target, const DGN_MESH_MMCV_LINE& source,
                                       const MESH_PMCV_FLAG_LINE& flag)
{
    target.Value = source.Value;
    if (!flag.Nodes) return;
    ConvertList(target.Nodes, source.Nodes,
                [&](auto& to, const auto& from) { ConvertPMCvNode(to, from, flag.Node); });
}

void CMeshPMCvConvert::ConvertPMCvNode(DGN_MESH_PMCV_NODE& target, const DGN_MESH_PMCV_NODE& source,
                                       const MESH_PMCV_FLAG_NODE& flag)
{
    target.IsNominal = source.IsNominal;
    target.Type = source.Type;
    target.Phi = source.Phi;
    target.Aux = source.Aux;
    target.Xn = source.Xn;
    target.Total = source.Total;
    target.Con = source.Con;
    target.Cmp = source.Cmp;
    for (uint32_t kind = 0; kind < PMCvBar::Count; ++kind)
        ConvertNodeBar(target.Bar[kind], source.Bar[kind], flag.Bars[kind]);
}

void CMeshPMCvConvert::ConvertNodeBar(DGN_MESH_PMCV_NODE_BAR& target, const DGN_MESH_PMCV_NODE_BAR& source,
                                      bool withBars)
{
    CopyArray(target.Pmm, source.Pmm);
    // The sum in Pmm is copied either way; the flag governs only the list of single bars.
    if (withBars) target.Bars = source.Bars;
}

void CMeshPMCvConvert::ConvertDGN(DGN_MESH_PMCV_DSGN& target, const DGN_MESH_PMCV_DSGN& source,
                                  const MESH_PMCV_FLAG_DGN& flag)
{
    // Each curve and line has its own flag, so one can keep its nodes while its neighbour carries
    // only values.
    for (int i = 0; i < 3; ++i) ConvertMMCvLine(target.Curve[i], source.Curve[i], flag.Curve[i]);
    for (int i = 0; i < 2; ++i) ConvertPMCvLine(target.Line[i], source.Line[i], flag.Line[i]);
    target.Forc = source.Forc;
    target.Node = source.Node;
    CopyArray(target.Ratio, source.Ratio);
    target.Sum = source.Sum;
    CopyArray(target.Value, source.Value);
}
