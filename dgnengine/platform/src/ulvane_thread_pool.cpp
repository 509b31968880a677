/*
 * Runs submitted tasks on worker threads that the first Submit starts, and holds submitters back
 * while the queue is full. Submitters and workers share one queue, one mutex and one condition
 * variable. On destruction the workers first empty the queue and are then joined.
 */
#include "platform/ulvane_thread_pool.h"

#include <stdexcept>
#include <system_error>

#include "platform/platform.h"

namespace dgn::lib {

namespace {
constexpr size_t kMaxQueued = 1000;
}

CDgnThreadPool::CDgnThreadPool(bool) {}

CDgnThreadPool::~CDgnThreadPool()
{
    {
        const std::lock_guard lock(m_mtxTasks);
        m_bStop = true;
    }
    m_cvTasks.notify_all();
    for (std::thread& worker : m_workers) worker.join();
}

void CDgnThreadPool::Submit(std::function<void()> task)
{
    std::unique_lock lock(m_mtxTasks);
    if (m_bStop) throw std::runtime_error("Stop using ThreadPool");
    // Tested and filled under the lock, so two first submitters can't both start workers.
    if (m_workers.empty()) {
        try {
            for (int i = platform::ProcessorCount(); i > 0; --i) m_workers.emplace_back([this] { Work(); });
        } catch (const std::system_error&) {
            if (m_workers.empty()) throw;  // fewer workers will do
        }
    }
    m_cvTasks.wait(lock, [this] { return m_bStop || m_queTasks.size() < kMaxQueued; });
    if (m_bStop) throw std::runtime_error("ThreadPool is stopping");
    m_queTasks.push(std::move(task));
    lock.unlock();
    // Submitters wait on the same condition variable, so notify_one could wake one of them instead
    // of a worker.
    m_cvTasks.notify_all();
}

void CDgnThreadPool::Work()
{
    for (;;) {
        std::unique_lock lock(m_mtxTasks);
        m_cvTasks.wait(lock, [this] { return m_bStop || !m_queTasks.empty(); });
        // An empty queue after the wait means m_bStop is set; tasks still queued at the stop are
        // run first.
        if (m_queTasks.empty()) return;
        const bool wasFull = m_queTasks.size() >= kMaxQueued;
        const std::function<void()> task = std::move(m_queTasks.front());
        m_queTasks.pop();
        lock.unlock();
        if (wasFull) m_cvTasks.notify_all();  // only then can a submitter be waiting
        // Runs without the lock, so other workers can go on. An exception that leaves the task
        // ends the process through std::terminate.
        task();
    }
}

}  // namespace dgn::lib
