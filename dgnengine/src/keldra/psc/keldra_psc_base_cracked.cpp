// The cracked section: its resultant force, its transformed properties and the searches for its neutral axis.
#include <algorithm>
#include <cmath>
#include <numeric>

#include "keldra/base/divide.h"
#include "keldra/keldra_acs_design.h"
#include "keldra/psc/psc_section.h"
#include "platform/wendrel.h"

using psc::Material;
using AREA = PSC_BDCW_CR_PROP_R::AREA;

namespace {

constexpr double kBalanceTolerance = 0.001;
constexpr double kNoSteel = 1e-6;

bool IsComplete(const PSC_BDCW_IN_D& in)
{
    return in.pCalInfo && in.pPosi;
}

// What acts of a position under the flags of a request.
struct Acting
{
    const PSC_DATA_POSI& posi;
    const DGN_SPSC_SECT& whole;
    bool top;  // in compression
    bool girderStage, withSlab;
    double H;  // depth of the acting section

    explicit Acting(const PSC_BDCW_IN_D& in)
        : posi(*in.pPosi),
          whole(posi.Sect.Sect),
          top(in.pCalInfo->nCompFace == PscFace::Top),
          girderStage(posi.bComposite && in.pCalInfo->bGirderStage),
          withSlab(posi.bComposite && !girderStage),
          H(girderStage ? posi.SectGirder.dHeight : whole.dHeight)
    {
    }

    // Under hogging the slab is cracked: the axis lies in the girder.
    bool IsHogging() const { return withSlab && !top; }
    // Height of a depth from the compressed face, and the reverse.
    double Height(double depth) const { return top ? H - depth : depth; }
    double Depth(double height) const { return Height(height); }
    // The prestress was put on this section.
    const DGN_SPSC_SECT& StressSection() const { return posi.bComposite ? posi.SectGirder : posi.Sect2; }
    // Of a composite member. Without a type the height decides.
    bool IsInSlab(const DGN_RBAR_CRC& bar) const
    {
        return bar.nType == PscBar::Any ? whole.dYc + bar.dY > posi.SectGirder.dHeight
                                        : bar.nType == PscBar::Slab;
    }
    bool Acts(const DGN_RBAR_CRC& bar) const { return !girderStage || !IsInSlab(bar); }
};

// Calls steel(transformed area, height, whether it is a tendon) for all that strains with the concrete when
// the axis has the depth c. Steel in the compression zone takes the place of the girder's concrete.
template <class STEEL>
void ForEachBondedSteel(const Acting& acting, const Material& m, double c, STEEL&& steel)
{
    const auto offer = [&](double E, double area, double y, bool isTendon, bool inSlab) {
        const double height = acting.whole.dYc + y;
        const bool replaces = !inSlab && !IsGreaterTol(acting.Depth(height), c, DGN_TOLERANCE);
        steel((Divide(E, m.Ec) - (replaces ? 1.0 : 0.0)) * area, height, isTendon);
    };
    for (const DGN_RBAR_CRC& bar : acting.posi.arRbar)
        if (acting.Acts(bar)) offer(m.Es, bar.dArea, bar.dY, false, acting.withSlab && acting.IsInSlab(bar));
    for (const DGN_TNDN_CRC& tendon : acting.posi.Tndn.arTndn)
        if (tendon.nBondType != PscBond::Unbonded && tendon.dArea >= DGN_TOLERANCE)
            offer(tendon.dEp, tendon.dArea, tendon.dY, true, false);
}

// Tension positive, at y above the centroid, under a compression P and a moment M.
double Stress(double A, double Ix, double Iy, double y, double P, double M)
{
    return CKeldra_ACSDesign().Get_StressOfPosition(A, Ix, Iy, 0.0, y, -P, M, 0.0);
}

double StressAtHeight(const AREA& section, double height, double P, double M)
{
    return Stress(section.dArea, section.dInertia, 1.0, height - section.dCentroid, P, M);
}

// The concrete on the compressed side of the height yNA.
AREA CompressedPart(const PscOutlines& outline, const PscHoles& holes, bool top, double yNA, double width)
{
    const CKeldra_Section_Tool tool;
    PscOutlines kept;
    PscHoles keptHoles;
    double cutLength;
    tool.Get_PolygonCuttingLine(outline, holes, top, true, yNA, width, kept, keptHoles, cutLength);
    CArray<DGN_GSEC_POLYGON> polygons, openings;
    DGN_SECT_STIFFNESS part;
    if (!tool.ConvertPolygonData(kept, keptHoles, polygons, openings) ||
        !platform::CalcInertia(polygons, openings, part))
        return {};
    return {part.dArea, part.dCentZ, part.dInertiaY};
}

AREA CompressedSlab(const PSC_DATA_POSI& posi, double yNA)
{
    const PSC_SECT_POSI& s = posi.Sect;
    if (posi.bSlabOutline)
        return CompressedPart(psc::PartOutline(s.Outline, PscPart::Slab), {}, true, yNA, s.Sect.dWidth);
    const double slabTop = posi.SectGirder.dHeight + s.dHaunch + s.dSlabT;
    const double t = std::min(slabTop - yNA, s.dSlabT);
    if (!(t > 0.0)) return {};
    return {s.dSlabB * t, slabTop - t / 2, s.dSlabB * t * t * t / 12};
}

AREA Join(const AREA& a, const AREA& b)
{
    const double A = a.dArea + b.dArea, distance = a.dCentroid - b.dCentroid;
    if (A < DGN_TOLERANCE) return {A, 0.0, 0.0};
    return {A, (a.dArea * a.dCentroid + b.dArea * b.dCentroid) / A,
            a.dInertia + b.dInertia + a.dArea * b.dArea / A * distance * distance};
}

// The slab's concrete on the compressed side of yNA, without what its bars take the place of, as concrete of
// the girder.
AREA TransformedSlab(CKeldra_PSCBase& calculator, const Acting& acting, double yNA)
{
    const PSC_DATA_POSI& posi = acting.posi;
    const double n = Divide(psc::SlabMaterial(calculator, posi).Ec, psc::GirderMaterial(calculator, posi).Ec);
    AREA slab = CompressedSlab(posi, yNA);
    for (const DGN_RBAR_CRC& bar : posi.arRbar) {
        const double height = acting.whole.dYc + bar.dY;
        if (acting.IsInSlab(bar) && height > yNA && bar.dArea < slab.dArea)
            slab = Join(slab, {-bar.dArea, height, 0.0});
    }
    return {n * slab.dArea, slab.dCentroid, n * slab.dInertia};
}

// The girder's stress from before the slab acted, continued to the height of the slab, which is cast without
// stress.
struct FirstStage
{
    double bottom, top;  // of the slab
    double atBottom, slope;

