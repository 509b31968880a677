/*
 * Turns a section into a mesh of concrete cells, choosing the path by its kind. Rectangles go to
 * the grid mesher and user meshes to the compactor; the other kinds are reduced to boundary lines
 * and handed to the planar mesher. MakeMesh stores the section and the target mesh in members
 * first, because the drivers and the size rule read them from there. An element size is settled
 * and checked against a cell limit before meshing starts. Centres and areas follow once the cells
 * exist.
 */
#include "keldra/pmcurve/section/keldra_pmcv_mesher.h"

#include <algorithm>
#include <cmath>

#include "keldra/keldra_tolerance.h"
#include "keldra/pmcurve/pmcv_geometry.h"
#include "keldra/pmcurve/section/keldra_pmcv_manual_mesher.h"
#include "keldra/pmcurve/section/pmcv_mesh_compactor.h"
#include "platform/mfc_file.h"
#include "platform/outline_test.h"
#include "platform/sorvath_mesh.h"
#include "platform/sorvath_services.h"

namespace {

// A size that would need more cells than this is refused, even if the caller gave it. The lower
// default limit below doesn't refuse; it makes a computed size coarser.
constexpr double kMostCells = 1e6;
constexpr double kMostCellsByDefault = 1e5;

// A fortieth of the longer side, at most a tenth of the shorter one.
double DefaultElemSize(double width, double height)
{
    // For 600 by 400 the fortieth decides: min(15, 40) = 15. For 2000 by 300 the tenth does:
    // min(50, 30) = 30.
    return std::min(std::max(width, height) * 0.025, std::min(width, height) * 0.1);
}

// About 40 sides round the circle.
double CircleElemSize(double diameter)
{
    return diameter * CDgnMathFunc::Get_pi() * 0.025;
}

bool IsUsableElemSize(double size, double width, double height)
{
    // A side shorter than the element still counts as one cell: 2000 by 1 at size 10 is 200 cells,
    // not 20. Zero, negative and NaN sizes fail the first test.
    return size > 0.0 && std::max(width / size, 1.0) * std::max(height / size, 1.0) <= kMostCells;
}

void Add(platform::OutlineTest& test, const DGN_MESH_PMCV_REGN& region)
{
    for (const DGN_MESH_PMCV_POLY& loop : region.Outer) test.Add(loop.Points, false);
    for (const DGN_MESH_PMCV_POLY& loop : region.Inner) test.Add(loop.Points, true);
}

// Regions are meshed one by one. What lies in an odd number of a region's loops is concrete, so openings that
// lie over each other or outside the region add some.
bool CountOnce(const std::vector<DGN_MESH_PMCV_REGN>& regions)
{
    platform::OutlineTest all;
    double area = 0.0, added = 0.0;
    for (const DGN_MESH_PMCV_REGN& region : regions) {
        platform::OutlineTest alone;
        Add(alone, region);
        const platform::OutlineTest::Areas areas = alone.Measure();
        area += areas.surrounded;
        // Overlap among openings can add area just where there are openings, so other regions are
        // left out of the sum.
        if (!region.Inner.empty()) added += areas.missing;
        // Regions are compared with one another in `all`, which a single region doesn't need.
        if (regions.size() > 1) Add(all, region);
    }
    // Up to one percent of the summed area of the regions is tolerated: with an area of 10, an
    // excess of 0.1 passes and 0.2 fails.
    return !(added > 0.01 * area) && all.AllCountOnce();
}

}  // namespace

