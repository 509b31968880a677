#include "keldra/keldra_anch_colm.h"

#include <algorithm>
#include <cmath>

#include "keldra/base/divide.h"
#include "platform/sorvath_math.h"

namespace {

constexpr double kAlpha1 = 0.85;  // stress of the block over fc
constexpr double kEcu = 0.003;

// Depth of the block over that of the neutral axis; fc in N/mm².
double GetBeta1(double fc)
{
    return IsLessEqualTol(fc, 28.0, DGN_TOLERANCE) ? 0.85 : std::max(0.65, 0.85 - 0.007 * (fc - 28.0));
}

bool IsSound(const DGNCALC_ANCH_COLM& base)
{
    const auto isSize = [](double value) { return value >= 0.0 && std::isfinite(value); };
    for (double value : {base.Sect.dSizeX, base.Sect.dSizeY, base.Sect.dDia, base.Matl.dFc, base.Matl.dFy,
                         base.Matl.dEs, base.Matl.dEc})
        if (!isSize(value)) return false;
    for (const DGNCALC_ANCH_COLM_PROP& bolt : base.arBolt)
        if (!isSize(bolt.dArea) || !std::isfinite(bolt.x + bolt.y)) return false;
    return base.arBolt.GetSize() >= 2 && std::isfinite(base.Forc.dP + base.Forc.dMx + base.Forc.dMy);
}

// The base as one of the two moments bends it.
class Bending
{
public:
    Bending(const DGNCALC_ANCH_COLM& base, bool aboutY)
        : m_shape(base.Sect.nShape),
          b(aboutY ? base.Sect.dSizeY : base.Sect.dSizeX),
          h(aboutY ? base.Sect.dSizeX : base.Sect.dSizeY),
          D(base.Sect.dDia),
          fc(base.Matl.dFc),
          Ec(base.Matl.dEc),
          Es(base.Matl.dEs),
          M(aboutY ? base.Forc.dMy : base.Forc.dMx),
          fy(base.Matl.dFy),
          P(base.Forc.dP)
    {
        if (m_shape == PedestalShape::Rectangle) yc = h / 2.0;
        if (m_shape == PedestalShape::Circle) yc = D / 2.0;
        for (const DGNCALC_ANCH_COLM_PROP& bolt : base.arBolt) {
            m_bolts.push_back({bolt.dArea, aboutY ? -bolt.y : bolt.x, yc + (aboutY ? bolt.x : bolt.y)});
            As += bolt.dArea;
            dmax = std::max(dmax, m_bolts.back().y);
        }
        // Bolts without area take no tension: it stays, and fails.
        if (P < 0.0 && !IsZeroTol(As, DGN_TOLERANCE)) {
            fy += P / As;
            P = 0.0;
        }
        ey = Divide(fy, Es);
    }

    bool CarriesAxialForce() const
    {
        const double Po = kAlpha1 * fc * (GetAg() - As) + fy * As, Pt = -fy * As;
        return P <= Po && P >= Pt;
    }

    // Searches the depth at which the section carries P; false when that lies beyond the balanced one.
    bool CalcAnch(DGNCALC_ANCH_COLM_RES& result)
    {
        if (IsZeroTol(M, DGN_TOLERANCE)) {
            result = {0.0, 0.0, 0.0, m_bolts};
            return true;
        }
        double low = 0.0, high = kEcu / (ey + kEcu) * dmax, c = 0.0, Pn, Mn;
        CalcPnMn(high, Pn, Mn);
        if (!(P <= Pn)) return false;
        for (int step = 0; step <= 1000; ++step) {
            c = (low + high) / 2.0;
            CalcPnMn(c, Pn, Mn);
            if (IsEqualTol(Pn, P, DGN_TOLERANCE) || c == low || c == high) break;
            (Pn > P ? high : low) = c;
        }
        if (!std::isfinite(Pn + Mn)) return false;
        result = {AbsSafeRatioTol(M, Mn, DGN_TOLERANCE), c, Mn, m_bolts};
        return true;
    }

private:
    struct Block
    {
        double area = 0.0;
        double arm = 0.0;  // from the section's centre
    };

    double GetAg() const
    {
        if (m_shape == PedestalShape::Rectangle) return b * h;
        return m_shape == PedestalShape::Circle ? CDgnMathFunc::Get_pi() * D * D / 4.0 : 0.0;
    }

    Block CalcCompBlock(double a) const
    {
        if (m_shape == PedestalShape::Rectangle) return {a * b, std::max(0.0, (h - a) / 2.0)};
        if (m_shape != PedestalShape::Circle || IsZeroTol(D, DGN_TOLERANCE)) return {};
        const double r = D / 2.0, theta = std::acos(std::clamp((r - a) / r, -1.0, 1.0)),
                     sine = std::sin(theta);
        const double area = r * r * (theta - sine * std::cos(theta));
        return {area, Divide(2.0 / 3.0 * std::pow(r * sine, 3), area)};
    }

    // Strengths with the neutral axis at the depth c and the deepest bolt at its yield strain.
    void CalcPnMn(double c, double& Pn, double& Mn)
    {
        double Ps = 0.0, Ms = 0.0;
        for (DGNCALC_ANCH_COLM_RES_BOLT& bolt : m_bolts) {
            bolt.dStrain = Divide(bolt.y - c, dmax - c) * ey;
            bolt.dForce = bolt.dArea * std::max(-fy, std::min(Es * bolt.dStrain, fy));
            Ps += bolt.dForce;
            Ms += bolt.dForce * (bolt.y - yc);
        }
        const Block block = CalcCompBlock(GetBeta1(fc) * c);
        const double ec = Divide(c, dmax - c) * ey, Cc = kAlpha1 * std::min(fc, ec * Ec) * block.area;
        Pn = Cc - Ps;
        // Ms is negative for bolts on the compressed side of the centre.
        Mn = std::max(Cc * block.arm + Ms, 0.0);
    }

    const uint32_t m_shape;
    const double b, h, D, fc, Ec, Es, M;
    double fy, P;  // after an axial tension has been taken from the yield stress
    double ey = 0.0, As = 0.0;
    double yc = 0.0, dmax = 0.0;  // depths of the centre and of the deepest bolt
    std::vector<DGNCALC_ANCH_COLM_RES_BOLT> m_bolts;
};

}  // namespace

bool CKeldra_AnchColm::CHECK_ANC(const DGNCALC_ANCH_COLM& base)
{
    m_ResultMx = m_ResultMy = {};
    if (!IsSound(base)) return false;
    Bending aboutX(base, false), aboutY(base, true);
    return aboutX.CarriesAxialForce() && aboutX.CalcAnch(m_ResultMx) && aboutY.CalcAnch(m_ResultMy);
}
