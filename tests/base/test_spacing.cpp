// Bar spacing of concrete sections.
#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "keldra/keldra_rc.h"

namespace {

constexpr double kInf = std::numeric_limits<double>::infinity();

TEST(Spacing, ClearGapOfColumns)
{
    struct Case
    {
        int code;
        double db, gap;
    };
    // The aggregate of 25 mm (1 in) asks for 33.3 mm (1.33 in).
    constexpr Case kCases[] = {{131, 25, 40}, {131, 32, 48}, {116, 16, 40},      {119, 25, 100.0 / 3},
                               {114, 40, 40}, {183, 1, 1.5}, {183, 1.128, 1.692}};
    const CKeldraRC rc(131);
    for (const Case& c : kCases) {
        // The largest demand governs: under 131 a 25 mm bar needs 1.5 x 25 = 37.5 and gets the
        // fixed minimum of 40, while a 32 mm bar gets 1.5 x 32 = 48.
        EXPECT_NEAR(rc.Get_ClearRebarGap_Column(c.code, c.db), c.gap, 1e-9) << c.code << ", bar " << c.db;
    }
    EXPECT_NEAR(rc.GetClearRebarSpaceForColumn(131, 25, 1, true), 77.5, 1e-9);
    EXPECT_NEAR(rc.GetClearRebarSpaceForColumn(131, 25, 1, false), 40, 1e-9);
}

TEST(Spacing, BarsPerLayer)
{
    struct Case
    {
        const char* name;
        double width, gap, db;
        int splice, number;
    };
    const Case kCases[] = {
        {"no laps", 100, 25, 25, 0, 3},
        {"half of the bars lapped", 200, 25, 25, 1, 4},
        {"all bars lapped", 100, 25, 25, 2, 2},
        {"no width", 0, 25, 25, 0, 2},
        {"no room taken by a bar", 100, 0, 0, 0, 2},
        {"negative bar", 100, 50, -25, 0, 2},
        {"endless width", kInf, 25, 25, 0, 2},
        {"unknown gap", 100, std::nan(""), 25, 0, 2},
        {"absurdly thin bars", 1e9, 1e-6, 0, 0, 2147483646},
    };
    for (const Case& c : kCases) {
        // The width runs between the centres of the outer bars: 100 / (25 + 25) + 1 = 3. Laps
        // widen the step, so 200 holds 4 bars instead of 5. The answer is never below 2 here, even
        // for a width or gap that isn't finite, and a huge quotient is cut to fit an int.
        EXPECT_EQ(CKeldraRC(131).GetMaxBarNoPerLayer(131, c.width, c.gap, c.db, c.splice), c.number)
            << c.name;
    }
}

TEST(Spacing, OfAnArrangement)
{
    // Two layers 100 apart; above at steps of 150. Below, the bar at 60 has its neighbours at 60 and 100.
    CArray<DGN_RBAR_CRC> bars;
    const auto add = [&](double x, double y) {
        DGN_RBAR_CRC bar;
        bar.dDia = 20;
        bar.dX = x;
        bar.dY = y;
        bars.Add(bar);
    };
    const CKeldraRC rc(131);
    // Without bars the answer is the largest double, not zero.
    EXPECT_EQ(rc.Serach_RebarArrSpace(131, true, bars), std::numeric_limits<double>::max());
    for (double x : {0.0, 60.0, 160.0, 260.0}) add(x, 300);
    for (double x : {0.0, 150.0, 300.0, 450.0}) add(x, 400);
    // Neither mode returns the pitch of 60. With the flag the answer is 100, which is also the
    // distance between the layers; without it, the 150 of the upper layer.
    EXPECT_NEAR(rc.Serach_RebarArrSpace(131, true, bars), 100, 1e-9);
    EXPECT_NEAR(rc.Serach_RebarArrSpace(131, false, bars), 150, 1e-9);
}

TEST(Spacing, HighStrengthBars)
{
    const CKeldraRC rc(131);
    DGN_BARSPACE_MATL_INP inp;
    DGN_BARSPACE_MATL_RES res;
    inp.nDgnCode = 131;
    inp.dFy = 500;
    inp.dCover = 40;
    inp.MainBar.nNum = 5;
    inp.MainBar.dDia = 25;
    inp.MainBar.dSpace = 200;
    EXPECT_TRUE(rc.CheckSpaceByMatl(inp, res));
    EXPECT_FALSE(res.bApplied);

    // inp and res are used again throughout, so each step builds on the input of the one before
    // and must overwrite its results.
    inp.dFy = 600;
    rc.CheckSpaceByMatl(inp, res);
    EXPECT_TRUE(res.bApplied);
    EXPECT_FALSE(res.bOK);
    // cb is 40 + 25 / 2 = 52.5, or 2.1 bar diameters, which isn't enough.
    EXPECT_NEAR(res.ChkCb.dValue, 2.1, 1e-12);
    EXPECT_EQ(res.dSpace5db, 125);

    // Ties 10 mm, two legs of 78.5 mm2 at 100 mm: Ktr = 40 157 / (5 100).
    inp.bTransverse = true;
    inp.TransBar.nNum = 2;
    inp.TransBar.dDia = 10;
    inp.TransBar.dArea = 78.5;
    inp.TransBar.dSpace = 100;
    rc.CheckSpaceByMatl(inp, res);
    // The tie lies between cover and bar: 40 + 10 + 12.5. With Ktr the ratio becomes (62.5 +
    // 12.56) / 25 = 3.0024, which passes.
    EXPECT_EQ(res.dCb, 62.5);
    EXPECT_NEAR(res.dKtr, 12.56, 1e-12);
    EXPECT_NEAR(res.ChkCbKtr.dValue, 3.0024, 1e-12);
    EXPECT_TRUE(res.bOK);

    // Two more bars of 100 mm2 and 5/4 of the strength.
    inp.ExtraBar.bUse = inp.ExtraBar.bHalfCount = true;
    inp.ExtraBar.dArea = 100;
    inp.ExtraBar.dFy = 500;
    inp.dFyRef = 400;
    rc.CheckSpaceByMatl(inp, res);
    // No number of extra bars is set; the half count makes it two for five main bars. They add 40
    // x 2 x 100 x 1.25 / (5 x 100) = 20 to the 12.56 of the ties.
    EXPECT_NEAR(res.dKtr, 32.56, 1e-12);

    inp.MainBar.nNum = 0;
    rc.CheckSpaceByMatl(inp, res);
    EXPECT_FALSE(res.bOK) << "no main bars";
}

TEST(Spacing, ByCrackWidth)
{
    struct Case
    {
        const char* name;
        int code;
        double cc, fy;
        int exposure;
        double space;
    };
    constexpr Case kCases[] = {
        {"dry", 131, 40, 400, 0, 293.75},
        {"wet", 131, 40, 400, 1, 195.3125},
        {"ACI 318M, small cover", 184, 20, 420, 0, 300},
        {"ACI 318, 60 ksi, cover 2 in", 183, 2, 60000, 0, 10},
        {"code without the rule", 114, 40, 415, 0, 0},
        {"no steel stress", 131, 40, 0, 0, 0},
    };
    for (const Case& c : kCases) {
        DGNRCS_CRACK_RES res;
        EXPECT_TRUE(CKeldraRC(c.code).CalcSpaceByCrack(c.code, c.cc, c.fy, c.exposure, res));
        // The steel stress is 2/3 of fy. Dry, 375 x 280 / 266.67 - 2.5 x 40 = 293.75; wet, 210
        // replaces 280. A missing rule or a zero fy still returns true, so a space of zero is the
        // only sign of it.
        EXPECT_NEAR(res.dSpace, c.space, 1e-9) << c.name;
    }
}

}  // namespace
