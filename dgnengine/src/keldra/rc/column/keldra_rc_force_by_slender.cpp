// Slenderness of columns: limits, equivalent-moment factor, magnifiers and the magnified design moment.
#include "keldra/keldra_rc_force_by_slender.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "keldra/base/code_groups.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/rc/column/slender_codes.h"
#include "platform/sorvath_math.h"

using Slender = CKeldra_RC_ForceBySlender;
using slender::AxisIndex;
using slender::LargerMoment;
using slender::WithSignOf;

namespace {

constexpr double kPi = CDgnMathFunc::Get_pi();
// Stands in for an infinite magnifier, so that moments and results stay finite.
constexpr double kUnstable = 99.99;
// Parts of a storey's load that rounding can leave as its shear: that of results, and that of forces with
// three digits.
constexpr double kRounding = 1e-9, kRoundedForces = 2e-4;
// Hardly any storey has a larger stability index, not even one that can't stand.
constexpr double kLargestIndex = 5;

// ACI 318 and the KCI and KDS codes after it: stability index, least eccentricity, critical load 0.75 Pc.
constexpr bool IsAciGroup(int code)
{
    return IsKciCode(code) || IsOneOf(code, 117, 118);
}
// For these codes the slenderness limit is held to 40 at most and both magnifiers to 1.4.
constexpr bool IsCappedMagnifier(int code)
{
    return HasFactorSets(code);
}
// 1 / (1 - P/Pcr); infinite once the load reaches the critical load.
double Amplification(double P, double Pcr)
{
    // A load of 50 against a critical load of 200 gives 1 / 0.75 = 1.33. A positive load with no
    // critical load is infinite too, whereas without a positive load a critical load of 0 gives 1.
    if (P > 0 && P >= Pcr) return std::numeric_limits<double>::infinity();
    return Pcr > 0 ? 1.0 / (1.0 - P / Pcr) : 1.0;
}

// |part / total| of a load, at most 1.
double LoadShare(double part, double total)
{
    // A part without a total counts as the whole load. The signs don't matter: 30 of -40 is 0.75.
    if (total == 0) return part != 0 ? 1.0 : 0.0;
    return std::min(std::fabs(part / total), 1.0);
}

struct Limit
{
    double lambda;
    int limitCase;
};

// Limit of k lu / r from the end moments. noMoment holds without moments, maxRatio bounds M1/M2 in double
// curvature.
Limit LimitByEndMoments(bool braced, bool single, double M1, double M2, double noMoment, double maxRatio)
{
    if (!braced) return {22.0, SlenderLimitCase::Sway};
    // The ratio M1/M2 is used below, so a vanishing M2 has to leave first. The moments are
    // expected as sizes, with M1 not above M2.
    if (M2 < DGN_TOLERANCE) return {noMoment, SlenderLimitCase::NoMoment};
    if (single) return {34.0 - 12.0 * M1 / M2, SlenderLimitCase::Single};
    // With M1/M2 = 0.8 a maxRatio of 0.5 gives 34 + 6 = 40, and a maxRatio of 1 gives 43.6.
    return {34.0 + 12.0 * std::min(M1 / M2, maxRatio), SlenderLimitCase::Double};
}

// Short enough for the sway moments to need no second magnifier: lu/r <= 35 / sqrt(Pu / (fck Ag)).
// ACI 318-99 10.13.5.
bool IsShortInSway(double lu, double r, double Pu, double fck, double Ag)
{
    // With Pu at a quarter of fck Ag the limit is 35 / 0.5 = 70. The root needs a load that isn't
    // negative; Get_ForceBySlender returns for tension before it gets here.
    return lu / r <= 35.0 / std::sqrt(Pu / (fck * Ag));
}

// Least eccentricity of the axial force at section depth D, in mm, cm or in as the code; 0 where it has none.
double LeastEccentricity(int code, double D)
{
    // A depth of 400 mm gives 15 + 12 = 27 mm, and the same depth of 40 cm gives 2.7 cm in the
    // next line. D has to be in the unit of the code.
    if (IsAciGroup(code) || code == 154) return 15.0 + 0.03 * D;  // mm; as ACI 318M-19 6.6.4.5.4
    if (IsOneOf(code, 104, 105, 156)) return 1.5 + 0.03 * D;      // cm
    if (IsOneOf(code, 112, 155)) return 0.6 + 0.03 * D;           // in
    return 0.0;
}

}  // namespace

