// Sums over the parts of a layered beam.
#include "keldra/rc/layered_beam/mesh_beam_companions.h"
#include "platform/sorvath_math.h"

using Base = CCalcMeshBeamBase;

namespace {

// 0 at least.
template <class List, class Term>
double Largest(const List& list, Term term)
{
    double largest = 0;
    // Starting from 0 means that an empty list gives 0 and negative values are ignored.
    for (const auto& item : list) largest = std::max(largest, term(item));
    return largest;
}

template <class Steel>
double DepthToLowest(const std::vector<Steel>& list, double h)
{
    // The empty case must be caught first, as min_element would return the end, which can't be
    // read. With h = 600 and the lowest bar at 50 the depth is 550.
    return list.empty() ? 0.0 : h - std::ranges::min_element(list, {}, &Steel::y)->y;
}

double AreaByStress(const DGN_MESH_BEAM_PTND_SET& tendons, double sign)
{
    // A tendon without stress counts for neither sign. Both sides of the axis are searched,
    // because the sign depends on the stress and not on the place.
    const auto area = [sign](const DGN_MESH_BEAM_PTND& t) { return sign * t.Stress > 0 ? t.Ap : 0.0; };
    return SumOver(tendons.Comp, area) + SumOver(tendons.Tens, area);
}

}  // namespace

double BarModularRatio(const DGN_MESH_BEAM_MATL& matl)
{
    return Divide(matl.Es, matl.Ec);
}

double TendonModularRatio(const DGN_MESH_BEAM_MATL& matl)
{
    // One ratio serves all tendons, so with mixed materials the largest Ep decides for each of
    // them.
    return Divide(Largest(matl.mapTndn, [](const auto& entry) { return entry.second.Ep; }), matl.Ec);
}

Base::~CCalcMeshBeamBase() = default;

double Base::GetTolerance(int quantity) const
{
    // These limits are absolute and don't scale with the section, so the units of the input decide
    // how strict they are.
    if (quantity == Length) return 0.001;
    return quantity == Force || quantity == Moment ? 0.01 : 1e-5;
}

void Base::MakeRectPart(DGN_MESH_BEAM_PART& part, double y1, double y2, double width) const
{
    const double low = std::min(y1, y2), high = std::max(y1, y2), x = width / 2;
    // The reset has to come before the new values. The two heights may come in either order: 600
    // and 500 with a width of 300 give a centre at 550 and an area of 30000.
    ResetPart(part);
    part.Polygon = {{-x, low}, {-x, high}, {x, high}, {x, low}};
    part.y = low + (high - low) / 2;
    part.A = width * (high - low);
}

double Base::SumPartArea(const Parts& parts) const
{
    return SumOver(parts, [](const auto& p) { return p.A; });
}

double Base::GetPartForceCentroid(const Parts& parts) const
{
    double F, M;
    // Moments about height 0 divided by the force give the height of the resultant. Two parts of
    // 30000 at 550 and 450, stressed at 20 and 10, give 465e6 / 900000, about 516.7.
    SumPartForce(parts, 0.0, F, M);
    return Divide(M, F);
}

void Base::SumPartForce(const Parts& parts, double y, double& F, double& M) const
{
    // Both outputs are cleared here, so callers may pass uninitialized variables. The arm is a
    // plain distance, which leaves the sign of M to the stress alone.
    F = M = 0;
    for (const auto& p : parts) F += p.A * p.Stress, M += p.A * p.Stress * std::fabs(y - p.y);
}

void Base::SumRbarForce(const Bars& bars, double y, double& F, double& M) const
{
    F = M = 0;
    for (const auto& b : bars) F += b.As * b.Stress, M += b.As * b.Stress * std::fabs(y - b.Pos.y);
}

