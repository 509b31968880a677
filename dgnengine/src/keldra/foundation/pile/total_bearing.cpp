// Tip and shaft of a driven pile in sand at once, from blow counts. Only the bearing stratum gives friction.
#include "keldra/foundation/pile/pile.h"

using namespace fdn;
using namespace fdn::piles;

using TotalResult = DGN_CALC_FDN_PILE_TOTAL_BEARING_RES;

namespace {

// The last argument is tip resistance plus shaft friction, so the total is tested along with its
// parts. A result that fails any test goes to Refuse, whose return value is passed on.
int Accept(TotalResult& res)
{
    return NoneNegative(res.dQ, res.dFs, res.dAp, res.dAs, res.dQ + res.dFs * res.dAs) ? 1 : Refuse(res);
}

}  // namespace

int Fdn::Calc_TotalBearing(int id, const Ground& ground, const Pile& pile, TotalResult& res)
{
    switch (id) {
        case PileTotalID::Test_SPT_Driven: return Calc_PileBearing_Test_SPT_Driven(ground, pile, res);
        case PileTotalID::Test_SPT_Driven_Meyerhof:
            return Calc_PileBearing_Test_SPT_Driven_Meyerhof(ground, pile, res);
        default: return Refuse(res);
    }
}

int Fdn::Calc_PileBearing_Test_SPT_Driven(const Ground& ground, const Pile& pile, TotalResult& res)
{
    return Calc_PileBearing_Test_SPT_Driven(FdnStandard::Structural, ground, pile, res);
}

int Fdn::Calc_PileBearing_Test_SPT_Driven(int standard, const Ground& ground, const Pile& pile,
                                          TotalResult& res)
{
    res.Initialize();
    const double D = res.dDia = Width(pile);
    const bool fits = (Is_SteelPipe(pile) || pile.nPileType == PileType::Precast) && HasDrivenTip(pile);
    // Runs last because it fills the N values and dLb, which every formula below reads.
    if (!fits || !AllPositive(D) ||
        !Get_EmbeddedDepth_SPT(standard, ground, pile, res.dNbar, res.dNtip, res.dN4D, res.dNside, res.dLb,
                               PileEmbedMode::SandStratum, true))
        return Refuse(res);

    const bool open = pile.nTipType == PileTip::Open;
    res.nQdRule = open ? TotalResult::OpenTipRule : TotalResult::ClosedTipRule;
    res.dQd = Get_qd_N_Spt(open, res.dLb, D);
    res.dAp = pile.dTipArea;
    res.dAreaBase = pile.dAreaBase;
    res.dAs = pile.dPerimeter * res.dLb;
    // For any other standard the result is tip resistance alone, filed under an end-bearing ID.
    // The shaft area is still recorded.
    if (standard != FdnStandard::Structural) {
        res.nID = PileEndID::Test_SPT_Driven;
        res.dQ = res.dQd * res.dNbar * res.dAp;
        return Accept(res);
    }
    res.nID = PileTotalID::Test_SPT_Driven;
    res.dSigmaV = Get_Sigmav(ground, Get_PileEndDepth(pile));
    const double CN = OverburdenCorrection(20 / 0.0105, res.dSigmaV);  // 20 tons per square foot
    // The limit applies after the overburden correction: a product of 16000 is cut to 15000.
    const double qp = Min(res.dQd * CN * res.dNtip, 15000);
    // dQ already contains the shaft friction here, whereas the Meyerhof method keeps dQ for the
    // tip and puts unit friction in dFs.
    res.dQ = qp * res.dAp + 2 * res.dNside * res.dAs;
    return Accept(res);
}

int Fdn::Calc_PileBearing_Test_SPT_Driven_Meyerhof(const Ground& ground, const Pile& pile, TotalResult& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsSandy);
    // tip is tested before tip->D is read; keep that order.
    if (!HasDrivenTip(pile) || !tip || !AllPositive(tip->D)) return 0;
    const double D = res.dDia = tip->D;
    double top = 0.0, bottom = 0.0;
    // Measures the shaft from the top of the tip's layer and sets top and bottom, which the mean
    // for dNside needs.
    res.dLb = Get_PileLength(pile, LayerTop(ground, tip->index), tip->z, top, bottom);
    res.dSigmaV = Get_Sigmav(ground, tip->z);
    // One diameter either way: D = 0.5 with the tip at 12 averages from 11.5 to 12.5.
    res.dNbar = MeanN(ground, tip->z - D, tip->z + D);
    res.dNside = MeanN(ground, top, bottom);

    res.nID = PileTotalID::Test_SPT_Driven_Meyerhof;
    res.dAp = pile.dTipArea;
    res.dAs = pile.dPerimeter * res.dLb;
    // The depth factor stops growing at ten diameters: with D = 0.5 it reaches 300 at dLb = 5.
    res.dQ = Min(30 * res.dLb / D, 300) * OverburdenCorrection(2000, res.dSigmaV) * res.dNbar * res.dAp;
    res.dFs = 2 * res.dNside;
    return Accept(res);
}
