// Results of the design of a footing, in kN and m, angles in degrees. bCalc tells whether a record holds any.
#pragma once

#include "platform/mfc.h"

// --- Contact pressure ---

struct DGN_CALC_FDN_FOOT_REACTION_RES
{
    // Cases. The first two come with bCalc set and pressures of 0: the footing does not stand, and
    // Calc_FootingDesign gives it no bearing.
    enum : int
    {
        ResultantOutside = -3,
        NoCompression,
        NotCalculated,
        Concentric,
        MxWithinKern,
        MxBeyondKern,
        MyWithinKern,
        MyBeyondKern,
        BothWithinKern,
        BothBeyondKern
    };

    bool bCalc = false;
    int nCase = NotCalculated;
    double dQmax = 0.0, dQmin = 0.0;
    double dEcc1 = 0.0, dEcc2 = 0.0;  // along dDim[1] and dDim[0]; signed for a rectangle with both moments
    // Beyond the kern of a rectangle: 3 times the load's distance from the edge.
    double dLen1 = 0.0, dLen2 = 0.0;

    DGN_CALC_FDN_FOOT_REACTION_RES& Initialize() { return *this = {}; }
};

// --- Bearing ---

// One method; it fills what it has used.
struct DGN_CALC_FDN_FOOT_BEARING_UNIT_RES
{
    // Where the water table lies.
    enum : int
    {
        WaterAboveBase = 1,
        WaterInZone,  // between the base and the bottom of the zone that carries it
        WaterDeepOrNone
    };

    bool bCalc = false;
    int nFuncID = 0;              // FootMethod
    double dQu = 0.0, dPu = 0.0;  // ultimate pressure and force
    double dArea = 0.0, dB = 0.0, dL = 0.0;
    double dAreaEff = 0.0, dBEff = 0.0, dLEff = 0.0;
    double dDf = 0.0;
    double dEcc1 = 0.0, dEcc2 = 0.0;        // along dDim[1] and dDim[0]
    double dAlpha = 0.0, dBeta = 0.0;       // Terzaghi's shape factors
    double dC = 0.0, dPhi = 0.0;            // means of the ground below the base
    double dCLocal = 0.0, dPhiLocal = 0.0;  // reduced for local shear
    int nWaterCase = WaterDeepOrNone;
    double dWaterDepth = 0.0, dGammaW = 0.0;
    double dGammaT1 = 0.0, dGammaSat1 = 0.0;  // unit weights above the base
    double dGammaT2 = 0.0, dGammaSat2 = 0.0;  // and below it
    double dReserved1 = 0.0;
    double dNc = 0.0, dNq = 0.0, dNgamma = 0.0;
    // Meyerhof: factors of shape, inclination and depth, passive coefficient, the load's angle from the
    // vertical.
    double dSc = 0.0, dSq = 0.0, dSgamma = 0.0;
    double dIc = 0.0, dIq = 0.0, dIgamma = 0.0;
    double dDc = 0.0, dDq = 0.0, dDgamma = 0.0;
    double dKp = 0.0, dTheta = 0.0;
    // SPT
    double dAllowSettle = 0.0, dNavg = 0.0;
    // Vane: mean strength, overburden at the base (also of the pressuremeter), correction, plasticity index.
    double dTuAvg = 0.0, dQ0 = 0.0, dMu = 0.0, dPI = 0.0;
    // Pressuremeter: mean limit pressure, pressure at rest, bearing factor.
    double dPlAvg = 0.0, dP0h = 0.0, dKg = 0.0;
    int nPmtCategory = 1;
    // CPT
    double dQcAvg = 0.0;
    // Plate test, and the strength that follows from it.
    int nPbtSoilType = 0;
    double dPbtLoad = 0.0, dPbtWidth = 0.0, dPbtC = 0.0, dPbtPhi = 0.0;
    double dReserved2 = 0.0, dReserved3 = 0.0, dReserved4 = 0.0, dReserved5 = 0.0;
    // Rock; dKsp and dNms are the bearing pressure over the uniaxial strength dQuRock.
    double dRQD = 0.0, dQuRock = 0.0;
    double dKsp = 0.0, dJointSpace = 0.0, dJointOpen = 0.0;
    double dNms = 0.0;

