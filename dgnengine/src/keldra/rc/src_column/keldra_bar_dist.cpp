/*
 * Finds the smallest and largest distance between a set of bars and the outline of a section
 * centred on the origin. H and box sections become a polygon whose edges are measured against each
 * bar, while a pipe needs only its radius. A section whose outline cannot be made is measured from
 * its centre instead. Results gather in one minimum and maximum pair, and an empty bar list gives
 * false.
 */
#include "keldra/keldra_bar_dist.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_section.h"

namespace {

// Minimum and maximum start at the opposite extremes, so the first distance measured replaces
// both.
constexpr DGN_BAR_DIST kNone{std::numeric_limits<double>::max(), std::numeric_limits<double>::lowest()};

int Shape(const DGNSTL_SECTION& section)
{
    return CSorvath_SectTool::Get_SectShapeIndex(section.strShape);
}

}  // namespace

CKeldraBarDist::~CKeldraBarDist() = default;

bool CKeldraBarDist::GET_DIST(DGN_BAR_DIST& result, const DGNSTL_SECTION& section, const Bars& bars)
{
    // Clears the result first, so an unsupported shape leaves no earlier values behind.
    result.Initialize();
    Outline outline;
    switch (Shape(section)) {
        case ShapeIndex::H:
        case ShapeIndex::Box:
            return GetSectPoint(outline, section) ? GetDistSect(result, bars, outline)
                                                  : GetDistCirc(result, bars, 0.0);
        case ShapeIndex::Pipe: return GetDistCirc(result, bars, section.dDim[ShapeDim::Diameter] / 2);
        default: return false;
    }
}

bool CKeldraBarDist::GetDistCirc(DGN_BAR_DIST& result, const Bars& bars, const double& radius)
{
    result.Initialize();
    if (bars.empty()) return false;
    result = kNone;
    for (const DGNRCS_BAR_DATA& bar : bars) {
        // Negative for a bar inside the circle. With radius 0 it is the plain distance from the
        // centre.
        const double distance = std::hypot(bar.dX, bar.dY) - radius;
        result.dMin = std::min(result.dMin, distance);
        result.dMax = std::max(result.dMax, distance);
    }
    return true;
}

bool CKeldraBarDist::GetDistSect(DGN_BAR_DIST& result, const Bars& bars, const Outline& outline)
{
    if (outline.empty()) return GetDistCirc(result, bars, 0.0);
    result.Initialize();
    if (bars.empty()) return false;
    result = kNone;
    for (const DGNRCS_BAR_DATA& bar : bars) {
        for (size_t i = 0; i < outline.size(); ++i) {
            double smallest, largest;
            // The modulo joins the last corner to the first. Edges away from the bar's quadrant
            // are skipped and leave the result alone.
            if (!CalcDist(smallest, largest, bar, outline[i], outline[(i + 1) % outline.size()])) continue;
            result.dMin = std::min(result.dMin, smallest);
            result.dMax = std::max(result.dMax, largest);
        }
    }
    return true;
}

bool CKeldraBarDist::CalcDist(double& smallest, double& largest, const DGNRCS_BAR_DATA& bar,
                              const T_POINT2D& p1, const T_POINT2D& p2)
{
    smallest = largest = 0;
    const double x = bar.dX, y = bar.dY;
    // Products of at least zero let a bar on an axis count with the corners on both sides of it.
    const auto inQuadrant = [&](const T_POINT2D& p) { return x * p.x >= 0 && y * p.y >= 0; };
    if (!inQuadrant(p1) && !inQuadrant(p2)) return false;
    largest = CDgnMathFunc::mathDistanceToLine2D(p1.x, p1.y, p2.x, p2.y, x, y);
    // Only corners in the bar's quadrant may raise the largest distance. A bar at 200, 300 takes
    // the corner 100, 150 at about 180 and ignores the corner -100, 150 at about 335.
    for (const T_POINT2D& p : {p1, p2})
        if (inQuadrant(p)) largest = std::max(largest, std::hypot(p.x - x, p.y - y));
    smallest = CDgnMathFunc::mathDistanceToLine({p1.x, p1.y, 0.0}, {p2.x, p2.y, 0.0}, {x, y, 0.0});
    if (IsZeroTol(smallest, DGN_TOLERANCE)) smallest = 0;
    return true;
}

bool CKeldraBarDist::GetSectPoint(Outline& out, const DGNSTL_SECTION& section)
{
    out.clear();
    if (!CheckSect(section)) return false;
    const int shape = Shape(section);
    // A pipe succeeds with an empty outline, which GetDistSect takes as a call to measure from the
    // centre.
    if (shape == ShapeIndex::Pipe) return true;
    return shape == ShapeIndex::H ? GetSectPointH(out, section) : GetSectPointB(out, section);
}

bool CKeldraBarDist::GetSectPointH(Outline& out, const DGNSTL_SECTION& section)
{
    // An H section is represented by its enclosing rectangle, so the recesses beside the web do
    // not count.
    const double y = section.dDim[ShapeDim::Height] / 2, x = section.dDim[ShapeDim::Width] / 2;
    out = {{-x, -y}, {x, -y}, {x, y}, {-x, y}};
    return true;
}

bool CKeldraBarDist::CheckSect(const DGNSTL_SECTION& section)
{
    switch (Shape(section)) {
        case ShapeIndex::H: return CheckSectH(section);
        case ShapeIndex::Box: return CheckSectB(section);
        case ShapeIndex::Pipe: return true;
        default: return false;
    }
}

bool CKeldraBarDist::CheckSectH(const DGNSTL_SECTION& section)
{
    // Both sizes must exceed the tolerance; otherwise GetSectPoint fails and GET_DIST falls back
    // to the centre.
    return !IsNotPositiveTol(section.dDim[ShapeDim::Height], DGN_TOLERANCE) &&
           !IsNotPositiveTol(section.dDim[ShapeDim::Width], DGN_TOLERANCE);
}