Slender::~CKeldra_RC_ForceBySlender() = default;

void Slender::Reset_Variables()
{
    // Assigning a fresh object resets every member, so the Ec factors are carried across by hand.
    const EcFactors kept = EcBase;
    *this = CKeldra_RC_ForceBySlender();
    EcBase = kept;
}

// --- End moments ---------------------------------------------------------------------------------

double Slender::EndTotal(int end, bool a) const
{
    const int i = AxisIndex(a);
    return dMSway[end][i] + dMNonSway[end][i];
}

double Slender::Get_EndM(bool a)
{
    return EndTotal(0, a);
}

// The end moment smaller in size, with its sign kept. Equal sizes give that of end I.
double Slender::Get_EndM1(bool a)
{
    const double MI = EndTotal(0, a), MJ = EndTotal(1, a);
    return std::fabs(MI) <= std::fabs(MJ) ? MI : MJ;
}

double Slender::Get_EndM2(bool a)
{
    return LargerMoment(EndTotal(1, a), EndTotal(0, a));
}

// As Get_EndM1, but from the non-sway parts alone, for codes that judge the end moments without
// sway.
double Slender::Get_EndM1G(bool a)
{
    const double MI = dMNonSway[0][AxisIndex(a)], MJ = dMNonSway[1][AxisIndex(a)];
    return std::fabs(MI) <= std::fabs(MJ) ? MI : MJ;
}

double Slender::Get_EndM2G(bool a)
{
    return LargerMoment(dMNonSway[1][AxisIndex(a)], dMNonSway[0][AxisIndex(a)]);
}

// Under ByEndMoments, equal signs or a zero at either end mean single curvature: 40 and -25 have a
// negative product and so bend double. Of the other settings, only Double counts as double
// curvature.
bool Slender::IsSingleCurve(bool a)
{
    const int type = nCurvature[AxisIndex(a)];
    return type == SlenderCurvature::ByEndMoments ? EndTotal(0, a) * EndTotal(1, a) >= 0
                                                  : type != SlenderCurvature::Double;
}

bool Slender::Is_OnlyGravity()
{
    return IsAashto(nDgnCode) || IsCappedMagnifier(nDgnCode) || IsOneOf(nDgnCode, 104, 155, 156);
}

// v decides only when the moment is exactly 0; if v is 0 as well, the sign is positive.
double Slender::GetSignOfMoment(bool a, double v)
{
    const int i = AxisIndex(a);
    const double M =
        nMomentSource == SlenderMoments::FromAnalysis ? dMAnalSway[i] + dMAnalNonSway[i] : EndTotal(0, a);
    return (M != 0 ? M : v) < 0 ? -1.0 : 1.0;
}

// --- Slenderness ---------------------------------------------------------------------------------

double Slender::Check_Slender(bool a, bool braced)
{
    const int i = AxisIndex(a), code = nDgnCode;
    // A zero radius of gyration gives a slenderness of 0 instead of a division by zero.
    const double lambda = dR[i] != 0 ? dK[i] * dLu[i] / dR[i] : 0.0;
    const bool single = IsSingleCurve(a);

    const bool european = slender::IsNominalCurvature(code);
    // These codes take the whole end moments for the limit, although Is_OnlyGravity is true for
    // AASHTO and makes its Cm use the non-sway parts.
    const bool byTotals = IsAashto(code) || code == 154;
    const bool byGravity = !byTotals && Is_OnlyGravity();
    double M1 = byGravity ? Get_EndM1G(a) : Get_EndM1(a);
    double M2 = byGravity ? Get_EndM2G(a) : Get_EndM2(a);
    // The curvature method keeps the signs of the end moments; the other limits take sizes and
    // learn the curvature from the separate flag.
    if (!european) {
        M1 = std::fabs(M1);
        M2 = std::fabs(M2);
    }

    Limit limit;
    if (european) {
        limit = {LimitByCurvature(a, braced), SlenderLimitCase::NoMoment};
    } else if (byTotals || byGravity) {
        limit = LimitByEndMoments(braced, single, M1, M2, 46.0, 1.0);
        if (IsCappedMagnifier(code)) limit.lambda = std::min(limit.lambda, 40.0);
    } else {
        // The limits without moments are the ends of the formulas: 22 = 34 - 12 for equal moments
        // in single curvature, and 40 = 34 + 12 * 0.5 for double curvature at the largest ratio
        // allowed here.
        limit = LimitByEndMoments(braced, single, M1, M2, IsAciGroup(code) ? 22.0 : 40.0, 0.5);
    }
    const double ratio = SafeDivideTol(lambda, limit.lambda, DGN_TOLERANCE);

    Set_DgnForceForAxialTension(a);
    dLambda[i] = lambda;
    dLambdaLimit[i] = limit.lambda;
    // A ratio of exactly 1 already counts as slender; Get_MomMagnifier and MagnifiedMoment use the
    // same test.
    bSlender[i] = ratio >= 1;
    nLimitCase[i] = limit.limitCase;
    dM1[i] = M1;
    dM2[i] = M2;
    return ratio;
}

