/*
 * Checks reading and integrating the design charts, and the rock value taken from two ratings.
 * ReadChart interpolates along the chart's own linear or logarithmic axes, holds the end values
 * outside the curve, and yields an empty result for a chart without points or an input that is not
 * a number. Get_Area has to match a sum of such readings.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "keldra/foundation/ground/charts.h"

namespace {

using namespace fdn;

TEST(Charts, ReadOnTheirOwnAxes)
{
    const DesignCharts& c = Charts();
    const struct
    {
        const char* name;
        const Chart& chart;
        double x, y;
    } cases[] = {
        {"on a point", c.chartNqDriven, 35, 50},
        {"second column", c.chartNqInSitu, 35, 25},
        {"between points", c.chartQsPmt2, 225, 40.5},
        {"before the first", c.chartBetaHighPI, 0, 0.28},
        {"beyond the last", c.chartBetaHighPI, 99, 2.3},
        {"curve that ends early", c.chartMu1Strip, 100, 2},
        {"logarithmic x", c.chartMu1Square, std::sqrt(2.0), (0.35 + 0.54) / 2},
        {"logarithmic y", c.chartQaRqd, 97.5, std::sqrt(2350.0 * 3000.0)},
    };
    for (const auto& k : cases) EXPECT_NEAR(ReadChart(k.chart, k.x).value(), k.y, 1e-9) << k.name;
    EXPECT_FALSE(ReadChart(c.chartMu0, NAN));
    EXPECT_FALSE(ReadChart(Chart(), 1));
}

TEST(Charts, AreaIsThatOfTheCurveRead)
{
    // The two bits run through the four combinations of linear and logarithmic axes.
    for (int axes = 0; axes < 4; ++axes) {
        const Chart chart{{{1, 2}, {4, 9}, {6, 9}, {10, 3}}, bool(axes & 1), bool(axes & 2)};
        const int steps = 11000;
        // With both axes linear the area is 1 + 16.5 + 18 + 24 + 4.5 = 64; the first and last
        // parts are the flat ends outside 1 to 10.
        double sum = 0;
        for (int i = 0; i < steps; ++i)
            sum += *ReadChart(chart, 0.5 + 11.0 * (i + 0.5) / steps) * 11.0 / steps;
        // The limits come in falling order here, and the area must still be positive.
        EXPECT_NEAR(CChartFunc::Get_Area(chart, 11.5, 0.5, 0, 4), sum, 1e-5) << axes;
        EXPECT_NEAR(CChartFunc::Get_Area(chart, 0.5, 2) + CChartFunc::Get_Area(chart, 2, 11.5), sum, 1e-5)
            << axes;
    }
}

TEST(Charts, RockClassNeedsBothRatings)
{
    DGN_CALC_FDN_BEARING_GMAT rock;
    rock.dRMR = 90;
    rock.dRQD = 80;
    rock.nRockType = 4;
    EXPECT_EQ(RockMassNms(rock), 0.46);
    rock.nRockType = 5;
    EXPECT_FALSE(RockMassNms(rock));
    rock.nRockType = 0;
    // The other rating is still 90, but cannot make up for a low RQD.
    rock.dRQD = 24;
    EXPECT_FALSE(RockMassNms(rock));
}

}  // namespace
