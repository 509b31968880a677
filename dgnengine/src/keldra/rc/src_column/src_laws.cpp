// The laws of steel, bars and tendons of an SRC column, and the strains that bound its states.
#include "keldra/rc/src_column/src_laws.h"

#include <array>
#include <cmath>

#include "keldra/base/code_list.h"
#include "keldra/base/divide.h"
#include "keldra/dgn_code_tool.h"
#include "keldra/rc/src_column/src_units.h"
#include "platform/sorvath_section.h"

namespace {

// Steel hardens up to this many yield strains, and stands there at the most compressed fibre.
constexpr double kYieldStrains = 7.0;

// Strengths of a record as design values. Without a calculator, or a limit-state code, they stay.
class DesignValues
{
public:
    DesignValues() = default;
    // The pointer stays null for other codes, and both conversions then return the strength
    // unchanged.
    DesignValues(const CKeldraRC& rc, int code, double diameter)
        : m_rc(CSorvath_Tool::IsLSD(code) ? &rc : nullptr), m_diameter(diameter)
    {
    }
    double operator()(double f) const { return m_rc ? m_rc->Get_ft_Common_LSD(f, m_diameter) : f; }
    double OfAnyDiameter(double f) const { return m_rc ? m_rc->Get_ft_Common_LSD(f, false, 0) : f; }

