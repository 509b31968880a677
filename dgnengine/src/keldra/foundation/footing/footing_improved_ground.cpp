// Ground improved by a grid of columns: the mixed layers, the sharing of the load, and the checks of the
// columns.
#include <algorithm>

#include "keldra/base/divide.h"
#include "keldra/foundation/footing/footing.h"

using namespace fdn;
using namespace fdn::footing;

namespace {

using Columns = DGN_CALC_FDN_FOOTING_PF;
using ColumnOptions = DGN_CALC_FDN_FBCK_FOOT_OPT_PF;
using MixedLayer = DGN_CALC_FDN_PF_GMAT_RES;
using LoadShare = DGN_CALC_FDN_FOOT_PF_EXTERN_STABILITY_RES;

// These checks are defined with pi in single precision.
constexpr double kPiF = float(kPi);
// The blow count that stands for the columns' material.
constexpr double kColumnN = 50.0;

double DiscArea(double diameter)
{
    return kPiF / 4 * diameter * diameter;
}

// Runs from the tops of the heads to the tips; the cover dTopDepth above the heads is not part of
// it.
double ColumnLength(const Columns& pf)
{
    return pf.dLenHead + pf.dLenTail + pf.dLenCone;
}

// Only turns away values that are not finite. Zeros pass, so the checks still have to guard their
// own divisions.
bool HoldsNumbers(const Columns& pf)
{
    const ColumnOptions& o = pf.Opt;
    return AllFinite(pf.dDiaHead, pf.dDiaTail, pf.dStrength, pf.dColGamma, pf.dSpacing, o.dTailRatio,
                     o.dSubgradeK, o.dStressRatio, o.dShearFactor, o.dBendFactor, o.dSafetyBearing);
}

// The model's ground round the heads, and its mean modulus along the whole columns.
struct AlongColumns
{
    MeanProperties head;
    double E;
};

// Reads whatever ground the model holds at the time. Calc_PF_Stability calls it before the layers
// are mixed, to get the natural soil, while Calc_PF_StiffStability calls it afterwards and gets
// the improved modulus.
std::optional<AlongColumns> GroundAlongColumns(const Model& model)
{
    const Columns& pf = model.PF;
    // The parts follow each other downwards as head, cone, tail. With dDf 2, a cover of 1 and
    // lengths 3, 1 and 6, the bounds are 3, 6, 7 and 13.
    const double z0 = model.Footing.dDf + pf.dTopDepth, z1 = z0 + pf.dLenHead, z2 = z1 + pf.dLenCone;
    const auto head = MeanBetween(model.Ground, z0, z1);
    const auto cone = MeanBetween(model.Ground, z1, z2);
    const auto tail = MeanBetween(model.Ground, z2, z2 + pf.dLenTail);
    if (!head || !cone || !tail || !AllFinite(head->c, head->phi, head->gammaT, head->E, cone->E, tail->E))
        return {};
    // Each modulus counts by its length: 10, 20 and 30 over lengths 3, 1 and 6 give (30 + 20 +
    // 180) / 10 = 23.
    return AlongColumns{*head, Divide(head->E * pf.dLenHead + cone->E * pf.dLenCone + tail->E * pf.dLenTail,
                                      ColumnLength(pf))};
}

// The layer below the first one of column material, or that one itself when it is the last.
const Layer* SoilOfStiffness(const Columns& pf)
{
    // Searches the layers of the columns' own input, which mixing leaves alone, so the stiffness
    // found is that of the unmixed soil. The pointer goes into that array and holds only while the
    // array is unchanged.
    for (int64_t i = 0; i < pf.arrGmat.GetSize(); ++i)
        if (pf.arrGmat[i].nPFPart == FdnPFPart::ColumnMaterial)
            return &pf.arrGmat[std::min(i + 1, pf.arrGmat.GetUpperBound())];
    return nullptr;
}

// Randolph's stiffness of a compressible pier of the radius r0, length L and modulus E in soil with G and nu.
double PierStiffness(double r0, double L, double E, double G, double nu)
{
    constexpr double rho = 0.5;  // the soil's modulus at half the length over that at the tip
    const double lambda = E / G, base = 4.0 / (1.0 - nu);
    const double zeta = std::log((5.0 + 2.5 * L * rho * (1.0 - nu) + r0) / r0);
    // Measures how much the pier shortens under load. As E grows, muL tends to zero and T to L /
    // r0, the rigid pier; a softer pier has a smaller T and so gains less from the friction along
    // its shaft.
    const double muL = std::sqrt(2.0 / (zeta * lambda)) * L / r0;
    const double T = std::tanh(muL) / muL * L / r0;
    return G * r0 * (base + rho * 2.0 * kPiF / zeta * T) / (1.0 + base * T / (kPiF * lambda));
}

// What of a circle of the radius R lies inside a square of the side S about its centre.
double CircleInSquare(double R, double S)
{
    if (2.0 * R <= S) return kPiF * R * R;
    // The circle reaches past the corners once R is at least half the diagonal, S / √2, so the
    // square is wholly covered.
    if (std::sqrt(2.0) * R >= S) return S * S;
    // Between the two limits the circle bulges over each side by one segment, and the four do not
    // overlap because the corners are still outside. For S = 2 and R = 1.2 a segment is about
    // 0.18, which leaves 4.52 - 0.72 = 3.80.
    const double segment = R * R * std::acos(S / (2.0 * R)) - S / 2 * std::sqrt(R * R - S * S / 4);
    return kPiF * R * R - 4.0 * segment;
}

// Writes both stresses or neither, so a method that fails here leaves the load share as it was.
bool SetStresses(double column, double soil, LoadShare& ext)
{
    if (!AllFinite(column, soil)) return false;
    ext.dSigmaCol = column;
    ext.dSigmaSoil = soil;
    return true;
}

}  // namespace

