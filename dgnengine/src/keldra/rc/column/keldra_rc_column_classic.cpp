// Classic column analysis: the strength of a rectangle or circle at the load's eccentricity, found by
// bisecting the neutral-axis depth. Compression is positive; the section's centre is the origin and the
// compressed corner lies at +x, +y.
#include <algorithm>
#include <cmath>

#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_section.h"

using Column = CKeldra_RC_Column_Base_USD_LSD;

namespace {

constexpr double kHalfPi = CDgnMathFunc::Get_pi() / 2;
constexpr double kInfinite = 1e28;  // stands for axial force over a moment of 0
constexpr int kBranch = 12;         // rows of the diagram on each side of the balanced one

// Direction of a moment, 0 to pi/2; 0 without moment.
double MomentAngle(double Mx, double My)
{
    // My is tested first, so a load without moment gives 0 and the division is reached with Mx
    // other than 0. Signs are dropped: Mx = 3 with My = -3 gives pi/4.
    if (My == 0) return 0.0;
    return Mx == 0 ? kHalfPi : std::atan(std::fabs(My / Mx));
}

// Segment of depth a of a disc: area and first moment about the centre.
struct Segment
{
    double area = 0, moment = 0;

    Segment(double radius, double a)
    {
        if (radius <= 0) return;
        // The clamp turns a depth below 0 into no area and one beyond the diameter into the whole
        // disc. With radius 10 and a = 10, half is pi/2, the area 157.1 and the moment 666.7.
        const double half = std::acos(std::clamp(1 - a / radius, -1.0, 1.0)), sine = std::sin(half);
        area = radius * radius * (half - sine * std::cos(half));
        moment = 2 * std::pow(radius * sine, 3) / 3;
    }
};

}  // namespace

// --- The analysis --------------------------------------------------------------------------------

// Turns the neutral axis until the resisting moment points the way the load's does.
void Column::ANALYSIS_RCCOLM_ROTA()
{
    // This call has to come first: it sets RotaLoad, the start of the search and the angle to be
    // matched. For a load about one axis that angle is 0 or pi/2, so the loop is skipped and the
    // analysis at the end does the work.
    Set_RotaData(1);
    double angle = RotaLoad, lo = 0, hi = kHalfPi;
    for (int count = 1; angle > DGN_TOLERANCE && angle < kHalfPi - DGN_TOLERANCE; ++count) {
        // Rota plays two parts: the analysis reads it as the trial angle, then Set_RotaData(2)
        // overwrites it with the angle of the resisting moment. The trial survives in the local
        // variable.
        Rota = angle;
        ANALYSIS_RCCOLM(true);
        Set_RotaData(2);
        // The tangents must agree within 5 %, or the 21st pass ends the search. Otherwise the
        // trial becomes a new bound: with RotaLoad 0.5 and a resisting angle of 0.7, hi becomes
        // 0.5 and the next trial is 0.25.
        if (std::fabs(1 - std::tan(Rota) / std::tan(RotaLoad)) < 0.05 || count > 20) break;
        (Rota > RotaLoad ? hi : lo) = angle;
        angle = (lo + hi) / 2;
    }
    // After the loop Rota may hold the resisting angle, so the trial angle is put back before the
    // analysis whose results remain.
    Rota = angle;
    ANALYSIS_RCCOLM(false);
}

