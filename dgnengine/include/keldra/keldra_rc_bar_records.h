// Bars of concrete members: single bars, groups, layers and layouts. Values are in the units of the design
// code.
#pragma once

#include "platform/mfc.h"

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
