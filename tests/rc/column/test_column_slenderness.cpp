/*
 * Checks how the end moments of a slender column grow into design moments under many design codes,
 * against values worked out by hand. SlenderColumn derives from the class under test, so a test
 * writes the inputs straight into its members, calls Moment() and then reads the magnifiers,
 * limits and case numbers that the call left behind. EuropeanColumn adds the steel and strengths
 * that the nominal-curvature method needs. Order matters: SetMoments also overwrites the
 * first-order moment dMu, so a test that wants another value there must set it afterwards.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_rc.h"
#include "keldra/keldra_rc_force_by_slender.h"

namespace {

// Column 400 x 400, 5 m long, in N and mm; the moments stand at both ends about one axis. The critical load
// is pi^2 (0.4 Ec Ig / 1.6) / l0^2 = 5236 kN.
struct SlenderColumn : CKeldra_RC_ForceBySlender
{
    explicit SlenderColumn(int code, bool first = true) : axis(first), i(first ? 0 : 1), dir(1 - i)
    {
        // Reset comes first, or it would undo the inputs set below.
        Reset_Variables();
        nDgnCode = code;
        bBraced[i] = true;
        dK[i] = 1;
        dLu[i] = 5000;
        // 0.3 x 400, which makes k lu / r = 5000 / 120 = 41.667 in the tests that keep it.
        dR[i] = 120;
        dIg[i] = std::pow(400.0, 4) / 12;
        dDim[0] = dDim[1] = 400;
        dEc = 24870;
        dFck = 28;
        dAg = 160000;
        dPhi[PhiPlace::Spiral] = 0.75;
        dPhi[PhiPlace::Tied] = 0.7;
        dPu = 1600e3;
        // Dead and live load add up to dPu, and 960 / 1600 is 0.6. The user's beta and, with end
        // moments of 100 kNm, the permanent moment of 60 give the same 0.6. So each family of
        // codes arrives at 1 + 0.6 = 1.6 and the same critical load, whichever share it reads.
        dPD = 960e3;
        dPL = 640e3;
        dUserBetaBraced[i] = dUserBetaSway[i] = 0.6;
        dMPermanent[0][i] = 60e6;
        // With the least eccentricity on, small end moments would be replaced and the other tests
        // would measure that instead.
        nEccnMinAxes = SlenderAxes::None;
    }
    // Non-sway and sway moments at the ends, kNm. End I is the one to design.
    void SetMoments(double MI, double MJ, double MIs = 0, double MJs = 0)
    {
        dMNonSway[0][i] = MI * 1e6;
        dMNonSway[1][i] = MJ * 1e6;
        dMSway[0][i] = MIs * 1e6;
        dMSway[1][i] = MJs * 1e6;
        // The first-order moment is the whole moment at end I, gravity and lateral together.
        dMu[i] = (MI + MIs) * 1e6;
    }
    void SetStorey(double Q, double Pc)
    {
        dStoreyPu = 10000e3;
        dStoreyHeight = 4000;
        dStoreyVu[dir] = 500e3;
        // The stability index solved for the drift: Q = Pu x drift / (Vu x height). Q = 0.2 gives
        // 40 mm, and 10000 x 40 / (500 x 4000) is 0.2 again.
        dStoreyDrift[dir] = Q * 500e3 * 4000 / 10000e3;
        dStoreyPc[i] = Pc * 1e3;
    }
    double Moment() { return Get_ForceBySlender(axis, depths) / 1e6; }

    bool axis;
    // dir is initialised from i, so i must stay declared before it. Storey shear and drift are
    // stored under the other index than the moments they cause.
    int i, dir;
    double depths[2] = {350, 350};
};

// Equal end moments of 100 kNm in single curvature: Cm = 1, limit 34 - 12 = 22, k lu / r = 41.7.
TEST(ColumnSlenderness, BracedColumnInEveryFamilyOfCodes)
{
    struct Case
    {
        const char* name;
        int code;
        double moment, magnifier;
        bool byMoment = false;  // the sustained share
    };
    constexpr Case kCases[] = {
        // ACI 318 6.6.4.5.2: 1 / (1 - 1600 / (0.75 x 5236.4))
        {"ACI 318", 117, 168.75, 1.6875},
        {"KDS", 131, 168.75, 1.6875},
        {"stiffness 0.25 Ec Ig", 154, 168.75, 1.6875},
        // ACI 318-89 10.11.5.1 with phi 0.7 and the dead share of the load, 960 / 1600
        {"dead load, cm", 104, 177.46, 1.7746},
        {"dead load, cm, both parts", 105, 177.46, 1.7746},
        {"dead load, in", 112, 177.46, 1.7746},
        // AASHTO LRFD 4.5.3.2.2b with the permanent share of the moment, 60 / 100
        {"AASHTO LRFD", 151, 177.46, 1.7746, true},
        {"AASHTO LRFD, later edition", 194, 177.46, 1.7746, true},
        {"permanent moment, in", 155, 177.46, 1.7746, true},
        // ACI 318-11 10.10.2.1: no more than 1.4 times the first-order moment
        {"capped at 1.4", 135, 140.0, 1.4},
        {"code without a slenderness rule", 106, 100.0, 1.7746},
    };
    for (const Case& c : kCases) {
        for (const bool first : {true, false}) {
            SCOPED_TRACE(c.name);
            // The share that the family must not read is set to 1 N or 1 Nmm, practically none. A
            // code that reads the wrong one gets a larger critical load and misses the expected
            // moment.
            SlenderColumn column(c.code, first);
            (c.byMoment ? column.dPD : column.dMPermanent[0][column.i]) = 1;
            column.SetMoments(-100, -100);
            EXPECT_NEAR(std::fabs(column.Moment()), c.moment, 0.02);
            // The same object runs again with the signs turned, so nothing may carry over from the
            // call before.
            column.SetMoments(100, 100);
            EXPECT_NEAR(column.Moment(), c.moment, 0.02);
            // In the row without a slenderness rule the magnifier is still reported as 1.7746,
            // while the moment stays at 100.
            EXPECT_NEAR(column.dDeltaNs[column.i], c.magnifier, 2e-4);
            EXPECT_NEAR(column.dStiffness[column.i][2], 5236.4e3, 0.1e3);
            EXPECT_NEAR(column.dRatio[column.i], 41.667 / 22, 1e-3);
            EXPECT_TRUE(column.bSlender[column.i] && column.bComplete[column.i]);
        }
    }
}

// 1 / (1 - 1600 / (0.65 x 5236.4)) with the factor of ties that the code itself has.
TEST(ColumnSlenderness, FactorsOfTheCode)
{
    SlenderColumn column(112);
    ASSERT_TRUE(CKeldraRC(112).Get_DgnConPhiDef(112, column.dPhi, FactorSet::Basic));
    // Loading the code's factors must not disturb the concrete strength already set.
    EXPECT_EQ(column.dFck, 28);
    column.SetMoments(100, 100);
    EXPECT_NEAR(column.Moment(), 188.71, 0.02);
}

TEST(ColumnSlenderness, LimitsByEndMoments)
{
    struct Case
    {
        const char* name;
        int code;
        bool braced;
        double MI, MJ, limit;
        int limitCase;
    };
    // Most limits follow 34 - 12 M1 / M2, negative for double curvature: 34 + 12 x 0.25 = 37, and
    // 46 cut to 40 except for AASHTO. Sway gives 22. Without moments the families differ: KDS
    // assumes the ratio 1, the others -1, with or without the cut. Case 0 stands for no moments, 1
    // for single curvature, 2 for double and 3 for sway.
    constexpr Case kCases[] = {
        {"double curvature at most 40", 117, true, 100, -100, 40, 2},
        {"double curvature", 117, true, 100, -25, 37, 2},
        {"single curvature", 117, true, 50, 100, 28, 1},
        {"one end without moment", 117, true, 0, 100, 34, 1},
        {"sway", 117, false, 100, -100, 22, 3},
        {"AASHTO without the bound", 151, true, 100, -100, 46, 2},
        {"capped family", 135, true, 100, -100, 40, 2},
        {"moments of gravity, larger at I", 135, true, 100, 50, 28, 1},
        {"moments of gravity, larger at J", 135, true, 50, 100, 28, 1},
        {"no moments, KDS", 131, true, 0, 0, 22, 0},
        {"no moments, dead-load family", 105, true, 0, 0, 40, 0},
        {"no moments, AASHTO", 151, true, 0, 0, 46, 0},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        SlenderColumn column(c.code);
        column.SetMoments(c.MI, c.MJ);
        // Called on its own, without Moment(). The result is slenderness over limit, so above 1
        // the column is slender: 41.667 / 28 = 1.488.
        EXPECT_NEAR(column.Check_Slender(true, c.braced), 41.667 / c.limit, 1e-3);
        EXPECT_DOUBLE_EQ(column.dLambdaLimit[0], c.limit);
        EXPECT_EQ(column.nLimitCase[0], c.limitCase);
    }
}

// Equivalent-moment factor of ACI 318 6.6.4.5.3 and the least value that KDS codes drop.
TEST(ColumnSlenderness, EquivalentMomentFactor)
{
    struct Case
    {
        const char* name;
        int code;
        double MI, MJ, user, Cm;
        bool braced = true;
    };
    // Cm = 0.6 + 0.4 M1 / M2: 50 / 100 gives 0.8, and 90 / -100 gives 0.24, raised to 0.4 where
    // the least value applies. A given factor wins over the formula, and 0 means none is given.
    constexpr Case kCases[] = {
        {"single curvature", 117, 50, 100, 0, 0.8}, {"double curvature", 117, 50, -100, 0, 0.4},
        {"at least 0.4", 117, 90, -100, 0, 0.4},    {"KDS without a least value", 131, 90, -100, 0, 0.24},
        {"no moments", 117, 0, 0, 0, 1.0},          {"given", 117, 50, 100, 0.3, 0.3},
        {"AASHTO LRFD", 194, 50, 100, 0, 0.8},      {"the same, sway", 194, 50, 100, 0, 1.0, false},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        SlenderColumn column(c.code);
        column.SetMoments(c.MI, c.MJ);
        column.dUserCm[0] = c.user;
        column.bBraced[0] = c.braced;
        column.Moment();
        EXPECT_NEAR(column.dCm[0], c.Cm, 1e-12);
    }
}

// Sway: 60 kNm of gravity and 40 kNm of lateral load at end I.
TEST(ColumnSlenderness, SwayMagnifier)
{
    struct Case
    {
        const char* name;
        int code;
        double Q, storeyPc, ds, moment;
        bool braced = false;
        double given = 0;
    };
    // With 60 and 40 kNm, Q = 0.2 gives 1 / 0.8 = 1.25 and 60 + 1.25 x 40 = 110. KDS multiplies
    // that by 1.2 as well, 132. Q = 0.5 gives 2, above 1.5, so the storey's critical load takes
    // over where known: 1 / (1 - 10000 / (0.75 x 40000)) = 1.5. 99.99 marks instability, also when
    // the denominator is exactly 0. A braced column takes 1.2 x 100.
    constexpr Case kCases[] = {
        {"1 / (1 - Q)", 117, 0.2, 0, 1.25, 110},
        {"both magnifiers, KDS", 131, 0.2, 0, 1.25, 132},
        {"above 1.5: storey's critical load", 117, 0.5, 40000, 1.5, 120},
        {"Q = 1", 117, 1.0, 40000, 1.5, 120},
        {"no drift: the same", 117, 0, 40000, 1.5, 120},
        {"above 1.5 without that load", 117, 0.5, 0, 2, 140},
        {"Q = 1 without that load", 117, 1.0, 0, 99.99, 60 + 99.99 * 40},
        {"braced without that load", 117, 0.5, 0, 1, 120, true},
        {"no storey data", 117, 0, 0, 1, 100},
        {"braced", 117, 0, 40000, 1, 120, true},
        {"storey beyond its critical load", 117, 0.5, 12000, 99.99, 60 + 99.99 * 40},
        {"storey at its critical load", 117, 0.5, 10000 / 0.75, 99.99, 60 + 99.99 * 40},
        {"capped family", 135, 0.5, 12000, 1.4, 1.2 * 60 + 1.4 * 40},
        {"given, both magnifiers", 154, 0, 0, 1.5, 144, false, 1.5},
        {"given, braced", 154, 0, 0, 1.5, 120, true, 1.5},
    };
    for (const Case& c : kCases) {
        for (const bool first : {true, false}) {
            SCOPED_TRACE(c.name);
            SlenderColumn column(c.code, first);
            column.bBraced[column.i] = c.braced;
            column.SetMoments(60, 0, 40, 0);
            column.SetStorey(c.Q, c.storeyPc);
            // A given non-sway magnifier keeps the member's own buckling out of the numbers. It
            // also shows which codes apply it to a swaying column.
            column.dUserDeltaNs[column.i] = 1.2;
            column.dUserDeltaS[column.i] = c.given;
            EXPECT_NEAR(column.Moment(), c.moment, 1e-6);
            EXPECT_NEAR(column.dDeltaS[column.i], c.ds, 1e-9);
            EXPECT_NEAR(column.dQ[column.dir], c.Q, 1e-12);
        }
    }
}

// Under gravity, and across the wind, a storey drifts too, and rounding leaves a shear, a part of the
// storey's load.
TEST(ColumnSlenderness, DriftWithoutShearMagnifiesNothing)
{
    constexpr double kUnstable = 60 + 99.99 * 40;
    // Shear is a fraction of the storey's load. A result of 100 means the drift was ignored, 140
    // that Q = 0.5 doubled the lateral part. The rows close in on the border: at Q = 5.1 a shear
    // of 1.9e-4 is taken as none and 2.1e-4 counts, while 1e-7 still counts at Q = 4.9.
    const struct
    {
        const char* name;
        double shear, Q, moment, height = 4000;
    } kCases[] = {{"results", 1e-13, 0.5, 100},
                  {"rounded forces", 3e-7, 18, 100},
                  {"forces of three digits", 1.9e-4, 5.1, 100},
                  {"small wind", 2.1e-4, 5.1, kUnstable},
                  {"unit load", 1e-7, 0.5, 140},
                  {"unit load, unstable", 1e-7, 4.9, kUnstable},
                  {"unit load, no height", 1e-7, 0.5, kUnstable, 0}};
    for (const auto& c : kCases) {
        SlenderColumn column(117);
        column.bBraced[column.i] = false;
        column.SetMoments(60, 0, 40, 0);
        column.SetStorey(c.Q, 0);
        // Drift and shear shrink together, which keeps Q as given. The drift must be scaled first,
        // because the factor uses the shear that the next line replaces.
        column.dStoreyDrift[column.dir] *= c.shear * column.dStoreyPu / column.dStoreyVu[column.dir];
        column.dStoreyVu[column.dir] = c.shear * column.dStoreyPu;
        column.dStoreyHeight = c.height;
        EXPECT_NEAR(column.Moment(), c.moment, 1e-6) << c.name;
    }
}

TEST(ColumnSlenderness, BracedByStabilityIndex)
{
    for (const double Q : {0.05, 0.06}) {
        SlenderColumn column(117);
        column.SetMoments(60, 60, 40, 40);
        column.SetStorey(Q, 0);
        column.bBracedByQ = true;
        column.Moment();
        // The bound of 0.05 itself still counts as braced. At 0.06 the call clears the flag that
        // the constructor had set.
        EXPECT_EQ(column.bBraced[0], Q == 0.05);
    }
}

// 15 + 0.03 h = 27 mm: 43.2 kNm in place of smaller end moments.
TEST(ColumnSlenderness, LeastEccentricity)
{
    SlenderColumn column(117);
    column.SetMoments(10, 10);
    column.nEccnMinAxes = SlenderAxes::First;
    // The least moment is 1600 kN x 0.027 m = 43.2 kNm, and it is magnified like any other.
    EXPECT_NEAR(column.Moment(), 1.6875 * 43.2, 0.02);
    column.nEccnMinAxes = SlenderAxes::Second;
    // The least eccentricity now belongs to the other axis, so the 10 kNm stay and grow to 16.875.
    EXPECT_NEAR(column.Moment(), 16.875, 0.002);
    column.nEccnMinAxes = SlenderAxes::First;
    column.SetMoments(-10, -10);
    EXPECT_NEAR(column.Moment(), -1.6875 * 43.2, 0.02) << "the sign stays";
    column.SetMoments(-100, -100);
    // 100 is more than 43.2, so the least moment has no effect.
    EXPECT_NEAR(column.Moment(), -168.75, 0.02);

    // 400 x 300 bent equally about both axes: depth 700 / sqrt(2) = 495 where the code looks along the load.
    struct Case
    {
        const char* name;
        int code;
        double e;
    };
    // 15 + 0.03 x 400 = 27 looks along the axis; 15 + 0.03 x 495 = 29.849 along the load. The
    // constant is 1.5 for cm and 0.6 for in, while the dimensions keep the same numbers.
    for (const Case& c : {Case{"ACI 318M", 117, 27}, Case{"mm, along the load", 154, 29.849},
                          Case{"cm", 105, 16.349}, Case{"in", 112, 15.449}}) {
        SCOPED_TRACE(c.name);
        SlenderColumn other(c.code);
        other.dDim[1] = 300;
        other.dMNonSway[0][0] = other.dMNonSway[0][1] = 50e6;
        other.Calc_EccnMinMoment(true, false, 0, 0);
        EXPECT_NEAR(other.dEccnMin[0], c.e, 1e-3);
    }
}

TEST(ColumnSlenderness, InstabilityIsNeverMistakenForNoMagnification)
{
    struct Case
    {
        const char* name;
        double Pu, Ec;
    };
    // 0.75 x 5236 = 3927 kN is less than 4000, and without stiffness the critical load is 0. Both
    // would make the plain formula negative or undefined; the result is the limit of 99.99 x 100
    // kNm instead.
    for (const Case& c : {Case{"above 0.75 Pc", 4000e3, 24870}, Case{"no stiffness", 1600e3, 0}}) {
        SCOPED_TRACE(c.name);
        SlenderColumn column(117);
        column.SetMoments(100, 100);
        column.dPu = c.Pu;
        column.dEc = c.Ec;
        EXPECT_NEAR(column.Moment(), 9999, 1e-6);
        EXPECT_EQ(column.nMagCase[0], SlenderMagCase::Unstable);
    }
}

TEST(ColumnSlenderness, MomentsOfAnAnalysisGrowByDeflection)
{
    SlenderColumn column(117);
    column.SetMoments(100, 100);
    column.nMomentSource = SlenderMoments::FromAnalysis;
    column.dMAnalSway[0] = -60e6;
    column.dMAnalNonSway[0] = -20e6;
    column.dDeflection[1] = 10;
    column.dMu[0] = -80e6;
    // The moments of the analysis, -60 and -20, replace those of SetMoments. The deflection adds
    // 1600 kN x 10 mm = 16 kNm in their direction, giving -96.
    EXPECT_NEAR(column.Moment(), -(80 + 1600 * 0.010), 1e-9);
    column.dLu[0] = 1000;
    // At 1 m the slenderness is 8.3, below the limit, and nothing is added.
    EXPECT_NEAR(column.Moment(), -80, 1e-9);
}

TEST(ColumnSlenderness, TensionKeepsTheEndMoment)
{
    SlenderColumn column(117);
    column.SetMoments(-70, 30, -10, 5);
    // Compression is positive, so the smallest tension already switches magnification off, and the
    // slenderness results read 0.
    column.dPu = -1;
    EXPECT_NEAR(column.Moment(), -80, 1e-9);
    EXPECT_EQ(column.dRatio[0], 0);
    EXPECT_EQ(column.dLambda[0], 0);
    EXPECT_NEAR(column.dEndM[0][0], 35e6, 1e-3);  // end J first
    EXPECT_NEAR(column.dEndMPart[0][2], -10e6, 1e-3);
}

// So that a section with more bars on one side is checked for the side that the load stretches.
TEST(ColumnSlenderness, MirroredMomentsGiveTheMirroredMoment)
{
    for (const int code : {104, 105, 106, 112, 117, 122, 124, 135, 151, 154, 155, 189})
        for (const double Pu : {1000e3, -100e3})
            for (const double length : {1000.0, 6000.0}) {
                double moments[2];
                for (const int sign : {1, -1}) {
                    SlenderColumn column(code);
                    column.dPu = Pu;
                    column.dLu[0] = length;
                    // The nominal-curvature code in the list needs this strength, which the base
                    // fixture doesn't set.
                    column.dFcd = 20;
                    column.SetMoments(sign * 80, sign * 60, sign * 20, sign * 10);
                    column.dMu[0] = sign * 100e6;
                    // Index 0 holds the result for positive moments, index 1 the one for negative.
                    moments[sign < 0] = column.Moment();
                }
                EXPECT_NEAR(moments[1], -moments[0], 1e-9) << code << " " << Pu << " " << length;
                EXPECT_GE(moments[0], 100 - 1e-9) << code;
            }
}

// Gravity -60 and lateral 65 kNm: magnified twice, gravity decides which side is bent.
TEST(ColumnSlenderness, PartsOfOppositeSignsBendTheSideOfTheirMagnifiedSum)
{
    for (const int code : {104, 155, 156}) {
        SlenderColumn column(code);
        column.dUserDeltaNs[0] = 2;
        column.SetMoments(-60, -60, 65, 65);
        // Gravity doubles to -120 although the first-order sum is +5. Code 104 adds the lateral
        // part with its sign, -120 + 65 = -55; the other two add the sizes and keep the side of
        // gravity, -(120 + 65) = -185.
        EXPECT_NEAR(column.Moment(), code == 104 ? -55 : -185, 1e-9) << code;
    }
}

// Ends 0 and 100 kNm; the codes read end I alone, or come out below the larger end.
TEST(ColumnSlenderness, TheFirstOrderMomentIsTheLeast)
{
    struct Case
    {
        const char* name;
        int code;
        double Pu, Mu, moment;
    };
    constexpr Case kCases[] = {
        {"nominal curvature", 122, 100e3, 100, 100},
        {"nominal curvature, negative", 122, 100e3, -100, -100},
        {"no method", 106, 100e3, 100, 100},
        {"no method, negative", 106, 100e3, -100, -100},
        {"end I alone", 104, 100e3, 100, 100},
        {"AASHTO", 151, 100e3, 100, 100},
        {"a rounding above the larger end", 117, 100e3, -100 - 1e-6, 100},
        {"tension", 117, -100e3, -100, -100},
        {"tension, nominal curvature", 122, -100e3, 100, 100},
    };
    for (const Case& c : kCases) {
        for (const bool first : {true, false}) {
            SCOPED_TRACE(c.name);
            SlenderColumn column(c.code, first);
            // A short column isn't magnified, so what is left is the comparison with dMu.
            column.dLu[column.i] = 1000;
            column.dFcd = 20;
            column.SetMoments(0, 100);
            column.dPu = c.Pu;
            // SetMoments has just written end I's 0 here, so this has to follow it. In the
            // rounding row dMu is 1 Nmm beyond the larger end and negative, and that must not turn
            // the sign of the result.
            column.dMu[column.i] = c.Mu * 1e6;
            EXPECT_NEAR(column.Moment(), c.moment, 1e-9);
            EXPECT_NEAR(column.dMc[column.i], c.moment * 1e6, 1e-3);
        }
    }
}

// EN 1992-1-1 with As 4000, fyd 434.78, fcd 20, d 350, r = 400 / sqrt(12): n = 0.5, omega = 0.5435,
// Kr = 1.0435 / 1.1435 = 0.9126, 1/r = 0.9126 x 0.0021739 / (0.45 x 350) = 1.2596e-5, e2 = 31.49 mm,
// M2 = 50.38 kNm.
struct EuropeanColumn : SlenderColumn
{
    explicit EuropeanColumn(bool first = true) : SlenderColumn(122, first)
    {
        dR[i] = 400 / std::sqrt(12.0);
        dAs = 4000;
        dFyd = 500 / 1.15;
        dEs = 200000;
        dFcd = 20;
        // With this off, omega comes from the steel: 4000 x 434.78 / (160000 x 20) = 0.5435.
        bDefaultOmega = false;
    }
};

TEST(ColumnNominalCurvature, DesignMoment)
{
    struct Case
    {
        const char* name;
        bool braced;
        double MI, MJ, Mu, moment, limit;
    };
    // Limits: 20 x 0.7 x sqrt(2.087) (1.7 - rm) / sqrt(0.5) = 28.602 (1.7 - rm).
    constexpr Case kCases[] = {
        {"equal ends", true, 100, 100, 0, 150.38, 20.02},
        {"equal ends, negative", true, -100, -100, 0, -150.38, 20.02},
        {"0.6 M02 + 0.4 M01 + M2", true, 60, 100, 0, 84 + 50.38, 31.46},
        {"the larger end governs", true, 0, 200, 0, 200, 48.62},
        {"first-order moment governs", true, 100, 100, -170, -170, 20.02},
        {"sway", false, 60, -100, 0, -150.38, 20.02},
    };
    for (const Case& c : kCases) {
        for (const bool first : {true, false}) {
            SCOPED_TRACE(c.name);
            EuropeanColumn column(first);
            column.bBraced[column.i] = c.braced;
            column.SetMoments(c.MI, c.MJ);
            // Zero takes the first-order moment out of play, except in the row with -170.
            column.dMu[column.i] = c.Mu * 1e6;
            column.dR[column.i] /= 2;               // 86.6 is above every limit of the table
            // depths[0] belongs to positive moments, depths[1] to negative. Reading the wrong one
            // would make the curvature 3.5 times as large and fail the check of dE2.
            column.depths[c.MJ < 0 ? 0 : 1] = 100;  // that of the other sign
            EXPECT_NEAR(column.Moment(), c.moment, 0.01);
            EXPECT_NEAR(column.dLambdaLimit[column.i], c.limit, 0.01);
            EXPECT_NEAR(column.dE2[column.i], 31.49, 0.01);
        }
    }
}

TEST(ColumnNominalCurvature, NotSlender)
{
    struct Case
    {
        const char* name;
        double Pu, fcd, r;
    };
    for (const Case& c : {Case{"no axial force", 0, 20, 115}, Case{"no concrete strength", 1600e3, 0, 115},
                          Case{"no radius of gyration", 1600e3, 20, 0}}) {
        SCOPED_TRACE(c.name);
        EuropeanColumn column;
        column.SetMoments(-80, 100);
        column.dPu = c.Pu;
        column.dFcd = c.fcd;
        column.dR[0] = c.r;
        // Without one of these inputs the method steps aside: end I's moment comes back as it is,
        // although end J's is larger, and the ratio is 0.
        EXPECT_NEAR(column.Moment(), -80, 1e-9);
        EXPECT_EQ(column.dRatio[0], 0);
    }
}

TEST(ColumnNominalCurvature, FrameMethodForBothAxes)
{
    EuropeanColumn column;
    // The constructor prepares one axis only, and this method works on both at once.
    for (int axis = 0; axis < 2; ++axis) {
        column.dK[axis] = 1;
        column.dLu[axis] = 5000;
        column.dR[axis] = 400 / std::sqrt(12.0);
        column.dMPermanent[0][axis] = column.dMPermanent[1][axis] = 100e6;
    }
    const auto run = [&](double& first, double& second) {
        // first and second go in as first-order moments and come out as design moments, so they
        // are set again before a run whose result is checked.
        column.Calc_ForceForFrameEN04(20, 500 / 1.15, 350, 350, 4000, first, second, true);
    };
    // The first axis is braced, the second sways.
    double first = -110e6, second = -30e6;
    run(first, second);
    EXPECT_NEAR(first / 1e6, -150.38, 0.01);
    // The swaying axis adds the second-order part to its own moment, 30 + 50.38; the braced one
    // uses its end moments, 100 + 50.38.
    EXPECT_NEAR(second / 1e6, -80.38, 0.01);
    // After this method dRatio holds the slenderness itself, 5000 / 115.47, not its quotient with
    // the limit.
    EXPECT_NEAR(column.dRatio[0], 43.30, 0.01);
    EXPECT_NEAR(column.dLambdaLimit[1], 20.02, 0.01);

    column.dLu[1] = 2000;
    second = -30e6;
    run(first, second);
    // 2000 / 115.47 = 17.3 is below the limit of 20.02, so the moment passes through unchanged.
    EXPECT_EQ(second, -30e6);
    EXPECT_EQ(column.dM2Ec[1], 0);

    // Unequal negative ends: limit 28.602 x 1.1, 0.6 x 100 + 0.4 x 60 + 50.38.
    column.dMPermanent[0][0] = -60e6;
    column.dMPermanent[1][0] = -100e6;
    first = -110e6;
    run(first, second);
    EXPECT_NEAR(column.dLambdaLimit[0], 31.46, 0.01);
    EXPECT_NEAR(first / 1e6, -134.38, 0.01);

    // Double curvature raises the limit of a braced column, 28.602 x 2.3, and not that of one that sways.
    column.dMPermanent[0][0] = 60e6;
    column.dMPermanent[1][1] = -100e6;
    run(first, second);
    EXPECT_NEAR(column.dLambdaLimit[0], 65.78, 0.01);
    EXPECT_NEAR(column.dLambdaLimit[1], 20.02, 0.01);

    // Without end moments the design moment is the equivalent one.
    column.dMPermanent[0][0] = column.dMPermanent[1][0] = 0;
    first = -110e6;
    run(first, second);
    EXPECT_NEAR(first / 1e6, -160.38, 0.01);

    column.dPu = 0;
    first = 1;
    run(first, second);
    // Without axial force the call returns with the moments untouched.
    EXPECT_EQ(first, 1);
}

}  // namespace
