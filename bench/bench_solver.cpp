// A simply supported slab of n x n plates with five load cases: entering, solving and reading all its
// results, beside the bare factorisation of its matrix.
#include <benchmark/benchmark.h>
#include <sys/resource.h>

#include <Eigen/SparseCholesky>
#include <ctime>

#include "platform/src/solver/assembly.h"
#include "platform/yssark.h"

namespace {

constexpr uint32_t kCases = 5;

void Enter(CYssarkDoc& doc, uint32_t n)
{
    CEditDataD& edit = *doc.GetEditData();
    T_MATLD_D material;
    material.Prop.dE = 30000.0;
    material.Prop.dPoisson = 0.2;
    edit.AddMatl(1, material);
    edit.AddThik(1, {.dThick = {250.0, 250.0}});
    for (uint32_t loadCase = 1; loadCase <= kCases; ++loadCase) edit.AddStld(loadCase, {});
    uint32_t key = 0;
    for (uint32_t j = 0; j <= n; ++j)
        for (uint32_t i = 0; i <= n; ++i) {
            edit.AddNode(++key, {8000.0 * i / n, 6000.0 * j / n, 0.0});
            if (i % n == 0 || j % n == 0) edit.AddCons(platform::PackKey(key, 1), {{'1', '1', '1'}});
        }
    for (uint32_t plate = 0; plate < n * n; ++plate) {
        const uint32_t first = plate + plate / n + 1;
        edit.AddElem(plate + 1,
                     {T_ELEMD_D::Plate, 1, 1, 0, {first, first + 1, first + n + 2, first + n + 1}});
        for (uint32_t loadCase = 1; loadCase <= kCases; ++loadCase) {
            const double p = -1e-3 * (1 + plate % loadCase);
            edit.AddPres(platform::PackKey(plate + 1, loadCase),
                         {.nOpt = {loadCase}, .dPressure = {p, p, p, p}});
        }
    }
}

bool EnterSolveRead(uint32_t n)
{
    CYssarkDoc doc;
    Enter(doc, n);
    bool ok = doc.RunBatchAnalysis();
    CPostCtrlD& post = *doc.GetPostCtrl();
    for (uint32_t loadCase = 1; loadCase <= kCases; ++loadCase) {
        T_LCOMD_D combination;
        combination.Entry[0] = {T_LCOMD_D::LoadCase, loadCase, 1.0};
        ok &= post.SelectLoadCombNew(combination);
        T_STRPD_DL forces;
        T_REACD_D reaction;
        for (uint32_t plate = 1; plate <= n * n; ++plate) ok &= post.GetStrpNew_L(plate, forces);
        for (uint32_t node = 1; node <= (n + 1) * (n + 1); ++node) ok &= post.GetReacNew(node, reaction);
    }
    return ok;
}

Eigen::SparseMatrix<double> SlabMatrix(uint32_t n)
{
    CYssarkDoc doc;
    Enter(doc, n);
    platform::solver::Structure structure;
    structure.Assemble(doc.GetModel());
    return structure.ReducedStiffness();
}

// The time is that of the whole; the counters hold the factorisation's and the ratio of the two.
void Slab(benchmark::State& state)
{
    const uint32_t n = uint32_t(state.range(0));
    const Eigen::SparseMatrix<double> K = SlabMatrix(n);
    double whole = 0.0, factorisation = 0.0;
    for (auto _ : state) {
        const std::clock_t start = std::clock();
        if (!EnterSolveRead(n)) state.SkipWithError("no results");
        state.PauseTiming();
        const std::clock_t middle = std::clock();
        benchmark::DoNotOptimize(Eigen::SimplicialLDLT<Eigen::SparseMatrix<double>>(K).info());
        whole += double(middle - start);
        factorisation += double(std::clock() - middle);
        state.ResumeTiming();
    }
    rusage usage;
    getrusage(RUSAGE_SELF, &usage);
    state.counters["factorisation_ms"] = 1e3 * factorisation / CLOCKS_PER_SEC / double(state.iterations());
    state.counters["ratio"] = whole / factorisation;
    state.counters["peak_MB"] = double(usage.ru_maxrss) / 1024.0;
}
BENCHMARK(Slab)->Arg(30)->Arg(100)->MinTime(2.0)->Unit(benchmark::kMillisecond);

void Entering(benchmark::State& state)
{
    const uint32_t n = uint32_t(state.range(0));
    for (auto _ : state) {
        CYssarkDoc doc;
        Enter(doc, n);
    }
    state.SetItemsProcessed(state.iterations() * n * n);
}
BENCHMARK(Entering)->Arg(30)->Arg(100)->Arg(300)->Unit(benchmark::kMillisecond);

}  // namespace
