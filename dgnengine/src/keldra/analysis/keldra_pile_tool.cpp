/*
 * Lays out groups of piles in rows at a given spacing and measures the finished group.
 * Get_PileCoordinate sends counts of 5, 13 and 14 to fixed patterns that are already centred.
 * Other counts get their row sizes from Get_PileArray, their positions from Create_PileCoordinate
 * and are then moved so that their mean lies at the origin. Input that CanLayOut rejects leaves
 * the caller's array as it was.
 */
#include "keldra/keldra_pile_tool.h"

#include <numbers>

#include "keldra/analysis/numbers.h"
#include "platform/sorvath_math.h"

using std::numbers::sqrt2;
using std::numbers::sqrt3;

namespace {

constexpr int64_t kMaxPiles = 1000000;

bool HasOwnPattern(int64_t count)
{
    return count == 5 || count == 13 || count == 14;
}

bool CanLayOut(int64_t count, double S, double step)
{
    return count >= 1 && count <= kMaxPiles && S >= DGN_TOLERANCE && AreFinite(S, step);
}

// Rows of the same number of piles.
struct RowGroup
{
    int64_t piles, rows;
};

// The rows of two groups in an order that is symmetric about the middle one.
void OrderRows(RowGroup a, RowGroup b, CArray<int64_t>& rows)
{
    if (a.rows < b.rows) std::swap(a, b);
    rows.RemoveAll();
    // Alternating works when one group has exactly one row more: 7 piles give 2, 3, 2.
    if (a.rows == b.rows + 1) {
        for (int64_t i = 0; i < a.rows + b.rows; ++i) rows.Add(i % 2 == 0 ? a.piles : b.piles);
        return;
    }
    // The group with an even number of rows is split in two halves around the other. For 21 piles,
    // four rows of 4 and one of 5 become 4, 4, 5, 4, 4.
    const auto [outer, inner] = b.rows % 2 == 0 ? std::pair{b, a} : std::pair{a, b};
    rows.InsertAt(0, outer.piles, outer.rows);
    rows.InsertAt(outer.rows / 2, inner.piles, inner.rows);
}

double Extent(const CArray<PILE_COORDINATE>& piles, double PILE_COORDINATE::*coordinate)
{
    if (piles.IsEmpty()) return 0.0;
    const auto [least, most] = std::ranges::minmax(piles, {}, coordinate);
    return most.*coordinate - least.*coordinate;
}

}  // namespace

CKeldra_Pile_Tool::~CKeldra_Pile_Tool() = default;

void CKeldra_Pile_Tool::AdjustSpace(double& value, double step)
{
    // Rounds up, so a spacing does not shrink: 0.866 with a step of 0.05 becomes 0.9. A step of
    // zero or less leaves the value alone.
    if (step > 0.0) value = std::ceil(value / step) * step;
}

void CKeldra_Pile_Tool::Get_PileArray(__int64 count, CArray<__int64>& rows)
{
    if (HasOwnPattern(count)) return Get_PileArray_Arbitrary(count, rows);
    rows.RemoveAll();
    if (count > kMaxPiles) return;
    count = std::max<int64_t>(count, 1);

    // As square as may be. A group that is no square gets an odd number of rows, so that it can be symmetric.
    int64_t m = int64_t(std::ceil(std::sqrt(double(count))));
    // The test for m > 2 keeps 3 piles in two rows, since m would otherwise drop to 1.
    if (m > 2 && m % 2 == 0 && m * m != count) --m;
    // The remainder is spread as one extra pile per row: 7 piles in 3 rows give two rows of 2 and
    // one of 3.
    const RowGroup shorter{count / m, m - count % m}, longer{count / m + 1, count % m};
    if (m > 2) return OrderRows(shorter, longer, rows);
    for (const RowGroup& group : {shorter, longer}) rows.InsertAt(rows.GetSize(), group.piles, group.rows);
}

void CKeldra_Pile_Tool::Get_PileArray_Arbitrary(__int64 count, CArray<__int64>& rows)
{
    rows.RemoveAll();
    if (count == 5) rows = {2, 1, 2};
    if (count == 13) rows = {3, 2, 3, 2, 3};
    if (count == 14) rows = {3, 4, 4, 3};
}

