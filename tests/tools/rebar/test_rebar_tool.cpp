/*
 * Checks the lookups and lists that bar searches build on: names and size numbers, areas and
 * diameters, the bars allowed for a member, spacing lists, units, and a few helpers for beam
 * layers and moments. RebarTool writes the bar table and default ranges straight into the base
 * class, and the calls under test derive their lists from these. Several cases run calls in
 * sequence on one tool, where a later call works on the lists the earlier one left, so their order
 * matters.
 */
#include <gtest/gtest.h>

#include "keldra/dgn_data_saver.h"
#include "keldra/dgn_rebar_tool.h"
#include "platform/unit_index.h"

namespace {

// Bars of the Korean standard: diameter and area in mm.
struct RebarTool : CDgnRebarTool
{
    explicit RebarTool(UINT code = 1)
    {
        m_nRebarCode = code;
        m_nDgnCode = 114;  // areas per 1000 mm
        m_RebarList.arRebar = {{L"D10", 9.53, 71.33}, {L"D13", 12.7, 126.7}, {L"D16", 15.9, 198.6},
                               {L"D19", 19.1, 286.5}, {L"D22", 22.2, 387.1}, {L"D25", 25.4, 506.7},
                               {L"D29", 28.6, 642.4}};
        // First and last bar of the default ranges. Slot 0 serves member type 101, slots 4 and 5
        // the main and horizontal bars of type 106. Type 115 has no range here and gets the whole
        // table.
        m_RebarData.Range[0] = {L"D13", L"D25"};
        m_RebarData.Range[4] = {L"D10", L"D16"};
        m_RebarData.Range[5] = {L"D19", L"D22"};
    }

    using CDgnRebarTool::m_arHorBar;
    using CDgnRebarTool::m_arHorSpace;
    using CDgnRebarTool::m_arMainBar;
    using CDgnRebarTool::m_arMainSpace;
    using CDgnRebarTool::m_arPairSpace;
    using CDgnRebarTool::m_arShearBar;
    using CDgnRebarTool::m_arShearSpace;
    using CDgnRebarTool::m_nLastMain;
    using CDgnRebarTool::m_RebarData;
    using CDgnRebarTool::m_RebarList;
};

CString Names(const CArray<DGNGEN_DGN_OPTION_REBAR_INFO>& bars)
{
    CString names;
    for (const DGNGEN_DGN_OPTION_REBAR_INFO& bar : bars) names += bar.strName + L" ";
    return names.Trim();
}

std::vector<double> Values(const CArray<double>& list)
{
    return {list.begin(), list.end()};
}

// Does not look into the bar table, so a case can use round areas such as 200 for a D16.
DGNRCS_REBAR Bar(const wchar_t* name, double dia, double area, double spacing)
{
    DGNRCS_REBAR bar;
    bar.strName = name;
    bar.dDia = dia;
    bar.dArea = area;
    bar.dSpace = spacing;
    return bar;
}

}  // namespace

// With adjust, a last layer of one bar is avoided. Four bars by three become 2 and 2 by moving one
// down. Five by two cannot spare a bar from a layer of two, so the last layer is raised and six
// bars result. No bars at all give a layer of two, a single bar stays single, and a layer size of
// 0 counts as 1.
TEST(DesignTool, LayersOfBeamBars)
{
    struct Case
    {
        UINT total, perLayer;
        bool adjust;
        std::vector<UINT> layers;
    };
    const Case cases[] = {
        {0, 3, true, {2}},       {3, 3, false, {3}},      {4, 3, true, {2, 2}},
        {4, 3, false, {3, 1}},   {7, 3, true, {3, 2, 2}}, {6, 4, true, {4, 2}},
        {5, 2, true, {2, 2, 2}}, {1, 5, true, {1}},       {3, 0, true, {1, 1, 1}},
    };
    for (const Case& c : cases) {
        // The leftover 9 shows that the call replaces the contents and does not append.
        CArray<UINT> layers = {9};
        CKeldra_Tool().GetBarNoPerLayerOfBeam(c.total, c.perLayer, layers, c.adjust);
        EXPECT_EQ(std::vector<UINT>(layers.begin(), layers.end()), c.layers)
            << c.total << " by " << c.perLayer;
    }
}

