/*
 * Holds the logic of the records that a P-M curve run passes round: it tests sections and bars,
 * measures outline sides, drops duplicates, scales forces and copies results. The dimension checks
 * share one tolerance test, so a value counts as given from DGN_TOLERANCE upward. Strength factors
 * act on a whole node through one helper, which keeps its total, concrete, bar groups and single
 * bars in step. Factoring changes the stored numbers in place, so the order and number of those
 * calls matter.
 */
#include "keldra/mesh_pmcv_records.h"

#include <algorithm>
#include <cmath>

#include "keldra/keldra_tolerance.h"

using dgn::def::TPOINT2D;

namespace {

// Keeps the first of equal items, in order.
template <class T>
void KeepFirstOfEqual(std::vector<T>& items)
{
    // Items before `kept` are the distinct ones found so far, and the search looks no further than
    // that. A, B, A, C becomes A, B, C. The time grows with the square of the count.
    auto kept = items.begin();
    for (auto item = items.begin(); item != items.end(); ++item) {
        if (std::find(items.begin(), kept, *item) != kept) continue;
        // An item that is already in place is left alone, since moving it onto itself could empty
        // it.
        if (kept != item) *kept = std::move(*item);
        ++kept;
    }
    items.erase(kept, items.end());
}

bool Given(std::initializer_list<double> dimensions)
{
    // A NaN fails this comparison and so counts as not given.
    return std::all_of(dimensions.begin(), dimensions.end(), [](double d) { return d >= DGN_TOLERANCE; });
}

uint32_t GetMomentKinds(const DGN_MESH_PMCV_INP& input)
{
    if (input.Sect.Kind != PMCvShape::UserMesh || input.IsBiaxialForced()) return PMCvMoments::NotAsked;
    uint32_t kinds = PMCvMoments::NotAsked;
    for (const DGN_MESH_PMCV_FORC& force : input.Forces) {
        // One force that is not uniaxial settles the answer for the whole list. Otherwise the
        // kinds add up as bits, so a list with moments about X and about Y gives both, and an
        // empty list stays NotAsked.
        if (!force.IsUniAxialMoment()) return PMCvMoments::Other;
        kinds |= force.IsMomentXOnly() ? PMCvMoments::AboutX : PMCvMoments::AboutY;
    }
    return kinds;
}

// Applies an operation to every P-M-M group of a node.
template <class F>
void ForEachPmm(DGN_MESH_PMCV_NODE& node, F&& apply)
{
    apply(node.Total);
    apply(node.Con.Pmm);
    for (auto& group : node.Cmp.Group) apply(group.Pmm);
    for (auto& bars : node.Bar)
        for (auto& pmm : bars.Pmm) apply(pmm);
}

}  // namespace

double DGN_MESH_PMCV_POLY::GetLength(int64_t i, int64_t j) const
{
    // The signed count lets negative indexes be compared and refused. A bad index gives length 0
    // instead of an error, which GetMinSize relies on for loops of fewer than two points.
    const int64_t count = int64_t(Points.size());
    if (i < 0 || j < 0 || i >= count || j >= count) return 0.0;
    return std::hypot(Points[size_t(i)].x - Points[size_t(j)].x, Points[size_t(i)].y - Points[size_t(j)].y);
}

double DGN_MESH_PMCV_POLY::GetMaxSize() const
{
    double size = 0.0;
    // Sides run between neighbouring points, so the closing side is measured when the last point
    // repeats the first.
    for (int64_t i = 1; i < int64_t(Points.size()); ++i) size = std::max(size, GetLength(i - 1, i));
    return size;
}

double DGN_MESH_PMCV_POLY::GetMinSize() const
{
    double size = GetLength(0, 1);
    for (int64_t i = 2; i < int64_t(Points.size()); ++i) size = std::min(size, GetLength(i - 1, i));
    return size;
}

bool DGN_MESH_PMCV_POLY::IsClosed() const
{
    return Points.size() >= 3 && Points.front() == Points.back();
}

