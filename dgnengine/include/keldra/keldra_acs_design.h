// Allowable stresses of steel members and plates by the Korean allowable-stress codes.
// Limits: docs/limits.md, "Allowable steel stresses".
#pragma once

#include "keldra/keldra_acs_records.h"
#include "keldra/keldra_export.h"
#include "keldra/keldra_section_records.h"

// Calls: Set_DgnCode; Get_MaterialType for the material index `matl` of a grade; then any operation. The
// object keeps no results.
//
// Units: N and mm; nothing is converted. Compression is negative; allowable stresses are magnitudes.
//
// Design codes: axial and shear stresses have tables for the ids 57, 58, 60 and 61 (the HSB grades for every
// id). Bending, pipes and local buckling tell 60 from all others.
//
// Grades: the tables know the classes S400, S490, S520 and S570 (the grades up to STK500 but SS490, SS540
// and SSC400, and STKT590) and HSB500, HSB600, HSB800. FOR ANY OTHER GRADE, AND FOR AN ID WITHOUT A TABLE,
// THE BAND ARGUMENTS ARE INPUT: the result is the value that the caller passed for the band of t, with true.
// So pass zeros unless you have values of your own, and take an allowable stress of 0 as "none".
//
// Bands: band1 for t up to 40, band2 up to 75, band3 up to 100 mm; `result` is that of the plate's own
// thickness t, times `factor` when `increase` is set. False, with result 0, above 100 mm, beyond the
// slenderness that a table covers and for values that are no numbers. HSB800 ends at 80 mm and has band1
// only. Arguments without a name are neither read nor written.
class KELDRA_API CKeldra_ACSDesign
{
public:
    CKeldra_ACSDesign() = default;
    CKeldra_ACSDesign(const CKeldra_ACSDesign&) = default;
    CKeldra_ACSDesign& operator=(const CKeldra_ACSDesign&) = default;
    virtual ~CKeldra_ACSDesign();

    void Set_DgnCode(int code) { m_nDgnCode = code; }
    int GetDgnCode() const { return m_nDgnCode; }
    // Kept for the host; no operation reads them. The options are borrowed.
    void SetMaterialType(unsigned matl) { m_nMaterialType = matl; }
    unsigned GetMaterialType() const { return m_nMaterialType; }
    void SetCalcOption(STL_ASD_CALC_OPT* option) { m_pCalcOption = option; }
    STL_ASD_CALC_OPT* GetCalcOption() const { return m_pCalcOption; }

    // --- Allowable stresses and plate limits that a derived class may replace ----------------------