// --- Equivalent-moment factor --------------------------------------------------------------------

// A SlenderCmCase. `single` is settled for a column with a moment at one end only.
int Slender::CmCase(bool a, double M1, double M2, bool& single)
{
    const int i = AxisIndex(a), type = nCurvature[i];
    const bool noMoment = std::fabs(M2) < DGN_TOLERANCE;
    single = IsSingleCurve(a);
    // With a zero M1 the end moments can't show a curvature. The column is taken as single when M2
    // is zero too, or when the setting is UnitCmByType.
    if (std::fabs(M1) < DGN_TOLERANCE && (noMoment || type == SlenderCurvature::UnitCmByType)) single = true;

    if (!single && type == SlenderCurvature::UnitCmIfDouble) return SlenderCmCase::UnitIfDouble;
    if (type == SlenderCurvature::UnitCm || type == SlenderCurvature::UnitCm2) return SlenderCmCase::Unit;
    const bool gravity = Is_OnlyGravity();
    if (gravity && !bBraced[i]) return SlenderCmCase::GravitySway;
    // The order matters: zero M2 is caught before the Single and Double cases, whose formulas
    // divide by M2.
    if (noMoment) return gravity ? SlenderCmCase::GravityNoMoment : SlenderCmCase::NoMoment;
    if (type == SlenderCurvature::UnitCmByType)
        return gravity ? SlenderCmCase::GravityByType : SlenderCmCase::ByType;
    if (single) return gravity ? SlenderCmCase::GravitySingle : SlenderCmCase::Single;
    return gravity ? SlenderCmCase::GravityDouble : SlenderCmCase::Double;
}

// Cm = 0.6 ± 0.4 M1/M2, as ACI 318-19 6.6.4.5.3.
bool Slender::Calc_CmFactor(bool a, double& cm, int& cmCase)
{
    // A positive cm is the user's own and stays as it is, along with the caller's cmCase.
    if (cm > 0) return false;

    const bool gravity = Is_OnlyGravity();
    const double M1 = std::fabs(gravity ? Get_EndM1G(a) : Get_EndM1(a));
    const double M2 = std::fabs(gravity ? Get_EndM2G(a) : Get_EndM2(a));
    bool single;
    cmCase = CmCase(a, M1, M2, single);
    // Moments of 40 and 80 give 0.8 in single and 0.4 in double curvature. The cases not listed,
    // such as sway or no moment, take 1.
    switch (cmCase) {
        case SlenderCmCase::GravitySingle:
        case SlenderCmCase::Single: cm = 0.6 + 0.4 * M1 / M2; break;
        case SlenderCmCase::GravityDouble:
        case SlenderCmCase::Double: cm = 0.6 - 0.4 * M1 / M2; break;
        default: cm = 1.0;
    }
    // Equal moments in double curvature give 0.2, which is raised to 0.4 here, while the KDS codes
    // keep 0.2.
    if (!IsKds(nDgnCode)) cm = std::clamp(cm, 0.4, 1.0);
    return single;
}

// --- Magnifiers ----------------------------------------------------------------------------------

