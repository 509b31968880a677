// Design options and preferences that the host fills.
#pragma once

#include <cstdint>

// The host's member types; the library names none of them.
enum DgnMembType : int32_t
{
};

// User strength-reduction factors: flexure, tension, unread, tied, spiral, shear, unread,
// torsion, bearing.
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
