// Design stresses of the fibres of a section analysed by strain compatibility, with everything that depends
// on the design code looked up once. The most compressed fibre stands at the ultimate strain; strains and
// stresses are positive in compression. Distances y count from the neutral axis, which lies at depth c.
#pragma once

#include <algorithm>
#include <cmath>

#include "keldra/keldra_rc.h"

class ConcreteStress
{
public:
    explicit ConcreteStress(const CKeldraRC& rc);

    double Strain(double c, double y) const { return c == 0.0 ? -m_epscu : m_epscu * (y / c); }
    double At(double eps) const;
    double At(double c, double y) const { return At(Strain(c, y)); }

private:
    int m_type;
    const ZVK_CALC_FIMP_SET* m_set;  // of type 5
    double m_epscu, m_eps0, m_peak;
    double m_descent = 0.0;  // type 1: share of the peak lost at the ultimate strain
    double m_factor = 0.0;   // design to characteristic stress
};

class BarStress
{
public:
    explicit BarStress(const CKeldraRC& rc)
        : m_epscu(rc.Get_ecu(0)),
          m_fyd(rc.m_dFy == 0.0 ? 0.0 : rc.Get_ft_Common_LSD(rc.m_dFy, false, 0)),
          m_Es(rc.m_dEs * ForceFactor(rc))
    {
    }
    double Strain(double c, double y) const
    {
        return c != 0.0 ? m_epscu * (y / c) : y > 0.0 ? m_epscu : -m_epscu;
    }
    double At(double eps) const
    {
        const double stress = std::min(m_Es * std::fabs(eps), m_fyd);
        return eps > 0.0 ? stress : -stress;
    }

private:
    // CSA and 154 reduce the force of every bar, the other codes the strength of the steel alone.
    static double ForceFactor(const CKeldraRC& rc)
    {
        double phic, phis;
        rc.Get_MatResistFactor(phic, phis);
        return phis * rc.Get_Phis_CSA();
    }

    double m_epscu, m_fyd, m_Es;
};
