/*
 * Checks section properties, plastic neutral axes, single angle formulas and the choice of plates.
 * Expected values come from hand formulas for rectangles, from published tables, or from a second
 * calculation on the section's outline. Member opens protected operations of CKeldraSTL so that
 * tests can call them directly. Lengths carry no unit of their own, so cases in mm and in inches
 * stand side by side.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_stl.h"
#include "keldra/keldra_tool_stl.h"
#include "platform/sorvath_section.h"
#include "tools/steel/steel_section.h"

namespace {

// Opens the protected operations.
struct Member : CKeldraSTL
{
    using CKeldraSTL::CalcBetawShapeL;
    using CKeldraSTL::CalcScMajorShapeL;
    using CKeldraSTL::CalcScMinorShapeL;
    using CKeldraSTL::CalcSminMajorShapeL;
    using CKeldraSTL::CalcSminMinorShapeL;
    using CKeldraSTL::GetMomentByPrincipalAxis;
    using CKeldraSTL::GetRotateByPrincipalAxis;
    using CKeldraSTL::IsRolledHollowBox;
    using CKeldraSTL::m_arStlPlateThk;
};

}  // namespace

TEST(SectionProperty, FromDimensions)
{
    // IPE 300 without fillets.
    DGNSTL_PROPERTY p;
    const double H = 300, B = 150, tw = 7.1, tf = 10.7, hw = H - 2 * tf;
    const DGNSTL_SECTION ipe = Section(L"H", {H, B, tw, tf});
    ASSERT_TRUE(CKeldra_Tool_STL().CalcSectProperty(ipe, 0, p, L""));
    // Two flanges and the web between them. Iy below is the full rectangle less the two gaps
    // beside the web.
    EXPECT_NEAR(p.dValue[SteelProp::Area], 2 * B * tf + hw * tw, 1e-9);
    EXPECT_NEAR(p.dValue[SteelProp::Iy], (B * H * H * H - (B - tw) * hw * hw * hw) / 12, 1.0);
    // Flanges alone: If h0² / 2 with If = 10.7 x 150³ / 12 = 3.009e6 and h0 = 289.3. The web's
    // share, about 2e8, would exceed the tolerance.
    EXPECT_NEAR(p.dValue[SteelProp::Warping], 1.2593e11, 1e7);
    EXPECT_EQ(p.dValue[SteelProp::ProductOfInertia], 0.0);

    // Shear areas: an H section's flanges count with 0.8, both legs of an angle do.
    DGN_SECT_STIFFNESS s;
    CSorvath_Tool().Calc_SectRegular(ipe.strShape, ipe.dDim, s, L"");
    EXPECT_EQ(p.dValue[SteelProp::ShearAreaY], 0.8 * s.dShearArea1);
    EXPECT_EQ(p.dValue[SteelProp::ShearAreaZ], s.dShearArea2);
    const DGNSTL_SECTION angle = Section(L"L", {200, 100, 12, 10});
    CSorvath_Tool().Calc_SectRegular(angle.strShape, angle.dDim, s, L"");
    ASSERT_TRUE(CKeldra_Tool_STL().CalcSectProperty(angle, 0, p, L""));
    EXPECT_EQ(p.dValue[SteelProp::ShearAreaY], 0.8 * s.dShearArea1);
    EXPECT_EQ(p.dValue[SteelProp::ShearAreaZ], 0.8 * s.dShearArea2);
    // Two rectangles: Ixy = A1 A2 / (A1 + A2) dx dy.
    const double A1 = 100 * 10, A2 = 190 * 12;
    // The legs' centres lie 50 and 6 from the heel's side, and 195 and 95 in height, so dx = 44
    // and dy = 100.
    EXPECT_NEAR(p.dValue[SteelProp::ProductOfInertia], A1 * A2 / (A1 + A2) * (50 - 6) * 100, 1e-3);

    // A web of 200 doesn't fit a flange of 150. The call must fail and clear the values left from
    // the angle.
    EXPECT_FALSE(CKeldra_Tool_STL().CalcSectProperty(Section(L"H", {300, 150, 200, 10}), 0, p, L""));
    EXPECT_EQ(p.dValue[SteelProp::Area], 0.0);
    EXPECT_EQ(CKeldra_Tool_STL().Calc_Area(Section(L"?", {1, 1}), 0, L""), 0.0);
}

TEST(SectionProperty, WarpingConstant)
{
    struct Case
    {
        const char* name;
        DGNSTL_SECTION section;
        double Cw, tolerance;
    };
    // The table's channel has fillets and sloping flanges, hence 1 %. The closed sections return
    // the fixed value 1e28, and a tolerance of 0 asks for exactly that.
    const Case cases[] = {
        // AISC Manual, in⁶
        {"C15x50", Section(L"C", {15, 3.72, 0.716, 0.65}), 492, 0.01},
        {"pipe", Section(L"P", {300, 10}), 1e28, 0},
        {"box with equal flanges", Section(L"B", {300, 200, 10, 12}), 1e28, 0},
    };
    for (const Case& c : cases) {
        DGNSTL_PROPERTY p;
        ASSERT_TRUE(CKeldra_Tool_STL().CalcSectProperty(c.section, 0, p, L"")) << c.name;
        EXPECT_NEAR(p.dValue[SteelProp::Warping], c.Cw, c.tolerance * c.Cw) << c.name;
    }
}

// The axes against the section's outline, upright and lying on its side.
TEST(PlasticNeutralAxis, HalvesTheOutline)
{
    // The proportions move the axis through different parts. In H 300x150x7x11 with a second
    // flange of 200x40, that flange has 8000 of 11393 in area, so the axis lies inside it; with
    // equal flanges it lies at mid-height.
    const DGNSTL_SECTION sections[] = {
        Section(L"L", {200, 100, 12, 10}),
        Section(L"L", {60, 200, 10, 20}),
        Section(L"L", {150, 90, 12}),
        Section(L"C", {300, 90, 9, 13}),
        Section(L"C", {300, 120, 9, 13, 80, 20}),
        Section(L"C", {100, 60, 6, 10, 200, 12}),
        Section(L"H", {300, 150, 7, 11}),
        Section(L"H", {300, 150, 7, 11, 200, 40}),
        Section(L"H", {300, 250, 7, 30, 100, 10}),
        Section(L"T", {200, 200, 8, 12}),
        Section(L"T", {300, 50, 20, 10}),
        Section(L"B", {300, 200, 10, 12, 0, 30}),
        Section(L"P", {300, 10}),
        Section(L"SR", {50}),
        Section(L"SB", {200, 50}),
        Section(L"2L", {100, 75, 8, 9, 10}),
        Section(L"2L", {120, 75, 8, 0, 10}),
        Section(L"2C", {200, 80, 8, 11, 12}),
    };
    const CSorvath_Tool tool;
    for (const DGNSTL_SECTION& section : sections) {
        double x, y, size[6];
        ASSERT_TRUE(CKeldraSTL().CalcPlasticNeutralAxis(section, x, y));
        CArray<DGN_GSEC_POLYGON> outer, inner;
        ASSERT_TRUE(tool.Get_SectionPolygonData(section.strShape, section.dDim, outer, inner, size, 0, 0));
        DGN_SECT_STIFFNESS s;
        const std::string name = std::string(section.strShape.str().begin(), section.strShape.str().end()) +
                                 " " + std::to_string(section.dDim[0]);
        ASSERT_TRUE(tool.Calc_SectGeneral(outer, inner, s, false));
        EXPECT_NEAR(y, s.dPlasticAxis, 1e-5) << name;
        // Calc_SectGeneral gives the plastic axis in one direction only. Exchanging x and y turns
        // the outline on its side, and the same call then yields the other axis. The exchange also
        // reverses the order in which the vertices run round, which must not change the result.
        for (auto* polygons : {&outer, &inner})
            for (DGN_GSEC_POLYGON& polygon : *polygons)
                for (DGN_GSEC_VERTEX& vertex : polygon.arVertex) std::swap(vertex.dX, vertex.dY);
        ASSERT_TRUE(tool.Calc_SectGeneral(outer, inner, s, false));
        EXPECT_NEAR(x, s.dPlasticAxis, 1e-5) << name;
    }
    // Starting from 1 shows that the call itself writes the zeros. An unsupported shape fails, but
    // a known shape without dimensions succeeds with both axes at 0.
    double x = 1, y = 1;
    EXPECT_FALSE(CKeldraSTL().CalcPlasticNeutralAxis(Section(L"CC", {1, 1, 1, 1, 1}), x, y));
    EXPECT_EQ(x + y, 0.0);
    EXPECT_TRUE(CKeldraSTL().CalcPlasticNeutralAxis(Section(L"H", {}), x, y));
    EXPECT_EQ(x + y, 0.0);
}

// beta_w of AISC 360-16, table C-F10.1, with the longer leg upright or flat.
TEST(SingleAngle, LateralBucklingAboutTheMajorAxis)
{
    struct Case
    {
        double H, B, betaw;
    };
    // Equal legs give 0, and exchanging the legs leaves the value unchanged.
    for (const Case& c : {Case{8, 4, 5.48}, Case{8, 6, 3.31}, Case{6, 4, 3.14}, Case{4, 4, 0},
                          Case{4, 8, 5.48}, Case{4, 6, 3.14}}) {
        const double t = 0.5;
        DGNSTL_PROPERTY p;
        ASSERT_TRUE(CKeldra_Tool_STL().CalcSectProperty(Section(L"L", {c.H, c.B, t, t}), 0, p, L""));
        const double cx = p.dValue[SteelProp::CentroidY], cy = p.dValue[SteelProp::CentroidZ],
                     Ix = p.dValue[SteelProp::Iy], Iy = p.dValue[SteelProp::Iz],
                     Ixy = p.dValue[SteelProp::ProductOfInertia];
        Member member;
        const double alpha = member.GetRotateByPrincipalAxis(Ixy, Ix, Iy);
        // The larger principal moment: the centre of Mohr's circle plus its radius.
        const double Iw = (Ix + Iy) / 2 + std::hypot((Ix - Iy) / 2, Ixy);
        // Shear centre: where the legs' centre lines meet.
        const double z0 = -(t / 2 - cx) * std::sin(alpha) + (c.H - t / 2 - cy) * std::cos(alpha);
        // The table has one value for each pair of legs, whatever the thickness, so 0.06 is
        // allowed. With this angle and z0 the result comes out negative.
        EXPECT_NEAR(member.CalcBetawShapeL(alpha, Iw, z0, c.H, c.B, t, t, cx, cy), -c.betaw, 0.06)
            << c.H << " x " << c.B;
    }
}

TEST(SingleAngle, MajorPrincipalAxis)
{
    for (const double Ixy : {-5.0, 5.0})
        for (const double Ix : {3.0, 7.0})
            for (const double unit : {1.0, 1e-12}) {  // mm and m
                // Ix + Iy is always 10 and half their difference 2 or -2, so the larger principal
                // moment is 5 + hypot(2, 5) = 10.385 in every case.
                const double Iy = 10 - Ix,
                             alpha = Member().GetRotateByPrincipalAxis(Ixy * unit, Ix * unit, Iy * unit);
                const double c = std::cos(alpha), s = std::sin(alpha);
                EXPECT_NEAR(Ix * c * c + Iy * s * s - 2 * Ixy * s * c, 5 + std::hypot(2, 5), 1e-12)
                    << Ixy << ' ' << Ix << ' ' << unit;
                // An axis has two directions, half a turn apart; the function gives the one that
                // isn't positive.
                EXPECT_LE(alpha, 0.0);
            }
}

// Equal legs: the major axis runs through the heel, at a right angle to the line of the toes.
TEST(SingleAngle, SectionModuliOfEqualLegs)
{
    Member member;
    const double h = 100, t = 10, c = 29, I = 1e6, root = std::sqrt(2.0), alpha = -std::acos(-1.0) / 4;
    // Distances from the minor axis: 41.0 to the heel and (100 + 10 - 58) / 1.414 = 36.8 to the
    // toes. The heel therefore governs the smallest modulus. From the major axis the toes lie h /
    // 1.414 = 70.7 away.
    const double heel = root * c, toe = (h + t - 2 * c) / root;
    // Equal legs have equal moments of inertia only up to rounding. A difference in the last
    // digits must not turn the angle away from exactly -45 degrees, even for values as small as
    // those in m.
    for (const double rounding : {0.0, 1e-14, -1e-14})
        for (const double Ixy : {5e-9, -5e-9})
            EXPECT_EQ(member.GetRotateByPrincipalAxis(Ixy, 7e-9, 7e-9 * (1 + rounding)), alpha) << rounding;
    EXPECT_EQ(member.GetRotateByPrincipalAxis(0, 7, 8), 0.0);
    EXPECT_NEAR(member.CalcSminMajorShapeL(alpha, I, h, h, t, t, c, h - c), I * root / h, 1e-6);
    EXPECT_NEAR(member.CalcSminMinorShapeL(alpha, I, h, h, t, t, c, h - c), I / std::max(heel, toe), 1e-6);
    // The sign of the moment decides which edge is in compression. About the minor axis a positive
    // one picks the heel and a negative one the toes; about the major axis both toes are equally
    // far away, so the sign doesn't matter.
    for (const double M : {-1.0, 1.0}) {
        EXPECT_NEAR(member.CalcScMajorShapeL(alpha, M, 0, I, h, h, c, h - c), -I * root / h, 1e-6);
        EXPECT_NEAR(member.CalcScMinorShapeL(alpha, 0, M, I, h, h, t, t, c, h - c), -I / (M > 0 ? heel : toe),
                    1e-6);
    }
    // Without a moment no edge is in compression, and the result is 0.01 rather than 0.
    EXPECT_EQ(member.CalcScMajorShapeL(alpha, 0, 0, I, h, h, c, h - c), 0.01);
    EXPECT_EQ(member.CalcScMinorShapeL(alpha, 0, 0, I, h, h, t, t, c, h - c), 0.01);

    double Mw, Mz;
    EXPECT_TRUE(member.GetMomentByPrincipalAxis(0, alpha, 3, 1, Mw, Mz));
    EXPECT_NEAR(Mw, 4 / root, 1e-12);
    EXPECT_NEAR(Mz, -2 / root, 1e-12);
    // Only kind 0 is turned to the principal axes. For another kind the call returns false and Mw
    // is the first moment as given, 3.
    EXPECT_FALSE(member.GetMomentByPrincipalAxis(1, alpha, 3, 1, Mw, Mz));
    EXPECT_EQ(Mw, 3);
}

TEST(SteelMember, SizesByKind)
{
    struct Case
    {
        const wchar_t* shape;
        double sizes[6];
    };
    // The dimensions are 1 to 7, so each size names the place it came from: the 7 for C and H
    // comes from the seventh dimension, not the fifth. Kind 5 is past the last size and gives 0.
    const Case cases[] = {
        {L"L", {1, 2, 3, 3, 0, 0}},  {L"C", {1, 2, 3, 4, 7, 0}},  {L"H", {1, 2, 3, 4, 7, 0}},
        {L"B", {1, 2, 3, 4, 0, 0}},  {L"P", {1, 1, 2, 2, 0, 0}},  {L"SR", {1, 1, 1, 1, 0, 0}},
        {L"SB", {1, 2, 2, 1, 0, 0}}, {L"2L", {0, 0, 0, 0, 0, 0}}, {L"CC", {1, 2, 3, 3, 0, 0}},
    };
    for (const Case& c : cases)
        for (unsigned kind = 0; kind < 6; ++kind)
            EXPECT_EQ(CKeldraSTL().GetSectSize(Section(c.shape, {1, 2, 3, 4, 5, 6, 7}), kind), c.sizes[kind])
                << CString(c.shape).str() << kind;

    // A box counts as rolled only with nType 2 and nothing in the sixth dimension; each condition
    // is tried alone.
    DGNSTL_SECTION box = Section(L"B", {200, 100, 8, 8});
    EXPECT_FALSE(Member::IsRolledHollowBox(box));
    box.nType = 2;
    EXPECT_TRUE(Member::IsRolledHollowBox(box));
    box.dDim[5] = 10;
    EXPECT_FALSE(Member::IsRolledHollowBox(box));
}

TEST(SteelMember, AvailablePlates)
{
    Member member;
    double t = 5;
    // Without a list of plates there is nothing to choose: the result is 0 in each mode, and t
    // stays as it was.
    for (const unsigned mode : {0, 1, 2, 3}) EXPECT_EQ(member.GetCloseStlPlateT(7, mode), 0.0);
    EXPECT_FALSE(member.GetNextStlPlateThk(t));
    EXPECT_FALSE(member.GetNextStlPlateThk(t, 100));
    EXPECT_EQ(t, 5);

    member.m_arStlPlateThk = {6, 8, 10};
    struct Case
    {
        double t, nearest, smaller, bigger;
    };
    // Of two plates equally near, the thinner one wins: 7 gives 6. Smaller means strictly thinner,
    // so 8 gives 6, but below the list the thinnest plate is returned. Above the list AtLeast
    // returns the thickness asked for, 12.
    for (const Case& c : {Case{7, 6, 6, 8}, Case{5, 6, 6, 6}, Case{8, 8, 6, 8}, Case{10, 10, 8, 10},
                          Case{9.5, 10, 8, 10}, Case{12, 10, 10, 12}}) {
        EXPECT_EQ(member.GetCloseStlPlateT(c.t, PlateChoice::Nearest), c.nearest) << c.t;
        EXPECT_EQ(member.GetCloseStlPlateT(c.t, PlateChoice::Smaller), c.smaller) << c.t;
        EXPECT_EQ(member.GetCloseStlPlateT(c.t, PlateChoice::AtLeast), c.bigger) << c.t;
    }
    EXPECT_TRUE(member.GetNextStlPlateThk(t));
    EXPECT_EQ(t, 6);
    // The assignment yields t itself, so the search starts from 1 and writes its result back to t.
    EXPECT_TRUE(member.GetNextStlPlateThk(t = 1, 9));
    EXPECT_EQ(t, 8);
    // False doesn't mean that t is unchanged: here it moves from 8 to 10 all the same.
    EXPECT_FALSE(member.GetNextStlPlateThk(t, 10));
    EXPECT_EQ(t, 10);
}
