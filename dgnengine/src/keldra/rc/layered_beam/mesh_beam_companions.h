// The helpers of the layered beam. y is the height of the neutral axis, c its depth, dy the distance of a
// point from it.
#pragma once

#include <algorithm>
#include <cmath>

#include "keldra/base/divide.h"
#include "keldra/keldra_mesh_beam.h"

template <class List, class Term>
double SumOver(const List& list, Term term)
{
    double sum = 0;
    for (const auto& item : list) sum += term(item);
    return sum;
}

// An unbonded tendon doesn't follow the strain of the concrete beside it: no part of a transformed section.
template <class Tendon>
bool IsUnbonded(const Tendon& tendon)
{
    return tendon.nKind == DGN_MESH_BEAM_TNDN::Unbonded;
}

// Divides the section into strips, from the top down.
class CKeldraBeamMesher : public CCalcMeshBeamBase
{
public:
    bool MakeMesh(Parts& strips, const Input& input) const;

private:
    bool MakeLevels(std::vector<double>& levels, const Input& input) const;
    bool MakeStrips(Parts& strips, const Input& input, const std::vector<double>& levels) const;
    void DivideRange(std::vector<double>& levels, double top, double bottom, int n) const;
};

// The concrete above the neutral axis, and the bars and tendons on either side.
class CKeldraMeshBeamPart : public CCalcMeshBeamBase
{
public:
    explicit CKeldraMeshBeamPart(const Input& input) : m_input(input) {}

    // Whole strips, or a block of beta times the depth of the neutral axis.
    bool GetConcParts(DGN_MESH_BEAM_PART_SET& out, const Parts& strips, double y, double beta) const;
    // False without any.
    bool SplitRebars(DGN_MESH_BEAM_PBAR_SET& out, const std::vector<DGN_MESH_BEAM_RBAR>& bars,
                     double y) const;
    bool SplitTendons(DGN_MESH_BEAM_PTND_SET& out, const std::vector<DGN_MESH_BEAM_TNDN>& tendons,
                      double y) const;

private:
    bool MakeBlockParts(DGN_MESH_BEAM_PART_SET& out, double y, double beta) const;
    bool IsAtOrAbove(double a, double b) const { return IsGreaterEqualTol(a, b, DGN_TOLERANCE); }

    const Input& m_input;
};

// Strains and stresses with the top face at the ultimate strain.
class CKeldraMeshBeamStrs : public CCalcMeshBeamBase
{
public:
    explicit CKeldraMeshBeamStrs(const Input& input) : m_input(input), m_model(input.Matl.Model) {}
    void SetTndnData(const DGN_BEAM_CALC_TNDN& data) { m_tndn = data; }

    double GetCompStrain(double dy, double c) const { return m_model.epscu * Divide(dy, c); }
    double GetTensStrain(double c, double dy) const { return GetCompStrain(dy, c); }
    double GetConcStress(double dy, double c) const;
    double GetRbarCompStress(double dy, double c) const;
    double GetRbarTensStress(double c, double dy) const { return GetRbarCompStress(dy, c); }

    // False for a kind without strength.
    bool CalcTndnCompStrain(DGN_MESH_BEAM_TSTRN& strains, double dy, double c,
                            const DGN_MESH_BEAM_PTND& tendon) const
    {
        return CalcTndnStrain(strains, GetCompStrain(dy, c), -1.0, tendon);
    }
    bool CalcTndnTensStrain(DGN_MESH_BEAM_TSTRN& strains, double c, double dy,
                            const DGN_MESH_BEAM_PTND& tendon) const
    {
        return CalcTndnStrain(strains, GetTensStrain(c, dy), 1.0, tendon);
    }
    double GetTndnStress(double strain, const DGN_MESH_BEAM_PTND& tendon) const;

private:
    double GetBlockStress(double dy, double c) const;
    double GetLayerStress(double dy, double c) const;
    bool CalcTndnStrain(DGN_MESH_BEAM_TSTRN& strains, double flexure, double pull,
                        const DGN_MESH_BEAM_PTND& tendon) const;
    double GetPrestressStrain(const DGN_MESH_BEAM_PTND& tendon) const;
    double GetDecompStrain(const DGN_MESH_BEAM_PTND& tendon) const;
    double GetUnbondedStrain(const DGN_MESH_BEAM_PTND& tendon) const;
    // The first material for an unknown id; null without materials.
    const DGN_MESH_BEAM_TMAT* FindTendonMatl(int id) const;

