// Strains and stresses of concrete cells, bars, steel fibres and tendons in a section turned to a neutral
// axis. Compression is positive; stresses and lengths are in the units of the request.
#pragma once

#include <cstdint>
#include <vector>

#include "keldra/mesh_pmcv_records.h"
#include "keldra/pmcurve/pmcv_geometry.h"
#include "platform/wendrel.h"

// Depths are measured from the extreme compression fibre. Without a cell or bar every result is 0.
struct DGN_MESH_PMCV_STRS_ARG_CON
{
    const DGN_MESH_PMCV_MESH_ELEM* Cell = nullptr;
    double C = 0.0;       // neutral-axis depth
    double Height = 0.0;  // of the point above the neutral axis
};
// Concrete at full compression.
struct DGN_MESH_PMCV_STRS_ARG_CON_P0
{
    const DGN_MESH_PMCV_MESH_ELEM* Cell = nullptr;
    double Alpha1 = 0.0;
    double Eta = 0.0;
    double Factor = 0.0;  // concrete strength factor
};
struct DGN_MESH_PMCV_STRS_ARG_BAR
{
    const DGN_MESH_PMCV_BAR* Bar = nullptr;
    double C = 0.0;             // neutral-axis depth
    double Depth = 0.0;         // of the bar
    double SectionDepth = 0.0;  // not needed by any law
    double Ec = 0.0;
    double StrainCu = 0.0;
    double TensionDepth = 0.0;  // of the extreme tension element
};
// A bar at full compression.
struct DGN_MESH_PMCV_STRS_ARG_BAR_P0
{
    const DGN_MESH_PMCV_BAR* Bar = nullptr;
    double StrainCu = 0.0;
    double StrainLimit = 0.0;  // 0: none
    double Stress = 0.0;       // yield strength, capped by the caller
    double Ec = 0.0;
};
// A bar at pure tension.
struct DGN_MESH_PMCV_STRS_ARG_BAR_PT
{
    const DGN_MESH_PMCV_BAR* Bar = nullptr;
    double Stress = 0.0;  // yield strength, capped by the caller
    double StrainOffset = 0.0;
};

// The law of one concrete for one neutral axis: resolved once, then asked for every cell. Its curve belongs
// to the object that made it.
struct PMCvConcLaw
{
    uint32_t Model = PMCvConcreteLaw::Block;  // 0 constant, 1 parabola with falling branch, 2
                                              // parabola-rectangle, 3 user curve
    double Peak = 0.0;                        // stress
    double PeakStrain = 0.0;
    double StrainCu = 0.0;
    double StrainRate = 0.0;  // strain per height above the neutral axis
    const std::vector<DGN_MESH_PMCV_STRN_STRS>* Curve = nullptr;

    // Stress at a height above the neutral axis; below it only the constant law has one.
    double GetStress(double height) const
    {
        return Model == PMCvConcreteLaw::Block ? Peak : GetStressOfStrain(StrainRate * height);
    }
    double GetStressOfStrain(double strain) const;
};

inline double PMCvConcLaw::GetStressOfStrain(double strain) const
{
    if (Model == PMCvConcreteLaw::Block) return Peak;
    if (!(strain > 0.0) || Model > PMCvConcreteLaw::UserCurve) return 0.0;  // no tension
    if (Model == PMCvConcreteLaw::UserCurve) return Curve ? InterpolatePoints(strain, *Curve) : 0.0;
    if (IsGreaterEqualTol(strain, PeakStrain, DGN_TOLERANCE)) {
        if (Model == PMCvConcreteLaw::ParabolaRectangle) return Peak;
        return Peak * (1.0 - 0.85 * Divide(strain - PeakStrain, StrainCu - PeakStrain));
    }
    const double r = strain / PeakStrain;
    return Peak * (2.0 * r - r * r);
}

class CKeldraPMCvStressStrain
{
public:
    virtual ~CKeldraPMCvStressStrain() = default;

