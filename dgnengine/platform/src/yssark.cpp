/*
 * Hands out one process-wide document object whose program path comes from the platform layer.
 */
#include "platform/yssark.h"

#include "platform/platform.h"

CYssarkDoc* CYssarkDoc::GetDocPoint()
{
    static CYssarkDoc document;
    return &document;
}

CString CYssarkDoc::GetProgramPath() const
{
    return platform::GetProgramPath();
}
