// Strain limits of concrete and bars, and the material values that they rest on, by design code.
#include <algorithm>
#include <cmath>

#include "keldra/base/code_groups.h"
#include "keldra/keldra_rc.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_section.h"

namespace {

constexpr double tol = DGN_TOLERANCE;

// The KCI and KDS codes, and those that share the strain limits of their flexural members.
constexpr bool HasKciStrainLimits(int code)
{
    return IsKciCode(code) || IsOneOf(code, 221, 222, 223, 224);
}

// EN 1992-1-1 table 3.1, εcu1 for a mean cylinder strength fcm in N/mm2.
double EcuEn(double fcm)
{
    return (2.8 + 27 * std::pow((98 - fcm) / 100, 4)) / 1000;
}

double EcuEn1992(double fck)
{
    if (fck < 50.0000001) return 0.0035;
    return fck < 90.0000001 ? EcuEn(fck + 8) : 0.0028;
}

// Appendix C of GB 50010: strain at half the strength on the descending branch.
double EcuGbCurve(double fc)
{
    const double eps0 = (700 + 172 * std::sqrt(fc)) * 1e-6;
    const double a = 0.157 * std::pow(fc, 0.785) - 0.905;
    return eps0 * (1 + 2 * a + std::sqrt(1 + 4 * a)) / (2 * a);
}

// Ultimate strain of the selected fibre law.
double EcuOfLaw(const ZVK_CALC_FIMP_SET& set)
{
    switch (set.nConLaw) {
        case 1: return set.ConLaw1.dEpsu;
        case 2: return set.ConLaw2.dEpsu;
        case 3: return set.ConLaw3.dEpsu;
        case 4: return set.ConLaw4.dEpsu;
        case 5: return set.ConLaw5.nConfined ? set.ConLaw5.dValue9 : set.ConLaw5.dEps0;
        case 6: return EcuGbCurve(set.ConLaw6.dFc);
        case 7: return set.ConLaw7.dEpsu;
        case 8: return set.ConLaw8.dEpsu;
        case 9: return set.ConLaw9.dEpsu;
        case 10: return set.ConLaw10.dEpsu;
        case 11: return set.ConLaw11.dEpsu;
        case 12: return set.ConLaw12.dEpsu;
        case 13: return set.ConLaw13.dEpsu;
        default: return 0.0;
    }
}

}  // namespace

double CKeldraRC::GetecuKDS(double fck) const
{
    const double base = IsEcuUser() ? m_dEcuUser : 0.0033;
    return IsLessEqualTol(fck, 40, tol) ? base : base - 1e-5 * (fck - 40);
}

// Codes of ultimate-strength design; 0 for others.
double CKeldraRC::Get_UltimateStrain_Concrete(int code, double fck) const
{
    if (IsAci(code) || IsOneOf(code, 101, 102, 103, 105, 106, 107, 112, 120, 131, 133))
        return 0.003;  // 131, 133: KDS
    if (code == DesignCode::Is456) return 0.0035;
    // KCI, the other KDS ids without a stress-strain relation, and codes that take the user's strain as they
    // do
    if (IsOneOf(code, 116, 117, 118, 121, 124, 167, 168, 198))
        return IsNonZeroTol(m_dEcuUser, tol) ? m_dEcuUser : 0.003;
    if (code == 119) return EcuEn1992(fck);  // EN 1992-1-1
    if (IsKdsWithRelation(code)) return GetecuKDS(fck);
    return 0.0;
}

