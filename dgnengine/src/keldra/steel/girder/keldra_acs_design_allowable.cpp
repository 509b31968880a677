// Allowable axial, bending and shear stresses of members, N/mm2.
#include "keldra/keldra_acs_design.h"
#include "keldra/steel/girder/grade_tables.h"

using namespace steel_tables;

namespace {

// The stress of a long column: 1.2e6 / (C + slenderness^2) with the constant C, or one of these.
constexpr double P1 = -1.0;  // 740000 / slenderness^2
// Both markers are negative while the real constants in the table are positive, so the two cannot
// be confused.
constexpr double P2 = -2.0;  // 730000 / slenderness^2

// sigma0 up to the slenderness s1, falling by k up to s2, then the long column.
struct ColumnCurve
{
    // The first S400 row shows the use: a slenderness of 50 gives 140 - 0.84 * 30 = 114.8. At s2 =
    // 93 the line gives 78.7 and the long column 78.2, so s2 and C have to be changed together.
    double sigma0, s1, k, s2, C;
};

// sigma0 up to l / b = s1, then falling by k as far as the limit. Heavy webs go by K l / b.
struct FlangeCurve
{
    // The limit bounds the plain l / b for both kinds of web; K is not applied to it.
    double sigma0, limit;
    struct
    {
        // For a light web s1 is a value of l / b, for a heavy one a value of K l / b. With K = 2 a
        // heavy s1 of 9 is reached at l / b = 4.5.
        double s1, k;
    } lightWeb, heavyWeb;
};

// tau0 - c (d / t)^2 up to d / t = xa, then shear buckling.
struct PipeShearCurve
{
    // The two parts nearly meet at xa. For the first band of S400 they give 80 - 0.0019 * 125^2 =
    // 50.3 and 7500 / 125 - 9 = 51.
    double xa, tau0, c;
};

// Grades, design code, thickness bands.
// clang-format off
constexpr Line<double> kTension[] = {
    {S400,    57,       140, 130},
    {S400,    58,       140, 125},
    {S400,    60,       140, 130},
    {S400,    61,       140, 130},
    {S490Tmc, 57,       190},
    {S490Tmc, 58,       185},
    {S490Tmc, 60,       190},
    {S490Tmc, 61,       190},
    {S490,    57,       190, 175},
    {S490,    58,       185, 175},
    {S490,    60,       190, 175},
    {S490,    61,       190, 175},
    {S520Tmc, 57,       210},
    {S520Tmc, 58,       210},
    {S520Tmc, 60,       215},
    {S520Tmc, 61,       215},
    {S520,    57,       210, 200, 195},
    {S520,    58,       210, 195, 190},
    {S520,    60,       215, 200, 195},
    {S520,    61,       215, 200, 195},
    {S570Tmc, 57,       260},
    {S570Tmc, 58,       255},
    {S570Tmc, 60,       270},
    {S570Tmc, 61,       270},
    {S570,    57,       260, 250, 245},
    {S570,    58,       255, 245, 240},
    {S570,    60,       270, 260, 250},
    {S570,    61,       270, 260, 250},
    {HSB500,  60,       230},
    {HSB500,  61,       230},
    {HSB500,  kAnyCode, 220},
    {HSB600,  60,       270},
    {HSB600,  61,       270},
    {HSB600,  kAnyCode, 260},
    {HSB800,  kAnyCode, 380},
};

// A row holds one stress for each thickness band, three at most. Where a grade has rows for single
// codes as well as a kAnyCode row, the general row stands after them.
constexpr Line<double> kShear[] = {
    {S400,    57,       80,  75},
    {S400,    58,       80,  75},
    {S400,    60,       80,  75},
    {S400,    61,       80,  75},
    {S490Tmc, 57,       110},
    {S490Tmc, 58,       105},
    {S490Tmc, 60,       110},
    {S490Tmc, 61,       105},
    {S490,    57,       110, 100},
    {S490,    58,       105, 100},
    {S490,    60,       110, 100},
    {S490,    61,       105, 100},
    {S520Tmc, 57,       120},
    {S520Tmc, 58,       120},
    {S520Tmc, 60,       125},
    {S520Tmc, 61,       120},
    {S520,    57,       120, 115, 110},
    {S520,    58,       120, 115, 110},
    {S520,    60,       125, 115},
    {S520,    61,       120, 115, 110},
    {S570Tmc, 57,       150, 145},
    {S570Tmc, 58,       145},
    {S570Tmc, 60,       155},
    {S570Tmc, 61,       155},
    {S570,    57,       150, 145, 140},
    {S570,    58,       145, 140, 135},
    {S570,    60,       155, 150, 145},
    {S570,    61,       155, 145},
    {HSB500,  60,       135},
    {HSB500,  61,       130},
    {HSB500,  kAnyCode, 125},
    {HSB600,  60,       155},
    {HSB600,  61,       155},
    {HSB600,  kAnyCode, 150},
    {HSB800,  kAnyCode, 220},
};

// In the Tmc rows of code 58 the two bands differ only in the last constant, P1 or P2, so there
// the thickness matters for long columns alone.
constexpr Line<ColumnCurve> kCompression[] = {
    {S400,    57,       {140, 20, 0.84, 93, 6700},     {130, 20, 0.75, 97, 7300}},
    {S400,    58,       {140, 6, 0.78, 130, P1},       {125, 12, 0.71, 130, P2}},
    {S400,    60,       {140, 18.6, 0.82, 92.8, 6700}, {130, 19.4, 0.73, 97, 7300}},
    {S400,    61,       {140, 9, 0.8, 130, P1},        {130, 10, 0.72, 130, P2}},
    {S490Tmc, 57,       {190, 15, 1.3, 80, 5000}},
    {S490Tmc, 58,       {185, 9, 1.22, 115, P1},       {185, 9, 1.22, 115, P2}},
    {S490Tmc, 60,       {190, 16, 1.29, 80.1, 5000}},
    {S490Tmc, 61,       {190, 8, 1.26, 115, P2}},
    {S490,    57,       {190, 15, 1.3, 80, 5000},      {175, 15, 1.1, 83, 5300}},
    {S490,    58,       {185, 9, 1.22, 115, P1},       {175, 5, 1.08, 115, P2}},
    {S490,    60,       {190, 16, 1.29, 80.1, 5000},   {175, 16.6, 1.15, 82.8, 5300}},
    {S490,    61,       {190, 8, 1.26, 110, P1},       {175, 8, 1.12, 115, P2}},
    {S520Tmc, 57,       {210, 14, 1.5, 76, 4500}},
    {S520Tmc, 58,       {210, 6, 1.47, 105, P1},       {210, 6, 1.47, 105, P2}},
    {S520Tmc, 60,       {215, 15.1, 1.55, 75.5, 4400}},
    {S520Tmc, 61,       {215, 7.5, 1.51, 110, P2}},
    {S520,    57,       {210, 14, 1.5, 76, 4500},      {200, 14, 1.4, 78, 4700},      {195, 14, 1.3, 79, 4900}},
    {S520,    58,       {210, 6, 1.47, 105, P1},       {195, 9, 1.35, 105, P2},       {190, 9, 1.3, 105, P2}},
    {S520,    60,       {215, 15.1, 1.55, 75.5, 4400}, {200, 15.5, 1.4, 77.7, 4700},  {195, 15.8, 1.35, 78.9, 4800}},
    {S520,    61,       {215, 7.5, 1.51, 105, P1},     {200, 7.5, 1.36, 110, P2},     {195, 8, 1.32, 110, P2}},
    {S570Tmc, 57,       {260, 18, 2.2, 67, 3500}},
    {S570Tmc, 58,       {255, 10, 2.07, 95, P1},       {255, 10, 2.07, 95, P2}},
    {S570Tmc, 60,       {270, 13.4, 2.19, 67.1, 3500}},
    {S570Tmc, 61,       {270, 7, 2.15, 95, P2}},
    {S570,    57,       {260, 18, 2.2, 67, 3500},      {250, 18, 2.1, 69, 3600},      {245, 18, 2.2, 69, 3700}},
    {S570,    58,       {255, 10, 2.07, 95, P1},       {245, 10, 1.97, 95, P2},       {240, 10, 1.91, 95, P2}},
    {S570,    60,       {270, 13.4, 2.19, 67.1, 3500}, {260, 13.7, 2.07, 68.6, 3600}, {250, 13.9, 1.96, 69.4, 3700}},
    {S570,    61,       {270, 7, 2.14, 95, P1},        {260, 7, 2.04, 95, P2},        {250, 7, 1.92, 95, P2}},
    {HSB500,  60,       {230, 14.6, 1.72, 73, 4100}},
    {HSB500,  61,       {230, 7, 1.69, 100, P2}},
    {HSB500,  kAnyCode, {220, 15, 1.6, 74, 4200}},
    {HSB600,  60,       {270, 13.4, 2.19, 67.1, 3500}},
    {HSB600,  61,       {270, 7, 2.15, 95, P2}},
    {HSB600,  kAnyCode, {260, 18, 2.2, 67, 3500}},
    {HSB800,  kAnyCode, {380, 18, 4.18, 54.2, 2300}},
};

// This table has no rows for the Tmc grades, which is why it is searched with FindTmcAsThin and
// not with Find.
constexpr Line<FlangeCurve> kBending[] = {
    {S400,   60,       {140, 30, {4.6, 2.49}, {9.3, 1.24}},
                       {130, 30, {4.9, 2.21}, {9.7, 1.1}}},
    {S400,   kAnyCode, {140, 30, {4.5, 2.4}, {9, 1.2}},
                       {130, 30, {5, 2.2}, {10, 1.1}}},
    {S490,   60,       {190, 30, {4, 3.91}, {8, 1.95}},
                       {175, 30, {4.1, 3.48}, {8.3, 1.74}}},
    {S490,   kAnyCode, {190, 30, {4, 3.8}, {8, 1.9}},
                       {175, 30, {4, 3.5}, {8, 1.75}}},
    {S520,   60,       {215, 27, {3.8, 4.69}, {7.5, 2.35}},
                       {200, 27, {3.9, 4.24}, {7.8, 2.12}},
                       {195, 27, {3.9, 4.07}, {7.9, 2.04}}},
    {S520,   kAnyCode, {210, 27, {3.5, 4.4}, {7, 2.2}},
                       {200, 27, {4, 4.2}, {8, 2.1}},
                       {195, 27, {4, 4.0}, {8, 2.0}}},
    {S570,   60,       {270, 25, {3.4, 6.64}, {6.7, 3.32}},
                       {260, 25, {3.4, 6.25}, {6.9, 3.12}},
                       {250, 25, {3.5, 5.94}, {6.9, 2.97}}},
    {S570,   kAnyCode, {260, 25, {5, 6.6}, {10, 3.3}},
                       {250, 25, {5, 6.2}, {10, 3.1}},
                       {245, 25, {5, 6.0}, {10, 3.0}}},
    {HSB500, 60,       {230, 27, {3.6, 5.19}, {7.3, 2.6}}},
    {HSB500, kAnyCode, {220, 27, {3.7, 4.8}, {7, 2.5}}},
    {HSB600, 60,       {270, 25, {3.4, 6.64}, {6.7, 3.32}}},
    {HSB600, kAnyCode, {260, 25, {5, 6.6}, {10, 3.3}}},
    {HSB800, kAnyCode, {380, 19, {5.4, 12.63}, {10.8, 6.13}}},
};

// The rows describe only the part up to xa. The part beyond it and the end at d / t = 200 are the
// same for all grades and stand in Get_AlwShearStressOfPipe.
constexpr Line<PipeShearCurve> kPipeShear[] = {
    {S400,    kAnyCode, {125, 80, 0.0019}, {130, 75, 0.0016}},
    {S490,    kAnyCode, {95, 110, 0.0044}, {100, 100, 0.0034}},
    {S520,    60,       {70, 125, 0.0057}, {90, 115, 0.005}},
    {S520,    kAnyCode, {85, 120, 0.0057}, {90, 115, 0.005},  {95, 110, 0.0044}},
    {STKT590, kAnyCode, {60, 150, 0.0096}},
    {S570,    60,       {60, 155, 0.0106}, {60, 150, 0.0096}, {65, 145, 0.0087}},
    {S570,    kAnyCode, {70, 150, 0.0106}, {75, 145, 0.0096}, {75, 140, 0.0087}},
    {HSB500,  60,       {65, 135, 0.0066}},
    {HSB500,  kAnyCode, {85, 125, 0.0066}},
    {HSB600,  60,       {60, 155, 0.0106}},
    {HSB600,  kAnyCode, {70, 150, 0.0106}},
    {HSB800,  kAnyCode, {50, 220, 0.0315}},
};
// clang-format on

BandValue AsListed(double value)
{
    // Lets the tables of plain stresses go through the same Fill as the tables of curves, which
    // need a function to turn an entry into a stress.
    return value;
}

// An empty result means that there is no allowable stress for this input, which is not the same as
// a stress of 0.
BandValue FlangeStress(const FlangeCurve& curve, double lOverB, double AwOverAc, double K)
{
    // A NaN ratio belongs to neither kind of web, so it has to be caught before the choice is
    // made.
    if (std::isnan(AwOverAc)) return std::nullopt;
    const bool light = IsLessEqualTol(AwOverAc, 2.0, DGN_TOLERANCE);
    const auto [s1, k] = light ? curve.lightWeb : curve.heavyWeb;
    const double scale = light ? 1.0 : K;
    // The end of the plateau is brought back to l / b, hence the division by K. The caller must
    // have made sure that K is positive.
    if (lOverB < s1 / scale + DGN_TOLERANCE) return curve.sigma0;

    // For l / b = 10 and the general S400 row, a light web gives 140 - 2.4 * 5.5 = 126.8. A heavy
    // web with K = 2 gives 140 - 1.2 * (20 - 9), which is the same.
    const double stress = curve.sigma0 - k * (scale * lOverB - s1);
    // A large K can take the line below zero before the limit is reached. For S400 at l / b = 30
    // this happens from K of about 4.2, and then there is no stress rather than a negative one.
    if (lOverB < curve.limit + DGN_TOLERANCE && stress >= 0.0) return stress;
    return std::nullopt;
}

}  // namespace

