/*
 * Checks the base class that prepares a member design: it sorts member types into families, then
 * takes target ratios, units, plates and bars from the options for that family. The calls have an
 * order: Set_Option and Set_Preference come first, and Set_DesignData then selects from what they
 * stored. The later tests cover its helpers for comparing ratios, writing numbers, simple beams,
 * rounding to multiples and values that depend on the design code.
 */
#include <gtest/gtest.h>

#include "keldra/keldra_design.h"
#include "platform/sorvath_records.h"

namespace {

// Makes inherited members public, so the tests can read what the Set functions leave behind.
class Design : public CKeldra_Design
{
public:
    using CKeldra_Design::m_arMainBar;
    using CKeldra_Design::m_arShearBar;
    using CKeldra_Design::m_arStlPlateThk;
    using CKeldra_Design::m_dMaxRatio;
    using CKeldra_Design::m_dMinLambda;
    using CKeldra_Design::m_dTargetRatio1;
    using CKeldra_Design::m_dTargetRatio4;
    using CKeldra_Design::m_dTargetRatio6;
    using CKeldra_Design::m_dTargetRatioAxial;
    using CKeldra_Design::m_dTargetRatioComp;
    using CKeldra_Design::m_dUnitLength;
    using CKeldra_Design::m_PrefSection;
};

// Lets the tests use plain numbers, including ones that belong to no family, such as 0 or 908.
DgnMembType Type(int type)
{
    return static_cast<DgnMembType>(type);
}

// One plate each for steel and aluminium, and the bars D10 to D25.
DGNGEN_DGN_OPTION Option()
{
    DGNGEN_DGN_OPTION option;
    option.SteelDB.arPlateThk.Add(9.0);
    option.AluminiumDB.arPlateThk.Add(5.0);
    option.RebarData.strStandard = L"KS";
    for (const int dia : {10, 13, 16, 19, 22, 25}) {
        DGNGEN_DGN_OPTION_REBAR_INFO bar;
        bar.strName.Format(L"D%d", dia);
        bar.dDia = dia;
        option.RebarList.arRebar.Add(bar);
    }
    return option;
}

}  // namespace

// An explicit specialisation must be declared before the first use that would instantiate it, so
// it stands ahead of the test that calls Families.
template <>
struct KeldraTestAccess<CKeldra_Design>
{
    // Letters of the families that take the type, "b" for bars and "n" for size numbers.
    static std::string Families(int type)
    {
        // The order of this table fixes the order of the letters, and the expected strings such as
        // "Rbn" rely on it.
        const std::pair<char, bool> tests[] = {
            {'R', CKeldra_Design::IsRCS(Type(type))},
            {'S', CKeldra_Design::IsSTL(Type(type))},
            {'C', CKeldra_Design::IsSRC(Type(type))},
            {'F', CKeldra_Design::IsCFS(Type(type))},
            {'A', CKeldra_Design::IsALU(Type(type))},
            {'6', CKeldra_Design::IsRFM(Type(type))},
            {'b', CKeldra_Design::IsRebarRequired(Type(type))},
            {'n', CKeldra_Design::IsSupportPimStyleDesign(Type(type))},
        };
        std::string result;
        for (const auto& [letter, accepted] : tests)
            if (accepted) result += letter;
        return result;
    }
};

// A family is not simply the hundreds digit: 211 is F among the S types, 505 is R, 604 is S and
// 651 is C. An empty string means that no check accepts the type.
TEST(DesignBase, FamiliesOfMemberTypes)
{
    const std::pair<int, const char*> types[] = {
        {0, ""},     {100, ""},   {101, "Rb"},  {103, "Rbn"}, {114, "Rb"}, {115, "R"},  {116, ""},
        {200, ""},   {201, "S"},  {206, "Sb"},  {210, "S"},   {211, "F"},  {212, "S"},  {213, ""},
        {301, "C"},  {302, "Cb"}, {303, "C"},   {304, ""},    {401, "A"},  {403, ""},   {504, ""},
        {505, "Rb"}, {506, "Rb"}, {600, ""},    {604, "S"},   {651, "C"},  {700, ""},   {703, "6"},
        {901, "Rb"}, {904, "Rb"}, {905, "Rbn"}, {907, "Rb"},  {908, ""},   {911, "Rb"},
    };
    for (const auto& [type, families] : types)
        EXPECT_EQ(KeldraTestAccess<CKeldra_Design>::Families(type), families) << type;
}

