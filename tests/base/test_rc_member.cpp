// Confined zones and deflection.
#include <gtest/gtest.h>

#include "keldra/keldra_rc.h"

// A member is cut into five segments of L / 5, and a confined length that ends exactly on a
// boundary does not enter the next segment. For the beam with h = 600, 2h = 1200 just fills the
// first segment at L = 6000, whereas at L = 5000 it passes the edge at 1000 and makes segment 1
// dense too.
TEST(DenseZone, SegmentsWithinTheDenseLength)
{
    struct Case
    {
        const char* name;
        int code, member;
        double h, L;
        bool dense[3];  // segments 0, 1, 2
    };
    constexpr Case kCases[] = {
        {"beam, 2h ends at the segment's edge", 121, 1, 600, 6000, {true, false, false}},
        {"beam, 2h reaches into segment 1", 121, 1, 600, 5000, {true, true, false}},
        {"column, l0 = h below segment 1", 121, 2, 500, 3000, {true, false, false}},
        {"column, l0 = h reaches segment 1", 121, 2, 500, 2400, {true, true, false}},
        {"column in inches, l0 = 18", 170, 2, 12, 96, {true, false, false}},
        {"column in inches, l0 = 18 reaches segment 1", 170, 2, 12, 80, {true, true, false}},
        {"beam of a code without confined zones", 114, 1, 600, 5000, {false, false, false}},
        {"brace", 121, 3, 600, 5000, {false, false, false}},
        {"wall of any code", 114, 4, 600, 5000, {true, true, true}},
    };
    const CKeldraRC rc(0);
    for (const Case& c : kCases) {
        for (int segment = 0; segment < 5; ++segment) {
            // Both ends are confined alike, so the index folds back at the middle: segment 3 reads
            // entry 1 and segment 4 reads entry 0.
            const bool expected = c.dense[std::min(segment, 4 - segment)];
            EXPECT_EQ(rc.IsDenseZone(c.code, c.member, segment, c.h, c.L, true, 1), expected)
                << c.name << ", segment " << segment;
        }
        // Outside walls, the last two arguments can each switch the zone off: false, or a 0, gives
        // no confinement even at segment 0, whatever the table says.
        if (c.member != 4) {
            EXPECT_FALSE(rc.IsDenseZone(c.code, c.member, 0, c.h, c.L, false, 1)) << c.name;
            EXPECT_FALSE(rc.IsDenseZone(c.code, c.member, 0, c.h, c.L, true, 0)) << c.name;
        }
    }
    EXPECT_TRUE(rc.IsDenseZoneBeamByDPlus(121, 4, true, 2));
    EXPECT_FALSE(rc.IsDenseZoneBeamByDPlus(121, 1, true, 2));
}

// Ig = 1, Icr = 0.3; worked by hand.
TEST(Deflection, EffectiveInertia)
{
    // The returned value and the output Ie part in the uncracked Branson case: (1 / 0.5)^3 = 8
    // makes Ie = 8 - 7 * 0.3 = 5.9, while the return stops at Ig = 1. Signs are not symmetrical
    // either: a positive Mcr with a negative Ma works by magnitude, but a negative Mcr with a
    // positive Ma means the section is already cracked, and gives Icr = 0.3.
    struct Case
    {
        const char* name;
        int code;
        double Mcr, Ma, result, Ie;
        bool uncracked;
    };
    constexpr Case kCases[] = {
        {"no moment", 189, 1, 0, 1, 1, false},
        {"below 2/3 Mcr", 189, 1, 0.6, 1, 1, true},
        {"Bischoff at Mcr", 189, 1, 1, 0.3 / (1 - 4.0 / 9 * 0.7), 0.3 / (1 - 4.0 / 9 * 0.7), false},
        {"Branson", 131, 1, 2, 0.3875, 0.3875, false},
        {"Branson, uncracked", 131, 1, 0.5, 1, 8 - 7 * 0.3, false},
        {"hogging", 189, 1, -1, 0.3 / (1 - 4.0 / 9 * 0.7), 0.3 / (1 - 4.0 / 9 * 0.7), false},
        {"hogging below 2/3 Mcr", 189, -1, -0.6, 1, 1, true},
        {"hogging, Branson", 131, -1, -2, 0.3875, 0.3875, false},
        {"cracked by axial tension", 189, -1, 0.6, 0.3, 0.3, false},
        {"cracked by axial tension, Branson", 131, -1, 2, 0.3, 0.3, false},
    };
    const CKeldraRC rc(0);
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        double Ie = 0;
        // Starts opposite to the expected flag, so a call that does not write it fails the check
        // below.
        bool uncracked = !c.uncracked;
        EXPECT_DOUBLE_EQ(rc.CalcIe(c.code, c.Mcr, c.Ma, 1, 0.3, Ie, &uncracked), c.result);
        EXPECT_DOUBLE_EQ(Ie, c.Ie);
        EXPECT_EQ(uncracked, c.uncracked);
        EXPECT_DOUBLE_EQ(rc.CalcIe(c.code, c.Mcr, c.Ma, 1, 0.3, Ie, nullptr), c.result);
    }
}

TEST(Deflection, EffectiveInertiaOfIS456)
{
    const CKeldraRC rc(114);
    double Ieff = 0;
    // 0.5 / (1.2 - 0.5 * 0.9 * 0.7) = 0.564972
    EXPECT_NEAR(rc.CalcIe_IS(0.3, 1, 2, 1, 0.5, Ieff, 1), 0.564972, 1e-6);
    for (const double Mr : {1, -1}) EXPECT_NEAR(rc.CalcIe_IS(0.3, Mr, -2, 1, 0.5, Ieff, 1), 0.564972, 1e-6);
    EXPECT_EQ(rc.CalcIe_IS(0.3, -1, 0.5, 1, 0.5, Ieff, 1), 0.5) << "cracked by axial tension";
    EXPECT_EQ(rc.CalcIe_IS(0.3, 1, 1, 1, 0.5, Ieff, 1), 1);
    // The factors of the formula become 1 at a first argument of 0, so it gives 0.5 / (1.2 - 1 /
    // 1.01) = 2.38, and the bound at the gross inertia of 1 takes over.
    EXPECT_EQ(rc.CalcIe_IS(0, 1, 1.01, 1, 0.5, Ieff, 1), 1) << "never above the gross section";
    // Under a large moment the quotient nears 0.5 / 1.2 = 0.417. The return is raised to the
    // cracked inertia, but Ieff keeps the unbounded quotient, which the next line checks.
    EXPECT_EQ(rc.CalcIe_IS(0.3, 1, 1e3, 1, 0.5, Ieff, 1), 0.5);
    EXPECT_LT(Ieff, 0.5);
}

TEST(Deflection, MidSpanOfASimpleBeam)
{
    const CKeldraRC rc(0);
    // 5 q L^4 / (384 E I) with m = q L^2 / 8: q = 10, L = 6000, E = 30000, I = 3.125e9
    EXPECT_DOUBLE_EQ(rc.CalcDelta(10 * 6000.0 * 6000.0 / 8, 1, 6000, 30000, 3.125e9), 1.8);
    // A zero modulus yields no deflection instead of a division by zero.
    EXPECT_EQ(rc.CalcDelta(1, 1, 6000, 0, 3e9), 0);
}
