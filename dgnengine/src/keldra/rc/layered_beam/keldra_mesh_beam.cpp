// The entries of the layered beam: properties, strength, cracked section and steel ratios.
#include "keldra/rc/layered_beam/mesh_beam_companions.h"

using Beam = CKeldraMeshBeam;

namespace {

constexpr double tol = DGN_TOLERANCE;
constexpr int kTrials = 1001;

// Halves the height of the neutral axis. `excessAt` gives compression less tension.
template <class ExcessAt>
void SearchNeutralAxis(double h, double tolExcess, double tolLength, ExcessAt excessAt)
{
    // Too much compression moves the axis up, which makes the compressed depth smaller: with h =
    // 600 the first trial is 300, and a positive excess there makes the next one 450. Nothing is
    // returned. The callback stores the state of each trial, and the search stops right after a
    // call, so the last stored state is the answer.
    double lo = 0, hi = h;
    for (int trial = 0; trial < kTrials; ++trial) {
        const double y = (hi + lo) * 0.5, excess = excessAt(y);
        // The second test ends the search where the forces jump and no height balances them within
        // the tolerance.
        if (IsZeroTol(excess, tolExcess) || IsEqualTol(lo, hi, tolLength)) return;
        (excess > 0 ? lo : hi) = y;
    }
}

// Halves the steel ratio up to rhoMax. `lackAt` is positive while there is too little steel.
template <class LackAt>
double SearchRatio(double rhoMax, double tolLack, LackAt lackAt)
{
    // The ratio returned is the one `lackAt` saw last, so whatever the callback stored belongs to
    // it. With rhoMax = 0.04 the first trial is 0.02, and a lack there leads to 0.03. rhoMax
    // itself is not tried, which is why CalcRhoREQ tests it beforehand.
    double lo = 0, hi = rhoMax;
    for (int trial = 1;; ++trial) {
        const double rho = (lo + hi) * 0.5, lack = lackAt(rho);
        if (IsZeroTol(lack, tolLack) || IsEqualTol(hi, lo, tol) || trial == kTrials) return rho;
        (lack > 0 ? lo : hi) = rho;
    }
}

}  // namespace

Beam::CKeldraMeshBeam() = default;
// The helpers aren't copied, because each holds a reference to the input it was made from. The
// CALC entries make them anew before they use them.
Beam::CKeldraMeshBeam(const Beam& other) : CCalcMeshBeamBase(other) {}
Beam::~CKeldraMeshBeam() = default;

Beam& Beam::operator=(const Beam&)
{
    // Drops the helpers of the target, which belong to its own last input. Nothing is taken from
    // the right-hand side.
    DeletePtr();
    return *this;
}

bool Beam::Prepare(const Input& input, Parts& strips)
{
    // The order matters: the data are checked before the helpers are built from them, and a
    // failure at any step stops the rest.
    return CheckData(input, false, false) && MakePtr(input) && GetBeamMesh(strips, input);
}

bool Beam::CheckData(const Input& input, bool checkBars, bool checkTendons) const
{
    return CKeldraMeshBeamCheck().CheckData(input, checkBars, checkTendons);
}

bool Beam::MakePtr(const Input& input)
{
    // The helpers refer to `input` and don't own it, so it must outlive their use.
    m_pPart = std::make_unique<CKeldraMeshBeamPart>(input);
    m_pStrs = std::make_unique<CKeldraMeshBeamStrs>(input);
    m_pFact = std::make_unique<CKeldraMeshBeamFact>(input);
    // This must come after the three helpers exist: the section properties behind the tendon data
    // need m_pPart, and the result goes into m_pStrs. A beam without tendons isn't an error, so
    // the method still returns true.
    DGN_BEAM_CALC_TNDN data;
    if (CalcTndnData(data, input)) m_pStrs->SetTndnData(data);
    return true;
}

void Beam::DeletePtr()
{
    m_pPart.reset();
    m_pStrs.reset();
    m_pFact.reset();
}

bool Beam::GetBeamMesh(Parts& strips, const Input& input) const
{
    strips.clear();
    // Other models need no strips: they succeed with an empty list, and GetConcParts then has to
    // work without one.
    return !IsLayerModel(input) || CKeldraBeamMesher().MakeMesh(strips, input);
}

