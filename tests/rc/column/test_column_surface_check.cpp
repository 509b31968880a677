/*
 * Checks loads of an axial force and two moments against the strength surface of a concrete
 * column, and compares the results with hand calculations, symmetry and stored curve points. The
 * fixture calculates nominal curves into data and converts them into surface. A check then reads
 * one of the two: surface for the strength in the load's own direction, data for the strength at
 * the given axial force. A test that changes the section has to calculate the curves again before
 * it checks. The last tests cover the curves for drawing and the crossing of a load line with a
 * curve.
 */
#include <gtest/gtest.h>

#include "keldra/keldra_3dpm_tool.h"
#include "rc/column/general_fixture.h"

namespace {

// The numbers start at 7, which no test here expects, so an output that a check leaves unwritten
// fails its comparison.
struct Result
{
    double phi = 7, phiPn = 7, phiMnx = 7, phiMny = 7, ratio = 7;
    _UMD_RC_PM pm;
    _UMD_RC_COL_SECT_CHK balance, detail;
    bool done = false;
};

struct SurfaceColumn : GeneralColumn
{
    using CKeldra_RC_Column_Base_USD_LSD::Get_CrossPmcvUnitAtArPmcvUnit;

    // The order matters: rotation setting and section go in before the curves are calculated, and
    // surface is converted from the finished data. The surface is nominal, yet the checks on it
    // return strengths that include the factor.
    explicit SurfaceColumn(double width = 400, double height = 400, int code = DesignCode::AciMetric,
                           bool equalSteps = false)
        : GeneralColumn(code)
    {
        Set_EqualRotation(equalSteps);
        EXPECT_TRUE(SetRectangle(width, height));
        EXPECT_TRUE(Get_3DPMCurveData_Zuv(0, data));
        EXPECT_TRUE(CKeldra_3DPM_Tool().Get_ConvertToPMTool(SurfaceKind::Nominal, data, surface));
    }
    // Takes kN and kNm and passes N and Nmm, with compression positive. With toPu the strength is
    // sought at the load's axial force, otherwise where the line from the origin through the load
    // meets the surface.
    Result Check(double kN, double kNmX, double kNmY, bool toPu = false)
    {
        Set_Force(kN * 1e3, 0, 0, kNmX * 1e6, kNmY * 1e6, 0, 0);
        Result r;
        r.done = toPu ? Check_PnMn_Zuv_ToPu(data, r.phi, r.phiPn, r.phiMnx, r.phiMny, r.ratio, r.pm,
                                            r.balance, &r.detail)
                      : Check_PnMn_Zuv(surface, r.phi, r.phiPn, r.phiMnx, r.phiMny, r.ratio, r.pm, r.balance,
                                       &r.detail, false);
        return r;
    }

    _UMD_RC_3DPM data;
    _UMD_3DPM_DATA surface;
};

// Design strengths of the square column worked by hand: balance 0.65 x (1582.7, 357.5), capped compression
// 0.8 x 0.65 x 5392.8, tension 0.9 x 1680.
TEST(ColumnSurfaceCheck, RatioAlongTheLoad)
{
    struct Case
    {
        const char* name;
        double P, Mx, My, ratio;
    };
    // Half of 0.65 x 1582.7 is 514.4 and half of 0.65 x 357.5 is 116.2; 1.3 times the same point
    // gives 1337.4 and 302.1. The capped compression is 2804.3, so 5608.6 is twice that, and 10
    // kNm beside it are too little to leave the cap.
    const Case cases[] = {
        {"no load", 0, 0, 0, 0},
        {"half the balanced strength", 514.4, 116.2, 0, 0.5},
        {"opposite moment", 514.4, -116.2, 0, 0.5},
        {"about the other axis", 1337.4, 0, 302.1, 1.3},
        {"compression", 1402.2, 0, 0, 0.5},
        {"compression with a small moment", 5608.6, 10, 0, 2},
        {"tension", -756, 0, 0, 0.5},
    };
    SurfaceColumn column;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const Result check = column.Check(c.P, c.Mx, c.My);
        EXPECT_TRUE(check.done);
        // The tolerance shrinks with the expected ratio, so without a load the ratio must be
        // exactly 0.
        EXPECT_NEAR(check.ratio, c.ratio, 0.015 * c.ratio);
        EXPECT_NEAR(check.balance.dPn, 1582.7e3, 5);
    }
}

