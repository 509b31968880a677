// Elastic stresses, yield moments and stiffeners of steel sections.
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "keldra/keldra_acs_design.h"
#include "platform/shape_index.h"
#include "platform/sorvath_section.h"

namespace {

// Shared by the tests below, and const, so no test can leave a setting behind for the next. A test
// that needs a design code makes its own designer.
const CKeldra_ACSDesign kSteel;

// Negative stress is compression for Get_CompressionStress, which returns the strongest
// compression of the two edges, -50 for -30 and -50, and 0 when both are in tension.
TEST(SteelStress, EdgeStressesOfAPlate)
{
    EXPECT_EQ(kSteel.Get_ForceType(0, 0, 0), 0);
    EXPECT_EQ(kSteel.Get_ForceType(5, 0, 0), 1);
    // Type 0 covers a combination as well as no force at all. Types 1 and 2 need the first or the
    // third argument to act alone.
    EXPECT_EQ(kSteel.Get_ForceType(5, 0, 1), 0);
    EXPECT_EQ(kSteel.Get_ForceType(0, 0, -3), 2);
    EXPECT_EQ(kSteel.Get_CompStressType(1, -10, -10), 0);
    // With 3 as first argument the type follows the stress pattern: 1 for even compression, 2 for
    // a change of sign, 4 for no stress. With 1 the same even compression gives 0.
    EXPECT_EQ(kSteel.Get_CompStressType(3, -10, -10), 1);
    EXPECT_EQ(kSteel.Get_CompStressType(3, -10, 5), 2);
    EXPECT_EQ(kSteel.Get_CompStressType(3, 0, 0), 4);
    EXPECT_EQ(kSteel.Get_CompressionStress(-30, -50), -50);
    EXPECT_EQ(kSteel.Get_CompressionStress(20, 30), 0);
    EXPECT_TRUE(kSteel.Get_ConsiderMagnFactor(3, -0.5, 0.4, 0.6));
    EXPECT_FALSE(kSteel.Get_ConsiderMagnFactor(2, -0.5, 0.4, 0.6));
    EXPECT_EQ(kSteel.Get_BreadthThicknessRatio(200, 10), 20);
    // The value is interpolated along a length of 10. A quarter of the way from -10 to 30 it is
    // -10 + 40 * 0.25 = 0, and from -30 to -10 it is -25.
    EXPECT_EQ(kSteel.Get_ProportionalValue4AnyPosition(10, -10, 30, 2.5), 0);
    EXPECT_EQ(kSteel.Get_ProportionalValue4AnyPosition(10, -30, -10, 2.5), -25);
    EXPECT_EQ(kSteel.Get_RateStress(4, 2, 10), 5);

    // The 7s reveal whether psi and phi are written. The larger stress comes back as f1, so 50 and
    // 60 return swapped, and phi keeps its 7 in that first call. For -100 and 100 the flag alone
    // moves phi from 3.86 to 1.78.
    double f1, f2, psi = 7, phi = 7;
    kSteel.Get_phi_i(false, 0, 50, 60, f1, f2, psi, phi);
    EXPECT_EQ(std::tuple(f1, f2, phi), std::tuple(60, 50, 7));
    kSteel.Get_phi_i(false, 2, -100, 100, f1, f2, psi, phi);
    EXPECT_EQ(std::tuple(f1, psi), std::tuple(100, 2));
    EXPECT_NEAR(phi, 3.86, 1e-12);
    kSteel.Get_phi_i(true, 2, -100, 100, f1, f2, psi, phi);
    EXPECT_NEAR(phi, 1.78, 1e-12);

    const double a[] = {1, 1}, b[] = {3, 5}, above[] = {1, 5};
    // A vertical line has no finite slope, so Get_Slope returns 0 and reports the case through
    // this flag. A caller must read the flag before using a slope of 0. The other line has slope
    // 2, hence the intercept 5 - 2 * 3 = -1.
    int vertical;
    EXPECT_EQ(kSteel.Get_y_intercept(kSteel.Get_Slope(a, b, vertical), 3, 5), -1);
    EXPECT_EQ(kSteel.Get_Slope(a, above, vertical), 0);
    EXPECT_EQ(vertical, 1);
}

// A rectangle 200 high and 100 wide: N / A = 5, My / W = 30, Mz / W = 12, shear 1.5 V / A.
TEST(SteelStress, StressesOfARectangle)
{
    // The height comes first in dims. The area is 20000 and the section moduli are 100 * 200^2 / 6
    // and 200 * 100^2 / 6, so 2e7 gives 30 and 4e6 gives 12.
    const double dims[60] = {200, 100}, forces[SteelForce::Count] = {1e5, 2e4, 4e4, 0, 2e7, 4e6};
    DGN_SECT_STIFFNESS section;
    ASSERT_TRUE(CSorvath_Tool().Calc_SectRegular(ShapeIndex::Rectangle, dims, section, L""));
    double stress[4];
    ASSERT_TRUE(kSteel.Get_StressOf4Position(forces, section, stress));
    // The signs come from the section's own stress points, so the check does not depend on the
    // order of the corners. A corner positive on both axes gets 5 - 30 - 12 = -37, the opposite
    // one 47.
    for (int i = 0; i < 4; ++i)
        EXPECT_NEAR(stress[i],
                    5 - std::copysign(30, section.dStressZ[i]) - std::copysign(12, section.dStressY[i]),
                    1e-9);
    // The flag picks the shear force: true takes 4e4, so 1.5 * 4e4 / 20000 = 3, and false takes
    // 2e4, which gives 1.5.
    EXPECT_NEAR(kSteel.Get_ShearStress(true, forces, section), 3, 1e-9);
    EXPECT_NEAR(kSteel.Get_ShearStress(false, forces, section), 1.5, 1e-9);
    EXPECT_FALSE(kSteel.Get_StressOf4Position(nullptr, section, stress));

    EXPECT_EQ(kSteel.Get_StressOfPosition(200, 10, 5), -0.25);
    EXPECT_EQ(kSteel.Get_StressOfPosition(0, 10, 5), 0);
    EXPECT_EQ(kSteel.Get_StressOfPosition(10, 100, 0, 2, 3, 20, 100, 50), 0);
    EXPECT_EQ(kSteel.Get_StressOfPosition4Rail(10, 100, 50, 2, 3, 20, 100, 50, 2, 10), -24);
    // Unlike the bending stress above, this one keeps a positive sign: 4 * 50 / 100 = 2.
    EXPECT_EQ(kSteel.Get_WarpingStressOfPosition(100, 4, 50), 2);
}

// All four moduli are 1, so the moments show which strength each fibre takes.
TEST(SteelStress, YieldMomentsTakeTheStrengthOfTheirPlate)
{
    DGN_SECT_STIFFNESS section;
    section.dInertiaY = section.dDistPosZ = section.dDistNegZ = 2;
    section.dInertiaZ = section.dDistPosY = section.dDistNegY = 4;
    // The four strengths differ so that each expected moment names its plate. For the H, entry 2
    // governs the first My value and entry 3 the second, while both Mz values take the smaller of
    // these two, 12.
    const double fy[] = {10, 11, 13, 12};
    using Moments = std::array<double, 4>;
    const struct
    {
        // The shape General has no plates of its own and borrows the layout of like. As a Box it
        // gets moments. As a T its moments are zero although the call returns true, so success
        // alone does not prove a usable result.
        int shape, like;
        Moments expected;
    } kCases[] = {
        {ShapeIndex::H, 0, {13, 12, 12, 12}},    {ShapeIndex::General, ShapeIndex::Box, {13, 12, 11, 13}},
        {ShapeIndex::Pipe, 0, {10, 10, 10, 10}}, {ShapeIndex::Angle, 0, {11, 10, 10, 11}},
        {ShapeIndex::T, 0, {11, 10, 11, 11}},    {ShapeIndex::General, ShapeIndex::T, {}}};
    for (const auto& c : kCases) {
        Moments M{};
        EXPECT_TRUE(kSteel.GetYieldMoment(c.shape, c.like, fy, section, &M[0], &M[2]));
        EXPECT_EQ(M, c.expected) << c.shape;
    }
    // The lower modulus drops to 2 / 8 = 0.25, so the lower moment becomes 12 * 0.25 = 3 and is
    // returned as the smaller one, against 13 at the top.
    section.dDistNegZ = 8;
    double My[2], smaller;
    EXPECT_TRUE(kSteel.GetYieldMomentY(ShapeIndex::TubGirder, fy, section, My, smaller));
    EXPECT_EQ(std::tuple(My[0], smaller), std::tuple(13, 3));
}

TEST(SteelStress, ResistanceFactors)
{
    for (const auto& [code, known, place, factor] : {std::tuple{59, true, 8, 0.65},
                                                     {12, true, 1, 0.75},
                                                     {7, true, 3, 1.0},
                                                     {94, true, 0, 1.0},
                                                     {100, false, 9, 1.0}}) {
        // Starting from zeros proves that 1.0 was really written. The unknown code 100 returns
        // false and still fills in 1.0.
        double factors[10] = {};
        EXPECT_EQ(kSteel.Get_DgnStlPhiDef(code, factors), known) << code;
        EXPECT_EQ(factors[place], factor) << code;
    }
}

// The same stiffeners in both kinds of record: flat bars 100 x 10 and 80 x 12, or a rib 300 wide.
struct Stiffeners : testing::Test
{
    // The values serve as indices into section.arShape, so their order must match the order of the
    // add calls in the constructor.
    enum Shape
    {
        Tall,
        Stocky,
        Rib
    };
    // This record keeps a list of shapes and, for each side, placements that refer to a shape by
    // index. The plate record repeats the shape and its stiffness in each stiffener. Place fills
    // both, so the two overloads can be compared.
    ST_SECT_STIFF_D section;
    T_DGN_STFN_INFO plate;

