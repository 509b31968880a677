// Plate lines: corners, extents, lengths, outlines and chains.
#include "keldra/keldra_sectutil.h"

#include <algorithm>

#include "keldra/section/plate_lines.h"
#include "platform/sorvath_math.h"

using keldra::EndsOf;
using keldra::VertexAt;

namespace {

// max and min point to two doubles, x first and then y.
void SetBoth(double* max, double* min, const DGN_GSEC_VERTEX& point)
{
    max[0] = min[0] = point.dX;
    max[1] = min[1] = point.dY;
}

// A coordinate that is not a number fails both comparisons and leaves the bounds alone. The bounds
// must have been set from a first point before.
void Extend(double* max, double* min, const DGN_GSEC_VERTEX& point)
{
    const double value[2] = {point.dX, point.dY};
    for (int i = 0; i < 2; ++i) {
        if (value[i] > max[i]) max[i] = value[i];
        if (value[i] < min[i]) min[i] = value[i];
    }
}

double Length(const DGN_GSEC_VERTEX& a, const DGN_GSEC_VERTEX& b)
{
    return CDgnMathFunc::mathLength(a.dX, a.dY, b.dX, b.dY);
}

// Ends of all lines of a part's internal plates, each vertex once. False for an index without an entry.
bool PartVertices(const T_GLINE_PART_DGN_DE& part, const T_GLINE_DGN_D_DE& design,
                  CArray<DGN_GSEC_VERTEX>& out)
{
    CMap<int, int&, bool, bool&> used;
    for (const T_GLINE_DST_DE& run : part.arDstB)
        for (const T_GLINE_BASE_DE& chain : run.arBase)
            for (const int index : chain.arLineId) {
                if (index < 0 || index >= design.arDgnLine.GetSize()) return false;
                const DGN_GSEC_LINE& line = design.arDgnLine[index];
                for (const int vertex : {line.nStartVertex, line.nEndVertex}) {
                    const DGN_GSEC_VERTEX* const point = VertexAt(design.DgnPoly, vertex);
                    // On failure out keeps the points found so far, so a caller should not use it
                    // after false.
                    if (!point) return false;
                    bool& seen = used[vertex];
                    if (!seen) out.Add(*point);
                    seen = true;
                }
            }
    return true;
}

// For qsort, ascending; swapped points give the descending order. A coordinate that is not a number gives 1.
int Compare(const void* a, const void* b, double DGN_GSEC_VERTEX::*coordinate)
{
    const double p = static_cast<const DGN_GSEC_VERTEX*>(a)->*coordinate;
    const double q = static_cast<const DGN_GSEC_VERTEX*>(b)->*coordinate;
    return p == q ? 0 : p < q ? -1 : 1;
}

}  // namespace

std::array<DGN_GSEC_VERTEX, 4> keldra::PlateCorners(int lineType, const DGN_GSEC_VERTEX& start,
                                                    const DGN_GSEC_VERTEX& end, double thick)
{
    // An unknown line type gives four default vertices instead of corners.
    if (lineType < 1 || lineType > 3) return {};
    double dx, dy;
    CDgnMathFunc::mathNormalize(end.dX - start.dX, end.dY - start.dY, dx, dy);
    // left is the distance from the drawn line to the left face, seen from start to end. A
    // thickness of 10 gives faces at 5 and -5 when centred, 10 and 0 for Left, and 0 and -10 for
    // the remaining type.
    const double left = lineType == PlateLineType::Centred ? thick / 2.0
                        : lineType == PlateLineType::Left  ? thick
                                                           : 0.0;
    const double right = left - thick;
    const auto face = [&](const DGN_GSEC_VERTEX& point, double offset) {
        // (-dy, dx) is the unit direction turned a quarter to the left. A centred plate of 10
        // along +x thus has its faces at y + 5 and y - 5.
        return DGN_GSEC_VERTEX{point.dX - offset * dy, point.dY + offset * dx};
    };
    return {face(start, left), face(start, right), face(end, left), face(end, right)};
}

CKeldra_SectUtil::~CKeldra_SectUtil() = default;

bool CKeldra_SectUtil::GetCoorPointOfLine(int lineType, double x1, double y1, double x2, double y2,
                                          double thick, DGN_GSEC_POLYGON& out)
{
    out.arVertex.RemoveAll();
    for (const DGN_GSEC_VERTEX& corner : keldra::PlateCorners(lineType, {x1, y1}, {x2, y2}, thick))
        out.arVertex.Add(corner);
    return true;
}

