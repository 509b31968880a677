// Ground response: the first mode of a soil column of one or two layers on rock.
#include <numbers>

#include "keldra/analysis/numbers.h"
#include "keldra/base/divide.h"
#include "keldra/keldra_kr_soil_seis.h"

using Seis = CKeldra_KR_SoilSeis;
using std::numbers::pi;

namespace {

// From this shear-wave velocity on, the 2017 standard counts the ground as rock; mm/s.
constexpr double kRockVelocity = 760000.0;

// Amplitude at the ground surface, shared by both mode shapes: dSv = 100 and dTG = 0.5 give about
// 10.1.
double SurfaceDisplacement(const DGNKR_EQSOIL_RES_SEIS_SWV& swv, const DGNKR_EQSOIL_RES_SEIS_ARS& ars)
{
    return 2.0 / (pi * pi) * ars.dSv * swv.dTG;
}

}  // namespace

// --- One layer -----------------------------------------------------------------------------------

bool Seis::CalcSingle(Response& result) const
{
    Layers layers;
    if (!GetSoilProp(m_Input.Soil.arLayer, m_Input.Seis.dBaseDepth, layers)) return false;
    if (IsOlderStandard()) return CalcSingle(result, layers);
    return IsStandard2017() && CalcSingle_KDS17(result, layers);
}

bool Seis::CalcSingle(Response& result, const Layers& layers) const
{
    CalcGroundPeriodSingle(result.Swv, layers);
    // The spectrum needs the period, so that comes first. The omega of 0 is not used, as the last
    // argument selects the period.
    CalcResponseSpectrum(result.Ars, result.Swv.dTG, 0.0, true);
    return AddPressures(result, layers, false);
}

bool Seis::CalcSingle_KDS17(Response& result, const Layers& layers) const
{
    if (!CalcGroundPeriodSingle_KDS17(result.Swv, layers)) return false;
    CalcResponseSpectrum_KDS17(result.Ars, result.Swv.dTG);
    return AddPressures(result, layers, false);
}

DGNKR_EQSOIL_RES_SEIS_SWV_LAYER Seis::CalcShearWaveVelocity(const Layers& layers)
{
    return {CalcSoilHeight(layers), CalcAverageVelocity(layers), CalcAverageWDensity(layers)};
}

void Seis::CalcGroundPeriodSingle(Swv& swv, const Layers& layers)
{
    swv.Upper = CalcShearWaveVelocity(layers);
    // Four travel times through the column: 10000 mm at 200000 mm/s give 0.2 s.
    swv.dTG = QuotientOrHuge(4.0 * swv.Upper.dH, swv.Upper.dVs);
}

bool Seis::CalcGroundPeriodSingle_KDS17(Swv& swv, const Layers& layers)
{
    swv.Upper = CalcShearWaveVelocity(layers);
    if (IsGreaterEqualTol(swv.Upper.dVs, kRockVelocity, DGN_TOLERANCE)) return false;
    swv.dTG = CalcGroundPeriodSingle_KDS17_Sub(swv.Upper);
    return true;
}

double Seis::CalcGroundPeriodSingle_KDS17_Sub(const DGNKR_EQSOIL_RES_SEIS_SWV_LAYER& layer)
{
    // A quarter longer than the plain four travel times, so 0.2 s becomes 0.25 s.
    return 1.25 * QuotientOrHuge(4.0 * layer.dH, layer.dVs);
}

double Seis::CalcSingleU(const Swv& swv, const Ars& ars, double z)
{
    const double H = swv.Upper.dH;
    if (!IsLessEqualTol(z, H, DGN_TOLERANCE)) return 0.0;
    // A quarter cosine: full at the surface, 0.71 of that at half height, zero at the base.
    return SurfaceDisplacement(swv, ars) * std::cos(Divide(pi * z, 2.0 * H));
}

// --- Two layers ----------------------------------------------------------------------------------

bool Seis::CalcDouble(Response& result) const
{
    Layers upper, lower;
    const double boundary = m_Input.Seis.dBoundaryDepth, H = m_Input.Seis.dBaseDepth;
    // Written as a negation so that a base depth that is not a number fails as well.
    if (!(H > 0.0) || !GetSoilProp(m_Input.Soil.arLayer, boundary, H, upper, lower)) return false;
    if (!IsOlderStandard() && !IsStandard2017()) return false;
    // If one side of the boundary has no soil, the layers of the other are treated as one column,
    // and bSingle records that in the result.
    result.bSingle = upper.IsEmpty() || lower.IsEmpty();
    if (!result.bSingle) return CalcDouble(result, upper, lower);
    const Layers& layers = lower.IsEmpty() ? upper : lower;
    return IsOlderStandard() ? CalcSingle(result, layers) : CalcSingle_KDS17(result, layers);
}

