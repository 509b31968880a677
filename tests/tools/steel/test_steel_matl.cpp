/*
 * Checks which of a grade's strengths CKeldra_SteelMatl picks for a plate thickness, standard by
 * standard. Steel fills the strength slots with telltale numbers, so a result of 300 proves that
 * the third yield band was used, and Fy asks for it in N and mm. A thickness for which a grade has
 * no strength gives the tiny mark 1e-7. Further tests cover shape, tensile strength, database
 * values, the caller's units and the Russian design resistance.
 */
#include <gtest/gtest.h>

#include "keldra/keldra_steel_matl.h"

namespace {

// Strengths that tell their thickness band: Fy 100 to 600, Fu 1000 and 2000.
T_DGN_MATL_CODE_STEEL Steel(const wchar_t* standard, const wchar_t* grade)
{
    T_DGN_MATL_CODE_STEEL steel;
    steel.strStandard = standard;
    steel.strGrade = grade;
    // Counts on Fy1 to Fy6 being consecutive indices of dValue.
    for (int band = 0; band < 6; ++band) steel.Steel.dValue[SteelValue::Fy1 + band] = 100.0 * (band + 1);
    steel.Steel.dValue[SteelValue::Fu1] = 1000.0;
    steel.Steel.dValue[SteelValue::Fu2] = 2000.0;
    return steel;
}

// The final false asks for the strength as stored, without conversion. Each call builds its own
// CKeldra_SteelMatl, so no object state carries over between cases.
double Fy(const wchar_t* standard, const wchar_t* grade, double thickness, const wchar_t* shape = L"H")
{
    return CKeldra_SteelMatl().Get_FyByThick_Code(2, 0, shape, thickness, Steel(standard, grade), false);
}

// The using-declaration makes an inherited member public, so that the last test can hand the rule
// its strengths directly, without a standard or a steel record.
class BuildingRule : public CKeldra_SteelMatl
{
public:
    using CKeldra_SteelMatl::Get_FyByThick_KS18_KDS41;
};

}  // namespace