void Column::ANALYSIS_RCCOLM(bool)
{
    CurPn = CurMnx = CurMny = CurMn = 0;
    // 25 is 2 * kBranch + 1, the rows that COLM_Inter_Diagram fills; a change of kBranch has to be
    // carried over to this count.
    for (double* row : {DiagC, DiagPhi, DiagPn, DiagMn, DiagMnx, DiagMny, DiagEcc}) std::fill_n(row, 25, 0.0);

    // The order matters: the bars supply AsTotal for the pure strengths, EffDepth for the balanced
    // depth and MaxC for the diagram, whose rows then give the bracket for the search.
    RC_COLM_Rebar(false);
    Calc_COLM_PoPt();
    COLM_Balance(BalC, BalPn, BalMn);

    const double emax = Get_Emax(), e = Get_Eccn(emax, Get_Emin());
    const double eb = BalPn > 0 ? BalMn / BalPn : emax;
    COLM_Inter_Diagram(BalC, BalPn, true);
    double c1, c2;
    Search_NeutralAxisData(e, c1, c2);
    // A positive eccentricity up to the balanced one is searched from the compression side. The
    // rest, including tension with its negative e, takes the other search.
    if (e > 0 && eb + DGN_TOLERANCE > e)
        Search_C_COLM(e, CurC, c1, c2);
    else
        Search_T_COLM(e, CurC, c1, c2);
    // The search may have moved CurC on after its last evaluation, so the strengths are calculated
    // again to belong to the depth that is reported.
    Calc_C_PnMn(CurC, CurPn, CurMnx, CurMny, CurMn);

    if (Mu() != 0) {
        CurPn = std::min(CurPn, PnMax);
    } else {
        // Without moment the searched point is dropped for the pure state: PnMax under
        // compression, Pt otherwise.
        CurMn = CurMnx = CurMny = 0;
        CurPn = Pu() > 0 ? PnMax : Pt;
        if (Pu() > 0) CurC = 0.8 * DepthRota;
    }
    const double phi = Calc_COLM_SRF(CurPn, BalPn, true);
    Make_RCC_RESULT1(CurC, phi, phi * CurPn, phi * CurMn, phi * CurMnx, phi * CurMny);
}

void Column::Make_RCC_RESULT1(double c, double phi, double phiPn, double phiMn, double phiMnx, double phiMny)
{
    constexpr double tol = DGN_TOLERANCE;
    // A strength within the tolerance of 0, negative ones included, is stored as the tolerance, so
    // the result is not 0.
    const auto notZero = [&](double strength) { return std::fabs(strength) < tol ? tol : strength; };
    // A moment strength of 0 follows from the other one in the load's direction.
    const auto moment = [&](double strength, double other, double load, double otherLoad) {
        if (std::fabs(strength) >= tol) return strength;
        // With no strength about this axis, 50 about the other and loads of 20 and 40, the result
        // is 20 * 50 / 40 = 25. Without load about the other axis there is no ratio to use, and
        // the tolerance is stored.
        return std::fabs(otherLoad) < tol ? tol : std::max(load * other / otherLoad, tol);
    };
    const double AgFc = Get_AgFc();
    RccResult[ClassicResult::PhiPnMax] = CSorvath_Tool::IsLSD(GetDgnCode()) ? phi * PnMax : 0.0;
    RccResult[ClassicResult::Phi] = phi;
    RccResult[ClassicResult::PhiPn] = notZero(phiPn);
    RccResult[ClassicResult::PhiMnx] = moment(phiMnx, phiMny, Mux(), Muy());
    RccResult[ClassicResult::PhiMny] = moment(phiMny, phiMnx, Muy(), Mux());
    RccResult[ClassicResult::PhiMn] = notZero(phiMn);
    RccResult[ClassicResult::NeutralAxisDepth] = c;
    RccResult[ClassicResult::Angle] = Rota;
    RccResult[ClassicResult::AxialRatio] = AgFc == 0 ? 0.0 : std::max(Pu(), 0.0) / AgFc;
}

double Column::Calc_COLM_SRF(double, double, bool)
{
    // The arguments have no influence here: with a factor of 1 the strengths pass unreduced into
    // the diagram and the results.
    return 1.0;
}

// --- Search of the neutral axis ------------------------------------------------------------------

