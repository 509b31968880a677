// The formulas that the factor classes bring along; numbers are those of EN 1992-1-1.
#include <algorithm>
#include <cmath>

#include "keldra/base/divide.h"
#include "keldra/keldra_psc_lsd_factor.h"
#include "keldra/psc/psc_section.h"

using psc::QuotientOrZero;

CKeldra_PSC_FactorBase::~CKeldra_PSC_FactorBase() = default;

double CKeldra_PSC_FactorBase::GetCneuDepthRatioLimit(double)
{
    return 0.4;
}

double CKeldra_PSC_FactorBase::Get_CompForce4StressBlock(double alpha, double fc, double area)
{
    return alpha * fc * area;
}

double CKeldra_PSC_FactorBase::Get_epsilon_ce(double Ec, double A, double I, double e, double P, double M)
{
    if (Ec == 0.0 || A == 0.0 || I == 0.0) return 0.0;
    return (P / A + M * e / I) / Ec;
}

double CKeldra_PSC_FactorBase::Get_epsilon_cp(double epsCu, double c, double d)
{
    return QuotientOrZero(epsCu * (d - c), c);
}

double CKeldra_PSC_FactorBase::Get_epsilon_pe(double Ep, double fpe)
{
    return QuotientOrZero(fpe, Ep);
}

// --- Materials -----------------------------------------------------------------------------------

CKeldra_PSC_LSD_Factor::~CKeldra_PSC_LSD_Factor() = default;

double CKeldra_PSC_LSD_Factor::Get_epsilon_ps(double epsBending, double epsPe, double)
{
    return epsBending + epsPe;
}

double CKeldra_PSC_LSD_Factor::Get_alpha_ct()
{
    return 1.0;
}

double CKeldra_PSC_LSD_Factor::Get_Eta_c(double)
{
    return 1.0;
}

double CKeldra_PSC_LSD_Factor::Check_Ratio_ZeroStress(double ratio, double, double)
{
    return ratio;
}

double CKeldra_PSC_LSD_Factor::Get_beta_cc(double t, double s)
{
    return std::exp(s * (1 - std::sqrt(28 / std::max(t, 3.0))));
}

double CKeldra_PSC_LSD_Factor::Get_fctm_005(double fck)
{
    return 0.7 * Get_fctm(fck);
}

double CKeldra_PSC_LSD_Factor::Calc_TendonStress_code_bonded(const PSC_FRCR_FPS_D&)
{
    return 0.0;
}

// --- Shear ---------------------------------------------------------------------------------------

double CKeldra_PSC_LSD_Factor::Get_alpha_cw(double, double, double, double sigmaCp, double, double fcd,
                                            int& band)
{
    band = !(sigmaCp > 0.0)                         ? NoCompression
           : sigmaCp <= 0.25 * fcd                  ? UpToQuarter
           : sigmaCp <= 0.5 * fcd                   ? UpToHalf
           : IsLessTol(sigmaCp, fcd, DGN_TOLERANCE) ? BelowStrength
                                                    : AtStrength;
    switch (band) {
        case NoCompression: return 1.0;
        case UpToQuarter: return 1 + sigmaCp / fcd;
        case UpToHalf: return 1.25;
        case BelowStrength: return 2.5 * (1 - sigmaCp / fcd);
        default: return 0.0;
    }
}

double CKeldra_PSC_LSD_Factor::Get_k1_4Shear(bool)
{
    return 0.15;
}

double CKeldra_PSC_LSD_Factor::Get_V_Rd_max(double alphaCw, double bw, double z, double nu1, double fcd,
                                            double cotTheta, double cotAlpha)
{
    return alphaCw * bw * z * nu1 * fcd * (cotTheta + cotAlpha) / (1 + cotTheta * cotTheta);
}

double CKeldra_PSC_LSD_Factor::Get_k_4Shear(double d)
{
    return d <= 200 ? 2.0 : 1 + std::sqrt(200 / d);
}

double CKeldra_PSC_LSD_Factor::Get_s_l_max(double d, double cotAlpha)
{
    return 0.75 * d * (1 + cotAlpha);
}

// --- Cracks --------------------------------------------------------------------------------------

double CKeldra_PSC_LSD_Factor::Get_k3_crack(double, double)
{
    return 0.0;
}

double CKeldra_PSC_LSD_Factor::Get_k4_crack(double, double, double, double, double)
{
    return 0.0;
}

double CKeldra_PSC_LSD_Factor::Get_Rho_p_eff(double As, double xi1, double Ap, double AcEff)
{
    return Divide(As + xi1 * xi1 * Ap, AcEff);
}

double CKeldra_PSC_LSD_Factor::Get_phi_p_4Diameter(int kind, double Ap, double wireDia)
{
    switch (kind) {
        case Bundle: return 1.6 * Root(Ap);
        case SevenWire: return 1.75 * wireDia;
        case ThreeWire: return 1.2 * wireDia;
        default: return 0.0;
    }
}

double CKeldra_PSC_LSD_Factor::Get_k4Crack_Asmin(double h)
{
    if (IsLessTol(h, 300.0, DGN_TOLERANCE)) return 1.0;
    if (IsGreaterEqualTol(h, 800.0, DGN_TOLERANCE)) return 0.65;
    return 1 - 0.0007 * (h - 300);
}

bool CKeldra_PSC_LSD_Factor::Calc_Min_CrackRebarArea_kc(double h, double sigmaC, double fctEff, double& hStar,
                                                        double& k1, double& kc)
{
    hStar = std::min(h, 1000.0);
    k1 = sigmaC > 0.0 ? 1.5 : Divide(2 * hStar, 3 * h);
    kc = std::min(0.4 * (1 - Divide(sigmaC, k1 * Divide(h, hStar) * fctEff)), 1.0);
    return true;
}

bool CKeldra_PSC_LSD_Factor::Calc_Min_CrackRebarArea_LSD(double fctEff, double sigmaS, double Act,
                                                         const double& kc, const double& k, double& AsMin)
{
    AsMin = QuotientOrZero(kc * k * fctEff * Act, sigmaS);
    return true;
}
