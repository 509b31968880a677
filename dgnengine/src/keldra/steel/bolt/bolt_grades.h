// Strengths of anchor rods and high-tension bolts, one row per grade.
#pragma once

#include <string_view>

namespace bolt_tables {

// clang-format off

// --- Anchor rods ---

struct Rod
{
    // The same name can stand in a table and in its thick-rod table, so the diameter must be
    // considered as well as the name.
    std::wstring_view name;
    // The row carries no unit; it depends on the table, so A36 has Fy 36 in ksi and A36M has 250
    // in N/mm². In the KS tables Fnt is 0.75 Fu and Fnv 0.4 Fu: 490 gives 367.5 and 196. Other
    // tables do not keep to these ratios throughout, so do not derive a value from Fu.
    double Fy, Fu, Fnt, Fnv;
};

// N/mm²
constexpr Rod kKsRods[] = {
    {L"SS400",         235, 400, 300,   160},
    {L"SM400",         235, 400, 300,   160},
    {L"SS490",         275, 490, 367.5, 196},
    {L"SM490",         315, 490, 367.5, 196},
    {L"KS-B-1016-4.6", 240, 400, 300,   160},
    {L"KS-B-1016-6.8", 480, 600, 450,   240},
    {L"KS-B-1016-8.8", 640, 800, 600,   320},
};

// In their place for diameters above 16 mm.
constexpr Rod kKsThickRods[] = {
    {L"KS-B-1016-8.8", 660, 830, 622.5, 332},
};

// ksi
constexpr Rod kAstmUsRods[] = {
    {L"A36",       36,  58,  45,         24},
    {L"A307",      36,  58,  45,         24},
    {L"A325",      90,  120, 90,         48},
    {L"A354-BD",   105, 150, 105,        56},
    {L"A449",      58,  90,  67.5,       36},
    {L"A490",      130, 150, 113,        60},
    {L"A572-42",   42,  60,  45.14,      24.08},
    {L"A572-50",   50,  65,  48.95,      26.11},
    {L"F1554-36",  36,  58,  43.5,       23.2},
    {L"F1554-55",  55,  75,  56.3,       30},
    {L"F1554-105", 105, 125, 93.8,       50},
    {L"F1852",     92,  120, 0.75 * 120, 0.4504 * 120},
    {L"F2280",     130, 150, 0.75 * 150, 0.4504 * 150},
    {L"A588",      50,  70,  0.75 * 70,  0.4504 * 70},
    {L"A193-B7",   105, 125, 0.75 * 125, 0.4504 * 125},
};

// In their place for diameters above 2.6 in.
constexpr Rod kAstmUsThickRods[] = {
    {L"A193-B7", 95, 115, 0.75 * 115, 0.4504 * 115},
};

// N/mm²
constexpr Rod kAstmSiRods[] = {
    {L"A36M",     250, 400,  310,        165},
    {L"A325M",    660, 830,  620,        330},
    {L"A490M",    940, 1040, 780,        414},
    {L"A572M-42", 290, 415,  311.25,     166},
    {L"A572M-50", 345, 450,  337.5,      180},
    {L"A588M",    345, 485,  0.75 * 485, 0.4504 * 485},
    {L"A193M-B7", 720, 860,  0.75 * 860, 0.4504 * 860},
};

// In their place for diameters above 64.1 mm.
constexpr Rod kAstmSiThickRods[] = {
    {L"A193M-B7", 655, 795, 0.75 * 795, 0.4504 * 795},
};

// N/mm²
constexpr Rod kGbRods[] = {
    {L"Q345", 345, 375, 353, 188},
};

// --- Property classes, N/mm² ---

struct EnClass
{
    // The name encodes the strengths: the first number times 100 is Fu, and the digit after the
    // point is the ratio of Fy to Fu in tenths. Class 8.8 has 800 and 0.8 × 800 = 640.
    std::wstring_view name;
    // Fu comes before Fy here, the reverse of Rod, and the rows are filled by position. Swapped
    // values would still compile.
    double Fu, Fy, alphaV;
};

// The factor alphaV does not follow the strength: it is 0.6 for 4.6, 5.6 and 8.8 and 0.5 for the
// rest, so a new class needs its own value.
constexpr EnClass kEnClasses[] = {
    {L"4.6",  400,  240, 0.6},
    {L"4.8",  400,  320, 0.5},
    {L"5.6",  500,  300, 0.6},
    {L"5.8",  500,  400, 0.5},
    {L"6.8",  600,  480, 0.5},
    {L"8.8",  800,  640, 0.6},
    {L"10.9", 1000, 900, 0.5},
};

// Serves tables with two strengths and tables with four; only the BC1 tables fill in the last two.
struct Bolt
{
    std::wstring_view name;
    // A zero in Fub or Fyb means that the table does not list it, not that the strength is nil.
    // The ultimate strength comes before the yield strength: 307B has 400, then 240.
    double Fnt, Fnv, Fub = 0.0, Fyb = 0.0;
};

// The same names stand in the BC1 tables too. The BS EN rows there repeat these Fnt and Fnv
// values, but GB has 400 and 250 for 8.8, so the table must be chosen before the name is looked
// up.
constexpr Bolt kBsClasses[] = {
    {L"4.6",  240, 160},
    {L"8.8",  560, 375},
    {L"10.9", 700, 400},
};

// --- High-tension bolts ---

// N/mm²
constexpr Bolt kKsGrades[] = {
    {L"F8T",  600, 320},
    {L"F10T", 750, 400},
    {L"F13T", 975, 520},
};

// N/mm²
constexpr Bolt kAiscSiGrades[] = {
    {L"A325M", 620, 330},
    {L"A325",  620, 330},
    {L"A490M", 780, 414},
    {L"A490",  780, 414},
};

// ksi
constexpr Bolt kAiscUsGrades[] = {
    {L"A325M", 90,  48},
    {L"A325",  90,  48},
    {L"A490M", 113, 60},
    {L"A490",  113, 60},
};

// BC1:12, ASTM; N/mm²
constexpr Bolt kBc1AstmGrades[] = {
    {L"307B", 240, 160, 400,  240},
    {L"A325", 500, 290, 725,  560},
    {L"A449", 560, 375, 800,  640},
    {L"A490", 700, 400, 1000, 900},
};

// BC1:12, BS EN, JIS; N/mm²
constexpr Bolt kBc1BsEnJisGrades[] = {
    {L"4.6",  240, 160, 400,  240},
    {L"8.8",  560, 375, 800,  640},
    {L"10.9", 700, 400, 1000, 900},
};

// BC1:12, GB; N/mm²
constexpr Bolt kBc1GbGrades[] = {
    {L"4.6",  200, 125, 320, 190},
    {L"8.8",  400, 250, 560, 450},
    {L"10.9", 500, 310, 700, 630},
};

// clang-format on

}  // namespace bolt_tables
