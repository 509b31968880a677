// The rectangles of the walls, and the joints where they meet.
#include <optional>

#include "keldra/keldra_tolerance.h"
#include "keldra/rc/wall_group/wall_plan.h"

namespace wall_plan {
namespace {

// Builds a rectangle round each wall line and finds the joints where walls meet at enough of an
// angle. Candidates come first from walls ending at a common point, then from pairs where one ends
// on the other or both cross. A candidate's zone is the common piece of the lengthened rectangles
// of two of its walls, and without a zone it's dropped. Angles and lengths must be set before the
// rectangles are made, and these before the joints. A joint keeps its walls and their places in
// two lists matched by index, so both are reordered together.
constexpr double tol = DGN_TOLERANCE;

double WithoutNoise(double x)
{
    return IsZeroTol(x, tol) ? 0.0 : x;
}

bool IsParallelWall(const DWG_BASIC_INFO& a, const DWG_BASIC_INFO& b)
{
    return IsParallel(a.ptStart, a.ptEnd, b.ptStart, b.ptEnd);
}

bool CanJoin(const DWG_BASIC_INFO& a, const DWG_BASIC_INFO& b)
{
    return !IsParallelWall(a, b) && IsAngleApart(a.dAngle, b.dAngle);
}

int64_t FindJointByPoint(const Joints& joints, const T_POINT2D& p)
{
    for (int64_t i = 0; i < joints.GetSize(); ++i)
        if (IsSamePoint(joints[i].pt, p)) return i;
    return -1;
}

Joint NewJoint(Joint::Type type, const T_POINT2D& p, CArray<int> walls, CArray<int> places)
{
    return {type, true, p, std::move(walls), std::move(places), {}, {}};
}

void SwapWalls(Joint& joint, int64_t a, int64_t b)
{
    std::swap(joint.aJointWall[a], joint.aJointWall[b]);
    std::swap(joint.aJointEnd[a], joint.aJointEnd[b]);
}

// One joint per point at which walls end.
Joints JointsAtEnds(const Walls& walls)
{
    Joints joints;
    for (int i = 0; i < walls.GetSize(); ++i) {
        for (const Joint::Place place : {Joint::AtStart, Joint::AtEnd}) {
            const T_POINT2D& p = place == Joint::AtStart ? walls[i].ptStart : walls[i].ptEnd;
            int64_t j = FindJointByPoint(joints, p);
            // The first wall end found fixes the point of the joint, and later ends at the same
            // point are added to it. A free end leaves a joint with one wall, which
            // ChooseZoneWalls turns down.
            if (j < 0) j = joints.Add(NewJoint(Joint::EndJoint, p, {}, {}));
            joints[j].aJointWall.Add(i);
            joints[j].aJointEnd.Add(place);
        }
    }
    return joints;
}

// Of equally thick walls the later comes first.
void SortThickestFirst(const Walls& walls, Joint& joint)
{
    std::vector<std::pair<int, int>> members;
    for (int64_t r = 0; r < joint.aJointWall.GetSize(); ++r)
        members.emplace_back(joint.aJointWall[r], joint.aJointEnd[r]);
    SortBy(members.begin(), members.end(), [&walls](const auto& m) { return walls[m.first].dThick; });
    // The list is sorted by rising thickness and written back from the rear, which puts the
    // thickest at index 0. Walls 0, 1, 2 with 200, 300, 300 end up as 2, 1, 0.
    for (int64_t r = joint.aJointWall.GetUpperBound(); const auto& [wall, place] : members) {
        joint.aJointWall[r] = wall;
        joint.aJointEnd[r--] = place;
    }
}

// Brings two walls that can form a joint to the front; false when there are none.
bool ChooseZoneWalls(const Walls& walls, Joint& joint)
{
    if (joint.aJointWall.GetSize() > 2) SortThickestFirst(walls, joint);
    for (int64_t r = 1; r < joint.aJointWall.GetSize(); ++r) {
        // Partners are sought for the wall at index 0 only; if it can join none of the others, the
        // joint is given up.
        if (!CanJoin(walls[joint.aJointWall[0]], walls[joint.aJointWall[r]])) continue;
        // Index 1 is where the zone and the corner bars look for the second wall.
        SwapWalls(joint, 1, r);
        return true;
    }
    return false;
}

// The T joint or the crossing of two walls.
std::optional<Joint> JointAlong(const Walls& walls, int i, int j)
{
    // Either wall may be the one that ends on the other, so both orders are tried. The abutting
    // wall goes first in the joint.
    for (const auto& [abutting, through] : {std::pair(i, j), std::pair(j, i)}) {
        const T_POINT2D &a = walls[through].ptStart, &b = walls[through].ptEnd;
        for (const Joint::Place place : {Joint::AtStart, Joint::AtEnd}) {
            const T_POINT2D& p = place == Joint::AtStart ? walls[abutting].ptStart : walls[abutting].ptEnd;
            if (CDgnMathFunc::mathIsPointOfLine2D(a.x, a.y, b.x, b.y, p.x, p.y, false))
                return NewJoint(Joint::TJoint, p, {abutting, through}, {place, Joint::Inside});
        }
    }
    const T_POINT2D &a1 = walls[i].ptStart, &a2 = walls[i].ptEnd, &b1 = walls[j].ptStart,
                    &b2 = walls[j].ptEnd;
    const double a[2][2] = {{a1.x, a1.y}, {a2.x, a2.y}}, b[2][2] = {{b1.x, b1.y}, {b2.x, b2.y}};
    double p[2];
    if (!CDgnMathFunc::mathIntersect_ccw2D(a1, a2, b1, b2) || !CDgnMathFunc::mathLineLineCross2D(a, b, p))
        return std::nullopt;
    // No end was found on the other wall above, so the point counts as inside both.
    return NewJoint(Joint::Crossing, {p[0], p[1]}, {i, j}, {Joint::Inside, Joint::Inside});
}

bool AreJoined(const Joints& joints, int i, int j)
{
    return std::ranges::any_of(joints, [i, j](const Joint& joint) {
        // Every wall of a joint counts, not just the two that give the zone: with walls 0, 1 and 2
        // ending at one point, the pair 0 and 2 is joined as well.
        return std::ranges::count(joint.aJointWall, i) && std::ranges::count(joint.aJointWall, j);
    });
}

// Tries the further walls in turn as the second one; false when none gives a zone.
bool MakeZone(const Walls& walls, const CArray<DWG_WALL_PNT_EXT>& extended, Joint& joint)
{
    const int first = joint.aJointWall[0];
    for (int64_t r = 1; r < joint.aJointWall.GetSize(); ++r) {
        if (IsParallelWall(walls[first], walls[joint.aJointWall[r]])) continue;
        // The wall swapped out moves to a position already passed, so each wall is tried once. The
        // partner that gave the zone stays at index 1.
        SwapWalls(joint, 1, r);
        // The lengthened rectangles are needed to fill a corner. Two walls 200 thick that meet at
        // a right angle with their centre lines share only 100 by 100 in their plain rectangles,
        // but the full 200 by 200 in these.
        joint.zone = CommonPiece(Corners(extended[first]), Corners(extended[joint.aJointWall[1]]));
        if (!joint.zone.IsEmpty()) return true;
    }
    return false;
}

}  // namespace

double GetLineAngle(const T_POINT2D& a, const T_POINT2D& b)
{
    // Without the clean-up, a wall running towards -x with a y difference of -1e-12 would get
    // about -180 instead of 180.
    return std::atan2(WithoutNoise(b.y - a.y), WithoutNoise(b.x - a.x)) * 180.0 / CDgnMathFunc::Get_pi();
}

void CalcWallAngleLength(Walls& walls)
{
    for (DWG_BASIC_INFO& wall : walls) {
        wall.dAngle = WithoutNoise(GetLineAngle(wall.ptStart, wall.ptEnd));
        wall.dLength = Distance(wall.ptStart, wall.ptEnd);
    }
}

T_POLYGON2D MakeRectCorners(double uStart, double uEnd, double halfWidth, double angle,
                            const T_POINT2D& origin)
{
    return {InFrame(origin, angle, uStart, -halfWidth), InFrame(origin, angle, uEnd, -halfWidth),
            InFrame(origin, angle, uEnd, halfWidth), InFrame(origin, angle, uStart, halfWidth)};
}

void MakeWallRectangles(const Walls& walls, CArray<DWG_WALL_PNT>& rectangles,
                        CArray<DWG_WALL_PNT_EXT>& extended)
{
    rectangles.RemoveAll();
    extended.RemoveAll();
    for (const DWG_BASIC_INFO& wall : walls) {
        const double L = wall.dLength, half = wall.dThick * 0.5;
        const T_POLYGON2D c = MakeRectCorners(0.0, L, half, wall.dAngle, wall.ptStart);
        DWG_WALL_MULTIOUT whole{c};
        // Only the outline is sorted; the four corners stored beside it keep their order from the
        // start of the wall.
        if (IsEqualAbsTol(wall.dAngle, 90.0, tol)) SortRectCorners(whole.aPoint);
        rectangles.Add({c[0], c[1], c[2], c[3], {whole}, {}});

        // Adds the wall's length at both ends: a wall of length 4 runs from -4 to 8.
        const T_POLYGON2D e = MakeRectCorners(-L, 2.0 * L, half, wall.dAngle, wall.ptStart);
        extended.Add({e[0], e[1], e[2], e[3]});
    }
}

bool IsParallel(const T_POINT2D& a1, const T_POINT2D& a2, const T_POINT2D& b1, const T_POINT2D& b2)
{
    double ax = a1.x - a2.x, ay = a1.y - a2.y, bx = b1.x - b2.x, by = b1.y - b2.y;
    CDgnMathFunc::mathNormalize2D(ax, ay);
    CDgnMathFunc::mathNormalize2D(bx, by);
    // The cross product of unit vectors is the sine of the angle between them, so 0.01 allows
    // about 0.57 degrees. Opposite directions count as parallel too.
    return IsLessEqualTol(std::fabs(CDgnMathFunc::mathCross2D(ax, ay, bx, by)), 0.01, tol);
}

bool IsAngleApart(double a, double b)
{
    // With equal signs the plain difference will do: 30 and 33 are 3 apart, too little for a
    // joint.
    if (!IsNegativeTol(a * b, tol)) return !(std::fabs(a - b) < 5.0);
    const double s = std::fabs(a) + std::fabs(b);
    // With opposite signs the sum of the sizes is the difference. For 178 and -179 it is 357,
    // nearly a full turn, so the walls run almost the same way.
    return !(s < 10.0 || (s > 175.0 && s < 180.0) || (s > 355.0 && s < 365.0));
}

void MakeWallJoints(const Walls& walls, Joints& joints, const CArray<DWG_WALL_PNT_EXT>& extended)
{
    Joints found;
    // Joints at common ends go in first, because the search over pairs below skips walls they
    // already join.
    for (Joint& joint : JointsAtEnds(walls))
        if (ChooseZoneWalls(walls, joint)) found.Add(std::move(joint));

    for (int i = 0; i < walls.GetSize(); ++i) {
        for (int j = i + 1; j < walls.GetSize(); ++j) {
            if (!CanJoin(walls[i], walls[j])) continue;
            const std::optional<Joint> joint = JointAlong(walls, i, j);
            // Walls that share an end can also pass the test for a T joint, which would give the
            // same corner a second joint.
            if (joint && !AreJoined(found, i, j)) found.Add(*joint);
        }
    }

    for (Joint& joint : found)
        if (MakeZone(walls, extended, joint)) joints.Add(std::move(joint));
}

}  // namespace wall_plan
