// Strength quantities of a girder section, slenderness, and verdicts.
#include <algorithm>
#include <numbers>

#include "keldra/base/code_list.h"
#include "keldra/base/divide.h"
#include "keldra/keldra_acs_checking.h"
#include "keldra/keldra_sectutil.h"
#include "keldra/steel/girder/girder_plates.h"
#include "keldra/tools/steel/shear_area.h"

namespace {

// With x = (b / t) / sqrt(E / Fy): Qs = 1 up to `full`, a - b x up to `elastic`, then c / x^2.
struct QsRule
{
    double full, elastic, a, b, c;
};
// The pieces of a rule nearly meet at their joints, so its numbers belong together. For the angle,
// x = 0.91 gives 1.34 - 0.76 * 0.91 = 0.648 on the straight part and 0.53 / 0.91^2 = 0.640 on the
// last one.
constexpr QsRule kQsAngle = {0.45, 0.91, 1.34, 0.76, 0.53};
constexpr QsRule kQsRolledFlange = {0.56, 1.03, 1.415, 0.74, 0.69};
constexpr QsRule kQsBuiltFlange = {0.64, 1.17, 1.415, 0.65, 0.90};  // with E kc for E
constexpr QsRule kQsStem = {0.75, 1.03, 1.908, 1.22, 0.69};

// Stands for the warping constant of a closed section.
constexpr double kNoWarping = 1e28;

// Plastic moment about the horizontal axis at the height yp. hw is the height of the webs, tw their whole
// thickness, Bb the breadth of the bottom flange.
double PlasticMoment(const GirderPlates& p, double hw, double tw, double Bb, const double* fy, double yp)
{
    const double web = tw * fy[GirderFy::Web];  // forces per unit of height
    const double top = p.B1 * fy[GirderFy::TopFlange], bottom = Bb * fy[GirderFy::BottomFlange];
    // The force is per unit of height, so a rectangle with one edge on the axis has the resultant
    // force * height and the lever height / 2.
    const auto block = [](double force, double height) { return force * height * height / 2.0; };

    // With the axis inside the bottom flange, the flange is split at yp into two blocks, while the
    // webs and the top flange lie wholly above and count as resultants times levers.
    if (IsLessEqualTol(yp, p.tf2, DGN_TOLERANCE)) {
        const double d = p.tf2 - yp;
        return block(bottom, yp) + block(bottom, d) + web * hw * (d + hw / 2.0) +
               top * p.tf1 * (d + hw + p.tf1 / 2.0);
    }
    const double below = bottom * p.tf2 * (yp - p.tf2 / 2.0) + block(web, yp - p.tf2);
    if (IsGreaterEqualTol(yp, p.tf2 + hw, DGN_TOLERANCE))
        return below + block(top, yp - p.tf2 - hw) + block(top, p.H - yp);
    // The axis lies within the webs. Flanges 50 x 10, a web 80 x 5, H = 100, yp = 50 and unit
    // strengths give 22500 + 4000 on each side, 53000 in all.
    const double above = p.H - p.tf1 - yp;
    return below + block(web, above) + top * p.tf1 * (p.tf1 / 2.0 + above);
}

// Plastic moment of the two flanges about the vertical axis.
double FlangesSideways(const GirderPlates& p, double Bb, const double* fy)
{
    // The vertical axis halves each flange, so the flange force B * t * fy acts at a mean distance
    // of B / 4.
    return (p.B1 * p.B1 * p.tf1 * fy[GirderFy::TopFlange] + Bb * Bb * p.tf2 * fy[GirderFy::BottomFlange]) /
           4.0;
}

// Moment of a force that is spread evenly between the distances a and b from the axis.
double SpreadMoment(double force, double a, double b)
{
    // A piece without height would give 0 / 0 below.
    if (a == b) return force * std::fabs(a);
    // x * |x| / 2 is the integral of |x|, so a piece that the axis cuts has both its parts counted
    // as positive. A force of 10 spread from -2 to 3 gives 10 * (9 + 4) / 10 = 13.
    return force * (b * std::fabs(b) - a * std::fabs(a)) / (2.0 * (b - a));
}

// Replaces NaN and infinity by 0 and tells of them through the return value, so the plastic moment
// methods do not hand out a non-finite Mp.
bool ReportMoment(double value, double& Mp)
{
    Mp = std::isfinite(value) ? value : 0.0;
    return std::isfinite(value);
}

// A corner of an angle, from its centroid.
struct Corner
{
    double y, z;

