// Stiffeners on plate lines: their outlines and design lines, and the plates cut where they stand.
#include "keldra/section/stiffeners.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "keldra/keldra_sectutil.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/section/plate_lines.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_section.h"

using keldra::EndsOf;
using keldra::FlatBar;
using keldra::Rib;
using keldra::Tee;

namespace {

// Places in the dimensions of a stiffener.
constexpr int kHeight = 0, kFlatThickness = 1;
// The same place means different things by type: place 1 is the thickness of a flat bar but the
// width of a tee. The type has to be known before a dimension is read.
constexpr int kTeeWidth = 1, kTeeThickness = 2, kTeeFlange = 3;
constexpr int kRibWidth = 1, kRibSecondWidth = 2, kRibThickness = 3;

// More stiffeners than this on one plate are a mistake in the spacing.
constexpr double kMostPerLine = 10000.0;

bool SamePoint(const DGN_GSEC_VERTEX& a, const DGN_GSEC_VERTEX& b)
{
    return IsEqualTol(a.dX, b.dX, DGN_TOLERANCE) && IsEqualTol(a.dY, b.dY, DGN_TOLERANCE);
}

// The corner numbers passed here depend on the order in which Get_ConvertStfnSubTypeSSMToPolygon
// lists the corners. A change there has to be followed at the calls.
DGN_GSEC_VERTEX Middle(const DGN_GSEC_POLYGON& outline, int i, int j)
{
    const DGN_GSEC_VERTEX &a = outline.arVertex[i], &b = outline.arVertex[j];
    return {(a.dX + b.dX) / 2.0, (a.dY + b.dY) / 2.0};
}

// How many stiffeners of a group fit on a plate of length L; below 1: none.
double CountOnLine(const T_DGN_STFN_SUB_SSM& group, double L)
{
    if (group.nPosType < 0 || group.nPosType > 2) return 0.0;
    // An offset shortens the plate for a row that starts from one of its ends; a centred row has
    // the whole length.
    const double room = group.nPosType == StiffenerStart::Centred ? L : L - std::fabs(group.dOffset);
    // Without a spacing the group is at most a single stiffener, whatever its count says.
    if (group.dSpacing <= 0.0) return group.nPosType == StiffenerStart::LineEnd && room < 0.0 ? 0.0 : 1.0;
    // The tolerance keeps a last stiffener that fits exactly from being lost to rounding. With L =
    // 1000, an offset of 100 and a spacing of 200 this gives 900 / 200 + 1 = 5.5, which the caller
    // cuts to 5 if the group has that many.
    return std::min(double(group.nCount), (room + DGN_TOLERANCE) / group.dSpacing + 1.0);
}

// From the plate's start to the first of n stiffeners.
double FirstPosition(const T_DGN_STFN_SUB_SSM& group, double L, int n)
{
    // A row of n stiffeners has n - 1 spacings. For L = 1000 and a spacing of 200, four centred
    // ones start at (1000 - 600) / 2 = 200; five from the end with an offset of 100 start at 1000
    // - 100 - 800 = 100.
    const double length = n > 1 ? group.dSpacing * (n - 1) : 0.0;
    switch (group.nPosType) {
        case StiffenerStart::LineStart: return group.dOffset;
        case StiffenerStart::Centred: return (L - length) / 2.0;
        default: return L - group.dOffset - length;
    }
}

// An outline at a point of the plate, its x axis along (ux, uy).
DGN_GSEC_POLYGON PlaceOutline(const DGN_GSEC_POLYGON& outline, const DGN_GSEC_VERTEX& at, double ux,
                              double uy)
{
    // The outline's y axis goes to (-uy, ux), the left of the plate's direction. A caller that
    // passes the direction reversed gets the stiffener on the right.
    DGN_GSEC_POLYGON placed = outline;
    for (DGN_GSEC_VERTEX& v : placed.arVertex)
        v = {at.dX + v.dX * ux - v.dY * uy, at.dY + v.dX * uy + v.dY * ux};
    return placed;
}

// The vertex at a point of a plate; the piece that has none there is cut. A point beyond the plate's ends,
// like the foot of a wide rib, counts as at the end. The pieces run from end to end; none: not cut yet.
int CutPlate(const DGN_GSEC_LINE& plate, const DGN_GSEC_VERTEX& point, CArray<DGN_GSEC_LINE>& pieces,
             DGN_GSEC_POLYGON& polygon)
{
    DGN_GSEC_VERTEX start, end;
    EndsOf(plate, polygon, start, end);
    double ux, uy;
    CDgnMathFunc::mathNormalize(end.dX - start.dX, end.dY - start.dY, ux, uy);
    // Distance from the plate's start, measured along the plate. A point beside the plate, like
    // the foot of a rib, counts by its projection.
    const auto along = [&](const DGN_GSEC_VERTEX& v) {
        return (v.dX - start.dX) * ux + (v.dY - start.dY) * uy;
    };
    const double position = along(point);
    // At an end the existing vertex serves and `pieces` stays as it is, so a plate with stiffeners
    // just at its ends has no pieces.
    if (position < DGN_TOLERANCE) return plate.nStartVertex;
    if (position > along(end) - DGN_TOLERANCE) return plate.nEndVertex;

    // The first cut starts from the whole plate as the one piece.
    if (pieces.IsEmpty()) pieces.Add(plate);
    // The search ends at the last piece at the latest, because that one ends at the plate's end
    // and the point lies before it.
    int64_t i = 0;
    while (position > along(polygon.arVertex[pieces[i].nEndVertex]) + DGN_TOLERANCE) ++i;
    const int next = pieces[i].nEndVertex;
    // A vertex from an earlier cut is used again, so stiffeners at one place share a foot.
    if (position > along(polygon.arVertex[next]) - DGN_TOLERANCE) return next;

    // The piece now ends at the new vertex and the rest starts there: 0-1 cut at 7 becomes 0-7 and
    // 7-1. The rest goes in right after it, since the search above needs the pieces in order.
    DGN_GSEC_LINE rest = pieces[i];
    rest.nStartVertex = pieces[i].nEndVertex = int(polygon.arVertex.Add(point));
    pieces.InsertAt(i + 1, rest);
    return rest.nStartVertex;
}

// The attach points on a plate, those at its ends first. A U-rib needs plate on both sides.
std::vector<int> PointsOnPlate(const CArray<DGN_GSEC_VERTEX>& points, const DGN_GSEC_VERTEX& start,
                               const DGN_GSEC_VERTEX& end, bool rib)
{
    // The result holds indexes into `points`, which also lead to the outlines. The points come
    // from the whole group, so those on other plates have to be sorted out here.
    std::vector<int> atEnds, inside;
    for (int j = 0; j < points.GetSize(); ++j) {
        const DGN_GSEC_VERTEX& p = points[j];
        if (SamePoint(p, start) || SamePoint(p, end)) {
            if (!rib) atEnds.push_back(j);
        } else if (CDgnMathFunc::mathIsPointOfLine2D(start.dX, start.dY, end.dX, end.dY, p.dX, p.dY, false))
            inside.push_back(j);
    }
    atEnds.insert(atEnds.end(), inside.begin(), inside.end());
    return atEnds;
}

// Where two plates meet, both find the same stiffener.
void AddNewLines(const CArray<DGN_GSEC_LINE>& lines, CArray<DGN_GSEC_LINE>& out)
{
    for (const DGN_GSEC_LINE& line : lines)
        if (std::none_of(out.begin(), out.end(), [&](const DGN_GSEC_LINE& old) {
                // Vertex numbers are enough to compare because GetStiffenerLine uses an existing
                // vertex again for flat bars and tees.
                return old.nStartVertex == line.nStartVertex && old.nEndVertex == line.nEndVertex;
            }))
            out.Add(line);
}

}  // namespace

