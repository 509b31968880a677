// Records of wall groups in plan. Lengths in the caller's unit, angles in degrees.
#pragma once

#include <cstdint>

#include "platform/sorvath_records.h"

// --- Properties and forces -----------------------------------------------------------------------

struct DGN_WG_SECT_D
{
    int64_t nHost1 = 0;
    double ptWall[2][2] = {};  // x and y of the start, then of the end of the centre line
    double dThick = 0;
};

// Places of the three properties of a wall or a group.
namespace WallProperty {
enum : int
{
    Area,
    CentroidX,
    CentroidY,
    Count
};
}  // namespace WallProperty

// Forces of a wall: axis 2 runs from its start to its end, axis 1 to the left of that. In a resultant the
// axes are the global x and y. For a check as one column Mux = -dA1 and Muy = dA2, with its dCentX and dCentY
// at the centroid of the group.
struct DGN_WG_FORC_D
{
    double dP = 0;   // axial, downward positive
    double dA1 = 0;  // two pairs of moments, right-handed about the axes
    double dA2 = 0;
    double dB1 = 0;
    double dB2 = 0;
};

// --- Plan geometry -------------------------------------------------------------------------------

struct DWG_BASIC_INFO
{
    T_POINT2D ptStart, ptEnd;  // centre line
    double dCover = 0;         // from each face to the bar centres
    double dThick = 0;
    CString strBar;        // distributed vertical bars
    double dBarSpace = 0;  // their largest spacing
    int nEndBar = 0;       // at one end, both faces together, the four corner bars of a joint included
    CString strEndBar;
    double dEndBarSpace = 0;
    double dHeight = 0;  // of the whole wall; limits the effective flange width
    double dAngle = 0;   // results: direction in (-180, 180] and length of the centre line
    double dLength = 0;

    void Init() { *this = {}; }
    void Set(double xStart, double yStart, double xEnd, double yEnd, double cover, double thick,
             double barSpace, int endBars, double endBarSpace, double height, const CString& bar,
             const CString& endBar)
    {
        *this = {{xStart, yStart}, {xEnd, yEnd}, cover,       thick,  bar,    barSpace,
                 endBars,          endBar,       endBarSpace, height, dAngle, dLength};
    }
};

// How the distributed bars of a wall are spaced. Any other value counts as FromMiddle.
namespace WallBarLayout {
enum : int
{
    Equal,
    FromEnds,
    FromMiddle
};
}  // namespace WallBarLayout

struct DWG_REBAR
{
    T_POINT2D pt;
    CString strName;
    bool bEndBar = false;  // end bar, or corner bar of a joint

    DWG_REBAR() = default;
    DWG_REBAR(double x, double y, const CString& name, bool endBar) : pt(x, y), strName(name), bEndBar(endBar)
    {
    }
    void Init() { *this = {}; }
};

struct DWG_REBAR_MULTI
{
    CArray<DWG_REBAR> aRebarList;

    void Init() { *this = {}; }
};

// One outline.
struct DWG_WALL_MULTIOUT
{
    CArray<T_POINT2D> aPoint;

    void Init() { *this = {}; }
};

// One edge of an outline.
struct DWG_LINE
{
    T_POINT2D ptStart, ptEnd;
    int64_t nHost1 = 0;

    void Init() { *this = {}; }
};

// --- Working records of the plan geometry --------------------------------------------------------

// A joint of walls.
struct DWG_WALL_INPNT
{
    enum Type : int
    {
        EndJoint,
        TJoint,
        Crossing
    };
    // Where on a wall the joint lies.
    enum Place : int
    {
        AtStart,
        AtEnd,
        Inside
    };

    int nType = EndJoint;
    bool bFlag = true;
    T_POINT2D pt;
    CArray<int> aJointWall;  // the first two give the zone, the first owns the bars
    CArray<int> aJointEnd;   // the Place for each of them
    T_POLYGON2D zone;        // the concrete that the two walls share
    DWG_REBAR_MULTI bars;    // at the corners of the zone

    void Init() { *this = {}; }
};

// The rectangle of a wall, counter-clockwise from the right face at its start.
struct DWG_WALL_PNT
{
    T_POINT2D ptCorner1, ptCorner2, ptCorner3, ptCorner4;
    CArray<DWG_WALL_MULTIOUT> aOutline;  // the whole rectangle, then the pieces between the joint zones
    DWG_REBAR_MULTI bars;                // of the pieces

    void Init() { *this = {}; }
};

// The same rectangle, one wall length longer at each end.
struct DWG_WALL_PNT_EXT
{
    T_POINT2D ptCorner1, ptCorner2, ptCorner3, ptCorner4;

    void Init() { *this = {}; }
};

// A station along a wall.
struct DWG_PNT_INFO
{
    bool bActive = false;  // flanges start here
    int nJoint = -1;       // -1: a free end
    T_POINT2D pt;

    void Init() { *this = {}; }
    void Set(bool active, int joint, const T_POINT2D& point) { *this = {active, joint, point}; }
};

// A wall in one direction of bending.
struct DWG_EFFAREA_INFO
{
    DWG_PNT_INFO start, end;
    CArray<DWG_PNT_INFO> aStation;
    bool bWeb = false;

    void Init() { *this = {}; }
};