TEST(DesignTool, MomentsAlongAMember)
{
    const CKeldra_Tool tool;
    // The largest absolute value of the three inner points. The end values 10 and -40 do not
    // count.
    EXPECT_EQ(tool.GetMiddleM({{10, -30, 5, 20, -40}}), 30);
    EXPECT_FALSE(tool.IsSingleCurve(5, 1, 1, 1, -5, true));
    // With true only the two ends are compared, so the -1 inside does not matter. With false the
    // inner points count too, but a value as small as -1e-8 passes as zero.
    EXPECT_TRUE(tool.IsSingleCurve({{5, -1, 1, 1, 0}}, true));
    EXPECT_TRUE(tool.IsSingleCurve(5, 3, -1e-8, 2, 1, false));
    EXPECT_FALSE(tool.IsSingleCurve({{5, 3, -1, 2, 1}}, false));
}

// The guards restore in reverse order while the exception unwinds: first value goes back to 2.0,
// then inner sets flag to false, then outer sets it to true. In any other order of the two flag
// guards, flag would end up false.
TEST(DesignTool, GuardsRestoreOnEveryWayOut)
{
    bool flag = true;
    double value = 2.0;
    try {
        CDesignFlagSaver outer(&flag);
        flag = false;
        CDesignFlagSaver inner(&flag);
        CDgnDataSaver data(&value);
        value = 0.5;
        throw 1;
    } catch (int) {
    }
    EXPECT_TRUE(flag);
    EXPECT_EQ(value, 2.0);
}

TEST(RebarTool, NamesAndSizeNumbers)
{
    struct Case
    {
        UINT code;
        const wchar_t* name;
        int sizeNo;
    };
    for (const Case& c : {Case{1, L"D13", 13}, {11, L"15M", 15}, {21, L"DB10", 10}, {4, L"#3", 3}}) {
        const RebarTool tool(c.code);
        EXPECT_EQ(tool.GetBarSizeNoFromBarName(c.name), c.sizeNo) << c.code;
        EXPECT_EQ(tool.GetBarNameFromBarSizeNo(c.sizeNo), c.name) << c.code;
    }
    const RebarTool tool;
    // Reading the size number respects case and gives 0 for a name that does not fit, while the
    // index lookup ignores case.
    EXPECT_EQ(tool.GetBarSizeNoFromBarName(L"d13"), 0);
    EXPECT_EQ(tool.GetIndex_BarList(L"d13"), 1);
    EXPECT_EQ(tool.GetRebarSymbol(L"CSA"), L"M");
    EXPECT_EQ(RebarTool(0).GetBarSizeNoFromBarName(L"D13"), 13) << "a standard without a known symbol";
}

