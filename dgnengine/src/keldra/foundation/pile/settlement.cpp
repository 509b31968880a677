// Settlement of a single pile, and the efficiency of a group.
#include <span>
#include <vector>

#include "keldra/foundation/pile/pile.h"
#include "keldra/keldra_tolerance.h"

using namespace fdn;
using namespace fdn::piles;

namespace {

using Result = DGN_CALC_FDN_SETTLE_RES;

// A quotient that is 0 for a divisor of 0.
double Over(double a, double b)
{
    // ByVesic divides by the unit load of the tip, which is 0 when the tip carries nothing; its
    // terms then count as 0.
    return b == 0.0 ? 0.0 : a / b;
}

// Depth of the tip below the top of its rock; in soil, below the surface. The head may lie lower than these.
double EmbeddedDepth(const Ground& ground, const Pile& pile, const Tip& tip)
{
    const double top = IsRock(tip.layer) ? TopOfStratum(ground, tip.index, IsRock) : 0.0;
    // With rock from depth 12 and the tip at 15 this gives 3, or 2 if the head lies at 13.
    // Adjoining rock layers count as one.
    return tip.z - std::max(HeadDepth(pile), top);
}

// Shortening of the pile, and the settlement of its tip under the loads of tip and shaft.
bool ByVesic(int skinDist, const Pile& pile, const Tip& tip, double Qe, double Qs, Result& res)
{
    // Reads dLoad and dLembed from the record, so Calc_Settlement must fill them first. What is
    // written before a refusal doesn't survive, since the caller then resets the record.
    res.dCp = tip.layer.dCp[pile.nInstall == PileInstall::Driven ? Layer::CpDriven : Layer::CpOther];
    if (!NoneNegative(Qe, Qs, res.dCp) || !AllPositive(Qe + Qs, pile.dAreaBase)) return false;
    res.nID = PileResultID::SettleStd;
    res.dEnd = Qe;
    // The load is shared in the ratio of the two resistances: Qe = 300 and Qs = 700 split a load
    // of 500 into 150 and 350.
    res.dQp = res.dLoad * Qe / (Qe + Qs);
    res.dQs = res.dLoad * Qs / (Qe + Qs);
    res.dLength = pile.dLength;
    res.dAreaBase = pile.dAreaBase;
    res.dFactor = 1.0;
    res.dXi = skinDist == PileSkinDist::Triangular ? 0.67 : 0.5;

    const double D = tip.D, L = res.dLembed;
    const double qp = res.dQpUnit = res.dFactor * Qe / pile.dAreaBase;
    // For L / D = 25 the shaft's coefficient is 0.93 + 0.16 * 5 = 1.73 times that of the tip.
    res.dCs = (0.93 + 0.16 * std::sqrt(L / D)) * res.dCp;
    // Elastic shortening over the full length: the tip's load counts whole, the shaft's by dXi
    // because it leaves the pile on the way down.
    res.dSs = (res.dQp + res.dXi * res.dQs) * pile.dLength / (pile.dArea * pile.dElastic);
    res.dSp = Over(res.dCp * res.dQp, D * qp);
    res.dSps = Over(res.dCs * res.dQs, L * qp);
    res.dSettle = res.dSs + res.dSp + res.dSps;
    return true;
}

// Applies to cast-in-place piles that end in rock. The sign of the load picks the chart family:
// below 0 is uplift, while 0 counts as compression.
bool ByPellTurner(const Pile& pile, const Tip& tip, Result& res)
{
    if (!Fdn::Is_InSituPile(pile) || !IsRock(tip.layer)) return false;
    const double P = res.dLoad, Ep = pile.dElastic, Lr = res.dLembed;
    const double Er = res.dErock = tip.layer.dE;
    const bool uplift = P < 0.0;
    double& I = uplift ? res.dIpu : res.dIps;
    if (!(uplift ? Fdn::Get_Ipu_PellTurner : Fdn::Get_Ips_PellTurner)(Ep, Er, tip.D, Lr, I)) return false;

    res.nID = PileResultID::SettleRoad;
    res.nLoadType = uplift ? Result::Uplift : Result::Compression;
    res.dLength = Fdn::Get_PileLength(pile, 0.0, tip.z);
    // The first term is the movement of the socket in rock, the second the elastic change of the
    // length above it. The sign follows P, so uplift gives a negative value. The length starts at
    // the surface; a part standing above it isn't included.
    res.dSettle = P * (2 * I / (tip.D * Er) + (res.dLength - Lr) / (pile.dArea * Ep));
    return true;
}

// The influence factor over Lr / D for one ratio Ep / Er.
struct Curve
{
    double ratio;
    const Chart& chart;
};

// Linear between the curves of the neighbouring ratios; none beyond the first and the last.
int ReadCurves(std::span<const Curve> curves, double Ep, double Er, double D, double Lr, double& I)
{
    I = 0.0;
    const double p = Ep / Er, x = Lr / D;
    if (!AllPositive(Ep, Er, D, Lr, x) || p < curves.front().ratio) return 0;
    for (size_t i = 1; i < curves.size(); ++i) {
        const Curve &lower = curves[i - 1], &upper = curves[i];
        if (p > upper.ratio) continue;
        I = std::lerp(Read(lower.chart, x), Read(upper.chart, x),
                      (p - lower.ratio) / (upper.ratio - lower.ratio));
        return 1;
    }
    return 0;
}

void AddIfNew(std::vector<double>& values, double x)
{
    // The tolerance keeps piles of one row from counting as several when their coordinates differ
    // by rounding.
    const auto same = [x](double value) { return IsEqualTol(value, x, DGN_TOLERANCE); };
    if (std::none_of(values.begin(), values.end(), same)) values.push_back(x);
}

}  // namespace

