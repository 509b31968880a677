// Strength of a regular column section at one neutral axis, and its P-M curve at one angle.
#include <cmath>

#include "keldra/base/code_groups.h"
#include "keldra/dgn_data_saver.h"
#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/rc/column/column_curve.h"
#include "platform/sorvath_math.h"

using Column = CKeldra_RC_Column_Base_USD_LSD;

namespace {

// Forces of one kind (concrete, compressed bars ...), which share a sign, and their first moments about the
// origin. Moments about the reference point are magnitudes.
struct Resultant
{
    double force = 0, sumX = 0, sumY = 0;

    void Add(double F, double x, double y)
    {
        // Magnitudes are summed bar by bar or part by part. They equal the magnitude of the true
        // sum only while the forces share a sign and the coordinates don't change theirs, which is
        // why each kind has its own group.
        force += F;
        sumX += std::fabs(F * x);
        sumY += std::fabs(F * y);
    }
    // Forces on opposite sides of yc cancel within the group. A force of -200 at y = 50 about yc =
    // 300 gives |60000 - 10000| = 50000.
    double AboutX(double yc) const { return std::fabs(std::fabs(force) * yc - sumY); }
    double AboutY(double xc) const { return std::fabs(SignedAboutY(xc)); }
    // Positive where it compresses the side of +x.
    double SignedAboutY(double xc) const { return force * -xc + (force < 0 ? -sumX : sumX); }
};

}  // namespace

// --- Neutral axis --------------------------------------------------------------------------------

bool Column::Is_PureComp(double X)
{
    // For a regular section a negative X marks pure compression, while X = 0 is still an ordinary
    // state whose neutral axis lies at the full depth.
    return IsZuvType() ? std::fabs(X) < DGN_TOLERANCE : X < 0;
}

bool Column::Is_PureTens(double X)
{
    return std::fabs(X - 1.0) < DGN_TOLERANCE;
}

double Column::Calc_Rota(double angle)
{
    // A negative angle asks for the direction of the load's moment. The axial force cancels in ey
    // / ex, so without one a divisor of 1 gives the same angle.
    if (angle >= 0) return angle;
    const double divisor = std::fabs(Pu()) < DGN_TOLERANCE ? 1.0 : Pu();
    const double ex = std::fabs(Mux() / divisor), ey = std::fabs(Muy() / divisor);
    if (ey == 0) return 0.0;
    return ex == 0 ? CDgnMathFunc::Get_pi() / 2 : std::atan(ey / ex);
}

// Depth of a shape without a known outline: that of the box around it.
double Column::Calc_Dmax(double angle)
{
    if (m_nSectType == ShapeIndex::Pipe || m_nSectType == ShapeIndex::Disc)
        return m_dSectDim[ShapeDim::Diameter];
    const double rot = Calc_Rota(angle);
    // These presets remain when the outline is unknown. A box 400 wide and 600 high has a depth of
    // 707 at pi/4.
    double top = m_dSectDim[ShapeDim::Width] * std::sin(rot) + m_dSectDim[ShapeDim::Height] * std::cos(rot),
           bottom = 0;
    Get_Extent(rot, top, bottom);
    return top - bottom;
}

Column::AcrossAxis Column::Get_AcrossAxis(double angle)
{
    const double rot = Calc_Rota(angle);
    const bool horizontal = std::fabs(rot) < DGN_TOLERANCE;
    if (horizontal || std::fabs(rot - CDgnMathFunc::Get_pi() / 2) < DGN_TOLERANCE) {
        const double D = Calc_Dmax(rot);
        // Exact values of 0 and 1 replace the sine and cosine at the two ends, so a direction
        // along an axis picks up no rounding from the other coordinate.
        return {rot, horizontal ? 0.0 : 1.0, horizontal ? 1.0 : 0.0, D, D};
    }
    double top = 0, bottom = 0;
    if (!Get_Extent(rot, top, bottom)) top = Calc_Dmax(rot);
    return {rot, std::sin(rot), std::cos(rot), top, top - bottom};
}