// Q = sum Pu * drift / (Vus * storey height). A storey without height counts as unstable. ACI
// 318-19 6.6.4.4.1.
double Slender::StabilityIndex(bool a) const
{
    // Storey shear and drift are indexed by direction and the moments by axis, so bending with one
    // index goes with the drift of the other. A load of 10000, a drift of 0.5, a shear of 200 and
    // a height of 300 give 5000 / 60000 = 0.083.
    const int dir = 1 - AxisIndex(a);
    if (std::fabs(dStoreyVu[dir]) < DGN_TOLERANCE) return 0.0;
    return AbsSafeRatioTol(dStoreyPu * dStoreyDrift[dir], dStoreyVu[dir] * dStoreyHeight, DGN_TOLERANCE);
}

// Sustained part beta d of the load.
double Slender::SustainedRatio(bool a, bool braced) const
{
    const int i = AxisIndex(a), code = nDgnCode;
    if (code == 154) return 0.0;  // its stiffness covers creep
    if (IsAciGroup(code) || IsCappedMagnifier(code)) {
        const double user = braced ? dUserBetaBraced[i] : dUserBetaSway[i];
        // A negative entry means that none was given; 0 is a valid ratio. The default of 0.6 makes
        // the stiffness factor 0.4 / 1.6 = 0.25.
        return user < 0 ? 0.6 : user;
    }
    if (IsAashto(code) || IsOneOf(code, 155, 156)) {
        if (dMu[i] != 0 && std::fabs(dMNonSway[0][i]) < DGN_TOLERANCE) return 0.0;
        return LoadShare(dMPermanent[0][i], dMu[i]);
    }
    return std::fabs(dPD + dPL) < DGN_TOLERANCE ? 0.0 : LoadShare(dPD, dPu);
}

// By the stability index or by the sums of the storey, as ACI 318-19 6.6.4.6.2 (a) and (b). An index of 0 is
// a storey without data, not a stiff one. Above 1.5 the sums decide, where the storey has them.
double Slender::SwayMagnifier(bool a, bool braced, double ratio) const
{
    const int i = AxisIndex(a);
    const bool aci = IsAciGroup(nDgnCode), capped = IsCappedMagnifier(nDgnCode);
    if ((aci || capped) && ratio <= 1) return 1.0;
    // A user's factor comes before everything computed, but for the ACI and capped codes only once
    // the ratio exceeds 1.
    if (dUserDeltaS[i] >= 1) return dUserDeltaS[i];
    if (!aci && !capped) return 1.0;

    const double Q = aci ? StabilityIndex(a) : 0.0, byQ = Amplification(Q, 1.0);
    // This holds for a braced column too. An index of 0.2 gives 1.25 and is used; 0.4 gives 1.67
    // and goes on to the sums below.
    if (Q > 0 && byQ <= 1.5) return byQ;
    if (braced) return 1.0;
    // Storey sums of 6000 for Pu and 20000 for Pc give 1 / (1 - 6000 / 15000) = 1.67.
    if (dStoreyPc[i] != 0) return std::max(1.0, Amplification(dStoreyPu, 0.75 * dStoreyPc[i]));
    // A storey drifts without shear too, under gravity, across the wind or when it turns: such an index says
    // nothing. A unit load can be as small as what rounded forces leave, but has the index of a storey.
    const bool rounded = Q > kLargestIndex && dStoreyHeight != 0;
    // With an index of 8 and a storey load of 10000, the shear must exceed 2 to be believed. It
    // then gives an infinite factor, since the index is above 1; a smaller shear gives 1.
    return std::fabs(dStoreyVu[1 - i]) > (rounded ? kRoundedForces : kRounding) * dStoreyPu ? byQ : 1.0;
}

