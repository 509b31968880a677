// The plan of a footing, its effective part, and the summary of the ground that goes with a bearing result.
#include <algorithm>

#include "keldra/foundation/footing/footing.h"
#include "platform/sorvath_section.h"

namespace fdn::footing {

// Empty for a shape the section tool refuses and for an area that is not positive, so callers may
// divide by the result.
std::optional<double> AreaOf(const Footing& footing)
{
    DGN_SECT_STIFFNESS section;
    if (!CSorvath_Tool().Calc_SectRegular(footing.strShape, footing.dDim, section, CString())) return {};
    if (!IsPositive(section.dArea)) return {};
    return section.dArea;
}

// A round footing uses its diameter for both sides, since the second dimension of a ring is its
// wall. The area stays 0 here; PlanOf fills it in.
std::optional<Plan> SidesOf(const Footing& footing)
{
    const double a = footing.dDim[0], b = IsRound(footing.strShape) ? a : footing.dDim[1];
    if (!IsPositive(a) || !IsPositive(b)) return {};
    return Plan{std::min(a, b), std::max(a, b), 0.0};
}

std::optional<Plan> PlanOf(const Footing& footing)
{
    const auto sides = SidesOf(footing);
    const auto area = AreaOf(footing);
    if (!sides || !area) return {};
    return Plan{sides->B, sides->L, *area};
}

int FinishBearing(const Ground& ground, const Footing& footing, double zoneBottom, int id, double qu,
                  double area, Bearing& unit)
{
    // A NaN passes the first test but fails the second, because its product is not finite. Zero
    // capacity is accepted as a result.
    if (qu < 0.0 || !std::isfinite(qu * area)) {
        unit.Initialize();
        return 0;
    }
    Design::Get_GeoLayerCalcInfo(ground, footing, zoneBottom, unit);
    unit.bCalc = true;
    unit.nFuncID = id;
    unit.dQu = qu;
    unit.dPu = qu * area;
    return 1;
}

}  // namespace fdn::footing

using namespace fdn;
using namespace fdn::footing;

int CKeldra_FDNDesign_Bearing::Calc_FootingGlobalData(const Model& model, DGN_CALC_FDN_FOOT_GLOBAL_RES& res)
{
    const auto area = AreaOf(model.Footing);
    if (!area) return 0;
    res.dArea = *area;
    return 1;
}

int CKeldra_FDNDesign_Bearing::Get_EffectiveArea(const Footing& footing, const Load& load, double& beff,
                                                 double& leff, double& aeff, double& ecc1, double& ecc2)
{
    beff = leff = aeff = ecc1 = ecc2 = 0.0;
    if (!SidesOf(footing) || !AllFinite(load.dP, load.dMx, load.dMy)) return 0;
    // Without compression the eccentricity counts as zero, so the full plan remains.
    const auto eccentricity = [&](double M) { return load.dP > 0.0 ? M / load.dP : 0.0; };

    if (IsCircle(footing.strShape)) {
        const double D = footing.dDim[0], r = D / 2;
        ecc1 = ecc2 = eccentricity(std::hypot(load.dMx, load.dMy));
        leff = D;
        beff = std::max(0.0, D - 2 * ecc1);
        // With D = 2 and an eccentricity of 0.25, beff is 1.5 and the angle acos(0.25) = 1.318,
        // which gives an area of 2.15 out of 3.14. A central load gives π / 2 and the full disc.
        const double halfAngle = std::acos(1.0 - beff / D);  // of two segments that meet at the load
        aeff = 2.0 * r * r * (halfAngle - std::sin(halfAngle) * std::cos(halfAngle));
    } else if (IsRectangle(footing.strShape)) {
        // My shifts the load along dDim[1] and Mx along dDim[0]. For sides 3 and 4, P = 100, Mx =
        // 20 and My = 50, the reduced sides are 2.6 and 3, and the area is 7.8.
        ecc1 = eccentricity(load.dMy);
        ecc2 = eccentricity(load.dMx);
        const double b1 = std::max(0.0, footing.dDim[1] - 2 * std::fabs(ecc1));
        const double b0 = std::max(0.0, footing.dDim[0] - 2 * std::fabs(ecc2));
        beff = std::min(b0, b1);
        leff = std::max(b0, b1);
        aeff = beff * leff;
    }
    // Zero for a load so far out that nothing is left, and for shapes that are neither circle nor
    // rectangle.
    return IsPositive(aeff);
}

int CKeldra_FDNDesign_Bearing::Get_GeoLayerCalcInfo(const Ground& ground, const Footing& footing,
                                                    double zBottom, Bearing& unit)
{
    const double Df = footing.dDf, Dw = ground.dWaterDepth;
    const auto zone = MeanBetween(ground, Df, zBottom);
    if (!zone || !AllFinite(zone->c, zone->phi)) return 0;
    unit.dC = zone->c;
    unit.dPhi = zone->phi;

    unit.nWaterCase = Bearing::WaterDeepOrNone;
    // With the base at 2 and the zone down to 6, water at 3 lies in the zone and water at 1 above
    // the base; at 6 or deeper it has no effect.
    if (ground.bWaterLevel && Dw < zBottom)
        unit.nWaterCase = Dw >= Df ? Bearing::WaterInZone : Bearing::WaterAboveBase;

    // Where the water table cuts a range, the total weight is that above it and the saturated one that below.
    const auto weigh = [&](double top, double bottom, bool cut, double& gammaT, double& gammaSat) {
        const auto upper = MeanBetween(ground, top, cut ? Dw : bottom);
        const auto lower = cut ? MeanBetween(ground, Dw, bottom) : upper;
        if (upper && std::isfinite(upper->gammaT)) gammaT = upper->gammaT;
        if (lower && std::isfinite(lower->gammaSat)) gammaSat = lower->gammaSat;
    };
    // At most one of the two ranges is cut. In an uncut range both weights are means over its
    // whole depth, and a mean that is not finite leaves the old value standing.
    weigh(0.0, Df, unit.nWaterCase == Bearing::WaterAboveBase, unit.dGammaT1, unit.dGammaSat1);
    weigh(Df, zBottom, unit.nWaterCase == Bearing::WaterInZone, unit.dGammaT2, unit.dGammaSat2);
    return 1;
}
