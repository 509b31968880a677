/*
 * Maps values of dgn::def::enDgnCode to integer design-code ids and tells a code's units, name and
 * design method. The unit methods build on each other: ConvertCodeUnit gives the id, UnitsOf its
 * unit indices, the index picks a message key, and GetCodeUnit turns the resulting texts into enum
 * values.
 */
#include "keldra/dgn_code_tool.h"

#include "platform/sorvath_section.h"
#include "platform/ulvane.h"
#include "platform/zeltrin.h"

namespace {

T_DGN_UNIT_INDEX UnitsOf(int code)
{
    T_DGN_UNIT_INDEX units;
    CSorvath_Tool().GetUnitSystemByCode(code, units);
    return units;
}

}  // namespace

CDgnCodeTool::~CDgnCodeTool() = default;

// clang-format off
int CDgnCodeTool::ConvertCodeUnit(dgn::def::enDgnCode code)
{
    switch (uint32_t(code)) {
        case 0x08800000: return 21;
        case 0x04404400: return 35;
        case 0x04400000: return 36;
        case 0x04404401: return 37;
        case 0x04400001: return 38;
        case 0x0440C432: return 64;
        case 0x0440C433: return 65;
        case 0x0440C434: return 66;
        // Seven values share the id 119, so an id cannot be mapped back to a single enum value.
        case 0x08600000: case 0x08600001: case 0x08600002:
        case 0x08600003: case 0x08600004: case 0x08600005: case 0x10600000: return 119;
        case 0x00200000: return 124;
        case 0x04204402: return 183;
        case 0x04200002: return 184;
        case 0x0420C432: return 186;
        case 0x04204403: return 188;
        case 0x04200003: return 189;
        case 0x1C208200: return 191;
        case 0x20200000: return 192;
        case 0x0420C433: return 194;
        case 0x0420C446: return 195;
        case 0x04204404: return 196;
        case 0x04200004: return 197;
        case 0x0420C434: return 200;
        case 0x08A00000: return 213;
        case 0x04404402: return 1001;
        case 0x04400002: return 1002;
        case 0x04404403: return 1003;
        case 0x04400003: return 1004;
        // The unit methods do not treat 0 specially; it goes on to UnitsOf like any other id.
        default: return 0;
    }
}
// clang-format on

int CDgnCodeTool::GetCodeUnitForce(int code)
{
    return UnitsOf(code).nForce;
}

int CDgnCodeTool::GetCodeUnitLength(int code)
{
    return UnitsOf(code).nLength;
}

CString CDgnCodeTool::GetCodeUnitForce(dgn::def::enDgnCode code)
{
    // The order must follow the indices of T_DGN_UNIT_INDEX, which have to lie within 0 to 5.
    // Index 2 picks newton and 4 pound-force, as in GetWaterDensity.
    constexpr const wchar_t* kKeys[] = {L"IDS_UNIT_FORCE_KG", L"IDS_UNIT_FORCE_TON", L"IDS_UNIT_FORCE_N",
                                        L"IDS_UNIT_FORCE_KN", L"IDS_UNIT_FORCE_LBF", L"IDS_UNIT_FORCE_KIP"};
    return CDgnMSGFunction::GetValue(kKeys[GetCodeUnitForce(ConvertCodeUnit(code))]);
}

CString CDgnCodeTool::GetCodeUnitLength(dgn::def::enDgnCode code)
{
    constexpr const wchar_t* kKeys[] = {L"IDS_UNIT_LENGTH_MM", L"IDS_UNIT_LENGTH_CM", L"IDS_UNIT_LENGTH_M",
                                        L"IDS_UNIT_LENGTH_IN", L"IDS_UNIT_LENGTH_FT"};
    return CDgnMSGFunction::GetValue(kKeys[GetCodeUnitLength(ConvertCodeUnit(code))]);
}

std::pair<dgn::def::enForceUnit, dgn::def::enLengthUnit> CDgnCodeTool::GetCodeUnit(dgn::def::enDgnCode code)
{
    // The enums are derived from the texts, not the indices, so the converters must recognise
    // whatever GetValue returns for the keys.
    return {dgn::def::CDgnUnitUtil::GetForceUnit(GetCodeUnitForce(code).str()),
            dgn::def::CDgnUnitUtil::GetLengthUnit(GetCodeUnitLength(code).str())};
}

CString CDgnCodeTool::GetCodeName(dgn::def::enDgnCode code)
{
    return IDgnCoreInternalLib::Instance()->GetCodeName(code);
}

bool CDgnCodeTool::IsLRFD(dgn::def::enDgnCode code)
{
    // ConvertCodeUnit gives these two the ids 36 and 35. A code can fail both this test and IsASD.
    return code == 0x04400000 || code == 0x04404400;
}

bool CDgnCodeTool::IsASD(dgn::def::enDgnCode code)
{
    return code == 0x04400001 || code == 0x04404401;
}
