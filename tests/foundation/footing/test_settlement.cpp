/*
 * Checks the settlement of a footing by elastic, strain influence, plate test and subgrade
 * reaction formulas. Single methods run through Settle, with the expected value written out as its
 * factors so that a deviation can be traced to one of them. Other tests cut the uniform profile
 * into layers with SplitAt, whose return value is the layer below the cut, and then change that
 * layer. The last test runs a list of methods through Calc_FootingSettlement and checks which one
 * governs.
 */
#include "foundation/footing/footing_fixture.h"

namespace {

using namespace FootMethod;

// Depth 1, P 600, E 20000, nu 0.3.
TEST(Settlement, EveryMethodByHand)
{
    // The elastic rows are q * B * (1 - nu^2) / E times a shape factor: 2 by 2 gives q = 150, so q
    // * B = 300, and 1 - 0.09 = 0.91. At depth a further factor below 1 is applied.
    const struct
    {
        const char* name;
        int id, soil;
        double B, L, S;
    } cases[] = {
        {"square", Elastic, FdnSoil::Sand, 2, 2, 300 * 0.91 / 20000 * 1.12},
        {"from the charts", Elastic, FdnSoil::Sand, 2, 3, 200 * 0.91 / 20000 * 1.34},
        {"longer than ten widths", Elastic, FdnSoil::Sand, 2, 30, 20 * 0.91 / 20000 * 2.56},
        {"square", ElasticAtDepth, FdnSoil::Sand, 2, 2, 300 * 0.91 / 20000 * 1.12 * 0.77},
        {"between the curves", ElasticAtDepth, FdnSoil::Sand, 1, 3,
         200 * 0.91 / 20000 * 1.79 * (0.65 + 0.78) / 2},
        {"shallow", ElasticAtDepth, FdnSoil::Sand, 5, 25, 24 * 0.91 / 20000 * 2.1 * 0.87},
        // Iz at the middle of the zone; C2 is 1.2 after a year.
        {"square", StrainInfluence, FdnSoil::Sand, 2, 2,
         (132 - 9) * 1.2 * (0.5 + 0.1 * std::sqrt(132 / 36.0)) * 2 / 3 * 4 / 20000},
        {"ten widths", StrainInfluence, FdnSoil::Sand, 1, 10,
         (42 - 9) * 1.2 * (0.5 + 0.1 * std::sqrt(42 / 35.991)) * 2 / 3.0005 * 4 / 20000},
        {"longer than ten widths", StrainInfluence, FdnSoil::Sand, 1, 20,
         12 * 0.5 * 1.2 * (0.5 + 0.1 * std::sqrt(12 / 35.991)) * 2 / 3.0005 * 4 / 20000},
        {"plate on sand", PlateTerzaghiPeck, FdnSoil::Sand, 2.7, 3, 0.01 * 1.8 * 1.8},
        {"plate on clay", PlateTerzaghiPeck, FdnSoil::Clay, 2.7, 3, 0.01 * 9},
        {"plate", PlateBond, FdnSoil::Sand, 3, 3, 0.01 * std::pow(10, 1.4)},
    };
    for (const auto& c : cases)
        EXPECT_NEAR(Settle(c.id, MakeModel(c.soil, c.L, c.B)).dSettle, c.S, 1e-9) << c.id << " " << c.name;

    Model m = MakeModel();
    m.Ground.arrGmat[0].dPoisson = 0.4;
    EXPECT_NEAR(Settle(ElasticAtDepth, m).dDepthFactor, 0.81, 1e-12);
    // Poisson's ratio is still 0.4 here, hence 0.84 in the circle's settlement.
    m.Footing.strShape = "SR";
    const Settlement round = Settle(Elastic, m);
    EXPECT_EQ(round.nCase, Settlement::Circle);
    EXPECT_NEAR(round.dSrigid, 600 / M_PI * 2 * 0.84 / 20000 * 0.79, 1e-12);
}

TEST(Settlement, SaturatedClayDownToRock)
{
    const struct
    {
        const char* shape;
        bool strip;
        double L, mu1;
    } cases[] = {{"SR", false, 0, 0.62},
                 {"SB", true, 2, 1.35},
                 {"SB", false, 1, 0.69},
                 {"SB", false, 3.5, 1.04},
                 {"SB", false, 30, 1.27}};
    for (const auto& c : cases) {
        Model m = MakeModel(FdnSoil::Clay, 1, c.L);
        m.Footing.strShape = c.shape;
        m.Footing.bStrip = c.strip;
        // The rock starts ten widths below the base, which stands at depth 1.
        SplitAt(m, 11).nSoilType = FdnSoil::SoftRock;
        const Settlement unit = Settle(SaturatedClay, m);
        // A length of 0 marks the circle of diameter 1, whose area is pi / 4.
        EXPECT_NEAR(unit.dSettle, 0.93 * c.mu1 * 600 / (c.L > 0 ? c.L : M_PI / 4) / 20000, 1e-12) << c.L;
        m.Ground.arrGmat[0].dEu = 40000;
        EXPECT_DOUBLE_EQ(Settle(SaturatedClay, m).dSettle, unit.dSettle / 2);
    }
}

TEST(Settlement, StrainInfluenceLayerByLayer)
{
    Model m = MakeModel(FdnSoil::Sand);
    // The base at 1 lies inside the second layer, so the first contributes nothing. The cut at 2
    // falls on the peak of the influence, and the one at 5 on the end of the zone, so the very
    // soft layer beneath must not count either.
    SplitAt(m, 0.5);
    SplitAt(m, 2).dE = 10000;
    SplitAt(m, 5).dE = 1;
    // Without creep time the factor of 1.2 drops out.
    m.FbckOpt.Std.dCreepYears = 0;
    const Settlement unit = Settle(StrainInfluence, m);
    ASSERT_EQ(unit.arrLayer.GetSize(), 2);
    EXPECT_EQ(unit.arrLayer[1].nLayerIdx, 2);
    EXPECT_EQ(unit.arrLayer[1].dDepth, 2.5);
    // Mean influence times thickness over E for each part: 1 deep from 0.1 up to the peak, then 3
    // deep from the peak down to 0.
    EXPECT_NEAR(unit.dSettle, 123 * ((0.1 + unit.dIzp) / 2 / 20000 + unit.dIzp / 2 * 3 / 10000), 1e-12);
}

TEST(Settlement, SubgradeReactionByTheStandardsOwnOption)
{
    const struct
    {
        int modulus, loadCase;
        double alphaE0;
    } cases[] = {{FootModulus::PlateTest, FdnLoadCase::Normal, 20000},
                 {FootModulus::BoreholeTest, FdnLoadCase::Normal, 80000},
                 {FootModulus::LaboratoryTest, FdnLoadCase::Seismic, 160000},
                 {FootModulus::Spt, FdnLoadCase::Seismic, 2 * 2800 * 11}};
    Model m = MakeModel(FdnSoil::Sand, 2.4, 9.6);  // 16 plates wide as a square
    // The rail option holds another value throughout, so a road calculation that read it would not
    // follow the cases.
    m.FbckOpt.Rail.nModulusType = 4;
    for (const auto& c : cases) {
        m.FbckOpt.Road.nModulusType = c.modulus;
        m.Load.nLoadCase = c.loadCase;
        // The equivalent width is sqrt(2.4 * 9.6) = 4.8, or 16 plates of 0.3, and 16^0.75 = 8.
        EXPECT_NEAR(Settle(Subgrade, m, FdnStandard::Road).dSettle, 600 / 23.04 * 0.3 * 8 / c.alphaE0, 1e-12)
            << c.modulus;
    }
    EXPECT_FALSE(Settle(Subgrade, m, FdnStandard::Rail).bCalc);
    EXPECT_FALSE(Settle(Subgrade, m, FdnStandard::Structural).bCalc);
}

TEST(Settlement, NoResultWithoutData)
{
    for (int soil : {FdnSoil::Sand, FdnSoil::Clay}) {
        Model m = MakeModel(soil);
        // With neither a modulus nor a plate settlement, none of the methods may report a result.
        m.Ground.arrGmat[0].dE = m.Ground.pbt.dSettle = 0;
        for (int id : {Elastic, ElasticAtDepth, SaturatedClay, StrainInfluence, PlateTerzaghiPeck, PlateBond,
                       Subgrade})
            EXPECT_FALSE(Settle(id, m, FdnStandard::Rail).bCalc) << id;
    }
    Model m = MakeModel(FdnSoil::Clay);
    EXPECT_FALSE(Settle(PlateBond, m).bCalc);
    m.Footing.dDf = 25;
    EXPECT_FALSE(Settle(SaturatedClay, m).bCalc) << "below the profile";
}

TEST(Settlement, TheLargestGovernsButNotTheSurfaceFormulaAtDepth)
{
    Model m = MakeModel(FdnSoil::Sand);
    DGN_CALC_FDN_FOOT_SETTLE_RES res;
    ASSERT_EQ(Design::Calc_FootingSettlement(m, {Elastic, 7, ElasticAtDepth}, res, FdnStandard::Structural),
              1);
    // The unknown method 7 is dropped without failing the whole calculation.
    EXPECT_EQ(res.arrUnit.GetSize(), 2);
    EXPECT_EQ(res.nFuncID, ElasticAtDepth);
    EXPECT_LT(res.dSettle, res.arrUnit[0].dSettle);
    // At the surface the formula that was passed over above may govern.
    m.Footing.dDf = 0;
    Design::Calc_FootingSettlement(m, {ElasticAtDepth, Elastic}, res, FdnStandard::Structural);
    EXPECT_EQ(res.nFuncID, Elastic);
}

}  // namespace
