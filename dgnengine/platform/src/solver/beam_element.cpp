/*
 * Computes the stiffness, nodal loads and section forces of a single beam, working in beam axes
 * and turning to global axes at the nodes. Define must come first and the releases next, since
 * stiffness and loads are both condensed with them; loads are collected as pieces that stay with
 * the beam. Once the structure is solved, StartForce recovers the force at the first node from the
 * displacements and the same condensed terms. SectionForce then walks from that node to the
 * section, adding up the load pieces on the way.
 */
#include "platform/src/solver/beam_element.h"

#include <cmath>

#include "platform/sorvath_math.h"

namespace platform::solver {

bool Beam::Define(const T_NODED_D& first, const T_NODED_D& second, const T_MATLD_D::Property& material,
                  const T_SECTD_STIFFNESS& section)
{
    using Place = T_SECTD_STIFFNESS;
    const Vector<3> I = ToVector(first), J = ToVector(second);
    const double* s = section.dValue;
    double axes[3][3];
    if (!CDgnMathFunc::mathFrameLocalVector(I.data(), J.data(), 0.0, axes) || !IsElastic(material))
        return false;
    // Area and both inertias must be positive, while torsion and shear areas may be zero. A shear
    // area of zero means that shear deformation is neglected.
    if (s[Place::Area] <= 0.0 || s[Place::InertiaY] <= 0.0 || s[Place::InertiaZ] <= 0.0) return false;
    if (s[Place::Torsion] < 0.0 || s[Place::ShearAreaY] < 0.0 || s[Place::ShearAreaZ] < 0.0) return false;

    const double E = material.dE, G = ShearModulus(material), L = (J - I).norm();
    // With EI = 100, G As = 1000 and L = 2, phi is 1200 / 4000 = 0.3. Zero makes the bending terms
    // those of a beam without shear deformation.
    const auto plane = [&](int deflection, int rotation, double sense, double inertia, double As) {
        return Plane{deflection, rotation, sense, E * inertia,
                     As > 0.0 ? 12.0 * E * inertia / (G * As * L * L) : 0.0};
    };
    m_axes = ToMatrix(axes);
    m_length = L;
    m_EA = E * s[Place::Area];
    m_GJ = G * s[Place::Torsion];
    m_weight = material.dWeight * s[Place::Area];
    // Deflection along y bends about z and pairs InertiaZ with ShearAreaY. A rising slope turns
    // positively about z but negatively about y, hence the two senses.
    m_planes[0] = plane(Dof::Y, Dof::RZ, 1.0, s[Place::InertiaZ], s[Place::ShearAreaY]);
    m_planes[1] = plane(Dof::Z, Dof::RY, -1.0, s[Place::InertiaY], s[Place::ShearAreaZ]);
    return true;
}

// Records add up: a component once released stays so, and a later record that flags it again
// replaces its end spring. An end spring of zero is a full hinge.
void Beam::Release(const T_FRLSD_D& release)
{
    for (int i = 0; i < 12; ++i)
        if (release.cFlag[i] == '1') m_released[i] = true, m_endSpring[i] = release.dValue[i];
}

void Beam::AddLoad(int loadCase, const T_BMLDD_D& load)
{
    const bool global = load.nDir >= BeamLoadDirection::GlobalX;
    const bool moment = load.nType == BeamLoadType::Moment || load.nType == BeamLoadType::DistributedMoment;
    // The remainder maps directions 2 and 5 to the same component 1; whether it is a beam or a
    // global axis is settled by global.
    const Vector<3> axis = Vector<3>::Unit((load.nDir - 1) % 3);
    Vector<6> unit = Vector<6>::Zero();
    unit.segment<3>(moment ? Dof::RX : Dof::X) = global ? Vector<3>(m_axes * axis) : axis;

    const double *at = load.dPos, *value = load.dValue[load.nType - 1];
    for (int i = 0; i < load.PointCount(); ++i) {
        if (!load.IsDistributed())
            m_loads.push_back({loadCase, at[i], at[i], value[i] * unit, value[i] * unit});
        else if (i > 0 && at[i] > at[i - 1])
            m_loads.push_back({loadCase, at[i - 1], at[i], value[i - 1] * unit, value[i] * unit});
    }
}

void Beam::AddWeight(int loadCase, const Vector<3>& factor)
{
    Vector<6> weight = Vector<6>::Zero();
    // Weight per length, with the factor turned from global into beam axes.
    weight.head<3>() = m_weight * (m_axes * factor);
    m_loads.push_back({loadCase, 0.0, 1.0, weight, weight});
}

// The load up to a ratio of the length as concentrated parts: visit(ratio, part). Three Gauss points
// integrate a linear load times a cubic exactly.
template <class Visit>
void Beam::ForEachPart(const Load& load, double upTo, Visit visit) const
{
    // A concentrated load exactly at upTo is left out, so SectionForce shifts the limit to choose
    // the side of the load.
    if (load.from >= upTo) return;
    if (load.from == load.to) return visit(load.from, load.start);
    constexpr double kPoint[] = {0.1127016653792583, 0.5, 0.8872983346207417};
    constexpr double kWeight[] = {5.0 / 18.0, 8.0 / 18.0, 5.0 / 18.0};
    // Only the stretch before upTo is integrated, but values are still interpolated over the whole
    // piece. A uniform load of 3 over a length of 4, taken up to ratio 0.5, gives parts that sum
    // to 6.
    const double covered = std::min(load.to, upTo) - load.from;
    for (int i = 0; i < 3; ++i) {
        const double share = kPoint[i] * covered / (load.to - load.from);
        const Vector<6> part =
            kWeight[i] * covered * m_length * (load.start + share * (load.end - load.start));
        visit(load.from + kPoint[i] * covered, part);
    }
}

// Stiffness in beam axes without releases.
Matrix<12> Beam::HeldStiffness() const
{
    const double L = m_length;
    Matrix<12> k = Matrix<12>::Zero();
    for (const auto& [i, stiffness] : {std::pair{Dof::X, m_EA / L}, std::pair{Dof::RX, m_GJ / L}}) {
        k(i, i) = k(i + 6, i + 6) = stiffness;
        k(i, i + 6) = k(i + 6, i) = -stiffness;
    }
    for (const Plane& plane : m_planes) {
        // With phi = 0 and L = 2, near is 16 and the factor EI / 8, which gives the familiar 4 EI
        // / L. The sense changes sign only where a force meets a rotation.
        const double c = 6.0 * L * plane.sense, near = (4.0 + plane.phi) * L * L,
                     far = (2.0 - plane.phi) * L * L;
        const double terms[4][4] = {
            {12.0, c, -12.0, c}, {c, near, -c, far}, {-12.0, -c, 12.0, -c}, {c, far, -c, near}};
        const int dof[4] = {plane.deflection, plane.rotation, plane.deflection + 6, plane.rotation + 6};
        for (int i = 0; i < 4; ++i)
            for (int j = 0; j < 4; ++j)
                k(dof[i], dof[j]) = plane.EI / ((1.0 + plane.phi) * L * L * L) * terms[i][j];
    }
    return k;
}

// What a load brings to held ends, in beam axes: its work on the deflected shape of each end displacement.
Vector<12> Beam::HeldLoads(const Load& load) const
{
    const double L = m_length;
    Vector<12> p = Vector<12>::Zero();
    // The infinite limit takes in a load at ratio 1 as well.
    ForEachPart(load, HUGE_VAL, [&](double x, const Vector<6>& part) {
        for (const int i : {Dof::X, Dof::RX}) {
            p[i] += (1.0 - x) * part[i];
            p[i + 6] += x * part[i];
        }
        for (const Plane& plane : m_planes) {
            const double phi = plane.phi, mu = 1.0 / (1.0 + phi), bow = x * (1.0 - x);
            const double F = part[plane.deflection], M = plane.sense * part[plane.rotation];
            // With phi = 0, a force F at midspan gives F / 2 at each end and end moments of F L /
            // 8 and -F L / 8.
            const double secondForce = mu * (F * x * (3.0 * x - 2.0 * x * x + phi) + M * 6.0 * bow / L);
            const double firstMoment =
                mu * (F * L * bow * (1.0 - x + phi / 2.0) + M * (1.0 - x) * (1.0 - 3.0 * x + phi));
            const double secondMoment = mu * (-F * L * bow * (x + phi / 2.0) + M * x * (3.0 * x - 2.0 + phi));
            p[plane.deflection] += F - secondForce;
            p[plane.deflection + 6] += secondForce;
            p[plane.rotation] += plane.sense * firstMoment;
            p[plane.rotation + 6] += plane.sense * secondMoment;
        }
    });
    return p;
}

// Eliminates each released component of the beam's end; its node keeps what the end spring passes on.
bool Beam::Condense(Matrix<12>& k, Vector<12>& loads) const
{
    // Taken from the diagonal before any elimination, since the later diagonals shrink towards the
    // rounding error that this has to recognise.
    const Vector<12> noise = 1e-13 * k.diagonal();
    for (int r = 0; r < 12; ++r) {
        // A component without stiffness from the start, such as torsion with GJ = 0, has nothing
        // to release.
        if (!m_released[r] || noise[r] == 0.0) continue;
        const double pivot = k(r, r) + m_endSpring[r];
        // Fails when nothing holds the beam in this component any more. Torsion released at both
        // ends without springs does this: the first elimination leaves no stiffness for the
        // second.
        if (!(pivot > noise[r])) return false;
        // The column and the load are copied first, because the updates below overwrite them.
        const Vector<12> column = k.col(r);
        // End spring and beam act in series. Stiffness 4 with a spring of 12 has pivot 16 and
        // passes on 0.75: the node sees stiffness 3, and a load of 8 reaches it as 6. A full hinge
        // passes on nothing.
        const double load = loads[r], passed = m_endSpring[r] / pivot;
        k -= column * (column / pivot).transpose();
        loads -= column * (load / pivot);
        k.col(r) = passed * column;
        k.row(r) = passed * column.transpose();
        loads[r] = passed * load;
        // A bar hinged at both ends has no lateral stiffness, not the rounding error of one.
        for (int i = 0; i < 12; ++i)
            if (k(i, i) < noise[i]) k.row(i).setZero(), k.col(i).setZero();
    }
    return true;
}

bool Beam::Stiffness(Matrix<12>& k) const
{
    Vector<12> none = Vector<12>::Zero();
    k = HeldStiffness();
    if (!Condense(k, none)) return false;
    // Forces and displacements turn alike in groups of three, so each 3 by 3 block is rotated on
    // its own.
    for (int i = 0; i < 12; i += 3)
        for (int j = 0; j < 12; j += 3)
            k.block<3, 3>(i, j) = m_axes.transpose() * Matrix<3>(k.block<3, 3>(i, j) * m_axes);
    return true;
}

void Beam::AddNodalLoads(Eigen::MatrixXd& loads) const
{
    for (const Load& load : m_loads) {
        // Condense changes the stiffness it works on, so each load starts from a new one. Its
        // result is not needed here: Assemble has already stopped at a beam for which it fails.
        Matrix<12> k = HeldStiffness();
        Vector<12> p = HeldLoads(load);
        Condense(k, p);
        for (int i = 0; i < 12; i += 3)
            loads.block<3, 1>(6 * node[i / 6] + i % 6, load.loadCase) += m_axes.transpose() * p.segment<3>(i);
    }
}

// Superposes the loads with their factors before condensing once, which gives the same as
// condensing each load alone, because the elimination is linear in the loads. The stiffness must
// carry the same releases as in Stiffness, or the forces would not balance at the node.
Vector<6> Beam::StartForce(const Eigen::VectorXd& displacements, const Eigen::VectorXd& factors) const
{
    Vector<12> u, p = Vector<12>::Zero();
    for (int i = 0; i < 12; i += 3)
        u.segment<3>(i) = m_axes * displacements.segment<3>(6 * node[i / 6] + i % 6);
    for (const Load& load : m_loads) p += factors[load.loadCase] * HeldLoads(load);
    Matrix<12> k = HeldStiffness();
    Condense(k, p);
    return k.topRows<6>().lazyProduct(u) - p.head<6>();
}

Vector<6> Beam::SectionForce(const Vector<6>& startForce, const Eigen::VectorXd& factors, double ratio,
                             Side side) const
{
    // The resultant, about the section, of everything that acts before it.
    Vector<6> sum = Vector<6>::Zero();
    const auto add = [&](double x, const Vector<6>& part) {
        // Moving a force to the section adds its moment: 5 along z at the start of a beam of
        // length 4 adds 10 about y at ratio 0.5.
        const double arm = (ratio - x) * m_length;
        sum += part;
        sum[Dof::RY] += arm * part[Dof::Z];
        sum[Dof::RZ] -= arm * part[Dof::Y];
    };
    add(0.0, startForce);
    constexpr double kSamePlace = 1e-9;
    // The small shift decides whether a concentrated load at the section counts: at ratio 0.5,
    // After includes a load at 0.5 and Before does not. Distributed loads end at the ratio itself,
    // as they cause no jump.
    const double reach = side == Side::After ? ratio + kSamePlace : ratio - kSamePlace;
    for (const Load& load : m_loads)
        ForEachPart(load, load.from == load.to ? reach : ratio,
                    [&](double x, const Vector<6>& part) { add(x, factors[load.loadCase] * part); });
    // Turns the resultant into the sign convention of the results. A first node pulling towards
    // negative x then shows as positive axial force, which is tension.
    for (const int i : {Dof::X, Dof::RX, Dof::RZ}) sum[i] = -sum[i];
    return sum;
}

}  // namespace platform::solver