// The rows pin the edges of the bands. A limit often belongs to the thinner band: EN S275 has band
// 1 at 40 mm and band 2 at 40.001. Elsewhere it opens the next one, as for GOST-SNIP 10KhSND, with
// band 1 at 15.9 and band 2 at 16. The pair 16 + 5e-7 and 16 + 2e-6 brackets the slack of that
// comparison.
TEST(SteelStrength, BandOfEveryStandard)
{
    struct Case
    {
        const wchar_t *standard, *grade;
        std::initializer_list<std::pair<double, int>> bands;  // thickness in mm, band; 0: no strength
    };
    // Names count to the letter. The standards "ks" and "KS(S)-X" match nothing and give band 1 at
    // 1000 mm, where SS275 under KS has ended at 100. The trailing space in "BS548:1934 " leaves
    // that grade without a strength. Bands need not rise with thickness either: S460Q under
    // EN05-PS has band 2 at 2 mm and band 1 at 3.
    const Case cases[] = {
        {L"KS", L"SM490-CF", {{8, 1}, {8.5, 2}, {60, 2}, {61, 0}}},
        {L"KS(S)", L"SHN490", {{16, 1}, {40, 2}, {41, 0}}},
        {L"KS", L"SS275", {{100, 2}, {101, 0}}},
        {L"KS-Civil", L"SM490", {{75, 2}, {80, 3}, {101, 0}}},
        {L"KS08-Civil", L"XX", {{300, 3}}},
        {L"KS10-Civil", L"SS400", {{41, 2}}},
        {L"KSCE-LSD15", L"HSB500", {{41, 2}}},
        {L"KS08", L"SPSR400", {{12, 1}, {13, 0}}},
        {L"KS08", L"SM490YB", {{80, 3}}},
        {L"KS08", L"SM490A", {{80, 2}}},
        {L"KS09", L"SHN400", {{70, 1}, {71, 0}}},
        {L"KS16", L"SS490", {{60, 2}, {61, 0}}},
        {L"KS16", L"SS400", {{75, 2}, {100, 3}}},
        {L"KS18", L"SHN355", {{80, 1}, {81, 0}}},
        {L"KS18", L"SNRT295E", {{22, 1}, {23, 0}}},
        {L"KS22", L"SNRT295", {{22, 2}}},
        {L"KS22", L"SM355C", {{16, 1}, {150, 5}}},
        {L"KS22", L"SMA355C", {{100, 4}, {150, 0}}},
        {L"KS22", L"SHN355", {{75, 1}, {76, 0}}},
        {L"KS22", L"SWH275", {{500, 1}}},
        {L"ASTM", L"A36", {{0, 1}, {1000, 1}}},
        {L"None", L"A36", {{1000, 1}}},
        {L"ks", L"SS275", {{1000, 1}}},
        {L"KS(S)-X", L"SS275", {{1000, 1}}},

        {L"EN", L"S275", {{40, 1}, {40.001, 2}, {100, 2}, {100.001, 0}}},
        {L"EN05", L"S275", {{40, 1}, {80, 2}, {81, 0}}},
        {L"EN10025", L"S275", {{80, 2}, {81, 0}}},
        {L"EN05-PS", L"S460Q", {{2, 2}, {3, 1}, {50, 1}, {51, 2}, {150, 3}, {151, 0}}},
        {L"EN05-PS", L"S355M", {{120, 6}, {121, 0}}},
        {L"EN05-PS", L"S355N", {{63, 3}, {150, 6}, {151, 0}}},
        {L"EN05-SW", L"S355", {{1000, 1}}},
        {L"UNI", L"Fe360", {{100, 2}, {101, 0}}},
        {L"DIN", L"GS-52", {{100, 1}}},
        {L"DIN", L"C35N", {{16, 1}, {17, 2}}},
        {L"BS", L"55C", {{25, 2}, {63, 4}, {64, 0}}},
        {L"BS", L"43A", {{100, 4}}},
        {L"BS", L"X", {{500, 1}}},
        {L"BS04", L"S355", {{150, 6}, {151, 0}}},
        {L"BS04", L"S235", {{500, 1}}},
        {L"NR/GN/CIV/025", L"BS548:1934", {{32, 1}, {80, 5}}},
        {L"NR/GN/CIV/025", L"Wrought Iron", {{80, 1}}},
        {L"NR/GN/CIV/025", L"BS548:1934 ", {{10, 0}}},
        {L"SI 1225", L"X", {{80, 2}, {81, 0}}},
        {L"SI 466/3", L"X", {{80, 2}, {81, 0}}},

        {L"JIS", L"SM520", {{100, 3}, {101, 0}}},
        {L"JIS", L"SM520B", {{100, 2}}},
        {L"JIS-Civil", L"SM490Y", {{200, 4}}},
        {L"JIS-Civil", L"SN400B", {{200, 1}}},
        {L"GB03", L"Q235", {{60, 3}}},
        {L"GB03", L"Q235B", {{40, 3}}},
        {L"JGJ", L"Q235", {{60, 3}, {101, 0}}},
        {L"GB12", L"345", {{80, 4}, {100, 5}, {101, 0}}},
        {L"GB12", L"Q345", {{16, 1}, {35, 2}, {50, 3}, {100, 4}, {101, 0}}},
        {L"GB", L"16Mn", {{36, 3}, {37, 0}}},
        {L"JTJ", L"16Mn", {{50, 4}, {51, 0}}},
        {L"JTJ", L"Q345", {{200, 1}}},
        {L"CNS", L"SS400", {{100, 3}, {150, 4}}},
        {L"CNS", L"SS540", {{100, 3}, {150, 0}}},
        {L"CNS", L"SMA490", {{200, 3}}},
        {L"CNS", L"SM490", {{101, 0}}},
        {L"CNS", L"SHY685", {{100, 2}, {101, 0}}},
        {L"CNS06", L"SHY685", {{100, 2}, {101, 3}}},
        {L"CNS06", L"SS540", {{150, 0}}},
        {L"IS", L"E250", {{20, 1}, {21, 2}, {101, 0}}},
        {L"IRS", L"Fe410", {{500, 3}}},

        {L"GOST-SNIP", L"10KhSND", {{15.9, 1}, {16, 2}, {32, 2}, {33, 3}}},
        {L"GOST-SNIP", L"09G2S", {{500, 1}}},
        {L"GOST-SP", L"15HSNDA", {{40, 1}}},
        {L"GOST-SP", L"15HSND", {{40, 2}}},
        {L"CSA", L"350W", {{65, 2}, {100, 3}}},
        {L"CSA", L"230G", {{300, 3}}},
        {L"CSA", L"350WT", {{60, 2}, {61, 0}}},
        {L"BC1:12-ASTM", L"X", {{32, 1}, {100, 5}, {101, 0}}},
        {L"BC1:12-BS EN", L"X", {{63, 3}, {150, 6}, {151, 0}}},
        {L"BC1:12-JIS", L"SM520", {{160, 5}, {161, 0}}},
        {L"BC1:12-JIS", L"SM400", {{161, 6}, {201, 0}}},
        {L"BC1:12-GB", L"Q235B", {{150, 5}}},
        {L"BC1:12-GB", L"Q345B", {{100, 4}, {150, 0}}},
        {L"BC1:12-Class2", L"X", {{16 + 5e-7, 1}, {16 + 2e-6, 2}}},
        {L"BC1:12-Class3", L"X", {{151, 0}}},
        {L"AS/NZS 3678", L"WR350", {{50, 1}, {51, 0}}},
        {L"AS/NZS 3678", L"250", {{8, 1}, {9, 2}, {150, 5}}},
        {L"AS/NZS 3679.1", L"300", {{10.9, 1}, {11, 2}, {17, 2}, {17.1, 3}}},
        {L"AS/NZS 3679.1", L"350", {{11, 1}, {39.9, 2}, {40, 3}}},
        {L"AS/NZS 3679.1", L"HRS300", {{50, 1}, {99, 2}, {100, 3}}},
        {L"AS/NZS 4672.1", L"1870S", {{1000, 1}}},
        {L"AS/NZS 4672.1", L"1750", {{1, 0}}},
    };
    // Band 0 expects the value 0. The tolerance of 2e-6 lets the mark 1e-7 pass for it, yet is far
    // below the step of 100 between bands.
    for (const Case& c : cases)
        for (const auto& [thickness, band] : c.bands)
            EXPECT_NEAR(Fy(c.standard, c.grade, thickness), 100.0 * band, 2e-6)
                << CString(c.standard).str() << " " << CString(c.grade).str() << " " << thickness;
}

