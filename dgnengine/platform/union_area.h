// Area that rectangles with whole-number corners cover together.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/export.h"

namespace platform {

// Two opposite corners, in any order.
struct IntRect
{
    int64_t x1 = 0, y1 = 0, x2 = 0, y2 = 0;
};

// The exact area of the union inside a rectangle, or inside a disc about the origin; 0 for an empty one.
PLATFORM_API double UnionArea(const std::vector<IntRect>& rects, const IntRect& clip);
PLATFORM_API double UnionArea(const std::vector<IntRect>& rects, int64_t radius);

}  // namespace platform
