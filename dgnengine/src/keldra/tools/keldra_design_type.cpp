// Member types, ratios and numbers in reports.
#include <cmath>
#include <functional>

#include "keldra/base/code_list.h"
#include "keldra/keldra_design.h"
#include "keldra/keldra_tolerance.h"

namespace {

// Both ends belong to the range.
constexpr bool IsWithin(int value, int first, int last)
{
    return value >= first && value <= last;
}

// The target ratio that `better` prefers to all others, those of 0 left out; 0 when all are.
template <class Better>
double PickTargetRatio(const DGNGEN_DGN_OPTION_TARGETRATIO_SYSTEM& target, Better better)
{
    // 0 stands for nothing chosen yet, which works because targets of 0 are skipped. From 0, 0.9
    // and 1.0, `greater` picks 1.0 and `less` picks 0.9.
    double result = 0.0;
    for (const double ratio : target.dRatio)
        if (!IsZeroTol(ratio, DGN_TOLERANCE) && (result == 0.0 || better(ratio, result))) result = ratio;
    return result;
}

}  // namespace

// The numbers of the six families don't overlap, so the order of the tests in
// Set_DesignData_Common doesn't matter.
bool CKeldra_Design::IsRCS(DgnMembType type)
{
    return IsWithin(type, 101, 115) || IsOneOf(type, 505, 506, 911) || IsWithin(type, 901, 907);
}

bool CKeldra_Design::IsSTL(DgnMembType type)
{
    // 211 is left out because it belongs to IsCFS.
    return IsWithin(type, 201, 210) || type == 212 || IsWithin(type, 601, 604);
}

bool CKeldra_Design::IsSRC(DgnMembType type)
{
    return IsOneOf(type, 301, 302, 303, 651);
}

bool CKeldra_Design::IsCFS(DgnMembType type)
{
    return type == 211;
}

bool CKeldra_Design::IsALU(DgnMembType type)
{
    return IsOneOf(type, 401, 402);
}

bool CKeldra_Design::IsRFM(DgnMembType type)
{
    return IsOneOf(type, 701, 702, 703);
}

bool CKeldra_Design::IsRebarRequired(DgnMembType type)
{
    // 206 and 302 take bars although they belong to the steel and composite families.
    return (IsRCS(type) && type != 115) || IsOneOf(type, 206, 302);
}

bool CKeldra_Design::IsSupportPimStyleDesign(DgnMembType type)
{
    // These are all concrete types with bars, so Set_DesignData can ask this inside its bar
    // branch.
    return IsOneOf(type, 103, 104, 903, 905);
}

bool CKeldra_Design::IsSupportBearingConnection(unsigned int code) const
{
    const int id = int(code);
    return IsOneOf(id, 24, 25) || IsWithin(id, 28, 38) || IsWithin(id, 41, 43) || IsWithin(id, 1001, 1004);
}

bool CKeldra_Design::IsCompressionForce(const double& force) const
{
    return IsPositiveTol(force, DGN_TOLERANCE);
}

bool CKeldra_Design::IsSameLoadComb(int64_t comb1, int64_t comb2, int64_t comb3) const
{
    return comb1 == comb2 && comb2 == comb3;
}

bool CKeldra_Design::CalcOK(double ratio) const
{
    return IsLessEqualTol(ratio, 1.0, DGN_TOLERANCE);
}

bool CKeldra_Design::IsOptimumRatio(bool first, double ratio1, double ratio2, double limit) const
{
    // Tells whether ratio2 should replace ratio1; the first candidate is taken unseen.
    if (first) return true;
    const double a = std::fabs(ratio1);
    const double b = std::fabs(ratio2);
    // While ratio1 is over the limit, anything within it or merely smaller is better: at a limit
    // of 1.0, 1.1 replaces 1.3.
    if (a > limit) return b <= limit || a > b;
    // Once within the limit, the higher use wins: 0.9 replaces 0.7, but 1.2 does not. A ratio1
    // exactly at the limit is kept.
    return a < limit && b < limit && b > a;
}

double CKeldra_Design::GetMaxTargetRatio(const DGNGEN_DGN_OPTION_TARGETRATIO_SYSTEM& target) const
{
    return PickTargetRatio(target, std::greater<>());
}

double CKeldra_Design::GetMinTargetRatio(const DGNGEN_DGN_OPTION_TARGETRATIO_SYSTEM& target) const
{
    return PickTargetRatio(target, std::less<>());
}

CString CKeldra_Design::FormatNum(double value, bool zeroAsNumber, bool removeZeros) const
{
    struct Format
    {
        double from;
        int decimals;
    };
    // The first row whose `from` is not above the size applies: 12.5 gives 12.50 and 0.05 gives
    // 0.0500. The closing row of 0 ends the search.
    constexpr Format kFormats[] = {{100, 0},  {10, 2},   {0.1, 3},  {0.01, 4}, {0.001, 5},
                                   {1e-4, 6}, {1e-5, 7}, {1e-6, 8}, {0, 9}};

    const double size = std::fabs(value);
    CString text;
    if (IsZeroTol(size, DGN_TOLERANCE)) {
        text = zeroAsNumber ? L"0.000" : L"-";
    } else {
        const Format* format = kFormats;
        while (size < format->from) ++format;
        text.Format(L"%.*f", format->decimals, size);
        // The digits were written without a sign, so it is put back here.
        if (value < -DGN_TOLERANCE) text = L"-" + text;
    }
    if (removeZeros) RemoveZeroUnderDecimalPoint(text);
    return text;
}

CString CKeldra_Design::RemoveZeroUnderDecimalPoint(double value) const
{
    return FormatNum(value, true, true);
}

void CKeldra_Design::RemoveZeroUnderDecimalPoint(CString& text) const
{
    // Without a decimal point the zeros are part of the number, and 100 must stay 100.
    const int point = text.Find(L'.');
    if (point < 0) return;
    int length = text.GetLength();
    while (length > point + 1 && !(text[length - 1] >= L'1' && text[length - 1] <= L'9')) --length;
    // 12.50 becomes 12.5; for 3.00 the point goes too and 3 is left.
    text = text.Left(length == point + 1 ? point : length);
}
