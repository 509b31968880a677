/*
 * Runs the limit-state analysis on columns with eight bars and checks what it leaves in the
 * column's members and in RccResult. Analyse stores the forces before it runs the analysis, so
 * CurPn, CurMn, BalC or Po mean something only after it. The strengths are held against At, which
 * recomputes the forces from a neutral axis and an angle, and against closed formulas. The later
 * tests call single steps such as Comp_Zone, Get_Eccn and Set_RebarData_Layer directly, after
 * setting the members these read.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

#include "rc/column/column_fixture.h"

namespace {

constexpr double pi = std::numbers::pi;

// Limit-state design by EN 1992, with the fixture's eight bars as one layer and no limit of the eccentricity.
struct ClassicColumn : TestColumn
{
    explicit ClassicColumn(int code = DesignCode::En1992, double height = 400, double width = 400,
                           const wchar_t* shape = L"SB")
        : TestColumn(code, height, width, shape)
    {
        // Even with this off, AxialForceAlone expects Po on the concrete net of the bars, 160000 -
        // 4000 mm2.
        SetReduceRebar(false);
        DGNRCS_URCO_MAINBAR layer;
        layer.nNum = 8;
        layer.nNumSide = 3;
        layer.dCover = 60;
        layer.Bar1.dArea = 500;
        layer.Bar1.dDia = 25.2;
        MainBarLayers.Add(layer);
    }
    double Get_Emax() override { return 1e28; }

    void Analyse(double Pu, double Mux, double Muy)
    {
        // The resultant goes in beside its components and must agree with them: 200e6 and 60e6
        // make about 208.8e6.
        Set_Force(Pu, std::hypot(Mux, Muy), 0, Mux, Muy, 0, 0);
        ANALYSIS_RCCOLM_ROTA();
    }

    using CKeldra_RC_Column_Base_USD_LSD::Calc_cb;
    using CKeldra_RC_Column_Base_USD_LSD::Comp_Zone;
    using CKeldra_RC_Column_Base_USD_LSD::Get_Eccn;
    using CKeldra_RC_Column_Base_USD_LSD::Set_RebarData_Layer;
};

// The strength found has the load's eccentricity and direction, and the P-M calculator gives the same forces
// at the same neutral axis.
TEST(ClassicColumn, StrengthAtTheLoadsEccentricity)
{
    struct Case
    {
        const char* name;
        double height, width, Pu, Mux, Muy;
    };
    const Case cases[] = {
        {"compression governs", 400, 400, 1500e3, 100e6, 0},
        {"near the balance", 400, 400, 900e3, 160e6, 0},
        {"tension governs", 400, 400, 200e3, 150e6, 0},
        {"pulled", 400, 400, -300e3, 60e6, 0},
        {"about the other axis", 600, 300, 900e3, 0, 100e6},
        {"diagonal", 400, 400, 900e3, 100e6, 100e6},
        {"biaxial", 600, 300, 900e3, 200e6, 60e6},
        {"biaxial, tension governs", 600, 300, 100e3, 100e6, -60e6},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        ClassicColumn column(122, c.height, c.width);
        column.Analyse(c.Pu, c.Mux, c.Muy);
        const double Mu = std::hypot(c.Mux, c.Muy);
        // The quotient is Mn / Pn of the strength turned over and multiplied by Mu / Pu of the
        // load, so 1 means equal eccentricities. For the pulled column both axial forces are
        // negative and the signs cancel. A case with Pu = 0 would divide by zero.
        EXPECT_NEAR(column.CurPn / column.CurMn * Mu / c.Pu, 1, 0.05);
        // The strength is expected in the first quadrant even for a negative Muy: 100e6 with -60e6
        // gives atan2(60, 100), about 0.54 rad.
        EXPECT_NEAR(std::atan2(column.CurMny, column.CurMnx), std::atan2(std::fabs(c.Muy), c.Mux), 0.05);

        // X is the share of the turned depth on the tension side of the neutral axis: CurC at 0.3
        // of DepthRota gives X = 0.7.
        const double X = 1 - column.CurC / column.DepthRota;
        const _UMD_RC_COL_SECT_CHK chk = column.At(X, column.Rota);
        EXPECT_NEAR(column.CurPn, chk.dPn, 1);
        EXPECT_NEAR(column.CurMnx, chk.dMnx, 1e3);
        EXPECT_NEAR(column.CurMny, chk.dMny, 1e3);
        EXPECT_EQ(column.RccResult[ClassicResult::PhiPn], column.CurPn);
        EXPECT_EQ(column.RccResult[ClassicResult::PhiMn], column.CurMn);
    }
}

TEST(ClassicColumn, AxialForceAlone)
{
    struct Case
    {
        int code;
        double cap;
    };
    for (const Case& c : {Case{122, 1}, {113, 0.8}, {154, 0.75}, {172, 0.75}}) {
        SCOPED_TRACE(c.code);
        ClassicColumn column(c.code);
        const double fcd = column.Get_fc_Common_LSD(28, 0), fyd = column.Get_ft_Common_LSD(420, false, 0);
        const double alpha = column.Get_Alpha(c.code, 28, StressStrainType::Block);
        column.Analyse(1000e3, 0, 0);
        EXPECT_NEAR(column.Po, alpha * fcd * (160000 - 4000) + fyd * 4000, 1e-3);
        EXPECT_NEAR(column.CurPn, c.cap * column.Po, 1e-3);
        EXPECT_EQ(column.CurMn, 0);
        // 320 is 0.8 of the 400 deep section, for all four codes and whatever their cap.
        EXPECT_NEAR(column.CurC, 320, 1e-9);
        EXPECT_NEAR(column.RccResult[ClassicResult::AxialRatio], 1000e3 / (160000 * fcd), 1e-9);
        // The second run on the same object must replace the results of the first. In tension the
        // bars alone carry the force, and the cap has no part in it.
        column.Analyse(-1000e3, 0, 0);
        EXPECT_NEAR(column.CurPn, -fyd * 4000, 1e-3);
    }

    ClassicColumn other(189);  // not a limit-state code
    other.Analyse(1000e3, 100e6, 0);
    EXPECT_EQ(other.RccResult[ClassicResult::PhiPnMax], 0);
    for (int i = ClassicResult::PhiPn; i <= ClassicResult::PhiMn; ++i)
        EXPECT_EQ(other.RccResult[i], 1e-7) << i;
}

TEST(ClassicColumn, BalancedState)
{
    ClassicColumn column;
    column.Analyse(900e3, 160e6, 0);
    // The yield strain, 0.0021, comes from the strength without a partial factor. Were ecu 0.003,
    // the balanced axis would lie at 340 * 0.003 / 0.0051 = 200.
    const double ecu = column.Get_ecu(0), ey = 420.0 / 200000;
    EXPECT_NEAR(column.BalC, 340 * ecu / (ecu + ey), 1e-9);
    // Here the bar at 340 reaches yield in compression, so the axis lies beyond it: ecu * (1 - 340
    // / c) = ey. Type 7 below puts the axis through the bar, where the strain is zero.
    EXPECT_NEAR(column.Calc_cb(2, 340), 340 * ecu / (ecu - ey), 1e-9);
    EXPECT_NEAR(column.Calc_cb(7, 340), 340, 1e-9);
    const _UMD_RC_COL_SECT_CHK chk = column.At(1 - column.BalC / 400, 0);
    EXPECT_NEAR(column.BalPn, chk.dPn, 1);
    EXPECT_NEAR(column.CalcState.Balance.dCc, chk.dCc, 1);
    EXPECT_EQ(column.CalcState.CapList.arCapacity.GetSize(), 8);
}

// Against sums over a grid.
TEST(ClassicColumn, CompressionZone)
{
    struct Case
    {
        const char* name;
        int shape;
        double D1, D2;
    };
    const Case cases[] = {{"rectangle", 7, 600, 300}, {"circle", 6, 500, 0}, {"pipe", 5, 500, 100}};
    ClassicColumn column;
    for (const Case& c : cases) {
        column.m_nSectType = c.shape;
        column.m_dSectDim[0] = c.D1;
        column.m_dSectDim[1] = c.D2;
        for (const double angle : {0.0, 0.2, 1.0, 1.4, pi / 2}) {
            const double sine = std::sin(angle), cosine = std::cos(angle);
            // Distance from the middle to the compressed edge. For the rectangle it is the
            // corner's projection on (sin, cos), which holds for angles from 0 to pi / 2: 600 by
            // 300 at 0.2 rad gives about 323.8.
            const double top = c.shape == 7 ? (c.D1 * cosine + c.D2 * sine) / 2 : c.D1 / 2;
            for (const double share : {0.1, 0.3, 0.6, 0.95, 1.0}) {
                SCOPED_TRACE(::testing::Message() << c.name << ", angle " << angle << ", depth " << share);
                const double a = share * 2 * top;
                const double halfX = c.shape == 7 ? c.D2 / 2 : c.D1 / 2;
                double area = 0, sumX = 0, sumY = 0;
                constexpr int n = 200;
                for (int i = 0; i < n; ++i) {
                    for (int j = 0; j < n; ++j) {
                        // Cell centres lie half a step inside, so at angle 0 the edge of the zone
                        // falls between rows: a share of 0.1 takes exactly 20 of the 200.
                        const double x = halfX * (2 * (i + 0.5) / n - 1),
                                     y = c.D1 / 2 * (2 * (j + 0.5) / n - 1);
                        const double r = std::hypot(x, y);
                        if (x * sine + y * cosine < top - a) continue;
                        if (c.shape != 7 && r > c.D1 / 2) continue;
                        // D2 of a pipe is its wall: 500 and 100 leave a hole of radius 150.
                        if (c.shape == 5 && r < c.D1 / 2 - c.D2) continue;
                        ++area, sumX += x, sumY += y;
                    }
                }
                column.Rota = angle;
                double A, depth, xc, yc;
                column.Comp_Zone(a, A, depth, xc, yc);
                EXPECT_NEAR(A / (area * 2 * halfX * c.D1 / n / n), 1, 0.01);
                EXPECT_NEAR(xc, sumX / area, 1);
                EXPECT_NEAR(yc, sumY / area, 1);
                // Uses the returned centroid and not the grid's, so the tolerance can be far
                // tighter than above.
                EXPECT_NEAR(depth, top - xc * sine - yc * cosine, 1e-6);
            }
        }
    }
}

TEST(ClassicColumn, DesignEccentricity)
{
    struct Case
    {
        double Pu, Mu, e;
    };
    // The result takes its sign from Pu and ignores that of Mu: 10 and -50 give 5. It stops at
    // 100, the first argument, so 5000 / 10 = 500 becomes 100, which also serves a moment without
    // axial force.
    const Case cases[] = {{0, 5, 100},     {0, 0, 0.2},   {10, -50, 5},
                          {10, 5000, 100}, {-10, 50, -5}, {-10, 5000, -100}};
    ClassicColumn column;
    for (const Case& c : cases) {
        column.Set_Force(c.Pu, c.Mu, 0, 0, 0, 0, 0);
        EXPECT_EQ(column.Get_Eccn(100, 20), c.e) << c.Pu << ", " << c.Mu;
    }
}

TEST(ClassicColumn, CornerBarsOfALayer)
{
    ClassicColumn column;
    DGNRCS_URCO_MAINBAR layer = column.MainBarLayers[0];
    layer.bBar2 = true;
    layer.Bar2.dArea = 800;
    layer.Bar2.dDia = 32;
    column.Set_RebarData_Layer(false, layer);
    EXPECT_EQ(column.BarArea, 500);
    EXPECT_EQ(column.CornerBarArea, 800);
    EXPECT_EQ(column.BarCover, 60);
    // Four bars are all corner bars, so Bar2 takes over as the main bar and no separate corner
    // area remains.
    layer.nNum = 4;
    column.Set_RebarData_Layer(false, layer);
    EXPECT_EQ(column.BarArea, 800);
    EXPECT_EQ(column.CornerBarArea, 0);
    // The clear cover stays and the centre moves inwards by half the difference of the diameters:
    // 60 + (32 - 25.2) / 2 = 63.4.
    EXPECT_NEAR(column.BarCover, 63.4, 1e-9);
}

}  // namespace
