// Request and result of a moment-curvature curve, and the units into which a calculator divides the section.
// keldra_mphi_base.h tells how they are used. Strains, stresses and the forces of a result are positive in
// compression; the loads of a request are positive in tension.
#pragma once

#include <cstdint>
#include <map>

#include "keldra/fimp_records.h"
#include "platform/sorvath_records.h"

// What Calc_MPhiCurve returns.
namespace MPhiStatus {
enum : int
{
    NotComputed = -1,  // only from the batch service
    Ok = 0,
    BadMaterials = 2,
    BadSection = 3,  // the shape isn't accepted, or cannot be cut at the angle
    BadRebarData = 4,
    NoFrameMember = 6,
    NoAreaUnits = 7,   // no outline, outlines that count twice (platform/outline_test.h), a steel pipe
                       // without a wall, a core that reaches far outside
    NoRebarUnits = 8,  // no bar, or one far outside a column
    BadTendons = 9,
    BadUserData = 11,
    BadUnits = 12,
    BeyondAxialLimit = 50,  // no state holds the axial load; AxialLimit has the nearest force reached
    NoCurve = 100,          // no state holds it for another reason
    BadResultUnits = 200
};
}  // namespace MPhiStatus

namespace MPhiMember {
enum : int
{
    Column = 1,
    Beam,
    OtherFrame
};
}  // namespace MPhiMember

// Places of a pair of strains, or of their material ids: the largest strain and the smallest.
namespace MPhiSide {
enum : int
{
    Comp,
    Tens
};
}  // namespace MPhiSide

// Places of the pairs of a result: the angle that was asked for, and its negative.
namespace MPhiDirection {
enum : int
{
    Given,
    Negated
};
}  // namespace MPhiDirection

// --- Materials -----------------------------------------------------------------------------------

struct DGN_CALC_CODE_CON_MATL
{
    CString Name;  // of the material standard: cube strengths of some standards are converted
    double Fc = 0.0, Ec = 0.0;

    DGN_CALC_CODE_CON_MATL& Initialize() { return *this = {}; }
};

struct DGN_CALC_CODE_STL_MATL
{
    CString Name;
    double Fy = 0.0, Es = 0.0;
    double F3 = 0.0;  // must not be 0; has no further effect

    DGN_CALC_CODE_STL_MATL& Initialize() { return *this = {}; }
};

struct DGN_CALC_CODE_REBAR_MATL
{
    CString Name;
    double Fy = 0.0, Es = 0.0;
    double Fyh = 0.0;  // of the ties; must not be 0

    DGN_CALC_CODE_REBAR_MATL& Initialize() { return *this = {}; }
};

struct DGN_CALC_MPHI_MATL
{
    enum : int32_t
    {
        SteelSection = 1,
        ConcreteSection,
        CompositeSection
    };
    enum : int32_t
    {
        FibreLaws,
        CodeCurves
    };
    // Places of Law.
    enum : int
    {
        ConcreteLaw,
        CoreLaw,
        SteelLaw,
        RebarLaw
    };
    // Concrete code curves. All but the confined one are a parabola to 0.002 and a plateau.
    enum : int32_t
    {
        DesignCurve = 1,  // plateau at k1 fc / 1.3
        ConfinedCurve,    // by the ties, after Hoshikuma
        FullStrengthCurve,
        ReducedCurve  // plateau at 0.85 fc; composite sections always take it
    };
    using LawMap = std::map<uint32_t, DGN_CALC_FIMP_D>;

    int32_t MatlKind = SteelSection;

    // For CKeldra_MPhiDesign.
    int32_t MatlOption = FibreLaws;
    DGN_CALC_FIMP_D Law[6];

    // For CKeldra_MPhiDesign_Renew, by material id. A regular shape has id 1 and so have its bars; the steel
    // of a composite one has 2.
    LawMap MatlMap;      // concrete and structural steel
    LawMap CoreMatlMap;  // confined core, under the id of its concrete
    LawMap RbarMatlMap, TndnMatlMap;
    int32_t EcMatlId = 0;  // the concrete whose modulus is the reference

    // For CKeldra_MPhiDesign with code curves.
    int32_t CodeCurveType = DesignCurve;
    DGN_CALC_CODE_CON_MATL CodeCon;
    DGN_CALC_CODE_STL_MATL CodeStl;
    DGN_CALC_CODE_REBAR_MATL CodeRbar;

    DGN_CALC_MPHI_MATL& Initialize() { return *this = {}; }
};

