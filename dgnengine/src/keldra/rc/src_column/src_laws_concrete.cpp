// The concrete laws of an SRC column.
#include <cmath>

#include "keldra/base/code_list.h"
#include "keldra/base/divide.h"
#include "keldra/rc/src_column/src_laws.h"
#include "keldra/rc/src_column/src_units.h"
#include "platform/sorvath_section.h"

namespace {

double ParabolaRectangle(double strain, const ZVK_CALC_FIMP_CON_EC2PARREC& law, double n)
{
    return strain > law.dEps0 ? law.dFc : law.dFc * (1.0 - std::pow(1.0 - strain / law.dEps0, n));
}

// Exponent of the parabola for a cube strength in N/mm2.
double CubeExponent(double f)
{
    if (f < 60.0) return 2.0;
    return f > 90.0 ? 1.4 : 1.4 + 23.4 * std::pow((90.0 - 0.8 * f) / 100.0, 4);
}

double TabulatedExponent(double f)
{
    return std::min(2.0, 1.2 + 1.5 * std::pow((100.0 - f) / 60.0, 4));
}

// GB 50010 appendix C, N/mm2: parameter of the descending branch in compression.
double GbDescent(double fc)
{
    return 0.157 * std::pow(fc, 0.785) - 0.905;
}

// GB 50010 appendix C, N/mm2.
double GbStress(double strain, double fc, double ft, double epsc, double epst)
{
    if (strain >= 0.0) {
        if (epsc <= 0.0) return 0.0;
        const double x = strain / epsc, a = 2.4 - 0.0125 * fc;
        if (x >= 1.0) return Divide(fc * x, GbDescent(fc) * (x - 1.0) * (x - 1.0) + x);
        return fc * (a * x + (3.0 - 2.0 * a) * x * x + (a - 2.0) * x * x * x);
    }
    if (epst <= 0.0) return 0.0;
    const double x = -strain / epst;
    if (x <= 1.0) return -ft * (1.2 * x - 0.2 * std::pow(x, 6));
    return -Divide(ft * x, 0.312 * ft * ft * std::pow(x - 1.0, 1.7) + x);
}

// GB 50010 appendix C: the strain at which the descending branch has fallen to half of fc, in N/mm2.
double GbUltimateStrain(double fc)
{
    const double epsc = (700.0 + 172.0 * Root(fc)) * 1e-6, ad = GbDescent(fc);
    return Divide(epsc * (1.0 + 2.0 * ad + Root(1.0 + 4.0 * ad)), 2.0 * ad);
}

// In tension elastic up to cracking, then straight down to 0.
double TrilinearStress(double strain, const ZVK_CALC_FIMP_CON_TRILIN& law)
{
    const double* f = law.dF;
    double E0, E1, E2, eps1 = law.dEps[0], eps2 = law.dEps[1];
    if (law.nRatio == 0) {
        E0 = Divide(f[0], eps1);
        E1 = Divide(f[1] - f[0], eps2 - eps1);
        E2 = Divide(f[2] - f[1], law.dEps[2] - eps2);
    } else {
        E0 = law.dE[0], E1 = law.dE[1] * E0, E2 = law.dE[2] * E0;
        eps1 = Divide(f[0], E0);
        eps2 = eps1 + Divide(f[1] - f[0], E1);
    }
    const double cracking = law.dEpst[0], open = law.dEpst[1];
    if (strain < -open) return 0.0;
    if (strain < -cracking) return -E0 * cracking * Divide(open + strain, open - cracking);
    if (strain < eps1) return E0 * strain;
    if (strain < eps2) return f[0] + E1 * (strain - eps1);
    return f[1] + E2 * (std::min(strain, law.dEpsu) - eps2);
}

}  // namespace

ConcreteLaw::ConcreteLaw(const CKeldraRC& rc, int code)
    : m_rc(rc),
      m_set(rc.m_FimpSet),
      m_code(code),
      m_ecu(rc.Get_ecu(0)),
      m_ecc(rc.Get_ecc()),
      m_alpha(rc.Calc_Alpha())
{
    int length, force;
    rc.Get_CodeUnitIndex(length, force);
    m_MPa = MillimetresPer(length) * MillimetresPer(length) / NewtonsPer(force);

    // The whole curve shrinks as its peak does. Codes that read the design strength from a table of grades
    // would else give a stress to concrete that has none.
    if (CSorvath_Tool::IsLSD(code)) {
        const double peak = rc.m_dFc > 0.0 ? (IsBlock() ? m_alpha : 1.0) * rc.m_dFc : 30.0 * m_MPa;
        m_design = Divide(rc.Get_fc_Common_LSD(peak, 0.0), peak);
    }
    m_designBlock = m_design * m_alpha * rc.m_dFc;
}

