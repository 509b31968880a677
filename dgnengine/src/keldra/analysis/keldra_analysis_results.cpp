// Running a model and reading its results.
#include <cmath>

#include "keldra/keldra_analysis.h"

void CKeldra_Analysis::SetMainProgramName(CString name)
{
    // An empty name is replaced before either call, so the document and the extension of the
    // result file get the same name.
    if (name.IsEmpty()) name = L"PIM";
    m_pDoc->SetMainProgramName(name);
    m_pDoc->GetPostCtrl()->GetDataFileCtrl()->SetResultFileExtension(name);
}

void CKeldra_Analysis::SetFilePathName4FES(CString path)
{
    m_pDoc->SetFilePathName4FES(path);
}

bool CKeldra_Analysis::RunBatchAnalysis(bool a, bool b)
{
    return m_pDoc->RunBatchAnalysis(a, b);
}

bool CKeldra_Analysis::RunSectionSolver(double* first, double* second, double* third)
{
    return m_pDoc->RunSectionSolver(first, second, third);
}

bool CKeldra_Analysis::MakeMainAnalysisData()
{
    return m_pDoc->GetPostCtrl()->MakeMainAnalysisData(0);
}

bool CKeldra_Analysis::Set_LoadCombination(T_LCOMD_D& combination)
{
    combination.Initialize();
    combination.strName = L"LCB1";
    combination.nOpt[2] = 1;
    // Load case 1 with factor 1.0 is the one entry set here, so the results read through
    // SelectResults are those of load case 1, unscaled.
    combination.Entry[0] = {.nKind = T_LCOMD_D::LoadCase, .nLoadCase = 1, .dFactor = 1.0};
    return true;
}

// When the combination has no result, the readers of the controller give false.
CPostCtrlD* CKeldra_Analysis::SelectResults()
{
    // Each reader below calls this first, so none depends on what was selected before.
    T_LCOMD_D combination;
    Set_LoadCombination(combination);
    m_pDoc->GetPostCtrl()->SelectLoadCombNew(combination, 0, 0);
    return m_pDoc->GetPostCtrl();
}

double CKeldra_Analysis::AbsMax(const double& a, const double& b)
{
    // Keeps the sign: -7 and 5 give -7. With equal sizes b wins, so 3 and -3 give -3.
    return std::fabs(a) > std::fabs(b) ? a : b;
}

bool CKeldra_Analysis::Get_BeamForce(UINT element, DGNFES_BEAM_FORCE& out)
{
    T_STRBD_D forces;
    const bool found = SelectResults()->GetStrbNew(element, forces, nullptr, nullptr, true);
    // Each row holds two sections, Dof::Count values apart; the beam's start is the first of row 0
    // and its end the second of row 3. The output is written even when found is false, so callers
    // have to check the return value.
    const double *start = forces.dValue[0], *end = forces.dValue[3] + Dof::Count;
    out = {start[Dof::Z], start[Dof::RY], end[Dof::Z], end[Dof::RY]};
    return found;
}

bool CKeldra_Analysis::Get_BeamForce(UINT element, DGNFES_BEAM_FORCE_SINGLE& out)
{
    T_STRBD_D forces;
    const bool found = SelectResults()->GetStrbNew(element, forces, nullptr, nullptr, true);
    out.Init();
    for (const double* quarter : forces.dValue)
        for (const double* section : {quarter, quarter + Dof::Count}) {
            out.arFz.Add(section[Dof::Z]);
            out.arMy.Add(section[Dof::RY]);
        }
    return found;
}

bool CKeldra_Analysis::Get_PlateForce(UINT element, DGNFES_PLATE_FORCE& out, bool envelope)
{
    constexpr double kGlobal[3][3] = {{1.0, 0.0, 0.0}, {0.0, 1.0, 0.0}, {0.0, 0.0, 1.0}};
    out.Init();
    const CPostCtrlD& results = *SelectResults();
    T_STRPD_DL forces;
    double axes[3][3];
    if (!results.GetStrpNew_L(element, forces, nullptr, nullptr) ||
        !results.calcPlaneLocalVector(element, axes))
        return false;
    // Has to come before the reads below, which take the components after they are turned from the
    // plate's axes to the global ones.
    results.ConvertStrp_UCS(axes, kGlobal, forces);

    const auto read = [&](int component, double* values) {
        for (int i = 0; i < 4; ++i) values[i] = forces.dValue[i][component];
        // With envelope all four places get one signed value: 2, -9, 4, 1 become -9 four times.
        if (envelope)
            std::fill_n(values, 4, AbsMax(AbsMax(values[0], values[1]), AbsMax(values[2], values[3])));
    };
    read(T_STRPD_DL::Vx, out.dVx);
    read(T_STRPD_DL::Vy, out.dVy);
    read(T_STRPD_DL::Mxx, out.dMxx);
    read(T_STRPD_DL::Myy, out.dMyy);
    return true;
}

bool CKeldra_Analysis::Get_Reaction(UINT node, DGNFES_REACTION& out)
{
    T_REACD_D reaction;
    const bool found = SelectResults()->GetReacNew(node, reaction, nullptr, nullptr);
    std::copy_n(reaction.dValue, Dof::Count, out.dValue);
    return found;
}
