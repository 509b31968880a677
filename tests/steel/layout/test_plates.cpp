// Embed plates and the two kinds of moment connection.
#include "keldra/keldra_layout_tool.h"
#include "steel/connection_fixture.h"

namespace {

const CKeldra_Layout_Tool tool;
const T_DGN_UNIT_INDEX kMm, kCm = {.nLength = 1};

DGNSTL_USEP Embed(uint32_t rows, uint32_t columns)
{
    DGNSTL_USEP in;
    in.nMemberKind = EmbedMember::Rectangle, in.dMemberWidth = 300, in.dMemberDepth = 200;
    in.nRows = rows, in.nColumns = columns;
    in.dPitchX = 100, in.dPitchY = 80, in.dCentreGap = 150, in.dEdgeX = 75, in.dEdgeY = 40;
    return in;
}

TEST(EmbedPlate, StudsPlateAndRibs)
{
    EMBEDPLATE_INFO out;
    ASSERT_TRUE(tool.CreateEmbedPlate(Embed(2, 3), out));
    EXPECT_TRUE(
        AreAt(out.Studs.arPoint, {{0, 40}, {0, -40}, {100, 40}, {-100, 40}, {100, -40}, {-100, -40}}));
    // The studs span 200 x 80, so edges of 75 and 40 ask for 350 x 160. The length is raised to
    // the member's 200, which makes the edge in y 60.
    EXPECT_TRUE(Are({out.dWidth, out.dLength, out.dEdgeX, out.dEdgeY}, {350, 200, 75, 60}));

    DGNSTL_USEP in = Embed(4, 4);
    // The plate is 500 x 320. It stands out 250 - 150 = 100 in x but only 160 - 100 = 60 in y,
    // less than the allowance of 61, so only the ribs across are made. They end 30 before the
    // edge, at 220.
    in.bRibs = in.bRibsAcross = in.bRibsAlong = true, in.dRibEnd = 30, in.dRibAllowance = 61;
    ASSERT_TRUE(tool.CreateEmbedPlate(in, out));
    EXPECT_TRUE(Are(out.Studs.arX, {175, 75, -75, -175}));
    EXPECT_TRUE(AreAt(Ends(out.arRib), {{150, 100},
                                        {220, 100},
                                        {150, -100},
                                        {220, -100},
                                        {-150, 100},
                                        {-220, 100},
                                        {-150, -100},
                                        {-220, -100}}));

    // An overhang equal to the allowance is enough, so the ribs along now appear, from 100 to 130.
    in.bRibsAcross = false, in.dRibAllowance = 60;
    ASSERT_TRUE(tool.CreateEmbedPlate(in, out));
    tool.ConvertUnit_EmbedPlate(out, kMm, kCm);
    EXPECT_TRUE(AreAt(Ends(out.arRib), {{0, 10}, {0, 13}, {0, -10}, {0, -13}}));
    EXPECT_TRUE(Are({out.dWidth, out.Studs.arY[0], out.Studs.arPoint[0].x}, {50, 12, 7.5}));

    in.nMemberKind = EmbedMember::Line, in.dMemberSize = 400, in.bAnchors = true;
    ASSERT_TRUE(tool.CreateEmbedPlate(in, out));
    EXPECT_EQ(out.dLength, 400);
    EXPECT_TRUE(out.arRib.IsEmpty() && out.Anchors.arPoint.IsEmpty());
}

TEST(EmbedPlate, HasTheColumnsAskedFor)
{
    // No columns given means two. A centre gap of 0 falls back to the pitch, and an odd number of
    // columns does without the gap. With a gap of 60 four columns stand at 30 and 30 + 100 on each
    // side.
    const struct
    {
        uint32_t columns;
        double gap;
        std::vector<double> x;
    } kCases[] = {
        {0, 150, {75, -75}},
        {1, 150, {0}},
        {2, 0, {50, -50}},
        {4, 0, {150, 50, -50, -150}},
        {4, 60, {130, 30, -30, -130}},
        {5, 0, {200, 100, 0, -100, -200}},
    };
    for (const auto& c : kCases) {
        DGNSTL_USEP in = Embed(3, c.columns);
        in.dCentreGap = c.gap;
        EMBEDPLATE_INFO out;
        ASSERT_TRUE(tool.CreateEmbedPlate(in, out));
        EXPECT_TRUE(Are(out.Studs.arX, c.x)) << c.columns << " " << c.gap;
        EXPECT_EQ(out.Studs.arPoint.GetSize(), 3 * std::ssize(c.x)) << c.columns << " " << c.gap;
    }
}

TEST(EmbedPlate, HasAsManyAnchorRowsAsAskedFor)
{
    // Fewer than one anchor row counts as one. The stud rows are what the anchors leave of the
    // rows, down to zero, and more anchor rows than rows are still made, as in the last case.
    const struct
    {
        int rows, asked, anchors, studs;
    } kCases[] = {{3, 1, 1, 2}, {3, 3, 3, 0}, {5, 4, 4, 1}, {3, 0, 1, 2}, {3, -2, 1, 2}, {2, 4, 4, 0}};
    EMBEDPLATE_INFO out;
    for (const auto& c : kCases) {
        DGNSTL_USEP in = Embed(uint32_t(c.rows), 2);
        in.bAnchors = true, in.nAnchorRows = c.asked;
        ASSERT_TRUE(tool.CreateEmbedPlate(in, out));
        EXPECT_EQ(out.Anchors.arPoint.GetSize(), 2 * c.anchors) << c.asked << " of " << c.rows;
        EXPECT_EQ(out.Studs.arY.GetSize(), c.studs) << c.asked << " of " << c.rows;
    }
    DGNSTL_USEP in = Embed(3, 2);
    in.bAnchors = true, in.nAnchorRows = 2;
    ASSERT_TRUE(tool.CreateEmbedPlate(in, out));
    EXPECT_TRUE(AreAt(out.Anchors.arPoint, {{-75, 0}, {75, 0}, {-75, 80}, {75, 80}}));
    in.dPitchY = NAN;
    EXPECT_FALSE(tool.CreateEmbedPlate(in, out));
    EXPECT_FALSE(tool.CreateEmbedPlate(Embed(0, 2), out));
    EXPECT_FALSE(tool.CreateEmbedPlate(Embed(2, UINT32_MAX), out));
}

TEST(EmbedPlate, HasNoTwoStudsInOnePlace)
{
    // A pitch of 0 passes where no two studs depend on it: one row, one column, or two columns
    // kept apart by the centre gap. With three or four columns it would put studs on top of each
    // other.
    const struct
    {
        uint32_t rows, columns;
        double pitchX, pitchY;
        bool made;
    } kCases[] = {{1, 3, 100, 0, true},  {3, 1, 0, 80, true},  {3, 2, 0, 80, true},
                  {2, 2, 100, 0, false}, {2, 3, 0, 80, false}, {2, 4, 0, 80, false}};
    for (const auto& c : kCases) {
        SCOPED_TRACE(&c - kCases);
        DGNSTL_USEP in = Embed(c.rows, c.columns);
        in.dPitchX = c.pitchX, in.dPitchY = c.pitchY;
        EMBEDPLATE_INFO out;
        EXPECT_EQ(tool.CreateEmbedPlate(in, out), c.made);
        EXPECT_EQ(out.Studs.arPoint.GetSize(), c.made ? c.rows * c.columns : 0);
    }
}

TEST(MomentRows, LieAboutBothFlanges)
{
    DGNLAY_GUSMC_INP in;
    in.SecondMember = Section("H", 400, 200, 8, 14);
    in.Bolts = {.dGauge = 100,
                .dColumnPitch = 60,
                .dRowDistance = 80,
                .dRowPitch = 70,
                .Top = {4, 2, 1},
                .Bottom = {0, 0, 2}};
    DGNLAY_GUSMC_RES out;
    CKeldra_Layout_GUSMC layout;
    ASSERT_TRUE(layout.CreateCoord(in, out));
    // Columns start at half the gauge, 50, and go on by 60. Rows start at half the row distance,
    // 40 on either side of 0, and go on by 70.
    EXPECT_TRUE(Are(out.Top.arX, {-110, -50, 50, 110}));
    EXPECT_TRUE(Are(out.Top.arY, {110, 40, -40}));
    EXPECT_TRUE(
        AreAt(out.Bottom.arBolt, {{-50, -90}, {50, -90}, {-50, -160}, {50, -160}, {-50, -240}, {50, -240}}));

    in.Bolts.bGaugeFromWeb = in.Bolts.bRowFromFlange = true;
    ASSERT_TRUE(layout.CreateCoord(in, out.Init()));
    tool.ConvertUnitLayoutUSMC(out, kMm, kCm);
    // Measured from the web, the columns move out by half of its 8: 110 + 4 = 114 mm, or 11.4 cm.
    EXPECT_TRUE(Are({out.Top.arBolt[0].x, out.Top.arBolt[0].y, out.Bottom.arY[2]}, {-11.4, 31.7, -4.7}));
    in.Bolts.Top.nRowsBeyond = UINT32_MAX;
    EXPECT_FALSE(layout.CreateCoord(in, out));
}

_GUMD_STLMC_EURO EndPlate()
{
    _GUMD_STLMC_EURO in;
    in.Members.Beam.Section = in.Plates.UpperHaunch.Section = Section("H", 400, 200, 8, 14);
    in.Plates.LowerHaunch.Section = Section("H", 300, 200, 12, 20);
    in.Members.Column.Section = Section("H", 320, 300, 10, 15, 20);
    in.Plates.LowerHaunch.dDepth = in.Plates.UpperHaunch.dDepth = 250;
    in.Bolts.Layout.nKind = EndPlateLayout::Automatic;
    in.Bolts.Layout.Auto = {.nColumns = 3,
                            .nUpperRows = 99,
                            .dEdge = 45,
                            .dUpperProjection = 90,
                            .dLowerProjection = 40,
                            .dRowPitch = 100,
                            .dColumnPitch = 120,
                            .dClearance = 40};
    return in;
}

// The result of the call is dropped; as out is new each time, a failure shows as an empty arBolt.
ENDPLATE_HTBOLT_INFO Lay(const _GUMD_STLMC_EURO& in)
{
    ENDPLATE_HTBOLT_INFO out;
    tool.CreateCoordinateMomentConn(in, out);
    return out;
}

// As pairs of position and zone.
std::vector<BOLT_COORDINATE> Lines(const CArray<ENDPLATE_POINT1>& lines)
{
    std::vector<BOLT_COORDINATE> pairs;
    for (const ENDPLATE_POINT1& line : lines) pairs.push_back({line.dPosition, double(line.nZone)});
    return pairs;
}

TEST(EndPlate, AutomaticRowsByZone)
{
    _GUMD_STLMC_EURO in = EndPlate();
    // Positions count from the middle of the lower flange, 7 above the underside of the beam. The
    // clearance of 40 gives 400 + 40 - 7 = 433 above the beam and 400 - 14 - 40 - 7 = 339 below
    // its top flange. After 139 a row at 39 would be under the limit of 14 + 40 - 7 = 47, so far
    // fewer than 99 are made.
    EXPECT_TRUE(AreAt(Lines(Lay(in).arRow), {{433, 1}, {339, 3}, {239, 3}, {139, 3}}));
    in.Bolts.Layout.Auto.nUpperRows = 1, in.Bolts.Layout.Auto.nLowerRows = 1;
    in.Stiffeners.WebPlate.bUse = true, in.Stiffeners.WebPlate.dWidth = 300,
    in.Stiffeners.WebPlate.dLength = 500;
    ENDPLATE_HTBOLT_INFO out = Lay(in);
    // Three columns asked for give two, at half the pitch. One upper and one lower row keep the
    // first and the last of the lines.
    EXPECT_TRUE(AreAt(out.arBolt, {{60, 433}, {-60, 433}, {60, 139}, {-60, 139}}));
    tool.ConvertUnitMomentConn(out, kMm, kCm);
    EXPECT_TRUE(Are(
        {out.EndPlate.dXmin, out.EndPlate.dYmin, out.EndPlate.dYmax, out.WebPlate.dXmax, out.WebPlate.dYmin},
        {-10.5, -4, 49, 12.5, -5}));
    EXPECT_TRUE(Are({out.arBolt[0].y, out.arRow[0].dPosition, out.BeamBand.dTop, out.Beam.dDim[0]},
                    {43.3, 43.3, 40, 40}));

    // A rolled haunch below, whose flange of 20 is the centre of compression, and a plate above.
    in = EndPlate();
    in.Plates.LowerHaunch.bUse = in.Plates.UpperHaunch.bUse = in.Bolts.Layout.Auto.bGaugeFromWeb = true;
    in.Plates.UpperHaunch.nKind = HaunchKind::Plate;
    in.Plates.LowerHaunch.dRowClearance = 50, in.Bolts.Layout.Auto.dLowerProjection = 60;
    out = Lay(in);
    // The origin is now the middle of the haunch's flange, 10 above its underside. The first row
    // under the beam's top flange is at 650 - 14 - 40 - 10 = 586, and the two about the haunch's
    // flange are at 20 + 50 - 10 = 60 and -50 - 10 = -60.
    EXPECT_TRUE(AreAt(Lines(out.arRow),
                      {{890, 2}, {790, 2}, {586, 3}, {486, 3}, {386, 3}, {160, 4}, {60, 4}, {-60, 5}}));
    EXPECT_TRUE(AreAt(Lines(out.arColumn), {{46, 0}, {-46, 0}}));
    EXPECT_TRUE(
        Are({out.UpperHaunchBand.dTop, out.BeamBand.dTop, out.LowerHaunchBand.dTop}, {900, 650, 250}));
}

TEST(EndPlate, UserRowsOnAnInclinedBeam)
{
    _GUMD_STLMC_EURO in = EndPlate();
    in.Members.Beam.dInclination = 60;
    in.Plates.EndPlate.dWidth = 300, in.Plates.EndPlate.dUpperProjection = 100,
    in.Plates.EndPlate.dLowerProjection = 80;
    in.Bolts.Layout.nKind = EndPlateLayout::User;
    in.Bolts.Layout.User = {4, 100, {{false, 50}, {false, 150}, {false, 750}}, {{false, 40}, {false, 800}}};
    const ENDPLATE_HTBOLT_INFO out = Lay(in);
    // The cut through a beam at 60 degrees is 1 / cos 60 = 2 times as deep, and its flanges are
    // twice as thick.
    EXPECT_TRUE(
        Are({out.Beam.dDim[0], out.Beam.dDim[3], out.Beam.dDim[4], out.Beam.dDim[5]}, {800, 28, 0, 28}));
    // A distance counts from the row before, the first from the end of the plate: 900 - 14 - 50 =
    // 836, then 686, and from below -80 - 14 + 40 = -54. The last of each list would land at -64
    // and 746, past a row of the other list, and is left out.
    EXPECT_TRUE(AreAt(Lines(out.arRow), {{836, 1}, {686, 3}, {-54, 5}}));
    EXPECT_TRUE(AreAt(Lines(out.arColumn), {{50, 0}, {-50, 0}, {100, 0}, {-100, 0}}));
    EXPECT_TRUE(Are({out.EndPlate.dXmax, out.EndPlate.dYmin, out.EndPlate.dYmax}, {150, -80, 900}));
}

TEST(EndPlate, FailsWithoutTwoRows)
{
    ENDPLATE_HTBOLT_INFO out;
    // No rows can be stepped off with these pitches; 1e-300 is positive, but the number of steps
    // would be beyond any integer count.
    for (double pitch : {0.0, -10.0, 1e-300, double(NAN)}) {
        _GUMD_STLMC_EURO in = EndPlate();
        in.Bolts.Layout.Auto.dRowPitch = pitch;
        EXPECT_FALSE(CKeldra_Layout_STLMC_EC().CreateCoordinate(in, out)) << pitch;
    }
    _GUMD_STLMC_EURO in = EndPlate();
    // One row above and none below is a single row, which gives no bolts at all.
    in.Bolts.Layout.Auto.nUpperRows = 1;
    EXPECT_TRUE(Lay(in).arBolt.IsEmpty());
    in = EndPlate();
    in.Bolts.Layout.nKind = 2;
    EXPECT_TRUE(Lay(in).arBolt.IsEmpty());
}

}  // namespace
