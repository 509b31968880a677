// Allowable stresses and plate limits by grade, design code and thickness. N and mm.
#include <gtest/gtest.h>

#include <array>
#include <cmath>

#include "keldra/keldra_acs_design.h"

namespace {

using namespace MaterialIndex;

constexpr double kNone = -1;     // false, with the result 0
constexpr double kPassed = 999;  // what the outputs hold before a call

// The table operations with their results as values.
struct Designer : CKeldra_ACSDesign
{
    // The design code is fixed per object, so a row that builds its own Designer shares no state
    // with the next.
    explicit Designer(int code) { Set_DgnCode(code); }

    // Every output starts at 999, a value that shows whether a call wrote to it. The name unused
    // marks the slots in which no result is expected; one object passes it to several parameters
    // at once.
    double b1 = kPassed, b2 = kPassed, b3 = kPassed, unused = kPassed, result = kPassed;
    double factor = 1;

    // Folds the returned flag and the result into one number. True gives the result itself, so 999
    // means true with nothing written. False gives -1 when the result is 0 and the negated result
    // otherwise: -999 is a refusal that wrote nothing, -140 a refusal that still left 140. A plain
    // 0 can therefore only come from a call that returned true.
    double Of(bool valid) const { return valid ? result : result == 0 ? kNone : -result; }
    double Tension(unsigned m, double t)
    {
        return Of(Get_AlwAxialTensionStress(m, t, unused, b1, b2, b3, unused, result, true, factor));
    }
    double Shear(unsigned m, double t)
    {
        return Of(Get_AlwShearStress(m, t, unused, b1, b2, b3, unused, result, true, factor));
    }
    double Column(unsigned m, double t, double slenderness)
    {
        return Of(Get_AlwAxialCompressionStressNotLocalBuckling(m, t, slenderness, unused, b1, b2, b3, unused,
                                                                result, true, factor));
    }
    // With the defaults the web to flange ratio is 1 and K is 2, so a row only names them when it
    // tests their influence.
    double Flange(unsigned m, double t, double lOverB, double AwOverAc = 1, double K = 2)
    {
        return Of(
            Get_AlwFlexuralCompressionStress(m, t, lOverB, AwOverAc, K, b1, b2, b3, result, true, factor));
    }
    // byRatio chooses between a stress that depends on d / t and a constant one.
    double PipeShear(unsigned m, double t, double d, bool byRatio = true)
    {
        return Of(Get_AlwShearStressOfPipe(m, byRatio, t, d, result, true, factor));
    }
    double Supported(unsigned m, double t, double b, double f = 1)
    {
        // The library takes width, gradient and then thickness here, while the wrapper takes
        // thickness first like its neighbours. All are doubles, so a swap would compile.
        return Of(
            Get_LocalBucklingAlwStressOfBoth(m, b, f, t, unused, b1, b2, b3, unused, result, true, factor));
    }
    double Outstand(unsigned m, double t, double b)
    {
        return Of(Get_LocalBucklingAlwStressOfFree(m, t, b, b1, b2, b3, result, true, factor));
    }
    double Stiffened(unsigned m, double t, double b, double n = 1)
    {
        // The 1 is the gradient and n the number of panels; both divide the width to thickness
        // ratio.
        return Of(Get_LocalBucklingAlwStressOfStiffenedPlate(m, t, b, 1, n, unused, b1, b2, b3, unused,
                                                             result, true, factor));
    }
    double Pipe(unsigned m, double t, double R)
    {
        return Of(Get_LocalBucklingAlwStressOfPipe(m, t, R, 1, result, true, factor));
    }
    double LeastThickness(unsigned m, double t, double b, double f = 1)
    {
        // This operation takes no factor, so setting factor has no effect on it.
        return Of(Get_MinThicknessOfBothFixed(m, t, b, f, b1, b2, b3, result));
    }
    std::array<double, 3> Bands() const { return {b1, b2, b3}; }
};

struct Case
{
    const char* name;
    double actual, expected;
};

// The list is built before the loop runs, so every call has been made by the time the first value
// is compared. The tolerance of 0.005 suits expected values rounded to two decimals.
void ExpectAll(std::initializer_list<Case> cases)
{
    for (const Case& c : cases) EXPECT_NEAR(c.actual, c.expected, 0.005) << c.name;
}

// One grade for each behaviour the tables distinguish, used by the sweeps below. A grade with a
// curve of its own belongs here, or the sweeps will not see it.
constexpr unsigned kOfEachKind[] = {SS400, SM490,    SM490TMC, SM520,  SM520TMC,
                                    SM570, SM570TMC, HSB500,   HSB600, HSB800};

TEST(AllowableStress, TensionAndShear)
{
    // Thickness bounds carry a small tolerance: 40.00000005 still counts as band 1, while
    // 80.0000001 is already too thick for HSB800. A grade or code without a table returns true and
    // leaves the caller's value, which shows as 999 and not as -1.
    ExpectAll({
        {"band 1 with its tolerance", Designer(57).Tension(SS400, 40.00000005), 140},
        {"band 2", Designer(57).Tension(SS400, 41), 130},
        {"too thick", Designer(57).Tension(SS400, 101), kNone},
        {"SM490 falls", Designer(57).Tension(SM490, 50), 175},
        {"so does SWS490", Designer(57).Tension(SWS490, 50), 175},
        {"SPS50, code 60", Designer(60).Tension(SPS50, 50), 175},
        {"TMC", Designer(58).Tension(SM490TMC, 50), 185},
        {"band 3", Designer(60).Tension(STKT590, 100), 250},
        {"HSB under any code", Designer(1).Tension(HSB500, 90), 220},
        {"HSB800", Designer(57).Tension(HSB800, 80), 380},
        {"HSB800 too thick", Designer(57).Tension(HSB800, 80.0000001), kNone},
        {"no class: the caller's", Designer(57).Tension(SS490, 20), kPassed},
        {"no table: the caller's", Designer(59).Tension(SS400, 20), kPassed},
        {"shear", Designer(57).Shear(SM570TMC, 50), 145},
        {"shear, code 60", Designer(60).Shear(SM570TMC, 50), 155},
        {"shear, HSB500", Designer(61).Shear(HSB500, 50), 130},
        {"shear, HSB800", Designer(61).Shear(HSB800, 80), 220},
        {"shear, HSB800 too thick", Designer(61).Shear(HSB800, 80.5), kNone},
    });

    // The order of these calls matters. HSB800 in shear writes no band at all, and in tension only
    // the first, so the other two must still hold 999 from construction. SS400 then fills all
    // three.
    Designer designer(57);
    designer.Shear(HSB800, 20);
    EXPECT_EQ(designer.Bands(), (std::array{kPassed, kPassed, kPassed}));
    designer.Tension(HSB800, 20);
    EXPECT_EQ(designer.Bands(), (std::array{380.0, kPassed, kPassed}));
    designer.factor = 1.25;
    // The factor applies to the result alone, 140 x 1.25 = 175; the bands come back without it.
    EXPECT_EQ(designer.Tension(SS400, 20), 175);
    EXPECT_EQ(designer.Bands(), (std::array{140.0, 130.0, 130.0}));
    EXPECT_EQ(designer.unused, kPassed);

    double braced;
    EXPECT_TRUE(designer.Get_AlwFlexuralCompressionStressTypeA(SS400, 20, braced, true, 2));
    EXPECT_EQ(braced, 140);
    // A grade without a class returns true here as well, but with the result set to 0 and not left
    // as it was.
    EXPECT_TRUE(designer.Get_AlwFlexuralCompressionStressTypeA(SS490, 20, braced, false, 0));
    EXPECT_EQ(braced, 0);
}

TEST(AllowableStress, ColumnsFlangesAndPipesInShear)
{
    // Column rows for SS400: 140 - 0.84 x (93 - 20) = 78.68 on the line, 1200000 / (6700 + 100^2)
    // = 71.86 beyond it, and 740000 / 200^2 = 18.5 under code 61. Flange rows: 140 - 1.2 x (2 x 20
    // - 9) = 102.8, and 126.8 at a ratio of 10. With K = 5 and a ratio of 29 the same line falls
    // below zero, which comes back as false with 0. The last row expects 0, not -1, so that call
    // returns true.
    ExpectAll({
        {"plateau", Designer(57).Column(SS400, 20, 20), 140},
        {"line", Designer(57).Column(SS400, 20, 93), 78.68},
        {"long column", Designer(57).Column(SS400, 20, 100), 71.86},
        {"740000", Designer(61).Column(SS400, 20, 200), 18.5},
        {"730000", Designer(61).Column(SS400, 50, 200), 18.25},
        {"TMC", Designer(61).Column(SM490TMC, 90, 112), 58.96},
        {"thick TMC as thin, code 58", Designer(58).Column(SM570TMC, 90, 90), 89.4},
        {"no thickness: untouched", Designer(57).Column(SS400, 0, 20), -kPassed},
        {"flange, plateau", Designer(57).Flange(SS400, 20, 4.5), 140},
        {"flange, line", Designer(57).Flange(SS400, 20, 20), 102.8},
        {"flange, code 60", Designer(60).Flange(SM570, 80, 13.5), 190.6},
        {"flange, heavy web", Designer(57).Flange(SS400, 20, 10, 3), 126.8},
        {"flange, too long", Designer(57).Flange(SS400, 20, 31), kNone},
        {"flange, no K", Designer(57).Flange(SS400, 20, 4, 1, 0), kNone},
        {"flange, never negative", Designer(57).Flange(SS400, 20, 29, 40, 5), kNone},
        {"flange, thick TMC as thin", Designer(57).Flange(SM490TMC, 50, 14), 152},
        {"flange, thick TMC too long", Designer(57).Flange(SM490TMC, 50, 31), kNone},
        {"pipe, parabola", Designer(57).PipeShear(SS400, 10, 1000), 61},
        {"pipe, buckling", Designer(57).PipeShear(SS400, 10, 1500), 41},
        {"pipe, too thin", Designer(57).PipeShear(SS400, 10, 2100), kNone},
        {"pipe, constant", Designer(57).PipeShear(SS400, 10, 2100, false), 50},
        {"pipe, other constant", Designer(57).PipeShear(HSB800, 10, 2100, false), 60},
        {"STKT590 always by ratio", Designer(60).PipeShear(STKT590, 10, 500, false), 126},
        {"STKT590 too thick", Designer(60).PipeShear(STKT590, 45, 500), kNone},
        {"pipe, no class", Designer(60).PipeShear(SS490, 10, 500), 0},
    });
}

// A mistyped figure shows as a step. Known step: thick S570 of code 57.
TEST(AllowableStress, ColumnCurvesFallWithoutSteps)
{
    // Slenderness advances by 0.1 and neighbouring stresses may differ by 5 percent. On the SS400
    // line a step changes about 0.08 in 78, far below that, so only a jump between two branches is
    // caught.
    for (const int code : {57, 58, 60, 61}) {
        for (const unsigned grade : kOfEachKind) {
            for (const double t : {20.0, 50.0, 80.0}) {
                // Of the three thicknesses only 80 meets this condition; the grade is still swept
                // at 20 and 50.
                if (code == 57 && grade == SM570 && t > 75) continue;
                Designer designer(code);
                for (double slenderness = 0; slenderness < 200; slenderness += 0.1) {
                    // Both neighbours come from the same object, and each call overwrites the
                    // result of the one before.
                    const double before = designer.Column(grade, t, slenderness);
                    // The assertion ends the test at the first step, since one wrong figure could
                    // otherwise report again for many slendernesses.
                    ASSERT_NEAR(designer.Column(grade, t, slenderness + 0.1), before, 0.05 * before)
                        << code << ", grade " << grade << ", t " << t << " at " << slenderness;
                }
            }
        }
    }
}

TEST(AllowableStress, LocalBuckling)
{
    // Elastic rows of supported plates follow 220000 / (b / (t f))^2: 800 / 10 = 80 gives 34.375,
    // and 1200 / 20 = 60 gives 61.11. Code 60 already uses it at 39.6, where it yields 140.29,
    // slightly above the allowable tension, while code 57 still holds 140. Outstands follow 24000
    // / (b / t)^2, so 15 gives 106.67. No width or no panel is refused with the tension left in
    // the result, hence the negative values.
    ExpectAll({
        {"supported, plateau", Designer(57).Supported(SS400, 10, 396), 140},
        {"supported, code 60", Designer(60).Supported(SS400, 10, 396), 140.29},
        {"supported, last", Designer(57).Supported(SS400, 10, 800), 34.375},
        {"supported, gradient", Designer(57).Supported(SS400, 10, 1200, 2), 61.11},
        {"supported, beyond", Designer(57).Supported(SS400, 10, 810), kNone},
        {"supported, no width: false with the tension", Designer(60).Supported(SS400, 10, 0), -140},
        {"supported, HSB800 too thick", Designer(60).Supported(HSB800, 85, 500), kNone},
        {"outstand", Designer(57).Outstand(SS400, 10, 150), 106.67},
        {"outstand, beyond", Designer(57).Outstand(SS400, 10, 170), kNone},
        {"outstand, no thickness: untouched", Designer(57).Outstand(SS400, 0, 170), -kPassed},
        {"stiffened, line", Designer(57).Stiffened(SS400, 10, 800, 2), 110},
        {"stiffened, elastic", Designer(57).Stiffened(SS400, 10, 1200, 2), 61.11},
        {"stiffened, band 2", Designer(60).Stiffened(SS400, 50, 1500), 127.8},
        {"stiffened, no panel", Designer(60).Stiffened(SS400, 50, 1500, 0), -130},
        {"pipe", Designer(57).Pipe(SS400, 10, 1000), 118.5},
        {"pipe, band 2", Designer(60).Pipe(SM570, 50, 1750), 255.9},
        {"pipe, beyond", Designer(57).Pipe(SS400, 10, 2100), kNone},
        {"pipe, STKT590 too thick", Designer(57).Pipe(STKT590, 45, 100), kNone},
        {"pipe, category: the caller's", Designer(57).Pipe(LikeS490, 10, 100), kPassed},
    });
    // At b / t = 1 a plate of 90 must carry what the grade allows in tension at 10, so thick TMC
    // plates use the thin band. The other calls exceed the ratio limits, at 4050 / 50 = 81 and
    // 1500 / 90 = 16.7, and have to be refused in spite of that relief.
    for (const unsigned tmc : {SM490TMC, SM490C_TMC, SM520TMC, SM520C_TMC, SM570TMC}) {
        Designer designer(57);
        EXPECT_EQ(designer.Supported(tmc, 90, 90), designer.Tension(tmc, 10)) << tmc;
        EXPECT_EQ(designer.Supported(tmc, 50, 4050), kNone) << tmc;
        EXPECT_EQ(designer.Outstand(tmc, 90, 1500), kNone) << tmc;
        EXPECT_EQ(designer.Stiffened(tmc, 50, 4050), kNone) << tmc;
    }
}

// With a slenderness or a ratio of 1 every formula is on its plateau, so all five stresses must
// equal the tension exactly. This ties the separate tables together: a figure changed in one and
// not in another fails here for its grade and thickness.
TEST(AllowableStress, StockyMembersAndPlatesCarryTheAllowableTension)
{
    for (const int code : {57, 60}) {
        for (const unsigned grade : kOfEachKind) {
            for (const double t : {20.0, 50.0, 80.0}) {
                Designer d(code);
                const double tension = d.Tension(grade, t);
                for (const double stress :
                     {d.Column(grade, t, 1), d.Flange(grade, t, 1), d.Supported(grade, t, t),
                      d.Outstand(grade, t, t), d.Stiffened(grade, t, t)})
                    EXPECT_EQ(stress, tension) << code << ", grade " << grade << ", t " << t;
            }
        }
    }
}

// Comparisons with NaN are false, so a check written as "too large" would let it through. The
// expected -1 asks for both a false return and a result of 0. The bad value stands for a thickness
// in some calls and for a width, diameter, ratio or slenderness in others.
TEST(AllowableStress, WhatIsNoNumberIsNotValid)
{
    Designer d(57);
    for (const double bad : {double(NAN), double(INFINITY)})
        for (const double value :
             {d.Tension(SS400, bad), d.Shear(HSB800, bad), d.Column(SS400, 10, bad), d.Flange(SS400, 10, bad),
              d.Flange(SS400, 10, 1, NAN), d.PipeShear(SS400, 10, bad), d.Supported(SS400, 10, bad),
              d.Outstand(SS400, 10, bad), d.Stiffened(SS400, 10, bad), d.Pipe(SS400, 10, bad),
              d.LeastThickness(SS400, 10, bad)})
            EXPECT_EQ(value, kNone);
    // Set last, because the factor stays in the object and would spoil the calls above.
    d.factor = NAN;
    EXPECT_EQ(d.Tension(SS400, 10), kNone);
}

// The elastic formulas are virtual, and the table operations have to reach them through the
// object. Supported and stiffened plates share one of them, outstands have the other.
TEST(AllowableStress, ADerivedClassChangesTheElasticBranches)
{
    struct Own : Designer
    {
        using Designer::Designer;
        double Get_AlwStressForLocalBucklingBoth(double, double, double, double) override { return 1; }
        double Get_AlwStressForLocalBucklingFree(double, double) override { return 2; }
    } designer(57);
    // The ratios of 60 and 15 lie in the elastic range. A stockier plate would take the plateau
    // and never reach the overrides.
    EXPECT_EQ(designer.Supported(SS400, 10, 600), 1);
    EXPECT_EQ(designer.Stiffened(SS400, 10, 600), 1);
    EXPECT_EQ(designer.Outstand(SS400, 10, 150), 2);
}

TEST(PlateLimits, RatiosAndThicknesses)
{
    const auto combined = [](int code, int n, double psi) {
        return Designer(code).Get_MaxBreadthThickRatioBothFixed4AxisAndFlexure(n, psi, 100);
    };
    // Rows that call the object directly bypass Of, so a limit that does not exist shows as 0
    // there and as -1 through LeastThickness. Thicknesses are width over limit: 560 / 58 = 9.655,
    // 490 / 50 = 9.8 for SM490 but 490 / 49 = 10 for its category, and 560 / (28 x 2) = 10 with
    // two panels. A gradient of -1 is pure bending and 1 uniform compression; -1.5 is outside the
    // range and gives 0.
    ExpectAll({
        {"outstand", Designer(57).Get_MaxBreadthThickRatioOfFreeEdge(LikeS400), 12.5},
        {"outstand, HSB500", Designer(61).Get_MaxBreadthThickRatioOfFreeEdge(HSB500), 10},
        {"outstand, HSB800", Designer(61).Get_MaxBreadthThickRatioOfFreeEdge(HSB800), 0},
        {"plain", Designer(57).Get_MaxBreadthThickRatioOfBothFixed(SM490, 1), 34},
        {"three panels", Designer(57).Get_MaxBreadthThickRatioOfBothFixed(SM490, 3), 72},
        {"STKT590", Designer(57).Get_MaxBreadthThickRatioOfBothFixed(STKT590, 1), 0},
        {"61, bending", combined(61, 1, -1), 173},
        {"61, uniform", combined(61, 1, 1), 45.5},
        {"61, two panels", combined(61, 2, 1), 65.5},
        {"61, three panels", combined(61, 3, 0), 128.7},
        {"58, bending", combined(58, 1, 0), 69},
        {"58, two panels", combined(58, 2, -0.5), 116},
        {"58, two panels compressed", combined(58, 2, 0.5), 80},
        {"58, four panels", combined(58, 4, 0), 160.6},
        {"gradient beyond", combined(58, 1, -1.5), 0},
        {"other code", combined(60, 1, 0), 0},
        {"thickness", Designer(57).LeastThickness(SS400, 50, 560), 9.655},
        {"thickness, SM490", Designer(60).LeastThickness(SM490, 50, 490), 9.8},
        {"thickness, its category", Designer(60).LeastThickness(LikeS490, 50, 490), 10},
        {"thickness, HSB800", Designer(60).LeastThickness(HSB800, 80, 330), 10},
        {"thickness, no gradient", Designer(60).LeastThickness(SS400, 10, 330, 0), kNone},
        {"thickness of an outstand", Designer(57).Get_MinThickOfFreeEdge(160), 10},
        {"stiffened", Designer(58).Get_MinThicknessOfStiffenedPlate(SS400, 560, 1, 2), 10},
        {"stiffened, no value", Designer(58).Get_MinThicknessOfStiffenedPlate(SM520, 560, 1, 2), 0},
        {"flange spacing", Designer(60).Get_MaxFlangeSpace4WebPlate(SS400, 10), 710},
        {"flange spacing, no table", Designer(61).Get_MaxFlangeSpace4WebPlate(SS400, 10), 0},
        {"flange spacing, STKT590", Designer(60).Get_MaxFlangeSpace4WebPlate(STKT590, 10), 0},
    });
    Designer d(57);
    // 660 / (33 x 2) = 10. All three bands receive the same value for this grade.
    EXPECT_TRUE(d.Get_MinThicknessOfPlate(HSB800, 20, 660, 1, 2, d.b1, d.b2, d.b3, d.result));
    EXPECT_EQ(d.Bands(), (std::array{10.0, 10.0, 10.0}));
}

TEST(PlateLimits, RaisedLimitsAndLoweredStresses)
{
    using enum DGN_MEMBER_TYPE;
    using enum enPartOfSection;
    Designer d(57);
    // With byLimit the coefficient used equals the calculated one and a limit is returned. Without
    // it the limit stays 0 and the coefficient used may be smaller, as 1.2 against 2. An unknown
    // member gives 0 for all three outputs.
    const struct
    {
        DGN_MEMBER_TYPE member;
        enPartOfSection part;
        int n;
        bool byLimit;
        double used, coefficient, limit;
    } kRaised[] = {{ByPlate1, Outstand, 3, false, 1.2, 2, 0},    {ByPlate3, Outstand, 3, true, 2, 2, 16},
                   {ByPlate1, Internal, 1, true, 2, 2, 60},      {ByMember2, Internal, 3, false, 1.7, 2.3, 0},
                   {ByPlate1, Internal, 3, true, 2.5, 2.5, 180}, {None, Internal, 3, true, 0, 0, 0}};
    for (const auto& c : kRaised) {
        double used, coefficient, limit;
        d.Get_MaxBreadthThickRatioReducedCoeffAndLimit(c.member, c.part, c.n, c.byLimit, -35, 100, 140, used,
                                                       coefficient, limit);
        EXPECT_NEAR(used, c.used, 1e-12);
        EXPECT_NEAR(coefficient, c.coefficient, 1e-12);
        EXPECT_EQ(limit, c.limit);
        // The second operation covers only internal plates and takes a single allowable stress, so
        // outstands and the unknown member have no counterpart to compare.
        if (c.part != Internal || c.member == None) continue;
        // For the same input it must agree with the first operation, given 100 for ByMember2 and
        // 140 for the others.
        d.Get_MaxBreadthThickRatioReducedCoeffAndLimit4AxisAndFlexure(
            c.n, c.byLimit, -35, c.member == ByMember2 ? 100 : 140, used, limit);
        EXPECT_NEAR(used, c.used, 1e-12);
        EXPECT_EQ(limit, c.limit);
    }

    // Fixes two panels, a basic limit of 12 and allowable stresses of 180 for the member and 140
    // for the plate, so each row varies only the rule and the actual ratio.
    const auto lowered = [&](DGN_MEMBER_TYPE member, enPartOfSection part, bool relieve, bool atMember,
                             double ratio) {
        return d.CalcAllowCompressionStress4RelieveMaxBTR(member, part, relieve, atMember, 2, 12, ratio, 180,
                                                          140, d.result);
    };
    // An outstand gets 140 x (12 / 16)^2 = 78.75. A stiffened plate gets 140 x (1.5 - 18 / (2 x
    // 12)) = 105. At a ratio of 6 that bracket is 1.25, so the cap decides, at 140 or 180. At 40
    // it is negative and the stress becomes 0.
    ExpectAll({
        {"outstand", lowered(ByPlate1, Outstand, true, false, 16), 78.75},
        {"not relieved", lowered(ByMember2, Outstand, false, false, 16), 180},
        {"stiffened", lowered(ByPlate3, Internal, true, false, 18), 105},
        {"capped at the plate's", lowered(ByMember2, Internal, true, false, 6), 140},
        {"capped at the member's", lowered(ByMember2, Internal, true, true, 6), 180},
        {"never negative", lowered(ByPlate1, Internal, true, false, 40), 0},
        {"unknown member", lowered(None, Internal, true, false, 6), 0},
    });
}

}  // namespace
