// Neutral-axis angles, the section turned to one of them, and its P-M line.
#include <algorithm>
#include <cmath>

#include "keldra/keldra_mesh_pmcv.h"
#include "keldra/pmcurve/engine/keldra_mesh_pmcv_text_out.h"
#include "keldra/pmcurve/engine/pmcv_line_space.h"
#include "keldra/pmcurve/pmcv_geometry.h"
#include "keldra/pmcurve/section/keldra_pmcv_naxis.h"
#include "keldra/pmcurve/section/keldra_pmcv_sect_prop.h"
#include "keldra/pmcurve/section/keldra_pmcv_strn_fact.h"
#include "keldra/pmcurve/section/pmcv_mesh_symmetric.h"
#include "platform/sorvath_services.h"

// --- Angles --------------------------------------------------------------------------------------

bool CKeldraMeshPMCv::IsUniAxialSect()
{
    // A user mesh is judged by its elements' data and other sections by their shape, each through
    // its own test of the input.
    if (!m_input) return false;
    return m_input->Sect.Kind == PMCvShape::UserMesh ? m_input->IsUniAxialMesh() : m_input->IsUniAxialShape();
}

// The span is below a full circle only if both the shape and the bars are symmetric about both
// axes. MakePMCv3D takes a smaller span as the sign that lines are mirrored, so a wrong one here
// would give wrong lines elsewhere.
double CKeldraMeshPMCv::GetSweepSpan() const
{
    const uint32_t kind = m_input->Sect.Kind;
    // A half track is round at one end only.
    if (!IsDoublySymmetricShape(kind) || kind == PMCvShape::HalfTrack) return 360.0;
    const CPMCvMeshSymmetric symmetric;
    if (!symmetric.IsEveryBarSymmetricAboutX(m_input->Bars) ||
        !symmetric.IsEveryBarSymmetricAboutY(m_input->Bars))
        return 360.0;
    return GetPMCvAngleSpan(kind);
}

bool CKeldraMeshPMCv::GetPMCvLineAngle(std::vector<double>& angles)
{
    return GetPMCvLineAngle(angles, {});
}

// A span of 360 gives 24 lines from 0 to 345. A span of 90 gives 7 lines from 0 to 90, since there
// the last angle is a line of its own.
bool CKeldraMeshPMCv::GetPMCvLineAngle(std::vector<double>& angles, const std::vector<double>& further)
{
    angles.clear();
    if (!m_input->IsBiaxialForced() && IsUniAxialSect()) {
        angles = {0.0, 90.0, 180.0, 270.0};
    } else {
        const double span = GetSweepSpan();
        const int steps = int(span / 15.0);
        // At the end of a full circle the first line returns.
        const int count = IsEqualTol(span, 360.0, DGN_TOLERANCE) ? steps : steps + 1;
        for (int i = 0; i < count; ++i) angles.push_back(i * (span / steps));
    }
    if (!further.empty()) {
        // Sorting comes first because unique only drops neighbours. Only angles that are exactly
        // equal are merged.
        angles.insert(angles.end(), further.begin(), further.end());
        std::sort(angles.begin(), angles.end());
        angles.erase(std::unique(angles.begin(), angles.end()), angles.end());
    }
    return !angles.empty();
}

// --- Turned section ------------------------------------------------------------------------------

bool CKeldraMeshPMCv::GetRotatedData(const double& angle, RSEC& section)
{
    const DGN_MESH_PMCV_MESH& mesh = m_result->Mesh;
    // From one angle to the next only positions change.
    if (section.Mesh.Elems.size() != mesh.Elems.size()) section.Mesh = mesh;
    // Positions are taken from the unturned section each time, so that turns do not add up from
    // one angle to the next.
    section.Mesh.Nodes = mesh.Nodes;
    section.Bars = m_input->Bars;
    double axes[3][3];
    GetRotationAxes(angle, axes);
    const double c = axes[0][0], s = axes[0][1];
    const auto turn = [c, s](dgn::def::TPOINT2D& p) { p = {p.x * c - p.y * s, p.x * s + p.y * c}; };
    // The centre is first reset to its unturned place and then turned, in one expression.
    for (size_t i = 0; i < mesh.Elems.size(); ++i) turn(section.Mesh.Elems[i].Centre = mesh.Elems[i].Centre);
    for (dgn::def::TPOINT2D& node : section.Mesh.Nodes) turn(node);
    for (DGN_MESH_PMCV_BAR& bar : section.Bars) turn(bar.Pos);

    // Without concrete there are no nodes to measure, and the bars alone give the extents.
    const bool measured = m_hasConcrete ? GetBoundingBoxOfPoints(section.Mesh.Nodes, section.Xmin,
                                                                 section.Xmax, section.Ymin, section.Ymax)
                                        : GetBoundingBoxOfItems(section.Bars, section.Xmin, section.Xmax,
                                                                section.Ymin, section.Ymax);
    if (!measured) return false;
    section.Angle = angle;
    // Bars alone count as 1 here, so that only a concrete section without cells is turned away.
    if (GetMeshMinMaxY(section.Mesh, section.CellY) == 0) return false;
    if (m_hasConcrete) m_space->Layers.Set(section, m_space->Groups);
    WriteRotatedMesh(section, angle);
    return true;
}

