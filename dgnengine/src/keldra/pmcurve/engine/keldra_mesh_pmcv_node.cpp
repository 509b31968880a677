// The forces of a turned section at one neutral-axis depth.
#include <algorithm>
#include <cmath>

#include "keldra/keldra_mesh_pmcv.h"
#include "keldra/pmcurve/engine/pmcv_line_space.h"
#include "keldra/pmcurve/pmcv_geometry.h"
#include "keldra/pmcurve/section/keldra_pmcv_naxis.h"
#include "keldra/pmcurve/section/keldra_pmcv_strn_fact.h"
#include "keldra/pmcv_bar_mesh_index.h"

namespace {

// M is derived, and AddForce and AddPmm leave it alone, so it goes stale with every further
// addition. Call this once the sums of Mx and My are complete.
void SetResultant(DGN_MESH_PMCV_NODE_PMM& pmm)
{
    pmm.M = SignedHypot(pmm.Mx, pmm.My);
}

// A force at a place of the turned section.
void AddForce(DGN_MESH_PMCV_NODE_PMM& pmm, double force, double x, double y)
{
    // The lever arm for Mx is y and the one for My is x: a force of 10 at (2, 3) adds 30 to Mx and
    // 20 to My.
    pmm.P += force;
    pmm.Mx += force * y;
    pmm.My += force * x;
}

// Both operands must be in the same axes. CalcPMCvNode therefore turns each part to the global
// axes before adding it here.
void AddPmm(DGN_MESH_PMCV_NODE_PMM& pmm, const DGN_MESH_PMCV_NODE_PMM& other)
{
    pmm.P += other.P;
    pmm.Mx += other.Mx;
    pmm.My += other.My;
}

// Pure compression and pure tension have branches of their own in the callers. A type that is
// neither of these nor listed here gets no stress at all.
bool IsBentState(const DGN_MESH_PMCV_NAXIS& axis)
{
    return axis.Type == PMCvNodeOrdinary || axis.Type == PMCvNodeBlns || axis.Type == PMCvNodeStrain;
}

}  // namespace

// --- Code parameters -----------------------------------------------------------------------------

double CKeldraMeshPMCv::GetBeta1() const
{
    // With 1.0 the compressed zone reaches down to the neutral axis itself; a smaller value ends
    // it higher up.
    return IsNonlinearConc() ? 1.0 : m_table->dValue[PMDgnValue::Beta1];
}

double CKeldraMeshPMCv::GetAlpha1(bool full) const
{
    return full || IsNonlinearConc() ? 1.0 : m_table->dValue[PMDgnValue::Alpha1];
}

double CKeldraMeshPMCv::GetEta(bool full) const
{
    return full || IsNonlinearConc() ? 1.0 : m_table->dValue[PMDgnValue::Eta];
}

// Without concrete, a table value of zero counts as not given, and seven times the tension control
// strain takes its place: 0.005 gives 0.035.
double CKeldraMeshPMCv::GetUltimateStrainComp() const
{
    if (!m_table) return 0.0035;
    if (m_hasConcrete) return m_table->dValue[PMDgnValue::UltimateStrain];
    return IsZeroTol(m_table->dValue[PMDgnValue::UltimateStrainWithoutConcrete], DGN_TOLERANCE)
               ? 7.0 * m_table->dValue[PMDgnValue::TensionControlStrain]
               : m_table->dValue[PMDgnValue::UltimateStrainWithoutConcrete];
}

// --- The node ------------------------------------------------------------------------------------

