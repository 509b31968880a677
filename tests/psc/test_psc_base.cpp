// The design tool and the small operations of the base calculator.
#include <gtest/gtest.h>

#include "psc/psc_fixture.h"

namespace {

using Tool = CKeldra_PSCDesign_Tool;
// Shared by the tests below, and const, so none of them can leave state behind for the next.
const Tool tool;

TEST(PscTool, SectionValues)
{
    Beam beam(kIGirder);
    PSC_SECT_POSI& s = beam.Sect;
    // Getbw hands back the zero at the start of this list, while Get_bw passes over it and gives
    // 250.
    std::ranges::copy(std::vector{0.0, 300.0, 250.0}, s.dWeb);
    double tf[2], pcp = 10, acp = 1, k, sine, theta, degrees;
    tool.GetFlangeThickness(s, tf);
    EXPECT_EQ(tf[0], 150);
    EXPECT_EQ(tool.GetFlangeThick(false, s), 200);
    EXPECT_EQ(tool.Getbf(true, s), 900);
    EXPECT_EQ(tool.Getbf(false, s), 500);
    EXPECT_EQ(tool.Getbw(s), 0);
    EXPECT_EQ(TestChecker().Get_bw(s), 250);

    // An empty outline sets the area to 0 and leaves the perimeter alone. The perimeter is added
    // to what the caller passes in, so the 10 is still part of the next result.
    tool.Get_Torsion_Pcp_Acp({}, pcp, acp);
    EXPECT_EQ(acp, 0);
    tool.Get_Torsion_Pcp_Acp(s.Outline, pcp, acp);
    // Both sides make 2400 and the outer edges 900 and 500. The steps to the web add 900 - 180 =
    // 720 and 500 - 180 = 320.
    EXPECT_NEAR(pcp, 10 + 2400 + 900 + 500 + 720 + 320, 1e-9);
    EXPECT_NEAR(acp, s.Sect.dArea, 1e-6);

    PscHoles holes;
    // Counts that are negative or far too large must not be taken at their word.
    for (const int count : {-3, 2, 99}) {
        s.nHole = count;
        tool.GetInnerPolyGon(s, holes);
    }
    EXPECT_EQ(holes.size(), 22u);

    // The two functions follow different tables of k and agree only for the last of these kinds.
    for (const auto& [kind, aashto, aci] : {std::tuple(1, 0.38, 0.40), {2, 0.48, 0.55}, {7, 0.28, 0.28}}) {
        EXPECT_TRUE(tool.Get_AASHTOTndnValueOfk(kind, k) && k == aashto) << kind;
        EXPECT_TRUE(tool.Get_TndnKindrp(kind, k) && k == aci) << kind;
    }
    tool.Get_TndnTheta(std::sqrt(3.0), -1, sine, theta, degrees);
    EXPECT_NEAR(degrees, -30, 1e-9);
    // With both components zero there is no direction, and the angle has to come out as 0.
    tool.Get_TndnTheta(0, 0, sine, theta, degrees);
    EXPECT_EQ(theta, 0);
}

TEST(PscTool, OutermostLayer)
{
    // The bars are listed out of order on purpose. The lowest layer is at -40, and the bar at
    // -39.7 is close enough to belong to it.
    PSC_DATA_POSI posi;
    for (const DGN_RBAR_CRC& bar : {DGN_RBAR_CRC{L"", 201, 16, 90, -40},
                                    {L"", 314.159, 20, -60, -39.7},
                                    {L"", 201, 16, 0, -40},
                                    {L"", 491, 25, 30, -30},
                                    {L"", 804, 32, 0, 35}})
        posi.arRbar.Add(bar);
    double dist, spacing, area = -1, dia = -1;
    tool.Get_ReinforceInfoCTCNearTensileFace(Tool::OfTendons, true, posi, dist, spacing, area, dia);
    // Without tendons, distance and spacing become -1e28 as a mark for nothing found, while area
    // and diameter keep the caller's values.
    EXPECT_TRUE(dist == -1e28 && spacing == -1e28 && area == -1 && dia == -1);
    tool.Get_ReinforceInfoCTCNearTensileFace(Tool::OfBars, true, posi, dist, spacing, area, dia);
    EXPECT_EQ(dist, 40);
    // Sorted by x the layer has bars at -60, 0 and 90, and the larger gap counts. In the order of
    // the list the first gap would be 150.
    EXPECT_EQ(spacing, 90);
    // The largest bar of the layer: an area of 314.159 belongs to a diameter of 20.
    EXPECT_NEAR(dia, 20, 1e-4);
    tool.Get_ReinforceInfoCTCNearTensileFace(Tool::OfBars, false, posi, dist, spacing);
    // The upper layer has a single bar, so it has no spacing.
    EXPECT_TRUE(dist == 35 && spacing == -1e28);
    // The bar of 32 lies on the compressed side and is left out.
    EXPECT_EQ(tool.Get_MaxDiaTensionField(true, posi.arRbar), 25);

    const TestChecker checker;
    Tool::Bars outermost;
    // The flag runs the other way here: false picks the lower bars. This search is also stricter
    // and leaves out the bar at -39.7.
    EXPECT_TRUE(checker.Get_RbarMaxDistanceFromCentroid(false, posi.arRbar, dist, outermost));
    EXPECT_TRUE(dist == 40 && outermost.GetSize() == 2);
    // The input is a copy because outermost is also the output. It holds only lower bars, so the
    // search on the upper side fails.
    EXPECT_FALSE(checker.Get_RbarMaxDistanceFromCentroid(true, Tool::Bars(outermost), dist, outermost));
    // The cover is 100 - 55 - 40 = 5 and then 100 - 45 - 35 = 20, up to the centre of the bar,
    // with no radius taken off. Without bars it is 0.
    EXPECT_EQ(checker.Get_Cover_LongitudinalReinforcement(true, 100, 55, posi.arRbar), 5);
    EXPECT_EQ(checker.Get_Cover_LongitudinalReinforcement(false, 100, 45, posi.arRbar), 20);
    EXPECT_EQ(checker.Get_Cover_LongitudinalReinforcement(false, 100, 45, {}), 0);

    EXPECT_EQ(checker.Get_phi_s_LargestBarDiameter(posi.arRbar), 32);
    EXPECT_EQ(checker.Get_Dia_s_NearestTensileSection(false, 0, posi.arRbar), 16);
    EXPECT_EQ(checker.Get_Dia_s_NearestTensileSection(true, 0, posi.arRbar), 32);
    // The equivalent diameter is the sum of d2 over the sum of d; the two bars of 16 count twice
    // in both sums.
    EXPECT_NEAR(checker.Get_phi_Diameter(posi.arRbar), (2 * 256 + 400 + 625 + 1024) / 109.0, 1e-12);
}

TEST(PscTool, TendonSummary)
{
    Beam beam;
    beam.AddTendon(100, 500).dFpe = 1000;
    beam.AddTendon(300, 550).dFpu = 1770;
    beam.AddTendon(200, 400).nBondType = PscBond::Unbonded;
    // At the centroid and therefore not on the tension side. It shows which totals run over the
    // selection and which over all tendons.
    beam.AddTendon(50, 300).bDebonded = true;
    Tool::Tendons selected;
    PSC_TNDN_CALD s;
    tool.Get_TendonInformation4Neut(Tool::SelectTensionSide, true, true, beam.Tndn.arTndn, selected, s);
    EXPECT_EQ(selected.GetSize(), 3);
    EXPECT_EQ(s.nGroupKind, PSC_TNDN_CALD::Both);
    EXPECT_EQ(s.Bonded.dMinFpu, 1770);
    // The mean prestress of the bonded tendons alone: (100 * 1000 + 300 * 1100) / 400. The
    // unbonded one would raise it to 1083.
    EXPECT_EQ(s.dFpe, 1075);
    EXPECT_EQ(s.dArea, 600);
    // All four tendons count here, including 50 * 1100 of the one not selected.
    EXPECT_EQ(s.dForceAll, 705e3);
    // Weighted by force in kN over the three selected tendons, and negative because they lie below
    // the centroid.
    EXPECT_NEAR(s.dCentroid, -(100 * 200 + 330 * 250 + 220 * 100) / 650.0, 1e-9);
    EXPECT_FALSE(s.bDebonded);
    tool.Get_TendonInformation4Neut(Tool::SelectAll, true, true, beam.Tndn.arTndn, selected, s);
    EXPECT_TRUE(s.bDebonded);
    s.dFpe = 7;
    // With the third argument false nothing is selected. The group becomes None and the list is
    // emptied, but the prestress keeps its former 7.
    tool.Get_TendonInformation4Neut(Tool::SelectTensionSide, true, false, beam.Tndn.arTndn, selected, s);
    EXPECT_TRUE(s.nGroupKind == PSC_TNDN_CALD::None && s.dFpe == 7 && selected.IsEmpty());
}

TEST(PscTool, ZonesAboutAnAxis)
{
    Beam beam;
    // Half the usual strength, so weighting by strength and by area gives different depths.
    beam.AddTendon(100, 500).dFpu = 930;
    beam.AddTendon(100, 560).nBondType = PscBond::Unbonded;
    beam.AddTendon(50, 100).dWeight1 = 800;
    beam.AddBar(200, 300);  // at the centroid
    beam.AddBar(600, 50, PscBar::Slab);
    const auto zones = [&](double c, bool skip, int weighting, int group) {
        DGN_TNDN_RBAR z;
        tool.Get_TndnReBarInfor(true, skip, c, beam.Sect2, beam.arRbar, beam.Tndn.arTndn, z, 400, weighting,
                                group);
        return z;
    };
    DGN_TNDN_RBAR z = zones(200, false, Tool::ByStrength, PscBar::Any);
    // By strength the second tendon counts twice as much as the first: (500 + 2 * 560) / 3 = 540.
    // By area it would be 530, as checked further down.
    EXPECT_NEAR(z.dDepthPTens, 540, 1e-9);
    EXPECT_NEAR(z.dDepthPAll, (50 * 500 + 100 * 560 + 50 * 100) / 200.0, 1e-9);
    EXPECT_NEAR(z.dDepthTens, 420, 1e-9);
    // The compressed tendon weighs 50 * 800 and the bar 600 * 400, the 400 being the weight passed
    // in for bars.
    EXPECT_NEAR(z.dDepthComp1, (40e3 * 100 + 240e3 * 50) / 280e3, 1e-9);
    EXPECT_NEAR(z.dHeightTens2, 300, 1e-9);
    EXPECT_TRUE(z.dApBothZones == 250 && z.dApBondedAndComp == 150 && z.dSumFpeTens == 2200);
    EXPECT_TRUE(z.dApFpyTens == 334e3 && z.dApFpuComp == 93e3 && z.dAsWeightComp == 240e3);
    EXPECT_NEAR(zones(200, false, Tool::ByArea, PscBar::Any).dDepthPTens, 530, 1e-9);
    // The second argument leaves out unbonded tendons, so only the first tendon remains below the
    // axis.
    EXPECT_EQ(zones(200, true, Tool::ByArea, PscBar::Any).dApTens, 100);
    EXPECT_EQ(zones(400, false, Tool::ByArea, PscBar::Any).dAsComp, 800);
    // Restricted to the girder only the bar at depth 300 is left, 100 above the axis. The group -1
    // matches no bar.
    EXPECT_EQ(zones(400, false, Tool::ByArea, PscBar::Girder).dDistSComp, 100);
    EXPECT_EQ(zones(400, false, Tool::ByArea, -1).dAsComp, 0);
    z = zones(300, false, Tool::ByArea, PscBar::Girder);
    // A bar exactly on the axis belongs to neither zone, and the depth stays 0 instead of coming
    // from a division by no area.
    EXPECT_TRUE(z.dAsComp + z.dAsTens == 0 && z.dDepthSTens == 0) << "on the axis";

    Tool::Bars bars;
    Tool::Tendons tendons;
    tool.Get_TndnReBarTransform(false, -1.0, 30, 10, beam.Sect2, beam.arRbar, beam.Tndn.arTndn, bars,
                                tendons);
    // Positions at x = 0 move to 10 - 30 = -20, while the height of the bar stays as it was.
    EXPECT_TRUE(bars[1].dX == -20 && tendons[0].dX == -20 && bars[1].dY == 250);
}

TEST(PscBase, ApproximateLayout)
{
    Beam beam({{30, 60}});  // cm
    beam.Sect.dRowStart[PSC_SECT_POSI::TopRow] = -12;
    TestChecker checker;
    PSC_DGNR_RES res;
    res.dMu = -30000;
    // The layout repeats a tendon of the section, so it cannot start without one.
    EXPECT_FALSE(checker.Calc_PSCDgnApproximateMn(beam, res));

    beam.AddTendon(0.2, 50);  // 220 each: three give 37 438, short of 30 000 / 0.8
    ASSERT_TRUE(checker.Calc_PSCDgnApproximateMn(beam, res));
    ASSERT_EQ(res.arTndn.GetSize(), 4);
    // The row starts at -12 and goes on in steps of 6, which puts the fourth tendon at 6. The
    // negative moment places the row near the top, 3 below the edge at 30.
    EXPECT_EQ(res.arTndn[3].dX, 6);
    EXPECT_EQ(res.arTndn[3].dY, 27);
    beam.Tndn.arTndn[0].dFpe = 0;
    checker.Calc_PSCDgnApproximateMn(beam, res);
    // Tendons without prestress never reach the moment, so the search has to end at a bound of its
    // own.
    EXPECT_EQ(res.arTndn.GetSize(), 51);
}

TEST(PscBase, ShearAndDucts)
{
    const TestChecker checker;
    Beam beam;
    EXPECT_EQ(checker.Calc_Vu4Web(beam, 90), 90);
    beam.Sect.nWeb = 3;
    // The shear is shared equally by the webs, except for the shape set below, which keeps the
    // whole of it.
    EXPECT_EQ(checker.Calc_Vu4Web(beam, 90), 30);
    beam.Sect.strShapeKind = L"VALU";
    EXPECT_EQ(checker.Calc_Vu4Web(beam, 90), 90);
    // A tendon force of opposite sign reduces the shear from 90 to 80, one of the same sign raises
    // it to 100.
    EXPECT_EQ(checker.Calc_Vu_Vp(checker.IsResisting4Vu(-90, 10), -90, 10), -80);
    EXPECT_EQ(checker.Calc_Vu_Vp(checker.IsResisting4Vu(90, 10), 90, 10), 100);
    EXPECT_EQ(checker.Get_AppFac4Vp(false), -1);

    // Apart from the first, each tendon differs in one respect: slightly or clearly off in height,
    // without bond, with a repeated number or of another kind. Taking all five ducts in full would
    // give 400.
    for (const double depth : {500.0, 500.0005, 500.002, 500.0, 500.0})
        beam.AddTendon(100, depth).dDuctDia = 80;
    beam.Tndn.arTndn[1].nBondType = PscBond::Unbonded;
    beam.Tndn.arTndn[3].nTendonNo = 1;
    beam.Tndn.arTndn[4].nKind = DGN_TNDN_CRC::DuctOptional;
    EXPECT_EQ(checker.Get_DuctDiaSum4Hor(beam, 0.5), 120);
}

TEST(PscBase, AnchorageIsSharedByCopies)
{
    PSC_TDNA_INFO info;
    // The key is the number of the tendon, and AddTendon gives the first one number 1. The six
    // prestress values differ, so an accessor that reads the wrong field is noticed.
    info[1] = {.dLeadStart = 700,
               .dLeadEnd = 600,
               .dDebondStart = 1000,
               .dFpeLptStart = 1,
               .dFpeLp1Start = 2,
               .dFpeLp1End = 3,
               .dFpeLptEnd = 4,
               .dFpeLp2Start = 5,
               .dFpeLp2End = 6};
    Beam beam;
    DGN_TNDN_CRC& tendon = beam.AddTendon(100, 500);
    tendon.dDistFromEnd = 1500;
    tendon.bStartEnd = true;
    CKeldra_PSCBase base(0, nullptr);
    // Without anchorage data no tendon counts as being in its transfer zone.
    EXPECT_FALSE(base.IsWithInTransfer(tendon));
    base.SetTdnaInfo(&info);
    base.SetPscPosData(&beam);
    const CKeldra_PSCBase copy = base;
    // From the start the zone reaches 1000 + 700 = 1700, beyond the 1500 of the tendon. From the
    // other end it is only 600.
    EXPECT_TRUE(copy.IsWithInTransfer(copy.GetPosData()->Tndn.arTndn));
    tendon.bStartEnd = false;
    EXPECT_FALSE(copy.IsWithInTransfer(tendon));
    // Tendon 2 has no entry, which must give 0.
    EXPECT_EQ(copy.GetLeadLengthWithDebondLength(2, true), 0);
    EXPECT_EQ((std::vector{copy.Getfpe4Lpt(1, true), copy.Getfpe4Lp(1, true, true),
                           copy.Getfpe4Lp(1, false, true), copy.Getfpe4Lpt(1, false),
                           copy.Getfpe4Lp(1, true, false), copy.Getfpe4Lp(1, false, false)}),
              (std::vector{1.0, 2.0, 3.0, 4.0, 5.0, 6.0}));
}

TEST(PscBase, SteelForcesBySideOfTheAxis)
{
    Beam beam;  // the axis at the centroid
    beam.AddTendon(100, 450);
    beam.AddTendon(10, 150);
    beam.AddBar(200, 450);
    beam.AddBar(20, 150, PscBar::Slab);
    const TestChecker checker;
    double tension, compression;
    checker.Calc_TendonForce(true, 39000, 300, 20, beam.Tndn.arTndn, tension, compression);
    // The concrete stress of 20 at 300 from the axis is 10 at 150, and 195000 / 39000 = 5 makes
    // that 50 in a tendon. It is added to the prestress of 1100 in tension, while the compressed
    // side keeps the 1100.
    EXPECT_TRUE(tension == 100 * 1150 && compression == 10 * 1100);
    checker.Calc_TendonForce(false, 39000, 300, 20, beam.Tndn.arTndn, tension, compression);
    EXPECT_TRUE(tension == 10 * 1150 && compression == 100 * 1100);
    checker.Calc_RebarForce(true, false, 1, 6, 300, 20, beam.arRbar, tension, compression);
    // Bars have no prestress: 6 * 10 = 60 on either side, and the compressed force is negative.
    EXPECT_TRUE(tension == 200 * 60 && compression == -20 * 60);
}

TEST(PscBase, SectionCarriesItsPrestress)
{
    TestChecker checker;
    Beam beam = Beam::Composite(true, false);
    beam.nConcPart = PscPart::Slab;
    EXPECT_TRUE(checker.Get_fcPart(beam) == 30 && checker.Get_fciPart(beam) == 20);
    double A, W, H, xc, yc, xr, yt, value, Ix, Iy, I;
    checker.Get_SectionProperties(false, beam.Sect2, A, W, H, xc, yc, xr, yt, value, Ix, Iy, I);
    // The transformed area is 180000 + 800 * 150. Its centroid is 450 above the bottom, which
    // leaves 300 of the 750 above it. The flag false asks for the other axis, hence dIy.
    EXPECT_TRUE(A == 300e3 && yt == 300 && xr == 400 && I == beam.Sect2.dIy);

    beam.AddBar(1000, 700);
    beam.AddBar(1000, 50, PscBar::Slab);
    // The last term is the bars: 1000 * 400 in the girder and 1000 * 500 in the slab.
    const double resistance = 0.85 * (40 * 300e3 + 30 * 150e3) + 900e3;
    DGN_TNDN_CRC& tendon = beam.AddTendon(1, 600);
    // The tendon has an area of 1, so its prestress is the force itself. The check succeeds as a
    // call in all three cases, and the verdict in ok must be false for a force that is not a
    // number.
    for (const auto& [P, expected] :
         {std::pair(resistance - 1, true), {resistance + 1, false}, {kNaN, false}}) {
        tendon.dFpe = P;
        bool ok;
        EXPECT_TRUE(checker.Check_TendonRebarForce(false, false, beam, ok));
        EXPECT_EQ(ok, expected) << P;
    }
    // The axial part is 1000 / 100 = 10 and the bending part 600 / 200 = 3. The negative moment
    // adds it on one face and takes it off on the other.
    EXPECT_EQ(checker.Calc_fcpe(true, 1000, 100, -600, 200), 13);
    EXPECT_EQ(checker.Calc_fcpe(false, 1000, 100, -600, 200), 7);
}

}  // namespace
