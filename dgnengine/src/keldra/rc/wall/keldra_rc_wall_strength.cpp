// Strength of a wall by strain compatibility: one state, the key points and the P-M curves.
#include "keldra/rc/column/column_curve.h"
#include "keldra/rc/wall/wall_rules.h"
#include "platform/sorvath_section.h"

using namespace wall_rules;

namespace {

using Point = _UMD_RC_WALL_PM_UNIT;
using Points = CArray<Point>;

// The strain reported in pure tension: that from which the section is tension-controlled.
double PureTensionStrain(const Wall& wall, int code, double fy)
{
    if (IsKciCode(code)) return wall.Calcest(code, fy, wall.m_dEs);
    return HasPmRules(code) ? wall.Get_ecu(0) : 0.0;
}

// Sets the factor from the user's table, then lets Evaluate fill in the rest. Under a code without
// P-M rules the state is left as it was.
bool KeyPoint(Wall& wall, int code, bool compAtStart, double k, Factor factor, const Groups& groups,
              State& state)
{
    if (!HasPmRules(code)) return false;
    state.phi = StrengthFactor(wall, code, factor);
    return Evaluate(wall, compAtStart, k, groups, state);
}

// w of a and the rest of b.
Point Blend(const Point& a, const Point& b, double w)
{
    // Each field is interpolated linearly on its own, the factor included, so phi * Pn of the
    // blend is only close to a straight line between the ends.
    const auto mix = [&](double Point::*field) { return w * a.*field + (1 - w) * b.*field; };
    return {mix(&Point::phi), mix(&Point::ratio), mix(&Point::Pn), mix(&Point::Mn), mix(&Point::epsT)};
}

// Finds the first segment whose phi * Pn spans the cap and interpolates on it. Between 1000 and
// 800 a cap of 950 gives the upper point a weight of 150 / 200 = 0.75. If no segment reaches the
// cap, an empty point comes back.
Point CapPoint(const Points& points, double phiPnMax)
{
    for (int64_t j = 1; j < points.GetSize(); ++j) {
        Point a = points[j - 1], b = points[j];
        // The factor may change along the curve, so phi * Pn need not fall from point to point;
        // the swap makes a the upper end in either case.
        if (b.phi * b.Pn > a.phi * a.Pn) std::swap(a, b);
        const double hi = a.phi * a.Pn, lo = b.phi * b.Pn;
        if (hi + DGN_TOLERANCE >= phiPnMax && phiPnMax >= lo - DGN_TOLERANCE)
            return Blend(a, b, hi == lo ? 1.0 : (phiPnMax - lo) / (hi - lo));
    }
    return {};
}

// --- Half curves -----------------------------------------------------------------------------------

void TurnBack(_UMD_RC_WALL_PM& curve)
{
    // Clearing the flag makes a second call harmless: the moments are not turned twice.
    if (!curve.mirrored) return;
    curve.mirrored = false;
    curve.capPoint.Mn = -curve.capPoint.Mn;
    for (Point& point : curve.points) point.Mn = -point.Mn;
}

// Whether the curve is at a negative moment at p and rises towards q.
bool RisesFromNegative(const Point& p, const Point& q)
{
    return p.Mn < 0 && q.Mn > p.Mn;
}

// Needs moments on both sides of zero, which its callers make sure of. For -20 and 30 the weight
// of p is 30 / 50 = 0.6, and 0.6 * -20 + 0.4 * 30 = 0. The moment is then set to exactly zero,
// because a rounding remainder below zero would keep TrimStart going.
Point ZeroCrossing(const Point& p, const Point& q)
{
    Point z = Blend(p, q, q.Mn / (q.Mn - p.Mn));
    z.Mn = 0;
    return z;
}

// Drops leading points while the moment is negative and rising, and replaces the last of them with
// the crossing. The loop ends there, as a zero moment no longer counts as negative. At least one
// point is left.
void TrimStart(Points& points)
{
    while (points.GetSize() > 1 && RisesFromNegative(points[0], points[1])) {
        if (points[1].Mn > 0)
            points[0] = ZeroCrossing(points[0], points[1]);
        else
            points.RemoveAt(0);
    }
}

// Puts the negative start of the other end's curve, mirrored, in front of the points.
void GraftStart(const Points& other, Points& points)
{
    // Each point goes in front of the one before, so the graft ends up in reverse order. A start
    // of -20, -5, 30 puts 5 in front of the points and then the crossing in front of that. The
    // first point is not copied: at pure compression both ends' curves hold the same state with
    // opposite moments, so the own curve has it already.
    for (int64_t i = 0; i + 1 < other.GetSize() && RisesFromNegative(other[i], other[i + 1]); ++i) {
        Point q = other[i + 1];
        q.Mn = -q.Mn;
        points.InsertAt(0, q.Mn < 0 ? ZeroCrossing(other[i], other[i + 1]) : q);
    }
}

Points Reversed(Points points)
{
    std::ranges::reverse(points);
    return points;
}

// Trims both ends of the own curve before grafting, or negative points would be left inside it.
// TrimStart and GraftStart only work at the front, so the tail is handled on reversed copies. The
// other curve must come in untrimmed, since its negative ends are what is grafted.
_UMD_RC_WALL_PM HalfCurve(_UMD_RC_WALL_PM own, const Points& other)
{
    TrimStart(own.points);
    Points backwards = Reversed(own.points);
    TrimStart(backwards);
    GraftStart(Reversed(other), backwards);
    own.points = Reversed(backwards);
    GraftStart(other, own.points);
    return own;
}

}  // namespace