TEST(DesignBase, TargetRatiosOfTheFamily)
{
    Design design;
    EXPECT_EQ(design.m_dMaxRatio, 99.99);
    DGNGEN_DGN_OPTION option = Option();
    // One member type for each entry of TargetRatio, in the same order; reordering them would pair
    // a family with another one's ratios.
    const int types[] = {101, 201, 301, 211, 401, 701};
    // Makes every ratio unique: family 2 gets 2.1 to 2.6. Its maximum must then be 3.6, one above
    // its highest target.
    for (int family = 0; family < 6; ++family)
        for (int i = 0; i < 6; ++i) option.TargetRatio[family].dRatio[i] = family + 0.1 * (i + 1);
    design.Set_Option(option, 0);
    for (int family = 0; family < 6; ++family) {
        design.Set_DesignData_Common(Type(types[family]));
        EXPECT_NEAR(design.m_dTargetRatio1, family + 0.1, 1e-12);
        EXPECT_NEAR(design.m_dTargetRatio4, family + 0.4, 1e-12);
        EXPECT_NEAR(design.m_dTargetRatio6, family + 0.6, 1e-12);
        EXPECT_NEAR(design.m_dMaxRatio, family + 1.6, 1e-12);
        // Even a force of 1e-9 selects the second ratio, while zero selects the third: for family
        // 2 that is 2.2 and 2.3.
        design.Set_AxialTargetRatio(1e-9);
        EXPECT_NEAR(design.m_dTargetRatioAxial, family + 0.2, 1e-12);
        design.Set_AxialTargetRatio(0.0);
        EXPECT_NEAR(design.m_dTargetRatioAxial, family + 0.3, 1e-12);
    }
    // A type without a family falls back to a target of 1.0, and the maximum is again one higher.
    design.Set_DesignData_Common(Type(0));
    EXPECT_EQ(design.m_dTargetRatioComp, 1.0);
    EXPECT_EQ(design.m_dMaxRatio, 2.0);
}

// The family is the index into Code: family 1 reads code 24 and gets 12, family 5 reads code 9,
// which works in cm, and gets 100. Families 7 and -1, for which no code was set, get 1000.
TEST(DesignBase, UnitLengthOfTheFamilysCode)
{
    DGNGEN_DGN_OPTION option;
    option.Code.Code[0].nId = 121;
    option.Code.Code[1].nId = 24;
    option.Code.Code[5].nId = 9;
    const std::pair<int, double> families[] = {{1, 12.0}, {5, 100.0}, {0, 1000.0}, {7, 1000.0}, {-1, 1000.0}};
    Design design;
    for (const auto& [family, length] : families) {
        design.Set_Option(option, family);
        EXPECT_EQ(design.m_dUnitLength, length) << family;
    }
}

TEST(DesignBase, BarsAndPlatesOfTheMemberType)
{
    Design design;
    design.Set_Option(Option(), 0);
    DGNGEN_PREFERENCE preference;
    preference.Section.Shear.strFirst = L"D13";
    preference.Section.Shear.strLast = L"D16";
    design.Set_Preference(preference);

    // A steel type needs no bars, so the main bar list stays empty although a bar name is passed.
    design.Set_DesignData(Type(201), L"D16", 1);
    EXPECT_EQ(design.m_arMainBar.GetSize(), 0);
    ASSERT_EQ(design.m_arStlPlateThk.GetSize(), 1);
    EXPECT_EQ(design.m_arStlPlateThk[0], 9.0);

    design.Set_DesignData(Type(401), L"", 0);
    EXPECT_EQ(design.m_arStlPlateThk[0], 5.0);

    // Main bars start at the given D16 and take one further size, D19. Shear bars run from the
    // preferred D13 to D16. The plate list is left alone by this type and still holds the 5.0 of
    // the call before.
    design.Set_DesignData(Type(103), L"D16", 1);
    ASSERT_EQ(design.m_arMainBar.GetSize(), 2);
    EXPECT_EQ(design.m_arMainBar[1].strName, L"D19");
    ASSERT_EQ(design.m_arShearBar.GetSize(), 2);
    EXPECT_EQ(design.m_arShearBar[0].strName, L"D13");
    EXPECT_EQ(design.Get_BarNameByBarSizeNo(22), L"D22");
    EXPECT_EQ(design.m_arStlPlateThk[0], 5.0);
}

