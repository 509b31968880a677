// One moment-curvature curve (50 steps, 50 slices) against a plain loop over the same fibres and as many
// strain planes: the counter "of_floor" is to stay below 2. And a batch of curves on one thread and on all.
#include <benchmark/benchmark.h>

#include <cmath>
#include <ctime>

#include "../tests/mphi/sections.h"
#include "../tests/platform/temporary_folder.h"
#include "keldra/keldra_mphi_design.h"
#include "keldra/keldra_mphi_design_renew.h"
#include "platform/ulvane_mphi.h"

namespace {

// Parallel arrays, one entry per fibre, so that the plain loop reads nothing but what it needs.
struct Fibres
{
    std::vector<double> z, area;
};

struct FlatSection
{
    Fibres concrete[2], bars;  // by region
    // The number of strain planes that the calculator tried for its curve; the plain loop gets as
    // many.
    int64_t planes;
};

}  // namespace

// A specialisation has to stand in a namespace that encloses its template, so the unnamed
// namespace is closed before it and opened again after it.
template <>
struct KeldraTestAccess<CKeldra_MPhiBase>
{
    // The calculator has computed one curve.
    static FlatSection Flatten(const CKeldra_MPhiBase& calculator)
    {
        FlatSection flat;
        const auto add = [](Fibres& fibres, const auto& unit) {
            fibres.z.push_back(unit.Cent_z), fibres.area.push_back(unit.Area);
        };
        // Kind selects the region and is used directly as the index, so it has to be 0 or 1.
        for (const DGN_CALC_MPHI_PART_UNIT& slice : calculator.ConcUnits)
            add(flat.concrete[slice.Kind], slice);
        for (const DGN_CALC_MPHI_RBAR_UNIT& bar : calculator.RbarUnits) add(flat.bars, bar);
        flat.planes = calculator.m_nSearchedPlanes;
        return flat;
    }
};

namespace {

using namespace sections;

// Every curve appends to a file in the working folder.
struct OwnWorkingFolder : TemporaryFolder
{
    // The base class is built first and provides the path; then the member below records the old
    // folder, and only then does this body change it. On destruction the old folder is restored
    // before the base goes.
    OwnWorkingFolder() { std::filesystem::current_path(path); }
    ~OwnWorkingFolder() { std::filesystem::current_path(before); }

    std::filesystem::path before = std::filesystem::current_path();
};

double CpuSeconds()
{
    // The clock counts the processor time of the calling thread only, and just differences of it
    // have a meaning.
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) + 1e-9 * double(now.tv_nsec);
}

// The strain varies linearly, mid at z = 0 and phi per unit of z. P and M are added to and not
// reset, so that calls for concrete and bars can follow one another.
template <class STRESS>
void Sum(const Fibres& fibres, double mid, double phi, double& P, double& M, STRESS stress)
{
    for (size_t i = 0; i < fibres.z.size(); ++i) {
        const double force = stress(mid + phi * fibres.z[i]) * fibres.area[i];
        P += force;
        M += force * fibres.z[i];
    }
}

// Planes as the searches meet them: per curvature the 101 trials, and the rest of its share close to the
// answer.
std::vector<std::pair<double, double>> Planes(const CArray<DGN_CALC_MPHI_UNIT_RESULT>& curve, int64_t count)
{
    // Point 0 of the curve is passed over. The answer is the strain at z = 0, obtained from that
    // of the compressed edge, taken to lie at z = 250.
    std::vector<std::pair<double, double>> planes;
    for (int64_t step = 1; step < curve.GetSize(); ++step) {
        const double phi = curve[step].Phi, answer = curve[step].StrainConc[MPhiSide::Comp] - 250.0 * phi;
        // The fourth power crowds the trials around zero: they run from -0.1 to 0.1, but i = 5
        // gives only 0.00016.
        for (int i = -75; i <= 25; ++i)
            planes.emplace_back(i < 0 ? -0.1 * std::pow(i / 75.0, 4) : 0.1 * std::pow(i / 25.0, 4), phi);
        // The offset changes sign and shrinks: -0.01, 0.008, -0.0064. With a count of 10000 and 50
        // steps, step 1 fills up to 200 planes, 99 of them after the trials. Multiplying before
        // dividing makes the last step end at the count exactly.
        for (double off = -0.01; int64_t(planes.size()) < count * step / curve.GetUpperBound(); off *= -0.8)
            planes.emplace_back(answer + off, phi);
    }
    // Cuts the list if the trials alone exceed the count.
    planes.resize(size_t(count));
    return planes;
}

