// Areas, diameters and picks of bars.
#include <algorithm>

#include "keldra/dgn_code_factor_tool.h"
#include "keldra/dgn_rebar_tool.h"
#include "keldra/keldra_tolerance.h"

// Area of steel in the unit strip of the design code, which is the bar's area times the number of
// spacings in the strip. In a strip of 100, bars of area 2 at a spacing of 20 give 10, or 20 when
// doubled.
double CDgnRebarTool::Get_RebarArea(const DGNRCS_REBAR& bar, bool doubled) const
{
    // Guards the division. Written as a negation, it also turns away a spacing that is not a
    // number.
    if (!(bar.dSpace > 0.0)) return 0.0;
    const double area = bar.dArea * CDgnCodeFactorTool::Get_UnitLength(m_nDgnCode) / bar.dSpace;
    return doubled ? 2.0 * area : area;
}

double CDgnRebarTool::Get_RebarArea(const DGNRCS_REBAR& bar1, const DGNRCS_REBAR& bar2, bool doubled) const
{
    return Get_RebarArea(bar1, doubled) + Get_RebarArea(bar2, doubled);
}

// Works from the area and spacing stored for the pair as a whole, so these must be filled in
// beforehand. The two bars themselves aren't read.
double CDgnRebarTool::Get_RebarArea(const DGNRCS_REBAR_SLAB& pair) const
{
    if (!IsValidRebarInfo(pair)) return 0.0;
    return pair.dArea * CDgnCodeFactorTool::Get_UnitLength(m_nDgnCode) / pair.dSpace;
}

double CDgnRebarTool::Get_RebarArea(const DGNRCS_REBAR_SLAB& pair1, const DGNRCS_REBAR_SLAB& pair2) const
{
    return Get_RebarArea(pair1) + Get_RebarArea(pair2);
}

double CDgnRebarTool::Get_RebarArea(const DGNRCS_URBW_BAR_SHEAR_SIDE& bar) const
{
    if (!(bar.dSpace1 > 0.0 && bar.dSpace2 > 0.0)) return 0.0;
    const double L = CDgnCodeFactorTool::Get_UnitLength(m_nDgnCode);
    // The bars form a grid, so the strip counts in both directions: with L = 100 and spacings of
    // 20 and 25 there are 5 x 4 = 20 bars.
    return bar.Bar.dArea * (L / bar.dSpace1) * (L / bar.dSpace2);
}

// Reads the map built by Set_DesignData_ForPimTypeDgn, whereas the overload on a name searches the
// table itself. Both give 0 for an unknown bar.
double CDgnRebarTool::Get_RebarArea(int64_t sizeNo) const
{
    const DGNGEN_DGN_OPTION_REBAR_INFO* bar = m_mapSizeNo.Lookup(sizeNo);
    return bar ? bar->dArea : 0.0;
}

double CDgnRebarTool::Get_RebarArea(const CString& name) const
{
    const DGNGEN_DGN_OPTION_REBAR_INFO* bar = FindRebar(name);
    return bar ? bar->dArea : 0.0;
}

// The second bar's diameter counts even when the bar has no name.
double CDgnRebarTool::Get_RebarDia(const DGNRCS_REBAR_SLAB& pair) const
{
    return std::max(pair.Bar1.dDia, pair.Bar2.dDia);
}

double CDgnRebarTool::Get_RebarDia(const DGNRCS_REBAR_SLAB& pair1, const DGNRCS_REBAR_SLAB& pair2) const
{
    return std::max(Get_RebarDia(pair1), Get_RebarDia(pair2));
}

double CDgnRebarTool::Get_RebarDia(const DGNRCS_SLAB_BAR_SECT& section) const
{
    return std::max(Get_RebarDia(section.Bar[0], section.Bar[1]), Get_RebarDia(section.Bar[2]));
}

double CDgnRebarTool::Get_RebarDia(int64_t sizeNo) const
{
    const DGNGEN_DGN_OPTION_REBAR_INFO* bar = m_mapSizeNo.Lookup(sizeNo);
    return bar ? bar->dDia : 0.0;
}