double ConcreteLaw::Cal_SigFIMP_CON(double strain) const
{
    const ZVK_CALC_FIMP_SET& set = m_set;
    switch (set.nConLaw) {
        case 5: return set.ConLaw5.Get_Sig(strain);
        case 6: {
            const ZVK_CALC_FIMP_CON_CHNCON& law = set.ConLaw6;
            return m_MPa * GbStress(strain, law.dFc / m_MPa, law.dFt / m_MPa, law.dEpsc, law.dEpst);
        }
        case 7: return TrilinearStress(strain, set.ConLaw7);
        case 8: return set.ConLaw8.Get_Sig(strain);
        case 9: return set.ConLaw9.Get_Sig(strain);
    }
    if (strain <= 0.0) return 0.0;  // the other laws have no tension
    switch (set.nConLaw) {
        case 1: return m_MPa * set.ConLaw1.Get_Sig(strain);
        case 2: return m_MPa * set.ConLaw2.Get_Sig(strain);
        case 3: return set.ConLaw3.Get_Sig(strain);
        case 4: {
            const ZVK_CALC_FIMP_CON_KENTPARK& law = set.ConLaw4;
            return strain >= law.dEps0 && strain > law.dEpsu ? 0.2 * law.dK * law.dFc : law.Get_Sig(strain);
        }
        case 10: return m_MPa * set.ConLaw10.Get_Sig(strain);
        case 11: return m_MPa * ParabolaRectangle(strain, set.ConLaw11, CubeExponent(set.ConLaw11.dFc));
        case 12: return m_MPa * ParabolaRectangle(strain, set.ConLaw12, 1.0);  // bilinear
        case 13: return m_MPa * ParabolaRectangle(strain, set.ConLaw13, TabulatedExponent(set.ConLaw13.dFc));
        default: return 0.0;
    }
}

double ConcreteLaw::SecondAt(double strain) const
{
    const ZVK_CALC_FIMP_SET& set = m_set;
    if (set.nConLaw2 == 5) return m_design * set.Con2Law5.Get_Sig(strain);
    if (set.nConLaw2 == 0) return strain >= m_ecc && strain <= m_ecu ? m_designBlock : 0.0;
    if (strain <= 0.0) return 0.0;
    switch (set.nConLaw2) {
        case 1: return m_design * m_MPa * set.Con2Law1.Get_Sig(strain);
        case 2: return m_design * m_MPa * set.Con2Law2.Get_Sig(strain);
        case 3: return m_design * m_MPa * set.Con2Law3.Get_Sig(strain);
        case 4: return m_design * set.Con2Law4.Get_Sig(strain);
        default: return 0.0;
    }
}

double ConcreteLaw::Cal_euFIMP_CON() const
{
    const ZVK_CALC_FIMP_SET& set = m_set;
    switch (set.nConLaw) {
        case 0: return m_ecu;
        case 1: return set.ConLaw1.dEpsu;
        case 2: return set.ConLaw2.dEpsu;
        case 3: return set.ConLaw3.dEpsu;
        case 4: return set.ConLaw4.dEpsu;
        case 5: return set.ConLaw5.dEpsu;
        case 6: return GbUltimateStrain(set.ConLaw6.dFc / m_MPa);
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

// The SNiP codes take the ultimate strain from the law.
double ConcreteLaw::Cal_ecu() const
{
    return IsOneOf(m_code, 175, 176, 177, 178) ? Cal_euFIMP_CON() : m_ecu;
}

double ConcreteLaw::Squash() const
{
    const bool limitState = CSorvath_Tool::IsLSD(m_code);
    return (IsBlock() ? m_alpha : 1.0) * (limitState ? m_rc.Get_fc_Common_LSD(m_rc.m_dFc, 0.0) : m_rc.m_dFc);
}
