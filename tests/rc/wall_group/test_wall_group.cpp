/*
 * Checks the plan geometry and the force sums of wall groups against areas, bar positions and
 * counts worked out by hand. MakeWalls turns centre lines into walls; Plan runs the drawing step
 * on them in its constructor and keeps the outlines, zones and bars for the test to look at. The
 * WallGroup fixture makes a new temporary folder the host drive, because the drawing step and
 * RegressionTest write text files there. Some tests call the joint, chaining and subtraction steps
 * directly.
 */
#include <gtest/gtest.h>

#include <array>
#include <fstream>
#include <sstream>

#include "keldra/keldra_wall_group.h"
#include "keldra/rc/wall_group/wall_plan.h"
#include "platform/temporary_folder.h"

using namespace wall_plan;
using Group = CKeldra_WallGroup;

namespace {

// 200 thick, cover 50, D10 at 300, end bars D13 at 100, 4000 high.
Walls MakeWalls(std::initializer_list<std::array<double, 4>> lines, int endBars = 0)
{
    Walls walls;
    for (const auto& [x1, y1, x2, y2] : lines)
        walls[walls.Add({})].Set(x1, y1, x2, y2, 50, 200, 300, endBars, 100, 4000, L"D10", L"D13");
    return walls;
}

T_POLYGON2D Box(double x1, double y1, double x2, double y2)
{
    return {{x1, y1}, {x2, y1}, {x2, y2}, {x1, y2}};
}

double TotalArea(const Outlines& outlines)
{
    double sum = 0;
    for (const DWG_WALL_MULTIOUT& outline : outlines) sum += Area(outline.aPoint);
    return sum;
}

struct Plan
{
    explicit Plan(Walls walls, CArray<int> layouts = {}, bool needJoint = false)
        : ok(Group::MakeGeomInfoForDraw(walls, groups, outer, inner, zonesX, zonesY, layouts, L"KS",
                                        needJoint, true))
    {
        for (const DWG_REBAR_MULTI& group : groups) bars.Append(group.aRebarList);
    }
    // The x of the bars near y = 50, ascending.
    std::vector<double> Row() const
    {
        // For a 200 thick wall along the x axis this is the row of one face. D13 bars stand at
        // 48.415, within the 5 allowed. Rounding to 1e-6 lets tests compare whole vectors with ==.
        std::vector<double> x;
        for (const DWG_REBAR& bar : bars)
            if (std::fabs(bar.pt.y - 50) < 5) x.push_back(std::round(bar.pt.x * 1e6) / 1e6);
        std::ranges::sort(x);
        return x;
    }

