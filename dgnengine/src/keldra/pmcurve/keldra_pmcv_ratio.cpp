// The check of design forces one by one.
#include "keldra/keldra_pmcv_ratio.h"

#include <algorithm>
#include <cmath>

#include "keldra/pmcurve/keldra_pmcv_stress_strain.h"
#include "keldra/pmcurve/pmcv_geometry.h"
#include "keldra/pmcurve/pmcv_ratio_run.h"

namespace {

// Size to which the largest axial force and the largest moment of the surface are scaled, so that
// absolute tolerances act alike whatever the units.
constexpr double kScaledSize = 1000.0;

// Gives the factor that brings the largest value to the common size: 25000 gives 0.04. Zero,
// infinity and NaN give 1, which leaves values unscaled instead of dividing by them.
double ScaleOf(double largest)
{
    return largest > 0.0 && std::isfinite(largest) ? kScaledSize / largest : 1.0;
}

// A group with strains but no bars is still compacted. Bar forces cannot be summed from it, so
// CalcRatio leaves out that sum.
bool HasAllBars(const DGN_MESH_PMCV_NODE& node)
{
    return std::none_of(std::begin(node.Bar), std::end(node.Bar),
                        [](const auto& group) { return group.Bars.empty() && !group.Strains.empty(); });
}

}  // namespace

CKeldraPMCvRatioBase::~CKeldraPMCvRatioBase() = default;
CKeldraPMCvRatio::~CKeldraPMCvRatio() = default;

// Returns 51 when all forces are done and stops at the first other status. The results before that
// force are then complete, and those after it still have their defaults. An empty force list
// returns before the results are touched. The node count is checked on the first line only.
uint32_t CKeldraPMCvRatio::CALC_RATIO(const std::vector<DGN_MESH_PMCV_FORC>& forces, const double& maxFactor,
                                      const DGN_MESH_PMCV_3DPM& surface,
                                      std::vector<DGN_MESH_PMCV_DSGN>& results)
{
    if (forces.empty()) return 51;
    results.assign(forces.size(), DGN_MESH_PMCV_DSGN());
    if (surface.Lines.empty() || int(surface.Lines.front().Nodes.size()) < GetPMCvNodeMinValue()) return 53;
    // One run serves all forces, so the surface is read and scaled once.
    PMCvRatioRun run(m_input, m_phi, maxFactor, surface);
    for (size_t i = 0; i < forces.size(); ++i)
        if (const uint32_t status = run.CalcRatio(results[i], forces[i]); status != 51) return status;
    return 51;
}

// The leading :: picks the free function; without it the method would call itself.
void CKeldraPMCvRatio::RemovePMCvNodeAddedToCalcTensStrain(DGN_MESH_PMCV_LINE& line)
{
    ::RemovePMCvNodeAddedToCalcTensStrain(line);
}

