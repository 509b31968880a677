/*
 * Checks shaft friction, first as a table of every method in soil and in rock, then in tests for
 * what a table can't show: totals of the whole pile, parts of the shaft that carry nothing, and
 * ground that is soft, untested or out of reach. A method is picked by its id and leaves records
 * by layer and a total, so the tests compare unit friction from the records and forces from the
 * total. The areas follow from a perimeter of 3 m, which gives 12 m² in the upper clay, 18 m² in
 * the sand and 15 m² below.
 */
#include "foundation/pile/site.h"

using namespace site;
using namespace PileSideID;
using SideResult = DGN_CALC_FDN_PILE_SIDE_RESISTANCE_RES;

namespace {

// Stands for a layer that has no record, which is not the same as a record with zero friction.
constexpr double kNone = -1;

// Of the layer's last record.
double UnitFriction(const SideResult& res, int layer)
{
    double fs = kNone;
    // A method may split a layer into several records. The ASSHTO method does so in clay and lists
    // the top part, which carries nothing, before the part that does.
    for (const auto& row : res.arrLayer)
        if (row.nLayer == layer) fs = row.dFs;
    return fs;
}

}  // namespace

// By hand. Clay: stress 40, N 6, c 70, pl 200. Sand: stress 140, N 21, phi 32, pl 700. The limits are met in
// ground of a hundred times the weight, N 300 and c 2000.
TEST(PileSideResistance, EveryMethodInSoil)
{
    using namespace PileSideKind;
    // Leaves a limit unchecked. It has to differ from kNone, because a row can also demand that a
    // layer has no record in the strong ground.
    constexpr double kAny = -2;
    const struct
    {
        int id;
        Kind pile;
        int kind;
        double clay, sand, clayLimit = kAny, sandLimit = kAny;
    } cases[] = {
        {Static_Send, Steel, Sand, kNone, 40.765},
        {Static_Send, InSitu, Sand, kNone, 49.866},
        {Static_Clay_Alpha, Steel, Clay, 0.645 * 70, kNone},
        {Static_Clay_Beta, Steel, Clay, 23.094, kNone},
        {Test_SPT_Drilled1, Agitation, Soil, 56, 52.5, 100, 125},
        {Test_SPT_Drilled2, Agitation, Soil, 70, 42, 2000, 600},
        {Test_SPT_InSitu, InSitu, Soil, 70, 69.3, 1000, 165},
        {Test_PMT, Precast, Pressuremeter, 33, 101},
        {Test_PMT, Steel, Pressuremeter, 33, 70},
        {Test_PMT, InSitu, Pressuremeter, kNone, kNone},
        {Test_SPT_Driven_Send, Steel, Sand, kNone, 42, kNone, 100},
        {Driven_Clay_Alpha, Steel, Clay, 49, kNone},
        {Driven_Clay_Alpha, Percussion, Clay, kNone, kNone},
        {Driven_Clay_Beta, Steel, Clay, 0.69 * 40, kNone},
        {Driven_Clay_Lambda, Steel, Clay, 0.2025 * 180, kNone},
        {Test_SPT_DrivenInSitu_Clay, Concreted, Clay, 60, kNone, 150},
        {DrivenInSitu_Clay_Cu, Steel, Clay, 70, kNone, 150},
        {DrivenInSitu_Clay_Cu, Agitation, Clay, kNone, kNone},
        {InSitu_Clay_Alpha, InSitu, Clay, 38.5, kNone, kNone},
        {Rail_InSitu_Send_ToumaReese, InSitu, Sand, kNone, 52.489, kNone, 240},
        {Rail_InSitu_Send_Meyerhof, InSitu, Sand, kNone, 20.16, kNone, 288},
        {Rail_InSitu_Send_QuriosReese, InSitu, Sand, kNone, 52.5, kNone, 190},
        {Rail_InSitu_Send_ReeseONeill, InSitu, Sand, kNone, 119.808, kNone, 190},
        {Test_SPT_InSitu_Send, InSitu, Sand, kNone, 105, kNone, 200},
        {Rail_Drilled, Agitation, Soil, 30, 21, 100, 50},
        {Road_Driven, Steel, Sand, 60, 42, 150, 100},
        {Road_InSitu, InSitu, Sand, 60, 105, 150, 200},
        {Road_Drilled, Agitation, Sand, 48, 42, 100, 100},
        {Road_InSitu_ASSHTO, InSitu, Soil, 38.5, 119.808, 1100, 200},
        {Road_Test_SPT_Send_Meyerhof, InSitu, Sand, kNone, 42, kNone, 100},
        {Road_Driven_ArchiFdn, Steel, Soil, 50.4, 42, 720, 100},
        {Road_InSitu_ArchiFdn, InSitu, Soil, 70, 69.3, 1000, 165},
        {Road_Drilled_ArchiFdn, Agitation, Soil, 56, 52.5, 800, 125},
        {Road_PreBoring, Agitation, 0, kNone, kNone},
    };
    const Ground ground = MakeGround(FdnSoil::HardRock);
    Ground strong = ground;
    for (auto& reading : strong.arrSPT) reading.dNValue = 300;
    // One value serves for both cohesion and weight: 2000 is far up the strength range and a
    // hundred times the usual 20. A cohesion above 900 also takes InSitu_Clay_Alpha beyond its
    // table, so its clay record has to vanish.
    for (auto& layer : strong.arrGmat) layer.dC = layer.dGammaT = 2000;

    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << "row " << &c - cases << ", method " << c.id);
        SideResult res;
        // One layer with friction is enough for success, even when the method can't handle the
        // other.
        EXPECT_EQ(Fdn::Calc_SideResistance(c.id, ground, MakePile(c.pile), res),
                  c.clay != kNone || c.sand != kNone);
        // The id is set even when no layer gives a value, as in the rows with kNone for both
        // soils. The cone method differs: when it refuses a pile, it sets the id to 0.
        EXPECT_EQ(res.nFuncID, c.id);
        EXPECT_EQ(res.nKind, c.kind);
        EXPECT_NEAR(UnitFriction(res, 0), c.clay, 1e-3);
        EXPECT_NEAR(UnitFriction(res, 1), c.sand, 1e-3);
        EXPECT_EQ(UnitFriction(res, 2), kNone);
        for (const auto& row : res.arrLayer) EXPECT_EQ(row.nFuncID, c.id);

        // The result is used again without being cleared, so the call has to drop the old records.
        // Otherwise the 38.5 of InSitu_Clay_Alpha would still be found where no record is
        // expected.
        Fdn::Calc_SideResistance(c.id, strong, MakePile(c.pile), res);
        // When no limit was given, kAny is compared with itself and the check passes.
        EXPECT_NEAR(c.clayLimit == kAny ? kAny : UnitFriction(res, 0), c.clayLimit, 1e-9);
        EXPECT_NEAR(c.sandLimit == kAny ? kAny : UnitFriction(res, 1), c.sandLimit, 1e-9);
    }
}

