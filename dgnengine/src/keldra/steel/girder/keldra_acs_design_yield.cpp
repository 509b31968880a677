// Yield strength by material standard, grade and plate thickness.
#include <limits>

#include "keldra/keldra_acs_design.h"
#include "keldra/steel/girder/grade_tables.h"

using steel_tables::IsListed;

namespace {

using namespace MaterialIndex;

// Serves as the limit of a last step that has no greatest thickness; adding the tolerance to
// infinity leaves it infinite, so any finite thickness fits.
constexpr double kAbove = std::numeric_limits<double>::infinity();
// Turns 2.4 tf/cm2 into about 235.4 N/mm2.
constexpr double kTonfPerCm2 = 98.0665;  // in N/mm2

// Some grades, and their strengths as {fy, up to this thickness in mm}. Both lists are padded with zeros.
struct Ladder
{
    // Grades in one row share all steps. A grade that needs a different limit or strength must get
    // a row of its own.
    unsigned grades[5];
    struct
    {
        // Steps must rise in upTo, because ReadLadder takes the first one that the thickness fits.
        // The zero padding does no harm at the end: a thickness that has missed a positive limit
        // also misses a limit of 0.
        double fy, upTo;
    } steps[5];
};

// fu 0: the standard gives none.
struct NuclearGrade
{
    // A grade should stand in one row only, since the reader does not stop at the first match and
    // a later row would overwrite an earlier one.
    unsigned grades[4];
    double fy, fu;
    // Rows that leave these out hold for any thickness. Both ends are inclusive and compared
    // without the tolerance that the ladders use.
    double from = -kAbove, upTo = kAbove;
};

// clang-format off
// These two in tf/cm2, all others in N/mm2.
constexpr Ladder kKS[] = {
    {{SS41, SS400, SM400, SMA41, SMA400}, {{2.4, 40}, {2.2, 100}}},
    {{SPS41, SPS400},                     {{2.4, 40}, {2.2, 100}}},
    {{SPS50, SPS490},                     {{3.3, 40}, {3, 100}}},
    {{SS490, SS50},                       {{2.8, 40}, {2.6, 100}}},
    {{SS540, SS55},                       {{3.8, 100}}},
    {{SWS41, SWS400},                     {{2.4, 40}, {2.2, 100}}},
    {{SWS50, SWS490},                     {{3.3, 40}, {3, 100}}},
    {{SWS50Y, SWS490Y},                   {{3.3, 40}, {3, 100}}},
    {{SWS53},                             {{3.6, 40}, {3.4, 100}}},
    {{SWS520},                            {{3.6, 40}, {3.4, 100}}},
    {{SM490},                             {{3.3, 40}, {3, 100}}},
    {{SM490TMC},                          {{3.3, 80}}},
    {{SM490Y, SMA50, SMA490},             {{3.3, 40}, {3, 100}}},
    {{SM520},                             {{3.6, 40}, {3.4, 100}}},
    {{SM520C_TMC},                        {{3.6, 40}, {3.4, 100}}},
    {{SSC400},                            {{2.4, 100}}},
    {{SHN490},                            {{3.3, 16}, {3, 40}}},
    {{SPSR400, SPSR41},                   {{2.4, 40}, {2.2, 100}}},
    {{SN400A, SN400B, SN400C},            {{2.4, 40}, {2.2, 100}}},
    {{SCW490_CF},                         {{3.3, 8}, {3, 60}}},
    {{SPSR490, SPSR50, SN490B, SN490C},   {{3.3, 40}, {3, 100}}},
    {{ZSS400},                            {{3, 100}}},
    {{SM520_LSD, SWS520_LSD},             {{3.6, 40}, {3.3, 100}}},
    {{SM570_LSD, SWS570_LSD},             {{4.3, 100}}},
    {{SWS490TMC},                         {{3.3, 80}}},
    {{SWS520TMC},                         {{3.6, 100}}},
};

// New rows here must be in tf/cm2, because the reader multiplies them by kTonfPerCm2. SWS400 gives
// 2.5, about 245.2 N/mm2, at 16 mm and 2.4, about 235.4, at 30 mm; at 50 mm it has no step and the
// lookup fails.
constexpr Ladder kKSCivil[] = {
    {{SS41, SS400, SM400, SMA41, SMA400}, {{2.4, 40}, {2.2, 100}}},
    {{SPS41, SPS400},                     {{2.4, 16}, {2.2, 40}}},
    {{SPS50, SPS490},                     {{3.2, 16}, {3, 40}}},
    {{SWS41, SWS400},                     {{2.5, 16}, {2.4, 40}}},
    {{SWS50, SWS490},                     {{3.3, 16}, {3.2, 40}}},
    {{SWS50Y, SWS490Y},                   {{3.7, 16}, {3.6, 40}}},
    {{SWS53},                             {{3.7, 16}, {3.6, 40}}},
    {{SWS58, SWS570},                     {{4.7, 16}, {4.6, 40}}},
    {{SWS520},                            {{3.7, 16}, {3.6, 40}}},
    {{SM490},                             {{3.2, 40}, {3, 100}}},
    {{SM490TMC},                          {{3.2, 100}}},
    {{SM490Y, SMA50, SMA490},             {{3.6, 40}, {3.4, 75}, {3.3, 100}}},
    {{SM520},                             {{3.6, 40}, {3.4, 75}, {3.3, 100}}},
    {{SM520TMC},                          {{3.6, 100}}},
    {{SM570, SMA58, SMA570},              {{4.6, 40}, {4.4, 75}, {4.3, 100}}},
    {{SM570TMC},                          {{4.6, 100}}},
    {{SWPC7A},                            {{14, 40}}},
    {{SWPC7B},                            {{16, 40}}},
};

// TMC grades have rows of their own as they lose less strength with thickness: at 50 mm SM490 has
// dropped to 295 while SM490TMC still has 315. The latter ends at 80 mm, however, and the former
// at 100.
constexpr Ladder kKS08[] = {
    {{SS400, SM400}, {{240, 40}, {215, 100}}},
    {{SPS400},       {{240, 22}}},
    {{SPS490},       {{320, 12}}},
    {{SM490},        {{320, 40}, {295, 100}}},
    {{SM490TMC},     {{320, 40}, {315, 80}}},
    {{SM490Y},       {{360, 40}, {335, 75}, {325, 100}}},
    {{SM520},        {{360, 40}, {335, 75}, {325, 100}}},
    {{SM520TMC},     {{360, 40}, {355, 80}}},
    {{SM570},        {{460, 40}, {430, 75}, {420, 100}}},
    {{SMA400},       {{240, 40}, {215, 50}}},
    {{SMA490},       {{360, 40}, {335, 50}}},
    {{SMA570},       {{460, 40}, {430, 50}}},
    {{SSC400, SDP2}, {{240, 6}}},
    {{SN400},        {{240, 40}, {215, 100}}},
    {{SN490},        {{320, 40}, {295, 100}}},
    {{SPSR400},      {{240, 100}}},
    {{SPSR490},      {{330, 12}}},
    {{SWH400},       {{240, 12}}},
    {{SDP1},         {{210, 6}}},
    {{SDP3},         {{350, 6}}},
    {{SCW410},       {{240, 60}}},
    {{SCW480},       {{280, 60}}},
};

// Read for both "KS08-Civil(S)" and "KS10-Civil(S)", so a change here alters the results of both.
// Put a value that differs between them in separate tables.
constexpr Ladder kKS08And10Civil[] = {
    {{SS400, SM400}, {{235, 40}, {215, 100}}},
    {{SM490},        {{315, 40}, {295, 100}}},
    {{SM490C_TMC},   {{315, 100}}},
    {{SM490Y},       {{355, 40}, {335, 75}, {325, 100}}},
    {{SM520},        {{355, 40}, {335, 75}, {325, 100}}},
    {{SM520C_TMC},   {{355, 100}}},
    {{SM570},        {{450, 40}, {430, 75}, {420, 100}}},
    {{SM570TMC},     {{450, 100}}},
    {{SMA400},       {{235, 40}, {215, 100}}},
    {{SMA490},       {{355, 40}, {325, 100}}},
    {{SMA570},       {{450, 40}, {430, 75}, {420, 100}}},
    {{HSB500},       {{380, 100}}},
    {{HSB600},       {{450, 100}}},
    {{STK400},       {{235, 40}, {215, 100}}},
    {{STK490},       {{315, 40}, {295, 100}}},
    {{STK500},       {{355, 40}, {335, 75}, {325, 100}}},
    {{SWPC7A},       {{1032, 40}}},
    {{SWPC7B},       {{1116, 40}}},
};

// Grades that "KS10-Civil(S)" adds to the shared table. Asking for one of them under
// "KS08-Civil(S)" fails.
constexpr Ladder kKS10CivilOnly[] = {
    {{HSB800},  {{690, 100}}},
    {{STKT590}, {{450, 40}, {420, 100}}},
};

// The last limit differs widely between grades and decides whether a lookup succeeds: at 14 mm
// SPSR490 fails, as its row ends at 12, while STK490 gives 325.
constexpr Ladder kKS09[] = {
    {{SS400, SM400}, {{235, 40}, {215, 100}}},
    {{SM490},        {{325, 40}, {295, 100}}},
    {{SM490TMC},     {{325, 80}}},
    {{SM520},        {{355, 40}, {325, 100}}},
    {{SM520TMC},     {{355, 80}}},
    {{SM570},        {{420, 100}}},
    {{SM570TMC},     {{440, 80}}},
    {{SMA400},       {{235, 40}, {215, 100}}},
    {{SMA490},       {{325, 40}, {295, 100}}},
    {{SSC400, SDP2}, {{235, 6}}},
    {{STK400},       {{235, 22}}},
    {{STK490},       {{325, 22}}},
    {{SN400},        {{235, 40}, {215, 100}}},
    {{SN490},        {{325, 40}, {295, 100}}},
    {{SHN490},       {{325, 75}}},
    {{SPSR400},      {{235, 12}}},
    {{SPAR295},      {{295, 22}}},
    {{SPAP235},      {{235, 40}}},
    {{STKN400},      {{235, 100}}},
    {{SCW490_CF},    {{325, 8}, {295, 60}}},
    {{SPSR490},      {{325, 12}}},
    {{SPAP325},      {{325, 40}}},
    {{STKN490},      {{325, 100}}},
    {{SWH400},       {{235, 12}}},
    {{SDP1},         {{205, 6}}},
    {{SDP3},         {{235, 6}}},
    {{SCW410},       {{235, 60}}},
    {{SCW480},       {{235, 60}}},
    {{SHN400},       {{235, 70}}},
};

// Similar to the table before it but not interchangeable: SM490 has 315 for all thicknesses up to
// 100 mm here, against 325 and then 295 there.
constexpr Ladder kKS16[] = {
    {{SS400, SM400}, {{235, 40}, {215, 100}}},
    {{SS490},        {{275, 40}, {255, 60}}},
    {{SS540},        {{390, 40}}},
    {{SM490},        {{315, 100}}},
    {{SM490TMC},     {{315, 80}}},
    {{SM520},        {{355, 40}, {335, 75}, {325, 100}}},
    {{SM520TMC},     {{355, 80}}},
    {{SM570},        {{450, 40}, {430, 75}, {420, 100}}},
    {{SM570TMC},     {{450, 80}}},
    {{SMA400},       {{235, 40}, {215, 100}}},
    {{SMA490},       {{315, 100}}},
    {{SMA570},       {{450, 40}, {430, 75}, {420, 100}}},
    {{SSC400, SDP2}, {{235, 6}}},
    {{STK400},       {{235, 22}}},
    {{SN400},        {{235, 40}, {215, 100}}},
    {{SN490},        {{325, 40}, {295, 100}}},
    {{SHN490},       {{325, 75}}},
    {{SPSR400},      {{235, 12}}},
    {{SPAR295},      {{295, 22}}},
    {{SPAP235},      {{235, 40}}},
    {{SPAP325},      {{325, 40}}},
    {{SWH400},       {{235, 12}}},
    {{SDP1},         {{205, 6}}},
    {{SDP3},         {{235, 6}}},
    {{SCW410},       {{235, 60}}},
    {{SCW480},       {{235, 60}}},
    {{SHN400},       {{235, 75}}},
    {{HSA800},       {{650, 80}}},
    {{STKN400B},     {{235, 40}}},
    {{STKN490B},     {{325, 40}}},
};

// A step with strength 0 is a real entry and not padding. SS490 at 80 mm succeeds with fy = 0,
// while at 120 mm it fails because no step is left. Dropping the zero steps would turn the first
// result into a failure.
constexpr Ladder kKSLSD15[] = {
    {{SS400, SM400}, {{235, 40}, {215, 100}}},
    {{SS490},        {{275, 40}, {255, 75}, {0, 100}}},
    {{SS540},        {{390, 40}, {0, 100}}},
    {{SM490},        {{315, 40}, {295, 100}}},
    {{SM490C_TMC},   {{315, 100}}},
    {{SM490Y},       {{355, 40}, {335, 75}, {325, 100}}},
    {{SM520},        {{355, 40}, {335, 75}, {325, 100}}},
    {{SM520C_TMC},   {{355, 100}}},
    {{SM570},        {{450, 40}, {430, 75}, {420, 100}}},
    {{SM570TMC},     {{450, 40}}},
    {{SMA400},       {{235, 40}, {215, 100}}},
    {{SMA490},       {{315, 40}, {295, 100}}},
    {{SMA570},       {{450, 40}, {430, 75}, {420, 100}}},
    {{HSB500},       {{380, 100}}},
    {{HSB600},       {{450, 100}}},
    {{HSB800},       {{690, 100}}},
    {{STK400},       {{235, 100}}},
    {{STK490},       {{315, 100}}},
    {{STK500},       {{355, 100}}},
    {{SN400},        {{235, 16}, {215, 40}}},
    {{SN490},        {{325, 16}, {295, 40}}},
    {{SHN490},       {{325, 40}}},
    {{SPSR400},      {{245, 40}}},
    {{SPAR295},      {{295, 40}}},
    {{SCW490_CF},    {{325, 16}, {295, 40}}},
    {{SPSR490},      {{325, 40}}},
    {{STKT540},      {{390, 100}}},
    {{STKT590},      {{440, 100}}},
    {{SWPC7A},       {{1032, 40}}},
    {{SWPC7B},       {{1116, 40}}},
};

// Shared by "KS18(S)" and "KS22(S)". Rows ending in kAbove accept any greater thickness, so SS275
// at 120 mm gives 235, whereas SS410 fails beyond 40 mm.
constexpr Ladder kKS18And22[] = {
    {{SDP1},                    {{205, 6}}},
    {{SDP2, SDP3},              {{235, 6}}},
    {{SS235},                   {{235, 16}, {225, 40}, {205, 100}, {195, kAbove}}},
    {{SS275},                   {{275, 16}, {265, 40}, {245, 100}, {235, kAbove}}},
    {{SS315},                   {{315, 16}, {305, 40}, {295, 100}, {275, kAbove}}},
    {{SS410},                   {{410, 16}, {400, 40}}},
    {{SS450},                   {{450, 16}, {440, 40}}},
    {{SS550},                   {{550, 16}, {540, 40}}},
    {{SM275, SMA275A, SMA275B}, {{275, 16}, {265, 40}, {255, 75}, {245, 100}, {235, kAbove}}},
    {{SM355, SMA355A, SMA355B}, {{355, 16}, {345, 40}, {335, 75}, {325, 100}, {305, kAbove}}},
    {{SM420},                   {{420, 16}, {410, 40}, {400, 75}, {390, 100}, {380, kAbove}}},
    {{SM460, SMA460},           {{460, 16}, {450, 40}, {430, 75}, {420, 100}}},
    {{SM275TMC},                {{275, 80}}},
    {{SM355TMC},                {{355, 80}}},
    {{SM420TMC},                {{420, 80}}},
    {{SM460TMC},                {{460, 80}}},
    {{SMA275C},                 {{275, 16}, {265, 40}, {255, 75}, {245, 100}}},
    {{SMA355C},                 {{355, 16}, {345, 40}, {335, 75}, {325, 100}}},
    {{HSM500},                  {{380, 22}}},
    {{SN275A},                  {{275, 40}, {265, 100}}},
    {{SN275B, SN275C, SNT275},  {{275, 40}, {255, 100}}},
    {{SN355, SNT355},           {{355, 40}, {335, 100}}},
    {{SN460, SNT460},           {{460, 40}, {440, 100}}},
    {{SHN275},                  {{275, 75}}},
    {{SHN355},                  {{355, 75}}},
    {{SHN420},                  {{420, 75}}},
    {{SHN460},                  {{460, 75}}},
    {{HSB380},                  {{380, 100}}},
    {{HSB460},                  {{460, 100}}},
    {{HSB690},                  {{690, 80}}},
    {{HSA650},                  {{650, 80}}},
    {{SGT275},                  {{275, 40}}},
    {{SGT355},                  {{355, 40}}},
    {{SGT410},                  {{410, 40}}},
    {{SGT450},                  {{450, 40}}},
    {{SGT550},                  {{550, 40}}},
    {{SRT275},                  {{275, 30}}},
    {{SRT355},                  {{355, 30}}},
    {{SRT410},                  {{410, 30}}},
    {{SRT450},                  {{450, 30}}},
    {{SRT550},                  {{550, 30}}},
    {{SHT410},                  {{410, kAbove}}},
    {{SHT460},                  {{460, 25}}},
    {{SSC275, SWH275, SF540},   {{275, kAbove}}},
    {{SWH355},                  {{355, kAbove}}},
    {{SWH420},                  {{420, kAbove}}},
    {{SWH460},                  {{460, kAbove}}},
    {{SF490},                   {{245, kAbove}}},
};

// Read after the shared table. None of these grades appears there, so the order of the two lookups
// does not affect the result.
constexpr Ladder kKS18Only[] = {
    {{SNRT295}, {{295, 22}}},
    {{SNRT360}, {{360, 22}}},
    {{SNRT275}, {{275, 40}}},
    {{SNRT355}, {{355, 40}}},
};

// Grades known under "KS22(S)" but not under "KS18(S)". The last row has one strength for any
// thickness.
constexpr Ladder kKS22Only[] = {
    {{SNRT295E},                 {{295, 22}}},
    {{SNRT390E},                 {{390, 22}}},
    {{SNRT275A},                 {{275, 40}}},
    {{SNRT355A},                 {{355, 40}}},
    {{SWPC1, SWPD1, SWPC, SWPD}, {{1032, kAbove}}},
};

// Unlike the ladders, a row has one strength over its whole range. SSC400 gives 235 from 2.3 to 6
// mm, both included, and nothing outside it.
constexpr NuclearGrade kKepic[] = {
    {{SS400, SM400, SMA400, SN400},  235, 400},
    {{SM490, SMA490, SN490, SHN490}, 325, 490},
    {{SM520},                        355, 520},
    {{SSC400},                       235, 400, 2.3, 6},
    {{STK400, SPAP235, STKN400},     235, 400, 2.3, 22},
    {{SPSR400},                      235, 400, 2.3, 12},
    {{SPAR295},                      295, 400, 2.3, 22},
    {{STK490, SPAP325, STKN490},     325, 490, 2.3, 22},
    {{SPSR490},                      325, 490, 2.3, 12},
    {{S32101, S32205},               450, 0},
};

// The newer grades by the older class that they resemble. SDP3 and SCW480 stand higher in "KS08(S)".
constexpr unsigned kLikeS400[] = {
    SN400A, SN400B, SN400C, ZSS400, SWH400, SDP1, SDP2, SCW410, SHN400, STKN400B, SS235, SPSR41,
};
// The class does not follow from the yield strength alone: SF490 has 245 in the ladder and still
// belongs here, next to SNRT295 with 295. A new grade must therefore be placed by hand.
constexpr unsigned kLikeS490[] = {
    SPSR50, SWS490TMC, STKN490B, SS275, SS315, SM275, SM275TMC, SMA275A, SMA275B, SMA275C, SN275A, SN275B,
    SN275C, SHN275, SGT275, SRT275, SNT275, SNRT295, SNRT275, SSC275, SWH275, SF490, SF540, SS50, SN490B,
    SN490C,
};
// SDP3 can also end up in this class, but it is decided in Get_fy_Range_Category_STL, as it
// depends on the standard.
constexpr unsigned kLikeS520[] = {
    SM520_LSD, SWS520_LSD, SWS520TMC, SM355, SM355TMC, SMA355A, SMA355B, SMA355C, SN355, SHN355, SGT355,
    SRT355, SNT355, SNRT360, SNRT355, SWH355,
};
// The widest class, as it has no upper neighbour: HSB380 with 380 N/mm2 and HSB690 with 690 both
// fall in it.
constexpr unsigned kLikeS570[] = {
    SM570_LSD, HSA800, SS410, SS450, SS550, SM420, SM460, SM420TMC, SM460TMC, SMA460, HSM500, SN460, SHN420,
    SHN460, HSB380, HSB460, HSB690, HSA650, SGT410, SGT450, SGT550, SRT410, SRT450, SRT550, SNT460, SHT410,
    SHT460, SWH420, SWH460, SS55, SWS570_LSD,
};
// clang-format on

const Ladder* FindLadder(std::span<const Ladder> table, unsigned matl)
{
    // The first row that lists the grade wins, so a second row for the same grade in one table
    // would not be reached.
    for (const Ladder& ladder : table)
        if (IsListed(matl, ladder.grades)) return &ladder;
    return nullptr;
}

// Returns false both for a grade that the table lacks and for a thickness beyond its last step. fy
// is written only on success, which lets callers try a second table or keep a value set
// beforehand.
bool ReadLadder(std::span<const Ladder> table, unsigned matl, double t, double& fy, double unit = 1.0)
{
    const Ladder* ladder = FindLadder(table, matl);
    if (!ladder) return false;
    for (const auto& step : ladder->steps) {
        // The tolerance keeps a thickness of exactly 40 in the step up to 40 despite rounding,
        // while 41 moves on to the next. Written as a negated test, it also skips every step for a
        // NaN thickness, which then ends in failure.
        if (!(t < step.upTo + DGN_TOLERANCE)) continue;
        // unit brings the tables in tf/cm2 to N/mm2, so callers get the same unit from all tables.
        fy = step.fy * unit;
        return true;
    }
    // The grade is known here, but no step reaches the thickness.
    return false;
}

}  // namespace

