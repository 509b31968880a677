// Runs a calculation for many members on a thread pool.
#pragma once

#include <algorithm>
#include <exception>
#include <span>
#include <vector>

#include "platform/ulvane_thread_pool.h"

// Calls task(model, &item) for every item. The exception of the first item that throws leaves when all the
// others are done.
template <class Model, class Item>
void RunMemberBatch(void (*task)(Model*, Item*), Model* model, std::vector<Item>& items)
{
    // A member takes about as long as handing a task to the pool, so a task is a run of members.
    constexpr size_t kRun = 64;
    const auto run = [task, model](std::span<Item> part) {
        std::exception_ptr failure;
        for (Item& item : part) {
            try {
                task(model, &item);
            } catch (...) {
                if (!failure) failure = std::current_exception();
            }
        }
        if (failure) std::rethrow_exception(failure);
    };

    std::vector<std::future<void>> futures;
    {
        dgn::lib::CDgnThreadPool pool(false);
        for (size_t first = 0; first < items.size(); first += kRun)
            futures.push_back(
                pool.Enqueue(run, std::span(items).subspan(first, std::min(kRun, items.size() - first))));
    }
    for (std::future<void>& future : futures) future.get();
}
