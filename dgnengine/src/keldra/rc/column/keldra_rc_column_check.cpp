// Checks of the design forces against a P-M curve at one neutral-axis angle.
#include <algorithm>
#include <cmath>

#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/rc/column/column_curve.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_services.h"

using Column = CKeldra_RC_Column_Base_USD_LSD;
using column::Ratio;

namespace {

// Design strength at one point of a curve.
struct Strength
{
    double phi = 0, P = 0, Mx = 0, My = 0;

    Strength() = default;
    Strength(double factor, double Pn, double Mnx, double Mny)
        : phi(factor), P(factor * Pn), Mx(factor * Mnx), My(factor * Mny)
    {
    }
    explicit Strength(const _UMD_RC_PM_UNIT& unit) : Strength(unit.dPhi, unit.dP, unit.dMx, unit.dMy) {}

    double Length() const { return std::hypot(P, Mx, My); }
    Strength Along(const Strength& step, double s) const
    {
        Strength out;
        out.phi = phi + s * step.phi;
        out.P = P + s * step.P;
        out.Mx = Mx + s * step.Mx;
        out.My = My + s * step.My;
        return out;
    }
    void Write(double& outPhi, double& phiPn, double& phiMnx, double& phiMny) const
    {
        outPhi = phi;
        phiPn = P;
        phiMnx = Mx;
        phiMny = My;
    }
};

// Sine of the direction above the plane of the moments: 1 pure compression, -1 pure tension.
double Direction(const Strength& strength)
{
    const double length = strength.Length();
    return length == 0 ? 0.0 : strength.P / length;
}
double Axial(const Strength& strength)
{
    return strength.P;
}

// The points of a curve with the nearest values from `at` up and down; reset points where there is none.
struct Bracket
{
    _UMD_RC_PM_UNIT above, below;

