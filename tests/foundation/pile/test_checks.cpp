// Negative friction, lateral capacity, settlement, group effect and the pile body.
#include "foundation/pile/site.h"

using namespace site;
using KhResult = DGN_CALC_FDN_KH_RES;

// --- Negative friction ---

// The neutral point lies at 0.9 x 4 m. By hand, for 3 m of perimeter.
TEST(PileNegativeFriction, ByBeta)
{
    DGN_CALC_FDN_NEGSIDE_RES res;
    ASSERT_TRUE(Fdn::Calc_NegSideResistance(FdnStandard::Structural, MakeGround(FdnSoil::Sand),
                                            MakePile(Steel), 3000, 500, res));
    // The stress 20 z integrates to 10 z², so the drag down to 3.6 m is 0.25 x 3 x 10 x 12.96 =
    // 97.2 kN. The support is the same integral down to the tip at 15 m less the drag, 1687.5 -
    // 97.2 = 1590.3 kN.
    const double Fn = 0.25 * 3 * 10 * 3.6 * 3.6, Fp = 0.25 * 3 * 10 * 15 * 15 - Fn;
    // The neutral point splits the clay, which gives slices of 0 to 3.6, 3.6 to 4, 4 to 10 and 10
    // to 15 m. Index 1 is the rest of the clay, where friction already supports the pile.
    ASSERT_EQ(res.arrLayer.GetSize(), 4);
    EXPECT_NEAR(res.arrLayer[1].dThick, 0.4, 1e-12);
    EXPECT_EQ(res.arrLayer[1].nKind, PileNegSideKind::Below);
    EXPECT_NEAR(res.dNegFric, Fn, 1e-9);
    EXPECT_NEAR(res.dAllowBearing, (3000 + Fp) / 3 - Fn, 1e-9);
    EXPECT_NEAR(res.dMaxForce, 3 * (500 + Fn), 1e-9);
    EXPECT_DOUBLE_EQ(res.dAllowForce, 140000 * 0.04);
}

// N is 4.5 above the neutral point and 11 below it in the clay, then 21 and 37 in the sands.
TEST(PileNegativeFriction, ByCohesionAndBlowCounts)
{
    using namespace FdnStandard;
    // Friction in kN/m² for each slice. In clay it is the cohesion of 70, times 0.5 for Agitation
    // under Rail and 0.8 under Road. In sand it is 2 N for Steel, 5 N for InSitu, and for
    // Agitation N under Rail and 2 N under Road. The mean N from 10 to 15 m is 37.5 but counts as
    // 37, hence 74 and 185. The allowable force is 140000 x 0.04 for steel and dAllowForce for the
    // precast pile.
    const struct
    {
        int standard;
        Kind pile;
        double above, clay, sand1, sand2;
        int lastKind;
        double allowForce;
    } cases[] = {
        {Rail, Steel, 70, 70, 42, 74, PileNegSideKind::SandBelow, 5600},
        {Rail, InSitu, 70, 70, 105, 185, PileNegSideKind::InSituSandBelow, 400},
        {Rail, Agitation, 35, 35, 21, 37, PileNegSideKind::SandBelow, 1500},
        {Road, Agitation, 56, 56, 42, 74, PileNegSideKind::SandBelow, 1500},
        {Road, InSitu, 70, 70, 105, 185, PileNegSideKind::SandBelow, 400},
    };
    Ground ground = MakeGround(FdnSoil::Sand);
    ground.bWaterLevel = true;
    ground.dWaterDepth = 5;
    // Ws is the effective weight of the soil column of dAreaSoil between neutral point and tip:
    // the stress is 300 - 100 = 200 at 15 m and 72 at 3.6 m, so Ws = 102.4 kN. W is the pile's
    // weight less the buoyancy of the 10 m under water, 15 - 4 = 11 kN.
    const double Ws = (200 - 72) * 0.8, W = 15 * 0.04 * 25 - 10 * 0.04 * 10;
    DGN_CALC_FDN_NEGSIDE_RES res;
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        ASSERT_TRUE(Fdn::Calc_NegSideResistance(c.standard, ground, MakePile(c.pile), 3000, 500, res));
        // In the first row Fn = 3 x 3.6 x 70 = 756 kN and Qu = 3000 + 3 x (28 + 252 + 370) = 4950
        // kN.
        const double Fn = 3 * 3.6 * c.above, Qu = 3000 + 3 * (0.4 * c.clay + 6 * c.sand1 + 5 * c.sand2);
        EXPECT_NEAR(res.dNegFric, Fn, 1e-9);
        // Rail puts the drag under the safety factor of 3, while Road divides by 1.5 and then
        // takes off the whole drag. The first row gives (4950 - 102.4 - 756) / 3 + 102.4 - 11 =
        // 1455.3 kN.
        EXPECT_NEAR(res.dAllowBearing,
                    c.standard == Rail ? (Qu - Ws - Fn) / 3 + Ws - W : (Qu - Ws) / 1.5 + Ws - Fn - W, 1e-9);
        EXPECT_EQ(res.arrLayer[3].nKind, c.lastKind);
        EXPECT_DOUBLE_EQ(res.dAllowForce, c.allowForce);
    }

    // Blow counts raise the drag and lower the support: their fraction counts only above the neutral point.
    ground.arrGmat[0].dC = 10;
    // Above the neutral point ten times the blow count, 25, outweighs the cohesion of 10. Below it
    // 2.5 counts as 2, and the support comes out as zero, in the remaining clay too.
    for (auto& reading : ground.arrSPT) reading.dNValue = 2.5;
    Ground divided = ground;
    // Both layers go in at the front, so the one inserted last ends on top and the bottoms run
    // 1.2, 1.8, 4. The layer without a reading must still get 2.5, or the drag would differ from
    // that of the undivided clay.
    divided.arrGmat.InsertAt(0, MakeLayer(FdnSoil::Clay, 1.8, 10, 0));
    divided.arrGmat.InsertAt(0, MakeLayer(FdnSoil::Clay, 1.2, 10, 0));  // no reading from there to 1.8 m
    for (const Ground& g : {ground, divided}) {
        ASSERT_TRUE(Fdn::Calc_NegSideResistance(Road, g, MakePile(Steel), 0, 0, res));
        EXPECT_NEAR(res.dNegFric, 3 * 3.6 * 25, 1e-9);
        EXPECT_EQ(res.dPosFric, 0);
    }
    ground.bSPT = false;
    ASSERT_TRUE(Fdn::Calc_NegSideResistance(Road, ground, MakePile(Steel), 0, 0, res));
    // Without blow counts the sand has no friction to give, so just the two slices of the clay
    // remain.
    EXPECT_EQ(res.arrLayer.GetSize(), 2);
}

