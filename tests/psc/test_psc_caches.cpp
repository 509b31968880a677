/*
 * Checks the two result caches behind the cracked-section and moment-area calculations: when a
 * stored result may be reused, when it must not be, and that threads can share it. Results are
 * found by position keys, which is why changing a beam without changing its keys brings back the
 * old answer. The caches are reached through one shared instance, so a test that replaces them has
 * to set nullptr again before it ends.
 */
#include <gtest/gtest.h>

#include <thread>

#include "keldra/services/dgn_psc_memoization.h"
#include "platform/wendrel.h"
#include "psc/cracked_fixture.h"

namespace {

TEST(PscCaches, SameAnswerWithoutThem)
{
    struct NoCache : dgn::lib::IDgnMemoization
    {
        void ClearAll() override {}
    } none;
    Beam beam;
    beam.AddTendon(800, 520);
    const Result cached = Analyse(beam, 400e6);
    beam.Tndn.arTndn[0].dArea = 900;
    EXPECT_EQ(Analyse(beam, 400e6).dC, cached.dC) << "the keys alone name the section";

    IDgnMemoizationLib& caches = *IDgnMemoizationLib::Instance();
    // none is a local object, so the loop at the end must withdraw its pointer before the test
    // returns.
    for (const int kind : {CacheKind::MomentArea, CacheKind::CrackedSection})
        caches.SetMemoization(kind, &none);
    EXPECT_GT(Analyse(beam, 400e6).dC, cached.dC);
    beam.Tndn.arTndn[0].dArea = 800;
    EXPECT_EQ(Analyse(beam, 400e6).dCompTotal, cached.dCompTotal);
    for (const int kind : {CacheKind::MomentArea, CacheKind::CrackedSection})
        caches.SetMemoization(kind, nullptr);
}

TEST(PscCaches, NothingIsStoredWithoutKeys)
{
    struct SoftConcrete : TestChecker
    {
        using TestChecker::Get_MaterialProperties;
        void Get_MaterialProperties(const PSC_MATL_ELEM& m, double& fc, double& fy, double& other, double& Ec,
                                    double& Es) override
        {
            TestChecker::Get_MaterialProperties(m, fc, fy, other, Ec, Es);
            Ec /= 2;
        }
    };
    const auto answers = [](const Beam& beam) {
        SoftConcrete checker;
        PSC_FRCR_D flexure;
        checker.Check_MomentResistance(beam, flexure);
        Result cracked = Load(beam, 400e6);
        checker.Calc_CrackSectProperties(Request(beam), cracked);
        double c = 0;
        checker.Get_NeutralAxis4CrackSection(0, 400e6, beam, beam.Sect.Sect, beam.Sect.Outline, {},
                                             beam.arRbar, beam.Tndn.arTndn, 30, c, 0);
        return std::array{flexure.Mn, cracked.dC, c};
    };
    for (const double top : {300, 200}) {
        Beam beam({{300, 300}, {top, 300}});
        beam.AddBar(3000, 540);
        const auto expected = answers(beam);
        // Zero takes the position key away; the doubles of all three calculations must still match
        // exactly.
        beam.nPosiKey1 = 0;
        EXPECT_EQ(answers(beam), expected) << top;
    }
}

TEST(PscCaches, KeysCompareValuesOnly)
{
    Beam beam;
    beam.AddTendon(800, 520);
    const Request in(beam);
    const auto key = [&](double M, double stress, int code) {
        return TCrackedSectPropInp(1, 2, in.info, {0, M, 0, 0, 0, 0, 0, 0, 0, stress}, &in, nullptr, code);
    };
    // Stresses 5e-8 apart count as equal while 2e-7 apart do not, and the last argument takes no
    // part.
    EXPECT_TRUE(key(1, 1, 5) == key(1, 1 + 5e-8, 6));
    EXPECT_FALSE(key(1, 1, 5) < key(1, 1 + 5e-8, 6));
    EXPECT_TRUE(key(1, 1, 5) < key(1, 1 + 2e-7, 5));
    EXPECT_TRUE(key(1, 9, 5) < key(2, 1, 5));
    CDgnCrackedSectionPropMemoization cracked;
    EXPECT_NEAR(cracked.Calc(key(400e6, 5, 0))->dC, 339.2, 0.3);

    const PscHoles noHoles;
    const auto cut = [&](double level, const PscOutlines* outlines) {
        return TMomentAreaInp(1, 2, true, true, level, 300, PSC_DATA_POSI::enGirder, outlines, &noHoles);
    };
    EXPECT_TRUE(cut(500, nullptr) == cut(500, &beam.Sect.Outline));
    EXPECT_TRUE(cut(500, nullptr) < cut(std::nextafter(500, 600), nullptr));
    CDgnMomentAreaMemoization areas;
    TMomentAreaOut part;
    // The key without outlines equals the one with them, so a stored failure would be returned by
    // the next call.
    EXPECT_FALSE(areas.Calc(cut(500, nullptr), part));
    ASSERT_TRUE(areas.Calc(cut(500, &beam.Sect.Outline), part));
    // Above 500 lies 300 * 100 = 30000, whose centroid is 50 over the cut, hence 1.5e6.
    EXPECT_NEAR(part.dArea, 30000, 1e-6);
    EXPECT_NEAR(part.dFirstMoment, 1.5e6, 1e-3);
}

TEST(PscCachesThread, ThreadsShareResults)
{
    Beam beam;
    beam.AddTendon(800, 520);
    // Declared after beam, so the threads are joined before the beam they refer to is destroyed.
    std::vector<std::jthread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([&beam, i] {
            Analyse(beam, 410e6 + i * 1e6);
            EXPECT_NEAR(Analyse(beam, 400e6).dC, 339.2, 0.3);
        });
}

}  // namespace
