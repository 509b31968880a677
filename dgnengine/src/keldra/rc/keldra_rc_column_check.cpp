// Checks of the design forces against a P-M curve at one neutral-axis angle.
#include <algorithm>
#include <cmath>

#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/rc/column_curve.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_services.h"

using Column = CKeldra_RC_Column_Base_USD_LSD;
using column::CheckRatio;
using column::Ratio;

namespace {

// Design strength at a point of a curve.
struct Strength
{
    double phi = 0, P = 0, Mx = 0, My = 0;

    Strength() = default;
    explicit Strength(const _UMD_RC_PM_UNIT& unit)
        : phi(unit.dPhi), P(phi * unit.dP), Mx(phi * unit.dMx), My(phi * unit.dMy)
    {
    }
    double Length() const { return std::hypot(P, Mx, My); }
    // Sine of the direction above the plane of the moments: 1 pure compression, -1 pure tension.
    double Direction() const { return Length() == 0 ? 0.0 : P / Length(); }
    Strength Along(const Strength& step, double s) const
    {
        Strength out;
        out.phi = phi + s * step.phi;
        out.P = P + s * step.P;
        out.Mx = Mx + s * step.Mx;
        out.My = My + s * step.My;
        return out;
    }
};

double Direction(const _UMD_RC_PM_UNIT& unit)
{
    return Strength(unit).Direction();
}
double DesignAxial(const _UMD_RC_PM_UNIT& unit)
{
    return unit.dPhi * unit.dP;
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
            const double v = value(unit);
            if (v >= at && v < least) least = v, above = unit;
            if (v <= at && v > most) most = v, below = unit;
        }
    }
};

double AxialAtLargestMoment(const _UMD_RC_PM& pm)
{
    double largest = 0, P = 0;
    for (const _UMD_RC_PM_UNIT& unit : pm.arUnit) {
        const double M = std::hypot(unit.dMx, unit.dMy);
        if (M > largest) largest = M, P = unit.dP;
    }
    return P;
}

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

// A load along one axis has a tiny moment about the other, where the strength may be tinier still. While both
// resultants point the same way (within 5 %), the weaker component gets the ratio of the stronger one.
void AlignStrength(double Mux, double Muy, double& phiMnx, double& phiMny)
{
    const double rx = Ratio(Mux, phiMnx), ry = Ratio(Muy, phiMny);
    if (rx == 0 || ry == 0 || std::max(rx, ry) <= 1.5 * std::min(rx, ry)) return;
    const double across = std::fabs(std::fabs(Mux * phiMny) - std::fabs(Muy * phiMnx));
    if (across > 0.05 * std::hypot(Mux, Muy) * std::hypot(phiMnx, phiMny)) return;
    if (rx > ry)
        phiMnx = std::fabs(Mux) / ry;
    else
        phiMny = std::fabs(Muy) / rx;
}

}  // namespace

// --- Ratios on a curve ---------------------------------------------------------------------------

