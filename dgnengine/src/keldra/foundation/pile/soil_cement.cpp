// Steel-pipe soil-cement (SAP) piles: a steel pipe in a wider column of soil cement.
#include "keldra/base/divide.h"
#include "keldra/foundation/pile/pile.h"

using namespace fdn;
using namespace fdn::piles;

namespace {

using Sap = DGN_CALC_FDN_PILE_SAP;
using BearingResult = DGN_CALC_FDN_SAP_BEARING_RES;
using BodyResult = DGN_CALC_FDN_SAP_BODY_RES;
using KhResult = DGN_CALC_FDN_KH_RES;

// These formulas take pi in single precision.
constexpr double kPi = 3.1415927410125732;
// Stands in for a ratio that cannot be formed. Being finite and far above 1, it fails a comparison
// with 1, where a NaN would compare false both ways.
constexpr double kFails = 99.99;

double DiscArea(double D)
{
    return kPi * D * D / 4;
}

double DiscInertia(double D)
{
    return kPi * D * D * D * D / 64;
}

// With the sign of the demand. A demand without capacity fails, and so do values that are no numbers.
double Ratio(double demand, double capacity)
{
    // Tested before the zero load, so an unusable capacity fails even with no demand, whereas no
    // demand on a capacity of zero gives 0.
    if (!std::isfinite(demand) || !NoneNegative(capacity)) return kFails;
    return Fdn::IsZero(demand) ? 0.0 : SafeRatioTol(demand, capacity, 0.0, DGN_TOLERANCE, true);
}

// Ultimate over allowable; an infinite factor is as unknown as one that is no number.
double Allowable(double ultimate, double safety)
{
    // 3000 with a factor of 2.5 gives 1200. Callers must test the result with isfinite before they
    // add or store it.
    return NoneNegative(ultimate, safety) ? Divide(ultimate, safety) : kMissing;
}

// A force against its allowable value. Without a safety factor it is not checked, and the ratio is 0.
int CheckForce(double P, double ultimate, double safety, double& allowable, double& ratio)
{
    // Three outcomes: with numbers and a factor the ratio is real and 1 is returned; without a
    // factor the ratio is 0 and 0 is returned; with an unknown value the ratio is kFails and 0 is
    // returned.
    allowable = Allowable(ultimate, safety);
    const bool known = AllFinite(P, allowable), given = !Fdn::IsZero(safety);
    ratio = known && !given ? 0.0 : Ratio(P, allowable);
    // Cleared only after the ratio is taken, because Ratio turns no load over no capacity into 0,
    // and an unknown allowable would then pass.
    if (!known) allowable = 0.0;
    return known && given;
}

// The steel that is left of a pipe after corrosion from the outside.
struct CorrodedPipe
{
    // Corrosion shrinks the outside only. A diameter of 0.5, a wall of 0.012 and a corrosion of
    // 0.002 leave 0.496 outside and 0.476 inside. A negative corrosion counts as none.
    double outer, inner;

    explicit CorrodedPipe(const Body& body)
        : outer(body.dDim[PileDim::Diameter] - 2 * Max(body.dCorrosion, 0.0)),
          inner(Max(body.dDim[PileDim::Diameter] - 2 * body.dDim[PileDim::Wall], 0.0))
    {
    }
    // Holds once corrosion has eaten the full wall. Area and Inertia are then zero or negative, so
    // users of them must ask this as well.
    bool IsGone() const { return outer <= inner; }
    double Area() const { return DiscArea(outer) - DiscArea(inner); }
    double Inertia() const { return DiscInertia(outer) - DiscInertia(inner); }
};

// EI of the pipe, the soil cement in and around it, and the casing.
double CompositeStiffness(const Sap& sap, const Pile& pile, const Body& body)
{
    const double D = pile.dDim[PileDim::Diameter], bore = D - 2 * pile.dDim[PileDim::Wall];
    const double outside = sap.bCasing ? pile.dCasingDia : pile.dDim[PileDim::SoilCementDiameter];
    const double Ec = 15000 * std::sqrt(sap.dFck);
    // The soil cement fills the bore and the ring between the pipe and the outside, hence the disc
    // of the pipe is taken out and that of the bore put back. The steel here is the full wall,
    // without corrosion.
    const double EI = Ec * (DiscInertia(bore) + DiscInertia(outside) - DiscInertia(D)) +
                      body.dEs * (DiscInertia(D) - DiscInertia(bore));
    if (!sap.bCasing) return EI;
    return EI + pile.dCasingE * (DiscInertia(outside) - DiscInertia(outside - pile.dCasingWall));
}

}  // namespace

