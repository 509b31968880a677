// Thickness bands of the strengths by steel standard and grade. Hosts read them at the end of
// keldra_steel_matl.h: keep that list in step.
#pragma once

#include <initializer_list>

namespace steel_rules {

// The thickness bands of some grades.
struct Row
{
    // The order of rows matters where one text is part of another: the longer text has to come
    // first, and a null row last, since it would hide the rows after it.
    const wchar_t* grades;     // texts split by "|", any of which the grade name contains; null: every grade
    // A row with all six limits has no closing 0, so a reader must also stop at the end of the
    // array.
    double limits[6] = {};     // mm: strength 1 up to and including the first limit, and so on; 0 ends them
    // With limits {16, 40} and 3 here, 16 mm has strength 1, 40 mm strength 2 and 60 mm strength
    // 3; with 0 here, 60 mm has none. No limits and 1 means one strength for every thickness.
    int last = 0;              // number of the strength beyond the last limit, 0: none
    // Room for three bands only, so a row that uses it can have at most two limits and a last
    // strength.
    double strengths[3] = {};  // N/mm², in place of the material's own
};

// The rule of a standard: the first row that holds for the grade decides.
struct Rule
{
    // The list only refers to its rows. They live as long as the Rule they were written in, so a
    // copy must not outlive that Rule; the constants below last for the whole program.
    std::initializer_list<Row> rows;
    bool whole = false;          // the texts are whole grade names
    // One number has both roles, so changing it for the limits also moves the mark.
    double tiny = 1e-7;          // tolerance of the limits in mm, and the mark of "no strength"
    bool markerInUnits = false;  // the mark is N/mm², turned into the caller's units
};

// A limit that itself belongs to the band above it.
constexpr double Below(double limit)
{
    // The sign carries the flag, so a reader has to compare with the absolute value and end the
    // limits at exactly 0, not at any value below it. With Below(16), 16 mm already has strength
    // 2.
    return -limit;
}

// clang-format off

// --- Korean standards ---

constexpr Rule kKS = {.rows = {
    {L"490-CF", {8, 60}},
    {L"490TMC", {40, 80}},
    {L"SHN", {16, 40}},
    {nullptr, {40, 100}},
}};

constexpr Rule kKS_Civil = {.rows = {
    {L"SM|SS|STK|HSB", {40, 75, 100}},
    {nullptr, {16, 40}, 3},
}};

// A grade with TMC in its name stops at the first row even if it also contains SM520: at 90 mm it
// has no strength, where the second row would give strength 3.
constexpr Rule kKS08 = {.rows = {
    {L"TMC", {40, 80}},
    {L"SM490Y|SM520|SM570", {40, 75, 100}},
    {L"SMA", {40, 50}},
    {L"SSC", {6}},
    {L"SWH|SPSR", {12}},
    {L"SPS", {22}},
    {L"SDP", {6}},
    {L"SCW", {60}},
    {nullptr, {40, 100}},
}};

constexpr Rule kKS09 = {.rows = {
    {L"TMC", {40, 80}},
    {L"490-CF", {8, 60}},
    {L"SSC400", {6}},
    {L"SWH400|SPSR", {12}},
    {L"STK400|STK490|SPAR", {22}},
    {L"STKN|SPAP", {40}},
    {L"SDP", {6}},
    {L"SCW", {60}},
    {L"SHN400", {70}},
    {nullptr, {40, 100}},
}};

constexpr Rule kKS16 = {.rows = {
    {L"SS490", {40, 60}},
    {L"SWH400|SPSR", {12}},
    {L"STKN|SPAP", {40}},
    {L"SPAR|STK400", {22}},
    {L"SDP", {6}},
    {L"SCW", {60}},
    {L"SHN", {40, 75}},
    {L"SS540", {40}},
    {L"SSC400", {6}},
    {L"TMC|HSA", {80}},
    {nullptr, {40, 75, 100}},
}};

// SM460TMC must precede SM460, which it contains: at 60 mm it has strength 1, not 3. The row of
// SM460 repeats the limits of the last row only to leave out the fifth strength beyond 100 mm.
constexpr Rule kKS18_KDS14 = {.rows = {
    {L"SS410|SS450|SS550", {16, 40}},
    {L"HSB380|HSB460", {100}},
    {L"HSM500", {22}},
    {L"HSB690|HSA650|SM275TMC|SM355TMC|SM420TMC|SM460TMC", {80}},
    {L"SN275|SN355|SN460|SNT", {40, 100}},
    {L"SHN", {80}},
    {L"SGT|SNRT275|SNRT355", {40}},
    {L"SNRT295|SNRT360", {22}},
    {L"SHT460", {25}},
    {L"SRT", {40}},
    {L"SDP", {6}},
    {L"SWH|SSC275", {}, 1},
    {L"SM460|SMA460|SMA275C|SMA355C", {16, 40, 75, 100}},
    {nullptr, {16, 40, 75, 100}, 5},
}, .markerInUnits = true};

// Unlike the rule above, the last row ends at 100 mm without a fifth strength, and SHN ends at 75
// mm, not 80.
constexpr Rule kKS18_KDS41 = {.rows = {
    {L"SS275|SS315", {16, 40, 100}},
    {L"SS410", {16, 40}},
    {L"SN275|SN355", {40, 100}},
    {L"SHN", {75}},
    {L"SDP", {6}},
    {L"SSC275|SWH275", {12}},
    {L"SNRT|SNT|SGT275|SRT275|SGT355|SF", {40}},
    {L"SRT355", {30}},
    {L"TMC|HSA", {80}},
    {nullptr, {16, 40, 75, 100}},
}};

constexpr Rule kKS22 = {.rows = {
    {L"SS410|SS450|SS550", {16, 40}},
    {L"HSB380|HSB460", {100}},
    {L"HSM500", {22}},
    {L"HSB690|HSA650|SM275TMC|SM355TMC|SM420TMC|SM460TMC", {80}},
    {L"SN275|SN355|SN460|SNT", {40, 100}},
    {L"SHN", {75}},
    {L"SGT|SNRT275A|SNRT355A", {40}},
    {L"SNRT295E|SNRT390E", {22}},
    {L"SHT460", {25}},
    {L"SRT", {30}},
    {L"SDP", {6}},
    {L"SWH|SSC275", {}, 1},
    {L"SM460|SMA460|SMA275C|SMA355C", {16, 40, 75, 100}},
    {nullptr, {16, 40, 75, 100}, 5},
}, .markerInUnits = true};

// --- European, British and Israeli standards ---

constexpr Rule kEN = {.rows = {{nullptr, {40, 100}}}};
constexpr Rule kEN05 = {.rows = {{nullptr, {40, 80}}}};

// The first two limit lists differ from the last in where they end: at 130 mm a 275M has no
// strength, while a grade of the last row has strength 6.
constexpr Rule kEN05P = {.rows = {
    {L"460Q", {50, 100, 150}},
    {L"275M|355M|420M|460M", {16, 40, 63, 80, 100, 120}},
    {nullptr, {16, 40, 63, 80, 100, 150}},
}};

constexpr Rule kEN05SW = {.rows = {{nullptr, {}, 1}}};
constexpr Rule kEN10025 = {.rows = {{nullptr, {40, 80}}}};
constexpr Rule kUNI = {.rows = {{nullptr, {40, 100}}}};

constexpr Rule kDIN = {.rows = {
    {L"GS", {100}},
    {L"C35N", {16, 80}},
    {nullptr, {40, 80}},
}};

constexpr Rule kBS = {.rows = {
    {L"43|50", {16, 40, 63, 100}},
    {L"55", {16, 25, 40, 63}},
    {nullptr, {}, 1},
}};

constexpr Rule kBS04 = {.rows = {
    {L"275|355|460", {16, 40, 63, 80, 100, 150}},
    {nullptr, {}, 1},
}};

// The closing row has neither limits nor a last strength, so a grade that isn't listed has no
// strength at any thickness.
constexpr Rule kNR_GN_CIV_025 = {.rows = {
    {L"Pre1906|BS15:1906|Wrought Iron", {}, 1},
    {L"BS15:1948|BS2762:1956(A)|BS2762:1956(B)", {19}, 2},
    {L"BS15:1961", {19, 38}, 3},
    {L"BS548:1934", {32, 45, 57, 70}, 5},
    {L"BS968:1941", {13, 25}, 3},
    {L"BS968:1962", {16, 32, 50}},
    {nullptr},
}, .whole = true, .markerInUnits = true};

constexpr Rule kSI1225 = {.rows = {{nullptr, {40, 80}}}};
constexpr Rule kSI466_3 = {.rows = {{nullptr, {40, 80}}}};

// --- Japanese, Chinese, Taiwanese and Indian standards ---

constexpr Rule kJIS = {.rows = {
    {L"SS540", {40}},
    {L"SM520", {40, 75, 100}},
    {nullptr, {40, 100}},
}, .whole = true};

constexpr Rule kJIS_Civil = {.rows = {
    {L"SS400|SM400|SMA400W|SM490|SM490Y|SMA490W|SM520|SM570|SMA570W", {16, 40, 75}, 4},
    {nullptr, {}, 1},
}, .whole = true};

constexpr Rule kGB = {.rows = {
    {L"16Mn|15MnV", {16, 25, 36}},
    {nullptr, {40, 100}},
}};

constexpr Rule kGB_Grade3Open = {.rows = {{nullptr, {15, 20}, 3}}};
constexpr Rule kGB_Grade3Closed = {.rows = {{nullptr, {40, 100}}}};

// At 38 mm Q235 has strength 2, and the other grades strength 3.
constexpr Rule kGB03 = {.rows = {
    {L"Q235", {16, 40, 60, 100}},
    {nullptr, {16, 35, 50, 100}},
}, .whole = true};

constexpr Rule kGB12 = {.rows = {
    {L"Q235", {16, 40, 100}},
    {L"345", {16, 40, 63, 80, 100}},
    {L"390|420|460", {16, 40, 63, 100}},
    {nullptr, {16, 35, 50, 100}},
}, .whole = true};

constexpr Rule kJTJ = {.rows = {
    {L"16Mn", {16, 25, 36, 50}},
    {nullptr, {}, 1},
}, .whole = true};

// SMA has to come before SM, which it contains: at 90 mm SMA has strength 3, where the row of SM
// would give 4.
constexpr Rule kCNS = {.rows = {
    {L"SS", {16, 40, 100}, 4},
    {L"SMA", {16, 40}, 3},
    {L"SM", {16, 40, 75, 100}},
    {L"SN", {40, 100}},
    {L"STK", {}, 1},
    {nullptr, {40, 100}},
}};

// Grades "SS540" have no strength beyond 100 mm.
constexpr Rule kCNS_SS540 = {.rows = {{nullptr, {16, 40, 100}}}, .markerInUnits = true};

constexpr Rule kCNS06 = {.rows = {
    {L"SS", {16, 40, 100}, 4},
    {L"SMA", {16, 40}, 3},
    {L"SM", {16, 40, 75, 100}},
    {L"SN", {40, 100}},
    {L"STK", {}, 1},
    {L"SHY", {50, 100}, 3},
    {L"SWH|WH|SDP|SH590|SPA", {}, 1},
    {nullptr, {40, 100}},
}};

constexpr Rule kIS = {.rows = {
    {L"Fe290|Fe330|Fe370", {}, 1},
    {L"Fe410", {20, 40}, 3},
    {L"E250|E275|E300|E350|E410|E450|E550|E600|E650", {20, 40, 100}},
    {nullptr, {16, 40, 63}},
}};

// --- Russian standards; the second pair gives design resistances in N/mm² ---

constexpr Rule kGOST_SNiP = {.rows = {
    {L"16D", {20, 40}, 3},
    {L"15KhSND", {32}, 2},
    {L"10KhSND", {Below(16), 32}, 3},
    {nullptr, {}, 1},
}};

// 15HSNDA and 10HSNDA contain the names of the rows below and so come first. At 40 mm 15HSNDA
// keeps strength 1, while 15HSND has strength 2.
constexpr Rule kGOST_SP = {.rows = {
    {L"16D", {20, 40}, 3},
    {L"15HSNDA|10HSNDA", {}, 1},
    {L"15HSND", {32}, 2},
    {L"10HSND", {Below(16), 32}, 3},
    {nullptr, {}, 1},
}};

// At 30 mm 16D takes its second value, 225. A row without values leaves the material's own
// strength in use.
constexpr Rule kGOST_SNiP_Ryn = {.rows = {
    {L"16D", {20, 40}, 3, {235, 225, 215}},
    {L"15KhSND", {32}, 2, {340, 330}},
    {L"10KhSND|390-15D2 AFDps|390-14G2 AFD", {}, 1, {390}},
    {nullptr, {}, 1},
}};

constexpr Rule kGOST_SP_Ryn = {.rows = {
    {L"16D", {20, 40}, 3, {235, 225, 215}},
    {L"15HSNDA", {}, 1, {345}},
    {L"10HSNDA", {}, 1, {390}},
    {L"15HSND", {32}, 2, {345, 330}},
    {L"10HSND", {}, 1, {390}},
    {L"12G2SBD|14HGNDTs|09G2SD|09G2S", {}, 1, {345}},
    {nullptr, {}, 1},
}};

// --- Canadian, Singapore, Australian and New Zealand standards ---

constexpr Rule kCSA = {.rows = {
    {L"350R", {14}},
    {L"400W|480W|480A", {20}},
    {L"350G|400G", {30}},
    {L"400A", {40}},
    {L"700Q", {40, 50}},
    {L"350WT", {40, 60}},
    {L"260W|300W|350W", {40, 65, 100}},
    {L"230G", {40, 65, 300}},
    {nullptr, {40, 65, 100}},
}};

constexpr Rule kCSA_Default = {.rows = {{nullptr, {40, 65, 100}}}};

// 300WT comes first for the same reason: at 50 mm it has strength 2, while 300W ends at 16 mm.
constexpr Rule kCSA_Hollow = {.rows = {
    {L"300WT", {40, 65, 100}},
    {L"300W|350W|380W|350A", {16}},
    {nullptr, {40, 65, 100}},
}};

constexpr Rule kBS1_12ASTM = {.rows = {{nullptr, {32, 50, 65, 80, 100}}}, .markerInUnits = true};
constexpr Rule kBS1_12BSEN = {.rows = {{nullptr, {16, 40, 63, 80, 100, 150}}}, .markerInUnits = true};

constexpr Rule kBS1_12JIS = {.rows = {
    {L"490Y|520|570", {16, 40, 75, 100, 160}},
    {nullptr, {16, 40, 75, 100, 160, 200}},
}, .markerInUnits = true};

constexpr Rule kBS1_12GB = {.rows = {
    {L"Q235|Q275", {16, 35, 50, 100, 150}},
    {nullptr, {16, 35, 50, 100}},
}, .markerInUnits = true};

// Has the limits of kBS1_12BSEN but a wider tolerance, and so a different mark, which keeps the
// two rules apart.
constexpr Rule kBC1_12BSEN = {.rows = {{nullptr, {16, 40, 63, 80, 100, 150}}}, .tiny = 1e-6, .markerInUnits = true};

// WR350 precedes 350: at 30 mm it has strength 1, where the row of 350 would give 3.
constexpr Rule kASNZS3678_17 = {.rows = {
    {L"200", {12}},
    {L"250", {8, 12, 50, 80, 150}},
    {L"300", {8, 12, 20, 50, 80, 150}},
    {L"WR350", {50}},
    {L"350", {12, 20, 80, 150}},
    {L"400", {12, 20, 80}},
    {L"450", {20, 32, 50}},
    {nullptr},
}, .markerInUnits = true};

// The same thickness can fall on either side of a limit: 11 mm has strength 2 for 300 but strength
// 1 for 350. HRS300 and HRS350 contain both texts and so come first.
constexpr Rule kASNZS3679_17 = {.rows = {
    {L"HRS300|HRS350", {50, Below(100)}, 3},
    {L"300", {Below(11), 17}, 3},
    {L"350", {11, Below(40)}, 3},
    {nullptr},
}, .markerInUnits = true};

// No row has limits, so the zero only sets the mark of "no strength".
constexpr Rule kASNZS4672_17 = {.rows = {
    {L"1030|1670|1700|1700S|1790S|1820S|1830S|1850S|1870S", {}, 1},
    {nullptr},
}, .tiny = 0.0};

// --- Tensile strength ---

constexpr Rule kFu40_80 = {.rows = {{nullptr, {40, 80}}}};
constexpr Rule kFu40_100 = {.rows = {{nullptr, {40, 100}}}};
// clang-format on

}  // namespace steel_rules
