// Side resistance of piles in clay and sand. fs is the unit side resistance in kN/m², c the layer's cohesion;
// the effective vertical stress is that at the middle of the pile's segment in the layer.
#include "keldra/foundation/pile/side_resistance.h"

using namespace fdn;
using namespace fdn::piles;

namespace {

// Only the segment's depths go on, so the mean covers the part of the layer beside the pile, not
// the layer's full thickness. The prefix piles:: is needed because this two-argument function
// hides the three-argument one from ordinary lookup here.
double MeanN(const Ground& ground, const Segment& s)
{
    return piles::MeanN(ground, s.top, s.bottom);
}

// Admits piles for the rail standard's clay rules that serve both kinds; the rail rules for sand
// below ask for one of the two alone.
bool IsDrivenOrCast(const Pile& pile)
{
    return Fdn::Is_DrivenPile(pile) || HasCastTip(pile);
}

// Beta of a shaft in sand at the depth z, by Reese and O'Neill. Its constant is for mm.
double BetaReeseONeill(double z)
{
    // The factor 1000 turns metres into mm. At z = 4 the root is 63.2 and beta 1.5 - 0.487 =
    // 1.013. The upper bound 1.2 governs down to about 1.52 m, the lower bound 0.25 from about
    // 26.4 m.
    return Clamp(1.5 - 0.0077 * std::sqrt(1000 * z), 0.25, 1.2);
}

// In clay factorC min(c, limitC), in sand factorN min(N, limitN).
struct LimitedReadings
{
    // The limits cap the reading, not the product, so the greatest fs is factor times limit: {0.8,
    // 125, 2.5, 50} ends at 100 in clay and 125 in sand. Callers fill the row by position, so the
    // order of the fields must stay.
    double factorC, limitC, factorN, limitN;
};

// Whatever is not clay goes by N, so callers first narrow the layer with IsSoil and pass a segment
// that exists. The record keeps the reading before the cap: with factor 0.8, limit 125 and c =
// 150, dCu shows 150 while fs is 100.
int ByCohesionOrBlows(int id, const Ground& ground, const Segment& s, const LimitedReadings& rule,
                      SideResult& res)
{
    if (IsClay(s.layer)) {
        res.nCase = PileSideCase::Clay;
        res.dCu = s.layer.dC;
        return Report(res, id, s, rule.factorC * Min(res.dCu, rule.limitC));
    }
    res.nCase = PileSideCase::Sand;
    res.dN = MeanN(ground, s);
    return Report(res, id, s, rule.factorN * Min(res.dN, rule.limitN));
}

// A row of the road standard's table: in clay min(clayN N, clayC c, clayLimit), in sand min(sandN N,
// sandLimit).
struct RoadRow
{
    // The table's rows are filled by position too. Unlike in LimitedReadings, the limits here cap
    // the resistance itself: the row 8, 0.8, 100 stops at fs = 100, which c reaches at 125.
    int id;
    double clayN, clayC, clayLimit, sandN, sandLimit;
};
// In clay of N = 8 and c = 100 this row gives min(80, 100, 150) = 80, so N governs; with N = 12 it
// would be c, at 100.
constexpr RoadRow kDriven = {PileSideID::Road_Driven, 10, 1.0, 150, 2, 100};
constexpr RoadRow kInSitu = {PileSideID::Road_InSitu, 10, 1.0, 150, 5, 200};
constexpr RoadRow kDrilled = {PileSideID::Road_Drilled, 8, 0.8, 100, 2, 100};
constexpr RoadRow kPreBoring = {PileSideID::Road_PreBoring, 10, 1.0, 100, 5, 150};
constexpr RoadRow kSteelPipeSoilCement = {PileSideID::Road_SteelPipeSoilCement, 10, 1.0, 200, 5, 150};

// Compares the soil type itself. The rows for pre-boring and soil cement use it in place of
// IsSoil, so that a layer of another type gets 0 from ByRoadTable.
bool IsClayOrPlainSand(const Layer& layer)
{
    return IsOneOf(layer.nSoilType, FdnSoil::Clay, FdnSoil::Sand);
}

// Ground of N up to 2 carries nothing. Clay that the pile does not cross gets a record without area.
int ByRoadTable(const RoadRow& row, LayerTest isOfKind, int i, const Ground& ground, const Pile& pile,
                SideResult& res)
{
    // Index, tip depth, friction flag and kind of soil are tested here because the layer is used
    // even when SegmentIn returns nothing. In that case a refusal by SegmentIn would not stop the
    // calculation.
    if (i < 0 || i >= ground.arrGmat.GetSize() || !std::isfinite(Fdn::Get_PileEndDepth(pile))) return 0;
    const Layer& layer = ground.arrGmat[i];
    if (!layer.bShaftFriction || !isOfKind(layer)) return 0;
    const auto crossed = SegmentIn(i, ground, pile, isOfKind, res);
    const Segment s = crossed.value_or(Segment{layer, i, 0.0, 0.0, 0.0, 0.0});
    const bool withN = crossed && HasSpt(ground);
    // The table rates sand by N alone, so without a mean N there is no result. Clay can still go
    // by its cohesion.
    if (!withN && !IsClay(layer)) return 0;

    res.dThick = s.bottom - s.top;
    if (withN) res.dN = MeanN(ground, s);
    // Has a meaning only if withN holds; the clay path without blow counts returns before N is
    // used.
    const double N = res.dN;
    if (!IsClay(layer)) {
        res.nCase = PileSideCase::Sand;
        // With the in-situ row, N = 30 gives min(150, 200) = 150 and N = 50 is held at 200. At N =
        // 2 exactly the result is still 0, at N = 3 it is 15.
        return Report(res, row.id, s, N <= 2 ? 0.0 : Min(row.sandN * N, row.sandLimit));
    }
    res.dCu = layer.dC;
    res.nCase = withN ? PileSideCase::Clay : PileSideCase::ClayWithoutN;
    // For the drilled row c = 150 gives min(120, 100) = 100. This is the whole rule when there are
    // no blow counts, so weak clay is then not set to zero by N.
    const double fromC = Min(row.clayC * layer.dC, row.clayLimit);
    if (!withN) return Report(res, row.id, s, fromC);
    // The test for N comes before the minimum: clay of N = 2 yields 0 even if c is 100, while N =
    // 3 in the driven row yields min(30, 100) = 30.
    return Report(res, row.id, s, N <= 2 ? 0.0 : Min(row.clayN * N, fromC));
}

}  // namespace

