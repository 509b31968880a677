// Ultimate bearing capacity by the formulas of Terzaghi and Meyerhof.
#include <algorithm>

#include "keldra/foundation/footing/footing.h"
#include "keldra/foundation/ground/charts.h"
#include "keldra/keldra_tolerance.h"

using namespace fdn;
using namespace fdn::footing;

namespace {

bool IsInRangeOfFormulas(double phi)
{
    // NaN fails both comparisons. The limit of 50 also keeps the 1.4 phi in Meyerhof's Ngamma at
    // 70 degrees or less, clear of the pole of the tangent.
    return phi >= 0.0 && phi <= 50.0;
}

double PassiveCoefficient(double phi)
{
    // Equals tan²(45° + phi/2); 30 degrees gives 3.
    return Square(std::tan((45.0 + phi / 2) * kDegree));
}

// Writes what both formulas start from: the effective footing and the strength of the ground over its width.
bool Prepare(const Ground& ground, const Footing& footing, const Load& load, double c, double phi, Bearing& u)
{
    if (load.dP < 0.0 || !AllFinite(c, phi)) return false;
    // Must come before the mean below, which is taken over the effective width that this call
    // writes.
    if (!Design::Get_EffectiveArea(footing, load, u.dBEff, u.dLEff, u.dAreaEff, u.dEcc1, u.dEcc2))
        return false;
    const auto mean = MeanBetween(ground, footing.dDf, footing.dDf + u.dBEff);
    if (!mean) return false;
    // A negative c or phi asks for the mean of the ground; zero or more overrides it. The two are
    // decided independently.
    u.dC = c >= 0.0 ? c : mean->c;
    u.dPhi = phi >= 0.0 ? phi : mean->phi;
    u.dDf = footing.dDf;
    u.dGammaW = ground.dGammaW;
    u.dWaterDepth = ground.dWaterDepth;
    // The mean itself may hold a value that is not finite, so the chosen strengths are tested
    // again.
    return AllFinite(u.dC, u.dPhi);
}

// The overburden q at the base, and the effective unit weight times the width, gamma B, below it.
struct Weights
{
    double q, gammaB;
};

Weights WeightsOf(const Ground& ground, const Bearing& u)
{
    const double q = Design::Get_Sigmav(ground, u.dDf);
    // Taking the difference of two stresses lets layers of different weight count by their
    // thickness. A stress of 36 at the base and 56 one width lower gives gamma B = 20.
    return {q, Design::Get_Sigmav(ground, u.dDf + u.dBEff) - q};
}

std::optional<double> HorizontalLoad(const Footing& footing, const Load& load)
{
    // The sign is dropped since only the lean of the load matters. An unknown direction gives no
    // value, and the Meyerhof method then returns 0.
    switch (footing.nHoriDir) {
        case FootHoriDir::X: return std::fabs(load.dHx);
        case FootHoriDir::Y: return std::fabs(load.dHy);
        case FootHoriDir::Resultant: return std::hypot(load.dHx, load.dHy);
        default: return {};
    }
}

// Angle of the load from the vertical.
double Inclination(double P, double H)
{
    // H is tested before P, so a footing without any load counts as vertical and not as leaning by
    // 90 degrees. The second test avoids dividing by a vanishing P.
    if (H < DGN_TOLERANCE) return 0.0;
    return P < DGN_TOLERANCE ? 90.0 : std::atan(H / P) / kDegree;
}

// 1 - theta / phi: the weight of the ground carries nothing of a load that leans more than phi.
double WeightInclination(double theta, double phi)
{
    // Theta = 10 with phi = 30 gives 0.667, and theta at or above phi gives 0. For phi = 0 the
    // quotient is avoided; Meyerhof's Ngamma is zero there anyway.
    return phi <= 0.0 ? 1.0 : std::max(0.0, 1.0 - theta / phi);
}

// Meyerhof's own factors. An inclined load has no shape factors.
void SetStructuralFactors(Bearing& u)
{
    // Relies on the caller having set every factor to 1, because only those that apply are
    // overwritten here.
    const double Kp = u.dKp = PassiveCoefficient(u.dPhi);
    const double sides = u.dBEff / u.dLEff, depth = u.dDf / u.dBEff;
    // Up to 10 degrees the shape and depth factors of the q and gamma terms stay at 1.
    const bool frictional = u.dPhi > 10.0;
    if (u.dTheta > 0.0) {
        // A lean of 18 degrees gives 0.8² = 0.64.
        u.dIc = u.dIq = Square(1.0 - u.dTheta / 90.0);
        u.dIgamma = Square(WeightInclination(u.dTheta, u.dPhi));
    } else {
        // A square effective area with phi = 30, so Kp = 3, gives 1.6 here and 1.3 for the other
        // two.
        u.dSc = 1.0 + 0.2 * Kp * sides;
        if (frictional) u.dSq = u.dSgamma = 1.0 + 0.1 * Kp * sides;
    }
    u.dDc = 1.0 + 0.2 * std::sqrt(Kp) * depth;
    if (frictional) u.dDq = u.dDgamma = 1.0 + 0.1 * std::sqrt(Kp) * depth;
}

// Shape factors after De Beer, depth factors after Hansen, and inclination factors that are not squared. An
// inclined load has no shape factors that raise the bearing.
void SetRoadFactors(Bearing& u)
{
    const double phi = u.dPhi * kDegree, sides = u.dBEff / u.dLEff, depth = u.dDf / u.dBEff;
    const bool compact = u.dLEff <= 5.0 * u.dBEff;
    // This factor lowers the bearing, to 0.6 for a square, so it applies to inclined loads as
    // well. Areas longer than five widths count as strips and keep 1.
    if (compact) u.dSgamma = 1.0 - 0.4 * sides;
    if (u.dTheta > 0.0) {
        u.dIc = u.dIq = 1.0 - u.dTheta / 90.0;
        u.dIgamma = WeightInclination(u.dTheta, u.dPhi);
    } else if (compact) {
        // Reads Nq and Nc, so the bearing coefficients must be in the record before this call. Nc
        // is never zero there, being 5.14 at phi = 0.
        u.dSc = 1.0 + sides * u.dNq / u.dNc;
        u.dSq = 1.0 + sides * std::tan(phi);
    }
    // Up to one width of depth the ratio itself counts, beyond that its arctangent in radians: a
    // ratio of 2 gives 1.107, so deep footings gain little more.
    const double k = depth <= 1.0 ? depth : std::atan(depth);
    u.dDc = 1.0 + 0.4 * k;
    // At phi = 30 this is 1 + 0.289 k. The depth factor of the gamma term keeps the 1 set by the
    // caller.
    u.dDq = 1.0 + 2.0 * std::tan(phi) * Square(1.0 - std::sin(phi)) * k;
}

}  // namespace

