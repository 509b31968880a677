// The part of a wall group that acts together in one direction: its webs, and flanges beside their joints.
#include "keldra/keldra_tolerance.h"
#include "keldra/rc/wall_group/wall_plan.h"

namespace wall_plan {
namespace {

// Collects, for each of two directions, the parts of the plan that act together and unites them
// into outlines. Walls that run close enough to the direction are webs and go in with all their
// pieces; other walls give only limited strips beside their joints, and the zones of joints with a
// web are added as well. Webs must be marked for all walls before the strips are made, since a
// joint within a wall counts only when one of its walls is a web. The rectangles must already be
// split at the joints.
constexpr double tol = DGN_TOLERANCE;

enum class Webs
{
    AlongX,
    AlongY
};

// The angle from the x axis, 0 to 90.
double Slope(double angle)
{
    // Folds directions that differ by half a turn together: 150 gives 30, and -100 gives 80.
    return std::min(std::fabs(angle), 180.0 - std::fabs(angle));
}

bool IsInDirectionBand(double angle, Webs webs)
{
    // A slope of 30 still counts as along x, while 60 is not yet along y. A wall at 45 is in
    // neither band.
    return webs == Webs::AlongY ? Slope(angle) - 60.0 >= tol : Slope(angle) - 30.0 < tol;
}

// Without a web, the wall nearest to the band becomes one.
void EnsureEffectiveDirection(const Walls& walls, CArray<DWG_EFFAREA_INFO>& infos, Webs webs)
{
    if (std::ranges::any_of(infos, &DWG_EFFAREA_INFO::bWeb)) return;
    const auto gap = [webs](const DWG_BASIC_INFO& wall) {
        return std::fabs(Slope(wall.dAngle) - (webs == Webs::AlongY ? 60.0 : 30.0));
    };
    // For webs along y, slopes of 10 and 50 have gaps of 50 and 10, so the second wall is taken;
    // on a tie it's the first. `walls` must not be empty.
    infos[std::ranges::min_element(walls, {}, gap) - walls.begin()].bWeb = true;
}

bool HasWeb(const Joint& joint, const CArray<DWG_EFFAREA_INFO>& infos)
{
    return std::ranges::any_of(joint.aJointWall, [&infos](int wall) { return infos[wall].bWeb; });
}

// The ends of wall w and the joints between them, from its start.
void MakeStations(const Walls& walls, const Joints& joints, int w, CArray<DWG_EFFAREA_INFO>& infos)
{
    DWG_EFFAREA_INFO& info = infos[w];
    info.start.pt = walls[w].ptStart;
    info.end.pt = walls[w].ptEnd;
    for (int k = 0; k < joints.GetSize(); ++k) {
        const Joint& joint = joints[k];
        for (int64_t r = 0; r < joint.aJointWall.GetSize(); ++r) {
            if (joint.aJointWall[r] != w) continue;
            switch (joint.aJointEnd[r]) {
                case Joint::AtStart: info.start.Set(true, k, walls[w].ptStart); break;
                case Joint::AtEnd: info.end.Set(true, k, walls[w].ptEnd); break;
                default: info.aStation.Add({HasWeb(joint, infos), k, joint.pt});
            }
        }
    }
    SortBy(info.aStation.begin(), info.aStation.end(),
           [&info](const DWG_PNT_INFO& station) { return Distance(info.start.pt, station.pt); });
    // The two ends are put round the sorted joints afterwards, so they stay first and last
    // whatever the distances are.
    info.aStation.InsertAt(0, info.start);
    info.aStation.Add(info.end);
}

void AddFlanges(const DWG_BASIC_INFO& wall, const CArray<DWG_PNT_INFO>& stations, const Joints& joints,
                CArray<T_POLYGON2D>& polygons)
{
    const auto add = [&](const DWG_PNT_INFO& from, const DWG_PNT_INFO& towards, double angle) {
        // Towards another joint a strip gets only half the distance, leaving the other half to the
        // strip from there. With a height of 3000 and a distance of 1000, that is min(750, 500) =
        // 500 between joints, but 750 towards a free end.
        const double share = towards.nJoint < 0 ? 1.0 : 0.5;
        const double length = std::min(0.25 * wall.dHeight, share * Distance(from.pt, towards.pt));
        if (!IsPositiveTol(length, tol)) return;
        T_POLYGON2D flange = MakeRectCorners(0.0, length, wall.dThick * 0.5, angle, from.pt);
        // The strip starts at the joint's own point, so the part within the joint zone is cut
        // away.
        if (SubtractFromRect(flange, joints[from.nJoint].zone)) polygons.Add(flange);
    };
    for (int64_t s = 0; s < stations.GetSize(); ++s) {
        if (!stations[s].bActive) continue;
        if (s > 0) add(stations[s], stations[s - 1], wall.dAngle + 180.0);
        if (s < stations.GetUpperBound()) add(stations[s], stations[s + 1], wall.dAngle);
    }
}

void MakeZones(const Walls& walls, const CArray<DWG_WALL_PNT>& rectangles, const Joints& joints, Webs webs,
               Outlines& out)
{
    CArray<DWG_EFFAREA_INFO> infos;
    infos.SetSize(walls.GetSize());
    // Needs a loop of its own: HasWeb looks at the other walls of a joint too, whatever their
    // index.
    for (int w = 0; w < walls.GetSize(); ++w) infos[w].bWeb = IsInDirectionBand(walls[w].dAngle, webs);
    EnsureEffectiveDirection(walls, infos, webs);

    CArray<T_POLYGON2D> polygons;
    for (int w = 0; w < walls.GetSize(); ++w) {
        if (infos[w].bWeb) {
            const Outlines& outlines = rectangles[w].aOutline;
            for (int64_t q = 1; q < outlines.GetSize(); ++q) polygons.Add(outlines[q].aPoint);
        } else {
            MakeStations(walls, joints, w, infos);
            AddFlanges(walls[w], infos[w].aStation, joints, polygons);
        }
    }
    for (const Joint& joint : joints)
        if (HasWeb(joint, infos)) polygons.Add(joint.zone);
    UnionPolygons(polygons, out);
}

}  // namespace

void MakeEffectiveZones(const Walls& walls, const CArray<DWG_WALL_PNT>& rectangles, const Joints& joints,
                        Outlines& effOutX, Outlines& effOutY)
{
    // The names cross: effOutX is built from the webs along y, effOutY from those along x.
    MakeZones(walls, rectangles, joints, Webs::AlongY, effOutX);
    MakeZones(walls, rectangles, joints, Webs::AlongX, effOutY);
}

}  // namespace wall_plan
