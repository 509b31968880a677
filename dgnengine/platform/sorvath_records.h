// Plain records of points, meshes, general sections, their bars, stiffeners and properties.
// A new record is in its reset state; Initialize returns it there.
#pragma once

#include <cmath>

#include "platform/mfc.h"
#include "platform/shape_index.h"
#include "platform/unit_index.h"

// --- Points, lines, polygons ---------------------------------------------------------------------

// Points are equal when every coordinate agrees within 1e-7.
struct T_POINT2D
{
    double x = 0.0, y = 0.0;

    T_POINT2D() = default;
    T_POINT2D(double px, double py) : x(px), y(py) {}
    void Set(double px, double py) { *this = T_POINT2D(px, py); }
    bool IsSame(const T_POINT2D& other, double tol) const
    {
        return std::fabs(x - other.x) <= tol && std::fabs(y - other.y) <= tol;
    }
    bool operator==(const T_POINT2D& other) const { return IsSame(other, 1e-7); }
};

struct T_POINT3D
{
    double x = 0.0, y = 0.0, z = 0.0;

    T_POINT3D() = default;
    T_POINT3D(double px, double py, double pz) : x(px), y(py), z(pz) {}
    void Set(double px, double py, double pz) { *this = T_POINT3D(px, py, pz); }
    bool IsSame(const T_POINT3D& other, double tol) const
    {
        return std::fabs(x - other.x) <= tol && std::fabs(y - other.y) <= tol &&
               std::fabs(z - other.z) <= tol;
    }
    bool operator==(const T_POINT3D& other) const { return IsSame(other, 1e-7); }
};

using T_POLYGON2D = CArray<T_POINT2D>;

struct T_COMPLEX_POLYGON2D
{
    T_POLYGON2D Outer;
    CArray<T_POLYGON2D> arInner;

    T_COMPLEX_POLYGON2D& Initialize() { return *this = T_COMPLEX_POLYGON2D(); }
};

// Point and line of the polygon slicer; z is not read.
class DGL_3dp
{
public:
    DGL_3dp() = default;
    DGL_3dp(double x, double y, double z = 0.0) : m_x(x), m_y(y), m_z(z) {}
    void Set(double x, double y, double z) { *this = DGL_3dp(x, y, z); }
    double x() const { return m_x; }
    double y() const { return m_y; }
    double z() const { return m_z; }

private:
    double m_x = 0.0, m_y = 0.0, m_z = 0.0;
};

struct DGL_Line3d
{
    DGL_3dp ptStart, ptEnd;
};

struct CDgnPoint
{
    int32_t nNo = 0;
    double x = 0.0, y = 0.0;
};

// Unit system; at reset mm and N.
struct T_DGN_UNIT_INDEX
{
    int32_t nHost1 = 1, nHost2 = 1;
    int32_t nLength = LengthIndex::Mm;
    int32_t nForce = ForceIndex::N;
    int32_t nHost5 = 0, nHost6 = 0;

    T_DGN_UNIT_INDEX& Initialize() { return *this = T_DGN_UNIT_INDEX(); }
    int32_t& operator[](int i)
    {
        int32_t* const fields[] = {&nHost1, &nHost2, &nLength, &nForce, &nHost5, &nHost6};
        if (i < 0 || i > 5) throw std::invalid_argument("T_DGN_UNIT_INDEX: index");
        return *fields[i];
    }
    int32_t operator[](int i) const { return T_DGN_UNIT_INDEX(*this)[i]; }
};

// --- Meshes --------------------------------------------------------------------------------------

struct T_MESH_NODE_D
{
    double x = 0.0, y = 0.0, z = 0.0;
    uint32_t nNo = 0;
};

struct T_MESH_ELEM_D
{
    uint32_t nGroup = 0;
    uint32_t nNo = 0;
    CArray<uint32_t> aNode;  // positions in the node list, from 0
};

struct T_AUTO_MESH_D
{
    CArray<T_MESH_NODE_D> arNode;
    CArray<T_MESH_ELEM_D> arElem;

    T_AUTO_MESH_D& Initialize() { return *this = T_AUTO_MESH_D(); }
};

// --- Section properties --------------------------------------------------------------------------

