#include "keldra/pmcurve/section/keldra_pmcv_strn_fact.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "keldra/pmcurve/pmcv_geometry.h"

namespace {

// Strain beyond that of the prestress at which a section with tendons leaves compression control.
constexpr double kTendonYieldStrain = 0.002;

double Limit(double value, double low, double high)
{
    return std::max(low, std::min(value, high));
}

// In rising order, values that are no numbers last. At a step the factor rises with the strain, unless the
// list is in order as it stands.
void SortByStrain(std::vector<std::pair<double, double>>& points)
{
    const auto end = std::stable_partition(points.begin(), points.end(), [](const auto& point) {
        return !std::isnan(point.first) && !std::isnan(point.second);
    });
    const auto isBefore = [](const auto& a, const auto& b) { return a.first < b.first; };
    if (!std::is_sorted(points.begin(), end, isBefore)) std::sort(points.begin(), end);
}

// Gives every node the factor for its axial force, within phiC and phiT.
template <class GetPhi>
void SetFactors(DGN_MESH_PMCV_LINE& line, double phiC, double phiT, GetPhi getPhi)
{
    for (DGN_MESH_PMCV_NODE& node : line.Nodes) node.Phi = Limit(getPhi(node.Total.P), phiC, phiT);
}

// Neutral-axis depth at which the axial force changes from compression to tension, 0 without such a place.
double FindDepthWithoutAxialForce(const std::vector<DGN_MESH_PMCV_NODE>& nodes)
{
    for (size_t i = 0; i < nodes.size(); ++i) {
        const double p = nodes[i].Total.P;
        if (IsZeroTol(p, DGN_TOLERANCE)) return nodes[i].Xn;
        if (i == 0) continue;
        const double p0 = nodes[i - 1].Total.P, c0 = nodes[i - 1].Xn;
        if (p0 > 0.0 && p < 0.0) return c0 + p0 / (p0 - p) * (nodes[i].Xn - c0);
    }
    return 0.0;
}

// Depth of the lowest reinforcing bar or tendon, the section's own depth without one.
double GetTensionDepth(const DGN_MESH_PMCV_RSEC& section)
{
    double lowest = std::numeric_limits<double>::max();
    for (const DGN_MESH_PMCV_BAR& bar : section.Bars)
        if ((bar.Kind == PMCvBar::Rebar || bar.Kind == PMCvBar::Tendon) && !IsZeroTol(bar.Fy, DGN_TOLERANCE))
            lowest = std::min(lowest, bar.Pos.y);
    return lowest == std::numeric_limits<double>::max() ? section.GetHeight() : section.Ymax - lowest;
}

}  // namespace

CKeldraPMCvStrnFact::CKeldraPMCvStrnFact(const DGN_MESH_PMCV_SFCT& settings)
    : m_method(settings.Method), m_points(settings.Points)
{
    // A fixed factor is that of the first point given.
    if (m_method == PMCvPhi::ByPoints) SortByStrain(m_points);
}

double CKeldraPMCvStrnFact::GetFactor(const DGN_MESH_PMCV_STRN_FACT_ARG& arg) const
{
    if (IsCodeDependReductFact()) return 0.0;
    if (!m_table || m_method < PMCvPhi::ByStrain || m_method > PMCvPhi::ByPoints) return 1.0;
    if (m_method == PMCvPhi::ByStrain || m_points.empty()) return GetFactorByStrain(arg);
    return m_method == PMCvPhi::Constant ? m_points.front().second : InterpolatePoints(arg.Strain, m_points);
}