TEST(PileNegativeFriction, NeedsClayAboveTheTipLayerAndAKnownPile)
{
    Ground ground = MakeGround(FdnSoil::Sand);
    DGN_CALC_FDN_NEGSIDE_RES res;
    Pile pile = MakePile(Steel);
    EXPECT_FALSE(Fdn::Calc_NegSideResistance(5004, ground, pile, 0, 0, res));
    pile.nInstall = 0;
    EXPECT_FALSE(Fdn::Calc_NegSideResistance(FdnStandard::Road, ground, pile, 0, 0, res));
    // The head now lies at the bottom of the clay, so the pile passes through sand alone.
    pile.dPos[PilePos::HeadDepth] = 4;
    EXPECT_FALSE(Fdn::Calc_NegSideResistance(FdnStandard::Structural, ground, pile, 0, 0, res));
    // The head is lifted 2 m above the surface, which brings the first layer back along the pile,
    // but that layer is now sand.
    pile.dPos[PilePos::HeadDepth] = -2;
    ground.arrGmat[0].nSoilType = FdnSoil::Sand;
    EXPECT_FALSE(Fdn::Calc_NegSideResistance(FdnStandard::Structural, ground, pile, 0, 0, res));
}

// --- Horizontal ---

TEST(PileSubgrade, WithoutBlowCountsFromTheFirstLayer)
{
    Ground ground = MakeGround(FdnSoil::HardRock);
    ground.bSPT = false;
    Pile pile = MakePile(Steel);
    // With a diameter other than 1 m the division by it shows in the result.
    pile.dDim[PileDim::Diameter] = 0.8;
    KhResult res;
    ASSERT_TRUE(Fdn::Calc_Kh(FdnStandard::Structural, ground, pile, res));
    // The rock below 10 m is not among the layers, though the pile reaches 5 m into it. The value
    // comes from the first layer: 67 times the cohesion over the diameter under Structural, 0.56
    // times the modulus over the diameter under Road. Rail has no such fallback and fails without
    // blow counts.
    EXPECT_EQ(res.arrLayer.GetSize(), 2);
    EXPECT_DOUBLE_EQ(res.dKhValue[res.Seismic], 67 * 70 / 0.8);
    ground.arrGmat[0] = MakeLayer(FdnSoil::Sand, 4, 0, 30);
    ASSERT_TRUE(Fdn::Calc_Kh(FdnStandard::Road, ground, pile, res));
    EXPECT_DOUBLE_EQ(res.dKhValue[res.Normal], 0.56 * 20000 / 0.8);
    EXPECT_FALSE(Fdn::Calc_Kh(FdnStandard::Rail, ground, pile, res));
}

