// Slab bars: one bar, or two different ones that alternate.
#include <algorithm>
#include <cmath>

#include "keldra/dgn_rebar_tool.h"
#include "keldra/keldra_tolerance.h"

// Joins the two names around a plus sign and drops the repeated letter: D10 and D13 give D10+13,
// or 10M and 13M give 10+13M when the number comes first. Equal names, or a second name shorter
// than two characters, give the first name alone, so a plus sign marks a mixed pair.
CString CDgnRebarTool::Get_RebarName_Slab(const CString& first, const CString& second) const
{
    if (first == second || second.GetLength() < 2) return first;
    // The letters of the standard stand once.
    if (IsNumberFirst()) return first.Left(first.GetLength() - 1) + L"+" + second;
    return first + L"+" + second.Mid(1);
}

CString CDgnRebarTool::Get_RebarName_Slab(const DGNRCS_REBAR_SLAB& pair) const
{
    return Get_RebarName_Slab(pair.Bar1.strName, pair.Bar2.strName);
}

bool CDgnRebarTool::IsMultiRebar(const CString& name) const
{
    return name.Find(L'+') >= 0;
}

bool CDgnRebarTool::IsMultiRebar(const DGNRCS_REBAR_SLAB& pair) const
{
    return IsMultiRebar(Get_RebarName_Slab(pair));
}

// Takes apart what Get_RebarName_Slab joins: D10+13 becomes D10 and D13, each at twice the given
// spacing because the two bars alternate. An empty name leaves the pair as it was.
void CDgnRebarTool::GetRebarMulti(DGNRCS_REBAR_SLAB& pair, const CString& name, double spacing) const
{
    if (name.IsEmpty()) return;
    const auto set = [this](DGNRCS_REBAR& bar, const CString& barName, double space) {
        bar.strName = barName;
        bar.dSpace = space;
        Get_RebarInfo(bar, barName, space);
    };
    if (IsMultiRebar(name)) {
        const int split = int(name.str().find_first_of(L"x+"));
        CString first = name.Left(split), second = name.Mid(split + 1);
        if (IsNumberFirst())
            first += name.Right(1);
        else
            second = name.Left(1) + second;
        set(pair.Bar1, first, 2.0 * spacing);
        set(pair.Bar2, second, 2.0 * spacing);
    } else {
        set(pair.Bar1, CString(name), spacing);
        // GetRebarInfoMulti takes an empty second name as the sign of a single bar, so the name
        // must be cleared before that call.
        pair.Bar2.strName.Empty();
        pair.Bar2.dSpace = 0.0;
    }
    GetRebarInfoMulti(pair);
}

void CDgnRebarTool::GetRebarInfoMulti(DGNRCS_REBAR_SLAB& pair) const
{
    const DGNRCS_REBAR &bar1 = pair.Bar1, &bar2 = pair.Bar2;
    const bool single = bar2.strName.IsEmpty();
    if (bar1.strName.IsEmpty()) {
        pair.strName.Empty();
        pair.dSpace = pair.dArea = 0.0;
        return;
    }
    pair.strName = Get_RebarName_Slab(pair);
    // Two bars that each repeat at 300 put a bar at every 150, so the pair reports half the
    // spacing together with the mean area.
    pair.dSpace = single ? bar1.dSpace : bar1.dSpace / 2.0;
    pair.dArea = single ? bar1.dArea : (bar1.dArea + bar2.dArea) / 2.0;
}

// Walks through the pair spacings first and the bar table second. At the last spacing a mixed pair
// turns into two of its second bar at the first spacing, and an equal pair goes on to the next bar
// of the table. The walk ends at the first place whose area is not below the starting one. On
// failure the pair stays where the walk stopped.
bool CDgnRebarTool::Get_Rebar_Next(DGNRCS_REBAR_SLAB& pair)
{
    const CArray<double>& spacings = m_arPairSpace;
    const int64_t last = spacings.GetUpperBound();
    const int64_t steps = GetMaxSearchSteps(spacings.GetSize());
    if (steps == 0) return false;

    const double area = Get_RebarArea(pair);
    DGNRCS_REBAR &bar1 = pair.Bar1, &bar2 = pair.Bar2;
    // A single bar is two equal ones at twice its spacing.
    if (bar2.strName.IsEmpty()) {
        bar1.dSpace *= 2.0;
        bar2 = bar1;
    }
    bool found = false;
    for (int64_t step = 0; step < steps && !found; ++step) {
        const int64_t place = GetIndex_SpaceList(bar1.dSpace, spacings);
        if (place != last) {
            bar1.dSpace = bar2.dSpace = spacings[place + 1];
        } else if (GetIndex_BarList(bar1.strName) != GetIndex_BarList(bar2.strName)) {
            bar2.dSpace = spacings[0];
            bar1 = bar2;
        } else {
            DGNRCS_REBAR next = bar2;
            if (!Get_Rebar_Next(next, spacings, false)) break;
            bar1 = bar2 = next;
        }
        pair.strName = Get_RebarName_Slab(pair);
        pair.dSpace = bar1.dSpace / 2.0;
        pair.dArea = (bar1.dArea + bar2.dArea) / 2.0;
        found = !(Get_RebarArea(pair) < area);
    }
    // Equal bars return to the single form: two at 250 become one at 125. This is done after a
    // failed walk too, because a single bar was split in two before the loop.
    if (bar1.strName.CompareNoCase(bar2.strName) == 0) {
        bar1.dSpace /= 2.0;
        bar2.Init();
    }
    return found;
}

