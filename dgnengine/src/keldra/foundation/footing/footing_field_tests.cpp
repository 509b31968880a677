// Bearing capacity from penetration, pressuremeter, vane and plate tests.
#include <algorithm>

#include "keldra/foundation/footing/footing.h"
#include "keldra/foundation/ground/charts.h"

using namespace fdn;
using namespace fdn::footing;

namespace {

// A footing on soil, and the bottom of the zone whose readings count.
struct SoilZone : Plan
{
    // Refers to the layer inside the ground that was passed in, so a zone must not outlive that
    // ground.
    const Layer& base;
    double bottom;
};

// The zone reaches `widths` times B below the base, but not into rock or below the profile. Writes the plan.
std::optional<SoilZone> ZoneOf(const Ground& ground, const Footing& footing, double widths, Bearing& unit)
{
    const auto plan = PlanOf(footing);
    const Layer* base = BaseLayer(ground, footing);
    if (!plan || !base || IsRock(*base)) return {};
    int found = 0;
    const double Df = footing.dDf;
    // With Df = 2, B = 2 and 1.5 widths the zone ends at 5; where Get_RockDepth gives 4, it ends
    // at 4.
    const double bottom = std::min(Design::Get_RockDepth(ground, found, Df), Df + widths * plan->B);
    // Written as a negation so that a depth that is no number is refused too.
    if (!(bottom > Df)) return {};
    unit.dArea = plan->A;
    unit.dB = plan->B;
    unit.dL = plan->L;
    unit.dDf = Df;
    return SoilZone{*plan, *base, bottom};
}

// Of Terzaghi and Peck, for footings wider than 1.2 m.
double WidthFactor(double B)
{
    // Falls towards 1 with growing width: 1.3225 for B = 2.
    return Square((B + 0.3) / B);
}

// Allowable pressure from the blow count, after Meyerhof; Se is the allowable settlement.
std::optional<double> AllowableBySpt(int standard, double N, double B, double Df, double Se)
{
    // The small excess keeps a width of 1.2 that carries a rounding error on the narrow side.
    const bool narrow = B < 1.2000001;
    if (standard == FdnStandard::Structural) {
        // For N = 20, B = 2 and Df = 1 the factor is 1.165 and the pressure 12 * 1.3225 * 20 *
        // 1.165, about 370.
        const double Fd = Df > B ? 1.3 : 1.0 + 0.33 * Df / B;
        return (narrow ? 19.0 : 12.0 * WidthFactor(B)) * N * Fd;
    }
    // Of the remaining standards just Rail has a formula here, and it needs an allowable
    // settlement above 0.
    if (standard != FdnStandard::Rail || !IsPositive(Se)) return {};
    // The cap of 1.33 is reached when the depth equals the width.
    const double Fd = std::min(1.0 + 0.33 * Df / B, 1.33);
    // The pressure grows in proportion to the settlement allowed: 0.025 leaves it as it is, 0.05
    // doubles it.
    return (narrow ? 20.0 : 12.0 * WidthFactor(B)) * N * Fd * Se / 0.025;
}

// The bearing capacity factors for one friction angle.
struct Factors
{
    double Nc = 0.0, Nq = 0.0, Ngamma = 0.0;
};

// Makes the same choice between Meyerhof and Terzaghi as the plate test method below. The strength
// read from the plate and the capacity calculated with it must rest on the same theory.
Factors FactorsOfPlate(int standard, double phi)
{
    Factors f;
    if (standard == FdnStandard::Road)
        Design::Get_Meyerhof_Coefficient(phi, f.Nc, f.Nq, f.Ngamma);
    else
        Design::Get_Terzaghi_Coefficient(phi, f.Nc, f.Nq, f.Ngamma, standard);
    return f;
}

// The strength that explains a plate test, with the factors used to find it.
struct PlateStrength
{
    double c, phi;
    Factors factors;
};

// The cohesion by which a plate carries the pressure q = 1.3 c Nc.
PlateStrength CohesionUnderPlate(int standard, double q)
{
    // The friction angle is 0, so the pressure is put down to cohesion alone. If Nc were 5, a q of
    // 195 would give c = 195 / 6.5 = 30.
    const Factors f = FactorsOfPlate(standard, 0.0);
    return {q / (1.3 * f.Nc), 0.0, f};
}

// The first half degree at which a plate of the diameter d carries more than q by 1.3 c Nc + 0.3 gamma d
// Ngamma, at most 50, with the factors of the last at which it does not. Where the cohesion c alone carries
// more, the plate has shown less than that and no friction.
PlateStrength SandUnderPlate(int standard, double q, double c, double gamma, double d)
{
    PlateStrength found = CohesionUnderPlate(standard, q);
    // Returns the smaller cohesion that the plate has shown, not the `c` passed in.
    if (c > found.c) return found;
    found.c = c;
    for (int k = 1; k <= 100; ++k) {
        // Set before the test, so on leaving the loop phi is the angle that exceeds q while the
        // factors are one step behind. If 28.5 is the first to exceed, phi is 28.5 with the
        // factors of 28. If none does, both belong to 50.
        found.phi = 0.5 * k;
        const Factors f = FactorsOfPlate(standard, found.phi);
        if (1.3 * c * f.Nc + 0.3 * d * gamma * f.Ngamma > q) break;
        found.factors = f;
    }
    return found;
}

}  // namespace

