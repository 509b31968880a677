// Limit-state checks of prestressed-concrete beam sections, plain or composite with a slab.
#pragma once

#include "keldra/keldra_psc_base.h"
#include "keldra/keldra_psc_lsd_factor.h"

struct stCrackSectOut;

// The host derives one checker and one factor class per design code: see examples/prestressed_beam.cpp.
// Frame and signs: keldra_psc_records.h. Units are any consistent ones, but N and mm for the parabolic laws,
// the limits of flexural steel, fatigue and the bond ratio.
//
// Flexure:
//   1. Fill a PSC_DATA_POSI: Code.FlexMethod, bAxis, nCompFace, aMatl, the design strengths aDgnMatl, Sect
//      with its outlines, flange edges and dBw, Sect2, bars and tendons; for a composite section also the
//      slab's. Concrete or bars whose design strength is 0 carry nothing.
//   2. Set Mu and MatlKind of a PSC_FRCR_D; for the code formula also b, bw and hf.
//   3. Check_MomentResistance or Check_MomentResistance_Composite. False, with PhiMn 0 and Ratio 99.99: no
//      factor object, input that is no number, or a bar or bonded tendon that lies outside the section by
//      more than a quarter of its depth (by any distance where Sect.Sect has no centroid).
//   4. The check passes when FlexResult is not NotConverged and Ratio is at most 1. The sign of Mu is not
//      read: nCompFace must agree with it. Without convergence the record holds the last step; where the
//      concrete cannot balance the steel at any depth, its PhiMn is no strength and any moment fails.
// The code formula, the default of Code.FlexMethod, knows only plain sections without tendons; on others any
// moment has the Ratio 99.99. Set S_PSCD_D::StrainCompatibility for those, and where the tension bars do not
// yield: the formula has them at their strength. It takes the strengths of aMatl when aDgnMatl is left empty.
// By strain compatibility each bar has the stress of its own depth. In a composite section its nType chooses
// the bar strength of the girder or of the slab; without it the slab's holds above the neutral axis, the
// girder's below. Strands have their full strength up to their ends: override Calc_fps4TransmissiomZone for
// sections within the transfer length.
//
// Rules of its own: for the ids 3011 and 3035 (British) and 3027 (Indian railways) the tendon strain at
// failure, for 3011, 3028, 3030 and 3035 the partial factor of the parabola, all by Code.CodeId; for a
// checker of 3011 or 3035 no bound on the tendon stress. Fatigue and the helpers for cracks, shear and
// torsion follow EN 1992-1-1 for every id. The crack, shear, torsion and stress checks are the host's.
//
// Limits: docs/limits.md, "Prestressed sections".
class KELDRA_API CKeldra_PSC_LSD : public CKeldra_PSCBase
{
public:
    // Kinds of Get_xi.
    enum Tensioning : int
    {
        PreTensioned,
        PostTensioned
    };
    enum TendonSurface : int
    {
        Smooth,
        Strand,
        IndentedWire,
        RibbedBar
    };

    CKeldra_PSC_LSD(int code, CKeldra_PSC_LSD_Factor* factor);
    CKeldra_PSC_LSD(const CKeldra_PSC_LSD&) = default;
    CKeldra_PSC_LSD& operator=(const CKeldra_PSC_LSD&) = default;
    ~CKeldra_PSC_LSD() override;

