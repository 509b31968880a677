// End bearing of piles in clay and sand. qp is the unit end bearing in kN/m², cu the cohesion of the tip
// layer.
#include "keldra/foundation/pile/end_bearing.h"

using namespace fdn;
using namespace fdn::piles;

namespace {

// Lets a method without an upper bound share the code that takes the smaller of formula and limit.
constexpr double kNoLimit = std::numeric_limits<double>::max();

bool IsCohesive(const Layer& layer)
{
    // SandC counts here for its cohesion. Static_CPhi asks for a layer that passes both this test
    // and IsSandy.
    return IsOneOf(layer.nSoilType, FdnSoil::Clay, FdnSoil::SandC);
}

bool IsRoundOrSquare(const Pile& pile)
{
    // The bearing factor taken from Skempton is used for round piles and for those with equal
    // sides, so an oblong section gets no result by it.
    return Fdn::Is_RoundType(pile.nShape) || Fdn::IsZero(pile.dDim[PileDim::Width] - Height(pile));
}

// Mean blow count from one width above the tip to one below.
double NAroundTip(const Ground& ground, const Tip& tip)
{
    return MeanN(ground, tip.z - tip.D, tip.z + tip.D);
}

// 6 cu in clay; in sand k N, with the mean N from `above` the tip to `below` it.
int ByCohesionOrBlows(int id, const Ground& ground, const Pile& pile, double k, double limit, double above,
                      double below, EndResult& res)
{
    // The caller must have reset the record, as the early return leaves it alone. The limit holds
    // in clay too. With k = 200 and a limit of 12000, N = 50 gives 10000 and N = 70 is cut from
    // 14000 to 12000.
    const auto tip = TipIn(ground, pile, IsSoil);
    if (!tip) return 0;
    if (IsClay(tip->layer)) {
        res.nCase = PileEndCase::Clay;
        res.dCu = tip->layer.dC;
        return Report(res, id, pile, Min(6 * res.dCu, limit));
    }
    res.nCase = PileEndCase::Sand;
    res.dN = MeanN(ground, tip->z - above, tip->z + below);
    return Report(res, id, pile, Min(k * res.dN, limit));
}

// The rules for building foundations: N from four widths above the tip to one below.
int ForBuildings(int id, const Ground& ground, const Pile& pile, double k, double limit, EndResult& res)
{
    const double D = Width(pile);
    // The width is tested first because it sets the range of the mean. For D = 0.5 and a tip at 20
    // m, N is averaged from 18 m to 20.5 m.
    return AllPositive(D) && ByCohesionOrBlows(id, ground, pile, k, limit, 4 * D, D, res);
}

// Bearing factor of a shaft of length L in clay.
double ShaftNc(double L, double D)
{
    // Grows with depth until L/D = 2.5, where the limit of 9 is reached; at L/D = 1 it is 7.2.
    return Min(6 * (1 + 0.2 * L / D), 9.0);
}

// Reduction Fr of a large shaft in clay, by Reese and O'Neill. Its constants are for mm and MPa.
double LargeShaftFactor(double L, double D, double cu)
{
    // L/D is a plain ratio, but cu is divided by 1000 for MPa and D multiplied by 1000 for mm. For
    // L = 20, D = 2 and cu = 100, a is held at 0.015 and b is 0.648, so Fr = 760 / (360 + 493),
    // about 0.89. The last limit keeps it from raising the bearing.
    const double a = Min(0.0071 + 0.0021 * L / D, 0.015);
    const double b = Clamp(1.45 * std::sqrt(2 * cu / 1000), 0.5, 1.5);
    return Min(760 / (12 * a * D * 1000 + 760 * b), 1.0);
}

// Whether other ground than clay begins less than 2 m below the tip, and the tip's layer ends within 2 D.
bool ClayEndsCloseBelow(const Ground& ground, const Tip& tip)
{
    if (tip.z + 2 * tip.D <= tip.layer.dBotDepth) return false;
    // Further layers of clay are passed over and the first other layer decides. With the tip at 20
    // m, D = 1.2, its layer ending at 21 m and more clay down to 21.5 m, the sand below begins 1.5
    // m under the tip and the answer is true. Clay down to the last layer gives false.
    for (int i = tip.index + 1; i < ground.arrGmat.GetSize(); ++i)
        if (!IsClay(ground.arrGmat[i])) return LayerTop(ground, i) - tip.z < 2.0;
    return false;
}

// The tip of a cast pile in sand, with the values that all the rail standard's formulas for it report.
std::optional<Tip> CastTipInSand(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsSandy);
    // Callers may divide by D once they hold a tip, because a width that is not positive ends
    // here.
    if (!HasCastTip(pile) || !tip || !AllPositive(tip->D)) return {};
    res.dDia = tip->D;
    // The embedment within the tip's own layer, not the whole length of the pile; the depth ratios
    // of the formulas that follow are based on it.
    res.dLength = Fdn::Get_PileLength(pile, LayerTop(ground, tip->index), tip->layer.dBotDepth);
    res.dSigmaV = Fdn::Get_Sigmav(ground, tip->z);
    return tip;
}

}  // namespace

