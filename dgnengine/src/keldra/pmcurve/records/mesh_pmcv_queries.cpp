// Questions about P-M lines, nodes, surfaces and design forces.
#include <algorithm>
#include <cmath>

#include "keldra/pmcurve/pmcv_geometry.h"
#include "keldra/pmcurve/section/pmcv_mesh_symmetric.h"

namespace {

// Zero within DGN_TOLERANCE. Member functions of the same name hide this one, which is why they
// call it as ::IsZero.
bool IsZero(double value)
{
    return IsZeroTol(value, DGN_TOLERANCE);
}

// Extent of one coordinate over the nodes that some cell uses.
double UsedWidth(const DGN_MESH_PMCV_MESH& mesh, double dgn::def::TPOINT2D::*coordinate)
{
    // The range starts reversed, so that the first node sets both ends and a range still reversed
    // at the end shows that no node was found.
    double min = std::numeric_limits<double>::max(), max = -min;
    for (const DGN_MESH_PMCV_MESH_ELEM& cell : mesh.Elems)
        for (int32_t node : cell.Nodes) {
            // Node numbers outside the list, negative ones included, are passed over rather than
            // read.
            if (node < 0 || size_t(node) >= mesh.Nodes.size()) continue;
            min = std::min(min, mesh.Nodes[size_t(node)].*coordinate);
            max = std::max(max, mesh.Nodes[size_t(node)].*coordinate);
        }
    return max < min ? 0.0 : max - min;
}

// Tells the nodes of a line that were added at given tension strains; the first ones stay where the line
// would become too short.
auto SpareNodes(const std::vector<DGN_MESH_PMCV_NODE>& nodes)
{
    const auto isAdded = [](const DGN_MESH_PMCV_NODE& node) { return node.Type == PMCvNodeStrain; };
    const DGN_MESH_PMCV_NODE* from = nodes.data() + nodes.size();
    // Walks back from the end until as many added nodes are passed as the line can spare. With a
    // minimum of 5 and 8 nodes, 3 can go: if those at 1, 2, 4 and 6 were added, the walk stops at
    // 2, and node 1 stays. A line at or below the minimum loses none.
    for (int spare = int(nodes.size()) - GetPMCvNodeMinValue(); spare > 0 && from != nodes.data();)
        if (isAdded(*--from)) --spare;
    // The test compares addresses, so it holds only for the vector it was made from, and only
    // while that vector's nodes stay in place.
    return [=](const DGN_MESH_PMCV_NODE& node) { return isAdded(node) && &node >= from; };
}

}  // namespace

double DGN_MESH_PMCV_MESH::GetWidthX() const
{
    return UsedWidth(*this, &dgn::def::TPOINT2D::x);
}

double DGN_MESH_PMCV_MESH::GetWidthY() const
{
    return UsedWidth(*this, &dgn::def::TPOINT2D::y);
}

bool DGN_MESH_PMCV_LINE::IsCompacted() const
{
    return std::any_of(std::begin(Compact.BarPos), std::end(Compact.BarPos),
                       [](const auto& p) { return !p.empty(); });
}

double DGN_MESH_PMCV_LINE::GetBalanceAngle() const
{
    // A line too short to have a balance node gives 0, as does one whose node at that place is not
    // of the balance type.
    if (int(Nodes.size()) < GetPMCvNodeMinValue()) return 0.0;
    const DGN_MESH_PMCV_NODE& node = Nodes[size_t(GetNodeBlns())];
    return node.Type == PMCvNodeBlns ? GetAngleXY(node.Total.Mx, node.Total.My) : 0.0;
}

int32_t DGN_MESH_PMCV_LINE::FindMaxMnNode() const
{
    int32_t found = -1;
    double best = 0.0;
    for (size_t i = 0; i < Nodes.size(); ++i) {
        const double moment = std::fabs(Nodes[i].Total.M);
        // A moment must beat the best so far by more than the tolerance, so the first of equal
        // peaks is kept. A line whose moments are all zero gives -1.
        if (!IsGreaterTol(moment, best, DGN_TOLERANCE)) continue;
        best = moment;
        found = int32_t(i);
    }
    return found;
}

bool DGN_MESH_PMCV_LINE::GetAxialRange(double& min, double& max, bool factored) const
{
    min = max = 0.0;
    if (Nodes.empty()) return false;
    min = std::numeric_limits<double>::max();
    max = -min;
    for (const DGN_MESH_PMCV_NODE& node : Nodes) {
        // The factor differs from node to node, so the factored range has to be searched for and
        // cannot be scaled from the unfactored one.
        const double axial = factored ? node.Phi * node.Total.P : node.Total.P;
        min = std::min(min, axial);
        max = std::max(max, axial);
    }
    return true;
}

