// Reinforced or prestressed beam section, a rectangle or a T, bent with its top in compression and without
// axial force: section properties, strength, cracked section, balanced and required steel.
//
// Fill a DGN_MESH_BEAM_INP and call any entry; each stands for itself. There is no design-code id: stress
// block, strain limits and factors are input. Any consistent units serve, but the searches stop at 0.001 of a
// length and 0.01 of a force or moment: use N and mm, or the like. bw, h (with a flange bf and hf), all six
// material values, epscu, alpha and beta1 must not be 0, every value must be a number, and no bar may lie
// more than h / 2 above or below the section; else the entries give false, with the result untouched, or 0.
// Set Model.nModel and Phi too, and bUseRbar for the cracked section.
//
// Limits: docs/limits.md, "Layered beams".
#pragma once

#include <memory>

#include "keldra/keldra_export.h"
#include "keldra/mesh_beam_records.h"

class CKeldraMeshBeamPart;
class CKeldraMeshBeamStrs;
class CKeldraMeshBeamFact;

// Tolerances, and sums over parts, that the classes of the layered beam share. y is the neutral axis.
class KELDRA_API CCalcMeshBeamBase
{
public:
    CCalcMeshBeamBase() = default;
    CCalcMeshBeamBase(const CCalcMeshBeamBase&) = default;
    CCalcMeshBeamBase& operator=(const CCalcMeshBeamBase&) = default;
    virtual ~CCalcMeshBeamBase();

protected:
    using Input = DGN_MESH_BEAM_INP;
    using Parts = std::vector<DGN_MESH_BEAM_PART>;
    using Bars = std::vector<DGN_MESH_BEAM_PBAR>;
    using Tendons = std::vector<DGN_MESH_BEAM_PTND>;
    enum Quantity : int
    {
        Length = 1,
        Force = 2,
        Moment = 12
    };

    double GetTolerance(int quantity) const;
    bool IsLayerModel(const Input& input) const
    {
        return input.Matl.Model.nModel == DGN_MESH_BEAM_MODEL::Layers;
    }
    void MakeRectPart(DGN_MESH_BEAM_PART& part, double y1, double y2, double width) const;
    void ResetPart(DGN_MESH_BEAM_PART& part) const { part = {}; }

    double SumPartArea(const Parts& parts) const;
    double GetPartForceCentroid(const Parts& parts) const;
    void SumPartForce(const Parts& parts, double y, double& F, double& M) const;
    void SumRbarForce(const Bars& bars, double y, double& F, double& M) const;
    void SumTndnForce(const Tendons& tendons, double y, double& F, double& M) const;
    double SumRbarArea(const Bars& bars) const;
    double SumTndnAreaNeg(const DGN_MESH_BEAM_PTND_SET& tendons) const;
    double SumTndnAreaPos(const DGN_MESH_BEAM_PTND_SET& tendons) const;
    // First moments of area.
    double SumPartMoment(const Parts& parts, double y) const;
    double SumRbarMoment(const Bars& bars, double y, double factor) const;
    double SumTndnMoment(const Tendons& tendons, double y, double factor) const;

    // All 0 for an empty list.
    double GetMaxRbarDia(const Bars& bars) const;
    double GetRbarForceOffset(const Bars& bars) const;
    double GetMaxRbarStrain(const Bars& bars) const;
    double GetMaxTndnStrain(const Tendons& tendons, bool flexural) const;
    int GetLowestTndnMatl(const Tendons& tendons) const;
    double GetDepthToLowestRbar(const Input& input) const;
    double GetDepthToLowestTndn(const Input& input) const;

    double GetRbarInertia(double D) const;
    double GetRbarModRatio(const DGN_MESH_BEAM_MATL& matl) const;
    // Of the stiffest tendon material.
    double GetTndnModRatio(const DGN_MESH_BEAM_MATL& matl) const;
};

class KELDRA_API CKeldraMeshBeam : public CCalcMeshBeamBase
{
    friend struct KeldraTestAccess<CKeldraMeshBeam>;

public:
    CKeldraMeshBeam();
    CKeldraMeshBeam(const CKeldraMeshBeam& other);
    CKeldraMeshBeam& operator=(const CKeldraMeshBeam& other);
    ~CKeldraMeshBeam() override;

