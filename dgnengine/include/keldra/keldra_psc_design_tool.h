// Geometry of a prestressed section and of its bars and tendons.
// Limits: docs/limits.md, "Prestressed sections".
#pragma once

#include "keldra/keldra_psc_records.h"
#include "keldra/keldra_section_tool.h"

// Summary of selected tendons.
struct PSC_TNDN_CALD
{
    enum Kind : int
    {
        None,
        BondedOnly,
        UnbondedOnly,
        Both
    };
    struct GROUP
    {
        int32_t nCount = 0;
        double dMinFpu = 0, dMinFpy = 0;
        double dArea = 0, dForce = 0, dMeanFpe = 0;
    };

    GROUP Bonded, Unbonded;
    double dFpe = 0;  // the mean of the groups' means; not written without tendons
    int32_t nGroupKind = None;
    double dForceAll = 0;  // before the selection
    double dForce = 0, dArea = 0;
    double dMoment = 0, dCentroid = 0;  // of that force, in the tendons' coordinates
    bool bDebonded = false;             // one of the bonded tendons is

    void Initialize() { *this = PSC_TNDN_CALD(); }
};

// Steel below (Tens) and above (Comp) a neutral axis, whichever face is in compression. Distances are from
// the axis, depths from the top face; both are 0 for an empty zone. Tendons are weighted by area times fpu.
struct DGN_TNDN_RBAR
{
    double dApTens = 0, dDistPTens = 0, dDepthPTens = 0, dSumFpeTens = 0;
    double dApComp = 0, dDistPComp = 0, dDepthPComp = 0, dSumFpeComp = 0;
    double dApTensBonded = 0;
    double dAsTens = 0, dDistSTens = 0, dDepthSTens = 0;
    double dAsComp = 0, dDistSComp = 0, dDepthSComp = 0;
    // Resultants of tendons, weighted by their dWeight1 or dWeight2, and weighted bars.
    double dDepthComp1 = 0, dDepthComp2 = 0;
    double dHeightTens1 = 0, dHeightTens2 = 0;  // above the bottom
    double dApBothZones = 0;
    double dApBondedAndComp = 0;
    double dDepthPAll = 0;
    double dDepthTens = 0, dDepthComp = 0;  // bars and tendons by area
    double dApFpyTens = 0, dApFpyComp = 0, dApFpuTens = 0, dApFpuComp = 0;
    double dAsWeightTens = 0, dAsWeightComp = 0;

    void Initialize() { *this = DGN_TNDN_RBAR(); }
};

// Every operation depends on its arguments only, in their units; those with a bool result give true.
// bY: the y coordinate and the height count, else x and the width, and "top" is the right face.
// bNegSide: the tension side is that of the negative coordinates.
class KELDRA_API CKeldra_PSCDesign_Tool : public CKeldra_Section_Tool
{
public:
    using Bars = CArray<DGN_RBAR_CRC>;
    using Tendons = CArray<DGN_TNDN_CRC>;

    enum TendonSteel : int
    {
        LowRelaxation,  // and any other value
        StressRelieved,
        DeformedBar
    };
    enum Reinforcement : int
    {
        OfBars = 1,
        OfTendons = 2
    };
    enum Selection : int
    {
        SelectTensionSide,
        SelectAll
    };
    enum Weighting : int
    {
        ByStrength,  // and any other value
        ByArea
    };
    enum Transform : int
    {
        ShiftTendons,
        AlignTendons
    };

    CKeldra_PSCDesign_Tool() = default;
    CKeldra_PSCDesign_Tool(const CKeldra_PSCDesign_Tool&) = default;
    CKeldra_PSCDesign_Tool& operator=(const CKeldra_PSCDesign_Tool&) = default;
    ~CKeldra_PSCDesign_Tool() override;

