/*
 * Checks stress as a function of strain, first for the standalone concrete laws and then for the
 * calculator that applies them over the depth of a section. In the calculator a strain comes from
 * plane sections: the ultimate concrete strain times y / c, positive in compression. The stress
 * then follows from the code, the curve type and the partial factors stored in the object, which
 * must be set before the call. Later tests check bar forces, the concrete displaced by bars, and
 * the strain and block parameters behind them.
 */
#include <gtest/gtest.h>

#include "keldra/keldra_rc.h"

TEST(ConcreteLaws, EurocodeFigures)
{
    const ZVK_CALC_FIMP_CON_EC2NONLIN c30{30, 0.0022, 0.0035};
    EXPECT_NEAR(c30.Get_Ecm(), 32837, 1);
    // The extra parentheses are needed because the preprocessor would split the braced list at its
    // commas into further macro arguments. The value is 1.4 + 23.4 * 0.3^4 = 1.5895, where 0.3 =
    // (90 - 60) / 100.
    EXPECT_NEAR((ZVK_CALC_FIMP_CON_EC2PARREC{60, 0.0023, 0.0029}.Get_n()), 1.5895, 1e-4);
}

TEST(ConcreteLaws, StressAtStrain)
{
    const ZVK_CALC_FIMP_CON_EC2NONLIN nonlinear{30, 0.0022, 0.0035};
    const ZVK_CALC_FIMP_CON_EC2PARREC parabola{30, 0.002, 0.0035};
    const ZVK_CALC_FIMP_CON_EC2BILIN bilinear{30, 0.00175, 0.0035};
    const ZVK_CALC_FIMP_CON_KENTPARK kentPark{30, 0.0024, 1.2, 50, 0.03};
    const ZVK_CALC_FIMP_CON_MANDER confined{1, 25000, 30, 0.002, 40, 0.005, 3, 0.0001, 0.02};
    ZVK_CALC_FIMP_CON_MANDER unconfined = confined;
    unconfined.nConfined = 0;
    // With the peak strain this low, k = 1.05 * 32837 * 0.001 / 38 = 0.907 falls below 1, where
    // the formula breaks down, so 1.001 is used. Beyond the peak, at a strain ratio of 1.01, the
    // denominator 1 - 0.999 * 1.01 turns negative and the stress is 0.
    const ZVK_CALC_FIMP_CON_EC2NONLIN earlyPeak{30, 0.001, 0.0035};
    // The modulus of 3000 is below the secant 40 / 0.005 = 8000, which would make r = E / (E -
    // Esec) negative; r = 1000 replaces it.
    const ZVK_CALC_FIMP_CON_MANDER soft{1, 3000, 30, 0.002, 40, 0.005};
    const ZVK_CALC_FIMP_CON_BILIN plastic{30, 0.0015, 0.0035};
    const ZVK_CALC_FIMP_CON_TRILIN60 trilinear{30, 0.002, 0.0035, 30000};
    // Kent-Park peaks at 1.2 * 30 = 36, then falls to 36 * (1 - 50 * 0.002) = 32.4 and rests at a
    // fifth of the peak until the crushing strain. Mander in tension is linear up to 0.0001, so
    // half that strain carries 3 / 2 = 1.5. The second line of the trilinear law runs from 18 at
    // 0.0006 to 30 at 0.002, and 0.0013 is its middle: 24.
    const struct
    {
        const char* name;
        double stress, expected;
    } kCases[] = {
        {"nonlinear, peak fcm", nonlinear.Get_Sig(0.0022), 38},
        {"nonlinear, capped strain", nonlinear.Get_Sig(0.01) - nonlinear.Get_Sig(0.0035), 0},
        // k = 1.001
        {"nonlinear, straight to an early peak", earlyPeak.Get_Sig(0.0009), 0.0909 / 0.1009 * 38},
        {"nonlinear, beyond it", earlyPeak.Get_Sig(0.00101), 0},
        {"nonlinear, unset", ZVK_CALC_FIMP_CON_EC2NONLIN{}.Get_Sig(0.001), 0},
        {"parabola, half way", parabola.Get_Sig(0.001), 22.5},
        {"parabola, plateau", parabola.Get_Sig(0.003), 30},
        {"bilinear", bilinear.Get_Sig(0.00035), 6},
        {"Kent-Park, tension", kentPark.Get_Sig(-0.001), 0},
        {"Kent-Park, rising", kentPark.Get_Sig(0.0012), 0.75 * 36},
        {"Kent-Park, falling", kentPark.Get_Sig(0.0044), 32.4},
        {"Kent-Park, residual", kentPark.Get_Sig(0.029), 7.2},
        {"Kent-Park, crushed", kentPark.Get_Sig(0.031), 0},
        {"Mander, confined peak", confined.Get_Sig(0.005), 40},
        {"Mander, unconfined peak", unconfined.Get_Sig(0.002), 30},
        // Esec 8000, r = 25000 / 17000, x = 0.5
        {"Mander, rising", confined.Get_Sig(0.0025), 40 * 0.5 * 1.470588 / (0.470588 + 0.360835)},
        // r = 1000, x = 0.5
        {"Mander, modulus below the secant's", soft.Get_Sig(0.0025), 40 * 0.5 * 1000 / 999},
        {"Mander, tension", confined.Get_Sig(-0.00005), -1.5},
        {"Mander, cracked", confined.Get_Sig(-0.0002), 0},
        {"elastic-plastic", plastic.Get_Sig(0.0005), 10},
        {"elastic-plastic, crushed", plastic.Get_Sig(0.004), 0},
        {"trilinear, elastic", trilinear.Get_Sig(0.0005), 15},
        {"trilinear, second line", trilinear.Get_Sig(0.0013), 24},
        {"trilinear, crushed", trilinear.Get_Sig(0.004), 0},
    };
    for (const auto& c : kCases) EXPECT_NEAR(c.stress, c.expected, 1e-4) << c.name;
}

