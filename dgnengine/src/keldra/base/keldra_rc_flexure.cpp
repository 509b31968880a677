// Flexure of rectangles and T sections at the ultimate strain of the compressed face; values in the units of
// the code.
#include <algorithm>
#include <cmath>

#include "keldra/base/code_groups.h"
#include "keldra/base/divide.h"
#include "keldra/keldra_rc.h"
#include "keldra/keldra_rc_records.h"
#include "keldra/keldra_tolerance.h"

namespace {
struct Forces
{
    double C, T;
};

double AtMostYield(double fs, double fy)
{
    return std::fabs(fs) > fy ? std::copysign(fy, fs) : fs;
}

// Stress, up to yield, of a bar at distance y from the neutral axis, which lies at depth c; E is the bar
// modulus times the ultimate strain. With the axis at the compressed face (c = 0) every bar yields.
double BarStress(double E, double y, double c, double fy)
{
    const double x = E * y;
    return x == 0.0 ? 0.0 : AtMostYield(x / c, fy);
}

// Neutral-axis depth in [0, d] at which compression and tension balance within 1 %, found by bisection.
template <class ForcesAt>
double BalancedDepth(double d, ForcesAt forcesAt)
{
    double lo = 0.0;
    double hi = d;
    double c = d / 2.0;
    for (int i = 0; i < 21; ++i) {
        const Forces f = forcesAt(c);
        if (f.C == 0.0 && f.T == 0.0) return c;
        if (std::fabs(1.0 - f.C / f.T) <= 0.01 && f.C <= f.T) return c;
        (f.C > f.T ? hi : lo) = c;
        c = (lo + hi) / 2.0;
    }
    return c;
}

// Compression of the stress block a on the web and, below it, on the overhanging flange of a T section.
double BlockForce(double stress, double a, double hf, double bf, double bw)
{
    if (hf >= a) return stress * bf * a;
    return stress * bw * a + stress * (bf - bw) * hf;
}

// Reinforcement ratio for the moment M where the moment is a parabola of the ratio with its top at (rhoTop,
// Mtop). A moment beyond the top gives rhoTop, which is far above any permitted ratio; without a strength of
// concrete or steel no ratio is enough, and the result is 1.
double RatioForMoment(double M, double rhoTop, double Mtop)
{
    if (IsZeroTol(M, DGN_TOLERANCE)) return 0.0;
    if (!(rhoTop > 0.0 && std::isfinite(rhoTop))) return 1.0;
    const double x = std::fabs(M);
    if (!(x < Mtop)) return rhoTop;
    return rhoTop * (x / Mtop) / (1.0 + std::sqrt(1.0 - x / Mtop));
}

// Depth of the centroid of a bar group with the area sum S0 and first moment S1; H without bars.
double DepthOfCentroid(double S0, double S1, double H, bool fromTop)
{
    double depth = H;
    if (S0 > 0.0) depth = fromTop ? H - Divide(S1, S0) : Divide(S1, S0);
    return std::max(depth, DGN_TOLERANCE);
}
}  // namespace

double CKeldraRC::SearchNeutralAxisRectSingleType(int code, StressStrainType type, double fck, double fy,
                                                  double b, double d, double As) const
{
    return SearchNeutralAxisRectDoubleType(code, type, fck, fy, b, d, As, 0.0, 0.0, 0.0);
}

double CKeldraRC::Search_NeutralAxis_Rect_SingleType(int code, double fck, double fy, double b, double d,
                                                     double As) const
{
    return SearchNeutralAxisRectSingleType(code, StressStrainType::Block, fck, fy, b, d, As);
}

// Half the depth d for a type without a law.
double CKeldraRC::SearchNeutralAxisRectDoubleType(int code, StressStrainType type, double fck, double fy,
                                                  double b, double d, double As, double As2, double d2,
                                                  double) const
{
    const bool block = type == StressStrainType::Block;
    if (!block && type != StressStrainType::ParabolaRectangle) return d / 2.0;

    const DGNRCS_STRESS_STRAIN_PARAM P = GetStressStrainParam(code, fck, type);
    const double beta = block ? P.dBeta1 : 1.0;
    const double stress = (block ? P.dEta * P.dAlpha : 0.85 * P.dAlphaKDS) * fck;
    return BalancedDepth(d, [&](double c) -> Forces {
        const double a = beta * c;
        double fs2 = 0.0;
        return {stress * b * a + Calc_Cs(code, c, a, As2, d2, fck, fy, fs2),
                Calc_Ts(code, fck, fy, c, a, d, As)};
    });
}

