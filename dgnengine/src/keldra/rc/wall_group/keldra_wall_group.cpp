// Properties, resultant forces and the entry operations of the plan geometry of a wall group.
#include "keldra/keldra_wall_group.h"

#include "keldra/keldra_tolerance.h"
#include "keldra/rc/wall_group/wall_plan.h"

using namespace wall_plan;

namespace {

// Computes the area and centroid of one wall or of a group, moves the forces of the walls to the
// group's centroid, and drives the steps that turn wall lines into outlines, bars and effective
// zones. The force sum builds on the group property, which in turn adds up the properties of
// single walls. The drawing run hands its walls, rectangles and joints from step to step, so its
// calls depend on their order. Picking bars by zone and chaining loose edges into outlines are
// entries of their own, working on what the caller passes in.
bool IsFinite(const DGN_WG_SECT_D& wall)
{
    const auto& [start, end] = wall.ptWall;
    // One product carries NaN or infinity from a coordinate or the thickness; even an infinite
    // length times zero thickness gives NaN and is caught.
    return std::isfinite(CDgnMathFunc::mathLength(start[0], start[1], end[0], end[1]) * wall.dThick);
}

// Squares of the lengths are numbers too.
bool IsFinite(const DWG_BASIC_INFO& wall)
{
    // A comparison with NaN is false, so this one test turns down NaN, infinity and huge values
    // alike. The square of 1e100 is 1e200, still within the range of a double.
    return std::ranges::all_of(
        std::initializer_list<double>{wall.ptStart.x, wall.ptStart.y, wall.ptEnd.x, wall.ptEnd.y, wall.dCover,
                                      wall.dThick, wall.dBarSpace, wall.dEndBarSpace, wall.dHeight},
        [](double x) { return std::fabs(x) < 1e100; });
}

// Takes the first edge, and every edge that continues the line, out of the list.
T_POLYGON2D TakeChain(CArray<DWG_LINE>& edges)
{
    if (edges.IsEmpty()) return {};
    // The first edge is still in the list here. The first pass finds it through this start point
    // and adds its other end, so it needs no case of its own.
    T_POLYGON2D chain = {edges[0].ptStart};
    for (;;) {
        const T_POINT2D last = chain[chain.GetUpperBound()];
        const DWG_LINE* next = std::ranges::find_if(
            edges, [&last](const DWG_LINE& edge) { return edge.ptStart == last || edge.ptEnd == last; });
        if (next == edges.end()) return chain;
        // An edge may be stored in either direction. A square with corners A, B, C, D comes out as
        // A, B, C, D, A, since its last edge leads back to the start.
        chain.Add(next->ptStart == last ? next->ptEnd : next->ptStart);
        // The new point is read before this, because after the removal `next` no longer refers to
        // the same edge. One edge goes in each pass, which also ends the loop.
        edges.RemoveAt(next - edges.begin());
    }
}

// Gives a chain that was left open its closing side; one that already returns to its start gains
// only a side of zero length.
T_POLYGON2D Closed(const T_POLYGON2D& chain)
{
    T_POLYGON2D closed = chain;
    closed.Add(chain[0]);
    return closed;
}

bool IsPolygonInside(const T_POLYGON2D& outer, const T_POLYGON2D& inner)
{
    // Tests the corners of the inner outline, not its sides.
    return std::ranges::all_of(inner, [&outer](const T_POINT2D& p) { return IsInside(p, outer, false); });
}

DWG_REBAR_MULTI BarsInZones(const CArray<DWG_REBAR_MULTI>& groups, const Outlines& zones)
{
    DWG_REBAR_MULTI result;
    for (const DWG_REBAR_MULTI& group : groups) {
        for (const DWG_REBAR& bar : group.aRebarList) {
            const auto holds = [&bar](const DWG_WALL_MULTIOUT& zone) {
                return IsInside(bar.pt, zone.aPoint, true);
            };
            // Asking for any zone, instead of looping over the zones, adds a bar once even where
            // zones overlap.
            if (std::ranges::any_of(zones, holds)) result.aRebarList.Add(bar);
        }
    }
    return result;
}

}  // namespace

