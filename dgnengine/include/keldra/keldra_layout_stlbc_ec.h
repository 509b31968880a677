// High-strength bolts of fin plates, end plates and splices, detailed after EN 1993-1-8.
// Limits: docs/limits.md, "Bolts and layouts".
#pragma once

#include "keldra/keldra_layout_stlbc.h"

// Section 1 is the member that is bolted, section 2 the one that it is connected to.
namespace EuroConnection {
enum : unsigned int
{
    FinPlateToBeam,
    FinPlateToColumn,
    EndPlateToBeam,
    EndPlateToColumn,
    Splice
};
}  // namespace EuroConnection

// The part of the column that an end plate is bolted to.
namespace ConnectedFace {
enum : int
{
    Flange,
    Web
};
}  // namespace ConnectedFace

namespace FlangeCover {
enum : unsigned int
{
    Outside,
    Inside
};
}  // namespace FlangeCover

struct DGNSTL_USBC_EURO
{
    // Gauge and edge distance lie across the line of the bolts, pitch and end distance along it.
    struct Distances
    {
        double dGauge = 0.0;  // of an end plate: between its two bolt lines
        double dPitch = 0.0;
        double dEdge = 0.0;
        double dEnd = 0.0;
    };
    struct BoltPart
    {
        CString strHost1;
        CString strName;  // "M20"
        int32_t nHost1 = 0;
        // The user's distances, NEEDED while their automatic flag is off: without them four bolts become one,
        // unless the limits are enforced.
        Distances User;     // of a splice: on the flanges
        Distances UserWeb;  // on the web of a splice
        double dHost1 = 0.0;
        double dGap = 0.0;
        bool bAutoPitch = false;
        bool bAutoEdge = false;
        bool bStandardGap = false;
        bool bHost1 = false;
        double dDia = 0.0;  // 0: as GetHTBoltDia has it for strName; REQUIRED for a name that it lacks
        // Both are kept free at either side of the web plate where it meets inner flange covers.
        double dWebClearanceA = 0.0, dWebClearanceB = 0.0;
    };
    struct SplicePart
    {
        int32_t nWebBolts = 0;
        double dWebPlateThick = 0.0;
        int32_t nFlangeBolts = 0;  // of one flange; an odd number counts as one more
        double dFlangePlateThick = 0.0;
        uint32_t nCover = FlangeCover::Outside;
    };
    struct PlatePart
    {
        uint32_t nBolts = 0;  // of an end plate on both sides of the web; an odd number counts as one more
        double dThick = 0.0;
        int32_t nFullDepth = 0;  // not 0: an end plate over the whole depth, where the member is not notched
    };

    int32_t nHost1 = 0;
    uint32_t nType = EuroConnection::FinPlateToBeam;
    int32_t nFace = ConnectedFace::Flange;
    DGNSTL_SECTION Section1;       // "H" or "B"
    DGNSTL_SECTION Section2;       // "H", "B" or "P"
    double dOffset = 0.0;          // to a beam: from its top down to the top of section 1
    double dNotchClearance = 0.0;  // below its flange; at least its root radius is taken
    CString strHost1;
    double dWeldSize = 0.0;
    bool bDivisionPlate = false;  // of a splice, between the members' ends
    double dDivisionThick = 0.0;
    BoltPart Bolt;
    SplicePart Splice;
    PlatePart Plate;  // every type but the splice

    DGNSTL_USBC_EURO& Init() { return *this = DGNSTL_USBC_EURO(); }
};

// A fin plate or an end plate stands in the Web members, with dEdgeX the edge and dEdgeY the end distance; x
// runs across it, y upwards. y is 0 on the axis of a member without notches; else in the middle of the depth
// that the notches leave, for an end plate less an uncut flange with its fillet. A fin plate has x = 0 at its
// support, but its dWidth leaves out the gap: MAKE IT dWidth + dGap WIDE, or its edge distance is too small.
// Of an end plate the result has one half, with x = 0 at the web's face. A splice has no gap, x = 0 on the
// axis and y = 0 at the joint; its flange plate has the middle gauge and pitch for spacings, and the length
// of both sides of the joint, its web plate that of one.
struct HTBOLT_COORDINATE_EURO : HTBOLT_COORDINATE
{
    // For the checks of the web at a fin plate or an end plate. The last two have no meaning for an end plate
    // on a column or of a box.
    struct WebResults
    {
        double dTopNotch = 0.0, dBottomNotch = 0.0;  // depths
        double dSideDistance = 0.0;                  // length of a notch
        double dDepthLeft = 0.0;                     // fin plate: the web below the bolts
        double dOuterDistance = 0.0;                 // fin plate: from the second column to the notch's end
        double dRemaining = 0.0;  // end plate: section 2 below the bolts; fin plate: dDepthLeft
        double dTopPart = 0.0;    // end plate: section 2 above the bolts
    };
    // The gap, and the distances of a splice before its plates were widened.
    struct Summary
    {
        double dGap = 0.0;
        double dWebEdge = 0.0, dWebEnd = 0.0;
        double dFlangeEdge = 0.0, dFlangeEnd = 0.0;
    };
    // 1 is the fin plate, end plate or web plate, 2 the flange plate.
    struct Limits
    {
        double dMinEdge = 0.0, dMaxEdge1 = 0.0, dMaxEdge2 = 0.0;
        double dMinPitch = 0.0, dMaxPitch1 = 0.0, dMaxPitch2 = 0.0;
        double dDepth = 0.0;  // that the bolt group may take
    };

    bool bTopNotch = false, bBottomNotch = false;
    WebResults WebResult;
    Summary Distance;
    double dEndPlateShift = 0.0;  // y of the plate's centre
    double dFinPlateShift = 0.0;
    uint32_t nRowsThatFit = 0;   // on an end plate
    uint32_t nBoltsThatFit = 0;  // on a fin plate, in the columns that it has
    Limits Limit;
    bool bPartialDepth = false, bFullDepth = false;  // of an end plate
    double dWeldSize = 0.0;

    HTBOLT_COORDINATE_EURO& Init() { return *this = HTBOLT_COORDINATE_EURO(); }
};

// Lengths are in mm. The standard gap and the rounding of pitches belong to design code 21 alone; other ids
// get no gap and unrounded pitches. A plate is lengthened to 0.6 of the member's depth, a flange cover to
// twice the flange's width, by larger pitches, end distances and further bolts; a plate as far as the bolts
// keep their room, one with a single row only up to the largest end distance. BOLTS THAT DON'T FIT ARE LEFT
// OUT: count them in the result. Where a largest distance lies below the least one (thin plates) the largest
// holds. A partial-depth end plate is cut to the width of the column's face, and bolts keep their gauge there
// and on narrow flanges: COMPARE dEdgeX WITH dMinEdge. It is negative for bolts off the plate or flange.
// Washers can touch the member's flange under a full-depth plate: a user's end distance avoids it. The dWidth
// of inside covers does not follow their bolts. Hosts go through CKeldra_Layout_Tool; one thread at a time,
// see CKeldra_Bolt_Tool.
class KELDRA_API CKeldra_Layout_STLBC_EC : public CKeldra_Bolt_Tool, public CKeldra_Layout_Common
{
public:
    // `enforceLimits` brings the user's distances within the limits too. The input's weld size becomes that
    // of the result. The result is empty for an unknown type, a length that is no number or more than 1000
    // bolts in a group.
    void CreateCoordinate(DGNSTL_USBC_EURO& input, HTBOLT_COORDINATE_EURO& result, bool enforceLimits);
};