bool CKeldraMeshPMCv::CalcPMCvNode(DGN_MESH_PMCV_NODE& node, const RSEC& section, const NAXIS& axis,
                                   bool full)
{
    // Whatever the caller's node held is dropped first. After a false result the node is only
    // partly filled and must not be used.
    node = DGN_MESH_PMCV_NODE();
    node.Type = axis.Type;
    node.Xn = axis.C;

    if (m_hasConcrete) {
        // The laws come first because both concrete steps below read m_space->Laws.
        SetConcLaws(axis, full);
        if (!CalcPMCvNodeCBAR(node.Cmp, section, axis, full)) return false;
        if (!CalcPMCvNodeCCON(node.Con, section, axis, full)) return false;
        // CalcPMCvNodeCCON counts the compressed concrete as if no bars were in it. The force of
        // the concrete in the bars' places is taken off here, or those places would carry both
        // concrete and bar. Only the forces shrink; Con.Area stays the gross area.
        node.Con.Pmm.P -= node.Cmp.GetPn();
        node.Con.Pmm.Mx -= node.Cmp.GetMx();
        node.Con.Pmm.My -= node.Cmp.GetMy();
        SetResultant(node.Con.Pmm);
    }
    DGN_MESH_PMCV_NODE_TNS bars;
    if (!CalcPMCvNodeTBAR(bars, section, axis, full)) return false;
    if (IsTendonIncluded(section.Bars) && !CalcPMCvNodeTNDN(bars, section, axis, full)) return false;

    // Up to here the forces refer to the turned section. Concrete and bars are brought to the
    // global axes before they are summed, since moments about different axes can't be added.
    double axes[3][3];
    GetRotationAxes(section.Angle, axes);
    ConvertNodePartToGCS(node.Con, section);
    node.Total = node.Con.Pmm;
    for (uint32_t kind = 0; kind < PMCvBar::Count; ++kind) {
        ConvertPMCvNodeToGCS(bars.Group[kind], axes);
        // Only the sum over all bars is added; the tension and compression sums are parts of it
        // and would count twice. The group is moved into the node afterwards, so it must not be
        // read from bars again.
        AddPmm(node.Total, bars.Group[kind].Pmm[PMCvBarSum::All]);
        node.Bar[kind] = std::move(bars.Group[kind]);
    }
    // Cleaning comes before the resultant, so that M agrees with the Mx and My that are kept.
    RemoveNegligibleMoment(node.Total);
    SetResultant(node.Total);
    if (!std::isfinite(node.Total.P) || !std::isfinite(node.Total.M)) return false;

    // This value stands unless the code below finds tension and sets another one.
    node.Phi = m_table->dValue[PMDgnValue::PhiCompression];
    // The strains are read from node.Bar, so this has to follow the loop that moves the groups
    // there.
    const double barStrain = GetMaxTensileStrain(node.Bar[PMCvBar::Rebar].Bars);
    const double strain = std::max(barStrain, GetMaxTensileStrain(node.Bar[PMCvBar::Tendon].Bars));
    if (IsZeroTol(strain, DGN_TOLERANCE)) return true;
    // At a depth of zero the whole section is in tension, and the tension control strain replaces
    // the calculated one.
    const bool isPureTension = IsZeroTol(axis.C, DGN_TOLERANCE);
    node.Aux = isPureTension ? m_table->dValue[PMDgnValue::TensionControlStrain] : strain;
    if (IsCodeDependReductFact()) return true;
    // The factor goes by bending: neither the strain nor the force of the prestress counts.
    const double tendonStrain = GetTendonBendingStrain(node, section);
    // The rebar governs only if it is in tension and its strain is at least that of the tendon; a
    // tie goes to the rebar. In all other cases the tendon is named as the governing kind.
    const bool isBar =
        IsPositiveTol(barStrain, DGN_TOLERANCE) && IsGreaterEqualTol(barStrain, tendonStrain, DGN_TOLERANCE);
    node.Phi = m_strnFact->GetFactor({&section, isPureTension ? node.Aux : std::max(barStrain, tendonStrain),
                                      node.Total.P - node.Bar[PMCvBar::Tendon].GetPn(),
                                      isBar ? PMCvBar::Rebar : PMCvBar::Tendon});
    return true;
}

// Strains are taken as linear over the depth, with the ultimate strain at the top. With 0.003 at
// the top, Xn = 200 and the lowest tendon 500 below the top, the result is 0.003 * (500 - 200) /
// 200 = 0.0045. It is negative if that tendon lies above the neutral axis.
double CKeldraMeshPMCv::GetTendonBendingStrain(const DGN_MESH_PMCV_NODE& node, const RSEC& section) const
{
    const std::vector<DGN_MESH_PMCV_NODE_BAR1>& tendons = node.Bar[PMCvBar::Tendon].Bars;
    if (tendons.empty()) return 0.0;
    // Depth holds the height y that AddNodeBars stores, not a distance from the top, so the
    // smallest value is the lowest tendon.
    const auto lowest = std::min_element(tendons.begin(), tendons.end(),
                                         [](const auto& a, const auto& b) { return a.Depth < b.Depth; });
    return GetUltimateStrainComp() * Divide(section.Ymax - lowest->Depth - node.Xn, node.Xn);
}

