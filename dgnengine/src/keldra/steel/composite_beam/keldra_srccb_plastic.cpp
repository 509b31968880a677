/*
 * Computes the plastic moment of a steel I-section under a concrete slab. The three SetData
 * overloads store strengths, slab and steel sizes; these and the area in m_PropW must be in place
 * before CalcSection. That first finds the neutral axis by balancing forces, then takes moments
 * with the forces found. The two getters hand out what the last run stored.
 */
#include "keldra/keldra_srccb_plastic.h"

#include <algorithm>

#include "keldra/base/divide.h"

CKeldra_SRCCB_Plastic::~CKeldra_SRCCB_Plastic() = default;

void CKeldra_SRCCB_Plastic::SetData(double fck, double Fy)
{
    m_fck = fck, m_Fy = Fy;
}

void CKeldra_SRCCB_Plastic::SetData(double beff, double tc, double hr)
{
    m_beff = beff, m_tc = tc, m_hr = hr;
}

void CKeldra_SRCCB_Plastic::SetData(double d, double bf, double tw, double tf, double host)
{
    m_d = d, m_bf = bf, m_tw = tw, m_tf = tf, m_dHost = host;
}

bool CKeldra_SRCCB_Plastic::CalcSection()
{
    CalcNA();
    CalcMn();
    if (std::isfinite(m_yNA + m_Cc + m_Cs + m_T + m_Mn)) return true;
    // One bad term spoils the sum, and then no partial result is left for the getters.
    m_yNA = m_Cc = m_Cs = m_T = m_d1 = m_d2 = m_d3 = m_Mn = 0.0;
    return false;
}

void CKeldra_SRCCB_Plastic::GetResultCT(double& yNA, double& Cc, double& Cs, double& T) const
{
    yNA = m_yNA, Cc = m_Cc, Cs = m_Cs, T = m_T;
}

void CKeldra_SRCCB_Plastic::GetResultMn(double& d1, double& d2, double& d3, double& Mn) const
{
    d1 = m_d1, d2 = m_d2, d3 = m_d3, Mn = m_Mn;
}

double CKeldra_SRCCB_Plastic::CalcCcon(double y) const
{
    // Concrete counts down to the axis but no deeper than tc; the height hr adds no force.
    return 0.85 * m_fck * m_beff * std::min(y, m_tc);
}

double CKeldra_SRCCB_Plastic::CalcCstl(double y) const
{
    // Height above the axis of a plate that begins `from` below the top of the steel.
    const auto above = [&](double from, double height) {
        // With the axis 25 below the steel's top and tf = 10, the top flange gives 10, the web 15
        // and the bottom flange 0.
        return std::min(std::max(y - m_tc - m_hr - from, 0.0), height);
    };
    return m_Fy *
           (m_bf * above(0.0, m_tf) + m_tw * above(m_tf, m_d - 2.0 * m_tf) + m_bf * above(m_d - m_tf, m_tf));
}

double CKeldra_SRCCB_Plastic::CalcTstl(double y) const
{
    return m_Fy * (2.0 * m_bf * m_tf + m_tw * (m_d - 2.0 * m_tf)) - CalcCstl(y);
}

void CKeldra_SRCCB_Plastic::CalcNA()
{
    // Compression grows and tension shrinks as the axis drops, so the sign of their difference
    // tells which half to keep.
    double lo = 0.0, hi = m_tc + m_hr + m_d;
    for (int round = 0; round <= 1000; ++round) {
        m_yNA = (lo + hi) / 2.0;
        m_Cc = CalcCcon(m_yNA);
        m_Cs = CalcCstl(m_yNA);
        m_T = CalcTstl(m_yNA);
        if (std::fabs(m_Cc + m_Cs - m_T) < 1e-5) return;
        (m_Cc + m_Cs > m_T ? hi : lo) = m_yNA;
    }
}

// Moments about the steel's compression force.
void CKeldra_SRCCB_Plastic::CalcMn()
{
    const double yc = m_yNA - m_tc - m_hr;  // depth of the steel in compression
    // The compressed steel is the web over yc plus the flange outstands over tf, hence the
    // centroid formula below.
    const double outstands = m_bf - m_tw;
    m_d1 = m_tc + m_hr - std::min(m_yNA, m_tc) / 2.0;
    if (IsLessEqualTol(yc, 0.0, DGN_TOLERANCE))
        m_d2 = 0.0;
    else if (IsLessEqualTol(yc, m_tf, DGN_TOLERANCE))
        m_d2 = yc / 2.0;
    else
        m_d2 = Divide(m_tw * yc * yc + outstands * m_tf * m_tf, 2.0 * (m_tw * yc + outstands * m_tf));
    m_d3 = m_d / 2.0;

    const double area = m_PropW.dValue[SteelProp::Area], Py = m_Fy * area;
    // Treating all steel as yielding in tension at mid-depth needs a correction of twice Cs, which
    // acts at d2 and so has no arm here.
    m_Mn = m_Cc * (m_d1 + m_d2) + Py * (m_d3 - m_d2);
}
