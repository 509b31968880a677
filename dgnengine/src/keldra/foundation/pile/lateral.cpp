// Horizontal subgrade reaction of a pile, and its ultimate lateral load by Broms.
#include "keldra/foundation/pile/pile.h"

using namespace fdn;
using namespace fdn::piles;

// --- Subgrade reaction ---------------------------------------------------------------------------

namespace {

using KhResult = DGN_CALC_FDN_KH_RES;
using KhLayer = DGN_CALC_FDN_KH_LAYER_RES;

// The ground counts as twice as stiff in an earthquake.
constexpr double kAlpha[] = {1.0, 2.0};

// Characteristic value of a beam on springs, in 1/m.
double Beta(double kh, double D, double EI)
{
    return std::sqrt(std::sqrt(kh * D / (4 * EI)));
}

KhLayer LayerRow(const Ground& ground, int i, bool round, double D, double EI)
{
    const Layer& layer = ground.arrGmat[i];
    KhLayer row;
    row.nLayer = i;
    row.nSoilCode = IsClay(layer) ? KhLayer::Clay : KhLayer::NotClay;
    row.dE = layer.dE;
    row.dKhE = (round ? 0.56 : 0.49) * layer.dE / D;
    row.dCu = IsClay(layer) ? layer.dC : 0.0;
    row.dKhCu = 67 * row.dCu / D;  // Davisson
    if (!HasSpt(ground)) return row;

    row.dNavg = MeanN(ground, LayerTop(ground, i), layer.dBotDepth);
    row.dE0 = 2800 * row.dNavg;
    const auto kh = [&](double alpha) {
        return 1.208 * std::pow(alpha * row.dE0, 1.103) * std::pow(D, -0.31) * std::pow(EI, -0.103);
    };
    row.dKhN = kh(kAlpha[KhResult::Normal]);
    row.dKhNSeis = kh(kAlpha[KhResult::Seismic]);
    return row;
}

// kh from the mean modulus over the depth 1/beta below `top`, which depends on kh in turn; 0 in ground
// without any.
double IterateKh(const Chart& E0, double top, double alpha, double beta, double D, double EI,
                 CArray<DGN_CALC_FDN_KH_STEP_RES>& steps)
{
    constexpr double kPlate = 0.3;  // diameter of the test plate
    const bool withoutN = std::all_of(E0.arrPoint.begin(), E0.arrPoint.end(),
                                      [](const DGN_CHART_POINT& point) { return point.dY == 0.0; });
    double low = 0.0, high = std::numeric_limits<double>::infinity();  // of beta
    for (int k = 0; k < 100; ++k) {
        DGN_CALC_FDN_KH_STEP_RES step;
        step.dBeta = beta;
        step.dBH = std::sqrt(D / beta);
        step.dKh0 = alpha / kPlate * CChartFunc::Get_Area(E0, top, top + 1 / beta) * beta;
        step.dKh = step.dKh0 * std::pow(step.dBH / kPlate, -0.75);
        step.dBetaNew = Beta(step.dKh, D, EI);
        step.dErr = std::fabs(beta - step.dBetaNew) / beta * 100;
        if (!std::isfinite(step.dErr)) return kMissing;
        steps.Add(step);
        if (withoutN) return 0.0;
        if (k >= 10 && step.dErr < 1.0) return step.dKh;
        // In soft ground over dense ground beta leaps to and fro between the two: then halve the range.
        (step.dBetaNew > beta ? low : high) = beta;
        beta = k >= 10 || step.dBetaNew == 0.0 ? (low + high) / 2 : step.dBetaNew;
    }
    return kMissing;
}

}  // namespace

