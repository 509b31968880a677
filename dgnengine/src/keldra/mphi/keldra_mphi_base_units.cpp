// Requests and results from one system of units to another.
#include "keldra/keldra_mphi_base.h"
#include "keldra/mphi/key_states.h"
#include "platform/sorvath_data.h"

using namespace mphi;
using platform::ForceUnitSize;
using platform::LengthUnitSize;

namespace {

// What values are divided by.
struct Factors
{
    // The factors of area, moment and stress are built from those of length and force. With 1000
    // for both, stress is 1000 / 1000000 = 0.001, so a stress of 30 becomes 30000.
    Factors(const T_DGN_UNIT_INDEX& from, const T_DGN_UNIT_INDEX& to)
        : length(CSorvathUnit::Change_Flen(from.nLength, to.nLength)),
          force(CSorvathUnit::Change_Ffor(from.nForce, to.nForce)),
          area(length * length),
          moment(force * length),
          stress(Known() ? force / area : 0.0)
    {
    }
    // False when either factor is zero. Converters test it before dividing, so a request with an
    // unusable unit is turned down with its data untouched.
    bool Known() const { return !IsZeroTol(length, kTol) && !IsZeroTol(force, kTol); }

    // Members are initialised in the order of this declaration, whatever the constructor lists.
    // Length and force must stay first, since the other three, and Known(), read them.
    double length, force, area, moment, stress;
};

// Divides several values by one factor; a factor of exactly 1 leaves them bit for bit as they
// were.
template <class... V>
void DivideBy(double factor, V&... values)
{
    if (factor != 1.0) ((values /= factor), ...);
}

void Convert(State& s, const Factors& f)
{
    // Curvature is one over a length, so it is multiplied where depths are divided: with a factor
    // of 1000, 0.00001 becomes 0.01.
    s.Phi *= f.length;
    DivideBy(f.length, s.CompDepth, s.TensDepth, s.ConcCompDepth, s.SteelCompDepth, s.SteelTensDepth,
             s.RbarCompDepth, s.RbarTensDepth);
    DivideBy(f.force, s.P, s.ForConcComp, s.ForConcTens, s.ForSteelComp, s.ForSteelTens, s.ForRbarComp,
             s.ForRbarTens);
    DivideBy(f.moment, s.M, s.MomConcComp, s.MomConcTens, s.MomSteelComp, s.MomSteelTens, s.MomRbarComp,
             s.MomRbarTens, s.MTotal);
}

// As a divisor, a unit that is none counts as N or mm.
double Known(double size)
{
    return size > 0.0 ? size : 1.0;
}

}  // namespace

// Gives the number by which a length in the given unit is divided to bring it to the current unit.
// With sizes of 1000 for the current unit and 1 for the given one it is 1000, and 2500 becomes
// 2.5.
double CKeldra_MPhiBase::Cng_UnitLen(int unit) const
{
    return LengthUnitSize(CurUnit.nLength) / Known(LengthUnitSize(unit));
}

double CKeldra_MPhiBase::Cng_UnitFor(int unit) const
{
    return ForceUnitSize(CurUnit.nForce) / Known(ForceUnitSize(unit));
}

double CKeldra_MPhiBase::Cng_UnitLenFromCode(int unit) const
{
    return Divide(LengthUnitSize(CodeUnit.nLength), LengthUnitSize(unit));
}

double CKeldra_MPhiBase::Cng_UnitForFromCode(int unit) const
{
    return Divide(ForceUnitSize(CodeUnit.nForce), ForceUnitSize(unit));
}

// The direction is from the current units into the code's, which the name does not make plain.
bool CKeldra_MPhiBase::Cng_UnitFromCodeData(DGN_CALC_MPHI_SECT& sect) const
{
    return ConvertUnit_DGN_CALC_MPHI_SECT(sect, CurUnit, CodeUnit);
}

