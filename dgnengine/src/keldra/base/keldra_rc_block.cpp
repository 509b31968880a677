// Equivalent stress block of the concrete, by design code.
#include <algorithm>
#include <cmath>

#include "keldra/base/code_groups.h"
#include "keldra/keldra_rc.h"
#include "keldra/keldra_tolerance.h"

namespace {

constexpr double tol = DGN_TOLERANCE;

// Parabola-rectangle factors of KDS, by fck in N/mm2.
constexpr int kKdsRows = 6;
constexpr double kKdsFck[kKdsRows] = {40, 50, 60, 70, 80, 90};
constexpr double kKdsAlpha[kKdsRows] = {0.80, 0.78, 0.72, 0.67, 0.63, 0.59};
constexpr double kKdsBeta[kKdsRows] = {0.40, 0.40, 0.38, 0.37, 0.36, 0.35};
constexpr double kKdsBeta1[kKdsRows] = {0.80, 0.80, 0.76, 0.74, 0.72, 0.70};
constexpr double kKdsEta[kKdsRows] = {1.00, 0.97, 0.95, 0.91, 0.87, 0.84};

// Linear between the rows, the end value outside.
double KdsValue(const double (&column)[kKdsRows], double fck)
{
    if (IsLessEqualTol(fck, kKdsFck[0], tol)) return column[0];
    if (fck > kKdsFck[kKdsRows - 1]) return column[kKdsRows - 1];
    int i = 1;
    while (fck > kKdsFck[i]) ++i;
    return column[i - 1] +
           (column[i] - column[i - 1]) * (fck - kKdsFck[i - 1]) / (kKdsFck[i] - kKdsFck[i - 1]);
}

}  // namespace

// Intensity of the block as a share of fck. The type makes a difference for KDS only.
double CKeldraRC::Calc_Alpha(int code, double fck, StressStrainType type) const
{
    // ACI 318, KCI, KDS without a stress-strain relation, AASHTO with a fixed intensity, and others
    if (IsOneOf(code, 101, 102, 103, 104, 105, 106, 110, 112, 115, 116, 117, 118, 120, 121, 124, 131, 133,
                151, 155, 156, 157, 167, 168, 169, 170, 171, 173, 174, 180, 183, 184, 185, 188, 189, 191, 196,
                197, 198, 205, 207, 208, 209, 210, 211, 212, 214, 215, 216, 217))
        return 0.85;
    if (IsOneOf(code, 107, 108, 202, 203)) return 0.0;
    if (IsOneOf(code, DesignCode::Bs8110, DesignCode::Is456)) return 0.67;
    if (IsGbCode(code)) {
        if (fck < 50) return 1.0;
        return fck < 80 ? 1.0 - 0.06 * (fck - 50) / 30 : 0.94;
    }
    // CSA A23.3 10.1.7, and codes with its block
    if (IsOneOf(code, 113, 154, 172, 6009, 6010, 6019)) return std::max(0.67, 0.85 - 0.0015 * fck);
    if (IsEn1992Code(code)) {  // 3.1.7 (3), η
        if (fck < 50.0000001) return 1.0;
        return fck < 90.0000001 ? 1.0 - (fck - 50) / 200 : 0.8;
    }
    if (IsKdsWithRelation(code)) {
        if (type == StressStrainType::Block) return 0.85;
        return 0.85 * GetAlphaKDS(fck) / (2 * GetBetaKDS(fck));
    }
    if (IsEnByCubeStrength(code)) {
        if (fck < 60.0000001) return 1.0;
        return fck < 110.0000001 ? 1.0 - (fck - 60) / 250 : 0.8;
    }
    // AASHTO LRFD, ksi
    if (IsOneOf(code, 186, 194, 200))
        return fck < 10 ? 0.85 : std::max(0.75, 0.85 - 0.02 * std::floor(fck - 10));
    if (code == DesignCode::As3600) return std::clamp(1.0 - 0.003 * fck, 0.67, 0.85);
    return 1.0;
}

double CKeldraRC::Calc_Alpha() const
{
    return Calc_Alpha(GetDgnCode(), m_dFc, StressStrainType::Block);
}

