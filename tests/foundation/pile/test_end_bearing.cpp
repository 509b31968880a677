/*
 * Checks the end bearing methods one by one against hand values, mostly through the call that
 * picks a method by its id, and then the total methods and the functions for embedment,
 * coefficients and pile geometry. Each test alters its own copy of the standard ground or pile, so
 * the cases don't affect each other. In that ground N grows by 3 a metre, which makes the pile
 * length the handle for reaching a limit or another layer. A method that does not apply has to
 * return false, and the main table also checks that it leaves zeros in the result.
 */
#include "foundation/pile/site.h"

using namespace site;
using namespace FdnSoil;
using namespace PileEndID;
using EndResult = DGN_CALC_FDN_PILE_END_BEARING_RES;

// Marks a case in which the method must refuse. Zero can't serve for this, as one method succeeds
// with a unit value of 0.
constexpr double kNone = -1;

// By hand. At the tip at 15 m: stress 300, N 45, qc 7500, p0h 150, pl 1500, c 100, phi 35, 5 m in its layer.
TEST(PileEndBearing, EveryMethod)
{
    const struct
    {
        // A row may stop after qp and then takes a 15 m pile, 1 m across, with a cohesion of 100
        // in the tip layer. To change a later field, a row has to spell out those before it. As an
        // example, Static_CPhi gives 300 * 50 from the stress plus 9 * 100 from the cohesion,
        // which is 15900.
        int id;
        Kind kind;
        int soil;
        double qp, L = 15, D = 1, c = 100;
    } cases[] = {
        {Static_Send, Steel, Sand, 300 * 50},
        {Static_Send, InSitu, SandC, 300 * 25},
        {Static_Send, Steel, Clay, kNone},
        {Static_Clay, InSitu, Clay, 900},
        {Static_Clay, InSitu, Clay, 7.61 * 70, 1},
        {Static_CPhi, Steel, SandC, 15900},
        {Static_CPhi, Steel, SandC, kNone, 15, 3.8},
        {Static_CPhi, Steel, Sand, kNone},
        {Test_SPT_Drilled, Agitation, Sand, 9000},
        {Test_SPT_Drilled, Agitation, Sand, 12000, 22},
        {Test_SPT_Drilled, Agitation, Clay, 600},
        {Test_SPT_Drilled, InSitu, Sand, kNone},
        {Test_SPT_InSitu, InSitu, Sand, 4500},
        {Test_CPT_Driven, Steel, Clay, 7500},
        {Test_CPT_Driven, Percussion, Clay, kNone},
        {Test_PMT, Steel, Sand, 150 + 5.8 * 1350},
        {Test_PMT, Agitation, Clay, 150 + 1.8 * 1350},
        {Test_PMT, InSitu, Sand, kNone},
        {Test_SPT_Driven, Percussion, Sand, 300 * 40},
        {Test_SPT_Driven, Steel, Sand, 60 * 3 * 18, 7},  // 3 m in sand; N 21 at the tip, 15 above
        {Test_SPT_Driven, Steel, Clay, kNone},
        {Rail_Driven_Clay, Percussion, Clay, 900},
        {Test_CPT_Driven_Rail, Steel, Sand, (8500 + 5500) / 2},
        {Rail_InSitu, Concreted, Sand, 3000},
        {Rail_InSitu, InSitu, Sand, kNone, 9},
        {Rail_InSitu, InSitu, Clay, 600},
        {Rail_InSitu_Clay, InSitu, Clay, 900, 15, 1.8},
        {Rail_InSitu_Clay, InSitu, Clay, 7.2 * 70, 1},
        {Rail_InSitu_Clay, InSitu, Clay, 3 * 20, 15, 1, 20},
        {Rail_InSitu_Clay, InSitu, Clay, 900 * 0.89113, 15, 2},
        {Rail_InSitu_Send_ToumaReese, InSitu, Sand, 0},
        {Rail_InSitu_Send_ToumaReese, InSitu, Sand, 3800 / 2, 20},
        {Rail_InSitu_Send_ToumaReese, InSitu, Sand, 3800, 15, 0.4},
        {Rail_InSitu_Send_Meyerhof, InSitu, Sand, 13 * 28 * 5},
        {Rail_InSitu_Send_Meyerhof, InSitu, Sand, 130 * 45, 15, 0.25},
        {Test_SPT_Drilled_Send, Agitation, Sand, 6750},
        {Test_SPT_Drilled_Send, Agitation, Sand, 7500, 19},
        {Test_SPT_Drilled_Send, Percussion, Sand, kNone},
        {Road_InSitu, InSitu, Sand, kNone, 9.9},
        {Road_InSitu, InSitu, Sand, 3000, 10},
        {Road_InSitu, Concreted, Sand, 5000, 17},
        {Road_InSitu, InSitu, Clay, 600},
        {Road_InSitu_ASSHTO_Clay, InSitu, Clay, 300},
        {Road_InSitu_ASSHTO_Clay, InSitu, Clay, 9 * 70, 3},  // sand 1 m below
        {Road_InSitu_ASSHTO_Clay, InSitu, Clay, 900 * 0.89113, 15, 2},
        {Road_InSitu_ASSHTO_Send, InSitu, Sand, 57.4 * 45},
        {Road_InSitu_ASSHTO_Send, InSitu, Sand, 57.4 * 45 * 0.65, 15, 2},
        {Road_Test_SPT_Send_Meyerhof, Steel, Sand, 400 * 45},
        {Road_Test_SPT_Send_Meyerhof, Percussion, Sand, 400 * 45},
        {Road_Test_SPT_Send_Meyerhof, Agitation, Sand, 130 * 45},
        {Road_Test_SPT_Send_Meyerhof, InSitu, Sand, 130 * 45},
        {Road_Driven_ArchiFdn, Steel, Sand, 300 * 40},
        {Road_Driven_ArchiFdn, Steel, Clay, 18000, 15, 1, 5000},
        {Road_InSitu_ArchiFdn, InSitu, Sand, 100 * 40},
        {Road_InSitu_ArchiFdn, InSitu, Clay, 7500, 15, 1, 5000},
        {Road_Drilled_ArchiFdn, Agitation, Sand, 200 * 40},
        {Road_Drilled_ArchiFdn, Agitation, Clay, 12000, 15, 1, 5000},
        {Road_Driven_ArchiFdn_CPT, Steel, Sand, 0.7 * 6750},
        {Road_Driven_ArchiFdn_CPT, Steel, SandC, kNone},
        {Rock_InSitu_RoweArmitage, InSitu, HardRock, 27000},
        {Rock_InSitu_RoweArmitage, InSitu, Sand, kNone},
        {Rock_InSitu_ZhangEinstein, InSitu, SoftRock, 15629.6},
        {Rock_InSitu_Canadian_qu, Steel, SoftRock, 3 * 10000 * 0.175 * 3},
        {Rock_InSitu_Canadian_qu, InSitu, SoftRock, 3 * 10000 * 0.175 * 3.4, 17},
        {Rock_InSitu_Canadian_qu, Agitation, SoftRock, kNone},
        {Rock_InSitu_Canadian_PMT, Agitation, SoftRock, 4.9 * 1350 + 300},
        {Rock_InSitu_ASSHTO, InSitu, SoftRock, 4600},
        {Rock_Road_Structure, Steel, SoftRock, 1250},
        {Rock_Road_FHWA, Steel, SoftRock, 5250},
        {Rail_InSitu_Send_ReeseONeill, InSitu, Sand, kNone},
    };
    for (const auto& c : cases) {
        // The row number comes from the address of c, so the loop has to take c by reference; a
        // copy would not lie in the table.
        SCOPED_TRACE(testing::Message() << "row " << &c - cases << ", method " << c.id);
        Ground ground = MakeGround(c.soil);
        // Only the third layer gets the cohesion of the row. Rows with a tip at 1 m or 3 m end in
        // the upper clay and still use its 70.
        ground.arrGmat[2].dC = c.c;
        Pile pile = MakePile(c.kind);
        pile.dLength = c.L;
        // The base area is a field of its own and stays at 0.5 m² whatever the diameter. The force
        // below is therefore half the unit value in every row.
        pile.dDim[PileDim::Diameter] = c.D;
        EndResult res;
        // A leftover value that a refusing method has to clear, or the zero expected below would
        // prove nothing.
        res.dQp = 1;
        const bool expected = c.qp != kNone;
        EXPECT_EQ(Fdn::Calc_EndBearing(c.id, ground, pile, res), expected);
        EXPECT_EQ(res.nFuncID, expected ? c.id : 0);
        EXPECT_NEAR(res.dUnitQp, expected ? c.qp : 0, 0.05);
        EXPECT_NEAR(res.dQp, expected ? 0.5 * c.qp : 0, 0.05);
    }
}

