/*
 * Checks how anchors are laid out and the single steps from which anchor strengths are built, each
 * against numbers that can be worked out by hand. The layout test keeps one description of every
 * kind in a single object and switches nKind to choose among them. The other tests derive from the
 * calculator, so they can call its steps directly with small groups of anchors. Throughout, a
 * negative dForce is tension, and many steps return further values through their arguments.
 */
#include <numbers>

#include "keldra/keldra_anchor_design.h"
#include "keldra/keldra_anchor_tool.h"
#include "steel/connection_fixture.h"

namespace {

using namespace dgne;

TEST(AnchorLayouts, OfEveryKind)
{
    const CKeldra_Anchor_Tool tool;
    ANCHOR_LAYO layout;
    layout.Grid = {.nRows = 5, .nColumns = 4, .dSpaceX = 100, .dSpaceY = 120, .dOuterX = 50, .dOuterY = 60};
    // The first ring of the column is empty, and the second has ten anchors 50 inside the edges.
    // The circle below behaves alike: its first ring lies 300 inward, at the centre, and yields no
    // anchor, while the second lies on a radius of 300 - 100 = 200.
    layout.Column = {500, 400, {{0, 0, 0}, {10, 3, 50}}};
    layout.Circle = {600, {{4, 300, 0}, {4, 100, 90}}};
    layout.User.arPoint = {{0, 7, 8, 0}};

    CArray<ANCH_COORDINATE> anchors;
    ASSERT_TRUE(tool.Get_AnchorCoordinate(layout, anchors));
    // Anchors are numbered up each column in turn: index 7 is column 1, row 2, and index 19 is
    // column 3, row 4. The outer gaps are 50 and 60, the inner ones 100 and 120, so x runs 0, 50,
    // 150, 200 and y runs 0, 60, 180, 300, 360.
    EXPECT_TRUE(Are({anchors[7].x, anchors[7].y, anchors[19].x, anchors[19].y}, {50, 180, 200, 360}));
    // Index 19 is a corner and index 7 lies one ring further in.
    EXPECT_EQ(anchors[7].nRing - anchors[19].nRing, 1);
    EXPECT_EQ(tool.Get_AnchorCoordinate_MaxSpace(anchors), 120);
    layout.Grid = {.nRows = 2, .nColumns = 2, .dSpaceX = 100, .dSpaceY = 120};
    ASSERT_TRUE(tool.Get_AnchorCoordinate(layout, anchors));
    EXPECT_TRUE(AreAt(anchors, {{0, 0}, {0, 120}, {100, 0}, {100, 120}}));
    layout.Grid.dSpaceX = 0;
    EXPECT_FALSE(tool.Get_AnchorCoordinate(layout, anchors));

    layout.nKind = AnchorLayout::Column;
    ASSERT_TRUE(tool.Get_AnchorCoordinate(layout, anchors));
    // Ten anchors are four corners, two more on each long side and one on each short side. The two
    // divide the 400 between the corners into three parts, hence 183.3 and 316.7.
    const double x1 = 50 + 400 / 3.0, x2 = 500 - x1;
    EXPECT_TRUE(AreAt(anchors, {{50, 50},
                                {450, 50},
                                {450, 350},
                                {50, 350},
                                {x1, 50},
                                {x2, 50},
                                {450, 200},
                                {x2, 350},
                                {x1, 350},
                                {50, 200}}));
    EXPECT_EQ(anchors[0].nRing, 1);
    layout.nKind = AnchorLayout::Circle;
    ASSERT_TRUE(tool.Get_AnchorCoordinate(layout, anchors));
    EXPECT_TRUE(AreAt(anchors, {{100, 300}, {300, 100}, {500, 300}, {300, 500}}));
    layout.nKind = AnchorLayout::User;
    ASSERT_TRUE(tool.Get_AnchorCoordinate(layout, anchors));
    EXPECT_TRUE(AreAt(anchors, {{7, 8}}));

    // Spoils each description in its own way. The extreme counts would overflow if they were
    // multiplied or added before being checked.
    layout.Grid.nRows = INT32_MAX, layout.Column.arRing[1].nPerSide = INT32_MIN, layout.Circle.dDia = NAN,
    layout.User = {};
    // The loop runs on the field itself. A refused layout must also empty the list, which still
    // holds the anchor of the user layout when the loop begins.
    for (layout.nKind = 0; layout.nKind < 5; ++layout.nKind)
        EXPECT_FALSE(tool.Get_AnchorCoordinate(layout, anchors) || !anchors.IsEmpty()) << layout.nKind;
}

// The tests stand in the place of a host's calculator.
class AnchorDesign : public testing::Test, protected CKeldra_AnchorDesign
{
protected:
    static Group Square(double shift = 0, double unit = 1)
    {
        Group group = {{-100, -100, -10}, {100, -100, -30}, {100, 100, -20}, {-100, 100, -4}};
        // The shift is applied in the original unit and divided afterwards. The forces stay as
        // they are, as does the order, counter-clockwise from the lower left.
        for (DGN_ANCH_BOLT& anchor : group)
            anchor.x = (anchor.x + shift) / unit, anchor.y = (anchor.y + shift) / unit;
        return group;
    }
    static DGN_ANCH_SECT Concrete(double edge, double halfSide)
    {
        return {false, AnchArrnGrid, edge, edge, edge, edge, 0, halfSide};
    }

