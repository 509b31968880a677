// Positions of anchors from the description of their layout.
// Limits: docs/limits.md, "Column bases and anchors".
#pragma once

#include <vector>

#include "keldra/keldra_tool.h"

struct ANCH_COORDINATE
{
    double x = 0.0, y = 0.0;
    int32_t nRing = 0;  // counted from 0 at the outside
};

struct ANCHOR_LAYO_GRID
{
    int32_t nRows = 0;                    // positions along y
    int32_t nColumns = 0;                 // positions along x
    double dSpaceX = 0.0, dSpaceY = 0.0;  // inner spacings
    double dOuterX = 0.0, dOuterY = 0.0;  // the first and the last spacing; 0: as the inner one
};

// A ring always has its four corners. It needs an even nTotal of at least twice nPerSide, or it gets ANOTHER
// NUMBER of anchors, with true.
struct ANCHOR_LAYO_COLM_RING
{
    int32_t nTotal = 0;    // 0: no ring
    int32_t nPerSide = 0;  // on each side along y, corners included: at least 2
    double dInset = 0.0;   // from the outline
};

struct ANCHOR_LAYO_COLM
{
    double dWidth = 0.0, dHeight = 0.0;  // outline along x and y
    CArray<ANCHOR_LAYO_COLM_RING> arRing;
};

struct ANCHOR_LAYO_CIRC_RING
{
    int32_t nCount = 0;
    double dInset = 0.0;
    double dStartAngle = 0.0;  // degrees, counter-clockwise from +y
};

struct ANCHOR_LAYO_CIRC
{
    double dDia = 0.0;
    CArray<ANCHOR_LAYO_CIRC_RING> arRing;
};

struct ANCHOR_LAYO_GNRL_POINT
{
    int64_t nHost1 = 0;
    double x = 0.0, y = 0.0;
    int64_t nHost2 = 0;
};

struct ANCHOR_LAYO_GNRL
{
    int32_t nHost1 = 0;
    CArray<ANCHOR_LAYO_GNRL_POINT> arPoint;
};

namespace AnchorLayout {
enum : unsigned int
{
    Grid,
    Column,
    Circle,
    User
};
}  // namespace AnchorLayout

struct ANCHOR_LAYO
{
    uint32_t nKind = AnchorLayout::Grid;  // which of the four is read
    ANCHOR_LAYO_GRID Grid;
    ANCHOR_LAYO_COLM Column;
    ANCHOR_LAYO_CIRC Circle;
    ANCHOR_LAYO_GNRL User;

    ANCHOR_LAYO& Init() { return *this = ANCHOR_LAYO(); }
};

// Lengths are in the record's unit. The origin is the first anchor of a grid, or the lower left corner of the
// outline (of a circle: of the square around it). No state, no design code.
class KELDRA_API CKeldra_Anchor_Tool : public CKeldra_Tool
{
public:
    // False, with an empty list, when there is no anchor, for a length that is no number, a count above 1000,
    // a grid of more than 10 000 or without its spacings. An unknown kind gives false too, but leaves a
    // vector as it was.
    bool Get_AnchorCoordinate(const ANCHOR_LAYO& layout, std::vector<ANCH_COORDINATE>& anchors) const;
    bool Get_AnchorCoordinate(const ANCHOR_LAYO& layout, CArray<ANCH_COORDINATE>& anchors) const;
    // Largest gap between neighbouring rows or columns.
    double Get_AnchorCoordinate_MaxSpace(const CArray<ANCH_COORDINATE>& anchors) const;
};