CKeldra_ACSDesign::~CKeldra_ACSDesign() = default;

// Shows the steps that the other table lookups share: Find takes the row for the grade and
// m_nDgnCode, Fill turns its entries into stresses, and Select gets the thickness and delivers the
// result. The unnamed references are left as they are.
bool CKeldra_ACSDesign::Get_AlwAxialTensionStress(unsigned matl, double t, double&, double& band1,
                                                  double& band2, double& band3, double&, double& result,
                                                  bool increase, double factor)
{
    Bands bands(matl, band1, band2, band3);
    bands.Fill(Find(kTension, matl, m_nDgnCode), AsListed);
    return bands.Select(t, result, increase, factor);
}

double CKeldra_ACSDesign::Get_AlwAxialCompressionStressNotLocalBuckling_Param1(double slenderness) const
{
    // The column curves come here only beyond s2, which is 95 or more in the rows concerned. A
    // direct caller must keep a slenderness of 0 away. At 130 the stress is 43.8.
    return 740000.0 / (slenderness * slenderness);
}

double CKeldra_ACSDesign::Get_AlwAxialCompressionStressNotLocalBuckling_Param2(double slenderness) const
{
    // Slightly below the other long-column formula: 43.2 at a slenderness of 130.
    return 730000.0 / (slenderness * slenderness);
}

