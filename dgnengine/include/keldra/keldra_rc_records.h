// Records of the concrete calculators: section parts, bars, P-M curves and the inputs and results of the code
// formulas. Values are in the units of the design code.
#pragma once

#include <cstdint>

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

// Bars

struct _UMD_RC_RBAR_UNIT
{
    double dX = 0;
    double dY = 0;
    int nLineKind = 0;  // face of its line: 1 top, 2 bottom
    int nRow = 0;
    int nIndex = 0;      // not 0: the area in design is dValue2
    double dLength = 0;  // design: area per unit of the trial amount
    double dValue2 = 0;  // design: fixed area
    double dArea = 0;    // check
    double dDia = 0;
    double dValue5 = 0;
    CString strName;

    void Initialize() { *this = {}; }
};

struct _UMD_RC_RBAR
{
    CMap<int, int, _UMD_RC_RBAR_UNIT, _UMD_RC_RBAR_UNIT&> mapUnit;

    void Initialize() { *this = {}; }
};

struct _UMD_RC_RBAR_LIST
{
    CArray<_UMD_RC_RBAR_UNIT> arUnit;

    void Initialize() { *this = {}; }
};

// A column section turned to every neutral-axis angle.
struct _UMD_RC_COL_ROTATE_SECT
{
    int nSliceKind = 0;
    int nSymType = 1;
    int nDivision = 1;  // per quadrant
    CArray<_UMD_RC_CON_PART_LIST> arPartList;
    CArray<_UMD_RC_RBAR_LIST> arRbarList;

    void Initialize() { *this = {}; }
};

// Column bars by face group and row; bars 1 and 2 alternate.
struct _UMD_SECT_MAKER_COL_RBAR
{
    double dCover = 0;
    double dRowDepth[5] = {};
    int nBarNum[5][5] = {};
    double dDia1[5][5] = {};
    double dDia2[5][5] = {};
    double dArea1[5][5] = {};
    double dArea2[5][5] = {};
    CString strName1[5][5];
    CString strName2[5][5];

    // Clears the first three face groups; the other two keep their bars.
    void Initialize()
    {
        dCover = 0;
        for (double& depth : dRowDepth) depth = 0;
        for (int i = 0; i < 3; ++i) {
            for (int j = 0; j < 5; ++j) {
                nBarNum[i][j] = 0;
                dDia1[i][j] = dDia2[i][j] = dArea1[i][j] = dArea2[i][j] = 0;
                strName1[i][j] = strName2[i][j] = CString();
            }
        }
    }
};

// Stored column bars: three face groups, five rows; bars 1 and 2 alternate.
struct _UMD_RC_COLM_DB_RBAR
{
    double dDepth[5] = {};
    int nCount[3][5] = {};
    double dDia1[3][5] = {};
    double dDia2[3][5] = {};
    double dValue3[3][5] = {};
    double dValue4[3][5] = {};
    double dArea1[3][5] = {};
    double dArea2[3][5] = {};

    void Initialize() { *this = {}; }
};

// Ties, stirrups, horizontal bars of walls.
struct _UMD_RC_SUBRBAR
{
    double dArea = 0;       // one bar
    double dSideCover = 0;  // deducted from the width on each side
    double dSpace = 0;
    double dNum = 0;  // bars per spacing
    double dValue5 = 0;
    CString strName;
    int nValue = 0;
    double dValue = 0;
    bool bValue = false;

    void Initialize() { *this = {}; }
};

// Layer of beam bars. With two sizes the bars alternate; a second size without values is as the first.
struct _UMD_RC_BEAM_REBAR_UNIT
{
    double count = 0;     // may be a fraction
    double faceDist = 0;  // from the layer's face to the bar centres
    double area1 = 0;     // one bar
    double area2 = 0;
    double dia1 = 0;
    double dia2 = 0;
    CString name1;
    CString name2;
    double spacing = 0;
    double dHost1 = 0;
    bool bHost1 = false;
    int nHost1 = 0;
    double dHost2 = 0;

    void Initialize() { *this = {}; }
};

