// Factors and strengths of anchors, with the symbols of ACI 318.
#include "keldra/keldra_anchor_design.h"

#include <algorithm>

#include "keldra/base/code_groups.h"
#include "keldra/base/divide.h"
#include "platform/sorvath_math.h"

namespace {

// What comes from a value that is no number carries nothing.
template <class... Inputs>
double Sound(double result, Inputs... inputs)
{
    // The inputs are tested on their own because a comparison can swallow a NaN: std::max(1.0,
    // NaN) is 1.0, a finite result from a bad value. With no inputs given, only the result is
    // tested.
    return std::isfinite(result) && !(std::isnan(inputs) || ...) ? result : 0.0;
}

bool IsAtLeast(double a, double b)
{
    return IsGreaterEqualTol(a, b, DGN_TOLERANCE);
}

double EccentricityFactor(double e, double reach)
{
    // An eccentricity of 100 with a reach of 300 gives 1 / (1 + 1/3) = 0.75; none gives 1.
    return Sound(Divide(1.0, 1.0 + Divide(e, reach)), e);
}

double EdgeFactor(double distance, double reach, unsigned int& branch)
{
    branch = IsAtLeast(distance, reach) ? EdgeFactorCase::Far : EdgeFactorCase::Near;
    // Rises in a straight line from 0.7 at the edge to 1.0 at the reach, so it meets the far case
    // without a jump. A distance of 150 with a reach of 300 gives 0.85.
    return branch == EdgeFactorCase::Far ? 1.0 : Sound(0.7 + 0.3 * Divide(distance, reach), distance);
}

// Critical edge distance in hef and least edge distance in diameters, by PostInstalledAnchor.
struct PostInstalledRule
{
    double cac;
    unsigned int leastEdge;
};
// RuleOf indexes this table with the anchor type, so the rows must stay in the order of the
// PostInstalledAnchor values.
constexpr PostInstalledRule kPostInstalled[] = {
    {4.0, 8},   // torque-controlled
    {2.5, 6},   // undercut
    {4.0, 10},  // displacement-controlled
    {2.0, 6},   // adhesive
};

// Null for cast-in anchors and for types outside the table, so callers must test the pointer
// before using it.
const PostInstalledRule* RuleOf(int kind, int type)
{
    return kind == AnchorKind::PostInstalled && type >= 0 && type < std::ssize(kPostInstalled)
               ? &kPostInstalled[type]
               : nullptr;
}

bool IsHeaded(int kind, int type)
{
    return kind == AnchorKind::CastIn && IsOneOf(type, CastInAnchor::HeadedStud, CastInAnchor::HeadedBolt);
}

bool IsHooked(int kind, int type)
{
    return kind == AnchorKind::CastIn &&
           IsOneOf(type, CastInAnchor::HookedBolt, CastInAnchor::SecondHookedBolt);
}

}  // namespace

bool CKeldra_AnchorDesign::CheckCode(unsigned int code) const
{
    return IsAci(int(code)) || IsOneOf(int(code), 124, 131, 132, 133, 134);
}

// --- Tension -----------------------------------------------------------------------------------------------

double CKeldra_AnchorDesign::CalcPecN(double hef, const Group& group, double& eNx, double& eNy, double& psiX,
                                      double& psiY) const
{
    // The reach is 1.5 hef: an embedment of 200 gives 300.
    return CalcPecNa(1.5 * hef, group, eNx, eNy, psiX, psiY);
}

double CKeldra_AnchorDesign::CalcPecNa(double cNa, const Group& group, double& eNx, double& eNy, double& psiX,
                                       double& psiY) const
{
    // Must come first, as it fills the two eccentricities that the factors below use.
    Calc_eNp(group, eNx, eNy);
    psiX = EccentricityFactor(eNx, cNa);
    psiY = EccentricityFactor(eNy, cNa);
    // Factors of 0.8 and 0.9 give 0.72. If one is 0 because its eccentricity was no number, the
    // product is 0 too.
    return std::min(psiX * psiY, 1.0);
}

double CKeldra_AnchorDesign::CalcPedN(double caMin, double hef, unsigned int& branch) const
{
    return EdgeFactor(caMin, 1.5 * hef, branch);
}

double CKeldra_AnchorDesign::CalcPedNa(double caMin, double cNa, unsigned int& branch) const
{
    return EdgeFactor(caMin, cNa, branch);
}

