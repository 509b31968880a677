// What a pool task of CKeldra_MPhiDesign reads and writes: one trial strain plane, in N and mm.
#pragma once

#include "keldra/mphi_records.h"

namespace mphi {
class FibreSection;
}

// What the confined code curve needs beyond the strengths.
struct DGN_CALC_MPHI_CONFINEMENT
{
    double Rho1 = 0.0, Rho2 = 0.0;   // volumetric ratios of the ties along the two axes
    double Alpha = 0.0, Beta = 0.0;  // factors on the gains of strength and of strain
    double Fyh = 0.0;
    bool EndsAtPeak = false;

    DGN_CALC_MPHI_CONFINEMENT& Initialize() { return *this = {}; }
};

// Values of the calculator, under its names for them. The record owns nothing; what it points to must not
// change while a task runs.
struct DGN_CALC_MPHI_IN
{
    const DGN_CALC_MPHI_ULTIMATE_OPTION* UltOption = nullptr;
    double LoadAxialSum = 0.0, Load2Axial = 0.0;
    double Angle = 0.0;
    double StrainTop = 0.0, StrainBot = 0.0;  // the plane
    bool DeductConc = false;
    const DGN_CALC_MPHI_MATL* Matl = nullptr;
    double Fc = 0.0, Ec = 0.0, FyStl = 0.0, EsStl = 0.0, FyRbar = 0.0, EsRbar = 0.0;
    double EpyTndn = 0.0;
    const CString* ShapeName = nullptr;
    double Dmax = 0.0;
    double DistBot = 0.0, DistTop = 0.0, ConcTop = 0.0, ConcBot = 0.0, SteelTop = 0.0, SteelBot = 0.0;
    double WidthThick1 = 0.0, WidthThick2 = 0.0;
    double SectArea = 0.0, TndnAreaSum = 0.0;
    double Inertia0 = 0.0, Inertia90 = 0.0, IyyCurr = 0.0;
    double TndnEASum = 0.0;
    double CrackStrain = 0.0;  // negative
    const CArray<DGN_CALC_MPHI_PART_UNIT>* ConcUnits = nullptr;
    const CArray<DGN_CALC_MPHI_PART_UNIT>* SteelUnits = nullptr;
    const CArray<DGN_CALC_MPHI_RBAR_UNIT>* RbarUnits = nullptr;
    const CArray<DGN_CALC_MPHI_TNDN_UNIT>* TndnUnits = nullptr;
    const DGN_CALC_MPHI_CONFINEMENT* Confinement = nullptr;
    double CentCurr = 0.0;
    // All of the above with its laws looked up. Null: the task looks them up itself.
    const mphi::FibreSection* Resolved = nullptr;

    DGN_CALC_MPHI_IN& Initialize() { return *this = {}; }
};

// Where a task writes; no two tasks share a place.
struct DGN_CALC_MPHI_D
{
    const DGN_CALC_MPHI_IN* In = nullptr;  // not read by the task
    bool* Valid = nullptr;
    double* Force = nullptr;
    double* Moment = nullptr;
    DGN_CALC_MPHI_UNIT_RESULT* UnitResult = nullptr;

    DGN_CALC_MPHI_D& Initialize() { return *this = {}; }
};

// The state of the record's plane, as the calculator evaluates it, but with the neutral axis from the two
// edge strains. False, with zeros, for a section without depth or a missing address.
KELDRA_API bool Thread_Get_PmcvUnit_P_Phi(const DGN_CALC_MPHI_IN& in, bool* valid, double* force,
                                          double* moment, DGN_CALC_MPHI_UNIT_RESULT* state);
KELDRA_API bool CalcPmcvUnitTask(const DGN_CALC_MPHI_IN& in, DGN_CALC_MPHI_D* out);
