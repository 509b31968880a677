// Places bars along the outline of a general section.
#pragma once

#include "platform/sorvath_records.h"

class PLATFORM_API CDgnDividePolygonAutoZuv
{
public:
    void Initialize() { *this = CDgnDividePolygonAutoZuv(); }
    // Vertices in order, without the first one repeated at the end.
    void SetPolygon(const CArray<T_POINT2D>& polygon) { m_polygon = polygon; }

    // True for at least 12 vertices whose distances from the centroid agree within 1 %, with no side longer
    // than 0.6 of them.
    bool CheckCircleType(const CArray<T_POINT2D>& polygon) const;
    // n points evenly on the mean circle, counter-clockwise from the direction of vertex 0. The caller
    // repeats the first one when it wants a closed list.
    bool DivideEdge_forCircle(int64_t n, bool closed, CArray<T_POINT2D>& points) const;
    // Number of bars on each edge with its start vertex: one each, and every extra bar goes where the gap is
    // largest, to the earlier edge when gaps are equal.
    bool DivideEdge(int64_t extra, CArray<int>& counts) const;

private:
    CArray<T_POINT2D> m_polygon;
};
