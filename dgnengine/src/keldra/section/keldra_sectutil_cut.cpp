// Cuts through plate lines, the first moment of area beside a cut, and panels between break vertices.
#include <algorithm>
#include <cmath>

#include "keldra/keldra_sectutil.h"
#include "keldra/section/plate_lines.h"
#include "platform/sorvath_math.h"

using keldra::EndsOf;

namespace {

// A point or a face this near to a cut lies on it, so that a section that is moved keeps its result.
constexpr double kOnCut = 1e-10;

// Where a plate line crosses or touches the cut x = c or y = c. A line along the cut does neither.
bool CrossCut(bool horizontal, double c, const DGN_GSEC_VERTEX& start, const DGN_GSEC_VERTEX& end,
              DGN_GSEC_VERTEX& point)
{
    const double from = horizontal ? start.dY : start.dX, to = horizontal ? end.dY : end.dX;
    // A line parallel to the cut is turned away here, which also keeps the division below from a
    // divisor near 0.
    if (std::fabs(to - from) < kOnCut) return false;
    if (std::min(from, to) > c + kOnCut || std::max(from, to) < c - kOnCut) return false;
    // A line that ends just short of the cut, within kOnCut, gives a t slightly outside 0 to 1;
    // the clamp keeps the point on the line.
    const double t = std::clamp((c - from) / (to - from), 0.0, 1.0);
    point = horizontal ? DGN_GSEC_VERTEX{start.dX + t * (end.dX - start.dX), c}
                       : DGN_GSEC_VERTEX{c, start.dY + t * (end.dY - start.dY)};
    return true;
}

// Depth from the upper face of a horizontal plate to a cut through its thickness; 0 without such a cut.
double StraddleDepth(double c, const DGN_GSEC_LINE& line, const DGN_GSEC_VERTEX& start,
                     const DGN_GSEC_VERTEX& end)
{
    if (std::fabs(start.dY - end.dY) >= kOnCut) return 0.0;
    const auto corner = keldra::PlateCorners(line.nLineType, start, end, line.dThick);
    const auto [low, high] = std::minmax(corner[0].dY, corner[1].dY);
    // With faces at 0 and 10 a cut at 4 gives 10 - 4 = 6. A cut on a face gives 0.
    return c > low + kOnCut && c < high - kOnCut ? high - c : 0.0;
}

}  // namespace

// Sorts the listed lines to the two sides of a cut at `offset` from the section's least x or y,
// and splits those that reach it. The first side is above a horizontal cut or left of a vertical
// one. The lists are added to and not cleared, and their lines refer to the vertices in `polygon`.
bool CKeldra_SectUtil::Get_CuttingLineInfo(bool horizontal, double offset, const T_GENL_DATA_DE& section,
                                           const CArray<int32_t>& lineIndexes, DGN_GSEC_POLYGON& polygon,
                                           CArray<DGN_GSEC_LINE>& firstSide,
                                           CArray<DGN_GSEC_LINE>& secondSide,
                                           CArray<DGN_GSEC_LINE>& straddling, CArray<double>& straddleDepth,
                                           double& cut, double& cutWidth)
{
    cut = cutWidth = 0.0;
    if (!std::isfinite(offset) || !keldra::HaveEnds(section.arLine, section.LinePoly)) return false;
    double max[2] = {}, min[2] = {};
    Get_MaxMinPoint4LineType(section.LinePoly, section.arLine, max, min);
    const double c = min[horizontal ? 1 : 0] + offset;

    // New vertices go to the end of a copy, so the section's own vertex numbers hold in it. `sort`
    // holds the copy by reference and so finds them.
    DGN_GSEC_POLYGON points = section.LinePoly;
    const auto sort = [&](const DGN_GSEC_LINE& line) {
        DGN_GSEC_VERTEX start, end;
        EndsOf(line, points, start, end);
        // The tolerance puts a line that lies along the cut on the first side.
        const bool first =
            horizontal ? std::min(start.dY, end.dY) > c - kOnCut : std::max(start.dX, end.dX) < c + kOnCut;
        (first ? firstSide : secondSide).Add(line);
    };
    for (const int index : lineIndexes) {
        if (index < 0 || index >= section.arLine.GetSize()) continue;
        const DGN_GSEC_LINE& line = section.arLine[index];
        DGN_GSEC_VERTEX start, end, point;
        EndsOf(line, section.LinePoly, start, end);
        // A line that merely touches the cut is split too: one piece then has next to no length,
        // the other is the whole line.
        if (CrossCut(horizontal, c, start, end, point)) {
            cutWidth += line.dThick;
            DGN_GSEC_LINE piece = line;
            piece.nEndVertex = int(points.arVertex.Add(point));
            sort(piece);
            piece.nStartVertex = piece.nEndVertex;
            piece.nEndVertex = line.nEndVertex;
            sort(piece);
        } else if (const double depth = horizontal ? StraddleDepth(c, line, start, end) : 0.0; depth > 0.0) {
            straddling.Add(line);
            straddleDepth.Add(depth);
        } else
            sort(line);
    }
    polygon = points;
    cut = c;
    return true;
}