// Goes the other way, from the code's units to the current ones, for the points of the curve and
// for the single values stored beside them.
bool CKeldra_MPhiBase::Cng_PmcvDataFromCodeUnitToCurrUnit(DGN_CALC_MPHI_PMCV_DATA& data) const
{
    const double force = Cng_UnitFor(CodeUnit.nForce), length = Cng_UnitLen(CodeUnit.nLength);
    // Zero when the current force or length unit has no size; the data is then left alone.
    if (IsZeroTol(force * length, kTol)) return false;
    const auto convertForce = [&](double& P) {
        P /= force;
        // Forces that are mere rounding remnants become exactly 0. The limit is the fourth root of
        // kTol, much wider than a small kTol itself, and it is applied after the conversion, so it
        // counts in current units.
        if (std::fabs(P) < std::pow(kTol, 0.25)) P = 0.0;
    };
    for (auto& [number, point] : data.Points) {
        convertForce(point.P);
        point.M /= force * length;
    }
    double* const value = data.Value;
    convertForce(value[data.Force]);
    DivideBy(length, value[data.Length1], value[data.Length2], value[data.Length3]);
    DivideBy(force * length, value[data.Moment1], value[data.Moment2]);
    DivideBy(length * length, value[data.Area]);
    return true;
}

// Converts the whole section record in place. The factors are checked before the first change, so
// unusable units leave no half-converted section.
bool CKeldra_MPhiBase::ConvertUnit_DGN_CALC_MPHI_SECT(DGN_CALC_MPHI_SECT& sect, Units from, Units to) const
{
    const Factors f(from, to);
    if (!f.Known()) return false;
    CSorvath_UnitCtrl::ConvertUnit_DGN_GSEC_SHAPE_D(sect.Shape, from, to);
    for (double& length : sect.TieLen) length /= f.length;
    for (DGN_SECT_STIFFNESS& stiffness : sect.Stiff)
        CSorvath_UnitCtrl::ConvertUnit_DGN_SECT_STIFFNESS(stiffness, from, to);
    CSorvath_UnitCtrl::ConvertUnit_DGN_SPSC_SECT_STIFFNESS(sect.SpscStiff, from, to);
    CSorvath_UnitCtrl::ConvertUnit_DGN_GSEC_REBAR_BEAM(sect.RebarBeam, from, to);
    CSorvath_UnitCtrl::ConvertUnit_DGN_GSEC_REBAR_COLUMN(sect.RebarColumn, from, to);
    CSorvath_UnitCtrl::ConvertUnit_DGN_GSEC_REBAR_PSC(sect.RebarPsc, from, to);
    for (DGN_CALC_MPHI_TNDN_UNIT& tendon : sect.Tendon) ConvertUnit_DGN_CALC_MPHI_TNDN_UNIT(tendon, from, to);
    sect.MaxPhi *= f.length;
    for (double* const load : {sect.Load1, sect.Load2, sect.Load3})
        for (int i = 0; i < 3; ++i) load[i] /= i == sect.Axial ? f.force : f.moment;
    return ConvertUnit_DGN_CALC_MPHI_MATL(sect.Matl, from, to) &&
           ConvertUnit_DGN_CALC_MPHI_ULTIMATE_OPTION(sect.UltOption, from, to);
}

bool CKeldra_MPhiBase::ConvertUnit_DGN_CALC_FIMP_D(DGN_CALC_FIMP_D& law, Units from, Units to)
{
    return ConvertUnit_DGN_CALC_FIMP_PROP(law.Prop, from, to);
}

// Scales the parameters of each law model named below, not just of the one in use, because the
// chosen type is not passed in. A new model with stresses or lengths among its parameters needs
// its own line here.
bool CKeldra_MPhiBase::ConvertUnit_DGN_CALC_FIMP_PROP(DGN_CALC_FIMP_PROP& p, Units from, Units to)
{
    const Factors f(from, to);
    if (!f.Known()) return false;
    const auto stresses = [&f](auto&... values) { DivideBy(f.stress, values...); };
    stresses(p.KentPark.fc, p.Maekawa.fc, p.Parabolic.fc, p.Bilin.fc);
    // Beside stresses, these two models hold a steel area and two lengths, which need their own
    // factors.
    for (DGN_CALC_FIMP_CON_HOSHIKUMA* const confined : {&p.Hoshikuma, &p.HoshikumaHalf}) {
        stresses(confined->Ec, confined->fck, confined->fsy, confined->ft);
        DivideBy(f.area, confined->Ah);
        DivideBy(f.length, confined->s, confined->d);
    }
    stresses(p.Trilin.f1, p.Trilin.f2, p.Trilin.f3, p.Trilin.E1);
    stresses(p.ChnCon.fc, p.ChnCon.ft);
    stresses(p.Mander.Ec, p.Mander.fco, p.Mander.fcc, p.Mander.ft);
    stresses(p.Ec2Nonlin.fck, p.Ec2ParRec.fck, p.Ec2Bilin.fck);
    stresses(p.FcuNonlin.fck, p.FcuParRec.fck, p.FcuBilin.fck, p.FcuParRecTab.fck);
    stresses(p.Trilin60.fc, p.Trilin60.E);
    stresses(p.ChnDamage.fc, p.ChnDamage.ft, p.ChnDamage.Ec);

    stresses(p.Menego.fy, p.Menego.E, p.Biline.fy, p.Biline.E);
    stresses(p.GenBil.fyt, p.GenBil.fyc, p.GenBil.E, p.GenBil.Ht, p.GenBil.dHost, p.GenBil.Hc, p.GenBil.Sc);
    for (double& stress : p.StlTrilin.Stress) stresses(stress);
    // Only the entry at Modulus is scaled; the other slopes stay as they are.
    stresses(p.StlTrilin.Slope[p.StlTrilin.Modulus]);
    stresses(p.PakShd.fy, p.PakShd.fsu, p.PakShd.E);
    stresses(p.BiliSp.fy, p.BiliSp.E, p.TrliSp.fy, p.TrliSp.E, p.PerfPl.fy, p.PerfPl.E);
    stresses(p.ElPlHard.fy, p.ElPlHard.fu, p.ElPlHard.E, p.ElPlHard.Eh);
    stresses(p.User.dHost, p.User.E, p.User.fy);
    // The strain of each point has no unit and is left alone.
    for (auto& [strain, stress] : p.User.Points) stresses(stress);
    return true;
}

