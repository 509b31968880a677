// Base of the meshed P-M classes: rotations, bars of a turned section, lines to tune, status messages.
// Angles are in degrees.
#pragma once

#include <cstdint>
#include <vector>

#include "keldra/keldra_export.h"
#include "keldra/mesh_pmcv_records.h"
#include "platform/mfc.h"

class KELDRA_API CKeldraPMCvBase
{
public:
    CKeldraPMCvBase() = default;
    CKeldraPMCvBase(const CKeldraPMCvBase&) = default;
    CKeldraPMCvBase& operator=(const CKeldraPMCvBase&) = default;
    virtual ~CKeldraPMCvBase();

    // Text of a status code: its message key until the host sets a text with platform::SetMessageText. Empty
    // for codes without a message, the success codes among them.
    static CString GetMsg(uint32_t code);

protected:
    // Axes of a section turned by an angle: local x, local y and z as rows.
    static void GetRotationAxes(double angle, double axes[3][3]);
    // Turn the moments of a turned section back to the section's own axes.
    static void ConvertPMMToGCS(DGN_MESH_PMCV_NODE_PMM& pmm, double angle);
    static void ConvertPMMToGCS(DGN_MESH_PMCV_NODE_PMM& pmm, const double axes[3][3]);
    // What rounding leaves of a vanishing moment must not give the resultant its sign.
    static void RemoveNegligibleMoment(DGN_MESH_PMCV_NODE_PMM& pmm);
    static void ConvertNodeBarsToGCS(std::vector<DGN_MESH_PMCV_NODE_BAR1>& bars, const double axes[3][3]);
    static void ConvertPMCvNodeToGCS(DGN_MESH_PMCV_NODE_BAR& group, double angle);
    static void ConvertPMCvNodeToGCS(DGN_MESH_PMCV_NODE_BAR& group, const double axes[3][3]);
    static void ConvertNodePartToGCS(DGN_MESH_PMCV_NODE_CON& part, const DGN_MESH_PMCV_RSEC& section);

    // Bars of a turned section that have a yield strength, by kind; the count is returned.
    static int GetBarsOfKind(std::vector<DGN_MESH_PMCV_BAR>& bars, const DGN_MESH_PMCV_RSEC& section,
                             uint32_t kind);
    static int GetBarsOfKinds(std::vector<DGN_MESH_PMCV_BAR>& bars, const DGN_MESH_PMCV_RSEC& section,
                              const std::vector<uint32_t>& kinds);
    // The bars that carry tension: reinforcing bars, without any the tendons, else the steel fibres.
    static int GetTensionElements(std::vector<DGN_MESH_PMCV_BAR>& bars, const DGN_MESH_PMCV_RSEC& section);
    // Top of the turned section to its lowest tension bar, 0 without one.
    static double GetEffectiveDepth(const DGN_MESH_PMCV_RSEC& section);
    static double GetExtremeTensionDepth(const DGN_MESH_PMCV_RSEC& section);
    static double GetMinYieldStrength(const std::vector<DGN_MESH_PMCV_BAR>& bars);
    // Yield strain of the bars of a kind: the lowest strength over the modulus of the first bar, at most
    // `limit`. False without such a bar.
    static bool GetYieldStrain(double& strain, const DGN_MESH_PMCV_RSEC& section, uint32_t kind,
                               double limit);
    // Lowest yield strength of the tension bars and the modulus of the first.
    static bool GetTensionBarCentroid(const DGN_MESH_PMCV_RSEC& section, double& fy, double& es);
    // Greatest tensile strain as a positive number, 0 without bars.
    static double GetMaxTensileStrain(const std::vector<DGN_MESH_PMCV_NODE_BAR1>& bars);
    static bool IsTendonElem(const DGN_MESH_PMCV_BAR& bar) { return bar.Kind == PMCvBar::Tendon; }
    static bool IsTendonElemType1(const DGN_MESH_PMCV_BAR& bar)
    {
        return bar.Kind == PMCvBar::Tendon && bar.Tendon.Type == PMCvTendon::Inactive;
    }
    static bool IsTendonIncluded(const std::vector<DGN_MESH_PMCV_BAR>& bars);
    static void SumElementAreas(const DGN_MESH_PMCV_RSEC& section, double& concrete, double& kind0,
                                double& kind1, double& kind2);
    static bool IsNegativeValue(double value) { return value < 0.0; }
    static bool IsNegativeAxial(double value) { return IsNegativeValue(value); }
    // Value between the first two entries of a factor table, by the tensile strain.
    static double InterpolateByTensileStrain(const double (&table)[21], const DGN_MESH_PMCV_RSEC& section,
                                             double strain, double flag);

    // The candidate angles that are no line's balance angle yet, base angles left out.
    static void SelectTuningLines(std::vector<double>& angles, const std::vector<double>& candidates,
                                  const std::vector<double>& balanceAngles);
    // Rebuild the bars of compacted lines; false when the compact lists do not fit together.
    static bool ExpandPMCvLines(std::vector<DGN_MESH_PMCV_LINE>& lines);
    static bool ExpandNodeBar(DGN_MESH_PMCV_NODE_BAR& group,
                              const std::vector<DGN_MESH_PMCV_LINE_COMPACT::BarPosition>& positions,
                              const double axes[3][3], bool mirrorX, bool mirrorY);

    friend struct KeldraTestAccess<CKeldraPMCvBase>;
};
