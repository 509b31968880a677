/*
 * Looks up message texts through the platform layer and strips string-literal wrapping from a
 * text.
 */
#include "platform/zeltrin.h"

#include "platform/platform.h"

CString CDgnMSGFunction::GetValue(const CString& key)
{
    return platform::GetMessageText(key);
}

CString CDgnMSGFunction::RemoveQuote(const CString& text)
{
    const std::wstring& all = text.str();
    const std::pair<std::wstring, std::wstring> wrappers[] = {
        {L"_T(\"", L"\")"}, {L"L\"", L"\""}, {L"\"", L"\""}};
    // Only one layer is removed: L"abc" gives abc. The length test keeps a lone quote from
    // counting as both ends.
    for (const auto& [left, right] : wrappers)
        if (all.size() >= left.size() + right.size() && all.starts_with(left) && all.ends_with(right))
            return all.substr(left.size(), all.size() - left.size() - right.size());
    return text;
}
