/*
 * Supplies the default behaviour of a calculation service that registers in its ServiceSlot while
 * it lives, with calculations that report failure and leave their outputs unwritten.
 */
#include "platform/ulvane_mphi.h"

#include "platform/src/service_slot.h"

using platform::ServiceSlot;

namespace dgn::lib {

IDgnMPhiUtil::IDgnMPhiUtil(bool registered)
{
    if (registered) ServiceSlot<IDgnMPhiUtil>::Record(this);
}
IDgnMPhiUtil::~IDgnMPhiUtil()
{
    ServiceSlot<IDgnMPhiUtil>::Forget(this);
}
IDgnMPhiUtil* IDgnMPhiUtil::Instance()
{
    return ServiceSlot<IDgnMPhiUtil>::Instance();
}

int IDgnMPhiUtil::CalcOneMPhi(double, int, DGN_CALC_MPHI_SECT*, DGN_CALC_MPHI_RESULT*)
{
    return -1;  // 0 would mean success
}
// Unlike CalcOneMPhi, failure is false here, not a nonzero number.
bool IDgnMPhiUtil::CalcMPhiList(std::vector<T_DGN_MPHI_D>*, T_DGN_MPHI_PROGRESS*, bool)
{
    return false;
}

}  // namespace dgn::lib
