// Sorting, folders, test switches and profiler marks.
#pragma once

#include "platform/mfc.h"

// Ascending and stable unless stated otherwise; NaN goes to the end.
class PLATFORM_API CQSortD
{
public:
    static void QSortDbl(double* values, int count);
    static void QSortDbl(CArray<double>& values, bool descending);
    // Sorts the keys and carries the index along.
    static void QSortDblWithIndex(int* index, double* key, int count);
};

class PLATFORM_API CFileCtrl
{
public:
    // The same folder for every number; ends in a separator.
    static CString GetTemporaryFolder(int number = 0);
    // Folder part of a path with its separator, empty when there is none.
    static CString GetFilePath(const CString& path);
    // Makes all missing levels; true when the folder exists afterwards.
    static bool MakeDir(const CString& path);
};

class PLATFORM_API CDataFileCtrl
{
public:
    void SetResultFileExtension(const CString& extension) { m_strExtension = extension; }
    const CString& GetResultFileExtension() const { return m_strExtension; }

private:
    CString m_strExtension;
};

class PLATFORM_API CTestEnvMgr
{
public:
    // Text of a test switch, empty when unset.
    static CString GetTestEnvST(const CString& name);
    // The text is "yes", in any case.
    static bool IsTestEnvYes(const CString& name);
};

// Marks a scope for a profiler; takes no time.
class [[maybe_unused]] CProfiler
{
public:
    template <class PATH, class SCOPE>
    constexpr CProfiler(const PATH&, int, const SCOPE&)
    {
    }
};
