// The P-M line and the node at the point where the load ray leaves the surface.
#include <algorithm>
#include <cmath>

#include "keldra/pmcurve/pmcv_geometry.h"
#include "keldra/pmcurve/pmcv_ratio_run.h"

namespace {

// Turns the crossing of a load ray with the surface into a design line and a design node. The two
// lines beside the crossing are mixed into one, which is projected on to the direction of the
// strength moment, and the two nodes at the crossed face are then mixed into the node. Forces are
// mixed with their strength-reduction factors, other values by plain shares. The last functions
// turn a finished line to positive moments, or lead a line that ends beside the axial axis on to
// it with nodes of the opposite line. Face indices fit a line as long as no nodes are taken out or
// put in.
double Interpolate(double a, double b, double t)
{
    return t < 1e-12 ? a : t > 1.0 ? b : a - (a - b) * t;
}

PMCvPoint Interpolate(const PMCvPoint& a, const PMCvPoint& b, double t)
{
    return {Interpolate(a.x, b.x, t), Interpolate(a.y, b.y, t), Interpolate(a.z, b.z, t)};
}

// Share of the way from one value to another, by the distances of a value between them.
double ShareOf(double toA, double toB)
{
    // Signs are dropped, so the share stays within 0 to 1 even for a value outside both ends.
    // Distances 2 and -6 give 2 / 8 = 0.25.
    return DivideOrZero(std::fabs(toA), std::fabs(toA) + std::fabs(toB));
}

// Weights of two nodes.
struct Mix
{
    // Weights made from one share add up to 1. The form with two arguments takes them as they are,
    // so reduction factors can be multiplied in and the sum may differ from 1.
    double A, B;

