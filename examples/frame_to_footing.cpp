// From a portal frame to the bars of its leeward column and the pressure under that column's footing, by ACI
// 318M. N and mm, the footing in kN and m. docs/from-one-to-the-next.md has the signs and axes of each step.
#include <cmath>
#include <cstdio>

#include "keldra/keldra_analysis.h"
#include "keldra/keldra_fdndesign_bearing.h"
#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/keldra_rc_force_by_slender.h"

constexpr double kSpan = 8000.0, kHeight = 5000.0, kWind = 110e3;
constexpr double kDepth = 500.0, kWidth = 350.0;  // of the columns: in the frame's plane, and across it
constexpr double kFc = 30.0, kFy = 420.0, kEc = 25700.0;
enum Key : UINT
{
    Dead = 1,  // load cases
    Wind,
    LeftFoot = 1,  // nodes
    LeftCorner,
    RightCorner,
    RightFoot,
    LeftColumn = 1,  // members
    Girder,
    RightColumn
};

// Under the floor, the columns above, and the wind. Cracked columns have 0.7 of the gross stiffness, the
// girder 0.35.
struct Portal : CKeldra_Analysis
{
    bool Solve(bool withDeadLoad)
    {
        FEM_ANAL_MATERIAL column, girder;
        column.dE = 0.7 * kEc;
        girder.dE = 0.35 * kEc;
        FEM_ANAL_SECT section;
        section.strShape = L"SB";
        section.dDim[FEM_ANAL_SECT::Depth] = kDepth;
        section.dDim[FEM_ANAL_SECT::Width] = kWidth;
        const CArray<FEM_ANAL_NODE> nodes = {{.x = 0.0, .bBoundary = true, .nBoundary = BoundaryKind::Fix},
                                             {.x = 0.0, .z = kHeight},
                                             {.x = kSpan, .z = kHeight},
                                             {.x = kSpan, .bBoundary = true, .nBoundary = BoundaryKind::Fix}};
        CArray<FEM_ANAL_LOADCASE> loadCases;
        loadCases.SetSize(Wind);
        FEM_ANAL_POINT_LOAD wind, left, right;
        wind.nLoadCase = Wind;
        wind.nNode = left.nNode = LeftCorner;
        wind.dValue[Dof::X] = kWind;
        left.nLoadCase = right.nLoadCase = Dead;
        right.nNode = RightCorner;
        left.dValue[Dof::Z] = right.dValue[Dof::Z] = -900e3;
        FEM_ANAL_BEAM_LOAD floor;
        floor.nLoadCase = Dead;
        floor.nType = BeamLoadType::DistributedForce;
        floor.nDirection = BeamLoadDirection::GlobalZ;
        floor.nStartNode = LeftCorner;
        floor.nEndNode = RightCorner;
        floor.dPosition[1] = 1.0;
        floor.dValue[floor.nType - 1][0] = floor.dValue[floor.nType - 1][1] = -35.0;

        const bool entered = ADD_MaterialData({column, girder}) && ADD_SectionData({section}) &&
                             ADD_StaticLoadCase(loadCases) && ADD_NodeData(nodes) &&
                             ADD_BeamData({{{LeftFoot, LeftCorner}, 1, 1},
                                           {{LeftCorner, RightCorner}, 1, 2},
                                           {{RightFoot, RightCorner}, 1, 1}},
                                          LeftColumn) &&
                             ADD_BoundaryCondition(nodes) && ADD_PointLoadData({wind}) &&
                             (!withDeadLoad || (ADD_PointLoadData({left, right}) && ADD_BeamLoadData(floor)));
        return entered && RunBatchAnalysis(false, false);
    }
    // Selects a combination of the two load cases, whose results the operations after it read.
    CPostCtrlD& Results(double dead, double wind)
    {
        T_LCOMD_D combination;
        combination.Entry[0] = {T_LCOMD_D::LoadCase, Dead, dead};
        combination.Entry[1] = {T_LCOMD_D::LoadCase, Wind, wind};
        m_pDoc->GetPostCtrl()->SelectLoadCombNew(combination);
        return *m_pDoc->GetPostCtrl();
    }
    // The sway under all load cases together.
    double Drift()
    {
        double displacements[RightFoot + 1][6], reactions[RightFoot][6],
            forces[RightFoot - 1][CYssarkDoc::kSectionValues];
        RunSectionSolver(displacements[0], reactions[0], forces[0]);
        return displacements[RightCorner - 1][Dof::X];
    }
};

// Bars of 25 mm along each face that the moment compresses or stretches: as many as the load and the least
// ratio of steel need, 0 when five are too few.
int BarsOfAFace(double Pu, double Mu)
{
    const int code = DesignCode::AciMetric;
    CKeldra_RC_Column_Base_USD_LSD column(code);
    column.m_dFc = kFc;
    column.m_dFy = kFy;
    column.m_dEs = 200000.0;
    column.Get_DgnConPhiDef(code, column.m_dUserFactor[FactorSet::Basic], FactorSet::Basic);
    DGN_GSEC_SHAPE_D section;
    section.strShapeName = "SB";
    section.dDim[ShapeDim::Height] = kDepth;
    section.dDim[ShapeDim::Width] = kWidth;
    DGN_GSEC_REBAR_COLUMN bars;
    bars.arRow.SetSize(1);
    bars.arRow[0].dDepth = 65.0;
    bars.arRow[0].dDia[ColumnBarGroup::TopAndBottom][AlternateBar::First] = 25.0;
    bars.arRow[0].dArea[ColumnBarGroup::TopAndBottom][AlternateBar::First] = 490.9;
    _UMD_RC_FORCE force;
    force.dPu = Pu;
    force.dMux = Mu;
    for (int& count = bars.arRow[0].nCount[ColumnBarGroup::TopAndBottom] = 2; count <= 5; ++count) {
        _UMD_RC_PM curve;
        _UMD_RC_COL_SECT_CHK balance;
        double largestN, phi, phiPn, phiMnx, phiMny, ratio;
        if (!column.Set_InputData_Sect(false, section, bars, 0.0)) return 0;
        column.Set_Force(force);
        if (!column.Get_RealPMCurveData(0.0, curve, balance, largestN, ColumnCheckMode::Proportional) ||
            !column.Check_PnMn(0.0, curve, phi, phiPn, phiMnx, phiMny, ratio, nullptr))
            return 0;
        std::printf("%d bars a face: ratio %.3f\n", count, ratio);
        if (ratio <= 1.0 && 2 * count * 490.9 >= column.Get_MinBarRatio(0.0) * kDepth * kWidth) return count;
    }
    return 0;
}

