// Rows and columns of bolt groups.
#pragma once

#include <algorithm>
#include <cmath>

#include "keldra/keldra_layout_records.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_services.h"

// The distinct values of one coordinate of the points, ascending.
template <class Points, class Point>
CArray<double> DistinctValues(const Points& points, double Point::*coordinate)
{
    CArray<double> values;
    for (const Point& point : points) values.Add(point.*coordinate);
    CQSortD::QSortDbl(values, false);
    const auto same = [](double a, double b) { return IsEqualTol(a, b, DGN_TOLERANCE); };
    values.SetSize(std::unique(values.begin(), values.end(), same) - values.begin());
    return values;
}

inline CArray<double> DistinctX(const CArray<BOLT_COORDINATE>& bolts)
{
    return DistinctValues(bolts, &BOLT_COORDINATE::x);
}

inline CArray<double> DistinctY(const CArray<BOLT_COORDINATE>& bolts)
{
    return DistinctValues(bolts, &BOLT_COORDINATE::y);
}

// The largest or the smallest gap between neighbours of an ascending list; 0 without neighbours.
inline double ExtremeGap(const CArray<double>& values, bool largest)
{
    double extreme = 0.0;
    for (int64_t i = 1; i < values.GetSize(); ++i) {
        const double gap = values[i] - values[i - 1];
        if (i == 1 || (largest ? gap > extreme : gap < extreme)) extreme = gap;
    }
    return extreme;
}

// A bolt at every crossing of the group's rows and columns: row by row, x and y ascending.
inline CArray<BOLT_COORDINATE> FullGrid(const CArray<BOLT_COORDINATE>& bolts)
{
    CArray<BOLT_COORDINATE> grid;
    const CArray<double> columns = DistinctX(bolts);
    for (double y : DistinctY(bolts))
        for (double x : columns) grid.Add({x, y});
    return grid;
}

// Whether a pitch leaves no room for a second bolt in the length; one of no size never does.
inline bool IsPitchBeyond(double pitch, double length)
{
    return !(pitch > DGN_TOLERANCE) || pitch > length;
}

// How many bolts at the pitch a length takes, for a pitch that is not beyond it.
inline int64_t BoltsIn(double length, double pitch)
{
    return int64_t(std::min(std::ceil(length / pitch), 1e9));
}

inline int64_t DivideUp(int64_t a, int64_t b)
{
    return (a + b - 1) / b;
}
