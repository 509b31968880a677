// What the operations of the wall share.
#pragma once

#include <algorithm>
#include <cmath>

#include "keldra/base/code_groups.h"
#include "keldra/keldra_rc_wall_usd.h"
#include "keldra/keldra_tolerance.h"

namespace wall_rules {

using Wall = CKeldra_RC_Wall_USD;
using Groups = Wall::Groups;
using State = Wall::State;

// The limit-state codes among those of the wall: their factors are in the materials.
constexpr bool IsLimitStateCode(int code)
{
    return IsOneOf(code, 135, 166);
}
constexpr bool HasShearRules(int code)
{
    return IsKciCode(code) || IsOneOf(code, 117, 118);
}
constexpr bool HasPmRules(int code)
{
    return HasShearRules(code) || IsLimitStateCode(code);
}

// Places in m_dUserFactor.
enum class Factor
{
    Flexure = PhiPlace::Flexure,
    Tension = PhiPlace::Tension,
    Compression = PhiPlace::Tied,
    Shear = PhiPlace::Shear
};

inline double StrengthFactor(const Wall& wall, int code, Factor factor)
{
    return IsLimitStateCode(code) && factor != Factor::Shear
               ? 1.0
               : wall.m_dUserFactor[FactorSet::Basic][int(factor)];
}

struct Size
{
    explicit Size(Wall& wall) { wall.Calc_Sect_HeightWidth(H, B); }
    double H = 0, B = 0;
};

// Whether dimensions and materials are numbers, and none negative.
inline bool IsSound(Wall& wall)
{
    const auto [H, B] = Size(wall);
    return std::isfinite(H + B + wall.m_dSectCenY + wall.m_dFc + wall.m_dFy + wall.m_dEs) &&
           std::min({H, B, wall.m_dFc, wall.m_dFy, wall.m_dEs}) >= 0;
}

// Halving a range more often than this changes no double.
inline int MaxIter(const Wall& wall)
{
    return std::min(wall.m_Option.maxIter, 100);
}

// The state at k, without its factor.
inline bool Evaluate(Wall& wall, bool compAtStart, double k, const Groups& groups, State& s)
{
    s.ratio = k;
    return wall.Calc_PnMn(compAtStart, k, groups, s.Pn, s.Mn, s.epsT, s.compForce, s.tensForce, s.Cc, s.Cs,
                          s.Ts, s.Cd, s.Mc, s.Ms, s.Mt, s.Md, s.c);
}

inline double PhiOf(const Wall& wall, const State& state, double Pref)
{
    return wall.Calc_Phi(state.Pn, Pref, state.epsT, 1.0, 1.0, false, false);
}

}  // namespace wall_rules
