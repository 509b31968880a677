/*
 * Builds a FibreSection from one calculation input. The questions about concrete, steel, bars and
 * tendons answer from the stored laws or from code formulas, the curve builders combine these
 * answers, and Resolve gives each unit the place of its curve. The two tasks at the end evaluate a
 * single strain plane, on a section resolved beforehand if the input has one. Several formulas
 * contain constants that aren't free of units, so strengths must come in the unit these are
 * written for.
 */
#include "keldra/mphi/fixed_laws.h"

#include <map>

#include "platform/sorvath_math.h"

namespace mphi {

using Matl = DGN_CALC_MPHI_MATL;
using Tendon = DGN_CALC_MPHI_TNDN_UNIT;

// --- Concrete ------------------------------------------------------------------------------------

// The radius, in the direction of bending, of the ellipse with half the two ratios as its half axes.
double FixedLaws::TieRatio() const
{
    // With rho1 = 0.02 and rho2 = 0.01 the result is 0.01 at 0 degrees, 0.005 at 90 and about
    // 0.0063 at 45. If a ratio is zero, the angle plays no part, and two zeros give 0.
    const double rho1 = m_in.Confinement->Rho1, rho2 = m_in.Confinement->Rho2;
    if (!IsNonZeroTol(rho1, kTol) || !IsNonZeroTol(rho2, kTol))  // no ellipse: at most the one half axis
        return IsNonZeroTol(rho1, kTol) ? rho1 / 2.0 : IsNonZeroTol(rho2, kTol) ? rho2 / 2.0 : 0.0;
    const double theta = m_in.Angle * CDgnMathFunc::Get_trrad();
    return 1.0 / std::hypot(std::sin(theta) / (rho2 / 2.0), std::cos(theta) / (rho1 / 2.0));
}

// Stress lost per unit of strain beyond the peak. With Fc = 30, a tie ratio of 0.01 and Fyh = 300
// it is 11.2 * 900 / 3 = 3360. Code curves other than the confined one have no such branch and get
// 0.
double FixedLaws::DescentSlope() const
{
    if (ByCode() && m_matl.CodeCurveType != Matl::ConfinedCurve) return 0.0;
    return 11.2 * Divide(m_in.Fc * m_in.Fc, TieRatio() * m_in.Confinement->Fyh);
}

// Ec * ecc / (Ec * ecc - fcc): 25000, 0.004 and 36 give 100 / 64 = 1.5625. When the line from the
// origin to the peak is as steep as Ec or steeper there is no such exponent, and the result is 0.
double FixedLaws::AscentExponent() const
{
    if (!ByCode()) return 0.0;
    const double elastic = m_in.Ec * CodePeakStrain(), excess = elastic - CodePeakStress();
    return excess < kTol ? 0.0 : elastic / excess;
}

double FixedLaws::CodePeakStress() const
{
    const double fc = m_in.Fc;
    switch (m_matl.CodeCurveType) {
        // The factor is held at 0.85 up to Fc = 50 and falls after that: Fc = 40 gives 0.85 * 40 /
        // 1.3 = 26.2, Fc = 60 gives 0.82 * 60 / 1.3 = 37.8.
        case Matl::DesignCurve: return std::clamp(1.0 - 0.003 * fc, 0.0, 0.85) * fc / 1.3;
        case Matl::ConfinedCurve:
            // With Fc = 30, Alpha = 1, a tie ratio of 0.01 and Fyh = 300 this is 30 + 3.8 * 3 =
            // 41.4.
            return fc + 3.8 * m_in.Confinement->Alpha * TieRatio() * m_in.Confinement->Fyh;
        case Matl::FullStrengthCurve: return fc;
        case Matl::ReducedCurve: return 0.85 * fc;
        default: return 0.0;
    }
}

double FixedLaws::CodePeakStrain() const
{
    switch (m_matl.CodeCurveType) {
        case Matl::ConfinedCurve:
            // The same values with Beta = 1 give 0.002 + 0.033 * 3 / 30 = 0.0053.
            return 0.002 +
                   0.033 * m_in.Confinement->Beta * Divide(TieRatio() * m_in.Confinement->Fyh, m_in.Fc);
        case Matl::DesignCurve:
        case Matl::FullStrengthCurve:
        case Matl::ReducedCurve: return 0.002;
        default: return 0.0;
    }
}

double FixedLaws::CodeUltimateStrain() const
{
    switch (m_matl.CodeCurveType) {
        // Stays at 0.0035 up to Fc = 50 and at 0.0025 from Fc = 80; in between, 65 gives 0.003.
        case Matl::DesignCurve: return std::clamp((155.0 - m_in.Fc) / 30000.0, 0.0025, 0.0035);
        case Matl::ConfinedCurve:
            // The confined curve ends where the descent has taken a fifth off the peak stress, or
            // at the peak itself if EndsAtPeak is set. A peak of 41.4 at 0.0053 with a slope of
            // 3360 ends at 0.0053 + 8.28 / 3360 = 0.0078.
            return CodePeakStrain() +
                   (m_in.Confinement->EndsAtPeak ? 0.0 : 0.2 * Divide(CodePeakStress(), DescentSlope()));
        case Matl::FullStrengthCurve:
        case Matl::ReducedCurve: return 0.0035;
        default: return 0.0;
    }
}

double FixedLaws::CodeStrainAt85() const
{
    // Relies on the design curve having the lowest number and the reduced curve the highest among
    // the known types.
    if (m_matl.CodeCurveType < Matl::DesignCurve || m_matl.CodeCurveType > Matl::ReducedCurve) return 0.0;
    const double ecc = ConcretePeakStrain(), ecu = ConcreteUltimateStrain();
    // The straight descent loses 20% of the peak stress between ecc and ecu, so 15% is lost, and
    // 85% left, after three quarters of the way.
    return m_matl.CodeCurveType == Matl::ConfinedCurve ? ecc + (ecu - ecc) * 3.0 / 4.0 : ecu;
}

// A magnitude: Fc = 27 gives 0.23 * 9 = 2.07.
double FixedLaws::CodeTensileStrength() const
{
    return 0.23 * std::pow(m_in.Fc, 2.0 / 3.0);
}

double FixedLaws::LawPeakStrain() const
{
    const Law& core = m_matl.Law[Matl::CoreLaw];
    return IsMander(core) ? ManderPeakStrain(core) : PeakStrain(LawAt(Matl::ConcreteLaw));
}

// A strain of zero in a Mander law means that it isn't given. The peak strain then stands in for
// unconfined concrete and 0.7 of it for confined: ecc = 0.005 gives 0.0035. Other laws answer with
// their peak strain.
double FixedLaws::LawYieldStrain() const
{
    const Law& core = m_matl.Law[Matl::CoreLaw];
    if (!IsMander(core)) return PeakStrain(LawAt(Matl::ConcreteLaw));
    const DGN_CALC_FIMP_CON_MANDER& mander = core.Prop.Mander;
    if (mander.kind == mander.Unconfined) return IsZeroTol(mander.ecoy, kTol) ? mander.eco : mander.ecoy;
    return IsZeroTol(mander.ecy, kTol) ? 0.7 * mander.ecc : mander.ecy;
}

double FixedLaws::LawStrainAt85() const
{
    // Left unset on purpose, as it is read only after StrainAt85 has returned true; otherwise the
    // ultimate strain answers.
    double e85;
    const int place = IsMander(m_matl.Law[Matl::CoreLaw]) ? Matl::CoreLaw : Matl::ConcreteLaw;
    return StrainAt85(LawAt(place), e85) ? e85 : ConcreteUltimateStrain();
}

double FixedLaws::ConcretePeakStress() const
{
    return ByLaws() ? PeakStress(LawAt(Matl::ConcreteLaw)) : ByCode() ? CodePeakStress() : 0.0;
}

double FixedLaws::ConcretePeakStrain() const
{
    return ByLaws() ? LawPeakStrain() : ByCode() ? CodePeakStrain() : 0.0;
}

double FixedLaws::ConcreteYieldStrain() const
{
    return ByLaws() ? LawYieldStrain() : ByCode() ? CodePeakStrain() : 0.0;
}

double FixedLaws::ConcreteStrainAt85() const
{
    return ByLaws() ? LawStrainAt85() : ByCode() ? CodeStrainAt85() : 0.0;
}

// A steel section answers with that of its steel.
double FixedLaws::ConcreteUltimateStrain() const
{
    if (!ByLaws()) return ByCode() ? CodeUltimateStrain() : 0.0;
    const int place = m_matl.MatlKind == Matl::SteelSection ? Matl::SteelLaw : Matl::ConcreteLaw;
    return CappedUltimateStrain(LawAt(place), true, *m_in.UltOption);
}

// By code a magnitude, strength over modulus. Resolve doesn't ask for it: the slices get
// CrackStrain of the input.
double FixedLaws::ConcreteCrackingStrain() const
{
    return ByCode() ? Divide(CodeTensileStrength(), m_in.Ec) : CrackingStrain(LawAt(Matl::ConcreteLaw));
}

StressCurve FixedLaws::ConcreteCodeCurve() const
{
    // Concrete within steel lasts as long as the steel does.
    const bool composite = m_matl.MatlKind == Matl::CompositeSection;
    const double fcc = ConcretePeakStress(), ecc = ConcretePeakStrain();
    const double ecu = composite ? SteelAllowableStrain(true) : ConcreteUltimateStrain();
    switch (m_matl.CodeCurveType) {
        case Matl::DesignCurve: return CodeParabolaCurve{fcc, ecc, ecu, 0.0};
        case Matl::ConfinedCurve:
            return CodeConfinedCurve{m_in.Ec, fcc, ecc, ecu, AscentExponent(), DescentSlope()};
        case Matl::FullStrengthCurve:
        case Matl::ReducedCurve: return CodeParabolaCurve{fcc, ecc, ecu, composite ? fcc : 0.0};
        default: return NoStress();
    }
}

// --- Steel, bars, tendons ------------------------------------------------------------------------

double FixedLaws::SteelYieldStrain(bool comp) const
{
    return ByLaws()   ? YieldStrain(LawAt(Matl::SteelLaw), comp)
           : ByCode() ? Divide(m_in.FyStl, m_in.EsStl)
                      : 0.0;
}

double FixedLaws::SteelAllowableStrain(bool comp) const
{
    const CString& shape = *m_in.ShapeName;
    double ductility = 0.0;
    if (m_matl.MatlKind == Matl::CompositeSection) {
        ductility = CompositeDuctility(shape);
    } else if (m_matl.MatlKind == Matl::SteelSection) {
        const double theta = m_in.Angle * CDgnMathFunc::Get_trrad();
        double slenderness = 0.0;
        if (IsNamed(shape, L"B", L"BSTF"))
            slenderness = 25.0 * (m_in.WidthThick1 * std::fabs(std::cos(theta)) +
                                  m_in.WidthThick2 * std::fabs(std::sin(theta)));
        if (IsNamed(shape, L"P", L"PSTF")) slenderness = 140.0 * m_in.WidthThick1;
        ductility = IsZeroTol(slenderness, kTol) ? 7.0 : 20.0 - slenderness;
    }
    return AllowableSteelStrain(SteelYieldStrain(comp), ductility, ByLaws() ? LawAt(Matl::SteelLaw) : NoLaw(),
                                comp);
}

double FixedLaws::BarYieldStrain(bool comp) const
{
    return ByCode() ? Divide(m_in.FyRbar, m_in.EsRbar) : YieldStrain(LawAt(Matl::RebarLaw), comp);
}

double FixedLaws::TendonYieldStrain(bool comp) const
{
    return IsZeroTol(m_in.EpyTndn, kTol) ? BarYieldStrain(comp) : m_in.EpyTndn;
}

Resultants FixedLaws::TendonPrestress() const
{
    return PrestressOf(*m_in.TndnUnits, Divide(m_in.Load2Axial, m_in.TndnAreaSum), m_in.CentCurr);
}

double FixedLaws::TendonPrestrain(int kind, double z, const Resultants& ofAll, double& prestress) const
{
    if (IsZeroTol(prestress, kTol)) prestress = Divide(m_in.Load2Axial, m_in.TndnAreaSum);
    const double stretch = Divide(prestress, Divide(m_in.TndnEASum, m_in.TndnAreaSum));
    if (kind == Tendon::Unbonded) return stretch;

    // By code the two principal directions have inertias of their own; any other angle uses the
    // current one.
    double inertia = m_in.IyyCurr;
    if (ByCode() && IsDeg00(m_in.Angle)) inertia = m_in.Inertia0;
    if (ByCode() && IsDeg90(m_in.Angle)) inertia = m_in.Inertia90;
    return stretch + ConcreteStrain(ofAll, z - m_in.CentCurr, m_in.SectArea * m_in.Ec, inertia * m_in.Ec);
}

// Hardens with a hundredth of its modulus up to the allowable strain.
CodeSteelCurve FixedLaws::SteelCodeCurve() const
{
    // With EsStl = 200000, FyStl = 300, ey = 0.0015 and ea = 0.0105 the last stress is 300 + 2000
    // * 0.009 = 318. The lower bound of 0 keeps it from falling under the yield strength.
    const double ey = SteelYieldStrain(true), ea = SteelAllowableStrain(true);
    return {m_in.EsStl, m_in.FyStl, m_in.FyStl + m_in.EsStl / 100.0 * std::max(ea - ey, 0.0), ey, ea};
}

CodeRebarCurve FixedLaws::BarCodeCurve() const
{
    return {m_in.EsRbar, m_in.FyRbar, m_in.DeductConc ? m_in.Ec : 0.0, m_in.DeductConc ? m_in.Fc : 0.0};
}

StressCurve FixedLaws::TendonCurve(int kind, double fpu, double prestress, double E, double extraStress) const
{
    // The stress doesn't depend on the strain: a prestress of -1000 and an extra 100 give -1100 at
    // any plane.
    if (kind == Tendon::Unbonded) return ConstantStress{prestress - extraStress};
    if (kind != Tendon::FullStress && kind != Tendon::ReducedStress) return NoStress();
    return CodeTendonCurve{E, fpu, TendonYieldStrain(false), IsPrestressingBar(fpu),
                           kind == Tendon::ReducedStress ? 0.7 : 1.0};
}

// --- The section ---------------------------------------------------------------------------------

FibreSection FixedLaws::Resolve() const
{
    // Curves made from laws need those laws to outlive them, so the laws must live as long as the
    // returned section.
    FibreSection section(
        {m_in.Dmax, m_in.DistTop, m_in.DistBot, m_in.ConcTop, m_in.ConcBot, m_in.SteelTop, m_in.SteelBot},
        FibreSection::Report::Plain);

    const int steel = section.AddLaw(ByLaws() ? CurveOf(LawAt(Matl::SteelLaw)) : SteelCodeCurve());
    for (const DGN_CALC_MPHI_PART_UNIT& unit : *m_in.SteelUnits)
        section.Add(Family::Steel, Fibre::Of(unit, steel));

    const int concrete = section.AddLaw(ByLaws() ? CurveOf(LawAt(Matl::ConcreteLaw)) : ConcreteCodeCurve());
    // By code core and main concrete share one curve, and so one place, which lets their slices
    // share runs.
    const int core = ByLaws() ? section.AddLaw(CurveOf(LawAt(Matl::CoreLaw))) : concrete;
    for (const DGN_CALC_MPHI_PART_UNIT& unit : *m_in.ConcUnits) {
        Fibre slice = Fibre::Of(unit, unit.Kind == MPhiRegion::Main ? concrete : core);
        slice.core = unit.Kind == MPhiRegion::Core && IsMander(m_matl.Law[Matl::CoreLaw]);
        slice.cracking = m_in.CrackStrain;
        section.Add(Family::Concrete, slice);
    }

    std::map<double, int> barLaws;  // by yield strength
    for (const DGN_CALC_MPHI_RBAR_UNIT& unit : *m_in.RbarUnits) {
        // Bars without a strength above 0 share the key 0. This also catches a strength that is no
        // number, which would upset the order of the map. Strengths of 400, 400, 0 and -1 make two
        // curves.
        const auto [law, isNew] = barLaws.try_emplace(unit.Fy > 0.0 ? unit.Fy : 0.0);
        if (isNew)
            law->second =
                section.AddLaw(ByLaws() ? BarCurveOf(LawAt(Matl::RebarLaw), unit.Fy) : BarCodeCurve());
        Fibre bar = Fibre::Of(unit, law->second);
        // Only with laws; by code BarCodeCurve has already put the concrete's modulus and strength
        // into the bar's curve.
        if (m_in.DeductConc && ByLaws()) bar.displaced = concrete;
        section.Add(Family::Bar, bar);
    }

    // Needed before the loop, since the prestrain of one bonded tendon depends on the prestress of
    // all of them.
    const Resultants ofAll = TendonPrestress();
    for (const Tendon& unit : *m_in.TndnUnits) {
        double prestress = -std::fabs(unit.Prop[Tendon::Prestress]);
        // Must come before TendonCurve, because it may replace a zero prestress by the mean.
        const double prestrain = TendonPrestrain(unit.Type, unit.Cent_z, ofAll, prestress);
        Fibre tendon = Fibre::Of(
            unit, section.AddLaw(TendonCurve(unit.Type, unit.Prop[Tendon::Strength], prestress,
                                             unit.Prop[Tendon::Modulus], unit.Prop[Tendon::ExtraStress])));
        tendon.bonded = unit.Type != Tendon::Unbonded;
        tendon.prestrain = prestrain;
        section.Add(Family::Tendon, tendon);
    }
    return section;
}

}  // namespace mphi