    virtual bool Get_AlwAxialTensionStress(unsigned matl, double t, double&, double& band1, double& band2,
                                           double& band3, double&, double& result, bool increase,
                                           double factor);
    // slenderness = l / r. False with nothing written for t <= 0 or a negative slenderness.
    virtual bool Get_AlwAxialCompressionStressNotLocalBuckling(unsigned matl, double t, double slenderness,
                                                               double&, double& band1, double& band2,
                                                               double& band3, double&, double& result,
                                                               bool increase, double factor);
    // Fully braced flange: the allowable tension, never increased.
    virtual bool Get_AlwFlexuralCompressionStressTypeA(unsigned matl, double t, double& result, bool, double);
    // lOverB: unbraced length over width of the compression flange. AwOverAc: web area over that flange's
    // area. K, above 0, counts for AwOverAc > 2: the code's is sqrt(3 + AwOverAc / 2).
    virtual bool Get_AlwFlexuralCompressionStress(unsigned matl, double t, double lOverB, double AwOverAc,
                                                  double K, double& band1, double& band2, double& band3,
                                                  double& result, bool increase, double factor);
    virtual bool Get_AlwShearStress(unsigned matl, double t, double&, double& band1, double& band2,
                                    double& band3, double&, double& result, bool increase, double factor);
    // Least thickness of a plate of width b between two supports; f is the stress-gradient factor of
    // Get_phi_i, 1 for uniform compression.
    virtual bool Get_MinThicknessOfBothFixed(unsigned matl, double t, double b, double f, double& band1,
                                             double& band2, double& band3, double& result);
    // Up to b / (t f) = 80. Without a positive b, f or t: false, the outputs hold the allowable tension.
    virtual bool Get_LocalBucklingAlwStressOfBoth(unsigned matl, double b, double f, double t, double&,
                                                  double& band1, double& band2, double& band3, double&,
                                                  double& result, bool increase, double factor);
    // Outstanding plate, up to b / t = 16. Without a positive b or t: false, nothing written.
    virtual bool Get_LocalBucklingAlwStressOfFree(unsigned matl, double t, double b, double& band1,
                                                  double& band2, double& band3, double& result, bool increase,
                                                  double factor);
    // Least thickness of a plate of whole width b that stiffeners divide into n panels. Here and below `f` is
    // that of Get_phi_i PER PANEL, with the same n: that of the whole plate is unsafe.
    virtual bool Get_MinThicknessOfPlate(unsigned matl, double t, double b, double f, double n, double& band1,
                                         double& band2, double& band3, double& result);
    // Up to b / (t f n) = 80; bad geometry as for a plate between two supports.
    virtual bool Get_LocalBucklingAlwStressOfStiffenedPlate(unsigned matl, double t, double b, double f,
                                                            double n, double&, double& band1, double& band2,
                                                            double& band3, double&, double& result,
                                                            bool increase, double factor);
    // The elastic branches of the three plate tables; 0 for b = 0.
    virtual double Get_AlwStressForLocalBucklingBoth(double t, double f, double b, double n);
    virtual double Get_AlwStressForLocalBucklingFree(double t, double b);
    // Thickness from which a stiffened plate loses nothing by buckling. 0 means no value: so it is for the
    // classes above S490 under ids other than 57 and 60.
    virtual double Get_MinThicknessOfStiffenedPlate(unsigned matl, double b, double f, double n);
    // Up to R / (c t) = 200; STKT590 up to 40 mm. A grade in no class gives 0 with true; for a yield-strength
    // category `result` is input. Without a positive c or t: false, nothing written.
    virtual bool Get_LocalBucklingAlwStressOfPipe(unsigned matl, double t, double R, double c, double& result,
                                                  bool increase, double factor);
    // byRatio: by d / t, up to 200; else the constant of the class. STKT590: always by ratio, up to 40 mm. A
    // grade in no class gives 0 with true. Without a positive d or t: false, nothing written.
    virtual bool Get_AlwShearStressOfPipe(unsigned matl, bool byRatio, double t, double d, double& result,
                                          bool increase, double factor);
    // Largest b / t of an outstand and of a whole plate of n panels; 0 for a grade without a value.
    virtual double Get_MaxBreadthThickRatioOfFreeEdge(unsigned matl);
    virtual double Get_MaxBreadthThickRatioOfBothFixed(unsigned matl, int n, CString* = nullptr);
    // Allowable compression of a plate of n panels whose b / t, `ratio`, exceeds its `limit`. It starts
    // from the member's allowable stress fm or the plate's fp, by the member type; with `relieve` that is
    // lowered to `reduced` and capped at fp (ByMember2 with `capAtMember`: at fm). 0 for other member types.
    virtual double CalcAllowCompressionStress4RelieveMaxBTR(DGN_MEMBER_TYPE member, enPartOfSection part,
                                                            bool relieve, bool capAtMember, int n,
                                                            double limit, double ratio, double fm, double fp,
                                                            double& reduced, double = 0.0);

    // --- Further allowable values and limits -------------------------------------------------------

    // Long-column stresses of the ids 58 and 61.
    double Get_AlwAxialCompressionStressNotLocalBuckling_Param1(double slenderness) const;
    double Get_AlwAxialCompressionStressNotLocalBuckling_Param2(double slenderness) const;
    // Shear buckling of a thin pipe by its d / t.
    double Get_AlwStressForPipeShear(double ratio) const;
    // Force of one high-strength bolt of Get_MaterialBoltType; 0 for an unknown one. Always true.
    bool Get_AlwForce4Bolt(unsigned bolt, double& force) const;

