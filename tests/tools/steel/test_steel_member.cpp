/*
 * Checks how CKeldraSTL turns a material and a section into design strengths, and how
 * CKeldra_Tool_STL reads the plate sizes this depends on. GetMatlData takes a thickness and fills
 * the steel record, while GetFyforDgn finds the governing thickness from the section first. The
 * size tests fill the dimension slots with 1 to 9, so each result tells which slot it was read
 * from. The rest covers the expected yield ratio, the sign of axial force and the way ratios are
 * combined.
 */
#include <gtest/gtest.h>

#include "keldra/keldra_stl.h"
#include "keldra/keldra_tool_stl.h"
#include "platform/tellimar.h"
#include "tools/steel/steel_section.h"

namespace {

// Leaves bUser at its default, so the strengths are looked up by grade name instead of being taken
// from the material.
DGNSTL_MATERIAL Grade(const wchar_t* name)
{
    DGNSTL_MATERIAL material;
    material.strGrade = name;
    return material;
}

}  // namespace

TEST(SteelMaterial, StrengthForTheThickness)
{
    CKeldraSTL stl;
    T_DGN_MATL_STEEL steel;
    ASSERT_TRUE(stl.GetMatlData(steel, L"EN05", Grade(L"S275"), 50.0, 119, 2, true));
    EXPECT_EQ(steel.dValue[SteelValue::FyDesign], 255);
    EXPECT_EQ(steel.dValue[SteelValue::Fu1], 410);
    ASSERT_TRUE(stl.GetMatlData(steel, L"EN05(S)", Grade(L"S355"), 50.0, 119, 2, true));
    EXPECT_EQ(steel.dValue[SteelValue::FyDesign], 335);
    EXPECT_EQ(steel.dValue[SteelValue::Fu1], 470);

    // Thickness and strengths follow the units of the design code passed: here 1.0 is an inch and
    // the results are in ksi.
    ASSERT_TRUE(stl.GetMatlData(steel, L"ASTM09", Grade(L"A36"), 1.0, 1001, 2, true));
    EXPECT_EQ(steel.dValue[SteelValue::FyDesign], 36);
    EXPECT_EQ(steel.dValue[SteelValue::Fu1], 58);
    // 1.7 cm is 17 mm, just past the 16 mm limit, so 345 N/mm2 applies; one tonf/cm2 is 98.0665
    // N/mm2.
    ASSERT_TRUE(stl.GetMatlData(steel, L"KS18", Grade(L"SM355"), 1.7, 9, 2, true));  // tonf and cm
    EXPECT_NEAR(steel.dValue[SteelValue::FyDesign], 345.0 / 98.0665, 1e-12);

    // JIS G 3101, SS400 above 40 mm.
    ASSERT_TRUE(stl.GetMatlData(steel, L"JIS", Grade(L"SS400"), 50.0, 2, 2, true));
    EXPECT_EQ(steel.dValue[SteelValue::FyDesign], 215);

    // The record still holds 215 from the call before, so the zero shows that a failed lookup
    // clears the design strength.
    EXPECT_FALSE(stl.GetMatlData(steel, L"EN05", Grade(L"S999"), 50.0, 119, 2, true));
    EXPECT_EQ(steel.dValue[SteelValue::FyDesign], 0.0);
}

TEST(SteelMaterial, UserValues)
{
    DGNSTL_MATERIAL user;
    user.bUser = true;
    user.dEs = 200.0;
    user.dPoisson = 0.25;
    user.dFy = 3.0;
    user.dFu = 4.0;
    T_DGN_MATL_STEEL steel;
    ASSERT_TRUE(CKeldraSTL().GetMatlData(steel, L"", user, 0.0, 0, 0, false));
    EXPECT_EQ(steel.strName, L"User");
    EXPECT_EQ(steel.dValue[SteelValue::G], 80.0);
    for (const int place : {SteelValue::FuConnection, SteelValue::Fu2, SteelValue::Fu1})
        EXPECT_EQ(steel.dValue[place], 4.0);
    for (const int place : {SteelValue::Fy1, SteelValue::Fy6, SteelValue::FyDesign})
        EXPECT_EQ(steel.dValue[place], 3.0);
    user.dPoisson = -1.0;
    ASSERT_TRUE(CKeldraSTL().GetMatlData(steel, L"", user, 0.0, 0, 0, false));
    EXPECT_EQ(steel.dValue[SteelValue::G], 0.0);
}

