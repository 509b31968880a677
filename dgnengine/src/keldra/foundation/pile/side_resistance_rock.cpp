// Side resistance of piles in rock of the uniaxial compressive strength qu. All stresses are in kN/m².
#include "keldra/foundation/pile/side_resistance.h"
#include "keldra/keldra_tolerance.h"

using namespace fdn;
using namespace fdn::piles;

namespace {

// Up to this strength the road standard's Canadian and FHWA rules are linear in qu.
constexpr double kWeakRock = 1930;

// The pile's segment in a layer of rock; reports the strengths of rock and concrete.
std::optional<Segment> Socket(int i, const Ground& ground, const Pile& pile, bool pileFits, SideResult& res)
{
    // SegmentIn runs before pileFits is looked at, so the record is reset even for a pile the
    // method doesn't apply to. The strengths are written after both checks.
    const auto s = SegmentIn(i, ground, pile, IsRock, res);
    if (!s || !pileFits) return {};
    res.dQu = s->layer.dQu;
    res.dFck = pile.dFck;
    return s;
}

// The rock's strength, for a concrete pile no more than the concrete's.
double BondStrength(const Pile& pile, double qu)
{
    // With 24000 for concrete and 50000 for rock, a concrete pile gets 24000 and another type
    // 50000. A missing strength passes through Min and is refused at the end by Accept.
    return IsConcreteType(pile.nPileType) ? Min(pile.dFck, qu) : qu;
}

}  // namespace

// For cast-in-place piles; the weaker of rock and concrete governs. With D = 1, qu = 10000 and fck
// = 24000 the unit resistance is 6.0 * 100 = 600. A diameter of exactly 0.4 still takes the higher
// factor.
int Fdn::Calc_SideResistance_Rock_InSitu_NAVFAC(int i, const Ground& ground, const Pile& pile,
                                                SideResult& res)
{
    const double D = pile.dDim[PileDim::Diameter];
    const auto s = Socket(i, ground, pile, Is_InSituPile(pile) && AllPositive(D), res);
    if (!s) return 0;
    res.dDia = D;
    res.dLength = s->length;
    return Report(res, PileSideID::Rock_InSitu_NAVFAC, *s,
                  (D > 0.4 ? 6.0 : 7.9) * std::sqrt(Min(res.dQu, res.dFck)));
}

int Fdn::Calc_SideResistance_Rock_InSitu_Canadian(int i, const Ground& ground, const Pile& pile,
                                                  SideResult& res)
{
    const auto s =
        Socket(i, ground, pile, Is_InSituPile(pile) && AllPositive(pile.dDim[PileDim::Diameter]), res);
    if (!s) return 0;
    const int rough = res.nSocketRough = pile.nSocketRough;
    // A roughness other than High or Medium falls to the lowest coefficient.
    const double b = res.dRoughCoef = rough == PileSocketRough::High     ? 1.9
                                      : rough == PileSocketRough::Medium ? 1.42
                                                                         : 0.63;
    const double pa = res.dPa = Get_AtmosphericPressure();
    res.dLength = s->length;
    // Concrete sets the upper bound. For qu = 10330 the root is 10: medium roughness gives 1.42 *
    // 103.3 * 10 = 1467, which fck = 24000 limits to 1200, whereas the lowest coefficient gives
    // 651 and governs itself.
    return Report(res, PileSideID::Rock_InSitu_Canadian, *s,
                  Min(0.05 * res.dFck, b * pa * std::sqrt(res.dQu / pa)));
}

// For weak rock up to and including 1900. The concrete's strength plays no part, so SegmentIn is
// used directly instead of Socket. dQu is written after the check, which leaves the record reset
// on refusal.
int Fdn::Calc_SideResistance_Rock_InSitu_CarterKulhawy(int i, const Ground& ground, const Pile& pile,
                                                       SideResult& res)
{
    const auto s = SegmentIn(i, ground, pile, IsRock, res);
    if (!HasCastTip(pile) || !s || s->layer.dQu > 1900) return 0;
    res.dQu = s->layer.dQu;
    return Report(res, PileSideID::Rock_InSitu_CarterKulhawy, *s, 0.15 * res.dQu);
}

int Fdn::Calc_SideResistance_Rock_InSitu_HorvathKenney(int i, const Ground& ground, const Pile& pile,
                                                       SideResult& res)
{
    const auto s = Socket(i, ground, pile, HasCastTip(pile), res);
    const double q = Min(res.dQu, res.dFck);
    // Socket has already written the strengths by now, so a refusal has to reset the record. The
    // limit applies to the weaker material: strong rock with concrete below 1900 is refused too.
    if (!s || q < 1900) return Refuse(res);
    return Report(res, PileSideID::Rock_InSitu_HorvathKenney, *s, 6.6 * std::sqrt(q));
}

