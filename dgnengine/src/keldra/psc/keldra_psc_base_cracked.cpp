// The cracked section: its entries, its resultant force and its properties at an axis.
#include <algorithm>
#include <cmath>
#include <numeric>

#include "keldra/keldra_acs_design.h"
#include "keldra/psc/psc_cracked.h"
#include "keldra/psc/psc_flexure.h"
#include "platform/wendrel.h"

using namespace psc;

namespace {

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
    // A part that cannot be converted or integrated counts as an empty area, so it adds nothing to
    // the sums that follow.
    if (!tool.ConvertPolygonData(kept, keptHoles, polygons, openings) ||
        !platform::CalcInertia(polygons, openings, part))
        return {};
    return {part.dArea, part.dCentZ, part.dInertiaY};
}

// The slab's outline is used where there is one, otherwise a rectangle above the haunch. With a
// girder of 1000, haunch 50 and slab 200, the top is at 1250: an axis at 1100 leaves 150
// compressed, centred at 1175, and one at or below 1050 leaves the full 200.
AREA CompressedSlab(const PSC_DATA_POSI& posi, double yNA)
{
    const PSC_SECT_POSI& s = posi.Sect;
    if (posi.bSlabOutline)
        return CompressedPart(PartOutline(s.Outline, PscPart::Slab), {}, true, yNA, s.Sect.dWidth);
    const double slabTop = posi.SectGirder.dHeight + s.dHaunch + s.dSlabT;
    const double t = std::min(slabTop - yNA, s.dSlabT);
    // Written as a negation so that a NaN thickness also gives an empty slab.
    if (!(t > 0.0)) return {};
    return {s.dSlabB * t, slabTop - t / 2, s.dSlabB * t * t * t / 12};
}

// The key has to hold the forces and stresses the search depends on. A new input in `res` must be
// added here too, or calls that differ only in it would share a cached result.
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

bool IsUsable(const PSC_DATA_POSI& posi)
{
    // BentSection is built only to borrow its check of the geometry, bars and tendons; the return
    // line adds what the cracked analysis reads besides.
    const PSC_SECT_POSI& s = posi.Sect;
    const PscHoles holes = HolesOf(s);
    const BentSection bent{.axis = true,
                           .top = true,
                           .s1 = s.Sect,
                           .s2 = s.Sect,
                           .outlines = s.Outline,
                           .holes = holes,
                           .bars = posi.arRbar,
                           .tendons = posi.Tndn.arTndn};
    return bent.IsUsable(posi) && IsFinite(posi.Sect2) && IsFinite(posi.SectGirder) &&
           IsFinite(posi.aMatl[PscPart::Slab]) && std::isfinite(s.dSlabB + s.dSlabT + s.dHaunch);
}

// Whether all that strains with the section has its modulus.
bool HasModuli(const Acting& acting, const Material& m)
{
    const auto needsEs = [&](const DGN_RBAR_CRC& bar) { return acting.Acts(bar) && bar.dArea != 0.0; };
    const auto lacksEp = [](const DGN_TNDN_CRC& tendon) {
        return tendon.nBondType != PscBond::Unbonded && tendon.dArea >= DGN_TOLERANCE && !(tendon.dEp > 0.0);
    };
    // Ec is needed in every case, as the modular ratios divide by it. Es may be missing when no
    // acting bar has an area, and Ep when a tendon is unbonded or has next to no area. The
    // comparisons are phrased so that NaN fails.
    return m.Ec > 0.0 && (m.Es > 0.0 || std::ranges::none_of(acting.posi.arRbar, needsEs)) &&
           std::ranges::none_of(acting.posi.Tndn.arTndn, lacksEp);
}

}  // namespace

// P is positive for a prestress that compresses, hence its negated sign; compression comes out
// negative. Only the difference between `height` and the centroid counts, so both may be measured
// from any common level, as Calc_EccentricityForceR does with a centroid of zero.
double psc::StressAtHeight(const AREA& section, double height, double P, double M)
{
    const double acrossI = 1.0;  // nothing bends about the vertical axis
    return CKeldra_ACSDesign().Get_StressOfPosition(section.dArea, section.dInertia, acrossI, 0.0,
                                                    height - section.dCentroid, -P, M, 0.0);
}

