// The materials of CKeldra_MPhiDesign as its members give them; the rules stand in fixed_laws.cpp.
#include "keldra/keldra_mphi_design.h"
#include "keldra/mphi/fixed_laws.h"

using namespace mphi;

// --- Fibre laws ----------------------------------------------------------------------------------

double CKeldra_MPhiDesign::Cal_SigFIMP(const Law& law, double e) const
{
    // The law goes through WithoutTendons first, as it does for the yield and ultimate strains
    // below. The concrete readings in between take the law as given.
    return StressAt(CurveOf(WithoutTendons(law)), e);
}
double CKeldra_MPhiDesign::Cal_EcFIMP(const Law& law) const
{
    return ConcreteModulus(law);
}
double CKeldra_MPhiDesign::Cal_SigccFIMP(const Law& law) const
{
    return PeakStress(law);
}
double CKeldra_MPhiDesign::Cal_eccFIMP(const Law& law) const
{
    return PeakStrain(law);
}
double CKeldra_MPhiDesign::Cal_ectFIMP(const Law& law) const
{
    return CrackingStrain(law);
}
bool CKeldra_MPhiDesign::Cal_ecPeak85FIMP(const Law& law, double& e85) const
{
    return StrainAt85(law, e85);
}
double CKeldra_MPhiDesign::Cal_eyFIMP(const Law& law, bool comp) const
{
    return YieldStrain(WithoutTendons(law), comp);
}
double CKeldra_MPhiDesign::Cal_euFIMP(const Law& law, bool comp, bool applyOptions) const
{
    // Without options a default-constructed set replaces UltOption, so both cases run through the
    // same function and differ only in the caps.
    return CappedUltimateStrain(WithoutTendons(law), comp,
                                applyOptions ? UltOption : DGN_CALC_MPHI_ULTIMATE_OPTION());
}

double CKeldra_MPhiDesign::Set_Rebar_Nonlinear_YieldStr(double fy)
{
    // Fibres resolved earlier were built with the old yield strength, so they are dropped before
    // the law changes. Otherwise the next stress would still follow the old curve.
    ForgetFibres();
    return ReplaceYieldStrength(Matl.Law[Matl.RebarLaw], fy);
}

// --- Concrete ------------------------------------------------------------------------------------

double CKeldra_MPhiDesign::Get_Fbt() const
{
    // Laws is called without an angle where the result does not depend on the direction of
    // bending, as for the bars and tendons below.
    return Laws().CodeTensileStrength();
}
double CKeldra_MPhiDesign::Cal_SigcCode(double angle, double e) const
{
    // The angle selects the rules first and the strain is then put to the curve they give. The
    // peak, yield and ultimate strains below come from the same rules at the same angle, so they
    // match this curve only if the caller keeps the angle the same.
    return StressAt(Laws(angle).ConcreteCodeCurve(), e);
}
double CKeldra_MPhiDesign::Cal_Sigcc(double angle) const
{
    return Laws(angle).ConcretePeakStress();
}
double CKeldra_MPhiDesign::Cal_ecc(double angle) const
{
    return Laws(angle).ConcretePeakStrain();
}
double CKeldra_MPhiDesign::Cal_ecy(double angle) const
{
    return Laws(angle).ConcreteYieldStrain();
}
double CKeldra_MPhiDesign::Cal_eccPeak85(double angle) const
{
    return Laws(angle).ConcreteStrainAt85();
}
double CKeldra_MPhiDesign::Cal_ecu(double angle) const
{
    return Laws(angle).ConcreteUltimateStrain();
}
// This and the next three ask for the Code values directly, whereas the plain methods above ask
// for the Concrete ones.
double CKeldra_MPhiDesign::Cal_Sigcc_ByMphiJPCode(double angle) const
{
    return Laws(angle).CodePeakStress();
}
double CKeldra_MPhiDesign::Cal_ecc_ByMphiJPCode(double angle) const
{
    return Laws(angle).CodePeakStrain();
}
double CKeldra_MPhiDesign::Cal_eccPeak85_ByMphiJPCode(double angle) const
{
    return Laws(angle).CodeStrainAt85();
}
double CKeldra_MPhiDesign::Cal_ecu_ByMphiJPCode(double angle) const
{
    return Laws(angle).CodeUltimateStrain();
}
// This group asks for the Law values of the same rules, which gives three separate readings of the
// concrete strains.
double CKeldra_MPhiDesign::Cal_ecc_ByInelasticMatlModel(double angle) const
{
    return Laws(angle).LawPeakStrain();
}
double CKeldra_MPhiDesign::Cal_ecy_ByInelasticMatlModel(double angle) const
{
    return Laws(angle).LawYieldStrain();
}
double CKeldra_MPhiDesign::Cal_eccPeak85_ByInelasticMatlModel(double angle) const
{
    return Laws(angle).LawStrainAt85();
}
double CKeldra_MPhiDesign::Cal_Rhos(double angle) const
{
    return Laws(angle).TieRatio();
}
double CKeldra_MPhiDesign::Cal_Edes(double angle) const
{
    return Laws(angle).DescentSlope();
}
double CKeldra_MPhiDesign::Cal_n(double angle) const
{
    return Laws(angle).AscentExponent();
}

// --- Steel, bars, tendons ------------------------------------------------------------------------

double CKeldra_MPhiDesign::Cal_SigsCode(double angle, double e) const
{
    // Steel and bar curves are called directly with the strain, while concrete and tendon curves
    // go through StressAt.
    return Laws(angle).SteelCodeCurve()(e);
}
double CKeldra_MPhiDesign::Cal_SigrCode(double e) const
{
    return Laws().BarCodeCurve()(e);
}
double CKeldra_MPhiDesign::Cal_Sigp(double e, int kind, double fpu, double, double prestress, double E,
                                    double extra) const
{
    // Positive strain is compression, in which a tendon carries nothing, so the curve is built
    // only for zero or tensile strain. The unnamed argument is ignored.
    return e > 0.0 ? 0.0 : StressAt(Laws().TendonCurve(kind, fpu, prestress, E, extra), e);
}
double CKeldra_MPhiDesign::Cal_esy(bool comp) const
{
    return Laws().SteelYieldStrain(comp);
}
double CKeldra_MPhiDesign::Cal_ery(bool comp) const
{
    return Laws().BarYieldStrain(comp);
}
double CKeldra_MPhiDesign::Cal_epy(bool comp) const
{
    return Laws().TendonYieldStrain(comp);
}
// Unlike the yield strain above, the allowable strain depends on the angle as well as on the side.
double CKeldra_MPhiDesign::Cal_esa(double angle, bool comp) const
{
    return Laws(angle).SteelAllowableStrain(comp);
}
double CKeldra_MPhiDesign::Cal_epi(double angle, int kind, double, double, double y, double& fpe) const
{
    // One set of rules, taken at zero for the second input, serves both calls below, so the
    // prestress and the prestrain come from the same data. The caller's unnamed values are not
    // used, and fpe is passed on by reference.
    const FixedLaws laws(Get_ThreadInData(angle, 0.0));
    return laws.TendonPrestrain(kind, y, laws.TendonPrestress(), fpe);
}
