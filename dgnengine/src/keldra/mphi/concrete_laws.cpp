// The concrete laws: from a block's parameters to its curve and its characteristic values.
#include "keldra/mphi/stress_curves.h"

using namespace mphi;

namespace {

// Mean strength, modulus and tensile strength, MPa.
struct MeanValues
{
    double fcm, Ecm, fctm;

    // The absolute value lets ec1 be given with either sign. For a cylinder strength of 30 and ec1
    // = 0.0022 this is 1.05 * 32800 * 0.0022 / 38, about 2.0.
    double K(double ec1) const { return 1.05 * Ecm * Divide(std::fabs(ec1), fcm); }
    double CrackingStrain() const { return Divide(fctm, Ecm); }
};

// EN 1992-1-1, table 3.1.
MeanValues OfCylinder(double fck)
{
    // A strength of 30 gives fcm = 38, Ecm of about 32800 and fctm of about 2.9. The two tensile
    // formulas nearly meet at 50, both giving about 4.07.
    const double fcm = fck + 8.0;
    return {fcm, 22000.0 * std::pow(fcm / 10.0, 0.3),
            fck <= 50.0 ? 0.3 * std::pow(fck, 2.0 / 3.0) : 2.12 * std::log(1.0 + fcm / 10.0)};
}

// The modulus is that of OfCylinder with the cylinder strength taken as 0.8 of the cube strength:
// a cube strength of 50 gives 60 / 12.5 = 4.8, the same as 48 / 10 for a cylinder strength of 40.
// The returned fcm stays a cube value.
MeanValues OfCube(double fck)
{
    const double fcm = fck + 10.0;
    return {fcm, 22000.0 * std::pow(fcm / 12.5, 0.3),
            fck <= 60.0 ? 0.259 * std::pow(fck, 2.0 / 3.0) : 2.27 * std::log(1.0 + fcm / 12.5)};
}

// GB 50010: parameters of the descents in compression and in tension.
double AlphaD(double fc)
{
    // The formula turns negative below an fc of about 9.3. The floor keeps the parameter positive,
    // because GbStrainAt divides by it. An fc of 20 gives about 0.74.
    return std::max(0.157 * std::pow(fc, 0.785) - 0.905, 1e-5);
}
double AlphaT(double ft)
{
    return 0.312 * ft * ft;
}

// The strain at which the descent of GB 50010 has reached a share of the strength.
double GbStrainAt(double share, double fc, double ec)
{
    // Solves alpha * (x - 1)² + x = x / share for x = e / ec and takes the larger root, which lies
    // past the peak. With share = 0.5 and fc = 20, c is 1, alpha is about 0.74 and the result is
    // about 3.0 ec. A share of 1 gives ec itself.
    const double alpha = AlphaD(fc), c = 1.0 / share - 1.0;
    return ec * (2.0 * alpha + c + std::sqrt(c * c + 4.0 * c * alpha)) / (2.0 * alpha);
}

double GbTensileLimit(double ft)
{
    // The power law yields millionths, hence the last factor: ft = 2 gives about 94.5e-6.
    return 65.0 * std::pow(ft, 0.54) * 1e-6;
}

// The strain beyond the peak at which the stress is 0.85 of it, by bisection to 1e-5.
template <class CURVE>
double Search85(const CURVE& curve, double peak, double peakStrain)
{
    const double target = 0.85 * peak;
    // The first step is 1e-5 times 2 to the 14th, so fourteen halvings end at 1e-5. The search
    // covers strains from 1e-5 to about 0.328 beyond the peak, and it relies on the stress falling
    // steadily there: too little stress moves it back towards the peak, too much moves it on.
    double step = 0.16384, e = peakStrain + step, previous = e, miss = 0.0;
    for (int i = 0; i < 14; ++i) {
        miss = curve(e) - target;
        if (IsZeroTol(miss, kTol)) return e;
        previous = e;
        step /= 2.0;
        e += miss < 0.0 ? -step : step;
    }
    // The loop moves e once more after its last test, so the new strain is compared with the one
    // before and the closer of the two is returned.
    return std::fabs(curve(e) - target) > std::fabs(miss) ? previous : e;
}

// Slope of Hoshikuma's descent.
double Edes(const DGN_CALC_FIMP_CON_HOSHIKUMA& p)
{
    // With fck = 24, a steel ratio of 0.01 and fsy = 345 this is 6451 / 3.45, about 1870.
    return Divide(11.2 * p.fck * p.fck, p.Cal_Rhos() * p.fsy);
}

KentParkCurve CurveOf(const DGN_CALC_FIMP_CON_KENTPARK& p)
{
    // K raises the peak stress only; e0 is passed on unscaled. Values go into these curves by
    // position, so their order has to follow the curve's own.
    return {p.K * p.fc, p.e0, p.Z, p.ecu};
}

MaekawaCurve CurveOf(const DGN_CALC_FIMP_CON_MAEKAWA& p)
{
    return {p.fc, p.e0};
}

HoshikumaCurve CurveOf(const DGN_CALC_FIMP_CON_HOSHIKUMA& p, int model)
{
    // Spacing and diameter are divisors in Cal_Rhos and fck is one in Cal_ecc, so a zero in any of
    // them yields an empty curve before anything is computed.
    if (IsZeroTol(p.s, kTol) || IsZeroTol(p.d, kTol) || IsZeroTol(p.fck, kTol)) return {};
    // The exponent compares the elastic stress at the peak strain with the peak itself: Ec =
    // 25000, ecc = 0.004 and fcc = 30 give 100 / 70, about 1.43.
    const double fcc = p.Cal_Sigcc(), ecc = p.Cal_ecc(), n = Divide(p.Ec * ecc, p.Ec * ecc - fcc);
    // Compression is positive in these curves, so the tensile limit goes in with a minus sign.
    return {-p.Cal_ect(), p.Ec, p.ft, fcc, ecc, p.Get_ecu(model), n, Edes(p)};
}

ParabolicCurve CurveOf(const DGN_CALC_FIMP_CON_PARABOLIC& p)
{
    if (IsZeroTol(p.e0, kTol)) return {};
    const double E0 = p.Cal_Ec();
    // The third value is the softening slope that brings the cracking stress E0 * et down to zero
    // at ets. With E0 = 25000, et = 0.0001 and ets = 0.0003 it is 2.5 / 0.0002 = 12500.
    return {-p.ets, p.et, Divide(E0 * p.et, p.ets - p.et), E0, p.fc, p.e0, p.ecu};
}

TrilinearConcreteCurve CurveOf(const DGN_CALC_FIMP_CON_TRILIN& p)
{
    // Starts from zeros, so a mode that is neither of the two below leaves the slopes and corner
    // strains at zero.
    TrilinearConcreteCurve c{};
    if (p.mode == p.ByPoints) {
        c.e1 = p.e1, c.e2 = p.e2, c.e3 = p.e3;
        c.E1 = Divide(p.f1, p.e1);
        c.E2 = Divide(p.f2 - p.f1, p.e2 - p.e1);
        c.E3 = Divide(p.f3 - p.f2, p.e3 - p.e2);
    } else if (p.mode == p.BySlopes) {
        // Here the corners follow from the slopes, each built on the one before, so the order
        // matters. E1 = 25000, r2 = 0.5, f1 = 10 and f2 = 20 give e1 = 0.0004 and e2 = 0.0004 + 10
        // / 12500 = 0.0012.
        c.E1 = p.E1, c.E2 = p.r2 * p.E1, c.E3 = p.r3 * p.E1;
        c.e1 = Divide(p.f1, c.E1);
        c.e2 = c.e1 + Divide(p.f2 - p.f1, c.E2);
        c.e3 = c.e2 + Divide(p.f3 - p.f2, c.E3);
    }
    // Uses c.E1 rather than p.E1, because only the curve's slope is set in both modes.
    c.lowest = -p.ets, c.et = p.et, c.softening = Divide(c.E1 * p.et, p.ets - p.et);
    // level is ecu held between the second and third corners. With corners at 0.002 and 0.0035, an
    // ecu of 0.005 becomes 0.0035 and one of 0.001 becomes 0.002.
    c.f1 = p.f1, c.f2 = p.f2, c.level = std::max(c.e2, std::min(c.e3, p.ecu));
    return c;
}

GbCurve CurveOf(const DGN_CALC_FIMP_CON_CHNCON& p)
{
    // The fifth value is the initial slope as a multiple of fc / ec, which Cal_Ec reads back as
    // alphaA; fc = 20 gives 2.15.
    return {p.fc, p.ft, p.ec, p.et, 2.4 - 0.0125 * p.fc, AlphaD(p.fc), AlphaT(p.ft)};
}

GbDamageCurve CurveOf(const DGN_CALC_FIMP_CON_CHNDAMAGE& p)
{
    // These are the stresses an elastic concrete would reach at the two peak strains. Where one is
    // zero, that side's strength is set to zero. With Ec = 30000, ec = 0.0016 and fc = 30, n is 48
    // / (48 - 30), about 2.67; its divisor never drops below a thousandth of the elastic stress,
    // which holds n to 1000 at most.
    const double elasticC = p.Ec * p.ec, elasticT = p.Ec * p.et;
    const double fc = p.Ec <= 0.0 || IsZeroTol(elasticC, kTol) ? 0.0 : p.fc;
    const double ft = IsZeroTol(elasticT, kTol) ? 0.0 : p.ft;
    // Concrete that is stronger than Ec ec ascends on a straight line.
    const double n = Divide(elasticC, std::max(elasticC - p.fc, 0.001 * elasticC));
    return {fc, ft, p.ec, p.et, n, AlphaD(p.fc), AlphaT(p.ft)};
}

ManderCurve CurveOf(const DGN_CALC_FIMP_CON_MANDER& p)
{
    const double peak = p.Cal_Sigcc(), ep = p.Cal_ecc(), r = ManderExponent(p.Ec, Divide(peak, ep));
    // kTol widens the tensile limit so that a strain of exactly -et still counts. atSpalling is
    // Mander's formula at twice the peak strain, 0.8 of the peak for r = 2, and run is the strain
    // between 2 eco and esp. Designated initialisers must keep the order in which the fields are
    // declared.
    return {.lowest = -p.et - kTol,
            .Et = Divide(p.ft, p.et),
            .peak = peak,
            .ep = ep,
            .limit = p.Get_ecu(),
            .r = r,
            .spalls = p.kind == p.Unconfined,
            .atSpalling = Divide(2.0 * peak * r, r - 1.0 + std::pow(2.0, r)),
            .run = std::fabs(p.esp - 2.0 * p.eco)};
}

// A section whose edge has just lost its stress still bends on, so a given strain may lie somewhat beyond.
template <class BLOCK>
double SarginUltimate(const BLOCK& p)
{
    // The given ecu1 stands until it passes the stressless strain by more than a fifth. With that
    // strain at 0.0034 the bound is 0.00408: an ecu1 of 0.0040 is kept, and 0.0045 is replaced by
    // 0.0034.
    constexpr double kReach = 1.2;
    const double stressless = SarginSlope(p.Get_K()) * p.ec1;
    return p.ecu1 > kReach * stressless ? stressless : p.ecu1;
}

InCompression<Sargin> CurveOf(const DGN_CALC_FIMP_CON_EC2NONLIN& p)
{
    // The curve peaks at the mean strength fcm, not at fck.
    return {{OfCylinder(p.fck).fcm, p.ec1, p.Get_K()}, p.ecu1};
}

InCompression<Sargin> CurveOf(const DGN_CALC_FIMP_CON_FCUNONLIN& p)
{
    return {{OfCube(p.fck).fcm, p.ec1, p.Get_K()}, p.ecu1};
}

template <class BLOCK>
InCompression<ParabolaRectangle> ParabolaOf(const BLOCK& p)
{
    return {{p.fck, p.ec2, p.Get_n()}, p.ecu2};
}

template <class BLOCK>
InCompression<LineAndPlateau> BilinearOf(const BLOCK& p)
{
    // The slope is the peak stress over the strain at the peak, so the line meets the plateau
    // exactly there.
    return {{p.Cal_Sigcc(), p.Cal_ecc(), Divide(p.Cal_Sigcc(), p.Cal_ecc())}, p.Get_ecu()};
}

InCompression<TwoLinesAndPlateau> CurveOf(const DGN_CALC_FIMP_CON_TRILIN60& p)
{
    // The first line ends at 0.6 fc: fc = 30 and E = 30000 put that corner at 0.0006.
    return {{p.fc, p.E, Divide(0.6 * p.fc, p.E), p.e0}, p.ecu};
}

}  // namespace

