// Where the load ray of a design force leaves the 3D P-M surface.
#include <algorithm>
#include <cmath>

#include "keldra/pmcurve/engine/keldra_mesh_pmcv_text_out.h"
#include "keldra/pmcurve/pmcv_geometry.h"
#include "keldra/pmcurve/ratio/pmcv_ratio_run.h"
#include "platform/sorvath_services.h"

namespace {

// Finds the point where the ray of a design force crosses a surface of four-cornered faces, each
// set between two neighbouring lines. GetForceVectorByBalanceType makes the ray and two axes
// across it. Every face is then seen from the ray, as offsets U and V and a distance W along it,
// so a hit is a face that covers U = V = 0 at positive W. FindDesignPMCvNode tries angular windows
// that grow until one gives a hit, FindDesignPMCvNodeFullSearch goes round all pairs of
// neighbours, and both end in FindIntersectPoint. The lines and Points must be filled before
// either search.
constexpr double kWindowStep = 15.0;  // degrees
// IsBeside uses the same slack, so its quick test cannot reject a face whose edge
// FindIntersect3DLine would accept.
constexpr double kNear = 3e-5;        // distance at which the ray still meets an edge

double AngularDistance(double a, double b)
{
    // The result lies between 0 and 180: 350 and 10 differ by 340, which folds to 20.
    const double distance = std::fmod(std::fabs(a - b), 360.0);
    return distance > 180.0 ? 360.0 - distance : distance;
}

// Twice the signed area of the triangle of two points and the ray.
double Cross(const PMCvView& a, const PMCvView& b)
{
    return a.U * b.V - a.V * b.U;
}

// All corners lie on one side of the ray.
bool IsBeside(const PMCvView (&face)[4], double PMCvView::*offset)
{
    const auto [min, max] = std::minmax({face[0].*offset, face[1].*offset, face[2].*offset, face[3].*offset});
    return min > kNear || max < -kNear;
}

}  // namespace

bool PMCvRatioRun::IsExistPMCvFaceIntersect(const DGN_MESH_PMCV_FORC& load) const
{
    if (BalanceType == PMCvRatioType::Proportional) return true;
    const DGN_MESH_PMCV_NODE& end = GetAxialEnd(load.Pu);
    // The negated test also turns away a Pu that is not a number, and one that just equals the
    // end.
    if (!(std::fabs(load.Pu) < std::fabs(GetPoint(end).z))) return false;
    if (BalanceType != PMCvRatioType::ConstantAxial || load.Pu == 0.0 || IsOnAxis(end)) return true;
    // Lines that end beside the axial axis reach further than the axis does. Up there only some moments are
    // within the strength: those of loads inside the surface.
    PMCvCrossing at;
    // Both rays are cast with type 0, which leaves the origin of the ray where it is instead of
    // lifting it to Pu. The first runs along the axis and compares heights; the second runs
    // through the load itself, which is inside when it is no longer than the crossing is far.
    return (FindDesignPMCvNodeFullSearch(at, {load.Pu, 0.0, 0.0}, 0) &&
            std::fabs(load.Pu) < std::fabs(at.Point.z)) ||
           (FindDesignPMCvNodeFullSearch(at, load, 0) &&
            CalcLength3D(load.Mux, load.Muy, load.Pu) <= at.Point.Length());
}

bool PMCvRatioRun::GetForceVectorByBalanceType(PMCvRay& ray, const DGN_MESH_PMCV_FORC& load,
                                               uint32_t balanceType)
{
    if (balanceType > PMCvRatioType::ConstantAxial) return false;
    PMCvPoint target(load.Mux, load.Muy, load.Pu);
    ray.BalanceType = balanceType;
    if (balanceType == PMCvRatioType::ConstantAxial) {
        // The ray starts at the height of the load and runs level, so only the moments give its
        // direction. Pu 10 with moments 3 and 4 gives origin height 10 and direction (0.6, 0.8,
        // 0).
        ray.Origin.z = load.Pu;
        target.z = 0.0;
    }
    const double length = target.Length();
    // A zero force has no direction. For ConstantAxial this also holds for a load without moments,
    // whatever its Pu.
    if (!(length > 0.0) || !std::isfinite(length)) return false;
    ray.Dir = (1.0 / length) * target;
    // The helper axis must not be nearly parallel to the ray, or the cross product would vanish.
    // With the limit of 0.7 its length stays at about 0.7 or more.
    const PMCvPoint across = std::fabs(ray.Dir.z) < 0.7 ? PMCvPoint(0.0, 0.0, 1.0) : PMCvPoint(1.0, 0.0, 0.0);
    const PMCvPoint u = ray.Dir.Cross(across);
    ray.U = (1.0 / u.Length()) * u;
    ray.V = ray.Dir.Cross(ray.U);
    return true;
}

