/*
 * Works out stresses, limit strains and fibres for a section whose parts each name a material by
 * id, looked up in separate maps for plain or steel material, confined core, bars and tendons. The
 * input methods convert and check these maps, choose Ec and form the regions. For an angle,
 * FinishCut sets the centroid and inertia, which must be current before ResolveFibres uses them
 * for tendon prestrain while it turns the cut units into a FibreSection. The limit methods read
 * the same maps, either taking the largest strain over the laws or using the ids that a State
 * records as governing. Fibre strains are negative in tension, while concrete cracking strain is
 * read as a magnitude and negated.
 */
#include "keldra/keldra_mphi_design_renew.h"

#include "keldra/mphi/fibre_law.h"
#include "keldra/mphi/key_states.h"
#include "keldra/mphi/plane_search.h"

using namespace mphi;
using MPhiSide::Comp;
using MPhiSide::Tens;
using Renew = CKeldra_MPhiDesign_Renew;
using LawMap = DGN_CALC_MPHI_MATL::LawMap;
using Tendon = DGN_CALC_MPHI_TNDN_UNIT;

namespace {

// Matches laws of every type in Largest, so it must stay different from any real FimpType value.
constexpr int kAnyType = -2;

// Replaces a null law with NoLaw, so the methods that take a pointer need no test of their own. It
// returns a reference, so the law has to outlive its use.
const Law& Given(const Law* law)
{
    return law ? *law : NoLaw();
}

// The largest value, at least 0, that the laws of a type have; `value` gets id and law.
template <class VALUE>
double Largest(const LawMap& laws, int type, VALUE value)
{
    // Starting at zero makes an empty map, or one without the wanted type, give zero, and it also
    // drops negative values. Callers rely on that zero to mean that there is no such material.
    double largest = 0.0;
    for (const auto& [id, law] : laws)
        if (type == kAnyType || law.Type == type) largest = std::max(largest, value(id, law));
    return largest;
}

double LargestUltimate(const LawMap& laws, int type, bool comp)
{
    return Largest(laws, type, [comp](uint32_t, const Law& law) { return UltimateStrain(law, comp); });
}

double LargestYield(const LawMap& laws, int type, bool comp)
{
    return Largest(laws, type, [comp](uint32_t, const Law& law) { return YieldStrain(law, comp); });
}

uint32_t GoverningConcrete(const State& state)
{
    // When the core governs, its id comes from a different array of the state. The cast fits the
    // id to the unsigned keys of the maps.
    return uint32_t((CoreGoverns(state) ? state.MatlConcCore : state.MatlConc)[Comp]);
}

}  // namespace

Renew::CKeldra_MPhiDesign_Renew(int code) : CKeldra_MPhiBase(code, true) {}

// --- Input ---------------------------------------------------------------------------------------

bool Renew::ConvertUnit_DGN_CALC_MPHI_MATL(DGN_CALC_MPHI_MATL& matl, Units from, Units to) const
{
    // All four maps are converted in place. A failure stops at once and may leave some laws in the
    // new units and others in the old.
    for (LawMap* const laws : {&matl.MatlMap, &matl.CoreMatlMap, &matl.RbarMatlMap, &matl.TndnMatlMap})
        for (auto& [id, law] : *laws)
            if (!ConvertUnit_DGN_CALC_FIMP_D(law, from, to)) return false;
    return true;
}

bool Renew::Get_MatlData(DGN_CALC_MPHI_SECT& sect)
{
    const DGN_CALC_MPHI_MATL& matl = sect.Matl;
    // Every law is tested before the base reads the material, whether or not a part of the section
    // refers to its id.
    for (const LawMap* const laws : {&matl.MatlMap, &matl.CoreMatlMap, &matl.RbarMatlMap, &matl.TndnMatlMap})
        for (const auto& [id, law] : *laws)
            if (!IsFinite(law)) return false;
    return CKeldra_MPhiBase::Get_MatlData(sect);
}

bool Renew::Get_MatlData_CON(DGN_CALC_MPHI_SECT&)
{
    Set_Ec();
    return true;
}

