#include <gtest/gtest.h>

#include <numbers>
#include <random>

#include "platform/union_area.h"

using platform::IntRect;
using platform::UnionArea;

TEST(UnionArea, EqualsTheCountOfCoveredCells)
{
    std::mt19937 random(1);
    const auto corner = [&] { return int64_t(random() % 31) - 15; };
    const auto covers = [](const IntRect& r, int x, int y) {
        return (r.x1 <= x) != (r.x2 <= x) && (r.y1 <= y) != (r.y2 <= y);
    };
    for (size_t n = 0; n < 200; ++n) {
        std::vector<IntRect> rects(n % 7);
        for (IntRect& r : rects) r = {corner(), corner(), corner(), corner()};
        const IntRect clip = {corner(), corner(), corner(), corner()};
        int cells = 0;
        for (int x = -15; x < 15; ++x)
            for (int y = -15; y < 15; ++y)
                cells += covers(clip, x, y) && std::any_of(rects.begin(), rects.end(),
                                                           [&](const IntRect& r) { return covers(r, x, y); });
        EXPECT_EQ(UnionArea(rects, clip), cells) << n;
    }
}

TEST(UnionArea, InsideADisc)
{
    const double disc = std::numbers::pi * 200 * 200;
    const double segment = 200 * 200 * (std::numbers::pi / 3 - std::sqrt(3.0) / 4);  // beyond half the radius
    EXPECT_NEAR(UnionArea({{-300, -300, 300, 300}}, 200), disc, 1e-8);
    EXPECT_NEAR(UnionArea({{100, -300, 300, 50}, {100, 0, 400, 300}}, 200), segment, 1e-8);
    EXPECT_NEAR(UnionArea({{150, 150, 300, 300}}, 200), 0.0, 1e-8);
    EXPECT_EQ(UnionArea({{-150, -150, 150, 150}, {-50, -150, 250, 150}}, 500'000'000'000), 120000.0);
    EXPECT_EQ(UnionArea({{-1, -1, 1, 1}}, -5), 0.0);
}
