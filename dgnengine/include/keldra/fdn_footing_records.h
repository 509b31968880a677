// A footing as the host hands it in: its plan, the checks wanted and the columns of improved ground.
// Units: kN and m, angles in degrees.
#pragma once

#include "keldra/fdn_ground_records.h"

// Ids of the methods. Those without a standard in their name belong to the structural foundation standard.
namespace FootMethod {
enum : int
{
    // Bearing by static formulas
    TerzaghiGeneral = 611111,
    TerzaghiLocal = 611112,
    TerzaghiModified = 611113,
    Meyerhof = 611121,
    RailTerzaghi = 612111,
    RoadMeyerhof = 613111,
    // Bearing from field tests
    Spt = 611211,
    Vane = 611212,
    Pressuremeter = 611213,
    RailSpt = 612211,
    RailCpt = 612212,
    RailPlate = 612213,
    RoadPlate = 613211,
    // Bearing on rock
    RockStrength = 611311,
    RockClass = 611312,  // also of the road standard
    RailRockStrength = 612311,
    RoadRqd = 613311,
    RoadRockStrength = 613312,
    // Values from experience: listed in the catalogue, not calculated
    SoilExperience = 611214,
    RockExperience = 611321,
    RailRockExperience = 612312,
    // Settlement
    Elastic = 631111,
    ElasticAtDepth = 631112,
    SaturatedClay = 631211,
    StrainInfluence = 631311,
    PlateTerzaghiPeck = 631411,
    PlateBond = 631412,
    Subgrade = 632111  // rail and road standard
};
}

// Groups of checks; they match the flags bGroup1 to bGroup4.
namespace FootGroup {
enum : int
{
    StaticFormulas = 1,
    FieldTests,
    Rock,
    Settlement
};
}

namespace FootType {
enum : int
{
    Plain = 0,  // like every other value
    OnImprovedGround = 4
};
}

// Which horizontal load counts in sliding and by Meyerhof. By default dHy is IGNORED, and a footing that
// slides along Y passes. For a shear key Resultant has the sign of dHx.
namespace FootHoriDir {
enum : int
{
    X,
    Y,
    Resultant
};
}

// Source of the modulus E0 in the settlement by the rail and road standards, and its factor alpha under
// normal load; under seismic load alpha is doubled.
namespace FootModulus {
enum : int
{
    PlateTest,       // the layers' dE, 1
    BoreholeTest,    // the layers' dE, 4
    LaboratoryTest,  // the layers' dE, 4
    Spt              // 2800 N, 1
};
}

namespace FootTerzaghi {
enum : int
{
    GeneralShear = 1,
    LocalShear,
    ModifiedFactors
};
}

// Options of the structural foundation standard. bUse turns on contact pressure and bearing; settlement runs
// by its own flag.
struct DGN_CALC_FDN_FBCK_FOOT_OPT_STD
{
    bool bUse = false;
    bool bGroup1 = false;      // bearing by static formulas
    bool bGroup2 = false;      // bearing from field tests
    bool bGroup3 = false;      // bearing on rock
    bool bGroup4 = false;      // settlement
    double dCreepYears = 1.0;  // of the strain-influence method, from 0.1 on; not above 0: no creep

    DGN_CALC_FDN_FBCK_FOOT_OPT_STD& Initialize() { return *this = DGN_CALC_FDN_FBCK_FOOT_OPT_STD(); }
};

// The same for the rail and the road standard.
struct DGN_CALC_FDN_FBCK_FOOT_OPT_RAIL
{
    bool bUse = false, bGroup1 = false, bGroup2 = false, bGroup3 = false, bGroup4 = false;
    int nModulusType = FootModulus::LaboratoryTest;
    bool bShear = false;  // check sliding, with or without bUse

    DGN_CALC_FDN_FBCK_FOOT_OPT_RAIL& Initialize() { return *this = DGN_CALC_FDN_FBCK_FOOT_OPT_RAIL(); }
};
using DGN_CALC_FDN_FBCK_FOOT_OPT_ROAD = DGN_CALC_FDN_FBCK_FOOT_OPT_RAIL;

struct DGN_CALC_FDN_FBCK_FOOT_OPT
{
    double dAllowSettle = 0.0;  // m; needed by the SPT method of the rail standard
    // Two pairs of safety factors, normal and seismic. Only the very first is read: it turns the allowable
    // pressure of the SPT and CPT methods into an ultimate one.
    double dSafety[2][2] = {{3.0, 2.0}, {3.0, 2.0}};
    DGN_CALC_FDN_FBCK_FOOT_OPT_STD Std;
    DGN_CALC_FDN_FBCK_FOOT_OPT_RAIL Rail;
    DGN_CALC_FDN_FBCK_FOOT_OPT_ROAD Road;
    int nFdnType = FootType::Plain;

    DGN_CALC_FDN_FBCK_FOOT_OPT& Initialize() { return *this = DGN_CALC_FDN_FBCK_FOOT_OPT(); }
};

// What the catalogue chooses its methods by: the tests at hand and the ground at the base.
struct DGN_CALC_FDN_BEARING_FOOT_FUNC_OPT
{
    bool bSPT = false, bCPT = false, bPMT = false, bVST = false, bPBT = false;
    bool bClay = false, bSand = false, bSandC = false, bSoftRock = false, bHardRock = false;

