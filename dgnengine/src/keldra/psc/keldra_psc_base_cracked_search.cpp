// The searches for the neutral axis of a cracked section: the plain and the composite one.
#include <algorithm>
#include <cmath>

#include "keldra/psc/psc_cracked.h"

using namespace psc;

namespace {

constexpr double kBalanceTolerance = 0.001;
constexpr double kNoSteel = 1e-6;

// Of the centroid of the bars that an axis at the depth c leaves in tension.
double TensionBarHeight(const Acting& acting, double fy, double c)
{
    const CKeldra_PSCDesign_Tool tool;
    DGN_SPSC_SECT section = acting.whole;  // with the top of what acts
    section.dHeight = acting.H;
    DGN_TNDN_RBAR zones;
    tool.Get_TndnReBarInfor_Composite(true, acting.top ? c : acting.H - c, section, acting.posi.arRbar,
                                      acting.posi.Tndn.arTndn, zones, fy, tool.ByStrength,
                                      acting.girderStage ? PscBar::Girder : PscBar::Any);
    return acting.Height(SteelSides(zones, acting.top, acting.H).tensionBars.depth);
}

// Forces of tendons and bars on either side of the axis in `res`, under a line of concrete stress.
template <class STRESS>
void StoreSteelForces(const Acting& acting, const Material& m, STRESS&& stressAt, PSC_BDCW_CR_PROP_R& res)
{
    const auto isStretched = [&](double height) { return acting.Depth(height) > res.dC; };
    res.dTendonTension = res.dTendonCompression = res.dRbarTension = res.dRbarCompression = 0.0;
    for (const DGN_TNDN_CRC& tendon : acting.posi.Tndn.arTndn) {
        const double height = acting.whole.dYc + tendon.dY;
        const bool tensionSide = isStretched(height);
        (tensionSide ? res.dTendonTension : res.dTendonCompression) +=
            TendonForce(tendon, tensionSide, m.Ec, stressAt(height));
    }
    const auto addBar = [&](double concreteForce, double height) {
        (isStretched(height) ? res.dRbarTension : res.dRbarCompression) += Divide(m.Es, m.Ec) * concreteForce;
    };
    for (const DGN_RBAR_CRC& bar : acting.posi.arRbar) {
        const double height = acting.whole.dYc + bar.dY;
        if (acting.Acts(bar)) addBar(bar.dArea * stressAt(height), height);
    }
    ForEachSlabBar(acting, res, addBar);
}

// Of the concrete, by the plain search.
double PlainStress(const PSC_DATA_POSI& posi, const PSC_BDCW_CR_PROP_R& res, double height)
{
    const double P = res.dTotalForce, yP = posi.Sect.Sect.dHeight - res.dTotalDepth;
    const double M = res.dMomentUsed + P * (yP - res.Transformed.dCentroid);
    return StressAtHeight(res.Transformed, height, P, M);
}

// The slab's bars can pull on a girder that stays in compression: its whole section then carries the forces,
// and the axis in `res` is its top. False, with the depth alone written, for a girder in tension.
bool BalanceWholeGirder(CKeldra_PSCBase& calculator, const PSC_BDCW_IN_D& in, const Acting& acting,
                        PSC_BDCW_CR_PROP_R& res)
{
    const PSC_DATA_POSI& posi = acting.posi;
    const double Hg = res.dC = posi.SectGirder.dHeight;
    calculator.Calc_CrackTranSectProperties(in, res);
    const auto stressAt = [&](double height) { return PlainStress(posi, res, height); };
    const double top = stressAt(Hg), bottom = stressAt(0.0);
    if (!(std::max(top, bottom) <= 0.0) || res.Girder.dArea == 0.0) return false;

    res.dCrackedTopStress = top;
    res.dCrackedBottomStress = bottom;
    res.dExtremeStress = -std::min(top, bottom);
    res.dCompGirder = res.dCompTotal = -stressAt(res.Girder.dCentroid) * res.Girder.dArea;
    res.dCompSlab = res.dCompMomentGirder = res.dCompMomentSlab = res.dCompMomentTotal = 0.0;
    const Material m = GirderMaterial(calculator, posi);
    res.dSteelLevelStress = stressAt(TensionBarHeight(acting, m.fy, Hg));
    StoreSteelForces(acting, m, stressAt, res);
    res.bConverged = res.dRbarTension > 0.0;
    return true;
}

// Of the girder's concrete, by the composite search.
double CompositeStress(const PSC_BDCW_CR_PROP_R& res, double height)
{
    return StressAtHeight(res.Transformed, height, res.dTotalForce, res.dTotalMoment);
}

void LoadCrackedSection(CKeldra_PSCBase& calculator, const PSC_BDCW_IN_D& in, const Acting& acting,
                        PSC_BDCW_CR_PROP_R& res)
{
    calculator.Calc_FicticiousForce(in, res);
    const double aboutTop = AddFictitiousForce(acting, res);
    res.dForceMoment = res.dTotalForce * (acting.whole.dHeight - res.Transformed.dCentroid) - aboutTop;
    const bool givenStress = acting.posi.aMatl[PscPart::Slab].bGivenStress;
    res.dTotalMoment = res.dMomentUsed + (givenStress ? res.dSlabMoment : 0.0) + res.dForceMoment;
}

// The slab cracks where its own stress, which lacks that of the first stage, is a tension.
void CrackSlab(CKeldra_PSCBase& calculator, const PSC_BDCW_IN_D& in, const Acting& acting,
               PSC_BDCW_CR_PROP_R& res)
{
    constexpr int kMostCuts = 20;
    const FirstStage first(acting, res);
    // Height above which the slab is compressed.
    const auto slabAxis = [&] {
        const double top = CompositeStress(res, first.top) - first.StressAt(first.top);
        const double bottom = CompositeStress(res, 0.0) - first.StressAt(0.0);
        if (top >= 0.0) return first.top;
        return bottom <= 0.0 ? 0.0 : first.top * bottom / (bottom - top);
    };
    const AREA rest = Join(res.Transformed, {-res.Slab.dArea, res.Slab.dCentroid, -res.Slab.dInertia});
    double level = acting.Height(res.dC);
    for (int cut = 1; cut <= kMostCuts; ++cut) {
        const double next = slabAxis();
        if (std::fabs(next - level) < 1e-6 * acting.H) break;
        level = next;
        res.Slab = TransformedSlab(calculator, acting, level);
        res.Transformed = Join(rest, res.Slab);
        LoadCrackedSection(calculator, in, acting, res);
    }
}

}  // namespace

