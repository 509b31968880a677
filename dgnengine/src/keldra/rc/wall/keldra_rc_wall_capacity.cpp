// The point of a wall's interaction diagram in the direction of one load.
#include <optional>

#include "keldra/rc/wall/wall_rules.h"
#include "platform/sorvath_math.h"

using namespace wall_rules;

namespace {

constexpr double tol = DGN_TOLERANCE;

struct Force
{
    double M, P;
};

// The P-M plane, scaled so that the diagram is about as wide as high.
class Plane
{
public:
    Plane(double M, double P) : m_scale{M > 0 ? M : 1.0, P > 0 ? P : 1.0} {}

    // From a to b, counter-clockwise, as a part of 90 degrees.
    double Angle(const Force& a, const Force& b) const
    {
        return CDgnMathFunc::mathCrossAngle2DSign(a.M / m_scale.M, a.P / m_scale.P, b.M / m_scale.M,
                                                  b.P / m_scale.P) /
               90;
    }

    // From the positive M axis, likewise. The states of one end never pass the negative M axis, so that their
    // bearings can be compared even when they are more than half a turn apart.
    double Bearing(const Force& a) const { return Angle({1, 0}, a); }

private:
    Force m_scale;
};

// Where the line of the load meets the chord between two states.
std::optional<Force> OnChord(const Force& load, const Force& a, const Force& b)
{
    const double ray[2][2] = {{0, 0}, {load.M, load.P}}, chord[2][2] = {{a.M, a.P}, {b.M, b.P}};
    double x[2];
    if (!CDgnMathFunc::mathLineLineCross2D(ray, chord, x)) return std::nullopt;
    return Force{x[0], x[1]};
}

// Between pure compression and the state at k = 0 the diagram is straight. `pure` is Po seen from that end.
std::optional<State> Interpolate(const Force& load, const Force& pure, const State& Po, const State& limit)
{
    const std::optional<Force> x = OnChord(load, pure, {limit.Mn, limit.Pn});
    if (!x) return std::nullopt;
    const double s = Po.Pn == limit.Pn ? 1.0 : (Po.Pn - x->P) / (Po.Pn - limit.Pn);
    State state;
    for (double State::*field :
         {&State::ratio, &State::phi, &State::epsT, &State::compForce, &State::tensForce})
        state.*field = (1 - s) * Po.*field + s * limit.*field;
    state.Pn = x->P;
    state.Mn = x->M;
    return state;
}

// Whether the factored state is over 1 % longer than the load's ray up to the chord to `other`, a state
// across the ray. Where the diagram runs nearly along the ray, a small angle is a large error of length.
bool Overshoots(const Wall& wall, const Force& load, const State& state, const State& other, double Pref)
{
    const std::optional<Force> x = OnChord(load, {state.Mn, state.Pn}, {other.Mn, other.Pn});
    if (!x) return false;
    const double s =
        std::hypot(x->M - state.Mn, x->P - state.Pn) / std::hypot(other.Mn - state.Mn, other.Pn - state.Pn);
    const double phi = PhiOf(wall, state, Pref), phiChord = std::lerp(phi, PhiOf(wall, other, Pref), s);
    return phi * std::hypot(state.Mn, state.Pn) > 1.01 * phiChord * std::hypot(x->M, x->P);
}

// Halves the range of k, from the states `lo` at 0 and `hi` at 1, until the state lies in the direction of
// the load. All moments are those of the compressed end.
std::optional<State> Search(Wall& wall, bool compAtStart, const Force& load, const Groups& groups,
                            const Plane& plane, State lo, State hi, double Pref)
{
    constexpr double kDefaultAngleTol = 0.01;
    const _UMD_RC_WALL_OPTION& option = wall.m_Option;
    const bool bySine = option.sineTol > 0, byAngle = option.angleTol > 0 || !bySine;
    const double angleTol = option.angleTol > 0 ? option.angleTol : kDefaultAngleTol;
    const auto sineOf = [](double P, double M) { return P / std::sqrt(P * P + M * M); };
    const double sine = load.P == 0 ? tol : sineOf(load.P, load.M);
    const double bearing = plane.Bearing(load);

    State state;
    double angle = 0;
    lo.ratio = 0, hi.ratio = 1;
    for (int j = 0;; ++j) {
        const double k = (lo.ratio + hi.ratio) / 2;
        if (!Evaluate(wall, compAtStart, k, groups, state)) return std::nullopt;
        angle = plane.Bearing({state.Mn, state.Pn}) - bearing;
        const bool found = (!byAngle || std::fabs(angle) <= angleTol) &&
                           (!bySine || std::fabs(sineOf(state.Pn, state.Mn) / sine - 1) <= option.sineTol);
        if (j > MaxIter(wall) || (found && !Overshoots(wall, load, state, angle > 0 ? hi : lo, Pref))) break;
        (angle > 0 ? lo : hi) = state;
    }
    state.phi = PhiOf(wall, state, Pref);

    // The diagram runs straight across its gaps: where the block reaches a bar, and before pure tension when
    // bars at the very end stay compressed at every k.
    const State& other = angle > 0 ? hi : lo;
    if ((hi.ratio == 1 && angle > angleTol) || Overshoots(wall, load, state, other, Pref)) {
        const std::optional<Force> x = OnChord(load, {state.Mn, state.Pn}, {other.Mn, other.Pn});
        if (!x) return std::nullopt;
        state.Pn = x->P;
        state.Mn = x->M;
    }
    return state;
}

}  // namespace