    // --- What the host supplies or may replace -----------------------------------------------------
    // bw, hf, edges: dBw, dTf and dEdge of the section; factors: those of Get_PartialFactors.
    virtual bool Check_ShearResistance_Composite_Code(
        double coeff1, double coeff2, const double* factors, double shearValue, double bw, const double* hf,
        const double (*edges)[2], double slabB, double slabT, double haunch, int shearKind, bool cppc,
        const PSC_DATA_POSI& posi, const DGN_SPSC_SECT& sect, const DGN_SPSC_SECT& sect2,
        const PSC_HOST_BLOCK& block1, const PSC_HOST_BLOCK& block2, const PscOutlines& outlines,
        const PscHoles& holes, const Bars& bars, const Tendons& tendons, const PSC_HOST_BLOCK& block3,
        const PSC_HOST_BLOCK& block4, PSC_CUMS_BASE& res) = 0;
    // Here these seven check nothing and give true.
    virtual bool Check_AllowableStress_Conc_BeforeLosses_Comp(const PSC_DATA_POSI& posi, PSC_FYSG_BASE& res);
    virtual bool Check_AllowableStress_Conc_BeforeLosses_Tens(const PSC_DATA_POSI& posi, PSC_FYSG_BASE& res);
    virtual bool Check_AllowableStress_Conc_AfterLosses_Comp(const PSC_DATA_POSI& posi, PSC_FYCM_BASE& res);
    virtual bool Check_AllowableStress_Conc_AfterLosses_Tens(const PSC_DATA_POSI& posi, PSC_FYCM_BASE& res);
    virtual bool Check_AllowablePrincipalStress_Conc_BeforeLosses(const PSC_DATA_POSI& posi,
                                                                  PSC_FPSG_BASE& res);
    virtual bool Check_AllowablePrincipalStress_Conc_AfterLosses(const PSC_DATA_POSI& posi,
                                                                 PSC_FPMS_BASE& res);
    virtual bool Check_AllowableStress_Tendon(const PSC_DATA_POSI& posi, PSC_FYPC_D& res);
    virtual bool Check_ShearResistance_Code(const PSC_DATA_POSI& posi, PSC_CUMS_BASE& res) = 0;
    virtual bool Check_TorsionalResistance_Code(const PSC_DATA_POSI& posi, PSC_CRMT_BASE& res) = 0;
    virtual void Reserved_32() = 0;  // never called
    virtual bool Check_Crack_Composite_Code(int crackKind, int faceCode, bool top, double coeff1,
                                            double coeff2, double bw, const double* hf,
                                            const double (*edges)[2], const PSC_DATA_POSI& posi,
                                            const PSC_SECT_POSI& section, const DGN_SPSC_SECT& sect,
                                            const DGN_SPSC_SECT& sect2, const PSC_HOST_BLOCK& block1,
                                            const PSC_HOST_BLOCK& block2, const PscOutlines& outlines,
                                            const PscHoles& holes, const Bars& bars,
                                            const PSC_TNDN_BLOCK& tendons, PSC_BDCW_BASE& res) = 0;
    virtual bool Check_Crack_Code(int crackKind, int faceCode, bool top, double bw, const double* hf,
                                  const double (*edges)[2], const PSC_DATA_POSI& posi,
                                  const PSC_SECT_POSI& section, const DGN_SPSC_SECT& sect,
                                  const DGN_SPSC_SECT& sect2, const PscOutlines& outlines,
                                  const PscHoles& holes, const Bars& bars, const PSC_TNDN_BLOCK& tendons,
                                  PSC_BDCW_BASE& res) = 0;
    // Called with the filled record at the end of a flexural strength. The result is not read.
    virtual bool Set_FlexureStrengthResult(PSC_FRCR_D& res) = 0;
    // The Selection of the design tool for Code.TendonGroup: which tendons carry force at failure.
    virtual int Get_TendonSelectKind(int tendonGroup) = 0;
    // A PscCompBlock.
    virtual int Get_CompBlockType(const PSC_DATA_POSI& posi) = 0;
    // Three factors. Fatigue takes the first for the concrete: gamma C, 1.5 and not the 1 of the example.
    // Flexure takes it for the tendons, for 3011 and 3035 alone. The result is not read.
    virtual bool Get_PartialFactors(const S_PSCD_D& code, int matlKind, double out[3]) = 0;
    // The Transform of the design tool for Code.TendonGroup. AlignTendons: all act at their common centroid.
    virtual int Get_TransformType(int tendonGroup) = 0;

protected:
    // One tendon at failure. y: from the neutral axis, e: from the centroid, eP: the same of the prestress P;
    // all towards the tension side.
    virtual bool Get_TendonStressData(const S_PSCD_D& code, int matlKind, DGN_TNDN_CRC& tendon, double Ec,
                                      double fc, double h, double A, double I, double P, double eP,
                                      double epsCu, double c, double rhoP, double y, double e,
                                      PSC_FRCR_TNCD& out);
    // Share of the longitudinal force that crosses the interface: b / (a + b) when split and kind is not 0,
    // else 1.
    virtual double Calc_InterfaceShear_Beta(bool split, int kind, double a, double b, double);

public:
    // The first argument.
    virtual double Get_Asmin_flexure(double byCode, double byCrackingMoment);
    using CKeldra_PSCBase::Get_MaterialProperties;
    using CKeldra_PSCBase::Get_MaterialProperties_sl;
    // aDgnMatl and aDgnMatlSlab.
    virtual void Get_MaterialProperties(const PSC_DATA_POSI& posi, double& conc1, double& conc2,
                                        double& conc3, double& bar1, double& bar2, double& bar3,
                                        double& value7, double& value8, double& value9);
    virtual void Get_MaterialProperties_sl(const PSC_DATA_POSI& posi, double& conc1, double& conc2,
                                           double& conc3, double& bar1, double& bar2, double& bar3,
                                           double& value7, double& value8, double& value9);

protected:
    // fctm I / yt of the gross section about the horizontal axis, without the prestress.
    virtual bool Calc_Mcr(bool topComp, const PSC_DATA_POSI& posi, PSC_FRCR_D& res);

public:
    // Design strengths: the first for PscMatlKind::FirstValue, else the second.
    virtual double Get_DgnConcMaterial(int matlKind, double first, double second, double third);
    virtual double Get_DgnRbarMaterial(int matlKind, double first, double second, double third);
    virtual double Get_DgnTndnMaterial(int matlKind, double first, double second, double third);

