// Checks of the design forces against the 3D P-M surface of a general column section.
#include <algorithm>
#include <cmath>
#include <utility>

#include "keldra/keldra_3dpm_tool.h"
#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/rc/column/column_curve.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_services.h"

using Column = CKeldra_RC_Column_Base_USD_LSD;

namespace {

// Surface points name their moments My and Mz; these become Mx and My of the column, and dX is
// stored as dC. Strength factors are not set here, so callers fill dPhi afterwards.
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

}  // namespace

// Gives the check and the drawing the same settings, so both read curves from a surface in the
// same way. The section aspect is passed for the Zuv type alone; other sections get 0.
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

// Finds where the load line meets `surface`, takes the curve of that direction from `curves`,
// derives the strength factor, caps the axial strength and forms the ratio. With `toPu` the line
// starts at Pu on the axial axis, so the axial force is held while the moment grows; otherwise it
// starts at or next to the origin and force and moment grow together.
auto Column::Check_Surface(const _UMD_3DPM_DATA& surface, const _UMD_3DPM_DATA& curves, bool toPu,
                           bool flipStrain) -> SurfaceCheck
{
    const double Pu = this->Pu(), Mux = this->Mux(), Muy = this->Muy();
    SurfaceCheck check;
    check.ratio = column::CheckRatio(Pu, Mux, Muy, 0, 0, 0);  // as long as no strength is found
    _UMD_RC_COL_SECT_CHK& capacity = check.capacity;
    capacity.nKind = StateKind::None;
    const CKeldra_3DPM_Tool tool = Make_3DPMTool();

    // Without bars the origin lies on the surface.
    const double P0 = toPu ? Pu : Rbar.mapUnit.IsEmpty() ? 1e-6 : 0.0;
    SurfaceStrength onSurface;
    double X, strain, fraction;
    bool inside, startInside;
    int id;
    const bool found =
        tool.Get_PmcvUnitAt3DPmcvData(surface, P0, 0, 0, Pu, Mux, Muy, onSurface.Pn, onSurface.Mnx,
                                      onSurface.Mny, strain, X, inside, id, fraction, toPu, startInside);
    // With bars on one side the surface reaches further beside the axial axis than on it. Up there a moment
    // can be too small to lie within.
    const bool tooSmall = !startInside && !inside && (Mux != 0 || Muy != 0);
    // The early return leaves `found` false and keeps the ratio computed above from zero
    // strengths.
    if (!found || tooSmall) return check;

    check.found = true;
    _UMD_RC_PM& pm = check.pm;
    CKeldra_3DPM_Tool::Units points;
    _UMD_PMCV_UNIT_BALANCE at;
    // `id` and `fraction` come from the intersection, so the curve belongs to the direction in
    // which the load line left the surface.
    tool.Get_PmcvDataToDirID(curves, id, fraction, points, at);
    SetCurve(points, at, pm);
    _UMD_RC_COL_SECT_CHK& balance = check.balance;
    balance.nKind = capacity.nKind = StateKind::Interpolated;
    balance.dAngle = capacity.dAngle = at.dAngle;
    balance.dC = at.dC;
    balance.dX = at.dX;
    balance.dPn = at.dP;
    balance.dMnx = at.dMy;
    balance.dMny = at.dMz;
    balance.dEt = at.dStrain;
    // X below 0 means an axis beyond the section; the depth is then held at the full one. X = -0.2
    // with dDmax = 600 would give 720 and is stored as 600.
    capacity.dC = std::min((1.0 - X) * at.dDmax, at.dDmax);
    capacity.dX = X;
    capacity.dPn = onSurface.Pn;
    capacity.dMnx = onSurface.Mnx;
    capacity.dMny = onSurface.Mny;
    capacity.dEt = strain;

    double& phi = check.phi;
    // Nominal curves need just their factors. Reduced curves must first be divided by theirs,
    // since the cap and the crossing further down work on nominal points.
    if (curves.nKind == SurfaceKind::Nominal) {
        Calc_CurvePhi(pm, at.dP, pm.dDmax, pm.dDeff, flipStrain);
        phi = Calc_Phi(onSurface.Pn, at.dP, strain, Get_Pntmax(pm), GetCneuDeffRatio(X, pm.dDmax, pm.dDeff),
                       flipStrain, false);
    } else {
        // Back to nominal strengths. The balance point is nominal on every surface.
        for (_UMD_RC_PM_UNIT& unit : pm.arUnit) {
            unit.dPhi = Calc_Phi2(unit.dP, at.dP, Tensile(unit.dEpsT, flipStrain));
            // A zero factor cannot be divided out, so such a point stays as it is. A dP of 650
            // with a factor of 0.65 goes back to 1000.
            if (unit.dPhi == 0) continue;
            unit.dP *= 1 / unit.dPhi;
            unit.dMx *= 1 / unit.dPhi;
            unit.dMy *= 1 / unit.dPhi;
        }
    }
    SurfaceStrength& design = check.design;
    // Strengths read from a nominal surface still need the factor; those from a design surface
    // already contain it, and applying it again would reduce them twice.
    if (surface.nKind == SurfaceKind::Nominal) {
        design = onSurface.Times(phi);
    } else {
        design = onSurface;
        // These three receive the crossing and are not used further; the call is made for `phi`.
        // It also overwrites X, which is harmless because `capacity` has been filled already.
        double Pn, Mnx, Mny;
        // A curve that turns round beside the axial axis can miss the direction of a nearly axial load.
        if (!Get_CrossPmcvUnitAtArPmcvUnit(design.Pn, design.Mnx, design.Mny, Pn, Mnx, Mny, phi, X,
                                           pm.arUnit))
            phi = Calc_Phi2(design.Pn, at.dP, Tensile(strain, flipStrain));
    }

    const double phiPnmax = Get_PhiPnmax(pm, true);
    pm.Balance = column::CapPoint(pm.arUnit, phiPnmax);
    // Above the cap a line at constant Pu has no moment strength left, so the moments drop to
    // zero. A line from the origin is shortened instead: Pn = 5000 and Mnx = 200 under a cap of
    // 4000 become 4000 and 160.
    if (design.Pn > phiPnmax && toPu)
        design = {phiPnmax, 0, 0};
    else if (design.Pn > phiPnmax)
        design = design.Times(design.Pn == 0 ? 0.0 : phiPnmax / design.Pn);
    if (phi == 0 && !toPu) design = {};
    // Formed last, so the ratio reflects the capped strengths.
    check.ratio = column::CheckRatio(Pu, Mux, Muy, design.Pn, design.Mnx, design.Mny);
    return check;
}