// By hand, with concrete of 25000 and 15 m² of shaft in the rock.
TEST(PileSideResistance, EveryMethodInRock)
{
    const struct
    {
        int id;
        Kind pile;
        // Rock stronger than the concrete is held to the 25000 of the concrete: the NAVFAC row
        // with 90000 gives 6 * 158.114 = 948.683 and not 6 * 300. A steel pile has no such bound
        // and gets the full 1800. Below a diameter of about 0.4 m the factor is 7.9 in place of 6.
        double qu, fs, D = 1;
    } cases[] = {
        {Rock_InSitu_NAVFAC, InSitu, 10000, 600},
        {Rock_InSitu_NAVFAC, InSitu, 10000, 790, 0.4},
        {Rock_InSitu_NAVFAC, InSitu, 90000, 948.683},
        {Rock_InSitu_NAVFAC, Concreted, 10000, kNone},
        {Rock_InSitu_Canadian, InSitu, 10000, 640.311},
        {Rock_InSitu_Canadian, InSitu, 90000, 1250},
        {Rock_InSitu_CarterKulhawy, Concreted, 1900, 285},
        {Rock_InSitu_CarterKulhawy, InSitu, 1901, kNone},
        {Rock_InSitu_HorvathKenney, InSitu, 10000, 660},
        {Rock_InSitu_HorvathKenney, InSitu, 1899, kNone},
        {Rock_InSitu_ASSHTO, InSitu, 10000, 163 / 0.1422319 * 0.144},
        {Rock_InSitu_ASSHTO, InSitu, 1000, 59 / 0.1422319 * 0.144},
        {Rock_Road_Structure, Steel, 90000, 1800},
        {Rock_Road_Structure, Precast, 90000, 1249.1, 0.406},
        {Rock_Road_Canadian, InSitu, 1930, 289.5},
        {Rock_Road_Canadian, Steel, 90000, 1650},
        {Rock_Road_FHWA, InSitu, 1000, 150},
        {Rock_Road_FHWA, Steel, 1930, 241.625},
        {Rock_Road_FHWA, InSitu, 90000, 869.626},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << "row " << &c - cases << ", method " << c.id);
        Ground ground = MakeGround(FdnSoil::SoftRock);
        ground.arrGmat[2].dQu = c.qu;
        Pile pile = MakePile(c.pile);
        pile.dDim[PileDim::Diameter] = c.D;
        SideResult res;
        EXPECT_EQ(Fdn::Calc_SideResistance(c.id, ground, pile, res), c.fs != kNone);
        EXPECT_EQ(res.nKind, PileSideKind::Rock);
        // Changing the diameter leaves the perimeter alone, so the area stays at 15 m² in every
        // row. A method that refuses must leave a total of 0.
        EXPECT_NEAR(res.dTotal / 15, std::max(c.fs, 0.0), 1e-3);
    }
}