double Column::Calc_Deff(double angle, double Dmax, bool fixedOnly)
{
    // The farthest bar is measured from mid-depth and half the depth is added. With a depth of 600
    // and that bar 50 from the edge, the result is 300 + 250 = 550.
    return 0.5 * Dmax + Calc_MaxDistTensColmRbar(0.5, Calc_Rota(angle), Dmax, fixedOnly);
}

bool Column::Calc_DmaxDeff(double angle, double& Dmax, double& Deff, bool fixedOnly)
{
    if (IsZuvType()) {
        Deff = Calc_Deff_Zuv(angle * CDgnMathFunc::Get_trang(), Dmax, fixedOnly);
    } else {
        Dmax = Calc_Dmax(angle);
        Deff = Calc_Deff(angle, Dmax, fixedOnly);
    }
    return true;
}

double Column::GetCneuDeffRatio(double X, double Dmax, double Deff)
{
    // X counts from the tension side, so (1 - X) * Dmax is the neutral-axis depth: X = 0.4, Dmax =
    // 600 and Deff = 550 give 360 / 550 = 0.65.
    return SafeDivideTol((1.0 - X) * Dmax, Deff, DGN_TOLERANCE);
}

double Column::GetCneuDeffRatio(double angle, double X, bool fixedOnly)
{
    if (IsZuvType()) return 0.0;
    const double Dmax = Calc_Dmax(angle);
    return GetCneuDeffRatio(X, Dmax, Calc_Deff(angle, Dmax, fixedOnly));
}

bool Column::IsCompressionRbarApply()
{
    return !CSorvath_Tool::IsLSD(GetDgnCode()) || CompRbarApp;
}

// --- Strength at one neutral axis ----------------------------------------------------------------