TEST(PileEndBearing, MissingDataAreNotMadeUp)
{
    Ground ground = MakeGround(SandC);
    // An angle of 0 counts as not given: the method for sand has to fail and not fall back on some
    // usual value.
    ground.arrGmat[2].dPhi = 0;
    ground.arrCPT[10].dReading = NAN;  // above the tip, where the ground is weaker
    const Pile pile = MakePile(Steel);
    EndResult res;
    EXPECT_FALSE(Fdn::Calc_EndBearing(Static_Send, ground, pile, res));
    EXPECT_FALSE(Fdn::Calc_EndBearing(Test_CPT_Driven_Rail, ground, pile, res));
    ASSERT_TRUE(Fdn::Calc_EndBearing(Static_CPhi, ground, pile, res));
    // Without a friction angle the stress part of 15000 is gone and the cohesion part, 900,
    // remains.
    EXPECT_DOUBLE_EQ(res.dUnitQp, 9 * 100);
}

TEST(PileEndBearing, SteelPipeInWeakRockBearsOnItsSteel)
{
    Ground ground = MakeGround(SoftRock);
    ground.arrGmat[2].dQu = 20000;
    EndResult res;
    ASSERT_TRUE(Fdn::Calc_EndBearing(Rock_WeakRock, ground, MakePile(Steel), res));
    EXPECT_NEAR(res.dQp, 443 * 100 * 0.275946 * 0.922635, 0.1);
    // The unit value refers to the 0.04 m² of steel and not to the 0.5 m² of the full base, so
    // multiplying it by the base area would give far too much.
    EXPECT_DOUBLE_EQ(res.dUnitQp, res.dQp / 0.04);
    EXPECT_EQ(res.dQu, 20000);
    EXPECT_EQ(res.dTipArea, 0);
    EXPECT_FALSE(Fdn::Calc_EndBearing(Rock_WeakRock, ground, MakePile(Precast), res));
}

