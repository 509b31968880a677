// The service that computes moment-curvature curves, one at a time or as a batch. It registers itself as the
// interfaces of ulvane.h do: include keldra/keldra_services.h too, or the linker may drop the library and
// every curve has the status -1.
// Limits: docs/limits.md, "Moment-curvature curves".
#pragma once

#include <atomic>
#include <cstdint>
#include <vector>

#include "platform/mfc_file.h"

struct DGN_CALC_MPHI_RESULT;  // keldra/mphi_records.h
struct DGN_CALC_MPHI_SECT;

// Progress of a threaded batch. Without a window there is no progress and no cancelling.
struct T_DGN_MPHI_PROGRESS
{
    CWnd* pWnd = nullptr;               // redrawn by the calling thread whenever nPercent is written
    int32_t nPercent = 0;               // in: where to start; rises to 100
    std::atomic<bool> bCancel = false;  // any thread may set it
};

namespace dgn::lib {

// One curve of a batch. The caller owns both records; requests may share a section, never a result.
struct T_DGN_MPHI_D
{
    double dAngle = 0.0;   // degrees
    int32_t nOption = 50;  // number of curvature steps
    DGN_CALC_MPHI_SECT* pSect = nullptr;
    int32_t nStatus = 0;  // out: an MPhiStatus; -1 for a curve that was not computed
    DGN_CALC_MPHI_RESULT* pResult = nullptr;
};

// Curves as CKeldra_MPhiDesign computes them, for the design code in the section's nDgnCode.
class PLATFORM_API IDgnMPhiUtil
{
public:
    IDgnMPhiUtil(const IDgnMPhiUtil&) = delete;
    IDgnMPhiUtil& operator=(const IDgnMPhiUtil&) = delete;
    virtual ~IDgnMPhiUtil();
    static IDgnMPhiUtil* Instance();

    // The status of the curve, 0 for success; -1 for a null record, and without an implementation.
    virtual int CalcOneMPhi(double angle, int steps, DGN_CALC_MPHI_SECT* sect, DGN_CALC_MPHI_RESULT* result);
    // Returns when every curve is done or, after a cancel, when those under way are. False only for an empty
    // list: each request has its own status.
    virtual bool CalcMPhiList(std::vector<T_DGN_MPHI_D>* requests, T_DGN_MPHI_PROGRESS* progress,
                              bool threaded);

protected:
    explicit IDgnMPhiUtil(bool registered = true);
};

}  // namespace dgn::lib
