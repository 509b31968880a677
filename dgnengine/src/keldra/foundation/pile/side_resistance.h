// The first and the last step of every side-resistance method.
#pragma once

#include "keldra/foundation/pile/pile.h"

namespace fdn::piles {

using SideResult = DGN_CALC_FDN_PILE_SIDE_RESISTANCE_LAYER_RES;

// The part of a pile's shaft in one layer.
struct Segment
{
    const Layer& layer;
    int index;
    double top, bottom;  // depths
    double length;       // along the axis
    double area;

    double Middle() const { return (top + bottom) / 2; }
};

// Resets the record. None for a layer that the pile does not cross, that has no shaft friction or is of
// another kind.
std::optional<Segment> SegmentIn(int i, const Ground& ground, const Pile& pile, LayerTest isOfKind,
                                 SideResult& res);

// 1, or 0 with the record reset when its resistance is negative or any of its values is no number.
int Accept(SideResult& res);

// The same after writing the unit side resistance fs on a segment.
int Report(SideResult& res, int id, const Segment& segment, double fs);

}  // namespace fdn::piles