// The model number picks the block, and the block's type picks the overload. The two Hoshikuma
// models share one type, so their overload also needs the number to tell the ultimate strains
// apart. WithConcreteBlock in fibre_law.cpp pairs the same models with the same blocks, so a new
// model has to be added to both. An unknown number carries no stress.
StressCurve mphi::ConcreteCurve(const DGN_CALC_FIMP_PROP& prop, int model)
{
    switch (model) {
        case FimpConcrete::KentPark: return CurveOf(prop.KentPark);
        case FimpConcrete::Maekawa: return CurveOf(prop.Maekawa);
        case FimpConcrete::Hoshikuma: return CurveOf(prop.Hoshikuma, model);
        case FimpConcrete::Parabolic: return CurveOf(prop.Parabolic);
        case FimpConcrete::Trilin: return CurveOf(prop.Trilin);
        case FimpConcrete::ChnCon: return CurveOf(prop.ChnCon);
        case FimpConcrete::Mander: return CurveOf(prop.Mander);
        case FimpConcrete::Ec2Nonlin: return CurveOf(prop.Ec2Nonlin);
        case FimpConcrete::Ec2ParRec: return ParabolaOf(prop.Ec2ParRec);
        case FimpConcrete::Ec2Bilin: return BilinearOf(prop.Ec2Bilin);
        case FimpConcrete::Bilin: return BilinearOf(prop.Bilin);
        case FimpConcrete::Trilin60: return CurveOf(prop.Trilin60);
        case FimpConcrete::FcuNonlin: return CurveOf(prop.FcuNonlin);
        case FimpConcrete::FcuParRec: return ParabolaOf(prop.FcuParRec);
        case FimpConcrete::FcuBilin: return BilinearOf(prop.FcuBilin);
        case FimpConcrete::HoshikumaHalf: return CurveOf(prop.HoshikumaHalf, model);
        case FimpConcrete::ChnDamage: return CurveOf(prop.ChnDamage);
        case FimpConcrete::FcuParRecTab: return ParabolaOf(prop.FcuParRecTab);
        default: return NoStress();
    }
}

