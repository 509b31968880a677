// Bearing capacity of a footing on rock.
#include <algorithm>

#include "keldra/foundation/footing/footing.h"
#include "keldra/foundation/ground/charts.h"

using namespace fdn;
using namespace fdn::footing;

namespace {

// Null stands both for no layer at the base and for a base that is not rock, so callers need only
// one test.
const Layer* RockAtBase(const Ground& ground, const Footing& footing)
{
    const Layer* base = BaseLayer(ground, footing);
    return base && IsRock(*base) ? base : nullptr;
}

// Bearing pressure over uniaxial strength, by the spacing s and the aperture of the joints.
double Ksp(int standard, double s, double aperture, double B)
{
    // Each band includes its upper bound: s = 1.0 gives 0.1 and s = 3.0 gives 0.25. The aperture
    // and B play no part here.
    if (standard == FdnStandard::Structural) return s <= 1.0 ? 0.1 : s <= 3.0 ? 0.25 : 0.4;
    // Divides by s and B, so the caller must have rejected zero for both. With s = 1.5, B = 3 and
    // an aperture of 0.005 it gives 3.5 / (10 sqrt 2), about 0.247.
    return (3.0 + s / B) / (10.0 * std::sqrt(1.0 + 300.0 * aperture / s));
}

}  // namespace

int CKeldra_FDNDesign_Bearing::Calc_FootBearing_Rock_Qu(const Ground& ground, const Footing& footing,
                                                        const Load&, Bearing& unit, int standard)
{
    unit.Initialize();
    const auto plan = PlanOf(footing);
    const Layer* rock = RockAtBase(ground, footing);
    if (!plan || !rock || !IsPositive(rock->dQu) || !IsPositive(rock->dJointSpace)) return 0;
    // Closed joints, with an aperture of 0, are accepted. NaN passes the comparison with zero,
    // hence the separate test for a finite value.
    if (rock->dJointOpen < 0.0 || !std::isfinite(rock->dJointOpen)) return 0;

    unit.dB = plan->B;
    unit.dQuRock = rock->dQu;
    unit.dJointSpace = rock->dJointSpace;
    unit.dJointOpen = rock->dJointOpen;
    // From here on the spacing is known to be positive and the aperture not negative, which keeps
    // the square root in Ksp real.
    unit.dKsp = Ksp(standard, rock->dJointSpace, rock->dJointOpen, plan->B);
    const int id = standard == FdnStandard::Structural ? FootMethod::RockStrength
                   : standard == FdnStandard::Rail     ? FootMethod::RailRockStrength
                                                       : FootMethod::RoadRockStrength;
    return FinishBearing(ground, footing, footing.dDf + plan->B, id, unit.dKsp * rock->dQu, plan->A, unit);
}

int CKeldra_FDNDesign_Bearing::Calc_FootBearing_Rock_Class(const Ground& ground, const Footing& footing,
                                                           const Load&, Bearing& unit)
{
    unit.Initialize();
    const auto plan = PlanOf(footing);
    const Layer* rock = RockAtBase(ground, footing);
    if (!plan || !rock || !IsPositive(rock->dQu)) return 0;
    const auto Nms = RockMassNms(*rock);
    // The record is filled only after this test, so rock without an Nms leaves it as Initialize
    // made it.
    if (!Nms) return 0;

    unit.dQuRock = rock->dQu;
    unit.dNms = *Nms;
    return FinishBearing(ground, footing, footing.dDf + plan->B, FootMethod::RockClass, *Nms * rock->dQu,
                         plan->A, unit);
}

int CKeldra_FDNDesign_Bearing::Get_qa_RQD(double rqd, double& qa)
{
    // A chart without a value gives qa = 0 and a return of 0, so a caller can tell that apart from
    // a value that was read.
    const auto value = ReadChart(Charts().chartQaRqd, rqd);
    qa = value.value_or(0.0);
    return value.has_value();
}

// By the poorer of the mean RQD over one width and over a quarter of it.
int CKeldra_FDNDesign_Bearing::Calc_FootBearing_Rock_RQD(const Ground& ground, const Footing& footing,
                                                         const Load&, Bearing& unit)
{
    unit.Initialize();
    const auto plan = PlanOf(footing);
    if (!plan || !RockAtBase(ground, footing)) return 0;
    const double Df = footing.dDf;
    // With Df = 2 and B = 4 the means run over depths 2 to 6 and 2 to 3. Broken rock just under
    // the base would be diluted in the longer mean alone.
    const auto deep = MeanBetween(ground, Df, Df + plan->B),
               shallow = MeanBetween(ground, Df, Df + 0.25 * plan->B);
    // The finite test has to precede std::min, whose result with a NaN depends on the order of its
    // arguments.
    if (!deep || !shallow || !AllFinite(deep->RQD, shallow->RQD)) return 0;

    unit.dRQD = std::min(deep->RQD, shallow->RQD);
    double qa = 0.0;
    if (!Get_qa_RQD(unit.dRQD, qa)) return 0;
    return FinishBearing(ground, footing, Df + plan->B, FootMethod::RoadRqd, qa, plan->A, unit);
}