bool Seis::CalcDouble(Response& result, const Layers& upper, const Layers& lower) const
{
    const Swv& swv = result.Swv;
    if (!CalcGroundPeriodDouble(result.Swv, upper, lower)) return false;
    if (IsOlderStandard())
        CalcResponseSpectrum(result.Ars, swv.dTG, swv.dOmega0, false);
    else
        CalcResponseSpectrum_KDS17(result.Ars, swv.dTG);
    // The joined list serves only the lookup of the user's own values in AddPressures; the
    // tabulated ones work from swv.
    Layers layers = upper;
    layers.Append(lower);
    return AddPressures(result, layers, true);
}

bool Seis::CalcGroundPeriodDouble(Swv& swv, const Layers& upper, const Layers& lower) const
{
    swv.Upper = CalcShearWaveVelocity(upper);
    swv.Lower = CalcShearWaveVelocity(lower);
    swv.dAlpha = QuotientOrHuge(swv.Upper.dWeight * swv.Upper.dVs, swv.Lower.dWeight * swv.Lower.dVs);
    swv.dOmega0 = FindOmega0(swv);
    swv.dResidual = CalcOmega0(swv.dOmega0, swv);
    if (IsOlderStandard()) {
        swv.dTG = QuotientOrHuge(2.0 * pi, swv.dOmega0);
        return true;
    }
    if (IsGreaterEqualTol(std::max(swv.Upper.dVs, swv.Lower.dVs), kRockVelocity, DGN_TOLERANCE)) return false;
    // The period is the sum of those of the two layers and does not come from dOmega0, which is
    // still needed: CalcDoubleU takes the mode shape from it.
    swv.dTG = CalcGroundPeriodSingle_KDS17_Sub(swv.Upper) + CalcGroundPeriodSingle_KDS17_Sub(swv.Lower);
    return true;
}

// The frequency equation of two layers: 2 at omega = 0, and 0 at a natural frequency.
double Seis::CalcOmega0(double omega, const Swv& swv)
{
    const double t1 = QuotientOrHuge(swv.Upper.dH, swv.Upper.dVs),
                 t2 = QuotientOrHuge(swv.Lower.dH, swv.Lower.dVs);
    return (1.0 + swv.dAlpha) * std::cos(omega * (t1 + t2)) +
           (1.0 - swv.dAlpha) * std::cos(omega * (t1 - t2));
}

// The whole numbers around its first root; -1 and 0 when there is none below 9999 rad/s.
void Seis::FindOmegaZone(const Swv& swv, double& low, double& high)
{
    // Steps of 1 rad/s up to the first whole number with a negative value. With dAlpha = 1 and
    // travel times adding up to 0.05 s the root is 31.4, so low becomes 31 and high 32.
    high = 0.0;
    for (int omega = 1; omega < 10000 && high == 0.0; ++omega)
        if (CalcOmega0(omega, swv) < 0.0) high = omega;
    low = high - 1.0;
}

double Seis::FindOmega0(const Swv& swv)
{
    double low, high;
    FindOmegaZone(swv, low, high);
    for (;;) {
        // Bisection: in a zone that was found, high keeps a negative value and low one that is
        // not, so the root stays between them. Comparing low with high ends the loop when rounding
        // keeps the value from reaching zero.
        const double middle = (low + high) / 2.0, f = CalcOmega0(middle, swv);
        if (IsSameValue(f, 0.0) || IsSameValue(low, high)) return middle;
        (f < 0.0 ? high : low) = middle;
    }
}

double Seis::CalcDoubleU(const Swv& swv, const Ars& ars, double z)
{
    const double H1 = swv.Upper.dH, V1 = swv.Upper.dVs, H2 = swv.Lower.dH, V2 = swv.Lower.dVs;
    const double omega = swv.dOmega0, u0 = SurfaceDisplacement(swv, ars);
    if (!IsLessEqualTol(z, H1 + H2, DGN_TOLERANCE)) return 0.0;
    if (z < H1) return u0 * std::cos(Divide(omega * z, V1));
    const double beta = Divide(omega * (z - H1), V2);
    // At the boundary beta is 0 and the bracket 1, so the displacement continues that of the upper
    // layer. At the base beta equals omega * H2 / V2, both terms are the same cosine and the
    // displacement is zero.
    return u0 * std::cos(Divide(omega * H1, V1)) *
           (std::cos(beta) - Divide(std::sin(beta), std::tan(Divide(omega * H2, V2))));
}

