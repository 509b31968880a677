// Bars on lines and circles, and bars of general column sections.
#include <algorithm>
#include <cmath>
#include <memory>

#include "keldra/keldra_sectdata_maker.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_section.h"

namespace {

// Bars that one line or circle may have.
constexpr int kMostBars = 10000;

// NaN and infinity are no lengths.
bool IsLength(double length)
{
    // The first test also turns down zero, negative lengths and NaN, for which every comparison is
    // false; infinity would pass it, so it has its own test.
    return length >= DGN_TOLERANCE && std::isfinite(length);
}

struct BarSize
{
    CString name;
    double dia, area;
};

// Odd bars have the first size, even ones the second.
struct BarSizes
{
    BarSize first, second;

    BarSizes(const CString& name1, const CString& name2, double dia1, double dia2, double area1, double area2)
        : first{name1, dia1, area1}, second{name2, dia2, area2}
    {
    }

    // Fills the second size from the first; false when the first has no diameter or area.
    bool Complete(double tol)
    {
        // Written as a negated comparison so that NaN counts as zero too and is replaced or
        // refused like a missing value.
        const auto isZero = [tol](double value) { return !(std::fabs(value) > tol); };
        if (isZero(first.dia) || isZero(first.area)) return false;
        // Each value of the second size is filled on its own. A second size with diameter 0 and
        // area 300 keeps its 300 and takes only the diameter, and the name if it is empty, from
        // the first.
        if (isZero(second.dia)) second.dia = first.dia;
        if (isZero(second.area)) second.area = first.area;
        if (second.name.IsEmpty()) second.name = first.name;
        return true;
    }
};

void AddBars(int kind, int row, const CArray<T_POINT2D>& points, const BarSizes& sizes, _UMD_RC_RBAR& bars)
{
    // Ids go on from the number of bars already in the map, so several lines can be added to one
    // layout. This relies on the ids running from 1 without gaps; otherwise a new bar would
    // overwrite an old one.
    int id = int(bars.mapUnit.GetCount());
    // The alternation starts anew with the first size in every call, so each line or arc begins
    // with an odd bar.
    bool second = false;
    for (const T_POINT2D& point : points) {
        const BarSize& size = second ? sizes.second : sizes.first;
        second = !second;
        _UMD_RC_RBAR_UNIT unit;
        unit.dX = point.x;
        unit.dY = point.y;
        unit.nLineKind = kind;
        unit.nRow = row;
        unit.strName = size.name;
        unit.dDia = size.dia;
        unit.dArea = size.area;
        bars.mapUnit.SetAt(++id, unit);
    }
}

bool AddArcBars(int kind, int row, double cx, double cy, double R, double startDeg, double spanDeg, int count,
                BarSizes sizes, _UMD_RC_RBAR& bars)
{
    // The sizes come by value because Complete changes them. With a tolerance of 0.0 just an exact
    // zero or NaN counts as missing, while straight lines use DGN_TOLERANCE here. Nothing is added
    // to the bars when a test fails.
    if (!IsLength(R) || !sizes.Complete(0.0) || count > kMostBars) return false;
    CArray<T_POINT2D> points;
    platform::BarsOnArc(cx, cy, R, startDeg, spanDeg, count, points);
    AddBars(kind, row, points, sizes, bars);
    return true;
}

// One entry in the middle of each of n equal pieces; point(t) gives the position at the ratio t of the path.
template <class POINT>
void AddPieces(int kind, double length, int n, const POINT& point, _UMD_RC_RBAR& bars)
{
    // As in AddBars, the numbering goes on from the bars already there, which lets the sides of a
    // section be added one after another.
    int id = int(bars.mapUnit.GetCount());
    for (int k = 0; k < n; ++k) {
        // For n = 4 the ratios are 0.125, 0.375, 0.625 and 0.875. No entry lies on an end of the
        // path, so paths that meet in a corner never put two entries on the same spot there.
        const T_POINT2D position = point((k + 0.5) / n);
        _UMD_RC_RBAR_UNIT unit;
        unit.dX = position.x;
        unit.dY = position.y;
        unit.nLineKind = kind;
        // A design entry stands for a stretch of the path, not for a bar of known size: it carries
        // a length and no diameter or area. The lengths of the n entries add up to the whole path.
        unit.dLength = length / n;
        bars.mapUnit.SetAt(++id, unit);
    }
}

bool AddArcPieces(int kind, double cx, double cy, double R, double startDeg, double spanDeg, int n,
                  _UMD_RC_RBAR& bars)
{
    if (!IsLength(R)) return false;
    // The angles come in degrees and are turned into radians here, since cos, sin and the arc
    // length R * span need them so. For R = 400 and 180 degrees the arc is about 1256.6 long, and
    // 4 pieces get 314.2 each.
    const double start = startDeg * CDgnMathFunc::Get_trrad(), span = spanDeg * CDgnMathFunc::Get_trrad();
    const auto point = [=](double t) {
        return T_POINT2D(cx + R * std::cos(start + span * t), cy + R * std::sin(start + span * t));
    };
    AddPieces(kind, R * span, n, point, bars);
    return true;
}

// Moves an outline inward by the cover. Short sides, such as those of a chamfer or a rounding, may vanish; a
// part of the section that is too thin for bars may not: moved out again, the outline has its area back.
bool MoveInside(double cover, CArray<T_POINT2D>& outline)
{
    const auto area = [](const CArray<T_POINT2D>& points) { return CGeomFunc::CalcPolyArea({points, {}}); };
    // The area has to be taken first, because the offset changes the outline in place.
    const double whole = area(outline);
    if (!CGeomFunc::GetOffsetPoint(outline, cover)) return false;
    CArray<T_POINT2D> back = outline;
    // With an area of 1,000,000 the outline moved back must have more than 950,000. A fin thinner
    // than twice the cover disappears on the way in and doesn't return on the way out, which is
    // how it is noticed. The outline stays moved even when the result is false.
    return CGeomFunc::GetOffsetPoint(back, -cover) && area(back) > 0.95 * whole;
}

// Design bars along an outline that is first moved inward by the cover.
template <class VERTEX>
bool LayOutInside(const CKeldra_SectData_Maker& maker, const CArray<VERTEX>& vertices, double cover,
                  _UMD_RC_RBAR& bars)
{
    CArray<T_POINT2D> outline;
    for (const VERTEX& vertex : vertices) outline.Add({vertex.dX, vertex.dY});
    if (!MoveInside(cover, outline)) return false;

    // Counted after the move, as the offset may have dropped corners.
    const int n = int(outline.GetSize());
    // The general layout takes plain pairs of x and y, so the corners are copied into a block that
    // is released on return.
    const auto points = std::make_unique<double[][2]>(size_t(n));
    for (int i = 0; i < n; ++i) {
        points[size_t(i)][0] = outline[i].x;
        points[size_t(i)][1] = outline[i].y;
    }
    return maker.Get_UmdRcColRbar_Zuv(n, points.get(), bars);
}

}  // namespace

