// Axial-flexural strength of one reinforced-concrete column section: P-M curves at any neutral-axis angle,
// the curves of all angles, checks of design forces, shear geometry and bar limits. Values are in the units
// of the design code; compression is positive. See examples/column_and_shear.cpp.
// Limits: docs/limits.md, "RC columns".
//
// Calls, in this order:
//  1. Construct with a design-code id. Reset_Variables starts a further column and undoes step 2.
//  2. m_dFc, m_dFy (characteristic or specified values) and m_dEs; m_dEc for RcStressStrain::ParabolaPlateau.
//     One left at 0 gives a section without that material, and every call is still true. With a negative one
//     there is no curve: false, and a ratio of 99.99.
//     Get_DgnConPhiDef(code, m_dUserFactor[FactorSet::Basic], FactorSet::Basic). WITHOUT IT THE STRENGTHS ARE
//     NOMINAL: with ACI 318 and ties a ratio of 0.82 becomes 0.53.
//     Where they apply: SetHoopType (ties), SetTypeStressStrain (block), SetAlphacc (EN codes; 1.0).
//     m_dFc is the cube strength, 30 of a C30, for ids 109, 111, 114, 123 and 152; for 179 and 193 too, which
//     need SetAlphacc(0.67). 135 and 166 need SetLongTerm(true) beside it.
//     Ids 153, 162, 165 and 175 to 178 take m_dFc and m_dFy as they are: enter both design strengths.
//  3. Set_InputData_Sect; false for a shape without a layout, a hollow one without its walls, no bar at all,
//     or one that lies outside the concrete's box by more than a quarter of its size, as bars in another unit
//     or from another origin do. The section before is gone then. A curve that is chosen after it has no
//     effect on a regular section.
//  4. Per load: Set_Force with Pu, Mux and Muy. Checks read nothing else: a moment in dMu alone has the
//     ratio 0. The moments must already hold slenderness and least eccentricity
//     (keldra_rc_force_by_slender.h).
//  5. Regular section: Get_RealPMCurveData for this load, then Check_PnMn on that curve. It holds for this
//     load alone (0.453 for 1.105 with a curve for Mux under Muy).
//     General section: set PMCurveStepNum to an odd number (with its default there are no data), call
//     Get_3DPMCurveData_Zuv and CKeldra_3DPM_Tool::Get_ConvertToPMTool (SurfaceKind::Nominal) once, then
//     Check_PnMn_Zuv per load, flipStrain false. Check_PnMn is not for general sections: it is true and
//     leaves out their concrete.
//
// Ratios are demand over design strength and pass up to 1. True from a check says that there is a ratio, not
// that it passes. A load that meets no strength has 99.99; forces that are no numbers give 99.99 and false.
// The checks named _ToPu take the strength at the design axial force: their ratio is exactly 1 for every load
// with an axial force that passes, so compare the moments to see the reserve.
//
// Regular sections are "SB", "SR", "B", "P", the octagons and the tracks (ShapeIndex, ShapeDim), with rows of
// bars (ColumnBarGroup). A COUNT IS THAT OF ONE FACE: 8 entered for 8 bars are 16. Coordinates count from the
// lower left corner of their box, not from the centre as in the meshed engine. Moments refer to dCentX and
// dCentY; one of 0 means the middle of the box. They count as symmetric about both axes, even a circle with
// an odd number of bars (ratio up to 7 % low with five): enter others, such as one with heavier bars on one
// side, as general sections. The half track alone has two sides: its curves belong to the sign of Muy at the
// time, its 3D data are SectionSymmetry::HorizontalAxis.
//
// General sections are "ZUV" or "UDT" with one outer polygon and the bars of arBar; set dCentX and dCentY to
// the centroid: (0, 0) is their origin (0.178 for 0.728 from a corner). One that crosses itself, or that has
// its vertices or a large hole twice, is refused. A regular section becomes one with any curve but
// RcStressStrain::Block: IsZuvType tells. Names with Zuv are theirs. For a slender one, such as an L or a
// wall, call Set_EqualRotation(true) and set DivNumPerQuadrant to 24 before step 3: with the default angles
// its ratios are up to twice the exact ones.
//
// Design codes: 73 ids have both factors and a stress block (docs/design-codes.md), among them all of
// design_code.h. No id is refused: one without a block has concrete in pure compression only, one without
// factors nominal strengths, and 191 no strength.
#pragma once

