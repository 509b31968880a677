#include "platform/src/solver/plate_element.h"

#include <Eigen/LU>
#include <numbers>

#include "platform/sorvath_math.h"

namespace platform::solver {

namespace {

// Natural coordinates of the corners; times kGauss those of the integration points.
constexpr double kXi[4] = {-1.0, 1.0, 1.0, -1.0}, kEta[4] = {-1.0, -1.0, 1.0, 1.0};
constexpr double kGauss = std::numbers::inv_sqrt3;
constexpr double kShearFactor = 5.0 / 6.0;
constexpr double kDrillingShare = 1e-3;  // of the shear modulus

// The three components per node of the membrane and of bending.
constexpr int kMembraneDof[3] = {Dof::X, Dof::Y, Dof::RZ}, kBendingDof[3] = {Dof::Z, Dof::RX, Dof::RY};

Vector<4> Bilinear(double xi, double eta)
{
    Vector<4> N;
    for (int i = 0; i < 4; ++i) N[i] = (1.0 + kXi[i] * xi) * (1.0 + kEta[i] * eta) / 4.0;
    return N;
}

// Strains xx, yy, xy of displacements along x and y whose shape has this gradient.
Matrix<3, 2> Strain(const Vector<2>& gradient)
{
    Matrix<3, 2> strain;
    strain << gradient.x(), 0.0, 0.0, gradient.y(), gradient.y(), gradient.x();
    return strain;
}

}  // namespace

// The interpolation at one point. Strain matrices have three columns per node.
struct Plate::Shape
{
    double xi, eta;
    double area;  // determinant of the Jacobian
    Matrix<2> inverse;
    Vector<4> N;
    Matrix<2, 4> gradient;

