// Small numeric helpers of the load calculators.
#pragma once

#include <algorithm>
#include <cmath>

#include "keldra/keldra_tolerance.h"

template <class... Values>
bool AreFinite(Values... values)
{
    return (std::isfinite(values) && ...);
}

template <class List>
bool AllFinite(const List& values)
{
    return std::ranges::all_of(values, [](double value) { return std::isfinite(value); });
}

inline bool IsSameValue(double a, double b)
{
    return IsEqualTol(a, b, DGN_TOLERANCE);
}

// a / b; for a divisor near zero very large, or 0 when a is near zero too.
inline double QuotientOrHuge(double a, double b)
{
    return SafeRatioNoCapTol(a, b, DGN_TOLERANCE);
}
