// The cracked section, as its analysis and the searches for its neutral axis see it. Heights run up from the
// bottom of the girder, stresses are positive in tension.
#pragma once

#include <algorithm>

#include "keldra/base/divide.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/psc/psc_section.h"

namespace psc {

using AREA = PSC_BDCW_CR_PROP_R::AREA;

// An axis so close to a face, as a share of the depth, is where a search ended without one.
inline constexpr double kAtFace = 1e-5;

inline bool IsComplete(const PSC_BDCW_IN_D& in)
{
    return in.pCalInfo && in.pPosi;
}

// What acts of a position under the flags of a request.
struct Acting
{
    const PSC_DATA_POSI& posi;
    const DGN_SPSC_SECT& whole;
    bool top;  // in compression
    bool girderStage, withSlab;
    double H;  // depth of the acting section

    explicit Acting(const PSC_BDCW_IN_D& in)
        : posi(*in.pPosi),
          whole(posi.Sect.Sect),
          top(in.pCalInfo->nCompFace == PscFace::Top),
          girderStage(posi.bComposite && in.pCalInfo->bGirderStage),
          withSlab(posi.bComposite && !girderStage),
          H(girderStage ? posi.SectGirder.dHeight : whole.dHeight)
    {
    }

    // Under hogging the slab is cracked: the axis lies in the girder.
    bool IsHogging() const { return withSlab && !top; }
    // Height of a depth from the compressed face, and the reverse.
    double Height(double depth) const { return top ? H - depth : depth; }
    double Depth(double height) const { return Height(height); }
    // The prestress was put on this section.
    const DGN_SPSC_SECT& StressSection() const { return posi.bComposite ? posi.SectGirder : posi.Sect2; }
    // Of a composite member. Without a type the height decides.
    bool IsInSlab(const DGN_RBAR_CRC& bar) const
    {
        return bar.nType == PscBar::Any ? whole.dYc + bar.dY > posi.SectGirder.dHeight
                                        : bar.nType == PscBar::Slab;
    }
    bool Acts(const DGN_RBAR_CRC& bar) const { return !girderStage || !IsInSlab(bar); }
};

// Of a section under a compression P and a moment M about its centroid.
double StressAtHeight(const AREA& section, double height, double P, double M);

// Both areas as one. An area below 0 takes concrete away.
AREA Join(const AREA& a, const AREA& b);

// The slab's concrete on the compressed side of yNA, without what its bars take the place of, as concrete of
// the girder.
AREA TransformedSlab(CKeldra_PSCBase& calculator, const Acting& acting, double yNA);

// Calls steel(transformed area, height, whether it is a tendon) for all that strains with the concrete when
// the axis has the depth c. Steel in the compression zone takes the place of the girder's concrete.
template <class STEEL>
void ForEachBondedSteel(const Acting& acting, const Material& m, double c, STEEL&& steel)
{
    const auto offer = [&](double E, double area, double y, bool isTendon, bool inSlab) {
        const double height = acting.whole.dYc + y;
        const bool replaces = !inSlab && !IsGreaterTol(acting.Depth(height), c, DGN_TOLERANCE);
        steel((Divide(E, m.Ec) - (replaces ? 1.0 : 0.0)) * area, height, isTendon);
    };
    for (const DGN_RBAR_CRC& bar : acting.posi.arRbar)
        if (acting.Acts(bar)) offer(m.Es, bar.dArea, bar.dY, false, acting.withSlab && acting.IsInSlab(bar));
    for (const DGN_TNDN_CRC& tendon : acting.posi.Tndn.arTndn)
        if (tendon.nBondType != PscBond::Unbonded && tendon.dArea >= DGN_TOLERANCE)
            offer(tendon.dEp, tendon.dArea, tendon.dY, true, false);
}

// The girder's stress from before the slab acted, continued to the height of the slab, which is cast without
// stress.
struct FirstStage
{
    double bottom, top;  // of the slab
    double atBottom, slope;

    FirstStage(const Acting& acting, const PSC_BDCW_CR_PROP_R& res)
        : bottom(acting.posi.SectGirder.dHeight + acting.posi.Sect.dHaunch),
          top(acting.whole.dHeight),
          atBottom(res.dSlabBottomStress),
          slope(Divide(res.dSlabTopStress - res.dSlabBottomStress, top - bottom))
    {
    }
    double StressAt(double height) const { return atBottom + slope * (height - bottom); }
};

// Calls bar(force, height) for the slab's bars. The force is that of concrete in their place, which the first
// stage compresses: times the modular ratio, it is their pull by the time the girder is free of stress.
template <class BAR>
void ForEachSlabBar(const Acting& acting, const PSC_BDCW_CR_PROP_R& res, BAR&& bar)
{
    if (!acting.withSlab) return;
    const FirstStage first(acting, res);
    for (const DGN_RBAR_CRC& rebar : acting.posi.arRbar) {
        if (!acting.IsInSlab(rebar)) continue;
        const double height = acting.whole.dYc + rebar.dY, compression = -first.StressAt(height);
        // Under hogging a tension, which may have cracked the girder's top, must not relieve the bars.
        bar(rebar.dArea * (acting.top ? compression : std::max(compression, 0.0)), height);
    }
}

// To the tendon force. Returns the moment of both about the top.
double AddFictitiousForce(const Acting& acting, PSC_BDCW_CR_PROP_R& res);

}  // namespace psc
