// P-M curves of a general column section.
#include <algorithm>

#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/rc/column/column_curve.h"
#include "keldra/rc/column/turned_section.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_services.h"

using Column = CKeldra_RC_Column_Base_USD_LSD;

// Each unit must already hold its dC, since the loop reads it as the place to evaluate and writes
// the strengths back into the same unit. The first failure ends the loop and leaves the later
// units with only their dC.
bool Column::Calc_Units_Turned(double AsDgn, PmUnits& units, TurnedSection& section)
{
    _UMD_RC_COL_SECT_CHK state;
    for (_UMD_RC_PM_UNIT& unit : units) {
        if (!Calc_PnMn_Turned(unit.dC, AsDgn, state, section, false)) return false;
        column::SetStrength(unit, state);
    }
    return true;
}

// X is either searched as the place of the largest moment or taken straight from the section depth
// and Deff. Only the last call passes withBars on; the trial points of the search are evaluated
// without it.
bool Column::Calc_Balance_Turned(double AsDgn, double Deff, _UMD_RC_COL_SECT_CHK& balance,
                                 TurnedSection& section, bool withBars)
{
    double X;
    if (SearchMaxMoment) {
        const auto strength = [&](double at, _UMD_RC_COL_SECT_CHK& out) {
            return Calc_PnMn_Turned(at, AsDgn, out, section, false);
        };
        if (!column::SearchMaxMoment(MomentTol, column::Halvings(MaxIterNum), strength, X)) return false;
    } else {
        X = Get_BalancedXb(section.Depth(), Deff);
    }
    // The search hands back only X, so the section is evaluated once more to fill balance with the
    // full state at that place.
    return Calc_PnMn_Turned(X, AsDgn, balance, section, withBars);
}

// Bisects X between 0 and 1 and evaluates a pair of points just beside each X. The search ends
// when the axial forces of the pair differ in sign, so that zero lies between them, or when the
// rounds run out.
bool Column::Calc_ZeroAxial_Turned(double AsDgn, _UMD_RC_COL_SECT_CHK& zero, TurnedSection& section)
{
    const double step = 1.0 - MomentTol;
    double lo = 0, hi = 1;
    _UMD_RC_COL_SECT_CHK a, b;
    for (int round = 0;; ++round) {
        const double X = (lo + hi) / 2;
        if (!Calc_PnMn_Turned(X / step, AsDgn, a, section, false)) return false;
        if (!Calc_PnMn_Turned(X * step, AsDgn, b, section, false)) return false;
        if (a.dPn * b.dPn < 0 || round >= column::Halvings(MaxIterNum)) break;
        (a.dPn > 0 && b.dPn > 0 ? lo : hi) = X;
    }
    // Forces of equal size and opposite sign meet zero halfway anyway, and nearly equal forces
    // would make the divisor vanish, so both take 0.5. Otherwise 30 and -10 give t = 30 / 40 =
    // 0.75, and the moments are taken three quarters of the way from a to b.
    const bool level = IsZeroTol(a.dPn + b.dPn, DGN_TOLERANCE) || IsZeroTol(a.dPn - b.dPn, DGN_TOLERANCE);
    const double t = level ? 0.5 : a.dPn / (a.dPn - b.dPn);
    // Only the angle, X and the two moments are written. The other fields keep what the caller put
    // there, which is why the caller initializes zero first.
    zero.dAngle = section.angle;
    zero.dX = (a.dX + b.dX) / 2;
    zero.dMnx = a.dMnx + t * (b.dMnx - a.dMnx);
    zero.dMny = a.dMny + t * (b.dMny - a.dMny);
    return true;
}

// Curve at a freely chosen angle, from a section turned for this call. The outputs are cleared
// before the checks and phiPnmax is set only at the end, so it is 0 after every failure.
bool Column::Get_PMCurve_Zuv(double angle, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& balance, double& phiPnmax,
                             double AsDgn, bool withBars)
{
    const CProfiler scope("keldra_rc_column_base_usd_lsd", 0,
                          "_T('CKeldra_RC_Column_Base_USD_LSD::Get_PMCurve_Zuv')");
    pm.Initialize();
    balance.Initialize();
    phiPnmax = 0;
    const int steps = PMCurveStepNum;
    TurnedSection section;
    if (!column::IsStepNum(steps) || !column::HasStrengths(*this) || !Turn_Section(angle, section))
        return false;

    const double D = section.Depth();
    // In design with AsDgn not above 0, the effective depth is asked for with fixedOnly set, so
    // bars that IsBarCounted rejects don't count.
    const double Deff = Calc_Deff_Zuv(D, section.strips.dMinY, section.bars, IsRCDgn() && !(AsDgn > 0));
    // Both ends of the curve are points: 20 steps give 21 units.
    pm.arUnit.SetSize(steps + 1);
    for (int i = 0; i <= steps; ++i) pm.arUnit[i].dC = column::CurveX(i, steps);
    if (!Calc_Units_Turned(AsDgn, pm.arUnit, section)) return false;

    // The balanced state isn't known yet, so the reference axial force comes from the curve point
    // with the largest moment. The overload by id uses the balanced force instead.
    Calc_CurvePhi(pm, column::AxialAtLargestMoment(pm.arUnit), D, Deff, false);
    pm.dAngle = angle;
    pm.dDmax = D;
    pm.dDeff = Deff;
    if (!Calc_Balance_Turned(AsDgn, Deff, balance, section, withBars)) return false;

    const _UMD_RC_PM_UNIT& strongest = column::Strongest(pm.arUnit, 1);
    phiPnmax = Get_MaxPnReductionFactor() * strongest.dPhi * strongest.dP;
    pm.Balance = column::CapPoint(pm.arUnit, phiPnmax);
    return true;
}

