// Width-thickness ratios, shear centre and symmetry of steel sections.
#include <algorithm>
#include <cmath>

#include "keldra/base/code_list.h"
#include "keldra/keldra_steel_asd.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/tools/steel/steel_ratio.h"

namespace {

bool IsSame(double a, double b)
{
    return std::fabs(a - b) < CKeldra_Design::Get_ZERO();
}

// Flange of a box with the thickness t: between the webs or, where it sticks out, beyond them.
double BoxFlangeRatio(double B1, double B2, double tw, double t)
{
    // With B1 = 300, B2 = 290 and tw = 10 the flange ends flush with the webs, and t = 10 gives
    // (290 - 10) / 10 = 28. With B1 = 400 it sticks out, and only that part counts: 110 / 20 =
    // 5.5. Get_DTR_Box covers the part between the webs.
    return IsSame(B1 - B2, tw) ? SteelRatio(B2 - tw, t) : SteelRatio(B1 - B2, 2.0 * t);
}

}  // namespace

// Ratio of the first flange: the full width where it is held along one edge, half the width where
// it reaches out to both sides of a web. A kind that is not listed gives 0.
double CKeldra_Steel_ASD::Get_BTR1() const
{
    // The names bind to the fields of the part by their order, so reordering those fields would
    // silently swap sizes in each function that unpacks them this way.
    const auto& [H, tw, B1, tf1, B2, tf2, rest] = m_Memb.Sect;
    const int kind = m_Memb.nSectKind;
    if (IsOneOf(kind, ShapeIndex::Angle, ShapeIndex::Channel, ShapeIndex::DoubleAngle,
                ShapeIndex::DoubleChannel, ShapeIndex::CL))
        return SteelRatio(B1, tf1);
    if (IsOneOf(kind, ShapeIndex::H, ShapeIndex::T, 41, 42, 43)) return SteelRatio(B1, 2.0 * tf1);
    if (kind == ShapeIndex::Box) return BoxFlangeRatio(B1, B2, tw, tf1);
    if (kind == ShapeIndex::Rectangle) return std::max(SteelRatio(H, B1), SteelRatio(B1, H));
    return 0.0;
}

// The same for the second flange. A T has only one, so its first flange is used again; kinds 41 to
// 43 take the flange of their second part.
double CKeldra_Steel_ASD::Get_BTR2() const
{
    const auto& [H, tw, B1, tf1, B2, tf2, rest] = m_Memb.Sect;
    const int kind = m_Memb.nSectKind;
    if (kind == ShapeIndex::Channel) return SteelRatio(B2, tf2);
    if (kind == ShapeIndex::H) return SteelRatio(B2, 2.0 * tf2);
    if (kind == ShapeIndex::T) return SteelRatio(B1, 2.0 * tf1);
    if (kind == ShapeIndex::Box) return BoxFlangeRatio(B1, B2, tw, tf2);
    if (kind == 31) return SteelRatio(B1 + B2 + tw, 2.0 * tf1);
    if (IsOneOf(kind, 41, 42, 43)) return SteelRatio(m_Memb.Sect2.B1, 2.0 * m_Memb.Sect2.tf1);
    return 0.0;
}

double CKeldra_Steel_ASD::Get_BTR() const
{
    // A result of 0 means that a kind has no such ratio, so it never governs here.
    return std::max(Get_BTR1(), Get_BTR2());
}

