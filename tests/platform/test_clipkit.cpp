/*
 * Checks polygon clipping against areas, hole flags and edge lengths that are known beforehand.
 * Box builds operands turned about the origin, and SignedArea reads a result back, its sign
 * telling an outline from a hole. One test takes hand-computed areas through many slopes, the next
 * compares random rectangles with bit masks of unit cells, and the last two cover refused input
 * and the common region of a frame with a hole.
 */
#include <gtest/gtest.h>

#include <bit>
#include <random>

#include "platform/clipkit.h"
#include "platform/sorvath_math.h"

namespace {

using Contour = std::vector<T_POINT2D>;

Contour Box(double x1, double y1, double x2, double y2, double angle = 0)
{
    Contour box = {{x1, y1}, {x2, y1}, {x2, y2}, {x1, y2}};
    for (T_POINT2D& p : box) CDgnMathFunc::mathRotateZ(angle, p.x, p.y, 0);
    return box;
}

// Shoelace sum, positive for a counter-clockwise contour. j trails i and starts at the last point,
// so the closing edge counts; an empty contour gives 0 because the loop body is not entered.
double SignedArea(const Contour& c)
{
    double twice = 0;
    for (size_t i = 0, j = c.size() - 1; i < c.size(); j = i++) twice += c[j].x * c[i].y - c[i].x * c[j].y;
    return twice / 2;
}

// At a slope the shared sides no longer fall on the grid.
TEST(ClipKit, GivesTheSameRectanglesAtEverySlope)
{
    using namespace ClipOperation;
    for (double a = 0; a < 360; a += 1.7) {
        const Contour wall = Box(0, 0, 3000, 200, a);
        // The wall covers 3000 x 200 = 600e3. The strip from 1400 to 1600 leaves two pieces of
        // 1400 x 200 = 280e3; the ring has 3000 x 3000 = 9e6 outside and a hole of 2600 x 2600 =
        // 6.76e6. Contours must come back in the listed order.
        const struct
        {
            const char* name;
            int op;
            std::vector<Contour> clip;
            std::vector<double> areas;  // holes negative
        } cases[] = {
            {"strip across", Difference, {Box(1400, -50, 1600, 250, a)}, {280e3, 280e3}},
            {"strip flush with both faces", Difference, {Box(1400, 0, 1600, 200, a)}, {280e3, 280e3}},
            {"zone that shares a side", Difference, {Box(-100, 0, 100, 200, a)}, {580e3}},
            {"covered", Difference, {wall}, {}},
            {"common part", Intersection, {Box(100, -900, 300, 900, a)}, {40e3}},
            {"touching only", Intersection, {Box(100, 200, 300, 900, a)}, {}},
            {"either", ExclusiveOr, {Box(1000, 0, 4000, 200, a)}, {200e3, 200e3}},
            {"nothing to add", Union, {}, {600e3}},
            {"ring",
             Union,
             {Box(0, 0, 200, 3000, a), Box(3000, 200, 2800, 2800, a), Box(0, 3000, 3000, 2800, a)},
             {9e6, -6.76e6}},
        };
        for (const auto& c : cases) {
            SCOPED_TRACE(testing::Message() << c.name << " at " << a);
            CLIP_POLYGON result;
            ASSERT_TRUE(ClipPolygon(c.op, {{wall}, {}}, {c.clip, {}}, result));
            ASSERT_EQ(result.aContour.size(), c.areas.size());
            for (size_t i = 0; i < c.areas.size(); ++i) {
                EXPECT_EQ(result.aContour[i].size(), 4u);
                EXPECT_NEAR(SignedArea(result.aContour[i]), c.areas[i], 1e-5);
                EXPECT_EQ(result.aHole[i], c.areas[i] < 0);
            }
        }
    }
}

// Rectangles on a grid of 8 x 8 cells touch and overlap in every way; their cells can be counted.
TEST(ClipKit, AgreesWithCountedCells)
{
    std::mt19937 random(7);
    for (int round = 0; round < 4000; ++round) {
        const double angle = round % 5 ? 0.37 * round : 0.0;
        CLIP_POLYGON operand[2], result;
        uint64_t cells[2] = {};
        for (int i = 0; i < 8; ++i) {
            const auto x = random() % 8, y = random() % 8, w = 1 + random() % (8 - x),
                       h = 1 + random() % (8 - y);
            operand[i % 2].aContour.push_back(Box(double(x), double(y), double(x + w), double(y + h), angle));
            // Cell (column, row) is bit 8 * row + column: x = 2, w = 3 in row 1 sets bits 10 to
            // 12. Overlaps within an operand count once.
            for (auto row = y; row < y + h; ++row) cells[i % 2] |= ((1ull << w) - 1) << (8 * row + x);
        }
        const uint64_t expected[] = {cells[0] & ~cells[1], cells[0] & cells[1], cells[0] ^ cells[1],
                                     cells[0] | cells[1]};
        const int op = round % 4;
        ASSERT_TRUE(ClipPolygon(op, operand[0], operand[1], result));
        double area = 0, perimeter = 0;
        for (const Contour& c : result.aContour) {
            area += SignedArea(c);
            for (size_t i = 0; i < c.size(); ++i)
                perimeter += CDgnMathFunc::mathLength(c[i], c[(i + 1) % c.size()]);
        }
        const uint64_t e = expected[op];
        // Counts the sides between neighbouring cells, first up the rows, then along them. The
        // mask drops bit 7 of each row, or the first cell of the next row would pass for a
        // neighbour. Two cells side by side give 4 * 2 - 2 * 1 = 6.
        const int shared = std::popcount(e & e >> 8) + std::popcount(e & e >> 1 & 0x7f7f7f7f7f7f7f7f);
        ASSERT_NEAR(area, std::popcount(e), 1e-9) << round;
        ASSERT_NEAR(perimeter, 4 * std::popcount(e) - 2 * shared, 1e-9) << round;
    }
}

TEST(ClipKit, RefusesOtherOperationsAndNonNumbers)
{
    const CLIP_POLYGON box{{Box(0, 0, 1, 1)}, {}};
    // Starts filled, so the check after the refused call shows that a refusal empties it.
    CLIP_POLYGON result = box;
    EXPECT_FALSE(ClipPolygon(4, box, box, result));
    EXPECT_TRUE(result.aContour.empty());
    EXPECT_FALSE(ClipPolygon(ClipOperation::Union, box, {{Box(0, 0, NAN, 1)}, {}}, result));
    EXPECT_TRUE(ClipPolygon(ClipOperation::Union, {}, {{{{0, 0}, {1, 1}}}, {}}, result));
    EXPECT_TRUE(result.aContour.empty());
}

TEST(ClipKit, CommonRegionKeepsItsHoles)
{
    const auto box = [](double low, double high) {
        return T_POLYGON2D{{low, low}, {high, low}, {high, high}, {low, high}, {low, low}};
    };
    const T_COMPLEX_POLYGON2D frame{box(0, 1.0), {box(0.4, 0.6)}};
    CArray<T_COMPLEX_POLYGON2D> out;
    // The common square from 0.2 to 1.0 has 0.8 x 0.8 = 0.64, less the hole of 0.2 x 0.2 = 0.04.
    ASSERT_TRUE(CGeomFunc::Intersect2Polygon(frame, {box(0.2, 2.0), {}}, out));
    ASSERT_EQ(out.GetSize(), 1);
    EXPECT_NEAR(CGeomFunc::CalcPolyArea(out[0]), 0.64 - 0.04, 1e-14);
    // This square lies wholly in the hole, so nothing is common and the earlier result has to go.
    EXPECT_FALSE(CGeomFunc::Intersect2Polygon(frame, {box(0.45, 0.55), {}}, out));
    EXPECT_TRUE(out.IsEmpty());
}

}  // namespace
