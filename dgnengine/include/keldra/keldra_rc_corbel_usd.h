// Base of the host's corbel classes, one per design code. It has no rules of its own: every entry is false.
// Limits: docs/limits.md, "RC beams".
#pragma once

#include "keldra/keldra_rc.h"

class KELDRA_API CKeldra_RC_Corbel_USD : public CKeldraRC
{
public:
    explicit CKeldra_RC_Corbel_USD(int code) : CKeldraRC(code) {}
    CKeldra_RC_Corbel_USD(const CKeldra_RC_Corbel_USD&) = default;
    CKeldra_RC_Corbel_USD& operator=(const CKeldra_RC_Corbel_USD&) = default;
    ~CKeldra_RC_Corbel_USD() override;

    virtual bool Design_Mn() { return false; }
    virtual bool Check_Mn() { return false; }
    virtual bool Check_Shear() { return false; }
    virtual bool Check_Crack() { return false; }
};
