// Tables by design-code id.
#pragma once

// True when the code is one of the ids listed.
template <class... Ids>
constexpr bool IsOneOf(int code, Ids... ids)
{
    return ((code == ids) || ...);
}