bool CKeldra_SectUtil::Get_MaxMinPoint(const CArray<DGN_GSEC_VERTEX>& vertices, double* max, double* min)
{
    // Starting from the first vertex keeps the origin out of the bounds. An empty list gives the
    // default vertex for both, and still returns true.
    SetBoth(max, min, vertices.IsEmpty() ? DGN_GSEC_VERTEX() : vertices[0]);
    for (const DGN_GSEC_VERTEX& vertex : vertices) Extend(max, min, vertex);
    return true;
}

bool CKeldra_SectUtil::Get_MaxMinPoint4Shape(const DGN_GSEC_POLYGON& polygon, double* max, double* min)
{
    return Get_MaxMinPoint(polygon.arVertex, max, min);
}

bool CKeldra_SectUtil::Get_MaxMinPoint4Shape(const CArray<DGN_GSEC_POLYGON>& polygons, double* max,
                                             double* min)
{
    bool first = true;
    SetBoth(max, min, {});
    for (const DGN_GSEC_POLYGON& polygon : polygons)
        for (const DGN_GSEC_VERTEX& vertex : polygon.arVertex) {
            // The first vertex found starts the bounds. It cannot simply be taken from
            // polygons[0], which may have no vertices.
            if (first) SetBoth(max, min, vertex);
            first = false;
            Extend(max, min, vertex);
        }
    return true;
}

bool CKeldra_SectUtil::Get_MaxMinPoint4LineType(const DGN_GSEC_POLYGON& vertices,
                                                const CArray<DGN_GSEC_LINE>& lines, double* max, double* min)
{
    // The ends are checked for the whole list beforehand, so max and min stay untouched on false
    // and the result of EndsOf needs no test in the loop.
    if (lines.IsEmpty() || !keldra::HaveEnds(lines, vertices)) return false;
    bool first = true;
    for (const DGN_GSEC_LINE& line : lines) {
        DGN_GSEC_VERTEX start, end;
        EndsOf(line, vertices, start, end);
        // The bounds cover the faces of the plates and not just the drawn lines, so the thickness
        // counts.
        for (const DGN_GSEC_VERTEX& corner : keldra::PlateCorners(line.nLineType, start, end, line.dThick)) {
            if (first) SetBoth(max, min, corner);
            first = false;
            Extend(max, min, corner);
        }
    }
    return true;
}

bool CKeldra_SectUtil::GetCoordinateOfCentroidOfGS(const CArray<DGN_GSEC_POLYGON>& polygons, double cx,
                                                   double cy, double& x, double& y)
{
    double max[2], min[2];
    Get_MaxMinPoint4Shape(polygons, max, min);
    // cx and cy count from the lower left corner of the bounds. With cx = 30 and a smallest x of
    // -50, the result is -20.
    x = cx + min[0];
    y = cy + min[1];
    return true;
}

// Finds the line ends that lie farthest along one axis. Unlike in a bounding box, max[0] and
// max[1] belong to the same vertex, and so do min[0] and min[1].
bool CKeldra_SectUtil::GetEndPointOfLineType(bool byY, const T_GENL_DATA_DE& section,
                                             const CArray<int32_t>& lineIndexes, double* max, double* min)
{
    // Gives the results a defined value in case an index or a line end is missing below.
    SetBoth(max, min, {});
    DGN_GSEC_VERTEX ends[2], highest, lowest;
    const auto position = [byY](const DGN_GSEC_VERTEX& point) { return byY ? point.dY : point.dX; };
    bool first = true;
    for (const int index : lineIndexes) {
        if (index < 0 || index >= section.arLine.GetSize()) return false;
        if (!EndsOf(section.arLine[index], section.LinePoly, ends[0], ends[1])) return false;
        for (const DGN_GSEC_VERTEX& end : ends) {
            // The very first end becomes both highest and lowest, as first is cleared after both
            // tests. Later ends at an equal position do not replace the one found earlier.
            if (first || position(end) > position(highest)) highest = end;
            if (first || position(end) < position(lowest)) lowest = end;
            first = false;
        }
    }
    max[0] = highest.dX, max[1] = highest.dY;
    min[0] = lowest.dX, min[1] = lowest.dY;
    return true;
}

double CKeldra_SectUtil::GetLengthOfLineType(const DGN_GSEC_POLYGON& vertices,
                                             const CArray<DGN_GSEC_LINE>& lines)
{
    double sum = 0.0;
    for (const DGN_GSEC_LINE& line : lines) {
        DGN_GSEC_VERTEX start, end;
        // One missing end makes the whole result zero, so a partial sum is not returned.
        if (!EndsOf(line, vertices, start, end)) return 0.0;
        sum += Length(start, end);
    }
    return sum;
}