    // False with zeros.
    bool CALC_PROP(const DGN_MESH_BEAM_INP& input, DGN_MESH_BEAM_PROP& prop);
    // Strength in pure bending: replaces StrnStates and Strn.
    bool CALC_STRN(const DGN_MESH_BEAM_INP& input, DGN_MESH_BEAM_RES& result);
    // Appends the state with the neutral axis at the height y, not above h, whether its forces balance or
    // not.
    bool CALC_STRN(const DGN_MESH_BEAM_INP& input, DGN_MESH_BEAM_RES& result, const double& y);
    // Cracked section, without the prestress: replaces ServStates and Serv. Unbonded tendons are left out, so
    // that Icr is next to 0 without bonded steel.
    bool CALC_SERV(const DGN_MESH_BEAM_INP& input, DGN_MESH_BEAM_RES& result);

    // Both ratios are of the GROSS concrete area, for one bar at the place of the first bar of the input.
    // The ratio at which the bar just yields; 0 without a bar, next to 0 where tendons keep it from yielding.
    double CALC_RHO_BAL(const DGN_MESH_BEAM_INP& input);
    // The ratio whose φMn is |Mu|; rhoMax itself when that is not enough, or without a bar. A T section with
    // less steel may still carry Mu, by its larger φ: try a smaller rhoMax.
    double CALC_RHO_REQ(const DGN_MESH_BEAM_INP& input, const double& Mu, const double& rhoMax);

private:
    // Checks the input, makes the companions for it and gives its strips.
    bool Prepare(const Input& input, Parts& strips);
    bool CheckData(const Input& input, bool checkBars, bool checkTendons) const;
    bool MakePtr(const Input& input);
    void DeletePtr();
    bool GetBeamMesh(Parts& strips, const Input& input) const;
    double CalcArea(const Input& input) const;
    double CalcArea(const Input& input, double y) const;
    bool IsNAxisInSlab(const Input& input, double y) const;

    bool CalcProp(DGN_MESH_BEAM_PROP& prop, const Input& input) const;
    bool CalcSectProp(DGN_MESH_PART_PROP& gross, const Input& input) const;
    bool CalcTndnData(DGN_BEAM_CALC_TNDN& data, const Input& input) const;
    bool CalcTndnForc(DGN_MESH_TNDN_FORC& force, const Input& input) const;

    bool SearchNA_STRN(std::vector<DGN_MESH_BEAM_NAXS>& states, const Parts& strips,
                       const Input& input) const;
    bool CalcNA_STRN(DGN_MESH_BEAM_NAXS& state, const Parts& strips, const Input& input, double y) const;
    bool CalcStrn(DGN_MESH_BEAM_STRN& strength, const std::vector<DGN_MESH_BEAM_NAXS>& states) const;
    void CalcConc(Parts& parts, double y, const Input& input) const;
    void CalcRbarComp(Bars& bars, double y, const Input& input) const;
    void CalcRbarTens(Bars& bars, double y, const Input& input) const;
    void CalcTndnComp(Tendons& tendons, double y, const Input& input) const;
    void CalcTndnTens(Tendons& tendons, double y, const Input& input) const;

    bool SearchNA_SERV(std::vector<DGN_MESH_BEAM_NACR>& states, const Parts& strips,
                       const Input& input) const;
    bool CalcNA_SERV(DGN_MESH_BEAM_NACR& state, const Parts& strips, const Input& input, double y) const;
    DGN_MESH_BEAM_CALC ServiceParts(const Parts& strips, const Input& input, double y) const;
    bool CalcServ(DGN_MESH_BEAM_SERV& serv, const DGN_MESH_BEAM_CALC& parts, double y, double n,
                  double np) const;
    double CalcIcr(const DGN_MESH_BEAM_PART& part, double y, bool own) const;
    double CalcIcr(const DGN_MESH_BEAM_PBAR& bar, double y, bool own) const;
    double CalcIcr(const DGN_MESH_BEAM_PTND& tendon, double y, bool own) const;

    double CalcRhoBAL(const Parts& strips, const Input& input) const;
    double CalcRhoREQ(const Parts& strips, const Input& input, double Mu, double rhoMax) const;
    bool SetRebarByRho(Input& input, double rho) const;
    double GetStrn(const Parts& strips, Input& input, double rho) const;

    // They refer to the input of the latest entry, and are used only while it runs.
    std::unique_ptr<CKeldraMeshBeamPart> m_pPart;
    std::unique_ptr<CKeldraMeshBeamStrs> m_pStrs;
    std::unique_ptr<CKeldraMeshBeamFact> m_pFact;
};
