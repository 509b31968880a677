// Flexural strength, lever arm and required steel of a beam.
#include <algorithm>
#include <cmath>
#include <utility>

#include "keldra/base/code_groups.h"
#include "keldra/base/divide.h"
#include "keldra/keldra_rc_beam_base_usd_lsd.h"
#include "keldra/rc/column/column_curve.h"
#include "keldra/section/bar_reach.h"

using Beam = CKeldra_RC_Beam_Base_USD_LSD;

namespace {

constexpr double tol = DGN_TOLERANCE;

// Forces, compression positive, and their moment about the tension face.
struct Resultant
{
    double force = 0, moment = 0;

    void Add(double P, double y) { force += P, moment += P * y; }
    double Height() const { return force == 0 ? 0.0 : moment / force; }
    // A force of 100 at 500 has the moment 50000 about the tension face and 50000 - 100 · 300 =
    // 20000 about a height of 300.
    double MomentAbout(double y) const { return moment - force * y; }
};

// Above the bottom face.
double CentroidHeight(const _UMD_RC_CONC& conc)
{
    Resultant area;
    for (const auto& [id, cell] : conc.mapUnit) area.Add(cell.dArea, cell.dCenY);
    return area.Height();
}

}  // namespace

// k is the height of the neutral axis above the tension face as a share of h, so 0 compresses the
// whole depth and 1 none of it. With plate data k = 0 is an ordinary state, and a negative k marks
// pure compression.
bool Beam::Is_PureComp(double k) const
{
    return GetPlatePMData() ? k < 0 : IsZeroTol(k, tol);
}

bool Beam::Is_PureTens(double k) const
{
    return IsEqualTol(k, 1.0, tol);
}

double Beam::GetWorkCoeffma6(double h, double c, double x) const
{
    // x is the height of the bar above the tension face. With h = 600 and c = 200, a bar at 50
    // gets 1.0375, capped to 1, and one at 200 gets 0.85.
    return h - c == 0 ? 1.0 : std::min(1.0, 1.1 - 0.5 * x / (h - c));
}

double Beam::DesignBlockStress() const
{
    return BlockStress(Get_fc_Common_LSD(m_dFc, 0) * (IsSnipCode(GetDgnCode()) ? Get_Rb_OCF() : 1.0));
}

