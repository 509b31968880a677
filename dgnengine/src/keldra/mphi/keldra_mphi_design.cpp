// The section, the limits and the thread pool of CKeldra_MPhiDesign.
#include "keldra/keldra_mphi_design.h"

#include "keldra/mphi/developer_switches.h"
#include "keldra/mphi/fixed_laws.h"
#include "keldra/mphi/key_states.h"
#include "keldra/mphi/plane_search.h"
#include "keldra/mphi/run_tasks.h"
#include "platform/sorvath_math.h"

using namespace mphi;

CKeldra_MPhiDesign::CKeldra_MPhiDesign(int code) : CKeldra_MPhiBase(code, false) {}

// --- Step records and the pool -------------------------------------------------------------------

DGN_CALC_MPHI_IN CKeldra_MPhiDesign::MaterialData(double angle) const
{
    // The record points at UltOption, Matl, ShapeName and Confinement instead of copying them, so
    // it must not outlive this object. Plain numbers such as Fc are copied and do not follow later
    // changes.
    return {.UltOption = &UltOption,
            .LoadAxialSum = LoadSum[DGN_CALC_MPHI_SECT::Axial],
            .Load2Axial = Load2[DGN_CALC_MPHI_SECT::Axial],
            .Angle = angle,
            .DeductConc = DeductConc,
            .Matl = &Matl,
            .Fc = Fc,
            .Ec = Ec,
            .FyStl = FyStl,
            .EsStl = EsStl,
            .FyRbar = FyRbar,
            .EsRbar = EsRbar,
            .EpyTndn = EpyTndn,
            .ShapeName = &ShapeName,
            .WidthThick1 = StlParam[DGN_CALC_MPHI_SECT::WidthThick1],
            .WidthThick2 = StlParam[DGN_CALC_MPHI_SECT::WidthThick2],
            .SectArea = SectArea,
            .TndnAreaSum = TndnAreaSum,
            .Inertia0 = Inertia0,
            .Inertia90 = Inertia90,
            .IyyCurr = IyyCurr,
            .TndnEASum = TndnEASum,
            .Confinement = &Confinement,
            .CentCurr = CentCurr};
}

// Uses the materials alone, without slices or edge distances, so limits can be asked for at an
// angle to which the section has not been cut.
FixedLaws CKeldra_MPhiDesign::Laws(double angle) const
{
    return FixedLaws(MaterialData(angle));
}

// Adds the geometry of the current cut to the material data. The distances and unit lists belong
// to CurrAngle, so the angle passed has to be that one, as both calls below see to.
DGN_CALC_MPHI_IN CKeldra_MPhiDesign::Get_ThreadInData(const double& angle, const double& Dmax) const
{
    DGN_CALC_MPHI_IN in = MaterialData(angle);
    in.Dmax = Dmax;
    in.DistTop = DistTop, in.DistBot = DistBot;
    in.ConcTop = ConcTop, in.ConcBot = ConcBot;
    in.SteelTop = SteelTop, in.SteelBot = SteelBot;
    // The cracking strain comes as a positive size and is negated, because tension is negative in
    // the plane of strain.
    in.CrackStrain = -Laws().ConcreteCrackingStrain();
    in.ConcUnits = &ConcUnits, in.SteelUnits = &SteelUnits;
    in.RbarUnits = &RbarUnits, in.TndnUnits = &TndnUnits;
    return in;
}

// Resolves the laws for the slices, bars and tendons of the current cut. The outcome depends on
// their failure states and on EpyTndn, which is why changes to these call ForgetFibres.
FibreSection CKeldra_MPhiDesign::ResolveFibres() const
{
    return FixedLaws(Get_ThreadInData(CurrAngle, Cal_Dmax(CurrAngle))).Resolve();
}

