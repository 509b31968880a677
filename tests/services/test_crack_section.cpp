/*
 * Checks the analysis of cracked sections against results found by other means: hand formulas,
 * forces summed over a fine grid, and exact moments of a triangle. A Section keeps the mesh, bars,
 * materials and result together, and its input points at them. Solve passes regions to be meshed
 * and analysed in one call, whereas CalcCrackSectOnMesh works on a mesh that the test has filled
 * in. Axial force and stress are positive in compression. Later tests cover the mesh as it is
 * divided by the neutral axis, and input that must be refused.
 */
#include <gtest/gtest.h>

#include <numbers>
#include <set>

#include "services/mesh_fixture.h"

namespace {

using dgn::lib::IDgnCrackSectAnal;

// Concrete 1 with n = 8 for the bars; material 2 is twice as stiff and does not crack.
struct Section
{
    stAutoMeshOutput mesh;
    std::vector<stCrackRebar> bars;
    // The leading 1 is the reference material, to whose stiffness the others are related. The flag
    // marks a material that also works in tension.
    stCrackMatlTable materials{1, {{1, false, 25000}, {2, true, 50000}}};
    // These pointers refer to this very object; a copied Section would still work on the members
    // of the original.
    stCrackSectInp input{&mesh.mapNode, &mesh.mapElem, &bars, &materials};
    stCrackSectOut out;

