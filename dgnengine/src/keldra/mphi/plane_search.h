// The searches for the strain plane that carries an axial load: at a given curvature, and with a given strain
// at one fibre. They know the section only by the resultants of a plane.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "keldra/mphi/fibre_section.h"

namespace mphi {

struct EdgeStrains
{
    double top, bottom;
};

// Magnitudes, from the laws of the section.
struct SearchStrains
{
    double step;        // first step of the stepping searches
    double comp, tens;  // the trial strains reach so far
};

// The ultimate strain of bars on the code curve, which itself has no end. The searches also reach so far in a
// concrete section that has neither bars nor a law for them.
constexpr double kCodeBarStrain = 0.1;

// The step for a section of steel, with or without concrete.
inline double SteelSearchStep(double ey, double eu)
{
    return std::min(eu / 5.0, 5.0 * ey);
}

// A plane by its strain at mid-depth.
struct Trial
{
    double strain = 0.0;
    double P = 0.0, M = 0.0;
    bool valid = false;
};

// `count` trials, at least 2, from -tens up to comp: three quarters in tension, closest around 0.
std::vector<Trial> TrialStrains(int count, const SearchStrains& strains);

// A search that ends at its limit of iterations, or at the most that the section can carry, gives the plane
// it stands at: the caller compares the force. Nothing is returned only where a force is no number.
struct PlaneSearch
{
    std::function<Resultants(double et, double eb)> evaluate;
    double P;          // the load, compression positive
    double tolerance;  // share of P
    int maxIterations;
    double step;

    // Fills in the trials. The edges lie `half` above and below a trial's strain.
    void Scan(std::vector<Trial>& trials, double half) const;
    // Of several planes that of the lowest strain, by the scanned trials; without a load, that of the
    // greatest moment.
    std::optional<EdgeStrains> AtCurvature(const std::vector<Trial>& trials, double half) const;
    // Of the planes whose strain at mid-depth lies from `low` to `high` one that carries the load; nothing
    // unless the force rises past it in between.
    std::optional<EdgeStrains> AtCurvatureBetween(double low, double high, double half) const;

    // `reach` is the depth of the section over the height of the fibre above the bottom.
    std::optional<EdgeStrains> AtUpperStrain(double strain, double reach) const;
    std::optional<EdgeStrains> AtBottomStrain(double strain) const;
    // `reach` is the depth of the section over that of the fibre below the top.
    std::optional<EdgeStrains> AtInnerStrain(double strain, double reach) const;
};

}  // namespace mphi
