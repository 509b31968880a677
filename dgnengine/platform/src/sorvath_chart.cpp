/*
 * Reads a value or an area off a chart given as points in ascending dX, each axis being linear or
 * logarithmic. Both functions hand the part between two neighbouring points to Segment, whose area
 * formulas integrate exactly the curve that At draws. Outside the points the first or last dY
 * holds on as a constant.
 */
#include "platform/sorvath_chart.h"

#include <algorithm>
#include <cmath>

namespace {

// Mean of a quantity that changes exponentially from a to b.
double LogMean(double a, double b)
{
    // For nearly equal a and b the quotient tends to 0/0, so the plain mean stands in.
    return std::fabs(b - a) <= 1e-6 * a ? (a + b) / 2 : (b - a) / std::log(b / a);
}

// The curve between two neighbouring points. Values without a logarithm are joined linearly.
struct Segment
{
    DGN_CHART_POINT p, q;
    bool logX, logY;

    Segment(const DGN_CHART_POINTLIST_D& chart, int64_t end)
        : p(chart.arrPoint[end - 1]),
          q(chart.arrPoint[end]),
          logX(chart.bLogX && p.dX > 0.0),
          logY(chart.bLogY && p.dY > 0.0 && q.dY > 0.0)
    {
    }

    double At(double x) const
    {
        // Also keeps a vertical step, where p.dX equals q.dX, from dividing by zero.
        if (x == q.dX) return q.dY;
        const double t = logX ? std::log(x / p.dX) / std::log(q.dX / p.dX) : (x - p.dX) / (q.dX - p.dX);
        return logY ? p.dY * std::pow(q.dY / p.dY, t) : p.dY + t * (q.dY - p.dY);
    }

    double Area(double a, double b) const
    {
        const double ya = At(a), yb = At(b);
        if (logX && logY) return LogMean(a * ya, b * yb) * std::log(b / a);
        // Integration by parts, as y is linear in log x here.
        if (logX) return b * yb - a * ya - (yb - ya) * LogMean(a, b);
        return (logY ? LogMean(ya, yb) : (ya + yb) / 2) * (b - a);
    }
};

}  // namespace

int CChartFunc::Get_FindValue_X(const DGN_CHART_POINTLIST_D& chart, double x, double& y, int)
{
    const CArray<DGN_CHART_POINT>& points = chart.arrPoint;
    if (points.IsEmpty() || std::isnan(x)) return 0;
    int64_t i = 0;
    while (i < points.GetSize() && points[i].dX < x) ++i;
    // The search stops at a NaN as well as at an infinite dX.
    if (i < points.GetSize() && !std::isfinite(points[i].dX)) return 0;

    const double value = i == 0                  ? points[0].dY
                         : i == points.GetSize() ? points[i - 1].dY
                                                 : Segment(chart, i).At(x);
    if (!std::isfinite(value)) return 0;
    y = value;
    return 1;
}

double CChartFunc::Get_Area(const DGN_CHART_POINTLIST_D& chart, double x1, double x2, int, int)
{
    const CArray<DGN_CHART_POINT>& points = chart.arrPoint;
    if (points.IsEmpty()) return 0.0;
    const auto damaged = [](const DGN_CHART_POINT& point) { return !std::isfinite(point.dX); };
    // The difference is not finite when either limit is NaN or infinite.
    if (!std::isfinite(x1 - x2) || std::any_of(points.begin(), points.end(), damaged)) return NAN;

    const double low = std::min(x1, x2), high = std::max(x1, x2);
    const DGN_CHART_POINT &first = points[0], &last = points[points.GetUpperBound()];
    double area = 0.0;
    if (low < first.dX) area += first.dY * (std::min(high, first.dX) - low);
    if (high > last.dX) area += last.dY * (high - std::max(low, last.dX));
    for (int64_t i = 1; i < points.GetSize(); ++i) {
        // Clips the segment to the limits; vertical steps give a == b and add nothing.
        const double a = std::max(low, points[i - 1].dX), b = std::min(high, points[i].dX);
        if (a < b) area += Segment(chart, i).Area(a, b);
    }
    return area;
}
