// Formulas that the concrete laws of columns and of moment-curvature curves share.
#pragma once

#include <algorithm>
#include <cmath>

#include "keldra/base/divide.h"

// EN 1992-1-1, expression (3.14): share of the peak's stress at eta times its strain, 0 from eta = k on. An
// initial modulus of less than the secant's, k below 1, would have a pole there: it gives a straight line.
inline double SarginSlope(double k)
{
    return std::max(k, 1.001);
}
inline double SarginShare(double k, double eta)
{
    const double slope = SarginSlope(k);
    return eta < slope ? Divide(slope * eta - eta * eta, 1.0 + (slope - 2.0) * eta) : 0.0;
}

// Exponent r of Mander's law, from the initial modulus and the secant's to the peak. Where it would be 1 or
// less the modulus is too small for the peak, and the ascent a straight line.
inline double ManderExponent(double Ec, double secant)
{
    const double r = std::fabs(Divide(Ec, Ec - secant));
    return Ec > 0.0 && r <= 1.0 ? 1000.0 : r;
}