// Finds the forces for one position of the neutral axis: the concrete as a stress block, the bars
// by their strain, the moment about the section's centroid. Pn and Mn are nominal, with
// compression positive, while C and T are magnitudes. On failure these and epst are 0. ma6 is
// written when a bar lies in tension and otherwise keeps the caller's value.
bool Beam::Calc_Mn_DB(bool neg, double k, double AsDgn, const _UMD_RC_CONC& conc, const _UMD_RC_RBAR& bars,
                      double& Pn, double& Mn, double& C, double& T, double& epst, double& ma6)
{
    Pn = Mn = C = T = epst = 0;
    const bool snip = IsSnipCode(GetDgnCode());
    double h, b;
    Calc_Sect_HeightWidth(h, b);
    const double block = DesignBlockStress(), fyd = Get_ft_Common_LSD(Get_ReBarStrength(0), false, 0);
    if (!std::isfinite(h + b + m_dSectCenY + block + fyd + m_dEs + k)) return false;

    if (Is_PureComp(k) || Is_PureTens(k)) {
        double Ag = 0, As = 0;
        for (const auto& [id, cell] : conc.mapUnit) Ag += cell.dArea;
        for (const auto& [id, bar] : bars.mapUnit) As += BarArea(bar, AsDgn);
        if (!std::isfinite(block * Ag + fyd * As)) return false;
        // Without compressed bars their area stays concrete, so the deduction for displaced
        // concrete has to go together with their force.
        if (Is_PureComp(k) && !compRbarApp) As = 0;
        Pn = Is_PureComp(k) ? block * (Ag - As) + fyd * As : -fyd * As;
        (Is_PureComp(k) ? C : T) = std::fabs(Pn);
        return true;
    }

    // With h = 600, k = 0.75 and a beta of 0.8, c is 150, the neutral axis lies at 450 and the
    // block begins at 480.
    const double c = h * (1 - k), yNA = h * k, yBlock = h - Calc_Beta() * c;
    const Zone zone = ConcreteAbove(neg, conc, yBlock);
    Resultant compression{block * zone.area, block * zone.moment}, tension;
    // Id 154 reduces the elastic stress of the bars too.
    double phic, phis;
    Get_MatResistFactor(phic, phis);
    const auto stress = [&](double eps) { return std::min(phis * m_dEs * eps, fyd); };
    // Otherwise the bars of the tension face alone take part, even when the neutral axis lies
    // below some of them.
    const bool bothFaces = IsRCChk() && (snip || GetPlatePMData());
    bool firstInTension = true;
    double strain = 0;
    for (const auto& [id, bar] : bars.mapUnit) {
        const double y = BarHeight(neg, bar), As = BarArea(bar, AsDgn);
        if ((snip && !compRbarApp && y > 0.5 * h) || (!bothFaces && !IsOfFace(bar, neg))) continue;
        const double eps = Calc_esi(c, std::fabs(yNA - y));
        // Bars within the block displace concrete that was counted in full above. This is deducted
        // for plate data alone, and whether or not compressed bars are applied.
        if (GetPlatePMData() && y > yBlock) compression.Add(-block * As, y);
        // A bar exactly at the neutral axis goes to the tension side.
        if (y > yNA) {
            if (compRbarApp) compression.Add(As * (snip ? fyd : stress(eps)), y);
            continue;
        }
        const double working = snip ? GetWorkCoeffma6(h, c, y) : 0.0;
        tension.Add(-As * (snip ? working * fyd : stress(eps)), y);
        strain = std::max(strain, eps);
        // ma6 reports the first tension bar in the order of the map, while epst takes the largest
        // strain.
        if (std::exchange(firstInTension, false)) ma6 = working;
    }

    // A force on the far side of the centroid lessens the moment.
    const double centroid = m_dSectCenY == 0 ? CentroidHeight(conc) : m_dSectCenY;
    // The centroid is given from the bottom face, but the moments were summed from the tension
    // face, which is the top one under a negative moment. A stored centroid of 0 counts as not set
    // and is computed from the cells.
    const double yc = neg ? h - centroid : centroid;
    double moment = compression.MomentAbout(yc) + tension.MomentAbout(yc);
    // This replaces the sum of moments by the tension force times a lever arm, from the effective
    // depth to the steel of the compressed face, hence !neg. A tension of 500 with depths of 540
    // and 40 gives 250000.
    if (snip && cneuType == LeverArm) {
        double centroidDist, designCover;
        Get_RbarCoverCent(!neg, centroidDist, designCover);
        moment = std::fabs(tension.force) * (Get_Deff(neg, bars) - (IsRCChk() ? centroidDist : designCover));
    }
    if (!std::isfinite(compression.force + tension.force + moment)) return false;
    Pn = compression.force + tension.force;
    Mn = moment;
    C = std::fabs(compression.force);
    T = std::fabs(tension.force);
    epst = strain;
    return true;
}

// --- Curves ----------------------------------------------------------------------------------------

bool Beam::Get_PhiBasis(bool neg, double AsDgn, const _UMD_RC_CONC& conc, const _UMD_RC_RBAR& bars,
                        PhiBasis& basis)
{
    double b, Mn, C, T, epst, ma6;
    Calc_Sect_HeightWidth(basis.h, b);
    basis.d = Calc_MaxDistTensBeamRbar(neg, basis.h, 0, 1.0, bars);
    // Turns the depth of the balanced neutral axis into the k that Calc_Mn_DB expects: a depth of
    // 330 in h = 600 gives 0.45. k = 1 then yields the force in pure tension.
    const double kBalance = 1 - Calc_cb_LSD(1, basis.d) / basis.h;
    return Calc_Mn_DB(neg, kBalance, AsDgn, conc, bars, basis.Pb, Mn, C, T, epst, ma6) &&
           Calc_Mn_DB(neg, 1.0, AsDgn, conc, bars, basis.Pnt, Mn, C, T, epst, ma6);
}