// Finds the lowest and highest corner of each element in the turned section. An element without
// nodes gets 0 for both.
long CKeldraMeshPMCv::GetMeshMinMaxY(const DGN_MESH_PMCV_MESH& mesh,
                                     std::vector<std::pair<double, double>>& extents) const
{
    if (!m_hasConcrete) return 1;
    extents.resize(mesh.Elems.size());
    for (size_t i = 0; i < extents.size(); ++i) {
        const std::vector<int32_t>& nodes = mesh.Elems[i].Nodes;
        double low = nodes.empty() ? 0.0 : mesh.Nodes[size_t(nodes[0])].y, high = low;
        for (int32_t id : nodes) {
            const double y = mesh.Nodes[size_t(id)].y;
            low = std::min(low, y);
            high = std::max(high, y);
        }
        extents[i] = {low, high};
    }
    return long(extents.size());
}

void CKeldraMeshPMCv::WriteRotatedMesh(const RSEC& section, const double& angle)
{
    if (!IsWriteFileMeshedPM()) return;
    CKeldraMeshPMCvTextOut file;
    // The angle is cut to whole degrees for the name, so 22.5 gives 022.
    const CString name = FormatText(L"RotatedPMCvMesh\\PMCvMesh%.3d.txt", int(angle));
    if (file.SetFile(CFileCtrl::GetTemporaryFolder(4) + name, true)) file.WriteMesh(section);
}

// --- The line ------------------------------------------------------------------------------------

bool CKeldraMeshPMCv::TurnSection(double angle)
{
    // The section lives in the line space and is used again for each angle, so MakePMCv must have
    // made that space before. The properties are cleared because they belong to the previous
    // angle.
    RSEC& section = m_space->Section;
    section.Prop = DGN_MESH_PMCV_PROP();
    if (!GetRotatedData(angle, section)) return false;
    // With tendons the stress-strain data depend on the turned section, so its properties are
    // calculated anew and handed over before any node is.
    if (IsTendonIncluded(section.Bars)) {
        if (CKeldraPMCvSectProp().CalcProp(section.Bars, section.Mesh, section.Prop, false) != 21)
            return false;
        m_stressStrain->SetData(section);
    }
    m_space->TensionDepth = GetTensionPos(section);
    section.Cb = CalcBalanceAxis(section);
    if (IsNonlinearConc()) {
        // The balance state is that of the largest moment.
        DGN_MESH_PMCV_LINE trial;
        // This must be the overload that takes a section: the one that takes an angle calls
        // TurnSection and would never end. The trial still uses the first estimate of Cb, which is
        // then replaced.
        if (!MakePMCvLine(trial, section)) return false;
        section.Cb = CalcBalanceAxisByPMCvLine(trial);
    }
    return true;
}

bool CKeldraMeshPMCv::FindLineStates(std::vector<NAXIS>& states, const RSEC& section)
{
    return CKeldraPMCvNAxis(m_hasConcrete ? 0 : 3).FindNeutralAxis(states, section, GetBeta1());
}

// A section without a balance state is no error: the direction stays 0 and the call succeeds.
bool CKeldraMeshPMCv::CalcBalanceAngle(double& direction, double angle)
{
    direction = 0.0;
    const RSEC& section = m_space->Section;
    std::vector<NAXIS> states;
    if (!TurnSection(angle) || !FindLineStates(states, section)) return false;
    const auto balance = std::find_if(states.begin(), states.end(),
                                      [](const NAXIS& state) { return state.Type == PMCvNodeBlns; });
    if (balance == states.end()) return true;
    DGN_MESH_PMCV_NODE node;
    if (!CalcPMCvNode(node, section, *balance, false)) return false;
    direction = node.GetMomentAngle(false);
    return true;
}

bool CKeldraMeshPMCv::MakePMCvLine(DGN_MESH_PMCV_LINE& line, const double& angle)
{
    line = DGN_MESH_PMCV_LINE();
    return TurnSection(angle) && MakePMCvLine(line, m_space->Section);
}