// --- Pressures -----------------------------------------------------------------------------------

// Subgrade coefficients times displacements: those of a column of one or two layers, or the user's own.
bool Seis::AddPressures(Response& result, const Layers& layers, bool twoLayers) const
{
    const Swv& swv = result.Swv;
    const Ars& ars = result.Ars;
    const bool userKH = m_Input.Seis.bUserKH, userU = m_Input.Soil.bUserDisplace;
    // The table is read only when its values are used, so a velocity it cannot serve does not stop
    // a user's own coefficients.
    if (!userKH && !GetKH(result.UpperRfc, swv.Upper.dVs)) return false;
    if (!userKH && twoLayers && !GetKH(result.LowerRfc, swv.Lower.dVs)) return false;
    CArray<double> levels;
    if (!GetCalcLevel(levels)) return false;

    const auto tableKH = [&](double z) {
        return twoLayers ? GetDoubleKH(result.UpperRfc, result.LowerRfc, z, swv.Upper.dH, swv.Lower.dH)
                         : GetSingleKH(result.UpperRfc, z, swv.Upper.dH);
    };
    const auto modeU = [&](double z) {
        const double u = twoLayers ? CalcDoubleU(swv, ars, z) : CalcSingleU(swv, ars, z);
        return Sides{u, u};
    };
    // The first layer that matches a boundary is the one above it, on the way up the one below.
    Layers upward = layers;
    std::reverse(upward.begin(), upward.end());
    const auto user = [&](auto value, double z) { return Sides{value(z, layers), value(z, upward)}; };

    // The user's displacement is relative to the footing already.
    const double uFooting = userU ? 0.0 : modeU(GetFootingLevel()).above;
    for (const double z : levels) {
        // Coefficient and displacement are chosen independently, so a user's coefficient can meet
        // a calculated displacement and the reverse.
        const Sides kh = userKH ? user(GetUserKH, z) : tableKH(z);
        // The levels ascend and so do the records; CombinePressureEQ depends on that for its
        // binary search.
        result.arPres.Add(PressuresAt(z, kh, userU ? user(GetUserDisplace, z) : modeU(z), uFooting));
    }
    return true;
}

// --- Spectra at the base rock --------------------------------------------------------------------

void Seis::CalcResponseSpectrum(Ars& ars, double T, double omega, bool byPeriod) const
{
    const double S = m_Input.Seis.dS;
    // The S1 row is used whatever the site class, since the spectrum is that of the base rock.
    // With S = 0.2, dFa is 1.12, dSDS 0.373 and dSD1 0.112.
    ars.dFa = CalcFa(L"S1", S);
    ars.dFv = CalcFv(L"S1", S);
    ars.dSDS = S * 2.5 * ars.dFa * 2.0 / 3.0;
    ars.dSD1 = S * ars.dFv * 2.0 / 3.0;
    CalcPeriod(ars.dSDS, ars.dSD1, ars.dT0, ars.dTs, ars.dTL);
    ars.dSa = CalcSa(ars.dSDS, ars.dSD1, T) * Getg(UINT(m_nDgnCode));
    // Both forms divide by the circular frequency, as omega = 2 pi / T; the single column supplies
    // its period, the double one the root of its frequency equation.
    ars.dSv = byPeriod ? T * ars.dSa / (2.0 * pi) : QuotientOrHuge(ars.dSa, omega);
}

// The site coefficients are only reported.
void Seis::CalcResponseSpectrum_KDS17(Ars& ars, double T) const
{
    const DGNKR_SOIL_SEIS_DATA& seis = m_Input.Seis;
    // Here S is the product of two factors, and dS is not read.
    const double S = seis.dFactorA * seis.dFactorB;
    ars.dFa = CalcFa_KDS17(seis.strSiteClass, S);
    ars.dFv = CalcFv_KDS17(seis.strSiteClass, S);
    ars.dCd = CalcCd_KDS17(T, seis.dDamping);
    CalcPeriod_KDS17(ars.dT0, ars.dTs, ars.dTL);
    ars.dSa = CalcSa_KDS17(S, T) * Getg(UINT(m_nDgnCode));
    // The damping correction enters here and not in dSa, which is reported without it.
    ars.dSv = ars.dSa * ars.dCd * T / (2.0 * pi);
}
