/*
 * Finds the section forces of a foundation strip, modelled as a row of beams along x that is fixed
 * at the column's centre and loaded by a pressure varying linearly between two points. The setters
 * only store input; Analysis builds m_Model from it, enters that in the document and solves, and
 * the getters then read m_Model and the result arrays. Nodes and elements are numbered from 1
 * along the strip, and an element has the key of the node where it starts. ShearNodeKey relies on
 * this: its entries serve as element keys, with 0 for a section that the strip lacks.
 */
#include "keldra/dgn_calc_foundation_analysis.h"

#include <cmath>

#include "keldra/dgn_calc_analysis_converter.h"
#include "keldra/keldra_tolerance.h"
#include "platform/platform.h"
#include "platform/sorvath_data.h"

using Converter = CDgnCalc_Analysis_Converter;

namespace {

// Stride of the beam results: nine points of six components, the first node leading.
constexpr int kPerElement = CYssarkDoc::kSectionValues;
// A load's values stand in row nType - 1, here 3 - 1 = 2. Building and printing the loads both use
// this row.
constexpr int kPressureRow = BeamLoadType::DistributedForce - 1;

}  // namespace

CDgnCalcFoundationAnalysis::CDgnCalcFoundationAnalysis() = default;

CDgnCalcFoundationAnalysis::~CDgnCalcFoundationAnalysis() = default;

void CDgnCalcFoundationAnalysis::Set_FndColmInfo(const double& width, const double& centre)
{
    m_dColumnWidth = width;
    m_dColumnCentre = centre;
}

void CDgnCalcFoundationAnalysis::Set_FndMatl(const double& E, const double& unitWeight, const double& g)
{
    m_dE = E;
    m_dUnitWeight = unitWeight;
    m_dGravity = g;
}

void CDgnCalcFoundationAnalysis::Set_Fndqu(const std::pair<double, double>& p1,
                                           const std::pair<double, double>& p2)
{
    m_Pressure[0] = p1;
    m_Pressure[1] = p2;
    // Positions within the tolerance of 0 are set to exactly 0, so that rounding doesn't leave the
    // pressure starting just beside the strip's end.
    for (auto& [position, pressure] : m_Pressure)
        if (IsZeroTol(position, DGN_TOLERANCE)) position = 0.0;
    // GenerateAnalysisData_BeamLoad needs the points in ascending order: (3, 10), (0, 20) is
    // stored as (0, 20), (3, 10).
    if (m_Pressure[0].first > m_Pressure[1].first) std::swap(m_Pressure[0], m_Pressure[1]);
}

void CDgnCalcFoundationAnalysis::Set_FndInfo(const double& L, const double& s1, const double& s2,
                                             const double& d)
{
    m_dLength = L;
    m_dSize[0] = s1;
    m_dSize[1] = s2;
    m_dShearDistance = d;
}

bool CDgnCalcFoundationAnalysis::Analysis()
{
    ClearAnalysisData();
    std::fill_n(ShearNodeKey, 4, 0);
    // The order matters: GenerateAnalysisData sizes the three result arrays, and && takes their
    // addresses only after that. A failed step skips the rest.
    m_bSolved = GenerateAnalysisData() && MakeAnalysisModel() &&
                RunSectionSolver(m_arDisplacement.GetData(), m_arReaction.GetData(), m_arBeamForce.GetData());
    // The keys are set while the nodes are made, so a later failure has to take them back.
    if (!m_bSolved) std::fill_n(ShearNodeKey, 4, 0);
    return m_bSolved;
}

// --- The model -----------------------------------------------------------------------------------

bool CDgnCalcFoundationAnalysis::GenerateAnalysisData()
{
    // Starts from an empty model, so nothing of an earlier run remains. Elements are counted from
    // the nodes, and loads need both, which fixes the order of the calls.
    m_Model = ModelData();
    return GenerateAnalysisData_Material() && GenerateAnalysisData_Section() && GenerateAnalysisData_Node() &&
           GenerateAnalysisData_Element() && GenerateAnalysisData_BeamLoad();
}

