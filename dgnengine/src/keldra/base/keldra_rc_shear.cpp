// One-way and punching shear by design code; values in the units of the code.
#include <algorithm>

#include "keldra/base/code_groups.h"
#include "keldra/base/divide.h"
#include "keldra/dgn_code_tool.h"
#include "keldra/keldra_rc.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/rcs_calc_vn.h"

namespace {
DGNRCS_CALC_VN ShearInput(int code, double fck, double fys, double bw, double d, double lambda)
{
    DGNRCS_CALC_VN rec;
    rec.SetDgnCode(code);
    rec.SetSection(bw, d);
    rec.SetMaterial(fck, fys, lambda);
    return rec;
}
}  // namespace

double CKeldraRC::Calc_Vc(int code, double fck, double bw, double d, double lambda) const
{
    return Get_Vc_Conc_Only(code, fck, bw, d, lambda);
}

// Shear carried by the concrete of a section without stirrups. The codes that need the steel ratio give 0
// here.
double CKeldraRC::Get_Vc_Conc_Only(int code, double fck, double bw, double d, double lambda) const
{
    return CRCSCalcVN::CalcVc(ShearInput(code, fck, 0.0, bw, d, lambda), nullptr);
}

double CKeldraRC::Calc_Vsmax(int code, double fck, double bw, double d, double lambda) const
{
    return CRCSCalcVN::CalcVsmax(ShearInput(code, fck, 0.0, bw, d, lambda));
}

double CKeldraRC::Calc_Vnmax(int code, double fck, double bw, double d, double lambda) const
{
    return CRCSCalcVN::CalcVnmax(ShearInput(code, fck, 0.0, bw, d, lambda));
}

// Shear force up to which no minimum shear reinforcement is required.
double CKeldraRC::GetVcForAvmin(int code, double fck, double bw, double d, double lambda) const
{
    return CRCSCalcVN::CalcVcAvmin(ShearInput(code, fck, 0.0, bw, d, lambda));
}

// Minimum shear reinforcement per unit length of the member.
double CKeldraRC::Get_MinReBarArea_Shear(int code, double fck, double fys, double bw, double lambda) const
{
    return CRCSCalcVN::CalcAvmin(ShearInput(code, fck, fys, bw, 0.0, lambda));
}

double CKeldraRC::Calc_phiVc(int code, double fck, double bw, double d, double lambda) const
{
    return Get_Phi_Shear(code) * Calc_Vc(code, fck, bw, d, lambda);
}

double CKeldraRC::Calc_phiVs_Max(int code, double fck, double bw, double d, double lambda) const
{
    return Get_Phi_Shear(code) * Calc_Vsmax(code, fck, bw, d, lambda);
}

// Largest shear that the reinforcement of a wall may carry. Differs from Calc_Vsmax for some KDS codes.
double CKeldraRC::CalcVsmaxWall(int code, double fck, double bw, double d, double lambda) const
{
    const double k = IsKds(code) ? 2.0 / 3.0 : CRCSCalcVN::GetVsmaxFactor(code);
    return k * lambda * Root(fck) * bw * d;
}

double CKeldraRC::CalcphiVsmaxWall(int code, double fck, double bw, double d, double lambda) const
{
    return Get_Phi_Shear(code) * CalcVsmaxWall(code, fck, bw, d, lambda);
}

// Design shear strength of the stirrups of a rectangular section, at most Calc_phiVs_Max.
double CKeldraRC::Calc_phiVs_Rect(int code, bool, double fck, double fys, double bw, double d, int64_t legs,
                                  double legArea, double spacing, bool, double lambda) const
{
    if (IsZeroTol(spacing, DGN_TOLERANCE) || IsZeroTol(legArea, DGN_TOLERANCE)) return 0.0;
    const double force = Get_Phi_Shear(code) * static_cast<double>(legs) * legArea * fys * d;
    return std::min(SafeRatioNoCapTol(force, spacing, DGN_TOLERANCE),
                    Calc_phiVs_Max(code, fck, bw, d, lambda));
}

