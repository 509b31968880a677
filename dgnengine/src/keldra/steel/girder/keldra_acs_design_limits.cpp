// Width-thickness limits of plates, least thicknesses, and what holds beyond the limits.
#include "keldra/base/divide.h"
#include "keldra/keldra_acs_design.h"
#include "keldra/steel/girder/grade_tables.h"

using namespace steel_tables;

namespace {

// Largest b / t of an outstand, of an unstiffened plate, and of each panel of a stiffened one.
struct RatioLimits
{
    // The first two are limits for the whole plate; perPanel has to be multiplied by the number of
    // panels. All three are 0 where no limit is known.
    double outstand, plain, perPanel;
};

// Grades, design code, thickness bands.
// clang-format off
constexpr Line<RatioLimits> kRatioLimits[] = {
    {S400,   kAnyCode, {12.5, 40, 28}},
    {S490,   kAnyCode, {11, 34, 24}},
    {S520,   kAnyCode, {10, 32, 22}},
    {S570,   kAnyCode, {9, 28, 20}},
    {HSB500, 61,       {10, 31, 21}},
    {HSB500, kAnyCode, {9, 28, 20}},
    {HSB600, kAnyCode, {9, 28, 20}},
};

// b / (t f n) at the least thickness.
constexpr Line<double> kLeastThickness[] = {
    {S400,        60,       56, 59},
    {S400,        kAnyCode, 56, 58},
    {SM490STK490, 60,       49, 50},
    {SM490STK490, kAnyCode, 48, 50},
    {S490,        60,       49},
    {S490,        kAnyCode, 48},
    {S520Tmc,     60,       46},
    {S520Tmc,     kAnyCode, 46},
    {S520,        60,       46, 47, 48},
    {S520,        kAnyCode, 46, 46, 48},
    {S570Tmc,     60,       41},
    {S570Tmc,     kAnyCode, 40},
    {S570,        60,       41, 42},
    {S570,        kAnyCode, 40, 40, 42},
    {HSB500,      60,       44},
    {HSB500,      kAnyCode, 44},
    {HSB600,      60,       41},
    {HSB600,      kAnyCode, 40},
    {HSB800,      kAnyCode, 33},
};

// b / (t f n) up to which a stiffened plate doesn't buckle.
constexpr Line<double> kStiffenedThickness[] = {
    {S400,   57,       28},
    {S400,   60,       28},
    {S400,   kAnyCode, 28},
    {S490,   57,       24},
    {S490,   60,       24},
    {S490,   kAnyCode, 24},
    {S520,   57,       22},
    {S520,   60,       23},
    {S570,   57,       22},
    {S570,   60,       20},
    {HSB500, 57,       22},
    {HSB500, 60,       22},
    {HSB600, 57,       22},
    {HSB600, 60,       20},
    {HSB800, 57,       22},
    {HSB800, 60,       19},
};

// Distance of the flanges over the web's thickness.
constexpr Line<double> kFlangeSpacing[] = {
    {S400,   57, 70},
    {S400,   60, 71},
    {S490,   57, 60},
    {S490,   60, 61},
    {S520,   57, 57},
    {S520,   60, 57},
    {S570,   57, 50},
    {S570,   60, 51},
    {HSB500, 57, 50},
    {HSB500, 60, 55},
    {HSB600, 57, 50},
    {HSB600, 60, 51},
    {HSB800, 60, 43},
};
// clang-format on

// A yield-strength category counts as a grade of its class that no table singles out.
unsigned GradeFor(unsigned matl)
{
    // The choice of grade matters. LikeS490 becomes SWS490 and not SM490, because SM490 has lines
    // of its own in kLeastThickness under SM490STK490. SM520 and SM570 likewise stay clear of the
    // Tmc classes.
    switch (matl) {
        case MaterialIndex::LikeS400: return MaterialIndex::SM400;
        case MaterialIndex::LikeS490: return MaterialIndex::SWS490;
        case MaterialIndex::LikeS520: return MaterialIndex::SM520;
        case MaterialIndex::LikeS570: return MaterialIndex::SM570;
        default: return matl;
    }
}

RatioLimits LimitsOf(unsigned matl, int code)
{
    const auto line = Find(kRatioLimits, GradeFor(matl), code);
    // STKT590 is in the class S570 and would get its limits, so it is turned away here and gets
    // zeros, as does a material without a line.
    return line && !IsAmong(matl, STKT590) ? line->band1 : RatioLimits{};
}

bool LeastThickness(unsigned matl, int code, double t, double b, double fn, double& band1, double& band2,
                    double& band3, double& result)
{
    // Cleared first, so an invalid call reports a thickness of 0.
    result = 0.0;
    // Written as a negated comparison so that NaN is refused along with zero and negative values.
    // The bands are left untouched in that case.
    if (!(fn > 0.0)) return false;
    Bands bands(matl, band1, band2, band3);
    // Turns each coefficient k into a thickness: with b = 1120, fn = 1 and k = 56 the least
    // thickness is 20.
    bands.Fill(Find(kLeastThickness, GradeFor(matl), code), [&](double k) { return b / (k * fn); });
    return bands.Select(t, result);
}

// The member's allowable stress fm or the plate's fp.
std::optional<double> ReferenceStress(DGN_MEMBER_TYPE member, double fm, double fp)
{
    if (member == DGN_MEMBER_TYPE::ByMember2) return fm;
    if (member == DGN_MEMBER_TYPE::ByPlate1 || member == DGN_MEMBER_TYPE::ByPlate3) return fp;
    // Other member types have no reference stress. The callers then stop early and hand back
    // zeros.
    return std::nullopt;
}

// The bounds on raising a limit of b / t: of the coefficient, or of b / t itself.
constexpr double kPlainCap = 1.2, kStiffenedCap = 1.7;
// Both are plain b / t values. The second holds for one panel and is multiplied by the number of
// panels: three panels allow 180.
constexpr double kOutstandLimit = 16.0, kPanelLimit = 60.0;

}  // namespace

