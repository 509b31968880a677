/*
 * Runs the whole bearing check on one pile and tests which of the many methods govern under each
 * of three standards, along with the checks that build on that choice. Check turns a ground and a
 * pile into one result, and Figures flattens that result into a map, so that two results can be
 * compared name by name. Two tests go to the library directly: one picks the governing items out
 * of a group, the other runs a model with several piles. The hand values rest on the shared site
 * helpers, which give a shaft perimeter of 3 m, a base of 0.5 m² and layer boundaries at 4 m and
 * 10 m.
 */
#include <map>
#include <string>
#include <utility>

#include "foundation/pile/site.h"

using namespace site;
using PileResult = DGN_CALC_FDN_PILE_RES;

namespace {

// Hands back the result alone, so whether something was calculated has to be read from the bCalc
// flags in it.
PileResult Check(const Ground& ground, const Pile& pile)
{
    PileResult res;
    Fdn::Calc_PileBearing(1000, AllOptions(), ground, pile, res);
    return res;
}

// Every value that a result reports as calculated, by a name.
std::map<std::string, double> Figures(const PileResult& res)
{
    // The names are a contract with the tests below. Those that begin with "governed" are picked
    // from several methods and get looser checks, and those that begin with "side" may fall when
    // an input is damaged. An id found in more than one group keeps a single entry, the one
    // written last.
    std::map<std::string, double> figures;
    const auto methods = [&](const DGN_CALC_FDN_PILE_BEARING_RES& group) {
        for (const auto& m : group.arrEnd) figures["end " + std::to_string(m.nFuncID)] = m.dQp;
        for (const auto& m : group.arrSide) figures["side " + std::to_string(m.nFuncID)] = m.dTotal;
        // A total method reports its friction either inside dQ, with dFs at 0, or apart as dFs
        // times dAs. The sum covers both.
        for (const auto& m : group.arrTotal) figures["total " + std::to_string(m.nID)] = m.dQ + m.dFs * m.dAs;
    };
    // A figure is entered only if its flag is set, so a check that drops out shows up as a missing
    // name and not as a zero.
    const auto checks = [&](const std::string& name, const auto& block) {
        if (block.NegSide.bCalc) figures["drag " + name] = block.NegSide.dNegFric;
        if (block.NegSide.bCalc) figures["governed allowable " + name] = block.NegSide.dAllowBearing;
        if (block.Kh.bCalc) figures["kh " + name] = block.Kh.dKhValue[0];
        if (block.HoriCapa.bCalc)
            figures["lateral " + name] = block.HoriCapa.dHuFree + block.HoriCapa.dHuFixed;
        if (block.bCalc) figures["governed total " + name] = block.dTotal;
    };
    for (const auto& group : res.Std.Bearing) methods(group);
    for (const auto& group : res.Road.Bearing) methods(group);
    methods(res.Rail.Bearing);
    checks("2009", res.Std);
    checks("rail", res.Rail);
    checks("road", res.Road);
    if (res.Std.Settle.bCalc) figures["governed settlement"] = res.Std.Settle.dSettle;
    // Without the "governed" prefix this settlement has to stay the same when a layer is divided,
    // unlike the one above.
    if (res.Road.Settle.bCalc) figures["socket"] = res.Road.Settle.dSettle;
    return figures;
}

}  // namespace

