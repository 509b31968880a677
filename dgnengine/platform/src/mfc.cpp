/*
 * Implements a wide string with Windows-style searching, editing and formatting on top of
 * std::wstring and the C library, together with two number parsers. Formatting passes through
 * AppendV, which translates the format, sets a fixed locale for the calling thread and retries
 * with a growing buffer. Case changes, trimming and _wtof hand the same locale to the library
 * directly. Positions and counts out of range are clamped or answered with -1 instead of throwing.
 */
#include "platform/mfc.h"

#include <errno.h>
#include <locale.h>
#include <wchar.h>
#include <wctype.h>

#include <algorithm>
#include <climits>

namespace {

// Number formats and letter cases must not follow the host's locale.
locale_t FixedLocale()
{
    // Created once on first use and kept for the whole run, since the scopes and calls below share
    // it.
    static const locale_t fixed = [] {
        const locale_t utf8 = newlocale(LC_ALL_MASK, "C.UTF-8", nullptr);
        return utf8 ? utf8 : newlocale(LC_ALL_MASK, "C", nullptr);
    }();
    return fixed;
}

// uselocale affects just the calling thread; the destructor restores its locale on each way out of
// the scope.
struct FixedLocaleScope
{
    FixedLocaleScope() : previous(uselocale(FixedLocale())) {}
    ~FixedLocaleScope() { uselocale(previous); }
    locale_t previous;
};

std::wstring FromUtf8(const char* text)
{
    std::wstring out;
    const auto* p = reinterpret_cast<const unsigned char*>(text);
    while (*p) {
        // Number of bytes that must follow the lead byte. C3 A9 has one: 3 from the first byte,
        // then 3 << 6 | 0x29 gives 0xE9.
        const int more = *p >= 0xF0 ? 3 : *p >= 0xE0 ? 2 : *p >= 0xC2 ? 1 : 0;
        uint32_t code = more == 3 ? *p & 0x07 : more == 2 ? *p & 0x0F : more == 1 ? *p & 0x1F : *p;
        int taken = 0;
        while (taken < more && (p[taken + 1] & 0xC0) == 0x80) code = code << 6 | (p[++taken] & 0x3F);
        constexpr uint32_t kLeast[] = {0, 0x80, 0x800, 0x10000};
        // Rejects cut-off sequences, overlong forms, values past 0x10FFFF and surrogates, whose
        // upper bits are 0x1B. The lead byte then stands as one character and reading resumes at
        // the next byte, so no input stops the conversion.
        const bool whole = taken == more && code >= kLeast[more] && code <= 0x10FFFF && code >> 11 != 0x1B;
        out += wchar_t(whole ? code : *p);
        p += whole ? more + 1 : 1;
    }
    return out;
}

// The C library has %s for narrow and %ls for wide text; here %s is wide and %S narrow.
std::wstring LibraryFormat(const wchar_t* format)
{
    std::wstring out;
    while (*format) {
        out += *format;
        if (*format++ != L'%') continue;
        // A doubled percent sign is copied as a pair, or the s of "%%s" would be taken for a
        // conversion.
        if (*format == L'%') {
            out += *format++;
            continue;
        }
        while (*format && wcschr(L"-+ #0123456789.*", *format)) out += *format++;
        // "%I64d" becomes "%lld"; flags, width and precision before it have been copied already.
        if (wcsncmp(format, L"I64", 3) == 0) {
            out += L"ll";
            format += 3;
        }
        if (*format == L's') {
            out += L"ls";
            ++format;
        } else if (*format == L'S') {
            out += L's';
            ++format;
        }
    }
    return out;
}

}  // namespace

CString::CString(const char* utf8) : m_text(utf8 ? FromUtf8(utf8) : std::wstring()) {}

CString CString::Left(int count) const
{
    return CString(m_text.substr(0, size_t(std::max(count, 0))));
}

CString CString::Right(int count) const
{
    const size_t n = std::min(size_t(std::max(count, 0)), m_text.size());
    return CString(m_text.substr(m_text.size() - n));
}

CString CString::Mid(int first) const
{
    return Mid(first, INT_MAX);
}

CString CString::Mid(int first, int count) const
{
    // substr throws for a start beyond the end, so the start is limited to the length and gives an
    // empty text there.
    const size_t start = std::min(size_t(std::max(first, 0)), m_text.size());
    return CString(m_text.substr(start, size_t(std::max(count, 0))));
}

