// The materials of CKeldra_MPhiDesign: one fibre law per family, or the code curves. They are read from a
// step record, so that the calculator and its pool tasks have the same rules. Strains come as magnitudes.
#pragma once

#include "keldra/mphi/fibre_law.h"
#include "keldra/mphi/fibre_section.h"
#include "keldra/mphi_step_records.h"

namespace mphi {

// Within the tolerance of 0 or 180 degrees; of 90 degrees; each with either sign.
inline bool IsDeg00(double angle)
{
    return IsZeroTol(angle, kTol) || IsZeroTol(std::fabs(angle) - 180.0, kTol);
}
inline bool IsDeg90(double angle)
{
    return IsZeroTol(std::fabs(angle) - 90.0, kTol);
}

// The tensile strengths of prestressing bars, MPa.
inline bool IsPrestressingBar(double fpu)
{
    return IsEqualTol(fpu, 1030.0, kTol) || IsEqualTol(fpu, 1180.0, kTol);
}

// These materials know no tendon laws.
inline const Law& WithoutTendons(const Law& law)
{
    return law.Type == FimpType::Tendon ? NoLaw() : law;
}

// Every address of the record but Resolved must be set.
class FixedLaws
{
public:
    explicit FixedLaws(const DGN_CALC_MPHI_IN& in) : m_in(in), m_matl(*in.Matl) {}

    const Law& LawAt(int place) const { return WithoutTendons(m_matl.Law[place]); }

    // Concrete by the code curve.
    double TieRatio() const;
    double DescentSlope() const;
    double AscentExponent() const;
    double CodePeakStress() const;
    double CodePeakStrain() const;
    double CodeUltimateStrain() const;
    double CodeStrainAt85() const;
    double CodeTensileStrength() const;
    // Concrete by the fibre laws; the core's law governs if it is Mander's.
    double LawPeakStrain() const;
    double LawYieldStrain() const;
    double LawStrainAt85() const;
    // Concrete by whichever the material option names, 0 if it names neither.
    double ConcretePeakStress() const;
    double ConcretePeakStrain() const;
    double ConcreteYieldStrain() const;
    double ConcreteStrainAt85() const;
    double ConcreteUltimateStrain() const;
    double ConcreteCrackingStrain() const;

    double SteelYieldStrain(bool comp) const;
    double SteelAllowableStrain(bool comp) const;
    double BarYieldStrain(bool comp) const;
    double TendonYieldStrain(bool comp) const;
    // Of all tendons, about the centroid of the concrete.
    Resultants TendonPrestress() const;
    // What a tendon at z adds to the section's strain, given the prestress of all. Its own is negative; 0
    // becomes the mean one.
    double TendonPrestrain(int kind, double z, const Resultants& ofAll, double& prestress) const;

    StressCurve ConcreteCodeCurve() const;
    CodeSteelCurve SteelCodeCurve() const;
    CodeRebarCurve BarCodeCurve() const;
    StressCurve TendonCurve(int kind, double fpu, double prestress, double E, double extraStress) const;

    FibreSection Resolve() const;

private:
    bool ByLaws() const { return m_matl.MatlOption == m_matl.FibreLaws; }
    bool ByCode() const { return m_matl.MatlOption == m_matl.CodeCurves; }

    const DGN_CALC_MPHI_IN m_in;
    const DGN_CALC_MPHI_MATL& m_matl;
};

}  // namespace mphi
