/*
 * Prepares what calculations on a prestressed section start from: materials read through the
 * calculator, tendon forces, steel grouped by side, areas of cuts and tests of the input.
 * CachedCuts holds one key and changes its level for each cut, which then goes to the memoization
 * or straight to the section tool. The tests add values up, because one NaN or infinity is enough
 * to make the sum non-finite.
 */
#include "keldra/psc/psc_section.h"

#include <algorithm>

#include "keldra/base/divide.h"
#include "platform/outline_test.h"
#include "platform/wendrel.h"

namespace psc {

Material GirderMaterial(CKeldra_PSCBase& calculator, const PSC_DATA_POSI& posi)
{
    Material m;
    calculator.Get_MaterialProperties(posi.aMatl[PscPart::Girder], m.fc, m.fy, m.fyOther, m.Ec, m.Es);
    return m;
}

Material SlabMaterial(CKeldra_PSCBase& calculator, const PSC_DATA_POSI& posi)
{
    // The slab's values are read from the girder's entry as well; the getter makes the difference.
    Material m;
    calculator.Get_MaterialProperties_sl(posi.aMatl[PscPart::Girder], m.fc, m.fy, m.fyOther, m.Ec, m.Es);
    return m;
}

double TendonForce(const DGN_TNDN_CRC& tendon, bool tensionSide, double Ec, double fc)
{
    // With area 100, dFpe 1000, dEp / Ec = 6 and fc = 10, a stretched tendon carries 100 · (1000 +
    // 60) = 106000, any other 100000.
    const bool isStretched = tensionSide && tendon.nBondType != PscBond::Unbonded;
    return tendon.dArea * (tendon.dFpe + (isStretched ? Divide(tendon.dEp, Ec) * fc : 0.0));
}

SteelSides::SteelSides(const DGN_TNDN_RBAR& z, bool top, double H)
    : tensionBars{z.dAsTens, z.dDepthSTens},
      compressionBars{z.dAsComp, z.dDepthSComp},
      tensionTendons{z.dApTens, z.dDepthPTens},
      allTendons{z.dApBothZones, z.dDepthPAll}
{
    // The zones are laid out for compression at the top. For the other face the sides trade places
    // and depths are measured from there: with H = 1000, 900 becomes 100. An empty group has to
    // stay at 0 and must not become H.
    if (top) return;
    std::swap(tensionBars, compressionBars);
    tensionTendons = {z.dApComp, z.dDepthPComp};
    for (Group* group : {&tensionBars, &compressionBars, &tensionTendons, &allTendons})
        group->depth = group->area == 0.0 ? 0.0 : H - group->depth;
}

PscOutlines PartOutline(const PscOutlines& outlines, int part)
{
    // A negative part turns into a huge size_t and so counts as missing.
    return size_t(part) < outlines.size() ? PscOutlines{outlines[size_t(part)]} : PscOutlines{};
}

PscHoles HolesOf(const PSC_SECT_POSI& section)
{
    return {section.Hole, section.Hole + std::clamp(section.nHole, 0, PSC_SECT_POSI::MaxHoles)};
}

// The key keeps the addresses of outlines and holes, so both must outlive this object. The cast
// yields null for a memoization of another type, and the cuts are then computed directly.
CachedCuts::CachedCuts(const PSC_DATA_POSI& posi, PSC_DATA_POSI::enType kind, const PscOutlines& outlines,
                       const PscHoles& holes, bool side, bool horizontal, double extent)
    : m_cache(HasKeys(posi) && outlines.size() < 2
                  ? dynamic_cast<decltype(m_cache)>(
                        IDgnMemoizationLib::Instance()->GetMemoization(CacheKind::MomentArea))
                  : nullptr),
      m_key(posi.nPosiKey1, posi.nPosiKey2, side, horizontal, 0.0, extent, kind, &outlines, &holes)
{
}

bool CachedCuts::Cut(double level, TMomentAreaOut& part)
{
    if (!std::isfinite(level + m_key.dExtent)) return false;  // such a key would equal any other
    m_key.dCutPos = level;
    if (m_cache) return m_cache->Calc(m_key, part);
    return CKeldra_Section_Tool().CalcSection_QA(*m_key.pOuter, *m_key.pInner, m_key.bCutSide,
                                                 m_key.bHorizontalCut, level, m_key.dExtent, part.dArea,
                                                 part.dFirstMoment, 0.0);
}

bool IsFinite(const DGN_SPSC_SECT& s)
{
    return std::isfinite(s.dWidth + s.dHeight + s.dXc + s.dYc + s.dArea + s.dIx + s.dIy);
}

bool IsFinite(const PSC_MATL_ELEM& m)
{
    return std::isfinite(m.dFc + m.dEc + m.dFy + m.dEs + m.dFyOther);
}

bool IsUsable(const PscOutlines& outlines, const PscHoles& holes, const Bars& bars, const Tendons& tendons)
{
    platform::OutlineTest test;
    const auto add = [&test](const PscOutlines& list, bool hole) {
        for (const DGN_SPSC_COOR& outline : list) {
            // Coordinate lists of unequal length are read up to the end of the shorter one.
            const size_t count = std::min(outline.arX.size(), outline.arY.size());
            test.Add(outline.arX.data(), outline.arY.data(), int64_t(count), 1, hole);
        }
    };
    add(outlines, false);
    for (const PscOutlines& list : holes) add(list, true);
    double sum = 0.0;
    for (const DGN_RBAR_CRC& bar : bars) sum += bar.dArea + bar.dX + bar.dY;
    for (const DGN_TNDN_CRC& t : tendons)
        sum += t.dArea + t.dX + t.dY + t.dEp + t.dFpy + t.dFpu + t.dFpe + t.dFpd[0] + t.dFpd[1] + t.dFpd[2];
    return std::isfinite(sum) && test.AllCountOnce();
}

}  // namespace psc
