// Names, size numbers and the table of bars.
#include "keldra/dgn_rebar_tool.h"

#include <algorithm>

#include "keldra/base/code_list.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_data.h"

namespace {

struct DefaultBars
{
    const wchar_t* smallest;
    const wchar_t* shear;
};

// The smallest bar of a rebar standard and the first one for shear.
DefaultBars DefaultBarsOf(UINT code)
{
    if (IsOneOf(code, 1, 2, 3, 13, 14, 15, 16, 20, 25, 26)) return {L"D10", L"D10"};
    if (IsOneOf(code, 4, 12, 23, 24)) return {L"#3", L"#3"};
    if (IsOneOf(code, 5, 6, 8)) return {L"P10", L"P10"};
    if (code == 7) return {L"P12", L"P8"};
    if (code == 9) return {L"H10", L"H10"};
    if (IsOneOf(code, 10, 17, 18)) return {L"d10", L"d10"};
    if (code == 11) return {L"10M", L"10M"};
    if (IsOneOf(code, 21, 22)) return {L"DB10", L"DB10"};
    // With an empty name GetIndex_BarList gives 0, so a shear list for such a standard begins at
    // the first bar of the table.
    return {L"", L""};
}

// An empty name resets the bar. A name that the table doesn't have leaves the bar as it was, with
// its old area and spacing, and the caller isn't told.
template <class Bar>
void CopyRebarInfo(const CArray<DGNGEN_DGN_OPTION_REBAR_INFO>& table, const CString& name, double spacing,
                   Bar& bar)
{
    if (name.IsEmpty()) {
        bar.Init();
        return;
    }
    for (const DGNGEN_DGN_OPTION_REBAR_INFO& info : table) {
        if (!(info.strName == name)) continue;
        bar.strName = info.strName;
        bar.dDia = info.dDia;
        bar.dArea = info.dArea;
        bar.dValue3 = info.dValue3;
        bar.dValue4 = info.dValue4;
        // A spacing of zero means that the bar keeps its own, which is how the searches change the
        // bar alone.
        if (IsNonZeroTol(spacing, DGN_TOLERANCE)) bar.dSpace = spacing;
        return;
    }
}

}  // namespace

UINT CDgnRebarTool::GetRebarCodeNo(const CString& standard) const
{
    return CDgnRebarDB().GetRebarCode(standard);
}

CString CDgnRebarTool::GetRebarSymbol(UINT code) const
{
    return CDgnRebarDB().GetRebarSymbol(code);
}

CString CDgnRebarTool::GetRebarSymbol(const CString& standard) const
{
    return GetRebarSymbol(GetRebarCodeNo(standard));
}

CString CDgnRebarTool::GetBarNameFromBarSizeNo(int sizeNo) const
{
    CString name;
    if (IsNumberFirst())
        name.Format(L"%i%s", sizeNo, GetRebarSymbol(m_nRebarCode));
    else
        name.Format(L"%s%i", GetRebarSymbol(m_nRebarCode), sizeNo);
    return name;
}

int CDgnRebarTool::GetBarSizeNoFromBarName(const CString& name) const
{
    // If the symbol is "D", "D10" is cut after the symbol and gives 10. If the number comes first
    // and the symbol is "M", "10M" is cut before it and gives 10 too. A name without the symbol
    // gives 0.
    const CString symbol = GetRebarSymbol(m_nRebarCode);
    const int position = name.Find(symbol);
    if (position < 0) return 0;
    // A standard that is not known has no symbol; its names begin with one letter.
    const CString number =
        IsNumberFirst() ? name.Left(position) : name.Mid(position + std::max(symbol.GetLength(), 1));
    return _wtoi(number.c_str());
}

// Fills the lists and the map that the methods on size numbers read, so it has to run after
// m_arMainBar and m_RebarList are set, and again when they change. If two bars have the same size
// number, the map keeps the later one, while m_arSizeNo holds the number twice.
void CDgnRebarTool::Set_DesignData_ForPimTypeDgn()
{
    m_arMainSizeNo.RemoveAll();
    for (const DGNGEN_DGN_OPTION_REBAR_INFO& bar : m_arMainBar)
        m_arMainSizeNo.Add(GetBarSizeNoFromBarName(bar.strName));

    m_arSizeNo.RemoveAll();
    m_mapSizeNo.RemoveAll();
    for (const DGNGEN_DGN_OPTION_REBAR_INFO& bar : m_RebarList.arRebar) {
        const int sizeNo = GetBarSizeNoFromBarName(bar.strName);
        m_arSizeNo.Add(sizeNo);
        m_mapSizeNo[sizeNo] = bar;
    }
}

