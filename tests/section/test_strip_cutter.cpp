/*
 * Cuts rectangles with holes into horizontal strips and compares area, centroid and edges with
 * values worked out by hand. Strips merges the pieces of one cut into their slots and drops the
 * empty ones.
 */
#include <gtest/gtest.h>

#include "keldra/section/strip_cutter.h"

namespace {

CArray<DGN_GSEC_POLYGON> Rectangle(double x1, double y1, double x2, double y2)
{
    CArray<DGN_GSEC_POLYGON> polygons;
    polygons.SetSize(1);
    for (const DGN_GSEC_VERTEX vertex : {DGN_GSEC_VERTEX{x1, y1}, {x2, y1}, {x2, y2}, {x1, y2}})
        polygons[0].arVertex.Add(vertex);
    return polygons;
}

std::vector<Strip> Strips(StripCutter cutter, const CArray<DGN_GSEC_POLYGON>& outer,
                          const CArray<DGN_GSEC_POLYGON>& holes)
{
    std::vector<Strip> strips(size_t(cutter.SlotCount()));
    for (const StripCutter::Piece& piece : cutter.Cut(outer, holes))
        MergeStrip(strips[size_t(piece.slot)], piece.strip);
    // The negated comparison also drops an area that is no number.
    std::erase_if(strips, [](const Strip& strip) { return !(strip.area > 0.0); });
    return strips;
}

TEST(StripCutter, HolesMoveTheCentroidButNotTheEdges)
{
    // A shift of 4e-5 over a width of 400 would move an area by 0.016, so the bound of 1e-8 allows
    // no effect of this near miss.
    for (const double firstLine : {-200.0 - 1e-7, -200.0 + 4e-5}) {
        const std::vector<Strip> strips = Strips({-200.0, 200.0, 10, firstLine, 0.0},
                                                 Rectangle(-200, -200, 200, 200), Rectangle(0, 20, 100, 80));
        ASSERT_EQ(strips.size(), 10u);
        EXPECT_NEAR(strips[0].area, 16000.0, 1e-8);
        EXPECT_NEAR(strips[0].y, -180.0, 1e-9);
        // The hole covers 100 by 20 of this strip: 16000 - 2000 = 14000.
        EXPECT_NEAR(strips[5].area, 14000.0, 1e-8);
        EXPECT_NEAR(strips[5].x, -2000.0 * 50.0 / 14000.0, 1e-9);
        EXPECT_NEAR(strips[5].y, (16000.0 * 20.0 - 2000.0 * 30.0) / 14000.0, 1e-9);
        EXPECT_NEAR(strips[5].top, 40.0, 1e-9);
        EXPECT_NEAR(strips[5].bottom, 0.0, 1e-9);
    }
}

TEST(StripCutter, BandsThatAHoleFillsLeaveNoStrip)
{
    // Together the holes clear y from 0.2 to 0.8, which leaves two bands of 0.1 below and two
    // above.
    CArray<DGN_GSEC_POLYGON> holes = Rectangle(0.1, 0.2, 0.37, 0.8);
    holes.Append(Rectangle(0.37, 0.2, 0.9, 0.8));
    EXPECT_EQ(Strips({0.0, 1.0, 10, -1e-7, 0.0}, Rectangle(0.1, 0.0, 0.9, 1.0), holes).size(), 4u);
}

}  // namespace
