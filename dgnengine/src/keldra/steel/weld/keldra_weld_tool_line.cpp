// The weld lines of each shape; each lies half a throat off the face that it welds.
#include "keldra/keldra_weld_tool.h"
#include "keldra/steel/connection_input.h"
#include "platform/shape_index.h"
#include "platform/sorvath_section.h"

namespace {

// These two shapes share the same rules here: the clip angles stand against the web, and the
// usable length ends at the flanges.
bool HasWeb(int shape)
{
    return shape == ShapeIndex::Channel || shape == ShapeIndex::H;
}

// The width of what stands between two clip angles.
double GetDistFromWeldMemb(int shape, const MemberSize& size)
{
    // Between two clip angles an H or a channel has only its web, a box its full width. Other
    // shapes give 0, which puts the heels of both angles on x = 0.
    if (HasWeb(shape)) return size.tw;
    return shape == ShapeIndex::Box ? size.B : 0.0;
}

}  // namespace

// The shape is taken from the section passed in, not from m_nShape.
double CKeldraWeldTool::GetPossibleMaxLength(const DGNSTL_SECTION& section) const
{
    const int shape = CSorvath_SectTool::Get_SectShapeIndex(section.strShape);
    const auto [H, B, tw, tf, r] = MemberSize::Of(section);
    // An H of H = 300, B = 150, tw = 10 and tf = 10 gives 300 - 20 - 70 = 210. With wide flanges
    // on a low section the result can fall below 0, so the callers raise it to 0 before they halve
    // it.
    if (HasWeb(shape)) return H - 2.0 * tf - (B - tw) / 2.0;
    return shape == ShapeIndex::Box ? H - 2.0 * r : 0.0;
}

void CKeldraWeldTool::AddWeldInfoByShape(STL_WELD& weld) const
{
    // Clip angles come before the shapes because their lines follow the angle, not the outline of
    // the member.
    if (m_Uswe.nType == WeldType::ClipAngle) {
        // The welds along the top and the bottom of an angle without length would be one.
        if (!IsPositiveTol(m_Uswe.dAngleLength, DGN_TOLERANCE)) return;
        return m_Uswe.bAngleToBase ? AddWeldInfoAngleBase(weld) : AddWeldInfoAngleWeld(weld);
    }
    switch (m_nShape) {
        case ShapeIndex::H: return AddWeldInfoByShapeH(weld);
        case ShapeIndex::Box: return AddWeldInfoByShapeB(weld);
        case ShapeIndex::Channel: return AddWeldInfoByShapeC(weld);
        case ShapeIndex::Angle: return AddWeldInfoByShapeL(weld);
        // A pipe gets no lines; CalcPropertyPipe works out its ring from the section itself.
        default: return;
    }
}

// The origin is the centre of the section. Followed from start to end, the lines run
// counter-clockwise around the outline, and AddWeldAt drops those whose position is off.
void CKeldraWeldTool::AddWeldInfoByShapeH(STL_WELD& weld) const
{
    using namespace WeldAtH;
    const auto [H, B, tw, tf, r] = MemberSize::Of(m_Uswe.Member);
    const double sf = GetLegSize(m_Uswe.FlangeWeld.dLeg, tf, m_dThick),
                 sw = GetLegSize(m_Uswe.WebWeld.dLeg, tw, m_dThick);
    // With H = 300, tf = 10 and a throat of 7, outer is 153.5 and inner 136.5: each is 3.5 off its
    // flange face, at 150 and at 140.
    const double outer = (H + GetThroatThick(sf)) / 2.0, inner = (H - GetThroatThick(sf)) / 2.0 - tf;
    const double web = (tw + GetThroatThick(sw)) / 2.0;
    // The lines inside the flanges and along the web stop where the root radius begins, so no weld
    // is counted on the curve.
    const double tip = B / 2.0, root = tw / 2.0 + r, y = H / 2.0 - tf - r;

    AddWeldAt(weld, Top, {tip, outer}, {-tip, outer}, sf, B);
    AddWeldAt(weld, UnderTopLeft, {-tip, inner}, {-root, inner}, sf, tip - root);
    AddWeldAt(weld, UnderTopRight, {root, inner}, {tip, inner}, sf, tip - root);
    AddWeldAt(weld, WebLeft, {-web, y}, {-web, -y}, sw, 2.0 * y);
    AddWeldAt(weld, WebRight, {web, -y}, {web, y}, sw, 2.0 * y);
    AddWeldAt(weld, OverBottomLeft, {-root, -inner}, {-tip, -inner}, sf, tip - root);
    AddWeldAt(weld, OverBottomRight, {tip, -inner}, {root, -inner}, sf, tip - root);
    AddWeldAt(weld, Bottom, {-tip, -outer}, {tip, -outer}, sf, B);
}

