/*
 * Draws perimeters around the columns of a rectangular footing at given multiples of its depth,
 * and measures their full length and the part within the footing. CALC_2WAY_OFST stores the input
 * first, since the helpers read the columns and edge distances from it. For each column
 * GetOffsetData then makes one perimeter per ratio and CalcOffsetLeng clips them. A perimeter
 * holds whole lines and arcs for the full length, and short pieces of the same outline for the
 * clipping.
 */
#include "keldra/keldra_rcf.h"

#include "keldra/analysis/numbers.h"
#include "platform/sorvath_math.h"

using Column = DGNCALC_RCF_COLM;
using Perimeter = DGNCALC_RCF_2WAY_OFST;

namespace {

// The inside length is a sum of whole pieces, so this sets how finely it is resolved: a side of 2
// is measured in steps of 0.02.
constexpr int kPieces = 100;

DGNCALC_RCF_OFST_LINE Line(const T_POINT2D& start, const T_POINT2D& end, double length)
{
    DGNCALC_RCF_OFST_LINE line(start.x, start.y, end.x, end.y);
    line.dLength = length;
    return line;
}

// pointAt takes a share of the way along a side or an arc.
template <class PointAt>
void AddPieces(double length, PointAt pointAt, Perimeter& out)
{
    for (int i = 0; i < kPieces; ++i)
        out.arPiece.Add(
            Line(pointAt(double(i) / kPieces), pointAt(double(i + 1) / kPieces), length / kPieces));
}

template <class Part>
double CalcLength(const CArray<Part>& parts)
{
    double sum = 0.0;
    for (const Part& part : parts) sum += part.dLength;
    return sum;
}

}  // namespace

CKeldraRCF::~CKeldraRCF() = default;

bool CKeldraRCF::CALC_2WAY_OFST(const T_POINT2D& origin, const DGNCALC_RCF_INP& input,
                                CArray<DGNCALC_RCF_COLM_OFST>& results)
{
    m_Input = input;
    results.RemoveAll();
    if (input.arColumn.IsEmpty()) return true;
    const double left = GetColumnCenter(origin, 0).x - input.dLeft;
    const Box footing{left, origin.y - input.dB / 2.0, left + GetFootSize(), origin.y + input.dB / 2.0};
    // The right and top edges are sums of the origin, edge distances, spaces and width, so one
    // value that is not finite shows in them. Cover beyond the height would make the depth
    // negative.
    if (!AreFinite(footing.right, footing.top, input.dH, input.dCover) || input.dCover > input.dH ||
        !AllFinite(input.arRatio))
        return false;

    CArray<DGNCALC_RCF_COLM_OFST> columns;
    columns.SetSize(input.arColumn.GetSize());
    for (int64_t i = 0; i < columns.GetSize(); ++i) {
        GetOffsetData(GetColumnCenter(origin, i), i, columns[i]);
        CalcOffsetLeng(footing, columns[i]);
        // A failure in one column discards the others too, as results was emptied above and is
        // filled after the loop.
        for (const Perimeter& perimeter : columns[i].arOffset)
            if (!AreFinite(perimeter.dLineLength, perimeter.dArcLength)) return false;
    }
    results = std::move(columns);
    return true;
}

// --- Footing and columns -------------------------------------------------------------------------

double CKeldraRCF::GetFootSize() const
{
    double length = m_Input.dLeft + m_Input.dRight;
    // A space belongs to the gap before its column, so that of the first column is not counted.
    for (int64_t i = 1; i < m_Input.arColumn.GetSize(); ++i) length += m_Input.arColumn[i].dSpace;
    return length;
}

T_POINT2D CKeldraRCF::GetColumnCenter(const T_POINT2D& origin, int64_t column) const
{
    // A lone column stands on the origin. With several, the origin is the footing's left edge: at
    // origin 0, dLeft = 1 and spaces of 4 and 5 give centres at 1, 5 and 10.
    if (m_Input.arColumn.GetSize() == 1) return origin;
    double x = origin.x + m_Input.dLeft;
    for (int64_t i = 1; i <= column; ++i) x += m_Input.arColumn[i].dSpace;
    return {x, origin.y};
}

