/*
 * Runs the mesher on sections of the different kinds and judges the mesh by status, number of
 * cells, total area and centre. Section supplies dimensions for the built-in shapes, a case alters
 * a few of them, MakeMesh fills the mesh, and Sum adds up its cells for comparison with areas
 * worked out by formula. Sections that cannot be meshed must return their code and leave the mesh
 * empty. Two steps are also tested alone: the compactor that drops unused nodes, and the splitting
 * of lines at points.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

#include "keldra/pmcurve/section/keldra_pmcv_mesher.h"
#include "keldra/pmcurve/section/pmcv_mesh_compactor.h"

// Passes the call on to the mesher's own step, so that splitting can be tested without making a
// whole mesh.
template <>
struct KeldraTestAccess<CKeldraPMCvMesher>
{
    static void SplitLinesAtPoints(DGN_MESH_PMCV_EDGE& edges, double size)
    {
        CKeldraPMCvMesher::SplitLinesAtPoints(edges, size);
    }
};

namespace {

constexpr double kPi = std::numbers::pi;

// Dimensions are filled in for kinds 0 to 8 whatever kind is asked for, so a case need change just
// the value it is about. Regions and Mesh, used by kinds 9 and 10, stay empty and have to be
// supplied by the test.
DGN_MESH_PMCV_SECT Section(uint32_t kind)
{
    DGN_MESH_PMCV_SECT sect;
    sect.Kind = kind;
    sect.Rect = {300, 300};
    sect.Circle = {500};
    sect.Pipe = {500, 100};
    sect.Box = {600, 800, 100, 150, 120, 0};
    sect.Octagon = {600, 500, 150, 100};
    sect.HollowOctagon = {600, 500, 150, 100, 60};
    sect.HollowTrack = {900, 400, 80};
    sect.Track = {900, 400};
    sect.HalfTrack = {900, 400};
    return sect;
}

struct Sums
{
    double area = 0, x = 0, y = 0, yy = 0;
};
// Area, first and second moments of the cells, each taken at its centre.
Sums Sum(const DGN_MESH_PMCV_MESH& mesh)
{
    Sums sum;
    for (const auto& elem : mesh.Elems) {
        sum.area += elem.Area;
        sum.x += elem.Area * elem.Centre.x;
        sum.y += elem.Area * elem.Centre.y;
        // The cell's own moment is left out, so the sum falls slightly short of the exact second
        // moment: with 40 rows by 1 / 1600.
        sum.yy += elem.Area * elem.Centre.y * elem.Centre.y;
    }
    return sum;
}

DGN_MESH_PMCV_POLY Rectangle(double x1, double y1, double x2, double y2)
{
    return {{{x1, y1}, {x2, y1}, {x2, y2}, {x1, y2}}};
}

}  // namespace

TEST(PMCvMesher, RectanglesGetARegularGrid)
{
    DGN_MESH_PMCV_SECT sect = Section(0);
    DGN_MESH_PMCV_MESH mesh;
    ASSERT_EQ(CKeldraPMCvMesher().MakeMesh(&sect, &mesh), PMCvStatus::MeshDone);
    // 40 x 40 cells of 7.5 have 41 x 41 = 1681 nodes.
    EXPECT_EQ(mesh.Nodes.size(), 1681u);
    EXPECT_EQ(mesh.Elems.size(), 1600u);
    const Sums sum = Sum(mesh);
    EXPECT_NEAR(sum.area, 90000, 1e-6);
    // 300^4 / 12 = 6.75e8, less 1 / 1600 of it, is 6.74578e8.
    EXPECT_NEAR(sum.yy, 6.74578e8, 1e3);
    // Nodes are numbered by first use: the first cell takes 0 to 3, and the second shares 1 and 2
    // with it and adds 4 and 5.
    EXPECT_EQ(mesh.Elems[1].Nodes, (std::vector<int32_t>{1, 4, 5, 2}));

    struct Case
    {
        const char* name;
        double b, h;
        size_t cells;
    };
    constexpr Case kCases[] = {
        {"wall, two cells across", 200, 1000, 2 * 10},
        {"lying rectangle is no wall", 1000, 200, 50 * 10},
    };
    // The same mesh object is filled again and again, so MakeMesh has to replace the old cells and
    // not add to them.
    for (const Case& c : kCases) {
        sect.Rect = {c.b, c.h};
        EXPECT_EQ(CKeldraPMCvMesher().MakeMesh(&sect, &mesh), PMCvStatus::MeshDone) << c.name;
        EXPECT_EQ(mesh.Elems.size(), c.cells) << c.name;
    }
}

TEST(PMCvMesher, ShapesKeepTheirAreaAndCentre)
{
    // A hollow octagon's wall is equally thick all round: its opening is the outline moved inwards.
    double opening[8][2] = {{-150, -250}, {150, -250}, {300, -150}, {300, 150},
                            {150, 250},   {-150, 250}, {-300, 150}, {-300, -150}};
    // The offset is written back into the array, so from here on it holds the opening. The
    // expected area thus comes from the polygon functions and not from the mesher.
    ASSERT_TRUE(CDgnMathFunc::mathOffsetOfPolyline(-60, 8, opening, 0));
    double x[8], y[8];
    for (int i = 0; i < 8; ++i) x[i] = opening[i][0], y[i] = opening[i][1];
    // The enclosing rectangle less four corner triangles of 150 x 100 / 2, which leaves 270000.
    const double octagon = 600 * 500 - 2 * 150 * 100;

    struct Case
    {
        const char* name;
        uint32_t kind;
        double area, tolerance;  // the straight sides of tracks lie 0.25 % further out
        void (*change)(DGN_MESH_PMCV_SECT&) = nullptr;
        // Expected x of the centroid. It differs from 0 for the half track, whose round end is on
        // one side.
        double cx = 0;
    };
    // For the track, 0.25 % of the radius 200 is 0.5, which over two sides of 500 adds 500, within
    // the tolerance of 510. A web distance of 500 equals the width 600 less one web of 100, so it
    // runs between web centres and gives the plain box again. Walls too thick to leave an opening
    // give a solid section.
    const Case cases[] = {
        {"circle", 1, kPi * 250 * 250, 1e-6},
        {"pipe", 2, kPi * (250 * 250 - 150 * 150), 1e-6},
        {"pipe without an opening", 2, kPi * 250 * 250, 1e-6, [](auto& s) { s.Pipe.T = 250; }},
        {"box", 3, 600 * 800 - 400 * 530, 1e-6},
        {"box with its webs set in", 3, 600 * 270 + 2 * 100 * 530, 1e-6,
         [](auto& s) { s.Box.WebDist = 300; }},
        {"box, web distance of the plain box", 3, 600 * 800 - 400 * 530, 1e-6,
         [](auto& s) { s.Box.WebDist = 500; }},
        {"box without an opening", 3, 600 * 800, 1e-6, [](auto& s) { s.Box.TfTop = 700; }},
        {"octagon", 4, octagon, 1e-6},
        {"hollow octagon", 5, octagon - CDgnMathFunc::mathArea2d(8, x, y), 1e-6},
        {"hollow octagon, opening without cuts", 5, octagon - 160 * 60, 1e-6,
         [](auto& s) { s.HollowOctagon.T = 220; }},
        {"hollow track", 6, 500 * 160 + kPi * (200 * 200 - 120 * 120), 250},
        {"track", 7, 500 * 400 + kPi * 200 * 200, 510},
        {"track as long as wide", 7, kPi * 200 * 200, 1e-6, [](auto& s) { s.Track.L = 400; }},
        {"half track", 8, 700 * 400 + kPi * 200 * 200 / 2, 360, nullptr, -20.3},
        {"slit to a hole that runs the same way round", 9, 400 * 300 - 200 * 100, 1e-6,
         [](auto& s) {
             s.Regions.resize(1);
             s.Regions[0].Outer = {Rectangle(-200, -150, 200, 150)};
             auto& points = s.Regions[0].Outer[0].Points;
             // Closes the outer rectangle before the path crosses to the hole; the last point
             // pushed closes the hole. Both run the same way round, so a plain signed area would
             // give 120000 + 20000 instead of the 100000 expected.
             points.push_back(points[0]);
             for (const auto& point : Rectangle(-100, -50, 100, 50).Points) points.push_back(point);
             points.push_back({-100, -50});
         }},
        {"opening given as a boundary", 9, 400 * 300 - 200 * 100, 1e-6,
         [](auto& s) {
             s.Regions.resize(1);
             // The second boundary lies inside the first and counts as a hole, though it is not
             // listed under Inner.
             s.Regions[0].Outer = {Rectangle(-200, -150, 200, 150), Rectangle(-100, -50, 100, 50)};
         }},
        {"thin layers, their openings past the edge by rounding", 9, 400 * 300 + 2 * 10 * 100, 200,
         [](auto& s) {
             s.Regions.resize(3);
             s.Regions[0].Outer = {Rectangle(-200, -150, 200, 150)};
             s.Regions[1].Outer = {Rectangle(200, -100, 210, 100)};
             // The opening reaches 0.4 into the main region, over a height of 100. On both sides
             // together that is at most 80 of area, which the tolerance of 200 covers.
             s.Regions[1].Inner = {Rectangle(199.6, -50, 210, 50)};
             s.Regions[2].Outer = {Rectangle(-210, -100, -200, 100)};
             s.Regions[2].Inner = {Rectangle(-210, -50, -199.6, 50)};
         }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        DGN_MESH_PMCV_SECT sect = Section(c.kind);
        if (c.change) c.change(sect);
        DGN_MESH_PMCV_MESH mesh;
        ASSERT_EQ(CKeldraPMCvMesher().MakeMesh(&sect, &mesh), PMCvStatus::MeshDone);
        const Sums sum = Sum(mesh);
        EXPECT_NEAR(sum.area, c.area, c.tolerance);
        EXPECT_NEAR(sum.x / sum.area, c.cx, 0.1);
    }
}

TEST(PMCvMesher, GeneralSectionsAreMeshedRegionByRegion)
{
    DGN_MESH_PMCV_SECT sect = Section(PMCvShape::General);
    sect.Regions.resize(2);
    sect.Regions[0].Outer = {Rectangle(0, 0, 400, 300)};
    sect.Regions[0].Inner = {Rectangle(50, 50, 150, 150), Rectangle(250, 50, 350, 150)};
    sect.Regions[0].Matl.Value[PMCvMatl::Fc] = 30;
    sect.Regions[0].Matl.Value[PMCvMatl::Ec] = 26000;
    sect.Regions[1].Outer = {Rectangle(400, 0, 500, 300)};
    // This boundary repeats its first point and the one of region 0 does not; both forms have to
    // be accepted.
    sect.Regions[1].Outer[0].Points.push_back({400, 0});
    sect.Regions[1].Matl.Value[PMCvMatl::Fc] = 50;
    DGN_MESH_PMCV_MESH mesh;
    ASSERT_EQ(CKeldraPMCvMesher().MakeMesh(&sect, &mesh), PMCvStatus::MeshDone);
    double area[2] = {};
    for (const auto& elem : mesh.Elems) {
        const bool second = elem.Centre.x > 400;
        EXPECT_EQ(elem.Fc, second ? 50 : 30);
        // Ec was not given for the second region, so it has to stay 0 and not be taken over from
        // its neighbour.
        EXPECT_EQ(elem.Ec, second ? 0 : 26000);
        area[second] += elem.Area;
    }
    EXPECT_NEAR(area[0], 400 * 300 - 2 * 100 * 100, 1e-6);
    EXPECT_NEAR(area[1], 100 * 300, 1e-6);
}

// Corner radii of 25 in 32 segments: sides of 1.2 would give 1.5 million triangles.
TEST(PMCvMesher, ShortSidesDoNotRefuseASection)
{
    DGN_MESH_PMCV_SECT sect = Section(PMCvShape::General);
    sect.Regions.resize(1);
    auto& points = sect.Regions[0].Outer.emplace_back().Points;
    for (int corner = 0; corner < 4; ++corner)
        for (int i = 0; i <= 32; ++i) {
            // The corners follow each other anticlockwise from the upper right, with a quarter
            // turn each. The straight sides arise between the last point of one arc and the first
            // of the next.
            const double angle = (corner + i / 32.0) * kPi / 2;
            points.push_back({(corner % 3 ? -475 : 475) + 25 * std::cos(angle),
                              (corner < 2 ? 475 : -475) + 25 * std::sin(angle)});
        }
    DGN_MESH_PMCV_MESH mesh;
    ASSERT_EQ(CKeldraPMCvMesher().MakeMesh(&sect, &mesh), PMCvStatus::MeshDone);
    EXPECT_LT(mesh.Elems.size(), 250000u);
    // Rounding removes (4 - pi) x 25^2 from the square. The 128 chords cut off about 0.8 more,
    // hence the tolerance of 1.
    EXPECT_NEAR(Sum(mesh).area, 1e6 - (4 - kPi) * 625, 1);
}

TEST(PMCvMesher, UserElementSizeReplacesTheComputedOne)
{
    struct Case
    {
        const char* name;
        bool use;
        double size;
        size_t cells;
    };
    // 300 / 50 gives 6 x 6 = 36 cells. A size of 5e-8 counts as not given and leads to the
    // computed 40 x 40, while a huge size still yields one cell.
    constexpr Case kCases[] = {{"50", true, 50, 36},
                               {"not used", false, 50, 1600},
                               {"nothing given", true, 5e-8, 1600},
                               {"larger than the section", true, 1e9, 1}};
    for (const Case& c : kCases) {
        DGN_MESH_PMCV_SECT sect = Section(0);
        sect.ElemSize = {c.use, c.size};
        DGN_MESH_PMCV_MESH mesh;
        EXPECT_EQ(CKeldraPMCvMesher().MakeMesh(&sect, &mesh), PMCvStatus::MeshDone) << c.name;
        EXPECT_EQ(mesh.Elems.size(), c.cells) << c.name;
    }
}

TEST(PMCvMesher, SectionsThatCannotBeMeshedAreRefused)
{
    struct Case
    {
        const char* name;
        uint32_t kind;
        int code;
        void (*change)(DGN_MESH_PMCV_SECT&);
    };
    // Code 12 or 13 is part of what is checked, not just the refusal. Some cases lie just past an
    // accepted one: a track of length 400 and width 400 is meshed as a circle, one of length 300
    // is refused.
    const Case cases[] = {
        {"no width", 0, 12, [](auto& s) { s.Rect.B = 0; }},
        {"unknown kind", 11, 12, [](auto&) {}},
        {"negative element size", 0, 13,
         [](auto& s) {
             s.ElemSize = {true, -50};
         }},
        {"too many cells", 1, 13,
         [](auto& s) {
             // Cells of 0.4 in a circle of diameter 500 would number about 1.2 million.
             s.ElemSize = {true, 0.4};
         }},
        {"element size not a number", 4, 13,
         [](auto& s) {
             s.ElemSize = {true, NAN};
         }},
        {"track shorter than wide", 7, 13, [](auto& s) { s.Track.L = 300; }},
        {"corner cuts wider than the octagon", 4, 13, [](auto& s) { s.Octagon.Cx = 400; }},
        {"no region", 9, 13, [](auto&) {}},
        {"opening without area", 9, 13,
         [](auto& s) {
             s.Regions.resize(1);
             s.Regions[0].Outer = {Rectangle(0, 0, 400, 300)};
             // The path goes out and back along one line, so it encloses nothing.
             s.Regions[0].Inner = {{{{50, 50}, {100, 50}, {50, 50}}}};
         }},
        {"region twice", 9, 12,
         [](auto& s) {
             s.Regions.resize(2);
             for (auto& region : s.Regions) region.Outer = {Rectangle(0, 0, 400, 300)};
         }},
        {"opening twice", 9, 12,
         [](auto& s) {
             s.Regions.resize(1);
             s.Regions[0].Outer = {Rectangle(0, 0, 400, 300)};
             s.Regions[0].Inner = {Rectangle(50, 50, 100, 100), Rectangle(50, 50, 100, 100)};
         }},
        {"opening that reaches into the next region", 9, 12,
         [](auto& s) {
             s.Regions.resize(2);
             s.Regions[0].Outer = {Rectangle(0, 0, 400, 300)};
             // The overlap with the next region is 50 wide here, too much to pass as rounding.
             s.Regions[0].Inner = {Rectangle(350, 50, 450, 150)};
             s.Regions[1].Outer = {Rectangle(400, 0, 500, 300)};
         }},
        {"user mesh with a node that isn't there", 10, 13,
         [](auto& s) {
             s.Mesh.Nodes.resize(3);
             s.Mesh.Elems.resize(1);
             // With three nodes the highest index is 2.
             s.Mesh.Elems[0].Nodes = {0, 1, 3};
         }},
    };
    for (const Case& c : cases) {
        DGN_MESH_PMCV_SECT sect = Section(c.kind);
        c.change(sect);
        DGN_MESH_PMCV_MESH mesh;
        EXPECT_EQ(CKeldraPMCvMesher().MakeMesh(&sect, &mesh), c.code) << c.name;
        EXPECT_TRUE(mesh.Elems.empty()) << c.name;
    }
}

TEST(PMCvMesher, UserMeshesLoseTheirUnusedNodes)
{
    DGN_MESH_PMCV_MESH input, output;
    input.Nodes = {{0, 0}, {1, 1}, {20, 0}, {3, 3}, {0, 40}};
    input.Elems.resize(1);
    input.Elems[0].Nodes = {4, 2, 0};
    input.Elems[0].Fc = 30;
    ASSERT_TRUE(CPMCvMeshCompactor().Compact(output, input));
    // Nodes 1 and 3 are used by no cell and go. The others are ordered by first use in the cell,
    // 4, 2, 0, and the cell's indices are rewritten to match.
    EXPECT_EQ(output.Nodes, (std::vector<dgn::def::TPOINT2D>{{0, 40}, {20, 0}, {0, 0}}));
    EXPECT_EQ(output.Elems[0].Nodes, (std::vector<int32_t>{0, 1, 2}));
    EXPECT_EQ(output.Elems[0].Fc, 30);

    input.Elems[0].Nodes.clear();
    ASSERT_TRUE(CPMCvMeshCompactor().Compact(output, input));
    // If no cell names a node, the nodes are kept as they are.
    EXPECT_EQ(output.Nodes.size(), 5u);
}

TEST(PMCvMesher, PointsOnALineDivideIt)
{
    DGN_MESH_PMCV_EDGE edges;
    edges.Lines.SetSize(1);
    edges.Lines[0].Set({0, 0, 0}, {100, 0, 0});
    // The points are out of order on purpose: 30 has to divide the line before 70. The point at
    // 100 is already an end, and the one at a distance of 1 is too far off to count.
    edges.Points = {{70, 0.004, 0}, {100, 0, 0}, {30, 0, 0}, {50, 1, 0}};
    KeldraTestAccess<CKeldraPMCvMesher>::SplitLinesAtPoints(edges, 10);
    ASSERT_EQ(edges.Lines.GetSize(), 3);
    EXPECT_EQ(edges.Lines[0].ptEnd.x, 30);
    EXPECT_EQ(edges.Lines[1].ptEnd.x, 70);
    // The new end takes the point's own coordinates, not its projection on the line.
    EXPECT_EQ(edges.Lines[1].ptEnd.y, 0.004);
    EXPECT_EQ(edges.Lines[2].ptEnd.x, 100);
    // The two points that divided the line are taken out of the list.
    EXPECT_EQ(edges.Points.GetSize(), 2);
}
