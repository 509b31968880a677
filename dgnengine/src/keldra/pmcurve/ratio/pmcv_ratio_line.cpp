// The P-M line and the node at the point where the load ray leaves the surface.
#include <algorithm>
#include <cmath>

#include "keldra/pmcurve/pmcv_geometry.h"
#include "keldra/pmcurve/ratio/pmcv_ratio_run.h"

namespace {

double Interpolate(double a, double b, double t)
{
    return t < 1e-12 ? a : t > 1.0 ? b : a - (a - b) * t;
}

// Share of the way from one value to another, by the distances of a value between them.
double ShareOf(double toA, double toB)
{
    return Divide(std::fabs(toA), std::fabs(toA) + std::fabs(toB));
}

// Weights of two nodes.
struct Mix
{
    double A, B;

    Mix(double a, double b) : A(a), B(b) {}
    explicit Mix(double t) : A(t < 1e-12 ? 1.0 : t > 1.0 ? 0.0 : 1.0 - t), B(1.0 - A) {}
    double operator()(double a, double b) const { return A * a + B * b; }
    void InterpolatePMM(DGN_MESH_PMCV_NODE_PMM& out, const DGN_MESH_PMCV_NODE_PMM& a,
                        const DGN_MESH_PMCV_NODE_PMM& b) const
    {
        out.P = (*this)(a.P, b.P);
        out.Mx = (*this)(a.Mx, b.Mx);
        out.My = (*this)(a.My, b.My);
        out.M = SignedHypot(out.Mx, out.My);
    }
};

// `force` has the nodes' strength-reduction factors in its weights.
void InterpolatePart(DGN_MESH_PMCV_NODE_CON& out, const DGN_MESH_PMCV_NODE_CON& a,
                     const DGN_MESH_PMCV_NODE_CON& b, const Mix& share, const Mix& force)
{
    out.Beta1 = a.Beta1;
    out.Intensity = a.Intensity;
    out.StrainCu = a.StrainCu;
    out.Depth = share(a.Depth, b.Depth);
    out.Area = share(a.Area, b.Area);
    out.X = share(a.X, b.X);
    out.Y = share(a.Y, b.Y);
    force.InterpolatePMM(out.Pmm, a.Pmm, b.Pmm);
}

double StrainOf(const DGN_MESH_PMCV_NODE_BAR& group, size_t i)
{
    return group.Strains.empty() ? group.Bars[i].Strain : group.Strains[i];
}

size_t CountOf(const DGN_MESH_PMCV_NODE_BAR& group)
{
    return group.Strains.empty() ? group.Bars.size() : group.Strains.size();
}

// No bars, nor a force of theirs where only the sums are given.
bool IsEmpty(const DGN_MESH_PMCV_NODE_BAR& group)
{
    return CountOf(group) == 0 && group.GetPn() == 0.0;
}

// The bars themselves. A compacted side leaves only their strains.
void MakePMCvNodeBarByInterpolation(DGN_MESH_PMCV_NODE_BAR& out, const DGN_MESH_PMCV_NODE_BAR& a,
                                    const DGN_MESH_PMCV_NODE_BAR& b, const Mix& share)
{
    const size_t count = std::min(CountOf(a), CountOf(b));
    const bool compacted = !a.Strains.empty() || !b.Strains.empty();
    out.Stresses.clear();
    out.Strains.resize(compacted ? count : 0);
    out.Bars.resize(compacted ? 0 : count);
    for (size_t i = 0; i < out.Strains.size(); ++i) out.Strains[i] = share(StrainOf(a, i), StrainOf(b, i));
    for (size_t i = 0; i < out.Bars.size(); ++i) {
        const DGN_MESH_PMCV_NODE_BAR1 &p = a.Bars[i], &q = b.Bars[i];
        out.Bars[i] = {share(p.Depth, q.Depth), share(p.Strain, q.Strain), share(p.Stress, q.Stress),
                       share(p.Area, q.Area),   share(p.Force, q.Force),   share(p.X, q.X),
                       share(p.Y, q.Y),         share(p.Mx, q.Mx),         share(p.My, q.My)};
    }
}

// Largest tensile strain of a bar group, as a positive number.
double GetStrain(const DGN_MESH_PMCV_NODE_BAR& group)
{
    double strain = 0.0;
    for (size_t i = 0; i < CountOf(group); ++i) strain = std::min(strain, StrainOf(group, i));
    return -strain;
}

// Squared distance of a point from the line between two others.
double CalcSquareDistance(const PMCvPoint& point, const PMCvPoint& a, const PMCvPoint& b)
{
    const PMCvPoint along = b - a, toA = point - a, toB = point - b;
    if (along.Dot(toA) <= 0.0) return toA.Dot(toA);
    if (along.Dot(toB) >= 0.0) return toB.Dot(toB);
    const PMCvPoint cross = along.Cross(toA);
    return cross.Dot(cross) / along.Dot(along);
}

// Angle between two lines' angles, the shorter way round.
double InterpolateAngle(double a, double b, double t)
{
    if (b - a > 180.0) a += 360.0;
    if (a - b > 180.0) b += 360.0;
    const double angle = Interpolate(a, b, t);
    return angle >= 360.0 ? angle - 360.0 : angle;
}

// The share of the way from A-B to D-C at which the connecting line passes nearest to a point.
double FindFinalPMCvLineRatio(const DGN_MESH_PMCV_FACE& face, const PMCvPoint& point)
{
    const auto distance = [&](double t) {
        return CalcSquareDistance(point, face.A + t * (face.D - face.A), face.B + t * (face.C - face.B));
    };
    // The best of some even steps, then narrowed down by the golden section.
    constexpr int kSteps = 10;
    int best = 0;
    double least = distance(0.0);
    for (int i = 1; i <= kSteps; ++i)
        if (const double d = distance(double(i) / kSteps); d < least) {
            least = d;
            best = i;
        }
    double low = std::max(best - 1, 0) / double(kSteps), high = std::min(best + 1, kSteps) / double(kSteps);
    constexpr double kGolden = 0.6180339887498949;
    double a = high - kGolden * (high - low), b = low + kGolden * (high - low);
    double atA = distance(a), atB = distance(b);
    while (high - low > 1e-8) {
        if (atA < atB) {
            high = b, b = a, atB = atA;
            atA = distance(a = high - kGolden * (high - low));
        } else {
            low = a, a = b, atA = atB;
            atB = distance(b = low + kGolden * (high - low));
        }
    }
    return (low + high) / 2;
}

}  // namespace

