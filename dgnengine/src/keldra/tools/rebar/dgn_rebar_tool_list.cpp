// Lists of the bars and spacings that a member may have.
#include <algorithm>

#include "keldra/dgn_code_factor_tool.h"
#include "keldra/dgn_code_tool.h"
#include "keldra/dgn_rebar_tool.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_services.h"

namespace {

using BarList = CArray<DGNGEN_DGN_OPTION_REBAR_INFO>;

// Number of a member type's range among the bar ranges of the rebar data, counted from 1; 0 for none.
int RangeOfMember(int type, bool horizontal)
{
    struct MemberRange
    {
        int type, range;
    };
    // Several types may share a range, as 105 and 911 do.
    static constexpr MemberRange kRanges[] = {
        {101, 1},  {102, 2},  {103, 3},  {104, 4},  {106, 5},  {105, 7},  {911, 7},  {112, 8},  {505, 8},
        {506, 9},  {109, 10}, {111, 11}, {110, 12}, {107, 13}, {108, 14}, {114, 15}, {113, 16}, {907, 16},
        {901, 17}, {902, 18}, {903, 19}, {904, 20}, {905, 21}, {906, 22}, {206, 23}, {302, 25}};

    // This type has two ranges. The test must come before the table, which would give 5 for the
    // horizontal bars too.
    if (type == 106 && horizontal) return 6;
    for (const MemberRange& entry : kRanges)
        if (entry.type == type) return entry.range;
    return 0;
}

// The bars from `first` to `last` inclusive.
BarList RunOfBars(const BarList& table, int64_t first, int64_t last)
{
    // Stays empty when `last` is below `first`. An empty table relies on this, because its upper
    // bound is -1. Callers keep `last` within the table.
    BarList run;
    for (int64_t i = first; i <= last; ++i) run.Add(table[i]);
    return run;
}

// 450 to 100 mm, 45 to 10 cm or 18 to 4 in, in the unit of the design code.
CArray<double> DefaultSpacings(int code)
{
    // Some ids have only a unit of length, some only a unit strip.
    const int unit = CDgnCodeTool::GetCodeUnitLength(code);
    const double strip = CDgnCodeFactorTool::Get_UnitLength(code);
    // One of the two signs is enough, and mm is what remains when neither inches nor cm are found.
    // The lists run from large to small because DropSpacingsAbove and FindSpacing depend on that
    // order.
    if (unit == LengthIndex::In || strip == 12.0) return {18.0, 16.0, 14.0, 12.0, 10.0, 8.0, 6.0, 4.0};
    if (unit == LengthIndex::Cm || strip == 100.0) return {45.0, 40.0, 35.0, 30.0, 25.0, 20.0, 15.0, 10.0};
    return {450.0, 400.0, 350.0, 300.0, 250.0, 200.0, 150.0, 100.0};
}

// The user's spacings, or the default ones, each once and the largest first.
CArray<double> SpacingList(CArray<double> user, int code)
{
    // `user` is a copy, so the sorting below doesn't reorder the rebar data.
    if (user.IsEmpty()) return DefaultSpacings(code);

    CQSortD::QSortDbl(user, false);
    CArray<double> list;
    // Walks the sorted values from the back and skips one that equals its neighbour in front: 100,
    // 200, 200 gives 200, 100.
    for (int64_t i = user.GetUpperBound(); i >= 0; --i)
        if (i == 0 || !IsEqualTol(user[i], user[i - 1], DGN_TOLERANCE)) list.Add(user[i]);
    return list;
}

// Cuts from the front, so the list must run from large to small. A limit of 280 on 450 to 100
// leaves 250 as the first entry. The last entry stays even when it is above the limit, so that the
// searches still have a spacing.
void DropSpacingsAbove(double limit, CArray<double>& list)
{
    while (list.GetSize() > 1 && list[0] > limit) list.RemoveAt(0);
}

// The largest spacing not above the given one, null when there is none.
const double* FindSpacing(double spacing, const CArray<double>& list)
{
    // In a falling list the first entry that fits is also the largest one that does.
    for (const double& entry : list)
        if (IsLessEqualTol(entry, spacing, DGN_TOLERANCE)) return &entry;
    return nullptr;
}

}  // namespace

// A given name comes first and runs to the end of the table. Without a name the range of the
// member type counts, and after that the whole table.
void CDgnRebarTool::GetMainBarName(DgnMembType type, const CString& name, CString& smallest, CString& largest,
                                   bool horizontal) const
{
    const BarList& table = m_RebarList.arRebar;
    const int range = name.IsEmpty() ? RangeOfMember(type, horizontal) : 0;
    // A range without a smallest bar counts as not set. Ranges are numbered from 1, hence the
    // index less one.
    if (range > 0 && !m_RebarData.Range[range - 1].strMin.IsEmpty()) {
        smallest = m_RebarData.Range[range - 1].strMin;
        largest = m_RebarData.Range[range - 1].strMax;
        return;
    }
    smallest = !name.IsEmpty() || table.IsEmpty() ? name : table[0].strName;
    largest = table.IsEmpty() ? CString() : table[table.GetUpperBound()].strName;
}

