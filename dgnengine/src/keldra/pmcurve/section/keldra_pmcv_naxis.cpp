#include "keldra/pmcurve/section/keldra_pmcv_naxis.h"

#include <algorithm>
#include <cmath>

#include "keldra/pmcurve/pmcv_geometry.h"

namespace {

uint32_t GetType(double c, double full, double balance)
{
    if (IsZeroTol(c, DGN_TOLERANCE)) return PMCvNodeTens;
    if (IsEqualTol(c, full, DGN_TOLERANCE)) return PMCvNodeComp;
    if (IsEqualTol(c, balance, DGN_TOLERANCE)) return PMCvNodeBlns;
    return PMCvNodeOrdinary;
}

// Twelve states from full compression towards the balanced one, thirteen from there down to no depth.
void AddGradedStates(std::vector<DGN_MESH_PMCV_NAXIS>& list, double full, double balance, double above,
                     double below)
{
    for (int i = 0; i < 12; ++i) {
        const double c = balance + (full - balance) * std::pow((12 - i) / 12.0, above);
        list.push_back({GetType(c, full, balance), i == 0, c});
    }
    for (int j = 0; j <= 12; ++j) {
        const double c = balance * (1.0 - std::pow(j / 12.0, below));
        list.push_back({GetType(c, full, balance), false, c});
    }
}

// States that are densest at full compression and at a knee as far from it as the balance depth is from 0.
void AddSymmetricStates(std::vector<DGN_MESH_PMCV_NAXIS>& list, double full, double balance)
{
    constexpr double kExponent = 1.2;
    const double r = Divide(balance, full);
    for (int i = 0; i <= 24; ++i) {
        const double f = i <= 12 ? 1.0 - r * (1.0 - std::pow(1.0 - i / 12.0, kExponent))
                                 : 1.0 - ((1.0 - r) * std::pow((i - 12) / 12.0, kExponent) + r);
        const double c = f * full;
        list.push_back({GetType(c, full, balance), false, c});
    }
    const auto nearest = std::min_element(list.begin(), list.end(), [balance](const auto& a, const auto& b) {
        return std::fabs(a.C - balance) < std::fabs(b.C - balance);
    });
    if (!IsEqualTol(nearest->C, balance, DGN_TOLERANCE)) *nearest = {PMCvNodeBlns, nearest->First, balance};
}

}  // namespace

bool CKeldraPMCvNAxis::FindNeutralAxis(std::vector<DGN_MESH_PMCV_NAXIS>& list,
                                       const DGN_MESH_PMCV_RSEC& section, double scale) const
{
    list.clear();
    list.reserve(25);
    const double height = section.GetHeight();
    // The neutral axis at which the stress block covers the whole section.
    const double full = Divide(height, scale);
    switch (m_kind) {
        case 0:
        case 1: AddGradedStates(list, full, section.Cb, 1.5, 1.5); break;
        case 2: AddSymmetricStates(list, full, section.Cb); break;
        case 3: AddGradedStates(list, height, section.Cb, 0.6, 2.0); break;
        default: break;
    }
    return !list.empty();
}
