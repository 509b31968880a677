/*
 * Computes unbraced lengths for one member or for a list. Single requests go through a cache keyed
 * by member number and guarded by a mutex; `force` skips the lookup but still stores the result.
 * The list neither reads nor fills the cache.
 */
#include "keldra/services/frame/dgn_unbraced_length_util_impl.h"

#include "keldra/services/frame/dgn_auto_unbraced_length.h"
#include "keldra/services/frame/member_batch.h"

using dgn::lib::stUblnOut;

static CDgnUnbracedLengthUtilImpl s_service;

void CDgnUnbracedLengthUtilImpl::ClearUnbracedCache()
{
    const std::lock_guard lock(m_mtxCache);
    m_mapCache.clear();
    ++m_nClearings;
}

void CDgnUnbracedLengthUtilImpl::CalcUnbracedList(Model* model, std::vector<stUblnOut>& items)
{
    RunMemberBatch(CalcUnbracedTask, model, items);
}

bool CDgnUnbracedLengthUtilImpl::CalcOneUnbraced(Model* model, const uint32_t& member, stUblnOut* out,
                                                 bool force)
{
    if (!out) return false;
    std::unique_lock lock(m_mtxCache);
    if (const auto cached = m_mapCache.find(member); cached != m_mapCache.end() && !force) {
        *out = cached->second;
        return true;
    }
    // If the count goes from 4 to 5 during the unlocked calculation, the result may rest on data
    // from before the clearing: the caller gets it, but the cache doesn't.
    const uint64_t clearings = m_nClearings;
    lock.unlock();

    // The whole length of a member whose elements don't join is a usable answer.
    const bool usable =
        CDgnAutoUnbracedLength().CalcUnbracedLength(model, member, out) || !out->vecSegment.empty();

    lock.lock();
    if (!usable)
        m_mapCache.erase(member);
    else if (clearings == m_nClearings)
        m_mapCache[member] = *out;
    return usable;
}

void CDgnUnbracedLengthUtilImpl::CalcUnbracedTask(Model* model, stUblnOut* item)
{
    CDgnAutoUnbracedLength().CalcUnbracedLength(model, item->nMemb, item);
}