// Picks one concrete to give the reference modulus Ec, which TendonPrestrain later uses for the
// stiffness of the whole section.
void Renew::Set_Ec()
{
    const Law* reference = &LawOf(Matl.MatlMap, Matl.EcMatlId);
    // If the named material is not concrete, the loop looks for another with a positive id. It
    // does not stop at the first hit, so the last one met is used.
    if (reference->Type != FimpType::Concrete)
        for (const auto& [id, law] : Matl.MatlMap)
            if (id > 0 && law.Type == FimpType::Concrete) reference = &law;
    // With no concrete at all, Ec keeps the value it had.
    if (reference->Type == FimpType::Concrete) Ec = ConcreteModulus(*reference);
}

bool Renew::Get_AreaUnit(DGN_CALC_MPHI_SECT& sect)
{
    // Core regions are requested as soon as there is any core law. Which law each one follows is
    // settled by id in ResolveFibres.
    return MakeRegions(sect, !sect.Matl.CoreMatlMap.empty(), true);
}

// --- Laws ----------------------------------------------------------------------------------------

double Renew::Cal_SigFIMP(const Law* law, double e) const
{
    return StressAt(CurveOf(Given(law)), e);
}
double Renew::Cal_EcFIMP(const Law* law) const
{
    return ConcreteModulus(Given(law));
}
double Renew::Cal_SigccFIMP(const Law* law) const
{
    return PeakStress(Given(law));
}
double Renew::Cal_eccFIMP(const Law* law) const
{
    return PeakStrain(Given(law));
}
bool Renew::Cal_ecPeak85FIMP(const Law* law, double& e85) const
{
    return StrainAt85(Given(law), e85);
}
double Renew::Cal_ectFIMP(const Law* law) const
{
    return CrackingStrain(Given(law));
}
double Renew::Cal_EsFIMP(const Law* law, bool comp) const
{
    return SteelModulus(Given(law), comp);
}
double Renew::Cal_eyFIMP(const Law* law, bool comp) const
{
    return YieldStrain(Given(law), comp);
}
double Renew::Cal_euFIMP(const Law* law, bool comp, bool applyOptions) const
{
    // Without options the caps are bypassed altogether and the law's own ultimate strain is
    // returned.
    return applyOptions ? CappedUltimateStrain(Given(law), comp, UltOption)
                        : UltimateStrain(Given(law), comp);
}

double Renew::Set_Rebar_Nonlinear_YieldStr(Law* law, double fy)
{
    // The fibres are dropped even if the law is null, in which case nothing is replaced and zero
    // is returned.
    ForgetFibres();
    return law ? ReplaceYieldStrength(*law, fy) : 0.0;
}

double Renew::Cal_ecc(const unsigned int& id) const
{
    const Law& core = LawOf(Matl.CoreMatlMap, id);
    // The core law decides only if it is a Mander law. An id without such a core falls back on the
    // peak of its plain law.
    return IsMander(core) ? ManderPeakStrain(core) : PeakStrain(LawOf(Matl.MatlMap, id));
}

double Renew::Cal_ecy(const unsigned int& id) const
{
    const Law& core = LawOf(Matl.CoreMatlMap, id);
    // Concrete without a Mander core has no yield strain of its own here, so its peak strain
    // serves instead.
    if (!IsMander(core)) return PeakStrain(LawOf(Matl.MatlMap, id));
    const DGN_CALC_FIMP_CON_MANDER& mander = core.Prop.Mander;
    // An unconfined Mander law gives eco, the others give ecy.
    return mander.kind == mander.Unconfined ? mander.eco : mander.ecy;
}

double Renew::Cal_eccPeak85_ByInelasticMatlModel(const unsigned int& id) const
{
    const Law& law = LawOf(Matl.MatlMap, id);
    double e85;
    // The plain law decides whether the core law is asked. If that gives no strain at 85 percent
    // of the peak, the capped ultimate strain of the plain law is the fallback. e85 has no initial
    // value and is read only after success.
    return StrainAt85(IsMander(law) ? LawOf(Matl.CoreMatlMap, id) : law, e85) ? e85
                                                                              : Cal_euFIMP(&law, true, true);
}

