/*
 * Holds Fdn::Calc_SAPDesign and three small lookup functions to values worked out by hand for one
 * steel pile. The fixture builds a complete model; the tests change parts of it and call Design(),
 * which fills the two result arrays and copies their first entries into bearing and pipe for the
 * checks. The expected numbers repeat the fixture's inputs as literals, so a change to the
 * constructor moves expectations in several tests. A ratio of 99.99 marks a check that fails for
 * want of a usable load or capacity.
 */
#include <utility>

#include "foundation/pile/site.h"

using namespace site;

namespace {

// A pipe of 508 x 12 mm in 0.8 m of soil cement, down to 12 m: 2 m into rock. Its last 9 m carry.
class SoilCementPile : public testing::Test
{
protected:
    SoilCementPile()
    {
        model.Ground = MakeGround(FdnSoil::SoftRock);
        model.Ground.arrGmat[0].nSapSoilType = PileSapSoil::Clay;
        model.Ground.arrGmat[2].nSapSoilType = PileSapSoil::Fixed700;
        model.Ground.arrGmat[2].dPhi = 30;
        model.arrPile = {MakePile(Steel)};
        pile().dLength = 12;
        pile().dSapLength = 9;
        pile().dDim[PileDim::Diameter] = 0.508;
        pile().dDim[PileDim::Wall] = 0.012;
        pile().dDim[PileDim::SoilCementDiameter] = 0.8;
        model.arrPileBody = {SteelBody()};
        model.arrBodyValue = {0};
        model.arrAxialLoad = {1000};
        // 30 and 40 act at right angles, so the horizontal checks see their resultant of 50.
        model.arrHoriLoadX = {30};
        model.arrHoriLoadY = {40};
        model.FbckOpt.dSettleAllow = 0.025;
        model.FbckOpt.dHoriAllow = 0.015;
        model.PileSap = {.dSafeAdhesion = 2,
                         .dSafeMatl = 1.5,
                         .dSafeSide = 3,
                         .dSafeTip = 3,
                         .bTipBearing = true,
                         .dGroutStrength = 24,
                         .dPunchDepth1 = 0.5,
                         .dPunchDepth2 = 0.2,
                         .dFck = 24000,
                         .dPlateAllow = 140000,
                         .dQuRock = 5000};
    }

    // Fetched anew on each call, because adding to arrPile may move its elements.
    Pile& pile() { return model.arrPile[0]; }
    // When the calculation returns no piles, bearing and pipe keep the values of the run before,
    // so a test of a refused model has to look at the arrays.
    int Design()
    {
        const int calculated = Fdn::Calc_SAPDesign(model, piles, bodies);
        if (!piles.IsEmpty()) bearing = piles[0], pipe = bodies[0];
        return calculated;
    }

    Model model;
    CArray<DGN_CALC_FDN_SAP_BEARING_RES> piles;
    CArray<DGN_CALC_FDN_SAP_BODY_RES> bodies;
    // Copies at a fixed place, to which a test can bind references that outlast several runs.
    DGN_CALC_FDN_SAP_BEARING_RES bearing;
    DGN_CALC_FDN_SAP_BODY_RES pipe;
};

}  // namespace

TEST_F(SoilCementPile, BearingAndSettlement)
{
    ASSERT_TRUE(Design());
    ASSERT_EQ(bearing.arrSide.GetSize(), 3);
    // The zone runs from 3 to 12 m: 1 m of clay at 70, 6 m of sand at 250 and 2 m of rock at 700,
    // on the 0.8 m circumference. Divided by the safety factor 3 this gives about 2488, and the
    // tip adds 667.
    const double friction = kPi * 0.8 * (1 * 70 + 6 * 250 + 2 * 700) / 3;
    EXPECT_NEAR(bearing.dTipUlt, 2000, 1e-9);
    EXPECT_NEAR(bearing.dAllowBearing, friction + 2000.0 / 3, 1e-3);
    EXPECT_DOUBLE_EQ(bearing.dRatio, 1000 / bearing.dAllowBearing);
    // 0.00508 is 1 % of the pipe's diameter. The rest is P L / (A E) = 0.00644, where A is the
    // ring between 0.504 and 0.484 m: corrosion takes 2 mm off the outside.
    EXPECT_NEAR(bearing.dSettle, 0.00508 + 1000 * 20 / (0.0155195 * 2e8), 1e-7) << "on the corroded ring";
    // The allowable value stands on top here, unlike in dRatio, so a larger ratio is the better
    // one: 0.025 / 0.01152 = 2.17.
    EXPECT_DOUBLE_EQ(bearing.dSettleRatio, 0.025 / bearing.dSettle);

    // With bSPT off one of the three friction rows goes, and neither the horizontal nor the
    // buckling check is made.
    model.Ground.bSPT = false;
    ASSERT_TRUE(Design());
    EXPECT_EQ(bearing.arrSide.GetSize(), 2);
    EXPECT_FALSE(bearing.Kh.bCalc || bearing.bHoriCalc || pipe.bBuckCalc);

    model.arrPileBody[0].dLength = 0;
    ASSERT_TRUE(Design());
    EXPECT_FALSE(bearing.bSettleCalc);
    EXPECT_EQ(bearing.dSettle, 0);
}

