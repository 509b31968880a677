#include <gtest/gtest.h>

#include <random>

#include "platform/allocations.h"
#include "platform/sorvath_section.h"

namespace {

using Outline = CArray<DGL_3dp>;

struct Moments
{
    double area = 0.0, x = 0.0, y = 0.0;  // x, y: first moments

    Moments& Add(double a, double cx, double cy, double sign = 1.0)
    {
        area += sign * a, x += sign * a * cx, y += sign * a * cy;
        return *this;
    }
};

// Signed: positive for a counter-clockwise outline.
Moments MomentsOf(const Outline& points)
{
    Moments sum;
    for (int64_t i = 0; i < points.GetSize(); ++i) {
        const DGL_3dp &p = points[i], &q = points[(i + 1) % points.GetSize()];
        const double cross = p.x() * q.y() - q.x() * p.y();
        sum.area += cross / 2.0;
        sum.x += cross * (p.x() + q.x()) / 6.0;
        sum.y += cross * (p.y() + q.y()) / 6.0;
    }
    return sum;
}

void ExpectSame(const Moments& expected, const Moments& actual, double size)
{
    EXPECT_NEAR(expected.area, actual.area, 1e-12 * size * size);
    EXPECT_NEAR(expected.x, actual.x, 1e-12 * size * size * size);
    EXPECT_NEAR(expected.y, actual.y, 1e-12 * size * size * size);
}

DGL_Line3d Line(double x1, double y1, double x2, double y2)
{
    return {{x1, y1}, {x2, y2}};
}

CArray<DGL_Line3d> Levels(const std::vector<double>& levels, bool vertical = false)
{
    CArray<DGL_Line3d> lines;
    for (const double at : levels) lines.Add(vertical ? Line(at, -1, at, 11) : Line(-1, at, 11, at));
    return lines;
}

Outline Box(double x1, double y1, double x2, double y2)
{
    return {{x1, y1}, {x2, y1}, {x2, y2}, {x1, y2}};
}

struct Section
{
    Outline outer;
    std::vector<Outline> holes;
    double size = 0.0;

    void Load(CPolyMaker& maker) const
    {
        maker.SetOutterPoly(outer);
        for (const Outline& hole : holes) maker.AddInnerPoly(hole);
    }
    Moments Whole() const
    {
        Moments sum = MomentsOf(outer);
        if (sum.area < 0.0) sum = {-sum.area, -sum.x, -sum.y};
        for (const Outline& hole : holes) {
            const Moments m = MomentsOf(hole);
            const double sign = m.area > 0.0 ? -1.0 : 1.0;
            sum.area += sign * m.area, sum.x += sign * m.x, sum.y += sign * m.y;
        }
        return sum;
    }
};

// A star with uneven rays: concave nearly everywhere.
Outline Star(std::mt19937& random, double cx, double cy, double inner, double outer)
{
    std::uniform_real_distribution<double> radius(inner, outer);
    Outline points;
    const int n = 5 + int(random() % 30);
    for (int i = 0; i < n; ++i) {
        const double angle = 2.0 * M_PI * i / n, r = radius(random);
        points.Add({cx + r * std::cos(angle), cy + r * std::sin(angle)});
    }
    if (random() % 2) points.Add(DGL_3dp(points[0]));
    if (random() % 2) {
        Outline turned;
        for (int64_t i = points.GetUpperBound(); i >= 0; --i) turned.Add(points[i]);
        return turned;
    }
    return points;
}

// Free stars, and a comb on whole numbers whose corners and edges fall on the lines.
Section RandomSection(std::mt19937& random, int kind)
{
    Section section;
    if (kind % 2 == 0) {
        section.outer = Star(random, 500, 300, 300, 900);
        section.holes.push_back(Star(random, 400, 300, 20, 90));
        section.holes.push_back(Star(random, 600, 300, 20, 90));
        section.size = 2000.0;
        return section;
    }
    section.size = 24.0;
    section.outer = {{12, 0}, {0, 0}};
    for (int x = 0; x < 12; ++x) {
        const double top = 5 + int(random() % 8);
        section.outer.Add({double(x), top});
        section.outer.Add({x + 1.0, top});
    }
    section.holes.push_back(Box(2, 1, 5, 4));
    section.holes.push_back(Box(7, 1, 8, 3));
    return section;
}

}  // namespace