bool DGN_MESH_PMCV_POLY::IsValid() const
{
    // Works on a copy, so the points stay as they are. A closed triangle holds four points and
    // passes with three distinct ones; A, B, A leaves two and fails.
    DGN_MESH_PMCV_POLY loop = *this;
    loop.RemoveDuplicated();
    return loop.Points.size() >= 3;
}

void DGN_MESH_PMCV_POLY::RemoveDuplicated()
{
    // This also takes away the repeated last point of a closed loop, so IsClosed is false
    // afterwards.
    KeepFirstOfEqual(Points);
}

void DGN_MESH_PMCV_REGN::RemoveDuplicated()
{
    for (auto& loop : Outer) loop.RemoveDuplicated();
    for (auto& loop : Inner) loop.RemoveDuplicated();
}

double DGN_MESH_PMCV_REGN::GetMaxSize() const
{
    double size = 0.0;
    for (const auto& loop : Outer) size = std::max(size, loop.GetMaxSize());
    return size;
}

double DGN_MESH_PMCV_REGN::GetMinSize() const
{
    // Front() needs at least one loop. Openings have no part in either region size.
    if (Outer.empty()) return 0.0;
    double size = Outer.front().GetMinSize();
    for (const auto& loop : Outer) size = std::min(size, loop.GetMinSize());
    return size;
}

bool DGN_MESH_PMCV_MESH::IsValid() const
{
    return Nodes.size() >= 3 && !Elems.empty();
}

bool DGN_MESH_PMCV_SECT::IsValid() const
{
    // Dimensions are tested singly, not against one another; whether a wall fits into its pipe is
    // not decided here.
    switch (Kind) {
        case PMCvShape::Rectangle: return Given({Rect.B, Rect.H});
        case PMCvShape::Circle: return Given({Circle.D});
        case PMCvShape::Pipe: return Given({Pipe.D, Pipe.T});
        case PMCvShape::Box: return Given({Box.B, Box.H, Box.Tw, Box.TfTop, Box.TfBot});
        case PMCvShape::Octagon: return Given({Octagon.B, Octagon.H, Octagon.Cx, Octagon.Cy});
        case PMCvShape::HollowOctagon:
            return Given(
                {HollowOctagon.B, HollowOctagon.H, HollowOctagon.Cx, HollowOctagon.Cy, HollowOctagon.T});
        case PMCvShape::HollowTrack: return Given({HollowTrack.L, HollowTrack.W, HollowTrack.T});
        case PMCvShape::Track: return Given({Track.L, Track.W});
        case PMCvShape::HalfTrack: return Given({HalfTrack.L, HalfTrack.W});
        case PMCvShape::General:
            // Openings are not looked at. A section without regions passes, because all_of is true
            // for an empty range; MakeMeshRegions turns that case down.
            return std::all_of(Regions.begin(), Regions.end(), [](const auto& region) {
                return std::all_of(region.Outer.begin(), region.Outer.end(),
                                   [](const auto& p) { return p.IsValid(); });
            });
        case PMCvShape::UserMesh: return Mesh.IsValid();
        default: return false;
    }
}

bool DGN_MESH_PMCV_SECT::IsShapeValid() const
{
    // Depends on the order of PMCvShape: kinds up to General pass without a look at their
    // dimensions, so a new kind must be placed with care.
    return Kind <= PMCvShape::General || (Kind == PMCvShape::UserMesh && Mesh.IsValid());
}

bool DGN_MESH_PMCV_BAR::IsValidList(const std::vector<DGN_MESH_PMCV_BAR>& bars)
{
    // An empty list is not valid. Tendons must also have TendonVal and Fpe, which other bars may
    // leave at 0.
    return !bars.empty() && std::all_of(bars.begin(), bars.end(), [](const DGN_MESH_PMCV_BAR& bar) {
        return Given({bar.Dia, bar.Area, bar.Fy, bar.Es}) &&
               (bar.Kind != PMCvBar::Tendon || Given({bar.TendonVal, bar.Tendon.Fpe}));
    });
}

