// Reinforcing bars for design: table, names, areas, lists of bars and spacings, places on a perimeter and the
// search for more steel.
// Limits: docs/limits.md, "RC columns".
#pragma once

#include "keldra/keldra_rc_bar_records.h"
#include "keldra/keldra_tool.h"
#include "platform/sorvath_records.h"

// SetTypeToGetNextBar.
namespace NextBarBy {
enum : int
{
    Spacing,
    Area,
};
}  // namespace NextBarBy

// SetListToGetNextBar.
namespace NextBarList {
enum : int
{
    Main,
    Shear,
    Horizontal,
};
}  // namespace NextBarList

// Bars are kept from the smallest to the largest, spacings from the largest to the smallest. The "area per
// width" of a bar is its area at its spacing over the unit strip of the design code.
//
// The bar table, the rebar standard and the user's spacings are protected: a host works through
// CKeldra_Design, whose Set_DesignData takes them from the options and builds the lists. A class derived from
// this one fills m_RebarList, m_RebarData and m_nRebarCode, then calls SetRebarListM, SetRebarListV,
// Set_SpaceList and, for size numbers, Set_DesignData_ForPimTypeDgn. Without a table every bar is missing and
// has area and diameter 0.
//
// SetDgnCodeID, which Set_Option calls, comes first. It gives the spacings that hold without the user's, 450
// to 100 mm, 45 to 10 cm or 18 to 4 in, and the unit strip (CDgnCodeFactorTool::Get_UnitLength: 1000 mm, 100
// cm or 12 in). Without it, and for ids that have none, such as 122, 167, 168 and 198, the strip is 1: areas
// per width are then per unit of length.
class KELDRA_API CDgnRebarTool : public CKeldra_Tool
{
public:
    CDgnRebarTool() = default;
    CDgnRebarTool(const CDgnRebarTool&) = delete;
    CDgnRebarTool& operator=(const CDgnRebarTool&) = delete;
    ~CDgnRebarTool() override = default;

    void SetDgnCodeID(int code) { m_nDgnCode = code; }
    void SetNatlAnnex(int annex) { m_nNatlAnnex = annex; }
    // How the next bar is found, and in which list.
    void SetTypeToGetNextBar(int type) { m_nNextBarType = type; }
    void SetListToGetNextBar(int list) { m_nNextBarList = list; }

    // Number of a rebar standard, 0 when unknown, and the letters in its bar names.
    UINT GetRebarCodeNo(const CString& standard) const;
    CString GetRebarSymbol(UINT code) const;
    CString GetRebarSymbol(const CString& standard) const;

    // The size number is the number in a bar's name: D13 and 13, 15M and 15. 0 for another name.
    CString GetBarNameFromBarSizeNo(int sizeNo) const;
    int GetBarSizeNoFromBarName(const CString& name) const;

    // The same through the tables that Set_DesignData_ForPimTypeDgn builds from the bar table.
    void Set_DesignData_ForPimTypeDgn();
    CString Get_BarNameByBarSizeNo(int64_t sizeNo) const;
    int Get_BarSizeNobyBarName(const CString& name) const;
    void SetBarDataBySizeNo(DGNRCS_REBAR& bar, int64_t sizeNo) const;
    // Limits a size number to the largest bar; true when it is above, or with `inclusive` not below.
    bool Get_BarSizeNoByMax(int64_t& sizeNo, bool inclusive) const;
    // Next and previous bar of the table. A number without a neighbour becomes the last or the first one.
    void GetBarSizeNo_Next(int64_t& sizeNo) const;
    void GetBarSizeNo_Previous(int64_t& sizeNo) const;

    // Smallest bar name of the rebar standard.
    CString GetSmallestEndRebarName() const;

    // Place of a bar in the table without regard to case; 0 for a missing one too.
    int GetIndex_BarList(const CString& name) const;
    bool IsExistRebar(const CString& name) const;
    // Takes the bar's data from the table, and the spacing unless it is 0. An empty name resets the record, a
    // missing one leaves it.
    void Get_RebarInfo(DGNRCS_REBAR& bar, const CString& name, double spacing) const;
    void Get_RebarInfo(DGNRCS_REBAR_DBL& bar, const CString& name, double spacing) const;
    // First bar of the same diameter, -1 when there is none.
    int GetRebarIndex(const CArray<DGNGEN_DGN_OPTION_REBAR_INFO>& list, const DGNRCS_REBAR& bar) const;

