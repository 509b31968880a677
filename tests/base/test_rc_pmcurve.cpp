/*
 * Checks the steps around an axial force and moment interaction curve: cutting the compressed part
 * out of a concrete cell, converting a finished design result into the older result record, and
 * preparing moments and units for the check. Expected values come from plane geometry or from
 * exact unit ratios, so the tests need no complete curve calculation. The code id fixes the units,
 * and through them the size below which a moment counts as zero. A few rules that depend on code
 * or section shape close the group.
 */
#include <gtest/gtest.h>

#include "keldra/keldra_rc.h"
#include "keldra/mesh_pmcv_records.h"

namespace {

constexpr double kPi = 3.14159265358979323846;

// The using declarations make these base members callable from the tests, even where the base
// class does not make them public.
struct RC : CKeldraRC
{
    using CKeldraRC::CKeldraRC;
    using CKeldraRC::ConvertPMCurve;
    using CKeldraRC::GetPMCvUnitFact;
    using CKeldraRC::GetPMCvZeroM;
    using CKeldraRC::ModifyPMCvForc;
};

_UMD_RC_CONC_UNIT UnitSquare()
{
    return {1, 0.5, 0.5, 1, {{0, 0}, {1, 0}, {1, 1}, {0, 1}}};
}

}  // namespace

TEST(ConcComp, CompressedPartOfASquare)
{
    // The axis is given by its angle and its intercepts x0 and y0, with 1e7 standing for an axis
    // that does not cross. Offsets dx and dy run from the centre (0.5, 0.5) to the centroid of the
    // compressed part. For one corner, x + y = 1.5 cuts a triangle with legs of 0.5: its area is
    // 0.125 and its centroid lies at 1 - 0.5 / 3 = 0.8333, so the offset is 1 / 3.
    struct Case
    {
        const char* name;
        double angle, x0, y0, area, dx, dy;
    };
    const Case kCases[] = {
        {"upper half", 0, 1e7, 0.5, 0.5, 0, 0.25},
        {"all", 0, 1e7, -1, 1, 0, 0},
        {"none", 0, 1e7, 2, 0, 0, 0},
        {"right quarter", kPi / 2, 0.75, 1e7, 0.25, 0.375, 0},
        {"right half, axis marked vertical by its intercept", 1.5, 0.5, 1e7, 0.5, 0.25, 0},
        {"one corner", kPi / 4, 1.5, 1.5, 0.125, 1 / 3.0, 1 / 3.0},
        {"all but one corner", kPi / 4, 0.5, 0.5, 0.875, 1 / 21.0, 1 / 21.0},
        {"cut on the diagonal", kPi / 4, 1, 1, 0.5, 1 / 6.0, 1 / 6.0},
        {"axis along the top edge", 0, 1e7, 1, 0, 0, 0},
    };
    const CKeldraRC rc(184);
    for (const Case& c : kCases) {
        // The corner at which the outline starts, and its sense, make no difference.
        for (int turn = 0; turn < 8; ++turn) {
            SCOPED_TRACE(std::string(c.name) + ", order " + std::to_string(turn));
            const _UMD_RC_CONC_UNIT square = UnitSquare();
            _UMD_RC_CONC_UNIT unit = square;
            for (int i = 0; i < 4; ++i) {
                // Turns 0 to 3 rotate the starting corner and turns 4 to 7 also reverse the sense:
                // turn 4 reads corners 3, 2, 1, 0. The 11 keeps the operand of % positive, its
                // smallest value being 11 - 3 - 7 = 1.
                const int from = turn < 4 ? (i + turn) % 4 : (11 - i - turn) % 4;
                unit.dCorner[i][0] = square.dCorner[from][0];
                unit.dCorner[i][1] = square.dCorner[from][1];
            }
            // Impossible start values show that the outputs are written even when nothing is
            // compressed and the call returns false.
            double area = -1, dx = -1, dy = -1;
            EXPECT_EQ(rc.Is_ConcComp(0, c.angle, unit, c.x0, c.y0, area, dx, dy), c.area > 0);
            EXPECT_NEAR(area, c.area, 1e-12);
            EXPECT_NEAR(dx, c.dx, 1e-12);
            EXPECT_NEAR(dy, c.dy, 1e-12);
        }
    }
}