double Renew::CoreUltimateStrain(uint32_t id) const
{
    // Zero tells callers that the core sets no limit, which is the case whenever the plain law is
    // not Mander.
    return IsMander(LawOf(Matl.MatlMap, id)) ? UltimateStrain(LawOf(Matl.CoreMatlMap, id), true) : 0.0;
}

double Renew::ConcreteUltimateStrain(uint32_t id) const
{
    const double ofCore = CoreUltimateStrain(id);
    // A core limit replaces the plain one even if it is smaller. Only a core value of zero lets
    // the plain law through.
    return ofCore > 0.0 ? ofCore : UltimateStrain(LawOf(Matl.MatlMap, id), true);
}

double Renew::Cal_esy(const unsigned int& id, bool comp) const
{
    return YieldStrain(LawOf(Matl.MatlMap, id), comp);
}

double Renew::Cal_esa(const unsigned int& id, bool comp) const
{
    // Steel sections allow a ductility of 7, composite ones a value that depends on the shape, and
    // concrete sections pass zero.
    const double ductility = Matl.MatlKind == Matl.SteelSection       ? 7.0
                             : Matl.MatlKind == Matl.CompositeSection ? CompositeDuctility(ShapeName)
                                                                      : 0.0;
    return AllowableSteelStrain(Cal_esy(id, comp), ductility, LawOf(Matl.MatlMap, id), comp);
}

double Renew::Get_max_ery(bool comp) const
{
    return LargestYield(Matl.RbarMatlMap, kAnyType, comp);
}

double Renew::Get_max_epy(bool comp) const
{
    return LargestYield(Matl.TndnMatlMap, kAnyType, comp);
}

// Gives the strain a tendon has before the section bends. The prestress is expected with tension
// negative, as ResolveFibres passes it.
double Renew::TendonPrestrain(int kind, double Es, double extraStress, double y, const Resultants& ofAll,
                              double prestress) const
{
    // An unbonded tendon does not follow the concrete at its depth, so only its own stress counts.
    // A prestress of -1200 with an extra stress of 100 and Es of 200000 gives -1300 / 200000 =
    // -0.0065.
    if (kind == Tendon::Unbonded) return Divide(prestress - extraStress, Es);
    // A bonded tendon also takes the concrete strain at its own depth caused by the given
    // resultants. The lever is measured from CentCurr, so the cut has to be current.
    return Divide(prestress, Es) + ConcreteStrain(ofAll, y - CentCurr, SectArea * Ec, IyyCurr * Ec);
}

double Renew::Cal_epi(double, int kind, double esec, double Es, double extraStress, double y, double Pe,
                      double& fpe) const
{
    // A prestress within the tolerance of zero is set to exactly zero, and the caller sees that
    // through the reference.
    if (IsZeroTol(fpe, kTol)) fpe = 0.0;
    // Here the resultants are those of the single force Pe acting at the tendon's depth.
    // ResolveFibres passes those of all tendons together instead.
    const double prestrain = TendonPrestrain(kind, Es, extraStress, y, {Pe, Pe * (y - CentCurr)}, fpe);
    // The section strain is added only for bonded tendons, since an unbonded one does not share
    // it.
    return kind == Tendon::Unbonded ? prestrain : esec + prestrain;
}

double Renew::Cal_Sigp(const Law* law, double e, int kind, double, double, double, double, double) const
{
    // A tendon carries no compression, and an inactive one carries nothing at any strain. The
    // remaining arguments have no effect.
    return kind == Tendon::Inactive || e > 0.0 ? 0.0 : Cal_SigFIMP(law, e);
}

// --- The section at an angle ---------------------------------------------------------------------

double Renew::BarYieldStrength(const DGN_CALC_MPHI_RBAR_UNIT& bar) const
{
    return YieldStrength(LawOf(Matl.RbarMatlMap, bar.MatlId));
}

// Uses the strength and modulus stored on the tendon itself, while Get_max_epy reads the laws in
// the map. A strength of 1600 and a modulus of 200000 give 0.008.
double Renew::TendonYieldStrain(const Tendon& tendon) const
{
    return Divide(tendon.Prop[Tendon::YieldStrength], tendon.Prop[Tendon::Modulus]);
}