// Works out force and moment for each trial plane, on the calling thread unless the switch reads
// "yes" in upper or lower case. The pool is made at the first threaded scan and kept for later
// ones.
void CKeldra_MPhiDesign::ScanTrials(const PlaneSearch& search, std::vector<Trial>& trials, double half)
{
    if (DeveloperSwitch(L"mphi_thread").CompareNoCase(L"yes") != 0) return search.Scan(trials, half);
    if (!m_pPool) m_pPool = std::make_unique<dgn::lib::CDgnThreadPool>();

    DGN_CALC_MPHI_IN step = Get_ThreadInData(CurrAngle, Fibres().Depth());
    // The fibres are fetched before any task starts, so the tasks share one resolved section.
    step.Resolved = &Fibres();
    // Each trial has its own step, state and output, so no two tasks write to the same place. The
    // vectors get their full size here because the outputs point into them, and they must stay
    // alive until RunTasks has seen the last task finish.
    std::vector<DGN_CALC_MPHI_IN> steps(trials.size(), step);
    std::vector<State> states(trials.size());
    std::vector<DGN_CALC_MPHI_D> outputs(trials.size());
    RunTasks(trials.size(), [&](size_t i) {
        Trial& trial = trials[i];
        // A trial's strain is that at mid-depth: 0.001 with a half of 0.002 gives 0.003 at the top
        // and -0.001 at the bottom.
        steps[i].StrainTop = trial.strain + half;
        steps[i].StrainBot = trial.strain - half;
        outputs[i] = {&steps[i], &trial.valid, &trial.P, &trial.M, &states[i]};
        return m_pPool->Enqueue(CalcPmcvUnitTask, steps[i], &outputs[i]);
    });
}

// --- The section at an angle ---------------------------------------------------------------------

double CKeldra_MPhiDesign::BarYieldStrength(const DGN_CALC_MPHI_RBAR_UNIT&) const
{
    // One strength serves for each bar; DesignYieldStrength then adjusts it for the bar's diameter
    // where the code asks for it.
    return FyRbar;
}

double CKeldra_MPhiDesign::TendonYieldStrain(const DGN_CALC_MPHI_TNDN_UNIT& tendon) const
{
    const double fpu = tendon.Prop[tendon.Strength];
    // Yield is taken as a share of the tensile strength: 0.84 * 1860 = 1562.4, which over a
    // modulus of 195000 gives a strain of about 0.0080.
    return Divide((Is_PcPipe2(fpu) ? 0.8 : 0.84) * fpu, tendon.Prop[tendon.Modulus]);
}

// Last step of Cng_CurrAngleSectUnit. It keeps the inertia and centroid of the turned concrete;
// where there is none to use but there is steel with a modulus, the inertia becomes 0.
bool CKeldra_MPhiDesign::FinishCut(const Regions& conc, const Regions& steel)
{
    double Iyy, area, cy;
    if (Ec > 0.0 && Cal_Iyy_curr(conc, Iyy, area, cy, CentCurr) && Iyy > 0.0)
        IyyCurr = Iyy;
    else if (EsStl > 0.0 && !steel.IsEmpty())
        IyyCurr = 0.0;
    // A prestressed section is accepted only at 0 and 90 degrees.
    return !Is_Psc() || Is_Deg00(CurrAngle) || Is_Deg90(CurrAngle);
}

// Picks the law that decides failure by family, ignoring the material number. Null, returned for
// tendons and for a law not set, means that the unit is never marked as failed.
const Law* CKeldra_MPhiDesign::FailureLaw(Family family, bool core, int) const
{
    if (family == Family::Tendon) return nullptr;
    const int place = family == Family::Steel ? Matl.SteelLaw
                      : family == Family::Bar ? Matl.RebarLaw
                      : core                  ? Matl.CoreLaw
                                              : Matl.ConcreteLaw;
    const Law& law = WithoutTendons(Matl.Law[place]);
    return law.Type == FimpType::NotSet ? nullptr : &law;
}

