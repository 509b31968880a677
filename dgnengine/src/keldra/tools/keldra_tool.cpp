/*
 * Helpers for layers of bars, moments and units of design codes. They keep no state and don't call
 * each other, apart from the curvature test on a moment set, which hands its five values to the
 * test on single numbers.
 */
#include "keldra/keldra_tool.h"

#include <algorithm>
#include <cmath>

#include "keldra/base/code_groups.h"
#include "keldra/keldra_tolerance.h"
#include "platform/unit_index.h"

void CKeldra_Tool::GetBarNoPerLayerOfBeam(UINT total, UINT perLayer, CArray<UINT>& layers, bool adjust) const
{
    layers.RemoveAll();
    if (total > 100000) return;
    perLayer = std::max(perLayer, 1u);
    if (total == 0) total = perLayer = 2;

    layers.SetSize(total / perLayer);
    for (UINT& layer : layers) layer = perLayer;
    if (total % perLayer != 0) layers.Add(total % perLayer);

    // A single bar left in the last layer gets a partner from the layer before: 9 bars at 4 per
    // layer go from 4, 4, 1 to 4, 3, 2. At 2 per layer none is moved, so 5 bars become 2, 2, 2,
    // one more than asked.
    const int64_t last = layers.GetUpperBound();
    if (!adjust || last < 1 || layers[last] != 1 || perLayer < 2) return;
    layers[last] = 2;
    if (perLayer > 2) --layers[last - 1];
}

double CKeldra_Tool::GetMiddleM(const DGN_MOMENT& moment) const
{
    return std::max({std::fabs(moment.dM[1]), std::fabs(moment.dM[2]), std::fabs(moment.dM[3])});
}

bool CKeldra_Tool::GetUnitIndexByDesignCode(int code, int& force, int& length) const
{
    // Set before the code is looked up, so an unlisted code returns false with N and mm.
    force = ForceIndex::N;
    length = LengthIndex::Mm;
    if (IsOneOf(code, 105, 116, 191)) {  // 116: KCI
        force = ForceIndex::Kgf;
        length = LengthIndex::Cm;
        return true;
    }
    if (IsAciInch(code) || code == 112) {
        force = ForceIndex::Lbf;
        length = LengthIndex::In;
        return true;
    }
    // EN 1992-1-1 (119), KCI, KDS and ACI 318M
    return IsOneOf(code, 119, 121, 124, 131, 132, 133, 134, 173, 174, 184, 189, 197, 198, 199);
}

bool CKeldra_Tool::IsSingleCurve(double M1, double M2, double M3, double M4, double M5, bool endsOnly) const
{
    // A zero end moment makes the product zero and still counts as single curvature.
    if (endsOnly) return !(M1 * M5 < 0.0);

    const auto [least, largest] = std::minmax({M1, M2, M3, M4, M5});
    return !(IsPositiveTol(largest, DGN_TOLERANCE) && IsNegativeTol(least, DGN_TOLERANCE));
}

bool CKeldra_Tool::IsSingleCurve(const DGN_MOMENT& moment, bool endsOnly) const
{
    const double(&M)[5] = moment.dM;
    return IsSingleCurve(M[0], M[1], M[2], M[3], M[4], endsOnly);
}