bool GetAxialRangeOfPMCvLines(double& min, double& max, const std::vector<DGN_MESH_PMCV_LINE>& lines,
                              bool factored)
{
    // Starting from 0 keeps zero inside the range, unlike GetAxialRange for one line: a single
    // line from 100 to 500 gives 0 to 500 here. Lines without nodes report 0 and 0 and change
    // nothing.
    min = max = 0.0;
    for (const DGN_MESH_PMCV_LINE& line : lines) {
        double least = 0.0, largest = 0.0;
        line.GetAxialRange(least, largest, factored);
        min = std::min(min, least);
        max = std::max(max, largest);
    }
    return !lines.empty();
}

bool FindPMCvLineByAngle(DGN_MESH_PMCV_LINE& line, const std::vector<DGN_MESH_PMCV_LINE>& lines, double angle)
{
    // The first line within the tolerance is copied out; if there is none, the caller's line is
    // left as it was.
    for (const DGN_MESH_PMCV_LINE& other : lines)
        if (IsEqualTol(other.Angle, angle, DGN_TOLERANCE)) {
            line = other;
            return true;
        }
    return false;
}

bool FindNearestPMCvLine(DGN_MESH_PMCV_LINE& line, const std::vector<DGN_MESH_PMCV_LINE>& lines, double angle)
{
    if (lines.empty()) return false;
    size_t nearest = 0;
    double best = 360.0;
    for (size_t i = 0; i < lines.size(); ++i) {
        const double difference = std::fabs(lines[i].Angle - angle);
        // Of equally near lines the first is kept. If none is nearer than 360, the first line is
        // the answer.
        if (difference >= best) continue;
        best = difference;
        nearest = i;
    }
    line = lines[nearest];
    return true;
}

// Gives the index of the balance angle at which the interval holding the angle begins, or -1 for
// an empty list. The list has to be in ascending order. With 0, 30 and 60, an angle of 45 gives 1
// and an angle of 70 gives the last index, 2.
int FindPMCvLineIndexByAngle(double angle, const std::vector<double>& balance)
{
    const int count = int(balance.size());
    if (count < 1) return -1;
    // Exact matches go first, because an angle on a boundary belongs to two intervals: without
    // this pass 30 would be found in the interval from 0 to 30 and give 0 instead of 1.
    for (int i = 0; i < count; ++i)
        if (IsEqualTol(balance[size_t(i)], angle, DGN_TOLERANCE)) return i;
    for (int i = 0; i + 1 < count; ++i)
        if (IsNotGreaterAngle(balance[size_t(i)], angle) && IsNotLessAngle(balance[size_t(i) + 1], angle))
            return i;
    // Reached when no interval encloses the angle. An angle below the first entry ends up at index
    // 0, one beyond the last entry at the last index.
    for (int i = 1; i < count; ++i)
        if (IsNotLessAngle(balance[size_t(i)], angle)) return i - 1;
    return count - 1;
}

bool IsValidPMCvLines(const std::vector<DGN_MESH_PMCV_LINE>* lines)
{
    if (!lines || lines->size() < 2) return false;
    return std::all_of(lines->begin(), lines->end(), [](const DGN_MESH_PMCV_LINE& line) {
        // Checks the values from BalancePhi up to but not including Height, so the order of these
        // index names matters. A single zero among them rejects the whole set.
        return std::none_of(line.Value + PMCvLineValue::BalancePhi, line.Value + PMCvLineValue::Height,
                            IsZero) &&
               line.Nodes.size() >= 2 &&
               std::none_of(line.Nodes.begin(), line.Nodes.end(), [](const DGN_MESH_PMCV_NODE& node) {
                   // A node may lack axial force or moment but not both, so pure bending passes
                   // here, while IsValidPMCvNode rejects it.
                   return IsZero(node.Phi) || (IsZero(node.Total.P) && IsZero(node.Total.M));
               });
    });
}

bool IsValidPMCvLine(const DGN_MESH_PMCV_LINE& line)
{
    // Asks for the full minimum number of nodes, where IsValidPMCvLines is content with two.
    return int(line.Nodes.size()) >= GetPMCvNodeMinValue() &&
           std::all_of(line.Nodes.begin(), line.Nodes.end(), IsValidPMCvNode);
}

bool IsValidPMCvNode(const DGN_MESH_PMCV_NODE& node)
{
    return !IsZero(node.Phi) && !IsZero(node.Total.P);
}

bool IsSamePMCvNodeValues(const DGN_MESH_PMCV_NODE& a, const DGN_MESH_PMCV_NODE& b)
{
    // Only factor, strain, neutral axis depth and totals are compared; nodes that differ in type
    // or in their bars still count as the same.
    const auto same = [](double x, double y) { return IsEqualTol(x, y, DGN_TOLERANCE); };
    return same(a.Phi, b.Phi) && same(a.Aux, b.Aux) && same(a.Xn, b.Xn) && same(a.Total.P, b.Total.P) &&
           same(a.Total.M, b.Total.M) && same(a.Total.Mx, b.Total.Mx) && same(a.Total.My, b.Total.My);
}