double Beam::CalcArea(const Input& input) const
{
    const DGN_MESH_BEAM_SECT& s = input.Sect;
    // Only the overhangs of the flange are added, since the web already runs through the full
    // height. With bw = 300, h = 600, bf = 1000 and hf = 150 this gives 180000 + 150 * 700 =
    // 285000.
    return s.bw * s.h + (s.bFlange && s.bf > s.bw ? s.hf * (s.bf - s.bw) : 0.0);
}

double Beam::CalcArea(const Input& input, double y) const
{
    // A reference area for steel ratios, not the real area: one width times the full height. For
    // the same T-section it is 600000 with the axis at 500, in the slab, and 180000 with the axis
    // at 300, so a ratio can jump between two trials.
    return (IsNAxisInSlab(input, y) ? input.Sect.bf : input.Sect.bw) * input.Sect.h;
}

bool Beam::IsNAxisInSlab(const Input& input, double y) const
{
    // Heights count from the bottom face. An axis exactly at the underside of the flange belongs
    // to the web.
    return input.Sect.bFlange && y > input.Sect.h - input.Sect.hf;
}

// --- Properties ------------------------------------------------------------------------------------

bool Beam::CALC_PROP(const Input& input, DGN_MESH_BEAM_PROP& prop)
{
    // Prepare isn't used here because CalcProp makes its own strips. After a failure the caller
    // gets empty properties, not half-filled ones.
    if (CheckData(input, false, false) && MakePtr(input) && CalcProp(prop, input)) return true;
    prop = {};
    return false;
}

bool Beam::CalcProp(DGN_MESH_BEAM_PROP& prop, const Input& input) const
{
    Parts strips;
    DGN_MESH_BEAM_PART_SET concrete;
    // An axis at height 0 with a factor of 1 takes in the concrete of the whole section. One test
    // of the sum is enough, since a single infinite or NaN inertia makes the sum non-finite.
    return GetBeamMesh(strips, input) && m_pPart->GetConcParts(concrete, strips, 0.0, 1.0) &&
           CKeldraMeshBeamProp::CalcProp(prop, input, concrete) &&
           std::isfinite(prop.Net.Ixx + prop.Net.Iyy + prop.Transformed.Ixx + prop.Transformed.Iyy);
}

bool Beam::CalcSectProp(DGN_MESH_PART_PROP& gross, const Input& input) const
{
    DGN_MESH_BEAM_PROP prop;
    const bool valid = CalcProp(prop, input);
    gross = valid ? prop.Gross : DGN_MESH_PART_PROP();
    return valid;
}

bool Beam::CalcTndnData(DGN_BEAM_CALC_TNDN& data, const Input& input) const
{
    data = {};
    // The forces come first because they are cheap, while the properties need a mesh. On false
    // `data` may be partly filled, so MakePtr passes it on only after success.
    return !input.Tndns.empty() && CalcTndnForc(data.Forc, input) && CalcSectProp(data.Prop, input);
}

bool Beam::CalcTndnForc(DGN_MESH_TNDN_FORC& force, const Input& input) const
{
    force = {};
    for (const DGN_MESH_BEAM_TNDN& tendon : input.Tndns) {
        if (tendon.nKind != DGN_MESH_BEAM_TNDN::Bonded) continue;
        force.P += tendon.P;
        // The eccentricity is measured from mid-height and is positive below it: with h = 600, a
        // tendon at 100 with P = 1000 adds 200000.
        force.Pe += tendon.P * (input.Sect.h / 2 - tendon.y);
    }
    return true;
}

// --- Strength --------------------------------------------------------------------------------------

bool Beam::CALC_STRN(const Input& input, DGN_MESH_BEAM_RES& result)
{
    Parts strips;
    std::vector<DGN_MESH_BEAM_NAXS> states;
    // `result` is left alone until the search has succeeded. It then gets every trial, with the
    // final one last, and CalcStrn reads that one.
    if (!Prepare(input, strips) || !SearchNA_STRN(states, strips, input)) return false;
    result.StrnStates = std::move(states);
    return CalcStrn(result.Strn, result.StrnStates);
}

bool Beam::CALC_STRN(const Input& input, DGN_MESH_BEAM_RES& result, const double& y)
{
    Parts strips;
    DGN_MESH_BEAM_NAXS state;
    // Written as a negation so that a NaN height is refused too. A height of h passes and means a
    // compressed depth of 0.
    if (!(y <= input.Sect.h) || !Prepare(input, strips) || !CalcNA_STRN(state, strips, input, y))
        return false;
    // The state is added to those already in `result`, and the strength comes from this new one
    // because it is the last.
    result.StrnStates.push_back(state);
    return CalcStrn(result.Strn, result.StrnStates);
}

