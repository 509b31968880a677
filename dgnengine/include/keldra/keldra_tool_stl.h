// Properties and dimensions of steel sections.
#pragma once

#include "keldra/dgnstl_records.h"
#include "keldra/keldra_export.h"

class KELDRA_API CKeldra_Tool_STL
{
public:
    CKeldra_Tool_STL() = default;
    CKeldra_Tool_STL(const CKeldra_Tool_STL&) = default;
    CKeldra_Tool_STL& operator=(const CKeldra_Tool_STL&) = default;
    virtual ~CKeldra_Tool_STL() = default;

    // Properties of a database section or from the dimensions, in the length unit of the design code or of
    // the unit index. False and all zero when there are none.
    bool CalcSectProperty(const DGNSTL_SECTION& section, const int& code, DGNSTL_PROPERTY& property,
                          CString database);
    bool CalcSectProperty(const DGNSTL_SECTION& section, const CString& database, const int& lengthUnit,
                          DGNSTL_PROPERTY& property);

    // Thickness of the thickest plate; the smaller side of a solid bar.
    static double GetMaxThickness(const DGNSTL_SECTION& section);
};
