// Tables by design-code id.
#pragma once

// True when the code is one of the ids listed.
template <class... Ids>
constexpr bool IsOneOf(int code, Ids... ids)
{
    return ((code == ids) || ...);
}

// Ids of KCI, AIK and KDS whose strain limits depend on fy above 400 N/mm2.
constexpr bool IsKciCode(int code)
{
    return IsOneOf(code, 121, 124, 131, 132, 133, 134, 167, 168, 198, 199);
}
