// Settings of the process.
#include <stdlib.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <mutex>
#include <shared_mutex>
#include <thread>

#include "platform/platform.h"

namespace platform {

namespace {

// Keeps the process-wide tables of texts and three folder paths in one object behind one mutex,
// and turns Windows-style paths into ones that open on this file system. Setters lock exclusively,
// getters share the lock and return copies. A folder left empty gets its default when it is read.
// NativePath builds on this: it puts the host drive folder in place of C:, and that folder falls
// back to the temporary one.
struct Settings
{
    std::map<std::pair<CString, CString>, CString> registry;
    std::map<CString, CString> testSwitch;
    std::map<CString, CString> message = {
        {L"IDS_UNIT_FORCE_KG", L"kgf"},  {L"IDS_UNIT_FORCE_TON", L"tonf"},
        {L"IDS_UNIT_FORCE_N", L"N"},     {L"IDS_UNIT_FORCE_KN", L"kN"},
        {L"IDS_UNIT_FORCE_LBF", L"lbf"}, {L"IDS_UNIT_FORCE_KIP", L"kips"},
        {L"IDS_UNIT_LENGTH_MM", L"mm"},  {L"IDS_UNIT_LENGTH_CM", L"cm"},
        {L"IDS_UNIT_LENGTH_M", L"m"},    {L"IDS_UNIT_LENGTH_IN", L"in"},
        {L"IDS_UNIT_LENGTH_FT", L"ft"},  {L"IDS_KELDRA_ERROR_SECT_DATA__s", L"Section database error: %s"}};
    // Empty: the default.
    CString temporaryFolder;
    CString programPath;
    CString hostDrive;
};

// Initialised at compile time, so static constructors in other files can lock it before this
// file's own have run.
constinit std::shared_mutex mutex;

// Never destroyed, so that static destructors can still ask.
Settings& Values()
{
    static Settings& values = *new Settings;
    return values;
}

// The result can be joined to a file name directly: "/data" becomes "/data/". An empty path stays
// empty, because that still has to mean the default.
CString AsFolder(const CString& path)
{
    const int last = path.GetLength() - 1;
    return last < 0 || path[last] == L'/' || path[last] == L'\\' ? path : path + L'/';
}

void SetFolder(CString Settings::*folder, const CString& path)
{
    const std::unique_lock lock(mutex);
    Values().*folder = AsFolder(path);
}

CString GetFolder(CString Settings::*folder, CString (*standard)())
{
    {
        const std::shared_lock lock(mutex);
        const CString& path = Values().*folder;
        if (!path.IsEmpty()) return path;
    }
    // Called with the lock released: GetHostDrive passes GetTemporaryFolder here, which locks the
    // same mutex, and a thread must not lock a shared_mutex it already holds.
    return standard();
}

// A folder that only this user can read. When none can be made, files in it don't open.
CString PrivateFolder()
{
    // Made by the first call and kept, so the whole process shares one folder. mkdtemp writes the
    // final name over the X's in place.
    static const CString& folder = *new CString([]() -> CString {
        std::error_code error;
        std::string name = (std::filesystem::temp_directory_path(error) / "keldra-XXXXXX").string();
        return !error && mkdtemp(name.data()) ? AsFolder(name.c_str()) : L"/dev/null/";
    }());
    return folder;
}

CString ExecutableFolder()
{
    // If the link can't be read, the program path is empty and so is the folder returned.
    std::error_code error;
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", error);
    return AsFolder(program.parent_path().c_str());
}

bool IsDriveC(const CString& path)
{
    return path.Left(2).CompareNoCase("C:") == 0;
}

}  // namespace

void SetRegistryValue(const CString& key, const CString& name, const CString& text)
{
    const std::unique_lock lock(mutex);
    Values().registry[{key, name}] = text;
}
void RemoveRegistryValue(const CString& key, const CString& name)
{
    const std::unique_lock lock(mutex);
    Values().registry.erase({key, name});
}
// Leaves text untouched when it returns false.
bool GetRegistryValue(const CString& key, const CString& name, CString& text)
{
    const std::shared_lock lock(mutex);
    const auto& registry = Values().registry;
    if (registry.empty()) return false;
    const auto found = registry.find({key, name});
    if (found == registry.end()) return false;
    text = found->second;
    return true;
}

void SetTestSwitch(const CString& name, const CString& text)
{
    const std::unique_lock lock(mutex);
    Values().testSwitch[name] = text;
}
CString GetTestSwitch(const CString& name)
{
    const std::shared_lock lock(mutex);
    const auto found = Values().testSwitch.find(name);
    return found == Values().testSwitch.end() ? CString() : found->second;
}

void SetMessageText(const CString& key, const CString& text)
{
    const std::unique_lock lock(mutex);
    Values().message[key] = text;
}
// An unknown key comes back as its own text.
CString GetMessageText(const CString& key)
{
    const std::shared_lock lock(mutex);
    const auto found = Values().message.find(key);
    return found == Values().message.end() ? key : found->second;
}

void SetTemporaryFolder(const CString& path)
{
    SetFolder(&Settings::temporaryFolder, path);
}
CString GetTemporaryFolder()
{
    return GetFolder(&Settings::temporaryFolder, PrivateFolder);
}
void SetProgramPath(const CString& path)
{
    SetFolder(&Settings::programPath, path);
}
CString GetProgramPath()
{
    return GetFolder(&Settings::programPath, ExecutableFolder);
}
void SetHostDrive(const CString& path)
{
    SetFolder(&Settings::hostDrive, path);
}
CString GetHostDrive()
{
    const CString folder = GetFolder(&Settings::hostDrive, GetTemporaryFolder);
    // Tested on the result, since the temporary folder may itself have been set to a path on C:.
    return IsDriveC(folder) ? PrivateFolder() : folder;  // drive C can't lie on drive C
}

// Brings back the built-in messages too. The private folder lives outside Settings and stays the
// same.
void ResetSettings()
{
    const std::unique_lock lock(mutex);
    Values() = Settings();
}

int ProcessorCount()
{
    // hardware_concurrency may return 0 when the count is unknown.
    return std::max(1, int(std::thread::hardware_concurrency()));
}

std::string NativePath(const CString& path)
{
    std::wstring text = path.str();
    if (IsDriveC(path)) {
        // Skips the separators after the colon, as the host folder ends in its own: with "/h/",
        // "C:\a\b" becomes "/h/a\b". For a bare "C:" the search finds nothing, and min limits the
        // cut to the whole text.
        const size_t name = std::min(text.find_first_not_of(L"/\\", 2), text.size());
        text.replace(0, name, GetHostDrive().str());
    }
    std::replace(text.begin(), text.end(), L'\\', L'/');
    const std::string exact = ToUtf8(text);
    std::error_code error;
    if (exact.empty() || std::filesystem::exists(exact, error)) return exact;

    // Level by level; from the first one that doesn't exist in any spelling, the path stays as it is.
    std::string found = exact[0] == '/' ? "/" : "";
    // On entry to each round, found is empty or ends in a slash, so a name can be appended as it
    // is.
    for (size_t begin = exact.find_first_not_of('/'); begin != std::string::npos;) {
        const size_t end = std::min(exact.find('/', begin), exact.size());
        std::string name = exact.substr(begin, end - begin);
        if (!std::filesystem::exists(found + name, error)) {
            std::string other;
            const CString wanted(name.c_str());
            std::filesystem::directory_iterator entry(found.empty() ? "." : found, error);
            for (; !error && entry != std::filesystem::directory_iterator(); entry.increment(error)) {
                const std::string candidate = entry->path().filename().string();
                // Directory order is unspecified, so the smallest spelling wins: for "readme",
                // "README" is taken before "Readme".
                if (wanted.CompareNoCase(candidate.c_str()) == 0 && (other.empty() || candidate < other))
                    other = candidate;
            }
            // Keeps the levels already matched, so a new file lands in the existing folder:
            // "/Data/New.txt" gives "/data/New.txt" if only "/data" exists.
            if (other.empty()) return found + exact.substr(begin);
            name = other;
        }
        found += name;
        begin = exact.find_first_not_of('/', end);
        if (end < exact.size()) found += '/';
    }
    return found;
}

}  // namespace platform