TEST_F(SoilCementPile, FrictionZoneEndsAtTheTip)
{
    // The zone is measured upwards from the tip, along the pile; clay ends at 4 m and sand at 10
    // m. With the head at 1 m the tip is at 13 m and the zone starts at 4 m, which leaves 6 m of
    // sand and 3 m of rock. Parts in the air or above the head add nothing. At 60 degrees from the
    // vertical the tip is 6 m deep and the zone starts at 1.5 m, so 2.5 m of clay depth make 5 m
    // of pile.
    const struct
    {
        const char* name;
        double head, angle, zone;
        double clay, sand, rock;  // lengths
    } cases[] = {
        {"at the surface", 0, 0, 9, 1, 6, 2},
        {"head 1 m deep", 1, 0, 9, 0, 6, 3},
        {"head 3 m in the air", -3, 0, 9, 4, 5, 0},
        {"the same, all of the pile", -3, 0, 12, 4, 5, 0},
        {"longer than a pile with its head in the sand", 5, 0, 15, 0, 5, 7},
        {"inclined", 0, 60, 9, 5, 4, 0},
    };
    // One reading at every depth keeps the sand at 250 per metre wherever the zone meets it.
    for (auto& reading : model.Ground.arrSPT) reading.dNValue = 25;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        pile().dPos[PilePos::HeadDepth] = c.head;
        pile().dAngle = c.angle;
        pile().dSapLength = c.zone;
        ASSERT_TRUE(Design());
        // The tip stands in rock in some cases and in sand in others, so its share is taken off
        // and friction is compared alone.
        EXPECT_NEAR(bearing.dAllowBearing - bearing.dTipAllow,
                    kPi * 0.8 * (c.clay * 70 + c.sand * 250 + c.rock * 700) / 3, 1e-3);
    }
}

TEST_F(SoilCementPile, ZoneFromABoundaryTakesTheCohesionBelowIt)
{
    model.Ground.arrGmat[1].nSapSoilType = PileSapSoil::Clay;
    model.Ground.arrGmat[1].dC = 25;
    // 8 m up from the tip at 12 m is exactly the boundary at 4 m. The clay above must not leave a
    // row of zero length, and the first row must carry the 25 of the layer below.
    pile().dSapLength = 8;
    ASSERT_TRUE(Design());
    ASSERT_EQ(bearing.arrSide.GetSize(), 2);
    EXPECT_EQ(bearing.arrSide[0].dFs, 25);
}

TEST_F(SoilCementPile, HorizontalLoadOnTheCompositeSection)
{
    const auto I = [](double D) { return kPi * std::pow(D, 4) / 64; };
    // The concrete core and the steel ring, each as a difference of solid circles. The wall counts
    // with its full 12 mm here, without the corrosion that the settlement allows for.
    const double Ec = 15000 * std::sqrt(24000), inside = Ec * I(0.484) + 2e8 * (I(0.508) - I(0.484));
    ASSERT_TRUE(Design() && bearing.bHoriCalc);
    const double EI = inside + Ec * (I(0.8) - I(0.508));
    EXPECT_NEAR(bearing.Kh.dElastic / EI, 1, 1e-7);
    // A long pile with a fixed head has the stiffness 4 EI beta³.
    const double beta = std::pow(bearing.Kh.dKhValue[0] * 0.508 / (4 * EI), 0.25);
    // 0.015 is dHoriAllow, the displacement at which the resistance is read. The bedding in beta
    // acts on the pipe's 0.508 m, although the stiffness includes the soil cement out to 0.8 m.
    EXPECT_NEAR(bearing.dHaNormal, 4 * EI * std::pow(beta, 3) * 0.015, 1e-4);
    EXPECT_DOUBLE_EQ(bearing.dRatioSeis, 50 / bearing.dHaSeis);
    const double Ha = bearing.dHaNormal;
    // With the shape number cleared in both records the section must still be taken as round and
    // give the same resistance.
    pile().nShape = model.arrPileBody[0].nShape = 0;
    ASSERT_TRUE(Design());
    EXPECT_EQ(bearing.dHaNormal, Ha) << "a pipe by its kind";
    EXPECT_EQ(bearing.Kh.nShapeKind, bearing.Kh.RoundShape);

    model.PileSap.bCasing = true;
    pile().dCasingDia = 0.7;
    pile().dCasingWall = 0.02;
    pile().dCasingE = 1e8;
    // Without any load in Y the resultant is the 30 in X.
    model.arrHoriLoadY.RemoveAll();
    ASSERT_TRUE(Design());
    // The casing's 0.7 m replaces the 0.8 m of soil cement as the outer edge. Ec counts out to the
    // casing's outer face, and the casing ring is added on top of that.
    EXPECT_NEAR(bearing.Kh.dElastic / (inside + Ec * (I(0.7) - I(0.508)) + 1e8 * (I(0.7) - I(0.68))), 1,
                1e-7);
    EXPECT_DOUBLE_EQ(bearing.dRatioNormal, 30 / bearing.dHaNormal);
}

