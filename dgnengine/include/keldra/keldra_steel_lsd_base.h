// Base of limit-state steel design.
#pragma once

#include <cstdint>

#include "keldra/keldra_export.h"

// Gives derived classes one integer of state, which starts at 0 and is copied with the object.
class KELDRA_API CKeldra_Steel_LSDBase
{
public:
    CKeldra_Steel_LSDBase() = default;
    CKeldra_Steel_LSDBase(const CKeldra_Steel_LSDBase&) = default;
    CKeldra_Steel_LSDBase& operator=(const CKeldra_Steel_LSDBase&) = default;
    virtual ~CKeldra_Steel_LSDBase() = default;

    // Not virtual, and resets this base's field only: fields added by a derived class keep their
    // values.
    void Initialize_Data() { m_nData = 0; }

protected:
    int32_t m_nData = 0;
};