void DGN_MESH_PMCV_BAR::RemoveDuplicated(std::vector<DGN_MESH_PMCV_BAR>& bars)
{
    KeepFirstOfEqual(bars);
}

// The two derived values are worked out once, from the parameter and not from the members, so they
// don't depend on the order in which the members are declared.
TDgnEngineMeshedPMInp::TDgnEngineMeshedPMInp(const DGN_MESH_PMCV_INP& input)
    : Sect(input.Sect),
      Bars(input.Bars),
      Conc(input.Conc),
      Code(input.Code),
      Unit(input.Unit),
      Option(input.Option),
      Input(input),
      Uniaxial(!input.IsBiaxialForced() && input.IsUniAxialShape()),
      MomentKinds(GetMomentKinds(input))
{
}

void DGN_MESH_PMCV_NODE_PMM::Multiply(double factor)
{
    P *= factor;
    M *= factor;
    Mx *= factor;
    My *= factor;
}

void DGN_MESH_PMCV_NODE_PMM::Divide(double factor)
{
    Divide(factor, factor);
}

void DGN_MESH_PMCV_NODE_PMM::Divide(double force, double moment)
{
    // A zero in either divisor leaves the four values untouched, so forces and moments are not
    // converted by halves.
    if (force == 0.0 || moment == 0.0) return;
    P /= force;
    M /= moment;
    Mx /= moment;
    My /= moment;
}

void DGN_MESH_PMCV_NODE_PMM::MultiplyUnit(const DGN_MESH_PMCV_UNIT& unit)
{
    P *= unit.Force;
    M *= unit.Moment;
    Mx *= unit.Moment;
    My *= unit.Moment;
}

void DGN_MESH_PMCV_NODE_PMM::DivideUnit(const DGN_MESH_PMCV_UNIT& unit)
{
    Divide(unit.Force, unit.Moment);
}

double DGN_MESH_PMCV_NODE_CMP::GetPn() const
{
    // Sums the three reinforcement groups; the concrete share is kept apart in the node's Con.
    return Group[PMCvBar::Rebar].Pmm.P + Group[PMCvBar::SteelFibre].Pmm.P + Group[PMCvBar::Tendon].Pmm.P;
}

double DGN_MESH_PMCV_NODE_CMP::GetMx() const
{
    return Group[PMCvBar::Rebar].Pmm.Mx + Group[PMCvBar::SteelFibre].Pmm.Mx + Group[PMCvBar::Tendon].Pmm.Mx;
}

double DGN_MESH_PMCV_NODE_CMP::GetMy() const
{
    return Group[PMCvBar::Rebar].Pmm.My + Group[PMCvBar::SteelFibre].Pmm.My + Group[PMCvBar::Tendon].Pmm.My;
}

void DGN_MESH_PMCV_NODE::ApplyFactor()
{
    // IsNominal is set but not consulted, so a second call would scale again: with Phi 0.65, a P
    // of 1000 becomes 650 and then 422.5. Callers must pair this with RemoveFactor.
    ForEachPmm(*this, [this](DGN_MESH_PMCV_NODE_PMM& pmm) { pmm.Multiply(Phi); });
    IsNominal = false;
}

void DGN_MESH_PMCV_NODE::RemoveFactor()
{
    ForEachPmm(*this, [this](DGN_MESH_PMCV_NODE_PMM& pmm) { pmm.Divide(Phi); });
    IsNominal = true;
}

bool DGN_MESH_PMCV_LINE::Check() const
{
    int count[4] = {};
    for (const auto& node : Nodes)
        if (node.Type <= PMCvNodeTens) ++count[node.Type];
    return count[PMCvNodeComp] == 1 && count[PMCvNodeBlns] == 1 && count[PMCvNodeTens] == 1;
}

