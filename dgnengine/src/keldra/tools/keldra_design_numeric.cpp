// Beam formulas, numeric functions and values of the design codes.
#include <algorithm>
#include <cmath>

#include "keldra/base/code_groups.h"
#include "keldra/keldra_design.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_section.h"

namespace {

// The value as a multiple of the step, rounded up or down. One that is a multiple but for round-off stays:
// 2.1 is three steps of 0.7, although the quotient of the doubles is above 3.
double RoundToStep(double value, double step, bool down)
{
    const double steps = value / step;
    const double nearest = std::round(steps);
    if (IsEqualTol(steps, nearest, 1e-9)) return nearest * step;
    return (down ? std::floor(steps) : std::ceil(steps)) * step;
}

}  // namespace

void CKeldra_Design::CalcConcentMV(double span, double load, double& M, double& V) const
{
    M = load * span / 4.0;
    V = load / 2.0;
}

void CKeldra_Design::CalcUniformMV(double span, double load, double& M, double& V) const
{
    M = load * span * span / 8.0;
    V = load * span / 2.0;
}

void CKeldra_Design::CalcDeclinedUniformMV(double span, double load, double angle, double& M, double& V) const
{
    CalcUniformMV(span, load, M, V);
    V *= CDgnMathFunc::mathCos(angle * CDgnMathFunc::Get_trrad());
}

double CKeldra_Design::CalcDistance(const DGN_POINT3D& p1, const DGN_POINT3D& p2, bool in3D) const
{
    return std::hypot(p1.x - p2.x, p1.y - p2.y, in3D ? p1.z - p2.z : 0.0);
}

double CKeldra_Design::CalcSRSS(double a, double b) const
{
    return std::hypot(a, b);
}

double CKeldra_Design::Divide(double a, double b) const
{
    return std::fabs(b) < Get_ZERO() ? 0.0 : a / b;
}

double CKeldra_Design::GetMultiple(double value, double step) const
{
    if (std::fabs(step) < Get_ZERO()) return value;
    return step > value ? step : RoundToStep(value, step, false);
}

double CKeldra_Design::GetSize(double value, double step, bool roundDown) const
{
    if (std::fabs(step) < Get_ZERO()) return value;
    return roundDown && step > value ? step : RoundToStep(value, step, roundDown);
}

void CKeldra_Design::SetNoneZeroMin(double& target, const double& candidate) const
{
    if (std::fabs(candidate) >= Get_ZERO()) target = std::min(target, candidate);
}

// Shear modulus of steel: the value of the steel code, else that of elasticity.
double CKeldra_Design::Get_Gs(double Es, double poisson, int code) const
{
    if (IsOneOf(code, 9, 16, 17, 26, 27)) return 810.0;                     // tonf/cm2
    if (code == 20) return 81000.0;                                         // N/mm2
    if (IsOneOf(code, 23, 34, 41, 42, 43)) return 79000.0;                  // N/mm2
    if (IsOneOf(code, 24, 25, 30, 32, 35, 37, 1001, 1003)) return 11200.0;  // ksi
    if (IsOneOf(code, 28, 29, 31, 33, 36, 38, 1002, 1004)) return 77200.0;  // N/mm2
    return Es / (2.0 * (1.0 + poisson));
}

double CKeldra_Design::Get_g(int code) const
{
    return CDgnMatlDB::Get_g(code);
}

void CKeldra_Design::GetCodeUnit(T_DGN_UNIT_INDEX& unit, int code) const
{
    CSorvath_Tool::GetUnitSystemByCode(code, unit);
}

// Factor ξ of sustained loads; at 3, 6, 12 and 60 months that of ACI 318-19 table 24.2.4.1.3.
double CKeldra_Design::GetDurationFactor(int months) const
{
    switch (months) {
        case 1: return 0.5;
        case 3: return 1.0;
        case 6: return 1.2;
        case 12: return 1.4;
        case 18: return 1.6;
        case 24: return 1.7;
        case 36: return 1.8;
        case 48: return 1.9;
        case 60: return 2.0;
        default: return 0.0;
    }
}

// Creep coefficient by the age at loading, IS 456 6.2.5.1.
double CKeldra_Design::GetDurationFactor_IS(int days) const
{
    switch (days) {
        case 7: return 2.2;
        case 28: return 1.6;
        case 365: return 1.1;
        default: return 0.0;
    }
}

double CKeldra_Design::GetLambda(int code, const DGNRCS_MATERIAL& material) const
{
    if (!IsKds(code)) return 1.0;
    return std::max(m_dMinLambda, material.bLambda ? material.dLambda : 1.0);
}

double CKeldra_Design::GetMomentMagnifyFactorMax(int code) const
{
    const bool limited = IsKds(code) || IsAci(code) || IsOneOf(code, 212, 221, 222, 223, 224);
    return limited ? 1.4 : 99.99;
}
