// Names of steel grades and bolts, and the strength classes of the grades.
#include "keldra/keldra_acs_design.h"
#include "keldra/steel/girder/grade_tables.h"

using steel_tables::IsListed;

namespace {

using namespace MaterialIndex;

// Ties a material index to the spelling users and project data give it. FindGrade runs from the
// name to the index; the list of a standard then decides whether the index counts there.
struct GradeName
{
    unsigned matl;
    // Compared whole and case by case, so "SM490C-TMC" with its hyphen is found while
    // "SM490C_TMC", the spelling of the enumerator, is not.
    const wchar_t* name;
};

// A bolt carries no index of its own: its place in kBolts, counted from 1, is the index. Inserting
// or reordering entries therefore renumbers the bolts that Get_MaterialBoltType reports and
// Get_AlwForce4Bolt takes.
struct Bolt
{
    const wchar_t* name;
    double allowableForce;  // N
};

// clang-format off
constexpr GradeName kNames[] = {
    {SS41, L"SS41"}, {SPS41, L"SPS41"}, {SPS50, L"SPS50"}, {SS400, L"SS400"}, {SS490, L"SS490"},
    {SS540, L"SS540"}, {SPS400, L"SPS400"}, {SPS490, L"SPS490"}, {SWS41, L"SWS41"}, {SWS50, L"SWS50"},
    {SWS50Y, L"SWS50Y"}, {SWS53, L"SWS53"}, {SWS58, L"SWS58"}, {SWS400, L"SWS400"}, {SWS490, L"SWS490"},
    {SWS490Y, L"SWS490Y"}, {SWS520, L"SWS520"}, {SWS570, L"SWS570"}, {SM400, L"SM400"}, {SM490, L"SM490"},
    {SM490TMC, L"SM490TMC"}, {SM490C_TMC, L"SM490C-TMC"}, {SM490Y, L"SM490Y"}, {SM520, L"SM520"},
    {SM520TMC, L"SM520TMC"}, {SM520C_TMC, L"SM520C-TMC"}, {SM570, L"SM570"}, {SM570TMC, L"SM570TMC"},
    {SMA41, L"SMA41"}, {SMA50, L"SMA50"}, {SMA58, L"SMA58"}, {SMA400, L"SMA400"}, {SMA490, L"SMA490"},
    {SMA570, L"SMA570"}, {HSB500, L"HSB500"}, {HSB600, L"HSB600"}, {HSB800, L"HSB800"}, {SSC400, L"SSC400"},
    {STK400, L"STK400"}, {STK490, L"STK490"}, {STK500, L"STK500"}, {SN400, L"SN400"}, {SN490, L"SN490"},
    {SHN490, L"SHN490"}, {SPSR400, L"SPSR400"}, {SPAR295, L"SPAR295"}, {SPAP235, L"SPAP235"},
    {STKN400, L"STKN400"}, {SCW490_CF, L"SCW490-CF"}, {SPSR490, L"SPSR490"}, {SPAP325, L"SPAP325"},
    {STKT540, L"STKT540"}, {STKT590, L"STKT590"}, {STKN490, L"STKN490"}, {S32101, L"S32101"},
    {S32205, L"S32205"}, {SN400A, L"SN400A"}, {SN400B, L"SN400B"}, {SN400C, L"SN400C"}, {ZSS400, L"ZSS400"},
    {SM520_LSD, L"SM520(LSD)"}, {SM570_LSD, L"SM570(LSD)"}, {SWS520_LSD, L"SWS520(LSD)"}, {SPSR50, L"SPSR50"},
    {SWS490TMC, L"SWS490TMC"}, {SWS520TMC, L"SWS520TMC"}, {SWH400, L"SWH400"}, {SDP1, L"SDP1"},
    {SDP2, L"SDP2"}, {SDP3, L"SDP3"}, {SCW410, L"SCW410"}, {SCW480, L"SCW480"}, {SHN400, L"SHN400"},
    {HSA800, L"HSA800"}, {STKN400B, L"STKN400B"}, {STKN490B, L"STKN490B"}, {SS235, L"SS235"},
    {SS275, L"SS275"}, {SS315, L"SS315"}, {SS410, L"SS410"}, {SS450, L"SS450"}, {SS550, L"SS550"},
    {SM275, L"SM275"}, {SM355, L"SM355"}, {SM420, L"SM420"}, {SM460, L"SM460"}, {SM275TMC, L"SM275TMC"},
    {SM355TMC, L"SM355TMC"}, {SM420TMC, L"SM420TMC"}, {SM460TMC, L"SM460TMC"}, {SMA275A, L"SMA275A"},
    {SMA275B, L"SMA275B"}, {SMA275C, L"SMA275C"}, {SMA355A, L"SMA355A"}, {SMA355B, L"SMA355B"},
    {SMA355C, L"SMA355C"}, {SMA460, L"SMA460"}, {HSM500, L"HSM500"}, {SN275A, L"SN275A"}, {SN275B, L"SN275B"},
    {SN275C, L"SN275C"}, {SN355, L"SN355"}, {SN460, L"SN460"}, {SHN275, L"SHN275"}, {SHN355, L"SHN355"},
    {SHN420, L"SHN420"}, {SHN460, L"SHN460"}, {HSB380, L"HSB380"}, {HSB460, L"HSB460"}, {HSB690, L"HSB690"},
    {HSA650, L"HSA650"}, {SGT275, L"SGT275"}, {SGT355, L"SGT355"}, {SGT410, L"SGT410"}, {SGT450, L"SGT450"},
    {SGT550, L"SGT550"}, {SRT275, L"SRT275"}, {SRT355, L"SRT355"}, {SRT410, L"SRT410"}, {SRT450, L"SRT450"},
    {SRT550, L"SRT550"}, {SNT275, L"SNT275"}, {SNT355, L"SNT355"}, {SNT460, L"SNT460"}, {SHT410, L"SHT410"},
    {SHT460, L"SHT460"}, {SNRT295, L"SNRT295"}, {SNRT360, L"SNRT360"}, {SNRT275, L"SNRT275"},
    {SNRT355, L"SNRT355"}, {SSC275, L"SSC275"}, {SWH275, L"SWH275"}, {SWH355, L"SWH355"}, {SWH420, L"SWH420"},
    {SWH460, L"SWH460"}, {SF490, L"SF490"}, {SF540, L"SF540"}, {SPSR41, L"SPSR41"}, {SS50, L"SS50"},
    {SS55, L"SS55"}, {SWS570_LSD, L"SWS570(LSD)"}, {SN490B, L"SN490B"}, {SN490C, L"SN490C"},
    {SWPC7A, L"SWPC7A"}, {SWPC7B, L"SWPC7B"}, {SNRT295E, L"SNRT295E"}, {SNRT390E, L"SNRT390E"},
    {SNRT275A, L"SNRT275A"}, {SNRT355A, L"SNRT355A"}, {SWPC1, L"SWPC1"}, {SWPD1, L"SWPD1"}, {SWPC, L"SWPC"},
    {SWPD, L"SWPD"},
};

// The grades of each material standard.
constexpr unsigned kKSCivil[] = {
    SS41, SPS41, SPS50, SS400, SPS400, SPS490, SWS41, SWS50, SWS50Y, SWS53, SWS58, SWS400, SWS490, SWS490Y,
    SWS520, SWS570, SM400, SM490, SM490TMC, SM490C_TMC, SM490Y, SM520, SM520TMC, SM520C_TMC, SM570, SM570TMC,
    SMA41, SMA50, SMA58, SMA400, SMA490, SMA570, HSB500, HSB600, HSB800, STK400, STK490, STK500, STKT590,
    SWPC7A, SWPC7B,
};
// Read for the standard "KSCE-LSD15(S)". A grade needs an entry both here and in kNames:
// SM520C_TMC has a name but is absent from this list, so under this standard it comes out as
// NotListed.
constexpr unsigned kKSLRFD11[] = {
    SS400, SS490, SS540, SM400, SM490, SM490TMC, SM490C_TMC, SM490Y, SM520, SM520TMC, SM570, SM570TMC, SMA400,
    SMA490, SMA570, HSB500, HSB600, HSB800, STK400, STK490, STK500, SN400, SN490, SHN490, SPSR400, SPAR295,
    SCW490_CF, SPSR490, STKT540, STKT590, SWPC7A, SWPC7B,
};
// The only list with the (LSD) grades. "SM520" and "SM520(LSD)" are separate names with separate
// entries, and the lists of the strength classes below hold only the plain one.
constexpr unsigned kKS[] = {
    SS41, SPS41, SPS50, SS400, SS490, SS540, SPS400, SPS490, SWS41, SWS50, SWS50Y, SWS53, SWS58, SWS400,
    SWS490, SWS490Y, SWS520, SWS570, SM400, SM490, SM490TMC, SM490Y, SM520, SM520TMC, SM570, SMA41, SMA50,
    SMA58, SMA400, SMA490, SSC400, SHN490, SPSR400, SCW490_CF, SPSR490, SN400A, SN400B, SN400C, ZSS400,
    SM520_LSD, SM570_LSD, SWS520_LSD, SPSR50, SWS490TMC, SWS520TMC, SPSR41, SS50, SS55, SWS570_LSD, SN490B,
    SN490C,
};
constexpr unsigned kKS08[] = {
    SS400, SPS400, SPS490, SM400, SM490, SM490TMC, SM490Y, SM520, SM520TMC, SM570, SMA400, SMA490, SMA570,
    SSC400, SN400, SN490, SPSR400, SPSR490, SWH400, SDP1, SDP2, SDP3, SCW410, SCW480,
};
constexpr unsigned kKS09[] = {
    SS400, SM400, SM490, SM490TMC, SM520, SM520TMC, SM570, SM570TMC, SMA400, SMA490, SSC400, STK400, STK490,
    SN400, SN490, SHN490, SPSR400, SPAR295, SPAP235, STKN400, SCW490_CF, SPSR490, SPAP325, STKN490, SWH400,
    SDP1, SDP2, SDP3, SCW410, SCW480, SHN400,
};
// Has STKN400B and STKN490B where kKS09 has STKN400 and STKN490, so the names without the B are
// not found under "KS16(S)".
constexpr unsigned kKS16[] = {
    SS400, SS490, SS540, SM400, SM490, SM490TMC, SM520, SM520TMC, SM570, SM570TMC, SMA400, SMA490, SMA570,
    SSC400, STK400, SN400, SN490, SHN490, SPSR400, SPAR295, SPAP235, SPAP325, SWH400, SDP1, SDP2, SDP3,
    SCW410, SCW480, SHN400, HSA800, STKN400B, STKN490B,
};
// Shares only SDP1, SDP2 and SDP3 with kKS16. "SS400" is thus unknown under "KS18(S)", as "SS275"
// is under "KS16(S)". None of these grades stands in the lists of the strength classes below.
constexpr unsigned kKS18[] = {
    SDP1, SDP2, SDP3, SS235, SS275, SS315, SS410, SS450, SS550, SM275, SM355, SM420, SM460, SM275TMC,
    SM355TMC, SM420TMC, SM460TMC, SMA275A, SMA275B, SMA275C, SMA355A, SMA355B, SMA355C, SMA460, HSM500,
    SN275A, SN275B, SN275C, SN355, SN460, SHN275, SHN355, SHN420, SHN460, HSB380, HSB460, HSB690, HSA650,
    SGT275, SGT355, SGT410, SGT450, SGT550, SRT275, SRT355, SRT410, SRT450, SRT550, SNT275, SNT355, SNT460,
    SHT410, SHT460, SNRT295, SNRT360, SNRT275, SNRT355, SSC275, SWH275, SWH355, SWH420, SWH460, SF490, SF540,
};
// Differs from kKS18 in the SNRT grades, which are SNRT295E, SNRT390E, SNRT275A and SNRT355A here,
// and in the added SWPC1, SWPD1, SWPC and SWPD. A change to the grades both share has to be made
// in both lists.
constexpr unsigned kKS22[] = {
    SDP1, SDP2, SDP3, SS235, SS275, SS315, SS410, SS450, SS550, SM275, SM355, SM420, SM460, SM275TMC,
    SM355TMC, SM420TMC, SM460TMC, SMA275A, SMA275B, SMA275C, SMA355A, SMA355B, SMA355C, SMA460, HSM500,
    SN275A, SN275B, SN275C, SN355, SN460, SHN275, SHN355, SHN420, SHN460, HSB380, HSB460, HSB690, HSA650,
    SGT275, SGT355, SGT410, SGT450, SGT550, SRT275, SRT355, SRT410, SRT450, SRT550, SNT275, SNT355, SNT460,
    SHT410, SHT460, SSC275, SWH275, SWH355, SWH420, SWH460, SF490, SF540, SNRT295E, SNRT390E, SNRT275A,
    SNRT355A, SWPC1, SWPD1, SWPC, SWPD,
};
// The only list that holds S32101 and S32205.
constexpr unsigned kKEPICSNG[] = {
    SS400, SM400, SM490, SM520, SMA400, SMA490, SSC400, STK400, STK490, SN400, SN490, SHN490, SPSR400,
    SPAR295, SPAP235, STKN400, SPSR490, SPAP325, STKN490, S32101, S32205,
};

// The grades of each strength class.
constexpr unsigned kS400[] = {
    SS41, SPS41, SS400, SPS400, SWS41, SWS400, SM400, SMA41, SMA400, STK400,
};
// Takes in the grades that IsAmong also tests as S490Tmc and SM490STK490, so one material can
// belong to several classes at once.
constexpr unsigned kS490[] = {
    SPS50, SPS490, SWS50, SWS50Y, SWS490, SM490, SM490TMC, SM490C_TMC, STK490,
};
// The number in a name doesn't settle the class: SM490Y, SWS490Y and SMA490 belong here, while
// SWS50Y belongs to kS490.
constexpr unsigned kS520[] = {
    SWS53, SWS490Y, SWS520, SM490Y, SM520, SM520TMC, SM520C_TMC, SMA50, SMA490, STK500,
};
// STKT590 counts as S570 and also has a class of its own. Code that must leave it out, as the
// width-thickness limits do, has to test for that class separately.
constexpr unsigned kS570[] = {
    SWS58, SWS570, SM570, SM570TMC, SMA58, SMA570, STKT590,
};

// In the order of their indexes, from 1.
constexpr Bolt kBolts[] = {
    {L"M20(F8T)", 31000}, {L"M20(F10T)", 39000}, {L"M20(S10T)", 39000}, {L"M20(F13T)", 50000},
    {L"M20(S13T)", 50000}, {L"M22(F8T)", 39000}, {L"M22(F10T)", 48000}, {L"M22(S10T)", 48000},
    {L"M22(F13T)", 63000}, {L"M22(S13T)", 63000}, {L"M24(F8T)", 45000}, {L"M24(F10T)", 56000},
    {L"M24(S10T)", 56000}, {L"M24(F13T)", 73000}, {L"M24(S13T)", 73000}, {L"M27(F8T)", 58000},
    {L"M27(F10T)", 73000}, {L"M27(S10T)", 73000}, {L"M30(F8T)", 71000}, {L"M30(F10T)", 89000},
    {L"M30(S10T)", 89000},
};
// clang-format on

bool FindGrade(std::span<const unsigned> standard, const CString& grade, unsigned& matl)
{
    // Set before the search, so that an unknown name, or a known one that the standard doesn't
    // list, can't leave the caller's former value in place.
    matl = NotListed;
    // Both tests must hold. "SS400" matches its entry, but with kKS18 as the standard IsListed
    // fails and matl stays NotListed. The names in kNames differ from each other, so at most one
    // entry can match and the loop needs no early exit.
    for (const GradeName& entry : kNames)
        if (grade == entry.name && IsListed(entry.matl, standard)) matl = entry.matl;
    // Success is reported even when nothing matched; callers tell a failed search only by matl
    // being NotListed.
    return true;
}

}  // namespace

