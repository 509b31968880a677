// One-way shear strength of reinforced-concrete sections by design code.
// Stresses are in MPa for the codes in N and mm, in psi for those in lbf and in.
#include "keldra/rcs_calc_vn.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "keldra/base/code_groups.h"
#include "keldra/base/divide.h"
#include "keldra/keldra_tolerance.h"

namespace {
// Families of codes with common shear rules: Vc = sqrt(f'c)/6, the ACI values in both unit systems, and the
// ACI values with size effect and steel ratio.
enum class Family
{
    None,
    Sixth,
    Inch,
    Metric,
    InchSize,
    MetricSize
};

Family FamilyOf(int code)
{
    // KCI and KDS, but for 198
    if (IsOneOf(code, 116, 121, 124, 131, 132, 133, 134, 167, 168, 199)) return Family::Sixth;
    if (IsOneOf(code, 170, 171, 183)) return Family::Inch;         // ACI 318
    if (IsOneOf(code, 173, 174, 180, 184)) return Family::Metric;  // ACI 318M
    if (IsOneOf(code, DesignCode::AciInch, 196)) return Family::InchSize;
    if (IsOneOf(code, DesignCode::AciMetric, 197)) return Family::MetricSize;
    return Family::None;
}

constexpr double kNoLimit = std::numeric_limits<double>::max();

// sqrt(f'c) bw d, the force that the strengths are multiples of.
double RootForce(const DGNRCS_CALC_VN& rec)
{
    return Root(rec.dFck) * rec.dBw * rec.dEffDepth;
}
}  // namespace

CRCSCalcVN::~CRCSCalcVN() = default;

// Shear carried by the concrete. The codes with size effect report their intermediate values.
double CRCSCalcVN::CalcVc(const DGNRCS_CALC_VN& rec, DGNRCS_RES_VC& res)
{
    double k1 = 0.0;
    double k2 = 0.0;
    switch (FamilyOf(rec.nDgnCode)) {
        case Family::Sixth: return rec.dLambda * RootForce(rec) / 6.0;
        case Family::Inch: return 2.0 * RootForce(rec);
        case Family::Metric: return 0.17 * RootForce(rec);
        case Family::InchSize:
            k1 = 2.0;
            k2 = 8.0;
            break;
        case Family::MetricSize:
            k1 = 0.17;
            k2 = 0.66;
            break;
        case Family::None: return 0.0;
    }

    // The expressions of ACI 318-19 table 22.5.5.1 without axial force; of (a) and (b) the smaller counts.
    res.dRhow = Calcrhow(rec);
    res.dAv = rec.dAv;
    res.dAvmin = CalcAvmin(rec);
    const double byRatio = k2 * rec.dLambda * std::cbrt(res.dRhow) * RootForce(rec);
    if (!IsZeroTol(res.dAvmin, DGN_TOLERANCE) && IsGreaterEqualTol(rec.dAv, res.dAvmin, DGN_TOLERANCE)) {
        res.nCase = 1;
        res.dVc1 = k1 * RootForce(rec);
        res.dVc2 = byRatio;
        return std::min(res.dVc1, res.dVc2);
    }
    res.nCase = 0;
    res.dLambdas = CalcLambdas(rec);
    res.dVc1 = res.dVc2 = res.dLambdas * byRatio;
    return res.dVc1;
}

double CRCSCalcVN::CalcVc(const DGNRCS_CALC_VN& rec, DGNRCS_RES_VC* res)
{
    DGNRCS_RES_VC local;
    return CalcVc(rec, res ? *res : local);
}

double CRCSCalcVN::CalcLambdas(const DGNRCS_CALC_VN& rec)
{
    return CalcLambdas(rec.nDgnCode, rec.dEffDepth);
}

// Size-effect factor for the effective depth d, at most 1. ACI 318-19 22.5.5.1.3.
double CRCSCalcVN::CalcLambdas(int code, double d)
{
    switch (FamilyOf(code)) {
        case Family::InchSize: return std::min(1.0, std::sqrt(2.0 / (1.0 + d / 10.0)));
        case Family::MetricSize: return std::min(1.0, std::sqrt(2.0 / (1.0 + 0.004 * d)));
        default: return 1.0;
    }
}

// Ratio of the longitudinal steel on the tension side, as given or from the bars.
double CRCSCalcVN::Calcrhow(const DGNRCS_CALC_VN& rec)
{
    const DGNRCS_VN_RHOW& rhow = rec.Rhow;
    if (!rhow.bCalc && !IsZeroTol(rhow.dRhow, DGN_TOLERANCE)) return rhow.dRhow;

    const double f = GetDepthFactor(rec.nDgnCode);
    const bool sagging = IsNotNegativeTol(rhow.dMoment, DGN_TOLERANCE);
    double As = 0.0;
    for (const DGNRCS_REBAR& bar : rhow.arRebar) {
        const bool tension = sagging ? IsGreaterEqualTol(bar.dPosition, f * rhow.dDepth, DGN_TOLERANCE)
                                     : IsLessEqualTol(bar.dPosition, (1.0 - f) * rhow.dDepth, DGN_TOLERANCE);
        if (tension) As += bar.nNum * bar.dArea;
    }
    return Divide(As, rec.dBw * rhow.dDepth);
}

