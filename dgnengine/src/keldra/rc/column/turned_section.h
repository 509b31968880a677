// A general section turned to one neutral-axis angle: the axis runs along x, the compressed side lies above.
#pragma once

#include "keldra/keldra_rc_column_base_usd_lsd.h"

// Degrees that turn a CompressedSide upward, 0 for others.
inline double DegreesOfDirection(int direction)
{
    switch (direction) {
        case CompressedSide::Bottom: return 180;
        case CompressedSide::Right: return -90;
        case CompressedSide::Left: return 90;
        default: return 0;
    }
}

struct CKeldra_RC_Column_Base_USD_LSD::TurnedSection
{
    double angle = 0;              // radians
    _UMD_RC_CON_PART_LIST strips;  // extents; the strips themselves only where the stress varies with height
    CPolyMaker outline;            // for the stress block
    _UMD_RC_RBAR_LIST bars;

    double Depth() const { return strips.dMaxY - strips.dMinY; }
};
