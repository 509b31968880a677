/*
 * Checks the tree of groups and methods in which equal items are stored once and shared. Add takes
 * an item and the ID of its parent group and returns the item's key; kind, ID and name together
 * decide whether it is already there. Assigning the tree to the list form sets the root apart, so
 * the item with key k stands at arrItem[k - 1], while child entries remain keys.
 */
#include <gtest/gtest.h>

#include "keldra/fdn_check_tree.h"

namespace {

using Item = DGN_CALC_FDN_BEARING_FUNC_ITEM;

Item Make(int kind, int id, const char* text)
{
    Item item;
    item.nKind = kind;
    item.nID = id;
    item.SetName(text);
    return item;
}

std::vector<int> Children(const Item& item)
{
    return {item.arrChild.begin(), item.arrChild.end()};
}

TEST(CheckTree, SharesEqualItemsBetweenGroups)
{
    DGN_CALC_FDN_BEARING_FUNC tree;
    EXPECT_EQ(tree.Add(Make(Item::Group, 1, "all"), 0), 0u);
    EXPECT_EQ(tree.Add(Make(Item::Group, 10, "a"), 1), 1u);
    EXPECT_EQ(tree.Add(Make(Item::Group, 20, "b"), 1), 2u);
    EXPECT_EQ(tree.Add(Make(Item::Group, 1, "all"), 0), 0u) << "the root again";
    EXPECT_EQ(tree.Add(Make(Item::Method, 7, "m"), 10), 3u);
    // The second group receives the existing key 3 as a child, and adding it there once more must
    // not list it twice.
    EXPECT_EQ(tree.Add(Make(Item::Method, 7, "m"), 20), 3u);
    EXPECT_EQ(tree.Add(Make(Item::Method, 7, "m"), 20), 3u);
    EXPECT_EQ(tree.Add(Make(Item::Method, 7, "other text"), 20), 4u);
    // No group has ID 30, so the item is stored under key 5 without a parent.
    EXPECT_EQ(tree.Add(Make(Item::Method, 8, "orphan"), 30), 5u);
    Item group = Make(Item::Group, 10, "a");
    group.AddChild(5);
    // Adding a known group again merges its children: key 5 joins the 3 already under the first
    // group.
    EXPECT_EQ(tree.Add(group, 1), 1u) << "brings a child along";

    DGN_CALC_FDN_BEARING_FUNC_ARR list;
    list = tree;
    ASSERT_EQ(list.arrItem.GetSize(), 5);
    EXPECT_EQ(Children(list.Root), (std::vector{1, 2}));
    EXPECT_EQ(Children(list.arrItem[0]), (std::vector{3, 5}));
    EXPECT_EQ(Children(list.arrItem[1]), (std::vector{3, 4}));
    EXPECT_EQ(list.arrItem[3].GetName(), "other text");

    unsigned int key = 99;
    // A failed search leaves the key as it was but resets the item, which still held the first
    // group.
    EXPECT_FALSE(tree.Get_FuncItem(Item::Group, 1, "", key, group));
    EXPECT_TRUE(key == 99 && group.nID == 0 && group.GetName().IsEmpty());
}

}  // namespace