TEST(ColumnSurfaceCheck, BiaxialLoads)
{
    SurfaceColumn column(300, 600), turned(600, 300), slender(300, 1800), equalSteps(300, 1800, 189, true);
    const Result check = column.Check(800, 150, 70);
    EXPECT_GT(check.ratio, 0.4);
    EXPECT_LT(check.ratio, 0.8);
    // A doubled load keeps its direction and meets the surface at the same point, so the ratio
    // doubles too.
    EXPECT_NEAR(column.Check(1600, 300, 140).ratio, 2 * check.ratio, 1e-9);
    EXPECT_NEAR(column.Check(800, -150, 70).ratio, check.ratio, 1e-4);
    // With width and height exchanged, the moments (150, 70) become (-70, 150).
    EXPECT_NEAR(turned.Check(800, -70, 150).ratio, check.ratio, 1e-4);
    EXPECT_NEAR(check.phiMny / check.phiMnx, 70.0 / 150, 1e-6);

    // The strength of a stored point comes back at the neutral axis it was calculated for.
    // The factor of AS 3600 goes by that axis.
    SurfaceColumn australian(300, 600, DesignCode::As3600);
    for (SurfaceColumn* each : {&column, &slender, &equalSteps, &australian}) {
        for (const int i : {9, 20}) {
            const _UMD_RC_PM& curve = each->data.arPM[2];
            const _UMD_RC_PM_UNIT& unit = curve.arUnit[i];
            // The nominal strength serves as the load. Its line runs through the stored point, so
            // the design strength found there must be dPhi times that point.
            const Result stored = each->Check(unit.dP / 1e3, unit.dMx / 1e6, unit.dMy / 1e6);
            EXPECT_NEAR(stored.detail.dX, unit.dC, 1e-6);
            EXPECT_NEAR(stored.detail.dAngle, curve.dAngle, 1e-6);
            EXPECT_NEAR(stored.phiPn, unit.dPhi * unit.dP, 1);
        }
    }
}

// Bars in one leg of an angle: the curves turn round beside the axial axis. Where the section lies in its
// coordinates changes nothing.
TEST(ColumnSurfaceCheck, UnequalBarsAnywhere)
{
    // Outline, bars and reference point move together, so the shift changes coordinates and
    // nothing else. The bars reach x = 179, inside the leg that is 210 wide.
    const auto ratio = [](double dx, double dy, double kN, double kNmX, double kNmY) {
        const GeneralColumn::Points outline = {{0, 0},     {526, 0},   {526, 210},
                                               {210, 210}, {210, 526}, {0, 526}};
        GeneralColumn::Points bars, moved;
        for (const double x : {32., 81., 130., 179.})
            for (const double y : {79., 202., 325., 447.}) bars.emplace_back(x + dx, y + dy);
        for (const auto& [x, y] : outline) moved.emplace_back(x + dx, y + dy);
        SurfaceColumn column;
        column.Set_EqualRotation(true);  // else the reference point's coordinates choose the angles
        EXPECT_TRUE(column.SetGeneral(moved, bars, 263 + dx, 263 + dy));
        EXPECT_TRUE(column.Get_3DPMCurveData_Zuv(0, column.data));
        EXPECT_TRUE(
            CKeldra_3DPM_Tool().Get_ConvertToPMTool(SurfaceKind::Design, column.data, column.surface));
        return column.Check(kN, kNmX, kNmY).ratio;
    };
    const double axial = ratio(0, 0, 1000, 0, 0), bending = ratio(0, 0, 1000, -100, 60);
    EXPECT_LT(axial, 1);
    // Small moments next to pure compression mustn't make the ratio jump, although the curves
    // don't turn round the axial axis.
    EXPECT_NEAR(ratio(0, 0, 1000, 1, -6), axial, 0.1 * axial);
    // The second shift puts the reference point at x = 0.
    for (const auto& [dx, dy] : {std::pair{1000., -200.}, {-263., 3000.}})
        EXPECT_NEAR(ratio(dx, dy, 1000, -100, 60), bending, 1e-6);
}

