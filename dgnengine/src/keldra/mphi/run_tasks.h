// Waiting for the tasks of a thread pool.
#pragma once

#include <exception>
#include <future>
#include <vector>

namespace mphi {

// `submit` starts the task of an index and gives its future. Tasks write into the caller's lists, so all that
// were started have ended before an exception leaves: that of a refused submission, else of the first task.
template <class SUBMIT>
void RunTasks(size_t count, SUBMIT submit)
{
    std::vector<decltype(submit(count))> futures;
    futures.reserve(count);
    std::exception_ptr refusal;
    try {
        for (size_t i = 0; i < count; ++i) futures.push_back(submit(i));
    } catch (...) {
        refusal = std::current_exception();
    }
    for (const auto& future : futures) future.wait();
    if (refusal) std::rethrow_exception(refusal);
    for (auto& future : futures) future.get();
}

}  // namespace mphi
