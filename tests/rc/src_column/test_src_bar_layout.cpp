// Main bars of SRC columns.
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_src_colm_layout.h"

namespace {

using Points = std::vector<std::pair<double, double>>;

// 600 wide and 400 deep, or 600 round; bars 50 from the faces, grouped 80 apart.
DGNSRC_COLM_BAR Column(int shape, int faceCount, int barCount, bool equal)
{
    return {400, 600, 50, 80, shape, faceCount, barCount, equal, DGNSRC_COLM_BAR::kEqualLayout, 1};
}

CKeldra_SRC_ColmLayout::Bars Lay(const DGNSRC_COLM_BAR& layout)
{
    // Three bars are put in beforehand, so that a refusal must also clear them.
    CKeldra_SRC_ColmLayout::Bars bars(3);
    const bool made = CKeldra_SRC_ColmLayout().MAKE_REBAR(bars, layout);
    EXPECT_EQ(made, !bars.empty());
    return bars;
}

// Order counts: bar i is compared with point i. The 0.01 allows for the rounded expected values.
void ExpectBars(const DGNSRC_COLM_BAR& layout, const Points& expected)
{
    const auto bars = Lay(layout);
    ASSERT_EQ(bars.size(), expected.size());
    for (size_t i = 0; i < bars.size(); ++i)
        EXPECT_NEAR(std::hypot(bars[i].dX - expected[i].first, bars[i].dY - expected[i].second), 0, 0.01)
            << i;
}

constexpr int kRectangle = DGNSRC_COLM_BAR::Rectangle, kCircle = DGNSRC_COLM_BAR::Circle;

TEST(SrcBarLayout, Rectangles)
{
    // clang-format off
    ExpectBars(Column(kRectangle, 2, 4, false), {{-250, -150}, {250, 150}, {-250, 150}, {250, -150}});
    // Three bars per side face, corners included, take 6 of the 10; the other 4 go two each to top
    // and bottom, 500 / 3 = 166.67 apart.
    ExpectBars(Column(kRectangle, 3, 10, true), {{-250, -150}, {250, 150}, {-250, 0}, {250, 0}, {-250, 150}, {250, -150},
                                                 {-83.33, 150}, {-83.33, -150}, {83.33, 150}, {83.33, -150}});
    // Grouped: top and bottom get a bar 80 from either corner, at 250 - 80 = 170, and one in the
    // middle.
    ExpectBars(Column(kRectangle, 3, 12, false), {{-250, 0}, {250, 0}, {-250, -150}, {250, 150}, {-250, 150}, {250, -150},
                                                  {0, -150}, {0, 150}, {-170, 150}, {-170, -150}, {170, 150}, {170, -150}});
    // clang-format on
}

TEST(SrcBarLayout, Circles)
{
    ExpectBars(Column(kCircle, 0, 6, true),
               {{-250, 0}, {250, 0}, {-125, 216.51}, {-125, -216.51}, {125, 216.51}, {125, -216.51}});
    // An odd count is rounded down to whole pairs.
    EXPECT_EQ(Lay(Column(kCircle, 0, 7, true)).size(), 6u);

    DGNSRC_COLM_BAR grouped = Column(kCircle, 0, 13, false);
    const auto bars = Lay(grouped);
    ASSERT_EQ(bars.size(), 12u);
    EXPECT_NEAR(bars[2].dX, -176.78, 0.01);
    EXPECT_NEAR(bars[2].dY, -176.78, 0.01);
    // The 80 is the straight distance between the bars, not the arc.
    for (const int i : {4, 8})
        EXPECT_NEAR(std::hypot(bars[i].dX - bars[0].dX, bars[i].dY - bars[0].dY), 80, 1e-9);
    EXPECT_GT(bars[4].dY, bars[0].dY);
    grouped.nTurn = 0;
    EXPECT_NEAR(Lay(grouped)[4].dY, bars[8].dY, 1e-9);
    // A huge grouped count is cut to a bound, whereas the equal layout in the next test is
    // refused.
    grouped.nBarCount = INT32_MAX;
    EXPECT_EQ(Lay(grouped).size(), 4004u);
}

TEST(SrcBarLayout, DamagedInputGivesNoBars)
{
    DGNSRC_COLM_BAR wide = Column(kCircle, 0, 8, false), covered = wide,
                    unknown = Column(kRectangle, 2, 4, true);
    // The bars lie on a radius of 300 - 50 = 250, so no two can be 501 apart; a cover of 300 uses
    // up the whole radius.
    wide.dSpacing = 501;
    covered.dCover = 300;
    unknown.dDepth = NAN;
    for (const DGNSRC_COLM_BAR& layout :
         {Column(2, 3, 8, true), Column(kRectangle, 1, 8, true), Column(kCircle, 0, 0, true),
          Column(kRectangle, INT32_MAX, 8, false), Column(kRectangle, INT32_MIN, INT32_MAX, false),
          Column(kCircle, 0, INT32_MAX, true), wide, covered, unknown})
        EXPECT_TRUE(Lay(layout).empty());
}

}  // namespace