// Results are matched by index: pile i uses body i and load i. There must be one axial load per
// pile, one body value per body and no fewer bodies than piles; otherwise both arrays stay empty
// and 0 is returned.
int Fdn::Calc_SAPDesign(const DGN_CALC_FDN_PILEMODEL& model, CArray<BearingResult>& piles,
                        CArray<BodyResult>& bodies)
{
    piles.RemoveAll();
    bodies.RemoveAll();
    const int64_t n = model.arrPile.GetSize(), m = model.arrPileBody.GetSize();
    if (n == 0 || m < n || model.arrAxialLoad.GetSize() != n || model.arrBodyValue.GetSize() != m) return 0;
    piles.SetSize(n);
    bodies.SetSize(m);

    int calculated = 0;
    // A copy, since the water level is set anew for each pile and the model is const.
    Ground ground = model.Ground;
    for (int64_t i = 0; i < n; ++i) {
        SetWaterOfPile(model, i, ground);
        // The horizontal loads are optional: a missing entry counts as 0, while the number of
        // axial loads must match.
        const auto load = [i](const CArray<double>& loads) { return i < loads.GetSize() ? loads[i] : 0.0; };
        const double P = model.arrAxialLoad[i];
        const Pile& pile = model.arrPile[i];
        const Body& body = model.arrPileBody[i];
        calculated |= Calc_SAPBearing(P, load(model.arrHoriLoadX), load(model.arrHoriLoadY), model.FbckOpt,
                                      model.PileSap, ground, pile, body, piles[i]);
        // Must follow the bearing call, which fills the subgrade reaction that the buckling check
        // reads.
        calculated |= Calc_SAPBody(P, model.PileSap, pile, body, piles[i].Kh, bodies[i]);
    }
    return calculated;
}

// --- In the ground -------------------------------------------------------------------------------

int Fdn::Calc_SAPBearing(double P, double Hx, double Hy, const Options& options, const Sap& sap,
                         const Ground& ground, const Pile& pile, const Body& body, BearingResult& res)
{
    // The return value speaks for the vertical bearing alone; settlement and horizontal capacity
    // have their own flags. Calc_SAP_Kh has to run before Calc_SAP_HoriCapa, which takes its
    // result.
    const int calculated = Calc_SAP_Bearing(P, ground, sap, pile, res);
    res.bSettleCalc = Calc_SAP_Settlement(P, options, ground, sap, pile, body, res);
    Calc_SAP_Kh(ground, sap, pile, body, res.Kh);
    res.bHoriCalc = Calc_SAP_HoriCapa(Hx, Hy, body, options, res.Kh, res);
    return calculated;
}

int Fdn::Calc_SAP_Bearing(const double& P, const Ground& ground, const Sap& sap, const Pile& pile,
                          BearingResult& res)
{
    res.bNegCalc = Calc_SAP_Negative_Bearing(ground, sap, pile, res);
    res.bTipCalc = Calc_SAP_Tip_Bearing(ground, sap, pile, res);
    // Side rows and tip must both be filled before the sum. A tip of 500 and rows of 300 and 450
    // allow 1250, so P = 1000 has a ratio of 0.8. An omitted tip counts as 0.
    res.dAllowBearing = res.dTipAllow;
    for (const auto& row : res.arrSide) res.dAllowBearing += row.dQ;
    res.dRatio = Ratio(P, res.dAllowBearing);
    return AllFinite(P, res.dAllowBearing);
}