    DGN_CALC_FDN_FOOT_BEARING_UNIT_RES& Initialize() { return *this = {}; }
};

// One group of methods. Pressure and force are each the least that is above 0, and may stem from two methods.
// They are 0 where the ground carries nothing because the load leans more than its friction angle.
struct DGN_CALC_FDN_FOOT_BEARING_RES
{
    double dQu = 0.0;
    bool bCalc = false;
    int nFuncID = 0;  // the method of dQu, the last of equals
    double dPu = 0.0;
    CArray<DGN_CALC_FDN_FOOT_BEARING_UNIT_RES> arrUnit;  // the methods that have calculated

    DGN_CALC_FDN_FOOT_BEARING_RES& Initialize() { return *this = {}; }
};

// --- Settlement ---

// The part of one layer inside the zone of strain influence.
struct DGN_CALC_FDN_FOOT_SETTLE_DEFORM_UNIT_RES
{
    CString strName;
    int nLayerIdx = 0;
    double dThick = 0.0;
    double dDepth = 0.0;  // of its middle below the base
    double dIz = 0.0;     // influence factor there
    double dIzDzE = 0.0;  // dIz dThick / dE; 0 without a modulus
    double dE = 0.0;

    DGN_CALC_FDN_FOOT_SETTLE_DEFORM_UNIT_RES& Initialize() { return *this = {}; }
};

// One method; it fills what it has used.
struct DGN_CALC_FDN_FOOT_SETTLE_UNIT_RES
{
    // Cases of the elastic influence factors.
    enum : int
    {
        Circle = 1,
        Square,
        Ratio2,
        Ratio5,
        Ratio10,
        FromCharts
    };

    bool bCalc = false;
    int nFuncID = 0;  // FootMethod
    double dSettle = 0.0;
    double dPress = 0.0;  // mean contact pressure
    double dArea = 0.0, dB = 0.0, dL = 0.0, dDf = 0.0;
    // Elastic: influence factors and settlements of a flexible footing on average, of a rigid one, and of a
    // flexible one at its centre, the middle of an edge and a corner.
    double dE = 0.0, dPoisson = 0.0;
    int nCase = 0;
    double dIavg = 0.0, dIrigid = 0.0, dIcenter = 0.0, dIedge = 0.0, dIcorner = 0.0;
    double dSavg = 0.0, dSrigid = 0.0, dScenter = 0.0, dSedge = 0.0, dScorner = 0.0;
    double dSmax = 0.0;
    // The same times the depth factor.
    double dDepthFactor = 0.0;
    double dSavgD = 0.0, dSrigidD = 0.0, dScenterD = 0.0, dSedgeD = 0.0, dScornerD = 0.0, dSmaxD = 0.0;
    // Saturated clay: thickness down to rock, undrained modulus, the factors of thickness and depth.
    double dThick = 0.0, dEu = 0.0, dMu1 = 0.0, dMu0 = 0.0;
    // Plate test
    double dPlateSettle = 0.0, dPlateWidth = 0.0, dExponent = 0.0;
    int nReserved = 0;
    // Subgrade reaction
    double dAlpha = 0.0, dE0 = 0.0, dLoad = 0.0;
    int nReserved2 = 0;
    // Strain influence
    double dSigmaV0 = 0.0, dSigmaVp = 0.0;  // effective stress at the base and at the peak
    CArray<DGN_CALC_FDN_FOOT_SETTLE_DEFORM_UNIT_RES> arrLayer;
    double dPeakDepth = 0.0;        // below the surface
    double dInflDepth = 0.0;        // below the base
    double dIz0 = 0.0, dIzp = 0.0;  // influence factor at the base and at the peak
    double dSumIzE = 0.0;

    DGN_CALC_FDN_FOOT_SETTLE_UNIT_RES& Initialize() { return *this = {}; }
};

// The largest settlement by one standard.
struct DGN_CALC_FDN_FOOT_SETTLE_RES
{
    bool bCalc = false;
    int nFuncID = 0;
    double dSettle = 0.0;
    CArray<DGN_CALC_FDN_FOOT_SETTLE_UNIT_RES> arrUnit;  // the methods that have calculated

    DGN_CALC_FDN_FOOT_SETTLE_RES& Initialize() { return *this = {}; }
};

// --- Sliding ---

