// Reinforced-concrete wall in its own plane, by the KCI and KDS codes: axial force with bending and shear,
// checked or designed for a table of forces. N and mm; axial forces are positive in compression.
//
// Construct it with a design-code id, then set
//   m_dSectDim           the length H at ShapeDim::Height, the thickness at ShapeDim::Width
//   m_dSectCenY          the centroid from the start end, H / 2 for 0: moments refer to it
//   m_dSectArea          for ids 117 and 118: without it compression, and often pure bending, has the factor
//                        of compression (a ratio of 0.79 for 1.16, safe)
//   m_dFc, m_dFy, m_dEs  and m_dFys for the horizontal bars
//   m_dUserFactor        FactorSet::Basic, by Get_DgnConPhiDef; until then every factor is 1
//   m_Rebar              checking: chkCoverFar and chkCoverStart; design: dgnCoverFar and dgnCoverStart. At 0
//                        the depth for shear is 0.875·H, but designed bars stand at the very ends. Give
//                        shear 0.2·H, for the depth of 0.8·H that codes take
//   m_ShearRebar         dArea, dNum and dSpace of the horizontal bars
//   m_Option.rhoMax
// and call Check_PuMn and Check_Shear, or Design_PuMn and Design_Shear.
//
// P-M ratios are capacity over demand and pass at 1 OR MORE; they are the SQUARE of that quotient, except for
// loads in the direction of pure compression or tension. 0 means no capacity, or no load. Shear ratios are
// demand over capacity and pass at 1 or less.
// The search for a capacity goes on beyond m_Option.angleTol and sineTol while it is over 1 % too high. With
// the default tolerances it can be 5 % too low, and far more when one end has next to no steel.
//
// P-M has rules for ids 117, 118, 121, 124, 131 to 135, 166 to 168, 198 and 199; shear for the same but 135
// and 166. With other ids the operations give false or 0. They do so too for a force that is no number, and
// for a dimension or a material value that is negative or no number, P-M also for bars more than H / 4 beyond
// an end, shear for a cover outside the wall.
//
// `compAtStart` names the compressed end; the moment of a state is positive when it compresses that end.
// Names ending in T belong to the start end, in F to the far end. The neutral axis lies at the depth
// H·(1 - k); k below 0 is pure compression, k = 1 pure tension.
//
// Limits: docs/limits.md, "RC walls".
#pragma once

#include "keldra/keldra_rc.h"
#include "keldra/keldra_rc_wall_records.h"
#include "platform/shape_index.h"

class KELDRA_API CKeldra_RC_Wall_USD : public CKeldraRC
{
public:
    using Groups = CArray<_UMD_RC_REBAR_GROUP_UNIT>;
    using State = _UMD_RC_WALL_PM_RESULT_UNIT;

    explicit CKeldra_RC_Wall_USD(int code);
    CKeldra_RC_Wall_USD(const CKeldra_RC_Wall_USD&) = default;
    CKeldra_RC_Wall_USD& operator=(const CKeldra_RC_Wall_USD&) = default;
    ~CKeldra_RC_Wall_USD() override;

    void Reset_Variables();

    // --- Axial force with bending ----------------------------------------------------------------
    // Searches the steel of two end groups. `designed` and AsTotal are what strength needs, AsReq is that
    // area within its limits; `final` is `designed`, or the least steel by m_Option.dgnMinMode. Per
    // compressed end the smallest ratio and its load combination. True also when no area is enough: see that
    // the ratios found are 1 or more. False without an applied row.
    virtual bool Design_PuMn(_UMD_RC_WALL_FORCE forces, int& rebarStatus, double& AsTotal, double& AsReq,
                             bool& foundT, bool& foundF, double& ratioT, double& ratioF, int& idT, int& idF,
                             Groups& designed, Groups& final, CArray<_UMD_RC_WALL_PM_DGN_RESULT>& results);
    // One result per row, and per compressed end the governing row with its state, the curve and the balanced
    // state. Rows without force govern only when there are no others. The four `unused` receive 0. False
    // without an applied row or without steel.
    virtual bool Check_PuMn(_UMD_RC_WALL_FORCE forces, const Groups& groups, int& rebarStatus, double& As,
                            bool& foundT, bool& foundF, int& idT, int& idF, double& ratioT, double& ratioF,
                            double& unused1, double& unused2, double& unused3, double& unused4,
                            _UMD_RC_WALL_PM& curveT, _UMD_RC_WALL_PM& curveF, State& capT, State& capF,
                            State& balT, State& balF, CArray<_UMD_RC_WALL_PM_CHK_RESULT>& results);
    // Divides the area As between the start end and the far end so that the smallest ratio grows. False
    // without area or without a loaded row.
    virtual bool Design_OptimumArrange(_UMD_RC_WALL_FORCE forces, double As, double coverFar,
                                       double coverStart, Groups& groups, double& ratio, bool& foundT,
                                       bool& foundF, double& ratioT, double& ratioF, int& idT, int& idF);
    // The capacity in the direction of (Mu, Pu), and the ratio. Po and Pt are the pure states of the far end,
    // Bal and Lim the balanced states and those of Get_CalcLimitCompStrength. `direction` is a WallDirection.
    virtual double Calc_PnMn_ToPuMu(double Pu, double Mu, const Groups& groups, const State& Po,
                                    const State& Pt, const State& BalT, const State& BalF, const State& LimT,
                                    const State& LimF, bool& compAtStart, bool& capped, int& direction,
                                    double& phiPn, double& phiMn, double& phiPnMax, State& capacity);
    // The state at k, for any design code; the outputs are the fields of State. Ts is negative, but positive
    // in pure tension.
    virtual bool Calc_PnMn(bool compAtStart, double k, const Groups& groups, double& Pn, double& Mn,
                           double& epsT, double& compForce, double& tensForce, double& Cc, double& Cs,
                           double& Ts, double& Cd, double& Mc, double& Ms, double& Mt, double& Md, double& c);
    // Pref is the balanced axial strength of that end, P0 the strength in pure compression. False, with a
    // reset curve, for m_Option.curveSegments below 2 or above 100 000.
    virtual bool Get_PMCurveData(bool compAtStart, double Pref, double P0, const Groups& groups,
                                 _UMD_RC_WALL_PM& curve);
    virtual bool Get_PureCompStrength(bool compAtStart, const Groups& groups, State& state);
    virtual bool Get_PureTensStrength(bool compAtStart, const Groups& groups, State& state);
    virtual bool Get_BalanceStrength(bool compAtStart, const Groups& groups, State& state);
    // At k = 0.
    virtual bool Get_CalcLimitCompStrength(bool compAtStart, const Groups& groups, State& state);
    virtual double Get_PhiPnMax(double P0);