int CKeldra_FDNDesign_Bearing::Get_Terzaghi_Coefficient(double phi, double& Nc, double& Nq, double& Ngamma,
                                                        int standard)
{
    Nc = Nq = Ngamma = 0.0;
    if (!IsInRangeOfFormulas(phi)) return 0;
    const double angle = phi * kDegree, tan = std::tan(angle);
    // At phi = 30 the exponential is 11.23 and the divisor 0.5, which makes Nq about 22.5 and Nc
    // about 37.2.
    Nq = std::exp(2.0 * (0.75 * kPi - angle / 2) * tan) / (1.0 - std::sin(angle));  // 2 cos²(45° + phi/2)
    // At phi = 0 the quotient would be 0 / 0, so the limiting value is given directly.
    Nc = IsZero(angle) ? 5.7 : (Nq - 1.0) / tan;
    // The structural standard uses a closed formula, about 20.1 at phi = 30; the others derive
    // Ngamma from a chart. The chart result is dereferenced untested, which rests on the range
    // check above.
    if (standard == FdnStandard::Structural)
        Ngamma = 2.0 * (Nq + 1.0) * tan / (1.0 + 0.4 * std::sin(4.0 * angle));
    else
        Ngamma = 0.5 * (*ReadChart(Charts().chartKpGamma, phi) / Square(std::cos(angle)) - 1.0) * tan;
    return 1;
}

int CKeldra_FDNDesign_Bearing::Get_ModifyTerzaghi_Coefficient(double phi, double& Nc, double& Nq,
                                                              double& Ngamma)
{
    Nc = ReadChart(Charts().chartNcModified, phi).value_or(0.0);
    Nq = ReadChart(Charts().chartNqModified, phi).value_or(0.0);
    Ngamma = ReadChart(Charts().chartNgModified, phi).value_or(0.0);
    // Success depends only on phi being finite, not on the range of the closed formulas. A
    // coefficient without a chart value is given as 0.
    return std::isfinite(phi);
}