    Matrix<3, 12> MembraneStrain() const
    {
        Matrix<3, 12> B = Matrix<3, 12>::Zero();
        for (int i = 0; i < 4; ++i) B.middleCols<2>(3 * i) = Strain(gradient.col(i));
        return B;
    }
    // Rotation of the nodes about the normal less that of the membrane.
    Vector<12> Drilling() const
    {
        Vector<12> b;
        for (int i = 0; i < 4; ++i) b.segment<3>(3 * i) << gradient(1, i) / 2.0, -gradient(0, i) / 2.0, N[i];
        return b;
    }
    // A fibre at the height z moves by z RY along x and by -z RX along y.
    Matrix<3, 12> Curvature() const
    {
        Matrix<3, 12> B = Matrix<3, 12>::Zero();
        for (int i = 0; i < 4; ++i) {
            const Matrix<3, 2> strain = Strain(gradient.col(i));
            B.col(3 * i + 1) = -strain.col(1);
            B.col(3 * i + 2) = strain.col(0);
        }
        return B;
    }
    // Transverse shear strains xz and yz from those along the four edges.
    Matrix<2, 4> ShearOfEdges() const
    {
        Matrix<2, 4> natural;
        natural << 1.0 - eta, 0.0, -1.0 - eta, 0.0, 0.0, 1.0 + xi, 0.0, xi - 1.0;
        return inverse * natural / 2.0;
    }
};

bool PlateAxes(const T_NODED_D corners[4], double axes[3][3])
{
    T_POINT3D points[4];
    for (int i = 0; i < 4; ++i) Point3(corners[i].x, corners[i].y, corners[i].z).Write(points[i]);
    return CDgnMathFunc::mathPlaneLocalVector(4, points, 0.0, axes);
}

bool Plate::Define(const T_NODED_D corners[4], const T_MATLD_D::Property& material,
                   const T_THIKD_D& thickness)
{
    double axes[3][3];
    if (!PlateAxes(corners, axes) || !IsElastic(material)) return false;
    if (thickness.dThick[0] <= 0.0 || thickness.dThick[1] < 0.0) return false;
    m_axes = ToMatrix(axes);
    for (int i = 0; i < 4; ++i) {
        const Vector<3> local = m_axes * (ToVector(corners[i]) - ToVector(corners[0]));
        m_xy.row(i) << local.x(), local.y();
        m_warp[i] = local.z();
    }
    m_warp.array() -= m_warp.mean();
    m_E = material.dE;
    m_poisson = material.dPoisson;
    m_G = ShearModulus(material);
    m_membraneThickness = thickness.dThick[0];
    m_bendingThickness = thickness.dThick[1] > 0.0 ? thickness.dThick[1] : thickness.dThick[0];
    m_weight = material.dWeight * m_membraneThickness;

    const double least = 1e-9 * ShapeAt(0.0, 0.0).area;
    for (int i = 0; i < 4; ++i)
        if (!(ShapeAt(kXi[i], kEta[i]).area > least)) return false;
    return true;
}

Plate::Shape Plate::ShapeAt(double xi, double eta) const
{
    Matrix<2, 4> natural;
    for (int i = 0; i < 4; ++i) {
        natural(0, i) = kXi[i] * (1.0 + kEta[i] * eta) / 4.0;
        natural(1, i) = kEta[i] * (1.0 + kXi[i] * xi) / 4.0;
    }
    const Matrix<2> jacobian = natural * m_xy, inverse = jacobian.inverse();
    return {xi, eta, jacobian.determinant(), inverse, Bilinear(xi, eta), inverse * natural};
}

// Displacements of a corner in the mean plane, in the plate's axes, from the global ones of its node.
Matrix<6> Plate::ToLocal(int corner) const
{
    Matrix<6> T = Matrix<6>::Zero();
    T.topLeftCorner<3, 3>() = T.bottomRightCorner<3, 3>() = m_axes;
    T.row(Dof::X) -= m_warp[corner] * T.row(Dof::RY);
    T.row(Dof::Y) += m_warp[corner] * T.row(Dof::RX);
    return T;
}

// An edge stays straight, so where both its ends turn alike it shears where a real one bends, and a thin
// plate would clamp its neighbours. Only this share of each edge's strain counts (Lyly, Stenberg and
// Vihinen); it goes by the edge so that the shears of unequal neighbours agree. Beyond the largest
// slenderness it stays the same, or floors with next to no bending stiffness couldn't be solved.
Vector<4> Plate::ShearShares() const
{
    constexpr double kStabilisation = 0.05, kLargestSlenderness = 1e4;
    Vector<4> shares;
    for (int i = 0; i < 4; ++i) {
        const double L = (m_xy.row((i + 1) % 4) - m_xy.row(i)).norm(),
                     slenderness = std::min(L / m_bendingThickness, kLargestSlenderness);
        shares[i] = 1.0 / (1.0 + kStabilisation * slenderness * slenderness);
    }
    return shares;
}

Matrix<3> Plate::PlaneStress() const
{
    const double E = m_E / (1.0 - m_poisson * m_poisson);
    Matrix<3> C;
    C << E, m_poisson * E, 0.0, m_poisson * E, E, 0.0, 0.0, 0.0, m_G;
    return C;
}

// Transverse shear strain at the middle of the edge from each corner to the next, times half its length.
Matrix<4, 12> Plate::EdgeShear() const
{
    Matrix<4, 12> B = Matrix<4, 12>::Zero();
    for (int i = 0; i < 4; ++i) {
        const int j = (i + 1) % 4;
        const double dx = m_xy(j, 0) - m_xy(i, 0), dy = m_xy(j, 1) - m_xy(i, 1);
        B.block<1, 3>(i, 3 * i) << -0.5, -dy / 4.0, dx / 4.0;
        B.block<1, 3>(i, 3 * j) << 0.5, -dy / 4.0, dx / 4.0;
    }
    return B;
}

Matrix<12> Plate::MembraneStiffness() const
{
    const Matrix<3> C = m_membraneThickness * PlaneStress();
    const Shape centre = ShapeAt(0.0, 0.0);
    Matrix<12> k = Matrix<12>::Zero();
    Matrix<4> modes = Matrix<4>::Zero();
    Matrix<4, 12> coupling = Matrix<4, 12>::Zero();
    for (int g = 0; g < 4; ++g) {
        const Shape shape = ShapeAt(kGauss * kXi[g], kGauss * kEta[g]);
        const Matrix<3, 12> B = shape.MembraneStrain(), stress = (shape.area * C).lazyProduct(B);
        const Vector<12> drilling = shape.Drilling();
        k += B.transpose().lazyProduct(stress);
        k.noalias() +=
            kDrillingShare * m_G * m_membraneThickness * shape.area * drilling * drilling.transpose();

        // The modes 1 - xi² and 1 - eta² take the Jacobian of the centre: constant stress does no work on
        // them.
        const double scale = -2.0 * centre.area / shape.area;
        Matrix<3, 4> G;
        G.leftCols<2>() = Strain(scale * shape.xi * centre.inverse.col(0));
        G.rightCols<2>() = Strain(scale * shape.eta * centre.inverse.col(1));
        modes += shape.area * G.transpose() * C * G;
        coupling += G.transpose().lazyProduct(stress);
    }
    const Matrix<4, 12> amplitudes = Matrix<4>(modes.inverse()).lazyProduct(coupling);
    return k - coupling.transpose().lazyProduct(amplitudes);
}

Matrix<12> Plate::BendingStiffness() const
{
    const double t = m_bendingThickness;
    const Matrix<3> D = t * t * t / 12.0 * PlaneStress();
    Matrix<12> k = Matrix<12>::Zero();
    Matrix<4> shear = Matrix<4>::Zero();
    for (int g = 0; g < 4; ++g) {
        const Shape shape = ShapeAt(kGauss * kXi[g], kGauss * kEta[g]);
        const Matrix<3, 12> B = shape.Curvature(), moment = (shape.area * D).lazyProduct(B);
        const Matrix<2, 4> S = shape.ShearOfEdges();
        k += B.transpose().lazyProduct(moment);
        shear += kShearFactor * m_G * t * shape.area * S.transpose() * S;
    }
    const Matrix<4, 12> edges = ShearShares().cwiseSqrt().asDiagonal() * EdgeShear(),
                        forces = shear.lazyProduct(edges);
    return k + edges.transpose().lazyProduct(forces);
}

Matrix<24> Plate::Stiffness() const
{
    const Matrix<12> membrane = MembraneStiffness(), bending = BendingStiffness();
    const Matrix<6> T[4] = {ToLocal(0), ToLocal(1), ToLocal(2), ToLocal(3)};
    Matrix<24> k;
    for (int a = 0; a < 4; ++a)
        for (int b = 0; b <= a; ++b) {
            Matrix<6> local = Matrix<6>::Zero();
            for (int i = 0; i < 3; ++i)
                for (int j = 0; j < 3; ++j) {
                    local(kMembraneDof[i], kMembraneDof[j]) = membrane(3 * a + i, 3 * b + j);
                    local(kBendingDof[i], kBendingDof[j]) = bending(3 * a + i, 3 * b + j);
                }
            const Matrix<6> global = T[a].transpose() * (local * T[b]);
            k.block<6, 6>(6 * a, 6 * b) = global;
            k.block<6, 6>(6 * b, 6 * a) = global.transpose();
        }
    return k;
}

// Nodal forces of a load per area with these values at the corners.
Vector<4> Plate::NodalShares(const Vector<4>& intensity) const
{
    Vector<4> shares = Vector<4>::Zero();
    for (int g = 0; g < 4; ++g) {
        const Shape shape = ShapeAt(kGauss * kXi[g], kGauss * kEta[g]);
        shares += shape.area * shape.N.dot(intensity) * shape.N;
    }
    return shares;
}

void Plate::AddPressure(const double pressure[4], Eigen::Ref<Eigen::VectorXd> loads) const
{
    const Vector<4> shares = NodalShares(Vector<4>(pressure));
    for (int i = 0; i < 4; ++i) loads.segment<3>(6 * node[i]) += shares[i] * m_axes.row(2).transpose();
}

void Plate::AddWeight(const Vector<3>& factor, Eigen::Ref<Eigen::VectorXd> loads) const
{
    const Vector<4> shares = NodalShares(Vector<4>::Constant(m_weight));
    for (int i = 0; i < 4; ++i) loads.segment<3>(6 * node[i]) += shares[i] * factor;
}

T_STRPD_DL Plate::Forces(const Eigen::VectorXd& displacements) const
{
    Vector<12> inPlane, bending;
    for (int a = 0; a < 4; ++a) {
        const Vector<6> local = ToLocal(a) * displacements.segment<6>(6 * node[a]);
        for (int i = 0; i < 3; ++i) {
            inPlane[3 * a + i] = local[kMembraneDof[i]];
            bending[3 * a + i] = local[kBendingDof[i]];
        }
    }

    // At the integration points, with the signs turned so that sagging is positive.
    const double t = m_bendingThickness;
    const Matrix<3> C = PlaneStress();
    const Vector<4> edges = ShearShares().cwiseProduct(EdgeShear().lazyProduct(bending));
    Matrix<3, 4> moments;
    Matrix<2, 4> shears;
    for (int g = 0; g < 4; ++g) {
        const Shape shape = ShapeAt(kGauss * kXi[g], kGauss * kEta[g]);
        moments.col(g) = -t * t * t / 12.0 * C * Vector<3>(shape.Curvature().lazyProduct(bending));
        shears.col(g) = -kShearFactor * m_G * t * shape.ShearOfEdges() * edges;
    }
    const Shape centre = ShapeAt(0.0, 0.0);
    const Vector<3> membrane =
        m_membraneThickness * C * Vector<3>(centre.MembraneStrain().lazyProduct(inPlane));

    // The element's curvature along an edge is constant, so its moments miss the slope that the shear calls
    // for, and would fall far short at a support. What equilibrium lacks at the centre is added, shared
    // between the two natural directions as bending along them.
    const Matrix<3, 2> slope = std::numbers::sqrt3 * moments * centre.gradient.transpose();
    const Vector<2> divergence(slope(0, 0) + slope(2, 1), slope(2, 0) + slope(1, 1));
    const Vector<2> lacking = centre.inverse.transpose() * (shears.rowwise().mean() - divergence);
    const Matrix<2> directions = centre.inverse.inverse();
    Matrix<3, 2> added;
    for (int i = 0; i < 2; ++i) {
        const double x = directions(i, 0), y = directions(i, 1);
        added.col(i) = lacking[i] * Vector<3>(x * x, y * y, x * y);
    }

    T_STRPD_DL forces;
    for (int a = 0; a < 4; ++a) {
        const Vector<4> extrapolation = Bilinear(kXi[a] / kGauss, kEta[a] / kGauss);
        Vector<3>::Map(&forces.dValue[a][T_STRPD_DL::Nxx]) = membrane;
        Vector<3>::Map(&forces.dValue[a][T_STRPD_DL::Mxx]) =
            moments * extrapolation + added * Vector<2>(kXi[a], kEta[a]);
        Vector<2>::Map(&forces.dValue[a][T_STRPD_DL::Vx]) = shears * extrapolation;
    }
    return forces;
}

}  // namespace platform::solver