bool Renew::FinishCut(const Regions& conc, const Regions&)
{
    double area, cy;
    // Only the inertia and the centroid are kept, for the tendon prestrain. The area and the other
    // centre are needed just to make the call, and the second set of regions is not used.
    Cal_Iyy_curr(conc, IyyCurr, area, cy, CentCurr);
    return true;
}

// The result points into the material map, so it is valid only as long as that law stays there.
// The core flag counts only for families other than bars and tendons.
const Law* Renew::FailureLaw(Family family, bool core, int matlId) const
{
    if (family == Family::Bar) return &LawOf(Matl.RbarMatlMap, matlId);
    if (family == Family::Tendon) return &LawOf(Matl.TndnMatlMap, matlId);
    return &LawOf(core ? Matl.CoreMatlMap : Matl.MatlMap, matlId);
}

// Builds the fibres for the current cut. Each unit is tied to a stress curve by its place in the
// section's list, and material ids are reported so that State can later name the governing ones.
FibreSection Renew::ResolveFibres() const
{
    FibreSection section({Cal_Dmax(CurrAngle), DistTop, DistBot, ConcTop, ConcBot, SteelTop, SteelBot},
                         FibreSection::Report::WithMaterialIds);
    // Units that share a law also share one curve. The key is the law's address together with the
    // yield strength, so bars of 400 and 500 on the same law get two curves, while a hundred bars
    // of 400 get one.
    std::map<std::pair<const Law*, double>, int> places;
    const auto place = [&](const Law& law, double fy = 0.0) {
        // Any strength that is not positive becomes zero in the key, so all units without an own
        // value meet in one entry. The new entry holds a provisional 0 until AddLaw returns the
        // real place.
        const auto [found, isNew] = places.try_emplace({&law, fy > 0.0 ? fy : 0.0});
        if (isNew) found->second = section.AddLaw(BarCurveOf(law, fy));
        return found->second;
    };

    for (const DGN_CALC_MPHI_PART_UNIT& unit : SteelUnits)
        section.Add(Family::Steel, Fibre::Of(unit, place(LawOf(Matl.MatlMap, unit.MatlId))));

    for (const DGN_CALC_MPHI_PART_UNIT& unit : ConcUnits) {
        // Only the main region reads the plain laws. Every other kind of region looks up the same
        // sort of id in the core map.
        const Law& law = LawOf(unit.Kind == MPhiRegion::Main ? Matl.MatlMap : Matl.CoreMatlMap, unit.MatlId);
        Fibre slice = Fibre::Of(unit, place(law));
        // A slice counts as core only if its law is Mander as well, not merely because of where it
        // lies.
        slice.core = unit.Kind == MPhiRegion::Core && IsMander(law);
        // The cracking strain is negated because tension is negative in fibre strains.
        slice.cracking = -CrackingStrain(law);
        section.Add(Family::Concrete, slice);
    }

    for (const DGN_CALC_MPHI_RBAR_UNIT& unit : RbarUnits) {
        Fibre bar = Fibre::Of(unit, place(LawOf(Matl.RbarMatlMap, unit.MatlId), unit.Fy));
        // The bar occupies space that the slices still count as concrete. Naming the displaced law
        // lets that share be taken off, so the area does not work twice. An id of zero means that
        // the bar replaces no concrete.
        if (DeductConc && unit.ConcMatlId != 0) bar.displaced = place(LawOf(Matl.MatlMap, unit.ConcMatlId));
        section.Add(Family::Bar, bar);
    }

    // Computed once for all tendons, because each bonded one feels the concrete strain caused by
    // the whole prestress and not just by its own.
    const Resultants ofAll = PrestressOf(TndnUnits, 0.0, CentCurr);
    for (const Tendon& unit : TndnUnits) {
        const bool active = unit.Type != Tendon::Inactive;
        // An inactive tendon still gets a fibre, but with an empty law and no prestrain. Tendon
        // fibres thus keep the count and order of TndnUnits.
        const Law& law = active ? LawOf(Matl.TndnMatlMap, unit.MatlId) : NoLaw();
        Fibre tendon = Fibre::Of(unit, place(law));
        if (unit.ConcMatlId > 0) tendon.displaced = place(LawOf(Matl.MatlMap, unit.ConcMatlId));
        if (active) {
            tendon.bonded = unit.Type != Tendon::Unbonded;
            // The sign of the stored prestress does not matter: 1200 and -1200 both enter as
            // -1200, which is tension. The modulus is read on the tension side for the same
            // reason.
            tendon.prestrain =
                TendonPrestrain(unit.Type, SteelModulus(law, false), unit.Prop[Tendon::ExtraStress],
                                unit.Cent_z, ofAll, -std::fabs(unit.Prop[Tendon::Prestress]));
        }
        section.Add(Family::Tendon, tendon);
    }
    return section;
}

