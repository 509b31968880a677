// Settlement of a footing under its vertical load.
#include <algorithm>

#include "keldra/base/table_lookup.h"
#include "keldra/foundation/footing/footing.h"
#include "keldra/foundation/ground/charts.h"

using namespace fdn;
using namespace fdn::footing;

namespace {

using Settlement = DGN_CALC_FDN_FOOT_SETTLE_UNIT_RES;

// The plan of a footing under compression, and the layer that it stands on.
struct Loaded : Plan
{
    // Bound to the layer that BaseLayer points to, not a copy, so a Loaded is usable only as long
    // as that layer exists.
    const Layer& base;
    double q;  // mean contact pressure
};

// Gathers the checks that the elastic, clay and strain influence methods share. An empty result
// means no plan, no layer at the base, no compression or ratios that are not finite.
std::optional<Loaded> LoadedPlan(const Ground& ground, const Footing& footing, const Load& load)
{
    const auto plan = PlanOf(footing);
    const Layer* base = BaseLayer(ground, footing);
    if (!plan || !base || !IsPositive(load.dP)) return {};
    // The callers look up charts by these ratios and dereference the result untested, so a
    // quotient that overflows for a tiny width has to stop here.
    if (!AllFinite(plan->L / plan->B, footing.dDf / plan->B)) return {};
    return Loaded{*plan, *base, load.dP / plan->A};
}

void WritePlan(const Loaded& plan, Settlement& unit)
{
    unit.dPress = plan.q;
    unit.dB = plan.B;
    unit.dL = plan.L;
}

// Ends a method; 0, with the record reset, for a settlement that is no number.
int Finish(int id, double S, Settlement& unit)
{
    // Catches NaN and infinity from any step before, so the methods need not test each product.
    // The reset also removes the intermediate values that they have already written.
    if (!std::isfinite(S)) {
        unit.Initialize();
        return 0;
    }
    unit.bCalc = true;
    unit.nFuncID = id;
    unit.dSettle = S;
    return 1;
}

struct InfluenceFactors
{
    // Tells which fixed row was used, or that the factors were read from charts.
    int nCase;
    // Each one multiplies q B (1 - nu²) / E to give the settlement at that place or of that kind.
    double average, rigid, centre, edge, corner;
};

// Of the elastic half-space, for a ratio r of the sides from 1 to 10.
InfluenceFactors InfluenceOf(bool round, double r)
{
    // The ratio is a quotient of two lengths, so an exact comparison could miss a row through
    // rounding.
    const auto is = [r](double ratio) { return IsEqualTol(r, ratio, DGN_TOLERANCE); };
    // The shape is tested first, because a ratio of 1 alone could not tell a circle from a square.
    if (round) return {Settlement::Circle, 0.85, 0.79, 1.00, 0.64, 0.00};
    if (is(1.0)) return {Settlement::Square, 0.95, 0.88, 1.12, 0.76, 0.56};
    if (is(2.0)) return {Settlement::Ratio2, 1.30, 1.12, 1.53, 1.12, 0.76};
    if (is(5.0)) return {Settlement::Ratio5, 1.82, 1.60, 2.10, 1.68, 1.05};
    if (is(10.0)) return {Settlement::Ratio10, 2.24, 2.00, 2.56, 2.10, 1.28};
    const DesignCharts& c = Charts();
    // Ratios between the rows come from charts, which cover only the first three factors. The
    // zeros for edge and corner mean not available, and they cannot win the maximum taken in
    // Calc_FootSettle_Elastic1.
    return {Settlement::FromCharts,
            *ReadChart(c.chartIsAverage, r),
            *ReadChart(c.chartIsRigid, r),
            *ReadChart(c.chartIsCentre, r),
            0.0,
            0.0};
}

// Between the curves for L/B 1 and 5 and Poisson's ratios 0.3 and 0.5; other Poisson's ratios extrapolate.
double DepthFactor(double sideRatio, double depthRatio, double nu)
{
    // Weight 0 is the curve for 0.3 and weight 1 that for 0.5. A Poisson's ratio of 0.4 gives 0.5,
    // halfway, and 0.2 gives -0.5, which lies outside the two curves.
    const auto atNu = [&](const Chart& nu03, const Chart& nu05) {
        return std::lerp(*ReadChart(nu03, depthRatio), *ReadChart(nu05, depthRatio), (nu - 0.3) / 0.2);
    };
    const DesignCharts& c = Charts();
    // Blends over L/B after blending over Poisson's ratio. L/B = 3 gives a weight of 0.5, and
    // anything above 5 is held at the curve for 5.
    return std::lerp(atNu(c.chartDepthFactorLB1Nu03, c.chartDepthFactorLB1Nu05),
                     atNu(c.chartDepthFactorLB5Nu03, c.chartDepthFactorLB5Nu05),
                     (std::min(sideRatio, 5.0) - 1.0) / 4.0);
}

// Factor of the thickness of a clay layer; rectangles longer than 10 widths count as that.
double Mu1(const Footing& footing, double sideRatio, double thicknessRatio)
{
    const DesignCharts& c = Charts();
    const auto read = [&](const Chart& chart) { return *ReadChart(chart, thicknessRatio); };
    // Circles and strips have curves of their own and return before the table, so their side ratio
    // is not used.
    if (IsRound(footing.strShape)) return read(c.chartMu1Circle);
    if (footing.bStrip) return read(c.chartMu1Strip);
    constexpr double kSideRatios[] = {1.0, 2.0, 5.0, 10.0};
    // All four curves are read at the same thickness ratio first; only then does the side ratio
    // choose among these values. The order must match kSideRatios.
    const double mu1[] = {read(c.chartMu1Square), read(c.chartMu1LB2), read(c.chartMu1LB5),
                          read(c.chartMu1LB10)};
    return FindInTable(kSideRatios, 4, sideRatio).Of(mu1);
}

// Writes the plate test and the width of a loaded footing, and gives the layer at its base; null without
// them.
const Layer* PreparePlate(const Ground& ground, const Footing& footing, const Load& load, Settlement& unit)
{
    const auto sides = SidesOf(footing);
    const DGN_CALC_FDN_PBT_DATA& plate = ground.pbt;
    // Only the sides are needed here, not the area, since these methods scale a measured
    // settlement instead of using a contact pressure.
    if (!sides || !IsPositive(load.dP) || !ground.bPBT || !IsPositive(plate.dSettle)) return nullptr;
    // A plate width of 0 passes. Methods that divide by the width must reject it themselves.
    if (plate.dWidth < 0.0 || !std::isfinite(plate.dWidth)) return nullptr;
    unit.dB = sides->B;
    unit.dPlateSettle = plate.dSettle;
    unit.dPlateWidth = plate.dWidth;
    return BaseLayer(ground, footing);
}

}  // namespace