// Builds the whole curve again for a single strain, as the other Cal_Sig methods do. For many
// strains, take the curve once from ConcreteCurve.
double DGN_CALC_FIMP_CON_KENTPARK::Cal_Sig(double e) const
{
    return CurveOf(*this)(e);
}
double DGN_CALC_FIMP_CON_KENTPARK::Cal_Ec() const
{
    // The initial tangent of a parabola that peaks at e0, twice its secant: K = 1, fc = 24 and e0
    // = 0.002 give 24000.
    return Divide(2.0 * K * fc, e0);
}
bool DGN_CALC_FIMP_CON_KENTPARK::Cal_ecPeak85(double& e85) const
{
    // The descent is a straight line that loses the share Z of the peak per unit strain, so no
    // search is needed: Z = 50 puts the point 0.003 beyond e0.
    e85 = e0 + Divide(0.15, Z);
    return true;
}

double DGN_CALC_FIMP_CON_MAEKAWA::Cal_Sig(double e) const
{
    return CurveOf(*this)(e);
}
double DGN_CALC_FIMP_CON_MAEKAWA::Cal_Ec() const
{
    return Divide(2.0 * fc, e0);
}
bool DGN_CALC_FIMP_CON_MAEKAWA::Cal_ecPeak85(double& e85) const
{
    e85 = Search85(CurveOf(*this), fc, e0);
    return true;
}