TEST(PileSubgrade, IterationMeetsTheClosedFormInUniformGround)
{
    Ground ground = MakeGround(FdnSoil::Sand);
    Pile pile = MakePile(Steel);
    pile.dDim[PileDim::Diameter] = 0.6;
    KhResult res;
    // In layers, with the mean modulus of the depth 1/beta.
    ASSERT_TRUE(Fdn::Calc_Kh(FdnStandard::Rail, ground, pile, res));
    const auto& last = res.arrStep[res.Normal][10];
    const double depth = 1 / last.dBeta;
    // The expected mean below holds only if 1/beta reaches into the second layer, as it weighs N =
    // 6 over the first 4 m and N = 21 over the rest.
    ASSERT_GT(depth, 4);
    EXPECT_NEAR(last.dKh0 * 0.3, 2800 * (6 * 4 + 21 * (depth - 4)) / depth, 1e-3);

    // With one N at every depth the mean modulus no longer depends on beta, so the iteration and
    // the closed form must agree.
    for (auto& reading : ground.arrSPT) reading.dNValue = 10;
    ASSERT_TRUE(Fdn::Calc_Kh(FdnStandard::Rail, ground, pile, res));
    EXPECT_EQ(res.arrStep[res.Normal].GetSize(), 11);
    // The layers' formula is that closed form with its exponents rounded.
    EXPECT_NEAR(res.dKhValue[res.Normal] / res.arrLayer[0].dKhN, 1, 0.005);
    EXPECT_NEAR(res.dKhValue[res.Seismic] / res.arrLayer[0].dKhNSeis, 1, 0.005);
    // Without a pile stiffness there is no beta to iterate with, and the call fails.
    pile.dElastic = 0;
    EXPECT_FALSE(Fdn::Calc_Kh(FdnStandard::Rail, ground, pile, res));
}

// 3 m of soft ground over N 20, and a pile so stiff that 1/beta is 3.2 m.
TEST(PileSubgrade, IterationSettlesInSoftGroundOverDense)
{
    Ground ground;
    ground.bSPT = true;
    ground.arrGmat = {MakeLayer(FdnSoil::Clay, 3, 20, 0), MakeLayer(FdnSoil::Sand, 30, 0, 32)};
    Pile pile = MakePile(Steel);
    KhResult res;
    for (double N : {0, 2}) {
        ground.arrSPT = {{1.5, N}, {6, 20}};
        // Works backwards from the answer: kh follows from the mean modulus over 3.2 m, and the
        // elastic modulus is then set so that beta^4 = kh D / (4 EI) gives 1/beta = 3.2 m. For N =
        // 0 in the clay kh is about 3060. The dense sand counts for only 0.2 m of that depth, so a
        // small change of beta shifts the mean strongly.
        const double kh = 2800 * (3 * N + 0.2 * 20) / 3.2 / 0.3 * std::pow(std::sqrt(3.2) / 0.3, -0.75);
        pile.dElastic = kh * std::pow(3.2, 4) / 4 / pile.dIy;
        ASSERT_TRUE(Fdn::Calc_Kh(FdnStandard::Rail, ground, pile, res));
        EXPECT_NEAR(res.dKhValue[res.Normal] / kh, 1, 0.04) << N;
    }
    // A single reading of zero gives no modulus at all. The call still succeeds, with kh = 0, and
    // stops after the first step because a beta of zero has no depth 1/beta.
    ground.arrSPT = {{0, 0}};
    ASSERT_TRUE(Fdn::Calc_Kh(FdnStandard::Rail, ground, pile, res));
    EXPECT_EQ(res.dKhValue[res.Normal], 0);
    EXPECT_EQ(res.arrStep[res.Normal].GetSize(), 1);
}

