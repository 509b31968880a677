// Patterns of the anchor bolts of a base plate.
#include "keldra/base/code_list.h"
#include "keldra/keldra_layout_stlbp.h"
#include "keldra/steel/connection_input.h"
#include "platform/shape_index.h"
#include "platform/sorvath_math.h"

namespace {

// n bolts on a circle, counter-clockwise from +y turned by the angle.
void AddCircle(CArray<BOLT_COORDINATE>& bolts, int n, double diameter, double angle)
{
    for (int i = 0; i < n; ++i) {
        BOLT_COORDINATE bolt = {0.0, diameter / 2.0};
        CDgnMathFunc::mathRotateZ(angle + 360.0 * i / n, bolt.x, bolt.y, 0.0);
        bolts.Add(bolt);
    }
}

// Bolts beside the column, and those nearer to the x axis than the diagonals, go to the circle along x.
bool MovesAlongX(const BOLT_COORDINATE& bolt, double depth)
{
    if (std::fabs(bolt.y) < depth / 2.0) return true;
    const double a = CDgnMathFunc::GetAngle(0.0, 0.0, bolt.x, bolt.y, true);
    for (double exact : {0.0, 45.0, 135.0, 225.0, 315.0})
        if (IsEqualTol(a, exact, DGN_TOLERANCE)) return false;
    return a < 45.0 || (a > 135.0 && a < 225.0) || a > 315.0;
}

// Along its radius onto the nearest side of the rectangle ±hx, ±hy; it stays when that is off the rectangle.
void MoveBoltByRadialProjection(BOLT_COORDINATE& bolt, double hx, double hy)
{
    const double sides[4][4] = {
        {-hx, hy, hx, hy}, {-hx, -hy, hx, -hy}, {-hx, -hy, -hx, hy}, {hx, -hy, hx, hy}};
    double nearest = 1e20;
    BOLT_COORDINATE best = {1e20, 1e20};
    for (const auto& [x1, y1, x2, y2] : sides) {
        BOLT_COORDINATE p;
        if (!CDgnMathFunc::mathIntersectLine2D(x1, y1, x2, y2, 0.0, 0.0, bolt.x, bolt.y, p.x, p.y, false))
            continue;
        const double distance = CDgnMathFunc::mathLength(bolt.x, bolt.y, p.x, p.y);
        if (distance < nearest) nearest = distance, best = p;
    }
    if (std::fabs(best.x) < hx + 0.001 && std::fabs(best.y) < hy + 0.001) bolt = best;
}

bool IsSameBolt(const BOLT_COORDINATE& a, const BOLT_COORDINATE& b)
{
    return IsEqualTol(a.x, b.x, DGN_TOLERANCE) && IsEqualTol(a.y, b.y, DGN_TOLERANCE);
}

// Keeps the first of bolts that coincide, and brings them into the order by which hosts number them: bolt i
// of n by 16807 i mod n, the later one first among equals.
void RemoveDuplicatedBolt(CArray<BOLT_COORDINATE>& bolts)
{
    const int64_t n = bolts.GetSize();
    std::vector<int64_t> kept;
    for (int64_t i = 0; i < n; ++i)
        if (std::ranges::none_of(kept, [&](int64_t k) { return IsSameBolt(bolts[k], bolts[i]); }))
            kept.push_back(i);
    std::ranges::sort(kept, {}, [n](int64_t i) { return std::pair(16807 * i % n, -i); });

    CArray<BOLT_COORDINATE> ordered;
    for (int64_t i : kept) ordered.Add(bolts[i]);
    bolts = std::move(ordered);
}

}  // namespace

void CKeldra_Layout_STLBP::CreateCoordinate_AnchorBolt(const DGNSTL_USBP& usbp,
                                                       CArray<BOLT_COORDINATE>& bolts)
{
    bolts.RemoveAll();
    m_Usbp = usbp;
    if (!IsRequestSound()) return;

    const int shape = GetSectShpae();
    const bool byRib = m_Usbp.Anchor.bByRib;
    if (shape == ShapeIndex::Angle || (shape == ShapeIndex::Channel && !byRib && IsSmallBasePlateX()))
        MakeAnchBoltOpenRect(bolts);
    else if (IsColumnShapeExtendRibPL())
        byRib ? MakeAnchBoltByRibRect(bolts) : MakeAnchBoltByUserRect(bolts);
    else if (shape == ShapeIndex::Pipe)
        byRib ? MakeAnchBoltByRibCirc(bolts) : MakeAnchBoltByUserCirc(bolts);

    MoveAnchBoltForCircleBasePlate(bolts);
    MoveAnchBoltForPipeSection(bolts);
    RemoveDuplicatedBolt(bolts);
}