    template <class VALUE>
    Bracket(const _UMD_RC_PM& pm, double at, VALUE value)
    {
        double least = 1.01e28, most = -1.01e28;
        for (const _UMD_RC_PM_UNIT& unit : pm.arUnit) {
            const double v = value(Strength(unit));
            if (v >= at && v < least) least = v, above = unit;
            if (v <= at && v > most) most = v, below = unit;
        }
    }
    // Whether the load lies at an end of the curve, where its points have to do.
    bool IsAtEnd() const { return below.dC == 0 || below.dC == 1; }
};

// a + t (b - a) for the neutral axis and the nominal strength.
void SetState(_UMD_RC_COL_SECT_CHK& chk, const _UMD_RC_PM_UNIT& a, const _UMD_RC_PM_UNIT& b, double t,
              double Dmax)
{
    chk.dX = a.dC + t * (b.dC - a.dC);
    chk.dPn = a.dP + t * (b.dP - a.dP);
    chk.dMnx = a.dMx + t * (b.dMx - a.dMx);
    chk.dMny = a.dMy + t * (b.dMy - a.dMy);
    chk.dEt = a.dEpsT + t * (b.dEpsT - a.dEpsT);
    chk.dC = std::min((1.0 - chk.dX) * Dmax, Dmax);
}

// The end of a curve that an axial force works against.
void SetAxialState(_UMD_RC_COL_SECT_CHK& chk, const _UMD_RC_PM& pm, double Pu)
{
    if (pm.arUnit.IsEmpty()) return;
    const _UMD_RC_PM_UNIT& end = pm.arUnit[Pu > 0 ? 0 : pm.arUnit.GetUpperBound()];
    chk.dC = Pu > 0 ? pm.dDmax : 0.0;
    chk.dX = end.dC;
    chk.dPn = end.dP;
    chk.dEt = end.dEpsT;
}

// Multiplier of the bars' area shares for a total bar area in design. False without bars to design.
bool GetTrialAmount(Column& column, double AsTrial, double& AsDgn)
{
    AsDgn = 0;
    if (!column.IsRCDgn()) return true;
    const double shares = column.Get_RbarLenDgn(), fixed = column.Get_RbarFixDgnArea();
    if (shares == 0 && fixed == 0) return false;
    if (shares != 0) AsDgn = std::max(0.0, (AsTrial - fixed) / shares);
    return true;
}

// Bisects the neutral axis between the points of a bracket until done(strength), where value(strength) is
// near `at`. The compressed end, with the larger values, lies at the smaller X.
template <class VALUE, class DONE>
Strength SearchStrength(Column& column, const _UMD_RC_PM& pm, const Bracket& bracket, double AsDgn, double at,
                        VALUE value, DONE done, _UMD_RC_COL_SECT_CHK& chk)
{
    const double Pb = column::AxialAtLargestMoment(pm.arUnit), Pntmax = column.Get_Pntmax(pm);
    double lo = bracket.above.dC, hi = bracket.below.dC;
    for (int round = 0;; ++round) {
        const double X = (lo + hi) / 2;
        column.Calc_PnMn(X, pm.dAngle, AsDgn, chk, false);
        const double ratioCd = column.GetCneuDeffRatio(X, pm.dDmax, pm.dDeff);
        const double phi = column.Calc_Phi(chk.dPn, Pb, chk.dEt, Pntmax, ratioCd, false, false);
        const Strength strength(phi, chk.dPn, chk.dMnx, chk.dMny);
        if (done(strength) || round >= column::Halvings(column.MaxIterNum)) return strength;
        (value(strength) > at ? lo : hi) = X;
    }
}

// The place t between two points of a curve, 0 at B and 1 at A, where the strength has the direction `eu` of
// the load: M^2 + k P^2 = 0. Of two solutions `upper` is the one nearer to A.
double PlaceOnRay(const Strength& A, const Strength& B, double Pu, double eu, bool& upper)
{
    const Strength d = A.Along(B, -1.0);  // A - B
    upper = true;
    if (std::fabs(eu) < DGN_TOLERANCE) return d.P == 0 ? 0.0 : -B.P / d.P;

    const double k = 1.0 - 1.0 / (eu * eu);
    const double a = k * d.P * d.P + d.Mx * d.Mx + d.My * d.My;
    const double b = 2 * (k * B.P * d.P + B.Mx * d.Mx + B.My * d.My);
    const double c = k * B.P * B.P + B.Mx * B.Mx + B.My * B.My;
    if (a == 0) return 0.0;
    const double root = std::sqrt(std::max(b * b - 4 * a * c, 0.0));
    const double t = (-b + root) / (2 * a);
    const bool sameSide = std::fabs(Pu) <= DGN_TOLERANCE || Pu * B.Along(d, t).P > 0;
    upper = sameSide && t >= -1e-9 && t <= 1 + 1e-9;
    return upper ? t : (-b - root) / (2 * a);
}

// Design strength where the direction of a load with moment meets the curve.
Strength StrengthOnRay(const _UMD_RC_PM& pm, double Pu, double Mu, _UMD_RC_COL_SECT_CHK& chk)
{
    const double eu = Pu / std::hypot(Pu, Mu);
    const Bracket bracket(pm, eu, Direction);
    const Strength A(bracket.above), B(bracket.below), d = A.Along(B, -1.0);
    double t = 0, place = 0;
    if (d.Length() >= DGN_TOLERANCE) {
        bool upper;
        t = PlaceOnRay(A, B, Pu, eu, upper);
        place = std::fabs(eu) < DGN_TOLERANCE ? t : upper ? 1.0 : 0.0;
    }
    SetState(chk, bracket.below, bracket.above, place, pm.dDmax);
    Strength strength = B.Along(d, t);
    if (std::fabs(eu) < DGN_TOLERANCE) strength.P = 0;  // not the rounding of a zero
    return strength;
}

// Back along the load's ray to the largest axial strength.
void LimitOnRay(double phiPnmax, Strength& strength)
{
    if (!(phiPnmax < strength.P)) return;
    const double scale = phiPnmax / strength.P;
    strength.P *= scale;
    strength.Mx *= scale;
    strength.My *= scale;
}

// Holds the strength at the design axial force to the largest one. Beyond that no moment is left; returns
// whether the load lies there. For a load just below, the search's tolerance may have led beyond it.
bool LimitAtPu(double Pu, double phiPnmax, Strength& strength)
{
    if (strength.P <= phiPnmax) return false;
    strength.P = phiPnmax;
    if (Pu <= phiPnmax) return false;
    strength.Mx = strength.My = 0;
    return true;
}

// A search for the strength at the design axial force has met it, within the column's tolerance.
bool MeetsAxialForce(const Column& column, double Pu, double phiPnmax, const Strength& strength)
{
    return std::fabs(strength.P - Pu) <= column.AxialTol * phiPnmax;
}

double DirectionOfLoad(double Pu, double Mux, double Muy)
{
    return Pu == 0 ? 1e-7 : Pu / std::hypot(Pu, Mux, Muy);
}

// The exact state in the direction of the load, between the points of its bracket.
Strength SearchOnRay(Column& column, const _UMD_RC_PM& pm, const Bracket& bracket, double AsDgn, double Pu,
                     double Mux, double Muy, _UMD_RC_COL_SECT_CHK& chk)
{
    const double eu = DirectionOfLoad(Pu, Mux, Muy);
    const auto done = [&](const Strength& at) {
        return std::fabs(Direction(at) / eu - 1) <= 0.01 && Ratio(Mux, at.Mx) <= 1 + DGN_TOLERANCE &&
               Ratio(Muy, at.My) <= 1 + DGN_TOLERANCE;
    };
    return SearchStrength(column, pm, bracket, AsDgn, eu, Direction, done, chk);
}

// The exact state at the design axial force; at the ends of the curve the one between its points.
Strength StrengthAtPu(Column& column, const _UMD_RC_PM& pm, double AsDgn, double Pu, double Mux, double Muy,
                      _UMD_RC_COL_SECT_CHK& chk)
{
    const double phiPnmax = column.Get_PhiPnmax(pm, true);
    const Bracket bracket(pm, Pu, Axial);
    Strength strength;
    if (bracket.IsAtEnd() || Pu < column.Get_PhiPntmax(pm)) {
        column.Calc_Ratio_ToPu(Pu, Mux, Muy, phiPnmax, pm, strength.phi, strength.P, strength.Mx, strength.My,
                               chk);
        return strength;
    }
    const auto done = [&](const Strength& at) { return MeetsAxialForce(column, Pu, phiPnmax, at); };
    strength = SearchStrength(column, pm, bracket, AsDgn, Pu, Axial, done, chk);
    if (done(strength)) strength.P = Pu;
    LimitAtPu(Pu, phiPnmax, strength);
    return strength;
}

double CheckRatio(double Pu, double Mux, double Muy, const Strength& strength)
{
    return column::CheckRatio(Pu, Mux, Muy, strength.P, strength.Mx, strength.My);
}

}  // namespace

