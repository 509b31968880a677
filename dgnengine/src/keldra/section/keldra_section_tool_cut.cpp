// Parts of a section that a line cuts off.
#include <algorithm>
#include <cmath>

#include "keldra/keldra_section_tool.h"
#include "platform/sorvath_math.h"

namespace {

// Buffers that every search of a thread uses again.
struct Workspace
{
    CPolyMaker slicer;
    CArray<DGL_3dp> points;
    CArray<T_POINT2D> outline;
    CArray<DGL_Line3d> lines;
};
// The buffers belong to one thread and live between calls. References handed out by the helpers
// point into them, so each is good only until the next helper call that fills the same buffer.
thread_local Workspace t_work;

// The shorter array sets the count, so an index below it is valid in both. Five x values with four
// y values make four vertices, and the fifth x is ignored.
int VertexCount(const DGN_SPSC_COOR& outline)
{
    return int(std::min(outline.arX.size(), outline.arY.size()));
}

// The result is the shared t_work.points, so it has to go to the slicer before the next call fills
// it again. offsetY raises the y values and leaves the outline itself unchanged.
const CArray<DGL_3dp>& Points(const DGN_SPSC_COOR& outline, double offsetY)
{
    CArray<DGL_3dp>& points = t_work.points;
    points.SetSize(VertexCount(outline));
    size_t i = 0;
    for (DGL_3dp& point : points) {
        point.Set(outline.arX[i], outline.arY[i] + offsetY, 0.0);
        ++i;
    }
    return points;
}

// Uses a buffer of its own, so the test leaves t_work.points as it was.
bool IsInside(const DGN_SPSC_COOR& outline, double x, double y)
{
    CArray<T_POINT2D>& points = t_work.outline;
    points.SetSize(VertexCount(outline));
    size_t i = 0;
    for (T_POINT2D& point : points) {
        point.Set(outline.arX[i], outline.arY[i]);
        ++i;
    }
    return CGeomFunc::IsPointInPolyline2D({x, y}, points);
}

// Index of the outline that the hole lies in, by its first vertex; -1 outside all of them.
int OwnerOf(const DGN_SPSC_COOR& hole, const std::vector<DGN_SPSC_COOR>& outlines)
{
    // A lone outline takes its holes without any test, even a hole that is empty or lies outside
    // it.
    if (outlines.size() == 1) return 0;
    // Reading the first vertex below needs at least one to exist.
    if (VertexCount(hole) == 0) return -1;
    // The first outline that contains the vertex wins, so a hole is counted once even where
    // outlines overlap.
    for (size_t i = 0; i < outlines.size(); ++i)
        if (IsInside(outlines[i], hole.arX[0], hole.arY[0])) return int(i);
    return -1;
}

// Loads each outline with its holes and calls cut(slicer).
template <class CUT>
void ForEachOutline(const std::vector<DGN_SPSC_COOR>& outlines,
                    const std::vector<std::vector<DGN_SPSC_COOR>>& holes, double offsetY, CUT&& cut)
{
    CPolyMaker& slicer = t_work.slicer;
    for (size_t i = 0; i < outlines.size(); ++i) {
        slicer.SetOutterPoly(Points(outlines[i], offsetY));
        for (const std::vector<DGN_SPSC_COOR>& group : holes)
            for (const DGN_SPSC_COOR& hole : group)
                if (OwnerOf(hole, outlines) == int(i)) slicer.AddInnerPoly(Points(hole, offsetY));
        // The callback has to take what it needs from the slicer before it returns, because the
        // next outline is loaded into the same object.
        cut(slicer);
    }
}

}  // namespace

// Works on a polygon that the caller has already loaded into the slicer. The levels may come in
// either order, and the results are zero when there is no slicer.
bool CKeldra_Section_Tool::Get_PolyDataCentroid(double levelA, double levelB, double, double,
                                                CPolyMaker* slicer, double& cx, double& cy,
                                                double& area) const
{
    cx = cy = area = 0.0;
    if (!slicer) return false;
    slicer->GetBandCentroid(std::min(levelA, levelB), std::max(levelA, levelB), cx, cy, area);
    return true;
}

