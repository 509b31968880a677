// Design moments of one reinforced-concrete column with the effects of slenderness, one axis at a time.
// Limits: docs/limits.md, "Slenderness".
#pragma once

#include <cstdint>

#include "keldra/design_code.h"
#include "keldra/keldra_export.h"
#include "keldra/keldra_rc_places.h"
#include "platform/shape_index.h"

// nCurvature. From UnitCm on the slenderness limit is that of single curvature.
namespace SlenderCurvature {
enum : int
{
    ByEndMoments,
    Single,
    Double,
    UnitCm,          // Cm = 1
    UnitCm2,         // the same
    UnitCmByType,    // the same, reported apart for gravity-only and other codes
    UnitCmIfDouble,  // as Single; Cm = 1 where a derived IsSingleCurve finds double curvature
};
}  // namespace SlenderCurvature

// nCmCase. Cm = 0.6 + 0.4 M1/M2 in single curvature, 0.6 - 0.4 M1/M2 in double, else 1.
namespace SlenderCmCase {
enum : int
{
    None,             // the user's Cm, or none needed
    Unit,             // SlenderCurvature::UnitCm and UnitCm2
    GravityNoMoment,  // codes of Is_OnlyGravity
    GravityByType,
    GravitySingle,
    GravityDouble,
    GravitySway,
    NoMoment,  // the other codes
    ByType,
    Single,
    Double,
    UnitIfDouble,
};
}  // namespace SlenderCmCase

// nLimitCase.
namespace SlenderLimitCase {
enum : int
{
    NoMoment,  // also with nominal curvature
    Single,
    Double,
    Sway,
};
}  // namespace SlenderLimitCase

// nMagCase: what became of the non-sway magnifier.
namespace SlenderMagCase {
enum : int
{
    AsFound,
    Unstable,  // 99.99
    RaisedToOne,
};
}  // namespace SlenderMagCase

// nMomentSource.
namespace SlenderMoments {
enum : int
{
    AtEnds,
    // dMAnalSway and dMAnalNonSway, at the design section. 117, 118, KCI and KDS codes MAGNIFY NOTHING then,
    // but add |dPu dDeflection| (100 for 150 kNm without it); 122, 135, 166, 179 and 193 take the ends all
    // the same.
    FromAnalysis,
};
}  // namespace SlenderMoments

// nEccnMinAxes: the axes with a least eccentricity.
namespace SlenderAxes {
enum : int
{
    None,
    First,
    Second,
    Both,
};
}  // namespace SlenderAxes