void Column::COLM_Inter_Diagram(double cb, double Pb, bool)
{
    constexpr int n = kBranch;
    for (int row = 0; row <= 2 * n; ++row) {
        // The power of 1.5 crowds the rows around the balanced depth. Row 0 has t = 1 and lies at
        // MaxC, row 6 has t = 0.354, row 12 lies at cb and row 24 at depth 0.
        const double t = std::pow(std::fabs(double(n - row)) / n, 1.5);
        CurC = row < n ? cb + (MaxC - cb) * t : cb - cb * t;
        CurPn = CurMnx = CurMny = CurMn = 0;
        // The two ends take the pure strengths and keep the moments of 0 set above, instead of
        // being integrated from a stress block.
        if (row < n && std::fabs(CurC - MaxC) < DGN_TOLERANCE)
            CurPn = Po;
        else if (row >= n && CurC < DGN_TOLERANCE)
            CurPn = Pt;
        else
            Calc_C_PnMn(CurC, CurPn, CurMnx, CurMny, CurMn);
        DiagC[row] = row < n ? std::min(CurC, MaxC) : CurC;
        DiagPhi[row] = Calc_COLM_SRF(CurPn, Pb, false);
        DiagPn[row] = CurPn;
        DiagMn[row] = CurMn;
        DiagMnx[row] = CurMnx;
        DiagMny[row] = CurMny;
        DiagEcc[row] = CurPn == 0 ? 0.0 : CurMn / CurPn;
    }
}

// Depths of the two diagram rows whose eccentricities enclose e. The inverse 1/e runs steadily from pure
// compression to pure tension.
void Column::Search_NeutralAxisData(double e, double& c1, double& c2)
{
    constexpr int last = 2 * kBranch;
    if (e == 0) {
        // Without eccentricity the bracket is simply the end of the diagram on the load's side:
        // rows 0 and 1 for compression, rows 23 and 24 otherwise.
        const int row = Pu() > 0 ? 0 : last - 1;
        c1 = DiagC[row];
        c2 = DiagC[row + 1];
        return;
    }
    const double k = 1 / e;
    double above = 0, below = 0, smallest = kInfinite, largest = -kInfinite;
    for (int row = 0; row <= last; ++row) {
        // A row with eccentricity 0 has no inverse. The last row counts as minus infinity and the
        // others as plus infinity, so that the ends of the diagram can enclose the load too.
        const double at = DiagEcc[row] != 0 ? 1 / DiagEcc[row] : row == last ? -kInfinite : kInfinite;
        // The nearest row on each side of k is kept. For e = 0.25, k is 4; among rows with
        // inverses 6, 4.5 and 3, the one at 4.5 gives above and the one at 3 gives below.
        if (at > k - DGN_TOLERANCE && at <= smallest + DGN_TOLERANCE) smallest = at, above = DiagC[row];
        if (at < k + DGN_TOLERANCE && at >= largest - DGN_TOLERANCE) largest = at, below = DiagC[row];
    }
    c1 = std::min(above, below);
    c2 = std::max(above, below);
}

void Column::Search_C_COLM(double e, double& c, double c1, double c2)
{
    Search_Depth(e, c, c1, c2, true);
}

void Column::Search_T_COLM(double e, double& c, double c1, double c2)
{
    Search_Depth(e, c, c1, c2, false);
}

// Stops at 2.3 % of the eccentricity. A compression search starts at the deeper end and ends there when even
// pure compression is more eccentric than the load.
void Column::Search_Depth(double e, double& c, double c1, double c2, bool compression)
{
    const double target = e == 0 ? kInfinite : 1 / e;
    double lo = std::min(c1, c2), hi = std::max(c1, c2);
    c = compression ? hi : (lo + hi) / 2;
    for (int count = 1; count <= 21; ++count) {
        Calc_C_PnMn(c, CurPn, CurMnx, CurMny, CurMn);
        // Comparing Pn / Mn instead of the eccentricity keeps the measure steady through Pn = 0.
        // It grows with the depth: with a target of 4, a value of 5 means the axis is too deep,
        // and c becomes the upper bound.
        const double k = CurMn == 0 ? kInfinite : CurPn / CurMn;
        if (std::fabs(1 - k / target) <= 0.023) return;
        if (compression ? std::fabs(c - MaxC) < DGN_TOLERANCE && k >= 0 && k * e < 1 : c == 0) return;
        (k > target ? hi : lo) = c;
        c = (lo + hi) / 2;
    }
}