// Only forces and moments are converted. Phi, Xn, strains, stresses and areas stay as they are,
// and a second call would divide again.
void CKeldraMeshPMCv::ConvertPMCvNode(DGN_MESH_PMCV_NODE& node, const double& force, const double& moment)
{
    node.Total.Divide(force, moment);
    node.Con.Pmm.Divide(force, moment);
    for (DGN_MESH_PMCV_NODE_CON& group : node.Cmp.Group) group.Pmm.Divide(force, moment);
    for (DGN_MESH_PMCV_NODE_BAR& group : node.Bar) {
        for (DGN_MESH_PMCV_NODE_PMM& pmm : group.Pmm) pmm.Divide(force, moment);
        for (DGN_MESH_PMCV_NODE_BAR1& bar : group.Bars) {
            // A bar keeps its force and moments in separate fields, so they pass through a
            // temporary record to be divided like the sums. The 0.0 is the resultant, which a bar
            // doesn't have.
            DGN_MESH_PMCV_NODE_PMM pmm{bar.Force, 0.0, bar.Mx, bar.My};
            pmm.Divide(force, moment);
            bar.Force = pmm.P;
            bar.Mx = pmm.Mx;
            bar.My = pmm.My;
        }
    }
}

// --- Concrete ------------------------------------------------------------------------------------

void CKeldraMeshPMCv::SetConcLaws(const NAXIS& axis, bool full)
{
    const std::vector<DGN_MESH_PMCV_MESH_ELEM>& cells = m_result->Mesh.Elems;
    m_space->Laws.clear();
    // One law is pushed for each entry, even one without stress, because the group numbers of the
    // cells are used as indices into Laws. Skipping an entry would shift all later groups.
    for (uint32_t first : m_space->FirstCells) {
        PMCvConcLaw law;  // without stress
        if (axis.Type == PMCvNodeComp)
            law = m_stressStrain->GetConcLawForAxisKind1(
                {&cells[first], GetAlpha1(full), GetEta(full), m_table->dValue[PMDgnValue::ConcreteFactor]});
        else if (IsBentState(axis))
            law = m_stressStrain->GetConcLaw(*m_table, cells[first], axis.C);
        m_space->Laws.push_back(law);
    }
}

// Concrete in the places of the compressed bars.
bool CKeldraMeshPMCv::CalcPMCvNodeCBAR(DGN_MESH_PMCV_NODE_CMP& displaced, const RSEC& section,
                                       const NAXIS& axis, bool /*full*/)
{
    displaced = DGN_MESH_PMCV_NODE_CMP();
    // With the option off the record stays zero, and the deduction in CalcPMCvNode changes
    // nothing.
    if (!m_input->Option.Flags[axis.First ? 3 : 2]) return true;

    // The limit is the height of the lower edge of the compressed zone. With Ymax = 300, C = 200
    // and Beta1 = 0.8 it is 300 - 160 = 140, so a bar at y = 100 is passed over and one at y = 200
    // counts.
    const double top = section.Ymax, limit = top - axis.C * GetBeta1();
    for (size_t i = 0; i < section.Bars.size(); ++i) {
        const DGN_MESH_PMCV_BAR& bar = section.Bars[i];
        if (bar.Kind > PMCvBar::Tendon || IsTendonElemType1(bar) || bar.Pos.y - limit < DGN_TOLERANCE)
            continue;
        // The index i is looked up in m_barCell, which was filled from m_input->Bars, so the
        // turned section must keep the bars in the order of the input. A bar outside the mesh
        // displaces nothing.
        const DGN_MESH_PMCV_MESH_ELEM* cell = GetMeshDataAtBarPos((long long)i);
        if (!cell) continue;
        const PMCvConcLaw& law = m_space->Laws[m_space->Groups[size_t(cell - m_result->Mesh.Elems.data())]];
        // The law takes the height above the neutral axis: with C = 200, a bar 50 below the top is
        // at 150. The top is at C, the axis at 0.
        const double stress = law.GetStress(axis.C - (top - bar.Pos.y));
        displaced.Group[bar.Kind].Area += bar.Area;
        AddForce(displaced.Group[bar.Kind].Pmm, stress * bar.Area, bar.Pos.x, bar.Pos.y);
    }
    return true;
}

