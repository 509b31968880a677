// Neutral axis of an elastic, cracked section under an axial force and a moment: by strips and on a mesh.
#include <cmath>
#include <map>
#include <mutex>
#include <numbers>

#include "keldra/base/divide.h"
#include "keldra/keldra_psc_lsd.h"
#include "keldra/psc/psc_section.h"
#include "platform/ulvane_mesh.h"

using dgn::def::TPOLYGON2D;

namespace {

// The numbers tie each region of the mesh request to its row in the material table that
// Get_NeutralAxis4CrackSection builds, so both places must use the same ones.
enum MeshMaterial : int
{
    kGirderConcrete = 1,
    kSlabConcrete = 2
};

// The meshes of all checkers, by the keys of their positions.
std::mutex s_meshMutex;
// Touch it only with s_meshMutex held. A mesh is found by its two keys alone; neither the outline
// nor the mesh size is compared, so after such a change bClearMesh has to be set.
std::map<std::pair<int, int>, stAutoMeshOutput> s_meshes;

// Empty for an outline that is damaged.
TPOLYGON2D ClosedContour(const DGN_SPSC_COOR& outline)
{
    TPOLYGON2D contour;
    if (outline.arX.empty() || outline.arX.size() != outline.arY.size()) return contour;
    for (size_t i = 0; i < outline.arX.size(); ++i) contour.push_back({outline.arX[i], outline.arY[i]});
    // The first point is repeated to close the ring, so an outline of 4 points gives 5.
    contour.push_back(contour.front());
    return contour;
}

TPOLYGON2D ClosedContour(const PscOutlines& outlines, int part)
{
    // A part that the list does not have gives an empty contour, the same as a damaged outline, so
    // one test for empty covers both.
    return size_t(part) < outlines.size() ? ClosedContour(outlines[size_t(part)]) : TPOLYGON2D();
}

// The corners lie on the circle itself, so the polygon of 18 sides has about 98 % of the area of
// the duct.
TPOLYGON2D DuctContour(double x, double y, double diameter)
{
    constexpr int kSides = 18;
    TPOLYGON2D contour;
    // The loop includes kSides, so the last point falls on the first and closes the ring.
    for (int k = 0; k <= kSides; ++k) {
        const double angle = k * 2 * std::numbers::pi / kSides;
        contour.push_back({x + diameter / 2 * std::cos(angle), y + diameter / 2 * std::sin(angle)});
    }
    return contour;
}

// Outlines keep their own coordinates, while bars and tendons are given from the centroid. Adding
// dXc and dYc brings both into one system.
stAutoMeshInput MeshRequest(const PSC_DATA_POSI& posi, const DGN_SPSC_SECT& sect, const PscOutlines& outlines,
                            const PscHoles& holes, const psc::Bars& bars, const psc::Tendons& tendons,
                            double size)
{
    stAutoMeshRegion girder{kGirderConcrete, {ClosedContour(outlines, PscPart::Girder), {}}};
    for (const PscOutlines& list : holes)
        for (const DGN_SPSC_COOR& hole : list)
            if (TPOLYGON2D contour = ClosedContour(hole); !contour.empty())
                girder.polygon.inner.push_back(contour);
    // Only under this option do ducts become voids, and then only those of tendons that are not
    // bonded. A diameter of zero is left out, as its contour would shrink to a point.
    if (posi.nDuctOption == PSC_DATA_POSI::DuctsAsHoles)
        for (const DGN_TNDN_CRC& t : tendons)
            if (t.nBondType != PscBond::Bonded && !IsZeroTol(t.dDuctDia, DGN_TOLERANCE))
                girder.polygon.inner.push_back(DuctContour(sect.dXc + t.dX, sect.dYc + t.dY, t.dDuctDia));

    stAutoMeshInput request;
    request.dMeshSize = size;
    request.nMeshOption = 2;
    request.aRegion.push_back(std::move(girder));
    // The slab is a region of its own so that it can have its own modulus. It is left out when the
    // section is not composite or the slab has no usable outline.
    if (TPOLYGON2D slab = ClosedContour(posi.Sect.Outline, PscPart::Slab); posi.bComposite && !slab.empty())
        request.aRegion.push_back({kSlabConcrete, {slab, {}}});
    for (const DGN_RBAR_CRC& bar : bars) request.aPoint.push_back({sect.dXc + bar.dX, sect.dYc + bar.dY});
    return request;
}

}  // namespace

void ResetCrackSectAnalResult(stCrackSectOut* result)
{
    if (result) *result = stCrackSectOut();
}

// --- By strips -----------------------------------------------------------------------------------