// A straight line fitted to a chart in logarithmic scales, read to whole units.
int Fdn::Calc_SideResistance_Rock_InSitu_ASSHTO(int i, const Ground& ground, const Pile& pile,
                                                SideResult& res)
{
    const auto s = Socket(i, ground, pile, Is_InSituPile(pile), res);
    if (!s) return 0;
    res.dDia = Width(pile);
    res.dLength = s->length;
    res.dRQD = s->layer.dRQD;

    constexpr double k = 0.1422319;  // to the chart's unit
    // The factor grows with the RQD and has a floor: RQD = 90 gives 99 - 63.2 = 35.8, while 50
    // would give -8.2 and takes 7.18. The floor holds up to about 64.
    const double f = Max(7.18, 1.1 * res.dRQD - 63.2);
    const double q = Min(res.dFck, f * res.dQu * k) * k;
    // q = 1000 gives 10 to the power 1.926, about 84.4, and is read as 84. For q = 0 the logarithm
    // is minus infinity and tau becomes 0; a negative q gives no number, which Report refuses.
    const double tau = std::round(std::pow(10.0, 0.517545497 * std::log10(q) + 0.373828098));
    return Report(res, PileSideID::Rock_InSitu_ASSHTO, *s, tau / k * 0.144);
}

// Open to other pile types than cast in place. The case records whether concrete could limit the
// strength. The change of factor lies at 0.406, not at 0.4 as in the NAVFAC method.
int Fdn::Calc_SideResistance_Rock_Road_Structure(int i, const Ground& ground, const Pile& pile,
                                                 SideResult& res)
{
    const double D = Width(pile);
    const auto s = Socket(i, ground, pile, AllPositive(D), res);
    if (!s) return 0;
    res.dDia = D;
    res.dLength = s->length;
    res.nCase = IsConcreteType(pile.nPileType) ? PileSideCase::ConcretePile : PileSideCase::OtherPile;
    return Report(res, PileSideID::Rock_Road_Structure, *s,
                  (D > 0.406 ? 6.0 : 7.9) * std::sqrt(BondStrength(pile, res.dQu)));
}

int Fdn::Calc_SideResistance_Rock_Road_Canadian(int i, const Ground& ground, const Pile& pile,
                                                SideResult& res)
{
    const auto s = Socket(i, ground, pile, AllPositive(Width(pile)), res);
    if (!s) return 0;
    // The limit itself belongs to the linear rule. The two rules don't meet there: 0.15 * 1930 is
    // 289.5, but 5.5 times the root of 1930 is about 242.
    if (res.dQu <= kWeakRock) {
        res.nCase = PileSideCase::CanadianWeakRock;
        return Report(res, PileSideID::Rock_Road_Canadian, *s, 0.15 * res.dQu);
    }
    res.nCase =
        IsConcreteType(pile.nPileType) ? PileSideCase::CanadianConcretePile : PileSideCase::CanadianOtherPile;
    return Report(res, PileSideID::Rock_Road_Canadian, *s, 5.5 * std::sqrt(BondStrength(pile, res.dQu)));
}

// Same two rules as the Canadian method, except at the limit, where the smaller result counts
// instead of the linear one.
int Fdn::Calc_SideResistance_Rock_Road_FHWA(int i, const Ground& ground, const Pile& pile, SideResult& res)
{
    const auto s = Socket(i, ground, pile, AllPositive(Width(pile)), res);
    if (!s) return 0;
    const bool concrete = IsConcreteType(pile.nPileType);
    // qu is capped for the linear rule so that a strength within the tolerance above the limit
    // can't raise it past 289.5.
    const double weak = 0.15 * Min(res.dQu, kWeakRock), strong = 5.5 * std::sqrt(BondStrength(pile, res.dQu));
    // Must come before the comparison below, which would otherwise claim strengths at or just
    // under the limit. At 1930 with stronger concrete the root rule's 242 is taken.
    if (IsEqualTol(res.dQu, kWeakRock, DGN_TOLERANCE)) {
        res.nCase = concrete ? PileSideCase::FhwaLimitConcretePile : PileSideCase::FhwaLimitOtherPile;
        return Report(res, PileSideID::Rock_Road_FHWA, *s, Min(weak, strong));
    }
    if (res.dQu <= kWeakRock) {
        res.nCase = PileSideCase::FhwaWeakRock;
        return Report(res, PileSideID::Rock_Road_FHWA, *s, weak);
    }
    res.nCase = concrete ? PileSideCase::FhwaConcretePile : PileSideCase::FhwaOtherPile;
    return Report(res, PileSideID::Rock_Road_FHWA, *s, strong);
}
