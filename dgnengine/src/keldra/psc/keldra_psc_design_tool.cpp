#include "keldra/keldra_psc_design_tool.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "keldra/base/divide.h"
#include "keldra/psc/psc_section.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_services.h"

using psc::Coordinate;
using psc::QuotientOrZero;

namespace {

bool IsOnTensionSide(double y, bool bNegSide)
{
    return IsPositiveTol(bNegSide ? -y : y, DGN_TOLERANCE);
}

template <class STEEL>
void MeasureOuterLayer(const CArray<STEEL>& list, bool bNegSide, double& dist, double& spacing, double& area,
                       double& diameter)
{
    constexpr double kNone = -1e28;
    constexpr double kLayerDepth = 0.5;
    dist = spacing = kNone;
    for (const STEEL& steel : list)
        if (IsOnTensionSide(steel.dY, bNegSide)) dist = std::max(dist, std::fabs(steel.dY));

    std::vector<double> x;
    for (const STEEL& steel : list) {
        if (!IsOnTensionSide(steel.dY, bNegSide) || !IsEqualAbsTol(steel.dY, dist, kLayerDepth)) continue;
        if (x.empty() || IsGreaterTol(steel.dArea, area, DGN_TOLERANCE)) area = steel.dArea;
        x.push_back(steel.dX);
    }
    if (x.empty()) return;
    diameter = Root(4 * area / std::numbers::pi);
    CQSortD::QSortDbl(x.data(), int(x.size()));
    for (size_t i = 1; i < x.size(); ++i) spacing = std::max(spacing, x[i] - x[i - 1]);
}

// Weights at distances.
struct Resultant
{
    double weight = 0.0, moment = 0.0;

    void Add(double w, double distance)
    {
        weight += w;
        moment += w * distance;
    }
    double Distance() const { return QuotientOrZero(moment, weight); }
};

// The steel on one side of a neutral axis.
struct Zone
{
    double Ap = 0.0, ApBonded = 0.0, sumFpe = 0.0, ApFpy = 0.0;
    Resultant tendons, bars, weighted1, weighted2;
};

}  // namespace

CKeldra_PSCDesign_Tool::~CKeldra_PSCDesign_Tool() = default;

// --- Section -------------------------------------------------------------------------------------

double CKeldra_PSCDesign_Tool::GetFlangeThick(bool top, const PSC_SECT_POSI& sect) const
{
    return sect.dTf[top ? PscFace::Top : PscFace::Bottom];
}

void CKeldra_PSCDesign_Tool::GetFlangeThickness(const PSC_SECT_POSI& sect, double out[2]) const
{
    if (out) std::ranges::copy(sect.dTf, out);
}

double CKeldra_PSCDesign_Tool::Getbf_Top(const PSC_SECT_POSI& sect) const
{
    return std::fabs(sect.dEdge[PSC_SECT_POSI::TopRight][0] - sect.dEdge[PSC_SECT_POSI::TopLeft][0]);
}

double CKeldra_PSCDesign_Tool::Getbf_Bottom(const PSC_SECT_POSI& sect) const
{
    return std::fabs(sect.dEdge[PSC_SECT_POSI::BottomRight][0] - sect.dEdge[PSC_SECT_POSI::BottomLeft][0]);
}

double CKeldra_PSCDesign_Tool::Getbf(bool top, const PSC_SECT_POSI& sect) const
{
    return top ? Getbf_Top(sect) : Getbf_Bottom(sect);
}

double CKeldra_PSCDesign_Tool::Getbw(const PSC_SECT_POSI& sect) const
{
    return std::ranges::min(sect.dWeb);
}

void CKeldra_PSCDesign_Tool::GetInnerPolyGon(const PSC_SECT_POSI& sect, PscHoles& holes) const
{
    for (PscOutlines& hole : psc::HolesOf(sect)) holes.push_back(std::move(hole));
}