    // A copy of the record with these strengths converted.
    template <class Record, class... Strengths>
    Record Of(Record record, Strengths... strengths) const
    {
        ((record.*strengths = (*this)(record.*strengths)), ...);
        // The record came in by value, so the stored law keeps its own strengths and is not
        // converted twice.
        return record;
    }

private:
    const CKeldraRC* m_rc = nullptr;
    double m_diameter = 0.0;
};

template <class Record>
SteelLaw::Hardening HardeningOf(const Record& law, const DesignValues& design)
{
    const double fy = design(law.dFy);
    // For fy 400 and E 200000 the yield strain is 0.002 and hardening ends at 0.014. A reduced
    // design strength also shortens this range.
    return {fy, law.dE, law.dB, kYieldStrains * Divide(fy, law.dE)};
}

SteelLaw::Trilinear TrilinearOf(const ZVK_CALC_FIMP_STL_TRILIN& law, const DesignValues& design)
{
    // The record gives its corners either as points of stress and strain or as stresses with
    // ratios to E0. Both forms are brought to the same corners and slopes here, so the stress
    // function need not tell them apart.
    const bool byPoints = law.nRatio == 0;
    // In the form by points the first tension point sets the elastic slope for compression too.
    const double E0 = byPoints ? Divide(design.OfAnyDiameter(law.dFt[0]), law.dEpst[0]) : law.dE0;
    const auto branch = [&](const double* stresses, const double* strains, const double* ratios) {
        SteelLaw::Branch b;
        for (int i = 0; i < 3; ++i) b.f[i] = design.OfAnyDiameter(stresses[i]);
        b.eps[0] = byPoints ? strains[0] : Divide(b.f[0], E0);
        for (int i = 0; i < 2; ++i) {
            const double rise = b.f[i + 1] - b.f[i];
            b.slope[i] = byPoints ? Divide(rise, strains[i + 1] - strains[i]) : ratios[i] * E0;
            // By ratios, with E0 200000, stresses 300 and 400 and a ratio of 0.1, the slope is
            // 20000 and the corners lie at 0.0015 and 0.0065.
            b.eps[i + 1] = byPoints ? strains[i + 1] : b.eps[i] + Divide(rise, b.slope[i]);
        }
        return b;
    };
    return {E0, branch(law.dFt, law.dEpst, law.dRt), branch(law.dFc, law.dEpsc, law.dRc)};
}

double CalcSigFIMP_STL(double strain, const SteelLaw::Plain& law)
{
    return law.E * strain;  // it is held to the yield strain
}

double CalcSigFIMP_STL(double, const SteelLaw::Unknown&)
{
    // A law number without a law gives steel that carries nothing.
    return 0.0;
}

double CalcSigFIMP_STL(double strain, const SteelLaw::Hardening& law)
{
    if (law.E <= 0.0) return 0.0;
    const double eps = std::fabs(strain), ey = Divide(law.fy, law.E);
    if (eps <= ey) return law.E * strain;
    // Beyond the end strain the stress stays level. With fy 400, E 200000 and b 0.01, a strain of
    // 0.004 gives 400 + 2000 * 0.002 = 404.
    return std::copysign(law.fy + law.b * law.E * (std::min(eps, law.end) - ey), strain);
}

// Steel held to its yield strain has the stress of the first corner, even if rounding has put that just
// above.
double CalcSigFIMP_STL(double strain, const SteelLaw::Trilinear& law)
{
    if (strain == 0.0) return 0.0;
    const SteelLaw::Branch& b = strain < 0.0 ? law.tension : law.compression;
    const double eps = std::fabs(strain), sign = strain < 0.0 ? -1.0 : 1.0;
    if (IsLessTol(eps, b.eps[0], DGN_TOLERANCE)) return law.E0 * strain;
    if (eps < b.eps[1]) return sign * (b.f[0] + b.slope[0] * (eps - b.eps[0]));
    if (eps <= b.eps[2]) return sign * (b.f[1] + b.slope[1] * (eps - b.eps[1]));
    // Past the third corner the stress stays at its value.
    return sign * b.f[2];
}

double CalcSigFIMP_STL(double strain, const ZVK_CALC_FIMP_STL_GENBIL& law)
{
    const double e1 = Divide(law.dFyt, law.dE), e2 = Divide(law.dFyc, law.dE);
    // Past the ultimate tensile strain the stress is held at the value that the hardening line
    // reaches there, so the curve has no jump.
    if (strain < -law.dEpstu) return -law.dFyt + law.dEht * (e1 - law.dEpstu);
    if (strain < -e1) return -law.dFyt + law.dEht * (strain + e1);
    if (strain < e2) return law.dE * strain;
    if (strain < law.dEpsch) return law.dFyc + law.dEhc * (strain - e2);
    // From dEpsch on the compressive stress falls along a softening line, and the limit of 0 keeps
    // it from turning into tension.
    return std::max(law.dFyc + law.dEhc * (law.dEpsch - e2) - law.dEsc * (strain - law.dEpsch), 0.0);
}

// A plateau, then a quarter ellipse up to the ultimate strength.
double CalcSigFIMP_STL(double strain, const ZVK_CALC_FIMP_STL_PAKSHD& law)
{
    const double eps = std::fabs(strain);
    if (IsLessEqualTol(eps, Divide(law.dFy, law.dE), DGN_TOLERANCE)) return law.dE * strain;
    if (IsLessEqualTol(eps, law.dEpssh, DGN_TOLERANCE)) return std::copysign(law.dFy, strain);
    // This runs from 1 at the end of the plateau to 0 at the ultimate strain and stays 0 beyond,
    // where the stress remains dFsu. Halfway, with 400 and 600, the stress is 400 + 200 * 0.866 =
    // 573.
    const double left = Divide(std::max(law.dEpssu - eps, 0.0), law.dEpssu - law.dEpssh);
    return std::copysign(law.dFy + (law.dFsu - law.dFy) * Root(1.0 - left * left), strain);
}

double CalcSigFIMP_STL(double strain, const ZVK_CALC_FIMP_STL_BILISP& law)
{
    const double eps = std::fabs(strain), ey = law.dE > 0.0 ? Divide(law.dFy, law.dE) : 0.0;
    if (eps <= ey) return law.dE * strain;
    // Unlike the hardening laws, this one drops to 0 past its ultimate strain.
    return eps <= law.dEpsu ? std::copysign(law.dFy, strain) : 0.0;
}

// Elastic up to 0.9 fy, then through fy at a plastic strain of 0.002, up to 1.1 fy.
double CalcSigFIMP_STL(double strain, const ZVK_CALC_FIMP_STL_TRLISP& law)
{
    const double eps = std::fabs(strain), ey = law.dE > 0.0 ? Divide(law.dFy, law.dE) : 0.0;
    const double ea = 0.9 * ey, eb = ey + 0.002;
    if (eps <= ea) return law.dE * strain;
    if (eps > law.dEpsu) return 0.0;
    // With dFy 400 and a yield strain of 0.002 the line starts at 0.0018, passes 400 at 0.004 and
    // reaches the limit of 440 at 0.0062.
    return std::copysign(law.dFy * std::min(1.1, 0.9 + 0.1 * Divide(eps - ea, eb - ea)), strain);
}

double CalcSigFIMP_STL(double strain, const ZVK_CALC_FIMP_STL_USER& law)
{
    ZVK_CALC_FIMP_STL_USER_POINT from;
    // The first point not below the strain ends the segment, so the points have to come in order
    // of rising strain.
    for (const ZVK_CALC_FIMP_STL_USER_POINT& to : law.arPoint) {
        if (IsLessEqualTol(strain, to.dStrain, DGN_TOLERANCE))
            return std::lerp(from.dStress, to.dStress,
                             Divide(strain - from.dStrain, to.dStrain - from.dStrain));
        from = to;
    }
    // A strain past the last point gets the ultimate strength, as does any strain if there are no
    // points.
    return law.dFu;
}

// Strain of steel or bars at the most compressed fibre. The laws after the plainly hardening ones end at the
// code's ultimate strain.
double TopStrain(int law, double yieldStrain, double esu)
{
    const double strain = kYieldStrains * yieldStrain;
    // For a yield strain of 0.002 laws 0 to 2 give 0.014; the others give 0.01 if that is the
    // ultimate strain.
    return IsOneOf(law, 0, 1, 2) ? strain : std::min(strain, esu);
}

}  // namespace

