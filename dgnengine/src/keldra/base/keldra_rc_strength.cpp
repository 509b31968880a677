// Design strengths and moduli of concrete and bars. Strengths are in the stress unit of the design code; the
// AASHTO rules take ksi.
#include <algorithm>
#include <cmath>
#include <iterator>

#include "keldra/base/code_groups.h"
#include "keldra/base/divide.h"
#include "keldra/dgn_code_tool.h"
#include "keldra/keldra_rc.h"
#include "keldra/keldra_rc_records.h"
#include "keldra/keldra_tolerance.h"

namespace {
// Design strength of GB 50010 for a cube strength in MPa, partial factor 1.4 included.
double GbConcreteStrength(double fcu)
{
    constexpr struct
    {
        double fcu, fc;
    } kGrades[] = {{15.0, 7.2},  {20.0, 9.6},  {25.0, 11.9}, {30.0, 14.3}, {35.0, 16.7},
                   {40.0, 19.1}, {45.0, 21.1}, {50.0, 23.1}, {55.0, 25.3}, {60.0, 27.5},
                   {65.0, 29.7}, {70.0, 31.8}, {75.0, 33.8}, {80.0, 35.9}};
    constexpr int kLast = std::size(kGrades) - 1;
    if (fcu >= kGrades[kLast].fcu + DGN_TOLERANCE) return 0.88 * 0.82 * 0.87 * fcu / 1.4;
    // Strengths up to the lowest grade lie on the line through the second and third.
    int upper = fcu > kGrades[0].fcu - DGN_TOLERANCE ? 1 : 2;
    while (upper < kLast && fcu >= kGrades[upper].fcu - DGN_TOLERANCE) ++upper;
    const auto &a = kGrades[upper - 1], &b = kGrades[upper];
    return a.fc + (b.fc - a.fc) * (fcu - a.fcu) / (b.fcu - a.fcu);
}

// Design strength of GB 50010 bars for a yield strength in MPa, partial factor 1.1 included.
double GbBarStrength(int code, double fy)
{
    if (code == 111) {
        if (fy > 234.9999999 && fy < 334.9999999) return 210.0 + 90.0 * (fy - 235.0) / 100.0;
        if (fy < 400.0000001) return 300.0 + 60.0 * (fy - 335.0) / 65.0;
        return fy / 1.1;
    }
    if (fy > 234.9999999 && fy < 299.9999999) return 210.0 + 60.0 * (fy - 235.0) / 65.0;
    if (fy < 334.9999999) return 270.0 + 30.0 * (fy - 300.0) / 35.0;
    if (fy < 399.9999999) return 300.0 + 60.0 * (fy - 335.0) / 65.0;
    if (fy < 500.0000001) return 360.0 + 75.0 * (fy - 400.0) / 100.0;
    return fy / 1.1;
}

// Bar classes of the SNiP codes: design strength, and that for bridge type 1. Bars up to 8 mm of the highest
// class have values of their own.
struct SnipBar
{
    double fy, Rs, RsBridge;
};
struct SnipBars
{
    SnipBar bars[3];
    SnipBar thin;
};
constexpr SnipBars kSnipMPa = {{{235.0, 210.0, 200.0}, {295.0, 265.0, 250.0}, {390.0, 350.0, 330.0}},
                               {390.0, 340.0, 320.0}};
constexpr SnipBars kSnipKgfCm2 = {
    {{2400.0, 2150.0, 2050.0}, {3000.0, 2700.0, 2550.0}, {3950.0, 3550.0, 3350.0}}, {3950.0, 3450.0, 3250.0}};

const SnipBars* SnipBarsOf(int code)
{
    if (IsOneOf(code, 175, 176, 3017, 3018, 6007, 6008)) return &kSnipMPa;
    if (IsOneOf(code, 177, 178, 3019, 3020)) return &kSnipKgfCm2;
    return nullptr;
}

// A strength that is no class counts as it is.
double SnipBarStrength(const SnipBars& table, double fy, double dia, bool bridge)
{
    for (const SnipBar& bar : table.bars) {
        if (!IsEqualTol(fy, bar.fy, DGN_TOLERANCE)) continue;
        const bool thin = bar.fy == table.thin.fy && dia > 0.0 && dia < 8.0 + DGN_TOLERANCE;
        const SnipBar& found = thin ? table.thin : bar;
        return bridge ? found.RsBridge : found.Rs;
    }
    return fy;
}
}  // namespace

