// Cuts the parts of a section into horizontal strips of equal height, for the SRC column and the
// moment-curvature calculators.
#pragma once

#include <vector>

#include "platform/sorvath_section.h"

// What a part has within one band.
struct Strip
{
    double x = 0.0, y = 0.0;  // centroid
    double top = 0.0, bottom = 0.0;
    double area = 0.0;  // negative for a piece of a hole
};

// Adds a piece to a strip; an empty strip becomes the piece. Holes don't widen it. Areas that cancel,
// rounding apart, leave the area 0 and the centroid where it was.
void MergeStrip(Strip& strip, const Strip& piece);

// The polygon's vertices as the slicer takes them; false without a vertex.
bool ToSlicerPoints(const DGN_GSEC_POLYGON& polygon, CArray<DGL_3dp>& points);

// Extents of the polygons. False at the first one without a vertex, with the extents of those before it;
// without polygons true, and nothing is written.
bool GetMaxMinOfPolygons(const CArray<DGN_GSEC_POLYGON>& polygons, double& maxX, double& minX, double& maxY,
                         double& minY);

// A part is cut by merging its pieces into SlotCount() empty strips and keeping those with a positive area.
// Slot 0 lies below the bottom, slots 1 to count are the bands from the bottom up, the last lies above.
class StripCutter
{
public:
    struct Piece
    {
        int slot;
        int material;  // nKind of an outline, 0 for a hole
        Strip strip;
    };

    // `count` bands, at least 1, from `bottom` up to `top`. The lowest cut lies at `firstLine`, just off the
    // bottom; a centroid within `topTolerance` of the top counts as above it.
    StripCutter(double bottom, double top, int count, double firstLine, double topTolerance);

    int SlotCount() const { return m_count + 2; }
    // The pieces of all outlines, then those of all holes. A polygon that cannot be cut gives none.
    std::vector<Piece> Cut(const CArray<DGN_GSEC_POLYGON>& outlines, const CArray<DGN_GSEC_POLYGON>& holes);

private:
    int SlotOf(double y) const;

    double m_bottom, m_top, m_topTolerance;
    int m_count;
    CPolyMaker m_slicer;
};