uint32_t PMCvRatioRun::FindDesignPMCvNode(PMCvCrossing& at, const DGN_MESH_PMCV_FORC& load) const
{
    PMCvRay ray;
    if (!GetForceVectorByBalanceType(ray, load, BalanceType)) return PMCvStatus::SearchExhausted;
    DGN_MESH_PMCV_LINE_SET set;
    // Multiples of 15 are exact in a double, so the last window is a full 360 and SelectPMCvLine
    // can compare the width with kWindowStep for equality.
    for (double width = kWindowStep; width <= 360.0; width += kWindowStep) {
        // Whether a starting line is found does not depend on the width, so a wider window could
        // not help.
        if (!SelectPMCvLine(set, load, width)) return PMCvStatus::NoLineSelected;
        if (FindDesignStrength(at, set, ray, load.Pu < 0.0)) return PMCvStatus::RatioDone;
    }
    return PMCvStatus::SearchExhausted;
}

bool PMCvRatioRun::FindDesignPMCvNodeFullSearch(PMCvCrossing& at, const DGN_MESH_PMCV_FORC& load,
                                                uint32_t balanceType) const
{
    PMCvRay ray;
    if (!GetForceVectorByBalanceType(ray, load, balanceType)) return false;
    DGN_MESH_PMCV_LINE_SET set;
    const int count = int(Lines.size());
    for (int i = 0; i < count; ++i) {
        // The last line is paired with the first to close the surface. First stays empty, which
        // the search passes over.
        set.Second = {i, (i + 1) % count};
        if (FindDesignStrength(at, set, ray, load.Pu < 0.0)) return true;
    }
    return false;
}

// Lines whose moments point up to `width` degrees away from the force's, those of narrower windows left out.
bool PMCvRatioRun::SelectPMCvLine(DGN_MESH_PMCV_LINE_SET& set, const DGN_MESH_PMCV_FORC& load,
                                  double width) const
{
    set.First.clear();
    set.Second.clear();
    const int count = int(Lines.size());
    const double angle = load.GetAngle();
    const int start = FindPMCvLineIndexByAngle(angle, Points->BalanceAngles);
    if (start < 0) return false;

    const auto walk = [&](std::vector<int>& found, int step) {
        double sum = 0.0;
        int at = start;
        for (int i = 0; i < 2 * count && int(found.size()) < count; ++i) {
            const int next = (at + step + count) % count;
            sum += AngularDistance(Points->BalanceAngles[size_t(at)], Points->BalanceAngles[size_t(next)]);
            if (IsGreaterEqualTol(sum, width - kWindowStep, DGN_TOLERANCE)) found.push_back(next);
            // Tested after the line was taken, so the first line beyond the window is still in the
            // list and closes its last face.
            if (sum > width && !IsEqualTol(Lines[size_t(next)].Angle, angle, DGN_TOLERANCE)) return;
            at = next;
        }
    };
    walk(set.First, -1);
    set.First.push_back((start + 1) % count);
    if (width == kWindowStep) set.Second.push_back(start);
    walk(set.Second, 1);
    SelectPMCvAngle(set.First);
    SelectPMCvAngle(set.Second);
    // SelectPMCvAngle leaves the lines in rising order. Reversed, the backward list begins near
    // the force, as the forward one already does.
    std::reverse(set.First.begin(), set.First.end());
    WriteSelectedPMCvLine(set, load);
    return true;
}

// Turns a loose set of lines into one unbroken run round the surface. The run starts after the
// largest gap and ends before it, so it may pass from the last index to 0.
void PMCvRatioRun::SelectPMCvAngle(std::vector<int>& lines) const
{
    if (lines.empty()) return;
    const int count = int(Lines.size());
    for (int& line : lines) line = Points->FirstOfAngle[size_t(line)];
    std::sort(lines.begin(), lines.end());
    lines.erase(std::unique(lines.begin(), lines.end()), lines.end());

    // The gap across the end of the index range is the first candidate. For 1, 2, 22, 23 of 24
    // lines it is 2, the gap from 2 to 22 is 20, and the run becomes 22, 23, 0, 1, 2.
    int first = lines.front(), last = lines.back(), gap = first + count - last;
    for (size_t i = 1; i < lines.size(); ++i) {
        if (lines[i] - lines[i - 1] <= gap) continue;
        gap = lines[i] - lines[i - 1];
        first = lines[i];
        last = lines[i - 1];
    }
    lines.clear();
    for (int i = first;; i = (i + 1) % count) {
        lines.push_back(Points->FirstOfAngle[size_t(i)]);
        if (i == last) return;
    }
}

bool PMCvRatioRun::FindDesignStrength(PMCvCrossing& at, const DGN_MESH_PMCV_LINE_SET& set, const PMCvRay& ray,
                                      bool tension) const
{
    return FindDesignStrengthInLines(at, set.First, ray, tension) ||
           FindDesignStrengthInLines(at, set.Second, ray, tension);
}

