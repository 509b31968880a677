// Flexural strength by strain compatibility, of plain and of composite sections.
#include <algorithm>
#include <cmath>
#include <optional>

#include "keldra/base/divide.h"
#include "keldra/keldra_psc_lsd.h"
#include "keldra/psc/psc_flexure.h"
#include "keldra/psc/psc_parabola.h"

using psc::QuotientOrZero;

namespace {

// Finds the bending strength of a section from plane strains, with the concrete at its crushing
// strain on the compressed face. Both entry points check their input, build a StrainSearch, which
// loads girder and slab once, and call Run. Each step of Run sets a trial axis, takes the forces
// of tendons, bars and concrete for it, and adds a row to the trace. The caller's record is shared
// state throughout: steps read back what they have just written there, and the limits and
// composite results are derived from it after Run.
constexpr int kMostSteps = 20;

// The girder or the slab with its design values.
struct Concrete
{
    psc::Material m;
    double fcd = 0, fyd = 0;
    double alpha = 0, beta1 = 0, eta = 0, epsCu = 0;
    PscOutlines outlines;
    PscHoles holes;
    std::optional<psc::CachedCuts> block;  // one of these two measures it
    std::optional<psc::StripSection> strips;
    psc::ParabolaLaw law;
    psc::Compression zone;  // at the current step

    // Worked back from the two strengths, so that the steel laws get the factor that belongs to
    // fyd: 500 over 434.8 gives 1.15.
    double GammaS() const { return Divide(m.fy, fyd); }
};

// Forces of the bars on either side of the neutral axis, and their moments about it.
struct BarForces
{
    double tension = 0, compression = 0;
    // Both are kept positive, so they add up in the strength without a change of sign.
    double tensionMoment = 0, compressionMoment = 0;
    double slabTension = 0;  // of the slab's bars alone
};

// What the section has in its compression flange.
struct Flange
{
    double b, hf, bw;
};

Flange CompressionFlange(bool top, double bw, const double* hf, const double (*edges)[2])
{
    using S = PSC_SECT_POSI;
    // The breadth is the distance between the two corners of the compressed face. Its sign is
    // dropped on return, so the direction of the horizontal axis does not matter.
    const double b = top ? edges[S::TopRight][0] - edges[S::TopLeft][0]
                         : edges[S::BottomRight][0] - edges[S::BottomLeft][0];
    return {std::fabs(b), hf[top ? PscFace::Top : PscFace::Bottom], bw};
}

}  // namespace

psc::DesignStrength::DesignStrength(CKeldra_PSC_LSD& checker, const PSC_DATA_POSI& posi,
                                    PSC_DATA_POSI::enType kind, int matlKind)
{
    double conc[3] = {}, bar[3] = {}, other[3] = {};
    if (kind == PSC_DATA_POSI::enGirder)
        checker.Get_MaterialProperties(posi, conc[0], conc[1], conc[2], bar[0], bar[1], bar[2], other[0],
                                       other[1], other[2]);
    else
        checker.Get_MaterialProperties_sl(posi, conc[0], conc[1], conc[2], bar[0], bar[1], bar[2], other[0],
                                          other[1], other[2]);
    fcd = checker.Get_DgnConcMaterial(matlKind, conc[0], conc[1], conc[2]);
    fyd = checker.Get_DgnRbarMaterial(matlKind, bar[0], bar[1], bar[2]);
    // The values in other are left out: a position that has nothing but those still counts as not
    // given.
    const double values[] = {fcd, fyd, conc[0], conc[1], conc[2], bar[0], bar[1], bar[2]};
    isGiven = std::ranges::any_of(values, [](double value) { return value != 0.0; });
}

// Bisects the depth of the neutral axis until compression and tension balance. The record holds the last
// step.
class CKeldra_PSC_LSD::StrainSearch
{
public:
    StrainSearch(CKeldra_PSC_LSD& checker, const PSC_DATA_POSI& posi, const psc::BentSection& section,
                 bool composite, int block, int selector, bool withComp, PSC_FRCR_D& res);

    // False when the strength is no number.
    bool Run(const Flange& flange);
    // Judged by the length of the trace alone, so a trace with all 20 rows counts as not converged
    // whatever its last ratio is.
    bool IsConverged() const { return m_res.Trace.GetSize() < kMostSteps; }
    // Cracking moment and limits of steel and depth, but for AsMin.
    void WriteLimits(double bw, double fc, double fy);
    // Needs a finished Run, since it reads the last row of the trace and the bars of the last
    // step.
    void WriteComposite();

