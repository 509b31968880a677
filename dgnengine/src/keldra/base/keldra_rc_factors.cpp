// Strength-reduction factors by design code, and partial factors of materials.
#include <algorithm>

#include "keldra/base/code_groups.h"
#include "keldra/base/strength_factors.h"
#include "keldra/keldra_rc.h"
#include "keldra/keldra_rc_records.h"

// Rows by PhiPlace; those of the limit-state codes hold partial factors (keldra_rc_places.h).
std::optional<StrengthFactors> CodeStrengthFactors(int code, int kind, bool building)
{
    using F = StrengthFactors;
    // The tests run from top to bottom and the first match returns, so an id listed early takes
    // precedence over a family test further down. Moving a line can change the factors of a code
    // that meets two tests.
    if (IsOneOf(code, 53, 101, 102, 103, 106)) return F{0.9, 0.9, 0.75, 0.7, 0.85, 0.85, 1.0};
    if (IsOneOf(code, 54, 115)) return F{0.9, 0.9, 0.75, 0.7, 0.85, 1.0, 1.0};
    if (code == 59) return F{0.65, 1.0, 1.0, 1.0, 1.0, 1.0, 1.0};
    if (code == 104) return F{0.85, 0.85, 0.7, 0.65, 0.8, 0.8, 1.0};
    // KCI (116), and codes with its factors
    if (IsOneOf(code, 105, 116, 117, 118)) {
        // The only rows that depend on the kind of structure: for a building, flexure rises from
        // 0.85 to 0.9 and shear from 0.8 to 0.85.
        return building ? F{0.9, 0.9, 0.75, 0.7, 0.85, 0.85, 1.0} : F{0.85, 0.85, 0.75, 0.7, 0.8, 0.8, 1.0};
    }
    if (IsSnipCode(code) || IsOneOf(code, 107, 108, 153, 187, 191))
        return F{1.0, 1.0, 1.0, 1.0, 1.0, 1.0, 1.0};
    if (code == DesignCode::Bs8110) return F{1.5, 1.05, 1.25, 1.0, 1.0, 1.0, 1.0};
    // Same layout as the EN 1992 row below, since EnFactor reads both codes through the same
    // places.
    if (code == 110) return F{1.5, 1.3, 1.15, 1.0, 1.0, 1.0, 1.0};
    if (IsGbCode(code)) return F{1.4, 1.1, 1.0, 1.0, 1.0, 1.0, 1.0};
    // ACI 318, and codes with its factors
    if (IsAci(code) || IsOneOf(code, 112, 120, 208, 209, 210, 211, 214, 215, 216, 217))
        return F{0.9, 0.9, 0.7, 0.65, 0.75, 0.75, 1.0};
    // CSA
    if (code == 113) return F{0.6, 0.85, 0.75, 1.0, 1.0, 1.0, 1.0};
    if (code == DesignCode::Is456) return F{1.5, 1.5, 1.0, 1.0, 1.0, 1.0, 1.0};
    // EN 1992-1-1 and its followers
    if (IsEn1992Code(code) || IsEnByCubeStrength(code)) return F{1.5, 1.2, 1.15, 1.0, 1.0, 1.0, 1.0};
    // KCI and KDS
    if (IsOneOf(code, 121, 124, 131, 132, 133, 134, 199)) return F{0.85, 0.85, 0.7, 0.65, 0.75, 0.75, 1.0};
    // Only these codes look at kind. Any value other than Basic and Second gives ones, without an
    // error.
    if (HasFactorSets(code)) {
        if (kind == FactorSet::Basic) return F{0.65, 1.0, 1.0, 1.0, 1.0, 1.0, 0.95};
        if (kind == FactorSet::Second) return F{0.85, 1.0, 1.0, 1.0, 1.0, 1.0, 1.0};
        return F{1.0, 1.0, 1.0, 1.0, 1.0, 1.0, 1.0};
    }
    // AASHTO, and codes with its factors
    if (IsAashto(code) || IsOneOf(code, 3009, 3012, 3023, 3025, 3029, 3033, 3037, 3038))
        return F{0.9, 0.9, 0.75, 0.75, 0.9, 0.9, 1.0};
    if (code == DesignCode::Jtj) return F{1.25, 1.25, 1.0, 1.0, 1.0, 1.0, 1.0};
    if (IsOneOf(code, 154, 172)) return F{0.75, 0.9, 1.0, 1.0, 1.0, 1.0, 1.0};  // 172: CSA
    if (IsOneOf(code, 162, 164, 165)) return F{1.0, 1.0, 1.0, 1.0, 1.0, 1.0, 1.0};
    if (IsOneOf(code, 167, 168)) return F{0.85, 0.85, 0.75, 0.7, 0.8, 0.8, 1.0};  // KCI
    if (code == DesignCode::As3600) return F{0.8, 0.8, 0.6, 0.6, 0.7, 0.7, 1.0};
    if (code == 198) return F{0.85, 0.85, 0.7, 0.65, 0.7, 0.7, 1.0};  // KDS
    if (IsOneOf(code, 207, 212, 221, 222, 223, 224)) return F{0.9, 0.9, 0.75, 0.75, 0.75, 0.75, 1.0};
    // An unknown code has no row; Get_DgnConPhiDef then fills in ones and reports false.
    return std::nullopt;
}