    FirstStage(const Acting& acting, const PSC_BDCW_CR_PROP_R& res)
        : bottom(acting.posi.SectGirder.dHeight + acting.posi.Sect.dHaunch),
          top(acting.whole.dHeight),
          atBottom(res.dSlabBottomStress),
          slope(Divide(res.dSlabTopStress - res.dSlabBottomStress, top - bottom))
    {
    }
    double StressAt(double height) const { return atBottom + slope * (height - bottom); }
};

// Calls bar(force, height) for the slab's bars. The force is that of concrete in their place, which the first
// stage compresses: times the modular ratio, it is their pull by the time the girder is free of stress.
template <class BAR>
void ForEachSlabBar(const Acting& acting, const PSC_BDCW_CR_PROP_R& res, BAR&& bar)
{
    if (!acting.withSlab) return;
    const FirstStage first(acting, res);
    for (const DGN_RBAR_CRC& rebar : acting.posi.arRbar) {
        if (!acting.IsInSlab(rebar)) continue;
        const double height = acting.whole.dYc + rebar.dY, compression = -first.StressAt(height);
        // Under hogging a tension, which may have cracked the girder's top, must not relieve the bars.
        bar(rebar.dArea * (acting.top ? compression : std::max(compression, 0.0)), height);
    }
}

// To the tendon force. Returns the moment of both about the top.
double AddFictitiousForce(const Acting& acting, PSC_BDCW_CR_PROP_R& res)
{
    const double tendonDepth = acting.whole.dHeight - acting.StressSection().dYc - res.dTendonEcc;
    const double moment = res.dTendonForce * tendonDepth + res.dFictMoment;
    res.dTotalForce = res.dTendonForce + res.dFictForce;
    res.dTotalDepth = Divide(moment, res.dTotalForce);
    return moment;
}

TCrackedSectForceInp ForceKey(const PSC_BDCW_CR_PROP_R& res)
{
    const double* f = res.dForce;
    return {f[0], f[1], f[2], f[3], f[4], f[5], f[6], res.dStageMoment, res.dTopStress, res.dBottomStress};
}

bool AreForcesFinite(const PSC_BDCW_CR_PROP_R& res)
{
    return std::isfinite(std::accumulate(std::begin(res.dForce), std::end(res.dForce),
                                         res.dStageMoment + res.dTopStress + res.dBottomStress));
}

bool IsFinite(const PSC_DATA_POSI& posi)
{
    const PSC_SECT_POSI& s = posi.Sect;
    return psc::IsFinite(s.Sect) && psc::IsFinite(posi.Sect2) && psc::IsFinite(posi.SectGirder) &&
           psc::IsFinite(posi.aMatl[PscPart::Girder]) && psc::IsFinite(posi.aMatl[PscPart::Slab]) &&
           std::isfinite(s.dSlabB + s.dSlabT + s.dHaunch) &&
           psc::IsUsable(s.Outline, psc::HolesOf(s), posi.arRbar, posi.Tndn.arTndn);
}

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
    return acting.Height(psc::SteelSides(zones, acting.top, acting.H).tensionBars.depth);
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
            psc::TendonForce(tendon, tensionSide, m.Ec, stressAt(height));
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

// Of the girder's concrete, by the composite search.
double CrackedStress(const PSC_BDCW_CR_PROP_R& res, double height)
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
        const double top = CrackedStress(res, first.top) - first.StressAt(first.top);
        const double bottom = CrackedStress(res, 0.0) - first.StressAt(0.0);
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

// The slab's bars can pull on a girder that stays in compression: its whole section then carries the forces,
// and the axis in `res` is its top. False, with the depth alone written, for a girder in tension.
bool BalanceWholeGirder(CKeldra_PSCBase& calculator, const PSC_BDCW_IN_D& in, const Acting& acting,
                        PSC_BDCW_CR_PROP_R& res)
{
    const PSC_DATA_POSI& posi = acting.posi;
    const double Hg = res.dC = posi.SectGirder.dHeight;
    calculator.Calc_CrackTranSectProperties(in, res);
    const double P = res.dTotalForce, yP = acting.whole.dHeight - res.dTotalDepth;
    const double M = res.dMomentUsed + P * (yP - res.Transformed.dCentroid);
    const auto stressAt = [&](double height) { return StressAtHeight(res.Transformed, height, P, M); };
    const double top = stressAt(Hg), bottom = stressAt(0.0);
    if (!(std::max(top, bottom) <= 0.0) || res.Girder.dArea == 0.0) return false;

    res.dCrackedTopStress = top;
    res.dCrackedBottomStress = bottom;
    res.dExtremeStress = -std::min(top, bottom);
    res.dCompGirder = res.dCompTotal = -stressAt(res.Girder.dCentroid) * res.Girder.dArea;
    res.dCompSlab = res.dCompMomentGirder = res.dCompMomentSlab = res.dCompMomentTotal = 0.0;
    const Material m = psc::GirderMaterial(calculator, posi);
    res.dSteelLevelStress = stressAt(TensionBarHeight(acting, m.fy, Hg));
    StoreSteelForces(acting, m, stressAt, res);
    res.bConverged = res.dRbarTension > 0.0;
    return true;
}

}  // namespace