bool CKeldra_PSCDesign_Tool::Get_Torsion_Pcp_Acp(const PscOutlines& outlines, double& pcp, double& acp) const
{
    acp = 0.0;
    if (outlines.empty()) return true;
    const auto& [x, y] = outlines.front();
    const size_t n = std::min(x.size(), y.size());
    for (size_t i = 0, last = n - 1; i < n; last = i++) pcp += std::hypot(x[i] - x[last], y[i] - y[last]);
    acp = CDgnMathFunc::mathArea2d(int(n), x.data(), y.data());
    return true;
}

// --- Tendons and bars ----------------------------------------------------------------------------

bool CKeldra_PSCDesign_Tool::Get_AASHTOTndnValueOfk(int kind, double& k) const
{
    k = kind == StressRelieved ? 0.38 : kind == DeformedBar ? 0.48 : 0.28;
    return true;
}

bool CKeldra_PSCDesign_Tool::Get_TndnKindrp(int kind, double& gammaP) const
{
    gammaP = kind == StressRelieved ? 0.40 : kind == DeformedBar ? 0.55 : 0.28;
    return true;
}

bool CKeldra_PSCDesign_Tool::Get_TndnTheta(double dx, double dy, double& sine, double& theta,
                                           double& degrees) const
{
    sine = QuotientOrZero(dy, std::hypot(dx, dy));
    theta = CDgnMathFunc::mathAsin(sine);
    degrees = theta * CDgnMathFunc::Get_trang();
    return true;
}

double CKeldra_PSCDesign_Tool::Get_MaxDiaTensionField(bool bNegSide, const Bars& bars) const
{
    double largest = 0.0;
    for (const DGN_RBAR_CRC& bar : bars)
        if (IsOnTensionSide(bar.dY, bNegSide) && IsGreaterTol(bar.dDia, largest, DGN_TOLERANCE))
            largest = bar.dDia;
    return largest;
}

bool CKeldra_PSCDesign_Tool::Get_ReinforceInfoCTCNearTensileFace(int kind, bool bNegSide,
                                                                 const PSC_DATA_POSI& posi, double& dist,
                                                                 double& spacing, double& area,
                                                                 double& diameter) const
{
    if (kind == OfBars) MeasureOuterLayer(posi.arRbar, bNegSide, dist, spacing, area, diameter);
    if (kind == OfTendons) MeasureOuterLayer(posi.Tndn.arTndn, bNegSide, dist, spacing, area, diameter);
    return true;
}

bool CKeldra_PSCDesign_Tool::Get_ReinforceInfoCTCNearTensileFace(int kind, bool bNegSide,
                                                                 const PSC_DATA_POSI& posi, double& dist,
                                                                 double& spacing) const
{
    double area = 0.0, diameter = 0.0;
    return Get_ReinforceInfoCTCNearTensileFace(kind, bNegSide, posi, dist, spacing, area, diameter);
}

// --- About a neutral axis ------------------------------------------------------------------------

bool CKeldra_PSCDesign_Tool::Get_TendonInformation4Neut(int mode, bool bY, bool bNegSide,
                                                        const Tendons& tendons, Tendons& selected,
                                                        PSC_TNDN_CALD& summary) const
{
    PSC_TNDN_CALD s;
    Tendons taken;
    for (const DGN_TNDN_CRC& tendon : tendons) {
        const double u = Coordinate(tendon, bY), force = tendon.dArea * tendon.dFpe;
        s.dForceAll += force;
        if (mode != SelectAll && !(mode == SelectTensionSide && (bNegSide ? u < 0.0 : u > 0.0))) continue;
        taken.Add(tendon);
        s.dForce += force;
        s.dMoment += force * u;

        const bool bonded = tendon.nBondType == PscBond::Bonded;
        if (!bonded && tendon.nBondType != PscBond::Unbonded) continue;
        PSC_TNDN_CALD::GROUP& group = bonded ? s.Bonded : s.Unbonded;
        const bool first = ++group.nCount == 1;
        group.dMinFpu = first ? tendon.dFpu : std::min(group.dMinFpu, tendon.dFpu);
        group.dMinFpy = first ? tendon.dFpy : std::min(group.dMinFpy, tendon.dFpy);
        group.dArea += tendon.dArea;
        group.dForce += force;
        group.dMeanFpe += (tendon.dFpe - group.dMeanFpe) / group.nCount;
        s.bDebonded |= bonded && tendon.bDebonded;
    }
    const bool hasBonded = s.Bonded.nCount > 0, hasUnbonded = s.Unbonded.nCount > 0;
    s.nGroupKind = (hasBonded ? s.BondedOnly : s.None) | (hasUnbonded ? s.UnbondedOnly : s.None);
    s.dFpe = s.nGroupKind == s.None ? summary.dFpe
                                    : (s.Bonded.dMeanFpe + s.Unbonded.dMeanFpe) / (hasBonded + hasUnbonded);
    s.dArea = s.Bonded.dArea + s.Unbonded.dArea;
    s.dCentroid = QuotientOrZero(s.dMoment, s.dForce);
    selected = std::move(taken);
    summary = s;
    return true;
}

