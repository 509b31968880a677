// The plate and the column of a base.
#include "keldra/keldra_layout_stlbp.h"

#include "keldra/base/code_list.h"
#include "keldra/steel/connection_input.h"
#include "platform/shape_index.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_section.h"

namespace {

constexpr unsigned int kLeastInRectangle = 2, kLeastInCircle = 4;

int ShapeOf(const DGNSTL_SECTION& section)
{
    return CSorvath_SectTool::Get_SectShapeIndex(section.strShape);
}

}  // namespace

// The rectangle has the column's proportions and D as its diagonal, so its corners lie on the
// circle. A column 300 wide and 400 deep with D = 1000 gives 600 by 800.
void CKeldra_Layout_STLBP::GetInscribedRectangleSize(const DGNSTL_SECTION& section, double D, double& b,
                                                     double& h) const
{
    // Leaves b and h as the caller set them; GetUsableSize counts on that and keeps the plain size
    // for a pipe.
    if (ShapeOf(section) == ShapeIndex::Pipe) return;
    const MemberSize column = MemberSize::Of(section);
    const double theta = CDgnMathFunc::GetAngle(0.0, 0.0, column.B, column.H, false);
    b = D * std::cos(theta);
    h = D * std::sin(theta);
}

unsigned int CKeldra_Layout_STLBP::GetMinAncBoltNo(const CString& shape) const
{
    return GetMinAncBoltNo(unsigned(CSorvath_SectTool::Get_SectShapeIndex(shape)));
}

unsigned int CKeldra_Layout_STLBP::GetMinAncBoltNo(unsigned int shape) const
{
    // An angle or a channel can stand on a single bolt, unlike the other shapes.
    if (shape == ShapeIndex::Angle || shape == ShapeIndex::Channel) return 1;
    return shape == ShapeIndex::Pipe ? kLeastInCircle : kLeastInRectangle;
}

void CKeldra_Layout_STLBP::GetMinAncBoltNo(int& rect, int& circ) const
{
    rect = kLeastInRectangle;
    circ = kLeastInCircle;
}

void CKeldra_Layout_STLBP::IsSmallBasePlate(bool closed, const DGNSTL_SECTION& section,
                                            const DGNSTL_USBP_BASEPLATE& plate,
                                            const DGNSTL_USBP_ANCHORBOLT& anchor, bool& smallX,
                                            bool& smallY) const
{
    // Set before the early returns, so that callers may pass uninitialised flags.
    smallX = smallY = false;
    const int shape = ShapeOf(section);
    if (IsOneOf(shape, ShapeIndex::Angle, ShapeIndex::Box, ShapeIndex::Pipe)) return;
    // Once closed by plates, a channel or an H is exempt just as a box is.
    if (closed && IsOneOf(shape, ShapeIndex::Channel, ShapeIndex::H)) return;

    const MemberSize column = MemberSize::Of(section);
    const auto exceeds = [&](double size, double edge, double room) {
        // Column, two edges and the clearance must fit: 300 + 2 x 50 + 20 needs 420, so a plate of
        // 400 is small and one of 420 is not.
        return size + 2.0 * edge + anchor.dClearance > room + 1e-6;
    };
    if (plate.nShape == PlateShape::Rectangle) {
        smallX = exceeds(column.B, anchor.dEdgeX, plate.dBp);
        smallY = exceeds(column.H, anchor.dEdgeY, plate.dHp);
    } else if (plate.nShape == PlateShape::Circle) {
        // On a round plate the column's diagonal counts, with the x edge alone, and both
        // directions get the same answer.
        smallX = smallY = exceeds(CalcLength(column.B, column.H), anchor.dEdgeX, plate.dDp);
    }
}

// Judges the request stored in m_Usbp, which CreateCoordinate_AnchorBolt has to set first.
bool CKeldra_Layout_STLBP::IsSmallBasePlateX() const
{
    bool smallX, smallY;
    IsSmallBasePlate(m_Usbp.Closing.bClosed, m_Usbp.Section, m_Usbp.BasePlate, m_Usbp.Anchor, smallX, smallY);
    return smallX;
}

bool CKeldra_Layout_STLBP::IsSmallBasePlateY() const
{
    bool smallX, smallY;
    IsSmallBasePlate(m_Usbp.Closing.bClosed, m_Usbp.Section, m_Usbp.BasePlate, m_Usbp.Anchor, smallX, smallY);
    return smallY;
}

