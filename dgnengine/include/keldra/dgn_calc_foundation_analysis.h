// Bending moments and shears of a footing strip under one column: a line of beams along x from 0 to L, fixed
// at the column's centre and loaded by a soil pressure that is linear between two points and 0 outside them.
// Limits: docs/limits.md, "Frames of beams and plates".
//
// Call the four setters in any order, then Analysis, then Get_BeamForce for each key of ShearNodeKey that is
// not 0. Units are the caller's; there are no design codes. The pressure is a force per length of the strip,
// positive upward; the strip's weight is not applied. Moments are then positive (tension at the bottom),
// shears positive left of the column and negative right of it.
#pragma once

#include <utility>

#include "keldra/keldra_analysis.h"

class KELDRA_API CDgnCalcFoundationAnalysis : public CKeldra_Analysis
{
public:
    // Places of ShearNodeKey.
    enum : int
    {
        LeftFace,
        RightFace,
        LeftSection,
        RightSection
    };

    CDgnCalcFoundationAnalysis();
    ~CDgnCalcFoundationAnalysis() override;

    // A column without width has both faces at its centre: both keys then name the element right of it.
    void Set_FndColmInfo(const double& width, const double& centre);
    void Set_FndMatl(const double& E, const double& unitWeight, const double& g);
    // Two points (position, pressure), in either order.
    void Set_Fndqu(const std::pair<double, double>& p1, const std::pair<double, double>& p2);
    // Length, width and depth of the strip, and the distance of the shear sections from the column's faces.
    void Set_FndInfo(const double& L, const double& s1, const double& s2, const double& d);

    // False, with all keys 0, when L, E, the strip's width or depth is not above 0, the column's width or d
    // is negative, the column's centre lies outside the strip, or both pressure points have the same
    // position.
    bool Analysis();

    // The six section forces (by Dof: the shear is Z, the moment RY) at the start of an element. False and
    // zeros without a result or for an unknown key.
    bool Get_BeamForce(UINT element, double* out);
    using CKeldra_Analysis::Get_BeamForce;
    // Keys of the elements and positions of the nodes, from left to right; both return the count.
    __int64 Get_ElemList(CArray<UINT>& out);
    __int64 Get_NodePos(CArray<double>& out);

    // The element that starts at each column face and shear section; 0 for one outside the footing.
    UINT ShearNodeKey[4] = {};

protected:
    // Which shear sections lie inside the footing.
    enum EN_NODE_TYPE : int
    {
        NoSection,
        BothSections,
        LeftSectionOnly,
        RightSectionOnly
    };

    bool GenerateAnalysisData();
    bool MakeAnalysisModel();
    // Keeps the end forces of every element, from an array like the third of RunSectionSolver.
    void Set_BeamForce(double* forces);
    // Writes the model as "BaseWallAnal.Model" in the temporary folder.
    void WriteFile_AnalData();

    CMap<UINT, UINT, DGNFES_BEAM_FORCE_SINGLE, DGNFES_BEAM_FORCE_SINGLE&> m_mapBeamForce;
    CArray<double> m_arDisplacement, m_arReaction, m_arBeamForce;

private:
    struct ModelData
    {
        CString strHost;
        FEM_ANAL_MATERIAL Material;
        CArray<FEM_ANAL_SECT> arSect;
        CArray<FEM_ANAL_NODE> arNode;
        CArray<FEM_ANAL_BEAM> arBeam;
        CArray<FEM_ANAL_BEAM_LOAD> arBeamLoad;
    };

    bool GenerateAnalysisData_Material();
    bool GenerateAnalysisData_Section();
    bool GenerateAnalysisData_Node();
    bool GenerateAnalysisData_Element();
    bool GenerateAnalysisData_BeamLoad();
    EN_NODE_TYPE CalcShearNodeKey(CArray<double>& positions, int& centreNode);
    static int GetNodeNum(EN_NODE_TYPE type);
    void SetResultSize(__int64 nodes);

    ModelData m_Model;
    double m_dLength = 0.0;
    double m_dSize[2] = {};
    double m_dShearDistance = 0.0;
    double m_dColumnCentre = 0.0, m_dColumnWidth = 0.0;
    std::pair<double, double> m_Pressure[2];
    double m_dE = 0.0, m_dUnitWeight = 0.0, m_dGravity = 0.0;
    bool m_bSolved = false;
};