int Fdn::Calc_SAP_Negative_Bearing(const Ground& ground, const Sap& sap, const Pile& pile, BearingResult& res)
{
    res.arrSide.RemoveAll();
    // The soil cement is measured upward from the tip: for a pile of 30 with 12 of soil cement,
    // friction starts 18 along the pile. A longer soil-cement length than the pile starts at its
    // head.
    const double from = Get_PileDetph(pile, Max(pile.dLength - pile.dSapLength, 0.0)),
                 to = Get_PileEndDepth(pile);
    for (int i = 0; i < ground.arrGmat.GetSize(); ++i) {
        const Layer& layer = ground.arrGmat[i];
        const double top = Max(LayerTop(ground, i), from), bottom = Min(layer.dBotDepth, to);
        if (!IsGreaterTol(bottom, top, DGN_TOLERANCE)) continue;

        DGN_CALC_FDN_SAP_BEARING_NEGATIVE_SIDE_ALLOW_RES row;
        const bool byN = IsOneOf(layer.nSapSoilType, PileSapSoil::LowerByN, PileSapSoil::HigherByN);
        // The mean is asked for in all soils so that the row can show it, hence its place before
        // byN. Only a layer whose friction depends on N is dropped for want of it.
        if (!Get_Navg_SPT(ground, top, bottom, row.dN, true) && byN) continue;
        row.strName = layer.strName;
        // The part's top may be a boundary, which belongs to the layer above.
        row.dFs = Calc_FricResistance(ground, bottom, layer.nSapSoilType, row.dN);
        row.dDia = pile.dDim[PileDim::SoilCementDiameter];
        row.dLength = Get_PileLength(pile, top, bottom);
        // Friction acts on the soil-cement column, not on the pipe: diameter 0.6, length 5 and fs
        // = 200 give 1885, with a factor of 2.5 then 754.
        row.dQ = Allowable(kPi * row.dDia * row.dLength * row.dFs, sap.dSafeSide);
        // A value that is not finite would spoil the sum in Calc_SAP_Bearing, so its row is left
        // out.
        if (std::isfinite(row.dQ)) res.arrSide.Add(std::move(row));
    }
    return !res.arrSide.IsEmpty();
}

// A count on a bound belongs to the next step: N = 20 passes the tests for 10 and 20, stops at 30,
// and gives 250 in the lower table or 300 in the higher. Classes with a fixed value ignore N and
// depth.
double Fdn::Calc_FricResistance(const Ground& ground, const double& depth, const int& soilClass,
                                const double& N)
{
    // For N below 10, 20, 30, 40, and from there on.
    constexpr double kLower[] = {120, 200, 250, 310, 350};
    constexpr double kHigher[] = {150, 210, 300, 400, 575};
    const auto byN = [&](const double* friction) {
        int step = 0;
        while (step < 4 && !IsLessTol(N, 10.0 * (step + 1), DGN_TOLERANCE)) ++step;
        // A count that is not finite gets no friction, whatever step the loop stopped at.
        return std::isfinite(N) ? friction[step] : 0.0;
    };
    switch (soilClass) {
        case PileSapSoil::Clay: {
            // Looks just above the given depth, which is the bottom of the part, so that a layer
            // boundary yields the cohesion of the layer being rated and not of the next one down.
            const Layer* layer = LayerAt(ground, Max(depth - DGN_TOLERANCE, 0.0), FdnBoundary::UpperLayer);
            return layer ? layer->dC : 0.0;
        }
        case PileSapSoil::LowerByN: return byN(kLower);
        case PileSapSoil::HigherByN: return byN(kHigher);
        case PileSapSoil::Fixed700: return 700;
        case PileSapSoil::Fixed1050: return 1050;
        case PileSapSoil::Fixed1750: return 1750;
        default: return 0.0;
    }
}

