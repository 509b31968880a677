// An SRC column of 100 strips: its 3D data, and one strain state beside a plain loop over the same fibres.
#include <benchmark/benchmark.h>

#include <algorithm>

#include "../tests/rc/src_column/src_fixture.h"

namespace {

// 24 curves of 25 points, each with its two searches.
void Surface(benchmark::State& state)
{
    SrcColumn column;
    _UMD_RC_3DPM data;
    for (auto _ : state)
        if (!column.Cal_PmcvData_Zuv(data)) state.SkipWithError("no surface");
}
BENCHMARK(Surface)->Unit(benchmark::kMicrosecond);

constexpr double kAngle = 0.5;

double NextAxis(double X)
{
    return X > 0.85 ? 0.1 : X + 0.1;
}

// The laws are looked up for every state here; the states of a curve share them.
void OneState(benchmark::State& state)
{
    SrcColumn column;
    _UMD_RC_COL_SECT_CHK chk;
    double X = 0.1;
    for (auto _ : state) {
        if (!column.Calc_PnMn(X = NextAxis(X), kAngle, 0, chk, false)) state.SkipWithError("no state");
        benchmark::DoNotOptimize(chk.dPn);
    }
}
BENCHMARK(OneState);

void PlainLoop(benchmark::State& state)
{
    SrcColumn column;
    _UMD_RC_COL_SECT_CHK chk;
    column.Calc_PnMn(0.5, kAngle, 0, chk, false);
    double X = 0.1;
    for (auto _ : state) {
        X = NextAxis(X);
        const double axis = X * column.Dmax - column.SectYBot, perDepth = 1 / ((1 - X) * column.Dmax);
        double P = 0, Mx = 0, My = 0;
        const auto add = [&](double stress, const auto& fibre) {
            const double force = stress * fibre.dArea;
            P += force, Mx += force * fibre.dY, My -= force * fibre.dX;
        };
        for (const auto& strip : column.ConPartData)
            if ((strip.dY - axis) * perDepth > 0.15) add(22.95, strip);
        for (const auto& strip : column.StlPartData)
            add(std::clamp(2275 * perDepth * (strip.dY - axis), -325.0, 325.0), strip);
        for (const auto& bar : column.CurrRbarData)
            add(std::clamp(600 * perDepth * (bar.dY - axis), -400.0, 400.0), bar);
        benchmark::DoNotOptimize(P + Mx + My);
    }
}
BENCHMARK(PlainLoop);

}  // namespace
