// Design options and preferences that the host fills.
#pragma once

#include <cstdint>

#include "keldra/dgnstl_records.h"
#include "platform/mfc.h"

// The host's member types; the library names none of them. CKeldra_Design::Set_DesignData has bars and
// spacings for 101 to 114, 206, 302, 505, 506, 901 to 907 and 911; the lists of others stay empty.
enum DgnMembType : int32_t
{
};

// Places of DGNGEN_DGN_SRFACT::dFactor for concrete; those between are not read. Their order is NOT that of
// PhiPlace.
namespace SRFactor {
enum : int
{
    Flexure,
    Tension,
    Tied = 3,
    Spiral,
    Shear,
    Torsion = 7,
    Bearing,
};
}  // namespace SRFactor

// User strength-reduction factors.
struct DGNGEN_DGN_SRFACT
{
    bool bApply = false;
    double dFactor[9] = {};

    void Initialize() { *this = {}; }
};

// Check options. The last four flags switch the meshed P-M curve off for a kind of member.
struct DGNGEN_CHK_OPTION
{
    bool bFlag1 = false;
    bool bFlag2 = false;
    bool bFlag3 = false;
    bool bNoMeshPMCv103 = false;  // member types 103, 903
    bool bNoMeshPMCv113 = false;  // 113, 907
    bool bNoMeshPMCv104 = false;  // 104, 905
    bool bNoMeshPMCv114 = false;  // 114

    void Initialize() { *this = {}; }
};

// Bending moments at five points along a member, from one end to the other.
struct DGN_MOMENT
{
    double dM[5] = {};

    void Initialize() { *this = {}; }
};

// Below, arrays of six hold one entry per material family.
namespace MaterialFamily {
enum : int
{
    Concrete,
    Steel,
    SteelReinforced,  // concrete
    ColdFormed,
    Aluminium,
    Sixth,
};
}  // namespace MaterialFamily

// Name and number of a design code or of its national annex.
struct DGNGEN_DGN_OPTION_CODE_ID
{
    CString strName;
    int32_t nId = 0;
};

struct DGNGEN_DGN_OPTION_CODE_ANNEX
{
    DGNGEN_DGN_OPTION_CODE_ID Annex[6];

    void Initialize() { *this = {}; }
};

struct DGNGEN_DGN_OPTION_CODE
{
    DGNGEN_DGN_OPTION_CODE_ID Code[6];
    DGNGEN_DGN_OPTION_CODE_ANNEX Annex;

    void Initialize() { *this = {}; }
};

// Places of the target ratios.
namespace TargetRatioPlace {
enum : int
{
    R1,
    Compression,
    Tension,
    R4,
    R5,
    R6,
};
}  // namespace TargetRatioPlace

struct DGNGEN_DGN_OPTION_TARGETRATIO_SYSTEM
{
    bool bUse = false;
    double dValue = 0.04;
    double dRatio[6] = {};

    void Initialize() { *this = {}; }
};

// Names of the smallest and the largest main bar.
struct DGNGEN_DGN_OPTION_REBAR_RANGE
{
    CString strMin;
    CString strMax;
};

// Rebar standard, main bars by member type and the user's own spacings; an empty list stands for the default.
struct DGNGEN_DGN_OPTION_REBAR_DATA
{
    CString strStandard;

    bool bRange = false;
    DGNGEN_DGN_OPTION_REBAR_RANGE Range[25];

    bool bSpace1 = false;
    bool bSpace2 = true;
    CArray<double> arMainSpace;
    CArray<double> arHorSpace;
    CArray<double> arShearSpace;

    void Initialize() { *this = {}; }
};

struct DGNGEN_DGN_OPTION_REBAR_INFO
{
    CString strName;
    double dDia = 0.0;
    double dArea = 0.0;  // one bar
    double dValue3 = 0.0;
    double dValue4 = 0.0;

    void Initialize() { *this = {}; }
};

