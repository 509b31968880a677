// A pool of worker threads.
#pragma once

#include <atomic>
#include <condition_variable>
#include <functional>
#include <future>
#include <memory>
#include <mutex>
#include <queue>
#include <thread>
#include <type_traits>
#include <utility>
#include <vector>

#include "platform/export.h"

namespace dgn::lib {

// One worker per processor, started by the first Enqueue: a pool that is never used has no thread. Any
// thread may submit. The destructor lets the workers finish what is queued.
class PLATFORM_API CDgnThreadPool
{
public:
    // The flag has no effect.
    explicit CDgnThreadPool(bool = false);
    ~CDgnThreadPool();
    CDgnThreadPool(const CDgnThreadPool&) = delete;
    CDgnThreadPool& operator=(const CDgnThreadPool&) = delete;

    // Runs f with copies of the arguments; the future holds its result or its exception. Waits while 1000
    // tasks are queued. Throws std::runtime_error when the pool stops.
    template <class F, class... A>
    auto Enqueue(F&& f, A&&... args)
    {
        using Result = std::invoke_result_t<std::decay_t<F>&, std::decay_t<A>&...>;
        auto task = std::make_shared<std::packaged_task<Result()>>(
            [f = std::forward<F>(f), ... args = std::forward<A>(args)]() mutable -> Result {
                return std::invoke(f, args...);
            });
        std::future<Result> future = task->get_future();
        Submit([task] { (*task)(); });
        return future;
    }

    std::queue<std::function<void()>> m_queTasks;
    std::condition_variable m_cvTasks;  // wakes workers and submitters alike
    std::mutex m_mtxTasks;
    std::atomic<bool> m_bStop = false;

private:
    void Submit(std::function<void()> task);
    void Work();

    std::vector<std::thread> m_workers;
};

}  // namespace dgn::lib
