#include "keldra/dgn_foundation_tool.h"

#include <algorithm>
#include <cmath>

#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"

namespace {

// A pile is a polygon of 36 corners where it passes more than the upper or lower edge.
constexpr int kCorners = 36;

struct Polygon
{
    // Each clip adds at most one corner to a convex polygon.
    double x[kCorners + 4], y[kCorners + 4];
    int count = 0;

    void Add(double px, double py)
    {
        x[count] = px;
        y[count++] = py;
    }
    double Area() const
    {
        double twice = 0.0;
        for (int i = 0, last = count - 1; i < count; last = i++) twice += x[last] * y[i] - x[i] * y[last];
        return std::fabs(twice) / 2.0;
    }
    // The part where a·x + b·y is at most c.
    Polygon Clip(double a, double b, double c) const
    {
        Polygon kept;
        for (int i = 0, last = count - 1; i < count; last = i++) {
            const double from = a * x[last] + b * y[last] - c, to = a * x[i] + b * y[i] - c;
            if ((from <= 0.0) != (to <= 0.0)) {
                const double t = from / (from - to);
                kept.Add(x[last] + t * (x[i] - x[last]), y[last] + t * (y[i] - y[last]));
            }
            if (to <= 0.0) kept.Add(x[i], y[i]);
        }
        return kept;
    }
};

}  // namespace

CDgnFoundationTool::~CDgnFoundationTool() = default;

double CDgnFoundationTool::Calc_EffectiveAreaRatio(double diameter, const dgn::FDN_RECT& footing, double x,
                                                   double y)
{
    const double r = diameter / 2.0;
    if (footing.dMinX > x + r || x - r > footing.dMaxX || footing.dMinY > y + r || y - r > footing.dMaxY)
        return 1.0;
    if (!(x - r > footing.dMinX && footing.dMaxX > x + r))
        return CalcAreaRatioByPolygon(diameter, footing, x, y);
    const double below = footing.dMinY - (y - r), above = y + r - footing.dMaxY;
    return std::min((below > 0.0 ? Calc_LapingAreaRatio(diameter, below) : 0.0) +
                        (above > 0.0 ? Calc_LapingAreaRatio(diameter, above) : 0.0),
                    1.0);
}

double CDgnFoundationTool::Calc_LapingAreaRatio(double diameter, double h)
{
    const double r = diameter / 2.0;
    const double theta = std::acos(std::clamp((r - h) / r, -1.0, 1.0));
    const double beyond = r * r * (theta - std::sin(2.0 * theta) / 2.0);
    return AbsSafeRatioTol(beyond, CDgnMathFunc::Get_pi() * r * r, DGN_TOLERANCE);
}

double CDgnFoundationTool::CalcAreaRatioByPolygon(double diameter, const dgn::FDN_RECT& footing, double x,
                                                  double y)
{
    Polygon pile;
    for (int i = 0; i < kCorners; ++i) {
        const double angle = 2.0 * CDgnMathFunc::Get_pi() * i / kCorners;
        pile.Add(x + diameter / 2.0 * std::cos(angle), y + diameter / 2.0 * std::sin(angle));
    }
    const double inside = pile.Clip(-1.0, 0.0, -footing.dMinX)
                              .Clip(1.0, 0.0, footing.dMaxX)
                              .Clip(0.0, -1.0, -footing.dMinY)
                              .Clip(0.0, 1.0, footing.dMaxY)
                              .Area();
    const double area = pile.Area();
    return std::clamp(AbsSafeRatioTol(area - inside, area, DGN_TOLERANCE), 0.0, 1.0);
}

double CDgnFoundationTool::IntersectArea(const dgn::FDN_RECT& a, const dgn::FDN_RECT& b)
{
    const double width = std::min(a.dMaxX, b.dMaxX) - std::max(a.dMinX, b.dMinX);
    const double height = std::min(a.dMaxY, b.dMaxY) - std::max(a.dMinY, b.dMinY);
    return width > 0.0 && height > 0.0 ? width * height : 0.0;
}
