// Base calculator of prestressed-concrete beam sections: materials, tendon and bar forces, cracked sections.
#pragma once

#include "keldra/keldra_psc_design_tool.h"
#include "keldra/keldra_psc_factor_base.h"
#include "keldra/keldra_rc.h"

// Units, frame and signs: keldra_psc_records.h. The class has no rules of its own for any design code; the
// factor object, the position and the anchorage data are borrowed and shared by copies.
//
// Cracked section, for bending about the horizontal axis without an axial force. It needs no class of the
// host: CKeldra_PSCBase(0, nullptr) does.
//   1. Fill a PSC_DATA_POSI: Ec and Es, Sect.Sect, Sect2, the outlines, bars and tendons; for a composite
//      member also SectGirder and the slab. Leave its keys 0 unless they pay: see there.
//      A girder over a pier may have its slab's bars without the slab's cracked concrete. Give Sect.Sect and
//      Sect2 the dHeight of girder and slab then, or bars above 1.25 of the girder's are refused.
//   2. Put the moment and the fibre stresses of the uncracked section into a PSC_BDCW_CR_PROP_R; for a
//      composite member the moment that the girder carries alone, THE WET SLAB'S WEIGHT INCLUDED, and as
//      dStageMoment only what comes after the slab has hardened; else 9.9 N/mm2 can come out as 6.1.
//   3. Calc_CrackSectProperties. Read bCracked, then bConverged, before any other result.
// Both searches count the bars on either side of the axis and the bonded tendons; unbonded tendons only
// press. The slab is cast without stress: its concrete and its bars carry what comes after the girder stage.
// Bars without nType are the slab's above the top of the girder.
// The plain search stops within 0.1 % of balance, the composite one within a millionth of the depth. dC is
// the axis of the girder's stresses. Of a girder that is compressed throughout, under a slab whose bars are
// in tension, it is the girder's depth; of one in tension throughout, under a compressed slab, it lies within
// the slab or next to 0.
//
// Limits: docs/limits.md, "Prestressed sections". To read the results:
// - Bonded tendons: dTendonTension leaves out the decompression of the concrete, mostly 1 to 15 %. Take all
//   together: dTendonTension + dTendonCompression + dTendonForce - sum of dFpe * dArea. This is right when
//   all are in tension, else too high: mostly 1 %, under hogging 5 to 20 %. Unbonded ones have their dFpe.
// - Concrete compression in a sagging composite member: no field of the result. The girder's is
//   dTotalForce / dArea + dTotalMoment y / dInertia of Transformed, y above its centroid. The slab's is this
//   value at its top plus dSlabTopStress, times its Ec over the girder's.
// - Hogging, where the girder stage leaves tension at the slab (dSlabTopStress or dSlabBottomStress above 0):
//   dRbarTension is too high, and dExtremeStress up to 17 % too low. Allow a fifth more for the concrete.
class KELDRA_API CKeldra_PSCBase : public CKeldraRC
{
public:
    using Bars = CArray<DGN_RBAR_CRC>;
    using Tendons = CArray<DGN_TNDN_CRC>;

    CKeldra_PSCBase(int code, CKeldra_PSC_FactorBase* factor);
    CKeldra_PSCBase(const CKeldra_PSCBase&) = default;
    CKeldra_PSCBase& operator=(const CKeldra_PSCBase&) = default;
    ~CKeldra_PSCBase() override;

    void SetPscPosData(PSC_DATA_POSI* posi) { m_pPosi = posi; }
    PSC_DATA_POSI* GetPosData() const { return m_pPosi; }
    void SetTdnaInfo(PSC_TDNA_INFO* info) { m_pTdna = info; }
    PSC_TDNA_INFO* GetTdnaInfo() const { return m_pTdna; }

    // --- Materials and section ---------------------------------------------------------------------
    virtual void Get_MaterialProperties(const PSC_MATL_ELEM& matl, double& fc, double& fy, double& fyOther,
                                        double& Ec, double& Es);
    // Reads the element BEHIND its argument: pass aMatl[PscPart::Girder] of a position, never a copy.
    virtual void Get_MaterialProperties_sl(const PSC_MATL_ELEM& girder, double& fc, double& fy,
                                           double& fyOther, double& Ec, double& Es);
    // Stress of a tension and of a compression bar: elastic up to fy / gamma, without a lower bound.
    virtual double Get_fst_Steel(double strain, double Es, double fy, double gamma);
    virtual double Get_fsc_Steel(double strain, double Es, double fy, double gamma);
    // Of the concrete that nConcPart names.
    double Get_fcPart(const PSC_DATA_POSI& posi) const;
    double Get_fciPart(const PSC_DATA_POSI& posi) const;
    // xr, yt: from the centroid to the right edge and to the top. I: Ix with axis, else Iy.
    void Get_SectionProperties(bool axis, const DGN_SPSC_SECT& sect, double& A, double& W, double& H,
                               double& xc, double& yc, double& xr, double& yt, double& value, double& Ix,
                               double& Iy, double& I) const;