TEST(RebarTool, TablesBySizeNumber)
{
    RebarTool tool;
    int64_t sizeNo = 13;
    tool.GetBarSizeNo_Next(sizeNo);
    tool.GetBarSizeNo_Previous(sizeNo);
    EXPECT_EQ(sizeNo, 13) << "no table yet";

    // Builds the tables by size number from the bar list. Before this call the steps up and down
    // leave a number unchanged.
    tool.Set_DesignData_ForPimTypeDgn();
    EXPECT_EQ(tool.Get_BarSizeNobyBarName(L"D16"), 16);
    EXPECT_EQ(tool.Get_RebarArea(int64_t{16}), 198.6);
    EXPECT_EQ(tool.Get_RebarDia(int64_t{17}), 0.0);
    DGNRCS_REBAR bar = Bar(L"D10", 9.53, 71.33, 150);
    tool.SetBarDataBySizeNo(bar, 16);
    EXPECT_EQ(std::tuple(bar.strName, bar.dDia, bar.dArea, bar.dSpace),
              std::tuple(CString(L"D16"), 15.9, 198.6, 150.0));

    // The lambdas take the number by value and return the changed copy, so the cases do not affect
    // each other.
    const auto next = [&](int64_t n) { return tool.GetBarSizeNo_Next(n), n; };
    const auto previous = [&](int64_t n) { return tool.GetBarSizeNo_Previous(n), n; };
    EXPECT_EQ(next(13), 16);
    EXPECT_EQ(next(29), 29);
    // 14 is not in the table: the step up then goes to the largest bar and the step down to the
    // smallest.
    EXPECT_EQ(next(14), 29);
    EXPECT_EQ(previous(13), 10);
    EXPECT_EQ(previous(10), 10);
    EXPECT_EQ(previous(14), 10);

    sizeNo = 29;
    // Tells whether the number has reached the largest bar. Being equal counts only with true, and
    // a number beyond it is cut back to 29.
    EXPECT_FALSE(tool.Get_BarSizeNoByMax(sizeNo, false));
    EXPECT_TRUE(tool.Get_BarSizeNoByMax(sizeNo, true));
    sizeNo = 32;
    EXPECT_TRUE(tool.Get_BarSizeNoByMax(sizeNo, false));
    EXPECT_EQ(sizeNo, 29);
}

// An unknown name, here one in the wrong case, leaves the record alone. A known one replaces the
// bar data but keeps nNum, and a spacing of 0 keeps the old spacing. An empty name clears the
// record.
TEST(RebarTool, BarDataByName)
{
    const RebarTool tool;
    DGNRCS_REBAR bar = Bar(L"old", 1, 2, 300);
    bar.nNum = 4;
    tool.Get_RebarInfo(bar, L"d13", 150);
    EXPECT_EQ(bar.strName, L"old");
    tool.Get_RebarInfo(bar, L"D13", 0);
    EXPECT_EQ(bar.dArea, 126.7);
    EXPECT_EQ(bar.dSpace, 300);
    EXPECT_EQ(bar.nNum, 4);
    tool.Get_RebarInfo(bar, L"D13", 150);
    EXPECT_EQ(bar.dSpace, 150);
    tool.Get_RebarInfo(bar, L"", 150);
    EXPECT_EQ(bar.nNum + bar.dArea + bar.dSpace, 0);
}

TEST(RebarTool, AreasPerWidth)
{
    const RebarTool tool;
    const DGNRCS_REBAR bar = Bar(L"D16", 16, 200, 250);
    EXPECT_DOUBLE_EQ(tool.Get_RebarArea(bar, false), 800);
    // Each bar has 200 * 1000 / 250 = 800. The two add up to 1600, and true doubles the sum.
    EXPECT_DOUBLE_EQ(tool.Get_RebarArea(bar, bar, true), 3200);
    EXPECT_EQ(tool.Get_RebarArea(Bar(L"D16", 16, 200, 0), false), 0);

    DGNRCS_REBAR_SLAB pair{L"D13+16", 200, 150, {}, {}};
    EXPECT_DOUBLE_EQ(tool.Get_RebarArea(pair), 750);
    EXPECT_DOUBLE_EQ(tool.Get_RebarArea(pair, DGNRCS_REBAR_SLAB{L"D13+16", 100, 150, {}, {}}), 750 + 1500);
    pair.dSpace = 0;
    EXPECT_EQ(tool.Get_RebarArea(pair), 0);

    DGNRCS_URBW_BAR_SHEAR_SIDE side{false, bar, 250, 500};
    // The bars repeat in two directions, 1000 / 250 = 4 times and 1000 / 500 = 2 times. A spacing
    // of 0 in either field must give 0 and not a division by zero.
    EXPECT_DOUBLE_EQ(tool.Get_RebarArea(side), 200 * 4 * 2);
    side.dSpace2 = 0;
    EXPECT_EQ(tool.Get_RebarArea(side), 0);
}

