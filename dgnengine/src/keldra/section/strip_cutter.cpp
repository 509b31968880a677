/*
 * Slices polygons along horizontal lines, files each piece under a slot number, and averages
 * pieces by area into strips. The constructor hands the cut lines to the slicer once; Cut then
 * only swaps the outer polygon, so one cutter serves many parts with the same bands. Merging is
 * left to the caller, who picks a strip by the piece's slot and passes both to MergeStrip.
 */
#include "keldra/section/strip_cutter.h"

#include <algorithm>
#include <cmath>

void MergeStrip(Strip& strip, const Strip& piece)
{
    // The whole piece is copied because the default top and bottom of 0 would otherwise stretch
    // the strip to the origin. This also restarts a strip whose areas cancelled.
    if (strip.area == 0.0) {
        strip = piece;
        return;
    }
    if (piece.area == 0.0) return;

    const double area = strip.area + piece.area;
    // The centroid of what rounding leaves could lie anywhere.
    if (std::fabs(area) <= 1e-10 * std::fabs(piece.area)) {
        strip.area = 0.0;
        return;
    }
    // Negative areas subtract: 6 at y = 2 with a hole of -2 at y = 4 gives (12 - 8) / 4 = 1. Both
    // lines need the old strip.area, so it is replaced last.
    strip.x = (strip.area * strip.x + piece.area * piece.x) / area;
    strip.y = (strip.area * strip.y + piece.area * piece.y) / area;
    strip.area = area;
    if (piece.area > 0.0) {
        strip.top = std::max(strip.top, piece.top);
        strip.bottom = std::min(strip.bottom, piece.bottom);
    }
}

bool ToSlicerPoints(const DGN_GSEC_POLYGON& polygon, CArray<DGL_3dp>& points)
{
    points.RemoveAll();
    for (const DGN_GSEC_VERTEX& vertex : polygon.arVertex) points.Add(DGL_3dp(vertex.dX, vertex.dY));
    return !points.IsEmpty();
}

bool GetMaxMinOfPolygons(const CArray<DGN_GSEC_POLYGON>& polygons, double& maxX, double& minX, double& maxY,
                         double& minY)
{
    for (int64_t i = 0; i < polygons.GetSize(); ++i) {
        if (polygons[i].arVertex.IsEmpty()) return false;
        double right, left, top, bottom;
        polygons[i].GetMaxMin(right, left, top, bottom);
        maxX = i == 0 ? right : std::max(maxX, right);
        minX = i == 0 ? left : std::min(minX, left);
        maxY = i == 0 ? top : std::max(maxY, top);
        minY = i == 0 ? bottom : std::min(minY, bottom);
    }
    return true;
}

StripCutter::StripCutter(double bottom, double top, int count, double firstLine, double topTolerance)
    : m_bottom(bottom), m_top(top), m_topTolerance(topTolerance), m_count(std::max(count, 1))
{
    CArray<DGL_Line3d> lines;  // endless: only their levels count
    for (int k = 0; k <= m_count; ++k) {
        // Without double(k) the integer quotient would be 0 for the lines in between.
        const double y = k == 0         ? firstLine
                         : k == m_count ? top
                                        : bottom + double(k) / m_count * (top - bottom);
        lines.Add({DGL_3dp(0.0, y), DGL_3dp(1.0, y)});
    }
    m_slicer.SetSlicingLines(lines);
}

int StripCutter::SlotOf(double y) const
{
    if (y < m_bottom) return 0;
    if (!(y < m_top - m_topTolerance)) return m_count + 1;
    // From 0 to 100 with 4 bands, y = 60 gives int(2.4) + 1 = 3.
    return int((y - m_bottom) / ((m_top - m_bottom) / m_count)) + 1;
}

std::vector<StripCutter::Piece> StripCutter::Cut(const CArray<DGN_GSEC_POLYGON>& outlines,
                                                 const CArray<DGN_GSEC_POLYGON>& holes)
{
    std::vector<Piece> pieces;
    CArray<DGL_3dp> points;
    const auto cut = [&](const DGN_GSEC_POLYGON& polygon, bool hole) {
        if (!ToSlicerPoints(polygon, points)) return;
        m_slicer.SetOutterPoly(points);
        if (!m_slicer.MakeSlicedPolygons()) return;
        for (int i = 0; i < m_slicer.GetResultPolyCount(); ++i) {
            Strip strip;
            double right, left;
            m_slicer.GetResultCentroid(i, strip.x, strip.y, strip.area);
            m_slicer.GetResultMaxMin(i, right, left, strip.top, strip.bottom);
            if (hole) strip.area = -strip.area;
            // Pieces end at the cut lines, so the centroid is enough to tell the band.
            pieces.push_back({SlotOf(strip.y), hole ? 0 : polygon.nKind, strip});
        }
    };
    for (const DGN_GSEC_POLYGON& polygon : outlines) cut(polygon, false);
    for (const DGN_GSEC_POLYGON& polygon : holes) cut(polygon, true);
    return pieces;
}
