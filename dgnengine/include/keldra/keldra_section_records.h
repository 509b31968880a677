// Records of plate-assembled sections: plate lines and their chains, stiffeners, design lines, and the
// properties of sections made of several materials. Consistent units of length.
#pragma once

#include "platform/sorvath_records.h"

// --- Section properties of parts -------------------------------------------------------------------

struct S_SECT_STIFF_BASE
{
    DGN_SECT_STIFFNESS Stiffness;
    double dCenY = 0.0, dCenZ = 0.0;  // centroid in the frame that all parts of the section share
};

// One part, alone and with what lies in it.
struct S_SECT_PROP_BASE
{
    S_SECT_STIFF_BASE Part, Rebar, Tendon, TendonRebar;
};

// A bar; its position is measured from the part's left and bottom fibre.
struct S_GSEC_RBAR
{
    double dDia = 0.0, dArea = 0.0;
    double dPosY = 0.0, dPosZ = 0.0;
    double dElastic = 0.0;
    double dMatValue = 0.0;  // weighs the area for axial stiffness
    double dPoisson = 0.0;
};

// A tendon, positioned like a bar. Without bFlag, or with kind 1 and both options 1, its duct is a hole and
// its steel doesn't count.
struct S_GSEC_TNDN
{
    bool bFlag = false;  // grouted
    int32_t nKind = 0;   // 2 is not counted
    int32_t nOpt1 = 0, nOpt2 = 0;
    double dValue = 0.0;
    double dDuctDia = 0.0, dArea = 0.0;
    double dPosY = 0.0, dPosZ = 0.0;
    double dElastic = 0.0, dMatValue = 0.0, dPoisson = 0.0;
};

struct S_SECT_PART_D
{
    S_SECT_STIFF_BASE Base;  // gross properties
    double dElastic = 0.0, dPoisson = 0.0, dMatValue = 0.0;
    CArray<S_GSEC_RBAR> arRebar;
    CArray<S_GSEC_TNDN> arTendon;
};

// A section of several parts, in the order in which they are built.
struct S_SECT_INFO_D
{
    S_SECT_STIFF_BASE Base;     // whole section; its stress points, dCenY and dCenZ are read
    CArray<int32_t> arPartAux;  // one entry per part
    CArray<S_SECT_PART_D> arPart;
};

// One entry per part.
struct S_SECT_COMP_PROP
{
    CArray<S_SECT_STIFF_BASE> arStiff;
};

// Composite properties of the bare parts, with bars, with tendons, with both.
struct S_SECT_PROP_D
{
    S_SECT_COMP_PROP Part, Rebar, Tendon, TendonRebar;
};

// --- Combined shapes -------------------------------------------------------------------------------

struct DGN_REDO_SECT_STIFF
{
    double dArea = 0.0;
    double dInertiaY = 0.0, dInertiaZ = 0.0;
    double dModulusY = 0.0, dModulusZ = 0.0;
    double dRadiusY = 0.0, dRadiusZ = 0.0;

    DGN_REDO_SECT_STIFF& Initialize() { return *this = DGN_REDO_SECT_STIFF(); }
};

// DGN_REDO_SECT_PROP_D::nKind.
namespace CombinedShape {
enum : int
{
    First = 1,
    Second,
    Both,
};
}  // namespace CombinedShape

struct DGN_REDO_SECT_PROP_D
{
    int32_t nKind = 0;
    CString strShape1, strShape2;
    double dDim1[8] = {}, dDim2[8] = {};
    double dRatio = 0.0;  // divides the second shape's excess over the first
    double dValue20 = 0.0, dValue21 = 0.0, dValue22 = 0.0;
    double dFactor = 0.0;  // weighs the excess
    // Both REQUIRED for CombinedShape::Both: a metre in the unit of length, 1000 for mm. Without them area
    // and inertias are that many times too large.
    double dDivisor1 = 0.0, dDivisor2 = 0.0;
};

// --- Stiffeners ------------------------------------------------------------------------------------

// Cross-section of a stiffener. Flat bar: height, thickness. T: height, width of the outer part, width of
// the part on the plate, thickness of the outer part. U-rib: dimensions of the shape "URIB".
struct T_DGN_STFN_SUB_TYPE_SSM
{
    int32_t nType = 0;  // 0 flat bar, 1 T, 2 U-rib
    double dDim[20] = {};

