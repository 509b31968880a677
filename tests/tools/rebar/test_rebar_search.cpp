/*
 * Checks how CDgnRebarTool steps from one reinforcing bar and spacing to another, for single bars,
 * joined slab pairs, slab sections and side shear bars. Tool fills a small bar table and has the
 * base class derive its bar and spacing lists from it. The cases build a record through Bar or
 * Pair, run a search that changes it in place, and compare the outcome as text such as D13@150,
 * together with the returned flag.
 */
#include <gtest/gtest.h>

#include "keldra/dgn_rebar_tool.h"

namespace {

constexpr int kBySpace = 0, kByArea = 1;

// Bars D10 to D25, shear bars up to D16, spacings 450 to 100 mm.
struct Tool : CDgnRebarTool
{
    explicit Tool(std::initializer_list<DGNGEN_DGN_OPTION_REBAR_INFO> bars = {{L"D10", 9.53, 71.33},
                                                                              {L"D13", 12.7, 126.7},
                                                                              {L"D16", 15.9, 198.6},
                                                                              {L"D19", 19.1, 286.5},
                                                                              {L"D22", 22.2, 387.1},
                                                                              {L"D25", 25.4, 506.7}})
    {
        SetDgnCodeID(20);
        m_nRebarCode = 1;
        // The bar lists below are picked from this table, so it has to be filled before they are
        // set.
        m_RebarList.arRebar = bars;
        SetRebarListM(DgnMembType(115), L"", 0);
        SetRebarListV(DgnMembType(115), L"D10", L"D16");
        // The default spacings come in the unit of the design code, so the code ID must be known
        // by now.
        Set_SpaceList();
    }

    DGNRCS_REBAR Bar(const CString& name, double spacing) const
    {
        DGNRCS_REBAR bar;
        Get_RebarInfo(bar, name, spacing);
        return bar;
    }
    DGNRCS_REBAR_SLAB Pair(const CString& name, double spacing) const
    {
        DGNRCS_REBAR_SLAB pair;
        GetRebarMulti(pair, name, spacing);
        return pair;
    }

    using CDgnRebarTool::m_arMainSpace;
    using CDgnRebarTool::m_nRebarCode;
};

// %g drops trailing zeros, so 200.0 prints as 200. A cleared record prints as @0.
CString Text(const CString& name, double spacing)
{
    CString text;
    text.Format(L"%s@%g", name, spacing);
    return text;
}
CString Text(const DGNRCS_REBAR& bar)
{
    return Text(bar.strName, bar.dSpace);
}
CString Text(const DGNRCS_REBAR_SLAB& pair)
{
    return Text(pair.strName, pair.dSpace);
}

}  // namespace

// Joins two bar names and splits the result again. What the names share is written once, in a
// place that depends on the code: D10 and D13 give D10+13, but 10M and 15M give 10+15M because
// their letter comes last.
TEST(SlabBarNames, JoinAndSplit)
{
    const struct
    {
        UINT code;
        const wchar_t *first, *second, *name;
    } cases[] = {
        {1, L"D10", L"D13", L"D10+13"},
        {4, L"#3", L"#4", L"#3+4"},
        {21, L"DB10", L"DB12", L"DB10+B12"},
        {11, L"10M", L"15M", L"10+15M"},
    };
    for (const auto& c : cases) {
        Tool tool({{c.first, 10, 80}, {c.second, 13, 120}});
        tool.m_nRebarCode = c.code;
        EXPECT_EQ(tool.Get_RebarName_Slab(c.first, c.second), c.name);
        const DGNRCS_REBAR_SLAB pair = tool.Pair(c.name, 200);
        EXPECT_EQ(Text(pair.Bar1), Text(c.first, 400));
        EXPECT_EQ(Text(pair.Bar2), Text(c.second, 400));
        EXPECT_EQ(Text(pair), Text(c.name, 200));
        // The bars alternate, so in a pair at 200 each one recurs every 400, and the pair's area
        // is their mean, (80 + 120) / 2.
        EXPECT_EQ(pair.dArea, 100);
        EXPECT_TRUE(tool.IsMultiRebar(pair));
    }
}