double CKeldraRC::Get_Alpha(int code, double fck, StressStrainType type) const
{
    return Calc_Alpha(code, fck, type);
}

// Depth of the block as a share of the neutral axis depth; 0 for a code without a block.
double CKeldraRC::Calc_Beta(int code, double fck) const
{
    // ACI 318 and codes with its block, psi
    if (IsOneOf(code, 101, 103, 106, 112, 120, 170, 171, 208, 210))
        return fck <= 4000 ? 0.85 : std::max(0.65, 1.05 - 0.05 * fck / 1000);
    if (code == 102) return fck <= 280 ? 0.85 : std::max(0.65, 0.85 - 0.008 * (fck - 280) / 10);  // kgf/cm2
    // kgf/cm2
    if (IsOneOf(code, 104, 105)) return fck <= 280 ? 0.85 : std::max(0.65, 0.85 - 0.007 * (fck - 280) / 10);
    if (code == DesignCode::Bs8110) return 0.9;
    if (code == 110) return 0.8;
    if (IsGbCode(code) || IsOneOf(code, 162, 165)) {  // GB 50010 and codes with its block
        if (fck < 50.0000001) return 0.8;
        return fck < 80.0000001 ? 0.8 - 0.06 * (fck - 50) / 30 : 0.74;
    }
    if (code == DesignCode::Is456) return 0.84;
    // KCI, KDS without a stress-strain relation, ACI 318M, and codes with their block; N/mm2
    if (IsOneOf(code, 116, 117, 118, 121, 124, 131, 133, 167, 168, 173, 174, 180, 198, 207, 209, 211, 212))
        return fck <= 28 ? 0.85 : std::max(0.65, 0.85 - 0.007 * (fck - 28));
    if (IsEn1992Code(code)) {  // 3.1.7 (3), λ
        if (fck < 50.0000001) return 0.8;
        return fck < 90.0000001 ? 0.8 - (fck - 50) / 400 : 0.7;
    }
    if (IsKdsWithRelation(code)) return GetBeta1KDS(fck);
    if (HasFactorSets(code) || code == 3016) {
        // Twice the depth of the resultant of the curve.
        const double n = Get_n_LRFD(fck);
        const double r = Get_Epsilon_co_LRFD(fck) / Get_Epsilon_cu_LRFD(fck);
        const double K = 1 - (0.5 - r * r / ((1 + n) * (2 + n))) / (1 - r / (1 + n));
        return 2 * std::min(K, 0.4);
    }
    if (IsRCCodeAASHTO(code)) return fck <= 4 ? 0.85 : std::max(0.65, 0.85 - 0.05 * (fck - 4));
    if (IsSnipCode(code) || IsOneOf(code, DesignCode::Jtj, 153, 187)) return 1.0;
    // CSA A23.3 10.1.7
    if (IsCsaCode(code) || code == 154) return std::max(0.67, 0.97 - 0.0025 * fck);
    if (code == 155) return fck <= 4000 ? 0.85 : std::max(0.65, 0.85 - 0.05 * (fck - 4000) / 1000);  // psi
    if (code == 156) return fck <= 280 ? 0.85 : std::max(0.65, 0.85 - 0.05 * (fck - 280) / 70);  // kgf/cm2
    if (IsEnByCubeStrength(code)) {
        if (fck < 60.0000001) return 0.8;
        return fck < 110.0000001 ? 0.8 - (fck - 60) / 500 : 0.7;
    }
    if (IsOneOf(code, 183, 188, 196, 214, 216)) {  // as ACI 318-19 table 22.2.2.4.3, psi
        if (fck <= 4000) return 0.85;
        return fck < 8000 ? 0.85 - 0.05 * (fck - 4000) / 1000 : 0.65;
    }
    if (IsOneOf(code, 184, 189, 197, 215, 217)) {  // the same of ACI 318M, N/mm2
        if (fck <= 28) return 0.85;
        return fck < 55 ? 0.85 - 0.05 * (fck - 28) / 7 : 0.65;
    }
    if (code == DesignCode::As3600) return std::clamp(1.05 - 0.007 * fck, 0.67, 0.85);
    if (code == 213) return 0.85;
    return 0.0;
}