// --- Straight lines --------------------------------------------------------------------------------

bool CKeldra_SectData_Maker::Create_LineRbarChk(int kind, int row, double x1, double x2, double y1, double y2,
                                                bool endBars, int count, const CString& name1,
                                                const CString& name2, double dia1, double dia2, double area1,
                                                double area2, _UMD_RC_RBAR& bars) const
{
    // The coordinates come as x1, x2, y1, y2, both x values first, while mathLength and BarsOnLine
    // take them point by point. Swapping the two orders compiles without complaint.
    BarSizes sizes(name1, name2, dia1, dia2, area1, area2);
    if (!IsLength(CDgnMathFunc::mathLength(x1, y1, x2, y2)) || !sizes.Complete(DGN_TOLERANCE) || count < 0 ||
        count > kMostBars)
        return false;
    // Here all bars of the line get the mean of both sizes: areas 314 and 201 give 257.5 for each
    // bar. The name stays that of the first size. The second size is overwritten last because the
    // means still need its values.
    if (!endBars || count <= 1) {
        sizes.first.dia = (sizes.first.dia + sizes.second.dia) / 2.0;
        sizes.first.area = (sizes.first.area + sizes.second.area) / 2.0;
        sizes.second = sizes.first;
    }
    CArray<T_POINT2D> points;
    platform::BarsOnLine(x1, y1, x2, y2, count, endBars, points);
    AddBars(kind, row, points, sizes, bars);
    return true;
}

