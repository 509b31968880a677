// The check of the moment of resistance: its entries, the code formula and the tendon strain at failure.
#include <algorithm>
#include <cmath>
#include <limits>

#include "keldra/base/divide.h"
#include "keldra/keldra_psc_lsd.h"
#include "keldra/psc/psc_codes.h"
#include "keldra/psc/psc_flexure.h"

using psc::QuotientOrZero;

namespace {

// A section that is this much stronger than needed may fail without warning.
constexpr double kSpareStrength = 1.15;

// Bars and tendons from the centroid of s2 instead of that of s1.
struct MovedSteel
{
    // Own lists, filled by the constructor; the methods below pass them on by reference, so the
    // object must outlive those calls.
    psc::Bars bars;
    psc::Tendons tendons;

    MovedSteel(bool axis, bool top, const DGN_SPSC_SECT& s1, const DGN_SPSC_SECT& s2,
               const psc::Bars& fromBars, const psc::Tendons& fromTendons)
    {
        const CKeldra_PSCDesign_Tool tool;
        tool.Get_TndnReBarTransform(tool.ShiftTendons, axis, top, psc::CentroidDepth(s2, axis, top),
                                    psc::CentroidDepth(s1, axis, top), 0.0, s1, fromBars, fromTendons, bars,
                                    tendons);
    }
};

// Of the compression in a rectangle or T about the tension bars; 0 with tendons or without bars.
double MomentOfBlock(const PSC_FRCR_D& r, double fc)
{
    // The negated comparison also turns away an As that is not a number.
    if (r.ApBothZones != 0.0 || !(r.As > 0.0)) return 0.0;
    const double stress = r.Alpha * fc, a = r.a, d = r.ds, hf = r.hf;
    // While the block stays within the flange, the section acts as a rectangle of the full width
    // b.
    if (a <= hf) return stress * a * r.b * (d - a / 2);
    // The web is taken over the whole block and the overhangs over hf only. With stress 10, b =
    // 1000, bw = 300, hf = 200, a = 300 and d = 900 this is 675e6 + 1120e6 = 1795e6.
    return stress * a * r.bw * (d - a / 2) + stress * (r.b - r.bw) * hf * (d - hf / 2);
}

}  // namespace

// --- Entries -------------------------------------------------------------------------------------

bool CKeldra_PSC_LSD::Check_MomentResistance(const PSC_DATA_POSI& posi, PSC_FRCR_D& res)
{
    const PSC_SECT_POSI& s = posi.Sect;
    const S_PSCD_D& code = posi.Code;
    const Tendons& tendons = posi.Tndn.arTndn;
    double factors[3] = {};
    Get_PartialFactors(code, res.MatlKind, factors);
    // The result of this call is used twice: false ends the check at once, and the Ratio it leaves
    // in res decides whether the tendon strain is looked at.
    if (!Calc_FlexureStrength(Get_CompBlockType(posi), code.TendonGroup, posi.bAxis, posi.nTest == 0,
                              code.FlexMethod == S_PSCD_D::StrainCompatibility, true,
                              posi.nCompFace == PscFace::Top, 0.0, factors, s.dBw, s.dTf, s.dEdge, posi,
                              s.Sect, posi.Sect2, s.Outline, psc::HolesOf(s), posi.arRbar, tendons, res))
        return false;

    // Below about 0.87 the section has the spare strength of 15 %, and the strain of the tendons
    // need not be checked.
    if (res.Ratio < 1 / kSpareStrength) return true;
    // Both only receive values that Get_IRSTndnStrain stores in res as well.
    double mean, epsReq;
    if (psc::IsIndianRailway(code.CodeId)) Get_IRSTndnStrain(posi.bAxis, s.Sect, tendons, mean, epsReq, res);
    if (psc::IsBritish(code.CodeId)) Get_BSTndnStrain(posi.bAxis, factors[0], s.Sect, tendons, res);
    return true;
}