void CKeldra_PSC_LSD::Get_CompForce4CrackCheck(PSC_DATA_POSI::enType kind, const PSC_DATA_POSI& posi,
                                               const PscOutlines& outlines, const PscHoles& holes, bool top,
                                               bool side, bool horizontal, double extent, double h, double c,
                                               double yRef, double E, double& F, double& M) const
{
    // The strain is 1 at the compressed face and falls in a straight line to 0 at the depth c.
    // With c = 500, a strip at depth 100 has the strain 0.8 and gives 0.8 * E * area.
    constexpr int kStrips = 50;
    F = M = 0.0;
    // F and M are already 0 here, so an axis at the face gives no force, and the division by c
    // below is never reached with a tiny c.
    if (c < 1e-5) return;
    // yRef counts from the top of the section, reference from the compressed face. For h = 1000,
    // compression at the bottom and yRef = 600 the reference is 400.
    const double reference = top ? yRef : h - yRef;
    psc::CachedCuts cuts(posi, kind, outlines, holes, side, horizontal, extent);
    cuts.ForEachStrip(top ? h : 0.0, top, c, kStrips, [&](double area, double depth) {
        const double force = (c - depth) / c * E * area;
        F += force;
        M += force * (reference - depth);
    });
}

// Bisects c, the depth from the compressed face, between 0 and the height. The true strain is not
// needed, since only ratios of the forces are compared and its size cancels out. On false c is
// left as it was; true is also returned when the steps run out.
bool CKeldra_PSC_LSD::Get_NeutralAxis4AllowableDesign(bool top, const double (*)[2], double N, double Mo,
                                                      const PSC_DATA_POSI& posi, const PSC_SECT_POSI&,
                                                      const DGN_SPSC_SECT& sect, const DGN_SPSC_SECT& sectRef,
                                                      const PscOutlines& outlines, const PscHoles& holes,
                                                      const Bars& bars, const Tendons& tendons, double& c)
{
    constexpr int kMostSteps = 20;
    const psc::Material m = psc::GirderMaterial(*this, posi);
    const double EcSlab = posi.bComposite ? psc::SlabMaterial(*this, posi).Ec : 0.0;
    // One value that is not finite spoils the whole sum, so a single test covers all five.
    if (!std::isfinite(N + Mo + m.Ec + m.Es + EcSlab) || !psc::IsFinite(sect) || !psc::IsFinite(sectRef) ||
        !psc::IsUsable(outlines, holes, bars, tendons))
        return false;
    const PscOutlines girder = psc::PartOutline(outlines, PscPart::Girder);
    const PscOutlines slab = psc::PartOutline(outlines, PscPart::Slab);
    const double D = sect.dHeight, B = sect.dWidth;
    const double yc = psc::CentroidDepth(sect, true, top);
    const double yR = psc::CentroidDepth(sectRef, true, top), yRFromTop = top ? yR : D - yR;
    // The ratio of force to moment that the cracked section has to reproduce. A ratio of 0 means
    // pure bending, which takes the other branch of the loop.
    const double target = std::fabs(Divide(N, Mo));

    // Starting previous at D makes the first change 0.5, so the test of convergence cannot end the
    // loop at its first step.
    double lo = 0.0, hi = D, previous = D;
    c = D / 2;
    for (int step = 1; step <= kMostSteps; ++step) {
        // Forces for the strain 1 at the compressed face, and their moment about the reference centroid.
        double Fc, M, Fslab = 0.0, Mslab = 0.0;
        Get_CompForce4CrackCheck(PSC_DATA_POSI::enGirder, posi, girder, holes, top, top, true, B, D, c,
                                 yRFromTop, m.Ec, Fc, M);
        // The slab uses the same c and the same reference as the girder, which is why the forces
        // and moments may simply be added.
        if (posi.bComposite)
            Get_CompForce4CrackCheck(PSC_DATA_POSI::enSlab, posi, slab, {}, top, top, true, B, D, c,
                                     yRFromTop, EcSlab, Fslab, Mslab);
        Fc += Fslab;
        M += Mslab;
        // Returns the force, positive in tension, and also adds its moment to M, so each call
        // counts. With c = 400 a bar at depth 900 has the strain 1.25, one at depth 100 has -0.75.
        const auto pull = [&](double E, double area, double depth) {
            const double force = E * area * Divide(depth - c, c);
            M += force * (depth - yR);
            return force;
        };

        double T = 0.0, Cs = 0.0, displaced = 0.0;
        for (const DGN_RBAR_CRC& bar : bars) {
            const double depth = yc + (top ? -bar.dY : bar.dY), force = pull(m.Es, bar.dArea, depth);
            if (depth > c) {
                T += force;
            } else {
                // The force is negative above the axis, so subtracting it makes Cs a positive
                // compression.
                Cs -= force;
                // The strips counted concrete where the bar lies. The negative modulus takes that
                // share out of M, and displaced becomes negative to take it out of the
                // compression.
                displaced -= pull(-m.Ec, bar.dArea, depth);
            }
        }
        for (const DGN_TNDN_CRC& tendon : tendons) {
            const double beyondCentroid = top ? -tendon.dY : tendon.dY;
            // Bonded steel counts only on the tension side of the centroid. The test is against
            // the centroid, not c, so a tendon between the centroid and a deeper axis lowers T.
            if (tendon.nBondType != PscBond::Unbonded && beyondCentroid > 0.0)
                T += pull(tendon.dEp, tendon.dArea, yc + beyondCentroid);
        }
        const double compression = Fc + Cs + displaced - T;

        // A deeper axis raises the compression in relation to the moment. While the target is
        // greater than the ratio reached, c becomes the lower bound.
        if (target > 0.0) {
            const double change = Divide(std::fabs(previous - c), previous);
            previous = c;
            (target > Divide(compression, std::fabs(M)) ? lo : hi) = c;
            c = (lo + hi) / 2;
            const double part = Divide(c, D);
            // Close to either face the search ends, since c cannot leave the range from 0 to D.
            if (change <= 0.0001 || IsGreaterTol(part, 0.999, DGN_TOLERANCE) ||
                IsLessTol(part, 0.001, DGN_TOLERANCE))
                break;
        } else {
            // In pure bending compression and tension must balance. A T of about zero is replaced
            // by the tolerance to keep the quotient finite.
            const double ratio = std::fabs((Fc + Cs) / (IsZeroTol(T, DGN_TOLERANCE) ? DGN_TOLERANCE : T));
            if (std::fabs(ratio - 1) < 0.001) break;
            (compression <= 0.0 ? lo : hi) = c;
            c = (lo + hi) / 2;
        }
    }
    return true;
}