TEST(PileEndBearing, MethodsWithoutAnId)
{
    Pile pile = MakePile(InSitu);
    EndResult res;
    // Calls a method by its function and not by an id. The pile is captured by reference, so a
    // length set later applies to the calls that follow.
    const auto qp = [&](Fdn::PileEndMethod* method, int soil) {
        return method(MakeGround(soil), pile, res) ? res.dUnitQp : kNone;
    };
    EXPECT_EQ(qp(Fdn::Calc_EndBearing_Rail_InSitu_Send_ReeseWright, Sand), 64 * 45);
    EXPECT_EQ(qp(Fdn::Calc_EndBearing_Rail_InSitu_Send_ReeseONeill, Sand), 75 * 45);
    EXPECT_NEAR(qp(Fdn::Calc_EndBearing_Rock_Road_Canadian, HardRock), 6915, 1e-6);
    // The road variant reports the id of the pressuremeter method, so the id alone does not tell
    // which function was called.
    EXPECT_EQ(res.nFuncID, Rock_InSitu_Canadian_PMT);
    // At 21 m N is 63, so the products would be 64 * 63 = 4032 and 75 * 63 = 4725. Both lie above
    // the limits of 3800 and 4300 that are expected here.
    pile.dLength = 21;
    EXPECT_EQ(qp(Fdn::Calc_EndBearing_Rail_InSitu_Send_ReeseWright, Sand), 3800);
    EXPECT_EQ(qp(Fdn::Calc_EndBearing_Rail_InSitu_Send_ReeseONeill, Sand), 4300);
}

TEST(PileEndBearing, RectangularPiles)
{
    Pile pile = MakePile(Precast);
    pile.nShape = ShapeIndex::Rectangle;
    pile.dDim[PileDim::Width] = 0.8;
    pile.dDim[PileDim::Height] = 0.4;
    EndResult res;
    ASSERT_TRUE(Fdn::Calc_EndBearing(Rock_Road_FHWA, MakeGround(HardRock), pile, res));
    // The mean of the two sides, 0.8 and 0.4, stands in for the diameter.
    EXPECT_DOUBLE_EQ(res.dDia, 0.6);
    // The static clay method refuses an oblong pile, though the bearing factor can still be had
    // from the function below.
    EXPECT_FALSE(Fdn::Calc_EndBearing(Static_Clay, MakeGround(Clay), pile, res));
    double Nc = 0;
    ASSERT_TRUE(Fdn::Get_Nc_Skempton(pile, Nc));
    // The shape factor is 0.84 + 0.16 * 0.4 / 0.8 = 0.92, and it becomes 1 for a square.
    EXPECT_DOUBLE_EQ(Nc, 9 * 0.92);

    // A height of 0 means that only the width was given, and the pile counts as a square of 0.8 m.
    for (double height : {0.8, 0.0}) {
        pile.dDim[PileDim::Height] = height;
        ASSERT_TRUE(Fdn::Calc_EndBearing(Static_Clay, MakeGround(Clay), pile, res)) << "a square";
        EXPECT_DOUBLE_EQ(res.dNc, 9);
        ASSERT_TRUE(Fdn::Calc_EndBearing(Rock_Road_FHWA, MakeGround(HardRock), pile, res));
        EXPECT_DOUBLE_EQ(res.dDia, 0.8);
    }
}

