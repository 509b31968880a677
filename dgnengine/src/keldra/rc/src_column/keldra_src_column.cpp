// P-M curves of an SRC column, and its place in the RC column's engine.
#include "keldra/keldra_src_column.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "keldra/rc/column/column_curve.h"
#include "keldra/rc/src_column/src_laws.h"
#include "platform/sorvath_math.h"

namespace {

// Differences of force and moment on a curve that rounded coordinates explain: 0.5 % of the largest.
std::pair<double, double> RoundingOf(const _UMD_RC_PM& pm)
{
    double P = 0.0, M = 0.0;
    for (const _UMD_RC_PM_UNIT& unit : pm.arUnit) {
        P = std::max(P, std::fabs(unit.dP));
        // The moment counts as the length of the vector (Mx, My), so the tolerance does not depend
        // on the direction of the curve.
        M = std::max(M, std::hypot(unit.dMx, unit.dMy));
    }
    // Peaks of 2000 and 300 give tolerances of 10 and 1.5. A curve without points gives 0 and 0.
    return {0.005 * P, 0.005 * M};
}

bool Refuse(double& phi, double& phiPn, double& phiMnx, double& phiMny, double& ratio)
{
    phi = phiPn = phiMnx = phiMny = 0.0;
    ratio = column::kFailingRatio;
    return false;
}

}  // namespace

CKeldra_SRC_Column::CKeldra_SRC_Column(int code) : CKeldra_RC_Column_Base_USD_LSD(code)
{
    m_bTensionNegative = true;
}

CKeldra_SRC_Column::~CKeldra_SRC_Column() = default;

// Cuts the section at the angle, finds the state of largest moment and the one without axial
// force, then samples the curve over X, which runs from 0 in pure compression to 1 in pure
// tension. The factors follow last because they need the balanced force. A false can leave the
// outputs partly filled, so callers have to go by the return value.
bool CKeldra_SRC_Column::Get_PmcvData(int id, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& balance,
                                      _UMD_RC_COL_SECT_CHK& bending, double& phiPnmax, bool byAngle,
                                      double degrees)
{
    pm.Initialize();
    balance.Initialize();
    bending.Initialize();
    phiPnmax = 0.0;
    if (!byAngle) degrees = Get_RotationAngle(id);
    // The cut is forced because an unchanged angle does not tell whether outlines, bars or
    // strengths have changed since the last one.
    if (!column::HasMiddlePoint(PMCurveStepNum) || !Cng_CurrAngleSectUnit(degrees, true)) return false;

    // The laws have to be made after the cut, since for a steel section they look at CurrRbarData
    // to set their strains.
    const SrcLaws laws(*this, GetDgnCode());
    // Get_PmcvUnit refuses an X beyond 1, where the depth c would be negative, so a step that
    // overshoots counts as pure tension.
    const auto state = [&](double X, _UMD_RC_COL_SECT_CHK& chk) {
        return Get_PmcvUnit(laws, std::min(X, 1.0), chk);
    };
    const int halvings = column::Halvings(MaxIterNum);

    double Xb;
    if (!column::SearchMaxMoment(MomentTol, halvings, state, Xb) || !state(Xb, balance)) return false;
    // A largest moment at X = 0 lies at the end of the curve and cannot divide it, so Get_Xn is
    // given 0.5 instead. The balance state itself stays as found.
    Xb = balance.dX < DGN_TOLERANCE ? 0.5 : balance.dX;

    double lo = 0.0, hi = 1.0;
    // Bisection for Pn = 0. A positive Pn means too much compression, so the axis has to rise and
    // X to grow: after 0.5 comes 0.75, or 0.25 if Pn was negative. Whatever ends the loop, bending
    // holds the last state tried.
    for (int round = 0; round <= halvings; ++round) {
        if (!state((lo + hi) / 2.0, bending)) return false;
        if (std::fabs(bending.dPn) < 1e-5) break;
        (bending.dPn > 0.0 ? lo : hi) = bending.dX;
    }

    pm.dAngle = degrees * CDgnMathFunc::Get_trrad();
    pm.dDmax = Dmax;
    pm.dDeff = Cal_Deff();
    pm.arUnit.SetSize(PMCurveStepNum);
    _UMD_RC_COL_SECT_CHK chk;
    for (int i = 0; i < PMCurveStepNum; ++i) {
        _UMD_RC_PM_UNIT& unit = pm.arUnit[i];
        if (!state(Get_Xn(i, PMCurveStepNum - 1, Xb), chk)) return false;
        // In a curve point dC holds the ratio X, not the depth c that a state keeps in its own dC.
        // Is_PureComp, Is_PureTens and the mirrored states of HoldsInAllQuadrants rely on that.
        unit.dC = chk.dX;
        column::SetStrength(unit, chk);
        unit.dPhi = Calc_Phi(unit.dP, balance.dPn, unit.dEpsT, 1.0, 1.0, true, false);
    }

    const _UMD_RC_PM_UNIT& strongest = column::Strongest(pm.arUnit, 0);
    double phi = strongest.dPhi;
    Get_ReCalcPhiPMData(pm, balance.dPn, pm.dDmax, pm.dDeff, phi);
    const bool bareSteel = ConPartData.IsEmpty();
    // With a reduction of 0.8, phi 0.65 and P 5000 the cap is 2600; without concrete it is 3250. A
    // curve that is in tension throughout gets a cap of 0.
    phiPnmax = (bareSteel ? 1.0 : Get_MaxPnReductionFactor()) * phi * std::max(strongest.dP, 0.0);
    pm.Balance = column::CapPoint(pm.arUnit, phiPnmax);
    return true;
}