// The bars of a rebar standard, smallest first.
struct DGNGEN_DGN_OPTION_REBAR_LIST
{
    CString strName;
    CArray<DGNGEN_DGN_OPTION_REBAR_INFO> arRebar;

    void Initialize() { *this = {}; }
};

struct DGNGEN_DGN_OPTION_SECTION_DB
{
    CString strMatlStandard;
    CString strSectDB;
    CString strHost1;
    CArray<DGNSTL_SECTION> arSect1;
    CArray<DGNSTL_SECTION> arSect2;
    CArray<double> arPlateThk;

    void Initialize() { *this = {}; }
};

// How members are designed.
struct DGNGEN_DGN_OPTION
{
    int32_t nProgram = 0;  // kind of the host program
    DGNGEN_DGN_OPTION_CODE Code;
    DGNGEN_DGN_SRFACT SRFact[6];
    CString strHost[4];
    int32_t nHost[4] = {};
    DGNGEN_DGN_OPTION_TARGETRATIO_SYSTEM TargetRatio[6];
    DGNGEN_DGN_OPTION_REBAR_DATA RebarData;
    DGNGEN_DGN_OPTION_REBAR_LIST RebarList;
    DGNGEN_DGN_OPTION_SECTION_DB SteelDB;
    CArray<DGNSTL_STUD_BOLT> arStudBolt;
    DGNGEN_DGN_OPTION_SECTION_DB AluminiumDB;

    void Initialize() { *this = {}; }
};

struct DGNGEN_PREF_DESIGN_SECTION_SHEAR_LEG1
{
    double dValue = 0.0;
    int32_t nValue = 0;
};

struct DGNGEN_PREF_DESIGN_SECTION_SHEAR_BAR1
{
    double dValue = 0.0;
    CString strName;
};

// First and last shear bar; the lists travel along for the host.
struct DGNGEN_PREF_DESIGN_SECTION_SHEAR
{
    bool bFlag1 = false;
    CString strFirst;
    CString strLast;
    bool bLeg = false;
    CArray<DGNGEN_PREF_DESIGN_SECTION_SHEAR_LEG1> arLeg;
    bool bBar = false;
    CArray<DGNGEN_PREF_DESIGN_SECTION_SHEAR_BAR1> arBar;

    void Initialize() { *this = {}; }
};

// The bar of sections up to a size.
struct DGNGEN_PREF_DESIGN_SECTION_REBAR_ZONE
{
    double dSize = 0.0;
    CString strBar;
};

// Main bars by section size, smallest size first.
struct DGNGEN_PREF_DESIGN_SECTION_REBAR
{
    bool bFlag1 = false;
    int32_t nValue1 = 0;
    CArray<DGNGEN_PREF_DESIGN_SECTION_REBAR_ZONE> arZone;

    void Initialize() { *this = {}; }
};

struct DGNGEN_PREF_DESIGN_SECTION
{
    bool bHost1[4] = {};
    double dSize1 = 0.0;
    double dSize2 = 0.0;
    int32_t nHost1 = 0;
    double dHost1 = 0.0;
    bool bHost2 = false;
    int32_t nHost2[2] = {};
    bool bFlag1 = false;
    bool bFlag2 = false;
    bool bFlag3 = false;      // also sets the two before it
    bool bSizeRatio = false;  // keeps the ratio of the two sizes within its limit
    double dSizeRatio = 1.5;
    int32_t nHost3 = 0;
    DGNGEN_PREF_DESIGN_SECTION_SHEAR Shear;
    DGNGEN_PREF_DESIGN_SECTION_REBAR Rebar;
    bool bHost3 = false;
    double dHost3 = 0.0;
    bool bHost4 = false;
    double dHost4 = 0.0;

    void Initialize() { *this = {}; }
};

struct DGNGEN_PREFERENCE
{
    bool bClearCover = false;  // covers are clear covers
    bool bFlag2 = false;
    DGNGEN_PREF_DESIGN_SECTION Section;

    void Initialize() { *this = {}; }
};