// --- Entries -------------------------------------------------------------------------------------

bool CKeldra_PSCBase::Calc_CrackSectProperties(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res)
{
    if (!IsComplete(in)) return false;
    const Acting acting(in);
    const PSC_DATA_POSI& posi = acting.posi;
    // A stress that is no number does not pass as uncracked.
    res.bCracked = !((acting.top ? res.dBottomStress : res.dTopStress) <= 0.0);
    res.bConverged = false;
    if (!res.bCracked || !AreForcesFinite(res)) return false;

    using Cache = dgn::lib::TDgnMemoization<TCrackedSectPropInp, PSC_BDCW_CR_PROP_R>;
    // Given stresses are no part of the key.
    auto* cache =
        psc::HasKeys(posi) && !posi.aMatl[PscPart::Slab].bGivenStress
            ? dynamic_cast<Cache*>(IDgnMemoizationLib::Instance()->GetMemoization(CacheKind::CrackedSection))
            : nullptr;
    const TCrackedSectPropInp key(posi.nPosiKey1, posi.nPosiKey2, *in.pCalInfo, ForceKey(res), &in, m_pFactor,
                                  GetDgnCode());
    // By this class as in the cache, whatever a derived one overrides.
    if (!(cache ? cache->Calc(key, res)
                : CKeldra_PSCBase(GetDgnCode(), m_pFactor).Calc_NeutralAxisCracked(in, res)))
        return false;

    // A search that ran into the far face found the whole section in compression.
    const double depth =
        posi.bComposite && !acting.IsHogging() ? acting.whole.dHeight : posi.SectGirder.dHeight;
    return res.bConverged || !IsEqualAbsTol(res.dC, depth, 0.001);
}