TEST(PileTotalBearing, DrivenPilesInSand)
{
    const Ground ground = MakeGround(Sand);
    Pile pile = MakePile(Steel);
    DGN_CALC_FDN_PILE_TOTAL_BEARING_RES res;
    // CN = 0.77 log(1904.76 / 300) = 0.61809; N is 37 along the tip layer, and both sands count as one
    // stratum.
    ASSERT_TRUE(Fdn::Calc_TotalBearing(PileTotalID::Test_SPT_Driven, ground, pile, res));
    // The friction runs over all 11 m of sand between 4 m and the tip. It is already part of dQ,
    // hence the zero in dFs; adding a side value for the sand would count it twice.
    EXPECT_NEAR(res.dQ, 300 * 0.61809 * 45 * 0.5 + 2 * 37 * 3 * 11, 0.1);
    EXPECT_EQ(res.dFs, 0);
    // CN = 0.77 log(2000 / 300) = 0.63441; only the tip layer counts.
    ASSERT_TRUE(Fdn::Calc_TotalBearing(PileTotalID::Test_SPT_Driven_Meyerhof, ground, pile, res));
    EXPECT_NEAR(res.dQ, 150 * 0.63441 * 45 * 0.5, 0.1);
    // Here the friction is kept apart from dQ and covers the 5 m of the tip layer: 74 * 15 = 1110.
    EXPECT_DOUBLE_EQ(res.dFs * res.dAs, 2 * 37 * 3 * 5);

    // The tip is now only 3 m into the sand, so the factor on N stays at 220, below the 300 of the
    // deep pile above.
    pile.dLength = 7;
    pile.nTipType = PileTip::Closed;
    ASSERT_TRUE(Fdn::Calc_PileBearing_Test_SPT_Driven(ground, pile, res));
    EXPECT_DOUBLE_EQ(res.dQd, 220);
    EXPECT_EQ(res.nQdRule, res.ClosedTipRule);
    // The id of an end method is not accepted for a total, and neither is a drilled pile.
    EXPECT_FALSE(Fdn::Calc_TotalBearing(Static_Send, ground, pile, res));
    EXPECT_FALSE(Fdn::Calc_TotalBearing(PileTotalID::Test_SPT_Driven, ground, MakePile(Agitation), res));
}

TEST(PileQuantities, EmbedmentByBlowCount)
{
    Pile pile = MakePile(Steel);
    pile.dLength = 12;
    double Nd, Ntip, N4D, Nlayer, Lb;
    const auto find = [&](int standard, int soil, int mode) {
        // The numbers come back through the reference arguments, and the return value only says
        // whether an embedment was found.
        return Fdn::Get_EmbeddedDepth_SPT(standard, MakeGround(soil), pile, Nd, Ntip, N4D, Nlayer, Lb, mode,
                                          true);
    };
    // Nd = (36 + 30) / 2 is the mean of the last 2 m.
    ASSERT_TRUE(find(FdnStandard::Rail, Clay, PileEmbedMode::ByBlowCount));
    EXPECT_EQ(Nd, 33);
    EXPECT_NEAR(Lb, 2, 0.011);
    EXPECT_FALSE(find(FdnStandard::Rail, Clay, PileEmbedMode::SandStratum));
    // The stratum search fails in clay, yet the blow count at the tip has been filled in. A caller
    // can't take false to mean that the outputs are zero.
    EXPECT_EQ(Ntip, 36);
    EXPECT_FALSE(find(FdnStandard::Structural, Clay, PileEmbedMode::ByBlowCount));
    // Under this standard the refusal leaves even the tip value at 0.
    EXPECT_EQ(Ntip, 0);
    // A pile of absurd size must still bring the search to an end, with false.
    pile.dLength = pile.dDim[PileDim::Diameter] = 1e9;
    EXPECT_FALSE(find(FdnStandard::Rail, Sand, PileEmbedMode::ByBlowCount));
}

