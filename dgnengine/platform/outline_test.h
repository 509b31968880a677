// Finds outlines whose area would count more than once.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/sorvath_records.h"

namespace dgn::def {
struct TPOINT2D;
}

namespace platform {

// Contour integrals and the slicer count an area as often as an outline runs round it. That is wrong where
// the outline crosses itself or has its vertices twice, as when a host fills a record again without emptying
// it first, and where outlines lie over each other. Outlines may run either way, touch themselves and each
// other, and reach a hole by a slit.
class PLATFORM_API OutlineTest
{
public:
    // A vertex is `step` numbers after the one before. Fewer than 3 vertices are no outline.
    void Add(const double* x, const double* y, int64_t count, int step, bool hole);
    void Add(const std::vector<dgn::def::TPOINT2D>& polygon, bool hole);
    void Add(const CArray<DGN_GSEC_POLYGON>& polygons, bool hole);

    // False if an outline or a hole counts an area that differs by more than a hundredth from what it
    // surrounds, or has a coordinate that is no finite number.
    bool EachCountsOnce() const { return m_eachCountsOnce; }
    // False too if the areas that outlines count more than once, or holes take away more than once, are more
    // than a tenth of the section.
    bool AllCountOnce();

    struct Areas
    {
        double surrounded = 0.0;
        double excess = 0.0;   // what counts beyond that, or against it
        double missing = 0.0;  // what holes take away beyond the outlines or more than once
    };
    Areas Measure() { return Measure(0, true); }

private:
    // Rises from (x, low) up to `high`. The area on its left counts `count` times more than that on its
    // right.
    struct Side
    {
        double low, high, x, slope;
        bool hole;
        int count;
        double ends = 0.0;  // sum of the x at both ends of the current band

        double At(double y) const { return x + (y - low) * slope; }
    };

    Areas Measure(size_t first, bool together);
    void MeasureBand(double bottom, double top, bool together, int halvings, Areas& areas);

    std::vector<Side> m_sides, m_cut;  // m_cut: those that the current band cuts, from the left
    double m_originX = 0.0, m_originY = 0.0;
    int m_contours = 0;
    bool m_eachCountsOnce = true;
};

// Whether a section can be taken as it is.
PLATFORM_API bool CountsOnce(const CArray<DGN_GSEC_POLYGON>& outlines, const CArray<DGN_GSEC_POLYGON>& holes);

}  // namespace platform