#include <algorithm>

#include "keldra/keldra_rc.h"
#include "keldra/keldra_section_tool.h"
#include "platform/shape_index.h"

class CKeldra_3DPM_Tool;

// A positive Mux compresses the side at +y, a positive Muy that at +x. Neutral axis: `angle` in radians, 0
// horizontal with the compressed side at +y, pi/2 vertical with it at +x. `X` is its position in parts of the
// section's depth D across it: its depth is c = (1 - X) D, so 1 is pure tension. Regular sections take angles
// up to pi/2.
//
// A check takes the bars' own areas: pass 0 for `AsDgn` and `AsTrial`. In rebar design, after
// SetIsRCDgn(true), `AsDgn` is an AREA PER LENGTH of the bars' line: for a total area As pass
// As / Get_RbarLenDgn() as AsDgn and As itself as AsTrial. With As as AsDgn a ratio of 0.86 on a surface
// becomes 0.002.
class KELDRA_API CKeldra_RC_Column_Base_USD_LSD : public CKeldraRC
{
    friend struct KeldraTestAccess<CKeldra_RC_Column_Base_USD_LSD>;

public:
    using PmUnits = CArray<_UMD_RC_PM_UNIT>;
    using Polygons = CArray<DGN_GSEC_POLYGON>;

    explicit CKeldra_RC_Column_Base_USD_LSD(int code);
    virtual ~CKeldra_RC_Column_Base_USD_LSD();

    // The order of the virtual operations is fixed: derived calculators count on it.

    // --- Checks of the design forces ---------------------------------------------------------------
    // Strength where the load's direction meets the curve, and the governing ratio of demand to strength.
    // On a curve phiMnx and phiMny are magnitudes, on a surface they have the load's signs. AsTrial is the
    // total bar area of rebar design. `detail` may be null.
    virtual bool Check_PnMn(double AsTrial, const _UMD_RC_PM& pm, double& phi, double& phiPn, double& phiMnx,
                            double& phiMny, double& ratio, _UMD_RC_COL_SECT_CHK* detail);
    // The same on the surface of all angles, with the curve at the load's direction and its balance point.
    // flipStrain: the surface counts tensile strains negative, as that of an SRC column does.
    virtual bool Check_PnMn_Zuv(const _UMD_3DPM_DATA& surface, double& phi, double& phiPn, double& phiMnx,
                                double& phiMny, double& ratio, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& balance,
                                _UMD_RC_COL_SECT_CHK* detail, bool flipStrain);
    // Strength at the design axial force.
    virtual bool Check_PnMn_ToPu(double AsTrial, const _UMD_RC_PM& pm, double& phi, double& phiPn,
                                 double& phiMnx, double& phiMny, double& ratio, _UMD_RC_COL_SECT_CHK* detail);
    virtual bool Check_PnMn_Zuv_ToPu(const _UMD_RC_3DPM& data, double& phi, double& phiPn, double& phiMnx,
                                     double& phiMny, double& ratio, _UMD_RC_PM& pm,
                                     _UMD_RC_COL_SECT_CHK& balance, _UMD_RC_COL_SECT_CHK* detail);