bool Column::Calc_PnMn(double X, double angle, double AsDgn, _UMD_RC_COL_SECT_CHK& chk, bool withBars)
{
    chk.Initialize();
    chk.dAngle = angle;
    chk.dX = X;
    const double blockStress = BlockStress(Get_fc_Common_LSD(m_dFc, 0.0));

    // The forces of a half track lie off its middle: they can turn against the moment about y.
    const bool lopsided = m_nSectType == ShapeIndex::HalfTrack;

    // The pure states have no strain gradient: the bars all act at their design strength and no
    // moment is set. This branch also keeps a neutral-axis depth of about 0 out of the strain
    // calculation below.
    if (Is_PureComp(X) || Is_PureTens(X)) {
        const double fyd = Get_ft_Common_LSD(Get_ReBarStrength(0.0), false, 0);
        double As = 0;
        for (const auto& [id, bar] : Rbar.mapUnit) As += AreaOfBar(bar, AsDgn);
        if (Is_PureTens(X)) {
            chk.dTs = -fyd * As;
            // The huge strains of either sign stand for the limits of tension and compression;
            // being finite, they pass the check at the end.
            chk.dEt = 1e28;
        } else {
            chk.dCc = blockStress * (m_dSectArea - As);
            chk.dCs = fyd * As;
            chk.dC = Calc_Dmax(angle);
            chk.dEt = -1e28;
        }
    } else {
        const AcrossAxis across = Get_AcrossAxis(angle);
        const bool horizontal = across.IsHorizontal(), vertical = across.IsVertical();
        const double sine = across.sine, cosine = across.cosine;
        const double c = (1.0 - X) * across.D;
        // Positions are measured along the direction across the axis. With top and D at 600, X =
        // 0.5 and a beta of 0.8, the axis lies at 300 and the block's edge at 360.
        const double axis = across.top - c, blockEdge = across.top - Calc_Beta() * c;
        const double xc = FacingX(m_dSectCenX), yc = m_dSectCenY;

        Resultant concrete, compressed, tension, displaced;
        for (auto& [id, part] : Conc.mapUnit) {
            double area, x, y;
            if (Get_PartAbove(part, across, blockEdge, area, x, y)) concrete.Add(blockStress * area, x, y);
        }

        // Without compressed bars, only the half of the bars away from the compressed side counts.
        const bool compBars = IsCompressionRbarApply();
        // 1e28 lets each bar through. At an inclined axis without compressed bars the limit isn't
        // needed, since bars beyond the axis are passed over further down.
        const double half = compBars || !(horizontal || vertical) ? 1e28 : sine * xc + cosine * yc;
        for (const auto& [id, bar] : Rbar.mapUnit) {
            const double x = FacingX(bar.dX), s = sine * x + cosine * bar.dY;
            if (s > half) continue;
            const double As = AreaOfBar(bar, AsDgn);
            const double strain = Calc_esi(c, std::fabs(axis - s));
            if (s <= axis) {
                // The largest tensile strain is kept, that of the bar farthest from the axis; a
                // bar exactly on the axis counts as tension.
                chk.dEt = std::max(chk.dEt, strain);
                tension.Add(As * Calc_Fsi(false, strain), x, bar.dY);
            } else if (compBars) {
                compressed.Add(As * Calc_Fsi(true, strain), x, bar.dY);
            }
            // At an inclined edge a bar displaces concrete once it lies wholly inside the block.
            if (s - blockEdge > (horizontal || vertical ? 0.0 : bar.dDia / 2))
                displaced.Add(As * blockStress, x, bar.dY);
        }

        chk.dC = c;
        chk.dCc = concrete.force;
        chk.dCs = compressed.force;
        chk.dTs = tension.force;
        const bool deduct = ReduceRebar() && compBars;
        // Concrete was added over the full block, so the part taken up by bars comes off the force
        // here and off the moments below. Both have to use the same condition to stay consistent.
        if (deduct) chk.dCc -= displaced.force;
        const bool tensionOnly = CneuType == 2 && IsSnipCode(GetDgnCode());
        // An axis along one side gives a moment about one axis only; the other components keep the
        // values from Initialize.
        if (!vertical) {
            chk.dMstx = tension.AboutX(yc);
            if (!tensionOnly) {
                chk.dMscx = compressed.AboutX(yc);
                chk.dMcx = concrete.AboutX(yc) - (deduct ? displaced.AboutX(yc) : 0.0);
            }
        }
        if (!horizontal) {
            const auto aboutY = [&](const Resultant& group) {
                return lopsided ? group.SignedAboutY(xc) : group.AboutY(xc);
            };
            chk.dMsty = aboutY(tension);
            if (!tensionOnly) {
                chk.dMscy = aboutY(compressed);
                chk.dMcy = aboutY(concrete) - (deduct ? aboutY(displaced) : 0.0);
            }
        }
        // The moment of the displaced concrete can exceed that of the block and leave a negative
        // magnitude. For a half track the sign about y has a meaning and must survive until the
        // sums are made.
        if (IsNegativeTol(chk.dMcx, DGN_TOLERANCE)) chk.dMcx = 0;
        if (!lopsided && IsNegativeTol(chk.dMcy, DGN_TOLERANCE)) chk.dMcy = 0;
    }

    column::SetSums(chk);
    // Once the parts are added, a net moment against the load counts as none. Limit_HalfTrackEnds
    // depends on this when it tests dMny for being above 0.
    if (lopsided && chk.dMny < 0) chk.dMny = 0;
    if (!column::IsFinite(chk)) return false;
    if (withBars && Get_Rebar_DatilData(X, Calc_Rota(angle), chk.arRbarRes, AsDgn))
        chk.nKind = StateKind::WithBars;
    return true;
}

// --- Curve at one angle --------------------------------------------------------------------------

