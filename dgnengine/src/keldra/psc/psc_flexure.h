// What the methods of the flexural strength share.
#pragma once

#include <algorithm>

#include "keldra/keldra_psc_check_records.h"
#include "keldra/keldra_psc_lsd.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/psc/psc_section.h"
#include "keldra/section/bar_reach.h"

namespace psc {

inline constexpr double kFlexureTolerance = 0.001;  // of compression against tension
inline constexpr double kFailedRatio = 99.99;

// Demand over strength. A strength that is negative or no number carries nothing.
inline double FlexureRatio(double Mu, double phiMn)
{
    if (!std::isfinite(Mu + phiMn)) return kFailedRatio;
    return AbsSafeRatioTol(Mu, std::max(phiMn, 0.0), DGN_TOLERANCE);
}

// Tells a search that ended at a jump of the forces, as where steel changes sides, from one that has no
// balance to find, because the concrete cannot hold the steel at any depth. That one has no strength.
struct Balance
{
    bool exists = false;

    void Note(double C, double T) { exists |= T > 0.0 && C > (1 - kFlexureTolerance) * T; }
    double Ratio(double Mu, double phiMn) const { return FlexureRatio(Mu, exists ? phiMn : 0.0); }
};

// Marks a strength that could not be computed.
inline int FailFlexure(PSC_FRCR_D& res)
{
    res.bRefused = true;
    res.Mn = res.PhiMn = 0.0;
    res.Ratio = kFailedRatio;
    return PSC_FRCR_D::NotConverged;
}

inline double FlexurePhi(CKeldra_PSC_FactorBase& factor)
{
    double phi[6] = {};
    factor.Get_Phi_4Flexure(phi);
    return phi[0];
}

// Of the girder or the slab, from aDgnMatl as the checker reads and chooses them.
struct DesignStrength
{
    double fcd, fyd;
    bool isGiven;  // any value, chosen or not

    DesignStrength(CKeldra_PSC_LSD& checker, const PSC_DATA_POSI& posi, PSC_DATA_POSI::enType kind,
                   int matlKind);
};

// The section as the bending sees it.
struct BentSection
{
    bool axis, top;
    const DGN_SPSC_SECT &s1, &s2;  // its extents; the origin of bars and tendons
    const PscOutlines& outlines;
    const PscHoles& holes;
    const Bars& bars;
    const Tendons& tendons;

    double Depth() const { return axis ? s1.dHeight : s1.dWidth; }
    double Breadth() const { return axis ? s1.dWidth : s1.dHeight; }
    double CentroidDepth() const { return psc::CentroidDepth(s2, axis, top); }
    // From the compressed face.
    template <class STEEL>
    double DepthOf(const STEEL& steel) const
    {
        const double u = Coordinate(steel, axis);
        return CentroidDepth() + (top ? -u : u);
    }
    // The coordinate of a depth from the compressed face.
    double Level(double depth) const { return top ? Depth() - depth : depth; }

    SteelSides SteelAbout(double c) const
    {
        const CKeldra_PSCDesign_Tool tool;
        DGN_TNDN_RBAR zones;
        tool.Get_TndnReBarInfor(axis, top ? c : Depth() - c, s2, bars, tendons, zones, 0.0, tool.ByStrength);
        return {zones, top, Depth()};
    }

    // The tendons that carry force, placed from the neutral axis.
    PSC_TNDN_CALD SelectTendons(int transform, int selection, double c, double dp, Tendons& selected) const
    {
        const CKeldra_PSCDesign_Tool tool;
        Bars noBars;
        PSC_TNDN_CALD summary;
        tool.Get_TndnReBarTransform(transform, axis, top, c, CentroidDepth(), dp, s2, {}, tendons, noBars,
                                    selected);
        tool.Get_TendonInformation4Neut(selection, axis, top, selected, selected, summary);
        return summary;
    }

    bool IsUsable(const PSC_DATA_POSI& posi) const
    {
        return IsFinite(s1) && IsFinite(s2) && IsFinite(posi.aMatl[PscPart::Girder]) &&
               psc::IsUsable(outlines, holes, bars, tendons) && IsSteelInPlace();
    }

private:
    // Unbonded tendons may run outside. No centroid lies at a face: one that was left out puts the steel
    // below it, or to the left of it, outside.
    bool IsSteelInPlace() const
    {
        double low = 0.0, high = Depth();
        for (const DGN_SPSC_COOR& outline : outlines)  // a slab may begin beside the girder
            for (const double u : axis ? outline.arY : outline.arX)
                low = std::min(low, u), high = std::max(high, u);
        const double reach = (axis ? s1.dYc : s1.dXc) > low ? kBarReach : 0.0;
        const auto isOutside = [&](const auto& steel) {
            return steel.dArea != 0.0 && IsFarOutside(Level(DepthOf(steel)), low, high, reach);
        };
        return std::ranges::none_of(bars, isOutside) &&
               std::ranges::none_of(tendons, [&](const DGN_TNDN_CRC& tendon) {
                   return tendon.nBondType == PscBond::Bonded && isOutside(tendon);
               });
    }
};

}  // namespace psc