TEST(SlabBarNames, SingleBar)
{
    const Tool tool;
    EXPECT_EQ(tool.Get_RebarName_Slab(L"D10", L"D10"), L"D10");
    EXPECT_EQ(tool.Get_RebarName_Slab(L"D10", L"D"), L"D10");
    EXPECT_FALSE(tool.IsMultiRebar(L"10x15M"));

    DGNRCS_REBAR_SLAB pair = tool.Pair(L"D10+13", 200);
    tool.GetRebarMulti(pair, L"D16", 150);
    EXPECT_EQ(Text(pair), L"D16@150");
    EXPECT_EQ(Text(pair.Bar2), L"@0");
    EXPECT_EQ(pair.dArea, 198.6);
    // GetRebarInfoMulti works from the bars to the name, so an empty Bar1 clears the name, spacing
    // and area of the pair.
    pair.Bar1.Init();
    tool.GetRebarInfoMulti(pair);
    EXPECT_EQ(Text(pair), L"@0");
    EXPECT_EQ(pair.dArea, 0);
}

// By spacing, the search first closes up the same bar, then takes the next one at the widest
// spacing with more steel than the start. By area, it takes the smallest step up in steel among
// the bars and spacings together. With keepBar only the spacing may change. A result of false does
// not mean an untouched record: D25@75 ends as D25@100.
TEST(NextBar, BySpacingAndByArea)
{
    const struct
    {
        int type;
        const wchar_t* name;
        double spacing;
        bool keepBar, found;
        const wchar_t* next;
    } cases[] = {
        {kBySpace, L"D13", 150, false, true, L"D13@100"},
        {kBySpace, L"D13", 100, false, true, L"D16@150"},  // 1267 mm2/m: D16@200 has only 993
        {kBySpace, L"D13", 100, true, false, L"D13@100"},
        {kBySpace, L"D25", 150, false, true, L"D25@100"},
        {kBySpace, L"D25", 100, false, false, L"D25@100"},
        {kBySpace, L"D19", 75, false, true, L"D22@100"},   // closer than the list: 3820, then 3871 mm2/m
        {kBySpace, L"D25", 75, false, false, L"D25@100"},  // nothing in the lists has as much
        {kByArea, L"D13", 150, false, true, L"D22@450"},   // 845, then 860 mm2/m
        {kByArea, L"D13", 150, true, true, L"D13@100"},
        {kByArea, L"D22", 100, false, false, L"D25@100"},  // the last one ends the search
        {2, L"D13", 150, false, false, L"D13@150"},
    };
    Tool tool;
    for (const auto& c : cases) {
        tool.SetTypeToGetNextBar(c.type);
        DGNRCS_REBAR bar = tool.Bar(c.name, c.spacing);
        EXPECT_EQ(tool.Get_Rebar_Next(bar, 0, c.keepBar), c.found) << Text(c.name, c.spacing).c_str();
        EXPECT_EQ(Text(bar), c.next) << Text(c.name, c.spacing).c_str();
        EXPECT_EQ(bar.dArea, tool.Get_RebarArea(bar.strName));
    }
    // Shear bars end at D16; horizontal bars have no spacings here.
    tool.SetTypeToGetNextBar(kBySpace);
    // D16 ends the shear list but not the main one, so the same record fails for kind 1 and still
    // succeeds for kind 0.
    DGNRCS_REBAR bar = tool.Bar(L"D16", 100);
    EXPECT_FALSE(tool.Get_Rebar_Next(bar, 1, false));
    EXPECT_FALSE(tool.Get_Rebar_Next(bar, 2, false));
    EXPECT_TRUE(tool.Get_Rebar_Next(bar, 0, false));
}

// This overload takes the next larger bar at an unchanged spacing. At the last bar it returns
// false and leaves the record alone.
TEST(NextBar, SameSpacing)
{
    const Tool tool;
    DGNRCS_REBAR bar = tool.Bar(L"D22", 150);
    EXPECT_TRUE(tool.Get_Rebar_Next(bar));
    EXPECT_EQ(Text(bar), L"D25@150");
    EXPECT_FALSE(tool.Get_Rebar_Next(bar));
    EXPECT_FALSE(tool.GetNextRebarInfo(bar));
    EXPECT_EQ(Text(bar), L"D25@150");

    DGNRCS_REBAR_DBL perStrip;
    tool.Get_RebarInfo(perStrip, L"D22", 150);
    EXPECT_TRUE(tool.Get_Rebar_Next(perStrip));
    EXPECT_EQ(Text(perStrip.strName, perStrip.dSpace), L"D25@150");
    EXPECT_EQ(perStrip.dArea, bar.dArea);
    EXPECT_FALSE(tool.Get_Rebar_Next(perStrip));
}

