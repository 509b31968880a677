/*
 * Checks the resistances and coefficients that the calculator reads from SNiP tables. Most lookups
 * take the design resistance Rb as their key in place of a class name, so values between two
 * classes have to be interpolated and the units must match the code id. The tests cover entries,
 * points between them, both ends of the tables and rejected keys. Rejected lookups differ in what
 * they leave in their outputs, which is why the return value has to be looked at first.
 */
#include <gtest/gtest.h>

#include "keldra/keldra_rc.h"

namespace {
// Opens the table readers of the base class to the tests; the inherited constructors let it be
// built from a code id in the same way.
struct Snip : CKeldraRC
{
    using CKeldraRC::CKeldraRC;
    using CKeldraRC::Get_Betab_4SNiP;
    using CKeldraRC::Get_BucklingCoefficientPhilData4SNiP;
    using CKeldraRC::Get_BucklingCoefficientPhimData4SNiP;
    using CKeldraRC::Get_Epsilon_b_4SNiP;
    using CKeldraRC::Get_n_4CrackSNiP;
    using CKeldraRC::Get_PhimInterpolation;
    using CKeldraRC::Get_Rb_sh_Fact;
    using CKeldraRC::Get_Rbt_Fact;
    using CKeldraRC::Get_Slenderness4Phim_SNiP;
};
}  // namespace

// SNiP 2.05.03-84, table 23: B35 has Rb 17.5 MPa (180 kgf/cm2), B20 10.5 MPa.
TEST(Snip, ResistancesByConcreteClass)
{
    // The rows for 11.0 and 9.25 lie on one straight line: Rbt gains 0.04 per MPa, and 0.80 + 1.75
    // * 0.04 = 0.87. Below B20 the first interval is therefore continued instead of the first
    // value being held. Rmc1 starts higher, from 13.7 at Rb = 13.0, and goes down from there at
    // 1.5 / 1.3 per MPa, so 11.0 gives 13.7 - 2.0 * 1.5 / 1.3 = 11.39. A code without classes
    // yields 0 for each resistance.
    const struct
    {
        const char* name;
        int code;
        double Rb, Rbt, RbSer, RbSh, Rmc1, RbtSer, Rmc2;
    } kCases[] = {
        {"B35", 175, 17.5, 1.15, 25.5, 3.25, 19.6, 1.95, 16.7},
        {"B35, kgf/cm2", 178, 180, 12.0, 260, 33.0, 200, 20.0, 170},
        {"between B20 and B22.5", 3017, 11.0, 0.87, 15.72, 2.09, 13.7 - 2.0 * 1.5 / 1.3, 1.44, 9.4},
        {"below B20", 176, 9.25, 0.80, 13.2, 1.60, 13.7 - 3.75 * 1.5 / 1.3, 1.30, 7.3},
        {"above B60", 176, 32.5, 1.55, 46.5, 5.05, 39.6, 2.6, 32.5},
        {"code without classes", 184, 17.5, 0, 0, 0, 0, 0, 0},
    };
    for (const auto& c : kCases) {
        const CKeldraRC rc(c.code);
        EXPECT_NEAR(rc.Get_fbt(c.Rb), c.Rbt, 1e-9) << c.name;
        EXPECT_NEAR(rc.Get_fb_ser(c.Rb), c.RbSer, 1e-9) << c.name;
        EXPECT_NEAR(rc.Get_fb_sh(c.Rb), c.RbSh, 1e-9) << c.name;
        EXPECT_NEAR(rc.Get_fb_mc1(c.Rb), c.Rmc1, 1e-9) << c.name;
        EXPECT_NEAR(rc.Get_fbt_ser(c.Rb), c.RbtSer, 1e-9) << c.name;
        EXPECT_NEAR(rc.Get_fb_mc2(c.Rb), c.Rmc2, 1e-9) << c.name;
    }
    EXPECT_EQ(CKeldraRC(176).Get_fbt(20.0), 1.25);  // B40 differs between the editions
    EXPECT_EQ(CKeldraRC(175).Get_fbt(20.0), 1.15);

    // A rejected row index or a code without the table must leave the array alone; the -1 in the
    // first element reveals a write.
    double row[11] = {-1};
    EXPECT_FALSE(CKeldraRC(175).GetDgnStrength4SNiP(7, row));
    EXPECT_FALSE(CKeldraRC(184).GetDgnStrength4SNiP(0, row));
    EXPECT_EQ(row[0], -1);
}