    // Largest b / t under axial force and bending; psi, -1 to 1, is the ratio of the edge stresses, F the
    // reference stress. Ids 58 and 61, else 0.
    double Get_MaxBreadthThickRatioBothFixed4AxisAndFlexure(int n, double psi, double F) const;
    // The coefficient by which a limit of b / t may be raised for a stress below the allowable one. With
    // `byLimit` it is not capped and `limit` is the largest b / t, else `limit` is 0. Always true.
    bool Get_MaxBreadthThickRatioReducedCoeffAndLimit4AxisAndFlexure(int n, bool byLimit, double stress,
                                                                     double allowable, double& coefficient,
                                                                     double& limit) const;
    // The same against fm or fp, by the member type; `coefficient` is the one before the cap.
    bool Get_MaxBreadthThickRatioReducedCoeffAndLimit(DGN_MEMBER_TYPE member, enPartOfSection part, int n,
                                                      bool byLimit, double stress, double fm, double fp,
                                                      double& used, double& coefficient, double& limit) const;
    double Get_MinThickOfFreeEdge(double b) const;
    // Largest clear distance of the flanges for a web of thickness t. Ids 57 and 60, else 0.
    double Get_MaxFlangeSpace4WebPlate(unsigned matl, double t) const;

    // --- Grades ------------------------------------------------------------------------------------

    // The index of a grade ("SM355") under a material standard: "KS(S)", "KS08(S)", "KS09(S)", "KS16(S)",
    // "KS18(S)", "KS22(S)", "KS-Civil(S)", "KS08-Civil(S)", "KS10-Civil(S)", "KSCE-LSD15(S)", "KEPIC-SNG(S)".
    // Names are compared exactly. Always true: an unknown grade or an empty standard gives
    // MaterialIndex::NotListed, an unknown standard leaves `matl` as it was.
    bool Get_MaterialType(const CString& standard, const CString& grade, unsigned& matl) const;
    bool Get_MaterialType4KS(const CString& grade, unsigned& matl) const;
    bool Get_MaterialType4KS_Civil(const CString& grade, unsigned& matl) const;
    bool Get_MaterialType4KS08(const CString& grade, unsigned& matl) const;
    bool Get_MaterialType4KS09(const CString& grade, unsigned& matl) const;
    bool Get_MaterialType4KS16(const CString& grade, unsigned& matl) const;
    bool Get_MaterialType4KS18(const CString& grade, unsigned& matl) const;
    bool Get_MaterialType4KS22(const CString& grade, unsigned& matl) const;
    bool Get_MaterialType4KS_LRFD11(const CString& grade, unsigned& matl) const;
    bool Get_MaterialType4KEPIC_SNG(const CString& grade, unsigned& matl) const;
    // The index of a bolt such as "M22(F10T)", or BoltIndex::NotListed. Always true.
    bool Get_MaterialBoltType(CString name, unsigned& bolt) const;

    // Yield strength of a plate. False for a grade or thickness that the standard doesn't list (fy 0), and
    // for an empty standard or index 0 (fy untouched). TEST fy AS WELL: an unknown standard, "KEPIC-SNG(S)",
    // a grade unknown to "KS22(S)" and some thick plates of "KSCE-LSD15(S)" give 0 with true.
    bool Get_fy_YieldStrenth(CString standard, unsigned matl, double t, double& fy) const;
    // One standard each; false leaves fy untouched.
    bool Get_FyByThick_KS(unsigned matl, double t, double& fy) const;
    bool Get_FyByThick_KS_Civil(unsigned matl, double t, double& fy) const;
    bool Get_FyByThick_KS08(unsigned matl, double t, double& fy) const;
    bool Get_FyByThick_KS08_Civil(unsigned matl, double t, double& fy) const;
    bool Get_FyByThick_KS09(unsigned matl, double t, double& fy) const;
    bool Get_FyByThick_KS10_Civil(unsigned matl, double t, double& fy) const;
    bool Get_FyByThick_KS16(unsigned matl, double t, double& fy) const;
    bool Get_FyByThick_KSLSD15(unsigned matl, double t, double& fy) const;
    bool Get_FyByThick_KS18(unsigned matl, double t, double& fy) const;
    bool Get_FyByThick_KS22(unsigned matl, double t, double& fy) const;
    // The grades of "KEPIC-SNG(S)", whatever `standard` says; false only when that is empty. fy is 0 outside
    // a grade's thicknesses; fu stays untouched for stainless and unknown grades.
    bool Get_fy_YieldStrenth4SC(CString standard, unsigned matl, double t, double& fy, double& fu) const;
    // MaterialIndex::LikeS400 to LikeS570 for a newer grade, else 0. The plate limits take it as `matl`.
    int Get_fy_Range_Category_STL(const CString& standard, unsigned matl) const;