// --- Plain search --------------------------------------------------------------------------------

bool CKeldra_PSCBase::Calc_NeutralAxis4CrackedSect(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res)
{
    if (!IsComplete(in)) return false;
    const Acting acting(in);
    if (acting.IsHogging() && BalanceWholeGirder(*this, in, acting, res)) return true;
    double errForce, errMoment;
    // The balance of moments about the neutral axis has a second, false root; that about the resultant has
    // none.
    if (res.bOppositeSign && res.dFictForce == 0.0) {
        Calc_NeutralAxis4CrackedSectEquil(in, false, res, errForce, errMoment);
        if (!IsGreaterTol(errMoment, kBalanceTolerance, DGN_TOLERANCE)) return true;
    }
    return Calc_NeutralAxis4CrackedSectEquil(in, true, res, errForce, errMoment);
}

bool CKeldra_PSCBase::Calc_NeutralAxis4CrackedSectEquil(const PSC_BDCW_IN_D& in, const bool& byForce,
                                                        PSC_BDCW_CR_PROP_R& res, double& errForce,
                                                        double& errMoment)
{
    constexpr int kMostTrials = 19;
    if (!IsComplete(in)) return false;
    const Acting acting(in);
    const PSC_DATA_POSI& posi = acting.posi;
    const bool top = acting.top;
    const Material m = GirderMaterial(*this, posi);
    const PscOutlines girder = PartOutline(posi.Sect.Outline, PscPart::Girder);
    const PscOutlines slab = PartOutline(posi.Sect.Outline, PscPart::Slab);
    const PscHoles holes = HolesOf(posi.Sect);
    const double H = acting.H, W = acting.whole.dWidth;

    double lo = 0.0, hi = acting.IsHogging() ? posi.SectGirder.dHeight : H;
    for (int trial = 1; trial <= kMostTrials; ++trial) {
        const double c = res.dC = (lo + hi) / 2;
        Calc_CrackTranSectProperties(in, res);
        const double steelLevel = TensionBarHeight(acting, m.fy, c);

        res.dCompSlab = res.dCompMomentSlab = 0.0;
        if (acting.withSlab && top && posi.bSlabOutline)
            Calc_CompForce4CrackCheck(in, slab, {}, top, top, true, true, W, H, H - c,
                                      SlabMaterial(*this, posi).Ec, steelLevel, res);
        Calc_CompForce4CrackCheck(in, girder, holes, top, top, true, false, W, H, c, m.Ec, steelLevel, res);
        res.dCompTotal = res.dCompGirder + res.dCompSlab;
        res.dCompMomentTotal = res.dCompMomentGirder + res.dCompMomentSlab;

        // About the resultant only what cracking adds to the tendons has a moment.
        const bool aboutResultant = res.bOppositeSign;
        double T = res.dTotalForce, Ms = 0.0;
        double Mp = aboutResultant ? 0.0 : T * (acting.whole.dHeight - res.dTotalDepth - acting.Height(c));
        // The stresses are those of the transformed section, so the balance must count the same steel.
        ForEachBondedSteel(acting, m, c, [&](double area, double height, bool isTendon) {
            const double depth = acting.Depth(height), force = area * Calc_fcs(c, depth, res.dExtremeStress);
            T += force;
            if (isTendon)
                Mp += force * (aboutResultant ? depth + res.dResultantPos : height - acting.Height(c));
            else
                Ms += force * (aboutResultant ? depth + res.dResultantPos : depth - c);
        });

        const double Mc = res.dCompMomentTotal, Mt = std::fabs(Mp + res.dMomentUsed);
        errForce = std::fabs(std::fabs(res.dCompTotal / (T < kNoSteel ? DGN_TOLERANCE : T)) - 1);
        errMoment = std::fabs((aboutResultant ? Divide(Mc, Ms + Mp) : std::fabs(Divide(Mt, Mc + Ms))) - 1);
        res.bConverged = (byForce ? errForce : errMoment) < kBalanceTolerance;
        if (res.bConverged) break;
        const double error = byForce ? T - res.dCompTotal : aboutResultant ? Ms + Mp - Mc : Mc + Ms - Mt;
        (error < 0.0 ? hi : lo) = c;
    }
    const auto stressAt = [&](double height) {
        return Calc_fcs(res.dC, acting.Depth(height), res.dExtremeStress);
    };
    StoreSteelForces(acting, m, stressAt, res);
    return true;
}