bool CKeldra_PSCBase::Calc_CrackSectPropertiesMcr(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res,
                                                  double Mcr, double M)
{
    if (!IsComplete(in)) return false;
    res.bCracked = !(Mcr >= M);
    res.bConverged = false;
    if (!res.bCracked || std::isnan(Mcr - M)) return false;
    return AnalyseCracked(in, res, in.pPosi->bComposite && Acting(in).top);
}

bool CKeldra_PSCBase::Calc_NeutralAxisCracked(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res)
{
    if (!IsComplete(in)) return false;
    const Acting acting(in);
    return AnalyseCracked(in, res, acting.withSlab && acting.top);
}

bool CKeldra_PSCBase::AnalyseCracked(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res, bool compositeSearch)
{
    res.bConverged = false;
    res.dC = 0.0;
    if (!AreForcesFinite(res) || !IsFinite(*in.pPosi)) return false;
    Calc_EccentricityForceR(in, res);
    if (compositeSearch)
        Calc_NeutralAxis4CrackedCptSect(in, res);
    else
        Calc_NeutralAxis4CrackedSect(in, res);
    return std::isfinite(res.dTotalForce + res.dTotalMoment + res.dTendonTension + res.Transformed.dInertia);
}

// --- Forces before cracking ----------------------------------------------------------------------