int32_t DGN_MESH_PMCV_LINE::GetNodeByType(PMCvNodeType type) const
{
    const int32_t count = int32_t(Nodes.size());
    for (int32_t i = 0; i < count; ++i)
        if (Nodes[size_t(i)].Type == type) return i;
    // Without a marked node the position stands in: of five nodes, 2 for PMCvNodeBlns, 4 for
    // PMCvNodeTens and 0 otherwise. An empty line also gives 0, so callers must check for nodes
    // before they index.
    if (type == PMCvNodeBlns) return count / 2;
    return type == PMCvNodeTens ? std::max(count - 1, 0) : 0;
}

void DGN_MESH_PMCV_FSUM::CalcTotalForce(DGN_MESH_PMCV_FDST& a, DGN_MESH_PMCV_FDST& b) const
{
    // Both results are reset first because the loops below add to them.
    a = b = DGN_MESH_PMCV_FDST();
    const auto centre = [](double moment, double force) {
        return SafeDivideTol(moment, force, DGN_TOLERANCE);
    };
    double moment = 0.0;
    for (int i : {PMCvForceGroup::Concrete, PMCvForceGroup::Rebars, PMCvForceGroup::SteelFibres}) {
        a.CompForce += Group[i].CompForce;
        moment += Group[i].CompForce * Group[i].CompCentre;
    }
    // The centre is the force-weighted mean: 600 at 0.2 and 200 at 0.1 give a moment of 140 over
    // 800, so 0.175.
    a.CompCentre = centre(moment, a.CompForce);
    a.TensForce = Group[PMCvForceGroup::TendonsAboveAxis].TensForce;
    // The product is divided by the same force again so that a tiny force gets the same treatment
    // as in the other centres.
    a.TensCentre = centre(a.TensForce * Group[PMCvForceGroup::TendonsAboveAxis].TensCentre, a.TensForce);
    moment = 0.0;
    for (int i : {PMCvForceGroup::Rebars, PMCvForceGroup::SteelFibres, PMCvForceGroup::TendonsBelowAxis}) {
        b.TensForce += Group[i].TensForce;
        moment += Group[i].TensForce * Group[i].TensCentre;
    }
    b.TensCentre = centre(moment, b.TensForce);
}

void DGN_MESH_PMCV_RES::GetData(const DGN_MESH_PMCV_RES& source, bool withLineNodes, bool withCurveNodes)
{
    Mesh = source.Mesh;
    Prop = source.Prop;
    PM3D = source.PM3D;
    Status = source.Status;
    // Designs are appended, while the fields above are replaced. Fixing the count and reserving
    // first keeps `from` valid and the loop finite even if the source is this very object.
    const size_t count = source.Dsgn.size();
    Dsgn.reserve(Dsgn.size() + count);
    for (size_t i = 0; i < count; ++i) {
        const DGN_MESH_PMCV_DSGN& from = source.Dsgn[i];
        DGN_MESH_PMCV_DSGN to;
        for (int k = 0; k < 3; ++k) {
            to.Curve[k].Value = from.Curve[k].Value;
            if (withCurveNodes) to.Curve[k].Nodes = from.Curve[k].Nodes;
            to.Value[k] = from.Value[k];
        }
        for (int k = 0; k < 2; ++k) {
            to.Line[k].Angle = from.Line[k].Angle;
            std::copy(std::begin(from.Line[k].Value), std::end(from.Line[k].Value), to.Line[k].Value);
            // Compact goes with the line nodes; without them both stay as a new record has them,
            // while angle and values are still copied.
            if (!withLineNodes) continue;
            to.Line[k].Nodes = from.Line[k].Nodes;
            to.Line[k].Compact = from.Line[k].Compact;
        }
        to.Forc = from.Forc;
        std::copy(std::begin(from.Ratio), std::end(from.Ratio), to.Ratio);
        to.Sum = from.Sum;
        Dsgn.push_back(std::move(to));
    }
}