TEST(Snip, Coefficients)
{
    const Snip rc(175);
    // The calls run while this array is being initialised, and the loop below merely compares.
    // Several inputs lie midway between entries, so the result is the mean of its neighbours: for
    // mb6 on Rb,sh it is (2.47 + 1.98) / 2 = 2.225. Inputs past the end of a table give a fixed
    // value, as the weld and high ratio cases show.
    const struct
    {
        const char* name;
        double value, expected;
    } kCases[] = {
        {"beta_b, low classes", rc.Get_Betab_4SNiP(12), 1.34},
        {"beta_b, B35 to B40", rc.Get_Betab_4SNiP(18.75), 1.27},
        {"n', B22.5 to B25", rc.Get_n_4CrackSNiP(12), 20},
        {"n', B27.5 to B30", rc.Get_n_4CrackSNiP(14.9), 16},
        {"eps_b", rc.Get_Epsilon_b_4SNiP(0.55), 1.22},
        {"eps_rho,s, first entry", rc.Get_EpsilonRhoS4SNiP(0, -2), 0.48},
        {"eps_rho,s, on an entry", rc.Get_EpsilonRhoS4SNiP(1, 0.35), 0.83},
        {"eps_rho,s, between", rc.Get_EpsilonRhoS4SNiP(4, 0.55), 0.595},
        {"eps_rho,s, unknown kind", rc.Get_EpsilonRhoS4SNiP(8, 0), 1},
        {"weld, between", rc.Get_WeldedType4SNiP(0, 1, 0.1), 0.675},
        {"weld, beyond the table", rc.Get_WeldedType4SNiP(0, 3, 1), 0.90},
        {"mb6 on Rb", rc.GetOCF_mb6_Rb(20, 8), 1.15},
        {"mb6 on Rb, low stress", rc.GetOCF_mb6_Rb(20, 4), 1.1},
        {"mb6 on Rb,sh, middle", rc.GetOCF_mb6_Rbsh(2, 1.96), (2.47 + 1.98) / 2},
        {"mb7, kind 0", rc.GetOCF_mb7(0), 0.9},
        {"mb7, other kinds", rc.GetOCF_mb7(1), 1},
        {"mb8, kind 0", rc.GetOCF_mb8(0), 1},
        {"mb8, kind 1", rc.GetOCF_mb8(1), 0.9},
        {"mb8, kind 2", rc.GetOCF_mb8(2), 0.8},
        {"mb9", rc.GetOCF_mb9(), 0.85},
        {"no factor on Rbt", rc.Get_Rbt_Fact(), 1},
        {"no factor on Rb,sh", rc.Get_Rb_sh_Fact(), 1},
        {"mb10, low ratio", rc.GetOCF_mb10(0, 0.1, 40), 0.70},
        {"mb10, between ratios", rc.GetOCF_mb10(0, 0.65, 40), 0.97},
        {"mb10, between thicknesses", rc.GetOCF_mb10(0, 0.2, 135), 0.35},
        {"mb10, high ratio", rc.GetOCF_mb10(0, 1.2, 300), 1},
        {"mb10, fixed kind", rc.GetOCF_mb10(2, 0.1, 40), 0.85},
    };
    for (const auto& c : kCases) EXPECT_NEAR(c.value, c.expected, 1e-9) << c.name;
    // The bar strength has to match a class. 300 matches none and gives 0, which is also the class
    // of 235, so a 0 alone does not prove that a class was found.
    for (const auto& [fy, barClass] : {std::pair(235, 0), {295, 1}, {390, 3}, {300, 0}})
        EXPECT_EQ(rc.GetRebarClass4SNiP(fy), barClass) << fy;

    // Unlike the strength table above, this lookup writes even when it fails. The array is
    // deliberately left unset, so the 1 in its first element must come from the call.
    double row[6];
    EXPECT_FALSE(rc.GetBetaRhow4SNiP(1, 3, row));
    EXPECT_EQ(row[0], 1);
}

