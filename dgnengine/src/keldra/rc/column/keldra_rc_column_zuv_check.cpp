// Checks of the design forces against the 3D P-M surface of a general column section.
#include <algorithm>
#include <cmath>

#include "keldra/keldra_3dpm_tool.h"
#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/rc/column/column_curve.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_services.h"

using Column = CKeldra_RC_Column_Base_USD_LSD;

namespace {

void SetCurve(const CKeldra_3DPM_Tool::Units& points, const _UMD_PMCV_UNIT_BALANCE& at, _UMD_RC_PM& pm)
{
    pm.Initialize();
    pm.dAngle = at.dAngle;
    pm.dDmax = at.dDmax;
    pm.dDeff = at.dDeff;
    pm.arUnit.SetSize(points.GetSize());
    _UMD_RC_PM_UNIT* unit = pm.arUnit.begin();
    for (const _UMD_PMCV_UNIT_POLY& point : points) {
        unit->dC = point.dX;
        unit->dP = point.dP;
        unit->dMx = point.dMy;
        unit->dMy = point.dMz;
        unit->dEpsT = point.dStrain;
        ++unit;
    }
}

// A strain as the strength factors take it: positive in tension.
double Tensile(double strain, bool flip)
{
    return flip ? -strain : strain;
}

void Scale(double factor, double& P, double& Mx, double& My)
{
    P *= factor;
    Mx *= factor;
    My *= factor;
}

}  // namespace

CKeldra_3DPM_Tool Column::Make_3DPMTool() const
{
    CKeldra_3DPM_Tool tool(EqualRotation3D);
    tool.Set_SectionAspect(IsZuvType() ? Get_SectionAspect() : 0.0);
    tool.Set_Tolerance(PierceTol, MomentTol, AxialTol);
    int lengthUnit;
    Get_CodeLengthUnitIndex(lengthUnit);
    tool.Set_CodeLengthUnitIndex(lengthUnit);
    return tool;
}

