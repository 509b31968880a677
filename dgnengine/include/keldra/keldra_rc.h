// Base of the concrete calculators: a member's settings and every code-dependent quantity of reinforced
// concrete. Values are in the units of the design code (CDgnCodeTool::GetCodeUnitForce and
// GetCodeUnitLength), angles in degrees, unless an operation says otherwise.
//
// Calls: construct with a design-code id (design_code.h, docs/design-codes.md), then ask. An operation with
// an argument `code` answers for that id, mostly from its arguments alone. One without reads the calculator's
// id and the members at the end of the class, which start at 0: m_dFc, m_dEc, m_dFy, m_dEs, the section, and
//   m_dUserFactor  which starts at 1 whatever the id, and again after Reset_Variables. Fill it by
//                  Get_DgnConPhiDef(code, m_dUserFactor[FactorSet::Basic], FactorSet::Basic), or Calc_Phi and
//                  the design strengths of concrete and bars are NOMINAL ones. SetUserStrengthFactor replaces
//                  the code's values in Get_DgnConPhiDef and Calc_Phi; partial factors are always read from
//                  the array.
//
// No id is refused. Where an id has no rule, an operation gives 0 or the default that it states, without any
// sign of failure. Calc_Vc and Calc_phiVc give 0 for all but the KCI and KDS ids and the ACI ids without size
// effect: 0 also for DesignCode::AciMetric and AciInch, whose Vc needs the bars (see rcs_calc_vn.h).
//
// Limits: docs/limits.md, "Strength factors and stress blocks".
#pragma once

#include <cstdint>
#include <utility>

#include "keldra/dgngen_records.h"
#include "keldra/ikeldra.h"
#include "keldra/keldra_fimp_set.h"
#include "keldra/keldra_rc_records.h"
#include "platform/mfc.h"
#include "platform/shape_index.h"
#include "platform/unit_index.h"

struct DGN_MESH_PMCV_DSGN;
struct DGN_MESH_PMCV_FORC;
struct DGN_MESH_PMCV_UNIT;

// How the compressed concrete is idealised in the code formulas.
enum class StressStrainType : int32_t
{
    Block = 0,              // equivalent rectangle
    ParabolaRectangle = 1,  // the code's parabola and rectangle
    ParabolaRectangle2 = 2,
};

class KELDRA_API CKeldraRC : public IKeldra
{
    friend struct KeldraTestAccess<CKeldraRC>;

public:
    explicit CKeldraRC(int code);
    CKeldraRC(const CKeldraRC&) = default;
    CKeldraRC& operator=(const CKeldraRC&) = default;
    virtual ~CKeldraRC();

    // Height and width of the section, for the clear depth of P-M curves.
    virtual void Calc_Sect_HeightWidth(double& height, double& width);
    // Design strength of concrete graded by its cube strength R; other codes: R itself.
    virtual double GetConcDgnStrength(double R, double size, bool reduce) const;

    // Back to the settings of a new calculator; product type, frame type, the serviceability flag and the
    // user's strength factors stay.
    void Reset_Variables();