double CKeldra_AnchorDesign::CalcPcpN(int kind, int type, bool cracked, double caMin, double hef,
                                      unsigned int& branch) const
{
    if (cracked || kind == AnchorKind::CastIn) branch = SplittingCase::NotNeeded;
    // Only post-installed anchors in uncracked concrete go on to the edge test.
    if (cracked || kind != AnchorKind::PostInstalled) return 1.0;
    double multiple = 0.0;
    const double cac = Calc_Cac(kind, type, hef, multiple);
    branch = IsAtLeast(caMin, cac) ? SplittingCase::Far : SplittingCase::Near;
    return branch == SplittingCase::Far ? 1.0 : Sound(std::min(Divide(caMin, cac), 1.0));
}

double CKeldra_AnchorDesign::Calc_Cac(int kind, int type, double hef, double& multiple) const
{
    const PostInstalledRule* rule = RuleOf(kind, type);
    if (!rule) return 0.0;
    // The multiple is reported next to the distance: an undercut anchor with hef 100 gives 2.5 and
    // 250. A type without a rule returns 0 and leaves multiple as it was.
    multiple = rule->cac;
    return multiple * hef;
}

double CKeldra_AnchorDesign::CalcNp(const DGN_ANCH_NP_INP& anchor, double& Np, double& eh) const
{
    Np = eh = 0.0;
    // No formula applies to post-installed anchors; the strength given with the anchor is used.
    if (anchor.nKind == AnchorKind::PostInstalled) return Np = Sound(anchor.dNp);
    if (IsHeaded(anchor.nKind, anchor.nType)) {
        Np = Sound(8.0 * anchor.dAbrg * anchor.dFc);
    } else if (IsHooked(anchor.nKind, anchor.nType)) {
        // Holds the hook length between 3 and 4.5 diameters: with a diameter of 20, a hook of 50
        // counts as 60. The diameter is passed to Sound as well, since a NaN there would drop out
        // of min and max.
        eh = Sound(std::min(std::max(anchor.dHook, 3.0 * anchor.dDia), 4.5 * anchor.dDia), anchor.dDia);
        // With fc 30, eh 60 and a diameter of 20 this is 0.9 * 30 * 60 * 20 = 32400.
        Np = Sound(0.9 * anchor.dFc * eh * anchor.dDia);
    }
    // A given strength can only lower the computed one, and 0 means that none was given. Np keeps
    // the computed value, so it can be larger than the value returned.
    return anchor.dNp == 0.0 ? Np : Sound(std::min(anchor.dNp, Np));
}

double CKeldra_AnchorDesign::CalcAbrg(double headArea, double shankArea) const
{
    // A head no larger than the shank has no bearing area, hence 0 and not a negative area.
    return Sound(std::max(0.0, headArea - shankArea));
}

double CKeldra_AnchorDesign::GetArea(double dia) const
{
    return Sound(CDgnMathFunc::Get_pi() * dia * dia / 4.0);
}

double CKeldra_AnchorDesign::CalcNsb_RFactor(double ca1, double ca2, bool& applied) const
{
    applied = !IsAtLeast(ca2, 3.0 * ca1);
    // With ca1 100 and ca2 200 this is (1 + 2) / 4 = 0.75. The clamp keeps the factor from falling
    // below 0.5, and at a ratio of 3 it reaches 1.0, where the reduction ends.
    return applied ? Sound((1.0 + std::clamp(Divide(ca2, ca1), 1.0, 3.0)) / 4.0, ca2) : 1.0;
}

double CKeldra_AnchorDesign::GetLightWeightConcFactor(bool lightweight, double lambda) const
{
    // Lambda is ignored for normal concrete and can't raise a strength above that of normal
    // concrete.
    return lightweight ? Sound(std::min(lambda, 1.0)) : 1.0;
}

// --- Shear -------------------------------------------------------------------------------------------------

double CKeldra_AnchorDesign::CalcAVc(bool isGroup, double ca1, double c2a, double c2b, double s,
                                     double ha) const
{
    const double reach = 1.5 * ca1;
    const auto within = [reach](double length) {
        return IsLessTol(length, reach, DGN_TOLERANCE) ? length : reach;
    };
    // With ca1 100 the reach is 150; side distances of 120 and 400, a spacing of 200 and a depth
    // of 250 give (120 + 200 + 150) * 150 = 70500. A single anchor leaves the spacing out. The
    // lengths go to Sound because the cut to the reach can hide a NaN.
    return Sound((within(c2a) + (isGroup ? s : 0.0) + within(c2b)) * within(ha), c2a, c2b, ha);
}

