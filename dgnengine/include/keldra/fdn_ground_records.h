// The ground under a foundation (layers, water table and test readings) and the load on it.
// Depths and lengths in m, downward from the ground surface; unit weights in kN/m³; strengths, pressures and
// moduli in kN/m²; angles in degrees.
#pragma once

#include "platform/mfc.h"
#include "platform/sorvath_chart.h"

// Design standards of the foundation checks.
namespace FdnStandard {
enum : int
{
    Structural = 5001,  // structural foundation design standard, 2009
    Rail = 5002,        // railway bridge design standard, 2004
    Road = 5003         // road bridge design standard, 2008
};
}

namespace FdnSoil {
enum : int
{
    Clay = 1,
    Sand,
    SandC,  // sand with cohesion
    SoftRock,
    HardRock
};
}

// Relative density of sand.
namespace FdnDensity {
enum : int
{
    Loose,
    Medium,
    Dense
};
}

// To which layer a depth belongs that lies exactly on a boundary.
namespace FdnBoundary {
enum : int
{
    UpperLayer,
    LowerLayer
};
}

// What a layer of improved ground consists of.
namespace FdnPFPart {
enum : int
{
    Untreated,
    ColumnMaterial,
    Head,  // soil and columns, by the zone of the columns
    Cone,
    Tail
};
}

// One layer; it reaches from the bottom of the layer above, or from the surface, to its own.
struct DGN_CALC_FDN_BEARING_GMAT
{
    // Places in dCp.
    enum : int
    {
        CpDriven,
        CpOther
    };

    CString strName;
    int nSoilType = FdnSoil::Clay;
    double dBotDepth = 0.0;
    double dGammaT = 0.0;    // total unit weight, above the water table
    double dGammaSat = 0.0;  // below it; 0: dGammaT, too light for dry sand (drag on a pile 155 for 202 kN)
    double dPhi = 0.0;       // friction angle
    double dC = 0.0;         // cohesion; of clay the undrained shear strength
    double dE = 0.0;         // modulus of deformation
    double dPoisson = 0.0;
    bool bShaftFriction = false;  // the layer acts on the shaft of a pile, be it that it carries or drags
    double dPhiEff = 0.0;         // drained friction angle of clay
    double dPI = 0.0;             // plasticity index, percent; at 0 the vane's factor is 1.1, its highest
    double dAlpha = 0.0;          // adhesion factor of driven piles in clay
    double dAlphaArchi = 0.0;     // the two factors of the shaft friction in clay by the method for buildings
    double dFArchi = 0.0;
    double dOCR = 0.0;  // over-consolidation ratio
    double dK = 0.0;    // coefficient of lateral earth pressure on a shaft in sand
    int nDensity = FdnDensity::Loose;
    double dQu = 0.0;          // uniaxial compressive strength of rock
    double dJointSpace = 0.0;  // spacing of the rock's joints
    double dJointOpen = 0.0;   // their aperture; 0: closed, which bears up to 4 times as much
    double dRQD = 0.0;         // rock quality designation, percent
    double dRMR = 0.0;         // rock mass rating
    int nRockType = 0;         // column 0 to 4 of the table of the coefficient Nms
    double dNegBeta = 0.0;     // negative skin friction over the effective vertical stress
    double dCp[2] = {};        // empirical coefficient of the settlement of a pile's tip
    double dEu = 0.0;          // undrained modulus of saturated clay; 0: dE
    int nPmtCategory = 0;      // soil category 1 to 4 of the pressuremeter charts of footings
    int nSapSoilType = 0;      // ground class 1 to 6 of steel-pipe soil-cement piles
    int nPFPart = FdnPFPart::Untreated;

    DGN_CALC_FDN_BEARING_GMAT& Initialize() { return *this = DGN_CALC_FDN_BEARING_GMAT(); }
};

// One reading of an in-situ test. A blow count exactly on the boundary of two layers counts for both: enter
// it just below.
struct DGN_CALC_FDN_INSITU_TEST
{
    double dDepth = 0.0;
    double dNValue = 0.0;    // SPT: blow count N
    double dReading = 0.0;   // PMT: at-rest pressure p0h; CPT: cone resistance qc; VST: vane strength tu
    double dReading2 = 0.0;  // PMT: limit pressure pl; CPT: sleeve friction fs

    DGN_CALC_FDN_INSITU_TEST& Initialize() { return *this = DGN_CALC_FDN_INSITU_TEST(); }
};

// A plate bearing test.
struct DGN_CALC_FDN_PBT_DATA
{
    double dLoad = 0.0;    // kN
    double dSettle = 0.0;  // in m, like the settlements of the other methods with which it is compared
    double dWidth = 0.0;   // diameter of the plate

    DGN_CALC_FDN_PBT_DATA& Initialize() { return *this = DGN_CALC_FDN_PBT_DATA(); }
};

// Layers and readings stand in the order of their depths. The last layer goes on below its bottom, but not
// for the friction on a shaft or for the thickness of ground that settles.
struct DGN_CALC_FDN_BEARING_GROUND
{
    double dGammaW = 0.0;  // unit weight of water; left at 0, nothing is buoyant
    bool bWaterLevel = false;
    double dWaterDepth = 0.0;  // read with bWaterLevel only
    CArray<DGN_CALC_FDN_BEARING_GMAT> arrGmat;
    // Standard penetration, pressuremeter, cone penetration, vane shear and plate bearing test. Readings
    // count only with their flag.
    bool bSPT = false, bPMT = false, bCPT = false, bVST = false, bPBT = false;
    CArray<DGN_CALC_FDN_INSITU_TEST> arrSPT, arrPMT, arrCPT, arrVST;
    DGN_CALC_FDN_PBT_DATA pbt;

    DGN_CALC_FDN_BEARING_GROUND& Initialize() { return *this = DGN_CALC_FDN_BEARING_GROUND(); }
};

namespace FdnLoadCase {
enum : int
{
    Normal,
    Seismic  // like every other value
};
}

// The load on the base of a footing or the head of a pile, in kN and kNm.
struct DGN_CALC_FDN_LOAD
{
    double dP = 0.0;  // compression positive
    double dHx = 0.0, dHy = 0.0;
    double dMx = 0.0;  // its eccentricity dMx / dP lies along dDim[0] of a footing
    double dMy = 0.0;  // along dDim[1]
    int nLoadCase = FdnLoadCase::Normal;

    DGN_CALC_FDN_LOAD& Initialize() { return *this = DGN_CALC_FDN_LOAD(); }
};

// Which properties of the layers the chosen methods read; each flag is named after its field. Soil type,
// depth and unit weights are always needed.
struct DGN_CALC_FDN_BEARING_GMAT_NEEDDATA
{
    bool bPhi = false, bC = false, bE = false, bPoisson = false, bShaftFriction = false, bPhiEff = false;
    bool bPI = false, bAlpha = false, bAlphaArchi = false, bFArchi = false, bOCR = false, bK = false;
    bool bDensity = false, bQu = false, bJointSpace = false, bJointOpen = false, bRQD = false, bRMR = false;
    bool bRockType = false, bNegBeta = false, bCp = false, bEu = false, bPmtCategory = false;

    DGN_CALC_FDN_BEARING_GMAT_NEEDDATA& Initialize() { return *this = DGN_CALC_FDN_BEARING_GMAT_NEEDDATA(); }
    bool operator==(const DGN_CALC_FDN_BEARING_GMAT_NEEDDATA&) const = default;
};
