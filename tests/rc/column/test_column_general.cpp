/*
 * Checks columns whose section is a free outline with bars at given points. Single states from At
 * are held against hand values, fibre sums and the regular column; whole curves and surfaces are
 * then held against At. A surface is built by Get_3DPMCurveData_Zuv, converted by
 * CKeldra_3DPM_Tool and read back one direction at a time. The section must be set before a state
 * or curve is asked for, and the turned sections a column keeps between builds must follow its
 * settings. The last tests cover refused input, allocations and the depths of the bars.
 */
#include <gtest/gtest.h>

#include <climits>
#include <cmath>
#include <numbers>

#include "keldra/dgn_data_saver.h"
#include "keldra/keldra_3dpm_tool.h"
#include "platform/allocations.h"
#include "rc/column/general_fixture.h"

namespace {

constexpr double pi = std::numbers::pi;
using Points = GeneralColumn::Points;

// A quarter turn counter-clockwise.
Points Turned(Points points)
{
    // The pair copies both old values before the assignment; otherwise y would receive the new x.
    // (50, -300) becomes (300, 50).
    for (auto& [x, y] : points) std::tie(x, y) = std::pair(-y, x);
    return points;
}

// Cross-sections by their symmetry type, about the origin.
struct Shape
{
    const char* name;
    // The number the surface must report in nValue2: 1 no symmetry, 2 about both axes, 3 left and
    // right alike, 4 top and bottom alike, 5 unchanged by half a turn.
    int symmetry;
    Points outline, bars;
};
// Web 100 wide from -300 to 100 under a flange 500 wide up to 200; EffectiveDepths counts from
// these edges.
const Points kTee = {{-50, -300}, {50, -300},  {50, 100},   {250, 100},
                     {250, 200},  {-250, 200}, {-250, 100}, {-50, 100}};
const Points kTeeBars = {{0, -260}, {-210, 150}, {210, 150}, {0, 150}};
// The L must stay first: the fibre test takes kShapes[0] and cuts out the notch of just this
// outline.
const Shape kShapes[] = {
    {"L",
     1,
     {{-200, -300}, {200, -300}, {200, -150}, {-50, -150}, {-50, 300}, {-200, 300}},
     {{-160, -260}, {160, -260}, {160, -190}, {-160, 260}, {-90, 260}}},
    {"rectangle",
     2,
     {{-200, -100}, {200, -100}, {200, 100}, {-200, 100}},
     {{-160, -60}, {160, -60}, {160, 60}, {-160, 60}}},
    {"T", 3, kTee, kTeeBars},
    {"T on its side", 4, Turned(kTee), Turned(kTeeBars)},
    {"parallelogram",
     5,
     {{-250, -150}, {150, -150}, {250, 150}, {-150, 150}},
     {{-180, -110}, {120, -110}, {180, 110}, {-120, 110}}},
};

// The states of the square column, worked by hand for the regular section.
TEST(GeneralColumn, StatesOfTheSquareColumn)
{
    for (const int type : {3, 4}) {
        GeneralColumn column(189, type);
        ASSERT_TRUE(column.SetRectangle(400, 400));
        // The axis at which the bars at 340 just yield: c = 340 * 0.003 / (0.003 + 0.0021) = 200,
        // so X = 0.5.
        const double Xb = column.Get_BalancedXb(400, 340);
        for (const int quarter : {0, 1, 2, 3}) {
            SCOPED_TRACE(::testing::Message() << "type " << type << ", quarter " << quarter);
            const double angle = quarter * pi / 2;
            const auto compression = column.At(0, angle);
            // 0.85 * 28 * (160000 - 4000) + 420 * 4000 = 5392.8e3. Compressive strain counts as
            // negative in dEt.
            EXPECT_NEAR(compression.dPn, 5392.8e3, 1);
            EXPECT_NEAR(compression.dEt, -0.003, 1e-12);
            // With the axis at the compressed edge or beyond it, all bars yield in tension: 4000 *
            // 420 = 1680e3.
            for (const double X : {1.0, 1.2}) EXPECT_NEAR(column.At(X, angle).dPn, -1680e3, 1);
            EXPECT_EQ(column.At(1, angle).dSumComp, 0);
            const auto balance = column.At(Xb, angle, true);
            // The block is 0.85 * 200 = 170 deep and gives 1618.4e3. Three bars in compression,
            // less the concrete they displace, add 594.3e3, three in tension take off 630e3, and
            // the two on the axis give nothing. About the middle, with arms of 115 and 140, that
            // makes 357.518e6.
            EXPECT_NEAR(balance.dPn, 1582.7e3, 1);
            EXPECT_NEAR(balance.dMnx, 357.518e6 * std::cos(angle), 1e3);
            // At a positive angle the compressed side turns towards negative x, hence the minus
            // sign.
            EXPECT_NEAR(balance.dMny, -357.518e6 * std::sin(angle), 1e3);
            EXPECT_NEAR(balance.dEt, 0.0021, 1e-12);
            EXPECT_EQ(balance.nKind, StateKind::WithBars);
            double bars = 0, moment = 0;
            for (const auto& bar : balance.arRbarRes) {
                bars += bar.dForce;
                // Bar positions count from the corner of the box, so 200 moves the moment to the
                // middle of the section.
                moment += bar.dForce * (bar.dY - 200);
            }
            EXPECT_NEAR(bars, balance.dCs + balance.dTs, 1e-3);
            EXPECT_NEAR(moment, balance.dMscx + balance.dMstx, 1);
        }
    }
}

// By partial factors, and by CSA, which reduces the force of every bar.
TEST(GeneralColumn, ForcesOfTheBarsAddUp)
{
    for (const int code : {122, 152, 172}) {
        GeneralColumn column(code);
        ASSERT_TRUE(column.SetRectangle(400, 400));
        for (const double X : {0.2, 0.6}) {
            SCOPED_TRACE(::testing::Message() << code << " at " << X);
            const auto state = column.At(X, 0.3, true);
            double bars = 0;
            for (const auto& bar : state.arRbarRes) bars += bar.dForce;
            EXPECT_NEAR(bars, state.dCs + state.dTs, 1e-3);
        }
    }
}

// The same section by small fibres, with the parabola of the second stress-strain type.
TEST(GeneralColumn, InclinedNeutralAxisAgreesWithFibres)
{
    for (const int type : {2, 3, 4}) {
        GeneralColumn column(189, type);
        const Shape& shape = kShapes[0];
        ASSERT_TRUE(column.SetGeneral(shape.outline, shape.bars, 0, 0));
        // The fibres keep the concrete under the bars, so the column must not deduct it either.
        column.SetReduceRebar(false);
        // Strain at the top of the parabola, about 0.0019. It follows from a starting slope of
        // 24870: twice the peak stress 0.85 * 28 over that slope.
        const double eps0 = 2 * 0.85 * 28 / 24870;
        for (const double angle : {0.4, 2.0, 4.0}) {
            for (const double X : {0.3, 0.6}) {
                SCOPED_TRACE(::testing::Message() << "type " << type << ", " << angle << " at " << X);
                const auto height = [&](double x, double y) {
                    // Coordinate along the direction of compression, (-sin, cos) of the angle.
                    return y * std::cos(angle) - x * std::sin(angle);
                };
                double top = -1e9, bottom = 1e9;
                for (const auto& [x, y] : shape.outline) {
                    top = std::max(top, height(x, y));
                    bottom = std::min(bottom, height(x, y));
                }
                const double c = (1 - X) * (top - bottom);
                double P = 0, Mx = 0, My = 0;
                const auto add = [&](double F, double x, double y) { P += F, Mx += F * y, My += F * x; };
                // Fibres of 2 by 2, hence the factor 4 below. Their centres have odd coordinates
                // and so never fall on an edge of the outline.
                for (double x = -199; x < 200; x += 2) {
                    for (double y = -299; y < 300; y += 2) {
                        if (x > -50 && y > -150) continue;
                        const double depth = top - height(x, y), strain = 0.003 * (1 - depth / c);
                        // The lower limit drops tension in the concrete; the upper one holds the
                        // stress at its peak once the strain passes eps0.
                        const double e = std::clamp(strain / eps0, 0.0, 1.0);
                        // The parabola gives 0.75 of the peak at half of eps0. For the other types
                        // the comparison yields 1 inside the block and 0 below it.
                        const double share = type == 2 ? 2 * e - e * e : depth < 0.85 * c;
                        add(4 * 0.85 * 28 * share, x, y);
                    }
                }
                for (const auto& [x, y] : shape.bars) {
                    const double strain = 0.003 * (1 - (top - height(x, y)) / c);
                    add(500 * std::clamp(200000 * strain, -420.0, 420.0), x, y);
                }
                const auto chk = column.At(X, angle);
                EXPECT_NEAR(chk.dPn, P, 6e3);
                EXPECT_NEAR(chk.dMnx, Mx, 1.5e6);
                EXPECT_NEAR(chk.dMny, My, 1.5e6);
            }
        }
    }
}

// Above 40 MPa the KDS codes lower the block of a general section as that of a regular one.
TEST(GeneralColumn, StressBlockOfHighStrengthConcrete)
{
    for (const int code : {132, 134, 199}) {
        SCOPED_TRACE(code);
        TestColumn regular(code);
        GeneralColumn general(code), strips(code, 4);
        // All three get the strength before any state is computed; the default of the fixture
        // would stay below the 40 MPa where the block changes.
        regular.m_dFc = general.m_dFc = strips.m_dFc = 70;
        ASSERT_TRUE(general.SetRectangle(400, 400) && strips.SetRectangle(400, 400));
        for (const double X : {0.0, 0.4, 0.7}) {
            // The general section gives pure compression at X = 0. The regular one is asked at -1,
            // where the axis lies a full depth beyond the far edge.
            const double P = regular.At(X == 0 ? -1 : X, 0).dPn;
            EXPECT_NEAR(general.At(X, 0).dPn, P, 1e-6 * P);
            EXPECT_NEAR(strips.At(X, 0).dPn, P, 1e-3 * P);
        }
    }
}

// One curve at a quarter turn, first against the hand values of the square, then point by point
// against the regular column, and last with input that can't give a curve.
TEST(GeneralColumn, CurveAtAnAngle)
{
    GeneralColumn column;
    ASSERT_TRUE(column.SetRectangle(400, 400));
    _UMD_RC_PM pm, regular;
    _UMD_RC_COL_SECT_CHK balance, strongest;
    double phiPnmax, regularPnmax;
    ASSERT_TRUE(column.Get_PMCurve_Zuv(pi / 2, pm, balance, phiPnmax, 0, false));
    EXPECT_NEAR(pm.dDeff, 340, 1e-9);
    EXPECT_NEAR(balance.dPn, 1582.7e3, 1);
    EXPECT_NEAR(phiPnmax, 0.8 * 0.65 * 5392.8e3, 1);
    // pm.Balance is not the balanced state, which is in `balance`: its reduced force lies at the
    // cap, about 2804e3, while 0.65 * 1582.7e3 is only about 1029e3.
    EXPECT_NEAR(pm.Balance.dPhi * pm.Balance.dP, phiPnmax, 0.01 * phiPnmax);

    TestColumn other;
    // Equal step numbers make the points with the same index comparable.
    other.PMCurveStepNum = column.PMCurveStepNum;
    ASSERT_TRUE(other.Get_PMCurve(pi / 2, regular, strongest, regularPnmax, 0));
    ASSERT_EQ(pm.arUnit.GetSize(), regular.arUnit.GetSize());
    for (int i = 2; i < pm.arUnit.GetSize(); ++i) {  // point 1 is pure compression here
        SCOPED_TRACE(i);
        EXPECT_NEAR(pm.arUnit[i].dPhi, regular.arUnit[i].dPhi, 1e-9);
        // The regular column turns the other way, so its moment about y has the opposite sign.
        EXPECT_NEAR(pm.arUnit[i].dMy, -regular.arUnit[i].dMy, 1e5);
    }

    column.SearchMaxMoment = true;
    ASSERT_TRUE(column.Get_PMCurve_Zuv(pi / 2, pm, strongest, phiPnmax, 0, false));
    // Both moments are negative at this angle. No point of the curve may exceed the strongest
    // state by more than 0.1 %.
    for (const auto& unit : pm.arUnit) EXPECT_LE(-unit.dMy, -1.001 * strongest.dMny);

    column.PMCurveStepNum = 1;
    EXPECT_FALSE(column.Get_PMCurve_Zuv(0.0, pm, balance, phiPnmax, 0, false));
    // Restored so that the next refusal can come only from the missing bars.
    column.PMCurveStepNum = 25;
    column.Rbar.Initialize();
    EXPECT_FALSE(column.Get_PMCurve_Zuv(0.0, pm, balance, phiPnmax, 0, false));
    EXPECT_FALSE(TestColumn().Get_PMCurve_Zuv(0.0, pm, balance, phiPnmax, 0, false));  // a regular section
}

// Stored curves, and those that the symmetry adds to them, are the strengths at the angles they name.
TEST(GeneralColumn, SurfaceOfEverySymmetry)
{
    for (const Shape& shape : kShapes) {
        for (const double stretch : {1.0, 10.0}) {  // the angles of a long section crowd
            for (const int type : {1, 3}) {
                SCOPED_TRACE(::testing::Message()
                             << shape.name << ", stretched " << stretch << ", type " << type);
                const auto stretched = [&](Points points) {
                    // The origin of the shape moves to (200, 200 * stretch), the centre passed to
                    // SetGeneral, so the symmetry about the centre survives. (50, -300) stretched
                    // by 10 becomes (250, -1000).
                    for (auto& [x, y] : points) x += 200, y = (y + 200) * stretch;
                    return points;
                };
                GeneralColumn column(189, type);
                ASSERT_TRUE(
                    column.SetGeneral(stretched(shape.outline), stretched(shape.bars), 200, 200 * stretch));
                _UMD_RC_3DPM data;
                ASSERT_TRUE(column.Get_3DPMCurveData_Zuv(0, data));
                EXPECT_EQ(data.nValue2, shape.symmetry);

                CKeldra_3DPM_Tool tool;
                // The aspect has to be known before the conversion and the reading of the curves.
                tool.Set_SectionAspect(stretch);
                _UMD_3DPM_DATA surface;
                ASSERT_TRUE(tool.Get_ConvertToPMTool(SurfaceKind::Nominal, data, surface));
                CKeldra_3DPM_Tool::Units curve;
                _UMD_PMCV_UNIT_BALANCE balance;
                // Six steps in a quadrant make 24 directions in a full turn, including those that
                // exist only through symmetry.
                for (int id = 0; id < 24; ++id) {
                    SCOPED_TRACE(id);
                    ASSERT_TRUE(tool.Get_PmcvDataToDirID(surface, id, 0, curve, balance));
                    ASSERT_EQ(curve.GetSize(), 25);
                    for (const int i : {0, 6, 12, 20, 24}) {
                        // The curve is checked at the angle it reports itself, so a mirrored curve
                        // with the wrong angle or sign fails here.
                        const auto chk = column.At(curve[i].dX, balance.dAngle);
                        // Forces grow with the stretched area, moments with the area and the arm,
                        // hence the square below.
                        EXPECT_NEAR(chk.dPn, curve[i].dP, 100 * stretch);
                        // The tool names the axes differently: its dMy is Mnx of the state and its
                        // dMz is Mny.
                        EXPECT_NEAR(chk.dMnx, curve[i].dMy, 2e4 * stretch * stretch);
                        EXPECT_NEAR(chk.dMny, curve[i].dMz, 2e4 * stretch * stretch);
                    }
                    EXPECT_NEAR(curve[12].dP, balance.dP, 1);
                }
                for (const auto& zero : data.arChk2) {
                    EXPECT_NEAR(column.At(zero.dX, zero.dAngle).dPn, 0, 0.01 * data.dValue);
                    // Halves the interval 20 times to find the exact axis without axial force. The
                    // force falls as X grows, so a positive one moves the lower end up.
                    double lo = 0.95 * zero.dX, hi = 1.05 * zero.dX;
                    for (int i = 0; i < 20; ++i)
                        (column.At((lo + hi) / 2, zero.dAngle).dPn > 0 ? lo : hi) = (lo + hi) / 2;
                    const auto chk = column.At(lo, zero.dAngle);
                    const double M = std::hypot(chk.dMnx, chk.dMny);
                    EXPECT_NEAR(chk.dMnx, zero.dMnx, 0.01 * M);
                    EXPECT_NEAR(chk.dMny, zero.dMny, 0.01 * M);
                }
            }
        }
    }
}

// Sections turned for one set of angles don't serve another.
TEST(GeneralColumn, AnglesMayChangeBetweenSurfaces)
{
    GeneralColumn column, fresh;
    fresh.Set_EqualRotation(true);
    ASSERT_TRUE(column.SetRectangle(300, 1800) && fresh.SetRectangle(300, 1800));
    _UMD_RC_3DPM first, second, expected;
    ASSERT_TRUE(column.Get_3DPMCurveData_Zuv(0, first));
    column.Set_EqualRotation(true);
    ASSERT_TRUE(column.Get_3DPMCurveData_Zuv(0, second) && fresh.Get_3DPMCurveData_Zuv(0, expected));
    // Proves that the two sets of angles differ at this point; without it the exact match below
    // would say nothing.
    EXPECT_NE(first.arPM[2].arUnit[9].dMx, expected.arPM[2].arUnit[9].dMx);
    EXPECT_EQ(second.arPM[2].arUnit[9].dMx, expected.arPM[2].arUnit[9].dMx);
}

TEST(GeneralColumn, SurfaceThatCannotBeBuilt)
{
    GeneralColumn column;
    ASSERT_TRUE(column.SetRectangle(300, 600));
    _UMD_RC_3DPM data;
    // With 25 points the balanced state is number 12, the middle one; 24 points have no middle.
    // The extreme values check that the count is refused before it is used for sizes.
    for (const int points : {-1, 0, 1, 24, INT_MIN, INT_MAX}) {
        SCOPED_TRACE(points);
        column.PMCurveStepNum = points;
        EXPECT_FALSE(column.Get_3DPMCurveData_Zuv(0, data));
    }
    column.PMCurveStepNum = 25;
    // Four quadrants of INT_MAX divisions wouldn't fit an int.
    for (const int divisions : {0, INT_MIN, INT_MAX}) {
        column.DivNumPerQuadrant = divisions;
        EXPECT_FALSE(column.Get_3DPMCurveData_Zuv(0, data));
    }
    column.DivNumPerQuadrant = 6;
    for (double CKeldraRC::*value : {&CKeldraRC::m_dFc, &CKeldraRC::m_dFy, &CKeldraRC::m_dEs}) {
        // Puts the strength back after each pass, so that just one value is negative at a time and
        // the build below succeeds.
        const CDgnDataSaver strength(&(column.*value));
        column.*value *= -1;
        _UMD_RC_PM pm;
        _UMD_RC_COL_SECT_CHK chk;
        double phiPnmax;
        EXPECT_FALSE(column.Get_3DPMCurveData_Zuv(0, data));
        // An integer first argument means a direction number and the call takes two states; the
        // double in the next call is an angle.
        EXPECT_FALSE(column.Get_PMCurve_Zuv(0, pm, chk, chk, phiPnmax, 0, false));
        EXPECT_FALSE(column.Get_PMCurve_Zuv(0.0, pm, chk, phiPnmax, 0, false));
    }
    column.MomentTol = 0.05;
    EXPECT_TRUE(column.Get_3DPMCurveData_Zuv(0, data));
    // The build lowers a tolerance of 0.05 to 0.01 and leaves it so in the member.
    EXPECT_EQ(column.MomentTol, 0.01);
    // A rectangle needs one quadrant only: six divisions have seven curves, both ends included.
    EXPECT_EQ(data.arPM.GetSize(), 7);

    column.Rbar.Initialize();
    // The turned sections go as well, or those left from the build above could stand in for the
    // cleared bars.
    column.RotateSect.Initialize();
    EXPECT_FALSE(column.Get_3DPMCurveData_Zuv(0, data));
}

// The number of allocations in a build must not depend on the number of points on its curves.
TEST(GeneralColumn, PointsAllocateNothing)
{
    for (const int type : {1, 3}) {
        SCOPED_TRACE(type);
        GeneralColumn column(189, type);
        ASSERT_TRUE(column.SetGeneral(kShapes[0].outline, kShapes[0].bars, 0, 0));
        _UMD_RC_3DPM data;
        const auto count = [&](int points) {
            column.PMCurveStepNum = points;
            const int64_t before = Allocations();
            column.Get_3DPMCurveData_Zuv(0, data);
            return Allocations() - before;
        };
        // This first count is dropped, because the first build also allocates what later ones find
        // in place.
        count(25);
        EXPECT_EQ(count(25), count(251));
    }
}

// Depth of the deepest bar below the compressed edge, in the four directions.
TEST(GeneralColumn, EffectiveDepths)
{
    GeneralColumn column;
    ASSERT_TRUE(column.SetGeneral(kTee, kTeeBars, 0, 0));
    // From the top at 200 to the bar at -260 is 460, from the bottom at -300 to the bars at 150 is
    // 450, and from either side at 250 to the far bar at 210 is 460. Directions 0 and 5 don't
    // exist and give 0.
    const double depths[] = {0, 460, 450, 460, 460, 0};
    for (int direction = 0; direction < 6; ++direction)
        EXPECT_NEAR(column.Calc_Deff_Zuv(direction, false), depths[direction], 1e-9) << direction;

    double below, above;
    // X = 0.5 of the height 500 puts the axis at 200 - 250 = -50: the lowest bar is 210 below it
    // and the flange bars are 200 above.
    ASSERT_TRUE(column.Cal_MaxDistRbar_Zuv(0.5, 0, 500, below, above, false));
    EXPECT_NEAR(below, 210, 1e-9);
    EXPECT_NEAR(above, 200, 1e-9);
    ASSERT_TRUE(column.Cal_MaxDistRbar_Zuv(0.5, 12, 500, below, above, false));  // upside down
    EXPECT_NEAR(below, 200, 1e-9);
    EXPECT_NEAR(above, 210, 1e-9);
    _UMD_RC_CON_PART_LIST strips;
    _UMD_RC_RBAR_LIST bars;
    // A T needs only the directions of half a turn, 0 to 12, so these are the first ones outside
    // on either side.
    for (const int id : {-1, 13}) {
        EXPECT_FALSE(column.Cng_AxisDir_Zuv(id, strips, bars)) << id;
        EXPECT_FALSE(column.Cal_MaxDistRbar_Zuv(0.5, id, 500, below, above, false)) << id;
    }

    column.SetIsRCDgn(true);  // no bar of a fixed area
    EXPECT_EQ(column.Calc_Deff_Zuv(1, true), 0);
    EXPECT_NEAR(column.Calc_Deff_Zuv(1, false), 460, 1e-9);
}

}  // namespace
