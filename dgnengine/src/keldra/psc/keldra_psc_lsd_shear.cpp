// Shear, torsion and interface shear, and the stress checks that are left to the host.
#include <cmath>

#include "keldra/base/divide.h"
#include "keldra/keldra_psc_lsd.h"
#include "keldra/psc/psc_section.h"

// Takes the shear and torsion checks of a position to the routines that hold the code's rules, and
// supplies the closed formulas for torsion and links. The two shear checks and the torsion check
// work through the caller's record, while the formulas take plain numbers, keep no state and can
// be called in any order. Their areas of steel come per unit length first and are multiplied by a
// length for the total. The stress checks at the end only report success.
bool CKeldra_PSC_LSD::Check_ShearResistance(const PSC_DATA_POSI& posi, PSC_CUMS_BASE& res)
{
    Check_ShearResistance_Code(posi, res);
    return true;
}

bool CKeldra_PSC_LSD::Check_TorsionalResistance(const PSC_DATA_POSI& posi, PSC_CRMT_BASE& res)
{
    return Check_TorsionalResistance_Code(posi, res);
}

bool CKeldra_PSC_LSD::Check_ShearResistance_Composite(const PSC_DATA_POSI& posi, PSC_CUMS_BASE& res)
{
    // Both coefficients and the partial factors are read after this test, so a refusal leaves the
    // record untouched.
    if (!m_pLsdFactor) return false;
    const PSC_SECT_POSI& s = posi.Sect;
    const S_PSCD_D& code = posi.Code;
    // One flag switches both coefficients: the user's pair replaces the code's pair as a whole,
    // never one alone.
    const double coeff1 =
        code.UserFactors ? code.UserShear1 : m_pLsdFactor->Get_ShearCoeff_Composite(false, 0);
    const double coeff2 = code.UserFactors ? code.UserShear2 : m_pLsdFactor->Get_alpha_ct();
    double factors[3] = {};
    // The material kind is read from the record, so the caller must have set it before this check.
    Get_PartialFactors(code, res.MatlKind, factors);
    Check_ShearResistance_Composite_Code(
        coeff1, coeff2, factors, code.ShearValue, s.dBw, s.dTf, s.dEdge, s.dSlabB, s.dSlabT, s.dHaunch,
        code.ShearKind, s.strShapeKind == L"CPPC", posi, s.Sect, posi.Sect2, posi.aBlock[0], posi.aBlock[1],
        s.Outline, psc::HolesOf(s), posi.arRbar, posi.Tndn.arTndn, posi.aBlock[2], posi.aBlock[3], res);
    return true;
}

double CKeldra_PSC_LSD::Calc_InterfaceShear_Beta(bool split, int kind, double a, double b, double)
{
    // The share of b in the sum: a = 300 and b = 100 give 0.25. Without a split, or for kind 0,
    // the whole shear counts.
    return split && kind != 0 ? Divide(b, a + b) : 1.0;
}

// --- Torsion and links, EN 1992-1-1 --------------------------------------------------------------

// (6.28)
double CKeldra_PSC_LSD::Get_Asl_Req_4Torsion(double T, double Ak, double uk, double fyd,
                                             double cotTheta) const
{
    return uk * Get_Asl_sl_4Torsion(T, Ak, fyd, cotTheta);
}

double CKeldra_PSC_LSD::Get_Asl_sl_4Torsion(double T, double Ak, double fyd, double cotTheta) const
{
    // The cotangent multiplies here but divides for the links below. Going from 45 degrees to
    // cotTheta = 2.5 raises the longitudinal steel 2.5 times and cuts the links to 0.4.
    return Divide(T, 2 * Ak * fyd) * cotTheta;
}

double CKeldra_PSC_LSD::Get_Ast_Req_4Torsion(double T, double Ak, double s, double fyd, double cotTheta) const
{
    return s * Get_Ast_st_4Torsion(T, Ak, fyd, cotTheta);
}

double CKeldra_PSC_LSD::Get_Ast_st_4Torsion(double T, double Ak, double fyd, double cotTheta) const
{
    return Divide(T, 2 * Ak * fyd * cotTheta);
}

// (6.13)
double CKeldra_PSC_LSD::Get_Asv_sv_4Torsion(double V, double z, double fywd, double cotTheta, double cotAlpha,
                                            double sinAlpha) const
{
    // The sign of V is dropped. Upright links have cotAlpha = 0 and sinAlpha = 1, which leaves V /
    // (z * fywd * cotTheta).
    return Divide(std::fabs(V), z * fywd * (cotTheta + cotAlpha) * sinAlpha);
}

double CKeldra_PSC_LSD::Get_VRd_s_4Torsion(double Asw, double s, double z, double fywd, double cotTheta,
                                           double cotAlpha, double sinAlpha) const
{
    return Divide(Asw, s) * z * fywd * (cotTheta + cotAlpha) * sinAlpha;
}

double CKeldra_PSC_LSD::Get_TRd_s_4Torsion(double A, double L, double Ak, double fyd, double t) const
{
    // Reverses both torsion formulas above: t is cotTheta for links over their spacing, and 1 /
    // cotTheta for longitudinal steel over the perimeter.
    return Divide(A, L) * 2 * Ak * fyd * t;
}

// (6.26)
double CKeldra_PSC_LSD::Get_T_Rd_c_4Torsion(double fctd, double Ak, double tef) const
{
    return fctd * tef * 2 * Ak;
}

// (6.30)
double CKeldra_PSC_LSD::Get_T_Rd_max_4Torsion(double nu, double alphaCw, double fcd, double Ak, double tef,
                                              double theta) const
{
    // Theta is an angle in radians here, not a cotangent. The product of sine and cosine peaks at
    // 0.5 for 45 degrees and falls to about 0.345 at a cotangent of 2.5.
    return 2 * nu * alphaCw * fcd * Ak * tef * std::sin(theta) * std::cos(theta);
}

// --- Allowable stresses --------------------------------------------------------------------------

bool CKeldra_PSC_LSD::Check_AllowableStress_Conc_BeforeLosses_Comp(const PSC_DATA_POSI&, PSC_FYSG_BASE&)
{
    return true;
}

bool CKeldra_PSC_LSD::Check_AllowableStress_Conc_BeforeLosses_Tens(const PSC_DATA_POSI&, PSC_FYSG_BASE&)
{
    return true;
}

bool CKeldra_PSC_LSD::Check_AllowableStress_Conc_AfterLosses_Comp(const PSC_DATA_POSI&, PSC_FYCM_BASE&)
{
    return true;
}

bool CKeldra_PSC_LSD::Check_AllowableStress_Conc_AfterLosses_Tens(const PSC_DATA_POSI&, PSC_FYCM_BASE&)
{
    return true;
}

bool CKeldra_PSC_LSD::Check_AllowablePrincipalStress_Conc_BeforeLosses(const PSC_DATA_POSI&, PSC_FPSG_BASE&)
{
    return true;
}

bool CKeldra_PSC_LSD::Check_AllowablePrincipalStress_Conc_AfterLosses(const PSC_DATA_POSI&, PSC_FPMS_BASE&)
{
    return true;
}

bool CKeldra_PSC_LSD::Check_AllowableStress_Tendon(const PSC_DATA_POSI&, PSC_FYPC_D&)
{
    return true;
}