double CKeldra_AnchorDesign::CalcPecV(double& eV) const
{
    eV = 0.0;
    return 1.0;
}

double CKeldra_AnchorDesign::CalcPedV(double ca1, double ca2) const
{
    unsigned int branch;
    // The branch is needed only for the call. With ca1 200 and ca2 150 the reach is 300 and the
    // factor 0.85.
    return EdgeFactor(ca2, 1.5 * ca1, branch);
}

double CKeldra_AnchorDesign::CalcPcV(bool cracked) const
{
    return cracked ? 1.0 : 1.4;
}

double CKeldra_AnchorDesign::CalcPhV(double ca1, double ha) const
{
    const bool thin = IsLessTol(ha, 1.5 * ca1, DGN_TOLERANCE);
    // Makes up in part for the depth that CalcAVc cuts to ha in a thin member: ca1 400 and ha 150
    // give the root of 600 / 150, which is 2.
    return Sound(thin ? std::max(1.0, Root(Divide(1.5 * ca1, ha))) : 1.0, ca1, ha);
}

double CKeldra_AnchorDesign::CalcVsa(bool groutPad, int kind, int type, double, double Ase, double futa,
                                     double& base, bool& reduced) const
{
    // Of the cast-in types named here, headed studs alone keep the full strength.
    reduced = kind == AnchorKind::PostInstalled || IsHooked(kind, type) ||
              (kind == AnchorKind::CastIn && type == CastInAnchor::HeadedBolt);
    base = Sound((reduced ? 0.6 : 1.0) * Ase * futa);
    // The base is handed back without the grout reduction: 0.6 * 245 * 400 gives a base of 58800
    // and, on a grout pad, a result of 47040.
    return groutPad ? 0.8 * base : base;
}

double CKeldra_AnchorDesign::CalcLe(int, int, double hef, double da, double& multiple) const
{
    multiple = 1.0;
    // With hef 200 and da 20 the limit of 160 governs. The diameter is passed to Sound because min
    // would return hef if it were NaN.
    return Sound(std::min(hef, 8.0 * da), da);
}

// --- Detailing ---------------------------------------------------------------------------------------------

double CKeldra_AnchorDesign::GetCa_Req(int kind, int type, double da, unsigned int& multiple) const
{
    const PostInstalledRule* rule = RuleOf(kind, type);
    if (!rule) return 0.0;
    // An undercut anchor of diameter 16 needs 6 * 16 = 96; without a rule the result is 0 and
    // multiple stays untouched.
    multiple = rule->leastEdge;
    return multiple * da;
}

double CKeldra_AnchorDesign::GetS_Req(int kind, double torque, double da, unsigned int& multiple) const
{
    // Only a cast-in anchor without torque gets by with 4 diameters: for a diameter of 20 that is
    // 80, otherwise 120.
    multiple = kind == AnchorKind::CastIn && IsZeroTol(torque, DGN_TOLERANCE) ? 4 : 6;
    return multiple * da;
}

bool CKeldra_AnchorDesign::IsAdhesiveAnchor(unsigned int kind, unsigned int type) const
{
    return kind == AnchorKind::PostInstalled && type == PostInstalledAnchor::Adhesive;
}

bool CKeldra_AnchorDesign::IsNbmaxReq(unsigned int kind, unsigned int type, bool wanted) const
{
    return wanted && IsHeaded(int(kind), int(type));
}

bool CKeldra_AnchorDesign::IsNearbyEdge(int edges) const
{
    // Three edges are enough, two are not.
    return edges > 2;
}

bool CKeldra_AnchorDesign::IsPullOutReq(unsigned int kind, unsigned int type) const
{
    // Both tests compare by order, so a type added to either list of constants must be placed with
    // these limits in mind. Adhesive anchors are left out of the pull-out check.
    if (kind == AnchorKind::CastIn) return type <= CastInAnchor::SecondHookedBolt;
    return kind == AnchorKind::PostInstalled && type < PostInstalledAnchor::Adhesive;
}