// S = q B (1 - nu²) I / E
int CKeldra_FDNDesign_Bearing::Calc_FootSettle_Elastic1(const Ground& ground, const Footing& footing,
                                                        const Load& load, Settlement& unit)
{
    unit.Initialize();
    const auto plan = LoadedPlan(ground, footing, load);
    if (!plan) return 0;
    const double E = plan->base.dE, nu = plan->base.dPoisson;
    // The test on nu is written as a negation so that NaN fails too. Staying below 1 in size keeps
    // 1 - nu² positive.
    if (!IsPositive(E) || !(std::fabs(nu) < 1.0)) return 0;

    // A footing 25 widths long is treated as one of 10 and so takes the last fixed row.
    const InfluenceFactors I = InfluenceOf(IsRound(footing.strShape), std::min(plan->L / plan->B, 10.0));
    // The factor common to all five settlements. For q = 200, B = 2, nu = 0.3 and E = 20000 it is
    // 0.0182, and the centre of a square then settles 1.12 times that, about 0.0204.
    const double S0 = plan->q * plan->B * (1.0 - nu * nu) / E;
    WritePlan(*plan, unit);
    unit.dE = E;
    unit.dPoisson = nu;
    unit.nCase = I.nCase;
    unit.dIavg = I.average;
    unit.dIrigid = I.rigid;
    unit.dIcenter = I.centre;
    unit.dIedge = I.edge;
    unit.dIcorner = I.corner;
    unit.dSavg = S0 * I.average;
    unit.dSrigid = S0 * I.rigid;
    unit.dScenter = S0 * I.centre;
    unit.dSedge = S0 * I.edge;
    unit.dScorner = S0 * I.corner;
    // In each fixed row the centre has the largest factor, so it governs there.
    unit.dSmax = std::max({unit.dSavg, unit.dSrigid, unit.dScenter, unit.dSedge, unit.dScorner});
    return Finish(FootMethod::Elastic, unit.dSmax, unit);
}