int CKeldraPMCvMesher::MakeMesh(const DGN_MESH_PMCV_SECT* sect, DGN_MESH_PMCV_MESH* mesh)
{
    if (!sect || !mesh || !sect->IsValid()) return PMCvStatus::BadSection;
    // The overlap test comes after IsValid, so the outer loops it measures have at least three
    // distinct points.
    if (sect->Kind == PMCvShape::General && !CountOnce(sect->Regions)) return PMCvStatus::BadSection;
    // These are plain pointers that stay set after the call, so the helpers that read them belong
    // inside a MakeMesh call.
    Sect = sect;
    Mesh = mesh;

    bool made = false;
    switch (sect->Kind) {
        case PMCvShape::Rectangle: made = MakeMeshRect(); break;
        case PMCvShape::Circle: made = MakeMeshCircle(); break;
        case PMCvShape::Pipe: made = MakeMeshPipe(); break;
        case PMCvShape::Box: made = MakeMeshBox(); break;
        case PMCvShape::Octagon: made = MakeMeshOctagon(); break;
        case PMCvShape::HollowOctagon: made = MakeMeshHollowOctagon(); break;
        case PMCvShape::HollowTrack: made = MakeMeshHollowTrack(); break;
        case PMCvShape::Track: made = MakeMeshTrack(); break;
        case PMCvShape::HalfTrack: made = MakeMeshHalfTrack(); break;
        case PMCvShape::General: made = MakeMeshRegions(); break;
        case PMCvShape::UserMesh: made = CPMCvMeshCompactor().Compact(*mesh, sect->Mesh); break;
    }
    if (!made) return PMCvStatus::MeshFailed;
    // A user mesh keeps the centres and areas that it came with.
    if (sect->Kind != PMCvShape::UserMesh && !CalcElemCentroids()) return PMCvStatus::BadCell;
    // The result is ignored, so a diagnostic file that can't be written doesn't cost the finished
    // mesh. The edge files differ: their failure stops the driver.
    WriteMeshFile(*mesh);
    return PMCvStatus::MeshDone;
}

int64_t CKeldraPMCvMesher::SetElemMatl(DGN_MESH_PMCV_MESH& mesh, const DGN_MESH_PMCV_MATL& matl,
                                       int64_t nodeOffset) const
{
    for (DGN_MESH_PMCV_MESH_ELEM& elem : mesh.Elems) {
        elem.Fc = matl.Value[PMCvMatl::Fc];
        elem.Ec = matl.Value[PMCvMatl::Ec];
        // With no offset the node numbers are right already, as for the first region put into an
        // empty mesh.
        if (nodeOffset <= 0) continue;
        for (int32_t& node : elem.Nodes) node += int32_t(nodeOffset);
    }
    return int64_t(mesh.Elems.size());
}

double CKeldraPMCvMesher::GetElemSize(double size, double width, double height) const
{
    const DGN_MESH_PMCV_ESIZ& user = Sect->ElemSize;
    // A size within the tolerance of 0 counts as not given. A negative or NaN one is passed on,
    // and IsUsableElemSize then refuses it.
    if (user.Use && !(std::fabs(user.Size) < DGN_TOLERANCE)) return user.Size;
    // For 20000 by 10 the default is 1, which would mean 200 000 cells; the root raises it to
    // about 1.41 and so to 100 000.
    return std::max(size, std::sqrt(width * height / kMostCellsByDefault));
}

bool CKeldraPMCvMesher::IsWallRect() const
{
    // B and H are not interchangeable here: a rectangle that is wide and low is not a wall.
    return Sect->Rect.H - 3.0 * Sect->Rect.B > DGN_TOLERANCE;
}

bool CKeldraPMCvMesher::MakeMeshRect()
{
    const double b = Sect->Rect.B, h = Sect->Rect.H;
    // Half the thickness puts two cells across a wall: 200 by 1000 gets size 100 and 2 by 10
    // cells, where the default would be 20.
    const double size = GetElemSize(IsWallRect() ? std::min(b, h) * 0.5 : DefaultElemSize(b, h), b, h);
    return IsUsableElemSize(size, b, h) && CKeldraPMCvManualMesher().MakeMesh(*Mesh, *Sect, size);
}

bool CKeldraPMCvMesher::MakeMeshCircle()
{
    const double d = Sect->Circle.D;
    return MakeMeshShape(CircleElemSize(d), d, d, 2, GetEdgeCircle);
}