double DGN_CALC_FIMP_CON_HOSHIKUMA::Cal_Sig(int model, double e) const
{
    return CurveOf(*this, model)(e);
}
double DGN_CALC_FIMP_CON_HOSHIKUMA::Cal_Rhos() const
{
    return Divide(4.0 * Ah, s * d);
}
double DGN_CALC_FIMP_CON_HOSHIKUMA::Cal_Sigcc() const
{
    // With fck = 24, alpha = 1, a steel ratio of 0.01 and fsy = 345 this is 24 + 3.8 * 3.45, about
    // 37.1.
    return fck < kTol || d < kTol ? 0.0 : fck + 3.8 * alpha * Cal_Rhos() * fsy;
}
double DGN_CALC_FIMP_CON_HOSHIKUMA::Cal_ecc() const
{
    // The same section, with beta = 1, gives 0.002 + 0.00474, about 0.0067.
    return fck < kTol || d < kTol ? 0.0 : 0.002 + 0.033 * beta * Cal_Rhos() * Divide(fsy, fck);
}
double DGN_CALC_FIMP_CON_HOSHIKUMA::Cal_ect() const
{
    return Divide(ft, Ec);
}
double DGN_CALC_FIMP_CON_HOSHIKUMA::Get_ecu(int model) const
{
    if (fck < kTol || d < kTol) return 0.0;
    if (mode == EndsAtPeak) return Cal_ecc();
    if (Cal_Rhos() < kTol || fsy < kTol || Edes(*this) < kTol) return 0.0;
    // The share of the peak lost when the strain limit is reached; any other model number gets the
    // peak strain itself. For the section above, a loss of 0.2 adds 0.2 * 37.1 / 1870, about
    // 0.004, to the peak strain.
    const double lost = model == FimpConcrete::Hoshikuma       ? 0.2
                        : model == FimpConcrete::HoshikumaHalf ? 0.5
                                                               : 0.0;
    return Cal_ecc() + lost * Divide(Cal_Sigcc(), Edes(*this));
}
bool DGN_CALC_FIMP_CON_HOSHIKUMA::Cal_ecPeak85(int model, double& e85) const
{
    // A curve that stops at its peak never falls to 0.85, so it has no such strain to report.
    const bool known = model == FimpConcrete::Hoshikuma || model == FimpConcrete::HoshikumaHalf;
    if (!known || mode == EndsAtPeak || std::min({fck, d, Cal_Rhos(), fsy, Edes(*this)}) < -kTol)
        return FimpWithoutDescent(e85);
    e85 = Cal_ecc() + 0.15 * Divide(Cal_Sigcc(), Edes(*this));
    return true;
}

