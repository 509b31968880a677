/*
 * Tests how stiffeners are placed on plates, from single outlines up to the panels of a whole
 * girder. Group is a short form of the stiffener input, and the Expect helpers compare results
 * with lengths and positions worked out by hand. The tests cover outlines and foot points, the
 * cutting of a plate at the feet, and the sorted lists of database shapes. The last one follows a
 * fixed order of calls: GetZuvDgnLineInfo fills the line info, from which Make_LineInfo4Dgn builds
 * runs and panels.
 */
#include <cmath>

#include <gtest/gtest.h>

#include "keldra/keldra_sectutil.h"
#include "platform/sorvath_section.h"

namespace {

using Util = CKeldra_SectUtil;
using Values = std::vector<double>;

const T_DGN_STFN_SUB_TYPE_SSM kBar = {0, {100, 10}};
// Whole height 120 with a flange of 80 x 12, so the web's design line is 120 - 12 = 108 long.
const T_DGN_STFN_SUB_TYPE_SSM kTee = {1, {120, 80, 10, 12}};
// Design lines run at mid thickness: 308 - 8 = 300 between the legs and 200 - 8 / 2 = 196 in
// height.
const T_DGN_STFN_SUB_TYPE_SSM kRib = {2, {200, 308, 308, 8}};  // feet 300 apart

// The cases fill the fields by position, so their order matters: {kBar, {1}, 0, 100, 200, 10}
// means plate 1, from its start, offset 100, spacing 200, count 10. Plates are numbered from 1.
// Trailing fields left out give a single stiffener on side 0.
struct Group
{
    T_DGN_STFN_SUB_TYPE_SSM type;
    CArray<int32_t> plates;
    int from;  // 0 start, 1 centred, 2 end
    double offset, spacing = 0.0;
    int count = 1;
    // 0 is the left, looking from the plate's start to its end, 1 the right and 2 both.
    int side = 0;

    // Implicit, so a Group can stand wherever the library's type is wanted. The order differs from
    // the fields above: side comes before offset and count before spacing.
    operator T_DGN_STFN_SUB_SSM() const { return {1, from, side, offset, count, spacing, type, plates}; }
};

// The size is asserted first because the loop indexes the polygon by the expected points. A failed
// ASSERT leaves only this helper; the calling test goes on.
void ExpectPoints(const DGN_GSEC_POLYGON& polygon, const std::vector<DGN_GSEC_VERTEX>& points)
{
    ASSERT_EQ(polygon.arVertex.GetSize(), int64_t(points.size()));
    for (size_t i = 0; i < points.size(); ++i) {
        EXPECT_NEAR(polygon.arVertex[int64_t(i)].dX, points[i].dX, 1e-9) << i;
        EXPECT_NEAR(polygon.arVertex[int64_t(i)].dY, points[i].dY, 1e-9) << i;
    }
}

TEST(SectUtilStiffener, PlacesStiffenersAlongAPlate)
{
    const DGN_GSEC_POLYGON vertices = {{{0, 0}, {1000, 0}}};
    const CArray<DGN_GSEC_LINE> plate = {{0, 1, 20, 1}};
    struct Case
    {
        const char* name;
        Group group;
        Values x;
    };
    // A group stops at the plate's end: ten from 100 in steps of 200 leave five, as the sixth
    // would lie at 1100. Three centred at 300 begin at 500 - 300 = 200. From the end come 900 and
    // then 600, yet points are expected in ascending order. With spacing 0 a count of 5 still
    // gives one stiffener.
    const Case cases[] = {
        {"from the start", {kBar, {1}, 0, 100, 200, 10}, {100, 300, 500, 700, 900}},
        {"centred", {kBar, {1}, 1, 0, 300, 3}, {200, 500, 800}},
        {"from the end", {kBar, {1}, 2, 100, 300, 2}, {600, 900}},
        {"one from the end", {kBar, {1}, 2, 100, 0, 5}, {900}},
        {"no room from the end", {kBar, {1}, 2, 1100}, {}},
        {"other plates", {kBar, {0, 2, -2147483647 - 1}, 0, 100}, {}},
        {"no count", {kBar, {1}, 0, 100, 200, 0}, {}},
        {"spacing of almost nothing", {kBar, {1}, 0, 0, 1e-300, 2147483647}, {}},
        {"offset that is no number", {kBar, {1}, 0, std::nan("")}, {}},
    };
    // Shared by the cases on purpose of the check: each call has to replace what the last one
    // left, also when it places nothing and returns false.
    CArray<DGN_GSEC_POLYGON> outlines;
    DGN_GSEC_POLYGON points;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(Util::Get_ConvertStfnSubSSMToPolygonList(c.group, vertices, plate, outlines, points),
                  !c.x.empty());
        std::vector<DGN_GSEC_VERTEX> expected;
        for (const double x : c.x) expected.push_back({x, 0});
        ExpectPoints(points, expected);
        EXPECT_EQ(outlines.GetSize(), int64_t(c.x.size()));
    }