// Properties of one section: y runs to the right, z up. Consistent units of length.
struct DGN_SECT_STIFFNESS
{
    double dArea = 0.0;
    double dCentY = 0.0, dCentZ = 0.0;  // centroid in the outline's coordinates
    double dInertiaY = 0.0;             // bending about the horizontal axis
    double dInertiaZ = 0.0;             // bending about the vertical axis
    double dRadiusY = 0.0, dRadiusZ = 0.0;
    double dShearArea1 = 0.0, dShearArea2 = 0.0;  // across, up; not reduced
    double dTorsion = 0.0;
    double dDistPosY = 0.0, dDistNegY = 0.0;    // centroid to the right, left fibre
    double dDistPosZ = 0.0, dDistNegZ = 0.0;    // centroid to the top, bottom fibre
    double dValue15 = 0.0, dValue16 = 0.0;      // greatest Q/b: vertical, horizontal shear
    double dAreaX = 0.0;                        // area weighted for axial stiffness
    double dStressY[4] = {}, dStressZ[4] = {};  // stress points from the centroid
    double dRadiusMin = 0.0;                    // least radius of gyration
    double dPlasticY = 0.0, dPlasticZ = 0.0;    // plastic section moduli
    double dModulusY = 0.0, dModulusZ = 0.0;    // elastic section moduli
    double dPeriIn = 0.0, dPeriOut = 0.0;       // perimeters
    double dValue33 = 0.0;
    double dWarping = 0.0;
    double dValue35 = 0.0, dValue36 = 0.0, dValue37 = 0.0;
    double dPlasticAxis = 0.0;  // height above the bottom fibre of the axis that halves the area
    double dValue39 = 0.0;

    DGN_SECT_STIFFNESS& Initialize() { return *this = DGN_SECT_STIFFNESS(); }

    // Distances to the extreme fibre that turn dInertiaY and dInertiaZ into section moduli.
    double FibreY() const { return dDistPosZ > dDistNegZ ? dDistPosZ : dDistNegZ; }
    double FibreZ() const { return dDistPosY > dDistNegY ? dDistPosY : dDistNegY; }
};

// Properties of a prestressed-concrete section: the first fourteen of DGN_SECT_STIFFNESS, in their order.
struct DGN_SPSC_SECT_STIFFNESS
{
    double dValue[14] = {};

    void ResetSectStiffnessBlock() { *this = DGN_SPSC_SECT_STIFFNESS(); }
};

// --- Stiffeners ----------------------------------------------------------------------------------

struct DGN_GSEC_VERTEX
{
    double dX = 0.0, dY = 0.0;

    DGN_GSEC_VERTEX& Initialize() { return *this = DGN_GSEC_VERTEX(); }
};

struct ST_STIFF_SHAPE_D
{
    CString strName;
    int32_t nType = 0;
    double dDim[10] = {};
    DGN_SECT_STIFFNESS Stiffness;

    ST_STIFF_SHAPE_D& Initialize() { return *this = ST_STIFF_SHAPE_D(); }
};

// One stiffener of a plate.
struct ST_STIFF_PROFILE_D
{
    int32_t nHost = 0;
    CString strHost;
    double dSpacing = 0.0;  // from the previous stiffener, of the first from the plate's start edge
    int32_t nShape = 0;     // index in the section's list of shapes
    bool bHost = true;
    DGN_GSEC_VERTEX vtxHost[30];

    ST_STIFF_PROFILE_D& Initialize() { return *this = ST_STIFF_PROFILE_D(); }
};

// Stiffeners of a section by side: webs 0 and 1, top flange 2, bottom flange 3. The order of the
// side fields is 0, 1, 3, 2.
struct ST_SECT_STIFF_D
{
    int32_t nHost = 0;
    int32_t nCount0 = 0, nCount1 = 0, nCount3 = 0, nCount2 = 0;
    CArray<ST_STIFF_SHAPE_D> arShape;
    CArray<ST_STIFF_PROFILE_D> arSide0, arSide1, arSide3, arSide2;

    ST_SECT_STIFF_D& Initialize() { return *this = ST_SECT_STIFF_D(); }
};

struct ST_SECT_STIFF_POS_D
{
    int32_t nHost = 0;
    CString strName;

    ST_SECT_STIFF_POS_D& Initialize() { return *this = ST_SECT_STIFF_POS_D(); }
};

struct ST_SECT_RIVET_POS_D
{
    int32_t nHost = 0;
    double dHost[3] = {};

    ST_SECT_RIVET_POS_D& Initialize() { return *this = ST_SECT_RIVET_POS_D(); }
};

struct ST_SECT_SOD_STIFF_DATA_D
{
    bool bHost = false;
    double dHost = 0.0;
    CString strHost1;
    int32_t nHost1 = 0;
    CString strHost2;
    int32_t nHost2 = 0;

