/*
 * Checks the tables of bolt and anchor sizes and strengths through their static lookup functions.
 * SetCode stores a section standard, which picks the size table, and a design code, which picks
 * the units. This state is shared by the whole process and outlives a test, so each test sets it
 * before relying on it. The strength functions take their standard as an argument instead, and the
 * overloads with an option set the state from that option themselves.
 */
#include <gtest/gtest.h>

#include <numbers>

#include "keldra/dgngen_records.h"
#include "keldra/keldra_layout_tool.h"
#include "platform/sorvath_data.h"

namespace {

// Makes the protected state and the string conversion visible to the tests.
struct Tool : CKeldra_Bolt_Tool
{
    using CKeldra_Bolt_Tool::ConvertString2Double, CKeldra_Bolt_Tool::m_nDgnCode,
        CKeldra_Bolt_Tool::m_strSectCode;
};

// Design codes used for their units: the first gives millimetres and newtons, the second inches
// and kips.
constexpr int kMetric = 23, kInch = 35;
// One kip per square inch in newtons per square millimetre, about 6.895.
constexpr double kKsi = 4448.223 / (25.4 * 25.4), kPi = std::numbers::pi;

TEST(BoltStandard, UnitsFollowTheCodeAndOutliveAnUnlistedOne)
{
    Tool::SetCode("AISC10(US)", kInch);
    Tool::SetCode("KS", 22);
    // The code 22 is not in the list, so the inches of the call before it stay in force, although
    // KS is now the standard.
    EXPECT_NEAR(Tool::GetAnchBoltDia("M20"), 20 / 25.4, 1e-12);
    EXPECT_NEAR(Tool::GetAnchBoltFy("ASTM", "A36", 1), 36, 1e-9);
    Tool::SetCode_RCS(170);
    Tool::SetCode_RCS(999);
    // The unit is now pounds per square inch, 36 x 1000. It was set by 170 and is left alone by
    // the unlisted 999.
    EXPECT_NEAR(Tool::GetAnchBoltFy("ASTM", "A36", 1), 36000, 1e-6);
    Tool::SetCode_RCS(121);
    EXPECT_EQ(Tool::GetAnchBoltFu("EN", "8.8", 1), 800);
    // SetCode_RCS changes the units without touching the stored design code.
    EXPECT_EQ(Tool::m_nDgnCode, 22);

    Tool::SetCode("AISC", kInch);
    // Constructing an object is not neutral: it sets the shared state back to KS and millimetres
    // for all users.
    const Tool constructed;
    EXPECT_TRUE(Tool::m_strSectCode == "KS");
    EXPECT_EQ(Tool::GetHTBoltDia("M20"), 20);
    EXPECT_EQ(Tool::ConvertString2Double("M20"), 20);
    // The conversion gathers the digits and skips all else, so a fraction of an inch does not come
    // out as its value: 1, 1 and 2 read as 112.
    EXPECT_EQ(Tool::ConvertString2Double("1-1/2"), 112);
}

TEST(BoltSizes, FollowTheSectionStandard)
{
    const struct
    {
        const char* standard;
        // The lookups are static and share one signature, which lets a row name its function.
        double (*lookUp)(const CString&);
        const char* name;
        // In millimetres for all rows, since the loop sets the metric code with each standard. A 0
        // means that the standard in force does not list the name, such as 3/4 under KS or M20
        // under AISC10(US). Functions with a suffix such as _AISC_SI use their own table, whatever
        // standard is set.
        double mm;
    } kCases[] = {
        {"KS", Tool::GetAnchBoltDia, "ø20", 20},
        {"KS", Tool::GetAnchBoltDia, "3/4", 0},
        {"CISC02(US)", Tool::GetAnchBoltDia, "M80", 80},
        {"AISC10(US)", Tool::GetAnchBoltDia, "3/4", 19.05},
        {"AISC10(US)", Tool::GetAnchBoltDia, "M20", 0},
        {"AISC", Tool::GetAnchHeadDia, "1-1/4", 38.1},
        {"KS", Tool::GetAnchBoltArea, "M20", 100 * kPi},
        {"AISC", Tool::GetStudBoltHeadThk, "M6", 4.75},
        {"KS", Tool::GetStudBoltNutDia, "M19", 0},
        {"KS", Tool::GetStudBoltNutThk, "M19", 0},
        {"KS", Tool::GetStudBoltWasherThk, "M19", 0},
        {"KS", Tool::GetHTBoltHoleDia, "M24", 27},
        {"BS", Tool::GetHTBoltHoleDia, "M20", 22},
        {"AISC", Tool::GetHTBoltHoleDia, "1", 1.0625 * 25.4},
        {"KS", Tool::GetHTBoltDia, "ø20", 0},
        {"AISC", Tool::GetHTBoltDia_EURO_SI, "M27", 27},
        {"BS", Tool::GetHTBoltSpace, "M27", 67.5},
        {"AISC16(SI)", Tool::GetHTBoltSpace, "M27", 81},
        {"AISC16(US)", Tool::GetHTBoltSpace, "1", 76.2},
        {"BS", Tool::GetHTBoltGap, "", 10},
        {"AISC", Tool::GetHTBoltGap, "", 12.7},
        {"KS", Tool::GetHTBoltArea, "M20", 100 * kPi},
        {"SS", Tool::GetHTBoltArea, "M20", 245},
        {"BS4-93", Tool::GetHTBoltArea, "M10", 25 * kPi},
        {"KS", Tool::GetHTBoltDw, "M12", 20},
        {"KS", Tool::GetHTBoltDw, "M10", 17},
        {"BS", Tool::GetHTBoltDw, "M30", 50.85},
        {"BS", Tool::GetHTBoltDw, "M10", 0},
        {"KS", Tool::GetHTWasherDia, "ø24", 44},
        {"AISC2K(SI)", Tool::GetHTWasherDia, "M24", 48},
        {"AISC", Tool::GetHTWasherDia, "1", 50.8},
        {"AISC16(SI)", Tool::GetHTNutThk, "M36", 30},
        {"KS", Tool::GetHTNutThk_AISC_SI, "M36", 36},
        {"KS", Tool::GetHTNutThk_AISC_US, "1", 0.984375 * 25.4},
        {"KS", Tool::GetHTNutDia, "M20", 37},
        {"KS", Tool::GetHTNutDia_AISC_SI, "M36", 110 / std::sqrt(3.0)},
        {"KS", Tool::GetHTNutDia_AISC_US, "1-1/4", 50.8},
        {"KS", Tool::GetHTBoltHeadThk, "M22", 14},
        {"KS", Tool::GetHTBoltHeadThk_AISC_SI, "M27", 17},
        {"KS", Tool::GetHTBoltHeadThk_AISC_US, "1/2", 0.3125 * 25.4},
        {"KS", Tool::GetHTWasherThk, "M12", 3.2},
        {"KS", Tool::GetHTWasherThk_AISC_SI, "M22", 6},
        {"AISC16(US)", Tool::GetHTBoltHeadThk, "3/4", 0.46875 * 25.4},
        {"AISC", Tool::GetHTNutDia, "3/4", 1.25 * 25.4},
        {"AISC", Tool::GetHTNutThk, "3/4", 0.734375 * 25.4},
        {"AISC05(US)", Tool::GetHTWasherThk, "3/4", 0.177 * 25.4},
        {"AISC16(US)", Tool::GetHTNutDia, "M20", 37},
    };
    for (const auto& c : kCases) {
        Tool::SetCode(c.standard, kMetric);
        EXPECT_NEAR(c.lookUp(c.name), c.mm, 1e-9) << "row " << &c - kCases;
    }
    // The standard is an argument here, so only the units remain from the last pass of the loop.
    EXPECT_EQ(Tool::GetAnchBoltAse("CISC02(US)", "3/4"), 215);
    EXPECT_EQ(Tool::GetAnchBoltAse("KS", "ø24"), 353);
}

TEST(BoltSizes, EdgeDistances)
{
    Tool::SetCode("KS", kMetric);
    EXPECT_EQ(Tool::GetHTBoltExt("M36", BoltEdge::Sheared), 63);
    EXPECT_EQ(Tool::GetHTBoltExt("M20", BoltEdge::Rolled), 26);
    // A width just short of a limit is treated as having reached it: 125 - 1e-8 gives the 25 that
    // applies from 125 on, while 125 - 1e-4 still belongs to the class below. The distance does
    // not simply grow with the width, as 260 gives 50 and 300 gives 35.
    for (auto [width, edge] : {std::pair{260.0, 50}, {300.0, 35}, {125 - 1e-4, 22}, {125 - 1e-8, 25}})
        EXPECT_EQ(Tool::GetHTBoltExt(width), edge) << width;
    Tool::SetCode("KS", kInch);
    // The width comes in inches too: 10 is 254 mm, which falls in the class with 50 mm.
    EXPECT_NEAR(Tool::GetHTBoltExt(10.0), 50 / 25.4, 1e-12);
    Tool::SetCode("BS", kMetric);
    EXPECT_EQ(Tool::GetHTBoltExt("M36", BoltEdge::Sheared), 64);
    EXPECT_EQ(Tool::GetHTBoltExt(300.0), 22);
    Tool::SetCode("AISC10(US)", kInch);
    EXPECT_EQ(Tool::GetHTBoltExt("1-1/2", BoltEdge::Sheared), 2.625);
    EXPECT_EQ(Tool::GetHTBoltExt(10.0), 1);
    EXPECT_EQ(Tool::GetHTWasherThk_AISC_US("1/2", false), 0.177);
    EXPECT_EQ(Tool::GetHTWasherThk_AISC_US("3/4", true), 0.122);
    // A square inch has 25.4² = 645.16 square millimetres.
    EXPECT_NEAR(Tool::GetAnchBoltAse("AISC", "3/4"), 215 / 645.16, 1e-12);
}

TEST(BoltStrengths, OfAnchorRods)
{
    const struct
    {
        const char *standard, *grade;
        // The diameter is in millimetres, and unit is the unit in which the row states its
        // stresses. Some grades weaken or strengthen with size: KS-B-1016-8.8 has 640 up to and
        // including 16 and 660 above it. In many rows Fnt is 0.75 Fu and Fnv 0.4 Fu. An unknown
        // standard gives zeros.
        double dia, unit, Fy, Fu, Fnt, Fnv;
    } kCases[] = {
        {"KS09", "SS400", 20, 1, 235, 400, 300, 160},
        {"KS22", "SM400", 50, 1, 235, 400, 300, 160},
        {"KS09", "SS490", 20, 1, 275, 490, 367.5, 196},
        {"KS09", "SM490", 20, 1, 315, 490, 367.5, 196},
        {"KS09", "KS-B-1016-8.8", 16, 1, 640, 800, 600, 320},
        {"KS09", "KS-B-1016-8.8", 16.001, 1, 660, 830, 622.5, 332},
        {"ASTM09", "A193-B7", 2.6 * 25.4, kKsi, 105, 125, 93.75, 56.3},
        {"ASTM09", "A193-B7", 2.7 * 25.4, kKsi, 95, 115, 86.25, 0.4504 * 115},
        {"ASTM09", "A193M-B7", NAN, 1, 655, 795, 596.25, 0.4504 * 795},
        {"ASTM", "A36M", 20, 1, 250, 400, 310, 165},
        {"EN05", "Class 10.9", 20, 1, 900, 1000, 750, 400},
        {"GB03", "Q345", 20, 1, 345, 375, 353, 188},
        {"BS", "SS400", 20, 1, 235, 0, 300, 160},
        {"en", "8.8", 20, 1, 0, 0, 0, 0},
        // Structural steels.
        {"EN05", "S355", 20, 1, 355, 510, 382.5, 204},
        {"ASTM", "A992", 20, kKsi, 50, 65, 48.75, 26},
    };
    // Each row runs in both unit systems, so one set of numbers also tests the conversion.
    for (auto [code, stress] : {std::pair{kMetric, 1.0}, {kInch, kKsi}})
        for (const auto& c : kCases) {
            SCOPED_TRACE(c.grade);
            Tool::SetCode("KS", code);
            // The factor leads from the unit of the row to the unit in force: 105 ksi become 105 x
            // 6.895 = 724 under the metric code, and 235 become 235 / 6.895 = 34.1 under the inch
            // code.
            const double dia = code == kInch ? c.dia / 25.4 : c.dia, f = c.unit / stress;
            EXPECT_NEAR(Tool::GetAnchBoltFy(c.standard, c.grade, dia), c.Fy * f, 1e-6);
            EXPECT_NEAR(Tool::GetAnchBoltFu(c.standard, c.grade, dia), c.Fu * f, 1e-6);
            EXPECT_NEAR(Tool::GetAnchBoltFnt(c.standard, c.grade, dia), c.Fnt * f, 1e-6);
            EXPECT_NEAR(Tool::GetAnchBoltFnv(c.standard, c.grade, dia), c.Fnv * f, 1e-6);
        }
}

TEST(BoltStrengths, OfHighTensionBolts)
{
    T_DGN_MATL_STEEL steel;  // a tensile strength and no yield strength
    steel.strName = "Plain";
    steel.dValue[6] = 600;
    // The lookups read the shared steel database, so the made-up grade has to be added before the
    // loop. Its missing yield strength is replaced by 0.75 x 600 = 450; the two design stresses
    // are 0.7 and 0.4 of 600.
    for (const char* standard : {"BC1:12-GB", "BC1:12-JIS"}) CDgnMatlDB::AddSteel(standard, steel, 2, 0);

    const struct
    {
        const char *standard, *grade;
        // In some families alphaV is the quotient Fnv / Fnt, for example 290 / 500 = 0.58, and it
        // is 0 where both are 0. In the EN and BS rows it is a fixed 0.5 or 0.6 set by the grade,
        // and Class 10.9 has it even though its strengths are not found.
        double Fnt, Fnv, Fub, Fyb, alphaV;
    } kCases[] = {
        {"KS09", "F10T", 750, 400, 750, 0, 400.0 / 750},
        {"KS09", "SS400", 0, 0, 0, 400, 0},
        {"ASTM09", "A490M", 113 * kKsi, 60 * kKsi, 113 * kKsi, 0, 60.0 / 113},
        {"BC1:12-ASTM", "A325", 500, 290, 725, 560, 0.58},
        {"BC1:12-ASTM", "A36M", 0, 0, 0, 250, 0},
        {"BC1:12-GB", "8.8", 400, 250, 560, 450, 0.625},
        {"BC1:12-GB", "Plain", 420, 240, 600, 450, 240.0 / 420},
        {"BC1:12-JIS", "Plain", 420, 240, 600, 450, 240.0 / 420},
        {"BC1:12-BS EN", "10.9", 700, 400, 1000, 900, 0.5},
        {"BC1:12-BS EN", "Class 10.9", 0, 0, 0, 0, 0.5},
        {"EN05", "Class 4.8", 300, 160, 400, 320, 0.5},
        {"BS", "8.8", 560, 375, 800, 640, 0.6},
        {"BS04", "5.6", 300, 200, 500, 300, 0.6},
        {"BS04", "6.8", 420, 240, 600, 480, 0.5},
    };
    Tool::SetCode("KS", kMetric);
    for (const auto& c : kCases) {
        SCOPED_TRACE(std::string(c.standard) + " " + c.grade);
        EXPECT_NEAR(Tool::GetHTBoltFnt(c.standard, c.grade), c.Fnt, 1e-6);
        EXPECT_NEAR(Tool::GetHTBoltFnv(c.standard, c.grade), c.Fnv, 1e-6);
        EXPECT_NEAR(Tool::GetHTBoltFub(c.standard, c.grade), c.Fub, 1e-6);
        EXPECT_NEAR(Tool::GetHTBoltFyb(c.standard, c.grade), c.Fyb, 1e-6);
        EXPECT_NEAR(Tool::GetHTBoltAlphav(c.standard, c.grade), c.alphaV, 1e-9);
    }
}

TEST(BoltStrengths, OfOneFamilyWhateverTheStandard)
{
    using Strength = double (*)(const CString&, const CString&);
    const struct
    {
        const char *standard, *grade;
        // In the same order as kFronts below: Fnt, Fnv, Fub, Fyb. The two are paired by index.
        Strength of[4];
    } kFamilies[] = {
        {"BC1:12-ASTM",
         "A449",
         {Tool::GetHTBoltFnt_BC1_12_ASTM, Tool::GetHTBoltFnv_BC1_12_ASTM, Tool::GetHTBoltFub_BC1_12_ASTM,
          Tool::GetHTBoltFyb_BC1_12_ASTM}},
        {"BC1:12-BS EN",
         "8.8",
         {Tool::GetHTBoltFnt_BC1_12_BSEN, Tool::GetHTBoltFnv_BC1_12_BSEN, Tool::GetHTBoltFub_BC1_12_BSEN,
          Tool::GetHTBoltFyb_BC1_12_BSEN}},
        {"BC1:12-GB",
         "8.8",
         {Tool::GetHTBoltFnt_BC1_12_GB, Tool::GetHTBoltFnv_BC1_12_GB, Tool::GetHTBoltFub_BC1_12_GB,
          Tool::GetHTBoltFyb_BC1_12_GB}},
        {"BC1:12-JIS",
         "8.8",
         {Tool::GetHTBoltFnt_BC1_12_JIS, Tool::GetHTBoltFnv_BC1_12_JIS, Tool::GetHTBoltFub_BC1_12_JIS,
          Tool::GetHTBoltFyb_BC1_12_JIS}},
    };
    const Strength kFronts[] = {Tool::GetHTBoltFnt, Tool::GetHTBoltFnv, Tool::GetHTBoltFub,
                                Tool::GetHTBoltFyb};
    Tool::SetCode("KS", kMetric);
    // The functions of a family receive KS09, a standard that is not theirs, and must still give
    // what the general function gives for the right one.
    for (const auto& family : kFamilies)
        for (int i = 0; i < 4; ++i)
            EXPECT_EQ(family.of[i]("KS09", family.grade), kFronts[i](family.standard, family.grade))
                << family.standard;
    EXPECT_EQ(Tool::GetHTBoltFnt_AISC_SI("A325"), 620);
    EXPECT_EQ(Tool::GetHTBoltFnv_AISC_SI("A490M"), 414);
    EXPECT_EQ(Tool::GetHTBoltFub_EURO("KS09", "5.8"), 500);
    EXPECT_EQ(Tool::GetHTBoltFyb_EURO("KS09", "5.8"), 400);
}

// Both anchor records have the same member names, so one body can test the overloads for each.
template <class Anchor>
void ExpectRodAndStud(const DGNGEN_DGN_OPTION& option)
{
    Anchor rod, stud;
    rod.strName = "M24", rod.nType = CastInAnchor::HeadedBolt;
    // The type is left at its default, which the lookups treat as a stud.
    stud.strName = "M19";
    // Sets the wrong standard and units on purpose: the metric results below appear only if each
    // call takes both from the option.
    Tool::SetCode("AISC", kInch);
    EXPECT_EQ(Tool::GetAnchBoltFy(option, rod, "KS-B-1016-8.8"), 660);
    EXPECT_EQ(Tool::GetAnchBoltFu(option, stud, "KS-B-1016-8.8"), 830);
    EXPECT_EQ(Tool::GetAnchBoltFnt(option, rod, "SS400"), 300);
    EXPECT_EQ(Tool::GetAnchBoltFnv(option, rod, "SS400"), 160);
    // For a rod the effective area comes from the table, less than its full 144π; for the stud two
    // lines down it is the full circle, π x 9.5².
    EXPECT_EQ(Tool::GetAnchBoltAse(option, rod), 353);
    EXPECT_NEAR(Tool::GetAnchBoltArea(option, rod), 144 * kPi, 1e-9);
    EXPECT_NEAR(Tool::GetAnchBoltAse(option, stud), 90.25 * kPi, 1e-9);
    stud.nKind = AnchorKind::PostInstalled;
    // A post-installed anchor is neither rod nor stud, so no size is found for it.
    EXPECT_EQ(Tool::GetAnchBoltDia(option, stud), 0);
}

TEST(BoltByOption, SetsTheStandardAndTellsStudsFromRods)
{
    DGNGEN_DGN_OPTION option;
    option.SteelDB.strSectDB = "KS";
    option.SteelDB.strMatlStandard = "KS09";
    option.Code.Code[1].nId = kMetric;
    ExpectRodAndStud<DGNSTL_USBP_ANCHORBOLT>(option);
    ExpectRodAndStud<DGNSTL_USEP_ANCHOR>(option);

    DGNSTL_USBP_ANCHORBOLT anchor;
    anchor.strName = "M22";
    // With the default type this is a stud, which has a head of 35 and no washer. As a hooked bolt
    // the same name is looked up among the rods, where both sizes are 39.
    EXPECT_EQ(Tool::GetAnchHeadDia(option, anchor), 35);
    EXPECT_EQ(Tool::GetWasherDia(option, anchor), 0);
    anchor.nType = CastInAnchor::HookedBolt;
    EXPECT_EQ(Tool::GetAnchHeadDia(option, anchor), 39);
    EXPECT_EQ(Tool::GetWasherDia(option, anchor), 39);
}

}  // namespace
