// Shear of concrete sections: figures worked by hand from the formulas of the codes.
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_rc.h"
#include "keldra/rcs_calc_vn.h"

namespace {

// A fixed steel ratio of 0.01 takes the place of counted bars, so the strengths depend on the
// arguments alone until a test resets Rhow.
DGNRCS_CALC_VN Section(int code, double fck, double fys, double bw, double d)
{
    DGNRCS_CALC_VN rec;
    rec.SetDgnCode(code);
    rec.SetMaterial(fck, fys, 1.0);
    rec.SetSection(bw, d);
    rec.Rhow.bCalc = false;
    rec.Rhow.dRhow = 0.01;
    return rec;
}

// ACI 318M-14, 300 x 500 of f'c 36: Vc 153 kN, phi 0.75.
TEST(Shear, FactoredAndLimitingValuesFromPlainArguments)
{
    const int code = 184;
    const CKeldraRC rc(code);
    // Vc is 0.17 sqrt(36) x 300 x 500 = 153000. Calc_Vnmax adds the limit on stirrups, 0.66
    // sqrt(36) x 150000 = 594000. GetVcForAvmin is half of Vc, without phi.
    EXPECT_NEAR(rc.Calc_phiVc(code, 36, 300, 500, 1), 0.75 * 153000, 1e-6);
    EXPECT_NEAR(rc.GetVcForAvmin(code, 36, 300, 500, 1), 153000 / 2.0, 1e-6);
    EXPECT_NEAR(rc.Calc_Vnmax(code, 36, 300, 500, 1), 153000 + 594000, 1e-6);
    EXPECT_NEAR(rc.Get_MinReBarArea_Shear(code, 36, 420, 300, 1), 0.062 * 6 * 300 / 420, 1e-9);
    EXPECT_EQ(rc.Get_MinReBarArea_Shear(code, 36, 0, 300, 1), 0);
    EXPECT_EQ(rc.Get_MaxFck_Shear(code, 36), 36);
    EXPECT_LE(rc.Get_MaxFck_Shear(code, 120), 70);

    DGNRCS_CALC_VN rec = Section(code, 36, 420, 300, 500);
    // Two legs of 100 at 200 make an area of 1 per unit of length, so Vs is 420 x 500 = 210000
    // before phi, under the limit of 594000.
    rec.Stirrup = {2, 100, 200};
    EXPECT_NEAR(CRCSCalcVN::CalcphiVc(rec, 0.75), 0.75 * 153000, 1e-6);
    EXPECT_NEAR(CRCSCalcVN::CalcphiVs(rec, 0.75), 0.75 * 420 * 500, 1e-6);
}

TEST(Shear, StrengthByCode)
{
    struct Case
    {
        const char* name;
        int code;
        double fck, fys, bw, d, Av;
        // Vnmax isn't always Vc + Vsmax. For code 132 Vsmax is 0.2 (1 - 30/250) 30 x 150000 =
        // 792000, yet Vnmax is five times Vc, 684653. For 189 it adds 0.17 sqrt(30) x 150000 =
        // 139669 to Vsmax, whether Vc itself is 95386 or 116823.
        double Vc, Vsmax, Vnmax, Avmin;
    };
    // N and mm; the two inch cases in lbf and in.
    constexpr Case kCases[] = {
        {"sqrt(f'c)/6", 121, 36, 400, 300, 500, 0, 150000, 600000, 750000, 0.28125},
        {"sqrt(f'c)/6, limit by f'c", 132, 30, 400, 300, 500, 0, 136930.6, 792000, 684653.2, 0.2625},
        {"ACI 318M-14", 184, 36, 420, 300, 500, 0, 153000, 594000, 747000, 0.265714},
        {"ACI 318M-19 without stirrups", 189, 30, 420, 300, 500, 0, 95386, 542245, 681915, 0.25},
        {"ACI 318M-19 with least stirrups", 189, 30, 420, 300, 500, 0.25, 116823, 542245, 681915, 0.25},
        {"ACI 318-14", 183, 4900, 60000, 12, 20, 0, 33600, 134400, 168000, 0.0105},
        {"ACI 318-19 with least stirrups", 196, 4900, 60000, 12, 20, 0.0105, 28955.6, 134400, 168000, 0.0105},
        {"IS 456 has no rule for Vc", 114, 30, 415, 300, 500, 0, 0, 0, 0, 0.33253},
        {"negative strength", 184, -36, 420, 300, 500, 0, 0, 0, 0, 0.25},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        DGNRCS_CALC_VN rec = Section(c.code, c.fck, c.fys, c.bw, c.d);
        // For 189 an area equal to the least one already counts as enough: the size factor drops
        // out, and 95386 / sqrt(2/3) = 116823.
        rec.dAv = c.Av;
        // The tolerance is relative, so an expected zero must be met exactly. With a negative
        // concrete strength the least area keeps its floor of 0.35 x 300 / 420 = 0.25.
        EXPECT_NEAR(CRCSCalcVN::CalcVc(rec, nullptr), c.Vc, 1e-5 * c.Vc);
        EXPECT_NEAR(CRCSCalcVN::CalcVsmax(rec), c.Vsmax, 1e-5 * c.Vsmax);
        EXPECT_NEAR(CRCSCalcVN::CalcVnmax(rec), c.Vnmax, 1e-5 * c.Vnmax);
        EXPECT_NEAR(CRCSCalcVN::CalcAvmin(rec), c.Avmin, 1e-5 * c.Avmin);
    }
}

TEST(Shear, SizeEffectIsReported)
{
    DGNRCS_CALC_VN rec = Section(189, 30, 420, 300, 500);
    DGNRCS_RES_VC res;
    CRCSCalcVN::CalcVc(rec, res);
    // No stirrup area has been set, so case 0 applies, with the size factor sqrt(2 / (1 + 0.004 x
    // 500)). At a depth of 250 the same formula gives exactly 1.
    EXPECT_EQ(res.nCase, 0);
    EXPECT_NEAR(res.dLambdas, std::sqrt(2.0 / 3.0), 1e-12);
    EXPECT_EQ(CRCSCalcVN::CalcLambdas(189, 250), 1.0);

    // This step needs the call above, whose reported least area goes back in as the stirrup area
    // and moves the choice to case 1.
    rec.dAv = res.dAvmin;
    CRCSCalcVN::CalcVc(rec, res);
    EXPECT_EQ(res.nCase, 1);
    EXPECT_GT(res.dVc1, res.dVc2);
}

TEST(Shear, SteelRatioCountsTheBarsOnTheTensionSide)
{
    DGNRCS_CALC_VN rec = Section(189, 30, 420, 300, 500);
    // Resetting Rhow also drops the fixed ratio, so from here on the bars decide.
    rec.Rhow = {};
    EXPECT_EQ(CRCSCalcVN::CalcVc(rec, nullptr), 0.0) << "no bars, no strength";

    rec.Rhow.dDepth = 540;
    for (double depth : {60.0, 180.0, 300.0, 360.0, 480.0}) {
        DGNRCS_REBAR bar;
        bar.nNum = 2;
        bar.dArea = depth;  // tells the bars apart
        bar.dPosition = depth;
        rec.Rhow.arRebar.Add(bar);
    }
    // The outer third on the tension side counts, its boundary included: 2/3 of 540 is 360. The
    // bar at 300 is past mid-depth and still left out. The divisor takes the overall depth 540,
    // not the effective depth 500.
    EXPECT_NEAR(CRCSCalcVN::Calcrhow(rec), 2 * (360.0 + 480.0) / (300 * 540), 1e-12);
    // A negative moment puts the tension on the other side, where the bars up to 540 / 3 = 180
    // count.
    rec.Rhow.dMoment = -1;
    EXPECT_NEAR(CRCSCalcVN::Calcrhow(rec), 2 * (60.0 + 180.0) / (300 * 540), 1e-12);
}

TEST(Shear, StirrupsStopAtTheirLimit)
{
    DGNRCS_CALC_VN rec = Section(184, 36, 420, 300, 500);
    rec.Stirrup = {2, 78.5, 200};
    // 157 x 420 x 500 / 200 = 164850. A spacing of 20 would give 1648500, so the limit of 594000
    // takes over below. A spacing of zero gives no strength instead of a division by zero.
    EXPECT_NEAR(CRCSCalcVN::CalcVs(rec), 164850, 1e-6);
    rec.Stirrup.dSpace = 20;
    EXPECT_NEAR(CRCSCalcVN::CalcVs(rec), 594000, 1e-6);
    rec.Stirrup.dSpace = 0;
    EXPECT_EQ(CRCSCalcVN::CalcVs(rec), 0.0);

    // With the strength-reduction factor 0.75.
    const CKeldraRC rc(184);
    const auto design = [&](double spacing) {
        return rc.Calc_phiVs_Rect(184, false, 36, 420, 300, 500, 2, 78.5, spacing, false, 1);
    };
    EXPECT_NEAR(design(200), 123637.5, 1e-6);
    EXPECT_NEAR(design(20), 445500, 1e-6);
    EXPECT_EQ(design(0), 0.0);
}

TEST(Shear, StrengthCaps)
{
    struct Case
    {
        const char* name;
        int code;
        double fck, fys, limitedFck, limitedFys;
    };
    constexpr Case kCases[] = {
        {"ACI 318", 170, 12000, 80000, 10000, 60000},
        {"below the limits", 170, 4000, 40000, 4000, 40000},
        {"ACI 318, an earlier edition", 112, 12000, 80000, 10000, 60000},
        {"ACI 318M", 184, 80, 500, 68.89, 420},
        {"KDS, limit not raised", 199, 80, 700, 70.56, 500},
        {"IS 456, no limits", 114, 120, 700, 120, 700},
        {"EN 1992-1-1, no limits here", 122, 120, 500, 120, 500},
        {"kgf/cm2, no limits", 102, 900, 5000, 900, 5000},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        // The limits on f'c are squares of limits on its root: 100^2 = 10000 in psi, 8.3^2 = 68.89
        // for ACI 318M and 8.4^2 = 70.56 for KDS.
        EXPECT_NEAR(CRCSCalcVN::GetFck(c.code, c.fck), c.limitedFck, 1e-9);
        EXPECT_EQ(CRCSCalcVN::GetFys(c.code, c.fys, false), c.limitedFys);
    }
    // The flag raises the KDS limit from 500 to 600, and 700 is still cut.
    EXPECT_EQ(CRCSCalcVN::GetFys(199, 700, true), 600);
    EXPECT_EQ(CKeldraRC(184).Get_MaxFys_Shear(184, -1, false, true), 0);
}

TEST(Shear, Walls)
{
    const CKeldraRC rc(199);
    // A wall under 199 stops at 2/3 sqrt(36) x 200000 = 800000, below the 1232640 that Calc_Vsmax
    // gives for the same section.
    EXPECT_NEAR(rc.CalcVsmaxWall(199, 36, 200, 1000, 1), 800000, 1e-6);
    // The code argument decides, not the code the object was built with: 0.66 sqrt(36) x 200000 x
    // 0.75 = 594000, where the 2/3 of 199 would give 600000.
    EXPECT_NEAR(rc.CalcVsmaxWall(184, 36, 200, 1000, 0.75), 594000, 1e-6);
    EXPECT_NEAR(rc.CalcphiVsmaxWall(184, 36, 200, 1000, 0.75), 0.75 * 594000, 1e-6);
    EXPECT_NEAR(rc.Calc_Vsmax(199, 36, 200, 1000, 1), 0.2 * 0.856 * 36 * 200000, 1e-6);
}

TEST(Shear, StirrupSpacing)
{
    const CKeldraRC rc(131);
    // Here 8 x 25 and 800 / 4 both give 200. With the 16 mm bar 8 x 16 = 128 governs.
    EXPECT_EQ(rc.Get_MaxSpace_Stirrup(131, 25, 10, 800, true), 200);
    EXPECT_EQ(rc.Get_MaxSpace_Stirrup(131, 16, 10, 800, true), 128);
    // Half the depth applies up to a cap: 750 is cut to 600 here, and 30 in to 24 in on the next
    // line.
    EXPECT_EQ(rc.Get_MaxSpace_Stirrup(131, 25, 10, 1500, false), 600);
    EXPECT_EQ(rc.Get_MaxSpace_Stirrup(188, 1, 0.5, 60, false), 24);
    EXPECT_EQ(rc.Get_MaxSpace_Stirrup(116, 25, 10, 800, true), 0);
}

DGNCALC_CONC_VC_2WAY Punching(int code, double d)
{
    DGNCALC_CONC_VC_2WAY rec;
    rec.nDgnCode = code;
    rec.dFck = 36;
    rec.dEffDepth = d;
    rec.dBo = 2000;
    rec.dAlphas = 40;
    rec.dBetac = 2;
    rec.dRho = 0.01;
    rec.dLambda = 1;
    return rec;
}

TEST(Punching, LeastOfThreeStresses)
{
    const CKeldraRC rc(184);
    DGNCALC_CONC_VC_2WAY rec = Punching(184, 200);
    EXPECT_TRUE(rc.Calc2WayVc(rec, false));
    // alpha d / bo is 40 x 200 / 2000 = 4, so the three stresses are 0.17 (1 + 2/2) 6 = 2.04,
    // 0.083 (2 + 4) 6 = 2.988 and 0.33 x 6 = 1.98.
    EXPECT_NEAR(rec.dVc1, 2.04, 1e-9);
    EXPECT_NEAR(rec.dVc2, 2.988, 1e-9);
    EXPECT_NEAR(rec.dVc, 1.98, 1e-9);
    // With true the stress is turned into a force over bo d: 1.98 x 2000 x 200 = 792000.
    rc.Calc2WayVc(rec, true);
    EXPECT_NEAR(rec.dVc, 792000, 1e-3);

    rec.dBetac = 0;
    rc.Calc2WayVc(rec, true);
    EXPECT_EQ(rec.dVc, 0.0) << "unknown column shape";
}

// A long column, a large perimeter and the upper value govern in turn: ACI 318 table 22.6.5.2, KCI 7.12.2.
TEST(Punching, EachStressOfEachFamily)
{
    struct Case
    {
        const char* name;
        int code;
        double fck, byShape, byPerimeter, limit;  // beta 4, alpha d / bo = 1
    };
    constexpr Case kCases[] = {
        {"ACI 318M", 184, 36, 1.53, 1.494, 1.98},
        {"ACI 318, psi", 183, 3600, 180, 180, 240},
        {"KCI", 116, 36, 1.5, 1.5, 2.0},
        {"the same in ksi", 200, 36 / 6.895, 1.5 / 6.895, 1.5 / 6.895, 2.0 / 6.895},
        {"ksi, forces in lbf", 169, 36 / 6.895, 1.5 / 6.895, 1.5 / 6.895, 2.0 / 6.895}};
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        DGNCALC_CONC_VC_2WAY rec = Punching(c.code, 50);
        rec.dFck = c.fck;
        rec.dBetac = 4;
        EXPECT_TRUE(CKeldraRC(c.code).Calc2WayVc(rec, false));
        EXPECT_NEAR(rec.dVc1, c.byShape, 1e-9);
        EXPECT_NEAR(rec.dVc2, c.byPerimeter, 1e-9);
        EXPECT_NEAR(rec.dVc3, c.limit, 1e-9);
    }
}

