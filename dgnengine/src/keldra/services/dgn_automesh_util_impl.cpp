/*
 * Turns regions of outer polygons and holes into one numbered set of nodes and elements. Each
 * region becomes a list of edges, takes the input points that lie in it and is meshed on its own;
 * its result is then appended to the common maps. One element size, given or derived from the
 * outlines, serves the whole call.
 */
#include "keldra/services/dgn_automesh_util_impl.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "keldra/keldra_tolerance.h"

using dgn::def::TPOINT2D;
using dgn::def::TPOLYGON2D;

static CDgnAutoMeshUtilImpl s_service;

bool CDgnAutoMeshUtilImpl::AutoMeshRegion(const stAutoMeshInput& input, stAutoMeshOutput& output)
{
    // Cleared first, so a call that fails leaves no nodes or elements of an earlier one.
    output.mapNode.clear();
    output.mapElem.clear();
    const double size =
        IsZeroTol(input.dMeshSize, DGN_TOLERANCE) ? GetDefaultMeshSize(input) : input.dMeshSize;
    if (IsZeroTol(size, DGN_TOLERANCE)) return false;

    const CKeldra_AutoMesh mesher(0.001 * size);
    for (const stAutoMeshRegion& region : input.aRegion) {
        T_AUTO_MESH_D mesh;
        // A region that cannot be meshed is left out and the others go on; the call fails only
        // when no element results at all.
        if (!MeshRegion(mesher, input, size, region, mesh)) continue;

        // The elements count nodes from the start of their own mesh, so they are shifted by what
        // is already stored: after 50 nodes, node 3 becomes 53. Nodes are not merged between
        // regions.
        const auto firstNode = uint32_t(output.mapNode.size());
        output.mapNode.reserve(firstNode + size_t(mesh.arNode.GetSize()));
        output.mapElem.reserve(output.mapElem.size() + size_t(mesh.arElem.GetSize()));
        for (const T_MESH_NODE_D& node : mesh.arNode) {
            const auto number = uint32_t(output.mapNode.size());
            output.mapNode[number] = {number, node.x, node.y};
        }
        for (const T_MESH_ELEM_D& elem : mesh.arElem) {
            const auto number = uint32_t(output.mapElem.size());
            stAutoMeshElem& added = output.mapElem[number];
            added = {number, {elem.aNode.begin(), elem.aNode.end()}, region.nRegionId};
            for (uint32_t& node : added.aNode) node += firstNode;
        }
    }
    return !output.mapElem.empty();
}

// Takes the finest of three limits, but no finer than the cell count allows. An outline of 10 by 4
// gives min(0.25, 0.4, 0.8) = 0.25. A side of 0.05 would ask for 0.01, and the floor sqrt(40 /
// 100000) = 0.02 wins.
double CDgnAutoMeshUtilImpl::GetDefaultMeshSize(const stAutoMeshInput& input)
{
    constexpr double kFar = std::numeric_limits<double>::max();
    constexpr double kMostCells = 100000.0;  // one short side must not make the whole mesh fine
    TPOINT2D low{kFar, kFar}, high{-kFar, -kFar};
    double shortest = kFar;
    const auto measureSides = [&](const TPOLYGON2D& polygon) {
        // For an empty polygon last wraps around, but the loop ends before it is used.
        for (size_t i = 0, last = polygon.size() - 1; i < polygon.size(); last = i++) {
            const TPOINT2D &p = polygon[last], &q = polygon[i];
            // A repeated closing point makes a side of no length, which must not count as the
            // shortest.
            if (p != q) shortest = std::min(shortest, std::hypot(q.x - p.x, q.y - p.y));
        }
    };
    for (const stAutoMeshRegion& region : input.aRegion) {
        for (const TPOINT2D& p : region.polygon.outer) {
            low = {std::min(low.x, p.x), std::min(low.y, p.y)};
            high = {std::max(high.x, p.x), std::max(high.y, p.y)};
        }
        measureSides(region.polygon.outer);
        for (const TPOLYGON2D& hole : region.polygon.inner) measureSides(hole);
    }
    const double dx = high.x - low.x, dy = high.y - low.y;
    // Without any outline point the differences are negative, so this returns 0 too.
    if (!(dx > DGN_TOLERANCE && dy > DGN_TOLERANCE)) return 0.0;
    const double size = std::min({std::max(dx, dy) / 40, std::min(dx, dy) / 10, shortest / 5});
    return std::max(size, std::sqrt(dx * dy / kMostCells));
}

