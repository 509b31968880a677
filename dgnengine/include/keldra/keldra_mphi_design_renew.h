// Moment-curvature curves with a fibre law per material id. keldra_mphi_base.h tells the call, its units and
// signs and what must be set.
// Limits: docs/limits.md, "Moment-curvature curves".
//
// It reads the four maps of the request's Matl. The nKind of an outline is its material id, as nMatlId is a
// bar's, and both start at 0: without a law for it the concrete carries nothing, and the status may still be
// 0. A confined core needs its outlines in Shape.arCoreOuter and a law in CoreMatlMap under the id of the
// concrete around it. Only with Mander's law for both is it followed to its own ultimate strain, whatever
// GovernOption is. Where outlines of several materials share a slice, the slice takes the law of the first:
// enter the inner concrete as a core.
//
// Any section may have tendons, each with a law in TndnMatlMap; the curve then begins at the negative
// curvature that leaves no moment. An unbonded one keeps the stress Prestress + ExtraStress, within its law.
#pragma once

#include "keldra/keldra_mphi_base.h"

class KELDRA_API CKeldra_MPhiDesign_Renew : public CKeldra_MPhiBase
{
    friend struct KeldraTestAccess<CKeldra_MPhiDesign_Renew>;

public:
    explicit CKeldra_MPhiDesign_Renew(int code);

protected:
    bool Get_MatlData(DGN_CALC_MPHI_SECT& sect) override;
    bool Get_AreaUnit(DGN_CALC_MPHI_SECT& sect) override;
    bool Get_MatlData_CON(DGN_CALC_MPHI_SECT& sect) override;
    bool Get_MatlData_SRC(DGN_CALC_MPHI_SECT& sect) override { return Get_MatlData_CON(sect); }
    bool Get_MatlData_STL(DGN_CALC_MPHI_SECT&) override { return true; }
    bool ConvertUnit_DGN_CALC_MPHI_MATL(DGN_CALC_MPHI_MATL& matl, Units from, Units to) const override;
    // A concrete section with tendons.
    bool Is_Psc() const { return Matl.MatlKind == Matl.ConcreteSection && !BaseTndnUnits.IsEmpty(); }
    // Ec from the law of EcMatlId, or else from the concrete of the largest id.
    void Set_Ec();

    // The operations of a law's block (fimp_concrete_laws.h, fimp_steel_laws.h); 0 or false without a law.
    // `comp` chooses the side in compression.
    double Cal_SigFIMP(const DGN_CALC_FIMP_D* law, double e) const;
    double Cal_EcFIMP(const DGN_CALC_FIMP_D* law) const;
    double Cal_SigccFIMP(const DGN_CALC_FIMP_D* law) const;
    double Cal_eccFIMP(const DGN_CALC_FIMP_D* law) const;
    bool Cal_ecPeak85FIMP(const DGN_CALC_FIMP_D* law, double& e85) const;
    double Cal_ectFIMP(const DGN_CALC_FIMP_D* law) const;
    double Cal_EsFIMP(const DGN_CALC_FIMP_D* law, bool comp) const;
    double Cal_eyFIMP(const DGN_CALC_FIMP_D* law, bool comp) const;
    double Cal_euFIMP(const DGN_CALC_FIMP_D* law, bool comp, bool applyOptions) const;
    // Returns the former yield strength.
    double Set_Rebar_Nonlinear_YieldStr(DGN_CALC_FIMP_D* law, double fy);

    // Strains of the concrete of an id, of its core if that has Mander's law: at the peak, counted as yield,
    // at 0.85 of the peak (the ultimate strain without a descent).
    double Cal_ecc(const unsigned int& id) const;
    double Cal_ecy(const unsigned int& id) const;
    double Cal_eccPeak85(const unsigned int& id) const { return Cal_eccPeak85_ByInelasticMatlModel(id); }
    double Cal_eccPeak85_ByInelasticMatlModel(const unsigned int& id) const;
    // Yield and allowable strain of the structural steel of an id.
    double Cal_esy(const unsigned int& id, bool comp) const;
    double Cal_esa(const unsigned int& id, bool comp) const;
    // The largest yield strain of the bar laws; of the tendon laws.
    double Get_max_ery(bool comp) const;
    double Get_max_epy(bool comp) const;

    // Strain of a tendon at the depth y, where the section has the strain esec. The force of all tendons Pe,
    // taken to act there too, and its own prestress fpe are negative; a tendon without its own has none.
    double Cal_epi(double angle, int kind, double esec, double Es, double extraStress, double y, double Pe,
                   double& fpe) const;
    // Its stress; it takes no compression.
    double Cal_Sigp(const DGN_CALC_FIMP_D* law, double e, int kind, double, double, double, double,
                    double) const;

private:
    double BarYieldStrength(const DGN_CALC_MPHI_RBAR_UNIT& bar) const override;
    double TendonYieldStrain(const DGN_CALC_MPHI_TNDN_UNIT& tendon) const override;
    bool FinishCut(const Regions& conc, const Regions& steel) override;
    const DGN_CALC_FIMP_D* FailureLaw(mphi::Family family, bool core, int matlId) const override;
    mphi::FibreSection ResolveFibres() const override;
    mphi::SearchStrains GetSearchStrains(double angle) const override;
    bool FindMaxCurvature(double angle, double P, double& phiMax) override;
    bool StartsWithoutMoment() const override { return !BaseTndnUnits.IsEmpty(); }
    std::vector<double> SquashStrains() const override;
    std::vector<double> ReferenceStrains(double angle) const override;
    double CrackingStrainOf(const State& state) const override;
    mphi::StrainLimits YieldLimits(double angle, const State& state) const override;
    mphi::StrainLimits UltimateLimits(double angle, const State& state) const override;

    // What a tendon adds to the section's strain, given the prestress of all; of an unbonded one all of it.
    double TendonPrestrain(int kind, double Es, double extraStress, double y, const mphi::Resultants& ofAll,
                           double prestress) const;
    // Of the core of a concrete with Mander's law, 0 without one; of that or else of the concrete.
    double CoreUltimateStrain(uint32_t id) const;
    double ConcreteUltimateStrain(uint32_t id) const;
};