    // Settings
    int Get_ProductType() const { return m_nProductType; }
    void Set_ProductType(const int& type) { m_nProductType = type; }
    bool IsBuilding() const { return m_nProductType == ProductType::Building; }
    int GetNatlAnnex() const { return m_nNatlAnnex; }
    void SetNatlAnnex(int annex) { m_nNatlAnnex = annex; }
    int GetDgnClass() const { return m_nDgnClass; }
    void SetDgnClass(const int& dgnClass) { m_nDgnClass = dgnClass; }
    int GetLcomServType() const { return m_nLcomServType; }
    void SetLcomServType(int type) { m_nLcomServType = type; }
    int Get_FrameType() const { return m_nFrameType; }
    void Set_FrameType(const int& type) { m_nFrameType = type; }
    int GetBridgeType() const { return m_nBridgeType; }
    void SetBridgeType(int type) { m_nBridgeType = type; }
    void SetDgnLcomType(int type) { m_nDgnLcomType = type; }
    int GetSeismicTypeLcom() const { return m_nSeismicTypeLcom; }
    void SetSeismicTypeLcom(const int& type) { m_nSeismicTypeLcom = type; }
    int GetHoopType() const { return m_nHoopType; }
    // A HoopType: any other value gives the cap of spirals with the factor of ties.
    void SetHoopType(const int& type) { m_nHoopType = type; }
    bool IsTieHoop() const { return m_nHoopType == HoopType::Ties; }
    bool IsSpiralHoop() const { return m_nHoopType == HoopType::Spiral; }
    bool IsRCDgn() const { return m_bRCDgn; }
    bool IsRCChk() const { return !m_bRCDgn; }
    void SetIsRCDgn(bool design) { m_bRCDgn = design; }
    bool IsSpecialEQ() const { return m_bSpecialEQ; }
    bool IsEqSpecialProv() const { return m_bSpecialEQ; }
    // KCI codes but 116, and KDS codes: the factor of axial force and bending is 1 for every load, in columns
    // and walls alike (0.457 for 0.703).
    void SetSpecialEQ(const bool& special) { m_bSpecialEQ = special; }
    bool IsEqSpecialLcom() const { return m_bSpecialEQ && m_nSeismicTypeLcom > 0; }
    // The concrete displaced by compressed bars is deducted.
    bool ReduceRebar() const { return m_bReduceRebar; }
    void SetReduceRebar(const bool& reduce) { m_bReduceRebar = reduce; }
    bool IsCalcShear() const { return m_bCalcShear; }
    void SetCalcShear(const bool& shear) { m_bCalcShear = shear; }
    bool GetExistSERV() const { return m_bExistSERV; }
    void SetExistSERV(bool exist) { m_bExistSERV = exist; }
    bool GetMinRebarBeam() const { return m_bMinRebarBeam; }
    void SetMinRebarBeam(bool minimum) { m_bMinRebarBeam = minimum; }
    bool GetPlatePMData() const { return m_bPlatePMData; }
    void SetPlatePMData(bool plate) { m_bPlatePMData = plate; }
    // Stress-strain curve of the concrete, an RcStressStrain.
    int GetTypeStressStrain() const { return m_nTypeStressStrain; }
    void SetTypeStressStrain(const int& type) { m_nTypeStressStrain = type; }
    void Set_UserNLecu(bool user) { m_bUserNLecu = user; }
    bool IsZuvType() const { return m_nSectType == ShapeIndex::General; }
    void SetLongTerm(bool longTerm) { m_bLongTerm = longTerm; }
    // EN 1992 takes 0.8 to 1, 179 and 193 take 0.67 to 1: any other value counts as 1.
    void SetAlphacc(double alphacc) { m_dAlphacc = alphacc; }
    bool IsEcuUser() const { return m_bEcuUser; }
    // KDS codes with a stress-strain relation: m_dEcuUser replaces 0.0033, the ultimate strain up to fck 40,
    // and must be set (else 0.600 for 0.479 at fck 60).
    void SetEcuUser(bool user) { m_bEcuUser = user; }
    double GetLambda4LightweightConcrete() const { return m_bLightweight ? m_dLambda : 1.0; }
    void Set_Rb_Fact(double factor) { m_dRbFact = factor; }
    void Set_Rs_Fact(double factor) { m_dRsFact = factor; }
    void Set_Rb_OCF(double factor) { m_dRbOCF = factor; }
    // Fill m_dUserFactor after it: the shear of walls reads that array alone (1186 for 791 kN).
    void SetUserStrengthFactor(const DGNGEN_DGN_SRFACT& factors) { m_UserSRFact = factors; }
    bool IsUserStrengthFactorApplied() const { return m_UserSRFact.bApply; }

    // A LengthIndex and a ForceIndex. They convert nothing and do not follow the id: they scale steps and
    // tolerances.
    void Get_CodeForceUnitIndex(int& force) const { force = m_nCodeForceUnit; }
    void Set_CodeForceUnitIndex(const int& force) { m_nCodeForceUnit = force; }
    void Get_CodeLengthUnitIndex(int& length) const { length = m_nCodeLengthUnit; }
    void Set_CodeLengthUnitIndex(const int& length) { m_nCodeLengthUnit = length; }
    void Get_CodeUnitIndex(int& length, int& force) const;
    void Set_CodeUnitIndex(const int& length, const int& force);
    // A dimension rounded down to a practical step of the length unit.
    double ResizeValueOnUnit(double x) const;

