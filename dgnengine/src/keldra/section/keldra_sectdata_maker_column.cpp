// Bar layouts of column sections.
#include <algorithm>
#include <cmath>

#include "keldra/keldra_sectdata_maker.h"
#include "platform/sorvath_math.h"

using namespace ColumnBarLine;

namespace {

// Makes the lines of one row of bars, or those of the design bars. The line kind is the group of faces.
struct BarRow
{
    using Maker = CKeldra_SectData_Maker;

    // The references must outlive this object; it is made anew for each row and used at once.
    const Maker& maker;
    const _UMD_SECT_MAKER_COL_RBAR& input;
    _UMD_RC_RBAR& bars;
    int row;  // -1 in design

    // Takes the ends point by point and hands them on in the maker's order, both x values first.
    // In design endBars has no effect, as the pieces never lie on the ends.
    void Line(int kind, double x1, double y1, double x2, double y2, bool endBars) const
    {
        if (row < 0)
            maker.Create_LineRbarDgn(kind, x1, x2, y1, y2, bars, -1);
        else
            Check(&Maker::Create_LineRbarChk, kind, x1, x2, y1, y2, endBars);
    }
    void Circle(int kind, double px, double py, double cx, double cy) const
    {
        if (row < 0)
            maker.Create_CircRbarDgn(kind, px, cx, py, cy, bars);
        else
            Check(&Maker::Create_CircRbarChk, kind, px, cx, py, cy);
    }
    // Round ends of radius R; (cx, cy) is the middle of the straight part.
    void LeftEnd(int kind, double R, double cx, double cy, double straight) const
    {
        // The maker wants a point on the circle, not a radius, so one at the distance R from the
        // middle is passed. The shift to the end of the straight part is made there.
        if (row < 0)
            maker.Create_CirLRbarDgn(kind, cx, cx, cy + R, cy, straight, bars);
        else
            Check(&Maker::Create_CirLRbarChk, kind, cx, cx, cy + R, cy, straight);
    }
    void RightEnd(int kind, double R, double cx, double cy, double straight) const
    {
        if (row < 0)
            maker.Create_CirRRbarDgn(kind, cx, cx, cy - R, cy, straight, bars);
        else
            Check(&Maker::Create_CirRRbarChk, kind, cx, cx, cy - R, cy, straight);
    }

private:
    // The checking methods differ only in the arguments between the row and the number of bars.
    // Those travel as PATH, so the sizes are looked up in one place for lines, circles and round
    // ends.
    template <class CREATE, class... PATH>
    void Check(CREATE create, int kind, PATH... path) const
    {
        // Line kinds count from 1 and the input's groups from 0, so a kind used here must be one
        // more than a valid group. Rows likewise count from 0 in the input and from 1 in the bars.
        const int g = kind - 1;
        (maker.*create)(kind, row + 1, path..., input.nBarNum[g][row], input.strName1[g][row],
                        input.strName2[g][row], input.dDia1[g][row], input.dDia2[g][row],
                        input.dArea1[g][row], input.dArea2[g][row], bars);
    }
};

void LayOutRectangle(const BarRow& row, double H, double B, double d)
{
    // The lines go counter-clockwise from the top right corner. The corner bars belong to the top
    // and bottom lines; the sides have no end bars, or the corners would get two each.
    row.Line(TopAndBottom, B - d, H - d, d, H - d, true);
    row.Line(Sides, d, H - d, d, d, false);
    row.Line(TopAndBottom, d, d, B - d, d, true);
    row.Line(Sides, B - d, d, B - d, H - d, false);
}

// Half lengths of an octagon's top and side bar lines: a and e less da and de per unit of depth.
struct OctagonLines
{
    double a, e, da, de;
};

OctagonLines HollowOctagonLines(const double* dims, double inH, double inB, double inLegX, double inLegY)
{
    // The half lengths change evenly from the outer face at depth 0 to the inner face at depth t.
    // If the outer half length is 300, the inner one 200 and t is 200, da is 0.5, and a row at
    // depth 100 has a half length of 250.
    const double t = dims[ShapeDim::OctagonWall], a = dims[ShapeDim::Width] / 2.0 - dims[ShapeDim::ChamferX],
                 e = dims[ShapeDim::Height] / 2.0 - dims[ShapeDim::ChamferY];
    // Without a wall thickness there is no rate to divide out, so the half lengths stay those of
    // the outer face.
    if (t == 0.0) return {a, e, 0.0, 0.0};
    return {a, e, (a - (inB / 2.0 - inLegX)) / t, (e - (inH / 2.0 - inLegY)) / t};
}

// A line ends where its offset meets that of the chamfer, on the bisector of the corner between them.
OctagonLines SolidOctagonLines(const double* dims)
{
    const double c1 = dims[ShapeDim::ChamferX], c2 = dims[ShapeDim::ChamferY];
    // Without a leg the faces meet at a right angle.
    const auto bisector = [](double along, double across) {
        const double turn = along == 0.0 ? CDgnMathFunc::Get_pi() / 2.0 : std::atan(across / along);
        return (CDgnMathFunc::Get_pi() - turn) / 2.0;
    };
    // With equal chamfer legs the turn is 45 degrees and the bisector stands at 67.5, which gives
    // 0.414: at depth 50 each half line is 20.7 shorter. The legs change places for the side
    // lines, because the leg along the side is the vertical one.
    return {dims[ShapeDim::Width] / 2.0 - c1, dims[ShapeDim::Height] / 2.0 - c2,
            1.0 / std::tan(bisector(c1, c2)), 1.0 / std::tan(bisector(c2, c1))};
}

void LayOutOctagon(const BarRow& row, double H, double B, const OctagonLines& lines, double d)
{
    // The top and bottom lines lie p above and below the centre, the side lines q to its left and
    // right. Together with a and e these give all eight corners by symmetry.
    const double cx = B / 2.0, cy = H / 2.0, p = cy - d, q = cx - d;
    const double a = lines.a - lines.da * d, e = lines.e - lines.de * d;
    row.Line(TopAndBottom, cx + a, cy + p, cx - a, cy + p, true);
    // Chamfer lines share both ends with their neighbours, which already have bars there, so they
    // get no end bars.
    row.Line(Chamfers, cx - a, cy + p, cx - q, cy + e, false);
    row.Line(OctagonSides, cx - q, cy + e, cx - q, cy - e, true);
    row.Line(Chamfers, cx - q, cy - e, cx - a, cy - p, false);
    row.Line(TopAndBottom, cx - a, cy - p, cx + a, cy - p, true);
    row.Line(Chamfers, cx + a, cy - p, cx + q, cy - e, false);
    row.Line(OctagonSides, cx + q, cy - e, cx + q, cy + e, true);
    row.Line(Chamfers, cx + q, cy + e, cx + a, cy + p, false);
}

void LayOutTrack(const BarRow& row, double H, double B, double d)
{
    // The round ends have radius H / 2, which leaves B - H for the straight part. For H = 600, B =
    // 1000 and d = 50 the lines run between x = 300 and 700 and the ends have radius 250. With B =
    // H the lines have no length and are turned down, and the two ends form a circle.
    const double cx = B / 2.0, cy = H / 2.0, straight = B - H, s = straight / 2.0;
    row.Line(TopAndBottom, cx + s, H - d, cx - s, H - d, true);
    row.LeftEnd(RoundEnds, cy - d, cx, cy, straight);
    row.Line(TopAndBottom, cx - s, d, cx + s, d, true);
    row.RightEnd(RoundEnds, cy - d, cx, cy, straight);
}

void LayOutHalfTrack(const BarRow& row, double H, double B, double d)
{
    // Only the right end is round, so a single radius is taken off the width. RightEnd gets the
    // middle of the straight part and moves by half of it, which puts the arc's centre at x =
    // straight.
    const double straight = B - H / 2.0;
    row.Line(TopAndBottom, straight, H - d, d, H - d, true);
    row.Line(FlatEnd, d, H - d, d, d, false);
    row.Line(TopAndBottom, d, d, straight, d, true);
    row.RightEnd(RoundEnds, H / 2.0 - d, straight / 2.0, H / 2.0, straight);
}

}  // namespace