bool Beam::CurvePoint(bool neg, double k, double AsDgn, const _UMD_RC_CONC& conc, const _UMD_RC_RBAR& bars,
                      const PhiBasis& basis, _UMD_RC_PM_UNIT& point)
{
    double C, T, epst, ma6;
    // dP and dValue4 take the nominal force and moment; phi is stored beside them and not
    // multiplied in.
    if (!Calc_Mn_DB(neg, k, AsDgn, conc, bars, point.dP, point.dValue4, C, T, epst, ma6)) return false;
    point.dC = k;
    const double ratioCd = SafeDivideTol(basis.h * (1 - k), basis.d, tol);
    const auto phi = [&](double force) {
        return Calc_Phi(force, basis.Pb, epst, basis.Pnt, ratioCd, false, false);
    };
    // KCI and KDS take a state whose bars don't yield for one in tension unless a force compresses it. By the
    // others a state in tension has no more than pure bending.
    constexpr double kCompressed = 1.0;
    point.dPhi =
        IsKciCode(GetDgnCode()) && !Is_PureTens(k) ? phi(kCompressed) : std::min(phi(0), phi(point.dP));
    return true;
}

// Looks between two neighbouring points for the neutral axis at which the force vanishes, and
// overwrites one of them with it. The force must be positive at atCompression and not positive at
// atTension, or the secant has no root between them.
bool Beam::MoveToPureBending(bool neg, double AsDgn, const _UMD_RC_CONC& conc, const _UMD_RC_RBAR& bars,
                             const PhiBasis& basis, _UMD_RC_PM_UNIT& atCompression,
                             _UMD_RC_PM_UNIT& atTension)
{
    // The point of pure compression has to stay, because Get_PhiPnmax looks for it.
    _UMD_RC_PM_UNIT& point = Is_PureComp(atCompression.dC) ? atTension : atCompression;
    _UMD_RC_PM_UNIT compressed = atCompression, tension = atTension;
    constexpr int kTrials = 200;
    constexpr double kNoForce = 1e-7;  // still compressed
    // Relative to the span of the forces, so that the search doesn't depend on the units.
    const double tolP = 1e-12 * (compressed.dP - tension.dP);
    // Secants. An end that stays twice counts with half of its force, so that it moves too.
    double Pc = compressed.dP, Pt = tension.dP;
    bool wasCompressed = true;
    _UMD_RC_PM_UNIT middle = compressed;
    // The limit on the distance in k ends the search where the force jumps past 0 without ever
    // taking that value.
    for (int i = 0; i < kTrials && std::fabs(middle.dP) > tolP && tension.dC - compressed.dC > 1e-10; ++i) {
        // With forces of 300 and -100 the next trial lies 300 / 400 = 0.75 of the way to the
        // tension end. If Pt has been halved to -50, it lies at 0.857.
        const double k = std::lerp(compressed.dC, tension.dC, Pc / (Pc - Pt));
        if (!CurvePoint(neg, k, AsDgn, conc, bars, basis, middle)) return false;
        const bool isCompressed = middle.dP > 0;
        (isCompressed ? compressed : tension) = middle;
        (isCompressed ? Pc : Pt) = middle.dP;
        if (isCompressed == wasCompressed) (isCompressed ? Pt : Pc) /= 2;
        wasCompressed = isCompressed;
    }
    point = middle;
    // A force just above 0 keeps the point among the compressed ones for a test of dP > 0.
    point.dP = kNoForce;
    // By the SNiP codes the stress of a bar jumps as the neutral axis passes it.
    point.dValue4 =
        std::lerp(compressed.dValue4, tension.dValue4, compressed.dP / (compressed.dP - tension.dP));
    return true;
}