    const Group pair = {kBar, {1}, 0, 250, 0, 1, 2};
    ASSERT_TRUE(Util::Get_ConvertStfnSubSSMToPolygonList(pair, vertices, plate, outlines, points));
    ASSERT_EQ(outlines.GetSize(), 2);
    ExpectPoints(outlines[0], {{245, 0}, {255, 0}, {255, 100}, {245, 100}});
    // The first outline turned by half a turn about (250, 0), so both run round in the same sense.
    ExpectPoints(outlines[1], {{255, 0}, {245, 0}, {245, -100}, {255, -100}});
}

// Keeps both results together, since the lines in division name their vertices by index into
// section.LinePoly, which also holds the points added by the cuts.
struct Divided
{
    T_GLINE_DIV_DE division;
    T_GENL_DATA_DE section;
    bool placed;

    Divided(const DGN_GSEC_POLYGON& vertices, const CArray<DGN_GSEC_LINE>& plates,
            const std::vector<Group>& groups)
    {
        CArray<T_DGN_STFN_SUB_SSM> input;
        for (const Group& group : groups) input.Add(group);
        placed = Util::Get_GLineInfo4Dgn_Stiff(input, vertices, plates, division, section);
    }
    double Length(const DGN_GSEC_LINE& line) const
    {
        return Util::GetLengthOfLineType(section.LinePoly, {line});
    }
};

