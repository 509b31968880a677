// P-M curves of a column at all neutral-axis angles.
#include <algorithm>

#include "keldra/dgn_data_saver.h"
#include "keldra/keldra_3dpm_tool.h"
#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/section/curve_angle.h"
#include "platform/sorvath_math.h"

using Column = CKeldra_RC_Column_Base_USD_LSD;

// The quarter from 0 to 90 degrees at equal steps stands for all four.
bool Column::Get_3DPMCurveData(double AsDgn, _UMD_RC_3DPM& data)
{
    // The reset comes before the checks, so a refused call does not hand back the curves of an
    // earlier one.
    data.Initialize();
    const int n = DivNumPerQuadrant;
    if (IsZuvType() || !IsCurveDivision(n)) return false;
    // The cap stays on the column after the call. A tolerance already below 0.01 is kept.
    MomentTol = std::min(MomentTol, 0.01);

    data.nValue1 = n;
    data.bPM = data.bChk1 = true;
    // The division and the flags are set above for both branches. The half track sets its own
    // symmetry and array sizes.
    if (m_nSectType == ShapeIndex::HalfTrack) return Get_3DPMCurveData_HalfTrack(AsDgn, data);
    data.nValue2 = SectionSymmetry::BothAxes;
    data.arPM.SetSize(n + 1);
    data.arChk1.SetSize(n + 1);
    bool complete = true;
    for (int i = 0; i <= n; ++i) {
        double phiPnmax;
        const double angle = CDgnMathFunc::Get_pi() / 2 * i / n;
        // A curve that fails only clears the flag. The loop goes on, so the other angles are still
        // filled.
        if (!Get_PMCurve(angle, data.arPM[i], data.arChk1[i], phiPnmax, AsDgn)) complete = false;
        if (i == 0) data.dValue = phiPnmax;
    }
    return complete;
}

// Symmetric about the horizontal axis only: the curves from 90 degrees, where the round end is compressed, to
// 270.
bool Column::Get_3DPMCurveData_HalfTrack(double AsDgn, _UMD_RC_3DPM& data)
{
    const int n = DivNumPerQuadrant;
    const double step = CDgnMathFunc::Get_pi() / 2 / n;
    // The loop overwrites this moment with 1 or -1, so the saver has to be made before it.
    const CDgnDataSaver load(&Force[ColumnForce::Muy]);
    data.nValue2 = SectionSymmetry::HorizontalAxis;
    data.arPM.SetSize(2 * n + 1);
    data.arChk1.SetSize(2 * n + 1);
    bool complete = true;
    for (int i = 0; i <= 2 * n; ++i) {
        // Curves are calculated at 0 to 90 degrees only, and the sign of Muy tells the half. With
        // n = 2 the calculated angles are 90, 45, 0, 45, 90 and the stored ones 90, 135, 180, 225,
        // 270.
        const double side = Force[ColumnForce::Muy] = i <= n ? 1.0 : -1.0;
        _UMD_RC_PM& pm = data.arPM[i];
        _UMD_RC_COL_SECT_CHK& chk = data.arChk1[i];
        if (!Get_PMCurve(step * std::abs(n - i), pm, chk, data.dValue, AsDgn)) complete = false;

        pm.dAngle = chk.dAngle = step * (n + i);
        for (_UMD_RC_PM_UNIT& unit : pm.arUnit) unit.dMx *= -1, unit.dMy *= side;
        // The parts from concrete and bars change sign along with the totals, or they would no
        // longer add up to them.
        for (double* Mx : {&pm.Balance.dMx, &chk.dMnx, &chk.dMcx, &chk.dMscx, &chk.dMstx}) *Mx *= -1;
        for (double* My : {&pm.Balance.dMy, &chk.dMny, &chk.dMcy, &chk.dMscy, &chk.dMsty}) *My *= side;
    }
    return complete;
}

int Column::Get_HoldNumberToPmcvData()
{
    const int n = DivNumPerQuadrant;
    if (!IsCurveDivision(n)) return 0;
    // With n = 4 this gives 16, 5 or 9 curves. The full turn has no extra one because 360 degrees
    // repeats 0.
    return SymmetryType == SectionSymmetry::None       ? 4 * n
           : SymmetryType == SectionSymmetry::BothAxes ? n + 1
                                                       : 2 * n + 1;
}

int Column::Get_HoldNumberToUnitList()
{
    return SectionTool.Get_HoldNumberToUnitList(SymmetryType, DivNumPerQuadrant);
}

// 4n + 1 curves from 0 to 360 degrees, mirrored from the stored ones. False when stored curves are missing.
bool Column::Get_PMDataConvert4PMCurve(const _UMD_RC_3DPM& src, _UMD_RC_3DPM& dst)
{
    const int n = src.nValue1;
    // The curves are gathered apart from dst, which therefore stays as it was when a curve is
    // missing.
    CArray<_UMD_RC_PM> curves;
    if (src.bPM && !src.arPM.IsEmpty()) {
        _UMD_3DPM_DATA surface;
        surface.nValue1 = n;
        surface.nValue2 = src.nValue2;
        surface.arPoly.SetSize(src.arPM.GetSize());
        const CKeldra_3DPM_Tool tool;
        const double pi = CDgnMathFunc::Get_pi();
        if (!IsCurveDivision(n)) return false;
        curves.SetSize(4 * n + 1);
        for (int id = 0; id <= 4 * n; ++id) {
            int index = -1;
            double signMx = 1, signMy = 1;
            tool.Get_ResultPmcvDataID(surface, id, index, signMx, signMy);
            if (index < 0 || index >= src.arPM.GetSize()) return false;

            _UMD_RC_PM& curve = curves[id] = src.arPM[index];
            // Changing the sign of Mx mirrors an angle a to 180 - a, that of My to -a. With both,
            // 30 degrees becomes 150, then -150, and 210 after the full turn added below.
            if (signMx < 0) curve.dAngle = pi - curve.dAngle;
            if (signMy < 0) curve.dAngle = -curve.dAngle;
            // The tolerance keeps a zero with rounding error from jumping to 360 degrees. The last
            // curve repeats the first and is raised so that the angles end at 360.
            if (curve.dAngle < -DGN_TOLERANCE || id == 4 * n) curve.dAngle += 2 * pi;
            const auto turn = [&](_UMD_RC_PM_UNIT& unit) {
                unit.dMx *= signMx;
                unit.dMy *= signMy;
            };
            turn(curve.Balance);
            for (_UMD_RC_PM_UNIT& unit : curve.arUnit) turn(unit);
        }
    }
    // Only arPM is expanded. Symmetry and arChk1 stay as stored, so the indices of the two arrays
    // no longer correspond.
    dst = src;
    if (!curves.IsEmpty()) dst.arPM = std::move(curves);
    return true;
}

bool Column::Get_PMDataRotation4PMCurve(int quarter, _UMD_RC_PM& pm)
{
    // The angle is not brought back below 360 degrees: 300 turned by one quarter becomes 390.
    pm.dAngle += CDgnMathFunc::Get_trrad() * 90 * quarter;
    Get_PMUnitDataRotation4PMCurve(quarter, pm.Balance);
    for (_UMD_RC_PM_UNIT& unit : pm.arUnit) Get_PMUnitDataRotation4PMCurve(quarter, unit);
    return true;
}

void Column::Get_PMUnitDataRotation4PMCurve(int quarter, _UMD_RC_PM_UNIT& unit)
{
    const double degrees = quarter >= 1 && quarter <= 3 ? 90.0 * quarter : 0.0;
    CDgnMathFunc::mathRotateX(degrees, 0.0, unit.dMy, unit.dMx);
}