DGN_SECT_STIFFNESS keldra::StiffenerProperties(const T_DGN_STFN_SUB_TYPE_SSM& stiffener)
{
    const int type = stiffener.nType;
    // A type other than these three is passed on as shape 0.
    const int shape = type == FlatBar ? 7 : type == Tee ? 3 : type == Rib ? 11 : 0;
    DGN_SECT_STIFFNESS stiffness;
    CSorvath_Tool().Calc_SectRegular(shape, stiffener.dDim, stiffness, CString());
    return stiffness;
}

// Finds the foot of a U-rib's other web as the start of its second design line, which holds
// because GetStiffenerLine adds the two webs first. Gives -1 for other stiffeners and for lines
// that can't be found.
int keldra::SecondFoot(const T_GLINE_SHAPE_B_DE& shape, int foot, const CArray<DGN_GSEC_LINE>& designLines)
{
    const T_GLINE_SHAPE_STFN_DE* const stiffener = shape.mapStiffShape.Lookup(foot);
    const T_GLINE_ID_DE* const own = shape.mapStiffLine.Lookup(foot);
    if (!stiffener || stiffener->nType != Rib || !own || own->arLineId.GetSize() < 2) return -1;
    const int second = own->arLineId[1];
    return second >= 0 && second < designLines.GetSize() ? designLines[second].nStartVertex : -1;
}