double DGN_CALC_FIMP_CON_PARABOLIC::Cal_Sig(double e) const
{
    return CurveOf(*this)(e);
}
double DGN_CALC_FIMP_CON_PARABOLIC::Cal_Ec() const
{
    return Divide(2.0 * fc, e0);
}

double DGN_CALC_FIMP_CON_TRILIN::Cal_Sig(double e) const
{
    return CurveOf(*this)(e);
}
double DGN_CALC_FIMP_CON_TRILIN::Cal_Ec() const
{
    // Read from the finished curve, because in ByPoints mode the slope exists only there, as f1 /
    // e1.
    return CurveOf(*this).E1;
}
double DGN_CALC_FIMP_CON_TRILIN::Cal_ecc() const
{
    return CurveOf(*this).e3;
}

double DGN_CALC_FIMP_CON_CHNCON::Cal_Sig(double e) const
{
    return CurveOf(*this)(e);
}
double DGN_CALC_FIMP_CON_CHNCON::Cal_Ec() const
{
    // fc = 20 and ec = 0.0015 give 2.15 * 20 / 0.0015, about 28700.
    return Divide(CurveOf(*this).alphaA * fc, ec);
}
bool DGN_CALC_FIMP_CON_CHNCON::Cal_ecPeak85(double& e85) const
{
    e85 = GbStrainAt(0.85, fc, ec);
    return true;
}
double DGN_CALC_FIMP_CON_CHNCON::Get_ecu() const
{
    // The ultimate strain is where the descent has reached half the strength.
    return GbStrainAt(0.5, fc, ec);
}
double DGN_CALC_FIMP_CON_CHNCON::Get_etu() const
{
    return GbTensileLimit(ft);
}
double DGN_CALC_FIMP_CON_CHNCON::Get_AlphaD(double strength) const
{
    return AlphaD(strength);
}

double DGN_CALC_FIMP_CON_CHNDAMAGE::Cal_Sig(double e) const
{
    return CurveOf(*this)(e);
}
bool DGN_CALC_FIMP_CON_CHNDAMAGE::Cal_ecPeak85(double& e85) const
{
    e85 = GbStrainAt(0.85, fc, ec);
    return true;
}
double DGN_CALC_FIMP_CON_CHNDAMAGE::Get_ecu() const
{
    return GbStrainAt(0.5, fc, ec);
}
double DGN_CALC_FIMP_CON_CHNDAMAGE::Get_etu() const
{
    return GbTensileLimit(ft);
}
double DGN_CALC_FIMP_CON_CHNDAMAGE::Get_AlphaD(double strength) const
{
    return AlphaD(strength);
}