// Call order: Reset_Variables, the input fields, Get_ForceBySlender once per axis. The result fields then
// hold every intermediate value. Input:
//   always             nDgnCode, dPu, dFck, dAg, dEc and, per axis, bBraced, dK, dLu, dR, dIg, dDim and dMu.
//                      Without dK, dLu or dR no column is slender.
//   end moments        always too, as dMu alone is not magnified (180 for 412 kNm): dMNonSway of gravity and
//                      dMSway of lateral loads. EQUAL SIGNS BEND THE COLUMN IN SINGLE CURVATURE, as in the
//                      frames of this library; ACI 318-19 and member forces count the other way (33 for 85
//                      kNm). END I IS THE ONE BEING CHECKED: 104, 105, 112, 154 to 156 and AASHTO
//                      magnify it alone. Call again with the ends swapped.
//   sustained load     117, 118, KCI and KDS codes, 135 and 166: dUserBetaBraced and dUserBetaSway; AASHTO,
//                      155 and 156: dMPermanent; 104, 105 and 112: dPD and dPL. 0 leaves out creep: a fifth
//                      to a third less.
//   columns that sway  117, 118, KCI and KDS codes, 135 and 166: dStoreyPu, dStoreyPc, dStoreyHeight,
//                      dStoreyVu and dStoreyDrift; others dUserDeltaS. Without the last three dStoreyPc
//                      decides, without that too the sway magnifier is 1; without the height alone the
//                      storey is unstable. Leave out the drift along a direction without lateral load: with
//                      rounded forces it can make the storey unstable (199 for 57 kNm). A stability index
//                      above 5 from a shear below 2e-4 of dStoreyPu counts as none.
//   magnifiers         dPhi (by PhiPlace, as CKeldraRC::Get_DgnConPhiDef fills it) for 104, 105, 112, 155,
//                      156 and AASHTO
//   nominal curvature  (122, 179, 193) dEs, dFcd, dFyd and the effective depths: one of them or dAg at 0
//                      leaves out the second-order moment (100 for 160 kNm). dAs with bDefaultOmega false:
//                      the default can halve that moment under high axial loads.
// docs/design-codes.md lists the 30 ids with a method.
//
// Codes without a method here get their first-order moment back, NOT magnified: the ACI 318 codes from 170
// on, GB 50010, IS 456, BS 8110 and AS 3600 among them. For ACI 318 set nDgnCode to 124, all in N and mm:
// braced columns get exactly its moments. A column that sways, by KCI and KDS codes too, takes dK 1, but at
// least 22.1 dR / dLu: below that nothing is magnified, and its K of sway gives up to several times its
// moment. examples/frame_to_footing.cpp fills all of this from a frame (docs/from-one-to-the-next.md).
//
// Nominal curvature leaves out creep (Kphi = 1). Only 117, 118, KCI and KDS codes add a least eccentricity:
// for others the end moments have to hold it, and the imperfections.
//
// Values are in the units of the design code; compression is positive. The axis flag `a` is true for the
// first bending axis, false for the second. Of two array elements the first belongs to the first axis; only
// storey shear, storey drift, member deflection and stability index are kept by direction, and there the
// first axis reads element 1. Moments per end are [end I, end J][axis].
class KELDRA_API CKeldra_RC_ForceBySlender
{
    friend struct KeldraTestAccess<CKeldra_RC_ForceBySlender>;

public:
    CKeldra_RC_ForceBySlender() = default;
    CKeldra_RC_ForceBySlender(const CKeldra_RC_ForceBySlender&) = default;
    CKeldra_RC_ForceBySlender& operator=(const CKeldra_RC_ForceBySlender&) = default;

    // The order of the virtual operations is fixed: derived calculators count on it. Get_ForceBySlender
    // passes over the magnifiers of Get_MomMagnifier for ids without a method, and asks Calc_EccnMinMoment
    // for 117, 118, KCI and KDS codes alone: for other ids override Get_ForceBySlender itself.
    virtual ~CKeldra_RC_ForceBySlender();

    // Design moment with its sign, never smaller than dMu. It bends one side: if the ends or dMu have
    // opposite signs, check an unsymmetric section for the largest first-order moment of the other sign too
    // (ratio 0.53 for 1.90). `d` holds the effective depths for a positive and for a negative moment; only
    // codes with the nominal-curvature method read it.
    virtual double Get_ForceBySlender(bool a, double* d);
    // Slenderness k lu / r over its limit; slender from 1 on.
    virtual double Check_Slender(bool a, bool braced);
    // Non-sway and sway magnifiers, or the equivalent first-order moment M0e. True when dns is above 1.
    virtual bool Get_MomMagnifier(bool a, bool braced, double ratio, double& dns, double& ds, double& m0e);
    // Moment of the axial force at its least eccentricity. `alt`: code 104 takes dead and live load. The two
    // last arguments are not read.
    virtual double Calc_EccnMinMoment(bool a, bool alt, double, double);
    // End moment of smaller and of larger magnitude, and the one at end I.
    virtual double Get_EndM1(bool a);
    virtual double Get_EndM2(bool a);
    virtual double Get_EndM(bool a);
    // The same of the non-sway parts.
    virtual double Get_EndM1G(bool a);
    virtual double Get_EndM2G(bool a);
    // Equivalent-moment factor with the case that applied; a cm above 0 is kept and the result is false.
    // Otherwise the result tells single curvature.
    virtual bool Calc_CmFactor(bool a, double& cm, int& cmCase);
    // M0e of EN 1992-1-1 5.8.8.2, with the same cases and result.
    virtual bool Calc_M0_Ed(bool a, double& m0e, int& cmCase);
    virtual bool IsSingleCurve(bool a);
    // True for codes that take Cm from the gravity moments alone.
    virtual bool Is_OnlyGravity();
    // Nominal-curvature method for both axes of a frame column, from the permanent-load end moments. dFirst
    // and dSecond are the effective depths for bending about the axes. mFirst and mSecond bring the
    // first-order moments, which also stand in for end moments of 0, and receive the design moments.
    virtual void Calc_ForceForFrameEN04(double fcd, double fyd, double dSecond, double dFirst, double As,
                                        double& mFirst, double& mSecond, bool omegaGiven);