// Splits the depth D at the share r from the bottom, then moves both edges in to the middle of the
// plates: D = 500 and r = 0.4 give 200 below and 300 above before the plates are taken off.
bool CKeldra_MPhiDesign::Cal_MaxDistStl(double angle, double r, double D, double& below, double& above) const
{
    if (Matl.MatlKind != Matl.SteelSection && Matl.MatlKind != Matl.CompositeSection) return false;
    above = D * (1.0 - r);
    below = D * r;
    Cal_StlDistEdge(angle, 1.0, above, below);
    // A neutral axis within the outer half of a plate would give a negative distance, which is cut
    // to 0.
    above = std::max(above, 0.0);
    below = std::max(below, 0.0);
    return true;
}

// Takes half the plate thickness, measured along the turned vertical, off both distances. They are
// reduced in place, so they must hold the full distances on entry; the unnamed second number is
// ignored.
bool CKeldra_MPhiDesign::Cal_StlDistEdge(double angle, double, double& top, double& bottom) const
{
    if (Matl.MatlKind == Matl.ConcreteSection) return false;
    // Brings the angle to between -180 and 180, so 270 becomes -90 and the test for upright below
    // can use its size alone.
    angle = std::remainder(angle, 360.0);
    const double theta = angle * CDgnMathFunc::Get_trrad(), s = std::fabs(std::sin(theta)),
                 c = std::fabs(std::cos(theta));
    // With a flange of 20 and side plates of 10, both kinds of shape give 10 at 0 degrees and 5 at
    // 90. At 45 degrees the box gives 10.6 and the round shape 6.3. Other shapes lose nothing.
    const auto halfPlate = [&](double flange) {
        if (IsNamed(ShapeName, L"B", L"BSTF", L"SBSF")) return flange / 2.0 * c + SidePlate / 2.0 * s;
        if (!IsNamed(ShapeName, L"P", L"PSTF", L"SPSF", L"EPC")) return 0.0;
        // The radius of the ellipse with the two half thicknesses.
        return Divide(1.0, std::hypot(SidePlate < kTol ? 0.0 : s / (SidePlate / 2.0),
                                      flange < kTol ? 0.0 : c / (flange / 2.0)));
    };
    // Beyond 90 degrees the section is upside down, so the bottom plate is the one at the top; 90
    // itself still counts as upright.
    const bool upright = std::fabs(angle) - 90.0 < kTol;
    top -= halfPlate(upright ? TopPlate : BottomPlate);
    bottom -= halfPlate(upright ? BottomPlate : TopPlate);
    return true;
}

// --- Limits --------------------------------------------------------------------------------------

SearchStrains CKeldra_MPhiDesign::GetSearchStrains(double angle) const
{
    // Returns the step of the search and its limits in compression and in tension. The fibre laws
    // set these strains when they are in use, otherwise the code's values do.
    const FixedLaws laws = Laws(angle);
    const bool concrete = Matl.MatlKind == Matl.ConcreteSection;
    if (Matl.MatlOption != Matl.FibreLaws) {
        const double ecu = laws.ConcreteUltimateStrain();
        const double comp = laws.SteelAllowableStrain(true), tens = laws.SteelAllowableStrain(false);
        if (concrete) {
            // Tendons never break here: with steps that reach beyond them, curves would run on past the
            // ultimate.
            const double step = TndnUnits.IsEmpty() ? (ecu + kCodeBarStrain) / 10.0 : ecu / 2.0;
            return {step, std::max(ecu, comp), kCodeBarStrain};
        }
        return {SteelSearchStep(laws.SteelYieldStrain(true), comp), std::max(ecu, comp), tens};
    }

    const double ecu = UltimateStrain(laws.LawAt(Matl.ConcreteLaw), true);
    const double comp = std::max(ecu, UltimateStrain(laws.LawAt(Matl.RebarLaw), true));
    const double ofBars = UltimateStrain(laws.LawAt(Matl.RebarLaw), false);
    if (concrete) return {(ecu + BarSearchStrain(ofBars)) / 10.0, comp, BarSearchStrain(ofBars)};
    const double ofSteel = UltimateStrain(laws.LawAt(Matl.SteelLaw), false), tens = std::max(ofSteel, ofBars);
    // Where neither concrete nor bars give a compressive limit, the tensile one serves for both
    // sides.
    return {SteelSearchStep(laws.SteelYieldStrain(true), ofSteel), comp > 0.0 ? comp : tens, tens};
}