double CKeldra_ACSDesign::Get_MaxBreadthThickRatioOfFreeEdge(unsigned matl)
{
    return LimitsOf(matl, m_nDgnCode).outstand;
}

double CKeldra_ACSDesign::Get_MaxBreadthThickRatioOfBothFixed(unsigned matl, int n, CString*)
{
    const RatioLimits limits = LimitsOf(matl, m_nDgnCode);
    // Fewer than two panels means an unstiffened plate. With SM490, n = 1 gives 34 and n = 3 gives
    // 24 * 3 = 72.
    return n < 2 ? limits.plain : limits.perPanel * n;
}

double CKeldra_ACSDesign::Get_MaxBreadthThickRatioBothFixed4AxisAndFlexure(int n, double psi, double F) const
{
    // The negated tests also refuse NaN. Past this line F can be divided by, and psi lies between
    // -1 and 1 within the tolerance.
    if (!(F > 0.0) || !(std::fabs(psi) < 1.0 + DGN_TOLERANCE)) return 0.0;
    // Decides between the sloping and the constant formula of an unstiffened plate. For code 61
    // they meet at psi = 0.25, where 710 - 255 = 455. For code 58 they don't: the slope gives 415
    // against 440, and the tolerance puts 0.25 itself on the slope.
    const bool steep = psi < 0.25 + DGN_TOLERANCE;
    const double root = std::sqrt(F);
    if (m_nDgnCode == 61) {
        if (n < 2) return (steep ? 710.0 - 1020.0 * psi : 455.0) / root;
        if (n == 2) return (940.0 - 285.0 * psi) / root;
        // For three or more panels. With n = 3, psi = 0 and F = 400 this is (975 + 312) / 20 =
        // 64.35; at psi = 1 only 325 n is left.
        return (325.0 * n + (1.0 - psi) * (345.0 - 11.0 * n)) / root;
    }
    if (m_nDgnCode == 58) {
        if (n < 2) return (steep ? 690.0 - 1100.0 * psi : 440.0) / root;
        // The slope changes with the sign of psi, and both branches give 940 at psi = 0. A psi of
        // -0.5 gives 940 + 220 = 1160 before the division.
        if (n == 2) return (940.0 - (psi < DGN_TOLERANCE ? 440.0 : 280.0) * psi) / root;
        return (330.0 * n + (1.0 - psi) * (310.0 - 6.0 * n)) / root;
    }
    return 0.0;
}

bool CKeldra_ACSDesign::Get_MaxBreadthThickRatioReducedCoeffAndLimit4AxisAndFlexure(
    int n, bool byLimit, double stress, double allowable, double& coefficient, double& limit) const
{
    const bool stiffened = n >= 2;
    if (stiffened)
        coefficient = allowable == 0.0 ? 0.0 : 3.0 - 2.0 * std::fabs(stress / allowable);
    else
        coefficient = stress == 0.0 ? 0.0 : std::sqrt(std::fabs(allowable / stress));
    if (std::isnan(coefficient)) coefficient = 0.0;
    // With byLimit the coefficient stays uncapped, because the bound is then the b / t returned in
    // limit. Otherwise a stress at half the allowable gives 3 - 1 = 2 for a stiffened plate, cut
    // to 1.7.
    if (!byLimit) coefficient = std::min(coefficient, stiffened ? kStiffenedCap : kPlainCap);
    limit = byLimit ? kPanelLimit * std::max(n, 1) : 0.0;
    return true;
}