// --- 2009 standard: static formulas --------------------------------------------------------------

int Fdn::Calc_SideResistance_Static_Send(int i, const Ground& ground, const Pile& pile, SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsSandy, res);
    // The order matters: s is dereferenced only after it is known to hold a segment. The lookup
    // writes the friction angle between pile and soil into res.dDelta, in degrees, and its refusal
    // ends the calculation.
    if (!s || !Get_delta_Aas1996(s->layer.dPhi, unsigned(pile.nPileType), res.dDelta)) return 0;
    res.dSigmaV = Get_Sigmav(ground, s->Middle());
    res.dK = s->layer.dK;
    // With K = 1, a stress of 100 and delta = 20 degrees, fs is 100 x 0.364 = 36.4.
    return Report(res, PileSideID::Static_Send, *s, res.dK * res.dSigmaV * std::tan(res.dDelta * kRadians));
}

int Fdn::Calc_SideResistance_Static_Clay_Alpha(int i, const Ground& ground, const Pile& pile, SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsClay, res);
    if (!s) return 0;
    res.nCase = PileSideCase::FromChart;
    res.dCu = s->layer.dC;
    // Alpha is read at the same c that it then multiplies. The rail standard's alpha method for
    // driven piles takes the value entered for the layer instead.
    res.dAlpha = Read(Charts().chartAlphaClay, res.dCu);
    return Report(res, PileSideID::Static_Clay_Alpha, *s, res.dAlpha * res.dCu);
}

int Fdn::Calc_SideResistance_Static_Clay_Beta(int i, const Ground& ground, const Pile& pile, SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsClay, res);
    if (!s) return 0;
    res.dSigmaV = Get_Sigmav(ground, s->Middle());
    res.dPhiEff = s->layer.dPhiEff;
    // An overconsolidation ratio below 1, also one left at 0, counts as 1. Without this floor, a 0
    // would make K0 and the resistance vanish.
    res.dOCR = Max(s->layer.dOCR, 1.0);
    const double phi = res.dPhiEff * kRadians;
    // For an effective angle of 30 degrees and a ratio of 4, K0 is 0.5 x 2 = 1 and beta 0.577;
    // with a ratio of 1 beta is 0.289, and a stress of 100 gives fs = 28.9.
    const double K0 = (1 - std::sin(phi)) * std::sqrt(res.dOCR);
    res.dBeta = K0 * std::tan(phi);
    return Report(res, PileSideID::Static_Clay_Beta, *s, res.dBeta * res.dSigmaV);
}

