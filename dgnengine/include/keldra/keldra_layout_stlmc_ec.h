// Bolts of a Eurocode end-plate moment connection of a beam to a column, with or without haunches.
// Limits: docs/limits.md, "Bolts and layouts".
#pragma once

#include "keldra/dgnstl_records.h"
#include "keldra/keldra_bolt_tool.h"
#include "keldra/keldra_layout_common.h"

// Materials and fields named Host travel along for the host. A section that is not "H" has no size here.

struct DGNSTL_USMC_MEMBER_EURO
{
    double dInclination = 0.0;  // of a beam's axis from the horizontal, in degrees
    DGNSTL_MATERIAL Material;
    DGNSTL_SECTION Section;
    double dHost1 = 0.0;
    double dRowClearance = 0.0;  // least distance from the beam's flange to a bolt row

    void Init() { *this = {}; }
};

struct DGNSTL_USMC_MEMBERS_EURO
{
    int32_t nHost1 = 0, nHost2 = 0;
    DGNSTL_USMC_MEMBER_EURO Column;
    DGNSTL_USMC_MEMBER_EURO HostMember;
    DGNSTL_USMC_MEMBER_EURO Beam;
    DGNSTL_USMC_MEMBER_EURO SecondBeam;

    void Init() { *this = {}; }
};

// The sizes are those of the user's layout.
struct DGNSTL_USMC_ENDPLATE_EURO
{
    DGNSTL_MATERIAL Material;
    double dThick = 0.0;
    double dWidth = 0.0;
    double dUpperProjection = 0.0;  // above the beam or its upper haunch
    double dLowerProjection = 0.0;

    void Init() { *this = {}; }
};

namespace HaunchKind {
enum : int
{
    Rolled,  // cut from its section
    Plate    // a web plate without flange; it gets rows only when its section is an "H"
};
}  // namespace HaunchKind

// Kind and row clearance also rule the row in the plate's projection on that side, haunch or no haunch.
struct DGNSTL_USMC_HAUNCH_EURO
{
    bool bUse = false;
    int32_t nKind = HaunchKind::Rolled;
    DGNSTL_MATERIAL Material;
    DGNSTL_SECTION Section;
    double dHost1 = 0.0;
    double dRowClearance = 0.0;  // least distance from its flange to a bolt row
    int32_t nHostOption = 1;
    double dHostOption = 0.0;
    double dWebThick = 0.0;  // of a plate
    double dHost2 = 0.0;
    double dDepth = 0.0;
    double dHost3 = 0.0;

    void Init() { *this = {}; }
};

struct DGNSTL_USMC_PLATES_EURO
{
    DGNSTL_USMC_ENDPLATE_EURO EndPlate;
    DGNSTL_USMC_HAUNCH_EURO UpperHaunch;
    DGNSTL_USMC_HAUNCH_EURO LowerHaunch;

    void Init() { *this = {}; }
};

struct DGNSTL_USMC_STIFF_EURO
{
    DGNSTL_MATERIAL Material;
    bool bUse = false;  // the rows of that side keep their clearance as from a flange
    double dHost[3] = {};

    void Init() { *this = {}; }
};

// Supplementary plate on the column's web.
struct DGNSTL_USMC_WEBPLATE_EURO
{
    DGNSTL_MATERIAL Material;
    bool bUse = false;
    int32_t nHost1 = 0, nHost2 = 0;
    double dHost1 = 0.0;
    double dWidth = 0.0;  // cut to the web between the fillets
    double dLength = 0.0;

    void Init() { *this = {}; }
};

struct DGNSTL_USMC_STIFFS_EURO
{
    DGNSTL_USMC_STIFF_EURO Upper;
    DGNSTL_USMC_STIFF_EURO Lower;
    DGNSTL_USMC_WEBPLATE_EURO WebPlate;

    void Init() { *this = {}; }
};

struct DGNSTL_USMC_BOLT_EURO
{
    CString strHost1, strHost2;
    int32_t nHost1 = 0;
    double dHost[6] = {};

    void Init() { *this = {}; }
};

struct DGNSTL_USMC_BOLT_LAY_AUTO_EURO
{
    uint32_t nColumns = 0;       // at least 2; an odd number gives one less
    uint32_t nUpperRows = 0;     // of all rows that fit, so many are kept from the top
    uint32_t nLowerRows = 0;     // and so many from the bottom
    bool bGaugeFromWeb = false;  // the inner columns keep the clearance from the web, not half the pitch
    double dEdge = 0.0;          // from the outer columns to the plate's sides
    double dUpperProjection = 0.0;
    double dLowerProjection = 0.0;
    double dRowPitch = 0.0;
    double dColumnPitch = 0.0;
    double dClearance = 0.0;  // least distance from a web or flange to a bolt

