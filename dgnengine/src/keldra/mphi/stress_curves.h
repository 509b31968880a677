// Every stress-strain formula of the moment-curvature calculators, with its constants worked out. A curve is
// called with a strain and gives the stress, both positive in compression; `lowest`, where a curve has it, is
// the strain below which it carries nothing.
#pragma once

#include <algorithm>
#include <cmath>
#include <variant>

#include "keldra/base/concrete_formulas.h"
#include "keldra/base/divide.h"
#include "keldra/fimp_records.h"

namespace mphi {

constexpr double kTol = DGN_TOLERANCE;

// As the first alternative of StressCurve it is also what a default-constructed StressCurve holds.
struct NoStress
{
    double operator()(double) const { return 0.0; }
};

// --- Concrete ------------------------------------------------------------------------------------

struct KentParkCurve
{
    static constexpr double lowest = 0.0;
    double peak, e0, Z, ecu;

    double operator()(double e) const
    {
        if (e < kTol) return 0.0;
        // A parabola with its top at e0; half of e0 gives 0.75 of the peak.
        if (e < e0) return peak * (e / e0) * (2.0 - e / e0);
        // Z is the loss per unit of strain as a share of the peak. With Z = 100 half the peak is
        // left 0.005 beyond e0, and from 0.008 on the floor of 0.2 holds until ecu.
        return e - ecu < kTol ? std::max(peak * (1.0 - Z * (e - e0)), 0.2 * peak) : 0.0;
    }
};

// Has no ultimate strain: the fracture factor lets the stress fade out instead. At x = 1 it is
// about 0.594 and the rest about 1.689 fc, so the curve passes e0 at nearly fc.
struct MaekawaCurve
{
    static constexpr double lowest = 0.0;
    double fc, e0;

    double operator()(double e) const
    {
        if (e <= 0.0 || !IsNonZeroTol(e0, kTol)) return 0.0;
        const double x = e / e0;
        const double fracture = std::exp(-0.73 * x * (1.0 - std::exp(-1.25 * x)));
        return 2.0 * fc * fracture * 2.86 * (1.0 - std::exp(-0.35 * x));
    }
};

// The ascent of Hoshikuma's law.
inline double PowerAscent(double Ec, double ecc, double n, double e)
{
    // Strain 0 is answered first because for n below 1 the power would be infinite, and 0 times
    // infinity is no number. At ecc the slope is 0 and the stress Ec * ecc * (1 - 1 / n), so n has
    // to be chosen to make this the peak stress.
    return e == 0.0 ? 0.0 : Ec * e * (1.0 - std::pow(e / ecc, n - 1.0) / n);
}

struct HoshikumaCurve
{
    double lowest, Ec, ft, fcc, ecc, ecu, n, Edes;

    double operator()(double e) const
    {
        if (e < lowest) return 0.0;
        // In tension the stress follows Ec until it reaches ft and stays there down to `lowest`.
        if (e < 0.0) return std::max(Ec * e, -ft);
        // Both n and ecc are divisors in the ascent, so neither may be 0.
        if (e < ecc) return IsZeroTol(n * ecc, kTol) ? 0.0 : PowerAscent(Ec, ecc, n, e);
        return e - ecu < kTol ? fcc - Edes * (e - ecc) : 0.0;
    }
};

struct ParabolicCurve
{
    double lowest, et, softening, E0, fc, e0, ecu;

    double operator()(double e) const
    {
        if (e < lowest) return 0.0;
        // The line reaches 0 at `lowest`. It meets the elastic line at -et only if softening is E0
        // * et / (-lowest - et): with E0 = 30000, et = 0.0001 and lowest = -0.001 that is 3333.3,
        // and a strain of -0.00055 gives -1.5.
        if (e < -et) return -softening * (e - lowest);
        if (e < 0.0) return E0 * e;
        if (e < e0) return fc * (e / e0) * (2.0 - e / e0);
        return e - ecu < kTol ? fc : 0.0;
    }
};

struct TrilinearConcreteCurve
{
    double lowest, et, softening, E1, E2, E3, f1, f2, e1, e2, e3;
    double level;  // the stress stays from this strain on