TEST(SectUtilStiffener, CutsAPlateAtItsStiffeners)
{
    const DGN_GSEC_POLYGON vertices = {{{0, 0}, {1000, 0}}};
    const CArray<DGN_GSEC_LINE> plate = {{0, 1, 20, 1}};
    // Plate 7 does not exist. Such a group makes the call return false, but the other groups are
    // still placed.
    const Group nowhere = {kBar, {7}, 0, 100};
    struct Case
    {
        const char* name;
        std::vector<Group> groups;
        Values pieces;
        // One entry for each place on the plate, not for each stiffener: two bars at 500 on
        // opposite sides share the entry {100, 100}.
        std::vector<Values> stiffeners;  // lengths of the design lines of each
        bool placed = true;
    };
    // A rib at 400 has its feet at 250 and 550, which gives pieces of 250, 300 and 450. At 100 the
    // first foot would fall at -50; it is held at the plate's start, so that leg slants and
    // measures hypot(50, 196). A bar at the plate's end cuts nothing and leaves the pieces empty,
    // yet keeps its entry as a stiffener.
    const Case cases[] = {
        {"bars", {{kBar, {1}, 1, 0, 300, 2}}, {350, 300, 350}, {{100}, {100}}},
        {"tee", {{kTee, {1}, 0, 400}}, {400, 600}, {{108, 80}}},
        {"bar at the end", {{kBar, {1}, 2, 0}}, {}, {{100}}},
        {"rib on the left", {{kRib, {1}, 0, 400}}, {250, 300, 450}, {{196, 196, 300}}},
        {"rib on the right", {{kRib, {1}, 0, 400, 0, 1, 1}}, {250, 300, 450}, {{196, 196, 300}}},
        {"rib wider than the room beside it",
         {{kRib, {1}, 0, 100}},
         {250, 750},
         {{std::hypot(50, 196), 196, 300}}},
        {"second group between the first",
         {{kBar, {1}, 1, 0, 600, 2}, nowhere, {kBar, {1}, 0, 450}},
         {200, 250, 350, 200},
         {{100}, {100}, {100}},
         false},
        {"groups at one place",
         {{kBar, {1}, 0, 500}, {kBar, {1}, 2, 500, 0, 1, 1}},
         {500, 500},
         {{100, 100}}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const Divided result(vertices, plate, c.groups);
        EXPECT_EQ(result.placed, c.placed);
        // The map counts plates from 0, so this is plate 1 of the groups.
        const T_STFN_DIV_INFO_DE* const cut = result.division.mapLineDiv.Lookup(0);
        ASSERT_TRUE(cut);
        ASSERT_EQ(cut->arLine.GetSize(), int64_t(c.pieces.size()));
        // The pieces must form a chain from the plate's start vertex 0, each beginning where the
        // one before ended.
        int joint = 0;
        for (size_t i = 0; i < c.pieces.size(); ++i) {
            const DGN_GSEC_LINE& piece = cut->arLine[int64_t(i)];
            EXPECT_NEAR(result.Length(piece), c.pieces[i], 1e-9) << i;
            EXPECT_EQ(piece.dThick, 20);
            EXPECT_EQ(piece.nStartVertex, joint);
            joint = piece.nEndVertex;
        }
        ASSERT_EQ(cut->arId.GetSize(), int64_t(c.stiffeners.size()));
        for (size_t i = 0; i < c.stiffeners.size(); ++i) {
            // The foot's vertex index is the key to both stiffener maps, and the first design line
            // starts there.
            const int foot = cut->arId[int64_t(i)];
            const T_STFN_DIV_INFO_DE* const own = result.division.mapStiffLine.Lookup(foot);
            ASSERT_TRUE(own && result.division.mapStiffShape.Lookup(foot));
            ASSERT_EQ(own->arLine.GetSize(), int64_t(c.stiffeners[i].size()));
            EXPECT_EQ(own->arLine[0].nStartVertex, foot);
            for (size_t k = 0; k < c.stiffeners[i].size(); ++k)
                EXPECT_NEAR(result.Length(own->arLine[int64_t(k)]), c.stiffeners[i][k], 1e-9);
        }
    }
}

CArray<T_DGN_STFN_INFO> Lists(const CString& shape, const double* dims, const std::vector<Group>& groups)
{
    DGN_SECT_STIFFNESS section;
    // EXPECT rather than ASSERT, which cannot be used in a function that returns a value.
    EXPECT_TRUE(CSorvath_Tool().Calc_SectRegular(shape, dims, section, L""));
    T_DGN_STFN_SSM_D input;
    for (const Group& group : groups) input.arSub.Add(group);
    CArray<T_DGN_STFN_INFO> lists;
    EXPECT_TRUE(Util::MakeStiffenerInfo4SectDB(shape, dims, section, input, lists));
    EXPECT_EQ(lists.GetSize(), 4);
    return lists;
}

void ExpectPositions(const T_DGN_STFN_INFO& list, const Values& positions)
{
    ASSERT_EQ(list.arStiffener.GetSize(), int64_t(positions.size()));
    for (size_t i = 0; i < positions.size(); ++i)
        EXPECT_NEAR(list.arStiffener[int64_t(i)].dPosition, positions[i], 1e-6) << i;
}

TEST(SectUtilStiffener, SortsTheStiffenersOfDatabaseSections)
{
    // Positions count from the top flange's inner face; the web is 900 - 16 - 30 = 854 high.
    const double h[8] = {900, 300, 10, 16, 400, 30};
    // The first group gives only 300 and 600, as 900 exceeds 854. The centred tee at 427 is sorted
    // between them, and plate 9 is ignored.
    const auto web = Lists(L"H", h, {{kBar, {1}, 0, 300, 300, 9}, {kTee, {1}, 1, 0}, {kBar, {9}, 0, 1}});
    ExpectPositions(web[0], {300, 427, 600});
    for (int i = 1; i < 4; ++i) ExpectPositions(web[i], {});
    EXPECT_NEAR(web[0].arStiffener[0].Stiffness.dInertiaY, 10 * 1e6 / 12, 1e-3);
    EXPECT_EQ(web[0].arStiffener[1].SubType.nType, 1);
    EXPECT_NEAR(web[0].arStiffener[1].Stiffness.dArea, 80 * 12 + 108 * 10, 1e-6);

    // Webs 700 apart; 688 between their faces. Two stiffeners at one position stay what they are.
    const double box[8] = {1000, 800, 12, 20, 700, 30};
    // Plates 1 and 2 are the webs, 3 and 4 the flanges. Two ribs centred at 344 stand at 344 - 172
    // = 172 and at 516; the bar from the end stands at 688 - 88 = 600.
    const auto sides = Lists(L"B", box,
                             {{kBar, {1}, 0, 500},
                              {kTee, {1}, 0, 500, 0, 1, 1},
                              {kBar, {1, 2}, 0, 200},
                              {kRib, {3}, 1, 0, 344, 2},
                              {kBar, {4}, 2, 88}});
    ExpectPositions(sides[0], {200, 500, 500});
    ExpectPositions(sides[1], {200});
    ExpectPositions(sides[2], {172, 516});
    ExpectPositions(sides[3], {600});
    // At equal positions the order of the groups holds: the bar first, then the tee.
    EXPECT_EQ(sides[0].arStiffener[1].SubType.nType, 0);
    EXPECT_EQ(sides[0].arStiffener[2].SubType.nType, 1);
    EXPECT_EQ(sides[0].arStiffener[2].nSide, 1);

    // A shape that is refused must leave the caller's lists as they were.
    CArray<T_DGN_STFN_INFO> out = {{}, {}, {}};
    EXPECT_FALSE(Util::MakeStiffenerInfo4SectDB(L"T", h, {}, {}, out));
    EXPECT_EQ(out.GetSize(), 3);
}

// One expected run of plates: its whole length, the panels between stiffeners in order, and the
// number of stiffeners.
struct Run
{
    double length;
    Values panels;
    int stiffeners;
};

void ExpectRuns(const CArray<T_GLINE_DST_DE>& runs, const std::vector<Run>& expected)
{
    ASSERT_EQ(runs.GetSize(), int64_t(expected.size()));
    for (size_t i = 0; i < expected.size(); ++i) {
        SCOPED_TRACE(i);
        const T_GLINE_DST_DE& run = runs[int64_t(i)];
        EXPECT_NEAR(run.dLength, expected[i].length, 1e-9);
        EXPECT_EQ(run.arStiffener.GetSize(), expected[i].stiffeners);
        ASSERT_EQ(run.arBase.GetSize(), int64_t(expected[i].panels.size()));
        for (size_t k = 0; k < expected[i].panels.size(); ++k)
            EXPECT_NEAR(run.arBase[int64_t(k)].dLength, expected[i].panels[k], 1e-9) << k;
    }
}

TEST(SectUtilStiffener, DividesAPlateGirderIntoPanels)
{
    // An I-girder 1000 high: flange halves of 200 and 300, the web in two plates of 400 and 600.
    T_GLINE_INFO_DE info;
    info.InPoly = {{{-200, 1000}, {0, 1000}, {200, 1000}, {0, 600}, {0, 0}, {-300, 0}, {300, 0}}};
    info.arInLine = {{0, 1, 20, 1}, {1, 2, 20, 1}, {1, 3, 10, 1},
                     {3, 4, 12, 1}, {5, 4, 30, 1}, {4, 6, 30, 1}};
    T_DGN_GRPD_SSM_D groups;
    groups.arSub = {{1, L"top", 0}, {2, L"web", 1}, {3, L"bottom", 2}, {4, L"unused", 0}};
    // Plate 99 does not exist and is passed over. The last two items add no plates, so the fourth
    // group yields no part.
    groups.arItem = {{1, 1, L"left", 0, 0, {1}},       {2, 1, L"right", 0, 0, {2}},
                     {3, 2, L"web", 1, 0, {3, 4, 99}}, {4, 3, L"left", 0, 0, {5}},
                     {5, 3, L"right", 0, 0, {6}},      {6, 4, L"skipped", 0, 1, {1}},
                     {7, 4, L"empty", 0, 0, {}}};
    T_DGN_STFN_SSM_D stiffeners;
    for (const Group& group : {Group{kBar, {1}, 0, 0, 0, 1, 1},       // at the flange's free edge
                               Group{kBar, {3, 4}, 2, 0, 200, 2, 2},  // one of them where the plates meet
                               Group{kRib, {4}, 0, 200}, Group{kBar, {2}, 0, 120, 0, 1, 1}})
        stiffeners.arSub.Add(group);

    ASSERT_TRUE(Util::GetZuvDgnLineInfo(groups, stiffeners, info));
    T_GLINE_DGN_D_DE design;
    ASSERT_TRUE(Util::Make_LineInfo4Dgn(info, design));
    ASSERT_EQ(design.arPart.GetSize(), 3);
    // The numbering changes on the way: web and bottom are 1 and 2 in the groups but 2 and 1 here.
    const int kinds[] = {0, 2, 1};
    // The web has plates of 10 and 12, and the thinner one counts.
    const double thick[] = {20, 10, 30};
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(design.arPart[i].nKind, kinds[i]);
        EXPECT_EQ(design.arPart[i].dMinThick, thick[i]);
    }
    // Runs go from the web outwards. The bar at the free edge is counted but splits nothing, while
    // the one at 120 divides 200 into 120 and 80.
    ExpectRuns(design.arPart[0].arDstA, {{200, {200}, 1}, {200, {120, 80}, 1}});
    // Plate 1 is drawn towards the web, yet its run ends at the free edge.
    EXPECT_EQ(design.arPart[0].arDstA[0].dEndX, -200);
    EXPECT_EQ(design.arPart[0].arDstA[1].dEndX, 200);
    ExpectRuns(design.arPart[2].arDstA, {{300, {300}, 0}, {300, {300}, 0}});
    // Both web plates join into one run. From the top, bar pairs stand at 200, 400, 800 and 1000,
    // and the rib centred at 600 has its feet at 450 and 750. Each pair counts once, as does the
    // rib.
    ExpectRuns(design.arPart[1].arDstB, {{1000, {200, 200, 50, 300, 50, 200}, 5}});

    // Even a skipped item must name an existing group.
    groups.arItem[5].nSubId = 9;
    EXPECT_FALSE(Util::GetZuvDgnLineInfo(groups, stiffeners, info));
    info.arInLine.RemoveAll();
    EXPECT_FALSE(Util::GetZuvDgnLineInfo(groups, stiffeners, info));
}

}  // namespace
