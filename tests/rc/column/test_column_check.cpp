/*
 * Checks the ratio of load to strength for columns, both along the load and at a fixed axial
 * force. A test builds a `CheckedColumn`, makes its strength curve, sets a load and asks for the
 * ratio, either from the section itself or from the points of the curve. The curve has to exist
 * before a check, and has to be made again when the section or the bending direction changes.
 * Loads, sections and strengths that can't be used must end in the ratio 99.99 and never in a
 * pass.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <tuple>

#include "rc/column/column_fixture.h"

namespace {

constexpr double pi = std::numbers::pi;

// Design strengths of the square column in kN and kNm, from the states worked by hand: balance 0.65 x
// (1582.7, 357.5), capped compression 0.8 x 0.65 x 5392.8, tension 0.9 x 1680.
constexpr double kBalP = 1028.8, kBalM = 232.4, kMaxP = 2804.3, kMinP = -1512.0;

// What a check returns. The numbers have no initial value, so they mean something only after a
// check has written them.
struct Result
{
    double phi, phiPn, phiMnx, phiMny, ratio;
    _UMD_RC_COL_SECT_CHK detail;
    bool done;
};

// Keeps the curve, the balanced state and the cap on compression between calls, because the checks
// read them from here.
struct CheckedColumn : TestColumn
{
    using TestColumn::TestColumn;

    // The ASSERT ends only this helper and not the calling test. The last argument is the bar area
    // for design, 0 when the section's own bars count.
    void MakeCurve(double angle = 0) { ASSERT_TRUE(Get_PMCurve(angle, pm, balance, phiPnmax, 0)); }
    // Takes kN and kNm, while the library and the strengths it returns are in N and mm.
    void SetLoad(double kN, double kNmX, double kNmY = 0)
    {
        Set_Force(kN * 1e3, 0, 0, kNmX * 1e6, kNmY * 1e6, 0, 0);
    }
    // Scales axial force and moment together until they meet the strength.
    Result Check()
    {
        Result r;
        r.done = Check_PnMn(0, pm, r.phi, r.phiPn, r.phiMnx, r.phiMny, r.ratio, &r.detail);
        return r;
    }
    // Holds the axial force and compares the moments at that force.
    Result CheckToPu()
    {
        Result r;
        r.done = Check_PnMn_ToPu(0, pm, r.phi, r.phiPn, r.phiMnx, r.phiMny, r.ratio, &r.detail);
        return r;
    }
    // Reads the ratio between the points of the curve. The function returns the ratio and not a
    // success flag, so `done` is simply set.
    Result OnCurve()
    {
        Result r;
        r.ratio =
            Calc_Ratio(Pu(), Mux(), Muy(), phiPnmax, pm, r.phi, r.phiPn, r.phiMnx, r.phiMny, r.detail, false);
        r.done = true;
        return r;
    }

    // The counterpart of `CheckToPu` on the curve, with the axial force held.
    Result OnCurveToPu()
    {
        Result r;
        r.ratio =
            Calc_Ratio_ToPu(Pu(), Mux(), Muy(), phiPnmax, pm, r.phi, r.phiPn, r.phiMnx, r.phiMny, r.detail);
        r.done = true;
        return r;
    }

    _UMD_RC_PM pm;
    _UMD_RC_COL_SECT_CHK balance;
    double phiPnmax = 0;
};

TEST(ColumnCheck, RatioAlongTheLoad)
{
    struct Case
    {
        const char* name;
        double P, Mx, ratio;
    };
    // Force and moment of a case grow by the same factor, so 0.5 of both balanced strengths must
    // give 0.5. The opposite moment relies on the symmetry of the section.
    const Case cases[] = {
        {"no load", 0, 0, 0},
        {"half the balanced strength", 0.5 * kBalP, 0.5 * kBalM, 0.5},
        {"opposite moment", 0.5 * kBalP, -0.5 * kBalM, 0.5},
        {"beyond the balanced strength", 1.3 * kBalP, 1.3 * kBalM, 1.3},
        {"tension", 0.4 * kMinP, 0, 0.4},
        {"small eccentricity under the cap", 0.9 * kMaxP, 1, 0.9},
    };
    CheckedColumn column;
    column.MakeCurve();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        column.SetLoad(c.P, c.Mx);
        const Result check = column.Check();
        EXPECT_TRUE(check.done);
        // The tolerance is relative, so without a load the ratio has to be exactly 0.
        EXPECT_NEAR(check.ratio, c.ratio, 0.015 * c.ratio);
        EXPECT_NEAR(column.OnCurve().ratio, c.ratio, 0.015 * c.ratio);
    }
    // Balance: the neutral axis lies at 340 x 0.003 / 0.0051 = 200.
    column.SetLoad(0.5 * kBalP, 0.5 * kBalM);
    // The curve has the neutral axis only at its points, hence twice the tolerance of the check on
    // the section.
    EXPECT_NEAR(column.OnCurve().detail.dC, 200, 8);
    EXPECT_NEAR(column.Check().detail.dC, 200, 4);
    // Compression alone is held to the cap.
    column.SetLoad(0.5 * kMaxP, 0);
    EXPECT_NEAR(column.Check().ratio, 0.5, 1e-4);
    EXPECT_NEAR(column.Check().phiPn, kMaxP * 1e3, 100);
}

// Pure bending strength from equilibrium of the section at P = 0.
TEST(ColumnCheck, PureBending)
{
    CheckedColumn column;
    column.MakeCurve();
    double lo = 0.5, hi = 1;
    // Halves the range of X until the axial force vanishes. The force falls as X grows, so `lo`
    // stays on the side of compression and `hi` on that of tension.
    for (int i = 0; i < 60; ++i) (column.At((lo + hi) / 2, 0).dPn > 0 ? lo : hi) = (lo + hi) / 2;
    // 0.9 is the factor for sections whose bars yield well before the concrete crushes.
    const double phiMn = 0.9 * column.At(lo, 0).dMnx;
    column.SetLoad(0, 100);
    EXPECT_NEAR(column.Check().ratio, 100e6 / phiMn, 1e-3);
    EXPECT_NEAR(column.OnCurve().ratio, 100e6 / phiMn, 0.01);
}

TEST(ColumnCheck, StrengthAtTheAxialForce)
{
    CheckedColumn column;
    column.MakeCurve();
    // c = 300 gives the outer bars at 340 a strain of 0.003 x 40 / 300 = 0.0004, well below yield,
    // so the factor is 0.65.
    const auto state = column.At(0.25, 0);  // compression-controlled
    // Only the moment is raised by 1.2. The ratio comes out as 1.2 only if the axial force is
    // held, not scaled along.
    column.Set_Force(0.65 * state.dPn, 0, 0, 1.2 * 0.65 * state.dMnx, 0, 0, 0);
    Result check = column.CheckToPu();
    EXPECT_TRUE(check.done);
    EXPECT_NEAR(check.phiPn, 0.65 * state.dPn, 3e3);
    EXPECT_NEAR(check.ratio, 1.2, 0.005);
    // The same between the points of the curve.
    const Result between = column.OnCurveToPu();
    EXPECT_NEAR(between.ratio, 1.2, 0.02);
    EXPECT_NEAR(between.phiPn, check.phiPn, 3e3);
    EXPECT_NEAR(between.phiMnx, check.phiMnx, 0.02 * check.phiMnx);

    for (const double P : {1.5 * kMaxP, 3 * kMaxP, 1.5 * kMinP}) {
        SCOPED_TRACE(P);
        column.SetLoad(P, 10);
        const double limit = P > 0 ? kMaxP : kMinP;
        check = column.CheckToPu();
        // Beyond the axial limits no moment strength is left, and the ratio is that of the forces:
        // 1.5 times the cap gives 1.5.
        EXPECT_NEAR(check.ratio, P / limit, 1e-3);
        EXPECT_EQ(check.phiMnx, 0);
        EXPECT_NEAR(column.OnCurveToPu().ratio, P / limit, 1e-3);
    }

    // Just below the cap a moment still counts.
    CheckedColumn round(189, 400, 400, L"SR");
    round.MakeCurve();
    for (double share = 0.999; share < 1; share += 1e-5) {
        // 900 kNm is far more than this section can carry, so a ratio near 1 would mean that the
        // moment was dropped close to the cap.
        round.Set_Force(share * round.phiPnmax, 0, 0, 900e6, 0, 0, 0);
        EXPECT_GT(round.CheckToPu().ratio, 2) << share;
    }
}

TEST(ColumnCheck, SectionWithoutStrengthFails)
{
    CheckedColumn column;
    // Removes the bars after the section was accepted. The concrete alone has no strength against
    // the tension of 10 kN.
    column.Rbar.Initialize();
    column.MakeCurve();
    column.SetLoad(-10, 0);
    EXPECT_EQ(column.Check().ratio, 99.99);
    EXPECT_EQ(column.OnCurve().ratio, 99.99);
    EXPECT_EQ(column.CheckToPu().ratio, 99.99);

    // An empty curve must fail even for a small load.
    column.pm.Initialize();
    column.SetLoad(10, 10);
    EXPECT_EQ(column.Check().ratio, 99.99);
    EXPECT_EQ(column.OnCurve().ratio, 99.99);
    EXPECT_EQ(column.CheckToPu().ratio, 99.99);
}

// A refused section takes the place of the one before.
TEST(ColumnCheck, RefusedSectionFails)
{
    for (const int type : {RcStressStrain::Block, RcStressStrain::ParabolaPlateau}) {
        // The bars lie 60 from each face, so outside a width of 40.
        for (const auto& [shape, width] :
             {std::pair{L"no shape", 400}, {L"H", 400}, {L"ZUV", 400}, {L"P", 0}, {L"SB", 40}}) {
            SCOPED_TRACE(testing::Message() << type << " " << shape << " " << width);
            CheckedColumn column(DesignCode::AciMetric, 400, 400, L"SB", type);
            // The column starts with a valid section, so a pass further down would mean that the
            // refused one had left it in place.
            ASSERT_TRUE(column.valid);
            EXPECT_FALSE(column.SetSection(400, width, shape));
            // The curve is still produced for a refused section, so it is the check that has to
            // fail. Loads with and without a moment are both tried.
            column.MakeCurve();
            for (const double Mx : {0., 10.}) {
                column.SetLoad(600, Mx);
                EXPECT_EQ(column.Check().ratio, 99.99);
                EXPECT_EQ(column.CheckToPu().ratio, 99.99);
            }
        }
    }
}

// Strips need bars: a square without any carries no moment that could meet the load's.
TEST(ColumnCheck, StripsWithoutBarsFail)
{
    CheckedColumn column(DesignCode::AciMetric, 400, 400, L"SB", RcStressStrain::ParabolaPlateau);
    DGN_GSEC_SHAPE_D square;
    square.strShapeName = L"SB";
    square.dDim[ShapeDim::Height] = square.dDim[ShapeDim::Width] = 400;
    // Refused for its missing bars, but the checks that follow still run on it.
    EXPECT_FALSE(column.Set_InputData_Sect(false, square, {}, 0));
    column.MakeCurve();
    column.SetLoad(600, 200);
    EXPECT_EQ(column.CheckToPu().ratio, 99.99);
}

TEST(ColumnCheck, NegativeStrengthFails)
{
    for (double CKeldraRC::*value : {&CKeldraRC::m_dFc, &CKeldraRC::m_dFy, &CKeldraRC::m_dEs}) {
        CheckedColumn column;
        // Changes one strength after the section was set, so the later steps have to notice it by
        // themselves.
        column.*value *= -1;
        for (const double Mx : {0., 10.}) {
            column.SetLoad(1000, Mx);
            EXPECT_FALSE(column.Get_RealPMCurveData(0, column.pm, column.balance, column.phiPnmax,
                                                    ColumnCheckMode::Proportional));
            EXPECT_EQ(column.Check().ratio, 99.99);
            EXPECT_EQ(column.CheckToPu().ratio, 99.99);
        }
    }
}

TEST(ColumnCheck, ForceThatIsNoNumberFails)
{
    CheckedColumn column;
    column.MakeCurve();
    // NaN and infinity are put in the place of the axial force and of either moment. An infinite
    // load must not turn into a ratio that looks like a number from a real check.
    for (const double bad : {std::nan(""), HUGE_VAL})
        for (const auto& [P, Mx, My] :
             {std::tuple{bad, 0., 0.}, {bad, 10., 0.}, {100., bad, 0.}, {0., 0., bad}}) {
            SCOPED_TRACE(testing::Message() << P << " " << Mx << " " << My);
            column.SetLoad(P, Mx, My);
            for (const Result& r :
                 {column.Check(), column.CheckToPu(), column.OnCurve(), column.OnCurveToPu()})
                EXPECT_EQ(r.ratio, 99.99);
        }
    double Vu, Vn;
    EXPECT_FALSE(column.Get_VuVn(ShapeIndex::Rectangle, std::nan(""), 1, 100, 100, Vu, Vn));
}

TEST(ColumnCheck, SafeLoadPassesAtItsAxialForce)
{
    CheckedColumn column;
    column.MakeCurve();
    for (const double P : {3.0, -3.0, 40.0, 700.0, 1500.0, 2790.0, -1400.0}) {
        column.SetLoad(P, 10);
        // At a held axial force, a moment below the strength is reported as exactly 1.0 and not as
        // its share. The forces run from near the tension limit of -1512 to near the cap of
        // 2804.3.
        EXPECT_EQ(column.CheckToPu().ratio, 1.0) << P;
    }
}

TEST(ColumnCheck, RegularShapeWithoutReferencePointTakesItsCentre)
{
    for (const wchar_t* name : {L"SB", L"SR"}) {
        DGN_GSEC_SHAPE_D shape;
        shape.strShapeName = name;
        shape.dDim[ShapeDim::Height] = 600;
        shape.dDim[ShapeDim::Width] = shape.strShapeName == L"SB" ? 300 : 0;
        DGN_GSEC_REBAR_COLUMN rebar;
        rebar.arRow.SetSize(1);
        rebar.arRow[0].nCount[0] = 4;
        rebar.arRow[0].dDepth = 60;
        for (auto& area : rebar.arRow[0].dArea) area[0] = area[1] = 500;
        for (auto& dia : rebar.arRow[0].dDia) dia[0] = dia[1] = 25.2;
        // A circle has only its diameter, given as the height, so its middle is 300 in both
        // directions.
        const double middle = shape.dDim[ShapeDim::Width] > 0 ? 150 : 300;
        for (const auto& [x, y] : {std::pair{0., 0.}, {170., 0.}, {0., 280.}}) {
            SCOPED_TRACE(testing::Message() << x << " " << y);
            shape.dCentX = x;
            shape.dCentY = y;
            TestColumn column;
            ASSERT_TRUE(column.Set_InputData_Sect(false, shape, rebar, 0));
            // Each coordinate is judged alone: 0 means not given and is replaced by the middle,
            // while the other one keeps its value.
            EXPECT_NEAR(column.m_dSectCenX, x != 0 ? x : middle, 1e-9);
            EXPECT_NEAR(column.m_dSectCenY, y != 0 ? y : 300, 1e-9);
        }
    }
}

TEST(ColumnCheck, BarsOfThePureStatesAddUp)
{
    TestColumn column;
    for (const double X : {-0.5, 1.0}) {
        const _UMD_RC_COL_SECT_CHK state = column.At(X, 0, true);
        double sum = 0;
        for (const _UMD_RC_COL_RBAR_RES& bar : state.arRbarRes) sum += bar.dForce;
        // Eight bars of 500 at 420 give 1680 kN, positive in compression and negative in tension.
        // The force of a bar is not reduced by the concrete it displaces.
        EXPECT_NEAR(sum, X < 0 ? 1680e3 : -1680e3, 1e-3);
        EXPECT_NEAR(sum, state.dCs + state.dTs, 1e-3);
    }
}

TEST(ColumnCheck, CurveThatPointsToTheLoad)
{
    CheckedColumn column(189, 600, 300);
    // The moments stand at 60 / 200 = 0.3. As the section is twice as high as wide, the neutral
    // axis has to turn by an angle of its own until the strength has that same direction.
    column.SetLoad(800, 200, 60);
    for (const int mode : {0, 1}) {
        SCOPED_TRACE(mode);
        ASSERT_TRUE(column.Get_RealPMCurveData(0, column.pm, column.balance, column.phiPnmax, mode));
        // The mode used to make the curve must match the check: 0 scales the whole load, 1 holds
        // the axial force.
        const Result check = mode == 0 ? column.Check() : column.CheckToPu();
        EXPECT_NEAR(check.phiMny / check.phiMnx, 0.3, 0.03);
        EXPECT_GT(column.pm.dAngle, 0);
    }
    column.SetLoad(800, 0, 60);
    ASSERT_TRUE(column.Get_RealPMCurveData(0, column.pm, column.balance, column.phiPnmax,
                                           ColumnCheckMode::Proportional));
    EXPECT_NEAR(column.pm.dAngle, pi / 2, 1e-9);
}

// Axial forces and moments across of almost nothing don't decide a check.
TEST(ColumnCheck, TinyForces)
{
    struct Case
    {
        const char* name;
        double P, Mx, My;
        const wchar_t* shape = L"SB";
    };
    // 1e-5 kN is a hundredth of a newton, the kind of rest that rounding leaves in a load.
    const Case cases[] = {
        {"axial compression", 1e-5, 100, 0},           {"axial tension", -1e-5, 100, 0},
        {"moment across", -260, 0.143, 18.4},          {"moment across, along x", -260, 18.4, 0.143},
        {"moment across, circle", 0, 50, 1e-5, L"SR"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        CheckedColumn column(189, 400, 400, c.shape);
        const auto ratio = [&](double P, double Mx, double My) {
            column.SetLoad(P, Mx, My);
            // The curve depends on the direction of the load, so it is made again for each one.
            column.Get_RealPMCurveData(0, column.pm, column.balance, column.phiPnmax,
                                       ColumnCheckMode::Proportional);
            return column.Check().ratio;
        };
        const double whole = ratio(c.P, c.Mx, c.My);
        // Compares with the same load after its tiny parts are set to 0. A jump between the two
        // would mean that a remainder had picked another branch.
        EXPECT_NEAR(whole, ratio(std::fabs(c.P) < 1 ? 0 : c.P, c.Mx < 1 ? 0 : c.Mx, c.My < 1 ? 0 : c.My),
                    0.02);
        // Keeps the comparison from passing with two ratios of 0.
        EXPECT_GT(whole, 0.1);
    }
}

TEST(ColumnCheck, DesignTakesATotalBarArea)
{
    CheckedColumn column;
    column.SetIsRCDgn(true);
    ASSERT_TRUE(column.SetSection(400, 400, L"SB", true));
    // The length of the line along which the steel is spread in design. `Get_PMCurve` wants the
    // area per mm of it, while `Check_PnMn` below takes the total of 4000.
    const double share = column.Get_RbarLenDgn();
    ASSERT_TRUE(column.Get_PMCurve(0, column.pm, column.balance, column.phiPnmax, 4000 / share));
    // Here the curve starts at pure compression: 0.85 x 28 x (160000 - 4000) + 1680000 = 5392800.
    EXPECT_NEAR(column.pm.arUnit[0].dP, 5392.8e3, 1);
    column.SetLoad(800, 300);
    Result r;
    ASSERT_TRUE(column.Check_PnMn(4000, column.pm, r.phi, r.phiPn, r.phiMnx, r.phiMny, r.ratio, nullptr));
    EXPECT_NEAR(r.ratio, column.OnCurve().ratio, 0.01 * r.ratio);

    // Without bars to design no load passes.
    column.Rbar.Initialize();
    for (const Result& none : {column.Check(), column.CheckToPu()}) {
        EXPECT_FALSE(none.done);
        EXPECT_EQ(none.ratio, 99.99);
    }
}

TEST(ColumnCheck, BlendedStatesPointToTheLoad)
{
    TestColumn column;
    column.Set_Force(0, 0, 0, 3, 4, 0, 0);
    auto a = column.At(0.3, 0, true), b = column.At(0.5, 0, true), out = a;
    // Gives the two states bar lists of different length. The blend may only cover the bars they
    // share, so five remain.
    b.arRbarRes.SetSize(5);
    column.Interpolate_Res(0.25, out, a, b);
    EXPECT_NEAR(out.dPn, 0.75 * a.dPn + 0.25 * b.dPn, 1e-3);
    EXPECT_NEAR(out.dMny / out.dMnx, 4.0 / 3, 1e-9);
    // The size of the moment is blended from the two states, but its direction comes from the
    // load, 3 to 4. Both states bend about x only.
    EXPECT_NEAR(std::hypot(out.dMnx, out.dMny), 0.75 * a.dMnx + 0.25 * b.dMnx, 1);
    EXPECT_EQ(out.arRbarRes.GetSize(), 5);
    // A load without moment has no direction, so the blended state keeps its own. With a share of
    // 0 it equals the first state.
    column.Set_Force(0, 0, 0, 0, 0, 0, 0);
    column.Interpolate_Res(0, out, a, b);
    EXPECT_NEAR(out.dMnx, a.dMnx, 1e-3);
}

}  // namespace

TEST(ColumnCheck, HalfOfAStateHasTheRatioOneHalf)
{
    CheckedColumn column;
    column.MakeCurve();
    const auto state = column.At(0.25, 0);  // compression-controlled, c = 300 of d = 340
    // c = 0.75 x 400 = 300, divided by the depth of 340 to the outermost bars.
    EXPECT_NEAR(column.GetCneuDeffRatio(0.0, 0.25, false), 300.0 / 340, 1e-9);
    // Half of the design strength, in N and mm since it bypasses `SetLoad`. Force and moment are
    // halved together, so the ratio along the load is 0.5.
    const _UMD_RC_FORCE load{.dPu = 0.5 * 0.65 * state.dPn, .dMux = 0.5 * 0.65 * state.dMnx};
    column.Set_Force(load);
    EXPECT_NEAR(column.Check().ratio, 0.5, 0.003);
    Result r;
    // This overload does without the detailed state and must agree with the check above.
    EXPECT_NEAR(column.Calc_Ratio(load.dPu, load.dMux, 0, column.phiPnmax, column.pm, r.phi, r.phiPn,
                                  r.phiMnx, r.phiMny, false),
                0.5, 0.003);
}
