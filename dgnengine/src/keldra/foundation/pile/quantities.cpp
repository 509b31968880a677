// Readings along a pile, and the factors of the methods for piles.
#include "keldra/foundation/pile/pile.h"

using namespace fdn;
using namespace fdn::piles;

// --- Readings ------------------------------------------------------------------------------------

int Fdn::Get_Navg_SPT(int i, const Ground& ground, const Pile& pile, double& N, double& length, double& top,
                      double& bottom, int truncate)
{
    N = 0.0;
    // When the pile has no friction length in the layer, the average isn't taken and N stays 0.
    // When only the average fails, length, top and bottom remain filled.
    return Get_PileLength_GmatID(i, ground, pile, length, top, bottom) &&
           Get_Navg_SPT(ground, top, bottom, N, truncate);
}

namespace {

// Length of the pile in the sand stratum that holds its tip.
bool LengthInSand(const Ground& ground, const Pile& pile, const Tip& tip, double& Lb)
{
    // TopOfStratum doesn't test the tip's own layer, hence the clay check that follows. A head
    // inside the sand shortens the length, and a tip right at the top gives none.
    const double top = std::max(HeadDepth(pile), TopOfStratum(ground, tip.index, IsSandy));
    if (IsClay(tip.layer) || top >= tip.z) return false;
    Lb = Fdn::Get_PileLength(pile, top, tip.z);
    return true;
}

// The longest end of the pile, within five widths and in steps of about 1 cm, whose mean blow count reaches
// Nd.
bool LengthByBlowCount(const Ground& ground, const Pile& pile, double tip, double D, double Nd, double& Lb)
{
    constexpr double kMostSteps = 100000;
    // The five widths are measured along the axis. For a pile shorter than that the start would
    // lie above the head, so the head limits it.
    const double top = std::max(HeadDepth(pile), Fdn::Get_PileDetph(pile, pile.dLength - 5 * D));
    const double steps = std::trunc((tip - top) / 0.01);
    if (steps == 0) Lb = Fdn::Get_PileLength(pile, top, tip);
    // Written as a negation so that a step count that is no number is refused too. The upper limit
    // bounds the loop and keeps the conversion to int in range.
    if (!(steps > 0 && steps <= kMostSteps)) return false;

    const Chart blows = Profile(ground.arrSPT, &Reading::dNValue);
    // Runs from the longest end to the shortest, so the first hit is the longest. With D = 0.5 a
    // long vertical pile is searched over 2.5 m in about 250 steps. k stops at 1, which keeps tip
    // - z above 0 in the division.
    for (int k = int(steps); k > 0; --k) {
        const double z = tip - (tip - top) * k / steps;
        const double mean = CChartFunc::Get_Area(blows, z, tip) / (tip - z);
        if (!std::isfinite(mean)) return false;
        // Equal readings must reach their own mean in spite of rounding.
        if (mean < Nd - 1e-9) continue;
        Lb = Fdn::Get_PileLength(pile, z, tip);
        return true;
    }
    return false;
}

}  // namespace

// Takes the blow counts around the tip first, since the search for Lb by blow count needs Nd. If
// just the length is not found, the result is 0 but the blow counts stay filled.
int Fdn::Get_EmbeddedDepth_SPT(int standard, const Ground& ground, const Pile& pile, double& Nd, double& Ntip,
                               double& N4D, double& Nlayer, double& Lb, int mode, int truncate)
{
    Nd = Ntip = N4D = Nlayer = Lb = 0.0;
    const auto tip = TipIn(ground, pile, standard == FdnStandard::Structural ? IsSandy : IsAnyLayer);
    if (!tip || IsRock(tip->layer)) return 0;
    // The larger side is used here, while tip->D is the mean of the two sides.
    const double D =
        Is_RoundType(pile.nShape) ? tip->D : Max(pile.dDim[PileDim::Width], pile.dDim[PileDim::Height]);
    if (!NoneNegative(D)) return 0;

    const double head = HeadDepth(pile), z = tip->z;
    if (!Get_Navg_SPT(ground, std::max(head, LayerTop(ground, tip->index)), z, Nlayer, false) ||
        !Get_Navg_SPT(ground, std::max(head, z - 4 * D), z, N4D, false) ||
        !Get_N_SPT(ground, z, Ntip, true)) {
        // The averages are filled one after another, so a later failure must clear those already
        // written.
        Ntip = N4D = Nlayer = 0.0;
        return 0;
    }
    // Readings of 30 at the tip and 24 over the last four widths give 27; 50 and 44 would give 47
    // and are held at 40.
    Nd = std::min((Ntip + N4D) / 2, 40.0);

    const bool found = (mode == PileEmbedMode::SandStratum && LengthInSand(ground, pile, *tip, Lb)) ||
                       (mode == PileEmbedMode::ByBlowCount && LengthByBlowCount(ground, pile, z, D, Nd, Lb));
    // Truncation comes after the search, which therefore compares with the exact Nd.
    if (found && truncate)
        for (double* N : {&Nd, &Ntip, &N4D, &Nlayer}) *N = std::trunc(*N);
    return found;
}

