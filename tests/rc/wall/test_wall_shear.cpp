/*
 * Tests the shear check and the shear design of a wall against hand calculations. Shear runs the
 * check when it is built and keeps the outputs, while the design is called directly. The ratio is
 * load over strength, so values above 1 fail, the other way round from the axial force and moment
 * tests. Several tests feed the designed steel back as a bar spacing and check the wall again.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "rc/wall/wall_fixture.h"

namespace {

using namespace WallShearStatus;

struct Shear
{
    Shear(Wall wall, const _UMD_RC_WALL_FORCE& forces)
        : ok(wall.Check_Shear(forces, id, Vu, Pu, ratio, status, AvPerS, rows))
    {
    }
    int id, status;
    double Vu, Pu, ratio, AvPerS;
    CArray<_UMD_RC_WALL_SHEAR_CHK_RESULT> rows;
    // Has to stay the last member. Members are initialised in the order of declaration, and the
    // call that sets this one writes to rows, which must exist by then.
    bool ok;
};

// d = 3800, φ = 0.75: 658 kN of concrete without axial force, 867 kN of steel at 250.
const double kVc = std::sqrt(27.0) * 200 * 3800 / 6, kVs = 142.6 * 400 * 3800;

TEST(RcWallShear, CheckByHand)
{
    // Compression of 5600e3 raises the concrete part to 1 + 5600e3 / (14 * 800000) = 1.5, and
    // tension of 1400e3 lowers it to 1 - 1400e3 / (3.5 * 800000) = 0.5. The steel counts for at
    // most four times the concrete, hence 5 * kVc. In the least steel row the spacing of 900 also
    // exceeds 600, but 142.6 / 900 = 0.158 lies below the least 0.175, and that is the status
    // reported.
    const struct
    {
        const char* name;
        double Nu, Vu, s, Vn, sMax;
        int status;
    } cases[] = {
        {"no steel needed", 0, 400e3, 900, kVc + kVs / 900, 600, Adequate},
        {"compression", 5600e3, -1000e3, 250, 1.5 * kVc + kVs / 250, 600, Adequate},
        {"tension", -1400e3, 800e3, 250, 0.5 * kVc + kVs / 250, 600, Adequate},
        {"spacing halved", 0, 1600e3, 350, kVc + kVs / 350, 300, SpacingTooWide},
        {"least steel", 0, 600e3, 900, kVc + kVs / 900, 600, BelowMinimum},
        {"steel capped", 0, 2500e3, 50, 5 * kVc, 600, SectionTooSmall},
        {"no spacing, no steel", 0, 600e3, 0, kVc, 600, BelowMinimum},
    };
    for (const auto& c : cases) {
        Wall wall;
        wall.m_ShearRebar.dSpace = c.s;
        // The small first row makes sure that the governing id is found, not just left at 1.
        const Shear shear(wall, Table({{0, 0, 1e3}, {c.Nu, 1, c.Vu}}));
        ASSERT_TRUE(shear.ok);
        EXPECT_EQ(shear.id, 2) << c.name;
        EXPECT_NEAR(shear.ratio, std::fabs(c.Vu) / (0.75 * c.Vn), 1e-12) << c.name;
        EXPECT_NEAR(shear.rows[1].phiVn, 0.75 * c.Vn, 1e-6) << c.name;
        EXPECT_EQ(shear.rows[1].sMax, c.sMax) << c.name;
        EXPECT_EQ(shear.status, c.status) << c.name;
        EXPECT_DOUBLE_EQ(shear.AvPerS, c.s > 0 ? 142.6 / c.s : 0) << c.name;

        // Designed before there are bars, it fails only where no steel helps.
        wall.m_ShearRebar = {};
        int id;
        double AvPerS;
        CArray<_UMD_RC_WALL_SHEAR_DGN_RESULT> rows;
        ASSERT_TRUE(wall.Design_Shear(Table({{c.Nu, 1, c.Vu}}), id, AvPerS, rows));
        EXPECT_EQ(rows[0].status, c.status == SectionTooSmall ? SectionTooSmall : Adequate) << c.name;
    }
}

TEST(RcWallShear, OptionsAndEnds)
{
    Wall wall(124);
    wall.m_dFc = 36;
    wall.m_bLightweight = true, wall.m_dLambda = 0.75;
    wall.m_Rebar.chkCoverFar = 400;
    wall.m_Option.relaxMinShear = false;
    const auto row = Shear(wall, Table({{0, -1, 300e3}})).rows[0];
    EXPECT_EQ(row.cover, 400);
    // The root of 36 over 6 is 1, so only the lightweight factor, the thickness and the depth of
    // 4000 - 400 remain.
    EXPECT_DOUBLE_EQ(row.Vc, 0.75 * 200 * 3600);
    EXPECT_TRUE(row.reinfNeeded);
    // 0.0625 * sqrt(36) = 0.375 governs over the 0.35 used in the other tests, and the spacing of
    // 250 turns it into an area.
    EXPECT_DOUBLE_EQ(row.AvMin, 0.375 * 200 / 400 * 250);
    EXPECT_EQ(wall.Get_AlwStressOfRebar4Fatigue(349) + wall.Get_AlwStressOfRebar4Fatigue(350), 270);
}

TEST(RcWallShear, NothingPassesWithoutStrength)
{
    Wall bare;
    bare.m_ShearRebar = {};
    // Tension of 2800e3 brings the concrete part down to exactly zero, and there are no bars.
    // 99.99 is reported instead of a division by zero, while a row without load gets 0.
    EXPECT_EQ(Shear(bare, Table({{-2800e3, 0, 10e3}})).ratio, 99.99);
    EXPECT_EQ(Shear(bare, Table({{-2800e3, 0, 0}})).ratio, 0);
    // The row with the NaN has to govern and fail the whole check, though a NaN loses every
    // comparison. The rows before it keep their results.
    const Shear damaged(bare, Table({{0, 0, 10e3}, {0, 0, NAN}}));
    EXPECT_FALSE(damaged.ok);
    EXPECT_EQ(damaged.id, 2);
    EXPECT_TRUE(std::isnan(damaged.Vu));
    EXPECT_EQ(damaged.ratio, 99.99);
    EXPECT_EQ(damaged.status, SectionTooSmall);
    EXPECT_EQ(damaged.rows[0].Vu, 10e3);
    EXPECT_FALSE(Shear(bare, Table({})).ok);
    EXPECT_FALSE(Shear(Wall(135), Table({{0, 0, 1}})).ok);

    // Least steel is needed from φVc / 2 on.
    bare.m_Option.relaxMinShear = false;
    const _UMD_RC_WALL_FORCE light = Table({{0, 0, 300e3}, {0, 0, 0}});
    EXPECT_EQ(Shear(bare, light).status, BelowMinimum);
    Wall weak;
    weak.m_Option.relaxMinShear = false, weak.m_dFys = 0;
    EXPECT_EQ(Shear(weak, light).status, BelowMinimum);
    // Without yield strength or with a zero factor no amount of steel helps, so the loaded row
    // fails. The row without load still passes.
    for (const int missing : {0, 1}) {
        Wall wall = bare;
        (missing == 0 ? wall.m_dFys : wall.m_dUserFactor[FactorSet::Basic][PhiPlace::Shear]) = 0;
        int id;
        double AvPerS;
        CArray<_UMD_RC_WALL_SHEAR_DGN_RESULT> rows;
        ASSERT_TRUE(wall.Design_Shear(light, id, AvPerS, rows));
        EXPECT_EQ(rows[0].status, SectionTooSmall) << missing;
        EXPECT_EQ(rows[1].status, Adequate) << missing;
    }
}

TEST(RcWallShear, DamagedWallsAreRefused)
{
    const struct
    {
        const char* name;
        double cover, lambda, barSign, Mu;
    } cases[] = {{"bars beyond the end", -2000, 1, 1, 0},
                 {"cover longer than the wall", 5000, 1, 1, 0},
                 {"negative lightweight factor", 200, -1, 1, 0},
                 {"bar area and count negative", 200, 1, -1, 0},
                 {"infinite moment", 200, 1, 1, INFINITY}};
    for (const auto& c : cases) {
        Wall wall(124);
        wall.m_Rebar.dgnCoverStart = c.cover;
        wall.m_bLightweight = true, wall.m_dLambda = c.lambda;
        // Both signs are turned because the product of area and count stays positive, so the
        // fields must be looked at one by one.
        wall.m_ShearRebar.dArea *= c.barSign, wall.m_ShearRebar.dNum *= c.barSign;
        const _UMD_RC_WALL_FORCE forces = Table({{0, c.Mu, 1500e3}});
        int id;
        double AvPerS;
        CArray<_UMD_RC_WALL_SHEAR_DGN_RESULT> rows;
        EXPECT_FALSE(Shear(wall, forces).ok) << c.name;
        EXPECT_EQ(Shear(wall, forces).ratio, 99.99) << c.name;
        EXPECT_FALSE(wall.Design_Shear(forces, id, AvPerS, rows)) << c.name;
    }
}

TEST(RcWallShear, DesignedSteelIsJustEnough)
{
    Wall wall;
    const _UMD_RC_WALL_FORCE forces = Table({{0, 0, 500e3}, {500e3, 0, 1400e3}, {0, 0, 100e3}});
    int id;
    double AvPerS;
    CArray<_UMD_RC_WALL_SHEAR_DGN_RESULT> rows;
    ASSERT_TRUE(wall.Design_Shear(forces, id, AvPerS, rows));
    EXPECT_EQ(id, 2);
    // 500e3 is just above the 494e3 that the concrete carries, so the calculated steel is tiny and
    // the least amount takes over.
    EXPECT_DOUBLE_EQ(rows[0].AvPerS, 0.35 * 200 / 400);
    EXPECT_EQ(rows[2].AvPerS, 0);
    EXPECT_NEAR(rows[1].phiVsMax, 3 * kVc, 1e-6);
    EXPECT_NEAR(rows[1].phiVs, 0.75 * kVs / 250, 1e-6);
    // The spacing that gives exactly the designed steel must bring the ratio back to 1.
    wall.m_ShearRebar.dSpace = 142.6 / AvPerS;
    EXPECT_NEAR(Shear(wall, forces).ratio, 1, 1e-12);

    // Strong lightweight concrete: the first force needs the least steel alone.
    Wall light(124);
    light.m_dFc = 60;
    light.m_bLightweight = true, light.m_dLambda = 0.75;
    for (const double Vu : {560e3, 1400e3}) {
        ASSERT_TRUE(light.Design_Shear(Table({{0, 0, Vu}}), id, AvPerS, rows));
        // Using 142 instead of 142.6 makes the spacing slightly closer than designed, so rounding
        // cannot push the ratio over 1.
        light.m_ShearRebar.dSpace = 142 / AvPerS;
        const Shear shear(light, Table({{0, 0, Vu}}));
        EXPECT_LE(shear.ratio, 1) << Vu;
        EXPECT_EQ(shear.status, Adequate) << Vu;
    }
}

}  // namespace