bool CKeldra_SectData_Maker::Create_LineRbarDgn(int kind, double x1, double x2, double y1, double y2,
                                                _UMD_RC_RBAR& bars, int pieces) const
{
    const double length = CDgnMathFunc::mathLength(x1, y1, x2, y2);
    // A number of pieces below 1, such as the -1 that callers pass, asks for the default division.
    if (!IsLength(length) || pieces > kMostBars) return false;
    const auto point = [=](double t) { return T_POINT2D(x1 + (x2 - x1) * t, y1 + (y2 - y1) * t); };
    AddPieces(kind, length, pieces < 1 ? GetDgnBarDivNum() : pieces, point, bars);
    return true;
}

// --- Circles and round ends ------------------------------------------------------------------------

bool CKeldra_SectData_Maker::Create_CircRbarChk(int kind, int row, double px, double cx, double py, double cy,
                                                int count, const CString& name1, const CString& name2,
                                                double dia1, double dia2, double area1, double area2,
                                                _UMD_RC_RBAR& bars) const
{
    // The point (px, py) only gives the radius, by its distance from the centre; the bars start at
    // 90 degrees, the top, wherever that point lies. Note the order px, cx, py, cy.
    return AddArcBars(kind, row, cx, cy, CDgnMathFunc::mathLength(px, py, cx, cy), 90.0, 360.0, count,
                      {name1, name2, dia1, dia2, area1, area2}, bars);
}

bool CKeldra_SectData_Maker::Create_CircRbarDgn(int kind, double px, double cx, double py, double cy,
                                                _UMD_RC_RBAR& bars) const
{
    // A full circle gets twice the default division, so a half of it has as many pieces as a round
    // end.
    return AddArcPieces(kind, cx, cy, CDgnMathFunc::mathLength(px, py, cx, cy), 90.0, 360.0,
                        2 * GetDgnBarDivNum(), bars);
}

bool CKeldra_SectData_Maker::Create_CirLRbarChk(int kind, int row, double px, double cx, double py, double cy,
                                                double straight, int count, const CString& name1,
                                                const CString& name2, double dia1, double dia2, double area1,
                                                double area2, _UMD_RC_RBAR& bars) const
{
    // The left end runs from the top at 90 degrees over the left to the bottom at 270. Its centre
    // lies half the straight part to the left of the middle: cx = 500 and straight = 600 put it at
    // x = 200.
    return AddArcBars(kind, row, cx - straight / 2.0, cy, CDgnMathFunc::mathLength(px, py, cx, cy), 90.0,
                      180.0, count, {name1, name2, dia1, dia2, area1, area2}, bars);
}

bool CKeldra_SectData_Maker::Create_CirLRbarDgn(int kind, double px, double cx, double py, double cy,
                                                double straight, _UMD_RC_RBAR& bars) const
{
    return AddArcPieces(kind, cx - straight / 2.0, cy, CDgnMathFunc::mathLength(px, py, cx, cy), 90.0, 180.0,
                        GetDgnBarDivNum(), bars);
}

bool CKeldra_SectData_Maker::Create_CirRRbarChk(int kind, int row, double px, double cx, double py, double cy,
                                                double straight, int count, const CString& name1,
                                                const CString& name2, double dia1, double dia2, double area1,
                                                double area2, _UMD_RC_RBAR& bars) const
{
    // The right end runs from the bottom at 270 degrees over the right to the top, so that both
    // ends go round the section in the same direction.
    return AddArcBars(kind, row, cx + straight / 2.0, cy, CDgnMathFunc::mathLength(px, py, cx, cy), 270.0,
                      180.0, count, {name1, name2, dia1, dia2, area1, area2}, bars);
}