    // Design codes
    bool IsCodeForMeshPMCv(const DGNGEN_CHK_OPTION& option, DgnMembType member, int unused) const;
    bool IsCodeCalcRhoMinByMcr(int code) const;
    bool IsCodeSupportStressStrainRelation(int code) const;

    // Load factors of foundations; 0 for a code without them. The flag has no effect.
    double Get_FND_SLS_DeadLoadFactor(int code, bool unused) const;
    double Get_FND_SLS_LiveLoadFactor(int code, bool unused) const;
    double Get_FND_ULS_DeadLoadFactor(int code, bool unused) const;
    double Get_FND_ULS_LiveLoadFactor(int code, bool unused) const;

    // P-M curves
    void ModifyMomentCompareZero(double& Mx, double& My) const;
    void ModifyCmByCode(int code, double& Cm) const;
    double GetPoFymax(int code) const;
    // The part of a concrete quadrilateral on the compressed side of the line through (x0, 0) and (0, y0).
    bool Is_ConcComp(int id, double angle, _UMD_RC_CONC_UNIT& unit, double x0, double y0, double& area,
                     double& dx, double& dy) const;
    double Get_DefaultMeshSize(int code) const;
    double GetMeshSizeForShortWall(const double& a, const double& b) const;
    bool IsShortWall(const double& a, const double& b) const;
    double Calc_Soil_Factor_Alpha_H(double depth) const;

    // Strength-reduction and partial factors. The array takes PhiPlace::Count values, `kind` is a FactorSet;
    // false and all 1 for an id without factors. IS 456 has 1.5 for the bars too; for the 1.15 of the code
    // write m_dUserFactor[FactorSet::Basic][PartialFactor::Steel]. tieKind is a TieKind, hoopType a HoopType.
    // The array and the record hold partial factors of materials too, which may be above 1. The factors of
    // bending, tension and compression are at most 1, but may be the concrete's own (CSA 0.6): for codes that
    // reduce the materials take the design strengths below, and Calc_Phi, which gives 1. With nominal
    // strengths they make a beam up to 1.5 times too strong.
    bool Get_DgnConPhiDef(int code, double* factors, int kind) const;
    DGNRCS_SRFACTOR Get_DgnConPhiDef(int code) const;
    DGNRCS_SRFACTOR GetDefaultSRFactor(int code) const;
    void GetDefaultSRFactor(DGNRCS_SRFACTOR& factors, int code) const;
    double Get_Phi_Bending(int code) const;
    double Get_Phi_Tension(int code) const;
    double Get_Phi_Shear(int code) const;
    double Get_Phi_Comp(int code, bool spiral) const;
    double Get_phiMax(int code) const;
    double Get_phiMin(int code, int tieKind) const;
    // Of a nominal force; Calc_Phi2 takes a factored one.
    double Calc_Phi(double Pn, double Pb, double epst, double Pnt, double ratioCd, bool flipStrain,
                    bool unused) const;
    double Calc_Phi2(double Pu, double phiPb, double epst) const;
    double Calc_Phiw() const;
    // By the strain where Get_ElasticModulus_Rebar has a value. Other ids, AASHTO and AS 3600 among them, get
    // the factor of tension at ANY strain, from the longer form that of compression: ask Calc_Phi. GetphiFRP
    // gives that of tension for 101, 103, 106 and 116 too.
    double Get_Phi(int code, int tieKind, double fy, double epst) const;
    double Get_Phi(int code, int tieKind, double Pn, double Ag, double fck, double fy, double c, double dt,
                   double& epst) const;
    double GetphiFRP(int code, double fy, double epst) const;
    double GetPnmaxReductionFactor(int code, int hoopType) const;
    double Get_MaxPnReductionFactor() const;
    double Get_Gammac_BS() const;
    double Get_Gammas_BS() const;
    double Get_Gammav_BS() const;
    double Get_Gammac_GB() const;
    double Get_Gammas_GB() const;
    double Get_Gammac_IS() const;
    double Get_Gammas_IS() const;
    double Get_Gammac_JTJ() const;
    double Get_Gammas_JTJ() const;
    double Get_Gammab_JTJ() const;
    double Get_Gammac_EN() const;
    double Get_Gammas_EN() const;
    double Get_Phic_CSA() const;
    double Get_Phis_CSA() const;
    void Get_MatResistFactor(double& phic, double& phis) const;
    double GetDivideBySteelPSF_IS(int code) const;