bool CKeldra_PSC_LSD::Check_MomentResistance_Composite(const PSC_DATA_POSI& posi, PSC_FRCR_D& res)
{
    const PSC_SECT_POSI& s = posi.Sect;
    const S_PSCD_D& code = posi.Code;
    const int block = Get_CompBlockType(posi);
    double factors[3] = {};
    Get_PartialFactors(code, res.MatlKind, factors);
    if (!Calc_FlexureStrength_Composite(block, code.TendonGroup, posi.bAxis, posi.nTest == 0,
                                        code.FlexMethod == S_PSCD_D::StrainCompatibility, true,
                                        posi.nCompFace == PscFace::Top, 0.0, factors, s.dBw, s.dTf, s.dEdge,
                                        psc::HolesOf(s), s.Outline, posi.arRbar, posi.Tndn.arTndn, posi, res))
        return false;

    // The same threshold as for the plain section, but only the British strain check follows here.
    if (res.Ratio >= 1 / kSpareStrength && psc::IsBritish(code.CodeId))
        Get_BSTndnStrain(posi.bAxis, factors[0], s.Sect, posi.Tndn.arTndn, res);
    return true;
}

// Both methods take the steel moved to the centroid of s2, while the summary in res.Strd is made
// from s1 with the steel as given. The chosen method must set bRefused, since it is read straight
// afterwards.
bool CKeldra_PSC_LSD::Calc_FlexureStrength(int block, int selector, bool axis, bool, bool method,
                                           bool withComp, bool topComp, double extra, const double* factors,
                                           double bw, const double* hf, const double (*edges)[2],
                                           const PSC_DATA_POSI& posi, const DGN_SPSC_SECT& s1,
                                           const DGN_SPSC_SECT& s2, const PscOutlines& outlines,
                                           const PscHoles& holes, const Bars& bars, const Tendons& tendons,
                                           PSC_FRCR_D& res)
{
    const MovedSteel moved(axis, topComp, s1, s2, bars, tendons);
    Get_SectTndnRbarCalcInfo(s1, bars, tendons, res.Strd);
    if (method)
        res.FlexResult = Calc_FlexureStrength_Compatibility(block, selector, axis, topComp, withComp, extra,
                                                            factors, bw, hf, edges, posi, s1, s2, outlines,
                                                            holes, moved.bars, moved.tendons, res);
    else
        res.FlexResult =
            Calc_FlexureStrength_Code(selector, axis, topComp, withComp, extra, bw, hf, edges, posi, s1, s2,
                                      outlines, holes, moved.bars, moved.tendons, res);
    // A refused section leaves before Set_FlexureStrengthResult, so no final result is set for it.
    if (res.bRefused) return false;
    Set_FlexureStrengthResult(res);
    return true;
}

bool CKeldra_PSC_LSD::Calc_FlexureStrength_Composite(int block, int selector, bool axis, bool, bool method,
                                                     bool withComp, bool topComp, double extra,
                                                     const double* factors, double bw, const double* hf,
                                                     const double (*edges)[2], const PscHoles& holes,
                                                     const PscOutlines& outlines, const Bars& bars,
                                                     const Tendons& tendons, const PSC_DATA_POSI& posi,
                                                     PSC_FRCR_D& res)
{
    const PSC_SECT_POSI& s = posi.Sect;
    Get_SectTndnRbarCalcInfo(s.Sect, bars, tendons, res.Strd);
    if (method) {
        // Only the strain method needs the moved steel, so it is built in this branch. The summary
        // above uses the bars and tendons as given.
        const MovedSteel moved(axis, topComp, s.Sect, posi.Sect2, bars, tendons);
        res.FlexResult = Calc_FlexureStrength_Compatibility_Composite(
            block, selector, axis, topComp, withComp, extra, factors, bw, hf, edges, s.dSlabB, s.dSlabT,
            s.dHaunch, posi, s.Sect, posi.Sect2, outlines, holes, moved.bars, moved.tendons, res);
        if (res.bRefused) return false;
    } else {
        res.bRefused = false;
        res.Ratio = psc::FlexureRatio(res.Mu, 0.0);
    }
    Set_FlexureStrengthResult(res);
    return true;
}

// --- Code formula --------------------------------------------------------------------------------

