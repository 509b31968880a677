// Records of the concrete calculators: section parts, and the inputs and results of the code formulas. Values
// are in the units of the design code.
#pragma once

#include <cstdint>

#include "keldra/keldra_rc_bar_records.h"
#include "keldra/keldra_rc_pm_records.h"
#include "platform/mfc.h"

// Section polygons and parts

struct _UMD_RC_GSEC_VERTEX
{
    double dX = 0;
    double dY = 0;

    void Initialize() { *this = {}; }
};

struct _UMD_RC_GSEC_POLYGON
{
    CArray<_UMD_RC_GSEC_VERTEX> arVertex;

    void Initialize() { *this = {}; }
};

struct _UMD_RC_CON_POLY_DATA
{
    _UMD_RC_GSEC_POLYGON Outer;
    CArray<_UMD_RC_GSEC_POLYGON> arHole;

    void Initialize() { *this = {}; }
};

// Quadrilateral part of a concrete section; the corners run round it.
struct _UMD_RC_CONC_UNIT
{
    int nId = 0;
    double dCenX = 0;
    double dCenY = 0;
    double dArea = 0;
    double dCorner[4][2] = {};

    void Initialize() { *this = {}; }
};

struct _UMD_RC_CONC
{
    CMap<int, int, _UMD_RC_CONC_UNIT, _UMD_RC_CONC_UNIT&> mapUnit;

    void Initialize() { *this = {}; }
};

// Strip of a turned section.
struct _UMD_RC_CON_PART_UNIT
{
    double dCenX = 0;
    double dCenY = 0;
    double dArea = 0;

    void Initialize() { *this = {}; }
};

struct _UMD_RC_CON_PART_LIST
{
    CArray<_UMD_RC_CON_PART_UNIT> arPart;
    double dMaxX = 0;
    double dMaxY = 0;
    double dMinX = 0;
    double dMinY = 0;

    void Initialize() { *this = {}; }
};

// A column section turned to every neutral-axis angle.
struct _UMD_RC_COL_ROTATE_SECT
{
    int nSliceKind = 0;  // a SliceKind; 0 before the section is turned
    int nSymType = SectionSymmetry::None;
    int nDivision = 1;  // per quadrant
    CArray<_UMD_RC_CON_PART_LIST> arPartList;
    CArray<_UMD_RC_RBAR_LIST> arRbarList;

    void Initialize() { *this = {}; }
};

// Working records of the column calculator

struct DGNRCS_URCO_BALANCE
{
    double dBeta1 = 0;
    double dValue2 = 0;
    double dCb = 0;    // neutral-axis depth
    double dAb = 0;    // stress-block depth
    double dArea = 0;  // compression zone, with its centroid
    double dCenX = 0;
    double dCenY = 0;
    double dCc = 0;  // concrete force, its moments and their resultant
    double dMcx = 0;
    double dMcy = 0;
    double dMc = 0;

    void Initialize() { *this = {}; }
};

struct DGNRCS_URCO_REBAR_CAPACITY
{
    double dDepth = 0;
    double dStrain = 0;
    double dStress = 0;
    double dArea = 0;
    double dForce = 0;
    double dY = 0;
    double dForceY = 0;
    double dX = 0;
    double dForceX = 0;

    void Initialize() { *this = {}; }
};

struct DGNRCS_URCO_CAPACITY_LIST
{
    double dPs = 0;  // sum of the bar forces, their moments and the resultant
    double dMsx = 0;
    double dMsy = 0;
    double dMs = 0;
    CArray<DGNRCS_URCO_REBAR_CAPACITY> arCapacity;

    void Initialize() { *this = {}; }
};

struct DGNRCS_URCO_CALC_STATE
{
    double dPb = 0;  // balanced strengths
    double dMbx = 0;
    double dMby = 0;
    double dMb = 0;
    DGNRCS_URCO_BALANCE Balance;
    DGNRCS_URCO_CAPACITY_LIST CapList;

    void Initialize() { *this = {}; }
};

// Main-bar layer with an optional second bar for the corners.
struct DGNRCS_URCO_MAINBAR
{
    int nNum = 0;
    int nNumSide = 0;   // along one side of a rectangle, corners included
    double dCover = 0;  // to the bar centres
    DGNRCS_REBAR Bar1;
    bool bBar2 = false;
    DGNRCS_REBAR Bar2;

    void Initialize() { *this = {}; }
};

// Inputs and results of the code formulas

struct DGNRCS_SRFACTOR
{
    double dBending = 0;
    double dTension = 0;
    double dCompTied = 0;
    double dCompSpiral = 0;
    double dTorsion = 0;
    double dShear = 0;
    double dBearing = 0;
};