    T_DGN_STFN_SUB_TYPE_SSM& Initialize() { return *this = T_DGN_STFN_SUB_TYPE_SSM(); }
};
using T_GLINE_SHAPE_STFN_DE = T_DGN_STFN_SUB_TYPE_SSM;

// Where a group of stiffeners is measured from.
namespace StiffenerStart {
enum : int
{
    LineStart,
    Centred,
    LineEnd,
};
}  // namespace StiffenerStart

// Of its line.
namespace StiffenerSide {
enum : int
{
    Left,
    Right,
    Both,
};
}  // namespace StiffenerSide

// Equal stiffeners on some plate lines.
struct T_DGN_STFN_SUB_SSM
{
    int32_t nId = 0;
    int32_t nPosType = StiffenerStart::LineStart;
    int32_t nSide = StiffenerSide::Left;
    double dOffset = 0.0;
    int32_t nCount = 0;     // per line
    double dSpacing = 0.0;  // 0 or less: one stiffener per line
    T_DGN_STFN_SUB_TYPE_SSM SubType;
    CArray<int32_t> arLineId;  // numbers of plate lines, from 1
};

struct T_DGN_STFN_SSM_D
{
    CArray<T_DGN_STFN_SUB_SSM> arSub;
};

// A stiffener of a section from the database.
struct T_DGN_STFN_DB
{
    int32_t nSide = 0;  // as in its group
    double dPosition = 0.0;
    T_DGN_STFN_SUB_TYPE_SSM SubType;
    DGN_SECT_STIFFNESS Stiffness;
};

// Stiffeners of one plate.
struct T_DGN_STFN_INFO
{
    CArray<T_DGN_STFN_DB> arStiffener;
};

struct T_STFN_DIV_INFO_DE
{
    CArray<DGN_GSEC_LINE> arLine;
    CArray<int32_t> arId;
};

// Plate lines cut by their stiffeners. A stiffener is known by the vertex on the plate where it stands.
struct T_GLINE_DIV_DE
{
    // By plate line: its pieces, none when it is not cut, and the stiffeners on it.
    CMap<int, int&, T_STFN_DIV_INFO_DE, T_STFN_DIV_INFO_DE&> mapLineDiv{10};
    // By stiffener: its own design lines and its cross-section.
    CMap<int, int&, T_STFN_DIV_INFO_DE, T_STFN_DIV_INFO_DE&> mapStiffLine{10};
    CMap<int, int&, T_GLINE_SHAPE_STFN_DE, T_GLINE_SHAPE_STFN_DE&> mapStiffShape{10};

    T_GLINE_DIV_DE& Initialize() { return *this = T_GLINE_DIV_DE(); }
};

struct T_GLINE_ID_DE
{
    CArray<int32_t> arLineId;
};

// One stiffener on a run of plates.
struct T_GLINE_STIFFENER_DE
{
    T_GLINE_SHAPE_STFN_DE SubType;
    int32_t nStiffenerId = 0;   // vertex where it stands
    int32_t nSecondVertex = 0;  // other foot of a U-rib
    CArray<int32_t> arLineId;   // its design lines
    DGN_SECT_STIFFNESS Stiffness;
};

// --- Plate lines -----------------------------------------------------------------------------------

// A general section as plates.
struct T_GENL_DATA_DE
{
    CArray<DGN_GSEC_POLYGON> arPolygon;  // outlines
    DGN_GSEC_POLYGON LinePoly;           // vertices of the lines
    double dValueA1 = 0.0, dValueA2 = 0.0, dValueB1 = 0.0, dValueB2 = 0.0;
    CArray<DGN_GSEC_LINE> arLine;

    T_GENL_DATA_DE& Initialize() { return *this = T_GENL_DATA_DE(); }
};
using T_GSEC_OUTLINE_D = T_GENL_DATA_DE;

// A chain of lines between two vertices, or the lines that meet at one vertex.
struct T_GLINE_BASE_DE
{
    int32_t nId = 0;
    double dLength = 0.0, dMinThick = 0.0;
    double dStartX = 0.0, dStartY = 0.0, dEndX = 0.0, dEndY = 0.0;
    int32_t nFirstId = 0, nLastId = 0;
    int32_t nStartVertex = 0, nEndVertex = 0;
    CArray<int32_t> arLineId;
    int32_t nFlag = 0;
};