void CKeldraRCF::GetColumnSize(const Column& column, double& sizeX, double& sizeY)
{
    sizeX = sizeY = 0.0;
    if (column.nShape == Column::Rectangle) sizeX = column.dSizeX, sizeY = column.dSizeY;
    // For a circle dSizeX is the diameter; an unknown shape is treated as a point.
    if (column.nShape == Column::Circle) sizeX = sizeY = column.dSizeX;
}

bool CKeldraRCF::IsLeftSideColumn(int64_t column)
{
    return column == 0;
}

bool CKeldraRCF::IsRightSideColumn(int64_t column) const
{
    return column == m_Input.arColumn.GetUpperBound();
}

// --- Perimeters ----------------------------------------------------------------------------------

void CKeldraRCF::GetOffsetData(const T_POINT2D& centre, int64_t column, DGNCALC_RCF_COLM_OFST& out) const
{
    const double d = m_Input.dH - m_Input.dCover;
    for (const double ratio : m_Input.arRatio) {
        Perimeter perimeter;
        // A negative ratio still adds an empty perimeter, so arOffset keeps the same indices as
        // arRatio.
        if (ratio >= 0.0) {
            MakeOffsetGeom(centre, column, ratio * d, perimeter);
            perimeter.dRatio = ratio;
            perimeter.dDepth = d;
        }
        out.arOffset.Add(std::move(perimeter));
    }
}

void CKeldraRCF::MakeOffsetGeom(const T_POINT2D& centre, int64_t column, double offset, Perimeter& out) const
{
    const Column& data = m_Input.arColumn[column];
    OpenSides open;
    switch (data.nPosition) {
        case Column::Interior: break;
        case Column::Edge:
            // An end column opens towards the end if that is no farther than the bottom edge, dB /
            // 2 away. With dB = 3, dLeft = 1 opens the left side and dLeft = 2 opens the bottom
            // instead.
            open.left = IsLeftSideColumn(column) && 2.0 * m_Input.dLeft <= m_Input.dB;
            open.right = IsRightSideColumn(column) && 2.0 * m_Input.dRight <= m_Input.dB;
            open.bottom = !open.left && !open.right;
            break;
        case Column::Corner:
            open = {.left = IsLeftSideColumn(column), .right = IsRightSideColumn(column), .bottom = true};
            // A column between the two end ones cannot be a corner and keeps an empty perimeter.
            if (!open.left && !open.right) return;
            break;
        default: return;
    }

    MakePerimeter(centre, data, offset, open, out);
    // Both ends can be open just for a lone column. The farther end is then closed for a second
    // try, the right one for dLeft = 1 and dRight = 2, and the shorter perimeter is kept.
    if (!open.left || !open.right) return;

    // A single column can also punch through at the nearer end alone.
    (m_Input.dLeft > m_Input.dRight ? open.left : open.right) = false;
    Perimeter closed;
    MakePerimeter(centre, data, offset, open, closed);
    if (closed.dLineLength + closed.dArcLength < out.dLineLength + out.dArcLength) out = std::move(closed);
}

// An open side lies on the footing's edge.
void CKeldraRCF::MakePerimeter(const T_POINT2D& centre, const Column& column, double offset, OpenSides open,
                               Perimeter& out) const
{
    double a, b;
    GetColumnSize(column, a, b);
    // A closed side lies half the column plus the offset from the centre: a size of 0.4 and an
    // offset of 0.25 give 0.45. No position opens the top.
    const Box box{.left = centre.x - (open.left ? m_Input.dLeft : a / 2.0 + offset),
                  .bottom = centre.y - (open.bottom ? m_Input.dB / 2.0 : b / 2.0 + offset),
                  .right = centre.x + (open.right ? m_Input.dRight : a / 2.0 + offset),
                  .top = centre.y + b / 2.0 + offset};
    // For a circle the radius is half the closed box, so an interior column's sides shrink to
    // nothing and the four arcs form a full circle.
    MakeOpenRectData(box, column.nShape == Column::Circle ? a / 2.0 + offset : offset, open, out);
    out.dLineLength = CalcLength(out.arLine);
    out.dArcLength = CalcLength(out.arArc);
}