    // Areas per width; of a side shear bar per width and height; 0 without a spacing.
    double Get_RebarArea(const DGNRCS_REBAR& bar, bool doubled) const;
    double Get_RebarArea(const DGNRCS_REBAR& bar1, const DGNRCS_REBAR& bar2, bool doubled) const;
    double Get_RebarArea(const DGNRCS_REBAR_SLAB& pair) const;
    double Get_RebarArea(const DGNRCS_REBAR_SLAB& pair1, const DGNRCS_REBAR_SLAB& pair2) const;
    double Get_RebarArea(const DGNRCS_URBW_BAR_SHEAR_SIDE& bar) const;
    // Area of one bar, 0 when missing.
    double Get_RebarArea(int64_t sizeNo) const;
    double Get_RebarArea(const CString& name) const;

    // Largest diameter.
    double Get_RebarDia(const DGNRCS_REBAR_SLAB& pair) const;
    double Get_RebarDia(const DGNRCS_REBAR_SLAB& pair1, const DGNRCS_REBAR_SLAB& pair2) const;
    double Get_RebarDia(const DGNRCS_SLAB_BAR_SECT& section) const;
    double Get_RebarDia(int64_t sizeNo) const;
    double Get_RebarDia(const CString& name) const;
    // Smallest diameter. Of a section: mode 0 or 1 all pairs, 2 without the third; 0 for others.
    double Get_RebarDia_Min(const DGNRCS_REBAR_SLAB& pair) const;
    double Get_RebarDia_Min(const DGNRCS_REBAR_SLAB& pair1, const DGNRCS_REBAR_SLAB& pair2) const;
    double Get_RebarDia_Min(const DGNRCS_SLAB_BAR_SECT& section, int mode) const;
    // False and 0 for a pair without bars.
    bool Get_RebarDia_Min_ConsiderEmpty(const DGNRCS_REBAR_SLAB& pair, double& dia) const;

    bool IsValidRebarInfo(const DGNRCS_REBAR& bar) const;
    bool IsValidRebarInfo(const DGNRCS_REBAR_SLAB& pair) const;
    // The thicker bar, the second of equals.
    DGNRCS_REBAR GetMaxBar(const DGNRCS_REBAR& bar1, const DGNRCS_REBAR& bar2) const;
    // Keeps the thinnest bar so far; bars without a diameter don't count.
    void GetMinDiaBar(const DGNRCS_REBAR& bar, DGNRCS_REBAR& smallest) const;
    // The thicker bar of a pair, at the spacing from one bar to the next.
    DGNRCS_REBAR GetMaxBarForSpaceByMatl(const DGNRCS_REBAR_SLAB& pair) const;

    // Lists of the bars that a member may have. They run from `name` or, when it is empty, over the range of
    // the member type; with a count, to `count` sizes above the first.
    void SetRebarListM(DgnMembType type, const CString& name, int count);
    void SetRebarListM_Hor(DgnMembType type, const CString& name, int count);
    void SetRebarListV(DgnMembType type, const CString& first, const CString& last);
    // Whether the name is that of the last bar in the list of 0 main, 1 shear bars.
    bool IsLastBarInList(const CString& name, int list) const;

    // Builds the spacing lists from the user's spacings or the default ones.
    void Set_SpaceList();
    // Drops spacings above the limit for crack control, but keeps the smallest. The limit of pair spacings is
    // the same or, with `doubleLimit`, twice as large.
    void ChangeSpaceListByCrack(double limit, bool doubleLimit);
    void ChangeHSpaceListByCrack(double limit);
    // Halves the pair spacings.
    void ChangeSpaceListForStraightType();

    // Largest listed spacing not above the given one. Without one the first returns the given spacing, the
    // second the list's last, which is wider than asked.
    double GetCloseBarSpace(double spacing, bool pairList) const;
    double GetSpaceFromList(double spacing, const CArray<double>& list) const;
    // Place of a spacing, 0 for a missing one too.
    int GetIndex_SpaceList(double spacing, const CArray<double>& list) const;