bool Beam::SearchNA_STRN(std::vector<DGN_MESH_BEAM_NAXS>& states, const Parts& strips,
                         const Input& input) const
{
    states.clear();
    bool valid = true;
    SearchNeutralAxis(input.Sect.h, GetTolerance(Force), GetTolerance(Length), [&](double y) {
        DGN_MESH_BEAM_NAXS& s = states.emplace_back();
        valid = CalcNA_STRN(s, strips, input, y);
        // An invalid state reports a balance of 0, which ends the search at once. `valid` then
        // tells the caller that this was no real balance.
        return valid ? (s.Cc + s.Cs + s.Cp) - (s.Ts + s.Tp) : 0.0;
    });
    return valid;
}

bool Beam::CalcNA_STRN(DGN_MESH_BEAM_NAXS& s, const Parts& strips, const Input& input, double y) const
{
    const double h = input.Sect.h;
    DGN_MESH_BEAM_CALC parts;
    auto& [conc, bars, tendons] = parts;
    m_pPart->GetConcParts(conc, strips, y, input.Matl.Model.beta1);
    m_pPart->SplitRebars(bars, input.Rbars, y);
    m_pPart->SplitTendons(tendons, input.Tndns, y);
    CalcConc(conc.Comp, y, input);
    // Without bUseRbar the compressed bars get no stress here, but they stay in the list, so their
    // area still counts in AsComp. Bars in tension are used whatever the flag says.
    if (input.bUseRbar) CalcRbarComp(bars.Comp, y, input);
    CalcRbarTens(bars.Tens, y, input);
    if (input.bUseTndn) CalcTndnComp(tendons.Comp, y, input);
    CalcTndnTens(tendons.Tens, y, input);

    s = {};
    // The sums need the stresses set above, so they can't move before the Calc calls.
    s.c = h - y;
    SumPartForce(conc.Comp, y, s.Cc, s.Mc);
    SumRbarForce(bars.Comp, y, s.Cs, s.Ms);
    SumRbarForce(bars.Tens, y, s.Ts, s.Mts);
    // Above the axis compression is positive, below it tension is. A prestressed tendon above the
    // axis that is still pulled has a negative stress, so it lowers Cp and takes its share off Mn.
    SumTndnForce(tendons.Comp, y, s.Cp, s.Mcp);
    SumTndnForce(tendons.Tens, y, s.Tp, s.Mtp);
    // The moments are all taken about the neutral axis with positive lever arms, so both sides add
    // up.
    s.Mn = s.Mc + s.Ms + s.Mcp + s.Mts + s.Mtp;

    s.esMax = GetMaxRbarStrain(bars.Tens);
    s.epsMax = GetMaxTndnStrain(tendons.Tens, false);
    const double flexural = GetMaxTndnStrain(tendons.Tens, true);
    // Bars have flexural strain only, so the tendons are compared by that part alone. With 0.004
    // in the bars and a tendon at 0.003 from flexure but 0.009 in total, the bars govern and et is
    // 0.004.
    s.bTndnGov = !IsGreaterEqualTol(s.esMax, flexural, tol);
    s.et = s.bTndnGov ? s.epsMax : s.esMax;
    // GetPhiByStrain reads these two values only when bTndnGov is set.
    if (s.bTndnGov) s.Tndn.e3Max = flexural, s.Tndn.nMatlId = GetLowestTndnMatl(tendons.Tens);

    s.Rbar.dt = GetDepthToLowestRbar(input);
    s.Rbar.offT = (bars.Comp.empty() ? 0.5 * h : s.Rbar.dt) - GetRbarForceOffset(bars.Tens);
    s.Rbar.offC = bars.Comp.empty() ? 0.5 * s.c : GetRbarForceOffset(bars.Comp);
    s.Rbar.AsComp = SumRbarArea(bars.Comp);
    s.Rbar.As = SumRbarArea(bars.Tens);
    s.Rbar.rho = Divide(s.Rbar.As, CalcArea(input, y));

    s.Tndn.dp = GetDepthToLowestTndn(input);
    s.Tndn.ApNeg = SumTndnAreaNeg(tendons);
    s.Tndn.ApPos = SumTndnAreaPos(tendons);
    s.Tndn.rho = Divide(s.Tndn.ApPos, CalcArea(input, y));

    s.Conc.A = SumPartArea(conc.Comp);
    s.Conc.y = GetPartForceCentroid(conc.Comp);
    s.Conc.depth = h - s.Conc.y;
    // A NaN or infinite result fails the trial, and with it the whole search.
    return std::isfinite(s.Mn + s.c);
}