bool CKeldraPMCvMesher::MakeMeshPipe()
{
    const double d = Sect->Pipe.D;
    return MakeMeshShape(CircleElemSize(d), d, d, 2, GetEdgePipe);
}

bool CKeldraPMCvMesher::MakeMeshBox()
{
    const double b = Sect->Box.B, h = Sect->Box.H;
    // The box alone passes mesh type 0; the other outlines, general regions included, pass 2.
    return MakeMeshShape(DefaultElemSize(b, h), b, h, 0, GetEdgeBox);
}

bool CKeldraPMCvMesher::MakeMeshOctagon()
{
    const double b = Sect->Octagon.B, h = Sect->Octagon.H;
    return MakeMeshShape(DefaultElemSize(b, h), b, h, 2, GetEdgeOctagon);
}

bool CKeldraPMCvMesher::MakeMeshHollowOctagon()
{
    const double b = Sect->HollowOctagon.B, h = Sect->HollowOctagon.H;
    return MakeMeshShape(DefaultElemSize(b, h), b, h, 2, GetEdgeHollowOctagon);
}

bool CKeldraPMCvMesher::MakeMeshHollowTrack()
{
    const double l = Sect->HollowTrack.L, w = Sect->HollowTrack.W;
    return MakeMeshShape(DefaultElemSize(l, w), l, w, 2, GetEdgeHollowTrack);
}

bool CKeldraPMCvMesher::MakeMeshTrack()
{
    const double l = Sect->Track.L, w = Sect->Track.W;
    return MakeMeshShape(DefaultElemSize(l, w), l, w, 2, GetEdgeTrack);
}

bool CKeldraPMCvMesher::MakeMeshHalfTrack()
{
    const double l = Sect->HalfTrack.L, w = Sect->HalfTrack.W;
    return MakeMeshShape(DefaultElemSize(l, w), l, w, 2, GetEdgeHalfTrack);
}

bool CKeldraPMCvMesher::MakeMeshShape(double size, double width, double height, int meshType,
                                      GetEdge& getEdge)
{
    // The size is replaced before the check, so that the caller's own size is checked too and the
    // outline is divided with the same size as the cells.
    size = GetElemSize(size, width, height);
    if (!IsUsableElemSize(size, width, height)) return false;
    DGN_MESH_PMCV_EDGE edges;
    getEdge(*Sect, size, edges.Lines);  // without lines the mesher fails
    return WriteEdgeFile(edges, L"") && MakePlanarMesh(*Mesh, edges, size, false, meshType);
}

bool CKeldraPMCvMesher::MakeMeshRegions()
{
    const std::vector<DGN_MESH_PMCV_REGN>& regions = Sect->Regions;
    if (regions.empty()) return false;

    // The boundary's shortest side limits the size too.
    std::vector<PolygonGroup> outlines;
    for (const DGN_MESH_PMCV_REGN& region : regions) outlines.push_back(region.Outer);
    const double width = GetPolygonsWidthX(outlines), height = GetPolygonsWidthY(outlines);
    // The shortest side is weighed in before GetElemSize, so a size given by the caller still
    // overrides it, and the default cell limit can still raise the result.
    const double size =
        GetElemSize(std::min(DefaultElemSize(width, height), GetPolygonsMinSize(outlines)), width, height);
    if (!IsUsableElemSize(size, width, height)) return false;

    DGN_MESH_PMCV_EDGE all;
    for (size_t i = 0; i < regions.size(); ++i) {
        DGN_MESH_PMCV_EDGE edges;
        GetEdgeRegion(regions[i], edges.Lines);
        CString suffix;
        // Numbers such as 01 and 02 keep the files of the regions apart from the one for the whole
        // section, which has no suffix.
        if (regions.size() > 1) suffix.Format(L"%.2d", int(i) + 1);
        DGN_MESH_PMCV_MESH part;
        // A failure ends the work at once, and cells of regions done before it remain in the mesh.
        if (!WriteEdgeFile(edges, suffix) || !MakePlanarMesh(part, edges, size, regions[i].Inner.empty(), 2))
            return false;
        AppendEdges(all, edges);
        // The offset is the node count before this part is appended, so this must precede
        // AppendMesh. With 120 nodes present, node 0 of the part becomes 120.
        SetElemMatl(part, regions[i].Matl, int64_t(Mesh->Nodes.size()));
        AppendMesh(part);
    }
    return WriteEdgeFile(all, L"");
}