    double operator()(double e) const
    {
        if (e < lowest) return 0.0;
        if (e < -et) return -softening * (e - lowest);
        if (e < e1) return E1 * e;
        if (e < e2) return f1 + E2 * (e - e1);
        // Holding the strain at `level` ends the third line there, so a falling line with negative
        // E3 goes no lower. No strain brings the stress back to 0.
        return f2 + E3 * (std::min(e, level) - e2);
    }
};

// GB 50010: stress over strength at x times the strain of the peak.
inline double GbTension(double alphaT, double x)
{
    // Both branches give 1 at x = 1, so they join at the strength. Testing x first also keeps a
    // negative base out of the power.
    return x > 1.0 ? Divide(x, alphaT * std::pow(x - 1.0, 1.7) + x)
                   : 1.2 * x - 0.2 * (x * x * x) * (x * x * x);
}
inline double GbDescent(double alphaD, double x)
{
    // Gives 1 at x = 1, where it takes over from the ascent; alphaD = 2 leaves half the strength
    // at x = 2.
    return Divide(x, alphaD * (x - 1.0) * (x - 1.0) + x);
}

struct GbCurve
{
    double fc, ft, ec, et, alphaA, alphaD, alphaT;

    double operator()(double e) const
    {
        if (e < 0.0) return et <= 0.0 ? 0.0 : -ft * GbTension(alphaT, -e / et);
        if (ec <= 0.0) return 0.0;
        const double x = e / ec;
        if (e >= ec) return fc * GbDescent(alphaD, x);
        // The cubic alphaA x + (3 - 2 alphaA) x^2 + (alphaA - 2) x^3, which is 1 at x = 1 for any
        // alphaA. The initial slope is alphaA * fc / ec; alphaA = 2 gives 0.75 fc at x = 0.5.
        return fc * x * (alphaA + x * (3.0 - 2.0 * alphaA + x * (alphaA - 2.0)));
    }
};

// The damage form: fc and ft stand for rho Ec times the strain of their peak.
struct GbDamageCurve
{
    double fc, ft, ec, et, n, alphaD, alphaT;

    double operator()(double e) const
    {
        if (e < 0.0) return et <= 0.0 ? 0.0 : -ft * GbTension(alphaT, Divide(-e, et));
        const double x = Divide(e, ec);
        // Both forms give fc at x = 1. Below it, n = 2 gives 0.8 fc at x = 0.5.
        return fc * (e >= ec ? GbDescent(alphaD, x) : x * Divide(n, n - 1.0 + std::pow(x, n)));
    }
};

struct ManderCurve
{
    double lowest, Et, peak, ep, limit, r;
    bool spalls;             // beyond twice the peak's strain, along a line
    double atSpalling, run;  // the line's first stress and its length

    double operator()(double e) const
    {
        // Tension is a straight line with slope Et that drops to 0 at `lowest`, without softening.
        if (e <= 0.0) return e > lowest ? Et * e : 0.0;
        if (e > limit || ep < kTol) return 0.0;
        const double x = e / ep;
        // Falls from atSpalling at twice ep to 0 over the length run: with ep and run both 0.002,
        // half is left at a strain of 0.005. The limit was tested before, so it can cut the line
        // short.
        if (spalls && x > 2.0) return atSpalling * (1.0 - Divide(e - 2.0 * ep, run));
        // Gives the peak at x = 1; for r = 2, 0.8 of it is left at x = 2.
        return Divide(peak * x * r, r - 1.0 + std::pow(x, r));
    }
};

// A shape that holds for strains above 0 and up to ecu.
template <class SHAPE>
struct InCompression
{
    static constexpr double lowest = 0.0;
    SHAPE shape;
    double ecu;

    double operator()(double e) const { return e <= 0.0 || e > ecu ? 0.0 : shape(e); }
};

// EN 1992-1-1, expression (3.14).
struct Sargin
{
    double fcm, ec1, k;

    double operator()(double e) const { return fcm * SarginShare(k, Divide(e, ec1)); }
};

// EN 1992-1-1, expressions (3.17) and (3.18).
struct ParabolaRectangle
{
    double fck, ec2, n;

    double operator()(double e) const
    {
        // Must come first: beyond ec2 the rest is negative, and its power with a fractional n
        // would be no number.
        if (e >= ec2) return fck;
        const double rest = 1.0 - e / ec2;
        // The square is a shortcut for the usual exponent. With n = 2, half of ec2 gives 0.75 fck.
        return fck * (1.0 - (n == 2.0 ? rest * rest : std::pow(rest, n)));
    }
};

// The two parts join only if slope * ey equals fc.
struct LineAndPlateau
{
    double fc, ey, slope;

    double operator()(double e) const { return e < ey ? slope * e : fc; }
};

struct TwoLinesAndPlateau
{
    double fc, E, e60, e0;

    double operator()(double e) const
    {
        if (E < 0.0) return 0.0;
        if (e < e60) return E * e;
        // Runs from 0.6 fc at e60 to fc at e0, 0.8 fc halfway. It joins the first line only if E *
        // e60 is 0.6 fc.
        return e < e0 ? fc * (0.6 + 0.4 * (e - e60) / (e0 - e60)) : fc;
    }
};

// --- Steel ---------------------------------------------------------------------------------------

inline double WithSignOf(double e, double stress)
{
    return e < 0.0 ? -stress : stress;
}

struct BilinearCurve
{
    double E, fy, ey, hardening, eu;

