// Both equations are solved for x = pi / K by Newton's method.
#include "keldra/services/frame/alignment_chart.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "keldra/keldra_tolerance.h"

namespace {

using std::numbers::pi;
constexpr double tol = DGN_TOLERANCE;
constexpr double kGap = 5.5e-8;  // kept between an iterate and the poles at multiples of pi / 2
constexpr int kMaxSteps = 102;
constexpr double kLastStep = 0.01;

struct Residual
{
    double f, slope;
};

struct Root
{
    double x;
    bool converged;
};

double IntoQuarter(double x, int quarter)
{
    return std::clamp(x, quarter * pi / 2 + kGap, (quarter + 1) * pi / 2 - kGap);
}

double BracedGuard(double x)
{
    if (x <= -tol) return x;
    if (x < pi / 2 - tol) return IntoQuarter(x, 0);
    if (x < pi - tol) return IntoQuarter(x, 1);
    if (x < 1.5 * pi + tol) return IntoQuarter(x, 2);
    if (x <= 2 * pi + tol) return IntoQuarter(x, 3);
    if (x < 2.5 * pi + tol) return IntoQuarter(x, 4);
    if (x < 3 * pi + tol) return IntoQuarter(x, 5);
    return x;
}

double SwayGuard(double x)
{
    if (x < pi / 2 + tol) return IntoQuarter(x, 0);
    if (x <= pi + tol) return IntoQuarter(x, 1);
    if (x < 1.5 * pi + tol) return IntoQuarter(x, 2);
    if (x < 2 * pi + tol) return IntoQuarter(x, 3);
    return x;
}

// An iterate that leaves 0 to `upper` ends the search at that bound.
template <class Equation>
Root Solve(const Equation& equation, double (*guard)(double), double x, double upper)
{
    for (int step = 0; step < kMaxSteps; ++step) {
        if (IsNegativeTol(x, tol)) return {0.0, true};
        if (IsGreaterTol(x, upper, tol)) return {upper, true};
        const double guarded = guard(x);
        const Residual r = equation(guarded);
        const double next = IsNonZeroTol(r.slope, tol) ? guarded - r.f / r.slope : guarded;
        if (IsLessTol(std::fabs(x - next), kLastStep, tol)) return {next, true};
        x = next;
    }
    return {x, false};
}

}  // namespace

double BracedKfactor(double GA, double GB)
{
    const double P = GA * GB, S = GA + GB;
    const auto equation = [=](double x) -> Residual {
        const double t = std::tan(x), h = std::tan(x / 2);
        return {P / 4 * x * x + S / 2 * (1 - x / t) + 2 / x * h - 1,
                P / 2 * x + S / 2 * (-1 / t + x * (1 / (t * t) + 1)) +
                    2 * (-h / (x * x) + (1 + h * h) / (2 * x))};
    };
    const auto from = [&](double start) { return Solve(equation, BracedGuard, start, 3 * pi); };

    Root root = from(1.07 * pi);
    if (!root.converged) root = from(1.75 * pi);
    if (!root.converged) return 1.0;
    if (IsGreaterTol(root.x, 1.8 * pi, tol) && IsLessTol(root.x, 2 * pi, tol)) root = from(1.99 * pi);
    if (IsZeroTol(root.x, tol)) return 1.0;

    const double K = pi / root.x;
    if (IsGreaterTol(K, 1.0, kGap)) return 1.0;
    return IsLessTol(K, 0.5, kGap) ? 0.5 : K;
}

double SwayKfactor(double GA, double GB)
{
    const double P = GA * GB, S = IsZeroTol(GA + GB, tol) ? 1e-10 : GA + GB;
    const auto equation = [=](double x) -> Residual {
        const double t = std::tan(x);
        return {(P * x * x - 36) / (6 * S) - x / t, P * x / (3 * S) - 1 / t + x / (t * t) + x};
    };
    const auto from = [&](double start) { return Solve(equation, SwayGuard, start, 2 * pi); };

    Root root = from(0.99 * pi);
    if (!root.converged) root = from(0.25 * pi);
    if (!root.converged) return 1.0;
    if (IsZeroTol(root.x, tol)) return 20.0;

    const double K = pi / root.x;
    return IsLessTol(K, 1.0, tol) ? 1.0 : K;
}
