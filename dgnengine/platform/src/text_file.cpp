// Text in and out of files.
#include <string.h>

#include "platform/platform.h"

namespace platform {

std::string ToUtf8(const CString& text)
{
    std::string out;
    out.reserve(text.str().size());
    for (const wchar_t character : text.str()) {
        // Surrogates and values outside Unicode have no valid UTF-8 form and become the
        // replacement character U+FFFD. The test against 0 matters where wchar_t is signed.
        const bool valid =
            character >= 0 && character <= 0x10FFFF && (character < 0xD800 || character > 0xDFFF);
        const uint32_t code = valid ? uint32_t(character) : 0xFFFD;
        if (code < 0x80) {
            out += char(code);
            continue;
        }
        // Number of continuation bytes, each carrying six bits. U+20AC needs two and becomes E2 82
        // AC.
        const int more = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
        constexpr int kLead[] = {0, 0xC0, 0xE0, 0xF0};
        out += char(kLead[more] | int(code >> 6 * more));
        for (int i = more - 1; i >= 0; --i) out += char(0x80 | (code >> 6 * i & 0x3F));
    }
    return out;
}

CString FromAnsi(const char* text, size_t length)
{
    // strnlen stops at the first zero or at length, so a fixed-size field without a terminator can
    // be read.
    return text ? CString(std::string(text, strnlen(text, length)).c_str()) : CString();
}

// If opening fails, m_file stays null and Write does nothing.
CTextFile::CTextFile(const CString& path, Mode mode, Encoding encoding)
    : m_file(std::fopen(NativePath(path).c_str(), mode == Append ? "abe" : "wbe")), m_encoding(encoding)
{
}

CTextFile::~CTextFile()
{
    if (m_file) std::fclose(m_file);
}

void CTextFile::Write(const CString& text)
{
    if (!m_file) return;
    std::string bytes;
    if (m_encoding == Utf8) {
        bytes = ToUtf8(text);
    } else {
        // Writes the low byte first, which makes the output UTF-16 little-endian.
        const auto add = [&bytes](uint32_t unit) { (bytes += char(unit & 0xFF)) += char(unit >> 8); };
        for (const wchar_t character : text.str()) {
            const uint32_t code = uint32_t(character);
            if (code < 0x10000) {
                add(code);
            } else {
                // Characters above 0xFFFF need a surrogate pair: U+1F600 becomes D83D DE00. The
                // low half can use code directly because subtracting 0x10000 leaves its lowest ten
                // bits alone.
                add(0xD800 | ((code - 0x10000) >> 10 & 0x3FF));
                add(0xDC00 | (code & 0x3FF));
            }
        }
    }
    std::fwrite(bytes.data(), 1, bytes.size(), m_file);
}

}  // namespace platform
