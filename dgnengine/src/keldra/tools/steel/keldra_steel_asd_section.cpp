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
    return IsSame(B1 - B2, tw) ? SteelRatio(B2 - tw, t) : SteelRatio(B1 - B2, 2.0 * t);
}

}  // namespace

double CKeldra_Steel_ASD::Get_BTR1() const
{
    const auto& [H, tw, B1, tf1, B2, tf2, rest] = m_Memb.Sect;
    const int kind = m_Memb.nSectKind;
    if (IsOneOf(kind, 0, 1, 8, 9, 17)) return SteelRatio(B1, tf1);
    if (IsOneOf(kind, 2, 3, 41, 42, 43)) return SteelRatio(B1, 2.0 * tf1);
    if (kind == 4) return BoxFlangeRatio(B1, B2, tw, tf1);
    if (kind == 7) return std::max(SteelRatio(H, B1), SteelRatio(B1, H));
    return 0.0;
}

double CKeldra_Steel_ASD::Get_BTR2() const
{
    const auto& [H, tw, B1, tf1, B2, tf2, rest] = m_Memb.Sect;
    const int kind = m_Memb.nSectKind;
    if (kind == 1) return SteelRatio(B2, tf2);
    if (kind == 2) return SteelRatio(B2, 2.0 * tf2);
    if (kind == 3) return SteelRatio(B1, 2.0 * tf1);
    if (kind == 4) return BoxFlangeRatio(B1, B2, tw, tf2);
    if (kind == 31) return SteelRatio(B1 + B2 + tw, 2.0 * tf1);
    if (IsOneOf(kind, 41, 42, 43)) return SteelRatio(m_Memb.Sect2.B1, 2.0 * m_Memb.Sect2.tf1);
    return 0.0;
}

double CKeldra_Steel_ASD::Get_BTR() const
{
    return std::max(Get_BTR1(), Get_BTR2());
}

double CKeldra_Steel_ASD::Get_DTR() const
{
    const auto& [H, tw, B1, tf1, B2, tf2, rest] = m_Memb.Sect;
    const Part& part2 = m_Memb.Sect2;
    const int kind = m_Memb.nSectKind;
    if (IsOneOf(kind, 0, 3, 8, 31)) return SteelRatio(H, tw);
    if (IsOneOf(kind, 1, 2)) return SteelRatio(H - tf1 - tf2, tw);
    if (kind == 4) return std::max(Get_DTR_Box(true), Get_DTR_Box(false));
    if (kind == 5) return SteelRatio(H, B1);
    if (IsOneOf(kind, 9, 17)) return SteelRatio(H - 2.0 * tf1, tw);
    if (kind == 24) return SteelRatio(std::max(H, B1) - 2.0 * tf1, tw);
    if (kind == 41) return std::max(SteelRatio(H, tw), SteelRatio(part2.H / 2.0 - part2.tf1, part2.tw));
    if (kind == 42) return std::max(SteelRatio(H, tw), SteelRatio(part2.H, part2.tw));
    if (kind == 43) return std::max(Get_DTR_Major(), Get_DTR_Minor());
    return 0.0;
}

double CKeldra_Steel_ASD::Get_DTR_Box(bool flange) const
{
    if (m_Memb.nSectKind != 4) return 0.0;
    const auto& [H, tw, B1, tf1, B2, tf2, rest] = m_Memb.Sect;
    return flange ? SteelRatio(B2 - tw, std::min(tf1, tf2)) : SteelRatio(H - tf1 - tf2, tw);
}

double CKeldra_Steel_ASD::Get_DTR_Major() const
{
    if (m_Memb.nSectKind != 43) return 0.0;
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
    return ratio > 70.0 ? 4.05 / std::pow(ratio, 0.46) : 1.0;
}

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
        case 0:
            ex = cx - tw / 2.0;
            ey = H - tf1 / 2.0 - cy;
            break;
        case 1:
            ex = SteelRatio(1.5 * (B1 * B1 * tf1 + B2 * B2 * tf2), H * tw + 3.0 * (B1 * tf1 + B2 * tf2)) -
                 tw / 2.0 + cx;
            ey = std::fabs(H * SteelRatio(std::max(I1, I2), I1 + I2) - cy);
            break;
        case 2: ey = SteelRatio(I1, I1 + I2) * (H - (tf1 + tf2) / 2.0) + tf2 / 2.0 - cy; break;
        case 3:
        case 8:
        case 31: ey = H - tf1 / 2.0 - cy; break;
        default: break;
    }
    return !IsNegativeTol(ex, DGN_TOLERANCE) && !IsNegativeTol(ey, DGN_TOLERANCE);
}

double CKeldra_Steel_ASD::Get_WebsSpace() const
{
    const int kind = m_Memb.nSectKind;
    if (kind == 8 || kind == 9) return std::max(0.0, 2.0 * (m_Memb.dCx - m_Memb.Sect.B1));
    return kind == 42 ? std::max(0.0, m_Memb.Sect.B2) : 0.0;
}

bool CKeldra_Steel_ASD::Is_MajorSym() const
{
    const Part& part = m_Memb.Sect;
    const Part& part2 = m_Memb.Sect2;
    const int kind = m_Memb.nSectKind;
    if (IsOneOf(kind, 1, 2)) return IsSame(part.B1, part.B2) && IsSame(part.tf1, part.tf2);
    if (kind == 4) return IsSame(part.tf1, part.tf2);
    if (kind == 42)
        return IsSame(part.B1, part2.B1) && IsSame(part.tf1, part2.tf1) && IsSame(part.H, part2.H) &&
               IsSame(part.tw, part2.tw);
    return IsOneOf(kind, 5, 6, 7, 9, 10, 24, 43);
}

bool CKeldra_Steel_ASD::Is_MinorSym() const
{
    const int kind = m_Memb.nSectKind;
    if (kind == 31) return IsSame(m_Memb.Sect.B1, m_Memb.Sect.B2);
    return (kind >= 2 && kind <= 9) || IsOneOf(kind, 24, 41, 42, 43);
}

bool CKeldra_Steel_ASD::Is_DoublySym() const
{
    return Is_MajorSym() && Is_MinorSym();
}

bool CKeldra_Steel_ASD::Is_SinglySym() const
{
    return Is_MajorSym() || Is_MinorSym();
}

double CKeldra_Steel_ASD::Calc_Ryz(int kind, double H, double B, double tw, double tf, double cx,
                                   double cy) const
{
    if (kind != 0) return 0.0;
    // The horizontal leg at the top and the vertical leg below it.
    const double horizontal = B * tf * (cx - B / 2.0) * (cy - (H - tf / 2.0));
    const double vertical = (H - tf) * tw * (cx - tw / 2.0) * (cy - (H - tf) / 2.0);
    return horizontal + vertical;
}
