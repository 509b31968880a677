// The material laws of a layered beam, and its strength-reduction factor.
#include "keldra/rc/layered_beam/mesh_beam_companions.h"

namespace {
constexpr double tol = DGN_TOLERANCE;
}

using Strs = CKeldraMeshBeamStrs;
using Fact = CKeldraMeshBeamFact;

// --- Concrete and bars -----------------------------------------------------------------------------

double Strs::GetConcStress(double dy, double c) const
{
    switch (m_model.nModel) {
        case DGN_MESH_BEAM_MODEL::Block:
        case DGN_MESH_BEAM_MODEL::BlockParts: return GetBlockStress(dy, c);
        case DGN_MESH_BEAM_MODEL::Layers: return GetLayerStress(dy, c);
        // With an unknown model the concrete carries nothing.
        default: return 0.0;
    }
}

double Strs::GetBlockStress(double dy, double c) const
{
    // c - dy is the depth below the top face, and the centre of a part decides for the whole part.
    // With c = 200 and beta1 = 0.85 the block is 170 deep: a part at depth 150 gets alpha * fc,
    // one at 180 gets nothing.
    return IsLessEqualTol(c - dy, m_model.beta1 * c, tol) ? m_model.alpha * m_input.Matl.fc : 0.0;
}

double Strs::GetLayerStress(double dy, double c) const
{
    // epscu cancels out, so the stress follows dy / c: halfway up the compressed zone it is half
    // of alpha * fc.
    return m_model.alpha * m_input.Matl.fc * std::min(GetCompStrain(dy, c) / m_model.epscu, 1.0);
}

double Strs::GetRbarCompStress(double dy, double c) const
{
    // Only the upper side is capped, so dy must be the positive distance on the bar's own side,
    // for tension too. With fy = 400 and Es = 200000, a strain of 0.0015 gives 300 and 0.0045
    // gives 400.
    return std::min(m_input.Matl.fy, m_input.Matl.Es * GetCompStrain(dy, c));
}

// --- Tendons ---------------------------------------------------------------------------------------

const DGN_MESH_BEAM_TMAT* Strs::FindTendonMatl(int id) const
{
    const auto& materials = m_input.Matl.mapTndn;
    if (materials.empty()) return nullptr;
    return &(materials.contains(id) ? materials.find(id) : materials.begin())->second;
}

double Strs::GetPrestressStrain(const DGN_MESH_BEAM_PTND& tendon) const
{
    const DGN_MESH_BEAM_TMAT* matl = FindTendonMatl(tendon.nMatlId);
    // Stress over stiffness: P = 140000 on Ap = 140 with Ep = 200000 gives 0.005.
    return matl ? Divide(Divide(tendon.P, tendon.Ap), matl->Ep) : 0.0;
}

// The shortening of the concrete beside the tendon under the whole prestress.
double Strs::GetDecompStrain(const DGN_MESH_BEAM_PTND& tendon) const
{
    // |ymin| serves as the height of the centroid above the bottom face, so e is positive for a
    // tendon below it. The forces and properties come from SetTndnData, which must have run
    // before.
    const double e = std::fabs(m_tndn.Prop.ymin) - tendon.Pos.y;
    return Divide(Divide(m_tndn.Forc.P, m_tndn.Prop.A) + Divide(m_tndn.Forc.Pe * e, m_tndn.Prop.Ixx),
                  m_input.Matl.Ec);
}

double Strs::GetUnbondedStrain(const DGN_MESH_BEAM_PTND& tendon) const
{
    const DGN_MESH_BEAM_TMAT* matl = FindTendonMatl(tendon.nMatlId);
    return matl ? Divide(matl->fps, matl->Ep) : 0.0;
}

// A tendon pulls on either side of the neutral axis: `pull` is the sign of its tension there.
bool Strs::CalcTndnStrain(DGN_MESH_BEAM_TSTRN& strains, double flexure, double pull,
                          const DGN_MESH_BEAM_PTND& tendon) const
{
    strains = {};
    // An unbonded tendon doesn't follow the strain of the section beside it, its flexural strain.
    if (tendon.nKind == DGN_MESH_BEAM_TNDN::Unbonded) {
        // The flexural strain is still stored, because the choice between bars and tendons and the
        // strength-reduction factor use it.
        strains.Flexure = flexure;
        strains.Total = pull * GetUnbondedStrain(tendon);
        return true;
    }
    if (tendon.nKind != DGN_MESH_BEAM_TNDN::Bonded) return false;
    // Flexure is positive on both sides, so above the axis it works against the pull. With 0.005
    // from prestress and 0.0005 from decompression, flexure of 0.001 above gives -0.0045, and
    // 0.004 below gives 0.0095.
    strains = {pull * GetPrestressStrain(tendon), pull * GetDecompStrain(tendon), flexure};
    strains.Total = strains.Prestress + strains.Decompression + strains.Flexure;
    return true;
}

