// The search for the next bar and spacing that give more steel, or less.
#include <algorithm>

#include "keldra/dgn_rebar_tool.h"
#include "keldra/keldra_tolerance.h"

namespace {

using BarTable = CArray<DGNGEN_DGN_OPTION_REBAR_INFO>;

double SmallestSpace(const CArray<double>& spacings)
{
    return spacings.IsEmpty() ? 0.0 : *std::min_element(spacings.begin(), spacings.end());
}

// Takes the next bar of the table, the spacing kept, unless the bar is the given last one or beyond it.
template <class Bar>
bool TakeNextBar(const CDgnRebarTool& tool, const BarTable& table, const CString& last, Bar& bar)
{
    // A name that isn't found has place 0, so it moves on to the second bar. The next place is
    // within the table, because `place` is below that of a bar in it.
    const int place = tool.GetIndex_BarList(bar.strName);
    if (place >= tool.GetIndex_BarList(last)) return false;
    tool.Get_RebarInfo(bar, table[place + 1].strName, 0.0);
    return true;
}

}  // namespace

bool CDgnRebarTool::Get_Rebar_Next(DGNRCS_REBAR& bar) const
{
    return TakeNextBar(*this, m_RebarList.arRebar, m_strMaxMainBar, bar);
}

bool CDgnRebarTool::Get_Rebar_Next(DGNRCS_REBAR_DBL& bar) const
{
    return TakeNextBar(*this, m_RebarList.arRebar, m_strMaxMainBar, bar);
}

// Stops at the end of the main list itself, while Get_Rebar_Next stops at the stored largest name.
// The two can differ when the list was made with a count or narrowed to one bar.
bool CDgnRebarTool::GetNextRebarInfo(DGNRCS_REBAR& bar) const
{
    return !m_arMainBar.IsEmpty() &&
           TakeNextBar(*this, m_RebarList.arRebar, m_arMainBar[m_arMainBar.GetUpperBound()].strName, bar);
}

// The two searches differ in order: one closes up the spacing before it changes the bar, the other
// ranks the combinations by area.
bool CDgnRebarTool::Get_Rebar_Next(DGNRCS_REBAR& bar, const CArray<double>& spacings, bool keepBar)
{
    switch (m_nNextBarType) {
        case NextBarBy::Spacing: return GetNextBarBySpace(bar, spacings, keepBar);
        case NextBarBy::Area: return GetNextBarByArea(bar, spacings, keepBar);
        default: return false;
    }
}

bool CDgnRebarTool::Get_Rebar_Next(DGNRCS_REBAR& bar, int list, bool keepBar)
{
    CArray<double> spacings;
    if (list == 0) spacings = m_arMainSpace;
    if (list == 1) spacings = m_arShearSpace;
    // GetRebarList reads this member further down the call, so it must be set before the search,
    // and it goes back to 0 afterwards. A `list` other than 0 or 1 leaves the spacings empty,
    // which makes the search return false.
    m_nNextBarList = list;
    const bool found = Get_Rebar_Next(bar, spacings, keepBar);
    m_nNextBarList = 0;
    return found;
}

// A limit on the steps, so that the search ends even if a lookup that falls back to 0 sends it
// round in a circle. It allows twice the combinations of the table's bars with the spacings.
int64_t CDgnRebarTool::GetMaxSearchSteps(int64_t spacings) const
{
    return GetRebarList().IsEmpty() ? 0 : 2 * m_RebarList.arRebar.GetSize() * spacings;
}

