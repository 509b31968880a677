// The standards that the bolt tables know by name, and the steel design codes by their units.
#pragma once

#include <string_view>

#include "keldra/base/code_list.h"

// Material standards whose grades share a table.
enum class dgnMatlDB : int
{
    None,
    KS,
    ASTM,
    BC1_12_ASTM,
    BC1_12_BS_EN,
    BC1_12_GB,
    BC1_12_JIS,
    BS,
    EN,
    GB,
};

struct MatlStandard
{
    std::wstring_view name;
    dgnMatlDB family;
};

// clang-format off
constexpr MatlStandard kMatlStandards[] = {
    {L"KS22", dgnMatlDB::KS}, {L"KS18", dgnMatlDB::KS}, {L"KS16", dgnMatlDB::KS}, {L"KS09", dgnMatlDB::KS},
    {L"KS08", dgnMatlDB::KS},
    {L"ASTM09", dgnMatlDB::ASTM}, {L"ASTM", dgnMatlDB::ASTM},
    {L"BC1:12-ASTM", dgnMatlDB::BC1_12_ASTM}, {L"BC1:12-BS EN", dgnMatlDB::BC1_12_BS_EN},
    {L"BC1:12-GB", dgnMatlDB::BC1_12_GB}, {L"BC1:12-JIS", dgnMatlDB::BC1_12_JIS},
    {L"BS04", dgnMatlDB::BS}, {L"BS", dgnMatlDB::BS},
    {L"EN10025", dgnMatlDB::EN}, {L"EN05", dgnMatlDB::EN}, {L"EN", dgnMatlDB::EN},
    {L"GB03", dgnMatlDB::GB}, {L"GB", dgnMatlDB::GB},
};
// clang-format on

// Section standards with the AISC bolts in mm, and in inches.
constexpr bool IsAiscSiSection(std::wstring_view name)
{
    return name == L"AISC16(SI)" || name == L"AISC10(SI)" || name == L"AISC05(SI)" || name == L"AISC2K(SI)";
}
constexpr bool IsAiscUsSection(std::wstring_view name)
{
    return name == L"AISC16(US)" || name == L"AISC10(US)" || name == L"AISC05(US)" || name == L"AISC2K(US)" ||
           name == L"AISC";
}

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
