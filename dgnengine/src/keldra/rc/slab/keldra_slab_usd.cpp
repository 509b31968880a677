// Flexure of a slab strip.
#include "keldra/keldra_slab_usd.h"

#include <algorithm>
#include <cmath>

#include "keldra/base/code_groups.h"
#include "keldra/base/divide.h"
#include "keldra/dgn_code_factor_tool.h"
#include "keldra/section/bar_reach.h"

namespace {

constexpr double tol = DGN_TOLERANCE;
// Bounds both the spacing search and the thickness search, so neither can run on without end.
constexpr int kTrials = 1002;

// The outputs of a strength operation.
struct Strength
{
    double phi = 0, epst = 0, Mn = 0, phiMn = 0, ratio = 0;
    bool overReinforced = false;
};

// Whether all are numbers, and none negative.
bool AreSound(std::initializer_list<double> values)
{
    // A NaN fails x >= 0, an infinity fails isfinite; zero passes.
    return std::ranges::all_of(values, [](double x) { return x >= 0 && std::isfinite(x); });
}

// Whether a slab h thick can have its bars at the depth d. 0 stands for a thickness that isn't given.
bool IsInReach(double d, double h)
{
    return h == 0 || !IsFarOutside(d, 0, h);
}

// `inputs` gave phiMn, which need not show that one of them is negative or no number.
double DemandRatio(double Mu, double phiMn, std::initializer_list<double> inputs)
{
    // 99.99 marks a failed check, so that callers comparing the ratio with a limit see the section
    // as insufficient.
    if (!std::isfinite(Mu + phiMn) || !AreSound(inputs)) return 99.99;
    return AbsSafeRatioTol(Mu, std::max(phiMn, 0.0), tol);
}

// 1 - sqrt(1 - x), exact for small x too; 0 for a moment beyond the section, x above 1.
double BlockShare(double x)
{
    // The plain form would lose digits by subtracting two nearly equal numbers. For x = 0.36 this
    // gives 0.36 / 1.8 = 0.2.
    return x <= 1 ? x / (1 + std::sqrt(1 - x)) : 0.0;
}

// The spacing up to the estimate s0 at which strengthAt(s) meets Mu.
template <class StrengthAt>
double SearchSpacing(double s0, double sMax, double Mu, StrengthAt strengthAt)
{
    // Written as a negation so that a NaN estimate is turned away as well. 0 means that no spacing
    // was found.
    if (!(s0 > 0 && std::isfinite(s0))) return 0.0;
    double lower = 0, upper = s0, s = s0;
    for (int trial = 1;; ++trial) {
        const double M = strengthAt(s);
        if (IsEqualAbsTol(Mu, M, tol)) break;
        (std::fabs(Mu) <= M ? lower : upper) = s;
        if (trial == kTrials || IsEqualTol(lower, upper, tol)) break;
        s = (lower + upper) / 2;
    }
    return std::min(s, sMax);
}

// Shrinkage steel: `below` under the reference grade, then falling with fy to `least`.
double RhoMinByGrade(double fy, double grade, double below, double rhoTimesFy, double least)
{
    // With the values 420, 0.002, 0.756 and 0.0014, a grade of 400 gives 0.002, 500 gives about
    // 0.0015, and 600 would give 0.00126 and is held at 0.0014.
    return IsGreaterEqualTol(fy, grade, tol) ? std::max(least, Divide(rhoTimesFy, fy)) : below;
}

}  // namespace

CKeldra_Slab_USD::~CKeldra_Slab_USD() = default;

