// Effective shear area of steel sections.
#pragma once

#include "platform/shape_index.h"

// The shear area As of a shape across (`first`) or along its height, less what carries little shear.
inline double EffectiveShearArea(bool first, int shape, double As)
{
    switch (shape) {
        case ShapeIndex::Angle:
        case ShapeIndex::Rectangle:
        case ShapeIndex::DoubleAngle:
        case ShapeIndex::CL: return 0.8 * As;
        case ShapeIndex::Channel:
        case ShapeIndex::H:
        case ShapeIndex::T:
        case ShapeIndex::DoubleChannel:
        case 42: return first ? 0.8 * As : As;
        default: return As;
    }
}
