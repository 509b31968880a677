// Results of the design of piles, in kN and m. Bearing values are ultimate ones unless their name says
// "allow". A record with a bCalc holds results only when that is true.
#pragma once

#include "keldra/fdn_pile_methods.h"
#include "platform/mfc.h"

// --- End bearing ---------------------------------------------------------------------------------

// End bearing by one method. A method writes the values of its formula; the others stay 0.
struct DGN_CALC_FDN_PILE_END_BEARING_RES
{
    int nFuncID = 0;       // PileEndID
    double dQp = 0.0;      // end bearing
    double dUnitQp = 0.0;  // per unit of dTipArea; for Rock_WeakRock of dArea
    double dTipArea = 0.0;
    double dArea = 0.0;       // Rock_WeakRock: of the steel; Test_SPT_Driven: the pile's dAreaBase
    double dGrossArea = 0.0;  // Rock_WeakRock: within the pipe's outline
    double dNc = 0.0, dNq = 0.0;
    double dN = 0.0;                 // blow count used
    double dNtip = 0.0, dN4D = 0.0;  // at the tip, and the mean over four widths above it
    double dNCorr = 0.0;             // corrected for the overburden
    double dQc = 0.0;                // cone resistance at the tip, or its mean around or below it
    double dQc2 = 0.0;               // its mean above the tip
    double dPl = 0.0, dP0h = 0.0;    // pressuremeter: limit pressure, pressure at rest
    double dKg = 0.0;                // pressuremeter bearing factor
    int nCase = 0;                   // branch of the formula: PileEndCase
    double dQd = 0.0;                // qd / N
    double dSigmaV = 0.0;            // effective vertical stress at the tip
    double dDia = 0.0;
    double dLength = 0.0;  // embedded in the bearing layer, in rock or in the ground
    double dPileLength = 0.0;
    double dCu = 0.0;
    double dPhi = 0.0;
    double dSizeFactor = 0.0;  // divisor of Touma and Reese
    int nReserved = 0;
    int nLayerIdx = -1;  // of the bearing layer; Touma and Reese only
    double dQu = 0.0;    // uniaxial strength of the rock
    double dJointSpace = 0.0, dJointOpen = 0.0;
    double dNms = 0.0;
    int nRockType = 0;
    double dRQD = 0.0, dRMR = 0.0;

    DGN_CALC_FDN_PILE_END_BEARING_RES& Initialize() { return *this = {}; }
};

// --- Side resistance -----------------------------------------------------------------------------

// Side resistance by one method in one layer, or in a part of it.
struct DGN_CALC_FDN_PILE_SIDE_RESISTANCE_LAYER_RES
{
    int nFuncID = 0;       // PileSideID
    int nLayer = 0;        // 0 for Test_CPT_Driven, which takes the whole pile at once
    double dFs = 0.0;      // per unit of area
    double dAs = 0.0;      // of the shaft
    int nCase = 0;         // branch of the formula: PileSideCase
    double dSigmaV = 0.0;  // effective vertical stress at mid-depth
    double dN = 0.0;       // mean blow count
    double dFc = 0.0;      // mean sleeve friction of the cone
    double dPL = 0.0;      // mean limit pressure of the pressuremeter
    int nCurve = 0;        // its friction curve: 1, or 2 for driven concrete piles in sand
    double dFactor = 1.0;  // on dFs x dAs
    double dCu = 0.0;
    double dPhi = 0.0;
    double dAlpha = 0.0, dBeta = 0.0, dLambda = 0.0;
    double dDelta = 0.0;  // angle of friction between pile and soil
    double dK = 0.0;
    double dPhiEff = 0.0;
    double dPI = 0.0;
    double dOCR = 0.0;
    double dDia = 0.0;
    double dLength = 0.0;  // of the pile in the layer, or from the top of the stratum to the tip
    double dPileLength = 0.0;
    double dThick = 0.0;  // from the segment's top to its bottom, vertically
    double dDepth = 0.0;  // of its middle
    double dQu = 0.0;
    double dFck = 0.0;
    double dRoughCoef = 0.0;
    int nSocketRough = 0;
    double dPa = 0.0;  // atmospheric pressure
    double dAlphaArchi = 0.0, dFArchi = 0.0;
    double dRQD = 0.0;