    // --- Strengths and curves ----------------------------------------------------------------------
    // Nominal strength of a regular section at one neutral axis; withBars adds the state of every bar.
    virtual bool Calc_PnMn(double X, double angle, double AsDgn, _UMD_RC_COL_SECT_CHK& chk, bool withBars);
    // The curve whose strength moments point the way the load's moments do. `mode` is a ColumnCheckMode.
    virtual bool Get_RealPMCurveData(double AsDgn, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& chk,
                                     double& phiPnmax, int mode);
    // Curves of a regular section from 0 to 90 degrees.
    virtual bool Get_3DPMCurveData(double AsDgn, _UMD_RC_3DPM& data);
    // Curve of a regular section; chk receives its balance point, phiPnmax the capped axial strength.
    virtual bool Get_PMCurve(double angle, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& chk, double& phiPnmax,
                             double AsDgn);
    virtual bool Calc_PnMn_Zuv(double X, double angle, double AsDgn, _UMD_RC_COL_SECT_CHK& chk,
                               bool withBars);
    // By curve ID, from the stored turned sections; `zero` receives the moments at zero axial force.
    virtual bool Get_PMCurve_Zuv(int id, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& balance,
                                 _UMD_RC_COL_SECT_CHK& zero, double& phiPnmax, double AsDgn, bool withBars);
    virtual bool Get_PMCurve_Zuv(double angle, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& balance,
                                 double& phiPnmax, double AsDgn, bool withBars);
    // Concrete and bars are turned by the angle already: the neutral axis is horizontal.
    virtual bool Calc_PnMn_Zuv_SliceMethod(double X, double angle, double AsDgn, _UMD_RC_COL_SECT_CHK& chk,
                                           const _UMD_RC_CON_PART_LIST& strips, const _UMD_RC_RBAR_LIST& bars,
                                           bool withBars);
    virtual bool Calc_PnMn_Zuv_RectStress(double X, double angle, double AsDgn, _UMD_RC_COL_SECT_CHK& chk,
                                          double maxX, double minX, double maxY, double minY,
                                          CPolyMaker* concrete, const _UMD_RC_RBAR_LIST& bars, bool withBars);
    virtual bool Get_3DPMCurveData_Zuv(double AsDgn, _UMD_RC_3DPM& data);

    // --- Limits, balanced state, bars --------------------------------------------------------------
    // Limits of the main-bar ratio; r is a limit that the caller proposes, 0 for none. The largest is 8 % for
    // every id: only after SetSpecialEQ(true) have some a lower one.
    virtual double Get_MaxBarRatio(double r);
    virtual double Get_MinBarRatio(double r);
    virtual bool Is_PureComp(double X);
    virtual bool Is_PureTens(double X);
    // X of the balanced strain state for section depth D and effective depth d.
    virtual double Get_BalancedXb(double D, double d);
    // Sums over the bars: lengths of line and fixed areas of rebar design, areas of a check.
    virtual double Get_RbarLenDgn();
    virtual double Get_RbarFixDgnArea();
    virtual double Get_RbarAsChk();
    // Bars beyond a line y (or x) = line, below or above it.
    virtual double Get_RbarAsChkTens(bool alongY, bool below, double line);
    virtual double Get_RbarMinDia();
    // Second moment of area about x = x0 (axis 1) or y = y0 (axis 0).
    virtual double Get_Rebar_Ise(int axis, const _UMD_RC_RBAR& bars, double x0, double y0);
    virtual double Get_Deff(int shape, int axis, bool fromRef, double ref, double extra,
                            const _UMD_RC_RBAR& bars, double cover);
    // Design strength of a curve at pure compression, with the reduction of its cap or without.
    virtual double Get_PhiPnmax(const _UMD_RC_PM& pm, bool withFactor);

    // --- Neutral-axis geometry ---------------------------------------------------------------------
    // A negative angle asks for the angle of the load.
    virtual double Calc_Rota(double angle);
    virtual double Calc_Dmax(double angle);
    // Largest distance of a bar beyond the neutral axis, on its tension side; fixedOnly leaves out the bars
    // that rebar design sizes. The second takes the line through (x0, 0) and (0, y0).
    virtual double Calc_MaxDistTensColmRbar(double X, double angle, double D, bool fixedOnly);
    virtual double Calc_MaxDistTensColmRbar2(double x0, double y0, double angle, bool fixedOnly);
    // Signed distances of a regular outline from the line through (px, py) at the angle, positive on the
    // compressed side. False for a shape without outline.
    virtual bool Calc_DistanceFromSectionToAngleLine(double px, double py, double angle, double& largest,
                                                     double& smallest);