// D 1, EI 1.25e6; cu 50, or phi 30 and gamma 20, so that Kp gamma is 60. The ground gives way before a
// pile of kStrong yields.
TEST(PileLateralCapacity, Broms)
{
    using Result = DGN_CALC_FDN_HORICAPA_RES;
    constexpr double kStrong = 1e6;
    // Short in clay and fixed: 9 x 50 x (5 - 1.5) = 1575 kN, as the top 1.5 diameters give no
    // resistance. Short in sand and free: 0.5 x 60 x 5³ / 5 = 750 kN. Long in clay with the head 5
    // m up: 150 x (5 + 1.5 + 0.5 x 150 / 450) = 1000 kNm, the yield moment. A yield moment of 0
    // means that none is given, so the ground alone decides. Length in the air adds a lever arm
    // but no resistance.
    const struct
    {
        const char* name;
        int soil;
        double L, head, My;
        int length;
        double free, fixed;
    } cases[] = {
        {"short in clay", FdnSoil::Clay, 5, 0, kStrong, Result::Short, 397.09, 1575},
        {"the same, yields when fixed", FdnSoil::Clay, 5, 0, 1000, Result::Short, 397.09, 657.77},
        {"the same without a yield moment", FdnSoil::Clay, 5, 0, 0, Result::Short, 397.09, 1575},
        {"head below the ground", FdnSoil::Clay, 5, 1.5, kStrong, Result::Short, 397.09, 1575},
        {"head in the air", FdnSoil::Clay, 5, -1.5, kStrong, Result::Short, 110.80, 900},
        {"within the clay that gives way", FdnSoil::Clay, 3, -1.5, 1000, Result::Short, 0, 0},
        {"long in clay", FdnSoil::Clay, 20, 0, 1000, Result::Long, 489.31, 826.87},
        {"the same with its head in the air", FdnSoil::Clay, 20, -5, 1000, Result::Long, 150, 293.02},
        {"long but stronger than the clay", FdnSoil::Clay, 20, 0, kStrong, Result::Long, 3088.67, 8325},
        {"short in sand", FdnSoil::Sand, 5, 0, kStrong, Result::Short, 750, 2250},
        {"the same, yields", FdnSoil::Sand, 5, 0, 1000, Result::Short, 587.23, 932.17},
        {"1.5 m of it in the air", FdnSoil::Sand, 5, -1.5, kStrong, Result::Short, 257.25, 1102.5},
        {"the same without a yield moment", FdnSoil::Sand, 5, -1.5, 0, Result::Short, 257.25, 1102.5},
        {"all of it", FdnSoil::Sand, 5, -6, 1000, Result::Short, 0, 0},
        {"intermediate in sand", FdnSoil::Sand, 10, 0, 30000, Result::Intermediate, 3000, 6000},
        {"the same, yields twice", FdnSoil::Sand, 10, 0, 1000, Result::Intermediate, 587.23, 932.17},
        {"long in sand", FdnSoil::Sand, 20, 0, 1000, Result::Long, 587.23, 932.17},
        {"the same with its head in the air", FdnSoil::Sand, 20, -5, 1000, Result::Long, 169.10, 319.67},
    };
    KhResult kh;
    // The modulus is set by hand, so the expected figures do not depend on Calc_Kh.
    kh.dKhValue[kh.Normal] = 10000;
    Ground ground;
    Pile pile = MakePile(Steel);
    Result res;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // The layer has both a cohesion and a friction angle, and its soil type decides which of
        // them counts.
        ground.arrGmat = {MakeLayer(c.soil, 30, 50, 30)};
        pile.dLength = c.L;
        pile.dPos[PilePos::HeadDepth] = c.head;
        pile.dMy = c.My;
        ASSERT_TRUE(Fdn::Calc_HoriCapacity(ground, pile, kh, res) && res.bCalc);
        EXPECT_EQ(res.nPileLen, c.length);
        EXPECT_NEAR(res.dHuFree, c.free, 0.02);
        EXPECT_NEAR(res.dHuFixed, c.fixed, 0.02);
    }

    // Two kinds of failure are kept apart: with a missing modulus or stiffness the call returns
    // true and leaves bCalc false, whereas rock as ground makes the call itself return false. A
    // caller must look at both before using the forces.
    EXPECT_TRUE(Fdn::Calc_HoriCapacity(ground, pile, KhResult(), res));
    EXPECT_FALSE(res.bCalc) << "no kh";
    pile.dIy = 0;
    EXPECT_TRUE(Fdn::Calc_HoriCapacity(ground, pile, kh, res));
    EXPECT_FALSE(res.bCalc) << "no stiffness";
    ground.arrGmat[0].nSoilType = FdnSoil::SoftRock;
    EXPECT_FALSE(Fdn::Calc_HoriCapacity(ground, pile, kh, res));
}