// With the unit values of the methods' own tests: 12 m² of shaft in clay, 18 m² in sand, 15 m² in rock.
TEST(PileDesign, GoverningValuesOfACastPileInRock)
{
    const PileResult res = Check(MakeGround(FdnSoil::HardRock), MakePile(InSitu));
    ASSERT_TRUE(res.bCalc);
    // Static clay and sand, from group 1, are below the blow counts of group 2; the rock is group 3.
    EXPECT_EQ(res.Std.nEndID, PileEndID::Rock_InSitu_Canadian_PMT);
    EXPECT_NEAR(res.Std.dSide, 23.094 * 12 + 49.866 * 18 + 600 * 15, 0.02);
    EXPECT_NEAR(res.Std.dTotal, 6915 * 0.5 + res.Std.dSide, 1e-6);
    // Group 2 gives 840 + 1247.4 = 2087.4 for the two soils, against 277.1 + 897.6 = 1174.7 from
    // the static methods. That is why the static values appear in the governing sum.
    EXPECT_NEAR(res.Std.Bearing[1].dSide, 70 * 12 + 69.3 * 18, 1e-6);
    EXPECT_NEAR(res.Rail.dSide, 38.5 * 12 + 20.16 * 18 + 660 * 15, 1e-6);
    EXPECT_EQ(res.Rail.nTotalID, PileEndID::Rock_InSitu_Canadian_PMT);
    EXPECT_EQ(res.Road.nEndID2, PileEndID::Rock_InSitu_ASSHTO);
    EXPECT_NEAR(res.Road.dSide, 70 * 12 + 69.3 * 18 + 165.026 * 15, 0.01);
    // 2300 is 4600 on 0.5 m², less than the 3457.5 that the pressuremeter method gives for the
    // same tip.
    EXPECT_EQ(res.Road.NegSide.dEnd, 2300);
    EXPECT_EQ(res.Std.Settle.dEnd, res.Std.dEnd);
    EXPECT_TRUE(res.Road.Settle.bCalc && res.Rail.HoriCapa.bCalc);
}

// 12 m² of shaft in the clay, 9 m² by the rail standard's method for cast piles, and 1.5 m² in the sand.
TEST(PileDesign, FrictionInClayCountsForAPileThatJustReachesSand)
{
    const Ground ground = MakeGround(FdnSoil::Sand);
    Pile cast = MakePile(InSitu), driven = MakePile(Steel);
    cast.dLength = driven.dLength = 4.5;
    // 9 m² is 3 m of clay at a perimeter of 3 m. The method leaves out the last 1.5 m above the
    // tip, of which 0.5 m lies in the sand and 1 m in the clay.
    EXPECT_NEAR(Check(ground, cast).Rail.dSide, 38.5 * 9 + 0.96 * 12 * 1.5, 1e-9);

    const PileResult res = Check(ground, driven);
    const auto& spt = res.Std.Bearing[1].arrTotal[0];
    // The total method covers the sand alone, so the clay friction of 277.1 has to be added to it.
    // Without that the pile would lose all it gains in the upper 4 m.
    EXPECT_NEAR(res.Std.dTotal, spt.dQ + 23.094 * 12, 0.01);
    const auto& meyerhof = res.Rail.Bearing.arrTotal[0];
    EXPECT_NEAR(res.Rail.dTotal, meyerhof.dQ + 2 * 12 * 1.5 + 0.69 * 40 * 12, 1e-6);
    // Group 3 covers the sand alone, and group 4 has the least friction in the clay.
    EXPECT_NEAR(res.Road.Bearing[2].dSide, 2 * 12 * 1.5, 1e-9);
    // The clay brings 604.8 and the sand 36, so the governing sum can hold values from different
    // groups.
    EXPECT_NEAR(res.Road.dSide, 50.4 * 12 + 2 * 12 * 1.5, 1e-9);
}

TEST(PileDesign, OnlyTheRailStandardNeedsBlowCountsForLateralChecks)
{
    Ground ground = MakeGround(FdnSoil::Sand);
    for (bool spt : {true, false}) {
        // Only the flag changes; the readings stay in the array and must be ignored when it is
        // off.
        ground.bSPT = spt;
        const PileResult res = Check(ground, MakePile(Steel));
        EXPECT_TRUE(res.Std.HoriCapa.bCalc);
        EXPECT_EQ(res.Road.HoriCapa.dBetaL, res.Std.HoriCapa.dBetaL);
        // Without blow counts the rail coefficient stays 0, and the lateral check that needs it is
        // not calculated.
        EXPECT_EQ(res.Rail.Kh.dKhValue[1], spt ? res.Std.Kh.dKhValue[1] : 0);
        EXPECT_EQ(res.Rail.HoriCapa.bCalc, spt);
    }
}

TEST(PileDesign, TotalMethodGovernsWhenItIsSmaller)
{
    const PileResult res = Check(MakeGround(FdnSoil::Sand), MakePile(Steel));
    // The tip gives 2141.1, the sand 1110 and the clay 331.2, about 3582 in all.
    EXPECT_NEAR(res.Rail.dTotal, 150 * 0.63441 * 45 * 0.5 + 2 * 37 * 15 + 0.69 * 40 * 12, 0.1);
    EXPECT_GT(res.Rail.dEnd + res.Rail.dSide, res.Rail.dTotal);
}

