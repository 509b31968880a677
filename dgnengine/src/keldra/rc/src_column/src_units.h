// Sizes of the units in which the SRC column meets its constants. An unknown index counts as N or mm.
#pragma once

#include "platform/sorvath_data.h"

inline double MillimetresPer(int lengthUnit)
{
    const double size = platform::LengthUnitSize(lengthUnit);
    return size > 0.0 ? size : 1.0;
}

inline double NewtonsPer(int forceUnit)
{
    const double size = platform::ForceUnitSize(forceUnit);
    return size > 0.0 ? size : 1.0;
}
