// Cracks and fatigue of the concrete; numbers are those of EN 1992-1-1.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "keldra/base/divide.h"
#include "keldra/keldra_psc_lsd.h"
#include "keldra/psc/psc_section.h"
#include "platform/sorvath_math.h"

using psc::QuotientOrZero;

// True means that the check was run; it does not tell whether the crack width is kept. Findings
// are left in res.
bool CKeldra_PSC_LSD::Check_Crack(const PSC_DATA_POSI& posi, PSC_BDCW_BASE& res)
{
    const PSC_SECT_POSI& s = posi.Sect;
    const S_PSCD_D& code = posi.Code;
    const bool top = posi.nCompFace == PscFace::Top;
    const int faceCode = posi.nFaceCode[top ? PscFace::Top : PscFace::Bottom];
    if (!posi.bComposite) {
        Check_Crack_Code(code.CrackKind, faceCode, top, s.dBw, s.dTf, s.dEdge, posi, s, s.Sect, posi.Sect2,
                         s.Outline, psc::HolesOf(s), posi.arRbar, posi.Tndn, res);
        return true;
    }

    // Only the composite branch reads the factors here, so the plain one above goes ahead without
    // them.
    if (!m_pLsdFactor) return false;
    // The concrete of the part being checked decides, so a girder and its slab may get different
    // coefficients.
    const double fc =
        (posi.nConcPart == PscPart::Girder ? psc::GirderMaterial : psc::SlabMaterial)(*this, posi).fc;
    // UserFactors switches both coefficients together; one from the user is never mixed with one
    // from the code.
    const double coeff1 = code.UserFactors ? code.UserCrack1 : m_pLsdFactor->Get_CrackCoeffByKind(faceCode);
    const double coeff2 = code.UserFactors ? code.UserCrack2 : m_pLsdFactor->Get_CrackCoeffByValue(fc);
    Check_Crack_Composite_Code(code.CrackKind, faceCode, top, coeff1, coeff2, s.dBw, s.dTf, s.dEdge, posi, s,
                               s.Sect, posi.Sect2, posi.aBlock[0], posi.aBlock[1], s.Outline, psc::HolesOf(s),
                               posi.arRbar, posi.Tndn, res);
    return true;
}

// --- Fatigue -------------------------------------------------------------------------------------

bool CKeldra_PSC_LSD::Check_FatigueCheck(const PSC_DATA_POSI& posi, PSC_FATG_BASE& res)
{
    // Cleared first, so that an early return leaves both verdicts as failed.
    res.OkComp = res.OkShear = false;
    if (!m_pLsdFactor) return false;
    const double s = m_pLsdFactor->Get_FatigueCoeffByKind(posi.Code.FatigueKind);
    double factors[3] = {};
    Get_PartialFactors(posi.Code, res.MatlKind, factors);
    return Check_PSC_Fatigue(posi.nCompFace == PscFace::Top, s, factors, posi, res);
}

