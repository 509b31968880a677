// Checks a reinforced-concrete column: 400 x 400 mm with eight bars, concrete of 28 MPa, steel of 420 MPa, by
// the rules of ACI 318M. N and mm, compression positive. The last of the five loads is too much for it.
#include <cstdio>

#include "keldra/keldra_mesh_pmcv.h"
#include "keldra/keldra_rc_column_base_usd_lsd.h"

int main()
{
    // 1. The section, its concrete and its bars, placed from the centre.
    DGN_MESH_PMCV_INP input;
    input.Sect.Rect = {400.0, 400.0};
    input.Conc.Value[PMCvMatl::Fc] = 28.0;
    input.Conc.Value[PMCvMatl::Ec] = 24870.0;
    for (double x : {-140.0, 0.0, 140.0})
        for (double y : {-140.0, 0.0, 140.0}) {
            if (x == 0.0 && y == 0.0) continue;
            DGN_MESH_PMCV_BAR bar;
            bar.Pos = {x, y};
            bar.Dia = 25.2;
            bar.Area = 500.0;
            bar.Fy = 420.0;
            bar.Es = 200000.0;
            input.Bars.push_back(bar);
        }

    // 2. The values of the design code, which this calculator doesn't know.
    auto& code = input.Code.Value;
    code[PMCvCode::PhiCompression] = 0.65;   // strength-reduction factor, compression-controlled
    code[PMCvCode::PhiTension] = 0.90;       // the same, tension-controlled
    code[PMCvCode::MaxAxialFactor] = 0.80;   // largest axial strength over that at pure compression
    code[PMCvCode::Beta1] = 0.85;            // stress block: its depth over that of the neutral axis
    code[PMCvCode::Eta] = 1.0;               // no further reduction of its stress,
    code[PMCvCode::ConcreteFactor] = 0.85;   // which is this part of the concrete strength
    code[PMCvCode::UltimateStrain] = 0.003;  // ultimate strain of concrete
    code[PMCvCode::CompressionControlStrain] = 0.0021;  // strain limits of compression and tension control
    code[PMCvCode::TensionControlStrain] = 0.0051;

    // 3. The loads, Pu, Mux and Muy, and the check.
    input.Forces = {{1500e3, 80e6, 0.0},
                    {1000e3, 120e6, 90e6},
                    {400e3, 160e6, -40e6},
                    {-300e3, 60e6, 60e6},
                    {2900e3, 20e6, 20e6}};
    DGN_MESH_PMCV_RES result;
    CKeldraMeshPMCv column;
    if (!column.MEMO_PMCV(input, result)) {
        std::printf("The column could not be checked: %ls\n", column.GetMsg(result.Status).c_str());
        return 1;
    }

    std::printf("     Pu      Mux      Muy      phi Pn   phi Mnx   phi Mny   ratio\n");
    std::printf("   [kN]    [kNm]    [kNm]        [kN]     [kNm]     [kNm]\n");
    for (const DGN_MESH_PMCV_DSGN& check : result.Dsgn) {
        const double phi = check.Node.Phi;
        const auto& nominal = check.Node.Total;
        std::printf("%7.0f %8.1f %8.1f %11.1f %9.1f %9.1f %7.3f  %s\n", check.Forc.Pu / 1e3,
                    check.Forc.Mux / 1e6, check.Forc.Muy / 1e6, phi * nominal.P / 1e3, phi * nominal.Mx / 1e6,
                    phi * nominal.My / 1e6, check.GetMaxRatio(),
                    check.GetMaxRatio() <= 1.0 ? "ok" : "NOT OK");
    }

    // 4. The curve on which the governing load was checked.
    const DGN_MESH_PMCV_DSGN& governing = result.Dsgn[size_t(result.GetMaxRatioIndex())];
    const auto& nodes = governing.Line[PMCvCheckLine::Projected].Nodes;
    std::printf("\nP-M curve of the governing force: neutral axis at %.1f degrees\n",
                governing.Line[PMCvCheckLine::Projected].Angle);
    std::printf("   phi Pn [kN]  phi Mn [kNm]    phi\n");
    for (size_t i = 0; i < nodes.size(); i += 3) {
        const double phi = nodes[i].Phi;
        std::printf("%13.1f %13.1f %6.3f\n", phi * nodes[i].Total.P / 1e3, phi * nodes[i].Total.M / 1e6, phi);
    }

    // 5. The same column through the calculator that knows the design code: its factors and its stress block
    // come from the code's id.
    CKeldra_RC_Column_Base_USD_LSD calculator(DesignCode::AciMetric);
    calculator.Reset_Variables();
    calculator.m_dFc = 28.0;
    calculator.m_dEc = 24870.0;
    calculator.m_dFy = calculator.m_dFys = 420.0;
    calculator.m_dEs = 200000.0;
    if (!calculator.Get_DgnConPhiDef(DesignCode::AciMetric, calculator.m_dUserFactor[FactorSet::Basic],
                                     FactorSet::Basic)) {
        std::printf("The library has no strength factors for this design code.\n");
        return 1;
    }

    // 6. Its section and bars.
    DGN_GSEC_SHAPE_D section;
    section.strShapeName = "SB";  // a solid rectangle
    section.dDim[ShapeDim::Height] = section.dDim[ShapeDim::Width] = 400.0;
    DGN_GSEC_REBAR_COLUMN bars;
    DGN_GSEC_MBAR_COLUMN row;
    row.nCount[ColumnBarGroup::TopAndBottom] = 3;  // on each face, corners included
    row.nCount[ColumnBarGroup::Sides] = 1;         // between them on each side
    row.dDepth = 60.0;
    for (auto& dia : row.dDia) dia[AlternateBar::First] = 25.2;
    for (auto& area : row.dArea) area[AlternateBar::First] = 500.0;
    bars.arRow.Add(row);
    if (!calculator.Set_InputData_Sect(false, section, bars, 0.0)) return 1;

    // 7. The same loads.
    std::printf("\nThe same forces by the code's own column rules\n");
    for (const DGN_MESH_PMCV_FORC& force : input.Forces) {
        _UMD_RC_PM curve;
        _UMD_RC_COL_SECT_CHK balance;
        double phiPnmax, phi, phiPn, phiMnx, phiMny, ratio;
        calculator.Set_Force(force.Pu, 0.0, 0.0, force.Mux, force.Muy, 0.0, 0.0);
        if (!calculator.Get_RealPMCurveData(0.0, curve, balance, phiPnmax, ColumnCheckMode::Proportional))
            return 1;
        if (!calculator.Check_PnMn(0.0, curve, phi, phiPn, phiMnx, phiMny, ratio, nullptr)) return 1;
        std::printf("%7.0f %8.1f %8.1f %11.1f %9.1f %9.1f %7.3f  %s\n", force.Pu / 1e3, force.Mux / 1e6,
                    force.Muy / 1e6, phiPn / 1e3, phiMnx / 1e6, phiMny / 1e6, ratio,
                    ratio <= 1.0 ? "ok" : "NOT OK");
    }
    return 0;
}