// Bars of a beam. Distances are measured from the top face for top bars, from the bottom face for bottom
// bars.
struct _UMD_RC_BEAM_RBAR
{
    double topCentDist = 0;  // to the centroid of the bars
    double botCentDist = 0;
    double topAs = 0;
    double botAs = 0;
    bool sideFromLayer = false;                 // bar lines keep the first layer's distance from the sides
    CArray<_UMD_RC_BEAM_REBAR_UNIT> topLayers;  // the outermost first
    CArray<_UMD_RC_BEAM_REBAR_UNIT> botLayers;
    double topDgnCover = 0;  // to the bar line of design; 0: default
    double botDgnCover = 0;
    _UMD_RC_SUBRBAR subRebar;
    struct
    {
        double dHost1[4] = {};
        CString strHost1;
        int nHost1 = 0;
        double dHost2[3] = {};
        CString strHost2;
        bool bHost1 = false;
    } extraBar;
    struct
    {
        bool bHost1 = false;
        CString strHost1;
        double dHost1[5] = {};
    } extraSet;
    CArray<_UMD_RC_RBAR_UNIT> zuvBars;  // of a general section

    void Initialize() { *this = {}; }
};

// Group of equal bars.
struct DGNRCS_REBAR
{
    CString strName;
    int nNum = 0;
    double dDia = 0;
    double dArea = 0;  // one bar
    double dValue3 = 0;
    double dValue4 = 0;
    double dPosition = 0;  // distance from the face
    double dValue6 = 0;
    double dSpace = 0;  // between centres

    void Init() { *this = {}; }
    void Initialize() { Init(); }
};

// Layer of bars with a fractional count.
struct DGNRCS_REBAR_DBL
{
    CString strName;
    double dDia = 0;
    double dArea = 0;  // one bar
    double dValue3 = 0;
    double dValue4 = 0;
    double dPosition = 0;
    double dNum = 0;
    double dSpace = 0;

    void Init() { *this = {}; }
    void Initialize() { Init(); }
};

// Slab bars: one bar, or two that alternate, each then at twice the spacing of the pair.
struct DGNRCS_REBAR_SLAB
{
    CString strName;    // of two bars "D10+13"
    double dSpace = 0;  // from one bar to the next
    double dArea = 0;   // one bar, the mean of two
    DGNRCS_REBAR Bar1;
    DGNRCS_REBAR Bar2;  // no name: single bar

    void Initialize() { *this = {}; }
};

struct DGNRCS_SLAB_BAR_SECT
{
    DGNRCS_REBAR_SLAB Bar[3];

    void Initialize() { *this = {}; }
};

// Side shear bar of a wall or beam web, spaced in two directions.
struct DGNRCS_URBW_BAR_SHEAR_SIDE
{
    bool bHost1 = false;
    DGNRCS_REBAR Bar;
    double dSpace1 = 0;
    double dSpace2 = 0;

    void Initialize() { *this = {}; }
};

struct DGNRCS_BAR_DATA
{
    double dArea = 0;
    double dDia = 0;
    double dDepth = 0;  // below the extreme compression fibre
    double dX = 0;
    double dY = 0;
    double dStrain = 0;
    double dForce = 0;
    bool bFlag = false;

    void Initialize() { *this = {}; }
};

// Bar or bar group of the prestressed-concrete and crack checks.
struct DGN_RBAR_CRC
{
    CString strName;
    double dArea = 0;
    double dDia = 0;
    double dX = 0;  // from the centroid
    double dY = 0;
    int nType = 0;  // 1 girder, 2 slab
};

// P-M curves and checks

// Design forces of a column, axial compression positive.
struct _UMD_RC_FORCE
{
    double dPu = 0;
    double dMu = 0;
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
    int nKind = 1;  // 3 with the results of the bars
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
    int nValue2 = 0;    // symmetry type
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
    int nKind = 1;    // 1 nominal strengths, else design strengths
    int nValue1 = 0;  // divisions per quadrant
    int nValue2 = 0;  // symmetry type
    CArray<_UMD_PMCV_DATA_POLY> arPoly;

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
    int nRhoType = 0;  // 0 smallest, 1 largest, 2 their mean, 3 dRho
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

// Two-way shear strength of the concrete.
struct DGNCALC_CONC_VC_2WAY
{
    int nDgnCode = 0;
    double dFck = 0;
    double dAux = 0;
    double dEffDepth = 0;
    double dBo = 0;      // perimeter of the critical section
    double dAlphas = 0;  // location of the column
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