// Collects what all forces share: options, unit, concrete stress and the surface as scaled points.
// Points, BalanceAngles and FirstOfAngle run parallel to Lines and must keep its order.
PMCvRatioRun::PMCvRatioRun(const DGN_MESH_PMCV_INP* input, const DGN_MESH_PMCV_PHI_CALC& phi,
                           double maxFactor, const DGN_MESH_PMCV_3DPM& surface)
    : IsWriteFile(IsWriteFileMeshedPM()), Phi(phi), MaxFactor(maxFactor), Lines(surface.Lines)
{
    // Without input the members keep their defaults, and CalcConcArea has no stress to work with.
    if (input) {
        BalanceType = input->Option.RatioType;
        IsCompletedToAxis = input->Option.Flags[4];
        HasMMCurves = input->Option.Flags[5];
        IsCapByMMCurve = input->Option.Flags[6];
        // Unit moments about one axis at a time test whether the section can be treated as
        // uniaxial. Kind 10 asks the mesh, and lower kinds ask the shape unless the flag forbids
        // it; higher kinds skip the test.
        if (input->Sect.Kind == 10) {
            IsUniAxialX = input->IsUniAxialMeshForForce({0.0, 1.0, 0.0});
            IsUniAxialY = input->IsUniAxialMeshForForce({0.0, 0.0, 1.0});
        } else if (input->Sect.Kind < 10 && !input->Option.Flags[7]) {
            IsUniAxialX = input->IsUniAxialShapeForForce({0.0, 1.0, 0.0});
            IsUniAxialY = input->IsUniAxialShapeForForce({0.0, 0.0, 1.0});
        }
        // A unit with a zero factor is not taken over; the default stays.
        if (!IsZeroTol(input->Unit.Force, DGN_TOLERANCE) && !IsZeroTol(input->Unit.Moment, DGN_TOLERANCE))
            Unit = input->Unit;
        const double(&code)[15] = input->Code.Value;
        ConcStress =
            CKeldraPMCvStressStrain().GetPeakStress(input->Conc.Value[0], code[3], code[5], code[13]);
    }

    // The nodes are large records, and a repeated request spends its time reading them: once is enough.
    double moment = 0.0;
    Points.reserve(Lines.size());
    for (const DGN_MESH_PMCV_LINE& line : Lines) {
        std::vector<PMCvPoint>& points = Points.emplace_back();
        points.reserve(line.Nodes.size());
        for (const DGN_MESH_PMCV_NODE& node : line.Nodes) {
            const PMCvPoint& point = points.emplace_back(GetPoint(node));  // not scaled yet
            MinAxial = std::min(MinAxial, point.z);
            MaxAxial = std::max(MaxAxial, point.z);
            moment = std::max(moment, CalcLength2D(point.x, point.y));
        }
        BalanceAngles.push_back(line.GetBalanceAngle());
        // Lines with equal angles all refer to the first of them: angles 0, 90, 0 give the indices
        // 0, 1, 0. The search always ends at the line itself at the latest.
        const auto same = std::find_if(Lines.begin(), Lines.end(), [&](const DGN_MESH_PMCV_LINE& other) {
            return IsEqualTol(other.Angle, line.Angle, DGN_TOLERANCE);
        });
        FirstOfAngle.push_back(int(same - Lines.begin()));
    }
    // The scales are set only after the loop because GetPoint multiplies by them; set earlier,
    // they would be applied twice. The larger side counts: axial limits of 5000 and -8000 give
    // 1000 / 8000 = 0.125.
    ForceScale = ScaleOf(std::max(MaxAxial, -MinAxial));
    MomentScale = ScaleOf(moment);
    for (std::vector<PMCvPoint>& points : Points)
        for (PMCvPoint& point : points)
            point = {MomentScale * point.x, MomentScale * point.y, ForceScale * point.z};
}

// Puts a force into the same scale as the points. Both moments share one factor, so the direction
// of the moment does not change.
DGN_MESH_PMCV_FORC PMCvRatioRun::GetLoad(const DGN_MESH_PMCV_FORC& force) const
{
    return {force.Pu * ForceScale, force.Mux * MomentScale, force.Muy * MomentScale};
}

// A nominal node still needs its strength factor; the values of any other node are used as they
// are. Points are thus comparable with design forces.
PMCvPoint PMCvRatioRun::GetPoint(const DGN_MESH_PMCV_NODE& node) const
{
    const double factor = node.IsNominal ? node.Phi : 1.0;
    return {factor * MomentScale * node.Total.Mx, factor * MomentScale * node.Total.My,
            factor * ForceScale * node.Total.P};
}

bool PMCvRatioRun::IsUniAxial(const DGN_MESH_PMCV_FORC& load) const
{
    return (IsUniAxialX && load.IsMomentXOnly()) || (IsUniAxialY && load.IsMomentYOnly());
}

