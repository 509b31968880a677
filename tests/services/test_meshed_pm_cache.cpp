/*
 * Compares what a request through the cache, MEMO_PMCV, returns for a column with what the direct
 * calculation, CALC_PMCV, returns. A test that counts calculations puts a CountingCache on its
 * stack; the constructor registers it with the library of the process, and a request that finds no
 * stored surface comes back to it through DoCalc. That registration is shared by the whole
 * process, so two such tests must not overlap. The tests cover hits and misses in both orders,
 * failing input, concurrent callers and the cache that the library supplies by itself.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <cmath>
#include <thread>

#include "keldra/services/dgn_engine_meshed_pm_memoization.h"
#include "platform/wendrel.h"
#include "pmcurve/mesh_pmcv_column.h"

namespace {

// The cache of the process for one test; counts the surfaces it computes.
class CountingCache : public CDgnEngineMeshedPMMemoization
{
public:
    // The library receives a plain pointer to this object, so the cache must stay alive, and at
    // its address, for as long as it is registered.
    CountingCache() { IDgnMemoizationLib::Instance()->SetMemoization(CacheKind::MeshedPM, this); }
    ~CountingCache() override
    {
        // Withdraws the pointer before the object goes; otherwise the library would keep the
        // address of a dead stack object for the next test.
        IDgnMemoizationLib::Instance()->SetMemoization(CacheKind::MeshedPM, nullptr);
    }
    // Atomic because DoCalc can run on the threads started in ServesSeveralThreads.
    std::atomic<int> computed = 0;

protected:
    bool DoCalc(const TDgnEngineMeshedPMInp& key, DGN_MESH_PMCV_RES& result) override
    {
        // Counted before the calculation runs, so a calculation that fails counts as well;
        // FailuresAreReportedAndNotStored depends on this.
        ++computed;
        return CDgnEngineMeshedPMMemoization::DoCalc(key, result);
    }
};

// Compares with EXPECT_EQ and no tolerance: a stored surface has to give the very same numbers as
// a new one. The ASSERT on the sizes guards the indexing below, but it leaves only this helper,
// and the calling test goes on.
void ExpectSame(const DGN_MESH_PMCV_RES& a, const DGN_MESH_PMCV_RES& b)
{
    EXPECT_EQ(a.Status, b.Status);
    for (int i = 0; i < 12; ++i) EXPECT_EQ(a.Prop.Value[i], b.Prop.Value[i]) << i;
    ASSERT_EQ(a.Dsgn.size(), b.Dsgn.size());
    for (size_t i = 0; i < a.Dsgn.size(); ++i) {
        const DGN_MESH_PMCV_DSGN &p = a.Dsgn[i], &q = b.Dsgn[i];
        for (int k = 0; k < 4; ++k) EXPECT_EQ(p.Ratio[k], q.Ratio[k]) << "force " << i << " ratio " << k;
        EXPECT_EQ(p.Node.Phi, q.Node.Phi);
        EXPECT_EQ(p.Node.Total.P, q.Node.Total.P);
        EXPECT_EQ(p.Node.Total.My, q.Node.Total.My);
        EXPECT_EQ(p.Sum.Group[PMCvForceGroup::Total].CompCentre,
                  q.Sum.Group[PMCvForceGroup::Total].CompCentre);
        EXPECT_EQ(p.Line[PMCvCheckLine::Interpolated].Nodes.size(),
                  q.Line[PMCvCheckLine::Interpolated].Nodes.size());
    }
}

// A column whose centroid and plastic centroid are not at its origin, given by its outline.
DGN_MESH_PMCV_INP GeneralColumn()
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    input.Sect.Kind = PMCvShape::General;
    input.Sect.Regions.resize(1);
    input.Sect.Regions[0].Matl = input.Conc;
    // The last corner is at 300 instead of 200, which makes the outline lopsided; the larger bar
    // below adds to the asymmetry.
    input.Sect.Regions[0].Outer = {{{{-200, -200}, {200, -200}, {200, 200}, {-200, 300}}}};
    input.Bars[0].Area = 800.0;
    input.Option.Mode = PMCvCentre::PlasticCentroid;
    input.Forces = {{1e6, -1e8, 5e7}};
    return input;
}

// A user mesh with a weak half beside a strong one. About its plastic centroid the bars no longer mirror
// across the y axis, so that only moments about y keep the way of a single axis.
DGN_MESH_PMCV_INP TwoConcretes(const DGN_MESH_PMCV_FORC& force)
{
    DGN_MESH_PMCV_INP input = ColumnInput();
    DGN_MESH_PMCV_RES meshed;
    // The rectangle is meshed first, and its cells are then reused as the user mesh, so that the
    // two strengths can be set cell by cell.
    EXPECT_TRUE(CKeldraMeshPMCv().MAKE_PMCV(input, meshed));
    input.Sect.Kind = PMCvShape::UserMesh;
    input.Sect.Mesh = meshed.Mesh;
    // This outline repeats its first corner as the fifth point, whereas the one in GeneralColumn
    // has four points and is left open.
    input.Sect.Mesh.Outline.Outer = {{{{-200, -200}, {200, -200}, {200, 200}, {-200, 200}, {-200, -200}}}};
    for (DGN_MESH_PMCV_MESH_ELEM& cell : input.Sect.Mesh.Elems) cell.Fc = cell.Centre.x < 0.0 ? 15.0 : 40.0;
    input.Option.Mode = PMCvCentre::PlasticCentroid;
    input.Forces = {force};
    return input;
}

}  // namespace

// Requests for one column that differ in their forces or in a setting: each gets what it would get alone,
// whatever was stored before.
TEST(MeshedPMCache, CachedRequestEqualsCalculatedOne)
{
    const std::vector<DGN_MESH_PMCV_FORC> about1Axis = {{1e6, 1e8, 0.0}}, biaxial = {{1e6, 1e8, 5e7}},
                                          others = {{-2e5, 5e7, 5e7}, {2e6, 0.0, 0.0}};
    std::vector<DGN_MESH_PMCV_INP> requests;
    // The forces are set before the change is applied, so a change sees the complete request and
    // could replace them.
    const auto add = [&](const std::vector<DGN_MESH_PMCV_FORC>& forces, auto change) {
        requests.push_back(ColumnInput());
        requests.back().Forces = forces;
        change(requests.back());
    };
    const auto same = [](DGN_MESH_PMCV_INP&) {};
    add(about1Axis, same);
    add(biaxial, same);
    add(others, same);
    add(biaxial, [](DGN_MESH_PMCV_INP& input) { input.StrnFact.Method = PMCvPhi::Constant; });
    add(biaxial, [](DGN_MESH_PMCV_INP& input) {
        input.Curves.Model[PMCvModel::Concrete] = PMCvConcreteLaw::ParabolaFalling;
    });
    add(biaxial, [](DGN_MESH_PMCV_INP& input) { input.Unit = {1e3, 1e6}; });
    add(biaxial, [](DGN_MESH_PMCV_INP& input) { input.Sect.ElemSize = {true, 40.0}; });
    requests.push_back(GeneralColumn());
    requests.push_back(TwoConcretes({1e6, 1e8, 0.0}));
    requests.push_back(TwoConcretes({1e6, 0.0, 1e8}));
    // Ten requests, nine surfaces: indices 1 and 2 are the same column and differ only in forces
    // that bend about both axes. Index 0 is that column too, but its moment about one axis gives
    // it a surface of its own.
    constexpr int kSurfaces = 9;  // the second and third share one

    std::vector<DGN_MESH_PMCV_RES> expected(requests.size());
    for (size_t i = 0; i < requests.size(); ++i)
        ASSERT_TRUE(CKeldraMeshPMCv().CALC_PMCV(requests[i], expected[i])) << i;
    // Running the list from both ends lets each of the two requests that share a surface be the
    // one that stores it. Each direction starts with an empty cache.
    for (const bool backwards : {false, true}) {
        CountingCache cache;
        // In the second round each surface is already stored, so twenty requests must still leave
        // the count at nine.
        for (int round = 0; round < 2; ++round)
            for (size_t k = 0; k < requests.size(); ++k) {
                const size_t i = backwards ? requests.size() - 1 - k : k;
                SCOPED_TRACE("request " + std::to_string(i) + " in round " + std::to_string(round));
                DGN_MESH_PMCV_RES result;
                // A leftover status that the request has to overwrite; ExpectSame would find the
                // 33 if it stayed.
                result.Status = 33;
                EXPECT_TRUE(CKeldraMeshPMCv().MEMO_PMCV(requests[i], result));
                ExpectSame(result, expected[i]);
                // The result carries the checks of the forces but not the surface they were taken
                // from.
                EXPECT_TRUE(result.PM3D.Lines.empty());
            }
        EXPECT_EQ(cache.computed, kSurfaces);
    }
}

TEST(MeshedPMCache, FailuresAreReportedAndNotStored)
{
    CountingCache cache;
    DGN_MESH_PMCV_INP input = ColumnInput();
    input.Sect.ElemSize = {true, 0.01};
    for (int i = 1; i <= 2; ++i) {
        DGN_MESH_PMCV_RES result;
        EXPECT_FALSE(CKeldraMeshPMCv().MEMO_PMCV(input, result));
        EXPECT_EQ(result.Status, PMCvStatus::MeshFailed);
        // The count rises with each attempt: the second request calculates again, since a failure
        // leaves nothing in the cache to answer it.
        EXPECT_EQ(cache.computed, i);
    }
    // Strengths or loads that are no numbers.
    for (const int place : {0, 1, 2}) {
        // Rebuilt in each pass, so that exactly one value is not a number: a bar position, a code
        // factor or a moment. The conditional below yields the chosen field itself, which is why
        // it can be assigned to.
        input = ColumnInput();
        input.Forces = {{1e6, 1e8, 5e7}};
        (place == 0   ? input.Bars[3].Pos.x
         : place == 1 ? input.Code.Value[PMCvCode::Beta1]
                      : input.Forces[0].Mux) = std::nan("");
        DGN_MESH_PMCV_RES result;
        EXPECT_FALSE(CKeldraMeshPMCv().CALC_PMCV(input, result)) << place;
        EXPECT_FALSE(CKeldraMeshPMCv().MEMO_PMCV(input, result)) << place;
    }
}

TEST(MeshedPMCache, ServesSeveralThreads)
{
    CountingCache cache;
    std::vector<DGN_MESH_PMCV_INP> requests(3, ColumnInput());
    std::vector<DGN_MESH_PMCV_RES> expected(requests.size());
    for (size_t i = 0; i < requests.size(); ++i) {
        // Gives three columns of different depth, the first one unchanged and the others 50 and
        // 100 deeper, hence three surfaces.
        requests[i].Sect.Rect.H += 50.0 * double(i);
        requests[i].Forces = {{1e6, 1e8, 5e7}};
        ASSERT_TRUE(CKeldraMeshPMCv().CALC_PMCV(requests[i], expected[i]));
    }
    // Sized before the threads start: each thread writes only its own element and the vector does
    // not move, so the results need no lock. The index t is captured by value because the loop
    // goes on changing it.
    std::vector<DGN_MESH_PMCV_RES> results(12);
    std::vector<std::thread> threads;
    for (size_t t = 0; t < results.size(); ++t)
        threads.emplace_back([&, t] { CKeldraMeshPMCv().MEMO_PMCV(requests[t % 3], results[t]); });
    for (std::thread& thread : threads) thread.join();
    for (size_t t = 0; t < results.size(); ++t) ExpectSame(results[t], expected[t % 3]);
    // Twelve threads ask for three columns, so threads that want the same column at the same
    // moment must share one calculation.
    EXPECT_EQ(cache.computed, 3);
}

TEST(MeshedPMCache, IsMadeByTheServiceOfTheLibrary)
{
    // No CountingCache exists here, and those of other tests have withdrawn themselves, so the
    // library has to supply its own. The cast gives null both for a missing cache and for one of
    // another type.
    const auto* cache = IDgnMemoizationLib::Instance()->GetMemoization(CacheKind::MeshedPM);
    EXPECT_NE(dynamic_cast<const CDgnEngineMeshedPMMemoization*>(cache), nullptr);
}
