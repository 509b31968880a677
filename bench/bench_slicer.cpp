// Bands and single cuts of a column section, turned as the P-M and moment-curvature curves do.
#include <benchmark/benchmark.h>

#include <cmath>

#include "platform/sorvath_section.h"

namespace {

// A ring of n corners, a hollow column for 72.
CPolyMaker Ring(int n)
{
    CPolyMaker maker;
    // The same angles serve both radii, so the wall is bounded by parallel sides; four corners
    // give a hollow square.
    for (const double radius : {500.0, 400.0}) {
        CArray<DGL_3dp> points;
        for (int i = 0; i < n; ++i) {
            // The shift by 0.3 of a corner turns the ring, so that none of its sides is parallel
            // to the horizontal cuts.
            const double angle = 2.0 * M_PI * (i + 0.3) / n;
            points.Add({radius * std::cos(angle), radius * std::sin(angle)});
        }
        if (radius == 500.0)
            maker.SetOutterPoly(points);
        else
            maker.AddInnerPoly(points);
    }
    return maker;
}

void Bands(benchmark::State& state)
{
    CPolyMaker maker = Ring(int(state.range(0)));
    CArray<DGL_Line3d> lines;
    // 101 lines from -500 to 500 bound 100 bands of height 10 and cover the whole ring.
    for (int i = 0; i <= 100; ++i) lines.Add({{-500.0, -500.0 + 10.0 * i}, {500.0, -500.0 + 10.0 * i}});
    maker.SetSlicingLines(lines);
    double sum = 0.0, cx, cy, area;
    for (auto _ : state) {
        // The lines are set once before the loop; only the slicing and the reading of the pieces
        // are timed.
        maker.MakeSlicedPolygons();
        for (int i = 0; i < maker.GetResultPolyCount(); ++i) {
            maker.GetResultCentroid(i, cx, cy, area);
            // The sum over all pieces is kept and used after the loop, so that the reading cannot
            // be optimised away.
            sum += area * cy;
        }
    }
    benchmark::DoNotOptimize(sum);
}

// Slices like Bands, but reads the corners of each piece instead of its centroid, which shows what
// the outlines cost.
void BandsWithVertices(benchmark::State& state)
{
    CPolyMaker maker = Ring(int(state.range(0)));
    CArray<DGL_Line3d> lines;
    for (int i = 0; i <= 100; ++i) lines.Add({{-500.0, -500.0 + 10.0 * i}, {500.0, -500.0 + 10.0 * i}});
    maker.SetSlicingLines(lines);
    CArray<DGL_3dp> points;
    for (auto _ : state) {
        maker.MakeSlicedPolygons();
        for (int i = 0; i < maker.GetResultPolyCount(); ++i) maker.GetResultPoly(i, points);
        benchmark::DoNotOptimize(points.GetData());
    }
}

void SingleCut(benchmark::State& state)
{
    CPolyMaker maker = Ring(int(state.range(0)));
    double sum = 0.0, cx, cy, area, level = -450.0;
    for (auto _ : state) {
        // The cut moves by 1.7 each time, so an iteration does not repeat the one before. About
        // 530 levels follow before it starts again at -450.
        level = level > 450.0 ? -450.0 : level + 1.7;
        // The line has to be set before MakeResult, and it spans the full width of the ring.
        maker.SetCuttingLine({{-500.0, level}, {500.0, level}});
        maker.MakeResult();
        for (int i = 0; i < maker.GetResultPolyCount(); ++i) {
            maker.GetResultCentroid(i, cx, cy, area);
            sum += area * cy;
        }
    }
    benchmark::DoNotOptimize(sum);
}

}  // namespace

BENCHMARK(Bands)->Arg(4)->Arg(72);
BENCHMARK(BandsWithVertices)->Arg(4)->Arg(72);
BENCHMARK(SingleCut)->Arg(4)->Arg(72);