TEST(RebarTool, DiametersAndPicks)
{
    const RebarTool tool;
    const DGNRCS_REBAR d13 = Bar(L"D13", 13, 127, 400), d16 = Bar(L"D16", 16, 199, 400);
    DGNRCS_REBAR_SLAB pair{L"D13+16", 200, 163, d13, d16};
    EXPECT_EQ(tool.Get_RebarDia(pair), 16);
    EXPECT_EQ(tool.Get_RebarDia_Min(pair), 13);
    EXPECT_EQ(tool.GetMaxBarForSpaceByMatl(pair).strName, L"D16");
    // The larger bar comes back with the spacing of the pair, 200, and not with its own 400.
    EXPECT_EQ(tool.GetMaxBarForSpaceByMatl(pair).dSpace, 200);

    // A leftover diameter without a name counts for the largest one only.
    const DGNRCS_REBAR_SLAB single{L"D13", 400, 127, d13, Bar(L"", 10, 0, 0)};
    EXPECT_EQ(tool.Get_RebarDia_Min(single), 13);
    EXPECT_EQ(tool.GetMaxBarForSpaceByMatl(single).dSpace, 400);
    const DGNRCS_SLAB_BAR_SECT section{
        {{L"D16", 200, 199, d16, {}}, pair, {L"D10", 200, 71, Bar(L"D10", 10, 71, 200), {}}}};
    EXPECT_EQ(tool.Get_RebarDia(section), 16);
    // The second argument is not the index into Bar: 1 gives the 10 found only in Bar[2], and 2
    // gives the 13 found only in Bar[1].
    EXPECT_EQ(tool.Get_RebarDia_Min(section, 1), 10);
    EXPECT_EQ(tool.Get_RebarDia_Min(section, 2), 13);
    EXPECT_EQ(tool.Get_RebarDia_Min(section, 3), 0);

    double dia = 1;
    EXPECT_FALSE(tool.Get_RebarDia_Min_ConsiderEmpty({}, dia));
    EXPECT_EQ(dia, 0);

    DGNRCS_REBAR smallest;
    // Keeps a running minimum in the second argument. An empty start takes the first bar offered,
    // and an empty bar does not replace a found one.
    tool.GetMinDiaBar(d16, smallest);
    tool.GetMinDiaBar(d13, smallest);
    tool.GetMinDiaBar({}, smallest);
    EXPECT_EQ(smallest.strName, L"D13");
}

TEST(RebarTool, BarListsOfMembers)
{
    RebarTool tool;
    // A count above 0 means that many bars after the first one and may go beyond the default
    // range, as D25 with 9 reaches D29. A count of 0 runs to the end of the range. The last index
    // has to follow the list, also when it is empty.
    const auto main = [&](int type, const wchar_t* name, int count) {
        tool.SetRebarListM(DgnMembType(type), name, count);
        EXPECT_EQ(tool.m_nLastMain, tool.m_arMainBar.GetUpperBound());
        return Names(tool.m_arMainBar);
    };
    EXPECT_EQ(main(101, L"", 0), L"D13 D16 D19 D22 D25");
    EXPECT_EQ(main(101, L"", 1), L"D13 D16");
    EXPECT_EQ(main(101, L"D16", 2), L"D16 D19 D22");
    EXPECT_EQ(main(101, L"D25", 9), L"D25 D29");
    EXPECT_EQ(main(115, L"", 0), L"D10 D13 D16 D19 D22 D25 D29") << "no range of its own";
    EXPECT_EQ(main(106, L"", 0), L"D10 D13 D16");
    // Refers to the list of type 106 set just before, which ends at D16.
    EXPECT_TRUE(tool.IsLastBarInList(L"d16", 0));
    tool.SetRebarListM_Hor(DgnMembType(106), L"", 0);
    EXPECT_EQ(Names(tool.m_arHorBar), L"D19 D22");

    const auto shear = [&](int type, const wchar_t* first, const wchar_t* last) {
        tool.SetRebarListV(DgnMembType(type), first, last);
        return Names(tool.m_arShearBar);
    };
    EXPECT_EQ(shear(103, L"", L""), L"D10 D13 D16 D19 D22");
    EXPECT_EQ(shear(103, L"D13", L"D16"), L"D13 D16");
    EXPECT_EQ(shear(103, L"D22", L"D13"), L"D22 D25 D29") << "last bar before the first";
    // With this annex the default first shear bar is D13 and no longer D10.
    tool.SetNatlAnnex(2);
    EXPECT_EQ(shear(103, L"", L"D16"), L"D13 D16");

    tool.m_RebarList = {};
    EXPECT_EQ(main(101, L"", 0) + main(101, L"D10", 3) + shear(103, L"", L""), L"");
    EXPECT_FALSE(tool.IsLastBarInList(L"", 0));
    EXPECT_FALSE(tool.ChangeDesignOptionByRebarFromSectionSize(L"D10"));
}