// Also stores the names of the smallest and largest bar. Get_Rebar_Next without spacings stops at
// the stored largest name, even where `count` has made the list end elsewhere.
void CDgnRebarTool::SetRebarListM(DgnMembType type, const CString& name, int count)
{
    GetMainBarName(type, name, m_strMinMainBar, m_strMaxMainBar, false);
    const int64_t first = GetIndex_BarList(m_strMinMainBar);
    // Both ends are included, so a count of 3 gives four bars if the table is long enough.
    int64_t last = count != 0 ? first + count : GetIndex_BarList(m_strMaxMainBar);
    // Raising `last` to `first` keeps at least one bar. The upper bound has to be applied after
    // that, so that an empty table gives an empty list.
    last = std::min(std::max(last, first), m_RebarList.arRebar.GetUpperBound());
    m_arMainBar = RunOfBars(m_RebarList.arRebar, first, last);
    m_nLastMain = m_arMainBar.GetUpperBound();
}

void CDgnRebarTool::SetRebarListM_Hor(DgnMembType type, const CString& name, int count)
{
    CString smallest, largest;
    GetMainBarName(type, name, smallest, largest, true);
    const int64_t first = GetIndex_BarList(smallest);
    const int64_t last = count != 0 ? first + count : GetIndex_BarList(largest);
    // Here `last` isn't raised to `first`, so a largest bar that stands before the smallest gives
    // an empty list.
    m_arHorBar = RunOfBars(m_RebarList.arRebar, first, std::min(last, m_RebarList.arRebar.GetUpperBound()));
    m_nLastHor = m_arHorBar.GetUpperBound();
}

void CDgnRebarTool::SetRebarListV(DgnMembType type, const CString& first, const CString& last)
{
    const BarList& table = m_RebarList.arRebar;
    const int64_t tableEnd = table.GetUpperBound();
    CString firstName = first;
    if (firstName.IsEmpty()) GetInitialBarName_Shear(firstName);

    int64_t begin = GetIndex_BarList(firstName);
    // Under this annex the shear bars of these members start at 12 mm.
    if (int(type) == 103 && m_nNatlAnnex == 2)
        while (begin <= tableEnd && table[begin].dDia < 12.0) ++begin;
    // Taken from the start after it was moved up for the annex. Without a last name the list has
    // up to five bars.
    int64_t end = last.IsEmpty() ? begin + 4 : GetIndex_BarList(last);
    // The start is past the table when no bar reaches 12 mm, and the list then begins at the first
    // bar. With no last name the end is beyond the table as well, so the whole table is taken.
    if (begin > tableEnd) begin = 0;
    if (end < begin || end > tableEnd) end = tableEnd;

    m_arShearBar = RunOfBars(table, begin, end);
    m_nLastShear = m_arShearBar.GetUpperBound();
}

const BarList& CDgnRebarTool::GetRebarList() const
{
    // Static because the method returns a reference, which must outlive the call.
    static const BarList none;
    switch (m_nNextBarList) {
        case NextBarList::Main: return m_arMainBar;
        case NextBarList::Shear: return m_arShearBar;
        case NextBarList::Horizontal: return m_arHorBar;
        default: return none;
    }
}

bool CDgnRebarTool::IsLastBarInList(const CString& name, int list) const
{
    // The horizontal list isn't supported here and gives false.
    if (list != NextBarList::Main && list != NextBarList::Shear) return false;
    const BarList& bars = list == NextBarList::Main ? m_arMainBar : m_arShearBar;
    return !bars.IsEmpty() && bars[bars.GetUpperBound()].strName.CompareNoCase(name) == 0;
}

// Rebuilds the lists from the rebar data and so undoes what the Change... methods did to them.
// Those have to be called afterwards.
void CDgnRebarTool::Set_SpaceList()
{
    m_arMainSpace = SpacingList(m_RebarData.arMainSpace, m_nDgnCode);
    m_arHorSpace = SpacingList(m_RebarData.arHorSpace, m_nDgnCode);
    m_arShearSpace = SpacingList(m_RebarData.arShearSpace, m_nDgnCode);
    // In a pair the two bars take turns, so each of them stands at twice the main spacing.
    m_arPairSpace = m_arMainSpace;
    for (double& spacing : m_arPairSpace) spacing *= 2.0;
}

void CDgnRebarTool::ChangeSpaceListByCrack(double limit, bool doubleLimit)
{
    DropSpacingsAbove(limit, m_arMainSpace);
    // With the doubled limit the pair list keeps in step with the main one. On the default mm
    // lists a limit of 280 makes them start at 250 and 500, but without doubling the pair list
    // would start at 200.
    DropSpacingsAbove(doubleLimit ? 2.0 * limit : limit, m_arPairSpace);
}

void CDgnRebarTool::ChangeHSpaceListByCrack(double limit)
{
    DropSpacingsAbove(limit, m_arHorSpace);
}