// Needs the ratio from Check_Slender. ACI and capped codes get their Cm, stiffness and critical
// load even for a short column, so that these can be reported. m0e is written only where the
// curvature method applies, so the caller sets it beforehand. The result tells whether dns
// magnifies.
bool Slender::Get_MomMagnifier(bool a, bool braced, double ratio, double& dns, double& ds, double& m0e)
{
    const int i = AxisIndex(a), code = nDgnCode;
    const bool isSlender = ratio >= 1;
    const bool aciOrCapped = IsAciGroup(code) || IsCappedMagnifier(code);
    const bool european = slender::IsNominalCurvature(code);

    double Cm = dUserCm[i], betaD = 0, EI = 0, Pc = 0;
    int cmCase = SlenderCmCase::None, magCase = SlenderMagCase::AsFound;
    if (isSlender || aciOrCapped) {
        if (european)
            Calc_M0_Ed(a, m0e, cmCase);
        else
            Calc_CmFactor(a, Cm, cmCase);
        betaD = SustainedRatio(a, braced);
        // 0.4 Ec Ig / (1 + beta) and Pc as ACI 318-19 6.6.4.4.4 (a) and 6.6.4.4.2
        EI = (code == 154 ? 0.25 : 0.4 / (1.0 + betaD)) * dEc * dIg[i];
        const double klu = dK[i] * dLu[i];
        Pc = klu != 0 ? kPi * kPi * EI / (klu * klu) : 0.0;
    }

    dns = 1.0;
    // A user's factor of at least 1 replaces the computed one, even for a short column; smaller
    // entries are ignored.
    if (dUserDeltaNs[i] >= 1) {
        dns = dUserDeltaNs[i];
    } else if (isSlender) {
        // With phi = 0.75, Pc = 4000 and a load of 1000, the amplification is 1 / (1 - 1000 /
        // 3000) = 1.5. A Cm of 0.6 then makes 0.9, which is raised to 1 below.
        const double phi = aciOrCapped || code == 154
                               ? 0.75
                               : dPhi[nHoopType == HoopType::Spiral ? PhiPlace::Spiral : PhiPlace::Tied];
        // Nominal curvature has no Cm: nothing is magnified.
        dns = Cm > 0 ? Cm * Amplification(dPu, phi * Pc) : 0.0;
        if (std::isinf(dns)) {
            dns = kUnstable;
            magCase = SlenderMagCase::Unstable;
        } else if (dns < 1) {
            dns = 1.0;
            magCase = SlenderMagCase::RaisedToOne;
        }
    }
    ds = SwayMagnifier(a, braced, ratio);
    if (std::isinf(ds)) ds = kUnstable;
    // The cap comes last, so it also cuts a user's factor and turns the 99.99 of an unstable
    // column into 1.4.
    if (IsCappedMagnifier(code)) {
        dns = std::min(dns, 1.4);
        ds = std::min(ds, 1.4);
    }

    Set_Res_Delta(a, magCase, dns, ds);
    Set_Res_MomMagiData(a, betaD, EI, StabilityIndex(a), Pc);
    Set_Res_Cm(a, cmCase, Cm);
    if (european) Set_Res_M0e4EC2(a, m0e);
    return dns > 1;
}

// --- Least eccentricity --------------------------------------------------------------------------

double Slender::Calc_Rota(double angle)
{
    // A negative angle asks for the direction of the moments at end I. Dividing both by the same
    // load changes them to eccentricities but not their ratio.
    if (angle >= 0) return angle;
    double e1 = Get_EndM(true), e2 = Get_EndM(false);
    if (std::fabs(dPu) >= DGN_TOLERANCE) {
        e1 = std::fabs(e1 / dPu);
        e2 = std::fabs(e2 / dPu);
    }
    if (e1 > 0 && e2 > 0) return std::atan(e2 / e1);
    return e2 != 0 && e1 == 0 ? kPi / 2 : 0.0;
}

// Depth across the corners in the direction of bending. Sides of 40 and 30 with eccentricities of
// 3 and 4 give 40 * 0.6 + 30 * 0.8 = 48. Round sections have the same depth in every direction.
double Slender::Calc_Dmax(double angle)
{
    if (nShape == ShapeIndex::Pipe || nShape == ShapeIndex::Disc) return dDim[0];
    const double t = Calc_Rota(angle);
    return dDim[1] * std::sin(t) + dDim[0] * std::cos(t);
}