bool CKeldraMeshPMCv::CalcPMCvNodeCCON(DGN_MESH_PMCV_NODE_CON& concrete, const RSEC& section,
                                       const NAXIS& axis, bool full)
{
    concrete = DGN_MESH_PMCV_NODE_CON();
    const double top = section.Ymax, beta1 = GetBeta1(), limit = top - axis.C * beta1;
    const std::vector<PMCvConcLaw>& laws = m_space->Laws;
    const PMCvCellLayers& layers = m_space->Layers;
    const std::vector<PMCvCellLayers::Cell>& cells = layers.GetCells();

    double area = 0.0;
    DGN_MESH_PMCV_NODE_PMM& pmm = concrete.Pmm;
    // The stress at the centroid stands for the whole part, so a curved law is only as exact as
    // the mesh is fine.
    const auto add = [&](uint32_t group, double part, double x, double y) {
        area += part;
        AddForce(pmm, part * laws[group].GetStress(axis.C - (top - y)), x, y);
    };

    // Cells before whole count in full; those from whole up to end lie around the limit and are
    // tested one by one.
    const size_t whole = layers.GetWholeEnd(limit), end = layers.GetEdgeEnd(limit);
    // A single block law has the same stress everywhere, so the ready sums of area and first
    // moments times the peak replace the loop over the whole cells. M stays 0 until CalcPMCvNode
    // sets it.
    if (laws.size() == 1 && laws[0].Model == PMCvConcreteLaw::Block) {
        const PMCvCellLayers::Sum& sum = layers.GetWholeSum(limit);
        area = sum.Area;
        pmm = {laws[0].Peak * sum.Area, 0.0, laws[0].Peak * sum.Mx, laws[0].Peak * sum.My};
    } else {
        for (size_t i = 0; i < whole; ++i) add(cells[i].Group, cells[i].Area, cells[i].X, cells[i].Y);
    }
    for (size_t i = whole; i < end; ++i) {
        const PMCvCellLayers::Cell& cell = cells[i];
        // A cell that rises above the limit by less than the tolerance is left out. One whose
        // lowest point is no more than the tolerance below it counts whole, with its own centroid.
        // Only those between are cut by GetCompZone, which then replaces x, y and part.
        if (cell.Ymax - limit < DGN_TOLERANCE) continue;
        double x = cell.X, y = cell.Y, part = cell.Area;
        if (cell.Ymin - limit > -DGN_TOLERANCE ||
            GetCompZone(section.Mesh.Elems[cell.Index], limit, section, x, y, part))
            add(cell.Group, part, x, y);
    }

    concrete.Beta1 = beta1;
    concrete.Intensity = m_stressStrain->GetPeakStressFactor(GetAlpha1(full), GetEta(full),
                                                             m_table->dValue[PMDgnValue::ConcreteFactor]);
    concrete.StrainCu = m_table->dValue[PMDgnValue::UltimateStrain];
    concrete.Depth = beta1 * axis.C;
    concrete.Area = area;
    // Rounding residue, as from a symmetric section, is cleared here. The resultant follows in
    // CalcPMCvNode, after the deduction.
    if (IsZeroTol(pmm.Mx, DGN_TOLERANCE)) pmm.Mx = 0.0;
    if (IsZeroTol(pmm.My, DGN_TOLERANCE)) pmm.My = 0.0;
    return true;
}