// Concrete curves of the calculator; c = 100, so y is the share of the ultimate strain in per cent.
TEST(StrainCompatibility, ConcreteStress)
{
    // For ACI 318 with fc = 28 the full stress is 0.85 * 28 = 23.8, and the block covers 0.85 of
    // the depth, so y = 14 lies just under its edge at 15. On the parabola y = 100 / 3 is a strain
    // of 0.001, half the peak strain, hence 2 * 0.5 - 0.25 = 0.75. GB 50010 reaches 0.0033 at the
    // edge, so y = 50 gives 0.00165.
    const struct
    {
        const char* name;
        int code, type;
        double gammac, fc, y, expected;
    } kCases[] = {
        {"ACI 318, block", 184, 3, 1, 28, 100, 23.8},
        {"ACI 318, below the block", 184, 3, 1, 28, 14, 0},
        {"ACI 318, parabola", 184, 1, 1, 28, 100.0 / 3, 0.75 * 23.8},
        {"ACI 318, end of the descent", 184, 1, 1, 28, 100, 0.15 * 23.8},
        {"ACI 318, beyond the ultimate strain", 184, 1, 1, 28, 101, 0},
        {"ACI 318, tension", 184, 2, 1, 28, -10, 0},
        {"GB 50010, full design strength", 111, 3, 1.4, 30, 100, 14.3},
        {"GB 50010, parabola at 0.00165 of 0.002", 111, 1, 1.4, 30, 50, 14.3 * (1.65 - 0.825 * 0.825)},
        {"GB 50010, no stress at the neutral axis", 111, 1, 1.4, 30, 0, 0},
        {"JTJ 023, no stress in tension", 152, 3, 1.25, 30, -50, 0},
    };
    for (const auto& c : kCases) {
        CKeldraRC rc(c.code);
        rc.SetTypeStressStrain(c.type);
        rc.m_dUserFactor[FactorSet::Basic][PartialFactor::Concrete] = c.gammac;
        rc.m_dFc = c.fc;
        rc.m_dEc = 27000;
        double eps = 0;
        EXPECT_NEAR(rc.Calc_SigcU(100, c.y, eps), c.expected, 1e-6) << c.name;
        EXPECT_NEAR(eps, rc.Get_ecu(0) * c.y / 100, 1e-12) << c.name;
        // With no compressed depth there is no strain to scale, and the stress is 0 instead of a
        // division by zero.
        EXPECT_EQ(rc.Calc_SigcU(0, c.y, eps), 0) << c.name;
    }
}

