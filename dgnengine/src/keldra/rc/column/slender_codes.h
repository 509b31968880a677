// What the slenderness methods of columns share.
#pragma once

#include <cmath>

#include "keldra/base/code_groups.h"

namespace slender {

constexpr int AxisIndex(bool firstAxis)
{
    return firstAxis ? 0 : 1;
}

// EN 1992-1-1 and its followers.
constexpr bool IsNominalCurvature(int code)
{
    return code == DesignCode::En1992 || IsEnByCubeStrength(code);
}

// The moment of larger magnitude; the first of equals.
inline double LargerMoment(double first, double second)
{
    return std::fabs(second) > std::fabs(first) ? second : first;
}

inline double WithSignOf(double M, double sign)
{
    return sign < 0 ? -M : M;
}

}  // namespace slender