bool piles::FindSubgradeReaction(const Ground& ground, const Pile& pile, int shape, double D, double E,
                                 double I, KhResult& res)
{
    const bool round = Fdn::Is_RoundType(shape);
    const double EI = E * I;
    res.bSPT = HasSpt(ground);
    if (!AllPositive(D) || (res.bSPT && !AllPositive(EI))) return Refuse(res);
    res.nShapeKind = round                    ? KhResult::RoundShape
                     : shape == ShapeIndex::H ? KhResult::HShape
                                              : KhResult::OtherShape;
    res.dDia = D;
    res.dElastic = E;
    res.dInertia = I;

    const int first = FirstLayerOf(ground, pile);
    if (first < 0) return Refuse(res);
    Chart E0;  // over the depth, in steps
    for (int i = 0; i < ground.arrGmat.GetSize() && !IsRock(ground.arrGmat[i]); ++i) {
        if (i < first) continue;
        const KhLayer row = LayerRow(ground, i, round, D, EI);
        if (!AllFinite(row.dKhE, row.dKhCu, row.dKhNSeis)) return Refuse(res);
        res.arrLayer.Add(row);
        const double top = LayerTop(ground, i), bottom = ground.arrGmat[i].dBotDepth;
        E0.arrPoint.Add({top + (bottom - top) * 1e-10, row.dE0});
        E0.arrPoint.Add({bottom, row.dE0});
    }
    if (res.arrLayer.IsEmpty()) return Refuse(res);  // the head is in or below rock

    const KhLayer& layer = res.arrLayer[0];
    if (res.bSPT) res.dBeta0 = 0.5;
    for (const int i : {KhResult::Normal, KhResult::Seismic}) {
        if (res.bSPT)
            res.dKhValue[i] = IterateKh(E0, TopInGround(pile), kAlpha[i], res.dBeta0, D, EI, res.arrStep[i]);
        else
            res.dKhValue[i] = layer.nSoilCode == KhLayer::Clay ? Min(layer.dKhE, layer.dKhCu) : layer.dKhE;
        if (!NoneNegative(res.dKhValue[i])) return Refuse(res);
    }
    res.bCalc = true;
    return true;
}

int Fdn::Calc_Kh(int standard, const Ground& ground, const Pile& pile, KhResult& res)
{
    res.Initialize();
    if (standard == FdnStandard::Rail && !HasSpt(ground)) return 0;
    return FindSubgradeReaction(ground, pile, pile.nShape, Width(pile), pile.dElastic, Inertia(pile), res);
}

// --- Lateral capacity ----------------------------------------------------------------------------