// Collects the vertices by side, sorts each side along its run and joins them into one loop: up
// the right web, leftwards along the top, down the left web and rightwards along the bottom. For
// another shape type out is left untouched.
bool CKeldra_SectUtil::GetPolygon4LineTypeBoxShape(int shapeType, const T_GLINE_DGN_D_DE& design,
                                                   const CMap<int, int&, int, int&>& webSide,
                                                   CArray<DGN_GSEC_VERTEX>& out)
{
    if (shapeType != ShapeIndex::Box) return false;
    out.RemoveAll();
    enum
    {
        RightWeb,
        Top,
        LeftWeb,
        Bottom
    };
    CArray<DGN_GSEC_VERTEX> side[4];
    for (int i = 0; i < design.arPart.GetSize(); ++i) {
        const T_GLINE_PART_DGN_DE& part = design.arPart[i];
        // The side is looked up for webs alone. A web that is not in the map, or has a value other
        // than 0 or 1, gets place -1 and is left out.
        const int* const web = part.nKind == LinePartKind::Web ? webSide.Lookup(i) : nullptr;
        const int place = part.nKind == LinePartKind::Upper   ? Top
                          : part.nKind == LinePartKind::Lower ? Bottom
                          : web && *web == 1                  ? RightWeb
                          : web && *web == 0                  ? LeftWeb
                                                              : -1;
        // out was emptied above and is filled only at the end, so it is empty after this failure.
        if (place >= 0 && !PartVertices(part, design, side[place])) return false;
    }
    // The comparators give three-way results, so "less than zero" means "comes before". The stable
    // sort keeps vertices at equal positions in the order they were found.
    const auto sort = [&](int place, int (*compare)(const void*, const void*)) {
        std::stable_sort(
            side[place].begin(), side[place].end(),
            [compare](const DGN_GSEC_VERTEX& a, const DGN_GSEC_VERTEX& b) { return compare(&a, &b) < 0; });
    };
    sort(RightWeb, CompareResByYrv);
    sort(Top, CompareResByX);
    sort(LeftWeb, CompareResByY);
    sort(Bottom, CompareResByXrv);
    // The append order follows the enum and closes the loop. A corner vertex used by parts on two
    // sides is in both lists and so appears twice.
    for (const CArray<DGN_GSEC_VERTEX>& points : side) out.Append(points);
    return true;
}

// Descending: for x values 2 and 5 the swapped call compares 5 with 2 and gives 1, which puts the
// 2 after the 5.
int CKeldra_SectUtil::CompareResByX(const void* a, const void* b)
{
    return Compare(b, a, &DGN_GSEC_VERTEX::dX);
}

// Ascending, so the order is the reverse of CompareResByX.
int CKeldra_SectUtil::CompareResByXrv(const void* a, const void* b)
{
    return Compare(a, b, &DGN_GSEC_VERTEX::dX);
}

// Descending, from the top down.
int CKeldra_SectUtil::CompareResByY(const void* a, const void* b)
{
    return Compare(b, a, &DGN_GSEC_VERTEX::dY);
}

// Ascending, from the bottom up.
int CKeldra_SectUtil::CompareResByYrv(const void* a, const void* b)
{
    return Compare(a, b, &DGN_GSEC_VERTEX::dY);
}

// An index for a new vertex creates its entry. Each line should be added once per end, because
// Get_VertexIdOfLineEnd takes a vertex with a single line for a free end.
void CKeldra_SectUtil::Set_ConnectedLineToVertex(int vertex, int lineIndex, VertexMap& map)
{
    map[vertex].arLineId.Add(lineIndex);
}

