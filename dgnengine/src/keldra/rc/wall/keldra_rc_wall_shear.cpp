// In-plane shear of a wall by the member rules of KCI 2003 and 2007, in N and mm.
#include "keldra/base/divide.h"
#include "keldra/rc/wall/wall_rules.h"

using namespace wall_rules;

namespace {

// One tolerance serves forces, areas and the final ratio alike, whatever their units.
constexpr double tol = DGN_TOLERANCE;
using Shear = _UMD_RC_WALL_SHEAR_CHK_RESULT;

// Whether the wall, its horizontal bars and the forces are fit to be computed.
bool IsComputable(Wall& wall, bool compAtStart, double Vu, double Nu)
{
    const _UMD_RC_SUBRBAR& bars = wall.m_ShearRebar;
    const double d = wall.Get_Deff(compAtStart), lambda = wall.GetLambda4LightweightConcrete();
    const double phi = wall.m_dUserFactor[FactorSet::Basic][int(Factor::Shear)];
    // Spacing is left out of the minimum on purpose of the flow below: Compute takes zero or
    // negative spacing as a wall without shear steel. The upper bound on d keeps the cover from
    // going negative. Min can miss a NaN, but a single NaN or infinity spoils the sum, so the one
    // isfinite covers every term in it.
    return IsSound(wall) && std::min({wall.m_dFys, d, lambda, phi, bars.dArea, bars.dNum}) >= 0 &&
           d <= Size(wall).H &&
           std::isfinite(Vu + Nu + wall.m_dFys + lambda + phi + bars.dArea + bars.dNum + bars.dSpace);
}

// The whole check.
Shear Compute(Wall& wall, int code, bool compAtStart, double Vu, double Nu)
{
    // Only the KDS codes reduce for lightweight concrete here; for the others the factor drops out
    // as 1.
    const double lambda = IsKds(code) ? wall.GetLambda4LightweightConcrete() : 1.0;
    const auto [H, h] = Size(wall);
    const double fyt = wall.m_dFys, root = Root(wall.m_dFc), V = std::fabs(Vu);
    Shear r;
    r.phi = StrengthFactor(wall, code, Factor::Shear);
    r.d = wall.Get_Deff(compAtStart);
    r.cover = H - r.d;
    r.s = wall.m_ShearRebar.dSpace;
    r.Av = wall.m_ShearRebar.dArea * wall.m_ShearRebar.dNum;

    // Positive Nu raises the concrete strength and negative Nu lowers it four times as fast. With
    // H = 2000 and h = 200, a force of 560000 N gives 1 + 560000 / 5600000 = 1.1, and -560000 N
    // gives 1 - 560000 / 1400000 = 0.6.
    const double axial = 1 + Divide(Nu, (Nu >= 0 ? 14.0 : 3.5) * H * h);
    // A mean tension beyond 3.5 N/mm2 would make the axial term negative, so it is held at zero
    // and the concrete then carries nothing.
    r.Vc = std::max(axial, 0.0) * lambda * root * h * r.d / 6;
    r.phiVc = r.phi * r.Vc;
    r.VsLim1 = root * h * r.d / 3;
    r.VsLim2 = r.VsMax = 2 * r.VsLim1;
    // This stays negative where the concrete alone is enough; the tests below only ask whether it
    // is above a limit. The tolerance counts against the wall when the demand just meets a limit.
    r.VsReq = Divide(V - r.phiVc + tol, r.phi);

    // The strength of the bars stops at VsMax, however many there are. An area of 250 at 200
    // spacing with fyt = 400 and d = 1600 gives 250 * 400 * 1600 / 200 = 800000 N before that cap.
    const double Vs = r.Av > tol && r.s > 0 ? std::min(r.Av * fyt * r.d / r.s, r.VsMax) : 0.0;
    r.phiVs = r.phi * Vs;
    // Worked back from the capped strength, so it falls below Av / s once VsMax governs.
    r.AvPerSProv = Divide(Vs, fyt * r.d);

    // Steel per unit of height: the least, and that for strength.
    r.reinfNeeded = V > (wall.m_Option.relaxMinShear ? r.phiVc : r.phiVc / 2);
    // The second value overtakes the first when root passes 0.35 / 0.0625 = 5.6.
    const double leastA = Divide(0.35 * h, fyt), leastB = Divide(0.0625 * root * h, fyt);
    const double least = !r.reinfNeeded ? 0.0 : IsKciCode(code) ? std::max(leastA, leastB) : leastA;
    const double required = Divide(std::max(V - r.phiVc, 0.0), r.phi * fyt * r.d);
    r.AvPerS = std::max(least, required);
    // The areas per spacing scale with s and so are zero when no spacing is given. AvMinA and
    // AvMinB are reported even when no steel is needed, while AvMin is then zero.
    r.AvReq = required * r.s;
    r.AvMin = least * r.s;
    r.AvMinA = leastA * r.s;
    r.AvMinB = leastB * r.s;

    // With d = 1600 the limit is min(800, 600) = 600, and it drops to 300 when the steel must
    // carry more than VsLim1.
    r.sMax = std::min(r.d / 2, 600.0);
    if (r.VsReq > r.VsLim1 && r.VsReq <= r.VsLim2) r.sMax /= 2;
    // A spacing too wide for the least steel shows as that.
    if (r.reinfNeeded && r.s > r.sMax) r.status = WallShearStatus::SpacingTooWide;
    const bool hasSteel = r.s > 0 && fyt > 0;
    // The later tests overwrite the earlier ones, so their order ranks the outcomes: spacing, then
    // least steel, then section size. At zero spacing AvMin is zero too and the first comparison
    // cannot fire, which is why missing steel is asked for separately.
    if (r.AvMin > r.Av || (r.reinfNeeded && !hasSteel)) r.status = WallShearStatus::BelowMinimum;
    if (r.VsReq > r.VsMax) r.status = WallShearStatus::SectionTooSmall;
    return r;
}

}  // namespace