bool PMCvRatioRun::FindDesignStrengthInLines(PMCvCrossing& at, const std::vector<int>& lines,
                                             const PMCvRay& ray, bool upward) const
{
    for (size_t i = 1; i < lines.size(); ++i) {
        const std::vector<PMCvPoint>&line1 = Points->Lines[size_t(lines[i - 1])],
              &line2 = Points->Lines[size_t(lines[i])];
        // Lines of different length are paired only as far as the shorter one goes. The cast to
        // int comes before the subtraction, so an empty line gives -1 and no faces.
        const int faces = int(std::min(line1.size(), line2.size())) - 1;
        for (int k = 0; k < faces; ++k) {
            // The first hit is returned, so the direction matters: upward begins at the far end of
            // the lines, where 10 faces start with j = 9.
            const size_t j = size_t(upward ? faces - 1 - k : k);
            // The corners go round the face; FindIntersectPoint relies on this to tell edges from
            // diagonals.
            const PMCvView face[4] = {ray.See(line1[j]), ray.See(line1[j + 1]), ray.See(line2[j + 1]),
                                      ray.See(line2[j])};
            double distance;
            if (!FindIntersectPoint(distance, face)) continue;
            at = {lines[i - 1], lines[i], int(j), ray.At(distance), ray.BalanceType};
            return true;
        }
    }
    return false;
}

bool PMCvRatioRun::FindIntersectPoint(double& distance, const PMCvView (&face)[4])
{
    if (IsBeside(face, &PMCvView::U) || IsBeside(face, &PMCvView::V)) return false;
    const auto& [a, b, c, d] = face;
    // Edges come first, since rounding could let a ray through a shared edge slip past the
    // triangles on both sides.
    if (FindIntersect3DLine(distance, a, b) || FindIntersect3DLine(distance, b, c) ||
        FindIntersect3DLine(distance, c, d) || FindIntersect3DLine(distance, d, a))
        return true;
    // The face is not quite plane. Of its two ways to split into triangles the one that lies nearer counts:
    // the same for a mirrored or turned surface, and on the safe side.
    double other;
    // This split follows the diagonal a-c, the next one b-d. A distance counts only if its call
    // returned true, as a failed call may have written to it too.
    const bool found = FindIntersect3DFace(distance, a, b, c) || FindIntersect3DFace(distance, a, c, d);
    if (!FindIntersect3DFace(other, a, b, d) && !FindIntersect3DFace(other, b, c, d)) return found;
    distance = found ? std::min(distance, other) : other;
    return true;
}

bool PMCvRatioRun::FindIntersect3DLine(double& distance, const PMCvView& a, const PMCvView& b)
{
    const double du = b.U - a.U, dv = b.V - a.V, square = du * du + dv * dv;
    // The place on the edge nearest to the ray, kept between its ends. From U = -1 to U = 3 with V
    // = 0, t is 0.25, and W of 10 and 14 gives 11. An edge seen as a single point takes t = 0.
    const double t = square > 0.0 ? std::clamp(-(a.U * du + a.V * dv) / square, 0.0, 1.0) : 0.0;
    distance = a.W + t * (b.W - a.W);
    return std::hypot(a.U + t * du, a.V + t * dv) < kNear && distance > DGN_TOLERANCE;
}

bool PMCvRatioRun::FindIntersect3DFace(double& distance, const PMCvView& a, const PMCvView& b,
                                       const PMCvView& c)
{
    const double shareA = Cross(b, c), shareB = Cross(c, a), shareC = Cross(a, b);
    const double sum = shareA + shareB + shareC;
    // Each share must have the sign of the sum or be zero, so the turning sense of the corners
    // does not matter. A zero sum is a triangle seen edge-on.
    if (sum == 0.0 || shareA * sum < 0.0 || shareB * sum < 0.0 || shareC * sum < 0.0) return false;
    // The shares weigh the corner distances: shares 1, 1, 2 with distances 8, 8, 10 give 36 / 4 =
    // 9.
    distance = (shareA * a.W + shareB * b.W + shareC * c.W) / sum;
    return distance > DGN_TOLERANCE;
}

// A text file for developers, under its test switch.
void PMCvRatioRun::WriteSelectedPMCvLine(const DGN_MESH_PMCV_LINE_SET& set,
                                         const DGN_MESH_PMCV_FORC& load) const
{
    if (!IsWriteFile) return;
    CKeldraMeshPMCvTextOut file;
    if (!file.SetFile(CFileCtrl::GetTemporaryFolder(4) + L"PMCvLineCandidate.txt", true)) return;
    std::vector<DGN_MESH_PMCV_LINE> lines;
    for (const std::vector<int>* some : {&set.First, &set.Second})
        for (int i : *some) lines.push_back(Lines[size_t(i)]);
    // The load is divided by the scales held in Points before it is written, while the lines are
    // written as they stand in Lines.
    const DGN_MESH_PMCV_FORC force = {load.Pu / Points->ForceScale, load.Mux / Points->MomentScale,
                                      load.Muy / Points->MomentScale};
    file.WritePMCvLines(lines, DGN_MESH_PMCV_NODE(), force, Unit);
}
