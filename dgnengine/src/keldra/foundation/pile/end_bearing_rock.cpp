// End bearing of piles in rock of the uniaxial compressive strength qu, in kN/m².
#include "keldra/foundation/pile/end_bearing.h"

using namespace fdn;
using namespace fdn::piles;

namespace {

// The tip of a pile that has a width; the record is reset.
std::optional<Tip> TipInRock(const Ground& ground, const Pile& pile, EndResult& res)
{
    // Callers run this before they look at the type of pile, so a pile they turn down also leaves
    // a clean record.
    res.Initialize();
    // The width is checked first because the joint, depth and chart terms divide by the size of
    // the tip.
    return AllPositive(Width(pile)) ? TipIn(ground, pile, IsRock) : std::nullopt;
}

double SocketLength(const Ground& ground, const Pile& pile, const Tip& tip)
{
    // Measured from the top of the rock stratum, so the soil above it does not count towards the
    // depth of the socket.
    return Fdn::Get_PileLength(pile, TopOfStratum(ground, tip.index, IsRock), tip.z);
}

// Coefficient Ksp of jointed rock, from the joints' spacing c and aperture; reports what it reads.
double JointFactor(const Tip& tip, EndResult& res)
{
    res.dQu = tip.layer.dQu;
    res.dDia = tip.D;
    const double c = res.dJointSpace = tip.layer.dJointSpace;
    const double aperture = res.dJointOpen = tip.layer.dJointOpen;
    // The missing value runs through the caller's formula into Report, which then refuses the
    // result.
    if (!NoneNegative(c, aperture)) return kMissing;
    // A spacing of 0 would divide by zero and is taken as a ratio of 0, which gives Ksp = 0.3.
    // With c = 0.5, an aperture of 0.005 and D = 1, r is 0.01 and Ksp = 3.5 / 20 = 0.175. All
    // three lengths must be in the same unit.
    const double r = c == 0.0 ? 0.0 : aperture / c;
    return (3 + c / tip.D) / (10 * std::sqrt(1 + 300 * r));
}

}  // namespace

int Fdn::Calc_EndBearing_Rock_WeakRock(const Ground& ground, const Pile& pile, EndResult& res)
{
    res.Initialize();
    const auto tip = TipIn(ground, pile, IsRock);
    if (!Is_SteelPipe(pile) || !tip) return 0;
    const double D = pile.dDim[PileDim::Diameter];
    const double A = res.dArea = pile.dArea;
    res.dGrossArea = CDgnMathFunc::Get_pi() * D * D / 4;
    res.dQu = tip->layer.dQu;

    res.nFuncID = PileEndID::Rock_WeakRock;
    // The formula gives the force itself, from both the steel area and the gross area, and takes
    // qu at no more than 10000: a rock of 14000 counts with a root of 100.
    res.dQp = 443 * std::sqrt(Min(res.dQu, 10000)) * std::pow(A, 0.4) * std::cbrt(res.dGrossArea);
    // Worked back from the force for the report; a pile without area gets 0 instead of a division
    // by zero.
    res.dUnitQp = A == 0.0 ? 0.0 : res.dQp / A;
    return Accept(res);
}

int Fdn::Calc_EndBearing_Rock_InSitu_RoweArmitage(const Ground& ground, const Pile& pile, EndResult& res)
{
    const auto tip = TipInRock(ground, pile, res);
    if (!Is_InSituPile(pile) || !tip || pile.dDim[PileDim::Width] <= 0.0) return 0;
    res.dQu = tip->layer.dQu;
    return Report(res, PileEndID::Rock_InSitu_RoweArmitage, pile, 2.7 * res.dQu);
}

int Fdn::Calc_EndBearing_Rock_InSitu_ZhangEinstein(const Ground& ground, const Pile& pile, EndResult& res)
{
    const auto tip = TipInRock(ground, pile, res);
    if (!Is_InSituPile(pile) || !tip || pile.dDim[PileDim::Width] <= 0.0) return 0;
    res.dQu = tip->layer.dQu;
    // The power law is for MPa, hence the division before and the factor after it: 10000 kN/m² is
    // 10 MPa and gives about 15.6 MPa, or 15600 kN/m².
    return Report(res, PileEndID::Rock_InSitu_ZhangEinstein, pile,
                  4.83 * std::pow(res.dQu / 1000, 0.51) * 1000);
}

