// Strength-reduction factors of the design codes.
#pragma once

#include <array>
#include <optional>

#include "keldra/keldra_rc_places.h"

// One set of factors; keldra_rc_places.h has its places by code family.
using StrengthFactors = std::array<double, PhiPlace::Count>;

// Empty for an id without factors. Ids 135 and 166 have a set per type of load combination: `kind` is a
// FactorSet.
std::optional<StrengthFactors> CodeStrengthFactors(int code, int kind, bool building);