// --- Ratios on a curve ---------------------------------------------------------------------------

double Column::Calc_Ratio(double Pu, double Mux, double Muy, double phiPnmax, const _UMD_RC_PM& pm,
                          double& phi, double& phiPn, double& phiMnx, double& phiMny,
                          _UMD_RC_COL_SECT_CHK& chk, bool keepMoments)
{
    const CProfiler scope("keldra_rc_column_base_usd_lsd", 0, "CKeldra_RC_Column_Base_USD_LSD::Calc_Ratio");
    chk.Initialize();
    chk.nKind = StateKind::Interpolated;
    chk.dAngle = pm.dAngle;
    Strength strength;
    const double Mu = std::hypot(Mux, Muy);
    if (!column::IsLoad(Pu, Mux, Muy) || std::isnan(phiPnmax)) {
        chk.nKind = StateKind::None;
        strength.Write(phi, phiPn, phiMnx, phiMny);
        return column::kFailingRatio;
    }
    if (Mu >= DGN_TOLERANCE) {
        strength = StrengthOnRay(pm, Pu, Mu, chk);
        LimitOnRay(phiPnmax, strength);
        // A component that fails alone while the resultant holds is checked by the resultant.
        const double rM = Ratio(Mu, std::hypot(strength.Mx, strength.My));
        if (rM > DGN_TOLERANCE && rM < 1 - DGN_TOLERANCE) {
            if (Ratio(Mux, strength.Mx) > 1 + DGN_TOLERANCE) strength.Mx = Mux / rM;
            if (Ratio(Muy, strength.My) > 1 + DGN_TOLERANCE) strength.My = Muy / rM;
        }
    } else if (std::fabs(Pu) < DGN_TOLERANCE) {
        chk.nKind = StateKind::None;
    } else {
        if (Pu > 0) {
            for (const _UMD_RC_PM_UNIT& unit : pm.arUnit) {
                if (unit.dC != 0) continue;
                strength = Strength(unit);
                strength.P *= Get_MaxPnReductionFactor();
                break;
            }
        } else if (!pm.arUnit.IsEmpty()) {
            strength = Strength(pm.arUnit[pm.arUnit.GetUpperBound()]);
        }
        if (!keepMoments) strength.Mx = strength.My = 0;
        SetAxialState(chk, pm, Pu);
    }
    strength.Write(phi, phiPn, phiMnx, phiMny);
    return Mu >= DGN_TOLERANCE ? CheckRatio(Pu, Mux, Muy, strength)
                               : column::CheckRatio(Pu, 0, 0, phiPn, 0, 0);
}