// CONFINED is a template parameter, so the choice of the material laws costs nothing inside the
// loop.
template <bool CONFINED>
void Floor(const FlatSection& flat, const std::vector<std::pair<double, double>>& planes)
{
    // At e = ep the ratio x is 1 and the result is the peak. For a peak of 30 at 0.002, r is 27000
    // / (27000 - 15000) = 2.25.
    const auto mander = [](double e, double peak, double ep) {
        const double r = 27000.0 / (27000.0 - peak / ep), x = e / ep;
        return peak * x * r / (r - 1.0 + std::pow(x, r));
    };
    for (const auto& [mid, phi] : planes) {
        double P = 0.0, M = 0.0;
        if constexpr (CONFINED) {
            Sum(flat.concrete[MPhiRegion::Main], mid, phi, P, M, [&](double e) {
                if (e <= 0.0 || e > 0.005) return 0.0;
                // 22.474 is the value of the curve at 0.004, so the straight line down to zero at
                // 0.005 joins it without a jump.
                return e > 0.004 ? 22.474 * (0.005 - e) / 0.001 : mander(e, 30.0, 0.002);
            });
            Sum(flat.concrete[MPhiRegion::Core], mid, phi, P, M,
                [&](double e) { return e <= 0.0 || e > 0.015 ? 0.0 : mander(e, 40.0, 0.005); });
        } else {
            Sum(flat.concrete[MPhiRegion::Main], mid, phi, P, M, [](double e) {
                if (e <= 0.0 || e > 0.0035) return 0.0;
                // The parabola meets the plateau of 30 at 0.002; at half that strain it gives
                // 22.5.
                const double rest = 1.0 - e / 0.002;
                return e > 0.002 ? 30.0 : 30.0 * (1.0 - rest * rest);
            });
        }
        // The bars yield at a strain of 400 / 200000 = 0.002 and carry nothing beyond 0.1.
        Sum(flat.bars, mid, phi, P, M,
            [](double e) { return std::fabs(e) > 0.1 ? 0.0 : std::clamp(200000.0 * e, -400.0, 400.0); });
        benchmark::DoNotOptimize(P);
        benchmark::DoNotOptimize(M);
    }
}

// The time reported is that of the whole call, the making of the calculator included.
template <class CALCULATOR, bool CONFINED>
void Curve(benchmark::State& state)
{
    const OwnWorkingFolder folder;
    const Sect sect = CONFINED ? ConfinedBeam() : Beam();
    DGN_CALC_MPHI_RESULT result;
    // This first curve is not timed. It supplies the fibres and the planes of the plain loop,
    // which are copied out before later calls overwrite the result.
    CALCULATOR first(kAci318M19);
    if (first.Calc_MPhiCurve(sect, 0.0, 50, result) != MPhiStatus::Ok) return state.SkipWithError("no curve");
    const FlatSection flat = KeldraTestAccess<CKeldra_MPhiBase>::Flatten(first);
    const auto planes = Planes(result.Curve[MPhiDirection::Given], flat.planes);

    double curveSeconds = 0.0, floorSeconds = 0.0;
    for (auto _ : state) {
        const double start = CpuSeconds();
        CALCULATOR(kAci318M19).Calc_MPhiCurve(sect, 0.0, 50, result);
        const double between = CpuSeconds();
        // Measured next to the curve in the same iteration, so that both meet the same state of
        // the machine; only the curve's share is passed on as the iteration time.
        Floor<CONFINED>(flat, planes);
        floorSeconds += CpuSeconds() - between;
        curveSeconds += between - start;
        state.SetIterationTime(between - start);
    }
    state.counters["planes"] = double(flat.planes);
    state.counters["of_floor"] = curveSeconds / floorSeconds;
}
BENCHMARK_TEMPLATE(Curve, CKeldra_MPhiDesign, false)->Name("Curve/Design/parabola")->UseManualTime();
BENCHMARK_TEMPLATE(Curve, CKeldra_MPhiDesign, true)->Name("Curve/Design/confined")->UseManualTime();
BENCHMARK_TEMPLATE(Curve, CKeldra_MPhiDesign_Renew, false)->Name("Curve/Renew/parabola")->UseManualTime();
BENCHMARK_TEMPLATE(Curve, CKeldra_MPhiDesign_Renew, true)->Name("Curve/Renew/confined")->UseManualTime();

// On 8 idle cores the threads are to be 6.5 times as fast; the CPU time is that of all threads.
void Batch(benchmark::State& state)
{
    const OwnWorkingFolder folder;
    Sect sect = Beam();
    std::vector<DGN_CALC_MPHI_RESULT> results(2000);
    std::vector<dgn::lib::T_DGN_MPHI_D> requests;
    // The requests share one section, but each has its own result. They point into the vector,
    // which must not grow after this.
    for (DGN_CALC_MPHI_RESULT& result : results) requests.push_back({.pSect = &sect, .pResult = &result});
    CWnd window;
    for (auto _ : state) {
        // The progress starts afresh for every batch.
        T_DGN_MPHI_PROGRESS progress{&window};
        dgn::lib::IDgnMPhiUtil::Instance()->CalcMPhiList(&requests, &progress, state.range(0) != 0);
    }
}
BENCHMARK(Batch)
    ->ArgName("threaded")
    ->Arg(0)
    ->Arg(1)
    ->UseRealTime()
    ->MeasureProcessCPUTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace
