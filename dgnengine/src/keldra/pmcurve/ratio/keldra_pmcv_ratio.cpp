// The check of design forces one by one.
#include "keldra/keldra_pmcv_ratio.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "keldra/pmcurve/pmcv_geometry.h"
#include "keldra/pmcurve/ratio/pmcv_ratio_run.h"
#include "keldra/pmcurve/section/keldra_pmcv_stress_strain.h"

namespace {

// Checks forces against a meshed P-M surface and fills one result for each, stopping at the first
// one that fails. One run serves the whole list, so the scaled surface points and the answers on
// uniaxial bending can be shared between forces. For a force, the run finds the strength node and
// line, projects the line and sets the ratios, then optionally leads it to the axis and makes
// moment-moment curves, and finally works out concrete areas. Later steps change what earlier ones
// read, so the order matters. Searches use scaled values, while the results keep the caller's
// force and unscaled strengths.
constexpr double kScaledSize = 1000.0;

double ScaleOf(double largest)
{
    // A largest value of 2500 gives 0.4, which brings it to 1000 and lets fixed tolerances work
    // alike in any units. Zero, infinite and NaN values give 1, so nothing is scaled by them.
    return largest > 0.0 && std::isfinite(largest) ? kScaledSize / largest : 1.0;
}

bool HasAllBars(const DGN_MESH_PMCV_NODE& node)
{
    // A group with strains but no bars has been compacted. A group with neither is simply empty
    // and does not count against the node.
    return std::none_of(std::begin(node.Bar), std::end(node.Bar),
                        [](const auto& group) { return group.Bars.empty() && !group.Strains.empty(); });
}

}  // namespace

CKeldraPMCvRatioBase::~CKeldraPMCvRatioBase() = default;
CKeldraPMCvRatio::~CKeldraPMCvRatio() = default;

uint32_t CKeldraPMCvRatio::CALC_RATIO(const std::vector<DGN_MESH_PMCV_FORC>& forces, const double& maxFactor,
                                      const DGN_MESH_PMCV_3DPM& surface,
                                      std::vector<DGN_MESH_PMCV_DSGN>& results)
{
    // Leaves before the results are touched, so a caller's old results stay in place for an empty
    // list.
    if (forces.empty()) return PMCvStatus::RatioDone;
    results.assign(forces.size(), DGN_MESH_PMCV_DSGN());
    // The node count is tested on the first line alone, which stands for the others.
    if (surface.Lines.empty() || int(surface.Lines.front().Nodes.size()) < GetPMCvNodeMinValue()) {
        FailForces(results, forces, 0);
        return PMCvStatus::NoStrength;
    }
    PMCvRatioRun run(m_input, m_phi, maxFactor, surface, m_points);
    for (size_t i = 0; i < forces.size(); ++i) {
        const uint32_t status = run.CalcRatio(results[i], forces[i]);
        if (status == PMCvStatus::RatioDone) continue;
        // Earlier results stay valid, and the later forces are not tried. If the third of five
        // fails, results 0 and 1 hold and 2 to 4 are marked as failed.
        FailForces(results, forces, i);
        return status;
    }
    return PMCvStatus::RatioDone;
}

void FailForces(std::vector<DGN_MESH_PMCV_DSGN>& results, const std::vector<DGN_MESH_PMCV_FORC>& forces,
                size_t first)
{
    results.resize(forces.size());
    for (size_t i = first; i < forces.size(); ++i) {
        // A fresh record drops whatever a broken-off check has written; the force is kept so that
        // the entry can still be matched, and ratios of 99.99 read as far exceeded.
        results[i] = DGN_MESH_PMCV_DSGN();
        results[i].Forc = forces[i];
        std::fill(std::begin(results[i].Ratio), std::end(results[i].Ratio), 99.99);
    }
}

// The leading :: picks the free function; without it the method would call itself.
void CKeldraPMCvRatio::RemovePMCvNodeAddedToCalcTensStrain(DGN_MESH_PMCV_LINE& line)
{
    ::RemovePMCvNodeAddedToCalcTensStrain(line);
}