double Strs::GetTndnStress(double strain, const DGN_MESH_BEAM_PTND& tendon) const
{
    const DGN_MESH_BEAM_TMAT* matl = FindTendonMatl(tendon.nMatlId);
    if (!matl) return 0.0;
    if (tendon.nKind == DGN_MESH_BEAM_TNDN::Bonded)
        return std::max(std::min(strain * matl->Ep, matl->fpy), -matl->fpy);
    if (tendon.nKind != DGN_MESH_BEAM_TNDN::Unbonded || strain == 0) return 0.0;
    // Only the sign of the strain matters here. The size is the smaller of fpy and fps, which is
    // why a strain of 0, having no side, was sent back above.
    return std::copysign(std::max(std::min(matl->fpy, matl->fps), 0.0), strain);
}

// --- Strength-reduction factor ---------------------------------------------------------------------

const DGN_MESH_BEAM_TMAT* Fact::FindTendonMatl(int id) const
{
    // Unlike the lookup for stresses, this one has no fallback material. An unknown id leads
    // GetPhiByStrain to the limits of the bars.
    const auto found = m_input.Matl.mapTndn.find(id);
    return found == m_input.Matl.mapTndn.end() ? nullptr : &found->second;
}

double Fact::GetPhi(const DGN_MESH_BEAM_NAXS& state) const
{
    double phi = 0;
    if (m_phi.nKind == DGN_MESH_BEAM_PHI::ByStrain) phi = GetPhiByStrain(state);
    if (m_phi.nKind == DGN_MESH_BEAM_PHI::ByDepth) phi = GetPhiByDepth(state);
    if (m_phi.nKind == DGN_MESH_BEAM_PHI::Fixed) phi = m_phi.phiFixed;
    // An unknown kind leaves 0 and so ends at phiMin. The fixed factor is held within the same
    // bounds.
    return std::min(std::max(phi, m_phi.phiMin), m_phi.phiMax);
}

double Fact::GetPhiByStrain(const DGN_MESH_BEAM_NAXS& state) const
{
    const DGN_MESH_BEAM_TMAT* tendon = state.bTndnGov ? FindTendonMatl(state.Tndn.nMatlId) : nullptr;
    // For tendons the flexural strain is used, not the total in et.
    const double epst = state.bTndnGov ? state.Tndn.e3Max : state.et;
    double epsy = tendon ? tendon->epsy : m_input.Matl.Model.epsy;
    double limit = tendon ? tendon->epstl : m_input.Matl.Model.epstl;
    // epsy must be settled before the limit, which may be built on it: fy = 400 and Es = 200000
    // give 0.002 and then 0.005.
    if (IsZeroTol(epsy, tol)) epsy = GetYieldStrain();
    if (IsZeroTol(limit, tol)) limit = epsy + 0.003;
    if (IsGreaterTol(epst, limit, tol)) return m_phi.phiMax;
    // With those limits and factors from 0.65 to 0.90, a strain of 0.0035 gives 0.775. Below epsy
    // the line drops under phiMin, and GetPhi lifts it back.
    return m_phi.phiMin + (m_phi.phiMax - m_phi.phiMin) * Divide(epst - epsy, limit - epsy);
}

// Without bars the depth is that of the tendons: a quotient of 0 would give the largest factor.
double Fact::GetPhiByDepth(const DGN_MESH_BEAM_NAXS& state) const
{
    // A deeper compressed zone lowers the factor: c = 220 with dt = 550 gives 1.19 - 13 * 0.4 /
    // 12, about 0.757. GetPhi applies the bounds.
    return 1.19 - 13 * Divide(state.c, m_input.Rbars.empty() ? state.Tndn.dp : state.Rbar.dt) / 12;
}