    // --- Section -----------------------------------------------------------------------------------
    double GetFlangeThick(bool top, const PSC_SECT_POSI& sect) const;
    void GetFlangeThickness(const PSC_SECT_POSI& sect, double out[2]) const;
    double Getbf_Top(const PSC_SECT_POSI& sect) const;
    double Getbf_Bottom(const PSC_SECT_POSI& sect) const;
    double Getbf(bool top, const PSC_SECT_POSI& sect) const;
    // The least of the three web widths, zeros included.
    double Getbw(const PSC_SECT_POSI& sect) const;
    // Appends the holes in use.
    void GetInnerPolyGon(const PSC_SECT_POSI& sect, PscHoles& holes) const;
    // ADDS the perimeter of the first outline to pcp; acp is its area.
    bool Get_Torsion_Pcp_Acp(const PscOutlines& outlines, double& pcp, double& acp) const;

    // --- Tendons and bars --------------------------------------------------------------------------
    // By TendonSteel: k of AASHTO LRFD, gamma p of ACI 318.
    bool Get_AASHTOTndnValueOfk(int kind, double& k) const;
    bool Get_TndnKindrp(int kind, double& gammaP) const;
    // Slope of a tendon: its sine, radians and degrees.
    bool Get_TndnTheta(double dx, double dy, double& sine, double& theta, double& degrees) const;
    double Get_MaxDiaTensionField(bool bNegSide, const Bars& bars) const;
    // The outermost layer, 0.5 length units deep, of a kind of Reinforcement: its distance from the centroid,
    // largest spacing, largest area and that area's diameter. Spacing is -1e28 with fewer than two in the
    // layer; with none the distance too, and the others stay.
    bool Get_ReinforceInfoCTCNearTensileFace(int kind, bool bNegSide, const PSC_DATA_POSI& posi, double& dist,
                                             double& spacing, double& area, double& diameter) const;
    bool Get_ReinforceInfoCTCNearTensileFace(int kind, bool bNegSide, const PSC_DATA_POSI& posi, double& dist,
                                             double& spacing) const;

    // --- About a neutral axis ----------------------------------------------------------------------
    // Selects by Selection; any other mode selects none.
    bool Get_TendonInformation4Neut(int mode, bool bY, bool bNegSide, const Tendons& tendons,
                                    Tendons& selected, PSC_TNDN_CALD& summary) const;
    // The axis lies at the depth c below the top; steel exactly on it is in no zone. weightMode is a
    // Weighting, group a PscBar (negative: no bars). bSkipUnbonded leaves unbonded tendons in the upper zone
    // only.
    bool Get_TndnReBarInfor(bool bY, bool bSkipUnbonded, double c, const DGN_SPSC_SECT& sect,
                            const Bars& bars, const Tendons& tendons, DGN_TNDN_RBAR& zones,
                            double rebarWeight, int weightMode, int group) const;
    bool Get_TndnReBarInfor(bool bY, double c, const DGN_SPSC_SECT& sect, const Bars& bars,
                            const Tendons& tendons, DGN_TNDN_RBAR& zones, double rebarWeight,
                            int weightMode) const;
    bool Get_TndnReBarInfor_Composite(bool bY, double c, const DGN_SPSC_SECT& sect, const Bars& bars,
                                      const Tendons& tendons, DGN_TNDN_RBAR& zones, double rebarWeight,
                                      int weightMode, int group) const;
    // Copies whose origin moves from the depth b to the depth a, both measured from the top (bReverse) or
    // from the bottom. AlignTendons puts all tendons at the depth t; a mode that is no Transform leaves them.
    bool Get_TndnReBarTransform(int mode, bool bY, bool bReverse, double a, double b, double t,
                                const DGN_SPSC_SECT& sect, const Bars& bars, const Tendons& tendons,
                                Bars& outBars, Tendons& outTendons) const;
    // ShiftTendons, from the top unless the sign is negative.
    bool Get_TndnReBarTransform(bool bY, double sign, double a, double b, const DGN_SPSC_SECT& sect,
                                const Bars& bars, const Tendons& tendons, Bars& outBars,
                                Tendons& outTendons) const;
};
