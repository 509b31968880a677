// Gaps and layers of beam bars.
#include "keldra/keldra_rc_beam_usd.h"

#include <algorithm>

#include "keldra/base/code_groups.h"

namespace {

// The groups are tested in order, so a code in an earlier one never reaches a later one. db must
// be in the length unit of its group: in the mm group 20 gives 25 and 32 stays 32.
double LeastGap(int code, double db)
{
    if (HasAciInchLimits(code)) return std::max(1.0, db);             // in
    if (IsOneOf(code, 102, 105, 107, 191)) return std::max(2.5, db);  // cm
    if (IsAciMetric(code) || IsKciCode(code) || IsOneOf(code, 114, 116, 119))
        return std::max(25.0, db);  // mm
    // Codes of no group get 0, whatever db is.
    return 0.0;
}

}  // namespace

CKeldra_RC_Beam_USD::~CKeldra_RC_Beam_USD() = default;

void CKeldra_RC_Beam_USD::GetValidRebar(CArray<DGNRCS_REBAR>& out, const CArray<DGNRCS_REBAR>& in) const
{
    CArray<DGNRCS_REBAR> valid;
    for (const DGNRCS_REBAR& bar : in)
        if (bar.nNum != 0 && !bar.strName.IsEmpty()) valid.Add(bar);
    // Collecting the bars aside first lets out and in be the same array.
    out = std::move(valid);
}

unsigned int CKeldra_RC_Beam_USD::Get_RebarNo(const CArray<DGNRCS_REBAR>& bars) const
{
    return static_cast<unsigned int>(Get_TotalRebarNo(bars));
}

double CKeldra_RC_Beam_USD::Get_ClearRebarGap_Beam(int code, double db, bool withAggregate) const
{
    const double gap = LeastGap(code, db);
    // Aggregate can only widen the gap: a gravel of 25 asks for 33.3.
    return withAggregate ? std::max(4.0 / 3.0 * Get_GravelDia(code), gap) : gap;
}

double CKeldra_RC_Beam_USD::Get_LayerSpace_Beam(int code, double db) const
{
    // Centre to centre, without aggregate: 25 clear and db = 20 give 45.
    return Get_ClearRebarGap_Beam(code, db, false) + db;
}

unsigned int CKeldra_RC_Beam_USD::Get_MaxBarNoPerLayer(int code, double width, double db,
                                                       int spliceKind) const
{
    const double gap = Get_ClearRebarGap_Beam(code, db, true);
    return static_cast<unsigned int>(GetMaxBarNoPerLayer(code, width, gap, db, spliceKind));
}
