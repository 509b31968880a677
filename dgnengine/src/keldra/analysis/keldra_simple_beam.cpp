/*
 * Computes moment, shear and deflection of a simply supported beam at evenly spaced stations and
 * finds the values that govern under factored loads. The two SetData calls supply the beam and its
 * loads, and SolveBeam stores unfactored forces per load type in m_Result. The stage getters only
 * scale and add those rows, so new factors need no new solve, while a changed span or load does.
 * Uniform and point loads sit in two arrays that share the station index. Without stored rows the
 * getters return zeros.
 */
#include "keldra/keldra_simple_beam.h"

#include <array>

#include "keldra/analysis/numbers.h"
#include "keldra/base/divide.h"

using Force = DGNSRC_UCCB_UNITF;

namespace {

// By StageLoad.
using Factors = std::array<double, StageLoad::Count>;
// In the order of the lists of concurrent forces.
constexpr double Force::*kQuantities[] = {&Force::dMoment, &Force::dShear, &Force::dDeflection};

// The second and third load types take no part here, as the fourth takes none in Service.
Factors Construction(double f1, double f4)
{
    return {f1, 0.0, 0.0, f4};
}

Factors Service(double f1, double f2, double f3)
{
    return {f1, f2, f3, 0.0};
}

void AddScaled(Force& sum, double factor, const Force& force)
{
    for (const auto quantity : kQuantities) sum.*quantity += factor * force.*quantity;
}

// Zeros for the station -1.
Force Combined(const DGNSRC_UCCB_FORCE_D& rows, int64_t station, const Factors& factors)
{
    if (station < 0) return {};
    Force sum{.dPosition = rows.arUniform[station].x};
    for (int type = 0; type < StageLoad::Count; ++type) {
        AddScaled(sum, factors[type], rows.arUniform[station].Force[type]);
        AddScaled(sum, factors[type], rows.arPoint[station].Force[type]);
    }
    return sum;
}

enum class Tie
{
    First,
    Last
};

// The station with the largest magnitude of a quantity; -1 when none exceeds the start value 0. A factor that
// is no number shows in the result.
int64_t Governing(const DGNSRC_UCCB_FORCE_D& rows, const Factors& factors, double Force::*quantity, Tie tie)
{
    int64_t station = -1;
    double largest = 0.0;
    for (int64_t i = 0; i < rows.arUniform.GetSize(); ++i) {
        const double magnitude = std::fabs(Combined(rows, i, factors).*quantity);
        // Magnitudes 0, 5, 5, 0 give station 1 with First and station 2 with Last. Zeros
        // everywhere tie with the start value: First skips them and leaves -1, Last takes the last
        // station. A NaN fails both comparisons and so gets through to be chosen.
        if (magnitude < largest || (magnitude == largest && tie == Tie::First)) continue;
        station = i;
        largest = magnitude;
    }
    return station;
}

// Returns the value with its sign. Where end shears of +10 and -10 tie, Tie::Last picks the right
// end and the result is -10.
double Largest(const DGNSRC_UCCB_FORCE_D& rows, const Factors& factors, double Force::*quantity)
{
    return Combined(rows, Governing(rows, factors, quantity, Tie::Last), factors).*quantity;
}

// The forces with the factors `reported` at the stations that govern with the factors `choosing`.
CArray<Force> Concurrent(const DGNSRC_UCCB_FORCE_D& rows, const Factors& choosing, const Factors& reported)
{
    CArray<Force> forces;
    // Each entry holds all three quantities at one station. A quantity that is zero everywhere
    // still adds an entry of zeros, so the order of the list holds.
    for (const auto quantity : kQuantities)
        forces.Add(Combined(rows, Governing(rows, choosing, quantity, Tie::First), reported));
    return forces;
}

}  // namespace

CKeldra_SimpleBeam::~CKeldra_SimpleBeam() = default;

void CKeldra_SimpleBeam::SetData(double L, double EI, unsigned int stations)
{
    m_dSpan = L;
    m_dEI = EI;
    // Fewer than 10 stations are replaced by 1001, which also keeps the divisor below from
    // becoming zero. A span of 6000 is then cut into 1000 steps of 6.
    m_nStations = stations >= 10 ? stations : 1001;
    m_dSpacing = L / (m_nStations - 1);
}

void CKeldra_SimpleBeam::SetData(const DGNSRC_UCCB_LOAD& loads, double factor)
{
    m_Load = loads;
    for (int type = 0; type < StageLoad::Count; ++type) m_dUniform[type] = factor * loads.dUniform[type];
}

void CKeldra_SimpleBeam::ResetData()
{
    m_Load.Init();
    m_Result.Init();
    m_dSpan = m_dEI = m_dSpacing = 0.0;
}

// --- Stations ------------------------------------------------------------------------------------