void CKeldra_Pile_Tool::Create_PileCoordinate(__int64 count, double S, CArray<PILE_COORDINATE>& piles,
                                              double step)
{
    if (!CanLayOut(count, S, step)) return;
    CArray<int64_t> rows;
    Get_PileArray(count, rows);
    // This is the height of an equilateral triangle of side S. Rows shifted by half a space can
    // move this close together while their piles stay S apart.
    double staggered = S / 2.0 * sqrt3, y = 0.0;
    AdjustSpace(staggered, step);

    piles.RemoveAll();
    for (int64_t i = 0; i < rows.GetSize(); ++i) {
        // Rows of equal size stand straight below one another and need the full S.
        if (i > 0) y -= rows[i] == rows[i - 1] ? S : staggered;
        // Centres the row on the first one: below a row of 2, a row of 3 starts at -S / 2.
        const double first = double(rows[0] - rows[i]) * S / 2.0;
        for (int64_t j = 0; j < rows[i]; ++j) piles.Add({first + S * double(j), y});
    }
}

void CKeldra_Pile_Tool::Get_PileCoordinate(__int64 count, double S, CArray<PILE_COORDINATE>& piles,
                                           double step)
{
    if (!CanLayOut(count, S, step)) return;
    if (HasOwnPattern(count)) return Get_PileCoordinate_Arbitrary(count, S, piles, step);
    Create_PileCoordinate(count, S, piles, step);
    MoveToPileCenter(piles);
}

void CKeldra_Pile_Tool::Get_PileCoordinate_Arbitrary(__int64 count, double S, CArray<PILE_COORDINATE>& piles,
                                                     double step)
{
    if (!HasOwnPattern(count)) return;
    const auto rounded = [&](double value) { return AdjustSpace(value, step), value; };
    const auto addRow = [&](int n, double spacing, double y) {
        for (int j = 0; j < n; ++j) piles.Add({(j - (n - 1) / 2.0) * spacing, y});
    };
    piles.RemoveAll();
    if (count == 5) {
        // The corners lie at (a, a) from the middle pile, so their distance to it is a * sqrt2,
        // which is S before rounding.
        const double a = rounded(S / sqrt2);
        for (const auto& [n, y] : {std::pair{2, a}, {1, 0.0}, {2, -a}}) addRow(n, 2.0 * a, y);
    } else if (count == 13) {
        const double d = rounded(S * sqrt3 / 2.0);
        for (const auto& [n, y] : {std::pair{3, 2.0 * d}, {2, d}, {3, 0.0}, {2, -d}, {3, -2.0 * d}})
            addRow(n, S, y);
    } else {
        // The two rows of 4 are S apart, and each row of 3 lies a triangle's height beyond. S = 2
        // gives 1 + 1.732 = 2.732.
        const double t = rounded(S * (0.5 + sqrt3 / 2.0));
        for (const auto& [n, y] : {std::pair{3, t}, {4, S / 2.0}, {4, -S / 2.0}, {3, -t}}) addRow(n, S, y);
    }
}

void CKeldra_Pile_Tool::MoveToPileCenter(CArray<PILE_COORDINATE>& piles)
{
    PILE_COORDINATE sum;
    for (const PILE_COORDINATE& pile : piles) sum.x += pile.x, sum.y += pile.y;
    const double count = double(piles.GetSize());
    // An empty list makes count zero, but then this loop does not divide by it.
    for (PILE_COORDINATE& pile : piles) pile.x -= sum.x / count, pile.y -= sum.y / count;
}

void CKeldra_Pile_Tool::RotatePileData(CArray<PILE_COORDINATE>& piles)
{
    for (PILE_COORDINATE& pile : piles) CDgnMathFunc::mathRotateZ(90.0, pile.x, pile.y, 0.0);
}

double CKeldra_Pile_Tool::Get_PileFoundation_Width(const CArray<PILE_COORDINATE>& piles)
{
    return Extent(piles, &PILE_COORDINATE::x);
}

double CKeldra_Pile_Tool::Get_PileFoundation_Height(const CArray<PILE_COORDINATE>& piles)
{
    return Extent(piles, &PILE_COORDINATE::y);
}
