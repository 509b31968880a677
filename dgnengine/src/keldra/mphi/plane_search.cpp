#include "keldra/mphi/plane_search.h"

namespace mphi {

namespace {

bool Carries(const PlaneSearch& search, double force)
{
    const double P = search.P;
    return IsZeroTol(P, kTol) ? IsZeroTol(P - force, kTol) : std::fabs((P - force) / P) < search.tolerance;
}

Trial TrialAt(const PlaneSearch& search, double strain, double half)
{
    const Resultants sum = search.evaluate(strain + half, strain - half);
    return {strain, sum.P, std::max(sum.M, 0.0), std::isfinite(sum.P + sum.M)};
}

// --- Stepping ------------------------------------------------------------------------------------

// Walks by whole steps until the direction turns, then by halves. `probed` says which edges the neighbours on
// either side move, which tell whether the force rises; `move` takes a plane one step on.
template <class MOVE>
std::optional<EdgeStrains> Step(const PlaneSearch& search, EdgeStrains plane, EdgeStrains probed, MOVE move)
{
    constexpr double kNear = 1e-6, kWide = 1e-3;
    const auto force = [&](double offset) {
        return search.evaluate(plane.top + offset * probed.top, plane.bottom + offset * probed.bottom).P;
    };
    enum
    {
        Start,
        Rising,
        Falling,
        Halving
    } phase = Start;
    const double P = search.P;
    double step = search.step;
    for (int count = 0;; ++count) {
        const double here = force(0.0);
        if (count == search.maxIterations) return std::isfinite(here) ? std::optional(plane) : std::nullopt;
        double up = force(kNear), down = force(-kNear);
        if (up > here && here > down && Carries(search, here)) return plane;
        if ((here > up && here > down) || (here < up && here < down)) up = force(kWide), down = force(-kWide);
        if (!std::isfinite(here + up + down)) return std::nullopt;
        // The load lies beyond the most that these planes carry.
        if (here > 0.0 && P > here && here > up && here > down) return plane;
        if (here < 0.0 && P < here && here < up && here < down) return plane;

        const bool rise = up > here && here > down ? P > here : here < 0.0;
        if (phase == Halving)
            step /= 2.0;
        else if (phase == Start)
            phase = rise ? Rising : Falling;
        else if (rise != (phase == Rising))
            phase = Halving;
        move(plane, rise ? step : -step);
    }
}

// --- Choice among the trials ---------------------------------------------------------------------

struct Candidate
{
    double strain;
    int slope;    // sign of the force's change with the strain; 0 for a trial that matches the load
    double step;  // as far as the bracket reaches
};

std::optional<Candidate> Between(const Trial& a, const Trial& b, double P)
{
    if (IsEqualTol(b.P, P, kTol)) return Candidate{b.strain, 0, 0.0};
    if (!(std::min(a.P, b.P) < P && P < std::max(a.P, b.P))) return std::nullopt;
    const int slope = b.P > a.P ? 1 : -1;
    if (IsEqualTol(a.P, b.P, kTol)) return Candidate{a.strain, slope, 0.0};
    const double x = a.strain + (P - a.P) * (b.strain - a.strain) / (b.P - a.P);
    return Candidate{x, slope, std::max(std::fabs(x - a.strain), std::fabs(x - b.strain))};
}

// Whether the force peaks short of the load, or flattens, at a trial; `inner` is that of the other trial of
// its pair, `outer` that of its neighbour on the far side.
bool Turns(double at, double inner, double outer, double P)
{
    return (P > at && at > std::max(inner, outer)) || (at > P && at < std::min(inner, outer)) ||
           std::fabs(at - inner) < 0.01 * std::fabs(outer - at);
}

// Offers `take` the candidates among the trials up to the strain `until`, by rising strain, till it takes
// one. Where the force turns close to the load, it looks between two trials in nine parts.
template <class TAKE>
std::optional<Candidate> FindCandidate(const PlaneSearch& search, const std::vector<Trial>& trials,
                                       double half, double range, double until, TAKE take)
{
    const double P = search.P, near = 0.02 * range;
    const Trial* a = nullptr;
    for (const Trial& b : trials) {
        if (b.strain > until) break;
        if (!b.valid) continue;
        if (const auto candidate = a ? Between(*a, b, P) : std::nullopt) {
            if (take(*candidate)) return candidate;
        } else if (a && (std::fabs(a->P - P) < near || std::fabs(b.P - P) < near) &&
                   ((a != &trials.front() && Turns(a->P, b.P, a[-1].P, P)) ||
                    (&b != &trials.back() && Turns(b.P, a->P, (&b)[1].P, P)))) {
            Trial last = *a;
            for (int s = 1; s <= 9; ++s) {
                const Trial sample =
                    s == 9 ? b : TrialAt(search, a->strain + s / 9.0 * (b.strain - a->strain), half);
                if (!sample.valid) continue;
                if (const auto fine = Between(last, sample, P); fine && take(*fine)) return fine;
                last = sample;
            }
        }
        a = &b;
    }
    return std::nullopt;
}

// Without a moment only a load of 0 counts as carried.
bool Settles(const PlaneSearch& search, const Trial& trial)
{
    return Carries(search, trial.P) && (IsZeroTol(search.P, kTol) || trial.M > 0.0);
}

// Halves the bracket; the trial that settles, is no number or is the last.
Trial Halve(const PlaneSearch& search, Candidate candidate, double half)
{
    for (int count = 1;; ++count) {
        const Trial trial = TrialAt(search, candidate.strain, half);
        if (!trial.valid || Settles(search, trial) || count >= search.maxIterations) return trial;
        candidate.step /= 2.0;
        candidate.strain += (trial.P > search.P ? -candidate.step : candidate.step) * candidate.slope;
    }
}

}  // namespace

std::vector<Trial> TrialStrains(int count, const SearchStrains& strains)
{
    const int zero = (count - 1) / 4 * 3;
    std::vector<Trial> trials(size_t(count), Trial{});
    for (int i = 0; i < count; ++i) {
        const double share = double(i - zero) / (i < zero ? zero : count - 1 - zero);
        trials[size_t(i)].strain =
            (i < zero ? -strains.tens : strains.comp) * (share * share) * (share * share);
    }
    return trials;
}

void PlaneSearch::Scan(std::vector<Trial>& trials, double half) const
{
    for (Trial& trial : trials) {
        trial = TrialAt(*this, trial.strain, half);
        if (!trial.valid) trial.P = trial.M = 0.0;
    }
}

std::optional<EdgeStrains> PlaneSearch::AtCurvature(const std::vector<Trial>& trials, double half) const
{
    const Trial *most = nullptr, *least = nullptr;
    for (const Trial& trial : trials) {
        if (!trial.valid) continue;
        if (!most || trial.P > most->P) most = &trial;
        if (!least || trial.P < least->P) least = &trial;
    }
    if (!most) return std::nullopt;
    const auto planeOf = [half](const Trial& trial) {
        return trial.valid ? std::optional(EdgeStrains{trial.strain + half, trial.strain - half})
                           : std::nullopt;
    };
    if (!(P - most->P < kTol && P - least->P > -kTol)) return planeOf(P > 0.0 ? *most : *least);

    // A trial that matches is no answer: without a load, any plane at which every bar has broken does.
    const double range = most->P - least->P;
    const std::optional<Candidate> candidate = FindCandidate(*this, trials, half, range, trials.back().strain,
                                                             [](const Candidate&) { return true; });
    if (candidate && candidate->slope != 0) {
        const Trial trial = Halve(*this, *candidate, half);
        if (!trial.valid || Settles(*this, trial)) return planeOf(trial);
    }
    const std::optional<EdgeStrains> stepped =
        Step(*this, {half, -half}, {1.0, 1.0}, [](EdgeStrains& plane, double by) {
            plane.top += by;
            plane.bottom += by;
        });

    if (!stepped) return std::nullopt;

    // Whole steps may leap into crushed concrete: a flange, or all of it beyond the greatest force. Steady
    // loading stays on a lower plane as long as there is one, and that is known by its greater moment.
    const double strain = stepped->top - half;
    double moment = strain > most->strain ? -1.0 : TrialAt(*this, strain, half).M;
    std::optional<EdgeStrains> plane = stepped;
    FindCandidate(*this, trials, half, range, std::min(strain, most->strain), [&](const Candidate& lower) {
        const Trial trial = lower.slope > 0 ? Halve(*this, lower, half) : Trial();
        if (trial.valid && trial.M > moment) moment = trial.M, plane = planeOf(trial);
        return false;
    });
    return plane;
}

std::optional<EdgeStrains> PlaneSearch::AtCurvatureBetween(double low, double high, double half) const
{
    const auto force = [&](double strain) { return evaluate(strain + half, strain - half).P; };
    if (!(low <= high && force(low) <= P && force(high) >= P)) return std::nullopt;
    for (int halvings = 0; halvings < 40; ++halvings) {
        const double middle = (low + high) / 2.0;
        (force(middle) < P ? low : high) = middle;
    }
    return EdgeStrains{high + half, high - half};
}

std::optional<EdgeStrains> PlaneSearch::AtUpperStrain(double strain, double reach) const
{
    return Step(*this, {strain * reach, 0.0}, {0.0, 1.0}, [=](EdgeStrains& plane, double by) {
        plane.bottom += by;
        plane.top = strain * reach + plane.bottom * (1.0 - reach);
    });
}

std::optional<EdgeStrains> PlaneSearch::AtBottomStrain(double strain) const
{
    return Step(*this, {0.0, strain}, {1.0, 0.0}, [](EdgeStrains& plane, double by) { plane.top += by; });
}

std::optional<EdgeStrains> PlaneSearch::AtInnerStrain(double strain, double reach) const
{
    return Step(*this, {0.0, strain * reach}, {1.0, 0.0}, [=](EdgeStrains& plane, double by) {
        plane.top += by;
        plane.bottom = plane.top - (plane.top - strain) * reach;
    });
}

}  // namespace mphi
