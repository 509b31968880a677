/*
 * Finds layers of a ground profile by depth and derives mean properties, vertical stress and the
 * depth where a kind of soil begins. A layer stores its bottom alone, its top being the bottom of
 * the one above, so the layers must be ordered downward. LayerIndexAt is the search behind the
 * lookups, the means and TopOfFirst, while Get_Sigmav walks down from the surface itself. The
 * class methods mostly pass these results on through reference arguments.
 */
#include "keldra/foundation/ground/layers.h"

#include <algorithm>
#include <functional>

#include "keldra/keldra_fdndesign_bearing.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_data.h"
#include "platform/zeltrin.h"

namespace fdn {

// The boundary decides for a depth right on an interface. With bottoms at 2 and 5, depth 2 gives
// layer 0 for UpperLayer and layer 1 otherwise.
int LayerIndexAt(const Ground& ground, double depth, int boundary)
{
    // Written as a negation so that NaN is turned away too.
    if (!(depth >= 0.0) || std::isinf(depth)) return -1;
    const int count = int(ground.arrGmat.GetSize());
    for (int i = 0; i < count; ++i) {
        const double bottom = ground.arrGmat[i].dBotDepth;
        if (std::isnan(bottom)) return -1;
        if (boundary == FdnBoundary::UpperLayer ? bottom >= depth : bottom > depth) return i;
    }
    return count - 1;
}

const Layer* LayerAt(const Ground& ground, double depth, int boundary)
{
    const int i = LayerIndexAt(ground, depth, boundary);
    return i < 0 ? nullptr : &ground.arrGmat[i];
}

std::optional<MeanProperties> MeanBetween(const Ground& ground, double z1, double z2)
{
    if (!AllFinite(z1, z2)) return {};
    const double top = std::min(z1, z2), bottom = std::max(z1, z2);
    const int first = LayerIndexAt(ground, top, FdnBoundary::UpperLayer);
    const int last = LayerIndexAt(ground, bottom, FdnBoundary::UpperLayer);
    if (first < 0 || last < 0) return {};
    // Across an interface such a thin span has no usable weights. Within one layer even a span of
    // zero length is answered.
    if (first != last && bottom - top < DGN_TOLERANCE) return {};

    const auto thickness = [&](int i) {
        // A single layer needs no real thickness, which also serves spans wholly below the
        // profile.
        if (first == last) return 1.0;
        // The last layer counts down to its own bottom here: with bottoms at 2 and 5, the span 1
        // to 9 weighs the layers 1 and 3.
        return std::max(0.0,
                        std::min(ground.arrGmat[i].dBotDepth, bottom) - std::max(LayerTop(ground, i), top));
    };
    double total = 0.0;
    for (int i = first; i <= last; ++i) total += thickness(i);
    if (!(total > 0.0)) return {};

    // Differences from the last layer are summed, so that equal layers give exactly their own value: the
    // formulas change their branch at round friction angles.
    const auto mean = [&](auto property) {
        const double base = std::invoke(property, ground.arrGmat[last]);
        double sum = 0.0;
        // Layers of zero thickness are skipped, since 0 times NaN would still spoil the sum. For
        // 30 over 1 m and 34 over 3 m the mean is 34 + 1 * (30 - 34) / 4 = 33.
        for (int i = first; i < last; ++i)
            if (const double t = thickness(i); t > 0.0)
                sum += t * (std::invoke(property, ground.arrGmat[i]) - base);
        return base + sum / total;
    };
    return MeanProperties{
        mean(&Layer::dGammaT), mean(SaturatedWeight<Layer>), mean(&Layer::dPhi), mean(&Layer::dC),
        mean(&Layer::dE),      mean(&Layer::dPoisson),       mean(&Layer::dPI),  mean(&Layer::dRQD),
        mean(&Layer::dEu)};
}

}  // namespace fdn

using namespace fdn;

namespace {

// Where, from a depth down, the first layer of a kind begins; without one the bottom of the profile.
template <class Predicate>
double TopOfFirst(const Ground& ground, double depth, int& found, Predicate isOfKind)
{
    found = 0;
    const int first = LayerIndexAt(ground, depth, FdnBoundary::UpperLayer);
    if (first < 0) return depth;
    for (int i = first; i < ground.arrGmat.GetSize(); ++i) {
        if (!isOfKind(ground.arrGmat[i])) continue;
        found = 1;
        // The starting layer may begin above the given depth, so the depth itself is the answer
        // there.
        return i == first ? depth : LayerTop(ground, i);
    }
    return ground.arrGmat[ground.arrGmat.GetUpperBound()].dBotDepth;
}

}  // namespace

