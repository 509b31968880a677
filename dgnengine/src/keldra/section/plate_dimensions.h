// The dimensions of rolled and welded shapes.
#pragma once

#include <initializer_list>

#include "keldra/base/code_list.h"
#include "platform/shape_index.h"

// The seven dimensions of a shape in their order; zeros without any. A second flange of 0 is like the first,
// and the webs of a box without a spacing B2 stand at the flanges' edges. Shapes of two pieces and lipped ones
// have other things in these places.
inline void ReadPlateDimensions(int shape, const double* dims, double& H, double& B1, double& tw, double& tf1,
                                double& B2, double& tf2, double& r)
{
    using ShapeIndex::Box, ShapeIndex::CL, ShapeIndex::DoubleAngle, ShapeIndex::DoubleChannel,
        ShapeIndex::LippedChannel;
    for (double* out : {&H, &B1, &tw, &tf1, &B2, &tf2, &r}) *out = dims ? *dims++ : 0.0;
    if (IsOneOf(shape, DoubleAngle, LippedChannel, CL)) return;
    if (B2 == 0.0 && shape != DoubleChannel) B2 = shape == Box ? B1 - tw : B1;
    if (tf2 == 0.0) tf2 = tf1;
}