CString CKeldra_FDNDesign_Bearing::Get_MatPropNameByPF(UINT part)
{
    switch (part) {
        case FdnPFPart::Head: return "HEAD";
        case FdnPFPart::Cone: return "CONE";
        case FdnPFPart::Tail: return "TAIL";
        default: return "-";
    }
}

// Layers store only their bottoms, so the top is the bottom of the layer before, or 0 for the
// first. An index out of range leaves both outputs untouched.
void CKeldra_FDNDesign_Bearing::Get_Depth(const CArray<MixedLayer>& layers, int i, double& top,
                                          double& bottom)
{
    if (i < 0 || i >= layers.GetSize()) return;
    top = i > 0 ? layers[i - 1].dBotDepth : 0.0;
    bottom = layers[i].dBotDepth;
}

double CKeldra_FDNDesign_Bearing::Get_PF_Gamma_sub(const Ground& ground, const MixedLayer& layer)
{
    return EffectiveUnitWeight(ground, layer);
}

// Gives one mixed layer for each input layer, in the same order. On failure it returns 0 and
// leaves the list empty, never half filled.
int CKeldra_FDNDesign_Bearing::Calc_PF_GMat(const Model& model, double asHead, double asCone, double asTail,
                                            CArray<MixedLayer>& out)
{
    out.RemoveAll();
    // Put as a negated range test so that NaN is refused too. A share above 1, from more column
    // area than footing, would give the soil a negative weight in the mix.
    for (double share : {asHead, asCone, asTail})
        if (!(share >= 0.0 && share <= 1.0)) return 0;
    // Layers of column material take the column's values whole, and layers outside the columns
    // keep those of the soil.
    const auto shareOf = [&](int part) {
        switch (part) {
            case FdnPFPart::ColumnMaterial: return 1.0;
            case FdnPFPart::Head: return asHead;
            case FdnPFPart::Cone: return asCone;
            case FdnPFPart::Tail: return asTail;
            default: return 0.0;
        }
    };

    const Columns& pf = model.PF;
    for (int64_t i = 0; i < pf.arrGmat.GetSize(); ++i) {
        const Layer& soil = pf.arrGmat[i];
        const double a = shareOf(soil.nPFPart);
        // Weighted by area: with a = 0.2, a column value of 100 and a soil value of 10 give 20 + 8
        // = 28.
        const auto mix = [a](double column, double own) { return column * a + own * (1.0 - a); };
        MixedLayer m = {.strName = soil.strName,
                        .nSoilType = soil.nSoilType,
                        .dBotDepth = soil.dBotDepth,
                        .dGammaT = mix(pf.dColGamma, soil.dGammaT),
                        .dGammaSat = mix(pf.dColGamma, SaturatedWeight(soil)),
                        .dPhi = mix(pf.dColPhi, soil.dPhi),
                        .dC = mix(pf.dColC, soil.dC),
                        .dE = mix(pf.dColE, soil.dE),
                        .dPoisson = soil.dPoisson,
                        .nPFPart = soil.nPFPart};
        // Layer i pairs with reading i, and a layer past the last reading counts as 0 for its
        // soil. With a = 0.2, a reading of 10 gives 10 + 8 = 18, and a lacking one gives 10.
        if (!pf.arrSPT.IsEmpty()) m.dN = mix(kColumnN, i < pf.arrSPT.GetSize() ? pf.arrSPT[i].dNValue : 0.0);
        // Has to come after the weights are mixed, since it is handed the mixed layer.
        m.dGammaSub = Get_PF_Gamma_sub(model.Ground, m);
        if (!AllFinite(m.dBotDepth, m.dGammaT, m.dGammaSat, m.dGammaSub, m.dPhi, m.dC, m.dE, m.dN,
                       m.dPoisson)) {
            out.RemoveAll();
            return 0;
        }
        out.Add(std::move(m));
    }
    return 1;
}

