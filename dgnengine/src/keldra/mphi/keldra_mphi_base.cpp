// The curve from request to result, and the states that it is made of.
#include "keldra/keldra_mphi_base.h"

#include <charconv>
#include <cstdio>

#include "keldra/mphi/developer_switches.h"
#include "keldra/mphi/fibre_law.h"
#include "keldra/mphi/key_states.h"
#include "keldra/mphi/plane_search.h"
#include "platform/sorvath_services.h"

using namespace mphi;
using MPhiDirection::Given;
using MPhiDirection::Negated;
using MPhiSide::Comp;
using MPhiSide::Tens;

namespace {

// 46340 * 46340 = 2147395600 still lies below 2147483647, 46341 squared does not. CurvatureOfStep
// squares i and n as ints, so n has to be clamped to this before a curve is traced.
constexpr int kMaxSteps = 46340;  // the square is still an int
constexpr double kSameCurvature = 1e-12;

// The number of trial strains is one more than the switch says, so 200 gives 201. Text that is no
// number reads as 0 and, like anything outside 1 to 1000000, gives 101.
int ReadTrialCount()
{
    const int value = _wtoi(DeveloperSwitch(L"mphi_arsize").c_str());
    return value > 0 && value <= 1000000 ? value + 1 : 101;
}

// A name counts only together with its kind. Where this holds, Calc_MPhiCurve copies the first
// direction to the second instead of tracing it.
bool IsDoublySymmetric(int shapeKind, const CString& name)
{
    if (shapeKind == SectionKind::Composite) return IsNamed(name, L"SBSF", L"SPSF", L"EPC");
    return shapeKind == SectionKind::Regular &&
           IsNamed(name, L"B", L"P", L"SR", L"SB", L"OCT", L"SOCT", L"TRK", L"STRK", L"BSTF", L"PSTF");
}

double CurvatureOfStep(int i, int n, double phiMax)
{
    // The steps grow with the square of i, which puts the states closest together near curvature
    // 0. With n = 10 and phiMax = 1, step 1 is at 0.01, step 5 at 0.25 and step 10 at 1.
    return double(i * i) * phiMax / double(n * n);
}

// Right-aligned, and three blanks after it.
template <class... VALUE>
void AppendColumn(std::string& text, size_t width, VALUE... value)
{
    char digits[32];
    const size_t length = size_t(std::to_chars(digits, std::end(digits), value...).ptr - digits);
    // The min keeps the unsigned difference from wrapping round: a number longer than its column
    // gets no blanks in front and is written whole.
    text.append(width - std::min(length, width), ' ').append(digits, length).append(3, ' ');
}

// Whether steel at an edge of the section carries nothing more.
bool HasTornSteel(const State& state)
{
    // Compression is positive, so the edge is past the active strain when it is greater on the
    // compressed side and when it is less on the tension side.
    return state.StrainSteel[Comp] - state.StrainSteelActive[Comp] > kTol ||
           state.StrainSteelActive[Tens] - state.StrainSteel[Tens] > kTol;
}

// In one write, so that the tables of curves that run at once don't mix. The last state has no row.
void AppendCrackTable(const Curve& curve)
{
    std::string text = "// Crack " + std::string(48, '+') + "\n// Number, Comp, Tens\n";
    for (int64_t k = 0; k < curve.GetUpperBound(); ++k) {
        AppendColumn(text, 8, k + 1);
        for (const double strain : curve[k].StrainConcActive)
            AppendColumn(text, 16, strain, std::chars_format::general, 6);
        text += '\n';
    }
    // Opened for appending, so that each curve's table follows those already there. If the file
    // can't be opened, the table is dropped and the calculation goes on.
    std::FILE* const file = std::fopen(platform::NativePath(L"Result").c_str(), "abe");
    if (!file) return;
    // Without a buffer the text goes out as it is handed over, not in pieces of the buffer's size.
    // This has to come before the first write.
    std::setvbuf(file, nullptr, _IONBF, 0);
    std::fwrite(text.data(), 1, text.size(), file);
    std::fclose(file);
}

}  // namespace