    bool Solve(const stAutoMeshInput& regions, double N, double M1, double M2)
    {
        // Just the forces are set here. Bars and materials must be in place before the call, and
        // the mesh is replaced by it.
        input.dN = N;
        input.dM1 = M1;
        input.dM2 = M2;
        return IDgnCrackSectAnal::Instance()->CalcCrackSect(regions, &input, &out);
    }
};

TEST(CrackSection, ReinforcedRectangleTowardsEachSide)
{
    const struct
    {
        double x, y, degrees;  // the compressed side
    } sides[] = {{0, 1, 0}, {1, 0, 90}, {0, -1, 180}, {-1, 0, 270}};
    for (const auto [x, y, degrees] : sides) {
        SCOPED_TRACE(degrees);
        // The section is turned with the load: it measures 600 along the direction of compression
        // and 300 across.
        const double halfX = x ? 300 : 150, halfY = y ? 300 : 150;
        Section s;
        // The bar lies 240 from the centre on the tension side, so its depth below the compressed
        // edge is 300 + 240 = 540.
        s.bars = {{1000 - 240 * x, 500 - 240 * y, 0, 1500, 200000}};
        ASSERT_TRUE(
            s.Solve(Regions(15, {{1, {Rectangle(1000 - halfX, 500 - halfY, 1000 + halfX, 500 + halfY), {}}}}),
                    0, 100e6 * y, 100e6 * x));
        // Depth of the compressed zone from 300 c * c / 2 = 12000 (540 - c), where 12000 = 8 *
        // 1500 is the bar in terms of concrete. That is c * c + 80 c = 43200, so c = 171.66. The
        // top stress follows as 100e6 / (150 c (540 - c / 3)) = 8.04.
        const double c = 171.66;
        EXPECT_NEAR(s.out.dDepthRatio * s.out.dDepth, c, 0.05);
        EXPECT_NEAR(s.out.dTopStress, 8.04, 0.01);
        EXPECT_NEAR(s.out.dAngle * 180 / std::numbers::pi, degrees, 0.01);
        EXPECT_NEAR(s.out.dArea, 300 * c + 12000, 15);
        // Without axial force the centroid of the cracked section lies on the neutral axis, 300 -
        // c from the centre. dCx and dCy are measured from the centre, ptNA2 in the coordinates of
        // the outline.
        EXPECT_NEAR(s.out.dCx * x + s.out.dCy * y, 300 - c, 0.05);
        EXPECT_NEAR((s.out.ptNA2.x - 1000) * x + (s.out.ptNA2.y - 500) * y, 300 - c, 0.05);
        EXPECT_NEAR(y ? s.out.dIx : s.out.dIy, 100 * c * c * c + 12000 * (540 - c) * (540 - c), 1e4);
        // The bar lies on the middle line in this direction and adds nothing.
        EXPECT_NEAR(y ? s.out.dIy : s.out.dIx, c * 300 * 300 * 300 / 12, 1e5);
    }
}

// The forces of a chosen plane of stress, summed over squares of 2 mm, must give that plane back.
TEST(CrackSection, AngleSectionUnderAllThreeForces)
{
    struct Plane
    {
        double height, degrees, level;  // of the section; direction and distance from the centroid
    };
    std::vector<Plane> planes = {{4000, 85.6, 70}, {4000, 3, 1200}, {4000, 100, 50}};
    for (const double degrees : {-25.0, -10.0, 8.0, 40.0, 100.0, 170.0, 200.0, 265.0})
        for (const double level : {40.0, 140.0}) planes.push_back({900, degrees, level});

    for (const Plane& plane : planes) {
        const double h = plane.height, degrees = plane.degrees, level = plane.level;
        SCOPED_TRACE(testing::Message() << h << " " << degrees << " " << level);
        const dgn::def::TPOLYGON2D outline = {{0, 0}, {600, 0}, {600, 200}, {200, 200}, {200, h}, {0, h}};
        const double flange = 600 * 200, web = 200 * (h - 200), A = flange + web;
        // Centroid of the uncracked L, about which the moments below are summed.
        const double cx = (flange * 300 + web * 100) / A, cy = (flange * 100 + web * (h + 200) / 2) / A;
        Section s;
        for (const auto& [x, y] : {std::pair(50.0, 50.0), {550, 50}, {550, 150}, {50, h - 50}, {150, h - 50}})
            s.bars.push_back({x, y, 0, 600, 200000});
        const double angle = degrees * std::numbers::pi / 180;
        // The stress rises by 0.05 per mm in the direction of the angle, which is measured from
        // the y axis towards x, and is zero at the distance level from the centroid.
        const auto stress = [&](double x, double y) {
            return 0.05 * ((x - cx) * std::sin(angle) + (y - cy) * std::cos(angle) - level);
        };
        double N = 0, M1 = 0, M2 = 0, largest = 0;
        const auto add = [&](double force, double x, double y) {
            N += force, M1 += force * (y - cy), M2 += force * (x - cx);
        };
        // Starting at 1 with steps of 2 hits the middle of each square of area 4. Stress below
        // zero is cut off because the concrete is cracked there.
        for (double x = 1; x < 600; x += 2)
            for (double y = 1; y < (x < 200 ? h : 200); y += 2) add(4 * std::max(stress(x, y), 0.0), x, y);
        // In compression the grid has already counted concrete in the place of the bar, so 8 - 1 =
        // 7 is added; in tension there is none to deduct.
        for (const stCrackRebar& b : s.bars)
            add((stress(b.dX, b.dY) > 0 ? 7 : 8) * b.dArea * stress(b.dX, b.dY), b.dX, b.dY);
        // The stress is linear, so its largest value is at a corner.
        for (const auto& p : outline) largest = std::max(largest, stress(p.x, p.y));

        // A coarse mesh must give the same answer as a fine one, since elements are divided along
        // the axis.
        for (const double size : {15, 300}) {
            ASSERT_TRUE(s.Solve(Regions(size, {{1, {outline, {}}}}), N, M1, M2));
            // The remainder brings the difference into -pi to pi, so that -25 and 335 degrees
            // count as equal.
            EXPECT_NEAR(std::remainder(s.out.dAngle - angle, 2 * std::numbers::pi), 0, 0.002) << size;
            EXPECT_NEAR(s.out.dTopStress, largest, 0.01 * largest) << size;
        }
    }
}

TEST(CrackSection, MeshComesBackDividedAlongTheAxis)
{
    Section s;
    const stAutoMeshInput regions =
        Regions(40, {{1, {Rectangle(0, 0, 300, 600), {}}}, {2, {Rectangle(0, -20, 300, 0), {}}}});
    ASSERT_TRUE(s.Solve(regions, 0, 100e6, 0));
    const dgn::def::TPOINT2D &p = s.out.ptNA1, &q = s.out.ptNA2;
    const double c = 600 - (p.y + q.y) / 2;
    // The plate of 300 by 20, twice as stiff, acts like 12000 of concrete at a depth of 610, the
    // middle of its thickness. It takes the part of the bars, of which there are none.
    EXPECT_NEAR(150 * c * c, 12000 * (610 - c), 2000) << "the plate works in tension";
    EXPECT_NEAR(RegionArea(s.mesh, 1), 180e3, 1e-6);

    // Height above the axis at the x of the node. Dividing by q.x - p.x is possible because this
    // moment gives a roughly level axis.
    const auto height = [&](const auto& n) { return n.y - p.y - (q.y - p.y) / (q.x - p.x) * (n.x - p.x); };
    for (const auto& entry : s.mesh.mapElem) {
        const auto y = [&](size_t i) { return height(s.mesh.mapNode.at(entry.second.aNode[i])); };
        // No triangle may have corners on both sides of the axis; touching it is allowed.
        EXPECT_FALSE(std::min({y(0), y(1), y(2)}) < -1e-6 && std::max({y(0), y(1), y(2)}) > 1e-6);
    }
    std::set<long> places;
    for (const auto& [number, node] : s.mesh.mapNode)
        if (std::fabs(height(node)) < 1e-6) {
            // Neighbouring triangles must share the new nodes, so a second node at the same x, to
            // six decimals, is an error.
            EXPECT_TRUE(places.insert(std::lround(node.x * 1e6)).second) << "two nodes at " << node.x;
        }
    // Makes sure that the loop above found nodes at all: elements of about 40 divide a width of
    // 300 into some eight parts.
    EXPECT_GT(places.size(), 8u);
}

// Two halves of a rectangle, each with nodes of its own on their common side, which the axis crosses.
TEST(CrackSection, PartsMeshedApartShareTheNodesOfTheAxis)
{
    Section s;
    for (const uint32_t half : {0, 1}) {
        stAutoMeshOutput part;
        ASSERT_TRUE(dgn::lib::IDgnAutoMeshUtil::Instance()->AutoMeshRegion(
            Regions(40, {{1, {Rectangle(150.0 * half, 0, 150.0 * (half + 1), 600), {}}}}), part));
        // Keeps the numbers of the two halves apart, provided that each has fewer than 10000 nodes
        // and elements.
        const uint32_t first = 10000 * half;
        for (const auto& [number, node] : part.mapNode)
            s.mesh.mapNode[first + number] = {first + number, node.x, node.y};
        for (const auto& [number, e] : part.mapElem)
            s.mesh.mapElem[first + number] = {
                first + number, {first + e.aNode[0], first + e.aNode[1], first + e.aNode[2]}, 1};
    }
    s.bars = {{150, 60, 0, 1500, 200000}};
    s.input.dM1 = 100e6;
    ASSERT_TRUE(IDgnCrackSectAnal::Instance()->CalcCrackSectOnMesh(&s.input, &s.out));
    size_t nodes = 0;
    // Counts nodes where the axis meets the common side x = 150. Each half is divided there, and
    // the two must end up with one node between them.
    for (const auto& [number, node] : s.mesh.mapNode)
        nodes += std::hypot(node.x - 150, node.y - (s.out.ptNA1.y + s.out.ptNA2.y) / 2) < 1e-3;
    EXPECT_EQ(nodes, 1u);
}

TEST(CrackSection, SecondMomentsOfTrianglesAreExact)
{
    Section s;
    s.mesh.mapNode = {{1, {1, 0, 0}}, {2, {2, 300, 0}}, {3, {3, 100, 600}}};
    // The triangle is of material 2, which does not crack, so its whole area counts with the
    // factor 2. The second element has just two nodes and must add nothing.
    s.mesh.mapElem = {{1, {1, {1, 2, 3}, 2}}, {2, {2, {1, 2}, 1}}};
    s.input.dM1 = 1e6;
    // The direction is prescribed here; the moments are still expected about the x and y axes.
    s.input.bUseAngle = true;
    s.input.dAngle = 0.5;
    ASSERT_TRUE(IDgnCrackSectAnal::Instance()->CalcCrackSectOnMesh(&s.input, &s.out));
    EXPECT_NEAR(s.out.dIx, 2 * 300 * std::pow(600, 3) / 36, 1);
    EXPECT_NEAR(s.out.dIy, 2 * 600.0 * 300 * (300 * 300 - 300 * 100 + 100 * 100) / 36, 1);
    // With base 300, height 600 and the apex at x = 100 this is -3e8; the sign shows that the apex
    // leans to the left of the middle.
    EXPECT_NEAR(s.out.dIxy, 2 * 300.0 * 600 * 600 * (2 * 100 - 300) / 72, 1);
}

TEST(CrackSection, WithoutAnAxisOrUsableInput)
{
    const stAutoMeshInput regions = Regions(50, {{1, {Rectangle(0, 0, 300, 600), {}}}});
    Section s;
    // An eccentricity of 1 mm leaves the whole section compressed: the call succeeds with a depth
    // ratio of about 1, but gives no top stress.
    EXPECT_TRUE(s.Solve(regions, 1e6, 1e6, 0));
    EXPECT_TRUE(s.out.dDepthRatio > 0.999 && s.out.dTopStress == 0);
    // With neither bars nor a force, nothing can balance the compression, and the compressed zone
    // shrinks to almost nothing.
    EXPECT_TRUE(s.Solve(regions, 0, 1e6, 0));
    EXPECT_LT(s.out.dDepthRatio, 0.001);

    // Without a moment there is no direction to bend in. The result of the call before must be
    // cleared as well.
    EXPECT_FALSE(s.Solve(regions, 1e6, 0, 0));
    EXPECT_EQ(s.out.dDepth, 0);
    EXPECT_FALSE(s.Solve(regions, NAN, 1e6, 0));
    const size_t elements = s.mesh.mapElem.size();
    EXPECT_FALSE(s.Solve({}, 0, 1e6, 0));
    // Regions that cannot be meshed leave the previous mesh in place.
    EXPECT_EQ(s.mesh.mapElem.size(), elements);
    s.bars = {{150, NAN, 0, 100, 200000}};
    EXPECT_FALSE(s.Solve(regions, 0, 1e6, 0));
    s.bars = {{50, 1000, 0, 500, 200000}};  // alone against a tension and a moment
    EXPECT_FALSE(s.Solve(Regions(50, {{1, {Rectangle(0, 0, 200, 2000), {}}}}), -300e3, 100e6, 0));
    s.input.pMatls = nullptr;
    EXPECT_FALSE(s.Solve(regions, 0, 1e6, 0));
    EXPECT_FALSE(IDgnCrackSectAnal::Instance()->CalcCrackSectOnMesh(nullptr, &s.out));
}

TEST(CrackSection, WhatCountsTwiceOrLiesFarOutsideOrHasNoStiffness)
{
    const stAutoMeshRegion web{1, {Rectangle(0, 0, 300, 600), {}}};
    const stCrackRebar bar{150, 60, 0, 1500, 200000};
    // A small overlap or a second material inside the first is accepted, but the same region given
    // twice is not. Bars may lie slightly outside, as the plate at y = -5 does; 100 or more
    // outside, as with coordinates taken from the centre, is refused.
    const struct
    {
        const char* name;
        std::vector<stAutoMeshRegion> regions;
        stCrackRebar bar;
        int reference;
        bool found;
    } cases[] = {{"as it is", {web}, bar, 1, true},
                 {"listed twice", {web, web}, bar, 1, false},
                 {"haunch over the web", {web, {1, {Rectangle(0, 580, 300, 700), {}}}}, bar, 1, true},
                 {"steel within concrete", {web, {2, {Rectangle(100, 100, 200, 500), {}}}}, bar, 1, true},
                 {"bar from the centre", {web}, {0, -240, 0, 1500, 200000}, 1, false},
                 {"the same across", {web}, {-100, 60, 0, 1500, 200000}, 1, false},
                 {"bonded plate", {web}, {150, -5, 0, 1500, 200000}, 1, true},
                 {"no reference", {web}, bar, 7, false},
                 {"region without material", {{0, web.polygon}}, bar, 1, false}};
    for (const auto& c : cases) {
        Section s;
        s.bars = {c.bar};
        s.materials.nRefMatl = c.reference;
        EXPECT_EQ(s.Solve(Regions(50, c.regions), 0, 100e6, 0), c.found) << c.name;
        // A refused case must not leave a stress that could be taken for a result.
        EXPECT_EQ(s.out.dTopStress > 0, c.found) << c.name;
    }
}

TEST(CrackSection, OffsetRatio)
{
    stCrackOffsetInp input{false, 3, {10, 0}, 2, std::numbers::pi / 2, 5, {50, 70}, {}, 4, {1, 1}};
    EXPECT_NEAR(IDgnCrackSectAnal::Instance()->CalcRotatedOffsetRatio(&input), -75, 1e-9);
    // The same input gave -75, which the clamp raises to 0.
    input.bClamp = true;
    EXPECT_EQ(IDgnCrackSectAnal::Instance()->CalcRotatedOffsetRatio(&input), 0);
}

}  // namespace
