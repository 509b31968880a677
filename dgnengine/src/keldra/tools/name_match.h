// Tests of a name against texts split by "|".
#pragma once

#include <string_view>

#include "platform/mfc.h"

inline bool Contains(const CString& name, std::wstring_view text)
{
    return name.str().find(text) != std::wstring::npos;
}

// Whether `holds` is true for one of the texts.
template <class F>
bool AnyOf(std::wstring_view texts, const F& holds)
{
    for (size_t end; (end = texts.find(L'|')) != std::wstring_view::npos; texts.remove_prefix(end + 1))
        if (holds(texts.substr(0, end))) return true;
    return holds(texts);
}

inline bool IsOneOf(const CString& name, std::wstring_view texts)
{
    return AnyOf(texts, [&](std::wstring_view text) { return name.str() == text; });
}

inline bool ContainsOneOf(const CString& name, std::wstring_view texts)
{
    return AnyOf(texts, [&](std::wstring_view text) { return Contains(name, text); });
}
