/*
 * Sorts doubles with a defined place for NaN, handles folders and paths, and reads test switches,
 * leaving the platform-dependent parts to the platform functions.
 */
#include "platform/sorvath_services.h"

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "platform/platform.h"

namespace {

// Puts NaN after all numbers and treats two NaNs as equal. Plain < breaks the strict weak ordering
// that std::sort requires once a NaN is present.
bool Before(double a, double b)
{
    return a < b || (std::isnan(b) && !std::isnan(a));
}

}  // namespace

void CQSortD::QSortDbl(double* values, int count)
{
    if (values && count > 1) std::sort(values, values + count, Before);
}

void CQSortD::QSortDbl(CArray<double>& values, bool descending)
{
    // Not simply Before with swapped arguments, because NaN stays last in this direction too.
    if (descending)
        std::sort(values.begin(), values.end(),
                  [](double a, double b) { return a > b || (std::isnan(b) && !std::isnan(a)); });
    else
        std::sort(values.begin(), values.end(), Before);
}

void CQSortD::QSortDblWithIndex(int* index, double* key, int count)
{
    if (!index || !key || count < 2) return;
    std::vector<std::pair<double, int>> pairs(static_cast<size_t>(count));
    for (size_t i = 0; i < pairs.size(); ++i) pairs[i] = {key[i], index[i]};
    // Stable, so equal keys keep their order: keys 2, 1, 2 with indices 0, 1, 2 give indices 1, 0,
    // 2.
    std::stable_sort(pairs.begin(), pairs.end(),
                     [](const auto& a, const auto& b) { return Before(a.first, b.first); });
    for (size_t i = 0; i < pairs.size(); ++i) {
        key[i] = pairs[i].first;
        index[i] = pairs[i].second;
    }
}

CString CFileCtrl::GetTemporaryFolder(int)
{
    return platform::GetTemporaryFolder();
}

CString CFileCtrl::GetFilePath(const CString& path)
{
    // A missing separator is found at -1, so a bare file name yields an empty string. Otherwise
    // the last separator is kept.
    return path.Left(std::max(path.ReverseFind(L'\\'), path.ReverseFind(L'/')) + 1);
}

bool CFileCtrl::MakeDir(const CString& path)
{
    const std::filesystem::path folder = platform::NativePath(path);
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    // create_directories returns false for a folder that already exists, so success is judged by
    // the folder being there.
    return std::filesystem::is_directory(folder, error);
}

CString CTestEnvMgr::GetTestEnvST(const CString& name)
{
    return platform::GetTestSwitch(name);
}

bool CTestEnvMgr::IsTestEnvYes(const CString& name)
{
    return platform::GetTestSwitch(name).CompareNoCase("yes") == 0;
}
