#include <gtest/gtest.h>

#include <thread>

#include "platform/sorvath_data.h"
#include "platform/ulvane.h"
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

}  // namespace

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
