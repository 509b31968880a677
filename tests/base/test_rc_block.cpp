/*
 * Compares the concrete side of the RC class with code tables, closed forms and a numerical
 * integral. The stress block comes first, with its intensity and depth, then the ultimate, peak
 * and balanced strains, and last the strength of thick bars. Many functions exist in two forms:
 * one reads the code and the strengths stored in the object, the other takes them as arguments. A
 * test of the stored form therefore sets the members first, while a test of the other form can use
 * an object made for any code.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_rc.h"

TEST(RcBlock, IntensityAndDepthOfTheCodes)
{
    struct Case
    {
        const char* name;
        int code;
        double fck, alpha, beta;
    };
    // Ids that look alike follow different lines for beta. At 35 N/mm2, 0.85 - 0.05 (35 - 28) / 7
    // gives 0.80, but 0.85 - 0.007 (35 - 28) gives 0.801, so 207 and 217 cannot share a formula.
    // An unknown id gives 1.0 and 0.0, that is a block without depth and without force.
    constexpr Case kCases[] = {
        {"ACI 318M-14 table 22.2.2.4.3, 28", 184, 28, 0.85, 0.85},
        {"ACI 318M-14 table 22.2.2.4.3, 35", 184, 35, 0.85, 0.80},
        {"ACI 318M-14 table 22.2.2.4.3, 55", 184, 55, 0.85, 0.65},
        {"ACI 318-14 table 22.2.2.4.3, 5000 psi", 183, 5000, 0.85, 0.80},
        {"ACI 318-14 table 22.2.2.4.3, 8000 psi", 183, 8000, 0.85, 0.65},
        {"AASHTO LRFD 5.6.2.2, 6 ksi", 194, 6, 0.85, 0.75},
        {"AASHTO LRFD 5.6.2.2, 12 ksi", 194, 12, 0.81, 0.65},
        {"EN 1992-1-1 (3.19) to (3.22), C50", 119, 50, 1.0, 0.8},
        {"EN 1992-1-1 (3.19) to (3.22), C70", 119, 70, 0.9, 0.75},
        {"GB 50010 6.2.6, C80", 111, 80, 0.94, 0.74},
        {"GB 50010 6.2.6, 65", 111, 65, 0.97, 0.77},
        {"CSA A23.3 10.1.7, 40", 172, 40, 0.79, 0.87},
        {"CSA A23.3-94 10.1.7, 40", 113, 40, 0.79, 0.87},
        {"BS 8110 figure 3.3, 40", 109, 40, 0.67, 0.9},
        {"AS 3600 8.1.3, 50", 190, 50, 0.85, 0.70},
        {"AS 3600 8.1.3, 100", 190, 100, 0.70, 0.67},
        {"KDS 14 20 20, 60", 132, 60, 0.85, 0.76},
        {"kgf/cm2", 104, 350, 0.85, 0.801},
        {"the block of ACI 318, psi", 155, 5000, 0.85, 0.80},
        {"the block of ACI 318, kgf/cm2", 156, 350, 0.85, 0.80},
        {"the block of ACI 318M, 35", 207, 35, 0.85, 0.801},
        {"the block of ACI 318M-14, 35", 217, 35, 0.85, 0.80},
        {"unknown", 3013, 30, 1.0, 0.0},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        CKeldraRC rc(c.code);
        // Calc_Alpha and Calc_Beta take no arguments and read this member, so it has to be set
        // before either call.
        rc.m_dFc = c.fck;
        EXPECT_NEAR(rc.Calc_Alpha(), c.alpha, 1e-9);
        EXPECT_NEAR(rc.Calc_Beta(), c.beta, 1e-9);
    }
}

TEST(RcBlock, KdsTableIsLinearBetweenItsRows)
{
    const CKeldraRC rc(132);
    // 55 lies midway between the rows for 50 and 60: (0.78 + 0.72) / 2.
    EXPECT_NEAR(rc.GetAlphaKDS(55), 0.75, 1e-12);
    // Outside the table the end rows hold, with no extrapolation: 0.80 below it and 0.59 above it.
    EXPECT_EQ(rc.GetAlphaKDS(20), 0.80);
    EXPECT_EQ(rc.GetAlphaKDS(95), 0.59);
    EXPECT_NEAR(rc.GetEtaKDS(45), 0.985, 1e-12);
    // 124 does not use the table, so its factor stays 1.
    EXPECT_EQ(CKeldraRC(124).GetEtaKDS(45), 1.0);
    // Mean stress over the equivalent depth.
    EXPECT_NEAR(rc.Get_Alpha(132, 60, StressStrainType::ParabolaRectangle), 0.85 * 0.72 / 0.76, 1e-12);
}

// The block lies where the stresses of the curve 1 - (1 - eps/eps0)^n have their resultant.
TEST(RcBlock, LimitStateBridgeCurve)
{
    const CKeldraRC rc(135);
    const double fck = 80;
    const double n = rc.Get_n_LRFD(fck), eps0 = 0.0024, epscu = 0.0029;
    EXPECT_NEAR(n, 1.2 + 1.5 / 81, 1e-12);

    const int steps = 100000;
    double force = 0, moment = 0;
    for (int i = 0; i < steps; ++i) {
        // x runs from the neutral axis at 0 to the compressed face at 1, sampled at the middle of
        // each step. The strain is proportional to it.
        const double x = (i + 0.5) / steps;
        const double eps = x * epscu;
        // Past eps0 the base of the power would be negative, and with a fractional exponent pow
        // would return NaN. The constant branch begins at x = 0.0024 / 0.0029 = 0.83.
        const double stress = eps < eps0 ? 1 - std::pow(1 - eps / eps0, n) : 1.0;
        force += stress / steps;
        moment += stress * (1 - x) / steps;
    }
    EXPECT_NEAR(rc.Get_alpha_LRFD(fck), force, 1e-6);
    // moment / force is the distance of the resultant from the compressed face. A uniform block
    // has its resultant at half its depth, hence the factor 2.
    EXPECT_NEAR(rc.Calc_Beta(135, fck), 2 * moment / force, 1e-6);
    EXPECT_NEAR(rc.Get_alpha_LSD(fck), force, 1e-6);
    EXPECT_NEAR(rc.Get_Epsilon_cu_LSD(fck), epscu, 1e-12);
    // With the intensity eta the block carries the force of the curve.
    EXPECT_NEAR(rc.Get_eta_LSD(force, moment / force) * rc.Calc_Beta(135, fck), force, 1e-6);
}

TEST(RcBlock, ConstantsOfTheCodes)
{
    // The object is made for code 0, so each value has to come from the code passed as an
    // argument.
    const CKeldraRC rc(0);
    const struct
    {
        const char* name;
        double value, expected;
    } kCases[] = {
        {"EN 1992-1-1 table 3.1, eps_c3 of C30", rc.GetCompStrainLimit(119, 30), 0.00175},
        {"EN 1992-1-1 table 3.1, eps_c3 of C90", rc.GetCompStrainLimit(122, 90), 0.0023},
        {"ACI 318M has no eps_c3", rc.GetCompStrainLimit(184, 30), 0},
        {"EN 1992-1-1 3.1.7(3), constant width", rc.Calc_Eta4Shape(122, ShapeIndex::Rectangle), 1},
        {"EN 1992-1-1 3.1.7(3), narrowing width", rc.Calc_Eta4Shape(179, ShapeIndex::Pipe), 0.9},
        {"ACI 318M has no shape factor", rc.Calc_Eta4Shape(184, ShapeIndex::Rectangle), 0},
        {"IS 456 38.1, concrete", rc.GetConcFact(114), 0.446667},
        {"IS 456 38.1, bars", rc.GetRebarFact(114, 415), 0.869565},
        {"IS 456 38.1, depth of the resultant", rc.GetRatioCentroidToXu_IS(114), 0.416},
        {"EN 1992-1-1, concrete", rc.GetConcFact(119), 1},
        {"ACI 318M, concrete", rc.GetConcFact(184), 0.85},
        {"ACI 318M, bars", rc.GetRebarFact(184, 420), 1},
    };
    // The tolerance is relative, so where 0 is expected it is 0 as well and the match must be
    // exact.
    for (const auto& c : kCases) EXPECT_NEAR(c.value, c.expected, 1e-6 * c.expected) << c.name;
}

TEST(RcBlock, LongTermFactor)
{
    CKeldraRC en(119);
    EXPECT_EQ(en.Get_Alphacc_EN04(true, 0.85), 0.85);
    // For 119 a value of 0.7 is not accepted and becomes 1.0, it is not moved to the nearest
    // limit. 193 takes the same 0.7 as given.
    EXPECT_EQ(en.Get_Alphacc_EN04(true, 0.7), 1.0);
    EXPECT_EQ(CKeldraRC(193).Get_Alphacc_EN04(true, 0.7), 0.7);
    CKeldraRC bridge(135);
    EXPECT_EQ(bridge.Get_Alphacc_EN04(true, 0.85), 0.85);
    // For 135 the factor applies only with the flag set, and combination type 2 switches it off
    // even then.
    EXPECT_EQ(bridge.Get_Alphacc_EN04(false, 0.85), 1.0);
    bridge.SetDgnLcomType(2);
    EXPECT_EQ(bridge.Get_Alphacc_EN04(true, 0.85), 1.0);
}

TEST(RcStrain, UltimateConcreteStrain)
{
    struct Case
    {
        const char* name;
        int code;
        double fck, ecu;
    };
    // GB 50010 shows the floor: at 80 the strain is 0.0033 - 30e-5 = 0.0030, at 200 the same line
    // would give 0.0018 and 0.002 is returned.
    constexpr Case kCases[] = {
        {"ACI 318M 22.2.2.1", 184, 28, 0.003},
        {"KCI 6.2.1", 121, 28, 0.003},
        {"AASHTO LRFD 5.6.2.1", 194, 5, 0.003},
        {"EN 1992-1-1 table 3.1, C50", 119, 50, 0.0035},
        {"EN 1992-1-1 table 3.1, C55", 119, 55, 0.0032},
        {"EN 1992-1-1 table 3.1, C60", 119, 60, 0.0030},
        {"EN 1992-1-1 table 3.1, C90", 119, 90, 0.0028},
        {"GB 50010 (6.2.1-5), C80", 111, 80, 0.0030},
        {"GB 50010, least value", 111, 200, 0.002},
        {"IS 456 38.1", 114, 20, 0.0035},
        {"KDS 14 20 20, 60", 132, 60, 0.0031},
        {"Chinese railway bridges", 152, 30, 0.003},
        {"CSA S6", 154, 30, 0.0035},
    };
    for (const Case& c : kCases) {
        CKeldraRC rc(c.code);
        rc.m_dFc = c.fck;
        // Half a unit of the fourth decimal: the result only has to round to the value in the
        // table.
        EXPECT_NEAR(rc.Get_ecu(0), c.ecu, 0.00005) << c.name;
        // The form with arguments must match the stored form exactly, not just within the
        // tolerance.
        EXPECT_EQ(rc.Get_ecu(c.code, c.fck), rc.Get_ecu(0)) << c.name;
    }
}

TEST(RcStrain, FibreLawBringsItsOwnStrains)
{
    CKeldraRC rc(184);
    rc.m_dFc = 30;
    rc.SetTypeStressStrain(RcStressStrain::FibreLaw);
    rc.m_FimpSet.nConLaw = 5;
    // A reference into the object, so the later assignments through it change what rc returns.
    ZVK_CALC_FIMP_CON_MANDER& law = rc.m_FimpSet.ConLaw5;
    law.dFc0 = 30;
    law.dEps0 = 0.002;
    law.dFcc = 45;
    law.dEpscc = 0.006;
    law.dEpsu = law.dValue9 = 0.016;
    EXPECT_EQ(rc.Get_ecu(0), 0.003) << "only on request";
    // Selecting the fibre law is not enough for the ultimate strain. Until this switch is set the
    // code's 0.003 stays in force.
    rc.Set_UserNLecu(true);
    EXPECT_EQ(rc.Get_ecu(0), 0.016);
    EXPECT_EQ(rc.Get_ecc(), 0.006);
    EXPECT_EQ(rc.Get_Sigcc(), 45);
    // Without confinement the peak comes from dEps0 and dFc0 instead of dEpscc and dFcc.
    law.nConfined = 0;
    EXPECT_EQ(rc.Get_ecc(), 0.002);
    EXPECT_EQ(rc.Get_Sigcc(), 30);

    // GB 50010 table C.2.4, fc 30: peak at 1640e-6, half the strength at 2.3 times that.
    rc.m_FimpSet.nConLaw = 6;
    rc.m_FimpSet.ConLaw6.dFc = 30;
    EXPECT_NEAR(rc.Get_ecu(0), 2.3 * 1640e-6, 0.05 * 1640e-6);
}

TEST(RcStrain, PeakOfTheCodeCurves)
{
    CKeldraRC rc(184);
    rc.m_dFc = 28;
    rc.m_dEc = 25000;
    EXPECT_NEAR(rc.Get_Sigcc(), 23.8, 1e-12);
    // The index is the stress-strain type. Type 2 is the one that needs m_dEc: a parabola of
    // initial slope Ec peaks at twice the stress over the modulus, 47.6 / 25000 = 0.0019.
    const double strain[] = {0.0, 0.002, 2 * 23.8 / 25000, 0.00045, 0.00045, 0.00045, 0.0};
    for (int type = 0; type < 7; ++type) {
        rc.SetTypeStressStrain(type);
        EXPECT_NEAR(rc.Get_ecc(), strain[type], 1e-12) << type;
    }
}

TEST(RcStrain, LimitsOfTheBars)
{
    CKeldraRC rc(132);
    // KDS 14 20 20 4.1.2: 2.5 and 2 times the yield strain above 400 N/mm2.
    EXPECT_EQ(rc.Get_Strain_TensionControl(132, 400), 0.005);
    EXPECT_NEAR(rc.Get_Strain_TensionControl(132, 500), 0.00625, 1e-12);
    EXPECT_NEAR(rc.Get_Strain_Minimum(132, 500, 200000), 0.005, 1e-12);
    // Twice the yield strain would be 0.003 here, so the fixed lower limit of 0.004 governs.
    EXPECT_EQ(rc.Get_Strain_Minimum(132, 300, 200000), 0.004);
    // ACI 318M-19 table 21.2.2.
    EXPECT_NEAR(rc.Get_Strain_TensionControl(189, 420), 0.0051, 1e-12);

    struct Case
    {
        double fy, epscl, epstl;
    };
    // Up to 75 the tension limit stays at 0.005, then it rises in a line to 0.008 at 100: for 80,
    // 0.005 + 0.003 5 / 25 = 0.0056. The compression limit at 75 is 0.0028, not the 0.00275 of a
    // straight line from 60 to 100. Below 60 and above 100 the end values hold.
    constexpr Case kCases[] = {{40, 0.002, 0.005},  {60, 0.002, 0.005},   {75, 0.0028, 0.005},
                               {80, 0.003, 0.0056}, {90, 0.0035, 0.0068}, {100, 0.004, 0.008},
                               {120, 0.004, 0.008}};
    for (const Case& c : kCases) {  // AASHTO LRFD 5.6.2.1, ksi
        double epscl = 0, epstl = 0;
        EXPECT_TRUE(rc.GetStrainLimits4RC(c.fy, epscl, epstl));
        EXPECT_NEAR(epscl, c.epscl, 1e-12) << c.fy;
        EXPECT_NEAR(epstl, c.epstl, 1e-12) << c.fy;
    }
}

TEST(RcStrain, BalancedNeutralAxis)
{
    CKeldraRC rc(119);
    rc.m_dFc = 30;
    // The bars have no strength yet, and the yield strain is then 0.
    EXPECT_EQ(rc.Get_ery(), 0.0);
    rc.m_dFy = 500;
    rc.m_dEs = 200000;
    // The first argument picks the strain of the bars at a depth of 600: 1 is yielding in tension,
    // 600 0.0035 / (0.0035 + 0.0025) = 350, 2 is yielding in compression, 600 0.0035 / (0.0035 -
    // 0.0025) = 2100, and 0 is no strain at all.
    EXPECT_NEAR(rc.Calc_cb_LSD(1, 600), 350, 1e-9);
    EXPECT_NEAR(rc.Calc_cb_LSD(2, 600), 2100, 1e-9);
    EXPECT_NEAR(rc.Calc_cb_LSD(0, 600), 600, 1e-9);
    rc.m_dFy = 700;
    // 700 / 200000 equals the ultimate strain of 0.0035, so the divisor of case 2 becomes 0. The
    // function returns 0 instead of dividing.
    EXPECT_EQ(rc.Calc_cb_LSD(2, 600), 0.0) << "bars that yield at the ultimate strain";
}

TEST(RcStrain, ThickBarsOfRailwayBridgesAreWeaker)
{
    CKeldraRC rc(152);
    rc.m_dFy = rc.m_dFys = 340;
    EXPECT_EQ(rc.Get_ReBarStrength(25), 340);
    EXPECT_EQ(rc.Get_ReBarStrength(28), 320);
    EXPECT_EQ(rc.Get_SubBarStrength(28), 320);
    rc.m_dFys = 400;
    // Stirrups are capped at 340 even when a higher strength is stored.
    EXPECT_EQ(rc.Get_SubBarStrength(12), 340);
}
