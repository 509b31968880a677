/*
 * Checks the basic quantities of the allowable stress design of steel members: slenderness,
 * width-thickness ratios, shear centre, symmetry and unit factors. Steel opens the protected
 * operations and the member data they work on. A test gives the section's kind and one or two
 * parts to the constructor, or writes into m_Memb, and then calls an operation that reads this
 * data. The data stays between calls, so in a long test each expected value depends on the
 * assignments before it.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_steel_asd.h"

namespace {

// The result of dividing a size by a missing radius or thickness. It exceeds every finite limit,
// so incomplete input can't pass a check.
constexpr double kInfinite = std::numeric_limits<double>::infinity();

class Steel : public CKeldra_Steel_ASD
{
public:
    using CKeldra_Steel_ASD::Part;

    Steel(int kind = 0, Part sect = {}, Part sect2 = {}) : CKeldra_Steel_ASD(16)
    {
        m_Memb.nSectKind = kind;
        m_Memb.Sect = sect;
        m_Memb.Sect2 = sect2;
    }

    using CKeldra_Steel_ASD::Calc_Ryz;
    using CKeldra_Steel_ASD::Change_Ffor;
    using CKeldra_Steel_ASD::Change_Flen;
    using CKeldra_Steel_ASD::Change_Fstr;
    using CKeldra_Steel_ASD::Check_Slenderness;
    using CKeldra_Steel_ASD::Check_SlendernessMajor;
    using CKeldra_Steel_ASD::Check_SlendernessMinor;
    using CKeldra_Steel_ASD::Check_WTM_Slenderness;
    using CKeldra_Steel_ASD::Get_BTR;
    using CKeldra_Steel_ASD::Get_BTR1;
    using CKeldra_Steel_ASD::Get_BTR2;
    using CKeldra_Steel_ASD::Get_DTR;
    using CKeldra_Steel_ASD::Get_DTR_Major;
    using CKeldra_Steel_ASD::Get_FyLim;
    using CKeldra_Steel_ASD::Get_Gs;
    using CKeldra_Steel_ASD::Get_kc;
    using CKeldra_Steel_ASD::Get_ShearCenter;
    using CKeldra_Steel_ASD::Get_WebsSpace;
    using CKeldra_Steel_ASD::Is_DoublySym;
    using CKeldra_Steel_ASD::Is_FlexTorsBuckling;
    using CKeldra_Steel_ASD::Is_MajorSym;
    using CKeldra_Steel_ASD::Is_MinorSym;
    using CKeldra_Steel_ASD::Is_SinglySym;
    using CKeldra_Steel_ASD::m_Memb;
    using CKeldra_Steel_ASD::Search_MaxCombine;
};

}  // namespace

TEST(SteelAsd, Slenderness)
{
    // An object without any data gives 0, not infinity.
    Steel steel;
    EXPECT_EQ(steel.Check_Slenderness(0), 0.0);
    EXPECT_EQ(steel.Check_WTM_Slenderness(0), 0.0);
    auto& memb = steel.m_Memb;
    memb.dLx = 300;
    memb.dLy = 200;
    memb.dKx = memb.dKy = 2;
    memb.dRx = 10;
    memb.dRy = 5;
    memb.dRz = 4;
    memb.dRxWT = 6;
    // The factors of 2 don't count until bUseK is set. Argument 0 includes the least radius: 200 /
    // 4 = 50. Argument 1 leaves it out: the larger of 300 / 10 and 200 / 5 is 40.
    EXPECT_EQ(steel.Check_Slenderness(0), 50.0);
    EXPECT_EQ(steel.Check_Slenderness(1), 40.0);
    // dRyWT is still 0. Once it is 8, 300 / 6 = 50 governs over 200 / 8 = 25.
    EXPECT_EQ(steel.Check_WTM_Slenderness(0), kInfinite);
    memb.dRyWT = 8;
    EXPECT_EQ(steel.Check_WTM_Slenderness(0), 50.0);

    memb.bUseK = true;
    memb.dRxAlt = 12;
    // 2 x 300 / 10 = 60; true takes dRxAlt instead, 600 / 12 = 50.
    EXPECT_EQ(steel.Check_SlendernessMajor(false), 60.0);
    EXPECT_EQ(steel.Check_SlendernessMajor(true), 50.0);
    EXPECT_EQ(steel.Check_SlendernessMinor(), 80.0);
    // The two calls above also store the effective lengths in the member data.
    EXPECT_EQ(std::pair(memb.dKLx, memb.dKLy), std::pair(600.0, 400.0));
    // An exempt axis drops out of the maximum, which leaves x with 600 / 10 = 60, and its own
    // check gives 0.
    memb.dExemptY = 1.0;
    EXPECT_EQ(steel.Check_Slenderness(1), 60.0);
    EXPECT_EQ(steel.Check_SlendernessMinor(), 0.0);
    EXPECT_EQ(steel.Check_WTM_Slenderness(0), 100.0);

    // Factors left at 0 count as 1.
    memb.dExemptY = memb.dKx = memb.dKy = 0;
    EXPECT_EQ(steel.Check_Slenderness(0), 50.0);
    EXPECT_EQ(steel.Check_WTM_Slenderness(0), 50.0);
    EXPECT_EQ(steel.Check_SlendernessMajor(false), 30.0);
    EXPECT_EQ(steel.Check_SlendernessMinor(), 40.0);
    EXPECT_EQ(std::pair(memb.dKLx, memb.dKLy), std::pair(300.0, 200.0));

    // Without a radius of gyration the check must fail, unless the axis is exempt.
    memb.dExemptY = 1.0;
    memb.dRx = memb.dRy = 0;
    EXPECT_EQ(steel.Check_Slenderness(1), kInfinite);
    EXPECT_EQ(steel.Check_SlendernessMajor(false), kInfinite);
    // With both axes exempt, not even a missing radius makes the check fail.
    memb.dExemptX = 1.0;
    EXPECT_EQ(steel.Check_Slenderness(1), 0.0);
    memb.dRz = 0;
    EXPECT_EQ(steel.Check_Slenderness(0), 0.0) << "a least radius that is not given doesn't count";
    memb.dExemptY = 0.0;
    EXPECT_EQ(steel.Check_SlendernessMinor(), kInfinite);
}

// Depth, web, flanges: H, tw, B1, tf1, B2, tf2.
TEST(SteelAsd, WidthThicknessRatios)
{
    // Web ratios of this part by the depth used: (420 - 50) / 10 = 37 between the flanges, (420 -
    // 20) less the other 20 gives 38 for kind 9, and the full depth gives 42. Flanges count with
    // their full width, 200 / 20 = 10, or with half of it, 5.
    const Steel::Part h = {420, 10, 200, 20, 300, 30};
    const Steel::Part plate = {240, 8, 160, 16};
    struct Case
    {
        int kind;
        Steel::Part sect, sect2;
        double flange1, flange2, web;
    };
    // For kind 4 the fifth size is the distance between the webs' centres. First row: (291 - 9) /
    // 12 = 23.5. Second row: the overhang (300 - 252) / 2 = 24 gives 24 / 12 = 2 and 24 / 6 = 4,
    // while the flange between the webs, 244 / 6 = 40.67, exceeds the web's own (312 - 18) / 8 =
    // 36.75 and stands as the web ratio.
    const Case cases[] = {
        {0, {100, 10, 80, 8}, {}, 10, 0, 10},
        {1, h, {}, 10, 10, 37},
        {2, h, {}, 5, 5, 37},
        {3, h, {}, 5, 5, 42},
        {4, {312, 9, 300, 12, 291, 12}, {}, 23.5, 23.5, 32},       // flange between the webs
        {4, {312, 8, 300, 12, 252, 6}, {}, 2, 4, 40 + 2.0 / 3.0},  // flange beyond them
        {5, {200, 0, 8}, {}, 0, 0, 25},
        {6, {200}, {}, 0, 0, 0},
        {7, {200, 0, 50}, {}, 4, 0, 0},
        {8, h, {}, 10, 0, 42},
        {9, h, {}, 10, 0, 38},
        {17, h, {}, 10, 0, 38},
        {24, h, {}, 0, 0, 38},
        {31, h, {}, 0, 12.75, 42},
        {41, h, plate, 5, 5, 42},
        {42, {120, 10, 200, 20}, plate, 5, 5, 30},
        {43, h, plate, 5, 5, 19},
        {50, h, plate, 0, 0, 0},
    };
    for (const Case& c : cases) {
        const Steel steel(c.kind, c.sect, c.sect2);
        EXPECT_NEAR(steel.Get_BTR1(), c.flange1, 1e-12) << c.kind;
        EXPECT_NEAR(steel.Get_BTR2(), c.flange2, 1e-12) << c.kind;
        EXPECT_NEAR(steel.Get_DTR(), c.web, 1e-12) << c.kind;
    }

    // A new object has no ratio; a width without a thickness fails every limit.
    for (int kind = 0; kind < 50; ++kind) {
        EXPECT_EQ(Steel(kind).Get_BTR(), 0.0) << kind;
        EXPECT_EQ(Steel(kind).Get_DTR(), 0.0) << kind;
    }
    // Web and flange have a size but no thickness here.
    EXPECT_EQ(Steel(2, {400, 0, 200}).Get_BTR(), kInfinite);
    EXPECT_EQ(Steel(2, {400, 0, 200}).Get_DTR(), kInfinite);
    EXPECT_EQ(Steel(43, {400, 0, 200}).Get_DTR_Major(), kInfinite);
}

TEST(SteelAsd, WebReductionAndStrengthLimit)
{
    // At a ratio of 700 / 10 = 70 the factor is still 1; the formula applies to the ratio of 100
    // below.
    EXPECT_EQ(Steel(3, {700, 10}).Get_kc(), 1.0);
    EXPECT_NEAR(Steel(3, {1000, 10}).Get_kc(), 0.48692, 1e-5);  // 4.05 / 100^0.46
    Steel steel;
    EXPECT_EQ(steel.Get_FyLim(), 0.0);
    steel.m_Memb.nDgnCode = 26;
    EXPECT_EQ(steel.Get_FyLim(), 4.55);
    steel.m_Memb.dEs = 200000;
    steel.m_Memb.dPoisson = 0.25;
    // E / (2 (1 + Poisson's ratio)) = 200000 / 2.5.
    EXPECT_NEAR(steel.Get_Gs(1), 80000.0, 1e-9);
}

TEST(SteelAsd, ShearCentre)
{
    struct Case
    {
        const char* name;
        int kind;
        Steel::Part sect;
        double cx, cy, ex, ey;
        bool valid;
    };
    // ex and ey are measured from the centroid. Angle: 28.684 - 5 = 23.684. Wide top flange: the
    // flanges' stiffnesses are as 8 to 1, so the centre lies 5 + 160 = 165 above the bottom, 45
    // above the centroid at 120. A centroid left of the leg's centreline makes the result invalid,
    // yet the distances are still written.
    const Case cases[] = {
        // On the leg centrelines' crossing, at the top left.
        {"angle 100x100x10", 0, {100, 10, 100, 10}, 28.684, 71.316, 23.684, 23.684, true},
        {"angle, centroid left of the leg", 0, {100, 10, 100, 10}, 4, 71, -1, 24, false},
        // 3 b² tf / (H tw + 6 b tf) outside the web's centreline.
        {"channel", 1, {200, 10, 80, 15, 80, 15}, 25, 100, 31.304348 + 20, 0, true},
        {"H, equal flanges", 2, {0.3, 0.01, 0.15, 0.0107, 0.15, 0.0107}, 0.075, 0.15, 0, 0, true},
        // Top flange twice as wide: 8/9 of the height between the flanges.
        {"H, wide top flange", 2, {190, 10, 200, 10, 100, 10}, 100, 120, 0, 45, true},
        {"tee", 3, {200, 10, 150, 20}, 75, 140, 0, 50, true},
        {"pipe", 5, {200, 0, 8}, 100, 100, 0, 0, true},
    };
    for (const Case& c : cases) {
        Steel steel(c.kind, c.sect);
        steel.m_Memb.dCx = c.cx;
        steel.m_Memb.dCy = c.cy;
        // Values that no case expects, so an output left unwritten shows up.
        double ex = 9.0, ey = 9.0;
        EXPECT_EQ(steel.Get_ShearCenter(ex, ey), c.valid) << c.name;
        EXPECT_NEAR(ex, c.ex, 1e-6) << c.name;
        EXPECT_NEAR(ey, c.ey, 1e-6) << c.name;
    }
}

TEST(SteelAsd, Symmetry)
{
    const Steel::Part equal = {400, 10, 200, 20, 200, 20};
    const Steel::Part unequal = {400, 10, 200, 20, 150, 20};
    struct Case
    {
        int kind;
        Steel::Part sect;
        bool major, minor;
    };
    // Symmetry about the major axis needs equal flanges in kinds 1 and 2; kind 4 counts as
    // symmetric even with unequal ones.
    const Case cases[] = {
        {0, equal, false, false}, {1, equal, true, false},     {1, unequal, false, false},
        {2, equal, true, true},   {2, unequal, false, true},   {3, equal, false, true},
        {4, unequal, true, true}, {5, equal, true, true},      {8, equal, false, true},
        {9, equal, true, true},   {10, equal, true, false},    {17, equal, false, false},
        {31, equal, false, true}, {31, unequal, false, false}, {41, equal, false, true},
        {42, equal, false, true}, {43, equal, true, true},
    };
    for (const Case& c : cases) {
        const Steel steel(c.kind, c.sect);
        EXPECT_EQ(steel.Is_MajorSym(), c.major) << c.kind;
        EXPECT_EQ(steel.Is_MinorSym(), c.minor) << c.kind;
        EXPECT_EQ(steel.Is_DoublySym(), c.major && c.minor) << c.kind;
        // Singly symmetric means at least one axis, so it holds for doubly symmetric sections too.
        EXPECT_EQ(steel.Is_SinglySym(), c.major || c.minor) << c.kind;
    }
    // Kind 42 is made of two parts and is symmetric about the major axis only if they match; in
    // the table its second part is empty.
    EXPECT_TRUE(Steel(42, equal, equal).Is_DoublySym());

    Steel tube(5);
    EXPECT_FALSE(tube.Is_FlexTorsBuckling(4, 4));
    // For kind 5 this buckling counts only with nMembKind 1 and two equal arguments. An angle has
    // it by default, unless bNoTorsBuckling switches it off.
    tube.m_Memb.nMembKind = 1;
    EXPECT_TRUE(tube.Is_FlexTorsBuckling(4, 4));
    EXPECT_FALSE(tube.Is_FlexTorsBuckling(4, 3));
    Steel angle(0);
    EXPECT_TRUE(angle.Is_FlexTorsBuckling(0, 0));
    angle.m_Memb.bNoTorsBuckling = true;
    EXPECT_FALSE(angle.Is_FlexTorsBuckling(0, 0));
}

TEST(SteelAsd, UnitFactorsMultiply)
{
    const Steel steel;
    EXPECT_NEAR(steel.Change_Flen(LengthIndex::M, LengthIndex::Mm), 1000.0, 1e-9);
    EXPECT_NEAR(steel.Change_Flen(LengthIndex::Ft, LengthIndex::In), 12.0, 1e-12);
    EXPECT_NEAR(steel.Change_Ffor(ForceIndex::Tonf, ForceIndex::KN), 9.80665, 1e-6);
    // A stress factor is the force factor over the square of the length factor: 1 / 0.1² = 100.
    EXPECT_NEAR(steel.Change_Fstr(LengthIndex::Mm, ForceIndex::Kgf, LengthIndex::Cm, ForceIndex::Kgf), 100.0,
                1e-9);
    EXPECT_NEAR(steel.Change_Fstr(LengthIndex::In, ForceIndex::Kips, LengthIndex::Mm, ForceIndex::N),
                6.894757, 1e-5);  // ksi in N/mm2
    // An index outside the table gives a factor of 0 instead of a read beyond its end.
    EXPECT_EQ(steel.Change_Flen(5, LengthIndex::Mm), 0.0);
    EXPECT_EQ(steel.Change_Flen(LengthIndex::Mm, -1), 0.0);
    EXPECT_EQ(steel.Change_Ffor(ForceIndex::Kgf, 6), 0.0);
    EXPECT_EQ(steel.Change_Fstr(LengthIndex::Mm, ForceIndex::Kgf, 9, ForceIndex::Kgf), 0.0);
}

TEST(SteelAsd, GoverningValueWebSpaceAndProductOfInertia)
{
    const Steel steel;
    struct Case
    {
        double value[4], expected;
        int place;
    };
    // The largest magnitude governs and is returned without its sign. Places count from 1, and of
    // equal magnitudes the first one holds: -5 and 5 give 5 at place 1.
    const Case cases[] = {
        {{-5, 5, 3, 1}, 5, 1}, {{1, 2, -9, 9}, 9, 3}, {{1, 2, 3, 4}, 4, 4}, {{-2, NAN, 3, 4}, 2, 1}};
    for (const Case& c : cases) {
        int place = 0;
        EXPECT_EQ(steel.Search_MaxCombine(place, c.value[0], c.value[1], c.value[2], c.value[3]), c.expected);
        EXPECT_EQ(place, c.place);
    }

    Steel pair(8, {100, 10, 100, 10});
    // The space is twice the distance from the leg's edge to the centroid, 2 x (105 - 100) = 10. A
    // centroid inside the width would make it negative, and 0 is returned.
    pair.m_Memb.dCx = 105;
    EXPECT_EQ(pair.Get_WebsSpace(), 10.0);
    pair.m_Memb.dCx = 90;
    EXPECT_EQ(pair.Get_WebsSpace(), 0.0);

    // L 100x100x10 by tables: (Iu - Iv) / 2 = (280 - 73) / 2 cm4, with rounded corners.
    EXPECT_NEAR(steel.Calc_Ryz(0, 100, 100, 10, 10, 28.684, 71.316), 103.5e4, 4e4);
    EXPECT_EQ(steel.Calc_Ryz(1, 100, 100, 10, 10, 28.684, 71.316), 0.0);
}