// ACI codes take the side that belongs to the axis, the others the skew depth from Calc_Dmax. The
// last two arguments aren't used.
double Slender::Calc_EccnMinMoment(bool a, bool alt, double, double)
{
    const double D = IsAciGroup(nDgnCode) ? dDim[AxisIndex(a)] : Calc_Dmax(-1.0);
    const double e = LeastEccentricity(nDgnCode, D);
    double P = alt && nDgnCode == 104 ? dPD + dPL : dPu;
    if (IsOneOf(nDgnCode, 155, 156)) P = 0;  // the eccentricity is reported only
    const double Mmin = std::fabs(P) * e;
    Set_Res_EccnMinData(a, e, Mmin);
    return Mmin;
}

// --- Design moment -------------------------------------------------------------------------------

double Slender::AtLeastFirstOrder(bool a, double M) const
{
    // Compares sizes: -90 against a first-order 100 gives 100, but -100 against 100 stays -100.
    const double Mu = dMu[AxisIndex(a)];
    return std::fabs(Mu) > (1.0 + 1e-6) * std::fabs(M) ? Mu : M;  // a rounding doesn't turn the sign of M
}

// Settles bracing, then slenderness, magnifiers and least eccentricity, each feeding the next, and
// only then the moment. The results of each step are stored on the way.
double Slender::Get_ForceBySlender(bool a, double* d)
{
    const int i = AxisIndex(a);
    const bool aci = IsAciGroup(nDgnCode);
    bool braced = bBraced[i];
    // A column in tension isn't magnified: its ratio is reported as 0 and its moment is at least
    // the first-order one. Check_Slender is skipped, so the end moments are stored here.
    if (dPu < 0) {
        const double given =
            nMomentSource == SlenderMoments::FromAnalysis ? dMAnalSway[i] + dMAnalNonSway[i] : Get_EndM(a);
        const double M0 = AtLeastFirstOrder(a, given);
        Set_Res_SlenderData(a, braced, 0.0, M0);
        Set_DgnForceForAxialTension(a);
        Set_CalcComplete(a);
        return M0;
    }
    // The local flag replaces the stored one for all that follows. A storey without shear has an
    // index of 0 and so counts as braced.
    if (aci && bBracedByQ) braced = StabilityIndex(a) <= 0.05;

    const double ratio = Check_Slender(a, braced);
    double dns, ds, M0e = 0, Mmin = 0;
    Get_MomMagnifier(a, braced, ratio, dns, ds, M0e);
    // Where the check is off for this axis, Mmin stays 0 and has no effect on the maximum in
    // MagnifiedMoment.
    if (aci &&
        (nEccnMinAxes == SlenderAxes::Both || nEccnMinAxes == (a ? SlenderAxes::First : SlenderAxes::Second)))
        Mmin = Calc_EccnMinMoment(a, braced, 0, 0);

    const double Mc = AtLeastFirstOrder(a, slender::IsNominalCurvature(nDgnCode)
                                               ? MomentByCurvature(a, ratio, M0e, d)
                                               : MagnifiedMoment(a, braced, ratio, dns, ds, Mmin));
    Set_Res_SlenderData(a, braced, ratio, Mc);
    Set_CalcComplete(a);
    return Mc;
}

