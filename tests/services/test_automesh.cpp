/*
 * Checks the mesher on lists of edges and points and on a joined mesh, then the service that
 * meshes whole regions and picks a default element size. The edge tests write a segment as four
 * numbers: ToEdges turns these into mesher edges, and ToEnds reads the edges back. Lists are
 * compared whole, so the order and direction of the pieces count as well as their position.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/services/dgn_automesh_util_impl.h"
#include "platform/platform.h"
#include "services/mesh_fixture.h"

template <>
struct KeldraTestAccess<CDgnAutoMeshUtilImpl>
{
    // The outline goes in as region 1 without holes; the size of 0 stands for no size given.
    static double DefaultSize(const dgn::def::TPOLYGON2D& outline)
    {
        return CDgnAutoMeshUtilImpl::GetDefaultMeshSize(Regions(0, {{1, {outline, {}}}}));
    }
};

namespace {

using Edges = CKeldra_AutoMesh::Edges;
using Ends = std::vector<std::array<double, 4>>;

Edges ToEdges(const Ends& ends)
{
    Edges edges;
    // Add returns the index of the new blank edge, which Set then fills in the plane z = 0.
    for (const auto& [x1, y1, x2, y2] : ends) edges[edges.Add({})].Set({x1, y1, 0}, {x2, y2, 0});
    return edges;
}

Ends ToEnds(const Edges& edges)
{
    // Rounding to six decimals removes the noise of computed intersections, so that the lists can
    // be compared with ==.
    const auto round = [](double x) { return std::round(x * 1e6) / 1e6; };
    Ends ends;
    for (const T_LINE_G& e : edges)
        ends.push_back({round(e.ptStart.x), round(e.ptStart.y), round(e.ptEnd.x), round(e.ptEnd.y)});
    return ends;
}

TEST(AutoMesh, AddedEdgesAreDividedWhereTheyMeet)
{
    // Each case adds one edge to the edge from (0, 0) to (10, 0). A shared stretch may appear just
    // once: adding 7 to 3 leaves 0 to 3 and 7 to 10 of the old edge and takes the middle in the
    // direction of the new one, while an exact duplicate leaves the old edge as it was.
    const struct
    {
        const char* name;
        Ends added, expected;
    } cases[] = {
        {"the same, reversed", {{10, 0, 0, 0}}, {{0, 0, 10, 0}}},
        {"apart", {{0, 1, 5, 1}}, {{0, 0, 10, 0}, {0, 1, 5, 1}}},
        {"at a corner", {{10, 0, 10, 5}}, {{0, 0, 10, 0}, {10, 0, 10, 5}}},
        {"crossing", {{4, -1, 4, 2}}, {{0, 0, 4, 0}, {4, 0, 10, 0}, {4, -1, 4, 0}, {4, 0, 4, 2}}},
        {"all but touching", {{4, 0.005, 4, 2}}, {{0, 0, 4, 0.005}, {4, 0.005, 10, 0}, {4, 0.005, 4, 2}}},
        {"inside, reversed", {{7, 0, 3, 0}}, {{0, 0, 3, 0}, {7, 0, 10, 0}, {7, 0, 3, 0}}},
        {"inside up to an end", {{3, 0, 10, 0}}, {{0, 0, 3, 0}, {3, 0, 10, 0}}},
        {"running on", {{6, 0, 14, 0}}, {{0, 0, 6, 0}, {6, 0, 10, 0}, {10, 0, 14, 0}}},
        {"running in", {{-4, 0, 6, 0}}, {{6, 0, 10, 0}, {-4, 0, 0, 0}, {0, 0, 6, 0}}},
        {"covering", {{-2, 0, 12, 0}}, {{-2, 0, 0, 0}, {0, 0, 10, 0}, {10, 0, 12, 0}}},
        {"covering from an end", {{0, 0, 12, 0}}, {{0, 0, 10, 0}, {10, 0, 12, 0}}}};
    for (const auto& c : cases) {
        Edges edges = ToEdges({{0, 0, 10, 0}});
        // With this tolerance an end 0.005 off the old edge counts as touching, and both halves of
        // that edge are bent to meet it at (4, 0.005).
        CKeldra_AutoMesh(0.01).AddEdge(edges, ToEdges(c.added));
        EXPECT_EQ(ToEnds(edges), c.expected) << c.name;
    }
}

TEST(AutoMesh, Shapes)
{
    const CKeldra_AutoMesh mesher;
    Edges edges;
    // An arc that ends where it starts and an excessive number of divisions are refused.
    EXPECT_FALSE(mesher.AddArc(edges, 90, 90, 1, 4));
    EXPECT_FALSE(mesher.AddCircle(edges, 1, 2000000000));
    // Division counts of 0 and -1 add nothing: the list below begins with the arc of radius 2.
    mesher.AddArc(edges, 0, 90, 1, 0);
    mesher.AddCircle(edges, 1, -1);
    EXPECT_TRUE(mesher.AddArc(edges, 90, 270, 2, 2));
    mesher.AddCircle(edges, 1, 4);
    mesher.AddRectang(edges, 4, 2, 0, 0, mesher.SkipLeft | mesher.SkipRight);
    // Angles run counterclockwise from the positive y axis, so 90 to 270 degrees at radius 2 goes
    // from (-2, 0) over (0, -2) to (2, 0). Of the rectangle, the top and bottom remain.
    EXPECT_EQ(ToEnds(edges), (Ends{{-2, 0, 0, -2},
                                   {0, -2, 2, 0},
                                   {0, 1, -1, 0},
                                   {-1, 0, 0, -1},
                                   {0, -1, 1, 0},
                                   {1, 0, 0, 1},
                                   {0, 2, 4, 2},
                                   {0, 0, 4, 0}}));
}

TEST(AutoMesh, TidiesEdgesAndPoints)
{
    CKeldra_AutoMesh mesher;
    mesher.SetTolerance(0.01);
    Edges edges = ToEdges({{0, 0, 10, 0}, {3, 3, 3, 3}});
    CKeldra_AutoMesh::Points points;
    for (const T_POINT3D& p : {T_POINT3D(7, 0.005, 0), {2, 0, 0}, {2.005, 0, 0}, {10, 0, 0}, {5, 1, 0}})
        points.Add(p);
    mesher.RemoveZeroLengthLine(edges);
    // Of the points at x = 2 and 2.005, closer than the tolerance, one is dropped, which leaves
    // four.
    mesher.RemoveDuplicatedNode(points);
    mesher.DivideEdgeByIncludeNode(edges, points);
    EXPECT_EQ(ToEnds(edges), (Ends{{0, 0, 2, 0}, {2, 0, 7, 0.005}, {7, 0.005, 10, 0}}));
    // The points that divided the edge have left the list. Still there are (10, 0), which is an
    // end of the edge and divides nothing, and (5, 1), which lies off it.
    ASSERT_EQ(points.GetSize(), 2);
    EXPECT_EQ(points[0].x, 10);
}

TEST(AutoMesh, JoinsTwoMeshesAlongTheirCommonEdge)
{
    const CKeldra_AutoMesh mesher;
    AUTOMESH_ARGUMENTS args;
    mesher.SetAutoMeshOption(1, args);
    Edges edges;
    mesher.AddRectang(edges, 4, 2);
    CKeldra_AutoMesh::Nodes nodes;
    CKeldra_AutoMesh::Elems elems;
    ASSERT_TRUE(mesher.RunAutoMesh(args, edges, {}, nodes, elems));

    // Taken before nodes are appended, since it is the offset from a node to its shifted copy.
    const int64_t count = nodes.GetSize();
    // Both loops run over copies because they append to the original lists.
    for (T_MESH_NODE_D node : CKeldra_AutoMesh::Nodes(nodes)) nodes.Add({node.x + 4, node.y});
    for (T_MESH_ELEM_D elem : CKeldra_AutoMesh::Elems(elems)) {
        for (uint32_t& node : elem.aNode) node += uint32_t(count);
        elems.Add(elem);
    }
    mesher.CondenseAutoMesh(edges, {}, nodes, elems);
    // The common side of length 2 has three nodes at size 1, and each pair there becomes one.
    EXPECT_EQ(nodes.GetSize(), 2 * count - 3);
    double area = 0;
    for (const T_MESH_ELEM_D& e : elems)
        area += TriangleArea(nodes[e.aNode[0]], nodes[e.aNode[1]], nodes[e.aNode[2]]);
    EXPECT_NEAR(area, 16, 1e-9);

    // Without one of its sides the outline is open, so meshing must fail with a single message.
    // Messages from before are taken away first to keep them out of the count.
    edges.RemoveAt(0);
    platform::TakeMessageBoxes();
    EXPECT_FALSE(mesher.RunAutoMesh(args, edges, {}, nodes, elems));
    EXPECT_EQ(platform::TakeMessageBoxes().size(), 1u);
}

TEST(AutoMeshService, RegionsKeepTheirOwnNodes)
{
    // Region 1 has a hole of 2 by 2, hence 40 - 4 = 36. Region 5 has two points and no area; it
    // must not stop the others from being meshed.
    stAutoMeshInput input = Regions(1, {{1, {Rectangle(0, 0, 10, 4), {Rectangle(2, 1, 4, 3)}}},
                                        {5, {{{0, 0}, {1, 1}}, {}}},
                                        {2, {Rectangle(0, 4, 20, 5), {}}}});
    input.aPoint = {{7.3, 2.1}, {3, 2}, {-5, 2}};
    stAutoMeshOutput mesh;
    ASSERT_TRUE(dgn::lib::IDgnAutoMeshUtil::Instance()->AutoMeshRegion(input, mesh));
    EXPECT_NEAR(RegionArea(mesh, 1), 36, 1e-9);
    EXPECT_NEAR(RegionArea(mesh, 2), 20, 1e-9);
    for (const dgn::def::TPOINT2D& p : input.aPoint) {
        // The comparison is exact: a given point becomes a node without being moved. Just (7.3,
        // 2.1) lies in the material; (3, 2) is in the hole and (-5, 2) is outside.
        const auto isAt = [&](const auto& node) { return node.second.x == p.x && node.second.y == p.y; };
        EXPECT_EQ(std::ranges::count_if(mesh.mapNode, isAt), p.x > 7) << p.x;
    }

    // With the region of two points alone there is nothing to mesh, and the earlier result must be
    // emptied too.
    input.aRegion = {input.aRegion[1]};
    EXPECT_FALSE(dgn::lib::IDgnAutoMeshUtil::Instance()->AutoMeshRegion(input, mesh));
    EXPECT_TRUE(mesh.mapNode.empty());
}

TEST(AutoMeshService, DefaultSize)
{
    using Access = KeldraTestAccess<CDgnAutoMeshUtilImpl>;
    EXPECT_EQ(Access::DefaultSize(Rectangle(0, 0, 10, 4)), 0.25);
    EXPECT_EQ(Access::DefaultSize(Rectangle(0, 0, 0, 4)), 0);
    EXPECT_EQ(Access::DefaultSize({}), 0);
    // A short side lowers the size, but not in proportion: 0.5 gives 0.1, while 0.001 gives 0.02.
    // The repeated closing point must not count as a side of length 0.
    EXPECT_NEAR(Access::DefaultSize({{0, 0}, {0.5, 0}, {10, 0}, {10, 4}, {0, 4}, {0, 0}}), 0.1, 1e-12);
    EXPECT_NEAR(Access::DefaultSize({{0, 0}, {0.001, 0}, {10, 0}, {10, 4}, {0, 4}}), 0.02, 1e-12);
}

}  // namespace
