/*
 * Tests whether outlines and holes cover their area just once, without overlaps or self-crossings.
 * Add turns each contour into sloping sides with a direction and checks it alone; AllCountOnce
 * then measures the contours together. Measure sweeps upwards through bands in which no side
 * begins or ends, and MeasureBand sums the areas between neighbouring sides by their winding
 * count.
 */
#include "platform/outline_test.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "platform/tellimar.h"

namespace platform {

void OutlineTest::Add(const double* x, const double* y, int64_t count, int step, bool hole)
{
    if (count < 3) return;
    const size_t first = m_sides.size();
    if (first == 0) {
        m_originX = x[0], m_originY = y[0];  // places far from the origin cost no digits
        m_sides.reserve(size_t(count));
    }
    // Starts from the last point, so the closing side is included without repeating the first
    // point.
    double fromX = x[(count - 1) * step] - m_originX, fromY = y[(count - 1) * step] - m_originY;
    double area = 0.0, gross = 0.0;
    for (int64_t i = 0; i < count * step; i += step) {
        const double toX = x[i] - m_originX, toY = y[i] - m_originY, slope = (toX - fromX) / (toY - fromY);
        // The shares add up to twice the signed area, positive when counterclockwise: a square of
        // side 2 gives 8. The sum of their absolute values shows how much rounding to expect.
        const double share = (toY - fromY) * (toX + fromX);
        area += share, gross += std::fabs(share);
        // Level sides have no height and bound no band, so they are left out. Upward sides count
        // 1, downward ones -1.
        if (std::isfinite(slope) && toY != fromY)
            m_sides.push_back(toY > fromY ? Side{fromY, toY, fromX, slope, hole, 1}
                                          : Side{toY, fromY, toX, slope, hole, -1});
        fromX = toX, fromY = toY;
    }
    const auto turnRound = [&] {
        for (size_t i = first; i < m_sides.size(); ++i) m_sides[i].count = -m_sides[i].count;
    };
    // Makes each contour counterclockwise for its own check, whatever its direction in the input.
    if (area < 0.0) turnRound();
    const Areas areas = Measure(first, false);
    // What rounding leaves of a flat outline may cross itself.
    if (!std::isfinite(gross) || areas.excess > 0.01 * areas.surrounded + 1e-9 * gross)
        m_eachCountsOnce = false;
    // Only after that check, so that a hole takes 1 away from the outlines round it.
    if (hole) turnRound();
    ++m_contours;
}

void OutlineTest::Add(const dgn::def::TPOLYGON2D& polygon, bool hole)
{
    constexpr int kStep = sizeof(dgn::def::TPOINT2D) / sizeof(double);
    if (!polygon.empty()) Add(&polygon[0].x, &polygon[0].y, int64_t(polygon.size()), kStep, hole);
}

void OutlineTest::Add(const CArray<DGN_GSEC_POLYGON>& polygons, bool hole)
{
    constexpr int kStep = sizeof(DGN_GSEC_VERTEX) / sizeof(double);
    for (const DGN_GSEC_POLYGON& polygon : polygons)
        if (const DGN_GSEC_VERTEX* const vertex = polygon.arVertex.GetData())
            Add(&vertex->dX, &vertex->dY, polygon.arVertex.GetSize(), kStep, hole);
}

bool OutlineTest::AllCountOnce()
{
    // A single contour was already judged by Add.
    if (!m_eachCountsOnce || m_contours < 2) return m_eachCountsOnce;
    const Areas areas = Measure();
    return !(areas.excess > 0.1 * areas.surrounded);
}

// Of the sides from `first` on, band by band between neighbouring heights of their ends.
OutlineTest::Areas OutlineTest::Measure(size_t first, bool together)
{
    Areas areas;
    auto next = m_sides.begin() + std::ptrdiff_t(first);
    std::sort(next, m_sides.end(), [](const Side& a, const Side& b) { return a.low < b.low; });
    m_cut.clear();
    for (double bottom = 0.0, top; next != m_sides.end() || !m_cut.empty(); bottom = top) {
        if (m_cut.empty()) bottom = next->low;
        for (; next != m_sides.end() && next->low <= bottom; ++next) m_cut.push_back(*next);
        // Sides from 0 to 4 and from 1 to 3 give the bands 0 to 1, 1 to 3 and 3 to 4. The top is
        // always above the bottom, because sides that end at a band's top are removed below.
        top = next != m_sides.end() ? next->low : std::numeric_limits<double>::infinity();
        for (const Side& side : m_cut) top = std::min(top, side.high);
        MeasureBand(bottom, top, together, 0, areas);
        std::erase_if(m_cut, [top](const Side& side) { return side.high <= top; });
    }
    return areas;
}

void OutlineTest::MeasureBand(double bottom, double top, bool together, int halvings, Areas& areas)
{
    for (size_t i = 0; i < m_cut.size(); ++i) {  // nearly in order from the band below
        Side side = m_cut[i];
        // Twice the side's x at middle height, which orders the sides and serves the area below.
        side.ends = side.At(bottom) + side.At(top);
        size_t place = i;
        for (; place > 0 && m_cut[place - 1].ends > side.ends; --place) m_cut[place] = m_cut[place - 1];
        m_cut[place] = side;
    }
    // Sides that cross part the areas on their way: halves of the band have less of that.
    const double tolerance = 1e-9 * (m_cut.back().ends - m_cut.front().ends);
    const auto cross = [&](const Side& left, const Side& right) {
        return left.At(bottom) - right.At(bottom) > tolerance || left.At(top) - right.At(top) > tolerance;
    };
    // Six halvings at most, so up to 64 strips; what still crosses then is measured as it is.
    if (halvings < 6 && std::ranges::adjacent_find(m_cut, cross) != m_cut.end()) {
        const double middle = (bottom + top) / 2.0;
        MeasureBand(bottom, middle, together, halvings + 1, areas);
        MeasureBand(middle, top, together, halvings + 1, areas);
        return;
    }
    int count = 0, outlines = 0;
    for (size_t i = 1; i < m_cut.size(); ++i) {
        const Side& side = m_cut[i - 1];
        // Going from left to right, the left side of a counterclockwise outline runs down and
        // raises the count to 1, and its right side lowers it to 0.
        count -= side.count;
        if (!side.hole) outlines -= side.count;
        if (count == 0) continue;
        // Mean width times height: ends of 2 and 6 over a height of 3 give 6.
        const double area = (m_cut[i].ends - side.ends) * (top - bottom) / 2.0;
        if (count < 0) areas.missing -= count * area;
        if (together && outlines == 0) continue;        // a hole may reach beyond the outlines
        const int due = together && count < 0 ? 0 : 1;  // holes that take an area away more than once
        areas.surrounded += due * area;
        // Two squares of area 4 that share an area of 1 surround 7 with an excess of 1, more than
        // the tenth that AllCountOnce accepts.
        areas.excess += std::abs(count - due) * area;
    }
}

bool CountsOnce(const CArray<DGN_GSEC_POLYGON>& outlines, const CArray<DGN_GSEC_POLYGON>& holes)
{
    OutlineTest test;
    test.Add(outlines, false);
    test.Add(holes, true);
    return test.AllCountOnce();
}

}  // namespace platform
