/*
 * Checks the moment gradient factor that CKeldra_CalcCb gives for a member segment. Segment builds
 * an input from a shape and five moments along the length, a test changes single fields, and Cb
 * runs the calculation, which must succeed, and returns the factor. Expected values follow 12.5
 * Mmax / (2.5 Mmax + 3 MA + 4 MB + 3 MC), adjusted for symmetry, axial force and design code.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_calc_cb.h"

namespace {

DGNSTL_CB_INP Segment(const wchar_t* shape, std::initializer_list<double> moments)
{
    DGNSTL_CB_INP input;
    input.Sect.strShape = shape;
    // A nonzero area makes the properties count as given; without it the calculation needs the
    // section's dimensions.
    input.UserProp.dValue[SteelProp::Area] = 1.0;
    std::copy(moments.begin(), moments.end(), input.Force.dM);
    return input;
}

double Cb(const DGNSTL_CB_INP& input)
{
    DGNSTL_CB_RES result;
    EXPECT_TRUE(CKeldra_CalcCb().CALC_CB(input, result));
    return result.dCb;
}

}  // namespace

// Load cases of an H member braced at its ends, AISC 360 commentary F1.
TEST(MomentGradient, LoadCases)
{
    struct Case
    {
        const char* name;
        std::initializer_list<double> moments;
        double expected;
    };
    // Uniform load: 12.5 / (2.5 + 2.25 + 4 + 2.25) = 1.136. The "capped" row would reach 12.5 /
    // 3.1 = 4.03. Where only end moments are given, the moments between count as linear, so one
    // end moment gives 1.667 and not 12.5 / 2.5 = 5.
    const Case cases[] = {
        {"uniform load", {0, 0.75, 1, 0.75, 0}, 1.136},
        {"load at midspan", {0, 0.5, 1, 0.5, 0}, 1.316},
        {"end moment M to 0", {1, 0.75, 0.5, 0.25, 0}, 1.667},
        {"end moments M to -M", {1, 0.5, 0, -0.5, -1}, 2.273},
        {"uniform moment", {-1, -1, -1, -1, -1}, 1.0},
        {"no moments", {0, 0, 0, 0, 0}, 1.0},
        {"capped", {1, 0.1, 0, 0.1, 1}, 3.0},
        {"equal end moments alone", {1, 0, 0, 0, 1}, 1.0},
        {"one end moment alone", {0, 0, 0, 0, -1}, 1.667},
        {"opposite end moments alone", {1, 0, 0, 0, -1}, 2.273},
    };
    for (const Case& c : cases) EXPECT_NEAR(Cb(Segment(L"H", c.moments)), c.expected, 5e-4) << c.name;
}

TEST(MomentGradient, SectionsWithLessSymmetry)
{
    // One axis: no gain from reverse curvature, the full gain in single curvature.
    EXPECT_EQ(Cb(Segment(L"T", {1, 0.5, 0, -0.5, -1})), 1.0);
    EXPECT_NEAR(Cb(Segment(L"T", {1, 0.75, 0.5, 0.25, 0})), 1.667, 5e-4);

    // An H section counts as doubly symmetric whatever its flanges: 300 x 20 and 100 x 10.
    DGNSTL_CB_INP beam = Segment(L"H", {1, 0.5, 0, -0.5, -1});
    const double dimensions[] = {400, 300, 10, 20, 100, 10};
    std::copy(std::begin(dimensions), std::end(dimensions), beam.Sect.dDim);
    EXPECT_NEAR(Cb(beam), 12.5 / 5.5, 1e-12);

    // No axis: Rm = 0.5 + 2 (Iyc / Iz)², with the smaller flange's Iyc = 12·10³/12.
    DGNSTL_CB_INP angle = Segment(L"L", {1, 0.5, 0, -0.5, -1});
    EXPECT_NEAR(Cb(angle), 0.5 * 12.5 / 5.5, 1e-12);
    angle.Sect.dDim[1] = angle.Sect.dDim[4] = 10.0;
    angle.Sect.dDim[3] = 12.0;
    angle.Sect.dDim[5] = 24.0;
    // Iyc = 1000 against Iz = 4000 gives Rm = 0.5 + 2 / 16 = 0.625.
    angle.UserProp.dValue[SteelProp::Iz] = 4000.0;
    EXPECT_NEAR(Cb(angle), 0.625 * 12.5 / 5.5, 1e-12);
    std::swap(angle.Sect.dDim[3], angle.Sect.dDim[5]);
    EXPECT_NEAR(Cb(angle), 0.625 * 12.5 / 5.5, 1e-12);
}

// sqrt(1 + alpha |P| / Pey) with |P| = Pey / 4.
TEST(MomentGradient, TensionOfDoublySymmetricSections)
{
    const double pi = std::acos(-1.0);
    DGNSTL_CB_INP input = Segment(L"H", {1, 1, 1, 1, 1});
    input.Matl.bUser = true;
    input.Matl.dEs = 200.0;
    input.UserProp.dValue[SteelProp::Iz] = 50.0;
    input.dLength[0] = pi * 10.0;  // Pey = 100
    input.Force.dP = -25.0;
    EXPECT_NEAR(Cb(input), std::sqrt(1.25), 1e-12);
    // This code takes alpha as 1.6 instead of 1: 1 + 1.6 / 4 = 1.4.
    input.nDgnCode = 37;
    EXPECT_NEAR(Cb(input), std::sqrt(1.4), 1e-12);
    input.Force.dP = 25.0;
    EXPECT_EQ(Cb(input), 1.0);
    input.Force.dP = -25.0;
    // Without a modulus or a length there is no Pey to divide by, and the factor stays 1.
    input.Matl.dEs = 0.0;
    EXPECT_EQ(Cb(input), 1.0);
    input.Matl.dEs = 200.0;
    input.dLength[0] = 0.0;
    EXPECT_EQ(Cb(input), 1.0);
}

TEST(MomentGradient, RulesOfSomeDesignCodes)
{
    DGNSTL_CB_INP input = Segment(L"H", {1, 0.5, 0, -0.5, -1});
    input.nDgnCode = 42;
    EXPECT_EQ(Cb(input), 2.27);
    input.bUnitCb = true;
    EXPECT_EQ(Cb(input), 1.0);
    // bUnitCb forces 1 under code 42 but has no effect under code 40.
    input.nDgnCode = 40;
    EXPECT_NEAR(Cb(input), 12.5 / 5.5, 1e-12);
}

TEST(MomentGradient, RefusesMomentsThatAreNoNumbers)
{
    DGNSTL_CB_RES result;
    EXPECT_FALSE(CKeldra_CalcCb().CALC_CB(Segment(L"H", {1, NAN, 1, 1, 1}), result));
    EXPECT_EQ(result.dCb, 0.0);
}

TEST(MomentGradient, TakesThePropertiesOfTheSection)
{
    DGNSTL_CB_INP input = Segment(L"H", {1, 0.75, 0.5, 0.25, 0});
    input.UserProp.Init();
    DGNSTL_CB_RES result;
    EXPECT_FALSE(CKeldra_CalcCb().CALC_CB(input, result));
    const double ipe300[] = {300, 150, 7.1, 10.7};
    std::copy_n(ipe300, 4, input.Sect.dDim);
    EXPECT_NEAR(Cb(input), 1.667, 5e-4);
}
