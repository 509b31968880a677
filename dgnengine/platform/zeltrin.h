// Message texts by key.
#pragma once

#include "platform/mfc.h"

class PLATFORM_API CDgnMSGFunction
{
public:
    // The registered text of a key, or the key itself. Hosts register texts with platform::SetMessageText.
    static CString GetValue(const CString& key);
    // Takes off one wrapper _T("..."), L"..." or "..." around the whole text.
    static CString RemoveQuote(const CString& text);
};
