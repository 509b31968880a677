/*
 * Places two groups of bolts about the top and bottom faces of the second member. CreateCoord
 * stores the request, checks its counts and lengths, and has GetBoltData combine the columns and
 * rows of each group into a grid. The helpers read the stored request, so it must be set before
 * they run.
 */
#include "keldra/keldra_layout_gusmc.h"

#include "keldra/steel/connection_input.h"

namespace {

// The limit for each count is tested first, so the product is only formed from bounded numbers.
bool HasSoundCounts(const DGNLAY_GUSMC_BOLT_LAYO& layout)
{
    return std::max({layout.nPerRow, layout.nRowsBeyond, layout.nRowsBetween}) <= kMostInLine &&
           layout.nPerRow * (layout.nRowsBeyond + layout.nRowsBetween) <= kMostInGrid;
}

}  // namespace

bool CKeldra_Layout_GUSMC::CreateCoord(const DGNLAY_GUSMC_INP& input, DGNLAY_GUSMC_RES& result)
{
    m_Input = input;
    const DGNLAY_GUSMC_INP::Arrangement& bolts = m_Input.Bolts;
    if (!HasSoundCounts(bolts.Top) || !HasSoundCounts(bolts.Bottom) ||
        !HasSoundDimensions(input.SecondMember) ||
        !AreLengths(bolts.dGauge, bolts.dColumnPitch, bolts.dRowDistance, bolts.dRowPitch))
        return false;

    // Bolts are appended to each group, so result should come in with empty ones. A refused
    // request leaves it untouched.
    GetBoltData(result.Top, bolts.Top, true);
    GetBoltData(result.Bottom, bolts.Bottom, false);
    return true;
}

void CKeldra_Layout_GUSMC::GetBoltData(DGNLAY_GUSMC_RES_BOLT_D& group, const DGNLAY_GUSMC_BOLT_LAYO& layout,
                                       bool top) const
{
    group.arX = GetAxisPosX(layout.nPerRow);
    // Above the top face lie the rows beyond the member, above the bottom face those between the
    // flanges. Positive rows come first, each part in falling order, so the whole list falls.
    group.arY = GetAxisPosY(top ? layout.nRowsBeyond : layout.nRowsBetween, false);
    group.arY.Append(GetAxisPosY(top ? layout.nRowsBetween : layout.nRowsBeyond, true));

    const double face = (top ? 0.5 : -0.5) * MemberSize::OfH(m_Input.SecondMember).H;
    for (double y : group.arY)
        for (double x : group.arX) group.arBolt.Add({x, face + y, 0.0});
}

CArray<double> CKeldra_Layout_GUSMC::GetAxisPosX(unsigned int perRow) const
{
    const DGNLAY_GUSMC_INP::Arrangement& bolts = m_Input.Bolts;
    const double x0 =
        (bolts.dGauge + (bolts.bGaugeFromWeb ? MemberSize::OfH(m_Input.SecondMember).tw : 0.0)) / 2.0;
    CArray<double> positions;
    // Bolts come in pairs about the web, at least one pair: 5 per row gives 4. With x0 = 50 and a
    // column pitch of 60, four bolts lie at -110, -50, 50 and 110.
    for (unsigned int i = 0; i < std::max(perRow / 2, 1u); ++i)
        for (double side : {-1.0, 1.0}) positions.Add(side * (x0 + i * bolts.dColumnPitch));
    QuickSort(positions, false);
    return positions;
}

// The rows above a flange's face, or with `negate` those below it.
CArray<double> CKeldra_Layout_GUSMC::GetAxisPosY(unsigned int rows, bool negate) const
{
    const DGNLAY_GUSMC_INP::Arrangement& bolts = m_Input.Bolts;
    const double y0 =
        (bolts.dRowDistance + (bolts.bRowFromFlange ? MemberSize::OfH(m_Input.SecondMember).tf : 0.0)) / 2.0;
    CArray<double> positions;
    // Even a count of 0 gives one row. Two rows with y0 = 50 and a pitch of 70 give 120 and 50, or
    // negated -50 and -120.
    for (unsigned int i = 0; i < std::max(rows, 1u); ++i)
        positions.Add((negate ? -1.0 : 1.0) * (y0 + i * bolts.dRowPitch));
    QuickSort(positions, true);
    return positions;
}