int Wall::Get_CompDirection(double Pu, double Mu, double PoP, double PoM, double PtP, double PtM,
                            double LimTP, double LimTM, double LimFP, double LimFM, double, double BalTM,
                            double, double BalFM) const
{
    using namespace WallDirection;
    const Plane plane(std::max(std::fabs(BalTM), std::fabs(BalFM)), PoP);
    const Force load = std::fabs(Pu) <= tol && std::fabs(Mu) <= tol ? Force{0, 1} : Force{Mu, Pu};
    const auto on = [](double angle) { return std::fabs(angle) <= tol; };

    if (load.P < 0) {
        const double angle = plane.Angle({PtM, PtP}, load);
        return on(angle) ? PureTension : angle > 0 ? SearchFar : SearchStart;
    }
    const double fromPure = plane.Angle({PoM, PoP}, load);
    if (on(fromPure)) return PureCompression;
    if (fromPure < 0) {
        const double angle = plane.Angle({LimFM, LimFP}, load);
        return on(angle) ? OnLimitFar : angle > 0 ? AboveLimitFar : SearchFar;
    }
    const double angle = plane.Angle({-LimTM, LimTP}, load);
    return on(angle) ? OnLimitStart : angle < 0 ? AboveLimitStart : SearchStart;
}

double Wall::Calc_PnMn_ToPuMu(double Pu, double Mu, const Groups& groups, const State& Po, const State& Pt,
                              const State& BalT, const State& BalF, const State& LimT, const State& LimF,
                              bool& compAtStart, bool& capped, int& direction, double& phiPn, double& phiMn,
                              double& phiPnMax, State& capacity)
{
    using namespace WallDirection;
    capacity = {};
    compAtStart = capped = false;
    direction = None;
    phiPn = phiMn = 0;
    phiPnMax = Get_PhiPnMax(Po.Pn);
    if (!(phiPnMax > 0 && Po.Pn > 0 && Pt.Pn < 0) || !std::isfinite(Pu + Mu + phiPnMax)) return 0.0;

    direction = Get_CompDirection(Pu, Mu, Po.Pn, Po.Mn, Pt.Pn, Pt.Mn, LimT.Pn, LimT.Mn, LimF.Pn, LimF.Mn,
                                  BalT.Pn, BalT.Mn, BalF.Pn, BalF.Mn);
    const auto quotient = [](double a, double b) { return std::isfinite(a / b) ? a / b : 0.0; };
    if (direction == PureCompression || direction == PureTension) {
        capped = direction == PureCompression;
        capacity = capped ? Po : Pt;
        phiPn = capped ? phiPnMax : StrengthFactor(*this, GetDgnCode(), Factor::Flexure) * Pt.Pn;
        phiMn = capacity.Mn * phiPn / capacity.Pn;
        return quotient(phiPn, Pu);
    }

    compAtStart = IsOneOf(direction, SearchStart, AboveLimitStart, OnLimitStart);
    const double sign = compAtStart ? -1.0 : 1.0;
    const Force load{sign * Mu, Pu};
    const State& limit = compAtStart ? LimT : LimF;
    State tension = Pt;
    tension.Mn *= sign;
    std::optional<State> state;
    if (IsOneOf(direction, OnLimitFar, OnLimitStart))
        state = limit;
    else if (IsOneOf(direction, AboveLimitFar, AboveLimitStart))
        state = Interpolate(load, {sign * Po.Mn, Po.Pn}, Po, limit);
    else if (HasPmRules(GetDgnCode()))
        state = Search(*this, compAtStart, load, groups, Plane(std::max(BalT.Mn, BalF.Mn), Po.Pn), limit,
                       tension, (compAtStart ? BalT : BalF).Pn);
    if (!state) return 0.0;

    capacity = *state;
    phiPn = capacity.phi * capacity.Pn;
    phiMn = capacity.phi * capacity.Mn;
    if (phiPn > phiPnMax) {
        phiMn *= phiPnMax / phiPn;
        phiPn = phiPnMax;
        capped = true;
    }
    return quotient(phiPn * phiPn + phiMn * phiMn, Pu * Pu + Mu * Mu);
}