// --- Factors of end bearing ----------------------------------------------------------------------

double Fdn::Get_qd_N_Spt(int openTip, double Lb, double D)
{
    // A width of 0 makes the ratio infinite or no number, which the next line turns into 0.
    const double r = Lb / D;
    if (!AllFinite(r, D)) return 0.0;
    if (r >= 5) return 300.0;
    // At r = 2.5 an open tip gives 150 and a closed one 200. Both lines reach 300 at r = 5, so
    // there is no jump to the constant value.
    return openTip ? 60 * r : 100 + 40 * r;
}

int Fdn::Get_Nc_Skempton(const Pile& pile, double& Nc)
{
    Nc = 0.0;
    const double side1 = pile.dDim[PileDim::Width];
    const double side2 = Is_RoundType(pile.nShape) ? side1 : Height(pile);
    if (pile.nShape == ShapeIndex::General || !AllPositive(side1, side2)) return 0;

    const double B = std::min(side1, side2), L = std::max(side1, side2);
    const double square = Read(Charts().chartNcSkempton, pile.dLength / B);
    if (std::isnan(square)) return 0;
    // The chart holds for a square, and the factor corrects for the shape: it is 1 for B = L,
    // which includes round piles, and 0.92 for B / L = 0.5.
    Nc = square * (0.84 + 0.16 * B / L);
    return 1;
}

int Fdn::Get_kg_PMT(int soilType, int install, double pl, double p0h, double& kg)
{
    kg = 0.0;
    const double net = pl - p0h;
    // Comparisons with a value that is no number are false and would quietly select the lowest
    // category, so it is refused first.
    if (!std::isfinite(net)) return 0;

    // The ground's category, counted from 0, rises at these net limit pressures.
    int category = 0;
    // Each comparison adds 1 when its pressure is reached. Sand at a net 1200 passes 400 and 1000,
    // giving category 2, so 5.8 if driven and 5.2 otherwise. The sums stay within 0 to 3, the
    // range of both tables.
    switch (soilType) {
        case FdnSoil::Clay: category = (net >= 1800); break;
        case FdnSoil::Sand: category = (net >= 400) + (net >= 1000) + (net >= 3000); break;
        case FdnSoil::SandC: category = (net >= 1200) + (net >= 4000); break;
        case FdnSoil::SoftRock:
        case FdnSoil::HardRock: category = 1 + (net >= 4000) + (net >= 6000); break;
        default: return 0;
    }
    constexpr double kDriven[] = {2.0, 3.6, 5.8, 9.0};
    constexpr double kOther[] = {1.8, 3.2, 5.2, 7.1};
    kg = install == PileInstall::Driven ? kDriven[category] : kOther[category];
    return 1;
}

// --- Factors of side resistance ------------------------------------------------------------------

int Fdn::Get_delta_Aas1996(double phi, unsigned int pileType, double& delta)
{
    // Steel takes a fixed angle and ignores phi; concrete at phi = 32 gets 24. For other types
    // delta is left as it was, so check the result first.
    if (IsSteelType(int(pileType)))
        delta = 20.0;
    else if (IsConcreteType(int(pileType)) && std::isfinite(phi))
        delta = 0.75 * phi;
    else
        return 0;
    return 1;
}

int Fdn::Get_Alpha_Rail(double cu, double& alpha)
{
    if (!std::isfinite(cu) || cu > 900) return 0;
    constexpr struct
    {
        double below, alpha;
    } kSteps[] = {{200, 0.55}, {300, 0.49}, {400, 0.42}, {500, 0.38}, {600, 0.35}, {700, 0.33}, {800, 0.32}};
    alpha = 0.31;
    // The first limit above cu wins, so the rows must stay in rising order. A limit itself belongs
    // to the next row: cu = 200 gives 0.49. From 800 to 900 the preset 0.31 remains.
    for (const auto& step : kSteps)
        if (cu < step.below) {
            alpha = step.alpha;
            break;
        }
    return 1;
}

int Fdn::Get_Beta_EsrigKirby(double OCR, double PI, double& beta)
{
    // Weight of the low-PI chart: 1 up to PI = 20, 0.75 at 30, and 0 from 60 on. Both charts are
    // read even at weight 0, so a missing reading in either one leaves no beta.
    const double r = Clamp((60 - PI) / 40, 0.0, 1.0);
    const double value =
        Min(r * Read(Charts().chartBetaLowPI, OCR) + (1 - r) * Read(Charts().chartBetaHighPI, OCR), 2.0);
    beta = std::isnan(value) ? 0.0 : value;
    return !std::isnan(value);
}

double Fdn::Get_AtmosphericPressure()
{
    // Must be in the unit of the rock strengths, because the Canadian rock method divides qu by
    // it.
    return 103.3;
}