// Shear carried by the stirrups, at most CalcVsmax.
double CRCSCalcVN::CalcVs(const DGNRCS_CALC_VN& rec)
{
    const DGNRCS_VN_STIRRUP& s = rec.Stirrup;
    const double Vs = Divide(s.nLeg * s.dArea * rec.dFys * rec.dEffDepth, s.dSpace);
    return std::min(Vs, CalcVsmax(rec));
}

double CRCSCalcVN::CalcVsmax(const DGNRCS_CALC_VN& rec)
{
    if (IsKdsWithRelation(rec.nDgnCode))
        return 0.2 * (1.0 - rec.dFck / 250.0) * rec.dFck * rec.dBw * rec.dEffDepth;
    return GetVsmaxFactor(rec.nDgnCode) * rec.dLambda * RootForce(rec);
}

double CRCSCalcVN::CalcVnmax(const DGNRCS_CALC_VN& rec)
{
    switch (FamilyOf(rec.nDgnCode)) {
        case Family::Sixth: return 5.0 / 6.0 * rec.dLambda * RootForce(rec);
        case Family::Inch:
        case Family::Metric: return CalcVc(rec, nullptr) + CalcVsmax(rec);
        case Family::InchSize: return 10.0 * RootForce(rec);
        case Family::MetricSize: return 0.83 * RootForce(rec);
        case Family::None: break;
    }
    return 0.0;
}

// Minimum shear reinforcement, area per unit length of the member.
double CRCSCalcVN::CalcAvmin(const DGNRCS_CALC_VN& rec)
{
    const int code = rec.nDgnCode;
    const double perStress = Divide(rec.dBw, rec.dFys);
    const double root = Root(rec.dFck);
    if (code == DesignCode::Is456) return 0.4 * 1.15 * perStress;  // 26.5.1.6
    if (code == 116) return 0.35 * perStress;                      // KCI
    if (FamilyOf(code) == Family::Sixth) return std::max(0.35, 0.0625 * rec.dLambda * root) * perStress;
    if (IsAciMetric(code)) return std::max(0.35, 0.062 * root) * perStress;
    if (IsAciInch(code)) return std::max(50.0, 0.75 * root) * perStress;  // as ACI 318-19 table 9.6.3.4
    return 0.0;
}

// Shear force up to which no minimum shear reinforcement is required; without strength-reduction factor.
double CRCSCalcVN::CalcVcAvmin(const DGNRCS_CALC_VN& rec)
{
    switch (FamilyOf(rec.nDgnCode)) {
        case Family::InchSize: return RootForce(rec);  // ACI 318-19 9.6.3.1
        case Family::MetricSize: return 0.083 * RootForce(rec);
        default: return 0.5 * CalcVc(rec, nullptr);
    }
}

double CRCSCalcVN::CalcphiVc(const DGNRCS_CALC_VN& rec, double phi)
{
    return phi * CalcVc(rec, nullptr);
}

double CRCSCalcVN::CalcphiVs(const DGNRCS_CALC_VN& rec, double phi)
{
    return phi * CalcVs(rec);
}

// Largest concrete strength that the shear formulas may use: the square of the largest sqrt(f'c). The largest
// double for a code without a limit.
double CRCSCalcVN::GetMaxFck(int code)
{
    if (code == 116) return 8.37 * 8.37;  // KCI
    if (FamilyOf(code) == Family::Sixth) return 8.4 * 8.4;
    if (IsAciMetric(code)) return 8.3 * 8.3;
    if (HasAciInchLimits(code)) return 10000.0;
    return kNoLimit;
}

double CRCSCalcVN::GetFck(int code, double fck)
{
    return std::min(fck, GetMaxFck(code));
}

// Largest yield strength of stirrups; some codes have a raised limit. The largest double without a limit.
double CRCSCalcVN::GetMaxFys(int code, bool raised)
{
    if (IsOneOf(code, 116, 121, 167, 168)) return 400.0;  // KCI
    if (IsOneOf(code, 124, 131, 133)) return 500.0;       // KDS
    if (IsKdsWithRelation(code)) return raised ? 600.0 : 500.0;
    if (IsAciMetric(code)) return 420.0;
    if (HasAciInchLimits(code)) return 60000.0;
    return kNoLimit;
}

double CRCSCalcVN::GetFys(int code, double fy, bool raised)
{
    return std::min(fy, GetMaxFys(code, raised));
}

// k of Vs,max = k lambda sqrt(f'c) bw d.
double CRCSCalcVN::GetVsmaxFactor(int code)
{
    if (HasAciInchLimits(code)) return 8.0;                                  // psi
    if (code == 102) return 2.1;                                             // kgf/cm2
    if (code == 105) return 2.12;                                            // kgf/cm2
    if (IsOneOf(code, 116, 121, 124, 131, 133, 167, 168)) return 2.0 / 3.0;  // KCI and KDS
    if (IsAciMetric(code)) return 0.66;
    return 0.0;
}

// Fraction of the depth beyond which bars count as tension steel.
double CRCSCalcVN::GetDepthFactor(int code)
{
    const Family family = FamilyOf(code);
    return family == Family::InchSize || family == Family::MetricSize ? 2.0 / 3.0 : 1.0;
}