    // --- Shear -----------------------------------------------------------------------------------
    // The largest horizontal steel per unit of height that a row needs. Read the status of each row: where it
    // is SectionTooSmall no steel is enough, as when m_dFys or the factor of shear is 0. False for an empty
    // table.
    virtual bool Design_Shear(_UMD_RC_WALL_FORCE forces, int& idGov, double& AvPerSGov,
                              CArray<_UMD_RC_WALL_SHEAR_DGN_RESULT>& results);
    // The row with the largest ratio governs; statusGov is its WallShearStatus, AvPerSGov the steel provided.
    // Another row can break a rule of spacing or least steel: read the status of each. False at a row that
    // can't be computed: it governs with the ratio 99.99, and the rows before it keep their results.
    virtual bool Check_Shear(_UMD_RC_WALL_FORCE forces, int& idGov, double& VuGov, double& PuGov,
                             double& ratioGov, int& statusGov, double& AvPerSGov,
                             CArray<_UMD_RC_WALL_SHEAR_CHK_RESULT>& results);

    // One force; the outputs are the fields of the result records. The check gives the ratio, 99.99 without
    // strength.
    double Check_Vn_KCI03_KCI07(bool compAtStart, double Vu, double Nu, double& Vc, double& phiVc,
                                double& phiVs, double& s, int& status, double& AvPerSProv, double& Av,
                                double& AvReq, double& AvPerS, double& AvMin, double& AvMinA, double& AvMinB,
                                double& VsReq, double& VsLim1, double& VsLim2, double& sMax, double& cover,
                                double& d, double& VsMax, bool& reinfNeeded);
    void Design_Vn_KCI03_KCI07(bool compAtStart, double Vu, double Nu, double& Vc, double& phiVc,
                               double& phiVsMax, double& Vc2, double& phiVc2, double& phiVs, double& AvPerS,
                               double& VsReq, int& status, double& Av);
    void Set_Res_ShrChkRC_Unit(int lcId, double Pu, double Vu, double Vc, double phi, double phiVc,
                               double phiVs, double s, int status, double Av, double AvPerSProv, double AvReq,
                               double AvPerS, double AvMin, double AvMinA, double AvMinB, double VsReq,
                               double VsLim1, double VsLim2, double cover, double sMax, double d,
                               double VsMax, bool reinfNeeded, _UMD_RC_WALL_SHEAR_CHK_RESULT& result) const;
    void Set_Res_ShrDgnRC_Unit(int lcId, double Vc, double phiVc, double phiVsMax, double Vc2, double phiVc2,
                               double phiVs, double AvPerS, double VsReq, int status, double Av,
                               _UMD_RC_WALL_SHEAR_DGN_RESULT& result) const;
    // Stress range of bars that needs no fatigue check.
    double Get_AlwStressOfRebar4Fatigue(double fy) const;

    // --- Queries ---------------------------------------------------------------------------------
    // The WallDirection of a load, from Pn and Mn of the states.
    int Get_CompDirection(double Pu, double Mu, double PoP, double PoM, double PtP, double PtM, double LimTP,
                          double LimTM, double LimFP, double LimFM, double BalTP, double BalTM, double BalFP,
                          double BalFM) const;
    // From the curves A and B of the two ends, two halves without negative moments: such a stretch goes over
    // to the other end. Mirrored inputs are turned back. False when A is empty.
    bool Get_ReSetting_HalfPMCurver(_UMD_RC_WALL_PM& A, _UMD_RC_WALL_PM& B, _UMD_RC_WALL_PM& halfB,
                                    _UMD_RC_WALL_PM& halfA) const;
    // From the compressed end to the farthest bars, and to the centroid of the bars at the other end. Those
    // without groups, and Get_MinBarRatio, follow IsRCDgn, which each check and design sets.
    double Get_Dmax(bool compAtStart, const Groups& groups);
    double Get_Dmax(bool compAtStart);
    double Get_Deff(bool compAtStart);
    double Get_MinBarRatio() const;
    // At the end in tension: the thickness over the count of its first layer (not for ids 117 and 118); its
    // chkAsFar or chkAsStart.
    double Get_RbarSpace(bool compAtStart);
    double Get_RbarAstChk(bool compAtStart) const;

    _UMD_RC_WALL_FORCE m_HostForces[3];
    _UMD_RC_WALL_RBAR m_Rebar;
    _UMD_RC_SUBRBAR m_ShearRebar;
    _UMD_RC_WALL_OPTION m_Option;
    double m_dHost1 = 0, m_dHost2 = 0;

protected:
    // From the far end (end not 0) or the start end to the outside of its first layer; 0 without one.
    double Get_TensFiberToRebarOut(int end) const;

private:
    friend struct KeldraTestAccess<CKeldra_RC_Wall_USD>;
};