bool CKeldra_SRC_Column::Get_PmcvDataByAngle(double degrees, _UMD_RC_PM& pm)
{
    _UMD_RC_COL_SECT_CHK balance, bending;
    double phiPnmax;
    return Get_PmcvData(0, pm, balance, bending, phiPnmax, true, degrees);
}

bool CKeldra_SRC_Column::Cal_PmcvData_Zuv(_UMD_RC_3DPM& data)
{
    data.Initialize();
    const int count = Get_HoldNumberToPmcvData();
    if (!column::HasMiddlePoint(PMCurveStepNum) || count == 0) return false;
    // The tighter tolerance stays in the object after this call.
    MomentTol = std::min(MomentTol, 0.01);

    data.nValue1 = DivNumPerQuadrant;
    data.nValue2 = SymmetryType;
    data.bPM = data.bChk1 = data.bChk2 = true;
    data.arPM.SetSize(count);
    data.arChk1.SetSize(count);
    data.arChk2.SetSize(count);
    // A curve that fails does not stop the others; it makes the whole result false.
    bool complete = true;
    for (int i = 0; i < count; ++i) {
        double phiPnmax;
        if (!Get_PmcvData(i, data.arPM[i], data.arChk1[i], data.arChk2[i], phiPnmax, true,
                          Get_StoredCurveAngle(i)))
            complete = false;
        if (i == 0) data.dValue = phiPnmax;
    }
    return complete;
}

// --- The engine's operations -----------------------------------------------------------------------

bool CKeldra_SRC_Column::Calc_PnMn(double X, double angle, double, _UMD_RC_COL_SECT_CHK& chk, bool)
{
    // The angle of a curve comes back from its radians a rounding away from the one that is cut.
    const double degrees = angle * CDgnMathFunc::Get_trang();
    // Both sides go through the same multiplication, so exact equality is reliable here and the
    // existing cut is used again. After an invalidated cut CurrAngle is NaN, the test fails, and
    // the section is cut anew.
    const bool same = angle == CurrAngle * CDgnMathFunc::Get_trrad();
    if (!Cng_CurrAngleSectUnit(same ? CurrAngle : degrees, false)) {
        chk.Initialize();
        return false;
    }
    if (!Get_PmcvUnit(SrcLaws(*this, GetDgnCode()), X, chk)) return false;
    // Get_PmcvUnit gives tensile strain a negative sign; here it is handed on as positive.
    chk.dEt = -chk.dEt;
    return true;
}

bool CKeldra_SRC_Column::Get_PMCurve(double angle, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& chk,
                                     double& phiPnmax, double AsDgn)
{
    // NaN equals no angle, so even the unforced cut in Calc_PnMn has to run.
    CurrAngle = std::numeric_limits<double>::quiet_NaN();  // the section may have changed
    if (!CKeldra_RC_Column_Base_USD_LSD::Get_PMCurve(angle, pm, chk, phiPnmax, AsDgn)) return false;

    // The engine has taken the depths, by which a strength factor may go, from its own, empty section.
    pm.dDmax = Dmax;
    pm.dDeff = Cal_Deff();
    double phi = 0.0;
    // The cap point is read from the points again once their factors have changed; phiPnmax stays
    // as the engine set it.
    if (Get_ReCalcPhiPMData(pm, column::AxialAtLargestMoment(pm.arUnit), pm.dDmax, pm.dDeff, phi))
        pm.Balance = column::CapPoint(pm.arUnit, phiPnmax);
    return true;
}

bool CKeldra_SRC_Column::Get_RealPMCurveData(double AsDgn, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& chk,
                                             double& phiPnmax, int mode)
{
    // The mirror test runs on a finished curve. If either step fails, the outputs are emptied so
    // that no partial curve is left behind.
    if (CKeldra_RC_Column_Base_USD_LSD::Get_RealPMCurveData(AsDgn, pm, chk, phiPnmax, mode) &&
        HoldsInAllQuadrants(pm))
        return true;
    pm.Initialize();
    chk.Initialize();
    phiPnmax = 0.0;
    return false;
}