// --- Strength ------------------------------------------------------------------------------------

void Column::Calc_COLM_PoPt()
{
    const int code = GetDgnCode();
    if (!CSorvath_Tool::IsLSD(code)) return;
    const double concrete = Get_Alpha(code, m_dFc, StressStrainType::Block) * Get_fc_Common_LSD(m_dFc, 0);
    const double bars = Get_ft_Common_LSD(m_dFy, false, 0) * AsTotal;
    // The concrete is counted net of the bars. With a stress of 20, an area of 1000, bars of 40
    // and a bar strength of 400, Po is 20 * 960 + 16000 = 35200 and Pt is -16000.
    Po = concrete * (m_dSectArea - AsTotal) + bars;
    PnMax = Get_MaxPnReductionFactor() * Po;
    Pt = -bars;
}

void Column::COLM_Balance(double& cb, double& Pb, double& Mb)
{
    CalcState.Initialize();
    cb = Calc_cb(3, EffDepth);
    // The state calculation leaves its strains and forces in BarData. Get_Rebar_Capacity has to
    // copy them at once, before the next depth overwrites them.
    Calc_ClassicState(cb, CalcState);
    Get_Rebar_Capacity();
    Pb = CalcState.dPb;
    Mb = CalcState.dMb;
}

void Column::Calc_C_PnMn(double c, double& Pn, double& Mnx, double& Mny, double& Mn)
{
    // A local state keeps the balanced one in CalcState intact, but the strains and forces in
    // BarData are those of the latest depth calculated.
    DGNRCS_URCO_CALC_STATE state;
    Calc_ClassicState(c, state);
    Pn = state.dPb;
    Mnx = state.dMbx;
    Mny = state.dMby;
    Mn = state.dMb;
}

void Column::Calc_ClassicState(double c, DGNRCS_URCO_CALC_STATE& state)
{
    const int code = GetDgnCode();
    const bool lsd = CSorvath_Tool::IsLSD(code);
    const double fcd = lsd ? Get_fc_Common_LSD(m_dFc, 0) : 0.0;
    const double fyd = lsd ? Get_ft_Common_LSD(m_dFy, false, 0) : 0.0;

    DGNRCS_URCO_BALANCE& concrete = state.Balance;
    double depth;
    concrete.dBeta1 = Calc_Beta();
    concrete.dCb = c;
    // The block can't be deeper than the section. MaxC is DepthRota divided by beta, so at that
    // depth the block just covers the whole section.
    concrete.dAb = std::min(concrete.dBeta1 * c, DepthRota);
    Comp_Zone(concrete.dAb, concrete.dArea, depth, concrete.dCenX, concrete.dCenY);
    concrete.dCc = Get_Alpha(code, m_dFc, StressStrainType::Block) * fcd * concrete.dArea;
    concrete.dMcx = concrete.dCc * concrete.dCenY;
    concrete.dMcy = concrete.dCc * concrete.dCenX;
    concrete.dMc = std::hypot(concrete.dMcx, concrete.dMcy);

    DGNRCS_URCO_CAPACITY_LIST& bars = state.CapList;
    // Strains, forces and sums build on each other through BarData, so these calls have to stay in
    // this order.
    Calc_esi_M(c);
    Calc_Fsi_M(fyd);
    bars.dPs = Calc_Ps();
    Calc_MnPs(bars.dMsx, bars.dMsy);
    bars.dMs = std::hypot(bars.dMsx, bars.dMsy);

    state.dPb = concrete.dCc + bars.dPs;
    state.dMbx = bars.dMsx + concrete.dMcx;
    state.dMby = bars.dMsy + concrete.dMcy;
    state.dMb = std::hypot(state.dMbx, state.dMby);
}