double CKeldraRC::Get_MaxFck_Shear(int code, double fck) const
{
    return CRCSCalcVN::GetFck(code, fck);
}

double CKeldraRC::Get_MaxFys_Shear(int code, double fys, bool raised, bool nonNegative) const
{
    const double capped = CRCSCalcVN::GetFys(code, fys, raised);
    return nonNegative ? std::max(0.0, capped) : capped;
}

// Largest stirrup spacing for the effective depth d; the special rule also looks at the bar diameters d1, d2.
double CKeldraRC::Get_MaxSpace_Stirrup(int code, double d1, double d2, double d, bool special) const
{
    const bool inch = IsAciInch(code);
    if (!inch && !IsAciMetric(code) && !IsKciCode(code)) return 0.0;
    if (special) return std::min({d / 4.0, inch ? 12.0 : 300.0, 8.0 * d1, 24.0 * d2});
    return std::min(d / 2.0, inch ? 24.0 : 600.0);
}

namespace {
// Punching strength by the depth of the compression zone, as a stress over bo d.
void PunchingByCompressionZone(DGNCALC_CONC_VC_2WAY& rec)
{
    const double fck = rec.dFck;
    const double d = rec.dEffDepth;
    const bool raisedLimit = IsKdsWithRelation(rec.nDgnCode);

    const double size = Root(Root(Divide(300.0, d)));
    rec.dKs = raisedLimit ? std::clamp(size, 0.75, 1.1) : std::min(size, 1.0);
    rec.dPerimFactor = std::min(Divide(4.0, Root(Divide(rec.dAlphas * rec.dBo, d))), 1.25);
    rec.dFteFactor = IsOneOf(rec.nDgnCode, 124, 198) ? 0.21 : 0.2;
    rec.dFte = rec.dFteFactor * Root(fck);
    rec.dFcc = 2.0 / 3.0 * fck;
    rec.dCotPsi = Divide(Root(rec.dFte * (rec.dFte + rec.dFcc)), rec.dFte);
    const double r = Divide(std::clamp(rec.dRho, 0.005, 0.03), fck);
    rec.dCu = d * (25.0 * Root(r) - 300.0 * r);

    rec.dVc1 = rec.dVc2 = rec.dVc3 = 0.0;
    rec.dVc = Divide(rec.dKs * rec.dPerimFactor * rec.dFte * rec.dCotPsi * rec.dCu, d);
    rec.dVcLimit = (raisedLimit ? 0.58 : 0.34) * fck * rec.dBo * rec.dCu;
}

// The codes whose concrete strengths are in ksi: three of the AASHTO ones whatever their unit of force.
bool TakesKsi(int code)
{
    return CDgnCodeTool::GetCodeUnitForce(code) == ForceIndex::Kips || IsOneOf(code, 157, 169, 185);
}

// Punching strength as the least of three stresses: by column shape, by perimeter, and the upper value. For
// the ACI ids as ACI 318-19 table 22.6.5.2, without its size factor.
void PunchingByShape(DGNCALC_CONC_VC_2WAY& rec)
{
    const double root = Root(rec.dFck);
    const double perimeter = Divide(rec.dAlphas * rec.dEffDepth, rec.dBo);
    const double shape = Divide(1.0, rec.dBetac);
    if (IsAciInch(rec.nDgnCode)) {
        rec.dVc1 = (2.0 + 4.0 * shape) * root;
        rec.dVc2 = (perimeter + 2.0) * root;
        rec.dVc3 = 4.0 * root;
    } else if (IsAciMetric(rec.nDgnCode)) {
        rec.dVc1 = 0.17 * (1.0 + 2.0 * shape) * root;
        rec.dVc2 = 0.083 * (perimeter + 2.0) * root;
        rec.dVc3 = 0.33 * root;
    } else {  // KCI, by N/mm2; for f'c in ksi the root is sqrt(6.895·f'c) / 6.895
        const double kci = TakesKsi(rec.nDgnCode) ? Root(rec.dFck / 6.895) : root;
        rec.dVc1 = (1.0 + 2.0 * shape) * kci / 6.0;
        rec.dVc2 = (1.0 + perimeter / 2.0) * kci / 6.0;
        rec.dVc3 = kci / 3.0;
    }
    if (IsZeroTol(rec.dBetac, DGN_TOLERANCE)) rec.dVc1 = 0.0;
    if (IsZeroTol(rec.dBo, DGN_TOLERANCE)) rec.dVc2 = 0.0;
    rec.dVc = std::min({rec.dVc1, rec.dVc2, rec.dVc3});
}
}  // namespace

