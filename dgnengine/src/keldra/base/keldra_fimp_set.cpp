// Stress of the concrete laws. They run per fibre: plain arithmetic only.
#include "keldra/keldra_fimp_set.h"

#include <algorithm>
#include <cmath>

#include "keldra/base/concrete_formulas.h"

double ZVK_CALC_FIMP_CON_EC2NONLIN::Get_Eta(double strain) const
{
    return SafeDivideTol(strain, dEps0, DGN_TOLERANCE);
}
double ZVK_CALC_FIMP_CON_EC2NONLIN::Get_Ecm() const
{
    // EN 1992-1-1, table 3.1, in N/mm2: a dFc of 32 gives 22000 * 4^0.3, about 33346. The maximum
    // keeps the base of the power from going negative, which would yield NaN.
    return 22000.0 * std::pow(std::max(dFc + 8.0, 0.0) / 10.0, 0.3);
}
double ZVK_CALC_FIMP_CON_EC2NONLIN::Get_K() const
{
    return SafeDivideTol(1.05 * Get_Ecm() * std::fabs(dEps0), dFc + 8.0, DGN_TOLERANCE);
}

double ZVK_CALC_FIMP_CON_EC2NONLIN::Get_Sig(double strain) const
{
    // Beyond dEpsu the stress stays at its value for dEpsu and does not drop to 0.
    return (dFc + 8.0) * SarginShare(Get_K(), Get_Eta(std::min(strain, dEpsu)));
}

// Exponent of EN 1992-1-1 (3.17), table 3.1.
double ZVK_CALC_FIMP_CON_EC2PARREC::Get_n() const
{
    if (dFc < 50.0) return 2.0;
    if (dFc > 90.0) return 1.4;
    const double s = (90.0 - dFc) / 100.0;
    return 1.4 + 23.4 * s * s * s * s;
}

// EN 1992-1-1 (3.17), (3.18)
double ZVK_CALC_FIMP_CON_EC2PARREC::Get_Sig(double strain) const
{
    // Besides forming the plateau, this keeps the base of the power below from going negative.
    if (strain > dEps0) return dFc;
    return dFc * (1.0 - std::pow(1.0 - SafeDivideTol(strain, dEps0, DGN_TOLERANCE), Get_n()));
}

double ZVK_CALC_FIMP_CON_EC2BILIN::Get_Sig(double strain) const
{
    return strain > dEps0 ? dFc : dFc * SafeDivideTol(strain, dEps0, DGN_TOLERANCE);
}

// Nothing in tension and beyond dEpsu; in between at least a fifth of the peak is left.
double ZVK_CALC_FIMP_CON_KENTPARK::Get_Sig(double strain) const
{
    const double peak = dK * dFc;
    if (strain <= 0.0) return 0.0;
    if (strain < dEps0) return peak * (2.0 * strain / dEps0 - strain * strain / (dEps0 * dEps0));
    if (strain > dEpsu) return 0.0;
    // With a peak of 30 and dZ = 100, a strain 0.005 past dEps0 leaves 15; at 0.009 past it the
    // floor of 6 applies instead of 3.
    return std::max(peak * (1.0 - dZ * (strain - dEps0)), 0.2 * peak);
}

double ZVK_CALC_FIMP_CON_MANDER::Get_Sig(double strain) const
{
    // Tension rises linearly to dFt at dEpst and is then lost. The negated test also brings NaN
    // here, which gives 0.
    if (!(strain > 0.0)) return strain >= -dEpst ? strain * SafeDivideTol(dFt, dEpst, DGN_TOLERANCE) : 0.0;
    const double peak = nConfined ? dFcc : dFc0, peakStrain = nConfined ? dEpscc : dEps0;
    if (peakStrain <= 0.0) return 0.0;
    const double x = strain / peakStrain;
    const double r = ManderExponent(dEc, peak / peakStrain);
    // At the peak strain x is 1 and the divisor equals r, so the stress is exactly the peak.
    const double divisor = r - 1.0 + std::pow(x, r);
    return divisor == 0.0 ? 0.0 : peak * x * r / divisor;
}

double ZVK_CALC_FIMP_CON_BILIN::Get_E() const
{
    return SafeDivideTol(dFc, dEps0, DGN_TOLERANCE);
}

double ZVK_CALC_FIMP_CON_BILIN::Get_Sig(double strain) const
{
    if (strain < dEps0) return Get_E() * strain;
    return strain > dEpsu ? 0.0 : dFc;
}

double ZVK_CALC_FIMP_CON_TRILIN60::Get_Sig(double strain) const
{
    if (dE < 0.0 || strain > dEpsu) return 0.0;
    const double elastic = dE > 0.0 ? 0.6 * dFc / dE : 0.0;
    if (strain < elastic) return dE * strain;
    // The divisor is positive, since elastic <= strain < dEps0 here. With dFc = 30, dE = 30000 and
    // dEps0 = 0.002, elastic is 0.0006 and a strain of 0.0013 gives 24.
    if (strain < dEps0) return dFc * (0.6 + 0.4 * (strain - elastic) / (dEps0 - elastic));
    return dFc;
}