    double operator()(double e) const
    {
        const double a = std::fabs(e);
        // The elastic part is tested before eu, so it holds even where eu is 0 or below the yield
        // strain.
        if (a - ey < kTol) return E * e;
        // With fy = 400, ey = 0.002 and hardening = 2000, a strain of -0.012 gives -420.
        return a - eu < kTol ? WithSignOf(e, fy + hardening * (a - ey)) : 0.0;
    }
};

struct SofteningSteelCurve
{
    DGN_CALC_FIMP_STL_GENBIL p;
    double eyt, eyc;

    double operator()(double e) const
    {
        if (e < -p.eut) return 0.0;
        // The bracket is negative here, so a positive Ht makes the tension grow up to -eut.
        if (e < -eyt) return -p.fyt + p.Ht * (e + eyt);
        if (e < eyc) return p.E * e;
        if (e < p.es) return p.fyc + p.Hc * (e - eyc);
        // Starts from the stress that the hardening has reached at es; the maximum stops the fall
        // at 0 instead of letting it turn into tension.
        return std::max(p.fyc + p.Hc * (p.es - eyc) - p.Sc * (e - p.es), 0.0);
    }
};

struct TrilinearSteelCurve
{
    struct Side  // magnitudes
    {
        double f1, f2, e1, e2, e3, k2, k3;
    };
    double k1;
    Side t, c;

    double operator()(double e) const
    {
        // The tests go from the greatest tension to the greatest compression, and each branch
        // relies on the ones before it having failed.
        if (e < -t.e3) return 0.0;
        if (e < -t.e2) return -t.f2 + t.k3 * (e + t.e2);
        if (e < -t.e1) return -t.f1 + t.k2 * (e + t.e1);
        if (e < c.e1) return k1 * e;
        if (e < c.e2) return c.f1 + c.k2 * (e - c.e1);
        return e - c.e3 < kTol ? c.f2 + c.k3 * (e - c.e2) : 0.0;
    }
};

struct ParkCurve
{
    double E, fy, ey, esh, esu, m, linear;

    double operator()(double e) const
    {
        const double a = std::fabs(e), signedFy = e > 0.0 ? fy : -fy;
        if (a < ey) return E * e;
        if (a < esh) return signedFy;
        // Written as a negation so that a strain that is no number ends here with 0 too.
        if (!(a < esu + kTol)) return 0.0;
        const double x = a - esh;
        // The factor is 1 at x = 0, where it continues the plateau. CurveOf picks m and linear
        // together so that it is fsu / fy at esu.
        return signedFy * ((m * x + 2.0) / (60.0 * x + 2.0) + x * linear);
    }
};

struct ProofStressCurve
{
    double E, fy, e1, e2, eu;

    double operator()(double e) const
    {
        const double a = std::fabs(e);
        if (a - e1 < kTol) return E * e;
        // Rises from 0.9 fy at e1 through fy at e2 and goes on at that slope up to 1.1 fy. With e1
        // = 0.0045 and e2 = 0.007 the cap is reached at 0.0095.
        return a - eu < kTol ? WithSignOf(e, fy * std::min(0.9 + 0.1 * (a - e1) / (e2 - e1), 1.1)) : 0.0;
    }
};

struct PerfectlyPlasticCurve
{
    double E, fy, ey, eu;

    double operator()(double e) const
    {
        const double a = std::fabs(e);
        // Tested before the elastic part, unlike in BilinearCurve: with eu = 0 no strain but 0
        // gets past it.
        if (a > eu) return 0.0;
        return a - ey < kTol ? E * e : WithSignOf(e, fy);
    }
};

struct PlateauAndHardeningCurve
{
    DGN_CALC_FIMP_STL_ELPLHARD p;

    double operator()(double e) const
    {
        const double a = std::fabs(e);
        if (a > p.eu) return 0.0;
        // Counted back from eu, so the stress there is fu whatever esh is. With fu = 600, Eh =
        // 2000 and eu = 0.12, a strain of 0.07 gives 500.
        if (a > p.esh) return WithSignOf(e, p.fu - p.Eh * (p.eu - a));
        // A given ey may lie beyond fy / E; the minimum then keeps the elastic line from passing
        // fy.
        return WithSignOf(e, a > p.ey ? p.fy : std::min(p.E * a, p.fy));
    }
};

struct UserCurve
{
    const DGN_CALC_FIMP_STL_USER* points;  // outlive the curve

