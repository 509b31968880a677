// Axial-flexural strength of a steel-reinforced concrete (SRC) column: concrete, encased steel and bars of
// any outline, by strain compatibility over strips.
// Limits: docs/limits.md, "SRC columns".
#pragma once

#include <limits>

#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/keldra_src_records.h"

class SrcLaws;

// Calls in their order:
// 1. Reset_Variables, then Set_CodeUnitIndex: the reset leaves kgf, and the concrete laws that are stated in
//    N/mm2 are converted to these units. Get_DgnConPhiDef into m_dUserFactor[0], else strengths stay nominal.
// 2. m_nSectType = ShapeIndex::General, else a curve has only its two ends, and an odd PMCurveStepNum of at
//    least 5: the 24 of the reset gives false. For 3D data DivNumPerQuadrant and SymmetryType.
// 3. m_dFc, m_dFy, m_dEs, StlFy, StlEs, and m_FimpSet for other laws than block and ideal plasticity. The
//    design codes are those of CKeldraRC. StlFy is used as it stands: give the design value under a
//    limit-state code. Steel is strained to fy/E at most: a trilinear law by points has its first corner
//    there, not beyond it.
// 4. ConPolyData, StlPolyData, RbarData. THE STEEL DISPLACES NO CONCRETE BY ITSELF: enter it as a hole too.
//    Bars count wherever they lie, also in another unit or from another origin than the concrete.
// 5. Get_PmcvDataByAngle, or Cal_PmcvData_Zuv for all angles.
// 6. Set_Force, WITH THE SIGN OF Muy TURNED against that for an RC column or the P-M engine (steel off
//    centre: 0.745 for 1.067), and a check of the RC column; a ratio up to 1 passes. For any load:
//    Check_PnMn_Zuv, with flipStrain true, or Check_PnMn_Zuv_ToPu on the 3D data. A section that is symmetric
//    about both axes may also take Get_RealPMCurveData and then Check_PnMn or Check_PnMn_ToPu; for others see
//    there. The RC column's own 3D data, and its operations on bars and shear, don't see this section.
//
// Values are in the units of the design code. Moments are taken about the origin of the section's axes:
// Mx = sum F y, My = -sum F x. Forces and strains are positive in compression, so the extreme tensile strain
// of curves and states is negative, unlike the RC column's. An angle turns the section counter-clockwise
// before its top is compressed: 0 degrees compresses +y, 90 degrees +x. The neutral axis lies at X times the
// depth above the lowest fibre: 0 is pure compression, 1 pure tension.
//
// The stresses of the encased steel don't follow the concrete's strains: it is strained to seven times the
// yield strain at the most compressed fibre, and so is nearly all plastic. Against plane sections, moments at
// a given axial force are up to 15 % high for 500 x 500 with an H 300 x 300 of fy 355, 22 % about its weak
// axis; with heavy steel of fy 460 there up to twice the true ones. The tensile strain of a state, by which
// the strength factor goes, is that of plane sections. To have the stresses so too, enter the steel in the
// meshed engine (keldra_mesh_pmcv.h) as bars of the kind PMCvBar::SteelFibre, a plate in pieces of 20 mm,
// with PMCvFlag::DeductConcrete: within 2 %.
//
// False means no section, no strip count, an even number of points, values that are negative or no numbers,
// or parts that count twice (platform/outline_test.h): ConPolyData and StlPolyData keep what they have when
// they are filled again.
class KELDRA_API CKeldra_SRC_Column : public CKeldra_RC_Column_Base_USD_LSD
{
    friend struct KeldraTestAccess<CKeldra_SRC_Column>;

public:
    using Parts = CArray<DGN_CALC_SRC_POLYGON_DATA>;
    using Strips = CArray<DGN_CALC_SRC_PART_UNIT>;
    using Bars = CArray<DGN_CALC_SRC_RBAR_UNIT>;

    explicit CKeldra_SRC_Column(int code);
    CKeldra_SRC_Column(const CKeldra_SRC_Column&) = delete;
    CKeldra_SRC_Column& operator=(const CKeldra_SRC_Column&) = delete;
    ~CKeldra_SRC_Column() override;

    // The curve from pure compression over the largest moment, its middle point, to pure tension.
    bool Get_PmcvDataByAngle(double degrees, _UMD_RC_PM& pm);
    // The curves of all angles, each with its states of largest moment (arChk1) and of pure bending (arChk2).
    bool Cal_PmcvData_Zuv(_UMD_RC_3DPM& data);
    // Design stress of a SrcFibre, 0 for any other kind. `diameter` is that of a bar or tendon. Concrete is
    // strained at most to its ultimate strain, all steel at most to the yield strain of the member's values.
    double Calc_StressByStrain(int kind, double strain, double diameter) const;