// Outlines stand with their foot at the origin and their height along y; PlaceOutline turns them
// onto a plate. The order of the corners is fixed, as the design lines are found from corner
// numbers. An unknown type gives an empty outline and still returns true.
bool CKeldra_SectUtil::Get_ConvertStfnSubTypeSSMToPolygon(const T_DGN_STFN_SUB_TYPE_SSM& shape,
                                                          DGN_GSEC_POLYGON& outline)
{
    outline.Initialize();
    const double* const d = shape.dDim;
    switch (shape.nType) {
        case FlatBar: {
            const double h = d[kHeight], t = d[kFlatThickness];
            outline.arVertex = {{-t / 2, 0}, {t / 2, 0}, {t / 2, h}, {-t / 2, h}};
            return true;
        }
        case Tee: {
            const double h = d[kHeight], b = d[kTeeWidth], tw = d[kTeeThickness], tf = d[kTeeFlange];
            // Corners 3 and 6 are where the web meets the flange, 7 and 2 the ends of the flange's
            // underside; GetStiffenerLine draws its lines through them.
            outline.arVertex = {{-b / 2, h}, {b / 2, h},   {b / 2, h - tf},   {tw / 2, h - tf},
                                {tw / 2, 0}, {-tw / 2, 0}, {-tw / 2, h - tf}, {-b / 2, h - tf}};
            return true;
        }
        case Rib: {
            CArray<DGN_GSEC_POLYGON> outer, inner;
            double size[6];
            if (!CSorvath_Tool().Get_SectionPolygonData(
                    L"URIB", d, outer, inner, size, -std::max(d[kRibWidth], d[kRibSecondWidth]) / 2, 0.0) ||
                outer.IsEmpty() || outer[0].arVertex.IsEmpty())
                return false;
            // The open side is the upper one there.
            for (const DGN_GSEC_VERTEX& v : outer[0].arVertex) outline.arVertex.Add({v.dX, size[4] - v.dY});
            return true;
        }
        default: return true;
    }
}

// Sets the group out on each listed plate, from the plate's start to its end. A stiffener gives
// one attach point but two outlines when it stands on both sides, left before right, so outline 2j
// belongs to point j. Returns false when no outline was placed.
bool CKeldra_SectUtil::Get_ConvertStfnSubSSMToPolygonList(const T_DGN_STFN_SUB_SSM& group,
                                                          const CArray<DGN_GSEC_VERTEXLINE>& lines,
                                                          CArray<DGN_GSEC_POLYGON>& outlines,
                                                          DGN_GSEC_POLYGON& attachPoints)
{
    outlines.RemoveAll();
    attachPoints.Initialize();
    DGN_GSEC_POLYGON outline;
    if (group.nCount < 1 || !Get_ConvertStfnSubTypeSSMToPolygon(group.SubType, outline)) return false;

    for (const int number : group.arLineId) {
        if (number < 1 || number > lines.GetSize()) continue;
        const DGN_GSEC_VERTEX &start = lines[number - 1].vtxStart, &end = lines[number - 1].vtxEnd;
        const double L = CDgnMathFunc::mathLength(start.dX, start.dY, end.dX, end.dY);
        double ux, uy;
        // A plate without length has no direction and gets no stiffeners.
        if (!CDgnMathFunc::mathNormalize(end.dX - start.dX, end.dY - start.dY, ux, uy)) continue;
        // One sum tests the three numbers together: an infinity or a NaN in it carries through.
        if (!std::isfinite(L + group.dOffset + group.dSpacing)) continue;

        const double fitting = CountOnLine(group, L);
        // Tested before the conversion to int, which a huge count from a tiny spacing could
        // overflow.
        if (fitting < 1.0 || fitting > kMostPerLine) continue;
        const int n = int(fitting);
        const double first = FirstPosition(group, L, n);
        for (int i = 0; i < n; ++i) {
            const double position = first + i * group.dSpacing;
            const DGN_GSEC_VERTEX at = {start.dX + position * ux, start.dY + position * uy};
            attachPoints.arVertex.Add(at);
            if (group.nSide == StiffenerSide::Left || group.nSide == StiffenerSide::Both)
                outlines.Add(PlaceOutline(outline, at, ux, uy));
            if (group.nSide == StiffenerSide::Right || group.nSide == StiffenerSide::Both)
                outlines.Add(PlaceOutline(outline, at, -ux, -uy));
        }
    }
    return !outlines.IsEmpty();
}