bool CKeldra_ACSDesign::Get_AlwAxialCompressionStressNotLocalBuckling(unsigned matl, double t,
                                                                      double slenderness, double&,
                                                                      double& band1, double& band2,
                                                                      double& band3, double&, double& result,
                                                                      bool increase, double factor)
{
    // Leaves the bands and the result untouched, so the caller has to look at the return value
    // before using them.
    if (t <= 0.0 || slenderness < 0.0) return false;
    Bands bands(matl, band1, band2, band3);
    // The HSB800 row has a single band, and this ties it to a thickness limit of 80. The tension
    // and shear methods set no such limit.
    if (matl == MaterialIndex::HSB800) bands.ThinOnlyUpTo(80.0 + DGN_TOLERANCE);
    bands.Fill(Find(kCompression, matl, m_nDgnCode), [&](const ColumnCurve& curve) -> BandValue {
        // Infinity would otherwise pass on to the long-column formula and give a stress of 0, and
        // NaN would give NaN.
        if (!std::isfinite(slenderness)) return std::nullopt;
        // The tests go up in slenderness and each relies on the failure of the one before, so
        // their order matters.
        if (slenderness < curve.s1 + DGN_TOLERANCE) return curve.sigma0;
        if (slenderness < curve.s2 + DGN_TOLERANCE) return curve.sigma0 - curve.k * (slenderness - curve.s1);
        // An exact comparison of doubles works here because C is a copy of the very same constant.
        if (curve.C == P1) return Get_AlwAxialCompressionStressNotLocalBuckling_Param1(slenderness);
        if (curve.C == P2) return Get_AlwAxialCompressionStressNotLocalBuckling_Param2(slenderness);
        // With C = 6700 a slenderness of 100 gives 1.2e6 / 16700 = 71.9.
        return 1.2e6 / (curve.C + slenderness * slenderness);
    });
    return bands.Select(t, result, increase, factor);
}

