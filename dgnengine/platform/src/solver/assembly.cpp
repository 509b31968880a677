/*
 * Turns a model into numbered unknowns, a block stiffness matrix and load vectors, and evaluates
 * reactions once displacements are known. Assemble runs its steps in a fixed order: elements and
 * supports settle the numbering, node pairs settle the block pattern, element stiffness fills the
 * blocks, and only then are unstiffened motions held and loads gathered. The blocks cover
 * supported degrees of freedom too, so ReducedStiffness can leave those out while Reactions still
 * finds the forces there. Nodes, elements and load cases are addressed by their place in ascending
 * key lists, which PlaceOf looks up.
 */
#include "platform/src/solver/assembly.h"

#include <Eigen/Eigenvalues>
#include <span>

namespace platform::solver {

int PlaceOf(const std::vector<uint32_t>& keys, uint32_t key)
{
    // Keys numbered from 1 without gaps are found directly: key 7 stands at place 6. Key 0 wraps
    // to the largest unsigned value and fails the range test. With the keys 2, 5, 9 the guess for
    // 5 is out of range, and the search below gives place 1.
    if (key - 1 < keys.size() && keys[key - 1] == key) return int(key - 1);
    const auto found = std::lower_bound(keys.begin(), keys.end(), key);
    return found != keys.end() && *found == key ? int(found - keys.begin()) : -1;
}

// Appends to the member lists without clearing them, so it expects a newly made Structure. After
// false the members are partly filled or hold loads that are not finite, and are no basis for a
// solution.
bool Structure::Assemble(const Model& model)
{
    for (const auto& node : model.nodes) nodeKeys.push_back(node.first);
    for (const auto& loadCase : model.loadCases) caseKeys.push_back(loadCase.first);
    m_extent = model.Extent();
    if (model.elements.empty() || !MakeElements(model)) return false;
    MakeSupports(model);
    MakePattern();
    if (!MakeStiffness()) return false;
    // Needs the summed blocks of the elements as well as the supports and springs, since each of
    // them can stiffen a motion.
    HoldIdleMotions();
    MakeLoads(model);
    return loads.allFinite();
}

bool Structure::MakeElements(const Model& model)
{
    // Walking the map in key order makes beamKeys and plateKeys ascending, as PlaceOf requires.
    for (const auto& [key, element] : model.elements) {
        const bool isBeam = element.nType == T_ELEMD_D::Beam;
        const T_MATLD_D::Property& material = model.materials.at(element.nMatl).Prop;
        // The pointer leads into the element just added and holds only until the next
        // emplace_back, so it is not kept beyond this pass.
        int* places = isBeam ? beams.emplace_back().node : plates.emplace_back().node;
        T_NODED_D points[4];
        for (int i = 0; i < (isBeam ? 2 : 4); ++i) {
            places[i] = PlaceOf(nodeKeys, element.nNode[i]);
            points[i] = model.nodes.at(element.nNode[i]);
        }
        (isBeam ? beamKeys : plateKeys).push_back(key);
        const bool sound = isBeam
                               ? beams.back().Define(points[0], points[1], material,
                                                     model.sections.at(element.nProp).Stiffness)
                               : plates.back().Define(points, material, model.thicknesses.at(element.nProp));
        if (!sound) return false;
    }
    // Releases must be set before MakeStiffness and MakeLoads, because both condense the beams
    // with them.
    for (const auto& [key, release] : model.releases) beams[PlaceOf(beamKeys, BeamOf(key))].Release(release);
    return true;
}

void Structure::MakeSupports(const Model& model)
{
    const int dofs = 6 * int(nodeKeys.size());
    equationOf.assign(dofs, 0);
    for (const auto& [key, support] : model.supports)
        for (int i = 0; i < 6; ++i)
            if (support.cFlag[i] == '1') equationOf[6 * PlaceOf(nodeKeys, OwnerOf(key)) + i] = -1;
    // A first node with its three translations supported has -1 for degrees of freedom 0 to 2 and
    // equations 0 to 2 for 3 to 5. Equations ascend with the degrees of freedom, which the
    // insertion order in ReducedStiffness relies on.
    for (int dof = 0; dof < dofs; ++dof) {
        if (equationOf[dof] < 0) continue;
        equationOf[dof] = int(dofOf.size());
        dofOf.push_back(dof);
    }

    m_springs.setZero(dofs);
    for (const auto& [key, spring] : model.springs) {
        const int first = 6 * PlaceOf(nodeKeys, OwnerOf(key));
        // Linear springs of one node add up per component. The other types act along global Z
        // alone and are left out without stiffness or on a supported component, where they could
        // carry nothing.
        if (spring.nType == T_NSPRD_D::Linear)
            m_springs.segment<6>(first) += Vector<6>(spring.dSpring);
        else if (spring.dValue > 0.0 && equationOf[first + Dof::Z] >= 0)
            oneWaySprings.push_back(
                {first + Dof::Z, spring.dValue, spring.nType == T_NSPRD_D::TensionOnly ? 1.0 : -1.0});
    }
}

// Beams 0-1 and 1-2 give the pairs (0,0), (0,1), (1,1), (1,2), (2,2), so m_first is 0, 2, 4, 5 and
// m_rowNode is 0, 1, 1, 2, 2. The pair of each node with itself sorts first in its column, and it
// is there even for a node without elements.
void Structure::MakePattern()
{
    std::vector<std::pair<int, int>> pairs;  // column, row
    for (int n = 0; n < int(nodeKeys.size()); ++n) pairs.emplace_back(n, n);
    const auto join = [&](std::span<const int> nodes) {
        for (const int column : nodes)
            for (const int row : nodes)
                if (row > column) pairs.emplace_back(column, row);
    };
    for (const Beam& beam : beams) join(beam.node);
    for (const Plate& plate : plates) join(plate.node);
    std::stable_sort(pairs.begin(), pairs.end());
    pairs.erase(std::unique(pairs.begin(), pairs.end()), pairs.end());

    for (const auto& [column, row] : pairs) {
        if (row == column) m_first.push_back(int(m_rowNode.size()));
        m_rowNode.push_back(row);
    }
    // The closing entry gives the last column an end, so that m_first[n + 1] exists for each node.
    m_first.push_back(int(m_rowNode.size()));
    m_blocks.assign(pairs.size(), Matrix<6>::Zero());
}

// Adds an element's blocks to the lower triangle. Of the two blocks between a pair of nodes, the
// one with the larger place as row is taken; the other is its transpose. The search always hits,
// because MakePattern joined the same nodes.
template <int Size>
void Structure::AddStiffness(const int* nodes, const Matrix<Size>& k)
{
    for (int b = 0; b < Size / 6; ++b) {
        const auto begin = m_rowNode.begin() + m_first[nodes[b]],
                   end = m_rowNode.begin() + m_first[nodes[b] + 1];
        for (int a = 0; a < Size / 6; ++a)
            if (nodes[a] >= nodes[b])
                m_blocks[std::lower_bound(begin, end, nodes[a]) - m_rowNode.begin()] +=
                    k.template block<6, 6>(6 * a, 6 * b);
    }
}

bool Structure::MakeStiffness()
{
    for (const Beam& beam : beams) {
        Matrix<12> k;
        if (!beam.Stiffness(k)) return false;
        AddStiffness<12>(beam.node, k);
    }
    for (const Plate& plate : plates) AddStiffness<24>(plate.node, plate.Stiffness());
    // Catches stiffness that overflowed or became undefined before it reaches the solver.
    return std::all_of(m_blocks.begin(), m_blocks.end(),
                       [](const Matrix<6>& block) { return block.allFinite(); });
}

// A direction without stiffness in a node's own block is coupled to nothing, so a spring along it changes no
// result. It is looked for in any direction: a hinge stays a hinge when the model is turned.
void Structure::HoldIdleMotions()
{
    constexpr double kNoStiffness = 1e-14;  // of the block's trace
    std::vector<bool> restrained(equationOf.size());
    for (size_t dof = 0; dof < restrained.size(); ++dof)
        restrained[dof] = equationOf[dof] < 0 || m_springs[dof] > 0.0;
    for (const OneWaySpring& spring : oneWaySprings) restrained[spring.dof] = true;

    // Each step takes the translations or the rotations of one node, so forces and moments never
    // mix in one block.
    for (int first = 0; first < int(restrained.size()); first += 3) {
        // A view into the diagonal block, not a copy: adding to it below changes the stored
        // stiffness.
        auto block = m_blocks[m_first[first / 6]].block<3, 3>(first % 6, first % 6);
        const double scale = block.trace() > 0.0 ? block.trace() : 1.0;
        Matrix<3> free = block / scale;
        // A restrained component gets unit stiffness and no coupling, so it cannot show up as
        // idle.
        for (int i = 0; i < 3; ++i)
            if (restrained[first + i]) free.row(i).setZero(), free.col(i).setZero(), free(i, i) = 1.0;
        // A cheap way out: the eigenvalues of the scaled block lie between 0 and 1, so their
        // product is no larger than the smallest of them. Above the limit, none can be idle.
        if (free.determinant() > kNoStiffness) continue;

        const Eigen::SelfAdjointEigenSolver<Matrix<3>> modes(free);
        // Eigenvalues come in ascending order, so the first stiff one ends the search. A node that
        // no element stiffens in rotation has trace 0 and scale 1, and gets three springs of
        // stiffness 1.
        for (int i = 0; i < 3 && modes.eigenvalues()[i] < kNoStiffness; ++i) {
            const Vector<3> direction = modes.eigenvectors().col(i);
            block += scale * direction * direction.transpose();
            m_idleMotions.push_back({first, direction, scale});
        }
    }
}

void Structure::MakeLoads(const Model& model)
{
    loads.setZero(equationOf.size(), caseKeys.size());
    for (const auto& [key, load] : model.nodeLoads)
        loads.block<6, 1>(6 * PlaceOf(nodeKeys, OwnerOf(key)), PlaceOf(caseKeys, load.nLoadCase)) +=
            Vector<6>(load.dValue);
    for (const auto& [key, load] : model.pressures) {
        const int loadCase = PlaceOf(caseKeys, load.nOpt[T_PRESD_D::LoadCase]);
        plates[PlaceOf(plateKeys, OwnerOf(key))].AddPressure(load.dPressure, loads.col(loadCase));
    }
    // Beam loads are first collected in the beams, which need them again for section forces.
    // Plates write straight into the column of the load case.
    for (const auto& [key, load] : model.beamLoads)
        beams[PlaceOf(beamKeys, BeamOf(key))].AddLoad(PlaceOf(caseKeys, load.nLoadCase), load);
    for (const auto& [key, weight] : model.weights) {
        const int loadCase = PlaceOf(caseKeys, weight.nLoadCase);
        const Vector<3> factor(weight.dFactor);
        for (Beam& beam : beams) beam.AddWeight(loadCase, factor);
        for (const Plate& plate : plates) plate.AddWeight(factor, loads.col(loadCase));
    }
    for (const Beam& beam : beams) beam.AddNodalLoads(loads);
}

Eigen::SparseMatrix<double> Structure::ReducedStiffness() const
{
    // Components that no block couples stay out of the pattern: a flat model falls into two halves, which
    // takes a quarter of the work.
    Matrix<6> coupled = Matrix<6>::Identity();
    // Marks each pair of components that is coupled in at least one block. The identity keeps
    // every diagonal entry, even one that is zero.
    for (const Matrix<6>& block : m_blocks) coupled += block.cwiseAbs();
    coupled += Matrix<6>(coupled.transpose());

    const int size = int(dofOf.size());
    Eigen::SparseMatrix<double> K(size, size);
    K.reserve(Eigen::Index(m_blocks.size()) * (coupled.array() > 0.0).count());
    for (int column = 0; column < size; ++column) {
        const int dof = dofOf[column], node = dof / 6, j = dof % 6;
        K.startVec(column);
        for (int b = m_first[node]; b < m_first[node + 1]; ++b)
            for (int i = 0; i < 6; ++i) {
                const int row = equationOf[6 * m_rowNode[b] + i];
                // A supported row has equation -1, so this one test drops both supported rows and
                // those above the diagonal. The rows that remain ascend within the column, as
                // insertBack demands.
                if (row < column || coupled(i, j) == 0.0) continue;
                K.insertBack(row, column) = m_blocks[b](i, j) + (row == column ? m_springs[dof] : 0.0);
            }
    }
    K.finalize();
    return K;
}

// Takes the stiffness times the displacements less the load. What is left over at a supported
// component is what the support supplies.
Eigen::VectorXd Structure::Reactions(const Eigen::VectorXd& displacements, const Eigen::VectorXd& load) const
{
    Eigen::VectorXd reactions = -load;
    for (int column = 0; column < int(nodeKeys.size()); ++column)
        for (int b = m_first[column]; b < m_first[column + 1]; ++b) {
            const int row = m_rowNode[b];
            reactions.segment<6>(6 * row) += m_blocks[b] * displacements.segment<6>(6 * column);
            // Only the lower triangle is stored, so a block off the diagonal also acts transposed
            // on the other node.
            if (row != column)
                reactions.segment<6>(6 * column) +=
                    m_blocks[b].transpose() * displacements.segment<6>(6 * row);
        }
    // At a free component the remainder is replaced by the force of the linear spring: stiffness
    // 200 and displacement 0.01 give -2. One-way springs are not included.
    for (const int dof : dofOf) reactions[dof] = -m_springs[dof] * displacements[dof];
    return reactions;
}

bool Structure::LoadsIdleMotion(const Eigen::VectorXd& displacements, const Eigen::VectorXd& load) const
{
    // Forces are compared with moments through the size of the model.
    const auto arm = [&](int dof) { return dof % 6 < Dof::RX ? m_extent : 1.0; };
    double largest = 0.0;
    for (int dof = 0; dof < load.size(); ++dof) largest = std::max(largest, std::fabs(load[dof]) * arm(dof));
    return std::any_of(m_idleMotions.begin(), m_idleMotions.end(), [&](const IdleMotion& idle) {
        // The force in the holding spring is the part of the load that nothing in the model
        // resists. With a largest force of 10 and an extent of 20 the limit is 2e-6, so a held
        // moment of 3 counts as loading the motion.
        const double force = idle.stiffness * idle.direction.dot(displacements.segment<3>(idle.firstDof));
        return std::fabs(force) * arm(idle.firstDof) > 1e-8 * largest;
    });
}

}  // namespace platform::solver