CKeldra_MPhiBase::CKeldra_MPhiBase(int code, bool lawsById)
    : CKeldraRC(code), TrialCount(ReadTrialCount()), m_bLawsById(lawsById)
{
}

CKeldra_MPhiBase::CKeldra_MPhiBase(const CKeldra_MPhiBase&) = default;
CKeldra_MPhiBase& CKeldra_MPhiBase::operator=(const CKeldra_MPhiBase&) = default;

CKeldra_MPhiBase::~CKeldra_MPhiBase()
{
    // Calc_MPhiCurve switches this on and leaves it on at each of its returns; it is switched off
    // here.
    Set_UserNLecu(false);
}

// --- The curve -----------------------------------------------------------------------------------

int CKeldra_MPhiBase::Calc_MPhiCurve(const DGN_CALC_MPHI_SECT& sect, double angle, int n,
                                     DGN_CALC_MPHI_RESULT& result)
{
    // A request passes through Init_InputData and Get_InputData into the members. Then, for each
    // direction, TraceCurve makes the states that carry P and FindKeyStates picks cracking, yield
    // and ultimate from them. Everything is in code units until the conversion at the end, so a
    // result that comes with another status than Ok may be partly filled and unconverted.
    Set_UserNLecu(true);
    result.Initialize();
    // A request for 0 or fewer steps becomes one step, which also keeps n * n in CurvatureOfStep
    // from being 0.
    n = std::clamp(n, 1, kMaxSteps);
    Init_InputData();
    if (const int status = Get_InputData(sect)) return status;

    // The loads have tension positive, the curve has compression positive. Axial loads of -500 in
    // Load1 and -100 in Load3 give P = 600. Load2 has no part in it.
    const double P = -(Load1[sect.Axial] + Load3[sect.Axial]);
    result.SkipNegDir = IsDoublySymmetric(ShapeKind, ShapeName);
    for (const int direction : {Given, Negated}) {
        if (direction == Negated && result.SkipNegDir) {
            // The curvature and the curve are no pairs of states, so they are copied on their own.
            // YieldIdealOk stays as the first direction left it.
            for (State* const pair : KeyStatesOf(result)) pair[Negated] = pair[Given];
            result.IdealUltPhi[Negated] = result.IdealUltPhi[Given];
            result.Curve[Negated] = result.Curve[Given];
            break;
        }
        if (direction == Negated) angle = -angle;
        Curve curve;
        if (const int status = TraceCurve(sect, angle, P, n, curve, result.AxialLimit)) return status;
        // Written before FindKeyStates, which inserts further states into the curve.
        if (direction == Given) AppendCrackTable(curve);

        result.Angle = angle;
        result.RbarArea = RbarAreaSum;
        // The curve must be in the result before FindKeyStates is called, as that reads and
        // extends result.Curve.
        result.Curve[direction] = std::move(curve);
        const bool idealised = FindKeyStates(sect, angle, P, direction, result);
        // True only if each direction that was traced could be idealised. The first direction sets
        // it afresh, the second can only take it back.
        result.YieldIdealOk = idealised && (direction == Given || result.YieldIdealOk);
    }
    return ConvertUnit_DGN_CALC_MPHI_RESULT(result, CodeUnit, CurUnit) ? MPhiStatus::Ok
                                                                       : MPhiStatus::BadResultUnits;
}

