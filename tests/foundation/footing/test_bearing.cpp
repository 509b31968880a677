/*
 * Checks the bearing capacity methods one at a time against sums worked by hand from the fixture's
 * round numbers. Most tests build a fresh model, change a few inputs and pass it to Bear, which
 * also checks that the return value, bCalc and the method's id agree; the first test calls the
 * factor functions directly. The expected values follow a method from its factors through the
 * averages of soil and readings to the capacity. The last test turns this round and expects a
 * refusal. The tests share no state, so their order does not matter.
 */
#include <array>
#include <tuple>

#include "foundation/footing/footing_fixture.h"

namespace {

using namespace FootMethod;
using FdnStandard::Rail, FdnStandard::Road, FdnStandard::Structural;

// The factors come back through the three reference arguments, which the lambda captures by
// reference, so each check sees the latest call. The tolerance of 0.006 leaves room for values
// rounded to two decimals.
TEST(BearingFactors, AsPublished)
{
    double Nc, Nq, Ng;
    const auto are = [&](double c, double q, double g) {
        EXPECT_NEAR(Nc, c, 0.006);
        EXPECT_NEAR(Nq, q, 0.006);
        EXPECT_NEAR(Ng, g, 0.006);
    };
    Design::Get_Terzaghi_Coefficient(30, Nc, Nq, Ng, Structural);
    are(37.16, 22.46, 20.12);
    Design::Get_Terzaghi_Coefficient(30, Nc, Nq, Ng, Rail);
    are(37.16, 22.46, 19.73);
    // Nc is (Nq - 1) / tan(phi), which turns into 0 / 0 as the angle vanishes. A tiny angle that
    // is not 0 must still give the limit 5.7 and not the noise of that division.
    Design::Get_Terzaghi_Coefficient(1e-15, Nc, Nq, Ng, Rail);
    are(5.7, 1, 0);
    Design::Get_Meyerhof_Coefficient(30, Nc, Nq, Ng);
    are(30.14, 18.40, 15.67);
    Design::Get_Meyerhof_Coefficient(0, Nc, Nq, Ng);
    are(5.14, 1, 0);
    // The two functions have different ranges: Meyerhof's still accepts 50 degrees, while
    // Terzaghi's refuses 50.5 and returns 0.
    EXPECT_EQ(Design::Get_Meyerhof_Coefficient(50, Nc, Nq, Ng), 1);
    EXPECT_EQ(Design::Get_Terzaghi_Coefficient(50.5, Nc, Nq, Ng, Structural), 0);
}

// 2 x 2 at the depth 1, gamma 18, c 10, phi 30.
TEST(Bearing, EveryMethodByHand)
{
    // The sums keep cohesion, overburden and width apart where a formula has these terms. For
    // TerzaghiGeneral they are 1.3 * 10 * 37.162 + 18 * 1 * 22.456 + 0.4 * 18 * 2 * 20.116 = 1177.
    // In Meyerhof's row the last two share the factor 18, because the overburden 18 * 1 equals 0.5
    // * 18 * 2.
    const struct
    {
        int id, standard, soil;
        double qu;
    } cases[] = {
        {TerzaghiGeneral, Structural, FdnSoil::SandC, 1177},
        {RailTerzaghi, Rail, FdnSoil::SandC, 13 * 37.162 + 18 * 22.456 + 14.4 * 19.726},
        {TerzaghiLocal, Structural, FdnSoil::SandC, 13 * 2.0 / 3 * 18.991 + 18 * 8.310 + 14.4 * 5.126},
        {TerzaghiModified, Structural, FdnSoil::SandC, 13 * 16.15 + 18 * 10.6 + 14.4 * 7.5},
        {Meyerhof, Structural, FdnSoil::SandC, 301.40 * 1.6 * 1.1732 + 18 * (18.401 + 15.668) * 1.3 * 1.0866},
        {RoadMeyerhof, Road, FdnSoil::SandC,
         301.40 * 1.6105 * 1.2 + 18 * 18.401 * 1.5774 * 1.1443 + 18 * 15.668 * 0.6},
        {Spt, Structural, FdnSoil::Sand, 3 * 12 * 11 * 1.3225 * 1.165},    // N from 1 to 3 m
        {RailSpt, Rail, FdnSoil::Sand, 3 * 12 * 14 * 1.3225 * 1.165 * 2},  // from 0 to 5 m; 50 mm
        {RailCpt, Rail, FdnSoil::Sand, 3 * 200 * 1.3225},
        {Pressuremeter, Structural, FdnSoil::Sand, 1.41 * (650 - 10) + 18},
        {Vane, Structural, FdnSoil::Clay, 5 * 0.92 * 40 * 1.1 * 1.2 + 18},
        {RailPlate, Rail, FdnSoil::Clay, 141.47 + 18},  // the plate's pressure and the overburden
        {RoadPlate, Road, FdnSoil::Clay, 141.47 / 1.3 * (1 + 1 / 5.14) * 1.2 + 18},
        {RockStrength, Structural, FdnSoil::SoftRock, 0.25 * 20000},
        {RailRockStrength, Rail, FdnSoil::HardRock, 4.0 / 20 * 20000},
        {RoadRockStrength, Road, FdnSoil::HardRock, 4.0 / 20 * 20000},
        {RockClass, Road, FdnSoil::SoftRock, 0.32 * 20000},
        {RoadRqd, Road, FdnSoil::SoftRock, 1340},
    };
    for (const auto& c : cases) {
        // The tolerance is relative because the factors in the table are rounded. The load is
        // central, so the whole base of 2 x 2 counts and dPu is 4 times dQu.
        const Bearing unit = Bear(c.id, MakeModel(c.soil), c.standard);
        EXPECT_NEAR(unit.dQu, c.qu, 2e-4 * c.qu) << c.id;
        EXPECT_DOUBLE_EQ(unit.dPu, 4 * unit.dQu) << c.id;
    }
}

TEST(Bearing, EccentricLoadAndWaterInTheZone)
{
    Model m = MakeModel(FdnSoil::SandC, 4, 3);
    m.Load.dMy = 300;  // leaves 2 x 4
    m.Ground.bWaterLevel = true;
    m.Ground.dWaterDepth = 2;
    // The lower layer begins at the water level, so the two saturated weights, 20 above and 21
    // below, can be told apart in the result.
    SplitAt(m, 2).dGammaSat = 21;
    const Bearing unit = Bear(TerzaghiGeneral, m);
    // The zone reaches one effective width below the base, from 1 to 3 m, with water at its
    // middle. Its mean weight is (18 + (21 - 10)) / 2 = 14.5. With B / L = 0.5 the shape factors
    // are 1.15 for cohesion and 0.45 for width, so the last term is 0.45 * 2 * 14.5 * Ngamma.
    EXPECT_NEAR(unit.dQu, 11.5 * 37.162 + 18 * 22.456 + 0.45 * (18 + 11) * 20.116, 0.05);
    EXPECT_DOUBLE_EQ(unit.dPu, 8 * unit.dQu);
    EXPECT_EQ(unit.nWaterCase, Bearing::WaterInZone);
    EXPECT_EQ(std::pair(unit.dGammaSat1, unit.dGammaSat2), std::pair(20.0, 21.0));
    m.Ground.dWaterDepth = 0.5;
    EXPECT_EQ(Bear(Spt, m).nWaterCase, Bearing::WaterAboveBase);
}

TEST(Bearing, MeyerhofFactorsOfInclinationShapeAndDepth)
{
    Model m = MakeModel();
    m.Footing.nHoriDir = FootHoriDir::Resultant;
    double previous[2] = {INFINITY, INFINITY};
    for (double theta : {15.0, 30.0, 45.0, 75.0}) {
        // The parts 0.6 and 0.8 combine to 1, so the resultant leans by exactly theta. Their
        // opposite signs must not matter.
        m.Load.dHx = 0.6 * 600 * std::tan(theta * M_PI / 180);
        m.Load.dHy = -0.8 * 600 * std::tan(theta * M_PI / 180);
        const Bearing own = Bear(Meyerhof, m), road = Bear(RoadMeyerhof, m, Road);
        EXPECT_NEAR(own.dIc, std::pow(1 - theta / 90, 2), 1e-12);
        EXPECT_NEAR(road.dIq, 1 - theta / 90, 1e-12);
        // This factor falls with theta / phi and not with theta / 90: at 15 of 30 degrees it is
        // 0.5, squared in Meyerhof's own method. From phi on it must stay 0, since a square would
        // grow again.
        EXPECT_NEAR(own.dIgamma, theta < 30 ? 0.25 : 0, 1e-12) << theta;
        EXPECT_NEAR(road.dIgamma, theta < 30 ? 0.5 : 0, 1e-12) << theta;
        EXPECT_TRUE(own.dSc == 1 && road.dSc == 1 && road.dSgamma == 0.6 && own.dQu < previous[0] &&
                    road.dQu < previous[1]);
        previous[0] = own.dQu;
        previous[1] = road.dQu;
    }
    // The footing is six times as long as wide, and the road method then has no shape factor for
    // cohesion. The base lies two widths deep, where the depth factor uses the arc tangent: 1 +
    // 0.4 * atan(2) = 1.44286.
    m = MakeModel(FdnSoil::Clay, 0.5, 3);
    m.Ground.arrGmat[0].dPhi = 10;
    SplitAt(m, 1.13);
    EXPECT_EQ(Bear(Meyerhof, m).dDq, 1);
    EXPECT_EQ(Bear(RoadMeyerhof, m, Road).dSc, 1);
    EXPECT_NEAR(Bear(RoadMeyerhof, m, Road).dDc, 1.44286, 1e-5);
}

// For these widths the expected sums use other constants and drop the width factor of the 2 x 2
// footing. The depth factor 1 + 0.33 * 1.5 / 1.2 = 1.41 is cut to 1.3, or to 1.33 for rail. The
// only count lies at the surface, above the base, and must still serve.
TEST(Bearing, NarrowFootingsBySptAndCpt)
{
    Model m = MakeModel(FdnSoil::Sand, 1.2, 3);
    m.Ground.arrSPT = {{0, 10}};
    m.Footing.dDf = 1.5;
    EXPECT_NEAR(Bear(Spt, m).dQu, 3 * 19 * 10 * 1.3, 1e-9);
    EXPECT_NEAR(Bear(RailSpt, m, Rail).dQu, 3 * 20 * 10 * 1.33 * 2, 1e-9);
    m.Footing.dDim[0] = 1;
    EXPECT_NEAR(Bear(RailCpt, m, Rail).dQu, 3 * 5000 / 15.0, 1e-9);
    m.Footing.bStrip = true;
    EXPECT_DOUBLE_EQ(Bear(Pressuremeter, m).dKg, 1.24);
}

// With rock at 15 m the cone and vane zones run from 1 to 3 m and the pressuremeter zone from 1 to
// 4 m. Rock at 2 m cuts all three to 1 to 2 m, so each mean is the reading at 1.5 m, for example
// 3000 + 1500 = 4500.
TEST(Bearing, ReadingsCountDownToTheZoneOrToRock)
{
    for (const auto& [rockDepth, qc, pl, tu] :
         {std::array{15.0, 5000.0, 650.0, 40.0}, {2.0, 4500.0, 550.0, 35.0}}) {
        Model m = MakeModel(FdnSoil::Clay);
        SplitAt(m, rockDepth).nSoilType = FdnSoil::HardRock;
        EXPECT_NEAR(Bear(RailCpt, m, Rail).dQcAvg, qc, 1e-9);
        EXPECT_NEAR(Bear(Pressuremeter, m).dPlAvg, pl, 1e-9);
        EXPECT_NEAR(Bear(Vane, m).dTuAvg, tu, 1e-9);
    }
}

// The plate carries 141.5 = 1.62 Ngamma: 87.3, which Terzaghi's factor passes between 39 (86.2) and 39.5
// degrees.
TEST(Bearing, PlateOnSandGivesAFrictionAngle)
{
    Model m = MakeModel(FdnSoil::Sand);
    const Bearing plate = Bear(RailPlate, m, Rail);
    EXPECT_EQ(plate.dPbtPhi, 39.5);
    EXPECT_EQ(plate.dPbtC, 0);
    // The reported factor belongs to 39 degrees, the last angle that falls short, while the
    // capacity is that of 39.5. This is why dQu must equal the formula's result exactly although
    // the two factors differ.
    EXPECT_NEAR(plate.dNgamma, 86.2, 0.05);
    m.Ground.arrGmat[0].dPhi = plate.dPbtPhi;
    m.Ground.arrGmat[0].dC = 0;
    const Bearing formula = Bear(RailTerzaghi, m, Rail);
    EXPECT_EQ(plate.dQu, formula.dQu);
    EXPECT_GT(formula.dNgamma, 87.3);
}

TEST(Bearing, PlateLimitsTheCohesionOfSand)
{
    for (const auto& [id, standard, Nc] : {std::tuple{RailPlate, Rail, 5.7}, {RoadPlate, Road, 5.14}}) {
        Model m = MakeModel(FdnSoil::SandC);
        m.Ground.arrGmat[0].dC = 60;
        const Bearing plate = Bear(id, m, standard);
        EXPECT_EQ(plate.dPbtPhi, 0);
        EXPECT_NEAR(plate.dPbtC, 141.47 / 1.3 / Nc, 1e-3);
        EXPECT_EQ(plate.dNc, Nc);
        EXPECT_EQ(plate.dQu, Bear(id, MakeModel(FdnSoil::Clay), standard).dQu);
        // The cohesion grows in step with the load, so it sits right on the limit each time.
        // Rounding must not tip any of these loads into a search for a friction angle.
        for (m.Ground.pbt.dLoad = 5; m.Ground.pbt.dLoad < 15; ++m.Ground.pbt.dLoad) {
            m.Ground.arrGmat[0].dC = plate.dPbtC * m.Ground.pbt.dLoad / 10;
            EXPECT_EQ(Bear(id, m, standard).dNc, Nc) << "a cohesion that just carries the plate";
        }
        m.Ground.arrGmat[0].dC = INFINITY;
        EXPECT_FALSE(Bear(id, m, standard).bCalc);
    }
}

// From 1 to 3 m the mean is (0.5 * 80 + 1.5 * 40) / 2 = 50, below the 80 right under the base.
// With 20 in the upper layer that mean is 35, but the poorer ground near the base governs with 20.
TEST(Bearing, RqdOfThePoorerZone)
{
    Model m = MakeModel(FdnSoil::SoftRock);
    SplitAt(m, 1.5).dRQD = 40;
    EXPECT_DOUBLE_EQ(Bear(RoadRqd, m, Road).dRQD, 50);
    m.Ground.arrGmat[0].dRQD = 20;
    EXPECT_DOUBLE_EQ(Bear(RoadRqd, m, Road).dRQD, 20);
}

// Each row starts from a fresh model that is changed in at most one respect, so a refusal points
// to that row's reason. The load of the row "load outside" lies 600 / 600 = 1 m from the centre,
// exactly on the edge, where no effective width is left.
TEST(Bearing, MethodsRefuseWhatTheyLack)
{
    const struct
    {
        const char* name;
        int id, standard, soil;
        void (*change)(Model&);
    } cases[] = {
        {"uplift", TerzaghiGeneral, Structural, FdnSoil::Sand, [](Model& m) { m.Load.dP = -1; }},
        {"moment alone", TerzaghiGeneral, Structural, FdnSoil::Sand, [](Model& m) { m.Load = {.dMx = 1}; }},
        {"load outside", Meyerhof, Structural, FdnSoil::Sand, [](Model& m) { m.Load.dMx = 600; }},
        {"no direction", Meyerhof, Structural, FdnSoil::Sand, [](Model& m) { m.Footing.nHoriDir = 3; }},
        {"not of this standard", Meyerhof, Rail, FdnSoil::Sand, [](Model&) {}},
        {"not of this standard", Spt, Road, FdnSoil::Sand, [](Model&) {}},
        {"no allowable settlement", RailSpt, Rail, FdnSoil::Sand,
         [](Model& m) { m.FbckOpt.dAllowSettle = 0; }},
        {"rock", RailCpt, Rail, FdnSoil::SoftRock, [](Model&) {}},
        {"below the profile", Vane, Structural, FdnSoil::Clay, [](Model& m) { m.Footing.dDf = 20; }},
        {"no category", Pressuremeter, Structural, FdnSoil::Sand,
         [](Model& m) { m.Ground.arrGmat[0].nPmtCategory = 5; }},
        {"no load on the plate", RailPlate, Rail, FdnSoil::SandC, [](Model& m) { m.Ground.pbt.dLoad = 0; }},
        {"soil", RockStrength, Structural, FdnSoil::Sand, [](Model&) {}},
        {"no strength", RockClass, Structural, FdnSoil::HardRock,
         [](Model& m) { m.Ground.arrGmat[0].dQu = 0; }},
        {"no joints", RockStrength, Structural, FdnSoil::HardRock,
         [](Model& m) { m.Ground.arrGmat[0].dJointSpace = 0; }},
        {"experience", SoilExperience, Structural, FdnSoil::Sand, [](Model&) {}},
    };
    for (const auto& c : cases) {
        Model m = MakeModel(c.soil);
        c.change(m);
        EXPECT_FALSE(Bear(c.id, m, c.standard).bCalc) << c.id << ": " << c.name;
    }
}

}  // namespace