bool CKeldra_PSCBase::Calc_EccentricityForceR(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res)
{
    if (!IsComplete(in)) return false;
    const Acting acting(in);
    const PSC_DATA_POSI& posi = acting.posi;
    const DGN_SPSC_SECT& s = acting.StressSection();
    const bool axis = in.pCalInfo->nAxis == PSC_BDCW_CAL_INFO::Horizontal;
    const bool givenStress = posi.aMatl[PscPart::Slab].bGivenStress;
    const double Ec = psc::GirderMaterial(*this, posi).Ec;
    const double M = res.dForce[PSC_BDCW_CR_PROP_R::Moment];
    const double H2 = posi.Sect2.dHeight, Hg = posi.SectGirder.dHeight, haunch = posi.Sect.dHaunch;
    const double yt = s.dHeight - s.dYc, yref = s.dYc - acting.whole.dYc;

    double Pe, Me;
    Calc_Pe_Me(axis, posi.Tndn.arTndn, yref, Pe, Me);
    if (givenStress) {
        res.dSlabTopStress = Calc_BareBeamStress(H2, Hg, res.dGirderTopStress, res.dGirderBottomStress, H2);
        res.dSlabBottomStress =
            Calc_BareBeamStress(H2, Hg, res.dGirderTopStress, res.dGirderBottomStress, Hg + haunch);
    } else {
        const auto stress = [&](double y) { return Stress(s.dArea, s.dIx, s.dIy, y, Pe, Me + M); };
        res.dGirderTopStress = stress(yt);
        res.dGirderBottomStress = stress(-s.dYc);
        res.dSlabTopStress = stress(yt + H2 - Hg);
        res.dSlabBottomStress = stress(yt + haunch);
    }
    res.dFictForce = res.dFictDepth = res.dFictMoment = 0.0;
    Calc_FicticiousForce(in, res);

    double F = 0.0, Fe = 0.0, tensionArea = 0.0, tensionMoment = 0.0;
    for (const DGN_TNDN_CRC& tendon : posi.Tndn.arTndn) {
        if (tendon.dArea < DGN_TOLERANCE) continue;
        const double e = psc::Coordinate(tendon, axis) - yref;
        double stress = tendon.dFpe;
        // A bonded tendon stretches until the concrete beside it is free of stress.
        if (tendon.nBondType == PscBond::Bonded && !givenStress)
            stress += CKeldra_PSC_FactorBase::Get_epsilon_ce(Ec, s.dArea, axis ? s.dIx : s.dIy, e, Pe, Me) *
                      tendon.dEp;
        if (acting.top ? e < 0.0 : e > 0.0) {
            tensionArea += tendon.dArea;
            tensionMoment += tendon.dArea * (s.dYc + e);
        }
        const double force = stress * tendon.dArea;
        F += force;
        Fe += force * e;
    }

    res.dMomentUsed = M + (acting.withSlab ? res.dStageMoment : 0.0);
    res.dResultantEcc = Divide(res.dMomentUsed + Fe, F);
    res.dMomentPerForce = Divide(res.dMomentUsed, F);
    res.dTendonEcc = Divide(Fe, F);
    const double yr = s.dYc + res.dResultantEcc;
    if (acting.top)
        res.dResultantPos = yr - (acting.girderStage ? Hg : H2);
    else
        res.dResultantPos = posi.bComposite ? -yr : std::fabs(res.dResultantEcc) - s.dYc;
    res.dTendonForce = F;
    AddFictitiousForce(acting, res);
    res.dTendonDepth = acting.top ? yt - res.dTendonEcc : s.dYc + res.dTendonEcc;
    res.bOppositeSign = IsNegativeTol(res.dMomentUsed * Fe, DGN_TOLERANCE);
    res.dTensionTendonHeight = Divide(tensionMoment, tensionArea);
    res.dSlabForce = posi.bComposite ? res.dSlabForcePair[1] - res.dSlabForcePair[0] : 0.0;
    res.dSlabMoment = res.dSlabForce * (acting.whole.dYc - res.dTensionTendonHeight);
    return true;
}

bool CKeldra_PSCBase::Calc_FicticiousForce(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res)
{
    if (!IsComplete(in)) return false;
    const Acting acting(in);
    if (!acting.withSlab) return true;
    const FirstStage first(acting, res);
    double force = 0.0, moment = 0.0;
    const auto add = [&](double pull, double height) {
        force += pull;
        moment += pull * (first.top - height);
    };
    const Material m = psc::GirderMaterial(*this, acting.posi);
    ForEachSlabBar(acting, res, [&](double concreteForce, double height) {
        add(Divide(m.Es, m.Ec) * concreteForce, height);
    });
    if (acting.top) {
        const AREA slab = res.dC > 0.0 ? res.Slab : TransformedSlab(*this, acting, 0.0);
        add(-first.StressAt(slab.dCentroid) * slab.dArea, slab.dCentroid);
        moment += first.slope * slab.dInertia;
    }
    res.dFictForce = force;
    res.dFictDepth = Divide(moment, force);
    res.dFictMoment = moment;
    return true;
}

double CKeldra_PSCBase::Calc_BareBeamStress(double, double H, double top, double bottom, double y) const
{
    return bottom + (top - bottom) * Divide(y, H);
}

// --- The section at a trial axis -----------------------------------------------------------------