    // The laws of a request; laws resolved before are no longer valid.
    void SetMatlData(const DGN_MESH_PMCV_SSCV& settings);
    // The turned section: its properties and tendons give the decompression strains.
    void SetData(const DGN_MESH_PMCV_RSEC& section);
    bool IsNonlinearConc() const { return m_nonlinearConc; }
    bool IsNonlinearMatl() const { return m_nonlinearMatl; }

    // --- Concrete --------------------------------------------------------------------------------
    double GetPeakStress(const double& fc, const double& alpha1, const double& eta,
                         const double& factor) const;
    // Peak stress over fc.
    double GetPeakStressFactor(double alpha1, double eta, double factor) const;
    double GetCompStress(const dgn::link::PMDgnPart& table, const DGN_MESH_PMCV_STRS_ARG_CON& arg) const;
    double GetCompStressForAxisKind1(const DGN_MESH_PMCV_STRS_ARG_CON_P0& arg) const;

    // For loops over cells. Groups cells of one material: `group` gets the group of every cell, `first` the
    // first cell of every group. They hold for the mesh however it is turned.
    static void GroupCells(const std::vector<DGN_MESH_PMCV_MESH_ELEM>& cells, std::vector<uint32_t>& group,
                           std::vector<uint32_t>& first);
    // The law behind GetCompStress for a neutral-axis depth c, and the constant one at full compression.
    PMCvConcLaw GetConcLaw(const dgn::link::PMDgnPart& table, const DGN_MESH_PMCV_MESH_ELEM& cell,
                           double c) const;
    PMCvConcLaw GetConcLawForAxisKind1(const DGN_MESH_PMCV_STRS_ARG_CON_P0& arg) const;

    // --- Bars, steel fibres and tendons ----------------------------------------------------------
    double GetTensStrain(const DGN_MESH_PMCV_STRS_ARG_BAR& arg) const;
    double GetTensStress(const DGN_MESH_PMCV_STRS_ARG_BAR& arg) const;
    // GetTensStress for a strain that GetTensStrain gave.
    double GetBarStress(const DGN_MESH_PMCV_BAR& bar, double strain) const;

    // Full compression.
    double GetTBarStrainForAxisKind1(const DGN_MESH_PMCV_STRS_ARG_BAR_P0& arg) const;
    double GetTBarStressForAxisKind1(const DGN_MESH_PMCV_STRS_ARG_BAR_P0& arg) const;
    double GetTendonStrainForAxisKind1(const DGN_MESH_PMCV_STRS_ARG_BAR_P0& arg) const;
    double GetTendonStressForAxisKind1(const DGN_MESH_PMCV_STRS_ARG_BAR_P0& arg) const;
    // Pure tension.
    double GetTensStrainForAxisKind3(const DGN_MESH_PMCV_STRS_ARG_BAR_PT& arg) const;
    double GetTensStressForAxisKind3(const DGN_MESH_PMCV_STRS_ARG_BAR_PT& arg) const;

private:
    using Curve = std::vector<DGN_MESH_PMCV_STRN_STRS>;

    uint32_t GetConcModel(const DGN_MESH_PMCV_MESH_ELEM& cell) const;
    uint32_t GetBarModel(const DGN_MESH_PMCV_BAR& bar) const;
    // Null without a curve.
    const Curve* GetBarCurve(const DGN_MESH_PMCV_BAR& bar) const;
    bool IsUserCurve(const DGN_MESH_PMCV_BAR& bar) const;
    double GetBuiltinStress(const DGN_MESH_PMCV_BAR& bar, double strain) const;
    // Strain of a tendon against the concrete around it: decompression and prestress, both tension.
    double GetInitialStrain(const DGN_MESH_PMCV_BAR& tendon, double ec) const;

    DGN_MESH_PMCV_SSCV m_settings;
    bool m_nonlinearMatl = false;
    bool m_nonlinearConc = false;
    DGN_MESH_PMCV_PROP m_prop;  // of the turned section
    double m_tendonP = 0.0;     // prestress forces and their moment about the x axis
    double m_tendonM = 0.0;
};