// --- Static formulas -----------------------------------------------------------------------------

int Fdn::Calc_EndBearing_Static_Send(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsSandy);
    // Without a friction angle the chart would answer for its first, 26 degrees.
    if (!tip || !AllPositive(tip->layer.dPhi)) return 0;
    res.dSigmaV = Get_Sigmav(ground, tip->z);
    res.dPhi = tip->layer.dPhi;
    // Cast piles have a chart of their own; all others, drilled ones included, use the one for
    // driven piles.
    res.dNq = Read(Is_InSituPile(pile) ? Charts().chartNqInSitu : Charts().chartNqDriven, res.dPhi);
    return Report(res, PileEndID::Static_Send, pile, res.dSigmaV * res.dNq);
}

int Fdn::Calc_EndBearing_Static_Clay(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsCohesive);
    // Get_Nc_Skempton also stores the factor, so Nc is in the record before the bearing is formed
    // from it.
    if (!tip || !IsRoundOrSquare(pile) || !Get_Nc_Skempton(pile, res.dNc)) return 0;
    res.dCu = tip->layer.dC;
    return Report(res, PileEndID::Static_Clay, pile, res.dNc * res.dCu);
}

int Fdn::Calc_EndBearing_Static_CPhi(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsSandy);
    if (!tip || !IsCohesive(tip->layer) || !AllPositive(tip->D) || !IsRoundOrSquare(pile)) return 0;
    // Too short a pile gets no result by this method: at D = 0.5 at least 2 m must be embedded.
    if (Get_PileLength(pile, 0.0, tip->z) / tip->D < 4) return 0;

    // A part that fails stays reset and adds nothing.
    EndResult sand, clay;
    // Each formula resets and fills a record of its own, so neither wipes the other's values, and
    // both run even if one fails. The sum counts the successes; one is enough for a result.
    const int parts =
        Calc_EndBearing_Static_Send(ground, pile, sand) + Calc_EndBearing_Static_Clay(ground, pile, clay);
    if (parts == 0) return 0;
    res.dNq = sand.dNq;
    res.dPhi = sand.dPhi;
    res.dSigmaV = sand.dSigmaV;
    res.dNc = clay.dNc;
    res.dCu = clay.dCu;
    return Report(res, PileEndID::Static_CPhi, pile, sand.dUnitQp + clay.dUnitQp);
}

// --- Blow counts ---------------------------------------------------------------------------------

// The standard's other formula, 250 min(N, 60), is never the smaller.
int Fdn::Calc_EndBearing_Test_SPT_Drilled(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const double D = Width(pile);
    return Is_DrilledPile(pile) &&
           ByCohesionOrBlows(PileEndID::Test_SPT_Drilled, ground, pile, 200, 12000, D, D, res);
}

int Fdn::Calc_EndBearing_Test_SPT_InSitu(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const double B = pile.dDim[PileDim::Width];
    // Unlike the drilled pile, this one has no upper bound: N = 80 gives 8000 kN/m².
    return Is_InSituPile(pile) &&
           ByCohesionOrBlows(PileEndID::Test_SPT_InSitu, ground, pile, 100, kNoLimit, B, B, res);
}

int Fdn::Calc_EndBearing_Test_SPT_Drilled_Send(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsSandy);
    if (!Is_AgitationDrilledPile(pile) || !tip) return 0;
    res.dN = NAroundTip(ground, *tip);
    // The limit takes over from N = 50.
    return Report(res, PileEndID::Test_SPT_Drilled_Send, pile, Min(150 * res.dN, 7500));
}

