// The neutral-axis depths at which a P-M line is evaluated, from full compression to pure tension.
#pragma once

#include <cstdint>
#include <vector>

#include "keldra/keldra_pmcv_base.h"

struct DGN_MESH_PMCV_NAXIS
{
    uint32_t Type = PMCvNodeOrdinary;
    bool First = false;
    double C = 0.0;  // depth below the extreme compression fibre
};

class CKeldraPMCvNAxis : public CKeldraPMCvBase
{
public:
    // 0, 1: section with concrete; 2: the same with states spaced evenly about the balance point;
    // 3: bars and steel fibres alone.
    explicit CKeldraPMCvNAxis(uint32_t kind) : m_kind(kind) {}

    // 25 states by decreasing depth; `scale` is the depth of the stress block over that of the neutral axis.
    // False and an empty list for an unknown kind.
    bool FindNeutralAxis(std::vector<DGN_MESH_PMCV_NAXIS>& list, const DGN_MESH_PMCV_RSEC& section,
                         double scale) const;

private:
    uint32_t m_kind;
};