    // --- Checks of a position ----------------------------------------------------------------------
    bool Check_MomentResistance(const PSC_DATA_POSI& posi, PSC_FRCR_D& res);
    bool Check_MomentResistance_Composite(const PSC_DATA_POSI& posi, PSC_FRCR_D& res);
    // True whatever the verdict, which is in the record; false only where the factor object is missed.
    bool Check_Crack(const PSC_DATA_POSI& posi, PSC_BDCW_BASE& res);
    bool Check_FatigueCheck(const PSC_DATA_POSI& posi, PSC_FATG_BASE& res);
    bool Check_PSC_Fatigue(bool top, double s, const double* factors, const PSC_DATA_POSI& posi,
                           PSC_FATG_BASE& res);
    bool Check_ShearResistance(const PSC_DATA_POSI& posi, PSC_CUMS_BASE& res);
    bool Check_ShearResistance_Composite(const PSC_DATA_POSI& posi, PSC_CUMS_BASE& res);
    // What the host's check answers.
    bool Check_TorsionalResistance(const PSC_DATA_POSI& posi, PSC_CRMT_BASE& res);

    // --- Steps of the flexural strength ------------------------------------------------------------
    // block: a PscCompBlock; selector: Code.TendonGroup; axis: bAxis; method: strain compatibility; withComp:
    // count the compression bars. The two entries take bars and tendons from the centroid of s1, the three
    // searches from that of s2; these return a PSC_FRCR_D::Result.
    bool Calc_FlexureStrength(int block, int selector, bool axis, bool notZero, bool method, bool withComp,
                              bool topComp, double extra, const double* factors, double bw, const double* hf,
                              const double (*edges)[2], const PSC_DATA_POSI& posi, const DGN_SPSC_SECT& s1,
                              const DGN_SPSC_SECT& s2, const PscOutlines& outlines, const PscHoles& holes,
                              const Bars& bars, const Tendons& tendons, PSC_FRCR_D& res);
    bool Calc_FlexureStrength_Composite(int block, int selector, bool axis, bool notZero, bool method,
                                        bool withComp, bool topComp, double extra, const double* factors,
                                        double bw, const double* hf, const double (*edges)[2],
                                        const PscHoles& holes, const PscOutlines& outlines, const Bars& bars,
                                        const Tendons& tendons, const PSC_DATA_POSI& posi, PSC_FRCR_D& res);
    int Calc_FlexureStrength_Code(int selector, bool axis, bool topComp, bool withComp, double extra,
                                  double bw, const double* hf, const double (*edges)[2],
                                  const PSC_DATA_POSI& posi, const DGN_SPSC_SECT& s1, const DGN_SPSC_SECT& s2,
                                  const PscOutlines& outlines, const PscHoles& holes, const Bars& bars,
                                  const Tendons& tendons, PSC_FRCR_D& res);
    int Calc_FlexureStrength_Compatibility(int block, int selector, bool axis, bool topComp, bool withComp,
                                           double extra, const double* factors, double bw, const double* hf,
                                           const double (*edges)[2], const PSC_DATA_POSI& posi,
                                           const DGN_SPSC_SECT& s1, const DGN_SPSC_SECT& s2,
                                           const PscOutlines& outlines, const PscHoles& holes,
                                           const Bars& bars, const Tendons& tendons, PSC_FRCR_D& res);
    int Calc_FlexureStrength_Compatibility_Composite(int block, int selector, bool axis, bool topComp,
                                                     bool withComp, double extra, const double* factors,
                                                     double bw, const double* hf, const double (*edges)[2],
                                                     double slabB, double slabT, double haunch,
                                                     const PSC_DATA_POSI& posi, const DGN_SPSC_SECT& s1,
                                                     const DGN_SPSC_SECT& s2, const PscOutlines& outlines,
                                                     const PscHoles& holes, const Bars& bars,
                                                     const Tendons& tendons, PSC_FRCR_D& res);
    // Mn of a rectangle or T from Alpha, a, b, bw, hf and ds of the record; 0 with tendons or without bars.
    bool Calc_FlexuralStrengthData_Code(const PSC_MATL_ELEM& matl, const PSC_TNDN_CALD& summary,
                                        PSC_FRCR_D& res);