int Fdn::Calc_EndBearing_Test_SPT_Driven(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    DGN_CALC_FDN_PILE_TOTAL_BEARING_RES total;
    // The end bearing is the tip's part of a method for the total, calculated by the rail
    // standard's rule whichever standard asks. Its friction is not carried over, as the side
    // methods account for that.
    if (!Calc_PileBearing_Test_SPT_Driven(FdnStandard::Rail, ground, pile, total)) return 0;
    res.nFuncID = total.nID;
    res.dQp = total.dQ;
    // The area is the one the total was calculated with, which is why the fields are copied and
    // passed to Accept; Report would put the pile's own tip area and a new product in their place.
    res.dTipArea = total.dAp;
    res.dUnitQp = total.dAp == 0.0 ? 0.0 : total.dQ / total.dAp;
    res.dArea = total.dAreaBase;
    res.dN = total.dNbar;
    res.dNtip = total.dNtip;
    res.dN4D = total.dN4D;
    res.dSigmaV = total.dSigmaV;
    res.nCase = total.nQdRule;
    res.dQd = total.dQd;
    res.dDia = total.dDia;
    res.dLength = total.dLb;
    return Accept(res);
}

// --- Cone and pressuremeter ----------------------------------------------------------------------

int Fdn::Calc_EndBearing_Test_CPT_Driven(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsSoil);
    if (!Is_DrivenPile(pile) || !tip || !Get_qc_CPT(ground, tip->z, res.dQc)) return 0;
    // The cone resistance at the tip is used directly, up to 15000 kN/m².
    return Report(res, PileEndID::Test_CPT_Driven, pile, Min(res.dQc, 15000));
}

int Fdn::Calc_EndBearing_Test_CPT_Driven_Rail(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const double z = Get_PileEndDepth(pile), D = Width(pile), start = Max(HeadDepth(pile), 0.0);
    // A negative distance means that the tip lies above the ground or the head, where there is no
    // range to average.
    if (!HasDrivenTip(pile) || !NoneNegative(D, z - start)) return 0;
    // One mean fails alone only for a damaged reading, and the other may be far the higher.
    if (!Get_qcavg_CPT(ground, z, z + 4 * D, res.dQc) ||
        !Get_qcavg_CPT(ground, std::max(start, z - 8 * D), z, res.dQc2))
        return Refuse(res);
    // The two means weigh the same despite their different ranges: 8000 below and 6000 above give
    // 7000.
    return Report(res, PileEndID::Test_CPT_Driven_Rail, pile, (res.dQc + res.dQc2) / 2);
}

int Fdn::Calc_EndBearing_Test_PMT(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsAnyLayer);
    // Cast-in-place piles are excluded. The calls depend on their order, since the factor is
    // looked up with the two pressures read just before it, and a failure half way refuses the
    // record to clear them.
    if (Is_InSituPile(pile) || !tip || !Get_PL_PMT(ground, tip->z, res.dPl) ||
        !Get_Poh_PMT(ground, tip->z, res.dP0h) ||
        !Get_kg_PMT(tip->layer.nSoilType, pile.nInstall, res.dPl, res.dP0h, res.dKg))
        return Refuse(res);
    // Only the pressure above that at rest is multiplied: P0h = 200, Pl = 2000 and kg = 2 give
    // 3800 kN/m².
    return Report(res, PileEndID::Test_PMT, pile, res.dP0h + res.dKg * (res.dPl - res.dP0h));
}

// --- Rail standard -------------------------------------------------------------------------------

int Fdn::Calc_EndBearing_Rail_Driven_Clay(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsClay);
    if (!HasDrivenTip(pile) || !tip) return 0;
    res.dCu = tip->layer.dC;
    // The full factor of 9 applies at once, without the growth with depth that ShaftNc gives cast
    // piles.
    return Report(res, PileEndID::Rail_Driven_Clay, pile, 9 * res.dCu);
}

int Fdn::Calc_EndBearing_Rail_InSitu(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsSoil);
    if (!HasCastTip(pile) || !tip) return 0;
    if (IsClay(tip->layer)) {
        res.nCase = PileEndCase::Clay;
        res.dCu = tip->layer.dC;
        return Report(res, PileEndID::Rail_InSitu, pile, 6 * res.dCu);
    }
    res.nCase = PileEndCase::Sand;
    // The mean covers the whole layer of the tip, also the part far from it, so the way the ground
    // is divided into layers affects the result.
    res.dN = MeanN(ground, LayerTop(ground, tip->index), tip->layer.dBotDepth);
    // A single value for dense sand: N = 30 gives 3000, while N = 29 gives no result at all, not a
    // lower one.
    return Report(res, PileEndID::Rail_InSitu, pile, res.dN >= 30 ? 3000 : kMissing);
}

