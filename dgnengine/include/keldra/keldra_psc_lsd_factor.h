// What the limit-state checker of prestressed sections asks of a design code.
// Limits: docs/limits.md, "Prestressed sections".
#pragma once

#include "keldra/keldra_psc_check_records.h"
#include "keldra/keldra_psc_factor_base.h"

// The formulas given here are those of EN 1992-1-1, in N and mm, compression positive. The Reserved
// operations are never called; they keep the places of the host's own.
class KELDRA_API CKeldra_PSC_LSD_Factor : public CKeldra_PSC_FactorBase
{
public:
    // Kinds of Get_phi_p_4Diameter.
    enum Strand : int
    {
        Bundle,
        SevenWire,
        ThreeWire
    };
    // Bands of Get_alpha_cw by the mean stress over fcd; each includes its upper bound.
    enum StressBand : int
    {
        NoCompression,
        UpToQuarter,
        UpToHalf,
        BelowStrength,
        AtStrength
    };

    CKeldra_PSC_LSD_Factor() = default;
    CKeldra_PSC_LSD_Factor(const CKeldra_PSC_LSD_Factor&) = default;
    CKeldra_PSC_LSD_Factor& operator=(const CKeldra_PSC_LSD_Factor&) = default;
    ~CKeldra_PSC_LSD_Factor() override;

    // The sum of the first two. Return that of all three where tendons lie on the compressed side: without
    // the last Mn is up to 2 % too high there, under a heavy prestress 10 to 30 %.
    double Get_epsilon_ps(double epsBending, double epsPe, double epsCe) override;
    // Factors of the crack spacing: 0.
    virtual double Get_k3_crack(double, double);
    virtual double Get_k4_crack(double, double, double, double, double);
    // The two coefficients of the composite crack check: by the code of the face, by the concrete strength.
    virtual double Get_CrackCoeffByKind(int kind) = 0;
    virtual double Get_CrackCoeffByValue(double fck) = 0;
    // First coefficient of the composite shear check; called with false and 0.
    virtual double Get_ShearCoeff_Composite(bool flag, int kind) = 0;
    // 1.
    virtual double Get_alpha_ct();
    virtual double Get_fcd(double alphaCc, double fck, double gammaC) = 0;
    virtual double Get_fctm(double fck) = 0;
    virtual void Reserved_15() = 0;
    virtual void Reserved_16() = 0;
    virtual void Reserved_17() = 0;
    virtual void Reserved_18() = 0;
    virtual void Reserved_19() = 0;
    // Stress of a bonded tendon at the strain epsPs.
    virtual double Get_TendonStress_Bonded(double fpu, double fpy, double fpd, double Ep, double epsPs,
                                           double lawValue) = 0;
    // Stress of an unbonded tendon at failure. The code formula passes instead: Ep, fpuCode, twice the least
    // fpu of the unbonded tendons, their mean fpe, and 0.
    virtual double Get_TendonStress_Unbonded(double Ep, double fc, double fpu, double fpy, double fpe,
                                             double rhoP) = 0;
    // Stress of the concrete at the strain eps; fck comes divided by the partial factor of the British codes.
    virtual double Get_ConcStress_Parabolic(double fcd, double fck, double eps, double epsCo,
                                            double epsCu) = 0;
    virtual void Reserved_23() = 0;
    virtual void Reserved_24() = 0;
    virtual void Reserved_25() = 0;
    virtual void Reserved_26() = 0;
    // The coefficient s of Get_beta_cc.
    virtual double Get_FatigueCoeffByKind(int kind) = 0;
    // 6.2.3 (3); band is a StressBand.
    virtual double Get_alpha_cw(double, double, double, double sigmaCp, double, double fcd, int& band);
    // 0.15.
    virtual double Get_k1_4Shear(bool);
    // (7.10); 0 without concrete.
    virtual double Get_Rho_p_eff(double As, double xi1, double Ap, double AcEff);
    // The first argument.
    virtual double Check_Ratio_ZeroStress(double ratio, double, double);
    // Further factor of the stress block: 1.
    virtual double Get_Eta_c(double fck);
    virtual void Reserved_33() = 0;
    virtual void Reserved_34() = 0;
    virtual void Reserved_35() = 0;
    virtual void Reserved_36() = 0;
    virtual void Reserved_37() = 0;
    virtual void Reserved_38() = 0;
    virtual void Reserved_39() = 0;
    virtual void Reserved_40() = 0;
    virtual void Reserved_41() = 0;

    // Shear: strength of the struts (6.14), size factor, largest spacing of links (9.6N).
    static double Get_V_Rd_max(double alphaCw, double bw, double z, double nu1, double fcd, double cotTheta,
                               double cotAlpha);
    static double Get_k_4Shear(double d);
    static double Get_s_l_max(double d, double cotAlpha);
    // Growth of the strength with the age t in days, at least 3 (3.2).
    static double Get_beta_cc(double t, double s);
    double Get_fctm_005(double fck);
    // Equivalent diameter of a tendon by Strand; 0 for other kinds.
    static double Get_phi_p_4Diameter(int kind, double Ap, double wireDia);
    // Minimum steel against cracks: the factor k, the factor kc (7.2) without a lower bound, the area (7.1).
    static double Get_k4Crack_Asmin(double h);
    static bool Calc_Min_CrackRebarArea_kc(double h, double sigmaC, double fctEff, double& hStar, double& k1,
                                           double& kc);
    static bool Calc_Min_CrackRebarArea_LSD(double fctEff, double sigmaS, double Act, const double& kc,
                                            const double& k, double& AsMin);
    // 0: the code formula has no stress for bonded tendons.
    static double Calc_TendonStress_code_bonded(const PSC_FRCR_FPS_D& data);
};