    // Everything except EcBase.
    void Reset_Variables();

    // Section dimension in a direction, in radians; a negative angle asks for that of the eccentricity at
    // end I.
    double Calc_Dmax(double angle);
    double Calc_Rota(double angle);
    // Mechanical ratio omega = As fyd / (Ac fcd); 0 without concrete.
    double Get_w_ForceRatio_4EC2(double As, double fyd, double Ac, double fcd);

    // --- Results -------------------------------------------------------------------------------------
    void Set_CalcComplete(bool a);
    // End moments as reported; the only result besides the moment itself under axial tension.
    void Set_DgnForceForAxialTension(bool a);
    void Set_Res_Cm(bool a, int cmCase, double cm);
    void Set_Res_Delta(bool a, int magCase, double dns, double ds);
    void Set_Res_EccnMinData(bool a, double e, double mmin);
    void Set_Res_MomMagiData(bool a, double betaD, double ei, double q, double pc);
    void Set_Res_SlenderData(bool a, bool braced, double ratio, double mc);
    void Set_Res_M0e4EC2(bool a, double& m0e);
    // The factors are stored with the first axis only.
    void Set_Res_SlenderData4EC2(bool a, double Kr, double onePlusOmega, double Kphi, double curvature,
                                 double e2, double m2);
    void Set_Base_SlenderData_EC(double n, double A, double B, double C1, double C2, double rm1, double rm2,
                                 double r1, double r2, double Kr, double onePlusOmega, double Kphi);
    // The last six, the moments before and after, are not kept.
    void Set_Res_SlenderData_EC(double lambda1, double lambda2, double limit1, double limit2,
                                double curvature1, double curvature2, double e21, double e22, double M01,
                                double M02, double M0e1, double M0e2, double M21, double M22, double, double,
                                double, double, double, double);

    // --- Input ---------------------------------------------------------------------------------------
    int32_t nDgnCode = 0;
    int32_t nEccnMinAxes = SlenderAxes::Both;
    int32_t nHoopType = HoopType::Ties;  // picks PhiPlace::Spiral or Tied of dPhi
    bool bEndJFirst = true;              // reported end 1 is end J
    bool bBracedByQ = false;             // 117, 118, KCI, KDS: by the stability index; braced WITHOUT DATA
    bool bBraced[2] = {};                // becomes the decision that the calculation used
    // Magnifiers of 1 or more replace the calculated ones. 122, 179, 193 and codes without a method report
    // them, but DON'T APPLY them (100 for 140 kNm).
    double dUserDeltaNs[2] = {};
    double dUserDeltaS[2] = {};
    double dUserBetaBraced[2] = {};  // sustained part of the load; negative: 0.6
    double dUserBetaSway[2] = {};
    double dUserCm[2] = {};      // 0: calculated
    int32_t nCurvature[2] = {};  // SlenderCurvature
    double dK[2] = {};           // effective-length factor
    double dLu[2] = {};          // unsupported length
    double dStoreyHeight = 0;
    double dR[2] = {};  // radius of gyration
    double dIg[2] = {};
    double dDim[2] = {};  // section dimension in the direction of bending; [0] is a circle's diameter
    int32_t nShape = 0;   // a ShapeIndex: Pipe and Disc are circles
    double dEc = 0;
    double dEs = 0;
    double dPhi[PhiPlace::Count] = {};
    double dFck = 0;
    double dHost1 = 0;
    double dAg = 0;
    double dPu = 0;  // negative in tension
    double dHost2[2] = {};
    double dMu[2] = {};  // factored first-order moment, signed
    double dMSway[2][2] = {};
    double dMNonSway[2][2] = {};
    double dMPermanent[2][2] = {};
    double dPD = 0;  // factored dead and live axial load
    double dPL = 0;
    double dHost3 = 0;
    double dStoreyPu = 0;
    double dStoreyPc[2] = {};
    double dStoreyVu[2] = {};     // by direction
    double dStoreyDrift[2] = {};  // by direction
    int32_t nMomentSource = 0;    // SlenderMoments
    double dMAnalSway[2] = {};
    double dMAnalNonSway[2] = {};
    double dDeflection[2] = {};  // by direction

