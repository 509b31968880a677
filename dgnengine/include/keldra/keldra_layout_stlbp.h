// Anchor bolts and rib plates of a column base plate.
// Limits: docs/limits.md, "Bolts and layouts".
#pragma once

#include <vector>

#include "keldra/dgnstl_records.h"
#include "keldra/keldra_anchor_kinds.h"
#include "keldra/keldra_bolt_tool.h"
#include "keldra/keldra_layout_common.h"

namespace PlateShape {
enum : int
{
    Rectangle,
    Circle
};
}  // namespace PlateShape

struct DGNSTL_USBP_BASEPLATE
{
    int32_t nHost1 = 0;
    int32_t nShape = PlateShape::Rectangle;  // any other plate has no size
    double dBp = 0.0;                        // width of a rectangle, along x
    double dHp = 0.0;                        // its length, along y
    double dDp = 0.0;                        // diameter of a circle
    double dThick = 0.0;
    bool bHost[3] = {};
    double dHost1 = 0.0;
};

struct DGNSTL_USBP_ANCHORBOLT
{
    int32_t nKind = AnchorKind::CastIn;
    CString strName;
    double dHost1 = 0.0;
    double dEdgeX = 0.0;  // from a bolt to the plate's edge along x, and along the radius
    double dEdgeY = 0.0;
    int32_t nCountX = 0;       // bolts along x; around a pipe when there is no nCountCircle
    int32_t nCountY = 0;       // bolts along y
    int32_t nCountCircle = 0;  // bolts around a pipe
    bool bByRib = false;       // in place of the counts: at the corners and midway between the ribs
    double dAngle = 0.0;       // turn of the bolts around a pipe, the first of which stands on +y
    double dHost2 = 0.0, dHost3 = 0.0;
    double dClearance = 0.0;  // width that a bolt needs beside the column
    double dHost4 = 0.0;
    bool bHost1 = false;
    int32_t nType = CastInAnchor::HeadedStud;
    double dHost5[9] = {};
};

// Plates that close an open column.
struct DGNSTL_USBP_PLATE
{
    bool bClosed = false;
    double dHost1 = 0.0, dHost2 = 0.0;
    bool bChannelClosed = false;  // they make a box of a channel too
    bool bHost1 = false;
};

struct DGNSTL_USBP_RIB_PLATE
{
    bool bUse = false;
    double dThick = 0.0;
    double dHost1 = 0.0, dHost2 = 0.0;
    double dEdge = 0.0;  // from a rib's outer end to the plate's edge
    double dHost3 = 0.0;
    int32_t nCountX = 0;       // positions along x, of ribs that run in y
    int32_t nCountY = 0;       // positions along y, of ribs that run in x
    int32_t nCountCircle = 0;  // radial ribs of a pipe; 1 to 3 count as 4
    bool bExtend = false;      // out to a circular plate's edge, or from a pipe to a rectangular plate's
    double dMinLength = 0.0;   // ribs no longer than this, or than half the plate's thickness, are left out
    bool bHost1 = false;
    double dHost4 = 0.0;
};

struct DGNSTL_USBP
{
    struct Host
    {
        int32_t nValue = 0;
        double dValue[4] = {};
    };

    DGNSTL_SECTION Section;  // the column: "L", "C", "H", "B" or "P", with its dimensions
    DGNSTL_USBP_BASEPLATE BasePlate;
    Host HostData;
    DGNSTL_USBP_ANCHORBOLT Anchor;
    DGNSTL_USBP_PLATE Closing;
    DGNSTL_USBP_RIB_PLATE Rib;

    DGNSTL_USBP& Init() { return *this = DGNSTL_USBP(); }
};