double CKeldraRC::Search_NeutralAxis_Rect_DoubleType(int code, double b, double As, double As2, double d,
                                                     double d2, double fck, double fy, double unused) const
{
    return SearchNeutralAxisRectDoubleType(code, StressStrainType::Block, fck, fy, b, d, As, As2, d2, unused);
}

double CKeldraRC::SearchNeutralAxisRectSingleType_IS(int code, StressStrainType, double fck, double fy,
                                                     double b, double d, double As) const
{
    if (code != DesignCode::Is456) return 0.0;
    const double k = GetConcForceCoeff_IS(code);
    return BalancedDepth(d, [&](double c) -> Forces {
        return {k * fck * b * c, Calc_Ts_IS(code, fck, fy, c, d, As)};
    });
}

double CKeldraRC::Search_NeutralAxis_Rect_SingleType_IS(int code, double fck, double fy, double b, double d,
                                                        double As) const
{
    return SearchNeutralAxisRectSingleType_IS(code, StressStrainType::Block, fck, fy, b, d, As);
}

// Stress-block depth of a T section with tension bars.
double CKeldraRC::Search_NORMAL_T1(int code, double fck, double fc, double fy, double d, double hf, double bf,
                                   double bw, double As) const
{
    return Search_NORMAL_T2(code, fck, fc, fy, d, hf, bf, bw, 0.0, As, 0.0);
}

// Stress-block depth of a T section with bars As2 at depth d2 on the compressed side.
double CKeldraRC::Search_NORMAL_T2(int code, double fck, double fc, double fy, double d, double hf, double bf,
                                   double bw, double As2, double As, double d2) const
{
    const double alpha = Get_Alpha(code, fck, StressStrainType::Block);
    const double beta1 = Get_Beta1(code, fck);
    double a = 0.0;
    BalancedDepth(d, [&](double c) -> Forces {
        a = beta1 * c;
        return {BlockForce(alpha * fc, a, hf, bf, bw) + Calc_T_Cs(code, fck, fc, fy, c, a, As2, d2),
                Calc_T_Ts(code, fck, fc, fy, c, a, As, d)};
    });
    return a;
}

// Force of tension bars at depth d, tension positive; a bar inside the stress block a gets back the concrete
// stress that it displaces.
double CKeldraRC::Calc_Ts(int code, double fck, double fy, double c, double a, double d, double As) const
{
    const double fs = BarStress(Get_ElasticModulus_Rebar(code) * Get_ecu(code, fck), d - c, c, fy);
    return a >= d ? (fs + Get_Alpha(code, fck, StressStrainType::Block) * fck) * As : fs * As;
}

double CKeldraRC::Calc_T_Ts(int code, double fck, double fc, double fy, double c, double a, double As,
                            double d) const
{
    const double Es = Get_ElasticModulus_Rebar(code);
    double fs = BarStress(Es * Get_ecu(code), d - c, c, fy);
    if (code == DesignCode::Is456) fs = std::min(fs, fy / 1.15 + 0.002 * Es);
    return a > d ? (fs + Get_Alpha(code, fck, StressStrainType::Block) * fc) * As : fs * As;
}

// Force of compression bars at depth d, compression positive, less the concrete that they displace when the
// stress block of depth a reaches them. fs receives their stress.
double CKeldraRC::Calc_Cs(int code, double c, double a, double As, double d, double fck, double fy,
                          double& fs) const
{
    fs = BarStress(Get_ElasticModulus_Rebar(code) * Get_ecu(code), c - d, c, fy);
    return a >= d ? (fs - Get_Alpha(code, fck, StressStrainType::Block) * fck) * As : fs * As;
}

double CKeldraRC::Calc_T_Cs(int code, double fck, double fc, double fy, double c, double a, double As2,
                            double d2) const
{
    const double fs = BarStress(Get_ElasticModulus_Rebar(code) * Get_ecu(code), c - d2, c, fy);
    return a >= d2 ? (fs - Get_Alpha(code, fck, StressStrainType::Block) * fc) * As2 : fs * As2;
}

// Force of tension bars by the design curve of IS 456.
double CKeldraRC::Calc_Ts_IS(int code, double fck, double fy, double c, double d, double As) const
{
    if (code != DesignCode::Is456) return 0.0;
    const double strain = d == c ? 0.0 : Get_ecu(code) * ((d - c) / c);
    const double fyd = GetDivideBySteelPSF_IS(code) * fy;
    const double fs = AtMostYield(Calc_fs_IS(strain, fy), fyd);
    if (c < d) return fs * As;

    // The bar is compressed and displaces concrete: parabola up to 0.002, then constant.
    const double x = -strain / 0.002;
    const double shape = IsLessEqualTol(-strain, 0.002, DGN_TOLERANCE) ? 2.0 * x - x * x : 1.0;
    return (fs + GetConcForceCoeffRect_IS(code) * fck * shape) * As;
}