// Design strength of the calculator's code for concrete of strength fck. A size above 0 reduces the strength
// of small sections where the code (152, which reads m_dFc) does so.
double CKeldraRC::Get_fc_Common_LSD(double fck, double size) const
{
    switch (GetDgnCode()) {
        case DesignCode::Bs8110: return Divide(fck, Get_Gammac_BS());
        case 110: return Divide(fck, Get_Gammac_EN());
        case 111:
        case 123: return Divide(1.4 * GbConcreteStrength(fck), Get_Gammac_GB());  // GB 50010
        case 113:
        case 172: return Get_Phic_CSA() * fck;  // CSA
        case 154: {
            double phic, phis;
            Get_MatResistFactor(phic, phis);
            return phic * fck;
        }
        case DesignCode::Is456: return Divide(fck, Get_Gammac_IS());
        // EN 1992-1-1 (3.15) with the reduction of 3.1.7 (3), and its followers
        case 119:
        case 122:
        case 179:
        case 193: {
            const double eta = IsOneOf(m_nSectType, ShapeIndex::T, ShapeIndex::Box, ShapeIndex::Rectangle,
                                       ShapeIndex::General)
                                   ? 1.0
                                   : 0.9;
            return Divide(eta * Get_Alphacc_EN04(m_bLongTerm, m_dAlphacc) * fck, Get_Gammac_EN());
        }
        case 135:  // here the factor multiplies
        case 166: return Get_Alphacc_EN04(m_bLongTerm, m_dAlphacc) * Get_Gammac_EN() * fck;
        case DesignCode::Jtj: {
            const bool reduce = size > 0.0;
            const double largest =
                reduce ? std::max(0.0, *std::max_element(m_dSectDim, m_dSectDim + 6)) : 0.0;
            return Divide(GetConcDgnStrength(m_dFc, largest, reduce) * Get_Gammab_JTJ(), Get_Gammac_JTJ());
        }
        case 175:
        case 176:
        case 177:
        case 178: return fck * Get_Rb_Fact();  // SNiP
        case 187: return 0.45 * fck;
        default: return fck;
    }
}

// Axial design strength of concrete graded by the strength R of its cubes, in MPa; size is the section's
// largest dimension in mm.
double CKeldraRC::GetConcDgnStrength(double R, double size, bool reduce) const
{
    if (!IsOneOf(GetDgnCode(), DesignCode::Jtj, 162, 165)) return R;
    const double delta = R < 25.0 ? 0.167 : R < 50.0 ? 0.145 : 0.123;
    double f = 0.7 * R * (1.0 - 2.0 * delta) / (1.0 - delta);
    if (R > 40.0 && R <= 50.0) f *= 0.95;
    if (R >= 60.0) f *= 0.9;
    return size < 300.0 && reduce ? 0.8 * f : f;
}

// Design strength of the calculator's code for bars of yield strength fy.
double CKeldraRC::Get_ft_Common_LSD(double fy, bool applyGammab, int) const
{
    const int code = GetDgnCode();
    switch (code) {
        case DesignCode::Bs8110: return Divide(fy, Get_Gammas_BS());
        case 110:
        case 119:
        case 122:
        case 179:
        case 193: return Divide(fy, Get_Gammas_EN());  // EN 1992-1-1, its followers and 110
        case 111:
        case 123: return Divide(1.1 * GbBarStrength(code, fy), Get_Gammas_GB());  // GB 50010
        case 113:
        case 172: return Get_Phis_CSA() * fy;  // CSA
        case 154: {
            double phic, phis;
            Get_MatResistFactor(phic, phis);
            return phis * fy;
        }
        case DesignCode::Is456: return Divide(fy, Get_Gammas_IS());
        case 135:  // here the factor multiplies
        case 166: return fy * Get_Gammas_EN();
        case DesignCode::Jtj: {
            const double gammas = Get_Gammas_JTJ();
            return gammas == 0.0 ? fy : fy * (applyGammab ? Get_Gammab_JTJ() : 1.0) / gammas;
        }
        case 187: return fy / 1.15;
        default: return SnipBarsOf(code) ? Get_ft_Common_LSD(fy, 0.0) : fy;
    }
}

// The same for bars of a known diameter in mm, which the SNiP codes look at; 0 leaves it open.
double CKeldraRC::Get_ft_Common_LSD(double fy, double dia) const
{
    const SnipBars* bars = SnipBarsOf(GetDgnCode());
    if (!bars) return Get_ft_Common_LSD(fy, false, 0);
    return SnipBarStrength(*bars, fy, dia, m_nBridgeType == 1) * Get_Rs_Fact();
}