    DGN_CALC_FDN_BEARING_FOOT_FUNC_OPT& Initialize(bool all = false)
    {
        return *this = {all, all, all, all, all, all, all, all, all, all};
    }
};

// Fields named Host are carried for the host and never read.
struct DGN_CALC_FDN_FOOTING
{
    // "SB" rectangle, "SR" circle, "P" ring; the static formulas take no ring, sliding takes a rectangle.
    CString strShape;
    CString strHostText;
    bool bStrip = false;  // without end; enter its whole length and load all the same, not those of 1 m
    // The side ALONG Y, then that along x, in which dHx and dMy act (356 for 711 kN/m2); the diameter; or the
    // diameter and the wall of a ring.
    double dDim[8] = {};
    double dHostVal1 = 0.0;
    double dDf = 0.0;  // depth of the base
    double dHostVal2 = 0.0, dHostVal3 = 0.0;
    double dHostDim[8] = {};
    int nHoriDir = FootHoriDir::X;
    // Sliding: the base is divided into three zones along dDim[1], zone 1 at the edge that a moment dMy above
    // 0 compresses. Under a horizontal load above 0 zone 1 shears through the ground, under one below 0 zone
    // 3. Only the length that the zones cover resists, so either give them or turn this off. In the direction
    // Y the zones lie across the load, and under a moment the resistance can be several times too high: check
    // the footing turned by 90 degrees in the direction X, with dHy for dHx, -dMx for dMy and dMy for dMx.
    bool bShearKey = true;
    double dHostVal4 = 0.0;
    double dZone1 = 0.0, dZone2 = 0.0, dZone3 = 0.0;

    DGN_CALC_FDN_FOOTING& Initialize() { return *this = DGN_CALC_FDN_FOOTING(); }
};

// Options of the checks of improved ground.
struct DGN_CALC_FDN_FBCK_FOOT_OPT_PF
{
    // Angles of spreading; every other value counts as 75 degrees.
    enum : int
    {
        Angle85,
        Angle75
    };
    // Methods that share the load between columns and soil.
    enum : int
    {
        ByStiffness,
        ByStressRatio,
        ByPlasticAngle
    };

    int nAngleType = Angle85;
    int nExternMethod = ByStiffness;
    double dTailRatio = 0.0;    // share of the head's force that reaches the tail
    double dSubgradeK = 0.0;    // under the slab of ground between the columns, kN/m³; 0: it spans freely
    double dStressRatio = 0.0;  // stress on the columns over that on the soil
    double dSafetyComp = 0.0;   // carried for the host
    double dShearFactor = 0.0;  // the column strength over the allowable shear stress
    double dBendFactor = 0.0;   // and over the allowable bending stress
    double dOptHost = 0.0;
    double dSafetyBearing = 0.0;  // of the bearing capacity at the column tops

    DGN_CALC_FDN_FBCK_FOOT_OPT_PF& Initialize() { return *this = DGN_CALC_FDN_FBCK_FOOT_OPT_PF(); }
};

// Columns on a square grid that improve the ground; from the top down each has a head, a cone and a tail.
struct DGN_CALC_FDN_FOOTING_PF
{
    // The whole profile from the surface down, split at the zones and tagged by nPFPart, and the blow count
    // of each of these layers; a missing one is 0.
    CArray<DGN_CALC_FDN_BEARING_GMAT> arrGmat;
    CArray<DGN_CALC_FDN_INSITU_TEST> arrSPT;
    DGN_CALC_FDN_FBCK_FOOT_OPT_PF Opt;
    double dDiaHead = 0.0, dDiaTail = 0.0;
    double dLenHead = 0.0, dLenTail = 0.0, dLenCone = 0.0;
    // The columns' material: compressive strength, cohesion, friction angle, unit weight and modulus.
    double dStrength = 0.0, dColC = 0.0, dColPhi = 0.0, dColGamma = 0.0, dColE = 0.0;
    int nColumn = 0;         // under the footing; 0: no checks of columns
    double dSpacing = 0.0;   // of their centres; 0: the slab's values mean nothing
    double dTopDepth = 0.0;  // of their tops below the base

    DGN_CALC_FDN_FOOTING_PF& Initialize() { return *this = DGN_CALC_FDN_FOOTING_PF(); }
};

struct DGN_CALC_FDN_FOOTMODEL
{
    CString strHostText1, strHostText2;
    DGN_CALC_FDN_FBCK_FOOT_OPT FbckOpt;
    DGN_CALC_FDN_BEARING_GROUND Ground;
    DGN_CALC_FDN_FOOTING Footing;
    DGN_CALC_FDN_LOAD Load;      // at the base
    DGN_CALC_FDN_FOOTING_PF PF;  // read for FootType::OnImprovedGround

    // Keeps Ground and Footing.
    DGN_CALC_FDN_FOOTMODEL& Initialize()
    {
        strHostText1.Empty();
        strHostText2.Empty();
        FbckOpt.Initialize();
        Load.Initialize();
        PF.Initialize();
        return *this;
    }
};
