// Curves given by points: digitised design charts and profiles of test readings.
#pragma once

#include "platform/mfc.h"

struct DGN_CHART_POINT
{
    double dX = 0.0, dY = 0.0;

    DGN_CHART_POINT& Initialize() { return *this = DGN_CHART_POINT(); }
};

struct DGN_CHART_POINTLIST_D
{
    CArray<DGN_CHART_POINT> arrPoint;   // x ascending
    bool bLogX = false, bLogY = false;  // the axis is logarithmic

    DGN_CHART_POINTLIST_D& Initialize() { return *this = DGN_CHART_POINTLIST_D(); }
};

// The curve runs straight from point to point as drawn on its axes, and keeps its end values outside them.
// The ints of both operations make no difference.
class PLATFORM_API CChartFunc
{
public:
    // 1 with the ordinate; 0, y untouched, for an empty chart and where x or the curve is no number.
    static int Get_FindValue_X(const DGN_CHART_POINTLIST_D& chart, double x, double& y, int mode = 0);
    // Area under the curve between two abscissae in either order. 0 for an empty chart; not finite where
    // they or the curve are not.
    static double Get_Area(const DGN_CHART_POINTLIST_D& chart, double x1, double x2, int = 0, int = 4);
};