// Finds the largest curvature at the axial force P. In concrete sections the steel limits are
// replaced: concrete governs compression and the bars govern tension. GivenMaxCurvature runs only
// after a successful search.
bool CKeldra_MPhiDesign::FindMaxCurvature(double angle, double P, double& phiMax)
{
    double comp = Cal_esa(angle, true), tens = Cal_esa(angle, false);
    if (Matl.MatlKind == Matl.ConcreteSection) {
        const bool byCode = Matl.MatlOption == Matl.CodeCurves;
        comp = byCode ? Cal_ecu(angle) : Cal_euFIMP(Matl.Law[Matl.ConcreteLaw], true, false);
        tens = byCode ? kCodeBarStrain : Cal_euFIMP(Matl.Law[Matl.RebarLaw], false, false);
    }
    if (!SearchMaxCurvature(angle, P, comp, tens, phiMax)) return false;
    GivenMaxCurvature(phiMax);
    return true;
}

std::vector<double> CKeldra_MPhiDesign::SquashStrains() const
{
    const bool steel = Matl.MatlKind == Matl.SteelSection;
    // The strains are read at angle 0. The third is the yield strain of structural steel only for
    // pure steel sections; composite sections use that of the bars.
    return {Cal_ecc(0.0), Cal_ecu(0.0), steel ? Cal_esy(true) : Cal_ery(true)};
}

std::vector<double> CKeldra_MPhiDesign::ReferenceStrains(double angle) const
{
    // An empty State is enough, because UltimateLimits in this class does not read it.
    return {Cal_ecc(angle), UltimateLimits(angle, State()).concrete};
}

double CKeldra_MPhiDesign::CrackingStrainOf(const State&) const
{
    return Laws().ConcreteCrackingStrain();
}

// Limits not named in the braces keep their defaults, so a concrete section here sets nothing for
// bars in compression.
StrainLimits CKeldra_MPhiDesign::YieldLimits(double angle, const State&) const
{
    const FixedLaws laws = Laws(angle);
    if (Matl.MatlKind != Matl.ConcreteSection)
        return {.steelComp = laws.SteelYieldStrain(true), .steelTens = laws.SteelYieldStrain(false)};
    return {.concrete = laws.ConcreteYieldStrain(), .barTens = laws.BarYieldStrain(false)};
}

// Steel and composite sections are limited by the allowable steel strains alone; concrete sections
// by concrete and by bars on both sides, after the caps in UltOption.
StrainLimits CKeldra_MPhiDesign::UltimateLimits(double angle, const State&) const
{
    const FixedLaws laws = Laws(angle);
    if (Matl.MatlKind != Matl.ConcreteSection)
        return {.steelComp = laws.SteelAllowableStrain(true), .steelTens = laws.SteelAllowableStrain(false)};

    const bool byCode = Matl.MatlOption == Matl.CodeCurves;
    const Law& cover = laws.LawAt(Matl.ConcreteLaw);
    // When the cover follows a Mander law, the ultimate strain of the core takes over, provided it
    // is positive; otherwise the cover's own limit stands. With code curves neither is used.
    const double ofCore = IsMander(cover) ? UltimateStrain(laws.LawAt(Matl.CoreLaw), true) : 0.0;
    const double ecu = byCode         ? laws.CodeUltimateStrain()
                       : ofCore > 0.0 ? ofCore
                                      : UltimateStrain(cover, true);
    // The code's strain or that of the bar law, capped for the side asked for.
    const auto ofBars = [&](bool comp) {
        return CapSteelStrain(byCode ? kCodeBarStrain : UltimateStrain(laws.LawAt(Matl.RebarLaw), comp), comp,
                              UltOption);
    };
    // The strain at 85 is handed over as a function, so it is worked out only if CapConcreteStrain
    // calls for it.
    return {.concrete = CapConcreteStrain(ecu, UltOption, [&] { return laws.ConcreteStrainAt85(); }),
            .barComp = ofBars(true),
            .barTens = ofBars(false)};
}