int CKeldra_FDNDesign_Bearing::Get_Meyerhof_Coefficient(double phi, double& Nc, double& Nq, double& Ngamma)
{
    Nc = Nq = Ngamma = 0.0;
    if (!IsInRangeOfFormulas(phi)) return 0;
    const double angle = phi * kDegree, sin = std::sin(angle), tan = std::tan(angle);
    // At phi = 30 Nq is about 18.4, and from it follow Nc of about 30.1 and Ngamma of about 15.7.
    Nq = std::exp(kPi * tan) * (1.0 + sin) / (1.0 - sin);  // tan²(45° + phi/2)
    Nc = IsZero(angle) ? 5.14 : (Nq - 1.0) / tan;
    Ngamma = (Nq - 1.0) * std::tan(1.4 * angle);
    return 1;
}

int CKeldra_FDNDesign_Bearing::Get_Shape_Coefficient(const CString& shape, double side1, double side2,
                                                     int strip, double& alpha, double& beta)
{
    alpha = beta = 0.0;
    // The sides are not looked at for a circle, so they may hold anything.
    if (IsCircle(shape)) {
        alpha = 1.3;
        beta = 0.3;
        return 1;
    }
    if (!IsRectangle(shape)) return 0;
    // A strip counts as a ratio of 0, giving alpha = 1.0 and beta = 0.5; a square gives 1.3 and
    // 0.4. Taking the shorter over the longer side makes their order irrelevant.
    const double ratio = strip ? 0.0 : std::min(side1, side2) / std::max(side1, side2);
    // The ratio is tested as well, since two sides of zero give NaN.
    if (!strip && !(AllFinite(side1, side2, ratio) && side1 >= 0.0 && side2 >= 0.0)) return 0;
    alpha = 1.0 + 0.3 * ratio;
    beta = 0.5 - 0.1 * ratio;
    return 1;
}

int CKeldra_FDNDesign_Bearing::Get_Shape_Coefficient(const Footing& footing, double& alpha, double& beta)
{
    // Takes the full sides of the footing, whereas the Terzaghi method passes the effective ones.
    return Get_Shape_Coefficient(footing.strShape, footing.dDim[0], footing.dDim[1], footing.bStrip, alpha,
                                 beta);
}

// qu = alpha c Nc + q Nq + beta gamma B' Ngamma
int CKeldra_FDNDesign_Bearing::Calc_FootBearing_Static_Terzaghi(const Ground& ground, const Footing& footing,
                                                                const Load& load, Bearing& u, int kind,
                                                                int standard, double c, double phi)
{
    u.Initialize();
    // A moment without a vertical load has no finite eccentricity, so no effective area exists.
    if (load.dP == 0.0 && (load.dMx != 0.0 || load.dMy != 0.0)) return 0;
    if (!Prepare(ground, footing, load, c, phi, u)) return 0;
    if (!Get_Shape_Coefficient(footing.strShape, u.dBEff, u.dLEff, footing.bStrip, u.dAlpha, u.dBeta))
        return 0;
    // The reduced strengths are recorded for every kind but used only for local shear. The
    // reduction acts on the tangent, so phi = 30 becomes about 21.05 and not 20.
    u.dCLocal = 2.0 / 3.0 * u.dC;
    u.dPhiLocal = std::atan(2.0 / 3.0 * std::tan(u.dPhi * kDegree)) / kDegree;

    int id = 0;
    switch (kind) {
        case FootTerzaghi::GeneralShear:
            if (!Get_Terzaghi_Coefficient(u.dPhi, u.dNc, u.dNq, u.dNgamma, standard)) return 0;
            // General shear under any standard but the structural one is reported with the rail
            // id; the ids of the other kinds do not depend on the standard.
            id = standard == FdnStandard::Structural ? FootMethod::TerzaghiGeneral : FootMethod::RailTerzaghi;
            break;
        case FootTerzaghi::LocalShear:
            if (!Get_Terzaghi_Coefficient(u.dPhiLocal, u.dNc, u.dNq, u.dNgamma, standard)) return 0;
            id = FootMethod::TerzaghiLocal;
            break;
        case FootTerzaghi::ModifiedFactors:
            if (!Get_ModifyTerzaghi_Coefficient(u.dPhi, u.dNc, u.dNq, u.dNgamma)) return 0;
            id = FootMethod::TerzaghiModified;
            break;
        default: return 0;
    }
    // Local shear must reduce both strengths: phi went into the coefficients above, and the
    // cohesion follows here.
    const double cohesion = kind == FootTerzaghi::LocalShear ? u.dCLocal : u.dC;
    const auto [q, gammaB] = WeightsOf(ground, u);
    // The usual one half of the gamma term is already contained in beta, so it must not be applied
    // again.
    const double qu = u.dAlpha * cohesion * u.dNc + q * u.dNq + u.dBeta * gammaB * u.dNgamma;
    return FinishBearing(ground, footing, u.dDf + u.dBEff, id, qu, u.dAreaEff, u);
}

