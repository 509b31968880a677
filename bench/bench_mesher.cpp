/*
 * Times the planar mesher on a hollow box at three element sizes. The outer and the inner outline
 * go into one list of lines, which is built once and meshed anew in every iteration. The counters
 * are read from the mesher afterwards, so they describe its last mesh.
 */
#include <benchmark/benchmark.h>

#include "platform/sorvath_mesh.h"

namespace {

void AddOutline(CArray<T_LINE_G>& lines, const std::vector<T_POINT2D>& outline)
{
    // The modulo closes the outline by joining the last corner to the first.
    for (size_t i = 0; i < outline.size(); ++i) {
        const T_POINT2D &a = outline[i], &b = outline[(i + 1) % outline.size()];
        T_LINE_G line;
        line.Set({a.x, a.y, 0.0}, {b.x, b.y, 0.0});
        lines.Add(line);
    }
}

// A 600 x 800 box section with walls of 100; the argument is the number of elements along its width.
void MeshBox(benchmark::State& state)
{
    CArray<T_LINE_G> lines;
    AddOutline(lines, {{0, 0}, {600, 0}, {600, 800}, {0, 800}});
    AddOutline(lines, {{100, 100}, {500, 100}, {500, 700}, {100, 700}});
    AUTOMESH_ARGUMENTS args;
    // An argument of 12 gives elements of 50, 400 gives 1.5.
    args.Size.dElemSize = 600.0 / double(state.range(0));
    CAutoMesh_PlanarArea mesher;
    for (auto _ : state) benchmark::DoNotOptimize(mesher.AutoMesh_PlanarArea(lines, {}, args));
    state.counters["triangles"] = double(mesher.AllElems().GetSize());
    state.counters["triangles/s"] = benchmark::Counter(
        double(state.iterations() * mesher.AllElems().GetSize()), benchmark::Counter::kIsRate);
}
BENCHMARK(MeshBox)->Arg(12)->Arg(40)->Arg(400)->Unit(benchmark::kMicrosecond);

}  // namespace