double CKeldra_Steel_ASD::Get_DTR() const
{
    const auto& [H, tw, B1, tf1, B2, tf2, rest] = m_Memb.Sect;
    const Part& part2 = m_Memb.Sect2;
    const int kind = m_Memb.nSectKind;
    if (IsOneOf(kind, ShapeIndex::Angle, ShapeIndex::T, ShapeIndex::DoubleAngle, 31))
        return SteelRatio(H, tw);
    // The clear height between the flanges: H = 400 with flanges of 15 and a web of 10 gives 370 /
    // 10 = 37. Angles and T sections above use the full height instead.
    if (IsOneOf(kind, ShapeIndex::Channel, ShapeIndex::H)) return SteelRatio(H - tf1 - tf2, tw);
    if (kind == ShapeIndex::Box) return std::max(Get_DTR_Box(true), Get_DTR_Box(false));
    if (kind == ShapeIndex::Pipe) return SteelRatio(H, B1);
    if (IsOneOf(kind, ShapeIndex::DoubleChannel, ShapeIndex::CL)) return SteelRatio(H - 2.0 * tf1, tw);
    if (kind == ShapeIndex::Z) return SteelRatio(std::max(H, B1) - 2.0 * tf1, tw);
    // The web of the second part is divided at its middle, so only half its height less one flange
    // counts.
    if (kind == 41) return std::max(SteelRatio(H, tw), SteelRatio(part2.H / 2.0 - part2.tf1, part2.tw));
    if (kind == 42) return std::max(SteelRatio(H, tw), SteelRatio(part2.H, part2.tw));
    if (kind == 43) return std::max(Get_DTR_Major(), Get_DTR_Minor());
    return 0.0;
}

double CKeldra_Steel_ASD::Get_DTR_Box(bool flange) const
{
    if (m_Memb.nSectKind != ShapeIndex::Box) return 0.0;
    const auto& [H, tw, B1, tf1, B2, tf2, rest] = m_Memb.Sect;
    // The thinner flange gives the larger ratio, so it stands for both.
    return flange ? SteelRatio(B2 - tw, std::min(tf1, tf2)) : SteelRatio(H - tf1 - tf2, tw);
}

double CKeldra_Steel_ASD::Get_DTR_Major() const
{
    if (m_Memb.nSectKind != 43) return 0.0;
    // The web is taken as divided at mid-height, so half of its clear height counts.
    return SteelRatio((m_Memb.Sect.H - 2.0 * m_Memb.Sect.tf1) / 2.0, m_Memb.Sect.tw);
}

double CKeldra_Steel_ASD::Get_DTR_Minor() const
{
    if (m_Memb.nSectKind != 43) return 0.0;
    const Part& part2 = m_Memb.Sect2;
    return SteelRatio(part2.H - part2.tf1 + m_Memb.Sect.tw / 2.0, part2.tf1);
}

double CKeldra_Steel_ASD::Get_kc() const
{
    const double ratio = Get_DTR();
    // The factor drops at the limit: a ratio of 70 still gives 1, a ratio of 100 gives 4.05 / 8.32
    // = 0.49.
    return ratio > 70.0 ? 4.05 / std::pow(ratio, 0.46) : 1.0;
}

// Distances from the centroid to the shear centre, with dCx and dCy as the centroid's place in the
// section. Kinds without a case keep 0 for both and succeed. A distance clearly below zero makes
// the result false, but ex and ey keep their values.
bool CKeldra_Steel_ASD::Get_ShearCenter(double& ex, double& ey) const
{
    const auto& [H, tw, B1, tf1, B2, tf2, rest] = m_Memb.Sect;
    const double cx = m_Memb.dCx;
    const double cy = m_Memb.dCy;
    // Flanges bent in their own planes; only the share of each counts.
    const double I1 = tf1 * B1 * B1 * B1;
    const double I2 = tf2 * B2 * B2 * B2;
    ex = ey = 0.0;
    switch (m_Memb.nSectKind) {
        case ShapeIndex::Angle:
            // The centre lines of the two legs cross at the shear centre, tw / 2 from the side and
            // tf1 / 2 below the top.
            ex = cx - tw / 2.0;
            ey = H - tf1 / 2.0 - cy;
            break;
        case ShapeIndex::Channel:
            // The quotient is the distance from the web's centre line outwards; cx - tw / 2 adds
            // the way from there to the centroid.
            ex = SteelRatio(1.5 * (B1 * B1 * tf1 + B2 * B2 * tf2), H * tw + 3.0 * (B1 * tf1 + B2 * tf2)) -
                 tw / 2.0 + cx;
            ey = std::fabs(H * SteelRatio(std::max(I1, I2), I1 + I2) - cy);
            break;
        // The stiffer flange draws the shear centre towards itself. With H = 400, both flanges 20
        // thick and I1 three times I2, it lies at 0.75 * 380 + 10 = 295 from the bottom. Equal
        // flanges put it at mid-height, so ey becomes 0.
        case ShapeIndex::H: ey = SteelRatio(I1, I1 + I2) * (H - (tf1 + tf2) / 2.0) + tf2 / 2.0 - cy; break;
        case ShapeIndex::T:
        case ShapeIndex::DoubleAngle:
        case 31: ey = H - tf1 / 2.0 - cy; break;
        default: break;
    }
    return !IsNegativeTol(ex, DGN_TOLERANCE) && !IsNegativeTol(ey, DGN_TOLERANCE);
}

