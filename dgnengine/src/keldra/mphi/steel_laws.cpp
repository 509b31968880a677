// The laws of steel, bars and tendons: from a block's parameters to its curve and its characteristic values.
#include "keldra/mphi/stress_curves.h"

using namespace mphi;

namespace {

// A value within kTol of 0 counts as not given, so the fallback takes its place.
double Unless0(double value, double otherwise)
{
    return IsNonZeroTol(value, kTol) ? value : otherwise;
}

// Shared by the two laws whose hardening slope is given as the share b of E. A nonzero fo replaces
// the record's yield stress, here and in the overloads below that take it.
template <class BLOCK>
BilinearCurve HardeningOf(const BLOCK& p, double limit, double fo)
{
    // Also catches an E that is no number. The empty curve has zeros throughout and so gives no
    // stress at any strain.
    if (!(p.E > 0.0)) return {};
    const double fy = Unless0(fo, p.fy);
    return {p.E, fy, Divide(fy, p.E), p.E * p.b, limit};
}

SofteningSteelCurve CurveOf(const DGN_CALC_FIMP_STL_GENBIL& p)
{
    return {p, Divide(p.fyt, p.E), Divide(p.fyc, p.E)};
}

// By points, the slopes come from the given strains; otherwise the strains come from the given
// slopes, which are shares of k1.
TrilinearSteelCurve CurveOf(const DGN_CALC_FIMP_STL_TRILIN& p)
{
    // One initial slope serves both sides; by points it is that of the first tension point.
    const double k1 =
        p.mode == p.ByPoints ? Divide(p.Stress[p.Tension], p.Strain[p.Tension]) : p.Slope[p.Modulus];
    const auto side = [&](int first, int slope2, int slope3) -> TrilinearSteelCurve::Side {
        const double *f = p.Stress + first, *e = p.Strain + first;
        if (p.mode == p.ByPoints)
            return {f[0],
                    f[1],
                    e[0],
                    e[1],
                    e[2],
                    Divide(f[1] - f[0], e[1] - e[0]),
                    Divide(f[2] - f[1], e[2] - e[1])};
        const double k2 = p.Slope[slope2] * k1, k3 = p.Slope[slope3] * k1;
        // With k1 = 200000, stresses 400, 500, 550 and slope shares 0.1 and 0.05, e1 = 0.002, e2 =
        // 0.002 + 100 / 20000 = 0.007 and e3 = 0.007 + 50 / 10000 = 0.012.
        const double e1 = Divide(f[0], k1), e2 = e1 + Divide(f[1] - f[0], k2);
        return {f[0], f[1], e1, e2, e2 + Divide(f[2] - f[1], k3), k2, k3};
    };
    return {k1, side(p.Tension, p.Tension2, p.Tension3), side(p.Compression, p.Compression2, p.Compression3)};
}

// m is chosen so that the curve reaches fsu at esu.
ParkCurve CurveOf(const DGN_CALC_FIMP_STL_PAKSHD& p, double fo)
{
    const double fy = Unless0(fo, p.fy), r = p.esu - p.esh, square = (30.0 * r + 1.0) * (30.0 * r + 1.0);
    // Without a hardening length or a yield stress the next line would divide by 0. m = 60 with no
    // linear term makes the hardening factor 1, which leaves a plateau at fy up to esu.
    if (r < kTol || IsZeroTol(fy, kTol)) return {p.E, fy, Divide(fy, p.E), p.esh, p.esu, 60.0, 0.0};
    // For fy = 400, fsu = 600 and r = 0.1, square is 16, m = (24 - 6 - 1) / 0.15 = 113.33 and the
    // linear term -1.667. At esu the factor is then 13.333 / 8 - 0.1667 = 1.5, which is fsu / fy.
    const double m = (p.fsu / fy * square - 60.0 * r - 1.0) / (15.0 * r * r);
    return {p.E, fy, Divide(fy, p.E), p.esh, p.esu, m, (60.0 - m) / (2.0 * square)};
}

BilinearCurve CurveOf(const DGN_CALC_FIMP_STL_BILISP& p, double fo)
{
    const double fy = Unless0(fo, p.fy);
    return {p.E, fy, Divide(fy, p.E), 0.0, p.eu};
}

ProofStressCurve CurveOf(const DGN_CALC_FIMP_STL_TRLISP& p, double fo)
{
    const double fy = Unless0(fo, p.fy);
    // The line ends at 0.9 fy, and fy is reached at a plastic strain of 0.002: for fy = 1000 and E
    // = 200000 at 0.0045 and 0.007.
    return {p.E, fy, Divide(0.9 * fy, p.E), Divide(fy, p.E) + 0.002, p.eu};
}

PerfectlyPlasticCurve CurveOf(const DGN_CALC_FIMP_STL_PERFPL& p, double fo)
{
    const double fy = Unless0(fo, p.fy);
    return {p.E, fy, Divide(fy, p.E), p.eu};
}

// Works on a copy of the record, as missing values are filled in. The order matters: ey needs the
// final fy, esh needs ey, and Eh needs the final esh.
PlateauAndHardeningCurve CurveOf(DGN_CALC_FIMP_STL_ELPLHARD p, double fo)
{
    p.fy = Unless0(fo, p.fy);
    p.ey = Unless0(p.ey, Divide(p.fy, p.E));
    // For fu = 600, fy = 400, Eh = 2000 and eu = 0.12 this gives 0.12 - 0.1 = 0.02.
    if (IsZeroTol(p.esh, kTol) && p.Eh > 0.0) p.esh = p.eu - (p.fu - p.fy) / p.Eh;  // where the line has fy
    p.esh = std::max(p.esh, p.ey);
    // Without a slope, the line runs from fy at esh to fu at eu.
    p.Eh = Unless0(p.Eh, Divide(p.fu - p.fy, p.eu - p.esh));
    return {p};
}

}  // namespace