double CKeldraRC::Get_ecu(int code) const
{
    if (code == 0) code = GetDgnCode();
    if (m_bUserNLecu && m_nTypeStressStrain == RcStressStrain::FibreLaw && m_FimpSet.nConLaw != 0)
        return EcuOfLaw(m_FimpSet);

    const double fck = m_dFc;
    if (CSorvath_Tool::IsUSD(code)) {
        const double ecu = Get_UltimateStrain_Concrete(code, fck);
        return IsZeroTol(ecu, tol) ? 0.003 : ecu;
    }
    if (IsCsaCode(code) || IsSnipCode(code) ||
        IsOneOf(code, DesignCode::Bs8110, DesignCode::Is456, 110, 154, 187))
        return 0.0035;
    if (code == DesignCode::Jtj) return 0.003;
    if (IsGbCode(code)) return fck < 50.0000001 ? 0.0033 : std::max(0.002, 0.0033 - 1e-5 * (fck - 50));
    if (IsEn1992Code(code) || code == 213) return EcuEn1992(fck);
    if (HasFactorSets(code)) return Get_Epsilon_cu_LRFD(fck);
    if (IsOneOf(code, 162, 165)) return fck <= 50 ? 0.0033 : std::max(0.003, 0.0033 - 1e-5 * (fck - 50));
    if (IsEnByCubeStrength(code)) {
        // By cube strength.
        if (fck < 60.0000001) return 0.0035;
        return fck < 110.0000001 ? EcuEn(0.8 * (fck + 10)) : 0.0028;
    }
    return 0.0;
}

// For limit-state codes the calculator's own strength counts, not fck.
double CKeldraRC::Get_ecu(int code, const double& fck) const
{
    if (code < 1) return 0.003;
    if (!CSorvath_Tool::IsUSD(code)) return Get_ecu(code);
    const double ecu = Get_UltimateStrain_Concrete(code, fck);
    return IsZeroTol(ecu, tol) ? 0.003 : ecu;
}

double CKeldraRC::Get_ecc() const
{
    if (m_nTypeStressStrain == RcStressStrain::ParabolaFalling) return 0.002;
    if (m_nTypeStressStrain == RcStressStrain::ParabolaPlateau)
        return SafeDivideTol(2 * Get_Sigcc(), m_dEc, tol);
    if (m_nTypeStressStrain == RcStressStrain::FibreLaw) {
        const ZVK_CALC_FIMP_SET& set = m_FimpSet;
        switch (set.nConLaw) {
            case 1: return set.ConLaw1.dEps0;
            case 2: return set.ConLaw2.dEps0;
            case 3: return set.ConLaw3.dEps0;
            case 4: return set.ConLaw4.dEps0;
            case 5: return set.ConLaw5.nConfined ? set.ConLaw5.dEpscc : set.ConLaw5.dEps0;
            case 8: return set.ConLaw8.dEps0;
            case 9: return set.ConLaw9.dEps0;
        }
    }
    if (m_nTypeStressStrain < RcStressStrain::Block || m_nTypeStressStrain > RcStressStrain::FibreLaw)
        return 0.0;
    return Get_ecu(0) * (1 - Calc_Beta());
}

double CKeldraRC::Get_Sigcc() const
{
    if (m_nTypeStressStrain == RcStressStrain::FibreLaw && m_FimpSet.nConLaw != 0) {
        const ZVK_CALC_FIMP_SET& set = m_FimpSet;
        switch (set.nConLaw) {
            case 1: return set.ConLaw1.dFc;
            case 2: return set.ConLaw2.dFc;
            case 3: return set.ConLaw3.dFc;
            case 4: return set.ConLaw4.dFc;
            case 5: return set.ConLaw5.nConfined ? set.ConLaw5.dFcc : set.ConLaw5.dFc0;
            case 8: return set.ConLaw8.dFc;
            case 9: return set.ConLaw9.dFc;
            default: return 0.0;
        }
    }
    return Calc_Alpha() * m_dFc;
}

// Yield strain of the main bars.
double CKeldraRC::Get_ery() const
{
    return m_dEs == 0 ? 0.0 : m_dFy / m_dEs;
}

double CKeldraRC::Get_esu() const
{
    return Getesu(GetDgnCode(), m_dFy, m_dEs);
}

// Limit strain of bars by the calculator's code.
double CKeldraRC::Getesu(int, const double& fy, const double& Es) const
{
    const double byYield = 2.5 * SafeDivideTol(fy, Es, tol);
    if (IsKciCode(GetDgnCode())) return IsLessEqualTol(m_dFy, 400, tol) ? 0.005 : byYield;
    return std::max(0.005, byYield);
}

double CKeldraRC::Get_Strain_Rebar(int code, double fy, double Es) const
{
    const bool listed = IsKciCode(code) || IsAci(code) ||
                        IsOneOf(code, DesignCode::Is456, 101, 102, 103, 105, 106, 107, 112, 116, 120);
    return listed ? SafeDivideTol(fy, Es, tol) : 0.0;
}