void CKeldra_Layout_STLBP::MakeAnchBoltRect2EA(Bolts& bolts) const
{
    const BoltLines lines = GetBoltLines();
    bolts.Append({{lines.x1, 0.0}, {lines.x2, 0.0}});
}

void CKeldra_Layout_STLBP::MakeAnchBoltRect4EA(Bolts& bolts) const
{
    const auto [x1, x2, yT, yB] = GetBoltLines();
    bolts.Append({{x1, yT}, {x1, yB}, {x2, yT}, {x2, yB}});
}

// In line with the column's flanges.
void CKeldra_Layout_STLBP::MakeAnchBoltBox4EA(Bolts& bolts) const
{
    const BoltLines lines = GetBoltLines();
    const double h = MemberSize::Of(m_Usbp.Section).H / 2.0;
    bolts.Append({{lines.x1, h}, {lines.x1, -h}, {lines.x2, h}, {lines.x2, -h}});
}

void CKeldra_Layout_STLBP::MakeAnchBoltByUserRect(Bolts& bolts) const
{
    const int nx = m_Usbp.Anchor.nCountX, ny = m_Usbp.Anchor.nCountY;
    if (int64_t(nx) + ny == 0) return;
    const auto [x1, x2, yT, yB] = GetBoltLines();
    if (nx < 2 || ny < 2) {
        // At the middles of the sides. Those that coincide go later, but count for the order.
        for (int i = 0; i < nx; ++i) bolts.Append({{0.0, yT}, {0.0, yB}});
        for (int j = 0; j < ny; ++j) bolts.Append({{x1, 0.0}, {x2, 0.0}});
        return;
    }
    for (int i = 0; i < nx; ++i) {
        const double x = x1 + i * (x2 - x1) / (nx - 1);
        bolts.Append({{x, yT}, {x, yB}});
    }
    for (int j = 1; j < ny - 1; ++j) {
        const double y = yT + j * (yB - yT) / (ny - 1);
        bolts.Append({{x1, y}, {x2, y}});
    }
}

void CKeldra_Layout_STLBP::MakeAnchBoltByRibRect(Bolts& bolts) const
{
    const bool smallY = IsSmallBasePlateY();
    const int kx = smallY ? 0 : m_Usbp.Rib.nCountX, ky = m_Usbp.Rib.nCountY;
    if (!m_Usbp.Rib.bUse || (kx == 0 && ky == 0)) return MakeAnchBoltRect2EA(bolts);
    if (kx == 0 && ky == 1 && GetSectShpae() != ShapeIndex::H) return MakeAnchBoltBox4EA(bolts);

    const auto [x1, x2, yT, yB] = GetBoltLines();
    if (kx > 0) {
        const std::vector<double> X = MakeRibPlateX();
        const BOLT_COORDINATE corner = GetCornerBesideRib({x2, yT}, X.back());
        bolts.Append({{-corner.x, corner.y}, {-corner.x, -corner.y}});
        for (size_t k = 1; k < X.size(); ++k) {
            const double x = (X[k - 1] + X[k]) / 2.0;
            bolts.Append({{x, yT}, {x, yB}});
        }
        bolts.Append({corner, {corner.x, -corner.y}});
    }
    const std::vector<double> Y = MakeRibPlateY();
    for (size_t k = 1; k < Y.size(); ++k) {
        const double y = (Y[k - 1] + Y[k]) / 2.0;
        bolts.Append({{x1, y}, {x2, y}});
    }
    if (kx == 0 && !smallY) MakeAnchBoltRect4EA(bolts);
}

// On its way along y to the bolt circle a corner bolt would meet the outermost rib: it stands beside it.
BOLT_COORDINATE CKeldra_Layout_STLBP::GetCornerBesideRib(const BOLT_COORDINATE& corner, double rib) const
{
    if (!IsOnBoltCircle() || MovesAlongX(corner, MemberSize::Of(m_Usbp.Section).H)) return corner;
    const double R = GetDiaCircleAnchr() / 2.0;
    const double beside = rib + (m_Usbp.Rib.dThick + m_Usbp.Anchor.dClearance) / 2.0;
    if (corner.x >= beside || beside >= R) return corner;
    return {beside, std::sqrt(R * R - beside * beside)};
}