TEST(Snip, BucklingCoefficients)
{
    // Slenderness selects between rows and ratio between columns of eccentricity, or the reverse;
    // either way both are interpolated, as for 14 with 0.375. A slenderness of 60 still returns
    // true with small coefficients.
    const struct
    {
        const char* name;
        int kind;
        bool flag;
        double slenderness, ratio, phiM, phiL;
    } kCases[] = {
        {"stocky", 0, false, 2, 0, 1.0, 1.0},
        {"between two columns", 0, false, 11, 0, 0.975, 0.815},
        {"between two ratios", 0, false, 14, 0.375, 0.695, 0.70},
        {"large eccentricity", 2, true, 70, 1.0, 0.48, 0.47},
        {"beyond the table", 1, false, 60, 0.25, 0.25, 0.06},
    };
    const CKeldraRC rc(175);
    double phiM = 0, phiL = 0;
    for (const auto& c : kCases) {
        EXPECT_TRUE(rc.Get_Phi_m_BucklingCoefficient(c.kind, c.flag, c.slenderness, c.ratio, phiM, phiL));
        EXPECT_NEAR(phiM, c.phiM, 1e-9) << c.name;
        EXPECT_NEAR(phiL, c.phiL, 1e-9) << c.name;
    }
    // The unknown kind returns false but still changes phiM: the last case left 0.25 and now it is
    // 0.30. A caller that ignores the return value would go on with that number.
    EXPECT_FALSE(rc.Get_Phi_m_BucklingCoefficient(3, false, 5, 0, phiM, phiL));
    EXPECT_EQ(phiM, 0.30);
    // With no section or length set on the calculator, both coefficients come back as 1, which
    // means no reduction.
    rc.CalcBucklingCoefficient4SNiP(phiM, phiL);
    EXPECT_EQ(std::pair(phiM, phiL), std::pair(1.0, 1.0));

    double eta = 0;
    EXPECT_NEAR(rc.CalcE0n4SNiP(50, 100, 20, 5, eta), 25, 1e-9);
    // This agrees with the amplification 1 / (1 - 50 / 100) = 2.
    EXPECT_NEAR(eta, 2, 1e-9);
}

// Each table reader must refuse a null target by returning false before it writes. The code and
// most indices here are ones accepted elsewhere in these tests, so the missing array is what
// causes the refusal.
TEST(Snip, TablesNeedAnArrayToGoTo)
{
    const Snip rc(175);
    EXPECT_FALSE(rc.Get_DgnConPhiDef(175, nullptr, FactorSet::Basic));
    EXPECT_FALSE(rc.GetDgnStrength4SNiP(0, nullptr));
    EXPECT_FALSE(rc.GetCoefficientsEpsilonRhoS4SNiP(0, nullptr));
    EXPECT_FALSE(rc.GetBetaRhow4SNiP(0, 0, nullptr));
    EXPECT_FALSE(rc.Get_PhimInterpolation(false, 0.1, nullptr));
    EXPECT_FALSE(rc.Get_BucklingCoefficientPhimData4SNiP(false, 0, nullptr));
    EXPECT_FALSE(rc.Get_BucklingCoefficientPhilData4SNiP(nullptr));
    EXPECT_FALSE(rc.Get_Slenderness4Phim_SNiP(0, nullptr));
}