// Every edge adds the area between itself and the line at the height; edges below the line add nothing.
bool CKeldraMeshPMCv::GetCompZone(const DGN_MESH_PMCV_MESH_ELEM& cell, const double& height,
                                  const RSEC& section, double& x, double& y, double& area)
{
    if (cell.Nodes.size() < 3) return false;
    const dgn::def::TPOINT2D* nodes = section.Mesh.Nodes.data();
    double twiceArea = 0.0, sx = 0.0, sy = 0.0;  // the first moments six times
    // The loop starts with the edge from the last node to the first, which closes the outline.
    double nextX = nodes[cell.Nodes.back()].x, nextH = nodes[cell.Nodes.back()].y - height;
    for (int32_t id : cell.Nodes) {
        // Cutting below changes these copies only; nextX and nextH keep the real node for the next
        // edge.
        double x1 = nextX, h1 = nextH;
        double x2 = nextX = nodes[id].x, h2 = nextH = nodes[id].y - height;
        if (h1 <= 0.0 && h2 <= 0.0) continue;
        if (h1 < 0.0) {
            // The end below the line moves to the crossing. From (0, -1) to (4, 3) x1 becomes 0 +
            // 4 * -1 / -4 = 1. The divisor can't be zero, as one end is below the line and the
            // other above.
            x1 += (x2 - x1) * h1 / (h1 - h2);
            h1 = 0.0;
        } else if (h2 < 0.0) {
            x2 += (x1 - x2) * h2 / (h2 - h1);
            h2 = 0.0;
        }
        // Vertical edges add nothing. The sign follows the direction of the outline. For a square
        // from (0, 0) to (2, 2) with the line at 0, run counterclockwise, only the top edge
        // counts: dx = 2, twiceArea = 8, sx = 24 and sy = 24, which gives the centroid (1, 1) and
        // the area 4.
        const double dx = x1 - x2;
        twiceArea += dx * (h1 + h2);
        sx += dx * (x1 * (2.0 * h1 + h2) + x2 * (h1 + 2.0 * h2));
        sy += dx * (h1 * h1 + h1 * h2 + h2 * h2);
    }
    // Nothing lies above the line, and x, y and area keep the caller's values.
    if (twiceArea == 0.0) return false;
    // The sign of the direction cancels in both quotients; only the area needs the absolute value.
    x = sx / (3.0 * twiceArea);
    y = height + sy / (3.0 * twiceArea);
    area = std::fabs(twiceArea) / 2.0;
    return true;
}

void CKeldraMeshPMCv::GetMeshIncludeBAR()
{
    // All bars start as not found, and stay so when neither deduction option is set, which spares
    // the search. The mesh must be complete before this runs.
    m_barCell.assign(m_input->Bars.size(), int64_t(CPMCvBarMeshIndex::NotFound));
    if (m_barCell.empty() || !(m_input->Option.Flags[PMCvFlag::DeductConcrete] ||
                               m_input->Option.Flags[PMCvFlag::DeductConcreteAtPureCompression]))
        return;
    const CPMCvBarMeshIndex index(m_result->Mesh, m_barCell.size());
    for (size_t i = 0; i < m_barCell.size(); ++i) m_barCell[i] = int64_t(index.Find(m_input->Bars[i].Pos));
}

// A bar number out of range, or a stored cell outside the element list, gives null. The pointer
// leads into m_result->Mesh.Elems, and CalcPMCvNodeCBAR works out the cell's number from it, so it
// must not be a copy.
const DGN_MESH_PMCV_MESH_ELEM* CKeldraMeshPMCv::GetMeshDataAtBarPos(long long bar) const
{
    if (bar < 0 || size_t(bar) >= m_barCell.size()) return nullptr;
    const size_t cell = size_t(m_barCell[size_t(bar)]);
    return cell < m_result->Mesh.Elems.size() ? &m_result->Mesh.Elems[cell] : nullptr;
}

// --- Reinforcing bars, fibres and tendons --------------------------------------------------------

bool CKeldraMeshPMCv::CalcPMCvNodeTBAR(DGN_MESH_PMCV_NODE_TNS& bars, const RSEC& section, const NAXIS& axis,
                                       bool full)
{
    const double cap =
        full ? m_table->dValue[PMDgnValue::BarStrengthCap] : std::numeric_limits<double>::max();
    // std::min(bar.Fy, NaN) would return bar.Fy and silently drop the cap, so the node fails
    // instead.
    if (std::isnan(cap)) return false;
    return AddNodeBars(bars, section, axis, {PMCvBar::Rebar, PMCvBar::SteelFibre}, cap);
}

