// A simply supported slab of n x n plates with five load cases: entering, solving and reading all its
// results, beside the bare factorisation of its matrix. A space frame with a line load on every floor beam.
#include <benchmark/benchmark.h>
#include <sys/resource.h>

#include <Eigen/SparseCholesky>
#include <ctime>

#include "keldra/keldra_analysis.h"
#include "platform/src/solver/assembly.h"
#include "platform/yssark.h"

namespace {

constexpr uint32_t kCases = 5;

// Material, thickness and load cases are entered first, then what refers to them by key. The nodes
// are numbered from 1 row by row, so node (i, j) has the key j * (n + 1) + i + 1.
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
            // The remainder is zero at both ends of a row, so this picks the nodes along the four
            // edges.
            if (i % n == 0 || j % n == 0) edit.AddCons(platform::PackKey(key, 1), {{'1', '1', '1'}});
        }
    for (uint32_t plate = 0; plate < n * n; ++plate) {
        // A row has one node more than it has plates, and plate / n makes up for it: with n = 30,
        // plate 30 opens the second row at node 32. The corners then go round the plate in order.
        const uint32_t first = plate + plate / n + 1;
        edit.AddElem(plate + 1,
                     {T_ELEMD_D::Plate, 1, 1, 0, {first, first + 1, first + n + 2, first + n + 1}});
        for (uint32_t loadCase = 1; loadCase <= kCases; ++loadCase) {
            // Case 1 is uniform, while case 5 varies from one to five times the pressure, so the
            // cases are not multiples of one another.
            const double p = -1e-3 * (1 + plate % loadCase);
            edit.AddPres(platform::PackKey(plate + 1, loadCase),
                         {.nOpt = {loadCase}, .dPressure = {p, p, p, p}});
        }
    }
}

// The results can be read only after the analysis. A failure does not end the reading, so that the
// amount of work stays the same, but it makes the return value false.
bool EnterSolveRead(uint32_t n)
{
    CYssarkDoc doc;
    Enter(doc, n);
    bool ok = doc.RunBatchAnalysis();
    CPostCtrlD& post = *doc.GetPostCtrl();
    for (uint32_t loadCase = 1; loadCase <= kCases; ++loadCase) {
        T_LCOMD_D combination;
        // Each combination holds a single case with factor 1, so the results read are those of the
        // case itself.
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
    // The matrix is returned by value and so outlives the document and the structure.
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
        // The pause keeps the factorisation out of the reported time; the two sums are taken with
        // std::clock, the processor time of the process.
        state.PauseTiming();
        const std::clock_t middle = std::clock();
        // The constructor orders and factorises the matrix, and using info() keeps the compiler
        // from dropping it.
        benchmark::DoNotOptimize(Eigen::SimplicialLDLT<Eigen::SparseMatrix<double>>(K).info());
        whole += double(middle - start);
        factorisation += double(std::clock() - middle);
        state.ResumeTiming();
    }
    rusage usage;
    getrusage(RUSAGE_SELF, &usage);
    state.counters["factorisation_ms"] = 1e3 * factorisation / CLOCKS_PER_SEC / double(state.iterations());
    state.counters["ratio"] = whole / factorisation;
    // Linux gives ru_maxrss in kilobytes. It is the peak of the process so far, so earlier
    // benchmarks and the factorisation above count too.
    state.counters["peak_MB"] = double(usage.ru_maxrss) / 1024.0;
}
BENCHMARK(Slab)->Arg(30)->Arg(100)->MinTime(2.0)->Unit(benchmark::kMillisecond);

void Entering(benchmark::State& state)
{
    const uint32_t n = uint32_t(state.range(0));
    for (auto _ : state) {
        CYssarkDoc doc;
        // The document is destroyed at the end of the iteration, within the timed part.
        Enter(doc, n);
    }
    state.SetItemsProcessed(state.iterations() * n * n);
}
BENCHMARK(Entering)->Arg(30)->Arg(100)->Arg(300)->Unit(benchmark::kMillisecond);

// n storeys of n x n bays, with the beams of the floors before the columns.
void EnterFrame(CKeldra_Analysis& frame, int n, CArray<FEM_ANAL_BEAM_LOAD>& floorLoads)
{
    FEM_ANAL_MATERIAL material;
    material.dE = 30000.0;
    FEM_ANAL_SECT section;
    frame.ConvertSect({L"beam", {300.0, 600.0}, 1, L"SB"}, section);
    CArray<FEM_ANAL_NODE> nodes;
    CArray<FEM_ANAL_BEAM> beams, columns;
    // These steps hold because i runs fastest, then j, then k, in the loops that add the nodes.
    const int along[3] = {1, n + 1, (n + 1) * (n + 1)};  // to the next node along x, y, z
    for (int k = 0; k <= n; ++k)
        for (int j = 0; j <= n; ++j)
            for (int i = 0; i <= n; ++i) {
                nodes.Add({6000.0 * i, 5000.0 * j, 3500.0 * k});
                // Taken after the Add, the size is the number of the new node, counted from 1.
                const int64_t node = nodes.GetSize();
                // The ground has no beams, and the last node of a row starts none. With n = 18
                // there are 12312 beams, with n = 39 there are 121680.
                if (k > 0 && i < n) beams.Add({{node, node + along[0]}, 1, 1});
                if (k > 0 && j < n) beams.Add({{node, node + along[1]}, 1, 1});
                if (k < n) columns.Add({{node, node + along[2]}, 1, 1});
            }
    for (const FEM_ANAL_BEAM& beam : beams) {
        FEM_ANAL_BEAM_LOAD load;
        load.nLoadCase = 1;
        load.nType = BeamLoadType::DistributedForce;
        load.nDirection = BeamLoadDirection::GlobalZ;
        load.dPosition[1] = 1.0;
        // The load types count from 1 and the rows of dValue from 0.
        load.dValue[BeamLoadType::DistributedForce - 1][0] = -10.0;
        // A load names its beam by the end nodes and not by a number, so the beam has to be found
        // from them.
        load.nStartNode = UINT(beam.nNode[0]);
        load.nEndNode = UINT(beam.nNode[1]);
        floorLoads.Add(load);
    }
    frame.ADD_MaterialData(material);
    frame.ADD_SectionData({section});
    frame.ADD_StaticLoadCase();
    frame.ADD_NodeData(nodes);
    frame.ADD_BeamData(beams, 1);
    // The columns are numbered on from the last beam.
    frame.ADD_BeamData(columns, beams.GetSize() + 1);
}

// Ten times the beams may take twenty times as long.
void LineLoads(benchmark::State& state)
{
    for (auto _ : state) {
        state.PauseTiming();
        CArray<FEM_ANAL_BEAM_LOAD> loads;
        // Held by pointer so that it can be destroyed below while the clock stands still. A new
        // frame each time keeps the loads of earlier iterations out.
        auto frame = std::make_unique<CKeldra_Analysis>();
        EnterFrame(*frame, int(state.range(0)), loads);
        state.ResumeTiming();
        if (!frame->ADD_BeamLoadData(loads)) state.SkipWithError("a load was refused");
        state.PauseTiming();
        state.counters["loads"] = double(loads.GetSize());
        frame.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(LineLoads)->Arg(18)->Arg(39)->Unit(benchmark::kMillisecond);

}  // namespace