// S275 changes at 40 mm and ends at 80. The H with a 41 mm flange gets 255 despite its 20 mm web,
// and a second flange of 81 leaves only the mark 1e-7. A flat counts with its smaller side, a
// round bar with its diameter. The gap of 100 between two channels is no plate; counted as one, it
// would give the mark instead of 275.
TEST(SteelMaterial, TheThickestPlateOfASectionDecides)
{
    struct Case
    {
        const char* name;
        DGNSTL_SECTION section;
        double Fy;
    };
    Case cases[] = {
        {"H, flange 41", Section(L"H", {400, 400, 20, 41}), 255},
        {"H, second flange 81", Section(L"H", {400, 400, 20, 30, 400, 81}), 1e-7},
        {"pipe, wall 40", Section(L"P", {400, 40}), 275},
        {"round bar 50", Section(L"SR", {50}), 255},
        {"flat 200 x 30", Section(L"SB", {200, 30}), 275},
        {"double channel, gap 100", Section(L"2C", {200, 80, 8, 11, 100}), 275},
    };
    DGNSTL_MATERIAL material = Grade(L"S275");
    for (Case& c : cases) {
        EXPECT_EQ(CKeldraSTL().GetFyforDgn(material, L"EN05", c.section, 119, true), c.Fy) << c.name;
        EXPECT_EQ(CKeldraSTL().GetEsforDgn(material, L"EN05", c.section, 119, true), 210000) << c.name;
    }
    material = Grade(L"none");
    // An unknown grade gives a true zero, unlike the mark 1e-7 of a known grade that is too thick.
    EXPECT_EQ(CKeldraSTL().GetFyforDgn(material, L"EN05", cases[0].section, 119, true), 0.0);
}

// AISC 341 table A3.1 for the ASTM grades.
TEST(SteelMaterial, ExpectedYieldRatio)
{
    struct Case
    {
        const wchar_t *standard, *grade;
        double Ry;
    };
    // Here "ks16" is accepted in lower case, unlike "ks" in the strength lookup. A standard
    // without a table gives 1.0, as EN05 and the empty name do, and plain ASTM gives 1.0 where
    // ASTM09 has 1.1 for the same grade.
    const Case cases[] = {
        {L"ASTM09", L"A36", 1.5},    {L"ASTM09(S)", L"A913-65", 1.1},
        {L"ASTM", L"A913-65", 1.0},  {L"ks16", L"SS275", 1.1},
        {L"KS16(S)", L"SS400", 1.3}, {L"KS22", L"SMA355C", 1.2},
        {L"KS18", L"SHN355", 1.1},   {L"KS18", L"SS315", 1.1},
        {L"KS", L"SHN490", 1.1},     {L"KS-Civil", L"SWS", 1.2},
        {L"JIS", L"SN400", 1.1},     {L"JIS-Civil", L"SKK400", 1.3},
        {L"EN05", L"S275", 1.0},     {L"", L"SS400", 1.0},
        {L"KS08", L"SPS400", 1.3},   {L"KS09", L"SPAR295", 1.2},
    };
    for (const Case& c : cases)
        EXPECT_EQ(CKeldraSTL().GetRyforDgn(c.standard, c.grade), c.Ry)
            << CString(c.standard).str() << " " << CString(c.grade).str();
}

// The thickness of 6 for H and B comes from the sixth slot, the second flange, which exceeds slots
// 3 and 4. CC returns its fifth slot as the third size. An unknown shape gives zero sizes and
// counts as invalid, yet still has a thickness of 1.
TEST(SteelSizes, ByShape)
{
    struct Case
    {
        const wchar_t* shape;
        double sizes[5], thickness;
        bool valid;
    };
    const Case cases[] = {
        {L"L", {1, 2, 3, 4, 0}, 3, true},   {L"H", {1, 2, 3, 4, 7}, 6, true},
        {L"B", {1, 2, 3, 4, 0}, 6, true},   {L"P", {1, 2, 0, 0, 0}, 2, true},
        {L"SR", {1, 0, 0, 0, 0}, 1, true},  {L"SB", {1, 2, 0, 0, 0}, 1, true},
        {L"2L", {1, 2, 3, 4, 0}, 3, false}, {L"2C", {1, 2, 3, 4, 5}, 4, true},
        {L"CC", {1, 2, 5, 3, 4}, 3, true},  {L"?", {0, 0, 0, 0, 0}, 1, false},
    };
    for (const Case& c : cases) {
        const DGNSTL_SECTION section = Section(c.shape, {1, 2, 3, 4, 5, 6, 7, 8, 9});
        double d[5];
        CKeldra_Tool_STL::GetSectionSize(section, d[0], d[1], d[2], d[3], d[4]);
        for (int i = 0; i < 5; ++i) EXPECT_EQ(d[i], c.sizes[i]) << CString(c.shape).str() << i;
        EXPECT_EQ(CKeldra_Tool_STL::GetMaxThickness(section), c.thickness) << CString(c.shape).str();
        EXPECT_EQ(CKeldra_Tool_STL::IsSectionValid(section), c.valid) << CString(c.shape).str();

        // Sizes written are read back, except that an angle keeps its second thickness.
        DGNSTL_SECTION other = Section(c.shape, {0, 0, 0, 4});
        // An angle reads back 4 as its fourth size because that slot was preset to 4, not because
        // it was written.
        CKeldra_Tool_STL::SetSectionSize(other, d[0], d[1], d[2], d[3], d[4]);
        if (c.valid && CString(c.shape) != L"2C") {
            double e[5];
            CKeldra_Tool_STL::GetSectionSize(other, e[0], e[1], e[2], e[3], e[4]);
            for (int i = 0; i < 5; ++i) EXPECT_EQ(e[i], d[i]) << CString(c.shape).str() << i;
        }
    }
}