// The states of one direction that carry the load; an MPhiStatus.
int CKeldra_MPhiBase::TraceCurve(const DGN_CALC_MPHI_SECT& sect, double angle, double P, int n, Curve& curve,
                                 double& axialLimit)
{
    // Forces a new cut at this angle. The searches that follow ask for the same angle without
    // force.
    if (!Cng_CurrAngleSectUnit(angle, true)) return MPhiStatus::BadSection;
    double phiMax = 0.0;
    if (!FindMaxCurvature(angle, P, phiMax)) return MPhiStatus::NoCurve;

    // Index 0 is kept for the state without moment and stays empty if the section doesn't start
    // with one. The traced steps begin at index 1, and the other methods loop from there.
    curve.SetSize(1, n + 2);
    if (StartsWithoutMoment()) curve[0] = FindZeroMomentState(angle, P, phiMax, n);
    for (int i = 1; i <= n; ++i) {
        State state;
        double M, et, eb;
        // The first curvature without a plane that carries P ends the curve. Up to there step i
        // stands at index i.
        if (!Get_PmcvUnit_P_Phi(angle, CurvatureOfStep(i, n, phiMax), P, M, et, eb, state, false)) break;
        curve.Add(state);
        if (sect.ResetState) ReSetState_CurrAngleSectUnit(angle, et, eb);
    }

    // The forces reached; a step that wasn't computed counts as 0.
    double most = curve.GetUpperBound() == n ? curve[n].P : 0.0, least = most;
    // Half a percent of the squash load: 20000 gives 100. Get_SimpPmax cuts the section at angle
    // 0, so this must come after the steps; later methods ask for their own angle again.
    const double tolerance = Get_SimpPmax() / 200.0;
    int64_t kept = 1;
    for (int64_t i = 1; i < curve.GetSize(); ++i) {
        most = std::max(most, curve[i].P), least = std::min(least, curve[i].P);
        // Drops states that miss the load or have no moment, and closes the gaps in place. That is
        // possible because kept never passes i. Index 0 is not tested.
        if (std::fabs(curve[i].P - P) <= tolerance && !IsZeroTol(curve[i].M, kTol)) curve[kept++] = curve[i];
    }
    curve.SetSize(kept);
    if (kept > 1) return phiMax > 0.0 ? MPhiStatus::Ok : MPhiStatus::NoCurve;
    // Nothing was kept. If P lies within the forces reached, there is simply no curve; otherwise
    // the nearest force is reported. With forces from 0 to 9000 and P = 10000, the limit is 9000.
    if (least <= P && P <= most) return MPhiStatus::NoCurve;
    axialLimit = P > most ? most : least;
    return MPhiStatus::BeyondAxialLimit;
}

bool CKeldra_MPhiBase::GivenMaxCurvature(double& phiMax) const
{
    // The user's strain sets the end of the curve unless the environment asks for the automatic
    // one. False sends the caller to look for a curvature by other means.
    if (!UltOption.UseMaxStrain || CTestEnvMgr::GetTestEnvST(L"AUTO_MAX_STRAIN") == L"yes") return false;
    // The strain is spread over the depth from the top of the concrete to the bars, or over the
    // steel's depth: 0.01 over 0.5 gives 0.02.
    phiMax = Divide(UltOption.MaxStrain,
                    Matl.MatlKind == Matl.ConcreteSection ? ConcTop + RbarBot : SteelTop + SteelBot);
    return true;
}

bool CKeldra_MPhiBase::SearchMaxCurvature(double angle, double P, double comp, double tens, double& phiMax,
                                          int compFibre)
{
    const bool concrete = Matl.MatlKind == Matl.ConcreteSection;
    // The curvature at which both limits are reached together, whatever the load: 0.003 and 0.007
    // over 0.5 give 0.02. The limits are magnitudes, so the tension one is negated where a strain
    // is needed below.
    const double atOnce = Divide(comp + tens, concrete ? ConcTop + RbarBot : SteelTop + SteelBot);
    State state;
    double byComp, byTens, M, et, eb;
    if (!Get_PmcvUnit_P_Epsilon(angle, comp, compFibre, P, M, byComp, et, eb, state, false) ||
        !Get_PmcvUnit_P_Epsilon(angle, -tens, AtDeepestBar, P, M, byTens, et, eb, state, false))
        return false;
    // A load that compresses the whole section may lead the search past the state of equal strain, where
    // there is no curvature. If such a state carries the load within the limit, the bound is the curvature
    // with the neutral axis at the bottom.
    if (Matl.MatlKind != Matl.SteelSection)
        for (int percent = 1; percent <= 100 && !(byComp > 0.0); ++percent) {
            const double e = comp * percent / 100.0;
            // The strain e only tests whether the load can be carried. The bound comes from the
            // full limit, 0.002 / 0.5 = 0.004, and once it is positive the loop ends.
            if (Fibres().Sum(e, e).P >= P) byComp = comp / Fibres().Depth();
        }
    // Without bars the bottom fibre stands in for them, but may have no limit or none that carries the load.
    if (concrete && RbarUnits.IsEmpty() && !(tens > 0.0 && byTens > 0.0))
        phiMax = byComp;
    else if (GovernOption == DGN_CALC_MPHI_SECT::EndAtFirstLimit)
        phiMax = std::min({atOnce, byComp, byTens});
    else
        phiMax = std::max({atOnce, byComp, byTens, concrete ? 1.3 * byTens : byTens});
    return true;
}