// A pipe of 406 mm in clay down to 30 m, published with 1727 kN and lambda 0.136; the chart has 0.145 there.
TEST(PileSideResistance, LambdaOfTheWholePile)
{
    Ground ground;
    ground.bWaterLevel = true;
    ground.dWaterDepth = 5;
    ground.dGammaW = 9.81;
    ground.arrGmat = {MakeLayer(FdnSoil::Clay, 5, 30, 0), MakeLayer(FdnSoil::Clay, 10, 30, 0),
                      MakeLayer(FdnSoil::Clay, 40, 100, 0)};
    // The water lies at the bottom of the first layer, so that layer weighs in with its total
    // weight and the two below with their saturated weight.
    ground.arrGmat[0].dGammaT = ground.arrGmat[1].dGammaSat = 18;
    ground.arrGmat[2].dGammaSat = 19.6;
    Pile pile = MakePile(Steel);
    pile.dPerimeter = 0.406 * kPi;
    pile.dLength = 30;
    SideResult res;
    ASSERT_TRUE(Fdn::Calc_SideResistance(Driven_Clay_Lambda, ground, pile, res));
    // The force is proportional to lambda, so the published 1727 is scaled by the ratio of the two
    // coefficients, to about 1841.
    EXPECT_NEAR(res.dTotal, 1727 * 0.145 / 0.136, 1);
}

TEST(PileSideResistance, TotalsOfConeAndPressuremeter)
{
    const Ground ground = MakeGround(FdnSoil::HardRock);
    SideResult res;
    ASSERT_TRUE(Fdn::Calc_SideResistance(Test_PMT, ground, MakePile(Steel), res));
    // In clay the total takes only 0.75 of the unit friction, while the record still shows the
    // full 33. The total is therefore not simply friction times area summed over the records.
    EXPECT_NEAR(res.dTotal, 0.75 * 33 * 12 + 70 * 18, 1e-9);
    ASSERT_TRUE(Fdn::Calc_SideResistance(Test_CPT_Driven, ground, MakePile(Steel), res));
    // Sleeve friction grows evenly to the tip, so its mean of 37.5 acts on the whole 45 m².
    EXPECT_NEAR(res.dTotal, 37.5 * 45, 1e-9);
    EXPECT_EQ(res.nKind, PileSideKind::Soil);

    Ground even = ground;
    // A single reading at the surface holds for every depth.
    even.arrCPT = {{0, 0, 0, 20}};
    Pile raised = MakePile(Steel);
    raised.dPos[PilePos::HeadDepth] = -5;
    ASSERT_TRUE(Fdn::Calc_SideResistance(Test_CPT_Driven, even, raised, res));
    EXPECT_NEAR(res.dTotal, 20 * 30, 1e-9) << "10 m of it in the ground";
    // The first record spans all 10 m in the ground, past the boundary at 4 m: the cone method
    // doesn't stop at layers that all carry friction.
    EXPECT_EQ(res.arrLayer[0].dPileLength, 10);
    Ground ends = ground;
    ends.arrGmat[1].bShaftFriction = false;
    ASSERT_TRUE(Fdn::Calc_SideResistance(Test_CPT_Driven, ends, MakePile(Steel), res));
    // Over the clay the mean is 10 and over the last 5 m it is 62.5. Averaging across the gap
    // would bring in readings of the layer that is left out.
    EXPECT_NEAR(res.dTotal, 3 * (4 * 10 + 5 * 62.5), 1e-9) << "the layer in the middle carries nothing";
    for (auto& reading : ends.arrCPT) reading.dReading2 *= 10;
    ASSERT_TRUE(Fdn::Calc_SideResistance(Test_CPT_Driven, ends, MakePile(Steel), res));
    // Ten times the readings give means of 100 and 625, and the limit of 100 then holds on all 9
    // m.
    EXPECT_NEAR(res.dTotal, 3 * 9 * 100, 1e-9);
    EXPECT_FALSE(Fdn::Calc_SideResistance(Test_CPT_Driven, ground, MakePile(InSitu), res));
    EXPECT_EQ(res.nFuncID, 0);
}

