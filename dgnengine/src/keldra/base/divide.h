// Division for code formulas.
#pragma once

#include "keldra/keldra_tolerance.h"

// a / b, 0 for a divisor near zero.
inline double Divide(double a, double b)
{
    return SafeDivideTol(a, b, DGN_TOLERANCE);
}