bool Column::Check_Surface(const _UMD_3DPM_DATA& surface, const _UMD_3DPM_DATA& curves, bool toPu,
                           bool flipStrain, double& phi, double& phiPn, double& phiMnx, double& phiMny,
                           double& ratio, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& balance,
                           _UMD_RC_COL_SECT_CHK* detail)
{
    const double Pu = this->Pu(), Mux = this->Mux(), Muy = this->Muy();
    phi = phiPn = phiMnx = phiMny = 0;
    ratio = column::CheckRatio(Pu, Mux, Muy, 0, 0, 0);  // as long as no strength is found
    pm.Initialize();
    balance.Initialize();
    const CKeldra_3DPM_Tool tool = Make_3DPMTool();
    _UMD_RC_COL_SECT_CHK capacity;
    capacity.nKind = StateKind::None;

    // Without bars the origin lies on the surface.
    const double P0 = toPu ? Pu : Rbar.mapUnit.IsEmpty() ? 1e-6 : 0.0;
    double X, strain, fraction;
    bool inside, startInside;
    int id;
    const bool found = tool.Get_PmcvUnitAt3DPmcvData(surface, P0, 0, 0, Pu, Mux, Muy, phiPn, phiMnx, phiMny,
                                                     strain, X, inside, id, fraction, toPu, startInside);
    // With bars on one side the surface reaches further beside the axial axis than on it. Up there a moment
    // can be too small to lie within.
    const bool tooSmall = !startInside && !inside && (Mux != 0 || Muy != 0);
    if (!found || tooSmall) {
        phiPn = phiMnx = phiMny = 0;
        if (detail) *detail = capacity;
        return false;
    }

    CKeldra_3DPM_Tool::Units points;
    _UMD_PMCV_UNIT_BALANCE at;
    tool.Get_PmcvDataToDirID(curves, id, fraction, points, at);
    SetCurve(points, at, pm);
    balance.nKind = capacity.nKind = StateKind::Interpolated;
    balance.dAngle = capacity.dAngle = at.dAngle;
    balance.dC = at.dC;
    balance.dX = at.dX;
    balance.dPn = at.dP;
    balance.dMnx = at.dMy;
    balance.dMny = at.dMz;
    balance.dEt = at.dStrain;
    capacity.dC = std::min((1.0 - X) * at.dDmax, at.dDmax);
    capacity.dX = X;
    capacity.dPn = phiPn;
    capacity.dMnx = phiMnx;
    capacity.dMny = phiMny;
    capacity.dEt = strain;

    if (curves.nKind == SurfaceKind::Nominal) {
        Calc_CurvePhi(pm, at.dP, pm.dDmax, pm.dDeff, flipStrain);
        phi = Calc_Phi(phiPn, at.dP, strain, Get_Pntmax(pm), GetCneuDeffRatio(at.dX, pm.dDmax, pm.dDeff),
                       flipStrain, false);
    } else {
        // Back to nominal strengths. The balance point is nominal on every surface.
        for (_UMD_RC_PM_UNIT& unit : pm.arUnit) {
            unit.dPhi = Calc_Phi2(unit.dP, at.dP, Tensile(unit.dEpsT, flipStrain));
            if (unit.dPhi != 0) Scale(1 / unit.dPhi, unit.dP, unit.dMx, unit.dMy);
        }
    }
    if (surface.nKind == SurfaceKind::Nominal) {
        Scale(phi, phiPn, phiMnx, phiMny);
    } else {
        double Pn, Mnx, Mny;
        // A curve that turns round beside the axial axis can miss the direction of a nearly axial load.
        if (!Get_CrossPmcvUnitAtArPmcvUnit(phiPn, phiMnx, phiMny, Pn, Mnx, Mny, phi, X, pm.arUnit))
            phi = Calc_Phi2(phiPn, at.dP, Tensile(strain, flipStrain));
    }

    const double phiPnmax = Get_PhiPnmax(pm, true);
    pm.Balance = column::CapPoint(pm.arUnit, phiPnmax);
    if (phiPn > phiPnmax && toPu) {
        phiPn = phiPnmax;
        phiMnx = phiMny = 0;
    } else if (phiPn > phiPnmax) {
        Scale(phiPn == 0 ? 0.0 : phiPnmax / phiPn, phiPn, phiMnx, phiMny);
    }
    if (phi == 0 && !toPu) phiPn = phiMnx = phiMny = 0;
    ratio = column::CheckRatio(Pu, Mux, Muy, phiPn, phiMnx, phiMny);
    if (detail) *detail = capacity;
    return true;
}

bool Column::Check_PnMn_Zuv(const _UMD_3DPM_DATA& surface, double& phi, double& phiPn, double& phiMnx,
                            double& phiMny, double& ratio, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& balance,
                            _UMD_RC_COL_SECT_CHK* detail, bool flipStrain)
{
    const CProfiler scope("keldra_rc_column_base_usd_lsd", 0,
                          "_T('CKeldra_RC_Column_Base_USD_LSD::Check_PnMn_Zuv')");
    return Check_Surface(surface, surface, false, flipStrain, phi, phiPn, phiMnx, phiMny, ratio, pm, balance,
                         detail);
}

bool Column::Check_PnMn_Zuv_ToPu(const _UMD_RC_3DPM& data, double& phi, double& phiPn, double& phiMnx,
                                 double& phiMny, double& ratio, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& balance,
                                 _UMD_RC_COL_SECT_CHK* detail)
{
    // Incomplete data leave the surfaces empty, on which there is no strength.
    _UMD_3DPM_DATA surface, nominal;
    const CKeldra_3DPM_Tool tool;
    const bool complete = tool.Get_ConvertToPMTool(SurfaceKind::Design, data, surface) &&
                          tool.Get_ConvertToPMTool(SurfaceKind::Nominal, data, nominal);
    return Check_Surface(surface, nominal, true, m_bTensionNegative, phi, phiPn, phiMnx, phiMny, ratio, pm,
                         balance, complete ? detail : nullptr);
}