    // Stress block and strain limits. The AASHTO rules (151, 157, 169, 185, 186, 194, 200) take ksi.
    double Calc_Alpha(int code, double fck, StressStrainType type) const;
    double Calc_Alpha() const;
    double Get_Alpha(int code, double fck, StressStrainType type) const;
    double Calc_Beta(int code, double fck) const;
    double Calc_Beta() const;
    double Get_Beta1(int code, double fck) const;
    double GetAlphaKDS(double fck) const;
    double GetBetaKDS(double fck) const;
    double GetBeta1KDS(double fck) const;
    double GetEtaKDS(const double& fck) const;
    double GetecuKDS(double fck) const;
    double Get_Alphacc_EN04(bool longTerm, double alphacc) const;
    double Calc_Eta4Shape(int code, int shape) const;
    double Get_alpha_LRFD(double fck) const;
    double Get_alpha_LRFD(double n, double eps0, double epscu) const;
    double Get_alpha_LSD(double fck) const;
    double Get_eta_LRFD(double a, double b) const;
    double Get_eta_LSD(double a, double b) const;
    double Get_Epsilon_co_LRFD(double fck) const;
    double Get_Epsilon_cu_LRFD(double fck) const;
    double Get_Epsilon_cu_LSD(double fck) const;
    double Get_n_LRFD(double fck) const;
    // Ultimate strain of the concrete; code 0 is the calculator's own.
    double Get_ecu(int code) const;
    double Get_ecu(int code, const double& fck) const;
    // Strain and stress at the peak of the current stress-strain curve.
    double Get_ecc() const;
    double Get_Sigcc() const;
    double Get_UltimateStrain_Concrete(int code, double fck) const;
    double Get_ery() const;
    double Get_esu() const;
    double Getesu(int code, const double& fy, const double& Es) const;
    double Get_Strain_Rebar(int code, double fy, double Es) const;
    double Get_Strain_Minimum(int code, double fy, double Es) const;
    double Get_Strain_TensionControl(int code, double fy) const;
    bool GetStrainLimits4RC(double fy, double& epscl, double& epstl) const;
    double GetCompStrainLimit(int code, double fck) const;
    double Calc_cb_LSD(int kind, double d) const;
    double Get_ReBarStrength(double dia) const;
    double Get_SubBarStrength(double dia) const;
    double Get_ElasticModulus_Rebar(int code) const;

    // Design strengths and moduli. By 119, 122, 179 and 193 the concrete has a further 0.9 unless m_nSectType
    // is Rectangle, T, Box or General; it begins as Angle.
    double Get_fc_Common_LSD(double fck, double size) const;
    double Get_ft_Common_LSD(double fy, bool applyGammab, int unused) const;
    double Get_ft_Common_LSD(double fy, double dia) const;
    double Get_MaxFy_Rebar(int code, double fy) const;
    double GetMaxFySlab(int code, double fy) const;
    double GetFy(double dia, const DGNRCS_MATERIAL& material) const;
    double GetEs(double dia, const DGNRCS_MATERIAL& material) const;
    // N/mm2 for every id, with fcm = fck + 4 to 6. EN 1992-1-1 adds 8 (see ZVK_CALC_FIMP_CON_EC2NONLIN) and
    // has fctm from fck: give Get_fctm that.
    double Get_Ecm(double fck) const;
    double Get_fcm(double fck) const;
    double Get_fctm(double fcm) const;
    double Get_fctk(double fck) const;
    double Calc_fctk(double fctm) const;
    double Get_Fcr() const;
    double Get_ModularRatio() const;
    double GetConcFact(int code) const;
    double GetRebarFact(int code, double unused) const;
    double Get_Db() const;
    double Get_GravelDia(int code) const;
    double Get_Emax() const;
    double Get_Emin() const;

