/*
 * Checks the anchor bolts and rib plates of column bases against coordinates worked out by hand,
 * then some small queries and geometry helpers. The layout tests start from Base, change a few
 * fields and pass it to Bolts or Ribs, which call one shared const tool and return points to
 * compare. The origin is the centre of the plate, with x along dBp and y along dHp. A request
 * reused inside a test keeps its earlier changes, so the order of the steps matters.
 */
#include "keldra/keldra_layout_tool.h"
#include "keldra/keldra_sbp_tool.h"
#include "platform/shape_index.h"
#include "steel/connection_fixture.h"

namespace {

const CKeldra_Layout_Tool tool;

DGNSTL_USBP Base(const char* shape = "H")
{
    DGNSTL_USBP base;
    base.Section = *shape == 'P' ? Section(shape, 300, 10) : Section(shape, 400, 300, 10, 15, 18);
    base.BasePlate.dBp = 500, base.BasePlate.dHp = 600, base.BasePlate.dDp = 800, base.BasePlate.dThick = 30;
    base.Anchor.dEdgeX = base.Anchor.dEdgeY = 50, base.Anchor.dClearance = 60;
    base.Rib.bUse = true, base.Rib.dThick = 20, base.Rib.dEdge = 30, base.Rib.nCountX = base.Rib.nCountY = 2;
    return base;
}

// The list starts with one stale bolt, so an empty result shows that the tool cleared it and not
// merely that it added nothing. The request is taken by value because the counts are written into
// it.
CArray<BOLT_COORDINATE> Bolts(DGNSTL_USBP base, int nx = 0, int ny = 0)
{
    base.Anchor.nCountX = nx, base.Anchor.nCountY = ny;
    CArray<BOLT_COORDINATE> bolts = {{1, 1}};
    tool.CreateCoordinate_AnchorBolt(base, bolts);
    return bolts;
}

// Success is expected here, so an empty return means a valid request that gets no ribs. Refusals
// have to call CreateRibPlate directly.
std::vector<DGN_POINT3D> Ribs(const DGNSTL_USBP& base)
{
    CArray<DGN_RIBPLATE_D> ribs;
    EXPECT_TRUE(tool.CreateRibPlate(base, ribs));
    return Ends(ribs);
}

// An edge of 50 on the 500 x 600 plate gives x = 200 and y = 250. Three each way form a ring,
// without the one at the centre.
const std::vector<BOLT_COORDINATE> kRingOfEight = {{-200, 250}, {200, 0},  {-200, 0}, {200, -250},
                                                   {200, 250},  {0, -250}, {0, 250},  {-200, -250}};

TEST(BasePlateBolts, ByCountsInTheirFixedOrder)
{
    EXPECT_TRUE(AreAt(Bolts(Base(), 3, 3), kRingOfEight));
    EXPECT_TRUE(AreAt(Bolts(Base(), 3, 1), {{0, 250}, {200, 0}, {-200, 0}, {0, -250}}));
    EXPECT_TRUE(AreAt(Bolts(Base("L"), 2, 3),
                      {{-200, -250}, {-200, 0}, {-200, 250}, {200, -250}, {200, 0}, {200, 250}}));
    EXPECT_TRUE(AreAt(Bolts(Base("L"), 0, 0), {{0, 0}}));
    EXPECT_TRUE(Bolts(Base(), 0, 0).IsEmpty());
    EXPECT_TRUE(Bolts(Base("T"), 2, 2).IsEmpty());

    // A channel on a plate of its own size has them between its flanges.
    DGNSTL_USBP tight = Base("C");
    tight.BasePlate.dBp = 300, tight.BasePlate.dHp = 400;
    // The web is on the left: its inner face is at -150 + 10 = -140, and 50 further gives -90. On
    // the open side 50 from the plate's edge gives 100.
    EXPECT_TRUE(AreAt(Bolts(tight, 2, 2), {{-90, 152.5}, {100, -152.5}, {100, 152.5}, {-90, -152.5}}));
}

TEST(BasePlateBolts, BetweenTheRibs)
{
    DGNSTL_USBP base = Base();
    base.Anchor.bByRib = true;
    EXPECT_TRUE(AreAt(Bolts(base), kRingOfEight));
    base.Rib.nCountX = 0, base.Rib.nCountY = 1;
    EXPECT_TRUE(AreAt(Bolts(base), {{-200, 250}, {200, -250}, {200, 250}, {-200, -250}}));
    base.Section.strShape = "B";
    EXPECT_TRUE(AreAt(Bolts(base), {{-200, 200}, {200, -200}, {200, 200}, {-200, -200}}));
    // The rib counts are still set, but without bUse they have no effect and one bolt stays on
    // each side.
    base.Rib.bUse = false;
    EXPECT_TRUE(AreAt(Bolts(base), {{-200, 0}, {200, 0}}));
}

TEST(BasePlateBolts, MoveOntoTheCircleOrTheRectangleOfThePlate)
{
    DGNSTL_USBP round = Base();  // inscribed rectangle 480 x 640, bolt circle 700
    round.BasePlate.nShape = PlateShape::Circle;
    // A corner bolt keeps its x of 480 / 2 - 50 = 190 and moves in y to the circle of radius 350,
    // at about 293.9. The middle row has y = 0 and moves out in x to 350 instead.
    const double y = std::sqrt(350.0 * 350 - 190 * 190);
    EXPECT_TRUE(AreAt(Bolts(round, 2, 3), {{-190, y}, {-190, -y}, {190, y}, {190, -y}, {-350, 0}, {350, 0}}));

    // Ribs of 20 at 90 from the axis, where a bolt needs 60.
    round.Section = Section("H", 400, 200, 10, 15, 18);
    round.BasePlate.dDp = 650, round.Anchor.bByRib = true, round.Rib.nCountY = 0;
    // 130 is the rib at 90 plus half its thickness, 10, plus half of the 60. The circle has a
    // radius of (650 - 100) / 2 = 275, so h is about 242.3.
    const double h = std::sqrt(275.0 * 275 - 130 * 130);
    EXPECT_TRUE(AreAt(Bolts(round), {{-130, h}, {-130, -h}, {0, 275}, {0, -275}, {130, h}, {130, -h}}));

    DGNSTL_USBP pipe = Base("P");
    pipe.Anchor.nCountCircle = 4;  // alone it is enough
    EXPECT_TRUE(AreAt(Bolts(pipe), {{0, 250}, {200, 0}, {0, -250}, {-200, 0}}));
    pipe.Anchor.bByRib = true;
    // At 45 degrees the line from the centre meets x = 200 before it would reach y = 250, so these
    // bolts are at 200 both ways.
    EXPECT_TRUE(AreAt(Bolts(pipe), {{-200, 200}, {200, 200}, {200, -200}, {-200, -200}}));

    pipe = Base("P");
    pipe.BasePlate.nShape = PlateShape::Circle;
    pipe.Anchor.dAngle = 90;
    EXPECT_TRUE(AreAt(Bolts(pipe, 2), {{-350, 0}, {350, 0}}));
}

TEST(BasePlateRibs, OfOpenAndClosedColumns)
{
    DGNSTL_USBP base = Base();
    EXPECT_TRUE(AreAt(Ribs(base), {{-100, 200},
                                   {-100, 270},
                                   {-100, -200},
                                   {-100, -270},
                                   {100, 200},
                                   {100, 270},
                                   {100, -200},
                                   {100, -270},
                                   {150, 195},
                                   {220, 195},
                                   {-150, 195},
                                   {-220, 195},
                                   {150, -195},
                                   {220, -195},
                                   {-150, -195},
                                   {-220, -195}}));
    // These ribs are 70 long, from 200 to 270 or from 150 to 220. A rib has to be longer than the
    // minimum, so 70 already drops all of them.
    base.Rib.dMinLength = 70;
    EXPECT_TRUE(Ribs(base).empty());

    base = Base();
    base.Rib.nCountX = 0, base.Rib.nCountY = 1;
    EXPECT_TRUE(AreAt(Ribs(base), {{5, 0}, {220, 0}, {-5, 0}, {-220, 0}}));
    base.Section.strShape = "C";
    base.Closing.bClosed = true;
    // The closed channel takes one rib from the inner face of its web at -140 out through the open
    // side. With that side closed as well, the rib starts at 150.
    EXPECT_TRUE(AreAt(Ribs(base), {{-140, 0}, {220, 0}, {-150, 0}, {-220, 0}}));
    base.Closing.bChannelClosed = true;
    EXPECT_TRUE(AreAt(Ribs(base), {{150, 0}, {220, 0}, {-150, 0}, {-220, 0}}));
    base.BasePlate.nShape = PlateShape::Circle;
    base.Rib.bExtend = true;
    EXPECT_TRUE(AreAt(Ribs(base), {{150, 0}, {370, 0}, {-150, 0}, {-370, 0}}));

    base = Base();  // three would leave the flange
    base.Rib.nCountX = 3, base.Rib.nCountY = 0;
    // 150 - 10 = 140 keeps the whole thickness of the outer rib on the flange.
    EXPECT_EQ(Ribs(base).at(0).x, -140);
}

TEST(BasePlateRibs, OfAPipe)
{
    DGNSTL_USBP base = Base("P");
    EXPECT_TRUE(Ribs(base).empty());
    base.Rib.nCountCircle = 3, base.Rib.dEdge = 50, base.Rib.bExtend = true;
    EXPECT_TRUE(AreAt(Ribs(base),
                      {{0, 150}, {0, 250}, {-150, 0}, {-200, 0}, {0, -150}, {0, -250}, {150, 0}, {200, 0}}));
}

// The outer 30 of the plate stay free.
TEST(BasePlateRibs, OfAPlateHardlyLargerThanTheColumn)
{
    const struct
    {
        const char* name;
        const char* shape;
        int plate, countY;
        bool extend;
        std::vector<BOLT_COORDINATE> ends;
    } kCases[] = {
        {"pipe, to the circle", "P", PlateShape::Rectangle, 0, false, {}},
        {"pipe, to the sides",
         "P",
         PlateShape::Rectangle,
         0,
         true,
         {{0, 150}, {0, 220}, {0, -150}, {0, -220}}},
        {"on the flanges", "H", PlateShape::Rectangle, 2, false, {}},
        {"on the web", "H", PlateShape::Rectangle, 1, false, {{5, 0}, {130, 0}, {-5, 0}, {-130, 0}}},
        {"within a channel", "C", PlateShape::Rectangle, 1, false, {{-140, 0}, {130, 0}}},
        {"box, to the inscribed rectangle", "B", PlateShape::Circle, 1, false, {}},
        {"box, to the edge", "B", PlateShape::Circle, 1, true, {{150, 0}, {230, 0}, {-150, 0}, {-230, 0}}},
    };
    for (const auto& c : kCases) {
        DGNSTL_USBP base = Base(c.shape);
        base.BasePlate.nShape = c.plate;
        // Half the plate less 30 is 130 in x, short of the column's 150, and 220 in y, past the
        // pipe's 150. So the pipe has ribs in y only, and in x only those from a web have room.
        // The round plate gives 312 / 2 - 30 = 126 within its inscribed rectangle but 260 - 30 =
        // 230 at its edge.
        base.BasePlate.dBp = 320, base.BasePlate.dHp = 500, base.BasePlate.dDp = 520;
        base.Rib.nCountX = 0, base.Rib.nCountY = c.countY, base.Rib.nCountCircle = 4;
        base.Rib.bExtend = c.extend;
        EXPECT_TRUE(AreAt(Ribs(base), c.ends)) << c.name;
    }
}

TEST(BasePlate, RefusesWhatItCannotLayOut)
{
    CArray<DGN_RIBPLATE_D> ribs;
    EXPECT_TRUE(Ribs(Base("L")).empty());
    EXPECT_FALSE(tool.CreateRibPlate(Base("T"), ribs));
    // Counts at the limits of int, or a million bolts, have to give an empty list.
    EXPECT_TRUE(Bolts(Base(), INT32_MAX, 2).IsEmpty());
    EXPECT_TRUE(Bolts(Base(), INT32_MIN, INT32_MIN).IsEmpty());
    EXPECT_TRUE(Bolts(Base("L"), 1000, 1000).IsEmpty());
    DGNSTL_USBP base = Base();
    base.Section.strName.Empty();
    EXPECT_FALSE(tool.CreateRibPlate(base, ribs));
    base = Base();
    base.BasePlate.dBp = NAN;
    EXPECT_FALSE(tool.CreateRibPlate(base, ribs));
    EXPECT_TRUE(Bolts(base, 2, 2).IsEmpty());
}

TEST(BasePlate, Queries)
{
    DGNSTL_USBP base = Base();
    double b = 0, h = 0;
    tool.GetInscribedRectangleSize(base.Section, 600, b, h);
    // A pipe leaves b and h as they were, so the values checked are still those of the H: 600 as
    // the diagonal of a 3 : 4 rectangle.
    tool.GetInscribedRectangleSize(Base("P").Section, 900, b, h);
    EXPECT_TRUE(Are({b, h}, {360, 480}));

    const auto small = [&] {
        std::pair<bool, bool> is;
        tool.IsSmallBasePlate(base, is.first, is.second);
        return is;
    };
    base.BasePlate.dBp = 460;
    EXPECT_EQ(small(), std::pair(false, false));
    base.BasePlate.dBp = 450;
    EXPECT_EQ(small(), std::pair(true, false));
    base.BasePlate.nShape = PlateShape::Circle, base.BasePlate.dDp = 659;
    EXPECT_EQ(small(), std::pair(true, true));
    base.Closing.bClosed = true;
    EXPECT_EQ(small(), std::pair(false, false));

    int rect, circ;
    tool.GetMinAncBoltNo(rect, circ);
    EXPECT_EQ(std::pair(rect, circ), std::pair(2, 4));
    EXPECT_EQ(tool.GetMinRibPlateNo("P"), 4u);
    EXPECT_EQ(tool.GetMinRibPlateNo(ShapeIndex::Channel), 1u);
    EXPECT_EQ(tool.GetMinAncBoltNo(ShapeIndex::T), 2u);

    EXPECT_EQ(CKeldraSBPTool::GetFactorForSimpleMethodThick(5), 2.0);
    EXPECT_EQ(CKeldraSBPTool::GetFactorForSimpleMethodThick(3), 1.5);
    EXPECT_TRUE(CKeldraSBPTool::IsBoxSection(ShapeIndex::H, true));
    EXPECT_FALSE(CKeldraSBPTool::IsBoxSection(ShapeIndex::Angle, true));
    EXPECT_TRUE(CKeldraSBPTool::IsValidSectionShape("c"));
    EXPECT_FALSE(CKeldraSBPTool::IsValidSectionShape("HB"));
}

TEST(BoltGroup, ExtentsAndEdgeDistance)
{
    const CArray<BOLT_COORDINATE> bolts = {{-30, 90}, {-160, -5}};
    EXPECT_TRUE(Are({tool.GetXmin(bolts), tool.GetXmax(bolts), tool.GetYmin(bolts), tool.GetYmax(bolts),
                     tool.GetXmax({})},
                    {-160, -30, -5, 90, 0}));
    // The bolt at x = -160 lies 10 beyond the half width of 150, so the distance is negative. On
    // the next plate y decides: 100 - 90 = 10.
    EXPECT_EQ(tool.GetMinEdgeDist(bolts, PlateShape::Rectangle, 300, 400), -10);
    EXPECT_EQ(tool.GetMinEdgeDist(bolts, PlateShape::Rectangle, 400, 200), 10);
    EXPECT_EQ(tool.GetMinEdgeDist({{54, 72}}, PlateShape::Circle, 240, 0), 30);
    // Input that cannot be measured gives 0, the same value as a bolt right on the edge.
    EXPECT_EQ(tool.GetMinEdgeDist({{0, NAN}}, PlateShape::Rectangle, 300, 400), 0);
    EXPECT_EQ(tool.GetMinEdgeDist(bolts, 2, 300, 400), 0);
}

TEST(LayoutGeometry, LineAndCircle)
{
    const CKeldra_Layout_Common common;
    std::vector<DGN_POINT3D> hits(2);
    EXPECT_EQ(common.LineCircleIntersect({1, 0, 0}, 5, {10, 3, 0}, {-10, 3, 0}, hits[0], hits[1]), 2);
    EXPECT_TRUE(AreAt(hits, {{5, 3}, {-3, 3}}));
    // A tangent line has one hit, and the second point is set back to zero instead of keeping -3,
    // 3.
    EXPECT_EQ(common.LineCircleIntersect({}, 5, {-10, 5, 0}, {10, 5, 0}, hits[0], hits[1]), 1);
    EXPECT_TRUE(AreAt(hits, {{0, 5}, {0, 0}}));
    EXPECT_EQ(common.LineCircleIntersect({}, 5, {1, 1, 0}, {1, 1, 0}, hits[0], hits[1]), 0);
    EXPECT_TRUE(common.IsRightAngle(90 + 1e-8));
    EXPECT_FALSE(common.IsRightAngle(360));
    EXPECT_EQ(common.GetNonZeroMinValue(5e-8, 40), 40);
    EXPECT_EQ(common.GetLength(CArray<BOLT_COORDINATE>{{0, -60}, {0, -180}}, true), 120);
}

}  // namespace