// Copies the result of Compute into the arguments. Input that is unfit gives the values of a
// default Shear and a ratio of 99.99. It does not test whether the code has shear rules;
// Check_Shear does that before calling.
double Wall::Check_Vn_KCI03_KCI07(bool compAtStart, double Vu, double Nu, double& Vc, double& phiVc,
                                  double& phiVs, double& s, int& status, double& AvPerSProv, double& Av,
                                  double& AvReq, double& AvPerS, double& AvMin, double& AvMinA,
                                  double& AvMinB, double& VsReq, double& VsLim1, double& VsLim2, double& sMax,
                                  double& cover, double& d, double& VsMax, bool& reinfNeeded)
{
    SetIsRCDgn(false);
    const bool valid = IsComputable(*this, compAtStart, Vu, Nu);
    const Shear r = valid ? Compute(*this, GetDgnCode(), compAtStart, Vu, Nu) : Shear();
    Vc = r.Vc, phiVc = r.phiVc, phiVs = r.phiVs;
    status = r.status, reinfNeeded = r.reinfNeeded;
    s = r.s, sMax = r.sMax, cover = r.cover, d = r.d;
    Av = r.Av, AvPerSProv = r.AvPerSProv, AvReq = r.AvReq, AvPerS = r.AvPerS;
    AvMin = r.AvMin, AvMinA = r.AvMinA, AvMinB = r.AvMinB;
    VsReq = r.VsReq, VsLim1 = r.VsLim1, VsLim2 = r.VsLim2, VsMax = r.VsMax;
    // Finite input can still overflow in the products, hence the second test on the strength
    // itself.
    return valid && std::isfinite(r.phiVc + r.phiVs) ? AbsSafeRatioTol(Vu, r.phiVc + r.phiVs, tol) : 99.99;
}