// 3 m of stiff clay, then weaker ground with water from 5 m on; and the same without the clay. The head lies
// on the boundary but for rounding.
TEST(PileLateralCapacity, GroundAboveTheHeadDoesNotCount)
{
    // The second site is the first with its top 3 m cut off, so water and readings move up by 3 m:
    // 5 becomes 2 and 10 becomes 7. The reading of 40 in the clay has no counterpart.
    Ground ground, below;
    ground.bWaterLevel = below.bWaterLevel = true;
    ground.dGammaW = below.dGammaW = 10;
    ground.dWaterDepth = 5;
    below.dWaterDepth = 2;
    ground.arrSPT = {{1.5, 40, 0, 0}, {10, 5, 0, 0}};
    below.arrSPT = {{7, 5, 0, 0}};
    Pile deep = MakePile(Steel);
    // The largest double below 3 leaves a sliver of clay beside the pile. If it counted as a
    // layer, its cohesion of 200 or its blow count of 40 would set the modulus and spoil the
    // comparison.
    deep.dPos[PilePos::HeadDepth] = std::nextafter(3.0, 0.0);
    for (int soil : {FdnSoil::Clay, FdnSoil::Sand})
        for (bool spt : {false, true}) {
            SCOPED_TRACE(testing::Message() << "soil " << soil << ", blow counts " << spt);
            ground.arrGmat = {MakeLayer(FdnSoil::Clay, 3, 200, 0), MakeLayer(soil, 30, 20, 30)};
            below.arrGmat = {MakeLayer(soil, 27, 20, 30)};
            ground.bSPT = below.bSPT = spt;
            KhResult kh, khBelow;
            DGN_CALC_FDN_HORICAPA_RES res, resBelow;
            ASSERT_TRUE(Fdn::Calc_Kh(FdnStandard::Road, ground, deep, kh));
            ASSERT_TRUE(Fdn::Calc_Kh(FdnStandard::Road, below, MakePile(Steel), khBelow));
            EXPECT_NEAR(kh.dKhValue[kh.Seismic], khBelow.dKhValue[kh.Seismic], 1e-6);
            ASSERT_TRUE(Fdn::Calc_HoriCapacity(ground, deep, kh, res) && res.bCalc);
            ASSERT_TRUE(Fdn::Calc_HoriCapacity(below, MakePile(Steel), khBelow, resBelow));
            EXPECT_NEAR(res.dHuFree, resBelow.dHuFree, 1e-6);
            EXPECT_NEAR(res.dHuFixed, resBelow.dHuFixed, 1e-6);
            // Of the 15 m beside the pile 2 m are dry at 20 and 13 m are under water at 20 - 10,
            // so the mean is 170 / 15 = 11.33. In clay the weight plays no part and stays 0.
            EXPECT_NEAR(res.dGamma, soil == FdnSoil::Sand ? (2 * 20 + 13 * 10) / 15.0 : 0, 1e-9);
        }

    // Rock is the exception to the rule above: it is not passed over like the clay, and the call
    // fails.
    ground.arrGmat = {MakeLayer(FdnSoil::HardRock, 3, 0, 0), MakeLayer(FdnSoil::Sand, 30, 0, 30)};
    KhResult kh;
    EXPECT_FALSE(Fdn::Calc_Kh(FdnStandard::Road, ground, deep, kh)) << "below rock";
}

// Sand of 15 and 20 kN/m³, 5 m of one over the other, around 15 m of pile.
TEST(PileLateralCapacity, HeavySandBelowDoesNotHelpLightSandAbove)
{
    // With the light sand on top the plain mean would be (5 x 15 + 10 x 20) / 15 = 18.33, but 15
    // is expected. With the heavy sand on top the mean of 16.67 stands.
    for (const auto& [above, below, expected] : {std::tuple{15, 20, 15.0}, {20, 15, 250 / 15.0}}) {
        Ground ground;
        ground.arrGmat = {MakeLayer(FdnSoil::Sand, 5, 0, 30), MakeLayer(FdnSoil::Sand, 20, 0, 30)};
        ground.arrGmat[0].dGammaT = above;
        ground.arrGmat[1].dGammaT = below;
        KhResult kh;
        DGN_CALC_FDN_HORICAPA_RES res;
        ASSERT_TRUE(Fdn::Calc_Kh(FdnStandard::Road, ground, MakePile(Steel), kh));
        ASSERT_TRUE(Fdn::Calc_HoriCapacity(ground, MakePile(Steel), kh, res) && res.bCalc);
        EXPECT_NEAR(res.dGamma, expected, 1e-9);
    }
}

// --- Settlement and groups ---

// 900 kN, two thirds at the tip; qp = 2000 / 0.75; EA = 1e6.
TEST(PileSettlement, Vesic)
{
    auto options = AllOptions();
    DGN_CALC_FDN_SETTLE_RES res;
    const auto calc = [&](int soil, const Pile& pile, double Qe, double Qs) {
        return Fdn::Calc_Settlement(FdnStandard::Structural, options, MakeGround(soil), pile, 900, 11001, Qe,
                                    Qs, res);
    };
    // The tip and shaft capacities of 2000 and 1000 share the load as 600 and 300 kN. The pile
    // shortens by 15e-6 m per kN, with 0.67 of the shaft load counted. The factor 1.549677 is 0.93
    // + 0.16 √(15 / 1).
    ASSERT_TRUE(calc(FdnSoil::Sand, MakePile(Steel), 2000, 1000));
    EXPECT_NEAR(res.dSettle,
                (600 + 0.67 * 300) * 15e-6 + (0.03 * 600 + 1.549677 * 0.03 * 300 / 15) * 0.75 / 2000, 1e-9);
    // An even friction counts half of the shaft load, so 600 + 150 = 750 kN shorten the pile. In
    // rock only the 5 m of socket count for the shaft term, which gives 0.93 + 0.16 √5 = 1.287771,
    // and the cast-in-place pile takes the other coefficient, 0.09.
    options.Std.nSkinDist = PileSkinDist::Uniform;
    ASSERT_TRUE(calc(FdnSoil::HardRock, MakePile(InSitu), 2000, 1000));
    EXPECT_NEAR(res.dSettle, 750 * 15e-6 + (0.09 * 600 + 1.287771 * 0.09 * 300 / 5) * 0.75 / 2000, 1e-9);

    // With both capacities zero there is no ratio by which to share the load.
    EXPECT_FALSE(calc(FdnSoil::Sand, MakePile(Steel), 0, 0));
    // Each pass starts from a complete pile and clears one value, so each of the three is shown to
    // be required on its own. The settlement has to be 0 after a failure.
    for (double Pile::*missing : {&Pile::dArea, &Pile::dAreaBase, &Pile::dElastic}) {
        Pile pile = MakePile(Steel);
        pile.*missing = 0;
        EXPECT_FALSE(calc(FdnSoil::Sand, pile, 2000, 1000));
        EXPECT_EQ(res.dSettle, 0);
    }
}

