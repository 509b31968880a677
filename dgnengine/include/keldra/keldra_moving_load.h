// Governing forces of a simply supported steel beam under a train of wheels that crosses it from left to
// right.
// Limits: docs/limits.md, "Moving loads and simple beams".
//
// One call, CalcMovingLoad. Units are the caller's, with the length unit of the design code, which has no
// other effect. Loads and deflections are positive downward, moments sagging. The load and result factors
// start at 0 and must be set. The train moves in 1000 steps, so a shear may be missed by what it changes in
// one; the deflection is taken where the foremost wheel alone would cause its largest. The moment of the self
// weight is that where the train's resultant stands, or at midspan while a wheel is off the span.
#pragma once

#include "keldra/dgnstl_records.h"
#include "keldra/keldra_export.h"

struct DGN_MOVING_WHEEL
{
    // Behind the wheel before it. That of the leading one moves no wheel, but lengthens the run and counts in
    // WheelLoadSum: leave it 0.
    double dSpace = 0.0;
    double dLoad1 = 0.0, dLoad2 = 0.0;

    DGN_MOVING_WHEEL& Init() { return *this = DGN_MOVING_WHEEL(); }
};

struct DGN_MOVING_LOAD
{
    bool bSelfWeight = false;
    CArray<DGN_MOVING_WHEEL> arWheel;  // the leading wheel first

    DGN_MOVING_LOAD& Init() { return *this = DGN_MOVING_LOAD(); }
};

struct DGN_MOVING_INP
{
    int32_t nDgnCode = 0;  // gives the length unit of a database section
    CString strDatabase;
    double dSpan = 0.0;
    double dE = 0.0;
    double dWeight = 0.0;       // per volume
    double dLoadFactor1 = 0.0;  // on dLoad1 and on the beam's weight
    double dLoadFactor2 = 0.0;  // on dLoad2
    DGNSTL_SECTION Section;
    DGN_MOVING_LOAD Load;
    double dResultFactor1 = 0.0, dResultFactor2 = 0.0, dResultFactor3 = 0.0;  // see DGN_MOVING_RES

    DGN_MOVING_INP& Init() { return *this = DGN_MOVING_INP(); }
};

struct DGN_MOVING_CALC_WHEEL
{
    double x = 0.0;  // from the left support
    double dLoad1 = 0.0, dLoad2 = 0.0;

    DGN_MOVING_CALC_WHEEL& Init() { return *this = DGN_MOVING_CALC_WHEEL(); }
};

// The forces of one step of the train.
struct DGN_MOVING_CALC_FORCE
{
    double dPosition = 0.0;  // of the leading wheel
    double dMoment = 0.0;
    double dShearLeft = 0.0, dShearRight = 0.0;
    double dReactionLeft = 0.0, dReactionRight = 0.0;
    double dDeflection = 0.0;
    double dQuarterShear1 = 0.0, dQuarterShear2 = 0.0;

    DGN_MOVING_CALC_FORCE& Init() { return *this = DGN_MOVING_CALC_FORCE(); }
};

struct DGN_MOVING_RES
{
    // A "step" is the position of the leading wheel.
    enum : int
    {
        // Of the wheels, times result factor 1 (but for the step):
        Shear,  // at an end; negative at the right one
        Reaction,
        Moment,
        MomentStep,
        MomentReactionLeft,
        MomentReactionRight,
        QuarterShear1,  // sum of P b / L left of L / 4 and -P a / L right of it
        QuarterShear2,  // the other way round

        // The moment and its reactions again, times result factor 2:
        Moment2,
        Moment2ReactionLeft,
        Moment2ReactionRight,
        WheelLoadSum,  // of the wheels that fit on the span, times result factor 3
        Deflection,    // without load factors, times result factor 1
        DeflectionStep,
        Unused,

        // With bSelfWeight; the forces times load factor 1:
        LoadCentre,     // resultant of the train from the leading wheel, not above 0
        WeightSection,  // where it stands at MomentStep; midspan when a wheel is off the span then
        WeightShearLeft,
        WeightShearRight,  // positive too
        WeightMoment,      // at that section
        WeightQuarterShear1,
        WeightQuarterShear2,
        WeightDeflection,  // at that section
        WeightDeflectionSection,
        Count
    };

    double dValue[Count] = {};

    DGN_MOVING_RES& Init() { return *this = DGN_MOVING_RES(); }
};

class KELDRA_API CKeldraMovingLoad
{
public:
    virtual ~CKeldraMovingLoad();

    // False, with a reset result, for a section without properties, a negative span or spacing, more than
    // 1000 wheels or a value that is no number. Without stiffness the deflections are 0.
    bool CalcMovingLoad(const DGN_MOVING_INP& input, DGN_MOVING_RES* result);

private:
    using Wheels = CArray<DGN_MOVING_CALC_WHEEL>;

    bool SetData(const DGN_MOVING_INP& input);
    double GetWheelSpace() const;
    double GetStepSize() const;
    void SetWheelData(double lead, Wheels& wheels) const;
    bool IsOnSpan(const DGN_MOVING_CALC_WHEEL& wheel) const;
    double FactoredLoad(double load1, double load2) const;
    DGN_MOVING_CALC_FORCE CalcSimpleBeam(const Wheels& onSpan, double x) const;
    double CalcDelta(double P, double a, double b, double x) const;
    static void SaveMaxForce(DGN_MOVING_CALC_FORCE& largest, const DGN_MOVING_CALC_FORCE& force);
    static double AbsMax(double a, double b);
    static void GetMaxData(const DGN_MOVING_CALC_FORCE& step, DGN_MOVING_RES& result);
    double CalcWheelLoadSum() const;
    void CalcLoadBySelfWeight(DGN_MOVING_RES& result) const;
    double CalcLoadCenter() const;
    double CalcShearBySelfWeight() const;
    double CalcMomentBySelfWeightAtLoadCenter(double x) const;
    double CalcDeltaBySelfWeightAtLoadCenter(double x) const;
    void ApplyFactor(DGN_MOVING_RES& result) const;

    DGN_MOVING_INP m_Input;
    double m_dWeightPerLength = 0.0;
    double m_dEI = 0.0;
};