// --- 2009 standard: field tests ------------------------------------------------------------------

int Fdn::Calc_SideResistance_Test_SPT_Drilled(int i, const Ground& ground, const Pile& pile, SideResult& res,
                                              int variant)
{
    // As a limit, the largest double makes the minimum return the reading itself, so both variants
    // can share ByCohesionOrBlows.
    constexpr double kNone = std::numeric_limits<double>::max();
    const auto s = SegmentIn(i, ground, pile, IsSoil, res);
    if (!Is_DrilledPile(pile) || !s) return 0;
    // For c = 150 the capped variant gives 0.8 x 125 = 100, the other 150. In sand of N = 60 they
    // give 125 and 120. A variant that is neither of the two yields 0.
    if (variant == PileSptVariant::Capped)
        return ByCohesionOrBlows(PileSideID::Test_SPT_Drilled1, ground, *s, {0.8, 125, 2.5, 50}, res);
    if (variant == PileSptVariant::Uncapped)
        return ByCohesionOrBlows(PileSideID::Test_SPT_Drilled2, ground, *s, {1, kNone, 2, kNone}, res);
    return 0;
}

int Fdn::Calc_SideResistance_Test_SPT_InSitu(int i, const Ground& ground, const Pile& pile, SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsSoil, res);
    if (!Is_InSituPile(pile) || !s) return 0;
    return ByCohesionOrBlows(PileSideID::Test_SPT_InSitu, ground, *s, {1, 1000, 3.3, 50}, res);
}

// Works on the whole pile, not on one layer: the sleeve friction is averaged over the depth of all
// layers that the pile crosses. 4 m at 30 and 6 m at 80 give (120 + 480) / 10 = 60.
int Fdn::Calc_SideResistance_Test_CPT_Driven(const Ground& ground, const Pile& pile, SideResult& res)
{
    res.Initialize();
    if (!Is_DrivenPile(pile) || !HasCpt(ground)) return 0;
    const Chart sleeve = Profile(ground.arrCPT, &Reading::dReading2);
    double sum = 0.0, depth = 0.0;
    for (int i = 0; i < ground.arrGmat.GetSize(); ++i) {
        double length = 0.0, top = 0.0, bottom = 0.0;
        // A layer that the pile misses must add neither to the sum nor to the depth, or it would
        // dilute the mean.
        if (!Get_PileLength_GmatID(i, ground, pile, length, top, bottom)) continue;
        sum += CChartFunc::Get_Area(sleeve, top, bottom);
        // The mean needs the depth, over which the profile is integrated; the pile's own length is
        // summed apart because the shaft area depends on it.
        depth += bottom - top;
        res.dPileLength += length;
    }
    // Without a crossed layer the mean would be 0 / 0.
    if (depth == 0.0) return 0;
    res.nFuncID = PileSideID::Test_CPT_Driven;
    // The cap acts on the mean, so a stretch above 100 can still make up for a weaker one. The
    // record is filled by hand since Report expects a single segment.
    res.dFs = res.dFc = Min(sum / depth, 100);
    res.dAs = pile.dPerimeter * res.dPileLength;
    return Accept(res);
}

int Fdn::Calc_SideResistance_Test_PMT(int i, const Ground& ground, const Pile& pile, SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsSoil, res);
    // The mean limit pressure over the segment is written to res.dPL and is the reading for the
    // chart below.
    if (Is_InSituPile(pile) || !s || !Get_PLavg_PMT(ground, s->top, s->bottom, res.dPL)) return 0;
    // The second curve is kept for driven concrete piles in sand; other admitted combinations take
    // the first.
    const bool upperCurve = IsSandy(s->layer) && Is_DrivenPile(pile) && IsConcreteType(pile.nPileType);
    res.nCurve = upperCurve ? 2 : 1;
    // The 0.75 for steel piles in clay travels in res.dFactor; the value handed to Report is the
    // chart's as read.
    res.dFactor = IsClay(s->layer) && IsSteelType(pile.nPileType) ? 0.75 : 1.0;
    res.dThick = s->bottom - s->top;
    return Report(res, PileSideID::Test_PMT, *s,
                  Read(upperCurve ? Charts().chartQsPmt2 : Charts().chartQsPmt1, res.dPL));
}

