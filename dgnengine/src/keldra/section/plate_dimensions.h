// The dimensions of rolled and welded shapes.
#pragma once

#include "keldra/base/code_list.h"
#include "platform/shape_index.h"

// The seven dimensions of a shape in their order; zeros without any. A second flange of 0 is like the first,
// and the webs of a box without a spacing B2 stand at the flanges' edges. Shapes of two pieces and lipped
// ones have other things in these places.
inline void ReadPlateDimensions(int shape, const double* dims, double& H, double& B1, double& tw, double& tf1,
                                double& B2, double& tf2, double& r)
{
    using ShapeIndex::Box, ShapeIndex::CL, ShapeIndex::DoubleAngle, ShapeIndex::DoubleChannel,
        ShapeIndex::LippedChannel;
    constexpr double kNone[7] = {};
    const double* d = dims ? dims : kNone;
    H = d[ShapeDim::Height], B1 = d[ShapeDim::Width], tw = d[ShapeDim::Web], tf1 = d[ShapeDim::Flange],
    B2 = d[ShapeDim::SecondWidth], tf2 = d[ShapeDim::SecondFlange], r = d[ShapeDim::RootRadius];
    if (IsOneOf(shape, DoubleAngle, LippedChannel, CL)) return;
    if (d[ShapeDim::SecondWidth] == 0.0 && shape != DoubleChannel)
        B2 = shape == Box ? d[ShapeDim::Width] - d[ShapeDim::Web] : d[ShapeDim::Width];
    if (d[ShapeDim::SecondFlange] == 0.0) tf2 = d[ShapeDim::Flange];
}