// The user's factors hold for every code. Without factors all seven are 1.
bool CKeldraRC::Get_DgnConPhiDef(int code, double* factors, int kind) const
{
    // The buffer must have room for PhiPlace::Count values. This is the only path that leaves it
    // unwritten.
    if (!factors) return false;
    if (IsUserStrengthFactorApplied()) {
        // The user's array is read by the SRFactor places and put into the order of a code row
        // here, so the two orders needn't agree. The result is true even for a code that has no
        // row.
        const double* user = m_UserSRFact.dFactor;
        const StrengthFactors f = {user[SRFactor::Flexure], user[SRFactor::Tension], user[SRFactor::Spiral],
                                   user[SRFactor::Tied],    user[SRFactor::Shear],   user[SRFactor::Torsion],
                                   user[SRFactor::Bearing]};
        std::copy(f.begin(), f.end(), factors);
        return true;
    }
    const auto row = CodeStrengthFactors(code, kind, IsBuilding());
    if (row)
        std::copy(row->begin(), row->end(), factors);
    else
        std::fill_n(factors, PhiPlace::Count, 1.0);
    // False marks the ones as a fallback. A true result can hold ones as well, as for id 107, so
    // the values alone don't tell whether the code is known.
    return row.has_value();
}

// The factors as a record, from the basic set. The result of the array overload is dropped, so an
// unknown code gives ones here with no sign of it. Bearing is adjusted afterwards for some codes.
DGNRCS_SRFACTOR CKeldraRC::Get_DgnConPhiDef(int code) const
{
    double f[PhiPlace::Count];
    Get_DgnConPhiDef(code, f, FactorSet::Basic);

    DGNRCS_SRFACTOR out;
    out.dBending = f[PhiPlace::Flexure];
    out.dTension = f[PhiPlace::Tension];
    out.dCompSpiral = f[PhiPlace::Spiral];
    out.dCompTied = f[PhiPlace::Tied];
    out.dShear = f[PhiPlace::Shear];
    out.dTorsion = f[PhiPlace::Torsion];
    out.dBearing = f[PhiPlace::Bearing];
    // The user's bearing factor must stay as entered, so the return comes before the adjustments
    // by code.
    if (IsUserStrengthFactorApplied()) return out;

    if (IsOneOf(code, DesignCode::Is456, 119)) out.dBearing = 1.0;  // 119: EN 1992-1-1
    if (code == 116) out.dBearing = 0.7;                            // KCI
    // These values exist in the record only. For id 207 the array overload gives 1.0 for bearing,
    // this one 0.65.
    if (IsKciCode(code) || IsAci(code) ||
        IsOneOf(code, 207, 208, 209, 210, 211, 212, 214, 215, 216, 217, 221, 222, 223, 224))
        out.dBearing = 0.65;
    return out;
}

DGNRCS_SRFACTOR CKeldraRC::GetDefaultSRFactor(int code) const
{
    return Get_DgnConPhiDef(code);
}

void CKeldraRC::GetDefaultSRFactor(DGNRCS_SRFACTOR& factors, int code) const
{
    factors = Get_DgnConPhiDef(code);
}

// Partial factors of materials, which stand in the same places, are above 1: strengths are not raised by
// them.