// Goodman's formula, with a fifth of the strength of a sample for the rock mass.
int Fdn::Calc_SAP_Tip_Bearing(const Ground& ground, const Sap& sap, const Pile& pile, BearingResult& res)
{
    // Zeroed before any return, because Calc_SAP_Bearing adds dTipAllow without looking at the
    // flag.
    res.dTipUlt = res.dTipAllow = 0.0;
    const auto tip = TipIn(ground, pile, IsRock);
    if (!sap.bTipBearing || !tip) return 0;
    const double phi = tip->layer.dPhi, qu = sap.dQuRock / 5;
    // For phi = 30 degrees this is tan² 60 = 3. A sample strength of 10000 gives qu = 2000, so an
    // area of 0.2 carries 2000 x 4 x 0.2 = 1600, and a third of that with a factor of 3.
    const double Nphi = std::pow(std::tan((45 + phi / 2) * kRadians), 2);
    const double ultimate = qu * (Nphi + 1) * pile.dTipArea, allowable = Allowable(ultimate, sap.dSafeTip);
    if (!std::isfinite(allowable)) return 0;

    res.dPhi = phi;
    res.dTipArea = pile.dTipArea;
    res.dQuFactor = qu;
    res.dNphi = Nphi;
    res.dTipUlt = ultimate;
    res.dTipAllow = allowable;
    return 1;
}

// A hundredth of the diameter, and the shortening of the pipe.
int Fdn::Calc_SAP_Settlement(const double& P, const Options& options, const Ground&, const Sap&, const Pile&,
                             const Body& body, BearingResult& res)
{
    res.dSettle = res.dSettleAllow = res.dSettleRatio = 0.0;
    const CorrodedPipe pipe(body);
    const double D = body.dDim[PileDim::Diameter];
    // Computed before the checks: a zero area or modulus gives an infinity or NaN, which the next
    // test rejects. With D = 0.5, P = 1000, length 20, area 0.015 and modulus 2e8 it is 0.005 +
    // 0.0067 = 0.0117.
    const double S = D / 100 + P * body.dLength / (pipe.Area() * body.dEs);
    if (pipe.IsGone() || !AllPositive(D, body.dLength, body.dEs) || !AllFinite(S, options.dSettleAllow))
        return 0;
    res.dSettle = S;
    res.dSettleAllow = options.dSettleAllow;
    res.dSettleRatio = Divide(options.dSettleAllow, S);
    return 1;
}

int Fdn::Calc_SAP_Kh(const Ground& ground, const Sap& sap, const Pile& pile, const Body& body, KhResult& res)
{
    // Cleared before the test for blow counts, so that a return of 0 leaves no older coefficients
    // for the horizontal and buckling checks.
    res.Initialize();
    if (!HasSpt(ground)) return 0;
    return FindSubgradeReaction(ground, pile, ShapeIndex::Pipe, body.dDim[PileDim::Diameter],
                                CompositeStiffness(sap, pile, body), 1.0, res);
}

// The load that moves the fixed head of a long pile by the allowable displacement.
int Fdn::Calc_SAP_HoriCapa(double Hx, double Hy, const Body& body, const Options& options, const KhResult& kh,
                           BearingResult& res)
{
    if (kh.arrStep[KhResult::Normal].IsEmpty() || kh.arrStep[KhResult::Seismic].IsEmpty()) return 0;
    const double H = std::hypot(Hx, Hy), delta = options.dHoriAllow;
    const auto check = [&](int i, double& Ha, double& ratio) {
        // The last step of the iteration holds the value of beta to use; the test for empty arrays
        // above makes this index valid.
        const double beta = kh.arrStep[i][kh.arrStep[i].GetUpperBound()].dBetaNew;
        // With a coefficient of 20000, D = 0.5, a displacement of 0.015 and beta = 0.4 the
        // allowable load is 150 / 0.4 = 375. Loads of 30 and 40 combine to H = 50, a ratio of
        // 0.133.
        Ha = Divide(kh.dKhValue[i] * body.dDim[PileDim::Diameter] * delta, beta);
        const bool known = NoneNegative(H, Ha, delta);
        if (!known) Ha = 0.0;
        // An allowable displacement of 0 means that no check is asked for: the ratio is 0, and the
        // method returns 0 too.
        ratio = !known ? kFails : IsZero(delta) ? 0.0 : Ratio(H, Ha);
        return known;
    };
    // Run on its own line, and the seismic one stands first in the next, so that && cannot skip
    // either and both sets of results are filled.
    const bool normal = check(KhResult::Normal, res.dHaNormal, res.dRatioNormal);
    return check(KhResult::Seismic, res.dHaSeis, res.dRatioSeis) && normal && !IsZero(delta);
}

