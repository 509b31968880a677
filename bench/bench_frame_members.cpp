// K factors and unbraced lengths of a regular frame, by its number of members: as batches and one by one.
// The counter is the processor time of all threads per member.
#include <benchmark/benchmark.h>

#include <algorithm>

#include "keldra/keldra_services.h"

using namespace dgn::def;
using namespace dgn::lib;

namespace {

// Ten by ten columns per storey, fixed at the ground. Joint n has the members 3n and 3n + 1, beams along X
// and Y that wrap round at the edge, and 3n + 2, the column below. Member m has the elements 2m and 2m + 1;
// a tie joins the middle of a beam to that of the next.
constexpr uint32_t kRow = 10, kStorey = kRow * kRow, kMiddle = 1u << 30, kTie = 1u << 30;

bool IsColumn(uint32_t m)
{
    // The remainder by 3 gives the direction: 0 is a beam along X, 1 a beam along Y.
    return m % 3 == 2;
}
// Stays within the joint's storey. The numbers are unsigned, so a step back is taken as kRow - 1
// steps forward: nine steps along X from joint 100 end at 109.
uint32_t Step(uint32_t joint, uint32_t direction, uint32_t by)
{
    const uint32_t x = joint % kRow, y = joint / kRow % kRow;
    return direction == 0 ? joint - x + (x + by) % kRow : joint - y * kRow + (y + by) % kRow * kRow;
}
// Joints below kStorey are the supports, hence the shift: member 5 is the column from joint 1 to
// joint 101. Beam 27 starts at the edge, at joint 109, and wraps round to 100.
std::pair<uint32_t, uint32_t> Ends(uint32_t m)
{
    const uint32_t joint = m / 3 + kStorey;
    return IsColumn(m) ? std::pair(joint - kStorey, joint) : std::pair(joint, Step(joint, m % 3, 1));
}
void Locate(uint32_t node, double xyz[3])
{
    if (node < kMiddle) {
        xyz[0] = 6.0 * (node % kRow), xyz[1] = 7.0 * (node / kRow % kRow), xyz[2] = 4.0 * (node / kStorey);
        return;
    }
    // A middle node is numbered kMiddle plus its member and lies at the mean of the two ends, so
    // the recursion is one level deep. The wrapped beam 27 has its middle at x = 27, between 54
    // and 0.
    double other[3];
    const auto [i, j] = Ends(node - kMiddle);
    Locate(i, xyz);
    Locate(j, other);
    for (int k = 0; k < 3; ++k) xyz[k] = (xyz[k] + other[k]) / 2;
}

// The base is a parameter so that both query interfaces get the same geometry.
template <class Queries>
struct Geometry : Queries
{
    bool GetMemberLength(const uint32_t& m, double& L) override
    {
        // The comma operator makes the result true. A wrapped beam also has length 6 or 7,
        // although its end joints lie 54 or 63 apart.
        return L = IsColumn(m) ? 4 : 6 + m % 3, true;
    }
    bool GetNodeCoordinate(const uint32_t& n, double xyz[3]) override { return Locate(n, xyz), true; }
};

struct Stiffness : Geometry<CDgnKfactCalcData>
{
    bool GetMemberDgnType(const uint32_t&, enDgn& kind) override { return kind = enDgnSteel, true; }
    bool GetMemberType(const uint32_t& m, enMemb& kind) override
    {
        return kind = IsColumn(m) ? enMembColumn : enMembBeam, true;
    }
    bool GetMemberElasticModulus(const uint32_t&, double& E) override { return E = 210e6, true; }
    bool GetMemberMomentOfInetia_y(const uint32_t&, double& I) override { return I = 3e-4, true; }
    bool GetMemberMomentOfInetia_z(const uint32_t&, double& I) override { return I = 1e-4, true; }
    bool GetEndNode(const uint32_t& m, uint32_t& i, uint32_t& j) override
    {
        return std::tie(i, j) = Ends(m), true;
    }
    bool GetNodeSupport(const uint32_t& n, int flags[6]) override
    {
        // fill_n returns the pointer past the last flag, which converts to true.
        return std::fill_n(flags, 6, n < kStorey);
    }
    int GetNodeMemberList(const uint32_t& n, std::vector<uint32_t>& members) override
    {
        // For a ground joint j wraps below zero, but is then not used. Joint 100 has beams 0 and
        // 1, column 2 below, the arriving beams 27 and 271, and column 302 above. That column is
        // listed even if it lies beyond the members asked for, since the queries work from the
        // number alone.
        const uint32_t j = n - kStorey, above = 3 * n + 2;
        if (n < kStorey)
            members = {above};
        else
            members = {3 * j, 3 * j + 1, 3 * j + 2, 3 * Step(j, 0, kRow - 1), 3 * Step(j, 1, kRow - 1) + 1,
                       above};
        return int(members.size());
    }
};

struct Bracing : Geometry<CDgnUnbracedLengthCalcData>
{
    bool GetMemb(const uint32_t& m, stMemb& out) override
    {
        return out.nType = IsColumn(m) ? enMembColumn : enMembBeam, true;
    }
    bool GetMembElem(const uint32_t& m, stMembElem& out) override
    {
        return out.aElem = {2 * m, 2 * m + 1}, true;
    }
    bool GetMembPosi(const uint32_t&, stMembDgnPosi& out) override
    {
        return out.aPosi = {0, 0.25, 0.5, 0.75, 1}, true;
    }
    bool GetElem(const uint32_t& e, stElem& out) override
    {
        if (e >= kTie) {
            // A tie runs to the parallel beam one step across: beam 0, along X, is tied to beam
            // 30, one row further along Y.
            const uint32_t m = e - kTie;
            return out.aNode = {kMiddle + m, kMiddle + 3 * Step(m / 3, 1 - m % 3, 1) + m % 3}, true;
        }
        // The even element leads from the first end to the middle, the odd one from there to the
        // second end.
        const auto [i, j] = Ends(e / 2);
        return out.aNode = {e % 2 ? kMiddle + e / 2 : i, e % 2 ? j : kMiddle + e / 2}, true;
    }
    int GetNodeElementList(const uint32_t& n, std::vector<uint32_t>& elements) override
    {
        // The node has to be a middle node; the number of a joint would wrap below zero.
        const uint32_t m = n - kMiddle;
        elements = {2 * m, 2 * m + 1};
        if (!IsColumn(m)) elements.push_back(kTie + m);
        return int(elements.size());
    }
};

template <class Item, class Calculate, class Done>
void Run(benchmark::State& state, Calculate calculate, Done done)
{
    std::vector<Item> items(size_t(state.range(0)));
    for (uint32_t m = 0; m < items.size(); ++m) items[m].nMemb = m;
    for (auto _ : state) calculate(items);
    // The iterations share the same items, so this check, outside the timed loop, sees the results
    // of the last one.
    if (!std::ranges::all_of(items, done)) state.SkipWithError("a member failed");
    // The inverted rate is a time per member: 1000 members in 2 ms give 2 us.
    state.counters["per member"] = {
        double(items.size()), benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert};
}

void Kfactors(benchmark::State& state, bool batch)
{
    Stiffness model;
    IDgnKfactUtil& service = *IDgnKfactUtil::Instance();
    const auto calculate = [&](std::vector<stKfactOut>& items) {
        if (batch) return service.CalcKfactorList(&model, items);
        // The single call returns its success, which is stored here for the check in Run.
        for (stKfactOut& item : items)
            item.bOk = service.CalcOneKfactor(&model, item.nMemb, &item.dKy, &item.dKz);
    };
    Run<stKfactOut>(state, calculate, [](const stKfactOut& item) { return item.bOk; });
}

void Lengths(benchmark::State& state, bool batch)
{
    Bracing model;
    IDgnUnbracedLengthUtil& service = *IDgnUnbracedLengthUtil::Instance();
    const auto calculate = [&](std::vector<stUblnOut>& items) {
        if (batch) return service.CalcUnbracedList(&model, items);
        for (stUblnOut& item : items) service.CalcOneUnbraced(&model, item.nMemb, &item, true);
    };
    // A column has no tie, so its first segment reaches 1; that of a beam ends at the tie, at 0.5.
    // Both values are exact in binary, which allows the comparison with ==.
    Run<stUblnOut>(state, calculate, [](const stUblnOut& item) {
        return !item.vecSegment.empty() &&
               item.vecSegment[0].rangeAfter.dEndZ == (IsColumn(item.nMemb) ? 1 : 0.5);
    });
}

void Sizes(benchmark::internal::Benchmark* b)
{
    b->Arg(1000)->Arg(100000)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);
}

}  // namespace

BENCHMARK_CAPTURE(Kfactors, batch, true)->Apply(Sizes);
BENCHMARK_CAPTURE(Kfactors, one_by_one, false)->Apply(Sizes);
BENCHMARK_CAPTURE(Lengths, batch, true)->Apply(Sizes);
BENCHMARK_CAPTURE(Lengths, one_by_one, false)->Apply(Sizes);
