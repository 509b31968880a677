/*
 * Walks a moment-curvature curve step by step and interpolates the states at which strains pass
 * their limits. Step compares two neighbouring states with the limits, and the yield and ultimate
 * searches choose among its crossings; both remember what they have seen, as a strain that stays
 * past its limit shows up in later steps too. A ratio weighs the earlier state, so a larger one
 * means an earlier point. IdealiseYield works on curvature and moment alone, moving a plateau
 * until the areas between it and the curve balance.
 */
#include "keldra/mphi/key_states.h"

#include "platform/sorvath_math.h"

namespace mphi {

using MPhiSide::Comp;
using MPhiSide::Tens;

namespace {

// Whether a limit is passed within a step, and where, as the share of the earlier state.
struct Crossing
{
    bool passed = false;
    double ratio = 0.0;

    explicit operator bool() const { return passed; }
};

// Of two crossings in one step; of one, that one.
Crossing Earlier(Crossing a, Crossing b)
{
    // The larger share of the earlier state comes first: 0.75 lies a quarter into the step, 0.25
    // three quarters. Equal ratios keep a.
    return !a || (b && b.ratio > a.ratio) ? b : a;
}
Crossing Later(Crossing a, Crossing b)
{
    return !a || (b && b.ratio < a.ratio) ? b : a;
}

// The limits that are passed at the end of a step.
struct Step
{
    Step(const Curve& curve, int64_t i, const KeyStateRules& rules) : a(curve[i - 1]), b(curve[i])
    {
        const auto concreteStrain = [](const State& s) {
            // Each state chooses for itself, so a step may start with StrainConc and end with
            // StrainConcCore.
            return (CoreGoverns(s) ? s.StrainConcCore : s.StrainConc)[Comp];
        };
        // Only the end of the step is tested, so a strain that was past the limit before passes
        // again; callers must keep the first crossing.
        const auto above = [](double from, double to, double limit) {
            return to > limit ? Crossing{true, RatioBetween(from, to, limit)} : Crossing();
        };
        const StrainLimits limits = rules.limits(b);
        concrete = above(concreteStrain(a), concreteStrain(b), limits.concrete);
        barComp = above(a.StrainRbar[Comp], b.StrainRbar[Comp], limits.barComp);
        // Tension is negative, so its sign is turned to compare it with a magnitude.
        barTens = above(-a.StrainRbar[Tens], -b.StrainRbar[Tens], limits.barTens);
        tendon = above(-a.StrainTndn[Tens], -b.StrainTndn[Tens], limits.tendon);
        steelComp = above(a.StrainSteel[Comp], b.StrainSteel[Comp], limits.steelComp);
        steelTens = above(-a.StrainSteel[Tens], -b.StrainSteel[Tens], limits.steelTens);
    }

    State At(double ratio) const
    {
        State state;
        state.SetByRatio(ratio, a, b);
        return state;
    }

    // References into the curve, which must outlive the step.
    const State &a, &b;
    Crossing concrete, barComp, barTens, tendon, steelComp, steelTens;
};

bool IsKnown(int matlKind)
{
    // A range test, which relies on the order of the enumerators.
    return matlKind >= DGN_CALC_MPHI_MATL::SteelSection && matlKind <= DGN_CALC_MPHI_MATL::CompositeSection;
}

}  // namespace

double RatioBetween(const double& a, const double& b, const double& target)
{
    // From 0.002 to 0.004, a target of 0.0035 gives |-0.0005 / -0.002| = 0.25, and 0.25 * 0.002 +
    // 0.75 * 0.004 is 0.0035 again.
    return std::fabs(Divide(target - b, a - b));
}

State FindCrackState(const Curve& curve, const std::function<double(const State&)>& crackingStrain)
{
    if (IsZeroTol(crackingStrain(curve[1]), kTol)) return curve[0];
    State crack;
    for (int64_t i = 1; i < curve.GetSize(); ++i) {
        // Cracking means falling below a negative limit: strains of -0.00008 and then -0.00012
        // with a cracking strain of 0.0001 give a ratio of 0.5. In the first step the end state is
        // taken whole instead.
        const double limit = -crackingStrain(curve[i]), strain = curve[i].StrainConcActive[Tens];
        if (!(limit > strain)) continue;
        if (i == 1) return curve[1];
        crack.SetByRatio(RatioBetween(curve[i - 1].StrainConcActive[Tens], strain, limit), curve[i - 1],
                         curve[i]);
        break;
    }
    return crack;
}

bool FindYieldStates(const Curve& curve, const KeyStateRules& rules, State& first, State& second)
{
    if (!IsKnown(rules.matlKind)) return false;
    const bool concrete = rules.matlKind == DGN_CALC_MPHI_MATL::ConcreteSection;
    bool compSeen = false, tensSeen = false;
    for (int64_t i = 1; i < curve.GetSize(); ++i) {
        const Step step(curve, i, rules);
        // A side already seen is masked, or its strain, still past the limit, would be taken for
        // the second yield.
        const Crossing comp = compSeen ? Crossing() : concrete ? step.concrete : step.steelComp;
        Crossing tens = tensSeen ? Crossing() : concrete ? step.barTens : step.steelTens;
        // Both can be set only while neither side has been seen, so this step gives the whole
        // pair, the larger ratio first.
        if (comp && tens) {
            first = step.At(std::max(comp.ratio, tens.ratio));
            second = step.At(std::min(comp.ratio, tens.ratio));
            return true;
        }
        // Tendons stand in for bars below their limit, but only after the test for a pair, so
        // concrete that passes in the same step is taken first.
        if (concrete && !tens && !tensSeen) tens = step.tendon;
        if (!comp && !tens) continue;

        const State yield = step.At(comp ? comp.ratio : tens.ratio);
        if (compSeen || tensSeen) {
            second = yield;
            return true;
        }
        first = yield;
        (comp ? compSeen : tensSeen) = true;
    }

    const bool found = compSeen || tensSeen;
    // Outside concrete sections the last state may serve as the second yield, and as the first too
    // if no limit was passed.
    if (concrete || !rules.endCounts || curve.GetSize() < 2) return found;
    second = curve[curve.GetUpperBound()];
    if (!found) first = second;
    return true;
}

UltimateStates FindUltimateStates(const Curve& curve, const KeyStateRules& rules, double P, double shortfall)
{
    UltimateStates states;
    if (!IsKnown(rules.matlKind) || curve.GetSize() < 2) return states;
    const bool concrete = rules.matlKind == DGN_CALC_MPHI_MATL::ConcreteSection;
    bool limitReached = false, concreteSeen = false, tensionSeen = false;
    for (int64_t i = 1; i < curve.GetSize(); ++i) {
        // With P = 1000 and a shortfall of 50, a force of 940 ends the search at the state before,
        // while 960 doesn't.
        if (P > kTol && P - curve[i].P > shortfall) {
            states.ultimate = curve[i - 1];
            return states;
        }
        const Step step(curve, i, rules);
        if (!concrete) {
            // The first step that passes a limit decides; if both edges pass in it, the later one
            // counts.
            const Crossing edge = Later(step.steelComp, step.steelTens);
            if (!edge) continue;
            states.ultimate = step.At(edge.ratio);
            return states;
        }

        // Tension takes precedence below: it puts the ultimate state at the start of the step,
        // even if compression passes in the same step, while tensionLimit is interpolated.
        const Crossing comp = Earlier(step.concrete, step.barComp),
                       tens = step.barTens ? step.barTens : step.tendon;
        // The exchange runs only on a passed limit, so the first crossing is kept while the loop
        // goes on looking for the other limit.
        if (step.concrete && !std::exchange(concreteSeen, true))
            states.concreteLimit = step.At(step.concrete.ratio);
        if (tens && !std::exchange(tensionSeen, true)) states.tensionLimit = step.At(tens.ratio);
        // Beyond a rupture the moment means nothing, so the state before it is the last.
        if ((comp || tens) && !std::exchange(limitReached, true))
            states.ultimate = step.At(tens ? 1.0 : comp.ratio);
    }

    if (rules.endCounts && !limitReached) {
        states.ultimate = curve[curve.GetUpperBound()];
        if (concrete) states.concreteLimit = states.tensionLimit = states.ultimate;
    }
    return states;
}

// --- Idealisation --------------------------------------------------------------------------------

namespace {

struct Point
{
    double phi, M;
};

// The share of state j - 1, the rest being that of state j, where a field has the value between them, or at
// the nearer of the two.
double ShareAt(const Curve& curve, int64_t j, double State::*field, double value)
{
    const State &a = curve[j - 1], &b = curve[j];
    // Equal values would divide by zero, so state j is taken.
    return b.*field == a.*field ? 0.0 : std::clamp((b.*field - value) / (b.*field - a.*field), 0.0, 1.0);
}

Point PointAt(const Curve& curve, int64_t j, double State::*field, double value)
{
    const State &a = curve[j - 1], &b = curve[j];
    const double w = ShareAt(curve, j, field, value);
    return {w * a.Phi + (1.0 - w) * b.Phi, w * a.M + (1.0 - w) * b.M};
}

struct Polygon
{
    std::vector<double> x, y;

