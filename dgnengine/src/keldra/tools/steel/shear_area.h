// Effective shear area of steel sections.
#pragma once

// The shear area As of a shape across (`first`) or along its height, less what carries little shear.
inline double EffectiveShearArea(bool first, int shape, double As)
{
    switch (shape) {
        case 0:   // L
        case 7:   // SB
        case 8:   // 2L
        case 17:  // CL
            return 0.8 * As;
        case 1:  // C
        case 2:  // H
        case 3:  // T
        case 9:  // 2C
        case 42: return first ? 0.8 * As : As;
        default: return As;
    }
}
