/*
 * Resets, interpolates, rotates and merges calculation records in place. The Initialize methods
 * restore the defaults but carry User over, the outer one by way of its Prop. SetByRatio and
 * MergePartUnit combine the numbers of two sources but take the ids from one.
 */
#include "keldra/mphi_records.h"

#include <algorithm>
#include <cstddef>
#include <cstring>

#include "keldra/section/strip_cutter.h"

DGN_CALC_FIMP_PROP& DGN_CALC_FIMP_PROP::Initialize()
{
    DGN_CALC_FIMP_PROP fresh;
    // User has to be moved out first, as the assignment below replaces every field.
    fresh.User = std::move(User);
    return *this = std::move(fresh);
}

DGN_CALC_FIMP_D& DGN_CALC_FIMP_D::Initialize()
{
    DGN_CALC_FIMP_D fresh;
    fresh.Prop = std::move(Prop.Initialize());
    return *this = std::move(fresh);
}

void DGN_CALC_MPHI_UNIT_RESULT::SetByRatio(double r, const DGN_CALC_MPHI_UNIT_RESULT& a,
                                           const DGN_CALC_MPHI_UNIT_RESULT& b)
{
    constexpr size_t kValues = 42;  // the doubles, which stand before the ids
    static_assert(offsetof(DGN_CALC_MPHI_UNIT_RESULT, MatlConcActive) == kValues * sizeof(double));
    double first[kValues], second[kValues];
    std::memcpy(first, &a, sizeof first);
    std::memcpy(second, &b, sizeof second);
    // r is the share of a: 0.25 between 2 and 4 gives 3.5. Both sources are copied before *this is
    // written, so it may be either of them. What follows the doubles comes from b, even at r = 1.
    r = std::clamp(r, 0.0, 1.0);
    for (size_t i = 0; i < kValues; ++i) first[i] = r * first[i] + (1.0 - r) * second[i];
    *this = b;
    std::memcpy(static_cast<void*>(this), first, sizeof first);
}

bool DGN_CALC_MPHI_POLYGON_DATA::GetMaxMin(double& maxX, double& minX, double& maxY, double& minY) const
{
    return GetMaxMinOfPolygons(Outer, maxX, minX, maxY, minY);
}

void DGN_CALC_MPHI_POLYGON_DATA::Rotate(double degrees)
{
    for (DGN_GSEC_POLYGON& polygon : Outer) polygon.Rotate(degrees);
    for (DGN_GSEC_POLYGON& polygon : Inner) polygon.Rotate(degrees);
}

void MergePartUnit(CArray<DGN_CALC_MPHI_PART_UNIT>& slots, int i, const DGN_CALC_MPHI_PART_UNIT& piece)
{
    if (i < 0 || i >= slots.GetSize()) return;
    DGN_CALC_MPHI_PART_UNIT& slot = slots[i];
    // An area of 0 marks a free slot, which takes the piece whole; later pieces change the
    // geometry alone.
    if (slot.Area == 0.0) {
        slot = piece;
        return;
    }
    Strip strip{slot.Cent_y, slot.Cent_z, slot.Max_z, slot.Min_z, slot.Area};
    MergeStrip(strip, {piece.Cent_y, piece.Cent_z, piece.Max_z, piece.Min_z, piece.Area});
    slot = {strip.x, strip.y, strip.top, strip.bottom, strip.area, slot.Kind, slot.State, slot.MatlId};
}
