// Groups of design codes that several rules share.
#pragma once

#include "keldra/base/code_list.h"
#include "keldra/design_code.h"

// ACI 318 and the codes that follow it, in lbf and in.
constexpr bool IsAciInch(int code)
{
    return IsOneOf(code, 170, 171, 183, 188, 196);
}

// ACI 318M and the codes that follow it, in N and mm.
constexpr bool IsAciMetric(int code)
{
    return IsOneOf(code, 173, 174, 180, 184, 189, 197);
}

// The ids in lbf and in with the limits of ACI 318 on bars, stirrups and strengths, those without its Vc
// among them.
constexpr bool HasAciInchLimits(int code)
{
    return IsAciInch(code) || IsOneOf(code, 101, 103, 106, 112, 120);
}

constexpr bool IsAci(int code)
{
    return IsAciInch(code) || IsAciMetric(code);
}

// Those with the size effect in shear, and the limit of tension control 0.003 above the yield strain.
constexpr bool IsAciWithSizeEffect(int code)
{
    return IsOneOf(code, DesignCode::AciInch, DesignCode::AciMetric, 196, 197);
}

// AASHTO LRFD since its 2012 edition, and all editions of the AASHTO code.
constexpr bool IsAashtoSince12(int code)
{
    return IsOneOf(code, 169, 185, 186, 194, 200);
}
constexpr bool IsAashto(int code)
{
    return IsAashtoSince12(code) || IsOneOf(code, 151, 157);
}

// The KDS codes and their forerunner, in N and mm.
constexpr bool IsKds(int code)
{
    return IsOneOf(code, 124, 131, 132, 133, 134, 198, 199);
}

// Those of them with a stress-strain relation of the concrete, and strain and shear limits of their own.
constexpr bool IsKdsWithRelation(int code)
{
    return IsOneOf(code, 132, 134, 199);
}

// Every KCI and KDS code whose strain limits grow with fy above 400 N/mm2.
constexpr bool IsKciCode(int code)
{
    return IsKds(code) || IsOneOf(code, 121, 167, 168);
}

// EN 1992-1-1, by cylinder strength.
constexpr bool IsEn1992Code(int code)
{
    return IsOneOf(code, 119, DesignCode::En1992);
}

// Its followers that grade concrete by cube strength.
constexpr bool IsEnByCubeStrength(int code)
{
    return IsOneOf(code, 179, 193);
}

constexpr bool IsGbCode(int code)
{
    return IsOneOf(code, 111, 123);
}

constexpr bool IsCsaCode(int code)
{
    return IsOneOf(code, 113, 172);
}

// SNiP for reinforced concrete: 175 and 176 in N and mm, 177 and 178 in kgf and cm.
constexpr bool IsSnipCode(int code)
{
    return IsOneOf(code, 175, 176, 177, 178);
}

// The limit-state bridge codes whose factors multiply, with a set per type of load combination.
constexpr bool HasFactorSets(int code)
{
    return IsOneOf(code, 135, 166);
}