double DGN_MESH_PMCV_NODE::GetPMAngle(bool factored) const
{
    const double factor = factored ? Phi : 1.0;
    return GetAngle2D(factor * Total.M, factor * Total.P);
}

double DGN_MESH_PMCV_NODE::GetMomentAngle(bool factored) const
{
    const double factor = factored ? Phi : 1.0;
    return GetAngleXY(factor * Total.Mx, factor * Total.My);
}

bool DGN_MESH_PMCV_NODE::IsPureAxial() const
{
    return ::IsZero(Total.Mx) && ::IsZero(Total.My);
}

double DGN_MESH_PMCV_FORC::GetMu() const
{
    return std::hypot(Mux, Muy);
}

double DGN_MESH_PMCV_FORC::GetMuSigned() const
{
    return SignedHypot(Mux, Muy);
}

double DGN_MESH_PMCV_FORC::GetAngle() const
{
    return GetAngleXY(Mux, Muy);
}

double DGN_MESH_PMCV_FORC::GetPMAngle() const
{
    // The signed moment is used, since the plain length from GetMu would lose the side of the axis
    // on which the force lies.
    return GetAngle2D(GetMuSigned(), Pu);
}

void DGN_MESH_PMCV_FORC::SetReversedMoment(const DGN_MESH_PMCV_FORC& source)
{
    *this = source;
    // A zero moment is left alone so that it does not become -0.0, which functions such as atan2
    // can take for another direction. The axial force keeps its sign.
    if (!::IsZero(Mux)) Mux = -Mux;
    if (!::IsZero(Muy)) Muy = -Muy;
}

bool DGN_MESH_PMCV_FORC::IsZero() const
{
    return ::IsZero(Pu) && IsPureAxial();
}

bool DGN_MESH_PMCV_FORC::IsPureAxial() const
{
    return ::IsZero(Mux) && ::IsZero(Muy);
}

bool DGN_MESH_PMCV_FORC::IsMuxNegligible() const
{
    // A fixed limit in the force's own moment unit, separate from DGN_TOLERANCE.
    return std::fabs(Mux) < 0.001;
}

bool DGN_MESH_PMCV_FORC::IsMomentXOnly() const
{
    return !::IsZero(Mux) && ::IsZero(Muy);
}

bool DGN_MESH_PMCV_FORC::IsMomentYOnly() const
{
    return !::IsZero(Muy) && ::IsZero(Mux);
}

bool DGN_MESH_PMCV_FORC::IsUniAxialMoment() const
{
    // Exactly one moment must differ from zero, so a purely axial force does not count as
    // uniaxial.
    return IsMomentXOnly() || IsMomentYOnly();
}

double DGN_MESH_PMCV_DSGN::GetMaxRatio() const
{
    return *std::max_element(std::begin(Ratio), std::end(Ratio));
}

int32_t DGN_MESH_PMCV_RES::GetMaxRatioIndex() const
{
    if (Dsgn.empty()) return -1;
    // Any result at all gives a valid index: if no ratio is above 0, the first is returned. Of
    // equal ratios the first wins, so 0.4, 0.9, 0.9 gives 1. The negated comparison below passes
    // over a ratio that is not a number.
    int32_t found = 0;
    double best = 0.0;
    for (size_t i = 0; i < Dsgn.size(); ++i) {
        const double ratio = Dsgn[i].GetMaxRatio();
        if (!(ratio > best)) continue;
        best = ratio;
        found = int32_t(i);
    }
    return found;
}

void DGN_MESH_PMCV_RES::SetGoverningLine()
{
    const int32_t governing = GetMaxRatioIndex();
    // With no moment at the strength point there is no direction to show, so the surface is left
    // as it is.
    if (governing < 0 || Dsgn[size_t(governing)].Node.IsPureAxial()) return;
    // The projected line has lost its place in space.
    const DGN_MESH_PMCV_LINE& line = Dsgn[size_t(governing)].Line[PMCvCheckLine::Interpolated];
    const auto next =
        std::find_if(PM3D.Lines.begin(), PM3D.Lines.end(),
                     [&](const DGN_MESH_PMCV_LINE& stored) { return stored.Angle >= line.Angle; });
    // The line takes the place of the next stored one, and their number stays the same: with lines
    // at 0, 30 and 60, a governing line at 40 replaces the one at 60. This relies on ascending
    // angles. Nothing changes if the angle is already there or lies beyond the last line.
    if (next != PM3D.Lines.end() && !IsEqualTol(next->Angle, line.Angle, DGN_TOLERANCE)) *next = line;
}