// A negative area takes a part out again. Joining 100 at height 10 with -20 at 30 gives 80 at
// (1000 - 600) / 80 = 5, and the distance term lowers the inertia by 100 * 20 / 80 * 400 = 10000.
AREA psc::Join(const AREA& a, const AREA& b)
{
    const double A = a.dArea + b.dArea, distance = a.dCentroid - b.dCentroid;
    constexpr double kRounding = 1e-13;  // all that is left of an area without itself
    // Covers two empty parts as well, so the divisions by A below never meet zero.
    if (A <= kRounding * std::fabs(a.dArea)) return {A, 0.0, 0.0};
    return {A, (a.dArea * a.dCentroid + b.dArea * b.dCentroid) / A,
            a.dInertia + b.dInertia + a.dArea * b.dArea / A * distance * distance};
}

// Expresses the compressed slab in the girder's concrete. Scaling by n leaves the centroid alone:
// with n 0.8, an area of 1000 becomes 800 at the same height.
AREA psc::TransformedSlab(CKeldra_PSCBase& calculator, const Acting& acting, double yNA)
{
    const PSC_DATA_POSI& posi = acting.posi;
    const double n = Divide(SlabMaterial(calculator, posi).Ec, GirderMaterial(calculator, posi).Ec);
    AREA slab = CompressedSlab(posi, yNA);
    for (const DGN_RBAR_CRC& bar : posi.arRbar) {
        const double height = acting.whole.dYc + bar.dY;
        // The bars' area is taken out of the concrete because their steel is added separately. A
        // bar as large as the remaining slab is left in, which keeps the area positive.
        if (acting.IsInSlab(bar) && height > yNA && bar.dArea < slab.dArea)
            slab = Join(slab, {-bar.dArea, height, 0.0});
    }
    return {n * slab.dArea, slab.dCentroid, n * slab.dInertia};
}

// Returns the moment about the top of the whole section, which the composite search uses again.
// Needs the tendon force and eccentricity and the fictitious force and moment in `res`. A tendon
// force of 1000 at depth 1100 with a fictitious 200 at depth 100 gives 1200 at 1120000 / 1200 =
// 933.3.
double psc::AddFictitiousForce(const Acting& acting, PSC_BDCW_CR_PROP_R& res)
{
    const double tendonDepth = acting.whole.dHeight - acting.StressSection().dYc - res.dTendonEcc;
    const double moment = res.dTendonForce * tendonDepth + res.dFictMoment;
    res.dTotalForce = res.dTendonForce + res.dFictForce;
    res.dTotalDepth = Divide(moment, res.dTotalForce);
    return moment;
}

// --- Entries -------------------------------------------------------------------------------------

bool CKeldra_PSCBase::Calc_CrackSectProperties(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res)
{
    if (!IsComplete(in)) return false;
    const Acting acting(in);
    const PSC_DATA_POSI& posi = acting.posi;
    // A stress that is no number does not pass as uncracked.
    res.bCracked = !((acting.top ? res.dBottomStress : res.dTopStress) <= 0.0);
    res.bConverged = false;
    // False is returned for an uncracked section as well as for unusable forces; `bCracked` tells
    // the two apart.
    if (!res.bCracked || !AreForcesFinite(res)) return false;

    using Cache = dgn::lib::TDgnMemoization<TCrackedSectPropInp, PSC_BDCW_CR_PROP_R>;
    // Given stresses are no part of the key.
    auto* cache =
        HasKeys(posi) && !posi.aMatl[PscPart::Slab].bGivenStress
            ? dynamic_cast<Cache*>(IDgnMemoizationLib::Instance()->GetMemoization(CacheKind::CrackedSection))
            : nullptr;
    const TCrackedSectPropInp key(posi.nPosiKey1, posi.nPosiKey2, *in.pCalInfo, ForceKey(res), &in, m_pFactor,
                                  GetDgnCode());
    // By this class as in the cache, whatever a derived one overrides.
    if (!(cache ? cache->Calc(key, res)
                : CKeldra_PSCBase(GetDgnCode(), m_pFactor).Calc_NeutralAxisCracked(in, res)))
        return false;

    // A search that ran into the far face found the whole section in compression.
    const double depth = acting.IsHogging() ? posi.SectGirder.dHeight : acting.H;
    // A search that stopped without converging is still accepted if its axis keeps clear of the
    // far face. For hogging that face is the girder's top, where the plain search also ends its
    // range.
    return res.bConverged || depth - res.dC > kAtFace * depth;
}