    // Main bars by section size. False for an empty name.
    bool ChangeDesignOptionByRebarFromSectionSize(const CString& name);
    bool CheckRebarOption(const DGNGEN_PREF_DESIGN_SECTION_REBAR& option) const;
    CString GetBarNameBySectionSize(double size, const DGNGEN_PREF_DESIGN_SECTION_REBAR& option) const;
    // 0 the first size, 1 the second, 2 the larger, 3 the smaller.
    double GetSectionSizeForRebarName(double first, double second, int mode) const;

    // Keeps a bar within the diameters of the main bar list.
    void CompareBar(CString& name, bool capLargest, bool capSmallest) const;
    // First bar of at least the diameter, or the last bar.
    CString GetOverDiaFromList(double diameter, const CArray<DGNGEN_DGN_OPTION_REBAR_INFO>& list) const;

    // Main bars of a polygonal section on its outline moved inwards by the cover: `count` of them, but one
    // per vertex at least (3 on a circle), and at most GetMaxMainBarNo. Pass twice the least distance that
    // the bars' CENTRES may have as `spacing`: some lie at half of it. With 0 only the corners get bars,
    // with the largest allowed distance there are fewer than `count`. False, and no change, when they can't
    // be placed. When the outline repeats its first point, so does the list. A vertex of a drawn rounding
    // gets its bar too: draw a small rounding as one corner. Between the corners of a drawn circle bars lose
    // cover: 3 % of its radius with 12 sides, 0.4 % with 36.
    bool GetRebarCoord_ZuvSect(const CArray<T_POINT2D>& outline, int64_t count, double cover, double spacing,
                               CArray<T_POINT2D>& points) const;
    // Number of bars whose centres all lie closer than the spacing, at least one per vertex (3 on a circle).
    // `simpleOnly` estimates it from the perimeter.
    UINT GetMaxMainBarNo(const CArray<T_POINT2D>& outline, double cover, double spacing,
                         bool simpleOnly) const;
    // Moves the outline inwards.
    bool GetOffsetPoint(CArray<T_POINT2D>& polygon, double offset) const;

    // Name of two alternating bars, "D10+13", and the pair that a name stands for.
    CString Get_RebarName_Slab(const DGNRCS_REBAR_SLAB& pair) const;
    CString Get_RebarName_Slab(const CString& first, const CString& second) const;
    bool IsMultiRebar(const DGNRCS_REBAR_SLAB& pair) const;
    bool IsMultiRebar(const CString& name) const;
    void GetRebarMulti(DGNRCS_REBAR_SLAB& pair, const CString& name, double spacing) const;
    // Name, spacing and mean area of the pair from its bars.
    void GetRebarInfoMulti(DGNRCS_REBAR_SLAB& pair) const;

    // The next larger bar at the same spacing, up to the largest main bar or the last of the main bar list.
    bool Get_Rebar_Next(DGNRCS_REBAR& bar) const;
    bool Get_Rebar_Next(DGNRCS_REBAR_DBL& bar) const;
    bool GetNextRebarInfo(DGNRCS_REBAR& bar) const;
    // The next bar and spacing with at least as much steel, in the way that SetTypeToGetNextBar chose; false
    // at the end of the lists.
    bool Get_Rebar_Next(DGNRCS_REBAR& bar, const CArray<double>& spacings, bool keepBar);
    bool Get_Rebar_Next(DGNRCS_REBAR& bar, int list, bool keepBar);
    // The next wider spacing, then the next smaller bar.
    bool Get_Rebar_Previous(DGNRCS_REBAR& bar, const CArray<double>& spacings) const;
    // The bar two sizes below.
    bool GetInitBarForSimpleMode(DGNRCS_REBAR& bar) const;
    // The smallest bar that gives the same steel at a closer spacing.
    void Search_SameRebar_ByFixedSpace(DGNRCS_REBAR& bar, double spacing) const;

    // The same for slab bars.
    bool Get_Rebar_Next(DGNRCS_REBAR_SLAB& pair);
    bool Get_Rebar_By_Area(DGNRCS_REBAR_SLAB& pair, double area);
    // Both become the pair with more steel.
    void Replace_Rebar_By_Area(DGNRCS_REBAR_SLAB& pair1, DGNRCS_REBAR_SLAB& pair2) const;
    // Of the section's first and second pair, or its second and third, the second becomes a copy of the
    // first, also when it LOSES STEEL by that. Where they are equal the first goes on to more steel.
    bool Get_Rebar_Next_Slab(DGNRCS_SLAB_BAR_SECT& section, bool first);
    // Pairs that grow by one bar size at a time: D10, D10+13, D13 ...; at least 5 when the table has them.
    bool CreateBarList_SMode(CArray<DGNRCS_REBAR_SLAB>& pairs, int count, const DGNRCS_REBAR& start) const;

