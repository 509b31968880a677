// Whole calculations beside figures worked by hand from the codes of practice, in the units of each code.
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/keldra_rc_force_by_slender.h"

namespace {

struct Section
{
    const wchar_t* shape;
    double height, width, depth, barArea, barDia;
    int bars;  // along the top, or around the circle
};
// Eight bars: three along the top and the bottom and one in the middle of each side, or around a circle.
constexpr Section kRect = {L"SB", 600, 400, 60, 500, 25.2, 3}, kCircle = {L"SR", 600, 0, 60, 500, 25.2, 8};
constexpr Section kRectInch = {L"SB", 24, 16, 2.5, 1.0, 1.128, 3};

struct Column : CKeldra_RC_Column_Base_USD_LSD
{
    Column(int code, double fc, double fy, double Es, const Section& s) : CKeldra_RC_Column_Base_USD_LSD(code)
    {
        Reset_Variables();
        m_dFc = fc;
        m_dFy = m_dFys = fy;
        m_dEs = Es;
        Get_DgnConPhiDef(code, m_dUserFactor[FactorSet::Basic], FactorSet::Basic);

        DGN_GSEC_SHAPE_D section;
        section.strShapeName = s.shape;
        section.dDim[ShapeDim::Height] = s.height;
        section.dDim[ShapeDim::Width] = s.width;
        section.dCentY = s.height / 2;
        section.dCentX = (s.width > 0 ? s.width : s.height) / 2;
        DGN_GSEC_MBAR_COLUMN row;
        row.nCount[ColumnBarGroup::TopAndBottom] = s.bars;
        row.nCount[ColumnBarGroup::Sides] = 1;
        row.dDepth = s.depth;
        for (auto& dia : row.dDia) dia[0] = dia[1] = s.barDia;
        for (auto& area : row.dArea) area[0] = area[1] = s.barArea;
        DGN_GSEC_REBAR_COLUMN bars;
        bars.arRow.Add(row);
        EXPECT_TRUE(Set_InputData_Sect(false, section, bars, 0));
    }
    _UMD_RC_COL_SECT_CHK At(double X)
    {
        _UMD_RC_COL_SECT_CHK chk;
        EXPECT_TRUE(Calc_PnMn(X, 0, 0, chk, false));
        return chk;
    }
    // Load over strength in the load's direction.
    double Ratio(double P, double Mx, double My)
    {
        _UMD_RC_PM curve;
        _UMD_RC_COL_SECT_CHK balance;
        double phiPnmax, phi, phiPn, phiMnx, phiMny, ratio = 0;
        Set_Force(P, 0, 0, Mx, My, 0, 0);
        EXPECT_TRUE(Get_RealPMCurveData(0, curve, balance, phiPnmax, ColumnCheckMode::Proportional));
        EXPECT_TRUE(Check_PnMn(0, curve, phi, phiPn, phiMnx, phiMny, ratio, nullptr));
        return ratio;
    }
};

}  // namespace