    // Tendons, PrestressSum, Tp and Mp for tendons placed from the neutral axis; yg: depth of the centroid.
    bool Get_StressOfTendon_Compatibility(bool axis, bool topComp, const PSC_DATA_POSI& posi, double h,
                                          double c, double yg, double A, double I, double P, double eP,
                                          double rhoP, double epsCu, Tendons& tendons, PSC_FRCR_D& res);
    // fps, PrestressAll and TpCode.
    bool Get_StressOfTendon_Code(bool axis, const PSC_TNDN_CALD& summary, const PSC_FRCR_FPS_D& fpsData,
                                 const Tendons& tendons, PSC_FRCR_D& res);
    // Compressed area, force and its moment about the neutral axis, in 50 strips. fromOtherFace: c is
    // measured down from h. side, horizontal, extent: the cut of CalcSection_QA.
    void Get_CompForce4StrainParabolic(const PSC_DATA_POSI& posi, const PscOutlines& outlines,
                                       const PscHoles& holes, bool fromOtherFace, bool side, bool horizontal,
                                       double extent, double h, double c, double fck, double fcd, double& A,
                                       double& C, double& M);
    void Get_CompForce4StrainParabolicIRS(const PscOutlines& outlines, const PscHoles& holes,
                                          bool fromOtherFace, bool side, bool horizontal, double gamma,
                                          double extent, double h, double c, double fck, double fcd,
                                          double& A, double& C, double& M);
    bool Get_SectTndnRbarCalcInfo(const DGN_SPSC_SECT& sect, const Bars& bars, const Tendons& tendons,
                                  PSC_STRD_INFO& info) const;
    // Apf: the tendon area that balances the overhanging flanges.
    bool Get_Apw_CalcData(bool, double alpha, double fc, double, double fps, double, double, double b,
                          double bw, double hf, double& Apf, double&) const;
    // Strain of the deepest tendon against fpy / (gamma Ep) + 0.005; the verdict goes to StrainCheck when
    // PhiMn lies between Mu and 1.15 Mu.
    bool Get_BSTndnStrain(bool axis, const double& gamma, const DGN_SPSC_SECT& sect, const Tendons& tendons,
                          PSC_FRCR_D& res) const;
    // Mean distance of the tendons from the centroid and the strain they must reach, per mille; no verdict.
    bool Get_IRSTndnStrain(bool axis, const DGN_SPSC_SECT& sect, const Tendons& tendons, double& mean,
                           double& epsReq, PSC_FRCR_D& res) const;

    // 0 without tendons, 1 with both flags, else 2.
    int Get_TendonType(bool hasTendons, bool second) const;
    // 1.1 - 0.5 x / (a - b), at most 1.
    double GetWorkCoeffTndn(double a, double b, double x) const;
    // The tension that the spare moment leaves for shear and torsion, and that which shear adds (6.18).
    double Calc_TensileForce4MrMu(double Mr, double Mu, double z) const;
    double Calc_DeltaT(double cotTheta, double cotAlpha, double V) const;

    // --- Neutral axis of an elastic, cracked section -----------------------------------------------
    // Depth from the compressed face, under a compression |N| and a moment |Mo| about the centroid of
    // sectRef; without a moment, that of pure bending. The prestress counts only as part of N and Mo. False
    // for values that are no numbers. points and section are not read.
    bool Get_NeutralAxis4AllowableDesign(bool top, const double (*points)[2], double N, double Mo,
                                         const PSC_DATA_POSI& posi, const PSC_SECT_POSI& section,
                                         const DGN_SPSC_SECT& sect, const DGN_SPSC_SECT& sectRef,
                                         const PscOutlines& outlines, const PscHoles& holes, const Bars& bars,
                                         const Tendons& tendons, double& c);
    // The same on a mesh, which is kept by the position's keys until bClearMesh. N is positive in tension;
    // tendons give ducts only. sect.dXc counts from the GIRDER'S corner, also under a wider slab: else its
    // bars lie beside the section (191 for 112 mm). meshSize 0: chosen; Ec 0: the girder's. False, with c
    // untouched, without moment, mesh or equilibrium.
    bool Get_NeutralAxis4CrackSection(double N, double Mo, const PSC_DATA_POSI& posi,
                                      const DGN_SPSC_SECT& sect, const PscOutlines& outlines,
                                      const PscHoles& holes, const Bars& bars, const Tendons& tendons,
                                      double meshSize, double& c, double Ec);
    // Force of the concrete with the strain 1 at its compressed face, and its moment about the depth yRef
    // below the TOP face.
    void Get_CompForce4CrackCheck(PSC_DATA_POSI::enType kind, const PSC_DATA_POSI& posi,
                                  const PscOutlines& outlines, const PscHoles& holes, bool top, bool side,
                                  bool horizontal, double extent, double h, double c, double yRef, double E,
                                  double& F, double& M) const;