bool CKeldra_PSCBase::Calc_CrackSectPropertiesMcr(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res,
                                                  double Mcr, double M)
{
    if (!IsComplete(in)) return false;
    // Equal moments count as uncracked. A NaN counts as cracked here and is turned away two lines
    // below.
    res.bCracked = !(Mcr >= M);
    res.bConverged = false;
    if (!res.bCracked || std::isnan(Mcr - M)) return false;
    // Goes past the cache, and picks the composite search by `bComposite`, not by whether the slab
    // acts as Calc_NeutralAxisCracked does.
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
    // Calc_FicticiousForce takes a positive depth as the sign that `res.Slab` is up to date. A
    // depth left from an earlier run would make it use that run's slab.
    res.dC = 0.0;
    if (!AreForcesFinite(res) || !IsUsable(*in.pPosi)) return false;
    if (!HasModuli(Acting(in), GirderMaterial(*this, *in.pPosi))) return false;
    // Must precede either search: both read the tendon force and the fictitious force it stores,
    // and the plain one also the position of the resultant.
    Calc_EccentricityForceR(in, res);
    if (compositeSearch)
        Calc_NeutralAxis4CrackedCptSect(in, res);
    else
        Calc_NeutralAxis4CrackedSect(in, res);
    // Tells only that the results are numbers. A search that did not converge still returns true
    // here, with `bConverged` false.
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
    const double Ec = GirderMaterial(*this, posi).Ec;
    const double M = res.dForce[PSC_BDCW_CR_PROP_R::Moment];
    const double H2 = posi.Sect2.dHeight, Hg = posi.SectGirder.dHeight, haunch = posi.Sect.dHaunch;
    // `yref` moves coordinates from the centroid of the whole section to that of the section under
    // stress. With dYc 600 and 450 it is -150, so a tendon at -500 lies at e = -350; both mean a
    // height of 100.
    const double yt = s.dHeight - s.dYc, yref = s.dYc - acting.whole.dYc;

    double Pe, Me;
    Calc_Pe_Me(axis, posi.Tndn.arTndn, yref, Pe, Me);
    // Given girder stresses are extended in a straight line up to the slab; otherwise the stresses
    // follow from prestress and moment on the stress section.
    if (givenStress) {
        res.dSlabTopStress = Calc_BareBeamStress(H2, Hg, res.dGirderTopStress, res.dGirderBottomStress, H2);
        res.dSlabBottomStress =
            Calc_BareBeamStress(H2, Hg, res.dGirderTopStress, res.dGirderBottomStress, Hg + haunch);
    } else {
        const auto stress = [&](double y) { return StressAtHeight({s.dArea, 0.0, s.dIx}, y, Pe, Me + M); };
        res.dGirderTopStress = stress(yt);
        res.dGirderBottomStress = stress(-s.dYc);
        res.dSlabTopStress = stress(yt + H2 - Hg);
        res.dSlabBottomStress = stress(yt + haunch);
    }
    // Calc_FicticiousForce returns without writing when no slab acts, so old values would
    // otherwise enter the total force.
    res.dFictForce = res.dFictDepth = res.dFictMoment = 0.0;
    Calc_FicticiousForce(in, res);

    double F = 0.0, Fe = 0.0, tensionArea = 0.0, tensionMoment = 0.0;
    for (const DGN_TNDN_CRC& tendon : posi.Tndn.arTndn) {
        if (tendon.dArea < DGN_TOLERANCE) continue;
        const double e = Coordinate(tendon, axis) - yref;
        double stress = tendon.dFpe;
        // A bonded tendon stretches until the concrete beside it is free of stress.
        if (tendon.nBondType == PscBond::Bonded && !givenStress)
            stress += CKeldra_PSC_FactorBase::Get_epsilon_ce(Ec, s.dArea, axis ? s.dIx : s.dIy, e, Pe, Me) *
                      tendon.dEp;
        // Only tendons on the tension side of the centroid enter the mean height, which is
        // measured from the bottom, hence `s.dYc + e`.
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
    // Height of the resultant above the bottom. With F 1000 at e -400 and a moment of 900000 the
    // eccentricity is 500; dYc 450 puts it at 950, which is 50 beyond the top of a girder 900
    // high. The plain search adds this distance to depths from the compressed face to get lever
    // arms about the resultant.
    const double yr = s.dYc + res.dResultantEcc;
    if (acting.top)
        res.dResultantPos = yr - (acting.girderStage ? Hg : H2);
    else
        res.dResultantPos = posi.bComposite ? -yr : std::fabs(res.dResultantEcc) - s.dYc;
    res.dTendonForce = F;
    // Reads the tendon force and eccentricity, so it can only follow their assignment.
    AddFictitiousForce(acting, res);
    res.dTendonDepth = acting.top ? yt - res.dTendonEcc : s.dYc + res.dTendonEcc;
    // Set when prestress and applied moment work against each other. The plain search then
    // balances moments about the resultant instead of the neutral axis.
    res.bOppositeSign = IsNegativeTol(res.dMomentUsed * Fe, DGN_TOLERANCE);
    res.dTensionTendonHeight = Divide(tensionMoment, tensionArea);
    res.dSlabForce = posi.bComposite ? res.dSlabForcePair[1] - res.dSlabForcePair[0] : 0.0;
    res.dSlabMoment = res.dSlabForce * (acting.whole.dYc - res.dTensionTendonHeight);
    return true;
}

// Finds the force that cancels the first-stage stress in the slab and its bars, with its moment
// about the slab's top. It is run once before the search and again at each composite trial, as the
// compressed slab changes with the axis.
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
    const Material m = GirderMaterial(*this, acting.posi);
    ForEachSlabBar(acting, res, [&](double concreteForce, double height) {
        add(Divide(m.Es, m.Ec) * concreteForce, height);
    });
    if (acting.top) {
        // Before the search the depth is zero and the slab is taken with the axis at the bottom,
        // hence whole. During a trial the slab already cut at that axis is used.
        const AREA slab = res.dC > 0.0 ? res.Slab : TransformedSlab(*this, acting, 0.0);
        add(-first.StressAt(slab.dCentroid) * slab.dArea, slab.dCentroid);
        // The stress varies over the slab's thickness, so the force at its centroid misses a
        // moment of slope times the slab's own inertia.
        moment += first.slope * slab.dInertia;
    }
    res.dFictForce = force;
    res.dFictDepth = Divide(moment, force);
    res.dFictMoment = moment;
    return true;
}