// Steps down from curvature 0 until the moment of the tendons is gone; all 0 if it stays.
State CKeldra_MPhiBase::FindZeroMomentState(double angle, double P, double phiMax, int n)
{
    State previous, zero;
    for (int i = 1; i <= n; ++i) {
        State state;
        double M, et, eb;
        Get_PmcvUnit_P_Phi(angle, -CurvatureOfStep(i, n, phiMax), P, M, et, eb, state, false);
        if (IsZeroTol(state.MTotal, kTol)) return state;
        if (state.MTotal < 0.0) {
            // The moment has changed sign between two steps, so the state is interpolated. From 30
            // to -10, zero lies three quarters of the way. Rounding could leave a trace below 0,
            // hence the max.
            zero.SetByRatio(RatioBetween(previous.MTotal, state.MTotal, 0.0), previous, state);
            zero.M = std::max(zero.MTotal, 0.0);
            break;
        }
        previous = state;
    }
    return zero;
}

// --- Key states ----------------------------------------------------------------------------------

// Given a state of the curve that has cracked, the last one that has not, or the same one if all have.
State CKeldra_MPhiBase::BeforeCracking(double angle, double P, const Curve& curve, const State& cracked)
{
    // Without a positive curvature there is no cracked state to go back from. The section is asked
    // for at this angle because Get_SimpPmax has left it cut at 0.
    if (!(cracked.Phi > 0.0) || !Cng_CurrAngleSectUnit(angle, false)) return cracked;
    // The trial planes keep the bottom fibre at the cracking strain, which is tension and so
    // negative, and turn about it: the top is at bottom + phi * depth.
    const double bottom = -CrackingStrainOf(cracked), depth = Fibres().Depth();
    // Whole concrete can hold P while the plane that is about to crack it has no greater force. That grows
    // with the curvature.
    const auto isWhole = [&](double phi) { return Fibres().Sum(bottom + phi * depth, bottom).P <= P; };
    int64_t i = 1;
    while (i < curve.GetSize() && isWhole(curve[i].Phi)) ++i;
    // Either no curvature of the curve cracks the concrete, or even the plane without curvature
    // has more force than P. Neither leaves a pair of curvatures to halve between.
    if (i == curve.GetSize() || !isWhole(0.0)) return cracked;

    // The state at index 0 may be empty, so the first interval starts from 0. Throughout the
    // halvings "whole" can hold P and "beyond" can't; ending with "whole" keeps the state on the
    // uncracked side.
    double whole = i > 1 ? curve[i - 1].Phi : 0.0, beyond = curve[i].Phi;
    for (int halvings = 0; halvings < 40; ++halvings) {
        const double phi = (whole + beyond) / 2.0;
        (isWhole(phi) ? whole : beyond) = phi;
    }
    State state;
    double force, M;
    return Get_PmcvUnit(angle, bottom + whole * depth, bottom, force, M, state, false, false) ? state
                                                                                              : cracked;
}

// Computes the state of a curvature that lies between two of the curve.
bool CKeldra_MPhiBase::InsertState(double angle, double P, double phi, Curve& curve)
{
    for (int64_t i = 1; i < curve.GetSize(); ++i) {
        // A state with this curvature exists already and needs no second one. False tells the
        // caller that the curve is unchanged.
        if (IsEqualTol(curve[i].Phi, phi, kSameCurvature)) break;
        if (!IsGreaterTol(phi, curve[i - 1].Phi, kSameCurvature) ||
            !IsLessTol(phi, curve[i].Phi, kSameCurvature))
            continue;
        State state;
        double M, et, eb;
        if (!Get_PmcvUnit_P_Phi(angle, phi, P, M, et, eb, state, false)) continue;
        // Placed before the first state of greater curvature, which keeps the curve in rising
        // order: 0.02 goes between 0.01 and 0.04.
        curve.InsertAt(i, state);
        return true;
    }
    return false;
}