TEST(PileSideResistance, EndsOfAShaftInClayCarryNothing)
{
    Ground ground;
    ground.arrGmat = {MakeLayer(FdnSoil::Clay, 30, 100, 0)};
    Pile pile = MakePile(InSitu);
    pile.dPos[PilePos::HeadDepth] = 1;
    pile.dLength = 11;
    SideResult res;
    ASSERT_TRUE(Fdn::Calc_SideResistance(Road_InSitu_ASSHTO, ground, pile, res));
    ASSERT_EQ(res.arrLayer.GetSize(), 3);
    // The top 1.524 m are counted from the ground surface and not from the pile head. With the
    // head at 1 m, 0.524 m of the shaft is lost.
    EXPECT_NEAR(res.arrLayer[0].dThick, 0.524, 1e-12);
    // The last record is the metre above the tip at 12 m, one diameter long, with its middle at
    // 11.5 m.
    EXPECT_NEAR(res.arrLayer[2].dDepth, 11.5, 1e-12);
    EXPECT_NEAR(res.dTotal, 55 * 3 * (11 - 1.524), 1e-9);

    // This method drops 1.5 m of shaft or one diameter, whichever is more: 11 - 1.5 = 9.5 and 11 -
    // 2 = 9.
    for (const auto& [D, carrying] : {std::pair{1.2, 9.5}, {2.0, 9.0}}) {
        pile.dDim[PileDim::Diameter] = D;
        ASSERT_TRUE(Fdn::Calc_SideResistance(InSitu_Clay_Alpha, ground, pile, res));
        EXPECT_NEAR(res.dTotal, 55 * 3 * carrying, 1e-9);
    }
    // Now the shaft is shorter than the part to be dropped. One method refuses, while the other
    // succeeds with a total of 0, so success does not mean that there is friction.
    pile.dLength = 1.2;
    EXPECT_FALSE(Fdn::Calc_SideResistance(InSitu_Clay_Alpha, ground, pile, res));
    ASSERT_TRUE(Fdn::Calc_SideResistance(Road_InSitu_ASSHTO, ground, pile, res));
    EXPECT_EQ(res.dTotal, 0);
}

TEST(PileSideResistance, RoadTableInSoftUntestedAndUnreachedGround)
{
    Ground ground = MakeGround(FdnSoil::Clay);
    Pile pile = MakePile(Agitation);
    pile.dLength = 8;
    DGN_CALC_FDN_PILE_SIDE_RESISTANCE_LAYER_RES row;
    ASSERT_TRUE(Fdn::Calc_SideResistance_Road_PreBoring(1, ground, pile, row));
    EXPECT_EQ(row.dFs, 5 * 18);
    ASSERT_TRUE(Fdn::Calc_SideResistance_Road_SteelPipeSoilCement(2, ground, pile, row));
    // The pile ends at 8 m and the third layer begins at 10 m. The call still succeeds and gives
    // the unit friction, with an area of 0.
    EXPECT_EQ(row.dAs, 0);
    EXPECT_EQ(row.dFs, 100);

    SideResult res;
    for (auto& reading : ground.arrSPT) reading.dNValue = 2;
    ASSERT_TRUE(Fdn::Calc_SideResistance(Road_Drilled, ground, pile, res));
    // Blow counts of 2 give no friction at all, though the cohesion would allow some; a low
    // reading is not treated like a missing one.
    EXPECT_EQ(res.dTotal, 0);
    ground.bSPT = false;
    // With the blow counts switched off, the clay falls back on its cohesion of 70, at 0.8 and 0.5
    // of it. The sand has nothing to fall back on, so only the 12 m² in clay count.
    for (const auto& [id, fs] : {std::pair<int, double>{Road_Drilled, 56}, {Rail_Drilled, 35}}) {
        ASSERT_TRUE(Fdn::Calc_SideResistance(id, ground, pile, res));
        EXPECT_NEAR(res.dTotal, fs * 12, 1e-9);
        EXPECT_EQ(res.arrLayer[0].nCase, PileSideCase::ClayWithoutN);
    }
}