// Finds the two free ends of a chain and puts them in order. With mode 0 their position decides;
// otherwise the given vertex has to be one of them and becomes second. Both results are 0 when the
// search fails.
bool CKeldra_SectUtil::Get_VertexIdOfLineEnd(int mode, int vertex, const DGN_GSEC_POLYGON& vertices,
                                             const VertexMap& map, int& first, int& second)
{
    first = second = 0;
    int count = 0, ends[2] = {};
    for (const auto& [index, entry] : map) {
        if (entry.arLineId.GetSize() != 1) continue;
        // A third free end means that the lines branch, so there is no single pair of ends.
        if (count == 2) return false;
        ends[count++] = index;
    }
    // With fewer than two free ends, as in a closed ring, both become 0. Mode 0 then skips the
    // ordering and returns true with 0 and 0.
    int a = count == 2 ? ends[0] : 0, b = count == 2 ? ends[1] : 0;
    if (mode != 0) {
        // For ends 3 and 8, vertex 3 gives first = 8 and second = 3, vertex 8 needs no swap, and
        // vertex 5 fails.
        if (vertex == a) std::swap(a, b);
        if (vertex != b) return false;
    } else if (a != b) {
        const DGN_GSEC_VERTEX *const A = VertexAt(vertices, a), *const B = VertexAt(vertices, b);
        if (!A || !B) return false;
        const double dx = B->dX - A->dX, dy = B->dY - A->dY;
        // A mostly horizontal chain runs left to right, others run top to bottom. From (0, 0) to
        // (2, 10) the height prevails and dy is positive, so the ends are swapped and the upper
        // one comes first.
        if (std::fabs(dx) > std::fabs(dy) ? dx < 0.0 : dy > 0.0) std::swap(a, b);
    }
    first = a;
    second = b;
    return true;
}

// Gives the far end of the line a-b as seen from vertex, or 0 when vertex is neither end.
int CKeldra_SectUtil::Get_NextVertexIndex(int vertex, int a, int b)
{
    return vertex == a ? b : vertex == b ? a : 0;
}

// Walks the lines from startVertex and sums up the chain. lineIndexes gives their positions in
// lines, in walking order and with at least one entry for each id in the chain. The fields of the
// chain are written after the walk, so it is unchanged on false.
bool CKeldra_SectUtil::Get_GLineBaseInfo(int startVertex, int endVertex, const DGN_GSEC_POLYGON& vertices,
                                         const CArray<DGN_GSEC_LINE>& lines, T_GLINE_BASE_DE& chain,
                                         const CArray<int32_t>& lineIndexes)
{
    const int64_t n = chain.arLineId.GetSize();
    if (lines.IsEmpty() || lineIndexes.GetSize() < n) return false;
    double length = 0.0, thick = 0.0;
    // Starts from the stored ends, so a chain without lines keeps its coordinates.
    DGN_GSEC_VERTEX first{chain.dStartX, chain.dStartY}, last{chain.dEndX, chain.dEndY};
    int joint = startVertex;
    for (int64_t k = 0; k < n; ++k) {
        const int index = lineIndexes[k];
        if (index < 0 || index >= lines.GetSize()) return false;
        const DGN_GSEC_LINE& line = lines[index];
        DGN_GSEC_VERTEX from, to;
        if (!EndsOf(line, vertices, from, to)) return false;
        length += Length(from, to);
        // The first line sets the value; a minimum that began at zero would stay there.
        thick = k == 0 ? line.dThick : std::min(thick, line.dThick);
        const bool forward = line.nStartVertex == joint;
        if (!forward) std::swap(from, to);
        joint = forward ? line.nEndVertex : line.nStartVertex;
        if (k == 0) first = from;
        last = to;
    }
    chain.dLength = length;
    chain.dMinThick = thick;
    chain.dStartX = first.dX, chain.dStartY = first.dY;
    chain.dEndX = last.dX, chain.dEndY = last.dY;
    chain.nFirstId = n > 0 ? chain.arLineId[0] : 0;
    chain.nLastId = n > 0 ? chain.arLineId[n - 1] : 0;
    // Both vertices are stored as given; the walk does not compare endVertex with the last joint.
    chain.nStartVertex = startVertex;
    chain.nEndVertex = endVertex;
    return true;
}

// Sums up chains that already have their lengths, thicknesses and ends, so Get_GLineBaseInfo has
// to run on them first. A run without chains gets zero length and thickness, keeps its other
// fields and still returns true.
bool CKeldra_SectUtil::Get_GLineDstInfo(T_GLINE_DST_DE& run)
{
    run.dLength = run.dMinThick = 0.0;
    if (run.arBase.IsEmpty()) return true;
    const T_GLINE_BASE_DE &first = run.arBase[0], &last = run.arBase[run.arBase.GetUpperBound()];
    run.dMinThick = first.dMinThick;
    for (const T_GLINE_BASE_DE& chain : run.arBase) {
        run.dLength += chain.dLength;
        run.dMinThick = std::min(run.dMinThick, chain.dMinThick);
    }
    run.nId = first.nId;
    // The run starts where its first chain starts and ends where its last one ends, so the chains
    // have to be stored in walking order.
    run.dStartX = first.dStartX, run.dStartY = first.dStartY;
    run.dEndX = last.dEndX, run.dEndY = last.dEndY;
    return true;
}