bool CKeldra_SimpleBeam::SolveBeam(DGNSRC_UCCB_FORCE_D* result)
{
    constexpr uint32_t kMaxStations = 1000000;
    m_Result.Init();
    if (!result) return false;
    result->Init();
    if (m_nStations > kMaxStations || m_dSpan < 0.0 || !AreFinite(m_dSpan, m_dEI)) return false;

    // Rows are built locally and handed over only when every station is finite, so a failure
    // leaves both the caller's result and m_Result cleared.
    DGNSRC_UCCB_FORCE_D rows;
    for (uint32_t i = 0; i < m_nStations; ++i) {
        const double x = m_dSpacing * i;
        DGNSRC_UCCB_STATION uniform, point;
        uniform.x = point.x = x;
        for (int type = 0; type < StageLoad::Count; ++type) {
            uniform.Force[type] = CalcDistrib(x, m_dUniform[type]);
            if (!m_Load.Point.bUse) continue;
            for (const DGNSRC_UCCB_CONLOAD& load : m_Load.Point.arLoad)
                AddScaled(point.Force[type], 1.0, CalcConcent(x, load.dLoad[type], load.dPosition));
        }
        rows.arUniform.Add(uniform);
        rows.arPoint.Add(point);
        // Adding all load types of both arrays with factor 1 lets one test catch a value in any of
        // them that is not finite.
        const Force all = Combined(rows, i, {1.0, 1.0, 1.0, 1.0});
        if (!AreFinite(all.dMoment, all.dShear, all.dDeflection)) return false;
    }
    *result = rows;
    m_Result = std::move(rows);
    return true;
}

Force CKeldra_SimpleBeam::CalcDistrib(double x, double w) const
{
    const double L = m_dSpan;
    return {.dMoment = w * x * (L - x) / 2.0,
            .dShear = w * (L / 2.0 - x),
            .dDeflection = Divide(w * x * (L * L * L - 2.0 * L * x * x + x * x * x), 24.0 * m_dEI)};
}

// A station under the load has the shear of its left side.
Force CKeldra_SimpleBeam::CalcConcent(double x, double P, double a) const
{
    const double L = m_dSpan;
    if (a <= -DGN_TOLERANCE || a - L >= DGN_TOLERANCE) return {};
    // From the support on the station's side to the station, and from the load to the other support.
    const bool right = IsGreaterTol(x, a, DGN_TOLERANCE);
    // Mirroring the beam lets one formula serve both sides of the load. With L = 10, P = 8 and a =
    // 4, the station x = 2 has s = 2, c = 6, reaction 4.8 and moment 9.6; x = 7 has s = 3, c = 4,
    // reaction 3.2, moment 9.6 and shear -3.2.
    const double s = right ? L - x : x, c = right ? a : L - a;
    const double reaction = Divide(P * c, L);
    return {.dMoment = reaction * s,
            .dShear = right ? -reaction : reaction,
            .dDeflection = Divide(reaction * s * (L * L - c * c - s * s), 6.0 * m_dEI)};
}

// --- Stages --------------------------------------------------------------------------------------

double CKeldra_SimpleBeam::GetConStageM(double f1, double f4) const
{
    return Largest(m_Result, Construction(f1, f4), &Force::dMoment);
}

double CKeldra_SimpleBeam::GetConStageV(double f1, double f4) const
{
    return Largest(m_Result, Construction(f1, f4), &Force::dShear);
}

double CKeldra_SimpleBeam::GetConStageD(double f1, double f4) const
{
    return Largest(m_Result, Construction(f1, f4), &Force::dDeflection);
}

double CKeldra_SimpleBeam::GetSerStageM(double f13, double f2, double& position) const
{
    const Factors factors = Service(f13, f2, f13);
    const int64_t station = Governing(m_Result, factors, &Force::dMoment, Tie::First);
    // Without a governing station the caller's position stays as it was. Among equal moments the
    // leftmost station counts.
    if (station >= 0) position = m_Result.arUniform[station].x;
    return Combined(m_Result, station, factors).dMoment;
}

double CKeldra_SimpleBeam::GetSerStageV(double f13, double f2) const
{
    return Largest(m_Result, Service(f13, f2, f13), &Force::dShear);
}

double CKeldra_SimpleBeam::GetSerStageD(double f1, double f3, double f2) const
{
    return Largest(m_Result, Service(f1, f2, f3), &Force::dDeflection);
}

void CKeldra_SimpleBeam::GetConcurrentConStage(double f1, double f4, CArray<Force>& construction) const
{
    construction = Concurrent(m_Result, Construction(f1, f4), Construction(f1, f4));
}

void CKeldra_SimpleBeam::GetConcurrentSerStage(double f1, double f4, double f3, double f2,
                                               CArray<Force>& construction, CArray<Force>& service) const
{
    // Both lists take their stations from the service factors, so entries with the same index
    // describe the same station in the two stages.
    construction = Concurrent(m_Result, Service(f1, f2, f3), Construction(f1, f4));
    service = Concurrent(m_Result, Service(f1, f2, f3), Service(f1, f2, f3));
}

bool CKeldra_SimpleBeam::GetForcePos(double& moment, double& shear, double x) const
{
    moment = shear = 0.0;
    const CArray<DGNSRC_UCCB_STATION>& rows = m_Result.arUniform;
    if (rows.IsEmpty() || std::isnan(x)) return false;
    // Halfway between two stations the later one counts.
    int64_t i = 0;
    while (i < rows.GetUpperBound() && IsLessEqualTol(rows[i + 1].x - x, x - rows[i].x, DGN_TOLERANCE)) ++i;
    // The nearest station's values are returned without interpolation, for the first three load
    // types unfactored. An x outside the beam ends up at the first or last station.
    const Force force = Combined(m_Result, i, Service(1.0, 1.0, 1.0));
    moment = force.dMoment;
    shear = force.dShear;
    return true;
}