double CKeldra_PSCBase::Calc_BareBeamStress(double, double H, double top, double bottom, double y) const
{
    // `y` may lie outside the girder, which extends the line: H 1000, top -2 and bottom 8 give 8 -
    // 10 * 1.2 = -4 at 1200.
    return bottom + (top - bottom) * Divide(y, H);
}

// --- The section at a trial axis -----------------------------------------------------------------

bool CKeldra_PSCBase::Calc_CrackTranSectProperties(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res)
{
    if (!IsComplete(in)) return false;
    const Acting acting(in);
    const PSC_DATA_POSI& posi = acting.posi;
    const Material m = GirderMaterial(*this, posi);
    // `res.dC` must hold the trial depth on entry; everything below is cut at the height it gives.
    const double yNA = acting.Height(res.dC);

    res.Girder = CompressedPart(PartOutline(posi.Sect.Outline, PscPart::Girder), HolesOf(posi.Sect),
                                acting.top, yNA, acting.whole.dWidth);
    // With the compression at the bottom the slab's concrete is left out, and only bonded steel is
    // added to the girder.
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
    // Moves the sums from the neutral axis to the centroid. With yNA 600, A 2000 and S 100000 the
    // centroid is at 650 and the inertia drops by S * S / A = 5000000. Without area there is no
    // centroid to divide for, so zeros are stored.
    res.Transformed = A <= 0.0 ? AREA{A, 0.0, 0.0} : AREA{A, yNA + S / A, I - S * S / A};
    return true;
}
