/*
 * Checks how characteristic strengths become design strengths under many codes, and the limits and
 * concrete properties that go with them. The calculator is filled with partial factors and section
 * data first, because the strength functions read those from its state as well as from their
 * arguments. Depending on the code a factor divides, multiplies, rescales a table value or is
 * ignored. Units follow the code id, so strengths appear in MPa, psi, ksi or kgf/cm2.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_rc.h"
#include "keldra/keldra_rc_records.h"

namespace {
// The steel factor goes into two entries, since the Eurocode family has an index of its own for
// it; one helper can then serve all the codes below. The result is returned by value, so each case
// starts from fresh state.
CKeldraRC Calculator(int code, double gammac, double gammas)
{
    CKeldraRC rc(code);
    rc.m_dUserFactor[FactorSet::Basic][PartialFactor::Concrete] = gammac;
    rc.m_dUserFactor[FactorSet::Basic][PartialFactor::Steel] =
        rc.m_dUserFactor[FactorSet::Basic][EnPartialFactor::SteelPersistent] = gammas;
    rc.m_dSectDim[0] = 250.0;
    rc.m_dFc = 30.0;
    return rc;
}
}  // namespace

TEST(RcStrength, DesignStrengthOfConcrete)
{
    // For GB 50010 the table already includes a factor of 1.4, so another factor rescales it: 14.3
    // * 1.4 / 1.2 = 16.68. C32.5 lies midway between 14.3 and 16.7, which gives 15.5. EN uses 0.85
    // * 30 / 1.5 = 17.0 and takes a further 0.9 for section type 1. JTJ 023 works from the
    // strength stored in the calculator, which is why its fck is 0, and a size of 1 adds the
    // factor 0.8. A zero factor returns 0 and avoids the division.
    const struct
    {
        const char* name;
        int code, section;
        double gammac, fck, size, expected;
    } kCases[] = {
        {"BS 8110", 109, 1, 1.5, 30, 0, 20.0},
        {"GB 50010, table value of C30", 111, 1, 1.4, 30, 0, 14.3},
        {"GB 50010, between two grades", 123, 1, 1.4, 32.5, 0, 15.5},
        {"GB 50010, other partial factor", 111, 1, 1.2, 30, 0, 14.3 * 1.4 / 1.2},
        {"EN 1992-1-1, rectangle", 119, 1, 1.5, 30, 0, 0.9 * 17.0},
        {"EN 1992-1-1, general section", 119, 21, 1.5, 30, 0, 17.0},
        {"CSA A23.3, resistance factor", 113, 1, 0.6, 30, 0, 18.0},
        {"id 154, resistance factor", 154, 1, 0.75, 30, 0, 22.5},
        {"JTJ 023, cube strength", 152, 1, 1.25, 0, 0, 0.7 * 30 * 0.71 / 0.855 * 0.95 / 1.25},
        {"JTJ 023, small section", 152, 1, 1.25, 0, 1, 0.8 * 0.7 * 30 * 0.71 / 0.855 * 0.95 / 1.25},
        {"ACI 318, no partial factor", 184, 1, 1.5, 28, 0, 28.0},
        {"no partial factor set", 109, 1, 0.0, 30, 0, 0.0},
    };
    for (const auto& c : kCases) {
        CKeldraRC rc = Calculator(c.code, c.gammac, 1.15);
        rc.m_nSectType = c.section;
        rc.SetAlphacc(0.85);
        EXPECT_NEAR(rc.Get_fc_Common_LSD(c.fck, c.size), c.expected, 1e-9) << c.name;
    }
}

TEST(RcStrength, DesignStrengthOfBars)
{
    // Table grades win over the quotient: 335 / 1.1 would be 304.5, but 300 is expected. Between
    // 235 and 300, the strength 267.5 gives (210 + 270) / 2 = 240, and above the grades the
    // quotient returns, 440 / 1.1 = 400. For SNiP the diameter and the bridge setting pick the
    // value within a class, and a strength without a class passes through unchanged.
    const struct
    {
        const char* name;
        int code, bridge;
        double gammas, fy, dia, expected;
    } kCases[] = {
        {"IS 456, Fe 415", 114, 0, 1.15, 415, 0, 415 / 1.15},
        {"EN 1992-1-1, B500", 119, 0, 1.15, 500, 0, 500 / 1.15},
        {"GB 50010-2002, HPB 235", 111, 0, 1.1, 235, 0, 210},
        {"GB 50010-2002, HRB 335", 111, 0, 1.1, 335, 0, 300},
        {"GB 50010-2002, HRB 400", 111, 0, 1.1, 400, 0, 360},
        {"GB 50010-2010, HPB 300", 123, 0, 1.1, 300, 0, 270},
        {"GB 50010-2010, HRB 500", 123, 0, 1.1, 500, 0, 435},
        {"GB 50010-2010, between two grades", 123, 0, 1.1, 267.5, 0, 240},
        {"GB 50010-2002, above the grades", 111, 0, 1.1, 440, 0, 400},
        {"JTJ 023", 152, 0, 1.25, 335, 0, 268},
        {"id 154, resistance factor", 154, 0, 0.9, 400, 0, 360},
        {"SNiP, A-III, thin", 175, 0, 1, 390, 6, 340},
        {"SNiP, A-III", 175, 0, 1, 390, 10, 350},
        {"SNiP, A-III, thin, bridge", 175, 1, 1, 390, 6, 320},
        {"SNiP, A-III, diameter open", 176, 1, 1, 390, 0, 330},
        {"SNiP, A-II, kgf/cm2", 178, 0, 1, 3000, 10, 2700},
        {"SNiP, no class", 175, 0, 1, 400, 10, 400},
        {"ACI 318", 184, 0, 1.15, 420, 10, 420},
    };
    for (const auto& c : kCases) {
        CKeldraRC rc = Calculator(c.code, 1.5, c.gammas);
        rc.SetBridgeType(c.bridge);
        rc.Set_Rs_Fact(0.9);
        // The Rs factor is set for every case but acts on the SNiP ids alone, so the other codes
        // must ignore it.
        const double factor = c.code >= 175 && c.code <= 178 ? 0.9 : 1.0;
        EXPECT_NEAR(rc.Get_ft_Common_LSD(c.fy, c.dia), factor * c.expected, 1e-9) << c.name;
    }
    // No Rs factor is set on this calculator, so the table value stays whole.
    EXPECT_NEAR(CKeldraRC(175).Get_ft_Common_LSD(390, false, 0), 350, 1e-9);
    EXPECT_NEAR(Calculator(114, 1.5, 1.15).Get_ft_Common_LSD(415, false, 0), 415 / 1.15, 1e-9);
}

TEST(RcStrength, LimitsAndConstantsByCode)
{
    // The strengths given for the first three codes exceed the limits and are cut down; for the
    // last two they equal the limit and pass.
    const struct
    {
        const char* name;
        int code;
        double fy, maxFy, maxFySlab, aggregate, ratio;
    } kCases[] = {
        {"ACI 318-19, psi", 188, 120000, 80000, 100000, 1.0, 7.4},
        {"ACI 318M-19", 189, 700, 550, 690, 25.0, 7.4},
        {"KDS 14 20", 132, 700, 600, 600, 25.0, 7.0},
        {"kgf-cm code", 105, 5000, 5000, 5000, 2.5, 7.4},
        {"kips-in code", 200, 75, 75, 75, 1.0, 7.4},
    };
    for (const auto& c : kCases) {
        CKeldraRC rc(c.code);
        EXPECT_EQ(rc.Get_MaxFy_Rebar(c.code, c.fy), c.maxFy) << c.name;
        EXPECT_EQ(rc.GetMaxFySlab(c.code, c.fy), c.maxFySlab) << c.name;
        EXPECT_EQ(rc.Get_GravelDia(c.code), c.aggregate) << c.name;
        // Without moduli the ratio is 0, so the check has to come before they are assigned.
        EXPECT_EQ(rc.Get_ModularRatio(), 0.0) << c.name;  // no modulus yet
        rc.m_dEs = 7.4;
        rc.m_dEc = 1.0;
        // The quotient 7.4 / 1.0 is kept as it is except for id 132, where it becomes the whole
        // number 7.
        EXPECT_EQ(rc.Get_ModularRatio(), c.ratio) << c.name;
    }
}

TEST(RcStrength, TensileStrengthAndModulusOfConcrete)
{
    // KDS 24 14 21, table of concrete properties: fcm, fctm, fctk; Ec by the EN formula.
    CKeldraRC rc(166);
    // The margin over the characteristic strength grows with it: 4 at 30, 5 at 50 and 6 at 80.
    EXPECT_NEAR(rc.Get_fcm(30.0), 34.0, 1e-9);
    EXPECT_NEAR(rc.Get_fcm(50.0), 55.0, 1e-9);
    EXPECT_NEAR(rc.Get_fcm(80.0), 86.0, 1e-9);
    // For this code the argument is the mean strength, 0.3 * 34^(2/3) = 3.15, whereas the next
    // function takes the characteristic 30 and adds the margin itself.
    EXPECT_NEAR(rc.Get_fctm(34.0), 3.15, 0.005);
    EXPECT_NEAR(rc.Get_fctk(30.0), 2.20, 0.005);
    // Here 36 + 4 = 40 is the mean strength, and 40 / 10 is the 4.0 in the power.
    EXPECT_NEAR(rc.Get_Ecm(36.0), 22000.0 * std::pow(4.0, 0.3), 1e-6);
    // EN 1992-1-1 table 3.1: fctm 4.4 for C60.
    EXPECT_NEAR(CKeldraRC(119).Get_fctm(60.0), 4.35, 0.01);

    // Modulus of rupture: AASHTO in ksi, KDS 14 20 in MPa.
    CKeldraRC aashto(200), kds(199);
    aashto.m_dFc = 4.0;
    kds.m_dFc = 25.0;
    // The flag goes with the factor 0.75, which then scales the modulus of rupture to 0.63 * 0.75
    // * 5 = 2.36.
    kds.m_bLightweight = true;
    kds.m_dLambda = 0.75;
    EXPECT_NEAR(aashto.Get_Fcr(), 0.48, 1e-9);
    EXPECT_NEAR(kds.Get_Fcr(), 0.63 * 0.75 * 5.0, 1e-9);
}

TEST(RcStrength, BarsOfTwoGradesSplitByDiameter)
{
    DGNRCS_MATERIAL material;
    material.dFy = 400;
    material.dSplitDia = 16;
    material.dFyLarge = 500;
    material.dFySmall = 300;
    const CKeldraRC rc(199);
    // While bSplit is off, the diameter and the two split strengths have no effect.
    EXPECT_EQ(rc.GetFy(16, material), 400);
    material.bSplit = true;
    // A bar exactly at the split diameter belongs to the large ones.
    EXPECT_EQ(rc.GetFy(16, material), 500);
    EXPECT_EQ(rc.GetFy(13, material), 300);
}
