// A point in space.
#pragma once

// Carries three unchecked coordinates that are 0 until given.
struct DGN_POINT3D
{
    DGN_POINT3D() = default;
    DGN_POINT3D(double px, double py, double pz) : x(px), y(py), z(pz) {}

    // Returns this point itself, so a call can be chained.
    DGN_POINT3D& Set(double px, double py, double pz) { return *this = DGN_POINT3D(px, py, pz); }

    double x = 0.0, y = 0.0, z = 0.0;
};