void CKeldraPMCvMesher::AppendMesh(const DGN_MESH_PMCV_MESH& mesh)
{
    // Nodes are not merged, so regions that touch keep separate nodes along their common border.
    Mesh->Nodes.insert(Mesh->Nodes.end(), mesh.Nodes.begin(), mesh.Nodes.end());
    Mesh->Elems.insert(Mesh->Elems.end(), mesh.Elems.begin(), mesh.Elems.end());
}

void CKeldraPMCvMesher::AppendEdges(DGN_MESH_PMCV_EDGE& all, const DGN_MESH_PMCV_EDGE& edges)
{
    all.Lines.Append(edges.Lines);
    all.Points.Append(edges.Points);
}

// --- The planar mesher ---------------------------------------------------------------------------

bool CKeldraPMCvMesher::MakePlanarMesh(DGN_MESH_PMCV_MESH& mesh, DGN_MESH_PMCV_EDGE edges, double size,
                                       bool singleRegion, int meshType)
{
    mesh = {};
    // `edges` is the caller's data by value, so the splitting doesn't show in the lines that
    // MakeMeshRegions collects for its file.
    SplitLinesAtPoints(edges, size);
    AUTOMESH_ARGUMENTS args;
    SetAutoMeshArgs(args, size, singleRegion, meshType);
    return RunAutoMesh(mesh, edges, args);
}

void CKeldraPMCvMesher::SplitLinesAtPoints(DGN_MESH_PMCV_EDGE& edges, double size)
{
    if (edges.Points.IsEmpty()) return;
    std::vector<bool> used(size_t(edges.Points.GetSize()));
    Lines lines;
    for (const T_LINE_G& line : edges.Lines) {
        std::vector<std::pair<double, T_POINT3D>> stops;
        for (int64_t i = 0; i < edges.Points.GetSize(); ++i) {
            const T_POINT3D& p = edges.Points[i];
            // The ends of a line don't divide it, which would leave pieces of no length. The
            // distance allowed is a thousandth of the element size.
            if (p == line.ptStart || p == line.ptEnd ||
                CDgnMathFunc::mathDistanceToLine(line.ptStart, line.ptEnd, p) > 0.001 * size)
                continue;
            stops.emplace_back(std::hypot(p.x - line.ptStart.x, p.y - line.ptStart.y), p);
            used[size_t(i)] = true;
        }
        // Points come in no particular order along the line. On a line from 0 to 10, points at 7
        // and 3 must give 0-3, 3-7 and 7-10.
        std::stable_sort(stops.begin(), stops.end(),
                         [](const auto& a, const auto& b) { return a.first < b.first; });
        // Added after the sort so that the end stays last; its distance of 0 is not read.
        stops.emplace_back(0.0, line.ptEnd);
        T_POINT3D from = line.ptStart;
        for (const auto& stop : stops) {
            lines.Add(MakeLine({from.x, from.y}, {stop.second.x, stop.second.y}));
            from = stop.second;
        }
    }
    CArray<T_POINT3D> points;
    for (int64_t i = 0; i < edges.Points.GetSize(); ++i)
        if (!used[size_t(i)]) points.Add(edges.Points[i]);
    edges = {std::move(lines), std::move(points)};
}