    // --- Results -------------------------------------------------------------------------------------
    bool bComplete[2] = {};
    double dRatio[2] = {};       // slenderness over its limit; the frame method stores the slenderness
    int32_t nLimitCase[2] = {};  // SlenderLimitCase
    double dMc[2] = {};
    double dEndMPart[2][4] = {};  // [axis]: sway and non-sway part at end 1, then at end 2
    double dEndM[2][2] = {};      // [axis][end]
    double dM1[2] = {};           // smaller and larger end moment of the limit; signed in nominal curvature
    double dM2[2] = {};
    double dDeltaNs[2] = {};
    double dDeltaS[2] = {};        // 99.99 or more: the storey is unstable
    int32_t nMagCase[2] = {};      // SlenderMagCase
    double dStiffness[2][3] = {};  // [axis]: beta d, EI, critical load Pc
    double dQ[2] = {};             // stability index, by direction
    double dCm[2] = {};
    int32_t nCmCase[2] = {};  // SlenderCmCase
    double dEccnMin[2] = {};
    double dMmin[2] = {};
    double dLambda[2] = {};       // k lu / r
    double dLambdaLimit[2] = {};  // infinite in nominal curvature without axial load
    bool bSlender[2] = {};

    // --- Nominal curvature ---------------------------------------------------------------------------
    bool bDefaultOmega = true;  // B = 1.1 and 1 + omega = 1.105 in place of values from the bars
    double dAs = 0;
    double dHost4 = 0;
    double dFyd = 0;
    // alpha cc fck / gamma c, whatever the shape: Get_fc_Common_LSD takes 0.9 of it for a circle (180 for 187
    // kNm).
    double dFcd = 0;
    struct EcFactors
    {
        double dN = 0;  // relative axial force
        double dA = 0;
        double dB = 0;
        double dC[2] = {};
        double dRm[2] = {};
        double dKr = 0;
        double dOnePlusOmega = 0;
        double dKphi = 0;
    } EcBase;
    double dCurvature[2] = {};  // 1/r
    double dE2[2] = {};
    double dM01 = 0;  // frame method
    double dM02 = 0;
    double dM0e[2] = {};
    double dM2Ec[2] = {};  // nominal second-order moment

protected:
    // 1 or -1: the sign of the axis's moment, or of v when that is 0.
    double GetSignOfMoment(bool a, double v);

private:
    double EndTotal(int end, bool a) const;
    double StabilityIndex(bool a) const;
    double SustainedRatio(bool a, bool braced) const;
    double SwayMagnifier(bool a, bool braced, double ratio) const;
    int CmCase(bool a, double M1, double M2, bool& single);
    // M, or dMu when that is larger in magnitude.
    double AtLeastFirstOrder(bool a, double M) const;
    double MagnifiedMoment(bool a, bool braced, double ratio, double dns, double ds, double Mmin);

    double LimitByCurvature(bool a, bool braced);
    double MomentByCurvature(bool a, double ratio, double M0e, const double* d);
};
