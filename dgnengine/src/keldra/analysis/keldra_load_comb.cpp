/*
 * Builds load combinations from factored load cases and filters lists of them. SetLoadComb resets
 * a record and hands its five terms in turn to SetLoadComb1, which extends the name, the sum and
 * the per-case slots together. AddLoadComb drops records without an effective term, and
 * RemoveDuplicatedLoadComb compares the names. Those names carry rounded factors, so SetDecimal
 * has to come before the combinations are built.
 */
#include "keldra/keldra_load_comb.h"

#include <algorithm>
#include <cmath>
#include <unordered_set>

namespace {

constexpr double kLeastTerm = 1e-5;

}  // namespace

CKeldra_LoadComb::~CKeldra_LoadComb() = default;

void CKeldra_LoadComb::SetDecimal(unsigned int decimals)
{
    // At least one decimal stays, so a request for 0 still prints 1.2 as 1.2.
    m_nDecimals = std::clamp(decimals, 1u, 100u);
}

CString CKeldra_LoadComb::GetLoadCaseName(int loadCase)
{
    constexpr const wchar_t* kNames[LoadCaseIndex::Count] = {L"D",    L"L",    L"Hv", L"S",
                                                             L"W(+)", L"W(-)", L"Lr"};
    // The empty name for an index out of range makes SetLoadComb1 skip that term, which also
    // guards its array writes.
    return loadCase >= 0 && loadCase < LoadCaseIndex::Count ? kNames[loadCase] : L"";
}

void CKeldra_LoadComb::SetLoadComb(DGNGEN_LOAD_COMB& out, int type, int case1, double factor1, double value1,
                                   int case2, double factor2, double value2, int case3, double factor3,
                                   double value3, int case4, double factor4, double value4, int case5,
                                   double factor5, double value5) const
{
    out.Init().nType = type;
    SetLoadComb1(out, case1, factor1, value1);
    SetLoadComb1(out, case2, factor2, value2);
    SetLoadComb1(out, case3, factor3, value3);
    SetLoadComb1(out, case4, factor4, value4);
    SetLoadComb1(out, case5, factor5, value5);
}

void CKeldra_LoadComb::SetLoadComb1(DGNGEN_LOAD_COMB& combination, int loadCase, double factor,
                                    double value) const
{
    const CString name = GetLoadCaseName(loadCase);
    if (name.IsEmpty() || std::fabs(factor) < kLeastTerm || std::fabs(value) < kLeastTerm) return;
    // A negative factor prints its own minus: 1.2 on D and -1.0 on L give 1.2D-1.0L at one
    // decimal.
    if (factor > 0.0 && !combination.strName.IsEmpty()) combination.strName += L"+";
    combination.strName.AppendFormat(L"%.*f%s", int(m_nDecimals), factor, name);
    combination.dSum += factor * value;
    combination.dValue[loadCase] = value;
    combination.dFactor[loadCase] = factor;
}

bool CKeldra_LoadComb::IsValidLoadComb(const DGNGEN_LOAD_COMB& combination)
{
    if (combination.strName.IsEmpty()) return false;
    for (int i = 0; i < LoadCaseIndex::Count; ++i)
        if (std::fabs(combination.dFactor[i]) > kLeastTerm && std::fabs(combination.dValue[i]) > 1e-10)
            return true;
    return false;
}

void CKeldra_LoadComb::AddLoadComb(CArray<DGNGEN_LOAD_COMB>& list, const DGNGEN_LOAD_COMB& combination) const
{
    if (IsValidLoadComb(combination)) list.Add(combination);
}

void CKeldra_LoadComb::RemoveDuplicatedLoadComb(CArray<DGNGEN_LOAD_COMB>& list) const
{
    std::unordered_set<CString> names;
    CArray<DGNGEN_LOAD_COMB> kept;
    // The first record of a name stays, in list order. At one decimal 1.21D and 1.24D both read
    // 1.2D, so the second goes.
    for (const DGNGEN_LOAD_COMB& combination : list)
        if (names.insert(CString(combination.strName).MakeLower()).second) kept.Add(combination);
    list = std::move(kept);
}