TEST(RebarTool, SpacingLists)
{
    using List = std::vector<double>;
    RebarTool tool;
    tool.m_RebarData.arHorSpace = {300, 100, 200, 200};
    // Given spacings are sorted from wide to close and lose their duplicates. Pairs get twice the
    // main spacings, since two bars share one interval.
    tool.Set_SpaceList();
    EXPECT_EQ(Values(tool.m_arMainSpace), (List{450, 400, 350, 300, 250, 200, 150, 100}));
    EXPECT_EQ(Values(tool.m_arPairSpace), (List{900, 800, 700, 600, 500, 400, 300, 200}));
    EXPECT_EQ(Values(tool.m_arHorSpace), (List{300, 200, 100}));

    // Takes the widest listed spacing that is not above 275, from the main list or, with true,
    // from the pair list. A value below the whole list comes back unchanged.
    EXPECT_EQ(tool.GetCloseBarSpace(275, false), 250);
    EXPECT_EQ(tool.GetCloseBarSpace(275, true), 200);
    EXPECT_EQ(tool.GetCloseBarSpace(90, false), 90);
    EXPECT_EQ(tool.GetSpaceFromList(90, tool.m_arMainSpace), 100);
    EXPECT_EQ(tool.GetSpaceFromList(90, {}), 90);

    // Never wider than the crack limit allows, as far as the list goes.
    tool.ChangeSpaceListByCrack(180, true);
    EXPECT_EQ(Values(tool.m_arMainSpace), (List{150, 100}));
    EXPECT_EQ(Values(tool.m_arPairSpace), (List{300, 200}));
    tool.ChangeSpaceListByCrack(50, false);
    EXPECT_EQ(Values(tool.m_arMainSpace), List{100});
    EXPECT_EQ(Values(tool.m_arPairSpace), List{200});
    tool.ChangeHSpaceListByCrack(50);
    EXPECT_EQ(Values(tool.m_arHorSpace), List{100});
    tool.ChangeSpaceListForStraightType();
    EXPECT_EQ(Values(tool.m_arPairSpace), List{100});
}

TEST(RebarTool, DefaultSpacingsInTheUnitOfTheCode)
{
    struct Case
    {
        int code;
        double largest, second, smallest;
    };
    // 102 and 112 have only a unit of length, 191 and 301 only a unit strip.
    for (const Case& c : {Case{114, 450, 400, 100},
                          {9, 45, 40, 10},
                          {102, 45, 40, 10},
                          {191, 45, 40, 10},
                          {188, 18, 16, 4},
                          {112, 18, 16, 4},
                          {301, 18, 16, 4}}) {
        RebarTool tool;
        tool.SetDgnCodeID(c.code);
        tool.Set_SpaceList();
        for (const auto& list : {tool.m_arMainSpace, tool.m_arHorSpace, tool.m_arShearSpace}) {
            ASSERT_EQ(list.GetSize(), 8) << c.code;
            EXPECT_EQ(std::tuple(list[0], list[1], list[7]), std::tuple(c.largest, c.second, c.smallest))
                << c.code;
        }
    }
}

