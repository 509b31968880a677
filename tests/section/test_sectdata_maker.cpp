/*
 * Checks how the section data maker splits concrete into parts and places bars in columns, beams,
 * general sections and curved walls. Expected values come from hand calculation or from the
 * platform's outline and stiffness of the same shape. Concrete adds up the parts; Units reads bars
 * back by id, from 1, so that ExpectBars can compare position, line kind and row in order. Several
 * tests leave old data in an output before a refused call, because some outputs must be cleared on
 * failure and others kept.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "keldra/keldra_sectdata_maker.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_section.h"

namespace {

using Maker = CKeldra_SectData_Maker;

// Dimensions that aren't given are zero. A curveTol of zero marks an outline of straight edges,
// which the tests hold to much tighter limits than curved ones.
struct Shape
{
    const char* name;
    int index;
    double dims[8];
    double curveTol;  // sagitta of the outline's chords
};
constexpr Shape kShapes[] = {
    {"box", 4, {800, 600, 100, 120}, 0},
    {"box with a thinner bottom flange", 4, {800, 600, 100, 120, 0, 90}, 0},
    {"pipe", 5, {600, 100}, 1},
    {"circle", 6, {600}, 1},
    {"rectangle", 7, {500, 300}, 0},
    {"hollow octagon", 12, {1000, 1200, 200, 300, 150}, 0},
    {"hollow octagon without chamfers", 12, {1000, 1200, 0, 0, 150}, 0},
    {"octagon", 13, {1000, 1200, 200, 300}, 0},
    {"octagon without chamfers", 13, {1000, 1200, 0, 0}, 0},
    {"octagon without a horizontal leg", 13, {1000, 1200, 0, 300}, 0},
    {"octagon without a vertical leg", 13, {1000, 1200, 200, 0}, 0},
    {"hollow track", 14, {600, 1500, 100}, 1},
    {"track", 15, {600, 1500}, 1},
    {"half track", 16, {600, 1500}, 1},
};

CArray<DGN_GSEC_POLYGON> Outlines(const Shape& shape, CArray<DGN_GSEC_POLYGON>& holes)
{
    CArray<DGN_GSEC_POLYGON> outer;
    double size[6];
    EXPECT_TRUE(
        CSorvath_Tool().Get_SectionPolygonData(shape.index, shape.dims, outer, holes, size, 0.0, 0.0));
    return outer;
}

// Smallest distance from a point to the outline's edges, whichever is nearest; the remainder joins
// the last vertex to the first.
double Depth(const DGN_GSEC_POLYGON& outline, double x, double y)
{
    double depth = 1e9;
    const int64_t n = outline.arVertex.GetSize();
    for (int64_t i = 0; i < n; ++i) {
        const DGN_GSEC_VERTEX &p = outline.arVertex[i], &q = outline.arVertex[(i + 1) % n];
        depth = std::min(depth,
                         CDgnMathFunc::mathDistanceToLine({p.dX, p.dY, 0.0}, {q.dX, q.dY, 0.0}, {x, y, 0.0}));
    }
    return depth;
}

struct Sum
{
    double area = 0, sx = 0, sy = 0;
};
Sum Concrete(int shape, const double* dims, int circleDiv = 72)
{
    _UMD_RC_CONC conc;
    EXPECT_TRUE(Maker().Get_UmdRcConc(shape, dims, conc, circleDiv));
    Sum sum;
    for (const auto& [id, unit] : conc.mapUnit) {
        sum.area += unit.dArea;
        sum.sx += unit.dArea * unit.dCenX;
        sum.sy += unit.dArea * unit.dCenY;
    }
    return sum;
}

// Goes by id instead of walking the map, which needn't hand out its entries in order. A gap in the
// ids fails the test but leaves a default unit in its place, so later bars keep their index.
std::vector<_UMD_RC_RBAR_UNIT> Units(const _UMD_RC_RBAR& bars)
{
    std::vector<_UMD_RC_RBAR_UNIT> units;
    for (int id = 1; id <= int(bars.mapUnit.GetCount()); ++id) {
        units.emplace_back();
        EXPECT_TRUE(bars.mapUnit.Lookup(id, units.back())) << id;
    }
    return units;
}

struct Bar
{
    double x, y;
    int kind, row;
};
void ExpectBars(const std::vector<Bar>& expected, const _UMD_RC_RBAR& bars)
{
    const auto units = Units(bars);
    ASSERT_EQ(expected.size(), units.size());
    for (size_t i = 0; i < units.size(); ++i) {
        EXPECT_NEAR(expected[i].x, units[i].dX, 1e-9) << "bar " << i + 1;
        EXPECT_NEAR(expected[i].y, units[i].dY, 1e-9) << "bar " << i + 1;
        EXPECT_EQ(expected[i].kind, units[i].nLineKind) << "bar " << i + 1;
        EXPECT_EQ(expected[i].row, units[i].nRow) << "bar " << i + 1;
    }
}

// The same counts go into five rows, but depths that aren't given keep their default, and a row
// gets bars through its depth: with one depth a test gets one row of bars.
_UMD_SECT_MAKER_COL_RBAR ColumnBars(std::initializer_list<double> depths, int n1, int n2, int n3)
{
    _UMD_RC_COLM_DB_RBAR stored;
    std::copy(depths.begin(), depths.end(), stored.dDepth);
    for (int row = 0; row < 5; ++row) {
        const int counts[3] = {n1, n2, n3};
        for (int g = 0; g < 3; ++g) {
            stored.nCount[g][row] = counts[g];
            stored.dDia1[g][row] = 25.0;
            stored.dArea1[g][row] = 500.0;
        }
    }
    _UMD_SECT_MAKER_COL_RBAR input;
    Maker().ConvertRebarData(stored, input);
    return input;
}

// --- Concrete --------------------------------------------------------------------------------------

TEST(SectDataMaker, ConcretePartsFillTheOutline)
{
    for (const Shape& shape : kShapes) {
        SCOPED_TRACE(shape.name);
        CArray<DGN_GSEC_POLYGON> holes;
        const auto outer = Outlines(shape, holes);
        DGN_SECT_STIFFNESS expected;
        ASSERT_TRUE(CSorvath_Tool().Calc_SectGeneral(outer, holes, expected, false));
        const Sum sum = Concrete(shape.index, shape.dims);
        // 72 chords enclose 0.13% less than the circle itself, within the 0.2% allowed for curves.
        // For the centroid the same ratio of 1000 mm allows 2 mm.
        const double tol = shape.curveTol > 0.0 ? 0.002 : 1e-9;
        EXPECT_NEAR(expected.dArea, sum.area, tol * expected.dArea);
        EXPECT_NEAR(expected.dCentY, sum.sx / sum.area, tol * 1000.0);
        EXPECT_NEAR(expected.dCentZ, sum.sy / sum.area, tol * 1000.0);
    }
}

TEST(SectDataMaker, ConcreteAreasByHand)
{
    constexpr double tee[] = {600, 900, 200, 100}, octagon[] = {1000, 1000, 200, 200, 150},
                     circle[] = {600, 0};
    EXPECT_DOUBLE_EQ(900 * 100 + 200 * 500, Concrete(3, tee).area);
    // A full square less four corner triangles of 200 x 200 / 2. The hollow one also loses its
    // opening, 700 x 700 - 2 x 112.132² = 464852.8.
    EXPECT_NEAR(920000.0, Concrete(13, octagon).area, 1e-6);
    EXPECT_NEAR(455147.2, Concrete(12, octagon).area, 0.05);
    EXPECT_NEAR(282384.6, Concrete(6, circle).area, 0.05);  // 36 r2 sin 5 degrees

    _UMD_RC_CONC conc;
    for (const int shape : {5, 6, 14, 15, 16}) {
        // The leftover part must be gone after the refusal, or a caller could take old concrete
        // for a result.
        conc.mapUnit[1].dArea = 1.0;
        EXPECT_FALSE(Maker().Get_UmdRcConc(shape, octagon, conc, 2)) << shape;
        EXPECT_TRUE(conc.mapUnit.IsEmpty()) << shape;
    }
    // A flange as thick as the section is deep leaves a slab without a web; one millimetre more is
    // refused.
    constexpr double slab[] = {100, 900, 200, 100}, thickFlange[] = {100, 900, 200, 101};
    EXPECT_DOUBLE_EQ(900 * 100, Concrete(ShapeIndex::T, slab).area);
    for (const auto& [shape, dims] :
         {std::pair{ShapeIndex::DoubleAngle, octagon}, {ShapeIndex::T, thickFlange}}) {
        conc.mapUnit[1].dArea = 1.0;
        EXPECT_FALSE(Maker().Get_UmdRcConc(shape, dims, conc, 72)) << shape;
        EXPECT_TRUE(conc.mapUnit.IsEmpty()) << shape;
    }
}

TEST(SectDataMaker, InnerOutlineOfHollowOctagon)
{
    // The opening is the outline moved in by the wall thickness t, and a 45 degree chamfer loses t
    // (2 - sqrt 2) of its leg: 200 - 150 x 0.5858 = 112.13. With 100 - 200 x 0.5858 nothing is
    // left, and two legs of 492.1 overlap in a width of 980; both cases return false with zero
    // legs, but still give H and B.
    struct Case
    {
        const char* name;
        double dims[5];
        bool valid;
        double H, B, legX, legY;
    };
    constexpr Case kCases[] = {
        {"chamfered opening", {1000, 1000, 200, 200, 150}, true, 700, 700, 112.132034, 112.132034},
        {"wall too thick for chamfers", {1000, 1000, 100, 100, 200}, false, 600, 600, 0, 0},
        {"chamfers meet along the width", {2000, 1000, 498, 498, 10}, false, 1980, 980, 0, 0},
        {"no chamfer", {1000, 800, 0, 100, 150}, true, 700, 500, 0, 0},
        {"no opening", {200, 800, 0, 0, 150}, true, 0, 500, 0, 0},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        double H, B, legX, legY, dist, angle;
        // A section without chamfers is valid, and a size can't go below zero: 200 - 2 x 150 gives
        // 0, not -100.
        EXPECT_EQ(c.valid, Maker().CalcSectRegular_InOCT(c.dims, H, B, legX, legY, dist, angle));
        EXPECT_DOUBLE_EQ(c.H, H);
        EXPECT_DOUBLE_EQ(c.B, B);
        EXPECT_NEAR(c.legX, legX, 1e-6);
        EXPECT_NEAR(c.legY, legY, 1e-6);
    }
}

// --- Bars on lines ---------------------------------------------------------------------------------

TEST(SectDataMaker, BarsOnALineAlternateBetweenItsEnds)
{
    // ends tells whether bars stand on the two end points. The two sizes then alternate from the
    // start of the line; a single bar, or bars kept off the ends, get the mean of both.
    struct Case
    {
        bool ends;
        int count;
        std::vector<double> x, dia;
    };
    const Case kCases[] = {
        {true, 5, {0, 100, 200, 300, 400}, {20, 30, 20, 30, 20}},
        {true, 2, {0, 400}, {20, 30}},
        {true, 1, {200}, {25}},
        {false, 3, {100, 200, 300}, {25, 25, 25}},
        {true, 0, {}, {}},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.count);
        _UMD_RC_RBAR bars;
        // A bar that is there already must stay: the new ones go in behind it, hence i + 1 below.
        bars.mapUnit[1] = {};
        ASSERT_TRUE(Maker().Create_LineRbarChk(4, 2, 0, 400, 7, 7, c.ends, c.count, L"D20", L"D30", 20, 30,
                                               300, 700, bars));
        const auto units = Units(bars);
        ASSERT_EQ(c.x.size() + 1, units.size());
        for (size_t i = 0; i < c.x.size(); ++i) {
            EXPECT_DOUBLE_EQ(c.x[i], units[i + 1].dX);
            EXPECT_DOUBLE_EQ(c.dia[i], units[i + 1].dDia);
            // A straight line through 300 at diameter 20 and 700 at 30; the mean bar of 25 gets
            // 500.
            EXPECT_DOUBLE_EQ(c.dia[i] * 40 - 500, units[i + 1].dArea);
            EXPECT_EQ(c.dia[i] == 30 ? L"D30" : L"D20", units[i + 1].strName);
        }
    }
}

TEST(SectDataMaker, RefusesPathsAndBarsWithoutSize)
{
    const Maker maker;
    _UMD_RC_RBAR bars;
    const double nan = std::nan("");
    EXPECT_FALSE(maker.Create_LineRbarChk(1, 1, 5, 5, 7, 7, true, 3, L"", L"", 20, 0, 300, 0, bars));
    EXPECT_FALSE(maker.Create_LineRbarChk(1, 1, 0, nan, 7, 7, true, 3, L"", L"", 20, 0, 300, 0, bars));
    EXPECT_FALSE(maker.Create_LineRbarChk(1, 1, 0, 9, 7, 7, true, 3, L"", L"", 1e-8, 0, 300, 0, bars));
    EXPECT_FALSE(maker.Create_LineRbarChk(1, 1, 0, 9, 7, 7, true, -1, L"", L"", 20, 0, 300, 0, bars));
    EXPECT_FALSE(maker.Create_CircRbarChk(1, 1, 5, 5, 9, 0, 4, L"", L"", 0, 0, 300, 0, bars));
    EXPECT_FALSE(maker.Create_LineRbarDgn(1, 5, 5, 7, 7, bars, -1));
    EXPECT_FALSE(maker.Create_CircRbarDgn(1, 5, 5, 7, 7, bars));
    EXPECT_TRUE(bars.mapUnit.IsEmpty());
    // The limit depends on the path: a line refuses a diameter of 1e-8, while a circle takes it
    // and refuses zero.
    EXPECT_TRUE(maker.Create_CircRbarChk(1, 1, 5, 5, 9, 0, 4, L"", L"", 1e-8, 0, 300, 0, bars));
    EXPECT_EQ(4, bars.mapUnit.GetCount());
}

// --- Columns ---------------------------------------------------------------------------------------

TEST(SectDataMaker, ColumnBarsGoRoundTheSection)
{
    const Maker maker;
    _UMD_RC_RBAR bars;
    const double rectangle[8] = {500, 300}, circle[8] = {600};
    // Both rows start at the upper right and go counter-clockwise. The first count includes the
    // corners of a horizontal face, kind 1; the second is what stands between them on a side, kind
    // 2. The zero depth ends the rows, so the 80 after it gives no bars.
    ASSERT_TRUE(maker.Get_UmdRcColRbar(false, ShapeIndex::Rectangle, rectangle,
                                       ColumnBars({50, 100, 0, 80}, 3, 1, 0), bars));
    ExpectBars({{250, 450, 1, 1},
                {150, 450, 1, 1},
                {50, 450, 1, 1},
                {50, 250, 2, 1},
                {50, 50, 1, 1},
                {150, 50, 1, 1},
                {250, 50, 1, 1},
                {250, 250, 2, 1},
                {200, 400, 1, 2},
                {150, 400, 1, 2},
                {100, 400, 1, 2},
                {100, 250, 2, 2},
                {100, 100, 1, 2},
                {150, 100, 1, 2},
                {200, 100, 1, 2},
                {200, 250, 2, 2}},
               bars);
    ASSERT_TRUE(maker.Get_UmdRcColRbar(false, ShapeIndex::Disc, circle, ColumnBars({60}, 4, 0, 0), bars));
    ExpectBars({{300, 540, 1, 1}, {60, 300, 1, 1}, {300, 60, 1, 1}, {540, 300, 1, 1}}, bars);

    // A zero first depth leaves no rows, which is refused instead of giving an empty layout. The
    // disc's bars must be gone afterwards.
    EXPECT_FALSE(
        maker.Get_UmdRcColRbar(false, ShapeIndex::Rectangle, rectangle, ColumnBars({0, 40}, 3, 1, 0), bars));
    EXPECT_FALSE(maker.Get_UmdRcColRbar(true, ShapeIndex::T, rectangle, _UMD_SECT_MAKER_COL_RBAR(), bars));
    EXPECT_TRUE(bars.mapUnit.IsEmpty());
}

TEST(SectDataMaker, ColumnBarsKeepTheirDepthOnEveryShape)
{
    for (const Shape& shape : kShapes) {
        SCOPED_TRACE(shape.name);
        CArray<DGN_GSEC_POLYGON> holes;
        const DGN_GSEC_POLYGON outline = Outlines(shape, holes)[0];
        const Maker maker;
        _UMD_RC_RBAR bars;

        const double cover = maker.Get_CvrThkOnColmDgn(shape.index, shape.dims, 0.0);
        ASSERT_TRUE(maker.Get_UmdRcColRbar(true, shape.index, shape.dims, {}, bars));
        // A design unit stands for a piece of the line at the cover, so the lengths must add up to
        // the perimeter of the outline moved in by that cover. A gap at a corner would show here.
        double length = 0.0;
        for (const auto& unit : Units(bars)) {
            EXPECT_NEAR(cover, Depth(outline, unit.dX, unit.dY), 1e-6 + shape.curveTol);
            length += unit.dLength;
        }
        CArray<T_POINT2D> inner;
        for (const DGN_GSEC_VERTEX& vertex : outline.arVertex) inner.Add({vertex.dX, vertex.dY});
        ASSERT_TRUE(CGeomFunc::GetOffsetPoint(inner, cover));
        double perimeter = 0.0;
        for (int64_t i = 0; i < inner.GetSize(); ++i)
            perimeter += CDgnMathFunc::mathLength(inner[i], inner[(i + 1) % inner.GetSize()]);
        // A radius that is off by the sagitta changes a full circle by 2 pi times as much, hence
        // the factor of 6.
        EXPECT_NEAR(perimeter, length, 1e-6 + 6.0 * shape.curveTol);

        ASSERT_TRUE(maker.Get_UmdRcColRbar(false, shape.index, shape.dims, ColumnBars({45}, 4, 3, 2), bars));
        for (const auto& unit : Units(bars))
            EXPECT_NEAR(45.0, Depth(outline, unit.dX, unit.dY), 1e-6 + shape.curveTol);
    }
}

TEST(SectDataMaker, DesignDivisionIsAtLeastTwenty)
{
    const double circle[8] = {600}, rectangle[8] = {500, 300};
    // A setting of 8 is raised to 20, while 20 and 30 are kept. A disc gets twice that number and
    // a rectangle four times, so 30 gives 60 and 120. The bars are laid by a copy, which has to
    // carry the setting along.
    for (const auto& [division, pieces] : {std::pair{8, 20}, {20, 20}, {30, 30}}) {
        Maker maker;
        maker.SetDgnBarDivNum(division);
        const Maker copy = maker;
        _UMD_RC_RBAR bars;
        ASSERT_TRUE(copy.Get_UmdRcColRbar(true, ShapeIndex::Disc, circle, {}, bars));
        EXPECT_EQ(2 * pieces, bars.mapUnit.GetCount());
        ASSERT_TRUE(copy.Get_UmdRcColRbar(true, ShapeIndex::Rectangle, rectangle, {}, bars));
        EXPECT_EQ(4 * pieces, bars.mapUnit.GetCount());
    }
}

TEST(SectDataMaker, BarsOfGeneralSections)
{
    DGN_GSEC_SHAPE_D shape;
    _UMD_RC_CON_POLY_DATA polygons;
    for (const auto& [x, y] : {std::pair{0.0, 0.0}, {200.0, 0.0}, {200.0, 200.0}, {0.0, 200.0}}) {
        if (shape.arOuterPolygon.IsEmpty()) shape.arOuterPolygon.Add({});
        shape.arOuterPolygon[0].arVertex.Add({x, y});
        polygons.Outer.arVertex.Add({x, y});
    }
    DGN_GSEC_REBAR_COLUMN rebar;
    // The first bar stays as made, without place or area. It still has to come through, as given
    // bars are passed on one to one.
    rebar.arBar.SetSize(2);
    rebar.arBar[1].dX = 30.0;
    rebar.arBar[1].dArea = 500.0;

    // 25 pieces of 4 mm on each side, however often the layout is made.
    const Maker maker;
    _UMD_RC_RBAR bars;
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(maker.Get_UmdRcColRbar_Zuv(true, shape, 50.0, rebar, bars));
        const auto units = Units(bars);
        ASSERT_EQ(100u, units.size());
        // The cover of 50 leaves a square of 100 that starts at (50, 50); the first piece runs
        // from 50 to 54.
        EXPECT_DOUBLE_EQ(52.0, units[0].dX);
        EXPECT_DOUBLE_EQ(50.0, units[0].dY);
        EXPECT_DOUBLE_EQ(4.0, units[0].dLength);
    }
    ASSERT_TRUE(maker.Get_UmdRcColRbar_Zuv(false, shape, 50.0, rebar, bars));
    ExpectBars({{0, 0, 0, 0}, {30, 0, 0, 0}}, bars);
    EXPECT_FALSE(maker.Get_UmdRcColRbar_Zuv(true, shape, 100.0, rebar, bars));  // nothing left inside
    EXPECT_FALSE(maker.Get_UmdRcColRbar_Zuv(true, DGN_GSEC_SHAPE_D(), 50.0, rebar, bars));
    EXPECT_TRUE(bars.mapUnit.IsEmpty());

    ASSERT_TRUE(maker.Get_UmdRcColRbar_Zuv(true, polygons, 50.0, {}, bars));
    EXPECT_EQ(100, bars.mapUnit.GetCount());
    CArray<_UMD_RC_RBAR_UNIT> given;
    given.Add(Units(bars)[3]);
    ASSERT_TRUE(maker.Get_UmdRcColRbar_Zuv(false, polygons, 50.0, given, bars));
    ExpectBars({{64, 50, 1, 0}}, bars);

    // An outline of 1000 x 1. Its long sides get 49 pieces each, and the sides of 1 mm still get
    // two. A division of 0 or 1 is refused.
    const double thin[4][2] = {{0, 0}, {1000, 0}, {1000, 1}, {0, 1}};
    bars.Initialize();
    EXPECT_FALSE(maker.Get_UmdRcColRbar_Zuv(0, thin, bars));
    EXPECT_FALSE(maker.Get_UmdRcColRbar_Zuv(1, thin, bars));
    EXPECT_TRUE(maker.Get_UmdRcColRbar_Zuv(4, thin, bars));
    EXPECT_EQ(2 * 49 + 2 * 2, bars.mapUnit.GetCount());
}

// Chamfers shorter than the cover leave a square inside, but a web too thin for bars must not leave a flange
// without any.
TEST(SectDataMaker, DesignBarsOfGeneralSectionsBehindShortSides)
{
    _UMD_RC_CON_POLY_DATA chamfered, girder;
    chamfered.Outer.arVertex = {{20, 0},    {180, 0},  {200, 20}, {200, 180},
                                {180, 200}, {20, 200}, {0, 180},  {0, 20}};
    girder.Outer.arVertex = {{0, 0},     {200, 0},   {200, 200}, {150, 200}, {150, 400}, {250, 400},
                             {250, 600}, {-50, 600}, {-50, 400}, {50, 400},  {50, 200},  {0, 200}};
    _UMD_RC_RBAR bars;
    // Moving in by 50 takes 50 x (2 - sqrt 2) = 29.3 off a chamfer leg of 20, so the chamfers
    // vanish and a square of 100 about (100, 100) is left.
    ASSERT_TRUE(Maker().Get_UmdRcColRbar_Zuv(true, chamfered, 50.0, {}, bars));
    EXPECT_EQ(100, bars.mapUnit.GetCount());
    for (const auto& unit : Units(bars))
        EXPECT_NEAR(50.0, std::max(std::fabs(unit.dX - 100.0), std::fabs(unit.dY - 100.0)), 1e-6);

    bars.Initialize();
    // The web is 100 wide, so a cover of 49 leaves 2 inside it. At 51 it is gone, while the
    // flanges, 200 deep, still have 98: the line would fall into two pieces, which is refused.
    EXPECT_TRUE(Maker().Get_UmdRcColRbar_Zuv(true, girder, 49.0, {}, bars));
    bars.Initialize();
    EXPECT_FALSE(Maker().Get_UmdRcColRbar_Zuv(true, girder, 51.0, {}, bars));
    EXPECT_TRUE(bars.mapUnit.IsEmpty());
}

// --- Beams -----------------------------------------------------------------------------------------

_UMD_RC_BEAM_REBAR_UNIT Layer(double count, double depth)
{
    _UMD_RC_BEAM_REBAR_UNIT layer;
    layer.count = count;
    layer.faceDist = depth;
    layer.dia1 = 25.0;
    layer.area1 = 500.0;
    return layer;
}

TEST(SectDataMaker, BeamBarsByLayer)
{
    const Maker maker;
    const double rectangle[8] = {600, 300}, tee[8] = {600, 900, 300, 100};
    _UMD_RC_BEAM_RBAR input;
    input.topLayers.Add(Layer(2.9, 50));
    // A depth of zero gives no bars, yet the layer keeps its number: the one after it comes out as
    // row 3.
    input.topLayers.Add(Layer(2, 0));
    input.topLayers.Add(Layer(1, 150));
    input.botLayers.Add(Layer(0.6 / 0.2, 60));  // 2.9999999999999996
    input.botLayers.Add(Layer(2, 100));
    _UMD_RC_RBAR bars;
    // No side distance is given, so the outer bars stand right at the faces, x = 0 and 300. A
    // single bar goes in the middle.
    ASSERT_TRUE(maker.Get_UmdRcBeamRbar(false, ShapeIndex::Rectangle, rectangle, input, bars));
    ExpectBars({{0, 550, 1, 1},
                {300, 550, 1, 1},
                {0, 60, 2, 1},
                {150, 60, 2, 1},
                {300, 60, 2, 1},
                {0, 100, 2, 2},
                {300, 100, 2, 2},
                {150, 450, 1, 3}},
               bars);
    // The side distance now comes from the first layer of the same face: 50 at the top and 60 at
    // the bottom, even for the bottom layer at 100. On the tee it counts from the web, 300 to 600.
    input.sideFromLayer = true;
    ASSERT_TRUE(maker.Get_UmdRcBeamRbar(false, ShapeIndex::T, tee, input, bars));
    ExpectBars({{350, 550, 1, 1},
                {550, 550, 1, 1},
                {360, 60, 2, 1},
                {450, 60, 2, 1},
                {540, 60, 2, 1},
                {360, 100, 2, 2},
                {540, 100, 2, 2},
                {450, 450, 1, 3}},
               bars);
    EXPECT_FALSE(maker.Get_UmdRcBeamRbar(false, ShapeIndex::Box, rectangle, input, bars));
    EXPECT_TRUE(bars.mapUnit.IsEmpty());
}

TEST(SectDataMaker, BeamDesignLinesAtTheCovers)
{
    struct Case
    {
        int shape;
        double dims[8], top, bottom;   // given
        double topCover, bottomCover;  // expected
        double left, width;
    };
    // Without a given cover the bottom gets 75, and the top 75 in a rectangle but 50 in a tee. The
    // cover used is written back into the input.
    constexpr Case kCases[] = {
        {7, {600, 300}, 0, 0, 75, 75, 0, 300},
        {3, {600, 900, 300, 100}, 0, 0, 50, 75, 300, 300},
        {3, {600, 900, 300, 100}, 40, 0, 40, 75, 300, 300},
    };
    for (const Case& c : kCases) {
        _UMD_RC_BEAM_RBAR input;
        input.topDgnCover = c.top;
        input.botDgnCover = c.bottom;
        _UMD_RC_RBAR bars;
        ASSERT_TRUE(Maker().Get_UmdRcBeamRbar(true, c.shape, c.dims, input, bars));
        EXPECT_DOUBLE_EQ(c.topCover, input.topDgnCover);
        EXPECT_DOUBLE_EQ(c.bottomCover, input.botDgnCover);
        const auto units = Units(bars);
        // Twenty pieces along the top, then twenty along the bottom. Positions are centres, so the
        // first is half a piece in: 300 / 40 = 7.5.
        ASSERT_EQ(40u, units.size());
        EXPECT_DOUBLE_EQ(c.left + c.width / 40, units[0].dX);
        EXPECT_DOUBLE_EQ(600 - c.topCover, units[0].dY);
        EXPECT_DOUBLE_EQ(c.bottomCover, units[20].dY);
        EXPECT_DOUBLE_EQ(c.width / 20, units[20].dLength);
    }
}

// --- Curved walls ----------------------------------------------------------------------------------

// A wall 400 thick along an arc of radius 5000 about the origin, counter-clockwise from the x axis.
constexpr double kRadius = 5000.0, kThickness = 400.0;
// The corners are outer start, outer end, inner end and inner start, the way round in which the
// maker also returns its points.
CArray<T_POINT2D> WallOutline(double degrees)
{
    const double c = std::cos(degrees * CDgnMathFunc::Get_trrad()),
                 s = std::sin(degrees * CDgnMathFunc::Get_trrad());
    CArray<T_POINT2D> outline;
    for (const auto& [r, atB] : {std::pair{5200.0, false}, {5200.0, true}, {4800.0, true}, {4800.0, false}})
        outline.Add(atB ? T_POINT2D(r * c, r * s) : T_POINT2D(r, 0.0));
    return outline;
}

TEST(SectDataMaker, CurvedWallOutline)
{
    CArray<T_POINT2D> wall = WallOutline(90.0);
    // Eight segments need nine points on a face: 0 to 8 run along the outer one, 9 to 17 back
    // along the inner one.
    ASSERT_TRUE(Maker().Get_CurveWallPoly(wall, kThickness, kRadius, 90.0, 8));
    ASSERT_EQ(18, wall.GetSize());
    // The outline's box started at the origin already.
    for (int i = 0; i < 18; ++i)
        EXPECT_NEAR(i < 9 ? 5200.0 : 4800.0, std::hypot(wall[i].x, wall[i].y), 1e-6) << i;
    EXPECT_TRUE(wall[0] == T_POINT2D(5200, 0));
    EXPECT_TRUE(wall[8] == T_POINT2D(0, 5200));
    EXPECT_TRUE(wall[17] == T_POINT2D(4800, 0));

    // The polygon describes the same wall again, and the reversed one is its mirror image.
    CArray<T_POINT2D> again = wall, mirrored;
    ASSERT_TRUE(Maker().Get_CurveWallPoly(again, kThickness, kRadius, 90.0, 8));
    // Swapping x and y mirrors the wall across the diagonal, and its arc then turns clockwise,
    // hence the -90.
    for (const T_POINT2D& point : WallOutline(90.0)) mirrored.Add({point.y, point.x});
    ASSERT_TRUE(Maker().Get_CurveWallPoly(mirrored, kThickness, kRadius, -90.0, 8));
    for (int i = 0; i < 18; ++i) {
        EXPECT_TRUE(again[i] == wall[i]) << i;
        EXPECT_TRUE(mirrored[i] == T_POINT2D(wall[i].y, wall[i].x)) << i;
    }

    // No segments; a radius that doesn't reach both ends; a wall thicker than its circle.
    EXPECT_FALSE(Maker().Get_CurveWallPoly(again, kThickness, kRadius, 90.0, 0));
    // The ends of the arc are about 7071 apart, but a circle of radius 1000 spans 2000. Below,
    // half of 10001 is more than the radius of 5000.
    EXPECT_FALSE(Maker().Get_CurveWallPoly(again, kThickness, 1000.0, 90.0, 8));
    EXPECT_FALSE(Maker().Get_CurveWallPoly(again, 10001.0, kRadius, 90.0, 8));
    EXPECT_TRUE(again[3] == wall[3]);
}

TEST(SectDataMaker, CurvedWallBarsStepInFromTheEnds)
{
    const double cover = 50.0, spacing = 200.0;
    // Angle at the centre that spans a straight chord on the wall's middle line, in degrees: cover
    // and spacing aren't measured along the arc. A chord of 200 takes 2 asin(0.02) = 2.292
    // degrees.
    const auto chordAngle = [](double chord) {
        return 2.0 * std::asin(chord / 2.0 / kRadius) * CDgnMathFunc::Get_trang();
    };
    struct Case
    {
        double spacings;  // between the two outermost pairs
        int pairs;
    };
    for (const Case& c : {Case{0.5, 2}, {1.0, 3}, {1.5, 3}, {2.0, 3}, {2.5, 4}, {4.0, 5}, {40.0, 41}}) {
        SCOPED_TRACE(c.spacings);
        // Two covers and a known number of spacings make up the wall, so the pairs can be counted:
        // 2.5 spacings need four, 40 need 41.
        const double angle = 2.0 * chordAngle(cover) + c.spacings * chordAngle(spacing);
        CArray<T_POINT2D> points;
        ASSERT_TRUE(
            Maker().Get_CurveWallRebarPoints(WallOutline(angle), spacing, cover, kRadius, angle, points));
        ASSERT_EQ(2 * c.pairs, points.GetSize());
        for (int i = 0; i < 2 * c.pairs; ++i) {
            // Outer and inner bars take turns: 5200 - 50 and 4800 + 50.
            EXPECT_NEAR(i % 2 ? 4850.0 : 5150.0, std::hypot(points[i].x, points[i].y), 1e-6);
            const double at = CDgnMathFunc::GetAngle(0.0, 0.0, points[i].x, points[i].y, true);
            EXPECT_GE(at, chordAngle(cover) - 1e-6);
            EXPECT_LE(at, angle - chordAngle(cover) + 1e-6);
        }
    }

    CArray<T_POINT2D> points;
    points.Add({1.0, 2.0});
    // A spacing that is zero, negative, tiny or not finite is refused before the list is touched,
    // so the point put in above stays. After the two refusals further down the list is empty.
    for (const double bad : {0.0, -1.0, 1e-8, std::nan(""), double(INFINITY)})
        EXPECT_FALSE(Maker().Get_CurveWallRebarPoints(WallOutline(90), bad, cover, kRadius, 90, points));
    EXPECT_EQ(1, points.GetSize());
    // Shorter than its two covers; more bars than any wall has.
    EXPECT_FALSE(Maker().Get_CurveWallRebarPoints(WallOutline(1), spacing, cover, kRadius, 1, points));
    EXPECT_FALSE(Maker().Get_CurveWallRebarPoints(WallOutline(90), 1e-6, cover, kRadius, 90, points));
    EXPECT_TRUE(points.IsEmpty());
}

}  // namespace
