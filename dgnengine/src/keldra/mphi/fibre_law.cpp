/*
 * Answers questions about a material law, such as its curve, stiffness, peak and limiting strains,
 * by finding the parameter block that its model number selects and putting the question to that
 * block. Two dispatchers do the finding, and generic lambdas adapt to the methods each block
 * offers. The concrete dispatcher checks the law's type itself; the steel one goes by the model
 * number alone, so most callers ask HasSteelModel first. Ultimate strains come raw from the block
 * and are then capped by the options in a separate step.
 */
#include "keldra/mphi/fibre_law.h"

#include <cstring>

namespace mphi {

namespace {

// What `use` makes of the block of a concrete law; 0 or false for any other law.
template <class USE>
auto WithConcreteBlock(const Law& law, USE use) -> decltype(use(law.Prop.KentPark))
{
    // The return type is taken from the KentPark block, so whatever `use` returns for the other
    // blocks must convert to it. An empty result is 0 or false.
    if (law.Type != FimpType::Concrete) return {};
    switch (law.Model) {
        case FimpConcrete::KentPark: return use(law.Prop.KentPark);
        case FimpConcrete::Maekawa: return use(law.Prop.Maekawa);
        case FimpConcrete::Hoshikuma: return use(law.Prop.Hoshikuma);
        case FimpConcrete::Parabolic: return use(law.Prop.Parabolic);
        case FimpConcrete::Trilin: return use(law.Prop.Trilin);
        case FimpConcrete::ChnCon: return use(law.Prop.ChnCon);
        case FimpConcrete::Mander: return use(law.Prop.Mander);
        case FimpConcrete::Ec2Nonlin: return use(law.Prop.Ec2Nonlin);
        case FimpConcrete::Ec2ParRec: return use(law.Prop.Ec2ParRec);
        case FimpConcrete::Ec2Bilin: return use(law.Prop.Ec2Bilin);
        case FimpConcrete::Bilin: return use(law.Prop.Bilin);
        case FimpConcrete::Trilin60: return use(law.Prop.Trilin60);
        case FimpConcrete::FcuNonlin: return use(law.Prop.FcuNonlin);
        case FimpConcrete::FcuParRec: return use(law.Prop.FcuParRec);
        case FimpConcrete::FcuBilin: return use(law.Prop.FcuBilin);
        case FimpConcrete::HoshikumaHalf: return use(law.Prop.HoshikumaHalf);
        case FimpConcrete::ChnDamage: return use(law.Prop.ChnDamage);
        case FimpConcrete::FcuParRecTab: return use(law.Prop.FcuParRecTab);
        default: return {};
    }
}

bool HasSteelModel(const Law& law)
{
    // The user model is refused for plain steel but accepted for tendons, which otherwise know
    // only the bilinear and trilinear models.
    if (law.Type == FimpType::Steel) return law.Model != FimpSteel::User;
    return law.Type == FimpType::Tendon &&
           (law.Model == FimpSteel::Biline || law.Model == FimpSteel::StlTrilin ||
            law.Model == FimpSteel::User);
}

// The same for the block that the model number has among the steel laws.
template <class LAW, class USE>
auto WithSteelBlock(LAW& law, USE use) -> decltype(use(law.Prop.Menego))
{
    // LAW may be const or not, so ReplaceYieldStrength can write through the same dispatcher.
    switch (law.Model) {
        case FimpSteel::Menego: return use(law.Prop.Menego);
        case FimpSteel::Biline: return use(law.Prop.Biline);
        case FimpSteel::GenBil: return use(law.Prop.GenBil);
        case FimpSteel::StlTrilin: return use(law.Prop.StlTrilin);
        case FimpSteel::PakShd: return use(law.Prop.PakShd);
        case FimpSteel::BiliSp: return use(law.Prop.BiliSp);
        case FimpSteel::TrliSp: return use(law.Prop.TrliSp);
        case FimpSteel::PerfPl: return use(law.Prop.PerfPl);
        case FimpSteel::ElPlHard: return use(law.Prop.ElPlHard);
        case FimpSteel::User: return use(law.Prop.User);
        default: return {};
    }
}

// A block with a list of points is checked member by member, since its numbers lie outside the
// block. Any other block is copied as raw bytes into an array of doubles, so a new field of
// another type would be misread.
template <class BLOCK>
bool HasNonFinite(const BLOCK& block)
{
    if constexpr (requires { block.Points; }) {
        return !AllFinite(block.E, block.fy) || std::ranges::any_of(block.Points, [](const auto& point) {
            return !AllFinite(point.first, point.second);
        });
    } else {
        // A block holds doubles only, but for a switch in the first place.
        constexpr bool hasSwitch = (requires { block.mode; }) || (requires { block.kind; });
        double values[sizeof(BLOCK) / sizeof(double)];
        std::memcpy(values, &block, sizeof values);
        // Adding hasSwitch skips the first slot, where the bytes of a mode or kind aren't a
        // double.
        return !std::all_of(values + hasSwitch, std::end(values),
                            [](double value) { return std::isfinite(value); });
    }
}

}  // namespace

const Law& NoLaw()
{
    static const Law* const none = new Law;  // serves static destructors too
    return *none;
}

const Law& LawOf(const DGN_CALC_MPHI_MATL::LawMap& laws, uint32_t id)
{
    // The reference points into the map, or to the shared empty law for an unknown id, so it must
    // not outlive the map's entry.
    const auto found = laws.find(id);
    return found == laws.end() ? NoLaw() : found->second;
}

bool IsFinite(const Law& law)
{
    const auto damaged = [](const auto& block) { return HasNonFinite(block); };
    // Steel needs a finite UltStrain too, because SteelCurve receives it. A law that fits neither
    // dispatcher counts as finite.
    if (HasSteelModel(law)) return std::isfinite(law.UltStrain) && !WithSteelBlock(law, damaged);
    return !WithConcreteBlock(law, damaged);
}

StressCurve CurveOf(const Law& law)
{
    if (law.Type == FimpType::Concrete) return ConcreteCurve(law.Prop, law.Model);
    return HasSteelModel(law) ? SteelCurve(law.Prop, law.Model, law.UltStrain) : NoStress();
}

StressCurve BarCurveOf(const Law& law, double fy)
{
    // Written as a negation so that a NaN strength also falls back to the law as it stands. The
    // copy below ends with this function, so a curve pointing into it would dangle.
    if (!(fy > 0.0) || law.Model == FimpSteel::User) return CurveOf(law);  // a user curve points into its law
    Law copy = law;
    ReplaceYieldStrength(copy, fy);
    return CurveOf(copy);
}

double ConcreteModulus(const Law& law)
{
    return WithConcreteBlock(law, [](const auto& block) { return block.Cal_Ec(); });
}

double PeakStress(const Law& law)
{
    return WithConcreteBlock(law, [](const auto& block) { return block.Cal_Sigcc(); });
}

double PeakStrain(const Law& law)
{
    return WithConcreteBlock(law, [](const auto& block) { return block.Cal_ecc(); });
}

double ManderPeakStrain(const Law& law)
{
    // Reads the Mander block whatever the model number says, so the answer has meaning only for a
    // Mander law.
    const DGN_CALC_FIMP_CON_MANDER& mander = law.Prop.Mander;
    return mander.kind == mander.Unconfined ? mander.eco : mander.ecc;
}

bool StrainAt85(const Law& law, double& e85)
{
    e85 = 0.0;
    return WithConcreteBlock(law, [&](const auto& block) {
        // Cal_Rhos marks the Hoshikuma block, whose methods need the model number because two
        // models share it.
        if constexpr (requires { block.Cal_Rhos(); })
            return block.Cal_ecPeak85(law.Model, e85);
        else
            return block.Cal_ecPeak85(e85);
    });
}

double CrackingStrain(const Law& law)
{
    return WithConcreteBlock(law, [](const auto& block) {
        if constexpr (requires { block.Cal_ect(); })
            return block.Cal_ect();
        else
            return 0.0;
    });
}

double SteelModulus(const Law& law, bool comp)
{
    if (!HasSteelModel(law)) return 0.0;
    // The compression flag goes only to blocks that tell the two directions apart.
    return WithSteelBlock(law, [comp](const auto& block) {
        if constexpr (requires { block.Cal_Es(comp); })
            return block.Cal_Es(comp);
        else
            return block.Cal_Es();
    });
}

double YieldStrain(const Law& law, bool comp)
{
    if (!HasSteelModel(law)) return 0.0;
    return WithSteelBlock(law, [comp](const auto& block) {
        if constexpr (requires { block.Cal_esy(comp); })
            return block.Cal_esy(comp);
        else
            return block.Cal_esy();
    });
}

double YieldStrength(const Law& law)
{
    switch (law.Model) {
        case FimpSteel::GenBil: return law.Prop.GenBil.fyc;
        case FimpSteel::StlTrilin: return law.Prop.StlTrilin.Stress[DGN_CALC_FIMP_STL_TRILIN::Tension];
        // The user block has an fy as well, which the general lookup below would otherwise return.
        case FimpSteel::User: return 0.0;
    }
    return WithSteelBlock(law, [](const auto& block) {
        if constexpr (requires { block.fy; })
            return block.fy;
        else
            return 0.0;
    });
}

double ReplaceYieldStrength(Law& law, double fy)
{
    if (law.Model == FimpSteel::User) return 0.0;
    DGN_CALC_FIMP_STL_PAKSHD& park = law.Prop.PakShd;
    // An ultimate strength of 1.15 fy follows the new yield strength: 400 and 460 become 500 and
    // 575, while an fsu of 500 would stay. The test needs the old fy, so it must come before the
    // exchange.
    if (law.Model == FimpSteel::PakShd && IsEqualTol(park.fsu, 1.15 * park.fy, kTol)) park.fsu = 1.15 * fy;
    return WithSteelBlock(law, [fy](auto& block) {
        // Returns the strength that was replaced, or 0 where the block has no fy.
        if constexpr (requires { block.fy; })
            return std::exchange(block.fy, fy);
        else
            return 0.0;
    });
}

double UltimateStrain(const Law& law, bool comp)
{
    if (HasSteelModel(law))
        return WithSteelBlock(law, [&](const auto& block) {
            // The test looks at Cal_esy because a bool converts to double: asking for
            // Cal_esu(comp) would also match a block whose Cal_esu expects the ultimate strain.
            if constexpr (requires { block.Cal_esu(); })
                return block.Cal_esu();
            else if constexpr (requires { block.Cal_esy(comp); })
                return block.Cal_esu(comp);
            else
                return block.Cal_esu(law.UltStrain);
        });
    return WithConcreteBlock(law, [&](const auto& block) {
        if (!comp) return block.Get_etu();
        if constexpr (requires { block.Cal_Rhos(); })
            return block.Get_ecu(law.Model);
        else
            return block.Get_ecu();
    });
}

double CappedUltimateStrain(const Law& law, bool comp, const DGN_CALC_MPHI_ULTIMATE_OPTION& option)
{
    const double eu = UltimateStrain(law, comp);
    // Tendons and concrete in tension leave by the next line with their strain uncapped.
    if (law.Type == FimpType::Steel) return CapSteelStrain(eu, comp, option);
    if (law.Type != FimpType::Concrete || !comp) return eu;
    // The 85 percent strain is passed as a function, so its search runs only if the cap asks for
    // it. A law without a descent offers its own ultimate strain instead.
    return CapConcreteStrain(eu, option, [&] {
        double e85;
        return StrainAt85(law, e85) ? e85 : eu;
    });
}

double CapSteelStrain(double eu, bool comp, const DGN_CALC_MPHI_ULTIMATE_OPTION& option)
{
    if (!option.UseOption) return eu;
    // In tension the cap is 0.1, so 0.12 becomes 0.1 and 0.08 stays. In compression a cap applies
    // only if it is switched on and given as a number.
    if (!comp) return option.CapRbarTens ? std::min(eu, 0.1) : eu;
    const bool capped = option.UseRbarCompLimit && option.RbarCompLimitType == option.GivenLimit;
    return capped ? std::min(eu, option.RbarCompLimit) : eu;
}

double CompositeDuctility(const CString& shape)
{
    if (IsNamed(shape, L"SBSF", L"ZUV")) return 7.0;
    return IsNamed(shape, L"SPSF", L"EPC") ? 5.0 : 0.0;
}

double AllowableSteelStrain(double ey, double ductility, const Law& law, bool comp)
{
    // A ductility below 1, including the 0 that CompositeDuctility returns for other shapes, still
    // allows the yield strain. With ey = 0.002, a ductility of 7 allows 0.014.
    const double allowed = std::max(ductility * ey, ey);
    // The law's own ultimate strain then limits the result, without the option's caps.
    return law.Type == FimpType::NotSet ? allowed : std::min(allowed, UltimateStrain(law, comp));
}

}  // namespace mphi