    const psc::Material& Girder() const { return m_girder.m; }
    const psc::Material& Slab() const { return m_slab.m; }

private:
    void Load(Concrete& part, PSC_DATA_POSI::enType kind);
    void Compress(Concrete& part) const;
    PSC_FRCR_TRACE Step(double c, const Flange& flange);
    BarForces StrainBars(double c) const;
    // The concrete whose bar strength holds for the slab, and on the side of the top or of the bottom face.
    const Concrete& BarsOfSlab() const;
    const Concrete& BarsOfSide(bool topSide) const;

    CKeldra_PSC_LSD& m_checker;
    // Bound by dereferencing the checker's pointer, so whoever builds a search must have tested
    // that pointer first.
    CKeldra_PSC_LSD_Factor& m_factor;
    const PSC_DATA_POSI& m_posi;
    const psc::BentSection m_section;
    const bool m_composite, m_withComp;
    const int m_block, m_selector, m_selection, m_transform;
    // Input as well as output: the material kind and Mu are read from it and must be set before
    // the search.
    PSC_FRCR_D& m_res;
    Concrete m_girder, m_slab;
    BarForces m_bars;  // at the current step
    Tendons m_selected;
};

CKeldra_PSC_LSD::StrainSearch::StrainSearch(CKeldra_PSC_LSD& checker, const PSC_DATA_POSI& posi,
                                            const psc::BentSection& section, bool composite, int block,
                                            int selector, bool withComp, PSC_FRCR_D& res)
    : m_checker(checker),
      m_factor(*checker.m_pLsdFactor),
      m_posi(posi),
      m_section(section),
      m_composite(composite),
      m_withComp(withComp),
      m_block(block),
      m_selector(selector),
      m_selection(checker.Get_TendonSelectKind(selector)),
      m_transform(checker.Get_TransformType(selector)),
      m_res(res)
{
    m_girder.outlines = composite ? psc::PartOutline(section.outlines, PscPart::Girder) : section.outlines;
    // Holes are counted with the girder only; the slab is measured without them.
    if (!m_girder.outlines.empty()) m_girder.holes = section.holes;
    Load(m_girder, PSC_DATA_POSI::enGirder);
    // For a plain section the slab stays unloaded, with neither block nor strips, so the sums over
    // both parts can run unchanged.
    if (!composite) return;
    m_slab.outlines = psc::PartOutline(section.outlines, PscPart::Slab);
    Load(m_slab, PSC_DATA_POSI::enSlab);
}

void CKeldra_PSC_LSD::StrainSearch::Load(Concrete& part, PSC_DATA_POSI::enType kind)
{
    part.m = kind == PSC_DATA_POSI::enGirder ? psc::GirderMaterial(m_checker, m_posi)
                                             : psc::SlabMaterial(m_checker, m_posi);
    const double fc = part.m.fc;
    const psc::DesignStrength design(m_checker, m_posi, kind, m_res.MatlKind);
    part.fcd = design.fcd;
    part.fyd = design.fyd;
    part.alpha = m_factor.Get_Alpha_1(fc);
    part.beta1 = m_factor.Get_Beta_1(fc);
    part.eta = m_factor.Get_Eta_c(fc);
    part.epsCu = m_factor.Get_epsilon_cu(fc);

    const psc::BentSection& s = m_section;
    // Exactly one of block and strips is filled, and Compress chooses its method by which one it
    // finds.
    if (m_block == PscCompBlock::Rectangle) {
        part.block.emplace(m_posi, kind, part.outlines, part.holes, s.top, s.axis, s.Breadth());
        return;
    }
    part.strips.emplace(part.outlines, part.holes, s.top, s.axis);
    // The railway parabola holds for plain sections only. A composite one takes the code's
    // parabola even when the other was asked for.
    part.law = m_block == PscCompBlock::ParabolaIRS && !m_composite
                   ? psc::IrsParabola(fc, part.fcd, part.GammaS())
                   : psc::CodeParabola(m_checker, fc, part.fcd, m_checker.Get_Gamma_mc_BS(m_posi.Code));
}