    void Init() { *this = {}; }
};

struct DGNSTL_USMC_BOLT_LAY_USER1_EURO
{
    bool bHost1 = false;
    double dDistance = 0.0;  // from the row before, or from the plate's edge

    void Init() { *this = {}; }
};

struct DGNSTL_USMC_BOLT_LAY_USER_EURO
{
    uint32_t nColumns = 0;  // at least 2; an odd number gives one less
    double dGauge = 0.0;    // between the inner columns; further ones follow at HALF of it
    CArray<DGNSTL_USMC_BOLT_LAY_USER1_EURO> arUpperRow;  // downwards from the top edge
    CArray<DGNSTL_USMC_BOLT_LAY_USER1_EURO> arLowerRow;  // upwards from the bottom edge

    void Init() { *this = {}; }
};

namespace EndPlateLayout {
enum : int
{
    User,
    Automatic
};
}  // namespace EndPlateLayout

struct DGNSTL_USMC_BOLT_LAY_EURO
{
    int32_t nKind = EndPlateLayout::User;
    DGNSTL_USMC_BOLT_LAY_AUTO_EURO Auto;
    DGNSTL_USMC_BOLT_LAY_USER_EURO User;

    void Init() { *this = {}; }
};

struct DGNSTL_USMC_BOLTS_EURO
{
    int32_t nHost1 = 0;
    DGNSTL_USMC_BOLT_EURO Bolt;
    DGNSTL_USMC_BOLT_LAY_EURO Layout;
    double dHost1 = 0.0;

    void Init() { *this = {}; }
};

struct DGNSTL_USMC_OPTION_EURO
{
    int32_t nHost1 = 0;
    bool bHost1 = false;

    void Init() { *this = {}; }
};

struct _GUMD_STLMC_EURO
{
    DGNSTL_USMC_MEMBERS_EURO Members;
    DGNSTL_USMC_PLATES_EURO Plates;
    DGNSTL_USMC_STIFFS_EURO Stiffeners;
    DGNSTL_USMC_BOLTS_EURO Bolts;
    DGNSTL_USMC_OPTION_EURO Option;

    void Init() { *this = {}; }
};

// Where in the height of the connection a row lies.
namespace EndPlateZone {
enum : int
{
    None,  // of columns
    UpperProjection,
    UpperHaunch,
    Beam,
    LowerHaunch,
    LowerProjection
};
}  // namespace EndPlateZone

// x of a column or y of a row.
struct ENDPLATE_POINT1
{
    double dPosition = 0.0;
    int32_t nZone = EndPlateZone::None;

    void Init() { *this = {}; }
};

struct ENDPLATE_BOLT_POINT
{
    double x = 0.0, y = 0.0;
    int32_t nZone = EndPlateZone::None;

    void Init() { *this = {}; }
};

struct ENDPLATE_HTBOLT_INFO
{
    struct Band
    {
        double dTop = 0.0, dBottom = 0.0;
    };
    struct Rectangle
    {
        double dXmin = 0.0, dYmin = 0.0, dXmax = 0.0, dYmax = 0.0;
    };

    // Depth and flanges as the vertical end plate cuts them; both flanges are as thick as the first.
    DGNSTL_SECTION Beam, SecondBeam, UpperHaunch, LowerHaunch;
    Band UpperHaunchBand, BeamBand, LowerHaunchBand;
    Rectangle HostRectangle, EndPlate, WebPlate;
    CArray<ENDPLATE_POINT1> arColumn;    // from the web outwards, right before left
    CArray<ENDPLATE_POINT1> arRow;       // from the top
    CArray<ENDPLATE_BOLT_POINT> arBolt;  // row by row

    void Init() { *this = {}; }
};

// x is 0 on the beam's web. Bands and plates have y = 0 at the underside of the beam or of its lower haunch;
// ROWS AND BOLTS have it half that flange's thickness higher, at the centre of compression. Lengths are in
// the record's unit. The distances are the caller's: none is checked against EN 1993-1-8. An automatic row
// can stand near the plate's end, and in an unstiffened plate haunch without projection on it. Hosts go
// through CKeldra_Layout_Tool; one thread at a time, see CKeldra_Bolt_Tool.
class KELDRA_API CKeldra_Layout_STLMC_EC : public CKeldra_Bolt_Tool, public CKeldra_Layout_Common
{
public:
    // Columns and bolts are APPENDED: pass a fresh result. False, with no bolt added, for fewer than two
    // rows, an unknown kind of layout, an automatic row pitch not above 0, a length that is no number, a
    // count above 1000 or more than 10 000 bolts.
    bool CreateCoordinate(const _GUMD_STLMC_EURO& input, ENDPLATE_HTBOLT_INFO& result);
};
