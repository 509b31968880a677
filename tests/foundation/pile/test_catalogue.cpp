/*
 * Checks which bearing formulas are chosen for a standard, group, pile and tip soil, and how they
 * are arranged and named. The ground and pile of site.h go into the selection, which returns ids
 * in separate lists for end, side and total bearing. A second call gathers the lists for a whole
 * set of options and also builds a tree, whose items refer to one another by keys that count from
 * 1. The output objects are often reused or filled beforehand, so the tests also show that old
 * content is replaced.
 */
#include <algorithm>

#include "foundation/pile/site.h"

using namespace site;

namespace {

DGN_CALC_FDN_BEARING_FUNC_OPT AllFlags()
{
    return DGN_CALC_FDN_BEARING_FUNC_OPT().Initialize(true);
}

// Returns the ids of the children in their order. A key is the position in arrItem plus one, so
// key 1 is arrItem[0]. The root is not looked up in arrItem itself, which is why the item is
// passed in.
std::vector<int> ChildIds(const DGN_CALC_FDN_BEARING_FUNC_ARR& tree,
                          const DGN_CALC_FDN_BEARING_FUNC_ITEM& item)
{
    std::vector<int> ids;
    for (int key : item.arrChild) ids.push_back(tree.arrItem[key - 1].nID);
    return ids;
}

}  // namespace