double Column::Calc_Ratio(double Pu, double Mux, double Muy, double phiPnmax, const _UMD_RC_PM& pm,
                          double& phi, double& phiPn, double& phiMnx, double& phiMny, bool keepMoments)
{
    _UMD_RC_COL_SECT_CHK chk;
    return Calc_Ratio(Pu, Mux, Muy, phiPnmax, pm, phi, phiPn, phiMnx, phiMny, chk, keepMoments);
}

double Column::Calc_Ratio_ToPu(double Pu, double Mux, double Muy, double phiPnmax, const _UMD_RC_PM& pm,
                               double& phi, double& phiPn, double& phiMnx, double& phiMny,
                               _UMD_RC_COL_SECT_CHK& chk)
{
    phi = phiPn = phiMnx = phiMny = 0;
    chk.Initialize();
    chk.nKind = StateKind::None;
    chk.dAngle = pm.dAngle;
    if (pm.arUnit.IsEmpty() || !column::IsLoad(Pu, Mux, Muy) || std::isnan(phiPnmax))
        return CheckRatio(Pu, Mux, Muy, {});

    // The last pair of points around the load counts.
    Strength strength, strongest(pm.arUnit[0]);
    const Strength tension(pm.arUnit[pm.arUnit.GetUpperBound()]);
    bool found = false;
    for (const _UMD_RC_PM_UNIT& unit : pm.arUnit) {
        const Strength at(unit);
        if (at.P > strongest.P) strongest = at;
        if (&unit == pm.arUnit.begin()) continue;
        const _UMD_RC_PM_UNIT* upper = &unit - 1;
        const _UMD_RC_PM_UNIT* lower = &unit;
        if (lower->dP > upper->dP) std::swap(upper, lower);
        const double a = Strength(*upper).P, b = Strength(*lower).P;
        if (!(a >= Pu && Pu >= b)) continue;

        found = true;
        const double t = a == b ? 1.0 : (Pu - b) / (a - b);
        SetState(chk, *lower, *upper, t, pm.dDmax);
        strength = Strength(t * upper->dPhi + (1 - t) * lower->dPhi, chk.dPn, chk.dMnx, chk.dMny);
        if (MeetsAxialForce(*this, Pu, phiPnmax, strength)) strength.P = Pu;
        chk.nKind = LimitAtPu(Pu, phiPnmax, strength) ? StateKind::None : StateKind::Interpolated;
    }
    if (!found || Pu < tension.P) {
        chk.nKind = StateKind::None;
        strength = Pu > strongest.P ? strongest : tension;
        strength.P = std::min(strength.P, phiPnmax);
        strength.Mx = strength.My = 0;
        strength.Write(phi, phiPn, phiMnx, phiMny);
        return CheckRatio(Pu, Mux, Muy, strength);
    }
    strength.Write(phi, phiPn, phiMnx, phiMny);
    return CheckRatio(Pu, Mux, Muy, strength);
}

// --- Checks --------------------------------------------------------------------------------------