// Sums area times distance from the cut over the pieces on the first side of Get_CuttingLineInfo.
// For a centred web 10 thick from y = 0 to 100 and an offset of 60, the upper piece is 40 long
// with its middle at 80, which gives 40 * 10 * 20 = 8000.
bool CKeldra_SectUtil::Get_QofZuvSect(bool horizontal, double offset, const T_GENL_DATA_DE& section,
                                      double& firstMoment, double& cutWidth)
{
    firstMoment = 0.0;
    CArray<int32_t> all;
    for (int i = 0; i < section.arLine.GetSize(); ++i) all.Add(i);
    DGN_GSEC_POLYGON points;
    CArray<DGN_GSEC_LINE> kept, other, straddling;
    CArray<double> depth;
    double cut;
    if (!Get_CuttingLineInfo(horizontal, offset, section, all, points, kept, other, straddling, depth, cut,
                             cutWidth))
        return false;

    DGN_GSEC_VERTEX start, end;
    for (const DGN_GSEC_LINE& line : kept) {
        EndsOf(line, points, start, end);
        const auto corner = keldra::PlateCorners(line.nLineType, start, end, line.dThick);
        // The middle of the plate's corners, not of its line, because a line can run along a face
        // of its plate.
        const double x = (corner[0].dX + corner[1].dX + corner[2].dX + corner[3].dX) / 4.0;
        const double y = (corner[0].dY + corner[1].dY + corner[2].dY + corner[3].dY) / 4.0;
        // A plate whose line lies on the cut can lie wholly on the other side of it.
        const double arm = std::max(horizontal ? y - cut : cut - x, 0.0);
        firstMoment += CDgnMathFunc::mathLength(start.dX, start.dY, end.dX, end.dY) * line.dThick * arm;
    }
    // What lies above the cut of the plates that it runs through.
    for (int i = 0; i < straddling.GetSize(); ++i) {
        // The strip above the cut has its middle at half its depth: 200 wide and 6 deep gives 200
        // * 6 * 3 = 3600.
        EndsOf(straddling[i], points, start, end);
        firstMoment += std::fabs(end.dX - start.dX) * depth[i] * depth[i] / 2.0;
    }
    return true;
}

bool CKeldra_SectUtil::Get_PannelInfoOfShape(int mode, int vertex, const DGN_GSEC_POLYGON& polygon,
                                             const CArray<DGN_GSEC_LINE>& lines,
                                             const CArray<int32_t>& lineIds,
                                             const CArray<int32_t>& breakVertices, T_GLINE_DST_DE& run)
{
    if (lineIds.GetSize() < lines.GetSize() || !keldra::HaveEnds(lines, polygon)) return false;
    VertexMap linesAt;
    for (int i = 0; i < lines.GetSize(); ++i) {
        Set_ConnectedLineToVertex(lines[i].nStartVertex, i, linesAt);
        Set_ConnectedLineToVertex(lines[i].nEndVertex, i, linesAt);
    }
    int start, end;
    if (!Get_VertexIdOfLineEnd(mode, vertex, polygon, linesAt, start, end)) return false;
    const bool closed = start == end && !lines.IsEmpty();
    // A closed run has no end to start from, so it begins and ends where the first line starts.
    if (closed) start = end = lines[0].nStartVertex;

    const auto isBreak = [&](int v) {
        return std::find(breakVertices.begin(), breakVertices.end(), v) != breakVertices.end();
    };
    // Working on a copy keeps the run's other fields and leaves `run` untouched when the walk
    // fails.
    T_GLINE_DST_DE result = run;
    result.arBase.RemoveAll();
    int at = start, last = -1;
    // The run is over where it ends: breaks at its ends or outside it add no panel.
    for (int64_t p = 0; p <= breakVertices.GetSize() && (p == 0 || at != end); ++p) {
        T_GLINE_BASE_DE panel;
        CArray<int32_t> steps;
        const int panelStart = at;
        for (int64_t step = 0; step < lines.GetSize(); ++step) {
            const T_GLINE_BASE_DE* const here = linesAt.Lookup(at);
            if (!here) break;
            const CArray<int32_t>& met = here->arLineId;
            // With a third line at a vertex the way on would be unclear, so a branch fails the
            // run.
            if (met.GetSize() > 2 || (closed && met.GetSize() != 2)) return false;
            // The line that wasn't walked last leads on. `last` outlives the panel, so the next
            // one doesn't turn back at a break. At a free end just the last line is left and the
            // walk stops.
            const int next = met[0] != last ? met[0] : met[met.GetUpperBound()];
            if (next == last) break;
            panel.arLineId.Add(lineIds[next]);
            steps.Add(next);
            last = next;
            at = Get_NextVertexIndex(at, lines[next].nStartVertex, lines[next].nEndVertex);
            if (at == end || isBreak(at)) break;
        }
        panel.nId = mode;
        Get_GLineBaseInfo(panelStart, at, polygon, lines, panel, steps);
        result.arBase.Add(std::move(panel));
    }
    Get_GLineDstInfo(result);
    run = std::move(result);
    return true;
}