    // Stresses of a fibre at distance y from the neutral axis (positive towards the compressed face), depth
    // c.
    double Calc_SigcU(double c, double y, double& eps) const;
    double Calc_SigrU(double c, double y, double& eps) const;
    double Calc_esi(double c, double y) const;
    double Calc_Fsi(bool positive, double eps) const;
    double Calc_Cs(int code, double c, double a, double As, double d, double fck, double fy,
                   double& fs) const;
    double Calcest(int code, const double& fy, const double& Es) const;
    void GetStressStrainParam(int code, double fck, StressStrainType type,
                              DGNRCS_STRESS_STRAIN_PARAM& out) const;
    DGNRCS_STRESS_STRAIN_PARAM GetStressStrainParam(int code, double fck, StressStrainType type) const;

    // SNiP resistances and coefficients
    bool GetDgnStrength4SNiP(int kind, double* values) const;  // 11 values
    double Get_DgnResistance4SNiP(int kind, double Rb) const;
    double Get_fbt(double Rb) const;
    double Get_fb_ser(double Rb) const;
    double Get_fbt_ser(double Rb) const;
    double Get_fb_sh(double Rb) const;
    double Get_fb_mc1(double Rb) const;
    double Get_fb_mc2(double Rb) const;
    double Get_EpsilonRhoS4SNiP(int kind, double rho) const;
    bool GetCoefficientsEpsilonRhoS4SNiP(int kind, double* values) const;  // 18 values
    double Get_WeldedType4SNiP(int barClass, int jointType, double rho) const;
    bool GetBetaRhow4SNiP(int barClass, int jointType, double* values) const;  // 6 values
    int GetRebarClass4SNiP(double fy) const;
    double GetOCF_mb6_Rb(double Rb, double sigma) const;
    double GetOCF_mb6_Rbsh(double R, double sigma) const;
    double GetOCF_mb7(int kind) const;
    double GetOCF_mb8(int kind) const;
    double GetOCF_mb9() const;
    double GetOCF_mb10(int kind, double ratio, double thickness) const;
    double GetOCF_mb10_ThickInterp(double thickness, double m40, double m70, double m200) const;
    bool Get_Phi_m_BucklingCoefficient(int slendernessKind, bool flag, double slenderness, double ratio,
                                       double& phiM, double& phiL) const;
    // `eta` below 0: N is above Ncr.
    double CalcE0n4SNiP(double N, double Ncr, double e1, double e0, double& eta) const;
    void CalcBucklingCoefficient4SNiP(double& a, double& b) const;
    double Get_Eccn(double a, double b) const;

    // Flexure of rectangles and T sections. The searches give the depth of the neutral axis, those of a T the
    // depth a of the stress block; 0 for ids without a Get_ElasticModulus_Rebar, such as 122 and GB 50010.
    double SearchNeutralAxisRectSingleType(int code, StressStrainType type, double fck, double fy, double b,
                                           double d, double As) const;
    double Search_NeutralAxis_Rect_SingleType(int code, double fck, double fy, double b, double d,
                                              double As) const;
    double SearchNeutralAxisRectDoubleType(int code, StressStrainType type, double fck, double fy, double b,
                                           double d, double As, double As2, double d2, double unused) const;
    double Search_NeutralAxis_Rect_DoubleType(int code, double b, double As, double As2, double d, double d2,
                                              double fck, double fy, double unused) const;
    double SearchNeutralAxisRectSingleType_IS(int code, StressStrainType unused, double fck, double fy,
                                              double b, double d, double As) const;
    double Search_NeutralAxis_Rect_SingleType_IS(int code, double fck, double fy, double b, double d,
                                                 double As) const;
    double Search_NORMAL_T1(int code, double fck, double fc, double fy, double d, double hf, double bf,
                            double bw, double As) const;
    double Search_NORMAL_T2(int code, double fck, double fc, double fy, double d, double hf, double bf,
                            double bw, double As2, double As, double d2) const;
    double Calc_Ts(int code, double fck, double fy, double c, double a, double d, double As) const;
    double Calc_Ts_IS(int code, double fck, double fy, double c, double d, double As) const;
    double Calc_fs_IS(double eps, double fy) const;
    double Calc_T_Ts(int code, double fck, double fc, double fy, double c, double a, double As,
                     double d) const;
    double Calc_T_Cs(int code, double fck, double fc, double fy, double c, double a, double As2,
                     double d2) const;
    double GetConcForceCoeff_IS(int code) const;
    double GetConcForceCoeffRect_IS(int code) const;
    double GetRatioCentroidToXu_IS(int code) const;
    // Codes that reduce the materials need Get_fc_Common_LSD and Get_ft_Common_LSD here with phi 1, IS 456
    // the form below: with characteristic strengths up to 30 % of the steel is missing.
    double Calc_RebarRho_Required_RectSection(int code, double fck, double fy, double b, double d, double Mu,
                                              double phi) const;
    double Calc_RebarRho_Required_RectSection_IS(int code, double fck, double fy, double b, double d,
                                                 double Mu) const;
    double GetEffectiveDepth(const CArray<DGNRCS_REBAR>& bars, const CArray<DGNRCS_REBAR>& extra, double H,
                             double factor, bool fromTop) const;
    double GetEffectiveDepth(int code, const CArray<DGNRCS_REBAR>& bars, double H, bool fromTop) const;
    double GetEffectiveDepth(int code, const CArray<DGNRCS_REBAR_DBL>& bars, double H, bool fromTop) const;
    double GetModifiedDeff(const int& code, const double& c, const double& As, const double& As2,
                           const double& d2, const double& d, const double& fck, const double& fy,
                           double& fs2) const;

