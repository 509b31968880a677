// Strength-reduction factors of the design codes.
#pragma once

#include <array>
#include <optional>

// Flexure, tension, compression with spirals and with ties, shear, torsion, bearing. For codes with partial
// factors the places hold those instead:
//   109 concrete, steel, shear; 111, 114, 123, 152 concrete, steel; 113, 154, 172 resistance of concrete,
//   steel; 110, 119, 122, 179, 193 concrete and then steel, each in persistent and in other situations.
using StrengthFactors = std::array<double, 7>;

// Empty for an id without factors. Ids 135 and 166 have a set per type of load combination: `kind` 0, 1 or 2.
std::optional<StrengthFactors> CodeStrengthFactors(int code, int kind, bool building);