// Answers whether a material belongs to a class of the tables. The classes overlap: SM490TMC is
// among both S490 and S490Tmc, and SM490 among both S490 and SM490STK490.
bool steel_tables::IsAmong(unsigned matl, Grades grades)
{
    switch (grades) {
        case S400: return IsListed(matl, kS400);
        case S490: return IsListed(matl, kS490);
        case S490Tmc: return matl == SM490TMC || matl == SM490C_TMC;
        case SM490STK490: return matl == SM490 || matl == STK490;
        case S520: return IsListed(matl, kS520);
        case S520Tmc: return matl == SM520TMC || matl == SM520C_TMC;
        case S570: return IsListed(matl, kS570);
        case S570Tmc: return matl == SM570TMC;
        // Inside this function the bare name STKT590 is the class, as in the case label; the
        // qualifier is needed to reach the material index of the same name. The same goes for the
        // three HSB cases.
        case STKT590: return matl == MaterialIndex::STKT590;
        case HSB500: return matl == MaterialIndex::HSB500;
        case HSB600: return matl == MaterialIndex::HSB600;
        case HSB800: return matl == MaterialIndex::HSB800;
    }
    // Reached only by a value that is none of the classes above, which then holds no material.
    return false;
}

// Picks the grade list by the exact name of the standard and leaves the search to the method for
// that standard. The returned value says nothing about whether the grade was found.
bool CKeldra_ACSDesign::Get_MaterialType(const CString& standard, const CString& grade, unsigned& matl) const
{
    // Three civil standards share the one list kKSCivil, so a grade added there becomes valid for
    // all three.
    if (standard == L"KS-Civil(S)" || standard == L"KS08-Civil(S)" || standard == L"KS10-Civil(S)")
        return Get_MaterialType4KS_Civil(grade, matl);
    if (standard == L"KSCE-LSD15(S)") return Get_MaterialType4KS_LRFD11(grade, matl);
    if (standard == L"KS(S)") return Get_MaterialType4KS(grade, matl);
    if (standard == L"KS08(S)") return Get_MaterialType4KS08(grade, matl);
    if (standard == L"KS09(S)") return Get_MaterialType4KS09(grade, matl);
    if (standard == L"KS16(S)") return Get_MaterialType4KS16(grade, matl);
    if (standard == L"KS18(S)") return Get_MaterialType4KS18(grade, matl);
    if (standard == L"KS22(S)") return Get_MaterialType4KS22(grade, matl);
    if (standard == L"KEPIC-SNG(S)") return Get_MaterialType4KEPIC_SNG(grade, matl);
    // Only an empty standard resets matl. With a name that none of the tests above knows, matl
    // keeps what the caller put in, so set it before the call.
    if (standard.IsEmpty()) matl = NotListed;
    return true;
}