int Fdn::Calc_EndBearing_Rail_InSitu_Clay(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsClay);
    if (!HasCastTip(pile) || !tip || !AllPositive(tip->D)) return 0;
    const double cu = res.dCu = tip->layer.dC;
    const double D = res.dDia = tip->D;
    const double L = res.dLength = Get_PileLength_In(pile);

    double qp = ShaftNc(L, D) * cu;
    res.nCase = PileEndCase::FullClay;
    // The three cases exclude each other. For L/D of at least 2.5, cu = 20 gives 180 / 3 = 60
    // kN/m² and cu = 24 the full 216. The large-shaft factor needs both stiff clay and a wide
    // shaft.
    if (cu < 24) {
        res.nCase = PileEndCase::ReducedClay;
        qp /= 3;
    } else if (cu >= 96 && D >= 1.9) {
        res.nCase = PileEndCase::LargeShaftInClay;
        qp *= LargeShaftFactor(L, D, cu);
    }
    return Report(res, PileEndID::Rail_InSitu_Clay, pile, qp);
}

int Fdn::Calc_EndBearing_Rail_InSitu_Send_ToumaReese(const Ground& ground, const Pile& pile, EndResult& res)
{
    const auto tip = CastTipInSand(ground, pile, res);
    if (!tip) return 0;
    res.nLayerIdx = tip->index;
    Get_Navg_SPT(ground, tip->z - tip->D, tip->z + tip->D, res.dN, true);  // for the report only

    const bool deep = res.dLength >= 10 * tip->D;
    res.nCase = deep ? PileEndCase::DeepEmbedment : PileEndCase::ShallowEmbedment;
    // The factor grows from 1 at D = 0.5, so there is no jump there. Dense sand under a shaft of
    // 1.2 m gives 3800 / 2.4, about 1583 kN/m².
    res.dSizeFactor = deep && tip->D > 0.5 ? 2 * tip->D : 1.0;
    const int density = tip->layer.nDensity;
    const double q = density == FdnDensity::Dense ? 3800 : density == FdnDensity::Medium ? 1500 : 0;
    // Short embedment, like sand neither dense nor medium, gives a bearing of 0 that is still
    // accepted as a result, unlike a refusal.
    return Report(res, PileEndID::Rail_InSitu_Send_ToumaReese, pile, deep ? q / res.dSizeFactor : 0.0);
}

int Fdn::Calc_EndBearing_Rail_InSitu_Send_Meyerhof(const Ground& ground, const Pile& pile, EndResult& res)
{
    const auto tip = CastTipInSand(ground, pile, res);
    // The correction below works with the overburden stress, so a stress of zero is refused before
    // it is used.
    if (!tip || res.dSigmaV == 0.0) return Refuse(res);
    res.dN = NAroundTip(ground, *tip);
    res.dNCorr = std::round(OverburdenCorrection(1881.6, res.dSigmaV) * res.dN);
    // The first term grows with the embedment, the second caps it. When the corrected count equals
    // N they meet at L/D = 10: for N = 20, a ratio of 5 gives 1300 kN/m² and larger ratios end at
    // 2600.
    return Report(res, PileEndID::Rail_InSitu_Send_Meyerhof, pile,
                  Min(13 * res.dNCorr * res.dLength / tip->D, 130 * res.dN));
}

int Fdn::Calc_EndBearing_Rail_InSitu_Send_ReeseWright(const Ground& ground, const Pile& pile, EndResult& res)
{
    const auto tip = CastTipInSand(ground, pile, res);
    if (!tip) return 0;
    res.dN = NAroundTip(ground, *tip);
    // The fixed value applies above 60 blows; N = 60 itself still follows the line and gives 3840.
    return Report(res, PileEndID::Rail_InSitu_Send_ReeseWright, pile, res.dN > 60 ? 3800 : 64 * res.dN);
}

int Fdn::Calc_EndBearing_Rail_InSitu_Send_ReeseONeill(const Ground& ground, const Pile& pile, EndResult& res)
{
    const auto tip = CastTipInSand(ground, pile, res);
    if (!tip) return 0;
    res.dN = NAroundTip(ground, *tip);
    // Same pattern as in the ReeseWright method with a steeper line: N = 40 gives 3000 kN/m²,
    // against 2560 there.
    return Report(res, PileEndID::Rail_InSitu_Send_ReeseONeill, pile, res.dN > 60 ? 4300 : 75 * res.dN);
}

// --- Road standard -------------------------------------------------------------------------------

int Fdn::Calc_EndBearing_Road_InSitu(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsSoil);
    if (!HasCastTip(pile) || !tip) return 0;
    if (IsClay(tip->layer)) {
        res.nCase = PileEndCase::RoadClay;
        res.dCu = tip->layer.dC;
        return Report(res, PileEndID::Road_InSitu, pile, 6 * res.dCu);
    }
    // Takes the count at the tip itself, not a mean around it. Below 30 no value is given, and the
    // record is refused because the count has already been written.
    if (!Get_N_SPT(ground, tip->z, res.dN, true) || res.dN < 30) return Refuse(res);
    const bool dense = res.dN >= 50;
    res.nCase = dense ? PileEndCase::RoadDenseSand : PileEndCase::RoadSand;
    // Two steps with nothing between them: N = 49 gives 3000 and N = 50 gives 5000.
    return Report(res, PileEndID::Road_InSitu, pile, dense ? 5000 : 3000);
}

