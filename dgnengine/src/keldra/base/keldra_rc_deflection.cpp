// Effective moment of inertia of cracked members, and deflection.
#include <algorithm>
#include <cmath>

#include "keldra/base/code_groups.h"
#include "keldra/keldra_rc.h"
#include "keldra/keldra_tolerance.h"

namespace {
// Moments of either sign as positive ones. Axial tension that cracks the section by itself leaves a cracking
// moment on the far side of 0: nothing is left to reach.
void MakePositive(double& Ma, double& Mcr)
{
    Mcr = Ma < 0 ? std::fabs(Mcr) : std::max(Mcr, 0.0);
    Ma = std::fabs(Ma);
}
}  // namespace

// ACI 318-19 24.2.3.5 (Bischoff) for its ids, the cubic formula of Branson for the others.
double CKeldraRC::CalcIe(int code, double Mcr, double Ma, double Ig, double Icr, double& Ie,
                         bool* uncracked) const
{
    constexpr double tol = DGN_TOLERANCE;
    Ie = Ig;
    if (uncracked) *uncracked = false;
    if (IsZeroTol(Ma, tol)) return Ig;
    MakePositive(Ma, Mcr);

    if (IsAciWithSizeEffect(code)) {
        const double limit = 2.0 / 3.0 * Mcr;
        if (!IsGreaterTol(Ma, limit, tol)) {
            if (uncracked) *uncracked = true;
            return Ig;
        }
        const double r = SafeDivideTol(limit, Ma, tol);
        Ie = SafeDivideTol(Icr, 1 - r * r * (1 - SafeDivideTol(Icr, Ig, tol)), tol);
    } else {
        const double r = SafeDivideTol(Mcr, Ma, tol);
        Ie = r * r * r * Ig + (1 - r * r * r) * Icr;
    }
    return std::min(Ig, Ie);
}

// IS 456 annex C-2.1; k is the neutral-axis depth over the effective depth.
double CKeldraRC::CalcIe_IS(double k, double Mr, double M, double Igr, double Ir, double& Ieff,
                            double bwRatio) const
{
    constexpr double tol = DGN_TOLERANCE;
    Ieff = Igr;
    if (IsZeroTol(M, tol)) return Igr;
    MakePositive(M, Mr);
    if (IsGreaterTol(M, Mr, tol))
        Ieff = SafeDivideTol(Ir, 1.2 - SafeDivideTol(Mr, M, tol) * (1 - k / 3) * (1 - k) * bwRatio, tol);

    if (IsGreaterEqualTol(Ieff, Igr, tol)) return Igr;
    return IsGreaterEqualTol(Ieff, Ir, tol) ? Ieff : Ir;
}

double CKeldraRC::CalcDelta(double K, double M, double L, double E, double I) const
{
    return AbsSafeDivideTol(5 * K * M * L * L, 48 * E * I, DGN_TOLERANCE);
}
