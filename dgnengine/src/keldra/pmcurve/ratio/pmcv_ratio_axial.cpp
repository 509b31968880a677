// Strengths on a single P-M line, and cuts of the surface at one axial force.
#include <cmath>

#include "keldra/pmcurve/engine/keldra_mesh_pmcv_text_out.h"
#include "keldra/pmcurve/pmcv_geometry.h"
#include "keldra/pmcurve/ratio/pmcv_ratio_run.h"
#include "platform/sorvath_services.h"

namespace {

// Whether the ray from the origin through (dx, dy) crosses the segment ab, at the share t of its way.
bool GetIntersect2D(double dx, double dy, const platform::Point2& a, const platform::Point2& b, double& t)
{
    // The cross products of the direction with a and b tell on which side of the ray's line they
    // lie. For direction (1, 0), a = (2, -1) and b = (4, 3) they are -1 and 3, so t is -1 / (-1 -
    // 3) = 0.25 and the crossing is (2.5, 0).
    const double sideA = dx * a.y - dy * a.x, sideB = dx * b.y - dy * b.x;
    t = 0.0;
    // An end exactly on the line gives 0 and passes, so a crossing at a node shared by two
    // segments isn't lost between them.
    if ((sideA > 0.0 && sideB > 0.0) || (sideA < 0.0 && sideB < 0.0)) return false;
    // Equal sides that got past the test are both 0: the segment lies along the ray's line. t then
    // stays 0, which means a, and nothing is divided by zero.
    if (sideA != sideB) t = sideA / (sideA - sideB);
    // The sides describe the endless line through the origin. The dot product drops crossings
    // behind the origin, opposite to the load.
    return dx * (a.x + t * (b.x - a.x)) + dy * (a.y + t * (b.y - a.y)) >= 0.0;
}

}  // namespace

// Tries the line at the load's angle, then the one half a turn away, and searches the whole
// surface if neither gives a node. A failed try leaves its line in `line`, which the next one
// overwrites.
bool PMCvRatioRun::GetDesignStrengthUniAxial(DGN_MESH_PMCV_NODE& node, DGN_MESH_PMCV_LINE& line,
                                             const DGN_MESH_PMCV_FORC& load) const
{
    // Close to the axial axis the line of the opposite neutral axis can hold the strength.
    for (double turn : {0.0, 180.0}) {
        // Keeps the turned angle below 360: 270 + 180 = 450 becomes 90.
        const double angle = std::fmod(load.GetAngle() + turn, 360.0);
        if (!FindPMCvLineByAngle(line, Lines, angle)) FindNearestPMCvLine(line, Lines, angle);
        if (std::fabs(line.Angle - angle) > 45.0) continue;  // no line for this direction
        RemovePMCvNodeAddedToCalcTensStrain(line);
        // Must come before the strength is sought: the proportional case reads Total.M as the
        // component in the load's plane. `line` is the caller's object, so the nodes in Lines keep
        // their moments.
        ProjectToUCS(line, load.Mux, load.Muy);
        if (GetDesignStrengthUniAxialByBalanceType(node, line, load)) return true;
    }
    return GetDesignStrengthFullSearch(node, line, load);
}

bool PMCvRatioRun::GetDesignStrengthUniAxialByBalanceType(DGN_MESH_PMCV_NODE& node,
                                                          const DGN_MESH_PMCV_LINE& line,
                                                          const DGN_MESH_PMCV_FORC& load) const
{
    switch (BalanceType) {
        case PMCvRatioType::Proportional: return MakePMCvNodeByEccenRatio(node, line, load);
        case PMCvRatioType::ConstantAxial:
            // The load is scaled, but the nodes are compared by Phi * P in the caller's units.
            // With a ForceScale of 0.5, a load of 400 stands for 800.
            return MakePMCvNodeByAxialRatio(node, line, load.Pu / Points->ForceScale);
        default: return false;
    }
}