    // --- Stresses; any consistent units ------------------------------------------------------------

    // SteelForceType and CompStressType; s1 and s2 are the stresses at the two edges of a plate.
    int Get_ForceType(double N, double M1, double M2) const;
    int Get_CompStressType(int kind, double s1, double s2) const;
    bool Is_CompStress(double s1, double s2) const;
    // The larger compression, 0 without.
    double Get_CompressionStress(double s1, double s2) const;
    // f1: the stress of the larger magnitude, s2 on a tie. False for values that are no numbers.
    bool Get_Find_f1_f2(double s1, double s2, double& f1, double& f2) const;
    // Whether |x| is below the limit of the member kind, the number of a DGN_MEMBER_TYPE.
    bool Get_ConsiderMagnFactor(int kind, double x, double limit2, double limit13) const;
    double Get_BreadthThicknessRatio(double b, double t) const;
    // Stress gradient psi and its factor phi, with `perPanel` for one of n panels. Without compression only
    // f1 and f2 are written; so too, with false, for values that are no numbers.
    bool Get_phi_i(bool perPanel, double n, double s1, double s2, double& f1, double& f2, double& psi,
                   double& phi, bool = false) const;

    // A positive moment compresses the fibres at a positive distance c. 0 when A or an inertia is 0. Mind the
    // order: c1 goes with M1 and I1, but follows c2.
    double Get_StressOfPosition(double I, double M, double c) const;
    double Get_StressOfPosition(double A, double I1, double I2, double c2, double c1, double N, double M1,
                                double M2) const;
    double Get_StressOfPosition4Rail(double A, double I1, double I2, double c2, double c1, double N,
                                     double M1, double M2, double k1, double k2) const;
    // forces: by SteelForce. stress: at the section's four stress points. False only for a null pointer.
    // About the axes y and z without their product of inertia: too low for an angle that is free to move
    // sideways. Of an H with unequal flanges both count as wide as the wider one (193 for 185 N/mm²).
    bool Get_StressOf4Position(const double* forces, const DGN_SECT_STIFFNESS& section, double* stress) const;
    double Get_WarpingStressOfPosition(double Iw, double omega, double bimoment) const;
    // The greatest V Q / (I b) at the centroid and the section's corners, with Q / b from dValue15 (`alongZ`)
    // or dValue16 of the section. Between the corners of a solid section that is tapered or notched it can be
    // 15 percent higher. Across an H with unequal flanges it is the mean of both: take V b² / (8 Iz) of the
    // wider one.
    double Get_ShearStress(bool alongZ, const double* forces, const DGN_SECT_STIFFNESS& section) const;
    // b c / a, 0 for a = 0.
    double Get_RateStress(double a, double b, double c) const;
    // The stress at x on the straight line from s1 at 0 to s2 at L.
    double Get_ProportionalValue4AnyPosition(double L, double s1, double s2, double x) const;
    // Points are (x, y). A vertical line has slope 0 and vertical = 1.
    double Get_Slope(const double* p1, const double* p2, int& vertical) const;
    double Get_y_intercept(double slope, double x, double y) const;

    double Get_CalcYiledMoment(double fy, double c, double I) const;
    // Yield moments of the top and bottom fibre (MyA) and of the right and left fibre (MyB), two each. shape
    // is a ShapeIndex; `like` is the one that a general section resembles. fy has four places: H, channel,
    // box and tub have the top flange in [2] and the bottom flange in [3], box and tub their right and left
    // side in [1] and [2]; angle and tee the web in [0] and the flange in [1]; a pipe [0]. Other shapes write
    // nothing. False for a null pointer and for values that are no numbers.
    bool GetYieldMoment(int shape, int like, const double* fy, const DGN_SECT_STIFFNESS& section, double* MyA,
                        double* MyB) const;
    // My is MyA from above, `smaller` the smaller of its two values.
    bool GetYieldMomentY(int shape, const double* fy, const DGN_SECT_STIFFNESS& section, double* My,
                         double& smaller) const;
    // The ten resistance factors of a design code in the host's order; all 1 and false for an unknown id.
    bool Get_DgnStlPhiDef(int code, double* factors) const;
    // Width of a web of thickness t that acts with a stiffener: 18 t, for the ids 6009, 6010 and 6019 20 t.
    double Get_bew(double t) const;