// --- Limits --------------------------------------------------------------------------------------

SearchStrains Renew::GetSearchStrains(double) const
{
    const double concrete = LargestUltimate(Matl.MatlMap, FimpType::Concrete, true);
    const double steel = LargestUltimate(Matl.MatlMap, FimpType::Steel, false);
    const double reinforcement = std::max(LargestUltimate(Matl.RbarMatlMap, kAnyType, true),
                                          LargestUltimate(Matl.TndnMatlMap, kAnyType, true));
    const double tens = std::max(steel, reinforcement), largest = std::max(concrete, reinforcement);
    // Without a compression limit from concrete or reinforcement, as in a plain steel section, the
    // tension strain serves for both sides.
    const double comp = largest > 0.0 ? largest : tens;
    if (Matl.MatlKind != Matl.ConcreteSection)
        return {SteelSearchStep(LargestYield(Matl.MatlMap, FimpType::Steel, true), steel), comp, tens};
    const double ofBars = BarSearchStrain(LargestUltimate(Matl.RbarMatlMap, kAnyType, false));
    // The first value is the step of the search, a tenth of the concrete and bar strains together.
    // A concrete strain of 0.0035 and a bar strain of 0.05 give 0.00535.
    return {(concrete + ofBars) / 10.0, comp, BarSearchStrain(tens)};
}

bool Renew::FindMaxCurvature(double angle, double P, double& phiMax)
{
    // A curvature fixed by the user ends the matter, so no search is run.
    if (GivenMaxCurvature(phiMax)) return true;
    if (Matl.MatlKind != Matl.ConcreteSection) {
        // Steel and composite sections are limited by the largest allowable steel strain on each
        // side, not by the concrete.
        const auto allowable = [this](bool comp) {
            return Largest(Matl.MatlMap, FimpType::Steel,
                           [&](uint32_t id, const Law&) { return Cal_esa(id, comp); });
        };
        return SearchMaxCurvature(angle, P, allowable(true), allowable(false), phiMax);
    }
    // The largest core limit is kept apart from the overall one, because comparing the two tells
    // where the strain has to be measured.
    const double ofCores = Largest(Matl.MatlMap, FimpType::Concrete,
                                   [this](uint32_t id, const Law&) { return CoreUltimateStrain(id); });
    const double comp = Largest(Matl.MatlMap, FimpType::Concrete,
                                [this](uint32_t id, const Law&) { return ConcreteUltimateStrain(id); });
    // Bars set the tension limit. Only if no bar law exists do the tendons supply it, and unbonded
    // ones are left out because their strain does not follow the section at their depth.
    double tens = LargestUltimate(Matl.RbarMatlMap, kAnyType, false);
    if (Matl.RbarMatlMap.empty())
        for (const Tendon& unit : TndnUnits)
            if (unit.Type != Tendon::Unbonded)
                tens = std::max(tens, UltimateStrain(LawOf(Matl.TndnMatlMap, unit.MatlId), false));
    // Both values stem from the same calls, so exact equality is a fair test. With a core limit of
    // 0.012 and a plain one of 0.0035 the overall limit is 0.012, which applies at the top of the
    // core rather than at the outer fibre.
    return SearchMaxCurvature(angle, P, comp, tens, phiMax, ofCores == comp ? AtTopOfCore : AtTopFibre);
}