bool CKeldra_SRC_Column::Check_PnMn(double AsTrial, const _UMD_RC_PM& pm, double& phi, double& phiPn,
                                    double& phiMnx, double& phiMny, double& ratio,
                                    _UMD_RC_COL_SECT_CHK* detail)
{
    if (!ServesTheLoad(pm)) return Refuse(phi, phiPn, phiMnx, phiMny, ratio);
    return CKeldra_RC_Column_Base_USD_LSD::Check_PnMn(AsTrial, pm, phi, phiPn, phiMnx, phiMny, ratio, detail);
}

bool CKeldra_SRC_Column::Check_PnMn_ToPu(double AsTrial, const _UMD_RC_PM& pm, double& phi, double& phiPn,
                                         double& phiMnx, double& phiMny, double& ratio,
                                         _UMD_RC_COL_SECT_CHK* detail)
{
    if (!ServesTheLoad(pm)) return Refuse(phi, phiPn, phiMnx, phiMny, ratio);
    return CKeldra_RC_Column_Base_USD_LSD::Check_PnMn_ToPu(AsTrial, pm, phi, phiPn, phiMnx, phiMny, ratio,
                                                           detail);
}

bool CKeldra_SRC_Column::ServesTheLoad(const _UMD_RC_PM& pm)
{
    const double tolM = RoundingOf(pm).second;
    bool otherSide = false;
    for (const _UMD_RC_PM_UNIT& unit : pm.arUnit) {
        const bool pure = Is_PureComp(unit.dC) || Is_PureTens(unit.dC);
        // Under uniform strain a moment means that the forces do not centre on the origin. Such a
        // curve is refused whatever the load.
        if (pure && std::hypot(unit.dMx, unit.dMy) > tolM) return false;
        // Scaling by the load makes this a test of opposite sign beyond the tolerance. With tolM
        // 1.5, Mux -40 and dMx 3, -120 lies below -60 and the point is on the other side. A load
        // moment of 0 does not trigger it.
        if (unit.dMx * Mux() < -tolM * std::fabs(Mux()) || unit.dMy * Muy() < -tolM * std::fabs(Muy()))
            otherSide = true;
    }
    return !otherSide || HoldsInAllQuadrants(pm);
}

// Recomputes the points at the three mirrored angles and compares them with the curve after
// undoing the signs. The section stays cut at the last angle tried, not at that of the curve.
bool CKeldra_SRC_Column::HoldsInAllQuadrants(const _UMD_RC_PM& pm)
{
    const auto [tolP, tolM] = RoundingOf(pm);
    const double pi = CDgnMathFunc::Get_pi();
    const struct
    {
        double angle, signMx, signMy;
    } images[] = {{-pm.dAngle, 1.0, -1.0}, {pi - pm.dAngle, -1.0, 1.0}, {pi + pm.dAngle, -1.0, -1.0}};
    _UMD_RC_COL_SECT_CHK state;
    // Angles form the outer loop so that Calc_PnMn cuts the section once per angle and not once
    // per point.
    for (const auto& [angle, signMx, signMy] : images)
        for (const _UMD_RC_PM_UNIT& unit : pm.arUnit)
            if (!Calc_PnMn(unit.dC, angle, 0.0, state, false) || std::fabs(state.dPn - unit.dP) > tolP ||
                std::hypot(signMx * state.dMnx - unit.dMx, signMy * state.dMny - unit.dMy) > tolM)
                return false;
    return true;
}

bool CKeldra_SRC_Column::Is_PureComp(double X)
{
    return IsZeroTol(X, DGN_TOLERANCE);
}

bool CKeldra_SRC_Column::Is_PureTens(double X)
{
    return IsEqualTol(X, 1.0, DGN_TOLERANCE);
}

bool CKeldra_SRC_Column::Calc_PnMn_Zuv_SliceMethod(double, double, double, _UMD_RC_COL_SECT_CHK&,
                                                   const _UMD_RC_CON_PART_LIST&, const _UMD_RC_RBAR_LIST&,
                                                   bool)
{
    return true;
}

bool CKeldra_SRC_Column::Calc_PnMn_Zuv_RectStress(double, double, double, _UMD_RC_COL_SECT_CHK&, double,
                                                  double, double, double, CPolyMaker*,
                                                  const _UMD_RC_RBAR_LIST&, bool)
{
    return true;
}

double CKeldra_SRC_Column::Get_BalancedXb(double, double)
{
    return 0.0;
}

double CKeldra_SRC_Column::Calc_dDv(double, double, double&, double&, double&, double&, double&)
{
    return 0.0;
}