    // --- Design ------------------------------------------------------------------------------------
    // Calls Calc_PSCDgnFlexuralStrength; always true, the verdict is the host's, in the record.
    virtual bool Calc_PSCDesign(const PSC_DATA_POSI& posi, const PscHoles& holes, PSC_DGNR_RES& res);
    // For the host to supply: here they do nothing and give true.
    virtual bool Calc_PSCDgnFlexuralStrength(const PSC_DATA_POSI& posi, const PscHoles& holes,
                                             PSC_DGNR_RES& res);
    virtual bool Calc_PSCDgnShearTorsionStrength(const PSC_DATA_POSI& posi, const PscHoles& holes,
                                                 PSC_DGNR_RES& res);
    // A row of copies of the first tendon, 3 length units inside the tension face, with Mu <= 0.8 Mn; 51 of
    // them mean that 50 are not enough. False, with an empty layout, without a tendon.
    virtual bool Calc_PSCDgnApproximateMn(const PSC_DATA_POSI& posi, PSC_DGNR_RES& res);

    // --- Cracked section ---------------------------------------------------------------------------
    // All give false, and write nothing, when a pointer of `in` is null.

    // Cracked when the tension face has a stress above 0. False when it is not or the analysis finds it
    // compressed, for values that are no numbers, for steel out of place (as in keldra_psc_lsd.h), and
    // without the Ec of aMatl[PscPart::Girder], its Es where there are bars, or the Ep of a bonded tendon.
    // Results are cached by keys, flags and forces, but for a slab with bGivenStress, and computed by this
    // class, not by a derived one.
    virtual bool Calc_CrackSectProperties(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res);
    // Cracked when M > Mcr; without the cache.
    virtual bool Calc_CrackSectPropertiesMcr(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res, double Mcr,
                                             double M);
    // The analysis without the test for cracks and without the cache.
    bool Calc_NeutralAxisCracked(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res);

    // Its steps. Girder, Slab and Transformed for the depth dC.
    virtual bool Calc_CrackTranSectProperties(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res);
    // The uncracked stresses, the tendon force and the place of the resultant; comes before any search.
    virtual bool Calc_EccentricityForceR(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res);
    // The force that frees the slab of the girder's stresses, for a composite member after the girder stage:
    // of the whole slab while dC is 0, else of Slab, which Calc_CrackTranSectProperties has found for dC.
    virtual bool Calc_FicticiousForce(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res);
    // The plain search: by the balance of moments where the prestress bends against the load, else, and when
    // that fails, by the balance of forces.
    virtual bool Calc_NeutralAxis4CrackedSect(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res);
    // One such search, with the relative errors of both balances.
    bool Calc_NeutralAxis4CrackedSectEquil(const PSC_BDCW_IN_D& in, const bool& byForce,
                                           PSC_BDCW_CR_PROP_R& res, double& errForce, double& errMoment);
    // The composite search: the depth at which the transformed section has no stress.
    virtual bool Calc_NeutralAxis4CrackedCptSect(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res);
    // Force and moment of the girder or slab concrete over the depth c, and the stresses of the transformed
    // section in `res`. side, horizontal, width: the cut of CalcSection_QA. steelLevel is a height.
    virtual bool Calc_CompForce4CrackCheck(const PSC_BDCW_IN_D& in, const PscOutlines& outline,
                                           const PscHoles& holes, bool top, bool side, bool horizontal,
                                           bool slab, double width, double depth, double c, double E,
                                           double steelLevel, PSC_BDCW_CR_PROP_R& res);
    // For the host to supply: here it does nothing and gives true.
    virtual bool Get_TopBotStress(PSC_BDCW_RES& res, double& top, double& bottom);
    // At the height y, on the line through `bottom` at 0 and `top` at H.
    double Calc_BareBeamStress(double, double H, double top, double bottom, double y) const;