int CKeldra_PSC_LSD::Calc_FlexureStrength_Code(int selector, bool axis, bool topComp, bool, double, double,
                                               const double*, const double (*)[2], const PSC_DATA_POSI& posi,
                                               const DGN_SPSC_SECT& s1, const DGN_SPSC_SECT& s2,
                                               const PscOutlines& outlines, const PscHoles& holes,
                                               const Bars& bars, const Tendons& tendons, PSC_FRCR_D& res)
{
    // Bisects c until the compression in the block equals the tension of bars and tendons. The
    // steps are limited because the balance may never be met, as when there is no tension at all.
    constexpr int kMostSteps = 20;
    const psc::BentSection section{axis, topComp, s1, s2, outlines, holes, bars, tendons};
    // Cleared before the first way out, since res may still carry the mark of an earlier run.
    res.bRefused = false;
    if (!m_pLsdFactor || !section.IsUsable(posi)) return psc::FailFlexure(res);
    const psc::Material m = psc::GirderMaterial(*this, posi);
    const psc::DesignStrength design(*this, posi, PSC_DATA_POSI::enGirder, res.MatlKind);
    // The design strengths replace those of the material as a pair, both or neither.
    const double fcd = design.isGiven ? design.fcd : m.fc, fyd = design.isGiven ? design.fyd : m.fy;
    const double beta1 = m_pLsdFactor->Get_Beta_1(m.fc);
    const int selection = Get_TendonSelectKind(selector);
    res.Alpha = m_pLsdFactor->Get_Alpha_1(m.fc);

    // Made once before the loop, so that all steps cut the section through the same object.
    psc::CachedCuts cuts(posi, PSC_DATA_POSI::enGirder, outlines, holes, topComp, axis, section.Breadth());
    Tendons selected;
    PSC_TNDN_CALD summary;
    psc::Balance balance;
    // C lives outside the loop: if a cut fails, the value of the step before stays in force, and 0
    // in the first step.
    double lo = 0.0, hi = section.Depth(), C = 0.0;
    int step = 1;
    for (;; ++step) {
        // The first trial is half the depth. The block reaches only beta1 * c, so c = 500 with a
        // beta1 of 0.8 gives a = 400.
        res.c = (lo + hi) / 2;
        res.a = beta1 * res.c;
        if (TMomentAreaOut block; cuts.Cut(section.Level(res.a), block)) C = res.Alpha * fcd * block.dArea;

        // Which bars are in tension depends on c, so area and depth are taken anew in every step.
        const psc::SteelSides steel = section.SteelAbout(res.c);
        res.As = steel.tensionBars.area;
        res.ds = steel.tensionBars.depth;
        res.ApBothZones = steel.allTendons.area;
        // Must run before Get_StressOfTendon_Code, which works with the selection and the summary
        // made here. That call in turn comes before res.TpCode is read for T.
        summary = section.SelectTendons(m_tool.ShiftTendons, selection, res.c, 0.0, selected);
        Get_StressOfTendon_Code(axis, summary, PSC_FRCR_FPS_D(), selected, res);

        // Without compression bars, which the formula of the moment does not have either.
        const double T = res.TpCode + res.As * fyd;
        balance.Note(C, T);
        // The tolerance is a share of T, and the comparison is strict, so T = 0 never counts as
        // balanced. When tension prevails the block must grow, and c becomes the lower bound.
        if (std::fabs(T - C) < psc::kFlexureTolerance * T || step > kMostSteps) break;
        (T >= C ? lo : hi) = res.c;
    }

    // Uses a, As and ds as the last step left them, so it has to follow the loop. With tendons in
    // the section the moment is 0.
    res.Mn = MomentOfBlock(res, fcd);
    res.PhiMn = psc::FlexurePhi(*m_pLsdFactor) * res.Mn;
    // Tested before the ratio is formed, so that a value that is not finite ends as a failure and
    // not as a ratio.
    if (!std::isfinite(res.PhiMn + res.Mu + fyd)) return psc::FailFlexure(res);
    res.Ratio = balance.Ratio(res.Mu, res.PhiMn);
    // The loop can try c once more after step 20, but a balance found only then still counts as
    // not converged. A moment of 0 is reported in the same way.
    return step <= kMostSteps && res.Mn != 0.0 ? PSC_FRCR_D::Converged : PSC_FRCR_D::NotConverged;
}

// Works on the block and the bars already in res: a, b, bw, hf, ds, As and Alpha must be set
// before. Of the properties read here only fc enters the moment.
bool CKeldra_PSC_LSD::Calc_FlexuralStrengthData_Code(const PSC_MATL_ELEM& matl, const PSC_TNDN_CALD&,
                                                     PSC_FRCR_D& res)
{
    psc::Material m;
    Get_MaterialProperties(matl, m.fc, m.fy, m.fyOther, m.Ec, m.Es);
    res.Mn = MomentOfBlock(res, m.fc);
    return true;
}

bool CKeldra_PSC_LSD::Get_Apw_CalcData(bool, double alpha, double fc, double, double fps, double, double,
                                       double b, double bw, double hf, double& Apf, double&) const
{
    // The steel that balances the compression in the flange overhangs. With alpha = 0.85, fc = 40,
    // b - bw = 700, hf = 200 and fps = 1700 it is 4760000 / 1700 = 2800. The last output is left
    // as it was.
    Apf = QuotientOrZero(alpha * fc * (b - bw) * hf, fps);
    return true;
}