double CKeldra_Steel_ASD::Get_WebsSpace() const
{
    const int kind = m_Memb.nSectKind;
    if (kind == ShapeIndex::DoubleAngle || kind == ShapeIndex::DoubleChannel)
        return std::max(0.0, 2.0 * (m_Memb.dCx - m_Memb.Sect.B1));
    return kind == 42 ? std::max(0.0, m_Memb.Sect.B2) : 0.0;
}

bool CKeldra_Steel_ASD::Is_MajorSym() const
{
    const Part& part = m_Memb.Sect;
    const Part& part2 = m_Memb.Sect2;
    const int kind = m_Memb.nSectKind;
    // Unlike the kinds in the list at the end, these need matching dimensions: an H with unequal
    // flanges is not symmetric about this axis.
    if (IsOneOf(kind, ShapeIndex::Channel, ShapeIndex::H))
        return IsSame(part.B1, part.B2) && IsSame(part.tf1, part.tf2);
    if (kind == ShapeIndex::Box) return IsSame(part.tf1, part.tf2);
    if (kind == 42)
        return IsSame(part.B1, part2.B1) && IsSame(part.tf1, part2.tf1) && IsSame(part.H, part2.H) &&
               IsSame(part.tw, part2.tw);
    return IsOneOf(kind, ShapeIndex::Pipe, ShapeIndex::Disc, ShapeIndex::Rectangle, ShapeIndex::DoubleChannel,
                   ShapeIndex::LippedChannel, ShapeIndex::Z, 43);
}

bool CKeldra_Steel_ASD::Is_MinorSym() const
{
    const int kind = m_Memb.nSectKind;
    if (kind == 31) return IsSame(m_Memb.Sect.B1, m_Memb.Sect.B2);
    // Relies on the order of ShapeIndex, like the list of kinds between H and DoubleChannel
    // itself; a kind added inside that range would pass as well.
    return (kind >= ShapeIndex::H && kind <= ShapeIndex::DoubleChannel) ||
           IsOneOf(kind, ShapeIndex::Z, 41, 42, 43);
}

bool CKeldra_Steel_ASD::Is_DoublySym() const
{
    return Is_MajorSym() && Is_MinorSym();
}

bool CKeldra_Steel_ASD::Is_SinglySym() const
{
    // One axis is enough, so a doubly symmetric section passes too. A caller that treats the two
    // differently must ask Is_DoublySym first.
    return Is_MajorSym() || Is_MinorSym();
}

// Product of inertia of an angle about its centroid. Each leg is a rectangle parallel to the axes
// and has no product of its own, so area times both offsets is enough.
double CKeldra_Steel_ASD::Calc_Ryz(int kind, double H, double B, double tw, double tf, double cx,
                                   double cy) const
{
    if (kind != ShapeIndex::Angle) return 0.0;
    // The horizontal leg at the top and the vertical leg below it.
    const double horizontal = B * tf * (cx - B / 2.0) * (cy - (H - tf / 2.0));
    // The corner is counted in the horizontal leg, so the vertical one is only H - tf high. Two
    // legs of 100 with a thickness of 10 give about 505,000 + 561,000 = 1,066,000.
    const double vertical = (H - tf) * tw * (cx - tw / 2.0) * (cy - (H - tf) / 2.0);
    return horizontal + vertical;
}
