// Names for design-code ids. An id selects a code of practice, its edition and its units; the list belongs to
// the host, and the library knows an id only by its rules. Most families have several ids, whose editions the
// library cannot tell: docs/design-codes.md has them all. Named here are the only id of a family, or one of
// those with its fullest rules.
//
// Limits: docs/limits.md, "Strength factors and stress blocks".
#pragma once

// N and mm unless stated.
namespace DesignCode {
enum : int
{
    Bs8110 = 109,
    Is456 = 114,
    En1992 = 122,  // EN 1992-1-1, with the slenderness method of 5.8.8
    Kds = 132,     // with the stress-strain relation of the concrete
    Jtj = 152,
    AciInch = 188,    // ACI 318 with the size effect in the shear of beams, but not in punching; lbf and in
    AciMetric = 189,  // ACI 318M, likewise
    As3600 = 190,
};
}  // namespace DesignCode