int Fdn::Calc_EndBearing_Rock_InSitu_Canadian_qu(const Ground& ground, const Pile& pile, EndResult& res)
{
    const auto tip = TipInRock(ground, pile, res);
    if (!(HasCastTip(pile) || HasDrivenTip(pile)) || !tip) return 0;
    res.dLength = SocketLength(ground, pile, *tip);
    // Has to come before the bearing is formed, since JointFactor is what stores dQu in the
    // record.
    const double Ksp = JointFactor(*tip, res);
    // The depth factor stops growing at a socket of six widths. A socket of 3 m at D = 1 gives
    // 2.2, so with qu = 10000 and Ksp = 0.175 the bearing is 11550 kN/m².
    const double d = Min(1 + 0.4 * res.dLength / tip->D, 3.4);
    return Report(res, PileEndID::Rock_InSitu_Canadian_qu, pile, 3 * res.dQu * Ksp * d);
}

int Fdn::Calc_EndBearing_Rock_InSitu_Canadian_PMT(const Ground& ground, const Pile& pile, EndResult& res)
{
    const auto tip = TipInRock(ground, pile, res);
    const double reach = 2 * pile.dDim[PileDim::Width];
    // The tip is tested first because the later terms read its depth. The record is refused, not
    // just abandoned, since a reading may already have been stored when the next one fails.
    if (!tip || !Get_PLavg_PMT(ground, tip->z - reach, tip->z + reach, res.dPl) ||
        !Get_Poh_PMT(ground, tip->z, res.dP0h))
        return Refuse(res);
    res.dSigmaV = Get_Sigmav(ground, tip->z);
    res.dDia = tip->D;
    res.dLength = SocketLength(ground, pile, *tip);
    res.dKg = Read(Charts().chartKPmtRock, res.dLength / tip->D);
    // The limit pressure counts above the horizontal pressure at rest, and the vertical stress is
    // added in full: Kg = 2, Pl = 5000, P0h = 300 and a stress of 400 give 9800 kN/m².
    return Report(res, PileEndID::Rock_InSitu_Canadian_PMT, pile,
                  res.dKg * (res.dPl - res.dP0h) + res.dSigmaV);
}

int Fdn::Calc_EndBearing_Rock_Road_Canadian(const Ground& ground, const Pile& pile, EndResult& res)
{
    // The result carries the id of the method called, Rock_InSitu_Canadian_PMT.
    return Calc_EndBearing_Rock_InSitu_Canadian_PMT(ground, pile, res);
}

int Fdn::Calc_EndBearing_Rock_InSitu_ASSHTO(const Ground& ground, const Pile& pile, EndResult& res)
{
    const auto tip = TipInRock(ground, pile, res);
    if (!Is_InSituPile(pile) || !tip) return 0;
    res.dQu = tip->layer.dQu;
    res.dRQD = tip->layer.dRQD;
    res.dRMR = tip->layer.dRMR;
    res.nRockType = tip->layer.nRockType;
    // Rock for which no factor is found gets the missing value, which makes Report refuse the
    // result instead of giving a bearing of 0.
    res.dNms = RockMassNms(tip->layer).value_or(kMissing);
    return Report(res, PileEndID::Rock_InSitu_ASSHTO, pile, res.dNms * res.dQu);
}

int Fdn::Calc_EndBearing_Rock_Road_Structure(const Ground& ground, const Pile& pile, EndResult& res)
{
    const auto tip = TipInRock(ground, pile, res);
    if (!tip) return 0;
    res.dQu = tip->layer.dQu;
    return Report(res, PileEndID::Rock_Road_Structure, pile, 0.125 * res.dQu);
}

int Fdn::Calc_EndBearing_Rock_Road_FHWA(const Ground& ground, const Pile& pile, EndResult& res)
{
    const auto tip = TipInRock(ground, pile, res);
    if (!tip) return 0;
    const double Ksp = JointFactor(*tip, res);
    // The same joint factor as in the Canadian method but without the depth factor, so a deeper
    // socket adds nothing here.
    return Report(res, PileEndID::Rock_Road_FHWA, pile, 3 * Ksp * res.dQu);
}
