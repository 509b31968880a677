// Effective depth, area and material values of the bars of a concrete section.
// Limits: docs/limits.md, "RC columns".
#pragma once

#include "keldra/keldra_export.h"
#include "keldra/keldra_rc_records.h"

class KELDRA_API CKeldra_RebarUtil
{
public:
    CKeldra_RebarUtil() = default;
    CKeldra_RebarUtil(const CKeldra_RebarUtil&) = default;
    CKeldra_RebarUtil& operator=(const CKeldra_RebarUtil&) = default;
    virtual ~CKeldra_RebarUtil();

    // Section depth h less the distance of the bars' centroid from the tension face; that distance is c
    // without bars. Never below 1e-7.
    double GetEffectiveDepth(const CArray<DGNRCS_REBAR>& bars, double h, double c) const;
    double GetTotalRebarArea(const CArray<DGNRCS_REBAR>& bars) const;
    // Values of a material that may depend on the bar diameter.
    double GetFy(const DGNRCS_MATERIAL& material, double diameter) const;
    double GetEs(const DGNRCS_MATERIAL& material, double diameter) const;
};