void CKeldra_Slab_USD::Calc_PhiMn_Slab(int code, StressStrainType type, double fck, double fy, double h,
                                       double d, double Mu, double As, double dt, double& phi, double& epst,
                                       double& Mn, double& phiMn, double& ratio, bool& overReinforced) const
{
    if (code == DesignCode::Is456) {
        Calc_PhiMn_Slab_IS(code, type, fck, fy, h, d, Mu, As, dt, phi, epst, Mn, phiMn, ratio,
                           overReinforced);
        return;
    }
    // Without steel only phiMn and ratio are written. The other outputs keep what the caller
    // passed in, so they should be initialised, as Strength does.
    if (IsZeroTol(As, tol)) {
        phiMn = 1.0;
        ratio = DemandRatio(Mu, phiMn, {});
        return;
    }
    const double b = CDgnCodeFactorTool::Get_UnitLength(code);
    const double rhoMax = Get_RebarRho_Max(code, Get_RebarRho_Balanced(code, fck, fy), false);
    overReinforced = !IsLessEqualTol(Divide(As, b * d), rhoMax, tol);

    double c = 0;
    // c and Mn stay zero when the bars are out of reach or the stress-strain type is neither of
    // the two handled, and the section then counts as having no strength.
    Mn = 0;
    const bool block = type == StressStrainType::Block;
    if (IsInReach(d, h) && (block || type == StressStrainType::ParabolaRectangle)) {
        // Concrete force and depth of its resultant, both per unit of c.
        const DGNRCS_STRESS_STRAIN_PARAM p = GetStressStrainParam(code, fck, type);
        const double force = (block ? p.dEta * p.dAlpha * p.dBeta1 : p.dAlphaKDS * 0.85) * fck * b;
        const double depth = block ? 0.5 * p.dBeta1 : p.dBetaKDS;
        // Steel that yields balances the concrete directly: As * fy = 400000 and force = 8000 give
        // c = 50. With d = 150 and depth = 0.4, Mn is 400000 * (150 - 20) = 52000000. An
        // over-reinforced section needs the search instead, because its steel is not taken at fy.
        c = overReinforced ? SearchNeutralAxisRectSingleType(code, type, fck, fy, b, d, As)
                           : Divide(As * fy, force);
        Mn = force * c * (d - depth * c);
    }
    // Get_Phi takes the neutral axis depth, so this has to follow the calculation of c.
    phi = Get_Phi(code, TieKind::Ties, 0.0, b * h, fck, fy, c, dt, epst);
    // Partial factors of materials belong to design strengths, not to this nominal one.
    const DGNRCS_SRFACTOR factors = Get_DgnConPhiDef(code);
    if (std::max(factors.dTension, factors.dCompTied) > 1) phi = 0;
    phiMn = phi * Mn;
    ratio = DemandRatio(Mu, phiMn, {fck, fy, h, d, As, dt});
}

void CKeldra_Slab_USD::Calc_PhiMn_Slab_IS(int code, StressStrainType type, double fck, double fy, double h,
                                          double d, double Mu, double As, double, double& phi, double&,
                                          double& Mn, double& phiMn, double& ratio,
                                          bool& overReinforced) const
{
    if (IsZeroTol(As, tol)) {
        phiMn = 1.0;
        ratio = DemandRatio(Mu, phiMn, {});
        return;
    }
    const double b = CDgnCodeFactorTool::Get_UnitLength(code);
    const double rhoMax = Get_RebarRho_Max(code, Get_RebarRho_Balanced(code, fck, fy), false);
    overReinforced = !IsLessEqualTol(Divide(As, b * d), rhoMax, tol);
    if (overReinforced) {
        const double xu = SearchNeutralAxisRectSingleType_IS(code, type, fck, fy, b, d, As);
        Mn = 0.36 * fck * b * xu * (d - 0.42 * xu);
    } else {
        // With fck = 25, fy = 415, b = 1000, d = 150 and As = 500, the quotient is 0.055 and Mn
        // about 25.6 million.
        Mn = 0.87 * fy * As * d * (1 - Divide(As * fy, b * d * fck));
    }
    // Comes after both branches so that bars outside the thickness cancel either result.
    if (!IsInReach(d, h)) Mn = 0;
    // phi plays no part here: the material factors are already within 0.87 and 0.36, so phiMn
    // equals Mn.
    phi = 0;
    phiMn = Mn;
    ratio = DemandRatio(Mu, phiMn, {fck, fy, d, As});
}

double CKeldra_Slab_USD::Calc_Thickness_From_Moment(int code, StressStrainType type, double fck, double fy,
                                                    double bw, double cover, double Mu, double hMin,
                                                    double step, double ratioLimit, double k) const
{
    // The steel ratio is held at the share k of the maximum, and k = 0 stands for the full
    // maximum. Steel area then grows with the depth in each trial.
    const double rho = Get_RebarRho_Max(code, Get_RebarRho_Balanced(code, fck, fy), false) *
                       (IsZeroTol(k, tol) ? 1.0 : std::fabs(k));
    // Starting at no less than twice the cover keeps d at least as large as the cover.
    double h = std::max(2 * cover, hMin);
    for (int trial = 1; trial < kTrials; ++trial, h += step) {
        const double d = h - cover;
        Strength r;
        Calc_PhiMn_Slab(code, type, fck, fy, h, d, Mu, rho * d * bw, d, r.phi, r.epst, r.Mn, r.phiMn, r.ratio,
                        r.overReinforced);
        if (r.ratio < ratioLimit) break;
    }
    return h;
}

