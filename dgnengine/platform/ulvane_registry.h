// Named values of the process, as platform::SetRegistryValue has set them.
#pragma once

#include "platform/platform.h"

namespace dgn::lib {

class CRegistry
{
public:
    // False when the key has no value of that name.
    static bool GetProfileStringW(const CString& key, const CString& name, CString& value)
    {
        return platform::GetRegistryValue(key, name, value);
    }
};

}  // namespace dgn::lib