    // --- Longitudinal stiffeners; any consistent units ---------------------------------------------
    // Either the list of one plate, in increasing position, or a PlateSide of a section's record. A record
    // that names a shape it lacks, or counts more stiffeners than it lists, gives false or 0 panels. Widths,
    // areas and inertias are false for values that are no numbers.

    int Get_LongitudinalStiffenerSizeSectDB(const T_DGN_STFN_INFO& plate) const;
    int Get_LongitudinalStiffenerSizeSectDB(int side, const ST_SECT_STIFF_D& section) const;
    // For an H shape, here and in Get_LongStfnData, both faces of the web, whatever the side.
    bool Get_LongStfnTypeSize(int shape, int side, const ST_SECT_STIFF_D& section, int& open,
                              int& ribs) const;
    // Number of panels.
    int Get_PanelSize4LongitudinalStiffeners(const T_DGN_STFN_INFO& plate) const;
    int Get_PanelSize4LongitudinalStiffeners(int side, const ST_SECT_STIFF_D& section) const;
    bool Get_LongStfnAreaSum(int side, const ST_SECT_STIFF_D& section, double& area) const;
    // Panel widths of H, box and tub. dims: H, B1, tw, tf1, B2, tf2.
    bool Get_LongStfnCTCInfo(int shape, const double* dims, int side, const T_DGN_STFN_INFO& plate,
                             double& largestInner, double& largest, double& first, double& last) const;
    // dims differ here: [0] web height, [1] web thickness, [2] and [5] web spacing at the top and the bottom.
    // False without stiffeners and for the top of a tub.
    bool Get_LongStfnCTCInfo(int shape, const double* dims, int side, const ST_SECT_STIFF_D& section,
                             double& largestInner, double& largest, double& first, double& last) const;
    // Plate of width W and thickness t. thickness, height: of the thinnest stiffener. The rest: of the one
    // with the least inertia Is about the plate's face; It, At and radius with a strip of 18 t, still about
    // the face. For buckling that radius is up to 1.6 times too high: take
    // Get_RadiusOfGyrationOfStiffenerWithWidthW.
    bool Get_LongStfnData(double W, double t, const T_DGN_STFN_INFO& plate, double& thickness, double& height,
                          double& Is, double& It, double& At, double& radius, int& kind) const;
    // Inertias about the plate's face (`aboutFace`) or middle. thickness, height, Ithinnest, index: of the
    // thinnest stiffener. Imin, kind: of the weakest. area: of the last. Isum, radius: of all, with one strip
    // of Get_bew; up to 2.2 times too high for buckling. largestPanel: between the stiffeners' centres and
    // the plate's edges.
    bool Get_LongStfnData(int shape, int side, double W, double t, const ST_SECT_STIFF_D& section,
                          double& thickness, double& height, double& Ithinnest, double& Imin, double& Isum,
                          double& area, double& radius, int& kind, int& index, double& largestPanel,
                          bool aboutFace) const;
    // The stiffener (of a rib, one half) that has the least radius of gyration together with a strip W by t;
    // ownRadiusZ is its dRadiusZ. False when `index` lies beyond the list on entry.
    bool Get_RadiusOfGyrationOfStiffenerWithWidthW(const T_DGN_STFN_INFO& plate, double W, double t,
                                                   double& area, double& inertia, double& radius,
                                                   double& ownRadiusZ, int& index) const;
    bool Get_RadiusOfGyrationOfStiffenerWithWidthW(int side, const ST_SECT_STIFF_D& section, double W,
                                                   double t, double& area, double& inertia, double& radius,
                                                   double& ownRadiusZ, int& index) const;
    // Inertia that a stiffener needs for the stiffness ratio gamma.
    double Get_StiffenerInertiaReq(double b, double t, double gamma) const;

protected:
    bool IsOutstand(const enPartOfSection& part) const { return part == enPartOfSection::Outstand; }
    bool IsInternal(const enPartOfSection& part) const { return part == enPartOfSection::Internal; }

private:
    int32_t m_nDgnCode = 0;
    uint32_t m_nMaterialType = MaterialIndex::NotSet;
    STL_ASD_CALC_OPT* m_pCalcOption = nullptr;
};
