// The checks that apply to a foundation, as a tree for the host to show: groups with methods under them.
// One method may stand under several groups.
#pragma once

#include "keldra/keldra_export.h"
#include "platform/mfc.h"

// Roots of a catalogue's tree besides the FdnStandard ids, which give the tree of that standard alone.
namespace FdnTreeRoot {
enum : int
{
    NoTree = -1,
    WholeCatalogue = 0
};
}

struct KELDRA_API DGN_CALC_FDN_BEARING_FUNC_ITEM
{
    // Kinds.
    enum : int
    {
        Method,
        Group
    };

    int32_t nHostVal = 0;
    int32_t nKind = Method;
    // Display text, without a terminator; a message key until the host registers the texts with
    // platform::SetMessageText.
    CArray<wchar_t> arrName;
    int32_t nID = 0;       // of the group or method
    CArray<int> arrChild;  // keys in the tree, none twice

    DGN_CALC_FDN_BEARING_FUNC_ITEM& Initialize() { return *this = DGN_CALC_FDN_BEARING_FUNC_ITEM(); }
    CString GetName() const;
    void SetName(const CString& text);
    void AddChild(unsigned int key);
};

// The tree with its items by key, counted from 1. The root has no key.
struct KELDRA_API DGN_CALC_FDN_BEARING_FUNC
{
    DGN_CALC_FDN_BEARING_FUNC_ITEM Root;
    CMap<unsigned int, unsigned int, DGN_CALC_FDN_BEARING_FUNC_ITEM, DGN_CALC_FDN_BEARING_FUNC_ITEM&> mapItem;

    DGN_CALC_FDN_BEARING_FUNC& Initialize() { return *this = DGN_CALC_FDN_BEARING_FUNC(); }
    // Puts the item under the group with that id and gives its key; an item of the same kind, id and text is
    // used again. A group with parent 0 becomes the root, whose key is 0. Under an unknown parent the item is
    // stored and linked nowhere.
    unsigned int Add(const DGN_CALC_FDN_BEARING_FUNC_ITEM& item, int parentId);
    // The first such item but the root; an empty text matches every text. False: item reset, key untouched.
    bool Get_FuncItem(int kind, int id, const CString& text, unsigned int& key,
                      DGN_CALC_FDN_BEARING_FUNC_ITEM& item) const;
    unsigned int NextFreeKey() const;
    void SetItem(unsigned int key, const DGN_CALC_FDN_BEARING_FUNC_ITEM& item);
};

// The same tree as a list: the item of key k is arrItem[k - 1].
struct KELDRA_API DGN_CALC_FDN_BEARING_FUNC_ARR
{
    DGN_CALC_FDN_BEARING_FUNC_ITEM Root;
    CArray<DGN_CALC_FDN_BEARING_FUNC_ITEM> arrItem;

    DGN_CALC_FDN_BEARING_FUNC_ARR& Initialize() { return *this = DGN_CALC_FDN_BEARING_FUNC_ARR(); }
    DGN_CALC_FDN_BEARING_FUNC_ARR& operator=(const DGN_CALC_FDN_BEARING_FUNC& tree);
};