// By hand: the corroded ring has 0.0155195 m² and 4.73617e-4 m⁴.
TEST_F(SoilCementPile, Pipe)
{
    ASSERT_TRUE(Design());
    EXPECT_TRUE(pipe.bAdhesionCalc && pipe.bMatlCalc && pipe.bPlateCalc && pipe.bPunchCalc && pipe.bBuckCalc);
    // The grout strength of 24 falls in the step from 20 to below 25, which gives a bond of 1400.
    // It acts on the inner face of the pipe and is divided by dSafeAdhesion.
    EXPECT_NEAR(pipe.dAdhesionResist, kPi * 0.484 * 20 * 1400 / 2, 1e-2);
    EXPECT_NEAR(pipe.dMatlRatio, 1000 / (0.0155195 * 160000), 1e-5);
    // 0.60774 is the root of 1000 / 6000 + π 0.508² / 4, where 6000 is a quarter of dFck. The side
    // is then rounded up to the next 0.1 m.
    EXPECT_NEAR(pipe.dPlateSideCalc, 0.60774, 1e-5);
    EXPECT_NEAR(pipe.dPlateSide, 0.7, 1e-12);
    EXPECT_NEAR(pipe.dPlateThickCalc, 0.062352, 1e-6);
    EXPECT_EQ(pipe.dPlateThick, 0.2);
    // The perimeter lies at the plate side plus the punching depth: 0.7 + 0.5 = 1.2 here and 0.7 +
    // 0.2 = 0.9 below. 816.497 is √24 / 6 in MPa, turned into kN/m².
    EXPECT_NEAR(pipe.dPunchRatio1, 1000 / (kPi * 1.2 * 0.5) / 816.497, 1e-5);
    EXPECT_NEAR(pipe.dPunchRatio2, 100 / (kPi * 0.9 * 0.2) / 816.497, 1e-5);
    EXPECT_NEAR(pipe.dBuckValue, std::pow(0.0155195 * 240000, 2) / (8e8 * 4.73617e-4), 1e-3);
    EXPECT_DOUBLE_EQ(pipe.dBuckRatio, pipe.dBuckValue / (2800 * 6));
    // Moving the head from the clay to the sand at 4 m changes the factor beside 2800 from 6 to
    // 21.
    pile().dPos[PilePos::HeadDepth] = 4;
    ASSERT_TRUE(Design());
    EXPECT_DOUBLE_EQ(pipe.dBuckRatio, pipe.dBuckValue / (2800 * 21)) << "in the sand below the clay";
}

TEST_F(SoilCementPile, LoadWithoutCapacityFails)
{
    model.PileSap.bTipBearing = false;
    // Each of these settings removes one capacity: no zone means no friction, no depth means no
    // punching area, and readings of 0 leave no horizontal bedding.
    pile().dSapLength = 0;
    model.PileSap.dPunchDepth1 = 0;
    for (auto& reading : model.Ground.arrSPT) reading.dNValue = 0;
    ASSERT_TRUE(Design());
    for (double ratio : {bearing.dRatio, bearing.dRatioNormal, pipe.dPunchRatio1, pipe.dBuckRatio})
        EXPECT_EQ(ratio, 99.99);

    // The corrosion equals the wall, so no steel is left. Bearing without load gives 0, but the
    // material check fails even then.
    model.arrPileBody[0].dCorrosion = 0.012;
    model.arrAxialLoad = {0};
    ASSERT_TRUE(Design());
    EXPECT_EQ(bearing.dRatio, 0);
    EXPECT_EQ(pipe.dMatlRatio, 99.99);
    EXPECT_FALSE(pipe.bBuckCalc || bearing.bSettleCalc);
}

