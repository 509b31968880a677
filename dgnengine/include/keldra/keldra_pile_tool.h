// Plan of a group of piles on a square or staggered grid, in the caller's length unit; there are no design
// codes.
//
// Limits: docs/limits.md, "Piles".
//
// Get_PileCoordinate gives the layout. Rows run along x; piles are listed row by row from the top, left to
// right. S is the distance of neighbours. Spacings derived from it are rounded up to a multiple of `step`
// when that is above 0. For a count outside 1 to 1 000 000, or S not above 0, the coordinates stay as they
// were.
#pragma once

#include "keldra/keldra_tool.h"

struct PILE_COORDINATE
{
    double x = 0.0, y = 0.0;

    PILE_COORDINATE& Init() { return *this = PILE_COORDINATE(); }
};

class KELDRA_API CKeldra_Pile_Tool : public CKeldra_Tool
{
public:
    ~CKeldra_Pile_Tool() override;

    // With the centroid at the origin; 5, 13 and 14 piles have patterns of their own.
    void Get_PileCoordinate(__int64 count, double S, CArray<PILE_COORDINATE>& piles, double step);
    // Piles per row. A count below 1 counts as 1; no rows for more than 1 000 000.
    void Get_PileArray(__int64 count, CArray<__int64>& rows);
    // Those rows on the grid, with the first pile at the origin.
    void Create_PileCoordinate(__int64 count, double S, CArray<PILE_COORDINATE>& piles, double step);
    void MoveToPileCenter(CArray<PILE_COORDINATE>& piles);
    // Extent of the centres along x and y.
    double Get_PileFoundation_Width(const CArray<PILE_COORDINATE>& piles);
    double Get_PileFoundation_Height(const CArray<PILE_COORDINATE>& piles);

protected:
    // The patterns of 5, 13 and 14 piles. Other counts: no rows, and the coordinates stay.
    void Get_PileArray_Arbitrary(__int64 count, CArray<__int64>& rows);
    void Get_PileCoordinate_Arbitrary(__int64 count, double S, CArray<PILE_COORDINATE>& piles, double step);
    // By 90 degrees counter-clockwise about the origin.
    void RotatePileData(CArray<PILE_COORDINATE>& piles);

private:
    static void AdjustSpace(double& value, double step);
};
