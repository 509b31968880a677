// Dimensions of anchors, studs and high-tension bolts, one row per size.
#pragma once

#include <string_view>

namespace bolt_tables {

// clang-format off

// --- Anchors and studs ---

struct Anchor
{
    // Inch sizes are written as fractions, with a hyphen after the whole inches: 1-1/8 is 1.125.
    // The text has to match as it stands.
    std::wstring_view name;
    // The stress area is in mm² in both tables, even where the diameters are in inches: 3/4 has
    // 0.75 in and 215 mm². An inch row therefore needs two different conversions.
    double dia, headDia, stressArea;
};

// mm, mm²
constexpr Anchor kMetricAnchors[] = {
    {L"M10", 10, 17,  58},
    {L"M12", 12, 21,  84.3},
    {L"M16", 16, 30,  157},
    {L"M20", 20, 37,  245},
    {L"M22", 22, 39,  303},
    {L"M24", 24, 44,  353},
    {L"M27", 27, 50,  459},
    {L"M30", 30, 56,  561},
    {L"M36", 36, 66,  817},
    {L"M42", 42, 78,  1120},
    {L"M48", 48, 92,  1470},
    {L"M56", 56, 105, 2030},
    {L"M64", 64, 115, 2680},
    {L"M72", 72, 125, 3460},
    {L"M80", 80, 140, 4340},
};

// Diameters in inches, the stress area in mm².
constexpr Anchor kInchAnchors[] = {
    {L"3/8",   0.375, 1.0,     49.99},
    {L"1/2",   0.5,   1.0625,  91.5},
    {L"5/8",   0.625, 1.3125,  146},
    {L"3/4",   0.75,  1.46875, 215},
    {L"7/8",   0.875, 1.75,    298},
    {L"1",     1.0,   2.0,     391},
    {L"1-1/8", 1.125, 2.25,    510},
    {L"1-1/4", 1.25,  1.5,     561},
    {L"1-3/8", 1.375, 2.75,    645},
    {L"1-1/2", 1.5,   3.0,     962},
    {L"1-3/4", 1.75,  3.0,     1342},
    {L"2",     2.0,   3.0,     1787},
    {L"2-1/4", 2.25,  3.0,     2297},
    {L"2-1/2", 2.5,   3.0,     2864},
    {L"2-3/4", 2.75,  3.0,     3503},
    {L"3",     3.0,   3.0,     3852},
};

// Studs have a table of their own because equal names do not mean equal heads: M16 has a head of
// 29 here and 30 among the anchors. There is no stress area in these rows.
struct Stud
{
    std::wstring_view name;
    double dia, headDia, headThk;
};

// mm
constexpr Stud kStuds[] = {
    {L"M6",  6,  13, 4.75},
    {L"M8",  8,  16, 6},
    {L"M9",  9,  19, 7},
    {L"M13", 13, 22, 10},
    {L"M16", 16, 29, 10},
    {L"M19", 19, 32, 10},
    {L"M22", 22, 35, 10},
    {L"M25", 25, 41, 12},
};

// --- High-tension bolts ---

struct KsBolt
{
    // Sizes run from M12 to M36, so the smaller and larger anchor sizes have no row here.
    std::wstring_view name;
    // The rows are filled by position, so a new field in the middle would shift the values after
    // it. The hole is 2 mm wider than the bolt up to M22 and 3 mm from M24, and the pitch is 2.5
    // diameters: M27 has 30 and 67.5.
    double dia, hole, Dw, headThk, nutDia, nutThk, washerThk, pitch, shearedEdge, rolledEdge;
};

// mm. Washers have the head diameter of the metric anchors.
constexpr KsBolt kKsBolts[] = {
    {L"M12", 12, 14, 20,    8,  25.4, 12, 3.2, 30,   22, 18},
    {L"M16", 16, 18, 26,    10, 31.2, 16, 4.5, 40,   28, 22},
    {L"M20", 20, 22, 33,    13, 37.0, 20, 4.5, 50,   34, 26},
    {L"M22", 22, 24, 33,    14, 41.6, 22, 6,   55,   38, 28},
    {L"M24", 24, 27, 40,    15, 47.3, 24, 6,   60,   42, 30},
    {L"M27", 27, 30, 40,    17, 52.6, 27, 7,   67.5, 48, 34},
    {L"M30", 30, 33, 50.85, 19, 58.5, 30, 7,   75,   52, 38},
    {L"M36", 36, 39, 60.79, 19, 58.5, 30, 7,   90,   63, 45},
};

// Here the washer has its own diameter, while the KS rows rely on the anchor table for it. There
// is no pitch column.
struct AiscSiBolt
{
    std::wstring_view name;
    // nutFlats is not the nutDia of the KS rows: M20 has 30 here and 37 there. The edge distances
    // agree with KS up to M30 but differ for M36, with 64 and 46 against 63 and 45.
    double dia, hole, headThk, nutFlats, nutThk, washerDia, washerThk, shearedEdge, rolledEdge;
};

// mm. The Eurocode bolts have the same diameters and holes.
constexpr AiscSiBolt kAiscSiBolts[] = {
    {L"M12", 12, 14, 8,  18, 12, 26, 3.2, 22, 18},
    {L"M16", 16, 18, 10, 24, 16, 32, 4.5, 28, 22},
    {L"M20", 20, 22, 13, 30, 20, 40, 4.5, 34, 26},
    {L"M22", 22, 24, 14, 32, 22, 44, 6,   38, 28},
    {L"M24", 24, 27, 15, 36, 24, 48, 6,   42, 30},
    {L"M27", 27, 30, 17, 41, 27, 54, 7,   48, 34},
    {L"M30", 30, 33, 19, 46, 30, 60, 7,   52, 38},
    {L"M36", 36, 39, 19, 55, 36, 60, 7,   64, 46},
};

// These sizes end at 1-1/2, while the inch anchors go on to 3, so a name valid there may have no
// row here.
struct AiscUsBolt
{
    std::wstring_view name;
    // The hole is 1/16 in wider than the bolt in every row: 0.75 gives 0.8125. Washers have two
    // thicknesses, the thin one first. The last two rows write their edge distances as 1.75 and
    // 1.25 diameters, so 1-1/2 has 2.625 and 1.875.
    double dia, hole, headThk, nutDia, nutThk, washerDia, thinWasher, thickWasher, shearedEdge, rolledEdge;
};

// Inches
constexpr AiscUsBolt kAiscUsBolts[] = {
    {L"3/8",   0.375, 0.4375, 0.226,    0.5625, 0.328125, 1.0,     0.051, 0.08,  0.369,        0.375},
    {L"1/2",   0.5,   0.5625, 0.3125,   0.875,  0.484375, 1.0625,  0.097, 0.177, 0.875,        0.75},
    {L"5/8",   0.625, 0.6875, 0.390625, 1.0625, 0.609375, 1.3125,  0.122, 0.177, 1.125,        0.875},
    {L"3/4",   0.75,  0.8125, 0.46875,  1.25,   0.734375, 1.46875, 0.122, 0.177, 1.25,         1.0},
    {L"7/8",   0.875, 0.9375, 0.546875, 1.4375, 0.859375, 1.75,    0.136, 0.177, 1.5,          1.125},
    {L"1",     1.0,   1.0625, 0.609375, 1.625,  0.984375, 2.0,     0.136, 0.177, 1.75,         1.25},
    {L"1-1/8", 1.125, 1.1875, 0.6875,   1.8125, 1.109375, 2.25,    0.136, 0.177, 2.0,          1.5},
    {L"1-1/4", 1.25,  1.3125, 0.78125,  2.0,    1.21875,  1.5,     0.136, 0.177, 2.25,         1.625},
    {L"1-3/8", 1.375, 1.4375, 0.84375,  2.1875, 1.34375,  2.75,    0.136, 0.177, 1.75 * 1.375, 1.25 * 1.375},
    {L"1-1/2", 1.5,   1.5625, 0.9375,   2.375,  1.46875,  3.0,     0.136, 0.177, 1.75 * 1.5,   1.25 * 1.5},
};

// Holds just what the AISC rows in mm lack. Diameter and hole come from there, so both tables must
// keep the same names.
struct EuroBolt
{
    std::wstring_view name;
    // The areas repeat those of the metric anchors and Dw repeats the KS rows, so a change to one
    // belongs in the other too.
    double stressArea, Dw;
};

// mm², mm
constexpr EuroBolt kEuroBolts[] = {
    {L"M12", 84.3, 20},
    {L"M16", 157,  26},
    {L"M20", 245,  33},
    {L"M22", 303,  33},
    {L"M24", 353,  40},
    {L"M27", 459,  40},
    {L"M30", 561,  50.85},
    {L"M36", 817,  60.79},
};

// The bands run from wide to narrow, so a search from the top can stop at the first one that the
// flange reaches: a width of 220 stops at 200 and gives 40. Sorting them the other way would break
// such a search.
struct EdgeBand
{
    // The edge does not grow steadily with the width, being 50 from 250 but 35 from 300, so values
    // between bands cannot be interpolated.
    double leastWidth, edge;
};

// Edge distance on a flange by its width, mm; narrower flanges have 22.
constexpr EdgeBand kFlangeEdges[] = {
    {400, 40},
    {350, 35},
    {300, 35},
    {250, 50},
    {200, 40},
    {175, 35},
    {150, 30},
    {125, 25},
};

// clang-format on

}  // namespace bolt_tables
