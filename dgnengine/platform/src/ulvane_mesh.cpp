/*
 * Supplies the default behaviour of a meshing service and a crack analysis service. Both register
 * in their own ServiceSlot on construction and withdraw on destruction, and Instance() goes
 * through the same slot. The default calculations fail without touching their output arguments.
 */
#include "platform/ulvane_mesh.h"

#include "platform/src/service_slot.h"

using platform::ServiceSlot;

namespace dgn::lib {

IDgnAutoMeshUtil::IDgnAutoMeshUtil(bool registered)
{
    if (registered) ServiceSlot<IDgnAutoMeshUtil>::Record(this);
}
IDgnAutoMeshUtil::~IDgnAutoMeshUtil()
{
    ServiceSlot<IDgnAutoMeshUtil>::Forget(this);
}
IDgnAutoMeshUtil* IDgnAutoMeshUtil::Instance()
{
    return ServiceSlot<IDgnAutoMeshUtil>::Instance();
}
bool IDgnAutoMeshUtil::AutoMeshRegion(const stAutoMeshInput&, stAutoMeshOutput&)
{
    return false;
}

IDgnCrackSectAnal::IDgnCrackSectAnal(bool registered)
{
    if (registered) ServiceSlot<IDgnCrackSectAnal>::Record(this);
}
IDgnCrackSectAnal::~IDgnCrackSectAnal()
{
    ServiceSlot<IDgnCrackSectAnal>::Forget(this);
}
IDgnCrackSectAnal* IDgnCrackSectAnal::Instance()
{
    return ServiceSlot<IDgnCrackSectAnal>::Instance();
}
bool IDgnCrackSectAnal::MakeCrackMesh(const stAutoMeshInput&, stCrackMeshOut*)
{
    return false;
}
bool IDgnCrackSectAnal::CalcCrackSect(const stAutoMeshInput&, stCrackSectInp*, stCrackSectOut*)
{
    return false;
}
bool IDgnCrackSectAnal::CalcCrackSectOnMesh(stCrackSectInp*, stCrackSectOut*)
{
    return false;
}
// There is no failure flag: 0.0 is an ordinary value, so a caller can't tell from it that the
// default body answered.
double IDgnCrackSectAnal::CalcRotatedOffsetRatio(stCrackOffsetInp*)
{
    return 0.0;
}

}  // namespace dgn::lib
