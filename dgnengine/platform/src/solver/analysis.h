// One run of the solver and its results.
#pragma once

#include "platform/src/solver/assembly.h"

namespace platform::solver {

// The answer to one load.
struct State
{
    Eigen::VectorXd factors;  // per load case
    Eigen::VectorXd displacements, reactions;
};

class Analysis
{
public:
    // Solves each load case; false when one of them has no solution.
    bool SolveCases();
    // Makes the combination with a factor per load case the selected one, or none when it has no solution.
    bool Select(const Eigen::VectorXd& factors);
    void Deselect() { m_hasSelection = false; }
    // Null when there is none.
    const State* Selected() const { return m_hasSelection ? &m_selected : nullptr; }

    Structure structure;

private:
    bool SolveOneWay(State& state) const;
    bool Finish(State& state, const Eigen::VectorXd& load) const;

    std::vector<State> m_cases;
    State m_selected;
    bool m_hasSelection = false;
};

}  // namespace platform::solver
