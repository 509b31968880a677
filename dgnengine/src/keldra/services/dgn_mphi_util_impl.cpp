/*
 * Computes moment-curvature curves singly, in a plain loop or on worker threads. The workers draw
 * request indices from a shared counter and write into the caller's records, while the calling
 * thread reports progress until they have all left. Success of a list call says nothing of the
 * single curves; their status does.
 */
#include "keldra/services/dgn_mphi_util_impl.h"

#include <algorithm>
#include <chrono>
#include <system_error>

#include "keldra/keldra_mphi_design.h"
#include "platform/platform.h"

static CDgnMPhiUtilImpl s_service;

namespace {

constexpr UINT kRedrawAtOnce = 0x105;  // invalidate, erase, update now
constexpr std::chrono::milliseconds kProgressInterval(500);

}  // namespace

// What the workers and the waiting thread share. The mutex guards the two counts at the end; the
// index is atomic and needs no lock.
struct CDgnMPhiUtilImpl::Batch
{
    Batch(std::vector<Request>& list, T_DGN_MPHI_PROGRESS* watched) : requests(list), progress(watched) {}

    std::vector<Request>& requests;
    T_DGN_MPHI_PROGRESS* progress;  // null when nobody watches
    std::atomic<size_t> next = 0;   // the first request that no worker has taken

    std::mutex mutex;
    std::condition_variable workerLeft;
    size_t done = 0, finishedThreads = 0;
};

bool CDgnMPhiUtilImpl::CalcMPhiRecord(Request* request)
{
    request->nStatus = MPhiStatus::NotComputed;
    if (!request->pSect || !request->pResult) return true;
    // An exception that left a worker's thread function would end the whole process.
    try {
        CKeldra_MPhiDesign calculator(request->pSect->nDgnCode);
        request->nStatus =
            calculator.Calc_MPhiCurve(*request->pSect, request->dAngle, request->nOption, *request->pResult);
    } catch (...) {
        // The status tells, and the other curves go on.
    }
    return true;
}

int CDgnMPhiUtilImpl::CalcOneMPhi(double angle, int steps, DGN_CALC_MPHI_SECT* sect,
                                  DGN_CALC_MPHI_RESULT* result)
{
    Request request{.dAngle = angle, .nOption = steps, .pSect = sect, .pResult = result};
    CalcMPhiRecord(&request);
    return request.nStatus;
}

bool CDgnMPhiUtilImpl::CalcMPhiList(std::vector<Request>* requests, T_DGN_MPHI_PROGRESS* progress,
                                    bool threaded)
{
    if (!requests || requests->empty()) return false;
    if (threaded && requests->size() >= 2) return RunMPhiListThreaded(*requests, progress);
    for (Request& request : *requests) CalcMPhiRecord(&request);
    return true;
}

void CDgnMPhiUtilImpl::IncrementMPhiDone(Batch& batch)
{
    const std::lock_guard lock(batch.mutex);
    ++batch.done;
}

void CDgnMPhiUtilImpl::MPhiWorkerThread(Batch& batch)
{
    // A cancel is noticed between curves; one that has begun is finished.
    while (!(batch.progress && batch.progress->bCancel)) {
        // The increment hands each index to one worker alone, so no two write to the same request.
        const size_t i = batch.next++;
        if (i >= batch.requests.size()) break;
        CalcMPhiRecord(&batch.requests[i]);
        IncrementMPhiDone(batch);
    }
    const std::lock_guard lock(batch.mutex);
    ++batch.finishedThreads;
    batch.workerLeft.notify_one();
}

bool CDgnMPhiUtilImpl::RunMPhiListThreaded(std::vector<Request>& requests, T_DGN_MPHI_PROGRESS* progress)
{
    for (Request& request : requests) request.nStatus = MPhiStatus::NotComputed;  // stays so after a cancel
    // Progress without a window counts as none, and its cancel flag is then not read.
    Batch batch(requests, progress && progress->pWnd ? progress : nullptr);

    std::vector<std::jthread> workers;  // joined before the batch goes
    const size_t count = std::min(size_t(platform::ProcessorCount()), requests.size());
    try {
        while (workers.size() < count) workers.emplace_back([&batch] { MPhiWorkerThread(batch); });
    } catch (const std::system_error&) {
        // Without any thread the caller does the work itself; the wait below then ends at once.
        if (workers.empty()) MPhiWorkerThread(batch);  // fewer threads will do
    }
    // Returning joins the workers, so the list is still complete when the caller gets it.
    if (!batch.progress) return true;

    const int64_t start = progress->nPercent;
    size_t shown = 0;
    for (bool ended = false; !ended;) {
        std::unique_lock lock(batch.mutex);
        // Wakes after the interval to show progress, or sooner once the last worker has left.
        ended = batch.workerLeft.wait_for(lock, kProgressInterval,
                                          [&] { return batch.finishedThreads >= workers.size(); });
        if (batch.done == shown) continue;
        shown = batch.done;
        // Released before the redraw, so that workers can go on counting meanwhile.
        lock.unlock();
        // Fills what is left up to 100: from 20, with 5 of 10 curves done, it shows 60.
        progress->nPercent = int32_t(start + int64_t(shown) * (100 - start) / int64_t(requests.size()));
        RedrawWindow(progress->pWnd->m_hWnd, nullptr, nullptr, kRedrawAtOnce);
    }
    return true;
}
