// A meshed section in flat arrays, turned so that a trial neutral axis is horizontal, the compressed side up.
#pragma once

#include <array>
#include <vector>

#include "platform/ulvane_mesh.h"

class CrackMesh
{
public:
    using Point = dgn::def::TPOINT2D;

    // Of a stress that grows by 1 per unit of height above the axis; the moment about the centre.
    struct Resultant
    {
        double force = 0.0, moment = 0.0;
    };
    struct Extent
    {
        double minX, maxX, minY, maxY;
    };

    // The input has nodes, elements and materials.
    explicit CrackMesh(const stCrackSectInp& input);
    // The elements have a stiffness, and all values are numbers.
    bool IsUsable() const { return m_usable; }

    // Turns the section about its centre, the centroid of the uncracked elements. Radians.
    void TurnTo(double angle);
    const Extent& GetExtent() const { return m_extent; }
    // From the turned section to the caller's coordinates.
    Point ToCaller(const Point& p) const;

    // With the neutral axis at this height of the turned section:
    Resultant GetResultant(double level) const;
    // centroid, area and second moments of the cracked section;
    void GetProperties(double level, stCrackSectOut& out) const;
    // the caller's mesh, divided along the axis.
    void Split(double level, stMeshNodeMap& nodes, stMeshElemMap& elems) const;

private:
    struct Triangle
    {
        std::array<Point, 3> corner;  // from the centre, not turned
        double n;                     // modular ratio
        double area;                  // transformed
        uint32_t key;                 // in the caller's elements
        bool tension, splittable;
    };
    // Transformed area with its first and second moment about the centre's height.
    struct Moments
    {
        double area = 0.0, first = 0.0, second = 0.0;

        void Add(const Moments& m) { area += m.area, first += m.first, second += m.second; }
    };
    // What the search reads of a triangle that the axis does not cross.
    struct Lump
    {
        double low, high;  // heights of the corners
        Moments moments;
    };
    struct Bar
    {
        Point place;
        double n, area, inertia;
    };

    Point Turn(const Point& p) const { return {p.x * m_cos - p.y * m_sin, p.x * m_sin + p.y * m_cos}; }
    Point TurnBack(const Point& p) const { return {p.x * m_cos + p.y * m_sin, p.y * m_cos - p.x * m_sin}; }
    std::array<Point, 3> Turned(const Triangle& triangle) const;
    static Moments MomentsOf(const std::array<Point, 3>& turned, double area);
    // Calls part(corners in the turned section, transformed area) for what works of a triangle.
    template <class PART>
    void ForEachWorkingPart(const Triangle& triangle, double level, PART&& part) const;

    std::vector<Point> m_nodes;
    std::vector<Triangle> m_triangles;
    std::vector<Lump> m_lumps;  // one for each triangle
    std::vector<Bar> m_bars;
    Point m_centre;
    Extent m_extent{};
    double m_sin = 0.0, m_cos = 1.0;
    uint32_t m_lastNode = 0, m_lastElem = 0;
    bool m_usable = false;
};