bool CDgnRebarTool::Get_Rebar_By_Area(DGNRCS_REBAR_SLAB& pair, double area)
{
    if (Get_RebarArea(pair) > area) return true;
    // One step promises only an area not below the previous one, so steps are repeated until the
    // wanted area is reached.
    for (int64_t steps = GetMaxSearchSteps(m_arPairSpace.GetSize()); steps > 0; --steps) {
        if (!Get_Rebar_Next(pair)) return false;
        if (!(Get_RebarArea(pair) < area)) return true;
    }
    return false;
}

// The pair with less steel becomes a copy of the other; on equal areas pair1 takes over pair2.
void CDgnRebarTool::Replace_Rebar_By_Area(DGNRCS_REBAR_SLAB& pair1, DGNRCS_REBAR_SLAB& pair2) const
{
    if (Get_RebarArea(pair1) > Get_RebarArea(pair2))
        pair2 = pair1;
    else
        pair1 = pair2;
}

// Raises two neighbouring entries of Bar in turns. While their areas agree, only a moves to more
// steel; the next call finds them apart and copies a into b. When no larger area is found, b is
// set to a and the result is false.
bool CDgnRebarTool::Get_Rebar_Next_Slab(DGNRCS_SLAB_BAR_SECT& section, bool first)
{
    DGNRCS_REBAR_SLAB &a = section.Bar[first ? 0 : 1], &b = section.Bar[first ? 1 : 2];
    if (std::fabs(Get_RebarArea(a) - Get_RebarArea(b)) >= DGN_TOLERANCE) {
        b = a;
        return true;
    }

    int64_t steps = GetMaxSearchSteps(m_arPairSpace.GetSize());
    if (steps == 0) return false;
    const DGNRCS_REBAR_SLAB before = a;
    const bool single = a.Bar2.strName.IsEmpty();
    const auto area = [&] { return single ? Get_RebarArea(a.Bar1, false) : Get_RebarArea(a); };
    const double start = area();
    bool found = false;
    while (!found && steps-- > 0) {
        if (!(single ? Get_Rebar_Next(a.Bar1, m_arPairSpace, false) : Get_Rebar_Next(a))) break;
        found = area() > start;
    }
    // Stepping Bar1 alone does not touch the name, spacing and area of the pair itself, so they
    // are rebuilt here.
    GetRebarInfoMulti(a);
    if (found) return true;
    if (area() < start) a = before;  // it was closer than the list goes
    b = a;
    return false;
}

// Bar2 and Bar1 move up in turns: with D10, D13 and D16 in the table, the list from D10 runs D10,
// D10+13, D13, D13+16, D16. It ends early when there is no further bar, and the result is still
// true.
bool CDgnRebarTool::CreateBarList_SMode(CArray<DGNRCS_REBAR_SLAB>& pairs, int count,
                                        const DGNRCS_REBAR& start) const
{
    DGNRCS_REBAR_SLAB pair;
    pair.Bar1 = pair.Bar2 = start;
    pairs.RemoveAll();
    // No more than two pairs per bar of the table.
    const int64_t most = std::min<int64_t>(std::max(count, 5), 2 * m_RebarList.arRebar.GetSize() + 1);
    for (int64_t k = 0; k < most; ++k) {
        if (k > 0 && !Get_Rebar_Next(k % 2 == 0 ? pair.Bar1 : pair.Bar2)) break;
        const double area1 = pair.Bar1.dArea, area2 = pair.Bar2.dArea;
        pair.strName = Get_RebarName_Slab(pair);
        pair.dArea = IsEqualTol(area1, area2, DGN_TOLERANCE) ? area1 : (area1 + area2) / 2.0;
        pairs.Add(pair);
    }
    return true;
}
