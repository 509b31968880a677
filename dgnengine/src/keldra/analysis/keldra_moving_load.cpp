/*
 * Moves a train of wheels over a simply supported beam in equal steps and keeps the extreme forces
 * and deflection. CalcMovingLoad is the way in: SetData must succeed first, because the other
 * steps read the stored input, the weight per length and the stiffness. At each position the
 * wheels on the span are turned into forces, merged into one step and then into the result. The
 * beam's own weight follows the walk, as it is evaluated at the position that gave the greatest
 * moment, and the result factors come last.
 */
#include "keldra/keldra_moving_load.h"

#include "keldra/analysis/numbers.h"
#include "keldra/base/divide.h"
#include "keldra/keldra_tool_stl.h"

using Force = DGN_MOVING_CALC_FORCE;
using Res = DGN_MOVING_RES;

namespace {

constexpr int kSteps = 1000, kMaxWheels = 1000;

// Spaces that are not negative keep the wheels in order from the leading one backwards.
// CalcSimpleBeam relies on that for its foremost wheel and CalcLoadCenter for the bounds of its
// clamp. The comparisons are false for NaN as well.
bool IsSound(const DGN_MOVING_INP& input)
{
    const auto soundWheel = [](const DGN_MOVING_WHEEL& wheel) {
        return wheel.dSpace >= 0.0 && AreFinite(wheel.dSpace, wheel.dLoad1, wheel.dLoad2);
    };
    return input.dSpan >= 0.0 &&
           AreFinite(input.dSpan, input.dE, input.dWeight, input.dLoadFactor1, input.dLoadFactor2) &&
           input.Load.arWheel.GetSize() <= kMaxWheels && std::ranges::all_of(input.Load.arWheel, soundWheel);
}

}  // namespace

CKeldraMovingLoad::~CKeldraMovingLoad() = default;

bool CKeldraMovingLoad::CalcMovingLoad(const DGN_MOVING_INP& input, DGN_MOVING_RES* result)
{
    if (!result) return false;
    result->Init();
    if (!IsSound(input) || !SetData(input)) return false;

    Res found;
    Wheels wheels, onSpan;
    const double stepSize = GetStepSize();
    // The lead runs from the left support to one step short of span plus wheel spaces. A span of
    // 10 and spaces of 5 in total give steps of 0.015 and a last position of 14.985.
    for (int k = 0; k < kSteps; ++k) {
        Force step{.dPosition = k * stepSize};
        SetWheelData(step.dPosition, wheels);
        onSpan.RemoveAll();
        // The beam formulas hold for loads between the supports; beyond them a or b would turn
        // negative.
        for (const DGN_MOVING_CALC_WHEEL& wheel : wheels)
            if (IsOnSpan(wheel)) onSpan.Add(wheel);
        // Under point loads the moment diagram peaks at a wheel, so it is enough to evaluate it
        // under each one. With no wheel on the span the loop does not run, and CalcSimpleBeam
        // needs at least one.
        for (const DGN_MOVING_CALC_WHEEL& wheel : onSpan) SaveMaxForce(step, CalcSimpleBeam(onSpan, wheel.x));
        GetMaxData(step, found);
    }
    found.dValue[Res::WheelLoadSum] = CalcWheelLoadSum();
    if (input.Load.bSelfWeight) CalcLoadBySelfWeight(found);
    ApplyFactor(found);
    // The result factors are not checked on entry, so bad ones show up here. The caller's record
    // then stays as Init left it.
    if (!AllFinite(found.dValue)) return false;
    *result = found;
    return true;
}

bool CKeldraMovingLoad::SetData(const DGN_MOVING_INP& input)
{
    constexpr int kArea = 0, kStrongInertia = 3;
    m_Input = input;
    DGNSTL_PROPERTY property;
    if (!CKeldra_Tool_STL().CalcSectProperty(input.Section, input.nDgnCode, property, input.strDatabase))
        return false;
    m_dWeightPerLength = input.dWeight * property.dValue[kArea];
    m_dEI = input.dE * property.dValue[kStrongInertia];
    return true;
}

// --- The train -----------------------------------------------------------------------------------

double CKeldraMovingLoad::GetWheelSpace() const
{
    double base = 0.0;
    for (const DGN_MOVING_WHEEL& wheel : m_Input.Load.arWheel) base += wheel.dSpace;
    return base;
}

double CKeldraMovingLoad::GetStepSize() const
{
    return (m_Input.dSpan + GetWheelSpace()) / kSteps;
}

void CKeldraMovingLoad::SetWheelData(double lead, Wheels& wheels) const
{
    wheels.RemoveAll();
    double x = lead;
    for (const DGN_MOVING_WHEEL& wheel : m_Input.Load.arWheel) {
        // The leading wheel sits at lead and each later one its own space behind the one before:
        // lead 7 with spaces 0, 2, 3 gives 7, 5, 2.
        if (!wheels.IsEmpty()) x -= wheel.dSpace;
        wheels.Add({x, wheel.dLoad1, wheel.dLoad2});
    }
}

