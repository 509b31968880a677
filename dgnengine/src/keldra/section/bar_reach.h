// Places of bars that can't be meant so.
#pragma once

#include <algorithm>
#include <limits>

// Bonded plates, jackets and what cracks or fire take off the concrete leave bars outside it. Further out
// than this share of the concrete's size a bar has another unit or counts from another origin.
constexpr double kBarReach = 0.25;

// Whether something at `place` lies outside the concrete from `low` to `high` by more than `share` of its
// size.
inline bool IsFarOutside(double place, double low, double high, double share = kBarReach)
{
    const double reach = share * (high - low);
    return place < low - reach || place > high + reach;
}

// The box around concrete.
struct ConcreteBox
{
    static constexpr double kFar = std::numeric_limits<double>::infinity();
    double left = kFar, right = -kFar, bottom = kFar, top = -kFar;

    void Widen(double x, double y)
    {
        left = std::min(left, x), right = std::max(right, x);
        bottom = std::min(bottom, y), top = std::max(top, y);
    }
    // On either axis.
    bool IsFarFrom(double x, double y, double share = kBarReach) const
    {
        return IsFarOutside(x, left, right, share) || IsFarOutside(y, bottom, top, share);
    }
};