// Runs the same Compute as the check, so both agree on the strengths; what differs is how a wall
// without bars is judged.
void Wall::Design_Vn_KCI03_KCI07(bool compAtStart, double Vu, double Nu, double& Vc, double& phiVc,
                                 double& phiVsMax, double& Vc2, double& phiVc2, double& phiVs, double& AvPerS,
                                 double& VsReq, int& status, double& Av)
{
    SetIsRCDgn(true);
    const bool valid = IsComputable(*this, compAtStart, Vu, Nu);
    const Shear r = valid ? Compute(*this, GetDgnCode(), compAtStart, Vu, Nu) : Shear();
    const bool bars = m_ShearRebar.dArea > 0 && m_ShearRebar.dNum > 0 && m_ShearRebar.dSpace > 0;
    Vc = Vc2 = r.Vc;
    phiVc = phiVc2 = r.phiVc;
    phiVsMax = r.phi * r.VsMax;
    AvPerS = r.AvPerS;
    VsReq = r.VsReq;
    Av = r.Av < tol ? 0.0 : r.Av;
    phiVs = bars ? r.phiVs : 0.0;
    // Without bars only what no steel can save is a fault.
    const bool tooSmall =
        !valid || r.status == WallShearStatus::SectionTooSmall || (r.reinfNeeded && r.phi * m_dFys == 0);
    // A wall without bars is not blamed for lacking the least steel or for its spacing, since
    // AvPerS tells how much to provide. It still fails when the section is too small, or when
    // steel is needed but phi or the yield strength is zero.
    status = tooSmall ? WallShearStatus::SectionTooSmall : bars ? r.status : WallShearStatus::Adequate;
}

// Checks each applied combination and reports the one with the highest ratio as governing. With no
// combinations it returns false before touching results.
bool Wall::Check_Shear(_UMD_RC_WALL_FORCE forces, int& idGov, double& VuGov, double& PuGov, double& ratioGov,
                       int& statusGov, double& AvPerSGov, CArray<_UMD_RC_WALL_SHEAR_CHK_RESULT>& results)
{
    SetIsRCDgn(false);
    idGov = statusGov = 0;
    VuGov = PuGov = ratioGov = AvPerSGov = 0;
    if (forces.GetCount() == 0) return false;
    results.SetSize(forces.GetCount());
    bool first = true;
    for (int64_t i = 0; i < results.GetSize(); ++i) {
        // Rows keep the index of their combination, so one that is not applied leaves an
        // initialized row instead of closing the gap.
        results[i].Initialize();
        if (!forces.apply[i]) continue;
        const double Pu = forces.Pu[i], Vu = forces.Vu[i];
        // The sign of the moment picks the compressed end, and with it d; a zero moment counts as
        // compression at the far end.
        const bool compAtStart = forces.Mu[i] < 0;
        // Asked only for applied combinations, so a wall with none of them returns true with zero
        // governing values under any code.
        if (!HasShearRules(GetDgnCode())) return false;
        if (!std::isfinite(forces.Mu[i]) || !IsComputable(*this, compAtStart, Vu, Pu)) {
            // One unfit combination ends the check and replaces whatever governed so far; rows
            // already written stay.
            idGov = forces.lcId[i], statusGov = WallShearStatus::SectionTooSmall;
            VuGov = Vu, PuGov = Pu, ratioGov = 99.99, AvPerSGov = 0;
            return false;
        }

        Shear r;
        const double ratio =
            Check_Vn_KCI03_KCI07(compAtStart, Vu, Pu, r.Vc, r.phiVc, r.phiVs, r.s, r.status, r.AvPerSProv,
                                 r.Av, r.AvReq, r.AvPerS, r.AvMin, r.AvMinA, r.AvMinB, r.VsReq, r.VsLim1,
                                 r.VsLim2, r.sMax, r.cover, r.d, r.VsMax, r.reinfNeeded);
        // The strength factor is fetched again because Check_Vn_KCI03_KCI07 does not hand it back,
        // so r.phi is not set here.
        Set_Res_ShrChkRC_Unit(
            forces.lcId[i], Pu, Vu, r.Vc, StrengthFactor(*this, GetDgnCode(), Factor::Shear), r.phiVc,
            r.phiVs, r.s, r.status, r.Av, r.AvPerSProv, r.AvReq, r.AvPerS, r.AvMin, r.AvMinA, r.AvMinB,
            r.VsReq, r.VsLim1, r.VsLim2, r.cover, r.sMax, r.d, r.VsMax, r.reinfNeeded, results[i]);
        // The first applied combination is taken even at a ratio of zero, so that idGov names a
        // real one. On a tie the earlier one stays.
        if (!first && ratio <= ratioGov) continue;
        first = false;
        idGov = forces.lcId[i], statusGov = r.status;
        VuGov = Vu, PuGov = Pu, ratioGov = ratio;
        // This is the steel as placed, without the cap that AvPerSProv carries.
        AvPerSGov = r.s > 0 ? r.Av / r.s : 0.0;
    }
    return true;
}

