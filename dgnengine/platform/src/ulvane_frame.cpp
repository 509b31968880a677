/*
 * Supplies the default behaviour of two calculation services and of the data objects that callers
 * pass to them. The data objects answer false or 0 and write nothing, so a derived class overrides
 * the queries it can really answer. Each service enters itself in its ServiceSlot when constructed
 * and leaves it when destroyed, and Instance() reads that slot. With the default calculation
 * bodies no result is produced, so callers have to look at the return value where there is one.
 */
#include "platform/ulvane_frame.h"

#include "platform/src/service_slot.h"

using platform::ServiceSlot;

namespace dgn::lib {

CDgnCalcData::~CDgnCalcData() = default;
bool CDgnCalcData::GetMemberLength(const uint32_t&, double&)
{
    return false;
}
bool CDgnCalcData::GetNodeCoordinate(const uint32_t&, double[3])
{
    return false;
}

bool CDgnKfactCalcData::IsXBraced()
{
    return false;
}
bool CDgnKfactCalcData::IsYBraced()
{
    return false;
}
bool CDgnKfactCalcData::GetMemberDgnType(const uint32_t&, dgn::def::enDgn&)
{
    return false;
}
bool CDgnKfactCalcData::GetMemberType(const uint32_t&, dgn::def::enMemb&)
{
    return false;
}
bool CDgnKfactCalcData::GetEndNode(const uint32_t&, uint32_t&, uint32_t&)
{
    return false;
}
bool CDgnKfactCalcData::GetMemberElasticModulus(const uint32_t&, double&)
{
    return false;
}
bool CDgnKfactCalcData::GetMemberMomentOfInetia_y(const uint32_t&, double&)
{
    return false;
}
bool CDgnKfactCalcData::GetMemberMomentOfInetia_z(const uint32_t&, double&)
{
    return false;
}
bool CDgnKfactCalcData::GetMemberBetaAngle(const uint32_t&, double&)
{
    return false;
}
bool CDgnKfactCalcData::GetMemberBeamEndReleaseI(const uint32_t&, int[12])
{
    return false;
}
bool CDgnKfactCalcData::ExistBeamEndRelease(const uint32_t&)
{
    return false;
}
// The list is not cleared, so entries from an earlier call stay in a reused vector; the returned 0
// is what tells the caller that there are none.
int CDgnKfactCalcData::GetNodeMemberList(const uint32_t&, std::vector<uint32_t>&)
{
    return 0;
}
bool CDgnKfactCalcData::GetNodeSupport(const uint32_t&, int[6])
{
    return false;
}

IDgnKfactUtil::IDgnKfactUtil(bool registered)
{
    // Runs while only the base part of the object exists: until the derived constructor is
    // entered, virtual calls on this pointer still reach the default bodies.
    if (registered) ServiceSlot<IDgnKfactUtil>::Record(this);
}
IDgnKfactUtil::~IDgnKfactUtil()
{
    // Runs also for an object built with registered = false, so Forget has to accept a pointer
    // that Record was not given.
    ServiceSlot<IDgnKfactUtil>::Forget(this);
}
IDgnKfactUtil* IDgnKfactUtil::Instance()
{
    return ServiceSlot<IDgnKfactUtil>::Instance();
}
// There is no status to return here: an output list that comes back unchanged is the only sign
// that nothing was calculated.
void IDgnKfactUtil::CalcKfactorList(CDgnKfactCalcData*, std::vector<stKfactOut>&) {}
// Neither of the two output values is written, so the caller must not read them after false unless
// it set them itself.
bool IDgnKfactUtil::CalcOneKfactor(CDgnKfactCalcData*, const uint32_t&, double*, double*)
{
    return false;
}

bool CDgnUnbracedLengthCalcData::GetMembElem(const uint32_t&, stMembElem&)
{
    return false;
}
bool CDgnUnbracedLengthCalcData::GetMembPosi(const uint32_t&, stMembDgnPosi&)
{
    return false;
}
bool CDgnUnbracedLengthCalcData::GetUnbracedLen(const uint32_t&, stUnbracedLen&)
{
    return false;
}
bool CDgnUnbracedLengthCalcData::GetMemb(const uint32_t&, stMemb&)
{
    return false;
}
bool CDgnUnbracedLengthCalcData::GetElem(const uint32_t&, stElem&)
{
    return false;
}
// As with GetNodeMemberList, the vector keeps its old contents and only the 0 counts.
int CDgnUnbracedLengthCalcData::GetNodeElementList(const uint32_t&, std::vector<uint32_t>&)
{
    return 0;
}
bool CDgnUnbracedLengthCalcData::GetElementBetaAngle(const uint32_t&, double&)
{
    return false;
}

IDgnUnbracedLengthUtil::IDgnUnbracedLengthUtil(bool registered)
{
    if (registered) ServiceSlot<IDgnUnbracedLengthUtil>::Record(this);
}
IDgnUnbracedLengthUtil::~IDgnUnbracedLengthUtil()
{
    ServiceSlot<IDgnUnbracedLengthUtil>::Forget(this);
}
IDgnUnbracedLengthUtil* IDgnUnbracedLengthUtil::Instance()
{
    return ServiceSlot<IDgnUnbracedLengthUtil>::Instance();
}
// The default calculations store nothing, so there is nothing to clear; an override that caches
// results has to empty them here.
void IDgnUnbracedLengthUtil::ClearUnbracedCache() {}
void IDgnUnbracedLengthUtil::CalcUnbracedList(CDgnUnbracedLengthCalcData*, std::vector<stUblnOut>&) {}
bool IDgnUnbracedLengthUtil::CalcOneUnbraced(CDgnUnbracedLengthCalcData*, const uint32_t&, stUblnOut*, bool)
{
    return false;
}

}  // namespace dgn::lib
