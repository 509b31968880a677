// The P-M line of a design result in the plane of its strength, led on to the axial axis.
#include <algorithm>
#include <cmath>

#include "keldra/pmcurve/pmcv_geometry.h"
#include "keldra/pmcurve/ratio/pmcv_ratio_run.h"

namespace {

// Signs of the values that a mirror about the axial axis turns over.
void MirrorPMCvNode(DGN_MESH_PMCV_NODE& node)
{
    // My and P stay. M carries the sign of Mx, so the two have to turn together.
    const auto mirror = [](DGN_MESH_PMCV_NODE_PMM& pmm) {
        pmm.M = -pmm.M;
        pmm.Mx = -pmm.Mx;
    };
    mirror(node.Total);
    mirror(node.Con.Pmm);
    for (DGN_MESH_PMCV_NODE_CON& part : node.Cmp.Group) mirror(part.Pmm);
    for (DGN_MESH_PMCV_NODE_BAR& group : node.Bar) {
        for (DGN_MESH_PMCV_NODE_PMM& pmm : group.Pmm) mirror(pmm);
        // Bars of a compacted group are gone, and this loop then does nothing.
        for (DGN_MESH_PMCV_NODE_BAR1& bar : group.Bars) bar.Mx = -bar.Mx;
    }
}

void MirrorPMCvLine(DGN_MESH_PMCV_LINE& line)
{
    // The balance moment is stored apart from the nodes and would otherwise disagree with them
    // after the turn.
    line.Value[PMCvLineValue::BalanceM] = -line.Value[PMCvLineValue::BalanceM];
    for (DGN_MESH_PMCV_NODE& node : line.Nodes) MirrorPMCvNode(node);
}

// Turns the projected line so that its balance moment is positive, and gives the strength positive M and Mx.
void ChangeFinalPMCvLine(DGN_MESH_PMCV_LINE& line, DGN_MESH_PMCV_NODE& node)
{
    // Relies on M as ProjectToUCS left it. An empty line has no balance node to ask.
    if (!line.Nodes.empty() && line.Nodes[size_t(line.GetNodeBlns())].Total.M < 0.0) MirrorPMCvLine(line);
    // Projection changes the nodes but not this stored value, so its sign may differ from theirs
    // even when no mirror was needed.
    line.Value[PMCvLineValue::BalanceM] = std::fabs(line.Value[PMCvLineValue::BalanceM]);
    const auto positive = [](DGN_MESH_PMCV_NODE_PMM& pmm) {
        pmm.M = std::fabs(pmm.M);
        pmm.Mx = std::fabs(pmm.Mx);
    };
    positive(node.Total);
    positive(node.Con.Pmm);
    for (DGN_MESH_PMCV_NODE_CON& part : node.Cmp.Group) positive(part.Pmm);
}

// Balance moments on the same side of the plane, with directions folded to the upper half.
bool IsSameSide(const DGN_MESH_PMCV_LINE& a, const DGN_MESH_PMCV_LINE& b)
{
    const auto fold = [](double angle) {
        // Mirrored directions fall together: 330 becomes 30, and 30 stays.
        return IsGreaterEqualTol(angle, 180.0, DGN_TOLERANCE) ? 360.0 - angle : angle;
    };
    return IsEqualTol(fold(a.GetBalanceAngle()), fold(b.GetBalanceAngle()), 0.01);
}

}  // namespace

void ProjectToUCS(DGN_MESH_PMCV_LINE& line, double mx, double my)
{
    double dx, dy;
    // Without a moment there is no plane to turn into: Mx and My stay, and M becomes their signed
    // resultant.
    const bool turned = !(IsZeroTol(mx, DGN_TOLERANCE) && IsZeroTol(my, DGN_TOLERANCE)) &&
                        CDgnMathFunc::mathNormalize(mx, my, dx, dy);
    for (DGN_MESH_PMCV_NODE& node : line.Nodes) {
        DGN_MESH_PMCV_NODE_PMM& total = node.Total;
        if (!turned) {
            total.M = SignedHypot(total.Mx, total.My);
            continue;
        }
        // For the direction (0.6, 0.8) and moments (10, 5) the component is 6 + 4 = 10, which
        // gives Mx = 6 and My = 8.
        const double component = total.Mx * dx + total.My * dy;
        total.Mx = component * dx;
        total.My = component * dy;
        // Opposite directions give the same line: for (-0.6, -0.8) the component is -10, yet Mx =
        // 6, My = 8 and M = 10 again.
        total.M = dx < 0.0 ? -component : component;
    }
}