// The origin is the centre of the plate and of the column's outline; x runs along the flange width, y along
// the depth. Lengths are in the record's unit, angles in degrees counter-clockwise. No rule depends on the
// design code. Sizes are not checked against each other: CKeldra_Layout_Tool::GetMinEdgeDist tells whether
// the bolts lie on the plate. BOLTS BY COUNT IGNORE THE RIBS and can stand on one, as can those by rib on a
// tight round plate: compare them with the ribs. A length that is no number, a count above 1000 or a grid of
// more than 10 000 bolts gives an empty list.
//
// Constructing a layout resets the bolt standard of the process: one thread at a time, see CKeldra_Bolt_Tool.
class KELDRA_API CKeldra_Layout_STLBP : public CKeldra_Bolt_Tool, public CKeldra_Layout_Common
{
public:
    // H and box columns get a ring of bolts along the plate's edges, angles and channels on a narrow plate a
    // full grid, pipes a circle; other shapes none. The order is fixed for a request, but follows no path.
    // Bolts between the ribs of an H on a plate that is small in y need two ribs along y, or there are none.
    void CreateCoordinate_AnchorBolt(const DGNSTL_USBP& usbp, CArray<BOLT_COORDINATE>& bolts);
    // False, with no ribs, when none are wanted, for a section without designation or sizes, and for other
    // shapes than the five. An angle gives true and no ribs. Ribs that find no room between the column and
    // the plate's edge are left out.
    bool CreateRibPlate(const DGNSTL_USBP& usbp, CArray<DGN_RIBPLATE_D>& ribs);

    // The rectangle with the column's proportions and the diagonal D; nothing is written for a pipe.
    void GetInscribedRectangleSize(const DGNSTL_SECTION& section, double D, double& b, double& h) const;

    // Least number of bolts by the column's shape name or ShapeIndex, and of the two kinds of pattern.
    unsigned int GetMinAncBoltNo(const CString& shape) const;
    unsigned int GetMinAncBoltNo(unsigned int shape) const;
    void GetMinAncBoltNo(int& rect, int& circ) const;

    // Whether a bolt finds no room between an open column and the plate's edge, along x and along y.
    void IsSmallBasePlate(bool closed, const DGNSTL_SECTION& section, const DGNSTL_USBP_BASEPLATE& plate,
                          const DGNSTL_USBP_ANCHORBOLT& anchor, bool& smallX, bool& smallY) const;

private:
    using Bolts = CArray<BOLT_COORDINATE>;
    using Ribs = CArray<DGN_RIBPLATE_D>;
    struct Size
    {
        double W = 0.0, L = 0.0;
    };
    // The lines of the bolts along the plate's edges.
    struct BoltLines
    {
        double x1, x2, yT, yB;
    };

    bool IsRequestSound() const;
    int GetSectShpae() const;
    bool IsColumnShapeBox() const;
    bool IsColumnShapeExtendRibPL() const;
    bool IsCircleBasePlate() const;
    bool IsSmallBasePlateX() const;
    bool IsSmallBasePlateY() const;
    // Of a circular plate: the diameter twice, and the inscribed rectangle.
    Size GetPlainSize() const;
    Size GetUsableSize() const;
    BoltLines GetBoltLines() const;
    double GetDiaCircleAnchr() const;
    bool GetCrossPoint(double radius, DGN_POINT3D p1, DGN_POINT3D p2, DGN_POINT3D& hit) const;

    void MakeAnchBoltRect2EA(Bolts& bolts) const;
    void MakeAnchBoltRect4EA(Bolts& bolts) const;
    void MakeAnchBoltBox4EA(Bolts& bolts) const;
    void MakeAnchBoltByUserRect(Bolts& bolts) const;
    void MakeAnchBoltByRibRect(Bolts& bolts) const;
    BOLT_COORDINATE GetCornerBesideRib(const BOLT_COORDINATE& corner, double rib) const;
    void MakeAnchBoltOpenRect(Bolts& bolts) const;
    void MakeAnchBoltByUserCirc(Bolts& bolts) const;
    void MakeAnchBoltByRibCirc(Bolts& bolts) const;
    bool IsOnBoltCircle() const;
    void MoveAnchBoltForCircleBasePlate(Bolts& bolts) const;
    void MoveAnchBoltForPipeSection(Bolts& bolts) const;

    std::vector<double> MakeRibPlateX() const;
    std::vector<double> MakeRibPlateY() const;
    double GetRibEnd(double size, double across) const;
    void MakeRibPlateRect(Ribs& ribs) const;
    void MakeRibPlateCirc(Ribs& ribs) const;
    void RemoveShortRibPlate(Ribs& ribs) const;

    DGNSTL_USBP m_Usbp;
};
