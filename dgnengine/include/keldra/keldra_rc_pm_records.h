// P-M curves of a column, their surface over all neutral-axis angles, and the states and forces on them.
// Values are in the units of the design code; angles of the column calculator in radians.
#pragma once

#include "keldra/keldra_rc_places.h"
#include "platform/mfc.h"

// Design forces of a column, axial compression positive.
struct _UMD_RC_FORCE
{
    double dPu = 0;
    double dMu = 0;  // not read by checks: use dMux and dMuy
    double dValue3 = 0;
    double dMux = 0;
    double dMuy = 0;
    double dValue6 = 0;
    double dValue7 = 0;

    void Initialize() { *this = {}; }
};

struct _UMD_RC_PM_UNIT
{
    int nTag = 0;
    double dPhi = 0;  // strength-reduction factor
    double dC = 0;    // neutral-axis position: the axis lies at (1 - dC) of the section's depth
    double dP = 0;
    double dValue4 = 0;
    double dMx = 0;
    double dMy = 0;
    double dEpsT = 0;  // extreme tensile strain

    void Initialize() { *this = {}; }
};

// P-M curve at one neutral-axis angle, in radians.
struct _UMD_RC_PM
{
    double dAngle = 0;
    double dDmax = 0;         // depth of the section across the neutral axis
    double dDeff = 0;         // effective depth
    _UMD_RC_PM_UNIT Balance;  // where the design axial strength meets its cap
    CArray<_UMD_RC_PM_UNIT> arUnit;

    void Initialize() { *this = {}; }
};

struct _UMD_RC_COL_RBAR_RES
{
    double dX = 0;
    double dY = 0;
    double dArea = 0;
    double dStress = 0;
    double dForce = 0;
    double dDist = 0;  // from the neutral axis
    double dStrain = 0;

    void Initialize() { *this = {}; }
};

struct _UMD_RC_COL_SECT_CHK_SUB
{
    double dValue[4] = {};
};

// Section state at one neutral-axis position. Compression is positive.
struct _UMD_RC_COL_SECT_CHK
{
    int nKind = StateKind::Sums;
    double dAngle = 0;
    double dC = 0;  // neutral-axis depth
    double dX = 0;  // neutral-axis position, 1 pure tension
    double dPn = 0;
    double dMnx = 0;
    double dMny = 0;
    double dEt = 0;  // largest tensile bar strain
    double dCc = 0;  // forces: concrete, compressed bars, tension bars
    double dCs = 0;
    double dTs = 0;
    double dMcx = 0;  // their moments
    double dMscx = 0;
    double dMstx = 0;
    double dMcy = 0;
    double dMscy = 0;
    double dMsty = 0;
    double dSumComp = 0;
    double dSumTens = 0;
    CArray<_UMD_RC_COL_RBAR_RES> arRbarRes;
    _UMD_RC_COL_SECT_CHK_SUB Sub1;
    _UMD_RC_COL_SECT_CHK_SUB Sub2;

    void Initialize() { *this = {}; }
};

// P-M curves of a column at all neutral-axis angles.
struct _UMD_RC_3DPM
{
    int nValue1 = 0;    // divisions per quadrant
    int nValue2 = 0;    // a SectionSymmetry
    double dValue = 0;  // largest design axial strength
    bool bPM = false;   // which of the lists are filled
    bool bChk1 = false;
    bool bChk2 = false;
    CArray<_UMD_RC_PM> arPM;
    CArray<_UMD_RC_COL_SECT_CHK> arChk1;
    CArray<_UMD_RC_COL_SECT_CHK> arChk2;

    _UMD_RC_3DPM() = default;
    _UMD_RC_3DPM(const _UMD_RC_3DPM& other) { *this = other; }
    // A list that the source has not filled leaves the target's own in place.
    _UMD_RC_3DPM& operator=(const _UMD_RC_3DPM& other)
    {
        nValue1 = other.nValue1;
        nValue2 = other.nValue2;
        dValue = other.dValue;
        bPM = other.bPM;
        bChk1 = other.bChk1;
        bChk2 = other.bChk2;
        if (bPM) arPM = other.arPM;
        if (bChk1) arChk1 = other.arChk1;
        if (bChk2) arChk2 = other.arChk2;
        return *this;
    }

    void Initialize()
    {
        *this = _UMD_RC_3DPM();
        arPM.RemoveAll();
        arChk1.RemoveAll();
        arChk2.RemoveAll();
    }
};

// Balance point of an interpolated curve.
struct _UMD_PMCV_UNIT_BALANCE
{
    double dP = 0;
    double dMy = 0;
    double dMz = 0;
    double dDmax = 0;
    double dDeff = 0;
    double dC = 0;      // neutral-axis depth
    double dAngle = 0;  // radians
    double dX = 0;
    double dStrain = 0;  // negative where symmetry reverses Mz of the stored curve

    void Initialize() { *this = {}; }
};

struct _UMD_PMCV_UNIT_POLY
{
    double dP = 0;
    double dMy = 0;
    double dMz = 0;
    double dX = 0;
    double dStrain = 0;

    void Initialize() { *this = {}; }
};

// Curve of a 3D P-M surface; its points are numbered from 1, from compression to tension.
struct _UMD_PMCV_DATA_POLY
{
    double dAngle = 0;  // degrees
    double dBalX = 0;   // balance point
    double dBalP = 0;
    double dBalMy = 0;
    double dBalMz = 0;
    double dBalStrain = 0;
    double dChkX = 0;  // second check record
    double dChkMy = 0;
    double dChkMz = 0;
    double dDmax = 0;
    double dDeff = 0;
    CMap<int, int, _UMD_PMCV_UNIT_POLY, _UMD_PMCV_UNIT_POLY&> mapUnit;

    void Initialize() { *this = {}; }
};

struct _UMD_3DPM_DATA
{
    int nKind = SurfaceKind::Nominal;
    int nValue1 = 0;  // divisions per quadrant
    int nValue2 = 0;  // a SectionSymmetry
    CArray<_UMD_PMCV_DATA_POLY> arPoly;

    void Initialize() { *this = {}; }
};