bool CDgnCalcFoundationAnalysis::GenerateAnalysisData_Material()
{
    constexpr int kConcreteStandard = 2006;
    FEM_ANAL_MATERIAL& material = m_Model.Material;
    material.strType = L"C";
    material.strName = material.strGrade = L"Grade 40";
    material.strCode = CDgnMatlDB().GetMatlCodeName(kConcreteStandard);
    material.dE = m_dE;
    material.dPoisson = 0.167;
    material.dThermal = 1e-5;
    material.dWeight = m_dUnitWeight;
    // Without a gravity above 0 the weight itself serves as the mass, which avoids a division by
    // 0.
    material.dMass = m_dGravity > 0.0 ? m_dUnitWeight / m_dGravity : m_dUnitWeight;
    return true;
}

bool CDgnCalcFoundationAnalysis::GenerateAnalysisData_Section()
{
    m_Model.arSect.SetSize(1);
    // ConvertSection swaps the two sizes, so s2 ends up first in dDim.
    Converter::ConvertSection(m_Model.arSect[0], {L"UnitSB", {m_dSize[0], m_dSize[1]}, 3, L"SB"});
    return true;
}

// The positions of the nodes, the place of the fixed one among them, and the key table.
CDgnCalcFoundationAnalysis::EN_NODE_TYPE CDgnCalcFoundationAnalysis::CalcShearNodeKey(
    CArray<double>& positions, int& centreNode)
{
    const double L = m_dLength;
    // With L = 10, centre 5, width 1 and distance 0.5 the nodes are at 0, 4, 4.5, 5, 5.5, 6 and
    // 10. The keys become 2, 3, 5 and 6, centreNode is 3, and the type is BothSections.
    const double leftFace = m_dColumnCentre - m_dColumnWidth / 2.0, left = leftFace - m_dShearDistance;
    const double rightFace = m_dColumnCentre + m_dColumnWidth / 2.0, right = rightFace + m_dShearDistance;
    // The key of the node at x, which is that of the element that starts there.
    const auto place = [&](double x) {
        // Compares with the last position only, so calls must come in ascending x. A position
        // closer than a millionth of L shares the last node, which keeps out elements of almost no
        // length; a column of width 0 thus has one key for both faces and the centre.
        if (positions.IsEmpty() || x - positions[positions.GetUpperBound()] >= 1e-6 * L) positions.Add(x);
        return UINT(positions.GetSize());
    };
    place(0.0);
    ShearNodeKey[LeftSection] = left > DGN_TOLERANCE && left < L ? place(left) : 0;
    ShearNodeKey[LeftFace] = leftFace > DGN_TOLERANCE ? place(leftFace) : 0;
    // An index from 0, unlike the keys.
    centreNode = int(place(m_dColumnCentre)) - 1;
    ShearNodeKey[RightFace] = rightFace < L ? place(rightFace) : 0;
    ShearNodeKey[RightSection] = right < L ? place(right) : 0;
    // No element starts at the last node, so a section that fell together with the strip's end
    // loses its key.
    std::replace(ShearNodeKey, ShearNodeKey + 4, place(L), 0u);

    if (left > 0.0 && left < L) return right < L ? BothSections : LeftSectionOnly;
    return right < L ? RightSectionOnly : NoSection;
}

// The most nodes that a strip of this type has.
int CDgnCalcFoundationAnalysis::GetNodeNum(EN_NODE_TYPE type)
{
    // Both ends, both faces and the centre make five; each section within the strip adds one.
    // Merged positions can make the real number smaller.
    if (type == BothSections) return 7;
    return type == LeftSectionOnly || type == RightSectionOnly ? 6 : 5;
}

bool CDgnCalcFoundationAnalysis::GenerateAnalysisData_Node()
{
    // One NaN or infinite term makes the whole sum non-finite, so a single test covers all three.
    if (!std::isfinite(m_dLength + m_dColumnWidth + m_dShearDistance)) return false;
    if (m_dLength <= 0.0 || m_dColumnWidth < 0.0 || m_dShearDistance < 0.0) return false;
    // Written as a negated range so that a NaN centre is refused too.
    if (!(m_dColumnCentre >= 0.0 && m_dColumnCentre <= m_dLength)) return false;

    CArray<double> positions;
    int centreNode = 0;
    const EN_NODE_TYPE type = CalcShearNodeKey(positions, centreNode);
    // The number of nodes comes from the positions; the type only affects how the array grows.
    m_Model.arNode.SetSize(positions.GetSize(), GetNodeNum(type) - positions.GetSize());
    for (int i = 0; i < positions.GetSize(); ++i) {
        DGNFES_NODE node;
        node.nKey = UINT(i + 1);
        node.x = positions[i];
        // The only support. Both sides of the strip are therefore cantilevers from the column's
        // centre.
        if (i == centreNode) node.Support = {.bUse = true, .nKind = BoundaryKind::Fix};
        Converter::ConvertNode(m_Model.arNode[i], node);
    }
    SetResultSize(positions.GetSize());
    return true;
}