bool PMCvRatioRun::GetDesignStrengthFullSearch(DGN_MESH_PMCV_NODE& node, DGN_MESH_PMCV_LINE& line,
                                               const DGN_MESH_PMCV_FORC& load) const
{
    PMCvCrossing at;
    const uint32_t balanceType = load.IsPureAxial() ? 0 : BalanceType;
    return FindDesignPMCvNodeFullSearch(at, load, balanceType) && MakeDesignStrength(node, line, at) == 51;
}

uint32_t PMCvRatioRun::MakeDesignStrength(DGN_MESH_PMCV_NODE& node, DGN_MESH_PMCV_LINE& line,
                                          PMCvCrossing at) const
{
    if (!MakeFinalPMCvLine(line, at)) return PMCvStatus::NoCurve;
    MakeFinalPMCvNode(node, line, at);
    return PMCvStatus::RatioDone;
}

bool PMCvRatioRun::MakeFinalPMCvLine(DGN_MESH_PMCV_LINE& line, PMCvCrossing& at) const
{
    const DGN_MESH_PMCV_LINE &line1 = Lines[size_t(at.Line1)], &line2 = Lines[size_t(at.Line2)];
    const size_t count = std::min(line1.Nodes.size(), line2.Nodes.size()), j = size_t(at.Face);
    if (int(count) < GetPMCvNodeMinValue()) return false;
    const std::vector<PMCvPoint>&points1 = Points->Lines[size_t(at.Line1)],
          &points2 = Points->Lines[size_t(at.Line2)];
    const double t =
        FindFinalPMCvLineRatio({points1[j], points1[j + 1], points2[j + 1], points2[j]}, at.Point);
    if (t < DGN_TOLERANCE || t > 1.0 - DGN_TOLERANCE) {
        line = t < 0.5 ? line1 : line2;
        return true;
    }
    line.Compact = DGN_MESH_PMCV_LINE_COMPACT();
    // Nodes added at given tension strains are taken away in the end. Until then the strength is read from
    // those beside it, and under a constant axial load its limit from any of them.
    const auto isAdded = [](const DGN_MESH_PMCV_NODE& node) { return node.Type == PMCvNodeStrain; };
    const auto added =
        std::count_if(line1.Nodes.begin(), line1.Nodes.begin() + std::ptrdiff_t(count), isAdded);
    const bool withAdded =
        BalanceType != PMCvRatioType::Proportional || int(count) - int(added) < GetPMCvNodeMinValue();
    line.Nodes.clear();
    line.Nodes.reserve(count);
    for (size_t i = 0; i < count; ++i) {
        if (i == j) at.Face = int(line.Nodes.size());
        if (withAdded || !isAdded(line1.Nodes[i]) || i == j || i == j + 1)
            MakePMCvNodeByInterpolation(line.Nodes.emplace_back(), line1.Nodes[i], line2.Nodes[i], t);
    }
    line.Angle = InterpolateAngle(line1.Angle, line2.Angle, t);
    for (int i : {1, 5, 6, 7}) line.Value[i] = Interpolate(line1.Value[i], line2.Value[i], t);
    const DGN_MESH_PMCV_NODE& balance = line.Nodes[size_t(line.GetNodeBlns())];
    line.Value[PMCvLineValue::BalancePhi] = balance.Phi;
    line.Value[PMCvLineValue::BalanceP] = balance.Total.P;
    line.Value[PMCvLineValue::BalanceM] = balance.Total.M;
    return true;
}