// --- On a mesh -----------------------------------------------------------------------------------

bool CKeldra_PSC_LSD::Get_NeutralAxis4CrackSection(double N, double Mo, const PSC_DATA_POSI& posi,
                                                   const DGN_SPSC_SECT& sect, const PscOutlines& outlines,
                                                   const PscHoles& holes, const Bars& bars,
                                                   const Tendons& tendons, double meshSize, double& c,
                                                   double Ec)
{
    stAutoMeshOutput mesh;  // a copy: the analysis divides its elements
    {
        std::unique_lock lock(s_meshMutex);
        // Clearing comes before the checks of the input, so the request is carried out even if
        // this call then fails. It drops the meshes of all keys, not just this one.
        if (posi.bClearMesh) {
            s_meshes.clear();
            posi.bClearMesh = false;
        }
        if (!std::isfinite(Ec) || !psc::IsFinite(sect) || !psc::IsUsable(outlines, holes, bars, tendons))
            return false;
        const bool isKept = psc::HasKeys(posi);
        const std::pair key(posi.nPosiKey1, posi.nPosiKey2);
        if (const auto stored = s_meshes.find(key); isKept && stored != s_meshes.end()) {
            mesh = stored->second;
        } else {
            // Without keys nothing is shared, so other threads need not wait for the meshing. With
            // keys the lock stays, and two threads cannot mesh the same position twice.
            if (!isKept) lock.unlock();
            const stAutoMeshInput request = MeshRequest(posi, sect, outlines, holes, bars, tendons, meshSize);
            // A failed meshing is not stored, so the next call with these keys tries again.
            if (!dgn::lib::IDgnAutoMeshUtil::Instance()->AutoMeshRegion(request, mesh)) return false;
            if (isKept) s_meshes.emplace(key, mesh);
        }
    }

    const psc::Material girder = psc::GirderMaterial(*this, posi), slab = psc::SlabMaterial(*this, posi);
    // An Ec other than zero replaces the modulus of the girder only; the slab keeps its own.
    stCrackMatlTable materials{kGirderConcrete,
                               {{kGirderConcrete, false, IsNonZeroTol(Ec, DGN_TOLERANCE) ? Ec : girder.Ec}}};
    if (posi.bComposite) materials.aMatl.push_back({kSlabConcrete, false, slab.Ec});
    std::vector<stCrackRebar> rebars;
    for (const DGN_RBAR_CRC& bar : bars)
        rebars.push_back({sect.dXc + bar.dX, sect.dYc + bar.dY, bar.dDia, bar.dArea,
                          bar.nType == PscBar::Slab ? slab.Es : girder.Es});

    // The input holds pointers to the locals above, which must live until the analysis returns.
    // The axial force is passed with its sign reversed.
    stCrackSectInp input{.pNodes = &mesh.mapNode,
                         .pElems = &mesh.mapElem,
                         .pRebars = &rebars,
                         .pMatls = &materials,
                         .dN = -N,
                         .dM1 = Mo};
    stCrackSectOut result;
    if (!dgn::lib::IDgnCrackSectAnal::Instance()->CalcCrackSectOnMesh(&input, &result)) return false;
    // The analysis gives the depth as a share of the height: 0.3 at a height of 1200 makes c =
    // 360. On failure c is not touched.
    c = result.dDepthRatio * sect.dHeight;
    return true;
}