// Type 102 limits the second size to 1.5 times the first, so 20 becomes 15; type 506 limits the
// first to the second divided by 1.5, so 10 becomes 8. Type 103 is made square with the smaller
// size, and 101 keeps both.
TEST(DesignBase, RatioOfSectionSizes)
{
    struct Case
    {
        int type;
        double size1, size2, expected1, expected2;
    };
    const Case cases[] = {
        {102, 10, 20, 10, 15}, {506, 10, 12, 8, 12},  {103, 10, 12, 10, 10},
        {103, 12, 10, 10, 10}, {101, 10, 20, 10, 20},
    };
    for (const Case& c : cases) {
        DGNGEN_PREFERENCE preference;
        preference.Section.dSize1 = c.size1;
        preference.Section.dSize2 = c.size2;
        preference.Section.bSizeRatio = true;
        Design design;
        design.Set_Option(Option(), 0);
        design.Set_Preference(preference);
        design.Set_DesignData(Type(c.type), L"", 0);
        EXPECT_NEAR(design.m_PrefSection.dSize1, c.expected1, 1e-12) << c.type;
        EXPECT_NEAR(design.m_PrefSection.dSize2, c.expected2, 1e-12) << c.type;
    }
}

// With equal depths of 50, the widths 30, 10 and 20 give areas of 1500, 500 and 1000. The names
// are all the same, so they cannot decide the order.
TEST(DesignBase, SortsSectionsByArea)
{
    CArray<DGNSTL_SECTION> sections;
    for (const double width : {30.0, 10.0, 20.0}) {
        DGNSTL_SECTION section;
        section.strShape = L"SB";
        section.strName = L"bar";
        section.dDim[0] = 50.0;
        section.dDim[1] = width;
        sections.Add(section);
    }
    CKeldra_Design().SortingByArea(Type(201), sections);
    ASSERT_EQ(sections.GetSize(), 3);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(sections[i].dDim[1], 10.0 * (i + 1));
}

TEST(DesignBase, DecidesOnRatios)
{
    const CKeldra_Design design;
    // The check allows a small excess over 1.0, between 5e-8 and 2e-7.
    EXPECT_TRUE(design.CalcOK(1.0 + 5e-8));
    EXPECT_FALSE(design.CalcOK(1.0 + 2e-7));
    EXPECT_FALSE(design.IsCompressionForce(5e-8));

    // The second ratio wins if it comes closer to the target of 1.0 without passing it, or lowers
    // a ratio that is above it. Going from 0.7 to 0.9 is better, to 1.1 is not. The -1.5 counts by
    // its size; as a signed number it would seem to meet the target already.
    const std::tuple<double, double, bool> ratios[] = {{1.2, 0.8, true},  {-1.5, 1.2, true},
                                                       {1.2, 1.5, false}, {0.7, 0.9, true},
                                                       {0.7, 1.1, false}, {1.0, 0.5, false}};
    for (const auto& [first, second, better] : ratios)
        EXPECT_EQ(design.IsOptimumRatio(false, first, second, 1.0), better) << first << ", " << second;
    // With the flag set, the same pair that lost above is accepted without regard to the ratios.
    EXPECT_TRUE(design.IsOptimumRatio(true, 1.2, 1.5, 1.0));

    DGNGEN_DGN_OPTION_TARGETRATIO_SYSTEM target;
    EXPECT_EQ(design.GetMaxTargetRatio(target), 0.0);
    target.dRatio[TargetRatioPlace::Compression] = 0.9;
    target.dRatio[TargetRatioPlace::R4] = 0.95;
    target.dRatio[TargetRatioPlace::R5] = 0.85;
    EXPECT_EQ(design.GetMaxTargetRatio(target), 0.95);
    // The ratios left at zero are skipped; otherwise the minimum would be 0 instead of 0.85.
    EXPECT_EQ(design.GetMinTargetRatio(target), 0.85);

    for (const unsigned int code : {24u, 25u, 28u, 38u, 41u, 43u, 1001u, 1004u})
        EXPECT_TRUE(design.IsSupportBearingConnection(code)) << code;
    for (const unsigned int code : {0u, 26u, 27u, 39u, 40u, 44u, 1000u, 1005u, ~0u})
        EXPECT_FALSE(design.IsSupportBearingConnection(code)) << code;
}