bool CKeldra_ACSDesign::Get_MaterialType4KS_Civil(const CString& grade, unsigned& matl) const
{
    return FindGrade(kKSCivil, grade, matl);
}

// Serves "KSCE-LSD15(S)", although the method carries another name than the standard.
bool CKeldra_ACSDesign::Get_MaterialType4KS_LRFD11(const CString& grade, unsigned& matl) const
{
    return FindGrade(kKSLRFD11, grade, matl);
}

bool CKeldra_ACSDesign::Get_MaterialType4KS(const CString& grade, unsigned& matl) const
{
    return FindGrade(kKS, grade, matl);
}

bool CKeldra_ACSDesign::Get_MaterialType4KS08(const CString& grade, unsigned& matl) const
{
    return FindGrade(kKS08, grade, matl);
}

bool CKeldra_ACSDesign::Get_MaterialType4KS09(const CString& grade, unsigned& matl) const
{
    return FindGrade(kKS09, grade, matl);
}

bool CKeldra_ACSDesign::Get_MaterialType4KS16(const CString& grade, unsigned& matl) const
{
    return FindGrade(kKS16, grade, matl);
}

bool CKeldra_ACSDesign::Get_MaterialType4KS18(const CString& grade, unsigned& matl) const
{
    return FindGrade(kKS18, grade, matl);
}