bool CKeldraMeshPMCv::CalcPMCvNodeTNDN(DGN_MESH_PMCV_NODE_TNS& bars, const RSEC& section, const NAXIS& axis,
                                       bool /*full*/)
{
    return AddNodeBars(bars, section, axis, {PMCvBar::Tendon, PMCvBar::Tendon},
                       std::numeric_limits<double>::max());
}

// The range of kinds includes both ends, so a pair of equal kinds selects just that one. Results
// are appended to the groups; calling twice for the same kinds would double them.
bool CKeldraMeshPMCv::AddNodeBars(DGN_MESH_PMCV_NODE_TNS& bars, const RSEC& section, const NAXIS& axis,
                                  std::pair<uint32_t, uint32_t> kinds, double cap)
{
    size_t count[3] = {};
    for (const DGN_MESH_PMCV_BAR& bar : section.Bars)
        if (bar.Kind < PMCvBar::Count) ++count[bar.Kind];
    for (uint32_t kind = kinds.first; kind <= kinds.second; ++kind)
        bars.Group[kind].Bars.reserve(count[kind]);

    const double strainCu = GetUltimateStrainComp(), ec = m_input->Conc.Value[PMCvMatl::Ec];
    for (const DGN_MESH_PMCV_BAR& bar : section.Bars) {
        if (bar.Kind < kinds.first || bar.Kind > kinds.second || IsTendonElemType1(bar)) continue;
        const double fy = std::min(bar.Fy, cap);
        // An axis type that none of the branches handles leaves both at zero; the bar is still
        // recorded, with no force.
        double strain = 0.0, stress = 0.0;
        if (axis.Type == PMCvNodeComp) {
            const DGN_MESH_PMCV_STRS_ARG_BAR_P0 arg{
                &bar, strainCu, m_table->dValue[PMDgnValue::BarStrainAtPureCompression], fy, ec};
            const bool tendon = bar.Kind == PMCvBar::Tendon;
            strain = tendon ? m_stressStrain->GetTendonStrainForAxisKind1(arg)
                            : m_stressStrain->GetTBarStrainForAxisKind1(arg);
            stress = tendon ? m_stressStrain->GetTendonStressForAxisKind1(arg)
                            : m_stressStrain->GetTBarStressForAxisKind1(arg);
        } else if (axis.Type == PMCvNodeTens) {
            const DGN_MESH_PMCV_STRS_ARG_BAR_PT arg{&bar, fy,
                                                    m_input->Code.Value[PMCvCode::BarStrainAtPureTension]};
            strain = m_stressStrain->GetTensStrainForAxisKind3(arg);
            stress = m_stressStrain->GetTensStressForAxisKind3(arg);
        } else if (IsBentState(axis)) {
            strain =
                m_stressStrain->GetTensStrain({&bar, axis.C, section.Ymax - bar.Pos.y, section.GetHeight(),
                                               ec, strainCu, m_space->TensionDepth});
            stress = m_stressStrain->GetBarStress(bar, strain);
        }
        const double force = stress * bar.Area;
        // The first field, Depth, receives the height y; GetTendonBendingStrain relies on that.
        SumPMCvNodeBar(bars.Group[bar.Kind], {bar.Pos.y, strain, stress, bar.Area, force, bar.Pos.x,
                                              bar.Pos.y, force * bar.Pos.y, force * bar.Pos.x});
    }
    for (uint32_t kind = kinds.first; kind <= kinds.second; ++kind) CalcPMCvNodeBarMN(bars.Group[kind]);
    return true;
}

void CKeldraMeshPMCv::SumPMCvNodeBar(DGN_MESH_PMCV_NODE_BAR& group, const DGN_MESH_PMCV_NODE_BAR1& bar)
{
    AddForce(group.Pmm[PMCvBarSum::All], bar.Force, bar.X, bar.Y);
    // The strain decides, not the force: above zero goes to sum 1, zero or below to sum 2.
    AddForce(group.Pmm[bar.Strain > 0.0 ? 1 : 2], bar.Force, bar.X, bar.Y);
    group.Bars.push_back(bar);
}

void CKeldraMeshPMCv::CalcPMCvNodeBarMN(DGN_MESH_PMCV_NODE_BAR& group)
{
    for (DGN_MESH_PMCV_NODE_PMM& pmm : group.Pmm) SetResultant(pmm);
}