void Column::Comp_Zone(double a, double& area, double& depth, double& xc, double& yc)
{
    area = depth = xc = yc = 0;
    const double D1 = m_dSectDim[ShapeDim::Height], D2 = m_dSectDim[ShapeDim::Width], angle = Get_Rota();
    if (m_nSectType == ShapeIndex::Rectangle) {
        _UMD_RC_CONC_UNIT section;
        const double corners[4][2] = {
            {-D2 / 2, -D1 / 2}, {D2 / 2, -D1 / 2}, {D2 / 2, D1 / 2}, {-D2 / 2, D1 / 2}};
        std::copy_n(&corners[0][0], 8, &section.dCorner[0][0]);
        section.dArea = D1 * D2;
        // Cosine and sine are exact at 0 and pi/2.
        const double sine = Is_Ang00() ? 0.0 : std::sin(angle), cosine = Is_Ang90() ? 0.0 : std::cos(angle);
        // Both are distances from the centre towards the compressed corner. At angle 0 with a
        // height of 600, top is 300, and a block 200 deep has its edge at 100.
        const double top = (D2 * sine + D1 * cosine) / 2, edge = top - a;
        // The edge is passed as its crossings with the two axes. An edge parallel to an axis has
        // none, and 1e7 puts the crossing far outside the section.
        if (Is_ConcComp(0, angle, section, sine == 0 ? 1e7 : edge / sine, cosine == 0 ? 1e7 : edge / cosine,
                        area, xc, yc))
            depth = top - xc * sine - yc * cosine;
    } else if (m_nSectType == ShapeIndex::Pipe || m_nSectType == ShapeIndex::Disc) {
        const bool hollow = m_nSectType == ShapeIndex::Pipe;
        if (hollow) EffDepth = D1;  // from here on; the balanced depth has taken that of the bars
        const double R = D1 / 2, wall = hollow ? D2 : R;
        // The inner disc is cut from the same edge, so its depth is less by the wall. Until the
        // block is deeper than the wall that depth is negative and nothing is deducted; a solid
        // disc has an inner radius of 0.
        const Segment outer(R, a), inner(R - wall, a - wall);
        area = outer.area - inner.area;
        const double centroid = area > 0 ? (outer.moment - inner.moment) / area : 0.0;
        depth = R - centroid;
        xc = centroid * std::sin(angle);
        yc = centroid * std::cos(angle);
    }
}

// Neutral-axis depth at which the extreme fibre reaches its ultimate strain and a bar at depth d yields in
// tension (kinds 1, 3) or compression (kind 2).
double Column::Calc_cb(int kind, double d)
{
    const int code = GetDgnCode();
    if (CSorvath_Tool::IsLSD(code)) return Calc_cb_LSD(kind, d);
    return CSorvath_Tool::IsUSD(code) ? Calc_cb_USD(kind, d) : 0.0;
}

double Column::Calc_cb_LSD(int kind, double d)
{
    const double ecu = Get_ecu(0);
    const double es = kind == 1 || kind == 3 ? Get_ery() : kind == 2 ? -Get_ery() : 0.0;
    // Similar triangles of strain: with ecu 0.003, a yield strain of 0.002 and d = 500, the depth
    // is 0.6 * 500 = 300. Kinds other than 1 to 3 have es = 0 and return d itself.
    return ecu + es == 0 ? 0.0 : ecu / (ecu + es) * d;
}

double Column::Calc_cb_USD(int, double)
{
    return 0.0;
}

// --- Bars ----------------------------------------------------------------------------------------

