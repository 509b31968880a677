// Moving loads, stages of a simple beam, and load combinations.
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_load_comb.h"
#include "keldra/keldra_moving_load.h"
#include "keldra/keldra_simple_beam.h"

namespace {

using Res = DGN_MOVING_RES;

// A span of 10 with a solid section of A = 2, I = 2 / 3; EI = 1000.
DGN_MOVING_INP Train(const CArray<DGN_MOVING_WHEEL>& wheels)
{
    // The section is 2 high and 1 wide, so I = 1 x 2³ / 12 and EI = 1500 x 2 / 3 = 1000. dWeight
    // is per volume: 0.5 x 2 gives a uniform load of 1.
    DGN_MOVING_INP input;
    input.nDgnCode = 23;
    input.Section.strShape = input.Section.strName = L"SB";
    input.Section.dDim[0] = 2.0;
    input.Section.dDim[1] = 1.0;
    input.dSpan = 10.0;
    input.dE = 1500.0;
    input.dWeight = 0.5;
    input.dLoadFactor1 = input.dLoadFactor2 = input.dResultFactor1 = input.dResultFactor2 =
        input.dResultFactor3 = 1.0;
    input.Load.arWheel = wheels;
    return input;
}

Res Roll(const DGN_MOVING_INP& input)
{
    Res result;
    EXPECT_TRUE(CKeldraMovingLoad().CalcMovingLoad(input, &result));
    return result;
}

TEST(MovingLoad, OneWheelWithEveryFactor)
{
    DGN_MOVING_INP input = Train({{0.0, 50.0, 25.0}});
    input.dLoadFactor1 = 1.2;
    input.dLoadFactor2 = 1.6;
    input.dResultFactor1 = 2.0;
    input.dResultFactor2 = 0.1;
    input.dResultFactor3 = 0.3;
    input.Load.bSelfWeight = true;
    // The factored wheel is 1.2 x 50 + 1.6 x 25 = 100, doubled by dResultFactor1, so the moment is
    // 200 x 10 / 4 = 500. The deflection takes the plain 50 + 25, doubled. The self-weight is not
    // doubled: its moment is 1.2 x 10² / 8 = 15, and its deflection, without dLoadFactor1, is 50 /
    // 384.
    const double expected[Res::Count] = {200, 200, 500,           5, 100, 100, 200, 150, 25, 5,
                                         5,   30,  2 * 75 / 48.0, 5, 0,   0,   5,   6,   6,  15,
                                         3,   -3,  50 / 384.0,    5};
    const Res result = Roll(input);
    for (int i = 0; i < Res::Count; ++i) EXPECT_NEAR(result.dValue[i], expected[i], 1e-9) << i;
}

TEST(MovingLoad, SeveralWheels)
{
    DGN_MOVING_INP input = Train({{0.0, 100.0}, {2.0, 100.0}});
    Res result = Roll(input);
    // With midspan halfway between the resultant and a wheel, that wheel stands at 4.5 and the
    // moment is 200 x 4.5² / 10. The reaction is 100 + 80 with a wheel on the support; it changes
    // by 20 per unit of travel, hence its wider tolerance.
    EXPECT_NEAR(result.dValue[Res::Moment], 405.0, 0.005);
    EXPECT_NEAR(result.dValue[Res::Reaction], 180.0, 0.25);
    EXPECT_NEAR(result.dValue[Res::Deflection], 100.0 * 4.0 * (300.0 - 64.0) / 24000.0, 0.02);
    EXPECT_EQ(result.dValue[Res::WeightMoment], 0.0);

    input.Load = {true, {{0.0, 100.0}, {2.0, 300.0}}};
    result = Roll(input);
    // Positions behind the first wheel are negative: -2 x 300 / 400. The heavy wheel governs at
    // 4.75 with the resultant at 5.25, where the self-weight is taken.
    EXPECT_NEAR(result.dValue[Res::LoadCentre], -1.5, 1e-7);
    EXPECT_NEAR(result.dValue[Res::Moment], 400.0 * 4.75 * 4.75 / 10.0, 0.005);
    EXPECT_NEAR(result.dValue[Res::WeightSection], 5.25, 0.01);
    // The third wheel runs 11 behind the first, so a span of 10 cannot carry the whole 450 at
    // once.
    input.Load.arWheel.Add({9.0, 50.0});
    EXPECT_EQ(Roll(input).dValue[Res::WheelLoadSum], 400.0);
}

TEST(MovingLoad, SelfWeightIsTakenAtTheResultantOfATrainOnTheSpan)
{
    // In the first three trains one wheel at midspan governs while the other is off the span, and
    // the section falls back to 5, even where the resultant is on the span at 5 - 4.9 = 0.1. The
    // first wheel's own spacing does not move the centre. Without any load the centre is the last
    // wheel.
    const struct
    {
        const char* name;
        CArray<DGN_MOVING_WHEEL> wheels;
        double centre, section;
    } cases[] = {
        {"resultant before the span", {{0.0, 100.0}, {15.0, 90.0}}, -15.0 * 90 / 190, 5.0},
        {"resultant beyond the span", {{0.0, 100.0}, {15.0, 110.0}}, -15.0 * 110 / 210, 5.0},
        {"resultant just on the span", {{0.0, 100.0}, {9.8, 100.0}}, -4.9, 5.0},
        {"first wheel with a spacing", {{8.0, 100.0}, {2.0, 100.0}}, -1.0, 4.5},
        {"unloaded last wheel on the span", {{0.0, 100.0}, {2.0, 0.0}}, 0.0, 5.0},
        {"one wheel without load", {{0.0, 0.0}}, 0.0, 5.0},
        {"no loads, first wheel with a spacing", {{3.0, 0.0}, {2.0, 0.0}}, -2.0, 5.0},
    };
    for (const auto& c : cases) {
        DGN_MOVING_INP input = Train(c.wheels);
        input.Load.bSelfWeight = true;
        const Res result = Roll(input);
        const double x = c.section;
        EXPECT_NEAR(result.dValue[Res::LoadCentre], c.centre, 1e-9) << c.name;
        EXPECT_NEAR(result.dValue[Res::WeightSection], x, 0.011) << c.name;
        EXPECT_NEAR(result.dValue[Res::WeightMoment], x * (10.0 - x) / 2.0, 0.011) << c.name;
        EXPECT_NEAR(result.dValue[Res::WeightDeflection], x * (1000 - 20 * x * x + x * x * x) / 24e3, 1e-4)
            << c.name;
    }
}

TEST(MovingLoad, DegenerateAndBadInput)
{
    DGN_MOVING_INP input = Train({{0.0, 100.0}});
    input.Load.bSelfWeight = true;
    input.dE = 0.0;
    // A zero modulus, a zero span or an empty train succeeds with zeros, because Roll expects
    // true.
    EXPECT_EQ(Roll(input).dValue[Res::WeightDeflection], 0.0);
    input.dSpan = 0.0;
    EXPECT_EQ(Roll(input).dValue[Res::Moment], 0.0);
    EXPECT_EQ(Roll(Train({})).dValue[Res::Moment], 0.0);

    Res result;
    EXPECT_FALSE(CKeldraMovingLoad().CalcMovingLoad(input, nullptr));
    EXPECT_FALSE(CKeldraMovingLoad().CalcMovingLoad(Train({{0.0, NAN}}), &result));
    EXPECT_FALSE(CKeldraMovingLoad().CalcMovingLoad(Train({{0.0, 1.0}, {-2.0, 1.0}}), &result));
    // The zero span and modulus passed above, so the cleared section is what fails here.
    input.Section.Init();
    EXPECT_FALSE(CKeldraMovingLoad().CalcMovingLoad(input, &result));
}

// A span of 10 with EI = 1000.
CKeldra_SimpleBeam Solved(const DGNSRC_UCCB_LOAD& loads, double factor = 1.0, unsigned stations = 0)
{
    CKeldra_SimpleBeam beam;
    DGNSRC_UCCB_FORCE_D rows;  // gone before the beam is asked
    beam.SetData(10.0, 1000.0, stations);
    beam.SetData(loads, factor);
    EXPECT_TRUE(beam.SolveBeam(&rows));
    EXPECT_EQ(rows.arPoint.GetSize(), stations < 10 ? 1001 : stations);
    return beam;
}

TEST(SimpleBeam, StagesTakeTheirLoadTypes)
{
    // Doubled, the uniform loads are 1, 10, 100 and 1000, so the digits of a result show which
    // factor met which load. Construction is 2 x 1 + 3 x 1000 = 3002; service with three factors
    // is 2 x 1 + 3 x 10 + 4 x 100 = 432, and with two the first also covers the third load, 232.
    // The flag switches the point load of 99 off.
    const CKeldra_SimpleBeam beam = Solved({false, {0.5, 5.0, 50.0, 500.0}, {false, {{5.0, {99.0}}}}}, 2.0);
    const double M = 12.5, V = 5.0, D = 50.0 / 384.0;  // of a unit load
    double position = -1.0;
    EXPECT_NEAR(beam.GetConStageM(2.0, 3.0), 3002.0 * M, 1e-8);
    EXPECT_NEAR(beam.GetConStageV(0.5, 0.0), -0.5 * V, 1e-8);
    EXPECT_NEAR(beam.GetConStageD(2.0, 3.0), 3002.0 * D, 1e-8);
    EXPECT_NEAR(beam.GetSerStageV(2.0, 3.0), -232.0 * V, 1e-8);
    EXPECT_NEAR(beam.GetSerStageD(2.0, 4.0, 3.0), 432.0 * D, 1e-8);
    // A zero moment has no section to report, so position keeps the caller's value.
    EXPECT_EQ(beam.GetSerStageM(0.0, 0.0, position), 0.0);
    EXPECT_EQ(position, -1.0);
    EXPECT_NEAR(beam.GetSerStageM(2.0, 3.0, position), 232.0 * M, 1e-8);
    EXPECT_EQ(position, 5.0);

    CArray<DGNSRC_UCCB_UNITF> construction, service;
    beam.GetConcurrentConStage(1.0, 0.0, construction);
    EXPECT_NEAR(construction[beam.AtMaxShear].dShear, V, 1e-8);
    EXPECT_NEAR(construction[beam.AtMaxDeflection].dMoment, M, 1e-8);
    beam.GetConcurrentSerStage(2.0, 5.0, 4.0, 3.0, construction, service);
    EXPECT_NEAR(construction[beam.AtMaxMoment].dMoment, 5002.0 * M, 1e-8);
    EXPECT_NEAR(service[beam.AtMaxShear].dShear, 432.0 * V, 1e-8);
}

TEST(SimpleBeam, PointLoadsAddToTheUniformLoad)
{
    // The service reactions are 50 + 5 = 55 and 50 + 45 = 95. The 500 belongs to the construction
    // stage alone, and the load at 10.5 is past the span and adds nothing.
    const DGNSRC_UCCB_LOAD loads{
        false, {10.0}, {true, {{9.0, {50.0}}, {10.5, {99.0}}, {2.0, {0.0, 0.0, 0.0, 500.0}}}}};
    const CKeldra_SimpleBeam beam = Solved(loads, 1.0, 11);
    EXPECT_NEAR(beam.GetSerStageV(1.0, 1.0), -95.0, 1e-9);
    // Eleven stations stand 1 apart, and x reads the nearest, the upper one at a half: 3.5 gives
    // 55 x 4 - 5 x 4² = 140. At station 9 the shear is the one left of the point load, 55 - 90 =
    // -35. Positions off the span read its ends.
    const struct
    {
        double x, moment, shear;
    } cases[] = {{-3.0, 0.0, 55.0}, {3.5, 140.0, 15.0}, {9.4, 90.0, -35.0}, {99.0, 0.0, -95.0}};
    for (const auto& c : cases) {
        double moment, shear;
        ASSERT_TRUE(beam.GetForcePos(moment, shear, c.x));
        EXPECT_NEAR(moment, c.moment, 1e-9) << c.x;
        EXPECT_NEAR(shear, c.shear, 1e-9) << c.x;
    }
    // P a (L² - a²)^1.5 / (9 sqrt(3) EI L), right of the load.
    EXPECT_NEAR(Solved(loads).GetConStageD(0.0, 1.0),
                1000.0 * std::pow(96.0, 1.5) / (9.0 * std::sqrt(3.0) * 1e4), 1e-5);
    CArray<DGNSRC_UCCB_UNITF> construction, service;
    beam.GetConcurrentSerStage(1.0, 1.0, 1.0, 1.0, construction, service);
    // The construction row stands where the service moment peaks: 55 x - 5 x² is 150 at both 5 and
    // 6, and the first station wins. The 500 at 2 does not draw the position to itself.
    EXPECT_EQ(construction[beam.AtMaxMoment].dPosition, 5.0);
}

TEST(SimpleBeam, NoResults)
{
    CKeldra_SimpleBeam beam = Solved({false, {10.0}, {}});
    DGNSRC_UCCB_FORCE_D rows;
    double moment, shear;
    beam.ResetData();
    EXPECT_FALSE(beam.GetForcePos(moment, shear, 1.0));
    EXPECT_EQ(beam.GetConStageM(1.0, 1.0), 0.0);
    beam.SetData(10.0, 1000.0, UINT32_MAX);
    // The null call runs if the first call has failed, as it must.
    EXPECT_FALSE(beam.SolveBeam(&rows) || beam.SolveBeam(nullptr));
    beam.SetData(10.0, 1000.0, 10);
    beam.SetData({false, {}, {true, {{NAN, {1.0}}}}}, 1.0);
    EXPECT_FALSE(beam.SolveBeam(&rows));
    EXPECT_TRUE(rows.arUniform.IsEmpty());
}

TEST(LoadComb, NamesSumsAndLists)
{
    using namespace LoadCaseIndex;
    CKeldra_LoadComb tool;
    DGNGEN_LOAD_COMB plain, wind, empty;
    // Terms are triples of case, factor and value. A factor of 5e-6 and the indices 7 and -1 leave
    // no trace in name or sum: 1.2 x 100 + 1.6 x 50 is exactly 200.
    tool.SetLoadComb(plain, 3, Dead, 1.2, 100.0, Live, 1.6, 50.0, Snow, 5e-6, 9.0, 7, 1.0, 9.0, -1, 1.0, 9.0);
    EXPECT_EQ(plain.strName, L"1.2D+1.6L");
    EXPECT_EQ(std::tie(plain.nType, plain.dSum, plain.dValue[Live], plain.dFactor[Live]),
              std::tuple(3, 200.0, 50.0, 1.6));
    tool.SetDecimal(3);
    tool.SetLoadComb(wind, 0, WindPlus, -1.0, 1.0, Hv, 0.25, 1.0, WindMinus, -0.9, 1.0, RoofLive, 0.5, 1.0,
                     Snow, 1.0, 0.0);
    // Terms keep the order of the call, and the snow term drops out for its zero value.
    EXPECT_EQ(wind.strName, L"-1.000W(+)+0.250Hv-0.900W(-)+0.500Lr");

    DGNGEN_LOAD_COMB lower = plain;
    lower.strName.MakeLower();
    empty.strName = L"no term";
    CArray<DGNGEN_LOAD_COMB> list;
    // A combination without terms is not added, even with a name. Adding does not look for
    // duplicates; the later removal drops the one that differs in letter case and keeps the first.
    for (const auto& combination : {plain, empty, wind, lower}) tool.AddLoadComb(list, combination);
    EXPECT_EQ(list.GetSize(), 3);
    tool.RemoveDuplicatedLoadComb(list);
    ASSERT_EQ(list.GetSize(), 2);
    EXPECT_EQ(list[0].strName, plain.strName);
}

}  // namespace
