// Allowable compression of plates and pipes that buckle locally, N/mm2.
#include "keldra/keldra_acs_design.h"
#include "keldra/steel/girder/grade_tables.h"

using namespace steel_tables;

namespace {

// The stress S up to the slenderness `limit`, then elastic buckling.
struct PlateCurve
{
    double limit, S;
};

// S up to the slenderness p, falling by k up to q, then elastic buckling.
struct StiffenedCurve
{
    // At q the line meets elastic buckling. The first S400 band gives 140 - 2.5 * 28 = 70 from the
    // line and 220000 / 56^2 = 70.2 from the formula, so a change of one number needs the others
    // checked.
    double p, q, S, k;
};

// S up to the slenderness s, then falling by m.
struct PipeCurve
{
    // The slenderness meant here is R / (c t). No elastic part follows; the falling line runs on
    // as far as kLastPipe.
    double s, S, m;
};

// The slenderness at which the tables end.
constexpr double kLastSupported = 80.0, kLastOutstand = 16.0, kLastPipe = 200.0;

// Grades, design code, thickness bands.
// clang-format off
constexpr Line<PlateCurve> kSupported[] = {
    {S400,   60,       {39.3, 140}, {41.1, 130}},
    {S400,   kAnyCode, {39.6, 140}, {41.1, 130}},
    {S490,   kAnyCode, {34.0, 190}, {35.5, 175}},
    {S520,   60,       {32.0, 215}, {32.9, 200}, {33.4, 195}},
    {S520,   kAnyCode, {32.4, 210}, {33.2, 200}, {33.6, 195}},
    {S570,   60,       {28.4, 270}, {29.1, 260}, {29.4, 250}},
    {S570,   kAnyCode, {29.1, 260}, {29.7, 250}, {30.0, 245}},
    {HSB500, 60,       {30.9, 230}},
    {HSB500, kAnyCode, {31.6, 220}},
    {HSB600, 60,       {28.4, 270}},
    {HSB600, kAnyCode, {29.1, 260}},
    {HSB800, kAnyCode, {24.0, 380}},
};

// The limits lie close to the point where the elastic formula reaches S: for the general S400 row
// 24000 / 13.1^2 = 139.9 against 140.
constexpr Line<PlateCurve> kOutstand[] = {
    {S400,   60,       {12.9, 140}, {13.5, 130}},
    {S400,   kAnyCode, {13.1, 140}, {13.6, 130}},
    {S490,   60,       {11.1, 190}, {11.5, 175}},
    {S490,   kAnyCode, {11.2, 190}, {11.7, 175}},
    {S520,   60,       {10.5, 215}, {10.8, 200}, {11.0, 195}},
    {S520,   kAnyCode, {10.7, 210}, {11.0, 200}, {11.1, 195}},
    {S570,   60,       {9.3, 270},  {9.5, 260},  {9.6, 250}},
    {S570,   kAnyCode, {9.6, 260},  {9.8, 250},  {9.9, 245}},
    {HSB500, 60,       {10.1, 230}},
    {HSB500, kAnyCode, {10.4, 220}},
    {HSB600, 60,       {9.3, 270}},
    {HSB600, kAnyCode, {9.6, 260}},
    {HSB800, kAnyCode, {7.9, 380}},
};

constexpr Line<StiffenedCurve> kStiffened[] = {
    {S400,   60,       {28, 56, 140, 2.5}, {29, 59, 130, 2.2}},
    {S400,   kAnyCode, {28, 56, 140, 2.5}, {28, 58, 130, 2.2}},
    {S490,   60,       {24, 49, 190, 3.9}, {25, 50, 175, 3.5}},
    {S490,   kAnyCode, {24, 48, 190, 3.9}, {24, 50, 175, 3.3}},
    {S520,   60,       {23, 46, 215, 4.7}, {24, 46, 200, 4.3}, {24, 48, 195, 4.1}},
    {S520,   kAnyCode, {22, 46, 210, 4.5}, {22, 46, 200, 4.1}, {22, 48, 195, 3.8}},
    {S570,   60,       {20, 41, 270, 6.7}, {21, 41, 260, 6.3}, {21, 42, 250, 6.0}},
    {S570,   kAnyCode, {22, 40, 260, 6.7}, {22, 40, 250, 6.3}, {22, 42, 245, 6.0}},
    {HSB500, 60,       {22, 44, 230, 5.2}},
    {HSB500, kAnyCode, {22, 44, 220, 4.9}},
    {HSB600, 60,       {20, 41, 270, 6.7}},
    {HSB600, kAnyCode, {22, 40, 260, 6.7}},
    {HSB800, kAnyCode, {19, 33, 380, 12.7}},
};

constexpr Line<PipeCurve> kPipe[] = {
    {S400,    kAnyCode, {50, 140, 0.43}, {55, 130, 0.42}},
    {S490,    kAnyCode, {40, 190, 0.61}, {40, 175, 0.55}},
    {S520,    60,       {35, 215, 0.67}, {35, 200, 0.64}, {35, 195, 0.63}},
    {S520,    kAnyCode, {35, 210, 0.67}, {35, 200, 0.64}, {35, 195, 0.63}},
    {STKT590, kAnyCode, {25, 260, 0.82}},
    {S570,    60,       {25, 270, 0.83}, {30, 260, 0.82}, {30, 250, 0.81}},
    {S570,    kAnyCode, {25, 260, 0.83}, {30, 250, 0.82}, {30, 245, 0.81}},
    {HSB500,  60,       {30, 230, 0.7}},
    {HSB500,  kAnyCode, {35, 220, 0.7}},
    {HSB600,  60,       {25, 270, 0.83}},
    {HSB600,  kAnyCode, {25, 260, 0.83}},
    {HSB800,  kAnyCode, {15, 380, 1.26}},
};
// clang-format on

// Whether width / t is at most the limit; the tolerance is one of the thickness.
bool IsWithin(double limit, double width, double t)
{
    // Turned round into a bound on t, which avoids dividing by t. For a width of 400 and a limit
    // of 40, a thickness of 10 just passes.
    return t + DGN_TOLERANCE >= width / limit;
}

}  // namespace

