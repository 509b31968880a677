// The standards that the bolt tables know by name, and the steel design codes by their units.
#pragma once

#include <string_view>

#include "keldra/base/code_list.h"

// clang-format off

enum class dgnSectDB : int
{
    None, KS21, KS, AISC16_SI, AISC16_US, AISC10_SI, AISC10_US, AISC05_SI, AISC05_US, AISC2K_SI, AISC2K_US,
    AISC, BS, BS4_93, CISC02_SI, CISC02_US, CNS91, DIN, EN10365_2017, GB_YB05, GB_YB, IS1161, IS808, JIS2K,
    JIS, Pacific_SI, UNI,
};
// The names in the same order, without None.
constexpr std::wstring_view kSectDBNames[] = {
    L"KS21", L"KS", L"AISC16(SI)", L"AISC16(US)", L"AISC10(SI)", L"AISC10(US)", L"AISC05(SI)",
    L"AISC05(US)", L"AISC2K(SI)", L"AISC2K(US)", L"AISC", L"BS", L"BS4-93", L"CISC02(SI)", L"CISC02(US)",
    L"CNS91", L"DIN", L"EN10365-2017", L"GB-YB05", L"GB-YB", L"IS1161", L"IS808", L"JIS2K", L"JIS",
    L"Pacific(SI)", L"UNI",
};

enum class dgnMatlDB : int
{
    None, KS22, KS18, KS16, KS09, KS08, ASTM09, ASTM, BC1_12_ASTM, BC1_12_BS_EN, BC1_12_GB, BC1_12_JIS,
    BS04, BS, EN10025, EN05, EN, GB03, GB,
};
// The names in the same order, without None.
constexpr std::wstring_view kMatlDBNames[] = {
    L"KS22", L"KS18", L"KS16", L"KS09", L"KS08", L"ASTM09", L"ASTM", L"BC1:12-ASTM", L"BC1:12-BS EN",
    L"BC1:12-GB", L"BC1:12-JIS", L"BS04", L"BS", L"EN10025", L"EN05", L"EN", L"GB03", L"GB",
};

// clang-format on

// Steel design codes in N and mm, and in kips and inches.
constexpr bool IsMetricSteelCode(int code)
{
    return IsOneOf(code, 20, 21, 23, 28, 29, 31, 33, 34, 36, 38, 41, 42, 43, 1002, 1004);
}
constexpr bool IsInchSteelCode(int code)
{
    return IsOneOf(code, 24, 25, 30, 32, 35, 37, 1001, 1003);
}

// The one code with the detailing rules of EN 1993-1-8.
constexpr int kEurocode3 = 21;

constexpr bool IsAiscSiSection(dgnSectDB db)
{
    using enum dgnSectDB;
    return db == AISC16_SI || db == AISC10_SI || db == AISC05_SI || db == AISC2K_SI;
}
constexpr bool IsAiscUsSection(dgnSectDB db)
{
    using enum dgnSectDB;
    return db == AISC16_US || db == AISC10_US || db == AISC05_US || db == AISC2K_US || db == AISC;
}

// The editions of a material standard follow each other.
constexpr bool IsKsMaterial(dgnMatlDB db)
{
    return db >= dgnMatlDB::KS22 && db <= dgnMatlDB::KS08;
}
constexpr bool IsAstmMaterial(dgnMatlDB db)
{
    return db == dgnMatlDB::ASTM09 || db == dgnMatlDB::ASTM;
}
constexpr bool IsBc1Material(dgnMatlDB db)
{
    return db >= dgnMatlDB::BC1_12_ASTM && db <= dgnMatlDB::BC1_12_JIS;
}
constexpr bool IsBsMaterial(dgnMatlDB db)
{
    return db == dgnMatlDB::BS04 || db == dgnMatlDB::BS;
}
constexpr bool IsEnMaterial(dgnMatlDB db)
{
    return db >= dgnMatlDB::EN10025 && db <= dgnMatlDB::EN;
}
constexpr bool IsGbMaterial(dgnMatlDB db)
{
    return db == dgnMatlDB::GB03 || db == dgnMatlDB::GB;
}