void PMCvRatioRun::ProjectToStrengthUCS(DGN_MESH_PMCV_LINE& line, DGN_MESH_PMCV_NODE& node) const
{
    // What rounding leaves of the moment of an axial strength is no direction: the line keeps its own.
    const PMCvPoint moment = GetPoint(IsOnAxis(node) ? line.Nodes[size_t(line.GetNodeBlns())] : node);
    // Projection comes first, since the turn that follows is decided by the projected M of the
    // balance node.
    ProjectToUCS(line, moment.x, moment.y);
    ChangeFinalPMCvLine(line, node);
}

bool IsPMCvCrossAxis(const DGN_MESH_PMCV_LINE& line, bool& compression, bool& tension)
{
    // An empty line counts as reaching the axis at both ends.
    compression = tension = true;
    if (line.Nodes.empty()) return true;
    const auto moment = [](const DGN_MESH_PMCV_NODE& node) { return node.Phi * node.Total.M; };
    const auto [min, max] =
        std::minmax_element(line.Nodes.begin(), line.Nodes.end(),
                            [&](const auto& a, const auto& b) { return moment(a) < moment(b); });
    // An end within a hundredth of the line's moment span counts as on the axis. Moments from -20
    // to 500 give a limit of 5.2: an end at 4 reaches, one at 8 doesn't.
    const double limit = (moment(*max) - moment(*min)) / 100.0;
    const auto reaches = [&](int32_t end) {
        const double m = moment(line.Nodes[size_t(end)]);
        // A negative moment is already past the axis. The first test also covers a line with no
        // moments, where the limit is 0.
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
    // Moves the opposite line so that its end meets this one's. With ends at M = 12 and 5 and a
    // mirror, shiftM is 12 + 5 = 17: opposite nodes at 10 and 20 land at 7 and -3, and the second
    // ends the walk.
    const double shiftM = end(line).M - sign * end(opposite).M, shiftP = end(line).P - end(opposite).P;

    std::vector<DGN_MESH_PMCV_NODE> added;
    const size_t count = opposite.Nodes.size();
    // Starts at 1 because the opposite end itself would fall on the end already there.
    for (size_t i = 1; i < count; ++i) {
        const DGN_MESH_PMCV_NODE& from = opposite.Nodes[compression ? i : count - 1 - i];
        const double axial = from.Phi * (from.Total.P + shiftP);
        // Stops before the axial force fades out or changes sign, so the added part stays on its
        // own side of zero.
        if (compression ? axial < DGN_TOLERANCE : axial > -DGN_TOLERANCE) break;
        DGN_MESH_PMCV_NODE& node = added.emplace_back(from);
        if (mirrored) MirrorPMCvNode(node);
        // The shift was worked out for mirrored moments, so it has to follow the mirror.
        node.Total.M += shiftM;
        node.Total.P += shiftP;
        node.Type = PMCvNodeAxis;
        // Tested after the node is stored: the one that reaches or passes the axis is kept.
        if (node.Total.M <= 0.0) break;
    }
    // Nodes were gathered outward from the end. In front of the line the farthest must come first,
    // and node indices taken before the insertion move up by the number added.
    if (compression) std::reverse(added.begin(), added.end());
    line.Nodes.insert(compression ? line.Nodes.begin() : line.Nodes.end(),
                      std::make_move_iterator(added.begin()), std::make_move_iterator(added.end()));
}