void CKeldra_PSC_LSD::StrainSearch::Compress(Concrete& part) const
{
    // Both depths come from the record, so Step has to store them before it calls this.
    const double c = m_res.c, a = m_res.a;
    if (part.strips)
        part.zone = part.strips->Integrate(m_factor, part.law, m_section.top, m_section.Depth(), c);
    if (TMomentAreaOut cut; part.block && part.block->Cut(m_section.Level(a), cut)) {
        const double C = m_factor.Get_CompForce4StressBlock(part.alpha * part.eta, part.fcd, cut.dArea);
        // The lever arm to the neutral axis is the gap between block and axis plus the distance of
        // the block's centroid from its inner edge. For a rectangular zone with c = 100 and a = 80
        // that is 20 + 40 = 60.
        part.zone = {cut.dArea, C, C * (c - a + QuotientOrZero(cut.dFirstMoment, cut.dArea))};
    }
}

const Concrete& CKeldra_PSC_LSD::StrainSearch::BarsOfSlab() const
{
    // A slab without a bar strength of its own borrows the girder's, which also covers the
    // unloaded slab of a plain section.
    return IsNonZeroTol(m_slab.m.fy, DGN_TOLERANCE) ? m_slab : m_girder;
}

const Concrete& CKeldra_PSC_LSD::StrainSearch::BarsOfSide(bool topSide) const
{
    return topSide ? BarsOfSlab() : m_girder;
}

BarForces CKeldra_PSC_LSD::StrainSearch::StrainBars(double c) const
{
    // The girder's modulus serves for all bars, those of the slab included; only strength and
    // partial factor change with the part.
    const double Es = m_girder.m.Es;
    BarForces sum;
    for (const DGN_RBAR_CRC& bar : m_section.bars) {
        // Depths run from the compressed face, so a positive y lies beyond the axis, in tension.
        const double y = m_section.DepthOf(bar) - c;
        // Strains grow in proportion to the distance from the axis. With EpsCu = 0.0035 and c =
        // 200, a bar at depth 500 has y = 300 and a strain of 0.00525.
        const double strain = QuotientOrZero(m_res.EpsCu * std::fabs(y), c);
        const bool inTension = y > 0.0;
        // A bar without a type is assigned by its side. Tension lies away from the compressed
        // face, so with the top in compression a tension bar is on the bottom side and takes the
        // girder's strength.
        const Concrete& part = bar.nType == PscBar::Girder ? m_girder
                               : bar.nType == PscBar::Slab ? BarsOfSlab()
                                                           : BarsOfSide(inTension != m_section.top);
        const double fy = part.m.fy, gamma = part.GammaS();
        if (inTension) {
            const double force = bar.dArea * m_checker.Get_fst_Steel(strain, Es, fy, gamma);
            sum.tension += force;
            sum.tensionMoment += force * y;
            // Only bars typed as slab bars count here; an untyped bar near the top adds to the
            // total tension but not to this share.
            if (bar.nType == PscBar::Slab) sum.slabTension += force;
        } else {
            const double force = bar.dArea * m_checker.Get_fsc_Steel(strain, Es, fy, gamma);
            sum.compression += force;
            // Here y is zero or negative, so subtracting makes the moment positive.
            sum.compressionMoment -= force * y;
        }
    }
    return sum;
}

