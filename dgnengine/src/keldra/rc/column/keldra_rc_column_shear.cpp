// What a shear check takes from a column section: widths, depths and areas, and the governing direction.
#include <algorithm>
#include <cmath>

#include "keldra/base/code_list.h"
#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/rc/column/column_curve.h"
#include "keldra/rc/column/turned_section.h"

using Column = CKeldra_RC_Column_Base_USD_LSD;

namespace {

// A force and the height at which it acts.
struct Resultant
{
    // Both sums take magnitudes, so tension and compression may be passed with either sign;
    // `moment` is merely the weight behind Height().
    double force = 0, moment = 0;

    void Add(double F, double height)
    {
        force += std::fabs(F);
        moment += std::fabs(F) * height;
    }
    // Forces of 100 at height 400 and 300 at height 200 give 100000 / 400 = 250. Zero total force
    // gives height 0 instead of a division by zero.
    double Height() const { return force == 0 ? 0.0 : moment / force; }
};

}  // namespace

// Bisects the position of the neutral axis until compression and tension differ by no more than 2.3 %.
double Column::Calc_dDv(double angle, double AsDgn, double& c, double& dC, double& dT, double& AsT,
                        double& Ac)
{
    // The search runs on X, the part of the depth below the neutral axis: X = 0 puts the whole
    // depth in compression, X = 1 none of it. Outputs are cleared first, so a section that is not
    // of the Zuv type returns with zeros throughout.
    c = dC = dT = AsT = Ac = 0;
    if (IsZuvType()) return 0.0;

    const double blockStress = BlockStress(Get_fc_Common_LSD(m_dFc, 0.0)), beta1 = Calc_Beta();
    const AcrossAxis across = Get_AcrossAxis(angle);
    double lo = 0, hi = 1;
    for (int pass = 0;; ++pass) {
        const double X = (lo + hi) / 2;
        c = (1.0 - X) * across.D;
        const double axis = across.top - c, blockEdge = across.top - beta1 * c;

        Resultant compression, tension;
        // Both areas are summed anew in each pass; without this reset they would grow with the
        // number of passes instead of describing the last axis tried.
        AsT = Ac = 0;
        for (auto& [id, part] : Conc.mapUnit) {
            double area, x, y;
            if (Get_PartAbove(part, across, blockEdge, area, x, y))
                compression.Add(blockStress * area, across.sine * x + across.cosine * y);
            // The stress block ends at `blockEdge`, but Ac counts concrete down to the neutral
            // axis itself, so it is a different area from the one that carries the block stress.
            if (Get_PartAbove(part, across, axis, area, x, y)) Ac += area;
        }
        for (const auto& [id, bar] : Rbar.mapUnit) {
            const double height = across.sine * FacingX(bar.dX) + across.cosine * bar.dY;
            const double As = AreaOfBar(bar, AsDgn), strain = Calc_esi(c, std::fabs(height - axis));
            // A bar exactly on the axis counts as tension and enters AsT, with the strain of zero
            // distance.
            if (height <= axis) {
                AsT += As;
                tension.Add(As * Calc_Fsi(false, strain), height);
            } else {
                compression.Add(As * Calc_Fsi(true, strain), height);
            }
        }

        dC = compression.Height();
        dT = tension.Height();
        // The gap is measured against the larger force: 1000 against 980 passes, since 20 is below
        // 23. Two zero forces pass at once. When the passes run out, the last position is returned
        // as if it had converged. Otherwise too little compression lowers `hi`, which deepens the
        // compressed zone.
        const double larger = std::max(compression.force, tension.force);
        const double gap = std::fabs(compression.force - tension.force);
        if (gap <= 0.023 * larger || pass > column::Halvings(MaxIterNum)) return std::fabs(dC - dT);
        (compression.force <= tension.force ? hi : lo) = X;
    }
}

double Column::Get_dBv(bool direction)
{
    // Hollow shapes resist shear with two walls, hence the factor 2: a box with Web 200 gives 400
    // when `direction` is true. Types not listed give 0, which a caller must not divide by.
    const double* d = m_dSectDim;
    switch (m_nSectType) {
        case ShapeIndex::Box: return 2 * (direction ? d[ShapeDim::Web] : d[ShapeDim::Flange]);
        case ShapeIndex::Pipe: return 2 * d[ShapeDim::PipeWall];
        case ShapeIndex::Disc: return d[ShapeDim::Diameter];
        case ShapeIndex::Rectangle:
        case ShapeIndex::SolidOctagon:
        case ShapeIndex::SolidTrack:
        case ShapeIndex::HalfTrack: return direction ? d[ShapeDim::Width] : d[ShapeDim::Height];
        case ShapeIndex::Octagon: return 2 * d[ShapeDim::OctagonWall];
        case ShapeIndex::Track: return 2 * d[ShapeDim::TrackWall];
        default: return 0.0;
    }
}