void CDgnRebarTool::ChangeSpaceListForStraightType()
{
    // Takes back the doubling done by Set_SpaceList. Call it once after each rebuild, since a
    // second call would halve the spacings again.
    for (double& spacing : m_arPairSpace) spacing /= 2.0;
    m_bStraightType = true;
}

// A spacing smaller than the whole list is returned as it is, while GetSpaceFromList gives the
// smallest entry instead: for 80 in a list that ends at 100 they return 80 and 100.
double CDgnRebarTool::GetCloseBarSpace(double spacing, bool pairList) const
{
    const double* found = FindSpacing(spacing, pairList ? m_arPairSpace : m_arMainSpace);
    return found ? *found : spacing;
}

double CDgnRebarTool::GetSpaceFromList(double spacing, const CArray<double>& list) const
{
    if (list.IsEmpty()) return spacing;
    const double* found = FindSpacing(spacing, list);
    return found ? *found : list[list.GetUpperBound()];
}

// A spacing that isn't in the list gives 0 like the first entry, so a search goes on from the
// widest spacing.
int CDgnRebarTool::GetIndex_SpaceList(double spacing, const CArray<double>& list) const
{
    for (int64_t i = 0; i < list.GetSize(); ++i)
        if (IsEqualTol(list[i], spacing, DGN_TOLERANCE)) return int(i);
    return 0;
}

// Narrows the main bars to a single one. The name should be in the table, because GetIndex_BarList
// gives 0 for one that isn't.
bool CDgnRebarTool::ChangeDesignOptionByRebarFromSectionSize(const CString& name)
{
    if (name.IsEmpty() || m_RebarList.arRebar.IsEmpty()) return false;
    m_arMainSizeNo = {GetBarSizeNoFromBarName(name)};
    m_arMainBar = {m_RebarList.arRebar[GetIndex_BarList(name)]};
    m_nLastMain = 0;
    return true;
}

bool CDgnRebarTool::CheckRebarOption(const DGNGEN_PREF_DESIGN_SECTION_REBAR& option) const
{
    const CArray<DGNGEN_PREF_DESIGN_SECTION_REBAR_ZONE>& zones = option.arZone;
    if (zones.GetSize() < 2) return false;
    double previous = 0.0;
    for (const DGNGEN_PREF_DESIGN_SECTION_REBAR_ZONE& zone : zones) {
        // The sizes must not fall, as GetBarNameBySectionSize takes the first zone that fits.
        // Equal sizes pass, and the negation also rejects a size that is not a number.
        if (!(zone.dSize >= DGN_TOLERANCE) || zone.dSize < previous) return false;
        if (zone.strBar.IsEmpty() || !IsExistRebar(zone.strBar)) return false;
        previous = zone.dSize;
    }
    return true;
}

CString CDgnRebarTool::GetBarNameBySectionSize(double size,
                                               const DGNGEN_PREF_DESIGN_SECTION_REBAR& option) const
{
    const CArray<DGNGEN_PREF_DESIGN_SECTION_REBAR_ZONE>& zones = option.arZone;
    if (zones.IsEmpty()) return CString();
    // A zone's size is its upper limit, itself included. With zones of 300 and 600, a size of 300
    // takes the first bar and 301 the second. A size of 900 takes the last bar as well.
    for (const DGNGEN_PREF_DESIGN_SECTION_REBAR_ZONE& zone : zones)
        if (zone.dSize + DGN_TOLERANCE > size) return zone.strBar;
    return zones[zones.GetUpperBound()].strBar;
}

double CDgnRebarTool::GetSectionSizeForRebarName(double first, double second, int mode) const
{
    switch (mode) {
        case 0: return first;
        case 1: return second;
        case 2: return std::max(first, second);
        case 3: return std::min(first, second);
        default: return 0.0;
    }
}

// Takes the ends of the main list as its thinnest and thickest bars, so the list must be in order
// of diameter. A name that isn't in the table has diameter 0 and becomes the smallest bar if
// `capSmallest` is set.
void CDgnRebarTool::CompareBar(CString& name, bool capLargest, bool capSmallest) const
{
    if (name.IsEmpty() || m_arMainBar.IsEmpty()) return;
    const DGNGEN_DGN_OPTION_REBAR_INFO& smallest = m_arMainBar[0];
    const DGNGEN_DGN_OPTION_REBAR_INFO& largest = m_arMainBar[m_arMainBar.GetUpperBound()];
    const double dia = Get_RebarDia(name);
    if (capLargest && dia > largest.dDia) name = largest.strName;
    if (capSmallest && smallest.dDia > dia) name = smallest.strName;
}

CString CDgnRebarTool::GetOverDiaFromList(double diameter, const BarList& list) const
{
    if (list.IsEmpty()) return CString();
    // The diameter comes from the table by name, not from the list entry. If no bar is thick
    // enough the last one is returned, so the result may be thinner than asked.
    for (const DGNGEN_DGN_OPTION_REBAR_INFO& bar : list)
        if (IsGreaterEqualTol(Get_RebarDia(bar.strName), diameter, DGN_TOLERANCE)) return bar.strName;
    return list[list.GetUpperBound()].strName;
}