int CKeldra_FDNDesign_Bearing::Calc_FootSettle_Elastic2(const Ground& ground, const Footing& footing,
                                                        const Load& load, Settlement& unit)
{
    // The surface solution must run first: it checks the input and fills in the width, length,
    // Poisson's ratio and settlements that are scaled below.
    if (!Calc_FootSettle_Elastic1(ground, footing, load, unit)) return 0;
    const double F = DepthFactor(unit.dL / unit.dB, footing.dDf / unit.dB, unit.dPoisson);
    unit.dDf = footing.dDf;
    unit.dDepthFactor = F;
    unit.dSavgD = F * unit.dSavg;
    unit.dSrigidD = F * unit.dSrigid;
    unit.dScenterD = F * unit.dScenter;
    unit.dSedgeD = F * unit.dSedge;
    unit.dScornerD = F * unit.dScorner;
    // One factor scales all the values, so the governing place stays the same. The surface results
    // remain in the record beside the reduced ones.
    unit.dSmaxD = F * unit.dSmax;
    // Replaces the method id and the settlement that Calc_FootSettle_Elastic1 set.
    return Finish(FootMethod::ElasticAtDepth, unit.dSmaxD, unit);
}

// Janbu: S = mu0 mu1 q B / Eu
int CKeldra_FDNDesign_Bearing::Calc_FootSettle_SatClay(const Ground& ground, const Footing& footing,
                                                       const Load& load, Settlement& unit)
{
    unit.Initialize();
    const auto plan = LoadedPlan(ground, footing, load);
    if (!plan || !IsClay(plan->base)) return 0;
    int found = 0;
    // H is the clay thickness from the base down to the depth that Get_RockDepth gives. It must be
    // positive, or mu1 has no thickness ratio to be read at.
    const double Df = footing.dDf, B = plan->B, H = Get_RockDepth(ground, found, Df) - Df;
    // An undrained modulus of exactly 0 counts as not given, and the layer's ordinary modulus
    // takes its place. Other values are used as they are and have to pass the test below.
    const double Eu = plan->base.dEu == 0.0 ? plan->base.dE : plan->base.dEu;
    if (!IsPositive(Eu) || !IsPositive(H / B)) return 0;

    WritePlan(*plan, unit);
    unit.dDf = Df;
    unit.dThick = H;
    unit.dEu = Eu;
    unit.dMu0 = *ReadChart(Charts().chartMu0, Df / B);
    unit.dMu1 = Mu1(footing, plan->L / B, H / B);
    unit.dSmax = unit.dMu1 * unit.dMu0 * plan->q * B / Eu;
    return Finish(FootMethod::SaturatedClay, unit.dSmax, unit);
}

// Vertical stress in the ground at the base and at z2. Both depths count from the ground surface,
// unlike zp and zEnd in Get_SettleDeform_LayerRes, which count from the base.
int CKeldra_FDNDesign_Bearing::Get_SettleDeformRes(const Ground& ground, double Df, double z2, double& s0,
                                                   double& s2)
{
    s0 = s2 = 0.0;
    const double atBase = Get_Sigmav(ground, Df), below = Get_Sigmav(ground, z2);
    // At a boundary between layers, Df belongs to the lower one, since that is the layer which
    // carries the footing.
    if (!LayerAt(ground, Df, FdnBoundary::LowerLayer) || !AllFinite(z2, atBase, below)) return 0;
    s0 = atBase;
    s2 = below;
    return 1;
}

