// Flexure and steel ratios of concrete sections: closed forms, worked by hand. The searches stop within 1 %.
#include <gtest/gtest.h>

#include "keldra/keldra_rc.h"

namespace {

constexpr auto kBlock = StressStrainType::Block;
constexpr auto kParabola = StressStrainType::ParabolaRectangle;

// b 300, d 500, As 1500; N and mm.
TEST(Flexure, NeutralAxisOfRectangles)
{
    const CKeldraRC rc(184);
    const auto single = [&](int code, StressStrainType type, double fck, double fy) {
        return rc.SearchNeutralAxisRectSingleType(code, type, fck, fy, 300, 500, 1500);
    };
    // As fy / (0.85 f'c b beta1)
    EXPECT_NEAR(single(184, kBlock, 28, 420), 103.81, 1.04);
    // As fy / (0.8 0.85 f'c b)
    EXPECT_NEAR(single(132, kParabola, 30, 400), 98.04, 0.98);
    // Both this case and the next return 250, half the depth of 500. That looks like a real axis
    // depth, so a caller cannot recognise the failure from the result.
    EXPECT_EQ(single(184, StressStrainType::ParabolaRectangle2, 28, 420), 250) << "no such law";
    EXPECT_EQ(single(184, kBlock, 0, 0), 250) << "no strength: ends at once";

    // 500 mm2 at 60 mm inside the block: 6069 c^2 - 341900 c - 18e6 = 0.
    EXPECT_NEAR(rc.Search_NeutralAxis_Rect_DoubleType(184, 300, 1500, 500, 500, 60, 28, 420, 0), 89.48, 0.9);

    // IS 456: 0.87 fy As / (0.362 fck b)
    EXPECT_NEAR(rc.Search_NeutralAxis_Rect_SingleType_IS(114, 20, 415, 300, 500, 957.8), 159.1, 1.6);
    // With 184 this search returns 0, not half the depth as the searches above do, so the two need
    // different checks.
    EXPECT_EQ(rc.Search_NeutralAxis_Rect_SingleType_IS(184, 20, 415, 300, 500, 957.8), 0);
}

TEST(Flexure, StressBlockOfTSections)
{
    // Both T searches return the depth of the stress block, not that of the neutral axis. That is
    // why the rectangle's axis depth is multiplied by 0.85 before the comparison at the end.
    const CKeldraRC rc(184);
    // Block in the flange: 3000 420 / (0.85 28 600); below it: (1.26e6 - 357e3) / 7140 for a flange of 50.
    EXPECT_NEAR(rc.Search_NORMAL_T1(184, 28, 28, 420, 500, 120, 600, 300, 3000), 88.24, 0.9);
    // The first formula would again give 88.24, which is deeper than this flange of 50. So flange
    // overhangs of 300 by 50 take 357 kN and the web of 300 balances the remaining 903 kN.
    EXPECT_NEAR(rc.Search_NORMAL_T1(184, 28, 28, 420, 500, 50, 600, 300, 3000), 126.47, 1.8);
    // A flange as wide as the web is a rectangle.
    EXPECT_NEAR(rc.Search_NORMAL_T2(184, 28, 28, 420, 500, 100, 300, 300, 500, 1500, 60),
                0.85 * rc.Search_NeutralAxis_Rect_DoubleType(184, 300, 1500, 500, 500, 60, 28, 420, 0), 1e-9);
}

TEST(Flexure, BarForces)
{
    const CKeldraRC rc(184);
    // Es 200000, ultimate strain 0.003.
    EXPECT_NEAR(rc.Calc_Ts(184, 28, 420, 400, 340, 500, 1000), 150000, 1e-6);
    // The strain is 0.003 (500 - 600) / 600 = -0.0005, hence -100 kN. The bar lies exactly at the
    // block depth of 500 and counts as inside, so the concrete it displaces, 0.85 28 1000 = 23.8
    // kN, is taken off.
    EXPECT_NEAR(rc.Calc_Ts(184, 28, 420, 600, 500, 500, 1000), -76200, 1e-6) << "compressed, in the block";
    // Same bar and axis, but here a bar exactly at the edge counts as outside and nothing is
    // deducted. Note also the order of the last two arguments: area before depth, the reverse of
    // Calc_Ts.
    EXPECT_NEAR(rc.Calc_T_Ts(184, 28, 28, 420, 600, 500, 1000, 500), -100000, 1e-6) << "at the block's edge";
    EXPECT_NEAR(rc.Calc_T_Ts(184, 28, 28, 420, 600, 510, 1000, 500), -76200, 1e-6) << "in the block";
    // No compressed zone: every bar yields, as just before.
    EXPECT_NEAR(rc.Calc_Ts(184, 28, 420, 0, 0, 500, 1000), 420000, 1e-6);
    EXPECT_NEAR(rc.Calc_Ts_IS(114, 20, 415, 0, 500, 1000), 415000 / 1.15, 1e-6);

    // IS 456 design curve: elastic, yielded and compressed.
    EXPECT_NEAR(rc.Calc_fs_IS(0.0005, 415), 100, 0.5);
    EXPECT_NEAR(rc.Calc_fs_IS(0.02, 415), 415 / 1.15, 1e-9);
    EXPECT_NEAR(rc.Calc_fs_IS(-0.02, 415), -415 / 1.15, 1e-9);
    EXPECT_EQ(rc.Calc_fs_IS(0, 415), 0);
    // The strain of a bar grows without bound as the neutral axis nears the compressed face, so
    // strains past the last point of the curve must still give the yield stress.
    EXPECT_NEAR(rc.Calc_fs_IS(1e7, 415), 415 / 1.15, 1e-9) << "beyond the curve";
    // Compressed by 0.001: -200 N/mm2, less the concrete's 0.447 20 0.75; the curve's points are within 2 %.
    EXPECT_NEAR(rc.Calc_Ts_IS(114, 20, 415, 700, 500, 1000), -193295, 4000);
}

TEST(Flexure, LeverArmWithBothLayersInTension)
{
    const CKeldraRC rc(184);
    double fs2 = 0;
    // 60 + 630000 440 / (630000 + 60000) - 42.5 / 2
    EXPECT_NEAR(rc.GetModifiedDeff(184, 50, 1500, 500, 60, 500, 28, 420, fs2), 440.489, 1e-3);
    // 0.003 200000 (60 - 50) / 50 = 120. The sign is negative because fs2 counts compression as
    // positive.
    EXPECT_NEAR(fs2, -120, 1e-9);
    // Both layers yield: 60 + 1500 440 / 2000
    EXPECT_NEAR(rc.GetModifiedDeff(184, 0, 1500, 500, 60, 500, 28, 420, fs2), 390, 1e-9);
    // Once the axis at 61 lies below the layer at 60, that layer is no longer in tension. The
    // plain depth comes back, without the half block depth that was subtracted above.
    EXPECT_EQ(rc.GetModifiedDeff(184, 61, 1500, 500, 60, 500, 28, 420, fs2), 500);
}

TEST(Flexure, RequiredSteel)
{
    const CKeldraRC rc(184);
    const auto ratio = [&](double Mu) {
        return rc.Calc_RebarRho_Required_RectSection(184, 28, 420, 300, 500, Mu, 0.9);
    };
    EXPECT_NEAR(ratio(250e6), 0.0096379, 1e-7);
    // The sign of the moment has no influence, so the caller has to know which face is in tension.
    EXPECT_EQ(ratio(-250e6), ratio(250e6));
    EXPECT_EQ(ratio(0), 0);
    // Past the vertex of the parabola no ratio balances the moment. The result stays finite at
    // 0.0567, so a section that is too small shows only by comparison with the largest ratio
    // allowed.
    EXPECT_NEAR(ratio(1e10), 0.85 * 28 / 420, 1e-12) << "beyond the capacity: the ratio at the vertex";
    EXPECT_EQ(rc.Calc_RebarRho_Required_RectSection(184, 28, 0, 300, 500, 250e6, 0.9), 1.0)
        << "bars without strength never suffice";
    // This is the area given to the IS search above, which found the axis at 159.1. Check: 957.8
    // 415 / 1.15 (500 - 0.416 159.1) is about 150e6.
    EXPECT_NEAR(rc.Calc_RebarRho_Required_RectSection_IS(114, 20, 415, 300, 500, 150e6) * 150000, 957.8, 0.1);
}

TEST(Flexure, EffectiveDepth)
{
    const CKeldraRC rc(184);
    CArray<DGNRCS_REBAR> bars;
    // With no bars the full height is returned, not 0.
    EXPECT_EQ(rc.GetEffectiveDepth(184, bars, 600, true), 600);
    for (double position : {50.0, 70.0}) {
        DGNRCS_REBAR bar;
        bar.nNum = 2;
        bar.dArea = 300;
        bar.dPosition = position;
        bars.Add(bar);
    }
    // Both layers have 600 mm2, so their centroid is at 60. The flag decides whether the depth is
    // measured from the far face, 600 - 60, or is the position itself.
    EXPECT_NEAR(rc.GetEffectiveDepth(184, bars, 600, true), 540, 1e-9);
    EXPECT_NEAR(rc.GetEffectiveDepth(184, bars, 600, false), 60, 1e-9);
    CArray<DGNRCS_REBAR_DBL> layers;
    layers.SetSize(2);
    for (int i : {0, 1}) layers[i].dNum = 2, layers[i].dArea = 300, layers[i].dPosition = 50 + 20 * i;
    EXPECT_NEAR(rc.GetEffectiveDepth(184, layers, 600, true), 540, 1e-9);
    // A second group of weight 1/2 at 150: (2 60 + 0.5 2 150 / 2) / 2.5
    CArray<DGNRCS_REBAR> extra;
    extra.Add(bars[0]);
    extra[0].dPosition = 150;
    EXPECT_NEAR(rc.GetEffectiveDepth(bars, extra, 600, 0.5, false), 78, 1e-9);
    // 40 - 60 would be negative. The result is held at a tiny positive value, so a division by it
    // stays defined.
    EXPECT_EQ(rc.GetEffectiveDepth(184, bars, 40, true), 1e-7) << "bars outside the section";
}

TEST(Ratio, BalancedLargestSmallest)
{
    const CKeldraRC rc(184);
    // The 3/7 is 0.003 / (0.003 + 0.004): for 184 the bars are at a strain of 0.004, not at yield.
    // The codes in the loop below use the yield strain instead.
    EXPECT_NEAR(rc.Get_RebarRho_Balanced(184, 28, 420), 0.0206429, 1e-7);  // 0.85 0.85 28/420 3/7
    EXPECT_NEAR(rc.Get_RebarRho_Balanced(114, 20, 415), 0.009613, 1e-6);
    EXPECT_NEAR(rc.Get_RebarRho_Balanced(131, 28, 400), 0.0216750, 1e-7);  // minimum strain 0.004
    EXPECT_NEAR(rc.Get_RebarRho_Balanced(131, 28, 500), 0.0151725, 1e-7);  // twice the yield strain
    for (const int code : {101, 103, 106})  // 0.85 0.85 4/60 87000 / (87000 + 60000)
        EXPECT_NEAR(rc.Get_RebarRho_Balanced(code, 4000, 60000), 0.028507, 1e-6) << code;
    EXPECT_EQ(rc.Get_RebarRho_Balanced(184, 28, 0), 0);

    // 0.75 0.04 gives 0.03. With the flag set the result is capped at 0.025.
    EXPECT_EQ(rc.Get_RebarRho_Max(101, 0.04, true), 0.025);
    EXPECT_NEAR(rc.Get_RebarRho_Max(101, 0.04, false), 0.03, 1e-12);

    // The yield strength is capped before dividing, at 550 here and at 80000 for 188 below.
    EXPECT_NEAR(rc.Get_RebarRho_Min(189, 28, 600), 1.4 / 550, 1e-9);
    // 0.25 sqrt(49) = 1.75 exceeds 1.4 and governs. At 28 the root gives only 1.32, so 1.4
    // remains.
    EXPECT_NEAR(rc.Get_RebarRho_Min(184, 49, 420), 1.75 / 420, 1e-9);
    EXPECT_NEAR(rc.Get_RebarRho_Min(188, 4000, 100000), 200.0 / 80000, 1e-9);
    EXPECT_EQ(rc.Get_RebarRho_Min(184, 28, 0), 0);

    // Kind 2 is the mean of the smallest and the balanced ratio, kind 3 the ratio passed in the
    // record. Kind 4 gives 0.
    const auto pick = [&](int kind) { return rc.GetMBarRho({kind, 0.0123}, 184, 28, 420); };
    EXPECT_NEAR(pick(2), (1.4 / 420 + 0.0206429) / 2, 1e-7);
    EXPECT_EQ(pick(3), 0.0123);
    EXPECT_EQ(pick(4), 0);
}

}  // namespace