void CDgnCalcFoundationAnalysis::SetResultSize(__int64 nodes)
{
    // Sizes that RunSectionSolver expects, with an extra row of displacements for the resultant.
    // Two nodes give 18, 12 and 54 values.
    m_arDisplacement.SetSize((nodes + 1) * Dof::Count);
    m_arReaction.SetSize(nodes * Dof::Count);
    m_arBeamForce.SetSize((nodes - 1) * kPerElement);
}

bool CDgnCalcFoundationAnalysis::GenerateAnalysisData_Element()
{
    m_Model.arBeam.SetSize(m_Model.arNode.GetSize() - 1);
    for (int64_t i = 0; i < m_Model.arBeam.GetSize(); ++i)
        Converter::ConvertBeam(m_Model.arBeam[i], {.nNode = {i + 1, i + 2}, .nSect = 1, .nMatl = 1});
    return true;
}

// One record per element; that of an element without pressure names no nodes and enters nothing.
bool CDgnCalcFoundationAnalysis::GenerateAnalysisData_BeamLoad()
{
    const auto [x1, q1] = m_Pressure[0];
    const auto [x2, q2] = m_Pressure[1];
    // The slope divides by x2 - x1, so two points at one place can't define a pressure and end the
    // run.
    if (!std::isfinite(x1 + q1 + x2 + q2) || IsEqualTol(x1, x2, DGN_TOLERANCE)) return false;
    const double slope = (q2 - q1) / (x2 - x1);

    m_Model.arBeamLoad.SetSize(m_Model.arBeam.GetSize());
    for (UINT i = 0; i < m_Model.arBeam.GetSize(); ++i) {
        const double xa = m_Model.arNode[i].x, xb = m_Model.arNode[i + 1].x;
        if (x1 > xb || xa > x2) continue;
        DGNFES_BEAM_LOAD load;
        load.nLoadCase = load.nKind = 1;
        load.nType = BeamLoadType::DistributedForce;
        load.nDirection = BeamLoadDirection::GlobalZ;
        // Cuts the pressure to the element. With 100 at 0 and 60 at 4 the slope is -10; an element
        // from 3 to 5 gets positions 0 and 0.5 and values 70 and 60.
        load.dPosition[0] = std::max((x1 - xa) / (xb - xa), 0.0);
        load.dPosition[1] = std::min((x2 - xa) / (xb - xa), 1.0);
        load.dValue[kPressureRow][0] = x1 > xa ? q1 : q1 + slope * (xa - x1);
        load.dValue[kPressureRow][1] = x2 < xb ? q2 : q1 + slope * (xb - x1);
        load.nStartNode = i + 1;
        load.nEndNode = i + 2;
        load.nMode = LineLoadMode::ListedProjected;
        load.arElem = {i + 1};
        Converter::ConvertBeamLoad(m_Model.arBeamLoad[i], load);
    }
    return true;
}

bool CDgnCalcFoundationAnalysis::MakeAnalysisModel()
{
    ClearAnalysisData();
    // Properties, load case and nodes go in before the beams, loads and support that refer to
    // them. The first refusal ends the chain.
    return ADD_AnalysisControlData() && ADD_StructureType(0) && ADD_MaterialData(m_Model.Material) &&
           ADD_SectionData(m_Model.arSect) && ADD_StaticLoadCase() && ADD_NodeData(m_Model.arNode) &&
           ADD_BeamData(m_Model.arBeam, 1) && ADD_BeamLoadData(m_Model.arBeamLoad) &&
           ADD_BoundaryCondition(m_Model.arNode);
}

// --- Results -------------------------------------------------------------------------------------

