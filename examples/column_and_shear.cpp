// Checks a circular column by EN 1992-1-1 and the shear strength of a beam by ACI 318M. N and mm.
#include <cmath>
#include <cstdio>

#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/rcs_calc_vn.h"

namespace {

// The strength-reduction factors of the code, or its partial factors: without them strengths are nominal.
bool GetFactors(int code, double* factors)
{
    if (CKeldraRC(code).Get_DgnConPhiDef(code, factors, FactorSet::Basic)) return true;
    std::printf("The library has no strength factors for this design code.\n");
    return false;
}

// 500 mm across, C30/37, eight bars of 25 mm, B500.
bool ColumnPasses(double NEd, double MEd)
{
    // Materials, and the code's partial factors
    CKeldra_RC_Column_Base_USD_LSD column(DesignCode::En1992);
    column.m_dFc = 30.0;
    column.m_dFy = 500.0;
    column.m_dEs = 200000.0;
    if (!GetFactors(DesignCode::En1992, column.m_dUserFactor[FactorSet::Basic])) return false;
    column.SetAlphacc(0.85);  // by the national annex

    // Section and bars
    DGN_GSEC_SHAPE_D section;
    section.strShapeName = "SR";  // a solid circle
    section.dDim[ShapeDim::Diameter] = 500.0;
    DGN_GSEC_MBAR_COLUMN ring;
    ring.dDepth = 55.0;
    ring.nCount[ColumnBarGroup::Ring] = 8;
    ring.dDia[ColumnBarGroup::Ring][AlternateBar::First] = 25.0;
    ring.dArea[ColumnBarGroup::Ring][AlternateBar::First] = 490.9;
    DGN_GSEC_REBAR_COLUMN bars;
    bars.arRow.Add(ring);
    if (!column.Set_InputData_Sect(false, section, bars, 0.0)) return false;

    // The load, its curve, the check
    _UMD_RC_FORCE force;
    force.dPu = NEd;
    force.dMux = MEd;
    column.Set_Force(force);
    _UMD_RC_PM curve;
    _UMD_RC_COL_SECT_CHK balance;
    double largestN, phi, NRd, MRdx, MRdy, ratio;
    if (!column.Get_RealPMCurveData(0.0, curve, balance, largestN, ColumnCheckMode::Proportional) ||
        !column.Check_PnMn(0.0, curve, phi, NRd, MRdx, MRdy, ratio, nullptr))
        return false;
    std::printf("Column: NRd %.0f kN, MRd %.1f kNm, ratio %.3f\n", NRd / 1e3, MRdx / 1e6, ratio);
    return ratio <= 1.0;
}

// The sign of Vu doesn't matter. 300 mm wide, d = 540 mm, f'c 28, 1500 mm2 of tension bars, stirrups of 10 mm
// with two legs at 200 mm.
bool BeamPasses(double Vu)
{
    const int code = DesignCode::AciMetric;
    const double bw = 300.0, d = 540.0, normalWeight = 1.0;
    DGNRCS_CALC_VN beam;
    beam.SetDgnCode(code);
    beam.SetSection(bw, d);
    beam.SetMaterial(CRCSCalcVN::GetFck(code, 28.0), CRCSCalcVN::GetFys(code, 420.0, false), normalWeight);

    // Vc depends on the tension bars and on the stirrups per unit length.
    beam.Rhow.bCalc = false;
    beam.Rhow.dRhow = 1500.0 / (bw * d);
    beam.Stirrup = {.nLeg = 2, .dArea = 78.5, .dSpace = 200.0};
    beam.dAv = beam.Stirrup.nLeg * beam.Stirrup.dArea / beam.Stirrup.dSpace;

    const double Vc = CRCSCalcVN::CalcVc(beam, nullptr), Vs = CRCSCalcVN::CalcVs(beam);
    double factors[PhiPlace::Count];
    if (!GetFactors(code, factors)) return false;
    const double phiVn = factors[PhiPlace::Shear] * (Vc + Vs), demand = std::fabs(Vu);
    std::printf("Beam: Vc %.1f kN, Vs %.1f kN, phi Vn %.1f kN, ratio %.3f\n", Vc / 1e3, Vs / 1e3, phiVn / 1e3,
                demand / phiVn);
    return demand <= phiVn;
}

}  // namespace

int main()
{
    const bool column = ColumnPasses(1500e3, 200e6), beam = BeamPasses(200e3);
    return column && beam ? 0 : 1;
}
