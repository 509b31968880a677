// Grade names, bolts and yield strengths.
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_acs_design.h"

namespace {

using namespace MaterialIndex;

// An index belongs to a standard and a grade together: SN400 is 43 in KS08(S), while KS(S) gives
// it 182, the value these cases expect for a name that finds no match. Matching is exact down to
// case and suffix, so ss400 misses where SS400 gives 4, and KS22(S) knows SNRT295E but not
// SNRT295.
TEST(SteelGrades, NamesByStandard)
{
    const struct
    {
        const char *standard, *grade;
        unsigned index;
    } kCases[] = {
        {"KS(S)", "SS400", 4},
        {"KS(S)", "ss400", 182},
        {"KS(S)", "SN400", 182},
        {"KS(S)", "SM520(LSD)", 63},
        {"KS08(S)", "SN400", 43},
        {"KS09(S)", "SHN400", 75},
        {"KS16(S)", "HSA800", 76},
        {"KS18(S)", "SS400", 182},
        {"KS18(S)", "SNRT295", 131},
        {"KS22(S)", "SNRT295", 182},
        {"KS22(S)", "SNRT295E", 150},
        {"KS-Civil(S)", "SM520C-TMC", 26},
        {"KS08-Civil(S)", "HSB600", 37},
        {"KS10-Civil(S)", "SWPC7B", 149},
        {"KSCE-LSD15(S)", "SM490C-TMC", 22},
        {"KEPIC-SNG(S)", "S32205", 58},
        {"", "SS400", 182},
        {"ks(s)", "SS400", 999},
    };
    for (const auto& c : kCases) {
        // The call returns true in all of these cases, so only the index tells them apart. The
        // preset 999 survives the unknown standard ks(s), whereas an empty standard overwrites it
        // with 182.
        unsigned index = 999;
        EXPECT_TRUE(CKeldra_ACSDesign().Get_MaterialType(c.standard, c.grade, index));
        EXPECT_EQ(index, c.index) << c.standard << ' ' << c.grade;
    }
}

// Two lookups run in a chain: the name yields an index, and the index yields the force. M27(F13T)
// ends at index 22, whose force is 0, so a caller has to expect a zero here.
TEST(SteelGrades, Bolts)
{
    const CKeldra_ACSDesign designer;
    // The first element fixes the tuple type and the braced rows convert to it. Its 1u therefore
    // makes every index unsigned, like the bolt it is compared with.
    for (const auto& [name, index, force] : {std::tuple{"M20(F8T)", 1u, 31000},
                                             {"M22(S13T)", 10u, 63000},
                                             {"M30(S10T)", 21u, 89000},
                                             {"M27(F13T)", 22u, 0}}) {
        // Neither variable has a starting value, so both calls must write their output in each
        // case, the zero force included.
        unsigned bolt;
        double allowable;
        designer.Get_MaterialBoltType(name, bolt);
        designer.Get_AlwForce4Bolt(bolt, allowable);
        EXPECT_EQ(bolt, index) << name;
        EXPECT_EQ(allowable, force) << name;
    }
}

TEST(SteelGrades, YieldStrengthByThickness)
{
    // Marks an output that the call did not write. An empty standard or the grade NotSet leaves it
    // in place, while the other failing cases overwrite it with 0.
    constexpr double kUntouched = 999;
    const struct
    {
        const char* standard;
        unsigned grade;
        // The limit of a thickness band has a small tolerance: 40.00000005 still counts as 40 and
        // gives 235.3596, but 40.0000002 falls into the next band and gives 215.7463.
        double t;
        // Being found does not promise a usable strength. In KSCE-LSD15(S), SS490 is found at 90
        // with strength 0, and is not found at 120. A NaN thickness counts as not found.
        bool found;
        double fy;
    } kCases[] = {
        {"KS(S)", SS400, 40.00000005, true, 235.3596},
        {"KS(S)", SS400, 40.0000002, true, 215.7463},
        {"KS(S)", SM490TMC, 90, false, 0},
        {"KS(S)", SWS520, 50, true, 333.4261},
        {"KS(S)", SN400C, 50, true, 215.7463},
        {"KS-Civil(S)", SM520, 75, true, 333.4261},
        {"KS-Civil(S)", SM570, 75, true, 431.4926},
        {"KS-Civil(S)", SMA58, 100, true, 421.68595},
        {"KS08(S)", SS400, 0, true, 240},
        {"KS08-Civil(S)", HSB800, 20, false, 0},
        {"KS08-Civil(S)", SM490Y, 80, true, 325},
        {"KS08-Civil(S)", STK500, 50, true, 335},
        {"KS10-Civil(S)", SM520, 50, true, 335},
        {"KS10-Civil(S)", HSB800, 20, true, 690},
        {"KS09(S)", SCW490_CF, 9, true, 295},
        {"KS16(S)", SS490, 60, true, 255},
        {"KSCE-LSD15(S)", SS490, 90, true, 0},
        {"KSCE-LSD15(S)", SS490, 120, false, 0},
        {"KS18(S)", SS235, 150, true, 195},
        {"KS18(S)", SM460, 150, false, 0},
        {"KS18(S)", SNRT360, 20, true, 360},
        {"KS18(S)", SS400, 10, false, 0},
        {"KS18(S)", SS235, NAN, false, 0},
        {"KS22(S)", SS400, 10, true, 0},
        {"KS22(S)", SM460, 150, false, 0},
        {"KS22(S)", SWPC1, 500, true, 1032},
        {"KS22(S)", SM355, 20, true, 345},
        {"KEPIC-SNG(S)", SS400, 10, true, 0},
        {"", SS400, 10, false, kUntouched},
        {"KS(S)", NotSet, 10, false, kUntouched},
    };
    for (const auto& c : kCases) {
        SCOPED_TRACE(testing::Message() << c.standard << ", grade " << c.grade << ", t " << c.t);
        double fy = kUntouched;
        EXPECT_EQ(CKeldra_ACSDesign().Get_fy_YieldStrenth(c.standard, c.grade, c.t, fy), c.found);
        EXPECT_NEAR(fy, c.fy, 1e-4);
    }
}

TEST(SteelGrades, NuclearGradesAndCategories)
{
    const CKeldra_ACSDesign designer;
    for (const auto& [grade, t, yield, tensile] : {std::tuple{STK400, 2.2, 0, 400},
                                                   {STK400, 22.0, 235, 400},
                                                   {STKN490, 22.0, 325, 490},
                                                   {SPSR490, 13.0, 0, 490},
                                                   {SM520, 90.0, 355, 520},
                                                   {S32205, 10.0, 450, 999},
                                                   {NotSet, 10.0, 0, 999}}) {
        // Both start at 999 to show what was written. S32205 gets a yield strength but keeps 999
        // as tensile strength, and NotSet has its yield set to 0.
        double fy = 999, fu = 999;
        EXPECT_TRUE(designer.Get_fy_YieldStrenth4SC("any", grade, t, fy, fu));
        EXPECT_EQ(std::tuple(fy, fu), std::tuple(yield, tensile)) << grade;
        EXPECT_FALSE(designer.Get_fy_YieldStrenth4SC("", grade, t, fy, fu));
    }
    // Here an empty standard is accepted, and the grade alone can decide the category. SDP3 does
    // depend on the standard, with 171 in KS08(S) and 169 in KS09(S). A result of 0 means no
    // category.
    for (const auto& [standard, grade, category] : {std::tuple{"KS08(S)", SDP3, 171},
                                                    {"KS09(S)", SDP3, 169},
                                                    {"KS08(S)", SCW480, 170},
                                                    {"", SS235, 169},
                                                    {"", SN490C, 170},
                                                    {"", SM355, 171},
                                                    {"", HSB690, 172},
                                                    {"", SS400, 0}})
        EXPECT_EQ(designer.Get_fy_Range_Category_STL(standard, grade), category) << grade;
}

TEST(SteelGrades, ACopySharesTheHostsOptions)
{
    CKeldra_ACSDesign designer;
    EXPECT_EQ(designer.GetMaterialType(), 0u);
    // Only the address of this variable matters, so an int can take the place of the options. It
    // lives on the stack, so neither designer may free it.
    int options;
    designer.SetCalcOption(reinterpret_cast<STL_ASD_CALC_OPT*>(&options));
    designer.SetMaterialType(SM490);
    designer.Set_DgnCode(60);
    // The copy is made after the setters, so it must carry the options pointer, the material and
    // the code. Both objects then point to one options object, which has to outlive them.
    const CKeldra_ACSDesign copy = designer;
    EXPECT_EQ(static_cast<void*>(copy.GetCalcOption()), &options);
    EXPECT_EQ(copy.GetMaterialType(), SM490);
    EXPECT_EQ(copy.GetDgnCode(), 60);
}

}  // namespace
