// Comparisons and divisions with an explicit tolerance. Every comparison is strict.
#pragma once

#include <cmath>

// The shared tolerance; a calculator may pass its own.
inline constexpr double DGN_TOLERANCE = 1e-7;

// The band is open: a value exactly at tol is neither zero here nor nonzero in IsNonZeroTol, so
// the two are not negations of each other. NaN fails both. With tol 0 not even 0.0 counts as zero,
// so tol has to be positive.
inline bool IsZeroTol(const double& x, const double& tol)
{
    return std::fabs(x) < tol;
}
inline bool IsNonZeroTol(const double& x, const double& tol)
{
    return std::fabs(x) > tol;
}
inline bool IsPositiveTol(const double& x, const double& tol)
{
    return x > tol;
}
// Values inside the band pass both this test and IsNotNegativeTol: with tol 0.1, 0.05 is "not
// positive".
inline bool IsNotPositiveTol(const double& x, const double& tol)
{
    return x < tol;
}
inline bool IsNegativeTol(const double& x, const double& tol)
{
    return x < -tol;
}
inline bool IsNotNegativeTol(const double& x, const double& tol)
{
    return x > -tol;
}
inline bool IsEqualTol(const double& a, const double& b, const double& tol)
{
    return std::fabs(a - b) < tol;
}
inline bool IsNotEqualTol(const double& a, const double& b, const double& tol)
{
    return std::fabs(a - b) > tol;
}
inline bool IsGreaterTol(const double& a, const double& b, const double& tol)
{
    return a - b > tol;
}
inline bool IsGreaterEqualTol(const double& a, const double& b, const double& tol)
{
    return a - b > -tol;
}
inline bool IsLessTol(const double& a, const double& b, const double& tol)
{
    return a - b < -tol;
}
inline bool IsLessEqualTol(const double& a, const double& b, const double& tol)
{
    return a - b < tol;
}
// Compares magnitudes, so -5 and 5 are equal.
inline bool IsEqualAbsTol(const double& a, const double& b, const double& tol)
{
    return IsEqualTol(std::fabs(a), std::fabs(b), tol);
}
inline bool IsGreaterAbsTol(const double& a, const double& b, const double& tol)
{
    return IsGreaterTol(std::fabs(a), std::fabs(b), tol);
}

// a / b, 0 for a divisor near zero.
inline double SafeDivideTol(const double& a, const double& b, const double& tol)
{
    return IsZeroTol(b, tol) ? 0.0 : a / b;
}
inline double AbsSafeDivideTol(const double& a, const double& b, const double& tol)
{
    return std::fabs(SafeDivideTol(a, b, tol));
}

// Check ratio of demand a to capacity b. A demand without capacity gives 99.99, or without the cap a / tol.
inline double SafeRatioTol(const double& a, const double& b, const double& bothZero, const double& tol,
                           bool cap)
{
    // Signs carry into the ratio, and 99.99 is no upper limit here: 1 / 0.001 gives 1000.
    if (!IsZeroTol(b, tol)) return a / b;
    if (IsZeroTol(a, tol)) return bothZero;
    // The capped value is positive even for a negative demand; a / tol keeps the sign, so -5 with
    // tol 1e-7 gives -5e7.
    return cap ? 99.99 : a / tol;
}
inline double AbsSafeRatioTol(const double& a, const double& b, const double& tol)
{
    // The sign is dropped last, so a negative demand or capacity still gives a positive ratio; 0
    // when both are near zero.
    return std::fabs(SafeRatioTol(a, b, 0.0, tol, true));
}
inline double SafeRatioNoCapTol(const double& a, const double& b, const double& tol)
{
    return SafeRatioTol(a, b, 0.0, tol, false);
}