double CKeldraRC::Calc_Beta() const
{
    return Calc_Beta(GetDgnCode(), m_dFc);
}

double CKeldraRC::Get_Beta1(int code, double fck) const
{
    return Calc_Beta(code, fck);
}

// KDS 14 20 20: mean stress and depth of the resultant of the curve, and the equivalent block.
double CKeldraRC::GetAlphaKDS(double fck) const
{
    return KdsValue(kKdsAlpha, fck);
}

double CKeldraRC::GetBetaKDS(double fck) const
{
    return KdsValue(kKdsBeta, fck);
}

double CKeldraRC::GetBeta1KDS(double fck) const
{
    return KdsValue(kKdsBeta1, fck);
}

double CKeldraRC::GetEtaKDS(const double& fck) const
{
    return IsCodeSupportStressStrainRelation(GetDgnCode()) ? KdsValue(kKdsEta, fck) : 1.0;
}

double CKeldraRC::BlockStress(double fc) const
{
    return GetEtaKDS(fc) * Calc_Alpha() * fc;
}

// Long-term factor αcc. A value that the code doesn't allow counts as 1.
double CKeldraRC::Get_Alphacc_EN04(bool longTerm, double alphacc) const
{
    const int code = GetDgnCode();
    if (HasFactorSets(code)) return longTerm && m_nDgnLcomType != FactorSet::Third ? alphacc : 1.0;
    if (IsEn1992Code(code)) {  // 3.1.6 (1)
        if (m_bAlphaccByCode) return 1.0;
        return alphacc >= 0.8 && alphacc <= 1.0 ? alphacc : 1.0;
    }
    if (IsEnByCubeStrength(code)) {
        if (m_bAlphaccByCode) return 0.67;
        return alphacc >= 0.67 && alphacc <= 1.0 ? alphacc : 1.0;
    }
    return 1.0;
}

// EN codes: the block is weaker where the section narrows towards the compressed face. Tees, boxes and
// rectangles don't.
double CKeldraRC::Calc_Eta4Shape(int code, int shape) const
{
    if (code != DesignCode::En1992 && !IsEnByCubeStrength(code)) return 0.0;
    return IsOneOf(shape, ShapeIndex::T, ShapeIndex::Box, ShapeIndex::Rectangle) ? 1.0 : 0.9;
}

// Curve of the limit-state bridge codes, fck in N/mm2: exponent n, strain at the peak and ultimate strain,
// mean stress as a share of the peak.
double CKeldraRC::Get_n_LRFD(double fck) const
{
    return std::min(2.0, 1.2 + 1.5 * std::pow((100 - fck) / 60, 4));
}

double CKeldraRC::Get_Epsilon_co_LRFD(double fck) const
{
    return std::max(0.002, 0.002 + (fck - 40) / 100000);
}

double CKeldraRC::Get_Epsilon_cu_LRFD(double fck) const
{
    if (IsOneOf(GetDgnCode(), 3011, 3028, 3030, 3035)) return 0.0035;
    return std::min(0.0033, 0.0033 - (fck - 40) / 100000);
}

double CKeldraRC::Get_Epsilon_cu_LSD(double fck) const
{
    return Get_Epsilon_cu_LRFD(fck);
}

double CKeldraRC::Get_alpha_LRFD(double n, double eps0, double epscu) const
{
    return 1 - SafeDivideTol(eps0, (1 + n) * epscu, tol);
}

double CKeldraRC::Get_alpha_LRFD(double fck) const
{
    return std::min(0.8, Get_alpha_LRFD(Get_n_LRFD(fck), Get_Epsilon_co_LRFD(fck), Get_Epsilon_cu_LRFD(fck)));
}

double CKeldraRC::Get_alpha_LSD(double fck) const
{
    return Get_alpha_LRFD(fck);
}

double CKeldraRC::Get_eta_LRFD(double a, double b) const
{
    return std::min(1.0, SafeDivideTol(a, 2 * b, tol));
}

double CKeldraRC::Get_eta_LSD(double a, double b) const
{
    return Get_eta_LRFD(a, b);
}
