/*
 * Times two checks of prestressed sections: the moment resistance of a girder by the chosen
 * compression block, and the cracked section of a rectangle on a mesh. The girder is built once
 * and checked repeatedly. The rectangle is meshed once, and each iteration gets a fresh copy of
 * that mesh.
 */
#include <benchmark/benchmark.h>

#include "../tests/psc/psc_fixture.h"
#include "platform/ulvane_mesh.h"

namespace {

// An I girder, 1200 deep with twelve tendons and eight bars; the argument is a PscCompBlock.
void FlexureOfIGirder(benchmark::State& state)
{
    Beam girder(kIGirder);
    // The integer division sets three rows of four, at 1140, 1100 and 1060.
    for (int i = 0; i < 12; ++i) girder.AddTendon(280, 1140 - 40 * (i / 4));
    for (int i = 0; i < 8; ++i) girder.AddBar(200, i < 4 ? 1160 : 40);
    TestChecker checker;
    checker.block = int(state.range(0));
    PSC_FRCR_D res;
    for (auto _ : state) benchmark::DoNotOptimize(checker.Check_MomentResistance(girder, res));
    state.counters["steps"] = double(res.Trace.GetSize());
}
BENCHMARK(FlexureOfIGirder)
    ->Arg(PscCompBlock::Parabola)
    ->Arg(PscCompBlock::Rectangle)
    ->Unit(benchmark::kMicrosecond);

// 300 x 600 under an axial force and two moments; the argument is about the number of elements.
void CrackedSectionOnMesh(benchmark::State& state)
{
    stAutoMeshInput regions;
    // An equilateral triangle of side s has the area s * s / 2.31, so 1000 elements need a side of
    // about 20.4.
    regions.dMeshSize = std::sqrt(2.31 * 300 * 600 / double(state.range(0)));
    regions.aRegion = {{1, {{{0, 0}, {300, 0}, {300, 600}, {0, 600}}, {}}}};
    stAutoMeshOutput whole, mesh;
    dgn::lib::IDgnAutoMeshUtil::Instance()->AutoMeshRegion(regions, whole);
    const std::vector<stCrackRebar> bars = {{60, 60, 31, 750, 200000}, {240, 60, 31, 750, 200000}};
    const stCrackMatlTable materials{1, {{1, false, 25000}}};
    stCrackSectInp input{&mesh.mapNode, &mesh.mapElem, &bars, &materials, 200e3, 100e6, 10e6};
    stCrackSectOut out;
    for (auto _ : state) {
        state.PauseTiming();
        // The analysis gets pointers into mesh, and the assignment keeps them valid. Copying with
        // the clock stopped lets each iteration start from the whole mesh.
        mesh = whole;
        state.ResumeTiming();
        benchmark::DoNotOptimize(dgn::lib::IDgnCrackSectAnal::Instance()->CalcCrackSectOnMesh(&input, &out));
    }
    state.counters["elements"] = double(whole.mapElem.size());
}
BENCHMARK(CrackedSectionOnMesh)->Arg(1000)->Arg(10000)->Arg(100000)->Unit(benchmark::kMicrosecond);

}  // namespace
