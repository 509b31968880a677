// Meshes the concrete section of a P-M request. Rectangles get a regular grid, other shapes triangles; curved
// outlines become polygons of the same area.
#pragma once

#include <cstdint>

#include "keldra/keldra_export.h"
#include "keldra/mesh_pmcv_records.h"
#include "keldra/pmcurve/engine/keldra_mesh_pmcv_text_out.h"

struct AUTOMESH_ARGUMENTS;

class CKeldraPMCvMesher
{
public:
    virtual ~CKeldraPMCvMesher() = default;

    // 11 mesh made, 12 section not valid or with parts that count twice, 13 meshing failed, 14 a cell without
    // area. A general section is appended to what the mesh holds; every other shape replaces it.
    int MakeMesh(const DGN_MESH_PMCV_SECT* sect, DGN_MESH_PMCV_MESH* mesh);

    // Gives every cell the strength and modulus of a concrete and adds the offset to its node numbers.
    // Returns the number of cells.
    int64_t SetElemMatl(DGN_MESH_PMCV_MESH& mesh, const DGN_MESH_PMCV_MATL& matl, int64_t nodeOffset) const;

private:
    using SECT = DGN_MESH_PMCV_SECT;
    using Lines = CArray<T_LINE_G>;
    using Loop = DGN_MESH_PMCV_POLY;
    using GetEdge = bool(const SECT& section, double size, Lines& lines);

    // One driver per kind of section.
    bool MakeMeshRect();
    bool MakeMeshCircle();
    bool MakeMeshPipe();
    bool MakeMeshBox();
    bool MakeMeshOctagon();
    bool MakeMeshHollowOctagon();
    bool MakeMeshHollowTrack();
    bool MakeMeshTrack();
    bool MakeMeshHalfTrack();
    bool MakeMeshRegions();
    bool MakeMeshShape(double size, double width, double height, int meshType, GetEdge& getEdge);

    // The caller's element size where it is given; else the computed one, raised to that of 100 000 cells in
    // the box round the section.
    double GetElemSize(double size, double width, double height) const;
    // A wall is more than three times as high as wide.
    bool IsWallRect() const;

    static bool MakePlanarMesh(DGN_MESH_PMCV_MESH& mesh, DGN_MESH_PMCV_EDGE edges, double size,
                               bool singleRegion, int meshType);
    // Points on a line divide it.
    static void SplitLinesAtPoints(DGN_MESH_PMCV_EDGE& edges, double size);
    static void SetAutoMeshArgs(AUTOMESH_ARGUMENTS& args, double size, bool singleRegion, int meshType);
    static bool RunAutoMesh(DGN_MESH_PMCV_MESH& mesh, const DGN_MESH_PMCV_EDGE& edges,
                            AUTOMESH_ARGUMENTS& args);

    bool CalcElemCentroids();
    // x and y are work space.
    static bool CalcElemCentroid(const DGN_MESH_PMCV_MESH& mesh, DGN_MESH_PMCV_MESH_ELEM& elem,
                                 std::vector<double>& x, std::vector<double>& y);
    void AppendMesh(const DGN_MESH_PMCV_MESH& mesh);
    static void AppendEdges(DGN_MESH_PMCV_EDGE& all, const DGN_MESH_PMCV_EDGE& edges);

    // Only under the developer switch; true without it.
    static bool WriteEdgeFile(const DGN_MESH_PMCV_EDGE& edges, const CString& suffix);
    static bool WriteMeshFile(const DGN_MESH_PMCV_MESH& mesh);

    // Boundary lines of a shape, centred on the origin, outer loop first; none for impossible dimensions.
    // Circles have about one side per element size, at least 12.
    static GetEdge GetEdgeCircle;
    static GetEdge GetEdgePipe;
    static bool GetEdgeRing(double outer, double inner, double size, Lines& lines);
    static GetEdge GetEdgeBox;
    static GetEdge GetEdgeOctagon;
    static GetEdge GetEdgeHollowOctagon;
    static GetEdge GetEdgeHollowTrack;
    static GetEdge GetEdgeTrack;
    static GetEdge GetEdgeHalfTrack;
    static bool GetEdgeRegion(const DGN_MESH_PMCV_REGN& region, Lines& lines);

    // Appends the lines of a loop, closed if it isn't.
    static bool MakeEdgeLines(const Loop& loop, Lines& lines);
    static T_LINE_G MakeLine(const dgn::def::TPOINT2D& from, const dgn::def::TPOINT2D& to);
    // Radius of the regular polygon that has the area of a circle.
    static double GetEqualAreaRadius(double radius, int count);
    static Loop MakeCirclePoints(double radius, int count);
    // Outline with two round ends, whose centres lie at +-centre.
    static Loop MakeTrackPoints(double centre, double radius);

    friend struct KeldraTestAccess<CKeldraPMCvMesher>;

    const DGN_MESH_PMCV_SECT* Sect = nullptr;
    DGN_MESH_PMCV_MESH* Mesh = nullptr;
};