// Needs SigmaMax, SigmaMin, VMax, VMin and VRdc set in r beforehand. The minima may be set to 0
// and the shear forces swapped, so r does not keep the input unchanged.
bool CKeldra_PSC_LSD::Check_PSC_Fatigue(bool, double s, const double* factors, const PSC_DATA_POSI& posi,
                                        PSC_FATG_BASE& r)
{
    r.OkComp = r.OkShear = false;
    if (!m_pLsdFactor || !factors) return false;
    const double fck = psc::GirderMaterial(*this, posi).fc;
    // The cap holds for compression and shear alike, beside the limit that depends on the minimum.
    r.LimitCap = fck <= 50 ? 0.9 : 0.8;
    const auto passes = [&r](double ratio, double limit) { return ratio <= r.LimitCap && ratio <= limit; };

    // Compression, (6.76) and (6.77)
    const bool stressesKnown = std::isfinite(r.SigmaMax + r.SigmaMin);
    // Equal stresses or a minimum in tension count as a minimum of 0. Finiteness is tested before
    // this line, because a minimum of minus infinity would be hidden by it.
    if (r.SigmaMin == r.SigmaMax || r.SigmaMin < 0.0) r.SigmaMin = 0.0;
    r.K1 = 0.85;
    r.CoeffS = s;
    r.BetaCc = m_pLsdFactor->Get_beta_cc(posi.Fatigue.t0, s);
    r.AlphaCc = 1.0;
    r.GammaC = factors[0];
    r.Fcd = m_pLsdFactor->Get_fcd(r.AlphaCc, fck, r.GammaC);
    // For fck = 40 the last factor is 0.84, so with K1 the strength is 0.714 * BetaCc * Fcd. From
    // fck = 250 on it is no longer positive, which the verdict below catches.
    r.FcdFat = r.K1 * r.BetaCc * r.Fcd * (1 - fck / 250);
    r.RatioMax = QuotientOrZero(r.SigmaMax, r.FcdFat);
    r.RatioMin = QuotientOrZero(r.SigmaMin, r.FcdFat);
    // A minimum ratio of 0.4 allows a maximum of 0.68. At a minimum of 1 this limit would be 0.95,
    // and the cap governs instead.
    r.LimitComp = 0.5 + 0.45 * r.RatioMin;
    // Without a positive strength only a section free of compression can pass, whatever the
    // quotients give.
    r.OkComp = stressesKnown && std::isfinite(r.FcdFat) && (r.FcdFat > 0.0 || r.SigmaMax <= 0.0) &&
               passes(r.RatioMax, r.LimitComp);

    // Shear, (6.78) and (6.79)
    if (r.VMin == r.VMax) r.VMin = 0.0;
    // The force of greater magnitude becomes VMax, which keeps RatioV between -1 and 1. From VMax
    // = 100 and VMin = -300 it becomes -1/3.
    if (std::fabs(r.VMin) > std::fabs(r.VMax)) std::swap(r.VMax, r.VMin);
    r.RatioV = QuotientOrZero(r.VMin, r.VMax);
    r.RatioVMax = std::fabs(QuotientOrZero(r.VMax, r.VRdc));
    r.RatioVMin = std::fabs(QuotientOrZero(r.VMin, r.VRdc));
    // Forces of opposite sign lower the limit. With VRdc = 1000, VMax = -300 and VMin = 100 the
    // limit is 0.4, and the ratio 0.3 passes.
    r.LimitShear = r.RatioV >= 0.0 ? 0.5 + 0.45 * r.RatioVMin : 0.5 - r.RatioVMin;
    r.OkShear = std::isfinite(r.VMax + r.VMin + r.VRdc + fck) && (r.VRdc != 0.0 || r.VMax == 0.0) &&
                passes(r.RatioVMax, r.LimitShear);
    return true;
}

// --- Stresses ------------------------------------------------------------------------------------

bool CKeldra_PSC_LSD::Get_Stress_TopBottom_4Crack(bool flip, double N, double M, double h, double y, double A,
                                                  double I, double& top, double& bottom) const
{
    if (A == 0.0 || I == 0.0 || !std::isfinite(N + M + h + y + A + I)) return false;
    // y is the distance of the centroid from the bottom, or from the top when flipped. For h =
    // 1000 and y = 400 the lever arms at top and bottom are 600 and 400, and flipped 400 and 600.
    // Positive N lowers both stresses; positive M raises the top one.
    top = -N / A + M / I * (flip ? y : h - y);
    bottom = -N / A - M / I * (flip ? h - y : y);
    return true;
}

bool CKeldra_PSC_LSD::Get_Stress_TopBottom_4Crack_Composite(bool flip, double N, double M, double h, double y,
                                                            double A, double I, double& top,
                                                            double& bottom) const
{
    return Get_Stress_TopBottom_4Crack(flip, N, M, h, y, A, I, top, bottom);
}

void CKeldra_PSC_LSD::Get_Pe_Me_Comp(bool, const Tendons& tendons, double offset, double& P, double& M) const
{
    // The offset changes its sign on the way, and the flag of the caller plays no part.
    Calc_Pe_Me(true, tendons, -offset, P, M);
}

// 7.3.2 (3)
double CKeldra_PSC_LSD::Get_hc_ef_4Crack(double h, double d, double x, double& byCover, double& byAxis,
                                         double& byDepth) const
{
    byCover = 2.5 * (h - d);
    byAxis = (h - x) / 3;
    byDepth = h / 2;
    // The smallest of the three governs. With h = 1000, d = 940 and x = 400 they are 150, 200 and
    // 500, so the result is 150.
    return std::min({byCover, byAxis, byDepth});
}

// --- Diameters, spacing, bond --------------------------------------------------------------------

double CKeldra_PSC_LSD::Get_phi_Diameter(const Bars& bars) const
{
    if (bars.IsEmpty()) return 0.0;
    double sum = 0.0, squares = 0.0;
    bool allEqual = true;
    for (const DGN_RBAR_CRC& bar : bars) {
        sum += bar.dDia;
        squares += bar.dDia * bar.dDia;
        allEqual &= IsEqualTol(bar.dDia, bars[0].dDia, DGN_TOLERANCE);
    }
    // Mixed bars get the equivalent diameter: one of 20 and one of 30 give 1300 / 50 = 26.
    return allEqual ? bars[0].dDia : QuotientOrZero(squares, sum);
}