// Writes the lines out with their end points for the overload above. Each line gives one plate in
// the same order, so the group's plate numbers stay right.
bool CKeldra_SectUtil::Get_ConvertStfnSubSSMToPolygonList(const T_DGN_STFN_SUB_SSM& group,
                                                          const DGN_GSEC_POLYGON& vertices,
                                                          const CArray<DGN_GSEC_LINE>& lines,
                                                          CArray<DGN_GSEC_POLYGON>& outlines,
                                                          DGN_GSEC_POLYGON& attachPoints)
{
    CArray<DGN_GSEC_VERTEXLINE> plates;
    for (const DGN_GSEC_LINE& line : lines) {
        DGN_GSEC_VERTEXLINE plate{{}, {}, line.dThick, line.nLineType};
        EndsOf(line, vertices, plate.vtxStart, plate.vtxEnd);
        plates.Add(plate);
    }
    return Get_ConvertStfnSubSSMToPolygonList(group, plates, outlines, attachPoints);
}

// Draws one stiffener as lines through the middle of its parts. A flat bar 100 high on a plate
// along x with its foot at (500, 0) becomes the line from there to (500, 100). Unknown types add
// nothing and count as done, while missing outlines or corners fail before a vertex is added.
bool CKeldra_SectUtil::GetStiffenerLine(int startGiven, const T_DGN_STFN_SUB_SSM& group,
                                        const CArray<DGN_GSEC_POLYGON>& outlines, int outlineIndex,
                                        int firstVertex, int secondVertex, int& vertexCounter,
                                        DGN_GSEC_POLYGON& linePolygon, CArray<DGN_GSEC_LINE>& lines)
{
    const int type = group.SubType.nType;
    if (type != FlatBar && type != Tee && type != Rib) return true;
    const double* const d = group.SubType.dDim;
    // The least number of corners that the lines below reach: the highest corner used is 3, 7 or
    // 19.
    const int corners = type == FlatBar ? 4 : type == Tee ? 8 : 20;
    // A flat bar or tee on both sides has its two outlines next to each other, and both start from
    // the same foot.
    const int sides = type != Rib && group.nSide == StiffenerSide::Both ? 2 : 1;
    if (outlineIndex < 0 || outlineIndex > outlines.GetSize() - sides) return false;
    for (int i = 0; i < sides; ++i)
        if (outlines[outlineIndex + i].arVertex.GetSize() < corners) return false;

    const auto newVertex = [&](const DGN_GSEC_VERTEX& point) {
        return vertexCounter = int(linePolygon.arVertex.Add(point));
    };
    // Looks for a vertex at the point first, so that a stiffener met from two plates ends at the
    // same vertices and its lines can be recognized as the same.
    const auto vertexAt = [&](const DGN_GSEC_VERTEX& point) {
        for (int i = 0; i < linePolygon.arVertex.GetSize(); ++i)
            if (SamePoint(linePolygon.arVertex[i], point)) return i;
        return newVertex(point);
    };
    // Read before new vertices are added, because newVertex moves the counter.
    const int start = startGiven != 0 ? firstVertex : vertexCounter;
    for (int i = 0; i < sides; ++i) {
        const DGN_GSEC_POLYGON& outline = outlines[outlineIndex + i];
        if (type == FlatBar) {
            lines.Add({start, vertexAt(Middle(outline, 2, 3)), d[kFlatThickness], PlateLineType::Centred});
        } else if (type == Tee) {
            // The web line stops at the flange's underside, and the flange is a line of its own
            // along that side.
            lines.Add({start, vertexAt(Middle(outline, 3, 6)), d[kTeeThickness], PlateLineType::Centred});
            const int from = vertexAt(outline.arVertex[7]);
            lines.Add({from, vertexAt(outline.arVertex[2]), d[kTeeFlange], PlateLineType::Left});
        } else {
            const int web1 = newVertex(Middle(outline, 3, 6)), web2 = newVertex(Middle(outline, 13, 16));
            const int from = newVertex(Middle(outline, 10, 19)), to = newVertex(Middle(outline, 0, 9));
            lines.Add({firstVertex, web1, d[kRibThickness], PlateLineType::Centred});
            // Has to stay the second line of the rib, as SecondFoot reads the other foot from it.
            lines.Add({secondVertex, web2, d[kRibThickness], PlateLineType::Centred});
            lines.Add({from, to, d[kRibThickness], PlateLineType::Centred});
        }
    }
    return true;
}