    // --- Ratios and shear geometry -----------------------------------------------------------------
    virtual double Calc_Ratio(double Pu, double Mux, double Muy, double phiPnmax, const _UMD_RC_PM& pm,
                              double& phi, double& phiPn, double& phiMnx, double& phiMny,
                              _UMD_RC_COL_SECT_CHK& chk, bool keepMoments);
    virtual double Calc_Ratio(double Pu, double Mux, double Muy, double phiPnmax, const _UMD_RC_PM& pm,
                              double& phi, double& phiPn, double& phiMnx, double& phiMny, bool keepMoments);
    virtual double Calc_Ratio_ToPu(double Pu, double Mux, double Muy, double phiPnmax, const _UMD_RC_PM& pm,
                                   double& phi, double& phiPn, double& phiMnx, double& phiMny,
                                   _UMD_RC_COL_SECT_CHK& chk);
    // Web width.
    virtual double Get_dBv(bool direction);
    // Lever arm between the compression and tension resultants dC and dT in pure bending, with the depth c of
    // the neutral axis, the area of the tension bars and that of the compressed concrete. Regular sections;
    // all 0 for a general one.
    virtual double Calc_dDv(double angle, double AsDgn, double& c, double& dC, double& dT, double& AsT,
                            double& Ac);

protected:
    // --- Classic analysis: a rectangle or circle under Pu, Mu, with the bars of MainBarLayers --------
    // For derived calculators, which give Get_Emax: here the design eccentricity is 0 whatever the load.
    // Design strengths are those of limit-state codes, 0 for others.
    virtual void ANALYSIS_RCCOLM_ROTA();
    virtual void ANALYSIS_RCCOLM(bool unused);
    virtual void RC_COLM_Rebar(bool keepEccentricities);
    virtual void Calc_COLM_PoPt();
    virtual void COLM_Balance(double& cb, double& Pb, double& Mb);
    virtual void COLM_Inter_Diagram(double cb, double Pb, bool unused);
    virtual void Calc_C_PnMn(double c, double& Pn, double& Mnx, double& Mny, double& Mn);
    virtual void Search_NeutralAxisData(double e, double& c1, double& c2);
    virtual void Search_C_COLM(double e, double& c, double c1, double c2);
    virtual void Search_T_COLM(double e, double& c, double c1, double c2);
    virtual void Make_RCC_RESULT1(double c, double phi, double phiPn, double phiMn, double phiMnx,
                                  double phiMny);
    virtual void Get_Rebar_Capacity();
    virtual double Get_AgFc();
    virtual double Get_Emax();
    virtual double Get_Emin();
    virtual double Get_Eccn(double emax, double emin);
    virtual double Calc_COLM_SRF(double Pn, double Pb, bool unused);
    virtual double Calc_cb(int kind, double d);
    virtual double Calc_cb_LSD(int kind, double d);
    virtual double Calc_cb_USD(int kind, double d);
    // Area of the compressed zone of stress-block depth a, depth of its centroid and the centroid.
    virtual void Comp_Zone(double a, double& area, double& depth, double& xc, double& yc);
    virtual void Calc_esi_M(double c);
    virtual void Calc_Fsi_M(double fyd);
    virtual double Calc_Ps();
    virtual void Calc_MnPs(double& Msx, double& Msy);
    virtual void Set_RebarData_Layer(bool keep, const DGNRCS_URCO_MAINBAR& layer);
    virtual void Biax_RECTAN(const int& first);
    virtual void Biax_CIR_4N(const int& first);
    virtual void Biax_CIR_2N(const int& first);
    virtual void Biax_DIMENSION();
    virtual void Biaxial_Rebar();
    virtual double Get_Rota();
    virtual bool Is_Ang00();
    virtual bool Is_Ang90();

public:
    // --- Input -------------------------------------------------------------------------------------
    // Back to the settings of a new calculator, without section, bars and forces. SliceNum, the classic bars
    // and the classic diagram stay.
    void Reset_Variables();
    // `design` lays the bars out for rebar design (SetIsRCDgn), with `cover` to their centres. Regular shapes
    // have a default for 0; GENERAL ONES GET BARS ON THE FACE (0.750 for 0.920). A check takes false, and the
    // depths of its rows.
    bool Set_InputData_Sect(bool design, const DGN_GSEC_SHAPE_D& shape, const DGN_GSEC_REBAR_COLUMN& rebar,
                            double cover);
    void Set_Force(const _UMD_RC_FORCE& force);
    void Set_Force(double Pu, double Mu, double value3, double Mux, double Muy, double value6, double value7);
    void SetCneuType(const int& type) { CneuType = type; }
    // Limit-state codes: whether compressed bars count. Only regular shapes with the block read it.
    void SetCompRbarApp(const bool& apply) { CompRbarApp = apply; }
    void Set_EqualRotation(bool equal) { EqualRotation = equal; }