bool Column::Check_PnMn(double AsTrial, const _UMD_RC_PM& pm, double& phi, double& phiPn, double& phiMnx,
                        double& phiMny, double& ratio, _UMD_RC_COL_SECT_CHK* detail)
{
    phi = phiPn = phiMnx = phiMny = 0;
    const double Pu = this->Pu(), Mux = this->Mux(), Muy = this->Muy(), Mu = std::hypot(Mux, Muy);
    ratio = column::CheckRatio(Pu, Mux, Muy, 0, 0, 0);  // as long as no strength is found
    if (!column::IsLoad(Pu, Mux, Muy)) return false;
    const double phiPnmax = Get_PhiPnmax(pm, true);
    _UMD_RC_COL_SECT_CHK chk;
    if (Mu < DGN_TOLERANCE) {
        chk.nKind = StateKind::Interpolated;
        if (std::fabs(Pu) >= DGN_TOLERANCE) {
            chk.dAngle = pm.dAngle;
            SetAxialState(chk, pm, Pu);
            if (!pm.arUnit.IsEmpty()) {
                const Strength end(pm.arUnit[Pu > 0 ? 0 : pm.arUnit.GetUpperBound()]);
                phi = end.phi;
                phiPn = end.P * (Pu > 0 ? Get_MaxPnReductionFactor() : 1.0);
            }
            ratio = column::CheckRatio(Pu, 0, 0, phiPn, 0, 0);
        }
        if (detail) *detail = chk;
        return true;
    }

    double AsDgn;
    if (!GetTrialAmount(*this, AsTrial, AsDgn)) return false;
    const Bracket bracket(pm, DirectionOfLoad(Pu, Mux, Muy), Direction);
    if (bracket.IsAtEnd()) {
        ratio = Calc_Ratio(Pu, Mux, Muy, phiPnmax, pm, phi, phiPn, phiMnx, phiMny, chk, false);
    } else {
        Strength strength = SearchOnRay(*this, pm, bracket, AsDgn, Pu, Mux, Muy, chk);
        LimitOnRay(phiPnmax, strength);
        strength.Write(phi, phiPn, phiMnx, phiMny);
        // The search meets a strength near zero only roughly; the moments decide about so small a force.
        const bool bending = std::fabs(Pu) <= AxialTol * phiPnmax;
        ratio = CheckRatio(bending ? 0.0 : Pu, Mux, Muy, strength);
    }
    phiMnx = std::fabs(phiMnx), phiMny = std::fabs(phiMny);
    if (detail) *detail = chk;
    return true;
}

bool Column::Check_PnMn_ToPu(double AsTrial, const _UMD_RC_PM& pm, double& phi, double& phiPn, double& phiMnx,
                             double& phiMny, double& ratio, _UMD_RC_COL_SECT_CHK* detail)
{
    phi = phiPn = phiMnx = phiMny = 0;
    const double Pu = this->Pu(), Mux = this->Mux(), Muy = this->Muy();
    ratio = column::CheckRatio(Pu, Mux, Muy, 0, 0, 0);  // as long as no strength is found
    if (!column::IsLoad(Pu, Mux, Muy)) return false;
    double AsDgn;
    if (!GetTrialAmount(*this, AsTrial, AsDgn)) return false;

    _UMD_RC_COL_SECT_CHK chk;
    const Strength strength = StrengthAtPu(*this, pm, AsDgn, Pu, Mux, Muy, chk);
    strength.Write(phi, phiPn, phiMnx, phiMny);
    phiMnx = std::fabs(phiMnx), phiMny = std::fabs(phiMny);
    ratio = CheckRatio(Pu, Mux, Muy, strength);
    if (detail) *detail = chk;
    return chk.nKind != StateKind::None;
}