TEST(SteelSizes, DepthWidthThicknessesAndRadius)
{
    using Sizes = std::vector<double>;
    // Shapes with a single thickness repeat it: a pipe returns its wall for both web and flange,
    // and its diameter for both depth and width.
    const std::pair<const wchar_t*, Sizes> cases[] = {{L"L", {1, 2, 3, 3, 0}},  {L"H", {1, 2, 3, 4, 7}},
                                                      {L"T", {1, 2, 3, 4, 0}},  {L"P", {1, 1, 2, 2, 0}},
                                                      {L"SR", {1, 1, 1, 1, 0}}, {L"SB", {1, 2, 2, 1, 0}}};
    CKeldraSTL stl;
    for (const auto& [shape, sizes] : cases) {
        const DGNSTL_SECTION s = Section(shape, {1, 2, 3, 4, 5, 6, 7, 8, 9});
        // The extra parentheses keep the commas inside the braces from splitting the macro's
        // arguments.
        EXPECT_EQ((Sizes{stl.GetSectSizeH(s), stl.GetSectSizeB(s), stl.GetSectSizeW(s), stl.GetSectSizeF(s),
                         stl.GetSectSizeR(s)}),
                  sizes)
            << CString(shape).str();
    }

    // The vector needs its full length beforehand, as the functions write through references to
    // its elements. For a T only three sizes come back, without the flange thickness of 12.
    Sizes d(6);
    CKeldra_Tool_STL::GetSectionSizeT(Section(L"T", {150, 100, 8, 12}), d[0], d[1], d[2]);
    CKeldra_Tool_STL::GetSectionSizeSB(Section(L"SB", {200, 30}), d[3], d[4]);
    CKeldra_Tool_STL::GetSectionSizeSR(Section(L"SR", {50}), d[5]);
    EXPECT_EQ(d, (Sizes{150, 100, 8, 200, 30, 50}));

    d.resize(5);
    CKeldra_Tool_STL::GetSectionSizeH(Section(L"H", {400, 200, 8, 13, 0, 0, 16}), d[0], d[1], d[2], d[3],
                                      d[4]);
    EXPECT_EQ(d, (Sizes{400, 200, 8, 13, 16}));
    CKeldra_Tool_STL::GetSectionSizeC(Section(L"C", {300, 90, 9, 12, 0, 0, 14}), d[0], d[1], d[2], d[3],
                                      d[4]);
    EXPECT_EQ(d, (Sizes{300, 90, 9, 12, 14}));
}

// A force of 5e-8 is still treated as none, and a null force is not compressive. In the ratio
// check 5 and 6 combine by SRSS when the first argument is 0, but 5 with a first argument of 1
// does not.
TEST(SteelMember, CompressionIsPositiveAndRoundSectionsCombineBySRSS)
{
    struct Member : CKeldraSTL
    {
        using CKeldraSTL::IsCombinedRatioBySRSS;
        using CKeldraSTL::IsCompressive;
    } member;
    for (const auto& [axial, compressive] : {std::pair(10.0, true), {5e-8, false}, {-10.0, false}}) {
        const dgn::def::CForce1D force{axial};
        EXPECT_EQ(member.IsCompressive(&force), compressive) << axial;
    }
    EXPECT_FALSE(member.IsCompressive(nullptr));
    EXPECT_TRUE(Member::IsCombinedRatioBySRSS(0, 5) && Member::IsCombinedRatioBySRSS(0, 6));
    EXPECT_FALSE(Member::IsCombinedRatioBySRSS(0, 4) || Member::IsCombinedRatioBySRSS(1, 5));
}