bool CKeldra_MPhiBase::FindKeyStates(const DGN_CALC_MPHI_SECT& sect, double angle, double P, int d,
                                     DGN_CALC_MPHI_RESULT& result)
{
    Curve& curve = result.Curve[d];
    if (Is_ReqCrck()) {
        const auto limit = [this](const State& state) { return CrackingStrainOf(state); };
        result.CrackState[d] = BeforeCracking(angle, P, curve, FindCrackState(curve, limit));
    }

    State &first = result.FirstYieldState[d], &second = result.SecondYieldState[d];
    // The searches ask the rules for the limits of each state. These are the yield limits until
    // they are exchanged for the ultimate ones further down.
    KeyStateRules rules{Matl.MatlKind, !UltOption.UseMaxStrain,
                        [&](const State& state) { return YieldLimits(angle, state); }};
    bool yields = FindYieldStates(curve, rules, first, second);
    const bool firstInserted = InsertState(angle, P, first.Phi, curve);
    // The call has to stand to the left of the ||. On the right it would be skipped whenever the
    // first state had been inserted. With either inserted, the yield states are sought again on
    // the denser curve.
    if (InsertState(angle, P, second.Phi, curve) || firstInserted)
        yields = FindYieldStates(curve, rules, first, second);

    // With a tolerance ratio of 0.01 and P = 1000 this is 100. A concrete section uses 99 % of the
    // greatest force under uniform strain instead, but at least of P: 8000 gives 7920.
    double shortfall = 10.0 * AxialTolRatio * P;
    if (Matl.MatlKind == Matl.ConcreteSection) {
        double reference = P, force, M;
        State uniform;
        for (const double e : ReferenceStrains(angle))
            if (Get_PmcvUnit(angle, e, e, force, M, uniform, false, false))
                reference = std::max(reference, force);
        shortfall = 0.99 * reference;
    }
    rules.limits = [&](const State& state) { return UltimateLimits(angle, state); };
    const UltimateStates ultimate = FindUltimateStates(curve, rules, P, shortfall);
    result.UltimateState[d] = ultimate.ultimate;
    result.ConcLimitState[d] = ultimate.concreteLimit;
    result.TensLimitState[d] = ultimate.tensionLimit;
    // A second yield that comes only after the ultimate state is no part of the curve's usable
    // range and is cleared.
    if (std::fabs(second.Phi) - std::fabs(ultimate.ultimate.Phi) > kTol) second.Initialize();

    // A reference, so that the cap below also changes the result. It is set even when no
    // idealisation is wanted.
    double& phiU = result.IdealUltPhi[d] = ultimate.ultimate.Phi;
    if (!sect.DoIdealize) return false;
    State end = ultimate.ultimate;
    if (sect.UseMaxPhi) {
        // The user's curvature can't lead past the curve: 0.08 on a curve that ends at 0.05 gives
        // 0.05. The end state is then read from the curve there.
        phiU = std::min(curve[curve.GetUpperBound()].Phi, MaxPhi);
        end = StateAt(curve, phiU);
    }
    State& ideal = result.IdealYieldState[d];
    const bool idealised = Cal_YieldIdeal(curve, (yields ? first : second).Phi, phiU, ideal.M, ideal.Phi);
    if (!UltOption.UseMaxStrain)
        SetIdealizedModelOpt(sect.IdealModelOpt, phiU, end, ideal, result.IdealUltimateState[d]);
    if (AllFinite(ideal.Phi, ideal.M)) return idealised;
    // A yield point that is no finite number empties both idealised states, and the false makes
    // YieldIdealOk false.
    result.IdealUltimateState[d] = ideal.Initialize();
    return false;
}

bool CKeldra_MPhiBase::Cal_YieldIdeal(const Curve& curve, double phiY, double phiU, double& My,
                                      double& phiYield)
{
    return IdealiseYield(curve, phiY, phiU, My, phiYield);
}