bool Beam::Get_PMCurveData(bool neg, bool, double AsDgn, _UMD_RC_PM& curve)
{
    constexpr int kSteps = 24;
    _UMD_RC_CONC conc;
    _UMD_RC_RBAR bars;
    if (!Get_UMD_RC_CONC(conc) || !Get_UMD_RC_RBAR(bars)) return false;
    PhiBasis basis;
    if (!Get_PhiBasis(neg, AsDgn, conc, bars, basis)) return false;
    // The curve is built apart and moved out at the end, so a failure leaves the caller's curve
    // untouched.
    _UMD_RC_PM result;
    result.arUnit.SetSize(kSteps + 1);
    for (int i = 0; i <= kSteps; ++i)
        if (!CurvePoint(neg, column::CurveX(i, kSteps), AsDgn, conc, bars, basis, result.arUnit[kSteps - i]))
            return false;
    // Walks back from the compressed end of the curve to the last point that isn't compressed. If
    // there is none, or if no point is compressed, the force never changes sign and nothing is
    // moved.
    int i = kSteps;
    while (i >= 0 && result.arUnit[i].dP > 0) --i;
    if (i >= 0 && i < kSteps &&
        !MoveToPureBending(neg, AsDgn, conc, bars, basis, result.arUnit[i + 1], result.arUnit[i]))
        return false;
    curve = std::move(result);
    return true;
}

bool Beam::Get_MCurveData(bool neg, bool fine, double AsDgn, CMap<int, int, _UMD_RC_PM, _UMD_RC_PM&>& curves)
{
    _UMD_RC_CONC conc;
    _UMD_RC_RBAR bars;
    if (!Get_UMD_RC_CONC(conc) || !Get_UMD_RC_RBAR(bars)) return false;
    PhiBasis basis;
    if (!Get_PhiBasis(neg, AsDgn, conc, bars, basis)) return false;
    _UMD_RC_PM curve;
    const int n = fine ? 96 : 48;
    // Runs from pure tension towards compression and stops at the first compressed state, as
    // bending needs no more. Each point goes in at the front, so the curve begins with the most
    // compressed one, the reverse of Get_PMCurveData.
    for (int i = n; i >= 0; --i) {
        _UMD_RC_PM_UNIT point;
        if (!CurvePoint(neg, double(i) / n, AsDgn, conc, bars, basis, point)) return false;
        curve.arUnit.InsertAt(0, point);
        if (point.dP > 0) break;
    }
    if (curve.arUnit[0].dP > 0 && curve.arUnit.GetSize() > 1 &&
        !MoveToPureBending(neg, AsDgn, conc, bars, basis, curve.arUnit[0], curve.arUnit[1]))
        return false;
    // Each sign of the moment has its own key, so two calls can fill the same map.
    curves.SetAt(neg ? NegativeMoment : PositiveMoment, curve);
    return true;
}

double Beam::Get_PhiPnmax(const _UMD_RC_PM& curve, bool reduce) const
{
    // The point is found by its k, not by its place in the curve. A curve without pure
    // compression, such as one that stops at bending, gives 0.
    for (const _UMD_RC_PM_UNIT& point : curve.arUnit)
        if (Is_PureComp(point.dC)) return (reduce ? Get_MaxPnReductionFactor() : 1.0) * point.dPhi * point.dP;
    return 0.0;
}

// --- Pure bending ----------------------------------------------------------------------------------

double Beam::Calc_dDv_Bm(bool neg, const _UMD_RC_CONC& conc, const _UMD_RC_RBAR& bars, double AsDgn,
                         double& c, double& yC, double& yT, double& AsT, double& Acomp)
{
    // Bisects k until compression and tension agree within 1 % of the smaller, and returns the
    // distance between their resultants. Unlike in Calc_Mn_DB, both forces are summed as positive,
    // and the bars of the tension face alone count.
    const double h = m_dSectDim[ShapeDim::Height], block = DesignBlockStress(), beta1 = Calc_Beta();
    double lower = 0, upper = 1;
    for (int trial = 0; trial < 22; ++trial) {
        const double k = (lower + upper) / 2, yNA = h * k;
        c = h * (1 - k);
        const Zone zone = ConcreteAbove(neg, conc, h - beta1 * c);
        Resultant C{block * zone.area, block * zone.moment}, T;
        // The area above the neutral axis, not just that of the stress block.
        Acomp = ConcreteAbove(neg, conc, yNA).area;
        AsT = 0;
        for (const auto& [id, bar] : bars.mapUnit) {
            if (!IsOfFace(bar, neg)) continue;
            const double y = BarHeight(neg, bar), As = BarArea(bar, AsDgn);
            (y > yNA ? C : T).Add(As * Calc_Fsi(true, Calc_esi(c, std::fabs(yNA - y))), y);
            if (!(y > yNA)) AsT += As;
        }
        yC = C.Height();
        yT = T.Height();

        const double smaller = std::min(C.force, T.force);
        // If one side carries nothing there is no balance to approach, and the current trial
        // stands. Otherwise too much compression raises k: in h = 600 it goes from 0.5 to 0.75,
        // and c from 300 to 150.
        if (smaller == 0 || std::fabs(C.force - T.force) <= 0.01 * smaller) break;
        (C.force > T.force ? lower : upper) = k;
    }
    return std::isfinite(yC + yT + AsT + m_dFy + m_dEs) ? std::fabs(yC - yT) : 0.0;
}