double CDgnRebarTool::Get_RebarDia(const CString& name) const
{
    const DGNGEN_DGN_OPTION_REBAR_INFO* bar = FindRebar(name);
    return bar ? bar->dDia : 0.0;
}

double CDgnRebarTool::Get_RebarDia_Min(const DGNRCS_REBAR_SLAB& pair) const
{
    // A second bar without a name is left out, or its zero diameter would be taken as the
    // smallest.
    return pair.Bar2.strName.IsEmpty() ? pair.Bar1.dDia : std::min(pair.Bar1.dDia, pair.Bar2.dDia);
}

double CDgnRebarTool::Get_RebarDia_Min(const DGNRCS_REBAR_SLAB& pair1, const DGNRCS_REBAR_SLAB& pair2) const
{
    return std::min(Get_RebarDia_Min(pair1), Get_RebarDia_Min(pair2));
}

// Mode 2 leaves out the third pair, modes 0 and 1 take in all three, and other modes give 0.
double CDgnRebarTool::Get_RebarDia_Min(const DGNRCS_SLAB_BAR_SECT& section, int mode) const
{
    if (mode < 0 || mode > 2) return 0.0;
    const double dia = Get_RebarDia_Min(section.Bar[0], section.Bar[1]);
    return mode == 2 ? dia : std::min(dia, Get_RebarDia_Min(section.Bar[2]));
}

// Tells a pair without bars, which gives false and 0, from one that has a smallest diameter.
bool CDgnRebarTool::Get_RebarDia_Min_ConsiderEmpty(const DGNRCS_REBAR_SLAB& pair, double& dia) const
{
    dia = 0.0;
    if (pair.Bar1.strName.IsEmpty() && pair.Bar2.strName.IsEmpty()) return false;
    dia = Get_RebarDia_Min(pair);
    return true;
}

bool CDgnRebarTool::IsValidRebarInfo(const DGNRCS_REBAR& bar) const
{
    return !bar.strName.IsEmpty() && bar.dArea >= DGN_TOLERANCE && bar.dSpace >= DGN_TOLERANCE;
}

// Tests the values of the pair as a whole and no names, unlike the overload for a single bar.
bool CDgnRebarTool::IsValidRebarInfo(const DGNRCS_REBAR_SLAB& pair) const
{
    return pair.dArea >= DGN_TOLERANCE && pair.dSpace >= DGN_TOLERANCE;
}

DGNRCS_REBAR CDgnRebarTool::GetMaxBar(const DGNRCS_REBAR& bar1, const DGNRCS_REBAR& bar2) const
{
    // At equal diameters the second bar is returned.
    return bar1.dDia > bar2.dDia ? bar1 : bar2;
}

// Meant to be called for one bar after another with the same `smallest`, which starts with a zero
// diameter. Bars without a diameter are passed over, and a later bar of equal diameter replaces
// the earlier one.
void CDgnRebarTool::GetMinDiaBar(const DGNRCS_REBAR& bar, DGNRCS_REBAR& smallest) const
{
    if (IsZeroTol(bar.dDia, DGN_TOLERANCE)) return;
    if (IsZeroTol(smallest.dDia, DGN_TOLERANCE) || bar.dDia <= smallest.dDia) smallest = bar;
}

// The bar to check against a spacing limit when two bars take turns. If both stand at 200,
// neighbours are 100 apart, so the thicker bar is returned with 100. A bar without a partner keeps
// its full spacing.
DGNRCS_REBAR CDgnRebarTool::GetMaxBarForSpaceByMatl(const DGNRCS_REBAR_SLAB& pair) const
{
    if (!IsValidRebarInfo(pair.Bar1)) return pair.Bar2;
    if (!IsValidRebarInfo(pair.Bar2)) return pair.Bar1;
    DGNRCS_REBAR bar = GetMaxBar(pair.Bar1, pair.Bar2);
    bar.dSpace /= 2.0;
    return bar;
}
