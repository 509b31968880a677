/*
 * Provides the Windows-style file class and a few user interface calls on top of POSIX. A CFile
 * holds one descriptor, with -1 for closed; Open reports failure by its return value, while
 * reading, writing, seeking and measuring throw a CFileException. Message boxes and redraws show
 * nothing: they are recorded, and the platform functions let a caller collect them.
 */
#include "platform/mfc_file.h"

#include <errno.h>
#include <fcntl.h>
#include <string.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <deque>
#include <mutex>
#include <system_error>

#include "platform/platform.h"

namespace {

// The default argument reads errno at the moment of the call, so nothing that may change errno
// should come between.
CFileException LastError(int code = errno)
{
    return CFileException(std::generic_category().message(code).c_str());
}

// Never destroyed, so that static destructors can still report.
constinit std::mutex boxMutex;
std::deque<CString>& Boxes()
{
    static auto& boxes = *new std::deque<CString>;
    return boxes;
}

std::atomic<int64_t> redrawCount = 0;

}  // namespace

CFileException::CFileException(const CString& message)
    : std::runtime_error(platform::ToUtf8(message)), m_strMessage(message)
{
}

bool CFile::Open(const CString& path, UINT flags, CFileException* error)
{
    Close();
    const int mode =
        (flags & (modeWrite | modeCreate) ? O_RDWR : O_RDONLY) | (flags & modeCreate ? O_CREAT | O_TRUNC : 0);
    m_handle = ::open(platform::NativePath(path).c_str(), mode | O_CLOEXEC, 0666);
    int code = m_handle < 0 ? errno : 0;
    struct stat status;
    // The system lets a folder be opened for reading, so it is turned down here.
    if (!code && ::fstat(m_handle, &status) == 0 && S_ISDIR(status.st_mode)) code = EISDIR;
    if (!code) return true;
    // The error code was saved before this, as closing may overwrite errno.
    Close();
    if (error) *error = LastError(code);
    return false;
}

void CFile::Close()
{
    if (m_handle >= 0) ::close(m_handle);
    m_handle = -1;
}

UINT CFile::Read(void* data, UINT count)
{
    UINT done = 0;
    // A read may deliver less than asked for, so it is repeated until the count is reached or the
    // file ends. The result is smaller than the count only at the end; an interrupted call is
    // tried again.
    while (done < count) {
        const ssize_t bytes = ::read(m_handle, static_cast<char*>(data) + done, count - done);
        if (bytes == 0) break;
        if (bytes > 0)
            done += UINT(bytes);
        else if (errno != EINTR)
            throw LastError();
    }
    return done;
}

void CFile::Write(const void* data, UINT count)
{
    UINT done = 0;
    // The system may take just part of the data; the loop passes on the rest.
    while (done < count) {
        const ssize_t bytes = ::write(m_handle, static_cast<const char*>(data) + done, count - done);
        if (bytes >= 0)
            done += UINT(bytes);
        else if (errno != EINTR)
            throw LastError();
    }
}

int64_t CFile::Seek(int64_t offset, SeekPosition from)
{
    const int64_t position = ::lseek(m_handle, offset,
                                     from == begin     ? SEEK_SET
                                     : from == current ? SEEK_CUR
                                                       : SEEK_END);
    if (position < 0) throw LastError();
    return position;
}

int64_t CFile::GetLength() const
{
    struct stat status;
    if (::fstat(m_handle, &status) != 0) throw LastError();
    return status.st_size;
}

bool CFile::GetStatus(const CString& path, CFileStatus& result)
{
    struct stat status;
    const bool exists = ::stat(platform::NativePath(path).c_str(), &status) == 0;
    result.m_size = exists ? int64_t(status.st_size) : 0;
    return exists;
}

int _waccess(const CString& path, int mode)
{
    // Other bits are masked out, and a mode of 0 merely asks whether the path exists.
    return ::access(platform::NativePath(path).c_str(), mode & (R_OK | W_OK));
}

int AfxMessageBox(const CString& text, UINT, UINT)
{
    const std::lock_guard lock(boxMutex);
    std::deque<CString>& boxes = Boxes();
    // The oldest text gives way, so that at most 1000 are held when nobody collects them.
    if (boxes.size() == 1000) boxes.pop_front();
    boxes.push_back(text);
    return 1;
}

std::vector<CString> platform::TakeMessageBoxes()
{
    // One lock covers both copying and clearing, so a box added meanwhile is neither lost nor
    // returned twice.
    const std::lock_guard lock(boxMutex);
    std::vector<CString> texts(Boxes().begin(), Boxes().end());
    Boxes().clear();
    return texts;
}

bool RedrawWindow(void*, const void*, const void*, UINT)
{
    ++redrawCount;
    return true;
}

int64_t platform::RedrawCount()
{
    return redrawCount;
}