double DGN_CALC_FIMP_CON_MANDER::Cal_Sig(double e) const
{
    return CurveOf(*this)(e);
}
bool DGN_CALC_FIMP_CON_MANDER::Cal_ecPeak85(double& e85) const
{
    // Search85 needs the peak and its strain from the caller, and the plain and the confined
    // concrete keep theirs in different fields.
    e85 = kind == Unconfined ? Search85(CurveOf(*this), fco, eco) : Search85(CurveOf(*this), fcc, ecc);
    return true;
}

double DGN_CALC_FIMP_CON_EC2NONLIN::Cal_Sig(double e) const
{
    return CurveOf(*this)(e);
}
double DGN_CALC_FIMP_CON_EC2NONLIN::Get_Sig(double e) const
{
    // Asks the shape directly, so the limit ecu1 that CurveOf wraps around it plays no part. The
    // other Get_Sig methods work the same way.
    return CurveOf(*this).shape(e);
}
double DGN_CALC_FIMP_CON_EC2NONLIN::Get_Ec() const
{
    return OfCylinder(fck).Ecm;
}
double DGN_CALC_FIMP_CON_EC2NONLIN::Get_ecu() const
{
    return SarginUltimate(*this);
}
double DGN_CALC_FIMP_CON_EC2NONLIN::Get_etu() const
{
    // Takes 0.7 of the mean cracking strain, where the parabolic and bilinear laws take all of it.
    return 0.7 * OfCylinder(fck).CrackingStrain();
}
double DGN_CALC_FIMP_CON_EC2NONLIN::Get_Eta(double e) const
{
    return Divide(e, ec1);
}
double DGN_CALC_FIMP_CON_EC2NONLIN::Get_K() const
{
    return OfCylinder(fck).K(ec1);
}
bool DGN_CALC_FIMP_CON_EC2NONLIN::Cal_ecPeak85(double& e85) const
{
    e85 = Search85(CurveOf(*this), fck, ec1);
    return true;
}

double DGN_CALC_FIMP_CON_EC2PARREC::Cal_Sig(double e) const
{
    return ParabolaOf(*this)(e);
}
double DGN_CALC_FIMP_CON_EC2PARREC::Get_Sig(double e) const
{
    return ParabolaOf(*this).shape(e);
}
double DGN_CALC_FIMP_CON_EC2PARREC::Get_Ec() const
{
    return OfCylinder(fck).Ecm;
}
double DGN_CALC_FIMP_CON_EC2PARREC::Get_etu() const
{
    return OfCylinder(fck).CrackingStrain();
}
double DGN_CALC_FIMP_CON_EC2PARREC::Get_n() const
{
    // The power term meets both constants: it gives about 2.0 at 50 and exactly 1.4 at 90. At 70
    // it gives 1.4 + 23.4 * 0.0016, about 1.44.
    return fck < 50.0 ? 2.0 : fck > 90.0 ? 1.4 : 1.4 + 23.4 * std::pow((90.0 - fck) / 100.0, 4);
}

double DGN_CALC_FIMP_CON_EC2BILIN::Cal_Sig(double e) const
{
    return BilinearOf(*this)(e);
}
double DGN_CALC_FIMP_CON_EC2BILIN::Get_Sig(double e) const
{
    return BilinearOf(*this).shape(e);
}
double DGN_CALC_FIMP_CON_EC2BILIN::Get_Ec() const
{
    return OfCylinder(fck).Ecm;
}
double DGN_CALC_FIMP_CON_EC2BILIN::Get_etu() const
{
    return OfCylinder(fck).CrackingStrain();
}

double DGN_CALC_FIMP_CON_FCUNONLIN::Cal_Sig(double e) const
{
    return CurveOf(*this)(e);
}
double DGN_CALC_FIMP_CON_FCUNONLIN::Get_Sig(double e) const
{
    return CurveOf(*this).shape(e);
}
double DGN_CALC_FIMP_CON_FCUNONLIN::Get_Ec() const
{
    return OfCube(fck).Ecm;
}
double DGN_CALC_FIMP_CON_FCUNONLIN::Get_ecu() const
{
    return SarginUltimate(*this);
}
double DGN_CALC_FIMP_CON_FCUNONLIN::Get_etu() const
{
    return 0.7 * OfCube(fck).CrackingStrain();
}
double DGN_CALC_FIMP_CON_FCUNONLIN::Get_Eta(double e) const
{
    return Divide(e, ec1);
}
double DGN_CALC_FIMP_CON_FCUNONLIN::Get_K() const
{
    return OfCube(fck).K(ec1);
}