TEST(PileQuantities, StepsBelongToTheUpperRange)
{
    const struct
    {
        int soil;
        double net, driven, drilled;
    } kg[] = {{Clay, 1799, 2.0, 1.8},  {Clay, 1800, 3.6, 3.2},     {Sand, 400, 3.6, 3.2},
              {Sand, 1000, 5.8, 5.2},  {Sand, 3000, 9.0, 7.1},     {SandC, 1199, 2.0, 1.8},
              {SandC, 4000, 5.8, 5.2}, {SoftRock, 3999, 3.6, 3.2}, {HardRock, 6000, 9.0, 7.1},
              {0, 1000, 0, 0}};
    // Shared by all rows on purpose. The last one has an unknown soil and expects 0, which shows
    // that the function overwrites the value left by the row before.
    double value = 0;
    for (const auto& c : kg) {
        // The function takes the limit pressure and the pressure at rest, and the steps apply to
        // their difference. Adding 100 to both sides catches a step taken on the limit pressure
        // itself.
        Fdn::Get_kg_PMT(c.soil, PileInstall::Driven, c.net + 100, 100, value);
        EXPECT_EQ(value, c.driven) << c.net;
        Fdn::Get_kg_PMT(c.soil, PileInstall::Drilled, c.net + 100, 100, value);
        EXPECT_EQ(value, c.drilled) << c.net;
    }
    for (const auto& [cu, alpha] : {std::pair{199.0, 0.55}, {200.0, 0.49}, {799.0, 0.32}, {900.0, 0.31}}) {
        EXPECT_TRUE(Fdn::Get_Alpha_Rail(cu, value));
        EXPECT_EQ(value, alpha) << cu;
    }
    // 900 still belongs to the table, but anything above it is refused and not given the last
    // coefficient.
    EXPECT_FALSE(Fdn::Get_Alpha_Rail(901, value));
    ASSERT_TRUE(Fdn::Get_Beta_EsrigKirby(16, 70, value));
    EXPECT_EQ(value, 2.0);
}

TEST(PileGeometry, LengthsOfAnInclinedPileWithItsHeadInTheAir)
{
    Pile pile = MakePile(Steel);
    pile.dPos[PilePos::HeadDepth] = -2;
    pile.dAngle = 60;
    // The angle is measured from the vertical: 15 m * cos 60° is 7.5 m of depth, less the 2 m
    // above ground. Along the pile, 5.5 m of depth are 11 m.
    EXPECT_NEAR(Fdn::Get_PileEndDepth(pile), 5.5, 1e-12);
    EXPECT_NEAR(Fdn::Get_PileLength_In(pile), 11, 1e-12);
    // The two depths may come in either order: the 3 m between them are 6 m of pile. A range below
    // the tip gives 0 and not a negative length.
    EXPECT_NEAR(Fdn::Get_PileLength(pile, 4, 1), 6, 1e-12);
    EXPECT_EQ(Fdn::Get_PileLength(pile, 6, 9), 0);

    Ground ground = MakeGround(Sand);
    double N, length, top, bottom;
    ASSERT_TRUE(Fdn::Get_Navg_SPT(1, ground, pile, N, length, top, bottom, false));
    EXPECT_NEAR(length, 3, 1e-12);
    // The pile crosses the sand from 4 m to 5.5 m and meets the readings 12 and 15, whose mean is
    // 13.5.
    EXPECT_EQ(N, 13.5);
    ground.arrGmat[0].bShaftFriction = false;
    // In turn: an index before the first layer, a layer without friction, one that the pile
    // doesn't reach, and an index past the last.
    for (int i : {-1, 0, 2, 3})
        EXPECT_FALSE(Fdn::Get_PileLength_GmatID(i, ground, pile, length, top, bottom)) << i;

    pile.nPileType = PileType::UserSteel;
    EXPECT_TRUE(Fdn::Is_SteelPipe(pile) && Fdn::Is_UserDefinedType(pile));
    // The pile type alone does not make a steel pipe; the shape has to agree.
    pile.nShape = ShapeIndex::H;
    EXPECT_FALSE(Fdn::Is_SteelPipe(pile));
}