// This type of member takes the tension stress of its grade and thickness as it stands. The last
// two arguments are ignored, so no increase is applied whatever the caller asks for.
bool CKeldra_ACSDesign::Get_AlwFlexuralCompressionStressTypeA(unsigned matl, double t, double& result, bool,
                                                              double)
{
    double unused = 0.0, band1 = 0.0, band2 = 0.0, band3 = 0.0;
    return Get_AlwAxialTensionStress(matl, t, unused, band1, band2, band3, unused, result, false, 0.0);
}

bool CKeldra_ACSDesign::Get_AlwFlexuralCompressionStress(unsigned matl, double t, double lOverB,
                                                         double AwOverAc, double K, double& band1,
                                                         double& band2, double& band3, double& result,
                                                         bool increase, double factor)
{
    // Cleared ahead of the check, so a K that is refused leaves a result of 0, while the bands
    // stay as they were.
    result = 0.0;
    // Written as a negation so that NaN is refused too. FlangeStress divides by K.
    if (!(K > 0.0)) return false;
    Bands bands(matl, band1, band2, band3);
    if (matl == MaterialIndex::HSB800) bands.ThinOnlyUpTo(80.0 + DGN_TOLERANCE);
    bands.Fill(FindTmcAsThin(kBending, matl, m_nDgnCode),
               [&](const FlangeCurve& curve) { return FlangeStress(curve, lOverB, AwOverAc, K); });
    return bands.Select(t, result, increase, factor);
}

