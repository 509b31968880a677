// The indexes of the units of force and length, and the kinds of quantity that are converted between them.
#pragma once

// Units of force.
namespace ForceIndex {
enum : int
{
    Kgf,
    Tonf,
    N,
    KN,
    Lbf,
    Kips,
};
}  // namespace ForceIndex

// Units of length.
namespace LengthIndex {
enum : int
{
    Mm,
    Cm,
    M,
    In,
    Ft,
};
}  // namespace LengthIndex

// Kinds of quantity; any other number has no unit.
namespace QuantityKind {
enum : int
{
    Length = 1,
    Area = 9,
    Length3,  // volume, section modulus
    Length4,  // second moment of area
    Moment,
    Stress = 17,
    ForcePerVolume,
    Velocity = 22,
    Length6 = 33,           // warping constant
    ForcePerVolume2 = 112,  // converts as ForcePerVolume
};
}  // namespace QuantityKind