// --- Tendon strain at failure --------------------------------------------------------------------

bool CKeldra_PSC_LSD::Get_BSTndnStrain(bool, const double& gamma, const DGN_SPSC_SECT&,
                                       const Tendons& tendons, PSC_FRCR_D& res) const
{
    // Looks a tendon up by its number; if several share it, the last one counts. If none is found
    // or its strength is zero, the first tendon in the list stands in, and an empty list gives 0.
    const auto yieldStrength = [&tendons](uint32_t number) {
        double fpy = 0.0;
        for (const DGN_TNDN_CRC& tendon : tendons)
            if (tendon.nTendonNo == number) fpy = tendon.dFpy;
        return IsZeroTol(fpy, DGN_TOLERANCE) && !tendons.IsEmpty() ? tendons[0].dFpy : fpy;
    };
    // The lowest number there is, so that the first row is taken even if its depth is negative.
    double deepest = std::numeric_limits<double>::lowest();
    for (const PSC_FRCR_TNCD& row : res.Tendons) {
        // Only shallower rows are skipped. Among rows of equal depth the last one therefore sets
        // the strains and StrainOk.
        if (IsLessTol(row.Depth, deepest, DGN_TOLERANCE)) continue;
        deepest = row.Depth;
        res.EpTendon = row.Ep;
        res.fpuTendon = yieldStrength(row.TendonNo);
        // The strain at the design yield strength plus 0.005. A strength of 1600 with Ep = 200000
        // and gamma = 1.15 gives 0.00696 + 0.005 = 0.01196.
        res.EpsReq = Divide(res.fpuTendon, row.Ep * gamma) + 0.005;
        res.EpsTendon = row.EpsPs;
        res.StrainOk = IsGreaterEqualTol(res.EpsTendon, res.EpsReq, DGN_TOLERANCE);
    }
    // The strain decides only where the strength lies between Mu and 1.15 Mu, for Mu = 1000
    // between 1000 and 1150. Elsewhere StrainCheck keeps the value it had, though StrainOk is
    // still set.
    if (IsGreaterAbsTol(kSpareStrength * res.Mu, res.PhiMn, DGN_TOLERANCE) &&
        IsGreaterAbsTol(res.PhiMn, res.Mu, DGN_TOLERANCE))
        res.StrainCheck = res.StrainOk;
    return true;
}

bool CKeldra_PSC_LSD::Get_IRSTndnStrain(bool axis, const DGN_SPSC_SECT&, const Tendons& tendons, double& mean,
                                        double& epsReq, PSC_FRCR_D& res) const
{
    constexpr double kGammaP = 1.15;
    double weights = 0.0, moment = 0.0, strain = 0.0;
    for (const DGN_TNDN_CRC& tendon : tendons) {
        const double weight = std::fabs(tendon.dArea * tendon.dFpe * tendon.dEp);
        weights += weight;
        // Distances count without sign, so tendons on both sides of the centroid add up instead of
        // cancelling. Weights of 1 and 3 at 400 and 800 give a mean of 700.
        moment += weight * std::fabs(psc::Coordinate(tendon, axis));
        // The tendon with the greatest need governs. Starting from 0 makes an empty list end with
        // a strain of 0.
        strain = std::max(strain, Divide(tendon.dFpy, kGammaP * tendon.dEp) + 0.005);
    }
    res.IrsMean = mean = QuotientOrZero(moment, weights);
    // Given in thousandths, unlike EpsReq of the British check: a strain of 0.01196 is stored as
    // 11.96.
    res.IrsEpsReq = epsReq = 1000 * strain;
    return true;
}

double CKeldra_PSC_LSD::Calc_TensileForce4MrMu(double Mr, double Mu, double z) const
{
    // Only magnitudes are compared, so the signs of the moments do not matter. For a positive z
    // the result is negative where Mu exceeds Mr.
    return QuotientOrZero(std::fabs(Mr) - std::fabs(Mu), z);
}

double CKeldra_PSC_LSD::Calc_DeltaT(double cotTheta, double cotAlpha, double V) const
{
    // For vertical links cotAlpha is 0, so V = 500 with cotTheta = 2 gives 500. The sign of V has
    // no effect on the result.
    return std::fabs(0.5 * V * (cotTheta - cotAlpha));
}