double Column::Calc_Ratio(double Pu, double Mux, double Muy, double phiPnmax, const _UMD_RC_PM& pm,
                          double& phi, double& phiPn, double& phiMnx, double& phiMny,
                          _UMD_RC_COL_SECT_CHK& chk, bool keepMoments)
{
    const CProfiler scope("keldra_rc_column_base_usd_lsd", 0, "CKeldra_RC_Column_Base_USD_LSD::Calc_Ratio");
    const auto output = [&](const Strength& strength) {
        phi = strength.phi;
        phiPn = strength.P;
        phiMnx = strength.Mx;
        phiMny = strength.My;
    };
    output({});
    chk.Initialize();
    chk.nKind = 2;
    chk.dAngle = pm.dAngle;
    const double Mu = std::hypot(Mux, Muy);
    if (Mu < DGN_TOLERANCE) {
        if (std::fabs(Pu) < DGN_TOLERANCE) {
            chk.nKind = 0;
            return 0.0;
        }
        Strength end;
        if (Pu > 0) {
            for (const _UMD_RC_PM_UNIT& unit : pm.arUnit) {
                if (unit.dC != 0) continue;
                end = Strength(unit);
                end.P *= Get_MaxPnReductionFactor();
                break;
            }
        } else if (!pm.arUnit.IsEmpty()) {
            end = Strength(pm.arUnit[pm.arUnit.GetUpperBound()]);
        }
        if (!keepMoments) end.Mx = end.My = 0;
        output(end);
        SetAxialState(chk, pm, Pu);
        return CheckRatio(Pu, 0, 0, phiPn, 0, 0);
    }

    output(StrengthOnRay(pm, Pu, Mu, chk));
    if (phiPnmax < phiPn) {
        const double scale = phiPnmax / phiPn;
        phiPn *= scale;
        phiMnx *= scale;
        phiMny *= scale;
    }

    // A component that fails alone while the resultant holds is checked by the resultant.
    const double rM = Ratio(Mu, std::hypot(phiMnx, phiMny));
    if (rM > DGN_TOLERANCE && rM < 1 - DGN_TOLERANCE) {
        if (Ratio(Mux, phiMnx) > 1 + DGN_TOLERANCE) phiMnx = Mux / rM;
        if (Ratio(Muy, phiMny) > 1 + DGN_TOLERANCE) phiMny = Muy / rM;
    }
    return CheckRatio(Pu, Mux, Muy, phiPn, phiMnx, phiMny);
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
    chk.nKind = 0;
    chk.dAngle = pm.dAngle;
    if (pm.arUnit.IsEmpty()) return CheckRatio(Pu, Mux, Muy, 0, 0, 0);

    // The last pair of points around the load counts.
    bool found = false;
    const _UMD_RC_PM_UNIT *largest = pm.arUnit.begin(), *smallest = largest;
    for (const _UMD_RC_PM_UNIT& unit : pm.arUnit) {
        if (DesignAxial(unit) > DesignAxial(*largest)) largest = &unit;
        if (DesignAxial(unit) < DesignAxial(*smallest)) smallest = &unit;
        if (&unit == pm.arUnit.begin()) continue;
        const _UMD_RC_PM_UNIT* upper = &unit - 1;
        const _UMD_RC_PM_UNIT* lower = &unit;
        if (lower->dP > upper->dP) std::swap(upper, lower);
        const double a = DesignAxial(*upper), b = DesignAxial(*lower);
        if (!(a >= Pu && Pu >= b)) continue;

        found = true;
        const double t = a == b ? 1.0 : (Pu - b) / (a - b);
        SetState(chk, *lower, *upper, t, pm.dDmax);
        phi = t * upper->dPhi + (1 - t) * lower->dPhi;
        phiPn = phi * chk.dPn;
        phiMnx = phi * chk.dMnx;
        phiMny = phi * chk.dMny;
        chk.nKind = 2;
        if (phiPn > phiPnmax) {
            phiMnx = phiMny = 0;
            phiPn = phiPnmax;
            chk.nKind = 0;
        }
    }
    if (!found) {
        const _UMD_RC_PM_UNIT& end = Pu > DesignAxial(*largest) ? *largest : *smallest;
        phi = end.dPhi;
        phiPn = std::min(DesignAxial(end), phiPnmax);
        return phiPn == 0 ? 99.99 : Ratio(Pu, phiPn);
    }
    AlignStrength(Mux, Muy, phiMnx, phiMny);
    return CheckRatio(Pu, Mux, Muy, phiPn, phiMnx, phiMny);
}

// --- Checks --------------------------------------------------------------------------------------

bool Column::Check_PnMn(double AsTrial, const _UMD_RC_PM& pm, double& phi, double& phiPn, double& phiMnx,
                        double& phiMny, double& ratio, _UMD_RC_COL_SECT_CHK* detail)
{
    phi = phiPn = phiMnx = phiMny = ratio = 0;
    const double Pu = this->Pu(), Mux = this->Mux(), Muy = this->Muy(), Mu = std::hypot(Mux, Muy);
    const double phiPnmax = Get_PhiPnmax(pm, true);
    _UMD_RC_COL_SECT_CHK chk;
    if (Mu < DGN_TOLERANCE) {
        chk.nKind = 2;
        if (std::fabs(Pu) >= DGN_TOLERANCE) {
            chk.dAngle = pm.dAngle;
            SetAxialState(chk, pm, Pu);
            if (!pm.arUnit.IsEmpty()) {
                const Strength end(pm.arUnit[Pu > 0 ? 0 : pm.arUnit.GetUpperBound()]);
                phi = end.phi;
                phiPn = end.P * (Pu > 0 ? Get_MaxPnReductionFactor() : 1.0);
            }
            ratio = CheckRatio(Pu, 0, 0, phiPn, 0, 0);
        }
        if (detail) *detail = chk;
        return true;
    }

    double AsDgn;
    if (!GetTrialAmount(*this, AsTrial, AsDgn)) return false;
    const double eu = Pu == 0 ? 1e-7 : Pu / std::hypot(Pu, Mu);
    const Bracket bracket(pm, eu, Direction);
    if (bracket.below.dC == 0 || bracket.below.dC == 1) {
        ratio = Calc_Ratio(Pu, Mux, Muy, phiPnmax, pm, phi, phiPn, phiMnx, phiMny, chk, false);
        if (detail) *detail = chk;
        return true;
    }

    // The strength in the load's direction: the compressed end of the curve lies at the smaller X.
    const double Pb = AxialAtLargestMoment(pm), Pntmax = Get_Pntmax(pm);
    double lo = bracket.above.dC, hi = bracket.below.dC;
    for (int round = 0; round <= std::max(MaxIterNum, 0); ++round) {
        const double X = (lo + hi) / 2;
        Calc_PnMn(X, pm.dAngle, AsDgn, chk, false);
        phi = Calc_Phi(chk.dPn, Pb, chk.dEt, Pntmax, GetCneuDeffRatio(X, pm.dDmax, pm.dDeff), false, false);
        phiPn = phi * chk.dPn;
        phiMnx = phi * chk.dMnx;
        phiMny = phi * chk.dMny;
        const double length = std::hypot(phiPn, phiMnx, phiMny), e = length == 0 ? 0.0 : phiPn / length;
        if (std::fabs(e / eu - 1) <= 0.01 && Ratio(Mux, phiMnx) <= 1 + DGN_TOLERANCE &&
            Ratio(Muy, phiMny) <= 1 + DGN_TOLERANCE)
            break;
        (e <= eu ? hi : lo) = X;
    }
    if (phiPnmax < phiPn) {
        const double scale = phiPnmax / phiPn;
        phiPn *= scale;
        phiMnx *= scale;
        phiMny *= scale;
    }
    AlignStrength(Mux, Muy, phiMnx, phiMny);
    // The search meets a strength near zero only roughly; the moments decide about so small an axial force.
    const bool bending = std::fabs(Pu) <= AxialTol * phiPnmax;
    ratio = CheckRatio(bending ? 0.0 : Pu, Mux, Muy, phiPn, phiMnx, phiMny);
    if (detail) *detail = chk;
    return true;
}

