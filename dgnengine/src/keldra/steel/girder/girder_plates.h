// What the ratios and the strength quantities of a girder section share.
#pragma once

#include <cmath>
#include <limits>

#include "keldra/keldra_acs_checking.h"

// A ratio that must stay below a limit: infinite when it cannot be told.
inline double LimitedRatio(double a, double b)
{
    return b > 0.0 && !std::isnan(a / b) ? a / b : std::numeric_limits<double>::infinity();
}

// Unlike std::min and std::max these pass over no value that is no number.
inline double Smaller(double a, double b)
{
    return std::isnan(b) || b < a ? b : a;
}
inline double Larger(double a, double b)
{
    return std::isnan(b) || b > a ? b : a;
}

struct GirderPlates
{
    double H, B1, tw, tf1, B2, tf2, r;

    GirderPlates(const CKeldra_ACSChecking& checker, int shape, const double* dims)
    {
        checker.Get_SectionSize(shape, dims, H, B1, tw, tf1, B2, tf2, r);
    }
};
