#include <algorithm>
#include <cmath>

#include "keldra/keldra_stl.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"

namespace {

// Distances of a single angle's corners from its major (w) and minor (z) principal axis.
struct Corners
{
    double w[5], z[5];

    Corners(double alpha, double H, double B, double tw, double tf, double cx, double cy)
    {
        const double corner[5][2] = {{0.0, 0.0}, {0.0, H}, {B, H}, {B, H - tf}, {tw, 0.0}};
        const double s = std::sin(alpha), c = std::cos(alpha);
        for (int i = 0; i < 5; ++i) {
            const double x = corner[i][0] - cx, y = corner[i][1] - cy;
            w[i] = -x * s + y * c;
            z[i] = x * c + y * s;
        }
    }
};

// The farthest distance on the positive or on the negative side, 0 when no corner lies there.
double Extreme(const double (&distances)[5], bool positive)
{
    double extreme = 0.0;
    for (const double distance : distances)
        extreme = positive ? std::max(extreme, distance) : std::min(extreme, distance);
    return extreme;
}
double Farthest(const double (&distances)[5])
{
    return std::max(Extreme(distances, true), -Extreme(distances, false));
}

}  // namespace

double CKeldraSTL::GetRotateByPrincipalAxis(double Ixy, double Ix, double Iy)
{
    const double pi = CDgnMathFunc::Get_pi();
    if (Ixy == 0.0) return 0.0;
    // Equal but for rounding, by their own size: in m those of a small angle lie below any fixed tolerance.
    if (IsEqualTol(Ix, Iy, DGN_TOLERANCE * Ix)) return -pi / 4.0;
    const double angle = std::atan2(-2.0 * Ixy, Ix - Iy) / 2.0;
    return angle > 0.0 ? angle - pi : angle;
}

bool CKeldraSTL::GetMomentByPrincipalAxis(int kind, double angle, double M1, double M2, double& Mw,
                                          double& Mz)
{
    Mw = M1, Mz = M2;
    if (kind != ShapeIndex::Angle) return false;
    const double c = std::cos(angle), s = std::sin(std::fabs(angle));
    Mw = M1 * c + M2 * s;
    Mz = -M1 * s + M2 * c;
    return IsNotPositiveTol(angle, DGN_TOLERANCE);
}

// beta_w = 1/Iw ∫ z (w² + z²) dA - 2 z0, summed over strips of the legs; z is the distance from the major
// axis.
double CKeldraSTL::CalcBetawShapeL(double alpha, double Iw, double z0, double H, double B, double tw,
                                   double tf, double cx, double cy)
{
    constexpr int kStrips = 80;
    const double slope = std::tan(alpha), c = 1.0 / std::hypot(1.0, slope), s = slope * c;
    double sum = 0.0;
    const auto add = [&](double x, double y, double area) {
        const double z = y * c - x * s, w = y * s + x * c;
        sum += z * (w * w + z * z) * area;
    };
    const double stepB = B / kStrips, stepH = (H - tf) / kStrips;
    for (int i = 0; i < kStrips; ++i) {
        add(stepB * (i + 0.5) - cx, H - tf / 2.0 - cy, stepB * tf);
        add(tw / 2.0 - cx, stepH * (i + 0.5) - cy, stepH * tw);
    }
    return -std::fabs(SafeDivideTol(sum, Iw, DGN_TOLERANCE) - 2.0 * z0);
}

double CKeldraSTL::CalcScMajorShapeL(double alpha, double Mw, double Mz, double I, double H, double B,
                                     double cx, double cy)
{
    if (IsZeroTol(Mw, DGN_TOLERANCE) && IsZeroTol(Mz, DGN_TOLERANCE)) return 0.01;
    const Corners corners(alpha, H, B, 0.0, 0.0, cx, cy);  // without thickness: ends and heel only
    return -AbsSafeDivideTol(I, Extreme(corners.w, Mw > -DGN_TOLERANCE), DGN_TOLERANCE);
}

double CKeldraSTL::CalcScMinorShapeL(double alpha, double Mw, double Mz, double I, double H, double B,
                                     double tw, double tf, double cx, double cy)
{
    if (IsZeroTol(Mw, DGN_TOLERANCE) && IsZeroTol(Mz, DGN_TOLERANCE)) return 0.01;
    const double z = Extreme(Corners(alpha, H, B, tw, tf, cx, cy).z, Mz <= -DGN_TOLERANCE);
    return IsZeroTol(z, DGN_TOLERANCE) ? 0.001 : -std::fabs(I / z);
}

double CKeldraSTL::CalcSminMajorShapeL(double alpha, double I, double H, double B, double tw, double tf,
                                       double cx, double cy)
{
    return AbsSafeDivideTol(I, Farthest(Corners(alpha, H, B, tw, tf, cx, cy).w), DGN_TOLERANCE);
}

double CKeldraSTL::CalcSminMinorShapeL(double alpha, double I, double H, double B, double tw, double tf,
                                       double cx, double cy)
{
    return AbsSafeDivideTol(I, Farthest(Corners(alpha, H, B, tw, tf, cx, cy).z), DGN_TOLERANCE);
}
