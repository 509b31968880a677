// Common base of the design calculators: design options and preferences, target ratios, rebar and steel
// services, and small numeric operations.
#pragma once

#include "keldra/dgn_point3d.h"
#include "keldra/dgn_rebar_tool.h"
#include "keldra/keldra_rc_records.h"
#include "keldra/keldra_stl.h"

struct T_DGN_UNIT_INDEX;

// Call order for a member: Set_Option, Set_Preference, Set_DesignData, then Set_AxialTargetRatio per load
// case. Axial forces are positive in compression.
class KELDRA_API CKeldra_Design : public CDgnRebarTool, public CKeldraSTL
{
    friend struct KeldraTestAccess<CKeldra_Design>;

public:
    CKeldra_Design() = default;
    ~CKeldra_Design() override;

    // Family whose design code gives the unit length: a MaterialFamily; any other number counts as concrete.
    void Set_Option(const DGNGEN_DGN_OPTION& option, int family);
    void Set_Preference(const DGNGEN_PREFERENCE& preference);
    void Set_UnitLength(int code);
    // Target ratios of the member's family; 1.0 for a type of no family.
    void Set_DesignData_Common(DgnMembType type);
    // Everything for a member of the type: target ratios, bars and spacings, plates, section preferences.
    // `mainBar` is the first main bar, `barCount` the number of sizes above it, 0 for all.
    void Set_DesignData(DgnMembType type, CString mainBar, int barCount);
    void Set_AxialTargetRatio(double axialForce);
    // Smallest area first.
    void SortingByArea(DgnMembType type, CArray<DGNSTL_SECTION>& sections) const;

    // --- Decisions -------------------------------------------------------------------------------------
    bool IsSupportBearingConnection(unsigned int code) const;
    bool IsCompressionForce(const double& force) const;
    bool IsSameLoadComb(int64_t comb1, int64_t comb2, int64_t comb3) const;
    bool IsClearCoverApplied() const { return m_Preference.bClearCover; }
    // Whether a check ratio passes.
    bool CalcOK(double ratio) const;
    // Whether the second ratio is the better one: below the limit the larger, above it the smaller. Always
    // with `first`.
    bool IsOptimumRatio(bool first, double ratio1, double ratio2, double limit) const;
    // Of the ratios that are not 0; 0 when all are.
    double GetMaxTargetRatio(const DGNGEN_DGN_OPTION_TARGETRATIO_SYSTEM& target) const;
    double GetMinTargetRatio(const DGNGEN_DGN_OPTION_TARGETRATIO_SYSTEM& target) const;

    // --- Numbers in reports ----------------------------------------------------------------------------
    // At least three significant digits, decimals from 100 down. Zero is "0.000" or "-".
    CString FormatNum(double value, bool zeroAsNumber, bool removeZeros) const;
    CString RemoveZeroUnderDecimalPoint(double value) const;
    void RemoveZeroUnderDecimalPoint(CString& text) const;

    // --- Simple beams: largest moment and shear --------------------------------------------------------
    void CalcConcentMV(double span, double load, double& M, double& V) const;
    void CalcUniformMV(double span, double load, double& M, double& V) const;
    // Inclination in degrees; it lowers the shear only.
    void CalcDeclinedUniformMV(double span, double load, double angle, double& M, double& V) const;

    // --- Numeric functions -----------------------------------------------------------------------------
    double CalcDistance(const DGN_POINT3D& p1, const DGN_POINT3D& p2, bool in3D) const;
    double CalcSRSS(double a, double b) const;
    static constexpr double Get_ZERO() { return 1e-7; }
    // 0 for a divisor near 0.
    double Divide(double a, double b) const;
    // The next multiple of the step, one step at least; the value itself without a step.
    double GetMultiple(double value, double step) const;
    // Multiple of the step above the value, or below it but one step at least.
    double GetSize(double value, double step, bool roundDown) const;
    // Lowers the target to the candidate unless that is 0.
    void SetNoneZeroMin(double& target, const double& candidate) const;

    // --- Values of the design codes, in their units ----------------------------------------------------
    // Shear modulus of steel.
    double Get_Gs(double Es, double poisson, int code) const;
    // Gravitational acceleration.
    double Get_g(int code) const;
    void GetCodeUnit(T_DGN_UNIT_INDEX& unit, int code) const;
    // Factor of long-term deflection after a duration in months; 0 for a duration that is not tabulated.
    double GetDurationFactor(int months) const;
    // The same for the age at loading in days of the Indian code.
    double GetDurationFactor_IS(int days) const;
    // Factor of lightweight concrete for KDS ids; 1 for all others, KCI and ACI 318 among them.
    double GetLambda(int code, const DGNRCS_MATERIAL& material) const;
    // Upper limit of the moment magnification factor, 99.99 for none.
    double GetMomentMagnifyFactorMax(int code) const;

protected:
    CArray<DGNSTL_STUD_BOLT> m_arStudBolt;

    double m_dTargetRatio4 = 0.0;
    double m_dTargetRatio1 = 0.0;
    double m_dTargetRatioComp = 0.0;
    double m_dTargetRatioTens = 0.0;
    double m_dTargetRatioAxial = 0.0;  // one of the two before it
    double m_dTargetRatio6 = 0.0;
    double m_dHost1 = 0.0;
    double m_dUnitLength = 0.0;  // unit strip in the code's length unit
    double m_dMaxRatio = 99.99;  // largest target ratio + 1
    double m_dMinLambda = Get_ZERO();

    DGNGEN_DGN_OPTION m_Option;
    DGNGEN_PREFERENCE m_Preference;
    DGNGEN_PREF_DESIGN_SECTION m_PrefSection;  // as the member type needs it

    int32_t m_nHost1 = 1000;
    bool m_bPreferenceFlag2 = false;
    bool m_bHost1 = false;

private:
    void SetDesignOptionForSection(DgnMembType type);
    void LimitSectionSizeRatio(DgnMembType type);

    static bool IsRCS(DgnMembType type);  // reinforced concrete
    static bool IsSTL(DgnMembType type);  // steel
    static bool IsSRC(DgnMembType type);  // steel-reinforced concrete
    static bool IsCFS(DgnMembType type);  // cold-formed steel
    static bool IsALU(DgnMembType type);  // aluminium
    static bool IsRFM(DgnMembType type);  // the sixth family
    static bool IsRebarRequired(DgnMembType type);
    // Types whose bars are also known by their size numbers.
    static bool IsSupportPimStyleDesign(DgnMembType type);
};