double CKeldra_Slab_USD::GetBarSpace(int code, StressStrainType type, double e, double h, double fck,
                                     double fy, double Mu, double d, double Ab) const
{
    if (IsZeroTol(Mu, tol)) return GetBarSpaceMax();
    if (IsZeroTol(e, tol) || !AreSound({e, h, fck, fy, d, Ab})) return 0.0;
    const double b = CDgnCodeFactorTool::Get_UnitLength(code);
    // Mu is per unit of width here, so b does not appear, and the strength in the search is
    // divided by b to match.
    const double Rn = Divide(std::fabs(Mu), Get_DgnConPhiDef(code).dBending * d * d);
    // For fck = 24, fy = 400 and Rn = 2 the share is 0.103 and rho about 0.0053. A moment beyond
    // the section gives rho = 0, an estimate that is not finite, and so a spacing of 0.
    const double rho = Divide(0.85 * fck, fy) * BlockShare(Divide(2 * Rn, 0.85 * fck));
    return SearchSpacing(e * Ab / (rho * d), GetBarSpaceMax(), Mu, [&](double s) {
        Strength r;
        Calc_PhiMn_Slab(code, type, fck, fy, h, d, Mu, b / s * Ab, d, r.phi, r.epst, r.Mn, r.phiMn, r.ratio,
                        r.overReinforced);
        return r.phiMn / b;
    });
}

double CKeldra_Slab_USD::GetBarSpace_IS(int code, StressStrainType type, double e, double h, double fck,
                                        double fy, double Mu, double d, double Ab) const
{
    if (IsZeroTol(Mu, tol)) return GetBarSpaceMax();
    if (IsZeroTol(e, tol) || !AreSound({e, fck, fy, d, Ab})) return 0.0;
    const double b = CDgnCodeFactorTool::Get_UnitLength(code);
    // Unlike in GetBarSpace, Mu belongs to the whole width b, so b divides here and the search
    // compares phiMn undivided.
    const double R = Divide(std::fabs(Mu), b * d * d);
    // Solves the under-reinforced formula of Calc_PhiMn_Slab_IS for the steel area; 4.598 is 4 /
    // 0.87, so a change to either factor has to be made in both places.
    const double Ast = Divide(0.5 * fck, fy) * BlockShare(Divide(4.598 * R, fck)) * d * b;
    return SearchSpacing(b * e * Ab / Ast, GetBarSpaceMax(), Mu, [&](double s) {
        Strength r;
        Calc_PhiMn_Slab_IS(code, type, fck, fy, h, d, Mu, b / s * Ab, d, r.phi, r.epst, r.Mn, r.phiMn,
                           r.ratio, r.overReinforced);
        return r.phiMn;
    });
}

double CKeldra_Slab_USD::GetRhoMin(const double& fy, int code) const
{
    if (code == 114) return GetRhoMinIS(fy);
    if (IsOneOf(code, 116, 121, 124, 131, 132, 133, 134, 199)) return GetRhoMinKCI(fy);
    if (IsOneOf(code, 170, 171, 183)) return GetRhoMinACI(fy, false);
    if (IsOneOf(code, 173, 174, 184)) return GetRhoMinACI(fy, true);
    if (code == 180) return GetRhoMinNSR(fy);
    if (IsOneOf(code, 188, 189, 196, 197)) return 0.0018;
    // A code that is not listed has no minimum.
    return 0.0;
}

double CKeldra_Slab_USD::GetRhoMinACI(const double& fy, bool metric) const
{
    // Both sets agree at their reference grade: 0.756 / 420 and 108 / 60000 are each 0.0018. fy
    // must be in the unit of the chosen set.
    return metric ? RhoMinByGrade(fy, 420, 0.002, 0.756, 0.0014)
                  : RhoMinByGrade(fy, 60000, 0.002, 108, 0.0014);
}

double CKeldra_Slab_USD::GetRhoMinIS(const double& fy) const
{
    // The quotient is 0.0012 at 415 and smaller above it, so the floor holds the ratio at 0.0012
    // for higher grades.
    return RhoMinByGrade(fy, 415, 0.0015, 0.0012 * 415, 0.0012);
}

double CKeldra_Slab_USD::GetRhoMinKCI(const double& fy) const
{
    // 0.8 / 400 is 0.002, so there is no jump at the reference grade; the floor takes over from
    // about 571.
    return RhoMinByGrade(fy, 400, 0.002, 0.8, 0.0014);
}

double CKeldra_Slab_USD::GetRhoMinNSR(const double& fy) const
{
    return GetRhoMinACI(fy, true);
}
