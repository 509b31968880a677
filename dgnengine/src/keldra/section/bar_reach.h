// Places of bars that can't be meant so.
#pragma once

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
