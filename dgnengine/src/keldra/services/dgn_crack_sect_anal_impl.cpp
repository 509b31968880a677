#include "keldra/services/dgn_crack_sect_anal_impl.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>

#include "keldra/base/divide.h"
#include "keldra/keldra_psc_lsd.h"
#include "keldra/section/bar_reach.h"
#include "keldra/services/crack_mesh.h"
#include "platform/outline_test.h"

static CDgnCrackSectAnalImpl s_service;

namespace {

constexpr double kPi = std::numbers::pi;
constexpr double kDegree = kPi / 180;
constexpr int kDirectionPasses = 100;

// Whether the regions of each material lie beside each other.
bool CountOnce(const std::vector<stAutoMeshRegion>& regions)
{
    std::map<int32_t, platform::OutlineTest> materials;
    for (const auto& [material, polygon] : regions) {
        platform::OutlineTest& test = materials[material];
        test.Add(polygon.outer, false);
        for (const auto& hole : polygon.inner) test.Add(hole, true);
    }
    return std::ranges::all_of(materials, [](auto& material) { return material.second.AllCountOnce(); });
}

bool AreBarsInPlace(const std::vector<stAutoMeshRegion>& regions, const std::vector<stCrackRebar>& bars)
{
    ConcreteBox box;
    for (const stAutoMeshRegion& region : regions)
        for (const auto& p : region.polygon.outer) box.Widen(p.x, p.y);
    return std::ranges::none_of(
        bars, [&box](const stCrackRebar& bar) { return bar.dArea != 0.0 && box.IsFarFrom(bar.dX, bar.dY); });
}

// The angle at which the moment's own axis is the neutral axis.
double MomentAngle(double M1, double M2)
{
    if (IsZeroTol(M1, DGN_TOLERANCE)) return M2 > 0 ? kPi / 2 : 3 * kPi / 2;
    if (IsZeroTol(M2, DGN_TOLERANCE)) return M1 > 0 ? 0.0 : kPi;
    return std::atan2(M2, M1);
}

// The angle of the neutral axis of an elastic section under moments about its centroid.
double AxisAngle(double m1, double m2, const stCrackSectOut& s)
{
    if (IsZeroTol(m1, DGN_TOLERANCE) && IsZeroTol(m2, DGN_TOLERANCE)) return 0.0;
    // As ratios of second moments, which are small numbers themselves in metres.
    const double scale = s.dIx + s.dIy;
    if (!(scale > 0.0)) return 0.0;
    const double Ix = s.dIx / scale, Iy = s.dIy / scale, Ixy = s.dIxy / scale;
    const double k = 1 - Divide(Ixy, Ix) * Divide(Ixy, Iy);
    const double u = Divide(m1 - m2 * Divide(Ixy, Iy), k);
    const double v = Divide(m2 - m1 * Divide(Ixy, Ix), k);
    return std::atan2(v * Ix, u * Iy);
}

// Bisects the depth until the stresses have the eccentricity of the forces across the axis; M is their moment
// about it. Writes depth, ratio and stress; returns the height of the last axis that was evaluated.
double SearchDepth(const CrackMesh& mesh, double N, double M, stCrackSectOut& out)
{
    const double top = mesh.GetExtent().maxY, h = top - mesh.GetExtent().minY;
    double lo = 0.0001, hi = 0.9999, change = 1.0;
    double& ratio = out.dDepthRatio;
    ratio = 0.5;
    out.dDepth = h;
    out.dTopStress = 0.0;
    for (;;) {
        const double level = top - ratio * h;
        const CrackMesh::Resultant unit = mesh.GetResultant(level);
        if (IsLessTol(change, 0.0001, DGN_TOLERANCE)) {
            out.dTopStress = ratio * h * Divide(M, unit.moment);
            return level;
        }
        (N * unit.moment - M * unit.force <= 0.0 ? hi : lo) = ratio;
        const double previous = ratio;
        ratio = (lo + hi) / 2;
        change = std::fabs(previous - ratio) / previous;
        if (IsGreaterTol(ratio, 0.999, DGN_TOLERANCE) || IsLessTol(ratio, 0.001, DGN_TOLERANCE)) return level;
    }
}

}  // namespace