// Points handed in are reused if they were made from the same line storage, which is told by its
// address and not by its contents. Otherwise they are built anew.
PMCvRatioRun::PMCvRatioRun(const DGN_MESH_PMCV_INP* input, const DGN_MESH_PMCV_PHI_CALC& phi,
                           double maxFactor, const DGN_MESH_PMCV_3DPM& surface,
                           std::shared_ptr<const PMCvSurfacePoints> points)
    : IsWriteFile(IsWriteFileMeshedPM()),
      Phi(phi),
      MaxFactor(maxFactor),
      Lines(surface.Lines),
      Points(points && points->Source == surface.Lines.data()
                 ? std::move(points)
                 : std::make_shared<PMCvSurfacePoints>(surface.Lines)),
      m_input(input)
{
    // Without input the options, units and concrete stress keep their defaults.
    if (input) {
        BalanceType = input->Option.RatioType;
        IsCompletedToAxis = input->Option.Flags[PMCvFlag::CompleteToAxis];
        HasMMCurves = input->Option.Flags[PMCvFlag::FullSweep];
        IsCapByMMCurve = input->Option.Flags[PMCvFlag::CappedLevel];
        // Units are taken over as a pair, and not when the force or the moment unit is zero.
        if (!IsZeroTol(input->Unit.Force, DGN_TOLERANCE) && !IsZeroTol(input->Unit.Moment, DGN_TOLERANCE))
            Unit = input->Unit;
        const double(&code)[15] = input->Code.Value;
        ConcStress =
            CKeldraPMCvStressStrain().GetPeakStress(input->Conc.Value[PMCvMatl::Fc], code[PMCvCode::Alpha1],
                                                    code[PMCvCode::Eta], code[PMCvCode::ConcreteFactor]);
    }
}

// Works in two passes, because the scales depend on the largest values of the whole surface. The
// axial limits are collected in the first pass and so stay unscaled.
PMCvSurfacePoints::PMCvSurfacePoints(const std::vector<DGN_MESH_PMCV_LINE>& lines) : Source(lines.data())
{
    double moment = 0.0;
    Lines.reserve(lines.size());
    for (const DGN_MESH_PMCV_LINE& line : lines) {
        std::vector<PMCvPoint>& points = Lines.emplace_back();
        points.reserve(line.Nodes.size());
        for (const DGN_MESH_PMCV_NODE& node : line.Nodes) {
            // Nominal forces are reduced here, others already contain their factor. GetPoint must
            // apply the same rule and scales, or nodes and surface points could not be compared.
            const double factor = node.IsNominal ? node.Phi : 1.0;
            const PMCvPoint& point = points.emplace_back(factor * node.Total.Mx, factor * node.Total.My,
                                                         factor * node.Total.P);  // not scaled yet
            MinAxial = std::min(MinAxial, point.z);
            MaxAxial = std::max(MaxAxial, point.z);
            moment = std::max(moment, CalcLength2D(point.x, point.y));
        }
        BalanceAngles.push_back(line.GetBalanceAngle());
        // Finds the first line at the same angle, normally the line itself. Lines at 0, 90 and 0
        // degrees give the indices 0, 1 and 0.
        const auto same = std::find_if(lines.begin(), lines.end(), [&](const DGN_MESH_PMCV_LINE& other) {
            return IsEqualTol(other.Angle, line.Angle, DGN_TOLERANCE);
        });
        FirstOfAngle.push_back(int(same - lines.begin()));
    }
    // The larger of compression and tension sets the scale: 5000 and -1200 give 1000 / 5000 = 0.2.
    // Both moment axes share one scale, which keeps moment directions unchanged.
    ForceScale = ScaleOf(std::max(MaxAxial, -MinAxial));
    MomentScale = ScaleOf(moment);
    for (std::vector<PMCvPoint>& points : Lines)
        for (PMCvPoint& point : points)
            point = {MomentScale * point.x, MomentScale * point.y, ForceScale * point.z};
}

DGN_MESH_PMCV_FORC PMCvRatioRun::GetLoad(const DGN_MESH_PMCV_FORC& force) const
{
    return {force.Pu * Points->ForceScale, force.Mux * Points->MomentScale, force.Muy * Points->MomentScale};
}

PMCvPoint PMCvRatioRun::GetPoint(const DGN_MESH_PMCV_NODE& node) const
{
    const double factor = node.IsNominal ? node.Phi : 1.0;
    return {factor * Points->MomentScale * node.Total.Mx, factor * Points->MomentScale * node.Total.My,
            factor * Points->ForceScale * node.Total.P};
}

bool PMCvRatioRun::IsUniAxial(const DGN_MESH_PMCV_FORC& load) const
{
    if (!m_input || !load.IsUniAxialMoment()) return false;
    const bool aboutX = load.IsMomentXOnly();
    std::optional<bool>& known = m_isUniAxial[aboutX ? 0 : 1];
    // Worked out once for an axis and then remembered. Writing this from a const method means that
    // threads must not share a run.
    if (!known) {
        // A unit moment is enough, as the remembered answer must hold for the axis and not for the
        // size of one load.
        const DGN_MESH_PMCV_FORC moment = {0.0, aboutX ? 1.0 : 0.0, aboutX ? 0.0 : 1.0};
        const uint32_t kind = m_input->Sect.Kind;
        known = kind == PMCvShape::UserMesh
                    ? m_input->IsUniAxialMeshForForce(moment)
                    : kind < PMCvShape::UserMesh && !m_input->Option.Flags[PMCvFlag::NoUniaxialShortcut] &&
                          m_input->IsUniAxialShapeForForce(moment);
    }
    return *known;
}

