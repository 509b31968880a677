/*
 * Converts computed P-M curves into a surface record and maps curve IDs around the full turn to
 * the curves that the record stores. A symmetric section stores only a part of the turn; the rest
 * is read from a stored curve with the signs of its moments turned. Surface::At uses this mapping
 * for each curve it hands out, so the order of the stored curves and the rules for the signs must
 * change together. The setters keep the tolerances and the aspect for later calls.
 */
#include "keldra/keldra_3dpm_tool.h"

#include <cmath>

#include "keldra/pmcurve/column_surface/keldra_3dpm_surface.h"
#include "keldra/section/curve_angle.h"
#include "platform/sorvath_services.h"

CKeldra_3DPM_Tool::~CKeldra_3DPM_Tool() = default;

// `cut` has two meanings: degrees where a plane cuts the surface, and a share of the end's axial
// force where the cut is at constant P.
void CKeldra_3DPM_Tool::Set_Tolerance(double pierce, double moment, double cut)
{
    m_dPierceTol = pierce;
    m_dMomentTol = moment;
    m_dCutTol = cut;
}

void CKeldra_3DPM_Tool::Set_SectionAspect(double aspect)
{
    // With equal rotation the aspect is left as it was.
    if (!m_bEqualRotation) m_dAspect = aspect;
}

// Code length units in a metre or a foot.
double CKeldra_3DPM_Tool::GetLengthFactor() const
{
    switch (m_nLengthUnit) {
        case LengthIndex::Mm: return 1000.0;
        case LengthIndex::Cm: return 100.0;
        case LengthIndex::In: return 12.0;
        default: return 1.0;
    }
}

double CKeldra_3DPM_Tool::Get_RotationGlobalAngle(int n, int id, double aspect)
{
    return RotationGlobalAngle(n, id, aspect);
}

// A mirror about the 90-270 degree line turns My, one about the 0-180 degree line Mz, a half turn both.
int CKeldra_3DPM_Tool::Surface::DataID(const _UMD_3DPM_DATA& surface, int id, double& signMy, double& signMz)
{
    const int n = surface.nValue1;
    id %= 4 * n;
    // The remainder keeps the sign of a negative ID. With n = 9, -1 becomes 35 and 36 becomes 0,
    // so the strip after the last curve closes the turn.
    if (id < 0) id += 4 * n;
    const bool left = id >= n && id < 3 * n, lower = id >= 2 * n;
    signMy = signMz = 1.0;
    switch (surface.nValue2) {
        case SectionSymmetry::None: return id;
        case SectionSymmetry::BothAxes:
            if (left) signMy = -1.0;
            if (lower) signMz = -1.0;
            // One quadrant is stored, both its axes included. With n = 9 the IDs 12, 24 and 30 all
            // read curve 6, with My, both moments and Mz turned.
            return left ? std::abs(2 * n - id) : lower ? 4 * n - id : id;
        case SectionSymmetry::VerticalAxis:
            if (lower) signMz = -1.0;
            return lower ? 4 * n - id : id;
        case SectionSymmetry::HorizontalAxis:
            if (!left) signMy = -1.0;
            // The stored half starts at ID n, so index 0 is the curve at 90 degrees. With n = 9,
            // ID 12 reads index 3, ID 3 its mirror at index 6 and ID 30 index 15.
            return left ? id - n : lower ? 5 * n - id : n - id;
        default:
            if (lower) signMy = signMz = -1.0;
            // The second half is the first after a half turn: with n = 9, ID 30 reads curve 12
            // with both moments turned.
            return lower ? id - 2 * n : id;
    }
}

void CKeldra_3DPM_Tool::Get_ResultPmcvDataID(const _UMD_3DPM_DATA& surface, int id, int& dataID,
                                             double& signMy, double& signMz) const
{
    const CProfiler scope("keldra_3dpm_tool", __LINE__, "_T('CKeldra_3DPM_Tool::Get_ResultPmcvDataID')");
    // With too few curves the outputs stay as the caller set them.
    if (Surface::HasCurves(surface)) dataID = Surface::DataID(surface, id, signMy, signMz);
}

_UMD_PMCV_UNIT_POLY CKeldra_3DPM_Tool::Get_CngSignPmcvUnit(const _UMD_PMCV_UNIT_POLY& unit, double signMy,
                                                           double signMz) const
{
    const CProfiler scope("keldra_3dpm_tool", __LINE__, "_T('CKeldra_3DPM_Tool::Get_CngSignPmcvUnit')");
    return {unit.dP, signMy * unit.dMy, signMz * unit.dMz, unit.dX, unit.dStrain};
}

bool CKeldra_3DPM_Tool::Get_ConvertToPMTool(int kind, const _UMD_RC_3DPM& src, _UMD_3DPM_DATA& surface) const
{
    const int64_t count = src.arPM.GetSize();
    // Refused before the surface is touched, so its old content survives a failure here. The lists
    // are read by a common index and must be equally long.
    if (!src.bPM || !src.bChk1 || src.arChk1.GetSize() != count) return false;
    if (src.bChk2 && src.arChk2.GetSize() != count) return false;

    surface.Initialize();
    surface.nKind = kind;
    surface.nValue1 = src.nValue1;
    surface.nValue2 = src.nValue2;
    surface.arPoly.SetSize(count);
    for (int64_t i = 0; i < count; ++i) {
        const _UMD_RC_PM& pm = src.arPM[i];
        const _UMD_RC_COL_SECT_CHK& balance = src.arChk1[i];
        _UMD_PMCV_DATA_POLY& poly = surface.arPoly[i];
        poly.dAngle = pm.dAngle * CDgnMathFunc::Get_trang();
        poly.dBalX = balance.dX;
        poly.dBalP = balance.dPn;
        // The source's x and y moments become My and Mz, here and for the curve points below.
        poly.dBalMy = balance.dMnx;
        poly.dBalMz = balance.dMny;
        poly.dBalStrain = balance.dEt;
        if (src.bChk2) {
            poly.dChkX = src.arChk2[i].dX;
            poly.dChkMy = src.arChk2[i].dMnx;
            poly.dChkMz = src.arChk2[i].dMny;
        }
        poly.dDmax = pm.dDmax;
        poly.dDeff = pm.dDeff;
        int number = 0;
        for (const _UMD_RC_PM_UNIT& unit : pm.arUnit) {
            // A nominal surface keeps the values as computed; every other kind gets P and both
            // moments reduced by the point's own factor, but not the neutral axis or the strain.
            const double phi = kind == SurfaceKind::Nominal ? 1.0 : unit.dPhi;
            // Numbers start at 1 without gaps, as Surface looks the points up.
            poly.mapUnit[++number] = {phi * unit.dP, phi * unit.dMx, phi * unit.dMy, unit.dC, unit.dEpsT};
        }
    }
    return true;
}
