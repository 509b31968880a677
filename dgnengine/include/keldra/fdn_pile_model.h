// What a host hands in for the design of piles: the piles, their bodies, their loads and the check options.
// Units are kN and m, stresses and moduli kN/m², angles degrees. Depths run down from the ground surface.
#pragma once

#include <cstdint>

#include "keldra/fdn_ground_records.h"
#include "platform/mfc.h"
#include "platform/shape_index.h"

// --- Piles ---------------------------------------------------------------------------------------

namespace PileType {
enum : int
{
    SteelPipe = 1,
    Precast = 2,
    CastInPlace = 3,
    SteelWithoutSegments = 4,  // pile bodies only
    // Sections of the host's own. None of them counts as cast in place: they are driven or drilled.
    UserConcrete1 = 101,
    UserSteel = 102,  // a steel pipe when its shape is ShapeIndex::Pipe
    UserConcrete2 = 103
};
}  // namespace PileType

namespace PileInstall {
enum : int
{
    Driven = 1,
    Drilled = 2
};
}  // namespace PileInstall

// How the tip of a drilled pile is finished.
namespace PileDrillMethod {
enum : int
{
    Percussion = 1,  // final blows
    Agitation = 2,   // with cement milk
    ConcretePlacing = 3
};
}  // namespace PileDrillMethod

// Tip of a driven pile: how qd/N grows with the embedment in the bearing stratum. Other values count as
// Closed.
namespace PileTip {
enum : int
{
    Open,   // 60 Lb/D
    Closed  // 100 + 40 Lb/D
};
}  // namespace PileTip

// Roughness of a rock socket. Other values count as Low.
namespace PileSocketRough {
enum : int
{
    Low,
    Medium,
    High
};
}  // namespace PileSocketRough

// Friction in sand of a cast-in-place pile by the rail standard.
namespace PileInSituKind {
enum : int
{
    FullFriction,    // 5 N, at most 200
    ReducedFriction  // 2 N, at most 100
};
}  // namespace PileInSituKind

// Places of dPos.
namespace PilePos {
enum : int
{
    X,
    Y,
    HeadDepth  // negative above the ground
};
}  // namespace PilePos

// Places of dDim of a pile and of a pile body.
namespace PileDim {
enum : int
{
    Diameter = 0,           // round shapes
    Wall = 1,               // of a pipe
    Width = 0,              // other shapes
    Height = 1,             // 0: a square
    TipDiameter = 2,        // of an enlarged tip
    SoilCementDiameter = 2  // of a steel-pipe soil-cement pile
};
}  // namespace PileDim

// One pile in the ground. The library derives no section value from dDim: give the areas and the perimeter.
struct DGN_CALC_FDN_BEARING_PILE
{
    int64_t nHost1 = 0;
    double dPos[3] = {};     // PilePos
    double dLength = 0.0;    // along the axis
    double dAngle = 0.0;     // of the axis from the vertical
    int nPileType = 0;       // PileType
    int nInstall = 0;        // PileInstall unless cast in place: at 0 methods drop out (3637 for 2752 kN)
    int nDrillMethod = 0;    // PileDrillMethod
    int nTipType = 0;        // PileTip
    int nShape = 0;          // ShapeIndex. Pipe and Disc are round; without it a pipe's wall counts as a side
    int nExtType = 0;        // 1 to 7: an enlarged tip
    double dDim[8] = {};     // PileDim
    double dArea = 0.0;      // of the material: stiffness, weight, allowable force
    double dAreaSoil = 0.0;  // of the soil that the pile replaces: negative friction
    double dAreaBase = 0.0;  // of the base: settlement
    double dTipArea = 0.0;   // end bearing
    double dPerimeter = 0.0;
    double dIy = 0.0, dIz = 0.0;
    double dGammaP = 0.0;       // unit weight of the material, needed in the drag check (4031 for 3488 kN)
    double dSteelStress = 0.0;  // allowable compressive stress of a steel pile
    double dFck = 0.0;
    double dElastic = 0.0;
    double dAllowForce = 0.0;  // of a precast pile
    double dHost1 = 0.0;
    double dMy = 0.0;      // yield moment; 0: the lateral capacity has no check of yield
    int nSocketRough = 0;  // PileSocketRough
    int nInSituKind = 0;   // PileInSituKind

    // Steel-pipe soil-cement piles
    double dSapLength = 0.0;  // of the friction zone, up from the tip
    double dHost2 = 0.0;
    double dCasingDia = 0.0;
    double dCasingWall = 0.0;  // outer less inner diameter: twice the wall's thickness
    double dCasingE = 0.0;
};