// The closed sides of a box, rounded with the radius r where two of them meet.
void CKeldraRCF::MakeOpenRectData(Box box, double r, OpenSides open, Perimeter& out)
{
    if (box.left > box.right) std::swap(box.left, box.right);
    if (box.bottom > box.top) std::swap(box.bottom, box.top);
    // Sides stop short by r where an arc takes over and run on to the footing's edge where the
    // neighbour is open. A closed box of 2 by 1 with r = 0.25 has sides of 1.5 and 0.5, twice
    // each, and four quarter arcs.
    const double x1 = box.left + (open.left ? 0.0 : r), x2 = box.right - (open.right ? 0.0 : r);
    const double y1 = box.bottom + (open.bottom ? 0.0 : r), y2 = box.top - (open.top ? 0.0 : r);
    if (!open.left) AddLine(box.left, y1, box.left, y2, out);
    if (!open.right) AddLine(box.right, y1, box.right, y2, out);
    if (!open.top) AddLine(x1, box.top, x2, box.top, out);
    if (!open.bottom) AddLine(x1, box.bottom, x2, box.bottom, out);
    if (!open.top && !open.left) AddArc({x1, y2}, 180.0, -90.0, r, out);
    if (!open.top && !open.right) AddArc({x2, y2}, 0.0, 90.0, r, out);
    if (!open.bottom && !open.right) AddArc({x2, y1}, 0.0, -90.0, r, out);
    if (!open.bottom && !open.left) AddArc({x1, y1}, 180.0, 90.0, r, out);
}

void CKeldraRCF::AddLine(double x1, double y1, double x2, double y2, Perimeter& out)
{
    const double length = CDgnMathFunc::mathLength(x1, y1, x2, y2);
    // Drops the sides that a circle has used up, along with their pieces.
    if (IsSameValue(length, 0.0)) return;
    out.arLine.Add(Line({x1, y1}, {x2, y2}, length));
    AddPieces(
        length, [&](double t) { return T_POINT2D(std::lerp(x1, x2, t), std::lerp(y1, y2, t)); }, out);
}

// Angles in degrees. The chords carry the arc's length, not their own.
void CKeldraRCF::AddArc(const T_POINT2D& centre, double start, double sweep, double r, Perimeter& out)
{
    if (IsSameValue(r, 0.0)) return;
    const auto pointAt = [&](double t) {
        double sine, cosine;
        // A negative sweep runs clockwise: from 180 by -90 leads from the left side to the top.
        CDgnMathFunc::SinCos(start + t * sweep, sine, cosine);
        return T_POINT2D(centre.x + r * cosine, centre.y + r * sine);
    };
    // The sweep may be negative, hence the absolute value. Pieces share this length equally, so an
    // arc wholly inside the footing adds up to the same length in both measures.
    const double length = std::fabs(r * sweep * CDgnMathFunc::Get_trrad());
    out.arArc.Add({length, pointAt(0.0), pointAt(0.5), pointAt(1.0)});
    AddPieces(length, pointAt, out);
}

// --- Lengths -------------------------------------------------------------------------------------

void CKeldraRCF::CalcOffsetLeng(const Box& footing, DGNCALC_RCF_COLM_OFST& column)
{
    for (Perimeter& perimeter : column.arOffset)
        perimeter.dInsideLength = CalcLength(GetPolyInsideMat(perimeter.arPiece, footing));
}

CKeldraRCF::Lines CKeldraRCF::GetPolyInsideMat(const Lines& pieces, const Box& footing)
{
    Lines inside;
    for (const DGNCALC_RCF_OFST_LINE& piece : pieces)
        if (IsInsidePoly(piece, footing)) inside.Add(piece);
    return inside;
}

bool CKeldraRCF::IsInsidePoly(const DGNCALC_RCF_OFST_LINE& piece, const Box& footing)
{
    // A piece that crosses the edge is left out whole. If 1.25 of a side of 2 lies inside, 62
    // pieces count and give 1.24.
    return IsInsidePoint(piece.ptStart, footing) && IsInsidePoint(piece.ptEnd, footing);
}

bool CKeldraRCF::IsInsidePoint(const T_POINT2D& point, const Box& footing)
{
    // Open sides make lines end exactly on the footing's edge; the tolerance keeps rounding from
    // dropping their last pieces.
    return point.x >= footing.left - DGN_TOLERANCE && point.x <= footing.right + DGN_TOLERANCE &&
           point.y >= footing.bottom - DGN_TOLERANCE && point.y <= footing.top + DGN_TOLERANCE;
}