// Closes up the spacing, then goes on to the next bar at the widest one.
bool CDgnRebarTool::GetNextBarBySpace(DGNRCS_REBAR& bar, const CArray<double>& spacings, bool keepBar) const
{
    const BarTable& list = GetRebarList();
    if (list.IsEmpty() || spacings.IsEmpty()) return false;
    const int lastBar = GetIndex_BarList(list[list.GetUpperBound()].strName);
    // The area at the start is what a new combination has to reach. It must be taken before the
    // loop changes the bar.
    const double area = Get_RebarArea(bar, false);

    for (int64_t steps = GetMaxSearchSteps(spacings.GetSize()); steps > 0; --steps) {
        const int place = GetIndex_BarList(bar.strName);
        const int space = GetIndex_SpaceList(bar.dSpace, spacings);
        if (space < spacings.GetUpperBound())
            bar.dSpace = spacings[space + 1];
        else if (place < lastBar && !keepBar)
            Get_RebarInfo(bar, m_RebarList.arRebar[place + 1].strName, spacings[0]);
        else
            return false;
        // A new bar at the widest spacing may have less steel than before, and then the search
        // goes on. From area 1 at 10, the next bar of 1.5 at 20 gives less (0.075 against 0.1 per
        // unit of length), so it is closed up to 10. An equal area is accepted. When the search
        // fails, the bar may already have been changed.
        if (!(Get_RebarArea(bar, false) < area)) return true;
    }
    return false;
}

void CDgnRebarTool::AddBarByArea(const DGNRCS_REBAR& bar)
{
    // Puts the bar behind those of equal area, so the list stays sorted and equal ones keep the
    // order in which they were added.
    const auto next = std::upper_bound(m_arBarByArea.begin(), m_arBarByArea.end(), bar,
                                       [this](const DGNRCS_REBAR& a, const DGNRCS_REBAR& b) {
                                           return Get_RebarArea(a, false) < Get_RebarArea(b, false);
                                       });
    m_arBarByArea.InsertAt(next - m_arBarByArea.begin(), bar);
}

// Makes the list of combinations anew on each call, since the spacings and the chosen bar list may
// have changed in between.
bool CDgnRebarTool::CreateBarListByArea(const CArray<double>& spacings)
{
    m_arBarByArea.RemoveAll();
    for (const DGNGEN_DGN_OPTION_REBAR_INFO& info : GetRebarList())
        for (int64_t i = spacings.GetUpperBound(); i >= 0; --i) {
            DGNRCS_REBAR bar;
            Get_RebarInfo(bar, info.strName, spacings[i]);
            AddBarByArea(bar);
        }
    return !m_arBarByArea.IsEmpty();
}

// The combination of bar and spacing with the next larger area. The last one ends the search: false.
bool CDgnRebarTool::GetNextBarByArea(DGNRCS_REBAR& bar, const CArray<double>& spacings, bool keepBar)
{
    // The sorted list mixes bars of different sizes, so a fixed bar can only be varied through its
    // spacing.
    if (keepBar) return GetNextBarBySpace(bar, spacings, true);
    if (!CreateBarListByArea(spacings)) return false;
    const double area = Get_RebarArea(bar, false);
    const int64_t last = m_arBarByArea.GetUpperBound();
    int64_t next = 0;
    while (next < last && !(Get_RebarArea(m_arBarByArea[next], false) > area)) ++next;
    // With areas 3, 5 and 8, a bar of 3 becomes the one of 5 and gives true. A bar of 5 becomes
    // the one of 8, but the result is already false. The bar is therefore changed in both cases.
    bar = m_arBarByArea[next];
    return next < last;
}

// Widens the spacing first and takes a thinner bar when that isn't possible. With spacings 300,
// 250, 200 a bar at 200 goes to 250, and the next call takes the bar before it, still at 250.
bool CDgnRebarTool::Get_Rebar_Previous(DGNRCS_REBAR& bar, const CArray<double>& spacings) const
{
    const int place = GetIndex_BarList(bar.strName);
    const int space = GetIndex_SpaceList(bar.dSpace, spacings);
    // Neither steps back to the first entry, where missing names and spacings stand too.
    if (space >= 2)
        bar.dSpace = spacings[space - 1];
    else if (place >= 2)
        Get_RebarInfo(bar, m_RebarList.arRebar[place - 1].strName, 0.0);
    else
        return false;
    return true;
}

