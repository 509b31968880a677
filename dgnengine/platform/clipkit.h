// Difference, intersection and union of polygons with holes.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/sorvath_records.h"

// Contours may run either way and may repeat their first vertex. Overlapping contours of one polygon mean
// their union; a contour without flag is no hole.
struct CLIP_POLYGON
{
    std::vector<std::vector<T_POINT2D>> aContour;
    std::vector<int32_t> aHole;  // per contour, not 0: a hole
};

namespace ClipOperation {
enum : int
{
    Difference,  // subject less clip
    Intersection,
    ExclusiveOr,
    Union
};
}  // namespace ClipOperation

// The result has its outer contours first, counter-clockwise, then its holes, clockwise, and a flag for each.
// Its contours are simple, without collinear or repeated vertices. Points and edges closer than some 4e-9 of
// the extent of the input count as touching. Either polygon may be empty, and the result may be one of them.
// False, with an empty result, for another operation or a coordinate that is no finite number.
PLATFORM_API bool ClipPolygon(int op, const CLIP_POLYGON& subject, const CLIP_POLYGON& clip,
                              CLIP_POLYGON& result);