bool CKeldra_MPhiBase::SetIdealizedModelOpt(const int& option, const double& phiU, const State& ultimate,
                                            State& yield, State& end)
{
    // The basic form is flat at the yield moment. It stays so for any option if the ultimate
    // moment is not greater.
    end.Phi = phiU;
    end.M = yield.M;
    if (!(ultimate.M > yield.M)) return true;
    if (option == DGN_CALC_MPHI_SECT::RisesToUltimate) end.M = ultimate.M;
    if (option == DGN_CALC_MPHI_SECT::FlatAtUltimate) {
        // Yield at 100 and 0.01 with an ultimate moment of 120 moves to 0.012. The curvature must
        // be computed before the next line overwrites the yield moment.
        yield.Phi = Divide(ultimate.M * yield.Phi, yield.M);  // on the same elastic line
        end.M = yield.M = ultimate.M;
    }
    return true;
}

// --- Single states -------------------------------------------------------------------------------

const FibreSection& CKeldra_MPhiBase::Fibres()
{
    // Built at the first use and kept, as the searches evaluate it many times. The reference holds
    // until ForgetFibres, which is needed whenever the data behind the fibres change.
    if (!m_pFibres) m_pFibres = std::make_unique<FibreSection>(ResolveFibres());
    return *m_pFibres;
}

void CKeldra_MPhiBase::ForgetFibres()
{
    m_pFibres.reset();
}

// The strains at the top and bottom edges fix the plane, and the fibres are summed over it. P and
// M are 0 if the section can't be cut or evaluated, so callers must look at the return value.
bool CKeldra_MPhiBase::Get_PmcvUnit(double angle, double et, double eb, double& P, double& M, State& state,
                                    bool printLog, bool forceRecut)
{
    state.Initialize();
    P = M = 0.0;
    if (!Cng_CurrAngleSectUnit(angle, forceRecut)) return false;

    FibreSection::UnitLog log;
    if (printLog && DevLogOn)
        log = [this](Family family, int number, double stress, double strain) {
            // Indexed by the family's value, so the order of the labels has to follow that of
            // Family.
            constexpr const wchar_t* kLabel[] = {L"S", L"C", L"R", L"T"};
            Print_Text_Dev(kLabel[int(family)], number, stress, strain, kNoValue);
        };
    const FibreSection& fibres = Fibres();
    if (!fibres.Evaluate(et, eb, fibres.GetReport(), state, log)) return false;
    P = state.P;
    M = state.M;
    return true;
}

double CKeldra_MPhiBase::Get_SimpPmax()
{
    // Written as a negated comparison so that a depth that is no number also ends here.
    if (!Cng_CurrAngleSectUnit(0.0, true) || !(Fibres().Depth() >= kTol)) return 0.0;
    double most = -std::numeric_limits<double>::infinity();
    for (const double e : SquashStrains()) {
        const double P = Fibres().Sum(e, e).P;
        most = std::max(most, std::isfinite(P) ? P : 0.0);
    }
    return most;
}

double CKeldra_MPhiBase::BarSearchStrain(double eu) const
{
    return eu > 0.0 || !RbarUnits.IsEmpty() ? eu : kCodeBarStrain;
}

// False when the section cannot be cut or has no depth.
bool CKeldra_MPhiBase::StartSearch(double angle, double P, PlaneSearch& search, SearchStrains& strains)
{
    if (!Cng_CurrAngleSectUnit(angle, false) || !(Fibres().Depth() >= kTol)) return false;
    strains = GetSearchStrains(angle);
    // Uses the pointer directly, as the call of Fibres() above has built the section. The search
    // holds this object's address and must not be used after ForgetFibres.
    const auto evaluate = [this](double et, double eb) {
        ++m_nSearchedPlanes;
        return m_pFibres->Sum(et, eb);
    };
    search = {evaluate, P, AxialTolRatio, std::max(MaxIter, 1), strains.step};
    return true;
}

void CKeldra_MPhiBase::ScanTrials(const PlaneSearch& search, std::vector<Trial>& trials, double half)
{
    search.Scan(trials, half);
}