TEST(PMCurve, ConvertsTheDesignResult)
{
    DGN_MESH_PMCV_DSGN dsgn;
    DGNRCS_PMCURVE curve;
    curve.dPu = 7;
    const RC rc(189);
    // An empty design result is refused and the target record stays as it was, hence the 7 set
    // beforehand.
    EXPECT_FALSE(rc.ConvertPMCurve(curve, {}, dsgn));
    EXPECT_EQ(curve.dPu, 7);

    DGN_MESH_PMCV_LINE& line = dsgn.Line[PMCvCheckLine::Projected];
    line.Angle = 90;
    line.Value[PMCvLineValue::Height] = 600;
    line.Nodes.resize(3);
    // The middle node gets Type 2. Its totals of 50 and 200 give the eccentricity 50 / 200 = 0.25
    // expected in dEb.
    for (uint32_t i = 0; i < 3; ++i) line.Nodes[i].Type = i + 1;
    line.Nodes[1].Total = {200, 50, 30, 40};
    dsgn.Curve[PMCvMMCurve::AtZero].Nodes.resize(1);
    dsgn.Node.Phi = 0.5;
    dsgn.Node.Total = {1000, 500, 300, 400};
    dsgn.Value[PMCvCheckValue::MaxAxialStrength] = 900;
    dsgn.Value[PMCvCheckValue::UncappedAxialStrength] = 450;
    ASSERT_TRUE(rc.ConvertPMCurve(curve, {100, 3, -4}, dsgn));
    // The resultant of the moments 3 and -4 has no sign, while the component below keeps its own.
    EXPECT_EQ(curve.dMu, 5);
    EXPECT_EQ(curve.dMuy, -4);
    // Strengths of the design node are multiplied by its Phi: 0.5 * 1000 = 500 here and 0.5 * 400
    // = 200 for the moment. The two limits that follow are taken over without that factor.
    EXPECT_EQ(curve.dPhiPn, 500);
    EXPECT_EQ(curve.dPhiMny, 200);
    EXPECT_EQ(curve.dPhiPnMax, 900);
    EXPECT_EQ(curve.dPhiPnNode, 450);
    EXPECT_EQ(curve.dEb, 0.25);
    // The design result holds degrees, the converted record radians.
    EXPECT_DOUBLE_EQ(curve.dAngle, kPi / 2);
    EXPECT_EQ(curve.dLineValue, 600);
    EXPECT_EQ(curve.mapLineNode.GetCount(), 3);
    EXPECT_EQ(curve.mapLineNode[1].dMx, 30);
    EXPECT_TRUE(curve.mapMMNode1.IsEmpty());
    EXPECT_EQ(curve.mapMMNode3.GetCount(), 1);
}

TEST(PMCurve, UnitFactorsLeadToKilonewtonsAndMetres)
{
    struct Case
    {
        int code;
        double force, moment;
    };
    // N and mm; kips and in; tonf and cm.
    constexpr Case kCases[] = {{189, 1e-3, 1e-6}, {200, 4.448223, 0.1129848642}, {27, 9.80665, 0.0980665}};
    const RC rc(0);
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.code);
        DGN_MESH_PMCV_UNIT unit;
        rc.GetPMCvUnitFact(c.code, unit);
        EXPECT_NEAR(unit.Force, c.force, 1e-9);
        EXPECT_NEAR(unit.Moment, c.moment, 1e-9);
        // The threshold is stored in the units of the code but is the same physical moment
        // throughout: for id 189 it is 0.001 / 1e-6 = 1000 N mm.
        EXPECT_NEAR(rc.GetPMCvZeroM(c.code) * c.moment, 0.001, 1e-9);  // 1 Nm
    }
}

TEST(PMCurve, NegligibleMomentsBecomeZero)
{
    const RC rc(189);
    // These moments lie on either side of the 1000 N mm threshold of id 189, one of them negative,
    // so the comparison must use magnitudes. The axial force of 1 stays, being no moment.
    DGN_MESH_PMCV_FORC forc = {1, 999, -1001};
    rc.ModifyPMCvForc(forc, 189);
    EXPECT_EQ(forc.Pu, 1);
    EXPECT_EQ(forc.Mux, 0);
    EXPECT_EQ(forc.Muy, -1001);

    CKeldraRC nmm(189);
    nmm.Set_CodeUnitIndex(LengthIndex::Mm, ForceIndex::N);
    // In both pairs the smaller moment is 5e-5 of the larger and is dropped. A moment of 1 N mm
    // survives here, although the threshold of the previous function would remove it.
    double Mx = 1, My = 5e-5;
    nmm.ModifyMomentCompareZero(Mx, My);
    EXPECT_EQ(Mx, 1);
    EXPECT_EQ(My, 0);
    Mx = -2000, My = 0.1;
    nmm.ModifyMomentCompareZero(Mx, My);
    EXPECT_EQ(Mx, -2000);
    EXPECT_EQ(My, 0);
}

TEST(PMCurve, RulesByCode)
{
    const CKeldraRC rc(0);
    // Cm is changed in place, so the helper takes it by value and hands back the result.
    const auto modified = [&](int code, double Cm) {
        rc.ModifyCmByCode(code, Cm);
        return Cm;
    };
    EXPECT_EQ(modified(116, 0.3), 0.4);
    EXPECT_EQ(modified(116, 1.2), 1.0);
    EXPECT_EQ(modified(124, -0.2), 0.0);
    EXPECT_EQ(modified(124, 0.3), 0.3);
    EXPECT_EQ(modified(100, 1.2), 1.2);
    EXPECT_EQ(rc.GetPoFymax(197), 550);
    EXPECT_EQ(rc.Get_DefaultMeshSize(188), 100 / 25.4);
    // A height that exceeds 2000 by a rounding error must still give exactly 1.
    EXPECT_EQ(rc.Calc_Soil_Factor_Alpha_H(2000.00005), 1.0);
    EXPECT_DOUBLE_EQ(rc.Calc_Soil_Factor_Alpha_H(3000), 0.975);
    // The rate seen at 3000, 0.025 per 1000 above 2000, would give 0.825 here; the expected 0.875
    // shows that the reduction does not continue at that rate.
    EXPECT_DOUBLE_EQ(rc.Calc_Soil_Factor_Alpha_H(9000), 0.875);
}

TEST(PMCurve, RoundSectionsAreAsWideAsHigh)
{
    CKeldraRC rc(0);
    rc.m_nSectType = ShapeIndex::Disc;
    rc.m_dSectDim[0] = 600;
    double height = 0, width = 0;
    rc.Calc_Sect_HeightWidth(height, width);
    EXPECT_EQ(height, 600);
    EXPECT_EQ(width, 600);
}
