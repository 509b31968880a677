/*
 * Checks the strength reduction factor phi and the partial factors of materials, code by code. A
 * small helper builds a column with stored area, strengths and factor sets, and Calc_Phi and
 * Calc_Phi2 work from that state. Depending on the code, phi follows the strain of the bars, the
 * axial force, or neither. The Get_Phi functions and the FRP one take code, strength and strain as
 * arguments instead. Hoop type, seismic settings and user factors change the result, so they have
 * to be set before the call.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "keldra/keldra_rc.h"
#include "keldra/keldra_rc_records.h"

namespace {

// A square column of 100 mm with bars of 420 N/mm2 and the code's own factors.
CKeldraRC Column(int code, int hoopType = 1)
{
    CKeldraRC rc(code);
    rc.m_dSectArea = 10000;
    rc.m_dFc = 30;
    rc.m_dFy = 420;
    rc.m_dEs = 200000;
    rc.SetHoopType(hoopType);
    // Calc_Phi takes its end values from these sets, and a reset object holds 1.0 there. Without
    // this loop no code would show a reduction of its own.
    for (int set = 0; set < 3; ++set) rc.Get_DgnConPhiDef(code, rc.m_dUserFactor[set], set);
    return rc;
}

// Holds the axial force at 1000, far below the balanced 100000, so that for codes that go by
// strain only epst matters.
double PhiByStrain(const CKeldraRC& rc, double epst)
{
    return rc.Calc_Phi(1000, 100000, epst, -400000, 0.5, false, false);
}

}  // namespace

TEST(RcFactors, FactorsOfTheCodes)
{
    struct Case
    {
        const char* name;
        int code;
        bool building;
        double bending, tied, spiral, shear, torsion, bearing;
    };
    // Rows of 1 belong to codes that put the safety on the materials, and to the unknown id.
    constexpr Case kCases[] = {
        {"ACI 318M-14", 184, true, 0.9, 0.65, 0.70, 0.75, 0.75, 0.65},
        {"AASHTO LRFD 5.5.4.2", 186, false, 0.9, 0.75, 0.75, 0.9, 0.9, 1.0},
        {"KDS 14 20 10", 132, true, 0.85, 0.65, 0.70, 0.75, 0.75, 0.65},
        {"AS 3600 table 2.2.2", 190, true, 0.8, 0.6, 0.6, 0.7, 0.7, 1.0},
        {"EN 1992-1-1, factors of materials", 122, true, 1, 1, 1, 1, 1, 1},
        {"116, building", 116, true, 0.9, 0.7, 0.75, 0.85, 0.85, 0.7},
        {"116, bridge", 116, false, 0.85, 0.7, 0.75, 0.8, 0.8, 0.7},
        {"unknown", 3013, false, 1, 1, 1, 1, 1, 1},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        CKeldraRC rc(c.code);
        // The product type matters for 116, which gives 0.9 for bending in a building and 0.85 in
        // a bridge.
        rc.Set_ProductType(c.building);
        double factors[7];
        // The return value is the only sign of an unknown id, since the getters below answer 1 for
        // it.
        EXPECT_EQ(rc.Get_DgnConPhiDef(c.code, factors, FactorSet::Basic), c.code != 3013);
        EXPECT_EQ(rc.Get_Phi_Bending(c.code), c.bending);
        EXPECT_EQ(rc.Get_Phi_Comp(c.code, false), c.tied);
        EXPECT_EQ(rc.Get_Phi_Comp(c.code, true), c.spiral);
        EXPECT_EQ(rc.Get_Phi_Shear(c.code), c.shear);
        // A strain of 0.01 is well into tension control, so each of these routes must end at the
        // factor for bending.
        for (const double phi : {rc.Get_Phi_Tension(c.code), rc.Get_Phi(c.code, TieKind::Ties, 420, 0.01),
                                 rc.GetphiFRP(c.code, 420, 0.01)})
            EXPECT_EQ(phi, c.bending);
        EXPECT_EQ(rc.GetDefaultSRFactor(c.code).dTorsion, c.torsion);
        EXPECT_EQ(rc.GetDefaultSRFactor(c.code).dBearing, c.bearing);
    }
}

TEST(RcFactors, UserFactorsHoldForEveryCode)
{
    CKeldraRC rc(184);
    // The second digit of each number is its place in the list plus one, so a shifted index would
    // show at once. The places holding 0.0 belong to none of the factors read below.
    rc.SetUserStrengthFactor({true, {0.81, 0.82, 0.0, 0.84, 0.85, 0.86, 0.0, 0.88, 0.89}});
    // User factors replace those of the code even for 3013, which has none of its own.
    for (int code : {184, 3013}) {
        const DGNRCS_SRFACTOR f = rc.Get_DgnConPhiDef(code);
        EXPECT_EQ(f.dBending, 0.81);
        EXPECT_EQ(f.dTension, 0.82);
        EXPECT_EQ(f.dCompTied, 0.84);
        EXPECT_EQ(f.dCompSpiral, 0.85);
        EXPECT_EQ(f.dShear, 0.86);
        EXPECT_EQ(f.dTorsion, 0.88);
        EXPECT_EQ(f.dBearing, 0.89);
    }
}

TEST(RcFactors, PhiGrowsWithTheStrainOfTheBars)
{
    struct Case
    {
        const char* name;
        int code, hoopType;
        double fy, Es, epst, phi;
    };
    // Up to the yield strain, 420 / 200000 = 0.0021, the compression factor holds. Beyond it 184
    // follows a line drawn from 0.002: at 0.0035 ties give 0.65 + 0.25 0.0015 / 0.003 = 0.775 and
    // spirals 0.75 + 0.15 / 2 = 0.825, while 112 starts spirals at 0.70. Without a modulus there
    // is no yield strain, and even 0.01 counts as compression.
    constexpr Case kCases[] = {
        {"ACI 318 R21.2.2, compression", 184, 1, 420, 2e5, 0.0021, 0.65},
        {"ACI 318 R21.2.2, ties", 184, 1, 420, 2e5, 0.0035, 0.775},
        {"ACI 318 R21.2.2, spiral", 184, 2, 420, 2e5, 0.0035, 0.825},
        {"ACI 318 R21.2.2, tension", 184, 1, 420, 2e5, 0.005, 0.9},
        // One line from 0.002 to 0.005 for every grade.
        {"ACI 318M-14, fy 500", 184, 1, 500, 2e5, 0.0035, 0.775},
        {"ACI 318M-19, fy 550, spiral", 189, 2, 550, 2e5, 0.0035, 0.825},
        {"ACI 318M-19, fy 550, tension", 189, 1, 550, 2e5, 0.005, 0.9},
        {"ACI 318-02, spiral from 0.70", 112, 2, 60000, 2.9e7, 0.0035, 0.8},
        {"ACI 318, no modulus given", 184, 1, 420, 0, 0.01, 0.65},
        {"KDS, middle of 0.0025 and 0.00625", 132, 1, 500, 2e5, 0.004375, 0.75},
        {"KDS, tension from 0.005 up to fy 400", 132, 1, 400, 2e5, 0.005, 0.85},
        {"AASHTO 2007", 157, 1, 60000, 2.9e7, 0.0035, 0.825},
        {"AASHTO 5.5.4.2, fy 75 ksi: middle of 0.0028 and 0.005", 194, 1, 75, 29000, 0.0039, 0.825},
        {"factors on materials", 119, 1, 500, 2e5, 0.001, 1.0},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        CKeldraRC rc = Column(c.code, c.hoopType);
        // Column has stored 420 and 200000, which must be replaced by the row's values before phi
        // is computed.
        rc.m_dFy = c.fy;
        rc.m_dEs = c.Es;
        EXPECT_NEAR(PhiByStrain(rc, c.epst), c.phi, 1e-9);
        // With the first flag set, a strain of opposite sign has to give the same factor.
        EXPECT_EQ(rc.Calc_Phi(1000, 1e5, -c.epst, -4e5, 0.5, true, false), PhiByStrain(rc, c.epst));
        EXPECT_EQ(rc.Calc_Phi2(1000, 1e5, c.epst), PhiByStrain(rc, c.epst));
    }
}

// Between factors other than the code's the line starts at the user's own compression factor.
TEST(RcFactors, UserFactorsBoundTheTransition)
{
    CKeldraRC rc = Column(184);
    rc.SetUserStrengthFactor({true, {0.9, 0.8, 0.0, 0.4, 0.5, 0.7, 0.0, 0.7, 0.6}});
    // With user factors the line starts at the yield strain of 0.0021, not at 0.002, so just past
    // it phi is still 0.4.
    EXPECT_NEAR(PhiByStrain(rc, 0.0021 + 1e-9), 0.4, 1e-6);
    // Midway phi is (0.4 + 0.8) / 2. The upper end is the user's factor for tension, not the 0.9
    // for bending.
    EXPECT_NEAR(PhiByStrain(rc, (0.0021 + 0.005) / 2), 0.6, 1e-9);
    rc.SetHoopType(HoopType::Spiral);
    EXPECT_NEAR(PhiByStrain(rc, (0.0021 + 0.005) / 2), 0.65, 1e-9);

    CKeldraRC kds = Column(131);
    double* factors = kds.m_dUserFactor[FactorSet::Basic];
    factors[PhiPlace::Tied] = 0.5;
    factors[PhiPlace::Tension] = 0.7;
    EXPECT_NEAR(kds.Calc_Phi2(1000, 1e5, (0.0021 + 0.00525) / 2), 0.6, 1e-9);
    // For 131 the special flag alone sets phi to 1.0, even at zero strain and without a seismic
    // type.
    kds.SetSpecialEQ(true);
    EXPECT_EQ(kds.Calc_Phi2(1000, 1e5, 0), 1.0);
}

// Rounding leaves the strain of the balanced state a hair above or below that of yielding.
TEST(RcFactors, BalancedStateUnderSmallTensionIsCompressionControlled)
{
    for (const int code : {121, 132}) {
        CKeldraRC rc = Column(code);
        rc.m_dFy = 420;
        rc.m_dEs = 2e5;
        const double compression = rc.Get_Phi_Comp(code, false);
        // The offsets of 1e-15 are a few rounding steps of a double. A bare comparison with the
        // yield strain would put the last of them on the transition line.
        for (const double strain : {0.0021 * (1 - 1e-15), 0.0021, 0.0021 * (1 + 1e-15)}) {
            // The force is a tension of 1000, yet the factor is that of compression: here the
            // strain decides, not the sign of the force.
            EXPECT_NEAR(rc.Calc_Phi(-1000, 1e5, strain, -4e5, 0.5, false, false), compression, 1e-9);
            EXPECT_NEAR(rc.Calc_Phi2(-1000, 1e5, strain), 0.65, 1e-9);
        }
    }
}

TEST(RcFactors, PhiFallsWithTheAxialForce)
{
    // Ag·f'c = 300 kN. Ties 0.7: 0.1 / 0.7 = 0.143, limit 42.9 kN.
    const CKeldraRC kci = Column(116);
    EXPECT_EQ(kci.Calc_Phi(-5000, 1e6, 0, 0, 0, false, false), 0.85);
    // The limit uses the rounded 0.143, 42.9 kN. The exact 0.1 / 0.7 would give 42.857 kN and miss
    // the tolerance at this midpoint.
    EXPECT_NEAR(kci.Calc_Phi(21450, 1e6, 0, 0, 0, false, false), 0.775, 1e-9);
    EXPECT_EQ(kci.Calc_Phi(42901, 1e6, 0, 0, 0, false, false), 0.7);
    // The balanced force of 20 kN is below the limit of 42.9 kN and becomes the end of the line,
    // so 10 kN is its middle.
    EXPECT_NEAR(kci.Calc_Phi(10000, 20000, 0, 0, 0, false, false), 0.775, 1e-9)
        << "ends at the balanced force";

    // AASHTO: 0.1 / 0.75 = 0.133, limit 39.9 kN; in seismic zone 3 from 0.9 to 0.5 at 0.267, 80.1 kN.
    CKeldraRC aashto = Column(151);
    EXPECT_NEAR(aashto.Calc_Phi(19950, 0, 0, 0, 0, false, false), 0.825, 1e-9);
    // The steeper line needs all three settings: the special flag, a seismic combination and the
    // class that stands for the zone.
    aashto.SetSpecialEQ(true);
    aashto.SetSeismicTypeLcom(1);
    aashto.SetDgnClass(3);
    EXPECT_NEAR(aashto.Calc_Phi(40050, 0, 0, 0, 0, false, false), 0.7, 1e-9);
    EXPECT_EQ(aashto.Calc_Phi(90000, 0, 0, 0, 0, false, false), 0.5);
}

// The factor of a nominal force and that of the design force φ·Pn are the same.
TEST(RcFactors, NominalAndFactoredForceAgree)
{
    for (int code : {109, 111, 113, 114, 116, 119, 151, 155}) {
        for (int zone : {0, 1, 4}) {
            CKeldraRC rc = Column(code);
            // Every code gets the factors of 151. Otherwise those with factors of 1 would pass
            // without testing a transition.
            rc.Get_DgnConPhiDef(151, rc.m_dUserFactor[FactorSet::Basic], FactorSet::Basic);
            rc.SetSpecialEQ(zone > 0);
            rc.SetSeismicTypeLcom(1);
            rc.SetDgnClass(zone);
            const double phiComp = rc.m_dUserFactor[FactorSet::Basic][PhiPlace::Tied], Pb = 30000;
            // The steps run from tension through zero and the transition to forces beyond it, so
            // each branch is met.
            for (double Pn = -10000; Pn < 100000; Pn += 5000) {
                const double phi = rc.Calc_Phi(Pn, Pb, 0, 0, 0, false, false);
                // Calc_Phi2 receives forces already multiplied by phi and must still find the phi
                // of the nominal force. In the AASHTO case above, 19950 has 0.825 and a design
                // force of 16459. Put straight into the line for nominal forces, that would give
                // 0.838.
                EXPECT_NEAR(rc.Calc_Phi2(phi * Pn, phiComp * Pb, 0), phi, 1e-9)
                    << code << " " << zone << " " << Pn;
            }
        }
    }
}

TEST(RcFactors, NoForceOnNoSectionIsTension)
{
    for (int code : {151, 154, 157}) {
        CKeldraRC rc = Column(code);
        // With no area the ratio of force to Ag f'c is 0 / 0. The result has to be the factor for
        // tension, not NaN.
        rc.m_dSectArea = 0;
        rc.SetSpecialEQ(true);
        rc.SetSeismicTypeLcom(1);
        rc.SetDgnClass(4);
        // 154 reduces the material strengths instead, so its phi is 1.
        const double phiTension = code == 154 ? 1.0 : 0.9;
        EXPECT_EQ(rc.Calc_Phi2(0, 0, 0.01), phiTension) << code;
        EXPECT_EQ(rc.Calc_Phi(0, 0, 0.01, 0, 0, false, false), phiTension) << code;
    }
}

TEST(RcFactors, AustralianPhiByDepthAndForce)
{
    const CKeldraRC rc = Column(190);
    const double Pb = 100000, Pnt = -400000;
    EXPECT_EQ(rc.Calc_Phi(0, Pb, 0, Pnt, 0.3, false, false), 0.8);
    // Without axial force the depth ratio decides: 1.19 - 13 / 12 0.45 = 0.7025.
    EXPECT_NEAR(rc.Calc_Phi(0, Pb, 0, Pnt, 0.45, false, false), 0.7025, 1e-9);
    // Half of the tension capacity moves phi halfway from 0.7025 to 0.8.
    EXPECT_NEAR(rc.Calc_Phi(Pnt / 2, Pb, 0, Pnt, 0.45, false, false), 0.75125, 1e-9);
    // At the balanced force phi is 0.6, although the depth ratio of 0.3 alone would allow 0.8.
    EXPECT_EQ(rc.Calc_Phi(Pb, Pb, 0, Pnt, 0.3, false, false), 0.6);
    EXPECT_EQ(rc.Calc_Phi(-50000, Pb, 0, 1.0, 1.0, false, false), 0.8) << "never above the factor of tension";
}

TEST(RcFactors, SlenderWallsOfHollowPiers)
{
    struct Case
    {
        const char* name;
        int shape;
        double dim[5], phi;
    };
    using namespace ShapeIndex;
    // The clear length of the longer side over the wall counts: (2000 - 200) / 100 = 18 gives 1 -
    // 0.025 (18 - 15) = 0.925. The factor stops falling at 0.75, holds up to 35 and drops to 0.01
    // beyond. For the track the straight part is 2800 - 1000.
    constexpr Case kCases[] = {
        {"box, 15 walls", Box, {1700, 1500, 100, 100}, 1.0},
        {"box, 18 walls", Box, {2000, 1500, 100, 100}, 0.925},
        {"box, 35 walls", Box, {3700, 1500, 100, 100}, 0.75},
        {"box, 36 walls", Box, {3800, 1500, 100, 100}, 0.01},
        {"octagon, 18 walls", Octagon, {2000, 1600, 100, 100, 100}, 0.925},
        {"track, 18 walls", Track, {1000, 2800, 100}, 0.925},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        for (const int code : {151, 157, 169, 185, 194}) {
            CKeldraRC rc = Column(code);
            rc.m_nSectType = c.shape;
            // Rows with fewer than five dimensions are filled with zeros, so copying five is valid
            // for each shape.
            std::copy_n(c.dim, 5, rc.m_dSectDim);
            EXPECT_NEAR(rc.Calc_Phiw(), c.phi, 1e-12);
            // In tension, of a nominal and of a factored force.
            EXPECT_NEAR(rc.Calc_Phi(-1000, 1e5, 0.01, -4e5, 0.5, false, false), 0.9 * c.phi, 1e-12) << code;
            // The wall factor multiplies the 0.9 for tension, it does not replace it.
            EXPECT_NEAR(rc.Calc_Phi2(-1000, 1e5, 0.01), 0.9 * c.phi, 1e-12) << code;
        }
    }
    CKeldraRC other(152);
    other.m_nSectType = Box;
    other.m_dSectDim[0] = 1e6;
    // 152 has no such reduction, however long the side.
    EXPECT_EQ(other.Calc_Phiw(), 1.0);
}

TEST(RcFactors, PhiOfAGivenStrain)
{
    struct Case
    {
        const char* name;
        int code;
        double fy, epst, phi;
    };
    // 101 has no transition: past the yield strain of 0.00207 it jumps from 0.7 to 0.9. In the
    // last row yielding starts at 0.0055, so 0.0052 is still compression although it exceeds
    // 0.005.
    constexpr Case kCases[] = {
        {"112, below yield", 112, 60000, 0.002, 0.65},
        {"112, middle of 0.002 and 0.005", 112, 58000, 0.0035, 0.775},
        {"120, tension-controlled", 120, 60000, 0.0051, 0.9},
        {"101, below yield", 101, 60000, 0.002, 0.7},
        {"101, yielding", 101, 60000, 0.0021, 0.9},
        {"ACI 318M, yield strain above 0.005", 184, 1100, 0.0052, 0.65},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        const CKeldraRC rc(c.code);
        EXPECT_NEAR(rc.Get_Phi(c.code, TieKind::Ties, c.fy, c.epst), c.phi, 1e-9);
        double epst = 0;
        // The neutral axis that produces the wanted strain, solved from epst = 0.003 (dt - c) / c.
        // The longer overload must recover that strain, write it to its last argument and reach
        // the same phi.
        const double dt = 20, neutralAxis = dt * 0.003 / (0.003 + c.epst);
        EXPECT_NEAR(rc.Get_Phi(c.code, TieKind::Ties, 0, 1, 4000, c.fy, neutralAxis, dt, epst), c.phi, 1e-9);
        EXPECT_NEAR(epst, c.epst, 1e-12);
    }
}

// Members with FRP bars: from the least strain of a flexural member to that of tension control.
TEST(RcFactors, PhiOfFrpBars)
{
    struct Case
    {
        const char* name;
        int code;
        double fy, least, tension, phiMin;
    };
    // Here the line starts at the least strain of a flexural member, not at yield. For fy 500 that
    // is 0.005, twice the yield strain of 0.0025.
    constexpr Case kCases[] = {
        {"ACI 318M", 184, 420, 0.004, 0.005, 0.65},
        {"ACI 318, an earlier edition", 112, 60000, 0.004, 0.005, 0.65},
        {"the same limits, psi", 120, 60000, 0.004, 0.005, 0.65},
        {"the limits of KDS", 221, 400, 0.004, 0.005, 0.75},
        {"the limits of KDS, fy 500", 224, 500, 0.005, 0.00625, 0.75},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        const CKeldraRC rc(c.code);
        // 0.0039 is below the least strain of every row, so the lower factor applies unchanged.
        EXPECT_EQ(rc.GetphiFRP(c.code, c.fy, 0.0039), c.phiMin);
        EXPECT_NEAR(rc.GetphiFRP(c.code, c.fy, (c.least + c.tension) / 2), (c.phiMin + 0.9) / 2, 1e-9);
        EXPECT_EQ(rc.GetphiFRP(c.code, c.fy, c.tension + 1e-6), 0.9);
    }
}

TEST(RcFactors, PhiFromTheNeutralAxis)
{
    const CKeldraRC rc(184);
    double epst = 0;
    // The strain follows from the axis depth of 100 and the bar depth of 500: 0.003 400 / 100 =
    // 0.012.
    EXPECT_EQ(rc.Get_Phi(184, 0, 0, 1, 28, 420, 100, 500, epst), 0.9);
    EXPECT_NEAR(epst, 0.012, 1e-12);
    // c / dt = 0.46: 0.0035217, 0.65 + 0.25 * 0.0014217 / 0.0029.
    EXPECT_NEAR(rc.Get_Phi(184, 0, 0, 1, 28, 420, 230, 500, epst), 0.772564, 1e-6);
    // The short overload takes the strain left in epst by the call above. Both draw the line from
    // the yield strain of 0.0021, whereas Calc_Phi starts at 0.002 for this code and would give
    // 0.777 here.
    EXPECT_EQ(rc.Get_Phi(184, 0, 420, epst), rc.Get_Phi(184, 0, 0, 1, 28, 420, 230, 500, epst));
    EXPECT_EQ(rc.Get_Phi(184, 0, 0, 1, 28, 420, 400, 500, epst), 0.65);

    // By the axial force: 0.85 / (1 + 10 (0.85 - 0.7) 0.1) at a tenth of f'c Ag.
    CKeldraRC kci(116);
    // Selects the bridge factor of 0.85 for 116. As a building the formula below would start from
    // 0.9.
    kci.Set_ProductType(false);
    EXPECT_NEAR(kci.Get_Phi(116, 0, 28e3, 1e4, 28, 400, 0, 0, epst), 0.85 / 1.15, 1e-12);
    // At the full f'c Ag the formula would give 0.85 / 2.5 = 0.34, so the compression factor of
    // 0.7 is the floor.
    EXPECT_EQ(kci.Get_Phi(116, 0, 28e4, 1e4, 28, 400, 0, 0, epst), 0.7);
}

TEST(RcFactors, PartialFactors)
{
    CKeldraRC en = Column(119);
    EXPECT_EQ(en.Get_Gammac_EN(), 1.5);
    EXPECT_EQ(en.Get_Gammas_EN(), 1.15);
    // Leaving the primary set lowers both partial factors, and the one for bars becomes 1.0.
    en.m_bPrimaryFactors = false;
    EXPECT_EQ(en.Get_Gammac_EN(), 1.2);
    EXPECT_EQ(en.Get_Gammas_EN(), 1.0);

    CKeldraRC bridge = Column(135);
    bridge.SetDgnLcomType(1);
    EXPECT_EQ(bridge.Get_Gammac_EN(), 0.85);
    bridge.SetDgnLcomType(3);
    // The value depends on the combination type and is 0.0 for type 3, so callers must not divide
    // by it unchecked.
    EXPECT_EQ(bridge.Get_Gammac_EN(), 0.0);

    const CKeldraRC bs = Column(109);
    EXPECT_EQ(bs.Get_Gammac_BS(), 1.5);
    EXPECT_EQ(bs.Get_Gammas_BS(), 1.05);
    EXPECT_EQ(bs.Get_Gammav_BS(), 1.25);
    // Asked on an object for 109, the EN getter answers a neutral 1.0, not the 1.5 of the BS one.
    EXPECT_EQ(bs.Get_Gammac_EN(), 1.0);

    double phic, phis;
    Column(154).Get_MatResistFactor(phic, phis);
    EXPECT_EQ(phic, 0.75);
    EXPECT_EQ(phis, 0.9);
    // The function returns 1 / 1.15, so the strength is multiplied by it, whatever its name
    // suggests.
    EXPECT_NEAR(bs.GetDivideBySteelPSF_IS(114) * 415, 360.87, 0.005);
}

TEST(RcFactors, LargestShareOfPureCompression)
{
    const CKeldraRC rc(184);
    // The second argument is the hoop type, 1 for ties and 2 for a spiral. A result of 1.0, as for
    // 110, means that pure compression is not reduced.
    EXPECT_EQ(rc.GetPnmaxReductionFactor(184, 1), 0.80);  // ACI 318 table 22.4.2.1
    EXPECT_EQ(rc.GetPnmaxReductionFactor(184, 2), 0.85);
    EXPECT_EQ(rc.GetPnmaxReductionFactor(180, 1), 0.75);
    EXPECT_EQ(rc.GetPnmaxReductionFactor(113, 2), 0.80);
    EXPECT_EQ(rc.GetPnmaxReductionFactor(110, 1), 1.0);
}
