// The states of a moment-curvature curve at which a strain reaches its limit, and the idealised curve.
#pragma once

#include <array>
#include <functional>
#include <limits>

#include "keldra/mphi/fibre_section.h"

namespace mphi {

using Curve = CArray<State>;

// The eight pairs of key states.
inline std::array<State*, 8> KeyStatesOf(DGN_CALC_MPHI_RESULT& result)
{
    return {result.CrackState,    result.FirstYieldState, result.SecondYieldState, result.IdealYieldState,
            result.UltimateState, result.ConcLimitState,  result.TensLimitState,   result.IdealUltimateState};
}

// Yield or ultimate strains, as magnitudes. What a calculator doesn't set is never reached.
struct StrainLimits
{
    static constexpr double kNever = std::numeric_limits<double>::infinity();
    double concrete = kNever, barComp = kNever, barTens = kNever, tendon = kNever;  // concrete sections
    double steelComp = kNever, steelTens = kNever;                                  // all others
};

// The core governs the concrete where the state has one.
inline bool CoreGoverns(const State& state)
{
    return IsNonZeroTol(state.StrainConcCore[MPhiSide::Comp], kTol);
}

// The share of a, for State::SetByRatio, at which a value that goes from a to b reaches the target.
double RatioBetween(const double& a, const double& b, const double& target);

struct KeyStateRules
{
    int matlKind;
    bool endCounts;  // the last state stands for a limit that isn't reached
    std::function<StrainLimits(const State&)> limits;
};

// The cracking strain is a magnitude; the curve has at least two states.
State FindCrackState(const Curve& curve, const std::function<double(const State&)>& crackingStrain);

// Writes only the states that it finds; true when there is a first.
bool FindYieldStates(const Curve& curve, const KeyStateRules& rules, State& first, State& second);

struct UltimateStates
{
    State ultimate, concreteLimit, tensionLimit;
};
// A state whose force falls short of the compression P by more than `shortfall` ends the search.
UltimateStates FindUltimateStates(const Curve& curve, const KeyStateRules& rules, double P, double shortfall);

// The state at a curvature, held within the ends of the curve, which has at least two states.
State StateAt(const Curve& curve, double phi);

// The yield point of the elastic-plastic curve through the first yield phiY that encloses, up to phiU, equal
// areas with the curve above and below.
bool IdealiseYield(const Curve& curve, double phiY, double phiU, double& My, double& phiYield);

}  // namespace mphi