bool CKeldra_PSCBase::Calc_CrackTranSectProperties(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res)
{
    if (!IsComplete(in)) return false;
    const Acting acting(in);
    const PSC_DATA_POSI& posi = acting.posi;
    const Material m = psc::GirderMaterial(*this, posi);
    const double yNA = acting.Height(res.dC);

    res.Girder = CompressedPart(psc::PartOutline(posi.Sect.Outline, PscPart::Girder), psc::HolesOf(posi.Sect),
                                acting.top, yNA, acting.whole.dWidth);
    res.Slab = acting.withSlab && acting.top ? TransformedSlab(*this, acting, yNA) : AREA();

    double A = 0.0, S = 0.0, I = 0.0;  // about the neutral axis
    const auto add = [&](const AREA& part) {
        const double y = part.dCentroid - yNA;
        A += part.dArea;
        S += part.dArea * y;
        I += part.dInertia + part.dArea * y * y;
    };
    add(res.Girder);
    add(res.Slab);
    ForEachBondedSteel(acting, m, res.dC, [&](double area, double height, bool) {
        add({area, height, 0.0});
    });
    res.Transformed = A < DGN_TOLERANCE ? AREA{A, 0.0, 0.0} : AREA{A, yNA + S / A, I - S * S / A};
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
    const double P = res.dTotalForce, yP = posi.Sect.Sect.dHeight - res.dTotalDepth;
    const double M = res.dMomentUsed + P * (yP - res.Transformed.dCentroid);
    res.dCrackedTopStress = StressAtHeight(res.Transformed, h, P, M);
    res.dCrackedBottomStress = StressAtHeight(res.Transformed, 0.0, P, M);
    res.dSteelLevelStress = StressAtHeight(res.Transformed, steelLevel, P, M);
    res.dExtremeStress = std::fabs(top ? res.dCrackedTopStress : res.dCrackedBottomStress);

    double force = 0.0, moment = 0.0;
    psc::CachedCuts cuts(posi, slab ? PSC_DATA_POSI::enSlab : PSC_DATA_POSI::enGirder, outline, holes, side,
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

// --- Searches ------------------------------------------------------------------------------------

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
    const Material m = psc::GirderMaterial(*this, posi);
    const PscOutlines girder = psc::PartOutline(posi.Sect.Outline, PscPart::Girder);
    const PscOutlines slab = psc::PartOutline(posi.Sect.Outline, PscPart::Slab);
    const PscHoles holes = psc::HolesOf(posi.Sect);
    const double H = acting.H, W = acting.whole.dWidth;

    double lo = 0.0, hi = acting.IsHogging() ? posi.SectGirder.dHeight : H;
    for (int trial = 1; trial <= kMostTrials; ++trial) {
        const double c = res.dC = (lo + hi) / 2;
        Calc_CrackTranSectProperties(in, res);
        const double steelLevel = TensionBarHeight(acting, m.fy, c);

        res.dCompSlab = res.dCompMomentSlab = 0.0;
        if (acting.withSlab && top && posi.bSlabOutline)
            Calc_CompForce4CrackCheck(in, slab, {}, top, top, true, true, W, H, H - c,
                                      psc::SlabMaterial(*this, posi).Ec, steelLevel, res);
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

bool CKeldra_PSCBase::Calc_NeutralAxis4CrackedCptSect(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res)
{
    constexpr int kMostTrials = 20;
    constexpr double kZeroStress = 0.001;
    if (!IsComplete(in)) return false;
    const Acting acting(in);
    const auto stressAt = [&res](double height) { return CrackedStress(res, height); };

    double lo = 0.0, hi = acting.H;
    int trial = 1;
    for (;; ++trial) {
        res.dC = (lo + hi) / 2;
        Calc_CrackTranSectProperties(in, res);
        LoadCrackedSection(*this, in, acting, res);
        if (acting.withSlab && acting.top) CrackSlab(*this, in, acting, res);
        const double atAxis = stressAt(acting.Height(res.dC));
        if (std::fabs(atAxis) < kZeroStress || trial > kMostTrials) break;
        (atAxis > 0.0 ? hi : lo) = res.dC;
    }
    // In small units the stress keeps above its limit on an axis that lies between two trials. A section
    // without stiffness has no stress anywhere.
    const bool isEnclosed = (lo > 0.0 || res.Slab.dArea > 0.0) && hi < acting.H;
    res.bConverged = (trial <= kMostTrials || isEnclosed) && res.Transformed.dInertia > 0.0;
    StoreSteelForces(acting, psc::GirderMaterial(*this, acting.posi), stressAt, res);
    return true;
}