    DGN_CALC_FDN_PILE_SIDE_RESISTANCE_LAYER_RES& Initialize() { return *this = {}; }
};

// The layers that a side-resistance method covers. The governing side resistance is the smallest of
// Pressuremeter, Rock + Clay + Sand, and Rock + Soil, each kind with its smallest value, or 0 without one: by
// 5001 and 5003 friction in soil adds to that in rock only with group 1 on (9016 for 13 879 kN).
namespace PileSideKind {
enum : int
{
    Pressuremeter,
    Clay,
    Sand,  // also the road standard's tables, which cover clay too
    Unused,
    Rock,
    Soil,  // clay and sand alike
    Count
};
}  // namespace PileSideKind

// Side resistance of the whole pile by one method.
struct DGN_CALC_FDN_PILE_SIDE_RESISTANCE_RES
{
    double dTotal = 0.0;
    int nFuncID = 0;  // PileSideID
    int nKind = 0;    // PileSideKind
    CArray<DGN_CALC_FDN_PILE_SIDE_RESISTANCE_LAYER_RES> arrLayer;

    DGN_CALC_FDN_PILE_SIDE_RESISTANCE_RES& Initialize() { return *this = {}; }
};

// --- Axial bearing -------------------------------------------------------------------------------

// A method that gives tip and shaft at once. Its value is dQ + dFs x dAs.
struct DGN_CALC_FDN_PILE_TOTAL_BEARING_RES
{
    enum : int
    {
        ClosedTipRule = 1,
        OpenTipRule = 3
    };

    int nID = 0;  // PileTotalID
    double dQ = 0.0;
    double dFs = 0.0;
    double dAp = 0.0;  // tip area
    double dAreaBase = 0.0;
    double dAs = 0.0;  // shaft area in the bearing stratum
    int nQdRule = 0;   // see above
    // Blow counts: for the design, at the tip, over four widths above it, along the bearing layer
    double dNbar = 0.0, dNtip = 0.0, dN4D = 0.0, dNside = 0.0;
    double dSigmaV = 0.0;
    double dDia = 0.0;
    double dLb = 0.0;  // length in the bearing stratum
    double dQd = 0.0;  // qd / N

    DGN_CALC_FDN_PILE_TOTAL_BEARING_RES& Initialize() { return *this = {}; }
};

// Axial bearing by the methods of one check group. A governing value is 0 when no method gave one.
// dTotal is the smaller of dEnd + dSide and the smallest of arrTotal; as that has no friction in clay, the
// smallest of PileSideKind::Clay is added to it.
struct DGN_CALC_FDN_PILE_BEARING_RES
{
    bool bCalc = false;
    int nEndID = 0;       // method of dEnd
    double dTotal = 0.0;  // see above
    double dEnd = 0.0;    // the smallest of arrEnd
    double dSide = 0.0;   // see PileSideKind
    int nSideID = 0;      // stays 0
    int nEndID2 = 0;      // as nEndID
    int nTotalID = 0;     // stays 0
    CArray<DGN_CALC_FDN_PILE_END_BEARING_RES> arrEnd;
    CArray<DGN_CALC_FDN_PILE_SIDE_RESISTANCE_RES> arrSide;
    CArray<DGN_CALC_FDN_PILE_TOTAL_BEARING_RES> arrTotal;

    DGN_CALC_FDN_PILE_BEARING_RES& Initialize() { return *this = {}; }
};

// --- Negative skin friction ----------------------------------------------------------------------