// Picks the table by the exact name of the standard and returns fy in N/mm2. A result of true does
// not mean that a strength was found, so callers need to look for fy = 0 as well.
bool CKeldra_ACSDesign::Get_fy_YieldStrenth(CString standard, unsigned matl, double t, double& fy) const
{
    // Leaves before fy is cleared, so in this case the caller's old value stays.
    if (matl == NotSet || standard.IsEmpty()) return false;
    // The table readers do not touch fy when they fail, so clearing it here makes a failed lookup
    // give 0 instead of an earlier strength.
    fy = 0.0;
    if (standard == L"KS-Civil(S)") return Get_FyByThick_KS_Civil(matl, t, fy);
    if (standard == L"KS08-Civil(S)") return Get_FyByThick_KS08_Civil(matl, t, fy);
    if (standard == L"KS10-Civil(S)") return Get_FyByThick_KS10_Civil(matl, t, fy);
    if (standard == L"KSCE-LSD15(S)") return Get_FyByThick_KSLSD15(matl, t, fy);
    if (standard == L"KS(S)") return Get_FyByThick_KS(matl, t, fy);
    if (standard == L"KS08(S)") return Get_FyByThick_KS08(matl, t, fy);
    if (standard == L"KS09(S)") return Get_FyByThick_KS09(matl, t, fy);
    if (standard == L"KS16(S)") return Get_FyByThick_KS16(matl, t, fy);
    if (standard == L"KS18(S)") return Get_FyByThick_KS18(matl, t, fy);
    if (standard == L"KS22(S)") return Get_FyByThick_KS22(matl, t, fy);
    // A standard that matches none of the names counts as success with fy = 0.
    return true;
}