PSC_FRCR_TRACE CKeldra_PSC_LSD::StrainSearch::Step(double c, const Flange& flange)
{
    const psc::BentSection& s = m_section;
    PSC_FRCR_D& r = m_res;
    r.c = c;
    // A rectangular block ends short of the axis, by the girder's factor even where the slab is
    // compressed; a parabola reaches the axis itself.
    r.a = m_block == PscCompBlock::Rectangle ? m_girder.beta1 * c : c;

    // Tendons
    const psc::SteelSides steel = s.SteelAbout(c);
    // Selector 0 counts only the tendons on the tension side; other values take all of them at
    // their common depth.
    const auto [Ap, dp] = m_selector == 0 ? steel.tensionTendons : steel.allTendons;
    // The steel ratio uses the flange's breadth while the block stays within the flange, and the
    // web's beyond. With hf = 250, a = 200 takes b and a = 300 takes bw, so the ratio jumps
    // between steps.
    const double rhoP = QuotientOrZero(Ap, (flange.hf >= r.a ? flange.b : flange.bw) * dp);
    const PSC_TNDN_CALD summary =
        s.SelectTendons(m_transform, m_selection, c, steel.allTendons.depth, m_selected);
    // Turns the tendons' distance from the axis into an eccentricity from the section's centroid,
    // positive towards the tension side. With the top compressed, dCentroid = -900, c = 300 and yg
    // = 700 give 900 + 300 - 700 = 500.
    const double yg = s.CentroidDepth(), eP = (s.top ? -summary.dCentroid : summary.dCentroid) + c - yg;
    // The row below takes Tp from the record and Run takes Mp, and nothing else in the search sets
    // them, so this call must come before both.
    m_checker.Get_StressOfTendon_Compatibility(s.axis, s.top, m_posi, s.Depth(), c, yg, s.s2.dArea,
                                               s.axis ? s.s2.dIx : s.s2.dIy, summary.dForce, eP, rhoP,
                                               r.EpsCu, m_selected, r);
    r.dp = dp;
    r.PrestressSum = summary.dForce;
    r.PrestressAll = summary.dForceAll;
    r.ApSelected = summary.dArea;
    r.ApBothZones = steel.allTendons.area;

    // Bars: the record describes those of a side at their centroid.
    m_bars = StrainBars(c);
    r.As = steel.tensionBars.area;
    r.ds = steel.tensionBars.depth;
    r.AsComp = steel.compressionBars.area;
    r.dsComp = steel.compressionBars.depth;
    // A side without bars has no centroid to strain, so its strain is recorded as 0.
    r.EpsS = r.As > 0.0 ? QuotientOrZero(r.EpsCu * (r.ds - c), c) : 0.0;
    r.EpsSComp = r.AsComp > 0.0 ? QuotientOrZero(r.EpsCu * (c - r.dsComp), c) : 0.0;

    // Concrete
    Compress(m_girder);
    Compress(m_slab);
    const psc::Compression &girder = m_girder.zone, &slab = m_slab.zone;

    // Bar compression is kept apart from the concrete's, since Run decides whether it counts. The
    // ratio is also left to Run.
    PSC_FRCR_TRACE row{.c = c,
                       .Cc = girder.force + slab.force,
                       .Cs = m_bars.compression,
                       .Tp = r.Tp,
                       .Ts = m_bars.tension,
                       .Area = girder.area + slab.area};
    if (m_composite) {
        row.CompGirder = girder.force;
        row.CompSlab = slab.force;
        row.AreaGirder = girder.area;
        row.AreaSlab = slab.area;
    }
    return row;
}

bool CKeldra_PSC_LSD::StrainSearch::Run(const Flange& flange)
{
    PSC_FRCR_D& r = m_res;
    r.bRefused = false;
    // Run can call itself once more with the web's breadth for the flange. Old rows would then
    // spoil the count that IsConverged relies on. With b equal to bw the second pass cannot repeat
    // itself again.
    r.Trace.RemoveAll();
    // The strain is fixed at the compressed face, so the concrete there decides: the slab's when a
    // composite section has its top in compression, otherwise the girder's.
    r.EpsCu = (m_composite && m_section.top ? m_slab : m_girder).epsCu;

    PSC_FRCR_TRACE row;
    psc::Balance balance;
    double lo = 0.0, hi = m_section.Depth(), C = 0.0, T = 0.0;
    for (int step = 1; step <= kMostSteps; ++step) {
        row = Step((lo + hi) / 2, flange);
        C = row.Cc + (m_withComp ? row.Cs : 0.0);
        T = row.Tp + row.Ts;
        // Without any tension the tolerance stands in for T, which avoids a division by zero and
        // gives a ratio far from 1 as soon as there is compression.
        row.Ratio = std::fabs(C / (T == 0.0 ? DGN_TOLERANCE : T));
        r.Trace.Add(row);
        balance.Note(C, T);
        // A deeper axis adds compression and takes away tension, so c becomes the lower bound when
        // tension prevails and the upper one otherwise. For a depth of 1000 the first trial is
        // 500, and too much tension there leads to 750.
        if (std::fabs(row.Ratio - 1) < psc::kFlexureTolerance) break;
        (T >= C ? lo : hi) = row.c;
    }
    // Unbonded tendons can be too strong for a block within the flange and too weak for a deeper one. The
    // web's width then holds for both.
    if (!IsConverged() && balance.exists && flange.b > flange.bw)
        return Run({flange.bw, flange.hf, flange.bw});

    r.Mc = m_girder.zone.moment + m_slab.zone.moment;
    r.MsComp = m_withComp ? m_bars.compressionMoment : 0.0;
    r.Ms = m_bars.tensionMoment;
    // All four moments are about the neutral axis. Once the forces balance, the sum would be the
    // same about any other point.
    r.Mn = r.Mc + r.Mp + r.Ms + r.MsComp;
    r.PhiMn = psc::FlexurePhi(m_factor) * r.Mn;
    r.Ratio = balance.Ratio(r.Mu, r.PhiMn);
    // Distance of the concrete's resultant from the compressed face: c = 100 and a lever arm of 65
    // about the axis give 35.
    r.CompArm = r.c - Divide(r.Mc, row.Cc);
    // For a plain section with a rectangular block it is measured from the block's inner edge
    // instead, so a = 80 turns 35 into 45.
    if (!m_composite && m_block == PscCompBlock::Rectangle) r.CompArm = row.Cc == 0.0 ? 0.0 : r.a - r.CompArm;
    // Short of full balance the two forces differ, and the larger one gives the smaller, recorded
    // arm. A force of zero makes the arm 0.
    if (m_composite)
        r.LeverArm = std::min(QuotientOrZero(r.Mn, std::fabs(C)), QuotientOrZero(r.Mn, std::fabs(T)));
    r.Alpha = m_girder.alpha;
    r.Eta = m_girder.eta;
    r.Beta1 = m_girder.beta1;
    // Strength of the bars on the tension side, which WriteLimits later needs for the steel
    // against cracking.
    r.fy = BarsOfSide(!m_section.top).m.fy;
    std::ranges::fill(r.dHost2, 0.0);
    // A single value that is infinite or no number spoils the whole sum, so one test covers all of
    // them.
    return std::isfinite(r.PhiMn + r.Mu + m_girder.fyd + m_slab.fyd);
}

