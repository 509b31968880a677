#include <gtest/gtest.h>

#include <stdexcept>

#include "platform/ulvane_thread_pool.h"

namespace {

TEST(ThreadPool, RunsEveryTaskOnceAlsoBeyondAFullQueue)
{
    std::atomic<int> sum = 0;
    {
        dgn::lib::CDgnThreadPool pool(false);
        const auto submit = [&] {
            for (int i = 1; i <= 3000; ++i) pool.Enqueue([&sum](int value) { sum += value; }, i);
        };
        const std::jthread second(submit);
        submit();
    }
    EXPECT_EQ(sum, 3000 * 3001);
}

TEST(ThreadPool, FuturesHoldResultsAndExceptionsAndAStoppedPoolRefuses)
{
    dgn::lib::CDgnThreadPool pool(false);
    EXPECT_EQ(pool.Enqueue([](int a, int b) { return a * b; }, 6, 7).get(), 42);
    EXPECT_THROW(pool.Enqueue([] { throw std::bad_cast(); }).get(), std::bad_cast);
    pool.m_bStop = true;
    EXPECT_THROW(pool.Enqueue([] {}), std::runtime_error);
}

}  // namespace