// The rule that gave a segment's friction; above and below refer to the neutral point.
namespace PileNegSideKind {
enum : int
{
    // 2009 standard
    Above = 1,
    Below = 2,
    // Rail and road standards
    SandAbove = 1,
    ClayAbove = 2,
    ClayAboveWithoutN = 3,
    SandBelow = 4,
    ClayBelow = 5,
    ClayBelowWithoutN = 6,
    // Rail standard, cast in place with PileInSituKind::FullFriction
    InSituSandAbove = 7,
    InSituSandBelow = 8
};
}  // namespace PileNegSideKind

struct DGN_CALC_FDN_NEGSIDE_LAYER_RES
{
    bool bPositive = true;  // below the neutral point; the 2009 standard leaves it true and tells by nKind
    int nKind = 0;          // PileNegSideKind
    int nLayer = 0;
    double dThick = 0.0;   // from the segment's top to its bottom, vertically
    double dSigmaV = 0.0;  // effective vertical stress at mid-depth
    double dBeta = 0.0;    // 2009 standard
    double dCu = 0.0;      // rail and road standards
    double dNavg = 0.0;    // likewise
    double dSideArea = 0.0;
    double dFsC = 0.0, dFsN = 0.0;  // unit friction from the cohesion, from the blow count
    double dFs = 0.0;               // the one used
    double dForce = 0.0;

    DGN_CALC_FDN_NEGSIDE_LAYER_RES& Initialize() { return *this = {}; }
};

struct DGN_CALC_FDN_NEGSIDE_RES
{
    enum : int
    {
        Steel = 1,
        CastInPlace = 2,
        Precast = 3
    };

    bool bCalc = false;
    double dNegFric = 0.0;  // above the neutral point, as a positive force
    double dPosFric = 0.0;  // below it
    CArray<DGN_CALC_FDN_NEGSIDE_LAYER_RES> arrLayer;
    double dAllowBearing = 0.0;  // may be negative
    double dEnd = 0.0;
    // Rail and road standards
    double dUltimate = 0.0;    // dEnd + dPosFric
    double dSoilWeight = 0.0;  // of the soil replaced below the neutral point
    double dPileWeight = 0.0;  // less its buoyancy

    // The pile body
    double dLoad = 0.0;
    int nMatlKind = 0;  // see above
    double dAllowForce = 0.0;
    double dMaxForce = 0.0;  // (dLoad + dNegFric) x dSafety
    double dAllowStress = 0.0;
    double dArea = 0.0;
    double dSafety = 0.0;
    double dStressFactor = 0.0;

    double dNeutralRatio = 0.0;  // the neutral point lies this part of dClayThick below the head
    double dClayThick = 0.0;     // from the head to the bottom of the consolidating clay

    DGN_CALC_FDN_NEGSIDE_RES& Initialize() { return *this = {}; }
};

// --- Horizontal subgrade reaction and lateral capacity -------------------------------------------

struct DGN_CALC_FDN_KH_LAYER_RES
{
    enum : int
    {
        NotClay = 1,
        Clay = 2
    };

    int nLayer = 0;
    int nSoilCode = 0;  // see above
    double dCu = 0.0;
    double dNavg = 0.0;
    double dE = 0.0;
    double dE0 = 0.0;                   // modulus from the blow count
    double dKhE = 0.0;                  // kh from dE, in kN/m³
    double dKhCu = 0.0;                 // from the cohesion of clay
    double dKhN = 0.0, dKhNSeis = 0.0;  // from dE0

    DGN_CALC_FDN_KH_LAYER_RES& Initialize() { return *this = {}; }
};

// One step of the search for the characteristic value beta, in 1/m.
struct DGN_CALC_FDN_KH_STEP_RES
{
    double dBeta = 0.0;
    double dBH = 0.0;   // loaded width
    double dKh0 = 0.0;  // kh of a 0.3 m plate
    double dKh = 0.0;
    double dBetaNew = 0.0;
    double dErr = 0.0;  // change of beta in percent

    DGN_CALC_FDN_KH_STEP_RES& Initialize() { return *this = {}; }
};