// Designs each applied combination and keeps the largest steel per unit of height. It returns
// false at the first one that cannot be computed, leaving the rows and governing values reached
// until then.
bool Wall::Design_Shear(_UMD_RC_WALL_FORCE forces, int& idGov, double& AvPerSGov,
                        CArray<_UMD_RC_WALL_SHEAR_DGN_RESULT>& results)
{
    SetIsRCDgn(true);
    idGov = 0;
    AvPerSGov = 0;
    if (forces.GetCount() == 0) return false;
    results.SetSize(forces.GetCount());
    for (int64_t i = 0; i < results.GetSize(); ++i) {
        results[i].Initialize();
        if (!forces.apply[i]) continue;
        const bool compAtStart = forces.Mu[i] < 0;
        if (!HasShearRules(GetDgnCode()) || !std::isfinite(forces.Mu[i]) ||
            !IsComputable(*this, compAtStart, forces.Vu[i], forces.Pu[i]))
            return false;

        _UMD_RC_WALL_SHEAR_DGN_RESULT r;
        Design_Vn_KCI03_KCI07(compAtStart, forces.Vu[i], forces.Pu[i], r.Vc, r.phiVc, r.phiVsMax, r.Vc2,
                              r.phiVc2, r.phiVs, r.AvPerS, r.VsReq, r.status, r.Av);
        Set_Res_ShrDgnRC_Unit(forces.lcId[i], r.Vc, r.phiVc, r.phiVsMax, r.Vc2, r.phiVc2, r.phiVs, r.AvPerS,
                              r.VsReq, r.status, r.Av, results[i]);
        // Starting from zero, the >= lets a combination that needs no steel still be named; on a
        // tie the later one wins, unlike in Check_Shear.
        if (r.AvPerS >= AvPerSGov) AvPerSGov = r.AvPerS, idGov = forces.lcId[i];
    }
    return true;
}

void Wall::Set_Res_ShrChkRC_Unit(int lcId, double Pu, double Vu, double Vc, double phi, double phiVc,
                                 double phiVs, double s, int status, double Av, double AvPerSProv,
                                 double AvReq, double AvPerS, double AvMin, double AvMinA, double AvMinB,
                                 double VsReq, double VsLim1, double VsLim2, double cover, double sMax,
                                 double d, double VsMax, bool reinfNeeded,
                                 _UMD_RC_WALL_SHEAR_CHK_RESULT& result) const
{
    // The values go in by position, so their order must follow the declaration of the struct.
    // Nearly all are doubles, and a swapped pair would compile unnoticed. The total strength is
    // formed here, and one field has no argument and is set to zero.
    result = {lcId,   status, Pu,         Vu,    Vc,     phi,   phiVc + phiVs, phiVc,      phiVs,
              s,      Av,     AvPerSProv, AvReq, AvPerS, AvMin, AvMinA,        AvMinB,     VsReq,
              VsLim1, VsLim2, sMax,       0.0,   cover,  d,     VsMax,         reinfNeeded};
}

void Wall::Set_Res_ShrDgnRC_Unit(int lcId, double Vc, double phiVc, double phiVsMax, double Vc2,
                                 double phiVc2, double phiVs, double AvPerS, double VsReq, int status,
                                 double Av, _UMD_RC_WALL_SHEAR_DGN_RESULT& result) const
{
    // Also by position, and not in the order of the parameters: Vc2, phiVc2 and phiVs come after
    // the status.
    result = {lcId, Vc, phiVc, phiVsMax, AvPerS, VsReq, status, Vc2, phiVc2, phiVs, Av};
}

// The allowable stress goes in steps without interpolation: fy = 380 gives 140, the same as 350.
double Wall::Get_AlwStressOfRebar4Fatigue(double fy) const
{
    return fy >= 400 ? 150.0 : fy >= 350 ? 140.0 : 130.0;
}