TEST(StrainCompatibility, ConcreteStressByLaw)
{
    CKeldraRC rc(119);
    rc.SetTypeStressStrain(RcStressStrain::FibreLaw);
    rc.m_nSectType = ShapeIndex::General;
    rc.m_dUserFactor[FactorSet::Basic][PartialFactor::Concrete] = 1.5;
    rc.m_dFc = 30;
    rc.m_FimpSet.nConLaw = 2;
    rc.m_FimpSet.ConLaw2 = {30, 0.002, 0.0035};
    double eps = 0;
    // A depth of 350 with an ultimate strain of 0.0035 makes the strain y / 100000. The parabola
    // gives 22.5 at 0.001, and the partial factor divides it: 22.5 / 1.5 = 15.
    EXPECT_NEAR(rc.Calc_SigcU(350, 100, eps), 15, 1e-9);
    EXPECT_NEAR(eps, 0.001, 1e-12);
    rc.m_FimpSet.nConLaw = 1;
    rc.m_FimpSet.ConLaw1 = {30, 0.0022, 0.0035};
    // The nonlinear law peaks at the mean strength 30 + 8 = 38, and the partial factor is applied
    // to that too.
    EXPECT_NEAR(rc.Calc_SigcU(350, 220, eps), 38 / 1.5, 1e-9);
    rc.m_FimpSet.nConLaw = 6;  // has no curve here
    EXPECT_EQ(rc.Calc_SigcU(350, 220, eps), 0);
}

// Bars of 400 N/mm2 with partial factors: elastic up to their design strength, but where the code reduces the
// force of a bar.
TEST(StrainCompatibility, BarStressUpToTheDesignStrength)
{
    // A strain of 0.001 is elastic at 200000 * 0.001 = 200, while 0.003 is past yield. The
    // Canadian codes reduce the force of the bar itself, so their factor also shows in the elastic
    // range: 0.85 * 200 = 170 and 0.85 * 400 = 340.
    struct Case
    {
        const char* name;
        int code;
        double elastic, yielding;  // at strains of 0.001 and 0.003
    };
    constexpr Case kCases[] = {
        {"EN 1992-1-1", 122, 200, 400 / 1.15}, {"IS 456", 114, 200, 400 / 1.5}, {"JTJ", 152, 200, 400 / 1.25},
        {"GB 50010", 123, 200, 360},           {"ACI 318M", 184, 200, 400},     {"CSA", 113, 170, 340},
        {"CSA, later edition", 172, 180, 360}, {"CSA S6", 154, 180, 360},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        CKeldraRC rc(c.code);
        // Loads the default factors of the code into the calculator; the bar stresses below depend
        // on them.
        rc.Get_DgnConPhiDef(c.code, rc.m_dUserFactor[FactorSet::Basic], FactorSet::Basic);
        rc.m_dFc = 30;
        rc.m_dFy = 400;
        rc.m_dEs = 200000;
        // Choosing the depth from the ultimate strain cancels that strain, so one pair of y values
        // suits each code.
        const double depth = 1000 * rc.Get_ecu(0);  // the strain at y is y / 1000
        double eps = 0;
        for (const double side : {1.0, -1.0}) {
            EXPECT_NEAR(rc.Calc_SigrU(depth, side, eps), side * c.elastic, 1e-9);
            EXPECT_NEAR(rc.Calc_SigrU(depth, side * 3, eps), side * c.yielding, 1e-9);
            EXPECT_NEAR(eps, side * 0.003, 1e-12);
        }
        EXPECT_EQ(rc.Calc_SigrU(depth, 0, eps), 0);
        rc.m_dFy = 0;
        EXPECT_EQ(rc.Calc_SigrU(depth, 1, eps), 0) << "without steel";
    }
}

