// The entry, the depths of the results, the static method, and pressures from displacements.
#include "keldra/keldra_kr_soil_seis.h"

#include "keldra/analysis/numbers.h"
#include "keldra/base/code_list.h"

using Seis = CKeldra_KR_SoilSeis;

namespace {

// The elevation of the top underground floor; a user's diagram has its own.
double FirstFloor(const DGNKR_SOIL_INP& input)
{
    return input.nType == SoilInputType::UserDiagram ? input.User.dFirstFloor : input.Soil.dFirstFloor;
}

// A thickness may be zero but not negative. Velocities and weights are only tested for being
// finite, so later quotients of them go through QuotientOrHuge.
bool IsSound(const DGNKR_SOIL_INP& input)
{
    const DGNKR_SOIL_SEIS_DATA& s = input.Seis;
    const auto soundLayer = [](const DGNSOIL_PROP& p) {
        return p.dThick >= 0.0 && AreFinite(p.dThick, p.dWeight, p.dVs, p.dUserKH, p.dUserDisplace);
    };
    return s.nMethod >= 0 && AllFinite(input.arStoryHeight) &&
           std::ranges::all_of(input.Soil.arLayer, soundLayer) &&
           AreFinite(FirstFloor(input), s.dPressureFactor, s.dBaseDepth, s.dFootingLevel, s.dBoundaryDepth,
                     s.dFootingDepth, s.dRatioNumerator, s.dRatioDenominator, s.dS, s.dDamping, s.dFactorA,
                     s.dFactorB, s.dMaxSpacing);
}

// Finite input can still overflow on the way. The period dTG and the value dSv are tested as well,
// because the calculated displacements are products of the two.
bool HasNumbersOnly(const DGNKR_EQSOIL_RES& result)
{
    bool finite = AreFinite(result.Seis.Swv.dTG, result.Seis.Ars.dSv);
    for (const auto& p : result.Stat.arPres) finite &= AreFinite(p.dBasic, p.dDesign);
    for (const auto& p : result.Seis.arPres)
        finite &= AreFinite(p.dDepth, p.dU, p.Above.dDesign, p.Below.dDesign);
    return finite;
}

}  // namespace

CKeldra_KR_SoilSeis::~CKeldra_KR_SoilSeis() = default;

bool Seis::IsOlderStandard() const
{
    // Codes in neither this list nor IsStandard2017 make the layered methods fail; the static
    // method does not ask for the code.
    return IsOneOf(m_nDgnCode, 131, 132, 133, 134, 199);
}

bool Seis::IsStandard2017() const
{
    return m_nDgnCode == 136;
}

bool Seis::CalcPress(const DGNKR_SOIL_INP& input, int code, DGNKR_EQSOIL_RES& result)
{
    m_Input = input;
    m_nDgnCode = code;
    result.Init();
    if (!IsSound(input)) return false;

    // A method outside the cases counts as success, with the result left as Init made it.
    bool done = true;
    switch (input.Seis.nMethod) {
        case SoilSeisMethod::Static: done = CalcStatic(result.Stat); break;
        case SoilSeisMethod::OneLayer: done = CalcSingle(result.Seis); break;
        case SoilSeisMethod::TwoLayers:
        case SoilSeisMethod::TwoLayersPlainGrid: done = CalcDouble(result.Seis); break;
    }
    // Finite partial results of a failed calculation stay in the result; a number that is not
    // finite clears it.
    if (HasNumbersOnly(result)) return done;
    result.Init();
    return false;
}

// --- Depths --------------------------------------------------------------------------------------

// Story levels count downward from the top floor.
double Seis::GetSoilLevelFromStoryLevel(double level) const
{
    // With the first floor at 3000, a story level of 7500 lies 4500 deep; a negative depth is
    // above the ground.
    return level - FirstFloor(m_Input);
}

