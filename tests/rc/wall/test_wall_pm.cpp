/*
 * Tests the check and the design of a wall under axial force and moment, against hand calculations
 * and against each other. Check and Design wrap the calls with their many outputs, so that a test
 * builds one from a wall and a table of forces and reads its fields. A positive moment compresses
 * the far end and is reported in the fields ending in F, a negative one the start end, in those
 * ending in T. A ratio is strength over load, squared as soon as there is a moment, so values
 * below 1 fail. Row ids count from 1.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/allocations.h"
#include "rc/wall/wall_fixture.h"

namespace {

using State = Wall::State;
using Groups = Wall::Groups;

struct Check
{
    // Takes the bar groups apart from the wall, so that designed or damaged groups can be checked
    // without changing the wall's own.
    Check(Wall& wall, const _UMD_RC_WALL_FORCE& forces, const Groups& groups)
    {
        // One variable receives four outputs that no test reads.
        double unused;
        ok = wall.Check_PuMn(forces, groups, status, As, foundT, foundF, idT, idF, ratioT, ratioF, unused,
                             unused, unused, unused, curveT, curveF, capT, capF, balT, balF, rows);
    }
    // Works on a copy of the wall, so temporaries can be passed and the caller's wall stays as it
    // was.
    Check(Wall wall, const _UMD_RC_WALL_FORCE& forces) : Check(wall, forces, wall.m_Rebar.groups) {}

    bool ok, foundT, foundF;
    int status, idT, idF;
    double As, ratioT, ratioF;
    _UMD_RC_WALL_PM curveT, curveF;
    State capT, capF, balT, balF;
    CArray<_UMD_RC_WALL_PM_CHK_RESULT> rows;
};

struct Design
{
    Design(Wall wall, const _UMD_RC_WALL_FORCE& forces)
    {
        ok = wall.Design_PuMn(forces, status, AsTotal, AsReq, foundT, foundF, ratioT, ratioF, idT, idF,
                              designed, final, rows);
    }

    bool ok, foundT, foundF;
    int status, idT, idF;
    double AsTotal, AsReq, ratioT, ratioF;
    Groups designed, final;
    CArray<_UMD_RC_WALL_PM_DGN_RESULT> rows;
};

TEST(RcWall, KeyPoints)
{
    Wall wall;
    const Groups& bars = wall.m_Rebar.groups;
    State s;
    // The count is compared after the key points: finding them must not allocate.
    const int64_t allocations = Allocations();
    ASSERT_TRUE(wall.Get_PureCompStrength(false, bars, s));
    // 22.95 on the 200 by 4000 section less 3000 of steel, plus 3000 * 400, makes 19491150.
    EXPECT_NEAR(s.Pn, 19491e3, 500);
    EXPECT_DOUBLE_EQ(wall.Get_PhiPnMax(s.Pn), 0.8 * 0.65 * s.Pn);
    ASSERT_TRUE(wall.Get_BalanceStrength(true, bars, s));
    EXPECT_NEAR(s.Pn, 8861e3, 500);
    EXPECT_NEAR(s.Mn, 11269e6, 0.5e6);
    EXPECT_NEAR(s.phi, 0.65, 1e-12);
    ASSERT_TRUE(wall.Get_PureTensStrength(false, bars, s));
    EXPECT_EQ(s.Pn, -1200e3);
    EXPECT_EQ(s.epsT, 0.005);
    EXPECT_EQ(Allocations(), allocations);

    // From here on the concrete displaced by bars is no longer deducted from Pn, though Cd still
    // reports it for the one group inside the stress block.
    wall.SetReduceRebar(false);
    ASSERT_TRUE(wall.Get_CalcLimitCompStrength(false, bars, s));
    // The neutral axis lies at the far face, 4000 deep, so the block is 0.85 * 4000 = 3400. The
    // bars 200 from that face have a strain of 0.003 * 200 / 4000 and a stress of 30, and the
    // others yield at 400.
    EXPECT_NEAR(s.Pn, 22.95 * 200 * 3400 + 1500 * (400 + 30), 1e-6);
    EXPECT_NEAR(s.Cd, 22.95 * 1500, 1e-9);
    EXPECT_FALSE(Wall(136).Get_PureCompStrength(false, bars, s));
}

// Loads taken from the curves of an unsymmetric wall, halved, have the ratio 2².
TEST(RcWall, CapacityLiesOnTheCurveInEveryDirection)
{
    for (const int code : {121, 199, 135}) {
        Wall wall(code);
        wall.m_Rebar.groups = {{150, 4000}, {2000, 800}, {3700, 1200}};
        // The default tolerances would blur the comparison, so the search is made to run much
        // closer to the load's direction.
        wall.m_Option.angleTol = 1e-6, wall.m_Option.sineTol = 0;
        const Check base(wall, Table({{1, 1}}));
        const double cap = base.rows[0].phiPnMax;
        EXPECT_NEAR(base.curveF.capPoint.phi * base.curveF.capPoint.Pn, cap, 1e-3);
        for (const _UMD_RC_WALL_PM& curve : {base.curveT, base.curveF}) {
            ASSERT_EQ(curve.points.GetSize(), 25);
            // The first and last points are left out, as they are the purely axial ends of the
            // curve.
            for (int i = 1; i < 24; ++i) {
                const _UMD_RC_WALL_PM_UNIT& p = curve.points[i];
                // Above the cap on the axial force the load's ray meets the cap before the curve,
                // so the scale comes from cap / Pn instead of phi.
                const double scale = 0.5 * (p.phi * p.Pn > cap ? cap / p.Pn : p.phi);
                const Check check(wall, Table({{scale * p.Pn, (curve.compAtStart ? -scale : scale) * p.Mn}}));
                EXPECT_NEAR(check.rows[0].ratio, 4, 2e-3) << code << " point " << i;
                EXPECT_EQ(check.rows[0].compAtStart, curve.compAtStart) << code << " point " << i;
            }
        }
    }
}

TEST(RcWall, AxialAndNearlyAxialLoads)
{
    // The cap is 0.8 * 0.65 = 0.52 of the pure compression strength worked out in KeyPoints.
    const double cap = 0.52 * 19491150;
    Wall wall;
    wall.m_dSectCenY = 0;
    const Check check(wall,
                      Table({{5000e3, 0}, {-500e3, 0}, {5000e3, 100e6}, {5000e3, -100e6}, {0, 1000e6}}));
    EXPECT_NEAR(check.rows[0].ratio, cap / 5000e3, 1e-12);
    EXPECT_NEAR(check.rows[1].ratio, 0.85 * 1200 / 500, 1e-12);
    // The eccentricity is 100e6 / 5000e3 = 20, so the moment at the cap is 20 * cap. The small
    // moment also makes the ratio a square, unlike in the purely axial rows above.
    for (const int i : {2, 3}) {
        EXPECT_NEAR(check.rows[i].ratio, std::pow(cap / 5000e3, 2), 1e-9);
        EXPECT_NEAR(check.rows[i].phiMn, 20 * cap, 1e-3);
        EXPECT_TRUE(check.rows[i].capped);
    }
    // 3901.5·c = 600e3 + 900e3·(200 - c) / c: c = 179.8, and the bars at the compressed end pull too.
    EXPECT_NEAR(check.rows[4].phiMn, 0.85 * (600e3 * (3800 - 76.4) + 101.3e3 * (200 - 76.4)), 1e6);
    // Rows without moment count for the F side. Row 1 governs there with 2.027, just below the
    // 2.04 of the tension row.
    EXPECT_EQ(check.idF, 1);
    EXPECT_EQ(check.idT, 4);
}

TEST(RcWall, BarsAtTheVeryEndsCarryNoMoreTensionThanTheyHave)
{
    Wall wall;
    wall.m_Rebar.groups = {{0, 1500}, {4000, 1500}};
    // The more loaded group takes 2500 + 2.5 kN, and has 0.85·600.
    const Check check(wall, Table({{-5000e3, 10e6}, {-5000e3, -10e6}}));
    EXPECT_NEAR(std::sqrt(check.ratioF), 510 / 2502.5, 1e-5);
    EXPECT_NEAR(std::sqrt(check.ratioT), 510 / 2502.5, 1e-5);
}

TEST(RcWall, EccentricTensionFindsTheWeakEnd)
{
    Wall wall;
    wall.m_Rebar.groups = {{200, 1000}, {3800, 20}};
    // The pull acts 1000 from the start end: 222 kN of it at the far end, which has next to no steel. About
    // the start face: 1000·N = 400e3·200 + 8e3·3800 - Cc·a/2 at most.
    const Check check(wall, Table({{-1000e3, 1000e6}}));
    EXPECT_TRUE(check.foundT);
    EXPECT_LT(-check.capT.Pn, 110.4e3);
    // The strength must lie on the load's own ray, at the same eccentricity of 1000 from the
    // middle.
    EXPECT_NEAR(check.capT.Mn / check.capT.Pn, 1000, 10);
}

// With next to no steel at the end in tension the diagram runs almost along the load's ray.
TEST(RcWall, DefaultTolerancesDoNotOverstateTheCapacity)
{
    Wall wall, exact;
    // The reference is the same wall with a much finer search.
    exact.m_Option.angleTol = 1e-9, exact.m_Option.maxIter = 50;
    for (const double weak : {5.0, 600.0}) {
        wall.m_Rebar.groups = exact.m_Rebar.groups = {{200, 6000}, {3800, weak}};
        for (const double Pu : {-100e3, 100e3})
            for (double e = -4000; e <= 4000; e += 50) {
                const _UMD_RC_WALL_FORCE forces = Table({{Pu, Pu * e}});
                const double ratio = Check(wall, forces).rows[0].ratio / Check(exact, forces).rows[0].ratio;
                // The root undoes the square in the ratio, so the default search may overstate the
                // strength by 1.5 % at most. Only overstating is bounded here.
                EXPECT_LT(std::sqrt(ratio), 1.015) << weak << " mm², " << Pu << " N at " << e;
            }
    }
}

TEST(RcWall, DesignEndsOnAnAreaThatIsEnough)
{
    Wall wall;
    // Without tolerance the search has to end on the side that passes, since a ratio just below 1
    // already fails.
    wall.m_Option.dgnTol = 0;
    for (double Mu = 3000e6; Mu < 6000e6; Mu += 500e6)
        EXPECT_GE(Design(wall, Table({{500e3, Mu}})).ratioF, 1) << Mu;
}

TEST(RcWall, RowsWithoutForceGovernOnlyAlone)
{
    // The zero row has the smallest ratio, 0, yet must not govern. The two equal rows show that
    // the first of them is kept, and the huge moment is switched off by its apply flag and must
    // leave its result empty.
    _UMD_RC_WALL_FORCE forces = Table({{0, 0}, {1000e3, 2000e6}, {1000e3, 2000e6}, {0, 9e12}});
    forces.apply[3] = false;
    const Check check(Wall(), forces);
    EXPECT_EQ(check.idF, 2);
    EXPECT_GT(check.ratioF, 1);
    EXPECT_FALSE(check.foundT);
    EXPECT_EQ(check.rows[0].ratio + check.rows[3].phiPnMax, 0);
    EXPECT_EQ(Check(Wall(), Table({{0, 0}})).idF, 1);
}

TEST(RcWall, RefusesWhatCannotBeChecked)
{
    Wall wall;
    const _UMD_RC_WALL_FORCE forces = Table({{1000e3, 2000e6}});
    EXPECT_FALSE(Check(wall, Table({})).ok);
    EXPECT_FALSE(Check(wall, Table({{NAN, 1}})).ok);
    EXPECT_FALSE(Check(wall, forces, {}).ok);
    EXPECT_FALSE(Check(wall, forces, {{NAN, 1500}}).ok);
    EXPECT_FALSE(Check(wall, forces, {{-1800, 1500}, {1800, 1500}}).ok) << "from the middle";
    // Bars may lie outside the 4000 of the wall by a little, but not by the 1800 of positions
    // counted from the middle.
    EXPECT_TRUE(Check(wall, forces, {{-100, 1500}, {4100, 1500}}).ok) << "in a jacket";
    EXPECT_EQ(Check(Wall(189), forces).ratioF, 0);
    // The changes to the wall add up from here on: the expectations below run with one curve
    // segment and, further on, with the negative iteration limit too.
    wall.m_Option.curveSegments = 1;
    EXPECT_TRUE(Check(wall, forces).curveF.points.IsEmpty());
    wall.m_Option.maxIter = -5;
    EXPECT_EQ(Design(wall, forces).designed.GetSize(), 2);
    for (double* cover : {&wall.m_Rebar.dgnCoverFar, &wall.m_Rebar.dgnCoverStart}) {
        // Each cover is damaged alone and put back afterwards. The design must refuse it even for
        // a table without force, where there is nothing to size.
        const double kept = std::exchange(*cover, 6000);
        EXPECT_FALSE(Design(wall, forces).ok || Design(wall, Table({{0, 0}})).ok);
        *cover = kept;
    }
    wall.m_dEs = NAN;
    EXPECT_FALSE(Check(wall, forces).ok || Design(wall, forces).ok);
}

TEST(RcWall, DesignedSteelPassesTheCheck)
{
    Wall wall;
    const _UMD_RC_WALL_FORCE forces =
        Table({{1000e3, 6000e6}, {800e3, -3000e6}, {6000e3, 500e6}, {-300e3, 0}});
    const Design design(wall, forces);
    ASSERT_TRUE(design.ok);
    EXPECT_EQ(design.status, WallRebarStatus::WithinLimits);
    EXPECT_GT(design.final[0].As, 2 * design.final[1].As) << "the larger moment pulls at the start end";
    const Check check(wall, forces, design.final);
    // Between 1 and 1.01: the designed steel is enough, with at most one percent to spare.
    EXPECT_NEAR(std::min(check.ratioT, check.ratioF), 1.005, 0.005);
    // Equal to the last bit, so check and design have to go through the same calculation.
    EXPECT_EQ(check.ratioF, design.ratioF);
    EXPECT_EQ(check.rows[1].phiMn, design.rows[1].phiMn);

    wall.m_Option.shareMode = _UMD_RC_WALL_OPTION::FixedShare;
    wall.m_Option.farShare = 0.7;
    const Design fixed(wall, forces);
    EXPECT_NEAR(fixed.final[1].As / fixed.AsTotal, 0.7, 1e-12);
    // The larger moment pulls at the start end, so fixing 70 % of the steel at the far end costs
    // more in total.
    EXPECT_GT(fixed.AsTotal, design.AsTotal);
    // 2040e3 / (0.85 * 400) = 6000, and the tolerance admits up to one percent above it, nothing
    // below.
    EXPECT_NEAR(Design(Wall(), Table({{-2040e3, 0}})).AsTotal, 6030, 30);
}

TEST(RcWall, MovingSteelNeedsNoMoreThanTheBestFixedShare)
{
    Wall fixed;
    fixed.m_Option.shareMode = _UMD_RC_WALL_OPTION::FixedShare;
    // The table is taken by value because its combination ids are overwritten further down.
    for (_UMD_RC_WALL_FORCE forces : {Table({{5000e3, 7000e6}}), Table({{4000e3, 4000e6}, {5000e3, -8000e6}}),
                                      Table({{4000e3, 4000e6}, {0, 4000e6}})}) {
        const double As = Design(Wall(), forces).AsTotal;
        for (const double share : {0.0, 0.3, 0.5, 0.8, 1.0}) {
            fixed.m_Option.farShare = share;
            // The spare one percent allows for both searches stopping within their tolerance.
            EXPECT_LT(As, 1.01 * Design(fixed, forces).AsTotal) << share;
        }
        std::ranges::fill(forces.lcId, 7);
        EXPECT_EQ(Design(Wall(), forces).AsTotal, As) << "rows of one combination";
    }
}

TEST(RcWall, DesignReportsItsLimits)
{
    Wall wall;
    wall.m_Option.dgnMinMode = _UMD_RC_WALL_OPTION::RaiseToMinimum;
    for (const Load& light : {Load{0, 0}, Load{1000e3, 100e6}}) {
        const Design design(wall, Table({light}));
        EXPECT_EQ(design.status, WallRebarStatus::BelowMinimum);
        // 1200 is 0.0015 of the 200 by 4000 section, and it is reported even where the load needs
        // no steel.
        EXPECT_NEAR(design.AsReq, 1200, 1e-9);
        EXPECT_NEAR(design.final[0].As + design.final[1].As, 1200, 1e-9);
    }
    // No area carries the axial row, and the ratio of the other must not hide that.
    const Design heavy(wall, Table({{1000e3, 100e6}, {2e8, 0}}));
    EXPECT_EQ(heavy.status, WallRebarStatus::AboveMaximum);
    EXPECT_LT(heavy.ratioF, 1);
    EXPECT_EQ(heavy.idF, 2);
}

// Each curve is cut where its moment changes sign, and the part beyond goes to the other half with
// its sign turned. A crosses zero at 80, between 90 and 70, and B at -15, so both halves run from
// 80 to -15. A point that both curves have, such as the one at 100, appears once.
TEST(RcWall, HalfCurvesHandOverTheirNegativeStretches)
{
    const auto curve = [](std::initializer_list<Load> points, bool mirrored) {
        _UMD_RC_WALL_PM c;
        c.mirrored = mirrored;
        // A mirrored curve stores its moments negated, so the tables below can list both curves
        // with the same meaning of the sign.
        for (const Load& p : points) c.points.Add({1, 0, p.Pu, mirrored ? -p.Mu : p.Mu, 0});
        return c;
    };
    const auto flat = [](const _UMD_RC_WALL_PM& c) {
        std::vector<double> values;
        for (const auto& p : c.points) values.insert(values.end(), {p.Pn, p.Mn});
        return values;
    };
    _UMD_RC_WALL_PM A = curve({{100, -4}, {90, -2}, {70, 2}, {0, 9}, {-20, 3}}, false);
    _UMD_RC_WALL_PM B = curve({{100, 4}, {30, 8}, {-10, 3}, {-20, -3}}, true), halfA, halfB;
    // The half of B comes before that of A among the outputs.
    ASSERT_TRUE(Wall().Get_ReSetting_HalfPMCurver(A, B, halfB, halfA));
    EXPECT_EQ(flat(halfA), (std::vector<double>{80, 0, 70, 2, 0, 9, -20, 3, -15, 0}));
    EXPECT_EQ(flat(halfB), (std::vector<double>{80, 0, 90, 2, 100, 4, 30, 8, -10, 3, -15, 0}));
    // The input curve itself is changed by the call and has lost its mirroring.
    EXPECT_FALSE(B.mirrored);
}

TEST(RcWall, DepthsAndBarsOfEachEnd)
{
    Wall wall;
    wall.m_Rebar.groups = {{100, 1}, {3700, 1}};
    wall.m_Rebar.chkCoverFar = 350, wall.m_Rebar.dgnCoverStart = 0, wall.m_Rebar.chkAsFar = 900;
    wall.m_Rebar.layersFar.SetSize(1);
    auto& layer = wall.m_Rebar.layersFar[0];
    layer.count = 2, layer.faceDist = 50, layer.dia1 = 16;
    // The argument tells whether the start end is compressed. Depths run from the compressed end,
    // so the bars at 3700 count as they are and those at 100 as 4000 - 100.
    EXPECT_EQ(wall.Get_Dmax(true), 3700);
    EXPECT_EQ(wall.Get_Dmax(false), 3900);
    EXPECT_EQ(wall.Get_Deff(true), 3650);
    EXPECT_EQ(wall.Get_Deff(false), 3500);
    // The bar centre lies 50 from the face, less half the diameter of 16.
    EXPECT_EQ(wall.Get_TensFiberToRebarOut(1), 42);
    EXPECT_EQ(wall.Get_RbarSpace(true) + wall.Get_RbarAstChk(true), 1000);
    EXPECT_EQ(wall.Get_MinBarRatio(), 0.0012);
    // The larger diameter of the pair decides: 16 alone allows 0.0012, and a 19 next to it asks
    // for 0.0015.
    layer.dia2 = 19;
    EXPECT_EQ(wall.Get_MinBarRatio(), 0.0015);
    // In design mode the depth comes from the design cover instead of the groups: 4000 - 200.
    wall.SetIsRCDgn(true);
    EXPECT_EQ(wall.Get_Dmax(true), 3800);
    wall.Reset_Variables();
    EXPECT_TRUE(wall.m_Rebar.groups.IsEmpty() && wall.m_Option.rhoMax == 0 && wall.m_ShearRebar.dArea == 0);
}

}  // namespace
