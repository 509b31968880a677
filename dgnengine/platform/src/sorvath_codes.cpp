// Groups of design codes: limit-state codes and the units that a code is written in.
#include "platform/sorvath_records.h"
#include "platform/sorvath_section.h"

// clang-format off
namespace {

// Force unit of a design code.
int CodeForceUnit(int code)
{
    // Codes are grouped by force unit alone; the length unit follows from it in
    // GetUnitSystemByCode. A code that is not listed counts as written in newtons.
    switch (code)
    {
    case 5: case 54: case 56: case 102: case 104: case 105: case 107: case 115: case 177: case 178:
    case 202: case 205:
        return ForceIndex::Kgf;
    case 1: case 4: case 9: case 16: case 17: case 26: case 27:
        return ForceIndex::Tonf;
    case 53: case 55: case 101: case 103: case 106: case 112: case 120: case 155: case 157: case 169:
    case 170: case 171: case 183: case 185: case 188: case 196:
        return ForceIndex::Lbf;
    case 2: case 3: case 8: case 12: case 24: case 25: case 30: case 32: case 35: case 37: case 51:
    case 62: case 63: case 64: case 65: case 66: case 186: case 194: case 200: case 208: case 210:
    case 214: case 216: case 1001: case 1003:
        return ForceIndex::Kips;
    default:
        return ForceIndex::N;
    }
}

}  // namespace

// A code belongs to this group only by being listed. IsUSD is the exact complement, so an unknown
// code reports false here and true there.
bool CSorvath_Tool::IsLSD(int code)
{
    switch (code)
    {
    case 109: case 110: case 111: case 113: case 114: case 119: case 122: case 123: case 135: case 152:
    case 154: case 162: case 165: case 166: case 172: case 175: case 176: case 177: case 178: case 179:
    case 187: case 193: case 213: case 3017: case 3018: case 3019: case 3020: case 6007: case 6008:
        return true;
    default:
        return false;
    }
}
// clang-format on

bool CSorvath_Tool::IsUSD(int code)
{
    return !IsLSD(code);
}

// Succeeds for every code, because CodeForceUnit has a default. Callers such as Get_g rely on that
// and ignore the result.
bool CSorvath_Tool::GetUnitSystemByCode(int code, T_DGN_UNIT_INDEX& unit)
{
    using namespace LengthIndex;
    // The force index picks the entry, so a change in the order of ForceIndex has to be repeated
    // here.
    constexpr int kLength[] = {Cm, Cm, Mm, Mm, In, In};  // by ForceIndex
    unit.nForce = CodeForceUnit(code);
    unit.nLength = kLength[unit.nForce];
    return true;
}