double CKeldra_SectData_Maker::Get_CvrThkOnColmDgn(int shape, const double* dims, double cover) const
{
    // A given cover wins. Otherwise hollow sections put the bars in the middle of the wall and
    // solid ones at an eighth of a dimension, which for those with two is the smaller.
    if (cover != 0.0) return cover;
    switch (shape) {
        case ShapeIndex::Box: {
            const double t = std::min(dims[ShapeDim::Web], dims[ShapeDim::Flange]);
            // A second flange of 0 doesn't count, or the cover would be 0. Web 200, flange 300 and
            // second flange 160 give 80.
            return (dims[ShapeDim::SecondFlange] == 0.0 ? t : std::min(t, dims[ShapeDim::SecondFlange])) /
                   2.0;
        }
        case ShapeIndex::Pipe: return dims[ShapeDim::PipeWall] / 2.0;
        case ShapeIndex::Disc: return dims[ShapeDim::Diameter] / 8.0;
        case ShapeIndex::Rectangle:
        case ShapeIndex::SolidOctagon:
        case ShapeIndex::SolidTrack:
        case ShapeIndex::HalfTrack:
        case ShapeIndex::General: return std::min(dims[ShapeDim::Height], dims[ShapeDim::Width]) / 8.0;
        case ShapeIndex::Octagon: return dims[ShapeDim::OctagonWall] / 2.0;
        case ShapeIndex::Track: return dims[ShapeDim::TrackWall] / 2.0;
        default: return 0.0;
    }
}

