/*
 * Finds the bounding box of a section polygon and turns its vertices about the origin.
 */
#include "platform/sorvath_records.h"

#include <algorithm>

void DGN_GSEC_POLYGON::GetMaxMin(double& maxX, double& minX, double& maxY, double& minY) const
{
    maxX = minX = maxY = minY = 0.0;
    // An empty polygon reports four zeros; otherwise the box starts at a real vertex so that the
    // origin is not drawn in.
    if (arVertex.IsEmpty()) return;
    maxX = minX = arVertex[0].dX;
    maxY = minY = arVertex[0].dY;
    for (const DGN_GSEC_VERTEX& vertex : arVertex) {
        maxX = std::max(maxX, vertex.dX);
        minX = std::min(minX, vertex.dX);
        maxY = std::max(maxY, vertex.dY);
        minY = std::min(minY, vertex.dY);
    }
}

void DGN_GSEC_POLYGON::Rotate(double degrees)
{
    // Removes rounding at quarter turns, where the cosine of 90 degrees comes out near 6e-17:
    // (2,0) becomes exactly (0,2).
    const auto snapped = [](double value) {
        for (const double exact : {0.0, 1.0, -1.0})
            if (std::fabs(value - exact) < 1e-15) return exact;
        return value;
    };
    const double angle = degrees * 4.0 * std::atan(1.0) / 180.0;
    const double s = snapped(std::sin(angle)), c = snapped(std::cos(angle));
    for (DGN_GSEC_VERTEX& vertex : arVertex) {
        const double x = vertex.dX, y = vertex.dY;
        vertex = {x * c - y * s, x * s + y * c};
    }
}
