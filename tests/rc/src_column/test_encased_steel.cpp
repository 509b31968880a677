/*
 * Tests three helpers on their own, without a column: the cutting of a steel section into small
 * pieces, the distance from bars to such a section, and the depth, area and material of bar
 * groups. Both steel helpers get their sections from one builder, and the pieces are judged by
 * their summed area and moments, not one by one. Where an input is refused, the output is filled
 * beforehand, so that the test sees it cleared.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <set>

#include "keldra/keldra_bar_dist.h"
#include "keldra/keldra_rebarutil.h"
#include "keldra/keldra_src_steellayout.h"

namespace {

constexpr double pi = std::numbers::pi;

// The radius goes to place 6 of dDim, after two zeros. For an H or a box d1 is the depth, d2 the
// width, d3 the web and d4 the flange; for a pipe d1 is the diameter and d2 the wall.
DGNSTL_SECTION Section(const wchar_t* shape, double d1, double d2, double d3 = 0, double d4 = 0, double r = 0)
{
    DGNSTL_SECTION section;
    section.strShape = shape;
    const double dims[] = {d1, d2, d3, d4, 0, 0, r};
    std::copy(std::begin(dims), std::end(dims), section.dDim);
    return section;
}

// Lumps the area of a piece at its centre. x and y are first moments, still to be divided by the
// area. The inertia leaves out that of the pieces about their own centres, hence the 1 % allowed
// for it.
struct Sums
{
    double area = 0, x = 0, y = 0, Ix = 0, Iy = 0;
    explicit Sums(const CKeldra_SRC_SteelLayout::Pieces& pieces)
    {
        for (const DGNSRC_STEEL_DIVIDED_DATA& piece : pieces) {
            const double A = piece.dHorArea + piece.dVerArea;
            area += A;
            x += A * piece.dX;
            y += A * piece.dY;
            Ix += A * piece.dY * piece.dY;
            Iy += A * piece.dX * piece.dX;
        }
    }
};

TEST(EncasedSteel, PiecesKeepAreaAndInertia)
{
    struct Case
    {
        const char* name;
        DGNSTL_SECTION section;
        double area, Ix, Iy;
    };
    const double outer = std::pow(200.0, 4), inner = std::pow(180.0, 4);
    // The H has 2 * 300 * 15 + 270 * 10 = 11700 in plates and (4 - pi) * 13 * 13 = 145 in its four
    // fillets. The box's hollow is 400 - 2 * 20 = 360 by 300 - 2 * 12 = 276.
    const Case cases[] = {
        // JIS G 3192: 118.4 cm2, 20 200 and 6750 cm4.
        {"H 300 x 300 x 10 x 15, r 13", Section(L"H", 300, 300, 10, 15, 13), 11845, 2.02e8, 6.75e7},
        {"box 400 x 300 x 12 x 20", Section(L"B", 400, 300, 12, 20), 400 * 300 - 360 * 276,
         (300 * std::pow(400, 3) - 276 * std::pow(360, 3)) / 12,
         (400 * std::pow(300, 3) - 360 * std::pow(276, 3)) / 12},
        {"pipe 400 x 20", Section(L"P", 400, 20), pi * (200 * 200 - 180 * 180), pi * (outer - inner) / 4,
         pi * (outer - inner) / 4},
        {"pipe 1000 x 10, one ring", Section(L"P", 1000, 10), pi * (500 * 500 - 490 * 490),
         pi * (std::pow(500, 4) - std::pow(490, 4)) / 4, pi * (std::pow(500, 4) - std::pow(490, 4)) / 4},
    };
    CKeldra_SRC_SteelLayout layout;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        CKeldra_SRC_SteelLayout::Pieces pieces;
        ASSERT_TRUE(layout.MAKE_STEEL(pieces, c.section));
        const Sums sums(pieces);
        EXPECT_NEAR(sums.area, c.area, 0.1);
        EXPECT_NEAR(sums.x / sums.area, 0, 1e-9);
        EXPECT_NEAR(sums.y / sums.area, 0, 1e-9);
        EXPECT_NEAR(sums.Ix / c.Ix, 1, 0.01);
        EXPECT_NEAR(sums.Iy / c.Iy, 1, 0.01);
    }
}

TEST(EncasedSteel, ThickPlatesHaveTwoLayers)
{
    CKeldra_SRC_SteelLayout layout;
    CKeldra_SRC_SteelLayout::Pieces pieces;
    const auto webLines = [&](double tw) {
        std::set<double> lines;
        EXPECT_TRUE(layout.MAKE_STEEL(pieces, Section(L"H", 400, 200, tw, 20)));
        for (const auto& piece : pieces)
            if (!piece.bHor) lines.insert(piece.dX);
        return lines;
    };
    // A web of 16 becomes two layers of 8 with their middles 4 off the axis; one of 15 stays
    // whole.
    EXPECT_EQ(webLines(16), (std::set<double>{-4, 4}));
    EXPECT_EQ(webLines(15), (std::set<double>{0}));
}

TEST(EncasedSteel, RejectsWhatIsNoSteelSection)
{
    CKeldra_SRC_SteelLayout layout;
    // An unhandled shape, no size, flanges of 2 * 60 in a depth of 100, box webs of 2 * 60 in a
    // width of 100, and a pipe wall of 60 in a radius of 50.
    const DGNSTL_SECTION sections[] = {Section(L"L", 100, 100, 10, 10), Section(L"H", 0, 0),
                                       Section(L"H", 100, 100, 10, 60), Section(L"B", 100, 100, 60, 10),
                                       Section(L"P", 100, 60)};
    for (const DGNSTL_SECTION& section : sections) {
        CKeldra_SRC_SteelLayout::Pieces pieces(3);
        EXPECT_FALSE(layout.MAKE_STEEL(pieces, section));
        EXPECT_TRUE(pieces.empty());
    }
    // A wall without measurable thickness stays a bounded number of pieces.
    CKeldra_SRC_SteelLayout::Pieces pieces;
    EXPECT_TRUE(layout.MAKE_STEEL(pieces, Section(L"P", 1000, 1e-5)));
    EXPECT_LE(pieces.size(), 10000u);
}

TEST(EncasedSteel, DistanceOfTheBars)
{
    struct Case
    {
        const char* name;
        const wchar_t* shape;
        // For one bar the smallest is the distance to the outline, the largest that to the nearest
        // corner: (150, 50) is 50 from the face at x = 100 and hypot(50, 50) from the corner (100,
        // 100). A pipe has no corner, so both are 250 - 200. Steel without depth counts as a point
        // at the origin.
        double d1, d2, x, y, smallest, largest;
    };
    const Case cases[] = {
        {"beside a box", L"B", 200, 200, 150, 50, 50, std::sqrt(5000)},
        {"almost level with its top", L"B", 200, 200, 200, 95, 100, std::hypot(100, 5)},
        {"off the corner", L"H", 200, 200, 130, 140, 50, 50},
        {"at the corner", L"H", 300, 200, -100, 150, 0, 0},
        {"on the axis", L"H", 300, 200, 0, -200, 50, std::hypot(50, 100)},
        {"pipe", L"P", 400, 10, 0, 250, 50, 50},
        {"steel without depth", L"H", 0, 200, 30, 40, 50, 50},
    };
    CKeldraBarDist tool;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        DGNRCS_BAR_DATA bar;
        bar.dX = c.x;
        bar.dY = c.y;
        DGN_BAR_DIST result;
        ASSERT_TRUE(tool.GET_DIST(result, Section(c.shape, c.d1, c.d2), {bar}));
        EXPECT_NEAR(result.dMin, c.smallest, 1e-9);
        EXPECT_NEAR(result.dMax, c.largest, 1e-9);
        result = {7, 8};
        EXPECT_FALSE(tool.GET_DIST(result, Section(c.shape, c.d1, c.d2), {}));
        EXPECT_TRUE(result.dMin == 0 && result.dMax == 0);
    }
    DGN_BAR_DIST result{7, 8};
    EXPECT_FALSE(tool.GET_DIST(result, Section(L"L", 100, 100), CKeldraBarDist::Bars(1)));
    EXPECT_TRUE(result.dMin == 0 && result.dMax == 0);
}

TEST(RebarUtil, DepthAreaAndMaterial)
{
    const CKeldra_RebarUtil util;
    CArray<DGNRCS_REBAR> bars;
    EXPECT_EQ(util.GetEffectiveDepth(bars, 600, 60), 540);
    // 50 - 60 would be negative, so the depth stops at a tiny positive value.
    EXPECT_EQ(util.GetEffectiveDepth(bars, 50, 60), 1e-7);
    for (const double position : {50.0, 100.0}) {
        DGNRCS_REBAR group;
        group.nNum = 4;
        group.dArea = 100;
        group.dPosition = position;
        bars.Add(group);
    }
    EXPECT_EQ(util.GetTotalRebarArea(bars), 800);
    // With bars the given 60 is not used: equal groups at 50 and 100 have their centroid at 75,
    // and 600 - 75 = 525.
    EXPECT_EQ(util.GetEffectiveDepth(bars, 600, 60), 525);

    DGNRCS_MATERIAL material;
    material.dFy = 400;
    material.dEs = 2e5;
    material.dSplitDia = 25;
    material.dFyLarge = 320;
    material.dFySmall = 340;
    material.dEsLarge = 2.1e5;
    material.dEsSmall = 2.2e5;
    EXPECT_EQ(util.GetFy(material, 25), 400);
    material.bSplit = true;
    // A diameter equal to dSplitDia counts as large.
    EXPECT_EQ(util.GetFy(material, 25), 320);
    EXPECT_EQ(util.GetFy(material, 22), 340);
    EXPECT_EQ(util.GetEs(material, 25), 2.1e5);
    EXPECT_EQ(util.GetEs(material, 22), 2.2e5);
}

}  // namespace