bool Beam::CalcStrn(DGN_MESH_BEAM_STRN& strength, const std::vector<DGN_MESH_BEAM_NAXS>& states) const
{
    strength = {};
    if (states.empty()) return true;
    // The last state is the one the search ended on. No states at all give zero strength without
    // an error.
    const DGN_MESH_BEAM_NAXS& s = states.back();
    const double phi = m_pFact->GetPhi(s);
    // The list follows the order of the fields, so a new field must be added in both places. One
    // factor scales every part, so the parts still add up to phiMn.
    strength = {phi, phi * s.Mc, phi * s.Ms, phi * s.Mcp, phi * s.Mts, phi * s.Mtp, phi * s.Mn};
    return true;
}

void Beam::CalcConc(Parts& parts, double y, const Input& input) const
{
    const double c = input.Sect.h - y;
    for (DGN_MESH_BEAM_PART& part : parts) {
        // Strain grows in a straight line from 0 at the axis to epscu at the top: with epscu =
        // 0.003 and c = 200, a part 100 above the axis gets 0.0015.
        part.Strain = m_pStrs->GetCompStrain(part.y - y, c);
        part.Stress = m_pStrs->GetConcStress(part.y - y, c);
    }
}

void Beam::CalcRbarComp(Bars& bars, double y, const Input& input) const
{
    const double c = input.Sect.h - y;
    for (DGN_MESH_BEAM_PBAR& bar : bars) {
        bar.Strain = m_pStrs->GetCompStrain(bar.Pos.y - y, c);
        bar.Stress = m_pStrs->GetRbarCompStress(bar.Pos.y - y, c);
    }
}

void Beam::CalcRbarTens(Bars& bars, double y, const Input& input) const
{
    const double c = input.Sect.h - y;
    for (DGN_MESH_BEAM_PBAR& bar : bars) {
        // The same line continued below the axis, with the distance taken downwards so that
        // tension is positive: 300 below it with c = 200 and epscu = 0.003 gives 0.0045.
        bar.Strain = m_pStrs->GetTensStrain(c, y - bar.Pos.y);
        bar.Stress = m_pStrs->GetRbarTensStress(c, y - bar.Pos.y);
    }
}

void Beam::CalcTndnComp(Tendons& tendons, double y, const Input& input) const
{
    for (DGN_MESH_BEAM_PTND& tendon : tendons) {
        // A tendon of a kind without strength is skipped and keeps the strain and stress it came
        // with.
        if (!m_pStrs->CalcTndnCompStrain(tendon.Strains, tendon.Pos.y - y, input.Sect.h - y, tendon))
            continue;
        tendon.Strain = tendon.Strains.Total;
        tendon.Stress = m_pStrs->GetTndnStress(tendon.Strain, tendon);
    }
}

void Beam::CalcTndnTens(Tendons& tendons, double y, const Input& input) const
{
    for (DGN_MESH_BEAM_PTND& tendon : tendons) {
        // The height difference is reversed against CalcTndnComp, so the distance is positive here
        // as well.
        if (!m_pStrs->CalcTndnTensStrain(tendon.Strains, input.Sect.h - y, y - tendon.Pos.y, tendon))
            continue;
        tendon.Strain = tendon.Strains.Total;
        tendon.Stress = m_pStrs->GetTndnStress(tendon.Strain, tendon);
    }
}

// --- Cracked section -------------------------------------------------------------------------------

bool Beam::CALC_SERV(const Input& input, DGN_MESH_BEAM_RES& result)
{
    Parts strips;
    std::vector<DGN_MESH_BEAM_NACR> states;
    if (!Prepare(input, strips) || !SearchNA_SERV(states, strips, input)) return false;
    // The states store the depth, so the height is worked back from the last one. The parts are
    // then split again at that height for the inertia.
    const double y = input.Sect.h - states.back().c;
    DGN_MESH_BEAM_SERV serv;
    if (!CalcServ(serv, ServiceParts(strips, input, y), y, GetRbarModRatio(input.Matl),
                  GetTndnModRatio(input.Matl)))
        return false;
    // `result` changes only once both the search and the inertia have succeeded.
    result.ServStates = std::move(states);
    result.Serv = serv;
    return true;
}