// --- The pipe ------------------------------------------------------------------------------------

int Fdn::Calc_SAPBody(double P, const Sap& sap, const Pile&, const Body& body, const KhResult& kh,
                      BodyResult& res)
{
    res.bAdhesionCalc = Calc_SAP_GroutingAdhesive(P, sap, body, res);
    res.bMatlCalc = Calc_SAP_MaterialStrength(P, sap, body, res);
    res.bPlateCalc = Calc_SAP_BearingPlate(P, sap, body, res);
    // Needs the plate's side from the step before, so these two must keep their order.
    res.bPunchCalc = Calc_SAP_PunchingShear(P, sap, res);
    res.bBuckCalc = Calc_SAP_Buckling(sap, body, kh, res);
    return std::isfinite(P);
}

double Fdn::CalcAdhesiveAllowStress(const double& strength)
{
    // A NaN would fail all three comparisons and receive the highest stress, 1900. A strength of
    // exactly 25 belongs to the step of 1500.
    if (!std::isfinite(strength)) return 0.0;
    return strength < 20 ? 1200 : strength < 25 ? 1400 : strength < 30 ? 1500 : 1900;
}

int Fdn::Calc_SAP_GroutingAdhesive(const double& P, const Sap& sap, const Body& body, BodyResult& res)
{
    res.dAdhesionAllow = CalcAdhesiveAllowStress(sap.dGroutStrength);
    // The bond acts on the pipe's inner face, which corrosion leaves alone: 0.476 across, length 5
    // and a stress of 1500 give about 11215.
    const double bond = kPi * CorrodedPipe(body).inner * body.dLength * res.dAdhesionAllow;
    // An unknown grout strength has the stress 0, which would look like a known capacity of zero;
    // kMissing marks it as unknown.
    return CheckForce(P, std::isfinite(sap.dGroutStrength) ? bond : kMissing, sap.dSafeAdhesion,
                      res.dAdhesionResist, res.dAdhesionRatio);
}

int Fdn::Calc_SAP_MaterialStrength(const double& P, const Sap& sap, const Body& body, BodyResult& res)
{
    const CorrodedPipe pipe(body);
    if (!pipe.IsGone())
        return CheckForce(P, pipe.Area() * body.dFy, sap.dSafeMatl, res.dMatlAllow, res.dMatlRatio);
    res.dMatlAllow = 0.0;
    // A pipe with no steel left counts as checked and failed, not as unchecked, so the flag is set
    // for a finite P. Settlement and buckling return 0 for such a pipe.
    res.dMatlRatio = kFails;
    return std::isfinite(P);
}

double Fdn::Calc_SapBearingPlateThick(const double& side)
{
    const auto below = [&](double limit) { return IsLessTol(side, limit, DGN_TOLERANCE); };
    return below(250) ? 0.2 : below(270) ? 0.22 : below(300) ? 0.25 : below(330) ? 0.28 : 0.3;
}