const DGN_MESH_PMCV_NODE& PMCvRatioRun::GetAxialEnd(double axial) const
{
    const DGN_MESH_PMCV_LINE& first = Lines.front();
    // A zero axial force counts as compression here.
    return first.Nodes[size_t(axial < 0.0 ? first.GetNodeTens() : first.GetNodeComp())];
}

bool PMCvRatioRun::IsOnAxis(const DGN_MESH_PMCV_NODE& node) const
{
    // The largest factored moment of the surface is scaled to 1000, so this limit is about a
    // millionth of it, whatever the caller's units.
    return std::fabs(node.Total.M) * Points->MomentScale < 0.001;
}

bool PMCvRatioRun::GetDesignStrengthPureAxial(DGN_MESH_PMCV_NODE& node, DGN_MESH_PMCV_LINE& line,
                                              double axial) const
{
    const DGN_MESH_PMCV_LINE& first = Lines.front();
    const bool isZero = IsZeroTol(axial, DGN_TOLERANCE);
    // Without an axial force the first node of the first line is taken as it is, and the test for
    // the axis below is passed over.
    const DGN_MESH_PMCV_NODE& end = isZero ? first.Nodes.front() : GetAxialEnd(axial);
    // Lines of unsymmetric sections end beside the axial axis.
    if (!isZero && !IsOnAxis(end)) return GetDesignStrengthFullSearch(node, line, {axial, 0.0, 0.0});
    line = first;
    node = end;
    return true;
}

bool PMCvRatioRun::MakePMCvNodeByEccenRatio(DGN_MESH_PMCV_NODE& node, const DGN_MESH_PMCV_LINE& line,
                                            const DGN_MESH_PMCV_FORC& load) const
{
    if (int(line.Nodes.size()) < GetPMCvNodeMinValue()) return false;
    const auto point = [this](const DGN_MESH_PMCV_NODE& of) {
        // Factored and scaled like the load, so that the ray through (moment, Pu) and the nodes
        // share one plane.
        return platform::Point2(of.Phi * of.Total.M * Points->MomentScale,
                                of.Phi * of.Total.P * Points->ForceScale);
    };
    const double moment = load.GetMuSigned();
    double t;
    for (size_t i = 1; i < line.Nodes.size(); ++i) {
        const DGN_MESH_PMCV_NODE &a = line.Nodes[i - 1], &b = line.Nodes[i];
        // The first segment crossed in node order gives the strength; later crossings aren't
        // looked at.
        if (!GetIntersect2D(moment, load.Pu, point(a), point(b), t)) continue;
        MakePMCvNodeByInterpolation(node, a, b, t);
        return true;
    }
    return false;
}

bool PMCvRatioRun::MakePMCvNodeByAxialRatio(DGN_MESH_PMCV_NODE& node, const DGN_MESH_PMCV_LINE& line,
                                            double axial) const
{
    if (int(line.Nodes.size()) < GetPMCvNodeMinValue()) return false;
    for (size_t i = 1; i < line.Nodes.size(); ++i) {
        const DGN_MESH_PMCV_NODE &a = line.Nodes[i - 1], &b = line.Nodes[i];
        const double pa = a.Phi * a.Total.P, pb = b.Phi * b.Total.P;
        // Expects the factored axial force to fall from a to b; a segment where it rises can't
        // match. An axial force of 300 between 500 and 100 gives the share (500 - 300) / (500 -
        // 100) = 0.5.
        if (!(pb <= axial && axial <= pa)) continue;
        // At an end the node is copied whole and keeps its own Phi and Type. This also catches a
        // level segment, where pa - pb would be 0.
        if (IsEqualTol(axial, pa, DGN_TOLERANCE))
            node = a;
        else if (IsEqualTol(axial, pb, DGN_TOLERANCE))
            node = b;
        else
            MakePMCvNodeByInterpolation(node, a, b, Divide(pa - axial, pa - pb));
        return true;
    }
    return false;
}