// 25 curves: with six divisions per quadrant the last one repeats the first.
bool Column::Get_PmcvData4Draw3D(const _UMD_3DPM_DATA& surface, CArray<_UMD_RC_PM>& curves)
{
    const CKeldra_3DPM_Tool tool = Make_3DPMTool();
    CKeldra_3DPM_Tool::Units points;
    _UMD_PMCV_UNIT_BALANCE at;
    curves.SetSize(25);
    int id = 0;
    for (_UMD_RC_PM& pm : curves) {
        tool.Get_PmcvDataToDirID(surface, id++, 0.0, points, at);
        SetCurve(points, at, pm);
        if (surface.nKind == SurfaceKind::Nominal)
            Calc_CurvePhi(pm, at.dP, pm.dDmax, pm.dDeff, m_bTensionNegative);
        else
            for (_UMD_RC_PM_UNIT& unit : pm.arUnit)
                unit.dPhi = Calc_Phi2(unit.dP, at.dP, Tensile(unit.dEpsT, m_bTensionNegative));
    }
    return true;
}

// --- Load line and curve -------------------------------------------------------------------------

namespace {

// Where a load line meets a curve: at `point` (moment, axial force), t of the way from a to b.
struct Crossing
{
    const _UMD_RC_PM_UNIT *a, *b;
    T_POINT2D point;
    double t;

    double At(double _UMD_RC_PM_UNIT::*value) const { return a->*value + t * (b->*value - a->*value); }
};

// The first crossing from the compression end. With signs a moment counts as negative when Mx is.
bool FindCrossing(double Pu, double Mux, double Muy, bool withSigns, const Column::PmUnits& units,
                  Crossing& found)
{
    const auto place = [&](double P, double Mx, double My) {
        const double M = std::hypot(Mx, My);
        return T_POINT2D{withSigns && Mx < 0 ? -M : M, P};
    };
    const T_POINT2D origin{0, 0}, load = place(Pu, Mux, Muy);
    for (int64_t i = 1; i < units.GetSize(); ++i) {
        found.a = &units[i - 1];
        found.b = &units[i];
        const T_POINT2D a = place(found.a->dP, found.a->dMx, found.a->dMy);
        const T_POINT2D b = place(found.b->dP, found.b->dMx, found.b->dMy);
        if (CDgnMathFunc::mathLineSegCross2D(origin, load, a, b, found.point) != 1) continue;
        const double length = CDgnMathFunc::mathLength(a, b);
        found.t = length == 0 ? 0.0 : CDgnMathFunc::mathLength(a, found.point) / length;
        return true;
    }
    return false;
}

}  // namespace

bool Column::Get_CrossPmcvUnitAtArPmcvUnit(double Pu, double Mux, double Muy, double& Pn, double& Mnx,
                                           double& Mny, double& phi, double& X, const PmUnits& units)
{
    Pn = Mnx = Mny = phi = X = 0;
    Crossing at;
    if (!FindCrossing(Pu, Mux, Muy, false, units, at)) return false;
    const double Mu = std::hypot(Mux, Muy);
    Pn = at.point.y;
    if (Mu != 0) {
        Mnx = at.point.x * Mux / Mu;
        Mny = at.point.x * Muy / Mu;
    }
    phi = at.At(&_UMD_RC_PM_UNIT::dPhi);
    X = at.At(&_UMD_RC_PM_UNIT::dC);
    return true;
}

bool Column::Get_CrossPmcvUnitAtArPmcvUnit(double Pu, double Mux, double Muy, double& Pn, double& Mnx,
                                           double& Mny, const PmUnits& units)
{
    double phi, X;
    return Get_CrossPmcvUnitAtArPmcvUnit(Pu, Mux, Muy, Pn, Mnx, Mny, phi, X, units);
}

bool Column::Get_CrossPmcvUnitAtArPmcvUnit(double Pu, double Mux, double Muy, double& Pn, double& Mnx,
                                           double& Mny, double& phi, double& t, double& X1, double& X2,
                                           const PmUnits& units, double)
{
    Pn = Mnx = Mny = phi = t = X1 = X2 = 0;
    Crossing at;
    if (!FindCrossing(Pu, Mux, Muy, true, units, at)) return false;
    Pn = at.At(&_UMD_RC_PM_UNIT::dP);
    Mnx = at.At(&_UMD_RC_PM_UNIT::dMx);
    Mny = at.At(&_UMD_RC_PM_UNIT::dMy);
    phi = at.At(&_UMD_RC_PM_UNIT::dPhi);
    t = at.t;
    X1 = at.a->dC;
    X2 = at.b->dC;
    return true;
}