// Copies the result into the separate outputs, also when nothing was found. The curve is moved
// out, so a second call on the same object would hand over an emptied one. `detail` may be null.
bool Column::SurfaceCheck::Report(double& outPhi, double& phiPn, double& phiMnx, double& phiMny,
                                  double& outRatio, _UMD_RC_PM& outPm, _UMD_RC_COL_SECT_CHK& outBalance,
                                  _UMD_RC_COL_SECT_CHK* detail)
{
    outPhi = phi;
    phiPn = design.Pn, phiMnx = design.Mnx, phiMny = design.Mny;
    outRatio = ratio;
    outPm = std::move(pm);
    outBalance = balance;
    if (detail) *detail = capacity;
    return found;
}

// One surface serves both for the intersection and for the curve, and the load line starts at the
// origin.
bool Column::Check_PnMn_Zuv(const _UMD_3DPM_DATA& surface, double& phi, double& phiPn, double& phiMnx,
                            double& phiMny, double& ratio, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& balance,
                            _UMD_RC_COL_SECT_CHK* detail, bool flipStrain)
{
    const CProfiler scope("keldra_rc_column_base_usd_lsd", 0,
                          "_T('CKeldra_RC_Column_Base_USD_LSD::Check_PnMn_Zuv')");
    return Check_Surface(surface, surface, false, flipStrain)
        .Report(phi, phiPn, phiMnx, phiMny, ratio, pm, balance, detail);
}