// A layer whose corner bars differ keeps both sizes; with four bars all are corner bars.
void Column::Set_RebarData_Layer(bool keep, const DGNRCS_URCO_MAINBAR& layer)
{
    // The corner sizes are cleared even when the rest is kept, so those of an earlier layer can't
    // carry over.
    CornerBarArea = CornerBarDia = 0;
    if (keep) return;
    BarNumTotal = layer.nNum;
    BarNumSide = layer.nNumSide;
    BarCover = layer.dCover;
    BarArea = layer.Bar1.dArea;
    BarDia = layer.Bar1.dDia;
    if (!layer.bBar2 || layer.Bar2.dArea <= 0 || m_nSectType != ShapeIndex::Rectangle) return;
    if (BarNumTotal != 4) {
        CornerBarArea = layer.Bar2.dArea;
        CornerBarDia = layer.Bar2.dDia;
    } else {
        // The bars' faces keep their cover.
        BarCover += (layer.Bar2.dDia - layer.Bar1.dDia) / 2;
        BarArea = layer.Bar2.dArea;
        BarDia = layer.Bar2.dDia;
    }
}

void Column::Calc_esi_M(double c)
{
    const double ecu = Get_ecu(0);
    // The strain falls linearly from the extreme fibre: with c = 300 and ecu 0.003, a bar at depth
    // 500 gets -0.002, which is tension.
    for (auto& [id, bar] : BarData) bar.dStrain = c > 0 ? (c - bar.dDepth) * ecu / c : bar.dDepth * ecu;
}

void Column::Calc_Fsi_M(double fyd)
{
    // Stress is elastic up to the design strength and constant beyond it. With a modulus of
    // 200000, a strain of -0.002 gives -400, held at -350 when fyd is 350.
    for (auto& [id, bar] : BarData) bar.dForce = std::clamp(m_dEs * bar.dStrain, -fyd, fyd) * bar.dArea;
}

double Column::Calc_Ps()
{
    double sum = 0;
    for (const auto& [id, bar] : BarData) sum += bar.dForce;
    return sum;
}

// Moments against the load don't count.
void Column::Calc_MnPs(double& Msx, double& Msy)
{
    Msx = Msy = 0;
    for (const auto& [id, bar] : BarData) {
        Msx += bar.dForce * bar.dY;
        Msy += bar.dForce * bar.dX;
    }
    // The limit acts on the sum over the bars, before the concrete's moment is added, so the bars
    // can't lower the concrete's share.
    Msx = std::max(Msx, 0.0);
    Msy = std::max(Msy, 0.0);
}

// --- Load ----------------------------------------------------------------------------------------

void Column::Set_RotaData(int kind)
{
    Ex = Ey = Get_Emax();
    if (Pu() != 0) {
        Ex = std::fabs(Muy() / Pu());
        Ey = std::fabs(Mux() / Pu());
    }
    // Other kinds, such as the 3 passed while the bars are built, refresh the eccentricities and
    // leave both angles alone.
    if (kind == 1) RotaLoad = MomentAngle(Mux(), Muy());
    if (kind == 2) Rota = MomentAngle(CurMnx, CurMny);
}

double Column::Get_Rota()
{
    // Angles within the tolerance of an end are snapped to it, so that geometry and bars use the
    // same direction.
    return Is_Ang00() ? 0.0 : Is_Ang90() ? kHalfPi : Rota;
}

bool Column::Is_Ang00()
{
    return IsZeroTol(Rota, DGN_TOLERANCE);
}

bool Column::Is_Ang90()
{
    return IsEqualTol(Rota, kHalfPi, DGN_TOLERANCE);
}

double Column::Get_Emax()
{
    return 0.0;
}

double Column::Get_Emin()
{
    return 0.0;
}

// Eccentricity of the load with the sign of its axial force, at most emax.
double Column::Get_Eccn(double emax, double emin)
{
    if (Pu() == 0) return Mu() != 0 ? emax : emin / 100;
    const double e = std::fabs(Mu()) / Pu();
    // The sign separates the two searches: Mu = 100 with Pu = -50 gives -2 when emax is larger
    // than that.
    return Pu() > 0 ? std::min(e, emax) : std::max(e, -emax);
}

double Column::Get_AgFc()
{
    return m_dSectArea * (CSorvath_Tool::IsLSD(GetDgnCode()) ? Get_fc_Common_LSD(m_dFc, 0) : m_dFc);
}
