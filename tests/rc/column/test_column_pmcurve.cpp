/*
 * Checks the axial force and moments a column section resists, from single states through whole
 * curves to the curves of all angles. A state is chosen by an angle and a position X of the
 * neutral axis, which leaves a compressed depth of (1 - X) times the section's extent, so the
 * force falls from compression to tension as X rises to 1. Expected values come from hand
 * calculation, a sum over small fibres or the section's symmetry. Forces are in N and lengths in
 * mm, with compression positive. Curves are computed for one quadrant and then turned to fill the
 * circle.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

#include "platform/allocations.h"
#include "rc/column/column_fixture.h"

namespace {

constexpr double pi = std::numbers::pi;

// Worked by hand: 23.8 x (160000 - 4000) + 420 x 4000; -420 x 4000; block 23.8 x 170 x 400 with 1500 mm2 of
// yielding bars at 140 mm on both sides.
TEST(ColumnPmCurve, StatesOfTheSquareColumn)
{
    // The default section is 400 x 400 with eight bars of 500 mm2, their centres 60 mm from the
    // faces.
    TestColumn column;
    ASSERT_TRUE(column.valid);
    for (const double angle : {0.0, pi / 2}) {
        SCOPED_TRACE(angle);
        // A negative X stands for uniform compression with all bars yielding. A real depth of 1.5
        // x 400 = 600 would strain the far bars by just 0.003 x 260 / 600 = 0.0013, short of the
        // yield strain 420 / 200000 = 0.0021.
        EXPECT_NEAR(column.At(-0.5, angle).dPn, 5392.8e3, 1);
        EXPECT_NEAR(column.At(1, angle).dPn, -1680.0e3, 1);
        const auto balance = column.At(column.Get_BalancedXb(400, 340), angle);
        // 340 x 0.003 / (0.003 + 0.0021) = 200, where the far bars just reach yield.
        EXPECT_NEAR(balance.dC, 200, 1e-9);
        // The block gives 1618.4 kN. The two yielding rows cancel except for the concrete
        // displaced by the compressed one, 23.8 x 1500 = 35.7 kN, and the middle row lies on the
        // neutral axis without strain.
        EXPECT_NEAR(balance.dPn, 1582.7e3, 1);
        // About the centre, in kN and m: 1618.4 x 0.115 + 594.3 x 0.14 + 630 x 0.14 = 357.5.
        EXPECT_NEAR(angle == 0 ? balance.dMnx : balance.dMny, 357.518e6, 1e3);
        EXPECT_EQ(angle == 0 ? balance.dMny : balance.dMnx, 0);
        EXPECT_NEAR(balance.dEt, 0.0021, 1e-12);
    }
}

// The same section by a grid of small fibres, with the block's edge across an inclined neutral axis.
TEST(ColumnPmCurve, InclinedNeutralAxisAgreesWithFibres)
{
    TestColumn column(DesignCode::AciMetric, 600, 300);
    ASSERT_TRUE(column.valid);
    // The fibre sum keeps the concrete that the bars displace, so the column must not deduct it
    // either.
    column.SetReduceRebar(false);
    for (const double angle : {0.2, pi / 4, 1.3}) {
        for (const double X : {0.25, 0.5, 0.7}) {
            SCOPED_TRACE(::testing::Message() << angle << " at " << X);
            // D is the section's extent across the neutral axis, and depth is the compressed part
            // of it.
            const double s = std::sin(angle), c = std::cos(angle), D = 300 * s + 600 * c, depth = (1 - X) * D;
            double P = 0, Mx = 0, My = 0;
            const auto add = [&](double F, double x, double y) {
                P += F, Mx += F * (y - 300), My += F * (x - 150);
            };
            // Fibres of 1 mm2 taken at their centres, so that a stress is also the fibre's force.
            for (double x = 0.5; x < 300; ++x)
                for (double y = 0.5; y < 600; ++y)
                    if (x * s + y * c > D - 0.85 * depth) add(0.85 * 28, x, y);
            for (const double x : {60., 150., 240.}) {
                for (const double y : {60., 300., 540.}) {
                    // Three rows of three without the middle one give the eight bars.
                    if (x == 150 && y == 300) continue;
                    // Runs from 0.003 at the most compressed corner through 0 at the neutral axis
                    // to negative values beyond it. The clamp then holds the stress at yield.
                    const double strain = 0.003 * (x * s + y * c - (D - depth)) / depth;
                    add(500 * std::clamp(200000 * strain, -420.0, 420.0), x, y);
                }
            }
            const auto chk = column.At(X, angle);
            EXPECT_NEAR(chk.dPn, P, 3e3);
            EXPECT_NEAR(chk.dMnx, Mx, 1e6);
            EXPECT_NEAR(chk.dMny, My, 1e6);
        }
    }
}

TEST(ColumnPmCurve, BarDetailsAddUpToTheBarForces)
{
    TestColumn column(DesignCode::AciMetric, 300, 600);
    for (const double angle : {0.0, 0.6, pi / 2}) {
        SCOPED_TRACE(angle);
        const auto chk = column.At(0.4, angle, true);
        EXPECT_EQ(chk.nKind, StateKind::WithBars);
        double sum = 0;
        for (const auto& bar : chk.arRbarRes) sum += bar.dForce;
        // dTs carries its own minus sign, so the two are added.
        EXPECT_NEAR(sum, chk.dCs + chk.dTs, 1e-3);
    }
}

TEST(ColumnPmCurve, CurveRunsFromCompressionToTensionUnderItsCap)
{
    TestColumn column;
    _UMD_RC_PM pm;
    _UMD_RC_COL_SECT_CHK balance;
    double phiPnmax;
    ASSERT_TRUE(column.Get_PMCurve(0, pm, balance, phiPnmax, 0));
    ASSERT_EQ(pm.arUnit.GetSize(), 25);
    EXPECT_NEAR(pm.dDmax, 400, 1e-9);
    EXPECT_NEAR(pm.dDeff, 340, 1e-9);
    EXPECT_NEAR(balance.dPn, 1582.7e3, 1);
    // Tied column: 0.8 x 0.65 of the pure compression, 0.9 of the pure tension.
    EXPECT_NEAR(phiPnmax, 0.8 * 0.65 * 5392.8e3, 1);
    EXPECT_NEAR(column.Get_PhiPnmax(pm, true), phiPnmax, 1);
    EXPECT_NEAR(column.Get_PhiPntmax(pm), 0.9 * -1680e3, 1);
    // This Balance is the point where the reduced curve meets the cap of about 2804 kN, not the
    // balance point of 1582.7 kN returned in the other argument.
    EXPECT_NEAR(pm.Balance.dPhi * pm.Balance.dP, phiPnmax, 0.01 * phiPnmax);
    for (int i = 1; i < 25; ++i) EXPECT_LE(pm.arUnit[i].dP, pm.arUnit[i - 1].dP + 1e-6) << i;

    // The point of largest moment lies near the balance point.
    column.SearchMaxMoment = true;
    _UMD_RC_COL_SECT_CHK strongest;
    ASSERT_TRUE(column.Get_PMCurve(0, pm, strongest, phiPnmax, 0));
    for (const auto& unit : pm.arUnit) EXPECT_LE(unit.dMx, 1.001 * strongest.dMnx);

    column.PMCurveStepNum = 1;
    EXPECT_FALSE(column.Get_PMCurve(0, pm, balance, phiPnmax, 0));
}

TEST(ColumnPmCurve, PointsAllocateNothing)
{
    TestColumn column;
    _UMD_RC_PM pm;
    _UMD_RC_COL_SECT_CHK chk;
    double phiPnmax;
    const auto count = [&](int steps) {
        column.PMCurveStepNum = steps;
        const int64_t before = Allocations();
        column.Get_PMCurve(0.5, pm, chk, phiPnmax, 0);
        return Allocations() - before;
    };
    // Ten times the points may cost no further allocations; a fixed number for the call itself is
    // allowed.
    EXPECT_EQ(count(24), count(240));
}

// Only bars on the tension side of the centre resist, whatever the sign of the moment.
TEST(ColumnPmCurve, WithoutCompressedBars)
{
    TestColumn column(110);
    column.SetCompRbarApp(false);
    const double cases[] = {300e6, -300e6};
    for (const double Mux : cases) {
        SCOPED_TRACE(Mux);
        column.Set_Force(0, 0, 0, Mux, 0, 0, 0);
        const auto chk = column.At(0.5, 0);
        EXPECT_EQ(chk.dCs, 0);
        EXPECT_NEAR(chk.dTs, -1500 * column.Get_ft_Common_LSD(420, false, 0), 1e-6);
        // The bars above the centre stay out of the tension side too.
        EXPECT_NEAR(column.At(0.9, 0).dTs, -2500 * column.Get_ft_Common_LSD(420, false, 0), 1e-6);
    }
}

TEST(ColumnPmCurve, EndsOfAnAdjustedCurve)
{
    const auto unit = [](double P, double M) {
        _UMD_RC_PM_UNIT point;
        point.dP = P;
        point.dMx = M;
        return point;
    };
    TestColumn column;
    TestColumn::PmUnits units{unit(900, 10), unit(800, 30), unit(-50, 40), unit(-100, 20)};
    // Both end segments are extended to zero moment. At the top 100 of force per 20 of moment
    // gives 900 + 50, and at the bottom 50 per 20 gives -100 - 50. The curve grows by one point in
    // all.
    ASSERT_TRUE(column.Adjust_PMCurve(units));
    ASSERT_EQ(units.GetSize(), 5);
    EXPECT_NEAR(units[0].dP, 950, 1e-9);
    EXPECT_NEAR(units[4].dP, -150, 1e-9);
    EXPECT_EQ(units[4].dMx, 0);

    TestColumn::PmUnits level{unit(900, 10), unit(800, 10), unit(0, 10)};
    ASSERT_TRUE(column.Adjust_PMCurve(level));
    // Equal moments give no slope to extend, so the end forces stay as they are.
    EXPECT_EQ(level[0].dP, 900);
    EXPECT_EQ(level[3].dP, 0);
}

TEST(ColumnPmCurve, QuarterTurnsTakeMyToMx)
{
    _UMD_RC_PM curve;
    curve.Balance.dP = 9, curve.Balance.dMx = 4, curve.Balance.dMy = 3;
    curve.arUnit.Add(curve.Balance);
    // A quarter turn takes (Mx, My) to (My, -Mx), and four of them restore the start.
    const double moments[][2] = {{4, 3}, {3, -4}, {-4, -3}, {-3, 4}, {4, 3}};
    for (int quarter = 0; quarter <= 4; ++quarter) {
        SCOPED_TRACE(quarter);
        _UMD_RC_PM turned = curve;
        ASSERT_TRUE(TestColumn().Get_PMDataRotation4PMCurve(quarter, turned));
        // The angle is not wrapped: four quarters give 2 pi rather than 0.
        EXPECT_NEAR(turned.dAngle, quarter * pi / 2, 1e-9);
        for (const _UMD_RC_PM_UNIT& unit : {turned.Balance, turned.arUnit[0]}) {
            EXPECT_EQ(unit.dP, 9);
            EXPECT_NEAR(unit.dMx, moments[quarter][0], 1e-9);
            EXPECT_NEAR(unit.dMy, moments[quarter][1], 1e-9);
        }
    }
}

TEST(ColumnPmCurve, CurvesOfAllAngles)
{
    TestColumn column(DesignCode::AciMetric, 600, 300);
    column.MomentTol = 0.05;
    _UMD_RC_3DPM quarter, full;
    ASSERT_TRUE(column.Get_3DPMCurveData(0, quarter));
    // The call puts its own tolerance in place of the one set before.
    EXPECT_EQ(column.MomentTol, 0.01);
    // Steps of 15 degrees from 0 to 90, both ends included.
    ASSERT_EQ(quarter.arPM.GetSize(), 7);
    EXPECT_EQ(column.Get_HoldNumberToUnitList(), 12) << "half a turn, while no symmetry is known";
    EXPECT_NEAR(quarter.arPM[2].dAngle, pi / 6, 1e-12);
    EXPECT_GT(quarter.dValue, 0);

    ASSERT_TRUE(column.Get_PMDataConvert4PMCurve(quarter, full));
    // The full circle holds 0 and 360 degrees as separate curves, hence 24 + 1.
    ASSERT_EQ(full.arPM.GetSize(), 25);
    for (int id = 0; id <= 24; ++id) {
        SCOPED_TRACE(id);
        const _UMD_RC_PM& curve = full.arPM[id];
        EXPECT_NEAR(curve.dAngle, id * pi / 12, 1e-9);
        // A doubly symmetric section resists as much at the mirrored angle, towards the compressed side.
        const double s = std::sin(curve.dAngle), c = std::cos(curve.dAngle);
        // Folds the angle into the first quadrant, for example 120 degrees to 60; copysign below
        // restores the signs of the moments. In a curve point dC is the position X, whereas in a
        // state it is a depth in mm.
        const auto direct = column.At(curve.arUnit[12].dC, std::asin(std::min(std::fabs(s), 1.0)));
        EXPECT_NEAR(curve.arUnit[12].dP, direct.dPn, 1);
        EXPECT_NEAR(curve.arUnit[12].dMx, std::copysign(direct.dMnx, c), 1e3);
        EXPECT_NEAR(curve.arUnit[12].dMy, std::copysign(direct.dMny, s), 1e3);
    }

    column.PMCurveStepNum = 1;
    EXPECT_FALSE(column.Get_3DPMCurveData(0, quarter));
    column.DivNumPerQuadrant = 0;
    EXPECT_FALSE(column.Get_3DPMCurveData(0, quarter));
}

}  // namespace