// The table is in tf/cm2, hence the factor: SS540 at 50 mm gives 3.8 * 98.0665, about 372.7 N/mm2.
// When called directly, this method leaves fy unchanged on failure.
bool CKeldra_ACSDesign::Get_FyByThick_KS(unsigned matl, double t, double& fy) const
{
    return ReadLadder(kKS, matl, t, fy, kTonfPerCm2);
}

// Needs the same factor as Get_FyByThick_KS; without it the strengths would come out about a
// hundred times too small.
bool CKeldra_ACSDesign::Get_FyByThick_KS_Civil(unsigned matl, double t, double& fy) const
{
    return ReadLadder(kKSCivil, matl, t, fy, kTonfPerCm2);
}

bool CKeldra_ACSDesign::Get_FyByThick_KS08(unsigned matl, double t, double& fy) const
{
    return ReadLadder(kKS08, matl, t, fy);
}

bool CKeldra_ACSDesign::Get_FyByThick_KS08_Civil(unsigned matl, double t, double& fy) const
{
    return ReadLadder(kKS08And10Civil, matl, t, fy);
}

bool CKeldra_ACSDesign::Get_FyByThick_KS09(unsigned matl, double t, double& fy) const
{
    return ReadLadder(kKS09, matl, t, fy);
}

// The second table is tried after any failure of the first, including a thickness that is too
// great. That is harmless as long as no grade stands in both tables; otherwise a thick plate could
// pick up the strength of the second row.
bool CKeldra_ACSDesign::Get_FyByThick_KS10_Civil(unsigned matl, double t, double& fy) const
{
    return ReadLadder(kKS08And10Civil, matl, t, fy) || ReadLadder(kKS10CivilOnly, matl, t, fy);
}

