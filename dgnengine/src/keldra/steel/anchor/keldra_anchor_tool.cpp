/*
 * Turns the description of an anchor layout into a list of coordinates, each with the index of its
 * ring. Get_AnchorCoordinate picks one of four generators by the kind of layout. A generator
 * reports unusable input with an empty list, which becomes a result of false, and one bad
 * coordinate empties the list as well. The CArray overload wraps the vector one, and the largest
 * spacing is worked out from a finished list.
 */
#include "keldra/keldra_anchor_tool.h"

#include "keldra/steel/bolt_grid.h"
#include "keldra/steel/connection_input.h"
#include "platform/sorvath_math.h"

namespace {

using Anchors = std::vector<ANCH_COORDINATE>;

// The first and last gaps are the outer ones, and an outer spacing of 0 means the inner one. Four
// lines with inner 100 and outer 50 lie at 0, 50, 150 and 200; two lines have one gap, the outer.
std::vector<double> GridLines(int n, double inner, double outer)
{
    if (outer == 0.0) outer = inner;
    std::vector<double> lines = {0.0};
    for (int i = 1; i < n; ++i) lines.push_back(lines.back() + (i == 1 || i == n - 1 ? outer : inner));
    return lines;
}

Anchors GetAnchorCoordinateGrid(const ANCHOR_LAYO_GRID& grid)
{
    const int nx = grid.nColumns, ny = grid.nRows;
    // Each count is checked against its limit before the product is formed.
    if (std::min(nx, ny) < 1 || std::max(nx, ny) > kMostInLine || nx * ny > kMostInGrid) return {};
    const std::vector<double> X = GridLines(nx, grid.dSpaceX, grid.dOuterX),
                              Y = GridLines(ny, grid.dSpaceY, grid.dOuterY);
    // Two equal neighbouring lines, as from a zero spacing, would put anchors on top of each
    // other, so the whole grid is refused.
    for (const std::vector<double>* lines : {&X, &Y})
        if (std::ranges::adjacent_find(*lines) != lines->end()) return {};
    Anchors anchors;
    // The third value counts the lines to the nearest side: in a 4 by 4 grid the twelve outer
    // anchors get 0 and the four inner ones 1.
    for (int i = 0; i < nx; ++i)
        for (int j = 0; j < ny; ++j)
            anchors.push_back({X[size_t(i)], Y[size_t(j)], std::min({i, nx - 1 - i, j, ny - 1 - j})});
    return anchors;
}

// Of each ring the corners, then the anchors between them, counter-clockwise from the lower left.
Anchors GetAnchorCoordinateColm(const ANCHOR_LAYO_COLM& column)
{
    Anchors anchors;
    for (int k = 0; k < column.arRing.GetSize(); ++k) {
        const ANCHOR_LAYO_COLM_RING& ring = column.arRing[k];
        if (ring.nTotal <= 0) continue;
        // The total is four corners plus twice nV and twice nH. With 12 anchors and 4 per side, nV
        // = 2 and nH = (12 - 4 - 4) / 2 = 2.
        const int64_t nV = int64_t(ring.nPerSide) - 2, nH = (ring.nTotal - 4 - 2 * nV) / 2;
        if (std::max<int64_t>({ring.nTotal, nV, nH}) > kMostInLine) return {};

        const double t = ring.dInset, right = column.dWidth - t, top = column.dHeight - t;
        const ANCH_COORDINATE corners[] = {{t, t, k}, {right, t, k}, {right, top, k}, {t, top, k}};
        for (const ANCH_COORDINATE& corner : corners) anchors.push_back(corner);
        for (int side = 0; side < 4; ++side) {
            const ANCH_COORDINATE &from = corners[side], &to = corners[(side + 1) % 4];
            // Even sides are the horizontal ones. Two anchors between the corners make three
            // parts, with shares of 1/3 and 2/3; the corners are already in the list, so the loop
            // leaves both ends out.
            const int64_t parts = (side % 2 == 0 ? nH : nV) + 1;
            for (int64_t i = 1; i < parts; ++i) {
                const double share = double(i) / double(parts);
                anchors.push_back({from.x + share * (to.x - from.x), from.y + share * (to.y - from.y), k});
            }
        }
    }
    return anchors;
}

Anchors GetAnchorCoordinateCirc(const ANCHOR_LAYO_CIRC& circle)
{
    const double R = circle.dDia / 2.0;
    Anchors anchors;
    for (int k = 0; k < circle.arRing.GetSize(); ++k) {
        const ANCHOR_LAYO_CIRC_RING& ring = circle.arRing[k];
        // Too many anchors in one ring refuse the whole layout, whereas a ring whose inset reaches
        // the centre is just skipped.
        if (ring.nCount > kMostInLine) return {};
        if (R - ring.dInset < DGN_TOLERANCE) continue;
        for (int i = 0; i < ring.nCount; ++i) {
            // The first anchor starts straight above the centre and is then turned. Adding R moves
            // the origin to the lower left of the circle's bounding square: with R = 100, inset 20
            // and no start angle it lies at (100, 180).
            double x = 0.0, y = R - ring.dInset;
            CDgnMathFunc::mathRotateZ(ring.dStartAngle + 360.0 * i / ring.nCount, x, y, 0.0);
            anchors.push_back({R + x, R + y, k});
        }
    }
    return anchors;
}

Anchors GetAnchorCoordinateUser(const ANCHOR_LAYO_GNRL& user)
{
    Anchors anchors;
    for (const ANCHOR_LAYO_GNRL_POINT& point : user.arPoint) anchors.push_back({point.x, point.y, 0});
    return anchors;
}

}  // namespace

// An unknown kind returns false and leaves the list as it was; the other kinds replace it.
bool CKeldra_Anchor_Tool::Get_AnchorCoordinate(const ANCHOR_LAYO& layout,
                                               std::vector<ANCH_COORDINATE>& anchors) const
{
    switch (layout.nKind) {
        case AnchorLayout::Grid: anchors = GetAnchorCoordinateGrid(layout.Grid); break;
        case AnchorLayout::Column: anchors = GetAnchorCoordinateColm(layout.Column); break;
        case AnchorLayout::Circle: anchors = GetAnchorCoordinateCirc(layout.Circle); break;
        case AnchorLayout::User: anchors = GetAnchorCoordinateUser(layout.User); break;
        default: return false;
    }
    // The whole list is dropped, so a caller cannot mistake a partial layout for a complete one.
    if (!std::ranges::all_of(anchors, [](const ANCH_COORDINATE& p) { return AreLengths(p.x, p.y); }))
        anchors.clear();
    return !anchors.empty();
}

bool CKeldra_Anchor_Tool::Get_AnchorCoordinate(const ANCHOR_LAYO& layout,
                                               CArray<ANCH_COORDINATE>& anchors) const
{
    Anchors list;
    // Clearing first means that a failure leaves an empty array, not the previous layout.
    anchors.RemoveAll();
    if (!Get_AnchorCoordinate(layout, list)) return false;
    for (const ANCH_COORDINATE& anchor : list) anchors.Add(anchor);
    return true;
}

// Gaps are measured along x and y separately, not diagonally, and anchors on the same line count
// once.
double CKeldra_Anchor_Tool::Get_AnchorCoordinate_MaxSpace(const CArray<ANCH_COORDINATE>& anchors) const
{
    return std::max(ExtremeGap(DistinctValues(anchors, &ANCH_COORDINATE::x), true),
                    ExtremeGap(DistinctValues(anchors, &ANCH_COORDINATE::y), true));
}