double Slender::MagnifiedMoment(bool a, bool braced, double ratio, double dns, double ds, double Mmin)
{
    const int i = AxisIndex(a), code = nDgnCode;
    const bool isSlender = ratio >= 1, analysis = nMomentSource == SlenderMoments::FromAnalysis;
    const bool aci = IsAciGroup(code), capped = IsCappedMagnifier(code);
    const double MAnal = dMAnalSway[i] + dMAnalNonSway[i];

    if (aci && analysis) {
        if (!isSlender) return MAnal;
        // Analysis moments are increased by load times deflection instead of by dns: 80 with a
        // load of 500 and a deflection of 0.02 gives 90.
        return GetSignOfMoment(a, 0) * (std::fabs(MAnal) + std::fabs(dPu * dDeflection[1 - i]));
    }
    if (aci || capped) {
        const double MG = dMNonSway[0][i], MS = dMSway[0][i];
        const double MGJ = dMNonSway[1][i], MSJ = dMSway[1][i];
        if (capped) {
            if (!isSlender) return LargerMoment(MG + MS, MGJ + MSJ);
            const bool atJ = std::fabs(MGJ + MSJ) > std::fabs(MG + MS);
            return atJ ? dns * MGJ + ds * MSJ : dns * MG + ds * MS;
        }
        // Here the sway parts are magnified before the ends are compared, so ds can change which
        // end governs.
        const double M =
            braced ? LargerMoment(MG + MS, MGJ + MSJ) : LargerMoment(MG + ds * MS, MGJ + ds * MSJ);
        // A short column isn't raised to Mmin. Its dns is 1 unless the user gave a larger one.
        if (!isSlender) return braced ? dns * M : M;
        if (!braced && !IsKds(code) && IsShortInSway(dLu[i], dR[i], dPu, dFck, dAg)) return M;
        // The least moment is applied before dns, so it is magnified as well, and it takes the
        // sign of M.
        return dns * WithSignOf(std::max(Mmin, std::fabs(M)), M);
    }

    const double MG = analysis ? dMAnalNonSway[i] : dMNonSway[0][i];
    const double MS = analysis ? dMAnalSway[i] : dMSway[0][i];
    switch (code) {
        case 104: return dns * MG + (braced ? 1.0 : ds) * MS;
        case 105:
        case 112: {
            const double M = MG + (braced ? 1.0 : ds) * MS;
            // The computed dns is dropped for such a column, but one given by the user still
            // counts if it is above 1.
            if (isSlender && !braced && IsShortInSway(dLu[i], dR[i], dPu, dFck, dAg))
                return std::max(dUserDeltaNs[i], 1.0) * M;
            return dns * M;
        }
        case 154: return dns * (MG + (braced ? 1.0 : ds) * MS);
        case 155:
        case 156: {
            const double M = dns * MG + ds * MS;
            // Parts of opposite sign must not relieve a slender column. With dns = 1.2, ds = 1, MG
            // = 50 and MS = -30, the sum is 30 and the result 90, with the sign of the sum.
            return isSlender ? std::copysign(dns * std::fabs(MG) + ds * std::fabs(MS), M) : M;
        }
        default: return IsAashto(code) ? dns * MG + ds * MS : analysis ? MAnal : Get_EndM(a);
    }
}

// --- Results -------------------------------------------------------------------------------------

void Slender::Set_CalcComplete(bool a)
{
    bComplete[AxisIndex(a)] = true;
}

// Also called for compression, through Check_Slender. Each end fills a pair, sway then non-sway,
// at 0 and 1 or at 2 and 3; bEndJFirst puts end J in the first pair.
void Slender::Set_DgnForceForAxialTension(bool a)
{
    const int i = AxisIndex(a);
    for (int k = 0; k < 2; ++k) {
        const int end = bEndJFirst ? 1 - k : k;
        dEndMPart[i][2 * k] = dMSway[end][i];
        dEndMPart[i][2 * k + 1] = dMNonSway[end][i];
        dEndM[i][k] = EndTotal(end, a);
    }
}

void Slender::Set_Res_Cm(bool a, int cmCase, double cm)
{
    const int i = AxisIndex(a);
    nCmCase[i] = cmCase;
    dCm[i] = cm;
}

void Slender::Set_Res_Delta(bool a, int magCase, double dns, double ds)
{
    const int i = AxisIndex(a);
    nMagCase[i] = magCase;
    dDeltaNs[i] = dns;
    dDeltaS[i] = ds;
}

void Slender::Set_Res_EccnMinData(bool a, double e, double mmin)
{
    const int i = AxisIndex(a);
    dEccnMin[i] = e;
    dMmin[i] = mmin;
}

// The stability index is stored under the direction, 1 - i, as StabilityIndex reads its storey
// data; the other values are stored under the axis.
void Slender::Set_Res_MomMagiData(bool a, double betaD, double ei, double q, double pc)
{
    const int i = AxisIndex(a);
    dStiffness[i][0] = betaD;
    dStiffness[i][1] = ei;
    dStiffness[i][2] = pc;
    dQ[1 - i] = q;
}

// bBraced is both input and result: the bracing settled from the stability index overwrites the
// flag that Get_ForceBySlender reads at its start.
void Slender::Set_Res_SlenderData(bool a, bool braced, double ratio, double mc)
{
    const int i = AxisIndex(a);
    bBraced[i] = braced;
    dRatio[i] = ratio;
    dMc[i] = mc;
}