bool CKeldra_SectData_Maker::Get_UmdRcColRbar(bool design, int shape, const double* dims,
                                              const _UMD_SECT_MAKER_COL_RBAR& input, _UMD_RC_RBAR& bars) const
{
    bars.Initialize();
    const double H = dims[ShapeDim::Height], B = dims[ShapeDim::Width];
    // Found once for all rows, since it doesn't depend on the depth of a row.
    OctagonLines octagon{};
    if (shape == ShapeIndex::Octagon) {
        double inH, inB, legX, legY, dist, angle;
        if (!CalcSectRegular_InOCT(dims, inH, inB, legX, legY, dist, angle)) return false;
        octagon = HollowOctagonLines(dims, inH, inB, legX, legY);
    } else if (shape == ShapeIndex::SolidOctagon)
        octagon = SolidOctagonLines(dims);

    const auto layOut = [&](int rowIndex, double d) {
        const BarRow row{*this, input, bars, rowIndex};
        switch (shape) {
            case ShapeIndex::Box:
            case ShapeIndex::Rectangle: LayOutRectangle(row, H, B, d); break;
            case ShapeIndex::Pipe:
            // The point straight above the centre at H - d makes the radius H / 2 - d: 350 for H =
            // 800 and d = 50.
            case ShapeIndex::Disc: row.Circle(Ring, H / 2.0, H - d, H / 2.0, H / 2.0); break;
            case ShapeIndex::Octagon:
            case ShapeIndex::SolidOctagon: LayOutOctagon(row, H, B, octagon, d); break;
            case ShapeIndex::Track:
            case ShapeIndex::SolidTrack: LayOutTrack(row, H, B, d); break;
            case ShapeIndex::HalfTrack: LayOutHalfTrack(row, H, B, d); break;
            default: break;
        }
    };
    // Design has one row, marked by -1. For checking, the first depth that isn't positive ends the
    // rows: 50, 100, 0, 150 gives two.
    if (design)
        layOut(-1, Get_CvrThkOnColmDgn(shape, dims, input.dCover));
    else
        for (int i = 0; i < 5 && input.dRowDepth[i] > 0.0; ++i) layOut(i, input.dRowDepth[i]);
    return !bars.mapUnit.IsEmpty();
}

void CKeldra_SectData_Maker::ConvertRebarData(const _UMD_RC_COLM_DB_RBAR& source,
                                              _UMD_SECT_MAKER_COL_RBAR& target) const
{
    // Copies depths, numbers and sizes, group index first in both records. The names and the cover
    // in the target stay as they are.
    for (int row = 0; row < 5; ++row) {
        target.dRowDepth[row] = source.dDepth[row];
        for (int g = 0; g < 3; ++g) {
            target.nBarNum[g][row] = source.nCount[g][row];
            target.dDia1[g][row] = source.dDia1[g][row];
            target.dDia2[g][row] = source.dDia2[g][row];
            target.dArea1[g][row] = source.dArea1[g][row];
            target.dArea2[g][row] = source.dArea2[g][row];
        }
    }
}
