// Every figure is worked by hand.
#include "steel/layout/splice_requests.h"

namespace {

using namespace EuroConnection;

// Width, length, edge across and edge along, the order in which the lists of four below are
// written.
CArray<double> Size(const HTBOLT_PLATE& plate)
{
    return {plate.dWidth, plate.dLength, plate.dEdgeX, plate.dEdgeY};
}

// The fillets leave 388 - 2 x (13 + 16) = 330 of the web and the edges 250 of that; four gaps
// would get 62.5 each and are rounded down to 60. Ten bolts then make two rows, so the web plate
// is 4 x 60 + 80 = 320 wide and 60 + 80 = 140 long. On the flange five bolts are filled up to
// three pairs.
TEST(Splice, OneLinePerOutstandAndAWebAtStandardSpacing)
{
    // Outstand 80 with edges of 40; the web leaves 250 for five columns.
    HTBOLT_COORDINATE out = Lay(SpliceOf(Section("H", 388, 200, 8, 13, 16), 5, 10));
    EXPECT_TRUE(AreAt(out.arFlangeBolt, {{-60, 40}, {60, 40}, {-60, 100}, {60, 100}, {-60, 160}, {60, 160}}));
    EXPECT_TRUE(Are(Size(out.Flange), {200, 200, 40, 40}));
    EXPECT_TRUE(Are(out.arWebX, {-120, -60, 0, 60, 120}));
    EXPECT_TRUE(Are(Size(out.Web), {320, 140, 40, 40}));
    EXPECT_FALSE(out.bZigzag || out.bNarrowFlange);

    // Lengths shrink by ten, in plates, lists of lines and bolt positions alike. The first web
    // bolt becomes 12 and not -12: web bolts are listed from the positive side, although arWebX
    // starts at -120.
    CKeldra_Layout_Tool().ConvertUnit_HTBolt(out, {}, {.nLength = 1});
    EXPECT_TRUE(
        Are({out.Web.dGap, out.Flange.dWidth, out.arWebBolt[0].x, out.arFlangeY[1], out.arFlangeBolt[0].y},
            {1, 20, 12, 10, 4}));
}

TEST(Splice, WideFlanges)
{
    // The outstand is 150 - 5 - 18 = 127, and edges of 40 leave 47, too little for bolts side by
    // side. They are staggered instead: 40 across and 45 along put neighbours hypot(40, 45) = 60.2
    // apart, which still keeps a pitch of 60.
    HTBOLT_COORDINATE out = Lay(SpliceOf(Section("H", 300, 300, 10, 15, 18), 6, 2));
    EXPECT_TRUE(out.bZigzag);
    EXPECT_TRUE(AreAt(out.arFlangeBolt, {{-75, 40}, {75, 40}, {-115, 85}, {115, 85}, {-75, 130}, {75, 130}}));
    EXPECT_TRUE(Are(out.arFlangeY, {40, 130}));

    // Edges of 35 become 40, and the 81 between them 60.
    out = Lay(SpliceOf(Section("H", 350, 350, 12, 19, 18), 8, 2));
    EXPECT_TRUE(Are(out.arFlangeX, {-135, -75, 75, 135}));
    EXPECT_TRUE(Are(Size(out.Flange), {350, 140, 40, 40}));
}

TEST(Splice, OnlyPlatesThatAreThereLimitTheEdges)
{
    // The user's edge of 35 across the flange and 90 along it; 12 times the thinnest plate is the most.
    const struct
    {
        // A thickness of 0 means that the plate is absent; taken as the thinnest it would leave no
        // edge at all. An outer plate of 6 cuts the 90 to 72, an inner one of 2 cuts both flange
        // edges to 24. The web plate has its own limit: 5 allows 60.
        double web, outer, inner;
        std::vector<double> edges;  // of the flange plate across and along, of the web plate along
    } kCases[] = {
        {9, 12, 0, {35, 90, 90}}, {9, 0, 12, {35, 90, 90}}, {0, 12, 12, {35, 90, 90}},
        {9, 6, 0, {35, 72, 90}},  {9, 0, 2, {24, 24, 90}},  {5, 12, 6, {35, 72, 60}},
    };
    for (const auto& c : kCases) {
        DGNSTL_USBC in = SpliceOf(Section("H", 388, 200, 8, 13, 16), 4, 2);
        in.bAutoEdge = false, in.dEdgeX = 35, in.dEdgeY = 90;
        in.dWebPlateThick = c.web, in.dOuterPlateThick = c.outer, in.dInnerPlateThick = c.inner;
        const HTBOLT_COORDINATE out = Lay(in);
        EXPECT_TRUE(Are({out.Flange.dEdgeX, out.Flange.dEdgeY, out.Web.dEdgeY}, c.edges)) << &c - kCases;
    }

    DGNSTL_USBC in = SpliceOf(Section("H", 388, 200, 8, 13, 16), 4, 2);
    in.dInnerPlateThick = 0;
    EXPECT_TRUE(AreAt(Lay(in).arFlangeBolt, {{-60, 40}, {60, 40}, {-60, 100}, {60, 100}}));
}

// The edge that goes with standard and bolt is kept while two of them fit on the outstand. For M30
// under BS a flange of 200 offers 80 for 2 x 38 = 76; one of 190 offers 75, so it counts as narrow
// and the edge drops to 22.
TEST(Splice, KeepsTheBoltsOwnEdgeOnAFlange)
{
    const struct
    {
        const char *standard, *bolt;
        double width, edge;  // on an outstand of half the width less 20
    } kCases[] = {
        {"AISC16(SI)", "M24", 200, 30}, {"BS", "M30", 200, 38},
        {"BS", "M16", 200, 22},         {"KS", "M36", 350, 45},
        {"KS", "M24", 200, 40},         {"BS", "M30", 190, 22},  // narrow: no room for two edges of 38
    };
    for (const auto& c : kCases) {
        DGNSTL_USBC in = SpliceOf(Section("H", 400, c.width, 8, 13, 16), 4, 4);
        in.strBolt = c.bolt, in.dDia = 0;
        const HTBOLT_COORDINATE out = Lay(in, c.standard);
        EXPECT_EQ(out.Flange.dEdgeX, c.edge) << c.standard << " " << c.bolt;
        EXPECT_EQ(out.bNarrowFlange, c.width == 190) << c.standard << " " << c.bolt;
    }
}

// A diameter of 0 has to be replaced by the one in the name. The pitch is 2.5 diameters: 75 for
// M30, and 3.125 for 1-1/4, which is a whole number and a fraction, 1.25.
TEST(Splice, TakesTheDiameterFromTheBoltsName)
{
    const DGNSTL_SECTION metric = Section("H", 588, 300, 12, 20, 20),
                         inch = Section("H", 24, 12, 0.5, 0.8, 0.7);
    const struct
    {
        const char *standard, *bolt;
        int code;
        const DGNSTL_SECTION& section;
        double pitch;
    } kCases[] = {{"KS", "M30", 23, metric, 75}, {"AISC10(US)", "1-1/4", 35, inch, 3.125}};
    for (const auto& c : kCases) {
        DGNSTL_USBC in = SpliceOf(c.section, 4, 6);
        in.strBolt = c.bolt, in.dDia = 0;
        EXPECT_NEAR(Lay(in, c.standard, c.code).Web.dSpaceY, c.pitch, 1e-12) << c.bolt;
    }
    for (unsigned int type = FinPlateToBeam; type <= Splice; ++type) {
        DGNSTL_USBC_EURO in = EuroOf(type, 4);
        in.Bolt.strName = "M30", in.Bolt.dDia = 0;
        EXPECT_NEAR(Lay(in).Limit.dMinPitch, 2.2 * 33, 1e-12) << type;
    }
}

TEST(Splice, ShallowBeamSlotsAndUserDistances)
{
    HTBOLT_COORDINATE out = Lay(SpliceOf(Section("H", 150, 100, 6, 9, 8), 4, 2));
    EXPECT_TRUE(out.bNarrowFlange);
    EXPECT_TRUE(AreAt(out.arWebBolt, {{0, 70}, {0, 130}}));

    DGNSTL_USBC in = SpliceOf(Section("H", 388, 200, 8, 13, 16), 4, 3);
    in.nType = SpliceType::WebOnly;
    // The length is the total one, so the slot exceeds the width of its hole by 50 - 22 = 28. Half
    // of that is added to the pitch of 60 and to the edge of 40, which gives 74 and 54, and a
    // plate of 2 x 74 + 2 x 54 = 256.
    in.nHole = BoltHole::LongSlot, in.nSlotLength = SlotLength::Total, in.dSlotLength = 50,
    in.dHoleWidth = 22;
    out = Lay(in);
    EXPECT_TRUE(AreAt(out.arWebBolt, {{74, 40}, {0, 40}, {-74, 40}}));
    EXPECT_TRUE(Are(Size(out.Web), {256, 80, 54, 40}));
    EXPECT_TRUE(Are(Size(out.Flange), {200, 0, 0, 0}));

    // Three columns at 140 need 280 and two edges of 30, more than the 330 there are. Two columns
    // remain, and the three bolts are filled up to two full rows. The user's 10 and 200 along the
    // web become 25 and 108.
    in.bAutoSpace = in.bAutoEdge = false, in.dSpaceX = 140, in.dSpaceY = 10, in.dEdgeX = 30, in.dEdgeY = 200;
    EXPECT_TRUE(AreAt(Lay(in).arWebBolt, {{70, 108}, {-70, 108}, {70, 133}, {-70, 133}}));
}

// Edges of 40 leave 61 between the two lines of an outstand.
TEST(Splice, SlotsKeepTheLeastPitchAcrossAFlange)
{
    DGNSTL_USBC in = SpliceOf(Section("H", 380, 320, 18, 33, 10), 4, 6);
    in.nHole = BoltHole::ShortSlot, in.dSlotLength = 26, in.bFlangeSlotAlongY = true;
    EXPECT_TRUE(Are(Lay(in, "AISC10(SI)").arFlangeX, {-120, -60, 60, 120}));
}

TEST(Splice, APipeIsBoltedAcrossItsBore)
{
    // A bore of 280 less edges of 40 has room for four columns at 60; one of 250 for three.
    DGNSTL_USBC in = SpliceOf(Section("P", 300, 10), 0, 4);
    in.nType = SpliceType::WebOnly;
    EXPECT_TRUE(Are(Lay(in).arWebX, {-90, -30, 30, 90}));
    in.Section = Section("P", 300, 25);
    EXPECT_TRUE(AreAt(Lay(in).arWebBolt, {{60, 40}, {-60, 40}, {60, 100}, {-60, 100}}));
}

TEST(Splice, KeepsAnEdgeOnAShallowWebInInches)
{
    DGNSTL_USBC in = SpliceOf(Section("H", 4, 4, 0.28, 0.35, 0.25), 2, 2);
    in.strBolt = "3/4", in.dDia = 0.75, in.dWebPlateThick = in.dOuterPlateThick = 0.25;
    EXPECT_NEAR(Lay(in, "AISC", 24).Web.dEdgeX, 1.4, 1e-12);
}

TEST(Splice, SurvivesDamagedRequests)
{
    // One request is damaged step by step, so a change stays in force for the later checks unless
    // it is set back.
    DGNSTL_USBC in = SpliceOf(Section("H", 300, 300, 10, 15, 18), 6, 2);
    in.bAutoSpace = false, in.dSpaceX = 200, in.dSpaceY = 60;
    EXPECT_TRUE(Lay(in, "KS", 22).bZigzag);  // of no width: the code has no rules
    in.strBolt = "", in.dDia = in.dSpaceX = 0;
    EXPECT_EQ(Lay(in).arWebX.GetSize(), 1);
    in.nWebBolts = INT64_MAX;
    EXPECT_TRUE(Lay(in).arWebBolt.IsEmpty());
    // The count goes back to 2 so that only the NAN can empty the layout. Comparisons with NAN are
    // false, so it can slip through tests for too small or too large.
    in.nWebBolts = 2, in.dEdgeY = NAN;
    EXPECT_TRUE(Lay(in).arWebBolt.IsEmpty());
}

TEST(EuroFinPlate, HangsFromTheTopFillet)
{
    // Heights run upwards from the beam's axis. The 340 between the fillets reach up to 170, so
    // the top bolt lies at 170 - 40 = 130. The plate of 3 x 70 + 80 = 290 ends at -120, which puts
    // its middle at 25, the shift.
    DGNSTL_USBC_EURO in = EuroOf(FinPlateToColumn, 4);
    HTBOLT_COORDINATE_EURO out = Lay(in);
    EXPECT_TRUE(AreAt(out.arWebBolt, {{60, -80}, {60, -10}, {60, 60}, {60, 130}}));
    EXPECT_TRUE(Are(Size(out.Web), {100, 290, 50, 40}));
    EXPECT_TRUE(
        Are({out.Limit.dDepth, out.dFinPlateShift, out.WebResult.dSideDistance, out.WebResult.dDepthLeft},
            {340, 25, 114, 120}));

    // Ends of 40 leave 260 of the 340, room for three steps of 70 and so for four rows. Two
    // columns of four hold 8 bolts, and the other 4 are dropped.
    in.Plate.nBolts = 12;
    out = Lay(in);
    EXPECT_EQ(out.arWebBolt.GetSize(), 8);
    EXPECT_EQ(out.nBoltsThatFit, 8u);
    EXPECT_TRUE(Are({out.arWebX[1], out.WebResult.dOuterDistance}, {120, 4}));

    in.Bolt.dDia = 24;  // EN 1993-1-8: hole 26
    out = Lay(in);
    EXPECT_TRUE(Are({out.Limit.dMinPitch, out.Limit.dMaxPitch1, out.Limit.dMinEdge, out.Limit.dMaxEdge1},
                    {57.2, 140, 48, 80}));
    EXPECT_EQ(Lay(in, false, 23).Distance.dGap, 0);
}

TEST(EuroFinPlate, GrowsToSixTenthsOfTheDepth)
{
    // The pitch goes 70, 90, 120, 140, then the ends from 40 to 55.
    DGNSTL_USBC_EURO in = EuroOf(FinPlateToColumn, 2);
    EXPECT_TRUE(Are(Size(Lay(in).Web), {100, 250, 50, 55}));
    in.Plate.nBolts = 1;
    EXPECT_TRUE(Are(Size(Lay(in).Web), {100, 160, 50, 80}));

    in.Plate.nBolts = 2;
    in.Bolt.bAutoPitch = in.Bolt.bAutoEdge = false;
    in.Bolt.User = {.dGauge = 10, .dPitch = 33, .dEdge = 12, .dEnd = 11};
    EXPECT_TRUE(Are(Size(Lay(in).Web), {24, 55, 12, 11}));
    EXPECT_TRUE(Are(Size(Lay(in, true).Web), {80, 250, 40, 55}));
}

// The pitch grows first, then the ends, and a step is taken only if the whole plate still fits. In
// 160 a pitch of 90 would need 170, but 70 with ends of 45 fills it exactly. The heavy section
// leaves 340 - 2 x 66 = 208: 120 + 2 x 45 = 210 is too long, while a plate of 8 stops the pitch at
// 14 x 8 = 112 and so has room for those ends.
TEST(EuroPlate, GrowsOnlyAsFarAsAllBoltsKeepTheirRoom)
{
    const DGNSTL_SECTION light = Section("H", 251.4, 146.1, 6, 8.6, 7.6),
                         heavy = Section("H", 340, 310, 21, 39, 27);
    const struct
    {
        unsigned int type;
        int bolts;
        const DGNSTL_SECTION& section;
        double thick, pitch, end;
    } kCases[] = {
        {FinPlateToBeam, 4, light, 10, 70, 45},  // 160 are left: 90 between the bolts leave no room for them
        {EndPlateToColumn, 4, heavy, 10, 120, 40},  // 208 are left: nor do 140
        {EndPlateToColumn, 4, heavy, 8, 112, 45},   // nor ends of 50
        {EndPlateToColumn, 3, heavy, 10, 120, 40},
    };
    for (const auto& c : kCases) {
        DGNSTL_USBC_EURO in = EuroOf(c.type, c.bolts);
        in.Section1 = c.section, in.dOffset = -30, in.Plate.dThick = c.thick;
        const HTBOLT_COORDINATE_EURO out = Lay(in);
        // The test must stop here if a row is lacking, as the next line reads the second one.
        ASSERT_EQ(out.arWebY.GetSize(), 2) << &c - kCases;
        EXPECT_TRUE(Are({out.arWebY[1] - out.arWebY[0], out.Web.dEdgeY}, {c.pitch, c.end})) << &c - kCases;
    }
}

// At an offset of 0 the top notch is 45 deep; a beam 50 higher needs 95, one 30 lower 15, and one
// 100 lower none. A shallower carrying beam can call for a notch at the bottom too. Where both are
// cut, they and the depth left add up to 400, as in 95 + 95 + 210.
TEST(EuroFinPlate, NotchesByTheOffsetFromTheBeam)
{
    const struct
    {
        double depth2, offset, left, top, bottom, below;
    } kCases[] = {
        {600, -50, 275, 95, 0, 85}, {300, -50, 210, 95, 95, 100}, {600, 0, 315, 45, 0, 135},
        {420, 0, 330, 45, 25, 110}, {600, 100, 340, 0, 0, 150},   {600, 190, 315, 0, 55, 95},
        {600, 30, 335, 15, 0, 165}, {450, 30, 360, 15, 25, 140},
    };
    for (const auto& c : kCases) {
        DGNSTL_USBC_EURO in = EuroOf(FinPlateToBeam, 3);
        in.Section2.dDim[0] = c.depth2, in.dOffset = c.offset;
        const HTBOLT_COORDINATE_EURO out = Lay(in);
        EXPECT_TRUE(Are(
            {out.Limit.dDepth, out.WebResult.dTopNotch, out.WebResult.dBottomNotch, out.WebResult.dDepthLeft},
            {c.left, c.top, c.bottom, c.below}))
            << c.depth2 << " " << c.offset;
    }
    DGNSTL_USBC_EURO beyondTheFlange = EuroOf(FinPlateToBeam, 3);
    beyondTheFlange.Bolt.bStandardGap = false, beyondTheFlange.Bolt.dGap = 110;
    EXPECT_FALSE(Lay(beyondTheFlange).bTopNotch);
}

// For M30 the least is 2.2 x 33 = 72.6. The step of 70 would fall below it, so the next one, 90,
// is taken. A plate of 6 allows at most 14 x 6 = 84, which rules out 90 and leaves the unrounded
// 72.6.
TEST(EuroPitch, IsNeverRoundedBelowTheLeast)
{
    const struct
    {
        unsigned int type;
        double dia, thick, pitch;
    } kCases[] = {{FinPlateToColumn, 30, 10, 90},
                  {EndPlateToColumn, 36, 10, 90},
                  {FinPlateToColumn, 30, 6, 72.6},
                  {Splice, 36, 10, 100}};
    for (const auto& c : kCases) {
        DGNSTL_USBC_EURO in = EuroOf(c.type, 8);
        in.Bolt.dDia = c.dia, in.Plate.dThick = c.thick;
        if (c.type == Splice) in.Section1 = in.Section2 = Section("H", 200, 200, 8, 12, 13);
        const CArray<double> rows = Lay(in).arWebY;
        EXPECT_NEAR(rows[1] - rows[0], c.pitch, 1e-9) << c.type << " M" << c.dia;
    }
}

TEST(EuroEndPlate, PartialAndFullDepth)
{
    // Seven bolts need four rows, and positions are given for one side only. They are measured
    // from the web's face: 45 from the axis less half the web of 8 gives 41.
    DGNSTL_USBC_EURO in = EuroOf(EndPlateToColumn, 7);
    HTBOLT_COORDINATE_EURO out = Lay(in);
    EXPECT_TRUE(out.bPartialDepth);
    EXPECT_TRUE(AreAt(out.arWebBolt, {{41, -80}, {41, -10}, {41, 60}, {41, 130}}));
    EXPECT_TRUE(
        Are({out.WebResult.dSideDistance, out.WebResult.dTopPart, out.WebResult.dRemaining}, {104, 85, 305}));
    CKeldra_Layout_Tool().ConvertUnit_HTBolt_EC(out, {}, {.nLength = 1});
    EXPECT_TRUE(
        Are({out.Web.dWidth, out.Web.dTransverse, out.dEndPlateShift, out.Limit.dDepth, out.dWeldSize},
            {7.1, 9, 2.5, 34, 0.5}));

    in.Plate.nFullDepth = 1;
    in.Section2.dDim[1] = 150;
    out = Lay(in);
    EXPECT_TRUE(Are({out.Web.dLength, out.arWebY[3], double(out.nRowsThatFit)}, {408, 164, 5}));
    in.Plate.nFullDepth = 0;  // this one is cut to the column's flange
    in.Section2.dDim[1] = 148;
    EXPECT_EQ(Lay(in).Web.dWidth, 70);

    // Below a flange of 40 with welds of 5 stands a washer of 37.
    in.Plate.nFullDepth = 1, in.Section1 = Section("H", 432, 307, 21, 40, 27);
    out = Lay(in);
    // From the beam's top to the first row are 40 + 5 + 37 / 2 = 63.5, and the plate stands out 4
    // more, which makes an end of 67.5.
    EXPECT_TRUE(Are({out.Web.dEdgeY, out.arWebY[3], double(out.nRowsThatFit)}, {67.5, 216 - 63.5, 4}));
    in.Bolt.strName = "M33", in.Bolt.dDia = 33;  // without a tabled washer; the hole is 36
    EXPECT_NEAR(Lay(in).Web.dEdgeY, 67, 1e-9);

    // Between the fillets of a beam only 2 are left for the weld below.
    in = EuroOf(EndPlateToBeam, 8);
    // The beam's foot lies at 53 + 400 = 453, the carrying beam's lower fillet at 500 - 45 = 455.
    // The plate may stand out by those 2, at both ends alike, and the weld shrinks from 8 to 2.5.
    in.Plate.nFullDepth = 1, in.Section2.dDim[0] = 500, in.dOffset = 53, in.dWeldSize = 8;
    out = Lay(in);
    EXPECT_TRUE(Are({out.Web.dLength, out.dWeldSize}, {404, 2.5}));

    // Beside a box: 100 + 8 + washer 37 + 10.
    in = EuroOf(EndPlateToColumn, 4);
    in.Section1 = Section("B", 200, 100, 6, 6);
    out = Lay(in);
    EXPECT_TRUE(out.bFullDepth);
    EXPECT_TRUE(AreAt(out.arWebBolt, {{74.5, -35}, {74.5, 35}}));
}

TEST(EuroEndPlate, BeamAboveAndBelowTheBolts)
{
    // Four rows at 70, the first 40 below the plate's end.
    const struct
    {
        const char* name;
        double offset;
        int fullDepth;
        double above, below;
    } kCases[] = {
        {"notched", 0, 0, 45 + 40, 305},
        {"from the member's fillet down", 100, 0, 100 + 30 + 40, 220},
        {"with welds of 5 above the member", 100, 1, 100 - 4 + 40, 254},
        {"notched at the bottom", 190, 0, 190 + 30 + 40, 130},
    };
    for (const auto& c : kCases) {
        // In each case the part above, three steps of 70 and the part below add up to 600, as in
        // 136 + 210 + 254.
        DGNSTL_USBC_EURO in = EuroOf(EndPlateToBeam, 8);
        in.dOffset = c.offset, in.Plate.nFullDepth = c.fullDepth;
        const HTBOLT_COORDINATE_EURO out = Lay(in);
        EXPECT_TRUE(Are({out.WebResult.dTopPart, out.WebResult.dRemaining}, {c.above, c.below})) << c.name;
    }
}

TEST(EuroEndPlate, ReportsTheEdgeThatANarrowColumnLeaves)
{
    // Bolts 45 from the axis with edges of 30; the least is 26.4.
    const struct
    {
        double face, edge;
    } kCases[] = {{200, 30}, {148, 29}, {120, 15}, {80, -5}};
    // The bolts stay where they are, and the edge is the smaller of the plate's 30 and what half
    // the face leaves beyond 45: 74 - 45 = 29. On a face of 80 they miss it by 5, which is
    // reported as -5 and not as 0.
    for (const auto& c : kCases) {
        DGNSTL_USBC_EURO in = EuroOf(EndPlateToColumn, 8);
        in.Section2.dDim[1] = c.face, in.Section2.dDim[2] = in.Section1.dDim[2];
        const HTBOLT_COORDINATE_EURO out = Lay(in);
        EXPECT_TRUE(Are({out.arWebX[0], out.Web.dEdgeX}, {41, c.edge})) << c.face;
    }
}

TEST(EuroSplice, ReportsTheEdgesThatTheBoltsHave)
{
    // Midway on an outstand of 71, where 75 were chosen.
    DGNSTL_USBC_EURO in = EuroOf(Splice, 2);
    EXPECT_EQ(Lay(in).Flange.dEdgeX, 35.5);

    // A user's edge that stays below the least when the plate is widened to 200: the bolts stay on it.
    in.Bolt.bAutoEdge = false, in.Splice.nWebBolts = 3, in.Splice.dWebPlateThick = 6;
    in.Bolt.User = in.Bolt.UserWeb = {.dEdge = 10, .dEnd = 40};
    const HTBOLT_COORDINATE_EURO out = Lay(in);
    // A plate of 6 limits the pitch to 84. The outer bolts are then 168 apart, and a width of 200
    // leaves (200 - 168) / 2 = 16 beside each, not the user's 10.
    EXPECT_TRUE(Are(out.arWebX, {-84, 0, 84}));
    EXPECT_TRUE(Are({out.Web.dWidth, out.Web.dEdgeX}, {200, 16}));
}

TEST(EuroSplice, CoversGrowToTheFlange)
{
    DGNSTL_USBC_EURO in = EuroOf(Splice, 4);
    in.Section1 = in.Section2 = Section("H", 300, 300, 10, 20, 15);
    HTBOLT_COORDINATE_EURO out = Lay(in);
    // Pitch 160 and ends of 40 give 480 of the 600 wanted: pitch 168, ends 88, then one more row.
    EXPECT_TRUE(Are(out.arFlangeX, {-75, 75}));
    // Rows are counted from the joint, so the cover is 2 x (376 + 88) = 928 long. A thickness of
    // 12 limits the pitch to 14 x 12 = 168 and the ends to 4 x 12 + 40 = 88; two rows reach only 2
    // x (40 + 168 + 88) = 592, just short of 600.
    EXPECT_TRUE(Are(out.arFlangeY, {40, 208, 376}));
    EXPECT_TRUE(Are(Size(out.Flange), {300, 928, 75, 88}));
    EXPECT_TRUE(Are({out.Flange.dSpaceX, out.Flange.dSpaceY, out.Distance.dFlangeEnd}, {150, 168, 40}));
    EXPECT_TRUE(AreAt(out.arWebBolt, {{-40, 40}, {40, 40}, {-40, 180}, {40, 180}}));

    in.Splice.dFlangePlateThick = 20;  // ends of 100 are allowed, and enough
    in.Splice.nWebBolts = 2, in.Splice.nCover = FlangeCover::Inside;
    EXPECT_TRUE(Are(Size(Lay(in).Flange), {240, 600, 50, 100}));
}

TEST(EuroSplice, WebPlateOfDeepAndShallowMembers)
{
    DGNSTL_USBC_EURO in = EuroOf(Splice, 2);
    EXPECT_TRUE(Are(Size(Lay(in).Web), {200, 100, 50, 50}));
    in.Section1.dDim[0] = in.Section2.dDim[0] = 600;  // half of it is more than the edges can take up
    HTBOLT_COORDINATE_EURO out = Lay(in);
    // Edges of 80 beside a pitch of 100 make only 260 of the 300, so the pitch goes up to 140: 140
    // + 2 x 80 = 300.
    EXPECT_TRUE(Are(out.arWebX, {-70, 70}));
    EXPECT_TRUE(Are(Size(out.Web), {300, 100, 80, 50}));

    in.Section1 = in.Section2 = Section("H", 160, 160, 8, 13, 15);
    in.bDivisionPlate = true, in.dDivisionThick = 10;
    out = Lay(in);
    EXPECT_TRUE(AreAt(out.arWebBolt, {{0, 67}, {0, 147}}));
    EXPECT_EQ(out.Web.dLength, 197);
}

TEST(EuroLayout, SurvivesDamagedRequests)
{
    for (unsigned int type = FinPlateToBeam; type <= Splice; ++type) {
        DGNSTL_USBC_EURO in = EuroOf(type, 4);
        // A pitch of 0 has to end in a single row, not in a division by it.
        in.Bolt.bAutoPitch = false;  // and all user distances 0
        EXPECT_EQ(Lay(in).arWebY.GetSize(), 1) << type;
        in.Bolt.dDia = NAN;
        EXPECT_TRUE(Lay(in).arWebBolt.IsEmpty());
        EXPECT_TRUE(Lay(EuroOf(type, INT32_MAX)).arWebBolt.IsEmpty());
    }
    EXPECT_TRUE(Lay(EuroOf(Splice + 1, 4)).arWebBolt.IsEmpty());
}

}  // namespace
