// Ratios that a steel section or member must keep below a limit.
#pragma once

#include <limits>

// Infinite without a divisor, so that the check fails; 0 / 0 gives 0.
inline double SteelRatio(double a, double b)
{
    if (b != 0.0) return a / b;
    return a == 0.0 ? 0.0 : std::numeric_limits<double>::infinity();
}