int CKeldra_FDNDesign_Bearing::Calc_FootBearing_Test_SPT(const Options& opt, const Ground& ground,
                                                         const Footing& footing, const Load&, Bearing& unit,
                                                         int standard)
{
    // Reset before the first return, so that a refusal leaves an empty record and not the previous
    // method's values.
    unit.Initialize();
    const auto plan = PlanOf(footing);
    const double Df = footing.dDf, safety = opt.dSafety[0][0];
    if (!plan || !(Df >= 0.0) || !IsPositive(safety)) return 0;

    const bool structural = standard == FdnStandard::Structural;
    const double B = plan->B;
    // The structural range runs from the base to B below it. The other starts half a width above
    // the base, but not above the surface, and ends 2B below: for Df = 0.6 and B = 2 it is 0 to
    // 4.6 instead of 0.6 to 2.6.
    const double top = structural ? Df : std::max(0.0, Df - 0.5 * B),
                 bottom = Df + (structural ? B : 2.0 * B);
    if (!Get_Navg_SPT(ground, top, bottom, unit.dNavg, 1)) return 0;
    const auto qa = AllowableBySpt(standard, unit.dNavg, B, Df, opt.dAllowSettle);
    if (!qa) return 0;

    unit.dB = B;
    unit.dDf = Df;
    unit.dAllowSettle = opt.dAllowSettle;
    const int id = structural ? FootMethod::Spt : FootMethod::RailSpt;
    // The blow count gives an allowable pressure, while FinishBearing takes the ultimate capacity;
    // hence the multiplication by the safety factor.
    return FinishBearing(ground, footing, Df + B, id, *qa * safety, plan->A, unit);
}

int CKeldra_FDNDesign_Bearing::Calc_FootBearing_Test_CPT(const Options& opt, const Ground& ground,
                                                         const Footing& footing, const Load&, Bearing& unit,
                                                         int)
{
    unit.Initialize();
    const double safety = opt.dSafety[0][0];
    const auto zone = ZoneOf(ground, footing, 1.0, unit);
    if (!zone || !IsPositive(safety) || !Get_qcavg_CPT(ground, footing.dDf, zone->bottom, unit.dQcAvg))
        return 0;

    const double qc = unit.dQcAvg;
    // From 1.2 upwards the width counts: a qc of 5000 gives 264.5 for B = 2. The result is an
    // allowable pressure and is multiplied by the safety factor below.
    const double qa = zone->B < 1.2 ? qc / 15.0 : qc / 25.0 * WidthFactor(zone->B);
    return FinishBearing(ground, footing, zone->bottom, FootMethod::RailCpt, qa * safety, zone->A, unit);
}

int CKeldra_FDNDesign_Bearing::Get_kg_PMT_Footing(int category, double depthRatio, double sideRatio,
                                                  int strip, double& kg)
{
    kg = 0.0;
    // Both checks must precede the charts: the category becomes an index, and the readings are
    // used without asking whether there is one.
    if (category < 1 || category > 4 || !AllFinite(depthRatio, sideRatio)) return 0;
    const DesignCharts& c = Charts();
    const Chart* squares[] = {&c.chartKgPmtSquare1, &c.chartKgPmtSquare2, &c.chartKgPmtSquare3,
                              &c.chartKgPmtSquare4};
    const Chart* strips[] = {&c.chartKgPmtStrip1, &c.chartKgPmtStrip2, &c.chartKgPmtStrip3,
                             &c.chartKgPmtStrip4};
    // Goes from the strip curve at a side ratio of 0 to the square curve at 1, so B/L = 0.5 lies
    // midway. A strip takes its own curve whatever the ratio.
    kg = std::lerp(*ReadChart(*strips[category - 1], depthRatio),
                   *ReadChart(*squares[category - 1], depthRatio),
                   strip ? 0.0 : std::clamp(sideRatio, 0.0, 1.0));
    return 1;
}

int CKeldra_FDNDesign_Bearing::Calc_FootBearing_Test_PMT(const Ground& ground, const Footing& footing,
                                                         const Load&, Bearing& unit, int)
{
    unit.Initialize();
    // This test counts readings down to 1.5 widths below the base; the cone and the vane stop at
    // one.
    const auto zone = ZoneOf(ground, footing, 1.5, unit);
    if (!zone) return 0;
    const double Df = footing.dDf, B = zone->B;
    const int category = zone->base.nPmtCategory;
    if (!Get_PLavg_PMT(ground, Df, zone->bottom, unit.dPlAvg) || !Get_Poh_PMT(ground, Df, unit.dP0h))
        return 0;
    if (!Get_kg_PMT_Footing(category, Df / B, B / zone->L, footing.bStrip, unit.dKg)) return 0;

    unit.nPmtCategory = category;
    unit.dQ0 = Get_Sigmav(ground, Df);
    // The net limit pressure times kg, plus the overburden. With kg 1.2, pressures of 1000 and 50
    // and an overburden of 40, qu is 1.2 * 950 + 40 = 1180.
    const double qu = unit.dKg * (unit.dPlAvg - unit.dP0h) + unit.dQ0;
    return FinishBearing(ground, footing, Df + B, FootMethod::Pressuremeter, qu, zone->A, unit);
}

