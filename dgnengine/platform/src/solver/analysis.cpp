#include "platform/src/solver/analysis.h"

#include <Eigen/SparseCholesky>
#include <random>

namespace platform::solver {

namespace {

// The equations of a structure, whose springs that act one way are switched on and off.
class Equations
{
public:
    explicit Equations(const Structure& structure) : m_structure(structure), m_K(structure.ReducedStiffness())
    {
        m_diagonal = m_K.diagonal();
        if (m_K.rows() > 0) m_ldlt.analyzePattern(m_K);
    }

    // False for a mechanism. Both tests are made on the matrix scaled to a unit diagonal, so that they don't
    // depend on the units. Springs that aren't active keep idleShare of their stiffness.
    bool Factorise(const std::vector<bool>& active, double idleShare = 0.0)
    {
        if (m_K.rows() == 0) return true;
        Eigen::VectorXd diagonal = m_diagonal;
        for (size_t i = 0; i < active.size(); ++i) {
            const Structure::OneWaySpring& spring = m_structure.oneWaySprings[i];
            diagonal[m_structure.equationOf[spring.dof]] += (active[i] ? 1.0 : idleShare) * spring.stiffness;
        }
        for (int i = 0; i < m_K.rows(); ++i) m_K.valuePtr()[m_K.outerIndexPtr()[i]] = diagonal[i];
        m_ldlt.factorize(m_K);
        if (m_ldlt.info() != Eigen::Success) return false;

        constexpr double kLeastPivot = 1e-12;
        const Eigen::VectorXd ordered = m_ldlt.permutationP() * diagonal;
        if (!(m_ldlt.vectorD().array() > kLeastPivot * ordered.array()).all()) return false;

        // In a large mechanism rounding leaves pivots far above that. One step of inverse iteration shows it:
        // the softest mode then has an eigenvalue near 1e-16.
        constexpr double kLeastEigenvalue = 1e-13;
        std::minstd_rand random;
        Eigen::VectorXd probe = diagonal.cwiseSqrt();
        for (double& value : probe) value *= double(random()) / double(random.max()) - 0.5;
        const Eigen::VectorXd mode = m_ldlt.solve(probe);
        return mode.dot(probe) > kLeastEigenvalue * mode.dot(diagonal.cwiseProduct(mode));
    }

    // Both per degree of freedom.
    Eigen::VectorXd Displacements(const Eigen::VectorXd& load) const
    {
        const std::vector<int>& dofOf = m_structure.dofOf;
        Eigen::VectorXd displacements = Eigen::VectorXd::Zero(load.size()), reduced(dofOf.size());
        if (dofOf.empty()) return displacements;
        for (size_t i = 0; i < dofOf.size(); ++i) reduced[i] = load[dofOf[i]];
        const Eigen::VectorXd solution = m_ldlt.solve(reduced);
        for (size_t i = 0; i < dofOf.size(); ++i) displacements[dofOf[i]] = solution[i];
        return displacements;
    }