// --- Rail standard: clay -------------------------------------------------------------------------

int Fdn::Calc_SideResistance_Driven_Clay_Alpha(int i, const Ground& ground, const Pile& pile, SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsClay, res);
    if (!Is_DrivenPile(pile) || !s) return 0;
    res.dAlpha = s->layer.dAlpha;
    res.dCu = s->layer.dC;
    return Report(res, PileSideID::Driven_Clay_Alpha, *s, res.dAlpha * res.dCu);
}

int Fdn::Calc_SideResistance_Driven_Clay_Beta(int i, const Ground& ground, const Pile& pile, SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsClay, res);
    // Beta depends on both the overconsolidation ratio and the plasticity index. The ratio goes in
    // as entered, without the floor of 1 that the static beta method sets.
    if (!Is_DrivenPile(pile) || !s || !Get_Beta_EsrigKirby(s->layer.dOCR, s->layer.dPI, res.dBeta)) return 0;
    res.dSigmaV = Get_Sigmav(ground, s->Middle());
    res.dPI = s->layer.dPI;
    res.dOCR = s->layer.dOCR;
    return Report(res, PileSideID::Driven_Clay_Beta, *s, res.dBeta * res.dSigmaV);
}

// The chart is made for whole piles, by the depth of the tip.
int Fdn::Calc_SideResistance_Driven_Clay_Lambda(int i, const Ground& ground, const Pile& pile,
                                                SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsClay, res);
    if (!Is_DrivenPile(pile) || !s) return 0;
    // Since the chart is read at the tip, lambda is the same for all layers of a pile; only stress
    // and cohesion change. Lambda = 0.2, a stress of 100 and c = 50 give 0.2 x 200 = 40.
    res.dLambda = Read(Charts().chartLambda, Get_PileEndDepth(pile));
    res.dSigmaV = Get_Sigmav(ground, s->Middle());
    res.dCu = s->layer.dC;
    return Report(res, PileSideID::Driven_Clay_Lambda, *s, res.dLambda * (res.dSigmaV + 2 * res.dCu));
}

int Fdn::Calc_SideResistance_Test_SPT_DrivenInSitu_Clay(int i, const Ground& ground, const Pile& pile,
                                                        SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsClay, res);
    if (!IsDrivenOrCast(pile) || !s) return 0;
    res.dN = MeanN(ground, *s);
    // The cap is reached at N = 15.
    return Report(res, PileSideID::Test_SPT_DrivenInSitu_Clay, *s, Min(10 * res.dN, 150));
}

int Fdn::Calc_SideResistance_DrivenInSitu_Clay_Cu(int i, const Ground& ground, const Pile& pile,
                                                  SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsClay, res);
    if (!IsDrivenOrCast(pile) || !s) return 0;
    res.dCu = s->layer.dC;
    return Report(res, PileSideID::DrivenInSitu_Clay_Cu, *s, Min(res.dCu, 150));
}

// The last width above the tip, at least 1.5 m, carries nothing.
int Fdn::Calc_SideResistance_InSitu_Clay_Alpha(int i, const Ground& ground, const Pile& pile, SideResult& res)
{
    auto s = SegmentIn(i, ground, pile, IsClay, res);
    if (!IsDrivenOrCast(pile) || !s) return 0;
    // With the tip at 20 m and a width of 1 m the cut lies at 18.5 m, so a layer from 17 to 20 m
    // keeps 17 to 18.5. This is why s is not const here.
    s->bottom = Min(s->bottom, Get_PileEndDepth(pile) - Max(Width(pile), 1.5));
    // A segment wholly inside the cut-off zone ends with bottom at or above top and gives 0.
    // Written as a negation, the test also refuses depths that are not numbers.
    if (!(s->bottom > s->top) || !Get_Alpha_Rail(s->layer.dC, res.dAlpha)) return 0;
    // The area from SegmentIn belongs to the uncut segment and must be rebuilt from the new
    // bottom.
    s->area = pile.dPerimeter * Get_PileLength(pile, s->top, s->bottom);
    res.dCu = s->layer.dC;
    return Report(res, PileSideID::InSitu_Clay_Alpha, *s, res.dAlpha * res.dCu);
}