// Overwrites the ground of the model in place, so whatever needs the natural soil must be read
// before this call. The layers in model.PF stay as they were.
int CKeldra_FDNDesign_Bearing::ConvertImprovedMatData(const CArray<MixedLayer>& layers, Model& model)
{
    Ground& ground = model.Ground;
    // Must be asked before the arrays are emptied below.
    const bool hadReadings = !ground.arrSPT.IsEmpty();
    if (!hadReadings) ground.bSPT = false;  // the blank readings made here are no data
    ground.arrGmat.RemoveAll();
    ground.arrSPT.RemoveAll();
    for (const MixedLayer& m : layers) {
        ground.arrGmat.Add({.strName = m.strName,
                            .nSoilType = m.nSoilType,
                            .dBotDepth = m.dBotDepth,
                            .dGammaT = m.dGammaT,
                            .dGammaSat = m.dGammaSat,
                            .dPhi = m.dPhi,
                            .dC = m.dC,
                            .dE = m.dE,
                            .dPoisson = m.dPoisson,
                            .nPFPart = m.nPFPart});
        // One reading goes in for each layer, blank or not, so that both arrays keep the same
        // length and index.
        ground.arrSPT.Add(hadReadings ? Reading{.dDepth = m.dBotDepth, .dNValue = m.dN} : Reading());
    }
    return 1;
}

// Randolph's piled raft, the columns and the soil between them taken as one pier.
int CKeldra_FDNDesign_Bearing::Calc_PF_StiffStability(const Model& model, double area, double eIn, double,
                                                      LoadShare& ext)
{
    const Columns& pf = model.PF;
    const Layer* soil = SoilOfStiffness(pf);
    const auto along = GroundAlongColumns(model);
    if (!soil || !along || !std::isfinite(eIn)) return 0;
    const double nu = soil->dPoisson, Gs = soil->dE / (2.0 * (1.0 + nu));
    if (!IsPositive(Gs) || !IsPositive(along->E)) return 0;

    // The diameter of a disc of the footing's area, as √(4/π) is about 1.13: an area of 100 gives
    // 11.3.
    const double Deq = 1.13 * std::sqrt(area), L = ColumnLength(pf);
    const double Kr = 2.25 * Gs * Deq / (1.0 - nu), Kp = PierStiffness(Deq / 2, L, along->E, Gs, nu);
    // Kr / Kp = 0.5 gives 0.1 / 0.6 = 0.167, so the columns take 1 / 1.167 = 86 % of the load. The
    // result is positive only while the ratio lies between 0 and 1.25.
    const double X = 0.2 * (Kr / Kp) / (1.0 - 0.8 * Kr / Kp);  // the soil's load over the columns'
    if (!IsPositive(X)) return 0;  // beyond the formula's range either of them would pull on the footing
    const double P = model.Load.dP, Pcol = P / (1.0 + X), Psoil = X * Pcol;
    const double heads = DiscArea(pf.dDiaHead) * pf.nColumn;
    const double between = model.Footing.dDim[0] * model.Footing.dDim[1] - heads;
    if (!AllFinite(P, between) || !SetStresses(Divide(Pcol, heads), Divide(Psoil, between), ext)) return 0;
    ext.Stiff = {.dEs = soil->dE,
                 .dNus = nu,
                 .dGs = Gs,
                 .dDeq = Deq,
                 .dEcol = along->E,
                 .dEcolIn = eIn,
                 .dLcol = L,
                 .dPcol = Pcol,
                 .dP = P,
                 .dPsoil = Psoil};
    return 1;
}