    // Distances from the first and the second principal axis.
    double W(double s, double c) const { return z * c - y * s; }
    // s and c must be the sine and cosine of one angle for W and U to be distances. With s = 0 and
    // c = 1 they are simply z and y.
    double U(double s, double c) const { return y * c + z * s; }
};

struct AngleCorners
{
    // The order of declaration is the order of initialisation. tipOuter reads heel and tipInner
    // reads both, so these three must keep their order.
    Corner footOuter, heel, tipOuter, tipInner, footInner;

    // The heel is the upper corner: one leg hangs down from it to the foot, the other runs out to
    // the tip. With H = 100, B1 = 80, m_dCy = 20 and m_dCz = 70, the heel is (-20, 30) and
    // tipOuter (60, 30).
    explicit AngleCorners(const CKeldra_ACSChecking& a)
        : footOuter{-a.m_dCy, -a.m_dCz},
          heel{-a.m_dCy, a.m_dH - a.m_dCz},
          tipOuter{a.m_dB1 - a.m_dCy, heel.z},
          tipInner{tipOuter.y, heel.z - a.m_dTf1},
          footInner{a.m_dTw - a.m_dCy, -a.m_dCz}
    {
    }
};

}  // namespace

// Picks a rule, turns its limits into values of b / t and evaluates the piece that bt falls in. A
// rolled flange with E = 200000 and Fy = 250 has R = 28.28 and the limits 15.8 and 29.1, so bt =
// 20 gives 0.892 and bt = 40 gives 0.345.
double CKeldra_ACSChecking::Get_Qs(int shape, bool builtUp, double E, double Fy, double bt, double kc,
                                   bool stem, double* limits, int& regime) const
{
    // The outputs are set before the first return, so a shape without a rule ends with NoRule,
    // zero limits and the result 0.
    regime = QsRegime::NoRule;
    if (limits) limits[0] = limits[1] = 0.0;

    const QsRule* rule = nullptr;
    if (IsOneOf(shape, ShapeIndex::Channel, ShapeIndex::H, ShapeIndex::T, ShapeIndex::Box,
                ShapeIndex::General))
        rule = builtUp ? &kQsBuiltFlange : &kQsRolledFlange;
    // This overrides the flange rule chosen above, so the stem of a built-up T goes by its own
    // rule and is not scaled by kc.
    if (shape == ShapeIndex::T && stem) rule = &kQsStem;
    if (shape == ShapeIndex::Angle) rule = &kQsAngle;
    // Must come before R is formed, so that kc acts on both limits as well as on the elastic
    // piece.
    if (rule == &kQsBuiltFlange) E *= kc;
    // The sum is non-finite as soon as E or Fy is, so one test covers both.
    if (!rule || !std::isfinite(E + Fy) || std::isnan(bt)) return 0.0;

    // With Fy = 0 both limits are 0 and a positive bt goes on to the elastic piece, so the
    // division by R in the straight piece is not reached.
    const double R = Fy == 0.0 ? 0.0 : Root(E / Fy);
    if (limits) limits[0] = rule->full * R, limits[1] = rule->elastic * R;
    if (IsLessEqualTol(bt, rule->full * R, DGN_TOLERANCE)) {
        regime = QsRegime::Full;
        return 1.0;
    }
    if (bt < rule->elastic * R) {
        regime = QsRegime::Inelastic;
        return rule->a - rule->b * bt / R;
    }
    regime = QsRegime::Elastic;
    return rule->c * R * R / (bt * bt);
}