    // --- Depths and curves -------------------------------------------------------------------------
    double Calc_Deff(double angle, double Dmax, bool fixedOnly);
    bool Calc_DmaxDeff(double angle, double& Dmax, double& Deff, bool fixedOnly);
    // Neutral-axis depth over effective depth.
    double GetCneuDeffRatio(double X, double Dmax, double Deff);
    double GetCneuDeffRatio(double angle, double X, bool fixedOnly);
    bool IsCompressionRbarApply();
    // Nominal and design strength in pure tension.
    double Get_Pntmax(const _UMD_RC_PM& pm);
    double Get_PhiPntmax(const _UMD_RC_PM& pm);
    // Strength factors of a finished curve, for the one code (190) that needs all its arguments.
    bool Get_ReCalcPhiPMData(_UMD_RC_PM& pm, double Pb, double Dmax, double Deff, double& phiOfMaxPn);
    // X of point i of a curve of n steps, 0 to 1, with Xb in the middle.
    double Get_Xn(int i, int n, double Xb);

    // --- Curves of all angles ----------------------------------------------------------------------
    // Number of curves and of turned sections that the symmetry asks for.
    int Get_HoldNumberToPmcvData();
    int Get_HoldNumberToUnitList();
    // Degrees of a curve ID.
    double Get_RotationAngle(int id);
    // The full circle of curves.
    bool Get_PMDataConvert4PMCurve(const _UMD_RC_3DPM& src, _UMD_RC_3DPM& dst);
    // Turn a curve or the moments of a point by quarter turns. One turn makes (Mx, My) into (My, -Mx), which
    // is against the sense of the full circle above; use that one for the strengths at other angles.
    bool Get_PMDataRotation4PMCurve(int quarter, _UMD_RC_PM& pm);
    void Get_PMUnitDataRotation4PMCurve(int quarter, _UMD_RC_PM_UNIT& unit);
    // The curves of a surface with their strength factors.
    bool Get_PmcvData4Draw3D(const _UMD_3DPM_DATA& surface, CArray<_UMD_RC_PM>& curves);

    // --- Turned general sections -------------------------------------------------------------------
    // Strips and bars turned to the angle of a curve ID.
    bool Cng_AxisDir_Zuv(int id, _UMD_RC_CON_PART_LIST& strips, _UMD_RC_RBAR_LIST& bars);
    // Depth of the deepest bar below the extreme compression fibre: of a turned section, at an angle in
    // DEGREES, and for a CompressedSide.
    double Calc_Deff_Zuv(double D, double minY, const _UMD_RC_RBAR_LIST& bars, bool fixedOnly);
    double Calc_Deff_Zuv(double degrees, double& D, bool fixedOnly);
    double Calc_Deff_Zuv(int direction, bool fixedOnly);
    // Largest distances of the bars below and above the line at minY + factor D.
    bool Cal_MaxDistRbar_Zuv(double factor, double D, double minY, const _UMD_RC_RBAR_LIST& bars,
                             double& below, double& above, bool fixedOnly);
    bool Cal_MaxDistRbar_Zuv(double factor, int id, double D, double& below, double& above, bool fixedOnly);