bool CKeldraMovingLoad::IsOnSpan(const DGN_MOVING_CALC_WHEEL& wheel) const
{
    return wheel.x >= 0.0 && wheel.x <= m_Input.dSpan;
}

double CKeldraMovingLoad::FactoredLoad(double load1, double load2) const
{
    return m_Input.dLoadFactor1 * load1 + m_Input.dLoadFactor2 * load2;
}

double CKeldraMovingLoad::CalcWheelLoadSum() const
{
    double length = 0.0, sum = 0.0;
    for (const DGN_MOVING_WHEEL& wheel : m_Input.Load.arWheel) {
        length += wheel.dSpace;
        // The running length cannot shrink, so no later wheel would fit either. Spaces 0, 4, 4, 4
        // on a span of 10 reach 0, 4, 8, 12, and three wheels count.
        if (length > m_Input.dSpan) break;
        sum += FactoredLoad(wheel.dLoad1, wheel.dLoad2);
    }
    return sum;
}

// The resultant of the factored loads, from the leading wheel; the last wheel when there are none.
double CKeldraMovingLoad::CalcLoadCenter() const
{
    Wheels wheels;
    SetWheelData(0.0, wheels);
    if (wheels.IsEmpty()) return 0.0;
    double sum = 0.0, moment = 0.0;
    for (const DGN_MOVING_CALC_WHEEL& wheel : wheels) {
        const double P = FactoredLoad(wheel.dLoad1, wheel.dLoad2);
        sum += P;
        moment += P * wheel.x;
    }
    const double last = wheels[wheels.GetUpperBound()].x;
    // Positions are zero or negative, measured back from the leading wheel: two equal loads 4
    // apart give -2. Loads of opposite sign could put the resultant outside the train, which the
    // clamp prevents.
    return sum == 0.0 ? last : std::clamp(moment / sum, last, 0.0);
}

// --- Forces of the wheels ------------------------------------------------------------------------

// The moment is that at x.
Force CKeldraMovingLoad::CalcSimpleBeam(const Wheels& onSpan, double x) const
{
    const double L = m_Input.dSpan, foremost = onSpan[0].x;
    // With b = L - a this is sqrt((L * L - b * b) / 3), where a single load at or beyond midspan
    // deflects the beam most. For L = 10 and a load at 5 it gives 5. All wheels are summed at this
    // one point, set by the foremost.
    const double deflectionAt = std::sqrt(foremost * (2.0 * L - foremost) / 3.0);
    Force force;
    for (const DGN_MOVING_CALC_WHEEL& wheel : onSpan) {
        const double a = wheel.x, b = L - a, P = FactoredLoad(wheel.dLoad1, wheel.dLoad2);
        const double left = Divide(P * b, L), right = Divide(-P * a, L);
        // A load right of x acts through the left reaction, others through the right one, whose
        // sign is turned back. With L = 10 and P = 8 at 5, the moment at 5 is 4 * 5 = 20.
        force.dMoment += a > x ? left * x : -right * (L - x);
        force.dShearLeft += left;
        force.dShearRight += right;
        // Deflection takes the plain loads, without the load factors contained in P.
        force.dDeflection += CalcDelta(wheel.dLoad1 + wheel.dLoad2, a, b, deflectionAt);
        force.dQuarterShear1 += a < L / 4.0 ? left : right;
        force.dQuarterShear2 += a < L / 4.0 ? right : left;
    }
    force.dReactionLeft = std::fabs(force.dShearLeft);
    force.dReactionRight = std::fabs(force.dShearRight);
    return force;
}

// Deflection at x under a load at a from the left and b from the right support.
double CKeldraMovingLoad::CalcDelta(double P, double a, double b, double x) const
{
    const double L = m_Input.dSpan, beyond = std::max(x - a, 0.0);
    // The cubic term counts just when x lies past the load. P = 6, L = 2 and a = b = x = 1 give 1
    // / EI, which agrees with P * L^3 / (48 * EI).
    return Divide(P * (Divide(b * x * (L * L - b * b - x * x), L) + beyond * beyond * beyond) / 6.0, m_dEI);
}

// The first stays on a tie. A value that is no number stays too, so that it is seen.
double CKeldraMovingLoad::AbsMax(double a, double b)
{
    // The sign survives: 3 and -5 give -5. If a is NaN the comparison is false, so a is returned.
    return std::fabs(b) - std::fabs(a) >= DGN_TOLERANCE || std::isnan(b) ? b : a;
}

void CKeldraMovingLoad::SaveMaxForce(Force& largest, const Force& force)
{
    // Fields are merged one by one, so the values of a step may stem from different wheels. The
    // position is left out and stays that of the step.
    for (const auto field :
         {&Force::dMoment, &Force::dShearLeft, &Force::dShearRight, &Force::dReactionLeft,
          &Force::dReactionRight, &Force::dDeflection, &Force::dQuarterShear1, &Force::dQuarterShear2})
        largest.*field = AbsMax(largest.*field, force.*field);
}