// Caps on the ultimate strains of the laws, for the key states of concrete sections; the end of the curve.
struct DGN_CALC_MPHI_ULTIMATE_OPTION
{
    enum : int32_t
    {
        LimitOfLaw,
        GivenLimit
    };

    bool UseOption = false;  // switches on everything up to RbarCompLimit
    bool UseConcLimit = true;
    int32_t ConcLimitType = LimitOfLaw;
    double ConcLimit = 0.003;
    // Concrete ends where its descent has reached 0.85 of the peak. FcuNonlin and Trilin ignore it.
    bool UsePeak85 = false;
    bool CapRbarTens = false;  // at 0.1
    bool UseRbarCompLimit = false;
    int32_t RbarCompLimitType = LimitOfLaw;
    double RbarCompLimit = 0.001;
    // The curve ends where the strains at the top and at the lowest bar (or the two edges of the steel)
    // differ by MaxStrain. A key state that lies beyond stays 0.
    bool UseMaxStrain = false;
    double MaxStrain = 0.0;

    DGN_CALC_MPHI_ULTIMATE_OPTION& Initialize() { return *this = {}; }
};

// --- Units of the section ------------------------------------------------------------------------
// Positions count from the shape's reference point; z is the depth coordinate, largest at the top.

namespace MPhiUnitState {
enum : int
{
    Sound = 0,
    Crushed = 2,
    Torn = 3,
    CrushedAndTorn = 4
};
}  // namespace MPhiUnitState

namespace MPhiRegion {
enum : int
{
    Main,
    Core
};
}  // namespace MPhiRegion

// One slice of concrete or structural steel.
struct DGN_CALC_MPHI_PART_UNIT
{
    double Cent_y = 0.0, Cent_z = 0.0;
    double Max_z = 0.0, Min_z = 0.0;
    double Area = 0.0;
    int32_t Kind = MPhiRegion::Main;
    int32_t State = MPhiUnitState::Sound;
    int32_t MatlId = 0;

    DGN_CALC_MPHI_PART_UNIT& Initialize() { return *this = {}; }
};

// The slices of one region while it is being cut.
struct DGN_CALC_MPHI_PART_LIST
{
    CArray<DGN_CALC_MPHI_PART_UNIT> Slots;

    DGN_CALC_MPHI_PART_LIST& Initialize() { return *this = {}; }
};

// Adds a piece, of negative area for a hole, to slot i; an empty slot becomes the piece.
KELDRA_API void MergePartUnit(CArray<DGN_CALC_MPHI_PART_UNIT>& slots, int i,
                              const DGN_CALC_MPHI_PART_UNIT& piece);

struct DGN_CALC_MPHI_RBAR_UNIT
{
    double Cent_y = 0.0, Cent_z = 0.0;
    double Dia = 0.0, Area = 0.0;
    int32_t State = MPhiUnitState::Sound;
    double Fy = 0.0;  // above 0, it replaces the yield strength of the law
    int32_t MatlId = 0;
    int32_t ConcMatlId = 0;  // of the concrete around it, 0 for none

    DGN_CALC_MPHI_RBAR_UNIT& Initialize() { return *this = {}; }
};

// A tendon only ever pulls.
struct DGN_CALC_MPHI_TNDN_UNIT
{
    // The third kind keeps the stress Prestress + ExtraStress. The second has 0.7 of the stress of the first
    // in CKeldra_MPhiDesign, the same in CKeldra_MPhiDesign_Renew.
    enum : int32_t
    {
        FullStress = 1,
        ReducedStress,
        Unbonded,
        Inactive
    };
    // Places of Prop, all stresses and all magnitudes.
    enum : int
    {
        Strength,
        YieldStrength,
        Prestress,
        Modulus,
        ExtraStress
    };

    int32_t Type = 0;
    double Cent_y = 0.0, Cent_z = 0.0;
    double Length = 0.0, Area = 0.0;
    double Prop[5] = {};
    int32_t State = MPhiUnitState::Sound;
    int32_t ConcMatlId = 0;  // of the concrete around it, 0 for none
    int32_t MatlId = 0;

    DGN_CALC_MPHI_TNDN_UNIT& Initialize() { return *this = {}; }
};

// One region of the section.
struct KELDRA_API DGN_CALC_MPHI_POLYGON_DATA
{
    int32_t Kind = MPhiRegion::Main;
    CArray<DGN_GSEC_POLYGON> Outer, Inner;

    DGN_CALC_MPHI_POLYGON_DATA& Initialize() { return *this = {}; }
    // Extents of the outlines. False at one without a vertex; without outlines true, and nothing is written.
    bool GetMaxMin(double& maxX, double& minX, double& maxY, double& minY) const;
    // Counter-clockwise about the origin.
    void Rotate(double degrees);
};

