// Neutral-axis angles of the curves of a P-M surface.
#pragma once

#include <cstdint>

// Divisions per quadrant that a P-M surface may have.
inline bool IsCurveDivision(int n)
{
    return n >= 1 && n <= 1000;
}

// Degrees of curve `id` with n divisions per quadrant; any id is folded into the full circle. Above an aspect
// (longer to shorter side) of 4 the angles crowd towards 0 and 180 degrees. 0 for n below 1.
inline double RotationGlobalAngle(int n, int id, double aspect)
{
    if (n < 1) return 0.0;
    int64_t at = id % (4LL * n);
    if (at < 0) at += 4LL * n;
    if (!(aspect > 4.0)) return double(at) * 90.0 / n;

    const int quadrant = int(at / n);
    int64_t step = at % (2LL * n);  // from the nearer of 0 and 180 degrees
    if (step >= n) step = 2LL * n - step;
    const int k = int(12 * step / n);
    return quadrant % 2 == 0 ? 90.0 * quadrant + 0.625 * k * k : 90.0 * (quadrant + 1) - 0.625 * k * k;
}