TEST(StrainCompatibility, BarsWithoutCompressedConcrete)
{
    CKeldraRC rc(111);
    rc.m_dUserFactor[FactorSet::Basic][PartialFactor::Steel] = 1.1;
    rc.m_dFc = 30;
    rc.m_dFy = 335;
    rc.m_dEs = 200000;
    double eps = 0;
    // At zero depth the whole section is in tension: the bar takes the ultimate strain with a
    // negative sign and the design strength of 300.
    EXPECT_NEAR(rc.Calc_SigrU(0, -1, eps), -300, 1e-9);
    EXPECT_NEAR(eps, -0.0033, 1e-12);

    EXPECT_NEAR(rc.Calc_esi(100, -50), -0.00165, 1e-12);
    // Here zero depth gives no strain, unlike the stress function above, which falls back to the
    // full tensile strain.
    EXPECT_EQ(rc.Calc_esi(0, -50), 0);
    // The strain is passed as a magnitude and the flag supplies the sign: false means tension. The
    // next line shows that the stress is still capped at 300.
    EXPECT_NEAR(rc.Calc_Fsi(false, 0.001), -200, 1e-9);
    EXPECT_NEAR(rc.Calc_Fsi(true, 0.01), 300, 1e-9);
}

TEST(StrainCompatibility, CompressionBarsDisplaceConcrete)
{
    const CKeldraRC rc(184);
    double fs = 0;
    // The bar lies 50 below the edge with the axis at 150, so its strain is 0.003 * 100 / 150 =
    // 0.002 and its stress 400. It also replaces concrete stressed to 0.85 * 28 = 23.8, which is
    // deducted from its force but not from fs.
    EXPECT_NEAR(rc.Calc_Cs(184, 150, 127.5, 1000, 50, 28, 420, fs), (400 - 23.8) * 1000, 1e-6);
    EXPECT_NEAR(fs, 400, 1e-9);
    // The strain of -0.006 is capped at yield, and nothing is deducted because no compressed
    // concrete is displaced.
    EXPECT_NEAR(rc.Calc_Cs(184, 50, 42.5, 1000, 150, 28, 420, fs), -420e3, 1e-6);  // below the axis
    rc.Calc_Cs(184, 0, 0, 1000, 50, 28, 420, fs);
    EXPECT_EQ(fs, -420) << "all in tension";
}

TEST(StrainCompatibility, TensionControlledStrain)
{
    const CKeldraRC rc(199);
    EXPECT_NEAR(rc.Calcest(199, 400, 200000), 0.005, 1e-12);
    // For this code the limit follows the yield strain: 2.5 * 500 / 200000 = 0.00625. The same
    // rule gives 0.005 at 400.
    EXPECT_NEAR(rc.Calcest(199, 500, 200000), 0.00625, 1e-12);
    // This matches a straight line above 75 ksi: 0.005 + 0.003 * (80 - 75) / 25 = 0.0056.
    EXPECT_NEAR(rc.Calcest(200, 80, 29000), 0.0056, 1e-12);  // AASHTO 5.6.2.1, ksi
    // Id 184 keeps a fixed limit; 2.5 times the yield strain would be 0.00525.
    EXPECT_NEAR(rc.Calcest(184, 420, 200000), 0.005, 1e-12);
}

TEST(StrainCompatibility, StressBlockParameters)
{
    const CKeldraRC kds(199), aci(184);
    // KDS 14 20 20 table 4.1-2, fck 60
    const auto curve = kds.GetStressStrainParam(199, 60, StressStrainType::ParabolaRectangle);
    EXPECT_NEAR(curve.dEcu, 0.0031, 1e-12);
    EXPECT_NEAR(curve.dAlphaKDS, 0.72, 1e-12);
    EXPECT_NEAR(curve.dBetaKDS, 0.38, 1e-12);
    EXPECT_NEAR(curve.dEta, 0.95, 1e-12);
    const auto block = aci.GetStressStrainParam(184, 28, StressStrainType::Block);
    // The product 0.85 * 0.85 is the resultant of the block as a share of the cylinder strength
    // times the neutral axis depth.
    EXPECT_NEAR(block.dAlpha * block.dBeta1, 0.7225, 1e-12);
    EXPECT_EQ(block.dAlphaKDS, 0.8);
}