bool CKeldra_ACSDesign::Get_MaterialType4KS22(const CString& grade, unsigned& matl) const
{
    return FindGrade(kKS22, grade, matl);
}

bool CKeldra_ACSDesign::Get_MaterialType4KEPIC_SNG(const CString& grade, unsigned& matl) const
{
    return FindGrade(kKEPICSNG, grade, matl);
}

bool CKeldra_ACSDesign::Get_MaterialBoltType(CString name, unsigned& bolt) const
{
    // As in FindGrade, the result is cleared first, so an unknown bolt gives NotListed instead of
    // an old index.
    bolt = BoltIndex::NotListed;
    // The index is the place in kBolts plus one: "M22(F10T)" is the seventh entry, found at i = 6,
    // and gives 7.
    for (unsigned i = 0; i < std::size(kBolts); ++i)
        if (name == kBolts[i].name) bolt = i + 1;
    return true;
}

// The counterpart of Get_MaterialBoltType: it takes the index from there and reads the force in
// newtons from the same table.
bool CKeldra_ACSDesign::Get_AlwForce4Bolt(unsigned bolt, double& force) const
{
    // The range is tested before 1 is subtracted, since an unsigned 0 would wrap round to a huge
    // subscript. Index 7 reads kBolts[6] and gives 48000; 0, or anything above the 21 entries,
    // gives a force of 0.
    force = bolt >= 1 && bolt <= std::size(kBolts) ? kBolts[bolt - 1].allowableForce : 0.0;
    return true;
}
