// The searches on sections and curves that are given by a formula.
#include <gtest/gtest.h>

#include "keldra/mphi/key_states.h"
#include "keldra/mphi/plane_search.h"

namespace {

using namespace mphi;
using MPhiSide::Comp;
using MPhiSide::Tens;
using Matl = DGN_CALC_MPHI_MATL;

// The mid-depth strain at which a force that depends on nothing else carries P.
double StrainFor(double P, double (*force)(double))
{
    // The force is read at the mean of the two edge strains and the second resultant is fixed at
    // 1.0, so only the mid-depth strain can steer the search.
    const PlaneSearch search{[force](double et, double eb) {
                                 return Resultants{force((et + eb) / 2.0), 1.0};
                             },
                             P, 1e-4, 40, 0.01};
    std::vector<Trial> trials = TrialStrains(101, {0.01, 0.1, 0.1});
    search.Scan(trials, 0.0);
    // At zero curvature both edges have the same strain, so the top one stands for the whole
    // depth.
    return search.AtCurvature(trials, 0.0).value().top;
}

TEST(PlaneSearch, TrialsCrowdAroundZero)
{
    const std::vector<Trial> trials = TrialStrains(5, {0.0, 0.004, 0.081});
    // The steps grow with the fourth power of the index: 0.081 · (1/3)⁴ = 0.001 and 0.081 · (2/3)⁴
    // = 0.016 on the negative side.
    const double expected[] = {-0.081, -0.016, -0.001, 0.0, 0.004};
    for (size_t i = 0; i < 5; ++i) EXPECT_NEAR(trials[i].strain, expected[i], 1e-15);
    EXPECT_EQ(TrialStrains(2, {0.0, 0.004, 0.081})[1].strain, 0.004);
}

TEST(PlaneSearch, FindsTheLowestStrainThatCarriesTheLoad)
{
    // A peak of 1000 at 0.002, between the trials at 0.0017 and 0.0021, the second of which has 999.4.
    const auto peaked = [](double e) { return std::max(1000.0 - 2.5e8 * (e - 0.002) * (e - 0.002), -100.0); };
    // 1000 - 2.5e8 · d² = 750 gives d = 0.001, so 0.001 and 0.003 both carry the load and the
    // lower one is wanted.
    EXPECT_NEAR(StrainFor(750.0, peaked), 0.001, 1e-6);
    // No strain carries 2000. A value is still expected, about 0.00168, short of the peak at
    // 0.002.
    EXPECT_NEAR(StrainFor(2000.0, peaked), 0.1 * std::pow(9.0 / 25.0, 4), 1e-12);

    // A first peak that no trial sees above the load, and a later rise that they do.
    const auto twice = [](double e) {
        return std::max({1000.0 - 2.5e8 * (e - 0.0021) * (e - 0.0021), 5e4 * e, -100.0});
    };
    // The first peak has 990 at 0.0021 ± 0.0002, the straight rise not before 990 / 5e4 = 0.0198.
    EXPECT_NEAR(StrainFor(990.0, twice), 0.0019, 2e-6);

    // Where everything has broken, the force matches a load of 0 too.
    const auto breaking = [](double e) { return e < -0.05 ? 0.0 : 1e6 * (e + 0.003); };
    // The zero of the unbroken branch is wanted, not one of the lower strains beyond -0.05.
    EXPECT_NEAR(StrainFor(0.0, breaking), -0.003, 1e-9);
}

Curve Through(std::initializer_list<std::pair<double, double>> points)
{
    Curve curve;
    for (const auto& [phi, M] : points) curve.Add({.Phi = phi, .M = M});
    return curve;
}

TEST(Idealisation, EqualAreas)
{
    const struct
    {
        const char* name;
        Curve curve;
        // phiY and phiU go in; My and phi are the expected corner between a line from the origin
        // and a level one. In the first case the curve encloses 500 + 11250 = 11750 up to 5e-5, as
        // does 250.714 · 50 - 250.714² / 80. Once a curve has fallen below My, the rest is not
        // counted, which in the last case is from about 13.2e-6 on.
        double phiY, phiU, My, phi;
    } cases[] = {
        {"two lines", Through({{0, 0}, {5e-6, 200e6}, {5e-5, 300e6}}), 5e-6, 5e-5, 250.714e6, 6.26786e-6},
        {"the same in more steps",
         Through({{0, 0}, {2e-6, 80e6}, {5e-6, 200e6}, {1.4e-5, 220e6}, {4.1e-5, 280e6}, {5e-5, 300e6}}),
         5e-6, 5e-5, 250.714e6, 6.26786e-6},
        {"the same in steps below 1e-7", Through({{0, 0}, {5e-9, 200e9}, {9.5e-8, 400e9}}), 5e-9, 5e-8,
         250.714e9, 6.26786e-9},
        // (M - 200)² (10 - 1/2) = (300 - M)² (10 + 5)
        {"falling back", Through({{0, 0}, {1e-6, 200e6}, {11e-6, 300e6}, {21e-6, 100e6}}), 1e-6, 21e-6,
         255.685e6, 1.27842e-6},
    };
    for (const auto& c : cases) {
        double My, phi;
        ASSERT_TRUE(IdealiseYield(c.curve, c.phiY, c.phiU, My, phi)) << c.name;
        EXPECT_NEAR(My / c.My, 1.0, 5e-6) << c.name;
        EXPECT_NEAR(phi / c.phi, 1.0, 5e-6) << c.name;
    }

    double My = -1.0, phi = -1.0;
    // From a yield point at 1e-5, even a level line at the end moment of 233.3e6 encloses 3377
    // against the curve's 3750, so no balance exists. The second call asks for a curvature beyond
    // the last point. Both must leave My untouched.
    EXPECT_FALSE(IdealiseYield(cases[0].curve, 1e-5, 2e-5, My, phi) ||
                 IdealiseYield(cases[0].curve, 5e-6, 1.0, My, phi));
    EXPECT_EQ(My, -1.0);
    EXPECT_FALSE(IdealiseYield(cases[0].curve, 0.0, 5e-5, My, phi));
    EXPECT_EQ(phi, 0.0);
    // The first slope is 1e-300, so the curvature at a moment near 1e300 would overflow a double.
    EXPECT_FALSE(IdealiseYield(Through({{0, 0}, {1.0, 1e-300}, {2.0, 1e300}}), 1.0, 2.0, My, phi));
    EXPECT_EQ(phi, 0.0);
}

// Every strain grows as the curvature, from 0 to 3.
TEST(KeyStates, WhichCrossingCounts)
{
    Curve curve;
    // Strain and curvature are equal in each state, so the curvature interpolated at a crossing is
    // the limit itself.
    for (const double e : {0.0, 1.0, 2.0, 3.0})
        curve.Add({.Phi = e,
                   .P = 100.0,
                   .StrainConc = {e, 0},
                   .StrainSteel = {e, -e},
                   .StrainRbar = {e, -e},
                   .StrainTndn = {0, -e}});
    const struct
    {
        const char* name;
        int kind;
        StrainLimits limits;
        // An expected 0 means that the state is not found. First and second take one limit each
        // from the concrete and from tension, which is why two tension limits give no second; bars
        // in compression move only the ultimate state. That one stays at the last whole state,
        // 1.0, if a bar or tendon breaks within the step, and is interpolated if only compression
        // limits are met. For steel it is the later of the two sides.
        double first, second, ultimate, concrete, tension;
    } cases[] = {
        {"in one step", Matl::ConcreteSection, {.concrete = 1.2, .barTens = 1.6}, 1.2, 1.6, 1.0, 1.2, 1.6},
        {"both in compression",
         Matl::ConcreteSection,
         {.concrete = 1.6, .barComp = 1.2},
         1.6,
         0,
         1.2,
         1.6,
         0},
        {"bars crush, a tendon breaks",
         Matl::ConcreteSection,
         {.barComp = 1.2, .tendon = 1.6},
         1.6,
         0,
         1.0,
         0,
         1.6},
        {"bars first", Matl::ConcreteSection, {.concrete = 2.5, .barTens = 1.5}, 1.5, 2.5, 1.0, 2.5, 1.5},
        {"a tendon, then bars", Matl::ConcreteSection, {.barTens = 2.5, .tendon = 1.5}, 1.5, 0, 1.0, 0, 1.5},
        {"bars in compression",
         Matl::ConcreteSection,
         {.concrete = 2.5, .barComp = 0.5},
         2.5,
         0,
         0.5,
         2.5,
         0},
        {"no limit", Matl::ConcreteSection, {}, 0, 0, 3, 3, 3},
        {"steel in one step", Matl::SteelSection, {.steelComp = 1.7, .steelTens = 1.1}, 1.1, 1.7, 1.7, 0, 0},
        {"steel on one side", Matl::CompositeSection, {.concrete = 0.5, .steelTens = 1.1}, 1.1, 3, 1.1, 0, 0},
    };
    for (const auto& c : cases) {
        const KeyStateRules rules{c.kind, true, [&](const State&) { return c.limits; }};
        // Both are made anew for each case, so a curvature of 0 remains where nothing is found.
        State first, second;
        EXPECT_EQ(FindYieldStates(curve, rules, first, second), c.first > 0) << c.name;
        const UltimateStates found = FindUltimateStates(curve, rules, 100.0, 10.0);
        const double pairs[][2] = {{first.Phi, c.first},
                                   {second.Phi, c.second},
                                   {found.ultimate.Phi, c.ultimate},
                                   {found.concreteLimit.Phi, c.concrete},
                                   {found.tensionLimit.Phi, c.tension}};
        for (const auto& [phi, expected] : pairs) EXPECT_NEAR(phi, expected, 1e-12) << c.name;
    }

    const KeyStateRules never{Matl::SteelSection, false, [](const State&) { return StrainLimits(); }};
    EXPECT_EQ(FindUltimateStates(curve, never, 100.0, 10.0).ultimate.Phi, 0.0);
    // The axial force now leaves the load of 100 by 20, and the last state before that counts. The
    // curve is shared, so this change has to follow the checks above.
    curve[3].P = 80.0;
    EXPECT_EQ(FindUltimateStates(curve, never, 100.0, 10.0).ultimate.Phi, 2.0);
}

TEST(Records, AStateBetweenTwoHasTheIdsOfTheLater)
{
    const State a{.Phi = 4.0, .MTotal = 8.0, .MatlConcActive = {1, 1}},
        b{.MatlConcActive = {2, 2}, .MatlTndn = {0, 3}};
    State state;
    // The ratio is the weight of the first state: 0.25 · 4 + 0.75 · 0 = 1. Ids cannot be
    // interpolated and come from the second.
    state.SetByRatio(0.25, a, b);
    EXPECT_TRUE(state.Phi == 1.0 && state.MTotal == 2.0 && state.MatlConcActive[Comp] == 2 &&
                state.MatlTndn[Tens] == 3);
    // Unbounded, a ratio of 2 would give 8; it is held at 1.
    state.SetByRatio(2.0, a, b);
    EXPECT_EQ(state.Phi, 4.0);

    DGN_CALC_FIMP_D law;
    law.Type = FimpType::Tendon, law.Prop.KentPark.K = 2.0, law.Prop.User.fy = 5.0;
    law.Initialize();
    // Initialize resets the type and the Kent-Park factor but keeps what the user entered.
    EXPECT_TRUE(law.Type == FimpType::NotSet && law.Prop.KentPark.K == 1.0 && law.Prop.User.fy == 5.0);

    DGN_CALC_MPHI_POLYGON_DATA region{.Outer = {{{{1, 0}, {3, 2}}}, {}}, .Inner = {}};
    region.Rotate(90.0);
    double maxX, minX, maxY, minY;
    EXPECT_FALSE(region.GetMaxMin(maxX, minX, maxY, minY));
    // A quarter turn takes (1, 0) to (0, 1) and (3, 2) to (-2, 3). The extents are filled in
    // although the call returns false, and they are compared without a tolerance.
    EXPECT_TRUE(maxX == 0.0 && minX == -2.0 && maxY == 3.0 && minY == 1.0);
}

}  // namespace