void CKeldraWeldTool::AddWeldInfoByShapeB(STL_WELD& weld) const
{
    using namespace WeldAtBox;
    const auto [H, B, tw, tf, r] = MemberSize::Of(m_Uswe.Member);
    const double sf = GetLegSize(m_Uswe.FlangeWeld.dLeg, tf, m_dThick),
                 sw = GetLegSize(m_Uswe.WebWeld.dLeg, tw, m_dThick);
    const double top = (H + GetThroatThick(sf)) / 2.0, side = (B + GetThroatThick(sw)) / 2.0;
    // The rounded corners carry no weld: with B = 200 and r = 20 the top line runs from x = 80 to
    // -80. That is already shorter than the limit B passed below, so only a length from the
    // request shortens it further.
    const double x = B / 2.0 - r, y = H / 2.0 - r;

    AddWeldAt(weld, Top, {x, top}, {-x, top}, sf, B);
    AddWeldAt(weld, Left, {-side, y}, {-side, -y}, sw, H);
    AddWeldAt(weld, Right, {side, -y}, {side, y}, sw, H);
    AddWeldAt(weld, Bottom, {-x, -top}, {x, -top}, sf, B);
}

// Here x counts from the back of the web and y from mid-height. CalcProperty moves the lines to
// the member's centroid later, through GetMemberCentroid.
void CKeldraWeldTool::AddWeldInfoByShapeC(STL_WELD& weld) const
{
    using namespace WeldAtChannel;
    const auto [H, B, tw, tf, r] = MemberSize::Of(m_Uswe.Member);
    const double sf = GetLegSize(m_Uswe.FlangeWeld.dLeg, tf, m_dThick),
                 sw = GetLegSize(m_Uswe.WebWeld.dLeg, tw, m_dThick);
    const double outer = (H + GetThroatThick(sf)) / 2.0, inner = (H - GetThroatThick(sf)) / 2.0 - tf;
    const double off = GetThroatThick(sw) / 2.0;
    // The inner flange lines reach from the root radius to the start of the toe radius, while the
    // outer ones take the whole width B.
    const double tip = B - m_Uswe.Member.dDim[ShapeDim::ToeRadius], root = tw + r, y = H / 2.0 - tf - r;

    AddWeldAt(weld, Top, {B, outer}, {0.0, outer}, sf, B);
    AddWeldAt(weld, UnderTop, {root, inner}, {tip, inner}, sf, tip - root);
    AddWeldAt(weld, WebBack, {-off, H / 2.0}, {-off, -H / 2.0}, sw, H);
    AddWeldAt(weld, WebInside, {tw + off, -y}, {tw + off, y}, sw, 2.0 * y);
    AddWeldAt(weld, OverBottom, {tip, -inner}, {root, -inner}, sf, tip - root);
    AddWeldAt(weld, Bottom, {0.0, -outer}, {B, -outer}, sf, B);
}

// The origin is the heel, with the flat leg along x and the upright one along y. The flange weld
// of the request serves the flat leg, the web weld the upright one.
void CKeldraWeldTool::AddWeldInfoByShapeL(STL_WELD& weld) const
{
    using namespace WeldAtAngle;
    const auto [H, B, tv, second, r1] = MemberSize::Of(m_Uswe.Member);
    const double th = second == 0.0 ? tv : second;  // as in the section's properties
    const double r2 = m_Uswe.Member.dDim[ShapeDim::ToeRadius];
    const double sh = GetLegSize(m_Uswe.FlangeWeld.dLeg, th, m_dThick),
                 sv = GetLegSize(m_Uswe.WebWeld.dLeg, tv, m_dThick);
    const double dx = GetThroatThick(sv) / 2.0, dy = GetThroatThick(sh) / 2.0;

    AddWeldAt(weld, UprightBack, {-dx, H}, {-dx, 0.0}, sv, H);
    // With H = 100, th = 10, r1 = 12 and r2 = 6 this line runs from y = 22 to 94, clear of both
    // radii.
    AddWeldAt(weld, UprightInside, {tv + dx, th + r1}, {tv + dx, H - r2}, sv, H - th);
    AddWeldAt(weld, FlatInside, {B - r2, th + dy}, {tv + r1, th + dy}, sh, B - tv);
    AddWeldAt(weld, FlatBack, {0.0, -dy}, {B, -dy}, sh, B);
}