double CKeldraRC::Get_MaxFy_Rebar(int code, double fy) const
{
    if (code == DesignCode::Is456 || IsKds(code)) return std::min(fy, 600.0);
    // KCI and ACI 318M
    if (IsOneOf(code, 116, 121, 167, 168) || IsAciMetric(code)) return std::min(fy, 550.0);
    if (IsAciInch(code)) return std::min(fy, 80000.0);
    return fy;
}

double CKeldraRC::GetMaxFySlab(int code, double fy) const
{
    if (IsOneOf(code, 188, 196)) return std::min(fy, 100000.0);  // ACI 318, psi
    if (IsOneOf(code, 189, 197)) return std::min(fy, 690.0);     // ACI 318M, N/mm2
    return Get_MaxFy_Rebar(code, fy);
}

// Yield strength of a bar set whose grade may change with the diameter.
double CKeldraRC::GetFy(double dia, const DGNRCS_MATERIAL& material) const
{
    if (!material.bSplit) return material.dFy;
    return dia + DGN_TOLERANCE > material.dSplitDia ? material.dFyLarge : material.dFySmall;
}

double CKeldraRC::GetEs(double dia, const DGNRCS_MATERIAL& material) const
{
    if (!material.bSplit) return material.dEs;
    return dia + DGN_TOLERANCE > material.dSplitDia ? material.dEsLarge : material.dEsSmall;
}

// Mean strength and modulus of concrete, MPa.
double CKeldraRC::Get_fcm(double fck) const
{
    if (fck < 40.0) return fck + 4.0;
    return fck + (fck > 59.9999999 ? 6.0 : 4.0 + 0.1 * (fck - 40.0));
}
double CKeldraRC::Get_Ecm(double fck) const
{
    return 22000.0 * std::pow(std::max(Get_fcm(fck), 0.0) / 10.0, 0.3);
}

// Mean tensile strength, MPa. EN 1992-1-1 table 3.1.
double CKeldraRC::Get_fctm(double f) const
{
    if (IsEn1992Code(GetDgnCode()) && f > 50.0) return 2.12 * std::log(1.0 + (f + 8.0) / 10.0);
    return 0.3 * std::cbrt(f * f);
}

// Characteristic tensile strength, MPa, from the mean compressive strength.
double CKeldraRC::Get_fctk(double fck) const
{
    return Calc_fctk(Get_fctm(Get_fcm(fck)));
}
double CKeldraRC::Calc_fctk(double fctm) const
{
    return 0.7 * fctm;
}

// Modulus of rupture; 0 for a code without a rule.
double CKeldraRC::Get_Fcr() const
{
    const int code = GetDgnCode();
    const double root = Root(m_dFc);
    if (IsRCCodeAASHTO(code)) return 0.24 * root;
    switch (code) {
        case 154: return 0.4 * root;                                     // N/mm2
        case 155: return 7.5 * root;                                     // psi
        case 156: return 2.0 * root;                                     // kgf/cm2
        case 199: return 0.63 * GetLambda4LightweightConcrete() * root;  // KDS
        default: return 0.0;
    }
}

// Es / Ec, a whole number where the code works with one.
double CKeldraRC::Get_ModularRatio() const
{
    const int code = GetDgnCode();
    if (code == 153) return 10.0;
    const double n = Divide(m_dEs, m_dEc);
    return IsKciCode(code) || IsOneOf(code, 117, 118) ? std::floor(n + 0.5) : n;
}

// Factor on the concrete strength in the stress block.
double CKeldraRC::GetConcFact(int code) const
{
    if (code == DesignCode::Is456) return 0.67 / 1.5;
    // 1 for EN 1992 and its follower 179, GB 50010, CSA (172), SNiP (176), and others
    return IsOneOf(code, 110, 111, 119, 122, 123, 162, 166, 172, 176, 179, 187) ? 1.0 : 0.85;
}
double CKeldraRC::GetRebarFact(int code, double) const
{
    return code == DesignCode::Is456 ? 1.0 / 1.15 : 1.0;
}

// Drop of the concrete stress between its peak and the ultimate strain.
double CKeldraRC::Get_Db() const
{
    return m_nTypeStressStrain == RcStressStrain::ParabolaFalling ? 0.85 : 1.0;
}

// Largest aggregate: 25 mm, in the code's length unit.
double CKeldraRC::Get_GravelDia(int code) const
{
    switch (CDgnCodeTool::GetCodeUnitLength(code)) {
        case LengthIndex::Cm: return 2.5;
        case LengthIndex::In: return 1.0;
        default: return 25.0;
    }
}

double CKeldraRC::Get_Emax() const
{
    return 0.0;
}
double CKeldraRC::Get_Emin() const
{
    return 0.0;
}
