// Moment-curvature curves with one fibre law per material, or with code curves made from a few strengths.
// keldra_mphi_base.h tells the call, its units and signs and what must be set; dgn::lib::IDgnMPhiUtil
// (platform/ulvane_mphi.h) runs this calculator for many curves at once.
// Limits: docs/limits.md, "Moment-curvature curves".
//
// Matl.MatlOption chooses between Matl.Law and the code materials, none of whose values may be 0 (else
// BadMaterials). A confined core needs its outlines in Shape.arCoreOuter and Mander's law for both concrete
// and core, and GovernOption = EndAtLastLimit: else the curve ends where the cover spalls, at about a quarter
// of the ultimate curvature. ResetState always judges by Matl.Law: with code curves, what has no law there
// never fails.
//
// Only a prestressed concrete beam has tendons. Their stress rises to 0.93 of Prop[Strength], whatever their
// yield strength, they set no key state, the curve begins at curvature 0, and the angle must be a multiple of
// 90 degrees. They never break: compare StrainTndn of the ultimate state with their rupture strain, or give
// them a law in CKeldra_MPhiDesign_Renew. Beside tendons use fibre laws: code curves end at a bar strain of
// some 0.035.
//
// With the registry value "mphi_thread" = "yes" the trial planes of each curvature run on a thread pool, with
// the same results; a plane is so small a task that this is slower. Only then does the calculator start
// threads.
#pragma once

#include "keldra/keldra_mphi_base.h"
#include "keldra/mphi_step_records.h"
#include "platform/ulvane_thread_pool.h"

namespace mphi {
class FixedLaws;
}

class KELDRA_API CKeldra_MPhiDesign : public CKeldra_MPhiBase
{
    friend struct KeldraTestAccess<CKeldra_MPhiDesign>;

public:
    explicit CKeldra_MPhiDesign(int code);

protected:
    bool Get_MatlData(DGN_CALC_MPHI_SECT& sect) override;
    bool Get_RbarData(DGN_CALC_MPHI_SECT& sect) override;
    bool Get_AreaUnit(DGN_CALC_MPHI_SECT& sect) override;
    bool Get_RbarUnit(DGN_CALC_MPHI_SECT& sect) override;
    bool Get_UserData(DGN_CALC_MPHI_SECT& sect) override;
    void Init_InputData() override;

    bool Get_MatlData_CON(DGN_CALC_MPHI_SECT& sect) override;
    bool Get_MatlData_SRC(DGN_CALC_MPHI_SECT& sect) override;
    bool Get_MatlData_STL(DGN_CALC_MPHI_SECT& sect) override;
    bool Get_SectData_SRC(DGN_CALC_MPHI_SECT& sect) override;
    bool Get_SectData_STL(DGN_CALC_MPHI_SECT& sect) override;
    bool Get_TndnUnit(DGN_CALC_MPHI_SECT& sect) override;
    bool ConvertUnit_DGN_CALC_MPHI_MATL(DGN_CALC_MPHI_MATL& matl, Units from, Units to) const override;

    // A concrete beam of prestressed shape.
    bool Is_Psc() const;
    // A tensile strength of prestressing bars, 1030 or 1180 MPa.
    bool Is_PcPipe2(double strength) const;
    // A concrete column on the confined code curve.
    bool Is_UseCompRbarEdge() const;
    // The strength that the code curves take: a cube strength, known by its standard's name, is converted.
    double Get_Fc(const CString& kind, const CString& standard, double fck) const;
    // Tensile strength of the code concrete.
    double Get_Fbt() const;

    // The operations of a law's block (fimp_concrete_laws.h, fimp_steel_laws.h); 0 for a tendon law. `comp`
    // chooses the side in compression.
    double Cal_SigFIMP(const DGN_CALC_FIMP_D& law, double e) const;
    double Cal_EcFIMP(const DGN_CALC_FIMP_D& law) const;
    double Cal_SigccFIMP(const DGN_CALC_FIMP_D& law) const;
    double Cal_eccFIMP(const DGN_CALC_FIMP_D& law) const;
    bool Cal_ecPeak85FIMP(const DGN_CALC_FIMP_D& law, double& e85) const;
    double Cal_ectFIMP(const DGN_CALC_FIMP_D& law) const;
    double Cal_eyFIMP(const DGN_CALC_FIMP_D& law, bool comp) const;
    double Cal_euFIMP(const DGN_CALC_FIMP_D& law, bool comp, bool applyOptions) const;
    // Of the bar law; returns the former yield strength.
    double Set_Rebar_Nonlinear_YieldStr(double fy);

    // Stresses by the code curves: concrete, structural steel, bars; a tendon by its kind and its Prop.
    double Cal_SigcCode(double angle, double e) const;
    double Cal_SigsCode(double angle, double e) const;
    double Cal_SigrCode(double e) const;
    double Cal_Sigp(double e, int kind, double fpu, double fpy, double prestress, double E,
                    double extra) const;