TEST(NextBar, StepsBack)
{
    const Tool tool;
    const struct
    {
        const wchar_t* name;
        double spacing;
        bool found;
        const wchar_t* previous;
    } cases[] = {
        {L"D16", 350, true, L"D16@400"},
        {L"D16", 400, true, L"D13@400"},
        {L"D13", 400, false, L"D13@400"},
    };
    for (const auto& c : cases) {
        DGNRCS_REBAR bar = tool.Bar(c.name, c.spacing);
        EXPECT_EQ(tool.Get_Rebar_Previous(bar, tool.m_arMainSpace), c.found);
        EXPECT_EQ(Text(bar), c.previous);
    }

    DGNRCS_REBAR bar = tool.Bar(L"D19", 200);
    EXPECT_TRUE(tool.GetInitBarForSimpleMode(bar));
    EXPECT_EQ(Text(bar), L"D13@200");
    EXPECT_TRUE(tool.GetInitBarForSimpleMode(bar));
    EXPECT_EQ(Text(bar), L"D10@200");
    // The name is still D10, but the place in the table is found by diameter, and no bar has 11.
    bar.dDia = 11;
    EXPECT_FALSE(tool.GetInitBarForSimpleMode(bar));
}

// D13@200 has 126.7 / 0.2 = 633.5 mm2/m. At 100 a D10 is enough with 713; at 150 it has only 476,
// so D13 stays. A fixed spacing of 250 is wider than the present one and 0 is none, so both leave
// the bar as it was.
TEST(NextBar, SameSteelAtAFixedSpacing)
{
    const Tool tool;
    const struct
    {
        const wchar_t* name;
        double spacing, fixed;
        const wchar_t* expected;
    } cases[] = {
        {L"D13", 200, 100, L"D10@100"},
        {L"D13", 200, 150, L"D13@150"},
        {L"D13", 200, 250, L"D13@200"},
        {L"D13", 200, 0, L"D13@200"},
    };
    for (const auto& c : cases) {
        DGNRCS_REBAR bar = tool.Bar(c.name, c.spacing);
        tool.Search_SameRebar_ByFixedSpace(bar, c.fixed);
        EXPECT_EQ(Text(bar), c.expected);
    }
    DGNRCS_REBAR bar = tool.Bar(L"D25", 200);
    // 5000 at 200 asks for a bar of 3750 at 150, far above the 506.7 of D25. Without a match the
    // record must keep its spacing and area.
    bar.dArea = 5000;
    tool.Search_SameRebar_ByFixedSpace(bar, 150);
    EXPECT_EQ(bar.dSpace, 200);
    EXPECT_EQ(bar.dArea, 5000);
}

// A mixed pair is followed by its larger bar alone. D13@150 has 845 mm2/m, less than the 990 of
// D10+13@100, so the step goes on to D13@100 with 1267.
TEST(NextSlabBars, Search)
{
    Tool tool;
    const struct
    {
        const wchar_t* name;
        double spacing;
        bool found;
        const wchar_t* next;
    } cases[] = {
        {L"D13", 200, true, L"D13@150"},       {L"D13", 100, true, L"D16@150"},
        {L"D10+13", 200, true, L"D10+13@150"}, {L"D10+13", 100, true, L"D13@100"},  // 990 mm2/m
        {L"D25", 100, false, L"D25@100"},
    };
    for (const auto& c : cases) {
        DGNRCS_REBAR_SLAB pair = tool.Pair(c.name, c.spacing);
        EXPECT_EQ(tool.Get_Rebar_Next(pair), c.found) << Text(c.name, c.spacing).c_str();
        EXPECT_EQ(Text(pair), c.next);
        // Name, area and bars stay one pair.
        const DGNRCS_REBAR_SLAB same = tool.Pair(pair.strName, pair.dSpace);
        EXPECT_EQ(Text(pair.Bar1), Text(same.Bar1));
        EXPECT_EQ(Text(pair.Bar2), Text(same.Bar2));
        EXPECT_EQ(pair.dArea, same.dArea);
    }

    DGNRCS_REBAR_SLAB pair = tool.Pair(L"D10", 450);
    // Steps on until the steel per width reaches the wanted area: D10@100 has 713 and D13@150 has
    // 845, so D13@100 is taken for 1000. An area out of reach returns false but leaves the last
    // choice, D25@100, in the record.
    EXPECT_TRUE(tool.Get_Rebar_By_Area(pair, 1000));
    EXPECT_EQ(Text(pair), L"D13@100");
    EXPECT_FALSE(tool.Get_Rebar_By_Area(pair, 1e6));
    EXPECT_EQ(Text(pair), L"D25@100");

    DGNRCS_REBAR_SLAB less = tool.Pair(L"D10", 450);
    tool.Replace_Rebar_By_Area(less, pair);
    EXPECT_EQ(Text(less), L"D25@100");
}

