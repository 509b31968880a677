// From a portal frame to the bars of its leeward column and the pressure under that column's footing, by ACI
// 318M. N and mm, the footing in kN and m. docs/from-one-to-the-next.md has the signs and axes of each step.
#include <cmath>
#include <cstdio>

#include "keldra/keldra_analysis.h"
#include "keldra/keldra_fdndesign_bearing.h"
#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/keldra_rc_force_by_slender.h"

// Keys count from 1 in the order of the arrays.
constexpr UINT kLeftFoot = 1, kLeftCorner = 2, kRightCorner = 3, kRightFoot = 4, kRightColumn = 3;
constexpr UINT kDead = 1, kWind = 2;

struct Frame : CKeldra_Analysis
{
    using CKeldra_Analysis::RunBatchAnalysis, CKeldra_Analysis::RunSectionSolver;

    // Selects a combination of the two load cases, whose results the operations after it read.
    CPostCtrlD& Results(double dead, double wind)
    {
        T_LCOMD_D combination;
        combination.Entry[0] = {T_LCOMD_D::LoadCase, kDead, dead};
        combination.Entry[1] = {T_LCOMD_D::LoadCase, kWind, wind};
        m_pDoc->GetPostCtrl()->SelectLoadCombNew(combination);
        return *m_pDoc->GetPostCtrl();
    }
};