bool CDgnRebarTool::GetInitBarForSimpleMode(DGNRCS_REBAR& bar) const
{
    const BarTable& table = m_RebarList.arRebar;
    const int place = GetRebarIndex(table, bar);
    if (place < 0) return false;
    // Starts two places before the bar of the same diameter, or at the first bar, and keeps the
    // spacing.
    Get_RebarInfo(bar, table[std::max(place - 2, 0)].strName, 0.0);
    return true;
}

// Looks for the first bar of the table that gives at least the same area at a closer spacing: area
// 2 at 20 can be replaced by area 1 at 10. The bar stays as it is if none is enough or the spacing
// asked for is wider than its own.
void CDgnRebarTool::Search_SameRebar_ByFixedSpace(DGNRCS_REBAR& bar, double spacing) const
{
    if (!(spacing > DGN_TOLERANCE) || spacing > bar.dSpace) return;
    const double area = Get_RebarArea(bar, false);
    for (const DGNGEN_DGN_OPTION_REBAR_INFO& info : m_RebarList.arRebar) {
        DGNRCS_REBAR next = bar;
        Get_RebarInfo(next, info.strName, spacing);
        if (!(Get_RebarArea(next, false) + DGN_TOLERANCE > area)) continue;
        bar = next;
        return;
    }
}

// The list for dSpace2 comes before the one for dSpace1. dSpace2 is closed up first, then dSpace1,
// then the bar changes: from 300 and 200 with lists of 300, 150 and 200, 100 the steps are
// 150/200, 150/100 and the next bar at 300/200.
bool CDgnRebarTool::Get_Rebar_Next(DGNRCS_URBW_BAR_SHEAR_SIDE& bar, const CArray<double>& secondList,
                                   const CArray<double>& firstList) const
{
    const BarTable& table = m_RebarList.arRebar;
    if (m_arShearBar.IsEmpty() || secondList.IsEmpty() || firstList.IsEmpty()) return false;
    const CString& lastName = m_arShearBar[m_arShearBar.GetUpperBound()].strName;
    const int lastBar = GetIndex_BarList(lastName);
    // The smallest values are searched for, so the test for the end doesn't depend on the order of
    // the lists.
    const double closest1 = SmallestSpace(firstList), closest2 = SmallestSpace(secondList);
    const double area = Get_RebarArea(bar);
    const DGNRCS_URBW_BAR_SHEAR_SIDE start = bar;

    for (int64_t steps = 2 * table.GetSize() * (firstList.GetSize() + secondList.GetSize()); steps > 0;
         --steps) {
        if (bar.Bar.strName.CompareNoCase(lastName) == 0 &&
            IsEqualTol(bar.dSpace2, closest2, DGN_TOLERANCE) &&
            IsEqualTol(bar.dSpace1, closest1, DGN_TOLERANCE))
            return false;
        const int place = GetIndex_BarList(bar.Bar.strName);
        if (place > lastBar) return false;
        const int space1 = GetIndex_SpaceList(bar.dSpace1, firstList);
        const int space2 = GetIndex_SpaceList(bar.dSpace2, secondList);
        if (space2 < secondList.GetUpperBound()) {
            bar.dSpace2 = secondList[space2 + 1];
        } else if (space1 < firstList.GetUpperBound()) {
            bar.dSpace1 = firstList[space1 + 1];
        } else if (place + 1 < table.GetSize()) {
            Get_RebarInfo(bar.Bar, table[place + 1].strName, 0.0);
            bar.dSpace1 = firstList[0];
            bar.dSpace2 = secondList[0];
        } else {
            break;
        }
        // As in GetNextBarBySpace, combinations with less steel than at the start are passed over.
        if (!(Get_RebarArea(bar) < area)) return true;
    }
    // Reached when the table or the steps run out, and the bar is then as the caller gave it.
    bar = start;
    return false;
}

bool CDgnRebarTool::Get_Rebar_Next(DGNRCS_URBW_BAR_SHEAR_SIDE& bar, const CArray<double>& list) const
{
    return Get_Rebar_Next(bar, list, list);
}
