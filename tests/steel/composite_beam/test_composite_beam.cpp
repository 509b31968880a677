// Plastic moment of composite beams, and the base of their checks.
#include <gtest/gtest.h>

#include "keldra/keldra_sc_checking.h"
#include "keldra/keldra_srccb_plastic.h"
#include "platform/shape_index.h"

namespace {

// H 400 x 200 x 8 x 13 of Fy 325 under 75 mm of fck 24 on ribs of 75 mm.
CKeldra_SRCCB_Plastic Beam(double width)
{
    CKeldra_SRCCB_Plastic beam;
    // The number of arguments picks the SetData overload: two give the strengths, three the slab,
    // five the steel shape, so a dropped argument would fill another group of data.
    beam.SetData(24, 325);
    beam.SetData(width, 75, 75);
    beam.SetData(400, 200, 8, 13, 16);
    DGNSTL_PROPERTY steel;
    // 2 x 200 x 13 for the flanges and 374 x 8 for the web make 8192, which leaves the 16 of the
    // last SetData argument out of the area.
    steel.dValue[0] = 8192;
    beam.SetPropW(steel);
    return beam;
}

// Moments of the stress blocks about the axis; the steel yields at 2662.4 kN.
TEST(CompositeBeam, PlasticAxisInSlabFlangeAndWeb)
{
    // Depths run from the top of the slab and concrete carries 0.85 fck. At 2500 wide the slab
    // could take 3825 kN, so 2662.4 kN needs only 52.204 mm. At 1000 the flange yields over 566.2
    // / 65 = 8.711 mm below 150. At 200 the flange gives 845 kN and the web 333.2 kN over 128.154
    // mm, so the axis lies at 150 + 13 + 128.154.
    const struct
    {
        const char* name;
        double width, axis, moment;
    } kCases[] = {
        {"slab", 2500, 52.204, 862.35e6},
        {"flange: 1530 kN of concrete, 566.2 kN of steel", 1000, 158.711, 699.67e6},
        {"web: 306 kN of concrete", 200, 291.154, 504.555e6},
        {"no slab: Z = 1285952", 0, 350, 417.93e6},
    };
    for (const auto& c : kCases) {
        CKeldra_SRCCB_Plastic beam = Beam(c.width);
        ASSERT_TRUE(beam.CalcSection());
        double axis, Cc, Cs, T, d1, d2, d3, Mn;
        beam.GetResultCT(axis, Cc, Cs, T);
        beam.GetResultMn(d1, d2, d3, Mn);
        EXPECT_NEAR(axis, c.axis, 1e-3) << c.name;
        // Compression in concrete and steel has to balance the tension wherever the axis falls.
        EXPECT_NEAR(Cc + Cs, T, 1e-3) << c.name;
        EXPECT_NEAR(Mn, c.moment, 0.01e6) << c.name;
    }
}

// A width that is no number makes CalcSection fail, while a reset beam succeeds with nothing in
// it. Both leave a moment of 0, so the moment alone does not tell a caller which of the two
// happened.
TEST(CompositeBeam, NoSectionHasNoMoment)
{
    CKeldra_SRCCB_Plastic beam = Beam(NAN);
    double d, Mn;
    EXPECT_FALSE(beam.CalcSection());
    beam.GetResultMn(d, d, d, Mn);
    EXPECT_EQ(Mn, 0);

    beam = Beam(2500);
    beam.ResetData();
    EXPECT_TRUE(beam.CalcSection());
    beam.GetResultMn(d, d, d, Mn);
    EXPECT_EQ(Mn, 0);
}

// The tests stand where a host's checks would.
struct CompositeChecks : testing::Test, CKeldra_SCChecking
{
    void Reserved_01() override {}
    void Reserved_02() override {}
    void Reserved_03() override {}
    void Reserved_04() override {}
};

TEST_F(CompositeChecks, MaterialConstantsAndRatio)
{
    using namespace ConstantSource;
    // 4700 times the root of 25.
    EXPECT_EQ(Calc_Ec(25), 23500);
    double Ec;
    Get_Ec(4000, 145, Ec);
    // 33 x 145^1.5 x sqrt(4000). At a density of 160 the expected value is 57000 x sqrt(4000)
    // instead, which no longer depends on the density.
    EXPECT_NEAR(Ec, 3644147, 1);
    Get_Ec(4000, 160, Ec);
    EXPECT_NEAR(Ec, 3604997, 1);
    EXPECT_EQ(Get_Es(Default, 1), 200000);
    EXPECT_EQ(Get_Es(2, 1), 0);
    EXPECT_EQ(Get_Gs(Default, 1, 1), 77000);
    EXPECT_NEAR(Get_Gs(Given, 208000, 0.3), 80000, 1e-9);
    EXPECT_EQ(Get_Pc(Default, 0.2), 0.17);
    EXPECT_EQ(Get_Ps(Given, 0.28), 0.28);
    // The sign of the demand is dropped. A capacity of 0 gives a huge but finite ratio, and a
    // demand that is no number gives one above 1, so both read as failed.
    EXPECT_EQ(Get_Ratio(-30, 60), 0.5);
    EXPECT_NEAR(Get_Ratio(1, 0), 1e7, 1e-6);
    EXPECT_GT(Get_Ratio(NAN, 60), 1);
    double modulus;
    EXPECT_FALSE(Get_Ec(4000, NAN, modulus));
    EXPECT_FALSE(Get_G_Elastic(200000, NAN, modulus));
}

TEST_F(CompositeChecks, StudsRibsAndFactors)
{
    double shank, head, height;
    Get_StudInfo(2, shank, head, height);
    EXPECT_EQ(std::tuple(shank, head, height), std::tuple(19.0, 31.7, 9.5));
    Get_StudInfo(5, shank, head, height);
    EXPECT_EQ(shank, 0);

    const double dims[7] = {400, 200, 8, 13};
    DGN_SECT_STIFFNESS section;
    section.dArea = 8192, section.dInertiaY = 2.3e8, section.dDistPosZ = 200;
    for (const auto& [shape, web] : {std::pair<int, double>{ShapeIndex::Angle, 3200},
                                     {ShapeIndex::H, 2992},
                                     {ShapeIndex::T, 3096},
                                     {ShapeIndex::Box, -1}}) {
        // Aw starts at -1 because the box is expected to leave it alone. The others give 400 x 8,
        // 374 x 8 and 387 x 8, and S1 is 2.3e8 / 200.
        double A, Aw = -1, S1, S2, H, I;
        GetPropertiesOfRib(shape, dims, section, A, Aw, S1, S2, H, I);
        EXPECT_EQ(std::tuple(A, Aw, S1, S2, H, I), std::tuple(8192, web, 1.15e6, 0, 400, 2.3e8)) << shape;
    }

    SetReductionFactor(1);
    SetReductionFactor(2);
    EXPECT_EQ(m_dPhi[0], 0.75);
    // Initialising does not clear every factor: index 8 holds 0.7 afterwards.
    Init_ResData();
    EXPECT_EQ(m_dPhi[4], 0);
    EXPECT_EQ(m_dPhi[8], 0.7);
}

}  // namespace