// --- Request -------------------------------------------------------------------------------------

struct DGN_CALC_MPHI_SECT
{
    // Places of Stiff; of a load.
    enum : int
    {
        ConcreteStiff,
        SteelStiff
    };
    enum : int
    {
        Axial
    };
    // Places of ConfCoef; of TieLen; of StlParam.
    enum : int
    {
        StrengthGain,
        StrainGain
    };
    enum : int
    {
        TieLength1,
        TieLength2
    };
    enum : int
    {
        WidthThick1,
        WidthThick2
    };
    enum : int32_t
    {
        GroundMotionI,
        GroundMotionII
    };
    // The idealised curve where the moment at its end exceeds the equal-area moment.
    enum : int32_t
    {
        RisesToUltimate,
        FlatAtEqualArea,
        FlatAtUltimate
    };
    enum : int32_t
    {
        EndAtFirstLimit,
        EndAtLastLimit
    };
    enum : int32_t
    {
        NoLog,
        NewLog,
        AppendLog
    };

    T_DGN_UNIT_INDEX UnitIndex;  // of the whole request and of the result
    int32_t MemberType = 0;      // an MPhiMember
    DGN_GSEC_SHAPE_D Shape;      // moments are taken about its dCentX, dCentY

    // For CKeldra_MPhiDesign. Confined code curve: factors on the gains of strength and of strain, and the
    // lengths L1, L2 that the ties confine.
    double ConfCoef[2] = {1.0, 1.0};
    double TieLen[3] = {};
    // Steel sections: the width-thickness parameters p1, p2. A box lasts to 20 - 25 (p1 |cos| + p2 |sin|)
    // yield strains, by the angle, a pipe to 20 - 140 p1. Without them it is 7 for either.
    double StlParam[9] = {};

    DGN_SECT_STIFFNESS Stiff[2];        // area, second moments and the four fibre distances are read
    DGN_SPSC_SECT_STIFFNESS SpscStiff;  // not read
    DGN_GSEC_REBAR_BEAM RebarBeam;
    DGN_GSEC_REBAR_COLUMN RebarColumn;
    DGN_GSEC_REBAR_PSC RebarPsc;
    CArray<DGN_CALC_MPHI_TNDN_UNIT> Tendon;  // positions from the reference point

    int32_t SeismicType = GroundMotionII;  // with type I the confined code curve ends at its peak
    int32_t Aux1 = 0, Aux2 = 0;            // not read
    int32_t MaxIter = 20;                  // of each search for equilibrium, 1 to 1000; no good below 10
    int32_t SliceCount = 50;               // 2 to 10 000; wide rectangles get more
    double AxialTolRatio = 0.01;           // at most 0.2
    bool UseLoad3 = false;
    bool ResetState = false;  // what has passed its ultimate strain at one point stays failed
    bool DoIdealize = false;
    bool UseMaxPhi = false;  // idealise up to MaxPhi, or to the end of the curve, not to the ultimate state
    double MaxPhi = 0.0;
    int32_t IdealModelOpt = FlatAtEqualArea;
    int32_t GovernOption = EndAtFirstLimit;  // where the curve ends
    // Axial force (tension positive) and two moments, which nobody reads. The curve holds the axial force of
    // Load1, with UseLoad3 also that of Load3. That of Load2, negative, is the prestress of tendons without
    // one of their own, in CKeldra_MPhiDesign alone.
    double Load1[3] = {}, Load2[3] = {}, Load3[3] = {};
    DGN_CALC_MPHI_MATL Matl;
    DGN_CALC_MPHI_ULTIMATE_OPTION UltOption;

    CString Title;  // of the logs
    int32_t DevMode = NoLog;
    CString DevPath;
    int32_t UserMode = NoLog;
    CString UserPath;

    int32_t nDgnCode = 0;  // for the batch service
    int32_t BridgeType = 0;

    DGN_CALC_MPHI_SECT& Initialize() { return *this = {}; }
};

// --- Result --------------------------------------------------------------------------------------