TEST(PolyMaker, BandsOfKnownSections)
{
    const Outline u = {{0, 0}, {10, 0}, {10, 10}, {8, 10}, {8, 2}, {2, 2}, {2, 10}, {0, 10}};
    struct Case
    {
        const char* name;
        Outline outer;
        std::vector<double> levels;
        bool vertical;
        std::vector<double> areas;
    };
    const std::vector<Case> cases = {
        {"rectangle, first line just above its foot",
         Box(0, 0, 4, 10),
         {1e-6, 2.5, 5, 7.5, 10},
         false,
         {4e-6, 4 * (2.5 - 1e-6), 10, 10, 10}},
        {"lines in any order", Box(0, 0, 4, 10), {5, 2.5}, false, {10, 10, 20}},
        {"vertical lines", Box(0, 0, 4, 10), {1, 3}, true, {10, 20, 10}},
        {"both legs of a U in one band", u, {2, 5}, false, {20, 12, 20}},
        {"lines outside", u, {-1, 20}, false, {52}},
        {"no line", u, {}, false, {52}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        CPolyMaker maker;
        maker.SetSlicingLines(Levels(c.levels, c.vertical));
        maker.SetOutterPoly(c.outer);
        ASSERT_TRUE(maker.MakeSlicedPolygons());
        ASSERT_EQ(int(c.areas.size()), maker.GetResultPolyCount());
        for (int i = 0; i < maker.GetResultPolyCount(); ++i) {
            Outline points;
            maker.GetResultPoly(i, points);
            EXPECT_NEAR(c.areas[size_t(i)], MomentsOf(points).area, 1e-12);
        }
    }
}

TEST(PolyMaker, CutThroughHole)
{
    for (const bool reversed : {false, true}) {
        CPolyMaker maker;
        maker.SetOutterPoly(Box(0, 0, 10, 10));
        maker.AddInnerPoly(Box(3, 3, 7, 7));
        maker.SetCuttingLine(reversed ? Line(10, 5, 0, 5) : Line(0, 5, 10, 5));
        ASSERT_TRUE(maker.MakeResult());
        ASSERT_EQ(1, maker.GetResultPolyCount());
        EXPECT_EQ(0, maker.GetResultHolePolyCount());
        double cx, cy, area;
        ASSERT_TRUE(maker.GetResultCentroid(0, cx, cy, area));
        EXPECT_NEAR(42.0, area, 1e-12);
        EXPECT_NEAR(5.0, cx, 1e-12);
        // (50 * 2.5 - 8 * 1) / 42 from the cut; the left of a line to the right is above it.
        EXPECT_NEAR(5.0 + (reversed ? -117.0 : 117.0) / 42.0, cy, 1e-12);
        ASSERT_EQ(2, maker.GetCuttingEdgeCount());
        for (int i = 0; i < 2; ++i) {
            DGL_3dp start, end;
            ASSERT_TRUE(maker.GetCuttingEdge(i, start, end));
            EXPECT_NEAR(3.0, std::fabs(end.x() - start.x()), 1e-12);
        }
    }
}

TEST(PolyMaker, CutKeepsHolesAndSeparateParts)
{
    CPolyMaker maker;
    maker.SetOutterPoly({{0, 0}, {10, 0}, {10, 10}, {7, 10}, {7, 5}, {3, 5}, {3, 10}, {0, 10}});
    maker.AddInnerPoly(Box(1, 7, 2, 8));
    maker.AddInnerPoly(Box(4, 1, 6, 2));
    maker.SetCuttingLine(Line(0, 5, 1, 5));  // along the notch
    ASSERT_TRUE(maker.MakeResult());
    EXPECT_EQ(2, maker.GetResultPolyCount());
    ASSERT_EQ(1, maker.GetResultHolePolyCount());
    Outline hole;
    maker.GetResultHolePoly(0, hole);
    EXPECT_EQ(4, hole.GetSize());
    EXPECT_DOUBLE_EQ(1.0, MomentsOf(hole).area);

    maker.SetCuttingLine(Line(0, 10, 1, 10));  // nothing above
    EXPECT_FALSE(maker.MakeResult());
    EXPECT_EQ(0, maker.GetResultPolyCount() + maker.GetResultHolePolyCount());
}

TEST(PolyMaker, BandsSumToTheSection)
{
    std::mt19937 random(7);
    CPolyMaker maker;
    for (int round = 0; round < 400; ++round) {
        SCOPED_TRACE(round);
        const Section section = RandomSection(random, round);
        const bool vertical = random() % 2;
        CArray<DGL_Line3d> lines;
        for (int i = 0, n = int(random() % 40); i < n; ++i) {
            const double at = section.size > 100 ? -400.0 + double(random() % 1800) : double(random() % 14);
            lines.Add(vertical ? Line(at, 0, at, 1) : Line(1, at, 0, at));
        }
        maker.SetSlicingLines(lines);
        section.Load(maker);
        ASSERT_TRUE(maker.MakeSlicedPolygons());
        Moments bands, lists;
        for (int i = 0; i < maker.GetResultPolyCount(); ++i) {
            double cx, cy, area, maxX, minX, maxY, minY;
            maker.GetResultCentroid(i, cx, cy, area);
            maker.GetResultMaxMin(i, maxX, minX, maxY, minY);
            EXPECT_GT(area, 0.0);
            bands.Add(area, cx, cy);
            if (!vertical) {
                double x, y, between;
                ASSERT_TRUE(maker.GetBandCentroid(minY, maxY, x, y, between));
                ExpectSame(Moments().Add(area, cx, cy), Moments().Add(between, x, y), section.size);
            }
            Outline points;
            maker.GetResultPoly(i, points);
            const Moments m = MomentsOf(points);
            lists.area += m.area, lists.x += m.x, lists.y += m.y;
            for (const DGL_3dp& p : points)
                EXPECT_TRUE(p.x() >= minX && p.x() <= maxX && p.y() >= minY && p.y() <= maxY);
            for (const DGL_Line3d& line : lines) {
                const double at = vertical ? line.ptStart.x() : line.ptStart.y();
                EXPECT_TRUE(at <= (vertical ? minX : minY) || at >= (vertical ? maxX : maxY));
            }
        }
        ExpectSame(section.Whole(), bands, section.size);
        ExpectSame(section.Whole(), lists, section.size);
    }
}

TEST(PolyMaker, BothSidesOfACutMakeTheSection)
{
    std::mt19937 random(11);
    CPolyMaker maker;
    for (int round = 0; round < 1000; ++round) {
        SCOPED_TRACE(round);
        const Section section = RandomSection(random, round);
        section.Load(maker);
        const auto any = [&] { return section.size > 100 ? double(random() % 1000) : double(random() % 13); };
        const double x = any(), y = any();
        const DGL_3dp start(x, y), ends[] = {{x + 1, y}, {x, y - 1}, {x + 2, y + 1}};
        const DGL_3dp end = ends[random() % 3];
        Moments both;
        double cutting[2] = {};
        for (const int side : {0, 1}) {
            maker.SetCuttingLine(side ? DGL_Line3d{end, start} : DGL_Line3d{start, end});
            maker.MakeResult();
            const double ux = end.x() - start.x(), uy = end.y() - start.y();
            Outline points;
            for (int i = 0; i < maker.GetResultPolyCount(); ++i) {
                double cx, cy, area;
                maker.GetResultCentroid(i, cx, cy, area);
                both.Add(area, cx, cy);
                maker.GetResultPoly(i, points);
                EXPECT_NEAR(area, MomentsOf(points).area, 1e-12 * section.size * section.size);
                for (const DGL_3dp& p : points) {
                    const double left = ux * (p.y() - y) - uy * (p.x() - x);
                    EXPECT_GE(side ? -left : left, -1e-12 * section.size);
                }
            }
            for (int i = 0; i < maker.GetResultHolePolyCount(); ++i) {
                double cx, cy, area;
                maker.GetResultHoleCentroid(i, cx, cy, area);
                both.Add(area, cx, cy, -1.0);
            }
            for (int i = 0; i < maker.GetCuttingEdgeCount(); ++i) {
                DGL_3dp a, b;
                maker.GetCuttingEdge(i, a, b);
                cutting[side] += std::hypot(b.x() - a.x(), b.y() - a.y());
            }
        }
        ExpectSame(section.Whole(), both, section.size);
        // An edge on a line of whole numbers belongs to one side only.
        if (section.size > 100) {
            EXPECT_NEAR(cutting[0], cutting[1], 1e-9);
        }
    }
}

TEST(PolyMaker, AllocatesNothingOnceGrown)
{
    std::mt19937 random(3);
    const Section section = RandomSection(random, 0);
    CPolyMaker maker;
    CArray<DGL_Line3d> lines;
    for (int i = 0; i <= 100; ++i) lines.Add(Line(0, -600.0 + 18.0 * i, 1, -600.0 + 18.0 * i));
    Outline points;
    const auto run = [&] {
        for (int i = 0; i < 50; ++i) {
            section.Load(maker);
            maker.SetSlicingLines(lines);
            maker.MakeSlicedPolygons();
            for (int k = 0; k < maker.GetResultPolyCount(); ++k) maker.GetResultPoly(k, points);
            maker.SetCuttingLine(Line(0, 20.0 * i, 1, 20.0 * i));
            maker.MakeResult();
            for (int k = 0; k < maker.GetResultPolyCount(); ++k) maker.GetResultPoly(k, points);
        }
    };
    run();
    const int64_t before = Allocations();
    run();
    EXPECT_EQ(before, Allocations());
    EXPECT_GT(before, 0);
}

TEST(PolyMaker, BadInputGivesNoResult)
{
    CPolyMaker maker;
    EXPECT_FALSE(maker.MakeSlicedPolygons());
    EXPECT_FALSE(maker.MakeResult());
    maker.AddInnerPoly(Box(0, 0, 1, 1));  // a hole without an outline
    maker.SetCuttingLine(Line(0, 0.5, 1, 0.5));
    EXPECT_FALSE(maker.MakeSlicedPolygons());
    EXPECT_FALSE(maker.MakeResult());

    maker.SetOutterPoly(Box(0, 0, 4, 10));
    maker.SetSlicingLines(Levels({1, NAN}));
    EXPECT_FALSE(maker.MakeSlicedPolygons());
    maker.SetCuttingLine(Line(1, 1, 1, 1));
    EXPECT_FALSE(maker.MakeResult());
    maker.SetOutterPoly({{0, 0}, {INFINITY, 0}, {1, 1}});
    maker.SetCuttingLine(Line(0, 0.5, 1, 0.5));
    EXPECT_FALSE(maker.MakeResult());
    maker.SetOutterPoly({{0, 0}, {1, 1}, {2, 2}});
    EXPECT_FALSE(maker.MakeResult());

    double cx, cy, area;
    Outline points = Box(0, 0, 1, 1);
    EXPECT_FALSE(maker.GetResultCentroid(0, cx, cy, area));
    maker.GetResultPoly(-1, points);
    EXPECT_TRUE(points.IsEmpty());
}

TEST(Slicer, GivesBackItsOutlinesUntilItIsReset)
{
    CPolyMaker maker;
    Section{Box(0, 0, 10, 10), {Box(1, 1, 2, 2), Box(4, 4, 6, 7)}}.Load(maker);
    maker.SetSlicingLines(Levels({5}));
    ASSERT_TRUE(maker.MakeSlicedPolygons());
    maker.RemoveAllCutPolys();
    EXPECT_EQ(maker.GetResultPolyCount(), 0);

    Outline points;
    maker.GetOutterPoly(points);
    EXPECT_EQ(std::fabs(MomentsOf(points).area), 100);
    ASSERT_EQ(maker.GetInnerPolyCount(), 2);
    maker.GetInnerPoly(1, points);
    EXPECT_EQ(std::fabs(MomentsOf(points).area), 6);
    maker.GetInnerPoly(-1, points);
    EXPECT_TRUE(points.IsEmpty());

    maker.ResetAll();
    EXPECT_EQ(maker.GetInnerPolyCount(), 0);
    EXPECT_FALSE(maker.MakeSlicedPolygons());
}
