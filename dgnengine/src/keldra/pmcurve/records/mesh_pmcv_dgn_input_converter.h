// Turns members of the design library into meshed P-M requests, and results back into its records.
#pragma once

#include <vector>

#include "keldra/mesh_pmcv_records.h"
#include "platform/tellimar.h"
#include "platform/wendrel.h"

class CMeshPMCvDgnInputConverter
{
public:
    // The table is not owned; null will do for MakeUnitTable and ConvertOut_3DPM.
    explicit CMeshPMCvDgnInputConverter(const dgn::link::PMDgnPart* table) : m_table(table) {}
    virtual ~CMeshPMCvDgnInputConverter() = default;

    // Parameter table of a request that comes without one.
    static bool MakeUnitTable(const DGN_MESH_PMCV_CODE& code, dgn::link::PMDgnPart& table);

    // Fills the whole request; always true. A section that could not be read is left without dimensions.
    bool CONVERT_INP(const dgn::def::CDgnInput& input, const dgn::def::CArrdMain& bars,
                     DGN_MESH_PMCV_INP& result) const;
    bool ConvertSection(const dgn::def::CDgnInput& input, DGN_MESH_PMCV_SECT& section) const;
    bool ConvertBars(const dgn::def::CArrdMain& source, std::vector<DGN_MESH_PMCV_BAR>& bars) const;
    bool ConvertConcMatl(const dgn::def::CDgnInput& input, DGN_MESH_PMCV_MATL& concrete) const;
    bool ConvertMatlSettings(const dgn::def::CDgnInput& input, DGN_MESH_PMCV_SSCV& curves) const;
    bool ConvertOption(const dgn::def::CDgnInput& input, DGN_MESH_PMCV_OPTN& option) const;
    bool ConvertCode(DGN_MESH_PMCV_CODE& code) const;
    double GetRebarEs(const dgn::def::CDgnInput& input) const;

    // The member's axial force with the moments of the table.
    bool ConvertAxialForce(const dgn::def::CDgnInput& input, DGN_MESH_PMCV_FORC& force) const;
    // Factors from the units of the design code to kN and kNm.
    bool ConvertOutUnit(const dgn::def::CDgnInput& input, DGN_MESH_PMCV_UNIT& unit) const;
    bool ConvertOut_3DPM(const DGN_MESH_PMCV_3DPM& surface,
                         std::vector<dgn::def::C2DPMCurveData>& curves) const;
    // `maxFactor` is the factor of the largest axial strength.
    bool ConvertOutCritData(const std::vector<DGN_MESH_PMCV_DSGN>& results, const DGN_MESH_PMCV_FORC& force,
                            double maxFactor, dgn::def::TPMCurveCritData& data, bool withCurves) const;

private:
    const dgn::link::PMDgnPart* m_table;
};
