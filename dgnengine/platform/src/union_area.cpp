#include "platform/union_area.h"

#include <algorithm>
#include <cmath>

namespace {

using platform::IntRect;

IntRect Ordered(const IntRect& r)
{
    return {std::min(r.x1, r.x2), std::min(r.y1, r.y2), std::max(r.x1, r.x2), std::max(r.y1, r.y2)};
}

// Cuts the union inside the clip into rectangles that don't overlap, and sums area(x1, y1, x2, y2) over them.
template <class Area>
double SumOverUnion(const std::vector<IntRect>& rects, const IntRect& clip, Area area)
{
    std::vector<IntRect> inside;
    std::vector<int64_t> cuts;
    for (const IntRect& given : rects) {
        IntRect r = Ordered(given);
        r = {std::max(r.x1, clip.x1), std::max(r.y1, clip.y1), std::min(r.x2, clip.x2),
             std::min(r.y2, clip.y2)};
        if (r.x1 >= r.x2 || r.y1 >= r.y2) continue;
        inside.push_back(r);
        cuts.insert(cuts.end(), {r.x1, r.x2});
    }
    std::ranges::sort(inside, {}, &IntRect::y1);
    std::ranges::sort(cuts);

    double sum = 0.0;
    for (size_t i = 1; i < cuts.size(); ++i) {
        const int64_t left = cuts[i - 1], right = cuts[i];
        if (left == right) continue;
        int64_t covered = clip.y1;  // the strip is summed up to here
        for (const IntRect& r : inside) {
            if (r.x1 > left || r.x2 < right || r.y2 <= covered) continue;
            sum += area(double(left), double(std::max(r.y1, covered)), double(right), double(r.y2));
            covered = r.y2;
        }
    }
    return sum;
}

// What the disc has of the rectangle from the origin to (x, y), with the sign of x y.
double DiscCorner(double R, double x, double y)
{
    const double a = std::min(std::fabs(x), R), b = std::min(std::fabs(y), R);
    if (a * a + b * b <= R * R) return std::copysign(a * b, x * y);
    // Two triangles, and the sector between the points where the circle meets the rectangle's sides.
    const double ya = std::sqrt((R - a) * (R + a)), xb = std::sqrt((R - b) * (R + b));
    const double sector = R * R * (std::atan2(b, xb) - std::atan2(ya, a));
    return std::copysign((a * ya + b * xb + sector) / 2.0, x * y);
}

}  // namespace

double platform::UnionArea(const std::vector<IntRect>& rects, const IntRect& clip)
{
    return SumOverUnion(rects, Ordered(clip),
                        [](double x1, double y1, double x2, double y2) { return (x2 - x1) * (y2 - y1); });
}

double platform::UnionArea(const std::vector<IntRect>& rects, int64_t radius)
{
    if (radius <= 0) return 0.0;
    const double R = double(radius);
    return SumOverUnion(rects, {-radius, -radius, radius, radius},
                        [R](double x1, double y1, double x2, double y2) {
                            return std::max(0.0, DiscCorner(R, x2, y2) - DiscCorner(R, x1, y2) -
                                                     DiscCorner(R, x2, y1) + DiscCorner(R, x1, y1));
                        });
}