// The number of decimals grows as the value shrinks: none for 250, two for 12.5, three for 0.25. A
// zero is written as a dash unless zeroAsNumber is set. Removing zeros affects decimals only, so
// 100 stays 100.
TEST(DesignBase, WritesNumbers)
{
    struct Case
    {
        double value;
        bool zeroAsNumber, removeZeros;
        const wchar_t* text;
    };
    const Case cases[] = {
        {0.0, false, false, L"-"},
        {0.0, true, false, L"0.000"},
        {0.0, true, true, L"0"},
        {-250.0, true, false, L"-250"},
        {100.0, true, true, L"100"},
        {12.5, true, false, L"12.50"},
        {12.5, true, true, L"12.5"},
        {-3.14, true, true, L"-3.14"},
        {0.25, true, false, L"0.250"},
        {0.0125, true, false, L"0.0125"},
        {0.00123, true, false, L"0.00123"},
        {2e-7, true, false, L"0.000000200"},
    };
    const CKeldra_Design design;
    for (const Case& c : cases)
        EXPECT_EQ(design.FormatNum(c.value, c.zeroAsNumber, c.removeZeros), c.text) << c.value;

    const std::pair<const wchar_t*, const wchar_t*> texts[] = {
        {L"3.140", L"3.14"}, {L"5.000", L"5"}, {L"12.", L"12"}, {L"7", L"7"}, {L"100", L"100"}, {L"", L""}};
    for (const auto& [given, expected] : texts) {
        CString text = given;
        design.RemoveZeroUnderDecimalPoint(text);
        EXPECT_EQ(text, expected);
    }
    EXPECT_EQ(CKeldra_Design().RemoveZeroUnderDecimalPoint(12.5), L"12.5");
}