// Along the top, the bottom and the toe of the outstanding leg, on one side of the member or on both.
void CKeldraWeldTool::AddWeldInfoAngleBase(STL_WELD& weld) const
{
    const MemberSize angle = MemberSize::Of(m_Uswe.Angle);
    // The angle may be longer than the member has room for: 250 against 210 gives y = 105. If
    // there is no room at all, y is 0, the toe line vanishes and the others get no effective
    // length.
    const double longest = std::max(GetPossibleMaxLength(m_Uswe.Member), 0.0),
                 y = std::min(longest, m_Uswe.dAngleLength) / 2.0;
    const double leg = GetLegSize(m_Uswe.FlangeWeld.dLeg, angle.tw, m_dThick);
    const double heel = GetDistFromWeldMemb(m_nShape, MemberSize::Of(m_Uswe.Member)) / 2.0,
                 toe = heel + angle.B;

    AddWeldUnitInfo(weld, {toe, y}, {heel, y}, leg, longest);
    AddWeldUnitInfo(weld, {heel, -y}, {toe, -y}, leg, longest);
    AddWeldUnitInfo(weld, {toe, -y}, {toe, y}, leg, longest);
    // The second angle mirrors the first about x = 0. Its lines are added in full, so the group
    // needs no multiplying afterwards.
    if (m_Uswe.nAngleCount <= 1) return;
    AddWeldUnitInfo(weld, {-heel, y}, {-toe, y}, leg, longest);
    AddWeldUnitInfo(weld, {-toe, -y}, {-heel, -y}, leg, longest);
    AddWeldUnitInfo(weld, {-toe, y}, {-toe, -y}, leg, longest);
}

// The same around the leg that lies on the member's web.
void CKeldraWeldTool::AddWeldInfoAngleWeld(STL_WELD& weld) const
{
    const MemberSize angle = MemberSize::Of(m_Uswe.Angle);
    // The length is limited as for the welds on the base.
    const double longest = std::max(GetPossibleMaxLength(m_Uswe.Member), 0.0),
                 y = std::min(longest, m_Uswe.dAngleLength) / 2.0;
    const double leg = GetLegSize(m_Uswe.WebWeld.dLeg, angle.tw, MemberSize::Of(m_Uswe.Member).tw);
    const double toe = angle.H, end = m_Uswe.dAngleEndX;

    // Only one angle is drawn, even when there are two; CalcProperty multiplies the area, inertia
    // and moduli by nAngleCount instead. The heel side stays open, and the lines stop there at
    // dAngleEndX.
    AddWeldUnitInfo(weld, {toe, y}, {end, y}, leg, longest);
    AddWeldUnitInfo(weld, {end, -y}, {toe, -y}, leg, longest);
    AddWeldUnitInfo(weld, {toe, -y}, {toe, y}, leg, longest);
}

// The line of a position, if that is welded, and no longer than the host wants it.
void CKeldraWeldTool::AddWeldAt(STL_WELD& weld, int position, WELD_POINT start, WELD_POINT end, double leg,
                                double longest) const
{
    // GetWeldPosiByShape must have filled the positions first. It copies lengths only when the
    // request names its positions itself.
    const DGNSTL_USWE_POSITION& chosen = weld.Position;
    if (!chosen.bOn[position]) return;
    if (chosen.bLengthGiven[position] && chosen.dLength[position] > 0.0)
        longest = std::min(longest, chosen.dLength[position]);
    // Large radii can make the room negative. Without the 0, the negative length would turn the
    // line around.
    AddWeldUnitInfo(weld, start, end, leg, std::max(longest, 0.0));
}

// A line is shortened at both ends alike: first to `longest`, then by what does not count.
void CKeldraWeldTool::AddWeldUnitInfo(STL_WELD& weld, WELD_POINT start, WELD_POINT end, double leg,
                                      double longest) const
{
    // Points that coincide would make `full` 0, and `at` below divides by it.
    if (IsEqualTol(start.x, end.x, DGN_TOLERANCE) && IsEqualTol(start.y, end.y, DGN_TOLERANCE)) return;
    const auto code = unsigned(m_Uswe.nCode);
    const double full = CalcLength(start, end), L = std::min(full, longest);
    const double a = GetThroatThick(leg), cut = GetLengthToRemoveForEffectiveLength(code, a);
    // Under code 20 a leg of 6 has a throat of 4.24, a cut of 8.49 and a required length of 60. A
    // line of 100 then counts with 91.51, but one of 65 is under 68.49 and counts with nothing.
    const double Le = GetReqMinLength(code, leg) + cut > L ? 0.0 : L - cut;

    const WELD_POINT centre = {(start.x + end.x) / 2.0, (start.y + end.y) / 2.0};
    // Gives the point at distance s from the centre, negative towards the start.
    const auto at = [&](double s) {
        return WELD_POINT{centre.x + s * (end.x - start.x) / full, centre.y + s * (end.y - start.y) / full};
    };
    // A line with Le = 0 stays in the list with both effective ends at its centre and no area, and
    // CalcProperty passes over it.
    weld.arLine.Add({at(-L / 2.0), at(-Le / 2.0), at(Le / 2.0), at(L / 2.0), centre, leg, a, Le, a * Le});
}