bool CKeldra_SectData_Maker::Create_CirRRbarDgn(int kind, double px, double cx, double py, double cy,
                                                double straight, _UMD_RC_RBAR& bars) const
{
    return AddArcPieces(kind, cx + straight / 2.0, cy, CDgnMathFunc::mathLength(px, py, cx, cy), 270.0, 180.0,
                        GetDgnBarDivNum(), bars);
}

// --- General sections ------------------------------------------------------------------------------

bool CKeldra_SectData_Maker::Get_UmdRcColRbar_Zuv(int n, const double (*points)[2], _UMD_RC_RBAR& bars) const
{
    // The side from corner i to the next one; the last corner is joined to the first, so the
    // outline needn't repeat it.
    const auto side = [=](int i) {
        const double *p = points[i], *q = points[i + 1 < n ? i + 1 : 0];
        return CDgnMathFunc::mathLength(p[0], p[1], q[0], q[1]);
    };
    double perimeter = 0.0;
    for (int i = 0; i < n; ++i) perimeter += side(i);
    // Also stops an empty outline, before the perimeter is used as a divisor.
    if (!IsLength(perimeter)) return false;

    for (int i = 0; i < n; ++i) {
        const double *p = points[i], *q = points[i + 1 < n ? i + 1 : 0];
        // Equal sides must get equal numbers, whatever their last digits.
        const int pieces = std::max(2, int(100.0 * side(i) / perimeter + 1e-9));
        // Each side gets its share of about 100 pieces, but at least 2. A 600 by 400 outline has a
        // perimeter of 2000 and gets 30, 20, 30 and 20; with sides of 1000 and 10 the short ones
        // would get 0 and are raised to 2. A side too short to be a length is left out, and the
        // others are still laid out.
        Create_LineRbarDgn(ColumnBarLine::Outline, p[0], q[0], p[1], q[1], bars, pieces);
    }
    return !bars.mapUnit.IsEmpty();
}

bool CKeldra_SectData_Maker::Get_UmdRcColRbar_Zuv(bool design, const DGN_GSEC_SHAPE_D& shape, double cover,
                                                  const DGN_GSEC_REBAR_COLUMN& rebar, _UMD_RC_RBAR& out) const
{
    // Cleared before anything can fail, so a false result leaves no bars of an earlier call. In
    // design just the first outer polygon is used.
    out.Initialize();
    if (design)
        return !shape.arOuterPolygon.IsEmpty() &&
               LayOutInside(*this, shape.arOuterPolygon[0].arVertex, cover, out);

    // For checking, the bars already have positions and sizes, so they are taken over and numbered
    // from 1. The cover plays no part, and a section without bars is no failure.
    int id = 0;
    for (const DGN_GSEC_MBAR_ZUV& bar : rebar.arBar) {
        _UMD_RC_RBAR_UNIT unit;
        unit.dX = bar.dX;
        unit.dY = bar.dY;
        unit.dDia = bar.dDia;
        unit.dArea = bar.dArea;
        out.mapUnit.SetAt(++id, unit);
    }
    return true;
}

bool CKeldra_SectData_Maker::Get_UmdRcColRbar_Zuv(bool design, const _UMD_RC_CON_POLY_DATA& polygons,
                                                  double cover, const CArray<_UMD_RC_RBAR_UNIT>& bars,
                                                  _UMD_RC_RBAR& out) const
{
    if (design) return LayOutInside(*this, polygons.Outer.arVertex, cover, out);

    out.Initialize();
    // Here the bars are copied whole, with whatever kind, row and name they carry, and get new ids
    // in their order.
    int id = 0;
    for (const _UMD_RC_RBAR_UNIT& bar : bars) out.mapUnit.SetAt(++id, bar);
    return true;
}