    // --- Forces of tendons and bars ----------------------------------------------------------------
    // Stress of the tension face under the prestress, compression positive; S is its section modulus.
    virtual double Calc_fcpe(bool top, double Pe, double A, double Me, double S);
    // Stress of a bonded tendon at failure, for the host to lower within the transfer length: here it is full
    // from the end of the strand on, but for debonded tendons.
    virtual double Calc_fps4TransmissiomZone(const DGN_TNDN_CRC& tendon, double, double, double, double,
                                             double, double fps, EN_Trans_Zone& zone);
    // 0 for a debonded tendon, else fps.
    double Calc_fps4Debonded(const DGN_TNDN_CRC& tendon, double fps) const;
    // Effective prestress and its moment about the coordinate yref; negative for tendons below it.
    void Calc_Pe_Me(bool axis, const Tendons& tendons, double yref, double& Pe, double& Me) const;

    // In the next four, c is the depth of the neutral axis, coordinates run upward from that axis, and s is
    // the largest compression of the concrete, positive.
    double Calc_DepthFromCF(bool top, double c, double y) const;
    // Stress of the concrete at the depth d.
    double Calc_fcs(double c, double d, double s) const;
    // Unbonded tendons and those on the compression side keep their effective prestress.
    bool Calc_TendonForce(bool top, double Ec, double c, double s, const Tendons& tendons,
                          double& tensionSide, double& compressionSide) const;
    // Elastic, with the modular ratio n: fy is no bound.
    bool Calc_RebarForce(bool top, bool girderStage, double fy, double n, double c, double s,
                         const Bars& bars, double& tensionSide, double& compressionSide) const;
    // ok: concrete and bars in compression can carry the prestress; false too without a factor object.
    bool Check_TendonRebarForce(bool, bool, const PSC_DATA_POSI& posi, bool& ok);

    // --- Anchorage; 0 without data for the tendon --------------------------------------------------
    double GetDebondedLength(unsigned int tendonNo, bool startEnd) const;
    double GetLeadLength(unsigned int tendonNo, bool startEnd) const;
    double GetLeadLengthWithDebondLength(unsigned int tendonNo, bool startEnd) const;
    double Getfpe4Lp(unsigned int tendonNo, bool startEnd, bool first) const;
    double Getfpe4Lpt(unsigned int tendonNo, bool startEnd) const;
    // The section lies within the transfer length of a bonded tendon.
    bool IsWithInTransfer(const DGN_TNDN_CRC& tendon) const;
    bool IsWithInTransfer(const Tendons& tendons) const;

    // --- Shear -------------------------------------------------------------------------------------
    // Shear of one web. A section has at least one.
    double Calc_Vu4Web(const PSC_DATA_POSI& posi, double Vu) const;
    // Vu with the tendons' component, which lessens its magnitude when it resists. Vp IS A MAGNITUDE here:
    // else -350 comes out as -250.
    double Calc_Vu_Vp(bool resisting, double Vu, double Vp) const;
    double Get_AppFac4Vp(bool resisting) const;
    // Here Vp is the shear that the tendons bring to the section, signed like Vu: it resists when the signs
    // are opposite. Entered as a magnitude it never resists a positive Vu: 2031 for 829 kN.
    bool IsResisting4Vu(double Vu, double Vp) const;
    // The least web width above 0.
    double Get_bw(const PSC_SECT_POSI& sect) const;
    // Largest sum of duct diameters in one row; those of bonded tendons times the factor.
    double Get_DuctDiaSum4Hor(const PSC_DATA_POSI& posi, double factor) const;

    // --- Bars --------------------------------------------------------------------------------------
    // From a face at depth - distance from the centroid to the nearest bar of that side; 0 without one.
    double Get_Cover_LongitudinalReinforcement(bool below, double depth, double distance,
                                               const Bars& bars) const;
    // The outermost bars of a side and their distance from the centroid; false without any.
    bool Get_RbarMaxDistanceFromCentroid(bool above, const Bars& bars, double& distance,
                                         Bars& outermost) const;
    // Effective depth without steel, 0.85 h, and the largest of that and two depths.
    double Get_DistFromEndOfSect4NoneReinforcement(double h) const;
    double Get_dpr(double dp, double ds, double h) const;

protected:
    CKeldra_PSCDesign_Tool m_tool;
    CKeldra_PSC_FactorBase* m_pFactor;
    PSC_DATA_POSI* m_pPosi = nullptr;
    PSC_TDNA_INFO* m_pTdna = nullptr;
    int32_t m_nStripCount = 50;  // of Calc_CompForce4CrackCheck

private:
    PSC_TDNA_UNIT Anchorage(unsigned int tendonNo) const;
    bool AnalyseCracked(const PSC_BDCW_IN_D& in, PSC_BDCW_CR_PROP_R& res, bool compositeSearch);
};
