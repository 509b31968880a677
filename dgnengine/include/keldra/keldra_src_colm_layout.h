// Positions of the main bars of a steel-reinforced concrete column.
// Limits: docs/limits.md, "SRC columns".
#pragma once

#include <vector>

#include "keldra/keldra_rc_bar_records.h"
#include "keldra/keldra_src_records.h"

// Any unit of length; the origin is the centre of the section. Only dX and dY of the bars are set.
//
// COUNT THE BARS THAT COME BACK: they are laid in pairs, so an odd count gives one fewer, and grouped on a
// circle in fours (at least four, at most 4004). A rectangle always gets both faces of nFaceCount bars.
class KELDRA_API CKeldra_SRC_ColmLayout
{
public:
    using Bars = std::vector<DGNRCS_BAR_DATA>;

    CKeldra_SRC_ColmLayout() = default;
    CKeldra_SRC_ColmLayout(const CKeldra_SRC_ColmLayout&) = default;
    CKeldra_SRC_ColmLayout& operator=(const CKeldra_SRC_ColmLayout&) = default;
    virtual ~CKeldra_SRC_ColmLayout();

    // False, without bars, for an unknown shape, lengths that are no numbers, more than 100 000 bars, equal
    // spacing with fewer than two bars on a face or none on a circle, and a spacing beyond the circle's
    // diameter.
    bool MAKE_REBAR(Bars& bars, const DGNSRC_COLM_BAR& layout) const;
};