TEST(Punching, ByDepthOfCompressionZone)
{
    const CKeldraRC rc(132);
    DGNCALC_CONC_VC_2WAY rec = Punching(132, 300);
    rc.Calc2WayVc(rec, false);
    EXPECT_NEAR(rec.dPerimFactor, 0.244949, 1e-6);  // 4 / sqrt(40 2000 / 300)
    EXPECT_NEAR(rec.dCotPsi, 4.582576, 1e-6);       // sqrt(1.2 (1.2 + 24)) / 1.2
    EXPECT_NEAR(rec.dCu, 100.0, 1e-9);              // 300 (25/60 - 3/36)
    // The depth factor is 1 at a depth of 300, which leaves 0.244949 x 1.2 x 4.582576 x 100 / 300.
    EXPECT_NEAR(rec.dVc, 0.448999, 1e-6);
    // The limit is a force even when a stress was asked for: 0.58 x 36 x 2000 x 100.
    EXPECT_NEAR(rec.dVcLimit, 4176000, 1e-3);

    struct Case
    {
        int code;
        double d, ks;
    };
    // (300 / d)^0.25 is 1.189 at 150 and 0.740 at 1000. Code 132 holds it between 0.75 and 1.1,
    // while 131 caps it at 1 and leaves 0.740 as it is.
    for (const Case& c : {Case{132, 150, 1.1}, {131, 150, 1.0}, {132, 1000, 0.75}, {131, 1000, 0.740083}}) {
        rec = Punching(c.code, c.d);
        rc.Calc2WayVc(rec, false);
        EXPECT_NEAR(rec.dKs, c.ks, 1e-6) << c.code << ", d " << c.d;
    }
    rec = Punching(132, 0);
    rc.Calc2WayVc(rec, true);
    EXPECT_EQ(rec.dVc, 0.0);
}