// From the same start a single bar ends as D25@100 with false. A slab record stays at D22@100
// instead, and its name and bars must still agree.
TEST(NextSlabBars, SearchByAreaEndsWithAWholePair)
{
    Tool tool;
    tool.SetTypeToGetNextBar(kByArea);
    DGNRCS_REBAR_SLAB pair = tool.Pair(L"D22", 100);
    EXPECT_FALSE(tool.Get_Rebar_Next(pair));
    EXPECT_EQ(Text(pair), L"D22@100");
    EXPECT_EQ(Text(pair.Bar1), L"D22@100");
    EXPECT_TRUE(pair.Bar2.strName.IsEmpty());
}

TEST(NextSlabBars, PairsOfASection)
{
    Tool tool;
    DGNRCS_SLAB_BAR_SECT section;
    section.Bar[0] = tool.Pair(L"D13", 200);
    section.Bar[1] = section.Bar[2] = tool.Pair(L"D10", 200);
    // One call changes one position: Bar[1] grows from D10 to D13 at the same spacing and Bar[2]
    // stays as it was.
    EXPECT_TRUE(tool.Get_Rebar_Next_Slab(section, true));
    EXPECT_EQ(Text(section.Bar[1]), L"D13@200");
    EXPECT_EQ(Text(section.Bar[2]), L"D10@200");

    // Equal ones: the first gets more steel.
    for (const wchar_t* name : {L"D13", L"D10+13"}) {
        section.Bar[1] = section.Bar[2] = tool.Pair(name, 200);
        EXPECT_TRUE(tool.Get_Rebar_Next_Slab(section, false));
        EXPECT_GT(tool.Get_RebarArea(section.Bar[1]), tool.Get_RebarArea(section.Bar[2])) << name;
        EXPECT_EQ(Text(section.Bar[2]), Text(name, 200));
    }
    section.Bar[0] = section.Bar[1] = tool.Pair(L"D25", 100);
    EXPECT_FALSE(tool.Get_Rebar_Next_Slab(section, true));
    EXPECT_EQ(Text(section.Bar[0]), L"D25@100");
}

// The list starts with the given bar and puts a mixed pair between neighbouring sizes, so two
// sizes up from D10 make 2 * 2 + 1 = 5 entries. The count is only an upper limit: from D22 the
// table ends after one size, which leaves three.
TEST(NextSlabBars, GrowByOneSizeAtATime)
{
    const Tool tool;
    CArray<DGNRCS_REBAR_SLAB> pairs;
    EXPECT_TRUE(tool.CreateBarList_SMode(pairs, 2, tool.Bar(L"D10", 200)));
    const wchar_t* names[] = {L"D10", L"D10+13", L"D13", L"D13+16", L"D16"};
    ASSERT_EQ(pairs.GetSize(), 5);
    for (int i = 0; i < 5; ++i) EXPECT_EQ(pairs[i].strName, names[i]);
    EXPECT_DOUBLE_EQ(pairs[1].dArea, (71.33 + 126.7) / 2);
    EXPECT_TRUE(tool.CreateBarList_SMode(pairs, 1000000000, tool.Bar(L"D22", 200)));
    EXPECT_EQ(pairs.GetSize(), 3);
}