// --- Rail standard: sand, and drilled piles ------------------------------------------------------

int Fdn::Calc_SideResistance_Test_SPT_Driven_Send(int i, const Ground& ground, const Pile& pile,
                                                  SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsSandy, res);
    if (!Is_DrivenPile(pile) || !s) return 0;
    res.dN = MeanN(ground, *s);
    // N = 2 gives 0, N = 3 gives 6, and from N = 50 on it stays at 100.
    return Report(res, PileSideID::Test_SPT_Driven_Send, *s, res.dN <= 2 ? 0.0 : Min(2 * res.dN, 100));
}

// K falls with the pile's length from the top of the sand stratum to the tip.
int Fdn::Calc_SideResistance_Rail_InSitu_Send_ToumaReese(int i, const Ground& ground, const Pile& pile,
                                                         SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsSandy, res);
    if (!HasCastTip(pile) || !s) return 0;
    const double top = TopOfStratum(ground, i, IsSandy);
    // A length that is not a number would fail both comparisons below and pass as K = 0.5.
    if (std::isnan(top)) return 0;
    const double L = res.dLength = Get_PileLength(pile, top, Get_PileEndDepth(pile));
    // Both bounds belong to the higher K: L = 7.5 has 0.7, L = 12 has 0.6. With L = 10, a stress
    // of 150 and phi = 35 degrees, fs is 0.6 x 150 x 0.700 = 63.
    const double K = L <= 7.5 ? 0.7 : L <= 12 ? 0.6 : 0.5;
    res.dSigmaV = Get_Sigmav(ground, s->Middle());
    res.dPhi = s->layer.dPhi;
    return Report(res, PileSideID::Rail_InSitu_Send_ToumaReese, *s,
                  Min(K * res.dSigmaV * std::tan(res.dPhi * kRadians), 240));
}

int Fdn::Calc_SideResistance_Rail_InSitu_Send_Meyerhof(int i, const Ground& ground, const Pile& pile,
                                                       SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsSandy, res);
    if (!HasCastTip(pile) || !s) return 0;
    res.dN = MeanN(ground, *s);
    // No cap applies to this rule: N = 40 gives 38.4.
    return Report(res, PileSideID::Rail_InSitu_Send_Meyerhof, *s, 0.96 * res.dN);
}

int Fdn::Calc_SideResistance_Rail_InSitu_Send_QuriosReese(int i, const Ground& ground, const Pile& pile,
                                                          SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsSandy, res);
    if (!HasCastTip(pile) || !s) return 0;
    res.dN = MeanN(ground, *s);
    // The limit of 190 is reached at N = 76.
    return Report(res, PileSideID::Rail_InSitu_Send_QuriosReese, *s, Min(2.5 * res.dN, 190));
}

int Fdn::Calc_SideResistance_Rail_InSitu_Send_ReeseONeill(int i, const Ground& ground, const Pile& pile,
                                                          SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsSandy, res);
    if (!HasCastTip(pile) || !s) return 0;
    res.dDepth = s->Middle();
    res.dSigmaV = Get_Sigmav(ground, res.dDepth);
    // Beta and stress must refer to the same depth, the segment's middle. At 10 m beta is 1.5 -
    // 0.77 = 0.73, so a stress of 100 gives 73.
    res.dBeta = BetaReeseONeill(res.dDepth);
    return Report(res, PileSideID::Rail_InSitu_Send_ReeseONeill, *s, Min(res.dBeta * res.dSigmaV, 190));
}

int Fdn::Calc_SideResistance_Test_SPT_InSitu_Send(int i, const Ground& ground, const Pile& pile,
                                                  SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsSandy, res);
    const bool full = pile.nInSituKind == PileInSituKind::FullFriction;
    // After this test a pile that is not full must be the reduced kind, which the two-way choices
    // below rely on. For N = 30 they give 150 and 60.
    if (!HasCastTip(pile) || !s || !(full || pile.nInSituKind == PileInSituKind::ReducedFriction)) return 0;
    res.nCase = full ? PileSideCase::FullFriction : PileSideCase::ReducedFriction;
    res.dN = MeanN(ground, *s);
    return Report(res, PileSideID::Test_SPT_InSitu_Send, *s,
                  full ? Min(5 * res.dN, 200) : Min(2 * res.dN, 100));
}

