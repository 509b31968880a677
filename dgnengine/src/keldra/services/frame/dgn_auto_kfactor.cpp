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
enum Axis : int
{
    X,
    Y,
    Z
};
constexpr Axis kBendingAxes[] = {Y, Z};
enum Chart : int
{
    Braced,
    Sway
};

using Flags = std::array<int, Count>;
using ByAxis = std::array<double, 3>;

struct Geometry
{
    uint32_t node[2] = {};
    double axes[3][3] = {};
};

// How a member's ends are held, by end and axis.
struct EndConditions
{
    enKfactEndCond held[2][3] = {};
};

// In the member's axes, end I first.
struct Releases
{
    bool any = false;
    int flags[2 * Count] = {1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0};

    bool At(End end, int dof) const { return any && flags[(end == I ? 0 : Count) + dof]; }
    bool IsHinge(End end, Axis axis) const { return At(end, axis == Y ? Ry : Rz); }
    bool HasHinge(Axis axis) const { return IsHinge(I, axis) || IsHinge(J, axis); }
    // Whether an end can slide across the member as it bends about the axis.
    bool Slides(Axis axis) const
    {
        const int shear = axis == Y ? Dz : Dy;
        return At(I, shear) || At(J, shear);
    }
};

// Sums of EI / L at a node: the moment about one axis of the designed member per rotation about another.
struct Stiffness
{
    double about[3][3] = {};

    void Add(const ByAxis& stiffness, const Geometry& member, const Geometry& designed)
    {
        for (const Axis own : kBendingAxes) {
            const platform::Point3 axis = member.axes[own];
            const ByAxis share = {axis.Dot(designed.axes[X]), axis.Dot(designed.axes[Y]),
                                  axis.Dot(designed.axes[Z])};
            for (int a = 0; a < 3; ++a)
                for (int b = 0; b < 3; ++b) about[a][b] += stiffness[own] * share[a] * share[b];
        }
    }
};

struct Joint
{
    Stiffness beams, columns;
    // Of them, what resists a rotation of the joint: the beams by Chart, the columns in the braced one.
    Stiffness beamRestraint[2], columnRestraint;
    int beamCount = 0, columnCount = 0;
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
double FarEndFactor(Chart chart, enKfactEndCond near, enKfactEndCond far)
{
    if (far == KFACT_END_FRAMED) return 1.0;
    if (near == KFACT_END_FIXED) return 0.0;
    if (far == KFACT_END_FIXED) return chart == Braced ? 2.0 : 2.0 / 3.0;
    return chart == Braced ? 1.5 : 0.5;
}

// The restraint about one axis while the joint may turn about the others, X only if it twists: it evades
// skewed members so. Members near buckling hardly resist that; their small share keeps a slight skew from
// costing the restraint.
double Restraint(Stiffness restraint, const Stiffness& buckling, Axis axis, bool twists)
{
    constexpr double kBucklingShare = 0.05;
    auto& about = restraint.about;
    for (const Axis other : {X, Y, Z}) {
        if (other == axis || (other == X && !twists)) continue;
        const ByAxis coupling = {about[X][other], about[Y][other], about[Z][other]};
        const double aboutOther = coupling[other] + kBucklingShare * buckling.about[other][other];
        for (int a = 0; a < 3; ++a) {
            const double turn = SafeDivideTol(coupling[a], aboutOther, tol);
            for (int b = 0; b < 3; ++b) about[a][b] -= turn * coupling[b];
        }
    }
    return std::max(about[axis][axis], 0.0);
}

// The stiffness ratio at a joint without supports: what buckles there over what restrains it. A beam with
// sway has that of the columns: its ends don't rise or sink, so that any K of the sway chart is safe for it
// upright.
double JointRatio(const Joint& joint, enMemb designed, Chart chart, Axis axis)
{
    const bool beam = designed == enMembBeam, beamBuckles = beam && chart == Braced;
    const Stiffness& buckling = beamBuckles ? joint.beams : joint.columns;
    Stiffness holding = beamBuckles ? joint.columnRestraint : joint.beamRestraint[chart];
    // Columns resist their twist at least as thin open sections do. Without it, a column slightly out of
    // plumb would lose the restraint of beams that are hinged about z.
    constexpr double kTwistShare = 1e-4;
    if (!beam) holding.about[X][X] += kTwistShare * (buckling.about[Y][Y] + buckling.about[Z][Z]);
    const double restraint = Restraint(holding, buckling, axis, !beam || beamBuckles);
    if (IsZeroTol(restraint, tol)) return kLargestG;
    return std::min(buckling.about[axis][axis] / restraint, kLargestG);
}

double StiffnessRatio(enKfactEndCond held, double jointRatio, double hingeRatio)
{
    if (held == KFACT_END_FIXED) return kFixedG;
    return held == KFACT_END_PINNED ? hingeRatio : jointRatio;
}

// The chart of each bending axis.
std::array<Chart, 3> Charts(bool bracedX, bool bracedY, double beta)
{
    const double angle = std::fmod(std::fabs(beta), 180.0);
    const auto near = [angle](double value) { return IsLessTol(std::fabs(angle - value), 0.01, tol); };
    const Chart alongX = bracedX ? Braced : Sway, alongY = bracedY ? Braced : Sway;
    if (near(0) || near(180)) return {Sway, alongX, alongY};
    if (near(90)) return {Sway, alongY, alongX};
    const Chart both = bracedX && bracedY ? Braced : Sway;
    return {Sway, both, both};
}

// The frame around one member.
class Surroundings
{
public:
    explicit Surroundings(CDgnKfactCalcData& model) : m_model(model) {}