    // --- Helpers of crack checks -------------------------------------------------------------------
    // -N / A + M y / I at the top and bottom; y is the centroid's height, with flip its depth. A POSITIVE M
    // COMPRESSES THE BOTTOM, unlike everywhere else: turn the sign of a sagging moment. False, with
    // both untouched, when A or I is 0.
    bool Get_Stress_TopBottom_4Crack(bool flip, double N, double M, double h, double y, double A, double I,
                                     double& top, double& bottom) const;
    bool Get_Stress_TopBottom_4Crack_Composite(bool flip, double N, double M, double h, double y, double A,
                                               double I, double& top, double& bottom) const;
    // Prestress and its moment by the y coordinates plus the offset, whatever the axis.
    void Get_Pe_Me_Comp(bool axis, const Tendons& tendons, double offset, double& P, double& M) const;
    // Depth of the effective tension area: the least of the three that it also hands out.
    double Get_hc_ef_4Crack(double h, double d, double x, double& byCover, double& byAxis,
                            double& byDepth) const;
    // Diameters, 0 without steel: the equivalent one (7.12), the largest, that of the highest or lowest bar,
    // and that of the largest tendon, as a single strand for CKeldra_PSC_LSD_Factor::SevenWire, else as a
    // bundle.
    double Get_phi_Diameter(const Bars& bars) const;
    double Get_phi_s_LargestBarDiameter(const Bars& bars) const;
    double Get_Dia_s_NearestTensileSection(bool upper, double, const Bars& bars) const;
    double Get_phi_p_DiameterOfPrestressingSteel(int kind, const Tendons& tendons) const;
    // Largest spacing in the layer farthest from the centroid, gaps of L / 3 and more left out; list the bars
    // of the cracked face alone, from one side to the other. 0 with fewer than two.
    double Get_BarSpace_4Crack(double L, const Bars& bars) const;
    // Bond of tendons over that of ribbed bars (Table 6.2), 0 for other kinds; the same adjusted (7.5).
    double Get_xi(int tensioning, int surface, double fck) const;
    double Get_xi_1_4Crack(double xi, double phiS, double phiP) const;

    // --- Torsion and links (6.2.3, 6.3.2); 0 for a divisor of 0, also as required steel ------------
    double Get_Asl_Req_4Torsion(double T, double Ak, double uk, double fyd, double cotTheta) const;
    double Get_Asl_sl_4Torsion(double T, double Ak, double fyd, double cotTheta) const;
    double Get_Ast_Req_4Torsion(double T, double Ak, double s, double fyd, double cotTheta) const;
    double Get_Ast_st_4Torsion(double T, double Ak, double fyd, double cotTheta) const;
    double Get_Asv_sv_4Torsion(double V, double z, double fywd, double cotTheta, double cotAlpha,
                               double sinAlpha) const;
    double Get_VRd_s_4Torsion(double Asw, double s, double z, double fywd, double cotTheta, double cotAlpha,
                              double sinAlpha) const;
    // Steel of the area A on the length L, with the cotangent or tangent t of the struts.
    double Get_TRd_s_4Torsion(double A, double L, double Ak, double fyd, double t) const;
    double Get_T_Rd_c_4Torsion(double fctd, double Ak, double tef) const;
    // theta in radians.
    double Get_T_Rd_max_4Torsion(double nu, double alphaCw, double fcd, double Ak, double tef,
                                 double theta) const;

protected:
    // Partial factor of the concrete by the British codes; 1 for the others.
    double Get_Gamma_mc_BS(const S_PSCD_D& code) const;

    CKeldra_PSC_LSD_Factor* m_pLsdFactor;

private:
    class StrainSearch;
};

KELDRA_API void ResetCrackSectAnalResult(stCrackSectOut* result);
