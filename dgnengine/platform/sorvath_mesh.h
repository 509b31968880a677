// Triangle meshes of plane regions.
#pragma once

#include "platform/sorvath_math.h"

// Options of the mesher. Only Size.dElemSize has an effect; the others carry what hosts set.
struct AUTOMESH_ARGUMENTS
{
    int32_t nOpt0 = 0, nOpt4 = 0, nOpt8 = 0, nOpt12 = 3, nOpt16 = 1;
    int32_t nOpt20 = 0, nOpt24 = 0, nOpt28 = 0, nOpt32 = 0, nOpt36 = 0;
    int32_t nOpt40 = 1, nOpt44 = 0, nOpt48 = 0, nOpt52 = 1, nOpt56 = 0;
    int32_t nOpt60[4] = {};
    int32_t nOpt76 = 1;
    int32_t nMeshType = 2;
    double dOpt88 = 0.0, dOpt96 = 0.1;
    int32_t nOpt104 = 0;
    struct SIZE
    {
        int32_t nOpt112 = 1, nOpt116 = 0;
        double dOpt120 = 0.0;
        double dElemSize = 0.0;  // length of an element's side
        CArray<double> arOpt;
    } Size;
};

// Meshes any number of outlines with holes in the plane z = 0.
class PLATFORM_API CAutoMesh_PlanarArea
{
public:
    // The lines bound the region in any order and direction: a place is inside when a ray from it crosses an
    // odd number of them. Points inside the region become nodes. The triangles run counter-clockwise and
    // cover the region exactly; every line is a chain of their sides. 0, or -1 without a mesh: no line, an
    // open boundary, an unusable or far too small size.
    int AutoMesh_PlanarArea(const CArray<T_LINE_G>& lines, const CArray<T_POINT3D>& points,
                            AUTOMESH_ARGUMENTS& args);
    // The arguments after args are not used and their arrays stay empty.
    int AutoMesh_PlanarArea(const CArray<T_LINE_G>& lines, const CArray<T_POINT3D>& points,
                            AUTOMESH_ARGUMENTS& args, int, int, CArray<int>&, double&, CArray<double>&,
                            CArray<CArray<T_POINT3D>*>&)
    {
        return AutoMesh_PlanarArea(lines, points, args);
    }

    const CArray<T_MESH_NODE_D>& AllNodes() const { return m_nodes; }
    const CArray<T_MESH_ELEM_D>& AllElems() const { return m_elems; }

private:
    CArray<T_MESH_NODE_D> m_nodes;
    CArray<T_MESH_ELEM_D> m_elems;
};