    // The same for side shear bars: the second spacing closes up first, then the first one, then the bar
    // grows.
    bool Get_Rebar_Next(DGNRCS_URBW_BAR_SHEAR_SIDE& bar, const CArray<double>& secondList,
                        const CArray<double>& firstList) const;
    bool Get_Rebar_Next(DGNRCS_URBW_BAR_SHEAR_SIDE& bar, const CArray<double>& list) const;

protected:
    // Size numbers of the main bars and of the whole table.
    CArray<int64_t> m_arMainSizeNo;
    CArray<int64_t> m_arSizeNo;
    CMap<int64_t, int64_t, DGNGEN_DGN_OPTION_REBAR_INFO, DGNGEN_DGN_OPTION_REBAR_INFO&> m_mapSizeNo{10};

    // Bars that the member may have, each list a run of the table.
    CArray<DGNGEN_DGN_OPTION_REBAR_INFO> m_arMainBar;
    CArray<DGNGEN_DGN_OPTION_REBAR_INFO> m_arHorBar;
    CArray<DGNGEN_DGN_OPTION_REBAR_INFO> m_arShearBar;

    CArray<double> m_arMainSpace;
    CArray<double> m_arHorSpace;
    CArray<double> m_arShearSpace;
    CArray<double> m_arPairSpace;  // between equal bars of a slab pair

    CString m_strMinMainBar;
    CString m_strMaxMainBar;
    CArray<DGNRCS_REBAR> m_arBarByArea;

    int m_nDgnCode = 0;
    int m_nNatlAnnex = 0;
    int m_nNextBarType = 0;
    int m_nNextBarList = 0;
    bool m_bStraightType = false;

    // Last places in the bar lists.
    int64_t m_nLastMain = 0;
    int64_t m_nLastShear = 0;
    int64_t m_nLastHor = 0;

    UINT m_nRebarCode = 0;
    DGNGEN_DGN_OPTION_REBAR_LIST m_RebarList;  // the bar table
    DGNGEN_DGN_OPTION_REBAR_DATA m_RebarData;

private:
    friend struct KeldraTestAccess<CDgnRebarTool>;

    // Whether the standard's bar names put the number before the letters: 10M.
    bool IsNumberFirst() const { return m_nRebarCode == 11; }
    // Bar of the table without regard to case, null when missing.
    const DGNGEN_DGN_OPTION_REBAR_INFO* FindRebar(const CString& name) const;
    void GetInitialBarName_Shear(CString& name) const;
    void GetMainBarName(DgnMembType type, const CString& name, CString& smallest, CString& largest,
                        bool horizontal) const;
    // The list that SetListToGetNextBar chose.
    const CArray<DGNGEN_DGN_OPTION_REBAR_INFO>& GetRebarList() const;

    bool GetPerimeterRebarCoord(const CArray<T_POINT2D>& polygon, int64_t count,
                                CArray<T_POINT2D>& points) const;
    UINT GetMaxMainBarNoBySimpleMethod(const CArray<T_POINT2D>& outline, double cover, double spacing) const;
    double GetBarSpaceMax(const CArray<T_POINT2D>& points) const;
    double GetBarSpaceMin(const CArray<T_POINT2D>& points) const;
    double CalcDist(const T_POINT2D& a, const T_POINT2D& b) const;

    // Steps after which a search gives up: bar names that differ only in case would send it round for ever.
    // 0 when there is nothing to search.
    int64_t GetMaxSearchSteps(int64_t spacings) const;
    bool GetNextBarBySpace(DGNRCS_REBAR& bar, const CArray<double>& spacings, bool keepBar) const;
    bool GetNextBarByArea(DGNRCS_REBAR& bar, const CArray<double>& spacings, bool keepBar);
    bool CreateBarListByArea(const CArray<double>& spacings);
    void AddBarByArea(const DGNRCS_REBAR& bar);
};
