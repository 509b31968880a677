// Negative skin friction: the ground drags a pile down above its neutral point and carries it below.
#include "keldra/foundation/pile/pile.h"

using namespace fdn;
using namespace fdn::piles;

namespace {

using Result = DGN_CALC_FDN_NEGSIDE_RES;
using Row = DGN_CALC_FDN_NEGSIDE_LAYER_RES;

// Unit friction of the rail and road standards: in clay from clayC c and clayN N, in sand sandN N.
struct FrictionRule
{
    double clayC, clayN, clayLimit, sandN, sandLimit;
};

// None for a pile that is neither driven, drilled nor cast in place.
std::optional<FrictionRule> RuleFor(bool rail, const Pile& pile)
{
    if (Fdn::Is_DrilledPile(pile))
        return rail ? FrictionRule{0.5, 5, 100, 1, 50} : FrictionRule{0.8, 8, 100, 2, 100};
    if (Fdn::Is_DrivenPile(pile)) return FrictionRule{1, 10, 150, 2, 100};
    if (!Fdn::Is_InSituPile(pile)) return {};
    if (rail && pile.nInSituKind != PileInSituKind::FullFriction) return FrictionRule{1, 10, 150, 2, 100};
    return FrictionRule{1, 10, 150, 5, 200};
}

// Mean blow count of a part that drags, with its fraction. Get_Navg_SPT would drop that of a part that lies
// between two readings.
double MeanDraggingN(const Ground& ground, double top, double bottom)
{
    const auto isWithin = [&](const Reading& r) { return r.dDepth >= top && r.dDepth <= bottom; };
    double N = 0.0;
    const int found = std::any_of(ground.arrSPT.begin(), ground.arrSPT.end(), isWithin)
                          ? Fdn::Get_Navg_SPT(ground, top, bottom, N, false)
                          : Fdn::Get_N_SPT(ground, (top + bottom) / 2, N, false);
    return found && N >= 0.0 ? N : kMissing;
}

// The unit friction of a row whose bPositive is set. Where the rule has a choice it takes more drag and less
// support; ground of N up to 2 gives no support.
void ApplyRule(const FrictionRule& rule, bool railFullFriction, const Ground& ground, const Layer& layer,
               double top, double bottom, Row& row)
{
    using namespace PileNegSideKind;
    const bool below = row.bPositive;
    row.dCu = layer.dC;
    if (HasSpt(ground)) row.dNavg = below ? MeanN(ground, top, bottom) : MeanDraggingN(ground, top, bottom);
    const double N = below && row.dNavg <= 2 ? 0.0 : row.dNavg;
    if (!IsClay(layer)) {
        row.nKind =
            railFullFriction ? (below ? InSituSandBelow : InSituSandAbove) : (below ? SandBelow : SandAbove);
        row.dFs = row.dFsN = Min(rule.sandN * N, rule.sandLimit);
        return;
    }
    row.dFsC = rule.clayC * layer.dC;
    if (!HasSpt(ground)) {
        row.nKind = below ? ClayBelowWithoutN : ClayAboveWithoutN;
        row.dFs = Min(row.dFsC, rule.clayLimit);
        return;
    }
    row.nKind = below ? ClayBelow : ClayAbove;
    row.dFsN = rule.clayN * N;
    row.dFs = Min(below ? Min(row.dFsC, row.dFsN) : Max(row.dFsC, row.dFsN), rule.clayLimit);
}

// The rows of all layers down to the tip, and their sums. False when a friction is unknown: leaving it out
// would understate the drag.
bool SumFriction(int standard, const Ground& ground, const Pile& pile, const Tip& tip, double neutral,
                 Result& res)
{
    const bool byBeta = standard == FdnStandard::Structural, rail = standard == FdnStandard::Rail;
    const auto rule = RuleFor(rail, pile);
    if (!byBeta && !rule) return false;
    const bool railFullFriction =
        rail && Fdn::Is_InSituPile(pile) && pile.nInSituKind == PileInSituKind::FullFriction;

    for (int i = 0; i <= tip.index; ++i) {
        const Layer& layer = ground.arrGmat[i];
        if (!layer.bShaftFriction || !IsSoil(layer)) continue;
        if (!byBeta && !IsClay(layer) && !HasSpt(ground)) continue;
        for (const bool below : {false, true}) {
            const double from = below ? std::max(LayerTop(ground, i), neutral) : LayerTop(ground, i);
            const double to = below ? layer.dBotDepth : std::min(layer.dBotDepth, neutral);
            double top = 0.0, bottom = 0.0;
            const double length = from < to ? Fdn::Get_PileLength(pile, from, to, top, bottom) : 0.0;
            if (length <= 0.0) continue;

            Row row;
            row.nLayer = i;
            row.dThick = bottom - top;
            row.dSigmaV = Fdn::Get_Sigmav(ground, (top + bottom) / 2);
            row.dSideArea = pile.dPerimeter * length;
            if (byBeta) {
                row.nKind = below ? PileNegSideKind::Below : PileNegSideKind::Above;
                row.dBeta = layer.dNegBeta;
                row.dFs = row.dBeta * row.dSigmaV;
            } else {
                row.bPositive = below;
                ApplyRule(*rule, railFullFriction, ground, layer, top, bottom, row);
            }
            row.dForce = row.dFs * row.dSideArea;
            if (!NoneNegative(row.dFs, row.dSideArea)) return false;
            (below ? res.dPosFric : res.dNegFric) += row.dForce;
            res.arrLayer.Add(row);
        }
    }
    return !res.arrLayer.IsEmpty();
}

// Own weight less buoyancy.
double PileWeight(const Ground& ground, const Pile& pile, double tip)
{
    const double weight = pile.dLength * pile.dArea * pile.dGammaP;
    if (!ground.bWaterLevel || ground.dWaterDepth >= tip) return weight;
    return weight - Fdn::Get_PileLength(pile, ground.dWaterDepth, tip) * pile.dArea * ground.dGammaW;
}

void CheckBody(const Pile& pile, Result& res)
{
    const bool precast = pile.nPileType == PileType::Precast, concrete = IsConcreteType(pile.nPileType);
    res.nMatlKind = precast ? Result::Precast : concrete ? Result::CastInPlace : Result::Steel;
    res.dAllowStress = concrete ? 0.4 * pile.dFck : pile.dSteelStress;
    res.dArea = pile.dArea;
    res.dStressFactor = 1.2;
    res.dAllowForce = precast ? pile.dAllowForce : res.dAllowStress * res.dArea;
    res.dMaxForce = (res.dLoad + res.dNegFric) * res.dSafety;
}

}  // namespace