// What an analysis leaves of a force that is 0 doesn't decide a check.
TEST(ColumnSurfaceCheck, TinyForces)
{
    SurfaceColumn column(300, 600);
    // Both signs matter, since a remainder can fall on either side of an axis while the ratio has
    // to stay that of a true 0.
    for (const double tiny : {1e-16, -1e-14, 3e-12, -1e-10, 1e-8}) {
        SCOPED_TRACE(tiny);
        EXPECT_NEAR(column.Check(tiny, 100, tiny).ratio, column.Check(0, 100, 0).ratio, 1e-3);
        EXPECT_NEAR(column.Check(300, tiny, 90).ratio, column.Check(300, 0, 90).ratio, 1e-3);
    }
}

TEST(ColumnSurfaceCheck, StrengthAtTheAxialForce)
{
    SurfaceColumn column;
    const _UMD_RC_PM_UNIT& unit = column.data.arPM[0].arUnit[16];  // between compression and tension control
    const double P = unit.dPhi * unit.dP / 1e3, M = unit.dPhi * unit.dMx / 1e6;
    // The strength is taken at the axial force itself, so phiPn equals P and the ratio is 1 even
    // at half the moment strength. Above the moment strength the moment decides, as 1.2 M shows
    // below.
    Result check = column.Check(P, M / 2, 0, true);
    EXPECT_TRUE(check.done);
    EXPECT_NEAR(check.phiPn, P * 1e3, 1);
    EXPECT_NEAR(check.phiMnx, M * 1e6, 1e3);
    EXPECT_NEAR(check.phi, unit.dPhi, 1e-6);
    EXPECT_NEAR(check.ratio, 1, 1e-6);
    EXPECT_NEAR(column.Check(P, 1.2 * M, 0, true).ratio, 1.2, 1e-4);
    // Curve and balance point are nominal.
    EXPECT_NEAR(check.pm.arUnit[16].dMx, unit.dMx, 1);
    EXPECT_NEAR(check.balance.dPn, 1582.7e3, 5);

    EXPECT_NEAR(column.Check(3000, 10, 0, true).ratio, 3000 / 2804.3, 1e-4);  // beyond the cap
    // Without a moment the axial force is compared with the capped compression: 1402.2 / 2804.3 =
    // 0.5.
    EXPECT_NEAR(column.Check(1402.2, 0, 0, true).ratio, 0.5, 1e-4);
    // Both forces lie beyond the design curve: compression ends at 0.65 x 5392.8 = 3505 kN even
    // without the cap, tension at 0.9 x 1680 = 1512 kN. No strength exists at such a force, so the
    // outputs are cleared and the ratio is 99.99.
    for (const double beyond : {4000., -1600.}) {
        check = column.Check(beyond, 10, 0, true);
        EXPECT_FALSE(check.done);
        EXPECT_EQ(check.ratio, 99.99);
        EXPECT_EQ(check.phiPn, 0);
        EXPECT_EQ(check.detail.nKind, StateKind::None);
    }
}

// Three bars at one side carry 0.9 x 630 kN of tension, 140 mm beside the middle.
TEST(ColumnSurfaceCheck, TensionBesideTheMiddleNeedsItsMoment)
{
    SurfaceColumn column;
    ASSERT_TRUE(column.SetGeneral({{0, 0}, {400, 0}, {400, 400}, {0, 400}}, {{60, 60}, {200, 60}, {340, 60}},
                                  200, 200));
    // The check with toPu reads data, so the curves must be calculated again for the new section.
    // The surface still belongs to the constructor's square and isn't read here.
    ASSERT_TRUE(column.Get_3DPMCurveData_Zuv(0, column.data));
    // 500 kN at 140 mm make the 70 kNm that keep the force in line with the bars.
    const Result centred = column.Check(-500, 70, 0, true);
    EXPECT_TRUE(centred.done);
    EXPECT_NEAR(centred.ratio, 1, 1e-6);
    for (const double moment : {10., 0.1, -20.}) {
        SCOPED_TRACE(moment);
        const Result check = column.Check(-500, moment, 0, true);
        EXPECT_FALSE(check.done);
        EXPECT_EQ(check.ratio, 99.99);
    }
}

