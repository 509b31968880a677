// Studs, anchors and rib plates of an embed plate: a plate cast into concrete with a member on its face.
// Limits: docs/limits.md, "Bolts and layouts".
#pragma once

#include "keldra/keldra_anchor_kinds.h"
#include "keldra/keldra_bolt_tool.h"
#include "keldra/keldra_layout_common.h"

namespace EmbedMember {
enum : int
{
    Line,      // has one size, along y; neither anchors nor ribs
    Rectangle  // as is every other value
};
}  // namespace EmbedMember

// Read by the look-ups of CKeldra_Bolt_Tool only.
struct DGNSTL_USEP_ANCHOR
{
    uint32_t nKind = AnchorKind::CastIn;
    CString strName;
    uint32_t nType = CastInAnchor::HeadedStud;
};

struct DGNSTL_USEP
{
    int32_t nMemberKind = EmbedMember::Line;
    double dMemberDepth = 0.0;  // of a rectangle, along y
    double dMemberWidth = 0.0;
    double dMemberSize = 0.0;  // of a line
    bool bAnchors = false;     // the top rows are anchors
    bool bRibs = false;
    bool bRibsAcross = false;    // four along x, in line with the member's top and bottom
    bool bRibsAlong = false;     // two along y, on the centre line
    double dRibEnd = 0.0;        // from a rib's outer end to the plate's edge
    double dRibAllowance = 0.0;  // least length of two opposite ribs together
    uint32_t nRows = 0;          // anchor rows included
    uint32_t nColumns = 0;       // 0 gives two
    double dPitchX = 0.0;
    double dPitchY = 0.0;
    double dCentreGap = 0.0;  // between the two middle columns of an even number; 0: as dPitchX
    double dEdgeX = 0.0;      // least distances from the outer studs to the plate's edges
    double dEdgeY = 0.0;
    int32_t nAnchorRows = 0;  // at least one is made
    DGNSTL_USEP_ANCHOR Anchor;

    DGNSTL_USEP& Init() { return *this = DGNSTL_USEP(); }
};

struct EMBEDPLATE_INFO
{
    struct Group
    {
        CArray<double> arX;  // descending; the studs' list has all columns, the anchors' is empty
        CArray<double> arY;  // descending
        CArray<BOLT_COORDINATE> arPoint;
    };

    double dEdgeX = 0.0;
    double dEdgeY = 0.0;
    double dWidth = 0.0;   // along x
    double dLength = 0.0;  // along y
    Group Anchors;
    Group Studs;
    CArray<DGN_RIBPLATE_D> arRib;

    EMBEDPLATE_INFO& Init() { return *this = EMBEDPLATE_INFO(); }
};

// The origin is the plate's centre; lengths are in the record's unit. No rule depends on the design code.
// Hosts go through CKeldra_Layout_Tool; one thread at a time, see CKeldra_Bolt_Tool.
class KELDRA_API CKeldra_Layout_STLEP : public CKeldra_Bolt_Tool, public CKeldra_Layout_Common
{
public:
    // False, with a reset result, without rows, without a pitch that several rows or columns need, for a
    // length that is no number, a count above 1000 or more than 10 000 studs. Ribs that find no room are left
    // out.
    bool CreateEmbedPlate(const DGNSTL_USEP& usep, EMBEDPLATE_INFO& plate);

private:
    void MakeAnchors(int64_t rows, EMBEDPLATE_INFO& plate) const;
};