// A run of chains with its stiffeners.
struct T_GLINE_DST_DE
{
    int32_t nId = 0;
    CString strName;
    double dLength = 0.0, dMinThick = 0.0;
    double dStartX = 0.0, dStartY = 0.0, dEndX = 0.0, dEndY = 0.0;
    int32_t nFlag = 0;
    CArray<T_GLINE_BASE_DE> arBase;
    CArray<T_GLINE_STIFFENER_DE> arStiffener;
};

// --- Plate groups and design lines -----------------------------------------------------------------

// T_DGN_GRPD_SUB_SSM::nKind.
namespace GroupPartKind {
enum : int
{
    Upper,
    Web,
    Lower,
};
}  // namespace GroupPartKind

// nKind of the parts in design lines and runs.
namespace LinePartKind {
enum : int
{
    Upper,
    Lower,
    Web,
};
}  // namespace LinePartKind

struct T_DGN_GRPD_SUB_SSM
{
    int32_t nId = 0;
    CString strName;
    int32_t nKind = GroupPartKind::Upper;
};

// One shape of a group.
struct T_DGN_GRPD_ITEM_SSM
{
    int32_t nId = 0;
    int32_t nSubId = 0;  // its T_DGN_GRPD_SUB_SSM
    CString strName;
    int32_t nShapeSet = 0;     // 0 first list of shapes, else the second
    int32_t nSkip = 0;         // not 0: ignored
    CArray<int32_t> arLineNo;  // numbers of plate lines, from 1
};

struct T_DGN_GRPD_SSM_D
{
    CArray<T_DGN_GRPD_SUB_SSM> arSub;
    CArray<T_DGN_GRPD_ITEM_SSM> arItem;
};

// One shape of a plate group in design lines.
struct T_GLINE_SHAPE_B_DE
{
    CString strName;
    CArray<int32_t> arLineId;
    CArray<int32_t> arStiffenerId;  // vertices where its stiffeners stand
    CMap<int, int&, T_GLINE_ID_DE, T_GLINE_ID_DE&> mapStiffLine{10};
    CMap<int, int&, T_GLINE_SHAPE_STFN_DE, T_GLINE_SHAPE_STFN_DE&> mapStiffShape{10};
};

struct T_GLINE_PART_DE
{
    int32_t nKind = LinePartKind::Upper;
    CString strName;
    CArray<T_GLINE_SHAPE_B_DE> arShapeA, arShapeB;  // outstanding, internal plates
};

// The same part in runs.
struct T_GLINE_PART_DGN_DE
{
    int32_t nKind = 0;
    CString strName;
    double dValue = 0.0;
    double dMinThick = 0.0;
    CArray<T_GLINE_DST_DE> arDstA, arDstB;
    double dValue2 = 0.0, dValue3 = 0.0;
};

struct T_GLINE_INFO_DE
{
    int32_t nId = 0;
    DGN_GSEC_POLYGON InPoly;  // as given
    CArray<DGN_GSEC_LINE> arInLine;
    DGN_GSEC_POLYGON DgnPoly;  // cut at the stiffeners
    CArray<DGN_GSEC_LINE> arDgnLine;
    CArray<T_GLINE_PART_DE> arPart;
};

struct T_GLINE_DGN_D_DE
{
    int32_t nId = 0;
    DGN_GSEC_POLYGON InPoly;
    CArray<DGN_GSEC_LINE> arInLine;
    DGN_GSEC_POLYGON DgnPoly;
    CArray<DGN_GSEC_LINE> arDgnLine;
    DGN_GSEC_POLYGON HostPoly;
    DGN_GSEC_VERTEX vtxHost1, vtxHost2;
    double dHost1 = 0.0, dHost2 = 0.0;
    CArray<T_GLINE_PART_DGN_DE> arPart;

    T_GLINE_DGN_D_DE& Initialize() { return *this = T_GLINE_DGN_D_DE(); }
};
using T_GLINE_DGN_D = T_GLINE_DGN_D_DE;