// Computes one state of the section from k: below 0 uniform compression, above 0.9999999 pure
// tension, and between them a neutral axis at depth H * (1 - k). Forces are summed with
// compression positive, and moments are taken about the centroid.
bool Wall::Calc_PnMn(bool compAtStart, double k, const Groups& groups, double& Pn, double& Mn, double& epsT,
                     double& compForce, double& tensForce, double& Cc, double& Cs, double& Ts, double& Cd,
                     double& Mc, double& Ms, double& Mt, double& Md, double& c)
{
    const int code = GetDgnCode();
    const auto [H, B] = Size(*this);
    const bool limitState = CSorvath_Tool::IsLSD(code);
    const double fc = limitState ? Get_fc_Common_LSD(m_dFc, 0) : m_dFc;
    const double fy = limitState ? Get_ft_Common_LSD(m_dFy, false, 0) : m_dFy;
    const double block = BlockStress(fc), epscu = Get_ecu(0);
    // As a factor of 1 or 0 it takes the concrete displaced by the bars out of the sums or leaves
    // it in, while Cd and Md are reported either way.
    const double deducted = ReduceRebar() ? 1.0 : 0.0;
    // Depths from the compressed end.
    const auto depthOf = [compAtStart, H = H](double pos) { return compAtStart ? pos : H - pos; };
    // A centre of zero stands for mid-height. With H = 3000 and a centre at 1400, the depth is
    // 1400 for compression at the start and 1600 for the other end.
    const double centroid = depthOf(m_dSectCenY == 0 ? H / 2 : m_dSectCenY);

    State s;
    if (k < 0 || k > 0.9999999) {
        double As = 0, moment = 0;
        for (const auto& group : groups) As += group.As, moment += group.As * (centroid - depthOf(group.pos));
        if (k < 0) {
            s.Cc = block * B * H, s.Mc = s.Cc * (centroid - H / 2);
            s.Cs = fy * As, s.Ms = fy * moment;
            s.Cd = block * As, s.Md = block * moment;
            s.Pn = s.compForce = s.Cc + s.Cs - deducted * s.Cd;
            s.Mn = s.Mc + s.Ms - deducted * s.Md;
            // A negative strain marks compression over the whole section.
            s.epsT = -epscu;
        } else {
            s.Ts = fy * As, s.Mt = fy * moment;
            s.Pn = -s.Ts, s.Mn = -s.Mt;
            s.tensForce = std::fabs(s.Pn);
            s.c = H;
            s.epsT = PureTensionStrain(*this, code, fy);
        }
    } else {
        s.c = H * (1 - k);
        // The test on c avoids a division by zero; the bars then get no strain.
        const double a = Calc_Beta() * s.c, curvature = s.c > 0 ? epscu / s.c : 0.0;
        const double fyd = Get_ft_Common_LSD(Get_ReBarStrength(0), false, 0);
        s.Cc = block * a * B, s.Mc = s.Cc * (centroid - a / 2);
        for (const auto& group : groups) {
            const double depth = depthOf(group.pos), arm = centroid - depth;
            // Strain grows linearly from the neutral axis, and stress follows it up to fyd. With
            // an ultimate strain of 0.003 and c = 800, a bar at depth 1600 has 0.003 and one at
            // 200 has 0.00225.
            const double eps = curvature * std::fabs(depth - s.c), F = group.As * std::min(m_dEs * eps, fyd);
            if (depth <= s.c) {
                s.Cs += F, s.Ms += F * arm;
            } else {
                // Tension is collected as negative, so Pn and Mn below are plain sums.
                s.Ts -= F, s.Mt -= F * arm;
                // The largest strain belongs to the tension bar farthest from the neutral axis;
                // without any bar in tension it stays zero.
                s.epsT = std::max(s.epsT, eps);
            }
            // Only bars inside the stress block displace stressed concrete; those between a and c
            // are in compression but deduct nothing.
            if (depth < a) s.Cd += block * group.As, s.Md += block * group.As * arm;
        }
        s.Pn = s.Cc + s.Cs + s.Ts - deducted * s.Cd;
        s.Mn = s.Mc + s.Ms + s.Mt - deducted * s.Md;
        s.compForce = std::fabs(s.Cc + s.Cs - deducted * s.Cd);
        s.tensForce = std::fabs(s.Ts);
    }

    const bool valid = IsSound(*this) && std::isfinite(s.Pn + s.Mn);
    // An invalid state is wiped as a whole, so that no half-computed force gets out beside the
    // false.
    if (!valid) s = {};
    Pn = s.Pn, Mn = s.Mn, epsT = s.epsT, c = s.c;
    compForce = s.compForce, tensForce = s.tensForce;
    Cc = s.Cc, Cs = s.Cs, Ts = s.Ts, Cd = s.Cd;
    Mc = s.Mc, Ms = s.Ms, Mt = s.Mt, Md = s.Md;
    return valid;
}