double CKeldra_ACSDesign::Get_AlwStressForLocalBucklingBoth(double t, double f, double b, double n)
{
    // The same as 220000 over the square of b / (f n t). With t = 10, b = 500 and f = n = 1 it
    // gives 220000 / 50^2 = 88.
    return b == 0.0 ? 0.0 : 220000.0 * std::pow(t * f * n / b, 2);
}

double CKeldra_ACSDesign::Get_AlwStressForLocalBucklingFree(double t, double b)
{
    // With t = 10 and b = 150 this gives 24000 / 15^2 = 106.7.
    return b == 0.0 ? 0.0 : 24000.0 * std::pow(t / b, 2);
}

bool CKeldra_ACSDesign::Get_LocalBucklingAlwStressOfBoth(unsigned matl, double b, double f, double t,
                                                         double& before, double& band1, double& band2,
                                                         double& band3, double& after, double& result,
                                                         bool increase, double factor)
{
    result = 0.0;
    if (b <= 0.0 || f <= 0.0 || t <= 0.0) {
        // Bad dimensions still go through the tension lookup, which can fill the bands and the
        // result without an increase. The method returns false all the same, so those values are
        // no buckling stress.
        Get_AlwAxialTensionStress(matl, t, before, band1, band2, band3, after, result, false, 0.0);
        return false;
    }
    Bands bands(matl, band1, band2, band3);
    bands.Fill(FindTmcAsThin(kSupported, matl, m_nDgnCode), [&](const PlateCurve& curve) -> BandValue {
        // f divides the width and so lowers the slenderness. For the general S400 row with b =
        // 500, f = 1 and t = 10, the slenderness 50 is past 39.6 but within 80, which leads to 88
        // from the elastic formula.
        if (IsWithin(curve.limit, b / f, t)) return curve.S;
        if (IsWithin(kLastSupported, b / f, t)) return Get_AlwStressForLocalBucklingBoth(t, f, b, 1.0);
        return std::nullopt;
    });
    return bands.Select(t, result, increase, factor);
}

