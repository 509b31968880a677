// What the calculations for piles share.
// A quantity that the ground does not give is kMissing. It spreads through a formula and through Min, Max and
// Clamp, and so does a value that is no number: the method then reports that it did not calculate.
#pragma once

#include <algorithm>
#include <limits>

#include "keldra/base/code_list.h"
#include "keldra/foundation/ground/charts.h"
#include "keldra/foundation/ground/layers.h"
#include "keldra/keldra_fdndesign_bearing.h"
#include "platform/sorvath_math.h"

namespace fdn::piles {

using Fdn = CKeldra_FDNDesign_Bearing;
using Pile = DGN_CALC_FDN_BEARING_PILE;
using Body = DGN_CALC_FDN_PILE_BODY;
using Options = DGN_CALC_FDN_FBCK_OPT;

// --- Numbers ---

inline constexpr double kMissing = std::numeric_limits<double>::quiet_NaN();
inline constexpr double kRadians = CDgnMathFunc::Get_trrad();

template <class... Values>
double Min(Values... values)
{
    return AllFinite(values...) ? std::min({double(values)...}) : kMissing;
}
inline double Max(double a, double b)
{
    return AllFinite(a, b) ? std::max(a, b) : kMissing;
}
inline double Clamp(double x, double low, double high)
{
    return Min(Max(x, low), high);
}
// Whether all are finite and above 0; finite and not below 0.
template <class... Values>
bool AllPositive(Values... values)
{
    return AllFinite(values...) && ((values > 0.0) && ...);
}
template <class... Values>
bool NoneNegative(Values... values)
{
    return AllFinite(values...) && ((values >= 0.0) && ...);
}

// An operation that has not calculated: resets its result and gives 0.
template <class Result>
int Refuse(Result& res)
{
    res.Initialize();
    return 0;
}

inline double Read(const Chart& chart, double x)
{
    return std::isfinite(x) ? ReadChart(chart, x).value_or(kMissing) : kMissing;
}

// --- Piles ---

// The second side of a shape that isn't round; of a square it may be left at 0.
template <class PileOrBody>
double Height(const PileOrBody& pile)
{
    return pile.dDim[pile.dDim[PileDim::Height] == 0.0 ? PileDim::Width : PileDim::Height];
}
// Diameter, or the mean of the two sides.
template <class PileOrBody>
double Width(const PileOrBody& pile)
{
    if (Fdn::Is_RoundType(pile.nShape)) return pile.dDim[PileDim::Diameter];
    return (pile.dDim[PileDim::Width] + Height(pile)) / 2;
}
inline double Inertia(const Pile& pile)
{
    return Fdn::Is_RoundType(pile.nShape) ? pile.dIy : (pile.dIy + pile.dIz) / 2;
}
inline double HeadDepth(const Pile& pile)
{
    return pile.dPos[PilePos::HeadDepth];
}
// Depth from which the ground holds the pile.
inline double TopInGround(const Pile& pile)
{
    return Max(HeadDepth(pile), 0.0);
}
inline bool IsSteelType(int type)
{
    return IsOneOf(type, PileType::SteelPipe, PileType::UserSteel);
}
inline bool IsConcreteType(int type)
{
    return IsOneOf(type, PileType::Precast, PileType::CastInPlace, PileType::UserConcrete1,
                   PileType::UserConcrete2);
}
// The tip was driven, at least by the final blows.
inline bool HasDrivenTip(const Pile& pile)
{
    return Fdn::Is_DrivenPile(pile) || Fdn::Is_PercussDrilledPile(pile);
}
// The tip was cast in the ground.
inline bool HasCastTip(const Pile& pile)
{
    return Fdn::Is_InSituPile(pile) || Fdn::Is_ConcDrilledPile(pile);
}

// --- Ground ---

using LayerTest = bool (*)(const Layer&);

inline bool IsSoil(const Layer& layer)
{
    return IsClay(layer) || IsSandy(layer);
}
inline bool IsAnyLayer(const Layer&)
{
    return true;
}

// Mean blow count between two depths, as a whole number.
inline double MeanN(const Ground& ground, double z1, double z2)
{
    double N = 0.0;
    return Fdn::Get_Navg_SPT(ground, z1, z2, N, true) && N >= 0.0 ? N : kMissing;
}

// Top of the unbroken run of layers of a kind that lies on layer i.
double TopOfStratum(const Ground& ground, int i, LayerTest isOfKind);

// Gives `ground`, a copy of the model's, the water table of pile i.
void SetWaterOfPile(const DGN_CALC_FDN_PILEMODEL& model, int64_t i, Ground& ground);

// Index of the layer in which the ground begins to hold a pile, on a boundary the lower one; -1 without any.
int FirstLayerOf(const Ground& ground, const Pile& pile);

// Where a pile ends.
struct Tip
{
    const Layer& layer;
    int index;
    double z;  // depth
    double D;  // the pile's width
};
// None above the ground and in a layer of another kind.
std::optional<Tip> TipIn(const Ground& ground, const Pile& pile, LayerTest isOfKind);

// --- Steps that two sources share ---

// Correction of a blow count for the effective overburden stress; it is 0 at the reference stress.
inline double OverburdenCorrection(double reference, double sigmaV)
{
    return sigmaV == 0.0 ? 0.0 : 0.77 * std::log10(reference / sigmaV);
}

// Fills a reset record from the layers above rock, for a pile of a shape that is D wide and has the stiffness
// E I. False, with the record reset, when kh cannot be found.
bool FindSubgradeReaction(const Ground& ground, const Pile& pile, int shape, double D, double E, double I,
                          DGN_CALC_FDN_KH_RES& res);

}  // namespace fdn::piles
