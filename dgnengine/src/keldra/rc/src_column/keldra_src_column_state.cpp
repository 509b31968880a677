// Forces and moments of an SRC column in one strain state.
#include <algorithm>
#include <cmath>
#include <optional>

#include "keldra/keldra_src_column.h"
#include "keldra/rc/src_column/src_laws.h"

namespace {

// Forces of one kind with their moments, in the turned axes.
struct Resultant
{
    double F = 0.0, Mx = 0.0, My = 0.0;

    template <class Fibre>
    void Add(double force, const Fibre& at)
    {
        F += force;
        Mx += force * at.dY;
        My -= force * at.dX;
    }
};

// Steel and bars count together, by their side of the neutral axis.
struct State
{
    Resultant concrete, compressed, tension;
    double smallestStrain = 0.0;
};

// The law of each bar in turn; it is looked up again only when the diameter matters and changes.
class BarLaws
{
public:
    BarLaws(const CKeldraRC& rc, const SrcLaws& laws) : m_rc(rc), m_laws(laws) {}

    const SteelLaw& Of(const DGN_CALC_SRC_RBAR_UNIT& bar)
    {
        if (!m_laws.BarsGoByDiameter()) return m_laws.bar;
        if (!m_law || bar.dDia != m_diameter)
            m_law = SteelLaw::OfBar(m_rc, m_laws.code, m_diameter = bar.dDia);
        return *m_law;
    }

private:
    const CKeldraRC& m_rc;
    const SrcLaws& m_laws;
    std::optional<SteelLaw> m_law;
    double m_diameter = 0.0;
};

_UMD_RC_COL_RBAR_RES BarRow(double x, const DGN_CALC_SRC_RBAR_UNIT& bar, double stress, double strain)
{
    return {x, bar.dY, bar.dArea, stress, stress * bar.dArea, 0.0, strain};
}

// Strains grow from 0 at the height of the neutral axis.
struct Strains
{
    double axis, slope;
};

// The two loops over strips stay functions of their own: inlined, their sums no longer fit into registers.
template <class Stress>
[[gnu::noinline]] State SteelForces(const CKeldra_SRC_Column::Strips& strips, Strains strains,
                                    double slopeOfTension, Stress stress)
{
    Resultant compressed, tension;
    double lowest = 0.0;
    for (const DGN_CALC_SRC_PART_UNIT& strip : strips) {
        const double d = strip.dY - strains.axis;
        const double force = stress(strains.slope * d) * strip.dArea;
        if (d > 0.0) {
            compressed.Add(force, strip);
        } else {
            tension.Add(force, strip);
            lowest = std::min(lowest, d);
        }
    }
    return {{}, compressed, tension, slopeOfTension * lowest};
}

// A stress block ends `edge` above the neutral axis. A strip of that `height` through which the edge runs
// counts with its two parts, and their resultant decides its side. With the height 0 no strip is split.
template <class Stress>
[[gnu::noinline]] Resultant ConcreteForce(const CKeldra_SRC_Column::Strips& strips, Strains strains,
                                          double edge, double height, Stress stress)
{
    Resultant sum;
    for (const DGN_CALC_SRC_PART_UNIT& strip : strips) {
        double d = strip.dY - strains.axis;
        if (std::fabs(d - edge) < height / 2.0) {
            const double above = d + height / 2.0 - edge, below = height - above;
            const double upper = above * stress(strains.slope * (edge + above / 2.0));
            const double lower = below * stress(strains.slope * (edge - below / 2.0));
            if (upper + lower != 0.0) d = edge + (upper * above - lower * below) / (2.0 * (upper + lower));
            if (d > 0.0) sum.Add((upper + lower) / height * strip.dArea, strip);
        } else if (d > 0.0) {
            sum.Add(stress(strains.slope * d) * strip.dArea, strip);
        }
    }
    return sum;
}

// The neutral axis lies at the height `axis`, c below the top.
State Bent(const CKeldra_SRC_Column& column, const SrcLaws& laws, double axis, double c, double stripHeight,
           _UMD_RC_COL_RBAR_RES* row)
{
    const double concreteSlope = laws.concreteTop / c, barSlope = laws.barTop / c;
    State state = laws.steel.With([&](auto stress) {
        return SteelForces(column.StlPartData, {axis, laws.steelTop / c}, laws.steelTopOfTension / c, stress);
    });
    state.concrete = laws.concrete.With([&](auto stress) {
        return ConcreteForce(column.ConPartData, {axis, concreteSlope}, c * laws.concrete.BlockEdge(),
                             laws.concrete.IsBlock() ? stripHeight : 0.0, stress);
    });

    BarLaws barLaws(column, laws);
    for (const DGN_CALC_SRC_RBAR_UNIT& bar : column.CurrRbarData) {
        const double d = bar.dY - axis, strain = barSlope * d;
        const double stress = barLaws.Of(bar).At(strain);
        const double displaced = d > 0.0 && column.ReduceRebar() ? laws.concrete.At(concreteSlope * d) : 0.0;
        (d > 0.0 ? state.compressed : state.tension).Add(stress * bar.dArea, bar);
        state.concrete.Add(-displaced * bar.dArea, bar);
        state.smallestStrain = std::min(state.smallestStrain, strain);
        *row++ = BarRow(bar.dX, bar, stress - displaced, state.smallestStrain);
    }
    return state;
}

// Pure compression (sign 1) or pure tension (-1). Without a law of its own, steel yields whatever the strain.
State Uniform(const CKeldra_SRC_Column& column, const SrcLaws& laws, double sign, _UMD_RC_COL_RBAR_RES* row)
{
    State state;
    const double strain = state.smallestStrain = sign > 0.0 ? laws.pureCompression : -laws.pureTension;
    Resultant& side = sign > 0.0 ? state.compressed : state.tension;

    const double steelStress = laws.steel.IsPlain() ? sign * column.StlFy : laws.steel.At(strain);
    for (const DGN_CALC_SRC_PART_UNIT& strip : column.StlPartData) side.Add(steelStress * strip.dArea, strip);

    double displaced = 0.0;
    if (sign > 0.0) {
        const double squash = laws.concrete.Squash();
        for (const DGN_CALC_SRC_PART_UNIT& strip : column.ConPartData)
            state.concrete.Add(squash * strip.dArea, strip);
        displaced = laws.concrete.IsBlock() ? squash : laws.concrete.At(strain);
    }

    BarLaws barLaws(column, laws);
    for (const DGN_CALC_SRC_RBAR_UNIT& bar : column.CurrRbarData) {
        const double stress = laws.bar.IsPlain() ? sign * bar.dFyd : barLaws.Of(bar).At(strain);
        side.Add(stress * bar.dArea, bar);
        state.concrete.Add(-displaced * bar.dArea, bar);
        *row++ = BarRow(-bar.dX, bar, stress - displaced, strain);
    }
    return state;
}

}  // namespace

