// Checks design forces against the 3D P-M surface of a meshed section.
// Limits: docs/limits.md, "P-M surfaces".
#pragma once

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

#include "keldra/keldra_export.h"
#include "keldra/mesh_pmcv_records.h"

class KELDRA_API CKeldraPMCvRatioBase
{
public:
    // The input is not owned and must outlive the check; null leaves every option at its usual value,
    // but makes the moment-moment curves.
    explicit CKeldraPMCvRatioBase(const DGN_MESH_PMCV_INP* input) : m_input(input) {}
    CKeldraPMCvRatioBase(const CKeldraPMCvRatioBase&) = default;
    CKeldraPMCvRatioBase& operator=(const CKeldraPMCvRatioBase&) = default;
    virtual ~CKeldraPMCvRatioBase();

protected:
    const DGN_MESH_PMCV_INP* m_input;
};

class KELDRA_API CKeldraPMCvRatio : public CKeldraPMCvRatioBase
{
public:
    explicit CKeldraPMCvRatio(const DGN_MESH_PMCV_INP* input) : CKeldraPMCvRatioBase(input) {}
    CKeldraPMCvRatio(const CKeldraPMCvRatio&) = default;
    CKeldraPMCvRatio& operator=(const CKeldraPMCvRatio&) = default;
    ~CKeldraPMCvRatio() override;

    // How strength-reduction factors follow the tension strain between two nodes.
    void SetPhiData(const DGN_MESH_PMCV_PHI_CALC& data) { m_phi = data; }
    // What the result cache keeps with a surface to make its checks faster; those of other surfaces ignore
    // it.
    void SetSurfacePoints(std::shared_ptr<const PMCvSurfacePoints> points) { m_points = std::move(points); }

    // One design result per force, in the units of the surface. `maxFactor` limits the axial strength to that
    // share of the strength at pure compression. Returns PMCvStatus::RatioDone on success and for no forces,
    // which leave the results alone; NoStrength when the surface has no strength for a force, NoCurve when no
    // P-M line can be laid through it. A failure ends the check: the results of earlier forces stay, that
    // force and all after it get the ratio 99.99.
    uint32_t CALC_RATIO(const std::vector<DGN_MESH_PMCV_FORC>& forces, const double& maxFactor,
                        const DGN_MESH_PMCV_3DPM& surface, std::vector<DGN_MESH_PMCV_DSGN>& results);

    // Takes the nodes away that were added at given tension strains, as long as the line keeps 25 nodes.
    static void RemovePMCvNodeAddedToCalcTensStrain(DGN_MESH_PMCV_LINE& line);

private:
    DGN_MESH_PMCV_PHI_CALC m_phi;
    std::shared_ptr<const PMCvSurfacePoints> m_points;

    friend struct KeldraTestAccess<CKeldraPMCvRatio>;
};