bool Column::Get_PMCurve(double angle, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& chk, double& phiPnmax,
                         double AsDgn)
{
    // The outputs are cleared before the first return, so a failure at the checks leaves an empty
    // curve and a phiPnmax of 0.
    pm.Initialize();
    chk.Initialize();
    phiPnmax = 0;
    const int steps = PMCurveStepNum;
    if (!column::IsStepNum(steps) || !column::HasStrengths(*this)) return false;

    pm.arUnit.SetSize(steps + 1);
    _UMD_RC_COL_SECT_CHK state;
    for (int i = 0; i <= steps; ++i) {
        _UMD_RC_PM_UNIT& unit = pm.arUnit[i];
        // In a curve point dC holds the ratio X, whereas in the state from Calc_PnMn it is the
        // depth of the neutral axis. The later steps depend on the ratio.
        unit.dC = column::CurveX(i, steps);
        if (!Calc_PnMn(unit.dC, angle, AsDgn, state, false)) return false;
        column::SetStrength(unit, state);
    }

    // The limits have to be applied before the factors, because phi is derived from each point's
    // axial force.
    if (m_nSectType == ShapeIndex::HalfTrack) Limit_HalfTrackEnds(AsDgn, pm);

    pm.dAngle = angle;
    Calc_DmaxDeff(angle, pm.dDmax, pm.dDeff, false);
    Calc_CurvePhi(pm, column::AxialAtLargestMoment(pm.arUnit), pm.dDmax, pm.dDeff, false);

    // The state returned in chk lies at mid-depth by default. A check takes the balanced position,
    // or the one with the largest moment if that search is switched on.
    double X = 0.5;
    if (IsRCChk() && !SearchMaxMoment) X = Get_BalancedXb(pm.dDmax, pm.dDeff);
    if (IsRCChk() && SearchMaxMoment) {
        const auto strength = [&](double at, _UMD_RC_COL_SECT_CHK& out) {
            return Calc_PnMn(at, angle, AsDgn, out, false);
        };
        if (!column::SearchMaxMoment(MomentTol, column::Halvings(MaxIterNum), strength, X)) return false;
    }
    if (!Calc_PnMn(X, angle, AsDgn, chk, false)) return false;

    const _UMD_RC_PM_UNIT& strongest = column::Strongest(pm.arUnit, 1);
    // This needs the factors set by Calc_CurvePhi. With a reduction of 0.8, phi 0.65 and an axial
    // strength of 5000, the limit is 2600.
    phiPnmax = Get_MaxPnReductionFactor() * strongest.dPhi * strongest.dP;
    pm.Balance = column::CapPoint(pm.arUnit, phiPnmax);
    return true;
}

// The pure states of a half track act off its middle. Without a moment it carries only the axial forces at
// which its moment about y, on one of the two sides, passes through 0.
void Column::Limit_HalfTrackEnds(double AsDgn, _UMD_RC_PM& pm)
{
    const CDgnDataSaver load(&Force[ColumnForce::Muy]);
    _UMD_RC_COL_SECT_CHK state;
    const auto axialStrength = [&](double beyond) {
        const auto bends = [&](double X) {
            return Calc_PnMn(X, CDgnMathFunc::Get_pi() / 2, AsDgn, state, false) && state.dMny > 0;
        };
        // If the section still bends the right way at the far end, this side sets no limit, and a
        // huge force with the sign of the axial strength is returned.
        if (bends(beyond)) return std::copysign(1e28, state.dPn);
        double inside = 0.5;
        // 30 halvings narrow the range from 0.5 to the end to below 1e-9. inside moves to
        // positions that still give a moment, beyond to those that don't.
        for (int i = 0; i < 30; ++i) {
            const double X = (inside + beyond) / 2;
            (bends(X) ? inside : beyond) = X;
        }
        return state.dPn;
    };
    double compression = 1e28, tension = -1e28;
    for (const double side : {1.0, -1.0}) {
        Force[ColumnForce::Muy] = side;
        // The tighter side governs: limits of 1e28 and 4000 leave 4000. The tension end stops at
        // 0.999 because X = 1 is the pure state, which has no moment to test.
        compression = std::min(compression, axialStrength(0.0));
        tension = std::max(tension, axialStrength(0.999));
    }
    for (_UMD_RC_PM_UNIT& unit : pm.arUnit) {
        if (unit.dMx != 0 || unit.dMy != 0) continue;
        // Get_PMCurve multiplies by the reduction factor later, so the limit is divided by it
        // here: 4000 with a factor of 0.8 is stored as 5000 and comes back as 4000.
        const double largest = Is_PureComp(unit.dC) ? compression / Get_MaxPnReductionFactor() : compression;
        unit.dP = std::max(std::min(unit.dP, largest), tension);
    }
}