// To be called after Run, which leaves the axis, the steel depths, the crushing strain and fy in
// the record.
void CKeldra_PSC_LSD::StrainSearch::WriteLimits(double bw, double fc, double fy)
{
    PSC_FRCR_D& r = m_res;
    r.dNoRebar = m_checker.Get_DistFromEndOfSect4NoneReinforcement(m_section.Depth());
    r.dt = m_checker.Get_dpr(r.dp, r.ds, m_section.Depth());
    r.One = 1.0;
    // A crushing strain of 0.0035 gives 1.061 - 0.6 = 0.461 of the depth dt.
    r.cLimitLen = (r.EpsCu / 0.0033 - 0.6) * r.dt;
    r.cOverDt = Divide(r.c, r.dt);
    r.cOverDtLimit = m_factor.GetCneuDepthRatioLimit(m_girder.m.fc);
    r.AsMax = 0.04 * bw * r.dt;
    r.AsMin1 = Divide(0.25 * Root(fc), fy) * bw * r.dt;
    // The two minima are equal where 0.25 times the root of fc is 1.4, at fc = 31.36. Stronger
    // concrete makes the first one govern.
    r.AsMin2 = Divide(1.4, fy) * bw * r.dt;
    // Has to precede AsMcr, which divides the cracking moment stored by this call.
    m_checker.Calc_Mcr(m_section.top, m_posi, r);
    r.z = 0.9 * r.ds;
    // Steel that carries the cracking moment at yield, with 0.9 ds as lever arm: 450e6 over 900 *
    // 500 gives 1000.
    r.AsMcr = Divide(r.Mcr, r.z * r.fy);
}

void CKeldra_PSC_LSD::StrainSearch::WriteComposite()
{
    PSC_FRCR_D& r = m_res;
    // A reference into the trace, so that the end of this method can replace the row in place.
    PSC_FRCR_TRACE& last = r.Trace[r.Trace.GetUpperBound()];
    r.AlphaSlab = m_slab.alpha;
    r.EtaSlab = m_slab.eta;
    r.Beta1Slab = m_slab.beta1;
    r.CompGirder = last.CompGirder;
    r.CompSlab = last.CompSlab;
    r.Ttotal = last.Tp + last.Ts;
    r.SlabBarForce = m_bars.slabTension;
    // The fields above are already copied, so they keep describing the last step, as the moments
    // do, even when the trace's last row is replaced below.
    if (IsConverged()) return;

    // The trace ends with the step that came nearest.
    PSC_FRCR_TRACE best = r.Trace[0];
    // Only a ratio between 0 and 2 can beat this start value. If no row has one, the first row is
    // taken.
    double least = 1.0;
    for (const PSC_FRCR_TRACE& row : r.Trace)
        if (std::fabs(1 - row.Ratio) < least) {
            least = std::fabs(1 - row.Ratio);
            best = row;
        }
    // Overwriting keeps the number of rows, so IsConverged still answers the same afterwards.
    last = best;
}