void PMCvRatioRun::MakeFinalPMCvNode(DGN_MESH_PMCV_NODE& node, const DGN_MESH_PMCV_LINE& line,
                                     const PMCvCrossing& at) const
{
    const std::vector<DGN_MESH_PMCV_NODE>& nodes = line.Nodes;
    const PMCvPoint& strength = at.Point;
    const auto axial = [&](size_t i) { return nodes[i].Phi * nodes[i].Total.P * Points->ForceScale; };
    size_t i = size_t(at.Face);
    DGN_MESH_PMCV_NODE_PMM& total = node.Total;
    if (at.BalanceType == PMCvRatioType::Proportional) {
        const double a = axial(i), b = axial(i + 1);
        MakePMCvNodeByInterpolation(node, nodes[i], nodes[i + 1], Divide(a - strength.z, a - b));
        // The line misses the crossing by the bend of the face, which is much beside a small moment.
        if (node.Phi == 0.0) return;
        total.P = strength.z / (Points->ForceScale * node.Phi);
        total.Mx = strength.x / (Points->MomentScale * node.Phi);
        total.My = strength.y / (Points->MomentScale * node.Phi);
        total.M = SignedHypot(total.Mx, total.My);
        return;
    }
    // A strength just above the load keeps the ratio of the axial forces below 1.
    const double level = 1.001 * strength.z;
    double t = 0.0;
    const bool before = IsGreaterTol(level, axial(i), DGN_TOLERANCE);
    const bool after = !before && IsLessTol(level, axial(i + 1), DGN_TOLERANCE);
    if (!(before && i < 2) && !(after && i + 2 >= nodes.size())) {
        if (before) --i;
        if (after) ++i;
        t = ShareOf(axial(i) - level, axial(i + 1) - level);
    }
    MakePMCvNodeByInterpolation(node, nodes[i], nodes[i + 1], t);
    // Its moments count in the direction of the strength.
    const double share =
        (total.Mx * strength.x + total.My * strength.y) / (strength.x * strength.x + strength.y * strength.y);
    total.Mx = share * strength.x;
    total.My = share * strength.y;
    total.M = SignedHypot(total.Mx, total.My);
}

void PMCvRatioRun::MakePMCvNodeByInterpolation(DGN_MESH_PMCV_NODE& node, const DGN_MESH_PMCV_NODE& a,
                                               const DGN_MESH_PMCV_NODE& b, double t) const
{
    const Mix share(t);
    Mix force(share.A * (a.IsNominal ? a.Phi : 1.0), share.B * (b.IsNominal ? b.Phi : 1.0));
    for (int i = 0; i < 3; ++i) MakePMCvNodeBarByInterpolation(node.Bar[i], a.Bar[i], b.Bar[i], share);
    node.IsNominal = true;
    node.Type = a.Type;
    node.Aux = GetStrain(node.Bar[PMCvBar::Rebar]);
    node.Xn = share(a.Xn, b.Xn);
    node.Phi = CalcReductFact(a, b, force(a.Total.P, b.Total.P), node.Aux, t);
    if (node.Phi != 0.0) force = {force.A / node.Phi, force.B / node.Phi};

    force.InterpolatePMM(node.Total, a.Total, b.Total);
    InterpolatePart(node.Con, a.Con, b.Con, share, force);
    for (int i = 0; i < 3; ++i) {
        if (IsEmpty(a.Bar[i]) && IsEmpty(b.Bar[i])) continue;  // most sections have one kind
        InterpolatePart(node.Cmp.Group[i], a.Cmp.Group[i], b.Cmp.Group[i], share, force);
        for (int k = 0; k < 3; ++k)
            force.InterpolatePMM(node.Bar[i].Pmm[k], a.Bar[i].Pmm[k], b.Bar[i].Pmm[k]);
    }
}

double PMCvRatioRun::CalcReductFact(const DGN_MESH_PMCV_NODE& a, const DGN_MESH_PMCV_NODE& b, double axial,
                                    double strain, double t) const
{
    if (IsEqualTol(a.Phi, b.Phi, DGN_TOLERANCE)) return a.Phi;
    // The strain is that of the bars, which tells nothing where tendons act.
    const bool byStrain = Phi.ByStrain && IsEmpty(a.Bar[PMCvBar::Tendon]);
    if (byStrain && IsLessEqualTol(strain, Phi.StrainComp, DGN_TOLERANCE))
        return IsPositiveTol(axial, DGN_TOLERANCE) ? Phi.PhiComp : Phi.PhiTens;
    if (byStrain && IsGreaterEqualTol(strain, Phi.StrainTens, DGN_TOLERANCE)) return Phi.PhiTens;
    return Interpolate(a.Phi, b.Phi, t);
}
