// Division and square root for code formulas.
#pragma once

#include <cmath>

#include "keldra/keldra_tolerance.h"

// a / b, 0 for a divisor near zero.
inline double Divide(double a, double b)
{
    return SafeDivideTol(a, b, DGN_TOLERANCE);
}

// 0 for a value that isn't positive: concrete without strength carries nothing.
inline double Root(double x)
{
    return x > 0.0 ? std::sqrt(x) : 0.0;
}