int CKeldra_PSC_LSD::Calc_FlexureStrength_Compatibility(int block, int selector, bool axis, bool topComp,
                                                        bool withComp, double, const double*, double bw,
                                                        const double* hf, const double (*edges)[2],
                                                        const PSC_DATA_POSI& posi, const DGN_SPSC_SECT& s1,
                                                        const DGN_SPSC_SECT& s2, const PscOutlines& outlines,
                                                        const PscHoles& holes, const Bars& bars,
                                                        const Tendons& tendons, PSC_FRCR_D& res)
{
    const psc::BentSection section{axis, topComp, s1, s2, outlines, holes, bars, tendons};
    // Must come before the search is built, because its constructor dereferences the factors, and
    // the flange is read through hf and edges.
    if (!m_pLsdFactor || !hf || !edges || !std::isfinite(bw) || !section.IsUsable(posi))
        return psc::FailFlexure(res);
    StrainSearch search(*this, posi, section, false, block, selector, withComp, res);
    if (!search.Run(CompressionFlange(topComp, bw, hf, edges))) return psc::FailFlexure(res);

    search.WriteLimits(bw, search.Girder().fc, search.Girder().fyOther);
    res.AsMin = Get_Asmin_flexure(std::max(res.AsMin1, res.AsMin2), res.AsMcr);
    // Without convergence the record still holds the strength of the last step; only the returned
    // kind tells the caller.
    return search.IsConverged() ? PSC_FRCR_D::ConvergedPlain : PSC_FRCR_D::NotConverged;
}

int CKeldra_PSC_LSD::Calc_FlexureStrength_Compatibility_Composite(
    int block, int selector, bool axis, bool topComp, bool withComp, double, const double*, double bw,
    const double* hf, const double (*edges)[2], double slabB, double, double, const PSC_DATA_POSI& posi,
    const DGN_SPSC_SECT& s1, const DGN_SPSC_SECT& s2, const PscOutlines& outlines, const PscHoles& holes,
    const Bars& bars, const Tendons& tendons, PSC_FRCR_D& res)
{
    const psc::BentSection section{axis, topComp, s1, s2, outlines, holes, bars, tendons};
    // The slab's material is tested as well, since the search loads it as a second concrete.
    if (!m_pLsdFactor || !hf || !edges || !std::isfinite(bw) || !section.IsUsable(posi) ||
        !psc::IsFinite(posi.aMatl[PscPart::Slab]))
        return psc::FailFlexure(res);
    StrainSearch search(*this, posi, section, true, block, selector, withComp, res);
    Flange flange = CompressionFlange(topComp, bw, hf, edges);
    // The slab's breadth is counted as girder concrete by the ratio of moduli: 2000 wide with
    // 30000 over 37500 becomes 1600. The wider of this and the section's own flange is used.
    if (topComp) flange.b = std::max(flange.b, slabB * QuotientOrZero(search.Slab().Ec, search.Girder().Ec));
    if (!search.Run(flange)) return psc::FailFlexure(res);

    // Without a positive strength a very large ratio is recorded, so that the section reads as far
    // overloaded.
    if (res.PhiMn <= 0.0) res.Ratio = 1e7;
    // Cracking and minimum steel concern the side in tension: the girder when the top is
    // compressed, the slab when the bottom is.
    const psc::Material& inTension = topComp ? search.Girder() : search.Slab();
    search.WriteLimits(bw, inTension.fc, inTension.fy);
    res.AsMin = std::max({res.AsMcr, res.AsMin1, res.AsMin2});
    search.WriteComposite();
    return search.IsConverged() ? PSC_FRCR_D::Converged : PSC_FRCR_D::NotConverged;
}

// The area from the cracking moment is passed in but not used, so it does not raise the minimum of
// a plain section. The composite method includes it in its own maximum.
double CKeldra_PSC_LSD::Get_Asmin_flexure(double byCode, double)
{
    return byCode;
}

bool CKeldra_PSC_LSD::Calc_Mcr(bool topComp, const PSC_DATA_POSI& posi, PSC_FRCR_D& res)
{
    if (!m_pLsdFactor) return false;
    res.fctm = m_pLsdFactor->Get_fctm(psc::GirderMaterial(*this, posi).fc);
    res.Ig = posi.Sect.Sect.dIx;
    // Taken to the face in tension, the one opposite the compressed face, hence the negated flag.
    res.yt = psc::CentroidDepth(posi.Sect.Sect, true, !topComp);
    // Stress at that face reaches fctm: 3 * 2e11 over 800 gives 7.5e8.
    res.Mcr = Divide(res.fctm * res.Ig, res.yt);
    return true;
}
