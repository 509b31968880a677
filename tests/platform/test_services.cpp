#include <gtest/gtest.h>

#include <thread>

#include "keldra/mesh_pmcv_records.h"
#include "platform/sorvath_data.h"
#include "platform/ulvane.h"
#include "platform/ulvane_frame.h"
#include "platform/ulvane_mesh.h"
#include "platform/ulvane_mphi.h"
#include "platform/wendrel.h"

namespace {

// Asked before main, and before any service of another file may have been built.
const std::wstring nameBeforeMain =
    IDgnCoreInternalLib::Instance()->GetCodeName(dgn::def::enDgnCode(0x04400000));

struct CodeNames : IDgnCoreInternalLib
{
    explicit CodeNames(const wchar_t* text) : name(text) {}
    std::wstring GetCodeName(dgn::def::enDgnCode) override { return name; }
    std::wstring name;
};

std::wstring Name()
{
    return IDgnCoreInternalLib::Instance()->GetCodeName(dgn::def::enDgnCode(0x1F));
}

struct Cache : dgn::lib::IDgnMemoization
{
    static inline int alive = 0;
    Cache() { ++alive; }
    ~Cache() override { --alive; }
    void ClearAll() override {}
};

struct CacheFactory : IKeldraInternalLib
{
    dgn::lib::IDgnMemoization* CreateMomentAreaMemo() override { return new Cache; }
    dgn::lib::IDgnMemoization* CreateMeshedPMMemo() override { return new Cache; }
};

// A service that overrides nothing and is not recorded.
template <class Service>
struct Absent : Service
{
    Absent() : Service(false) {}
};

}  // namespace

TEST(Services, NoCalculationSucceedsWithoutAnImplementation)
{
    using namespace dgn::lib;
    double ky = 0, kz = 0;
    EXPECT_FALSE(Absent<IDgnKfactUtil>().CalcOneKfactor(nullptr, 1, &ky, &kz));
    stUblnOut lengths;
    EXPECT_FALSE(Absent<IDgnUnbracedLengthUtil>().CalcOneUnbraced(nullptr, 1, &lengths, false));

    stAutoMeshOutput mesh;
    EXPECT_FALSE(Absent<IDgnAutoMeshUtil>().AutoMeshRegion({}, mesh));
    Absent<IDgnCrackSectAnal> cracked;
    stCrackMeshOut crackMesh;
    stCrackSectInp load;
    stCrackSectOut stresses;
    EXPECT_FALSE(cracked.MakeCrackMesh({}, &crackMesh));
    EXPECT_FALSE(cracked.CalcCrackSect({}, &load, &stresses));
    EXPECT_FALSE(cracked.CalcCrackSectOnMesh(&load, &stresses));

    std::vector<T_DGN_MPHI_D> curves;
    EXPECT_NE(Absent<IDgnMPhiUtil>().CalcOneMPhi(0, 0, nullptr, nullptr), 0) << "0 is success";
    EXPECT_FALSE(Absent<IDgnMPhiUtil>().CalcMPhiList(&curves, nullptr, false));

    Absent<dgn::link::ITmpKeldraLib> link;
    const dgn::link::PMDgnPart part;
    const dgn::def::CDgnInput member;
    const dgn::def::CArrdMain bars;
    DGN_MESH_PMCV_INP input;
    DGN_MESH_PMCV_3DPM surface;
    dgn::def::TPMCurveCritData critical;
    std::vector<dgn::def::C2DPMCurveData> lines(1);
    EXPECT_FALSE(link.CONVERT_INP(part, member, bars, input));
    EXPECT_FALSE(link.MAKE_PMCV(part, input, surface));
    EXPECT_FALSE(link.MAKE_PMCV(part, member, bars, surface));
    EXPECT_FALSE(link.CALC_PMCV(part, member, input, surface, critical, false));
    EXPECT_FALSE(link.CALC_PMCV(part, member, bars, surface, critical, false));
    EXPECT_FALSE(link.ConvertOut_3DPM(surface, lines));
    EXPECT_TRUE(lines.empty());

    Absent<IKeldraInternalLib> library;
    const double values[10] = {};
    double forces[2] = {1, 1};
    std::vector<std::pair<double, double>> places(1);
    EXPECT_FALSE(library.CalcFoundationForce(values, forces));
    EXPECT_FALSE(library.GetRebarCoordZuvSect({}, 4, 50, 25, places));
    EXPECT_TRUE(forces[0] == 0 && forces[1] == 0 && places.empty());
    EXPECT_EQ(library.GetSteelFyByThick(L"EN05", L"S275", L"H", 10, 2, 0), 0);
    EXPECT_EQ(library.GetSteelFuByThick(L"EN05", L"S275", L"H", 10, 2, 0), 0);
}