// A full grid; on a small plate it lies within the column's outline.
void CKeldra_Layout_STLBP::MakeAnchBoltOpenRect(Bolts& bolts) const
{
    const DGNSTL_USBP_ANCHORBOLT& anchor = m_Usbp.Anchor;
    const MemberSize column = MemberSize::Of(m_Usbp.Section);
    const double e1 = anchor.dEdgeX, e2 = anchor.dEdgeY, clear = anchor.dClearance;
    const auto [W, L] = GetUsableSize();
    auto [xa, xb, yb, ya] = GetBoltLines();
    if (IsSmallBasePlateX()) {
        const double margin = W - column.B + DGN_TOLERANCE <= 2.0 * e1 ? 2.0 * e1 : e1;
        xb = std::max(0.0, column.B - margin) / 2.0;
        xa = column.tw - xb;
    }
    if (IsSmallBasePlateY()) {
        ya = (column.H - column.tf - clear / 2.0 - std::max(e2, 0.0)) / 2.0;
        yb = -ya;
    }

    const int mx = 2.0 * e1 + clear > W ? 1 : std::max(anchor.nCountX, 1);
    const int my = 2.0 * e2 + clear > L ? 1 : std::max(anchor.nCountY, 1);
    if (mx * my > kMostInGrid) return;
    const auto at = [](double a, double b, int i, int m) { return m < 2 ? 0.0 : a + i * (b - a) / (m - 1); };
    for (int i = 0; i < mx; ++i)
        for (int j = 0; j < my; ++j) bolts.Add({at(xa, xb, i, mx), at(ya, yb, j, my)});
}

void CKeldra_Layout_STLBP::MakeAnchBoltByUserCirc(Bolts& bolts) const
{
    const DGNSTL_USBP_ANCHORBOLT& anchor = m_Usbp.Anchor;
    AddCircle(bolts, anchor.nCountCircle >= 1 ? anchor.nCountCircle : anchor.nCountX, GetDiaCircleAnchr(),
              anchor.dAngle);
}

// Midway between the radial ribs.
void CKeldra_Layout_STLBP::MakeAnchBoltByRibCirc(Bolts& bolts) const
{
    const int n = std::max(m_Usbp.Rib.nCountCircle, int(GetMinAncBoltNo(m_Usbp.Section.strShape)));
    AddCircle(bolts, n, GetDiaCircleAnchr(), 180.0 / n);
}

// Whether the rectangle of bolts becomes a circle: on a round plate under an H or a box.
bool CKeldra_Layout_STLBP::IsOnBoltCircle() const
{
    return IsCircleBasePlate() &&
           !IsOneOf(GetSectShpae(), ShapeIndex::Angle, ShapeIndex::Channel, ShapeIndex::Pipe);
}

void CKeldra_Layout_STLBP::MoveAnchBoltForCircleBasePlate(Bolts& bolts) const
{
    if (!IsOnBoltCircle()) return;
    const double R = m_Usbp.BasePlate.dDp / 2.0 - m_Usbp.Anchor.dEdgeX;
    const double depth = MemberSize::Of(m_Usbp.Section).H;
    for (BOLT_COORDINATE& bolt : bolts) {
        const DGN_POINT3D p(bolt.x, bolt.y, 0.0);
        DGN_POINT3D hit;
        if ((MovesAlongX(bolt, depth) && GetCrossPoint(R, {0.0, p.y, 0.0}, p, hit)) ||
            GetCrossPoint(R, {p.x, 0.0, 0.0}, p, hit))
            bolt = {hit.x, hit.y};
    }
}

// From the circle around a pipe onto the bolt rectangle.
void CKeldra_Layout_STLBP::MoveAnchBoltForPipeSection(Bolts& bolts) const
{
    if (GetSectShpae() != ShapeIndex::Pipe || IsCircleBasePlate()) return;
    const double hx = m_Usbp.BasePlate.dBp / 2.0 - m_Usbp.Anchor.dEdgeX;
    const double hy = m_Usbp.BasePlate.dHp / 2.0 - m_Usbp.Anchor.dEdgeY;
    for (BOLT_COORDINATE& bolt : bolts) MoveBoltByRadialProjection(bolt, hx, hy);
}