bool CKeldra_PSCDesign_Tool::Get_TndnReBarInfor(bool bY, bool bSkipUnbonded, double c,
                                                const DGN_SPSC_SECT& sect, const Bars& bars,
                                                const Tendons& tendons, DGN_TNDN_RBAR& z, double rebarWeight,
                                                int weightMode, int group) const
{
    const double t = psc::CentroidDepth(sect, bY, true);
    const double axis = t - c;  // its coordinate
    Zone lower, upper;
    const auto zoneOf = [&](double u) { return u < axis ? &lower : u > axis ? &upper : nullptr; };

    Resultant allTendons;
    for (const DGN_TNDN_CRC& tendon : tendons) {
        const double u = Coordinate(tendon, bY), distance = std::fabs(u - axis), Ap = tendon.dArea;
        const double fpu = weightMode == ByArea ? 1.0 : tendon.dFpu,
                     fpy = weightMode == ByArea ? 1.0 : tendon.dFpy;
        const bool skipped = bSkipUnbonded && tendon.nBondType == PscBond::Unbonded;
        if (!skipped) allTendons.Add(Ap * fpu, u);
        Zone* zone = zoneOf(u);
        if (!zone || (skipped && zone == &lower)) continue;
        zone->Ap += Ap;
        if (tendon.nBondType == PscBond::Bonded) zone->ApBonded += Ap;
        zone->sumFpe += tendon.dFpe;
        zone->ApFpy += Ap * fpy;
        zone->tendons.Add(Ap * fpu, distance);
        zone->weighted1.Add(Ap * tendon.dWeight1, distance);
        zone->weighted2.Add(Ap * tendon.dWeight2, distance);
    }
    for (const DGN_RBAR_CRC& bar : bars) {
        const double u = Coordinate(bar, bY), distance = std::fabs(u - axis);
        Zone* zone = zoneOf(u);
        if (!zone || group < 0 || (group != PscBar::Any && bar.nType != group)) continue;
        zone->bars.Add(bar.dArea, distance);
        zone->weighted1.Add(rebarWeight * bar.dArea, distance);
        zone->weighted2.Add(rebarWeight * bar.dArea, distance);
    }

    const auto unlessEmpty = [](double amount, double value) { return amount == 0.0 ? 0.0 : value; };
    z.dApTens = lower.Ap;
    z.dDistPTens = lower.tendons.Distance();
    z.dDepthPTens = unlessEmpty(lower.Ap, c + z.dDistPTens);
    z.dSumFpeTens = lower.sumFpe;
    z.dApComp = upper.Ap;
    z.dDistPComp = upper.tendons.Distance();
    z.dDepthPComp = unlessEmpty(upper.Ap, c - z.dDistPComp);
    z.dSumFpeComp = upper.sumFpe;
    z.dApTensBonded = lower.ApBonded;

    z.dAsTens = lower.bars.weight;
    z.dDistSTens = lower.bars.Distance();
    z.dDepthSTens = unlessEmpty(z.dAsTens, c + z.dDistSTens);
    z.dAsComp = upper.bars.weight;
    z.dDistSComp = upper.bars.Distance();
    z.dDepthSComp = unlessEmpty(z.dAsComp, c - z.dDistSComp);

    z.dDepthComp1 = unlessEmpty(upper.weighted1.weight, c - upper.weighted1.Distance());
    z.dDepthComp2 = unlessEmpty(upper.weighted2.weight, c - upper.weighted2.Distance());
    z.dHeightTens1 = unlessEmpty(lower.weighted1.weight, sect.dHeight - c - lower.weighted1.Distance());
    z.dHeightTens2 = unlessEmpty(lower.weighted2.weight, sect.dHeight - c - lower.weighted2.Distance());

    z.dApBothZones = lower.Ap + upper.Ap;
    z.dApBondedAndComp = lower.ApBonded + upper.Ap;
    z.dDepthPAll = t - allTendons.Distance();
    z.dDepthTens =
        QuotientOrZero(z.dApTens * z.dDepthPTens + z.dAsTens * z.dDepthSTens, z.dApTens + z.dAsTens);
    z.dDepthComp =
        QuotientOrZero(z.dApComp * z.dDepthPComp + z.dAsComp * z.dDepthSComp, z.dApComp + z.dAsComp);
    z.dApFpyTens = lower.ApFpy;
    z.dApFpyComp = upper.ApFpy;
    z.dApFpuTens = lower.tendons.weight;
    z.dApFpuComp = upper.tendons.weight;
    z.dAsWeightTens = rebarWeight * z.dAsTens;
    z.dAsWeightComp = rebarWeight * z.dAsComp;
    return true;
}