// Cuts the ground below the base into its layers and sums Iz dz / E over them. On failure the rows
// added so far stay in the record, so the return value has to be checked.
int CKeldra_FDNDesign_Bearing::Get_SettleDeform_LayerRes(const Ground& ground, double Df, double zp,
                                                         double zEnd, double Iz0, double Izp,
                                                         Settlement& unit)
{
    unit.arrLayer.RemoveAll();
    unit.dSumIzE = 0.0;
    const int first = LayerIndexAt(ground, Df, FdnBoundary::LowerLayer);
    if (first < 0 || !AllFinite(zp, zEnd, Iz0, Izp)) return 0;

    // The influence diagram starts at Iz0 under the base, peaks with Izp at zp and falls to zero
    // at zEnd.
    const Chart diagram = {{{0.0, Iz0}, {zp, Izp}, {zEnd, 0.0}}};
    for (int i = first; i < ground.arrGmat.GetSize(); ++i) {
        const Layer& layer = ground.arrGmat[i];
        // Clips the layer to the diagram, in depths below the base. With Df = 2 and zEnd = 4, a
        // layer from 1 to 5 runs from 0 to 3, so dz = 3 and its middle lies at 1.5.
        const double top = std::max(LayerTop(ground, i) - Df, 0.0),
                     bottom = std::min(layer.dBotDepth - Df, zEnd);
        const double dz = bottom - top, middle = (top + bottom) / 2, E = layer.dE;
        const auto Iz = ReadChart(diagram, middle);
        // A negative thickness arises when the layers are not in order of depth.
        if (!Iz || dz < 0.0 || E < 0.0 || !std::isfinite(E)) return 0;
        // A layer without a modulus is still listed but adds no strain. The caller rejects the
        // case where this holds for all of them.
        const double strain = E == 0.0 ? 0.0 : *Iz * dz / E;
        unit.arrLayer.Add({layer.strName, i, dz, middle, *Iz, strain, E});
        unit.dSumIzE += strain;
        // Stops at the layer that reaches the end of the diagram. Where the ground data ends
        // sooner, the sum covers just the layers present.
        if (layer.dBotDepth >= Df + zEnd) break;
    }
    return std::isfinite(unit.dSumIzE);
}

// Schmertmann: S = C1 C2 dp sum(Iz dz / E). Beyond ten widths a footing counts as a strip without end.
int CKeldra_FDNDesign_Bearing::Calc_FootSettle_deform(double years, const Ground& ground,
                                                      const Footing& footing, const Load& load,
                                                      Settlement& unit)
{
    unit.Initialize();
    const auto plan = LoadedPlan(ground, footing, load);
    if (!plan || !std::isfinite(years)) return 0;
    const double Df = footing.dDf, B = plan->B, r = std::min(plan->L / B, 10.0);
    // The depth of influence grows from 2B for a square to 4B for a strip. At r = 10 the line
    // would give 3.998B, so the strip value is set outright, with a tolerance for the rounding in
    // r.
    const double zEnd = r > 10.0 - DGN_TOLERANCE ? 4.0 * B : B * (2.0 + 0.222 * (r - 1.0));
    // The peak moves from 0.5B for a square to about B at ten widths.
    const double zp = B * (0.5 + 0.0555 * (r - 1.0));
    double s0 = 0.0, sp = 0.0;
    if (!Get_SettleDeformRes(ground, Df, Df + zp, s0, sp)) return 0;

    // Only the pressure beyond the overburden at the base causes strain. With q = 200 and s0 = 40,
    // dp = 160.
    const double dp = plan->q - s0;
    const double Iz0 = 0.1 + 0.0111 * (r - 1.0);
    // The clamp keeps the root real when the footing weighs less than the overburden, and a zero
    // sp is not divided by. With dp = 160 and sp = 62.5 the root is 1.6 and Izp = 0.66.
    const double Izp = 0.5 + 0.1 * std::sqrt(sp == 0.0 ? 0.0 : std::max(dp / sp, 0.0));
    if (!Get_SettleDeform_LayerRes(ground, Df, zp, zEnd, Iz0, Izp, unit)) return 0;
    if (unit.dSumIzE == 0.0) return 0;  // no layer has a modulus
    // Correction for embedment, never below 0.5. With s0 = 40 and dp = 160 it is 0.875; a dp of
    // zero has no quotient and takes the lower bound.
    const double C1 = dp == 0.0 ? 0.5 : std::max(1.0 - 0.5 * s0 / dp, 0.5);
    // Correction for creep: 1.0 at 0.1 years, 1.2 at one year and 1.4 at ten. Zero or negative
    // years switch it off, which also keeps the logarithm defined.
    const double C2 = years > 0.0 ? 1.0 + 0.2 * std::log10(years / 0.1) : 1.0;

    WritePlan(*plan, unit);
    unit.dSigmaV0 = s0;
    unit.dSigmaVp = sp;
    // Counted from the ground surface, whereas the influence depth on the next line counts from
    // the base.
    unit.dPeakDepth = Df + zp;
    unit.dInflDepth = zEnd;
    unit.dIz0 = Iz0;
    unit.dIzp = Izp;
    return Finish(FootMethod::StrainInfluence, C1 * C2 * dp * unit.dSumIzE, unit);
}

