// Sections and comparisons for the tests of connections.
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <vector>

#include "keldra/dgnstl_records.h"
#include "keldra/keldra_layout_records.h"

// Builds a section whose name equals its shape. The radius goes to index 6, and indices 4 and 5
// are set to 0, so both flanges are described by B and tf alone.
inline DGNSTL_SECTION Section(const char* shape, double H, double B, double tw = 0, double tf = 0,
                              double r = 0)
{
    DGNSTL_SECTION section;
    section.strShape = section.strName = shape;
    const double dimensions[] = {H, B, tw, tf, 0, 0, r};
    std::copy_n(dimensions, 7, section.dDim);
    return section;
}

// Compares in order, within 1e-6 of distance, and lists the points found on failure. Unequal
// counts make same false at once, which also keeps expected[i] from being read past its end.
template <class Points>
testing::AssertionResult AreAt(const Points& points, const std::vector<BOLT_COORDINATE>& expected)
{
    bool same = std::ranges::distance(points) == std::ssize(expected);
    testing::Message found;
    size_t i = 0;
    for (const auto& p : points) {
        same = same && std::hypot(p.x - expected[i].x, p.y - expected[i].y) < 1e-6;
        found << " (" << p.x << ", " << p.y << ")";
        ++i;
    }
    return same ? testing::AssertionSuccess() : testing::AssertionFailure() << "they are at" << found;
}

// Puts each number on the x axis so that AreAt can compare it, with the same tolerance and the
// same message.
inline testing::AssertionResult Are(const CArray<double>& values, const std::vector<double>& expected)
{
    std::vector<BOLT_COORDINATE> a, b;
    for (double value : values) a.push_back({value, 0});
    for (double value : expected) b.push_back({value, 0});
    return AreAt(a, b);
}

// Start and end of one rib after the other.
inline std::vector<DGN_POINT3D> Ends(const CArray<DGN_RIBPLATE_D>& ribs)
{
    std::vector<DGN_POINT3D> ends;
    for (const DGN_RIBPLATE_D& rib : ribs) ends.insert(ends.end(), {rib.Start, rib.End});
    return ends;
}
