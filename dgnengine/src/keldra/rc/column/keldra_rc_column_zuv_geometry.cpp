// Turned general sections: strips and bars of a curve, and effective depths.
#include <algorithm>
#include <utility>

#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/rc/column/turned_section.h"

using Column = CKeldra_RC_Column_Base_USD_LSD;

// Works on copies, so turning them leaves RotateSect as it was. Both lists are emptied first and
// stay empty when the id or the stored data is unusable.
bool Column::Cng_AxisDir_Zuv(int id, _UMD_RC_CON_PART_LIST& strips, _UMD_RC_RBAR_LIST& bars)
{
    strips.Initialize();
    bars.Initialize();
    if (id < 0 || id >= Get_HoldNumberToPmcvData()) return false;
    // Without symmetry about both axes, the second half of the ids reuses the sections of the
    // first. With DivNumPerQuadrant = 6, id 14 reads index 2.
    const int index = SymmetryType != SectionSymmetry::BothAxes && id >= 2 * DivNumPerQuadrant
                          ? id - 2 * DivNumPerQuadrant
                          : id;
    if (index >= RotateSect.arPartList.GetSize() || index >= RotateSect.arRbarList.GetSize()) return false;
    if (RotateSect.arRbarList[index].arUnit.IsEmpty()) return false;
    if (GetTypeStressStrain() != RcStressStrain::Block && RotateSect.arPartList[index].arPart.IsEmpty())
        return false;

    strips = RotateSect.arPartList[index];
    bars = RotateSect.arRbarList[index];
    // The integer division tells the halves apart: with nDivision = 6, ids up to 11 return here
    // and id 12 gives 6 and is turned.
    if (RotateSect.nSymType == SectionSymmetry::BothAxes || id / 2 < RotateSect.nDivision) return true;

    // Another half turn.
    const double sumX = 2 * m_dSectCenX, sumY = 2 * m_dSectCenY;
    // A half turn mirrors each point through the centre: with the centre at 50, a coordinate of 20
    // becomes 80.
    for (_UMD_RC_CON_PART_UNIT& strip : strips.arPart) {
        strip.dCenX = sumX - strip.dCenX;
        strip.dCenY = sumY - strip.dCenY;
    }
    for (_UMD_RC_RBAR_UNIT& bar : bars.arUnit) {
        bar.dX = sumX - bar.dX;
        bar.dY = sumY - bar.dY;
    }
    // The turn swaps the roles of the extents. With a sum of 100, 10 and 70 become 30 and 90. The
    // exchange sets the new minimum from the old maximum before that is overwritten.
    strips.dMaxX = sumX - std::exchange(strips.dMinX, sumX - strips.dMaxX);
    strips.dMaxY = sumY - std::exchange(strips.dMinY, sumY - strips.dMaxY);
    return true;
}

// Finds the farthest counted bar on each side of a line at factor * D above minY. With no counted
// bar, or with all of them on the line, both distances are 0 and the result is false.
bool Column::Cal_MaxDistRbar_Zuv(double factor, double D, double minY, const _UMD_RC_RBAR_LIST& bars,
                                 double& below, double& above, bool fixedOnly)
{
    below = above = 0;
    const double line = minY + factor * D;
    for (const _UMD_RC_RBAR_UNIT& bar : bars.arUnit) {
        if (!IsBarCounted(bar, fixedOnly)) continue;
        below = std::max(below, line - bar.dY);
        above = std::max(above, bar.dY - line);
    }
    return below != 0 || above != 0;
}

// D comes from the caller; the stored section supplies only minY and the bars. Both distances are
// 0 if the id is refused.
bool Column::Cal_MaxDistRbar_Zuv(double factor, int id, double D, double& below, double& above,
                                 bool fixedOnly)
{
    below = above = 0;
    _UMD_RC_CON_PART_LIST strips;
    _UMD_RC_RBAR_LIST bars;
    return Cng_AxisDir_Zuv(id, strips, bars) &&
           Cal_MaxDistRbar_Zuv(factor, D, strips.dMinY, bars, below, above, fixedOnly);
}

// A factor of 1 puts the line on the upper edge, so the distance below it is the effective depth.
// With minY = -30, D = 60 and the lowest bar at -25, the line is at 30 and the result is 55.
double Column::Calc_Deff_Zuv(double D, double minY, const _UMD_RC_RBAR_LIST& bars, bool fixedOnly)
{
    double below, above;
    return Cal_MaxDistRbar_Zuv(1.0, D, minY, bars, below, above, fixedOnly) ? below : 0.0;
}

// Turns the original polygon and bars itself, so it needs no stored sections. D is written only
// when the outer polygon has vertices; otherwise it keeps the caller's value.
double Column::Calc_Deff_Zuv(double degrees, double& D, bool fixedOnly)
{
    if (ConPolyData.Outer.arVertex.IsEmpty()) return 0.0;
    const CKeldra_Section_Tool tool;
    _UMD_RC_CON_PART_LIST extents;
    _UMD_RC_RBAR_LIST bars;
    tool.Get_RotateConUnitPartList(SliceKind::Extents, m_dSectCenX, m_dSectCenY, degrees, 0, ConPolyData,
                                   extents);
    tool.Get_RotateRebarData(m_dSectCenX, m_dSectCenY, degrees, Rbar, bars);
    D = extents.dMaxY - extents.dMinY;
    return Calc_Deff_Zuv(D, extents.dMinY, bars, fixedOnly);
}

// The range check relies on the CompressedSide values running without a gap from Top to Left. The
// depth is needed only inside the call.
double Column::Calc_Deff_Zuv(int direction, bool fixedOnly)
{
    if (direction < CompressedSide::Top || direction > CompressedSide::Left) return 0.0;
    double D;
    return Calc_Deff_Zuv(DegreesOfDirection(direction), D, fixedOnly);
}