DGN_MESH_BEAM_CALC Beam::ServiceParts(const Parts& strips, const Input& input, double y) const
{
    DGN_MESH_BEAM_CALC parts;
    // The factor of 1 keeps the concrete over the full compressed depth, as the stress is linear
    // here and not a block.
    m_pPart->GetConcParts(parts.Conc, strips, y, 1.0);
    // Unlike in the strength calculation, each flag removes its steel from both sides of the axis.
    if (input.bUseRbar) m_pPart->SplitRebars(parts.Rbar, input.Rbars, y);
    if (input.bUseTndn) m_pPart->SplitTendons(parts.Tndn, input.Tndns, y);
    for (Tendons* side : {&parts.Tndn.Comp, &parts.Tndn.Tens})
        std::erase_if(*side, IsUnbonded<DGN_MESH_BEAM_PTND>);
    return parts;
}

bool Beam::SearchNA_SERV(std::vector<DGN_MESH_BEAM_NACR>& states, const Parts& strips,
                         const Input& input) const
{
    states.clear();
    bool valid = true;
    // The axis of a cracked elastic section is where the first moments of the transformed areas
    // are equal. With a width of 300, n * As = 12000 at a depth of 550 and no other steel, 150 * c
    // * c = 12000 * (550 - c) gives c of about 173.5.
    SearchNeutralAxis(input.Sect.h, GetTolerance(Moment), GetTolerance(Length), [&](double y) {
        DGN_MESH_BEAM_NACR& s = states.emplace_back();
        valid = CalcNA_SERV(s, strips, input, y);
        return valid ? s.Comp.Total - s.Tens.Total : 0.0;
    });
    return valid;
}

bool Beam::CalcNA_SERV(DGN_MESH_BEAM_NACR& s, const Parts& strips, const Input& input, double y) const
{
    auto [conc, bars, tendons] = ServiceParts(strips, input, y);
    // With equal stresses the offsets go by the areas.
    for (Bars* side : {&bars.Comp, &bars.Tens})
        for (DGN_MESH_BEAM_PBAR& bar : *side) bar.Stress = 1.0;

    s = {};
    s.c = input.Sect.h - y;
    s.Rbar.dt = GetDepthToLowestRbar(input);
    s.Rbar.offT = s.Rbar.dt - GetRbarForceOffset(bars.Tens);
    s.Rbar.offC = GetRbarForceOffset(bars.Comp);
    s.Rbar.AsComp = SumRbarArea(bars.Comp);
    s.Rbar.As = SumRbarArea(bars.Tens);
    s.Tndn.dp = GetDepthToLowestTndn(input);

    const double n = GetRbarModRatio(input.Matl), np = GetTndnModRatio(input.Matl);
    s.Comp.Conc = SumPartMoment(conc.Comp, y);
    // The strips also cover the place of a compressed bar, so one share of its area is already
    // counted: with n = 8 the factor is 7 above the axis and 8 below, where cracked concrete isn't
    // counted.
    s.Comp.RbarComp = SumRbarMoment(bars.Comp, y, std::max(n - 1, 0.0));
    s.Comp.TndnComp = SumTndnMoment(tendons.Comp, y, std::max(np - 1, 0.0));
    s.Comp.Total = s.Comp.Conc + s.Comp.RbarComp + s.Comp.TndnComp;
    s.Tens.RbarTens = SumRbarMoment(bars.Tens, y, n);
    s.Tens.TndnTens = SumTndnMoment(tendons.Tens, y, np);
    s.Tens.Total = s.Tens.RbarTens + s.Tens.TndnTens;
    return std::isfinite(s.Comp.Total + s.Tens.Total);
}

bool Beam::CalcServ(DGN_MESH_BEAM_SERV& serv, const DGN_MESH_BEAM_CALC& parts, double y, double n,
                    double np) const
{
    // The generic lambda lets one expression pick the CalcIcr overload for strips, bars or
    // tendons, with their own inertias included.
    const auto inertia = [this, y](const auto& part) { return CalcIcr(part, y, true); };
    serv.Conc = SumOver(parts.Conc.Comp, inertia);
    serv.RbarComp = (n - 1) * SumOver(parts.Rbar.Comp, inertia);
    serv.RbarTens = n * SumOver(parts.Rbar.Tens, inertia);
    serv.TndnComp = (np - 1) * SumOver(parts.Tndn.Comp, inertia);
    serv.TndnTens = np * SumOver(parts.Tndn.Tens, inertia);
    serv.Icr = serv.Conc + serv.RbarComp + serv.RbarTens + serv.TndnComp + serv.TndnTens;
    return std::isfinite(serv.Icr);
}