bool CKeldra_MPhiBase::Get_PmcvUnit_P_Phi(double angle, double phi, double P, double& M, double& et,
                                          double& eb, State& state, bool printLog)
{
    M = et = eb = 0.0;
    state.Initialize();
    PlaneSearch search;
    SearchStrains strains;
    if (!StartSearch(angle, P, search, strains)) return false;

    // The strain from mid-depth to either edge: 0.02 over a depth of 0.5 gives 0.005. The search
    // then only has to find the strain at mid-depth that carries P.
    const double half = phi * Fibres().Depth() / 2.0;
    std::vector<Trial> trials = TrialStrains(TrialCount, strains);
    ScanTrials(search, trials, half);
    const std::optional<EdgeStrains> plane = search.AtCurvature(trials, half);
    double force;
    if (!plane || !Get_PmcvUnit(angle, plane->top, plane->bottom, force, M, state, printLog, false))
        return false;
    et = plane->top, eb = plane->bottom;
    if (!HasTornSteel(state)) return true;

    // Steady loading stays where all steel is whole, as long as that carries the load too.
    const StrainLimits limits = UltimateLimits(angle, state);
    const auto [lowest, highest] =
        std::ranges::minmax_element(SteelUnits, {}, &DGN_CALC_MPHI_PART_UNIT::Cent_z);
    // The bounds are strains at mid-depth that keep the lowest steel within its tension limit and
    // the highest within its compression limit. With half = 0.005, phi = 0.02, the lowest unit
    // 0.01 above the bottom and a limit of 0.03, the lower bound is 0.005 - 0.0002 - 0.03 =
    // -0.0252. kTol moves both bounds inwards.
    const std::optional<EdgeStrains> whole =
        search.AtCurvatureBetween(half - phi * (lowest->Cent_z + DistBot) - limits.steelTens + kTol,
                                  half - phi * (highest->Cent_z + DistBot) + limits.steelComp - kTol, half);
    // No plane with whole steel carries the load, so the torn state found first stands.
    if (!whole) return true;
    et = whole->top, eb = whole->bottom;
    return Get_PmcvUnit(angle, et, eb, force, M, state, printLog, false);
}

bool CKeldra_MPhiBase::Get_PmcvUnit_P_Epsilon(double angle, double eps, int mode, double P, double& M,
                                              double& phi, double& et, double& eb, State& state,
                                              bool printLog)
{
    // The mode names the fibre whose strain is held at eps, compression positive, while the search
    // varies the rest of the plane until it carries P. The curvature follows from the plane. A
    // mode that fits no branch finds none and returns false.
    M = phi = et = eb = 0.0;
    state.Initialize();
    PlaneSearch search;
    SearchStrains strains;
    if (!StartSearch(angle, P, search, strains)) return false;

    std::optional<EdgeStrains> plane;
    if (mode == AtTopFibre) {
        plane = search.AtUpperStrain(eps, 1.0);
    } else if (mode == AtTopOfCore) {
        double height = 0.0;
        for (const DGN_CALC_MPHI_PART_UNIT& slice : ConcUnits)
            if (slice.Kind == MPhiRegion::Core) height = std::max(height, slice.Max_z + DistBot);
        // The factor relates the full depth to the height of the core's top above the bottom: 0.5
        // / 0.45 = 1.11. Without core slices it is 1, which means the top fibre.
        plane = search.AtUpperStrain(eps, height > 0.0 ? Fibres().Depth() / height : 1.0);
    } else if (mode == AtDeepestBar && Matl.MatlKind == Matl.ConcreteSection) {
        const double Dmax = Fibres().Depth();
        double depth, above;
        // Without a deepest bar only the general section goes on. A depth that is not positive
        // then makes the factor 1.
        if (!Cal_MaxDistRbar(1.0, angle, Dmax, depth, above) && ShapeName != L"ZUV") return false;
        plane = search.AtInnerStrain(eps, depth > 0.0 ? Dmax / depth : 1.0);
    } else if (mode == AtBottomFibre || mode == AtDeepestBar) {
        // Sections that are not of concrete have their deepest bar taken as the bottom fibre.
        plane = search.AtBottomStrain(eps);
    }
    double force;
    if (!plane || !Get_PmcvUnit(angle, plane->top, plane->bottom, force, M, state, printLog, false))
        return false;
    phi = state.Phi, et = plane->top, eb = plane->bottom;
    return true;
}