int Fdn::Calc_Settlement(int standard, const Options& options, const Ground& ground, const Pile& pile,
                         double P, int endId, double endBearing, double sideResistance, Result& res)
{
    // The standard decides which method can run, so at most one of them is active. endId and the
    // two resistances matter to ByVesic alone.
    res.Initialize();
    const bool vesic = standard == FdnStandard::Structural && options.Std.bSettle;
    const bool socket = standard == FdnStandard::Road && options.Road.bSettle;
    const auto tip = TipIn(ground, pile, IsAnyLayer);
    if (!(vesic || socket) || !tip || !AllPositive(tip->D, pile.dArea, pile.dElastic)) return 0;

    // These fields come before the method call because both methods read the load and the embedded
    // depth from the record.
    res.dLoad = P;
    res.dDia = tip->D;
    res.dDiaTip = Is_EXTPile(pile.nExtType) ? pile.dDim[PileDim::TipDiameter] : tip->D;
    res.dLembed = EmbeddedDepth(ground, pile, *tip);
    res.dElastic = pile.dElastic;
    res.dArea = pile.dArea;
    if (vesic) res.nEndID = endId;
    res.bCalc = vesic ? ByVesic(options.Std.nSkinDist, pile, *tip, endBearing, sideResistance, res)
                      : ByPellTurner(pile, *tip, res);
    return res.bCalc && std::isfinite(res.dSettle) ? 1 : Refuse(res);
}

int Fdn::Get_Ips_PellTurner(double Ep, double Er, double D, double Lr, double& I)
{
    // Ratios Ep / Er from 0.2 to 50 are covered; outside them ReadCurves gives 0 and there is no
    // settlement.
    const DesignCharts& c = Charts();
    const Curve curves[] = {{0.2, c.chartIpsPellTurner1}, {0.5, c.chartIpsPellTurner2},
                            {1, c.chartIpsPellTurner3},   {2, c.chartIpsPellTurner4},
                            {10, c.chartIpsPellTurner5},  {50, c.chartIpsPellTurner6}};
    return ReadCurves(curves, Ep, Er, D, Lr, I);
}

int Fdn::Get_Ipu_PellTurner(double Ep, double Er, double D, double Lr, double& I)
{
    const DesignCharts& c = Charts();
    const Curve curves[] = {{0.5, c.chartIpuPellTurner1}, {1, c.chartIpuPellTurner2},
                            {2, c.chartIpuPellTurner3},   {10, c.chartIpuPellTurner4},
                            {20, c.chartIpuPellTurner5},  {50, c.chartIpuPellTurner6},
                            {100, c.chartIpuPellTurner7}, {200, c.chartIpuPellTurner8}};
    return ReadCurves(curves, Ep, Er, D, Lr, I);
}

// Converse and Labarre, for as many rows and columns as the piles have distinct coordinates.
int Fdn::Calc_GrpPileEffect(const DGN_CALC_FDN_PILEMODEL& model, DGN_CALC_FDN_GRPPILE_EFFECT_RES& res)
{
    res.Initialize();
    const auto& grid = model.arrPileGrid;
    if (grid.GetSize() < 2) return 0;

    std::vector<double> xs, ys;
    double D = 0.0, s = std::numeric_limits<double>::max();
    for (const DGN_CALC_FDN_PILE_GRID& pile : grid) {
        if (!AllFinite(pile.dX, pile.dY) || !NoneNegative(pile.dDia)) return 0;
        AddIfNew(xs, pile.dX);
        AddIfNew(ys, pile.dY);
        D = std::max(D, pile.dDia);
        // Comparing with the earlier piles alone takes each pair once. With two or more piles s is
        // therefore set.
        for (const auto* other = grid.begin(); other != &pile; ++other)
            s = std::min(s, CDgnMathFunc::mathLength(pile.dX, pile.dY, other->dX, other->dY));
    }
    if (D == 0.0) return 0;
    const double m = res.nCountX = int(xs.size());
    const double n = res.nCountY = int(ys.size());
    res.dSpacing = s;
    res.dDia = D;
    // In degrees, to match the 90 below. atan2 also copes with piles at the same place, where s =
    // 0 gives 90 degrees.
    const double theta = std::atan2(D, s) / kRadians;
    // A 3 by 3 group at a spacing of three diameters has theta = 18.4 and an efficiency of 1 -
    // 18.4 * 12 / 810 = 0.73. m and n are doubles, so nothing is cut off.
    res.dEfficiency = 1 - theta * ((n - 1) * m + (m - 1) * n) / (90 * m * n);
    return 1;
}
