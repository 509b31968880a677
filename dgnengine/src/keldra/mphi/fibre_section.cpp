/*
 * Turns a plane of strains over a cut section into forces, moments and a full state. Add stores
 * the fibres by family and groups neighbours with one law into runs. Sum goes through these runs
 * for the totals alone; Evaluate calls Sum, then tallies the families fibre by fibre and places
 * the neutral axis from the tallies. A fibre refers to its law by the place that AddLaw returned,
 * so laws go in before the fibres are evaluated. Heights count from the reference axis, upwards
 * positive.
 */
#include "keldra/mphi/fibre_section.h"

#include <cstddef>
#include <cstring>
#include <limits>

namespace mphi {

using MPhiSide::Comp;
using MPhiSide::Tens;

struct FibreSection::Plane
{
    // Strain at the bottom edge, curvature, and distance from the axis down to that edge. With eb
    // = -0.001, phi = 0.004 and distBot = 0.5 a fibre at z = 0.25 gets -0.001 + 0.004 * 0.75 =
    // 0.002.
    double eb, phi, distBot;

    double operator()(double z) const { return eb + phi * (z + distBot); }
};

namespace {

// Concrete that has torn still carries compression.
bool HasFailed(Family family, int state)
{
    // Torn concrete counts as working here, so SumConcrete and TallyOf must each skip its
    // tensioned slices themselves.
    if (state == MPhiUnitState::Torn) return family != Family::Concrete;
    return state == MPhiUnitState::Crushed || state == MPhiUnitState::CrushedAndTorn;
}

// Of a slice that the cracking strain runs through only the part above it counts, at its mean strain.
void DropCrackedPart(double cracking, double eHi, double eLo, double& e, double& area)
{
    // A slice wholly on one side of the cracking strain keeps its strain and area, and its curve
    // decides what it carries.
    if (!(eLo < cracking && cracking < eHi)) return;
    // With cracking = -0.0001, eHi = 0.0002 and eLo = -0.0004 the strain becomes 0.00005 and half
    // of the area stays, 0.0003 of 0.0006. The slice's height z is left as it is.
    e = (eHi + cracking) / 2.0;
    area *= Divide(eHi - cracking, eHi - eLo);
}

double TendonStrain(const Fibre& tendon, double sectionStrain)
{
    return tendon.bonded ? sectionStrain + tendon.prestrain : tendon.prestrain;
}

template <class CURVE, class PLANE>
Resultants SumPoints(const CURVE curve, const PLANE strain, const Fibre* fibre, const Fibre* end)
{
    Resultants sum;
    for (; fibre != end; ++fibre) sum.Add(curve(strain(fibre->z)) * fibre->area, fibre->z);
    return sum;
}

// From the top down, and only as far as the law carries stress.
template <class CURVE, class PLANE>
Resultants SumConcrete(const CURVE curve, const PLANE strain, const Fibre* first, const Fibre* end)
{
    // Add lets slices share a run only if cracking strain and state agree, so the first slice
    // speaks for all of them.
    const double cracking = first->cracking;
    const bool torn = first->state == MPhiUnitState::Torn, falling = strain.phi >= 0.0;
    double lowest = -std::numeric_limits<double>::infinity();
    // Curves without this member keep minus infinity, so the early exit below never happens for
    // them.
    if constexpr (requires { curve.lowest; }) lowest = curve.lowest;

    Resultants sum;
    // A slice whose bottom hasn't passed the cracking strain counts whole, without the tests of
    // the second loop. The first slice that fails this condition, and all below it, are left to
    // that loop.
    if (falling && !torn)
        for (; end != first && strain(end[-1].bottom) >= cracking; --end)
            sum.Add(curve(strain(end[-1].z)) * end[-1].area, end[-1].z);
    for (; end != first; --end) {
        const Fibre& slice = end[-1];
        const double eHi = strain(slice.top);
        // Slices in a run rise, so those further down have no higher strain at their tops and can
        // be left out as well. With a negative phi the strains grow downwards, and every slice has
        // to be visited.
        if (falling && eHi < lowest) break;
        double e = strain(slice.z), area = slice.area;
        if (torn && e < 0.0) continue;
        DropCrackedPart(cracking, eHi, strain(slice.bottom), e, area);
        sum.Add(curve(e) * area, slice.z);
    }
    return sum;
}

// A unit whose strain has overflowed carries nothing, so the sums don't tell.
bool IsFinite(const State& state)
{
    // A double added to the record after MatlConcActive would escape this check, and an integer
    // added before it would be read as part of a double.
    double values[offsetof(State, MatlConcActive) / sizeof(double)];  // the doubles stand before the ids
    std::memcpy(values, &state, sizeof values);
    return std::ranges::all_of(values, [](double value) { return std::isfinite(value); });
}

// The largest and the smallest strain of some units, with their materials.
struct Extremes
{
    bool empty = true;
    double strain[2] = {};
    int material[2] = {};