    // One state, at X up to 1, in the RC column's terms: the angle in radians, dEt positive in tension. The
    // section is cut anew only when the angle changes: after changing it, ask for a curve first. The rows of
    // the bars are always written, in the turned axes (x with the other sign in the pure states); their
    // strain is the smallest met so far.
    bool Calc_PnMn(double X, double angle, double, _UMD_RC_COL_SECT_CHK& chk, bool) override;
    // The RC column's curve, of the section cut anew: the angle in radians, tensile strains positive.
    bool Get_PMCurve(double angle, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& chk, double& phiPnmax,
                     double AsDgn) override;
    // The RC column's search covers one quadrant only. False, with a curve without points on which every load
    // fails, unless the section is as strong in the other three: symmetric about both of its axes.
    bool Get_RealPMCurveData(double AsDgn, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& chk, double& phiPnmax,
                             int mode) override;
    // One curve tells neither the sides of a section apart nor the signs of its own moments. So false, with
    // the ratio 99.99, where pure compression or tension acts off the origin (a tee, more bars on one side),
    // and where the load compresses another side than the curve does and the section is not symmetric.
    bool Check_PnMn(double AsTrial, const _UMD_RC_PM& pm, double& phi, double& phiPn, double& phiMnx,
                    double& phiMny, double& ratio, _UMD_RC_COL_SECT_CHK* detail) override;
    bool Check_PnMn_ToPu(double AsTrial, const _UMD_RC_PM& pm, double& phi, double& phiPn, double& phiMnx,
                         double& phiMny, double& ratio, _UMD_RC_COL_SECT_CHK* detail) override;
    bool Is_PureComp(double X) override;
    bool Is_PureTens(double X) override;
    // These have no meaning here and write nothing: true, true, 0, 0.
    bool Calc_PnMn_Zuv_SliceMethod(double, double, double, _UMD_RC_COL_SECT_CHK&,
                                   const _UMD_RC_CON_PART_LIST&, const _UMD_RC_RBAR_LIST&, bool) override;
    bool Calc_PnMn_Zuv_RectStress(double, double, double, _UMD_RC_COL_SECT_CHK&, double, double, double,
                                  double, CPolyMaker*, const _UMD_RC_RBAR_LIST&, bool) override;
    double Get_BalancedXb(double, double) override;
    double Calc_dDv(double, double, double&, double&, double&, double&, double&) override;

    // SliceNum and ConPolyData hide the RC column's, which are not read; Reset_Variables leaves all of these.
    int SliceNum = 100;  // strips of the whole section, and again of the steel; at most 10 000 are cut
    double StlFy = 0.0, StlEs = 0.0;
    T_DGN_UNIT_INDEX CurrUnit;  // the host's

    // The section as last turned and cut. Heights count upwards for the tops and downwards for the bottoms.
    double CurrAngle = std::numeric_limits<double>::quiet_NaN();  // degrees; no number while there is none
    double SectYTop = 0.0, SectYBot = 0.0;
    double ConYTop = 0.0, ConYBot = 0.0;
    double StlYTop = 0.0, StlYBot = 0.0;
    double RbarYTop = 0.0, RbarYBot = 0.0;
    Strips ConPartData, StlPartData;
    Bars CurrRbarData;
    double Dmax = 0.0;

    // Input
    Parts ConPolyData, StlPolyData;
    Bars RbarData;

protected:
    // The curve at `degrees` or, without `byAngle`, at the angle of the ID; phiPnmax is its capped axial
    // strength.
    bool Get_PmcvData(int id, _UMD_RC_PM& pm, _UMD_RC_COL_SECT_CHK& balance, _UMD_RC_COL_SECT_CHK& bending,
                      double& phiPnmax, bool byAngle, double degrees);

private:
    // Turns and cuts the section, unless it is at that angle already and not forced.
    bool Cng_CurrAngleSectUnit(double degrees, bool force);
    // Depth of the lowest bar of the turned section, at least half the section's.
    double Cal_Deff() const;
    // Whether the three mirror images of a curve's neutral axes give its strengths, mirrored.
    bool HoldsInAllQuadrants(const _UMD_RC_PM& pm);
    // Whether the load can be checked on this curve by the magnitudes of the moments.
    bool ServesTheLoad(const _UMD_RC_PM& pm);
    // One state of the turned section. A record that has held one allocates nothing for the next.
    bool Get_PmcvUnit(const SrcLaws& laws, double X, _UMD_RC_COL_SECT_CHK& chk);

    // Of the turned section.
    double m_dSine = 0.0, m_dCosine = 1.0;
    double m_dStripHeight = 0.0;
};
