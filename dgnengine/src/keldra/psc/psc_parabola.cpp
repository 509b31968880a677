/*
 * Sums the concrete compression over a zone of a section, strip by strip, under a parabolic stress
 * law. CodeParabola and IrsParabola fill in the law; the constructor loads outlines and holes into
 * slicers once, and Integrate then takes cumulative areas from AreaBeyond for as many neutral axes
 * as a caller tries.
 */
#include "keldra/psc/psc_parabola.h"

#include <algorithm>

#include "keldra/base/divide.h"

namespace psc {

ParabolaLaw CodeParabola(const CKeldraRC& rules, double fck, double fcd, double gamma)
{
    return {fcd, Divide(fck, gamma), rules.Get_Epsilon_co_LRFD(fck), rules.Get_Epsilon_cu_LRFD(fck)};
}

ParabolaLaw IrsParabola(double fck, double fcd, double gamma)
{
    // Here gamma enters the strain alone: fck = 40 and gamma = 1.5 give 0.000244 · √26.67 =
    // 0.00126.
    return {fcd, fck, 0.000244 * Root(Divide(fck, gamma)), 0.0035};
}

StripSection::StripSection(const PscOutlines& outlines, const PscHoles& holes, bool side, bool horizontal)
    : m_side(side)
{
    // The slicer measures between heights: for vertical cuts it gets x and y the other way round.
    CArray<DGL_3dp> points;
    const auto load = [&](const PscOutlines& list, std::vector<CPolyMaker>& slicers) {
        for (const DGN_SPSC_COOR& outline : list) {
            const std::vector<double>& along = horizontal ? outline.arX : outline.arY;
            const std::vector<double>& across = horizontal ? outline.arY : outline.arX;
            points.SetSize(int64_t(std::min(along.size(), across.size())));
            for (int64_t i = 0; i < points.GetSize(); ++i)
                points[i].Set(along[size_t(i)], across[size_t(i)], 0.0);
            slicers.emplace_back().SetOutterPoly(points);
        }
    };
    load(outlines, m_solids);
    // Without solids the holes are left out too, so the area is 0 and not negative.
    if (m_solids.empty()) return;
    for (const PscOutlines& list : holes) load(list, m_holes);
}

double StripSection::AreaBeyond(double level)
{
    constexpr double kFar = 1e100;
    const auto sum = [&](std::vector<CPolyMaker>& slicers) {
        double total = 0.0, cx, cy, area;
        for (CPolyMaker& slicer : slicers)
            if (slicer.GetBandCentroid(m_side ? level : -kFar, m_side ? kFar : level, cx, cy, area))
                total += area;
        return total;
    };
    return sum(m_solids) - sum(m_holes);
}

Compression StripSection::Integrate(CKeldra_PSC_LSD_Factor& factor, const ParabolaLaw& law,
                                    bool fromOtherFace, double h, double c)
{
    constexpr int kStrips = 50;
    Compression zone;
    if (c == 0.0) return zone;
    const double step = c / kStrips;
    for (int k = 1; k <= kStrips; ++k) {
        // The lever runs from the neutral axis to the middle of the strip: c = 100 gives steps of
        // 2 and a first lever of 99, so the strain there is 0.99 epsCu.
        const double depth = k * step, lever = c - depth + step / 2;
        const double area = AreaBeyond(fromOtherFace ? h - depth : depth);
        const double stress =
            factor.Get_ConcStress_Parabolic(law.fcd, law.fck, law.epsCu * lever / c, law.epsCo, law.epsCu);
        // AreaBeyond is cumulative, so the strip is what this area adds to the last one. The side
        // of the cut has to match fromOtherFace for that.
        const double force = stress * (area - zone.area);
        zone = {area, zone.force + force, zone.moment + force * lever};
    }
    return zone;
}

}  // namespace psc
