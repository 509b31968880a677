// The fibre laws of the SRC column, against hand calculations.
#include <gtest/gtest.h>

#include "rc/src_column/src_fixture.h"

namespace {

// Strains and stresses are positive in compression, for concrete and steel alike, so a tension row
// has a negative strain. One loop runs many rows, and the name tells in a failure message which of
// them broke.
struct Case
{
    const char* name;
    int law;
    double strain, stress;
};

// The laws read records of their own, filled with round numbers so that the expected stresses can
// be worked out by hand. Law 0 has no record: its 22.95 comes from the member, not from the 30
// written here.
void SetConcreteLaws(ZVK_CALC_FIMP_SET& set)
{
    set.ConLaw1 = set.ConLaw10 = set.Con2Law1 = {30, 0.0022, 0.0035};
    set.ConLaw2 = set.Con2Law2 = set.ConLaw12 = {30, 0.002, 0.0035};
    set.ConLaw3 = set.Con2Law3 = {30, 0.002, 0.0035};
    // The Kent-Park peak is 1.1 * 30 = 33 at a strain of 0.002. At 0.0025 it has lost 200 * 0.0005
    // = 0.1 of that, and past 0.0028 the first concrete keeps a fifth, 6.6.
    set.ConLaw4 = set.Con2Law4 = {30, 0.002, 1.1, 200, 0.0028};
    // The 3 agrees with the other fields: 30000 / (30000 - 40 / 0.002). At half the peak strain
    // the divisor is 3 - 1 + 0.5^3 = 2.125.
    set.ConLaw5 = set.Con2Law5 = {1, 30000, 30, 0.002, 40, 0.002, 3, 0.0001, 0.01, 0.01};
    set.ConLaw6 = {30, 2, 0.0016, 0.0001};
    set.ConLaw7 = {0, {15, 25, 28}, {0.0001, 0.0005, 0.1}, {0.0005, 0.0015, 0.0025}, {}, 0.0028};
    set.ConLaw8 = {30, 0.0015, 0.0028};
    // The first line ends at 0.6 * 30 = 18, reached at 18 / 30000 = 0.0006, and the second climbs
    // to 30 at 0.002. The strain 0.0013 lies halfway, hence 24.
    set.ConLaw9 = {30, 0.002, 0.0035, 30000};
    set.ConLaw11 = {70, 0.002, 0.0035};
    set.ConLaw13 = {60, 0.002, 0.0035};
}

TEST(SrcLaws, Concrete)
{
    const Case kCases[] = {
        {"block", 0, 0.001, 22.95},
        {"below the block", 0, 0.0004, 0},
        {"block, held to the ultimate strain", 0, 0.01, 22.95},
        {"nonlinear, peak fck + 8", 1, 0.0022, 38},
        {"nonlinear, no tension", 1, -0.001, 0},
        {"parabola", 2, 0.001, 22.5},
        {"bilinear", 3, 0.001, 15},
        {"Kent-Park, falling", 4, 0.0025, 33 * 0.9},
        {"Kent-Park, residual", 4, 0.0029, 6.6},
        {"Mander, r = 3", 5, 0.001, 40 * 0.5 * 3 / 2.125},
        {"Mander, tension", 5, -0.00005, -1.5},
        {"GB, rising", 6, 0.0008, 30 * (2.025 / 2 - 1.05 / 4 + 0.025 / 8)},
        {"GB, falling with 1.362", 6, 0.0024, 30 * 1.5 / (1.362 / 4 + 1.5)},
        {"GB, tension", 6, -0.00005, -2 * (0.6 - 0.2 / 64)},
        {"GB, cracked", 6, -0.0002, -4 / 3.248},
        {"trilinear, second line", 7, 0.001, 20},
        {"trilinear, level from its end", 7, 0.0029, 28},
        {"trilinear, softening in tension", 7, -0.0003, -1.5},
        {"trilinear, open crack", 7, -0.001, 0},
        {"elastic-plastic, tension", 8, -0.001, -20},
        {"elastic-plastic, cut off", 8, 0.0029, 0},
        {"from 0.6 fc", 9, 0.0013, 24},
        {"nonlinear again, k = 1.996", 10, 0.0011, 38 * (0.99807 - 0.25) / 0.99807},
        {"cube exponent 1.7127", 11, 0.001, 70 * (1 - 0.30509)},
        {"bilinear again", 12, 0.0005, 7.5},
        {"tabulated exponent 1.4963", 13, 0.001, 60 * (1 - 0.35446)},
        {"unknown", 14, 0.001, 0},
    };
    SrcColumn column;
    SetConcreteLaws(column.m_FimpSet);
    for (const Case& c : kCases) {
        column.m_FimpSet.nConLaw = c.law;
        // The tolerance is wider than the 1e-9 used elsewhere because rounded coefficients such as
        // 1.362 and 0.30509 go into the expected values.
        EXPECT_NEAR(column.Calc_StressByStrain(SrcFibre::Concrete, c.strain, 0), c.stress, 2e-3) << c.name;
    }

    column.m_FimpSet.nConLaw = 7;
    // With the leading 1 the corners follow from slopes instead of strains: 15 at 15 / 30000 =
    // 0.0005, then 25 after another 10 / 10000, at 0.0015. The last line rises by 3000 per unit
    // strain, so 0.002 gives 25 + 1.5.
    column.m_FimpSet.ConLaw7 = {1, {15, 25, 28}, {0.0001, 0.0005, 0.1}, {}, {30000, 1 / 3.0, 0.1}, 0.0028};
    EXPECT_NEAR(column.Calc_StressByStrain(SrcFibre::Concrete, 0.002, 0), 26.5, 1e-9) << "by ratios";

    // A cleared record must give exactly zero. The zero strains and strengths in it would
    // otherwise turn into divisions by zero, and a NaN fails EXPECT_EQ as well.
    column.m_FimpSet.Initialize();
    for (int law = 1; law <= 13; ++law) {
        column.m_FimpSet.nConLaw = column.m_FimpSet.nConLaw2 = law;
        if (law != 6) {
            EXPECT_EQ(column.Calc_StressByStrain(SrcFibre::Concrete, 0.001, 0), 0) << "unset " << law;
        }
        EXPECT_EQ(column.Calc_StressByStrain(SrcFibre::SecondConcrete, 0.001, 0), 0) << "unset " << law;
    }
}

// The strain is used as it comes here, while the first concrete holds it at the ultimate strain:
// the block gives 0 at 0.0031, where the first concrete still gave 22.95 at 0.01. Kent-Park
// likewise drops to 0 past 0.0028 instead of keeping its residual.
TEST(SrcLaws, SecondConcreteIsNotHeldToTheUltimateStrain)
{
    const Case kCases[] = {
        {"block", 0, 0.003, 22.95},     {"beyond the block", 0, 0.0031, 0}, {"nonlinear", 1, 0.0022, 38},
        {"parabola", 2, 0.001, 22.5},   {"bilinear", 3, 0.001, 15},         {"Kent-Park ends", 4, 0.0029, 0},
        {"Mander", 5, 0.004, 40 * 0.6}, {"unknown", 6, 0.001, 0},
    };
    SrcColumn column;
    SetConcreteLaws(column.m_FimpSet);
    for (const Case& c : kCases) {
        column.m_FimpSet.nConLaw2 = c.law;
        EXPECT_NEAR(column.Calc_StressByStrain(SrcFibre::SecondConcrete, c.strain, 0), c.stress, 1e-9)
            << c.name;
    }
    EXPECT_EQ(column.Calc_StressByStrain(5, 0.001, 0), 0);
}

TEST(SrcLaws, LawsInMegapascalsAreConvertedToTheCodesUnits)
{
    // Square millimetres in a square inch over newtons in a kip, which turns N/mm2 into ksi: 30
    // becomes about 4.35.
    constexpr double kKsi = 25.4 * 25.4 / 4448.223;
    SrcColumn metric, imperial;
    imperial.Set_CodeUnitIndex(3, 5);
    SetConcreteLaws(metric.m_FimpSet);
    SetConcreteLaws(imperial.m_FimpSet);
    // Laws 3 and 6 take their strength in the units of the code, so it is converted here, while
    // the other records stay in N/mm2. Coefficients that depend on the strength must still come
    // from N/mm2, such as the 8 added in law 1, or the two columns would differ by more than the
    // factor.
    imperial.m_FimpSet.ConLaw3.dFc *= kKsi;
    imperial.m_FimpSet.ConLaw6.dFc *= kKsi;
    for (const int law : {1, 2, 3, 6, 10, 11, 12, 13}) {
        metric.m_FimpSet.nConLaw = imperial.m_FimpSet.nConLaw = law;
        EXPECT_NEAR(imperial.Calc_StressByStrain(SrcFibre::Concrete, 0.001, 0),
                    kKsi * metric.Calc_StressByStrain(SrcFibre::Concrete, 0.001, 0), 1e-9)
            << law;
    }
}

// The member yields at a strain of 0.02, so that the records of 200 N/mm2 show their whole curves.
void SetSteelLaws(SrcColumn& column)
{
    column.m_dFy = column.StlFy = column.m_dTndFp = 4000;
    column.m_dTndEp = 200000;
    ZVK_CALC_FIMP_SET& set = column.m_FimpSet;
    // Past the yield strain of 0.001 the stress grows by 0.01 * 200000 per unit strain, so 0.003
    // gives 200 + 4.
    set.StlLaw1 = set.BarLaw1 = {200, 20, 200000, 18.5, 0.15, 0.01};
    // Steel and bars stop hardening at seven yield strains, 200 + 2000 * 0.006 = 212, but the
    // tendon goes on to the last field, 0.011, and reaches 220.
    set.StlLaw2 = set.BarLaw2 = set.TndLaw1 = {200, 200000, 0.01, 0.011};
    // Tension yields at 200 and hardens by 5000 up to a strain of 0.005, which gives 220.
    // Compression yields at 300, hardens by 10000 up to 0.0035, where it has 320, then loses 40000
    // per unit strain: 280 at 0.0045, and zero once the line would change sign.
    set.StlLaw3 = set.BarLaw3 = {200, 300, 0.0035, 0.005, 200000, 5000, 0, 10000, 40000};
    set.StlLaw4 = set.BarLaw4 =
        set.TndLaw2 = {0, {200, 300, 320}, {100, 200, 260}, {0.001, 0.003, 0.005}, {0.0005, 0.0025, 0.0055}};
    // Between 0.005 and 0.015 the curve is a quarter ellipse. At 0.009 six tenths of the way
    // remain, so the stress is 200 + 100 * sqrt(1 - 0.36) = 280.
    set.StlLaw5 = set.BarLaw5 = {200, 300, 200000, 0.005, 0.015};
    set.BarLaw6 = {200, 200000, 0.01};
    set.BarLaw7 = {200, 200000, 0.01};
    set.TndLaw3 = {350, 0, 0, {{0.001, 200}, {0.005, 300}}};
}

constexpr Case kSteelCases[] = {
    {"elastic", 0, -0.001, -200},
    {"held at the member's yield strain", 0, 0.05, 4000},
    {"Menegotto-Pinto, hardening", 1, -0.003, -204},
    {"bilinear, level from seven yield strains", 2, 0.01, 212},
    {"general, tension", 3, -0.003, -210},
    {"general, tension limit", 3, -0.01, -220},
    {"general, hardening", 3, 0.0025, 310},
    {"general, softening", 3, 0.0045, 280},
    {"general, never tension", 3, 0.019, 0},
    {"trilinear, tension", 4, -0.004, -310},
    {"trilinear, compression", 4, 0.0015, 150},
    {"trilinear, beyond", 4, 0.01, 260},
    {"Park, plateau", 5, 0.004, 200},
    {"Park, ellipse", 5, -0.009, -280},
    {"Park, beyond", 5, 0.018, 300},
    {"unknown", 8, 0.001, 0},
};

TEST(SrcLaws, SteelBarsAndTendons)
{
    SrcColumn column;
    SetSteelLaws(column);
    ZVK_CALC_FIMP_SET& set = column.m_FimpSet;
    for (const Case& c : kSteelCases) {
        set.nStlLaw = set.nBarLaw = c.law;
        for (const int kind : {SrcFibre::Steel, SrcFibre::Bar})
            EXPECT_NEAR(column.Calc_StressByStrain(kind, c.strain, 25), c.stress, 1e-9) << c.name;
    }
    for (const Case& c : {Case{"plateau", 6, -0.005, -200},
                          {"broken", 6, 0.011, 0},
                          {"fy at 0.002 plastic", 7, 0.003, 200},
                          {"at most 1.1 fy", 7, -0.009, -220}}) {
        set.nBarLaw = c.law;
        EXPECT_NEAR(column.Calc_StressByStrain(SrcFibre::Bar, c.strain, 25), c.stress, 1e-9) << c.name;
    }
    for (const Case& c : {Case{"elastic", 0, -0.001, -200},
                          {"hardens up to its end", 1, 0.015, 220},
                          {"trilinear", 2, -0.002, -250},
                          {"from the origin", 3, 0.0005, 100},
                          {"between points", 3, 0.003, 250},
                          {"beyond the points", 3, 0.006, 350}}) {
        set.nTndLaw = c.law;
        EXPECT_NEAR(column.Calc_StressByStrain(SrcFibre::Tendon, c.strain, 15), c.stress, 1e-9) << c.name;
    }

    set.nStlLaw = 4;
    // In compression the first corner is 100 at 0.0005, and a quarter of the modulus leads to 200
    // at 0.0025. A tenth of it then adds 20 over the last 0.001.
    set.StlLaw4 = {1, {200, 300, 320}, {100, 200, 260}, {}, {}, 200000, {0.25, 0.05}, {0.25, 0.1}};
    EXPECT_NEAR(column.Calc_StressByStrain(SrcFibre::Steel, 0.0035, 0), 220, 1e-9) << "by ratios";

    column.StlFy = 300;
    // The strain is held at the member's yield strain, 300 / 200000 = 0.0015, which falls on the
    // first corner or 9e-8 to either side. The corner's full stress is expected each time: plain
    // interpolation towards 0.00150009 would give about 269.98 and miss the tolerance.
    for (const double corner : {0.0015, 0.00150009, 0.00149991}) {
        set.StlLaw4 = {0, {300, 350, 400}, {270, 320, 370}, {corner, 0.01, 0.05}, {corner, 0.01, 0.05}};
        for (const Case& c :
             {Case{"yielded", 4, 0.01, 270}, {"in tension", 4, -0.01, -300}, {"not at all", 4, 0, 0}})
            EXPECT_NEAR(column.Calc_StressByStrain(SrcFibre::Steel, c.strain, 0), c.stress, 1e-3)
                << c.name << corner;
    }
}

TEST(SrcLaws, LimitStateCodesTakeDesignValuesButNotForTheEncasedSteel)
{
    SrcColumn column(179);
    const double concrete = column.Get_fc_Common_LSD(30, 0) / 30;
    // Stops the test if the design strength is not clearly lower, since the comparisons below
    // would then prove nothing.
    ASSERT_LT(concrete, 0.7);
    SetConcreteLaws(column.m_FimpSet);
    column.m_FimpSet.nConLaw = column.m_FimpSet.nConLaw2 = 2;
    for (const int kind : {SrcFibre::Concrete, SrcFibre::SecondConcrete})
        EXPECT_NEAR(column.Calc_StressByStrain(kind, 0.001, 0), concrete * 22.5, 1e-9);
    EXPECT_NEAR(column.Calc_StressByStrain(SrcFibre::Bar, 0.01, 25), 400 / 1.15, 1e-9);
    EXPECT_NEAR(column.Calc_StressByStrain(SrcFibre::Steel, 0.01, 0), 325, 1e-9);

    SetSteelLaws(column);
    for (const Case& c :
         {Case{"trilinear", 4, 0.01, 260}, {"Park", 5, 0.016, 300}, {"plateau", 6, 0.005, 200}}) {
        // The factor 1.15 divides the stress read from the record, while its strains stay as they
        // are. The encased steel above keeps its full 325.
        column.m_FimpSet.nBarLaw = c.law;
        EXPECT_NEAR(column.Calc_StressByStrain(SrcFibre::Bar, c.strain, 25), c.stress / 1.15, 1e-9) << c.name;
    }
    column.m_FimpSet.nTndLaw = 3;
    EXPECT_NEAR(column.Calc_StressByStrain(SrcFibre::Tendon, 0.003, 15), 250 / 1.15, 1e-9);
}

// The law's ultimate strain is read back from the section as dEt. Most records get a value of
// their own, so that reading the wrong one shows.
TEST(SrcLaws, TheRussianCodesTakeTheUltimateStrainOfTheLaw)
{
    SrcColumn column(175);
    SetConcreteLaws(column.m_FimpSet);
    ZVK_CALC_FIMP_SET& set = column.m_FimpSet;
    set.ConLaw1.dEpsu = 0.0031, set.ConLaw2.dEpsu = 0.0032, set.ConLaw3.dEpsu = 0.0033;
    set.ConLaw4.dEpsu = 0.0034, set.ConLaw7.dEpsu = 0.0037, set.ConLaw9.dEpsu = 0.0039;
    set.ConLaw10.dEpsu = 0.004, set.ConLaw11.dEpsu = 0.0041, set.ConLaw12.dEpsu = 0.0042;
    // GB: 1.642e-3 * (1 + 2.724 + 2.539) / 2.724
    const double strains[] = {0.0031, 0.0032, 0.0033, 0.0034, 0.01,   0.003776, 0.0037,
                              0.0028, 0.0039, 0.004,  0.0041, 0.0042, 0.0035};
    // The laws are counted along with the strains, starting at 1. For GB the strain is where the
    // falling branch is down to half the strength, and it starts from 1.642e-3 instead of the
    // record's 0.0016.
    for (int law = 1; const double strain : strains) {
        set.nConLaw = law++;
        EXPECT_NEAR(-column.At(0, 0).dEt, strain, 1e-6) << set.nConLaw;
    }
}

}  // namespace