// Terzaghi and Peck: on clay S = Sp B / Bp, else S = Sp (2 B / (B + Bp))²
int CKeldra_FDNDesign_Bearing::Calc_FootSettle_PBT_Terzaghi(const Ground& ground, const Footing& footing,
                                                            const Load& load, Settlement& unit)
{
    unit.Initialize();
    const Layer* base = PreparePlate(ground, footing, load, unit);
    // Clay divides by the plate width and so needs it above zero; the other formula adds it and
    // does not.
    if (!base || IsRock(*base) || (IsClay(*base) && unit.dPlateWidth <= 0.0)) return 0;
    // The second form is 2B / (B + Bp) divided through by B. With B = 2.7 and Bp = 0.3 the plate
    // settlement is multiplied by 9 on clay and by 1.8² = 3.24 otherwise.
    unit.dSmax = unit.dPlateSettle * (IsClay(*base) ? unit.dB / unit.dPlateWidth
                                                    : Square(2.0 / (1.0 + unit.dPlateWidth / unit.dB)));
    return Finish(FootMethod::PlateTerzaghiPeck, unit.dSmax, unit);
}

// Bond: S = Sp (B / Bp)^(n + 1)
int CKeldra_FDNDesign_Bearing::Calc_FootSettle_PBT_Bond(const Ground& ground, const Footing& footing,
                                                        const Load& load, Settlement& unit)
{
    unit.Initialize();
    const Layer* base = PreparePlate(ground, footing, load, unit);
    if (!base || !IsSandy(*base) || unit.dPlateWidth <= 0.0) return 0;
    // Any density other than loose or medium takes 0.5.
    unit.dExponent = base->nDensity == FdnDensity::Loose    ? 0.2
                     : base->nDensity == FdnDensity::Medium ? 0.4
                                                            : 0.5;
    // A footing four times as wide as the plate on medium sand settles 4^1.4, about 6.96 times as
    // much.
    unit.dSmax = unit.dPlateSettle * std::pow(unit.dB / unit.dPlateWidth, unit.dExponent + 1.0);
    return Finish(FootMethod::PlateBond, unit.dSmax, unit);
}

// S = q / kv, with kv scaled from a plate of 0.3 m to the side of a square of the footing's area.
int CKeldra_FDNDesign_Bearing::Calc_FootSettle_Elastic(const Options& opt, const Ground& ground,
                                                       const Footing& footing, const Load& load,
                                                       Settlement& unit, int standard)
{
    unit.Initialize();
    const auto plan = PlanOf(footing);
    const double Df = footing.dDf;
    if (standard != FdnStandard::Rail && standard != FdnStandard::Road) return 0;
    // Written as a negation so that a NaN depth is rejected as well.
    if (!plan || !IsPositive(load.dP) || !(Df >= 0.0)) return 0;

    const int source = (standard == FdnStandard::Rail ? opt.Rail : opt.Road).nModulusType;
    double E0 = 0.0, N = 0.0;
    // A source that neither branch handles, or one without data, leaves E0 at 0. Then kv is 0 and
    // the test below ends the method.
    if (IsModulusOfLayers(source))
        E0 = MeanBetween(ground, Df, Df + plan->B).value_or(MeanProperties()).E;
    else if (source == FootModulus::Spt && Get_Navg_SPT(ground, Df, Df + plan->B, N, 1))
        E0 = 2800.0 * N;
    double alpha = source == FootModulus::PlateTest || source == FootModulus::Spt ? 1.0 : 4.0;
    // Every load case other than the normal one doubles the stiffness and so halves the
    // settlement.
    if (load.nLoadCase != FdnLoadCase::Normal) alpha *= 2.0;
    // With alpha = 1, E0 = 28000 and an area of 9, the side is 3 and the scale factor 10^-0.75,
    // about 0.178. That gives kv of about 16600, and a load of 1800 settles about 0.012.
    const double kv = alpha * E0 / 0.3 * std::pow(std::sqrt(plan->A) / 0.3, -0.75);
    if (!IsPositive(kv)) return 0;

    unit.dAlpha = alpha;
    unit.dE0 = E0;
    unit.dArea = plan->A;
    unit.dLoad = load.dP;
    return Finish(FootMethod::Subgrade, load.dP / (plan->A * kv), unit);
}