bool CKeldra_ACSDesign::Get_AlwShearStress(unsigned matl, double t, double&, double& band1, double& band2,
                                           double& band3, double&, double& result, bool increase,
                                           double factor)
{
    // HSB800 reports its result only, and clears band 1 when it has none.
    const bool hsb800 = matl == MaterialIndex::HSB800;
    // Takes the place of band1 for HSB800, so after a success the caller's band1 still has its old
    // value. Bands 2 and 3 are bound to the caller's variables for every grade.
    double unreported = 0.0;
    Bands bands(matl, hsb800 ? unreported : band1, band2, band3);
    bands.Fill(Find(kShear, matl, m_nDgnCode), AsListed);
    const bool valid = bands.Select(t, result, increase, factor);
    if (hsb800 && !valid) band1 = 0.0;
    return valid;
}

double CKeldra_ACSDesign::Get_AlwStressForPipeShear(double ratio) const
{
    // Falls to 28.5 at a ratio of 200, where the pipe method stops using it. Past a ratio of about
    // 833 the value would be negative.
    return ratio > 0.0 ? 7500.0 / ratio - 9.0 : 0.0;
}

bool CKeldra_ACSDesign::Get_AlwShearStressOfPipe(unsigned matl, bool byRatio, double t, double d,
                                                 double& result, bool increase, double factor)
{
    // The result is not written here, so only the return value tells of the refusal.
    if (d <= 0.0 || t <= 0.0) return false;
    const double x = d / t;
    const bool stkt590 = IsAmong(matl, STKT590);

    // The bands are local because this method reports the selected stress only.
    double band1 = 0.0, band2 = 0.0, band3 = 0.0;
    Bands bands(matl, band1, band2, band3);
    // Unlike the limit of 80 for HSB800, this one has no tolerance added.
    if (stkt590) bands.ThinOnlyUpTo(40.0);
    bands.Fill(Find(kPipeShear, matl, m_nDgnCode), [&](const PipeShearCurve& curve) -> BandValue {
        // Must stand before the flat stresses, which do not look at x. Infinite d and t together
        // would give such a NaN.
        if (std::isnan(x)) return std::nullopt;
        // Without byRatio the value is flat, the same for each band and whatever the row lists.
        // STKT590 goes by d / t in either case.
        if (!byRatio && !stkt590) return IsAmong(matl, S400) ? 50.0 : 60.0;
        // In the first band of S400, d / t = 100 gives 80 - 19 = 61 and d / t = 150 gives 7500 /
        // 150 - 9 = 41. Above 200 there is no stress.
        if (x < curve.xa + DGN_TOLERANCE) return curve.tau0 - curve.c * x * x;
        if (x < 200.0 + DGN_TOLERANCE) return Get_AlwStressForPipeShear(x);
        return std::nullopt;
    });
    return bands.Select(t, result, increase, factor);
}
