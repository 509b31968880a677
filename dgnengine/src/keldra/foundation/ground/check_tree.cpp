/*
 * Keeps the items of a check as a tree stored flat: a root beside a map from key to item, where an
 * item lists its children by key. Add merges an item into that map, with Get_FuncItem to find one
 * already there and NextFreeKey to place a new one, then enters its key under the parent group.
 * Assigning the tree to the array form lays the items out by rising key.
 */
#include <algorithm>
#include <vector>

#include "keldra/fdn_check_tree.h"

using Item = DGN_CALC_FDN_BEARING_FUNC_ITEM;

CString DGN_CALC_FDN_BEARING_FUNC_ITEM::GetName() const
{
    return std::wstring(arrName.begin(), arrName.end());
}

void DGN_CALC_FDN_BEARING_FUNC_ITEM::SetName(const CString& text)
{
    arrName.SetSize(text.GetLength());
    std::copy(text.str().begin(), text.str().end(), arrName.begin());
}

void DGN_CALC_FDN_BEARING_FUNC_ITEM::AddChild(unsigned int key)
{
    if (std::find(arrChild.begin(), arrChild.end(), int(key)) == arrChild.end()) arrChild.Add(int(key));
}

unsigned int DGN_CALC_FDN_BEARING_FUNC::Add(const Item& source, int parentId)
{
    const Item item = source;  // which may lie in this tree
    const bool group = item.nKind == Item::Group;
    const auto addChildrenTo = [&](Item& target) {
        if (!group) return;
        for (int child : item.arrChild) target.AddChild(unsigned(child));
    };
    // Key 0 stands for the root, which lies outside the map.
    if (item.nKind == Root.nKind && item.nID == Root.nID) {
        addChildrenTo(Root);
        return 0;
    }
    if (group && parentId == 0) {
        Root = item;
        return 0;
    }

    unsigned int key = 0, parentKey = 0;
    Item found;
    if (Get_FuncItem(item.nKind, item.nID, item.GetName(), key, found)) {
        // The stored item keeps its own fields; just the child keys of a group are merged in.
        addChildrenTo(mapItem[key]);
    } else {
        key = NextFreeKey();
        SetItem(key, item);
    }
    // The parent is given by its group ID, not by its key.
    if (parentId <= 0) return key;
    if (Root.nKind == Item::Group && Root.nID == parentId)
        Root.AddChild(key);
    else if (Get_FuncItem(Item::Group, parentId, CString(), parentKey, found))
        mapItem[parentKey].AddChild(key);
    return key;
}

bool DGN_CALC_FDN_BEARING_FUNC::Get_FuncItem(int kind, int id, const CString& text, unsigned int& key,
                                             Item& item) const
{
    for (const auto& [storedKey, stored] : mapItem) {
        if (stored.nKind != kind || stored.nID != id) continue;
        // An empty text matches any name.
        if (!text.IsEmpty() && stored.GetName() != text) continue;
        key = storedKey;
        item = stored;
        return true;
    }
    item.Initialize();
    return false;
}

unsigned int DGN_CALC_FDN_BEARING_FUNC::NextFreeKey() const
{
    // The lowest unused key is taken: with 1, 2 and 4 in use it is 3.
    unsigned int key = 1;
    while (mapItem.Lookup(key)) ++key;
    return key;
}

void DGN_CALC_FDN_BEARING_FUNC::SetItem(unsigned int key, const Item& item)
{
    mapItem.SetAt(key, item);
}

DGN_CALC_FDN_BEARING_FUNC_ARR& DGN_CALC_FDN_BEARING_FUNC_ARR::operator=(const DGN_CALC_FDN_BEARING_FUNC& tree)
{
    std::vector<unsigned int> keys;
    for (const auto& entry : tree.mapItem) keys.push_back(entry.first);
    std::sort(keys.begin(), keys.end());
    Root = tree.Root;
    arrItem.RemoveAll();
    for (unsigned int key : keys) arrItem.Add(*tree.mapItem.Lookup(key));
    return *this;
}
