// The design codes for which the prestressed checks have rules of their own.
#pragma once

#include "keldra/base/code_list.h"

namespace psc {

// The British codes with the check of the tendon strain.
constexpr bool IsBritish(int code)
{
    return IsOneOf(code, 3011, 3035);
}

// Those of the same family whose partial factor of concrete depends on the kind of load.
constexpr bool IsBritishByLoadKind(int code)
{
    return IsOneOf(code, 3028, 3030);
}

constexpr bool IsIndianRailway(int code)
{
    return code == 3027;
}

}  // namespace psc