namespace {

using Capacity = DGN_CALC_FDN_HORICAPA_RES;

// Ultimate loads of a pile with a free head and with a fixed one.
struct HeadLoads
{
    double free, fixed;
};

// Takes the least of the formulas for short, intermediate and long piles: either the ground or the pile gives
// way first. Without a yield moment the formula of the pile's own class stands.
void SetLeast(const HeadLoads (&ofClass)[3], Capacity& res)
{
    res.dHuFree = ofClass[res.nPileLen].free;
    res.dHuFixed = ofClass[res.nPileLen].fixed;
    if (res.dMy == 0.0) return;
    for (const HeadLoads& loads : ofClass) {
        res.dHuFree = Min(res.dHuFree, loads.free);
        res.dHuFixed = Min(res.dHuFixed, loads.fixed);
    }
}

// The larger root of x² + p x = q.
double LargerRoot(double p, double q)
{
    return (std::sqrt(p * p + 4 * q) - p) / 2;
}

// Below, L is the length in the ground and e the height of the load above it. The formulas take them over the
// width, as l and r, and the yield moment m over the width and the unit of the loads.

// The clay resists with 9 cu, from 1.5 D down. The load h, in cu D², has its greatest moment, in cu D³, where
// the clay above has balanced it: h (r + 1.5 + h / 18). The clay below takes 9 / 4 (l - 1.5 - h / 9)² of it.
void BromsInClay(double cu, double kh, double L, double e, Capacity& res)
{
    const double D = res.dDia;
    res.dCu = cu;
    res.dBeta = Beta(kh, D, res.dElastic * res.dInertia);
    res.dBetaL = res.dBeta * res.dLength;
    res.nPileLen = res.dBetaL <= 2.25 ? Capacity::Short : Capacity::Long;
    const double unit = cu * D * D, l = L / D, r = e / D, m = res.dMy / (unit * D);
    if (l <= 1.5) return;
    const double p = 18 * (2 * r + l + 1.5), q = 81 * (l - 1.5) * (l - 1.5), pHinge = 18 * r + 27;
    const HeadLoads rigid = {unit * LargerRoot(p, q), unit * 9 * (l - 1.5)};
    const HeadLoads oneHinge = {unit * LargerRoot(pHinge, 18 * m), unit * LargerRoot(p, q + 36 * m)};
    const HeadLoads twoHinges = {oneHinge.free, unit * LargerRoot(pHinge, 36 * m)};
    SetLeast({rigid, oneHinge, twoHinges}, res);
}

// The load h under which the greatest moment of a pile in sand is m: h (r + sqrt(8 h / 27)) = m.
double LoadAtMoment(double m, double r)
{
    if (m == 0.0) return 0.0;
    // By Newton's method for the root of h, from above.
    const double a = std::sqrt(8.0 / 27);
    double x = std::fmin(std::cbrt(m / a), std::sqrt(m / r));
    for (int step = 0; step < 10; ++step) x -= (x * x * (a * x + r) - m) / (x * (3 * a * x + 2 * r));
    return x * x;
}

void BromsInSand(double phi, double gamma, double L, double e, Capacity& res)
{
    const double D = res.dDia;
    res.dPhi = phi;
    res.dGamma = gamma;
    res.dEta = std::pow(res.dNh / (res.dElastic * res.dInertia), 0.2);
    res.dBetaL = res.dEta * res.dLength;
    res.nPileLen = res.dBetaL <= 2   ? Capacity::Short
                   : res.dBetaL <= 4 ? Capacity::Intermediate
                                     : Capacity::Long;
    if (L == 0.0) return;
    const double sine = std::sin(phi * kRadians);
    const double g = sine == 1.0 ? 0.0 : (1 + sine) / (1 - sine) * gamma;  // Kp gamma
    const double unit = g * D * D * D, r = e / D, m = g == 0.0 ? 0.0 : res.dMy / (unit * D);
    const double S = 0.5 * g * D * L * L;
    const HeadLoads rigid = {S * L / (L + e), 3 * S};
    const HeadLoads oneHinge = {unit * LoadAtMoment(m, r), (res.dMy + S * L) / (L + e)};
    const HeadLoads twoHinges = {oneHinge.free, unit * LoadAtMoment(2 * m, r)};
    SetLeast({rigid, oneHinge, twoHinges}, res);
}

// Unit weight of uniform ground that presses on the pile nowhere more than the real one: the least mean
// effective weight from its top to the bottom of a layer or to its tip.
double LeastMeanWeight(const Ground& ground, const Pile& pile)
{
    const double top = TopInGround(pile), tip = Fdn::Get_PileEndDepth(pile);
    if (tip <= top) return 0.0;
    const double above = Fdn::Get_Sigmav(ground, top);
    const auto mean = [&](double z) { return (Fdn::Get_Sigmav(ground, z) - above) / (z - top); };
    double least = mean(tip);
    for (int i = FirstLayerOf(ground, pile); i < ground.arrGmat.GetUpperBound(); ++i)
        least = Min(least, mean(Min(ground.arrGmat[i].dBotDepth, tip)));
    return least;
}

}  // namespace

int Fdn::Calc_HoriCapacity(const Ground& ground, const Pile& pile, const KhResult& kh, Capacity& res)
{
    res.Initialize();
    const int first = FirstLayerOf(ground, pile);
    if (first < 0) return 0;
    const Layer& layer = ground.arrGmat[first];
    const double k = kh.dKhValue[KhResult::Normal], L = pile.dLength, e = Max(-HeadDepth(pile), 0.0);
    res.dSafety = 1.5;
    res.nSoilType = layer.nSoilType;
    res.dDia = Width(pile);
    res.dElastic = pile.dElastic;
    res.dInertia = Inertia(pile);
    res.dMy = pile.dMy;
    if (AllPositive(k, res.dDia, L)) res.dNh = k * res.dDia / L;
    if (!IsSoil(layer)) return 0;
    // Without kh every pile would count as short, and so as unbreakable.
    if (!AllPositive(IsClay(layer) ? layer.dC : layer.dPhi, k, res.dDia, L, res.dElastic, res.dInertia) ||
        !NoneNegative(e, res.dMy))
        return 1;

    res.dLength = L;
    const double inGround = Get_PileLength_In(pile);
    if (IsClay(layer))
        BromsInClay(layer.dC, k, inGround, e, res);
    else
        BromsInSand(layer.dPhi, LeastMeanWeight(ground, pile), inGround, e, res);
    res.bCalc = NoneNegative(res.dBetaL, res.dHuFree, res.dHuFixed);
    if (!res.bCalc) res.dHuFree = res.dHuFixed = 0.0;
    return 1;
}
