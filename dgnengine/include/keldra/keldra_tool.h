// Common base of the design tools.
#pragma once

#include "keldra/keldra_export.h"

class KELDRA_API CKeldra_Tool
{
public:
    CKeldra_Tool() = default;
    CKeldra_Tool(const CKeldra_Tool&) = default;
    CKeldra_Tool& operator=(const CKeldra_Tool&) = default;
    virtual ~CKeldra_Tool() = default;

    bool IsDebugMode() const { return m_bDebug; }

private:
    bool m_bDebug = false;
};
