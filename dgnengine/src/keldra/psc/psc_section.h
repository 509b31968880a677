// What the calculations on prestressed sections share: materials, steel by side, cuts, tests of the input.
#pragma once

#include <cmath>

#include "keldra/dgn_memoization.h"
#include "keldra/keldra_psc_base.h"
#include "keldra/keldra_psc_cache_keys.h"

namespace psc {

using Bars = CArray<DGN_RBAR_CRC>;
using Tendons = CArray<DGN_TNDN_CRC>;

// a / b, 0 only for a divisor of exactly 0.
inline double QuotientOrZero(double a, double b)
{
    return b == 0.0 ? 0.0 : a / b;
}

// Of a bar or tendon.
template <class STEEL>
auto& Coordinate(STEEL& steel, bool bY)
{
    return bY ? steel.dY : steel.dX;
}

// From the top, or right, face or from the opposite one.
inline double CentroidDepth(const DGN_SPSC_SECT& s, bool bY, bool top)
{
    const double fromBottom = bY ? s.dYc : s.dXc;
    return top ? (bY ? s.dHeight : s.dWidth) - fromBottom : fromBottom;
}

// As the calculator reads them, which a host may have changed.
struct Material
{
    double fc = 0, fy = 0, fyOther = 0, Ec = 0, Es = 0;
};
Material GirderMaterial(CKeldra_PSCBase& calculator, const PSC_DATA_POSI& posi);
Material SlabMaterial(CKeldra_PSCBase& calculator, const PSC_DATA_POSI& posi);

// With the concrete beside the tendon under the stress fc. Unbonded tendons and those on the compressed side
// keep their effective prestress.
double TendonForce(const DGN_TNDN_CRC& tendon, bool tensionSide, double Ec, double fc);

// The zones of a section of the depth H as seen from its compressed face; a depth without steel is 0.
struct SteelSides
{
    struct Group
    {
        double area, depth;
    };
    Group tensionBars, compressionBars, tensionTendons, allTendons;

    SteelSides(const DGN_TNDN_RBAR& zones, bool top, double H);
};

// The outline of one PscPart as a list of its own, empty when it is missing.
PscOutlines PartOutline(const PscOutlines& outlines, int part);
PscHoles HolesOf(const PSC_SECT_POSI& section);

// The caches know a section by its keys: nothing is stored of one that has none.
inline bool HasKeys(const PSC_DATA_POSI& posi)
{
    return posi.nPosiKey1 != 0 || posi.nPosiKey2 != 0;
}

// Cuts of one concrete of a position, through the moment-of-area cache where there is one. The cache holds
// the girder and the slab apart: several outlines at once are cut without it.
class CachedCuts
{
public:
    // The outlines are borrowed.
    CachedCuts(const PSC_DATA_POSI& posi, PSC_DATA_POSI::enType kind, const PscOutlines& outlines,
               const PscHoles& holes, bool side, bool horizontal, double extent);

    bool Cut(double level, TMomentAreaOut& part);

    // Calls strip(area, depth of its middle) for strips over the depth c, which runs down from the level
    // `face` or up from it. What cannot be measured, or is next to nothing, falls to the next strip.
    template <class STRIP>
    void ForEachStrip(double face, bool downward, double c, int count, STRIP&& strip)
    {
        const double step = c / count;
        double before = 0.0;
        for (int i = 1; i <= count; ++i) {
            const double depth = i * step;
            TMomentAreaOut part;
            if (!Cut(downward ? face - depth : face + depth, part) || part.dArea < 1e-5) continue;
            strip(part.dArea - before, depth - step / 2);
            before = part.dArea;
        }
    }

private:
    dgn::lib::TDgnMemoization<TMomentAreaInp, TMomentAreaOut>* m_cache;
    TMomentAreaInp m_key;
};

// Whether all that the calculations read is a number. Comparisons would drop steel or concrete that is none.
bool IsFinite(const DGN_SPSC_SECT& sect);
bool IsFinite(const PSC_MATL_ELEM& matl);
// The same, and whether the concrete counts once.
bool IsUsable(const PscOutlines& outlines, const PscHoles& holes, const Bars& bars, const Tendons& tendons);

}  // namespace psc
