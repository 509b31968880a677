#include <gtest/gtest.h>

#include "keldra/keldra_sectutil.h"
#include "platform/sorvath_section.h"

namespace {

using Util = CKeldra_SectUtil;

constexpr double kPi = 3.14159265358979323846;

// A rectangle with its left bottom corner at (y, z) of the common frame.
S_SECT_PART_D Rectangle(double b, double h, double E, double y = 0.0, double z = 0.0)
{
    const double dims[8] = {h, b};
    S_SECT_PART_D part;
    EXPECT_TRUE(CSorvath_Tool().Calc_SectRegular(L"SB", dims, part.Base.Stiffness, L""));
    part.Base.dCenY = y + b / 2.0;
    part.Base.dCenZ = z + h / 2.0;
    part.dElastic = E;
    part.dPoisson = 0.2;
    part.dMatValue = 1.0;
    return part;
}

S_GSEC_RBAR Bar(double y, double z, double E = 200000.0)
{
    return {.dDia = std::sqrt(2000.0 / kPi),
            .dArea = 500.0,
            .dPosY = y,
            .dPosZ = z,
            .dElastic = E,
            .dMatValue = 1.0,
            .dPoisson = 0.2};
}

S_GSEC_TNDN Tendon(bool bonded, double y, double z)
{
    S_GSEC_TNDN tendon;
    tendon.bFlag = bonded;
    tendon.dDuctDia = 80.0;
    tendon.dArea = 1000.0;
    tendon.dPosY = y;
    tendon.dPosZ = z;
    tendon.dElastic = 200000.0;
    tendon.dMatValue = 1.0;
    tendon.dPoisson = 0.2;
    return tendon;
}

void ExpectSame(const S_SECT_STIFF_BASE& a, const S_SECT_STIFF_BASE& b)
{
    const DGN_SECT_STIFFNESS &s = a.Stiffness, &t = b.Stiffness;
    EXPECT_DOUBLE_EQ(s.dArea, t.dArea);
    EXPECT_NEAR(s.dInertiaY, t.dInertiaY, 1e-9 * t.dInertiaY);
    EXPECT_NEAR(s.dInertiaZ, t.dInertiaZ, 1e-9 * t.dInertiaZ);
    EXPECT_NEAR(s.dDistPosY, t.dDistPosY, 1e-9);
    EXPECT_NEAR(s.dDistNegY, t.dDistNegY, 1e-9);
    EXPECT_NEAR(s.dDistPosZ, t.dDistPosZ, 1e-9);
    EXPECT_NEAR(s.dDistNegZ, t.dDistNegZ, 1e-9);
    EXPECT_NEAR(a.dCenY, b.dCenY, 1e-9);
    EXPECT_NEAR(a.dCenZ, b.dCenZ, 1e-9);
}

// 300 x 500, n = 8, two bars of 500 at 50 from the bottom; worked by hand:
// A = 150000 + 7 * 1000, z = (150000 * 250 + 7000 * 50) / A,
// I = 300 * 500³ / 12 + 150000 * 8.917² + 7000 * 191.083² + 7 * 2 * 500² / (4 pi).
TEST(SectUtilProperty, TransformsAPartWithBars)
{
    S_SECT_PART_D part = Rectangle(300, 500, 25000);
    part.arRebar = {Bar(50, 50), Bar(250, 50)};
    S_SECT_STIFF_BASE low, high;
    ASSERT_TRUE(Util::Get_ZuvSectRebarProperty(part, low));
    EXPECT_DOUBLE_EQ(low.Stiffness.dArea, 157000.0);
    EXPECT_NEAR(low.Stiffness.dCentZ, 241.083, 5e-4);
    EXPECT_NEAR(low.Stiffness.dDistNegZ, 241.083, 5e-4);
    EXPECT_NEAR(low.Stiffness.dDistPosZ, 258.917, 5e-4);
    EXPECT_NEAR(low.Stiffness.dInertiaY, 3.39279e9, 5e3);
    EXPECT_NEAR(low.Stiffness.dShearArea1 - part.Base.Stiffness.dShearArea1, 0.9 * 7000, 1e-6);
    // The stress points keep their place: the top edge lies 258.917 above the new centroid.
    EXPECT_NEAR(low.Stiffness.dStressZ[0], part.Base.Stiffness.dStressZ[0] + 8.917, 5e-4);

    // Upside down and elsewhere in the whole section.
    S_SECT_PART_D turned = Rectangle(300, 500, 25000, 1000, 2000);
    turned.arRebar = {Bar(50, 450), Bar(250, 450)};
    ASSERT_TRUE(Util::Get_ZuvSectRebarProperty(turned, high));
    EXPECT_NEAR(high.Stiffness.dDistPosZ, low.Stiffness.dDistNegZ, 1e-9);
    EXPECT_NEAR(high.Stiffness.dInertiaY, low.Stiffness.dInertiaY, 1.0);
    EXPECT_NEAR(high.dCenY, 1150.0, 1e-9);
    EXPECT_NEAR(high.dCenZ, 2000.0 + 258.917, 5e-4);

    // Lying on its side.
    turned = Rectangle(500, 300, 25000);
    turned.arRebar = {Bar(50, 50), Bar(50, 250)};
    ASSERT_TRUE(Util::Get_ZuvSectRebarProperty(turned, high));
    EXPECT_NEAR(high.Stiffness.dDistNegY, low.Stiffness.dDistNegZ, 1e-9);
    EXPECT_NEAR(high.Stiffness.dInertiaZ, low.Stiffness.dInertiaY, 1.0);

    // Bars of the part's own material change nothing.
    part.arRebar = {Bar(50, 50, 25000), Bar(100, 70, 25000)};
    ASSERT_TRUE(Util::Get_ZuvSectRebarProperty(part, low));
    ExpectSame(low, part.Base);
}

TEST(SectUtilProperty, BarsAlone)
{
    DGN_SECT_STIFFNESS out;
    ASSERT_TRUE(Util::Get_Stiffness4Rebar({Bar(50, 60), Bar(50, 360), Bar(350, 60)}, out));
    EXPECT_NEAR(out.dCentY, 150, 1e-9);
    EXPECT_NEAR(out.dCentZ, 160, 1e-9);
    EXPECT_NEAR(out.dInertiaY, 500 * (2 * 1e4 + 4e4), 1e-3);
    EXPECT_NEAR(out.dInertiaZ, 500 * (2 * 1e4 + 4e4), 1e-3);
}

TEST(SectUtilProperty, DeductsDuctsAndAddsBondedTendons)
{
    S_SECT_PART_D part = Rectangle(300, 500, 25000);
    const auto tendons = [&](bool withBars) {
        S_SECT_STIFF_BASE out;
        EXPECT_TRUE(Util::Get_ZuvSectTendonProperty(withBars, part, out));
        return out;
    };
    // Duct of 80 at 100 from the bottom: A = 150000 - 5026.55, z = (37.5e6 - 502655) / A = 255.2007.
    part.arTendon = {Tendon(false, 150, 100)};
    EXPECT_NEAR(tendons(true).Stiffness.dArea, 144973.45, 0.01);
    EXPECT_NEAR(tendons(true).Stiffness.dDistNegZ, 255.2007, 1e-3);

    // A bonded tendon of 1000 does as much as two bars of 500, but for the bars' own inertia.
    part.arTendon = {Tendon(true, 150, 50)};
    const S_SECT_STIFF_BASE bonded = tendons(false);
    EXPECT_DOUBLE_EQ(bonded.Stiffness.dArea, 157000.0);
    EXPECT_NEAR(bonded.Stiffness.dInertiaY, 3.39279e9, 3e5);
    part.arTendon[0].nKind = 1;
    part.arTendon[0].nOpt1 = part.arTendon[0].nOpt2 = 1;  // ungrouted
    EXPECT_NEAR(tendons(false).Stiffness.dArea, 144973.45, 0.01);

    // Bars count when they are asked for, with or without tendons.
    part.arRebar = {Bar(50, 50), Bar(250, 50)};
    EXPECT_NEAR(tendons(false).Stiffness.dArea, 144973.45, 0.01);
    EXPECT_NEAR(tendons(true).Stiffness.dArea, 151973.45, 0.01);
    part.arTendon[0].nKind = 2;
    S_SECT_STIFF_BASE bars;
    ASSERT_TRUE(Util::Get_ZuvSectRebarProperty(part, bars));
    ExpectSame(tendons(true), bars);
    ExpectSame(tendons(false), part.Base);

    // No modulus to compare with: finite all the same.
    part.arTendon = {Tendon(true, 150, 50)};
    part.dElastic = 0.0;
    EXPECT_TRUE(std::isfinite(tendons(false).Stiffness.dInertiaY));
}

// A girder of 300 x 300 with a slab of 300 x 200 and half its modulus is like a stem of 300 with a flange
// of 150 in one material.
TEST(SectUtilProperty, ComposesPartsStageByStage)
{
    S_SECT_INFO_D section;
    section.arPart = {Rectangle(300, 300, 30000), Rectangle(300, 200, 15000, 0, 300)};
    section.arPart[1].arRebar = {Bar(150, 100, 15000)};  // of the slab's own modulus
    section.arPartAux = {0, 0};
    section.Base.dCenZ = 250.0;  // the points are given from here
    section.Base.Stiffness.dStressZ[0] = 250.0;
    S_SECT_PROP_D out;
    ASSERT_TRUE(Util::Get_GeneralSectProperty(section, out));

    CArray<DGN_GSEC_POLYGON> outline, none;
    outline.SetSize(1);
    outline[0].arVertex = {{0, 0},     {300, 0},  {300, 300}, {225, 300},
                           {225, 500}, {75, 500}, {75, 300},  {0, 300}};
    DGN_SECT_STIFFNESS expected;
    ASSERT_TRUE(CSorvath_Tool().Calc_SectGeneral(outline, none, expected, false));
    for (const S_SECT_COMP_PROP* variant : {&out.Part, &out.Rebar, &out.Tendon, &out.TendonRebar}) {
        ASSERT_EQ(variant->arStiff.GetSize(), 2);
        ExpectSame(variant->arStiff[0], section.arPart[0].Base);
        const S_SECT_STIFF_BASE& whole = variant->arStiff[1];
        EXPECT_NEAR(whole.Stiffness.dArea, 120000.0, 1e-6);
        EXPECT_NEAR(whole.dCenZ, 212.5, 1e-9);  // (90000 * 150 + 30000 * 400) / 120000
        EXPECT_NEAR(whole.Stiffness.dInertiaY, expected.dInertiaY, 1e-6 * expected.dInertiaY);
        EXPECT_NEAR(whole.Stiffness.dInertiaZ, 300 * 27e6 / 12 + 0.5 * 200 * 27e6 / 12, 1.0);
        EXPECT_NEAR(whole.Stiffness.dDistPosZ, 287.5, 1e-9);
        EXPECT_NEAR(whole.Stiffness.dDistNegZ, 212.5, 1e-9);
        EXPECT_NEAR(whole.Stiffness.dDistPosY, 150.0, 1e-9);
        EXPECT_NEAR(whole.Stiffness.dStressZ[0], 287.5, 1e-9);
    }

    section.arPartAux = {0};
    EXPECT_FALSE(Util::Get_GeneralSectProperty(section, out));
    EXPECT_EQ(out.Part.arStiff.GetSize(), 2);
}

TEST(SectUtilProperty, GivesWarpingConstants)
{
    EXPECT_NEAR(Util::Get_Warping_B(10, 4, 1, 2), 3618.0, 1e-9);
    // Equal flanges: Iz h0² / 4 with Iz = 2 * 2 * 10³ / 12.
    EXPECT_NEAR(Util::Get_Warping_H(22, 10, 2, 10, 2), 2 * 2 * 1000.0 / 12 * 400 / 4, 1e-9);
    EXPECT_EQ(Util::Get_Warping_H(22, 0, 0, 0, 0), 0.0);
}

TEST(SectUtilProperty, CombinesStandardShapes)
{
    DGN_REDO_SECT_PROP_D section;
    section.strShape1 = section.strShape2 = L"SB";
    section.dDim1[0] = 500, section.dDim1[1] = 300;
    section.dDim2[0] = 600, section.dDim2[1] = 400;
    section.dRatio = 2.0;
    section.dFactor = 0.5;
    const auto calc = [&](int kind) {
        section.nKind = kind;
        DGN_REDO_SECT_STIFF out;
        EXPECT_EQ(Util::CalcRedOSectData(section, out, T_DGN_UNIT_INDEX()), kind >= 1 && kind <= 3);
        return out;
    };
    EXPECT_NEAR(calc(1).dModulusY, 300 * 500.0 * 500 / 6, 1e-3);
    EXPECT_NEAR(calc(1).dModulusZ, 500 * 300.0 * 300 / 6, 1e-3);
    EXPECT_NEAR(calc(2).dRadiusY, 600 / std::sqrt(12.0), 1e-9);
    EXPECT_EQ(calc(4).dArea, 0.0);

    // In mm the factor is 1000; a quarter of the excess counts.
    section.dDivisor1 = section.dDivisor2 = 1000.0;
    const DGN_REDO_SECT_STIFF both = calc(3);
    EXPECT_NEAR(both.dArea, 150000 + 0.25 * 90000, 1e-6);
    const double Iy = 3.125e9 + 0.25 * (7.2e9 - 3.125e9);
    EXPECT_NEAR(both.dInertiaY, Iy, 1.0);
    EXPECT_NEAR(both.dModulusY, Iy / 300, 1e-2);
    EXPECT_NEAR(both.dRadiusY, std::sqrt(Iy / 172500), 1e-9);
    section.dRatio = 0.0;
    EXPECT_NEAR(calc(3).dArea, 150000, 1e-6);

    section.strShape2 = L"none";
    EXPECT_NEAR(calc(1).dArea, 150000, 1e-6);
    DGN_REDO_SECT_STIFF out;
    section.nKind = 3;
    EXPECT_FALSE(Util::CalcRedOSectData(section, out, T_DGN_UNIT_INDEX()));
    EXPECT_EQ(out.dArea, 0.0);
}

}  // namespace