bool CKeldraMeshPMCv::MakePMCvLine(DGN_MESH_PMCV_LINE& line, const RSEC& section)
{
    line = DGN_MESH_PMCV_LINE();
    const double beta1 = GetBeta1(), height = section.GetHeight();
    std::vector<NAXIS> states;
    if (!FindLineStates(states, section)) return false;

    // Leaves room for the four tension strain nodes added below.
    line.Nodes.reserve(states.size() + 4);
    for (const NAXIS& state : states) {
        if (!CalcPMCvNode(line.Nodes.emplace_back(), section, state, false)) return false;
        // The first state is calculated a second time with the last argument set, and only the
        // axial force of that node is kept.
        if (!state.First) continue;
        DGN_MESH_PMCV_NODE full;
        if (!CalcPMCvNode(full, section, state, true)) return false;
        line.Value[PMCvLineValue::CappedP0] = full.Total.P;
    }

    const double d = GetEffectiveDepth(section);
    // A depth of 600 adds nodes with the neutral axis at 600, 450, 300 and 150. Without a usable
    // depth the line goes on with the states alone.
    if (d > DGN_TOLERANCE)
        for (double part : {1.0, 0.75, 0.5, 0.25})
            if (!AddPMCvNodeForTensionStrain(line, section, {PMCvNodeStrain, false, part * d},
                                             Divide(height, beta1)))
                return false;
    // The factors are applied once all nodes are in place, and a factor that is no finite number
    // then fails the whole line.
    if (IsCodeDependReductFact()) m_strnFact->ApplyCodeDependFactors(line, section);
    for (const DGN_MESH_PMCV_NODE& node : line.Nodes)
        if (!std::isfinite(node.Phi)) return false;

    // Read after the factors are applied, so that the line carries the final values of its balance
    // node.
    const DGN_MESH_PMCV_NODE& balance = line.Nodes[size_t(line.GetNodeBlns())];
    line.Angle = section.Angle;
    line.Value[PMCvLineValue::BalanceDepth] = section.Cb;
    line.Value[PMCvLineValue::BalancePhi] = balance.Phi;
    line.Value[PMCvLineValue::BalanceP] = balance.Total.P;
    line.Value[PMCvLineValue::BalanceM] = balance.Total.M;
    line.Value[PMCvLineValue::Height] = height;
    line.Value[PMCvLineValue::Top] = section.Ymax;
    // Compacting comes last, because everything above reads the full nodes.
    if (!m_table->bFlag2 && !IsWriteFileMeshedPM()) CompactPMCvLine(line, section);
    return true;
}

// Keeps the nodes in order of falling neutral axis depth. Between nodes at 700, 500 and 300 an
// axis at 450 goes in before 300; one equal to an existing depth goes in before that node. If no
// node lies as low as the axis, the line fails.
bool CKeldraMeshPMCv::AddPMCvNodeForTensionStrain(DGN_MESH_PMCV_LINE& line, const RSEC& section,
                                                  const NAXIS& axis, const double&)
{
    DGN_MESH_PMCV_NODE node;
    if (!CalcPMCvNode(node, section, axis, false)) return false;
    // Pure compression stays first, also where bars alone make its depth that of the lowest bar.
    if (line.Nodes.empty()) return false;
    const auto next =
        std::find_if(line.Nodes.begin() + 1, line.Nodes.end(),
                     [&](const DGN_MESH_PMCV_NODE& other) { return other.Xn - axis.C < DGN_TOLERANCE; });
    if (next == line.Nodes.end()) return false;
    line.Nodes.insert(next, std::move(node));
    return true;
}

// Neutral axis at which the extreme tension bar yields as the concrete reaches its ultimate strain.
double CKeldraMeshPMCv::CalcBalanceAxis(const RSEC& section)
{
    if (section.Bars.empty()) return Divide(section.Ymax, GetBeta1());
    double fy, es;
    if (!GetTensionBarCentroid(section, fy, es))
        return m_hasConcrete ? 0.0 : section.Ymax - section.Prop.Value[PMCvProp::CentroidX];
    // Strain runs straight from the compressed edge to the bar, so the depth is shared in
    // proportion. An ultimate strain of 0.003, a total yield strain of 0.002 and a bar at depth
    // 500 put the axis at 0.003 / 0.005 * 500 = 300.
    const double strainCu = m_table->dValue[PMDgnValue::UltimateStrain];
    const double yield = Divide(fy, es) + m_input->Code.Value[PMCvCode::BarStrainAtPureTension];
    return Divide(strainCu, strainCu + yield) * GetTensionPos(section);
}

// Takes the depth at the node with the largest moment, or 0 if the line has no such node.
double CKeldraMeshPMCv::CalcBalanceAxisByPMCvLine(const DGN_MESH_PMCV_LINE& line)
{
    const int32_t node = line.FindMaxMnNode();
    return node < 0 ? 0.0 : line.Nodes[size_t(node)].Xn;
}

// For bars alone the distance is counted from the origin of the turned section down to its lowest
// bar, not from a compressed edge.
double CKeldraMeshPMCv::GetTensionPos(const RSEC& section)
{
    return m_hasConcrete ? GetExtremeTensionDepth(section) : std::fabs(section.Ymin);
}