// Intersects the design surface but takes the curve from the nominal one, on which the strength
// factor can be looked up. The sign convention of strains comes from the member, not from an
// argument as in Check_PnMn_Zuv.
bool Column::Check_PnMn_Zuv_ToPu(const _UMD_RC_3DPM& data, double& phi, double& phiPn, double& phiMnx,
                                 double& phiMny, double& ratio, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& balance,
                                 _UMD_RC_COL_SECT_CHK* detail)
{
    // Incomplete data leave the surfaces empty, on which there is no strength.
    _UMD_3DPM_DATA surface, nominal;
    const CKeldra_3DPM_Tool tool;
    const bool complete = tool.Get_ConvertToPMTool(SurfaceKind::Design, data, surface) &&
                          tool.Get_ConvertToPMTool(SurfaceKind::Nominal, data, nominal);
    // With incomplete data `detail` is withheld, so the caller's record stays untouched while the
    // other outputs are still written.
    return Check_Surface(surface, nominal, true, m_bTensionNegative)
        .Report(phi, phiPn, phiMnx, phiMny, ratio, pm, balance, complete ? detail : nullptr);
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
        // A fraction of 0 takes the curve of that direction itself, without mixing in its
        // neighbour.
        tool.Get_PmcvDataToDirID(surface, id++, 0.0, points, at);
        SetCurve(points, at, pm);
        // Both branches set dPhi, but unlike in Check_Surface reduced strengths are not divided
        // back: the curves are drawn as the surface holds them.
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
    // These point into the searched array and are valid only as long as it is neither resized nor
    // destroyed.
    const _UMD_RC_PM_UNIT *a, *b;
    T_POINT2D point;
    double t;

    // Linear between the two points: t = 0.25 between 1000 and 800 gives 950.
    double At(double _UMD_RC_PM_UNIT::*value) const { return a->*value + t * (b->*value - a->*value); }
};

// The first crossing from the compression end. With signs a moment counts as negative when Mx is.
bool FindCrossing(double Pu, double Mux, double Muy, bool withSigns, const Column::PmUnits& units,
                  Crossing& found)
{
    // Folds both moments into one, so that load and curve can be compared in a plane of moment and
    // axial force.
    const auto place = [&](double P, double Mx, double My) {
        const double M = std::hypot(Mx, My);
        return T_POINT2D{withSigns && Mx < 0 ? -M : M, P};
    };
    const T_POINT2D origin{0, 0}, load = place(Pu, Mux, Muy);
    // Starts at the second point, so a curve of fewer than two points yields no crossing. The
    // first segment that meets the line wins, which makes the order of the points matter.
    for (int64_t i = 1; i < units.GetSize(); ++i) {
        found.a = &units[i - 1];
        found.b = &units[i];
        const T_POINT2D a = place(found.a->dP, found.a->dMx, found.a->dMy);
        const T_POINT2D b = place(found.b->dP, found.b->dMx, found.b->dMy);
        if (CDgnMathFunc::mathLineSegCross2D(origin, load, a, b, found.point) != 1) continue;
        const double length = CDgnMathFunc::mathLength(a, b);
        // Coinciding end points would divide by zero; t = 0 then takes the first of them.
        found.t = length == 0 ? 0.0 : CDgnMathFunc::mathLength(a, found.point) / length;
        return true;
    }
    return false;
}

}  // namespace

// Works on moment magnitudes and splits the result in the direction of the load, not of the curve:
// Mux = 30 and Muy = 40 with a crossing at moment 100 give 60 and 80. Without moment both stay 0.
// X receives the interpolated dC, a depth rather than a ratio.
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

// Here the sign of Mx separates the two sides of a curve, and the moments are interpolated from
// the curve points instead of following the load. X1 and X2 are the depths at the ends of the
// segment crossed, with t the position between them. The last argument is ignored.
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
