// Strength-reduction factor of a point of a P-M curve, by strain or axial force.
#include <algorithm>
#include <cmath>
#include <limits>

#include "keldra/base/code_groups.h"
#include "keldra/base/strength_factors.h"
#include "keldra/keldra_rc.h"
#include "keldra/keldra_rc_records.h"
#include "keldra/keldra_tolerance.h"

namespace {

constexpr double tol = DGN_TOLERANCE;
constexpr double kNoCap = std::numeric_limits<double>::infinity();

// Ends of the transition between compression- and tension-controlled sections.
struct PhiRange
{
    double comp;
    double tension;

    double At(double t) const { return comp + (tension - comp) * t; }
    double Limit(double phi) const { return std::max(std::min(phi, tension), comp); }
};

PhiRange PhiInUse(const CKeldraRC& rc)
{
    const double* f = rc.m_dUserFactor[FactorSet::Basic];
    double user[PhiPlace::Count];
    if (rc.IsUserStrengthFactorApplied()) {
        rc.Get_DgnConPhiDef(0, user, FactorSet::Basic);
        f = user;
    }
    return {rc.IsSpiralHoop() ? f[PhiPlace::Spiral] : f[PhiPlace::Tied], f[PhiPlace::Tension]};
}

// Whether the factors in use are the code's own, so that the code's own line holds between them.
bool IsCodeRange(const PhiRange& phi, int code, bool spiral)
{
    const auto own = CodeStrengthFactors(code, FactorSet::Basic, false);
    return own && IsEqualTol(phi.tension, (*own)[PhiPlace::Tension], tol) &&
           IsEqualTol(phi.comp, (*own)[spiral ? PhiPlace::Spiral : PhiPlace::Tied], tol);
}

// Force at the compression end: the factored force share·f'c·Ag as a nominal one, its ratio to three
// decimals.
double AxialLimit(const CKeldraRC& rc, double share, double phiComp)
{
    const double k = std::floor(1000 * (SafeDivideTol(share, phiComp, tol) + 0.0005)) / 1000;
    return k * rc.m_dSectArea * rc.m_dFc;
}

bool IsSevereZone(const CKeldraRC& rc)
{
    return rc.IsEqSpecialLcom() && (rc.GetDgnClass() == 3 || rc.GetDgnClass() == 4);
}

// Ids 154 and 172 reduce materials instead; only columns in seismic zones 3 and 4 have a further factor.
constexpr PhiRange kSeismicRange = {0.55, 1.0};

// AASHTO, with the factor 0.5 of columns in seismic zones 3 and 4. That limit is taken with the factor of
// other zones, which is on the safe side. `cap` holds for the limit of other zones.
double AxialLimitByZone(const CKeldraRC& rc, double cap, PhiRange& phi)
{
    if (IsSevereZone(rc)) {
        const double P0 = AxialLimit(rc, 0.2, phi.comp);
        phi.comp = 0.5;
        return P0;
    }
    if (rc.IsEqSpecialLcom() && !IsOneOf(rc.GetDgnClass(), 1, 2)) return 0.0;
    return std::min(AxialLimit(rc, 0.1, phi.comp), cap);
}

// Nominal force Pn, compression positive: straight from the tension end at 0 to the compression end at P0.
double PhiByNominalForce(double Pn, double P0, const PhiRange& phi)
{
    if (Pn > P0) return phi.comp;
    return Pn > 0 ? phi.tension - (phi.tension - phi.comp) * Pn / P0 : phi.tension;
}

// The same line for a factored force Pu = φ·Pn, solved for φ.
double PhiByFactoredForce(double Pu, double P0, const PhiRange& phi)
{
    if (Pu > phi.comp * P0) return phi.comp;
    if (!(Pu > 0)) return phi.Limit(phi.tension);
    const double root = std::sqrt(phi.tension * phi.tension - 4 * (phi.tension - phi.comp) * Pu / P0);
    return phi.Limit((phi.tension + root) / 2);
}

// ACI 318. Without a bar modulus the yield strain is infinite, which gives the compression end.
double PhiAci(int code, bool spiral, double epsy, double epst, const PhiRange& phi)
{
    if (!(epst > epsy)) return phi.comp;
    if (epst >= 0.005) return phi.tension;
    if (!IsCodeRange(phi, code, spiral)) return phi.At((epst - epsy) / (0.005 - epsy));

    const double e = epst - 0.002;
    if (!spiral) return phi.Limit(0.65 + 250.0 / 3 * e);
    return phi.Limit(code == 112 ? 0.70 + 200.0 / 3 * e : 0.75 + 50 * e);
}

// AASHTO LRFD up to the 2010 edition.
double PhiAashto(int code, double epsy, double epst, const PhiRange& phi)
{
    if (epst < epsy + tol) return phi.comp;
    if (epst > 0.005 - tol) return phi.tension;
    if (!IsCodeRange(phi, code, true)) return phi.At((epst - epsy) / (0.005 - epsy));
    return phi.Limit(0.75 + 50 * (epst - 0.002));
}

// The later editions, whose strain limits grow with the grade of the bars.
double PhiAashtoByGrade(double epscl, double epstl, double epst, const PhiRange& phi)
{
    if (epst < epscl + tol) return phi.comp;
    if (epst > epstl - tol) return phi.Limit(phi.tension);
    return phi.Limit(phi.At((epst - epscl) / (epstl - epscl)));
}

// KCI and KDS, fy in N/mm2.
double PhiKci(double P, double fy, double epsy, double epst, const PhiRange& phi)
{
    const double epstl = fy < 400.0000001 ? 0.005 : 2.5 * epsy;
    // The balanced state yields, whatever rounding makes of its strain.
    if (!(epst >= epsy * (1 - 1e-9))) return P > 0 ? phi.comp : phi.tension;
    if (epst >= epstl) return phi.tension;
    return phi.At((epst - epsy) / (epstl - epsy));
}

// The codes that reduce the materials instead: BS 8110, IS 456, EN 1992 and its followers, GB 50010, JTJ, CSA
// (113), SNiP, and others.
constexpr bool ReducesMaterials(int code)
{
    return IsOneOf(code, 109, 110, 111, 113, 114, 119, 122, 123, 135, 152, 153, 162, 165, 166, 175, 176, 177,
                   178, 179, 187, 193);
}

// AS 3600 table 2.2.2. Pnt is the strength in pure tension; a larger force counts as that.
double PhiAs3600(double Pn, double Pb, double Pnt, double ratioCd, const PhiRange& phi)
{
    const double bending = std::min(std::max(1.19 - 13 * ratioCd / 12, phi.comp), phi.tension);
    const double k = std::min(AbsSafeDivideTol(Pn, Pnt, tol), 1.0);
    const double tension = bending + (phi.tension - bending) * k;
    if (IsNegativeTol(Pn, tol)) return tension;
    if (IsGreaterEqualTol(Pn, Pb, tol)) return phi.comp;
    return std::min(std::max(phi.comp + (bending - phi.comp) * (1 - k), phi.comp), tension);
}

}  // namespace