// The ratio n is column stress over soil stress, and the factors keep the mean at q. With n = 4
// and as = 0.2, muS = 1 / 1.6 = 0.625 and muC = 2.5, and 0.2 · 2.5 + 0.8 · 0.625 = 1.
int CKeldra_FDNDesign_Bearing::Calc_PF_AssignRatioStability(const Model& model, double as, double q,
                                                            LoadShare& ext)
{
    const double n = model.PF.Opt.dStressRatio;
    const double muS = Divide(1.0, 1.0 + (n - 1.0) * as), muC = n * muS;
    if (!std::isfinite(as) || !SetStresses(muC * q, muS * q, ext)) return 0;
    ext.Assign = {.dMuS = muS, .dMuC = muC, .dQ = q, .dAs = as};
    return 1;
}

// A column carries the weight of the cone above it and the pressure on the cone's top; the soil the rest.
int CKeldra_FDNDesign_Bearing::Calc_PF_PlasticAngStability(const Model& model, double aHead, LoadShare& ext)
{
    const Columns& pf = model.PF;
    const double S = pf.dSpacing, D = pf.dDiaHead, H = pf.dTopDepth, gamma = pf.dColGamma;
    const double footingArea = model.Footing.dDim[0] * model.Footing.dDim[1];
    if (!HoldsNumbers(pf) || !IsPositive(S) || !AllFinite(H, aHead, footingArea, model.Load.dP)) return 0;

    DGN_CALC_FDN_FOOT_PF_PLASTIC_ANG_RES cell;
    cell.dAngle = pf.Opt.nAngleType == ColumnOptions::Angle85 ? 85.0 : 75.0;
    // The cone starts at the head's edge and widens upwards by 1 / t on each side, so R is its
    // radius at the underside of the footing.
    const double t = std::tan(cell.dAngle * kDegree), R = D / 2 + H / t, root2 = std::sqrt(2.0);
    cell.dH = H;
    // Cones of diagonal neighbours meet at dH1, those of adjacent ones already at dH2. With S = 2,
    // D = 1 and 75 degrees these are 3.41 and 1.87.
    cell.dH1 = (root2 * S - D) * t / 2;
    cell.dH2 = (S - D) * t / 2;
    cell.dAreaIn = kPiF * R * R;
    cell.dAreaOver = CircleInSquare(R, S);
    const double coneTop = cell.dH2 > H ? cell.dAreaIn : cell.dAreaOver;
    cell.dAreaRest = S * S - coneTop;

    // Soil outside the cone up to the height at which it meets its neighbours, and in the corners above that.
    const double below = ((S - D) / 2 * S * S - kPiF * (S * S * S - D * D * D) / 24) * t;
    const double corners = (4.0 - kPiF) * (root2 - 1.0) / 24 * S * S * S * t;
    cell.dVol1 = below + corners;
    // The square cell less a truncated cone, taken as the full cone down to its apex minus the tip
    // inside the column.
    cell.dVol2 = S * S * H - kPiF * (R * R * (D * t / 2 + H) - std::pow(D / 2, 3) * t) / 3;
    // The corners fill in proportion to the height between dH2 and dH1: the factor is 0 at dH2 and
    // 1 at dH1. The volume therefore runs without a jump from dVol2 into dVol3 and on into dVol1.
    cell.dVol3 = below + Divide(2.0 * (H - cell.dH2), (root2 - 1.0) * S * t) * corners;
    // With the heights 1.87 and 3.41, a cover of 1 takes dVol2, one of 2.5 takes dVol3 and one of
    // 4 takes dVol1.
    const double V = H > cell.dH1 ? cell.dVol1 : cell.dH2 > H ? cell.dVol2 : cell.dVol3;
    cell.dVolCol = S * S * H - V;

    const double p = Divide(model.Load.dP, footingArea);
    // The two volumes add up to S² · H and the two top areas to S², so the cell's whole load is
    // shared out and none is counted twice.
    if (!SetStresses(Divide(cell.dVolCol * gamma + coneTop * p, aHead),
                     Divide(V * gamma + cell.dAreaRest * p, S * S - DiscArea(D)), ext))
        return 0;
    ext.Plastic = cell;
    return 1;
}