    Mix(double a, double b) : A(a), B(b) {}
    // B is worked out from A, which works because A is declared first and members are initialised
    // in that order.
    explicit Mix(double t) : A(t < 1e-12 ? 1.0 : t > 1.0 ? 0.0 : 1.0 - t), B(1.0 - A) {}
    double operator()(double a, double b) const { return A * a + B * b; }
    void InterpolatePMM(DGN_MESH_PMCV_NODE_PMM& out, const DGN_MESH_PMCV_NODE_PMM& a,
                        const DGN_MESH_PMCV_NODE_PMM& b) const
    {
        out.P = (*this)(a.P, b.P);
        out.Mx = (*this)(a.Mx, b.Mx);
        out.My = (*this)(a.My, b.My);
        // The resultant is taken from the mixed components, not mixed itself. Halfway between (10,
        // 0) and (0, 10) lies (5, 5) with a length of 7.07, where mixing the lengths would give
        // 10.
        out.M = SignedHypot(out.Mx, out.My);
    }
};

// `force` has the nodes' strength-reduction factors in its weights.
void InterpolatePart(DGN_MESH_PMCV_NODE_CON& out, const DGN_MESH_PMCV_NODE_CON& a,
                     const DGN_MESH_PMCV_NODE_CON& b, const Mix& share, const Mix& force)
{
    // These three are taken over from the first node without mixing; geometry follows the plain
    // share and forces follow the factored weights.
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
    // Strains take precedence over bars: a group that has them is read as compacted, and CountOf
    // makes the same choice so that indices fit.
    return group.Strains.empty() ? group.Bars[i].Strain : group.Strains[i];
}

size_t CountOf(const DGN_MESH_PMCV_NODE_BAR& group)
{
    return group.Strains.empty() ? group.Bars.size() : group.Strains.size();
}

// The bars themselves. A compacted side leaves only their strains.
void MakePMCvNodeBarByInterpolation(DGN_MESH_PMCV_NODE_BAR& out, const DGN_MESH_PMCV_NODE_BAR& a,
                                    const DGN_MESH_PMCV_NODE_BAR& b, const Mix& share)
{
    // The shorter list sets the count, so neither side is read past its end.
    const size_t count = std::min(CountOf(a), CountOf(b));
    const bool compacted = !a.Strains.empty() || !b.Strains.empty();
    out.Stresses.clear();
    // One of the two lists is sized and the other emptied, so just one of the loops below does any
    // work. One compacted side is enough to lose the bars.
    out.Strains.resize(compacted ? count : 0);
    out.Bars.resize(compacted ? 0 : count);
    for (size_t i = 0; i < out.Strains.size(); ++i) out.Strains[i] = share(StrainOf(a, i), StrainOf(b, i));
    for (size_t i = 0; i < out.Bars.size(); ++i) {
        const DGN_MESH_PMCV_NODE_BAR1 &p = a.Bars[i], &q = b.Bars[i];
        // The values are assigned by position and must follow the order of the fields in the bar
        // record.
        out.Bars[i] = {share(p.Depth, q.Depth), share(p.Strain, q.Strain), share(p.Stress, q.Stress),
                       share(p.Area, q.Area),   share(p.Force, q.Force),   share(p.X, q.X),
                       share(p.Y, q.Y),         share(p.Mx, q.Mx),         share(p.My, q.My)};
    }
}

// Largest tensile strain of a bar group, as a positive number.
double GetStrain(const DGN_MESH_PMCV_NODE_BAR& group)
{
    // Tension is stored as negative strain, hence the search for the minimum: 0.002 and -0.004
    // give 0.004. Starting at 0 makes an empty or fully compressed group yield 0.
    double strain = 0.0;
    for (size_t i = 0; i < CountOf(group); ++i) strain = std::min(strain, StrainOf(group, i));
    return -strain;
}

// Squared distance of a point from the line between two others.
double CalcSquareDistance(const PMCvPoint& point, const PMCvPoint& a, const PMCvPoint& b)
{
    const PMCvPoint along = b - a, toA = point - a, toB = point - b;
    // Beyond either end the distance to that end counts. Coinciding ends also leave here, because
    // the dot product is then 0, so the division below never meets a zero length.
    if (along.Dot(toA) <= 0.0) return toA.Dot(toA);
    if (along.Dot(toB) >= 0.0) return toB.Dot(toB);
    const PMCvPoint cross = along.Cross(toA);
    return cross.Dot(cross) / along.Dot(along);
}

// Angle between two lines' angles, the shorter way round.
double InterpolateAngle(double a, double b, double t)
{
    // Lifting the smaller angle by a full turn avoids the long way round: 350 and 10 become 350
    // and 370, whose middle 360 is returned as 0.
    if (b - a > 180.0) a += 360.0;
    if (a - b > 180.0) b += 360.0;
    const double angle = Interpolate(a, b, t);
    return angle >= 360.0 ? angle - 360.0 : angle;
}

// Signs of the values that a mirror about the axial axis turns over.
void MirrorPMCvNode(DGN_MESH_PMCV_NODE& node)
{
    const auto mirror = [](DGN_MESH_PMCV_NODE_PMM& pmm) {
        pmm.M = -pmm.M;
        pmm.Mx = -pmm.Mx;
    };
    mirror(node.Total);
    mirror(node.Con.Pmm);
    for (DGN_MESH_PMCV_NODE_CON& part : node.Cmp.Group) mirror(part.Pmm);
    for (DGN_MESH_PMCV_NODE_BAR& group : node.Bar) {
        for (DGN_MESH_PMCV_NODE_PMM& pmm : group.Pmm) mirror(pmm);
        for (DGN_MESH_PMCV_NODE_BAR1& bar : group.Bars) bar.Mx = -bar.Mx;
    }
}

}  // namespace

uint32_t PMCvRatioRun::GetDesignStrengthFullSearch(DGN_MESH_PMCV_DSGN& result,
                                                   const DGN_MESH_PMCV_FORC& load) const
{
    PMCvCrossing at;
    // Gives 53 and leaves the result alone when the search finds no crossing; otherwise the status
    // is that of MakeDesignStrength, 51 when done or 54 without a line.
    return FindDesignPMCvNodeFullSearch(at, load) ? MakeDesignStrength(result, load, at) : 53;
}

uint32_t PMCvRatioRun::MakeDesignStrength(DGN_MESH_PMCV_DSGN& result, const DGN_MESH_PMCV_FORC& load,
                                          const PMCvCrossing& at) const
{
    if (!MakeFinalPMCvLine(result.Line[0], at)) return 54;
    // Copied before the projection, so the second line keeps the moments as mixed, including their
    // part across the strength direction.
    CopyWithoutPMCvNodeAdded(result.Line[1], result.Line[0]);
    ProjectToUCS(result.Line[0], at.Point.x, at.Point.y);
    // Needs the first line after its projection and with its added nodes still in place, because
    // the face index of the crossing counts them.
    MakeFinalPMCvNode(result.Node, result.Line[0], load, at);
    return 51;
}

