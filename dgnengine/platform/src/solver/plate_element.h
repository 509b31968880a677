// Flat shell of four nodes.
// Membrane: bilinear with incompatible modes (Wilson and Taylor). Bending: Reissner-Mindlin with the shear
// strains of Bathe and Dvorkin, reduced in slender plates, so that thin ones don't lock. The rotation about
// the normal is tied lightly to that of the membrane (Hughes and Brezzi). A warped plate is its mean plane,
// joined rigidly to the nodes.
#pragma once

#include "platform/src/solver/algebra.h"

namespace platform::solver {

// Axes of a plate as rows; false when its corners span no plane.
bool PlateAxes(const T_NODED_D corners[4], double axes[3][3]);

class Plate
{
public:
    // False unless the corners form a convex quadrilateral with thickness and stiffness.
    bool Define(const T_NODED_D corners[4], const T_MATLD_D::Property& material, const T_THIKD_D& thickness);

    // In global axes, six components per node.
    Matrix<24> Stiffness() const;
    // Add to the loads of the whole structure.
    void AddPressure(const double pressure[4], Eigen::Ref<Eigen::VectorXd> loads) const;
    void AddWeight(const Vector<3>& factor, Eigen::Ref<Eigen::VectorXd> loads) const;
    // In the plate's axes, for the displacements of the whole structure.
    T_STRPD_DL Forces(const Eigen::VectorXd& displacements) const;

    int node[4] = {};  // places in the structure

private:
    struct Shape;

    Shape ShapeAt(double xi, double eta) const;
    Matrix<6> ToLocal(int corner) const;
    Matrix<3> PlaneStress() const;
    Matrix<4, 12> EdgeShear() const;
    Vector<4> ShearShares() const;
    Matrix<12> MembraneStiffness() const;
    Matrix<12> BendingStiffness() const;
    Vector<4> NodalShares(const Vector<4>& intensity) const;

    Matrix<3> m_axes;
    Matrix<4, 2> m_xy;  // corners in the mean plane
    Vector<4> m_warp;   // and their heights above it
    double m_E = 0.0, m_poisson = 0.0, m_G = 0.0, m_weight = 0.0;
    double m_membraneThickness = 0.0, m_bendingThickness = 0.0;
};

}  // namespace platform::solver