    const Input& m_input;
    DGN_MESH_BEAM_MODEL m_model;
    DGN_BEAM_CALC_TNDN m_tndn;
};

// The strength-reduction factor of a state.
class CKeldraMeshBeamFact : public CCalcMeshBeamBase
{
public:
    explicit CKeldraMeshBeamFact(const Input& input) : m_input(input), m_phi(input.Phi) {}
    double GetPhi(const DGN_MESH_BEAM_NAXS& state) const;

private:
    double GetPhiByStrain(const DGN_MESH_BEAM_NAXS& state) const;
    double GetPhiByDepth(const DGN_MESH_BEAM_NAXS& state) const;
    double GetYieldStrain() const { return Divide(m_input.Matl.fy, m_input.Matl.Es); }
    // Null for an unknown id.
    const DGN_MESH_BEAM_TMAT* FindTendonMatl(int id) const;

    const Input& m_input;
    DGN_MESH_BEAM_PHI m_phi;
};

class CKeldraMeshBeamCheck
{
public:
    virtual ~CKeldraMeshBeamCheck() = default;
    bool CheckData(const DGN_MESH_BEAM_INP& input, bool checkBars, bool checkTendons) const;

private:
    bool CheckSect(const DGN_MESH_BEAM_SECT& sect) const;
    bool CheckMatl(const DGN_MESH_BEAM_MATL& matl) const;
    bool CheckRbars(const std::vector<DGN_MESH_BEAM_RBAR>& bars) const;
    bool CheckTndns(const std::vector<DGN_MESH_BEAM_TNDN>& tendons) const;
};

// Section properties. The sets that are added hold their inertias about their own centroids.
class CKeldraMeshBeamProp
{
public:
    using Prop = DGN_MESH_PART_PROP;
    virtual ~CKeldraMeshBeamProp() = default;

    static bool CalcProp(DGN_MESH_BEAM_PROP& out, const DGN_MESH_BEAM_INP& input,
                         const DGN_MESH_BEAM_PART_SET& parts);
    // False for fewer than 3 vertices.
    static bool CalcPolygonProp(Prop& out, const std::vector<T_POINT2D>& polygon, bool centroidal);
    // With the origin at the part's centroid.
    static bool CalcPartProp(Prop& out, const DGN_MESH_BEAM_PART& part, bool centroidal);
    static bool CalcRbarProp(Prop& out, const DGN_MESH_BEAM_RBAR& bar, const T_POINT2D& origin);
    static bool CalcTndnProp(Prop& out, const DGN_MESH_BEAM_TNDN& tendon, const T_POINT2D& origin, bool duct);
    // Zx and Zy: the smaller magnitude of the two fibres, or their sum.
    static void CalcModulus(Prop& prop, bool minimum);
    static void AddProp(Prop& sum, const Prop& part);
    static void SubtractProp(Prop& sum, const Prop& part);
    static void ScaleProp(Prop& prop, double factor, bool scaleArea);
    static double GetRbarArea(const DGN_MESH_BEAM_RBAR& bar);
    static double GetTndnArea(const DGN_MESH_BEAM_TNDN& tendon, bool duct);
};

// Es / Ec, and the same for the stiffest tendon material.
double BarModularRatio(const DGN_MESH_BEAM_MATL& matl);
double TendonModularRatio(const DGN_MESH_BEAM_MATL& matl);