int Fdn::Calc_SideResistance_Rail_Drilled(int i, const Ground& ground, const Pile& pile, SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsSoil, res);
    if (!Is_DrilledPile(pile) || !s) return 0;
    if (!IsClay(s->layer)) {
        res.nCase = PileSideCase::Sand;
        res.dN = MeanN(ground, *s);
        return Report(res, PileSideID::Rail_Drilled, *s, Min(res.dN, 50));
    }
    res.dCu = s->layer.dC;
    // Without blow counts N cannot take part in the minimum, so clay goes by half its cohesion: c
    // = 140 gives 70.
    if (!HasSpt(ground)) {
        res.nCase = PileSideCase::ClayWithoutN;
        return Report(res, PileSideID::Rail_Drilled, *s, Min(0.5 * res.dCu, 100));
    }
    res.nCase = PileSideCase::Clay;
    res.dN = MeanN(ground, *s);
    // With N = 12 and c = 140 the least of 60, 70 and 100 is 60.
    return Report(res, PileSideID::Rail_Drilled, *s, Min(5 * res.dN, 0.5 * res.dCu, 100));
}

// --- Road standard: its table --------------------------------------------------------------------

int Fdn::Calc_SideResistance_Road_Driven(int i, const Ground& ground, const Pile& pile, SideResult& res)
{
    // Cleared here because a pile of another kind returns without entering ByRoadTable, which does
    // not clear the record itself. The four methods after this one do the same.
    res.Initialize();
    return Is_DrivenPile(pile) && ByRoadTable(kDriven, IsSoil, i, ground, pile, res);
}

int Fdn::Calc_SideResistance_Road_InSitu(int i, const Ground& ground, const Pile& pile, SideResult& res)
{
    res.Initialize();
    return Is_InSituPile(pile) && ByRoadTable(kInSitu, IsSoil, i, ground, pile, res);
}

int Fdn::Calc_SideResistance_Road_Drilled(int i, const Ground& ground, const Pile& pile, SideResult& res)
{
    res.Initialize();
    return Is_DrilledPile(pile) && ByRoadTable(kDrilled, IsSoil, i, ground, pile, res);
}

int Fdn::Calc_SideResistance_Road_PreBoring(int i, const Ground& ground, const Pile& pile, SideResult& res)
{
    res.Initialize();
    // In sand of N = 40 this row gives min(200, 150) = 150, against min(80, 100) = 80 for the
    // drilled row.
    return Is_DrilledPile(pile) && ByRoadTable(kPreBoring, IsClayOrPlainSand, i, ground, pile, res);
}

int Fdn::Calc_SideResistance_Road_SteelPipeSoilCement(int i, const Ground& ground, const Pile& pile,
                                                      SideResult& res)
{
    res.Initialize();
    return Is_DrilledPile(pile) && ByRoadTable(kSteelPipeSoilCement, IsClayOrPlainSand, i, ground, pile, res);
}

// --- Road standard: Meyerhof, the rules for buildings, AASHTO ------------------------------------

int Fdn::Calc_SideResistance_Road_Test_SPT_Send_Meyerhof(int i, const Ground& ground, const Pile& pile,
                                                         SideResult& res)
{
    // Takes piles of any kind and has no threshold for loose sand: N = 2 gives 4, where the rail
    // rule for driven piles gives 0.
    const auto s = SegmentIn(i, ground, pile, IsSandy, res);
    if (!s) return 0;
    res.dN = MeanN(ground, *s);
    return Report(res, PileSideID::Road_Test_SPT_Send_Meyerhof, *s, Min(2 * res.dN, 100));
}

