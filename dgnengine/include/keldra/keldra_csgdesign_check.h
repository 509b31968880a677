// A class of the interface without data or behaviour: a host can construct, copy, assign and destroy it.
#pragma once

#include "keldra/keldra_export.h"

class KELDRA_API CKeldra_CSGDesign_Check
{
public:
    CKeldra_CSGDesign_Check();
    CKeldra_CSGDesign_Check(const CKeldra_CSGDesign_Check&);
    CKeldra_CSGDesign_Check& operator=(const CKeldra_CSGDesign_Check&);
    virtual ~CKeldra_CSGDesign_Check();
};
