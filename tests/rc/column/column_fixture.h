// One square column for the tests of this folder: 400 x 400, f'c 28, fy 420, eight bars of 500 mm2 around the
// perimeter at 60, 200 and 340 mm. N and mm, ACI 318M (block 0.85, beta1 0.85, strain 0.003).
#pragma once

#include "keldra/keldra_rc_column_base_usd_lsd.h"

// Ready-made column whose section and materials are set by the constructor, so a test only has to
// change what it is about. It also opens some inherited functions to the tests.
struct TestColumn : CKeldra_RC_Column_Base_USD_LSD
{
    // The reset comes first, or it would wipe the values set after it. The section's result goes
    // into `valid`, since a constructor can't use the ASSERT macros.
    explicit TestColumn(int code = DesignCode::AciMetric, double height = 400, double width = 400,
                        const wchar_t* shape = L"SB", int stressStrain = RcStressStrain::Block)
        : CKeldra_RC_Column_Base_USD_LSD(code)
    {
        Reset_Variables();
        m_dFc = 28;
        m_dEc = 24870;
        m_dFy = m_dFys = 420;
        m_dEs = 200000;
        Get_DgnConPhiDef(code, m_dUserFactor[FactorSet::Basic], FactorSet::Basic);
        SetTypeStressStrain(stressStrain);
        valid = SetSection(height, width, shape);
    }

    // Can be called again to replace the section, and returns false when it is refused. The
    // default of three bars at top and bottom and one on each side makes 2 x 3 + 2 x 1 = 8.
    bool SetSection(double height, double width, const wchar_t* shape, bool design = false, int barsAlong = 3)
    {
        DGN_GSEC_SHAPE_D section;
        section.strShapeName = shape;
        section.dDim[ShapeDim::Height] = height;
        section.dDim[ShapeDim::Width] = width;
        section.dCentX = width / 2;
        section.dCentY = height / 2;
        DGN_GSEC_MBAR_COLUMN row;
        row.nCount[ColumnBarGroup::TopAndBottom] = barsAlong;  // top and bottom, or round a circle
        row.nCount[ColumnBarGroup::Sides] = 1;                 // each side
        row.dDepth = 60;
        // Both entries get the same value, so there are no alternating bar sizes.
        for (auto& dia : row.dDia) dia[0] = dia[1] = 25.2;
        for (auto& area : row.dArea) area[0] = area[1] = 500;
        DGN_GSEC_REBAR_COLUMN rebar;
        rebar.arRow.Add(row);
        return Set_InputData_Sect(design, section, rebar, 0);
    }

    // X is the share of the depth beyond the neutral axis: 0.25 of 400 means c = 300. -0.5 stands
    // for pure compression and 1 for pure tension.
    _UMD_RC_COL_SECT_CHK At(double X, double angle, bool withBars = false)
    {
        _UMD_RC_COL_SECT_CHK chk;
        Calc_PnMn(X, angle, 0, chk, withBars);
        return chk;
    }

    using CKeldra_RC_Column_Base_USD_LSD::Adjust_PMCurve;
    using CKeldra_RC_Column_Base_USD_LSD::Biax_CIR_2N;
    using CKeldra_RC_Column_Base_USD_LSD::Biax_CIR_4N;
    using CKeldra_RC_Column_Base_USD_LSD::Biax_DIMENSION;
    using CKeldra_RC_Column_Base_USD_LSD::Biax_RECTAN;
    using CKeldra_RC_Column_Base_USD_LSD::Biaxial_Rebar;
    using CKeldra_RC_Column_Base_USD_LSD::Interpolate_Res;

    bool valid = false;
};