    CArray<DWG_REBAR_MULTI> groups;
    CArray<DWG_REBAR> bars;
    Outlines outer, inner, zonesX, zonesY;
    // Must stay below the lists: its initialiser fills the groups, outlines and zones, which have
    // to be constructed by then.
    bool ok;
};

struct WallGroup : testing::Test
{
    WallGroup() { platform::SetHostDrive(folder.path.c_str()); }
    std::string Read(const char* name) const
    {
        return (std::stringstream() << std::ifstream(folder.path + "/" + name).rdbuf()).str();
    }
    TemporaryFolder folder;
};

TEST_F(WallGroup, SumsForcesAboutItsCentroid)
{
    // Areas 8 about (2, 0) and 2 about (0, 5); the third wall has no length.
    CArray<DGN_WG_SECT_D> walls = {
        {0, {{0, 0}, {4, 0}}, 2}, {0, {{0, 0}, {0, 10}}, 0.2}, {0, {{1, 1}, {1, 1}}, 9}};
    double p[WallProperty::Count];
    // On its own the wall without length is refused, but the group sums skip it and go on with the
    // other two, so its row of nines adds nothing to dP.
    EXPECT_FALSE(Group::Calc_WallProperty(walls[2], p));
    ASSERT_TRUE(Group::Calc_WallGroupProperty(walls, p));
    EXPECT_EQ(std::vector(p, p + 3), (std::vector{10.0, 1.6, 1.0}));

    DGN_WG_FORC_D sum;
    const CArray<DGN_WG_FORC_D> forces = {{100, 1, 2, 3, 4}, {50, 5, 6, 7, 8}, {9, 9, 9, 9, 9}};
    ASSERT_TRUE(Group::Calc_WallGroupForce(walls, forces, sum));
    EXPECT_DOUBLE_EQ(sum.dP, 150);
    // The first two terms are the walls' own moments, turned by the wall's angle: the upright
    // wall's 5 and 6 give -5 here and 6 in dA2. The others are dP times the offset from (1.6, 1):
    // the walls lie 1 below and 4 above it, which gives 100 - 200, and 0.4 right and 1.6 left,
    // which gives 40 - 80.
    EXPECT_NEAR(sum.dA1, 2 - 5 + 100 - 200, 1e-12);
    EXPECT_NEAR(sum.dA2, 1 + 6 + 40 - 80, 1e-12);
    EXPECT_NEAR(sum.dB1, 4 - 7 + 100 - 200, 1e-12);
    EXPECT_NEAR(sum.dB2, 3 + 8 + 40 - 80, 1e-12);

    // One force row for three walls is refused. Neither this nor a NaN thickness touches the sum,
    // which keeps the 150 of the good call.
    EXPECT_FALSE(Group::Calc_WallGroupForce(walls, {forces[0]}, sum));
    walls[1].dThick = NAN;
    EXPECT_FALSE(Group::Calc_WallGroupForce(walls, forces, sum));
    EXPECT_DOUBLE_EQ(sum.dP, 150);
}

TEST_F(WallGroup, DifferencesDropSliversAndShortEdges)
{
    const Outlines subject = {{Box(0, 0, 100, 10)}};
    Outlines rest;
    // The cut leaves 0.05 x 10 on the left, a sliver that is dropped, and 40 x 10 on the right.
    ASSERT_TRUE(Group::SubtractPolygon(subject, {{Box(0.05, -1, 60, 11)}}, rest));
    ASSERT_EQ(rest.GetSize(), 1);
    EXPECT_DOUBLE_EQ(TotalArea(rest), 400);
    // A notch of 20 x 0.8 would make eight corners; its two sides of 0.8 are too short to keep,
    // which leaves six.
    ASSERT_TRUE(Group::SubtractPolygon(subject, {{Box(40, 9.2, 60, 11)}}, rest));
    EXPECT_EQ(rest[0].aPoint.GetSize(), 6);
    EXPECT_FALSE(Group::SubtractPolygon(subject, {}, rest));
    EXPECT_FALSE(Group::SubtractPolygon(subject, {{Box(0, 0, NAN, 1)}}, rest));
    EXPECT_EQ(rest.GetSize(), 1);
    EXPECT_TRUE(Group::SubtractPolygon(subject, subject, rest));
    EXPECT_TRUE(rest.IsEmpty());

    T_POLYGON2D quad = Box(0, 0, 100, 10);
    EXPECT_FALSE(SubtractFromRect(quad, quad));
    // Of the strips 0 to 4 and 95 to 100 the wider one is kept. The refused cut above must leave
    // quad whole for this.
    EXPECT_TRUE(SubtractFromRect(quad, Box(4, -1, 95, 11)));
    SortRectCorners(quad);
    EXPECT_TRUE(std::ranges::equal(quad, T_POLYGON2D{{100, 10}, {95, 10}, {95, 0}, {100, 0}}));
}

TEST_F(WallGroup, CornerOfTwoWalls)
{
    const Plan plan(MakeWalls({{0, 0, 3000, 0}, {0, 0, 0, 2000}}, 8), {}, true);
    ASSERT_TRUE(plan.ok);
    ASSERT_EQ(plan.outer.GetSize(), 1);
    EXPECT_EQ(plan.outer[0].aPoint.GetSize(), 6);
    EXPECT_DOUBLE_EQ(TotalArea(plan.outer), 1e6);
    // Four corner bars and two pairs at the joint, four pairs at the free end; 2400 between them in nine
    // parts.
    const std::vector<double> row = plan.Row();
    ASSERT_EQ(row.size(), 16u);
    EXPECT_EQ(std::vector(row.begin(), row.begin() + 4), (std::vector<double>{-50, 50, 150, 250}));
    EXPECT_NEAR(row[4], 250 + 2400.0 / 9, 1e-6);
    EXPECT_EQ(std::vector(row.end() - 4, row.end()), (std::vector<double>{2650, 2750, 2850, 2950}));
    for (const DWG_REBAR& bar : plan.bars) EXPECT_EQ(bar.strName, bar.bEndBar ? L"D13" : L"D10");
    // The web, and 1000 of the other wall from the joint.
    EXPECT_DOUBLE_EQ(TotalArea(plan.zonesX), 200 * (2100 + 900));
    EXPECT_DOUBLE_EQ(TotalArea(plan.zonesY), 200 * (3100 + 900));

    DWG_REBAR_MULTI barsX, barsY;
    Group::MakeGeomInfoForEffectiveWidth(plan.groups, plan.zonesX, {}, barsX, barsY);
    EXPECT_EQ(barsX.aRebarList.GetSize(),
              std::ranges::count_if(plan.bars, [](auto& b) { return b.pt.x < 1000; }));
    EXPECT_TRUE(barsY.aRebarList.IsEmpty());
}

TEST_F(WallGroup, LaysBarsAlongASingleWall)
{
    using namespace WallBarLayout;
    // The lists give one face. Equal splits the length between the covers into equal parts within
    // the spacing: 1000 at 300 gives four of 250. FromEnds steps 300 in from both ends and splits
    // the rest, 350 to 750, into two of 200. FromMiddle steps out from 1050 and splits what is
    // left at the ends, 50 to 450, the same way. Six end bars make three pairs at each end, 100
    // apart; where those zones overlap, no bars go between them.
    const struct
    {
        const char* name;
        double length, spacing;
        int endBars, layout;
        std::vector<double> x;
    } cases[] = {
        {"equal", 1100, 300, 0, Equal, {50, 300, 550, 800, 1050}},
        {"from the ends", 1100, 300, 0, FromEnds, {50, 350, 550, 750, 1050}},
        {"from the ends, no rest", 1000, 300, 0, FromEnds, {50, 350, 650, 950}},
        {"from the middle", 2100, 300, 0, FromMiddle, {50, 250, 450, 750, 1050, 1350, 1650, 1850, 2050}},
        {"end bars", 1000, 300, 6, Equal, {50, 150, 250, 500, 750, 850, 950}},
        {"end zones overlap", 450, 30, 6, Equal, {50, 150, 200, 250, 300, 400}},
        {"shorter than two end spacings", 250, 300, 6, Equal, {50, 125}},
        {"no spacing", 1000, 0, 0, FromMiddle, {50, 950}},
        {"spacing beyond counting", 1000, 1e-9, 0, Equal, {50, 950}},
        {"end bars beyond counting", 400, 300, 2000000000, Equal, {50, 150, 250, 350}},
    };
    for (const auto& c : cases) {
        Walls walls = MakeWalls({{0, 0, c.length, 0}}, c.endBars);
        walls[0].dBarSpace = c.spacing;
        const Plan plan(walls, {c.layout});
        EXPECT_EQ(plan.Row(), c.x) << c.name;
        EXPECT_EQ(size_t(plan.bars.GetSize()), 2 * c.x.size()) << c.name;
    }
    // D13 keeps the outer edge of D10.
    EXPECT_NEAR(std::fabs(Plan(MakeWalls({{0, 0, 1000, 0}}, 2)).bars[0].pt.y), 50 - (12.7 - 9.53) / 2, 1e-9);
}

// 300 thick, with a wall of 200 going off at 45 degrees from its start: the joint cuts it along y = x - 141.4
// and leaves a corner of 8.6 at (0, -150), less than the cover.
TEST_F(WallGroup, SkewJointLeavesAWallItsBars)
{
    using namespace WallBarLayout;
    const struct
    {
        const char* name;
        double length, cover;
        int layout, endBars;
        bool thinEndBars, crossed;
        int bars;  // outside the joint, counted by hand from the corner bar at x = -29.3
    } cases[] = {
        {"equal", 4000, 50, Equal, 0, false, false, 27},
        {"from the middle", 4000, 50, FromMiddle, 0, false, false, 27},
        {"middle beside the joint", 700, 50, FromMiddle, 0, false, false, 6},
        {"end bars", 4000, 50, Equal, 6, false, false, 30},
        {"thin end bars", 4000, 50, Equal, 6, true, false, 30},
        {"crossed at 3000", 4000, 50, Equal, 0, false, true, 17 + 4 + 8},
        {"too thin for the cover", 4000, 150, Equal, 0, false, false, 0},
    };
    for (const auto& c : cases) {
        Walls walls = MakeWalls({{0, 0, c.length, 0}, {0, 0, 2000, 2000}}, c.endBars);
        if (c.crossed) walls.Append(MakeWalls({{3000, -1000, 3000, 1000}}));
        walls[0].dThick = 300;
        walls[0].dCover = c.cover;
        if (c.thinEndBars) std::swap(walls[0].strBar, walls[0].strEndBar);
        const Plan plan(walls, {c.layout});
        int bars = 0;
        for (const DWG_REBAR& bar : plan.groups[0].aRebarList) {
            // Distance from the bar to the face of the skew wall. Its axis is y = x, so (x - y) /
            // sqrt 2 is the distance from the axis, and 100 is half its thickness: a bar at (300,
            // -100) gives 182.8. Negative values lie in the joint and aren't counted.
            const double fromJoint = (bar.pt.x - bar.pt.y) / std::sqrt(2.0) - 100;
            if (fromJoint < 0) continue;
            ++bars;
            EXPECT_GE(fromJoint, c.cover - 1e-6) << c.name;
            EXPECT_LE(std::fabs(bar.pt.y), 150 - c.cover + 1e-6) << c.name;
            EXPECT_LE(bar.pt.x, c.length - c.cover + 1e-6) << c.name;
        }
        EXPECT_EQ(bars, c.bars) << c.name;
    }
}

// The joint divides the flange into an offcut of 37 mm2 and the rest.
TEST_F(WallGroup, SkewJointLeavesAWebItsFlange)
{
    Walls walls = MakeWalls({{0, 0, 4000, 0}, {0, 0, 2000, 2000}});
    walls[1].dThick = 300;
    // The lying wall as web plus 1000 of the 300 thick wall as flange. The tolerance lets the
    // offcut count or not, but taking the offcut for the flange would lose 300000.
    EXPECT_NEAR(TotalArea(Plan(walls).zonesY), 200 * 4000 + 300 * 1000, 40);
}

TEST_F(WallGroup, FindsTheKindOfJoint)
{
    const struct
    {
        const char* name;
        std::array<double, 4> other;
        int type;  // -1: none
    } cases[] = {
        {"ends 0.0005 apart", {0.0005, 0, 0, 900}, Joint::EndJoint},
        {"abutting", {1000, 900, 1000, 0}, Joint::TJoint},
        {"crossing", {500, -900, 1500, 900}, Joint::Crossing},
        {"end to end", {3000, 0, 5000, 0}, -1},
        {"overlapping in one line", {2000, 0, 5000, 0}, -1},
        {"3 degrees apart", {0, 0, 3000, 157}, -1},
        {"without length", {0, 0, 0, 0}, -1},
    };
    for (const auto& c : cases) {
        Walls walls = MakeWalls({{0, 0, 3000, 0}, c.other});
        CArray<DWG_WALL_PNT> rectangles;
        CArray<DWG_WALL_PNT_EXT> extended;
        Joints joints;
        CalcWallAngleLength(walls);
        MakeWallRectangles(walls, rectangles, extended);
        MakeWallJoints(walls, joints, extended);
        EXPECT_EQ(joints.IsEmpty() ? -1 : joints[0].nType, c.type) << c.name;
        // needJoint is true here, so a pair of walls without a joint makes the whole plan fail.
        EXPECT_EQ(Plan(walls, {}, true).ok, c.type >= 0) << c.name;
    }
    EXPECT_FALSE(IsAngleApart(170, -8));
    EXPECT_TRUE(IsAngleApart(170, -12));
    EXPECT_FALSE(Plan({}).ok);
    EXPECT_FALSE(Plan(MakeWalls({{0, 0, NAN, 0}})).ok);
}

TEST_F(WallGroup, CrossHasTheSameBarsHoweverItsWallsAreDivided)
{
    const Plan two(MakeWalls({{-2000, 0, 2000, 0}, {0, -1500, 0, 1500}}));
    const Plan three(MakeWalls({{-2000, 0, 2000, 0}, {0, -1500, 0, 0}, {0, 0, 0, 1500}}));
    const Plan four(MakeWalls({{-2000, 0, 0, 0}, {0, 0, 2000, 0}, {0, -1500, 0, 0}, {0, 0, 0, 1500}}));
    // Four bars stand in the crossing. From there a half of 2000 has 1900 to its last bar, seven
    // parts within 300, and a half of 1500 has 1400, five parts. Two halves with two faces each
    // make the factor 4.
    EXPECT_EQ(two.bars.GetSize(), 4 + 4 * 7 + 4 * 5);
    EXPECT_EQ(three.bars.GetSize(), two.bars.GetSize());
    EXPECT_DOUBLE_EQ(TotalArea(four.outer), TotalArea(two.outer));
    EXPECT_DOUBLE_EQ(TotalArea(two.zonesX), 200 * (3000 + 1800));
}

TEST_F(WallGroup, KeepsAreaAndBarsWhenMovedAndTurned)
{
    Walls walls;
    // MakeRegressionModel returns false after its last model, which ends the loop.
    for (int model = 0; MakeRegressionModel(walls, model); ++model) {
        for (DWG_BASIC_INFO& wall : walls) wall.nEndBar = model % 2 ? 0 : 6;
        const Plan upright(walls);
        for (double angle = 7; angle < 360; angle += 41.5) {
            SCOPED_TRACE(testing::Message() << "model " << model + 1 << " at " << angle);
            const auto move = [angle](const T_POINT2D& p) {
                return InFrame({12345.6, -78901.2}, angle, p.x, p.y);
            };
            Walls moved = walls;
            for (DWG_BASIC_INFO& wall : moved)
                wall.ptStart = move(wall.ptStart), wall.ptEnd = move(wall.ptEnd);
            const Plan plan(moved);
            ASSERT_EQ(plan.outer.GetSize(), 1);
            EXPECT_EQ(plan.outer[0].aPoint.GetSize(), upright.outer[0].aPoint.GetSize());
            EXPECT_NEAR(TotalArea(plan.outer), TotalArea(upright.outer), 1e-3);
            EXPECT_NEAR(TotalArea(plan.inner), TotalArea(upright.inner), 1e-3);
            ASSERT_EQ(plan.bars.GetSize(), upright.bars.GetSize());
            // The turned plan may list its bars in another order, so a bar is looked for by place,
            // not by index.
            for (const DWG_REBAR& bar : upright.bars) {
                const T_POINT2D p = move(bar.pt);
                ASSERT_TRUE(std::ranges::any_of(plan.bars, [&p](auto& b) { return IsSamePoint(b.pt, p); }));
            }
        }
    }
}

TEST_F(WallGroup, ChainsEdgesIntoBoundaries)
{
    T_POLYGON2D outer, inner;
    const auto chain = [&](std::initializer_list<T_POLYGON2D> loops) {
        // The edges come in scrambled: out of order, two of four reversed, and after a stray edge
        // of 0.5. Neighbours have to be found by their end points.
        CArray<DWG_LINE> edges = {{{0, 0}, {0.5, 0}}};
        for (const T_POLYGON2D& p : loops)
            edges.Append({{p[0], p[1]}, {p[2], p[3]}, {p[2], p[1]}, {p[0], p[3]}});
        return Group::MakeGeomInfoForChkData(edges, outer, inner);
    };
    const T_POLYGON2D large = Box(0, 0, 1000, 1000), small = Box(300, 300, 700, 700),
                      beside = Box(2000, 0, 2100, 100);
    EXPECT_TRUE(chain({large}));
    EXPECT_EQ(outer.GetSize(), 5);
    EXPECT_TRUE(inner.IsEmpty());
    EXPECT_TRUE(chain({large, small}));
    // The smaller loop comes first here, yet the checks below want the larger one as the outer
    // boundary: size decides, not order.
    EXPECT_TRUE(chain({small, large}));
    EXPECT_EQ(outer.GetSize(), 6);
    EXPECT_EQ(Area(outer), 1e6);
    EXPECT_EQ(Area(inner), 16e4);
    EXPECT_FALSE(chain({large, beside}));
    EXPECT_FALSE(chain({large, small, beside}));
}

TEST_F(WallGroup, WritesItsFiles)
{
    const Plan box(MakeWalls({{0, 0, 3000, 0}, {3000, 0, 3000, 900}, {3000, 900, 0, 900}, {0, 900, 0, 0}}));
    EXPECT_DOUBLE_EQ(TotalArea(box.inner), 2800 * 700);
    EXPECT_EQ(std::ranges::count(Read("UnionTest.txt"), '\n'), 10);
    EXPECT_NE(Read("UnionTest.txt").find("3100, -100, 0\n"), std::string::npos);

    // Clears the boxes shown earlier, so that the count below is RegressionTest's own.
    platform::TakeMessageBoxes();
    Group::RegressionTest();
    EXPECT_EQ(platform::TakeMessageBoxes().size(), 1u);
    const std::string text = Read("Wall_RT_RESULT.txt");
    size_t at = 0;
    for (int model = 1; model <= 18; ++model) {
        // Searching on from the last hit demands the models in ascending order. The space and line
        // break after the number keep 1 from matching 10.
        at = text.find("Model No : " + std::to_string(model) + " \nOuter Polygon\n", at);
        ASSERT_NE(at, std::string::npos) << model;
    }
    EXPECT_NE(text.find("\n\nInner Polygon\n\nRebar\n"), std::string::npos);
    EXPECT_NE(text.find(", 0, D10 \n\nEffective-X Out \n"), std::string::npos);
}

}  // namespace