int Fdn::Calc_EndBearing_Road_InSitu_ASSHTO_Clay(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsClay);
    if (!Is_InSituPile(pile) || !tip || !AllPositive(tip->D)) return 0;
    const double cu = res.dCu = tip->layer.dC;
    const double D = res.dDia = tip->D;
    // The full length of the pile, where the rail method for clay takes Get_PileLength_In.
    const double L = res.dPileLength = pile.dLength;

    double qp = ShaftNc(L, D) * cu;
    res.nCase = PileEndCase::FullClay;
    // Here the width alone decides on the large-shaft factor, whatever the strength of the clay.
    if (D >= 2.0) {
        res.nCase = PileEndCase::LargeShaftInClay;
        qp *= LargeShaftFactor(L, D, cu);
    } else if (!ClayEndsCloseBelow(ground, *tip)) {
        res.nCase = PileEndCase::ReducedClay;
        qp /= 3;
    }
    return Report(res, PileEndID::Road_InSitu_ASSHTO_Clay, pile, qp);
}

int Fdn::Calc_EndBearing_Road_InSitu_ASSHTO_Send(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsSandy);
    if (!Is_InSituPile(pile) || !tip || !AllPositive(tip->D)) return 0;
    const double D = res.dDia = tip->D;
    res.dN = MeanN(ground, tip->z - 2 * D, tip->z + 2 * D);
    res.nCase = D < 1.3 ? PileEndCase::SmallShaftInSand : PileEndCase::LargeShaftInSand;
    // The line reaches 4305 at N = 75, so the fixed value joins it almost without a step.
    const double qp = res.dN >= 75 ? 4309.2 : 57.4 * res.dN;
    // The reduction starts at the same 1.3 m that separates the two cases. N = 50 gives 2870, and
    // a shaft of 2 m keeps 0.65 of it, about 1866 kN/m².
    return Report(res, PileEndID::Road_InSitu_ASSHTO_Send, pile, qp * Min(1.3 / D, 1.0));
}

int Fdn::Calc_EndBearing_Road_Test_SPT_Send_Meyerhof(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsSandy);
    if (!tip || !AllPositive(tip->D)) return 0;
    res.dN = NAroundTip(ground, *tip);
    return Report(res, PileEndID::Road_Test_SPT_Send_Meyerhof, pile,
                  (HasDrivenTip(pile) ? 400 : 130) * res.dN);
}

int Fdn::Calc_EndBearing_Road_Driven_ArchiFdn(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    // The type of pile is tested first, so another type leaves with 0 and the clean record. The
    // limit of 18000 is reached at N = 60.
    return Is_DrivenPile(pile) &&
           ForBuildings(PileEndID::Road_Driven_ArchiFdn, ground, pile, 300, 18000, res);
}

int Fdn::Calc_EndBearing_Road_InSitu_ArchiFdn(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    // Cast piles get a third of the driven pile's rate, and their limit of 7500 is reached later,
    // at N = 75.
    return Is_InSituPile(pile) && ForBuildings(PileEndID::Road_InSitu_ArchiFdn, ground, pile, 100, 7500, res);
}

int Fdn::Calc_EndBearing_Road_Drilled_ArchiFdn(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    // Between the two others: 200 per blow, with the limit of 12000 at N = 60.
    return Is_DrilledPile(pile) &&
           ForBuildings(PileEndID::Road_Drilled_ArchiFdn, ground, pile, 200, 12000, res);
}

int Fdn::Calc_EndBearing_Road_Driven_ArchiFdn_CPT(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsSoil);
    // Sand with cohesion is left out here, though the structural standard's cone method accepts it
    // as soil.
    if (!Is_DrivenPile(pile) || !tip || tip->layer.nSoilType == FdnSoil::SandC || !AllPositive(tip->D))
        return 0;
    if (!Get_qcavg_CPT(ground, tip->z - 4 * tip->D, tip->z + tip->D, res.dQc)) return 0;
    // The mean reaches from four widths above the tip to one below, as for the blow counts of
    // ForBuildings. The limit takes over at a cone resistance of about 25700 kN/m².
    return Report(res, PileEndID::Road_Driven_ArchiFdn_CPT, pile, Min(0.7 * res.dQc, 18000));
}