double CKeldra_PSC_LSD::Get_phi_s_LargestBarDiameter(const Bars& bars) const
{
    return bars.IsEmpty() ? 0.0 : std::ranges::max_element(bars, {}, &DGN_RBAR_CRC::dDia)->dDia;
}

double CKeldra_PSC_LSD::Get_Dia_s_NearestTensileSection(bool upper, double, const Bars& bars) const
{
    const auto outward = [upper](const DGN_RBAR_CRC& bar) { return upper ? bar.dY : -bar.dY; };
    // Where several bars lie equally far out, the first in the list gives the diameter.
    return bars.IsEmpty() ? 0.0 : std::ranges::max_element(bars, {}, outward)->dDia;
}

double CKeldra_PSC_LSD::Get_phi_p_DiameterOfPrestressingSteel(int kind, const Tendons& tendons) const
{
    using Factor = CKeldra_PSC_LSD_Factor;
    if (tendons.IsEmpty()) return 0.0;
    const double Ap = std::ranges::max_element(tendons, {}, &DGN_TNDN_CRC::dArea)->dArea;
    // Kinds other than SevenWire count as a bundle. The last argument is the diameter of a circle
    // of the same area, about 42.2 for Ap = 1400.
    return Factor::Get_phi_p_4Diameter(kind == Factor::SevenWire ? Factor::SevenWire : Factor::Bundle, Ap,
                                       Root(4 * Ap / std::numbers::pi));
}

double CKeldra_PSC_LSD::Get_BarSpace_4Crack(double L, const Bars& bars) const
{
    double outermost = 0.0;
    for (const DGN_RBAR_CRC& bar : bars) outermost = std::max(outermost, std::fabs(bar.dY));
    std::vector<double> x;
    for (const DGN_RBAR_CRC& bar : bars)
        if (IsEqualAbsTol(bar.dY, outermost, DGN_TOLERANCE)) x.push_back(bar.dX);

    double largest = 0.0, usual = 0.0;  // the second without the wide gaps, as between two webs
    for (size_t i = 0; i + 1 < x.size(); ++i) {
        double gap = std::fabs(x[i + 1] - x[i]);
        // Each bar is compared with the later ones only, so the last has no gap of its own and
        // fewer than two bars give 0.
        for (size_t j = i + 2; j < x.size(); ++j) gap = std::min(gap, std::fabs(x[j] - x[i]));
        largest = std::max(largest, gap);
        // For x = 0, 100, 200, 1200, 1300 and L = 1500 the gaps are 100, 100, 1000 and 100. The
        // wide one exceeds 500 and is passed over, so the result is 100. The first gap counts at
        // any width.
        if (i == 0 || gap < L / 3) usual = std::max(usual, gap);
    }
    return usual != 0.0 ? usual : largest;
}

// The surface is the index into the tables, so its values must run in the order of their columns.
// An unknown surface or way of tensioning gives 0.
double CKeldra_PSC_LSD::Get_xi(int tensioning, int surface, double fck) const
{
    // clang-format off
    //                                smooth  strand  indented  ribbed
    constexpr double kPreTensioned[] = {0.0,   0.6,    0.7,     0.8};
    constexpr double kPostUpToC50[]  = {0.3,   0.5,    0.6,     0.7};
    constexpr double kPostFromC70[]  = {0.15,  0.25,   0.3,     0.35};
    // clang-format on
    if (surface < Smooth || surface > RibbedBar) return 0.0;
    if (tensioning == PreTensioned) return kPreTensioned[surface];
    if (tensioning != PostTensioned) return 0.0;
    // The clamp keeps the first table up to C50 and the second from C70. At fck = 60 ribbed steel
    // lies halfway between 0.7 and 0.35, at 0.525.
    return CDgnMathFunc::mathInterpolate(kPostUpToC50[surface], kPostFromC70[surface],
                                         std::clamp((fck - 50) / 20, 0.0, 1.0));
}

double CKeldra_PSC_LSD::Get_xi_1_4Crack(double xi, double phiS, double phiP) const
{
    if (phiP <= 0.0) return 0.0;
    // Without ordinary bars phiS is 0 and the ratio of diameters drops out. For xi = 0.5, phiS =
    // 16 and phiP = 32 the result is 0.5.
    return Root(phiS == 0.0 ? xi : xi * phiS / phiP);
}