// Places the groups one after another and cuts the plates at their feet. Cuts add up over the
// groups, since a plate keeps its pieces in the division. Vertices are just added at the end of
// the polygon, so the numbers in `lines` hold throughout. The result is false if a group had no
// place, though the others are still done.
bool CKeldra_SectUtil::Get_GLineInfo4Dgn_Stiff(const CArray<T_DGN_STFN_SUB_SSM>& groups,
                                               const DGN_GSEC_POLYGON& vertices,
                                               const CArray<DGN_GSEC_LINE>& lines, T_GLINE_DIV_DE& division,
                                               T_GENL_DATA_DE& section)
{
    division.Initialize();
    section.LinePoly = vertices;
    DGN_GSEC_POLYGON& polygon = section.LinePoly;
    bool allPlaced = true;
    for (const T_DGN_STFN_SUB_SSM& group : groups) {
        CArray<DGN_GSEC_POLYGON> outlines;
        DGN_GSEC_POLYGON points;
        if (!Get_ConvertStfnSubSSMToPolygonList(group, vertices, lines, outlines, points)) {
            allPlaced = false;
            continue;
        }
        const int type = group.SubType.nType;
        if (type != FlatBar && type != Tee && type != Rib) continue;
        for (const int number : group.arLineId) {
            if (number < 1 || number > lines.GetSize()) continue;
            const DGN_GSEC_LINE& plate = lines[number - 1];
            DGN_GSEC_VERTEX start, end;
            if (!EndsOf(plate, vertices, start, end)) continue;

            // Made for a listed plate even if no stiffener turns out to lie on it; its list of
            // pieces is then empty.
            T_STFN_DIV_INFO_DE& cut = division.mapLineDiv[number - 1];
            for (const int j : PointsOnPlate(points.arVertex, start, end, type == Rib)) {
                // Two outlines were made per point when the group stands on both sides.
                const int index = group.nSide == StiffenerSide::Both ? 2 * j : j;
                const DGN_GSEC_POLYGON& outline = outlines[index];
                // A flat bar or tee stands on its attach point, a U-rib on the feet of its two
                // webs to either side of it. The plate is cut before the stiffener's lines are
                // drawn, because they start at these vertices.
                const int foot = CutPlate(plate, type == Rib ? Middle(outline, 4, 5) : points.arVertex[j],
                                          cut.arLine, polygon);
                const int second =
                    type == Rib ? CutPlate(plate, Middle(outline, 14, 15), cut.arLine, polygon) : foot;
                // A rib is listed under its first foot alone; the second is found again through
                // SecondFoot.
                if (std::find(cut.arId.begin(), cut.arId.end(), foot) == cut.arId.end()) cut.arId.Add(foot);

                int last = int(polygon.arVertex.GetUpperBound());
                CArray<DGN_GSEC_LINE> own;
                GetStiffenerLine(1, group, outlines, index, foot, second, last, polygon, own);
                AddNewLines(own, division.mapStiffLine[foot].arLine);
                // Of several stiffeners at one vertex the first one names the cross-section.
                if (!division.mapStiffShape.Lookup(foot)) division.mapStiffShape[foot] = group.SubType;
            }
        }
    }
    return allPlaced;
}

// Gives the run one entry per foot, in the order of arStiffenerId. A foot without design lines
// still gets an entry, with its initial values, so that the two lists stay in step. Without feet
// the run's old list isn't touched.
bool CKeldra_SectUtil::Get_StiffenerInfoFromGLineInfo(const CArray<DGN_GSEC_LINE>& designLines,
                                                      const T_GLINE_SHAPE_B_DE& shape, T_GLINE_DST_DE& run)
{
    if (shape.arStiffenerId.IsEmpty()) return true;
    run.arStiffener.RemoveAll();
    for (const int foot : shape.arStiffenerId) {
        T_GLINE_STIFFENER_DE stiffener;
        if (const T_GLINE_ID_DE* const own = shape.mapStiffLine.Lookup(foot)) {
            stiffener.nStiffenerId = foot;
            stiffener.arLineId = own->arLineId;
            if (shape.mapStiffShape.Lookup(foot, stiffener.SubType)) {
                stiffener.Stiffness = keldra::StiffenerProperties(stiffener.SubType);
                // SecondFoot gives -1 for a stiffener with one foot, which is stored as 0.
                stiffener.nSecondVertex = std::max(keldra::SecondFoot(shape, foot, designLines), 0);
            }
        }
        run.arStiffener.Add(std::move(stiffener));
    }
    return true;
}