// A zone holds the largest size its bar is meant for, so the sizes must ascend: 300 still gets
// D13, 450 gets D16, and sizes beyond the last zone keep its bar.
TEST(RebarTool, BarsBySectionSize)
{
    RebarTool tool;
    DGNGEN_PREF_DESIGN_SECTION_REBAR option;
    EXPECT_EQ(tool.GetBarNameBySectionSize(300, option), L"");
    option.arZone = {{300, L"D13"}, {600, L"D16"}};
    EXPECT_TRUE(tool.CheckRebarOption(option));
    struct Case
    {
        double size;
        const wchar_t* bar;
    };
    for (const Case& c : {Case{100, L"D13"}, {300, L"D13"}, {450, L"D16"}, {600, L"D16"}, {700, L"D16"}})
        EXPECT_EQ(tool.GetBarNameBySectionSize(c.size, option), c.bar) << c.size;

    option.arZone = {{600, L"D16"}, {300, L"D13"}};
    EXPECT_FALSE(tool.CheckRebarOption(option)) << "descending";
    option.arZone = {{300, L"D13"}, {600, L"D14"}};
    EXPECT_FALSE(tool.CheckRebarOption(option)) << "unknown bar";

    // Reduces the main list to D19, which is why CompareBar below raises D13 and lowers D25 to it.
    EXPECT_TRUE(tool.ChangeDesignOptionByRebarFromSectionSize(L"D19"));
    EXPECT_EQ(Names(tool.m_arMainBar), L"D19");
    for (const wchar_t* name : {L"D13", L"D25"}) {
        CString capped = name;
        tool.CompareBar(capped, true, true);
        EXPECT_EQ(capped, L"D19");
    }
    // D16 measures 15.9, just short of 16, so the next bar is taken. Beyond the table the last bar
    // is the answer.
    EXPECT_EQ(tool.GetOverDiaFromList(16, tool.m_RebarList.arRebar), L"D19");
    EXPECT_EQ(tool.GetOverDiaFromList(50, tool.m_RebarList.arRebar), L"D29");
}

TEST(DesignTool, UnitsOfDesignCodes)
{
    const struct
    {
        int code, force, length;
        bool known;
    } cases[] = {{116, ForceIndex::Kgf, LengthIndex::Cm, true},
                 {112, ForceIndex::Lbf, LengthIndex::In, true},
                 {196, ForceIndex::Lbf, LengthIndex::In, true},
                 {197, ForceIndex::N, LengthIndex::Mm, true},
                 {114, ForceIndex::N, LengthIndex::Mm, false}};
    for (const auto& c : cases) {
        // Starting at -1 shows that both indices are also set for a code that returns false, which
        // gets N and mm.
        int force = -1, length = -1;
        EXPECT_EQ(CKeldra_Tool().GetUnitIndexByDesignCode(c.code, force, length), c.known) << c.code;
        EXPECT_EQ(std::pair(force, length), std::pair(c.force, c.length)) << c.code;
    }
}

// The answer follows from the rebar code and not from the table, which holds only D names here.
// Code 19 gives an empty name.
TEST(RebarTool, SmallestBarOfTheStandard)
{
    const std::pair<UINT, const wchar_t*> cases[] = {{1, L"D10"},  {4, L"#3"},    {5, L"P10"},
                                                     {7, L"P12"},  {9, L"H10"},   {10, L"d10"},
                                                     {11, L"10M"}, {21, L"DB10"}, {19, L""}};
    for (const auto& [code, name] : cases) EXPECT_EQ(RebarTool(code).GetSmallestEndRebarName(), name) << code;
}

// The modes give the first size, the second, the larger, the smaller and 0. Running both orders of
// the arguments tells the first size from the smaller one and the second from the larger.
TEST(RebarTool, SizeThatChoosesTheBar)
{
    const double expected[][2] = {{300, 500}, {500, 300}, {500, 500}, {300, 300}, {0, 0}};  // by mode
    for (int mode = 0; mode < 5; ++mode) {
        EXPECT_EQ(RebarTool().GetSectionSizeForRebarName(300, 500, mode), expected[mode][0]) << mode;
        EXPECT_EQ(RebarTool().GetSectionSizeForRebarName(500, 300, mode), expected[mode][1]) << mode;
    }
}