struct DGN_CALC_FDN_KH_RES
{
    // Places of arrStep and dKhValue.
    enum : int
    {
        Normal,
        Seismic
    };
    // Values of nShapeKind.
    enum : int
    {
        OtherShape,
        RoundShape,
        HShape
    };

    bool bCalc = false;
    bool bSPT = false;  // kh comes from blow counts; else from modulus and cohesion of the head's layer
    int nShapeKind = 0;
    double dDia = 0.0;
    double dElastic = 0.0;                       // SAP piles: the composite EI,
    double dInertia = 0.0;                       // and 1
    CArray<DGN_CALC_FDN_KH_LAYER_RES> arrLayer;  // the layers from the head's down to rock
    double dBeta0 = 0.0;
    CArray<DGN_CALC_FDN_KH_STEP_RES> arrStep[2];
    double dKhValue[2] = {};  // 0 in ground without stiffness

    DGN_CALC_FDN_KH_RES& Initialize() { return *this = {}; }
};

// Ultimate lateral load by Broms, with the layer at the head for the whole ground.
struct DGN_CALC_FDN_HORICAPA_RES
{
    enum : int
    {
        Short,
        Intermediate,
        Long
    };

    bool bCalc = false;
    int nSoilType = 0;
    int nPileLen = 0;  // see above
    double dDia = 0.0;
    double dElastic = 0.0;
    double dInertia = 0.0;
    double dNh = 0.0;    // kh D / L
    double dBeta = 0.0;  // clay
    double dEta = 0.0;   // sand
    double dLength = 0.0;
    double dBetaL = 0.0;                   // dBeta or dEta times dLength
    double dHuFree = 0.0, dHuFixed = 0.0;  // with a free head, with a fixed one
    double dSafety = 1.0;                  // for the host to apply
    double dCu = 0.0;
    double dPhi = 0.0;
    double dGamma = 0.0;  // sand: least mean effective unit weight from the head down to some depth
    double dMy = 0.0;

    DGN_CALC_FDN_HORICAPA_RES& Initialize() { return *this = {}; }
};

// --- Settlement and group effect -----------------------------------------------------------------

// Settlement of a single pile, with the sign of its load: by Vesic (2009 standard), or of a rock socket by
// Pell and Turner (road standard).
struct DGN_CALC_FDN_SETTLE_RES
{
    enum : int
    {
        Compression = 1,
        Uplift = 2
    };

    bool bCalc = false;
    int nID = 0;  // PileResultID
    double dSettle = 0.0;
    double dSs = 0.0, dSp = 0.0, dSps = 0.0;  // Vesic: shortening, from the tip's load, from the shaft's load
    double dLoad = 0.0;
    int nEndID = 0;
    double dEnd = 0.0;
    double dQp = 0.0, dQs = 0.0;  // shares of dLoad at the tip and along the shaft
    double dXi = 0.0;
    double dCp = 0.0;
    double dDia = 0.0, dDiaTip = 0.0;
    double dQpUnit = 0.0;
    double dLembed = 0.0;  // in the ground, or in rock for a tip in rock
    double dCs = 0.0;
    int nLoadType = 0;              // rock socket; see above
    double dIps = 0.0, dIpu = 0.0;  // its influence factor in compression, in uplift
    double dLength = 0.0;           // Vesic: of the pile; rock socket: of its part below the ground surface
    double dElastic = 0.0;
    double dErock = 0.0;
    double dArea = 0.0, dAreaBase = 0.0;
    double dFactor = 0.0;  // Vesic: dQpUnit over dEnd / dAreaBase, 1

    DGN_CALC_FDN_SETTLE_RES& Initialize() { return *this = {}; }
};

// Efficiency of a group by Converse and Labarre. It is not applied to any bearing value.
struct DGN_CALC_FDN_GRPPILE_EFFECT_RES
{
    bool bCalc = false;
    int nCountX = 0, nCountY = 0;  // distinct coordinates
    double dSpacing = 0.0;         // the smallest, centre to centre
    double dDia = 0.0;             // the largest
    double dEfficiency = 0.0;

