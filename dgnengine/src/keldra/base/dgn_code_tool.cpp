#include "keldra/dgn_code_tool.h"

#include "platform/ulvane.h"
#include "platform/zeltrin.h"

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
        default: return 0;
    }
}

int CDgnCodeTool::GetCodeUnitForce(int code)
{
    switch (code) {
        case 5: case 54: case 56: case 102: case 104: case 105: case 107: case 115: case 177:
        case 178: case 202: case 205:
            return 0;
        case 1: case 4: case 9: case 16: case 17: case 26: case 27:
            return 1;
        case 53: case 55: case 101: case 103: case 106: case 112: case 120: case 155: case 157:
        case 169: case 170: case 171: case 183: case 185: case 188: case 196:
            return 4;
        case 2: case 3: case 8: case 12: case 24: case 25: case 30: case 32: case 35: case 37:
        case 51: case 62: case 63: case 64: case 65: case 66: case 186: case 194: case 200:
        case 208: case 210: case 214: case 216: case 1001: case 1003:
            return 5;
        default: return 2;
    }
}
// clang-format on

int CDgnCodeTool::GetCodeUnitLength(int code)
{
    switch (GetCodeUnitForce(code)) {
        case 0:
        case 1: return 1;
        case 4:
        case 5: return 3;
        default: return 0;
    }
}

CString CDgnCodeTool::GetCodeUnitForce(dgn::def::enDgnCode code)
{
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
    return {dgn::def::CDgnUnitUtil::GetForceUnit(GetCodeUnitForce(code).str()),
            dgn::def::CDgnUnitUtil::GetLengthUnit(GetCodeUnitLength(code).str())};
}

CString CDgnCodeTool::GetCodeName(dgn::def::enDgnCode code)
{
    return IDgnCoreInternalLib::Instance()->GetCodeName(code);
}

bool CDgnCodeTool::IsLRFD(dgn::def::enDgnCode code)
{
    return code == 0x04400000 || code == 0x04404400;
}

bool CDgnCodeTool::IsASD(dgn::def::enDgnCode code)
{
    return code == 0x04400001 || code == 0x04404401;
}