    // --- Bars, shear, uncracked section ------------------------------------------------------------
    // State of every bar. False for a regular shape without outline.
    bool Get_Rebar_DatilData(double X, double angle, CArray<_UMD_RC_COL_RBAR_RES>& out, double AsDgn);
    // Directions as Calc_Deff_Zuv. Ratio = value / d, bw = Av / d.
    bool Get_ShearDgn_EffectiveParm(int direction, double value, double& d, double& ratio, bool fixedOnly);
    bool Get_ShearDgn_ShearArea(int direction, double& Av, double& d, double& bw, bool fixedOnly);
    // Governing design shear and strength of two directions.
    bool Get_VuVn(int shape, double Vu1, double Vu2, double Vn1, double Vn2, double& Vu, double& Vn);
    // Neutral-axis depth c, area and second moment of the uncracked section with modular ratio n. Axis 0
    // bends about x, H is the extent across the neutral axis and w the one along it.
    bool Get_NonCrackedSectProperty(bool fromTop, int axis, double n, double H, double w, double& c,
                                    double& A, double& I, const Polygons& outer, const Polygons& inner,
                                    const DGN_SECT_STIFFNESS& props);
    // Adds area, first and second moment of the bars on the compressed (1) and the other side (2).
    void Get_AsY(bool alongY, bool fromTop, double H, double c, double& As1, double& S1, double& I1,
                 double& As2, double& S2, double& I2);

protected:
    // Ends a curve in points without moment.
    bool Adjust_PMCurve(PmUnits& units);
    // a + t (b - a).
    void Interpolate_Res(double t, _UMD_RC_COL_SECT_CHK& out, const _UMD_RC_COL_SECT_CHK& a,
                         const _UMD_RC_COL_SECT_CHK& b);
    // Turns all moments into the direction of the load's.
    void Recalculte_StrengthByMu(_UMD_RC_COL_SECT_CHK& chk);
    // Angles of the load (kind 1) and of the strength (kind 2).
    void Set_RotaData(int kind);
    // Where the line from the origin to the load meets a curve, in the plane of resultant moment and axial
    // force. The third form keeps the curve's own moments and gives the place t between two points.
    bool Get_CrossPmcvUnitAtArPmcvUnit(double Pu, double Mux, double Muy, double& Pn, double& Mnx,
                                       double& Mny, const PmUnits& units);
    bool Get_CrossPmcvUnitAtArPmcvUnit(double Pu, double Mux, double Muy, double& Pn, double& Mnx,
                                       double& Mny, double& phi, double& X, const PmUnits& units);
    bool Get_CrossPmcvUnitAtArPmcvUnit(double Pu, double Mux, double Muy, double& Pn, double& Mnx,
                                       double& Mny, double& phi, double& t, double& X1, double& X2,
                                       const PmUnits& units, double angle);

    double Pu() const { return Force[ColumnForce::Pu]; }
    double Mu() const { return Force[ColumnForce::Mu]; }
    double Mux() const { return Force[ColumnForce::Mux]; }
    double Muy() const { return Force[ColumnForce::Muy]; }
    double AreaOfBar(const _UMD_RC_RBAR_UNIT& bar, double AsDgn) const
    {
        if (!IsRCDgn()) return bar.dArea;
        return bar.nIndex != 0 ? bar.dValue2 : bar.dLength * AsDgn;
    }
    // Whether a bar counts for an effective depth.
    bool IsBarCounted(const _UMD_RC_RBAR_UNIT& bar, bool fixedOnly) const
    {
        return !(fixedOnly && IsRCDgn() && bar.nIndex == 0);
    }
    // Longer to shorter side of the section; 0 for curves at equal steps.
    double Get_SectionAspect() const;
    // Degrees of the curve stored at an index, which for symmetry about the horizontal axis starts at 90.
    double Get_StoredCurveAngle(int index);
    // Turns the section to all angles again unless RotateSect still fits section, angles and stress-strain
    // type.
    bool Update_RotateSect();
    int Get_SliceNum() const { return SliceNum < 1 ? 100 : std::min(SliceNum, 10000); }