    // The first unit sets both; a later one must be strained and go further by more than the margin.
    void Take(double e, double eHi, double eLo, int id, double margin)
    {
        if (!empty && !IsNonZeroTol(e, kTol)) return;
        // The comparisons are strict, so among equal strains the unit that came first keeps its
        // material.
        if (empty || eHi - strain[Comp] > margin) strain[Comp] = eHi, material[Comp] = id;
        if (empty || eLo - strain[Tens] < -margin) strain[Tens] = eLo, material[Tens] = id;
        empty = false;
    }
};

}  // namespace

// A tendon's own stress is made negative whatever its sign, while the mean is taken with the sign
// it comes with. An area of 0.001 stressed with 1200, at 0.3 below the centroid, adds -1.2 to P
// and 0.36 to M.
Resultants PrestressOf(const CArray<DGN_CALC_MPHI_TNDN_UNIT>& tendons, double mean, double centroid)
{
    using Tendon = DGN_CALC_MPHI_TNDN_UNIT;
    Resultants sum;
    for (const Tendon& tendon : tendons) {
        if (tendon.Type == Tendon::Inactive) continue;
        const double own = -std::fabs(tendon.Prop[Tendon::Prestress]);
        sum.Add((IsZeroTol(own, kTol) ? mean : own) * tendon.Area, tendon.Cent_z - centroid);
    }
    return sum;
}

// P = -1000 on EA = 10000000 gives -0.0001, and M = 200 at z = -0.5 on EI = 1000000 another
// -0.0001, together -0.0002.
double ConcreteStrain(const Resultants& load, double z, double EA, double EI)
{
    return Divide(load.P, EA) + Divide(load.M * z, EI);
}

// Laws are only appended, so a place stays valid. Equal curves aren't merged, and runs compare
// places: fibres meant to share a run need the same place, not just the same curve.
int FibreSection::AddLaw(const StressCurve& curve)
{
    m_laws.push_back(curve);
    return int(m_laws.size()) - 1;
}

// Failed fibres are stored too, because TallyOf numbers them and reports their strains, but they
// enter no run and so never reach Sum.
void FibreSection::Add(Family family, const Fibre& fibre)
{
    std::vector<Fibre>& fibres = m_fibres[int(family)];
    const int index = int(fibres.size());
    fibres.push_back(fibre);
    if (HasFailed(family, fibre.state)) return;

    // A failed fibre leaves a gap that ends the run. With 0 and 1 sound, 2 crushed and 3 sound,
    // the runs are [0, 2) and [3, 4).
    if (!m_runs.empty() && m_runs.back().family == family && m_runs.back().end == index) {
        const Fibre& last = fibres[size_t(index) - 1];
        // SumConcrete stops early and reads cracking strain and state from the first slice only,
        // so a slice that lies lower or differs in these must open a new run.
        const bool rises =
            fibre.top >= last.top && fibre.cracking == last.cracking && fibre.state == last.state;
        if (fibre.law == last.law && fibre.displaced == last.displaced &&
            (family != Family::Concrete || rises)) {
            ++m_runs.back().end;
            return;
        }
    }
    m_runs.push_back({family, index, index + 1});
}

// Takes off the stress that the displaced concrete would have at the section's strain: 400 in a
// bar and 30 in the concrete leave 370. Tendons carry nothing when their own strain is
// compressive, and concrete is deducted from them only where the section itself is compressed
// beyond the tolerance.
double FibreSection::StressOf(Family family, const Fibre& fibre, double e, double sectionStrain) const
{
    const bool tendon = family == Family::Tendon;
    const double stress = tendon && e > 0.0 ? 0.0 : StressAt(m_laws[size_t(fibre.law)], e);
    if (fibre.displaced < 0 || (tendon && !(sectionStrain > kTol))) return stress;
    return stress - StressAt(m_laws[size_t(fibre.displaced)], sectionStrain);
}

Resultants FibreSection::Sum(double et, double eb) const
{
    const Plane strain{eb, (et - eb) / m_geometry.Dmax, m_geometry.DistBot};
    Resultants total;
    for (const Run& run : m_runs) {
        const Fibre* const fibres = m_fibres[int(run.family)].data();
        const Fibre *const first = fibres + run.begin, *const end = fibres + run.end;
        const StressCurve& law = m_laws[size_t(first->law)];
        Resultants sum;
        if (run.family == Family::Concrete) {
            // The visit picks the kind of curve once for the whole run instead of at each slice.
            sum = std::visit([&](const auto& curve) { return SumConcrete(curve, strain, first, end); }, law);
        } else if (run.family != Family::Tendon && first->displaced < 0) {
            sum = std::visit([&](const auto& curve) { return SumPoints(curve, strain, first, end); }, law);
        } else {
            // Here a fibre's own strain may differ from the section's, or a second law is
            // deducted, so each one goes through StressOf.
            for (const Fibre* fibre = first; fibre != end; ++fibre) {
                const double e = strain(fibre->z);
                const double force = StressOf(run.family, *fibre, TendonStrain(*fibre, e), e) * fibre->area;
                // A tendon can only pull, so a positive force is cut to 0.
                sum.Add(run.family == Family::Tendon ? std::min(force, 0.0) : force, fibre->z);
            }
        }
        total.P += sum.P;
        total.M += sum.M;
    }
    return total;
}

// What a state reports of one family.
struct FibreSection::Tally
{
    Extremes all, core, active;
    Resultants side[2];
    bool crushed = false, torn = false;  // some failed unit is
    double highestCompressed, lowestTensioned;
};

FibreSection::Tally FibreSection::TallyOf(Family family, const Plane& strain, Report report,
                                          const UnitLog& log) const
{
    const bool concrete = family == Family::Concrete;
    const double margin = report == Report::WithMaterialIds ? kTol : 0.0;
    Tally tally;
    // These starting heights mean that no unit was found; PlaceNeutralAxis compares with them.
    tally.highestCompressed = -m_geometry.DistBot, tally.lowestTensioned = m_geometry.DistTop;
    bool anyCompressed = false, anyTensioned = false;
    int number = 0;
    for (const Fibre& fibre : m_fibres[int(family)]) {
        ++number;
        const double sectionStrain = strain(fibre.z);
        double e = sectionStrain, eHi = strain(fibre.top), eLo = strain(fibre.bottom), area = fibre.area;
        if (family == Family::Tendon) e = eHi = eLo = TendonStrain(fibre, sectionStrain);
        // Strains are taken before the test for failure, so `all` and `core` include failed units,
        // while `active`, `side` and the log don't.
        if (!concrete || IsNonZeroTol(e, kTol))
            (fibre.core ? tally.core : tally.all).Take(e, eHi, eLo, fibre.material, margin);

        // Torn concrete in compression goes on as a working unit. A unit that is crushed and torn
        // sets both flags.
        if (HasFailed(family, fibre.state) || (fibre.state == MPhiUnitState::Torn && e < 0.0)) {
            tally.crushed |= fibre.state != MPhiUnitState::Torn;
            tally.torn |= fibre.state != MPhiUnitState::Crushed;
            continue;
        }
        // From here e may be the mean strain of the uncracked part; eHi and eLo remain those of
        // the whole slice.
        if (concrete) DropCrackedPart(fibre.cracking, eHi, eLo, e, area);
        const double stress = StressOf(family, fibre, e, sectionStrain);
        tally.side[e > 0.0 ? Comp : Tens].Add(stress * area, fibre.z);
        if (IsNonZeroTol(stress, kTol))
            tally.active.Take(e, eHi, eLo, fibre.material, concrete ? margin : 0.0);

        // A strain of exactly 0 counts as compressed in either case. Slightly negative ones,
        // within the tolerance, do so only when the axis isn't taken from the edges.
        if (report == Report::AxisFromEdges ? e >= 0.0 : e > -kTol) {
            if (!anyCompressed || fibre.z > tally.highestCompressed) tally.highestCompressed = fibre.z;
            anyCompressed = true;
        } else {
            if (!anyTensioned || fibre.z < tally.lowestTensioned) tally.lowestTensioned = fibre.z;
            anyTensioned = true;
        }
        // Failed units have been counted but not logged, so the numbers can have gaps.
        if (log) log(family, number, stress, e);
    }
    return tally;
}

// NaRatio is the height of the axis above the bottom edge as a part of the depth: et = 0.003 and
// eb = -0.001 give -0.001 / -0.004 = 0.25. Without edge strains it comes from the extremes in
// `state`, which Evaluate must have filled before.
void FibreSection::PlaceNeutralAxis(const Tally (&tallies)[4], double et, double eb, Report report,
                                    State& state) const
{
    const Geometry& g = m_geometry;
    const double larger = std::max(std::fabs(et), std::fabs(eb));
    const double* const extremes =
        m_fibres[int(Family::Concrete)].empty() ? state.StrainSteel : state.StrainConc;
    // An unstrained section gets its axis at mid-depth. Under uniform strain the axis is put far
    // below the section if it is compressed, far above it otherwise, which avoids dividing by
    // almost 0.
    if (larger < kTol)
        state.NaRatio = 0.5;
    else if (std::fabs(et - eb) / larger < kTol)
        state.NaRatio = (et > 0.0 ? -1.0 : 1.0) / kTol;
    else if (report == Report::AxisFromEdges)
        state.NaRatio = eb / (eb - et);
    else
        state.NaRatio = Divide(extremes[Tens], extremes[Tens] - extremes[Comp]);
    // CompDepth isn't limited to the section: a ratio of -0.5 gives 1.5 depths and a TensDepth of
    // 0, a ratio of 1.5 gives -0.5 and 1.5 depths.
    state.CompDepth = (1.0 - state.NaRatio) * g.Dmax;
    state.TensDepth = g.Dmax - std::min(state.CompDepth, g.Dmax);

    const double ratio = state.NaRatio, axis = g.Dmax * ratio - g.DistBot;
    const bool inside =
        report == Report::AxisFromEdges ? ratio >= 0.0 && ratio <= 1.0 : ratio > -kTol && ratio - 1.0 < kTol;
    // From the axis up to `top`, or down to `bottom`; with the axis outside, all of the material or nothing.
    const auto above = [&](double top, double bottom) {
        return inside ? top - axis : ratio < 0.0 ? top - bottom : 0.0;
    };
    const auto below = [&](double top, double bottom) {
        return inside ? axis - bottom : ratio < 0.0 ? 0.0 : top - bottom;
    };
    // Where units have failed, the outermost one that still works stands for the edge.
    const auto aboveWorking = [&](const Tally& tally, double bottom) {
        return tally.highestCompressed > -g.DistBot ? above(tally.highestCompressed, bottom) : 0.0;
    };
    const auto belowWorking = [&](const Tally& tally, double top) {
        return tally.lowestTensioned < g.DistTop ? below(top, tally.lowestTensioned) : 0.0;
    };
    const auto& [steel, concrete, bars, tendons] = tallies;
    state.ConcCompDepth =
        concrete.crushed ? aboveWorking(concrete, -g.ConcBot) : above(g.ConcTop, -g.ConcBot);
    state.SteelCompDepth = steel.crushed ? aboveWorking(steel, -g.SteelBot) : above(g.SteelTop, -g.SteelBot);
    state.SteelTensDepth = steel.torn ? belowWorking(steel, g.SteelTop) : below(g.SteelTop, -g.SteelBot);
    state.RbarCompDepth = aboveWorking(bars, -g.DistBot);
    state.RbarTensDepth = belowWorking(bars, g.DistTop);
}

// The state is reset at the start and again when a value turns out not to be finite, so a failure
// leaves no half-filled result. The log may have been called by then.
bool FibreSection::Evaluate(double et, double eb, Report report, State& state, const UnitLog& log) const
{
    state.Initialize();
    // Negated so that a depth that is no number fails as well.
    if (!(m_geometry.Dmax >= kTol)) return false;
    // The totals are those that the searches have seen, to the last bit.
    const Resultants sum = Sum(et, eb);
    const Plane strain{eb, (et - eb) / m_geometry.Dmax, m_geometry.DistBot};
    // One term that isn't finite makes the whole sum so, hence a single test.
    if (!std::isfinite(sum.P + sum.M + strain.phi)) return false;
    state.Phi = strain.phi;
    state.P = sum.P;
    state.M = std::max(sum.M, 0.0);

    // A braced list is evaluated from left to right, so the log gets the families in this order;
    // the names bound below rely on it too.
    const Tally tallies[] = {
        TallyOf(Family::Steel, strain, report, log), TallyOf(Family::Concrete, strain, report, log),
        TallyOf(Family::Bar, strain, report, log), TallyOf(Family::Tendon, strain, report, log)};
    const auto& [steel, concrete, bars, tendons] = tallies;
    for (const int side : {Comp, Tens}) {
        state.StrainConcActive[side] = concrete.active.strain[side];
        state.StrainSteelActive[side] = steel.active.strain[side];
        state.StrainRbarActive[side] = bars.active.strain[side];
        state.StrainTndnActive[side] = tendons.active.strain[side];
        state.StrainConc[side] = concrete.all.strain[side];
        state.StrainConcCore[side] = concrete.core.strain[side];
        state.StrainSteel[side] = steel.all.strain[side];
        state.StrainRbar[side] = bars.all.strain[side];
        state.StrainTndn[side] = tendons.all.strain[side];
        if (report != Report::WithMaterialIds) continue;
        state.MTotal = sum.M;
        state.MatlConcActive[side] = concrete.active.material[side];
        state.MatlConc[side] = concrete.all.material[side];
        state.MatlConcCore[side] = concrete.core.material[side];
        state.MatlSteel[side] = steel.all.material[side];
        state.MatlRbar[side] = bars.all.material[side];
        state.MatlTndn[side] = tendons.all.material[side];
    }
    state.ForConcComp = concrete.side[Comp].P, state.MomConcComp = concrete.side[Comp].M;
    state.ForConcTens = concrete.side[Tens].P, state.MomConcTens = concrete.side[Tens].M;
    state.ForSteelComp = steel.side[Comp].P, state.MomSteelComp = steel.side[Comp].M;
    state.ForSteelTens = steel.side[Tens].P, state.MomSteelTens = steel.side[Tens].M;
    state.ForRbarComp = bars.side[Comp].P, state.MomRbarComp = bars.side[Comp].M;
    state.ForRbarTens = bars.side[Tens].P, state.MomRbarTens = bars.side[Tens].M;
    PlaceNeutralAxis(tallies, et, eb, report, state);
    if (IsFinite(state)) return true;
    state.Initialize();
    return false;
}

}  // namespace mphi
