#include "keldra/services/frame/dgn_auto_kfactor.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "keldra/base/code_list.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/services/frame/alignment_chart.h"
#include "platform/sorvath_math.h"

using namespace dgn::def;
using namespace dgn::lib::FrameDof;
using dgn::lib::CDgnKfactCalcData;

namespace {

constexpr double tol = DGN_TOLERANCE;
constexpr double kFixedG = 1.0, kPinnedG = 10.0, kLargestG = 500.0;

enum End : int
{
    I,
    J
};
// The local bending axes.
enum Axis : int
{
    Y,
    Z
};

using Flags = std::array<int, Count>;
using ByAxis = std::array<double, 2>;

struct Geometry
{
    uint32_t node[2] = {};
    double axes[3][3] = {};
};

// By end and axis.
struct EndConditions
{
    enKfactEndCond held[2][2] = {};
    bool hinge[2][2] = {};  // the moment is released
};

// What meets at a node: sums of EI / L about the bending axes of the designed member.
struct Joint
{
    ByAxis beamSum = {}, columnSum = {};
    double beamCoupling =
        0.0;  // moment about one axis per rotation about the other; 0 unless beams are skewed
    int beams = 0, columns = 0;
};

struct Factors
{
    ByAxis braced, sway;
};

bool IsFixingKind(enMemb kind)
{
    return IsOneOf(kind, enMembWall, 6, 7, 12, 13, 16);
}

// A local direction is restrained when it lies in the restrained global directions.
Flags ToLocal(const Flags& global, const double axes[3][3])
{
    Flags local = {};
    for (const int first : {Dx, Rx}) {
        for (int i = 0; i < 3; ++i) {
            double share = 0.0;
            for (int k = 0; k < 3; ++k)
                if (global[first + k]) share += axes[i][k] * axes[i][k];
            local[first + i] = share > 0.98;
        }
    }
    return local;
}

enKfactEndCond Condition(bool axial, bool shear, bool rotation)
{
    if (axial && shear && rotation) return KFACT_END_FIXED;
    return axial || shear || rotation ? KFACT_END_PINNED : KFACT_END_FRAMED;
}

// On a beam's EI / L, for the way its far end is held.
double FarEndFactor(bool braced, enKfactEndCond near, enKfactEndCond far)
{
    if (far == KFACT_END_FRAMED) return 1.0;
    if (near == KFACT_END_FIXED) return 0.0;
    if (far == KFACT_END_FIXED) return braced ? 2.0 : 2.0 / 3.0;
    return braced ? 1.5 : 0.5;
}

// The moment about axis a that a member's stiffnesses give for a rotation about axis b.
double StiffnessAbout(const platform::Point3& a, const platform::Point3& b, const ByAxis& stiffness,
                      const Geometry& member)
{
    const double *y = member.axes[1], *z = member.axes[2];
    return stiffness[Y] * a.Dot(y) * b.Dot(y) + stiffness[Z] * a.Dot(z) * b.Dot(z);
}

// The beams' restraint about one axis while the joint may turn about the other: it evades skewed beams so.
// Columns near buckling hardly resist that; their small share keeps a slight skew from costing the restraint.
double BeamRestraint(const Joint& joint, Axis axis)
{
    constexpr double kColumnShare = 0.05;
    const Axis other = axis == Y ? Z : Y;
    const double aboutOther = joint.beamSum[other] + kColumnShare * joint.columnSum[other];
    const double evaded = joint.beamCoupling * SafeDivideTol(joint.beamCoupling, aboutOther, tol);
    return std::max(joint.beamSum[axis] - evaded, 0.0);
}

double StiffnessRatio(enKfactEndCond held, double beamSum, double columnSum, bool freeHinge)
{
    if (held == KFACT_END_FIXED) return kFixedG;
    if (held == KFACT_END_PINNED) return freeHinge ? kLargestG : kPinnedG;
    return IsZeroTol(beamSum, tol) ? kLargestG : std::min(columnSum / beamSum, kLargestG);
}

// Which of the bending axes count as braced.
std::array<bool, 2> BracedAxes(bool bracedX, bool bracedY, double beta)
{
    const double angle = std::fmod(std::fabs(beta), 180.0);
    const auto near = [angle](double value) { return IsLessTol(std::fabs(angle - value), 0.01, tol); };
    if (near(0) || near(180)) return {bracedX, bracedY};
    if (near(90)) return {bracedY, bracedX};
    return {bracedX || bracedY, bracedX || bracedY};
}

// The frame around one member.
class Surroundings
{
public:
    Surroundings(CDgnKfactCalcData& model, bool bracedX, bool bracedY)
        : m_model(model), m_braced{bracedX, bracedY}
    {
    }