    unsigned int branch = 9;
};

TEST_F(AnchorDesign, GeometryOfAGrid)
{
    const Group group = {{0, 0, -10}, {100, 0, -30}, {400, 0, 5}, {400, 50, -1}};
    double w, h, diagonal, ex, ey, psiX, psiY;
    GetSizeOfAnchorGroup(group, AnchArrnUser, w, h, diagonal);
    // The centre 225 is the mean x of all four anchors, (0 + 100 + 400 + 400) / 4, including the
    // one in compression.
    EXPECT_TRUE(
        Are({w, h, diagonal, CalcCenterOfAnchor(group, AxisX, true)}, {400, 50, std::hypot(400, 50), 225}));
    // The flag chooses between the largest gap, from 100 to 400, and the smallest one; an unknown
    // arrangement gives 0.
    EXPECT_TRUE(Are({GetMaxMinAnchSpace(group, AnchArrnGrid, true),
                     GetMaxMinAnchSpace(group, AnchArrnGrid, false), GetMaxMinAnchSpace(group, 7, true)},
                    {300, 50, 0}));
    EXPECT_TRUE(Are({GetForceSum(group), GetSumTension(group), GetMaxTension(group),
                     double(GetAnchorNoUnderTension(group))},
                    {-36, 41, 30, 3}));

    double top, bottom, left, right;
    GetTensionSumAtEdge(group, AnchArrnGrid, top, bottom, left, right);
    GetTensionSumAtEdge(group, AnchArrnGrid, ex, ey);
    // Compression counts within an edge: the bottom is -10 - 30 + 5 = -35. The right edge sums to
    // +4, which is no tension, so it becomes 0. The shorter overload returns the larger of each
    // opposite pair as a positive number, 35 and 10.
    EXPECT_TRUE(Are({top, bottom, left, right, ex, ey}, {-1, -35, -10, 0, 35, 10}));

    const Group row = {group[0], group[1], group[2]};
    EXPECT_EQ(GetMaxMinAnchSpace(row, AnchArrnGrid, false), 100);
    const double psi = CalcPecN(100, row, ex, ey, psiX, psiY);
    // Only the two tensioned anchors count: their forces 10 and 30 act at x = 75, their centre is
    // 50, so the eccentricity is 25 and the factor 1 / (1 + 2 x 25 / (3 x 100)) = 6/7.
    EXPECT_TRUE(Are({psi, ex, ey, psiY}, {6.0 / 7, 25, 0, 1}));
    // The resultant of 64 lies 56.25 and 25 from the centre, and here each direction gives 1 / (1
    // + e / 100).
    EXPECT_NEAR(CalcPecNa(100, Square(), ex, ey, psiX, psiY), 1 / 1.5625 / 1.25, 1e-8);

    double Vx, Vy, Vmax;
    // The shear follows from the distance to the centroid, so the shift of 500 has no effect: 8e4
    // x 141.4 / (4 x 141.4²) x 141.4 = 141.4. The components cancel over the group.
    ConvertTorsion(Square(500), 8e4, Vx, Vy, Vmax);
    EXPECT_TRUE(Are({Vx, Vy, Vmax}, {0, 0, 100 * std::sqrt(2.0)}));
}

TEST_F(AnchorDesign, EdgesOfACircle)
{
    Group left, right, top, bottom;
    // Turns an edge into a set of bits, label 1 being the lowest bit, so that the order of the
    // anchors does not matter.
    const auto labels = [](const Group& edge) {
        int bits = 0;
        for (const DGN_ANCH_BOLT& anchor : edge) bits |= 1 << (anchor.nLabel - 1);
        return bits;
    };
    // Coarser rounding pushes the anchors off the exact circle, and the edges must stay the same.
    for (double rounding : {1e-9, 0.01, 1.0}) {
        Group group;
        const auto coordinate = [=](double x) { return std::round(x / rounding) * rounding; };
        for (int i = 1; i <= 8; ++i)
            group.Add({coordinate(200 * std::cos(i * std::numbers::pi / 4)),
                       coordinate(200 * std::sin(i * std::numbers::pi / 4)), -1, i});
        // An anchor inside the ring, high up but part of no edge.
        group.Add({0, 150, -1, 9});
        if (rounding == 1.0) group.Add({0, -150, -1, 10});  // keeps the centroid in the centre
        GetAnchorAtEdge(group, AnchArrnCircle, left, right, top, bottom);
        // Each edge takes three neighbours, and an anchor on a diagonal belongs to two edges:
        // label 1 at 45 degrees is in the top and the right, label 3 in the top and the left.
        EXPECT_EQ(labels(top), 0b00000111) << rounding;
        EXPECT_EQ(labels(left), 0b00011100) << rounding;
        EXPECT_EQ(labels(bottom), 0b01110000) << rounding;
        EXPECT_EQ(labels(right), 0b11000001) << rounding;
        EXPECT_NEAR(GetMaxMinAnchSpace(group, AnchArrnCircle, true), 50, 1e-6);
    }

    // These anchors are given without labels, yet the edge has to come back with labels 1 to 3,
    // the positions in the group.
    GetAnchorAtEdge({{0, 0}, {1, 1}, {2, 2}}, AnchArrnCircle, left, right, top, bottom);
    EXPECT_EQ(labels(top), 0b00000111);

    double atTop, atBottom, atLeft, atRight;
    GetTensionSumAtEdge({{-90, 0, -1}, {0, 0, -9}, {90, 0, -2}, {0, 90, -3}, {0, -90, -4}}, AnchArrnCircle,
                        atTop, atBottom, atLeft, atRight);
    // The anchor in the middle has the largest tension, 9, and enters none of the four sums.
    EXPECT_TRUE(Are({atTop, atBottom, atLeft, atRight}, {-3, -4, -1, -2}));
    // An arc about the origin; the mean of all four lies midway between its ends.
    GetTensionSumAtEdge({{100, 75, -1}, {0, 125, -3}, {-100, 75, -2}, {0, 25, -9}}, AnchArrnCircle, atTop,
                        atBottom, atLeft, atRight);
    // The inner anchor with 9 is left out again, and since no anchor of the ring lies below its
    // centre, the bottom is 0.
    EXPECT_TRUE(Are({atTop, atBottom, atLeft, atRight}, {-3, 0, -2, -1}));
}

TEST_F(AnchorDesign, ProjectedArea)
{
    // Edges beyond the half side of 180 do not limit the area, however large: (200 + 2 x 180)² =
    // 313600. An infinite distance must not turn the result into infinity or NaN.
    for (double edge : {1000.0, 1e300, double(INFINITY)})
        for (double shift : {0, 500})
            EXPECT_EQ(Calc_ANc(Square(shift), Concrete(edge, 180)), 313600) << edge << " " << shift;
    // In another unit of length, and with the edge nearer than the half side: 0.2 + 2 x 0.12 =
    // 0.44. The next line does the same with 2 + 2 x 2.4 = 6.8.
    EXPECT_NEAR(Calc_ANc(Square(0, 1000), Concrete(0.12, 0.18)), 0.44 * 0.44, 1e-12);
    EXPECT_NEAR(Calc_ANc(Square(0, 100), Concrete(2.4, 6)), 6.8 * 6.8, 1e-12);

    // The same four anchors as a circle: the edges are still 50 from them.
    DGN_ANCH_SECT tight = Concrete(50, 180);
    tight.nArrangement = AnchArrnCircle;
    EXPECT_EQ(Calc_ANc(Square(), tight), 300 * 300);

    DGN_ANCH_SECT concrete = Concrete(1000, 150);
    // The compressed anchor at 900 does not widen the group: (100 + 300) x 300.
    EXPECT_EQ(Calc_ANc({{0, 0, -1}, {100, 0, -1}, {900, 0, 1}}, concrete), 120000);
    EXPECT_EQ(Calc_ANc({{0, 0, 0}}, concrete), 0);
    concrete.dEdgeLeft = 50, concrete.dEdgeTop = 100;
    // Edge distances count from the group and not from the origin, so the position of the anchor
    // is irrelevant: 50 + 150 wide and 100 + 150 high.
    EXPECT_EQ(Calc_ANc({{70, -30, -1}}, concrete), 200 * 250);
    concrete.bCircle = true, concrete.dDia = 400, concrete.dHalfSide = 300;
    // A square of 600 about the anchor takes in the whole circle of 400, whose full area is then
    // the limit.
    EXPECT_NEAR(Calc_ANc({{0, 0, -1}}, concrete), std::numbers::pi * 200 * 200, 1e-6);
}

TEST_F(AnchorDesign, TensionFactors)
{
    EXPECT_TRUE(CheckCode(124) && CheckCode(197) && !CheckCode(121) && !CheckCode(198));
    // An edge at exactly 1.5 x 100 already counts as far.
    EXPECT_EQ(CalcPedN(150, 100, branch), 1);
    EXPECT_EQ(branch, EdgeFactorCase::Far);
    // Below the limit the factor is 0.7 + 0.3 x 75 / 150, and for CalcPedNa, whose limit is 100
    // itself, 0.7 + 0.3 x 25 / 100. Braced lists are evaluated from left to right, so branch holds
    // the case of the second call.
    EXPECT_TRUE(Are({CalcPedN(75, 100, branch), CalcPedNa(25, 100, branch)}, {0.85, 0.775}));
    EXPECT_EQ(branch, EdgeFactorCase::Near);
    EXPECT_EQ(CalcPcpN(AnchorKind::PostInstalled, PostInstalledAnchor::Undercut, false, 100, 100, branch),
              0.4);
    EXPECT_EQ(branch, SplittingCase::Near);
    EXPECT_EQ(CalcPcpN(AnchorKind::PostInstalled, PostInstalledAnchor::Adhesive, false, 200, 100, branch), 1);
    EXPECT_EQ(branch, SplittingCase::Far);
    // The same distances that gave 0.4 give 1 once the flag is set.
    EXPECT_EQ(CalcPcpN(AnchorKind::PostInstalled, PostInstalledAnchor::Undercut, true, 100, 100, branch), 1);
    EXPECT_EQ(branch, SplittingCase::NotNeeded);

    bool applied;
    // The factor is (1 + ratio) / 4 with the ratio of the second length to the first held at 1 or
    // more: 50 gives 0.5 and not 0.375. At a ratio of 3 it reaches 1 and no longer counts as
    // applied.
    EXPECT_TRUE(Are({CalcNsb_RFactor(100, 50, applied), CalcNsb_RFactor(100, 200, applied),
                     CalcNsb_RFactor(100, 300, applied)},
                    {0.5, 0.75, 1}));
    EXPECT_FALSE(applied);
    EXPECT_TRUE(Are({GetLightWeightConcFactor(true, 0.75), GetLightWeightConcFactor(false, 0.75),
                     CalcAbrg(500, 200), CalcAbrg(1, 2)},
                    {0.75, 1, 300, 0}));
}

TEST_F(AnchorDesign, Pullout)
{
    const struct
    {
        int kind, type;
        // The given strength is ignored for headed anchors, which get 8 x 500 x 30 = 120000, and
        // is the only source for post-installed ones. For hooks it is an upper limit: 3e4 is below
        // the calculated 32400 and wins. The hook length is held between 3 and 4.5 diameters of
        // 20, so 200 becomes 90 and 40 becomes 60, and the strength is 0.9 x 30 x eh x 20.
        double given, hook, result, Np, eh;
    } kCases[] = {
        {AnchorKind::CastIn, CastInAnchor::HeadedBolt, 1e9, 0, 120e3, 120e3, 0},
        {AnchorKind::CastIn, CastInAnchor::HeadedStud, 0, 0, 120e3, 120e3, 0},
        {AnchorKind::PostInstalled, PostInstalledAnchor::Undercut, 0, 0, 0, 0, 0},
        {AnchorKind::CastIn, CastInAnchor::HookedBolt, 1e9, 200, 48600, 48600, 90},
        {AnchorKind::CastIn, CastInAnchor::SecondHookedBolt, 3e4, 40, 3e4, 32400, 60},
        {AnchorKind::PostInstalled, PostInstalledAnchor::Undercut, 5e4, 0, 5e4, 5e4, 0},
        {2, 0, 5e4, 0, 0, 0, 0},
    };
    for (const auto& c : kCases) {
        double Np, eh;
        const double result = CalcNp({c.kind, c.type, 30, c.given, 20, 500, c.hook}, Np, eh);
        EXPECT_TRUE(Are({result, Np, eh}, {c.result, c.Np, c.eh})) << &c - kCases;
    }
}

TEST_F(AnchorDesign, ShearAndDetailing)
{
    using namespace AnchorKind;
    using namespace PostInstalledAnchor;
    double x;
    bool reduced;
    // The depth and the free sides reach 1.5 x 100 = 150 at most: (150 + 50) x 150 = 30000. With
    // the flag set the 80 adds to the width, and the thickness of 120 limits the depth: 280 x 120
    // = 33600.
    EXPECT_TRUE(Are({CalcAVc(false, 100, 1000, 50, 80, 1000), CalcAVc(true, 100, 1000, 50, 80, 120)},
                    {30000, 33600}));
    EXPECT_TRUE(Are({CalcPecV(x), CalcPedV(100, 75), CalcPcV(false), CalcPhV(200, 150), CalcPhV(200, 300)},
                    {1, 0.85, 1.4, std::sqrt(2.0), 1}));
    EXPECT_EQ(CalcVsa(true, CastIn, CastInAnchor::HeadedStud, 0, 100, 400, x, reduced), 32000);
    // x holds the strength before the factor 0.8 that the first flag brings in.
    EXPECT_TRUE(x == 40000 && !reduced);
    EXPECT_EQ(CalcVsa(false, PostInstalled, TorqueControlled, 0, 100, 400, x, reduced), 24000);
    EXPECT_EQ(CalcVsa(false, CastIn, CastInAnchor::HeadedBolt, 0, 100, 400, x, reduced), 24000);
    // The order inside the braces matters: x is read after the first call has set it and before
    // the last call sets it again. The length 200 is cut to 8 x 20 = 160.
    EXPECT_TRUE(Are({CalcLe(PostInstalled, TorqueControlled, 60, 20, x), x, CalcLe(CastIn, 0, 200, 20, x)},
                    {60, 1, 160}));
    EXPECT_TRUE(Are({GetCa_Req(PostInstalled, DisplacementControlled, 20, branch),
                     GetCa_Req(CastIn, 0, 20, branch), GetCa_Req(PostInstalled, -1, 20, branch),
                     GetS_Req(CastIn, 0, 20, branch), GetS_Req(CastIn, 5, 20, branch)},
                    {200, 0, 0, 80, 120}));
    EXPECT_TRUE(IsAdhesiveAnchor(PostInstalled, Adhesive) && !IsPullOutReq(PostInstalled, Adhesive) &&
                IsPullOutReq(CastIn, CastInAnchor::SecondHookedBolt));
    EXPECT_TRUE(IsNbmaxReq(CastIn, CastInAnchor::HeadedBolt, true) &&
                !IsNbmaxReq(CastIn, CastInAnchor::HookedBolt, true));
    EXPECT_TRUE(IsNearbyEdge(3) && !IsNearbyEdge(2));
}

TEST_F(AnchorDesign, WhatIsNoNumberGivesNoStrengthAndHidesNoForce)
{
    Group group = Square();
    group[2].dForce = NAN;
    double a, b, c, d;
    // A strength that cannot be calculated becomes 0, which no force can pass, instead of a NaN
    // that would slip through comparisons.
    EXPECT_TRUE(Are(
        {Calc_ANc(group, Concrete(1000, 180)), Calc_ANc(Square(), Concrete(NAN, 180)),
         CalcPecN(100, group, a, b, c, d), CalcPedN(NAN, 100, branch), CalcAVc(false, 100, NAN, 50, 0, 100),
         CalcLe(0, 0, 100, NAN, a), CalcNp({.dFc = NAN, .dNp = 5}, a, b), CalcPhV(NAN, 100)},
        std::vector(8, 0.0)));
    // For forces the rule is reversed: the NaN has to come through, since leaving out that anchor
    // would show too small a force. It sits at a corner, so it reaches both directions.
    GetTensionSumAtEdge(group, AnchArrnGrid, a, b);
    ConvertTorsion(Square(), NAN, c, c, d);
    for (double force : {GetMaxTension(group), GetSumTension(group), a, b, d}) EXPECT_TRUE(std::isnan(force));
}

}  // namespace