double Seis::GetFootingLevel() const
{
    const DGNKR_SOIL_SEIS_DATA& seis = m_Input.Seis;
    const double level = seis.bUserFooting && seis.dFootingLevel > 0.0
                             ? seis.dFootingLevel
                             : GetTotalStoryHeight(m_Input.arStoryHeight) + seis.dFootingDepth;
    // Capped at the base of the column: stories of 9000, a footing of 600 and a first floor at
    // 1000 give 8600, but a base at 8000 wins.
    return std::min(GetSoilLevelFromStoryLevel(level), seis.dBaseDepth);
}

// Keeps the list ascending, without repeats and without depths above the ground.
void Seis::AddSoilLevel(double level, CArray<double>& levels, bool fromStory) const
{
    const double depth = fromStory ? GetSoilLevelFromStoryLevel(level) : level;
    if (depth < 0.0) return;
    // Searching from slightly above the depth also finds a mark that is smaller by a rounding
    // error, so it is not added twice.
    const double* next = std::lower_bound(levels.begin(), levels.end(), depth - DGN_TOLERANCE);
    if (next == levels.end() || !IsSameValue(*next, depth)) levels.InsertAt(next - levels.begin(), depth);
}

// Floors, footing, layer boundaries, corners of a user's diagram and thirds of the column, with the gaps
// between them divided.
bool Seis::GetCalcLevel(CArray<double>& levels) const
{
    const DGNKR_SOIL_SEIS_DATA& seis = m_Input.Seis;
    // For the static method and the plain grid the marks are neither cut off at H nor given its
    // thirds.
    const bool layered =
        seis.nMethod == SoilSeisMethod::OneLayer || seis.nMethod == SoilSeisMethod::TwoLayers;
    const double H = seis.dBaseDepth, stories = GetTotalStoryHeight(m_Input.arStoryHeight);
    CArray<double> marks;
    const auto mark = [&](double depth) { AddSoilLevel(depth, marks, false); };

    double floor = GetSoilLevelFromStoryLevel(0.0);
    mark(floor);
    for (const double height : m_Input.arStoryHeight) {
        floor += height;
        if (layered && floor > H) break;
        mark(floor);
    }
    if (layered && floor + seis.dFootingDepth < H) mark(floor + seis.dFootingDepth);
    const double footing = GetSoilLevelFromStoryLevel(stories + seis.dFootingDepth);
    double boundary = 0.0;
    // The ground is marked in any case, so marks[0] exists below even without layers or floors.
    mark(boundary);
    for (const DGNSOIL_PROP& layer : m_Input.Soil.arLayer) {
        boundary += layer.dThick;
        if (boundary > footing) break;
        mark(boundary);
    }
    if (m_Input.nType == SoilInputType::UserDiagram)
        for (const DGNSOIL_USER_FORC& point : m_Input.User.arPoint)
            if (point.dDepth <= footing && !(layered && point.dDepth > H)) mark(point.dDepth);
    // GetSingleKH changes its coefficient at the thirds, so a record must lie there to hold both
    // sides of the jump.
    if (layered)
        for (const double depth : {H / 3.0, 2.0 * H / 3.0, H}) mark(depth);

    double spacing = seis.bSubdivide ? seis.dMaxSpacing : 2.0 * stories;
    if (seis.bSubdivide && (seis.bAutoSpacing || IsSameValue(spacing, 0.0)))
        spacing = GetDivideSize(m_Input.arStoryHeight);

    constexpr double kMaxLevels = 1e5;
    levels = {marks[0]};
    for (int64_t i = 1; i < marks.GetSize(); ++i) {
        const double gap = marks[i] - marks[i - 1];
        // Truncation makes the parts at least as long as the spacing unless the minimum of two
        // applies: with spacing 1000, a gap of 2500 gives two of 1250 and a gap of 1500 two of
        // 750.
        const double parts =
            gap > spacing && !IsSameValue(spacing, 0.0) ? std::max(std::trunc(gap / spacing), 2.0) : 1.0;
        // Negated so that a count that is not a number fails too. The test comes before the cast
        // to int, which a huge count would overflow.
        if (!(double(levels.GetSize()) + parts <= kMaxLevels)) return false;
        for (int k = 1; k < int(parts); ++k) levels.Add(marks[i - 1] + k * gap / parts);
        levels.Add(marks[i]);
    }
    return true;
}