// Collects the uniform compression strains worth trying: concrete peak, capped ultimate, and the
// yield of the steel or, for other sections, of the bars.
std::vector<double> Renew::SquashStrains() const
{
    std::vector<double> strains = {
        Largest(Matl.MatlMap, FimpType::Concrete, [this](uint32_t id, const Law&) { return Cal_ecc(id); }),
        Largest(Matl.MatlMap, kAnyType,
                [this](uint32_t, const Law& law) { return Cal_euFIMP(&law, true, true); }),
        Matl.MatlKind == Matl.SteelSection ? LargestYield(Matl.MatlMap, FimpType::Steel, true)
                                           : Get_max_ery(true)};
    // The tendon yield strain joins the list only if there is one, so a section without tendons
    // gets no extra zero.
    if (const double ey = Get_max_epy(true); IsNonZeroTol(ey, kTol)) strains.push_back(ey);
    return strains;
}

std::vector<double> Renew::ReferenceStrains(double) const
{
    double peak = 0.0, ultimate = 0.0;
    for (const auto& entry : Matl.MatlMap) {
        const uint32_t id = entry.first;
        const Law& law = entry.second;
        if (law.Type != FimpType::Concrete) continue;
        peak = std::max(peak, Cal_ecc(id));
        if (const double ofCore = UltimateStrain(LawOf(Matl.CoreMatlMap, id), true);
            IsMander(law) && ofCore > 0.0)
            ultimate = ofCore;
        // The strain at 85 percent is passed as a function, so it is worked out only if the cap
        // asks for it.
        ultimate = CapConcreteStrain(ultimate, UltOption, [&] { return Cal_eccPeak85(id); });
        // The plain law's own limit is applied after the cap, so the cap cannot push the result
        // below it. A value capped to 0.003 rises to 0.0035 if that is the plain limit.
        ultimate = std::max(ultimate, UltimateStrain(law, true));
    }
    return {peak, ultimate};
}

double Renew::CrackingStrainOf(const State& state) const
{
    // Uses the concrete active on the tension side and looks it up in the plain map. The value is
    // not negated here, unlike the one stored on a slice.
    return CrackingStrain(LawOf(Matl.MatlMap, state.MatlConcActive[Tens]));
}

StrainLimits Renew::YieldLimits(double, const State& state) const
{
    // Steel and composite sections yield by their steel alone, so the other limits keep their
    // defaults.
    if (Matl.MatlKind != Matl.ConcreteSection)
        return {.steelComp = Cal_esy(state.MatlSteel[Comp], true),
                .steelTens = Cal_esy(state.MatlSteel[Tens], false)};
    // Concrete is checked on the compression side, bars and tendons on the tension side. No
    // compression limit is set for bars here, whereas UltimateLimits sets one.
    return {.concrete = Cal_ecy(GoverningConcrete(state)),
            .barTens = YieldStrain(LawOf(Matl.RbarMatlMap, state.MatlRbar[Tens]), false),
            .tendon = YieldStrain(LawOf(Matl.TndnMatlMap, state.MatlTndn[Tens]), false)};
}

StrainLimits Renew::UltimateLimits(double, const State& state) const
{
    // For these sections the allowable strain takes the place of an ultimate one, which matches
    // the limit used in FindMaxCurvature.
    if (Matl.MatlKind != Matl.ConcreteSection)
        return {.steelComp = Cal_esa(state.MatlSteel[Comp], true),
                .steelTens = Cal_esa(state.MatlSteel[Tens], false)};
    const uint32_t id = GoverningConcrete(state);
    // The side picks both the bar's id and the branch of its law, so the two cannot get out of
    // step.
    const auto ofBar = [&](int side) {
        return CapSteelStrain(UltimateStrain(LawOf(Matl.RbarMatlMap, state.MatlRbar[side]), side == Comp),
                              side == Comp, UltOption);
    };
    // Concrete and bars are subject to the user's options, while the tendon limit comes straight
    // from its law.
    return {.concrete =
                CapConcreteStrain(ConcreteUltimateStrain(id), UltOption, [&] { return Cal_eccPeak85(id); }),
            .barComp = ofBar(Comp),
            .barTens = ofBar(Tens),
            .tendon = UltimateStrain(LawOf(Matl.TndnMatlMap, state.MatlTndn[Tens]), false)};
}
