/*
 * Checks the ground profile and the test readings that the bearing methods draw on. Most tests
 * start from ThreeLayers, whose layers are given by their bottom depths, so the top of a layer is
 * the bottom of the one above. The queries cover the layer at a depth, overburden, the end of
 * clay, the top of rock and averages over a range. Readings from field tests are interpolated or
 * averaged in the same depth terms, each kind behind its own flag in the ground. Bad input has to
 * show in the return value or in a cleared output.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_fdndesign_bearing.h"

namespace {

using Design = CKeldra_FDNDesign_Bearing;

// Clay, clay and sand with bottoms at 2, 5 and 9; water at 3.
DGN_CALC_FDN_BEARING_GROUND ThreeLayers()
{
    DGN_CALC_FDN_BEARING_GROUND ground;
    ground.dGammaW = 10;
    ground.bWaterLevel = true;
    ground.dWaterDepth = 3;
    ground.arrGmat = {{"a", FdnSoil::Clay, 2, 18, 19, 10, 40},
                      {"b", FdnSoil::Clay, 5, 18, 20, 20, 80},
                      {"c", FdnSoil::Sand, 9, 18, 21, 35, 0}};
    return ground;
}

TEST(Ground, FindsTheLayerAtADepth)
{
    const auto ground = ThreeLayers();
    // A depth on a boundary belongs to either layer, as the mode says. Below the profile the last
    // layer continues, while a negative depth or one that is not a number finds nothing.
    const struct
    {
        double depth;
        int mode, index;
    } cases[] = {{5, FdnBoundary::UpperLayer, 1},     {5, FdnBoundary::LowerLayer, 2},
                 {0, FdnBoundary::UpperLayer, 0},     {12, FdnBoundary::UpperLayer, 2},
                 {-0.1, FdnBoundary::UpperLayer, -1}, {NAN, FdnBoundary::UpperLayer, -1}};
    for (const auto& c : cases) {
        // The output starts out filled, so a failed search must be seen to clear it.
        DGN_CALC_FDN_BEARING_GMAT layer = ground.arrGmat[1];
        int index = -1;
        EXPECT_EQ(Design::Get_GroundMatl(ground, c.depth, layer, index, c.mode), c.index >= 0) << c.depth;
        EXPECT_EQ(index, c.index) << c.depth;
        EXPECT_EQ(layer.dBotDepth, c.index < 0 ? 0.0 : ground.arrGmat[c.index].dBotDepth) << c.depth;
    }
    double top = -1, bottom = -1;
    // Index 3 is past the end and leaves both outputs untouched.
    Design::Get_Depth(ground.arrGmat, 3, top, bottom);
    EXPECT_EQ(top, -1);
    Design::Get_Depth(ground.arrGmat, 1, top, bottom);
    EXPECT_EQ(std::pair(top, bottom), std::pair(2.0, 5.0));
}

TEST(Ground, WeighsLayersAboveAndBelowTheWater)
{
    auto ground = ThreeLayers();
    // 18 * 3 above the water, then 10 * 2 and 11 * 2 below it make 96. At 12 the last layer is
    // carried on past its bottom at 9.
    EXPECT_DOUBLE_EQ(Design::Get_Sigmav(ground, 7), 96);
    EXPECT_DOUBLE_EQ(Design::Get_Sigmav(ground, 12), 151);
    EXPECT_EQ(Design::Get_Sigmav(ground, -1), 0);
    EXPECT_EQ(Design::Get_Gamma_sub(ground, ground.arrGmat[0]), 18);
    // The water at 3 lies inside this layer, which then counts as submerged as a whole.
    EXPECT_EQ(Design::Get_Gamma_sub(ground, ground.arrGmat[1]), 10);
    // A bottom that misses the water level by less than the tolerance counts as submerged: 19 - 10
    // = 9.
    ground.dWaterDepth = 2 + 5e-7;
    EXPECT_EQ(Design::Get_Gamma_sub(ground, ground.arrGmat[0]), 9);
    ground.bWaterLevel = false;
    EXPECT_DOUBLE_EQ(Design::Get_Sigmav(ground, 7), 126);
    EXPECT_NEAR(Design::Get_WaterDensity(), 9.80665, 1e-9);

    ground.bWaterLevel = true;
    ground.dWaterDepth = 2;
    ground.arrGmat[1].dGammaSat = 0;
    EXPECT_DOUBLE_EQ(Design::Get_Sigmav(ground, 5), 18 * 2 + 8 * 3) << "as heavy as above the water";
    EXPECT_EQ(Design::Get_Gamma_sub(ground, ground.arrGmat[1]), 8);
}

TEST(Ground, FindsTheEndOfClayAndTheTopOfRock)
{
    auto ground = ThreeLayers();
    int found = -1;
    EXPECT_EQ(Design::Get_UnClayDepth(ground, found, 1), 5);
    EXPECT_EQ(found, 1);
    // A start in sand returns the start depth itself.
    EXPECT_EQ(Design::Get_UnClayDepth(ground, found, 6), 6);
    // Without rock the bottom of the profile is returned, and found set to 0 tells this from rock
    // at that depth.
    EXPECT_EQ(Design::Get_RockDepth(ground, found, 1), 9);
    EXPECT_EQ(found, 0);
    ground.arrGmat[2].nSoilType = FdnSoil::SoftRock;
    EXPECT_EQ(Design::Get_RockDepth(ground, found, 1), 5);
    EXPECT_EQ(found, 1);
    // An unknown soil type is given the name of clay.
    EXPECT_EQ(Design::Get_SoilTypeName(7), Design::Get_SoilTypeName(FdnSoil::Clay));
    EXPECT_NE(Design::Get_SoilTypeName(FdnSoil::Sand), Design::Get_SoilTypeName(FdnSoil::Clay));
}

TEST(Ground, AveragesLayersByThickness)
{
    auto ground = ThreeLayers();
    double gammaT, gammaSat, phi, c, other;
    const auto mean = [&](double z1, double z2) {
        return Design::Get_AvgGmatProp(ground, z1, z2, gammaT, gammaSat, phi, c, other, other, other, other,
                                       other);
    };
    // The limits may come in either order. From 1 to 5 there is 1 of the first layer and 3 of the
    // second, so c = (40 + 3 * 80) / 4 = 70.
    ASSERT_EQ(mean(5, 1), 1);
    EXPECT_DOUBLE_EQ(c, 70);
    EXPECT_DOUBLE_EQ(gammaSat, 19.75);
    ASSERT_EQ(mean(2, 4), 1);
    EXPECT_EQ(phi, 20);
    EXPECT_EQ(mean(-1, 4), 0);
    // One bad value within the range fails the whole average and clears the output.
    ground.arrGmat[0].dC = NAN;
    EXPECT_EQ(mean(1, 4), 0);
    EXPECT_EQ(c, 0);
}

TEST(Readings, MeanBlowCount)
{
    DGN_CALC_FDN_BEARING_GROUND ground;
    ground.arrSPT = {{1.5, 4.5}, {4.5, 11}, {7.5, 21.5}};
    double N = -1;
    EXPECT_EQ(Design::Get_Navg_SPT(ground, 3, 6, N, 0), 0) << "without the flag";
    ground.bSPT = true;
    const struct
    {
        double z1, z2;
        int truncate;
        // Readings on the limits are included: 1.5 to 4.5 gives (4.5 + 11) / 2 = 7.75. Outside the
        // readings the nearest one holds. The mean of all three, 12.33, becomes 12 when truncated.
        double N;
    } cases[] = {{3, 6, 0, 11},  {6, 5, 0, 14},       {8, 9, 0, 21.5},
                 {0, 1, 0, 4.5}, {1.5, 4.5, 0, 7.75}, {0, 9, 1, 12}};
    for (const auto& c : cases) {
        EXPECT_EQ(Design::Get_Navg_SPT(ground, c.z1, c.z2, N, c.truncate), 1);
        EXPECT_EQ(N, c.N) << c.z1 << " to " << c.z2;
    }
    EXPECT_EQ(Design::Get_N_SPT(ground, 5.5, N, 0), 1);
    // A third of the way from 11 to 21.5.
    EXPECT_DOUBLE_EQ(N, 14.5);
    ground.arrSPT[1].dNValue = NAN;
    EXPECT_EQ(Design::Get_Navg_SPT(ground, 3, 6, N, 0), 0);
    // The bad reading lies outside 5 to 6, yet the range needs it as a neighbour.
    EXPECT_EQ(Design::Get_Navg_SPT(ground, 5, 6, N, 0), 0);
}

TEST(Readings, EachTestReadsItsOwnField)
{
    DGN_CALC_FDN_BEARING_GROUND ground;
    ground.bPMT = ground.bCPT = ground.bVST = true;
    ground.arrPMT = {{1, 0, 10, 500}, {3, 0, 30, 900}};
    ground.arrCPT = {{2, 0, 4000, 40}};
    ground.arrVST = {{0, 0, 20}, {4, 0, 60}};
    double v = 0;
    EXPECT_TRUE(Design::Get_Poh_PMT(ground, 2, v) && v == 20) << v;
    // Averaged over depth, not over readings: 700 across 1 to 3 and 900 held across 3 to 5 make
    // 800.
    EXPECT_TRUE(Design::Get_PLavg_PMT(ground, 5, 1, v) && v == 800) << v;
    // A range without length succeeds with 0.
    EXPECT_TRUE(Design::Get_PLavg_PMT(ground, 2, 2, v) && v == 0) << v;
    EXPECT_TRUE(Design::Get_qcavg_CPT(ground, 0, 5, v) && v == 4000) << v;
    EXPECT_TRUE(Design::Get_tu_VST(ground, 1, v) && v == 30) << v;
    EXPECT_TRUE(Design::Get_tuavg_VST(ground, 1, 3, v) && v == 40) << v;
    EXPECT_EQ(Design::Get_qcavg_CPT(ground, 0, NAN, v), 0);
}

TEST(GoverningValue, IgnoresWhatIsNotPositive)
{
    // The lesser of the positive, finite values is taken, and 0 stands for none.
    const double cases[][3] = {{0, 5, 5}, {3, 5, 3},   {5, 3, 3},       {-1, -2, 0},
                               {4, 0, 4}, {4, NAN, 4}, {0, INFINITY, 0}};
    for (const auto& [a, b, least] : cases)
        EXPECT_EQ(Design().Get_AddMinValue(a, b), least) << a << ", " << b;
    EXPECT_FALSE(Design::IsZero(1e-7));
    EXPECT_TRUE(Design::IsZero(-9e-8));
}

TEST(NeededData, AccumulatesUntilReset)
{
    using Needs = DGN_CALC_FDN_BEARING_GMAT_NEEDDATA;
    Needs needs;
    Design::Get_Func_Design_NeedData(11001, needs, 0);
    EXPECT_EQ(needs, (Needs{.bPhi = true}));
    // The list overload adds to the flags already set, so bPhi from the first call remains.
    Design::Get_Func_Design_NeedData(CArray<int>{11002, 613311}, needs, 0);
    EXPECT_EQ(needs, (Needs{.bPhi = true, .bC = true, .bRQD = true}));
    // The last argument clears the flags first, and the unknown method then adds none.
    Design::Get_Func_Design_NeedData(99999, needs, 1);
    EXPECT_EQ(needs, Needs());
}

}  // namespace