// Returns false without writing anything if an output pointer is null. On any other failure
// `valid` is false, and force and moment are those of a reset state.
bool Thread_Get_PmcvUnit_P_Phi(const DGN_CALC_MPHI_IN& in, bool* valid, double* force, double* moment,
                               DGN_CALC_MPHI_UNIT_RESULT* state)
{
    if (!valid || !force || !moment || !state) return false;
    const auto evaluate = [&](const mphi::FibreSection& section) {
        return section.Evaluate(in.StrainTop, in.StrainBot, mphi::FibreSection::Report::AxisFromEdges,
                                *state);
    };
    // FixedLaws reads through these pointers, so all must be set when the section is built here. A
    // resolved section is evaluated without them.
    const bool complete = in.UltOption && in.Matl && in.ShapeName && in.Confinement && in.ConcUnits &&
                          in.SteelUnits && in.RbarUnits && in.TndnUnits;
    state->Initialize();
    *valid = in.Resolved ? evaluate(*in.Resolved) : complete && evaluate(mphi::FixedLaws(in).Resolve());
    *force = state->P;
    *moment = state->M;
    return *valid;
}

// Only `out` itself is checked here; null pointers inside it are caught by the function it calls.
bool CalcPmcvUnitTask(const DGN_CALC_MPHI_IN& in, DGN_CALC_MPHI_D* out)
{
    return out && Thread_Get_PmcvUnit_P_Phi(in, out->Valid, out->Force, out->Moment, out->UnitResult);
}