int CString::Find(const CString& text, int from) const
{
    if (from < 0 || from > GetLength()) return -1;
    const size_t at = m_text.find(text.m_text, size_t(from));
    return at == std::wstring::npos ? -1 : int(at);
}

int CString::Find(wchar_t character, int from) const
{
    return Find(CString(character), from);
}

int CString::ReverseFind(wchar_t character) const
{
    const size_t at = m_text.rfind(character);
    return at == std::wstring::npos ? -1 : int(at);
}

int CString::Replace(const CString& from, const CString& to)
{
    // An empty text is found at each position, and the loop would not end.
    if (from.IsEmpty()) return 0;
    int count = 0;
    for (size_t at = 0; (at = m_text.find(from.m_text, at)) != std::wstring::npos; ++count) {
        m_text.replace(at, from.m_text.size(), to.m_text);
        // Goes on behind the inserted text, so "a" to "aa" turns "aba" into "aabaa" and returns 2.
        at += to.m_text.size();
    }
    return count;
}

int CString::Remove(wchar_t character)
{
    return int(std::erase(m_text, character));
}

CString& CString::MakeUpper()
{
    for (wchar_t& c : m_text) c = wchar_t(towupper_l(wint_t(c), FixedLocale()));
    return *this;
}

CString& CString::MakeLower()
{
    for (wchar_t& c : m_text) c = wchar_t(towlower_l(wint_t(c), FixedLocale()));
    return *this;
}

CString& CString::Trim()
{
    const auto blank = [](wchar_t c) { return iswspace_l(wint_t(c), FixedLocale()) != 0; };
    // The reverse search gives the place after the last character that is not blank; a text of
    // blanks is emptied here.
    m_text.erase(std::find_if_not(m_text.rbegin(), m_text.rend(), blank).base(), m_text.end());
    m_text.erase(m_text.begin(), std::find_if_not(m_text.begin(), m_text.end(), blank));
    return *this;
}

int CString::CompareNoCase(const CString& other) const
{
    CString a(*this), b(other);
    return a.MakeLower().Compare(b.MakeLower());
}

void CString::FormatV(const wchar_t* format, va_list args)
{
    m_text.clear();
    AppendV(format, args);
}

void CString::AppendArgs(const wchar_t* format, ...)
{
    va_list args;
    va_start(args, format);
    AppendV(format, args);
    va_end(args);
}

void CString::AppendV(const wchar_t* format, va_list args)
{
    const FixedLocaleScope scope;
    // Each attempt needs its own copy of the arguments, because vswprintf uses them up. errno is
    // cleared first so that an older EILSEQ does not end the loop early.
    const std::wstring translated = LibraryFormat(format);
    // The library does not tell the length it needs, so the buffer grows until the text fits.
    for (size_t size = 256; size <= size_t(1) << 26; size *= 4) {
        std::wstring buffer(size, L'\0');
        va_list copy;
        va_copy(copy, args);
        errno = 0;
        const int written = vswprintf(buffer.data(), size, translated.c_str(), copy);
        va_end(copy);
        if (written >= 0) {
            m_text.append(buffer, 0, size_t(written));
            return;
        }
        if (errno == EILSEQ) break;  // narrow text that is not UTF-8
    }
    // If no attempt succeeds, the untranslated format is appended as it stands.
    m_text += format;
}

int _wtoi(const wchar_t* text)
{
    if (!text) return 0;
    while (iswspace(wint_t(*text))) ++text;
    const bool negative = *text == L'-';
    if (*text == L'-' || *text == L'+') ++text;
    // Limiting the value to 2^32 at each digit prevents overflow however long the number is, and
    // the clamp then saturates: 99999999999 gives 2147483647. Reading stops at the first other
    // character, so "12abc" gives 12.
    int64_t value = 0;
    for (; *text >= L'0' && *text <= L'9'; ++text)
        value = std::min<int64_t>(value * 10 + (*text - L'0'), 1LL << 32);
    return int(std::clamp<int64_t>(negative ? -value : value, INT32_MIN, INT32_MAX));
}

double _wtof(const wchar_t* text)
{
    return text ? wcstod_l(text, nullptr, FixedLocale()) : 0.0;
}
