// The layers of a soil column.
#include <numeric>

#include "keldra/analysis/numbers.h"
#include "keldra/keldra_kr_soil_seis_base.h"

using Base = CKeldra_KR_SoilSeisBase;

namespace {

SOILCALC_PROP Spanning(SOILCALC_PROP layer, double top, double bottom)
{
    layer.dTop = top;
    layer.dBottom = bottom;
    // The averages weigh by Prop.dThick, so it must follow the new limits.
    layer.Prop.dThick = bottom - top;
    return layer;
}

bool EndsAbove(const SOILCALC_PROP& layer, double depth)
{
    return IsLessEqualTol(layer.dBottom, depth, DGN_TOLERANCE);
}

}  // namespace

void Base::ConvertSoilProp(const CArray<DGNSOIL_PROP>& soil, Layers& out)
{
    if (soil.IsEmpty()) return;
    out.RemoveAll();
    double top = 0.0;
    for (const DGNSOIL_PROP& layer : soil) {
        out.Add({top, top + layer.dThick, layer});
        top += layer.dThick;
    }
}

bool Base::IsExistBetween(const double& top, const double& bottom, const double& depth)
{
    // A depth within tolerance of an edge does not count as inside, so no cut leaves a sliver.
    return depth - top >= DGN_TOLERANCE && bottom - depth >= DGN_TOLERANCE;
}

void Base::DivideSoilProp(const SOILCALC_PROP& layer, const double& depth, SOILCALC_PROP& upper,
                          SOILCALC_PROP& lower)
{
    const SOILCALC_PROP whole = layer;  // which may be one of the outputs
    upper = Spanning(whole, whole.dTop, depth);
    lower = Spanning(whole, depth, whole.dBottom);
}

void Base::GetDivideSoilProp(const Layers& layers, const double& depth, Layers& out)
{
    // Collected apart from the output, because callers pass the same list as input and output.
    Layers cut;
    for (SOILCALC_PROP layer : layers) {
        if (IsExistBetween(layer.dTop, layer.dBottom, depth)) {
            SOILCALC_PROP upper;
            // The loop's own copy becomes the lower piece and is added after the upper one, so the
            // list stays ordered downward.
            DivideSoilProp(layer, depth, upper, layer);
            cut.Add(upper);
        }
        cut.Add(layer);
    }
    out = std::move(cut);
}

bool Base::GetSoilProp(const CArray<DGNSOIL_PROP>& soil, const double& depth, Layers& out)
{
    out.RemoveAll();
    Layers layers;
    ConvertSoilProp(soil, layers);
    GetDivideSoilProp(layers, depth, layers);
    for (const SOILCALC_PROP& layer : layers) {
        if (!EndsAbove(layer, depth)) break;
        out.Add(layer);
    }
    // Nothing ends above the depth, for example without soil or with a depth above the ground.
    if (out.IsEmpty()) return false;
    const double reached = out[out.GetUpperBound()].dBottom;
    // Soil that ends early is continued with the properties of its last layer: 8000 of soil and a
    // depth of 10000 add a slice of 2000.
    if (IsGreaterTol(depth, reached, DGN_TOLERANCE))
        out.Add(Spanning(layers[layers.GetUpperBound()], reached, depth));
    return true;
}

bool Base::GetSoilProp(const CArray<DGNSOIL_PROP>& soil, const double& depth1, const double& depth2,
                       Layers& upper, Layers& lower)
{
    upper.RemoveAll();
    lower.RemoveAll();
    // When depth1 is not above depth2 there is only one column; it goes to upper and lower stays
    // empty, which CalcDouble treats as a single layer.
    if (IsSameValue(depth1, depth2)) return GetSoilProp(soil, depth2, upper);
    if (depth1 > depth2) return GetSoilProp(soil, depth1, upper);
    // The extension at the end reads the last layer, so there must be one.
    if (soil.IsEmpty()) return false;

    Layers layers;
    ConvertSoilProp(soil, layers);
    GetDivideSoilProp(layers, depth1, layers);
    GetDivideSoilProp(layers, depth2, layers);
    double reached = 0.0;
    for (const SOILCALC_PROP& layer : layers) {
        if (!EndsAbove(layer, depth2)) break;
        (EndsAbove(layer, depth1) ? upper : lower).Add(layer);
        reached = layer.dBottom;
    }
    if (IsGreaterTol(depth2, reached, DGN_TOLERANCE))
        lower.Add(Spanning(layers[layers.GetUpperBound()], reached, depth2));
    return !upper.IsEmpty() || !lower.IsEmpty();
}

double Base::CalcSoilHeight(const Layers& layers)
{
    if (layers.IsEmpty()) return 0.0;
    if (layers.GetSize() == 1) return layers[0].Prop.dThick;
    return std::fabs(layers[layers.GetUpperBound()].dBottom - layers[0].dTop);
}

// Total height over travel time, not a mean weighted by thickness: 4 m at 200 m/s and 6 m at 300
// m/s take 0.04 s, giving 250 m/s.
double Base::CalcAverageVelocity(const Layers& layers)
{
    double height = 0.0, time = 0.0;
    for (const SOILCALC_PROP& layer : layers) {
        height += layer.Prop.dThick;
        time += QuotientOrHuge(layer.Prop.dThick, layer.Prop.dVs);
    }
    return QuotientOrHuge(height, time);
}

double Base::CalcAverageWDensity(const Layers& layers)
{
    double height = 0.0, weight = 0.0;
    for (const SOILCALC_PROP& layer : layers) {
        height += layer.Prop.dThick;
        weight += layer.Prop.dThick * layer.Prop.dWeight;
    }
    return QuotientOrHuge(weight, height);
}

double Base::GetUserData(const double& depth, const Layers& layers, const UINT& kind)
{
    for (const SOILCALC_PROP& layer : layers) {
        // Both edges count as inside, so on a boundary the first of the two layers in list order
        // wins. AddPressures uses this by passing the list both ways round.
        if (!IsExistBetween(layer.dTop, layer.dBottom, depth) && !IsSameValue(depth, layer.dTop) &&
            !IsSameValue(depth, layer.dBottom))
            continue;
        if (kind == UserKH) return layer.Prop.dUserKH;
        return kind == UserDisplace ? layer.Prop.dUserDisplace : 0.0;
    }
    return 0.0;
}

double Base::GetUserKH(const double& depth, const Layers& layers)
{
    return GetUserData(depth, layers, UserKH);
}

double Base::GetUserDisplace(const double& depth, const Layers& layers)
{
    return GetUserData(depth, layers, UserDisplace);
}

double Base::GetTotalStoryHeight(const CArray<double>& heights)
{
    return std::accumulate(heights.begin(), heights.end(), 0.0);
}

double Base::GetDivideSize(const CArray<double>& heights)
{
    // At least 500, else a fifth of the tallest story: 4000 gives 800, 2000 stays at 500.
    double size = 500.0;
    for (const double height : heights) size = std::max(size, height / 5.0);
    return size;
}
