/*
 * Checks the sliding resistance of a footing, first by friction on the base and then with a shear
 * key that divides the base into three zones. Slide passes the ground, footing and load of a model
 * to Calc_FootShear and checks that the return value agrees with bCalc. The key test moves the
 * load to shorten the effective width, and repeats each case mirrored, which must not change the
 * resistance.
 */
#include "foundation/footing/footing_fixture.h"

namespace {

using Sliding = DGN_CALC_FDN_FOOT_SHEAR_RES;

Sliding Slide(const Model& m)
{
    Sliding res;
    const int result = Design::Calc_FootShear(m.Ground, m.Footing, m.Load, res);
    EXPECT_EQ(result, res.bCalc);
    return res;
}

TEST(Sliding, OnTheBaseAlone)
{
    Model m = MakeModel();
    m.Footing.nHoriDir = FootHoriDir::Resultant;
    m.Load.dHx = 30;
    m.Load.dHy = 40;
    EXPECT_NEAR(Slide(m).dHa, 600 * 0.36397 / 1.5, 0.01);
    EXPECT_EQ(Slide(m).dH, 50);
    // Rock takes a friction coefficient of 0.6, and the seismic case lowers the safety factor from
    // 1.5 to 1.2.
    m.Ground.arrGmat[0].nSoilType = FdnSoil::SoftRock;
    m.Load.nLoadCase = FdnLoadCase::Seismic;
    EXPECT_NEAR(Slide(m).dHa, 600 * 0.6 / 1.2, 1e-9);
    m.Load.dMy = 600;
    EXPECT_FALSE(Slide(m).bCalc) << "resultant on the edge";
    m.Load.dMy = 0;
    m.Footing.strShape = "SR";
    EXPECT_FALSE(Slide(m).bCalc);
}

// 2 x 4 with zones of 2.5, 0.5 and 1; c 10, phi 30, delta 20. Zone 1 resists with c and phi, zone 3 does when
// the load is reversed.
TEST(Sliding, KeyZonesShareTheLoadOverTheEffectiveWidth)
{
    const struct
    {
        const char* name;
        // Bs is 4 - 2 * |My| / 600, cut from the side the load moves away from. My = 150 removes
        // 0.5 from zone 3, and My = -300 removes 1 from zone 1.
        double H, My, Bs, L1, L2, L3;
    } cases[] = {{"concentric", 100, 0, 4, 2.5, 0.5, 1},
                 {"load reversed", -100, 0, 4, 2.5, 0.5, 1},
                 {"last zone cut", 100, 150, 3.5, 2.5, 0.5, 0.5},
                 {"first zone longer than the base", 100, 600, 2, 2, 0, 0},
                 {"other edge compressed", 100, -300, 3, 1.5, 0.5, 1},
                 {"both reversed", -100, -375, 2.75, 1.25, 0.5, 1}};
    Model m = MakeModel(FdnSoil::SandC, 2, 4);
    m.Footing.bShearKey = true;
    m.Footing.dZone1 = 2.5;
    m.Footing.dZone2 = 0.5;
    m.Footing.dZone3 = 1;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        m.Load.dHx = c.H;
        m.Load.dMy = c.My;
        const Sliding s = Slide(m);
        const double L = c.H > 0 ? c.L1 : c.L3, N = 600 * L / c.Bs;
        // Cohesion 10 over the width of 2 gives 20 * L. The load N on the resisting zone acts with
        // tan 30, the rest with tan 20. Concentric: 50 + 216.5 + 81.9 = 348.4.
        const double R = 20 * L + N * 0.57735 + (600 - N) * 0.36397;
        EXPECT_EQ(s.nCase, Sliding::ShearKey);
        EXPECT_NEAR(s.dPZone1, 600 * c.L1 / c.Bs, 1e-9);
        EXPECT_NEAR(s.dAreaZone3, 2 * c.L3, 1e-9);
        EXPECT_NEAR(s.dHa, R / 1.5, 0.01);
        // The key takes what its zone resists beyond base friction, tan 30 - tan 20 = 0.21338,
        // plus the friction of zone 2, scaled by H / R; concentric, about 45 of the 100.
        EXPECT_NEAR(s.dHKey, (20 * L + N * 0.21338 + 600 * c.L2 / c.Bs * 0.36397) * 100 / R, 0.01);

        Model turned = m;
        std::swap(turned.Footing.dZone1, turned.Footing.dZone3);
        turned.Load.dHx = -c.H;
        turned.Load.dMy = -c.My;
        EXPECT_NEAR(Slide(turned).dHa, s.dHa, 1e-9);
    }
    m.Footing.nHoriDir = FootHoriDir::Resultant;
    m.Load.dHx = -30;
    m.Load.dHy = 40;
    // The resultant takes its sign from dHx.
    EXPECT_EQ(Slide(m).dH, -50);
    m.Load.dMy = -600;
    EXPECT_EQ(Slide(m).nCase, Sliding::BaseFriction) << "the key lies beyond the effective width";
    m.Footing.dZone2 = -1;
    EXPECT_FALSE(Slide(m).bCalc);
}

}  // namespace
