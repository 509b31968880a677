// The request for a group of fillet welds at a member's end, and the group.
#pragma once

#include "keldra/dgnstl_records.h"
#include "keldra/keldra_layout_records.h"

// The positions that can be welded, by the member's shape. A pipe has the one ring.
namespace WeldAtH {
enum : int
{
    Top,
    UnderTopLeft,
    UnderTopRight,
    WebLeft,
    WebRight,
    OverBottomLeft,
    OverBottomRight,
    Bottom
};
}  // namespace WeldAtH

namespace WeldAtBox {
enum : int
{
    Top,
    Left,
    Right,
    Bottom
};
}  // namespace WeldAtBox

namespace WeldAtChannel {
enum : int
{
    Top,
    UnderTop,
    WebBack,
    WebInside,
    OverBottom,
    Bottom
};
}  // namespace WeldAtChannel

namespace WeldAtAngle {
enum : int
{
    UprightBack,
    UprightInside,
    FlatBack,
    FlatInside
};
}  // namespace WeldAtAngle

// Standard sets of those positions.
namespace WeldSetOfH {
enum : int
{
    WebAndUpperFaces,
    WebAndLowerFaces,
    WebAndOuterFaces,
    WebAndInnerFaces,
    Web,
    OuterFaces,
    AllRound
};
}  // namespace WeldSetOfH

namespace WeldSetOfBox {
enum : int
{
    TopAndBottom,
    Sides,
    AllButLeft,
    AllButRight,
    AllRound
};
}  // namespace WeldSetOfBox

namespace WeldSetOfChannel {
enum : int
{
    Outside,
    AllButBack,
    Inside,
    AllRound
};
}  // namespace WeldSetOfChannel

namespace WeldSetOfAngle {
enum : int
{
    Backs,
    Insides,
    Upright,
    AllRound  // as is the next value
};
}  // namespace WeldSetOfAngle

struct DGNSTL_USWE_POSITION
{
    static constexpr int kCount = 15;

    bool bByPosition = false;  // the positions are named one by one, not by a set
    int32_t nType = 0;         // the set; 0 for a pipe
    bool bOn[kCount] = {};
    bool bLengthGiven[kCount] = {};  // with bByPosition: the weld is no longer than dLength
    double dValue[kCount] = {};      // the host's lengths
    double dLength[kCount] = {};
};

struct DGNSTL_USWE_SIZE
{
    double dLeg = 0.0;
    double dHost1 = 0.0, dHost2 = 0.0;
    int32_t nHost1 = 0;
};

namespace WeldType {
enum : int
{
    ToPlate,  // around the member, on a part of the given thickness; as is every unlisted value
    ClipAngle,
    ToFlange  // around the member, on the flange of the connected section
};
}  // namespace WeldType

struct DGNSTL_USWE
{
    int32_t nCode = 0;
    CString strSectDB;  // of a member from a section database
    int32_t nType = WeldType::ToPlate;
    DGNSTL_SECTION Member;  // "L", "C", "H", "B" or "P", with its dimensions; for clip angles "C", "H" or "B"
    DGNSTL_SECTION Angle;
    double dAngleLength = 0.0;  // needed; cut to what the member's web has room for
    uint32_t nAngleCount = 0;   // 1 or 2
    bool bAngleToBase = false;  // the angles' welds to the connected part, not those to the member
    DGNSTL_SECTION Connected;
    double dConnectedThick = 0.0;
    double dAngleEndX = 0.0;      // where an angle's welds to the member end, from the angle's heel
    DGNSTL_USWE_SIZE FlangeWeld;  // lines along x, the ring of a pipe, clip angles to the base
    DGNSTL_USWE_SIZE WebWeld;     // lines along y, clip angles to the member
    DGNSTL_USWE_POSITION Position;

    DGNSTL_USWE& Init() { return *this = DGNSTL_USWE(); }
};

// One straight weld, along the middle of its throat.
struct STL_WELD1
{
    WELD_POINT Start, EffStart, EffEnd, End, Centre;
    double dLeg = 0.0;
    double dThroat = 0.0;
    double dEffLength = 0.0;  // 0 for a weld too short to count
    double dArea = 0.0;
};

// Places in STL_WELD::Property. The others are 0; the ring of a pipe has those of a section too.
namespace WeldProperty {
enum : int
{
    Area,
    CentroidX,
    CentroidY,
    Ix,  // about the axes through the MEMBER'S centroid; of clip angles through the origin of their lines
    Iy,
    ShearAreaX = 7,  // 5/6 of the lines along x
    ShearAreaY,
    Xmax = 10,
    Xmin,
    Ymax,
    Ymin,
    // About the group's own axes along x and y, WITHOUT PRODUCT OF INERTIA: round an angle a moment gives 160
    // for 210 N/mm². The farthest line end counts, not the weld's face: across a thin web with a weld on each
    // side they are 1.3 to 1.7 times too large.
    Sx = 27,
    Sy,
    Torsion = 34  // of the lines as open thin strips; of a ring its polar moment
};
}  // namespace WeldProperty

struct STL_WELD
{
    CArray<STL_WELD1> arLine;
    DGNSTL_PROPERTY Property;
    DGNSTL_USWE_POSITION Position;  // those that are welded
    double dCornerDistance = 0.0;   // from the origin to the NEAREST corner of the extents

    STL_WELD& Init() { return *this = STL_WELD(); }
};
