// Sizes of the units in which the SRC column meets its constants. An unknown index counts as N or mm.
#pragma once

#include <iterator>

inline double MillimetresPer(int lengthUnit)
{
    constexpr double kSize[] = {1.0, 10.0, 1000.0, 25.4, 304.8};  // mm, cm, m, in, ft
    return lengthUnit >= 0 && lengthUnit < std::ssize(kSize) ? kSize[lengthUnit] : 1.0;
}

inline double NewtonsPer(int forceUnit)
{
    constexpr double kSize[] = {9.80665, 9806.65,  1.0,
                                1000.0,  4.448223, 4448.223};  // kgf, tonf, N, kN, lbf, kips
    return forceUnit >= 0 && forceUnit < std::ssize(kSize) ? kSize[forceUnit] : 1.0;
}
