// Binary files, message boxes and windows with the interfaces that the library uses. Paths follow
// platform::NativePath.
#pragma once

#include <stdexcept>

#include "platform/mfc.h"

class PLATFORM_API CFileException : public std::runtime_error
{
public:
    explicit CFileException(const CString& message = CString());
    CString GetErrorMessage() const { return m_strMessage; }

private:
    CString m_strMessage;
};

struct CFileStatus
{
    int64_t m_size = 0;
};

class PLATFORM_API CFile
{
public:
    enum OpenFlags : UINT
    {
        modeRead = 0,
        modeWrite = 1,
        modeCreate = 2,
        typeBinary = 0,
        shareDenyNone = 0
    };
    enum SeekPosition
    {
        begin,
        current,
        end
    };

    CFile() = default;
    ~CFile() { Close(); }
    CFile(const CFile&) = delete;
    CFile& operator=(const CFile&) = delete;

    // False on failure, with the reason in `error`.
    bool Open(const CString& path, UINT flags, CFileException* error = nullptr);
    void Close();

    // These throw CFileException. Read returns the bytes read: fewer than asked for at the end of the file.
    UINT Read(void* data, UINT count);
    void Write(const void* data, UINT count);
    int64_t Seek(int64_t offset, SeekPosition from);
    int64_t GetLength() const;

    // Whether the file exists.
    static bool GetStatus(const CString& path, CFileStatus& status);

private:
    int m_handle = -1;
};

// 0 when the path exists and, for 2, 4 and 6, can be written, read, or both; else -1.
PLATFORM_API int _waccess(const CString& path, int mode);

// Notes the text for platform::TakeMessageBoxes and returns 1 (OK); shows nothing.
PLATFORM_API int AfxMessageBox(const CString& text, UINT type = 0, UINT help = 0);

struct CWnd
{
    void* m_hWnd = nullptr;
};
// Counts the request for platform::RedrawCount.
PLATFORM_API bool RedrawWindow(void* window, const void* area, const void* region, UINT flags);
