// Builds the boundary of a plane region from straight edges and meshes it with triangles.
#pragma once

#include "keldra/keldra_export.h"
#include "platform/sorvath_mesh.h"

// Calls in order: SetTolerance; the Add operations; the two Remove operations and DivideEdgeByIncludeNode to
// tidy edges and points; SetAutoMeshOption; RunAutoMesh. All lies in the plane z = 0; angles are in degrees,
// counter-clockwise from +y. The tolerance is a length, 0 unless set.
class KELDRA_API CKeldra_AutoMesh
{
public:
    using Edges = CArray<T_LINE_G>;
    using Points = CArray<T_POINT3D>;
    using Nodes = CArray<T_MESH_NODE_D>;
    using Elems = CArray<T_MESH_ELEM_D>;

    // Sides that AddRectang leaves out.
    enum SkipSide : uint32_t
    {
        SkipLeft = 1,
        SkipRight = 2,
        SkipTop = 4,
        SkipBottom = 8
    };

    CKeldra_AutoMesh() = default;
    explicit CKeldra_AutoMesh(const double& tolerance) : m_dTol(tolerance) {}
    CKeldra_AutoMesh(const CKeldra_AutoMesh&) = default;
    CKeldra_AutoMesh& operator=(const CKeldra_AutoMesh&) = default;
    virtual ~CKeldra_AutoMesh();

    bool SetTolerance(double tolerance);
    bool SetAutoMeshOption(double meshSize, AUTOMESH_ARGUMENTS& args) const;

    // Merges an edge into the list: edges are divided where they meet, and no stretch is listed twice.
    void AddEdge(Edges& edges, T_LINE_G edge) const;
    void AddEdge(Edges& edges, const Edges& added) const;
    // Append chords about the origin, none for fewer than one division. False for an empty or reversed range
    // of angles, a radius that is no number and more than a million divisions.
    bool AddArc(Edges& edges, double startAngle, double endAngle, double radius, int divisions) const;
    bool AddCircle(Edges& edges, double radius, int divisions) const;
    // Append top, bottom, left and right side: about the origin, or between two corners.
    bool AddRectang(Edges& edges, double width, double height) const;
    bool AddRectang(Edges& edges, double x1, double y1, double x2, double y2, uint32_t skip) const;

    bool RemoveDuplicatedNode(Points& points) const;
    bool RemoveZeroLengthLine(Edges& edges) const;
    // Divides the edges at the points that lie on them, and takes those out of the list; corners stay in it.
    bool DivideEdgeByIncludeNode(Edges& edges, Points& points) const;

    // False, with a message box and both lists untouched, when the mesher fails.
    bool RunAutoMesh(AUTOMESH_ARGUMENTS& args, const Edges& edges, const Points& points, Nodes& nodes,
                     Elems& elems) const;
    // Merges equal nodes on the edges and points, as meshes that were made one by one have them.
    bool CondenseAutoMesh(const Edges& edges, const Points& points, Nodes& nodes, Elems& elems) const;

    bool IsDebugMode() const { return false; }

private:
    static bool IsEqualNode(const T_MESH_NODE_D& node, const T_MESH_NODE_D& other);
    static bool IsEqualNode(const T_MESH_NODE_D& node, const T_POINT3D& point);
    static bool IsNodeOnLine(const T_MESH_NODE_D& node, const T_LINE_G& edge);
    static bool IsNodeOnPrimitiveShape(const T_MESH_NODE_D& node, const Edges& edges, const Points& points);

    double m_dTol = 0.0;
};