bool Wall::Get_PureCompStrength(bool compAtStart, const Groups& groups, State& state)
{
    return KeyPoint(*this, GetDgnCode(), compAtStart, -1.0, Factor::Compression, groups, state);
}

bool Wall::Get_PureTensStrength(bool compAtStart, const Groups& groups, State& state)
{
    return KeyPoint(*this, GetDgnCode(), compAtStart, 1.0, Factor::Tension, groups, state);
}

// At k = 0 the neutral axis lies on the far face, c = H, so bars within the section have no
// tension.
bool Wall::Get_CalcLimitCompStrength(bool compAtStart, const Groups& groups, State& state)
{
    return KeyPoint(*this, GetDgnCode(), compAtStart, 0.0, Factor::Compression, groups, state);
}

bool Wall::Get_BalanceStrength(bool compAtStart, const Groups& groups, State& state)
{
    if (!HasPmRules(GetDgnCode())) return false;
    const double H = Size(*this).H, beta1 = Calc_Beta();
    const double epscu = Get_ecu(0), epsy = m_dEs == 0 ? 0.0 : m_dFy / m_dEs;
    // Without bars there is no yield strain to balance against, so the stress block is set to half
    // the height: beta1 * cb = H / 2.
    double cb = 0.5 * H / (beta1 == 0 ? 1.0 : beta1);
    if (!groups.IsEmpty())
        cb = epscu + epsy == 0 ? 0.0 : Get_Dmax(compAtStart, groups) * epscu / (epscu + epsy);

    // Inverts c = H * (1 - k). With strains of 0.003 and 0.002 and the farthest bar at 1900, cb =
    // 1140, and H = 2000 gives k = 0.43.
    const bool valid = Evaluate(*this, compAtStart, H == 0 ? 0.5 : (H - cb) / H, groups, state);
    state.phi = PhiOf(*this, state, state.Pn);
    return valid;
}

double Wall::Get_PhiPnMax(double P0)
{
    return Get_MaxPnReductionFactor() * StrengthFactor(*this, GetDgnCode(), Factor::Compression) * P0;
}

// Samples n + 1 states, beginning with pure compression, and then finds the cap point on them. The
// curve is cleared first and filled only at the end, so a failure at any state leaves it empty,
// not partial.
bool Wall::Get_PMCurveData(bool compAtStart, double Pref, double P0, const Groups& groups,
                           _UMD_RC_WALL_PM& curve)
{
    curve.Initialize();
    const int n = m_Option.curveSegments;
    if (n < 2 || n > 100000 || !HasPmRules(GetDgnCode())) return false;
    Points points;
    for (int i = 0; i <= n; ++i) {
        State s;
        if (!Evaluate(*this, compAtStart, i == 0 ? -1.0 : column::CurveX(i, n), groups, s)) return false;
        points.Add({PhiOf(*this, s, Pref), s.ratio, s.Pn, s.Mn, s.epsT});
    }
    curve = {compAtStart, false, CapPoint(points, Get_PhiPnMax(P0)), points};
    return true;
}

// Joins the curves of the two ends into halves, each taking over the other's negative ends. A and
// B are turned back in place and stay so. Note that halfB comes before halfA in the arguments.
// Only A must have points; an empty B just adds nothing.
bool Wall::Get_ReSetting_HalfPMCurver(_UMD_RC_WALL_PM& A, _UMD_RC_WALL_PM& B, _UMD_RC_WALL_PM& halfB,
                                      _UMD_RC_WALL_PM& halfA) const
{
    if (A.points.IsEmpty()) return false;
    TurnBack(A);
    TurnBack(B);
    // Both halves are built before either output is written, since each needs the points of both
    // curves.
    _UMD_RC_WALL_PM a = HalfCurve(A, B.points), b = HalfCurve(B, A.points);
    halfA = std::move(a);
    halfB = std::move(b);
    return true;
}
