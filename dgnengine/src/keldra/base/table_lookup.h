// Linear reading of the tables that codes of practice give by ascending abscissae.
#pragma once

#include <cmath>

#include "keldra/keldra_tolerance.h"

// Where a value lies in a table: on entry i (t = 1), or the share t of the way from entry i - 1 to it.
// Values outside the table take the end entry.
struct TablePosition
{
    int i;
    double t;

    // The row's value there; 0 when the position was asked for something that is not a number.
    double Of(const double* row) const
    {
        if (i < 0) return 0.0;
        return i == 0 ? row[0] : std::lerp(row[i - 1], row[i], t);
    }
};

inline TablePosition FindInTable(const double* x, int count, double value)
{
    if (std::isnan(value)) return {-1, 0.0};
    for (int i = 0; i < count; ++i) {
        if (x[i] + DGN_TOLERANCE <= value) continue;
        if (i == 0 || IsEqualTol(value, x[i], DGN_TOLERANCE)) return {i, 1.0};
        return {i, (value - x[i - 1]) / (x[i] - x[i - 1])};
    }
    return {count - 1, 1.0};
}
