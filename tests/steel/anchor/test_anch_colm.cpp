/*
 * Checks the strength of anchored column bases against hand calculations. Base supplies a sound
 * standard case, which a test alters before Checked runs CHECK_ANC and hands back the checker with
 * its results for the moments about x and y. The expected values come from equilibrium between the
 * yielding bolts and a compressed concrete block, from symmetry, or from a summation over thin
 * slices.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_anch_colm.h"

namespace {

// Two bolts of 500 with fy 400, 150 from the centre.
DGNCALC_ANCH_COLM Base(double P, double Mx, double My = 0)
{
    return {{PedestalShape::Rectangle, 400, 400},
            {28, 400, 200000, 25000},
            {P, Mx, My},
            {},
            {{-100, 150, 500}, {100, 150, 500}}};
}

CKeldra_AnchColm Checked(const DGNCALC_ANCH_COLM& base)
{
    CKeldra_AnchColm check;
    EXPECT_TRUE(check.CHECK_ANC(base));
    return check;
}

TEST(AnchoredBase, PureBending)
{
    const CKeldra_AnchColm check = Checked(Base(0, -200e6));
    const DGNCALC_ANCH_COLM_RES& result = check.GetResultMx();
    // The bolts yield at 2 x 500 x 400 = 400 kN, 350 from the compressed face. With c = 85.558 the
    // concrete stress is 0.85 x 50 x c / (350 - c) = 13.75, over a width of 400 and a depth of
    // 0.85c = 72.72, which again gives 400 kN. The lever 350 - 36.36 times 400 kN is the moment in
    // the next line.
    EXPECT_NEAR(result.dC, 85.558, 5e-4);
    EXPECT_NEAR(result.dMn, 125.455e6, 500);
    // The moment was given as negative, but the ratio is formed with its size.
    EXPECT_NEAR(result.dRatio, 200 / 125.455, 1e-5);
    EXPECT_NEAR(result.Bolts[1].dStrain, 0.002, 1e-12);
    EXPECT_NEAR(result.Bolts[1].dForce, 200e3, 1e-6);
    EXPECT_EQ(check.GetResultMy().dRatio, 0);
}

TEST(AnchoredBase, PureBendingIsACoupleWhereverTheCentreLies)
{
    // Bolts 150 below the compressed face: 400 kN with the lever from them to the middle of the block.
    for (double depth : {200, 300, 400, 900}) {
        DGNCALC_ANCH_COLM base = Base(0, 10e6);
        base.Sect.dSizeY = depth;
        // Moves the bolts with the face at -depth / 2, so they stay 150 from it: y is 50 for a
        // depth of 200 and -300 for 900.
        for (DGNCALC_ANCH_COLM_PROP& bolt : base.arBolt) bolt.y = 150 - depth / 2;
        const DGNCALC_ANCH_COLM_RES result = Checked(base).GetResultMx();
        EXPECT_NEAR(result.dMn, 400e3 * (150 - 0.85 * result.dC / 2), 1) << depth;
    }
}

TEST(AnchoredBase, SecondMomentIsTheFirstOfTheTurnedBase)
{
    DGNCALC_ANCH_COLM base = Base(200e3, 50e6), turned = Base(200e3, 0, 50e6);
    base.Sect.dSizeX = turned.Sect.dSizeY = 300;
    // A third bolt off both patterns makes the layout uneven, so that a mix-up of the axes would
    // show.
    base.arBolt.Add({0, -120, 300});
    turned.arBolt.RemoveAll();
    for (const DGNCALC_ANCH_COLM_PROP& bolt : base.arBolt) turned.arBolt.Add({bolt.y, bolt.x, bolt.dArea});
    EXPECT_NEAR(Checked(base).GetResultMx().dRatio, Checked(turned).GetResultMy().dRatio, 1e-12);
}

TEST(AnchoredBase, CircleIsInEquilibriumWithItsSlices)
{
    DGNCALC_ANCH_COLM base = Base(900e3, 1e6);
    base.Sect = {.nShape = PedestalShape::Circle, .dDia = 500};
    base.Matl.dFc = 40;
    const DGNCALC_ANCH_COLM_RES result = Checked(base).GetResultMx();
    // For a dFc of 40 the block is 0.766 of the depth c, against 0.85 for 28. In the stress, 50 is
    // the modulus 25000 times the yield strain 0.002, and 400 is the distance from the compressed
    // edge to the bolts, 250 + 150.
    const double block = 0.766 * result.dC,
                 stress = 0.85 * std::min(40.0, 50 * result.dC / (400 - result.dC));
    // Starts with the bolts alone, 400 kN of tension at y = 150; the slices of the block then add
    // their compression and its moment.
    double P = -400e3, M = 400e3 * 150;
    for (int i = 0; i < 10000; ++i) {
        // Each slice is taken at its middle, where the chord of the circle is 2 x sqrt(250² - y²).
        const double y = 250 - block * (i + 0.5) / 10000,
                     force = stress * 2 * std::sqrt(250 * 250 - y * y) * block / 10000;
        P += force, M += force * y;
    }
    EXPECT_NEAR(P, 900e3, 10);
    EXPECT_NEAR(M / result.dMn, 1, 1e-5);
}

TEST(AnchoredBase, TensionLowersTheYieldStress)
{
    DGNCALC_ANCH_COLM half = Base(0, 30e6);
    half.Matl.dFy = 200;
    // A tension of 200 kN on 1000 of bolt area uses 200 of the yield stress 400, which leaves the
    // bolts of the other base.
    EXPECT_NEAR(Checked(Base(-200e3, 30e6)).GetResultMx().dRatio, Checked(half).GetResultMx().dRatio, 1e-12);
    // At 400 kN the tension uses up the whole yield stress; nothing is left for bending, and the
    // ratio is the cap 99.99.
    EXPECT_EQ(Checked(Base(-400e3, 30e6)).GetResultMx().dRatio, 99.99);
    EXPECT_EQ(Checked(Base(4000e3, 0)).GetResultMx().dRatio, 0);
}

TEST(AnchoredBase, FailsAndLeavesNoPassingRatio)
{
    using B = DGNCALC_ANCH_COLM;
    const struct
    {
        const char* name;
        void (*damage)(B&);
    } kCases[] = {
        {"one bolt", [](B& b) { b.arBolt.RemoveAt(0); }},
        {"tension", [](B& b) { b.Forc = {-401e3}; }},
        {"tension without bolt area",
         [](B& b) { b.Forc = {-1e3}, b.arBolt[0].dArea = b.arBolt[1].dArea = 0; }},
        {"compression", [](B& b) { b.Forc = {4200e3}; }},
        {"beyond the balanced depth", [](B& b) { b.Forc.dP = 1400e3; }},
        {"no bolt modulus", [](B& b) { b.Matl.dEs = 0; }},
        {"circle without diameter", [](B& b) { b.Sect.nShape = PedestalShape::Circle; }},
        {"moment", [](B& b) { b.Forc.dMx = NAN; }},
        {"concrete", [](B& b) { b.Matl.dEc = INFINITY; }},
        {"negative area", [](B& b) { b.arBolt[0].dArea = -1; }},
    };
    for (const auto& c : kCases) {
        B base = Base(100e3, 10e6);
        // The checker has completed a good check before the damaged base is given to it, so ratios
        // left over from that check would be seen.
        CKeldra_AnchColm check = Checked(base);
        c.damage(base);
        EXPECT_FALSE(check.CHECK_ANC(base)) << c.name;
        // The smaller of the two ratios is tested, so after a failure both axes have to read as
        // overloaded.
        EXPECT_GT(std::min(check.GetResultMx().dRatio, check.GetResultMy().dRatio), 1) << c.name;
    }
}

}  // namespace