bool CDgnCalcFoundationAnalysis::Get_BeamForce(UINT element, double* out)
{
    if (!out) return false;
    // Any failure after this leaves zeros in `out`, which must have room for six values.
    std::fill_n(out, Dof::Count, 0.0);
    if (!m_bSolved || element < 1 || element > m_Model.arBeam.GetSize()) return false;
    // Copies only the forces at the element's first node; element 3 starts at 108. Passing a shear
    // section's key therefore gives the forces at that section.
    std::copy_n(&m_arBeamForce[kPerElement * (element - 1)], Dof::Count, out);
    return true;
}

__int64 CDgnCalcFoundationAnalysis::Get_ElemList(CArray<UINT>& out)
{
    out.RemoveAll();
    for (UINT key = 1; key <= m_Model.arBeam.GetSize(); ++key) out.Add(key);
    return out.GetSize();
}

__int64 CDgnCalcFoundationAnalysis::Get_NodePos(CArray<double>& out)
{
    out.RemoveAll();
    for (const FEM_ANAL_NODE& node : m_Model.arNode) out.Add(node.x);
    return out.GetSize();
}

void CDgnCalcFoundationAnalysis::Set_BeamForce(double* forces)
{
    // The old forces go even when `forces` is null. Otherwise it must hold 54 values for each
    // element, in key order.
    m_mapBeamForce.RemoveAll();
    if (!forces) return;
    CArray<UINT> keys;
    Get_ElemList(keys);
    for (const UINT key : keys) {
        DGNFES_BEAM_FORCE_SINGLE& beam = m_mapBeamForce[key];
        for (int i = 0; i < 8; ++i) {
            // Even entries come from the first node and odd ones from the second, so the eight
            // entries repeat one pair four times.
            const double* end = forces + kPerElement * (key - 1) + Dof::Count * (i % 2);
            beam.arFz.Add(end[Dof::Z]);
            beam.arMy.Add(end[Dof::RY]);
        }
    }
}

void CDgnCalcFoundationAnalysis::WriteFile_AnalData()
{
    using platform::CTextFile;
    CTextFile file(CFileCtrl::GetTemporaryFolder(1) + L"BaseWallAnal.Model", CTextFile::Truncate,
                   CTextFile::Utf16LE);
    const auto table = [&](const wchar_t* heading, const auto& records, auto print) {
        file.Write(heading);
        // Records carry no key of their own here; place plus one gives the number used in the
        // model.
        for (int i = 0; i < records.GetSize(); ++i) print(i + 1, records[i]);
    };
    table(L"NODE, X, Y, Z\n", m_Model.arNode, [&](int key, const FEM_ANAL_NODE& node) {
        file.Print(L"%i, %.12f, %.12f, %.12f \n", key, node.x, node.y, node.z);
    });
    table(L"\n\nSection, No. Size.\n", m_Model.arSect, [&](int key, const FEM_ANAL_SECT& section) {
        file.Print(L"%i, %.12f\n, %.12f\n", key, section.dDim[0], section.dDim[1]);
    });
    table(L"\n\nELEMENT, NO1, NO2, nSect\n", m_Model.arBeam, [&](int key, const FEM_ANAL_BEAM& beam) {
        // The casts give %i the int that it expects, whatever the width of the fields.
        file.Print(L"%i, %i, %i, %i\n", key, int(beam.nNode[0]), int(beam.nNode[1]), int(beam.nSect));
    });
    table(L"\n\nFORCE, FORCE1, FORCE2\n", m_Model.arBeamLoad, [&](int key, const FEM_ANAL_BEAM_LOAD& load) {
        const double* q = load.dValue[kPressureRow];
        file.Print(L"%i, %d, %.9f \n%d, %.9f \n", key, int(load.nStartNode), q[0], int(load.nEndNode), q[1]);
    });
    table(L"\n\nNODE, DX, DY, DZ, RX, RY, RZ\n", m_Model.arNode, [&](int key, const FEM_ANAL_NODE& node) {
        // Only supported nodes get a row, where 1 marks a held component. A support of another
        // kind than these three prints nothing.
        if (!node.bBoundary) return;
        if (node.nBoundary == BoundaryKind::Fix) file.Print(L"%i, 1, 1, 1, 1, 1, 1\n", key);
        if (node.nBoundary == BoundaryKind::Pin || node.nBoundary == BoundaryKind::Semi)
            file.Print(L"%i, 1, 1, 1, 0, 0, 0\n", key);
    });
}