bool PMCvRatioRun::MakeFinalPMCvLine(DGN_MESH_PMCV_LINE& line, const PMCvCrossing& at) const
{
    const DGN_MESH_PMCV_LINE &line1 = Lines[size_t(at.Line1)], &line2 = Lines[size_t(at.Line2)];
    const size_t count = std::min(line1.Nodes.size(), line2.Nodes.size()), j = size_t(at.Face);
    if (int(count) < GetPMCvNodeMinValue()) return false;
    const std::vector<PMCvPoint>&points1 = Points[size_t(at.Line1)], &points2 = Points[size_t(at.Line2)];
    // The corners go round the face: along the first line, across, and back along the second. The
    // search relies on A facing D and B facing C.
    const double t =
        FindFinalPMCvLineRatio({points1[j], points1[j + 1], points2[j + 1], points2[j]}, at.Point);
    // At a crossing practically on one of the lines that line is copied whole, which keeps its own
    // nodes, angle and values free from mixing.
    if (t < DGN_TOLERANCE || t > 1.0 - DGN_TOLERANCE) {
        line = t < 0.5 ? line1 : line2;
        return true;
    }
    line = DGN_MESH_PMCV_LINE();
    line.Nodes.resize(count);
    for (size_t i = 0; i < count; ++i)
        MakePMCvNodeByInterpolation(line.Nodes[i], line1.Nodes[i], line2.Nodes[i], t);
    line.Angle = InterpolateAngle(line1.Angle, line2.Angle, t);
    for (int i : {1, 5, 6, 7}) line.Value[i] = Interpolate(line1.Value[i], line2.Value[i], t);
    // The balance values are read back from the mixed nodes instead of being mixed, so they agree
    // with the node they describe. The nodes must therefore be complete by now.
    const DGN_MESH_PMCV_NODE& balance = line.Nodes[size_t(line.GetNodeBlns())];
    line.Value[2] = balance.Phi;
    line.Value[3] = balance.Total.P;
    line.Value[4] = balance.Total.M;
    return true;
}