// The soil values c to e come from the caller, which passes those round the heads before mixing.
// Results gather in a local copy, and res changes only if the whole check succeeds.
int CKeldra_FDNDesign_Bearing::Calc_PF_InternalStability(const Model& model, double sigmaCol,
                                                         double sigmaSoil, double aHead, double aTail,
                                                         double c, double phi, double gamma, double e,
                                                         DGN_CALC_FDN_FOOT_PF_INTERNAL_STABILITY_RES& res)
{
    const Columns& pf = model.PF;
    const auto [B, L] = std::minmax({model.Footing.dDim[0], model.Footing.dDim[1]});
    const double S = pf.dSpacing, D = pf.dDiaHead, H = pf.dTopDepth, z = model.Footing.dDf + H;
    DGN_CALC_FDN_FOOT_PF_INTERNAL_STABILITY_RES r = {.dC = c, .dPhi = phi, .dGamma = gamma, .dE = e};
    const auto above = MeanBetween(model.Ground, 0.0, z);
    if (!above || !HoldsNumbers(pf)) return 0;
    if (!AllFinite(sigmaCol, sigmaSoil, aHead, aTail, c, gamma, e, B, L, above->gammaT)) return 0;
    if (!Get_Terzaghi_Coefficient(phi, r.dNc, r.dNq, r.dNgamma, FdnStandard::Structural)) return 0;

    // The columns in compression.
    r.dSigmaHead = sigmaCol;
    // The head's force, cut by the tail ratio, acts on the tail's area: 500 on 0.5 with a ratio of
    // 0.6 gives 150, or 750 on a tail of 0.2.
    r.dSigmaTail = Divide(pf.Opt.dTailRatio * sigmaCol * aHead, aTail);
    r.dFsHead = Divide(pf.dStrength, r.dSigmaHead);
    r.dFsTail = Divide(pf.dStrength, r.dSigmaTail);

    // What the soil does not bear punches through the slab round the column.
    r.dAlpha = 1.0 + 0.3 * Divide(B, L);
    r.dBeta = 0.5 - 0.1 * Divide(B, L);
    const double qu = r.dAlpha * c * r.dNc + r.dBeta * r.dNgamma * B * gamma + above->gammaT * z * r.dNq;
    r.dQa = Divide(qu, pf.Opt.dSafetyBearing);
    // The excess over the allowable pressure acts on the cell outside the head and is resisted on
    // the head's perimeter over the depth H. It turns negative when the soil can bear its whole
    // share.
    r.dTau = Divide((sigmaSoil - r.dQa) * (S * S - DiscArea(D)), kPiF * D * H);
    r.dTauAllow = Divide(pf.dStrength, pf.Opt.dShearFactor);

    // The slab between the columns as a beam on an elastic foundation; without one, or without a modulus of
    // its own, as a simple beam.
    r.dInertia = S * H * H * H / 12;
    r.dModulus = S * H * H / 6;
    r.dLambda = std::pow(Divide(pf.Opt.dSubgradeK, 4.0 * e * r.dInertia), 0.25);
    const double x = r.dLambda * S / 2;
    // The strip is S wide and spans S, so the simple beam has w = sigmaSoil · S and w · S² / 8
    // gives the cube. The other formula divides by dLambda squared, which is zero without a
    // subgrade modulus.
    r.dMoment = IsZero(pf.Opt.dSubgradeK) || IsZero(e)
                    ? sigmaSoil * S * S * S / 8
                    : Divide(sigmaSoil, Square(r.dLambda)) * std::sin(x) / (1.0 + std::cos(x) / std::cosh(x));
    r.dSigmaBend = Divide(r.dMoment, r.dModulus);
    r.dSigmaBendAllow = Divide(pf.dStrength, pf.Opt.dBendFactor);

    // dLambda is not among the values tested, because the simple beam does without it.
    if (!AllFinite(r.dSigmaTail, r.dFsHead, r.dFsTail, r.dQa, r.dTau, r.dTauAllow, r.dInertia, r.dMoment,
                   r.dSigmaBend, r.dSigmaBendAllow))
        return 0;
    res = r;
    return 1;
}