struct DGN_CALC_FDN_FOOT_SHEAR_RES
{
    // Cases.
    enum : int
    {
        BaseFriction = 2,
        ShearKey
    };

    bool bCalc = false;
    int nCase = 0;
    double dHa = 0.0;    // allowable horizontal force; the check passes while |dH| is not above it
    double dHKey = 0.0;  // the share of the load on the key
    double dBEff = 0.0, dLEff = 0.0;  // along dDim[1] and dDim[0]
    double dP = 0.0, dH = 0.0;
    double dC = 0.0, dCb = 0.0;       // cohesion of the ground; adhesion of the base, always 0
    double dPhi = 0.0, dDelta = 0.0;  // friction angle of the ground and of the base
    double dAreaEff = 0.0;
    double dAreaZone3 = 0.0, dAreaZone2 = 0.0, dAreaZone1 = 0.0;
    double dPZone3 = 0.0, dPZone2 = 0.0, dPZone1 = 0.0;
    double dSafety = 0.0;

    DGN_CALC_FDN_FOOT_SHEAR_RES& Initialize() { return *this = {}; }
};

// --- Improved ground ---

// A layer of soil and columns, mixed by their shares of the area.
struct DGN_CALC_FDN_PF_GMAT_RES
{
    CString strName;
    int nSoilType = 0;
    double dBotDepth = 0.0;
    double dGammaT = 0.0, dGammaSat = 0.0, dGammaSub = 0.0;  // total, saturated, effective
    double dPhi = 0.0, dC = 0.0, dE = 0.0, dN = 0.0, dPoisson = 0.0;
    int nPFPart = 0;

    DGN_CALC_FDN_PF_GMAT_RES& Initialize() { return *this = {}; }
};

struct DGN_CALC_FDN_FOOT_PF_STIFF_RES
{
    double dEs = 0.0, dNus = 0.0, dGs = 0.0;  // of the soil
    double dDeq = 0.0;                        // diameter of the equivalent circular footing
    double dEcol = 0.0, dEcolIn = 0.0;  // mean modulus along the columns after and before the improvement
    double dLcol = 0.0;
    double dPcol = 0.0, dP = 0.0, dPsoil = 0.0;  // load on the columns, in all, on the soil

    DGN_CALC_FDN_FOOT_PF_STIFF_RES& Initialize() { return *this = {}; }
};

struct DGN_CALC_FDN_FOOT_PF_ASSIGN_RATIO_RES
{
    double dMuS = 0.0, dMuC = 0.0;  // stress on soil and columns over dQ
    double dQ = 0.0;                // mean pressure at the column tops
    double dAs = 0.0;               // the columns' share of the area

    DGN_CALC_FDN_FOOT_PF_ASSIGN_RATIO_RES& Initialize() { return *this = {}; }
};

// The cell of one column, in which a cone widens from the column's top up to the base.
struct DGN_CALC_FDN_FOOT_PF_PLASTIC_ANG_RES
{
    double dAngle = 0.0;
    double dH = 0.0;              // height of the cell
    double dH1 = 0.0, dH2 = 0.0;  // heights at which the cone reaches the cell's corners and its sides
    double dAreaRest = 0.0;       // of the cell's top outside the cone
    double dAreaIn = 0.0, dAreaOver = 0.0;  // the cone's top circle, and what of it lies in the cell
    // Outside the cone, for dH above dH1, below dH2 and between them; and inside it.
    double dVol1 = 0.0, dVol2 = 0.0, dVol3 = 0.0;
    double dVolCol = 0.0;

    DGN_CALC_FDN_FOOT_PF_PLASTIC_ANG_RES& Initialize() { return *this = {}; }
};

// How the load is shared between columns and soil; all 0 when the method has not calculated.
struct DGN_CALC_FDN_FOOT_PF_EXTERN_STABILITY_RES
{
    double dSigmaCol = 0.0, dSigmaSoil = 0.0;
    DGN_CALC_FDN_FOOT_PF_STIFF_RES Stiff;
    DGN_CALC_FDN_FOOT_PF_ASSIGN_RATIO_RES Assign;
    DGN_CALC_FDN_FOOT_PF_PLASTIC_ANG_RES Plastic;

    DGN_CALC_FDN_FOOT_PF_EXTERN_STABILITY_RES& Initialize() { return *this = {}; }
};