// Limits each count by itself; the product of a grid's two counts is checked separately in
// MakeAnchBoltOpenRect.
bool CKeldra_Layout_STLBP::IsRequestSound() const
{
    const DGNSTL_USBP_BASEPLATE& plate = m_Usbp.BasePlate;
    const DGNSTL_USBP_ANCHORBOLT& anchor = m_Usbp.Anchor;
    const DGNSTL_USBP_RIB_PLATE& rib = m_Usbp.Rib;
    return HasSoundDimensions(m_Usbp.Section) && AreLengths(plate.dBp, plate.dHp, plate.dDp, plate.dThick) &&
           AreLengths(anchor.dEdgeX, anchor.dEdgeY, anchor.dAngle, anchor.dClearance) &&
           AreLengths(rib.dThick, rib.dEdge, rib.dMinLength) &&
           std::max({anchor.nCountX, anchor.nCountY, anchor.nCountCircle, rib.nCountX, rib.nCountY,
                     rib.nCountCircle}) <= kMostInLine;
}

int CKeldra_Layout_STLBP::GetSectShpae() const
{
    return ShapeOf(m_Usbp.Section);
}

// A box, or an open column that plates make one.
bool CKeldra_Layout_STLBP::IsColumnShapeBox() const
{
    switch (GetSectShpae()) {
        case ShapeIndex::Box: return true;
        case ShapeIndex::H: return m_Usbp.Closing.bClosed;
        // A channel needs both flags, since closing plates alone do not make it a box here.
        case ShapeIndex::Channel: return m_Usbp.Closing.bClosed && m_Usbp.Closing.bChannelClosed;
        default: return false;
    }
}

// The columns whose ribs run along x and y.
bool CKeldra_Layout_STLBP::IsColumnShapeExtendRibPL() const
{
    return IsOneOf(GetSectShpae(), ShapeIndex::Channel, ShapeIndex::H, ShapeIndex::Box);
}

bool CKeldra_Layout_STLBP::IsCircleBasePlate() const
{
    return m_Usbp.BasePlate.nShape == PlateShape::Circle;
}

auto CKeldra_Layout_STLBP::GetPlainSize() const -> Size
{
    const DGNSTL_USBP_BASEPLATE& plate = m_Usbp.BasePlate;
    if (plate.nShape == PlateShape::Rectangle) return {plate.dBp, plate.dHp};
    // A round plate is given as the square around it; an unknown shape yields zero sizes.
    if (plate.nShape == PlateShape::Circle) return {plate.dDp, plate.dDp};
    return {};
}

auto CKeldra_Layout_STLBP::GetUsableSize() const -> Size
{
    Size size = GetPlainSize();
    // Bolts set out in a rectangle must stay on the round plate, so the square gives way to the
    // inscribed rectangle. The size has to be filled beforehand because a pipe leaves it
    // untouched.
    if (IsCircleBasePlate()) GetInscribedRectangleSize(m_Usbp.Section, m_Usbp.BasePlate.dDp, size.W, size.L);
    return size;
}

auto CKeldra_Layout_STLBP::GetBoltLines() const -> BoltLines
{
    const auto [W, L] = GetUsableSize();
    const double x = W / 2.0 - m_Usbp.Anchor.dEdgeX, y = L / 2.0 - m_Usbp.Anchor.dEdgeY;
    // The order is left, right, top, bottom, and callers unpack it by position, so it must not
    // change. A width of 400 with an edge of 50 gives x lines at -150 and 150.
    return {-x, x, y, -y};
}

double CKeldra_Layout_STLBP::GetDiaCircleAnchr() const
{
    const auto [W, L] = GetPlainSize();
    // The smaller side decides: 500 by 400 with an edge of 50 gives 300. Edges that use up the
    // plate give zero, not a negative diameter.
    return std::max(0.0, std::min(W, L) - 2.0 * m_Usbp.Anchor.dEdgeX);
}

// Where the line through p1 and p2 meets a circle about the origin, nearest to p2.
bool CKeldra_Layout_STLBP::GetCrossPoint(double radius, DGN_POINT3D p1, DGN_POINT3D p2,
                                         DGN_POINT3D& hit) const
{
    DGN_POINT3D second;
    const int hits = LineCircleIntersect({}, radius, p1, p2, hit, second);
    // A line through the circle meets it twice, and the nearer point keeps a bolt on its own side.
    // With radius 200 a bolt at (150, 120) moved along x has hits at x = -160 and 160 and goes to
    // (160, 120).
    if (hits == 2 && CalcLength(second.x, second.y, p2.x, p2.y) <= CalcLength(hit.x, hit.y, p2.x, p2.y))
        hit = second;
    // On false the hit is not a result, so callers may use it only after true.
    return hits > 0;
}