uint32_t PMCvRatioRun::CalcRatio(DGN_MESH_PMCV_DSGN& result, const DGN_MESH_PMCV_FORC& force)
{
    const DGN_MESH_PMCV_FORC load = GetLoad(force);
    result.Forc = force;
    DGN_MESH_PMCV_LINE& line = result.Line[PMCvCheckLine::Projected];
    if (const uint32_t status = CalcDesignStrength(result.Node, line, load); status != PMCvStatus::RatioDone)
        return status;
    // Copied before the projection, so this line keeps its moments across the strength direction.
    CopyWithoutPMCvNodeAdded(result.Line[PMCvCheckLine::Interpolated], line);
    ProjectToStrengthUCS(line, result.Node);
    SetRatios(result, load);
    // A NaN compares false with any limit and could pass for a fulfilled check, so it ends the
    // check as a failure.
    if (std::isnan(result.Value[PMCvCheckValue::MaxAxialStrength])) return PMCvStatus::NoStrength;
    for (const double ratio : result.Ratio)
        if (!std::isfinite(ratio)) return PMCvStatus::NoStrength;
    // Comes after the ratios, because lowering the strength to its limit still searches the nodes
    // of this line.
    RemovePMCvNodeAddedToCalcTensStrain(line);
    // A pure axial load has no moment to reverse, so there is no opposite line to complete it
    // with.
    if (IsCompletedToAxis && !load.IsPureAxial()) CompleteToAxis(result, load);
    if (HasMMCurves) {
        const double max = result.Value[PMCvCheckValue::MaxAxialStrength],
                     strength = result.Value[PMCvCheckValue::UncappedAxialStrength];
        // Above the limit the curve is taken at the limit and not at the strength found, which the
        // value still holds uncapped.
        if (IsCapByMMCurve && strength > max)
            result.Curve[PMCvMMCurve::AtStrength] = GetCappedMMCurve(max);
        else
            MakeMMCurve(result.Curve[PMCvMMCurve::AtStrength], strength);
        MakeMMCurve(result.Curve[PMCvMMCurve::AtLoad], force.Pu);
        MakeMMCurve(result.Curve[PMCvMMCurve::AtZero], 0.0);
        WriteMMCurve(result);
    }
    // Follows the completion to the axis so that nodes added there get their areas too.
    CalcConcArea(result);
    if (HasAllBars(result.Node)) CalcForcSum(result);
    return PMCvStatus::RatioDone;
}

uint32_t PMCvRatioRun::CalcDesignStrength(DGN_MESH_PMCV_NODE& node, DGN_MESH_PMCV_LINE& line,
                                          const DGN_MESH_PMCV_FORC& load) const
{
    const bool face = IsExistPMCvFaceIntersect(load), axial = load.IsPureAxial();
    if (face && !axial && !IsUniAxial(load)) {
        PMCvCrossing at;
        // The full search is run just when the first search does not return 51.
        if (FindDesignPMCvNode(at, load) != 51 && !FindDesignPMCvNodeFullSearch(at, load, BalanceType))
            return PMCvStatus::NoStrength;
        return MakeDesignStrength(node, line, at);
    }
    // Loads whose ray meets no face go the pure axial way even if they have moments. So does a
    // pure axial load, unless the axial force is held constant.
    const bool found = face && (!axial || BalanceType == PMCvRatioType::ConstantAxial)
                           ? GetDesignStrengthUniAxial(node, line, load)
                           : GetDesignStrengthPureAxial(node, line, load.Pu);
    return found ? 51 : 53;
}