    // Confined zones. memberKind is an RcMemberKind; segment 0 to 4 along the member.
    bool IsDenseZone(int code, int memberKind, int segment, double h, double L, bool apply, int level) const;
    bool IsDenseZoneBeam(int code, int segment, double h, double L, bool apply, int level) const;
    bool IsDenseZoneColm(int code, int segment, double h, double L, bool apply, int level) const;
    bool IsDenseZoneBeamByDPlus(int code, int segment, bool apply, int level) const;
    bool IsDenseZoneBrac(int code, int segment) const;
    bool IsDenseZoneWall(int code) const;
    bool IsDenseZoneCondition(int code, bool apply, int level) const;

    // Shear. Lambda is not in Vc of the ACI 318 codes, see CRCSCalcVN::CalcVc. Strengths are taken as given:
    // limit them first by Get_MaxFck_Shear and Get_MaxFys_Shear, for the least stirrups too.
    double Calc_Vc(int code, double fck, double bw, double d, double lambda) const;
    double Get_Vc_Conc_Only(int code, double fck, double bw, double d, double lambda) const;
    double Calc_Vsmax(int code, double fck, double bw, double d, double lambda) const;
    double Calc_Vnmax(int code, double fck, double bw, double d, double lambda) const;
    double GetVcForAvmin(int code, double fck, double bw, double d, double lambda) const;
    double Get_MinReBarArea_Shear(int code, double fck, double fys, double bw, double lambda) const;
    double Calc_phiVc(int code, double fck, double bw, double d, double lambda) const;
    double Calc_phiVs_Max(int code, double fck, double bw, double d, double lambda) const;
    double CalcVsmaxWall(int code, double fck, double bw, double d, double lambda) const;
    double CalcphiVsmaxWall(int code, double fck, double bw, double d, double lambda) const;
    double Calc_phiVs_Rect(int code, bool unused1, double fck, double fys, double bw, double d, int64_t legs,
                           double legArea, double spacing, bool unused2, double lambda) const;
    double Get_MaxFck_Shear(int code, double fck) const;
    double Get_MaxFys_Shear(int code, double fys, bool raised, bool nonNegative) const;
    // Without `special` d / 2: halve it where stirrups carry more than sqrt(f'c) / 3 (in psi 4 sqrt(f'c)). 0
    // for ids without a rule: all but ACI 318, KCI (not 116) and KDS.
    double Get_MaxSpace_Stirrup(int code, double d1, double d2, double d, bool special) const;
    // Punching, by the rules of ACI 318, KCI and KDS. Other ids get the sqrt(f'c) / 3 of KCI, and EN 1992,
    // BS 8110, IS 456, GB 50010 and CSA no factor on it: their own stresses are a quarter to two thirds
    // lower, so check them elsewhere. The ACI 318 ids with size effect leave it out here: multiply by
    // CRCSCalcVN::CalcLambdas (2515 for 2205 kN at d = 400 mm). Ids in kips and 157, 169 and 185 take ksi
    // here; give 151 N/mm2. dAlphas for inner, edge and corner columns: 1, 1.33 and 2 by 124, 131 to 134, 198
    // and 199, else 40, 30 and 20.
    bool Calc2WayVc(DGNCALC_CONC_VC_2WAY& rec, bool asForce) const;