// Strain compatibility with each code's stress block; displaced concrete is deducted. The first row at
// balance: c = 540 x 0.003 / 0.0051 = 317.6, a = 0.8 c = 254.1, concrete 29.75 x 400 x 254.1 = 3024 kN, bars
// (420 - 29.75) x 1500 = 585, 33.3 x 1000 = 33 and -420 x 1500 = -630 kN, P = 3013 kN,
// M = 3024 x 0.1729 + (585 + 630) x 0.24 = 815 kNm.
TEST(WorkedExamples, ColumnStrengthsByCode)
{
    struct Case
    {
        const char* name;
        int code;
        double fc, fy, Es;
        const Section& section;
        double P0, Pb, Mb;         // pure compression and balance, nominal
        double e, designStrength;  // axial design strength at the eccentricity e
    };
    const Case cases[] = {
        {"ACI 318M-19", 189, 35, 420, 2e5, kRect, 8701.0e3, 3012.7e3, 814.7e6, 240, 2166.3e3},
        {"ACI 318M-19, circle", 189, 35, 420, 2e5, kCircle, 9972.6e3, 3445.4e3, 717.8e6, 240, 2023.5e3},
        // phi runs from 0.002 to 0.005 for this grade too
        {"ACI 318M-19, grade 550", 189, 35, 550, 2e5, kRect, 9221.0e3, 2482.0e3, 859.7e6, 600, 1115.7e3},
        {"ACI 318-14, psi", 183, 4000, 60000, 29e6, kRectInch, 1758.4e3, 588.1e3, 7201.8e3, 9.6, 461.3e3},
        {"AASHTO LRFD, ksi", 194, 4, 60, 29000, kRectInch, 1758.4, 588.1, 7201.8, 9.6, 532.3},
        {"KDS 14 20 20", 132, 27, 400, 2e5, kRect, 7016.2e3, 2505.9e3, 688.4e6, 240, 1813.0e3},
        {"KDS 14 20 20, fck 60", 199, 60, 500, 2e5, kRect, 13434.2e3, 4321.3e3, 1161.7e6, 240, 3131.9e3},
        {"EN 1992-1-1 3.1.7", 122, 30, 500, 2e5, kRect, 6459.1e3, 2171.4e3, 661.4e6, 240, 2613.3e3},
        {"EN 1992-1-1, circle: 0.9 fcd", 122, 30, 500, 2e5, kCircle, 6756.5e3, 2365.2e3, 538.1e6, 240,
         2244.2e3},
        {"GB 50010 6.2, C30 and HRB400", 123, 30, 400, 2e5, kRect, 4814.8e3, 1670.8e3, 510.3e6, 240,
         1995.7e3},
        {"AS 3600 8.1.3, table 2.2.2", 190, 32, 500, 2e5, kRect, 8419.2e3, 2561.8e3, 814.3e6, 240, 1960.4e3},
        {"BS 8110 3.4.4, fcu 40", 109, 40, 460, 2e5, kRect, 5968.9e3, 2177.2e3, 630.6e6, 240, 2496.2e3},
        {"CSA A23.3-94 10.1.7", 113, 30, 400, 2e5, kRect, 4779.6e3, 1971.4e3, 498.5e6, 240, 2044.9e3},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Column column(c.code, c.fc, c.fy, c.Es, c.section);
        const double h = c.section.height;
        EXPECT_NEAR(column.At(-1).dPn, c.P0, 5e-4 * c.P0);
        const auto balance = column.At(column.Get_BalancedXb(h, h - c.section.depth));
        EXPECT_NEAR(balance.dPn, c.Pb, 0.004 * c.Pb);
        EXPECT_NEAR(balance.dMnx, c.Mb, 0.004 * c.Mb);
        EXPECT_NEAR(column.Ratio(c.designStrength, c.designStrength * c.e, 0), 1, 0.011);
    }
}

// 400 x 600; the strength lies on the neutral axis whose resultant has the load's direction, found by
// bisection of its angle and depth with the block as a clipped polygon.
TEST(WorkedExamples, BiaxialBending)
{
    struct Case
    {
        int code;
        double fc, fy, P, Mx, My, ratio;  // kN, kNm
    };
    constexpr Case kCases[] = {
        {189, 35, 420, 2000, 250, 100, 0.685}, {189, 35, 420, 1000, 200, 200, 0.821},
        {189, 35, 420, 300, 250, 60, 0.547},   {132, 27, 400, 1000, 200, 200, 0.951},
        {122, 30, 500, 2000, 250, 100, 0.582}, {122, 30, 500, 300, 250, 60, 0.523},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(::testing::Message() << c.code << " " << c.P << " " << c.Mx << " " << c.My);
        Column column(c.code, c.fc, c.fy, 2e5, kRect);
        EXPECT_NEAR(column.Ratio(c.P * 1e3, c.Mx * 1e6, c.My * 1e6), c.ratio, 0.03 * c.ratio);
    }
}

