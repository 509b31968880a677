// The region-meshing service; one object, registered at load.
#pragma once

#include "keldra/keldra_automesh.h"
#include "platform/ulvane_mesh.h"

class CDgnAutoMeshUtilImpl : public dgn::lib::IDgnAutoMeshUtil
{
    friend struct KeldraTestAccess<CDgnAutoMeshUtilImpl>;

public:
    bool AutoMeshRegion(const stAutoMeshInput& input, stAutoMeshOutput& output) override;

private:
    using Edges = CKeldra_AutoMesh::Edges;

    // 0 for outlines without width or height.
    static double GetDefaultMeshSize(const stAutoMeshInput& input);
    static bool MeshRegion(const CKeldra_AutoMesh& mesher, const stAutoMeshInput& input, double size,
                           const stAutoMeshRegion& region, T_AUTO_MESH_D& mesh);
    // Appends the sides; false when they are fewer than three.
    static bool PolygonToEdges(const dgn::def::TPOLYGON2D& polygon, Edges& edges);
    static bool IsPointInEdges(const Edges& edges, double x, double y);
    static void SetMeshArguments(const stAutoMeshInput& input, double size, AUTOMESH_ARGUMENTS& args);
};