// Turns the neutral axis until the strength moments point within 5 % (of the tangent) to the load's.
bool Column::Get_RealPMCurveData(double AsDgn, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& chk, double& phiPnmax,
                                 int mode)
{
    const double Pu = this->Pu(), Mux = this->Mux(), Muy = this->Muy();
    if (std::hypot(Mux, Muy) <= DGN_TOLERANCE) return Get_PMCurve(0.0, pm, chk, phiPnmax, AsDgn);

    const double right = CDgnMathFunc::Get_pi() / 2;
    const double loadAngle = Calc_Rota(-1.0), tangent = std::tan(loadAngle);
    double lo = 0, hi = right, angle = loadAngle, previous = loadAngle;
    bool last = false;
    for (int curve = 0;; ++curve) {
        if (!Get_PMCurve(angle, pm, chk, phiPnmax, AsDgn)) return false;
        if (last || tangent == 0 || curve >= column::Halvings(MaxIterNum)) return true;

        // A curve is judged by the state that the check will find on it: near an axis the moment across
        // differs widely from that between the curve's points.
        _UMD_RC_COL_SECT_CHK scratch;
        Strength strength;
        if (mode != ColumnCheckMode::Proportional) {
            strength = StrengthAtPu(*this, pm, AsDgn, Pu, Mux, Muy, scratch);
        } else {
            const Bracket bracket(pm, DirectionOfLoad(Pu, Mux, Muy), Direction);
            strength = bracket.IsAtEnd() ? StrengthOnRay(pm, Pu, std::hypot(Mux, Muy), scratch)
                                         : SearchOnRay(*this, pm, bracket, AsDgn, Pu, Mux, Muy, scratch);
        }
        const double strengthAngle = strength.Mx == 0 && strength.My == 0
                                         ? loadAngle
                                         : std::atan2(std::fabs(strength.My), std::fabs(strength.Mx));
        if (std::fabs((tangent - std::tan(strengthAngle)) / tangent) < 0.05) return true;

        // Of a half track only an axis that is turned far enough gives a moment about y at all.
        const bool onAxis =
            strengthAngle == right || (strengthAngle == 0 && m_nSectType != ShapeIndex::HalfTrack);
        if (onAxis) {
            angle = previous;
            last = true;
        } else {
            (strengthAngle <= loadAngle ? lo : hi) = angle;
            previous = angle;
            angle = (lo + hi) / 2;
        }
    }
}

// --- Blended section states ----------------------------------------------------------------------

void Column::Interpolate_Res(double t, _UMD_RC_COL_SECT_CHK& out, const _UMD_RC_COL_SECT_CHK& a,
                             const _UMD_RC_COL_SECT_CHK& b)
{
    using Chk = _UMD_RC_COL_SECT_CHK;
    constexpr double Chk::*kValues[] = {&Chk::dC,       &Chk::dX,      &Chk::dPn,  &Chk::dMnx,  &Chk::dMny,
                                        &Chk::dEt,      &Chk::dCc,     &Chk::dCs,  &Chk::dTs,   &Chk::dMcx,
                                        &Chk::dMscx,    &Chk::dMstx,   &Chk::dMcy, &Chk::dMscy, &Chk::dMsty,
                                        &Chk::dSumComp, &Chk::dSumTens};
    const auto between = [t](double p, double q) { return p + t * (q - p); };
    Chk res;
    res.nKind = StateKind::WithBars;
    res.dAngle = b.dAngle;
    for (double Chk::*value : kValues) res.*value = between(a.*value, b.*value);

    res.arRbarRes.SetSize(std::min(a.arRbarRes.GetSize(), b.arRbarRes.GetSize()));
    for (int64_t i = 0; i < res.arRbarRes.GetSize(); ++i) {
        const _UMD_RC_COL_RBAR_RES &p = a.arRbarRes[i], &q = b.arRbarRes[i];
        _UMD_RC_COL_RBAR_RES& bar = res.arRbarRes[i];
        bar = p;
        bar.dStress = between(p.dStress, q.dStress);
        bar.dForce = bar.dStress * bar.dArea;
        bar.dDist = between(p.dDist, q.dDist);
        bar.dStrain = between(p.dStrain, q.dStrain);
    }
    Recalculte_StrengthByMu(res);
    out = res;
}

void Column::Recalculte_StrengthByMu(_UMD_RC_COL_SECT_CHK& chk)
{
    double ux = Mux(), uy = Muy();
    if (!CDgnMathFunc::mathNormalize2D(ux, uy)) return;
    const auto turn = [&](double& Mx, double& My) {
        const double M = std::hypot(Mx, My);
        Mx = M * ux;
        My = M * uy;
    };
    turn(chk.dMnx, chk.dMny);
    turn(chk.dMcx, chk.dMcy);
    turn(chk.dMscx, chk.dMscy);
    turn(chk.dMstx, chk.dMsty);
}