    // The table holds magnitudes and is mirrored for tension. Strains within kTol of 0 count as
    // positive.
    double operator()(double e) const { return (e < -kTol ? -1.0 : 1.0) * points->Get_Sig(std::fabs(e)); }
};

// --- Code curves ---------------------------------------------------------------------------------

struct CodeParabolaCurve
{
    static constexpr double lowest = 0.0;
    double fcc, ecc, ecu;
    double beyond;  // stress from ecu on

    double operator()(double e) const
    {
        if (e < kTol) return 0.0;
        if (e < ecc) return fcc * (e / ecc) * (2.0 - e / ecc);
        return e < ecu ? fcc : beyond;
    }
};

struct CodeConfinedCurve
{
    static constexpr double lowest = 0.0;
    double Ec, fcc, ecc, ecu, n, Edes;

    double operator()(double e) const
    {
        if (e < 0.0) return 0.0;
        // Without a usable exponent or peak strain the ascent is the elastic line, where
        // HoshikumaCurve gives 0.
        if (e < ecc) return n * ecc < kTol ? Ec * e : PowerAscent(Ec, ecc, n, e);
        // The descent stops at 0.8 fcc and stays there until ecu: with fcc = 40 and Edes = 5000
        // from 0.0016 beyond ecc on.
        return e < ecu ? std::max(fcc - Edes * (e - ecc), 0.8 * fcc) : 0.0;
    }
};

struct CodeSteelCurve
{
    double E, fy, fu, ey, ea;

    double operator()(double e) const
    {
        const double a = std::fabs(e);
        // Elastic up to fy, then a line to fu at ea, and fu from there on; no ultimate strain ends
        // it.
        const double stress =
            a < ey ? std::min(E * a, fy) : std::min(fy + (fu - fy) * Divide(a - ey, ea - ey), fu);
        return e > 0.0 ? stress : -stress;
    }
};

struct CodeRebarCurve
{
    double E, fy;
    double Ec, fc;  // of the displaced concrete, 0 where it isn't deducted

    double operator()(double e) const
    {
        // Each part has its own cap. With E = 200000, fy = 400, Ec = 25000 and fc = 25, a strain
        // of 0.0015 gives 300 - 25 = 275.
        const double a = std::fabs(e), stress = std::min(E * a, fy) - std::min(Ec * a, fc);
        return e > 0.0 ? stress : -stress;
    }
};

// For strains up to 0.
struct CodeTendonCurve
{
    // ey is where the line should reach 0.84 fpu, otherwise the stress jumps there. `share` scales
    // every stress.
    double E, fpu, ey;
    bool bar;  // prestressing bars end their line at 0.8 fpu
    double share;

    double operator()(double e) const
    {
        const double a = std::fabs(e);
        if (bar) return -share * std::min(E * a, 0.8 * fpu);
        // Handled before the sloped part, which is then reached only for ey < a <= 0.015, so its
        // divisor is positive.
        if (a > 0.015) return -share * 0.93 * fpu;
        if (a <= ey) return -share * std::min(0.84 * fpu, E * a);
        // From 0.84 fpu at ey to 0.93 fpu at 0.015: with ey = 0.008 a strain of 0.0115 lies
        // halfway and gives 0.885 fpu.
        return -share * (0.84 + (0.93 - 0.84) * (a - ey) / (0.015 - ey)) * fpu;
    }
};

struct ConstantStress
{
    double stress;

    double operator()(double) const { return stress; }
};

using StressCurve =
    std::variant<NoStress, KentParkCurve, MaekawaCurve, HoshikumaCurve, ParabolicCurve,
                 TrilinearConcreteCurve, GbCurve, GbDamageCurve, ManderCurve, InCompression<Sargin>,
                 InCompression<ParabolaRectangle>, InCompression<LineAndPlateau>,
                 InCompression<TwoLinesAndPlateau>, BilinearCurve, SofteningSteelCurve, TrilinearSteelCurve,
                 ParkCurve, ProofStressCurve, PerfectlyPlasticCurve, PlateauAndHardeningCurve, UserCurve,
                 CodeParabolaCurve, CodeConfinedCurve, CodeSteelCurve, CodeRebarCurve, CodeTendonCurve,
                 ConstantStress>;

// Picks the formula by the type that the variant holds. A new curve needs only a call operator for
// a strain and a place in StressCurve; without the operator this doesn't compile.
inline double StressAt(const StressCurve& curve, double e)
{
    return std::visit([e](const auto& formula) { return formula(e); }, curve);
}

// The curve of a model; NoStress for a number that is none.
StressCurve ConcreteCurve(const DGN_CALC_FIMP_PROP& prop, int model);
// `limit` is the ultimate strain for Menego and, unless 0, for Biline; the other models don't use
// it.
StressCurve SteelCurve(const DGN_CALC_FIMP_PROP& prop, int model, double limit);

}  // namespace mphi