    // Reinforcement ratios and areas. By ACI 318, KCI but 116, KDS, 112 and 120 the balanced ratio is already
    // the largest: that at a bar strain of 0.004, by KCI and KDS above fy 400 at twice the yield strain. ACI
    // 318-19 asks for the yield strain + 0.003, which allows 13 to 20 % less. A largest ratio of 0 means that
    // there is no rule: limit c / d by the code.
    double Get_RebarRho_Balanced(int code, double fck, double fy) const;
    double Get_RebarRho_Max(int code, double rhob, bool capped) const;
    double Get_RebarRho_Min(int code, double fck, double fy) const;
    double Get_RebarRho_Min(int code, double fck, double fy, double x) const;
    double GetMBarRho(const DGNRCS_MBAR_RHO& selection, int code, double fck, double fy) const;
    double Get_TotalRebarArea(const CArray<DGNRCS_REBAR_DBL>& bars) const;
    double Get_TotalRebarArea(const CArray<DGNRCS_REBAR>& bars) const;
    double Get_TotalRebarArea(const CArray<DGNRCS_REBAR>& a, const CArray<DGNRCS_REBAR>& b, double k) const;
    double Get_TotalRebarNo(const CArray<DGNRCS_REBAR_DBL>& bars) const;
    int64_t Get_TotalRebarNo(const CArray<DGNRCS_REBAR>& bars) const;
    double GetSpliceRatio(int kind) const;

    // Deflection. The reference receives the moment of inertia before its limit, the result is the limited
    // one. Service moments Ma and M may be negative; the cracking moment then counts by its size. Beside a
    // positive one a negative cracking moment says that axial tension alone has cracked the section.
    // By ACI 318-19 for 188, 189, 196 and 197, by Branson's formula for all others: for EN 1992 up to twice
    // too stiff. CalcIe_IS takes x / d as k, bw / b as bwRatio.
    double CalcIe(int code, double Mcr, double Ma, double Ig, double Icr, double& Ie, bool* uncracked) const;
    double CalcIe_IS(double k, double Mr, double M, double Igr, double Ir, double& Ieff,
                     double bwRatio) const;
    // 5/48 K M L^2 / (E I), as the middle of a simple span under a uniform load with K = 1.
    double CalcDelta(double K, double M, double L, double E, double I) const;

    // Bar spacing. kind and spliceKind are a LapSplice.
    double Get_ClearRebarGap_Column(int code, double db) const;
    double GetClearRebarSpaceForColumn(int code, double db, int kind, bool addBar) const;
    int GetMaxBarNoPerLayer(int code, double width, double gap, double db, int spliceKind) const;
    // `upper` takes the bars whose dY is at most the mean, for dY measured downward.
    double Serach_RebarArrSpace(const int& code, const bool& upper, const CArray<DGN_RBAR_CRC>& bars) const;
    void CheckCodeForSpaceByMatl(unsigned code, const double& fy, bool& applies, bool& highStrength) const;
    bool CheckSpaceByMatl(const DGN_BARSPACE_MATL_INP& inp, DGN_BARSPACE_MATL_RES& res) const;
    bool CalcSpaceByCrack(int code, double cc, double fy, int exposure, DGNRCS_CRACK_RES& res) const;

protected:
    bool IsPositiveM(double m) const { return m >= 0; }
    bool IsRCCodeAASHTO(int code) const;
    bool IsRCCodeAASHTOSince07(int code) const;
    bool IsRCCodeAASHTOSince12(int code) const;

    bool ConvertPMCurve(DGNRCS_PMCURVE& curve, const DGN_MESH_PMCV_FORC& forc,
                        const DGN_MESH_PMCV_DSGN& dsgn) const;
    void GetPMCvUnitFact(int code, DGN_MESH_PMCV_UNIT& unit) const;
    double GetPMCvZeroM(int code) const;
    void ModifyPMCvForc(DGN_MESH_PMCV_FORC& forc, int code) const;