// For a share t, the points at t on the edges A-D and B-C span a segment, which is the piece of
// the mixed line on this face. The result is the t whose segment comes closest to the point.
double FindFinalPMCvLineRatio(const DGN_MESH_PMCV_FACE& face, const PMCvPoint& point)
{
    const auto distance = [&](double t) {
        return CalcSquareDistance(point, Interpolate(face.A, face.D, t), Interpolate(face.B, face.C, t));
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
    // The bracket reaches one step to either side of the best sample and is cut at the ends: best
    // = 3 gives 0.2 to 0.4, best = 0 gives 0 to 0.1.
    double low = std::max(best - 1, 0) / double(kSteps), high = std::min(best + 1, kSteps) / double(kSteps);
    constexpr double kGolden = 0.6180339887498949;
    double a = high - kGolden * (high - low), b = low + kGolden * (high - low);
    double atA = distance(a), atB = distance(b);
    // A round keeps 0.618 of the bracket and needs one new distance, as the other inner point is
    // reused. A width of 0.2 falls below 1e-8 after 35 rounds.
    while (high - low > 1e-8) {
        if (atA < atB) {
            // The old inner point must be moved over before a is assigned anew, or its distance
            // would be lost.
            high = b, b = a, atB = atA;
            atA = distance(a = high - kGolden * (high - low));
        } else {
            low = a, a = b, atA = atB;
            atB = distance(b = low + kGolden * (high - low));
        }
    }
    return (low + high) / 2;
}

void PMCvRatioRun::MakeFinalPMCvNode(DGN_MESH_PMCV_NODE& node, const DGN_MESH_PMCV_LINE& line,
                                     const DGN_MESH_PMCV_FORC& load, const PMCvCrossing& at) const
{
    const std::vector<DGN_MESH_PMCV_NODE>& nodes = line.Nodes;
    const PMCvPoint& strength = at.Point;
    size_t i = size_t(at.Face);
    PMCvPoint a = GetPoint(nodes[i]), b = GetPoint(nodes[i + 1]);
    if (BalanceType == 1) {
        // A strength just above the load keeps the ratio of the axial forces below 1.
        const double axial = 1.001 * strength.z;
        // Nodes run from high to low axial force. The raised force can leave the crossed face, for
        // example 500 becoming 500.5 above a node at 500.2, and then the neighbouring pair of
        // nodes is used.
        const bool above = IsGreaterTol(axial, a.z, DGN_TOLERANCE);
        const bool below = !above && IsLessTol(axial, b.z, DGN_TOLERANCE);
        const bool atEnd = (above && i < 2) || (below && i + 2 >= nodes.size());
        if ((above || below) && !atEnd) {
            i = above ? i - 1 : i + 1;
            a = GetPoint(nodes[i]);
            b = GetPoint(nodes[i + 1]);
        }
        // Without a usable neighbouring pair the first node of the face is taken as it is, since t
        // = 0 gives it the full weight.
        const double t = atEnd ? 0.0 : ShareOf(a.z - axial, b.z - axial);
        MakePMCvNodeByInterpolation(node, nodes[i], nodes[i + 1], t);
        return;
    }
    // First guess by axial force alone: a strength of 450 between nodes at 600 and 400 gives 150 /
    // 200 = 0.75.
    MakePMCvNodeByInterpolation(node, nodes[i], nodes[i + 1], DivideOrZero(a.z - strength.z, a.z - b.z));

    // The faces are not quite plane. A component that would now exceed its strength, or that stands out,
    // decides.
    struct Component
    {
        double Load, Strength, A, B;
        double Of(double capacity) const { return std::fabs(DivideOrZero(Load, capacity)); }
    };
    const Component components[3] = {
        {load.Pu, strength.z, a.z, b.z}, {load.Mux, strength.x, a.x, b.x}, {load.Muy, strength.y, a.y, b.y}};
    const PMCvPoint made = GetPoint(node);
    const double ratio[3] = {components[0].Of(made.z), components[1].Of(made.x), components[2].Of(made.y)};
    const double max = std::max({ratio[0], ratio[1], ratio[2]});
    // Works one way only: the axial ratio must lie more than 0.1 above the mean of the moment
    // ratios. Ratios 0.9, 0.7 and 0.7 differ by 0.2, so the largest one decides.
    const bool spread = IsGreaterTol(ratio[0] - (ratio[1] + ratio[2]) * 0.5, 0.1, DGN_TOLERANCE);
    for (int k = 0; k < 3; ++k) {
        const Component& c = components[k];
        // Catches a component that passes at the crossing but fails at the mixed node: a load of
        // 98 against 100 gives 0.98, against a mixed 97 it gives 1.01. The first match in the
        // order P, Mx, My wins.
        const bool exceeds = IsLessEqualTol(c.Of(c.Strength), 1.0, DGN_TOLERANCE) &&
                             IsGreaterTol(ratio[k], 1.0, DGN_TOLERANCE);
        if (!exceeds && !(spread && IsEqualTol(ratio[k], max, DGN_TOLERANCE))) continue;
        MakePMCvNodeByInterpolation(node, nodes[i], nodes[i + 1],
                                    ShareOf(c.A - c.Strength, c.B - c.Strength));
        return;
    }
}

void PMCvRatioRun::MakePMCvNodeByInterpolation(DGN_MESH_PMCV_NODE& node, const DGN_MESH_PMCV_NODE& a,
                                               const DGN_MESH_PMCV_NODE& b, double t) const
{
    const Mix share(t);
    // Nominal forces get their factor here, forces that already contain it get 1, so both sides
    // are mixed as design forces.
    Mix force(share.A * (a.IsNominal ? a.Phi : 1.0), share.B * (b.IsNominal ? b.Phi : 1.0));
    for (int i = 0; i < 3; ++i) MakePMCvNodeBarByInterpolation(node.Bar[i], a.Bar[i], b.Bar[i], share);
    node.IsNominal = true;
    node.Type = a.Type;
    // The bars must be mixed before this, and the strain is needed for the reduction factor below.
    node.Aux = GetStrain(node.Bar[0]);
    node.Xn = share(a.Xn, b.Xn);
    node.Phi = CalcReductFact(a, b, force(a.Total.P, b.Total.P), node.Aux, t);
    // Dividing by the new factor turns the design forces back into nominal ones. P = 1000 at 0.65
    // and 400 at 0.9 give 505 halfway; with a factor of 0.775 the node stores 651.6. A zero factor
    // leaves the weights undivided.
    if (node.Phi != 0.0) force = {force.A / node.Phi, force.B / node.Phi};

    force.InterpolatePMM(node.Total, a.Total, b.Total);
    InterpolatePart(node.Con, a.Con, b.Con, share, force);
    for (int i = 0; i < 3; ++i) {
        InterpolatePart(node.Cmp.Group[i], a.Cmp.Group[i], b.Cmp.Group[i], share, force);
        for (int k = 0; k < 3; ++k)
            force.InterpolatePMM(node.Bar[i].Pmm[k], a.Bar[i].Pmm[k], b.Bar[i].Pmm[k]);
    }
}

double PMCvRatioRun::CalcReductFact(const DGN_MESH_PMCV_NODE& a, const DGN_MESH_PMCV_NODE& b, double axial,
                                    double strain, double t) const
{
    if (IsEqualTol(a.Phi, b.Phi, DGN_TOLERANCE)) return a.Phi;
    // Up to the compression strain limit the sign of the axial force chooses the factor, so a node
    // in axial tension still gets the tension factor.
    if (Phi.ByStrain && IsLessEqualTol(strain, Phi.StrainComp, DGN_TOLERANCE))
        return IsPositiveTol(axial, DGN_TOLERANCE) ? Phi.PhiComp : Phi.PhiTens;
    if (Phi.ByStrain && IsGreaterEqualTol(strain, Phi.StrainTens, DGN_TOLERANCE)) return Phi.PhiTens;
    // Between the strain limits, or without strain control, the factor follows the position
    // between the nodes, not the strain: 0.7 and 0.8 at t = 0.25 give 0.725.
    return Interpolate(a.Phi, b.Phi, t);
}

void ProjectToUCS(DGN_MESH_PMCV_LINE& line, double mx, double my)
{
    double dx, dy;
    // A null moment has no direction; the nodes then keep their components, and dx and dy are not
    // read.
    const bool turned = !(IsZeroTol(mx, DGN_TOLERANCE) && IsZeroTol(my, DGN_TOLERANCE)) &&
                        CDgnMathFunc::mathNormalize(mx, my, dx, dy);
    for (DGN_MESH_PMCV_NODE& node : line.Nodes) {
        DGN_MESH_PMCV_NODE_PMM& total = node.Total;
        if (!turned) {
            total.M = SignedHypot(total.Mx, total.My);
            continue;
        }
        // The part across the direction is dropped. Moments (100, 50) along (0.6, 0.8) have the
        // component 100 and become (60, 80).
        const double component = total.Mx * dx + total.My * dy;
        total.Mx = component * dx;
        total.My = component * dy;
        // M takes the sign of Mx, so a direction and its reverse give the same M for a node unless
        // dx is 0.
        total.M = dx < 0.0 ? -component : component;
    }
}

void ChangeFinalPMCvLine(DGN_MESH_PMCV_DSGN& result)
{
    DGN_MESH_PMCV_LINE& line = result.Line[0];
    // The whole line is turned over by the sign at its balance node. Taking absolute values node
    // by node would fold nodes beyond the axis back on to the near side.
    if (!line.Nodes.empty() && line.Nodes[size_t(line.GetNodeBlns())].Total.M < 0.0) MirrorPMCvLine(line);
    line.Value[4] = std::fabs(line.Value[4]);
    const auto positive = [](DGN_MESH_PMCV_NODE_PMM& pmm) {
        pmm.M = std::fabs(pmm.M);
        pmm.Mx = std::fabs(pmm.Mx);
    };
    positive(result.Node.Total);
    positive(result.Node.Con.Pmm);
    for (DGN_MESH_PMCV_NODE_CON& part : result.Node.Cmp.Group) positive(part.Pmm);
}

void MirrorPMCvLine(DGN_MESH_PMCV_LINE& line)
{
    line.Value[4] = -line.Value[4];
    for (DGN_MESH_PMCV_NODE& node : line.Nodes) MirrorPMCvNode(node);
}

bool IsSameSide(const DGN_MESH_PMCV_LINE& a, const DGN_MESH_PMCV_LINE& b)
{
    // Folds angles about the line from 0 to 180, so 330 becomes 30 and counts as the same side as
    // 30.
    const auto fold = [](double angle) {
        return IsGreaterEqualTol(angle, 180.0, DGN_TOLERANCE) ? 360.0 - angle : angle;
    };
    return IsEqualTol(fold(a.GetBalanceAngle()), fold(b.GetBalanceAngle()), 0.01);
}

bool IsPMCvCrossAxis(const DGN_MESH_PMCV_LINE& line, bool& compression, bool& tension)
{
    // An empty line reports both ends as reached, so the caller adds nothing to it.
    compression = tension = true;
    if (line.Nodes.empty()) return true;
    const auto moment = [](const DGN_MESH_PMCV_NODE& node) { return node.Phi * node.Total.M; };
    const auto [min, max] =
        std::minmax_element(line.Nodes.begin(), line.Nodes.end(),
                            [&](const auto& a, const auto& b) { return moment(a) < moment(b); });
    // One percent of the moment range is near enough to the axis: with moments from -20 to 380, an
    // end at 3 counts as reached and one at 5 does not.
    const double limit = (moment(*max) - moment(*min)) / 100.0;
    const auto reaches = [&](int32_t end) {
        const double m = moment(line.Nodes[size_t(end)]);
        return m <= 0.0 || m < limit;
    };
    compression = reaches(line.GetNodeComp());
    tension = reaches(line.GetNodeTens());
    return compression && tension;
}

void AddPMCvNodeToCrossAxis(DGN_MESH_PMCV_LINE& line, const DGN_MESH_PMCV_LINE& opposite, bool compression)
{
    if (line.Nodes.empty() || opposite.Nodes.empty()) return;
    const auto end = [&](const DGN_MESH_PMCV_LINE& of) -> const DGN_MESH_PMCV_NODE_PMM& {
        return of.Nodes[size_t(compression ? of.GetNodeComp() : of.GetNodeTens())].Total;
    };
    const bool mirrored = IsSameSide(line, opposite);
    const double sign = mirrored ? -1.0 : 1.0;
    // These shifts lay the end of the opposite line on the end of this one. With end moments of 30
    // and a mirrored 20 the shift is 50, so an opposite node at 35 lands at 15.
    const double shiftM = end(line).M - sign * end(opposite).M, shiftP = end(line).P - end(opposite).P;

    std::vector<DGN_MESH_PMCV_NODE> added;
    const size_t count = opposite.Nodes.size();
    // Starts beside the end node, which would coincide with the end of this line after the shift.
    for (size_t i = 1; i < count; ++i) {
        const DGN_MESH_PMCV_NODE& from = opposite.Nodes[compression ? i : count - 1 - i];
        const double axial = from.Phi * (from.Total.P + shiftP);
        // Stops before the axial force changes sign, so a compression end gets no nodes in tension
        // and the reverse.
        if (compression ? axial < DGN_TOLERANCE : axial > -DGN_TOLERANCE) break;
        DGN_MESH_PMCV_NODE& node = added.emplace_back(from);
        // The mirror must come first, because the shift is measured against the mirrored moments.
        if (mirrored) MirrorPMCvNode(node);
        node.Total.M += shiftM;
        node.Total.P += shiftP;
        node.Type = PMCvNodeAxis;
        // The first node on or past the axis is kept and ends the walk, so the line really reaches
        // it.
        if (node.Total.M <= 0.0) break;
    }
    // Nodes were collected going away from the line's end. At the front they must stand the other
    // way round, with the farthest one first.
    if (compression) std::reverse(added.begin(), added.end());
    line.Nodes.insert(compression ? line.Nodes.begin() : line.Nodes.end(),
                      std::make_move_iterator(added.begin()), std::make_move_iterator(added.end()));
}