double DGN_CALC_FIMP_CON_FCUPARREC::Cal_Sig(double e) const
{
    return ParabolaOf(*this)(e);
}
double DGN_CALC_FIMP_CON_FCUPARREC::Get_Sig(double e) const
{
    return ParabolaOf(*this).shape(e);
}
double DGN_CALC_FIMP_CON_FCUPARREC::Get_Ec() const
{
    return OfCube(fck).Ecm;
}
double DGN_CALC_FIMP_CON_FCUPARREC::Get_etu() const
{
    return OfCube(fck).CrackingStrain();
}
double DGN_CALC_FIMP_CON_FCUPARREC::Get_n() const
{
    // The factor 0.8 turns the cube strength into a cylinder strength inside the power term: 75
    // becomes 60, and the exponent is about 1.59.
    return fck < 60.0 ? 2.0 : fck > 90.0 ? 1.4 : 1.4 + 23.4 * std::pow((90.0 - 0.8 * fck) / 100.0, 4);
}

double DGN_CALC_FIMP_CON_FCUBILIN::Cal_Sig(double e) const
{
    return BilinearOf(*this)(e);
}
double DGN_CALC_FIMP_CON_FCUBILIN::Get_Sig(double e) const
{
    return BilinearOf(*this).shape(e);
}
double DGN_CALC_FIMP_CON_FCUBILIN::Get_Ec() const
{
    return OfCube(fck).Ecm;
}
double DGN_CALC_FIMP_CON_FCUBILIN::Get_etu() const
{
    return OfCube(fck).CrackingStrain();
}

double DGN_CALC_FIMP_CON_BILIN::Cal_Sig(double e) const
{
    return BilinearOf(*this)(e);
}
double DGN_CALC_FIMP_CON_BILIN::Get_Sig(double e) const
{
    return BilinearOf(*this).shape(e);
}
double DGN_CALC_FIMP_CON_BILIN::Get_Ec() const
{
    return Divide(fc, ey);
}

double DGN_CALC_FIMP_CON_TRILIN60::Cal_Sig(double e) const
{
    return CurveOf(*this)(e);
}
double DGN_CALC_FIMP_CON_TRILIN60::Get_Sig(double e) const
{
    return CurveOf(*this).shape(e);
}

double DGN_CALC_FIMP_CON_FCUPARRECTAB::Cal_Sig(double e) const
{
    return ParabolaOf(*this)(e);
}
double DGN_CALC_FIMP_CON_FCUPARRECTAB::Get_Sig(double e) const
{
    return ParabolaOf(*this).shape(e);
}
double DGN_CALC_FIMP_CON_FCUPARRECTAB::Get_Ec() const
{
    constexpr double kTable[][2] = {{15, 22000}, {20, 25000}, {25, 26000},
                                    {30, 28000}, {40, 31000}, {50, 34000}};
    if (fck - 10.0 < kTol) return 18000.0;
    if (fck - 60.0 > -kTol) return 36000.0;
    // Tabulated strengths return their table value exactly; only those between go to the fit. A
    // strength of 35 gives about 29400, between the entries for 30 and 40.
    for (const auto& [strength, modulus] : kTable)
        if (IsEqualTol(fck, strength, kTol)) return modulus;
    // A fit through the table, in kN/mm².
    return 1000.0 * (-2.010071 +
                     fck * (3.20755 + fck * (-0.1568853 + fck * (0.004071511 +
                                                                 fck * (-5.046712e-5 + fck * 2.378488e-7)))));
}
double DGN_CALC_FIMP_CON_FCUPARRECTAB::Get_etu() const
{
    return Divide(0.49 * Root(fck), Get_Ec());
}
double DGN_CALC_FIMP_CON_FCUPARRECTAB::Get_n() const
{
    // The cap of 2.0 governs up to a strength of about 48.7. At 60 the exponent is 1.2 + 1.5 *
    // 0.1975, about 1.5.
    return std::min(1.2 + 1.5 * std::pow((100.0 - fck) / 60.0, 4), 2.0);
}