// Ep / Er = 10 and Lr / D = 5; above the socket 10 m shorten.
TEST(PileSettlement, RockSocket)
{
    Ground ground = MakeGround(FdnSoil::SoftRock);
    DGN_CALC_FDN_SETTLE_RES res;
    const auto calc = [&](Kind kind, double P) {
        return Fdn::Calc_Settlement(FdnStandard::Road, AllOptions(), ground, MakePile(kind), P, 0, 0, 0, res);
    };
    ASSERT_TRUE(calc(InSitu, 1000));
    EXPECT_NEAR(res.dSettle, 1000 * (2 * 0.174 / 2.5e6 + 10e-6), 1e-12);
    // A negative load is uplift. It reads another chart, 0.209 instead of 0.174, leaves dIps at 0
    // and gives a negative settlement.
    ASSERT_TRUE(calc(InSitu, -1000));
    EXPECT_NEAR(res.dSettle, -1000 * (2 * 0.209 / 2.5e6 + 10e-6), 1e-12);
    EXPECT_EQ(res.dIps, 0);
    EXPECT_FALSE(calc(Steel, 1000));
    // The modulus ratio becomes 60. That is past the limit of 50 for compression, while uplift
    // still finds a value.
    ground.arrGmat[2].dE = 2.5e7 / 60;
    EXPECT_FALSE(calc(InSitu, 1000) || res.bCalc) << "beyond the charts";
    EXPECT_TRUE(calc(InSitu, -1000));

    double I = 0;
    for (const auto& [p, expected] :
         {std::pair{0.19, 0.0}, {0.2, 1.34}, {4.0, 0.314}, {50.0, 0.18}, {50.1, 0.0}}) {
        EXPECT_EQ(Fdn::Get_Ips_PellTurner(p, 1, 1, 2, I), expected > 0);
        EXPECT_NEAR(I, expected, 1e-12) << p;
    }
    ASSERT_TRUE(Fdn::Get_Ipu_PellTurner(150, 1, 1, 9, I));
    EXPECT_NEAR(I, 0.089, 1e-12);
}

TEST(PileGroup, ConverseLabarre)
{
    Model model;
    DGN_CALC_FDN_GRPPILE_EFFECT_RES res;
    model.arrPileGrid = {{0, 0, 0.4}};
    EXPECT_FALSE(Fdn::Calc_GrpPileEffect(model, res));
    // The offset of 1e-8 must not open a third row. The largest diameter and the smallest spacing
    // count: atan(0.5 / 2) = 14.04°, and 1 - 14.04 / 90 x 7 / 6 = 0.818 for 3 by 2 piles.
    model.arrPileGrid.Append({{2, 0, 0.5}, {4, 1e-8, 0.4}, {0, 3, 0.4}, {2, 3, 0.4}, {4, 3, 0.4}});
    ASSERT_TRUE(Fdn::Calc_GrpPileEffect(model, res));
    EXPECT_EQ(res.nCountX, 3);
    EXPECT_EQ(res.nCountY, 2);
    EXPECT_NEAR(res.dEfficiency, 0.818, 5e-4);
    for (auto& pile : model.arrPileGrid) pile.dDia = 0;
    EXPECT_FALSE(Fdn::Calc_GrpPileEffect(model, res));
}

// --- Bodies ---