    // The curves of this kind of column count tensile strains negative.
    bool m_bTensionNegative = false;

public:
    double Force[ColumnForce::Count] = {};
    _UMD_RC_CONC Conc;  // regular sections
    _UMD_RC_RBAR Rbar;
    _UMD_RC_SUBRBAR SubRbar[2];
    bool EqualRotation3D = false;  // equal angle steps on P-M surfaces
    int SymmetryType = SectionSymmetry::None;
    // General sections. The SRC column has a ConPolyData and a SliceNum of its own, which hide these.
    _UMD_RC_CON_POLY_DATA ConPolyData;
    _UMD_RC_COL_ROTATE_SECT RotateSect;  // turned to every angle
    CKeldra_Section_Tool SectionTool;
    int SliceNum = 100;         // strips of a turned section
    int PMCurveStepNum = 24;    // a regular curve has one point more
    int DivNumPerQuadrant = 6;  // neutral-axis angles per 90 degrees
    double PierceTol = 0.001;
    double MomentTol = 0.001;
    double AxialTol = 0.001;
    bool SearchMaxMoment = false;  // result point of a curve: largest moment instead of balance
    int MaxIterNum = 20;
    bool CompRbarApp = true;
    int CneuType = 0;  // codes 175 to 178: 2 keeps the moment of the tension bars only

    // Classic analysis
    double CurPn = 0;  // strengths at the current neutral axis
    double CurMnx = 0;
    double CurMny = 0;
    double CurMn = 0;
    double Ex = 0;
    double Ey = 0;
    double RotaLoad = 0;  // angles of the load and of the strength
    double Rota = 0;
    CMap<int, int, DGNRCS_BAR_DATA, DGNRCS_BAR_DATA&> BarData;
    CMap<int, int, int, int> CornerBarIds;
    CArray<DGNRCS_URCO_MAINBAR> MainBarLayers;
    int BarNumSide = 0;  // current layer
    int BarNumTotal = 0;
    double BarArea = 0;
    double BarDia = 0;
    double CornerBarArea = 0;
    double CornerBarDia = 0;
    double BarCover = 0;   // face to bar centres
    double HalfWidth = 0;  // geometry at the current angle
    double HalfHeight = 0;
    double DepthRota = 0;
    double EffDepth = 0;
    double ProjWidth = 0;
    double ProjHeight = 0;
    double AsTotal = 0;
    double DiagC[25] = {};  // interaction diagram
    double DiagPhi[25] = {};
    double DiagPn[25] = {};
    double DiagMn[25] = {};
    double DiagMnx[25] = {};
    double DiagMny[25] = {};
    double DiagEcc[25] = {};
    double Po = 0;  // pure compression, its cap, pure tension
    double PnMax = 0;
    double Pt = 0;
    double BalC = 0;
    double BalPn = 0;
    double BalMn = 0;
    double CurC = 0;
    double MaxC = 0;
    double RccResult[27] = {};  // by ClassicResult
    DGNRCS_URCO_CALC_STATE CalcState;

    bool EqualRotation = false;  // equal angle steps whatever the aspect

private:
    // A general section turned to one neutral-axis angle, see the sources.
    struct TurnedSection;