    bool ChartFactors(uint32_t member, enMemb kind, Factors& K);

private:
    bool ReadGeometry(uint32_t member, Geometry& geometry);
    bool ReadStiffness(uint32_t member, ByAxis& stiffness);
    bool IsFixing(uint32_t node);
    EndConditions ReadEnds(uint32_t member, const Geometry& geometry, bool withReleases = true);
    Joint ReadJoint(const Geometry& designed, End end);

    CDgnKfactCalcData& m_model;
    bool m_braced[2];
    bool m_damaged = false;  // a value was delivered that no member can have
    std::vector<uint32_t> m_atJoint, m_atEnd;
};

bool Surroundings::ReadGeometry(uint32_t member, Geometry& geometry)
{
    double start[3] = {}, end[3] = {}, beta = 0.0;
    if (!m_model.GetEndNode(member, geometry.node[I], geometry.node[J]) ||
        !m_model.GetNodeCoordinate(geometry.node[I], start) ||
        !m_model.GetNodeCoordinate(geometry.node[J], end))
        return false;
    if (!m_model.GetMemberBetaAngle(member, beta)) beta = 0.0;
    if (!std::isfinite((platform::Point3(end) - start).Length() + beta)) m_damaged = true;
    return CDgnMathFunc::mathFrameLocalVector(start, end, beta, geometry.axes);
}

// EI / L about both axes.
bool Surroundings::ReadStiffness(uint32_t member, ByAxis& stiffness)
{
    double E = 0.0, Iy = 0.0, Iz = 0.0, L = 0.0;
    if (!m_model.GetMemberElasticModulus(member, E) || !m_model.GetMemberMomentOfInetia_y(member, Iy) ||
        !m_model.GetMemberMomentOfInetia_z(member, Iz) || !m_model.GetMemberLength(member, L))
        return false;
    if (!std::isfinite(E + Iy + Iz + L) || std::min({E, Iy, Iz, L}) < 0.0) m_damaged = true;
    stiffness = {SafeDivideTol(E * Iy, L, tol), SafeDivideTol(E * Iz, L, tol)};
    return true;
}

bool Surroundings::IsFixing(uint32_t node)
{
    m_atEnd.clear();
    m_model.GetNodeMemberList(node, m_atEnd);
    return std::any_of(m_atEnd.begin(), m_atEnd.end(), [this](uint32_t member) {
        enMemb kind = enMembNone;
        return m_model.GetMemberType(member, kind) && IsFixingKind(kind);
    });
}

EndConditions Surroundings::ReadEnds(uint32_t member, const Geometry& geometry, bool withReleases)
{
    int released[2 * Count] = {1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0};
    const bool hasReleases = withReleases && m_model.GetMemberBeamEndReleaseI(member, released);

    EndConditions ends;
    for (const End end : {I, J}) {
        Flags held = {};
        if (hasReleases) {  // in the member's axes already
            for (int dof = 0; dof < Count; ++dof) held[dof] = !released[(end == I ? 0 : Count) + dof];
            ends.hinge[end][Y] = !held[Ry];
            ends.hinge[end][Z] = !held[Rz];
        } else {
            m_model.GetNodeSupport(geometry.node[end], held.data());
            if (held != Flags{}) held = ToLocal(held, geometry.axes);
        }
        const bool fixing = IsFixing(geometry.node[end]);
        ends.held[end][Y] = fixing ? KFACT_END_FIXED : Condition(held[Dx], held[Dz], held[Ry]);
        ends.held[end][Z] = fixing ? KFACT_END_FIXED : Condition(held[Dx], held[Dy], held[Rz]);
    }
    return ends;
}

Joint Surroundings::ReadJoint(const Geometry& designed, End end)
{
    const uint32_t node = designed.node[end];
    m_atJoint.clear();
    m_model.GetNodeMemberList(node, m_atJoint);

    Joint joint;
    for (const uint32_t member : m_atJoint) {
        enMemb kind = enMembNone;
        if (!m_model.GetMemberType(member, kind) || !IsOneOf(kind, enMembBeam, enMembColumn)) continue;
        const bool beam = kind == enMembBeam;
        ++(beam ? joint.beams : joint.columns);

        ByAxis stiffness;
        Geometry geometry;
        if (!ReadStiffness(member, stiffness) || !ReadGeometry(member, geometry)) continue;
        if (beam) {
            const EndConditions ends = ReadEnds(member, geometry);
            const End near = geometry.node[I] == node ? I : J, far = near == I ? J : I;
            for (const Axis axis : {Y, Z}) {
                stiffness[axis] *= FarEndFactor(m_braced[axis], ends.held[near][axis], ends.held[far][axis]);
                if (ends.hinge[near][axis]) stiffness[axis] = 0.0;  // no moment reaches the joint
            }
        }
        ByAxis& sum = beam ? joint.beamSum : joint.columnSum;
        const double *y = designed.axes[1], *z = designed.axes[2];
        sum[Y] += StiffnessAbout(y, y, stiffness, geometry);
        sum[Z] += StiffnessAbout(z, z, stiffness, geometry);
        if (beam) joint.beamCoupling += StiffnessAbout(y, z, stiffness, geometry);
        if (!std::isfinite(sum[Y] + sum[Z])) m_damaged = true;
    }
    return joint;
}

bool Surroundings::ChartFactors(uint32_t member, enMemb kind, Factors& K)
{
    Geometry geometry;
    if (!ReadGeometry(member, geometry)) return false;
    const Joint joint[2] = {ReadJoint(geometry, I), ReadJoint(geometry, J)};
    if (m_damaged) return false;
    const EndConditions ends = ReadEnds(member, geometry);
    // A column's releases don't stiffen the supports and joints that hold it.
    const EndConditions surroundings =
        kind == enMembColumn ? ReadEnds(member, geometry, /*withReleases=*/false) : ends;
    const bool released = m_model.ExistBeamEndRelease(member);

    for (const Axis axis : {Y, Z}) {
        const auto G = [&](End end, bool freeHinge) {
            const double beams = BeamRestraint(joint[end], axis), columns = joint[end].columnSum[axis];
            return std::max(StiffnessRatio(ends.held[end][axis], beams, columns, freeHinge),
                            StiffnessRatio(surroundings.held[end][axis], beams, columns, false));
        };
        // For both ends, the braced case looks at node I and the sway case at node J.
        const bool noBeam = released && joint[I].beams == 0, lastColumn = released && joint[J].columns == 1;
        K.braced[axis] = BracedKfactor(G(I, noBeam), G(J, noBeam));
        K.sway[axis] = SwayKfactor(G(I, lastColumn), G(J, lastColumn));
    }
    return true;
}

}  // namespace

