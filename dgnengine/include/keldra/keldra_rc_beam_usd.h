// The reinforced-concrete beam with the rules that lay its bars out in layers. Lengths in the unit of the
// design code that is passed.
//
// Limits: docs/limits.md, "RC beams".
#pragma once

#include "keldra/keldra_rc_beam_base_usd_lsd.h"

class KELDRA_API CKeldra_RC_Beam_USD : public CKeldra_RC_Beam_Base_USD_LSD
{
public:
    explicit CKeldra_RC_Beam_USD(int code) : CKeldra_RC_Beam_Base_USD_LSD(code) {}
    CKeldra_RC_Beam_USD(const CKeldra_RC_Beam_USD&) = default;
    CKeldra_RC_Beam_USD& operator=(const CKeldra_RC_Beam_USD&) = default;
    ~CKeldra_RC_Beam_USD() override;

    // The entries that have a count and a name.
    void GetValidRebar(CArray<DGNRCS_REBAR>& out, const CArray<DGNRCS_REBAR>& in) const;
    unsigned int Get_RebarNo(const CArray<DGNRCS_REBAR>& bars) const;

    // Least clear gap between bars: db, but 1 in, 2.5 cm or 25 mm at least, for the ACI, KCI and KDS codes
    // and ids 101 to 103, 105 to 107, 112, 114, 116, 119, 120 and 191; 0 for other ids. With the aggregate at
    // least 4/3 of its size.
    double Get_ClearRebarGap_Beam(int code, double db, bool withAggregate) const;
    // Between the centres of two layers: the gap and db, so db alone for ids without a gap, such as 122.
    double Get_LayerSpace_Beam(int code, double db) const;
    // On the width between the centres of the outer bars; two at least. spliceKind is a LapSplice.
    unsigned int Get_MaxBarNoPerLayer(int code, double width, double db, int spliceKind) const;
};
