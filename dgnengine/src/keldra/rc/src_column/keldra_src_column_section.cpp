// The section of an SRC column, turned to a neutral-axis angle and cut into strips.
#include <algorithm>
#include <cmath>

#include "keldra/base/code_list.h"
#include "keldra/keldra_src_column.h"
#include "keldra/section/strip_cutter.h"
#include "platform/outline_test.h"
#include "platform/sorvath_math.h"

namespace {

using Parts = CKeldra_SRC_Column::Parts;
using Strips = CKeldra_SRC_Column::Strips;

constexpr int kMostStrips = 10000;

// The heights that some points span; 0 to 0 without any.
class Span
{
public:
    void Add(double y)
    {
        // The first point sets both ends. Otherwise heights 5 and 9 would span from 0 to 9.
        m_top = m_empty ? y : std::max(m_top, y);
        m_bottom = m_empty ? y : std::min(m_bottom, y);
        m_empty = false;
    }
    void Add(const Parts& parts)
    {
        for (const DGN_CALC_SRC_POLYGON_DATA& part : parts)
            for (const DGN_GSEC_POLYGON& outline : part.arOuter)
                for (const DGN_GSEC_VERTEX& vertex : outline.arVertex) Add(vertex.dY);
    }
    double Top() const { return m_top; }
    double Bottom() const { return m_bottom; }

private:
    double m_top = 0.0, m_bottom = 0.0;
    bool m_empty = true;
};

// Also false for a polygon that is no numbers: the slicer would pass over it, and a lost hole adds strength.
bool CountsOnce(const Parts& parts)
{
    platform::OutlineTest test;
    for (const DGN_CALC_SRC_POLYGON_DATA& part : parts) {
        test.Add(part.arOuter, false);
        test.Add(part.arInner, true);
    }
    return test.AllCountOnce();
}

// Works on a copy, so the stored outlines stay unturned and angles do not add up from one cut to
// the next.
Parts Turned(Parts parts, double degrees)
{
    for (DGN_CALC_SRC_POLYGON_DATA& part : parts) part.Rotate(degrees);
    return parts;
}

// Part by part, each from the bottom up. False when there are parts, but they have no area.
bool Get_SliceData(const Parts& parts, const Span& span, int count, Strips& strips)
{
    strips.RemoveAll();
    // A section may lack concrete or steel; an empty list of strips is then the right result.
    if (parts.IsEmpty()) return true;
    // Written as a negated comparison so that a span that is not a number fails too.
    if (count < 1 || !(span.Top() > span.Bottom()) || !CountsOnce(parts)) return false;

    StripCutter cutter(span.Bottom(), span.Top(), count, span.Bottom() - 1e-7, 0.0);
    for (const DGN_CALC_SRC_POLYGON_DATA& part : parts) {
        DGN_CALC_SRC_PART_LIST list;
        // Each part gets slots of its own, since pieces of different parts at the same height must
        // stay apart with their own kind.
        list.arSlot.SetSize(cutter.SlotCount());
        for (const auto& [slot, material, s] : cutter.Cut(part.arOuter, part.arInner))
            list.SliceSlotMerge(slot, {s.x, s.y, s.top, s.bottom, s.area, part.nKind});
        for (const DGN_CALC_SRC_PART_UNIT& strip : list.arSlot)
            if (strip.dArea > 0.0) strips.Add(strip);
    }
    return !strips.IsEmpty();
}

}  // namespace

void DGN_CALC_SRC_POLYGON_DATA::Rotate(double degrees)
{
    // Holes turn with their outlines; otherwise they would cut away the wrong area.
    for (DGN_GSEC_POLYGON& polygon : arOuter) polygon.Rotate(degrees);
    for (DGN_GSEC_POLYGON& polygon : arInner) polygon.Rotate(degrees);
}

bool DGN_CALC_SRC_POLYGON_DATA::GetMaxMin(double& maxX, double& minX, double& maxY, double& minY) const
{
    return GetMaxMinOfPolygons(arOuter, maxX, minX, maxY, minY);
}