    bool Turn_Section(double angle, TurnedSection& section) const;
    // Strength by the method of the stress-strain type.
    bool Calc_PnMn_Turned(double X, double AsDgn, _UMD_RC_COL_SECT_CHK& chk, TurnedSection& section,
                          bool withBars);
    // Adds the bars and the sums to the concrete force of a turned section, and turns the moments back.
    void Add_Bars_Turned(double X, double angle, double AsDgn, _UMD_RC_COL_SECT_CHK& chk, double minY,
                         double D, const _UMD_RC_RBAR_LIST& bars, bool withBars);
    // Strengths at the neutral-axis positions of the points.
    bool Calc_Units_Turned(double AsDgn, PmUnits& units, TurnedSection& section);
    bool Calc_Balance_Turned(double AsDgn, double Deff, _UMD_RC_COL_SECT_CHK& balance, TurnedSection& section,
                             bool withBars);
    // Moments where the axial strength changes from compression to tension.
    bool Calc_ZeroAxial_Turned(double AsDgn, _UMD_RC_COL_SECT_CHK& zero, TurnedSection& section);

    // The tool for the surface of this section.
    CKeldra_3DPM_Tool Make_3DPMTool() const;
    struct SurfaceStrength
    {
        double Pn = 0, Mnx = 0, Mny = 0;

        SurfaceStrength Times(double factor) const { return {factor * Pn, factor * Mnx, factor * Mny}; }
    };
    struct SurfaceCheck
    {
        bool found = false;
        double phi = 0, ratio = 0;
        SurfaceStrength design;
        _UMD_RC_PM pm;  // the curve in the load's direction
        _UMD_RC_COL_SECT_CHK balance, capacity;

        // Hands the results to the caller's; gives `found`.
        bool Report(double& outPhi, double& phiPn, double& phiMnx, double& phiMny, double& outRatio,
                    _UMD_RC_PM& outPm, _UMD_RC_COL_SECT_CHK& outBalance, _UMD_RC_COL_SECT_CHK* detail);
    };
    // Strength on a surface in the load's direction or, with toPu, at the design axial force. The curve and
    // the balance point there are taken from `curves`.
    SurfaceCheck Check_Surface(const _UMD_3DPM_DATA& surface, const _UMD_3DPM_DATA& curves, bool toPu,
                               bool flipStrain);

    // Regular section across a neutral axis: heights x sine + y cosine run towards the compressed side, from
    // top - D to top.
    struct AcrossAxis
    {
        double angle, sine, cosine, top, D;

        bool IsHorizontal() const { return sine == 0; }
        bool IsVertical() const { return cosine == 0; }
        // Where the line at a height meets the axes of coordinates; 1e7 for never.
        double CrossX(double height) const { return IsHorizontal() ? 1e7 : height / sine; }
        double CrossY(double height) const { return IsVertical() ? 1e7 : height / cosine; }
    };
    AcrossAxis Get_AcrossAxis(double angle);
    // A half track under a negative Muy is calculated in its mirror image, with the flat end at +x.
    bool IsMirrored() const { return m_nSectType == ShapeIndex::HalfTrack && Muy() < 0; }
    double FacingX(double x) const { return IsMirrored() ? m_dSectDim[ShapeDim::Width] - x : x; }
    // Highest and lowest fibre across a neutral axis. False for a shape without outline.
    bool Get_Extent(double angle, double& top, double& bottom);
    // Area and centroid of what a concrete part has above a height across the axis. False for nothing.
    bool Get_PartAbove(_UMD_RC_CONC_UNIT& part, const AcrossAxis& across, double height, double& area,
                       double& x, double& y) const;
    void Limit_HalfTrackEnds(double AsDgn, _UMD_RC_PM& pm);
    bool Get_3DPMCurveData_HalfTrack(double AsDgn, _UMD_RC_3DPM& data);
    // Strength factors of a curve's points; Pb is the axial strength at balance.
    void Calc_CurvePhi(_UMD_RC_PM& pm, double Pb, double Dmax, double Deff, bool flipStrain);
    // Classic analysis: forces and moments at neutral-axis depth c, without the list of bars.
    void Calc_ClassicState(double c, DGNRCS_URCO_CALC_STATE& state);
    // Bisects c between two rows of the diagram until the strength has the eccentricity e.
    void Search_Depth(double e, double& c, double c1, double c2, bool compression);

    // Of RotateSect.
    double m_dRotateAspect = 0;
    int m_nRotateSlices = 0;
};
