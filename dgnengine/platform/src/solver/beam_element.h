// Straight prismatic beam with shear deformation (Timoshenko). One element is exact for any of its loads.
#pragma once

#include <vector>

#include "platform/src/solver/algebra.h"

namespace platform::solver {

// Vectors of twelve hold the six components of the first node, then those of the second.
class Beam
{
public:
    // Where a section lies with respect to a concentrated load at the same place.
    enum class Side
    {
        Before,
        After
    };

    // False for a beam without length or stiffness.
    bool Define(const T_NODED_D& first, const T_NODED_D& second, const T_MATLD_D::Property& material,
                const T_SECTD_STIFFNESS& section);
    void Release(const T_FRLSD_D& release);
    // Load cases count from 0.
    void AddLoad(int loadCase, const T_BMLDD_D& load);
    void AddWeight(int loadCase, const Vector<3>& factor);

    // In global axes; false when the releases leave the beam free to move.
    bool Stiffness(Matrix<12>& k) const;
    // Adds what the beam's loads bring to its nodes, in global axes, a column per load case.
    void AddNodalLoads(Eigen::MatrixXd& loads) const;

    // What the first node exerts on the beam, in beam axes, for the displacements of the whole structure and
    // a factor per load case.
    Vector<6> StartForce(const Eigen::VectorXd& displacements, const Eigen::VectorXd& factors) const;
    // Section forces at a ratio of the length, with the signs of T_STRBD_D.
    Vector<6> SectionForce(const Vector<6>& startForce, const Eigen::VectorXd& factors, double ratio,
                           Side side) const;

    int node[2] = {};  // places in the structure

private:
    // In beam axes. Concentrated when both ratios are the same, else per length.
    struct Load
    {
        int loadCase;
        double from, to;
        Vector<6> start, end;
    };
    // Bending with deflection along y or along z.
    struct Plane
    {
        int deflection, rotation;  // components
        double sense;              // of the rotation for a rising slope
        double EI, phi;            // phi = 12 EI / (G As L²)
    };

    template <class Visit>
    void ForEachPart(const Load& load, double upTo, Visit visit) const;
    Matrix<12> HeldStiffness() const;
    Vector<12> HeldLoads(const Load& load) const;
    bool Condense(Matrix<12>& k, Vector<12>& loads) const;

    Matrix<3> m_axes;
    double m_length = 0.0, m_EA = 0.0, m_GJ = 0.0, m_weight = 0.0;
    Plane m_planes[2] = {};
    bool m_released[12] = {};
    double m_endSpring[12] = {};
    std::vector<Load> m_loads;
};

}  // namespace platform::solver