// Bar stress of the IS 456 design curve, with the sign of the strain.
double CKeldraRC::Calc_fs_IS(double eps, double fy) const
{
    const bool negative = IsNegativeTol(eps, DGN_TOLERANCE);
    const double x = negative ? -eps : eps;

    const int64_t n = std::min(m_arStrainIS.GetSize(), m_arStressRatioIS.GetSize());
    const double* strains = m_arStrainIS.GetData();
    const double* ratios = m_arStressRatioIS.GetData();
    const int64_t i = std::lower_bound(strains, strains + n, x) - strains;
    double r = 1.0 / 1.15;
    if (i == 0)
        r = 0.0;
    else if (i < n)
        r = std::lerp(ratios[i - 1], ratios[i], (x - strains[i - 1]) / (strains[i] - strains[i - 1]));
    return (negative ? -r : r) * fy;
}

// IS 456: compression as a multiple of fck b xu, the constant stress as a multiple of fck, and the depth of
// the compression as a multiple of xu.
double CKeldraRC::GetConcForceCoeff_IS(int code) const
{
    return code == DesignCode::Is456 ? 0.362 : 0.0;
}

double CKeldraRC::GetConcForceCoeffRect_IS(int code) const
{
    return code == DesignCode::Is456 ? 0.447 : 0.0;
}

double CKeldraRC::GetRatioCentroidToXu_IS(int code) const
{
    return code == DesignCode::Is456 ? 0.416 : 0.0;
}

// Ratio of tension steel for the moment Mu = phi rho fy b d^2 (1 - rho fy / (2 alpha fck)).
double CKeldraRC::Calc_RebarRho_Required_RectSection(int code, double fck, double fy, double b, double d,
                                                     double Mu, double phi) const
{
    const double fc = Get_Alpha(code, fck, StressStrainType::Block) * fck;
    return RatioForMoment(Mu, fc / fy, phi * fc * b * d * d / 2.0);
}

// Ratio of tension steel for the moment Mu = 0.87 rho fy b d^2 (1 - rho fy / fck).
double CKeldraRC::Calc_RebarRho_Required_RectSection_IS(int, double fck, double fy, double b, double d,
                                                        double Mu) const
{
    return RatioForMoment(Mu, fck / (2.0 * fy), 0.87 * fck * b * d * d / 4.0);
}

double CKeldraRC::GetEffectiveDepth(const CArray<DGNRCS_REBAR>& bars, const CArray<DGNRCS_REBAR>& extra,
                                    double H, double factor, bool fromTop) const
{
    double S0 = 0.0;
    double S1 = 0.0;
    const auto add = [&](const CArray<DGNRCS_REBAR>& list, double weight) {
        for (const DGNRCS_REBAR& bar : list) {
            const double area = weight * bar.nNum * bar.dArea;
            S0 += area;
            S1 += area * bar.dPosition;
        }
    };
    add(bars, 1.0);
    add(extra, factor);
    return DepthOfCentroid(S0, S1, H, fromTop);
}

double CKeldraRC::GetEffectiveDepth(int, const CArray<DGNRCS_REBAR>& bars, double H, bool fromTop) const
{
    return GetEffectiveDepth(bars, {}, H, 0.0, fromTop);
}

double CKeldraRC::GetEffectiveDepth(int, const CArray<DGNRCS_REBAR_DBL>& bars, double H, bool fromTop) const
{
    double S0 = 0.0;
    double S1 = 0.0;
    for (const DGNRCS_REBAR_DBL& bar : bars) {
        S0 += bar.dNum * bar.dArea;
        S1 += bar.dNum * bar.dArea * bar.dPosition;
    }
    return DepthOfCentroid(S0, S1, H, fromTop);
}

// Lever arm of bars on both faces, As at d and As2 at d2, when both are in tension; else d. Writes the stress
// of the second ones.
double CKeldraRC::GetModifiedDeff(const int& code, const double& c, const double& As, const double& As2,
                                  const double& d2, const double& d, const double& fck, const double& fy,
                                  double& fs2) const
{
    if (c > d2) return d;
    const double a = Get_Beta1(code, fck) * c;
    const double Ts = Calc_Ts(code, fck, fy, c, a, d, As);
    const double Ts2 = -Calc_Cs(code, c, a, As2, d2, fck, fy, fs2);
    return std::min(d, d2 + Divide(Ts * (d - d2), Ts + Ts2) - a / 2.0);
}