// Cuts the outlines one after another and gathers what lies on the wanted side, together with the
// total length of the cut. The result is true even when nothing is kept; the lists are then empty.
bool CKeldra_Section_Tool::Get_PolygonCuttingLine(const Outlines& outer, const HoleGroups& holes, bool side,
                                                  bool horizontal, double position, double,
                                                  Outlines& outOuter, HoleGroups& outHoles,
                                                  double& cutLength) const
{
    outOuter.clear();
    outHoles.clear();
    cutLength = 0.0;
    // The slicer keeps the left of the line.
    DGL_Line3d line = horizontal ? DGL_Line3d{{0.0, position}, {1.0, position}}
                                 : DGL_Line3d{{position, 1.0}, {position, 0.0}};
    // The horizontal line runs towards +x and the vertical one towards -y, so their left is above
    // and to the right. side true thus keeps the larger coordinates, and swapping the ends keeps
    // the smaller ones.
    if (!side) std::swap(line.ptStart, line.ptEnd);

    // Reads t_work.points, which the slicer has just filled. The buffer is free for this, since
    // the loading is over by now and the next outline refills it.
    const auto addPoints = [](Outlines& out) {
        DGN_SPSC_COOR& outline = out.emplace_back();
        for (const DGL_3dp& point : t_work.points) {
            outline.arX.push_back(point.x());
            outline.arY.push_back(point.y());
        }
    };
    ForEachOutline(outer, holes, 0.0, [&](CPolyMaker& slicer) {
        slicer.SetCuttingLine(line);
        slicer.MakeResult();
        for (int i = 0; i < slicer.GetResultPolyCount(); ++i) {
            slicer.GetResultPoly(i, t_work.points);
            addPoints(outOuter);
        }
        // A group is added just for an outline whose cut leaves holes. outHoles can therefore be
        // shorter than outOuter, and an index into one does not fit the other.
        if (slicer.GetResultHolePolyCount() > 0) outHoles.emplace_back();
        for (int i = 0; i < slicer.GetResultHolePolyCount(); ++i) {
            slicer.GetResultHolePoly(i, t_work.points);
            addPoints(outHoles.back());
        }
        for (int i = 0; i < slicer.GetCuttingEdgeCount(); ++i) {
            DGL_3dp start, end;
            slicer.GetCuttingEdge(i, start, end);
            // An edge from (2, 5) to (14, 5) adds 12.
            cutLength += std::hypot(end.x() - start.x(), end.y() - start.y());
        }
    });
    return true;
}

bool CKeldra_Section_Tool::Get_SectPropertyOfCuttingLine(const Outlines& outer, const HoleGroups& holes,
                                                         bool side, bool horizontal, double position,
                                                         double extent, DGN_SECT_STIFFNESS& out) const
{
    Outlines keptOuter;
    HoleGroups keptHoles;
    double cutLength;
    // This call returns true in every case, so its result is not tested. An empty remainder goes
    // on to the conversion below.
    Get_PolygonCuttingLine(outer, holes, side, horizontal, position, extent, keptOuter, keptHoles, cutLength);
    CArray<DGN_GSEC_POLYGON> polygons, holePolygons;
    if (!ConvertPolygonData(keptOuter, keptHoles, polygons, holePolygons)) return false;
    return CSorvath_Tool().Calc_SectGeneral(polygons, holePolygons, out, false, 0.0, 0.0);
}

// The two bands beside the line have the area and centroid that is asked for; no outline is built.
bool CKeldra_Section_Tool::CalcSection_QA(const Outlines& outer, const HoleGroups& holes, bool side,
                                          bool horizontal, double position, double, double& area,
                                          double& firstMoment, double offsetY) const
{
    area = firstMoment = 0.0;
    // With a position that is not a number every distance would be one too. For side false the
    // test below would then let a piece through, and firstMoment would be lost.
    if (!std::isfinite(position)) return false;
    CArray<DGL_Line3d>& lines = t_work.lines;
    lines.RemoveAll();
    lines.Add(horizontal ? DGL_Line3d{{0.0, position}, {1.0, position}}
                         : DGL_Line3d{{position, 0.0}, {position, 1.0}});
    // offsetY moves the outlines and holes but not the line, so position counts in shifted
    // coordinates: with offsetY 5, a line at 12 cuts an outline at its own y of 7.
    ForEachOutline(outer, holes, offsetY, [&](CPolyMaker& slicer) {
        slicer.SetSlicingLines(lines);
        slicer.MakeSlicedPolygons();
        for (int i = 0; i < slicer.GetResultPolyCount(); ++i) {
            double cx, cy, a;
            slicer.GetResultCentroid(i, cx, cy, a);
            const double distance = (horizontal ? cy : cx) - position;
            // The centroid decides the side, so the direction of the line has no effect here. A
            // centroid exactly on the line counts as side false.
            if ((distance > 0.0) != side) continue;
            area += a;
            // The distance goes in without its sign, so pieces on either side add positively. At
            // position 10, a piece of area 50 with its centroid at 14 adds 200.
            firstMoment += a * std::fabs(distance);
        }
    });
    return true;
}

// Looks at the first outline alone and adds up the horizontal lengths of the edges that have both
// ends at the top.
bool CKeldra_Section_Tool::CalcCompositeGirderWidth(const Outlines& outlines, double& width) const
{
    width = 0.0;
    if (outlines.empty()) return false;
    const DGN_SPSC_COOR& outline = outlines[0];
    const size_t n = size_t(VertexCount(outline));
    // Without a vertex there is no maximum to read, and n - 1 would wrap around.
    if (n == 0) return true;
    const double top = *std::max_element(outline.arY.begin(), outline.arY.begin() + std::ptrdiff_t(n));
    // Vertices less than 0.001 below the highest still count as top, so small rounding differences
    // do not break up the flange.
    const auto isTop = [&](size_t i) { return outline.arY[i] + 0.001 > top; };
    // Starting with the last vertex includes the closing edge. Top vertices at x = 0, 4 and 6 in a
    // row give 4 + 2 = 6.
    for (size_t i = 0, last = n - 1; i < n; last = i++)
        if (isTop(last) && isTop(i)) width += std::fabs(outline.arX[i] - outline.arX[last]);
    return true;
}