// Relates `value` to the effective depth in the given direction. A zero depth yields ratio 0 and
// false; D is required by the call but not passed on.
bool Column::Get_ShearDgn_EffectiveParm(int direction, double value, double& d, double& ratio, bool fixedOnly)
{
    double D = 0;
    d = Calc_Deff_Zuv(DegreesOfDirection(direction), D, fixedOnly);
    ratio = d == 0 ? 0.0 : value / d;
    return d != 0;
}

// Turns the outline by the angle used for the effective depth, then measures the concrete from its
// top edge down over d. The width bw is the mean over that band: a rectangle 400 wide with d = 540
// has Av = 216000 and bw = 400. A zero depth returns before the division.
bool Column::Get_ShearDgn_ShearArea(int direction, double& Av, double& d, double& bw, bool fixedOnly)
{
    Av = bw = 0;
    const double degrees = DegreesOfDirection(direction);
    double D = 0;
    d = Calc_Deff_Zuv(degrees, D, fixedOnly);
    if (d == 0) return false;

    const CKeldra_Section_Tool tool;
    CPolyMaker outline;
    double maxX, minX, maxY, minY, x, y;
    tool.Get_RotateConPolyData(m_dSectCenX, m_dSectCenY, degrees, ConPolyData, maxX, minX, maxY, minY,
                               &outline);
    // The band starts slightly above maxY so that the top edge falls inside it.
    tool.Get_PolyDataCentroid(maxY + DGN_TOLERANCE, maxY - d, maxX, minX, &outline, x, y, Av);
    bw = Av / d;
    return true;
}

// A circle resists the resultant; other regular shapes resist each direction on its own. For the rest the
// strength in the direction of the resultant lies on an ellipse through both strengths. A shear without
// strength in its direction governs.
bool Column::Get_VuVn(int shape, double Vu1, double Vu2, double Vn1, double Vn2, double& Vu, double& Vn)
{
    // Infinite strengths are let through, infinite shears are not. On failure Vn = 0 goes with a
    // Vu that is itself not finite if a shear was not.
    if (!std::isfinite(Vu1) || !std::isfinite(Vu2) || std::isnan(Vn1) || std::isnan(Vn2)) {
        Vu = std::fabs(Vu1) + std::fabs(Vu2);
        Vn = 0;
        return false;
    }
    const auto isZero = [](double v) { return std::fabs(v) < DGN_TOLERANCE; };
    if (IsOneOf(shape, ShapeIndex::Pipe, ShapeIndex::Disc)) {
        Vu = std::hypot(Vu1, Vu2);
        Vn = Vn1;
    } else if (IsOneOf(shape, ShapeIndex::Box, ShapeIndex::Rectangle, ShapeIndex::Octagon,
                       ShapeIndex::SolidOctagon, ShapeIndex::Track, ShapeIndex::SolidTrack)) {
        // Ratios of 100 / 400 = 0.25 and 150 / 500 = 0.30 make the second direction govern. Equal
        // ratios, within the tolerance, go to the first.
        const bool first = IsGreaterEqualTol(AbsSafeRatioTol(Vu1, Vn1, DGN_TOLERANCE),
                                             AbsSafeRatioTol(Vu2, Vn2, DGN_TOLERANCE), DGN_TOLERANCE);
        Vu = std::fabs(first ? Vu1 : Vu2);
        Vn = std::fabs(first ? Vn1 : Vn2);
    } else if (isZero(Vu1)) {
        Vu = std::fabs(Vu2);
        Vn = Vn2;
    } else if (isZero(Vu2)) {
        Vu = std::fabs(Vu1);
        Vn = Vn1;
    } else {
        Vu = std::hypot(Vu1, Vu2);
        // Chosen so that Vu / Vn equals the root of the squared ratios: shears 300 and 400 with
        // strengths 600 and 1000 give Vu = 500, a root of 0.640 and Vn of about 781.
        Vn = isZero(Vn1) || isZero(Vn2) ? 0.0 : Vu / std::hypot(Vu1 / Vn1, Vu2 / Vn2);
    }
    return true;
}

// The largest coordinate of a bar, of a general section the largest distance from `ref`; in design `ref` less
// the cover.
double Column::Get_Deff(int shape, int axis, bool fromRef, double ref, double, const _UMD_RC_RBAR& bars,
                        double cover)
{
    if (IsRCDgn()) return ref - cover;
    if (Rbar.mapUnit.IsEmpty() || bars.mapUnit.IsEmpty()) return 0.0;
    const bool general = shape == ShapeIndex::General;
    // Distances may be negative, so a general section starts far below them; other shapes never
    // return less than 0. A general section with `fromRef` false also compares plain coordinates.
    double largest = general ? -1e28 : 0.0;
    for (const auto& [id, bar] : bars.mapUnit) {
        const double at = axis == 0 ? bar.dY : bar.dX;
        largest = std::max(largest, general && fromRef ? ref - at : at);
    }
    return largest;
}