// Transition from compression control (phiC, at the yield strain) to tension control (phiT). Below the yield
// strain under axial tension the line goes on, so the factor falls below phiC.
double CKeldraPMCvStrnFact::GetFactorByStrain(const DGN_MESH_PMCV_STRN_FACT_ARG& arg) const
{
    const double phiC = m_table->dValue[PMDgnValue::PhiCompression],
                 phiT = m_table->dValue[PMDgnValue::PhiTension],
                 tensionLimit = m_table->dValue[PMDgnValue::TensionControlStrain];
    double yield;
    if (!arg.Section ||
        !GetYieldStrain(yield, *arg.Section, arg.Kind, m_table->dValue[PMDgnValue::YieldStrainCap]))
        return phiC;
    if (arg.Kind == PMCvBar::Tendon) yield = kTendonYieldStrain;
    if (IsLessTol(arg.Strain, yield, DGN_TOLERANCE) && IsPositiveTol(arg.Pn, DGN_TOLERANCE)) return phiC;
    if (IsGreaterTol(arg.Strain, tensionLimit, DGN_TOLERANCE)) return phiT;
    return phiC + (phiT - phiC) * Divide(arg.Strain - yield, tensionLimit - yield);
}

bool CKeldraPMCvStrnFact::ApplyCodeDependFactors(DGN_MESH_PMCV_LINE& line,
                                                 const DGN_MESH_PMCV_RSEC& section) const
{
    if (!IsCodeDependReductFact() || (m_method == PMCvPhi::ByBalanceLoad && !m_table)) return false;
    if (line.Nodes.empty()) return true;
    if (!m_table)
        for (DGN_MESH_PMCV_NODE& node : line.Nodes) node.Phi = 1.0;
    else if (m_method == PMCvPhi::ByBalanceLoad)
        ApplyFactorsByBalance(line, section);
    else
        ApplyFactorsByConcreteForce(line);
    return true;
}

// phiC down to the balance load, then up to phi0 at no axial force and on to phiT at pure tension.
void CKeldraPMCvStrnFact::ApplyFactorsByBalance(DGN_MESH_PMCV_LINE& line,
                                                const DGN_MESH_PMCV_RSEC& section) const
{
    const double phiC = m_table->dValue[PMDgnValue::PhiCompression],
                 phiT = m_table->dValue[PMDgnValue::PhiTension];
    const double pt = line.Nodes[line.GetNodeTens()].Total.P;
    double pb = line.Nodes[line.GetNodeBlns()].Total.P;
    if (pb < 0.0) {
        const int32_t most = line.FindMaxMnNode();  // none where bars in one place take no moment
        pb = most < 0 ? 0.0 : line.Nodes[size_t(most)].Total.P;
    }
    const double c0 = FindDepthWithoutAxialForce(line.Nodes);
    const double phi0 = Limit(1.19 - 13.0 * Divide(c0, GetTensionDepth(section)) / 12.0, phiC, phiT);

    SetFactors(line, phiC, phiT, [=](double pn) {
        if (IsGreaterEqualTol(pn, pb, DGN_TOLERANCE)) return phiC;
        if (IsNotNegativeTol(pn, DGN_TOLERANCE))
            return phiC + (phi0 - phiC) * (1.0 - std::fabs(Divide(pn, pb)));
        return phi0 + (phiT - phi0) * std::fabs(Divide(pn, pt));
    });
}

// phiT without axial force, phiC from a tenth of the concrete's force (as a design force) or the balance
// load.
void CKeldraPMCvStrnFact::ApplyFactorsByConcreteForce(DGN_MESH_PMCV_LINE& line) const
{
    const double phiC = m_table->dValue[PMDgnValue::PhiCompression],
                 phiT = m_table->dValue[PMDgnValue::PhiTension];
    const DGN_MESH_PMCV_NODE& comp = line.Nodes[line.GetNodeComp()];
    double limit = line.Nodes[line.GetNodeBlns()].Total.P;
    if (!IsZeroTol(phiC, DGN_TOLERANCE)) {
        // The node's concrete has lost what its bars displace.
        const double concrete = comp.Con.Pmm.P + comp.Cmp.GetPn();
        const double k = std::floor(1000.0 * (0.1 / phiC + 0.0005)) / 1000.0;
        limit = std::min(k * concrete, limit);
    }
    SetFactors(line, phiC, phiT, [=](double pn) {
        if (IsGreaterTol(pn, limit, DGN_TOLERANCE)) return phiC;
        if (IsNegativeTol(pn, DGN_TOLERANCE)) return phiT;
        return IsZeroTol(limit, DGN_TOLERANCE) ? phiC : phiT - (phiT - phiC) * pn / limit;
    });
}