// The water table at one pile.
struct DGN_CALC_FDN_PILE_WATER
{
    bool bWaterLevel = false;
    double dWaterDepth = 0.0;
};

// One pile in the plan of its group.
struct DGN_CALC_FDN_PILE_GRID
{
    double dX = 0.0, dY = 0.0;
    double dDia = 0.0;
};

// --- Pile bodies ---------------------------------------------------------------------------------

// Loss of allowable force per joint. Other values count as FivePercent.
namespace PileJointType {
enum : int
{
    TenPercent,
    FivePercent
};
}  // namespace PileJointType

// Other values count as FullLoss.
namespace PileJointMethod {
enum : int
{
    FullLoss = 1,
    HalfLoss = 2
};
}  // namespace PileJointMethod

// A pile as a structural member.
struct DGN_CALC_FDN_PILE_BODY
{
    static constexpr int kBarLayers = 5;

    int64_t nHost1 = 0, nHost2 = 0;
    int nPileType = 0;        // PileType
    int nJointMethod = 0;     // PileJointMethod
    int nUseGrossArea = 0;    // not 0: the result's dAreaUsed is the gross area
    int nShape = 0;           // ShapeIndex: Pipe, Disc, H or Rectangle
    int nExtType = 0;         // 1 to 7: an enlarged tip
    double dDim[8] = {};      // PileDim; ShapeDim for the plates of an H
    double dCorrosion = 0.0;  // steel piles: lost from a pipe's outside, from every face of other shapes
    // Section values: steel has them from dDim, concrete needs them (without dArea 1864 for 9498 kN).
    double dArea = 0.0;
    double dAreaExt = 0.0;  // of an enlarged tip
    double dIy = 0.0, dIz = 0.0;
    double dLength = 0.0;
    double dSegLength = 0.0;  // from joint to joint; 0: one piece; a SteelPipe needs it
    int nJointType = 0;       // PileJointType
    double dFy = 0.0;         // of the steel or the bars
    double dHost1 = 0.0;
    double dFck = 0.0;
    double dEc = 0.0;
    double dEs = 0.0;

    // Precast piles: the maker's values
    double dAllowForce = 0.0;
    double dAllowMoment = 0.0;
    double dAllowMomentExt = 0.0;  // with an enlarged tip
    double dHost2 = 0.0;

    // Cast-in-place piles: rings of bars, up to the first without distance, bars or area
    double dBarLen1[kBarLayers] = {};  // from the face to the bar centres
    double dHost3[kBarLayers] = {};
    double dBarLen2[kBarLayers] = {};  // diameter of a bar
    double dBarArea[kBarLayers] = {};  // of one bar
    int nBarNum[kBarLayers] = {};
};

// nSapSoilType of a layer: the unit friction of soil cement in it, in kN/m².
namespace PileSapSoil {
enum : int
{
    Clay = 1,   // the layer's cohesion
    LowerByN,   // 120 to 350 by the blow count
    HigherByN,  // 150 to 575
    Fixed700,
    Fixed1050,
    Fixed1750
};
}  // namespace PileSapSoil

// What all steel-pipe soil-cement (SAP) piles of a model have in common.
struct DGN_CALC_FDN_PILE_SAP
{
    // Safety factors
    double dSafeAdhesion = 0.0;
    double dSafeMatl = 0.0;
    double dSafeSide = 0.0;
    double dSafeTip = 0.0;

    bool bTipBearing = false;     // a tip in rock carries load
    double dGroutStrength = 0.0;  // in N/mm², unlike all other stresses
    double dHost1 = 0.0;
    bool bCasing = false;
    double dHost2 = 0.0;
    double dPunchDepth1 = 0.0, dPunchDepth2 = 0.0;  // of the two punching sections
    double dFck = 0.0;         // modulus of the soil cement, bearing under the plate, punching
    double dPlateAllow = 0.0;  // allowable bending stress of the bearing plate
    double dQuRock = 0.0;      // uniaxial strength of the rock under the tip
    double dHost3 = 0.0;
};

// --- Check options -------------------------------------------------------------------------------

// Friction along the shaft, for the pile's shortening. Other values count as Uniform.
namespace PileSkinDist {
enum : int
{
    Uniform = 1,    // 0.5 of the shaft's load acts on the whole length
    Triangular = 2  // 0.67
};
}  // namespace PileSkinDist

// In each standard's block, bUse turns the bearing groups on. The horizontal checks (bHori) run without it.
// Negative friction (bNegSide) then lacks the end bearing, and the 2009 standard gives no settlement
// (bSettle).

