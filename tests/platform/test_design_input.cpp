/*
 * Checks the input that a wall design starts from: points compared with a tolerance, a container
 * that holds one item per class, the first dimension of a section, the bars on the two faces of a
 * plate, and the outline of a curved wall. The container tests go through Set, IsExist and Get,
 * and the section test reads its value through the same container. The curved wall is judged by
 * geometry alone, with area, extent and corner radii computed from the returned pieces.
 */
#include <gtest/gtest.h>

#include <numbers>

#include "platform/ulvane.h"
#include "platform/wendrel.h"

using namespace dgn::def;

TEST(Point, EqualityAndOrderShareOneTolerance)
{
    const TPOINT2D a{1.0, 2.0};
    EXPECT_TRUE(a == (TPOINT2D{1.0 + 5e-8, 2.0 - 5e-8}));
    // A difference of 5e-8 that counts as equal must not order the points either, or sorting would
    // separate points that == takes for one.
    EXPECT_FALSE((a < TPOINT2D{1.0 + 5e-8, 2.0 + 5e-8}));
    EXPECT_TRUE((a < TPOINT2D{1.0 - 5e-8, 2.1}));  // same x, so y decides
    EXPECT_TRUE((a < TPOINT2D{1.1, 0.0}));
    EXPECT_FALSE((TPOINT2D{1.1, 0.0} < a));
}

TEST(DesignInput, HoldsOneItemOfEachClass)
{
    CDgnInput input;
    EXPECT_FALSE(input.IsExist(CMemberRebarWall::DataType));
    EXPECT_EQ(input.Get<CMemberRebarWall>(), nullptr);

    CMemberRebarWall wall;
    wall.dLength = 3000;
    input.Set(wall);
    wall.dLength = 4000;
    input.Set(wall);
    // Taken before the null item goes in, so the copy has to keep the wall of 4000 whatever later
    // happens to input.
    const CDgnInput copy = input;
    // A null pointer replaces the wall but still counts as an item: IsExist stays true while Get
    // gives null, so callers must test what Get returns.
    input.Set(std::shared_ptr<const CMemberRebarWall>());
    EXPECT_EQ(copy.Get<CMemberRebarWall>()->dLength, 4000);
    EXPECT_TRUE(input.IsExist(CMemberRebarWall::DataType));
    EXPECT_EQ(input.Get<CMemberRebarWall>(), nullptr);
}

TEST(DesignInput, FirstDimensionOfATypicalShape)
{
    using dgn::link::TempSectionInput;
    CDgnInput input;
    EXPECT_EQ(TempSectionInput::GetSectionDimension(input, 0), 0.0);
    CSectionShape shape;
    shape.nCategory = 1;
    input.Set(shape);
    // The category is set but the typical shape is still missing, and that gives 0 rather than a
    // failure.
    EXPECT_EQ(TempSectionInput::GetSectionDimension(input, 0), 0.0);
    shape.pTypical = std::make_shared<CSectionShapeTypical>(dgn::lib::enTypicalRectangle,
                                                            std::map<int, double>{{0, 1000.0}, {13, 200.0}});
    input.Set(shape);
    EXPECT_EQ(TempSectionInput::GetSectionDimension(input, 0), 1000.0);
}

TEST(DesignInput, PlateFacesAreComparedBarByBar)
{
    CSectionRebarPlate plate;
    plate.arBar[0] = {{0, 70, 13, 126.7, 400, 2e5}};
    EXPECT_FALSE(CRebar2D::IsSameTopBottom(plate, 0));
    // The faces match when they mirror each other about y = 0, here 70 and -70. Moving a bar to
    // -60, or changing 13 and 126.7 to 16 and 198.6, breaks the match.
    plate.arBar[1] = {{0, -70, 13, 126.7, 400, 2e5}};
    EXPECT_TRUE(CRebar2D::IsSameTopBottom(plate, 0));
    plate.arBar[1][0].y = -60;
    EXPECT_FALSE(CRebar2D::IsSameTopBottom(plate, 0));
    plate.arBar[1] = {{0, -70, 16, 198.6, 400, 2e5}};
    EXPECT_FALSE(CRebar2D::IsSameTopBottom(plate, 0));
}

TEST(CurvedWall, OutlineFollowsTheArc)
{
    constexpr double kRadius = 5000, kThick = 300;
    CGeneralLineInfo::LINE line{true, kRadius};
    double inner, outer, centerX;
    std::vector<TPOLYGON2D> pieces;
    for (const double angle : {4.0, 60.0, 180.0, 300.0}) {
        SCOPED_TRACE(angle);
        ASSERT_TRUE(
            dgn::link::CCurveGeomUtil::GetCurvedWallPoly(line, kThick, angle, inner, outer, centerX, pieces));
        EXPECT_EQ(inner, 4850);
        EXPECT_EQ(outer, 5150);

        double area = 0, minX = 1e9, maxX = -1e9, minY = 1e9, maxY = -1e9;
        for (size_t i = 0; i < pieces.size(); ++i) {
            const TPOINT2D& p = pieces[i].front();
            const TPOINT2D& q = pieces[(i + 1) % pieces.size()].front();
            // Each piece ends where the next begins, and the last one leads back to the first, so
            // the front points alone describe the outline.
            EXPECT_TRUE(pieces[i].back() == q);
            const double radius = std::hypot(p.x - centerX, p.y);
            // Every corner lies on one of the two arcs, 150 from the middle radius of 5000.
            EXPECT_NEAR(std::fabs(radius - kRadius), kThick / 2, 1e-6);
            area += (p.x * q.y - q.x * p.y) / 2;
            minX = std::min(minX, p.x), maxX = std::max(maxX, p.x);
            minY = std::min(minY, p.y), maxY = std::max(maxY, p.y);
        }
        // Chords of 5 degrees lose up to 0.13 % of the ring's area; positive means counter-clockwise.
        const double exact = angle * std::numbers::pi / 180 * kRadius * kThick;
        EXPECT_LE(area, exact);
        // Between two chords the area shrinks by sin(5°) / 5° in radians, which is 0.99873.
        EXPECT_GT(area, exact * 0.9987);
        EXPECT_NEAR(minX, -maxX, 1e-6);
        EXPECT_NEAR(minY, -maxY, 1e-6);
        // At 60 degrees this asks for 12 chords on each arc and 2 straight ends, 26 pieces.
        EXPECT_GE(double(pieces.size()), 2 * angle / 5 + 2);
    }
}

TEST(CurvedWall, ImpossibleArcsAreRefused)
{
    struct Case
    {
        const char* name;
        double radius, thick, angle;
    };
    constexpr Case kCases[] = {
        {"radius is half the thickness", 100, 200, 60},
        {"no angle", 1000, 200, 0},
        {"full ring", 1000, 200, 360},
        {"no thickness", 1000, 0, 60},
        {"angle not a number", 1000, 200, std::numeric_limits<double>::quiet_NaN()},
    };
    for (const Case& c : kCases) {
        double inner, outer, centerX;
        // Starts with three entries, so the check below shows that a refusal empties the list. A
        // radius of 100 with thickness 200 leaves an inner radius of 0.
        std::vector<TPOLYGON2D> pieces(3);
        EXPECT_FALSE(dgn::link::CCurveGeomUtil::GetCurvedWallPoly({true, c.radius}, c.thick, c.angle, inner,
                                                                  outer, centerX, pieces))
            << c.name;
        EXPECT_TRUE(pieces.empty()) << c.name;
    }
}
