// Reinforcement ratios and areas by design code; strengths in the units of the code.
#include <algorithm>
#include <limits>

#include "keldra/base/code_groups.h"
#include "keldra/base/divide.h"
#include "keldra/keldra_rc.h"
#include "keldra/keldra_rc_records.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"

// Ratio at which the concrete reaches its ultimate strain together with the bars' yield or minimum strain.
double CKeldraRC::Get_RebarRho_Balanced(int code, double fck, double fy) const
{
    const double epscu = Get_UltimateStrain_Concrete(code, fck);
    const double epsy = Get_Strain_Rebar(code, fy, Get_ElasticModulus_Rebar(code));
    if (code == DesignCode::Is456) {
        const double g = GetDivideBySteelPSF_IS(code);
        return Divide(epscu, epscu + 0.002 + g * epsy) * Divide(GetConcForceCoeff_IS(code) * fck, g * fy);
    }

    const double r = Divide(Get_Alpha(code, fck, StressStrainType::Block) * Get_Beta1(code, fck) * fck, fy);
    if (IsOneOf(code, 101, 103, 106)) return r * Divide(epscu, epscu + epsy);
    if (IsOneOf(code, 112, 120) || IsAci(code)) return r * Divide(epscu, epscu + 0.004);
    if (IsKciCode(code))
        return r * Divide(epscu, epscu + (IsLessEqualTol(fy, 400.0, DGN_TOLERANCE) ? 0.004 : 2.0 * epsy));
    if (code == 102) return r * Divide(6300.0, 6300.0 + fy);  // kgf/cm2
    if (code == 105) return r * Divide(6000.0, 6000.0 + fy);  // kgf/cm2
    if (code == 116) return r * Divide(600.0, 600.0 + fy);    // KCI, N/mm2
    return 0.0;
}

// Largest ratio for the balanced ratio rhob; capped: not above 0.025 where the code says so.
double CKeldraRC::Get_RebarRho_Max(int code, double rhob, bool capped) const
{
    const double cap = capped ? 0.025 : std::numeric_limits<double>::max();
    if (IsOneOf(code, 101, 103, 106)) return std::min(0.75 * rhob, cap);
    if (IsOneOf(code, 112, 120) || IsAci(code)) return std::min(rhob, cap);
    if (IsOneOf(code, 102, 105, 116)) return 0.75 * rhob;  // 116: KCI
    if (code == DesignCode::Is456 || IsKciCode(code)) return rhob;
    return 0.0;
}

double CKeldraRC::Get_RebarRho_Min(int code, double fck, double fy) const
{
    if (IsZeroTol(fy, DGN_TOLERANCE)) return 0.0;
    const double root = Root(fck);
    if (code == 101) return 200.0 / fy;                       // psi
    if (code == 102) return 14.0 / fy;                        // kgf/cm2
    if (code == 105) return std::max(0.8 * root, 14.0) / fy;  // kgf/cm2
    if (code == DesignCode::Is456) return 0.85 / fy;          // 26.5.1.1
    // ACI 318 and codes with its rule, psi; with the limit of fy: ACI 318-19 9.6.1.2
    if (IsOneOf(code, 103, 106, 112, 120, 170, 171, 183)) return std::max(3.0 * root, 200.0) / fy;
    if (IsOneOf(code, 188, 196)) return std::max(3.0 * root, 200.0) / std::min(fy, 80000.0);
    // KCI, KDS and ACI 318M, N/mm2
    if (IsOneOf(code, 116, 121, 124, 131, 132, 133, 134, 167, 168, 173, 174, 180, 184, 198, 199))
        return std::max(0.25 * root, 1.4) / fy;
    if (IsOneOf(code, 189, 197)) return std::max(0.25 * root, 1.4) / std::min(fy, 550.0);
    return 0.0;
}

// 0 for a section without the quantity x (a moment, say), else the smallest ratio.
double CKeldraRC::Get_RebarRho_Min(int code, double fck, double fy, double x) const
{
    return IsZeroTol(x, DGN_TOLERANCE) ? 0.0 : Get_RebarRho_Min(code, fck, fy);
}

double CKeldraRC::GetMBarRho(const DGNRCS_MBAR_RHO& selection, int code, double fck, double fy) const
{
    const double capped = Get_MaxFy_Rebar(code, fy);
    const auto smallest = [&] { return Get_RebarRho_Min(code, fck, capped); };
    const auto largest = [&] {
        return Get_RebarRho_Max(code, Get_RebarRho_Balanced(code, fck, capped), false);
    };
    switch (selection.nRhoType) {
        case RhoKind::Smallest: return smallest();
        case RhoKind::Largest: return largest();
        case RhoKind::Mean: return (smallest() + largest()) / 2.0;
        case RhoKind::Given: return selection.dRho;
        default: return 0.0;
    }
}

double CKeldraRC::Get_TotalRebarArea(const CArray<DGNRCS_REBAR_DBL>& bars) const
{
    double area = 0.0;
    for (const DGNRCS_REBAR_DBL& bar : bars) area += bar.dNum * bar.dArea;
    return area;
}

double CKeldraRC::Get_TotalRebarArea(const CArray<DGNRCS_REBAR>& bars) const
{
    double area = 0.0;
    for (const DGNRCS_REBAR& bar : bars) area += bar.nNum * bar.dArea;
    return area;
}

double CKeldraRC::Get_TotalRebarArea(const CArray<DGNRCS_REBAR>& a, const CArray<DGNRCS_REBAR>& b,
                                     double k) const
{
    return Get_TotalRebarArea(a) + k * Get_TotalRebarArea(b);
}

double CKeldraRC::Get_TotalRebarNo(const CArray<DGNRCS_REBAR_DBL>& bars) const
{
    double number = 0.0;
    for (const DGNRCS_REBAR_DBL& bar : bars) number += bar.dNum;
    return number;
}

int64_t CKeldraRC::Get_TotalRebarNo(const CArray<DGNRCS_REBAR>& bars) const
{
    int64_t number = 0;
    for (const DGNRCS_REBAR& bar : bars) number += bar.nNum;
    return number;
}

double CKeldraRC::CalcAreaByDia(const double& d) const
{
    return CDgnMathFunc::Get_pi() * d * d / 4.0;
}

double CKeldraRC::CalcAreaByRad(const double& r) const
{
    return CDgnMathFunc::Get_pi() * r * r;
}

// Share of bars lapped in one section: kind 0 none, 1 half, 2 all.
double CKeldraRC::GetSpliceRatio(int kind) const
{
    return kind == LapSplice::Half ? 0.5 : kind == LapSplice::All ? 1.0 : 0.0;
}
