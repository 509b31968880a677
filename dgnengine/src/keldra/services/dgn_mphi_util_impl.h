// The library's moment-curvature service; one object registers itself when the library is loaded.
#pragma once

#include "platform/ulvane_mphi.h"

// It keeps nothing between calls, so batches may run at the same time.
class CDgnMPhiUtilImpl : public dgn::lib::IDgnMPhiUtil
{
public:
    using Request = dgn::lib::T_DGN_MPHI_D;

    int CalcOneMPhi(double angle, int steps, DGN_CALC_MPHI_SECT* sect, DGN_CALC_MPHI_RESULT* result) override;
    bool CalcMPhiList(std::vector<Request>* requests, T_DGN_MPHI_PROGRESS* progress, bool threaded) override;

    // Computes the curve with a calculator of its own and stores the status. Always true.
    static bool CalcMPhiRecord(Request* request);

private:
    struct Batch;

    static bool RunMPhiListThreaded(std::vector<Request>& requests, T_DGN_MPHI_PROGRESS* progress);
    static void MPhiWorkerThread(Batch& batch);
    static void IncrementMPhiDone(Batch& batch);
};