    DGN_CALC_FDN_GRPPILE_EFFECT_RES& Initialize() { return *this = {}; }
};

// --- One pile ------------------------------------------------------------------------------------

// A standard's block begins with the governing values over all its groups: the smallest end bearing and the
// smallest side resistance may come from different groups. Its bCalc speaks of the bearing alone.

struct DGN_CALC_FDN_PILE_STD_RES
{
    bool bCalc = false;
    int nEndID = 0;
    int nSideID = 0;   // stays 0
    int nEndID2 = 0;   // as nEndID
    int nTotalID = 0;  // stays 0
    double dTotal = 0.0, dEnd = 0.0, dSide = 0.0;
    DGN_CALC_FDN_PILE_BEARING_RES Bearing[3];  // groups 1 to 3
    DGN_CALC_FDN_NEGSIDE_RES NegSide;
    DGN_CALC_FDN_KH_RES Kh;
    DGN_CALC_FDN_SETTLE_RES Settle;
    DGN_CALC_FDN_HORICAPA_RES HoriCapa;

    DGN_CALC_FDN_PILE_STD_RES& Initialize() { return *this = {}; }
};

struct DGN_CALC_FDN_PILE_RAIL_RES
{
    bool bCalc = false;
    int nEndID = 0;
    int nSideID = 0;   // stays 0
    int nEndID2 = 0;   // stays 0
    int nTotalID = 0;  // as nEndID
    double dTotal = 0.0, dEnd = 0.0, dSide = 0.0;
    DGN_CALC_FDN_PILE_BEARING_RES Bearing;
    DGN_CALC_FDN_NEGSIDE_RES NegSide;
    DGN_CALC_FDN_KH_RES Kh;
    DGN_CALC_FDN_HORICAPA_RES HoriCapa;

    DGN_CALC_FDN_PILE_RAIL_RES& Initialize() { return *this = {}; }
};

struct DGN_CALC_FDN_PILE_ROAD_RES
{
    bool bCalc = false;
    int nEndID = 0;
    double dTotal = 0.0, dEnd = 0.0, dSide = 0.0;
    int nSideID = 0;                           // stays 0
    int nEndID2 = 0;                           // as nEndID
    int nTotalID = 0;                          // stays 0
    DGN_CALC_FDN_PILE_BEARING_RES Bearing[5];  // groups 1 to 5
    DGN_CALC_FDN_NEGSIDE_RES NegSide;
    DGN_CALC_FDN_SETTLE_RES Settle;
    DGN_CALC_FDN_KH_RES Kh;
    DGN_CALC_FDN_HORICAPA_RES HoriCapa;

    DGN_CALC_FDN_PILE_ROAD_RES& Initialize() { return *this = {}; }
};

struct DGN_CALC_FDN_PILE_RES
{
    bool bCalc = false;  // some standard gave a bearing, negative friction, settlement or lateral capacity
    DGN_CALC_FDN_PILE_STD_RES Std;
    DGN_CALC_FDN_PILE_RAIL_RES Rail;
    DGN_CALC_FDN_PILE_ROAD_RES Road;
    DGN_CALC_FDN_GRPPILE_EFFECT_RES GrpEffect;

    DGN_CALC_FDN_PILE_RES& Initialize() { return *this = {}; }
};

// Section and capacities of a pile body; those of a steel pile after its corrosion.
struct DGN_CALC_FDN_PILE_BODY_RES
{
    bool bCalc = false;
    int nShape = 0;
    double dDim[8] = {};
    double dArea = 0.0;
    double dAreaGross = 0.0;
    double dAreaUsed = 0.0;  // for the host: of the enlarged tip, or dAreaGross or dArea as the body asks
    double dPerimeter = 0.0;
    double dIy = 0.0, dIz = 0.0;
    double dDia = 0.0;
    double dLength = 0.0;
    int nJoint = 0;
    double dAllowStress = 0.0;  // of the steel or the concrete
    double dBarAllowStress = 0.0;
    double dAllowForce = 0.0;   // under service loads; reduced for slenderness and joints
    double dAllowMoment = 0.0;  // A STRENGTH, for factored loads. Steel: yield moment; cast in place: design
                                // strength without axial force
    double dBarArea = 0.0;