    // The motion times the matrix last factorised times the motion.
    double Work(const Eigen::VectorXd& motion) const
    {
        const Eigen::VectorXd reduced = motion(m_structure.dofOf);
        return reduced.dot(m_K.selfadjointView<Eigen::Lower>() * reduced);
    }

private:
    const Structure& m_structure;
    Eigen::SparseMatrix<double> m_K;
    Eigen::VectorXd m_diagonal;  // without the springs that act one way
    Eigen::SimplicialLDLT<Eigen::SparseMatrix<double>> m_ldlt;
};

using Springs = std::vector<Structure::OneWaySpring>;

// The springs that are pushed their way. One that barely touches stays as it is, or rounding would switch it
// for ever.
std::vector<bool> Pushed(const Springs& springs, const Eigen::VectorXd& u, std::vector<bool> active)
{
    double touch = 0.0;
    for (const auto& spring : springs) touch = std::max(touch, 1e-12 * std::fabs(u[spring.dof]));
    for (size_t i = 0; i < springs.size(); ++i)
        if (std::fabs(u[springs[i].dof]) > touch) active[i] = springs[i].sense * u[springs[i].dof] > 0.0;
    return active;
}

// The multiple of a step from u at which the potential energy is least; infinite when it falls for ever.
// The step solves the equations of `active` and `idleShare`, and does `work` on them.
double BestMultiple(const Springs& springs, const std::vector<bool>& active, double idleShare,
                    const Eigen::VectorXd& u, const Eigen::VectorXd& step, double work)
{
    const auto falls = [&](double t) {
        double slope = (t - 1.0) * work;
        for (size_t i = 0; i < springs.size(); ++i) {
            const double d = step[springs[i].dof], w = u[springs[i].dof] + t * d;
            const double real = springs[i].sense * w > 0.0 ? w : 0.0,
                         assumed = active[i] ? w : idleShare * t * d;
            slope += springs[i].stiffness * (real - assumed) * d;
        }
        return slope < 0.0;
    };
    double low = 0.0, high = 1.0;
    while (falls(high))
        if ((high *= 2.0) > 1e12) return HUGE_VAL;
    for (int i = 0; i < 60; ++i) {
        const double middle = (low + high) / 2.0;
        (falls(middle) ? low : high) = middle;
    }
    return high;
}

}  // namespace

// Adds the reactions; false when the displacements are no solution.
bool Analysis::Finish(State& state, const Eigen::VectorXd& load) const
{
    state.reactions = structure.Reactions(state.displacements, load);
    return state.displacements.allFinite() && state.reactions.allFinite() &&
           !structure.LoadsIdleMotion(state.displacements, load);
}

// Starts with every spring at work, and solves again until just those work that are pushed their way.
// Each round goes only as far as the energy falls, so that the search cannot circle. Where too few springs
// are left to hold the structure, a trace of the idle ones shows which way it tips, until it meets another.
bool Analysis::SolveOneWay(State& state) const
{
    constexpr int kMaxRounds = 50;
    constexpr double kTrace = 1e-6;
    const Springs& springs = structure.oneWaySprings;
    const Eigen::VectorXd load = structure.loads * state.factors;
    Equations equations(structure);
    std::vector<bool> active(springs.size(), true);
    Eigen::VectorXd u;
    for (int round = 0; round < kMaxRounds; ++round) {
        const bool held = equations.Factorise(active);
        if (!held && (round == 0 || !equations.Factorise(active, kTrace))) return false;
        const double idleShare = held ? 0.0 : kTrace;
        Eigen::VectorXd shifted = load;  // the traces are slack at u
        for (size_t i = 0; i < springs.size(); ++i)
            if (!held && !active[i])
                shifted[springs[i].dof] += idleShare * springs[i].stiffness * u[springs[i].dof];
        const Eigen::VectorXd& target = state.displacements = equations.Displacements(shifted);

        if (held && Pushed(springs, target, active) == active) {
            if (!Finish(state, load)) return false;
            for (size_t i = 0; i < springs.size(); ++i)
                if (active[i])
                    state.reactions[springs[i].dof] -= springs[i].stiffness * target[springs[i].dof];
            return true;
        }
        if (round == 0) {
            u = target;
        } else {
            const Eigen::VectorXd step = target - u;
            u += BestMultiple(springs, active, idleShare, u, step, equations.Work(step)) * step;
        }
        if (!u.allFinite()) return false;
        active = Pushed(springs, u, active);
    }
    return false;
}

bool Analysis::SolveCases()
{
    const int count = int(structure.caseKeys.size());
    m_cases.resize(count);
    for (int i = 0; i < count; ++i) m_cases[i].factors = Eigen::VectorXd::Unit(count, i);
    if (!structure.oneWaySprings.empty() && count > 0)
        return std::all_of(m_cases.begin(), m_cases.end(), [&](State& state) { return SolveOneWay(state); });

    Equations equations(structure);
    if (!equations.Factorise(std::vector<bool>(structure.oneWaySprings.size(), true))) return false;
    for (int i = 0; i < count; ++i) {
        const Eigen::VectorXd load = structure.loads.col(i);
        m_cases[i].displacements = equations.Displacements(load);
        if (!Finish(m_cases[i], load)) return false;
    }
    return true;
}

bool Analysis::Select(const Eigen::VectorXd& factors)
{
    if (m_hasSelection && m_selected.factors == factors) return true;
    m_selected.factors = factors;
    // On springs that act one way, only a positive multiple of a single load case follows from its result.
    const bool multiple = !m_cases.empty() && (factors.array() != 0.0).count() == 1 && factors.sum() > 0.0;
    if (!structure.oneWaySprings.empty() && !multiple) return m_hasSelection = SolveOneWay(m_selected);

    m_selected.displacements.setZero(structure.loads.rows());
    m_selected.reactions.setZero(structure.loads.rows());
    for (int i = 0; i < factors.size(); ++i) {
        if (factors[i] == 0.0) continue;
        m_selected.displacements += factors[i] * m_cases[i].displacements;
        m_selected.reactions += factors[i] * m_cases[i].reactions;
    }
    return m_hasSelection = m_selected.displacements.allFinite() && m_selected.reactions.allFinite();
}

}  // namespace platform::solver