TEST(PileDesign, ItemsSkipZeroAndKeepTheLastOfEqualValues)
{
    DGN_CALC_FDN_PILE_BEARING_RES group;
    int endId = 1, totalId = 2, endId2 = 3, sideId = 4;
    double end, total, side[6];
    const auto read = [&] {
        return Fdn::Get_PileBearingItem(group, endId, end, total, side[0], side[1], side[2], side[3], side[4],
                                        side[5], totalId, endId2, sideId);
    };
    EXPECT_FALSE(read());
    // An empty group clears endId alone. The other three ids keep what the caller had put in them,
    // so they mean nothing after a false return.
    EXPECT_EQ((std::vector{endId, totalId, endId2, sideId}), (std::vector{0, 2, 3, 4}));

    group.arrEnd = {{11001, 450}, {11002, 500}, {11041, 450}, {21023, 0}};
    group.arrSide = {
        {300, 11012, PileSideKind::Clay, {}}, {200, 11065, PileSideKind::Rock, {}}, {100, 1, 6, {}}};
    group.arrTotal = {{.nID = 21003, .dQ = 100, .dFs = 2, .dAs = 10}};
    ASSERT_TRUE(read());
    // The 0 of 21023 is not taken as the smallest value, and of the two methods at 450 the later
    // one, 11041, wins.
    EXPECT_EQ((std::vector{endId, totalId, endId2, sideId}), (std::vector{11041, 21003, 11041, 11065}));
    EXPECT_EQ((std::vector{end, total}), (std::vector<double>{450, 120}));
    // The slot follows the kind of soil: the clay value is in slot 1, the rock value in slot 4.
    // The entry of kind 6 has no slot, so its 100 is dropped, and its id is not reported although
    // its value is the smallest.
    EXPECT_EQ(std::vector(side, side + 6), (std::vector<double>{0, 300, 0, 0, 200, 0}));
}

TEST(PileDesign, ModelWithWaterTablesBodiesAndGroup)
{
    Model model;
    model.FbckOpt.Std.bUse = model.FbckOpt.Std.bGroup1 = model.FbckOpt.bGrpEffect = true;
    model.FbckOpt.Rail.bUse = model.FbckOpt.Rail.bDrilled = true;
    model.Ground = MakeGround(FdnSoil::Sand);
    model.arrPile = {MakePile(Steel), MakePile(Steel)};
    model.arrAxialLoad = {500, 500};
    model.bPileWater = true;
    // One entry for two piles: the first gets water at 5 m, the second has none of its own.
    model.arrPileWater = {{true, 5}};
    model.arrPileGrid = {{0, 0, 1}, {3, 0, 1}};
    model.arrPileBody = {SteelBody()};
    CArray<PileResult> piles;
    CArray<DGN_CALC_FDN_PILE_BODY_RES> bodies;
    // There is a body but no value for it, so the call fails as a whole and leaves no pile results
    // behind.
    EXPECT_FALSE(Fdn::Calc_PileDesign(model, piles, bodies));
    EXPECT_TRUE(piles.IsEmpty());

    model.arrBodyValue = {0};
    ASSERT_TRUE(Fdn::Calc_PileDesign(model, piles, bodies));
    // Ten metres of water at 10 a metre take the stress at the tip from 300 to 200. The second
    // pile keeps 300.
    EXPECT_NEAR(piles[0].Std.dEnd, 200 * 50 * 0.5, 1e-9);
    EXPECT_NEAR(piles[1].Std.dEnd, 300 * 50 * 0.5, 1e-9);
    EXPECT_TRUE(piles[1].GrpEffect.bCalc && bodies[0].bCalc);
    // The rail standard is switched on with its drilled group alone, which yields nothing for a
    // steel pile.
    EXPECT_FALSE(piles[0].Rail.bCalc || piles[0].Road.bCalc || piles[0].Std.Settle.bCalc ||
                 piles[0].Std.Bearing[1].bCalc);
}