// One grade and thickness can differ by shape: 350W under CSA at 17 mm has band 1 as an H and no
// strength as a B.
TEST(SteelStrength, DependsOnTheShapeInTwoStandards)
{
    struct Case
    {
        const wchar_t *standard, *grade, *shape;
        double thickness;
        int band;
    };
    const Case cases[] = {
        {L"GB", L"Grade3", L"H", 20, 2},  {L"GB", L"Grade3", L"H", 500, 3}, {L"GB", L"Grade3", L"P", 100, 2},
        {L"GB", L"Grade3", L"P", 101, 0}, {L"GB", L"Grade3", L"PL", 10, 0}, {L"CSA", L"350W", L"B", 16, 1},
        {L"CSA", L"350W", L"B", 17, 0},   {L"CSA", L"300WT", L"P", 100, 3}, {L"CSA", L"350W", L"H", 17, 1},
    };
    for (const Case& c : cases)
        EXPECT_NEAR(Fy(c.standard, c.grade, c.thickness, c.shape), 100.0 * c.band, 2e-6)
            << CString(c.grade).str() << " " << CString(c.shape).str() << " " << c.thickness;

    // 230G takes its third band at 200 mm. Emptying that slot shows that a chosen strength of zero
    // also comes back as the mark.
    T_DGN_MATL_CODE_STEEL thick = Steel(L"CSA", L"230G");
    thick.Steel.dValue[SteelValue::Fy3] = 0.0;
    EXPECT_EQ(CKeldra_SteelMatl().Get_FyByThick_Code(2, 0, L"H", 200.0, thick, false), 1e-7);
}

// EN 1993-1-1, S275.
TEST(SteelStrength, EurocodeGradeFromTheDatabase)
{
    T_DGN_MATL_CODE_STEEL steel;
    steel.strStandard = L"EN05";
    steel.strGrade = L"S275";
    // A grade missing from the database has to stop the test here, before the loop compares
    // strengths that were not loaded.
    ASSERT_TRUE(CDgnMatlDB().GetSteelMatlData(steel.strStandard, steel.strGrade, steel.Steel));
    CKeldra_SteelMatl matl;
    const struct
    {
        double thickness, fy, fu;
    } cases[] = {{40, 275, 430}, {41, 255, 410}, {80, 255, 410}, {81, 1e-7, 1e-7}};
    for (const auto& c : cases) {
        EXPECT_EQ(matl.Get_FyByThick_Code(2, 0, L"H", c.thickness, steel, true), c.fy) << c.thickness;
        EXPECT_EQ(matl.Get_FuByThick_Code(2, 0, L"H", c.thickness, steel, true), c.fu) << c.thickness;
    }
}

// Tensile strength has limits of its own: KS SS400 keeps Fu1 at 500 mm, and SI 466/3 still gives
// Fu2 at 100 mm although its yield strength has ended by 81.
TEST(SteelStrength, TensileStrengthOfOtherStandardsHasOneBand)
{
    CKeldra_SteelMatl matl;
    EXPECT_EQ(matl.Get_FuByThick_Code(2, 0, L"H", 500.0, Steel(L"KS", L"SS400"), false), 1000.0);
    EXPECT_EQ(matl.Get_FuByThick_Code(2, 0, L"H", 100.0, Steel(L"SI 466/3", L"X"), false), 2000.0);
    EXPECT_EQ(matl.Get_FuByThick_Code(2, 0, L"H", 81.0, Steel(L"SI 1225", L"X"), false), 1e-7);
}