bool CKeldra_SRC_Column::Get_PmcvUnit(const SrcLaws& laws, double X, _UMD_RC_COL_SECT_CHK& chk)
{
    CArray<_UMD_RC_COL_RBAR_RES> rows = std::move(chk.arRbarRes);
    chk.Initialize();
    const bool pureCompression = Is_PureComp(X), pure = pureCompression || Is_PureTens(X);
    if (!laws.IsSound() || !(pure || X < 1.0)) return false;

    rows.SetSize(CurrRbarData.GetSize());
    const double c = (1.0 - X) * Dmax;
    const State state = pure ? Uniform(*this, laws, pureCompression ? 1.0 : -1.0, rows.begin())
                             : Bent(*this, laws, X * Dmax - SectYBot, c, m_dStripHeight, rows.begin());

    const auto turnBack = [&](const Resultant& from, double& Mx, double& My) {
        Mx = from.My * m_dSine + from.Mx * m_dCosine;
        My = from.My * m_dCosine - from.Mx * m_dSine;
    };
    const auto sum = [&](double Resultant::*value) {
        return state.concrete.*value + state.compressed.*value + state.tension.*value;
    };
    Resultant total{sum(&Resultant::F), sum(&Resultant::Mx), sum(&Resultant::My)};
    if (!std::isfinite(total.F + total.Mx + total.My + c)) return false;
    if (std::fabs(total.Mx) < laws.momentTol) total.Mx = 0.0;
    if (std::fabs(total.My) < laws.momentTol) total.My = 0.0;

    chk.dC = c;
    chk.dX = X;
    chk.dEt = state.smallestStrain;
    chk.dPn = total.F;
    chk.dCc = state.concrete.F;
    chk.dCs = state.compressed.F;
    chk.dTs = state.tension.F;
    chk.dSumComp = std::fabs(chk.dCc + chk.dCs);
    chk.dSumTens = std::fabs(chk.dTs);
    turnBack(total, chk.dMnx, chk.dMny);
    turnBack(state.concrete, chk.dMcx, chk.dMcy);
    turnBack(state.compressed, chk.dMscx, chk.dMscy);
    turnBack(state.tension, chk.dMstx, chk.dMsty);
    chk.arRbarRes = std::move(rows);
    return true;
}
