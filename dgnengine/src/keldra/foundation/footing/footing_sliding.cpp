// Resistance of a rectangular footing to sliding, with or without a shear key.
#include <algorithm>

#include "keldra/foundation/footing/footing.h"
#include "keldra/keldra_tolerance.h"

using namespace fdn;
using namespace fdn::footing;

namespace {

using Sliding = DGN_CALC_FDN_FOOT_SHEAR_RES;

// The sign tells a shear key which of its zones is pushed ahead.
double SlidingForce(const Footing& footing, const Load& load)
{
    if (footing.nHoriDir == FootHoriDir::Y) return load.dHy;
    // Any direction other than Y or the resultant counts as X.
    if (footing.nHoriDir != FootHoriDir::Resultant) return load.dHx;
    const double H = std::hypot(load.dHx, load.dHy);
    // The resultant has no sign of its own, so with a key it takes that of the X component.
    return footing.bShearKey && load.dHx < 0.0 ? -H : H;
}

// Lengths of the key's zones within the effective width.
struct Zones
{
    // Always named after the zones of the footing, whichever edge is compressed.
    double L1, L2, L3;
};

// None where the whole base slides.
std::optional<Zones> KeyZones(const Footing& footing, const Load& load, double Bs)
{
    if (!footing.bShearKey) return {};
    // The effective width begins at the compressed edge.
    const bool atZone1 = footing.nHoriDir == FootHoriDir::Y ? load.dMx <= 0.0 : load.dMy >= 0.0;
    const double first = atZone1 ? footing.dZone1 : footing.dZone3,
                 last = atZone1 ? footing.dZone3 : footing.dZone1;
    // If the zone at the far edge is at least as long as the effective width, the key is left out
    // and plain base friction applies.
    if (last >= Bs) return {};
    // Cuts each zone at the end of the effective width. With Bs = 2.5 and lengths 1, 0.5 and 1.5
    // from the compressed edge, the zones keep 1, 0.5 and 1.
    const auto within = [&](double start, double length) { return std::clamp(Bs - start, 0.0, length); };
    Zones zones = {within(0.0, first), within(first, footing.dZone2), within(first + footing.dZone2, last)};
    // The lengths were laid out from the compressed edge; when that is zone 3, they are swapped
    // back to their own names.
    if (!atZone1) std::swap(zones.L1, zones.L3);
    return zones;
}

bool HasSoundZones(const Footing& f)
{
    // std::clamp in KeyZones is undefined for an upper bound below its lower one, so negative
    // lengths must be stopped beforehand.
    return AllFinite(f.dZone1, f.dZone2, f.dZone3) && std::min({f.dZone1, f.dZone2, f.dZone3}) >= 0.0;
}

bool IsFrictionAngle(double phi)
{
    // The tangent has no bound at 90 degrees, so that value is excluded; NaN fails both
    // comparisons.
    return phi >= 0.0 && phi < 90.0;
}

}  // namespace

int CKeldra_FDNDesign_Bearing::Calc_FootShear(const Ground& ground, const Footing& footing, const Load& load,
                                              Sliding& res)
{
    res.Initialize();
    const double P = load.dP, H = SlidingForce(footing, load);
    if (!IsRectangle(footing.strShape) || !SidesOf(footing) || !AllFinite(P, H) || P <= DGN_TOLERANCE)
        return 0;
    if (footing.bShearKey && !HasSoundZones(footing)) return 0;
    // Each side loses twice the eccentricity M / P. With a side of 3, a moment of 60 and P = 200,
    // 2.4 remains. The positive P tested above is what makes the division valid.
    const double Bs = footing.dDim[1] - 2.0 * std::fabs(load.dMy) / P;
    const double Ls = footing.dDim[0] - 2.0 * std::fabs(load.dMx) / P;
    if (!(Bs > 0.0 && Ls > 0.0)) return 0;
    const Layer* base = BaseLayer(ground, footing);
    const auto mean = MeanBetween(ground, footing.dDf, footing.dDf + Bs);
    if (!base || !mean || !std::isfinite(mean->c) || !IsFrictionAngle(mean->phi)) return 0;
    // Rock needs no friction angle of its own here, because its delta is fixed below.
    if (!IsRock(*base) && !IsFrictionAngle(base->dPhi)) return 0;

    // The result is built in a local record and copied at the end, so a failure leaves res as
    // Initialize made it.
    Sliding s;
    // In degrees. On rock the friction coefficient comes to 0.6; on soil the angle is two thirds
    // of phi, so 30 gives 20.
    s.dDelta = IsRock(*base) ? std::atan(0.6) / kDegree : 2.0 / 3.0 * base->dPhi;
    const double tanDelta = std::tan(s.dDelta * kDegree), tanPhi = std::tan(mean->phi * kDegree);
    double R = P * tanDelta;
    s.nCase = Sliding::BaseFriction;
    if (const auto zones = KeyZones(footing, load, Bs)) {
        s.nCase = Sliding::ShearKey;
        s.dAreaZone1 = zones->L1 * Ls;
        s.dAreaZone2 = zones->L2 * Ls;
        s.dAreaZone3 = zones->L3 * Ls;
        s.dPZone1 = P * zones->L1 / Bs;
        s.dPZone2 = P * zones->L2 / Bs;
        s.dPZone3 = P * zones->L3 / Bs;
        // The zone that H pushes ahead shears through the ground, the other two slide on it.
        const double A = H >= 0.0 ? s.dAreaZone1 : s.dAreaZone3, N = H >= 0.0 ? s.dPZone1 : s.dPZone3;
        // The tanDelta taken off here is added back for all three zones on the next line, so the
        // zone ahead ends up with tanPhi alone.
        const double key = mean->c * A + N * (tanPhi - tanDelta);
        R = key + (s.dPZone1 + s.dPZone2 + s.dPZone3) * tanDelta;
        // The key's part of H, in proportion to the resistance of the zone ahead and the middle
        // one. The test avoids a division by zero.
        if (R > 0.0) s.dHKey = (key + s.dPZone2 * tanDelta) * std::fabs(H) / R;
    }
    if (!AllFinite(R, s.dHKey, Bs * Ls)) return 0;

    s.bCalc = true;
    s.dSafety = load.nLoadCase == FdnLoadCase::Normal ? 1.5 : 1.2;
    s.dHa = R / s.dSafety;
    s.dBEff = Bs;
    s.dLEff = Ls;
    s.dAreaEff = Bs * Ls;
    s.dP = P;
    s.dH = H;
    s.dC = mean->c;
    s.dPhi = mean->phi;
    res = s;
    return 1;
}