void PMCvRatioRun::MakeMMCurve(DGN_MESH_MMCV_LINE& curve, double level) const
{
    // Set before the early return, so that an empty curve still carries the level by which
    // GetCappedMMCurve recognises it.
    curve.Value = level;
    curve.Nodes.clear();
    if (IsOverAxialStrength(level)) return;
    curve.Nodes.reserve(Lines.size());
    // A line that doesn't reach the level leaves no node, so a node's index in the curve need not
    // be its line's index in Lines.
    for (const DGN_MESH_PMCV_LINE& line : Lines)
        if (!MakePMCvNodeByAxialRatio(curve.Nodes.emplace_back(), line, level)) curve.Nodes.pop_back();
}

bool PMCvRatioRun::IsOverAxialStrength(double level) const
{
    return level >= Points->MaxAxial - DGN_TOLERANCE || level <= Points->MinAxial + DGN_TOLERANCE;
}

const DGN_MESH_MMCV_LINE& PMCvRatioRun::GetCappedMMCurve(double level)
{
    // The flag is needed because the value of a curve not yet made could happen to equal the
    // level. The returned reference is to the member, which a call with another level overwrites.
    if (!m_hasCappedCurve || m_cappedCurve.Value != level) MakeMMCurve(m_cappedCurve, level);
    m_hasCappedCurve = true;
    return m_cappedCurve;
}

void PMCvRatioRun::GetMnFromPhiPnmaxMMCv(DGN_MESH_PMCV_NODE& node, double level,
                                         const DGN_MESH_PMCV_FORC& load)
{
    // A pure axial load has no moment direction to follow through the cut.
    if (!IsCapByMMCurve || load.IsPureAxial()) return;
    // Where the axial axis lies beside the cut, the load's direction meets it twice: the strength is the far
    // side.
    const std::vector<DGN_MESH_PMCV_NODE>& nodes = GetCappedMMCurve(level).Nodes;
    double t, largest = 0.0;
    for (size_t i = 1; i < nodes.size(); ++i) {
        const DGN_MESH_PMCV_NODE_PMM &a = nodes[i - 1].Total, &b = nodes[i].Total;
        if (!GetIntersect2D(load.Mux, load.Muy, {a.Mx, a.My}, {b.Mx, b.My}, t)) continue;
        const double mx = a.Mx + t * (b.Mx - a.Mx), my = a.My + t * (b.My - a.My);
        // The dot product with the load ranks crossings by distance, since the load is the same
        // for all. For a load of (3, 4), the crossing (6, 8) gives 50 and beats (1.5, 2) with
        // 12.5.
        const double along = mx * load.Mux + my * load.Muy;
        if (!(along > largest)) continue;
        largest = along;
        // Just the moments are replaced; the axial force and Phi of the node stay.
        node.Total.Mx = mx;
        node.Total.My = my;
        node.Total.M = CalcLength2D(mx, my);
    }
}

// A text file for developers, under its test switch.
void PMCvRatioRun::WriteMMCurve(const DGN_MESH_PMCV_DSGN& result) const
{
    if (!IsWriteFile) return;
    CKeldraMeshPMCvTextOut file;
    if (!file.SetFile(CFileCtrl::GetTemporaryFolder(4) + L"MMCvLine.txt", true)) return;
    // Copies, because the unit factors are multiplied into the nodes in place and the result must
    // keep the caller's units.
    DGN_MESH_MMCV_LINE strength = result.Curve[PMCvMMCurve::AtStrength],
                       zero = result.Curve[PMCvMMCurve::AtZero];
    for (DGN_MESH_MMCV_LINE* curve : {&strength, &zero})
        for (DGN_MESH_PMCV_NODE& node : curve->Nodes) node.Total.MultiplyUnit(Unit);
    const DGN_MESH_PMCV_FORC& force = result.Forc;
    file.WriteMMCurve(strength, zero,
                      {force.Pu * Unit.Force, force.Mux * Unit.Moment, force.Muy * Unit.Moment});
}
