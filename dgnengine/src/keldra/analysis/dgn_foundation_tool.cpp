/*
 * Measures how much of a round pile lies outside a rectangular footing, as a ratio from 0 to 1,
 * and the area that two rectangles share. A pile that passes only the lower or upper edge is
 * solved exactly with circle segments; one that reaches a side edge goes through polygon
 * subtraction. Nothing is kept between calls.
 */
#include "keldra/dgn_foundation_tool.h"

#include <algorithm>
#include <cmath>

#include "keldra/keldra_tolerance.h"
#include "keldra/keldra_wall_group.h"
#include "platform/sorvath_math.h"

namespace {

// A pile is a polygon of 36 corners where it passes more than the upper or lower edge.
constexpr int kCorners = 36;

// Outlines are closed and counter-clockwise.
T_COMPLEX_POLYGON2D MakeFootVertex(const dgn::FDN_RECT& r)
{
    return {
        {{r.dMinX, r.dMinY}, {r.dMaxX, r.dMinY}, {r.dMaxX, r.dMaxY}, {r.dMinX, r.dMaxY}, {r.dMinX, r.dMinY}},
        {}};
}

// About the origin.
T_COMPLEX_POLYGON2D MakePileVertex(double radius)
{
    T_COMPLEX_POLYGON2D pile;
    // Runs to kCorners inclusive: the last point, at 360 degrees, closes the outline.
    for (int i = 0; i <= kCorners; ++i) {
        T_POINT2D p(radius, 0.0);
        CDgnMathFunc::mathRotateZ(360.0 * i / kCorners, p.x, p.y, 0.0);
        pile.Outer.Add(p);
    }
    return pile;
}

bool HasArea(const dgn::FDN_RECT& r)
{
    return r.dMaxX > r.dMinX && r.dMaxY > r.dMinY;
}

// Negative for a hole, which runs clockwise.
double SignedArea(const T_POLYGON2D& outline)
{
    double twice = 0.0;
    // Starts with the edge from last to first point; in a closed outline these coincide and add
    // nothing.
    for (int64_t i = 0, last = outline.GetUpperBound(); i < outline.GetSize(); last = i++)
        twice += CDgnMathFunc::mathCross2D(outline[last].x, outline[last].y, outline[i].x, outline[i].y);
    return twice / 2.0;
}

}  // namespace

CDgnFoundationTool::~CDgnFoundationTool() = default;

double CDgnFoundationTool::Calc_EffectiveAreaRatio(double diameter, const dgn::FDN_RECT& footing, double x,
                                                   double y)
{
    const double r = diameter / 2.0;
    // A pile wholly clear of the footing is outside altogether.
    if (footing.dMinX > x + r || x - r > footing.dMaxX || footing.dMinY > y + r || y - r > footing.dMaxY)
        return 1.0;
    if (!(x - r > footing.dMinX && footing.dMaxX > x + r))
        return CalcAreaRatioByPolygon(diameter, footing, x, y);
    // How far the pile passes each edge, negative if it doesn't. The two segments lie on opposite
    // sides and can't overlap, so their ratios add up.
    const double below = footing.dMinY - (y - r), above = y + r - footing.dMaxY;
    return std::min((below > 0.0 ? Calc_LapingAreaRatio(diameter, below) : 0.0) +
                        (above > 0.0 ? Calc_LapingAreaRatio(diameter, above) : 0.0),
                    1.0);
}

double CDgnFoundationTool::Calc_LapingAreaRatio(double diameter, double h)
{
    const double r = diameter / 2.0;
    // Half the angle of the segment of height h. For diameter 2 and h = 1 it is pi/2, and the
    // ratio is 0.5. The clamp makes any h beyond the diameter a full circle.
    const double theta = std::acos(std::clamp((r - h) / r, -1.0, 1.0));
    const double beyond = r * r * (theta - std::sin(2.0 * theta) / 2.0);
    return AbsSafeRatioTol(beyond, CDgnMathFunc::Get_pi() * r * r, DGN_TOLERANCE);
}

double CDgnFoundationTool::CalcAreaRatioByPolygon(double diameter, const dgn::FDN_RECT& footing, double x,
                                                  double y)
{
    // The difference drops edges and areas up to 1, so the pile is scaled to one size whatever the unit.
    constexpr double kRadius = 1e8;
    const auto scaled = [diameter](double offset) {
        // Edges further than two radii from the centre can't cut the pile, so limiting them there
        // changes nothing. With diameter 2 an offset of 0.5 becomes 5e7, and one of 30 becomes
        // 2e8.
        return kRadius * std::clamp(2.0 * offset / diameter, -2.0, 2.0);
    };
    const dgn::FDN_RECT near{scaled(footing.dMinX - x), scaled(footing.dMaxX - x), scaled(footing.dMinY - y),
                             scaled(footing.dMaxY - y)};
    if (IsZeroTol(diameter, DGN_TOLERANCE)) return 0.0;
    const T_COMPLEX_POLYGON2D pile = MakePileVertex(kRadius);
    CArray<DWG_WALL_MULTIOUT> outside;
    // A footing entirely beyond that limit shrinks to no area, and the pile counts as wholly
    // outside, as it does when the subtraction fails.
    if (!HasArea(near) ||
        !CKeldra_WallGroup::SubtractPolygon({{pile.Outer}}, {{MakeFootVertex(near).Outer}}, outside))
        return 1.0;
    double area = 0.0;
    // The signs matter when the footing lies inside the pile: the hole is taken off the outer
    // outline.
    for (const DWG_WALL_MULTIOUT& piece : outside) area += SignedArea(piece.aPoint);
    // Divides by the polygon's area, not the circle's, which is about 0.5% larger and would make
    // each ratio too small.
    return std::min(area / CGeomFunc::CalcPolyArea(pile), 1.0);
}

double CDgnFoundationTool::IntersectArea(const dgn::FDN_RECT& a, const dgn::FDN_RECT& b)
{
    CArray<T_COMPLEX_POLYGON2D> common;
    // A rectangle without area leaves `common` empty, and the result is 0.
    if (HasArea(a) && HasArea(b)) CGeomFunc::Intersect2Polygon(MakeFootVertex(a), MakeFootVertex(b), common);
    double area = 0.0;
    for (const T_COMPLEX_POLYGON2D& piece : common) area += CGeomFunc::CalcPolyArea(piece);
    return area;
}