void Base::SumTndnForce(const Tendons& tendons, double y, double& F, double& M) const
{
    F = M = 0;
    // A negative stress, a pull above the axis, lowers both F and M.
    for (const auto& t : tendons) F += t.Ap * t.Stress, M += t.Ap * t.Stress * std::fabs(y - t.Pos.y);
}

double Base::SumRbarArea(const Bars& bars) const
{
    return SumOver(bars, [](const auto& b) { return b.As; });
}

double Base::SumTndnAreaNeg(const DGN_MESH_BEAM_PTND_SET& tendons) const
{
    return AreaByStress(tendons, -1.0);
}

double Base::SumTndnAreaPos(const DGN_MESH_BEAM_PTND_SET& tendons) const
{
    return AreaByStress(tendons, 1.0);
}

double Base::SumPartMoment(const Parts& parts, double y) const
{
    // No stress enters here: this is area times distance, as the search for the cracked axis
    // needs.
    return SumOver(parts, [y](const auto& p) { return p.A * std::fabs(y - p.y); });
}

double Base::SumRbarMoment(const Bars& bars, double y, double factor) const
{
    // The factor turns steel into concrete area. The caller chooses it, as it differs above and
    // below the axis.
    return factor * SumOver(bars, [y](const auto& b) { return b.As * std::fabs(y - b.Pos.y); });
}

double Base::SumTndnMoment(const Tendons& tendons, double y, double factor) const
{
    return factor * SumOver(tendons, [y](const auto& t) { return t.Ap * std::fabs(y - t.Pos.y); });
}

double Base::GetMaxRbarDia(const Bars& bars) const
{
    return Largest(bars, [](const auto& b) { return b.D; });
}

// The height of the resultant above the highest bar; a thinner bar counts as higher by what its diameter
// lacks.
double Base::GetRbarForceOffset(const Bars& bars) const
{
    const double Dmax = GetMaxRbarDia(bars);
    const double F = SumOver(bars, [](const auto& b) { return b.As * b.Stress; });
    // Take two bars with equal forces, one at 50 with D = 20 and one at 100 with D = 16. They
    // count at 50 and 104, so the resultant is at 77 and the offset is 77 - 100 = -23. A single
    // row of equal bars gives 0.
    const double S =
        SumOver(bars, [Dmax](const auto& b) { return b.As * b.Stress * (b.Pos.y + Dmax - b.D); });
    return Divide(S, F) - Largest(bars, [](const auto& b) { return b.Pos.y; });
}

double Base::GetMaxRbarStrain(const Bars& bars) const
{
    return Largest(bars, [](const auto& b) { return b.Strain; });
}

double Base::GetMaxTndnStrain(const Tendons& tendons, bool flexural) const
{
    // The flexural part can be compared with the strain of a bar, while the total also holds
    // prestress and decompression.
    return Largest(tendons, [flexural](const auto& t) { return flexural ? t.Strains.Flexure : t.Strain; });
}

int Base::GetLowestTndnMatl(const Tendons& tendons) const
{
    if (tendons.empty()) return 0;
    // Of several tendons at the same lowest height, the first in the list decides.
    return std::ranges::min_element(tendons, {}, [](const auto& t) { return t.Pos.y; })->nMatlId;
}

double Base::GetDepthToLowestRbar(const Input& input) const
{
    // This looks at all the bars of the input, so the depth doesn't change as the axis moves
    // between trials.
    return DepthToLowest(input.Rbars, input.Sect.h);
}

double Base::GetDepthToLowestTndn(const Input& input) const
{
    return DepthToLowest(input.Tndns, input.Sect.h);
}

double Base::GetRbarInertia(double D) const
{
    return CDgnMathFunc::mathMomentOfInertiaCircle(D / 2);
}

double Base::GetRbarModRatio(const DGN_MESH_BEAM_MATL& matl) const
{
    return BarModularRatio(matl);
}

double Base::GetTndnModRatio(const DGN_MESH_BEAM_MATL& matl) const
{
    return TendonModularRatio(matl);
}