CKeldra_WallGroup::~CKeldra_WallGroup() = default;

bool CKeldra_WallGroup::Calc_WallProperty(const DGN_WG_SECT_D& wall, double property[WallProperty::Count])
{
    if (!property) return false;
    // Cleared before the other checks, so a wall that is turned down leaves zeros. The group sum
    // relies on this.
    std::fill_n(property, WallProperty::Count, 0.0);
    const auto& [start, end] = wall.ptWall;
    const double length = CDgnMathFunc::mathLength(start[0], start[1], end[0], end[1]);
    if (length == 0.0 || !IsFinite(wall)) return false;
    property[WallProperty::Area] = length * wall.dThick;
    property[WallProperty::CentroidX] = (start[0] + end[0]) / 2.0;
    property[WallProperty::CentroidY] = (start[1] + end[1]) / 2.0;
    return true;
}

bool CKeldra_WallGroup::Calc_WallGroupProperty(const CArray<DGN_WG_SECT_D>& walls,
                                               double property[WallProperty::Count])
{
    using namespace WallProperty;
    if (!property) return false;
    std::fill_n(property, Count, 0.0);
    double A = 0, Ax = 0, Ay = 0;
    for (const DGN_WG_SECT_D& wall : walls) {
        if (!IsFinite(wall)) return false;
        double own[Count];
        // The result can be ignored: what still fails here is a wall of zero length, and its zeros
        // add nothing to the sums.
        Calc_WallProperty(wall, own);
        A += own[WallProperty::Area];
        Ax += own[WallProperty::Area] * own[CentroidX];
        Ay += own[WallProperty::Area] * own[CentroidY];
    }
    // Walls that are finite one by one can still overflow when added up. Adding the three sums
    // tests them together.
    if (walls.IsEmpty() || !std::isfinite(A + Ax + Ay)) return false;
    property[WallProperty::Area] = A;
    // Centroids are weighted by area: area 2 at x = 0 and area 1 at x = 3 give 3 / 3 = 1. Walls
    // without thickness have no area to divide by and get 0.
    property[CentroidX] = A > 0.0 ? Ax / A : 0.0;
    property[CentroidY] = A > 0.0 ? Ay / A : 0.0;
    return true;
}

bool CKeldra_WallGroup::Calc_WallGroupForce(const CArray<DGN_WG_SECT_D>& walls,
                                            const CArray<DGN_WG_FORC_D>& forces, DGN_WG_FORC_D& resultant)
{
    using namespace WallProperty;
    double group[Count];
    // Walls and forces are paired by index, so their counts must match. On false, `resultant`
    // keeps its old value.
    if (walls.GetSize() != forces.GetSize() || !Calc_WallGroupProperty(walls, group)) return false;

    DGN_WG_FORC_D sum;
    for (int64_t i = 0; i < walls.GetSize(); ++i) {
        double own[Count], ux, uy;
        // A wall of zero length has no direction to turn its moments by, so its entry is left out.
        if (!Calc_WallProperty(walls[i], own)) continue;
        const auto& [start, end] = walls[i].ptWall;
        CDgnMathFunc::mathNormalize(end[0] - start[0], end[1] - start[1], ux, uy);

        const DGN_WG_FORC_D& f = forces[i];
        // Moving dP from the wall's centroid to the group's adds a moment of dP times the offset:
        // 100 at 2 to the right of the group's centroid gives My = 200.
        const double Mx = f.dP * (group[CentroidY] - own[CentroidY]);
        const double My = f.dP * (own[CentroidX] - group[CentroidX]);
        sum.dP += f.dP;
        // (ux, uy) is the unit vector along the wall, which turns the wall's own pair of values
        // into plan axes. A wall along x, (1, 0), adds dA2 here and dA1 to the next sum; one along
        // y, (0, 1), adds -dA1 here and dA2 there.
        sum.dA1 += -f.dA1 * uy + f.dA2 * ux + Mx;
        sum.dA2 += f.dA1 * ux + f.dA2 * uy + My;
        sum.dB1 += -f.dB1 * uy + f.dB2 * ux + Mx;
        sum.dB2 += f.dB1 * ux + f.dB2 * uy + My;
    }
    if (!std::isfinite(sum.dP + sum.dA1 + sum.dA2 + sum.dB1 + sum.dB2)) return false;
    resultant = sum;
    return true;
}

