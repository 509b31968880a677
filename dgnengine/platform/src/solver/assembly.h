// A model as elements, a stiffness matrix and load vectors.
#pragma once

#include <Eigen/SparseCore>
#include <vector>

#include "platform/src/solver/beam_element.h"
#include "platform/src/solver/model.h"
#include "platform/src/solver/plate_element.h"

namespace platform::solver {

// Place of a key in an ascending list, -1 when it is missing.
int PlaceOf(const std::vector<uint32_t>& keys, uint32_t key);

// Nodes, elements and load cases stand in the order of their keys; component i of the node at place n is the
// degree of freedom 6 n + i.
class PLATFORM_API Structure
{
public:
    struct OneWaySpring
    {
        int dof;
        double stiffness;
        double sense;  // of the displacement that it resists
    };

    // False when there is no element or one of them is unsound.
    bool Assemble(const Model& model);

    // Lower triangle over the equations, with the linear springs. Each column starts with its diagonal.
    Eigen::SparseMatrix<double> ReducedStiffness() const;
    // Of the supports and the linear springs.
    Eigen::VectorXd Reactions(const Eigen::VectorXd& displacements, const Eigen::VectorXd& load) const;
    // Whether the load pushes a node along a motion that is held only because nothing stiffens it.
    bool LoadsIdleMotion(const Eigen::VectorXd& displacements, const Eigen::VectorXd& load) const;

    std::vector<uint32_t> nodeKeys, beamKeys, plateKeys, caseKeys;
    std::vector<Beam> beams;
    std::vector<Plate> plates;
    std::vector<OneWaySpring> oneWaySprings;
    std::vector<int> equationOf;  // per degree of freedom; -1 for a supported one
    std::vector<int> dofOf;       // per equation
    Eigen::MatrixXd loads;        // a column per load case

private:
    // A translation or rotation of one node, held by a spring that is not part of the model.
    struct IdleMotion
    {
        int firstDof;
        Vector<3> direction;
        double stiffness;
    };

    bool MakeElements(const Model& model);
    void MakeSupports(const Model& model);
    void MakePattern();
    template <int Size>
    void AddStiffness(const int* nodes, const Matrix<Size>& k);
    bool MakeStiffness();
    void HoldIdleMotions();
    void MakeLoads(const Model& model);

    // Lower triangle of the elements' stiffness in blocks per pair of nodes. The blocks of the column of node
    // n stand from m_first[n] up to m_first[n + 1], the diagonal one first.
    std::vector<int> m_first, m_rowNode;
    std::vector<Matrix<6>> m_blocks;
    Eigen::VectorXd m_springs;
    std::vector<IdleMotion> m_idleMotions;
    double m_extent = 0.0;
};

}  // namespace platform::solver
