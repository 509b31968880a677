// Strength-reduction factors of the nodes of a P-M line.
#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "keldra/keldra_pmcv_base.h"
#include "platform/wendrel.h"

struct DGN_MESH_PMCV_STRN_FACT_ARG
{
    const DGN_MESH_PMCV_RSEC* Section = nullptr;
    double Strain = 0.0;             // governing tension strain, positive; of tendons without their prestrain
    double Pn = 0.0;                 // without the force of tendons
    uint32_t Kind = PMCvBar::Rebar;  // of the bars with that strain: 0 reinforcing bars, 2 tendons
};

class CKeldraPMCvStrnFact : public CKeldraPMCvBase
{
public:
    // Methods: 1 by tension strain, 2 fixed, 3 user curve over the tension strain, 4 and 5 by axial force.
    explicit CKeldraPMCvStrnFact(const DGN_MESH_PMCV_SFCT& settings);
    // The table must outlive this object's use. Without one every factor is 1.
    void SetUnitTable(const dgn::link::PMDgnPart* table) { m_table = table; }

    // Methods 4 and 5 need the whole line: ApplyCodeDependFactors sets their factors, GetFactor gives 0.
    bool IsCodeDependReductFact() const
    {
        return m_method == PMCvPhi::ByBalanceLoad || m_method == PMCvPhi::ByConcreteForce;
    }
    double GetFactor(const DGN_MESH_PMCV_STRN_FACT_ARG& arg) const;
    // False, and nothing written, for the other methods and for method 4 without a table.
    bool ApplyCodeDependFactors(DGN_MESH_PMCV_LINE& line, const DGN_MESH_PMCV_RSEC& section) const;

private:
    double GetFactorByStrain(const DGN_MESH_PMCV_STRN_FACT_ARG& arg) const;
    void ApplyFactorsByBalance(DGN_MESH_PMCV_LINE& line, const DGN_MESH_PMCV_RSEC& section) const;
    void ApplyFactorsByConcreteForce(DGN_MESH_PMCV_LINE& line) const;

    uint32_t m_method;
    std::vector<std::pair<double, double>> m_points;
    const dgn::link::PMDgnPart* m_table = nullptr;
};