TEST(PileBody, SteelLosesToCorrosionSlendernessAndJoints)
{
    Body body = SteelBody();
    body.dLength = 120 * 0.508;
    // Corrosion takes 2 mm off the outer face only, so the diameter falls from 508 to 504 mm and
    // the bore stays at 484 mm.
    const double A = kPi / 4 * (0.504 * 0.504 - 0.484 * 0.484),
                 W = kPi / 32 * (std::pow(0.504, 4) - std::pow(0.484, 4)) / 0.504;
    DGN_CALC_FDN_PILE_BODY_RES res;
    // The share of the uncut force that is left. A failed call gives -1, which cannot be confused
    // with a share of 0.
    const auto share = [&] {
        return Fdn::Calc_PileBody(0, body, res, true) ? res.dAllowForce / (A * 140000) : -1;
    };
    // The length of 120 diameters costs 20 %. At 60.96 m the pile needs three segments of 25 m,
    // and its two joints cost 10 % each.
    EXPECT_NEAR(share(), 0.6, 1e-9);
    EXPECT_EQ(res.nJoint, 2);
    EXPECT_NEAR(res.dAllowMoment, 240000 * W, 1e-6);
    // Two joints at 5 %, halved, cost 5 % in all, so 1 - 0.2 - 0.05 = 0.75 is left.
    body.nJointType = PileJointType::FivePercent;
    body.nJointMethod = PileJointMethod::HalfLoss;
    EXPECT_NEAR(share(), 0.75, 1e-9);
    body.dSegLength = 0;
    EXPECT_EQ(share(), -1);
    // This type needs no segment length, so the zero that failed above is accepted and no joint
    // loss applies. The stronger steel raises the stress from 140000 to 190000.
    body.nPileType = PileType::SteelWithoutSegments;
    body.dFy = 320000;
    EXPECT_NEAR(share(), 0.8 * 19 / 14, 1e-9);
    // The loss for length would pass 100 % here, so the share stops at 0 and does not turn
    // negative.
    body.dLength = 250 * 0.508;
    EXPECT_EQ(share(), 0);
    EXPECT_TRUE(Fdn::Calc_PileBody(0, body, res, false));
    EXPECT_FALSE(res.bCalc);
    // Corrosion equal to the wall thickness leaves no steel, which is a failure and not a force of
    // 0.
    body.dCorrosion = 0.012;
    EXPECT_EQ(share(), -1);
}

// 400 x 200 x 8 x 13 mm that lose 1 mm on every face.
TEST(PileBody, HPileCorrodesInEveryPlate)
{
    Body body = SteelBody();
    body.nShape = ShapeIndex::H;
    body.dCorrosion = 0.001;
    const double dims[] = {0.4, 0.2, 0.008, 0.013};
    std::copy(std::begin(dims), std::end(dims), body.dDim);
    DGN_CALC_FDN_PILE_BODY_RES res;
    for (const bool secondFlange : {false, true}) {
        // Entries 4 and 5 are the width and thickness of the second flange. Left at zero they mean
        // a flange like the first, so both passes must give the same section.
        if (secondFlange) body.dDim[4] = 0.2, body.dDim[5] = 0.013;
        ASSERT_TRUE(Fdn::Calc_PileBody(0, body, res, true));
        EXPECT_NEAR(res.dArea, 2 * 0.198 * 0.011 + 0.376 * 0.006, 1e-12);
        EXPECT_NEAR(res.dIy, (0.198 * std::pow(0.398, 3) - 0.192 * std::pow(0.376, 3)) / 12, 1e-12);
        EXPECT_NEAR(res.dPerimeter, 2 * (0.398 + 0.198), 1e-12);
        EXPECT_NEAR(res.dAreaGross, 0.398 * 0.198, 1e-12);
    }
    // Whichever flange is the narrow one, the centroid moves towards the wide one. The edge at the
    // narrow flange is then 0.2266 m away and yields first, so both orders give the same moment.
    for (const auto& [first, second] : {std::pair{0.2, 0.3}, {0.3, 0.2}}) {
        body.dDim[1] = first, body.dDim[4] = second;
        ASSERT_TRUE(Fdn::Calc_PileBody(0, body, res, true));
        EXPECT_NEAR(res.dAllowMoment, 240000 * 2.250440e-4 / 0.2265998, 1e-3)
            << "yields at the narrow flange";
    }
    // Losing 4 mm on both faces uses up the 8 mm web.
    body.dCorrosion = 0.004;
    EXPECT_FALSE(Fdn::Calc_PileBody(0, body, res, true)) << "no web is left";
}