CString CDgnRebarTool::Get_BarNameByBarSizeNo(int64_t sizeNo) const
{
    const DGNGEN_DGN_OPTION_REBAR_INFO* bar = m_mapSizeNo.Lookup(sizeNo);
    return bar ? bar->strName : CString();
}

// Searches the map by value, as it is keyed by size number. The result 0 means that the name isn't
// there.
int CDgnRebarTool::Get_BarSizeNobyBarName(const CString& name) const
{
    for (const auto& [sizeNo, bar] : m_mapSizeNo)
        if (bar.strName == name) return int(sizeNo);
    return 0;
}

// A size number that isn't in the map gives an empty name and zero area and diameter. The spacing
// is left alone.
void CDgnRebarTool::SetBarDataBySizeNo(DGNRCS_REBAR& bar, int64_t sizeNo) const
{
    bar.strName = Get_BarNameByBarSizeNo(sizeNo);
    bar.dArea = Get_RebarArea(sizeNo);
    bar.dDia = Get_RebarDia(sizeNo);
}

// Cuts a size number down to the largest one: with 32 as the largest, 40 becomes 32 and the result
// is true, while 25 stays and gives false. For 32 itself `inclusive` decides the result.
bool CDgnRebarTool::Get_BarSizeNoByMax(int64_t& sizeNo, bool inclusive) const
{
    int64_t largest = 0;
    for (const auto& entry : m_mapSizeNo) largest = std::max(largest, entry.first);
    if (sizeNo < largest || (sizeNo == largest && !inclusive)) return false;
    sizeNo = largest;
    return true;
}

void CDgnRebarTool::GetBarSizeNo_Next(int64_t& sizeNo) const
{
    if (m_arSizeNo.IsEmpty()) return;
    const int64_t* end = m_arSizeNo.end();
    const int64_t* found = std::find(m_arSizeNo.begin(), end, sizeNo);
    // The last entry and a number that isn't in the list both lead to the last entry.
    sizeNo = end - found > 1 ? found[1] : end[-1];
}

void CDgnRebarTool::GetBarSizeNo_Previous(int64_t& sizeNo) const
{
    if (m_arSizeNo.IsEmpty()) return;
    const int64_t* first = m_arSizeNo.begin();
    const int64_t* found = std::find(first, m_arSizeNo.end(), sizeNo);
    // The first entry and a number that isn't in the list both lead to the first entry.
    sizeNo = found != first && found != m_arSizeNo.end() ? found[-1] : *first;
}

CString CDgnRebarTool::GetSmallestEndRebarName() const
{
    return DefaultBarsOf(m_nRebarCode).smallest;
}

void CDgnRebarTool::GetInitialBarName_Shear(CString& name) const
{
    name = DefaultBarsOf(m_nRebarCode).shear;
}

// The pointer goes into m_RebarList.arRebar, so it holds only until that table changes.
// GetIndex_BarList needs it to be an element of the table, since it subtracts the start to get the
// index.
const DGNGEN_DGN_OPTION_REBAR_INFO* CDgnRebarTool::FindRebar(const CString& name) const
{
    if (name.IsEmpty()) return nullptr;
    for (const DGNGEN_DGN_OPTION_REBAR_INFO& bar : m_RebarList.arRebar)
        if (bar.strName.CompareNoCase(name) == 0) return &bar;
    return nullptr;
}

// The result 0 stands for the first bar as well as for a name that isn't found. Use IsExistRebar
// to tell them apart, and check that the table has bars before using the index.
int CDgnRebarTool::GetIndex_BarList(const CString& name) const
{
    const DGNGEN_DGN_OPTION_REBAR_INFO* bar = FindRebar(name);
    return bar ? int(bar - m_RebarList.arRebar.begin()) : 0;
}

bool CDgnRebarTool::IsExistRebar(const CString& name) const
{
    return FindRebar(name) != nullptr;
}

void CDgnRebarTool::Get_RebarInfo(DGNRCS_REBAR& bar, const CString& name, double spacing) const
{
    CopyRebarInfo(m_RebarList.arRebar, name, spacing, bar);
}

void CDgnRebarTool::Get_RebarInfo(DGNRCS_REBAR_DBL& bar, const CString& name, double spacing) const
{
    CopyRebarInfo(m_RebarList.arRebar, name, spacing, bar);
}

// Compares diameters, not names, and returns the first match. Unlike GetIndex_BarList it reports a
// miss, as -1.
int CDgnRebarTool::GetRebarIndex(const CArray<DGNGEN_DGN_OPTION_REBAR_INFO>& list,
                                 const DGNRCS_REBAR& bar) const
{
    for (int64_t i = 0; i < list.GetSize(); ++i)
        if (IsEqualTol(list[i].dDia, bar.dDia, DGN_TOLERANCE)) return int(i);
    return -1;
}