TEST(DesignBase, BeamsAndNumericFunctions)
{
    const CKeldra_Design design;
    double M = 0.0, V = 0.0;
    // A load of 10 in the middle of a span of 6 gives M = 10 * 6 / 4 = 15 and V = 5. The uniform
    // load of 2 gives M = 2 * 36 / 8 = 9, and its shear of 6 is reduced by cos 60 degrees to 3.
    design.CalcConcentMV(6, 10, M, V);
    EXPECT_EQ(std::pair(M, V), std::pair(15.0, 5.0));
    design.CalcDeclinedUniformMV(6, 2, 60, M, V);
    EXPECT_EQ(M, 9.0);
    EXPECT_NEAR(V, 3.0, 1e-12);

    EXPECT_EQ(design.CalcDistance({1, 2, 3}, {4, 6, 15}, false), 5.0);
    EXPECT_EQ(design.CalcDistance({1, 2, 3}, {4, 6, 15}, true), 13.0);
    EXPECT_DOUBLE_EQ(design.CalcSRSS(-3, 4), 5.0);
    EXPECT_TRUE(design.IsSameLoadComb(7, 7, 7));
    EXPECT_FALSE(design.IsSameLoadComb(7, 7, 8) || design.IsSameLoadComb(8, 7, 7));
    // A divisor this close to zero gives 0 instead of a huge quotient, while a negative one
    // divides as usual.
    EXPECT_EQ(design.Divide(1, 5e-8), 0.0);
    EXPECT_EQ(design.Divide(1, -2), -0.5);

    // A step of 0 returns the value itself, and a value of 0 still gives one whole step. Rounding
    // down also stops at one step, so 3 becomes 5, not 0.
    EXPECT_EQ(design.GetMultiple(7, 0), 7.0);
    EXPECT_EQ(design.GetMultiple(0, 10), 10.0);
    EXPECT_EQ(design.GetMultiple(23, 5), 25.0);
    EXPECT_EQ(design.GetSize(23, 5, false), 25.0);
    EXPECT_EQ(design.GetSize(23, 5, true), 20.0);
    EXPECT_EQ(design.GetSize(3, 5, true), 5.0);
    EXPECT_EQ(design.GetSize(23, 0, true), 23.0);
    EXPECT_EQ(design.GetSize(23, 0, false), 23.0);
    // Multiples whose quotient is not a whole number in doubles.
    EXPECT_NEAR(design.GetMultiple(2.1, 0.7), 2.1, 1e-12);
    EXPECT_NEAR(design.GetSize(2.1, 0.7, false), 2.1, 1e-12);
    // In doubles 0.3 / 0.1 lies just below 3, so a plain floor would give 0.2.
    EXPECT_NEAR(design.GetSize(0.3, 0.1, true), 0.3, 1e-12);

    double target = 4.0;
    // Each pass keeps the target of the one before: 0 is ignored, 3 replaces 4, and 5 is no
    // smaller than 3.
    for (const auto& [candidate, expected] : {std::pair(0.0, 4.0), {3.0, 3.0}, {5.0, 3.0}}) {
        design.SetNoneZeroMin(target, candidate);
        EXPECT_EQ(target, expected);
    }
}

TEST(DesignBase, ValuesOfDesignCodes)
{
    Design design;
    EXPECT_NEAR(design.Get_Gs(200000, 0.25, 1), 80000.0, 1e-9);
    // 77200 N/mm2 is 11200 ksi.
    EXPECT_EQ(design.Get_Gs(0, 0, 29), 77200.0);
    // The tolerance of 100 covers the rounding to 11200 ksi, which is about 77221 N/mm2.
    EXPECT_NEAR(design.Get_Gs(0, 0, 30) * 6.894757, 77200.0, 100.0);
    EXPECT_EQ(design.GetDurationFactor(60), 2.0);
    EXPECT_EQ(design.GetDurationFactor(2), 0.0);
    EXPECT_EQ(design.GetDurationFactor_IS(28), 1.6);

    // The material's lambda counts only when bLambda is set and the code uses it, as 124 does and
    // 121 does not; otherwise it is 1.0. A lambda of 0 is raised to 1e-7, or to m_dMinLambda once
    // that is set higher.
    DGNRCS_MATERIAL material;
    material.dLambda = 0.75;
    EXPECT_EQ(design.GetLambda(124, material), 1.0);
    material.bLambda = true;
    EXPECT_EQ(design.GetLambda(124, material), 0.75);
    EXPECT_EQ(design.GetLambda(121, material), 1.0);
    material.dLambda = 0.0;
    EXPECT_EQ(design.GetLambda(124, material), 1e-7);
    design.m_dMinLambda = 0.5;
    EXPECT_EQ(design.GetLambda(124, material), 0.5);

    for (const int code : {124, 131, 134, 170, 180, 197, 199, 212, 221, 224})
        EXPECT_EQ(design.GetMomentMagnifyFactorMax(code), 1.4) << code;
    for (const int code : {0, 121, 172, 207, 220, 225})
        EXPECT_EQ(design.GetMomentMagnifyFactorMax(code), 99.99) << code;

    T_DGN_UNIT_INDEX unit;
    // Length index 1 is the centimetre, which agrees with g: 9.80665 m/s2 is 980.665 cm/s2.
    design.GetCodeUnit(unit, 9);  // kgf and cm
    EXPECT_NEAR(design.Get_g(9), 980.665, 1e-9);
    EXPECT_EQ(unit.nLength, 1);
}
