// Ratios and strength quantities of girder sections.
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "keldra/keldra_acs_checking.h"

namespace {

using Ratios = std::array<double, PlateRatio::Count>;
using Plate = std::pair<double, double>;

// The tests stand where a host's checks would. 1000 high, web 10, flanges 400 x 20 and 300 x 25, radius 5.
struct Girder : testing::Test, CKeldra_ACSChecking
{
    Girder() { m_dH = 1000, m_dTw = 10, m_dB1 = 400, m_dTf1 = 20, m_dB2 = 300, m_dTf2 = 25, m_dR = 5; }

    using CKeldra_ACSChecking::Get_Mp_PlasticMoment_Box;
    using CKeldra_ACSChecking::Get_Mp_PlasticMoment_H;
    using CKeldra_ACSChecking::Get_Mp_PlasticMoment_Tub;

    // The ratios start at 9 so that places a shape does not use show whether they were set to 0.
    // The largest is checked against the array on every call, so the rows need not state it.
    Ratios RatiosOf(int shape, bool plateBuilt = true, int like = 0)
    {
        Ratios ratios{9, 9, 9, 9, 9};
        double largest;
        EXPECT_TRUE(Get_BTRofSect(shape, like, plateBuilt, ratios.data(), largest));
        EXPECT_EQ(largest, std::ranges::max(ratios));
        return ratios;
    }
    Ratios OfComposite(int girder)
    {
        Ratios ratios{};
        double largest;
        EXPECT_TRUE(Get_BTRofCPSect(girder, ratios.data(), largest));
        return ratios;
    }
    // Takes a pointer to the operation so that one helper serves all four plate getters. The
    // returned flag is ignored; a plate left at -1, -1 shows that nothing was written.
    Plate PlateOf(bool (CKeldra_ACSChecking::*get)(int, double&, double&) const, int shape)
    {
        Plate plate{-1, -1};
        (this->*get)(shape, plate.first, plate.second);
        return plate;
    }
};

TEST_F(Girder, RatiosOfRegularShapes)
{
    // An H has (1000 - 20 - 25 - 2 x 5) / 10 = 94.5 for the web, 200 / 20 and 150 / 25 for the
    // flanges. A built-up box takes the second width as the spacing of its webs: 290 / 20 inside
    // and (400 - 300) / 2 / 20 = 2.5 outside. A rolled one uses 400 - 2 x 10 - 2 x 5 = 370. For
    // the pipe the second dimension is the wall, so 1000 / 400.
    EXPECT_EQ(RatiosOf(ShapeIndex::Angle), (Ratios{100, 20}));
    EXPECT_EQ(RatiosOf(ShapeIndex::Channel), (Ratios{94.5, 20, 12}));
    EXPECT_EQ(RatiosOf(ShapeIndex::H), (Ratios{94.5, 10, 6}));
    EXPECT_EQ(RatiosOf(ShapeIndex::T), (Ratios{100, 10}));
    EXPECT_EQ(RatiosOf(ShapeIndex::Box), (Ratios{94.5, 14.5, 11.6, 2.5, 2}));
    EXPECT_EQ(RatiosOf(ShapeIndex::Box, false), (Ratios{94.5, 18.5, 14.8}));
    EXPECT_EQ(RatiosOf(ShapeIndex::Pipe), (Ratios{2.5}));
    EXPECT_EQ(RatiosOf(ShapeIndex::TubGirder), Ratios{});
    EXPECT_EQ(OfComposite(CompositeGirder::Box), RatiosOf(ShapeIndex::Box));
    EXPECT_EQ(OfComposite(CompositeGirder::I), RatiosOf(ShapeIndex::H));
    EXPECT_EQ(OfComposite(CompositeGirder::Tub), (Ratios{94.5, 94.5, 14.5, 2.5, 2}));
    EXPECT_EQ(Get_DTR(ShapeIndex::Box), 100);
    EXPECT_EQ(Get_DTR_Box(ShapeIndex::Box, true), 14.5);
    EXPECT_EQ(Get_BTR(ShapeIndex::Channel), 20);

    // A spacing of 0 has to mean webs flush with the flange edges, the same as 400 - 10 = 390.
    // Both must give 380 / 20 = 19 inside and no outstand at all.
    for (double websAtTheEdges : {390, 0}) {
        SCOPED_TRACE(websAtTheEdges);
        m_dB2 = websAtTheEdges;
        EXPECT_EQ(RatiosOf(ShapeIndex::Box), (Ratios{94.5, 19, 15.2}));
        EXPECT_EQ(OfComposite(CompositeGirder::Tub), (Ratios{94.5, 94.5, 19, 15.2}));
        EXPECT_EQ(Get_DTR_Box(ShapeIndex::Box, true), 19);
        EXPECT_EQ(std::pair(Get_BTR(ShapeIndex::Box), Get_BTR(ShapeIndex::TubGirder)), Plate(0, 0));
        EXPECT_EQ(PlateOf(&Girder::Get_OutstandBT1, ShapeIndex::Box), Plate(0, 0));
        EXPECT_EQ(PlateOf(&Girder::Get_OutstandBT2, ShapeIndex::Box), Plate(0, 0));
        EXPECT_EQ(PlateOf(&Girder::Get_InternalFlangeBT1, ShapeIndex::Box), Plate(370, 20));
        EXPECT_EQ(PlateOf(&Girder::Get_InternalFlangeBT2, ShapeIndex::Box), Plate(370, 25));
        EXPECT_EQ(Get_Bbf(ShapeIndex::Box), 390);
    }

    m_dB2 = 0;  // a second flange as wide as the first
    EXPECT_EQ(RatiosOf(ShapeIndex::H), (Ratios{94.5, 10, 8}));
    EXPECT_EQ(RatiosOf(ShapeIndex::Channel), (Ratios{94.5, 20, 16}));
    EXPECT_EQ(PlateOf(&Girder::Get_OutstandBT2, ShapeIndex::H), Plate(200, 25));
    EXPECT_EQ(PlateOf(&Girder::Get_OutstandBT2, ShapeIndex::Channel), Plate(400, 25));
    EXPECT_EQ(std::pair(Get_WebH(false, ShapeIndex::H), Get_Bbf(ShapeIndex::H)), Plate(400, 400));

    // Neither a thickness of 0 nor a width that is no number may look like a stocky plate. Both
    // have to give infinity, which fails any limit, whereas NaN could slip through a comparison.
    m_dTw = 0, m_dB2 = m_dTf2 = 0, m_dB1 = NAN;
    EXPECT_EQ(RatiosOf(ShapeIndex::H), (Ratios{INFINITY, INFINITY, INFINITY}));
}

TEST_F(Girder, PlatesAndFlanges)
{
    EXPECT_EQ(PlateOf(&Girder::Get_OutstandBT1, ShapeIndex::H), Plate(200, 20));
    // For an angle the second outstand is the upright leg, 1000 x 10, and not a second flange.
    EXPECT_EQ(PlateOf(&Girder::Get_OutstandBT2, ShapeIndex::Angle), Plate(1000, 10));
    EXPECT_EQ(PlateOf(&Girder::Get_OutstandBT2, ShapeIndex::Box), Plate(50, 25));
    // A tub is not handled by this operation, so the values of the caller survive.
    EXPECT_EQ(PlateOf(&Girder::Get_OutstandBT2, ShapeIndex::TubGirder), Plate(-1, -1));
    EXPECT_EQ(PlateOf(&Girder::Get_InternalWebBT, ShapeIndex::Channel), Plate(945, 10));
    EXPECT_EQ(PlateOf(&Girder::Get_InternalWebBT, ShapeIndex::T), Plate(1000, 10));
    EXPECT_EQ(std::tuple(Get_tw(), Get_ttf(), Get_tbf()), std::tuple(10, 20, 25));
    EXPECT_EQ(PlateOf(&Girder::Get_InternalFlangeBT1, ShapeIndex::Box), Plate(280, 20));
    EXPECT_EQ(PlateOf(&Girder::Get_InternalFlangeBT2, ShapeIndex::H), Plate(0, 0));
    // For the second axis the flange acts as the web, so the width of the second flange is
    // returned.
    EXPECT_EQ(Get_WebH(false, ShapeIndex::H), 300);

    m_dE1 = 50, m_dE2 = 30;
    for (const auto& [girder, name, top, bottom] : {std::tuple{CompositeGirder::I, "H", 400, 300},
                                                    {CompositeGirder::Box, "B", 500, 360},
                                                    {CompositeGirder::Tub, "B", 50, 360}}) {
        SetShapeType(GetSectShapeID(girder));
        EXPECT_TRUE(GetGirderShape4CompoSect(girder) == name);
        EXPECT_EQ(Plate(Get_Bfc(true), GetT_cf(true)), Plate(top, 20));
        EXPECT_EQ(Plate(Get_Bft(true), GetT_tf(true)), Plate(bottom, 25));
    }

    const double tube[GirderDim::Count] = {400, 200, 10, 20};
    // The enclosed area runs along the middle of the walls, 200 - 10 by 400 - 20. The sum of b / t
    // uses clear lengths instead, 180 / 20 and 360 / 10, each twice.
    EXPECT_EQ(Get_Aoh(ShapeIndex::Box, tube), 190 * 380);
    EXPECT_EQ(Get_Sum_bt(ShapeIndex::Box, 0, tube), 2 * 9 + 2 * 36);
    double x, B2, tf2;
    // The repeated x collects outputs that are not examined. The second flange takes its thickness
    // from the first, but its width stays 0.
    Get_SectionSize(ShapeIndex::DoubleChannel, tube, x, x, x, x, B2, tf2, x);
    EXPECT_EQ(Plate(B2, tf2), Plate(0, 20));

    // The centroid is level with the middle sideways but lies at 550 of 1000 in height, so only
    // the vertical axis is one of symmetry.
    m_dCy = m_dRight = 200, m_dCz = 550, m_dTop = 450, m_dBottom = 550;
    EXPECT_EQ(GetSymmType(), GirderSymmetry::AboutVertical);
    // Clears the height, the shape and the symmetry but keeps m_dBottom, so the edge distances
    // survive and must be set anew for another section.
    Initialize_Data();
    EXPECT_EQ(std::tuple(m_dH, m_dBottom, GetShapeType(), GetSymmType()),
              std::tuple(0, 550, 0, GirderSymmetry::Double));
}

TEST_F(Girder, GeneralSections)
{
    // Asked before any part is stored, a general section gives zeros and still returns true.
    EXPECT_EQ(RatiosOf(ShapeIndex::General, true, ShapeIndex::H), Ratios{});
    T_DLINE_PART_D_DGN web, flange;
    // The web record also carries the pipe thickness, and its line index of 1 matters further
    // down.
    web.dInternalB = 900, web.dInternalT = 10, web.nLineIndex = 1, web.dPipeThick = 8;
    flange.dInternalB = 600, flange.dInternalT = 20, flange.dOutstandB2 = 100, flange.dOutstandT2 = 20;
    // The map keeps copies, so reusing the variable web as an output later does not alter the
    // stored part.
    m_mapPart[GirderPart::Web] = web;
    m_mapPart[GirderPart::BottomFlange] = flange;
    m_DesignLineData.arPart.Add(web);
    // The extents are 400 high and 480 wide; the pipe takes the larger, 480 / 8 = 60.
    m_dTop = m_dBottom = 200, m_dLeft = m_dRight = 240;
    // The same parts fill different places depending on the shape they are likened to. The top
    // flange is not stored, so its places stay 0.
    EXPECT_EQ(RatiosOf(ShapeIndex::General, true, ShapeIndex::H), (Ratios{90, 0, 5}));
    EXPECT_EQ(RatiosOf(ShapeIndex::General, true, ShapeIndex::Box), (Ratios{90, 0, 30, 0, 5}));
    EXPECT_EQ(RatiosOf(ShapeIndex::General, true, ShapeIndex::Pipe), (Ratios{60}));

    double b1, t1, b2, t2, total, inner, thinnest, area;
    // Here web serves as the output and holds the bottom flange afterwards. A part that is not
    // stored returns false and clears the record.
    ASSERT_TRUE(Get_DLinePartGS(GirderPart::BottomFlange, web));
    Get_DgnPartLineOutstandData(web, b1, t1, b2, t2);
    Get_DgnPartLineInternalData(web, b1, t1);
    EXPECT_EQ(std::tuple(b1, t1, b2, t2), std::tuple(600, 20, 100, 20));
    EXPECT_FALSE(Get_DLinePartGS(GirderPart::TopFlange, web));
    EXPECT_EQ(web.dInternalB, 0);

    // A flange from -100 to 750 with webs at 0 and 600.
    T_GLINE_PART_DGN_DE line;
    const auto plate = [](double from, double to, double t) {
        T_GLINE_DST_DE p;
        p.dLength = to - from, p.dMinThick = t, p.dStartX = from, p.dEndX = to, p.dStartY = p.dEndY = 7;
        return p;
    };
    // The first list holds the outstands and the second the plates between the webs.
    line.arDstA = {plate(-100, 0, 10), plate(600, 750, 12)};
    line.arDstB = {plate(0, 200, 20), plate(200, 600, 16)};
    Get_BreadthOfPartGS(line, total, b1, b2, inner, t1, t2, thinnest);
    Get_GLinePartProp(line, area);
    // The 150 x 12 outstand comes back first although it is listed second. The inner width joins
    // both plates, 200 + 400, with the thinner 16. The area is 1000 + 1800 + 4000 + 6400 = 13200.
    EXPECT_EQ(std::tuple(total, b1, t1, b2, t2, inner, thinnest, area),
              std::tuple(850, 150, 12, 100, 10, 600, 16, 13200));
    // Only one line is added, so the web, whose part refers to index 1, finds none. The flange
    // gets the two ends of its inner plates, from 0 to 600 at a height of 7.
    m_LineData.arPart.Add(line);
    ASSERT_TRUE(Get_InternalPartPoint(GirderPart::BottomFlange, b1, t1, b2, t2));
    EXPECT_EQ(std::tuple(b1, t1, b2, t2), std::tuple(0, 7, 600, 7));
    EXPECT_FALSE(Get_InternalPartPoint(GirderPart::Web, b1, t1, b2, t2)) << "its line is missing";

    m_dInternalB[GirderPart::Web] = 360, m_dOutstandB[1] = m_dOutstandT[1] = 10;
    EXPECT_TRUE(Get_InternalWebBT4GS(GirderPart::Web, b1, t1));
    EXPECT_EQ(b1, Get_HeightOfWeb(ShapeIndex::General, ShapeIndex::H, nullptr));
    // A part number outside the stored ones returns false and sets the breadth to 0 instead of
    // leaving the 360 of the call before.
    EXPECT_FALSE(Get_InternalWebBT4GS(4, b1, t1));
    EXPECT_EQ(b1, 0);
    EXPECT_TRUE(IsOutstandPartGS(GirderPart::BottomFlange));
    EXPECT_FALSE(IsOutstandPartGS(GirderPart::TopFlange));

    for (const int part : {GirderPart::TopFlange, GirderPart::BottomFlange})
        m_dPartB[part] = 200, m_dPartT[part] = 20;
    double Cw;
    ASSERT_TRUE(Get_Warping4GS(ShapeIndex::H, Cw));
    // The flanges lie 360 + 20 = 380 apart between their middles.
    EXPECT_NEAR(Cw, 20 * 8e6 * 380 * 380 / 24, 1) << "tf b^3 h^2 / 24";
}

// E / Fy = 625, so the limits are 25 times their factors.
TEST_F(Girder, SlenderPlates)
{
    // For kc = 0.64 the root is 20 instead of 25, so the box limit is 1.17 x 20 = 23.4. A ratio of
    // 14 equals 0.56 x 25 and still counts as full. The H ignores the stem flag: 1.415 - 0.74 x
    // 0.8 = 0.823. A built-up T with a stem gets 1.908 - 1.22 = 0.688. A shape without a rule, or
    // a ratio that is no number, gives 0 throughout.
    const struct
    {
        int shape;
        bool builtUp, stem;
        double bt, Qs, upper;
        int regime;
    } kCases[] = {
        {ShapeIndex::H, false, false, 14, 1, 25.75, QsRegime::Full},
        {ShapeIndex::H, false, true, 20, 0.823, 25.75, QsRegime::Inelastic},
        {ShapeIndex::T, false, false, 50, 0.1725, 25.75, QsRegime::Elastic},
        {ShapeIndex::T, true, true, 25, 0.688, 25.75, QsRegime::Inelastic},
        {ShapeIndex::Box, true, false, 20, 0.765, 23.4, QsRegime::Inelastic},  // kc 0.64
        {ShapeIndex::Box, true, false, 40, 0.225, 23.4, QsRegime::Elastic},
        {ShapeIndex::Angle, true, false, 20, 0.732, 22.75, QsRegime::Inelastic},
        {ShapeIndex::Angle, false, false, 25, 0.53, 22.75, QsRegime::Elastic},
        {ShapeIndex::Pipe, false, false, 25, 0, 0, QsRegime::NoRule},
        {ShapeIndex::H, false, false, NAN, 0, 0, QsRegime::NoRule},
    };
    for (const auto& c : kCases) {
        SCOPED_TRACE(&c - kCases);
        double limits[2];
        int regime;
        EXPECT_NEAR(Get_Qs(c.shape, c.builtUp, 200000, 320, c.bt, 0.64, c.stem, limits, regime), c.Qs, 1e-9);
        EXPECT_NEAR(limits[1], c.upper, 1e-9);
        EXPECT_EQ(regime, c.regime);
    }
    // The effective area over the gross one, 150 / 200; an angle has no such reduction here and
    // gives 0.
    EXPECT_EQ(Get_Qa(ShapeIndex::H, 200, 150), 0.75);
    EXPECT_EQ(Get_Qa(ShapeIndex::Angle, 200, 150), 0);
    EXPECT_EQ(Get_BucklingCoeff_K(4), 1.49);
    EXPECT_EQ(Get_BucklingCoeff_K(5), 0);
}

TEST_F(Girder, PlasticMoments)
{
    const double unit[] = {1, 1, 1}, hybrid[] = {1, 2, 3};
    // Wraps the three operations, which share one signature. A refusal becomes -1, so a moment
    // that was never written is not read.
    const auto Mp = [&](auto get, int shape, bool firstAxis, const double* fy, std::array<double, 9> dims,
                        double axis) {
        DGN_SECT_STIFFNESS props;
        props.dPlasticAxis = axis;
        double moment;
        return (this->*get)(shape, firstAxis, false, fy, dims.data(), props, moment) ? moment : -1;
    };
    const auto H = &Girder::Get_Mp_PlasticMoment_H, box = &Girder::Get_Mp_PlasticMoment_Box,
               tub = &Girder::Get_Mp_PlasticMoment_Tub;
    // Two flanges of 3200 at 242 and the web with 10 x 468^2 / 4.
    EXPECT_NEAR(Mp(H, ShapeIndex::H, true, unit, {500, 200, 10, 16}, 250), 2096360, 1e-6);
    // The strengths run web, top flange, bottom flange. About the other axis each flange has 16 x
    // 200^2 / 4 = 160000, hence the factor 2 + 3.
    EXPECT_NEAR(Mp(H, ShapeIndex::H, false, hybrid, {500, 200, 10, 16}, 250), 5 * 160000 + 11700, 1e-6);
    // The axis is measured from the bottom. The bottom flange with strength 3 lies 92 away, the
    // top one with strength 2 lies 392 away, and the web splits into 84 below and 384 above.
    EXPECT_NEAR(Mp(H, ShapeIndex::H, true, hybrid, {500, 200, 10, 16}, 100),
                9600 * 92 + 840 * 42 + 3840 * 192 + 6400 * 392, 1e-6);
    EXPECT_EQ(Mp(H, ShapeIndex::H, true, unit, {500, 200, 10, 16}, NAN), -1);

    // One flange 400 x 40 holds the axis, 26.6 from its face. Turned over, the web counts into the flange.
    const double heavy = 400 * (26.6 * 26.6 + 13.4 * 13.4) / 2 + 4280 * 227.4 + 1000 * 446.4;
    EXPECT_NEAR(Mp(H, ShapeIndex::H, true, unit, {478, 100, 10, 10, 400, 40}, 26.6), heavy, 1e-6);
    // The axis moves to 478 - 26.6 = 451.4, and the 13.4 of web that reach it inside the flange
    // add the last term.
    EXPECT_NEAR(Mp(H, ShapeIndex::H, true, unit, {478, 400, 10, 40, 100, 10}, 451.4),
                heavy + 10 * 13.4 * 13.4 / 2, 1e-6);

    // b h^2 / 4 of the outline less that of the hole.
    const double tube = (300 * 500 * 500 - 280 * 460 * 460) / 4.0;
    EXPECT_NEAR(Mp(box, ShapeIndex::Box, true, unit, {500, 300, 10, 20}, 250), tube, 1e-6);
    EXPECT_NEAR(Mp(box, ShapeIndex::Box, false, unit, {500, 300, 10, 20}, 250),
                (500 * 300 * 300 - 460 * 280 * 280) / 4.0, 1e-6);

    // With upright webs a tub is that box; webs that lean by 3 in 4 are a quarter longer.
    EXPECT_NEAR(Mp(tub, ShapeIndex::TubGirder, true, unit, {460, 10, 0, 150, 20, 280, 10, 20, 10}, 250), tube,
                1e-6);
    // The third number is the clear gap between the top flanges. The web tops stand 345 + 150 - 10
    // = 485 from the middle and their feet 140, so each leans 345 over 460 and is 575 long.
    EXPECT_NEAR(Mp(tub, ShapeIndex::TubGirder, true, unit, {460, 10, 690, 150, 20, 280, 10, 20, 10}, 250),
                tube + 0.25 * 20 * 460 * 460 / 4, 1e-6);
    EXPECT_NEAR(Mp(tub, ShapeIndex::TubGirder, false, unit, {460, 10, 0, 150, 20, 290, 5, 20, 5}, 250),
                (500 * 300 * 300 - 460 * 280 * 280) / 4.0, 1e-6);
    // The web tops lie at 300 + 200 - 50 = 450 and the feet at 150: each web is 500 long with its
    // middle at 300. The top flanges centre on 400, and the bottom flange of 400 x 30 has its
    // halves at 100.
    EXPECT_NEAR(Mp(tub, ShapeIndex::TubGirder, false, hybrid, {400, 10, 600, 200, 20, 300, 50, 30, 50}, 0),
                2 * 8000 * 400 + 10000 * 300 + 3 * 12000 * 100, 1e-6)
        << "leaning webs";
    // The H section with its axis in the bottom flange, the web in two halves.
    EXPECT_NEAR(Mp(tub, ShapeIndex::TubGirder, true, unit, {428, 5, 300, 50, 10, 400, 0, 40, 0}, 26.6), heavy,
                1e-6);
    // Flanges of no size must not disturb the result or make the call fail.
    EXPECT_NEAR(Mp(tub, ShapeIndex::TubGirder, true, unit, {400, 10, 300, 0, 0, 300, 0, 0, 0}, 200),
                2 * 10 * 400 * 400 / 4, 1e-6)
        << "webs alone";
}

// L 100 x 100 x 10: centroid 28.68 from the backs of the legs. The strong axis is the line of symmetry.
TEST_F(Girder, AnglesAboutTheirPrincipalAxes)
{
    m_dH = m_dB1 = 100, m_dTw = m_dTf1 = 10, m_dCy = 28.68, m_dCz = 71.32;
    // Equal inertias about both legs would divide by zero in the tangent of the double angle; the
    // answer has to be 45 degrees, here negative.
    const double angle = Get_RotateByPrincipalAxis(false, 1.07e6, 1.8e6, 1.8e6);
    EXPECT_NEAR(angle, -M_PI / 4, 1e-12);
    EXPECT_NEAR(Get_RotateByPrincipalAxis(true, 1, 4, 2.5), 2, 1e-12);
    EXPECT_EQ(Get_RotateByPrincipalAxis(true, 0, 4, 2), 0);

    const double s = std::sin(angle), c = std::cos(angle), root = std::sqrt(2.0);
    // For the strong axis the farthest corner is the tip of a leg, 100 / root 2 from the line of
    // symmetry. For the weak axis the heel governs at 28.68 x root 2.
    EXPECT_NEAR(Get_My(true, 2, s, c, 1000, 500), 2000 / (100 / root), 1e-9);
    EXPECT_NEAR(Get_My(false, 2, s, c, 1000, 500), 1000 / (28.68 * root), 1e-9) << "the heel";
    EXPECT_NEAR(Get_Sc(true, s, c, 1000, 500, 1, 0, 1, 0), -1000 / (100 / root), 1e-9);
    // The outer corner of a tip lies at 100 along one leg and 10 along the other, so its distance
    // is (100 + 10 - 2 x 28.68) / root 2 = 52.64 / root 2. The modulus takes the sign of
    // compression.
    EXPECT_NEAR(Get_Sc(false, s, c, 1000, 500, 0, 1, 0, 1), -500 / (52.64 / root), 1e-9) << "the tips";
    EXPECT_EQ(Get_Sc(false, s, c, 1000, 500, 0, 1, 0, -1), 0.001);
    EXPECT_EQ(Get_Sc(true, s, c, 1000, 500, 0, 0, 1, 1), 0.01);

    double M1, M2;
    EXPECT_TRUE(Get_MomentByPrincipalAxis(0, angle, 10, 10, M1, M2));
    EXPECT_NEAR(M1, 10 * root, 1e-9);
    EXPECT_NEAR(M2, 0, 1e-9);
    // With 1 as the first argument nothing is turned: the moments pass through and the call
    // returns false.
    EXPECT_FALSE(Get_MomentByPrincipalAxis(1, angle, 3, 4, M1, M2));
    EXPECT_EQ(Plate(M1, M2), Plate(3, 4));
}

TEST_F(Girder, ShearCentreAndShearArea)
{
    const double equal[GirderDim::Count] = {300, 100, 10, 10},
                 unequal[GirderDim::Count] = {300, 200, 10, 10, 100, 10};
    // The tiny surplus is rounding that a computed centroid may carry. The symmetric H must still
    // be accepted, while 160 further down must not.
    m_dCy = 20, m_dCz = 150 + 1e-12;
    // Offsets run from the centroid. Angle and T have it where the middles of their plates meet,
    // 20 - 5 and 150 - 5. For the unequal H the flanges share the shear as 200^3 to 100^3, so the
    // centre lies 8 / 9 of 290 from the smaller one. The channel adds 3 x 100^2 x 10 / (6 x 100 x
    // 10 + 300 x 10) = 33.3 to the 15.
    const struct
    {
        int shape;
        const double* dims;
        double ey, ez;
    } kCases[] = {{ShapeIndex::Angle, equal, 15, 145},
                  {ShapeIndex::T, equal, 0, 145},
                  {ShapeIndex::H, equal, 0, 0},
                  {ShapeIndex::H, unequal, 0, 290 * 8 / 9.0 - 145},
                  {ShapeIndex::Channel, equal, 100 / 3.0 + 15, 0}};
    double ey, ez;
    for (const auto& c : kCases) {
        EXPECT_TRUE(Get_ShearCenter(c.shape, c.dims, ey, ez)) << c.shape;
        EXPECT_NEAR(ey, c.ey, 1e-9) << c.shape;
        EXPECT_NEAR(ez, c.ez, 1e-9) << c.shape;
    }
    m_dCz = 160;
    EXPECT_FALSE(Get_ShearCenter(ShapeIndex::H, equal, ey, ez));
    EXPECT_EQ(Get_AsForShear(true, ShapeIndex::H, 100), 80);
    EXPECT_EQ(Get_Cwp(ShapeIndex::Box, 2), 4e28);
    EXPECT_NEAR(GetShearElastic(208000, 0.3), 80000, 1e-9);
}

TEST_F(Girder, SlendernessAndVerdicts)
{
    m_dLx = 8000, m_dLy = 3000, m_dKx = 2, m_dKy = 0.5, m_dRx = 100, m_dRy = 30, m_dRz = 20, m_dRT = 40;
    // Mode 1 divides the second length by m_dRy, 3000 / 30, and mode 0 by the smaller m_dRz, 3000
    // / 20.
    EXPECT_EQ(Check_Slenderness(1), 100) << "no factors without compression";
    EXPECT_EQ(Check_Slenderness(0), 150);
    // Negative force is compression, and from here the length factors count: 2 x 8000 / 100 = 160
    // now governs over 0.5 x 3000 / 20 = 75.
    m_dN = -1;
    EXPECT_EQ(Check_Slenderness(0), 160);
    // True uses m_dRT for the major axis, 16000 / 40.
    EXPECT_EQ(Check_SlendernessMajor(true), 400);
    EXPECT_EQ(Check_SlendernessMinor(), 50);
    // The checks also store the effective lengths, so these values depend on the calls just made.
    EXPECT_EQ(Plate(m_dKLx, m_dKLy), Plate(16000, 1500));
    // Leaves the first axis out, so only 1500 / 20 = 75 remains.
    m_dSkipX = 1;
    EXPECT_EQ(Check_Slenderness(0), 75);
    m_dRy = NAN;
    EXPECT_EQ(Check_Slenderness(1), INFINITY);
    m_dKx = m_dKy = m_dSkipX = 0, m_dRy = 30;
    EXPECT_EQ(Check_Slenderness(0), 150) << "factors left at 0 count as 1";
    EXPECT_EQ(Check_SlendernessPrincipalAxis(0), 150);
    EXPECT_EQ(std::pair(Check_SlendernessMajor(false), Check_SlendernessMinor()), std::pair(80.0, 100.0));
    EXPECT_EQ(Plate(m_dKLx, m_dKLy), Plate(8000, 3000));

    // A negative demand passes under a positive capacity, but two negative values are compared by
    // size. A capacity of 0 carries only a demand of 0, and a demand that is no number never
    // passes.
    for (const auto& [demand, capacity, verdict] :
         {std::tuple<double, double, enCheckOKNG>{100, 100, CHECK_OK},
          {100.1, 100, CHECK_NG},
          {-200, 100, CHECK_OK},
          {-200, -100, CHECK_NG},
          {1, 0, CHECK_NG},
          {0, 0, CHECK_OK},
          {NAN, 100, CHECK_NG},
          {NAN, 0, CHECK_NG}})
        EXPECT_EQ(IsCheckOK4AllowStress(demand, capacity), verdict) << demand << " on " << capacity;
    EXPECT_EQ(IsCheckOK(CHECK_NG, true), CHECK_NG);
    EXPECT_EQ(IsCheckOK(CHECK_OK, false), CHECK_NG);
    EXPECT_TRUE(IsSingleCurve(0, 3, 4, 3, 0));
    EXPECT_FALSE(IsSingleCurve(-1, 3, 4, 3, 0));
    // The two differ just below zero: the first tolerates -1e-8 as rounding, the second does not.
    EXPECT_TRUE(IsPositiveM(-1e-8));
    EXPECT_FALSE(IsPositiveMoment(-1e-8));
}

TEST_F(Girder, WhatIsNoNumberIsNotPassedOver)
{
    m_dKx = m_dKy = 2, m_dLx = m_dLy = 3000, m_dRx = m_dRy = m_dRz = 50;
    m_dN = NAN;
    // 2 x 3000 / 50. A force that is no number takes the factors, the less favourable reading
    // here.
    EXPECT_EQ(Check_SlendernessMinor(), 120) << "as under compression";
    m_dLy = NAN;
    EXPECT_EQ(Check_SlendernessPrincipalAxis(0), INFINITY);

    m_dB1 = NAN;
    // Written as a negated comparison so that NaN satisfies it as well as 0; what must not appear
    // is a positive yield moment.
    EXPECT_FALSE(Get_My(true, 235, 0.6, 0.8, 1e6, 1e6) > 0);
    EXPECT_TRUE(std::isnan(Get_Sc(false, 0.6, 0.8, 1e6, 1e6, 1, 1, 1, 1)));
}

}  // namespace
