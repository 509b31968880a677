// Stress of concrete and bars at a strain, for sections analysed by strain compatibility: the most compressed
// fibre stands at the ultimate strain. Strains and stresses are positive in compression.
#include <algorithm>

#include "keldra/base/code_groups.h"
#include "keldra/base/fibre_stress.h"
#include "keldra/keldra_rc.h"
#include "keldra/keldra_rc_records.h"
#include "keldra/keldra_tolerance.h"

namespace {
// Parabola from 0 to its peak at eps0.
double Parabola(double peak, double eps, double eps0)
{
    const double x = eps / eps0;
    return peak * (2.0 * x - x * x);
}
}  // namespace

ConcreteStress::ConcreteStress(const CKeldraRC& rc)
    : m_type(rc.GetTypeStressStrain()),
      m_set(&rc.m_FimpSet),
      m_epscu(rc.Get_ecu(0)),
      m_eps0(rc.Get_ecc()),
      m_peak(rc.Get_Sigcc())
{
    if (m_type == RcStressStrain::ParabolaFalling) m_descent = rc.Get_Db();
    // The whole curve shrinks as its peak does; codes without a design strength of their own leave it alone.
    if (m_peak != 0.0) m_factor = rc.Get_fc_Common_LSD(m_peak, 0.0) / m_peak;
}

double ConcreteStress::At(double eps) const
{
    if (m_peak == 0.0) return 0.0;
    const bool plateau = eps >= m_eps0 && eps <= m_epscu;
    double stress = 0.0;
    switch (m_type) {
        case RcStressStrain::ParabolaFalling:
        case RcStressStrain::ParabolaPlateau:
            if (eps <= 0.0 || eps > m_epscu) return 0.0;
            stress = eps < m_eps0 ? Parabola(m_peak, eps, m_eps0)
                                  : m_peak * (1.0 - m_descent * SafeDivideTol(eps - m_eps0, m_epscu - m_eps0,
                                                                              DGN_TOLERANCE));
            break;
        case RcStressStrain::Block:
        case RcStressStrain::BlockInStrips: stress = plateau ? m_peak : 0.0; break;
        case RcStressStrain::FibreLaw:
            switch (m_set->nConLaw) {
                case 1: stress = m_set->ConLaw1.Get_Sig(eps); break;
                case 2: stress = m_set->ConLaw2.Get_Sig(eps); break;
                case 3: stress = m_set->ConLaw3.Get_Sig(eps); break;
                case 4: stress = m_set->ConLaw4.Get_Sig(eps); break;
                case 5: stress = m_set->ConLaw5.Get_Sig(eps); break;
                case 8: stress = m_set->ConLaw8.Get_Sig(eps); break;
                case 9: stress = m_set->ConLaw9.Get_Sig(eps); break;
                default: stress = plateau ? m_peak : 0.0;
            }
            break;
        default: return 0.0;
    }
    return stress * m_factor;
}

// Design stress of the concrete at distance y from the neutral axis, which lies at depth c. eps receives the
// strain there.
double CKeldraRC::Calc_SigcU(double c, double y, double& eps) const
{
    const ConcreteStress concrete(*this);
    eps = concrete.Strain(c, y);
    return concrete.At(eps);
}

// Design stress of a bar at distance y from the neutral axis; eps receives its strain.
double CKeldraRC::Calc_SigrU(double c, double y, double& eps) const
{
    const BarStress bar(*this);
    eps = bar.Strain(c, y);
    return bar.At(eps);
}

// Strain of a bar at distance y from the neutral axis; 0 without a compressed zone.
double CKeldraRC::Calc_esi(double c, double y) const
{
    return c <= 0.0 ? 0.0 : Get_ecu(0) * (y / c);
}

// Stress of a bar layer at the strain eps, up to the design strength. The flag gives the sign.
double CKeldraRC::Calc_Fsi(bool positive, double eps) const
{
    const double stress = std::min(m_dEs * eps, Get_ft_Common_LSD(Get_ReBarStrength(0.0), false, 0));
    return positive ? stress : -stress;
}

// Tensile strain from which a section counts as tension-controlled.
double CKeldraRC::Calcest(int code, const double& fy, const double& Es) const
{
    if (IsKciCode(code))
        return IsLessEqualTol(fy, 400.0, DGN_TOLERANCE) ? 0.005 : 2.5 * SafeDivideTol(fy, Es, DGN_TOLERANCE);
    if (IsOneOf(code, 185, 186, 194, 200)) {  // AASHTO LRFD with limits by fy
        double compression, tension;
        GetStrainLimits4RC(fy, compression, tension);
        return tension;
    }
    return 0.005;
}

// The concrete's stress block, and the factors of the parabola-rectangle relation where the code has one.
void CKeldraRC::GetStressStrainParam(int code, double fck, StressStrainType type,
                                     DGNRCS_STRESS_STRAIN_PARAM& out) const
{
    const bool relation = IsCodeSupportStressStrainRelation(code);
    out.nType = static_cast<int>(type);
    out.dEcu = Get_UltimateStrain_Concrete(code, fck);
    out.dAlpha = Get_Alpha(code, fck, type);
    out.dBeta1 = Get_Beta1(code, fck);
    out.dEta = relation ? GetEtaKDS(fck) : 1.0;
    out.dAlphaKDS = relation ? GetAlphaKDS(fck) : 0.8;
    out.dBetaKDS = relation ? GetBetaKDS(fck) : 0.4;
}

DGNRCS_STRESS_STRAIN_PARAM CKeldraRC::GetStressStrainParam(int code, double fck, StressStrainType type) const
{
    DGNRCS_STRESS_STRAIN_PARAM param;
    GetStressStrainParam(code, fck, type, param);
    return param;
}