void CKeldraMovingLoad::GetMaxData(const Force& step, Res& result)
{
    double* r = result.dValue;
    r[Res::Shear] = AbsMax(r[Res::Shear], AbsMax(step.dShearLeft, step.dShearRight));
    r[Res::Reaction] = AbsMax(r[Res::Reaction], AbsMax(step.dReactionLeft, step.dReactionRight));
    r[Res::QuarterShear1] = AbsMax(r[Res::QuarterShear1], step.dQuarterShear1);
    r[Res::QuarterShear2] = AbsMax(r[Res::QuarterShear2], step.dQuarterShear2);
    // The strict comparison keeps the first position that reaches the greatest moment, together
    // with the reactions of that step. The second set starts as a copy because ApplyFactor scales
    // it by another factor.
    if (std::fabs(step.dMoment) > std::fabs(r[Res::Moment]) || std::isnan(step.dMoment)) {
        r[Res::Moment] = r[Res::Moment2] = step.dMoment;
        r[Res::MomentStep] = step.dPosition;
        r[Res::MomentReactionLeft] = r[Res::Moment2ReactionLeft] = step.dReactionLeft;
        r[Res::MomentReactionRight] = r[Res::Moment2ReactionRight] = step.dReactionRight;
    }
    if (step.dDeflection > r[Res::Deflection] || std::isnan(step.dDeflection)) {
        r[Res::Deflection] = step.dDeflection;
        r[Res::DeflectionStep] = step.dPosition;
    }
}

// --- The beam's weight ---------------------------------------------------------------------------

void CKeldraMovingLoad::CalcLoadBySelfWeight(Res& result) const
{
    double* r = result.dValue;
    r[Res::LoadCentre] = CalcLoadCenter();
    // Wheels off the span move the resultant but cause no moment; a train without loads stays at the support.
    Wheels wheels;
    SetWheelData(r[Res::MomentStep], wheels);
    const bool allOnSpan =
        std::ranges::all_of(wheels, [this](const DGN_MOVING_CALC_WHEEL& wheel) { return IsOnSpan(wheel); });
    // The load centre is relative to the leading wheel: a lead of 7 and a centre of -2 put the
    // section at 5. Otherwise midspan is used, where the weight's own moment peaks.
    const double L = m_Input.dSpan, resultant = r[Res::MomentStep] + r[Res::LoadCentre];
    const double x = allOnSpan && resultant > 0.0 && resultant < L ? resultant : L / 2.0;
    const double shear = CalcShearBySelfWeight();
    r[Res::WeightSection] = r[Res::WeightDeflectionSection] = x;
    r[Res::WeightShearLeft] = r[Res::WeightShearRight] = shear;
    r[Res::WeightMoment] = CalcMomentBySelfWeightAtLoadCenter(x);
    // Shear from the weight falls evenly from the support to zero at midspan, so half of it is
    // left at the first quarter and the same with opposite sign at the third.
    r[Res::WeightQuarterShear1] = shear / 2.0;
    r[Res::WeightQuarterShear2] = -shear / 2.0;
    r[Res::WeightDeflection] = CalcDeltaBySelfWeightAtLoadCenter(x);
}

double CKeldraMovingLoad::CalcShearBySelfWeight() const
{
    return m_dWeightPerLength * m_Input.dSpan / 2.0;
}

double CKeldraMovingLoad::CalcMomentBySelfWeightAtLoadCenter(double x) const
{
    return m_dWeightPerLength * x * (m_Input.dSpan - x) / 2.0;
}

double CKeldraMovingLoad::CalcDeltaBySelfWeightAtLoadCenter(double x) const
{
    const double L = m_Input.dSpan;
    // At midspan this becomes 5 * w * L^4 / (384 * EI).
    return Divide(m_dWeightPerLength * x * (L * L * L - 2.0 * L * x * x + x * x * x) / 24.0, m_dEI);
}

void CKeldraMovingLoad::ApplyFactor(Res& result) const
{
    const auto scale = [&](double factor, std::initializer_list<int> places) {
        for (const int place : places) result.dValue[place] *= factor;
    };
    scale(m_Input.dResultFactor1,
          {Res::Shear, Res::Reaction, Res::Moment, Res::MomentReactionLeft, Res::MomentReactionRight,
           Res::QuarterShear1, Res::QuarterShear2, Res::Deflection});
    scale(m_Input.dResultFactor2, {Res::Moment2, Res::Moment2ReactionLeft, Res::Moment2ReactionRight});
    scale(m_Input.dResultFactor3, {Res::WheelLoadSum});
    // The wheel forces took their load factors in FactoredLoad; the weight gets its factor here.
    // Its deflection stays unfactored, like the loads behind the wheel deflection. A second call
    // would scale everything again.
    scale(m_Input.dLoadFactor1, {Res::WeightShearLeft, Res::WeightShearRight, Res::WeightMoment,
                                 Res::WeightQuarterShear1, Res::WeightQuarterShear2});
}