// Finds the strength, then derives ratios, curves, areas and sums from it. The order matters,
// since later steps read and change the same node and line. Any status other than 51 leaves the
// result partly filled.
uint32_t PMCvRatioRun::CalcRatio(DGN_MESH_PMCV_DSGN& result, const DGN_MESH_PMCV_FORC& force)
{
    const DGN_MESH_PMCV_FORC load = GetLoad(force);
    result.Forc = force;
    DGN_MESH_PMCV_LINE& line = result.Line[0];
    if (const uint32_t status = CalcDesignStrength(result.Node, line, load); status != 51) return status;
    // The second line is copied before the projection, so it keeps the unprojected values.
    CopyWithoutPMCvNodeAdded(result.Line[1], line);
    ProjectToStrengthUCS(line, result.Node);
    SetRatios(result, load);
    for (const double ratio : result.Ratio)
        if (!std::isfinite(ratio)) return 53;
    // The extra nodes go only after SetRatios, which may still interpolate along this line to cap
    // the strength.
    RemovePMCvNodeAddedToCalcTensStrain(line);
    if (IsCompletedToAxis && !load.IsPureAxial()) CompleteToAxis(result, load);
    if (HasMMCurves) {
        const double max = result.Value[1], strength = result.Value[2];
        // Value[2] still holds the strength before the cap, so this comparison works although the
        // node has been lowered already. The curves take unscaled axial loads, hence force.Pu and
        // not load.Pu.
        if (IsCapByMMCurve && strength > max)
            result.Curve[0] = GetCappedMMCurve(max);
        else
            MakeMMCurve(result.Curve[0], strength);
        MakeMMCurve(result.Curve[1], force.Pu);
        MakeMMCurve(result.Curve[2], 0.0);
        WriteMMCurve(result);
    }
    CalcConcArea(result);
    if (HasAllBars(result.Node)) CalcForcSum(result);
    return 51;
}

// Chooses among three ways. A biaxial load that meets the surface is searched for there, with the
// full search as fallback when the quick one fails. A uniaxial one takes the simpler way, as does
// a pure axial load with balance type 1. Everything else, including a load with moments that
// misses the surface, is treated as purely axial.
uint32_t PMCvRatioRun::CalcDesignStrength(DGN_MESH_PMCV_NODE& node, DGN_MESH_PMCV_LINE& line,
                                          const DGN_MESH_PMCV_FORC& load) const
{
    const bool face = IsExistPMCvFaceIntersect(load), axial = load.IsPureAxial();
    if (face && !axial && !IsUniAxial(load)) {
        PMCvCrossing at;
        if (FindDesignPMCvNode(at, load) != 51 && !FindDesignPMCvNodeFullSearch(at, load, BalanceType))
            return 53;
        return MakeDesignStrength(node, line, at);
    }
    const bool found = face && (!axial || BalanceType == 1) ? GetDesignStrengthUniAxial(node, line, load)
                                                            : GetDesignStrengthPureAxial(node, line, load.Pu);
    return found ? 51 : 53;
}

// Stores the load angle, the axial limit and the uncapped axial strength, then forms the ratios.
// Capping has to come first, because it changes the node from which the ratios are taken.
void PMCvRatioRun::SetRatios(DGN_MESH_PMCV_DSGN& result, const DGN_MESH_PMCV_FORC& load)
{
    DGN_MESH_PMCV_NODE& node = result.Node;
    const DGN_MESH_PMCV_LINE& line = result.Line[0];
    result.Value[0] = load.GetAngle();
    result.Value[1] = MaxFactor * line.Nodes.front().Phi * line.Value[5];
    result.Value[2] = node.Phi * node.Total.P;
    if (IsGreaterTol(result.Value[2], result.Value[1], DGN_TOLERANCE)) ApplyMaxStrength(result, load);

    // The load is scaled, so the strength needs the same factors, which then cancel out: with a
    // scale of 0.2, 4000 against 5000 becomes 800 / 1000 = 0.8.
    const double force0 = node.Phi * ForceScale, moment0 = node.Phi * MomentScale;
    result.Ratio[0] = AbsSafeRatioTol(load.Pu, force0 * node.Total.P, DGN_TOLERANCE);
    result.Ratio[1] = AbsSafeRatioTol(load.GetMu(), moment0 * node.Total.M, DGN_TOLERANCE);
    result.Ratio[2] = AbsSafeRatioTol(load.Mux, moment0 * node.Total.Mx, DGN_TOLERANCE);
    result.Ratio[3] = AbsSafeRatioTol(load.Muy, moment0 * node.Total.My, DGN_TOLERANCE);
}

