/*
 * Checks the earth pressure on basement walls against values worked out by hand, in N and mm, with
 * result depths positive downward. Site builds one reference profile, StaticInput borrows its
 * stories and soil, and Static and Seismic run the calculators and expect success. The tests climb
 * from the static pressure over the soil tables to the seismic methods, and end with
 * CKeldra_KR_SoilPressure, which adds the two pressures. Where a value jumps at a depth, there is
 * one value above and one below it, so many expectations name the side they read.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

#include "keldra/keldra_kr_soil_pressure.h"
#include "keldra/keldra_kr_soil_seis.h"
#include "keldra/keldra_soil_load.h"

// Lets the tests call CalcDoubleU. It stands outside the unnamed namespace because a
// specialization must belong to the namespace of its primary template.
template <>
struct KeldraTestAccess<CKeldra_KR_SoilSeis>
{
    static double U(const DGNKR_EQSOIL_RES_SEIS& result, double z)
    {
        return CKeldra_KR_SoilSeis::CalcDoubleU(result.Swv, result.Ars, z);
    }
};

namespace {

using std::numbers::pi;
// Gravity in mm/s²; water of 1e-9 t/mm³ then weighs 9.80665e-6 N/mm³.
constexpr double g = 9806.65, kWater = g * 1e-9;

// The defaults are 200 m/s, 18 kN/m³ and 30 degrees, for which the active coefficient is (1 - 0.5)
// / (1 + 0.5) = 1 / 3.
DGNSOIL_PROP Layer(double thickness, double Vs = 200e3, double weight = 1.8e-5, double friction = 30.0)
{
    DGNSOIL_PROP layer;
    layer.dThick = thickness;
    layer.dVs = Vs;
    layer.dWeight = weight;
    layer.dFriction = friction;
    return layer;
}

// Two stories of 3 m in 18 m of sand with water at 2 m.
DGNKR_SOIL_INP Site(int method = SoilSeisMethod::Static)
{
    // dWaterLevel is negative below the ground, while the depths in Seis are positive. The
    // quotient 1.2 / 3.0 = 0.4 and the factor 1.1 return below as 0.44. A changed default here
    // shifts the hand-worked numbers of many tests.
    DGNKR_SOIL_INP site;
    site.bSeismic = true;
    site.arStoryHeight = {3000.0, 3000.0};
    site.Soil = {.bActive = true,
                 .dSurcharge = 0.01,
                 .dWaterLevel = -2000.0,
                 .dSurchargeFactor = 1.0,
                 .dSoilFactor = 1.0,
                 .dWaterFactor = 1.0,
                 .arLayer = {Layer(18000.0)}};
    DGNKR_SOIL_SEIS_DATA& seis = site.Seis;
    seis.nMethod = method;
    seis.dPressureFactor = 1.1;
    seis.dBaseDepth = 18000.0;
    seis.dBoundaryDepth = 4000.0;
    seis.dRatioNumerator = 1.2;
    seis.dRatioDenominator = 3.0;
    seis.dS = 0.15;
    seis.strSiteClass = L"s3";
    seis.dDamping = 10.0;
    seis.dFactorA = 0.11;
    seis.dFactorB = 2.0;
    return site;
}

DGNSOIL_LOAD_INP StaticInput(int code = 131)
{
    return {SoilInputType::Layers, code, Site().arStoryHeight, Site().Soil, {}};
}

DGNSOIL_LOAD_RES Static(const DGNSOIL_LOAD_INP& input)
{
    DGNSOIL_LOAD_RES result;
    // EXPECT and not ASSERT, because the fatal macros cannot be used in a function that returns a
    // value.
    EXPECT_TRUE(CKeldraSoilLoad().CALC_LOAD(input, result));
    return result;
}

DGNKR_EQSOIL_RES Seismic(const DGNKR_SOIL_INP& site, int code = 131)
{
    DGNKR_EQSOIL_RES result;
    EXPECT_TRUE(CKeldra_KR_SoilSeis().CalcPress(site, code, result));
    return result;
}

template <class Record>
std::vector<double> Depths(const CArray<Record>& records)
{
    // The depths are later compared exactly, which pins their choice, number and order.
    std::vector<double> depths;
    for (const Record& record : records) depths.push_back(record.dDepth);
    return depths;
}

TEST(SoilLoad, ActivePressureWithWater)
{
    const DGNSOIL_LOAD_RES result = Static(StaticInput());
    // At the ground the surcharge alone acts: 0.01 / 3. At 6000 the soil stress is 0.01 + 1.8e-5 x
    // 2000 + (1.8e-5 - kWater) x 4000 = 0.078773; a third of it plus the full water pressure
    // kWater x 4000 = 0.039227 gives 0.065484.
    EXPECT_NEAR(result.arFloor[0].dPressure, 0.003333, 5e-7);
    EXPECT_NEAR(result.arFloor[2].dPressure, 0.065484, 5e-7);
    EXPECT_EQ(result.dFoundationDepth, 6000.0);
    // The single layer is split at the water level, and the part below it, 16000 thick, counts
    // with its buoyant weight although the walls end at 6000.
    ASSERT_EQ(result.arPress.GetSize(), 2);
    EXPECT_EQ(result.arPress[1].dWeight, 1.8e-5);
    EXPECT_NEAR(result.arPress[1].dLayerWeight, (1.8e-5 - kWater) * 16000.0, 1e-12);
}

TEST(SoilLoad, AtRestInLayersWithFactorsAndWaterAboveTheGround)
{
    // The friction comes from dN here: sqrt(12 x 18.75) + 15 = 30 and sqrt(12 x 75) + 15 = 45
    // degrees. At rest K is 1 - sin, so 0.5 and 0.293. The first floor is 1000 above the ground
    // and the water 500 above it.
    DGNSOIL_LOAD_INP input = StaticInput();
    input.Soil = {true,  false, false, 0.01, 1000.0,
                  500.0, 1.6,   1.4,   1.2,  {Layer(2000.0), Layer(1000.0, 0.0, 2e-5)}};
    input.Soil.arLayer[0].dN = 18.75;  // 30 degrees
    input.Soil.arLayer[1].dN = 75.0;   // 45 degrees
    const DGNSOIL_LOAD_RES result = Static(input);
    const double stress = 0.016 + 1.4 * (1.8e-5 - kWater) * 2000.0, K = 1.0 - std::sqrt(0.5);
    EXPECT_EQ(Depths(result.arFloor), (std::vector{-1000.0, 2000.0, 5000.0}));
    EXPECT_EQ(result.arFloor[0].dPressure, 0.0);
    // The coefficient changes at 2000, so the pressure jumps there. The floor gets the larger
    // value, from the upper layer, while GetForceByLevel with false reads the lower side.
    EXPECT_NEAR(result.arFloor[1].dPressure, 0.5 * stress + 1.2 * kWater * 2500.0, 1e-12);
    EXPECT_NEAR(CKeldraSoilLoad::GetForceByLevel(2000.0, result.arPress, false),
                K * stress + 1.2 * kWater * 2500.0, 1e-12);
    // The layers end at 3000, yet the floor at 5000 counts 3000 of the second one: the last layer
    // continues downward.
    EXPECT_NEAR(result.arFloor[2].dPressure,
                K * (stress + 1.4 * (2e-5 - kWater) * 3000.0) + 1.2 * kWater * 5500.0, 1e-12);
}

TEST(SoilLoad, WaterInTheUnitsOfTheCode)
{
    // Pounds per cubic foot over 1728 cubic inches. The tolerance below is relative, so the zero
    // weight must be met exactly.
    const double pci = 62.428 / 1728.0;
    for (const auto& [code, weight] : {std::pair{116, kWater},
                                       {114, kWater},
                                       {136, kWater},
                                       {197, kWater},
                                       {170, pci},
                                       {196, pci},
                                       {199, kWater},
                                       {198, 0.0}})
        EXPECT_NEAR(Static(StaticInput(code)).arPress[0].dWaterWeight, weight, 1e-5 * weight) << code;
}

TEST(SoilLoad, UserDiagramAndBadInput)
{
    DGNSOIL_LOAD_INP input = StaticInput();
    input.nType = SoilInputType::UserDiagram;
    DGNSOIL_LOAD_RES result;
    // User holds no points yet, and a diagram without points is refused.
    EXPECT_FALSE(CKeldraSoilLoad().CALC_LOAD(input, result));
    // The first floor lies 1000 below the zero of the diagram, so the floors read it at 1000, 4000
    // and 7000. Halfway between 3 and 11 is 7, and past the last point its value holds.
    input.User = {-1000.0, {{0.0, 1.0}, {2000.0, 3.0}, {6000.0, 11.0}}};
    result = Static(input);
    for (const auto& [floor, pressure] : {std::pair{0, 2.0}, {1, 7.0}, {2, 11.0}})
        EXPECT_EQ(result.arFloor[floor].dPressure, pressure);

    // Two points at one depth make a jump. A second point 0.01 higher still counts as the same
    // depth, whereas the step back of 1 in the bad inputs further down is refused.
    for (const double rounded : {3000.0, 2999.99}) {
        input.User.arPoint = {{0.0, 0.0},     {0.0, 1.0},    {3000.0, 2.0},
                              {rounded, 5.0}, {6000.0, 8.0}, {6000.0, 0.0}};
        const CArray<DGNSOIL_RES_PRESS> jumps = Static(input).arPress;
        for (const auto& [depth, above, below] :
             {std::tuple{0.0, 0.0, 1.0}, {3000.0, 2.0, 5.0}, {4000.0, 6.0, 6.0}, {6000.0, 8.0, 0.0}}) {
            EXPECT_EQ(CKeldraSoilLoad::GetForceByLevel(depth, jumps, true), above) << rounded << " " << depth;
            EXPECT_EQ(CKeldraSoilLoad::GetForceByLevel(depth, jumps, false), below)
                << rounded << " " << depth;
        }
    }
    input.User = {-2000.0, {{2000.0, 4.0}, {8000.0, 10.0}}};
    EXPECT_EQ(Static(input).arFloor[0].dPressure, 4.0);
    // Points above the ground take part: depth 0 is halfway between 0 and 4. The single point that
    // follows stands for a uniform pressure.
    input.User = {0.0, {{-1000.0, 0.0}, {1000.0, 4.0}}};
    EXPECT_EQ(Static(input).arFloor[0].dPressure, 2.0);
    input.User.arPoint = {{2000.0, 4.0}};
    for (const DGNSOIL_RES_FLOOR& floor : Static(input).arFloor) EXPECT_EQ(floor.dPressure, 4.0);
    // An unknown type succeeds without a diagram instead of failing.
    input.nType = 2;
    EXPECT_TRUE(Static(input).arPress.IsEmpty());

    using Input = DGNSOIL_LOAD_INP;
    // Every entry spoils a fresh input in one respect, so that a refusal has one cause.
    for (void (*spoil)(Input&) : std::initializer_list<void (*)(Input&)>{
             [](Input& i) { i.arStoryHeight.RemoveAll(); }, [](Input& i) { i.Soil.arLayer.RemoveAll(); },
             [](Input& i) { i.arStoryHeight[1] = NAN; }, [](Input& i) { i.Soil.dWaterLevel = NAN; },
             [](Input& i) { i.Soil.arLayer[0].dThick = -1.0; },
             [](Input& i) { i.Soil.bFrictionFromN = true, i.Soil.arLayer[0].dN = -1.0; },
             [](Input& i) {
                 i.nType = 1, i.User.arPoint = {{0.0, 0.0}, {6000.0, 9.0}, {5999.0, 4.0}};
             },
             [](Input& i) {
                 i.nType = 1, i.User.arPoint = {{NAN, 1.0}};
             }}) {
        spoil(input = StaticInput());
        EXPECT_FALSE(CKeldraSoilLoad().CALC_LOAD(input, result));
        EXPECT_TRUE(result.arFloor.IsEmpty());
    }
}

// Deriving from the calculator's base lets the test bodies, which are subclasses of the fixture,
// call its functions by their bare names, protected ones included.
struct SoilTables : testing::Test, CKeldra_KR_SoilSeisBase
{
};

TEST_F(SoilTables, SiteCoefficientsAndSpectra)
{
    EXPECT_NEAR(CalcFa(L"S3", 0.15), 1.6, 1e-12);
    EXPECT_NEAR(CalcFv(L"S5", 0.25), 2.55, 1e-12);
    EXPECT_EQ(CalcFa(L"rock", 0.2), 1.12);
    EXPECT_EQ(CalcFa_KDS17(L"S4", 0.5), 1.2);
    EXPECT_EQ(CalcFv_KDS17(L"S1", 0.05), 1.0);
    // One period on each branch, with corners at 0.08, 0.4 and 5: 0.5 x (0.4 + 0.6 x 0.04 / 0.08)
    // = 0.35, the plateau 0.5, 0.2 / 2 = 0.1 and 0.2 x 5 / 10² = 0.01.
    for (const auto& [T, Sa] : {std::pair{0.04, 0.35}, {0.2, 0.5}, {2.0, 0.1}, {10.0, 0.01}})
        EXPECT_NEAR(CalcSa(0.5, 0.2, T), Sa, 1e-12);
    // The corners are 0.06, 0.3 and 3: 0.5 x (1 + 1.8 x 0.03 / 0.06) = 0.95, the plateau 2.8 x 0.5
    // = 1.4, 1.4 x 0.3 / 2 = 0.21 and 1.4 x 0.3 x 3 / 6² = 0.035.
    for (const auto& [T, Sa] : {std::pair{0.03, 0.95}, {0.2, 1.4}, {2.0, 0.21}, {6.0, 0.035}})
        EXPECT_NEAR(CalcSa_KDS17(0.5, T), Sa, 1e-12);
    // With both ordinates zero the corner periods would be 0 / 0; the result has to be 0, not NAN.
    EXPECT_EQ(CalcSa(0.0, 0.0, 0.0), 0.0);
    EXPECT_NEAR(CalcCd_KDS17(1.0, 5.0), 1.0, 1e-12);
    // Damping of 5 leaves the spectrum as it is. For 10 the correction falls linearly from 1 at T
    // = 0 to 0.75847 at 0.06, so 0.03 is halfway.
    EXPECT_NEAR(CalcCd_KDS17(0.03, 10.0), (1.0 + 0.75847) / 2.0, 1e-5);
}

TEST_F(SoilTables, SubgradeCoefficients)
{
    DGNKR_EQSOIL_RES_SEIS_RFC rfc;
    for (const auto& [Vs, middle] : {std::pair{50e3, 5695.0},
                                     {250e3, 36927.5},
                                     {400e3, 95948.0},
                                     {650e3, 262595.0},
                                     {900e3, 309307.0}}) {
        ASSERT_TRUE(GetKH(rfc, Vs));
        EXPECT_NEAR(rfc.dMiddle, middle * 1e-6, 1e-12) << Vs;
    }
    // NAN fails every comparison, so it has to be refused and not fall through to the last range.
    EXPECT_FALSE(GetKH(rfc, NAN));
}

TEST_F(SoilTables, CutsKeepTheLayerAboveThem)
{
    // 1459.3 + (4076.1 - 1459.3) is just above 4076.1.
    const CArray<DGNSOIL_PROP> soil{Layer(1459.3, 100e3), Layer(5000.0, 200e3), Layer(3000.0, 700e3)};
    Layers upper, lower;
    // The cut lies in the second layer. The rounded sum of the slices overshoots it slightly,
    // which must not pull in the third layer of 700e3. The average is the depth over the travel
    // time through the slices.
    ASSERT_TRUE(GetSoilProp(soil, 4076.1, upper));
    EXPECT_NEAR(CalcAverageVelocity(upper), 4076.1 / (1459.3 / 100e3 + 2616.8 / 200e3), 1e-6);
    ASSERT_TRUE(GetSoilProp(soil, 1000.0, 4076.1, upper, lower));
    // From 1000 to 4076.1 the lower part holds the last 459.3 of the first layer and a slice of
    // the second.
    ASSERT_EQ(lower.GetSize(), 2);
    EXPECT_EQ(lower[1].Prop.dVs, 200e3);
    EXPECT_NEAR(CalcSoilHeight(lower), 3076.1, 1e-9);

    // The soil ends at 9459.3, so the last layer is prolonged by a fourth record of 12000 - 9459.3
    // = 2540.7. A base above the boundary leaves the lower part empty and is no error.
    ASSERT_TRUE(GetSoilProp(soil, 12000.0, 1000.0, upper, lower));
    EXPECT_TRUE(lower.IsEmpty());
    EXPECT_NEAR(upper[3].Prop.dThick, 2540.7, 1e-9);
    EXPECT_EQ(upper[3].Prop.dVs, 700e3);
    // A cut 5e-8 past the end of a layer adds no sliver of the next one.
    ASSERT_TRUE(GetSoilProp(soil, 1459.3 + 5e-8, upper));
    EXPECT_EQ(upper.GetSize(), 1);
    EXPECT_FALSE(GetSoilProp(soil, 0.0, upper));
}

TEST(SeismicSoil, StaticMethod)
{
    // The static method accepts code 0, while the layered methods refuse 135 further down.
    const DGNKR_EQSOIL_RES_STAT result = Seismic(Site(), 0).Stat;
    EXPECT_NEAR(result.dKh, 0.12, 1e-12);
    EXPECT_EQ(Depths(result.arPres), (std::vector{0.0, 3000.0, 6000.0}));
    EXPECT_NEAR(result.arPres[2].dBasic, 1.1 * 1.8e-5 * 6000.0 * 0.12, 1e-12);
    // The design pressure is the basic one times 1.2 / 3.0.
    EXPECT_NEAR(result.arPres[2].dDesign, 0.4 * result.arPres[2].dBasic, 1e-12);
}

TEST(SeismicSoil, DepthsOfTheResults)
{
    DGNKR_SOIL_INP site = Site(SoilSeisMethod::OneLayer);
    site.Soil.dFirstFloor = 500.0;
    site.Soil.arLayer = {Layer(1000.0), Layer(9000.0)};
    site.Seis.dFootingDepth = 800.0;
    // Three sources are merged: the end of a layer at 1000; the floors at 2500 and 5500 with the
    // footing at 5500 + 800 = 6300; and the thirds of the base depth, 6000, 12000 and 18000. The
    // layer end at 10000, below the footing, is left out. With a base of 4500 the thirds become
    // 1500, 3000 and 4500, and the deeper floor and footing disappear.
    EXPECT_EQ(Depths(Seismic(site).Seis.arPres),
              (std::vector{0.0, 1000.0, 2500.0, 5500.0, 6000.0, 6300.0, 12000.0, 18000.0}));
    site.Seis.dBaseDepth = 4500.0;
    EXPECT_EQ(Depths(Seismic(site).Seis.arPres), (std::vector{0.0, 1000.0, 1500.0, 2500.0, 3000.0, 4500.0}));

    site = Site();
    site.Seis.bSubdivide = true;
    // Two stories cut into n pieces share a floor and give 2 n + 1 depths: 5 means two pieces a
    // story, 7 three, and the 11 for a spacing of 0 five.
    for (const auto& [spacing, count] : {std::pair{2900.0, 5}, {1100.0, 5}, {1000.0, 7}, {0.0, 11}}) {
        site.Seis.dMaxSpacing = spacing;
        EXPECT_EQ(Seismic(site).Stat.arPres.GetSize(), count) << spacing;
    }
    site = Site(SoilSeisMethod::OneLayer);
    site.arStoryHeight.RemoveAll();
    EXPECT_EQ(Depths(Seismic(site).Seis.arPres), (std::vector{0.0, 6000.0, 12000.0, 18000.0}));
}

TEST(SeismicSoil, OneLayerByHand)
{
    // Older: TG 0.36, Sa = 0.084 / TG. 2017: TG 0.45, Sa = 0.22 x 0.84 / TG, Cd 0.75847.
    const struct
    {
        int code;
        double TG, Sv, factor;
    } cases[] = {{199, 0.36, 0.084 * g / (2.0 * pi), 1.1 * 0.4},
                 {136, 0.45, 0.1848 * 0.75847 * g / (2.0 * pi), 1.0}};
    for (const auto& c : cases) {
        const DGNKR_EQSOIL_RES_SEIS result = Seismic(Site(SoilSeisMethod::OneLayer), c.code).Seis;
        // TG is 4 x 18000 / 200e3 = 0.36, and 1.25 times that for code 136. The displacement
        // follows u0 cos(pi z / 36000), which gives the angles pi / 12 at 3000 and pi / 6 at 6000,
        // and u0 / 2 at 12000.
        const double u0 = 2.0 / (pi * pi) * c.Sv * c.TG;
        EXPECT_NEAR(result.Swv.dTG, c.TG, 1e-12);
        // The pressure is KH times the displacement relative to the lowest floor at 6000. Code 136
        // takes it without the factors 1.1 and 0.4.
        EXPECT_NEAR(result.arPres[1].Below.dDesign,
                    c.factor * 0.01636 * u0 * (std::cos(pi / 12.0) - std::cos(pi / 6.0)), 1e-6);
        // KH steps up at 6000, the first third of the column, although the soil is the same on
        // both sides.
        EXPECT_NEAR(result.arPres[2].Above.dKh, 0.01636, 1e-12);
        EXPECT_NEAR(result.arPres[2].Below.dKh, 0.022725, 1e-12);
        EXPECT_NEAR(result.arPres[3].dU, u0 / 2.0, 1e-4);
        // At 12000, below the walls, no relative displacement is counted.
        EXPECT_EQ(result.arPres[3].dDeltaU, 0.0);
    }
}

TEST(SeismicSoil, TwoLikeLayersAreOne)
{
    for (const int code : {131, 136})
        for (const double boundary : {0.0, 4000.0, 18000.0}) {
            // A boundary at the ground or at the base leaves one layer, which bSingle reports. The
            // one at 4000 runs the solution for two layers, which must reproduce the mode of one
            // layer for equal soils and add no depth.
            DGNKR_SOIL_INP site = Site(SoilSeisMethod::TwoLayers);
            site.Seis.dBoundaryDepth = boundary;
            const DGNKR_EQSOIL_RES_SEIS one = Seismic(Site(SoilSeisMethod::OneLayer), code).Seis,
                                        two = Seismic(site, code).Seis;
            EXPECT_EQ(two.bSingle, boundary != 4000.0);
            ASSERT_EQ(Depths(two.arPres), Depths(one.arPres));
            for (int i = 0; i < one.arPres.GetSize(); ++i) {
                EXPECT_NEAR(two.arPres[i].dU, one.arPres[i].dU, 1e-5);
                EXPECT_NEAR(two.arPres[i].Below.dDesign, one.arPres[i].Below.dDesign, 1e-7);
            }
        }
}

TEST(SeismicSoil, ModeOfTwoLayersCarriesTheShearAcrossTheirBoundary)
{
    DGNKR_SOIL_INP site = Site(SoilSeisMethod::TwoLayersPlainGrid);
    site.Soil.arLayer = {Layer(4000.0, 100e3, 1.6e-5), Layer(14000.0, 400e3, 2e-5)};
    const DGNKR_EQSOIL_RES_SEIS result = Seismic(site).Seis;
    const auto u = [&](double z) { return KeldraTestAccess<CKeldra_KR_SoilSeis>::U(result, z); };
    // The shear stiffness goes with weight times velocity squared, 1.6 x 1² above and 2 x 4²
    // below. Times the slopes over 0.01 on either side of 4000 this must give equal shear, so the
    // ratio is 1.
    EXPECT_NEAR(1.6 * 1.0 * (u(4000.0) - u(3999.99)) / (2.0 * 16.0 * (u(4000.01) - u(4000.0))), 1.0, 1e-4);
    EXPECT_NEAR(u(18000.0), 0.0, 1e-9);
    EXPECT_GT(u(17000.0), 0.0);
    // This grid has the floors and the end of the layer, without the thirds of the base depth.
    EXPECT_EQ(Depths(result.arPres), (std::vector{0.0, 3000.0, 4000.0, 6000.0}));
    EXPECT_NEAR(result.arPres[2].Above.dKh, 0.004082, 1e-12);
    EXPECT_NEAR(result.arPres[2].Below.dKh, 0.069074, 1e-12);
    EXPECT_NEAR(result.arPres[3].Above.dKh, 0.069074, 1e-12);
}

TEST(SeismicSoil, UserCoefficientsDisplacementsAndFooting)
{
    for (const int method : {SoilSeisMethod::OneLayer, SoilSeisMethod::TwoLayers}) {
        DGNKR_SOIL_INP site = Site(method);
        const double atLowestFloor = Seismic(site).Seis.arPres[0].dDeltaU;
        site.Seis.bUserFooting = true;
        // Until dFootingLevel is given, the flag changes nothing and the lowest floor remains the
        // reference.
        EXPECT_EQ(Seismic(site).Seis.arPres[0].dDeltaU, atLowestFloor);
        site.Seis.dFootingLevel = 12000.0;
        const CArray<DGNKR_EQSOIL_RES_SEIS_PRES> computed = Seismic(site).Seis.arPres;
        // Relative to 12000, where the mode has fallen to cos(pi / 3) = 1 / 2, the top keeps half
        // of its displacement.
        EXPECT_NEAR(computed[0].dDeltaU, computed[0].dU / 2.0, 1e-5);

        site.Soil.arLayer = {Layer(3000.0), Layer(15000.0)};
        // The layers get KH 0.01 and 0.02 with displacements 7 and 3. At their boundary the
        // pressure is therefore 0.07 above and 0.06 below, and the one recorded displacement is
        // that of the upper layer.
        for (const int i : {0, 1})
            site.Soil.arLayer[i].dUserKH = 0.01 * (i + 1), site.Soil.arLayer[i].dUserDisplace = 7.0 - 4.0 * i;
        site.Seis.bUserKH = site.Soil.bUserDisplace = true;
        const CArray<DGNKR_EQSOIL_RES_SEIS_PRES> given = Seismic(site, 136).Seis.arPres;
        EXPECT_EQ(given[1].dDeltaU, 7.0);
        EXPECT_NEAR(given[1].Above.dDesign, 0.07, 1e-12);
        EXPECT_NEAR(given[1].Below.dDesign, 0.06, 1e-12);
        EXPECT_NEAR(given[2].Above.dDesign, 0.06, 1e-12);
    }
}

TEST(SeismicSoil, WhatCannotBeComputed)
{
    using Input = DGNKR_SOIL_INP;
    const struct
    {
        const char* name;
        int method, code;
        void (*change)(Input&);
        bool result;
    } cases[] = {
        {"unknown method", 4, 131, [](Input&) {}, true},
        {"negative method", -1, 131, [](Input&) {}, false},
        {"one layer, other code", 1, 135, [](Input&) {}, false},
        {"two layers, other code", 2, 135, [](Input&) {}, false},
        {"rock", 1, 136, [](Input& i) { i.Soil.arLayer[0].dVs = 760e3; }, false},
        {"two layers of rock", 2, 136, [](Input& i) { i.Soil.arLayer[0].dVs = 760e3; }, false},
        {"no base depth", 1, 131, [](Input& i) { i.Seis.dBaseDepth = 0.0; }, false},
        {"two layers, no base depth", 2, 131, [](Input& i) { i.Seis.dBaseDepth = 0.0; }, false},
        {"no soil", 0, 131, [](Input& i) { i.Soil.arLayer.RemoveAll(); }, false},
        {"endless subdivision", 0, 131, [](Input& i) { i.Seis.bSubdivide = true, i.Seis.dMaxSpacing = 1e-6; },
         false},
        {"negative damping", 1, 136, [](Input& i) { i.Seis.dDamping = -5.0; }, false},
        {"footing no number", 1, 131, [](Input& i) { i.Seis.dFootingDepth = NAN; }, false},
    };
    // The records must be empty in every case, also for the unknown method, which counts as
    // success. The tiny spacing would cut a story of 3000 into 3e9 pieces and has to be refused
    // before memory is claimed.
    for (const auto& c : cases) {
        Input site = Site(c.method);
        c.change(site);
        DGNKR_EQSOIL_RES result;
        EXPECT_EQ(CKeldra_KR_SoilSeis().CalcPress(site, c.code, result), c.result) << c.name;
        EXPECT_TRUE(result.Stat.arPres.IsEmpty() && result.Seis.arPres.IsEmpty()) << c.name;
    }
    Input site = Site(SoilSeisMethod::TwoLayers);
    // A zero velocity is accepted, but must not turn the displacements into infinity or NAN.
    site.Soil.arLayer[0].dVs = 0.0;
    for (const auto& record : Seismic(site).Seis.arPres) EXPECT_TRUE(std::isfinite(record.dU));
}

TEST(SoilPressure, AddsTheStaticToTheSeismicPressure)
{
    CKeldra_KR_SoilPressure pressure;
    DGNKR_SOIL_RES result;
    CArray<DGNSOIL_RES_PRESS> diagram;
    CArray<DGNSOIL_RES_FLOOR> floors;
    DGNKR_SOIL_INP site = Site();
    site.bSeismic = false;
    ASSERT_TRUE(pressure.CalcPress(site, 131));
    pressure.GetResult(result);
    // floors is read again near the end of this test. It stays valid there because the later site
    // has the same soil and stories.
    pressure.GetResult(diagram, floors);
    EXPECT_TRUE(result.Combined.Stat.arPres.IsEmpty());
    EXPECT_EQ(pressure.GetFootingLevel(), 6000.0);

    ASSERT_TRUE(pressure.CalcPress(Site(), 131));
    pressure.GetResult(result);
    // 9000 is below the walls, where the value at 6000 holds: the static 0.065484 plus 0.44 x
    // (1.8e-5 x 6000) x 0.12.
    EXPECT_NEAR(pressure.GetForceByLevel(9000.0, result.Combined.Stat.arPres), 0.065484 + 0.44 * 0.108 * 0.12,
                1e-6);

    // The first floor of a user's diagram is its own.
    site = Site();
    site.nType = SoilInputType::UserDiagram;
    // The lowest floor is now at 3000 + 6000 = 9000, so the soil stress in the seismic part is
    // 1.8e-5 x 9000 = 0.162.
    site.User = {-3000.0, {{0.0, 0.0}, {9000.0, 0.09}}};
    ASSERT_TRUE(pressure.CalcPress(site, 131));
    pressure.GetResult(result);
    EXPECT_NEAR(pressure.GetForceByLevel(9000.0, result.Combined.Stat.arPres), 0.09 + 0.44 * 0.162 * 0.12,
                1e-12);

    site = Site(SoilSeisMethod::OneLayer);
    // The footing takes the walls down to 12000, so the step of KH at 6000 lies within them and
    // the combined pressure jumps there.
    site.Seis.dFootingDepth = 6000.0;
    ASSERT_TRUE(pressure.CalcPress(site, 136));
    pressure.GetResult(result);
    const auto &seismic = result.Seismic.Seis.arPres, &combined = result.Combined.Seis.arPres;
    const double above = seismic[2].Above.dDesign + floors[2].dPressure,
                 below = seismic[2].Below.dDesign + floors[2].dPressure;
    EXPECT_GT(below, above + 0.01);
    EXPECT_EQ(pressure.GetForceByLevel(6000.0, combined, true), above);
    EXPECT_EQ(pressure.GetForceByLevel(6000.0, combined, false), below);
    // Between the records at 6000 and 12000 the value is linear from the lower side of the first
    // to the upper side of the second; 7500 is a quarter of the way.
    EXPECT_NEAR(pressure.GetForceByLevel(7500.0, combined, true),
                0.75 * below + 0.25 * combined[3].Above.dDesign, 1e-12);
    EXPECT_EQ(pressure.GetForceByLevel(-1.0, combined, true), 0.0);
    site.Seis.dBaseDepth = 0.0;
    EXPECT_FALSE(pressure.CalcPress(site, 136));
    // After a failed run the earlier results must be gone.
    pressure.GetResult(result);
    EXPECT_TRUE(result.Combined.Seis.arPres.IsEmpty());
}

// A diagram with a peak between the floors and a jump at the lower one, where the static method has one
// value. The soil column that responds reaches below the walls, or ends above the peak, with layers' ends
// below it. The ground moves at its base too.
TEST(SoilPressure, FollowsTheCornersOfAUsersDiagram)
{
    for (const auto& [method, baseDepth] : {std::pair{SoilSeisMethod::Static, 18000.0},
                                            {SoilSeisMethod::OneLayer, 18000.0},
                                            {SoilSeisMethod::TwoLayers, 18000.0},
                                            {SoilSeisMethod::OneLayer, 1000.0},
                                            {SoilSeisMethod::TwoLayers, 1000.0}}) {
        DGNKR_SOIL_INP site = Site(method);
        site.Seis.dBaseDepth = baseDepth;
        site.Seis.dFootingDepth = 1000.0;
        site.Soil.arLayer = {Layer(2500.0), Layer(4000.0), Layer(11500.0)};
        site.Soil.bUserDisplace = true;
        for (DGNSOIL_PROP& layer : site.Soil.arLayer) layer.dUserDisplace = 5.0;
        site.nType = SoilInputType::UserDiagram;
        // The corners at 1500 and 3000 need depths of their own in the combined records.
        // Interpolated from the ground to the upper value at 3000, the peak of 0.09 would shrink
        // to 0.005.
        site.User.arPoint = {{0.0, 0.0},     {1500.0, 0.09}, {3000.0, 0.01},
                             {3000.0, 0.05}, {6200.0, 0.05}, {6500.0, 0.0}};
        CKeldra_KR_SoilPressure pressure;
        ASSERT_TRUE(pressure.CalcPress(site, 131));
        DGNKR_SOIL_RES result;
        pressure.GetResult(result);
        // Taking the seismic pressure off the combined one must give back the user's diagram. The
        // static method keeps one value per depth; the others are read on the lower side.
        const auto staticPart = [&, oneValue = method == SoilSeisMethod::Static](double depth) {
            if (oneValue)
                return pressure.GetForceByLevel(depth, result.Combined.Stat.arPres) -
                       pressure.GetForceByLevel(depth, result.Seismic.Stat.arPres);
            return pressure.GetForceByLevel(depth, result.Combined.Seis.arPres, false) -
                   pressure.GetForceByLevel(depth, result.Seismic.Seis.arPres, false);
        };
        // 750 is halfway up to the peak. At the jump 0.05 is expected from every method, so the
        // single value of the static method is the larger of the two.
        for (const auto& [depth, expected] :
             {std::pair{750.0, 0.045}, {1500.0, 0.09}, {3000.0, 0.05}, {6000.0, 0.05}})
            EXPECT_NEAR(staticPart(depth), expected, 1e-12) << method << " " << baseDepth << " " << depth;
    }
}

// Soft clay below sand: the static pressure jumps at 2000. A user's diagram has its peak at 7000. The soil
// column that responds ends at 4500, between two floors.
TEST(SoilPressure, NowhereLessThanTheStaticPressure)
{
    for (const auto& [method, type] : {std::pair{SoilSeisMethod::OneLayer, SoilInputType::Layers},
                                       {SoilSeisMethod::TwoLayers, SoilInputType::Layers},
                                       {SoilSeisMethod::OneLayer, SoilInputType::UserDiagram},
                                       {SoilSeisMethod::TwoLayers, SoilInputType::UserDiagram}}) {
        DGNKR_SOIL_INP site = Site(method);
        site.nType = type;
        site.User.arPoint = {{0.0, 0.0}, {7000.0, 0.09}, {8500.0, 0.02}};
        site.arStoryHeight = {3000.0, 3000.0, 2500.0};
        site.Soil.arLayer = {Layer(2000.0), Layer(16000.0)};
        // With 15 degrees the active coefficient is 0.589 instead of 1 / 3, which makes the jump
        // at 2000.
        site.Soil.arLayer[1].dFriction = 15.0;
        site.Soil.bUserDisplace = true;
        for (DGNSOIL_PROP& layer : site.Soil.arLayer) layer.dUserDisplace = 0.1;
        site.Seis.dBaseDepth = 4500.0;
        site.Seis.dBoundaryDepth = 2500.0;
        CKeldra_KR_SoilPressure pressure;
        ASSERT_TRUE(pressure.CalcPress(site, 136));
        DGNKR_SOIL_RES result;
        pressure.GetResult(result);

        const auto& combined = result.Combined.Seis.arPres;
        // Steps of 100 on both sides catch corners and jumps that lie between the records, where a
        // chord would cut below the static pressure.
        for (double depth = 0.0; depth <= 8500.0; depth += 100.0)
            for (const bool upper : {true, false})
                EXPECT_GE(pressure.GetForceByLevel(depth, combined, upper),
                          CKeldraSoilLoad::GetForceByLevel(depth, result.Static.arPress, upper) - 1e-12)
                    << method << " " << type << " " << depth << " " << upper;

        const auto& seismic = result.Seismic.Seis.arPres;
        // The displacement given for the layers leaves a pressure at the base of the column, which
        // a zero at that depth would hide.
        const double atBase = seismic[seismic.GetUpperBound()].Above.dDesign;
        EXPECT_GT(atBase, 0.0);
        // The floors at 6000 and 8500 lie below the column's end at 4500. There the seismic
        // pressure keeps its value at the base and is added to the static one in full.
        for (const int floor : {2, 3})
            EXPECT_NEAR(pressure.GetForceByLevel(result.Static.arFloor[floor].dDepth, combined, true),
                        result.Static.arFloor[floor].dPressure + atBase, 1e-12);
    }
}

}  // namespace