    DGN_CALC_FDN_PILE_BODY_RES& Initialize() { return *this = {}; }
};

// --- Steel-pipe soil-cement piles ----------------------------------------------------------------
// Ratios pass up to 1, but dSettleRatio from 1 up. They have the sign of the axial load: tension is not
// checked.

// Friction of the soil cement in one layer. Despite the name it carries load.
struct DGN_CALC_FDN_SAP_BEARING_NEGATIVE_SIDE_ALLOW_RES
{
    CString strName;  // of the layer
    double dN = 0.0;
    double dFs = 0.0;
    double dDia = 0.0;
    double dLength = 0.0;
    double dQ = 0.0;  // allowable

    DGN_CALC_FDN_SAP_BEARING_NEGATIVE_SIDE_ALLOW_RES& Initialize() { return *this = {}; }
};

struct DGN_CALC_FDN_SAP_BEARING_RES
{
    bool bNegCalc = false;  // arrSide has rows
    CArray<DGN_CALC_FDN_SAP_BEARING_NEGATIVE_SIDE_ALLOW_RES> arrSide;

    bool bTipCalc = false;
    double dQuFactor = 0.0;  // qu / 5
    double dNphi = 0.0;
    double dTipArea = 0.0;
    double dPhi = 0.0;
    double dTipUlt = 0.0, dTipAllow = 0.0;

    double dAllowBearing = 0.0;
    double dRatio = 0.0;

    bool bSettleCalc = false;
    double dHost1 = 0.0, dHost2 = 0.0, dHost3 = 0.0;
    double dSettle = 0.0;
    double dSettleAllow = 0.0;
    double dSettleRatio = 0.0;  // allowable over actual

    DGN_CALC_FDN_KH_RES Kh;
    bool bHoriCalc = false;
    // Allowable horizontal loads of a fixed head, by displacement alone; the pipe's bending is the host's.
    double dHaNormal = 0.0, dHaSeis = 0.0;
    double dRatioNormal = 0.0, dRatioSeis = 0.0;

    DGN_CALC_FDN_SAP_BEARING_RES& Initialize() { return *this = {}; }
};

struct DGN_CALC_FDN_SAP_BODY_RES
{
    bool bAdhesionCalc = false;    // of the grout inside the pipe
    double dAdhesionAllow = 0.0;   // stress
    double dAdhesionResist = 0.0;  // force
    double dAdhesionRatio = 0.0;

    bool bPlateCalc = false;  // square bearing plate on the head
    double dPipeArea = 0.0;   // within the pipe's outline
    double dPlateAreaReq = 0.0;
    double dPlateFck = 0.0;
    double dPlateSideCalc = 0.0, dPlateSide = 0.0;  // required, and rounded up to 0.1 m
    double dPlateThickCalc = 0.0;                   // required by bending
    double dPlateThick = 0.0;                       // not below the least thickness

    bool bMatlCalc = false;  // of the corroded pipe
    double dMatlAllow = 0.0;
    double dMatlRatio = 0.0;

    bool bPunchCalc = false;
    double dHost1 = 0.0, dHost2 = 0.0, dHost3 = 0.0;
    double dPunchStress1 = 0.0;  // under the load
    double dPunchAllow = 0.0;
    double dPunchStress2 = 0.0;  // under a tenth of it
    double dPunchRatio1 = 0.0, dPunchRatio2 = 0.0;

    bool bBuckCalc = false;
    double dBuckElastic = 0.0;
    double dBuckInertia = 0.0;
    double dBuckValue = 0.0;  // modulus of the soil at which the pipe yields before it buckles
    double dBuckE0 = 0.0;     // modulus of the soil at the head
    double dBuckRatio = 0.0;

    DGN_CALC_FDN_SAP_BODY_RES& Initialize() { return *this = {}; }
};