bool CKeldra_ACSDesign::Get_FyByThick_KS16(unsigned matl, double t, double& fy) const
{
    return ReadLadder(kKS16, matl, t, fy);
}

bool CKeldra_ACSDesign::Get_FyByThick_KSLSD15(unsigned matl, double t, double& fy) const
{
    return ReadLadder(kKSLSD15, matl, t, fy);
}

// A grade in neither table gives false here, whereas Get_FyByThick_KS22 returns true with fy = 0
// for it.
bool CKeldra_ACSDesign::Get_FyByThick_KS18(unsigned matl, double t, double& fy) const
{
    return ReadLadder(kKS18And22, matl, t, fy) || ReadLadder(kKS18Only, matl, t, fy);
}

// Chooses the table by grade first, so that a known grade that is too thick and an unknown grade
// get different answers. SM355TMC at 100 mm returns false, as its steps end at 80; SS400, which is
// in neither table, returns true with fy = 0.
bool CKeldra_ACSDesign::Get_FyByThick_KS22(unsigned matl, double t, double& fy) const
{
    // ReadLadder alone could not tell these cases apart, since it returns false for both.
    if (FindLadder(kKS18And22, matl)) return ReadLadder(kKS18And22, matl, t, fy);
    if (FindLadder(kKS22Only, matl)) return ReadLadder(kKS22Only, matl, t, fy);
    fy = 0.0;
    return true;
}

