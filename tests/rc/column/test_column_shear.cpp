/*
 * Checks the shear and stiffness helpers of a column section against numbers worked out by hand:
 * lever arm in bending, web widths, effective depth and shear area, governing shear direction, and
 * the uncracked section. A test takes a TestColumn, in most cases replaces its bars through
 * SetBars, and compares what the helpers hand back, largely through reference arguments.
 * Coordinates start at the lower left corner in mm, so a depth from the top or right face is the
 * side less the bar's coordinate. Uncracked wraps the two calls that the stiffness tests need, in
 * their order.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

#include "rc/column/column_fixture.h"

namespace {

constexpr double pi = std::numbers::pi;

_UMD_RC_RBAR_UNIT Bar(double x, double y, double area, double dia = 25)
{
    _UMD_RC_RBAR_UNIT bar;
    bar.dX = x;
    bar.dY = y;
    bar.dArea = area;
    bar.dDia = dia;
    return bar;
}

void SetBars(CKeldra_RC_Column_Base_USD_LSD& column, std::initializer_list<_UMD_RC_RBAR_UNIT> bars)
{
    column.Rbar.Initialize();
    int id = 0;
    // Keys run from 1 in list order, and Initialize comes first so that bars of an earlier call
    // don't stay.
    for (const _UMD_RC_RBAR_UNIT& bar : bars) column.Rbar.mapUnit[++id] = bar;
}

// One yielding group of tension bars: the block's area is As fy / 0.85 f'c. The search stops at 2.3 %.
TEST(ColumnShear, LeverArmInPureBending)
{
    const double As = 1500, block = As * 420 / (0.85 * 28);
    // block is 630000 / 23.8 = 26471 mm2. Along a 400 mm face that is 66.2 deep. Cut off a corner
    // at 45 degrees it is a triangle whose area equals its height squared, so 162.7 deep, with the
    // centroid two thirds of that from the corner.
    const double flat = block / 400, corner = std::sqrt(block);
    struct Case
    {
        const char* name;
        double angle, x, y, depth, arm, compressed;
    };
    // The compressed area reaches down to the neutral axis, beyond the block. A strip is divided
    // by 0.85 once, a triangle twice, because its area grows with the square of the depth.
    const Case cases[] = {
        {"horizontal axis", 0, 200, 60, flat, 340 - flat / 2, 400 * flat / 0.85},
        {"vertical axis", pi / 2, 60, 200, flat, 340 - flat / 2, 400 * flat / 0.85},
        {"diagonal axis", pi / 4, 60, 60, corner, 340 * std::sqrt(2.0) - corner * 2 / 3,
         block / (0.85 * 0.85)},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        TestColumn column;
        SetBars(column, {Bar(c.x, c.y, As)});
        double depth, dC, dT, AsT, Ac;
        const double arm = column.Calc_dDv(c.angle, 0, depth, dC, dT, AsT, Ac);
        EXPECT_NEAR(depth, c.depth / 0.85, 0.025 * depth);
        EXPECT_NEAR(arm, c.arm, 0.025 * depth);
        EXPECT_NEAR(arm, dC - dT, 1e-9);
        EXPECT_NEAR(Ac, c.compressed, 0.025 * Ac);
        EXPECT_EQ(AsT, As);
    }
}

TEST(ColumnShear, LeverArmWithoutBarsOrParts)
{
    TestColumn empty;
    empty.Conc.Initialize();
    empty.Rbar.Initialize();
    double depth, dC, dT, AsT, Ac;
    EXPECT_EQ(empty.Calc_dDv(0, 0, depth, dC, dT, AsT, Ac), 0);
    // The arm is 0, yet the depth is still written: half of the 400 mm side.
    EXPECT_EQ(depth, 200);
    TestColumn general(DesignCode::AciMetric, 400, 400, L"SB", RcStressStrain::ParabolaFalling);
    EXPECT_EQ(general.Calc_dDv(0, 0, depth, dC, dT, AsT, Ac), 0);
    EXPECT_EQ(AsT, 0);
}

TEST(ColumnShear, WebWidths)
{
    struct Case
    {
        int shape;
        double width, across;
    };
    const Case cases[] = {{4, 6, 8},  {5, 4, 4},  {6, 1, 1},  {7, 2, 1},  {12, 10, 10},
                          {13, 2, 1}, {14, 6, 6}, {15, 2, 1}, {16, 2, 1}, {21, 0, 0}};
    TestColumn column;
    // The dimensions 1 to 5 all differ, so mixing up two of them changes a result: shape 7 expects
    // 2 one way and 1 the other. Shape 21 expects 0 both ways.
    for (int i = 0; i < 5; ++i) column.m_dSectDim[i] = i + 1;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.shape);
        column.m_nSectType = c.shape;
        EXPECT_EQ(column.Get_dBv(true), c.width);
        EXPECT_EQ(column.Get_dBv(false), c.across);
    }
}

// 300 x 600 with one bar near the lower left corner: the depth is measured from the compressed face.
TEST(ColumnShear, DepthsOfAGeneralSection)
{
    struct Case
    {
        const char* name;
        int direction;
        double d, bw;
    };
    // The section is 600 high and 300 wide: 600 - 60 = 540 from the top, 300 - 100 = 200 from the
    // right. The web width is the side along the compressed face.
    const Case cases[] = {{"top compressed", 1, 540, 300},
                          {"bottom compressed", 2, 60, 300},
                          {"right compressed", 3, 200, 600},
                          {"left compressed", 4, 100, 600}};
    TestColumn column(DesignCode::AciMetric, 600, 300, L"SB", RcStressStrain::ParabolaFalling);
    SetBars(column, {Bar(100, 60, 500)});
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        double d, ratio, Av, bw;
        ASSERT_TRUE(column.Get_ShearDgn_EffectiveParm(c.direction, 1000, d, ratio, false));
        EXPECT_NEAR(d, c.d, 1e-6);
        EXPECT_NEAR(ratio, 1000 / c.d, 1e-6);
        ASSERT_TRUE(column.Get_ShearDgn_ShearArea(c.direction, Av, d, bw, false));
        EXPECT_NEAR(d, c.d, 1e-6);
        EXPECT_NEAR(Av, c.d * c.bw, 1e-3);
        EXPECT_NEAR(bw, c.bw, 1e-3);
    }
    column.Rbar.Initialize();
    // Starting from 1 shows that a failed call writes zeros and doesn't leave old values behind.
    double d = 1, ratio = 1, Av = 1, bw = 1;
    EXPECT_FALSE(column.Get_ShearDgn_EffectiveParm(CompressedSide::Top, 1000, d, ratio, false));
    EXPECT_FALSE(column.Get_ShearDgn_ShearArea(CompressedSide::Top, Av, d, bw, false));
    EXPECT_TRUE(d == 0 && ratio == 0 && Av == 0 && bw == 0);
}

TEST(ColumnShear, GoverningDirection)
{
    struct Case
    {
        const char* name;
        int shape;
        double Vu1, Vu2, Vn1, Vn2, Vu, Vn;
    };
    // The circle takes the resultant, sqrt(30^2 + 40^2) = 50. A rectangle takes the direction with
    // the larger Vu / Vn, 100 / 300 before 100 / 500, and the first one on a tie. The general
    // shape takes the resultant and the strength on an ellipse along it: 1 / sqrt(0.5 / 500^2 +
    // 0.5 / 300^2) = 363.8. Signs are dropped, and a zero strength comes back as 0 without a
    // division by it.
    const Case cases[] = {
        {"circle", 6, 30, -40, 200, 300, 50, 200},
        {"rectangle, second direction", 7, 100, -100, 500, 300, 100, 300},
        {"rectangle, equal ratios", 7, -100, 60, 500, 300, 100, 500},
        {"general, equal shears", 21, 100, 100, 500, 300, 100 * std::sqrt(2.0), 363.803},
        {"general, almost one direction", 21, 100, 1e-3, 300, 500, 100, 300},
        {"rectangle, no strength in one direction", 7, 100, 10, 0, 300, 100, 0},
        {"general, no strength in one direction", 21, 40, 30, 0, 300, 50, 0},
        {"general, one direction", 21, 0, -100, 500, 300, 100, 300},
    };
    TestColumn column;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        double Vu, Vn;
        EXPECT_TRUE(column.Get_VuVn(c.shape, c.Vu1, c.Vu2, c.Vn1, c.Vn2, Vu, Vn));
        EXPECT_NEAR(Vu, c.Vu, 1e-6);
        EXPECT_NEAR(Vn, c.Vn, 1e-3);
    }
}

TEST(ColumnShear, DepthOfTheDeepestBar)
{
    TestColumn column;
    SetBars(column, {Bar(60, 80, 500), Bar(330, 320, 500)});
    EXPECT_EQ(column.Get_Deff(7, 0, true, 400, 0, column.Rbar, 50), 320);
    EXPECT_EQ(column.Get_Deff(7, 1, true, 400, 0, column.Rbar, 50), 330);
    EXPECT_EQ(column.Get_Deff(21, 0, true, 400, 0, column.Rbar, 50), 320);
    // For the general shape the flag picks the face to measure from: 400 - 60 = 340 here, 330 from
    // the other face below. Axis 0 can't show this, since 400 - 80 and 320 are equal.
    EXPECT_EQ(column.Get_Deff(21, 1, true, 400, 0, column.Rbar, 50), 340);
    EXPECT_EQ(column.Get_Deff(21, 1, false, 400, 0, column.Rbar, 50), 330);
    EXPECT_EQ(column.Get_Deff(21, 1, false, 400, 0, {}, 50), 0);
    column.SetIsRCDgn(true);
    // Without bars the depth is 0 until the design flag is set; then it is 400 less the last
    // argument, 50.
    EXPECT_EQ(column.Get_Deff(21, 1, true, 400, 0, {}, 50), 350);
}

// --- Uncracked section ---------------------------------------------------------------------------

DGN_GSEC_POLYGON Rectangle(double x1, double y1, double x2, double y2)
{
    DGN_GSEC_POLYGON polygon;
    polygon.arVertex = {{x1, y1}, {x2, y1}, {x2, y2}, {x1, y2}};
    return polygon;
}

struct Uncracked
{
    double c = 0, A = 0, I = 0;
    bool valid = false;

    Uncracked(TestColumn& column, bool fromTop, int axis, double n, bool hole = false)
    {
        CArray<DGN_GSEC_POLYGON> outer, inner;
        outer.Add(Rectangle(0, 0, 300, 600));
        if (hole) inner.Add(Rectangle(100, 100, 200, 400));
        DGN_SECT_STIFFNESS props;
        valid = CSorvath_Tool().Calc_SectGeneral(outer, inner, props, false) &&
                column.Get_NonCrackedSectProperty(fromTop, axis, n, axis == 0 ? 600 : 300,
                                                  axis == 0 ? 300 : 600, c, A, I, outer, inner, props);
    }
};

TEST(UncrackedSection, FourBarsNearTheCorners)
{
    TestColumn column;
    SetBars(column, {Bar(60, 60, 491), Bar(240, 60, 491), Bar(60, 540, 491), Bar(240, 540, 491)});
    const Uncracked result(column, true, 0, 8);
    ASSERT_TRUE(result.valid);
    EXPECT_NEAR(result.c, 300, 1e-9);
    EXPECT_NEAR(result.A, 193748, 1e-6);
    // Concrete 5.4e9 and bars 13748 x 240^2 make 6.1919e9. The bars' own second moments, from
    // their diameter of 25, add about 5e5, which is more than the tolerance.
    EXPECT_NEAR(result.I, 6.1924e9, 1e5);
}

// Centroid and second moment of the transformed section by hand.
TEST(UncrackedSection, BarsOnOneSideMoveTheNeutralAxis)
{
    TestColumn column;
    // Diameter 0 removes the bars' own second moment, which the hand formula below leaves out.
    SetBars(column, {Bar(60, 60, 2000, 0), Bar(100, 60, 2000, 0)});
    // Each bar counts n - 1 = 7 times, as it takes the place of concrete: A = 208000, y = 267.7, x
    // = 140.6.
    const double n = 8, extra = 7 * 4000.0, A = 180000 + extra;
    const double y = (180000 * 300 + extra * 60) / A, x = (180000 * 150 + extra * 80) / A;
    const double Ix =
        300 * std::pow(600, 3) / 12 + 180000 * std::pow(300 - y, 2) + extra * std::pow(y - 60, 2);
    const double Iy = 600 * std::pow(300, 3) / 12 + 180000 * std::pow(150 - x, 2) +
                      extra / 2 * (std::pow(x - 60, 2) + std::pow(x - 100, 2));
    struct Case
    {
        const char* name;
        bool fromTop;
        int axis;
        double c, I;
    };
    // c runs from the compressed face to the neutral axis, so top and bottom add up to 600, right
    // and left to 300.
    const Case cases[] = {{"top compressed", true, 0, 600 - y, Ix},
                          {"bottom compressed", false, 0, y, Ix},
                          {"right compressed", true, 1, 300 - x, Iy},
                          {"left compressed", false, 1, x, Iy}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const Uncracked result(column, c.fromTop, c.axis, n);
        ASSERT_TRUE(result.valid);
        EXPECT_NEAR(result.c, c.c, 0.1);
        EXPECT_NEAR(result.A, A, 1e-6);
        EXPECT_NEAR(result.I / c.I, 1, 1e-4);
    }
}

TEST(UncrackedSection, HolesCount)
{
    TestColumn column;
    column.Rbar.Initialize();
    // The hole is 100 x 300 with its centre at 250: (54e6 - 7.5e6) / 150000 = 310.
    const double y = (180000 * 300.0 - 30000 * 250.0) / 150000;
    const Uncracked result(column, false, 0, 8, true);
    ASSERT_TRUE(result.valid);
    EXPECT_NEAR(result.c, y, 0.2);
    EXPECT_NEAR(result.A, 150000, 1e-6);
    CArray<DGN_GSEC_POLYGON> none;
    double c = 1, A = 2, I = 3;
    EXPECT_FALSE(column.Get_NonCrackedSectProperty(true, 0, 8, 600, 300, c, A, I, none, none, {}));
    // Unlike the shear helpers above, this one leaves its outputs untouched when it fails.
    EXPECT_TRUE(c == 1 && A == 2 && I == 3);
}

}  // namespace