    ST_SECT_SOD_STIFF_DATA_D& Initialize() { return *this = ST_SECT_SOD_STIFF_DATA_D(); }
};

struct ST_SECT_SOD_STIFF_SUB_D
{
    double dHost1 = 0.0;
    CString strName;
    double dHost2 = 0.0;
    CArray<ST_SECT_SOD_STIFF_DATA_D> arData;

    ST_SECT_SOD_STIFF_SUB_D& Initialize() { return *this = ST_SECT_SOD_STIFF_SUB_D(); }
};

// Effective-section data that Calc_SectRegular can take; none is in use.
struct ST_SECT_EFF_INFO_D
{
};

// --- General sections ----------------------------------------------------------------------------

struct DGN_GSEC_POLYGON
{
    CArray<DGN_GSEC_VERTEX> arVertex;
    int32_t nKind = 0;     // material
    double dFactor = 1.0;  // weight of the polygon in weighed section properties

    DGN_GSEC_POLYGON& Initialize() { return *this = DGN_GSEC_POLYGON(); }

    // Extents; all 0 without a vertex.
    PLATFORM_API void GetMaxMin(double& maxX, double& minX, double& maxY, double& minY) const;
    // Turns all vertices about the origin, degrees counter-clockwise; quarter turns are exact.
    PLATFORM_API void Rotate(double degrees);
};

// Where a plate lies.
namespace PlateLineType {
enum : int
{
    Centred = 1,  // on its line
    Left,
    Right,
};
}  // namespace PlateLineType

// A plate between two vertices of the polygon that goes with the lines.
struct DGN_GSEC_LINE
{
    int32_t nStartVertex = 0, nEndVertex = 0;
    double dThick = 0.0;
    int32_t nLineType = 0;  // a PlateLineType
    double dValue1 = 0.0, dValue2 = 0.0;

    DGN_GSEC_LINE& Initialize() { return *this = DGN_GSEC_LINE(); }
};

// The same plate with its end points.
struct DGN_GSEC_VERTEXLINE
{
    DGN_GSEC_VERTEX vtxStart, vtxEnd;
    double dThick = 0.0;
    int32_t nLineType = 0;

    DGN_GSEC_VERTEXLINE& Initialize() { return *this = DGN_GSEC_VERTEXLINE(); }
};

struct DGN_GSEC_PART
{
    DGN_SECT_STIFFNESS Stiff[2];
    double dHost[4] = {};
    double Block1[2] = {}, Block2[2] = {};

    DGN_GSEC_PART& Initialize() { return *this = DGN_GSEC_PART(); }
};

// DGN_GSEC_SHAPE_D::nKindA.
namespace SectionKind {
enum : int
{
    Regular = 1,
    Composite,
    General,
    Prestressed = 11,
};
}  // namespace SectionKind

struct DGN_GSEC_SHAPE_D
{
    int32_t nKindA = SectionKind::Regular;
    int32_t nKindB = 1;
    CString strShapeName;  // see ShapeIndex
    double dDim[60] = {};  // by ShapeDim
    double dHost[16] = {};
    double dCentX = 0.0, dCentY = 0.0;  // reference point
    int32_t nHost[4] = {};
    bool bHost1 = false;
    CArray<DGN_GSEC_VERTEX> arVertex;
    CArray<DGN_GSEC_POLYGON> arOuterPolygon, arInnerPolygon;  // outlines and holes
    CArray<DGN_GSEC_LINE> arLine;
    CArray<DGN_GSEC_POLYGON> arCoreOuter, arCoreInner;    // confined core, in the same coordinates
    CArray<DGN_GSEC_POLYGON> arSteelOuter, arSteelInner;  // encased steel

    double dHost2[2] = {};
    bool bHost2 = true, bHost3 = false;
    double dHost3[3] = {};
    int32_t nHost2 = 0;
    bool bHost4 = true;
    int32_t nHost3 = 0;
    CArray<DGN_GSEC_PART> arPart;
    struct
    {
        double dHost[4] = {};
        CArray<ST_STIFF_SHAPE_D> arShape;
        CArray<ST_SECT_SOD_STIFF_SUB_D> arSub;
    } Stiffener1;
    struct
    {
        double dHost[4] = {};
        int32_t nHost1 = 1, nHost2 = 1;
        CArray<ST_STIFF_SHAPE_D> arShape;
        CArray<ST_SECT_STIFF_POS_D> arPos;
        CArray<ST_SECT_RIVET_POS_D> arRivet;
    } Stiffener2;
    double dHost4 = 0.0;
    CArray<double> arHost;
    int32_t nHost4 = 0;
    double dHost5[4] = {};
    double dHost6 = 0.0;