bool CKeldra_PSCDesign_Tool::Get_TndnReBarInfor(bool bY, double c, const DGN_SPSC_SECT& sect,
                                                const Bars& bars, const Tendons& tendons,
                                                DGN_TNDN_RBAR& zones, double rebarWeight,
                                                int weightMode) const
{
    return Get_TndnReBarInfor(bY, false, c, sect, bars, tendons, zones, rebarWeight, weightMode, PscBar::Any);
}

bool CKeldra_PSCDesign_Tool::Get_TndnReBarInfor_Composite(bool bY, double c, const DGN_SPSC_SECT& sect,
                                                          const Bars& bars, const Tendons& tendons,
                                                          DGN_TNDN_RBAR& zones, double rebarWeight,
                                                          int weightMode, int group) const
{
    return Get_TndnReBarInfor(bY, false, c, sect, bars, tendons, zones, rebarWeight, weightMode, group);
}

bool CKeldra_PSCDesign_Tool::Get_TndnReBarTransform(int mode, bool bY, bool bReverse, double a, double b,
                                                    double t, const DGN_SPSC_SECT&, const Bars& bars,
                                                    const Tendons& tendons, Bars& outBars,
                                                    Tendons& outTendons) const
{
    const double sign = bReverse ? 1.0 : -1.0;
    outBars = bars;
    outTendons = tendons;
    for (DGN_RBAR_CRC& bar : outBars) Coordinate(bar, bY) += sign * (a - b);
    for (DGN_TNDN_CRC& tendon : outTendons) {
        if (mode == ShiftTendons) Coordinate(tendon, bY) += sign * (a - b);
        if (mode == AlignTendons) Coordinate(tendon, bY) = sign * (a - t);
    }
    return true;
}

bool CKeldra_PSCDesign_Tool::Get_TndnReBarTransform(bool bY, double sign, double a, double b,
                                                    const DGN_SPSC_SECT& sect, const Bars& bars,
                                                    const Tendons& tendons, Bars& outBars,
                                                    Tendons& outTendons) const
{
    return Get_TndnReBarTransform(ShiftTendons, bY, sign >= 0.0, a, b, 0.0, sect, bars, tendons, outBars,
                                  outTendons);
}