    Stiffeners()
    {
        const auto add = [&](int kind, double height, double width, double ribThickness, double A, double I) {
            ST_STIFF_SHAPE_D shape{L"", kind, {height, width, 0, ribThickness}, {}};
            shape.Stiffness.dArea = A, shape.Stiffness.dInertiaY = I, shape.Stiffness.dDistNegZ = height / 2;
            // The height doubles as a recognisable radius: a result of 80 later shows that the
            // stocky bar was chosen.
            shape.Stiffness.dRadiusZ = height;
            section.arShape.Add(shape);
        };
        // Inertias are about the bar's own centre: 10 * 100^3 / 12 here, and 12 * 80^3 / 12 =
        // 512000 for the next bar.
        add(StiffenerKind::Flat, 100, 10, 0, 1000, 1e7 / 12);
        add(StiffenerKind::Flat, 80, 12, 0, 960, 512000);
        add(StiffenerKind::URib, 240, 300, 8, 5000, 3e7);
    }
    // On the top flange.
    void Place(std::initializer_list<std::pair<double, Shape>> places)
    {
        // Both records are emptied first, so a test can call Place repeatedly without stiffeners
        // piling up.
        plate = {};
        section.arSide2.RemoveAll();
        double before = 0;
        for (const auto& [position, which] : places) {
            ST_STIFF_PROFILE_D placement;
            // The section record stores the distance from the previous stiffener, the plate record
            // the position itself. Positions 500, 700 and 1000 become spacings 500, 200 and 300,
            // so places must be given in ascending order.
            placement.dSpacing = position - std::exchange(before, position);
            placement.nShape = which;
            section.arSide2.Add(placement);
            const ST_STIFF_SHAPE_D& shape = section.arShape[which];
            T_DGN_STFN_DB stiffener{0, position, {shape.nType}, shape.Stiffness};
            std::ranges::copy(shape.dDim, stiffener.SubType.dDim);
            plate.arStiffener.Add(stiffener);
        }
        // The count is stored apart from the list and has to agree with it. A count larger than
        // the list makes the calls fail.
        section.nCount2 = int(places.size());
    }
    // Of a box whose flanges are 1200 wide between the webs: largest inner, largest, first, last.
    void ExpectPanels(int count, const std::array<double, 4>& expected)
    {
        // Two layouts of the same box: 1960 is 2000 less two flanges of 20, and both give 1212 -
        // 12 = 1200 between the webs.
        const double byHeight[] = {2000, 1400, 12, 20, 1212, 20}, byWeb[] = {1960, 12, 1212, 0, 0, 1000};
        std::array<double, 4> a{}, b{};
        EXPECT_TRUE(
            kSteel.Get_LongStfnCTCInfo(ShapeIndex::Box, byHeight, kTop, plate, a[0], a[1], a[2], a[3]));
        // Without stiffeners the overloads differ. The plate record succeeds and reports one panel
        // of 1200, while the section record returns false, so its values are compared only when
        // there are stiffeners.
        EXPECT_EQ(kSteel.Get_LongStfnCTCInfo(ShapeIndex::Box, byWeb, kTop, section, b[0], b[1], b[2], b[3]),
                  count > 1);
        EXPECT_EQ(a, expected);
        if (count > 1) {
            EXPECT_EQ(b, expected);
        }
        EXPECT_EQ(kSteel.Get_PanelSize4LongitudinalStiffeners(plate), count);
        EXPECT_EQ(kSteel.Get_PanelSize4LongitudinalStiffeners(kTop, section), count);
        EXPECT_EQ(kSteel.Get_LongitudinalStiffenerSizeSectDB(plate),
                  kSteel.Get_LongitudinalStiffenerSizeSectDB(kTop, section));
    }
    static constexpr int kTop = PlateSide::TopFlange;
};

TEST_F(Stiffeners, Panels)
{
    ExpectPanels(1, {0, 1200, 0, 0});
    // The panels are 500, 200, 300 and 200 wide. The largest inner one is 300, since the edge
    // panels do not count as inner.
    Place({{500, Tall}, {700, Tall}, {1000, Stocky}});
    ExpectPanels(4, {300, 500, 500, 200});
    Place({{600, Rib}});
    ExpectPanels(3, {450, 450, 450, 450});
    // A rib is 300 wide and adds two panels, one of them between its own walls. These ribs cover
    // 450 to 750 and 850 to 1150, which leaves 450 at the start, 100 between them and 50 at the
    // end. The largest inner panel is the 300 inside a rib.
    Place({{600, Rib}, {1000, Rib}});
    ExpectPanels(5, {300, 450, 450, 50});
    // The panel between a flat bar and the first rib is an inner one.
    Place({{100, Tall}, {900, Rib}});
    // The rib starts at 900 - 150 = 750, so the inner panel is 750 - 100 = 650.
    ExpectPanels(4, {650, 650, 100, 150});
}

TEST_F(Stiffeners, TheThinnestAndTheWeakestGovern)
{
    Place({{300, Tall}, {700, Stocky}});
    // Inertia about the plate's face, for example 512000 + 960 * 40^2 = 2048000 for the stocky
    // bar.
    const double tall = 1e7 / 3, stocky = 2048000;  // t h^3 / 3
    double thickness, height, Is, It, At, radius, Isum, area, panel;
    int kind, index;
    ASSERT_TRUE(kSteel.Get_LongStfnData(100, 10, plate, thickness, height, Is, It, At, radius, kind));
    // The results mix two bars: thickness and height come from the tall one, the smaller inertia
    // from the stocky one, and the area is the sum 1000 + 960.
    EXPECT_EQ(std::tuple(thickness, height, Is, At, kind), std::tuple(10, 100, stocky, 1960, 0));
    EXPECT_NEAR(radius, std::sqrt((stocky + 1e5 / 3) / 1960), 1e-9);

    CKeldra_ACSDesign wider;
    wider.Set_DgnCode(6010);
    ASSERT_TRUE(wider.Get_LongStfnData(ShapeIndex::Box, kTop, 1200, 10, section, thickness, height, It, Is,
                                       Isum, area, radius, kind, index, panel, true));
    // It is passed where this overload returns the larger inertia, so here it holds the tall bar's
    // value and Is the stocky one's.
    EXPECT_NEAR(It, tall, 1e-6);
    EXPECT_EQ(std::tuple(Is, area, index, panel), std::tuple(stocky, 960, 0, 500));
    // The radius takes both bars with a plate strip 200 x 10: its inertia is 2e5 / 12, and its
    // area of 2000 brings the total to 3960.
    EXPECT_NEAR(radius, std::sqrt((tall + stocky + 2e5 / 12) / 3960), 1e-9);
    EXPECT_TRUE(kSteel.Get_LongStfnAreaSum(kTop, section, area));
    EXPECT_EQ(area, 1960);

    // With a strip 96 x 10 the stocky bar makes a tee of two equal areas, 45 apart.
    double own;
    index = 0;
    ASSERT_TRUE(kSteel.Get_RadiusOfGyrationOfStiffenerWithWidthW(kTop, section, 96, 10, area, It, radius, own,
                                                                 index));
    // The distance 45 is half of 80 plus half of 10, and 480 is 960 * 960 / 1920. The stocky bar
    // has the smaller radius with its strip, so it governs and index becomes 1.
    EXPECT_EQ(std::tuple(area, It, own, index), std::tuple(1920, 8000 + 512000 + 480 * 45 * 45, 80, 1));
    // The index is read as well as written, so it has to be reset before each call. Starting at 2
    // with two stiffeners placed, the call fails.
    index = 2;
    EXPECT_FALSE(
        kSteel.Get_RadiusOfGyrationOfStiffenerWithWidthW(plate, 96, 10, area, It, radius, own, index));
    Place({{600, Rib}});
    index = 0;
    ASSERT_TRUE(
        kSteel.Get_RadiusOfGyrationOfStiffenerWithWidthW(plate, 96, 10, area, It, radius, own, index));
    // Half of the rib's 5000 acts with one strip of 960.
    EXPECT_EQ(area, 960 + 2500);
    // The expected value is 500 * 12^3 / 10.92.
    EXPECT_NEAR(kSteel.Get_StiffenerInertiaReq(500, 12, 1), 79120.9, 0.05);
}

TEST_F(Stiffeners, BothFacesOfAWebShareItsPanels)
{
    Place({{400, Tall}});
    // Sides 0 and 1 are the two faces of the web and get the same bar at 400. The panel beside it
    // is 2000 - 400 = 1600, not divided again by the bar on the other face.
    section.arSide0 = section.arSide1 = section.arSide2;
    section.nCount0 = section.nCount1 = 1;
    int open, ribs, kind, index;
    ASSERT_TRUE(kSteel.Get_LongStfnTypeSize(ShapeIndex::H, kTop, section, open, ribs));
    EXPECT_EQ(std::tuple(open, ribs), std::tuple(2, 0));
    double x, Imin, panel;
    ASSERT_TRUE(kSteel.Get_LongStfnData(ShapeIndex::H, 0, 2000, 10, section, x, x, x, Imin, x, x, x, kind,
                                        index, panel, false));
    EXPECT_EQ(panel, 1600);
    // With bars on both faces the inertia is taken about the middle of the web, 50 + 5 = 55 from
    // the bar's centre, and not about its face.
    EXPECT_NEAR(Imin, 1e7 / 12 + 1000 * 55 * 55, 1e-6);
}

TEST_F(Stiffeners, DamagedRecordsFail)
{
    // Shape 3 lies just past the three shapes, -1 lies before them, and a count of 2 exceeds the
    // single placement. Each must be caught before it is used as an index.
    for (const auto& [shape, count] : {std::pair{3, 1}, {-1, 1}, {0, 2}}) {
        Place({{400, Tall}});
        section.arSide2[0].nShape = shape;
        section.nCount2 = count;
        const double dims[6] = {};
        double x;
        int i = 0;
        // Zero marks failure here, since a sound plate without stiffeners already counts as one
        // panel.
        EXPECT_EQ(kSteel.Get_PanelSize4LongitudinalStiffeners(kTop, section), 0);
        EXPECT_FALSE(kSteel.Get_LongStfnTypeSize(ShapeIndex::Box, kTop, section, i, i));
        EXPECT_FALSE(kSteel.Get_LongStfnAreaSum(kTop, section, x));
        EXPECT_FALSE(kSteel.Get_LongStfnCTCInfo(ShapeIndex::Box, dims, kTop, section, x, x, x, x));
        EXPECT_FALSE(kSteel.Get_LongStfnData(ShapeIndex::Box, kTop, 1, 1, section, x, x, x, x, x, x, x, i, i,
                                             x, true));
        EXPECT_FALSE(kSteel.Get_RadiusOfGyrationOfStiffenerWithWidthW(kTop, section, 1, 1, x, x, x, x, i));
    }
}

// Comparisons with NaN are false, so a check that only looks for bad values lets it through, and a
// minimum or maximum can skip it. These calls must report failure instead.
TEST(SteelStress, WhatIsNoNumberIsNotPassedOver)
{
    double x, My[2];
    EXPECT_FALSE(kSteel.Get_phi_i(false, 1, NAN, 20, x, x, x, x));
    EXPECT_FALSE(kSteel.Get_phi_i(true, NAN, -50, 20, x, x, x, x));

    DGN_SECT_STIFFNESS section;
    section.dInertiaY = section.dDistPosZ = section.dDistNegZ = 1;
    // The NaN sits at the top flange, whose strength an H section needs for its My.
    const double fy[] = {235, 235, NAN, 235};
    EXPECT_FALSE(kSteel.GetYieldMomentY(ShapeIndex::H, fy, section, My, x));

    EXPECT_EQ(CKeldra_ACSDesign().CalcAllowCompressionStress4RelieveMaxBTR(
                  DGN_MEMBER_TYPE::ByMember2, enPartOfSection::Outstand, true, false, 1, 12, 16, 140, NAN, x),
              0);
}

TEST_F(Stiffeners, OneThatIsNoNumbersIsNotPassedOver)
{
    double x, dims[] = {1000, 1300, 10, 20, 1210, 20};
    int i = 0;
    // The bad stiffener stands between two good ones, so neither the first value nor the last can
    // hide it.
    Place({{300, Tall}, {700, Stocky}, {900, Tall}});
    plate.arStiffener[1].Stiffness.dInertiaY = NAN;
    EXPECT_FALSE(kSteel.Get_LongStfnData(100, 10, plate, x, x, x, x, x, x, i));
    EXPECT_FALSE(kSteel.Get_RadiusOfGyrationOfStiffenerWithWidthW(plate, 96, 10, x, x, x, x, i));

    // Now the position itself is NaN, which leaves the panels on both sides of it without a width.
    Place({{300, Tall}, {NAN, Stocky}, {900, Tall}});
    double inner, largest, first, last;
    EXPECT_FALSE(kSteel.Get_LongStfnCTCInfo(ShapeIndex::Box, dims, kTop, plate, inner, largest, first, last));
}

}  // namespace