// Changes the model: from the mixing onwards its ground is the improved one, also for the caller.
// The areas and bCalc are set only when there are columns.
int CKeldra_FDNDesign_Bearing::Calc_PF_Stability(Model& model, DGN_CALC_FDN_FOOT_PF_RES& res)
{
    res.Initialize();
    const Columns& pf = model.PF;
    const double B1 = model.Footing.dDim[0], B2 = model.Footing.dDim[1], A = B1 * B2, P = model.Load.dP;
    if (!IsPositive(B1) || !IsPositive(A) || !std::isfinite(P) || !HoldsNumbers(pf)) return 0;
    const double aHead = DiscArea(pf.dDiaHead), aTail = DiscArea(pf.dDiaTail);
    // The cone counts as a cylinder of the mean diameter: 1.0 and 0.6 give a disc of 0.8, or
    // 0.503, not the mean of the two end areas, 0.534.
    const double aCone = DiscArea((pf.dDiaHead + pf.dDiaTail) / 2);
    const auto share = [&](double area) { return area * pf.nColumn / A; };

    // Must stay ahead of the mixing, since the internal checks need the soil between the columns
    // as it was.
    const auto natural = GroundAlongColumns(model);
    if (!natural || !Calc_PF_GMat(model, share(aHead), share(aCone), share(aTail), res.arrGmat)) return 0;
    ConvertImprovedMatData(res.arrGmat, model);
    if (pf.nColumn == 0) return 1;

    // The load spreads at 30 degrees on every side through the cover. A cover of 1 widens a
    // footing of 10 by 10 to 11.15 each way, so P = 2000 gives q of about 16.1.
    const double spread = 2.0 * pf.dTopDepth * std::tan(30.0 * kDegree);
    const double q = Divide(P, (B1 + spread) * (B2 + spread));
    // The outcome of the method is not tested: one that fails leaves the stresses as Initialize
    // set them, and the return value stays 1.
    switch (pf.Opt.nExternMethod) {
        case ColumnOptions::ByStiffness: Calc_PF_StiffStability(model, A, natural->E, q, res.Extern); break;
        case ColumnOptions::ByStressRatio:
            Calc_PF_AssignRatioStability(model, share(aHead), q, res.Extern);
            break;
        case ColumnOptions::ByPlasticAngle: Calc_PF_PlasticAngStability(model, aHead, res.Extern); break;
    }
    const MeanProperties& head = natural->head;
    Calc_PF_InternalStability(model, res.Extern.dSigmaCol, res.Extern.dSigmaSoil, aHead, aTail, head.c,
                              head.phi, head.gammaT, head.E, res.Internal);
    res.bCalc = true;
    res.dAreaHead = aHead;
    res.dAreaCone = aCone;
    res.dAreaTail = aTail;
    res.dAreaFooting = A;
    return 1;
}