// The 2009 structural foundation standard.
struct DGN_CALC_FDN_FBCK_OPT_STD
{
    bool bUse = false;
    bool bGroup1 = false;  // static formulas
    bool bGroup2 = false;  // field tests
    bool bGroup3 = false;  // rock
    bool bNegSide = false;
    bool bSettle = false;
    bool bHori = false;
    int nSkinDist = PileSkinDist::Triangular;

    DGN_CALC_FDN_FBCK_OPT_STD& Initialize() { return *this = {}; }
};

// The 2004 railway bridge standard: one group for each way to install a pile.
struct DGN_CALC_FDN_FBCK_OPT_RAIL
{
    bool bUse = false;
    bool bDriven = false;
    bool bDrilled = false;
    bool bInSitu = false;
    bool bNegSide = false;
    bool bHori = false;

    DGN_CALC_FDN_FBCK_OPT_RAIL& Initialize() { return *this = {}; }
};

// The 2008 road bridge standard.
struct DGN_CALC_FDN_FBCK_OPT_ROAD
{
    bool bUse = false;
    bool bGroup1 = false;  // tables for road bridges
    bool bGroup2 = false;  // AASHTO
    bool bGroup3 = false;  // Meyerhof, for sand alone: with clay above turn on another group too
    bool bGroup4 = false;  // rules for building foundations
    bool bGroup5 = false;  // rock
    bool bNegSide = false;
    bool bSettle = false;
    bool bHori = false;

    DGN_CALC_FDN_FBCK_OPT_ROAD& Initialize() { return *this = {}; }
};

struct DGN_CALC_FDN_FBCK_OPT
{
    bool bGrpEffect = false;
    bool bOpt2 = false;         // not read
    double dOpt1 = 0.0;         // not read
    double dSettleAllow = 0.0;  // SAP piles: allowable settlement
    double dHoriAllow = 0.0;    // SAP piles: allowable horizontal displacement
    double dSafety = 3.0;       // for the host: the library's bearing values are ultimate ones
    double dSafetySeis = 2.0;   // likewise
    DGN_CALC_FDN_FBCK_OPT_STD Std;
    DGN_CALC_FDN_FBCK_OPT_RAIL Rail;
    DGN_CALC_FDN_FBCK_OPT_ROAD Road;

    DGN_CALC_FDN_FBCK_OPT& Initialize() { return *this = {}; }
};

// What the catalogue needs to know of a pile and its ground to tell which methods apply.
struct DGN_CALC_FDN_BEARING_FUNC_OPT
{
    bool bUserDefinedType = false;  // not read
    bool bSteelPipe = false;
    bool bDrivenPile = false;
    bool bDrilledPile = false;
    bool bInSituPile = false;
    bool bPercussDrilledPile = false;
    bool bAgitationDrilledPile = false;
    bool bConcDrilledPile = false;
    // Readings on hand
    bool bSPT = false;
    bool bCPT = false;
    bool bPMT = false;
    // The layer at the tip
    bool bClay = false;
    bool bSand = false;
    bool bSandC = false;
    bool bSoftRock = false;
    bool bHardRock = false;

    // Sets all flags alike.
    DGN_CALC_FDN_BEARING_FUNC_OPT& Initialize(bool on)
    {
        return *this = {on, on, on, on, on, on, on, on, on, on, on, on, on, on, on, on};
    }
};

// --- The model -----------------------------------------------------------------------------------

struct DGN_CALC_FDN_PILEMODEL
{
    int64_t nHost1 = 0, nHost2 = 0;
    DGN_CALC_FDN_FBCK_OPT FbckOpt;
    DGN_CALC_FDN_BEARING_GROUND Ground;
    CArray<double> arrAxialLoad;                // one per pile, compression positive
    CArray<double> arrHoriLoadX, arrHoriLoadY;  // SAP piles; a missing entry is 0
    CArray<double> arrHost1;
    CArray<DGN_CALC_FDN_BEARING_PILE> arrPile;
    int nDgnCode = 0;             // concrete design code for the moment strength of cast-in-place bodies
    CArray<double> arrBodyValue;  // one per pile body; only the count is read
    CArray<DGN_CALC_FDN_PILE_BODY> arrPileBody;
    bool bPileWater = false;
    CArray<DGN_CALC_FDN_PILE_WATER> arrPileWater;  // by pile; piles beyond it have the water table of Ground
    DGN_CALC_FDN_PILE_SAP PileSap;
    CArray<DGN_CALC_FDN_PILE_GRID> arrPileGrid;  // for the group effect
};
