// The parts of a general girder section as the host prepares them for CKeldra_ACSChecking. Fields named Host
// are the host's own.
#pragma once

#include "platform/sorvath_records.h"

// Keys of the parts.
namespace GirderPart {
enum : int
{
    Web = 0,
    TopFlange = 2,
    BottomFlange = 3,
    Count
};
}

// A plate line.
struct T_GLINE_DGN_B_DE
{
    int32_t nId = 0;
    double dHost1[10] = {};
    int32_t nHost1 = -1;
    int32_t nHost2[3] = {};
    double dHost2[2] = {};
    struct
    {
        int32_t nHost = 0;
        double dHost[14] = {};
    } Host;

    void Initialize() { *this = {}; }
};

// A stiffener line.
struct T_GLINE_DGN_STFN_DE
{
    int32_t nId = 0;
    double dHost[16] = {};

    void Initialize() { *this = {}; }
};

// A design line with its plates and stiffeners.
struct T_DGNLINE_LBD_DGN
{
    int32_t nId = 0;
    double dHost1[9] = {};
    int32_t nHost[3] = {};
    CArray<T_GLINE_DGN_B_DE> arPlate;
    CArray<T_GLINE_DGN_STFN_DE> arStiffener;
    double dHost2[10] = {}, dHost3[8] = {}, dHost4[2] = {}, dHost5[5] = {};
    bool bHost1 = false, bHost2 = false;
    double dHost6 = 0.0;
    bool bHost3 = false;
    double dHost7[2] = {};
    DGN_GSEC_VERTEX vtxHost;

    void Initialize() { *this = {}; }
};

// A web or flange: its two outstands and its internal plate. A thickness of 0 means that there is none.
struct T_DLINE_PART_D_DGN
{
    int32_t nLineIndex = 0;  // in T_GLINE_DGN_D::arPart
    int32_t nHost1 = 0;
    double dHost1 = 0.0;
    double dPipeThick = 0.0;
    CArray<T_DGNLINE_LBD_DGN> arHostLine1, arHostLine2;
    int32_t nHost2[3] = {};
    double dOutstandB1 = 0.0, dOutstandB2 = 0.0;
    double dOutstandT1 = 0.0, dOutstandT2 = 0.0;
    double dInternalB = 0.0, dInternalT = 0.0;
    double dHost2 = 0.0, dHost3[4] = {};
    bool bHost1 = false;
    int32_t nId = -1;
    double dHost4[5] = {};
    bool bHost2 = false;
    DGN_GSEC_VERTEX vtxHost[4];

    void Initialize() { *this = {}; }
};

struct T_DLINE_DGN_D
{
    int32_t nHost = 0;
    CArray<T_DLINE_PART_D_DGN> arPart;
    int32_t nId = -1;

    void Initialize() { *this = {}; }
};