void Column::Calc_CurvePhi(_UMD_RC_PM& pm, double Pb, double Dmax, double Deff, bool flipStrain)
{
    const double Pntmax = Get_Pntmax(pm);
    for (_UMD_RC_PM_UNIT& unit : pm.arUnit)
        unit.dPhi = Calc_Phi(unit.dP, Pb, unit.dEpsT, Pntmax, GetCneuDeffRatio(unit.dC, Dmax, Deff),
                             flipStrain, false);
}

double Column::Get_Pntmax(const _UMD_RC_PM& pm)
{
    // The last point of the curve stands for the tension end; an empty curve gives 0.
    return pm.arUnit.IsEmpty() ? 0.0 : pm.arUnit[pm.arUnit.GetUpperBound()].dP;
}

double Column::Get_PhiPntmax(const _UMD_RC_PM& pm)
{
    return pm.arUnit.IsEmpty() ? 0.0 : pm.arUnit[pm.arUnit.GetUpperBound()].dPhi * Get_Pntmax(pm);
}

double Column::Get_PhiPnmax(const _UMD_RC_PM& pm, bool withFactor)
{
    for (const _UMD_RC_PM_UNIT& unit : pm.arUnit)
        if (Is_PureComp(unit.dC))
            return unit.dPhi * unit.dP * (withFactor ? Get_MaxPnReductionFactor() : 1.0);
    return 0.0;
}

bool Column::Get_ReCalcPhiPMData(_UMD_RC_PM& pm, double Pb, double Dmax, double Deff, double& phiOfMaxPn)
{
    if (GetDgnCode() != DesignCode::As3600) return false;
    Calc_CurvePhi(pm, Pb, Dmax, Deff, false);
    if (pm.arUnit.IsEmpty()) return true;
    const _UMD_RC_PM_UNIT& strongest = column::Strongest(pm.arUnit, 0);
    // phiOfMaxPn keeps the caller's value when the curve has no point in compression.
    if (strongest.dP > 0) phiOfMaxPn = strongest.dPhi;
    return true;
}

bool Column::Adjust_PMCurve(PmUnits& units)
{
    if (units.GetSize() < 3) return false;
    const auto moment = [](const _UMD_RC_PM_UNIT& unit) { return std::hypot(unit.dMx, unit.dMy); };

    _UMD_RC_PM_UNIT& first = units[0];
    const double M1 = moment(first), M2 = moment(units[1]);
    if (M1 > DGN_TOLERANCE) {
        // The first point is moved along the line through its neighbour to a moment of 0. With P =
        // 1000 at M = 20 and P = 900 at M = 60, it becomes 1050; with equal moments the line has
        // no such crossing and P stays.
        if (IsNotEqualTol(M1, M2, DGN_TOLERANCE)) first.dP -= (first.dP - units[1].dP) / (M1 - M2) * M1;
        first.dMx = first.dMy = 0;
    }

    _UMD_RC_PM_UNIT& last = units[units.GetUpperBound()];
    const _UMD_RC_PM_UNIT& before = units[units.GetUpperBound() - 1];
    const double Ml = moment(last), Mp = moment(before);
    if (Ml > DGN_TOLERANCE) {
        _UMD_RC_PM_UNIT end = last;
        end.dMx = end.dMy = 0;
        // If the moment still grows towards the end, the last point is pulled back onto its
        // neighbour and the curve closes straight down at that axial force.
        if (Ml - Mp > DGN_TOLERANCE) {
            last.dP = end.dP = before.dP;
            last.dMx = before.dMx;
            last.dMy = before.dMy;
        } else if (Mp - Ml > DGN_TOLERANCE) {
            // Otherwise the line is extended to a moment of 0: P = -700 at M = 60 and P = -900 at
            // M = 20 give an end at -1000.
            end.dP -= std::fabs(std::fabs(last.dP) - std::fabs(before.dP)) / (Mp - Ml) * Ml;
        }
        // The array grows by one point here. Adding may move its elements, so the references taken
        // above must not be used afterwards.
        units.Add(end);
    }
    return true;
}