int Fdn::Calc_SideResistance_Road_Driven_ArchiFdn(int i, const Ground& ground, const Pile& pile,
                                                  SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsSoil, res);
    if (!Is_DrivenPile(pile) || !s) return 0;
    if (IsClay(s->layer)) {
        res.dAlphaArchi = s->layer.dAlphaArchi;
        res.dFArchi = s->layer.dFArchi;
        res.dBeta = res.dAlphaArchi * res.dFArchi;
    }
    // In clay the product of the two layer factors serves as factorC: 0.8 x 0.9 = 0.72, so c = 50
    // gives 36. In sand dBeta is not set above, but factorC is not read there either.
    return ByCohesionOrBlows(PileSideID::Road_Driven_ArchiFdn, ground, *s, {res.dBeta, 1000, 2, 50}, res);
}

int Fdn::Calc_SideResistance_Road_InSitu_ArchiFdn(int i, const Ground& ground, const Pile& pile,
                                                  SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsSoil, res);
    if (!Is_InSituPile(pile) || !s) return 0;
    // Same factors and limits as Calc_SideResistance_Test_SPT_InSitu; the results differ by their
    // function ID.
    return ByCohesionOrBlows(PileSideID::Road_InSitu_ArchiFdn, ground, *s, {1, 1000, 3.3, 50}, res);
}

int Fdn::Calc_SideResistance_Road_Drilled_ArchiFdn(int i, const Ground& ground, const Pile& pile,
                                                   SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsSoil, res);
    if (!Is_DrilledPile(pile) || !s) return 0;
    // Differs from the capped field-test rule in the limit of c, 1000 instead of 125: c = 150
    // gives 120 here and 100 there.
    return ByCohesionOrBlows(PileSideID::Road_Drilled_ArchiFdn, ground, *s, {0.8, 1000, 2.5, 50}, res);
}

// One layer can yield several records, since parts of a clay layer carry nothing. Together they
// cover the whole segment, so the loaded and unloaded lengths both show.
int Fdn::Calc_SideResistance_Road_InSitu_ASSHTO(int i, const Ground& ground, const Pile& pile,
                                                CArray<SideResult>& parts)
{
    parts.RemoveAll();
    SideResult common;
    const auto s = SegmentIn(i, ground, pile, IsSoil, common);
    const double D = common.dDia = Width(pile);
    if (!Is_InSituPile(pile) || !s || !NoneNegative(D)) return 0;

    bool sound = true;
    // The capture by reference is needed: case, cohesion and beta are put into common only after
    // this point, and each part starts from a copy of them. Empty parts are skipped.
    const auto add = [&](double top, double bottom, double alpha) {
        if (top >= bottom) return;
        const double length = Get_PileLength(pile, top, bottom);
        const Segment part{s->layer, i, top, bottom, length, pile.dPerimeter * length};
        SideResult res = common;
        res.dThick = bottom - top;
        res.dDepth = part.Middle();
        res.dSigmaV = Get_Sigmav(ground, res.dDepth);
        res.dAlpha = alpha;
        // Sand does not use alpha, which is why its call passes 0. Its beta comes from the middle
        // of the segment, the stress from the middle of the part.
        const double fs = IsClay(s->layer) ? alpha * res.dCu : Min(res.dBeta * res.dSigmaV, 200);
        if (!Report(res, PileSideID::Road_InSitu_ASSHTO, part, fs)) sound = false;
        parts.Add(res);
    };
    if (IsClay(s->layer)) {
        // Clay carries from 5 ft below the surface to one width above the tip.
        common.nCase = PileSideCase::Clay;
        common.dCu = s->layer.dC;
        // A layer from 0 to 10 m with the tip at 10 m and D = 1 splits at 1.524 and 9 m; c = 80
        // gives 44 in between. A layer from 3 to 6 m keeps one part, as the outer two are empty.
        const double from = std::max(s->top, 1.524), to = std::min(s->bottom, Get_PileEndDepth(pile) - D);
        if (from < to) {
            add(s->top, from, 0.0);
            add(from, to, 0.55);
            add(to, s->bottom, 0.0);
        } else {
            // When the two zones meet or overlap, nothing carries, yet the segment is still
            // recorded with zero resistance.
            add(s->top, s->bottom, 0.0);
        }
    } else {
        common.nCase = PileSideCase::Sand;
        common.dBeta = BetaReeseONeill(s->Middle());
        add(s->top, s->bottom, 0.0);
    }
    // All or nothing: one part refused by Report discards the others, so a caller cannot add up an
    // incomplete layer.
    if (!sound) parts.RemoveAll();
    return sound;
}