TEST(PileBody, PrecastKeepsItsGivenValues)
{
    Body body;
    body.nPileType = PileType::Precast;
    body.nShape = ShapeIndex::Rectangle;
    body.dDim[PileDim::Width] = 0.5;
    body.dDim[PileDim::Height] = 0.3;
    body.dLength = 36;
    body.dAllowForce = 1000;
    body.dAllowMoment = 100;
    // With this setting the extended area and moment replace the section's own, 0.3 instead of
    // 0.15 and 120 instead of 100. The force still starts from dAllowForce, and 5 % is lost.
    body.nExtType = 1;
    body.dAreaExt = 0.3;
    body.dAllowMomentExt = 120;
    DGN_CALC_FDN_PILE_BODY_RES res;
    ASSERT_TRUE(Fdn::Calc_PileBody(0, body, res, true));
    EXPECT_NEAR(res.dAllowForce, 950, 1e-9);
    EXPECT_EQ(res.dAllowMoment, 120);
    EXPECT_EQ(res.dAreaUsed, 0.3);
    EXPECT_DOUBLE_EQ(res.dPerimeter, 1.6);
    body.dDim[PileDim::Height] = 0;
    ASSERT_TRUE(Fdn::Calc_PileBody(0, body, res, true));
    EXPECT_EQ(std::pair(res.dPerimeter, res.dAreaGross), std::pair(2.0, 0.25)) << "a square";
    body.nShape = ShapeIndex::Box;
    EXPECT_FALSE(Fdn::Calc_PileBody(0, body, res, true));
}

namespace {

// Nominal moment in kNm of a 1 m circle with a ring of 20 bars of 500 mm² at the radius 400 mm, with the
// stress block of ACI 318 for 28 MPa and steel of 400 MPa.
double RingMoment()
{
    double low = 0, high = 1000, M = 0;
    for (int step = 0; step < 50; ++step) {
        // The stress block is 0.85 c deep, and theta is half the angle of the circle segment it
        // covers. Even at c = 1000 the cosine is -0.7, so acos stays within its range.
        const double c = (low + high) / 2, theta = std::acos(1 - 0.85 * c / 500);
        double N = 0.85 * 28 * 500 * 500 * (theta - std::sin(theta) * std::cos(theta));
        // Moment of the segment about the centre of the circle. The product runs from left to
        // right in doubles, so 2 / 3 is not an integer division.
        M = 0.85 * 28 * 2 / 3 * std::pow(500 * std::sin(theta), 3);
        for (int i = 0; i < 20; ++i) {
            const double y = 400 * std::cos(i * kPi / 10);
            // The strain of 0.003 at the edge times 200000 MPa gives the 600. The stress grows
            // with the distance from the neutral axis and is capped at yield, with compression
            // positive.
            const double force = 500 * std::fmax(-400, std::fmin(400, 600 * (y - 500 + c) / c));
            N += force;
            M += force * y;
        }
        (N > 0 ? high : low) = c;
    }
    return M / 1e6;
}

}  // namespace

TEST(PileBody, CastInPlaceTakesItsMomentFromTheColumn)
{
    constexpr int kAci318M19 = 189;
    Body body;
    body.nPileType = PileType::CastInPlace;
    body.nShape = ShapeIndex::Disc;
    body.dDim[PileDim::Diameter] = 1;
    body.dArea = 0.785;
    body.dLength = 70;
    body.dFck = 28000;
    body.dEc = 2.5e7;
    body.dFy = 400000;
    body.dEs = 2e8;
    // The ring lies 0.1 m inside the edge, which gives the radius of 400 mm used in RingMoment.
    body.dBarLen1[0] = 0.1;
    body.dBarLen2[0] = 0.025;
    body.dBarArea[0] = 500e-6;
    body.nBarNum[0] = 20;
    DGN_CALC_FDN_PILE_BODY_RES res;
    ASSERT_TRUE(Fdn::Calc_PileBody(kAci318M19, body, res, true));
    // The 20 bars take 0.01 m² at 0.4 of their yield stress, and the remaining 0.775 m² of
    // concrete work at a quarter of dFck. The 10 % loss for the length of 70 diameters applies to
    // the concrete only.
    EXPECT_NEAR(res.dAllowForce, 0.01 * 160000 + 0.9 * 0.775 * 7000, 1e-6);
    // The 0.9 is the strength reduction factor of ACI 318 for sections governed by tension.
    EXPECT_NEAR(res.dAllowMoment / (0.9 * RingMoment()), 1, 0.01);

    body.dBarLen1[0] = 3;
    EXPECT_FALSE(Fdn::Calc_PileBody(kAci318M19, body, res, true)) << "ring beyond the centre";
    body.dBarLen1[0] = 0.1;
    // So many bars would have far more area than the pile itself, and the call has to refuse them.
    body.nBarNum[0] = 2000000000;
    EXPECT_FALSE(Fdn::Calc_PileBody(kAci318M19, body, res, true));
    // A ring distance of 0 means no ring, so the absurd bar count no longer matters and the moment
    // is 0. A quarter of 40000 would be 10000, but the concrete stress is capped at 8500.
    body.dBarLen1[0] = 0;
    body.dFck = 40000;
    ASSERT_TRUE(Fdn::Calc_PileBody(kAci318M19, body, res, true));
    EXPECT_EQ(res.dAllowStress, 8500);
    EXPECT_EQ(res.dAllowMoment, 0);
}
