// Rules of the design of steel base plates. No state, any thread.
// Limits: docs/limits.md, "Column bases and anchors".
#pragma once

#include "keldra/keldra_export.h"
#include "platform/mfc.h"

class KELDRA_API CKeldraSBPTool
{
public:
    CKeldraSBPTool() = default;
    CKeldraSBPTool(const CKeldraSBPTool&) = default;
    CKeldraSBPTool& operator=(const CKeldraSBPTool&) = default;
    virtual ~CKeldraSBPTool() = default;

    // Factor of the simple method for the plate's thickness: 2 for the host's cases 0, 1, 4 and 5, else 1.5.
    static double GetFactorForSimpleMethodThick(unsigned int caseIndex);
    // Whether a column of this ShapeIndex is a box, or an H that plates close.
    static bool IsBoxSection(unsigned int shape, bool closed);
    // "H", "B", "P", "L" or "C", in either case.
    static bool IsValidSectionShape(const CString& shape);
};
