// Result cache for any number of threads.
// Limits: docs/limits.md, "Caches and batches".
#pragma once

#include <condition_variable>
#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <mutex>
#include <utility>

#include "keldra/keldra_export.h"
#include "platform/ulvane.h"

namespace dgn::lib {

// Computes the result of a key once. Whoever asks for a key that is being computed waits for its result;
// other keys are computed meanwhile. Keys are ordered by their operator<; those of which neither is less
// share one result.
template <class Inp, class Out>
class KELDRA_API TDgnMemoization : public IDgnMemoization
{
public:
    // The stored result itself, null when it cannot be computed or ClearAll overtook it. Valid until the
    // cache drops it, is cleared or ends. DoCalc gets a new record, without InitializeEach.
    Out* Calc(const Inp& key);
    // The stored result, null when it cannot be computed. It stays valid when the cache drops it.
    std::shared_ptr<const Out> CalcShared(const Inp& key);
    // Copies the result. DoCalc starts from the record as InitializeEach leaves it; after `false` the record
    // holds what the failed computation left in it.
    bool Calc(const Inp& key, Out& result);

    // Computations under way still answer those who wait for them, but are not stored.
    void ClearAll() override;
    // Results beyond the limit are dropped when the next one is stored, the oldest first; the newest always
    // stays. 0: no limit.
    void SetCacheLimit(uint64_t limit);

protected:
    virtual void InitializeEach(Out& result) = 0;
    // Called by several threads at a time, each with a key of its own.
    virtual bool DoCalc(const Inp& key, Out& result) = 0;
    // What a result counts towards the limit.
    virtual uint64_t GetCacheUnits(const Out&) { return 1; }

private:
    enum enCalcStatus : uint32_t
    {
        enNotCalc,
        enCalculating,
        enCalcComplete
    };

    // The computation of a key, shared by all who take part in it.
    struct Entry
    {
        enCalcStatus Status = enNotCalc;
        std::shared_ptr<Out> Result;  // null after a failure
        uint64_t Units = 0;
        uint64_t Generation = 0;
    };
    using Entries = std::map<Inp, std::shared_ptr<Entry>>;
    using Place = typename Entries::iterator;

    // Finds, awaits or computes a result; `own` is what this call computed itself, in a new record that
    // prepare(record) has set up.
    template <class PREPARE>
    std::shared_ptr<Out> Get(const Inp& key, PREPARE&& prepare, std::shared_ptr<Out>& own);
    void _lock_SetCacheData_UpdateStatus(Place place, Entry& entry, std::shared_ptr<Out> result,
                                         uint64_t units);
    void EvictOverLimit_locked();

    std::mutex m_mutex;  // guards all that follows
    std::condition_variable m_cvCalc;
    Entries m_mapResult;
    std::deque<Place> m_queKeys;  // the stored results, the oldest first
    uint64_t m_nCacheLimit = 0;
    uint64_t m_nCacheUnits = 0;
    uint64_t m_nGeneration = 0;  // goes up when the cache is cleared
};

template <class Inp, class Out>
Out* TDgnMemoization<Inp, Out>::Calc(const Inp& key)
{
    std::shared_ptr<Out> own;
    const std::shared_ptr<Out> found = Get(
        key, [](Out&) {}, own);
    const std::lock_guard lock(m_mutex);
    const Place place = m_mapResult.find(key);
    return place != m_mapResult.end() && place->second->Result == found ? found.get() : nullptr;
}

template <class Inp, class Out>
std::shared_ptr<const Out> TDgnMemoization<Inp, Out>::CalcShared(const Inp& key)
{
    std::shared_ptr<Out> own;
    return Get(
        key, [this](Out& record) { InitializeEach(record); }, own);
}

template <class Inp, class Out>
bool TDgnMemoization<Inp, Out>::Calc(const Inp& key, Out& result)
{
    InitializeEach(result);
    std::shared_ptr<Out> own;
    const auto copy = [&result](Out& record) { record = result; };
    if (const std::shared_ptr<const Out> found = Get(key, copy, own)) {
        result = *found;
        return true;
    }
    if (own) result = std::move(*own);
    return false;
}

template <class Inp, class Out>
template <class PREPARE>
std::shared_ptr<Out> TDgnMemoization<Inp, Out>::Get(const Inp& key, PREPARE&& prepare,
                                                    std::shared_ptr<Out>& own)
{
    std::unique_lock lock(m_mutex);
    const Place place = m_mapResult.try_emplace(key, std::make_shared<Entry>()).first;
    const std::shared_ptr<Entry> entry = place->second;
    if (entry->Status != enNotCalc) {
        m_cvCalc.wait(lock, [&] { return entry->Status == enCalcComplete; });
        return entry->Result;
    }
    entry->Status = enCalculating;
    entry->Generation = m_nGeneration;
    lock.unlock();

    std::shared_ptr<Out> result;
    uint64_t units = 0;
    try {
        own = std::make_shared<Out>();
        prepare(*own);
        if (DoCalc(key, *own)) {
            units = GetCacheUnits(*own);
            result = own;
        }
    } catch (...) {
        _lock_SetCacheData_UpdateStatus(place, *entry, nullptr, 0);
        throw;
    }
    _lock_SetCacheData_UpdateStatus(place, *entry, result, units);
    return result;
}

// Ends the computation of a key: wakes those who wait for it, and stores its result or forgets the key.
template <class Inp, class Out>
void TDgnMemoization<Inp, Out>::_lock_SetCacheData_UpdateStatus(Place place, Entry& entry,
                                                                std::shared_ptr<Out> result, uint64_t units)
{
    const std::lock_guard lock(m_mutex);
    entry.Status = enCalcComplete;
    entry.Result = std::move(result);
    entry.Units = units;
    m_cvCalc.notify_all();
    if (entry.Generation != m_nGeneration) return;  // the place is gone
    if (!entry.Result) {
        m_mapResult.erase(place);
        return;
    }
    m_queKeys.push_back(place);
    m_nCacheUnits += units;
    EvictOverLimit_locked();
}

template <class Inp, class Out>
void TDgnMemoization<Inp, Out>::EvictOverLimit_locked()
{
    while (m_nCacheLimit > 0 && m_nCacheUnits > m_nCacheLimit && m_queKeys.size() > 1) {
        m_nCacheUnits -= m_queKeys.front()->second->Units;
        m_mapResult.erase(m_queKeys.front());
        m_queKeys.pop_front();
    }
}

template <class Inp, class Out>
void TDgnMemoization<Inp, Out>::ClearAll()
{
    Entries dropped;  // destroyed without the lock
    const std::lock_guard lock(m_mutex);
    dropped.swap(m_mapResult);
    m_queKeys.clear();
    m_nCacheUnits = 0;
    ++m_nGeneration;
}

template <class Inp, class Out>
void TDgnMemoization<Inp, Out>::SetCacheLimit(uint64_t limit)
{
    const std::lock_guard lock(m_mutex);
    m_nCacheLimit = limit;
}

}  // namespace dgn::lib
