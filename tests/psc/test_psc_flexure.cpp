/*
 * Pits the flexural check of prestressed and reinforced sections against strengths worked out by
 * hand from force balance. A test builds a beam, adds tendons and bars by their depth from the
 * compression face, and sends it through Check, which picks the plain or composite routine and
 * hands back the filled result. Tests on the PscFlexure fixture run twice, with compression at the
 * top and at the bottom, and expect mirrored sections to give the same strength. Results passed in
 * carry input to the check and show which fields it leaves alone. The later tests cover failure:
 * no balance, refused input, strain limits and partial factors.
 */
#include <gtest/gtest.h>

#include <functional>

#include "psc/psc_fixture.h"

namespace {

constexpr double kBlock = 0.85 * 40;  // stress of the girder's block

// Takes Mu as a magnitude and gives it the sign that compresses the face chosen by beam.top, so
// one expectation serves both directions. The result goes in and out by value: a test can preset
// fields such as b or StrainCheck without its own copy changing. Since success is expected here,
// tests of refused input must call the checker directly.
PSC_FRCR_D Check(const Beam& beam, double Mu = 0, TestChecker checker = TestChecker(), PSC_FRCR_D res = {})
{
    res.Mu = beam.top ? Mu : -Mu;
    EXPECT_TRUE(beam.bComposite ? checker.Check_MomentResistance_Composite(beam, res)
                                : checker.Check_MomentResistance(beam, res));
    EXPECT_EQ(checker.results, 1);
    return res;
}

TestChecker WithBlock(int block)
{
    TestChecker checker;
    checker.block = block;
    return checker;
}

// The search stops within 0.1 % of balance.
#define EXPECT_CLOSE(value, expected) EXPECT_NEAR(value, expected, 0.0011 * std::fabs(expected))

// The parameter is the beam's top flag: true puts compression at the top, false at the bottom. The
// beam is built afresh for each test, so tendons and bars added in one don't reach the next.
class PscFlexure : public testing::TestWithParam<bool>
{
protected:
    Beam beam{{{300, 600}}, GetParam()};
};
INSTANTIATE_TEST_SUITE_P(TopAndBottom, PscFlexure, testing::Bool());

TEST_P(PscFlexure, RectangleByHand)
{
    beam.AddTendon(800, 520).strName = L"T1";
    const PSC_FRCR_D r = Check(beam, 500e6);
    // The tendon yields, so T = 800 * 1670 = 1336e3. The block is then a = 1336e3 / (34 * 300) =
    // 131.0 deep, which makes c = 131.0 / 0.77 = 170.1 and Mn = 1336e3 * (520 - 65.5) = 607.2e6.
    // Later tests reuse this strength.
    EXPECT_EQ(r.FlexResult, PSC_FRCR_D::ConvergedPlain);
    EXPECT_CLOSE(r.c, 170.1);
    EXPECT_CLOSE(r.Mn, 607.2e6);
    EXPECT_CLOSE(r.Ratio, 500 / (0.9 * 607.2));
    EXPECT_NEAR(r.CompArm, r.a / 2, 1e-6);
    EXPECT_NEAR(r.dp, 520, 1e-9);
    EXPECT_NEAR(r.Mcr, 4 * 18e6, 1);
    EXPECT_NEAR(r.AsMin, 0.25 * std::sqrt(40.0) / 500 * 300 * 520, 1e-6);
    EXPECT_NEAR(r.AsMax, 0.04 * 300 * 520, 1e-6);
    EXPECT_NEAR(r.cOverDt, r.c / 520, 1e-9);
    EXPECT_EQ(r.cOverDtLimit, 0.4);

    ASSERT_EQ(r.Tendons.GetSize(), 1);
    const PSC_FRCR_TNCD& row = r.Tendons[0];
    EXPECT_EQ(row.Name, L"T1");
    EXPECT_NEAR(row.Depth, 520, 1e-9);
    EXPECT_NEAR(row.Ecc, 220, 1e-9);
    // Concrete strain at the tendon's level from the prestress 800 * 1100 = 880e3: the axial part
    // over the area 300 * 600 = 180e3, plus the bending part with eccentricity 220 and inertia 300
    // * 600³ / 12 = 5.4e9.
    EXPECT_NEAR(row.EpsCe, 880e3 * (1 / 180e3 + 220.0 * 220 / 5.4e9) / 35000, 1e-12);
    // Prestress strain plus the strain from bending, 0.0056 + 0.0062 = 0.0118. Times 195000 that
    // is about 2300, well beyond 1670, which is why the hand calculation can use the yield stress.
    EXPECT_NEAR(row.EpsPs, 1100.0 / 195000 + 0.003 * (520 - r.c) / r.c, 1e-12);
}

TEST_P(PscFlexure, TendonInTheCompressionZoneLowersTheMoment)
{
    beam.AddTendon(800, 520);
    beam.AddTendon(300, 50);
    const PSC_FRCR_D r = Check(beam);
    // Bending shortens concrete above the neutral axis, so this tendon loses stress from its 1100
    // but still pulls. The stress depends on c, hence the use of the checker's own c; a is then
    // compared with the balance that follows from it.
    const double upper = 300 * (1100 - 195000 * 0.003 * (r.c - 50) / r.c),
                 a = (1336e3 + upper) / (kBlock * 300);
    EXPECT_CLOSE(r.a, a);
    // With c near 195 the block's centre lies about 75 deep, below the upper tendon at 50. Its
    // lever arm is therefore negative and takes some 5e6 off the moment.
    EXPECT_CLOSE(r.Mn, 1336e3 * (520 - a / 2) + upper * (50 - a / 2));
    EXPECT_GT(r.Tendons[1].Mps, 0);

    TestChecker tensionOnly;
    tensionOnly.selection = CKeldra_PSCDesign_Tool::SelectTensionSide;
    const PSC_FRCR_D lower = Check(beam, 0, tensionOnly);
    EXPECT_CLOSE(lower.Mn, 607.2e6);
    // The sum over the selected tendons leaves out the upper one, 800 * 1100, while PrestressAll
    // keeps both, 1100 * 1100.
    EXPECT_EQ(lower.PrestressSum, 880e3);
    EXPECT_EQ(lower.PrestressAll, 1210e3);
}

TEST_P(PscFlexure, FlangedGirderWithBarsAndAnotherReferenceCentroid)
{
    Beam girder(kIGirder, GetParam());
    // Shifts only the second section's centroid. The expected depths and yt below still follow the
    // first section's, so a mix-up of the two would show here.
    girder.Sect2.dYc += 35;
    girder.AddTendon(3400, 1080);
    girder.AddBar(1000, 1150);
    girder.AddBar(800, 40);
    const PSC_FRCR_D r = Check(girder);
    // Steel in balance less the flange overhangs, 720 wide and 150 deep. The bars count as 1000 -
    // 800 = 200 because the upper ones yield in compression. The remaining 2086e3 needs a web
    // block of 2086e3 / (34 * 180) = 341.
    const double web = 3400 * 1670 + 200 * 400 - kBlock * 720 * 150, a = web / (kBlock * 180);
    EXPECT_NEAR(r.a, a, 1.0);
    EXPECT_CLOSE(r.Mn,
                 3400 * 1670.0 * 1080 + 400e3 * 1150 - 320e3 * 40 - kBlock * 720 * 150 * 75 - web * a / 2);
    EXPECT_NEAR(r.ds, 1150, 1e-9);
    EXPECT_NEAR(r.dsComp, 40, 1e-9);
    EXPECT_NEAR(r.yt, girder.top ? girder.Sect.Sect.dYc : 1200 - girder.Sect.Sect.dYc, 1e-9);
    // Strd keeps true top and bottom, whichever face is compressed. In hogging the bar 1150 from
    // the compression face is the one above, 1200 - 1150 = 50 from the top.
    EXPECT_EQ(r.Strd.AreaBelow, girder.top ? 1000 : 800);
    EXPECT_NEAR(r.Strd.DepthAbove, girder.top ? 40 : 50, 1e-9);
}

// c and Mn solve the balance of the block 0.77 c with bars at 200 000 * 0.003 (d - c) / c up to their fy.
TEST(PscFlexureBars, EachHasTheStressOfItsOwnDepth)
{
    struct Bar
    {
        double area, depth;
        int type;
    };
    struct Case
    {
        const char* name;
        bool composite, top;
        std::vector<Bar> bars;
        // c as a length, Mn in millions and slabBars in thousands; the checks below scale the last
        // two.
        double c, Mn, slabBars;
    };
    const int any = PscBar::Any, girder = PscBar::Girder, slab = PscBar::Slab;
    // At c = 131.11 the layer at 50 carries -371 and the one at 175 carries 201, while the deeper
    // three yield at 400. The sum, 1030e3, equals the block 34 * 300 * 0.77 * 131.11. Giving all
    // layers one stress at their centroid would miss this.
    const std::vector<Bar> layers = {
        {1000, 50, any}, {1000, 175, girder}, {1000, 300, any}, {1000, 425, girder}, {1000, 550, any}};
    const Case cases[] = {
        {"five layers", false, true, layers, 131.11, 474.62, 0},
        {"five layers, hogging", false, false, layers, 131.11, 474.62, 0},
        {"sagging, layers on both sides of the axis",
         true,
         true,
         {{2000, 50, any}, {2000, 110, slab}, {4000, 690, girder}, {3000, 500, any}, {2000, 250, girder}},
         134.06,
         1706.84,
         0},
        {"sagging, stretched bars of the slab",
         true,
         true,
         {{1000, 110, slab}, {800, 690, any}},
         41.762,
         262.616,
         500},
        {"hogging",
         true,
         false,
         {{1500, 50, any}, {1000, 300, girder}, {1500, 640, any}, {1500, 710, slab}},
         165.52,
         1019.66,
         750}};
    // Bars in the slab yield at 500, those in the girder at 400, and in hogging the slab starts
    // 600 from the compression face. That case balances as 750 + 750 + 400 - 600 = 1300 thousand,
    // yet SlabBarForce is 750: only one of the two groups in the slab counts towards it.
    for (const Case& c : cases) {
        Beam beam = c.composite ? Beam::Composite(c.top, false) : Beam({{300, 600}}, c.top);
        for (const Bar& bar : c.bars) beam.AddBar(bar.area, bar.depth, bar.type);
        const PSC_FRCR_D r = Check(beam);
        EXPECT_NE(r.FlexResult, PSC_FRCR_D::NotConverged) << c.name;
        EXPECT_CLOSE(r.c, c.c) << c.name;
        EXPECT_CLOSE(r.Mn, c.Mn * 1e6) << c.name;
        EXPECT_EQ(r.SlabBarForce, c.slabBars * 1e3) << c.name;
    }
}

TEST_P(PscFlexure, ParabolaAndRectangleInClosedForm)
{
    beam.AddTendon(800, 520);
    // k is the share of c over which the stress still rises along the parabola; beyond it the
    // stress is constant.
    for (const auto& [block, k] :
         {std::pair(PscCompBlock::Parabola, 0.002 / 0.0033),
          std::pair(PscCompBlock::ParabolaIRS, 0.000244 * std::sqrt(40.0) / 0.0035)}) {
        // Both follow from integrating the stress over c. For k = 0.606 the diagram fills 0.798 of
        // its rectangle and its resultant lies 0.412 c below the compressed face, giving c =
        // 1336e3 / (34 * 300 * 0.798) = 164.
        const double fullness = 1 - k / 3, centroid = 1 - (0.5 - k * k / 12) / fullness;
        const double c = 1336e3 / (kBlock * 300 * fullness);
        const PSC_FRCR_D r = Check(beam, 0, WithBlock(block));
        EXPECT_CLOSE(r.c, c) << block;
        EXPECT_CLOSE(r.Mn, 1336e3 * (520 - centroid * c));
        EXPECT_NEAR(r.CompArm, centroid * r.c, 0.05);

        // The same strips on their own, in a section with a hole.
        const PscHoles hole = {{Outline({{100, 600}}, 150, 0)}};
        TestChecker checker;
        double A, C, M;
        if (block == PscCompBlock::Parabola)
            checker.Get_CompForce4StrainParabolic(beam, beam.Sect.Outline, hole, beam.top, beam.top, true,
                                                  300, 600, r.c, 40, 40, A, C, M);
        else
            checker.Get_CompForce4StrainParabolicIRS(beam.Sect.Outline, hole, beam.top, beam.top, true, 1.0,
                                                     300, 600, r.c, 40, 40, A, C, M);
        EXPECT_NEAR(A, 200 * r.c, 1e-6);
        EXPECT_CLOSE(C, 1336e3 * 2 / 3);
        EXPECT_NEAR(M, r.Mc * 2 / 3, 1);
    }
}

TEST_P(PscFlexure, AboutTheVerticalAxis)
{
    beam.AddTendon(800, 520);
    beam.AddBar(500, 360);
    // The same section laid on its side and bent about the other axis. Depths become offsets from
    // mid-width: 300 + 220 = 520 for the tendon and 300 + 60 = 360 for the bar, with the sign
    // chosen so that the steel lies on the stretched side.
    Beam turned({{600, 300}}, GetParam());
    turned.bAxis = false;
    turned.AddTendon(800, 150).dX = turned.top ? -220 : 220;
    turned.AddBar(500, 150).dX = turned.top ? -60 : 60;
    for (const int block : {PscCompBlock::Rectangle, PscCompBlock::Parabola})
        EXPECT_NEAR(Check(turned, 0, WithBlock(block)).Mn, Check(beam, 0, WithBlock(block)).Mn, 1);

    PSC_FRCR_D r;
    // With the centroid on the section's edge, an offset of -60 puts the steel outside the
    // section, which must be refused.
    turned.Sect.Sect.dXc = 0;
    turned.Tndn.arTndn[0].dX = turned.arRbar[0].dX = -60;
    EXPECT_FALSE(TestChecker().Check_MomentResistance(turned, r));
}

TEST_P(PscFlexure, TendonStressByBond)
{
    beam.AddTendon(400, 520).nBondType = PscBond::Unbonded;
    beam.AddTendon(100, 520).nBondType = 2;
    beam.AddTendon(100, 520).bDebonded = true;
    beam.AddTendon(200, 520).dFpd[1] = 1900;
    const PSC_FRCR_D r = Check(beam);
    // The steel ratio uses the area of all four tendons, 800, even though two of them end up with
    // no stress. That gives 1170 + 40 / 0.513 = 1248.
    EXPECT_NEAR(r.Tendons[0].fps, 1170 + 40 / (100 * 800 / (300.0 * 520)), 1e-9);
    EXPECT_EQ(r.Tendons[1].fps, 0);
    EXPECT_EQ(r.Tendons[2].fps, 0);
    // The raised design strength of 1900 is capped at 1860 by the default checker and accepted in
    // full by the one built with 3011.
    EXPECT_EQ(r.Tendons[3].fps, 1860);
    EXPECT_EQ(Check(beam, 0, TestChecker(3011)).Tendons[3].fps, 1900);
}

// With the flange's width in their ratio the tendons need a block deeper than the flange, with the web's one
// within it.
TEST_P(PscFlexure, UnbondedTendonsAtTheEdgeOfTheFlange)
{
    Beam tee({{200, 500}, {800, 100}}, GetParam());
    tee.AddTendon(2240, 520).nBondType = PscBond::Unbonded;
    // The ratio's term times the tendon area reduces to 0.4 * b * d. With the web's 200 the force
    // is 2662e3 and the block 97.9 deep, inside the flange of 100; with the flange's 800 it would
    // be 2787e3 and 102.5. A search that switches widths at the flange could swing between the
    // two.
    const double T = 1170 * 2240 + 0.4 * 200 * 520;
    const PSC_FRCR_D r = Check(tee);
    EXPECT_EQ(r.FlexResult, PSC_FRCR_D::ConvergedPlain);
    EXPECT_NEAR(r.Tp, T, 1);
    EXPECT_CLOSE(r.Mn, T * (520 - T / (kBlock * 800) / 2));
}

TEST_P(PscFlexure, TendonsTakenTogetherAtTheirCentroid)
{
    // The common centroid is (700 * 580 + 100 * 100) / 800 = 520, so the pair must match the
    // single tendon of the hand calculation. Group changes the reported dp, not the strength.
    beam.AddTendon(700, 580);
    beam.AddTendon(100, 100);
    TestChecker checker;
    checker.transform = CKeldra_PSCDesign_Tool::AlignTendons;
    for (const int group : {0, 1}) {
        beam.Code.TendonGroup = group;
        const PSC_FRCR_D r = Check(beam, 0, checker);
        EXPECT_NEAR(r.Tendons[1].Depth, 520, 1e-9) << group;
        EXPECT_NEAR(r.dp, group == 0 ? 580 : 520, 1e-9);
        EXPECT_CLOSE(r.Mn, 607.2e6);
    }
}

TEST_P(PscFlexure, CodeFormula)
{
    Beam tee({{300, 500}, {800, 100}}, GetParam());
    tee.Code.FlexMethod = S_PSCD_D::CodeFormula;
    PSC_FRCR_D input;
    // The code formula takes its widths and flange depth from the result passed in, so they have
    // to be set before the check.
    input.b = 800;
    input.bw = 300;
    input.hf = 100;
    DGN_RBAR_CRC& bar = tee.AddBar(3000, 540);
    PSC_FRCR_D r = Check(tee, 400e6, TestChecker(), input);
    EXPECT_EQ(r.FlexResult, PSC_FRCR_D::Converged);
    // The bars pull 3000 * 400 = 1200e3 and the block is 44 deep, within the flange, so the
    // formula for a rectangle 800 wide applies.
    EXPECT_CLOSE(r.Mn, 1200e3 * (540 - 1200e3 / (kBlock * 800) / 2));
    EXPECT_NEAR(r.Ratio, 400e6 / (0.9 * r.Mn), 1e-12);

    // bar refers to the bar inside tee, so this changes the beam. The pull of 3200e3 exceeds what
    // the flange holds: the overhangs take 34 * 500 * 100 = 1700e3 at an arm of 540 - 50 = 490,
    // and the web takes the other 1500e3 in a block 147 deep.
    bar.dArea = 8000;
    const double flange = kBlock * 500 * 100, web = 3200e3 - flange;
    EXPECT_CLOSE(Check(tee, 0, TestChecker(), input).Mn,
                 flange * 490 + web * (540 - web / (kBlock * 300) / 2));

    // Design strengths hold where they are given.
    bar.dArea = 3000;
    tee.aDgnMatl[PscDgnMatl::Conc2] = 40 / 1.5;
    tee.aDgnMatl[PscDgnMatl::Bar2] = 400 / 1.15;
    const double T = 1200e3 / 1.15, depth = T * 1.5 / (kBlock * 800);
    EXPECT_CLOSE(Check(tee, 0, TestChecker(), input).Mn, T * (540 - depth / 2));
    // A design strength given only for the other kind of concrete must fail the check and not fall
    // back to the characteristic one. The fallback holds when all design strengths are zero, as
    // the next check shows.
    std::swap(tee.aDgnMatl[PscDgnMatl::Conc2], tee.aDgnMatl[PscDgnMatl::Conc1]);
    EXPECT_EQ(Check(tee, 1e6, TestChecker(), input).Ratio, 99.99) << "the one for another kind of material";
    std::ranges::fill(tee.aDgnMatl, 0);
    EXPECT_CLOSE(Check(tee, 0, TestChecker(), input).Mn, 1200e3 * (540 - 1200e3 / (kBlock * 800) / 2));

    tee.AddTendon(500, 500).nBondType = PscBond::Unbonded;
    tee.AddTendon(300, 500);
    r = Check(tee, 400e6, TestChecker(), input);
    // The formula gives stress to the unbonded tendon only. fps is the plain mean over both
    // tendons, 585; weighting by area would give 731. The bonded tendon leaves the check without a
    // result, so the ratio is the failing 99.99.
    EXPECT_EQ(r.TpCode, 500 * 1170);
    EXPECT_EQ(r.fps, 1170 / 2);
    EXPECT_EQ(r.FlexResult, PSC_FRCR_D::NotConverged);
    EXPECT_EQ(r.Ratio, 99.99);
}

TEST(PscFlexureComposite, BlockInSlabAndGirder)
{
    Beam beam = Beam::Composite(true, false);
    beam.AddTendon(2400, 670);
    // The slab at 0.85 * 30 holds 3825e3 of the pull of 4008e3. The rest, 183e3, goes to the
    // girder's stronger concrete over its width of 300, another 17.9 deep.
    const double slab = 0.85 * 30 * 1000 * 150;
    const PSC_FRCR_D r = Check(beam, 2000e6);
    const double T = 2400 * 1670, rest = T - slab,
                 Mn = T * 670 - slab * 75 - rest * (150 + rest / (kBlock * 300) / 2);
    EXPECT_EQ(r.FlexResult, PSC_FRCR_D::Converged);
    EXPECT_NEAR(r.CompSlab, slab, 1);
    EXPECT_CLOSE(r.Mn, Mn);
    EXPECT_CLOSE(r.LeverArm, Mn / T);
    EXPECT_NEAR(r.CompArm, 670 - Mn / T, 0.2);
    EXPECT_NEAR(r.AsMin1, 0.25 * std::sqrt(40.0) / 400 * 300 * 670, 1e-6);
}

TEST(PscFlexureComposite, HoggingUsesTheBarsOfTheSlab)
{
    Beam beam = Beam::Composite(false, false);
    beam.AddBar(2000, 680, PscBar::Slab);
    const PSC_FRCR_D r = Check(beam, 300e6);
    // In hogging the girder's bottom is compressed, so the block has its width and stress, while
    // the bars bring the slab's yield stress of 500: 1000e3 / (34 * 300) = 98 deep.
    EXPECT_CLOSE(r.Mn, 1000e3 * (680 - 1000e3 / (kBlock * 300) / 2));
    EXPECT_EQ(r.fy, 500);
    EXPECT_EQ(r.SlabBarForce, 1000e3);
    EXPECT_EQ(r.Ttotal, 1000e3);
    EXPECT_NEAR(r.AsMin, std::max({r.Mcr / (0.9 * 680 * 500), 1.4 / 500 * 300 * 680}), 1e-6);
}

TEST_P(PscFlexure, CompositeOfOneConcreteIsThePlainSection)
{
    for (const int block : {PscCompBlock::Rectangle, PscCompBlock::Parabola}) {
        Beam composite = Beam::Composite(GetParam(), true);
        composite.aMatl[PscPart::Slab] = composite.aMatl[PscPart::Girder];
        std::ranges::copy(composite.aDgnMatl, composite.aDgnMatlSlab);
        // In sagging 3600 pushes the block past the slab, which holds 34 * 1000 * 150 = 5100e3 of
        // the 6012e3, so the joint is crossed. In hogging the same area would need a block 589
        // deep in the web, hence the smaller tendon.
        composite.AddTendon(GetParam() ? 3600 : 900, 670);
        Beam plain = composite;
        // The copy starts with the keys of the composite beam and needs its own before its section
        // changes.
        plain.NewKeys();
        plain.bComposite = false;
        plain.Sect.Outline = {Outline({{300, 600}, {1000, 150}}, 150, 0)};
        EXPECT_NEAR(Check(composite, 0, WithBlock(block)).Mn, Check(plain, 0, WithBlock(block)).Mn, 10)
            << block;
    }
}

TEST_P(PscFlexure, PlainCheckLeavesTheCompositeStrengthAlone)
{
    Beam composite = Beam::Composite(GetParam(), true);
    composite.AddTendon(2400, 670);
    const double Mn = Check(composite).Mn;
    // New keys make the plain check the first to run on them. The composite check then follows on
    // the same keys and must still find its own strength, not the plain one.
    composite.NewKeys();
    PSC_FRCR_D plain;
    TestChecker().Check_MomentResistance(composite, plain);
    EXPECT_EQ(Check(composite).Mn, Mn);
}

TEST(PscFlexureComposite, WithoutBalanceOrMethod)
{
    Beam beam = Beam::Composite(true, false);
    // No depth can balance this tendon: even at its lowest stress, 1100 - 585 = 515, it pulls
    // 20.6e6, while slab and girder fully compressed hold about 9.9e6.
    beam.AddTendon(40000, 670);
    const PSC_FRCR_D r = Check(beam, 100e6);
    EXPECT_EQ(r.FlexResult, PSC_FRCR_D::NotConverged);
    EXPECT_GT(r.Ratio, 1);
    ASSERT_EQ(r.Trace.GetSize(), 20);
    // A search that fails must end on the trial whose ratio is closest to 1, not on whichever came
    // last.
    for (const PSC_FRCR_TRACE& row : r.Trace)
        EXPECT_LE(std::fabs(1 - r.Trace[19].Ratio), std::fabs(1 - row.Ratio));

    beam.Code.FlexMethod = S_PSCD_D::CodeFormula;
    PSC_FRCR_D given;
    given.FlexResult = 7;
    given.bRefused = true;
    // Composite sections have no code formula. The check still clears bRefused but leaves
    // FlexResult as it was given, and a moment fails with 99.99. Without a moment the ratio is 0,
    // even when the result passed in still holds 99.99.
    const PSC_FRCR_D none = Check(beam, 100e6, TestChecker(), given);
    EXPECT_FALSE(none.bRefused);
    EXPECT_EQ(none.FlexResult, 7);
    EXPECT_EQ(none.Ratio, 99.99);
    EXPECT_EQ(Check(beam, 0, TestChecker(), none).Ratio, 0);
}

TEST_P(PscFlexure, SteelThatTheConcreteCannotHoldFails)
{
    TestChecker tensionOnly;
    tensionOnly.selection = CKeldra_PSCDesign_Tool::SelectTensionSide;
    Beam crushed = beam;
    crushed.AddTendon(6000, 560);
    EXPECT_EQ(Check(crushed, 100e6).Ratio, 99.99);
    EXPECT_EQ(Check(crushed, 100e6, tensionOnly).Ratio, 99.99);

    // The bars' 6000e3 needs a block 588 deep, which fits the height of 600 but reaches past the
    // steel at each of these depths. Comparing forces alone would miss this failure.
    for (const double depth : {500, 520, 540, 560}) {
        Beam reinforced = beam;
        reinforced.Code.FlexMethod = S_PSCD_D::CodeFormula;
        reinforced.AddBar(15000, depth);
        PSC_FRCR_D input;
        input.b = input.bw = 300;
        EXPECT_EQ(Check(reinforced, 100e6, TestChecker(), input).Ratio, 99.99) << depth;
    }

    // A search that ends on a tendon which it takes and drops by turns keeps its ratio.
    beam.AddTendon(800, 520);
    // Without this tendon c is 170, above its depth of 190, so it is taken; with it c grows to
    // about 215 and it is dropped again. The search closes in on 190.
    beam.AddTendon(300, 190);
    const PSC_FRCR_D r = Check(beam, 500e6, tensionOnly);
    EXPECT_EQ(r.FlexResult, PSC_FRCR_D::NotConverged);
    // Moment about the neutral axis at 190, where the tendon at 520 has an arm of 330. The axis
    // matters because the forces are out of balance there, 1492e3 in the concrete against 1336e3
    // in the steel.
    EXPECT_CLOSE(r.Ratio, 500e6 / (0.9 * (1336e3 * 330 + kBlock * 300 * 0.77 * 190 * 190 * (1 - 0.77 / 2))));
}

TEST_P(PscFlexure, NoStrengthFails)
{
    const PSC_FRCR_D bare = Check(beam, 1e6);
    EXPECT_EQ(bare.FlexResult, PSC_FRCR_D::NotConverged);
    EXPECT_GT(bare.Ratio, 1);

    // The tendon pulls above the concrete's resultant: the section bends the other way.
    beam.AddTendon(3000, 40);
    const PSC_FRCR_D r = Check(beam, 1e6);
    // The block's resultant lies about 90 deep, below the tendon at 40, so the strength is
    // negative. Dividing by it would give a harmless-looking negative ratio; the check must report
    // 99.99.
    EXPECT_LT(r.Mn, -1e6);
    EXPECT_EQ(r.Ratio, 99.99);

    beam.NewKeys();
    beam.Sect.Outline.clear();
    // A section without an outline is not refused: the check returns true and reports that no
    // balance was found.
    EXPECT_EQ(Check(beam, 1e6, WithBlock(PscCompBlock::Parabola)).FlexResult, PSC_FRCR_D::NotConverged);
}

TEST(PscFlexureInput, WhatCannotBeMeantSoIsRefused)
{
    const std::function<void(Beam&, PSC_FRCR_D&)> damages[] = {
        [](Beam&, PSC_FRCR_D& r) { r.Mu = kNaN; },
        [](Beam& b, PSC_FRCR_D&) { b.AddBar(100, kNaN); },
        [](Beam& b, PSC_FRCR_D&) { b.AddTendon(100, 500).dFpe = INFINITY; },
        [](Beam& b, PSC_FRCR_D&) { b.aMatl[PscPart::Girder].dEs = kNaN; },
        [](Beam& b, PSC_FRCR_D&) { b.Sect.Sect.dHeight = kNaN; },
        [](Beam& b, PSC_FRCR_D&) { b.AddBar(100, 950); },
        [](Beam& b, PSC_FRCR_D&) { b.Sect.Sect.dYc = 0, b.arRbar[0].dY = -100; },
        [](Beam& b, PSC_FRCR_D&) { b.Sect.Outline[0].arY[1] = kNaN; },
        [](Beam& b, PSC_FRCR_D&) { b.Sect.Outline.push_back(b.Sect.Outline[0]); }};
    for (const auto& damage : damages)
        for (const int method : {0, 1, 2}) {
            Beam beam = Beam::Composite(true, false);
            beam.Code.FlexMethod = std::min(method, 1);
            // Has to come before the damage, since one of the entries moves the first bar.
            beam.AddBar(1000, 700);
            PSC_FRCR_D r;
            damage(beam, r);
            TestChecker checker;
            EXPECT_FALSE(method == 2 ? checker.Check_MomentResistance_Composite(beam, r)
                                     : checker.Check_MomentResistance(beam, r))
                << &damage - damages << " " << method;
            EXPECT_EQ(r.Ratio, 99.99);
            EXPECT_EQ(r.FlexResult, PSC_FRCR_D::NotConverged);
        }
    PSC_FRCR_D r;
    EXPECT_FALSE(TestChecker(0, nullptr).Check_MomentResistance(Beam(), r));

    Beam strutted;
    // An unbonded tendon may run outside the concrete, here 200 below a section 600 deep, whereas
    // a bar beyond the section is refused above.
    strutted.AddTendon(800, 800).nBondType = PscBond::Unbonded;
    EXPECT_GT(Check(strutted).Mn, 0);
}

TEST_P(PscFlexure, TendonStrainIsCheckedWhenLittleStrengthIsSpare)
{
    struct Case
    {
        const char* name;
        int code;
        double Ap, ratio;
        int verdict;
    };
    // The needed strain is 1670 / (195000 * 1.5) + 0.005 = 0.0107. The tendon of 800 reaches
    // 0.0118 and passes; that of 1400 has c near 298 and reaches only 0.0079. The check runs at a
    // ratio of 0.9 but not at 0.86, where more strength is spare.
    constexpr Case kCases[] = {{"ductile", 3011, 800, 0.9, 1},
                               {"brittle", 3035, 1400, 0.9, 0},
                               {"strength to spare", 3011, 800, 0.86, -1},
                               {"fails anyway", 3011, 800, 1.1, -1},
                               {"other code", 3028, 800, 0.9, -1}};
    for (const Case& c : kCases) {
        Beam b({{300, 600}}, GetParam());
        b.Code.CodeId = c.code;
        b.AddTendon(c.Ap, 520);
        // Too small to move the strength, but its yield stress of 1 would spoil EpsReq if the
        // check took its strength from this tendon.
        b.AddTendon(1, 300).dFpy = 1;
        PSC_FRCR_D input;
        // -1 marks a verdict not given, so a case that skips the check must return it untouched.
        input.StrainCheck = -1;
        const PSC_FRCR_D r = Check(b, c.ratio * Check(b).PhiMn, TestChecker(), input);
        EXPECT_EQ(r.StrainCheck, c.verdict) << c.name;
        if (c.verdict >= 0) {
            EXPECT_NEAR(r.EpsReq, 1670 / (195000 * 1.5) + 0.005, 1e-12) << c.name;
        }
    }

    beam.Code.CodeId = 3027;
    beam.AddTendon(600, 520);
    beam.AddTendon(200, 200);
    const PSC_FRCR_D r = Check(beam, 500e6);
    // Distances from the centroid count without sign, although the tendons lie on opposite sides
    // of it: the mean is 190, where signed ones would give 140. The strain below is in
    // thousandths.
    EXPECT_NEAR(r.IrsMean, (600 * 220 + 200 * 100) / 800.0, 1e-9);
    EXPECT_NEAR(r.IrsEpsReq, 1670 / (1.15 * 195) + 5, 1e-9);
}

TEST(PscFlexureFactors, PartialFactorOfBritishConcrete)
{
    struct Case
    {
        int code, loadKind;
        bool user;
        double gamma;
    };
    // Codes 3028 and 3030 choose the factor by LoadKind: 0 gives 1.5 or the user's 1.3, and 1
    // gives 1.2 or the user's 1.1. Codes 3011 and 3035 use the first pair even for kind 1, and
    // 3027 stays at 1.0 despite the user's factors.
    constexpr Case kCases[] = {{3011, 1, false, 1.5}, {3035, 1, true, 1.3}, {3028, 0, false, 1.5},
                               {3030, 1, false, 1.2}, {3030, 0, true, 1.3}, {3028, 1, true, 1.1},
                               {3027, 0, true, 1.0}};
    for (const Case& c : kCases) {
        const S_PSCD_D code{.CodeId = c.code,
                            .UserFactors = c.user,
                            .UserGammaC = 1.3,
                            .UserGammaCOther = 1.1,
                            .LoadKind = c.loadKind};
        EXPECT_EQ(TestChecker().Get_Gamma_mc_BS(code), c.gamma) << &c - kCases;
    }
}

}  // namespace