// An angle, a T, a pipe or a zero area gives 0 and not 1, so a product with this factor vanishes
// for them.
double CKeldra_ACSChecking::Get_Qa(int shape, double A, double Ae) const
{
    return IsOneOf(shape, ShapeIndex::Angle, ShapeIndex::T, ShapeIndex::Pipe) || A == 0.0 ? 0.0 : Ae / A;
}

// --- Plastic and yield moments ---------------------------------------------------------------------

bool CKeldra_ACSChecking::Get_Mp_PlasticMoment_H(int shape, bool firstAxis, bool, const double* fy,
                                                 const double* dims, const DGN_SECT_STIFFNESS& props,
                                                 double& Mp) const
{
    Mp = 0.0;
    if (!fy || !dims) return false;
    const GirderPlates p(*this, shape, dims);
    const double hw = Get_HeightOfWeb(shape, 0, dims);
    // dPlasticAxis is used as a height above the bottom edge of the section, because PlasticMoment
    // compares it with the thickness of the bottom flange.
    if (firstAxis) return ReportMoment(PlasticMoment(p, hw, p.tw, p.B2, fy, props.dPlasticAxis), Mp);
    // The vertical axis runs through the middle of the web's thickness, so the web adds only hw *
    // tw^2 / 4.
    return ReportMoment(FlangesSideways(p, p.B2, fy) + hw * p.tw * p.tw / 4.0 * fy[GirderFy::Web], Mp);
}

bool CKeldra_ACSChecking::Get_Mp_PlasticMoment_Box(int shape, bool firstAxis, bool, const double* fy,
                                                   const double* dims, const DGN_SECT_STIFFNESS& props,
                                                   double& Mp) const
{
    Mp = 0.0;
    if (!fy || !dims) return false;
    const GirderPlates p(*this, shape, dims);
    const double hw = Get_HeightOfWeb(shape, 0, dims);
    // The two webs count as one of double thickness. The bottom flange takes B1 as its breadth
    // too, because p.B2 serves as the spacing of the webs in a box.
    if (firstAxis) return ReportMoment(PlasticMoment(p, hw, 2.0 * p.tw, p.B1, fy, props.dPlasticAxis), Mp);
    // Each web stands B2 / 2 from the vertical axis, so the pair gives 2 * hw * tw * B2 / 2.
    return ReportMoment(FlangesSideways(p, p.B1, fy) + hw * p.tw * p.B2 * fy[GirderFy::Web], Mp);
}

// Works with the whole force of each plate and its mean distance from the axis. SpreadMoment copes
// with the plate that the axis cuts, so the separate cases of PlasticMoment are not needed.
bool CKeldra_ACSChecking::Get_Mp_PlasticMoment_Tub(int, bool firstAxis, bool, const double* fy,
                                                   const double* dims, const DGN_SECT_STIFFNESS& props,
                                                   double& Mp) const
{
    using namespace TubDim;
    Mp = 0.0;
    if (!fy || !dims) return false;

    // Distances of the webs' centre lines.
    const double websAtTop = dims[TopGap] + 2.0 * (dims[TopWidth] - dims[TopProjection]),
                 websAtBottom = dims[BottomWidth];
    // Each web leans over half the difference of the two spacings. Spacings of 160 and 100 with a
    // height of 40 give a length of hypot(40, 30) = 50.
    const double webLength = std::hypot(dims[WebHeight], (websAtTop - websAtBottom) / 2.0);
    const double bottomWidth = dims[BottomWidth] + 2.0 * dims[BottomProjection];

    // Forces of the yielding plates.
    const double top = 2.0 * dims[TopWidth] * dims[TopThickness] * fy[GirderFy::TopFlange];
    const double webs = 2.0 * webLength * dims[WebThickness] * fy[GirderFy::Web];
    const double bottom = bottomWidth * dims[BottomThickness] * fy[GirderFy::BottomFlange];
    // The levers about the vertical axis are the middle of a top flange, the mid-height point of a
    // leaning web and a quarter of the bottom breadth.
    if (!firstAxis)
        return ReportMoment(top * (dims[TopGap] + dims[TopWidth]) / 2.0 +
                                webs * (websAtTop + websAtBottom) / 4.0 + bottom * bottomWidth / 4.0,
                            Mp);

    // The plates' edges from the axis.
    const double z0 = -props.dPlasticAxis, z1 = z0 + dims[BottomThickness], z2 = z1 + dims[WebHeight],
                 z3 = z2 + dims[TopThickness];
    return ReportMoment(SpreadMoment(bottom, z0, z1) + SpreadMoment(webs, z1, z2) + SpreadMoment(top, z2, z3),
                        Mp);
}