// --- Static method -------------------------------------------------------------------------------

double Seis::DesignRatio() const
{
    return QuotientOrHuge(m_Input.Seis.dRatioNumerator, m_Input.Seis.dRatioDenominator);
}

bool Seis::CalcStatic(DGNKR_EQSOIL_RES_STAT& result) const
{
    Layers layers;
    const double lowestFloor = GetSoilLevelFromStoryLevel(GetTotalStoryHeight(m_Input.arStoryHeight));
    if (!GetSoilProp(m_Input.Soil.arLayer, lowestFloor, layers)) return false;

    const double S = m_Input.Seis.dS;
    result.dFa = CalcFa(m_Input.Seis.strSiteClass, S);
    // For S = 0.2 and class S2, Fa is 1.4, the acceleration 0.187 and dKh 0.14.
    result.dAcceleration = S * result.dFa * 2.0 / 3.0;
    result.dKh = 0.75 * result.dAcceleration;
    result.dWeight = CalcAverageWDensity(layers);

    CArray<double> levels;
    if (!GetCalcLevel(levels)) return false;
    for (const double depth : levels) result.arPres.Add(CalcStaticPres(depth, result.dWeight, result.dKh));
    return true;
}

DGNKR_EQSOIL_RES_STAT_PRES Seis::CalcStaticPres(double depth, double weight, double kh) const
{
    const double basic = m_Input.Seis.dPressureFactor * weight * depth * kh;
    return {depth, basic, basic * DesignRatio()};
}

// --- Pressures from displacements ----------------------------------------------------------------

// By the third of the column of height H that lies above and below the depth z.
Seis::Sides Seis::GetSingleKH(const Rfc& rfc, double z, double H)
{
    if (IsGreaterTol(z, H, DGN_TOLERANCE)) return {0.0, 0.0};
    // The thirds are tested before the ranges, since a depth within tolerance of one needs both
    // neighbours. With H = 9, depth 3 gives upper and middle, depth 4 gives middle twice.
    if (IsSameValue(z, H / 3.0)) return {rfc.dUpper, rfc.dMiddle};
    if (IsSameValue(z, 2.0 * H / 3.0)) return {rfc.dMiddle, rfc.dLower};
    if (z < H / 3.0) return {rfc.dUpper, rfc.dUpper};
    if (z > 2.0 * H / 3.0) return {rfc.dLower, rfc.dLower};
    return {rfc.dMiddle, rfc.dMiddle};
}

Seis::Sides Seis::GetDoubleKH(const Rfc& upper, const Rfc& lower, double z, double H1, double H2)
{
    // At the boundary the upper layer serves the side above and the lower layer the side below.
    // The thirds are those of the whole column: with H1 = 4 and H2 = 5, the boundary lies in the
    // middle third, from 3 to 6.
    const Rfc& above = IsLessEqualTol(z, H1, DGN_TOLERANCE) ? upper : lower;
    const Rfc& below = IsLessTol(z, H1, DGN_TOLERANCE) ? upper : lower;
    return {GetSingleKH(above, z, H1 + H2).above, GetSingleKH(below, z, H1 + H2).below};
}

DGNKR_EQSOIL_RES_SEIS_PRESSURE Seis::CalcPressure(double kh, double deltaU) const
{
    // Neither the pressure factor nor the design ratio applies here, so basic and design pressure
    // are equal.
    if (IsStandard2017()) return {kh, kh * deltaU, kh * deltaU};
    const double basic = m_Input.Seis.dPressureFactor * kh * deltaU;
    return {kh, basic, basic * DesignRatio()};
}

Seis::Pres Seis::PressuresAt(double z, Sides kh, Sides u, double uFooting) const
{
    // Only movement beyond that of the footing gives pressure: 12 against 5 leaves 7, and 3
    // against 5 leaves 0 instead of a negative value.
    const double above = std::max(u.above - uFooting, 0.0), below = std::max(u.below - uFooting, 0.0);
    return {z, u.above, above, CalcPressure(kh.above, above), CalcPressure(kh.below, below)};
}