    void Start(std::initializer_list<Point> points)
    {
        x.clear(), y.clear();
        for (const Point& point : points) Add(point);
    }
    void Add(const Point& point) { x.push_back(point.phi), y.push_back(point.M); }
    double Area() const { return CDgnMathFunc::mathArea2d(int(x.size()), x.data(), y.data()); }
};

}  // namespace

State StateAt(const Curve& curve, double phi)
{
    // Starting at 1 keeps j - 1 valid. For curvatures 0, 1 and 3, phi = 2 gives j = 2 and a share
    // of 0.5; phi = 5 stops at the last state, where the share is clamped to 0.
    int64_t j = 1;
    while (j < curve.GetUpperBound() && curve[j].Phi < phi) ++j;
    State state;
    state.SetByRatio(ShareAt(curve, j, &State::Phi, phi), curve[j - 1], curve[j]);
    return state;
}

bool IdealiseYield(const Curve& curve, double phiY, double phiU, double& My, double& phiYield)
{
    const auto firstOf = [&](int64_t from, int64_t end, auto holds) {
        while (from < end && !holds(curve[from])) ++from;
        // A start beyond the end gives the end, as when k + 1 below exceeds iU.
        return std::min(from, end);
    };
    const int64_t n = curve.GetSize();
    const int64_t iY = firstOf(1, n, [&](const State& s) { return s.Phi - phiY > -1e-12; });
    const int64_t iU = firstOf(1, n, [&](const State& s) { return s.Phi - phiU > -1e-12; });
    // Both curvatures must be reached by the curve, and in different steps.
    if (!(iY < iU && iU < n)) return false;

    const double golden = (std::sqrt(5.0) - 1.0) / 2.0;
    // The plateau moment is sought between the state before first yield and the greatest moment up
    // to iU.
    double low = curve[iY - 1].M, high = 0.0;
    for (int64_t j = 0; j <= iU; ++j) high = std::max(high, curve[j].M);
    My = low + golden * (high - low);

    const Point yield = PointAt(curve, iY, &State::Phi, phiY), end = PointAt(curve, iU, &State::Phi, phiU);
    // The elastic branch runs from the first state through first yield; where it meets the level
    // My is phiYield.
    const double slope = (yield.M - curve[0].M) / (yield.phi - curve[0].Phi);
    const double intercept = curve[0].M - curve[0].Phi * slope;
    phiYield = 0.0;
    if (!std::isfinite(slope) || slope == 0.0) return false;

    Polygon over, under;  // where the curve lies above the idealised line, and below it
    double lastOver = 0.0, lastUnder = 0.0;
    for (int iteration = 0;; ++iteration) {
        phiYield = (My - intercept) / slope;
        // The curve rises through the level in the step to k, the last step included.
        int64_t k = firstOf(iY - 1, iU + 1, [&](const State& s) { return s.M > My; });
        // With no state above the level, or state 0 already above it, there is no step to
        // interpolate in, so that of first yield serves.
        if (k > iU || k == 0) k = iY;
        const Point rise = PointAt(curve, k, &State::M, My);
        int64_t last = iU;
        if (end.M < My) {  // it falls back, and what follows doesn't count
            last = firstOf(k + 1, iU, [&](const State& s) { return s.M < My; });
            over.Start({PointAt(curve, last, &State::M, My), rise});
        } else {
            // The vertices run around the outline: back along the level to the rise, then forward
            // along the curve points added below.
            over.Start({end, {end.phi, My}, rise});
        }
        under.Start({rise, {phiYield, My}, yield});
        for (int64_t j = iY; j < last; ++j) (curve[j].M > My ? over : under).Add({curve[j].Phi, curve[j].M});

        const double areaOver = over.Area(), areaUnder = under.Area();
        if (!std::isfinite(phiYield + areaOver + areaUnder)) {
            My = phiYield = 0.0;
            return false;
        }
        if (iteration == 200) return true;
        // Areas that no longer change won't be balanced by further passes.
        if (IsEqualTol(areaOver, lastOver, kTol) && IsEqualTol(areaUnder, lastUnder, kTol)) return false;
        if (std::fabs(areaUnder - areaOver) < 1e-5) return true;
        lastOver = areaOver, lastUnder = areaUnder;
        // More area above the line means that the plateau is too low. Between 100 and 200 the
        // first level is 161.8; the next is 185.4 if raised, 123.6 if lowered.
        if (areaUnder < areaOver) {
            low = My;
            My = low + golden * (high - low);
        } else {
            high = My;
            My = high - golden * (high - low);
        }
    }
}

}  // namespace mphi