bool Beam::Get_Mn_Dgn(double fc, double fy, double As, double d, double& a, double& c, double& epss,
                      double& fs, CArray<_UMD_RC_BEAM_NEUT_AXIS_RES>& trials) const
{
    const double h = m_dSectDim[ShapeDim::Height], b = m_dSectDim[ShapeDim::Width];
    a = c = epss = fs = 0;
    // A steel area of 0 is let through: the search then drives c towards 0.
    if (!std::isfinite(fc + fy + As + d + h + b + m_dFc + m_dEs) || std::min({fc, fy, d, b, m_dEs}) <= 0 ||
        IsFarOutside(d, 0, h))
        return false;
    const double block = BlockStress(fc), epscu = Get_ecu(0);
    const double beta1 = (GetDgnCode() == 59 ? 2.0 : 1.0) * Calc_Beta();
    double lower = 0, upper = h;
    for (int trial = 0; trial < 21; ++trial) {
        c = (lower + upper) / 2;
        a = beta1 * c;
        epss = c == 0 ? 0.0 : epscu * (d - c) / c;
        // With epscu = 0.003, d = 540 and c = 135 the strain is 0.009; at m_dEs = 200000 that
        // makes 1800, which fy caps. If c exceeds d, strain and tension are negative and the
        // search moves c back up.
        fs = std::min(fy, epss * m_dEs);
        const double C = block * a * b, T = fs * As;
        const double ratio = std::fabs(C / (T == 0 ? tol : T));
        // Each trial is appended to what the list already holds. The results are those of the last
        // trial, whether or not it met the 0.1 %.
        trials.Add({c, C, 0, T, ratio});
        if (std::fabs(ratio - 1) < 0.001) break;
        (T >= C ? lower : upper) = c;
    }
    return true;
}

// M = As·fy·d - m·As²/2
bool Beam::Get_RequiedRebar4Rectangle(int, double f, double fy, double b, double d, double M,
                                      double& As) const
{
    As = 0;
    if (M == 0) return true;
    const double m = fy * fy / (f * b);
    // As is the smaller root of the quadratic equation. With f = 20, fy = 400, b = 400, d = 500
    // and M = 1.9e8, m is 20, the root of q is 180000 and As = (200000 - 180000) / 20 = 1000.
    const double q = fy * d * fy * d - 2 * m * std::fabs(M);
    if (!(m > 0 && fy * d > 0 && std::isfinite(q))) return false;
    As = (fy * d - Root(q)) / m;
    // A negative q means that no amount of steel reaches M in this section, and the caller gets
    // false.
    return q >= 0;
}

double Beam::Calc_RhoMax(int code, double fc, double fy) const
{
    if (IsOneOf(code, 135, 166)) return 0.04;
    if (!IsOneOf(code, 117, 118)) return 0.0;
    // Three quarters of the balanced ratio. The last factor is the share of the depth in
    // compression at balance: fy = 400 gives 600 / 1000 = 0.6.
    return 0.75 * Calc_Alpha(code, fc, StressStrainType::Block) * Calc_Beta(code, fc) * Divide(fc, fy) * 600 /
           (600 + fy);
}

double Beam::Calc_RhoMin(int code, double fc, double fy) const
{
    if (!IsKciCode(code) && !IsOneOf(code, 117, 118, 135, 166)) return 0.0;
    // The floor of 1.4 governs up to fc = 31.36: fc = 25 gives 1.25, so with fy = 400 the ratio is
    // 1.4 / 400 = 0.0035.
    return Divide(std::max(0.25 * Root(fc), 1.4), fy);
}
