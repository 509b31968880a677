// Small geometry that the connection layouts and the weld tool stand on. No state, any thread.
#pragma once

#include "keldra/keldra_export.h"
#include "keldra/keldra_layout_records.h"
#include "keldra/keldra_tolerance.h"
#include "platform/mfc.h"

class KELDRA_API CKeldra_Layout_Common
{
public:
    CKeldra_Layout_Common() = default;
    CKeldra_Layout_Common(const CKeldra_Layout_Common&) = default;
    CKeldra_Layout_Common& operator=(const CKeldra_Layout_Common&) = default;
    virtual ~CKeldra_Layout_Common() = default;

    // Distances in the plane.
    double CalcLength(const WELD_POINT& p1, const WELD_POINT& p2) const;
    double CalcLength(double dx, double dy) const;
    double CalcLength(double x1, double y1, double x2, double y2) const;

    // Largest less smallest of the values, or of the bolts' x or y; 0 for an empty list.
    double GetLength(const CArray<double>& values) const;
    double GetLength(const CArray<BOLT_COORDINATE>& bolts, bool alongY) const;

    // The smaller value, a zero not counting.
    double GetNonZeroMinValue(const double& a, const double& b) const;
    bool IsExist(double value, const CArray<double>& values) const;
    // Whether the angle is 0, 90, 180 or 270 degrees; 360 and -90 are not.
    bool IsRightAngle(double angle) const;

    // Number of points that the endless line through p1 and p2 has in common with a circle in the x-y plane.
    // The hits follow the line from p1 to p2; one that doesn't exist is the origin.
    int LineCircleIntersect(DGN_POINT3D centre, double radius, DGN_POINT3D p1, DGN_POINT3D p2,
                            DGN_POINT3D& hit1, DGN_POINT3D& hit2) const;

    void QuickSort(CArray<double>& values, bool descending) const;
    // Tolerance of the comparisons.
    double Get_ZERO() const { return DGN_TOLERANCE; }
};
