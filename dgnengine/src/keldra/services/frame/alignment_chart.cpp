// Both equations are solved for x = pi / K. They are multiplied by sin x, so that they have no poles.
#include "keldra/services/frame/alignment_chart.h"

#include <cmath>
#include <numbers>

namespace {

using std::numbers::pi;

struct Residual
{
    double f, slope;
};

// The root between two ends, negative before and positive after it, or the end that it falls on. By Newton's
// method; a step that leaves the bracket around the root halves it instead.
template <class Equation>
double Root(const Equation& equation, double low, double high)
{
    constexpr int kMaxSteps = 100;
    constexpr double kLastStep = 1e-8;
    double x = (low + high) / 2.0;
    for (int step = 0; step < kMaxSteps; ++step) {
        const Residual r = equation(x);
        (r.f < 0.0 ? low : high) = x;
        const double last = x;
        x -= r.f / r.slope;
        if (!(x >= low && x <= high)) x = (low + high) / 2.0;
        if (std::fabs(x - last) < kLastStep) break;
    }
    return x;
}

}  // namespace

// P/4 x² + S/2 (1 - x / tan x) + 2/x tan (x / 2) - 1 = 0
double BracedKfactor(double GA, double GB)
{
    const double P = GA * GB, S = GA + GB;
    const auto equation = [=](double x) -> Residual {
        const double s = std::sin(x), c = std::cos(x), a = P / 4.0 * x * x + S / 2.0 - 1.0, b = (1.0 - c) / x;
        return {S / 2.0 * x * c - a * s - 2.0 * b,
                S / 2.0 * (c - x * s) - P / 2.0 * x * s - a * c - 2.0 * (s - b) / x};
    };
    return pi / Root(equation, pi, 2.0 * pi);
}

// (P x² - 36) / (6 S) - x / tan x = 0
double SwayKfactor(double GA, double GB)
{
    const double P = GA * GB, S = GA + GB;
    const auto equation = [=](double x) -> Residual {
        const double s = std::sin(x), c = std::cos(x), a = P * x * x - 36.0;
        return {a * s - 6.0 * S * x * c, 2.0 * P * x * s + a * c - 6.0 * S * (c - x * s)};
    };
    return pi / Root(equation, 0.0, pi);
}