void RemovePMCvNodeAddedToCalcTensStrain(DGN_MESH_PMCV_LINE& line)
{
    // The test is built from the full list before anything is erased, as it depends on the nodes'
    // number and addresses.
    std::erase_if(line.Nodes, SpareNodes(line.Nodes));
}

void CopyWithoutPMCvNodeAdded(DGN_MESH_PMCV_LINE& target, const DGN_MESH_PMCV_LINE& source)
{
    // Gives the same nodes as a copy followed by the removal, without copying those that are
    // dropped. Target and source must be different lines, since the target's nodes are cleared
    // before the source's are read.
    target.Angle = source.Angle;
    std::copy(std::begin(source.Value), std::end(source.Value), target.Value);
    target.Compact = source.Compact;
    target.Nodes.clear();
    target.Nodes.reserve(source.Nodes.size());
    std::remove_copy_if(source.Nodes.begin(), source.Nodes.end(), std::back_inserter(target.Nodes),
                        SpareNodes(source.Nodes));
}

bool IsUniAxialShapeKindForForce(uint32_t kind, const DGN_MESH_PMCV_FORC& force)
{
    return kind == PMCvShape::Rectangle && force.IsUniAxialMoment();
}

// The neutral axis stays parallel to the moment's axis only when the bars mirror across the plane of bending.
static bool AreForcesInPlaneOfSymmetry(const DGN_MESH_PMCV_INP& input,
                                       const std::vector<DGN_MESH_PMCV_FORC>& forces)
{
    const auto any = [&](bool (DGN_MESH_PMCV_FORC::*test)() const) {
        return std::any_of(forces.begin(), forces.end(), [&](const auto& force) { return (force.*test)(); });
    };
    const CPMCvMeshSymmetric symmetric;
    // Each force must bend the rectangle about one axis only. Moments about X then need bars that
    // mirror across Y, and moments about Y bars that mirror across X; a list with both kinds needs
    // both. An empty list meets all these conditions.
    return std::all_of(
               forces.begin(), forces.end(),
               [&](const auto& force) { return IsUniAxialShapeKindForForce(input.Sect.Kind, force); }) &&
           (!any(&DGN_MESH_PMCV_FORC::IsMomentXOnly) || symmetric.IsEveryBarSymmetricAboutY(input.Bars)) &&
           (!any(&DGN_MESH_PMCV_FORC::IsMomentYOnly) || symmetric.IsEveryBarSymmetricAboutX(input.Bars));
}

bool DGN_MESH_PMCV_INP::IsUniAxialShape() const
{
    // The shape is tested here as well, because with no forces the helper never looks at it and
    // would accept any section.
    return Sect.Kind == PMCvShape::Rectangle && AreForcesInPlaneOfSymmetry(*this, Forces);
}

bool DGN_MESH_PMCV_INP::IsUniAxialShapeForForce(const DGN_MESH_PMCV_FORC& force) const
{
    // With exactly one force the helper does test the shape, so no separate check is needed.
    return AreForcesInPlaneOfSymmetry(*this, {force});
}

bool DGN_MESH_PMCV_INP::IsUniAxialMesh() const
{
    return IsUniAxialMeshForForces(Forces);
}

bool DGN_MESH_PMCV_INP::IsUniAxialMeshForForce(const DGN_MESH_PMCV_FORC& force) const
{
    return IsUniAxialMeshForForces({force});
}

bool DGN_MESH_PMCV_INP::IsUniAxialMeshForForces(const std::vector<DGN_MESH_PMCV_FORC>& forces) const
{
    if (Sect.Kind != PMCvShape::UserMesh) return false;
    const CPMCvMeshSymmetric symmetric;
    // Both the mesh as a whole and the single bars must mirror before the axis counts as one of
    // symmetry.
    const bool aboutY =
        symmetric.IsSymmetricAboutY(Sect.Mesh, Bars) && symmetric.IsEveryBarSymmetricAboutY(Bars);
    const bool aboutX =
        symmetric.IsSymmetricAboutX(Sect.Mesh, Bars) && symmetric.IsEveryBarSymmetricAboutX(Bars);
    // Rejected before the forces are looked at, since an empty list would pass the test below even
    // for a mesh without symmetry.
    if (!aboutX && !aboutY) return false;
    return std::all_of(forces.begin(), forces.end(), [&](const DGN_MESH_PMCV_FORC& force) {
        // Each force needs the symmetry that suits its own moment, so a list with moments about
        // both axes passes only if the mesh mirrors across both. A purely axial force fails.
        return (aboutY && force.IsMomentXOnly()) || (aboutX && force.IsMomentYOnly());
    });
}