// Reads the correction of the vane strength from the plasticity index; mu is 0 and the result 0
// when the chart gives no value.
int CKeldra_FDNDesign_Bearing::Get_mu_VST(double pi, double& mu)
{
    const auto value = ReadChart(Charts().chartMuVst, pi);
    mu = value.value_or(0.0);
    return value.has_value();
}

int CKeldra_FDNDesign_Bearing::Calc_FootBearing_Test_VST(const Ground& ground, const Footing& footing,
                                                         const Load&, Bearing& unit, int)
{
    unit.Initialize();
    const auto zone = ZoneOf(ground, footing, 1.0, unit);
    if (!zone) return 0;
    const double Df = footing.dDf, B = zone->B;
    const auto mean = MeanBetween(ground, Df, zone->bottom);
    // The order matters: the mean is tested before its PI is read.
    if (!mean || !Get_tuavg_VST(ground, Df, zone->bottom, unit.dTuAvg) || !Get_mu_VST(mean->PI, unit.dMu))
        return 0;

    unit.dPI = mean->PI;
    unit.dQ0 = Get_Sigmav(ground, Df);
    // The corrected vane strength times 5, raised for depth and shape, plus the overburden. With
    // mu 0.8, a strength of 50, Df/B and B/L of 1 and an overburden of 20, it is 200 * 1.2 * 1.2 +
    // 20 = 308.
    const double qu =
        5.0 * unit.dMu * unit.dTuAvg * (1.0 + 0.2 * Df / B) * (1.0 + 0.2 * B / zone->L) + unit.dQ0;
    return FinishBearing(ground, footing, zone->bottom, FootMethod::Vane, qu, zone->A, unit);
}

// The standard's static formula, with the strength that the plate has shown.
int CKeldra_FDNDesign_Bearing::Calc_FootBearing_Test_PBT(const Ground& ground, const Footing& footing,
                                                         const Load& load, Bearing& unit, int standard)
{
    unit.Initialize();
    const Layer* base = BaseLayer(ground, footing);
    // The plate is a circle of the diameter d. A d of 0 gives no usable q, but the next check
    // refuses it before q is used.
    const double Q = ground.pbt.dLoad, d = ground.pbt.dWidth, q = Q / (kPi * d * d / 4);
    if (!base || IsRock(*base) || !ground.bPBT || !IsPositive(d) || !IsPositive(q)) return 0;
    // The plate is judged by the ground within one diameter below the base, not by the zone of the
    // footing.
    const auto mean = MeanBetween(ground, footing.dDf, footing.dDf + d);
    if (!mean) return 0;
    // Sand is taken without cohesion, so the search puts the whole pressure down to friction and
    // weight. For clay the value is not used, as its cohesion comes from q. Other soils keep the
    // mean of the ground.
    const double c = IsClay(*base) || base->nSoilType == FdnSoil::Sand ? 0.0 : mean->c;
    if (!IsPositive(mean->gammaT) || !std::isfinite(c) || c < 0.0) return 0;
    const PlateStrength found =
        IsClay(*base) ? CohesionUnderPlate(standard, q) : SandUnderPlate(standard, q, c, mean->gammaT, d);

    const bool road = standard == FdnStandard::Road;
    // The strength found replaces the means of the ground in the static formula, which calculates
    // the capacity for the footing's own size and load.
    const int calculated =
        road ? Calc_FootBearing_Static_Meyerhof(ground, footing, load, unit, standard, found.c, found.phi)
             : Calc_FootBearing_Static_Terzaghi(ground, footing, load, unit, FootTerzaghi::GeneralShear,
                                                standard, found.c, found.phi);
    if (!calculated) return 0;

    // Comes after the formula, which works on the same record, so that the id, the strength and
    // the factors of the plate test are what remains in it.
    Get_GeoLayerCalcInfo(ground, footing, footing.dDf + d, unit);
    unit.nFuncID = road ? FootMethod::RoadPlate : FootMethod::RailPlate;
    unit.nPbtSoilType = base->nSoilType;
    unit.dPbtLoad = Q;
    unit.dPbtWidth = d;
    unit.dPbtC = found.c;
    unit.dPbtPhi = found.phi;
    unit.dGammaT1 = mean->gammaT;
    unit.dNc = found.factors.Nc;
    unit.dNq = found.factors.Nq;
    unit.dNgamma = found.factors.Ngamma;
    return 1;
}
