/*
 * Checks how the comparisons and ratios behave exactly at the tolerance, for NaN and for a divisor
 * that is practically zero.
 */
#include <gtest/gtest.h>

#include "keldra/keldra_tolerance.h"

TEST(Tolerance, ComparisonsAreStrict)
{
    constexpr double tol = DGN_TOLERANCE;
    EXPECT_FALSE(IsZeroTol(tol, tol));
    EXPECT_TRUE(IsZeroTol(0.99e-7, tol));
    // A value exactly on the tolerance is neither positive nor not positive, so one test isn't the
    // negation of the other.
    EXPECT_FALSE(IsPositiveTol(tol, tol) || IsNotPositiveTol(tol, tol));
    EXPECT_FALSE(IsNegativeTol(-tol, tol) || IsNotNegativeTol(-tol, tol));
    EXPECT_FALSE(IsGreaterTol(1.0, 1.0, tol) || IsLessTol(1.0, 1.0, tol));
    EXPECT_TRUE(IsGreaterEqualTol(1.0, 1.0, tol) && IsLessEqualTol(1.0, 1.0, tol));
    EXPECT_FALSE(IsZeroTol(NAN, tol) || IsEqualTol(NAN, 1.0, tol) || IsGreaterEqualTol(NAN, 1.0, tol));
}

TEST(Tolerance, RatiosWithoutCapacityFailTheCheck)
{
    constexpr double tol = DGN_TOLERANCE;
    EXPECT_EQ(SafeDivideTol(5.0, -1e-8, tol), 0.0);
    EXPECT_TRUE(std::isnan(SafeDivideTol(1.0, NAN, tol)));
    EXPECT_EQ(SafeRatioTol(0.0, 0.0, 1.0, tol, true), 1.0);
    // A load without capacity gives 99.99, which fails a check against 1.
    EXPECT_EQ(AbsSafeRatioTol(-3.0, 0.0, tol), 99.99);
    EXPECT_EQ(AbsSafeRatioTol(-3.0, 2.0, tol), 1.5);
    // The divisor is replaced by the tolerance, -3 / 1e-7, and the sign is kept.
    EXPECT_DOUBLE_EQ(SafeRatioNoCapTol(-3.0, 0.0, tol), -3e7);
}

TEST(Tolerance, MagnitudesAreComparedWithoutTheirSigns)
{
    EXPECT_TRUE(IsEqualAbsTol(-2.0, 2.05, 0.1));
    EXPECT_FALSE(IsEqualAbsTol(-2.0, 2.2, 0.1));
    EXPECT_TRUE(IsGreaterAbsTol(-2.2, 2.0, 0.1));
    EXPECT_FALSE(IsGreaterAbsTol(2.05, -2.0, 0.1));
}