// Net tensile strain that a flexural member needs at least.
double CKeldraRC::Get_Strain_Minimum(int code, double fy, double Es) const
{
    if (code == DesignCode::Is456) return 0.0035;
    if (HasKciStrainLimits(code)) return fy < 400 ? 0.004 : 2 * SafeDivideTol(fy, Es, tol);
    if (IsAci(code) || IsOneOf(code, 112, 120)) return 0.004;
    return 0.0;
}

// Net tensile strain from which a section is tension-controlled.
double CKeldraRC::Get_Strain_TensionControl(int code, double fy) const
{
    const double epsy = SafeDivideTol(fy, Get_ElasticModulus_Rebar(code), tol);
    // ACI 318 without the size effect in shear, and codes with its limit
    if (IsOneOf(code, 112, 120, 170, 171, 173, 174, 180, 183, 184)) return 0.005;
    if (code == DesignCode::Is456) return epsy / 1.15 + 0.002;  // 38.1 (f)
    if (HasKciStrainLimits(code)) {
        return IsLessEqualTol(fy, 400, tol) ? 0.005 : 2.5 * epsy;
    }
    if (IsAciWithSizeEffect(code)) return epsy + 0.003;  // ACI 318-19 table 21.2.2
    return 0.0;
}

// AASHTO LRFD 5.6.2.1, fy in ksi: limits of compression- and tension-controlled sections.
bool CKeldraRC::GetStrainLimits4RC(double fy, double& epscl, double& epstl) const
{
    struct Row
    {
        double fy, epscl, epstl;
    };
    constexpr Row kRow[] = {
        {60, 0.002, 0.005}, {75, 0.0028, 0.005}, {80, 0.003, 0.0056}, {100, 0.004, 0.008}};

    int i = 1;
    while (i < 3 && fy > kRow[i].fy) ++i;
    const Row& a = kRow[i - 1];
    const Row& b = kRow[i];
    const double t = std::clamp((fy - a.fy) / (b.fy - a.fy), 0.0, 1.0);
    epscl = a.epscl + (b.epscl - a.epscl) * t;
    epstl = a.epstl + (b.epstl - a.epstl) * t;
    return true;
}

// Strain εc3 of the bilinear law of EN 1992-1-1 table 3.1.
double CKeldraRC::GetCompStrainLimit(int code, double fck) const
{
    if (!(IsEn1992Code(code) || code == 110)) return 0.0;
    return IsGreaterTol(fck, 50, tol) ? 0.00175 + 0.00055 * (fck - 50) / 40 : 0.00175;
}

// Neutral axis depth at which the bars at depth d yield in tension (kinds 1 and 3), in compression (2) or
// have no strain (others).
double CKeldraRC::Calc_cb_LSD(int kind, double d) const
{
    const double ecu = Get_ecu(0);
    double x = ecu;
    if (kind == 1 || kind == 3) x += Get_ery();
    if (kind == 2) x -= Get_ery();
    return SafeDivideTol(d * ecu, x, tol);
}

// Id 152: the grade of 340 N/mm2 counts as 320 from 28 mm diameter, and ties have no more than 340.
double CKeldraRC::Get_ReBarStrength(double dia) const
{
    return GetDgnCode() == DesignCode::Jtj && dia >= 28 && IsEqualTol(m_dFy, 340, tol) ? 320.0 : m_dFy;
}

double CKeldraRC::Get_SubBarStrength(double dia) const
{
    if (GetDgnCode() != DesignCode::Jtj) return m_dFys;
    return dia >= 28 && IsEqualTol(m_dFys, 340, tol) ? 320.0 : std::min(m_dFys, 340.0);
}

// In the units of the code; 0 for a code without a modulus of its own.
double CKeldraRC::Get_ElasticModulus_Rebar(int code) const
{
    if (IsKciCode(code) || IsAciMetric(code) ||
        IsOneOf(code, DesignCode::Is456, 116, 119, 221, 222, 223, 224))
        return 200000.0;  // 116: KCI, 119: EN 1992-1-1
    if (HasAciInchLimits(code)) return 2.9e7;
    return 0.0;
}