bool CKeldra_PSCBase::Calc_CompForce4CrackCheck(const PSC_BDCW_IN_D& in, const PscOutlines& outline,
                                                const PscHoles& holes, bool top, bool side, bool horizontal,
                                                bool slab, double width, double depth, double c, double,
                                                double steelLevel, PSC_BDCW_CR_PROP_R& res)
{
    if (!IsComplete(in)) return false;
    const PSC_DATA_POSI& posi = *in.pPosi;
    const double h = posi.bComposite ? posi.SectGirder.dHeight : depth;
    res.dCrackedTopStress = PlainStress(posi, res, h);
    res.dCrackedBottomStress = PlainStress(posi, res, 0.0);
    res.dSteelLevelStress = PlainStress(posi, res, steelLevel);
    res.dExtremeStress = std::fabs(top ? res.dCrackedTopStress : res.dCrackedBottomStress);

    double force = 0.0, moment = 0.0;
    CachedCuts cuts(posi, slab ? PSC_DATA_POSI::enSlab : PSC_DATA_POSI::enGirder, outline, holes, side,
                    horizontal, width);
    if (c >= 1e-5)
        cuts.ForEachStrip(top ? depth : 0.0, top, c, m_nStripCount, [&](double area, double x) {
            const double strip = (c - x) / c * res.dExtremeStress * area;
            force += strip;
            moment += strip * (res.bOppositeSign ? x + res.dResultantPos : c - x);
        });
    (slab ? res.dCompSlab : res.dCompGirder) = force;
    (slab ? res.dCompMomentSlab : res.dCompMomentGirder) = moment;
    return true;
}

// --- Composite search ----------------------------------------------------------------------------

bool CKeldra_PSCBase::Calc_NeutralAxis4CrackedCptSect(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res)
{
    constexpr int kMostTrials = 30;
    if (!IsComplete(in)) return false;
    const Acting acting(in);
    const auto stressAt = [&res](double height) { return CompositeStress(res, height); };

    // From the girder on: a slab alone can lie in tension over a prestress that only the girder can hold.
    const double girderHeight = acting.withSlab ? acting.posi.SectGirder.dHeight : acting.H;
    const double step = 1e-7 * acting.H;
    double lo = 0.0, hi = acting.H, next = acting.Depth(girderHeight / 2);
    for (int trial = 1; trial <= kMostTrials && hi - lo > 4 * step; ++trial) {
        res.dC = next;
        Calc_CrackTranSectProperties(in, res);
        LoadCrackedSection(*this, in, acting, res);
        if (acting.withSlab && acting.top) CrackSlab(*this, in, acting, res);
        const bool isTooDeep = stressAt(acting.Height(res.dC)) > 0.0;
        (isTooDeep ? hi : lo) = res.dC;
        // A step beyond the axis of these stresses, so that the next trials enclose it from both sides.
        const double top = stressAt(acting.H), bottom = stressAt(0.0);
        next = acting.Depth(acting.H * bottom / (bottom - top)) + (isTooDeep ? -step : step);
        if (!(next > lo && next < hi)) next = (lo + hi) / 2;
    }
    // At the top the axis is one only over a slab that is compressed below it: else nothing balances the
    // moment.
    const double slabDepth = res.Slab.dArea > 0.0 ? acting.Depth(res.Slab.dCentroid) : 0.0;
    res.bConverged = std::max(res.dC, slabDepth) > kAtFace * acting.H && hi < acting.H;
    StoreSteelForces(acting, GirderMaterial(*this, acting.posi), stressAt, res);
    return true;
}