double CKeldra_ACSChecking::Get_My(bool firstAxis, double Fy, double s, double c, double I1, double I2) const
{
    const AngleCorners at(*this);
    double fibre = 0.0;
    for (const Corner& corner : {at.footOuter, at.heel, at.tipOuter, at.tipInner, at.footInner})
        fibre = Larger(fibre, std::fabs(firstAxis ? corner.W(s, c) : corner.U(s, c)));
    return Fy * std::fabs(Divide(firstAxis ? I1 : I2, fibre));
}

// The modulus is reported with a negative sign. The exceptions are 0.01 when both moments are zero
// and 0.001 when no corner lies on the chosen side of the second axis, so neither case yields
// zero.
double CKeldra_ACSChecking::Get_Sc(bool firstAxis, double s, double c, double I1, double I2, double M1,
                                   double M2, double S1, double S2) const
{
    if (M1 == 0.0 && M2 == 0.0) return 0.01;
    const AngleCorners at(*this);
    // The sign of S1 picks the end of the leg to look at; zero counts with the negative values and
    // takes the foot.
    if (firstAxis) return -std::fabs(Divide(I1, (S1 > 0.0 ? at.tipOuter : at.footOuter).W(s, c)));

    // Flipping the distances by the sign of S2 lets a maximum that starts at 0 see one side of the
    // axis only. I2 = 600 and a farthest corner at 30 give -20.
    const double side = S2 >= 0.0 ? 1.0 : -1.0;
    double fibre = 0.0;
    for (const Corner& corner : {at.footOuter, at.tipOuter, at.tipInner, at.footInner})
        fibre = Larger(fibre, side * corner.U(s, c));
    return fibre == 0.0 ? 0.001 : -std::fabs(I2 / fibre);
}

// --- Torsion and shear -----------------------------------------------------------------------------

bool CKeldra_ACSChecking::Get_ShearCenter(int shape, const double* dims, double& ey, double& ez) const
{
    // Shapes without a case below keep 0, 0 and succeed. A distance that comes out negative makes
    // the call fail but stays in ey or ez.
    ey = ez = 0.0;
    if (!dims) return false;
    const GirderPlates p(*this, shape, dims);
    // The factor 1 / 12 is left out because only the ratio of the two inertias is used.
    const double I1 = p.tf1 * std::pow(p.B1, 3), I2 = p.tf2 * std::pow(p.B2, 3);
    const double topShare = I1 + I2 == 0.0 ? 0.0 : I1 / (I1 + I2);
    switch (shape) {
        // The shear centre of an angle is where the centre lines of its legs cross, so its height
        // follows from the same formula as for a T, hence the fall through.
        case ShapeIndex::Angle: ey = m_dCy - p.tw / 2.0; [[fallthrough]];
        case ShapeIndex::T: ez = p.H - p.tf1 / 2.0 - m_dCz; break;
        case ShapeIndex::Channel: {
            const double A1 = p.B1 * p.tf1, A2 = p.B2 * p.tf2;
            // e is measured from the centre line of the web. Two flanges 50 x 10 with H = 100 and
            // tw = 10 give 1.5 * 50000 / (1000 + 3000) = 18.75.
            const double e = Divide(1.5 * (p.B1 * A1 + p.B2 * A2), p.H * p.tw + 3.0 * (A1 + A2));
            ey = e - p.tw / 2.0 + m_dCy;
            ez = std::fabs(p.H * std::max(topShare, 1.0 - topShare) - m_dCz);
            break;
        }
        // The stiffer flange draws the shear centre towards itself. Equal flanges have a share of
        // 0.5, which puts it at H / 2.
        case ShapeIndex::H: ez = topShare * (p.H - (p.tf1 + p.tf2) / 2.0) + p.tf2 / 2.0 - m_dCz; break;
    }
    // A symmetric section must not fail by the rounding of its centroid.
    return IsNotNegativeTol(ey, DGN_TOLERANCE) && IsNotNegativeTol(ez, DGN_TOLERANCE);
}