// Forces are nominal, compression positive; epst is the strain of the outermost tension bar, tension positive
// unless flipStrain turns it.
double CKeldraRC::Calc_Phi(double Pn, double Pb, double epst, double Pnt, double ratioCd, bool flipStrain,
                           bool) const
{
    const int code = GetDgnCode();
    if (ReducesMaterials(code)) return 1.0;
    if (code == 191) return 0.0;

    PhiRange phi = PhiInUse(*this);
    const double fy = Get_ReBarStrength(0.0);
    const double epsy = fy / m_dEs;
    if (flipStrain) epst = -epst;

    if (code == 112 || IsAci(code)) return PhiAci(code, IsSpiralHoop(), epsy, epst, phi);
    // AASHTO LRFD with fixed strain limits
    if (IsOneOf(code, 157, 169)) return PhiAashto(code, m_dEs == 0 ? 0.0 : epsy, epst, phi) * Calc_Phiw();
    if (IsOneOf(code, 185, 186, 194, 200)) {  // AASHTO LRFD with limits by fy
        double epscl, epstl;
        GetStrainLimits4RC(fy, epscl, epstl);
        return PhiAashtoByGrade(epscl, epstl, epst, phi) * Calc_Phiw();
    }
    if (code == 151) {  // AASHTO by the axial force
        const double P0 = AxialLimitByZone(*this, kNoCap, phi);
        return PhiByNominalForce(Pn, P0, phi) * Calc_Phiw();
    }
    if (IsOneOf(code, 155, 156)) {
        const double P0 = AxialLimitByZone(*this, Pb, phi);
        return PhiByNominalForce(Pn, P0, phi);
    }
    if (IsOneOf(code, 154, 172)) {  // 172: CSA
        const double phiSeismic =
            IsSevereZone(*this) ? PhiByNominalForce(Pn, 0.2 * m_dSectArea * m_dFc, kSeismicRange) : 1.0;
        return phiSeismic * Calc_Phiw();
    }
    if (IsKciCode(code)) return IsSpecialEQ() ? 1.0 : PhiKci(Pn, fy, epsy, epst, phi);
    if (code == DesignCode::As3600) return PhiAs3600(Pn, Pb, Pnt, ratioCd, phi);

    // Without a limit there is no transition: at P0 = 0 the compression end holds from 0 on.
    const double P0 = std::min(AxialLimit(*this, 0.1, phi.comp), Pb);
    return Pn == 0 && P0 == 0 ? phi.comp : PhiByNominalForce(Pn, P0, phi);
}