// Passes the two strengths to the EN rule directly. The first holds up to 40 mm and the second up
// to 100, whereas EN05 has none left at 81.
TEST(SteelStrength, TensileStrengthOfTheFirstEurocodeEndsAt100)
{
    struct Rules : CKeldra_SteelMatl
    {
        using CKeldra_SteelMatl::Get_FuByThick_EN;
    } rules;
    for (const auto& [thickness, fu] : {std::pair(40.0, 430.0), {41.0, 410.0}, {100.0, 410.0}, {101.0, 1e-7}})
        EXPECT_EQ(rules.Get_FuByThick_EN(L"Fe430", thickness, 430, 410), fu) << thickness;
}

// The indices 0 and 1 mean kgf and cm, so 4.0 is 40 mm, still in the first band, and 4.1 is 41 mm.
// With true, 100 N/mm2 becomes 100 / 0.0980665, about 1019.7 kgf/cm2; with false the stored number
// is returned.
TEST(SteelStrength, WorksInTheCallersUnits)
{
    CKeldra_SteelMatl matl;
    const T_DGN_MATL_CODE_STEEL steel = Steel(L"EN", L"S235");
    EXPECT_EQ(matl.Get_FyByThick_Code(0, 1, L"H", 4.0, steel, false), 100.0);
    EXPECT_EQ(matl.Get_FyByThick_Code(0, 1, L"H", 4.1, steel, false), 200.0);
    EXPECT_NEAR(matl.Get_FyByThick_Code(0, 1, L"H", 4.0, steel, true), 100.0 / 0.0980665, 1e-9);
    EXPECT_EQ(matl.Get_FyByThick_Code(9, -1, L"H", 41.0, steel, true), 200.0);  // unknown units: N and mm

    // The newer standards give the mark in the caller's units, the older ones as it is.
    EXPECT_NEAR(matl.Get_FyByThick_Code(0, 1, L"H", 0.7, Steel(L"KS22", L"SDP1"), false), 1e-7 / 0.0980665,
                1e-15);
    // SDP1 has no strength at 7 mm in either standard. The converted mark is about 1.02e-6 and
    // this one 1e-7, so a comparison with exactly 1e-7 finds only the latter.
    EXPECT_EQ(matl.Get_FyByThick_Code(0, 1, L"H", 0.7, Steel(L"KS08", L"SDP1"), false), 1e-7);
}

// Values such as 345 cannot stem from the hundreds in Steel, so they come from the lookup itself.
// Grade X under GOST-SNIP gets its first strength divided by 0.9, about 111.1. Under EN the first
// strength is returned even at 41 mm, where Get_FyByThick_Code picks 200.
TEST(SteelStrength, RussianDesignResistance)
{
    struct Case
    {
        const wchar_t *standard, *grade;
        double thickness, expected;
    };
    const Case cases[] = {
        {L"GOST-SP", L"15HSNDA", 40, 345}, {L"GOST-SP", L"15HSND", 40, 330},
        {L"GOST-SP", L"09G2S", 40, 345},   {L"GOST-SNIP", L"15KhSND", 32, 340},
        {L"GOST-SNIP", L"16D", 41, 215},   {L"GOST-SNIP", L"X", 41, 100 / 0.9},
        {L"EN", L"S235", 41, 100},
    };
    CKeldra_SteelMatl matl;
    for (const Case& c : cases)
        EXPECT_DOUBLE_EQ(
            matl.Get_FyByThick_CodeRyn(2, 0, L"H", c.thickness, Steel(c.standard, c.grade), true), c.expected)
            << CString(c.grade).str();
}

TEST(SteelStrength, BuildingCodeRuleForDerivedClasses)
{
    BuildingRule rule;  // kgf and mm
    // The strengths 1 to 4 number the bands, so the result names the one chosen: at 100 mm the
    // third for SS275 and the fourth for SM355. SRT355 has none at 31 mm.
    EXPECT_EQ(rule.Get_FyByThick_KS18_KDS41(L"SS275", 100.0, 1, 2, 3, 4), 3);
    EXPECT_EQ(rule.Get_FyByThick_KS18_KDS41(L"SRT355", 31.0, 1, 2, 3, 4), 1e-7);
    EXPECT_EQ(rule.Get_FyByThick_KS18_KDS41(L"SM355", 100.0, 1, 2, 3, 4), 4);
}