TEST(PileCatalogue, SelectsByStandardGroupPileAndTip)
{
    using namespace FdnStandard;
    using namespace FdnSoil;
    // A row holds the input and the three expected lists, whose order counts too. Rail rows use
    // group 0, and the last row has a standard that is not in the catalogue.
    const struct
    {
        int standard, group;
        Kind kind;
        int soil;
        std::vector<int> end, side, total;
    } cases[] = {
        {Structural, 1, Precast, Clay, {11002}, {11011, 11012, 11013}, {}},
        {Structural, 2, Precast, Sand, {11031, 11041}, {11032, 11042}, {11021}},
        {Structural, 2, Agitation, Clay, {11022, 11041}, {11023, 11024, 11042}, {}},
        {Structural, 3, Steel, SoftRock, {11051}, {}, {}},
        {Structural, 4, Steel, SoftRock, {}, {}, {}},
        {Rail, 0, Precast, Sand, {21001, 21004}, {21011, 21012, 21013, 21014, 21015, 21016}, {21003}},
        {Rail,
         0,
         InSitu,
         Sand,
         {21021, 21023, 21024},
         {21031, 21015, 21016, 21034, 21035, 21036, 21038, 21039},
         {}},
        {Rail, 0, Agitation, SandC, {21053}, {21056}, {}},
        {Road, 1, Percussion, Sand, {21001}, {31014}, {}},
        {Road, 2, InSitu, Clay, {31032}, {31031}, {}},
        {Road, 5, InSitu, HardRock, {11064, 31065}, {31064, 31066}, {}},
        {5004, 1, InSitu, Sand, {}, {}, {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        // The lists start with a stale entry, so rows that expect an empty list also prove that
        // the call clears them.
        CArray<int> end{1}, side{1}, total{1};
        const int found = Fdn::Get_Checking_FuncID(c.standard, c.group, MakeGround(c.soil), MakePile(c.kind),
                                                   end, side, total);
        EXPECT_EQ(found, !c.end.empty());
        EXPECT_EQ(Ids(end), c.end);
        EXPECT_EQ(Ids(side), c.side);
        EXPECT_EQ(Ids(total), c.total);
    }

    CArray<int> end{1}, side, total;
    // Ground without layers is refused before the end list is touched, so its old entry survives.
    // This differs from the rows above, where a selection that finds nothing empties the lists.
    EXPECT_FALSE(Fdn::Get_Checking_FuncID(Structural, 1, Ground(), MakePile(Steel), end, side, total));
    EXPECT_EQ(Ids(end), std::vector{1});
    Ground untested = MakeGround(Sand);
    // A test can drop out in two ways: here the blow counts are switched off though their readings
    // remain, while the cone test keeps its switch and loses its readings. Of the formulas 11031,
    // 11041 and 11021 that the driven precast pile gets in sand, the steel pile is left with
    // 11041.
    untested.bSPT = false;
    untested.arrCPT.RemoveAll();
    ASSERT_TRUE(Fdn::Get_Checking_FuncID(Structural, 2, untested, MakePile(Steel), end, side, total));
    EXPECT_EQ(Ids(end), std::vector{11041});
    EXPECT_TRUE(total.IsEmpty());
}

TEST(PileCatalogue, WholeTree)
{
    CArray<int> end, side, total;
    DGN_CALC_FDN_BEARING_FUNC_ARR tree;
    ASSERT_TRUE(Fdn::Get_Checking_FuncID_Arr(AllOptions(), AllFlags(), end, side, total, tree,
                                             FdnTreeRoot::WholeCatalogue));
    EXPECT_EQ(tree.arrItem.GetSize(), 143);
    EXPECT_EQ(end.GetSize(), 48);
    EXPECT_EQ(side.GetSize(), 38);
    EXPECT_EQ(total.GetSize(), 2);
    // The list keeps repeats: one formula used in several places of the catalogue is entered for
    // each of them.
    EXPECT_EQ(std::count(end.begin(), end.end(), 11063), 5);
    EXPECT_EQ(tree.Root.GetName(), CString("IDS_GEO_DGNCALC_PILE_FDN"));
    EXPECT_EQ(ChildIds(tree, tree.Root), (std::vector{100000, 200000, 300000, 400000}));

    // Marks each item that is a child of the root or of another item, so an item that nothing
    // leads to stays false.
    std::vector<bool> linked(143);
    for (int key : tree.Root.arrChild) linked[key - 1] = true;
    for (const auto& item : tree.arrItem)
        for (int key : item.arrChild) linked[key - 1] = true;
    EXPECT_EQ(std::count(linked.begin(), linked.end(), false), 0);
}

TEST(PileCatalogue, RootChangesTheTreeAndNotTheLists)
{
    // NoTree comes last, when the tree still holds the children of the Road case, so the empty
    // result shows that the call resets it.
    const std::pair<int, std::vector<int>> cases[] = {
        {FdnStandard::Structural, {111000, 112000, 113000, 12001, 13001, 400000}},
        {FdnStandard::Rail, {121000, 122000, 123000, 22001, 400000}},
        {FdnStandard::Road, {131000, 132000, 133000, 134000, 135000, 32001, 33011, 400000}},
        {FdnTreeRoot::NoTree, {}}};
    CArray<int> end, side, total;
    DGN_CALC_FDN_BEARING_FUNC_ARR tree;
    for (const auto& [root, children] : cases) {
        ASSERT_TRUE(Fdn::Get_Checking_FuncID_Arr(AllOptions(), AllFlags(), end, side, total, tree, root));
        EXPECT_EQ(ChildIds(tree, tree.Root), children) << root;
        EXPECT_EQ(end.GetSize(), 48) << root;
    }

    // With nothing but a settlement switch set the call returns false, yet the tree still gets its
    // branch 300000. A false result therefore does not mean an empty tree.
    DGN_CALC_FDN_FBCK_OPT resultsOnly;
    resultsOnly.Road.bSettle = true;
    EXPECT_FALSE(Fdn::Get_Checking_FuncID_Arr(resultsOnly, AllFlags(), end, side, total, tree,
                                              FdnTreeRoot::WholeCatalogue));
    EXPECT_EQ(ChildIds(tree, tree.Root), std::vector{300000});
}

TEST(PileCatalogue, NeededLayerProperties)
{
    DGN_CALC_FDN_FBCK_OPT options;
    options.Std.bUse = options.Std.bGroup1 = options.Std.bNegSide = true;
    DGN_CALC_FDN_BEARING_GMAT_NEEDDATA needs, expected;
    // Set beforehand and missing from the expected flags, so the call has to clear old needs and
    // not just add new ones.
    needs.bQu = true;
    Fdn::Get_Pile_Design_NeedData(options, AllFlags(), needs);
    expected.bPhi = expected.bC = expected.bShaftFriction = expected.bK = expected.bPhiEff = expected.bOCR =
        true;
    EXPECT_TRUE(needs == expected);
}

TEST(PileCatalogue, NamesDependOnTheStandard)
{
    const auto name = [](int standard, int id) {
        return Fdn::GetName_EndBearing(standard, id, Pile()).str();
    };
    // The same id has a different name under Road and Rail, so an id alone is not enough to look
    // up a name.
    EXPECT_EQ(name(FdnStandard::Road, 11064), L"Canadian Geotechnical Society (1985)");
    EXPECT_EQ(name(FdnStandard::Rail, 11064), L"Canadian Foundation Engineering Manual(2006)");
    EXPECT_EQ(name(FdnStandard::Structural, 11022), L"표준관입시험");
    EXPECT_EQ(name(FdnStandard::Structural, 21001), L"");
}
