/*
 * Checks the flexural design of slabs: strength of a strip 1000 wide, bar spacing, thickness for a
 * moment and least steel, for several design codes. A small subclass supplies the overrides, opens
 * up the calculations under test and fixes the slab's dimensions and materials. The code is passed
 * with each call, so one object serves them all. Strength and spacing are also checked against
 * each other, and damaged input must end in a ratio of 99.99 or a spacing of 0, never in a pass.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <vector>

#include "keldra/keldra_slab_usd.h"

namespace {

constexpr int kKci = 121, kIndian = 114, kEn1992 = 119, kKds = 199;
constexpr StressStrainType kBlock = StressStrainType::Block;

// 200 thick, d 160, fck 24, fy 400.
struct Slab : CKeldra_Slab_USD
{
    Slab() : CKeldra_Slab_USD(kKci) {}
    void Reserved_07() override {}
    // The upper limit of the spacing, which the tests with hardly any moment expect back.
    double GetBarSpaceMax() const override { return 450; }

    struct Result
    {
        // Starting at -1 shows which outputs a calculation leaves unwritten.
        double phi = -1, epst = -1, Mn = -1, phiMn = -1, ratio = -1;
        bool over = false;
    };
    Result Strength(int code, double As, StressStrainType type = kBlock) const
    {
        Result r;
        Calc_PhiMn_Slab(code, type, 24, 400, 200, 160, 30e6, As, 160, r.phi, r.epst, r.Mn, r.phiMn, r.ratio,
                        r.over);
        return r;
    }
    // Of bars of 126.7, for a moment per metre.
    double Spacing(int code, double Mu, double e = 1.1) const
    {
        return code == kIndian ? GetBarSpace_IS(code, kBlock, e, 200, 24, 400, Mu, 160, 126.7)
                               : GetBarSpace(code, kBlock, e, 200, 24, 400, Mu / 1000, 160, 126.7);
    }
    using CKeldra_Slab_USD::Calc_PhiMn_Slab, CKeldra_Slab_USD::GetBarSpace;
    using CKeldra_Slab_USD::Calc_Thickness_From_Moment, CKeldra_Slab_USD::GetRhoMin;
};

// What the class of a design code doesn't supply must not pass, nor give a strength.
TEST(RcSlab, DefaultsOfThoseNotSupplied)
{
    struct Bare : Slab
    {
        std::vector<double> Values() const
        {
            return {GetBarSpaceMin(1, 1, 1, 1, true),
                    Calc_PhiVc_Slab(1, 1, 1, 1, 1),
                    Calc_Tauc_Slab_IS(1, 1, 1),
                    Calc_PhiVs_Slab(1, 1, 1, 1, 1),
                    Calc_Thickness_From_Shear(1, 1, 1, 1),
                    GetRhoMinSlab(1),
                    GetBarSpaceV(1, 1, 1, 1, 1)};
        }
    } slab;
    EXPECT_FALSE(slab.Design_Mn() || slab.Check_Mn() || slab.Check_Shear() || slab.Check_Crack());
    EXPECT_EQ(slab.Values(), std::vector(7, 0.0));
}

TEST(RcSlab, StrengthOfAStrip)
{
    const Slab slab;
    // Block: 1020 x 400 = 408 kN need a depth of 408e3 / (20.4 x 1000) = 20, so the lever arm is
    // 150. IS 456: 960 x 400 / (1000 x 160 x 24) = 0.1 shortens the arm to 0.9 d. The elastic bars
    // reach a strain of 0.0015, short of yield at 0.002, so the section counts as over-reinforced
    // and gets 0.65.
    const struct
    {
        const char* name;
        int code;
        StressStrainType type;
        double As, Mn, phi, tolerance;
        bool over;
    } cases[] = {
        {"block", kKci, kBlock, 1020, 408e3 * 150, 0.85, 1e-12, false},
        {"parabola", kKds, StressStrainType::ParabolaRectangle, 1020, 408e3 * (160 - 0.4 * 25), 0.85, 1e-12,
         false},
        // 17340·c = 6000·600·(160 - c) / c: c = 105.94
        {"bars elastic", kKci, kBlock, 6000, 17340 * 105.94 * (160 - 45.02), 0.65, 0.01, true},
        {"IS 456", kIndian, kBlock, 960, 0.87 * 384e3 * 160 * 0.9, 0, 1e-12, false},
    };
    for (const auto& c : cases) {
        const Slab::Result r = slab.Strength(c.code, c.As, c.type);
        EXPECT_NEAR(r.Mn, c.Mn, c.tolerance * c.Mn) << c.name;
        EXPECT_DOUBLE_EQ(r.phi, c.phi) << c.name;
        // IS 456 reports a factor of 0 because its material factors are already in Mn, so the
        // ratio is formed with 1.
        EXPECT_DOUBLE_EQ(r.ratio, 30e6 / ((c.phi > 0 ? c.phi : 1) * r.Mn)) << c.name;
        EXPECT_EQ(r.over, c.over) << c.name;
    }
    EXPECT_TRUE(slab.Strength(kIndian, 6000).over);
    // Without steel the moment itself comes back as the ratio, and Mn keeps its start value.
    EXPECT_EQ(slab.Strength(kKci, 0).ratio, 30e6);
    EXPECT_EQ(slab.Strength(kKci, 0).Mn, -1);
    EXPECT_EQ(slab.Strength(kKci, 1020, StressStrainType::ParabolaRectangle2).ratio, 99.99);
    EXPECT_EQ(slab.Strength(kEn1992, 1020).phi, 0) << "a partial factor is no strength factor";
    EXPECT_EQ(slab.Strength(kEn1992, 1020).ratio, 99.99);
    // A user's factor makes this code usable, but one above 1 is refused.
    for (const double factor : {1.0, 1.2}) {
        Slab own;
        own.SetUserStrengthFactor({true, {factor, factor, factor, factor, factor}});
        EXPECT_EQ(own.Strength(kEn1992, 1020).phi, factor > 1 ? 0 : 1) << "the user's " << factor;
    }
    for (const double damaged : {-1020.0, double(NAN), double(INFINITY)})
        EXPECT_EQ(slab.Strength(kKci, damaged).ratio, 99.99);
}

TEST(RcSlab, DamagedValuesNeverPass)
{
    // The ratio of a sound slab under 1 kNm. It is far below 1, so a damaged value that slipped
    // through would look like a pass.
    constexpr double kSound = 1e6 / (0.85 * 408e3 * 150), kNone = 99.99;
    const struct
    {
        const char* name;
        int code;
        double fy, h, ratio;
    } cases[] = {{"negative fy", kKci, -400, 200, kNone},
                 {"negative thickness", kKci, 400, -200, kNone},
                 {"no thickness", kKci, 400, NAN, kNone},
                 {"thickness and depth exchanged", kKci, 400, 127, kNone},
                 {"the same by IS 456", kIndian, 400, 127, kNone},
                 {"plate bonded below the slab", kKci, 400, 130, kSound},
                 {"thickness not given", kKci, 400, 0, kSound}};
    const Slab slab;
    for (const auto& c : cases) {
        Slab::Result r;
        slab.Calc_PhiMn_Slab(c.code, kBlock, 24, c.fy, c.h, 160, 1e6, 1020, 160, r.phi, r.epst, r.Mn, r.phiMn,
                             r.ratio, r.over);
        EXPECT_DOUBLE_EQ(r.ratio, c.ratio) << c.name;
        const double s = slab.GetBarSpace(c.code, kBlock, 1.1, c.h, 24, c.fy, 30e3, 160, 126.7);
        // The spacing must be refused for the same inputs as the strength: a depth of 160 goes
        // with a thickness of 130, but not with 127.
        EXPECT_EQ(s < 1e-6, c.ratio == kNone) << c.name;
    }
}

TEST(RcSlab, SpacingJustCarriesTheMoment)
{
    const Slab slab;
    for (const int code : {kKci, kIndian}) {
        SCOPED_TRACE(code);
        // A spacing s means 126.7 x 1000 / s of steel per metre. Put back into the strength under
        // the same 30 kNm it must give a ratio of 1, whatever the sign of the moment was.
        EXPECT_NEAR(slab.Strength(code, 126700 / slab.Spacing(code, -30e6)).ratio, 1, 1e-8);
        // The spacing scales with the factor e, but the default of 1.1 counts as 1, so 0.5 gives
        // half and not 0.45.
        EXPECT_NEAR(slab.Spacing(code, 30e6, 0.5), 0.5 * slab.Spacing(code, 30e6), 0.1);
        for (const double noise : {0.0, 2e-4, 1.0, 100.0}) EXPECT_EQ(slab.Spacing(code, noise), 450) << noise;
        // More than the slab can carry gives 0, not a very small spacing.
        EXPECT_EQ(slab.Spacing(code, 400e6), 0);
        EXPECT_EQ(slab.Spacing(code, NAN), 0);
        EXPECT_EQ(slab.Spacing(code, 30e6, 0), 0);
    }
}

TEST(RcSlab, ThicknessIsTheFirstThatIsEnough)
{
    // Half the largest ratio, 0.00929: φMn = 0.85·3.377·b·d², so that 100 kNm need d = 186.7.
    const Slab slab;
    // With 40 from the face to the steel, 186.7 becomes 226.7, and the first step of 10 from 100
    // that reaches it is 230. For IS 456, 258.2 leads to 260.
    EXPECT_EQ(slab.Calc_Thickness_From_Moment(kKci, kBlock, 24, 400, 1000, 40, 100e6, 100, 10, 1, 0.5), 230);
    // IS 456, half of 0.01208: Mn = 0.87·2.415·(1 - 0.1006)·b·d² = 1.890·b·d², so that 90 kNm need d = 218.2.
    EXPECT_EQ(slab.Calc_Thickness_From_Moment(kIndian, kBlock, 24, 400, 1000, 40, 90e6, 100, 10, 1, 0.5),
              260);
    EXPECT_EQ(slab.Calc_Thickness_From_Moment(kKci, kBlock, 24, 400, 1000, 40, 1e3, 50, 10, 1, 0), 80);
    // No thickness in reach carries 1e15. The search then ends 1001 steps of 1 above its start of
    // 100.
    EXPECT_EQ(slab.Calc_Thickness_From_Moment(kKci, kBlock, 24, 400, 1000, 40, 1e15, 100, 1, 1, 1), 1101);
}

TEST(RcSlab, LeastSteel)
{
    // For code 180, 0.0018 x 420 / 500 = 0.001512. For code 173 with 600 the same rule would give
    // 0.00126, so the lower bound of 0.0014 holds. Code 101 has no value here and returns 0.
    const struct
    {
        int code;
        double fy, rho;
    } cases[] = {{173, 420, 0.0018},   {180, 500, 0.001512}, {173, 300, 0.002},  {173, 600, 0.0014},
                 {183, 60000, 0.0018}, {114, 500, 0.0012},   {114, 250, 0.0015}, {116, 500, 0.0016},
                 {188, 1, 0.0018},     {101, 60000, 0}};
    for (const auto& c : cases)
        EXPECT_NEAR(Slab().GetRhoMin(c.fy, c.code), c.rho, 1e-15) << c.code << " " << c.fy;
}

}  // namespace