    // Stress of the block in concrete of the strength fc, nominal or design.
    double BlockStress(double fc) const;

    double Get_Betab_4SNiP(double Rb) const;
    double Get_Epsilon_b_4SNiP(double rho) const;
    double Get_n_4CrackSNiP(double Rb) const;
    double Get_Rb_Fact() const { return m_dRbFact; }
    double Get_Rs_Fact() const { return m_dRsFact; }
    double Get_Rb_OCF() const { return m_dRbOCF; }
    double Get_Rb_sh_Fact() const { return 1.0; }
    double Get_Rbt_Fact() const { return 1.0; }
    // Arrays of 17 values.
    bool Get_PhimInterpolation(bool flag, double ratio, double* values) const;
    bool Get_BucklingCoefficientPhimData4SNiP(bool flag, int row, double* values) const;
    bool Get_BucklingCoefficientPhilData4SNiP(double* values) const;
    bool Get_Slenderness4Phim_SNiP(int kind, double* values) const;

    // theta in degrees and beta.
    std::pair<double, double> Get_ThetaBetaTable(const double& epsx, const double& x,
                                                 const bool& withoutStirrups) const;

    double CalcAreaByDia(const double& d) const;
    double CalcAreaByRad(const double& r) const;

    int m_nProductType = 0;
    int m_nNatlAnnex = 0;
    int m_nDgnClass = 0;  // also the seismic zone, 1 to 4
    int m_nLcomServType = 0;
    int m_nCodeLengthUnit = LengthIndex::Mm;
    int m_nCodeForceUnit = ForceIndex::Kgf;
    int m_nFrameType = 0;
    int m_nBridgeType = 0;
    int m_nDgnLcomType = 0;  // picks a set of m_dUserFactor
    int m_nSeismicTypeLcom = 0;
    int m_nHoopType = HoopType::Ties;
    bool m_bRCDgn = false;
    bool m_bSpecialEQ = false;
    bool m_bReduceRebar = true;
    bool m_bCalcShear = true;
    bool m_bExistSERV = false;
    bool m_bMinRebarBeam = true;
    bool m_bPlatePMData = false;
    int m_nTypeStressStrain = RcStressStrain::Block;
    bool m_bUserNLecu = false;
    bool m_bLongTerm = false;
    double m_dAlphacc = 1.0;
    bool m_bEcuUser = false;
    double m_dRbFact = 1.0;  // SNiP factors on Rb and Rs
    double m_dRsFact = 1.0;
    double m_dRbOCF = 1.0;
    DGNGEN_DGN_SRFACT m_UserSRFact;
    // Design curve of IS 456 for bars: strains, and stresses as ratios of fy.
    CArray<double> m_arStrainIS;
    CArray<double> m_arStressRatioIS;

public:
    // Written by the host before a calculation.
    int m_nSectType = 0;        // a ShapeIndex
    double m_dSectDim[8] = {};  // by ShapeDim
    double m_dSectArea = 0;     // gross
    double m_dSectCenX = 0;
    double m_dSectCenY = 0;
    double m_dFc = 0;
    double m_dEc = 0;
    double m_dFy = 0;   // main bars
    double m_dFys = 0;  // ties and stirrups
    double m_dEs = 0;
    double m_dTndFp = 0;  // tendons: strength and modulus
    double m_dTndEp = 0;
    double m_dEcuUser = 0;
    // Strength-reduction, partial or resistance factors; keldra_rc_places.h has the places by code family.
    double m_dUserFactor[FactorSet::Count][PhiPlace::Count] = {
        {1, 1, 1, 1, 1, 1, 1}, {1, 1, 1, 1, 1, 1, 1}, {1, 1, 1, 1, 1, 1, 1}};
    bool m_bPrimaryFactors = true;  // EN codes: persistent situation
    bool m_bAlphaccByCode = false;  // EN 1992: 1, 179 and 193: 0.67, whatever SetAlphacc gave
    bool m_bLightweight = false;
    double m_dLambda = 1.0;
    ZVK_CALC_FIMP_SET m_FimpSet;
};