void PMCvRatioRun::SetRatios(DGN_MESH_PMCV_DSGN& result, const DGN_MESH_PMCV_FORC& load)
{
    DGN_MESH_PMCV_NODE& node = result.Node;
    const DGN_MESH_PMCV_LINE& line = result.Line[PMCvCheckLine::Projected];
    result.Value[PMCvCheckValue::ForceAngle] = load.GetAngle();
    // The first node is the compression end, so its factor belongs to the axial limit.
    result.Value[PMCvCheckValue::MaxAxialStrength] =
        MaxFactor * line.Nodes.front().Phi * line.Value[PMCvLineValue::CappedP0];
    result.Value[PMCvCheckValue::UncappedAxialStrength] = node.Phi * node.Total.P;
    if (IsGreaterTol(result.Value[PMCvCheckValue::UncappedAxialStrength],
                     result.Value[PMCvCheckValue::MaxAxialStrength], DGN_TOLERANCE))
        ApplyMaxStrength(result, load);

    // Taken after the cap, which may have changed the node. Load and strength are both scaled: Pu
    // = 3000 at 0.2 is 600, P = 6000 with a factor of 0.65 is 780, and the ratio is 0.77.
    const double force0 = node.Phi * Points->ForceScale, moment0 = node.Phi * Points->MomentScale;
    result.Ratio[PMCvRatio::P] = AbsSafeRatioTol(load.Pu, force0 * node.Total.P, DGN_TOLERANCE);
    result.Ratio[PMCvRatio::M] = AbsSafeRatioTol(load.GetMu(), moment0 * node.Total.M, DGN_TOLERANCE);
    result.Ratio[PMCvRatio::Mx] = AbsSafeRatioTol(load.Mux, moment0 * node.Total.Mx, DGN_TOLERANCE);
    result.Ratio[PMCvRatio::My] = AbsSafeRatioTol(load.Muy, moment0 * node.Total.My, DGN_TOLERANCE);
}

// Lowers the axial strength to its limit. The moments become those of the surface at that level: by the
// moment-moment curve, under a constant axial load by the projected line.
void PMCvRatioRun::ApplyMaxStrength(DGN_MESH_PMCV_DSGN& result, const DGN_MESH_PMCV_FORC& load)
{
    DGN_MESH_PMCV_NODE& node = result.Node;
    const double max = result.Value[PMCvCheckValue::MaxAxialStrength];
    // Brings the factored force down to the limit: with 0.65, P = 6000 stands for 3900, and a
    // limit of 3000 makes it 4615. The uncapped value in the result stays as it was.
    node.Total.P *= std::fabs(max / result.Value[PMCvCheckValue::UncappedAxialStrength]);
    GetMnFromPhiPnmaxMMCv(node, max, load);
    if (BalanceType == PMCvRatioType::Proportional) return;
    const std::vector<DGN_MESH_PMCV_NODE>& nodes = result.Line[PMCvCheckLine::Projected].Nodes;
    for (size_t i = 1; i < nodes.size(); ++i) {
        const DGN_MESH_PMCV_NODE &a = nodes[i - 1], &b = nodes[i];
        const double pa = a.Phi * a.Total.P, pb = b.Phi * b.Total.P;
        // Axial force falls along the line, so the pair sought has the limit strictly between its
        // nodes. If there is none, the moments from the curve above remain.
        if (!IsLessTol(pb, max, DGN_TOLERANCE) || !IsLessTol(max, pa, DGN_TOLERANCE)) continue;
        const double t = (pa - max) / (pa - pb);
        const auto moment = [&](double DGN_MESH_PMCV_NODE_PMM::*value) {
            // Mixed as design moments and divided by the node's own factor, since the node stores
            // values before reduction.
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
void PMCvRatioRun::CompleteToAxis(DGN_MESH_PMCV_DSGN& result, const DGN_MESH_PMCV_FORC& load) const
{
    bool compression, tension;
    if (IsPMCvCrossAxis(result.Line[PMCvCheckLine::Projected], compression, tension)) return;
    DGN_MESH_PMCV_NODE node;
    DGN_MESH_PMCV_LINE line;
    // Same axial force with reversed moments. If this has no strength the line stays as it is, and
    // the check itself still succeeds.
    if (CalcDesignStrength(node, line, {load.Pu, -load.Mux, -load.Muy}) != 51) return;
    // The opposite line gets the same treatment as the checked one, so that the nodes of both can
    // be joined.
    RemovePMCvNodeAddedToCalcTensStrain(line);
    ProjectToStrengthUCS(line, node);
    if (!compression) AddPMCvNodeToCrossAxis(result.Line[PMCvCheckLine::Projected], line, true);
    if (!tension) AddPMCvNodeToCrossAxis(result.Line[PMCvCheckLine::Projected], line, false);
}

// Concrete areas in compression, as force over stress.
void PMCvRatioRun::CalcConcArea(DGN_MESH_PMCV_DSGN& result) const
{
    // Without a concrete stress the areas keep the values they already have.
    if (!ConcStress) return;
    const auto calc = [stress = *ConcStress](DGN_MESH_PMCV_NODE& node) {
        // Replaces the stored area by the one that carries the force at peak stress: 900000 over
        // 30 gives 30000.
        node.Con.Area = Divide(node.Con.Pmm.P, stress);
        for (DGN_MESH_PMCV_NODE_CON& part : node.Cmp.Group) part.Area = Divide(part.Pmm.P, stress);
    };
    calc(result.Node);
    for (DGN_MESH_PMCV_LINE& line : result.Line)
        for (DGN_MESH_PMCV_NODE& node : line.Nodes) calc(node);
}
