#include <gtest/gtest.h>

#include "platform/mfc.h"

TEST(Text, FormatsWideNarrowAndNumbers)
{
    CString text;
    text.Format(L"%s|%S|%5.2f|%d|%I64d%%", CString(L"가D10"), "ab", 3.14159, 7, int64_t(1) << 40);
    EXPECT_EQ(text, CString("가D10|ab| 3.14|7|1099511627776%"));
    text.AppendFormat("%s", std::wstring(5000, L'x'));
    EXPECT_EQ(text.GetLength(), 5000 + 30);
    text = "a";
    text.Format("%s-%s", text, text);
    EXPECT_EQ(text, "a-a");
    text.Format("%S", "L\xD7");
    EXPECT_EQ(text, "%S") << "narrow text that is not UTF-8";
}

TEST(Text, PartsAreClampedAndPositionsChecked)
{
    const CString text(L"SM355");
    EXPECT_EQ(text.Mid(2, 99), L"355");
    EXPECT_EQ(text.Mid(9), L"");
    EXPECT_EQ(text.Left(-1), "");
    EXPECT_EQ(text.Find(L"", 3), 3);
    EXPECT_EQ(text.Find(L"5", 4), 4);
    EXPECT_EQ(text.Find("X"), -1);
    EXPECT_EQ(text.CompareNoCase("sm355"), 0);
    EXPECT_THROW(text.GetAt(5), std::invalid_argument);
    EXPECT_EQ(_wtoi(L"  -12x"), -12);
    EXPECT_EQ(_wtoi(L"99999999999999999999"), INT32_MAX);
    EXPECT_EQ(_wtof(L" -2.5e1mm"), -25.0);
}

TEST(Text, ReplacementIsNotSearchedAgain)
{
    CString text(L"1x2x3 mm", 5);
    EXPECT_EQ(text.Replace(CString(L"x"), CString(L" x ")), 2);
    EXPECT_EQ(text.Replace(CString(), CString(L"?")), 0);
    text.SetAt(0, L'9');
    EXPECT_EQ("L " + text, L"L 9 x 2 x 3");
}

TEST(Containers, ArrayChecksIndexesAndInitialisesNewElements)
{
    CArray<double> values{1.0, 2.0};
    values.SetAtGrow(4, 5.0);
    EXPECT_EQ(values.GetSize(), 5);
    EXPECT_EQ(values[3], 0.0);
    values.InsertAt(1, values[4], 2);
    EXPECT_EQ(values[2], 5.0);
    values.Append(values);
    EXPECT_EQ(values.GetSize(), 14);
    EXPECT_THROW(values[-1], std::invalid_argument);
    EXPECT_THROW(values.RemoveAt(13, 2), std::invalid_argument);
    CArray<bool> flags{true, false};
    bool* second = &flags[1];
    *second = true;
    EXPECT_TRUE(flags.GetAt(1));
}

TEST(Containers, MapKeepsInsertionOrderWhenItGrowsAndShrinks)
{
    CMap<int, int, int, int> map;
    for (int key = 40; key > 0; --key) map.SetAt(key, key * key);
    map[40] = -1;
    EXPECT_TRUE(map.RemoveKey(39));
    EXPECT_FALSE(map.RemoveKey(39));
    int value = 7;
    EXPECT_FALSE(map.Lookup(99, value));
    EXPECT_EQ(value, 7);
    EXPECT_TRUE(map.Lookup(1, value));
    EXPECT_EQ(value, 1);
    auto position = map.GetStartPosition();
    int key = 0, expected = 40, count = 0;
    while (position) {
        map.GetNextAssoc(position, key, value);
        EXPECT_EQ(key, expected);
        expected -= expected == 40 ? 2 : 1;
        ++count;
    }
    EXPECT_EQ(count, 39);
    for (key = 1; key < 39; ++key) {
        map.SetAt(1000 * key, *map.Lookup(key));  // a value that lies in the map
        EXPECT_EQ(map[1000 * key], key * key);
        EXPECT_EQ(map[key], key * key);
    }
    EXPECT_EQ(map.Lookup(39), nullptr);
}