    // Concrete, by the material option: peak stress, its strain, strain counted as yield, strain at 0.85 of
    // the peak, ultimate strain.
    double Cal_Sigcc(double angle) const;
    double Cal_ecc(double angle) const;
    double Cal_ecy(double angle) const;
    double Cal_eccPeak85(double angle) const;
    double Cal_ecu(double angle) const;
    // The same by the code curve; by the fibre laws.
    double Cal_Sigcc_ByMphiJPCode(double angle) const;
    double Cal_ecc_ByMphiJPCode(double angle) const;
    double Cal_eccPeak85_ByMphiJPCode(double angle) const;
    double Cal_ecu_ByMphiJPCode(double angle) const;
    double Cal_ecc_ByInelasticMatlModel(double angle) const;
    double Cal_ecy_ByInelasticMatlModel(double angle) const;
    double Cal_eccPeak85_ByInelasticMatlModel(double angle) const;
    // The confined code curve: ratio of the ties, slope of the descent, exponent of the ascent.
    double Cal_Rhos(double angle) const;
    double Cal_Edes(double angle) const;
    double Cal_n(double angle) const;

    // Yield strains of structural steel, bars and tendons; allowable strain of the structural steel.
    double Cal_esy(bool comp) const;
    double Cal_ery(bool comp) const;
    double Cal_epy(bool comp) const;
    double Cal_esa(double angle, bool comp) const;
    // What a tendon at the depth y adds to the section's strain. Its prestress fpe is negative; 0 becomes the
    // axial force of Load2 over the area of all tendons.
    double Cal_epi(double angle, int kind, double, double, double y, double& fpe) const;

    // From the level r D over the bottom to the middle of the steel plates below and above it.
    bool Cal_MaxDistStl(double angle, double r, double D, double& below, double& above) const;
    // Takes half a plate off the distances to the top and to the bottom.
    bool Cal_StlDistEdge(double angle, double, double& top, double& bottom) const;

    double SteelArea = 0.0, SteelInertia0 = 0.0, SteelInertia90 = 0.0;
    double TopPlate = 0.0, BottomPlate = 0.0, SidePlate = 0.0;  // thicknesses of the steel
    double FyStl = 0.0, EsStl = 0.0, F3Stl = 0.0;
    double Fc = 0.0;
    double FyRbar = 0.0, EsRbar = 0.0, FyhRbar = 0.0;
    DGN_GSEC_REBAR_BEAM RebarBeam;
    DGN_GSEC_REBAR_COLUMN RebarColumn;
    DGN_GSEC_REBAR_PSC RebarPsc;
    int SeismicType = 0, Aux1 = 0, Aux2 = 0;  // the first and the last count from 1
    double ConfCoef[2] = {}, TieLen[3] = {}, StlParam[9] = {};
    DGN_CALC_MPHI_CONFINEMENT Confinement;
    double TndnAreaSum = 0.0, TndnEASum = 0.0;

private:
    double BarYieldStrength(const DGN_CALC_MPHI_RBAR_UNIT& bar) const override;
    double TendonYieldStrain(const DGN_CALC_MPHI_TNDN_UNIT& tendon) const override;
    bool FinishCut(const Regions& conc, const Regions& steel) override;
    const DGN_CALC_FIMP_D* FailureLaw(mphi::Family family, bool core, int matlId) const override;
    mphi::FibreSection ResolveFibres() const override;
    mphi::SearchStrains GetSearchStrains(double angle) const override;
    void ScanTrials(const mphi::PlaneSearch& search, std::vector<mphi::Trial>& trials, double half) override;
    bool FindMaxCurvature(double angle, double P, double& phiMax) override;
    bool StartsWithoutMoment() const override { return false; }
    std::vector<double> SquashStrains() const override;
    std::vector<double> ReferenceStrains(double angle) const override;
    double CrackingStrainOf(const State& state) const override;
    mphi::StrainLimits YieldLimits(double angle, const State& state) const override;
    mphi::StrainLimits UltimateLimits(double angle, const State& state) const override;

    bool ReadConcreteAndBars(bool withSteel);
    bool ReadCodeSteel();
    void ReadSteelSection(const DGN_CALC_MPHI_SECT& sect);
    // The step record of the current cut, without a plane; the same without what belongs to a cut.
    DGN_CALC_MPHI_IN Get_ThreadInData(const double& angle, const double& Dmax) const;
    DGN_CALC_MPHI_IN MaterialData(double angle) const;
    mphi::FixedLaws Laws(double angle = 0.0) const;

    mphi::Own<dgn::lib::CDgnThreadPool> m_pPool;  // last, so that it goes first
};