// Checks of the columns and of the slab of ground above them. They say nothing while dFsHead is 0. The
// bearing capacity dQu leaves the crushing of the columns out: hold dFsHead and dFsTail against your safety
// factor.
struct DGN_CALC_FDN_FOOT_PF_INTERNAL_STABILITY_RES
{
    double dSigmaHead = 0.0, dSigmaTail = 0.0;
    // Allowable bearing pressure of the soil at the column tops, with its factors and the soil's properties.
    double dAlpha = 0.0, dBeta = 0.0, dNc = 0.0, dNgamma = 0.0, dNq = 0.0, dQa = 0.0;
    double dC = 0.0, dPhi = 0.0, dGamma = 0.0, dE = 0.0;
    // The slab as a beam on an elastic foundation.
    double dInertia = 0.0, dModulus = 0.0, dLambda = 0.0, dMoment = 0.0;
    double dFsHead = 0.0, dFsTail = 0.0;  // column strength over stress
    double dTau = 0.0, dTauAllow = 0.0;   // punching; negative where the soil alone carries its stress
    double dSigmaBend = 0.0, dSigmaBendAllow = 0.0;

    DGN_CALC_FDN_FOOT_PF_INTERNAL_STABILITY_RES& Initialize() { return *this = {}; }
};

struct DGN_CALC_FDN_FOOT_PF_RES
{
    bool bCalc = false;                                        // the columns were checked
    double dAreaHead = 0.0, dAreaCone = 0.0, dAreaTail = 0.0;  // of one column
    double dAreaFooting = 0.0;
    CArray<DGN_CALC_FDN_PF_GMAT_RES> arrGmat;
    DGN_CALC_FDN_FOOT_PF_EXTERN_STABILITY_RES Extern;
    DGN_CALC_FDN_FOOT_PF_INTERNAL_STABILITY_RES Internal;

    DGN_CALC_FDN_FOOT_PF_RES& Initialize() { return *this = {}; }
};

// --- The whole design ---

struct DGN_CALC_FDN_FOOT_GLOBAL_RES
{
    double dArea = 0.0;

    DGN_CALC_FDN_FOOT_GLOBAL_RES& Initialize() { return *this = {}; }
};

// By the structural foundation standard.
struct DGN_CALC_FDN_FOOT_STD_RES
{
    bool bCalc = false;                        // some group of bearing methods has calculated
    int nFuncID = 0;                           // that of the group with the least force, the last of equals
    double dPu = 0.0, dQu = 0.0;               // least ultimate force and pressure of the groups
    DGN_CALC_FDN_FOOT_BEARING_RES Bearing[3];  // static formulas, field tests, rock
    DGN_CALC_FDN_FOOT_SETTLE_RES Settle;
    DGN_CALC_FDN_FOOT_REACTION_RES Reaction;

    DGN_CALC_FDN_FOOT_STD_RES& Initialize() { return *this = {}; }
};

// The same, with sliding, by the rail and the road standard.
struct DGN_CALC_FDN_FOOT_RAIL_RES
{
    bool bCalc = false;
    int nFuncID = 0;
    double dPu = 0.0, dQu = 0.0;
    DGN_CALC_FDN_FOOT_BEARING_RES Bearing[3];
    DGN_CALC_FDN_FOOT_SETTLE_RES Settle;
    DGN_CALC_FDN_FOOT_SHEAR_RES Shear;
    DGN_CALC_FDN_FOOT_REACTION_RES Reaction;

    DGN_CALC_FDN_FOOT_RAIL_RES& Initialize() { return *this = {}; }
};
using DGN_CALC_FDN_FOOT_ROAD_RES = DGN_CALC_FDN_FOOT_RAIL_RES;

struct DGN_CALC_FDN_FOOT_RES
{
    bool bCalc = false;  // some check of some standard has calculated
    DGN_CALC_FDN_FOOT_GLOBAL_RES Global;
    DGN_CALC_FDN_FOOT_STD_RES Std;
    DGN_CALC_FDN_FOOT_RAIL_RES Rail;
    DGN_CALC_FDN_FOOT_ROAD_RES Road;
    DGN_CALC_FDN_FOOT_PF_RES PF;

    DGN_CALC_FDN_FOOT_RES& Initialize() { return *this = {}; }
};
