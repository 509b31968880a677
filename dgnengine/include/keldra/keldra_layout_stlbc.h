// High-tension bolts of the splice of an H, channel or pipe member.
// Limits: docs/limits.md, "Bolts and layouts".
#pragma once

#include "keldra/dgnstl_records.h"
#include "keldra/keldra_bolt_tool.h"
#include "keldra/keldra_layout_common.h"

namespace SpliceType {
enum : int
{
    FlangesAndWeb,  // as is every value but WebOnly
    WebOnly = 2
};
}  // namespace SpliceType

namespace BoltHole {
enum : int
{
    Round,  // as is every value but the two slots
    ShortSlot = 2,
    LongSlot
};
}  // namespace BoltHole

namespace SlotLength {
enum : int
{
    BeyondHole,
    Total
};
}  // namespace SlotLength

// x runs across a splice plate, y along the member.
struct DGNSTL_USBC
{
    int32_t nType = SpliceType::FlangesAndWeb;
    int64_t nHost1 = 0, nHost2 = 0;
    DGNSTL_SECTION Section;  // "H", "C" or "P"; all three are laid out as an H
    CString strHost1;
    CString strBolt;  // "M20"
    // The user's distances, NEEDED while their automatic flag is off, as it is at first: without them M20
    // bolts stand 25 mm apart, on the edge of their plate.
    double dSpaceX = 0.0, dSpaceY = 0.0;
    double dEdgeX = 0.0, dEdgeY = 0.0;
    double dGap = 0.0;
    double dHost1 = 0.0;
    bool bAutoSpace = false;
    bool bAutoEdge = false;
    bool bAutoGap = false;
    double dDia = 0.0;  // 0: as GetHTBoltDia has it for strBolt; REQUIRED for a name that it lacks
    // Both are kept free at either side of the web plate where it meets the inner flange plates.
    double dWebClearanceA = 0.0, dWebClearanceB = 0.0;
    int64_t nHost3 = 0;
    int32_t nHole = BoltHole::Round;
    int32_t nSlotLength = SlotLength::BeyondHole;
    double dHoleWidth = 0.0;
    double dSlotLength = 0.0;
    bool bFlangeSlotAlongY = false;
    bool bWebSlotAlongY = false;
    // A plate of thickness 0 is not there. The others limit the edge distances to 12 times their thickness.
    int64_t nWebBolts = 0;  // at least 2
    double dWebPlateThick = 0.0;
    int64_t nFlangeBolts = 0;  // of one flange, at least 2; an odd number counts as one more
    double dOuterPlateThick = 0.0;
    double dInnerPlateThick = 0.0;

    DGNSTL_USBC& Init() { return *this = DGNSTL_USBC(); }
};

// Distances and size of the plate of a bolt group.
struct HTBOLT_PLATE
{
    double dSpaceX = 0.0, dSpaceY = 0.0;  // those that the layout started from; the lists have the final ones
    double dEdgeX = 0.0, dEdgeY = 0.0;
    double dGap = 0.0;
    double dWidth = 0.0, dLength = 0.0;
    double dFlangeHalfWidth = 0.0, dFlangeLength = 0.0;  // the flange group on one side of the web
    double dTransverse = 0.0;                            // between the bolt lines of a Eurocode end plate
};

// The bolts on one side of the joint.
struct HTBOLT_COORDINATE
{
    bool bZigzag = false;        // the flange bolts are staggered
    bool bNarrowFlange = false;  // no room for inner plates
    HTBOLT_PLATE Web;
    HTBOLT_PLATE Flange;
    CArray<double> arWebX, arWebY;        // columns and rows, ascending
    CArray<double> arFlangeX, arFlangeY;  // of a zigzag every second row
    CArray<BOLT_COORDINATE> arWebBolt;    // row by row
    CArray<BOLT_COORDINATE> arFlangeBolt;

    HTBOLT_COORDINATE& Init() { return *this = HTBOLT_COORDINATE(); }
};

// x is 0 on the member's axis, y at the plate's end. dLength is that of one side of the joint: a whole plate
// is 2 dLength + dGap long. Lengths are in the unit of the current design code: mm for the ids 20, 23, 28,
// 29, 31, 33, 34, 36, 38, 41 to 43, 1002, 1004; inches for 24, 25, 30, 32, 35, 37, 1001, 1003. Other ids (21
// among them) have no detailing values and give layouts of no use. Rows are filled up, so there may be more
// bolts than asked for.
//
// EDGE DISTANCES CAN BE BELOW THE LEAST of the standard: they are cut to fit thin plates and, in steps of 5
// mm, flanges and shallow webs. Compare them with CKeldra_Bolt_Tool::GetHTBoltExt. Hosts go through
// CKeldra_Layout_Tool; one thread at a time, see CKeldra_Bolt_Tool.
class KELDRA_API CKeldra_Layout_STLBC : public CKeldra_Bolt_Tool, public CKeldra_Layout_Common
{
public:
    // The result is empty for a length that is no number or more than 1000 bolts in a group.
    void CreateCoordinate_HTBolt(const DGNSTL_USBC& input, HTBOLT_COORDINATE& result);
};