double CKeldraRC::Get_Phi_Bending(int code) const
{
    // The 1.5 of the IS 456 row becomes 1.0, while the 0.8 of AS 3600 stays. The cap holds for the
    // user's factors too.
    return std::min(Get_DgnConPhiDef(code).dBending, 1.0);
}

double CKeldraRC::Get_Phi_Tension(int code) const
{
    return std::min(Get_DgnConPhiDef(code).dTension, 1.0);
}

double CKeldraRC::Get_Phi_Shear(int code) const
{
    // No cap here: the code rows have at most 1 in the shear place, and a user's factor is passed
    // on as entered.
    return Get_DgnConPhiDef(code).dShear;
}

double CKeldraRC::Get_Phi_Comp(int code, bool spiral) const
{
    const DGNRCS_SRFACTOR f = Get_DgnConPhiDef(code);
    return std::min(spiral ? f.dCompSpiral : f.dCompTied, 1.0);
}

// Largest and smallest factor of the strain-dependent transition.
double CKeldraRC::Get_phiMax(int code) const
{
    // The tension factor is the upper end of the transition. With the ACI 318 row it is 0.9,
    // against 0.7 with spirals or 0.65 with ties from Get_phiMin.
    return Get_Phi_Tension(code);
}

double CKeldraRC::Get_phiMin(int code, int tieKind) const
{
    // Any kind other than Spiral counts as tied and gets the tied factor.
    return Get_Phi_Comp(code, tieKind == TieKind::Spiral);
}

// Share of the pure compression strength that a column may use.
double CKeldraRC::GetPnmaxReductionFactor(int code, int hoopType) const
{
    // Any type other than Ties gets the higher share, so an unknown type counts as a spiral here,
    // the reverse of Get_phiMin.
    const bool tied = hoopType == HoopType::Ties;
    // As ACI 318-19 table 22.4.2.1: ACI 318 but for 180, KCI, KDS, AASHTO, and others
    if (IsOneOf(code, 104, 105, 112, 117, 118, 121, 124, 131, 132, 133, 134, 151, 155, 156, 157, 167, 168,
                169, 170, 171, 173, 174, 183, 184, 185, 186, 188, 189, 194, 196, 197, 198, 199, 200))
        return tied ? 0.8 : 0.85;
    if (IsOneOf(code, 154, 172, 180)) return tied ? 0.75 : 0.8;  // 172: CSA, 180: after ACI 318M
    if (code == 113) return 0.8;                                 // CSA
    // Codes not listed, unknown ids among them, get no reduction.
    return 1.0;
}

double CKeldraRC::Get_MaxPnReductionFactor() const
{
    return GetPnmaxReductionFactor(GetDgnCode(), GetHoopType());
}

// Partial factors of the calculator's code, from the factors in use; 1 for any other code.

double CKeldraRC::Get_Gammac_BS() const
{
    // This getter and those that follow read m_dUserFactor directly, so it must hold the factors
    // of the code before they are called. The strength-reduction factors in m_UserSRFact play no
    // part.
    return GetDgnCode() == DesignCode::Bs8110 ? m_dUserFactor[FactorSet::Basic][PartialFactor::Concrete]
                                              : 1.0;
}

double CKeldraRC::Get_Gammas_BS() const
{
    return GetDgnCode() == DesignCode::Bs8110 ? m_dUserFactor[FactorSet::Basic][PartialFactor::Steel] : 1.0;
}

double CKeldraRC::Get_Gammav_BS() const
{
    return GetDgnCode() == DesignCode::Bs8110 ? m_dUserFactor[FactorSet::Basic][PartialFactor::Shear] : 1.0;
}

double CKeldraRC::Get_Gammac_GB() const
{
    return IsGbCode(GetDgnCode()) ? m_dUserFactor[FactorSet::Basic][PartialFactor::Concrete] : 1.0;
}

double CKeldraRC::Get_Gammas_GB() const
{
    return IsGbCode(GetDgnCode()) ? m_dUserFactor[FactorSet::Basic][PartialFactor::Steel] : 1.0;
}

double CKeldraRC::Get_Gammac_IS() const
{
    return GetDgnCode() == DesignCode::Is456 ? m_dUserFactor[FactorSet::Basic][PartialFactor::Concrete] : 1.0;
}

double CKeldraRC::Get_Gammas_IS() const
{
    return GetDgnCode() == DesignCode::Is456 ? m_dUserFactor[FactorSet::Basic][PartialFactor::Steel] : 1.0;
}