void CKeldraPMCvMesher::SetAutoMeshArgs(AUTOMESH_ARGUMENTS& args, double size, bool singleRegion,
                                        int meshType)
{
    args.nOpt8 = args.nOpt20 = args.nOpt28 = args.nOpt36 = 1;
    // Set for a general region without openings; the shape drivers pass false.
    args.nOpt24 = singleRegion;
    args.nOpt76 = 2;
    args.nMeshType = meshType;
    args.dOpt88 = 1.0;
    args.Size.nOpt112 = args.Size.nOpt116 = 0;
    args.Size.dElemSize = size;
}

bool CKeldraPMCvMesher::RunAutoMesh(DGN_MESH_PMCV_MESH& mesh, const DGN_MESH_PMCV_EDGE& edges,
                                    AUTOMESH_ARGUMENTS& args)
{
    CAutoMesh_PlanarArea mesher;
    // A return of -1 is the failure signal. The message box holds up the calling thread until it
    // is closed.
    if (mesher.AutoMesh_PlanarArea(edges.Lines, edges.Points, args) == -1) {
        AfxMessageBox(L"Mesh Generation Failed.");
        return false;
    }
    mesh.Nodes.reserve(size_t(mesher.AllNodes().GetSize()));
    // Nodes keep the mesher's order, because the cells refer to them by position.
    for (const T_MESH_NODE_D& node : mesher.AllNodes()) mesh.Nodes.push_back({node.x, node.y});
    mesh.Elems.reserve(size_t(mesher.AllElems().GetSize()));
    for (const T_MESH_ELEM_D& elem : mesher.AllElems())
        mesh.Elems.emplace_back().Nodes.assign(elem.aNode.begin(), elem.aNode.end());
    return true;
}

// --- Cells ---------------------------------------------------------------------------------------

bool CKeldraPMCvMesher::CalcElemCentroids()
{
    // The two buffers are shared by the cells to save allocations. The first cell that fails ends
    // the pass, and later ones stay without centre and area.
    std::vector<double> x, y;
    return std::all_of(Mesh->Elems.begin(), Mesh->Elems.end(),
                       [&](DGN_MESH_PMCV_MESH_ELEM& elem) { return CalcElemCentroid(*Mesh, elem, x, y); });
}

bool CKeldraPMCvMesher::CalcElemCentroid(const DGN_MESH_PMCV_MESH& mesh, DGN_MESH_PMCV_MESH_ELEM& elem,
                                         std::vector<double>& x, std::vector<double>& y)
{
    x.clear();
    y.clear();
    for (const int32_t node : elem.Nodes) {
        // The number is checked before it is used as an index; a bad one makes MakeMesh return
        // BadCell.
        if (node < 0 || size_t(node) >= mesh.Nodes.size()) return false;
        x.push_back(mesh.Nodes[size_t(node)].x);
        y.push_back(mesh.Nodes[size_t(node)].y);
    }
    return CDgnMathFunc::mathPolyCentroid(int(x.size()), x.data(), y.data(), elem.Centre.x, elem.Centre.y,
                                          elem.Area);
}

// --- Diagnostic files ----------------------------------------------------------------------------

bool CKeldraPMCvMesher::WriteEdgeFile(const DGN_MESH_PMCV_EDGE& edges, const CString& suffix)
{
    // Reports success when the switch is off, because the drivers chain this call with the
    // meshing.
    if (!IsWriteFileMeshedPM()) return true;
    CString path;
    path.Format(L"%s\\PMCvEdgeNode%s.txt", CFileCtrl::GetTemporaryFolder(4), suffix);
    CKeldraMeshPMCvTextOut file;
    if (!file.SetFile(path, true)) return false;
    file.WriteEdgeNodes(edges);
    return true;
}

bool CKeldraPMCvMesher::WriteMeshFile(const DGN_MESH_PMCV_MESH& mesh)
{
    if (!IsWriteFileMeshedPM()) return true;
    CKeldraMeshPMCvTextOut file;
    if (!file.SetFile(CFileCtrl::GetTemporaryFolder(4) + L"PMCvAutoMesh.txt", true)) return false;
    file.WriteMesh(mesh);
    return true;
}