// Reads the one table kKepic whatever the standard is called; the name only has to be non-empty.
// An unlisted grade returns true with fy = 0 and leaves fu alone, so callers should give fu a
// value first.
bool CKeldra_ACSDesign::Get_fy_YieldStrenth4SC(CString standard, unsigned matl, double t, double& fy,
                                               double& fu) const
{
    if (standard.IsEmpty()) return false;
    fy = 0.0;
    for (const NuclearGrade& row : kKepic) {
        if (!IsListed(matl, row.grades)) continue;
        // Outside the range fy keeps the 0 set above, and the method still returns true.
        if (t >= row.from && t <= row.upTo) fy = row.fy;
        // Does not depend on the thickness: SSC400 at 8 mm gives fy = 0 but fu = 400. A row with
        // fu = 0, such as that of S32101, leaves the caller's value in place.
        if (row.fu > 0.0) fu = row.fu;
    }
    return true;
}

// Sorts a grade into one of four strength classes. Only SDP3 and SCW480 depend on the standard, so
// they are settled before the fixed lists are searched.
int CKeldra_ACSDesign::Get_fy_Range_Category_STL(const CString& standard, unsigned matl) const
{
    // kKS08 gives SDP3 a strength of 350, close to the 360 of SM520, while the later tables give
    // it 235, the value of SS400.
    if (matl == SDP3) return standard == L"KS08(S)" ? LikeS520 : LikeS400;
    // Likewise 280 for SCW480 in kKS08, against 235 in kKS09 and kKS16.
    if (matl == SCW480) return standard == L"KS08(S)" ? LikeS490 : LikeS400;
    if (IsListed(matl, kLikeS400)) return LikeS400;
    if (IsListed(matl, kLikeS490)) return LikeS490;
    if (IsListed(matl, kLikeS520)) return LikeS520;
    if (IsListed(matl, kLikeS570)) return LikeS570;
    // Zero means that no list has the grade. This includes older grades such as SS400 and SM490,
    // which the lists do not repeat, so callers have to handle those themselves.
    return 0;
}