bool CDgnCrackSectAnalImpl::MakeCrackMesh(const stAutoMeshInput& regions, stCrackMeshOut* mesh)
{
    if (!mesh || !mesh->pNodes || !mesh->pElems || !CountOnce(regions.aRegion)) return false;
    stAutoMeshOutput made;
    if (!dgn::lib::IDgnAutoMeshUtil::Instance()->AutoMeshRegion(regions, made)) return false;
    *mesh->pNodes = std::move(made.mapNode);
    *mesh->pElems = std::move(made.mapElem);
    return true;
}

bool CDgnCrackSectAnalImpl::CalcCrackSect(const stAutoMeshInput& regions, stCrackSectInp* input,
                                          stCrackSectOut* output)
{
    if (!input || !output) return false;
    ResetCrackSectAnalResult(output);
    if (input->pRebars && !AreBarsInPlace(regions.aRegion, *input->pRebars)) return false;
    stCrackMeshOut mesh{input->pNodes, input->pElems};
    return MakeCrackMesh(regions, &mesh) && CalcCrackSectOnMesh(input, output);
}

bool CDgnCrackSectAnalImpl::CalcCrackSectOnMesh(stCrackSectInp* input, stCrackSectOut* output)
{
    if (!output) return false;
    ResetCrackSectAnalResult(output);
    if (!input || !input->pNodes || !input->pElems || !input->pMatls) return false;
    const double N = input->dN, M1 = input->dM1, M2 = input->dM2;
    const auto momentAbout = [M1, M2](double angle) { return M1 * std::cos(angle) + M2 * std::sin(angle); };
    stCrackSectOut out;
    out.dAngle = input->bUseAngle ? input->dAngle : MomentAngle(M1, M2);
    if (!std::isfinite(N + M1 + M2 + out.dAngle) || std::hypot(M1, M2) < DGN_TOLERANCE) return false;
    CrackMesh mesh(*input);
    if (!mesh.IsUsable()) return false;

    double level;
    for (int pass = 1;; ++pass) {
        mesh.TurnTo(out.dAngle);
        level = SearchDepth(mesh, N, momentAbout(out.dAngle), out);
        mesh.GetProperties(level, out);

        double next = AxisAngle(M1 - N * out.dCy, M2 - N * out.dCx, out);
        if (momentAbout(next) < 0.0) next += kPi;  // the moment compresses its own side
        const double turn = std::remainder(next - out.dAngle, 2 * kPi);
        if (std::fabs(turn) < 0.001 * kDegree) break;
        if (pass == kDirectionPasses) {
            // Without an axis in the section its direction means nothing.
            if (out.dTopStress != 0.0 && std::fabs(turn) > 0.1 * kDegree) return false;
            break;
        }
        out.dAngle += turn / (1 + pass / 5);  // ever less, or it may swing between two directions for good
    }
    if (!std::isfinite(out.dTopStress + out.dIx + out.dIy + out.dAngle)) return false;

    const CrackMesh::Extent& extent = mesh.GetExtent();
    const double axis = extent.maxY - out.dDepthRatio * out.dDepth;
    out.ptNA1 = mesh.ToCaller({extent.minX, axis});
    out.ptNA2 = mesh.ToCaller({extent.maxX, axis});
    mesh.Split(level, *input->pNodes, *input->pElems);
    *output = out;
    return true;
}

double CDgnCrackSectAnalImpl::CalcRotatedOffsetRatio(stCrackOffsetInp* input)
{
    if (!input) return 0.0;
    // The origin drops out of the difference.
    const double height = (input->ptA.x - input->ptB.x) * std::sin(input->dAngle) +
                          (input->ptA.y - input->ptB.y) * std::cos(input->dAngle);
    const double ratio = Divide(height, input->dDiv1 * input->dDiv2) * input->dMult;
    return (input->bClamp && ratio < 0.0 ? 0.0 : ratio) * input->dFactor;
}