int Fdn::Calc_NegSideResistance(int standard, const Ground& ground, const Pile& pile, double endBearing,
                                double P, Result& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsAnyLayer);
    if (!tip || !IsOneOf(standard, FdnStandard::Structural, FdnStandard::Rail, FdnStandard::Road)) return 0;

    // The ground consolidates down to the lowest clay above the tip layer.
    const double clayBottom =
        TopOfStratum(ground, tip->index, [](const Layer& layer) { return !IsClay(layer); });
    const double H = res.dClayThick = clayBottom - HeadDepth(pile);
    if (clayBottom <= 0.0 || H <= 0.0) return Refuse(res);
    res.dNeutralRatio = IsRock(tip->layer) ? 1.0 : IsSandy(tip->layer) ? 0.9 : 0.8;
    const double neutral = clayBottom - (1 - res.dNeutralRatio) * H;
    if (!SumFriction(standard, ground, pile, *tip, neutral, res)) return Refuse(res);

    res.dEnd = endBearing;
    res.dLoad = P;
    res.dSafety = standard == FdnStandard::Road ? 1.5 : 3.0;
    const double Qu = endBearing + res.dPosFric, Fn = res.dNegFric, n = res.dSafety;
    if (standard == FdnStandard::Structural) {
        res.dAllowBearing = Min((Qu - Fn) / n, Qu / n - Fn);
    } else {
        res.dUltimate = Qu;
        const double Ws = res.dSoilWeight =
            (Get_Sigmav(ground, tip->z) - Get_Sigmav(ground, neutral)) * pile.dAreaSoil;
        const double W = res.dPileWeight = PileWeight(ground, pile, tip->z);
        res.dAllowBearing =
            standard == FdnStandard::Rail ? (Qu - Ws - Fn) / n + Ws - W : (Qu - Ws) / n + Ws - (Fn + W);
    }
    CheckBody(pile, res);
    if (!AllFinite(res.dAllowBearing, res.dAllowStress, res.dAllowForce, res.dMaxForce)) return Refuse(res);
    res.bCalc = true;
    return 1;
}