struct DGNRCS_MATERIAL
{
    double dValue1 = 0;
    double dFy = 0;
    double dValue3 = 0;
    double dValue4 = 0;
    double dValue5 = 0;
    double dEs = 0;
    double dValue7 = 0;
    double dValue8 = 0;
    double dValue9 = 0;
    bool bSplit = false;  // fy and Es depend on the bar diameter
    double dSplitDia = 0;
    double dFyLarge = 0;  // from dSplitDia up
    double dEsLarge = 0;
    double dFySmall = 0;
    double dEsSmall = 0;
    bool bLambda = false;  // lightweight-concrete factor given by the user
    double dLambda = 0;
};

struct DGNRCS_STRESS_STRAIN_PARAM
{
    int nType = 0;
    double dEcu = 0;
    double dAlpha = 0;
    double dBeta1 = 0;
    double dEta = 0;
    double dAlphaKDS = 0;
    double dBetaKDS = 0;
};

struct DGNRCS_MBAR_RHO
{
    int nRhoType = RhoKind::Smallest;
    double dRho = 0;
};

struct DGNRCS_PMCURVE_NODE
{
    int nType = 0;
    double dFactor = 0;  // strength factor
    double dNAxis = 0;
    double dP = 0;
    double dM = 0;
    double dMx = 0;
    double dMy = 0;
};

// Design forces, strengths and curves of a P-M check.
struct DGNRCS_PMCURVE
{
    using NodeMap = CMap<int, int, DGNRCS_PMCURVE_NODE, DGNRCS_PMCURVE_NODE&>;

    int nType = 0;
    double dPu = 0;
    double dMu = 0;
    double dMux = 0;
    double dMuy = 0;
    double dPhiPn = 0;
    double dPhiMn = 0;
    double dPhiMnx = 0;
    double dPhiMny = 0;
    double dPhiPnMax = 0;
    double dPhiPnNode = 0;  // before the cap
    double dValue11 = 0;
    double dValue12 = 0;
    double dValue13 = 0;
    double dPb = 0;
    double dMb = 0;
    double dEb = 0;
    double dValue17 = 0;
    double dAngle = 0;      // radians
    double dLineValue = 0;  // depth of the section across the neutral axis
    double dValue20 = 0;
    double dValue21 = 0;
    double dValue22 = 0;
    CString strValue1;
    CString strValue2;
    CString strValue3;
    NodeMap mapLineNode;
    NodeMap mapMMNode1;
    NodeMap mapMMNode2;
    NodeMap mapMMNode3;
};

// Two-way shear strength of the concrete: dVc, without phi. It holds for a force alone: the stress from a
// moment between slab and column is the host's to add. The size effect of ACI 318-19 22.6.5, which footings
// may leave out, is not in the formulas: give dLambda times CRCSCalcVN::CalcLambdas.
struct DGNCALC_CONC_VC_2WAY
{
    int nDgnCode = 0;
    double dFck = 0;
    double dAux = 0;
    double dEffDepth = 0;
    double dBo = 0;      // perimeter of the critical section
    double dAlphas = 0;  // location of the column, see CKeldraRC::Calc2WayVc
    double dBetac = 0;   // long to short side of the column
    double dRho = 0;
    double dLambda = 0;

    double dVc1 = 0;
    double dVc2 = 0;
    double dVc3 = 0;
    double dVc = 0;
    double dVcLimit = 0;
    double dKs = 0;
    double dPerimFactor = 0;
    double dFte = 0;
    double dFcc = 0;
    double dCotPsi = 0;
    double dCu = 0;
    double dFteFactor = 0;
};

struct DGN_BARSPACE_EXTRA
{
    bool bUse = false;
    bool bHalfCount = false;  // half as many as main bars
    double dFy = 0;
    double dValue1 = 0;
    int nCount = 0;
    double dValue2 = 0;
    double dArea = 0;  // one bar
};

// Spacing check of high-strength bars.
struct DGN_BARSPACE_MATL_INP
{
    uint32_t nDgnCode = 0;
    int nAux = 0;
    bool bTransverse = false;
    double dFy = 0;
    double dFyRef = 0;  // strength that the extra bars are scaled to
    double dCover = 0;
    DGNRCS_REBAR MainBar;
    DGNRCS_REBAR TransBar;
    DGN_BARSPACE_EXTRA ExtraBar;
};

struct DGN_BARSPACE_MATL_CHK
{
    double dValue = 0;
    double dLimit = 0;
    double dRatio = 0;  // limit / value
    bool bOK = false;
};

struct DGN_BARSPACE_MATL_RES
{
    bool bApplied = false;
    bool bOK = false;
    double dCbCover = 0;
    double dCbSpace = 0;
    double dCb = 0;
    double dKtr = 0;
    double dSpace5db = 0;
    DGN_BARSPACE_MATL_CHK ChkCb;
    DGN_BARSPACE_MATL_CHK ChkKtr;
    DGN_BARSPACE_MATL_CHK ChkCbKtr;
};

struct DGNRCS_CRACK_RES
{
    double dCc = 0;  // clear cover
    double dFs = 0;
    double dKcr = 0;
    double dSpace1 = 0;
    double dSpace2 = 0;
    double dSpace = 0;
    double dValue7 = 0;
    double dValue8 = 0;
};
