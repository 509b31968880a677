// Steel members: material by standard and thickness.
#pragma once

#include "keldra/dgnstl_records.h"
#include "keldra/keldra_export.h"
#include "platform/sorvath_data.h"

class KELDRA_API CKeldraSTL
{
public:
    virtual ~CKeldraSTL() = default;

    // The member's steel with the yield strength for its thickness in place 19, in N and mm or in the units
    // of the design code.
    bool GetMatlData(T_DGN_MATL_STEEL& out, CString standard, const DGNSTL_MATERIAL& material,
                     double thickness, int code, int shape, bool byCodeUnit);
};
