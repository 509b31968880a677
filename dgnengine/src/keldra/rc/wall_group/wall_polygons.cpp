// Cutting and joining the outlines of walls.
#include <memory>

#include "keldra/keldra_tolerance.h"
#include "keldra/keldra_wall_group.h"
#include "keldra/rc/wall_group/wall_plan.h"
#include "platform/clipkit.h"
#include "platform/platform.h"

namespace wall_plan {
namespace {

constexpr double tol = DGN_TOLERANCE;

// Appends the points as one ring and leaves the rings already there alone, so the caller must
// start with an empty CLIP_POLYGON for each operand.
void AddContour(CLIP_POLYGON& polygon, const T_POLYGON2D& points)
{
    polygon.aContour.emplace_back(points.begin(), points.end());
}

// Each outline becomes a ring of its own; only aContour is filled, so nothing in the operand marks
// a ring as a hole.
CLIP_POLYGON ToContours(const Outlines& outlines)
{
    CLIP_POLYGON polygon;
    for (const DWG_WALL_MULTIOUT& outline : outlines) AddContour(polygon, outline.aPoint);
    return polygon;
}

// Holes too.
Outlines ToOutlines(const CLIP_POLYGON& polygon)
{
    Outlines outlines;
    for (const auto& contour : polygon.aContour) {
        DWG_WALL_MULTIOUT outline;
        for (const T_POINT2D& p : contour) outline.aPoint.Add(p);
        outlines.Add(std::move(outline));
    }
    return outlines;
}

// An empty list means that nothing is left, which the callers test before they take a piece.
Outlines Clip(int operation, const T_POLYGON2D& subject, const T_POLYGON2D& clip)
{
    CLIP_POLYGON a, b, result;
    AddContour(a, subject);
    AddContour(b, clip);
    ClipPolygon(operation, a, b, result);
    return ToOutlines(result);
}

void RemoveSlivers(Outlines& outlines)
{
    // From the back, so that a removal doesn't shift the pieces still to be looked at.
    for (int64_t i = outlines.GetUpperBound(); i >= 0; --i)
        if (Area(outlines[i].aPoint) < kSmall) outlines.RemoveAt(i);
}

// Removes the far end of every short edge but the closing one.
void RemoveShortEdges(Outlines& outlines)
{
    for (DWG_WALL_MULTIOUT& outline : outlines) {
        T_POLYGON2D& points = outline.aPoint;
        // The first point always stays. A chain of short edges collapses: for points at 0, 0.6 and
        // 1.2 on a line, 1.2 goes first because it is 0.6 from its neighbour, and then 0.6 goes
        // because it is 0.6 from the first.
        for (int64_t i = points.GetUpperBound(); i >= 1; --i)
            if (Distance(points[i - 1], points[i]) < kSmall) points.RemoveAt(i);
    }
}

// The mean of the corners, not the centroid of the area: enough to order the pieces of a wall
// along it. It divides by the number of points, so there must be at least one.
T_POINT2D MeanVertex(const T_POLYGON2D& points)
{
    T_POINT2D sum;
    for (const T_POINT2D& p : points) sum.Set(sum.x + p.x, sum.y + p.y);
    return {sum.x / double(points.GetSize()), sum.y / double(points.GetSize())};
}

// The points as the pairs of doubles that the mathematics functions take.
auto ToPairs(const T_POLYGON2D& polygon)
{
    // The pairs lie in one block owned by the returned pointer. A caller that passes get() to a
    // function must keep the pointer alive until that call returns.
    auto pairs = std::make_unique<double[][2]>(size_t(polygon.GetSize()));
    for (size_t i = 0; const T_POINT2D& p : polygon) pairs[i][0] = p.x, pairs[i++][1] = p.y;
    return pairs;
}

// Two walls that abut a third from both sides at one point have a joint each, with the same corners: there
// is one bar at each.
void GroupBars(CArray<DWG_REBAR_MULTI>& rebars, const CArray<DWG_WALL_PNT>& rectangles, const Joints& joints)
{
    // Shared by the whole group and not reset per wall, so a bar position found at joints of
    // different walls is kept once, with the wall of lower index. Only bars of joints are
    // compared; a wall's own bars are added without a check.
    std::vector<T_POINT2D> corners;
    rebars.SetSize(rectangles.GetSize());
    for (int i = 0; i < rectangles.GetSize(); ++i) {
        rebars[i].aRebarList.Append(rectangles[i].bars.aRebarList);
        for (const Joint& joint : joints) {
            // The bars of a joint go to the first of its walls, so that the second doesn't list
            // them again.
            if (joint.aJointWall[0] != i) continue;
            for (const DWG_REBAR& bar : joint.bars.aRebarList) {
                if (std::ranges::any_of(corners,
                                        [&bar](const T_POINT2D& p) { return IsSamePoint(p, bar.pt); }))
                    continue;
                corners.push_back(bar.pt);
                rebars[i].aRebarList.Add(bar);
            }
        }
    }
}

}  // namespace

double Area(const T_POLYGON2D& polygon)
{
    return CGeomFunc::CalcPolyArea({polygon, {}});
}

bool IsInside(const T_POINT2D& p, const T_POLYGON2D& polygon, bool onOutline)
{
    if (onOutline) return CGeomFunc::IsPointInPolyline2D(p, polygon);
    return CDgnMathFunc::mathIsInsidePoint2D(p.x, p.y, int(polygon.GetSize()), ToPairs(polygon).get(), false);
}

bool OffsetPolygon(T_POLYGON2D& polygon, double d)
{
    const auto pairs = ToPairs(polygon);
    // The library works on the copy in `pairs`, so a failure leaves the polygon as it was. The
    // sign is turned because d counts inward here.
    if (!CDgnMathFunc::mathOffsetOfPolyline(-d, int(polygon.GetSize()), pairs.get(), 0)) return false;
    for (size_t i = 0; T_POINT2D & p : polygon) p.Set(pairs[i][0], pairs[i][1]), ++i;
    return true;
}

T_POLYGON2D CommonPiece(const T_POLYGON2D& a, const T_POLYGON2D& b)
{
    const Outlines pieces = Clip(ClipOperation::Intersection, a, b);
    return pieces.GetSize() == 1 ? pieces[0].aPoint : T_POLYGON2D();
}

// The result can have more than four points: a square with one corner cut out becomes an L of six.
// A second call with that L returns false, since only quads are accepted.
bool SubtractFromRect(T_POLYGON2D& quad, const T_POLYGON2D& cut)
{
    if (quad.GetSize() != 4) return false;
    Outlines pieces = Clip(ClipOperation::Difference, quad, cut);
    if (pieces.IsEmpty()) return false;
    // Before the areas are compared, so that the piece is chosen by the shape it is returned with.
    RemoveShortEdges(pieces);
    const auto area = [](const DWG_WALL_MULTIOUT& piece) { return Area(piece.aPoint); };
    quad = std::ranges::max_element(pieces, {}, area)->aPoint;
    return true;
}

bool UnionPolygons(const CArray<T_POLYGON2D>& polygons, Outlines& out)
{
    CLIP_POLYGON all, united;
    for (const T_POLYGON2D& polygon : polygons) AddContour(all, polygon);
    // All polygons are rings of one operand and the other operand is empty; the union still merges
    // rings that overlap within the one operand.
    ClipPolygon(ClipOperation::Union, all, {}, united);
    out = ToOutlines(united);
    return true;
}

void UnionWallOutlines(Outlines& outer, Outlines& inner, CArray<DWG_REBAR_MULTI>& rebars,
                       const CArray<DWG_WALL_PNT>& rectangles, const Joints& joints, bool bRebar)
{
    if (bRebar) GroupBars(rebars, rectangles, joints);

    CLIP_POLYGON walls, zones, united;
    // Outline 0 is the whole wall. The pieces that SplitWallsByJoints appends behind it are not
    // used here.
    for (const DWG_WALL_PNT& rectangle : rectangles) AddContour(walls, rectangle.aOutline[0].aPoint);
    for (const Joint& joint : joints) AddContour(zones, joint.zone);
    ClipPolygon(ClipOperation::Union, walls, zones, united);

    platform::CTextFile file(L"C:\\UnionTest.txt");
    // ToOutlines keeps the order of the contours, so i also finds the hole flag of each outline.
    // Dropping or sorting outlines before this loop would mix up outer and inner ones.
    for (size_t i = 0; const DWG_WALL_MULTIOUT& outline : ToOutlines(united)) {
        (united.aHole[i++] ? inner : outer).Add(outline);
        for (const T_POINT2D& p : outline.aPoint) file.Print(L"%g, %g, %g\n", p.x, p.y, 0.0);
        file.Write(L"\n");
    }
}

// Outline 0 stays the whole wall, and the pieces between the joints follow from index 1. Each call
// appends, so it is meant to run once for a set of rectangles.
void SplitWallsByJoints(const Walls& walls, CArray<DWG_WALL_PNT>& rectangles, const Joints& joints)
{
    for (int i = 0; i < walls.GetSize(); ++i) {
        Outlines pieces = {rectangles[i].aOutline[0]};
        for (const Joint& joint : joints) {
            if (std::ranges::count(joint.aJointWall, i) == 0) continue;
            // The count is taken before the loop because the pieces appended in it have already
            // been cut by this joint. A wall from 0 to 1000 with a zone from 400 to 600 leaves 0
            // to 400 in its slot and appends 600 to 1000; the next joint then sees both.
            for (int64_t m = 0, count = pieces.GetSize(); m < count; ++m) {
                // A piece that lies wholly in the zone stays.
                Outlines rest = Clip(ClipOperation::Difference, pieces[m].aPoint, joint.zone);
                if (rest.IsEmpty()) continue;
                pieces[m] = rest[0];
                rest.RemoveAt(0);
                pieces.Append(rest);
            }
        }
        RemoveSlivers(pieces);
        RemoveShortEdges(pieces);
        // Puts the pieces in order from the wall's start to its end, since cutting appends them in
        // any order.
        SortBy(pieces.begin(), pieces.end(), [&](const DWG_WALL_MULTIOUT& piece) {
            return Distance(walls[i].ptStart, MeanVertex(piece.aPoint));
        });
        rectangles[i].aOutline.Append(pieces);
    }
}

void SortRectCorners(T_POLYGON2D& points)
{
    if (points.GetSize() != 4) return;
    T_POLYGON2D p = points;
    // After sorting, p[2] and p[3] are the upper two points and p[0] and p[1] the lower two. The
    // swaps put the right one in p[3] and p[0]. For (0,0), (4,0), (4,2), (0,2) the result is
    // (4,2), (0,2), (0,0), (4,0).
    SortBy(p.begin(), p.end(), [](const T_POINT2D& point) { return point.y; });
    if (!(p[3].x - p[2].x >= tol)) std::swap(p[3], p[2]);
    if (!(p[1].x < p[0].x + tol)) std::swap(p[1], p[0]);
    points = {p[3], p[2], p[1], p[0]};
}

}  // namespace wall_plan

bool CKeldra_WallGroup::SubtractPolygon(const CArray<DWG_WALL_MULTIOUT>& subject,
                                        const CArray<DWG_WALL_MULTIOUT>& clip,
                                        CArray<DWG_WALL_MULTIOUT>& result)
{
    using namespace wall_plan;
    // Only the first outline of each list is tested, though all of them take part in the cut.
    if (subject.IsEmpty() || subject[0].aPoint.IsEmpty() || clip.IsEmpty() || clip[0].aPoint.IsEmpty())
        return false;
    CLIP_POLYGON rest;
    if (!ClipPolygon(ClipOperation::Difference, ToContours(subject), ToContours(clip), rest)) return false;
    // Replaced only once the cut has succeeded. It can end up empty with a return value of true,
    // when the clip covers the subject or only slivers remain.
    result = ToOutlines(rest);
    RemoveSlivers(result);
    RemoveShortEdges(result);
    return true;
}
