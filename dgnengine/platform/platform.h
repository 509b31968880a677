// Settings and hooks of the process, for the host and for tests, and text output. Safe from any thread.
#pragma once

#include <cstdio>
#include <string>
#include <vector>

#include "platform/mfc.h"

namespace platform {

// Values that the library looks up by name; empty by default.
PLATFORM_API void SetRegistryValue(const CString& key, const CString& name, const CString& text);
PLATFORM_API void RemoveRegistryValue(const CString& key, const CString& name);
PLATFORM_API bool GetRegistryValue(const CString& key, const CString& name, CString& text);
PLATFORM_API void SetTestSwitch(const CString& name, const CString& text);
PLATFORM_API CString GetTestSwitch(const CString& name);
// A text in place of the message key, or of the built-in text.
PLATFORM_API void SetMessageText(const CString& key, const CString& text);
PLATFORM_API CString GetMessageText(const CString& key);

// Folders; their texts always end in a separator.
// Temporary folder: by default a private one, made on first use.
PLATFORM_API void SetTemporaryFolder(const CString& path);
PLATFORM_API CString GetTemporaryFolder();
// Program folder, which holds the databases: by default the folder of the executable.
PLATFORM_API void SetProgramPath(const CString& path);
PLATFORM_API CString GetProgramPath();
// Folder that stands for drive C: by default the temporary folder.
PLATFORM_API void SetHostDrive(const CString& path);
PLATFORM_API CString GetHostDrive();

// Restores every default.
PLATFORM_API void ResetSettings();

// The texts of message boxes since the last call, the last 1000 at most.
PLATFORM_API std::vector<CString> TakeMessageBoxes();
// Number of redraw requests so far.
PLATFORM_API int64_t RedrawCount();
PLATFORM_API int ProcessorCount();

// The path as this system names it: "\" and "/" separate, "C:\NAME" lies in the host-drive folder, and an
// existing file or folder is found without regard to letter case.
PLATFORM_API std::string NativePath(const CString& path);

PLATFORM_API std::string ToUtf8(const CString& text);
// Text up to the first NUL, read as UTF-8; a byte that is not valid UTF-8 counts as one Latin-1 character.
PLATFORM_API CString FromAnsi(const char* text, size_t length);

// Text file for output. Lines end as written. A file that did not open swallows everything.
class PLATFORM_API CTextFile
{
public:
    enum Mode
    {
        Truncate,
        Append
    };
    enum Encoding
    {
        Utf8,
        Utf16LE
    };

    explicit CTextFile(const CString& path, Mode mode = Truncate, Encoding encoding = Utf8);
    ~CTextFile();
    CTextFile(const CTextFile&) = delete;
    CTextFile& operator=(const CTextFile&) = delete;

    bool IsOpen() const { return m_file != nullptr; }
    void Write(const CString& text);
    // As CString::Format.
    template <class F, class... A>
    void Print(const F& format, const A&... args)
    {
        if (!IsOpen()) return;
        CString text;
        text.Format(format, args...);
        Write(text);
    }

private:
    std::FILE* m_file = nullptr;
    Encoding m_encoding;
};

}  // namespace platform
