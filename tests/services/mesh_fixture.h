/*
 * Builds polygons and mesher input for the service tests, and adds up the triangles of a finished
 * mesh so that its area can be compared with that of the outline.
 */
#pragma once

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/ulvane_mesh.h"

inline dgn::def::TPOLYGON2D Rectangle(double x1, double y1, double x2, double y2)
{
    return {{x1, y1}, {x2, y1}, {x2, y2}, {x1, y2}};
}

inline stAutoMeshInput Regions(double size, const std::vector<stAutoMeshRegion>& regions)
{
    stAutoMeshInput input;
    input.dMeshSize = size;
    input.aRegion = regions;
    return input;
}

template <class NODE>
double TriangleArea(const NODE& a, const NODE& b, const NODE& c)
{
    /* Half the cross product of two sides; fabs makes the order of the corners irrelevant. */
    return std::fabs((b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y)) / 2;
}

inline double RegionArea(const stAutoMeshOutput& mesh, int region)
{
    double area = 0;
    const stMeshNodeMap& nodes = mesh.mapNode;
    for (const auto& [number, e] : mesh.mapElem)
        if (e.nRegionId == region)
            area += TriangleArea(nodes.at(e.aNode[0]), nodes.at(e.aNode[1]), nodes.at(e.aNode[2]));
    /* An element naming a node that is not in the map makes at() throw. */
    return area;
}