bool CDgnAutoMeshUtilImpl::MeshRegion(const CKeldra_AutoMesh& mesher, const stAutoMeshInput& input,
                                      double size, const stAutoMeshRegion& region, T_AUTO_MESH_D& mesh)
{
    mesh.Initialize();
    Edges boundary, holes;
    if (!PolygonToEdges(region.polygon.outer, boundary)) return false;
    for (const TPOLYGON2D& hole : region.polygon.inner)
        if (!PolygonToEdges(hole, holes)) return false;

    CKeldra_AutoMesh::Points points;
    // With no holes the second test is false and keeps the point.
    for (const TPOINT2D& p : input.aPoint)
        if (IsPointInEdges(boundary, p.x, p.y) && !IsPointInEdges(holes, p.x, p.y))
            points.Add({p.x, p.y, 0.0});
    boundary.Append(holes);
    mesher.DivideEdgeByIncludeNode(boundary, points);

    AUTOMESH_ARGUMENTS args;
    SetMeshArguments(input, size, args);
    return mesher.RunAutoMesh(args, boundary, points, mesh.arNode, mesh.arElem) && !mesh.arNode.IsEmpty() &&
           !mesh.arElem.IsEmpty();
}

bool CDgnAutoMeshUtilImpl::PolygonToEdges(const TPOLYGON2D& polygon, Edges& edges)
{
    if (polygon.size() < 3) return false;
    // A repeated closing point is dropped: a square given as five points has four sides.
    const size_t sides = polygon.size() - (polygon.front() == polygon.back() ? 1 : 0);
    for (size_t i = 0; i < sides; ++i) {
        const TPOINT2D &p = polygon[i], &q = polygon[(i + 1) % sides];
        T_LINE_G edge;
        edge.Set({p.x, p.y, 0.0}, {q.x, q.y, 0.0});
        edges.Add(edge);
    }
    return sides >= 3;
}

bool CDgnAutoMeshUtilImpl::IsPointInEdges(const Edges& edges, double x, double y)
{
    if (edges.GetSize() < 3) return false;
    bool inside = false;
    for (const T_LINE_G& edge : edges) {
        const T_POINT3D &p = edge.ptStart, &q = edge.ptEnd;
        // The ends must lie on different sides of the height y, which also rules out a division by
        // zero for level edges.
        if (IsGreaterTol(p.y, y, DGN_TOLERANCE) == IsGreaterTol(q.y, y, DGN_TOLERANCE)) continue;
        // Each crossing to the right of the point flips the answer. In a square from 0 to 4, the
        // point (1, 2) has one, at x = 4, and is inside.
        if (IsLessTol(x, p.x + (q.x - p.x) / (q.y - p.y) * (y - p.y), DGN_TOLERANCE)) inside = !inside;
    }
    return inside;
}

void CDgnAutoMeshUtilImpl::SetMeshArguments(const stAutoMeshInput& input, double size,
                                            AUTOMESH_ARGUMENTS& args)
{
    // The general options come first, so that the fields set below keep their values.
    CKeldra_AutoMesh().SetAutoMeshOption(size, args);
    args.nOpt8 = 1;
    args.nOpt24 = input.bMeshFlag1;
    args.nOpt28 = input.bMeshFlag2;
    args.nMeshType = input.nMeshOption;
}