TEST(Services, AnswerBeforeDuringAndAfterAnImplementation)
{
    EXPECT_EQ(nameBeforeMain, L"0x04400000");
    EXPECT_EQ(Name(), L"0x0000001F");
    {
        auto first = std::make_unique<CodeNames>(L"first");
        EXPECT_EQ(Name(), L"first");
        const CodeNames second(L"second");
        EXPECT_EQ(Name(), L"second");
        first.reset();  // no longer the recorded one
        EXPECT_EQ(Name(), L"second");
    }
    EXPECT_EQ(Name(), L"0x0000001F");
}

TEST(Services, ArcSineIsHeldWithinItsRange)
{
    IDgnMathFuncLib& math = *IDgnMathFuncLib::Instance();
    EXPECT_NEAR(math.Asin(0.5) * math.GetTrang(), 30.0, 1e-12);
    EXPECT_NEAR(math.Asin(1.0 + 1e-9) * math.GetTrang(), 90.0, 1e-12);
}

TEST(Services, BuiltInSteelCurveRisesToItsPlateau)
{
    std::vector<double> strains{1.0, 2.0}, ratios;
    ASSERT_TRUE(dgn::lib::IDgnStressStrain::Instance()->GetBuiltinStrains(strains));
    ASSERT_TRUE(dgn::lib::IDgnStressStrain::Instance()->GetBuiltinStressRatios(ratios));
    ASSERT_EQ(strains.size(), 84u);
    ASSERT_EQ(ratios.size(), 84u);
    for (size_t i = 1; i < 84; ++i) {
        EXPECT_GT(strains[i], strains[i - 1]) << i;
        EXPECT_GE(ratios[i], ratios[i - 1]) << i;
    }
    EXPECT_EQ(ratios[63], 0.85);
    EXPECT_EQ(ratios[69], 1 / 1.15);
    EXPECT_EQ(ratios[83], 1 / 1.15);
}

TEST(Services, OneMaterialDatabasePerStandardForAllThreads)
{
    const CacheFactory service;
    IKeldraInternalLib& library = *IKeldraInternalLib::Instance();
    std::vector<CDgnMatlDB*> found(8);
    std::vector<std::thread> threads;
    for (CDgnMatlDB*& place : found) threads.emplace_back([&] { place = library.GetMatlDB("KS16"); });
    for (std::thread& thread : threads) thread.join();
    for (const CDgnMatlDB* database : found) EXPECT_EQ(database, found[0]);
    EXPECT_NE(found[0], nullptr);
    EXPECT_NE(library.GetMatlDB("no such standard"), nullptr);
}

TEST(Services, ResultCachesLiveWithTheServiceThatMadeThem)
{
    IDgnMemoizationLib& caches = *IDgnMemoizationLib::Instance();
    {
        const CacheFactory service;
        dgn::lib::IDgnMemoization* const made = caches.GetMemoization(CacheKind::MomentArea);
        EXPECT_NE(made, nullptr);
        EXPECT_EQ(caches.GetMemoization(CacheKind::MomentArea), made);
        EXPECT_NE(caches.GetMemoization(CacheKind::MeshedPM), made);
        EXPECT_EQ(caches.GetMemoization(CacheKind::CrackedSection), nullptr);
        EXPECT_EQ(caches.GetMemoization(6), nullptr);
        EXPECT_EQ(Cache::alive, 2);

        Cache own;
        caches.SetMemoization(CacheKind::MomentArea, &own);
        EXPECT_EQ(caches.GetMemoization(CacheKind::MomentArea), &own);
        caches.SetMemoization(CacheKind::MomentArea, nullptr);
        EXPECT_EQ(caches.GetMemoization(CacheKind::MomentArea), made);
    }
    EXPECT_EQ(Cache::alive, 0);
    EXPECT_EQ(caches.GetMemoization(CacheKind::MomentArea), nullptr);
}
