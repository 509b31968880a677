// Layers and readings of a ground profile, read in place.
#pragma once

#include <cmath>
#include <optional>

#include "keldra/fdn_ground_records.h"

namespace fdn {

using Ground = DGN_CALC_FDN_BEARING_GROUND;
using Layer = DGN_CALC_FDN_BEARING_GMAT;
using Reading = DGN_CALC_FDN_INSITU_TEST;

template <class... Values>
bool AllFinite(Values... values)
{
    return (std::isfinite(values) && ...);
}

inline bool IsClay(const Layer& layer)
{
    return layer.nSoilType == FdnSoil::Clay;
}
// Sand, with or without cohesion.
inline bool IsSandy(const Layer& layer)
{
    return layer.nSoilType == FdnSoil::Sand || layer.nSoilType == FdnSoil::SandC;
}
inline bool IsRock(const Layer& layer)
{
    return layer.nSoilType == FdnSoil::SoftRock || layer.nSoilType == FdnSoil::HardRock;
}

inline bool HasSpt(const Ground& ground)
{
    return ground.bSPT && !ground.arrSPT.IsEmpty();
}
inline bool HasCpt(const Ground& ground)
{
    return ground.bCPT && !ground.arrCPT.IsEmpty();
}
inline bool HasPmt(const Ground& ground)
{
    return ground.bPMT && !ground.arrPMT.IsEmpty();
}

inline double LayerTop(const Ground& ground, int64_t i)
{
    return i > 0 ? ground.arrGmat[i - 1].dBotDepth : 0.0;
}

// The layer at a depth, the last one below the profile; `boundary` is a FdnBoundary. -1 and null above the
// surface, without layers and for depths that are no numbers.
int LayerIndexAt(const Ground& ground, double depth, int boundary);
const Layer* LayerAt(const Ground& ground, double depth, int boundary);

// Properties of the layers between two depths, weighted by thickness. One that is no number stays so.
struct MeanProperties
{
    double gammaT = 0.0, gammaSat = 0.0, phi = 0.0, c = 0.0, E = 0.0, poisson = 0.0, PI = 0.0, RQD = 0.0,
           Eu = 0.0;
};
std::optional<MeanProperties> MeanBetween(const Ground& ground, double z1, double z2);

// Saturated unit weight of a natural or a mixed layer; one left at 0 is the total unit weight.
template <class AnyLayer>
double SaturatedWeight(const AnyLayer& layer)
{
    return layer.dGammaSat == 0.0 ? layer.dGammaT : layer.dGammaSat;
}

// Effective unit weight of a layer; one that reaches the water table counts as wholly submerged.
template <class AnyLayer>
double EffectiveUnitWeight(const Ground& ground, const AnyLayer& layer)
{
    const bool dry = !ground.bWaterLevel || ground.dWaterDepth - layer.dBotDepth >= 1e-6;
    return dry ? layer.dGammaT : SaturatedWeight(layer) - ground.dGammaW;
}

// One field of the readings over their depths.
DGN_CHART_POINTLIST_D Profile(const CArray<Reading>& readings, double Reading::*value);

}  // namespace fdn
