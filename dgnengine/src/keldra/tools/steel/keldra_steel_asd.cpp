/*
 * Provides basic values for steel member checks: slenderness, buckling type, the governing value
 * of a combination, and unit factors. The member checks read m_Memb, which must be filled
 * beforehand; the major and minor slenderness functions also store the effective length they used
 * there. An exempt axis gives a slenderness of 0 and so drops out of any maximum. The unit
 * functions depend only on their arguments and return factors to multiply by.
 */
#include "keldra/keldra_steel_asd.h"

#include <algorithm>
#include <cmath>

#include "keldra/base/divide.h"
#include "keldra/tools/steel/steel_ratio.h"

namespace {

// KL / r about an axis, 0 when the axis is exempt.
double Slenderness(double KL, double r, double exempt)
{
    return exempt == 1.0 ? 0.0 : SteelRatio(KL, r);
}

}  // namespace

CKeldra_Steel_ASD::CKeldra_Steel_ASD(int) {}

CKeldra_Steel_ASD::~CKeldra_Steel_ASD() = default;

double CKeldra_Steel_ASD::Check_Slenderness(int mode) const
{
    const double KLx = m_Memb.KLx();
    const double KLy = m_Memb.KLy();
    // Mode 0 adds a check on dRz with the shorter length, and the exemptions do not touch it. KLx
    // = 300, KLy = 200, dRx = 5, dRy = 4 and dRz = 2 give 100, 60 and 50, so 100 governs.
    const double least = mode == 0 ? Divide(std::min(KLx, KLy), m_Memb.dRz) : 0.0;
    return std::max({least, Slenderness(KLx, m_Memb.dRx, m_Memb.dExemptX),
                     Slenderness(KLy, m_Memb.dRy, m_Memb.dExemptY)});
}

double CKeldra_Steel_ASD::Check_SlendernessMajor(bool altRadius)
{
    // The length is stored even when the axis is exempt and the result is 0.
    m_Memb.dKLx = m_Memb.KLx();
    return Slenderness(m_Memb.dKLx, altRadius ? m_Memb.dRxAlt : m_Memb.dRx, m_Memb.dExemptX);
}

double CKeldra_Steel_ASD::Check_SlendernessMinor()
{
    m_Memb.dKLy = m_Memb.KLy();
    return Slenderness(m_Memb.dKLy, m_Memb.dRy, m_Memb.dExemptY);
}

double CKeldra_Steel_ASD::Check_WTM_Slenderness(int) const
{
    return std::max(Slenderness(m_Memb.KLx(), m_Memb.dRxWT, m_Memb.dExemptX),
                    Slenderness(m_Memb.KLy(), m_Memb.dRyWT, m_Memb.dExemptY));
}

double CKeldra_Steel_ASD::Get_FyLim() const
{
    switch (m_Memb.nDgnCode) {
        case 2: return 65.0;
        case 16:
        case 26: return 4.55;
        default: return 0.0;
    }
}

double CKeldra_Steel_ASD::Get_Gs(int code) const
{
    return Get_Gs(m_Memb.dEs, m_Memb.dPoisson, code);
}

bool CKeldra_Steel_ASD::Is_FlexTorsBuckling(int type1, int type2) const
{
    // This flag overrides the section kind and the member types.
    if (m_Memb.bNoTorsBuckling) return false;
    const int kind = m_Memb.nSectKind;
    return kind == ShapeIndex::Angle || kind == ShapeIndex::T || kind == ShapeIndex::DoubleAngle ||
           (m_Memb.nMembKind == 1 && type1 == 4 && type2 == 4);
}

double CKeldra_Steel_ASD::Search_MaxCombine(int& place, double a, double b, double c, double d) const
{
    const double size[] = {std::fabs(a), std::fabs(b), std::fabs(c), std::fabs(d)};
    // Places count from 1 and the first of equal amounts wins: 3, -7, 7, 2 gives place 2 and
    // returns 7 without the sign. If a NaN is among the values, no amount passes the test and
    // place stays 1.
    place = 1;
    for (int i = 0; i < 4; ++i) {
        if (std::all_of(size, size + 4, [&](double other) { return size[i] >= other; })) {
            place = i + 1;
            break;
        }
    }
    return size[place - 1];
}

double CKeldra_Steel_ASD::Change_Flen(int source, int target) const
{
    constexpr double kCm[] = {0.1, 1.0, 100.0, 2.54, 30.48};  // mm, cm, m, in, ft
    const int count = std::size(kCm);
    if (source < 0 || source >= count || target < 0 || target >= count) return 0.0;
    // From mm to m the factor is 0.1 / 100 = 0.001. An index outside the table gives 0, not 1.
    return kCm[source] / kCm[target];
}

double CKeldra_Steel_ASD::Change_Ffor(int source, int target) const
{
    // kgf, tonf, N, kN, lbf, kips
    constexpr double kKgf[] = {
        1.0, 1000.0, 0.10197162129779283, 101.97162129779284, 0.45359251120413185, 453.59251120413194};
    const int count = std::size(kKgf);
    if (source < 0 || source >= count || target < 0 || target >= count) return 0.0;
    return kKgf[source] / kKgf[target];
}

double CKeldra_Steel_ASD::Change_Fstr(int sourceLength, int sourceForce, int targetLength,
                                      int targetForce) const
{
    const double length = Change_Flen(sourceLength, targetLength);
    // Stress is force over area, so the length factor enters squared: N and mm to kN and m gives
    // 0.001 / 0.001^2 = 1000.
    return Divide(Change_Ffor(sourceForce, targetForce), length * length);
}