// The yield strain comes from the strength and modulus passed in, which need not be those in the
// record of the curve.
SteelLaw::SteelLaw(double fy, double E, Curve curve) : m_ey(Divide(fy, E)), m_curve(std::move(curve)) {}

double SteelLaw::OnCurve(double held) const
{
    // The type held in the variant picks the overload, so a new law also needs its own
    // CalcSigFIMP_STL.
    return std::visit([held](const auto& law) { return CalcSigFIMP_STL(held, law); }, m_curve);
}

SteelLaw SteelLaw::OfEncasedSteel(const CKeldra_SRC_Column& column)
{
    const ZVK_CALC_FIMP_SET& set = column.m_FimpSet;
    // Encased steel keeps its strengths as given under every code; bars and tendons are converted
    // for limit-state codes.
    const DesignValues asGiven;
    const auto with = [&](Curve curve) { return SteelLaw(column.StlFy, column.StlEs, std::move(curve)); };
    switch (set.nStlLaw) {
        case 0: return with(Plain{column.StlEs});
        case 1: return with(HardeningOf(set.StlLaw1, asGiven));
        case 2: return with(HardeningOf(set.StlLaw2, asGiven));
        case 3: return with(set.StlLaw3);
        case 4: return with(TrilinearOf(set.StlLaw4, asGiven));
        case 5: return with(set.StlLaw5);
        default: return with(Unknown());
    }
}

SteelLaw SteelLaw::OfBar(const CKeldraRC& rc, int code, double diameter)
{
    using General = ZVK_CALC_FIMP_STL_GENBIL;
    using Park = ZVK_CALC_FIMP_STL_PAKSHD;
    const ZVK_CALC_FIMP_SET& set = rc.m_FimpSet;
    // Curve and yield strain share this conversion, so they refer to the same strength.
    const DesignValues design(rc, code, diameter);
    const auto with = [&](Curve curve) { return SteelLaw(design(rc.m_dFy), rc.m_dEs, std::move(curve)); };
    switch (set.nBarLaw) {
        case 0: return with(Plain{rc.m_dEs});
        case 1: return with(HardeningOf(set.BarLaw1, design));
        case 2: return with(HardeningOf(set.BarLaw2, design));
        case 3: return with(design.Of(set.BarLaw3, &General::dFyt, &General::dFyc));
        case 4: return with(TrilinearOf(set.BarLaw4, design));
        case 5: return with(design.Of(set.BarLaw5, &Park::dFy, &Park::dFsu));
        case 6: return with(design.Of(set.BarLaw6, &ZVK_CALC_FIMP_STL_BILISP::dFy));
        case 7: return with(design.Of(set.BarLaw7, &ZVK_CALC_FIMP_STL_TRLISP::dFy));
        default: return with(Unknown());
    }
}