double Beam::CalcIcr(const DGN_MESH_BEAM_PART& part, double y, bool own) const
{
    DGN_MESH_PART_PROP prop;
    if (own) CKeldraMeshBeamProp::CalcPartProp(prop, part, true);
    // The parallel axis theorem: a strip 300 wide and 100 deep that stands on the axis gives 30000
    // * 50 * 50 = 75e6, plus 25e6 of its own.
    return part.A * (part.y - y) * (part.y - y) + prop.Ixx;
}

double Beam::CalcIcr(const DGN_MESH_BEAM_PBAR& bar, double y, bool own) const
{
    return bar.As * (bar.Pos.y - y) * (bar.Pos.y - y) + (own ? GetRbarInertia(bar.D) : 0.0);
}

double Beam::CalcIcr(const DGN_MESH_BEAM_PTND& tendon, double y, bool own) const
{
    // A tendon is treated as a bar with Ap as its area. The braces rely on the field order
    // position, diameter, area.
    return CalcIcr(DGN_MESH_BEAM_PBAR{tendon.Pos, tendon.D, tendon.Ap}, y, own);
}

// --- Steel ratios ----------------------------------------------------------------------------------

double Beam::CALC_RHO_BAL(const Input& input)
{
    Parts strips;
    return Prepare(input, strips) ? CalcRhoBAL(strips, input) : 0.0;
}

double Beam::CALC_RHO_REQ(const Input& input, const double& Mu, const double& rhoMax)
{
    Parts strips;
    // The sum is finite only if both numbers are. A result of 0 can mean that no steel is needed
    // or that the input was refused.
    if (IsZeroTol(Mu, tol) || !std::isfinite(Mu + rhoMax) || !Prepare(input, strips)) return 0.0;
    return CalcRhoREQ(strips, input, Mu, rhoMax);
}

double Beam::CalcRhoBAL(const Parts& strips, const Input& input) const
{
    // The balanced ratio puts the most strained bar just at yield, for instance 400 / 200000 =
    // 0.002. More steel needs more compression, which deepens the compressed zone and lowers that
    // strain, so a strain above epsy means that the ratio can still rise.
    const double epsy = Divide(input.Matl.fy, input.Matl.Es);
    // The helpers go on referring to the original input. That works because a trial changes
    // nothing but the bars, so the materials they read stay the same.
    Input trial = input;
    std::vector<DGN_MESH_BEAM_NAXS> states;
    bool valid = true;
    const double balanced = SearchRatio(1.0, tol, [&](double rho) {
        // Each ratio runs a full search for the neutral axis, which clears the states of the ratio
        // before.
        valid = SetRebarByRho(trial, rho) && SearchNA_STRN(states, strips, trial);
        return valid ? states.back().esMax - epsy : 0.0;
    });
    return valid ? balanced : 0.0;
}

double Beam::CalcRhoREQ(const Parts& strips, const Input& input, double Mu, double rhoMax) const
{
    Input trial = input;
    const auto lackAt = [&](double rho) { return std::fabs(Mu) - std::fabs(GetStrn(strips, trial, rho)); };
    // If even rhoMax falls short, rhoMax is returned, so a caller that must know whether it
    // suffices has to check the strength. The sign of Mu has no effect.
    return lackAt(rhoMax) > tol ? rhoMax : SearchRatio(rhoMax, GetTolerance(Moment), lackAt);
}

bool Beam::SetRebarByRho(Input& input, double rho) const
{
    if (input.Rbars.empty()) return false;
    // The first bar stands for all the steel and keeps its position, so the input needs at least
    // one bar. Its area is set afresh each time, which lets the trials share one input.
    input.Rbars.resize(1);
    // The ratio refers to the real section with its flange, 285000 in the example at CalcArea,
    // while Rbar.rho of a state uses width times height.
    input.Rbars[0].As = rho * CalcArea(input);
    return true;
}

double Beam::GetStrn(const Parts& strips, Input& input, double rho) const
{
    std::vector<DGN_MESH_BEAM_NAXS> states;
    DGN_MESH_BEAM_STRN strength;
    // The order of the conditions matters: without a bar to resize, no search is run.
    if (SetRebarByRho(input, rho) && SearchNA_STRN(states, strips, input)) CalcStrn(strength, states);
    return strength.phiMn;
}