// As Calc_Phi, for factored forces.
double CKeldraRC::Calc_Phi2(double Pu, double phiPb, double epst) const
{
    const int code = GetDgnCode();
    if (ReducesMaterials(code)) return 1.0;

    // By the strain; of the force only the sign counts, if anything.
    const bool aashtoByStrain = IsRCCodeAASHTOSince07(code) && !IsEqSpecialLcom();
    if (code == 112 || IsAci(code) || IsKciCode(code) || aashtoByStrain)
        return Calc_Phi(Pu, 0, epst, 0, 0, false, false);

    PhiRange phi = PhiInUse(*this);
    if (IsRCCodeAASHTO(code)) {
        const double P0 = AxialLimitByZone(*this, kNoCap, phi);
        return PhiByFactoredForce(Pu, P0, phi) * Calc_Phiw();
    }
    if (IsOneOf(code, 154, 172)) {  // 172: CSA
        const double phiSeismic =
            IsSevereZone(*this) ? PhiByFactoredForce(Pu, 0.2 * m_dSectArea * m_dFc, kSeismicRange) : 1.0;
        return phiSeismic * Calc_Phiw();
    }

    const double Pb = SafeDivideTol(phiPb, phi.comp, tol);
    const double P0 = IsOneOf(code, 155, 156) ? AxialLimitByZone(*this, Pb, phi)
                                              : std::min(AxialLimit(*this, 0.1, phi.comp), Pb);
    return PhiByFactoredForce(Pu, P0, phi);
}

// Hollow piers: reduction for slender walls, from the largest ratio of a wall's clear length to its
// thickness.
double CKeldraRC::Calc_Phiw() const
{
    if (!IsRCCodeAASHTO(GetDgnCode()) && !IsOneOf(GetDgnCode(), 154, 172)) return 1.0;

    using namespace ShapeDim;
    const double* d = m_dSectDim;
    double slenderness = 0;
    switch (m_nSectType) {
        case ShapeIndex::Box:
            slenderness = std::max((d[Height] - 2 * d[Flange]) / d[Web], (d[Width] - 2 * d[Web]) / d[Flange]);
            break;
        case ShapeIndex::Octagon:
            slenderness = std::max({d[Height] - 2 * d[ChamferY], d[Width] - 2 * d[ChamferX],
                                    std::hypot(d[ChamferX], d[ChamferY])}) /
                          d[OctagonWall];
            break;
        case ShapeIndex::Track: slenderness = (d[Width] - d[Height]) / d[TrackWall]; break;
    }
    if (slenderness <= 15) return 1.0;
    if (slenderness <= 25) return 1 - 0.025 * (slenderness - 15);
    return slenderness <= 35 ? 0.75 : 0.01;
}

// Without a limit of tension control the factor of tension holds from yielding on.
double CKeldraRC::Get_Phi(int code, int tieKind, double fy, double epst) const
{
    const double phiMax = Get_phiMax(code);
    const double phiMin = Get_phiMin(code, tieKind);
    const double epsy = SafeDivideTol(fy, Get_ElasticModulus_Rebar(code), tol);
    const double epstc = std::max(Get_Strain_TensionControl(code, fy), epsy);
    if (IsGreaterEqualTol(epst, epstc, tol)) return phiMax;
    if (IsGreaterEqualTol(epst, epsy, tol)) {
        return phiMin + (phiMax - phiMin) * SafeDivideTol(epst - epsy, epstc - epsy, tol);
    }
    return phiMin;
}

// From the neutral axis depth c; epst receives the strain at depth dt. Id 116 goes by the axial force Pn and
// leaves epst as it is.
double CKeldraRC::Get_Phi(int code, int tieKind, double Pn, double Ag, double fck, double fy, double c,
                          double dt, double& epst) const
{
    const double phiMax = Get_phiMax(code);
    const double phiMin = Get_phiMin(code, tieKind);
    if (code == 116) {  // KCI
        if (Pn < tol) return phiMax;
        return std::max(phiMin, phiMax / (1 + 10 * (phiMax - phiMin) * Pn / (Ag * fck)));
    }
    const double epsy = SafeDivideTol(fy, Get_ElasticModulus_Rebar(code), tol);
    const double epstc = std::max(Get_Strain_TensionControl(code, fy), epsy);
    epst = SafeDivideTol(Get_UltimateStrain_Concrete(code, fck), c, tol) * (dt - c);
    if (epst > epstc) return phiMax;
    if (epst > epsy) return phiMin + (phiMax - phiMin) * SafeDivideTol(epst - epsy, epstc - epsy, tol);
    return phiMin;
}

// Members with FRP bars.
double CKeldraRC::GetphiFRP(int code, double fy, double epst) const
{
    const double phiMax = Get_phiMax(code);
    const double phiMin = Get_phiMin(code, TieKind::Ties);
    const double epsmin = Get_Strain_Minimum(code, fy, Get_ElasticModulus_Rebar(code));
    const double epstc = Get_Strain_TensionControl(code, fy);
    if (epsmin > epst) return phiMin;
    if (epst > epstc) return phiMax;
    return phiMin + (phiMax - phiMin) * SafeDivideTol(epst - epsmin, epstc - epsmin, tol);
}
