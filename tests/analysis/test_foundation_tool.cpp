#include <gtest/gtest.h>

#include "keldra/dgn_foundation_tool.h"

// A pile of 600 on a footing of 2000 x 1000, in millimetres and in metres.
TEST(FoundationTool, ShareOfPileOutsideFooting)
{
    struct Case
    {
        const char* name;
        double x, y, share, tolerance;
    };
    const Case cases[] = {
        {"inside", 1000, 500, 0.0, 0.0},
        {"far outside", 3000, 500, 1.0, 0.0},
        {"beyond a corner, boxes overlap", 2250, 1250, 1.0, 1e-12},
        {"half below", 1000, 0, 0.5, 1e-12},
        {"half above", 1000, 1000, 0.5, 1e-12},
        {"half to the right", 2000, 500, 0.5, 1e-12},
        {"on a corner", 0, 0, 0.75, 1e-12},
        {"a quarter of the diameter above", 1000, 850, 0.195501, 1e-6},  // segment of height r / 2
        {"three quarters above", 1000, 1150, 0.804499, 1e-6},
        {"touching from inside", 1000, 300, 0.0, 0.0},
    };
    CDgnFoundationTool tool;
    for (const Case& c : cases) {
        EXPECT_NEAR(tool.Calc_EffectiveAreaRatio(600, {0, 2000, 0, 1000}, c.x, c.y), c.share, c.tolerance)
            << c.name;
        EXPECT_NEAR(tool.Calc_EffectiveAreaRatio(0.6, {0, 2, 0, 1}, c.x / 1e3, c.y / 1e3), c.share, 1e-6)
            << c.name;
    }
    // A strip narrower than the pile: both segments lie outside.
    EXPECT_NEAR(tool.Calc_EffectiveAreaRatio(600, {0, 2000, 350, 650}, 1000, 500), 2 * 0.195501, 1e-6);
    // A footing within the pile leaves a hole in it.
    EXPECT_NEAR(tool.Calc_EffectiveAreaRatio(2, {-0.5, 0.5, -0.5, 0.5}, 0, 0), 1 - 1 / 3.125667, 1e-6);
}

TEST(FoundationTool, AreaCommonToRectangles)
{
    CDgnFoundationTool tool;
    EXPECT_EQ(tool.IntersectArea({0, 4, 0, 2}, {0, 4, 0, 2}), 8.0);
    EXPECT_EQ(tool.IntersectArea({0, 4, 0, 2}, {3, 9, 1, 5}), 1.0);
    EXPECT_EQ(tool.IntersectArea({0, 4, 0, 2}, {4, 9, 0, 2}), 0.0);
}
