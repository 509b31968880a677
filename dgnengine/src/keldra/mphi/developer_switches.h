// Registry values with which a developer steers the moment-curvature calculators.
#pragma once

#include "platform/ulvane_registry.h"

namespace mphi {

// Empty when it isn't set.
inline CString DeveloperSwitch(const CString& name)
{
    CString text;
    dgn::lib::CRegistry::GetProfileStringW(L"HKEY_CURRENT_USER\\Software\\Torvi\\TEST", name, text);
    return text;
}

}  // namespace mphi
