// What the base calculator of prestressed sections asks of a design code.
// Limits: docs/limits.md, "Prestressed sections".
#pragma once

#include "keldra/keldra_export.h"

// The host derives one class per design code and keeps its object alive while a calculator uses it.
class KELDRA_API CKeldra_PSC_FactorBase
{
public:
    CKeldra_PSC_FactorBase() = default;
    CKeldra_PSC_FactorBase(const CKeldra_PSC_FactorBase&) = default;
    CKeldra_PSC_FactorBase& operator=(const CKeldra_PSC_FactorBase&) = default;
    virtual ~CKeldra_PSC_FactorBase();

    // Stress block: its depth over that of the neutral axis, its stress over the design strength.
    virtual double Get_Beta_1(double fck) = 0;
    virtual double Get_Alpha_1(double fck) = 0;
    // Ultimate strain of the concrete.
    virtual double Get_epsilon_cu(double fck) = 0;
    // Fills six factors, of which the first multiplies the nominal moment. The result is not read.
    virtual bool Get_Phi_4Flexure(double* phi) = 0;
    // Strain of a tendon at failure, from those of bending, of the prestress, and of the concrete under it.
    virtual double Get_epsilon_ps(double epsBending, double epsPe, double epsCe) = 0;
    // Limit of c / d: 0.4.
    virtual double GetCneuDepthRatioLimit(double fck);

    static double Get_CompForce4StressBlock(double alpha, double fc, double area);
    // Strains; 0 for a divisor of 0.
    // Concrete at the eccentricity e under the prestress P with its moment M, compression positive.
    static double Get_epsilon_ce(double Ec, double A, double I, double e, double P, double M);
    // Bending, at the depth d with the neutral axis at c.
    static double Get_epsilon_cp(double epsCu, double c, double d);
    // Effective prestress.
    static double Get_epsilon_pe(double Ep, double fpe);
};