double CKeldraRC::Get_Gammac_JTJ() const
{
    return GetDgnCode() == DesignCode::Jtj ? m_dUserFactor[FactorSet::Basic][PartialFactor::Concrete] : 1.0;
}

double CKeldraRC::Get_Gammas_JTJ() const
{
    return GetDgnCode() == DesignCode::Jtj ? m_dUserFactor[FactorSet::Basic][PartialFactor::Steel] : 1.0;
}

double CKeldraRC::Get_Gammab_JTJ() const
{
    // A constant of the code, which the factors in use can't change.
    return GetDgnCode() == DesignCode::Jtj ? 0.95 : 1.0;
}

double CKeldraRC::Get_Phic_CSA() const
{
    // The CSA factors multiply the strength and lie below 1, whereas the γ values above divide it.
    // For other codes 1 is neutral either way.
    return IsCsaCode(GetDgnCode()) ? m_dUserFactor[FactorSet::Basic][PartialFactor::Concrete] : 1.0;
}

double CKeldraRC::Get_Phis_CSA() const
{
    return IsCsaCode(GetDgnCode()) ? m_dUserFactor[FactorSet::Basic][PartialFactor::Steel] : 1.0;
}

namespace {
// A factor of the codes in the EN format. Ids 135 and 166 keep one set per type of load combination, 0 for an
// unknown type. The places say where each family keeps the factor within a set.
double EnFactor(int code, const double (&sets)[FactorSet::Count][PhiPlace::Count], int combination, int place,
                int placeInSet, int placeOthers)
{
    // The caller has already picked the place by design situation, for example 1.5 (persistent) or
    // 1.2 (accidental) for concrete in the EN row. The load combination has no effect on these
    // codes.
    if (IsEn1992Code(code) || IsEnByCubeStrength(code) || IsOneOf(code, 110, DesignCode::Is456))
        return sets[FactorSet::Basic][place];
    // The range test keeps the index inside the sets. The 0 for an unknown type isn't neutral: a
    // strength multiplied by it vanishes.
    if (HasFactorSets(code))
        return combination >= 0 && combination <= FactorSet::Third ? sets[combination][placeInSet] : 0.0;
    // These codes have no partial factors of materials; a strength-reduction factor stands in, the
    // spiral one for concrete and the tension one for steel.
    if (IsAci(code) || IsAashtoSince12(code)) return sets[FactorSet::Basic][placeOthers];
    return 1.0;
}
}  // namespace

double CKeldraRC::Get_Gammac_EN() const
{
    // m_bPrimaryFactors matters only for the codes that EnFactor reads by place, m_nDgnLcomType
    // only for those with factor sets. Both are passed regardless of the code, and EnFactor picks
    // the one that applies.
    return EnFactor(
        GetDgnCode(), m_dUserFactor, m_nDgnLcomType,
        m_bPrimaryFactors ? EnPartialFactor::ConcretePersistent : EnPartialFactor::ConcreteAccidental,
        ResistanceFactor::Concrete, PhiPlace::Spiral);
}

double CKeldraRC::Get_Gammas_EN() const
{
    return EnFactor(GetDgnCode(), m_dUserFactor, m_nDgnLcomType,
                    m_bPrimaryFactors ? EnPartialFactor::SteelPersistent : EnPartialFactor::SteelAccidental,
                    ResistanceFactor::Steel, PhiPlace::Tension);
}

void CKeldraRC::Get_MatResistFactor(double& phic, double& phis) const
{
    // Both outputs are written for any code, so the caller needn't set them beforehand.
    const bool applies = GetDgnCode() == 154;
    phic = applies ? m_dUserFactor[FactorSet::Basic][PartialFactor::Concrete] : 1.0;
    phis = applies ? m_dUserFactor[FactorSet::Basic][PartialFactor::Steel] : 1.0;
}

// 1 / γs of IS 456.
double CKeldraRC::GetDivideBySteelPSF_IS(int code) const
{
    // A multiplier in spite of the name: Calc_Ts_IS takes fy times this, so an fy of 415 gives
    // about 360.9. Other codes get 0, not a neutral 1, so check the code before multiplying, as
    // Calc_Ts_IS does.
    return code == DesignCode::Is456 ? 1 / 1.15 : 0.0;
}
