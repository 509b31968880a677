// Neutral-axis angles of the curves of a P-M surface.
#pragma once

// Degrees of curve `id` with n divisions per quadrant; any id is folded into the full circle. Above an aspect
// (longer to shorter side) of 4 the angles crowd towards 0 and 180 degrees. 0 for n below 1.
inline double RotationGlobalAngle(int n, int id, double aspect)
{
    if (n < 1) return 0.0;
    id %= 4 * n;
    if (id < 0) id += 4 * n;
    if (!(aspect > 4.0)) return id * 90.0 / n;

    const int quadrant = id / n;
    int step = id % (2 * n);  // from the nearer of 0 and 180 degrees
    if (step >= n) step = 2 * n - step;
    const int k = 12 * step / n;
    return quadrant % 2 == 0 ? 90.0 * quadrant + 0.625 * k * k : 90.0 * (quadrant + 1) - 0.625 * k * k;
}