// A shape other than these three leaves Cw as it was and still returns true, so the caller must
// set Cw beforehand.
bool CKeldra_ACSChecking::Get_Warping4GS(int like, double& Cw) const
{
    using namespace GirderPart;
    const double h = m_dBottom + m_dTop;
    if (like == ShapeIndex::H)
        Cw = CKeldra_SectUtil::Get_Warping_H(h, m_dPartB[TopFlange], m_dPartT[TopFlange],
                                             m_dPartB[BottomFlange], m_dPartT[BottomFlange]);
    else if (like == ShapeIndex::Box)
        Cw = CKeldra_SectUtil::Get_Warping_B(h, m_dInternalB[BottomFlange], m_dInternalT[TopFlange],
                                             m_dInternalT[Web]);
    else if (like == ShapeIndex::Pipe)
        Cw = kNoWarping;
    else
        return true;
    return std::isfinite(Cw);
}

double CKeldra_ACSChecking::Get_Cwp(int shape, double x) const
{
    return IsOneOf(shape, ShapeIndex::Box, ShapeIndex::Pipe) ? kNoWarping * x * x : 0.0;
}

double CKeldra_ACSChecking::Get_Aoh(int shape, const double* dims) const
{
    const GirderPlates p(*this, shape, dims);
    // The area inside the centre lines of the four walls. Webs 400 apart, H = 620 and flanges 20
    // thick give 400 * 600 = 240000.
    return shape == ShapeIndex::Box ? p.B2 * (p.H - (p.tf1 + p.tf2) / 2.0) : 0.0;
}

double CKeldra_ACSChecking::Get_AsForShear(bool first, int shape, double As) const
{
    return EffectiveShearArea(first, shape, As);
}

double CKeldra_ACSChecking::GetShearElastic(double E, double nu) const
{
    // The shear modulus of an isotropic material: 200000 and 0.3 give 76923.
    return Divide(E, 2.0 * (1.0 + nu));
}

// --- Slenderness -----------------------------------------------------------------------------------

double CKeldra_ACSChecking::Check_Slenderness(int mode) const
{
    // A skipped axis counts as 0 and so cannot govern the maximum. The flag is a double that is
    // compared exactly, so only 1.0 skips.
    return std::max({m_dSkipX == 1.0 ? 0.0 : LimitedRatio(EffectiveLength(m_dKx, m_dLx), m_dRx),
                     m_dSkipY == 1.0 ? 0.0 : LimitedRatio(EffectiveLength(m_dKy, m_dLy), m_dRy),
                     Check_SlendernessPrincipalAxis(mode)});
}

double CKeldra_ACSChecking::Check_SlendernessMajor(bool byRT)
{
    // Stored ahead of the early return, so m_dKLx is renewed for a skipped axis too.
    // Check_Slenderness computes the same length but stores nothing.
    m_dKLx = EffectiveLength(m_dKx, m_dLx);
    if (m_dSkipX == 1.0 || (byRT && m_dRT == 0.0)) return 0.0;
    return LimitedRatio(m_dKLx, byRT ? m_dRT : m_dRx);
}

