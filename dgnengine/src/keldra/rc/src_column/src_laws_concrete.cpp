// The concrete laws of an SRC column.
#include <cmath>

#include "keldra/base/code_groups.h"
#include "keldra/base/divide.h"
#include "keldra/fimp_concrete_laws.h"
#include "keldra/rc/src_column/src_laws.h"
#include "keldra/rc/src_column/src_units.h"
#include "platform/sorvath_section.h"

namespace {

// The laws that moment-curvature curves share, by the parameters of a column's.
DGN_CALC_FIMP_CON_CHNCON GbLaw(const ZVK_CALC_FIMP_CON_CHNCON& law, double MPa)
{
    // This law works in N/mm2, so both strengths are divided by the size of 1 N/mm2 in the code's
    // units. Cal_SigFIMP_CON multiplies the stress back by the same factor; the strains need no
    // conversion.
    return {.fc = law.dFc / MPa, .ft = law.dFt / MPa, .ec = law.dEpsc, .et = law.dEpst};
}

DGN_CALC_FIMP_CON_TRILIN TrilinearLaw(const ZVK_CALC_FIMP_CON_TRILIN& law)
{
    using Trilinear = DGN_CALC_FIMP_CON_TRILIN;
    // A zero nRatio describes the curve by its points, any other value by its slopes. The
    // parameters of both descriptions are copied either way, and dE[1] and dE[2] land in r2 and
    // r3.
    return {.mode = law.nRatio == 0 ? Trilinear::ByPoints : Trilinear::BySlopes,
            .f1 = law.dF[0],
            .f2 = law.dF[1],
            .f3 = law.dF[2],
            .et = law.dEpst[0],
            .ets = law.dEpst[1],
            .etu = law.dEpst[2],
            .e1 = law.dEps[0],
            .e2 = law.dEps[1],
            .e3 = law.dEps[2],
            .E1 = law.dE[0],
            .r2 = law.dE[1],
            .r3 = law.dE[2],
            .ecu = law.dEpsu};
}

// GB 50010 appendix C with its own strain of the peak, N/mm2.
double GbUltimateStrain(double fc)
{
    // For fc = 25 the strain of the peak is (700 + 172 * 5) * 1e-6 = 0.00156. Since fc is in
    // N/mm2, callers must convert first.
    return DGN_CALC_FIMP_CON_CHNCON{.fc = fc, .ec = (700.0 + 172.0 * Root(fc)) * 1e-6}.Get_ecu();
}

// A law by the cube strength, in N/mm2: its strength and the strain from which that holds.
template <class LAW>
double CubeStress(double strain, const ZVK_CALC_FIMP_CON_EC2PARREC& law)
{
    // Three laws share this record but differ in LAW. The stress comes out in N/mm2, so the caller
    // scales it by m_MPa.
    return LAW{law.dFc, law.dEps0}.Get_Sig(strain);
}

}  // namespace

ConcreteLaw::ConcreteLaw(const CKeldraRC& rc, int code)
    : m_rc(rc),
      m_set(rc.m_FimpSet),
      m_code(code),
      m_ecu(rc.Get_ecu(0)),
      m_ecc(rc.Get_ecc()),
      m_alpha(rc.GetEtaKDS(rc.m_dFc) * rc.Calc_Alpha())
{
    int length, force;
    rc.Get_CodeUnitIndex(length, force);
    // With metres and kilonewtons this is 1000 * 1000 / 1000 = 1000, as 1 N/mm2 is 1000 kN/m2.
    m_MPa = MillimetresPer(length) * MillimetresPer(length) / NewtonsPer(force);

    // The whole curve shrinks as its peak does. Codes that read the design strength from a table of grades
    // would else give a stress to concrete that has none.
    if (CSorvath_Tool::IsLSD(code)) {
        // The peak is also the divisor below, so concrete without strength borrows 30 N/mm2 to
        // keep the ratio defined. Outside the limit-state codes m_design stays 1.
        const double peak = rc.m_dFc > 0.0 ? (IsBlock() ? m_alpha : 1.0) * rc.m_dFc : 30.0 * m_MPa;
        m_design = Divide(rc.Get_fc_Common_LSD(peak, 0.0), peak);
    }
    // The real strength enters here, not the borrowed peak, so concrete without strength gets a
    // block of zero stress.
    m_designBlock = m_design * m_alpha * rc.m_dFc;
}

double ConcreteLaw::Cal_SigFIMP_CON(double strain) const
{
    const ZVK_CALC_FIMP_SET& set = m_set;
    switch (set.nConLaw) {
        // Laws 5 to 9 come before the cut at zero because they receive tensile strains as well. Of
        // these only law 6 needs the unit factor.
        case 5: return set.ConLaw5.Get_Sig(strain);
        case 6: return m_MPa * GbLaw(set.ConLaw6, m_MPa).Cal_Sig(strain);
        case 7: return TrilinearLaw(set.ConLaw7).Cal_Sig(strain);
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
            // Past dEpsu the stress stays at a fifth of the confined peak dK * dFc. The first
            // condition keeps this plateau off the rising branch should dEpsu lie below dEps0.
            return strain >= law.dEps0 && strain > law.dEpsu ? 0.2 * law.dK * law.dFc : law.Get_Sig(strain);
        }
        case 10: return m_MPa * set.ConLaw10.Get_Sig(strain);
        case 11: return m_MPa * CubeStress<DGN_CALC_FIMP_CON_FCUPARREC>(strain, set.ConLaw11);
        case 12: return m_MPa * CubeStress<DGN_CALC_FIMP_CON_FCUBILIN>(strain, set.ConLaw12);
        case 13: return m_MPa * CubeStress<DGN_CALC_FIMP_CON_FCUPARRECTAB>(strain, set.ConLaw13);
        default: return 0.0;
    }
}

double ConcreteLaw::SecondAt(double strain) const
{
    const ZVK_CALC_FIMP_SET& set = m_set;
    if (set.nConLaw2 == 5) return m_design * set.Con2Law5.Get_Sig(strain);
    // This strain is not held, so the block has to end by itself at m_ecu, both edges included. In
    // With the block goes on for every strain beyond its edge.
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
        // The ultimate strain of this law is worked out from its strength, converted to N/mm2,
        // where the other curves store theirs.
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
    return IsSnipCode(m_code) ? Cal_euFIMP_CON() : m_ecu;
}

double ConcreteLaw::Squash() const
{
    const bool limitState = CSorvath_Tool::IsLSD(m_code);
    // Only the block is reduced by m_alpha; a curve counts with its full strength. Limit-state
    // codes start from the design strength, others from m_dFc itself.
    return (IsBlock() ? m_alpha : 1.0) * (limitState ? m_rc.Get_fc_Common_LSD(m_rc.m_dFc, 0.0) : m_rc.m_dFc);
}
