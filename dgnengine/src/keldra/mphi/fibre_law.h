// What the calculators ask of a fibre law, whatever its model. Strains come as magnitudes, `comp` chooses the
// side in compression; a law of another type than the question is about answers 0.
#pragma once

#include <concepts>

#include "keldra/mphi/stress_curves.h"
#include "keldra/mphi_records.h"

namespace mphi {

using Law = DGN_CALC_FIMP_D;

template <std::floating_point... V>
bool AllFinite(V... values)
{
    return (std::isfinite(values) && ...);
}

template <size_t N>
bool AllFinite(const double (&values)[N])
{
    return std::ranges::all_of(values, [](double value) { return std::isfinite(value); });
}

template <class... NAMES>
bool IsNamed(const CString& shape, NAMES... names)
{
    return ((shape.str() == names) || ...);
}

// A law that is not set, and what a map has for an id that it doesn't hold.
const Law& NoLaw();
const Law& LawOf(const DGN_CALC_MPHI_MATL::LawMap& laws, uint32_t id);
// Every parameter that is read.
bool IsFinite(const Law& law);

// The law must outlive its curve.
StressCurve CurveOf(const Law& law);
// With fy, if it is above 0, as the yield strength.
StressCurve BarCurveOf(const Law& law, double fy);

double ConcreteModulus(const Law& law);
double PeakStress(const Law& law);
double PeakStrain(const Law& law);
bool StrainAt85(const Law& law, double& e85);
double CrackingStrain(const Law& law);
// These two go by the model number alone.
inline bool IsMander(const Law& law)
{
    return law.Model == FimpConcrete::Mander;
}
double ManderPeakStrain(const Law& law);

double SteelModulus(const Law& law, bool comp);
double YieldStrain(const Law& law, bool comp);
// These two go by the model number alone. The second returns the former strength; a tensile strength of 1.15
// times the yield strength follows. Laws with two yield strengths stay as they are and return 0.
double YieldStrength(const Law& law);
double ReplaceYieldStrength(Law& law, double fy);

double UltimateStrain(const Law& law, bool comp);
// With the caps of the options; tendons and concrete in tension have none.
double CappedUltimateStrain(const Law& law, bool comp, const DGN_CALC_MPHI_ULTIMATE_OPTION& option);
double CapSteelStrain(double eu, bool comp, const DGN_CALC_MPHI_ULTIMATE_OPTION& option);
template <class STRAIN>
double CapConcreteStrain(double ecu, const DGN_CALC_MPHI_ULTIMATE_OPTION& option, STRAIN strainAt85)
{
    if (!option.UseOption) return ecu;
    if (option.UseConcLimit && option.ConcLimitType == option.GivenLimit)
        ecu = std::min(ecu, option.ConcLimit);
    return option.UsePeak85 ? std::min(ecu, strainAt85()) : ecu;
}

// Allowable over yield strain of the steel of a composite shape.
double CompositeDuctility(const CString& shape);
// A multiple, at least 1, of the yield strain, as far as the law reaches; without a law all of it.
double AllowableSteelStrain(double ey, double ductility, const Law& law, bool comp);

}  // namespace mphi