    bool ChartFactors(uint32_t member, enMemb kind, const std::array<Chart, 3>& charts, ByAxis& K);

private:
    bool ReadGeometry(uint32_t member, Geometry& geometry);
    bool ReadStiffness(uint32_t member, ByAxis& stiffness);
    bool IsFixing(uint32_t node);
    Releases ReadReleases(uint32_t member);
    EndConditions ReadEnds(const Geometry& geometry, const Releases& releases = {});
    Joint ReadJoint(const Geometry& designed, End end);

    CDgnKfactCalcData& m_model;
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
    stiffness = {0.0, SafeDivideTol(E * Iy, L, tol), SafeDivideTol(E * Iz, L, tol)};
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

Releases Surroundings::ReadReleases(uint32_t member)
{
    Releases releases;
    releases.any = m_model.GetMemberBeamEndReleaseI(member, releases.flags);
    return releases;
}

// Releases take the place of the supports at both ends.
EndConditions Surroundings::ReadEnds(const Geometry& geometry, const Releases& releases)
{
    EndConditions ends;
    for (const End end : {I, J}) {
        Flags held = {};
        if (releases.any) {
            for (int dof = 0; dof < Count; ++dof) held[dof] = !releases.At(end, dof);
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
        ++(beam ? joint.beamCount : joint.columnCount);

        ByAxis stiffness;
        Geometry geometry;
        if (!ReadStiffness(member, stiffness) || !ReadGeometry(member, geometry)) continue;
        Stiffness& sum = beam ? joint.beams : joint.columns;
        sum.Add(stiffness, geometry, designed);
        if (!std::isfinite(sum.about[X][X] + sum.about[Y][Y] + sum.about[Z][Z])) m_damaged = true;

        const Releases releases = ReadReleases(member);
        const End near = geometry.node[I] == node ? I : J, far = near == I ? J : I;
        for (const Axis axis : kBendingAxes)
            if (releases.IsHinge(near, axis) || releases.Slides(axis)) stiffness[axis] = 0.0;
        if (!beam) {
            joint.columnRestraint.Add(stiffness, geometry, designed);
            continue;
        }
        const EndConditions ends = ReadEnds(geometry);
        for (const Chart chart : {Braced, Sway}) {
            ByAxis restraint = stiffness;
            for (const Axis axis : kBendingAxes)
                restraint[axis] *=
                    FarEndFactor(chart, ends.held[near][axis],
                                 releases.IsHinge(far, axis) ? KFACT_END_PINNED : ends.held[far][axis]);
            joint.beamRestraint[chart].Add(restraint, geometry, designed);
        }
    }
    return joint;
}

bool Surroundings::ChartFactors(uint32_t member, enMemb kind, const std::array<Chart, 3>& charts, ByAxis& K)
{
    Geometry geometry;
    if (!ReadGeometry(member, geometry)) return false;
    const Joint joint[2] = {ReadJoint(geometry, I), ReadJoint(geometry, J)};
    if (m_damaged) return false;
    const Releases releases = ReadReleases(member);
    const EndConditions ends = ReadEnds(geometry, releases);
    const EndConditions surroundings = releases.any ? ReadEnds(geometry) : ends;
    const bool released = m_model.ExistBeamEndRelease(member);

    for (const Axis axis : kBendingAxes) {
        const Chart chart = charts[axis];
        // For both ends, the braced case looks at node I and the sway case at node J.
        const bool freeHinge = (released || (kind == enMembColumn && releases.HasHinge(axis))) &&
                               (chart == Braced ? joint[I].beamCount == 0 : joint[J].columnCount == 1);
        const auto G = [&](End end) {
            const double atJoint = JointRatio(joint[end], kind, chart, axis);
            const double own =
                StiffnessRatio(ends.held[end][axis], atJoint, freeHinge ? kLargestG : kPinnedG);
            // Releases don't stiffen the supports and joints that hold the member.
            if (kind == enMembBeam && chart == Sway) return own;
            return std::max(own, StiffnessRatio(surroundings.held[end][axis], atJoint, kPinnedG));
        };
        K[axis] = chart == Braced ? BracedKfactor(G(I), G(J)) : SwayKfactor(G(I), G(J));
    }
    return std::isfinite(K[Y] + K[Z]);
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

    const bool wall = design == enDgnConcrete && kind == enMembWall;
    if (!wall && !IsOneOf(kind, enMembBeam, enMembColumn)) return true;

    double beta = 0.0;
    if (!m_pData->GetMemberBetaAngle(member, beta)) beta = 0.0;
    if (!std::isfinite(beta)) return false;
    const auto charts = Charts(m_pData->IsXBraced(), m_pData->IsYBraced(), beta);
    ByAxis K = {};
    if (wall)
        for (const Axis axis : kBendingAxes) K[axis] = charts[axis] == Braced ? 0.8 : 2.0;
    else if (!Surroundings(*m_pData).ChartFactors(member, kind, charts, K))
        return false;
    *kY = K[Y];
    *kZ = K[Z];
    return true;
}
