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

// Looks between two trials in nine parts.
std::optional<Candidate> Refine(const PlaneSearch& search, const Trial& a, const Trial& b, double half)
{
    Trial last = a;
    for (int s = 1; s <= 9; ++s) {
        const Trial sample = s == 9 ? b : TrialAt(search, a.strain + s / 9.0 * (b.strain - a.strain), half);
        if (!sample.valid) continue;
        if (const auto candidate = Between(last, sample, search.P)) return candidate;
        last = sample;
    }
    return std::nullopt;
}

// The strains rise, so the first candidate is that of the lowest strain.
std::optional<Candidate> FirstCandidate(const PlaneSearch& search, const std::vector<Trial>& trials,
                                        double half, double range)
{
    const double P = search.P, near = 0.02 * range;
    const Trial* a = nullptr;
    for (const Trial& b : trials) {
        if (!b.valid) continue;
        if (a) {
            if (const auto candidate = Between(*a, b, P)) return candidate;
            if ((std::fabs(a->P - P) < near || std::fabs(b.P - P) < near) &&
                ((a != &trials.front() && Turns(a->P, b.P, a[-1].P, P)) ||
                 (&b != &trials.back() && Turns(b.P, a->P, (&b)[1].P, P))))
                if (const auto candidate = Refine(search, *a, b, half)) return candidate;
        }
        a = &b;
    }
    return std::nullopt;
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
    if (!(P - most->P < kTol && P - least->P > -kTol)) {
        const double strain = (P > 0.0 ? most : least)->strain;
        return EdgeStrains{strain + half, strain - half};
    }

    // A trial that matches is no answer: without a load, any plane at which every bar has broken does.
    const std::optional<Candidate> candidate = FirstCandidate(*this, trials, half, most->P - least->P);
    if (candidate && candidate->slope != 0) {
        double strain = candidate->strain, correction = candidate->step;
        for (int i = 0; i < maxIterations; ++i) {
            const Trial trial = TrialAt(*this, strain, half);
            if (!trial.valid) return std::nullopt;
            if (Carries(*this, trial.P) && (IsZeroTol(P, kTol) || trial.M > 0.0))
                return EdgeStrains{strain + half, strain - half};
            correction /= 2.0;
            strain += (trial.P > P ? -correction : correction) * candidate->slope;
        }
    }
    return Step(*this, {half, -half}, {1.0, 1.0}, [](EdgeStrains& plane, double by) {
        plane.top += by;
        plane.bottom += by;
    });
}

std::optional<EdgeStrains> PlaneSearch::AtTopStrain(double strain) const
{
    return Step(*this, {strain, 0.0}, {0.0, 1.0}, [](EdgeStrains& plane, double by) { plane.bottom += by; });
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