// The plate bears on the concrete with a quarter of its strength, beside the pipe. Tension needs no plate.
int Fdn::Calc_SAP_BearingPlate(const double& P, const Sap& sap, const Body& body, BodyResult& res)
{
    // Cleared first, since the punching check reads dPlateSide even when no plate could be found.
    res.dPipeArea = res.dPlateAreaReq = res.dPlateFck = 0.0;
    res.dPlateSideCalc = res.dPlateSide = res.dPlateThickCalc = res.dPlateThick = 0.0;
    const double D = body.dDim[PileDim::Diameter], load = Max(P, 0.0);
    // The pipe's disc does not bear, so it is added to the area needed: a load of 1000 on fck =
    // 24000 takes 1000 / 6000 = 0.167, plus 0.196 for D = 0.5.
    const double area = load / (0.25 * sap.dFck) + DiscArea(D);
    if (!AllPositive(sap.dFck, D, area)) return 0;
    res.dPipeArea = DiscArea(D);
    res.dPlateAreaReq = area;
    res.dPlateFck = sap.dFck;
    res.dPlateSideCalc = std::sqrt(area);
    const double B = res.dPlateSide = CDgnMathFunc::mathRoundUp(res.dPlateSideCalc, 1);

    // The bending stress 6M / (B t²) is solved for t. A load of 1000 and D = 0.5 give M = 500 x
    // 0.125 = 62.5.
    const double M = load / 2 * D / 4, thickness = std::sqrt(6 * M / (B * sap.dPlateAllow));
    // A refusal here leaves area and side in the record, so the punching check can still go on
    // with the side.
    if (!AllPositive(sap.dPlateAllow) || !std::isfinite(thickness)) return 0;
    res.dPlateThickCalc = thickness;
    res.dPlateThick = std::max(thickness, Calc_SapBearingPlateThick(B));
    return 1;
}

int Fdn::Calc_SAP_PunchingShear(const double& P, const Sap& sap, BodyResult& res)
{
    const bool known =
        std::isfinite(P) && NoneNegative(sap.dFck, res.dPlateSide, sap.dPunchDepth1, sap.dPunchDepth2);
    // The root is taken of a thousandth of fck and the result scaled back: fck = 36000 gives 6 / 6
    // x 1000 = 1000.
    res.dPunchAllow = known ? std::sqrt(sap.dFck / 1000) / 6 * 1000 : 0.0;
    const auto check = [&](double force, double d, double& stress, double& ratio) {
        // The sheared surface is a cylinder half the depth outside the plate's side: side 0.6 and
        // d = 0.4 give pi x 1.0 x 0.4 = 1.257. A force of 1000 then means a stress of 796.
        const double area = kPi * (res.dPlateSide + d) * d;
        stress = known ? Divide(force, area) : 0.0;
        ratio = known ? Ratio(force, res.dPunchAllow * area) : kFails;
    };
    check(P, sap.dPunchDepth1, res.dPunchStress1, res.dPunchRatio1);
    // The second depth is checked against a tenth of P only.
    check(0.1 * P, sap.dPunchDepth2, res.dPunchStress2, res.dPunchRatio2);
    return known;
}

// A pile on springs buckles at 2 sqrt(E0 E I): the modulus at which that is the pipe's yield load.
int Fdn::Calc_SAP_Buckling(const Sap&, const Body& body, const KhResult& kh, BodyResult& res)
{
    const CorrodedPipe pipe(body);
    if (kh.arrLayer.IsEmpty() || pipe.IsGone()) return 0;
    const double yield = pipe.Area() * body.dFy, I = pipe.Inertia(), E0 = kh.arrLayer[0].dE0;
    // Solves 2 sqrt(E0 E I) = yield for E0: a yield load of 3000 and EI = 80000 need 9e6 / 320000
    // = 28.1. A zero modulus or inertia makes this infinite or NaN and is refused below.
    const double needed = yield * yield / (4 * body.dEs * I);
    if (!AllPositive(body.dFy, body.dEs, needed) || !NoneNegative(E0)) return 0;
    res.dBuckElastic = body.dEs;
    res.dBuckInertia = I;
    res.dBuckValue = needed;
    res.dBuckE0 = E0;
    // The demand is the modulus needed, the capacity that of the first layer in the subgrade
    // result: 28.1 against 1400 gives 0.02.
    res.dBuckRatio = Ratio(needed, E0);
    return 1;
}