// The check has nothing to compare with and says so; its ratio stays 0.
TEST_F(SoilCementPile, ACheckWithoutItsAllowableValueIsNotMade)
{
    const struct
    {
        const char* name;
        // References into the fixture: the const of the table does not stop the loop from writing
        // the model through them, and the results are read afresh after each run.
        double& allowable;
        const bool& calculated;
        const double& ratio;
    } cases[] = {{"adhesion", model.PileSap.dSafeAdhesion, pipe.bAdhesionCalc, pipe.dAdhesionRatio},
                 {"material", model.PileSap.dSafeMatl, pipe.bMatlCalc, pipe.dMatlRatio},
                 {"displacement", model.FbckOpt.dHoriAllow, bearing.bHoriCalc, bearing.dRatioSeis}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const double given = std::exchange(c.allowable, 0);
        ASSERT_TRUE(Design());
        EXPECT_FALSE(c.calculated);
        EXPECT_EQ(c.ratio, 0);
        // Put back before the next case, so that one value at a time is missing.
        c.allowable = given;
        ASSERT_TRUE(Design());
        EXPECT_TRUE(c.calculated && c.ratio > 0);
    }
    // A pipe with no steel left is reported as failed even though the safety factor is missing
    // too.
    model.PileSap.dSafeMatl = 0;
    model.arrPileBody[0].dCorrosion = 0.012;
    ASSERT_TRUE(Design());
    EXPECT_TRUE(pipe.bMatlCalc && pipe.dMatlRatio == 99.99) << "corroded through";
}

TEST_F(SoilCementPile, OddLoadsAndModels)
{
    // By the root shown in Pipe, uplift would give -5000 / 6000 + 0.2027, which is negative and
    // has no root. The plate must still come out with the 0.2 of the ordinary case.
    model.arrAxialLoad = {-5000};
    ASSERT_TRUE(Design());
    EXPECT_EQ(pipe.dPlateThick, 0.2);

    // NaN compares false with everything, so a ratio of NaN could slip through a test for "greater
    // than 1". The run returns false but still fills the arrays, with failing ratios.
    model.arrAxialLoad = model.arrHoriLoadX = {NAN};
    EXPECT_FALSE(Design());
    for (double ratio :
         {bearing.dRatio, bearing.dRatioSeis, pipe.dAdhesionRatio, pipe.dMatlRatio, pipe.dPunchRatio2})
        EXPECT_EQ(ratio, 99.99);
    EXPECT_FALSE(bearing.bSettleCalc || bearing.bHoriCalc || pipe.bPlateCalc);

    // Two piles now face a single entry in arrPileBody. The arrays are checked directly because
    // Design() leaves the old copies alone when there are no results.
    model.arrPile.Add(MakePile(Steel));
    model.arrAxialLoad = {1, 1};
    EXPECT_FALSE(Design());
    EXPECT_TRUE(piles.IsEmpty() && bodies.IsEmpty());
}

TEST_F(SoilCementPile, Tables)
{
    // The pairs sit on either side of a step: a reading of 10 already belongs to the upper row,
    // 9.99999 does not. A soil type outside the table gives no friction.
    const struct
    {
        int soil;
        double N, fs;
    } frictions[] = {{PileSapSoil::LowerByN, 9.99999, 120},
                     {PileSapSoil::LowerByN, 10, 200},
                     {PileSapSoil::HigherByN, 39, 400},
                     {PileSapSoil::HigherByN, 40, 575},
                     {PileSapSoil::Fixed1750, 0, 1750},
                     {PileSapSoil::Clay, 0, 100},
                     {7, 50, 0}};
    for (const auto& c : frictions) EXPECT_EQ(Fdn::Calc_FricResistance(model.Ground, 25, c.soil, c.N), c.fs);
    for (const auto& [strength, bond] : {std::pair{19.9, 1200}, {20, 1400}, {25, 1500}, {30, 1900}})
        EXPECT_EQ(Fdn::CalcAdhesiveAllowStress(strength), bond);
    for (const auto& [side, t] : {std::pair{249, 0.2}, {250, 0.22}, {270, 0.25}, {329, 0.28}, {330, 0.3}})
        EXPECT_EQ(Fdn::Calc_SapBearingPlateThick(side), t);
}