bool CKeldra_ACSDesign::Get_LocalBucklingAlwStressOfFree(unsigned matl, double t, double b, double& band1,
                                                         double& band2, double& band3, double& result,
                                                         bool increase, double factor)
{
    // Unlike the method for plates supported on both sides, this leaves the bands and the result
    // alone when the dimensions are bad.
    if (t <= 0.0 || b <= 0.0) return false;
    Bands bands(matl, band1, band2, band3);
    bands.Fill(FindTmcAsThin(kOutstand, matl, m_nDgnCode), [&](const PlateCurve& curve) -> BandValue {
        if (IsWithin(curve.limit, b, t)) return curve.S;
        // An outstand in S400 with b / t = 15 comes here, being past 13.1 and within 16; a wider
        // one has no stress.
        if (IsWithin(kLastOutstand, b, t)) return Get_AlwStressForLocalBucklingFree(t, b);
        return std::nullopt;
    });
    return bands.Select(t, result, increase, factor);
}

bool CKeldra_ACSDesign::Get_LocalBucklingAlwStressOfStiffenedPlate(
    unsigned matl, double t, double b, double f, double n, double& before, double& band1, double& band2,
    double& band3, double& after, double& result, bool increase, double factor)
{
    result = 0.0;
    if (b <= 0.0 || f <= 0.0 || t <= 0.0 || n <= 0.0) {
        Get_AlwAxialTensionStress(matl, t, before, band1, band2, band3, after, result, false, 0.0);
        return false;
    }
    // The width of one panel between stiffeners, already divided by f. b = 2000, f = 1 and n = 4
    // give 500.
    const double panel = b / (f * n);
    Bands bands(matl, band1, band2, band3);
    bands.Fill(FindTmcAsThin(kStiffened, matl, m_nDgnCode), [&](const StiffenedCurve& curve) -> BandValue {
        if (IsWithin(curve.p, panel, t)) return curve.S;
        // In S400 a panel of 500 with t = 12.5 has the slenderness 40, which gives 140 - 2.5 * 12
        // = 110.
        if (IsWithin(curve.q, panel, t)) return curve.S - curve.k * (panel / t - curve.p);
        // Takes the full b together with n and f, because the formula divides by them itself;
        // passing the panel would count them twice. A panel of 500 with t = 8 gives 56.3.
        if (IsWithin(kLastSupported, panel, t)) return Get_AlwStressForLocalBucklingBoth(t, f, b, n);
        return std::nullopt;
    });
    return bands.Select(t, result, increase, factor);
}

bool CKeldra_ACSDesign::Get_LocalBucklingAlwStressOfPipe(unsigned matl, double t, double R, double c,
                                                         double& result, bool increase, double factor)
{
    if (c <= 0.0 || t <= 0.0) return false;
    // For this range of grades the result is an input as well: the caller must have put the stress
    // there, and it is only scaled. The test relies on the order of the MaterialIndex values.
    if (matl >= MaterialIndex::LikeS400 && matl <= MaterialIndex::LikeS570) {
        if (increase) result *= factor;
        return std::isfinite(result);
    }
    // A larger c makes the pipe count as less slender.
    const double x = R / (c * t);
    double band1 = 0.0, band2 = 0.0, band3 = 0.0;
    Bands bands(matl, band1, band2, band3);
    if (IsAmong(matl, STKT590)) bands.ThinOnlyUpTo(40.0);
    bands.Fill(Find(kPipe, matl, m_nDgnCode), [&](const PipeCurve& curve) -> BandValue {
        // A NaN slenderness fails both comparisons and so ends without a stress.
        if (x <= curve.s + DGN_TOLERANCE) return curve.S;
        // In the first band of S400 a slenderness of 100 gives 140 - 0.43 * 50 = 118.5.
        if (x < kLastPipe + DGN_TOLERANCE) return curve.S - curve.m * (x - curve.s);
        return std::nullopt;
    });
    return bands.Select(t, result, increase, factor);
}
