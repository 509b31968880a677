// What the checks of a footing share: short names of the records, the plan and the layer at the base.
#pragma once

#include <optional>

#include "keldra/foundation/ground/layers.h"
#include "keldra/keldra_fdndesign_bearing.h"
#include "platform/sorvath_math.h"

namespace fdn::footing {

using Design = CKeldra_FDNDesign_Bearing;
using Model = DGN_CALC_FDN_FOOTMODEL;
using Options = DGN_CALC_FDN_FBCK_FOOT_OPT;
using Footing = DGN_CALC_FDN_FOOTING;
using Load = DGN_CALC_FDN_LOAD;
using Bearing = DGN_CALC_FDN_FOOT_BEARING_UNIT_RES;

constexpr double kPi = CDgnMathFunc::Get_pi();
constexpr double kDegree = CDgnMathFunc::Get_trrad();
// In place of a cohesion or friction angle: take the mean of the ground.
constexpr double kFromGround = -1.0;

constexpr double Square(double x)
{
    return x * x;
}

inline bool IsPositive(double x)
{
    return x > 0.0 && std::isfinite(x);
}

inline bool IsRectangle(const CString& shape)
{
    return shape == L"SB";
}
inline bool IsCircle(const CString& shape)
{
    return shape == L"SR";
}
// A circle or a ring.
inline bool IsRound(const CString& shape)
{
    return IsCircle(shape) || shape == L"P";
}

constexpr bool IsModulusOfLayers(int modulusType)
{
    return modulusType >= FootModulus::PlateTest && modulusType <= FootModulus::LaboratoryTest;
}

// The layer that the footing stands on; null without one.
inline const Layer* BaseLayer(const Ground& ground, const Footing& footing)
{
    return LayerAt(ground, footing.dDf, FdnBoundary::LowerLayer);
}

// Area of the base; none for a shape or dimensions that give none.
std::optional<double> AreaOf(const Footing& footing);

// Width B, not above the length L, and area A; SidesOf leaves the area 0. None unless they are positive.
struct Plan
{
    double B, L, A;
};
std::optional<Plan> SidesOf(const Footing& footing);
std::optional<Plan> PlanOf(const Footing& footing);

// Ends a bearing method: notes the ground down to the bottom of its zone and the capacity qu on the area.
// 0, with the record reset, for a capacity that is negative or no number.
int FinishBearing(const Ground& ground, const Footing& footing, double zoneBottom, int id, double qu,
                  double area, Bearing& unit);

}  // namespace fdn::footing
