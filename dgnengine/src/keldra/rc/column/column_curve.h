// What the P-M curves of regular and general columns share: their points, the search of the largest moment,
// the point at the capped axial strength and the ratios of a check.
#pragma once

#include <algorithm>
#include <cmath>

#include "keldra/keldra_rc.h"
#include "keldra/keldra_rc_pm_records.h"
#include "keldra/keldra_tolerance.h"

namespace column {

// Steps that a curve may have.
inline bool IsStepNum(int steps)
{
    return steps >= 2 && steps <= 10000;
}

// Curves with a state of their own in the middle, that of balance or of the largest moment.
inline bool HasMiddlePoint(int points)
{
    return points % 2 != 0 && IsStepNum(points - 1);
}

// Whether the materials can be those of a section; a value of 0 leaves one out.
inline bool HasStrengths(const CKeldraRC& rc)
{
    return rc.m_dFc >= 0 && rc.m_dFy >= 0 && rc.m_dEs >= 0;
}

// Steps of a search: more than some 50 halvings change nothing.
inline int Halvings(int maxIter)
{
    return std::clamp(maxIter, 0, 100);
}

// Neutral-axis position of point i of a curve of `steps` (at least 2) steps: a first point beyond pure
// compression, then 0 to 1 with the points closest together in the middle.
inline double CurveX(int i, int steps)
{
    if (i == 0) return -0.5;
    if (i == steps) return 1.0;
    const double t = double(i - 1) / (steps - 1);
    return ((2.0202 * t - 3.13131) * t + 2.11111) * t;
}

// The strength at the neutral axis of a point.
inline void SetStrength(_UMD_RC_PM_UNIT& unit, const _UMD_RC_COL_SECT_CHK& chk)
{
    unit.dP = chk.dPn;
    unit.dMx = chk.dMnx;
    unit.dMy = chk.dMny;
    unit.dEpsT = chk.dEt;
}

// Sums of the forces and moments of concrete and bars.
inline void SetSums(_UMD_RC_COL_SECT_CHK& chk)
{
    chk.dPn = chk.dCc + chk.dCs + chk.dTs;
    chk.dMnx = chk.dMcx + chk.dMscx + chk.dMstx;
    chk.dMny = chk.dMcy + chk.dMscy + chk.dMsty;
    chk.dSumComp = std::fabs(chk.dCc + chk.dCs);
    chk.dSumTens = std::fabs(chk.dTs);
}

// Nominal axial strength at the largest resultant moment; 0 without moments.
inline double AxialAtLargestMoment(const CArray<_UMD_RC_PM_UNIT>& units)
{
    double largest = 0, P = 0;
    for (const _UMD_RC_PM_UNIT& unit : units) {
        const double M = std::hypot(unit.dMx, unit.dMy);
        if (M > largest) largest = M, P = unit.dP;
    }
    return P;
}

// The point of largest nominal axial strength, which decides the cap; `otherwise` when none is above 0.
inline const _UMD_RC_PM_UNIT& Strongest(const CArray<_UMD_RC_PM_UNIT>& units, int otherwise)
{
    const _UMD_RC_PM_UNIT* strongest = &units[otherwise];
    double largest = 0;
    for (const _UMD_RC_PM_UNIT& unit : units)
        if (unit.dP > largest) largest = unit.dP, strongest = &unit;
    return *strongest;
}

// Position of the largest resultant moment. strength(X, chk) gives the one at X; false ends the search. A row
// of bars that enters the stress block makes a step in the moment, which is no peak: the halving starts from
// the largest moment of fifteen positions.
template <class STRENGTH>
bool SearchMaxMoment(double momentTol, int maxIter, STRENGTH&& strength, double& X)
{
    _UMD_RC_COL_SECT_CHK chk;
    const auto moment = [&](double at, double& M) {
        if (!strength(at, chk)) return false;
        M = std::hypot(chk.dMnx, chk.dMny);
        return true;
    };
    constexpr double kPart = 1.0 / 16;
    double start = 0.5, largest = 0.0;
    for (int i = 1; i < 16; ++i) {
        double M;
        if (!moment(i * kPart, M)) return false;
        if (M > largest) largest = M, start = i * kPart;
    }
    const double step = 1.0 - 7.0 * momentTol;
    double lo = start - kPart, hi = start + kPart;
    for (int round = 3;; ++round) {  // three halvings lead to parts of this size
        const double mid = (lo + hi) / 2, next = std::min(mid / step, 1.0);
        double M, above, below;
        if (!moment(mid, M) || !moment(next, above) || !moment(mid * step, below)) return false;
        if ((M > above && M > below) || round >= maxIter) {
            X = (mid + next + mid * step) / 3;
            return true;
        }
        (below > above ? hi : lo) = mid;
    }
}

// First point of a curve whose design axial strength is phiPnmax; all 0 when there is none.
inline _UMD_RC_PM_UNIT CapPoint(const CArray<_UMD_RC_PM_UNIT>& units, double phiPnmax)
{
    _UMD_RC_PM_UNIT cap;
    if (units.GetSize() <= 2) return cap;
    for (const _UMD_RC_PM_UNIT *p = units.begin(), *q = p + 1; q != units.end(); p = q++) {
        const double a = p->dPhi * p->dP, b = q->dPhi * q->dP;
        if (phiPnmax > std::max(a, b) + DGN_TOLERANCE || phiPnmax < std::min(a, b) - DGN_TOLERANCE) continue;
        const double t = a == b ? 1.0 : (phiPnmax - b) / (a - b);
        cap.dPhi = t * p->dPhi + (1 - t) * q->dPhi;
        cap.dC = t * p->dC + (1 - t) * q->dC;
        cap.dP = t * p->dP + (1 - t) * q->dP;
        cap.dMx = t * p->dMx + (1 - t) * q->dMx;
        cap.dMy = t * p->dMy + (1 - t) * q->dMy;
        cap.dEpsT = t * p->dEpsT + (1 - t) * q->dEpsT;
        break;
    }
    return cap;
}

// |demand / strength|, 0 without strength.
inline double Ratio(double demand, double strength)
{
    return strength == 0 ? 0.0 : std::fabs(demand / strength);
}

// Whether the strengths are numbers, which overflow or input that is none can prevent.
inline bool IsFinite(const _UMD_RC_COL_SECT_CHK& chk)
{
    return std::isfinite(chk.dPn) && std::isfinite(chk.dMnx) && std::isfinite(chk.dMny);
}

// The ratio of a load that cannot be checked or meets no strength.
inline constexpr double kFailingRatio = 99.99;

inline bool IsLoad(double Pu, double Mux, double Muy)
{
    return std::isfinite(Pu) && std::isfinite(Mux) && std::isfinite(Muy);
}

// Ratio of a load to the design strength at its check point: the largest of axial force, both moments and
// their resultant. A single strength of 0 doesn't count, but a load that meets no strength at all fails, and
// so does one with a ratio that is no number.
inline double CheckRatio(double Pu, double Mux, double Muy, double phiPn, double phiMnx, double phiMny)
{
    if (!IsLoad(Pu, Mux, Muy)) return kFailingRatio;
    const double Mu = std::hypot(Mux, Muy);
    double largest = 0;
    for (const double ratio :
         {Ratio(Pu, phiPn), Ratio(Mux, phiMnx), Ratio(Muy, phiMny), Ratio(Mu, std::hypot(phiMnx, phiMny))}) {
        if (!std::isfinite(ratio)) return kFailingRatio;
        largest = std::max(largest, ratio);
    }
    const bool unloaded = std::fabs(Pu) < DGN_TOLERANCE && Mu < DGN_TOLERANCE;
    return largest == 0 && !unloaded ? kFailingRatio : largest;
}

}  // namespace column