double CKeldra_ACSChecking::Check_SlendernessMinor()
{
    m_dKLy = EffectiveLength(m_dKy, m_dLy);
    return m_dSkipY == 1.0 ? 0.0 : LimitedRatio(m_dKLy, m_dRy);
}

double CKeldra_ACSChecking::Check_SlendernessPrincipalAxis(int mode) const
{
    // The 0 drops out of the maximum in Check_Slenderness. In mode 0 the shorter of the two
    // effective lengths is the one that counts.
    if (mode != 0) return 0.0;
    return LimitedRatio(Smaller(EffectiveLength(m_dKx, m_dLx), EffectiveLength(m_dKy, m_dLy)), m_dRz);
}

// --- Moments and verdicts --------------------------------------------------------------------------

bool CKeldra_ACSChecking::Get_MomentByPrincipalAxis(int symm, double angle, double My, double Mz, double& M1,
                                                    double& M2) const
{
    // Only symm = 0 turns the moments; otherwise M1 is My and M2 is Mz. A turn of -90 degrees
    // gives M1 = Mz and M2 = -My.
    const double turn = symm == 0 ? angle : 0.0;
    M1 = My * std::cos(turn) - Mz * std::sin(turn);
    M2 = My * std::sin(turn) + Mz * std::cos(turn);
    // The result does not tell of success: M1 and M2 are set in either case.
    return symm == 0 && angle <= 0.0;
}

double CKeldra_ACSChecking::Get_RotateByPrincipalAxis(bool asTangent, double product, double Ia,
                                                      double Ib) const
{
    // The axes are principal already. This also keeps 0 / 0 out of the quotient when the inertias
    // are equal.
    if (product == 0.0) return 0.0;
    // Equal inertias give an infinite quotient and so 45 degrees.
    double angle = -std::atan(2.0 * product / (Ib - Ia)) / 2.0;
    // Brings the angle into the range above -90 and up to 0 degrees. A product of 1 with Ia = 3
    // and Ib = 1 gives 22.5 degrees first and -67.5 after this step.
    if (angle > 0.0) angle -= std::numbers::pi / 2.0;
    return asTangent ? std::tan(std::fabs(angle)) : angle;
}

bool CKeldra_ACSChecking::IsSingleCurve(double M1, double M2, double M3, double M4, double M5) const
{
    // Given a list, std::minmax returns values and not references, so both names stay valid. Zeros
    // are no change of sign: 0, 5, 8, 5, 0 is a single curve.
    const auto [least, most] = std::minmax({M1, M2, M3, M4, M5});
    return !(least < 0.0 && most > 0.0);
}

bool CKeldra_ACSChecking::IsPositiveM(const double& M) const
{
    return IsNotNegativeTol(M, DGN_TOLERANCE);
}

unsigned CKeldra_ACSChecking::IsCheckOK(unsigned previous, bool ok) const
{
    // The first failure sticks, so checks can be chained and a later success does not hide it.
    if (previous != CHECK_OK) return previous;
    return ok ? CHECK_OK : CHECK_NG;
}

enCheckOKNG CKeldra_ACSChecking::IsCheckOK4AllowStress(const double& demand, const double& capacity) const
{
    // Must come first: an infinite capacity would otherwise give the ratio 0 and pass.
    if (!std::isfinite(demand) || !std::isfinite(capacity)) return CHECK_NG;
    // Keeps the division below away from zero. Without capacity the check passes only if there is
    // no demand beyond the tolerance.
    if (IsZeroTol(capacity, DGN_TOLERANCE)) return demand > DGN_TOLERANCE ? CHECK_NG : CHECK_OK;
    return IsLessEqualTol(demand / capacity, 1.0, DGN_TOLERANCE) ? CHECK_OK : CHECK_NG;
}