// An index out of range leaves both depths as they were.
void CKeldra_FDNDesign_Bearing::Get_Depth(const CArray<Layer>& layers, int i, double& top, double& bottom)
{
    if (i < 0 || i >= layers.GetSize()) return;
    top = i > 0 ? layers[i - 1].dBotDepth : 0.0;
    bottom = layers[i].dBotDepth;
}

int CKeldra_FDNDesign_Bearing::Get_GroundMatl(const Ground& ground, double depth, Layer& layer, int& index,
                                              int mode)
{
    const int i = LayerIndexAt(ground, depth, mode);
    if (i < 0) {
        // On failure the layer is reset but the index keeps its old value.
        layer.Initialize();
        return 0;
    }
    layer = ground.arrGmat[i];
    index = i;
    return 1;
}

double CKeldra_FDNDesign_Bearing::Get_Gamma_sub(const Ground& ground, const Layer& layer)
{
    return EffectiveUnitWeight(ground, layer);
}

// Effective vertical stress: total unit weight above the water table, submerged weight below it.
// With 18 total, 20 saturated, 10 for water and the table at 2, depth 5 gives 18 * 2 + 10 * 3 =
// 66. A depth at or above the surface gives 0.
double CKeldra_FDNDesign_Bearing::Get_Sigmav(const Ground& ground, double depth)
{
    // An infinite water depth would otherwise pass for dry ground.
    if (ground.bWaterLevel && !std::isfinite(ground.dWaterDepth)) return NAN;
    const int64_t last = ground.arrGmat.GetUpperBound();
    double stress = 0.0, top = 0.0;
    for (int64_t i = 0; i <= last && top < depth; ++i) {
        const Layer& layer = ground.arrGmat[i];
        // The last layer is taken to reach any depth asked for.
        const double bottom = i == last ? depth : std::min(layer.dBotDepth, depth);
        const double water = ground.dWaterDepth, submerged = SaturatedWeight(layer) - ground.dGammaW;
        if (!ground.bWaterLevel || water >= bottom)
            stress += layer.dGammaT * (bottom - top);
        else if (top >= water)
            stress += submerged * (bottom - top);
        else
            stress += layer.dGammaT * (water - top) + submerged * (bottom - water);
        top = layer.dBotDepth;
    }
    return stress;
}

double CKeldra_FDNDesign_Bearing::Get_UnClayDepth(const Ground& ground, int& found, double depth)
{
    // Rock ends the clay as well as sand does.
    return TopOfFirst(ground, depth, found, [](const Layer& layer) { return !IsClay(layer); });
}

double CKeldra_FDNDesign_Bearing::Get_RockDepth(const Ground& ground, int& found, double depth)
{
    return TopOfFirst(ground, depth, found, IsRock);
}

int CKeldra_FDNDesign_Bearing::Get_AvgGmatProp(const Ground& ground, double z1, double z2, double& gammaT,
                                               double& gammaSat, double& phi, double& c, double& e,
                                               double& poisson, double& pi, double& rqd, double& eu)
{
    // Cleared first, so that a failed call leaves zeros. One property that is not finite fails the
    // whole call.
    gammaT = gammaSat = phi = c = e = poisson = pi = rqd = eu = 0.0;
    const auto m = MeanBetween(ground, z1, z2);
    if (!m || !AllFinite(m->gammaT, m->gammaSat, m->phi, m->c, m->E, m->poisson, m->PI, m->RQD, m->Eu))
        return 0;
    gammaT = m->gammaT;
    gammaSat = m->gammaSat;
    phi = m->phi;
    c = m->c;
    e = m->E;
    poisson = m->poisson;
    pi = m->PI;
    rqd = m->RQD;
    eu = m->Eu;
    return 1;
}

double CKeldra_FDNDesign_Bearing::Get_WaterDensity()
{
    constexpr int kTonf = 1, kKilonewton = 3, kMetre = 2, kUnitWeight = 18;
    return CSorvathUnit::ConvertSrcUnitData2TgtUnit(kKilonewton, kMetre, kTonf, kMetre, kUnitWeight, 1.0);
}

CString CKeldra_FDNDesign_Bearing::Get_SoilTypeName(int soilType)
{
    switch (soilType) {
        case FdnSoil::Sand: return CDgnMSGFunction::GetValue("IDS_GEO_DGNREPORT_SAND");
        case FdnSoil::SandC: return CDgnMSGFunction::GetValue("IDS_GEO_DGNREPORT_FDN_SAND_C");
        case FdnSoil::SoftRock: return CDgnMSGFunction::GetValue("IDS_GEO_DGNREPORT_FDN_SOFTROCK");
        case FdnSoil::HardRock: return CDgnMSGFunction::GetValue("IDS_GEO_DGNREPORT_FDN_HARDROCK");
        // Clay and any unknown type share this name.
        default: return CDgnMSGFunction::GetValue("IDS_GEO_DGNREPORT_CLAY");
    }
}