// One strain plane and what it gives. Pairs are indexed by MPhiSide.
struct KELDRA_API DGN_CALC_MPHI_UNIT_RESULT
{
    double Phi = 0.0, P = 0.0;
    double M = 0.0;        // never negative
    double NaRatio = 0.0;  // height of the neutral axis above the bottom, over the depth
    double CompDepth = 0.0, TensDepth = 0.0;
    // Extreme strains of the units that carry stress.
    double StrainConcActive[2] = {}, StrainSteelActive[2] = {}, StrainRbarActive[2] = {},
           StrainTndnActive[2] = {};
    // Extreme strains of all units; a core with Mander's law is counted apart.
    double StrainConc[2] = {}, StrainConcCore[2] = {}, StrainSteel[2] = {}, StrainRbar[2] = {},
           StrainTndn[2] = {};
    // From the neutral axis to the edges of the materials.
    double ConcCompDepth = 0.0, SteelCompDepth = 0.0, SteelTensDepth = 0.0, RbarCompDepth = 0.0,
           RbarTensDepth = 0.0;
    // Shares of P and of the moment; the rest is the tendons'.
    double ForConcComp = 0.0, ForConcTens = 0.0, ForSteelComp = 0.0, ForSteelTens = 0.0, ForRbarComp = 0.0,
           ForRbarTens = 0.0;
    double MomConcComp = 0.0, MomConcTens = 0.0, MomSteelComp = 0.0, MomSteelTens = 0.0, MomRbarComp = 0.0,
           MomRbarTens = 0.0;
    // CKeldra_MPhiDesign leaves the rest 0: the moment with its sign, the material ids at the extreme
    // strains.
    double MTotal = 0.0;
    int32_t MatlConcActive[2] = {}, MatlConc[2] = {}, MatlConcCore[2] = {}, MatlSteel[2] = {},
            MatlRbar[2] = {}, MatlTndn[2] = {};

    DGN_CALC_MPHI_UNIT_RESULT& Initialize() { return *this = {}; }
    // r a + (1 - r) b with r held within 0 and 1, and the ids of b.
    void SetByRatio(double r, const DGN_CALC_MPHI_UNIT_RESULT& a, const DGN_CALC_MPHI_UNIT_RESULT& b);
};

// Pairs are indexed by MPhiDirection. A key state that the curve doesn't have is all 0.
struct DGN_CALC_MPHI_RESULT
{
    double Angle = 0.0;  // of the last direction computed
    double RbarArea = 0.0;
    bool SkipNegDir = false;    // the second direction is a copy of the first
    bool YieldIdealOk = false;  // in every direction
    // The last state of whole concrete; with code curves, which carry no tension, of the cracked section.
    // Under an axial tension it may be missing.
    DGN_CALC_MPHI_UNIT_RESULT CrackState[2];
    // Concrete at its peak strain (a confined core, not its cover) and the bars in tension at yield, or the
    // two edges of the steel at yield, whichever comes first; then the other.
    DGN_CALC_MPHI_UNIT_RESULT FirstYieldState[2], SecondYieldState[2];
    DGN_CALC_MPHI_UNIT_RESULT IdealYieldState[2];  // only Phi and M
    // The first limit that is reached; where a bar or tendon breaks, the point of the curve before it.
    DGN_CALC_MPHI_UNIT_RESULT UltimateState[2];
    // Concrete sections: the concrete, and the reinforcement in tension, at the ultimate strain. A curve that
    // ends before any limit gives its last state for both, and for the ultimate state.
    DGN_CALC_MPHI_UNIT_RESULT ConcLimitState[2], TensLimitState[2];
    DGN_CALC_MPHI_UNIT_RESULT IdealUltimateState[2];  // only Phi and M
    double IdealUltPhi[2] = {};
    CArray<DGN_CALC_MPHI_UNIT_RESULT> Curve[2];  // by growing curvature
    double AxialLimit = 0.0;                     // in N, whatever the request's units

    DGN_CALC_MPHI_RESULT& Initialize() { return *this = {}; }
};

// --- P-M data ------------------------------------------------------------------------------------

struct DGN_CALC_MPHI_PMCV_UNIT
{
    double P = 0.0, M = 0.0, Aux = 0.0;

    DGN_CALC_MPHI_PMCV_UNIT& Initialize() { return *this = {}; }
};

// The host's own; a calculator only converts its units.
struct DGN_CALC_MPHI_PMCV_DATA
{
    // Places of Value, by their unit.
    enum : int
    {
        Ratio1,
        Length1,
        Force,
        Moment1,
        Length2,
        Ratio2,
        Moment2,
        Ratio3,
        Area,
        Length3
    };

    double Value[10] = {};
    CMap<int, int, DGN_CALC_MPHI_PMCV_UNIT, DGN_CALC_MPHI_PMCV_UNIT> Points;

    DGN_CALC_MPHI_PMCV_DATA& Initialize() { return *this = DGN_CALC_MPHI_PMCV_DATA(); }
};