void DGN_CALC_SRC_PART_LIST::SliceSlotMerge(int slot, const DGN_CALC_SRC_PART_UNIT& piece)
{
    if (slot < 0 || slot >= arSlot.GetSize()) return;
    DGN_CALC_SRC_PART_UNIT& unit = arSlot[slot];
    // An area of 0 marks a slot that is still free, so the first piece is copied whole.
    if (unit.dArea == 0.0) {
        unit = piece;
        return;
    }
    Strip sum{unit.dX, unit.dY, unit.dTop, unit.dBottom, unit.dArea};
    MergeStrip(sum, {piece.dX, piece.dY, piece.dTop, piece.dBottom, piece.dArea});
    // Kind and host flag stay those of the first piece.
    unit = {sum.x, sum.y, sum.top, sum.bottom, sum.area, unit.nKind, unit.bHost};
}

// Brings bars, strips and extents to one angle, which CurrAngle then names. After a false the
// lists may be half renewed, but CurrAngle is NaN and the next call starts over.
bool CKeldra_SRC_Column::Cng_CurrAngleSectUnit(double degrees, bool force)
{
    if (degrees == CurrAngle && !force) return true;
    CurrAngle = std::numeric_limits<double>::quiet_NaN();  // until all lists fit again
    if (!std::isfinite(degrees) || (ConPolyData.IsEmpty() && StlPolyData.IsEmpty())) return false;

    // Sine and cosine are kept because Get_PmcvUnit uses them to turn the moments back to the
    // section's own axes.
    CDgnMathFunc::SinCos(degrees, m_dSine, m_dCosine);
    const bool limitState = CSorvath_Tool::IsLSD(GetDgnCode());
    Span barSpan;
    CurrRbarData = RbarData;
    for (DGN_CALC_SRC_RBAR_UNIT& bar : CurrRbarData) {
        if (bar.dArea < 0.0) return false;
        const double x = bar.dX, y = bar.dY;
        // A turn by 90 degrees takes a bar from (10, 0) to (0, 10).
        bar.dX = x * m_dCosine - y * m_dSine;
        bar.dY = x * m_dSine + y * m_dCosine;
        bar.dFyd = limitState ? Get_ft_Common_LSD(m_dFy, bar.dDia) : m_dFy;
        barSpan.Add(bar.dY);
    }

    const Parts concrete = Turned(ConPolyData, degrees), steel = Turned(StlPolyData, degrees);
    Span concreteSpan, steelSpan;
    concreteSpan.Add(concrete);
    steelSpan.Add(steel);
    Span whole = concreteSpan;
    whole.Add(steel);

    // The steel is cut over its own depth, and so more finely.
    const int count = std::min(SliceNum, kMostStrips);
    // Concrete is cut over the whole depth so that its strips have the height m_dStripHeight, by
    // which the stress block splits them. At 200 strips a depth of 600 gives 3, while steel 300
    // deep is cut at 1.5.
    if (!Get_SliceData(concrete, whole, count, ConPartData) ||
        !Get_SliceData(steel, steelSpan, count, StlPartData))
        return false;

    // Bottoms are stored as distances below the origin: heights from -300 to 300 give 300 and 300,
    // and Dmax 600.
    SectYTop = whole.Top(), SectYBot = -whole.Bottom();
    ConYTop = concreteSpan.Top(), ConYBot = -concreteSpan.Bottom();
    StlYTop = steelSpan.Top(), StlYBot = -steelSpan.Bottom();
    RbarYTop = barSpan.Top(), RbarYBot = -barSpan.Bottom();
    Dmax = SectYTop + SectYBot;
    m_dStripHeight = Dmax / count;
    CurrAngle = degrees;
    return true;
}

// 0 unless a bar lies off the middle.
double CKeldra_SRC_Column::Cal_Deff() const
{
    if (!IsOneOf(m_FimpSet.nModelKind, SrcSectionKind::Concrete, SrcSectionKind::Steel)) return 0.0;
    // The height of mid-depth in the turned axes, 0 if the section reaches equally far up and
    // down.
    const double middle = Dmax / 2.0 - SectYBot;
    if (CurrRbarData.IsEmpty() || (RbarYTop == middle && -RbarYBot == middle)) return 0.0;
    // This is the depth from the top to the lowest bar: for heights of -300 to 300 and a bar at
    // -250 it is 300 + 250 = 550. If the bars all lie above the middle, half the depth remains.
    return Dmax / 2.0 + std::max(middle + RbarYBot, 0.0);
}