int main()
{
    // 1. The frame, and its drift under the wind alone.
    Portal frame, windAlone;
    if (!frame.Solve(true) || !windAlone.Solve(false)) return 1;

    // 2. The right column's magnified moment under 1.2 D + 1.0 W. Id 124 has the magnifiers of ACI 318.
    CKeldra_RC_ForceBySlender slender;
    T_STRBD_D dead, wind, left;
    frame.Results(1.2, 1.0).GetStrbNew(LeftColumn, left);
    frame.Results(1.2, 0.0).GetStrbNew(RightColumn, dead);
    frame.Results(0.0, 1.0).GetStrbNew(RightColumn, wind);
    slender.nDgnCode = 124;
    slender.dPu = -(dead.dValue[0][Dof::X] + wind.dValue[0][Dof::X]);
    slender.dFck = kFc;
    slender.dEc = kEc;
    slender.dAg = kDepth * kWidth;
    slender.dIg[0] = kWidth * std::pow(kDepth, 3) / 12;
    slender.dDim[0] = kDepth;
    slender.dR[0] = 0.3 * kDepth;
    slender.dLu[0] = kHeight;
    slender.dK[0] = 1.0;                                               // as l / r is above 22
    slender.dUserBetaSway[0] = -dead.dValue[0][Dof::X] / slender.dPu;  // the share that lasts
    slender.dStoreyHeight = kHeight;  // shear and drift along x are element 1
    slender.dStoreyPu = slender.dPu - left.dValue[0][Dof::X];
    slender.dStoreyVu[1] = kWind;
    slender.dStoreyDrift[1] = windAlone.Drift();
    for (const int end : {0, 1}) {
        const int quarter = 3 * end, My = Dof::Count * end + Dof::RY;
        const double G = slender.dMNonSway[end][0] = dead.dValue[quarter][My];
        const double Q = slender.dMSway[end][0] = wind.dValue[quarter][My];
        if (std::fabs(G + Q) > std::fabs(slender.dMu[0])) slender.dMu[0] = G + Q;
        std::printf("%s: dead load %.0f, wind %.0f kNm\n", end == 0 ? "foot" : "top ", G / 1e6, Q / 1e6);
    }
    double notRead[2] = {};
    const double Mu = slender.Get_ForceBySlender(true, notRead);
    std::printf("Pu %.0f kN, magnifiers %.2f and %.2f, Mu %.0f kNm\n", slender.dPu / 1e3, slender.dDeltaNs[0],
                slender.dDeltaS[0], Mu / 1e6);
    if (std::fabs(Mu) > 1.4 * std::fabs(slender.dMu[0])) return 1;  // too slender

    // 3. Its bars.
    if (BarsOfAFace(slender.dPu, Mu) == 0) return 1;

    // 4. Its footing of 3.4 x 2.8 m, 0.6 m thick, under the service load D + 0.6 W.
    T_REACD_D reaction;
    frame.Results(1.0, 0.6).GetReacNew(RightFoot, reaction);
    const double alongX = 3.4, alongY = 2.8, thickness = 0.6, depth = 1.5;
    const double weights = alongX * alongY * (25.0 * thickness + 18.0 * (depth - thickness));
    const double P = reaction.dValue[Dof::Z] / 1e3 + weights, H = -reaction.dValue[Dof::X] / 1e3;
    const double M = -reaction.dValue[Dof::RY] / 1e6 + H * thickness;
    DGN_CALC_FDN_FOOTMODEL model;
    model.Ground.arrGmat.SetSize(1);
    DGN_CALC_FDN_BEARING_GMAT& sand = model.Ground.arrGmat[0];
    sand.nSoilType = FdnSoil::Sand;
    sand.dBotDepth = 12.0;
    sand.dGammaT = 18.0;
    sand.dPhi = 38.0;
    model.Footing.strShape = "SB";
    model.Footing.dDim[0] = alongY;
    model.Footing.dDim[1] = alongX;
    model.Footing.dDf = depth;
    model.Load = {.dP = P, .dHx = H, .dMy = M};
    model.FbckOpt.Std.bUse = model.FbckOpt.Std.bGroup1 = true;  // static formulas
    DGN_CALC_FDN_FOOT_RES result;
    CKeldra_FDNDesign_Bearing().Calc_FootingDesign(model, result);
    const double allowable = result.Std.dQu / 3.0, pressure = result.Std.Reaction.dQmax;
    std::printf("pressure %.0f of %.0f kN/m2\n", pressure, allowable);
    return result.Std.bCalc && pressure <= allowable ? 0 : 1;
}