bool Column::Check_PnMn_ToPu(double AsTrial, const _UMD_RC_PM& pm, double& phi, double& phiPn, double& phiMnx,
                             double& phiMny, double& ratio, _UMD_RC_COL_SECT_CHK* detail)
{
    phi = phiPn = phiMnx = phiMny = ratio = 0;
    const double Pu = this->Pu(), Mux = this->Mux(), Muy = this->Muy();
    const double phiPnmax = Get_PhiPnmax(pm, true);
    double AsDgn;
    if (!GetTrialAmount(*this, AsTrial, AsDgn)) return false;

    _UMD_RC_COL_SECT_CHK chk;
    const Bracket bracket(pm, Pu, DesignAxial);
    if (bracket.below.dC == 0 || bracket.below.dC == 1) {
        ratio = Calc_Ratio_ToPu(Pu, Mux, Muy, phiPnmax, pm, phi, phiPn, phiMnx, phiMny, chk);
    } else {
        const double Pb = AxialAtLargestMoment(pm), Pntmax = Get_Pntmax(pm);
        double lo = bracket.above.dC, hi = bracket.below.dC;
        for (int round = 0; round <= std::max(MaxIterNum, 0); ++round) {
            const double X = (lo + hi) / 2;
            Calc_PnMn(X, pm.dAngle, AsDgn, chk, false);
            phi =
                Calc_Phi(chk.dPn, Pb, chk.dEt, Pntmax, GetCneuDeffRatio(X, pm.dDmax, pm.dDeff), false, false);
            phiPn = phi * chk.dPn;
            phiMnx = phi * chk.dMnx;
            phiMny = phi * chk.dMny;
            if (std::fabs(phiPn - Pu) <= AxialTol * phiPnmax) break;
            (phiPn > Pu ? lo : hi) = X;
        }
        if (phiPn > phiPnmax) {
            phiMnx = phiMny = 0;
            phiPn = phiPnmax;
        }
        AlignStrength(Mux, Muy, phiMnx, phiMny);
        ratio = CheckRatio(Pu, Mux, Muy, phiPn, phiMnx, phiMny);
    }
    if (detail) *detail = chk;
    return chk.nKind != 0;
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
        if (last || tangent == 0 || curve >= MaxIterNum) return true;

        // The curve's own moments: Calc_Ratio may turn them towards the load.
        _UMD_RC_COL_SECT_CHK scratch;
        Strength strength;
        if (mode == 0)
            strength = StrengthOnRay(pm, Pu, std::hypot(Mux, Muy), scratch);
        else
            Calc_Ratio_ToPu(Pu, Mux, Muy, phiPnmax, pm, strength.phi, strength.P, strength.Mx, strength.My,
                            scratch);
        const double strengthAngle = strength.Mx == 0 && strength.My == 0
                                         ? loadAngle
                                         : std::atan2(std::fabs(strength.My), std::fabs(strength.Mx));
        if (std::fabs((tangent - std::tan(strengthAngle)) / tangent) < 0.05) return true;

        if (strengthAngle == 0 || strengthAngle == right) {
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
    res.nKind = 3;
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
