// The current standard of the process and its units.
#include "keldra/keldra_bolt_tool.h"

#include <algorithm>

#include "keldra/base/code_groups.h"
#include "keldra/keldra_anchor_kinds.h"
#include "keldra/steel/bolt/bolt_standards.h"
#include "platform/sorvath_data.h"

namespace {

// Factors to the given units from N and mm, and from kips and in.
double FromMetric(int force, int length, int kind)
{
    // Converting 1.0 yields a plain factor, which the callers multiply by their value. The target
    // units come first, the source units after them.
    return CSorvathUnit::ConvertSrcUnitData2TgtUnit(force, length, ForceIndex::N, LengthIndex::Mm, kind, 1.0);
}
double FromInch(int force, int length, int kind)
{
    return CSorvathUnit::ConvertSrcUnitData2TgtUnit(force, length, ForceIndex::Kips, LengthIndex::In, kind,
                                                    1.0);
}

}  // namespace

// These four are static, so all tool objects share them and the latest SetCode counts for
// everyone.
CString CKeldra_Bolt_Tool::m_strSectCode;
int CKeldra_Bolt_Tool::m_nDgnCode = 0;
int CKeldra_Bolt_Tool::m_nForcUnitIndex = 0;
int CKeldra_Bolt_Tool::m_nLengUnitIndex = 0;

// Each construction resets the shared standard to KS and code 23, in N and mm, for existing
// objects too. Call SetCode after the last tool has been constructed.
CKeldra_Bolt_Tool::CKeldra_Bolt_Tool()
{
    SetCode(L"KS", 23);
}

// A code in neither list keeps the units of the previous call, although the standard and the code
// number do change.
void CKeldra_Bolt_Tool::SetCode(const CString& sectionStandard, const int& code)
{
    m_strSectCode = sectionStandard;
    m_nDgnCode = code;
    if (IsMetricSteelCode(code)) m_nForcUnitIndex = ForceIndex::N, m_nLengUnitIndex = LengthIndex::Mm;
    if (IsInchSteelCode(code)) m_nForcUnitIndex = ForceIndex::Kips, m_nLengUnitIndex = LengthIndex::In;
}

// Changes the units alone; the section standard and the steel code stay. Inch codes use Lbf here,
// not the Kips of SetCode, so the later of the two calls decides the scale of forces and stresses.
void CKeldra_Bolt_Tool::SetCode_RCS(int code)
{
    if (IsAciMetric(code) || IsOneOf(code, 121, 124, 131, 132, 133, 134))
        m_nForcUnitIndex = ForceIndex::N, m_nLengUnitIndex = LengthIndex::Mm;
    if (IsAciInch(code)) m_nForcUnitIndex = ForceIndex::Lbf, m_nLengUnitIndex = LengthIndex::In;
}

bool CKeldra_Bolt_Tool::IsStudTypeAnchor(unsigned int kind, unsigned int type)
{
    return kind == AnchorKind::CastIn && type == CastInAnchor::HeadedStud;
}

// Joins all digits into one whole number and skips everything else, the decimal point included:
// M20 gives 20, but 4.6 gives 46 and 1-1/8 gives 118. Text without digits gives 0.
double CKeldra_Bolt_Tool::ConvertString2Double(CString text)
{
    double number = 0.0;
    for (wchar_t character : text.str())
        if (character >= L'0' && character <= L'9') number = 10.0 * number + (character - L'0');
    return number;
}

// The name is passed by value, so the caller's string keeps its sign: ø20 comes back as M20.
CString CKeldra_Bolt_Tool::GetBoltNameM(CString name)
{
    name.Replace(L"ø", L"M");
    return name;
}

// The whole name must match, including case. An unlisted one gives None, which callers have to
// handle.
dgnMatlDB CKeldra_Bolt_Tool::GetMatlDBCode(const CString& name)
{
    const auto found = std::ranges::find(kMatlStandards, std::wstring_view(name.str()), &MatlStandard::name);
    return found == std::end(kMatlStandards) ? dgnMatlDB::None : found->family;
}

// The section standard decides here, not the design code, so the bolt table and the current units
// can belong to different systems.
bool CKeldra_Bolt_Tool::IsAiscSi()
{
    return IsAiscSiSection(m_strSectCode.str());
}

bool CKeldra_Bolt_Tool::IsAiscUs()
{
    return IsAiscUsSection(m_strSectCode.str());
}

// Takes mm and gives the units current at the time of the call: 25.4 becomes 1 when they are
// inches. Do not keep the result across a SetCode.
double CKeldra_Bolt_Tool::GetConvertLengthSI(const double& value)
{
    return value * FromMetric(m_nForcUnitIndex, m_nLengUnitIndex, QuantityKind::Length);
}

// Takes inches, so 1 becomes 25.4 when the current unit is mm.
double CKeldra_Bolt_Tool::GetConvertLengthUS(const double& value)
{
    return value * FromInch(m_nForcUnitIndex, m_nLengUnitIndex, QuantityKind::Length);
}

// Takes mm². The stress areas of the inch anchors belong here as well, since their table lists
// them in mm².
double CKeldra_Bolt_Tool::GetConvertAreaSI(const double& value)
{
    return value * FromMetric(m_nForcUnitIndex, m_nLengUnitIndex, QuantityKind::Area);
}

double CKeldra_Bolt_Tool::GetConvertAreaUS(const double& value)
{
    return value * FromInch(m_nForcUnitIndex, m_nLengUnitIndex, QuantityKind::Area);
}

double CKeldra_Bolt_Tool::GetConvertStressSI(const double& value)
{
    return value * FromMetric(m_nForcUnitIndex, m_nLengUnitIndex, QuantityKind::Stress);
}

// Takes ksi: 36 becomes about 248 in N and mm, and 36000 after SetCode_RCS has chosen Lbf and
// inches.
double CKeldra_Bolt_Tool::GetConvertStressUS(const double& value)
{
    return value * FromInch(m_nForcUnitIndex, m_nLengUnitIndex, QuantityKind::Stress);
}
