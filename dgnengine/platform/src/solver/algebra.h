// Small vectors and matrices of the solver.
#pragma once

#include <Eigen/Core>

#include "platform/yssark_records.h"

namespace platform::solver {

template <int Rows, int Columns = Rows>
using Matrix = Eigen::Matrix<double, Rows, Columns>;
template <int Rows>
using Vector = Eigen::Matrix<double, Rows, 1>;

inline Vector<3> ToVector(const T_NODED_D& node)
{
    return {node.x, node.y, node.z};
}

// Local axes as rows: the matrix turns global components into local ones.
inline Matrix<3> ToMatrix(const double axes[3][3])
{
    Matrix<3> matrix;
    for (int i = 0; i < 3; ++i) matrix.row(i) << axes[i][0], axes[i][1], axes[i][2];
    return matrix;
}

inline Vector<3> Cross(const Vector<3>& a, const Vector<3>& b)
{
    return {a.y() * b.z() - a.z() * b.y(), a.z() * b.x() - a.x() * b.z(), a.x() * b.y() - a.y() * b.x()};
}

inline bool IsElastic(const T_MATLD_D::Property& material)
{
    return material.dE > 0.0 && material.dPoisson > -1.0 && material.dPoisson <= 0.5;
}

inline double ShearModulus(const T_MATLD_D::Property& material)
{
    return material.dE / (2.0 * (1.0 + material.dPoisson));
}

}  // namespace platform::solver