// The second spacing closes up first, then the first one, then the bar grows. D10 at 200 by 200
// has 71.33 * 5 * 5 = 1783; D13 at 400 by 200 has only 1584, so it goes straight to 200 by 200.
// D16 ends the shear list and D19 is not in it, so neither moves.
TEST(NextSideShearBar, Search)
{
    const Tool tool;
    const CArray<double> first = {400, 200}, second = {300, 200};
    const struct
    {
        const wchar_t* name;
        double space1, space2;
        bool found;
        const wchar_t* next;
        double next1, next2;
    } cases[] = {
        {L"D10", 400, 300, true, L"D10", 400, 200},  {L"D10", 400, 200, true, L"D10", 200, 200},
        {L"D10", 200, 200, true, L"D13", 200, 200},  // wider spacings have less steel than before
        {L"D16", 200, 200, false, L"D16", 200, 200}, {L"D19", 400, 300, false, L"D19", 400, 300},
    };
    for (const auto& c : cases) {
        DGNRCS_URBW_BAR_SHEAR_SIDE bar;
        bar.Bar = tool.Bar(c.name, 0);
        bar.dSpace1 = c.space1;
        bar.dSpace2 = c.space2;
        EXPECT_EQ(tool.Get_Rebar_Next(bar, second, first), c.found);
        EXPECT_EQ(Text(bar.Bar.strName, bar.dSpace1), Text(c.next, c.next1));
        EXPECT_EQ(bar.dSpace2, c.next2);
    }
}

// Searches end, and leave the record, where nothing can be found.
TEST(NextBar, EndsWithoutBarsOrSpacings)
{
    Tool empty({});
    DGNRCS_REBAR bar = Tool().Bar(L"D13", 200);
    DGNRCS_REBAR_SLAB pair = Tool().Pair(L"D13", 200);
    DGNRCS_SLAB_BAR_SECT section;
    DGNRCS_URBW_BAR_SHEAR_SIDE side;
    side.Bar = bar;
    side.dSpace1 = side.dSpace2 = 200;
    for (const int type : {kBySpace, kByArea}) {
        empty.SetTypeToGetNextBar(type);
        EXPECT_FALSE(empty.Get_Rebar_Next(bar, 0, false));
        EXPECT_FALSE(Tool().Get_Rebar_Next(bar, CArray<double>(), false));
    }
    EXPECT_FALSE(empty.Get_Rebar_Next(bar));
    EXPECT_FALSE(empty.GetNextRebarInfo(bar));
    EXPECT_FALSE(empty.Get_Rebar_Next(pair));
    EXPECT_FALSE(empty.Get_Rebar_By_Area(pair, 1e6));
    EXPECT_FALSE(empty.Get_Rebar_Next_Slab(section, true));
    EXPECT_FALSE(empty.Get_Rebar_Next(side, {200}));
    EXPECT_FALSE(Tool().Get_Rebar_Next(side, {}));
    // Past the last bar of the table, for spacings that are out of order.
    side.Bar = Tool({{L"D10", 9.53, 71.33}}).Bar(L"D10", 200);
    // Spacings normally run from wide to close. With the reverse order the search must still stop
    // at the only bar of the table.
    EXPECT_FALSE(Tool({{L"D10", 9.53, 71.33}}).Get_Rebar_Next(side, {100, 200}));
    EXPECT_EQ(Text(bar), L"D13@200");
    EXPECT_EQ(Text(pair), L"D13@200");
    EXPECT_EQ(Text(side.Bar.strName, side.dSpace1), L"D10@200");
}

// Index lookups ignore case, so d10 can be found as D10, the row before it. A search that steps on
// by name could then return to d10 again and again; these calls must end instead.
TEST(NextBar, EndsWhenNamesDifferOnlyInCase)
{
    Tool tool({{L"D10", 10, 80}, {L"d10", 10, 80}, {L"D13", 13, 130}});
    DGNRCS_REBAR bar = tool.Bar(L"d10", 100);
    // 1000 at a spacing of 100 is more steel than this table can offer, so the search has to run
    // to its end.
    bar.dArea = 1000;
    EXPECT_FALSE(tool.Get_Rebar_Next(bar, 0, false));
    DGNRCS_REBAR_SLAB pair = tool.Pair(L"d10", 100);
    EXPECT_FALSE(tool.Get_Rebar_By_Area(pair, 1e6));
    CArray<DGNRCS_REBAR_SLAB> pairs;
    EXPECT_TRUE(tool.CreateBarList_SMode(pairs, 1000000000, tool.Bar(L"d10", 100)));
    EXPECT_LT(pairs.GetSize(), 10);
}