SteelLaw SteelLaw::OfTendon(const CKeldraRC& rc, int code, double diameter)
{
    const ZVK_CALC_FIMP_SET& set = rc.m_FimpSet;
    const DesignValues design(rc, code, diameter);
    const auto with = [&](Curve curve) {
        return SteelLaw(design(rc.m_dTndFp), rc.m_dTndEp, std::move(curve));
    };
    switch (set.nTndLaw) {
        case 0: return with(Plain{rc.m_dTndEp});
        case 1: {
            Hardening law = HardeningOf(set.TndLaw1, design);
            // The record's own ultimate strain replaces the seven yield strains, with 0.1 where
            // none is given.
            law.end = IsZeroTol(set.TndLaw1.dEpsu, DGN_TOLERANCE) ? 0.1 : set.TndLaw1.dEpsu;
            return with(law);
        }
        case 2: return with(TrilinearOf(set.TndLaw2, design));
        case 3: {
            ZVK_CALC_FIMP_STL_USER law = design.Of(set.TndLaw3, &ZVK_CALC_FIMP_STL_USER::dFu);
            // The conversion above reaches dFu alone; without this loop the points would stay on
            // another scale than the stress beyond them.
            for (ZVK_CALC_FIMP_STL_USER_POINT& point : law.arPoint) point.dStress = design(point.dStress);
            return with(std::move(law));
        }
        default: return with(Unknown());
    }
}

// Bar is made for diameter 0 and serves codes whose strengths do not depend on it; for the others
// BarLaws makes a law per diameter.
SrcLaws::SrcLaws(const CKeldra_SRC_Column& column, int designCode)
    : code(designCode),
      concrete(column, code),
      steel(SteelLaw::OfEncasedSteel(column)),
      bar(SteelLaw::OfBar(column, code, 0.0))
{
    const ZVK_CALC_FIMP_SET& set = column.m_FimpSet;
    const double esu = column.Get_esu();
    barTop = concrete.Cal_ecu();
    // Strains in the compressed and in the tensile part may start from different values at the
    // top, so both are kept; some kinds lower the second one below.
    steelTop = steelTopOfTension = TopStrain(set.nStlLaw, steel.YieldStrain(), esu);

    switch (set.nModelKind) {
        case SrcSectionKind::SteelAtEnds:
            concreteTop = barTop;
            steelTopOfTension = std::min(barTop, steelTop);
            pureCompression = pureTension = steelTop;
            break;
        case SrcSectionKind::Concrete:
            concreteTop = pureCompression = barTop;
            // With a concrete strain of 0.003 and a steel strain of 0.014, the tensile strain
            // reported for the steel goes by 0.003.
            steelTopOfTension = std::min(barTop, steelTop);
            pureTension = esu;
            break;
        case SrcSectionKind::Steel:
            pureCompression = pureTension = steelTop;
            // Bars can need more strain than the steel to reach their strength, so their presence
            // raises both limits. This reads the turned bars and therefore needs a section that
            // has been cut.
            if (!column.CurrRbarData.IsEmpty()) {
                pureCompression = std::max(steelTop, TopStrain(set.nBarLaw, bar.YieldStrain(), esu));
                pureTension = std::max(steelTop, esu);
            }
            concreteTop = pureCompression;
            break;
        // Here the strains of pure compression and pure tension keep their initial values.
        case SrcSectionKind::ConcreteOnly: concreteTop = barTop; break;
    }

    // Ten newton millimetres in the units of the code, or 0.00001 in kilonewton metres.
    // Get_PmcvUnit sets total moments below this to 0.
    momentTol = 10.0 / (NewtonsPer(CDgnCodeTool::GetCodeUnitForce(code)) *
                        MillimetresPer(CDgnCodeTool::GetCodeUnitLength(code)));
    m_barsGoByDiameter = CSorvath_Tool::IsLSD(code);
    // A strength or modulus of 0 passes, while a negative, infinite or undefined one makes
    // Get_PmcvUnit refuse every state.
    m_sound =
        std::ranges::all_of(std::array{column.m_dFc, column.m_dFy, column.m_dEs, column.StlFy, column.StlEs},
                            [](double value) { return value >= 0.0 && std::isfinite(value); });
}

// Builds the law anew on each call, which suits single queries; loops over fibres use SrcLaws. The
// diameter matters for bars and tendons, and an unknown kind gives 0.
double CKeldra_SRC_Column::Calc_StressByStrain(int kind, double strain, double diameter) const
{
    switch (kind) {
        case SrcFibre::Concrete: return ConcreteLaw(*this, GetDgnCode()).At(strain);
        case SrcFibre::Steel: return SteelLaw::OfEncasedSteel(*this).At(strain);
        case SrcFibre::Bar: return SteelLaw::OfBar(*this, GetDgnCode(), diameter).At(strain);
        case SrcFibre::Tendon: return SteelLaw::OfTendon(*this, GetDgnCode(), diameter).At(strain);
        case SrcFibre::SecondConcrete: return ConcreteLaw(*this, GetDgnCode()).SecondAt(strain);
        default: return 0.0;
    }
}
