/*
 * Puts small sections with known areas, centroids and symmetries through the section tool and
 * compares the answers with values worked out by hand. A Section keeps one description in plain
 * points and turns it into the concrete and bar structures, mirrored or moved on request, while
 * Outline gives the coordinate arrays that the cutting calls take. Tables of named cases share a
 * loop body, and the trace names the case that fails. Several output objects are reused from one
 * call to the next, so the order of calls inside a test matters: later checks show whether old
 * content was replaced or kept.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_section_tool.h"
#include "platform/allocations.h"

namespace {

using Tool = CKeldra_Section_Tool;
using Points = std::vector<std::pair<double, double>>;

// Fills two parallel arrays, so index i in arX and arY is the same vertex; the order of the points
// is kept.
DGN_SPSC_COOR Outline(const Points& points, double dx = 0.0, double dy = 0.0)
{
    DGN_SPSC_COOR outline;
    for (const auto& [x, y] : points) {
        outline.arX.push_back(x + dx);
        outline.arY.push_back(y + dy);
    }
    return outline;
}

// Runs counter-clockwise from (x1, y1) as long as x1 < x2 and y1 < y2. The first corner is not
// repeated at the end, so the closing edge is implied.
Points Box(double x1, double y1, double x2, double y2)
{
    return {{x1, y1}, {x2, y1}, {x2, y2}, {x1, y2}};
}

// Concrete and Bars must be given the same scaleX and move, or the bars no longer sit where they
// belong in the outline. A scaleX of -1 mirrors left to right and thereby also reverses the
// direction in which the outlines run; move is added to both coordinates after the scaling.
struct Section
{
    Points outer;
    std::vector<Points> holes;
    Points bars;

    _UMD_RC_CON_POLY_DATA Concrete(double scaleX = 1.0, double move = 0.0) const
    {
        const auto convert = [&](const Points& points) {
            _UMD_RC_GSEC_POLYGON polygon;
            for (const auto& [x, y] : points) polygon.arVertex.Add({scaleX * x + move, y + move});
            return polygon;
        };
        _UMD_RC_CON_POLY_DATA concrete;
        concrete.Outer = convert(outer);
        for (const Points& hole : holes) concrete.arHole.Add(convert(hole));
        return concrete;
    }
    _UMD_RC_RBAR Bars(double scaleX = 1.0, double move = 0.0) const
    {
        _UMD_RC_RBAR rbar;
        for (const auto& [x, y] : bars) {
            // The argument is worked out before the new entry exists, so the keys run 1, 2, 3 in
            // the order of the points.
            _UMD_RC_RBAR_UNIT& unit = rbar.mapUnit[int(rbar.mapUnit.GetCount()) + 1];
            unit.dX = scaleX * x + move;
            unit.dY = y + move;
            unit.dArea = 500.0;
        }
        return rbar;
    }
};

// The first bar lies on the positive x axis, which makes any ring symmetric about that axis.
// Symmetry about the y axis also needs a bar at 180 degrees: with 8 bars that is 4 steps on, with
// 7 it would be 3.5.
Points RingOfBars(int n)
{
    Points bars;
    for (int i = 0; i < n; ++i)
        bars.push_back({100 * std::cos(2 * M_PI * i / n), 100 * std::sin(2 * M_PI * i / n)});
    return bars;
}

const Points kSquare = Box(-200, -200, 200, 200);
const Points kCorners = Box(-150, -150, 150, 150);
// An L with a hole, without any symmetry.
const Section kAngle = {
    {{-300, -250}, {400, -250}, {400, -50}, {-50, -50}, {-50, 350}, {-300, 350}},
    {Box(-250, -200, -120, 120)},
    {{-270, -220}, {370, -220}, {370, -80}, {-80, 320}, {-270, 320}},
};

}  // namespace

// --- Conversion ----------------------------------------------------------------------------------

TEST(SectionTool, OutlinesThereAndBack)
{
    const Tool tool;
    const Tool::Outlines outer = {Outline({{0, 0}, {3, 0}, {1, 2}})};
    // Three groups with one, two and no holes, against a single outline: the number of groups need
    // not match the number of outlines.
    const Tool::HoleGroups holes = {{Outline(Box(1, 1, 2, 2))}, {Outline({{5, 6}}), Outline({{7, 8}})}, {}};
    CArray<DGN_GSEC_POLYGON> polygons, holePolygons;
    ASSERT_TRUE(tool.ConvertPolygonData(outer, holes, polygons, holePolygons));
    EXPECT_EQ(1, polygons.GetSize());
    // The groups are flattened in order, 1 + 2 + 0 = 3.
    EXPECT_EQ(3, holePolygons.GetSize());

    Tool::Outlines outerBack, holesBack;
    ASSERT_TRUE(tool.Convert1SectPolygonData(polygons, holePolygons, outerBack, holesBack));
    ASSERT_EQ(1u, outerBack.size());
    EXPECT_EQ(outer[0].arX, outerBack[0].arX);
    EXPECT_EQ(outer[0].arY, outerBack[0].arY);
    ASSERT_EQ(3u, holesBack.size());
    EXPECT_EQ(holes[0][0].arX, holesBack[0].arX);
    // The way back yields one flat list, so index 2 is the second hole of the second group, the
    // point (7, 8).
    EXPECT_EQ(8.0, holesBack[2].arY[0]);

    // The temporary copy is complete before Add runs, so Add does not read from the array it is
    // growing. Two outlines are then too many for the single-section conversion, which must also
    // clear the outlines left from the call before.
    polygons.Add(DGN_GSEC_POLYGON(polygons[0]));
    EXPECT_FALSE(tool.Convert1SectPolygonData(polygons, holePolygons, outerBack, holesBack));
    EXPECT_TRUE(outerBack.empty());
    EXPECT_FALSE(tool.ConvertPolygonData({}, holes, polygons, holePolygons));
    // Both arrays still held polygons from the first conversion, so this shows that a refused call
    // empties them.
    EXPECT_TRUE(polygons.IsEmpty() && holePolygons.IsEmpty());
}

TEST(SectionTool, FirstFiveBarRows)
{
    DGN_GSEC_REBAR_COLUMN rebar;
    // Two rows more than the result is expected to take; index 4 is the last one checked.
    rebar.arRow.SetSize(7);
    for (int i = 0; i < 7; ++i) {
        rebar.arRow[i].dDepth = 40.0 + i;
        // Only column 2 is filled, so a mix-up of the row and column indices shows up in the
        // checks below.
        rebar.arRow[i].nCount[2] = 3 + i;
        rebar.arRow[i].dDia[2][0] = 22.0;
        rebar.arRow[i].dDia[2][1] = 25.0;
        rebar.arRow[i].dArea[2][0] = 387.0;
    }
    _UMD_SECT_MAKER_COL_RBAR out;
    ASSERT_TRUE(Tool().ConvertToKeldra_Rebar(rebar, out, 50.0));
    EXPECT_EQ(50.0, out.dCover);
    // Row 4 was given a depth of 40 + 4 and a count of 3 + 4.
    EXPECT_EQ(44.0, out.dRowDepth[4]);
    EXPECT_EQ(7, out.nBarNum[2][4]);
    EXPECT_EQ(22.0, out.dDia1[2][4]);
    EXPECT_EQ(25.0, out.dDia2[2][4]);
    EXPECT_EQ(387.0, out.dArea1[2][4]);
    EXPECT_EQ(0, out.nBarNum[0][4]);
}

// --- Angles and symmetry -------------------------------------------------------------------------

TEST(SectionTool, Angles)
{
    struct Case
    {
        // Symmetry type 2 needs only a quarter turn, ends included, so 6 divisions give 7 angles.
        // Types 1 and 4 give twice the division, from 0 and from 90 degrees, and leave out the end
        // of the half turn.
        const char* name;
        double aspect;
        int symType, division;
        std::vector<double> angles;
    };
    // An aspect of 4.0 still gives even steps, 4.5 does not. The slender angles grow with the
    // square of the step, 90 * (i / 6)^2, so i = 2 gives 10, and are mirrored about 90 degrees:
    // 180 - 62.5 = 117.5. With 5 divisions the step is first cut down to whole twelfths: i = 3 is
    // 7.2, taken as 7, and 90 * 49 / 144 = 30.625.
    const Case cases[] = {
        {"even, both axes", 4.0, 2, 6, {0, 15, 30, 45, 60, 75, 90}},
        {"even, horizontal axis", 0.0, 4, 2, {90, 135, 180, 225}},
        {"slender, no symmetry", 4.5, 1, 6, {0, 2.5, 10, 22.5, 40, 62.5, 90, 117.5, 140, 157.5, 170, 177.5}},
        {"slender, horizontal axis",
         4.5,
         4,
         6,
         {90, 117.5, 140, 157.5, 170, 177.5, 180, 182.5, 190, 202.5, 220, 242.5}},
        {"slender, steps in whole twelfths", 4.5, 2, 5, {0, 2.5, 10, 30.625, 50.625, 90}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Tool tool;
        tool.Set_SectionAspect(c.aspect);
        // The loop below reads as many angles as the table lists, so a wrong count has to end the
        // test here.
        ASSERT_EQ(int(c.angles.size()), tool.Get_HoldNumberToUnitList(c.symType, c.division));
        for (size_t i = 0; i < c.angles.size(); ++i)
            EXPECT_DOUBLE_EQ(c.angles[i], tool.Get_RotationAngle(int(i), c.symType, c.division));
    }
}

TEST(SectionTool, Symmetry)
{
    struct Case
    {
        const char* name;
        Section section;
        // The table fixes the codes: 0 for input without bars or outline, 1 for no symmetry, 2 for
        // both axes, 3 for the vertical axis, 4 for the horizontal axis and 5 for a half turn
        // about the centre.
        int type;
    };
    const Points tee = {{-50, -200}, {50, -200},  {50, 100},   {200, 100},
                        {200, 200},  {-200, 200}, {-200, 100}, {-50, 100}};
    Points lyingTee, movedBar = kCorners;
    // Swapping x and y turns the vertical axis of symmetry into a horizontal one. It also reverses
    // the direction of the outline, which must not matter.
    for (const auto& [x, y] : tee) lyingTee.push_back({y, x});
    // A shift of 1 on a square of 400 has to be enough to lose both axes.
    movedBar[0].first += 1.0;
    const Case cases[] = {
        {"square", {kSquare, {}, kCorners}, 2},
        {"T", {tee, {}, kCorners}, 3},
        {"lying T", {lyingTee, {}, kCorners}, 4},
        {"parallelogram",
         {{{-200, -100}, {100, -100}, {200, 100}, {-100, 100}}, {}, {{-90, -50}, {90, 50}}},
         5},
        {"L", kAngle, 1},
        {"one bar moved", {kSquare, {}, movedBar}, 1},
        {"odd ring of bars", {kSquare, {}, RingOfBars(7)}, 4},
        {"even ring of bars", {kSquare, {}, RingOfBars(8)}, 2},
        {"as many bars above as below, spaced differently",
         {kSquare,
          {},
          {{-150, 150},
           {-50, 150},
           {50, 150},
           {150, 150},
           {-150, -150},
           {-100, -150},
           {100, -150},
           {150, -150}}},
         3},
        {"as many holes above as below, spaced differently",
         {kSquare,
          {Box(-150, 50, -110, 90), Box(110, 50, 150, 90), Box(-80, -90, -40, -50), Box(40, -90, 80, -50)},
          kCorners},
         3},
        {"no bar", {kSquare, {}, {}}, 0},
        {"no outline", {{}, {}, kCorners}, 0},
        {"no height", {{{-1, 0}, {1, 0}, {0, 0}}, {}, kCorners}, 1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The second round lies far from the origin at a value binary numbers can't hold exactly,
        // so the comparison of coordinates has to allow for rounding.
        for (const double move : {0.0, 12345.678}) {
            // A left to right mirror image keeps the type of every case in the table, also that of
            // the parallelogram, which still maps onto itself in a half turn.
            for (const double mirror : {1.0, -1.0}) {
                EXPECT_EQ(c.type, Tool().Get_CheckedSymmetryType(c.section.Concrete(mirror, move),
                                                                 c.section.Bars(mirror, move), move, move));
            }
        }
    }
}

// --- Turned sections -----------------------------------------------------------------------------

TEST(SectionTool, StripsOfARectangle)
{
    const Section rectangle = {Box(0, 0, 4, 10), {}, {}};
    _UMD_RC_CON_PART_LIST list;
    ASSERT_TRUE(Tool().Get_RotateConUnitPartList(SliceKind::Strips, 2, 5, 0, 4, rectangle.Concrete(), list));
    ASSERT_EQ(5, list.arPart.GetSize());
    // Four strips were asked for and five come back: part 0 is a sliver 4 wide and 1e-6 high. The
    // other tolerances are wide enough for the area it takes from its neighbours.
    EXPECT_NEAR(4e-6, list.arPart[0].dArea, 1e-12);
    for (int i = 1; i < 5; ++i) {
        EXPECT_NEAR(10.0, list.arPart[i].dArea, 1e-5);
        // Parts 1 to 4 are 2.5 high and run upward, with centres at 1.25, 3.75, 6.25 and 8.75.
        EXPECT_NEAR(2.5 * i - 1.25, list.arPart[i].dCenY, 1e-6);
    }
    // A quarter turn lays it on its side, about its centre.
    ASSERT_TRUE(
        Tool().Get_RotateConUnitPartList(SliceKind::Extents, 2, 5, 90, 4, rectangle.Concrete(), list));
    // The list still held five strips, so asking for the extents alone must clear them.
    EXPECT_TRUE(list.arPart.IsEmpty());
    // About the centre (2, 5) the length of 10 now runs along x, 2 + 5 = 7 and 2 - 5 = -3, and the
    // width of 4 along y, 5 + 2 = 7 and 5 - 2 = 3.
    EXPECT_DOUBLE_EQ(7.0, list.dMaxX);
    EXPECT_DOUBLE_EQ(-3.0, list.dMinX);
    EXPECT_DOUBLE_EQ(7.0, list.dMaxY);
    EXPECT_DOUBLE_EQ(3.0, list.dMinY);
}

// The strips of every angle keep the area 700 x 200 + 250 x 400 - 130 x 320 and the turned centroid, and
// those of the mirrored section at the opposite angle are the mirrored strips.
TEST(SectionTool, StripsOfTurnedAndMirroredSection)
{
    const double area = 198400.0;
    // The legs have their centres at (50, -150) and (-175, 150), the hole at (-185, -40). The hole
    // is subtracted, and with its negative coordinates that makes the last term positive in both
    // sums.
    const double cx = (140000.0 * 50 - 100000.0 * 175 + 41600.0 * 185) / area;
    const double cy = (140000.0 * -150 + 100000.0 * 150 + 41600.0 * 40) / area;
    for (const double angle : {0.0, 37.0, 90.0, 210.0}) {
        SCOPED_TRACE(angle);
        _UMD_RC_CON_PART_LIST list, mirrored;
        Tool().Get_RotateConUnitPartList(SliceKind::Strips, 0, 0, angle, 100, kAngle.Concrete(), list);
        // Mirroring changes the sign of x and leaves y alone. The strips are stacked along y, so
        // strip i of one list belongs to strip i of the other.
        Tool().Get_RotateConUnitPartList(SliceKind::Strips, 0, 0, -angle, 100, kAngle.Concrete(-1.0),
                                         mirrored);
        // The 100 strips plus the sliver.
        ASSERT_EQ(101, list.arPart.GetSize());
        ASSERT_EQ(101, mirrored.arPart.GetSize());
        double a = 0.0, x = 0.0, y = 0.0;
        for (int i = 0; i < 101; ++i) {
            const _UMD_RC_CON_PART_UNIT &p = list.arPart[i], &q = mirrored.arPart[i];
            a += p.dArea, x += p.dArea * p.dCenX, y += p.dArea * p.dCenY;
            EXPECT_NEAR(p.dArea, q.dArea, 1e-6);
            EXPECT_NEAR(p.dCenX, -q.dCenX, 1e-6);
            EXPECT_NEAR(p.dCenY, q.dCenY, 1e-6);
        }
        const double c = std::cos(angle * M_PI / 180), s = std::sin(angle * M_PI / 180);
        EXPECT_NEAR(area, a, 1e-6);
        // A positive angle turns the section clockwise: at 90 degrees the point (100, 0) lands on
        // (0, -100).
        EXPECT_NEAR(cx * c + cy * s, x / a, 1e-9);
        EXPECT_NEAR(-cx * s + cy * c, y / a, 1e-9);
    }
}

TEST(SectionTool, SectionAtAllAngles)
{
    const Section section = {kSquare, {}, kCorners};
    _UMD_RC_COL_ROTATE_SECT turned;
    ASSERT_TRUE(Tool().Get_RotateSectData(SliceKind::Strips, 0, 0, 10, 6, section.Concrete(), section.Bars(),
                                          turned, false));
    EXPECT_EQ(SectionSymmetry::BothAxes, turned.nSymType);
    // Symmetry about both axes with 6 divisions gives the angles 0, 15 and so on up to 90, which
    // makes 7; index 3 is 45 degrees.
    ASSERT_EQ(7, turned.arPartList.GetSize());
    ASSERT_EQ(7, turned.arRbarList.GetSize());
    // At 45 degrees the corner at the top right lies on the x axis.
    EXPECT_NEAR(200 * M_SQRT2, turned.arPartList[3].dMaxX, 1e-9);
    // Bars keep their order, so index 2 is the third corner, (150, 150).
    const _UMD_RC_RBAR_UNIT& bar = turned.arRbarList[3].arUnit[2];
    EXPECT_NEAR(150 * M_SQRT2, bar.dX, 1e-9);
    EXPECT_NEAR(0.0, bar.dY, 1e-9);
    EXPECT_EQ(500.0, bar.dArea);

    // This call is handed neither concrete nor a division; turned still has its seven angles from
    // the call above. Only the bars are exchanged.
    const _UMD_RC_RBAR one = Section{{}, {}, {{100, 0}}}.Bars();
    ASSERT_TRUE(Tool().Get_RotateSectData_RbarOnly(0, 0, one, turned));
    ASSERT_EQ(1, turned.arRbarList[6].arUnit.GetSize());
    EXPECT_DOUBLE_EQ(-100.0, turned.arRbarList[6].arUnit[0].dY);
    // The strips of the earlier call are still there, 10 and the sliver.
    EXPECT_EQ(11, turned.arPartList[6].arPart.GetSize());

    // No old bar stays behind.
    EXPECT_FALSE(Tool().Get_RotateSectData_RbarOnly(0, 0, {}, turned));
    EXPECT_TRUE(turned.arRbarList[6].arUnit.IsEmpty());
    EXPECT_FALSE(
        Tool().Get_RotateSectData(SliceKind::Strips, 0, 0, 10, 6, section.Concrete(), {}, turned, false));
    // Without bars the call fails, yet the concrete is still turned. The section no longer counts
    // as symmetric, so there are 2 * 6 angles in place of 7.
    EXPECT_EQ(12, turned.arPartList.GetSize());
    // No division means no angles, which is refused.
    EXPECT_FALSE(Tool().Get_RotateSectData(SliceKind::Strips, 0, 0, 10, 0, section.Concrete(), section.Bars(),
                                           turned, false));
}

// --- Parts of a section --------------------------------------------------------------------------

TEST(SectionTool, BandBetweenLevels)
{
    struct Case
    {
        const char* name;
        double levelA, levelB, area, cy;
    };
    // In the second case the upper level misses the top by 5e-8. Taken literally that would lose
    // 10 * 5e-8 = 5e-7 of area, far beyond the 1e-12 allowed below, so the level has to be pulled
    // onto the edge.
    const Case cases[] = {
        {"whole", 10.0, 0.0, 96.0, 5.0},
        {"top overhangs by less than the tolerance", -1.0, 10.0 - 5e-8, 96.0, 5.0},
        {"levels in any order, through the hole", 5.0, 10.0, 48.0, (50 * 7.5 - 2 * 5.5) / 48.0},
        {"above the hole", 8.0, 10.0, 20.0, 9.0},
        {"beside the section", 11.0, 12.0, 0.0, 0.0},
    };
    const Section section = {Box(0, 0, 10, 10), {Box(4, 4, 6, 6)}, {}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        CPolyMaker slicer;
        double maxX, minX, maxY, minY, cx, cy, area;
        // Has to come first: it loads the slicer and sets the extents that the next call reads.
        Tool().Get_RotateConPolyData(0, 0, 0, section.Concrete(), maxX, minX, maxY, minY, &slicer);
        // A band that misses the section is still a success, with area and centroid zero.
        ASSERT_TRUE(Tool().Get_PolyDataCentroid(c.levelA, c.levelB, maxX, minX, &slicer, cx, cy, area));
        EXPECT_NEAR(c.area, area, 1e-12);
        EXPECT_NEAR(c.cy, cy, 1e-12);
        EXPECT_NEAR(c.area > 0.0 ? 5.0 : 0.0, cx, 1e-12);
    }
}

TEST(SectionTool, PartBesideACut)
{
    struct Case
    {
        const char* name;
        Tool::Outlines outer;
        Tool::HoleGroups holes;
        bool side, horizontal;
        // The moment is taken about the cut, not the origin, and the length counts material only.
        // Through the hole at 5: area 20 - 2 = 18, moment 20 * 2.5 - 2 * 0.5 = 49, length 4 - 2 =
        // 2.
        double position, area, moment, length;
    };
    const DGN_SPSC_COOR box = Outline(Box(0, 0, 4, 10)), hole = Outline(Box(1, 4, 3, 6));
    const DGN_SPSC_COOR wide = Outline(Box(0, 0, 4, 1)), tall = Outline(Box(5, 0, 6, 2));
    // Lies in the second block but is passed in the first group, so a group's index must not be
    // taken as the index of its outline.
    const DGN_SPSC_COOR small = Outline(Box(5.25, 0.5, 5.75, 1.5));
    const Case cases[] = {
        {"above", {box}, {}, true, true, 5, 20, 50, 4},
        {"below", {box}, {}, false, true, 5, 20, 50, 4},
        {"above, a quarter", {box}, {}, true, true, 7.5, 10, 12.5, 4},
        {"right, a quarter", {box}, {}, true, false, 3, 10, 5, 10},
        {"left, three quarters", {box}, {}, false, false, 3, 30, 45, 10},
        {"through the hole", {box}, {{hole}}, true, true, 5, 18, 49, 2},
        {"hole on the kept side", {box}, {{hole}}, true, true, 2, 28, 4 * 32 - 4 * 3, 4},
        {"nothing kept", {box}, {}, true, true, 11, 0, 0, 0},
        {"two blocks", {wide, tall}, {}, true, true, 0, 6, 4, 5},
        {"two blocks, a hole in the second", {wide, tall}, {{small}}, true, true, 0, 5.5, 3.5, 5},
        {"two blocks, cut through the hole",
         {wide, tall},
         {{small}},
         false,
         true,
         0.75,
         3.625,
         1.40625 - 0.015625,
         4.5},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        double area, moment, length;
        ASSERT_TRUE(
            Tool().CalcSection_QA(c.outer, c.holes, c.side, c.horizontal, c.position, 10, area, moment, 0));
        EXPECT_NEAR(c.area, area, 1e-12);
        EXPECT_NEAR(c.moment, moment, 1e-12);
        // The last argument shifts the section along y, so only a horizontal cut can follow it.
        if (c.horizontal) {
            // The section moved up together with the cut.
            Tool().CalcSection_QA(c.outer, c.holes, c.side, true, c.position + 100, 10, area, moment, 100);
            EXPECT_NEAR(c.area, area, 1e-11);
            EXPECT_NEAR(c.moment, moment, 1e-11);
        }

        Tool::Outlines outer;
        Tool::HoleGroups holes;
        Tool().Get_PolygonCuttingLine(c.outer, c.holes, c.side, c.horizontal, c.position, 10, outer, holes,
                                      length);
        EXPECT_NEAR(c.length, length, 1e-12);
        DGN_SECT_STIFFNESS stiffness;
        // Unlike CalcSection_QA, this call reports failure when nothing is kept, but the area must
        // still be set to zero.
        ASSERT_EQ(c.area > 0.0, Tool().Get_SectPropertyOfCuttingLine(c.outer, c.holes, c.side, c.horizontal,
                                                                     c.position, 10, stiffness));
        EXPECT_NEAR(c.area, stiffness.dArea, 1e-12);
        EXPECT_FALSE(
            Tool().CalcSection_QA(c.outer, c.holes, c.side, c.horizontal, std::nan(""), 10, area, moment, 0));
    }
}

TEST(SectionTool, CompositeGirderWidth)
{
    struct Case
    {
        const char* name;
        Points outline;
        double width;
    };
    // The width adds up the edges at the top level. For the two flanges that is 1 from x = 9 to 8,
    // 2 from 8 to 6, where the end 0.0005 below the top still counts, and 2 from 2 to 0. The
    // outline below the axis needs a search for the top that does not start at zero.
    const Case cases[] = {
        {"rectangle", {{0, 0}, {3, 0}, {3, 2}, {0, 2}}, 3},
        {"top edge closes the outline", {{0, 2}, {0, 0}, {3, 0}, {3, 2}}, 3},
        {"first vertex repeated", {{0, 2}, {0, 0}, {3, 0}, {3, 2}, {0, 2}}, 3},
        {"below the axis", {{0, -4}, {3, -4}, {3, -2}, {0, -2}}, 3},
        {"two flanges, one split and just below the top",
         {{0, 0}, {9, 0}, {9, 5}, {8, 5}, {6, 4.9995}, {6, 1}, {2, 1}, {2, 5}, {0, 5}},
         5},
        {"no vertex", {}, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Starts at a value no case expects, so a call that leaves the width unset is noticed.
        double width = -1.0;
        EXPECT_TRUE(Tool().CalcCompositeGirderWidth({Outline(c.outline)}, width));
        EXPECT_NEAR(c.width, width, 1e-12);
    }
    double width = -1.0;
    EXPECT_FALSE(Tool().CalcCompositeGirderWidth({}, width));
    EXPECT_EQ(0.0, width);
}

TEST(SectionTool, SearchesAllocateNothing)
{
    const _UMD_RC_CON_POLY_DATA concrete = kAngle.Concrete();
    const _UMD_RC_RBAR bars = kAngle.Bars();
    const Tool::Outlines outer = {Outline(kAngle.outer)};
    const Tool::HoleGroups holes = {{Outline(kAngle.holes[0])}};
    // These three live outside the lambda so that the memory they gained in the first pass is
    // there for the second.
    CPolyMaker slicer;
    _UMD_RC_CON_PART_LIST parts;
    _UMD_RC_RBAR_LIST turned;
    const auto search = [&] {
        for (int i = 0; i < 36; ++i) {
            double maxX, minX, maxY, minY, cx, cy, area;
            // A new tool for each angle, so making one must not allocate either.
            Tool tool;
            tool.Get_RotateConUnitPartList(SliceKind::Strips, 0, 0, 10.0 * i, 100, concrete, parts);
            tool.Get_RotateRebarData(0, 0, 10.0 * i, bars, turned);
            tool.Get_RotateConPolyData(0, 0, 10.0 * i, concrete, maxX, minX, maxY, minY, &slicer);
            tool.Get_PolyDataCentroid(maxY, maxY - 10.0 * i, maxX, minX, &slicer, cx, cy, area);
            tool.CalcSection_QA(outer, holes, true, true, 10.0 * i, 700, area, cx, 0);
        }
    };
    search();
    // Read after the first pass, which may allocate while the buffers grow to their final size.
    const int64_t before = Allocations();
    search();
    EXPECT_EQ(before, Allocations());
    // Without this the comparison would also pass if the counter never counted.
    EXPECT_GT(before, 0);
}