    DGN_GSEC_SHAPE_D& Initialize() { return *this = DGN_GSEC_SHAPE_D(); }
};

// --- Bars of general sections --------------------------------------------------------------------

// One layer of a beam; of two bar sizes the first half takes the first.
struct DGN_GSEC_MBAR_BEAM
{
    double dCount = 0.0;
    double dDepth = 0.0;  // from the section's face to the bar centres
    double dArea1 = 0.0, dArea2 = 0.0;
    double dDia1 = 0.0, dDia2 = 0.0;
    double dHost = 0.0;

    DGN_GSEC_MBAR_BEAM& Initialize() { return *this = DGN_GSEC_MBAR_BEAM(); }
};

// The groups of a row of column bars. A count is that of ONE line; its like on the other faces has as many.
namespace ColumnBarGroup {
enum : int
{
    TopAndBottom,            // end bars included
    Sides,                   // rectangle and box: between the corner bars
    Ring = TopAndBottom,     // disc and pipe: all bars, the first at the top
    Chamfers = Sides,        // octagons: between the end bars of the faces
    RoundEnds = Sides,       // tracks: between the straight lines
    OctagonSides = 2,        // end bars included
    FlatEnd = OctagonSides,  // half track: between the corner bars
    Count,
};
}  // namespace ColumnBarGroup

// The two sizes that alternate in a group; a second one without values is as the first.
namespace AlternateBar {
enum : int
{
    First,
    Second,
};
}  // namespace AlternateBar

// One row of a regular column, by ColumnBarGroup and AlternateBar. A group needs count, diameter and area (of
// one bar); without any of them it has no bars.
struct DGN_GSEC_MBAR_COLUMN
{
    int32_t nCount[3] = {};  // of ONE face
    double dDepth = 0.0;     // from the section's face to the bar centres
    double dDia[3][2] = {};
    double dArea[3][2] = {};

    DGN_GSEC_MBAR_COLUMN& Initialize() { return *this = DGN_GSEC_MBAR_COLUMN(); }
};

// One bar at a position.
struct DGN_GSEC_MBAR_ZUV
{
    double dX = 0.0, dY = 0.0;
    double dDia = 0.0, dArea = 0.0;
    int32_t nMatlId = 0;      // of the bar
    int32_t nConcMatlId = 0;  // of the concrete around it

    DGN_GSEC_MBAR_ZUV& Initialize() { return *this = DGN_GSEC_MBAR_ZUV(); }
};

struct DGN_GSEC_MBAR_PSC
{
    CString strName;
    double dX = 0.0, dY = 0.0;
    double dDia = 0.0, dArea = 0.0;

    DGN_GSEC_MBAR_PSC& Initialize() { return *this = DGN_GSEC_MBAR_PSC(); }
};

struct DGN_GSEC_REBAR_BEAM
{
    int32_t nHost = 0;
    CArray<DGN_GSEC_MBAR_BEAM> arTop, arBot;
    double dHost = 0.0;
    struct
    {
        int32_t nHost = 0;
        double dLeg = 0.0, dSpacing = 0.0, dArea = 0.0;
        double dHost[4] = {};
    } Tie;
    double dHost2[6] = {};

    DGN_GSEC_REBAR_BEAM& Initialize() { return *this = DGN_GSEC_REBAR_BEAM(); }
};

struct DGN_GSEC_REBAR_COLUMN
{
    CArray<DGN_GSEC_MBAR_COLUMN> arRow;  // regular sections
    int32_t nHost = 0;
    CArray<DGN_GSEC_MBAR_ZUV> arBar;  // general sections
    struct
    {
        int32_t nLeg[2] = {};
        double dSpacing = 0.0, dArea = 0.0, dHost = 0.0;
    } Tie;

    DGN_GSEC_REBAR_COLUMN& Initialize() { return *this = DGN_GSEC_REBAR_COLUMN(); }
};

struct DGN_GSEC_REBAR_PSC
{
    CArray<DGN_GSEC_MBAR_PSC> arBar;
    struct
    {
        bool bUse = false;
        double dSpacing = 0.0, dArea = 0.0;
    } Tie;
    bool bHost = false;

    DGN_GSEC_REBAR_PSC& Initialize() { return *this = DGN_GSEC_REBAR_PSC(); }
};