// Lowers the axial strength to its limit. The moments become those of the surface at that level: by the
// moment-moment curve, under a constant axial load by the projected line.
void PMCvRatioRun::ApplyMaxStrength(DGN_MESH_PMCV_DSGN& result, const DGN_MESH_PMCV_FORC& load)
{
    DGN_MESH_PMCV_NODE& node = result.Node;
    const double max = result.Value[1];
    // Lowers the nominal force so that its design value meets the limit. With Phi = 0.65 and P =
    // 10000 the strength is 6500; a limit of 5200 gives the factor 0.8 and P = 8000.
    node.Total.P *= std::fabs(max / result.Value[2]);
    GetMnFromPhiPnmaxMMCv(node, max, load);
    if (BalanceType == 0) return;
    const std::vector<DGN_MESH_PMCV_NODE>& nodes = result.Line[0].Nodes;
    // Looks for the first segment that falls from above the limit to below it. From 6000 to 5000
    // with a limit of 5200, t is 0.8. If no segment crosses, the moments from the moment-moment
    // curve stay.
    for (size_t i = 1; i < nodes.size(); ++i) {
        const DGN_MESH_PMCV_NODE &a = nodes[i - 1], &b = nodes[i];
        const double pa = a.Phi * a.Total.P, pb = b.Phi * b.Total.P;
        if (!IsLessTol(pb, max, DGN_TOLERANCE) || !IsLessTol(max, pa, DGN_TOLERANCE)) continue;
        const double t = (pa - max) / (pa - pb);
        // Interpolates design values, since Phi may differ between the two nodes, and divides by
        // the node's own Phi because SetRatios multiplies by it again.
        const auto moment = [&](double DGN_MESH_PMCV_NODE_PMM::*value) {
            return CDgnMathFunc::mathInterpolate(a.Phi * a.Total.*value, b.Phi * b.Total.*value, t) /
                   node.Phi;
        };
        node.Total.Mx = moment(&DGN_MESH_PMCV_NODE_PMM::Mx);
        node.Total.My = moment(&DGN_MESH_PMCV_NODE_PMM::My);
        node.Total.M = SignedHypot(node.Total.Mx, node.Total.My);
        return;
    }
}

// Lines of unsymmetric sections may end beside the axial axis; the line of the opposite force leads them on
// to it.
void PMCvRatioRun::CompleteToAxis(DGN_MESH_PMCV_DSGN& result, const DGN_MESH_PMCV_FORC& load)
{
    bool compression, tension;
    if (IsPMCvCrossAxis(result.Line[0], compression, tension)) return;
    // The opposite line has the same axial load and reversed moments. If it cannot be found, the
    // result keeps its line as it is and the check goes on.
    if (CalcDesignStrength(m_node, m_line, {load.Pu, -load.Mux, -load.Muy}) != 51) return;
    // The opposite line gets the same clean-up and projection as the result's line, so that nodes
    // of both can be joined.
    RemovePMCvNodeAddedToCalcTensStrain(m_line);
    ProjectToStrengthUCS(m_line, m_node);
    if (!compression) AddPMCvNodeToCrossAxis(result.Line[0], m_line, true);
    if (!tension) AddPMCvNodeToCrossAxis(result.Line[0], m_line, false);
}

// Concrete areas in compression, as force over stress.
void PMCvRatioRun::CalcConcArea(DGN_MESH_PMCV_DSGN& result) const
{
    // The stress is there only if the constructor had input; otherwise the areas stay untouched.
    if (!ConcStress) return;
    const auto calc = [stress = *ConcStress](DGN_MESH_PMCV_NODE& node) {
        node.Con.Area = DivideOrZero(node.Con.Pmm.P, stress);
        for (DGN_MESH_PMCV_NODE_CON& part : node.Cmp.Group) part.Area = DivideOrZero(part.Pmm.P, stress);
    };
    // The lines hold nodes of their own, so each is calculated in addition to the strength node. A
    // force of 3000 at a stress of 30 gives an area of 100.
    calc(result.Node);
    for (DGN_MESH_PMCV_LINE& line : result.Line)
        for (DGN_MESH_PMCV_NODE& node : line.Nodes) calc(node);
}
