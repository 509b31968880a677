// The whole P-M request of a column (mesh, lines, surface, checks), the same request from the result cache,
// and as their measure a plain loop over the same cells, neutral-axis depths and angles.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cmath>
#include <set>
#include <vector>

#include "keldra/keldra_mesh_pmcv.h"

namespace {

// 400 x 400 with eight bars (N, mm) under biaxial forces.
DGN_MESH_PMCV_INP Request()
{
    DGN_MESH_PMCV_INP input;
    input.Sect.Rect = {400.0, 400.0};
    input.Conc.Value[PMCvMatl::Fc] = 28.0;
    for (double x : {-140.0, 0.0, 140.0})
        for (double y : {-140.0, 0.0, 140.0}) {
            // The grid of three by three less its centre leaves the eight bars.
            if (x == 0.0 && y == 0.0) continue;
            DGN_MESH_PMCV_BAR& bar = input.Bars.emplace_back();
            bar.Pos = {x, y};
            bar.Dia = 25.2;
            bar.Area = 500.0;
            bar.Fy = 420.0;
            bar.Es = 200000.0;
        }
    // The meaning of a value is given by its position alone, so the order must match the indices
    // of Code.Value.
    const double code[15] = {0.65, 0.9,    0.8,   0.85, 0.85, 0.85, 0.003, 0.003,
                             0.0,  0.0021, 0.005, 1.0,  1e30, 1.0,  0.0};
    std::copy(std::begin(code), std::end(code), input.Code.Value);
    input.Forces = {{1.5e6, 150e6, 80e6}, {0.8e6, -60e6, 120e6}};
    return input;
}

struct TurnedCells
{
    std::vector<double> x, y, area, blockEdges;
};

// Every line that the request calculates: those of a quarter, the others are their mirror images.
std::vector<TurnedCells> GetTurnedCells()
{
    // The request is made twice, with and without tuning, and the lines of both are pooled. Those
    // of the first are copied out before the second call writes to the same result.
    DGN_MESH_PMCV_INP input = Request();
    DGN_MESH_PMCV_RES result;
    CKeldraMeshPMCv().MAKE_PMCV(input, result);
    std::vector<DGN_MESH_PMCV_LINE> lines = result.PM3D.Lines;
    input.Option.Flags[PMCvFlag::AutoTuning] =
        false;  // the lines of the sweep, some of which tuning replaces
    CKeldraMeshPMCv().MAKE_PMCV(input, result);
    lines.insert(lines.end(), result.PM3D.Lines.begin(), result.PM3D.Lines.end());

    std::vector<TurnedCells> all;
    std::set<double> angles;
    for (const DGN_MESH_PMCV_LINE& line : lines) {
        // Angles are compared exactly, so a line that both requests return with the same angle is
        // taken once. Angles above 90 are the mirror images.
        if (line.Angle > 90.0 || !angles.insert(line.Angle).second) continue;
        TurnedCells& turned = all.emplace_back();
        // The cells are turned by the angle of the line, which makes the neutral axis horizontal:
        // the loop then needs only y to tell whether a cell is compressed.
        const double c = std::cos(line.Angle * M_PI / 180.0), s = std::sin(line.Angle * M_PI / 180.0);
        for (const DGN_MESH_PMCV_MESH_ELEM& cell : result.Mesh.Elems) {
            turned.x.push_back(cell.Centre.x * c - cell.Centre.y * s);
            turned.y.push_back(cell.Centre.x * s + cell.Centre.y * c);
            turned.area.push_back(cell.Area);
        }
        // One edge for each neutral-axis depth: with Top at 200 and Xn at 200 the block reaches
        // down to 200 - 170 = 30.
        for (const DGN_MESH_PMCV_NODE& node : line.Nodes)
            turned.blockEdges.push_back(line.Value[PMCvLineValue::Top] - 0.85 * node.Xn);
    }
    return all;
}

void PlainLoop(benchmark::State& state)
{
    // Made before the timing, so that the loop is measured on ready arrays.
    const std::vector<TurnedCells> all = GetTurnedCells();
    for (auto _ : state)
        for (const TurnedCells& turned : all)
            for (const double edge : turned.blockEdges) {
                double p = 0.0, mx = 0.0, my = 0.0;
                for (size_t i = 0; i < turned.y.size(); ++i) {
                    // 23.8 is 0.85 times the Fc of 28. A cell counts whole or not at all, by its
                    // centre, and the bars are left out.
                    const double force = turned.y[i] > edge ? 23.8 * turned.area[i] : 0.0;
                    p += force;
                    mx += force * turned.y[i];
                    my += force * turned.x[i];
                }
                // Without these the compiler could drop the sums, as nothing else reads them.
                benchmark::DoNotOptimize(p);
                benchmark::DoNotOptimize(mx);
                benchmark::DoNotOptimize(my);
            }
    state.counters["lines"] = double(all.size());
}
BENCHMARK(PlainLoop)->Unit(benchmark::kMicrosecond);

void WholeRequest(benchmark::State& state)
{
    // The input is made once, while the calculator and the result are new in every iteration and
    // their construction is part of the time.
    const DGN_MESH_PMCV_INP input = Request();
    for (auto _ : state) {
        DGN_MESH_PMCV_RES result;
        if (!CKeldraMeshPMCv().CALC_PMCV(input, result)) state.SkipWithError("request failed");
    }
}
BENCHMARK(WholeRequest)->Unit(benchmark::kMicrosecond);

void CachedRequest(benchmark::State& state)
{
    const DGN_MESH_PMCV_INP input = Request();
    for (auto _ : state) {
        DGN_MESH_PMCV_RES result;
        // The calculator is a temporary here too, so a cached result can only be found if it
        // outlives the object that stored it.
        if (!CKeldraMeshPMCv().MEMO_PMCV(input, result)) state.SkipWithError("request failed");
    }
}
BENCHMARK(CachedRequest)->Unit(benchmark::kMicrosecond);

}  // namespace