// Only the record of the chosen model is read. For the user's model the curve points into prop,
// which must then stay alive and in place as long as the curve is used.
StressCurve mphi::SteelCurve(const DGN_CALC_FIMP_PROP& prop, int model, double limit)
{
    switch (model) {
        // The limit is taken as it is, so with 0 nothing is carried beyond yield; the next model
        // falls back on its own eu instead.
        case FimpSteel::Menego: return HardeningOf(prop.Menego, limit, 0.0);
        case FimpSteel::Biline: return HardeningOf(prop.Biline, Unless0(limit, prop.Biline.eu), 0.0);
        case FimpSteel::GenBil: return CurveOf(prop.GenBil);
        case FimpSteel::StlTrilin: return CurveOf(prop.StlTrilin);
        case FimpSteel::PakShd: return CurveOf(prop.PakShd, 0.0);
        case FimpSteel::BiliSp: return CurveOf(prop.BiliSp, 0.0);
        case FimpSteel::TrliSp: return CurveOf(prop.TrliSp, 0.0);
        case FimpSteel::PerfPl: return CurveOf(prop.PerfPl, 0.0);
        case FimpSteel::ElPlHard: return CurveOf(prop.ElPlHard, 0.0);
        case FimpSteel::User: return UserCurve{&prop.User};
        default: return NoStress();
    }
}

double DGN_CALC_FIMP_STL_MENEGO::Get_Sig(double e, double limit, double fo) const
{
    return HardeningOf(*this, limit, fo)(e);
}
double DGN_CALC_FIMP_STL_MENEGO::Cal_esu(double limit) const
{
    return std::max(Cal_esy(), limit);
}

double DGN_CALC_FIMP_STL_BILINE::Get_Sig(double e, double limit, double fo) const
{
    return HardeningOf(*this, Unless0(limit, eu), fo)(e);
}
double DGN_CALC_FIMP_STL_BILINE::Cal_esu(double limit) const
{
    return std::max(Cal_esy(), Unless0(limit, eu));
}

double DGN_CALC_FIMP_STL_GENBIL::Get_Sig(double e) const
{
    return CurveOf(*this)(e);
}
double DGN_CALC_FIMP_STL_GENBIL::Cal_esy(bool comp) const
{
    return E <= 0.0 ? 0.0 : Divide(comp ? fyc : fyt, E);
}
double DGN_CALC_FIMP_STL_GENBIL::Cal_esu(bool comp) const
{
    if (!comp) return eut;
    // Without a stiffness or a softening slope there is no zero to work out, so the strain where
    // softening starts is given.
    if (IsZeroTol(E, kTol) || IsZeroTol(Sc, kTol)) return es;
    // With fyc = 400, E = 200000, Hc = 2000, es = 0.01 and Sc = 4160, the stress at es is 416 and
    // the result 0.01 + 0.1 = 0.11. The maximum keeps the result from falling below es.
    return std::max(es, es + (fyc + Hc * (es - fyc / E)) / Sc);  // where the softening has reached 0
}

double DGN_CALC_FIMP_STL_TRILIN::Get_Sig(double e) const
{
    return CurveOf(*this)(e);
}
double DGN_CALC_FIMP_STL_TRILIN::Cal_Es(bool comp) const
{
    return Divide(Stress[comp ? Compression : Tension], Cal_esy(comp));
}
double DGN_CALC_FIMP_STL_TRILIN::Cal_esy(bool comp) const
{
    return comp ? CurveOf(*this).c.e1 : CurveOf(*this).t.e1;
}
double DGN_CALC_FIMP_STL_TRILIN::Cal_esu(bool comp) const
{
    return comp ? CurveOf(*this).c.e3 : CurveOf(*this).t.e3;
}

double DGN_CALC_FIMP_STL_PAKSHD::Get_Sig(double e, double fo) const
{
    return CurveOf(*this, fo)(e);
}

double DGN_CALC_FIMP_STL_BILISP::Get_Sig(double e, double fo) const
{
    return CurveOf(*this, fo)(e);
}

double DGN_CALC_FIMP_STL_TRLISP::Get_Sig(double e, double fo) const
{
    return CurveOf(*this, fo)(e);
}

double DGN_CALC_FIMP_STL_PERFPL::Get_Sig(double e, double fo) const
{
    return CurveOf(*this, fo)(e);
}

double DGN_CALC_FIMP_STL_ELPLHARD::Get_Sig(double e, double fo) const
{
    return CurveOf(*this, fo)(e);
}

// Takes the strain's magnitude; UserCurve adds the sign. The first point at or beyond the strain
// ends the search, so the points must ascend in strain. Beyond the last one the stress is 0.
double DGN_CALC_FIMP_STL_USER::Get_Sig(double a) const
{
    std::pair<double, double> last(0.0, 0.0);
    for (const auto& [strain, stress] : Points) {
        // The first segment starts at the origin: with points (0.002, 400) and (0.1, 500), a
        // strain of 0.001 gives 200 and 0.051 gives 450.
        if (a - strain < kTol)
            return last.second + (stress - last.second) * Divide(a - last.first, strain - last.first);
        last = {strain, stress};
    }
    return 0.0;
}