TEST(ColumnSurfaceCheck, SurfacesWithoutStrength)
{
    SurfaceColumn column(400, 400, 191);  // a code without strength factors
    for (const bool toPu : {false, true}) EXPECT_EQ(column.Check(100, 10, 0, toPu).ratio, 99.99);
    // Each kind of check gets its own missing input: the surface loses its polygons, the curve
    // data its flag.
    column.surface.arPoly.RemoveAll();
    column.data.bChk1 = false;
    for (const bool toPu : {false, true}) {
        const Result check = column.Check(100, 10, 0, toPu);
        EXPECT_FALSE(check.done);
        EXPECT_EQ(check.ratio, 99.99);
    }
}

TEST(ColumnSurfaceCheck, CurvesForDrawing)
{
    SurfaceColumn column(300, 600);
    CArray<_UMD_RC_PM> curves;
    ASSERT_TRUE(column.Get_PmcvData4Draw3D(column.surface, curves));
    // 24 directions make a full turn and the last curve repeats the first, so the drawn surface
    // closes. Curve 12 is half a turn from curve 0, hence the opposite moment.
    ASSERT_EQ(curves.GetSize(), 25);
    for (const int i : {3, 12, 20}) {
        EXPECT_EQ(curves[0].arUnit[i].dMx, curves[24].arUnit[i].dMx);
        EXPECT_NEAR(curves[0].arUnit[i].dMx, -curves[12].arUnit[i].dMx, 1e-3);
        EXPECT_NEAR(curves[6].arUnit[i].dPhi, column.data.arPM[6].arUnit[i].dPhi, 1e-6);
    }
}

TEST(ColumnSurfaceCheck, LoadLineAndCurve)
{
    SurfaceColumn column;
    GeneralColumn::PmUnits units;
    const auto add = [&](double P, double Mx, double My, double phi, double X) {
        _UMD_RC_PM_UNIT unit;
        unit.dP = P, unit.dMx = Mx, unit.dMy = My, unit.dPhi = phi, unit.dC = X;
        units.Add(unit);
    };
    add(1000, 0, 0, 0.6, 0);
    double P, Mx, My, phi, t, X, X2;
    // A single unit has no segment that a line could cross.
    EXPECT_FALSE(column.Get_CrossPmcvUnitAtArPmcvUnit(10, 3, 4, P, Mx, My, units));
    add(0, 300, 400, 0.8, 0.5);
    add(-200, 0, 0, 0.9, 1);

    // The line from (0, 1000) to (500, 0) meets P = 2 M at M = 250.
    ASSERT_TRUE(column.Get_CrossPmcvUnitAtArPmcvUnit(10, -4, 3, P, Mx, My, phi, X, units));
    EXPECT_NEAR(P, 500, 1e-9);
    // The moment of 250 is split in the load's direction, -4/5 and 3/5. Factor and dC lie halfway
    // between the first two units.
    EXPECT_NEAR(Mx, -200, 1e-9);
    EXPECT_NEAR(My, 150, 1e-9);
    EXPECT_NEAR(phi, 0.7, 1e-9);
    EXPECT_NEAR(X, 0.25, 1e-9);
    // This form lays the moment along the curve, 250 x 3/5 = 150, but still counts the load's
    // whole moment of 5; its part along the curve, 4.8, would not give t = 0.5.
    ASSERT_TRUE(column.Get_CrossPmcvUnitAtArPmcvUnit(10, 4, 3, P, Mx, My, phi, t, X, X2, units, 0));
    EXPECT_NEAR(Mx, 150, 1e-9);  // the curve's own direction
    EXPECT_NEAR(t, 0.5, 1e-9);
    EXPECT_EQ(X2, 0.5);
    // (-4, 3) is at right angles to the curve's (3, 4), so there is no crossing, and P is cleared
    // instead of keeping the 500 of the call before.
    EXPECT_FALSE(column.Get_CrossPmcvUnitAtArPmcvUnit(10, -4, 3, P, Mx, My, phi, t, X, X2, units, 0));
    EXPECT_EQ(P, 0);
}

}  // namespace