int CKeldra_FDNDesign_Bearing::Calc_FootBearing_Static_Terzaghi_All(const Ground& ground,
                                                                    const Footing& footing, const Load& load,
                                                                    Bearing& unit, int standard)
{
    // This wrapper and the two after it differ only in the kind of failure; passing kFromGround
    // for c and phi leaves the strengths to Prepare.
    return Calc_FootBearing_Static_Terzaghi(ground, footing, load, unit, FootTerzaghi::GeneralShear, standard,
                                            kFromGround, kFromGround);
}

int CKeldra_FDNDesign_Bearing::Calc_FootBearing_Static_Terzaghi_Part(const Ground& ground,
                                                                     const Footing& footing, const Load& load,
                                                                     Bearing& unit, int standard)
{
    return Calc_FootBearing_Static_Terzaghi(ground, footing, load, unit, FootTerzaghi::LocalShear, standard,
                                            kFromGround, kFromGround);
}

int CKeldra_FDNDesign_Bearing::Calc_FootBearing_Static_Terzaghi_Modify(const Ground& ground,
                                                                       const Footing& footing,
                                                                       const Load& load, Bearing& unit,
                                                                       int standard)
{
    return Calc_FootBearing_Static_Terzaghi(ground, footing, load, unit, FootTerzaghi::ModifiedFactors,
                                            standard, kFromGround, kFromGround);
}

// qu = c Nc sc dc ic + q Nq sq dq iq + 0.5 gamma B' Ngamma sgamma dgamma igamma
int CKeldra_FDNDesign_Bearing::Calc_FootBearing_Static_Meyerhof(const Ground& ground, const Footing& footing,
                                                                const Load& load, Bearing& u, int standard,
                                                                double c, double phi)
{
    u.Initialize();
    const bool structural = standard == FdnStandard::Structural;
    const auto H = HorizontalLoad(footing, load);
    // Only the structural and road standards have a set of factors here; any other ends with 0
    // before anything is calculated.
    if ((!structural && standard != FdnStandard::Road) || !H || !std::isfinite(*H)) return 0;
    if (!Prepare(ground, footing, load, c, phi, u)) return 0;
    // Has to run after Prepare, which settles phi, and before SetRoadFactors, which uses Nc and
    // Nq.
    if (!Get_Meyerhof_Coefficient(u.dPhi, u.dNc, u.dNq, u.dNgamma)) return 0;

    u.dTheta = Inclination(load.dP, *H);
    // Neutral values for the terms that the chosen set leaves alone. Under the road standard dKp
    // stays 1, as nothing there calculates it.
    u.dSc = u.dSq = u.dSgamma = u.dIc = u.dIq = u.dIgamma = u.dDc = u.dDq = u.dDgamma = u.dKp = 1.0;
    if (structural)
        SetStructuralFactors(u);
    else
        SetRoadFactors(u);

    const auto [q, gammaB] = WeightsOf(ground, u);
    // Unlike in the Terzaghi formula, the one half of the gamma term is written out, since the
    // shape factors here do not contain it.
    const double qu = u.dC * u.dNc * u.dSc * u.dDc * u.dIc + q * u.dNq * u.dSq * u.dDq * u.dIq +
                      0.5 * gammaB * u.dNgamma * u.dSgamma * u.dDgamma * u.dIgamma;
    const int id = structural ? FootMethod::Meyerhof : FootMethod::RoadMeyerhof;
    return FinishBearing(ground, footing, u.dDf + u.dBEff, id, qu, u.dAreaEff, u);
}
