/*
 * Checks how a column section is set up and measured: which outlines and bars are accepted, its
 * extent across an inclined line, sums over its bars, and limits on their ratio. The dimensions in
 * m_dSectDim are height first, then width. The classic Biax tests work through shared members
 * instead of arguments: bar count, cover and area are set, a layout routine fills BarData with
 * coordinates about the centre, and Biaxial_Rebar completes those bars before the members change
 * for the next layer.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

#include "rc/column/general_fixture.h"

namespace {

constexpr double pi = std::numbers::pi;

TEST(ColumnSection, OtherStressStrainCurvesTurnARegularSectionIntoAGeneralOne)
{
    TestColumn column(DesignCode::AciMetric, 600, 300, L"SB", RcStressStrain::ParabolaFalling);
    ASSERT_TRUE(column.valid);
    EXPECT_TRUE(column.IsZuvType());
    EXPECT_NEAR(column.m_dSectDim[0], 600, 1e-9);
    EXPECT_NEAR(column.m_dSectDim[1], 300, 1e-9);
    // Turning the rectangle into a general outline must lose neither its symmetry nor its area of
    // 600 x 300.
    EXPECT_EQ(column.SymmetryType, SectionSymmetry::BothAxes);
    EXPECT_EQ(column.RotateSect.arPartList.GetSize(), 7);
    EXPECT_NEAR(column.m_dSectArea, 180000, 1e-6);
}

TEST(ColumnSection, GeneralSectionNeedsOneOutline)
{
    DGN_GSEC_SHAPE_D shape;
    shape.strShapeName = L"ZUV";
    DGN_GSEC_REBAR_COLUMN rebar;
    // The one bar lies away from the centre (250, 150), so the section as a whole is not symmetric
    // although its outline is.
    rebar.arBar.Add({100, 100, 25, 500, 1, 1});
    DGN_GSEC_POLYGON outline;
    outline.arVertex = {{0, 0}, {500, 0}, {500, 300}, {0, 300}};
    TestColumn column;
    EXPECT_FALSE(column.Set_InputData_Sect(false, shape, rebar, 0));
    shape.arOuterPolygon.Add(outline);
    EXPECT_TRUE(column.Set_InputData_Sect(false, shape, rebar, 0));
    EXPECT_EQ(column.m_dSectDim[0], 300);
    EXPECT_EQ(column.m_dSectDim[1], 500);
    EXPECT_EQ(column.SymmetryType, SectionSymmetry::None);
    shape.arOuterPolygon.Add(outline);
    EXPECT_FALSE(column.Set_InputData_Sect(false, shape, rebar, 0));
    outline.arVertex.Append(outline.arVertex);
    // Back to a single outline, so that the refusal comes from its repeated vertices and not from
    // the number of outlines.
    shape.arOuterPolygon = {outline};
    EXPECT_FALSE(column.Set_InputData_Sect(false, shape, rebar, 0)) << "its vertices twice";
}

// By more than a quarter of the section's size on that axis: such a bar has another unit or origin.
TEST(ColumnSection, BarsFarOutsideTheConcreteAreRefused)
{
    for (const int type : {RcStressStrain::Block, RcStressStrain::ParabolaPlateau}) {
        SCOPED_TRACE(type);
        for (const wchar_t* shape : {L"SB", L"SR"}) {
            // The margin ends at 16 + 16 / 4 = 20, far short of 60.
            TestColumn inches(DesignCode::AciInch, 16, 16, shape, type);  // bars at a depth of 60
            EXPECT_FALSE(inches.valid) << shape;
            EXPECT_TRUE(inches.Rbar.mapUnit.IsEmpty()) << shape;
        }
        struct Case
        {
            const char* name;
            double x, y;
            bool valid;
        };
        // For 1000 x 200 the margin is 250 across and 50 up. A bar at 1240 is 240 outside and
        // passes, one at 1260 is 260 outside and fails, and y = -60 exceeds the 50. The last case
        // has coordinates counted from the centre, which here put the bar 460 outside.
        constexpr Case kCases[] = {
            {"bonded plate", -10, 100, true},       {"within a quarter of the width", 1240, 100, true},
            {"beyond the width", 1260, 100, false}, {"beyond the height", 500, -60, false},
            {"from the centre", -460, 60, false},
        };
        for (const Case& c : kCases) {
            SCOPED_TRACE(c.name);
            GeneralColumn column(DesignCode::AciMetric, type);
            const GeneralColumn::Points slender = {{0, 0}, {1000, 0}, {1000, 200}, {0, 200}};
            EXPECT_EQ(column.SetGeneral(slender, {{500, 100}, {c.x, c.y}}, 500, 100), c.valid);
            // The first bar is a good one, yet it is not kept either when the second is refused.
            EXPECT_EQ(column.Rbar.mapUnit.GetCount(), c.valid ? 2 : 0);
        }
    }
    // Design bars at a cover in another unit.
    DGN_GSEC_SHAPE_D square;
    square.strShapeName = L"SB";
    square.dDim[ShapeDim::Height] = square.dDim[ShapeDim::Width] = 16;
    EXPECT_TRUE(TestColumn().Set_InputData_Sect(true, square, {}, 2.5));
    // Bars 65 from a face of a section of 16 would land well past the margin of 4 on its other
    // side.
    EXPECT_FALSE(TestColumn().Set_InputData_Sect(true, square, {}, 65));
}

// Extent of the outline across a line = its projected length.
TEST(ColumnSection, ExtentAcrossALine)
{
    struct Case
    {
        const char* name;
        int shape;
        double dim[4], angle, depth;
    };
    // dim holds height and width, then the corner cuts of the octagon. At 45 degrees its x + y
    // runs from 50 to 650, which gives 600 / sqrt(2). With rounded ends the straight part of 600 -
    // 200 = 400 is projected by sin 30 = 0.5, and the ends add their diameter of 200 at any angle.
    const Case cases[] = {
        {"rectangle upright", 7, {400, 300}, 0, 400},
        {"rectangle across", 7, {400, 300}, pi / 2, 300},
        {"rectangle inclined", 7, {400, 300}, std::atan(0.75), 0.6 * 300 + 0.8 * 400},
        {"circle", 6, {500}, 0.7, 500},
        {"octagon upright", 13, {400, 300, 50, 50}, 0, 400},
        {"octagon at 45 degrees", 13, {400, 300, 50, 50}, pi / 4, 600 / std::sqrt(2.0)},
        {"rounded ends across", 15, {200, 600}, pi / 2, 600},
        {"rounded ends inclined", 15, {200, 600}, pi / 6, 200 + 400 * 0.5},
        {"one rounded end across", 16, {200, 600}, pi / 2, 600},
    };
    TestColumn column;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        column.m_nSectType = c.shape;
        std::copy_n(c.dim, 4, column.m_dSectDim);
        column.m_dSectCenX = c.dim[1] / 2;
        column.m_dSectCenY = c.dim[0] / 2;
        // A circle has just a diameter, so its width entry is 0 and the line above would put the
        // centre on the edge.
        if (c.shape == 6) column.m_dSectCenX = 250;
        double largest = 0, smallest = 0;
        ASSERT_TRUE(column.Calc_DistanceFromSectionToAngleLine(0, 0, c.angle, largest, smallest));
        // Both distances are taken from a line through the origin, so it is their difference that
        // gives the extent.
        EXPECT_NEAR(largest - smallest, c.depth, 1e-9);
    }
    column.m_nSectType = ShapeIndex::General;
    double largest = 7, smallest = 8;
    // A general section is turned down here, and both outputs keep the values they came with.
    EXPECT_FALSE(column.Calc_DistanceFromSectionToAngleLine(0, 0, 0, largest, smallest));
    EXPECT_EQ(largest, 7);
    EXPECT_EQ(smallest, 8);
}

TEST(ColumnSection, TensionBarsBeyondTheNeutralAxis)
{
    TestColumn column;
    EXPECT_NEAR(column.Calc_MaxDistTensColmRbar(0.5, 0, 400, false), 140, 1e-9);
    EXPECT_NEAR(column.Calc_MaxDistTensColmRbar(0.5, pi / 2, 400, false), 140, 1e-9);
    // The corner bar, 140 sqrt(2) from the centre.
    EXPECT_NEAR(column.Calc_MaxDistTensColmRbar(0.5, pi / 4, 400, false), 140 * std::sqrt(2.0), 1e-9);
    // The neutral axis lies 0.9 x 400 = 360 deep, below the last bars at 340, so none is in
    // tension and the distance is 0.
    EXPECT_EQ(column.Calc_MaxDistTensColmRbar(0.1, 0, 400, false), 0);
    column.SetIsRCDgn(true);
    EXPECT_EQ(column.Calc_MaxDistTensColmRbar(0.5, 0, 400, true), 0);
}

TEST(ColumnSection, CurvePositionsMeetTheBalancePointHalfway)
{
    TestColumn column;
    EXPECT_EQ(column.Get_Xn(0, 24, 0.4), 0);
    EXPECT_EQ(column.Get_Xn(12, 24, 0.4), 0.4);
    EXPECT_EQ(column.Get_Xn(24, 24, 0.4), 1);
    // An odd number of steps has no middle to hold the balance point, and the result is 0.
    EXPECT_EQ(column.Get_Xn(5, 25, 0.4), 0);
    for (int i = 1; i <= 24; ++i) EXPECT_GT(column.Get_Xn(i, 24, 0.4), column.Get_Xn(i - 1, 24, 0.4)) << i;
}

TEST(ColumnSection, BarRatioLimits)
{
    struct Case
    {
        int code;
        bool seismic;
        int dgnClass, annex;
        double r, largest, smallest;
    };
    // Works out at 0.009, just under the fixed 0.01 of the other cases.
    const double byStrength = 0.135 * 28 / 420;
    // A given ratio r replaces both limits in the second case, while 1e-8 counts as none given.
    // Under 180 the 0.1 moves only the smallest ratio, which then exceeds the largest of 0.04. The
    // class works in opposite ways: the seismic 0.06 goes with class 3 under 151 but with class 1
    // under 112.
    const Case cases[] = {
        {189, false, 0, 0, 0, 0.08, 0.01},       {189, false, 0, 0, 0.03, 0.03, 0.03},
        {151, false, 0, 0, 0, 0.08, byStrength}, {151, true, 3, 0, 0, 0.06, 0.01},
        {151, true, 1, 0, 0, 0.08, byStrength},  {112, true, 1, 0, 0, 0.06, 0.01},
        {112, true, 3, 0, 0, 0.08, 0.01},        {180, true, 0, 0, 0.1, 0.04, 0.1},
        {122, true, 0, 2, 1e-8, 0.04, 0.003},    {122, true, 0, 5, 0, 0.08, 0},
        {152, true, 0, 0, 0, 0.08, 0.004},       {166, false, 0, 0, 0, 0.08, byStrength},
        {166, true, 0, 0, 0, 0.06, 0.01},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(::testing::Message() << c.code << " r " << c.r << " seismic " << c.seismic);
        TestColumn column(c.code);
        column.SetSpecialEQ(c.seismic);
        column.SetDgnClass(c.dgnClass);
        column.SetNatlAnnex(c.annex);
        EXPECT_NEAR(column.Get_MaxBarRatio(c.r), c.largest, 1e-12);
        EXPECT_NEAR(column.Get_MinBarRatio(c.r), c.smallest, 1e-12);
    }
}

TEST(ColumnSection, SumsOverTheBars)
{
    TestColumn column;
    EXPECT_EQ(column.Get_RbarAsChk(), 4000);
    // The middle row lies exactly at 200 and is not counted, which leaves 3 x 500. With the limit
    // at 100 it joins the far row, 5 x 500.
    EXPECT_EQ(column.Get_RbarAsChkTens(true, true, 200), 1500);
    EXPECT_EQ(column.Get_RbarAsChkTens(false, false, 100), 2500);
    EXPECT_EQ(column.Get_RbarMinDia(), 25.2);
    const double own = pi * std::pow(25.2, 4) / 64;
    // The middle row has no arm about the centre, so six bars contribute 500 x 140 x 140 while all
    // eight add their own inertia.
    EXPECT_NEAR(column.Get_Rebar_Ise(0, column.Rbar, 200, 200), 6 * 500 * 140.0 * 140.0 + 8 * own, 1e-3);
    _UMD_RC_RBAR one;
    one.mapUnit[1] = column.Rbar.mapUnit[1];
    // Mode 2 leaves out the distance to the reference point: the result is the bar's own inertia,
    // although the point (0, 0) is not its centre.
    EXPECT_NEAR(column.Get_Rebar_Ise(2, one, 0, 0), own, 1e-6);

    ASSERT_TRUE(column.SetSection(400, 400, L"SB", true));
    EXPECT_GT(column.Get_RbarLenDgn(), 0);
    EXPECT_EQ(column.Get_RbarFixDgnArea(), 0);
}

// The neutral axis stays horizontal here.
struct ClassicColumn : TestColumn
{
    ClassicColumn(const wchar_t* shape) : TestColumn(110, 400, 400, shape) {}
    double Get_Rota() override { return 0; }
};

TEST(ColumnSection, ClassicBarsOnACircle)
{
    ClassicColumn column(L"SR");
    column.BarCover = 50;
    for (const int count : {4, 5, 6, 7}) {
        SCOPED_TRACE(count);
        column.BarData.RemoveAll();
        column.BarNumTotal = count;
        // Multiples of four go through one routine and the other counts, odd ones included,
        // through the second. The argument is the number of ids already taken, so 0 starts them at
        // 1.
        count % 4 == 0 ? column.Biax_CIR_4N(0) : column.Biax_CIR_2N(0);
        ASSERT_EQ(column.BarData.GetCount(), count);
        // Equal spacing: the bars' centroid is the centre.
        double x = 0, y = 0;
        for (const auto& [id, bar] : column.BarData) {
            EXPECT_TRUE(id >= 1 && id <= count);
            // 400 / 2 less the cover of 50.
            EXPECT_NEAR(std::hypot(bar.dX, bar.dY), 150, 1e-9);
            x += bar.dX, y += bar.dY;
        }
        EXPECT_NEAR(x, 0, 1e-9);
        EXPECT_NEAR(y, 0, 1e-9);
    }
}

TEST(ColumnSection, ClassicLayersKeepTheirBarSizes)
{
    ClassicColumn column(L"SB");
    column.Biax_DIMENSION();
    // With a horizontal neutral axis the extent across it is the full height.
    EXPECT_NEAR(column.DepthRota, 400, 1e-9);
    column.BarNumTotal = 4;
    column.BarNumSide = 2;
    column.BarCover = 60;
    column.BarArea = 500;
    column.Biax_RECTAN(0);
    // Has to run while BarArea still holds this layer's 500. The 300 set below must not reach bars
    // 1 to 4 when it runs again.
    column.Biaxial_Rebar();
    column.BarCover = 100;
    column.BarArea = 300;
    // Four ids are taken, so this layer gets 5 to 8 and leaves the first one in place.
    column.Biax_RECTAN(4);
    column.Biaxial_Rebar();
    ASSERT_EQ(column.BarData.GetCount(), 8);
    EXPECT_EQ(column.BarData[1].dArea, 500);
    EXPECT_EQ(column.BarData[1].dX, -140);
    EXPECT_EQ(column.BarData[3].dX, 140);
    EXPECT_EQ(column.BarData[5].dArea, 300);
    EXPECT_NEAR(column.BarData[1].dDepth, 340, 1e-9);
    // The second layer reaches a depth of only 400 - 100 = 300 and must not replace the deeper 340
    // of the first.
    EXPECT_NEAR(column.EffDepth, 340, 1e-9);
}

}  // namespace