bool CKeldra_ACSDesign::Get_MaxBreadthThickRatioReducedCoeffAndLimit(DGN_MEMBER_TYPE member,
                                                                     enPartOfSection part, int n,
                                                                     bool byLimit, double stress, double fm,
                                                                     double fp, double& used,
                                                                     double& coefficient, double& limit) const
{
    // The early return below still reports success, so the outputs must already be zero.
    used = coefficient = limit = 0.0;
    const auto reference = ReferenceStress(member, fm, fp);
    if (!reference || (!IsOutstand(part) && !IsInternal(part))) return true;

    // An outstand counts as unstiffened whatever n is.
    const bool stiffened = IsInternal(part) && n >= 2;
    coefficient = stiffened ? 3.0 - 2.0 * std::fabs(Divide(stress, *reference))
                            : std::sqrt(std::fabs(Divide(*reference, stress)));
    if (std::isnan(coefficient)) coefficient = 0.0;
    // Only used is capped; coefficient keeps the raw value. A stress of 70 against 140 gives
    // sqrt(2) = 1.41 on an unstiffened plate, so used is 1.2 and coefficient 1.41.
    used = byLimit ? coefficient : std::min(coefficient, stiffened ? kStiffenedCap : kPlainCap);
    if (byLimit) limit = IsOutstand(part) ? kOutstandLimit : kPanelLimit * std::max(n, 1);
    return true;
}

double CKeldra_ACSDesign::CalcAllowCompressionStress4RelieveMaxBTR(DGN_MEMBER_TYPE member,
                                                                   enPartOfSection part, bool relieve,
                                                                   bool capAtMember, int n, double limit,
                                                                   double ratio, double fm, double fp,
                                                                   double& reduced, double)
{
    const auto base = ReferenceStress(member, fm, fp);
    if (!base) return 0.0;
    if (!relieve) return *base;

    // Both formulas invert the coefficients above: they solve ratio / limit = 3 - 2x, or ratio /
    // limit = sqrt(1 / x), for the share x of the base stress. At 1.4 times the limit a stiffened
    // plate keeps 0.8 of it and another about 0.51. For a part that is neither internal nor
    // outstand, reduced keeps the caller's value.
    if (IsInternal(part) && n >= 2)
        reduced = limit == 0.0 ? 0.0 : std::max(0.0, *base * (1.5 - ratio / (2.0 * limit)));
    else if (IsInternal(part) || IsOutstand(part))
        reduced = ratio == 0.0 ? 0.0 : std::max(0.0, *base * std::pow(limit / ratio, 2));
    // A ratio below the limit would raise the stress above its base, so the returned value is
    // capped; reduced itself is not.
    const double cap = member == DGN_MEMBER_TYPE::ByMember2 && capAtMember ? fm : fp;
    return std::isnan(cap) ? 0.0 : std::min(reduced, cap);
}

double CKeldra_ACSDesign::Get_MinThickOfFreeEdge(double b) const
{
    return b / kOutstandLimit;
}

bool CKeldra_ACSDesign::Get_MinThicknessOfBothFixed(unsigned matl, double t, double b, double f,
                                                    double& band1, double& band2, double& band3,
                                                    double& result)
{
    // For HSB800 the first band goes into this local, so the caller's band1 keeps its value while
    // result is still delivered.
    double unreported = 0.0;
    return LeastThickness(matl, m_nDgnCode, t, b, f, IsAmong(matl, HSB800) ? unreported : band1, band2, band3,
                          result);
}

bool CKeldra_ACSDesign::Get_MinThicknessOfPlate(unsigned matl, double t, double b, double f, double n,
                                                double& band1, double& band2, double& band3, double& result)
{
    const bool valid = LeastThickness(matl, m_nDgnCode, t, b, f * n, band1, band2, band3, result);
    // HSB800 has a single coefficient, so its thickness stands for all three bands. The test on f
    // * n repeats the one in LeastThickness: when that fails, band1 was never filled and must not
    // be copied.
    if (IsAmong(matl, HSB800) && f * n > 0.0) band2 = band3 = band1;
    return valid;
}

double CKeldra_ACSDesign::Get_MinThicknessOfStiffenedPlate(unsigned matl, double b, double f, double n)
{
    const auto line = Find(kStiffenedThickness, GradeFor(matl), m_nDgnCode);
    // With b = 1120, a coefficient of 28, f = 1 and n = 2 the thickness is 20. Without a line, or
    // with a zero divisor, the result is 0 and means no value.
    return line && f != 0.0 && n != 0.0 ? b / (line->band1 * f * n) : 0.0;
}

double CKeldra_ACSDesign::Get_MaxFlangeSpace4WebPlate(unsigned matl, double t) const
{
    const auto line = Find(kFlangeSpacing, matl, m_nDgnCode);
    // STKT590 would match the S570 lines, so it is excluded by hand as in LimitsOf. A coefficient
    // of 61 and a web of 10 allow a spacing of 610.
    return line && t > 0.0 && !IsAmong(matl, STKT590) ? line->band1 * t : 0.0;
}