// With readings that are the same at every depth, only a coefficient read at mid-layer can tell.
TEST(PileDesign, DividingALayerChangesNothing)
{
    for (int soil : {FdnSoil::Clay, FdnSoil::SandC, FdnSoil::HardRock})
        for (Kind kind : kKinds) {
            Ground ground = MakeGround(soil);
            ground.arrSPT = {{0, 35, 0, 0}};
            ground.arrPMT = {{0, 0, 100, 900}};
            Pile pile = MakePile(kind);
            pile.dAngle = 10;
            pile.dPos[PilePos::HeadDepth] = 0.5;
            const auto whole = Figures(Check(ground, pile));
            // Layers are given by the depth of their bottom, so 7 cuts the sand between 4 m and 10
            // m in two, and 2 cuts the clay. The sand goes in first, while index 1 is still its
            // place.
            ground.arrGmat.InsertAt(1, MakeLayer(FdnSoil::Sand, 7, 0, 32));
            ground.arrGmat.InsertAt(0, MakeLayer(FdnSoil::Clay, 2, 70, 0));
            const auto divided = Figures(Check(ground, pile));

            ASSERT_EQ(divided.size(), whole.size());
            for (const auto& [name, value] : whole) {
                // A governing value may come from one of these two methods and would then move
                // with it.
                if (name == "side 21038" || name == "side 31031" || name.starts_with("governed")) continue;
                // The tolerance is relative, so a figure of 0 has to come out as exactly 0. A name
                // that is missing from the divided result makes at() throw.
                EXPECT_NEAR(divided.at(name), value, 1e-6 * value)
                    << name << ", pile " << kind << ", soil " << soil;
            }
        }
}

// A method whose input is damaged drops out, or leaves a layer's friction out; it never gains by it.
TEST(PileDesign, ValuesThatAreNoNumbersGiveNoResult)
{
    for (int soil : {FdnSoil::Clay, FdnSoil::Sand, FdnSoil::HardRock})
        for (Kind kind : {Steel, Agitation, InSitu}) {
            Ground g = MakeGround(soil);
            g.bWaterLevel = true;
            g.dWaterDepth = 2;
            Pile p = MakePile(kind);
            const auto sound = Figures(Check(g, p));

            // These pointers reach into g and p, so no array in them may grow or be replaced until
            // the loops are done.
            std::vector<double*> inputs = {&g.dGammaW, &p.dPos[2],   &p.dLength,   &p.dAngle,   &p.dDim[0],
                                           &p.dArea,   &p.dAreaSoil, &p.dAreaBase, &p.dTipArea, &p.dPerimeter,
                                           &p.dIy,     &p.dGammaP,   &p.dFck,      &p.dElastic, &p.dMy};
            for (auto& l : g.arrGmat)
                inputs.insert(inputs.end(), {&l.dGammaSat, &l.dPhi, &l.dC, &l.dE, &l.dPhiEff, &l.dPI,
                                             &l.dAlpha, &l.dOCR, &l.dK, &l.dQu, &l.dJointSpace, &l.dJointOpen,
                                             &l.dRQD, &l.dNegBeta, &l.dCp[0]});
            for (int z : {2, 15})
                inputs.insert(inputs.end(),
                              {&g.arrSPT[z].dNValue, &g.arrCPT[z].dReading, &g.arrCPT[z].dReading2,
                               &g.arrPMT[z].dReading, &g.arrPMT[z].dReading2});

            for (size_t i = 0; i < inputs.size(); ++i)
                for (double damage : {double(NAN), double(INFINITY), -1e3, 1e300}) {
                    // The old value is put back after the checks, so one input is damaged at a
                    // time.
                    const double kept = std::exchange(*inputs[i], damage);
                    for (const auto& [name, value] : Figures(Check(g, p))) {
                        bool ok = std::isfinite(value);
                        // NaN and infinity may remove a figure or lower a side value, but not
                        // change anything else. -1e3 and 1e300 are numbers that can rightly alter
                        // a figure, so there it only has to be finite. A governing value may
                        // change as well, because another method takes over when the smallest
                        // drops out.
                        if (!std::isfinite(damage) && !name.starts_with("governed"))
                            ok = sound.contains(name) && (name.starts_with("side") ? value <= sound.at(name)
                                                                                   : value == sound.at(name));
                        if (!ok)
                            ADD_FAILURE() << name << " = " << value << " with input " << i << " = " << damage
                                          << ", pile " << kind << ", soil " << soil;
                    }
                    *inputs[i] = kept;
                }
        }
}