// Curve of a stored angle. The order differs from the overload above: the balanced state comes
// first because its dX places the points and its dPn enters each phi. It also finds the state
// without axial force.
bool Column::Get_PMCurve_Zuv(int id, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& balance,
                             _UMD_RC_COL_SECT_CHK& zero, double& phiPnmax, double AsDgn, bool withBars)
{
    pm.Initialize();
    balance.Initialize();
    zero.Initialize();
    phiPnmax = 0;
    if (!column::HasMiddlePoint(PMCurveStepNum) || !column::HasStrengths(*this)) return false;

    TurnedSection section;
    // Cng_AxisDir_Zuv copies from RotateSect, so the update has to come before it.
    Update_RotateSect();
    if (!Cng_AxisDir_Zuv(id, section.strips, section.bars)) return false;
    const double degrees = Get_StoredCurveAngle(id);
    section.angle = degrees * CDgnMathFunc::Get_trrad();
    // The block type works on the outline rather than on strips. Turning the polygon also
    // overwrites the extents copied from the stored list, and this must be done before the depth
    // is read.
    if (GetTypeStressStrain() == RcStressStrain::Block) {
        _UMD_RC_CON_PART_LIST& extents = section.strips;
        if (ConPolyData.Outer.arVertex.IsEmpty()) return false;
        SectionTool.Get_RotateConPolyData(m_dSectCenX, m_dSectCenY, degrees, ConPolyData, extents.dMaxX,
                                          extents.dMinX, extents.dMaxY, extents.dMinY, &section.outline);
    }

    const double D = section.Depth();
    const double Deff = Calc_Deff_Zuv(D, section.strips.dMinY, section.bars, IsRCDgn() && !(AsDgn > 0));
    pm.dAngle = section.angle;
    pm.dDmax = D;
    pm.dDeff = Deff;
    if (!Calc_Balance_Turned(AsDgn, Deff, balance, section, withBars)) return false;
    if (!Calc_ZeroAxial_Turned(AsDgn, zero, section)) return false;

    // One step fewer than in the overload by angle: a PMCurveStepNum of 20 gives 20 points here
    // and 21 there.
    const int steps = PMCurveStepNum - 1;
    pm.arUnit.SetSize(steps + 1);
    for (int i = 0; i <= steps; ++i) pm.arUnit[i].dC = Get_Xn(i, steps, balance.dX);
    if (!Calc_Units_Turned(AsDgn, pm.arUnit, section)) return false;
    for (_UMD_RC_PM_UNIT& unit : pm.arUnit)
        unit.dPhi = Calc_Phi(unit.dP, balance.dPn, unit.dEpsT, 1.0, 1.0, false, false);

    const _UMD_RC_PM_UNIT& strongest = column::Strongest(pm.arUnit, 0);
    double phi = strongest.dPhi;
    Get_ReCalcPhiPMData(pm, balance.dPn, D, Deff, phi);
    // The local phi is used as it stands after the recalculation, not the factor first read from
    // the strongest point.
    phiPnmax = Get_MaxPnReductionFactor() * phi * strongest.dP;
    pm.Balance = column::CapPoint(pm.arUnit, phiPnmax);
    return true;
}

// Strips and bars of every angle are cut once; the points only add them up.
bool Column::Get_3DPMCurveData_Zuv(double AsDgn, _UMD_RC_3DPM& data)
{
    const CProfiler scope("keldra_rc_column_base_usd_lsd", 0,
                          "_T('CKeldra_RC_Column_Base_USD_LSD::Get_3DPMCurveData_Zuv')");
    data.Initialize();
    // This changes the member, so the tighter tolerance stays in force after the call. A value of
    // 0.05 becomes 0.01, while 0.001 is kept.
    MomentTol = std::min(MomentTol, 0.01);
    if (!column::HasMiddlePoint(PMCurveStepNum) || !column::HasStrengths(*this) ||
        Get_HoldNumberToPmcvData() == 0)
        return false;

    Update_RotateSect();
    const int count = Get_HoldNumberToPmcvData();
    data.nValue1 = DivNumPerQuadrant;
    data.nValue2 = RotateSect.nSymType;
    data.bPM = data.bChk1 = data.bChk2 = true;
    data.arPM.SetSize(count);
    data.arChk1.SetSize(count);
    data.arChk2.SetSize(count);
    bool complete = true;
    for (int id = 0; id < count; ++id) {
        double phiPnmax;
        // A failing angle doesn't stop the others; it only makes the final result false, so the
        // data may then hold incomplete curves.
        if (!Get_PMCurve_Zuv(id, data.arPM[id], data.arChk1[id], data.arChk2[id], phiPnmax, AsDgn, false))
            complete = false;
        // The value kept is that of the first curve, and it is 0 if that curve failed.
        if (id == 0) data.dValue = phiPnmax;
    }
    return complete;
}
