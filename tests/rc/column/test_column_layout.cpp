/*
 * Checks where CKeldra_ColumnTool puts the bars, hoop and cross ties of a column, against
 * coordinates worked out by hand about the section's centre. Layer and Column build the input, Lay
 * runs GetBarInfo on it and CountAt looks a bar up by its centre. The cover of a layer runs from
 * the concrete face to the bar centre, while the resulting dCover is the concrete left outside the
 * hoop. Later tests set the bar spacing against dClearSpace, which decides whether all inner bars
 * get a tie or just alternate ones.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_column_tool.h"

namespace {

GURCO_MBAR Layer(int count, int side, double cover, double dia)
{
    GURCO_MBAR layer;
    layer.nCount = count;
    layer.nSide = side;
    layer.dCover = cover;
    layer.Main.dDia = dia;
    return layer;
}

// Hoops 10, cross ties 13.
GURCO_INFO Column(int type, double dim1, double dim2, const GURCO_MBAR& layer)
{
    GURCO_INFO info;
    info.Sect = {type, dim1, dim2};
    info.Hoop.Bar[0].dDia = info.Hoop.Bar[1].dDia = 10;
    info.Tie.dDia = 13;
    info.arLayer.Add(layer);
    return info;
}

// Three stale ties go in first, so a tool that appended its results would fail the tie counts
// below. The call has to succeed even for layers that yield no bars.
COLUMN_BAR_INFO Lay(const GURCO_INFO& info)
{
    COLUMN_BAR_INFO out;
    out.arTBar.SetSize(3);  // replaced
    EXPECT_TRUE(CKeldra_ColumnTool().GetBarInfo(&out, info));
    return out;
}

// A count rather than a yes or no, so that an expected 1 also rules out two bars on one spot.
int CountAt(const COLUMN_BAR_INFO& out, double x, double y)
{
    int count = 0;
    for (const COLUMN_MBAR& bar : out.arMBar)
        count += std::fabs(bar.dX - x) < 1e-9 && std::fabs(bar.dY - y) < 1e-9;
    return count;
}

TEST(ColumnLayout, Rectangle)
{
    // 400 x 600: columns at +-150 and +-50, rows at +-250 and +-83.3.
    GURCO_INFO info = Column(0, 400, 600, Layer(12, 4, 50, 22));
    const COLUMN_BAR_INFO out = Lay(info);
    // Four bars on the left and right sides, corners included, make 8; the other 4 stand in the
    // top and bottom rows at x = +-50.
    EXPECT_EQ(out.arMBar.GetSize(), 12);
    for (const double x : {-150.0, 150.0})
        for (const double y : {-250.0, -250.0 / 3, 250.0 / 3, 250.0}) EXPECT_EQ(CountAt(out, x, y), 1);
    for (const double x : {-50.0, 50.0})
        for (const double y : {-250.0, 250.0}) EXPECT_EQ(CountAt(out, x, y), 1);
    // Cover 50 to the bar centre, less half the bar (11) and the hoop (10), leaves 29.
    EXPECT_DOUBLE_EQ(out.dCover, 50 - 11 - 10);
    // The hoop is given by its centreline: half the bar (11) and half the hoop (5) beyond 150.
    EXPECT_DOUBLE_EQ(out.dRight, 150 + 16);
    EXPECT_DOUBLE_EQ(out.dLeft, -166);
    EXPECT_DOUBLE_EQ(out.dTop, 266);
    EXPECT_DOUBLE_EQ(out.dBottom, -266);

    // Wide bars are tied one by one, beside the bar and around the hoop.
    ASSERT_EQ(out.arTBar.GetSize(), 4);
    const COLUMN_TBAR& tie = out.arTBar[0];
    // Half the bar (11) and half the tie (6.5) put the tie's centreline 17.5 beside the bar at
    // -50.
    EXPECT_DOUBLE_EQ(tie.dX1, -50 - 17.5);
    EXPECT_DOUBLE_EQ(tie.dX2, tie.dX1);
    // The ends reach the outer face of the hoop, 11 + 10 beyond the bar centre at 250.
    EXPECT_DOUBLE_EQ(tie.dY1, 250 + 21);
    EXPECT_DOUBLE_EQ(tie.dY2, -271);

    // A larger corner bar keeps its outer face in line.
    info.arLayer[0].Corner.bUse = true;
    // The side bars have their outer face at 150 + 11 = 161, so a bar of 29 gets its centre at 161
    // - 14.5 = 146.5.
    info.arLayer[0].Corner.dDia = 29;
    const COLUMN_BAR_INFO corners = Lay(info);
    for (const double x : {-146.5, 146.5})
        for (const double y : {-246.5, 246.5}) EXPECT_EQ(CountAt(corners, x, y), 1);
    int kinds = 0;
    for (const COLUMN_MBAR& bar : corners.arMBar) kinds += bar.nKind == 1 && bar.dDia == 29;
    EXPECT_EQ(kinds, 4);
}

TEST(ColumnLayout, TwoLayers)
{
    // A ring 200 thick has one at either face.
    GURCO_INFO ring = Column(3, 200, 1000, Layer(12, 0, 60, 22));
    ring.arLayer.Add(Layer(12, 0, 50, 22));
    const COLUMN_BAR_INFO bars = Lay(ring);
    ASSERT_EQ(bars.arMBar.GetSize(), 24);
    // The first layer is measured inwards from the outer radius, 500 - 60 = 440, and the second
    // outwards from the inner radius, 500 - 200 + 50 = 350.
    for (int i = 0; i < 24; ++i)
        EXPECT_NEAR(std::hypot(bars.arMBar[i].dX, bars.arMBar[i].dY), i < 12 ? 440 : 350, 1e-9);

    GURCO_INFO info = Column(0, 400, 600, Layer(4, 2, 110, 22));
    info.arLayer.Add(Layer(4, 2, 50, 22));
    const COLUMN_BAR_INFO corners = Lay(info);
    EXPECT_EQ(CountAt(corners, 90, 190), 1);
    EXPECT_EQ(CountAt(corners, 150, 250), 1);
    // The outermost layer sets the cover, although it is the second one added here.
    EXPECT_DOUBLE_EQ(corners.dCover, 50 - 11 - 10);
}

TEST(ColumnLayout, BarCountsThatDoNotFit)
{
    struct Case
    {
        const char* name;
        int type, count, side;
        int64_t bars;
    };
    // An odd 9 drops to 8 and a circle's 4 rises to 6, while a count that cannot be arranged gives
    // no bars. Twice the side count of 2000000000 would not fit a 32-bit int.
    constexpr Case kCases[] = {
        {"odd count", 0, 9, 3, 8},
        {"too few for a rectangle", 0, 3, 2, 0},
        {"circle of 4", 1, 4, 0, 6},
        {"no bars", 0, 0, 2, 0},
        {"count out of reach", 0, 8, 2000000000, 0},
        {"unknown section", 2, 8, 3, 0},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(Lay(Column(c.type, 400, 400, Layer(c.count, c.side, 50, 22))).arMBar.GetSize(), c.bars);
    }
}

TEST(ColumnLayout, EveryBarIsTiedOrStandsBesideATie)
{
    CKeldra_ColumnTool tool;
    // Shared by all the calls, so the size check also shows that earlier indices are cleared.
    CArray<unsigned int> tied;
    for (int n = 2; n <= 15; ++n) {
        SCOPED_TRACE(n);
        EXPECT_TRUE(tool.GetTieBarPositionIndex(true, n, tied));
        EXPECT_EQ(tied.GetSize(), n - 2);
        EXPECT_TRUE(tool.GetTieBarPositionIndex(false, n, tied));
        std::vector<int> held(n, 0);
        held[0] = held[n - 1] = 1;
        for (const unsigned int i : tied) {
            ASSERT_LT(i, unsigned(n - 1));
            // The end bars start out as held, so this fails for an end bar as well as for an index
            // listed twice.
            EXPECT_EQ(held[i]++, 0);
        }
        for (int i = 1; i < n - 1; ++i) EXPECT_TRUE(held[i] || held[i - 1] || held[i + 1]) << i;
    }
    tool.GetTieBarPositionIndex(false, 8, tied);
    // Of bars 0 to 7, bar 1 stands beside 0 and 2, bar 4 between 3 and 5, and bar 6 beside 5 and
    // 7.
    EXPECT_EQ(std::vector<unsigned int>(tied.begin(), tied.end()), (std::vector<unsigned int>{2, 3, 5}));
}

// Five columns and rows at the given spacing: one tie each way at alternate bars, or three.
TEST(ColumnLayout, SpacingDecidesOnTies)
{
    struct Case
    {
        const char* name;
        double spacing, factor, dia2;
        bool piloti;
        int64_t ties;
    };
    // The clear spacing is 175 - 25 = 150, and only a larger one calls for all ties. The factor
    // scales the spacing before the bar is taken off, 17.6 x 10 - 25 = 151, and 0 leaves it
    // unscaled. A diameter of 40 would leave 135.1 of the 175.1 and so two ties; six show that the
    // first layer's 25 decides.
    constexpr Case kCases[] = {
        {"clear spacing 150", 175, 0, 0, false, 2},
        {"above", 175.1, 0, 0, false, 6},
        {"in another unit", 17.6, 10, 0, false, 6},
        {"second layer of thick bars", 175.1, 0, 40, false, 6},
        // 100 - 25 - 5 - 6.5
        {"piloti", 63.5, 0, 0, true, 2},
        {"piloti, above", 63.6, 0, 0, true, 6},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        // The cover of 50 at both ends leaves four spacings between the outer bars.
        const double size = 4 * c.spacing + 100;
        GURCO_INFO info = Column(0, size, size, Layer(16, 5, 50, 25));
        if (c.dia2 > 0) info.arLayer.Add(Layer(8, 3, 100, c.dia2));
        info.dSpaceFactor[0] = info.dSpaceFactor[1] = c.factor;
        info.dClearSpace = 150;
        // The limit of 150 no longer decides: a spacing of 63.6 leaves just 38.6 clear, yet all
        // inner bars are tied.
        info.bPiloti = c.piloti;
        const COLUMN_BAR_INFO out = Lay(info);
        EXPECT_EQ(out.arTBar.GetSize(), c.ties);
        EXPECT_DOUBLE_EQ(out.dRight, 2 * c.spacing + 17.5);
    }
}

TEST(ColumnLayout, ParallelTiesOfCircles)
{
    struct Case
    {
        const char* name;
        int bars;
        double clear;
        int64_t ties;
    };
    constexpr Case kCases[] = {
        {"8 bars, alternate", 8, 1000, 3}, {"8 bars, all", 8, 0, 4}, {"16 bars, all", 16, 0, 8},
        {"6 bars for 5", 5, 0, 4},         {"7 bars", 7, 0, 4},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        GURCO_INFO info = Column(1, 600, 0, Layer(c.bars, 0, 50, 22));
        info.dClearSpace = c.clear;
        const COLUMN_BAR_INFO out = Lay(info);
        ASSERT_EQ(out.arTBar.GetSize(), c.ties);
        // A circle gets no hoop box, so its edges stay 0.
        EXPECT_EQ(out.dRight, 0);
        // An odd count gets one more tie, and those across the odd bars lean.
        if (c.bars % 2 != 0) continue;
        for (const COLUMN_TBAR& tie : out.arTBar)
            EXPECT_LT(std::min(std::fabs(tie.dX1 - tie.dX2), std::fabs(tie.dY1 - tie.dY2)), 1e-9);
    }
}

TEST(ColumnLayout, RadialTiesJoinOppositeBars)
{
    GURCO_INFO info = Column(1, 600, 0, Layer(8, 0, 50, 22));
    info.nCircTie = 1;
    const COLUMN_BAR_INFO all = Lay(info);
    ASSERT_EQ(all.arTBar.GetSize(), 4);
    for (const COLUMN_TBAR& tie : all.arTBar) {
        // The two ends cancel only if the tie passes through the centre.
        EXPECT_NEAR(tie.dX1 + tie.dX2, 0, 1e-9);
        EXPECT_NEAR(tie.dY1 + tie.dY2, 0, 1e-9);
        // An end lies beside the bar centre at radius 300 - 50 = 250, half a bar (11) off it at
        // right angles.
        EXPECT_NEAR(std::hypot(tie.dX1, tie.dY1), std::hypot(250, 11), 1e-9);
    }
    info.dClearSpace = 1000;
    EXPECT_EQ(Lay(info).arTBar.GetSize(), 2);
}

TEST(ColumnLayout, NothingToLayOut)
{
    GURCO_INFO info;
    // Input without layers counts as a valid, empty layout, whereas a null output is an error.
    const COLUMN_BAR_INFO out = Lay(info);
    EXPECT_TRUE(out.arMBar.IsEmpty() && out.arTBar.IsEmpty());
    EXPECT_EQ(out.dCover, 0);
    EXPECT_FALSE(CKeldra_ColumnTool().GetBarInfo(nullptr, info));
}

}  // namespace