TEST(Shear, ThetaAndBeta)
{
    struct Case
    {
        const char* name;
        double strain, x;
        bool withoutStirrups;
        double theta, beta;
    };
    constexpr Case kCases[] = {
        {"between breakpoints", 0.0003, 0.11, false, 31.4, 2.42},
        {"strain beyond the table", 0.0012, 0.05, false, 36.4, 2.23},
        {"stress beyond the table", 0.0012, 0.30, false, 35.8, 1.50},
        {"first cell", -0.001, 0.01, false, 22.3, 6.32},
        {"a spacing within the tolerance of its row", 0.0, 10.00000005, true, 29.3, 4.89},
        {"both beyond the table", 0.003, 100, true, 72.4, 0.62},
    };
    struct Tables : CKeldraRC
    {
        using CKeldraRC::CKeldraRC;
        using CKeldraRC::Get_ThetaBetaTable;
    };
    const Tables rc(186);
    for (const Case& c : kCases) {
        const auto [theta, beta] = rc.Get_ThetaBetaTable(c.strain, c.x, c.withoutStirrups);
        // Table cells come back as they stand, without interpolation, so exact equality holds.
        // Arguments off the table take its outermost row or column.
        EXPECT_EQ(theta, c.theta) << c.name;
        EXPECT_EQ(beta, c.beta) << c.name;
    }
}

}  // namespace