int main()
{
    const double span = 8000.0, height = 5000.0;
    const double depth = 500.0, width = 350.0;  // of the columns: in the frame's plane, and across it
    const double fc = 30.0, Ec = 25700.0;
    const double P = 900e3, q = 35.0, V = 110e3;  // from each column above, on the girder, of the wind

    // 1. The frame. Cracked columns have 0.7 of the gross stiffness, the girder 0.35.
    FEM_ANAL_MATERIAL columns, girder;
    columns.dE = 0.7 * Ec;
    girder.dE = 0.35 * Ec;
    const CArray<FEM_ANAL_SECT> sections = {{.strName = "both", .dDim = {depth, width}, .strShape = "SB"}};
    const CArray<FEM_ANAL_NODE> nodes = {{.x = 0.0, .bBoundary = true, .nBoundary = BoundaryKind::Fix},
                                         {.x = 0.0, .z = height},
                                         {.x = span, .z = height},
                                         {.x = span, .bBoundary = true, .nBoundary = BoundaryKind::Fix}};
    const CArray<FEM_ANAL_BEAM> members = {{.nNode = {kLeftFoot, kLeftCorner}, .nSect = 1, .nMatl = 1},
                                           {.nNode = {kLeftCorner, kRightCorner}, .nSect = 1, .nMatl = 2},
                                           {.nNode = {kRightFoot, kRightCorner}, .nSect = 1, .nMatl = 1}};
    const FEM_ANAL_POINT_LOAD wind = {{.nNode = kLeftCorner, .nLoadCase = kWind, .dValue = {V}}},
                              left = {{.nNode = kLeftCorner, .nLoadCase = kDead, .dValue = {0, 0, -P}}},
                              right = {{.nNode = kRightCorner, .nLoadCase = kDead, .dValue = {0, 0, -P}}};
    FEM_ANAL_BEAM_LOAD floor;
    floor.nLoadCase = kDead;
    floor.nType = BeamLoadType::DistributedForce;
    floor.nDirection = BeamLoadDirection::GlobalZ;
    floor.nStartNode = kLeftCorner;
    floor.nEndNode = kRightCorner;
    floor.dPosition[1] = 1.0;
    floor.dValue[floor.nType - 1][0] = floor.dValue[floor.nType - 1][1] = -q;
    // The drift first, with the wind alone: displacements are those of all load cases together.
    Frame frame;
    CArray<FEM_ANAL_LOADCASE> loadCases;
    loadCases.SetSize(kWind);
    // Rows for the four nodes; that of displacements has one for their resultant too.
    double displacements[5][Dof::Count], reactions[4][Dof::Count], forces[3][CYssarkDoc::kSectionValues];
    if (!frame.ADD_MaterialData({columns, girder}) || !frame.ADD_SectionData(sections) ||
        !frame.ADD_StaticLoadCase(loadCases) || !frame.ADD_NodeData(nodes) ||
        !frame.ADD_BeamData(members, 1) || !frame.ADD_BoundaryCondition(nodes) ||
        !frame.ADD_PointLoadData({wind}) ||
        !frame.RunSectionSolver(displacements[0], reactions[0], forces[0]) ||
        !frame.ADD_PointLoadData({left, right}) || !frame.ADD_BeamLoadData(floor) ||
        !frame.RunBatchAnalysis(false, false))
        return 1;

    // 2. The right column's moment under 1.2 D + 1.0 W. Id 124 has the magnifiers of ACI 318.
    T_STRBD_D D, W;
    frame.Results(1.2, 0.0).GetStrbNew(kRightColumn, D);
    frame.Results(0.0, 1.0).GetStrbNew(kRightColumn, W);
    CKeldra_RC_ForceBySlender slender;
    slender.nDgnCode = 124;
    slender.dPu = -D.dValue[0][Dof::X] - W.dValue[0][Dof::X];  // Fx is positive in tension
    slender.dFck = fc;
    slender.dEc = Ec;
    slender.dAg = depth * width;
    slender.dIg[0] = width * std::pow(depth, 3) / 12;
    slender.dDim[0] = depth;
    slender.dR[0] = 0.3 * depth;
    slender.dLu[0] = height;
    slender.dK[0] = 1.0;                                            // as l / r is above 22
    slender.dUserBetaSway[0] = -D.dValue[0][Dof::X] / slender.dPu;  // the share that lasts
    slender.dStoreyHeight = height;
    slender.dStoreyPu = 1.2 * (2 * P + q * span);  // on all columns
    slender.dStoreyVu[1] = V;                      // shear and drift along x are element 1
    slender.dStoreyDrift[1] = displacements[kRightCorner - 1][Dof::X];
    for (const int end : {0, 1}) {  // the start of the first quarter, the end of the last
        const int quarter = 3 * end, My = Dof::Count * end + Dof::RY;
        const double MD = slender.dMNonSway[end][0] = D.dValue[quarter][My];
        const double MW = slender.dMSway[end][0] = W.dValue[quarter][My];
        if (std::fabs(MD + MW) > std::fabs(slender.dMu[0])) slender.dMu[0] = MD + MW;
        std::printf("%s: dead load %.0f, wind %.0f kNm\n", end == 0 ? "foot" : "top ", MD / 1e6, MW / 1e6);
    }
    double notRead[2] = {};
    const double Mu = slender.Get_ForceBySlender(true, notRead);
    std::printf("Pu %.0f kN, magnifiers %.2f and %.2f, Mu %.0f kNm\n", slender.dPu / 1e3, slender.dDeltaNs[0],
                slender.dDeltaS[0], Mu / 1e6);
    if (std::fabs(Mu) > 1.4 * std::fabs(slender.dMu[0])) return 1;  // too slender

    // 3. Its bars of 25 mm, along each face that the moment compresses or stretches: as many as the load and
    // the least ratio of steel need.
    const int code = DesignCode::AciMetric;
    CKeldra_RC_Column_Base_USD_LSD column(code);
    column.m_dFc = fc;
    column.m_dFy = 420.0;
    column.m_dEs = 200000.0;
    column.Get_DgnConPhiDef(code, column.m_dUserFactor[FactorSet::Basic], FactorSet::Basic);
    DGN_GSEC_SHAPE_D section;
    section.strShapeName = "SB";
    section.dDim[ShapeDim::Height] = depth;
    section.dDim[ShapeDim::Width] = width;
    DGN_GSEC_MBAR_COLUMN row;
    row.dDepth = 65.0;
    row.dDia[ColumnBarGroup::TopAndBottom][AlternateBar::First] = 25.0;
    const double barArea = row.dArea[ColumnBarGroup::TopAndBottom][AlternateBar::First] = 490.9;
    double ratio = 99.99, steel = 0.0;
    for (int count = 2; ratio > 1.0 || steel < column.Get_MinBarRatio(0.0) * depth * width; ++count) {
        if (count > 4) return 1;  // there is no room for five
        DGN_GSEC_REBAR_COLUMN bars;
        row.nCount[ColumnBarGroup::TopAndBottom] = count;
        bars.arRow.Add(row);
        _UMD_RC_PM curve;
        _UMD_RC_COL_SECT_CHK balance;
        double largestN, phi, phiPn, phiMnx, phiMny;
        if (!column.Set_InputData_Sect(false, section, bars, 0.0)) return 1;
        column.Set_Force({.dPu = slender.dPu, .dMux = Mu});
        if (!column.Get_RealPMCurveData(0.0, curve, balance, largestN, ColumnCheckMode::Proportional) ||
            !column.Check_PnMn(0.0, curve, phi, phiPn, phiMnx, phiMny, ratio, nullptr))
            return 1;
        steel = 2 * count * barArea;
        std::printf("%d bars a face: ratio %.3f\n", count, ratio);
    }

    // 4. Its footing of 3.4 x 2.8 m, 0.6 m thick, under the service load D + 0.6 W, in kN and m.
    T_REACD_D reaction;
    frame.Results(1.0, 0.6).GetReacNew(kRightFoot, reaction);
    const double alongX = 3.4, alongY = 2.8, thickness = 0.6, base = 1.5;
    const double weights = alongX * alongY * (25.0 * thickness + 18.0 * (base - thickness));
    const double H = -reaction.dValue[Dof::X] / 1e3;
    DGN_CALC_FDN_FOOTMODEL model;
    model.Ground.arrGmat = {
        {.strName = "sand", .nSoilType = FdnSoil::Sand, .dBotDepth = 12.0, .dGammaT = 18.0, .dPhi = 38.0}};
    model.Footing = {.strShape = "SB", .strHostText = "F1", .dDim = {alongY, alongX}, .dDf = base};
    model.Load = {.dP = reaction.dValue[Dof::Z] / 1e3 + weights,
                  .dHx = H,
                  .dMy = -reaction.dValue[Dof::RY] / 1e6 + H * thickness};
    model.FbckOpt.Std = {.bUse = true, .bGroup1 = true};  // static formulas
    DGN_CALC_FDN_FOOT_RES result;
    CKeldra_FDNDesign_Bearing().Calc_FootingDesign(model, result);
    const double allowable = result.Std.dQu / 3.0, pressure = result.Std.Reaction.dQmax;
    std::printf("pressure %.0f of %.0f kN/m2\n", pressure, allowable);
    return result.Std.bCalc && pressure <= allowable ? 0 : 1;
}