bool CDgnAutoKfactor::CalcKfactor(CDgnKfactCalcData* model, const uint32_t& member, double* kY, double* kZ)
{
    m_pData = model;
    if (kY) *kY = 1.0;
    if (kZ) *kZ = 1.0;
    if (!m_pData || !kY || !kZ) return false;

    enDgn design = enDgnNone;
    enMemb kind = enMembNone;
    if (!m_pData->GetMemberDgnType(member, design) || !m_pData->GetMemberType(member, kind)) return false;
    if (design == enDgnNone) return false;

    const bool bracedX = m_pData->IsXBraced(), bracedY = m_pData->IsYBraced();
    Factors K = {};
    if (design == enDgnConcrete && kind == enMembWall)
        K = {.braced = {0.8, 0.8}, .sway = {2.0, 2.0}};
    else if (!IsOneOf(kind, enMembBeam, enMembColumn))
        return true;
    else if (!Surroundings(*m_pData, bracedX, bracedY).ChartFactors(member, kind, K))
        return false;

    double beta = 0.0;
    if (!m_pData->GetMemberBetaAngle(member, beta)) beta = 0.0;
    if (!std::isfinite(beta)) return false;
    const auto braced = BracedAxes(bracedX, bracedY, beta);
    *kY = braced[Y] ? K.braced[Y] : K.sway[Y];
    *kZ = braced[Z] ? K.braced[Z] : K.sway[Z];
    return true;
}