// This and the next two converters leave the material unchanged and return false when a factor is
// zero.
bool CKeldra_MPhiBase::ConvertUnit_DGN_CALC_CODE_CON_MATL(DGN_CALC_CODE_CON_MATL& matl, Units from, Units to)
{
    const Factors f(from, to);
    if (f.Known()) DivideBy(f.stress, matl.Fc, matl.Ec);
    return f.Known();
}

bool CKeldra_MPhiBase::ConvertUnit_DGN_CALC_CODE_STL_MATL(DGN_CALC_CODE_STL_MATL& matl, Units from, Units to)
{
    const Factors f(from, to);
    if (f.Known()) DivideBy(f.stress, matl.Fy, matl.Es);
    return f.Known();
}

bool CKeldra_MPhiBase::ConvertUnit_DGN_CALC_CODE_REBAR_MATL(DGN_CALC_CODE_REBAR_MATL& matl, Units from,
                                                            Units to)
{
    const Factors f(from, to);
    if (f.Known()) DivideBy(f.stress, matl.Fy, matl.Es, matl.Fyh);
    return f.Known();
}

bool CKeldra_MPhiBase::ConvertUnit_DGN_CALC_MPHI_TNDN_UNIT(DGN_CALC_MPHI_TNDN_UNIT& tendon, Units from,
                                                           Units to)
{
    const Factors f(from, to);
    if (!f.Known()) return false;
    DivideBy(f.length, tendon.Cent_y, tendon.Cent_z, tendon.Length);
    DivideBy(f.area, tendon.Area);
    // Each entry of Prop is divided as a stress, so a value of another kind must not be added to
    // that array without an exception here.
    for (double& stress : tendon.Prop) stress /= f.stress;
    return true;
}

bool CKeldra_MPhiBase::ConvertUnit_DGN_CALC_MPHI_ULTIMATE_OPTION(DGN_CALC_MPHI_ULTIMATE_OPTION&, Units from,
                                                                 Units to)
{
    return Factors(from, to).Known();  // it holds only strains
}

bool CKeldra_MPhiBase::ConvertUnit_DGN_CALC_MPHI_UNIT_RESULT(State& state, Units from, Units to)
{
    const Factors f(from, to);
    if (f.Known()) Convert(state, f);
    return f.Known();
}

// Converts both directions of bending. The units must match those the result is in, since nothing
// in it is marked as converted and a second call would scale it again.
bool CKeldra_MPhiBase::ConvertUnit_DGN_CALC_MPHI_RESULT(DGN_CALC_MPHI_RESULT& result, Units from, Units to)
{
    const Factors f(from, to);
    if (!f.Known()) return false;
    result.RbarArea /= f.area;
    for (const int direction : {MPhiDirection::Given, MPhiDirection::Negated}) {
        // The key states are stored apart from the points of the curve, so both have to be
        // converted.
        for (State* const pair : KeyStatesOf(result)) Convert(pair[direction], f);
        result.IdealUltPhi[direction] *= f.length;
        for (State& state : result.Curve[direction]) Convert(state, f);
    }
    return true;
}