bool CKeldra_WallGroup::MakeGeomInfoForDraw(Walls& aWall, CArray<DWG_REBAR_MULTI>& aRebar, Outlines& aOuter,
                                            Outlines& aInner, Outlines& aEffOutX, Outlines& aEffOutY,
                                            CArray<int, int>& aBarLayout, const CString& strRebarStd,
                                            bool bNeedJoint, bool bRebar)
{
    if (aWall.IsEmpty() || !std::ranges::all_of(aWall, [](const auto& wall) { return IsFinite(wall); }))
        return false;
    CArray<DWG_WALL_PNT> rectangles;
    CArray<DWG_WALL_PNT_EXT> extended;
    Joints joints;
    // Must come first: the rectangles are built from the angle and length set here.
    CalcWallAngleLength(aWall);
    MakeWallRectangles(aWall, rectangles, extended);
    MakeWallJoints(aWall, joints, extended);
    if (bNeedJoint && joints.IsEmpty()) return false;

    // Until now each rectangle has its whole outline alone, at index 0. The steps for bars and
    // zones read the pieces from index 1 on, so the split has to precede both.
    SplitWallsByJoints(aWall, rectangles, joints);
    if (bRebar) {
        CDgnRebarDB table;
        LoadRebarTable(table, strRebarStd);
        // Joint bars go before wall bars, because the rows along a wall run on to the corner bars
        // already laid in its joints.
        MakeJointRebar(aWall, extended, joints, table);
        MakeWallRebar(aWall, rectangles, joints, aBarLayout, table);
    }
    UnionWallOutlines(aOuter, aInner, aRebar, rectangles, joints, bRebar);
    MakeEffectiveZones(aWall, rectangles, joints, aEffOutX, aEffOutY);
    return true;
}

bool CKeldra_WallGroup::MakeGeomInfoForEffectiveWidth(const CArray<DWG_REBAR_MULTI>& aRebar,
                                                      const Outlines& aEffOutX, const Outlines& aEffOutY,
                                                      DWG_REBAR_MULTI& barsX, DWG_REBAR_MULTI& barsY)
{
    barsX = BarsInZones(aRebar, aEffOutX);
    barsY = BarsInZones(aRebar, aEffOutY);
    return true;
}

bool CKeldra_WallGroup::MakeGeomInfoForChkData(CArray<DWG_LINE>& edges, CArray<T_POINT2D>& outer,
                                               CArray<T_POINT2D>& inner)
{
    outer.RemoveAll();
    inner.RemoveAll();
    // Runs backwards, so a removal doesn't shift the edges still to be visited.
    for (int64_t i = edges.GetUpperBound(); i >= 0; --i) {
        const double length = Distance(edges[i].ptStart, edges[i].ptEnd);
        if (!std::isfinite(length)) return false;
        if (length < kSmall) edges.RemoveAt(i);
    }
    outer = TakeChain(edges);
    inner = TakeChain(edges);
    // Two chains at most are accepted; edges left over belong to neither and fail the call. On
    // success the caller's list ends up empty.
    if (!edges.IsEmpty()) return false;
    if (inner.IsEmpty()) return true;

    const T_POLYGON2D first = Closed(outer), second = Closed(inner);
    // With equal areas neither outline can enclose the other, so there is no telling which is the
    // outer one.
    if (IsEqualTol(Area(first), Area(second), DGN_TOLERANCE)) return false;
    if (Area(first) > Area(second)) return IsPolygonInside(first, second);
    // The second chain is the larger here, say 20 against 12, so the two change roles once the
    // smaller proves to lie inside.
    if (!IsPolygonInside(second, first)) return false;
    outer = second;
    inner = first;
    return true;
}
