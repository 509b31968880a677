// Rib plates of a base plate.
#include "keldra/keldra_layout_stlbp.h"
#include "keldra/keldra_tool_stl.h"
#include "keldra/steel/connection_input.h"
#include "platform/shape_index.h"
#include "platform/sorvath_math.h"

namespace {

// The middles of n equal parts of the way from a to b.
std::vector<double> GetDividePoint(double a, double b, int n)
{
    std::vector<double> points;
    for (int i = 0; i < n; ++i) points.push_back(a + (2 * i + 1) * (b - a) / (2 * n));
    return points;
}

// n points from a to b, both included; a single one midway.
std::vector<double> DivideForCloseSection(double a, double b, int n)
{
    if (n == 1) return {(a + b) / 2.0};
    std::vector<double> points;
    for (int i = 0; i < n; ++i) points.push_back(a + i * (b - a) / (n - 1));
    return points;
}

bool IsRibPlateExceedSectSize(double t, double limit, const std::vector<double>& positions)
{
    return std::ranges::any_of(positions, [&](double v) { return std::fabs(v) + t > limit; });
}

bool IsRibAtWeb(double y, double H, double tf)
{
    return std::fabs(y) < H / 2.0 - tf;
}

DGN_RIBPLATE_D Rib(double x1, double y1, double x2, double y2)
{
    return {{x1, y1, 0.0}, {x2, y2, 0.0}};
}

}  // namespace

bool CKeldra_Layout_STLBP::CreateRibPlate(const DGNSTL_USBP& usbp, CArray<DGN_RIBPLATE_D>& ribs)
{
    m_Usbp = usbp;
    ribs.RemoveAll();
    if (!m_Usbp.Rib.bUse || !IsRequestSound() || !CKeldra_Tool_STL::IsSectionValid(m_Usbp.Section))
        return false;

    if (IsColumnShapeExtendRibPL())
        MakeRibPlateRect(ribs);
    else if (GetSectShpae() == ShapeIndex::Pipe)
        MakeRibPlateCirc(ribs);
    else if (GetSectShpae() != ShapeIndex::Angle)
        return false;
    RemoveShortRibPlate(ribs);
    return true;
}

// Positions of the ribs on the flanges: evenly between the bolt lines, or else over the flange's width.
std::vector<double> CKeldra_Layout_STLBP::MakeRibPlateX() const
{
    if (IsSmallBasePlateY()) return {};
    const int n = m_Usbp.Rib.nCountX;
    const double tr = m_Usbp.Rib.dThick, B = MemberSize::Of(m_Usbp.Section).B;
    const double x = GetPlainSize().W / 2.0 - m_Usbp.Anchor.dEdgeX;

    const std::vector<double> positions = GetDividePoint(-x, x, n);
    if (!IsRibPlateExceedSectSize(tr, B / 2.0, positions)) return positions;
    return DivideForCloseSection(-(B - tr) / 2.0, (B - tr) / 2.0, n);
}

// Positions of the ribs that run in x, from the top: evenly between the bolt lines, or else from flange to
// flange.
std::vector<double> CKeldra_Layout_STLBP::MakeRibPlateY() const
{
    const DGNSTL_USBP_ANCHORBOLT& anchor = m_Usbp.Anchor;
    const MemberSize column = MemberSize::Of(m_Usbp.Section);
    const int n = m_Usbp.Rib.nCountY;
    const double tr = m_Usbp.Rib.dThick, inner = column.H / 2.0 - column.tf;
    const double y = GetPlainSize().L / 2.0 - (IsCircleBasePlate() ? anchor.dEdgeX : anchor.dEdgeY);

    const std::vector<double> positions = GetDividePoint(y, -y, n);
    const double limit = inner - (IsColumnShapeBox() ? 0.0 : column.r + anchor.dClearance);
    if (!IsSmallBasePlateY() && !IsRibPlateExceedSectSize(tr, std::max(limit, column.tf), positions))
        return positions;
    const double top = std::min(inner + tr / 2.0, column.H / 2.0);
    return DivideForCloseSection(top, -top, n);
}

// An open channel has its web at -B/2. Ribs without room beside the column get no length.
void CKeldra_Layout_STLBP::MakeRibPlateRect(Ribs& ribs) const
{
    if (int64_t(m_Usbp.Rib.nCountX) + m_Usbp.Rib.nCountY == 0) return;
    const auto [H, B, tw, tf, r] = MemberSize::Of(m_Usbp.Section);
    const auto [W, L] = GetUsableSize();
    const bool channel = GetSectShpae() == ShapeIndex::Channel;

    for (double x : MakeRibPlateX()) {
        const double end = std::max(GetRibEnd(L, x), H / 2.0);
        ribs.Append({Rib(x, H / 2.0, x, end), Rib(x, -H / 2.0, x, -end)});
    }
    for (double y : MakeRibPlateY()) {
        double right = B / 2.0, left = -B / 2.0;
        if (!IsColumnShapeBox() && IsRibAtWeb(y, H, tf)) {
            left = channel ? -B / 2.0 : -tw / 2.0;
            right = left + tw;
        }
        const double end = GetRibEnd(W, y);
        ribs.Append({Rib(right, y, std::max(end, right), y), Rib(left, y, std::min(-end, left), y)});
    }
}

// How far a rib parallel to an axis reaches: `size` is the plate's along the axis, `across` the rib's
// distance from it. On a round plate only extended ribs go beyond the inscribed rectangle.
double CKeldra_Layout_STLBP::GetRibEnd(double size, double across) const
{
    if (!m_Usbp.Rib.bExtend || !IsCircleBasePlate()) return size / 2.0 - m_Usbp.Rib.dEdge;
    const double R = m_Usbp.BasePlate.dDp / 2.0 - m_Usbp.Rib.dEdge;
    return R > std::fabs(across) ? std::sqrt(R * R - across * across) : -HUGE_VAL;
}

// The ribs end on a circle; extended ones go on to the sides of a rectangular plate.
void CKeldra_Layout_STLBP::MakeRibPlateCirc(Ribs& ribs) const
{
    if (m_Usbp.Rib.nCountCircle < 1) return;
    const int n = std::max(m_Usbp.Rib.nCountCircle, int(GetMinAncBoltNo(m_Usbp.Section.strShape)));
    const double r = m_Usbp.Section.dDim[ShapeDim::Diameter] / 2.0;
    const auto [W, L] = GetPlainSize();
    const double x = W / 2.0 - m_Usbp.Rib.dEdge, y = L / 2.0 - m_Usbp.Rib.dEdge;
    const bool toSides = m_Usbp.Rib.bExtend && !IsCircleBasePlate();
    for (int i = 0; i < n; ++i) {
        double ux = 0.0, uy = 1.0;
        CDgnMathFunc::mathRotateZ(360.0 * i / n, ux, uy, 0.0);
        const double end = toSides ? std::min(x / std::fabs(ux), y / std::fabs(uy)) : std::min(x, y);
        const double R = std::max(r, end);
        ribs.Add(Rib(r * ux, r * uy, R * ux, R * uy));
    }
}

void CKeldra_Layout_STLBP::RemoveShortRibPlate(Ribs& ribs) const
{
    const double least = std::max(0.5 * m_Usbp.BasePlate.dThick, m_Usbp.Rib.dMinLength);
    Ribs kept;
    for (const DGN_RIBPLATE_D& rib : ribs)
        if (CalcLength(rib.Start.x, rib.Start.y, rib.End.x, rib.End.y) > least) kept.Add(rib);
    ribs = std::move(kept);
}
