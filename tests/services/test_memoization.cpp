/*
 * Checks a cache that computes a result once per key, shares it between threads and forgets the
 * oldest entries beyond a limit. Squares supplies the computation, with switches that hold it,
 * make it fail or make it throw, and a count of computations from which the tests tell a stored
 * answer from a new one. AskTogether uses the hold to bring several threads to the same key and to
 * step in while the first is still computing. The remaining tests use one thread, or let many run
 * freely.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <future>
#include <stdexcept>
#include <string>
#include <thread>

#include "keldra/dgn_memoization.h"

namespace {

// Answers a number with its square. A computation can be held until the test lets it go on.
class Squares : public dgn::lib::TDgnMemoization<int, std::string>
{
public:
    std::atomic<int> computed = 0;
    std::atomic<int> failures = 0;  // so many computations from now on fail
    std::atomic<bool> throws = false;
    std::atomic<bool> held = false;
    // Weight of the result for key 10 against the cache limit; other results weigh 1.
    uint64_t unitsOf100 = 1;

    // Waits until so many computations have begun.
    void Await(int count) const
    {
        while (computed < count) std::this_thread::yield();
    }

protected:
    // This text shows up in an answer when the record was prepared but no computation filled it.
    void InitializeEach(std::string& result) override { result = "empty"; }
    bool DoCalc(const int& key, std::string& result) override
    {
        // Counted before the hold, so that Await can tell when a computation is under way.
        ++computed;
        while (held) std::this_thread::yield();
        // The exchange also resets the switch, so one computation throws and the next runs
        // normally.
        if (throws.exchange(false)) throw std::runtime_error("computation");
        const bool done = failures == 0;
        if (!done) --failures;
        result = done ? std::to_string(key * key) : "failed";
        return done;
    }
    uint64_t GetCacheUnits(const std::string& result) override { return result == "100" ? unitsOf100 : 1; }
};

// The answers of several threads that ask for the same key while it is being computed.
std::vector<std::string> AskTogether(Squares& cache, int key, const std::function<void()>& meanwhile,
                                     int threads = 4)
{
    cache.held = true;
    const int before = cache.computed;
    std::atomic<int> asking = 0;
    std::vector<std::future<std::string>> asked;
    for (int i = 0; i < threads; ++i)
        asked.push_back(std::async(std::launch::async, [&cache, &asking, key] {
            std::string result;
            // Counted just before Calc, so a thread may still reach the cache after the
            // computation has ended. The tests have to accept what such a latecomer gets.
            ++asking;
            try {
                return cache.Calc(key, result) ? result : "no " + result;
            } catch (const std::runtime_error&) {
                return std::string("thrown");
            }
        }));
    // From here on one thread is inside DoCalc and cannot finish until held is reset.
    cache.Await(before + 1);
    while (asking < threads) std::this_thread::yield();
    meanwhile();
    cache.held = false;
    std::vector<std::string> answers;
    for (std::future<std::string>& one : asked) answers.push_back(one.get());
    // Threads finish in no fixed order; sorting makes the lists comparable.
    std::sort(answers.begin(), answers.end());
    return answers;
}

}  // namespace

TEST(Memoization, ComputesOncePerKey)
{
    Squares cache;
    std::string result;
    EXPECT_TRUE(cache.Calc(3, result));
    EXPECT_EQ(result, "9");
    const std::shared_ptr<const std::string> stored = cache.CalcShared(3);
    ASSERT_TRUE(stored);
    // Both forms must point to the same stored record.
    EXPECT_EQ(stored.get(), cache.Calc(3)) << "not copied";
    EXPECT_EQ(cache.computed, 1);

    cache.failures = 1;
    EXPECT_FALSE(cache.Calc(4, result));
    // The caller still receives what the failed computation wrote.
    EXPECT_EQ(result, "failed");
    EXPECT_TRUE(cache.Calc(4, result)) << "a failure is not kept";
    EXPECT_EQ(result, "16");

    cache.ClearAll();
    EXPECT_EQ(*stored, "9") << "lives on with its user";
    EXPECT_TRUE(cache.Calc(3));
    // Key 3, key 4 failing, key 4 again, and key 3 after clearing make four.
    EXPECT_EQ(cache.computed, 4);
}

TEST(Memoization, PointerFormStartsFromANewRecord)
{
    struct Appending : Squares
    {
        bool DoCalc(const int& key, std::string& result) override
        {
            // Appending shows what the record held beforehand: the plain pointer form starts from
            // an empty string, CalcShared from one that InitializeEach has filled.
            result += "x";
            // Clearing during the computation keeps its result out of the cache, and must not
            // block although the call comes from inside Calc.
            if (key == 3) ClearAll();
            return key != 0;
        }
    } cache;
    EXPECT_EQ(*cache.Calc(1), "x");
    EXPECT_EQ(*cache.CalcShared(2), "emptyx");
    EXPECT_EQ(cache.Calc(0), nullptr);
    EXPECT_EQ(cache.Calc(3), nullptr) << "not stored, so nothing to point to";
}

TEST(Memoization, DropsTheOldestBeyondTheLimit)
{
    Squares cache;
    // Asking has a side effect: a missing key is computed and stored, which can push out another.
    // The order of the checks below therefore matters.
    const auto isStored = [&](int key) {
        const int before = cache.computed;
        cache.Calc(key);
        return cache.computed == before;
    };
    cache.SetCacheLimit(2);
    // The second 1 is answered from the cache and keeps its place as the oldest, so 3 pushes it
    // out.
    for (int key : {1, 2, 1, 3}) cache.Calc(key);
    EXPECT_TRUE(isStored(2));
    EXPECT_TRUE(isStored(3));
    EXPECT_FALSE(isStored(1)) << "asking again does not make it younger";

    cache.unitsOf100 = 5;
    // With 5 units against a limit of 2, this result pushes out the others but stays itself until
    // the check of key 3 stores a newer one.
    cache.Calc(10);
    EXPECT_TRUE(isStored(10)) << "the newest stays, however large";
    EXPECT_FALSE(isStored(3));
    EXPECT_FALSE(isStored(10));
}

TEST(MemoizationThreads, OthersWaitForTheOneThatComputes)
{
    using Answers = std::vector<std::string>;
    Squares cache;
    EXPECT_EQ(AskTogether(cache, 5, [] {}), Answers(4, "25"));
    EXPECT_EQ(cache.computed, 1);

    // Cleared under way, the result is not stored. A second thread could ask late, and compute and store it.
    EXPECT_EQ(AskTogether(
                  cache, 6, [&] { cache.ClearAll(); }, 1),
              Answers(1, "36"));
    // Key 6 must be computed again, as its result was dropped by the clearing.
    const int before = cache.computed;
    cache.Calc(6);
    EXPECT_EQ(cache.computed, before + 1);

    // Another key is computed meanwhile.
    AskTogether(cache, 7, [&] {
        const int running = cache.computed;
        std::thread other([&] { cache.Calc(8); });
        // Returns once key 8 is being computed while 7 is still held; a cache that locked out
        // other keys would hang here.
        cache.Await(running + 1);
        // Key 8 is held too, so the hold must end before the join.
        cache.held = false;
        other.join();
    });
}

// The computing caller fails; those who waited with it end, and later ones compute anew.
TEST(MemoizationThreads, NobodyWaitsForeverAfterAFailure)
{
    Squares cache;
    const auto count = [](const std::vector<std::string>& answers, const std::string& answer) {
        return std::count(answers.begin(), answers.end(), answer);
    };
    // Set while the computation is held, the failure hits exactly that one, because DoCalc looks
    // at it after the hold.
    std::vector<std::string> answers = AskTogether(cache, 5, [&] { cache.failures = 1; });
    EXPECT_EQ(count(answers, "no failed"), 1);
    // Those who waited get the prepared record and false; a latecomer computes anew and gets 25.
    EXPECT_EQ(count(answers, "25") + count(answers, "no empty"), 3);

    // A latecomer may have stored key 5. AskTogether would then wait forever for a computation to
    // begin.
    cache.ClearAll();
    answers = AskTogether(cache, 5, [&] { cache.throws = true; });
    EXPECT_EQ(count(answers, "thrown"), 1);
    EXPECT_EQ(count(answers, "25") + count(answers, "no empty"), 3);
    EXPECT_EQ(*cache.Calc(5), "25");
}

// Many threads, few keys, a cache that keeps forgetting: every answer is right.
TEST(MemoizationThreads, StaysRightUnderLoad)
{
    Squares cache;
    // Room for three of the seven keys, so entries are pushed out all the time.
    cache.SetCacheLimit(3);
    std::atomic<int> wrong = 0;
    std::vector<std::thread> threads;
    for (int t = 0; t < 8; ++t)
        threads.emplace_back([&, t] {
            std::string result;
            for (int i = 0; i < 2000; ++i) {
                // The step differs from thread to thread, so they meet on changing keys; the
                // seventh stays on key 0.
                const int key = (i * (t + 1)) % 7;
                if (!cache.Calc(key, result) || result != std::to_string(key * key)) ++wrong;
                // Each thread clears four times, at its own moments: thread 1 at 1, 501, 1001 and
                // 1501.
                if (i % 500 == t) cache.ClearAll();
            }
        });
    for (std::thread& thread : threads) thread.join();
    EXPECT_EQ(wrong, 0);
}