// Punching shear strength of a slab or footing around a column, as stress or as force on bo d. The limit
// dVcLimit is a force for the caller to apply.
bool CKeldraRC::Calc2WayVc(DGNCALC_CONC_VC_2WAY& rec, bool asForce) const
{
    if (IsKds(rec.nDgnCode))
        PunchingByCompressionZone(rec);
    else
        PunchingByShape(rec);

    const double factor = rec.dLambda * (asForce ? rec.dBo * rec.dEffDepth : 1.0);
    for (double* v : {&rec.dVc1, &rec.dVc2, &rec.dVc3, &rec.dVc}) *v *= factor;
    return true;
}

namespace {
// AASHTO LRFD tables 5.8.3.4.2-1 and -2: theta in degrees and beta by the longitudinal strain in 1/1000
// (columns).

// With minimum stirrups, by v/f'c (rows).
constexpr double kStressStrain[] = {-0.20, -0.10, -0.05, 0, 0.125, 0.25, 0.50, 0.75, 1.00};
constexpr double kStress[] = {0.075, 0.100, 0.125, 0.150, 0.175, 0.200, 0.225, 0.250};
constexpr double kThetaByStress[8][9] = {
    {22.3, 20.4, 21.0, 21.8, 24.3, 26.6, 30.5, 33.7, 36.4},
    {18.1, 20.4, 21.4, 22.5, 24.9, 27.1, 30.8, 34.0, 36.7},
    {19.9, 21.9, 22.8, 23.7, 25.9, 27.9, 31.4, 34.4, 37.0},
    {21.6, 23.3, 24.2, 25.0, 26.9, 28.8, 32.1, 34.9, 37.3},
    {23.2, 24.7, 25.5, 26.2, 28.0, 29.7, 32.7, 35.2, 36.8},
    {24.7, 26.1, 26.7, 27.4, 29.0, 30.6, 32.8, 34.5, 36.1},
    {26.1, 27.3, 27.9, 28.5, 30.0, 30.9, 32.3, 34.0, 35.7},
    {27.5, 28.6, 29.1, 29.7, 30.6, 31.3, 32.8, 34.3, 35.8},
};
constexpr double kBetaByStress[8][9] = {
    {6.32, 4.75, 4.10, 3.75, 3.24, 2.94, 2.59, 2.38, 2.23},
    {3.79, 3.38, 3.24, 3.14, 2.91, 2.75, 2.50, 2.32, 2.18},
    {3.18, 2.99, 2.94, 2.87, 2.74, 2.62, 2.42, 2.26, 2.13},
    {2.88, 2.79, 2.78, 2.72, 2.60, 2.52, 2.36, 2.21, 2.08},
    {2.73, 2.66, 2.65, 2.60, 2.52, 2.44, 2.28, 2.14, 1.96},
    {2.63, 2.59, 2.52, 2.51, 2.43, 2.37, 2.14, 1.94, 1.79},
    {2.53, 2.45, 2.42, 2.40, 2.34, 2.14, 1.86, 1.73, 1.64},
    {2.39, 2.39, 2.33, 2.33, 2.12, 1.93, 1.70, 1.58, 1.50},
};

// Without stirrups, by sxe in inches (rows).
constexpr double kSpacingStrain[] = {-0.20, -0.10, -0.05, 0, 0.125, 0.25, 0.50, 0.75, 1.00, 1.50, 2.00};
constexpr double kSpacing[] = {5, 10, 15, 20, 30, 40, 60, 80};
constexpr double kThetaBySpacing[8][11] = {
    {25.4, 25.5, 25.9, 26.4, 27.7, 28.9, 30.9, 32.4, 33.7, 35.6, 37.2},
    {27.6, 27.6, 28.3, 29.3, 31.6, 33.5, 36.3, 38.4, 40.1, 42.7, 44.7},
    {29.5, 29.5, 29.7, 31.1, 34.1, 36.5, 39.9, 42.4, 44.4, 47.4, 49.7},
    {31.2, 31.2, 31.2, 32.3, 36.0, 38.8, 42.7, 45.5, 47.6, 50.9, 53.4},
    {34.1, 34.1, 34.1, 34.2, 38.9, 42.3, 46.9, 50.1, 52.6, 56.3, 59.0},
    {36.6, 36.6, 36.6, 36.6, 41.2, 45.0, 50.2, 53.7, 56.3, 60.2, 63.0},
    {40.8, 40.8, 40.8, 40.8, 44.5, 49.2, 55.1, 58.9, 61.8, 65.8, 68.6},
    {44.3, 44.3, 44.3, 44.3, 47.1, 52.3, 58.7, 62.8, 65.7, 69.7, 72.4},
};
constexpr double kBetaBySpacing[8][11] = {
    {6.36, 6.06, 5.56, 5.15, 4.41, 3.91, 3.26, 2.86, 2.58, 2.21, 1.96},
    {5.78, 5.78, 5.38, 4.89, 4.05, 3.52, 2.88, 2.50, 2.23, 1.88, 1.65},
    {5.34, 5.34, 5.27, 4.73, 3.82, 3.28, 2.64, 2.26, 2.01, 1.68, 1.46},
    {4.99, 4.99, 4.99, 4.61, 3.65, 3.09, 2.46, 2.09, 1.85, 1.52, 1.31},
    {4.46, 4.46, 4.46, 4.43, 3.39, 2.82, 2.19, 1.84, 1.60, 1.30, 1.10},
    {4.06, 4.06, 4.06, 4.06, 3.20, 2.62, 2.00, 1.66, 1.43, 1.14, 0.95},
    {3.50, 3.50, 3.50, 3.50, 2.92, 2.32, 1.72, 1.40, 1.18, 0.92, 0.75},
    {3.10, 3.10, 3.10, 3.10, 2.71, 2.11, 1.52, 1.21, 1.01, 0.76, 0.62},
};

// First breakpoint not below the value, the last one beyond the table.
template <size_t N>
size_t Breakpoint(const double (&points)[N], double value, double tol)
{
    size_t i = 0;
    while (i + 1 < N && !(points[i] >= value - tol)) ++i;
    return i;
}
}  // namespace

// Angle theta (degrees) and factor beta of the general sectional method, without interpolation. x is v/f'c of
// a section with minimum stirrups, or the crack-spacing parameter sxe (in) of one without.
std::pair<double, double> CKeldraRC::Get_ThetaBetaTable(const double& strain, const double& x,
                                                        const bool& withoutStirrups) const
{
    const double e = strain * 1000.0;
    if (withoutStirrups) {
        const size_t row = Breakpoint(kSpacing, x, DGN_TOLERANCE);
        const size_t column = Breakpoint(kSpacingStrain, e, DGN_TOLERANCE);
        return {kThetaBySpacing[row][column], kBetaBySpacing[row][column]};
    }
    const size_t row = Breakpoint(kStress, x, 0.0);
    const size_t column = Breakpoint(kStressStrain, e, 0.0);
    return {kThetaByStress[row][column], kBetaByStress[row][column]};
}