// A braced column of 400 x 400, 5 m long, with 1600 kN and 100 kNm at both ends: second-order moment, then
// the check of the section. KDS 14 20 20: Pc = pi2 (0.4 x 24870 x 400^4 / 12 / 1.6) / 5000^2 = 5236 kN,
// factor 1 / (1 - 1600 / 3927) = 1.6875; at e = 105.5 mm c = 278.6, phi Pn = 0.65 x 2796 = 1817 kN. EN
// 1992-1-1 5.8.8: Kr = 0.9126, 1/r = 1.2596e-5, e2 = 31.5 mm; at e = 94 mm x = 307.5, NRd = 2704 kN.
TEST(WorkedExamples, SlenderColumn)
{
    struct Case
    {
        const char* name;
        int code;
        double fc, fy, moment, ratio;
    };
    constexpr Case kCases[] = {{"KDS 14 20 20", 131, 28, 420, 168.75, 1600 / 1817.5},
                               {"EN 1992-1-1", 122, 30, 500, 150.38, 1600 / 2704.2}};
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        constexpr Section kSquare = {L"SB", 400, 400, 60, 500, 25.2, 3};
        Column column(c.code, c.fc, c.fy, 2e5, kSquare);

        CKeldra_RC_ForceBySlender slender;
        slender.Reset_Variables();
        slender.nDgnCode = c.code;
        slender.bBraced[0] = true;
        slender.dK[0] = 1;
        slender.dLu[0] = 5000;
        slender.dDim[0] = slender.dDim[1] = 400;
        slender.dAg = column.m_dSectArea;
        slender.dR[0] = 400 / std::sqrt(12.0);
        slender.dIg[0] = std::pow(400.0, 4) / 12;
        slender.dEc = 24870;
        slender.dUserBetaBraced[0] = 0.6;
        slender.dPu = 1600e3;
        slender.dMNonSway[0][0] = slender.dMNonSway[1][0] = 100e6;
        slender.bDefaultOmega = false;
        slender.dAs = column.Get_RbarAsChk();
        slender.dEs = column.m_dEs;
        slender.dFyd = column.Get_ft_Common_LSD(c.fy, false, 0);
        slender.dFcd = column.Get_fc_Common_LSD(c.fc, 0);
        double depths[] = {350, 350};
        const double M = slender.Get_ForceBySlender(true, depths);
        EXPECT_NEAR(M / 1e6, c.moment, 0.02);
        EXPECT_NEAR(column.Ratio(slender.dPu, M, 0), c.ratio, 0.01 * c.ratio);
    }
}

// Steel for a moment, and back from the steel to the moment. Rn = Mu / (phi b d2), rho = 0.85 f'c / fy
// (1 - sqrt(1 - 2 Rn / (0.85 f'c))), c = rho d fy / (0.85 beta1 f'c).
TEST(WorkedExamples, BeamSteel)
{
    struct Case
    {
        const char* name;
        int code;
        double fc, fy, b, d, Mu, rho, c, phi;
    };
    constexpr Case kCases[] = {
        {"ACI 318M-14", 184, 28, 420, 300, 500, 250e6, 0.009638, 100.05, 0.9},
        {"ACI 318-14, 150 kip-ft", 183, 4000, 60000, 12, 20, 1.8e6, 0.007432, 3.086, 0.9},
        {"KDS 14 20 20", 132, 27, 400, 300, 500, 250e6, 0.010825, 117.92, 0.85},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        const CKeldraRC rc(c.code);
        const double rho = rc.Calc_RebarRho_Required_RectSection(c.code, c.fc, c.fy, c.b, c.d, c.Mu, c.phi);
        EXPECT_NEAR(rho, c.rho, 2e-6);
        EXPECT_GT(rho, rc.Get_RebarRho_Min(c.code, c.fc, c.fy));
        EXPECT_LT(rho, rc.Get_RebarRho_Max(c.code, rc.Get_RebarRho_Balanced(c.code, c.fc, c.fy), false));

        const double As = rho * c.b * c.d;
        const double x = rc.Search_NeutralAxis_Rect_SingleType(c.code, c.fc, c.fy, c.b, c.d, As);
        EXPECT_NEAR(x, c.c, 0.01 * c.c);
        double epst = 0;
        const double phi = rc.Get_Phi(c.code, 0, 0, c.b * c.d, c.fc, c.fy, x, c.d, epst);
        const double Mn = As * c.fy * (c.d - rc.Get_Beta1(c.code, c.fc) * x / 2);
        EXPECT_NEAR(phi * Mn, c.Mu, 0.002 * c.Mu);
    }
}
