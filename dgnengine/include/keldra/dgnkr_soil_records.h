// Seismic earth pressure by the Korean standards, in N, mm and s. Depths count downward from the ground
// surface.
#pragma once

#include "keldra/dgnsoil_records.h"

// Static: seismic coefficient. The others are ground-response methods; TwoLayersPlainGrid has the depths of
// the static method. Larger values compute nothing.
namespace SoilSeisMethod {
enum : int
{
    Static,
    OneLayer,
    TwoLayers,
    TwoLayersPlainGrid
};
}

struct DGNKR_SOIL_SEIS_DATA
{
    int32_t nMethod = 0;   // SoilSeisMethod
    bool bUserKH = false;  // the layers' dUserKH in place of the table
    // On unit weight x depth x seismic coefficient (static method), or on subgrade coefficient x displacement
    // (older standard); the 2017 standard doesn't read it there.
    double dPressureFactor = 0.0;
    double dBaseDepth = 0.0;  // bottom of the soil column that responds
    // Ground response counts displacements from the footing: dFootingLevel below the top floor with
    // bUserFooting and a level above 0, else dFootingDepth below the lowest one.
    bool bUserFooting = false;
    double dFootingLevel = 0.0;
    double dBoundaryDepth = 0.0;  // between the two layers
    double dFootingDepth = 0.0;
    double dRatioNumerator = 0.0, dRatioDenominator = 0.0;  // design over basic pressure
    double dS = 0.0;        // effective ground acceleration in g: older standard and static method
    CString strSiteClass;   // "S1" to "S5"; any other text counts as "S1"
    double dDamping = 0.0;  // percent, 2017 standard
    double dFactorA = 0.0, dFactorB = 0.0;  // 2017 standard: S is their product
    bool bSubdivide = false;                // depths lie about dMaxSpacing apart,
    bool bAutoSpacing = false;              // or a fifth of the highest story, at least 500
    double dMaxSpacing = 0.0;

    DGNKR_SOIL_SEIS_DATA& Init() { return *this = DGNKR_SOIL_SEIS_DATA(); }
};

struct DGNKR_SOIL_INP
{
    bool bHost = true;
    int32_t nType = 0;  // SoilInputType
    bool bSeismic = false;
    DGNSOIL_SOIL_DATA Soil;
    DGNSOIL_USER_DATA User;
    DGNKR_SOIL_SEIS_DATA Seis;
    CArray<double> arStoryHeight;  // from the top floor down

    DGNKR_SOIL_INP& Init() { return *this = DGNKR_SOIL_INP(); }
};

// A layer with its depths.
struct SOILCALC_PROP
{
    double dTop = 0.0, dBottom = 0.0;
    DGNSOIL_PROP Prop;

    SOILCALC_PROP& Init() { return *this = SOILCALC_PROP(); }
};

// A row of the table of subgrade coefficients.
struct DGNKR_EQSOIL_KH
{
    double dVs = 0.0;
    double dWeight = 0.0;  // t/m³
    double dPoisson = 0.0;
    double dG = 0.0, dE = 0.0;
    double dUpper = 0.0, dMiddle = 0.0, dLower = 0.0;

    DGNKR_EQSOIL_KH& Init() { return *this = DGNKR_EQSOIL_KH(); }
};

// --- Results -------------------------------------------------------------------------------------

struct DGNKR_EQSOIL_RES_STAT_PRES
{
    double dDepth = 0.0;
    double dBasic = 0.0, dDesign = 0.0;

    DGNKR_EQSOIL_RES_STAT_PRES& Init() { return *this = DGNKR_EQSOIL_RES_STAT_PRES(); }
};

// Of the static method.
struct DGNKR_EQSOIL_RES_STAT
{
    double dFa = 0.0;
    double dAcceleration = 0.0;  // at the surface, in g
    double dKh = 0.0;            // seismic coefficient
    double dWeight = 0.0;        // average unit weight
    CArray<DGNKR_EQSOIL_RES_STAT_PRES> arPres;

    DGNKR_EQSOIL_RES_STAT& Init() { return *this = DGNKR_EQSOIL_RES_STAT(); }
};

// Height, average shear-wave velocity and average unit weight of a group of layers.
struct DGNKR_EQSOIL_RES_SEIS_SWV_LAYER
{
    double dH = 0.0, dVs = 0.0, dWeight = 0.0;

    DGNKR_EQSOIL_RES_SEIS_SWV_LAYER& Init() { return *this = DGNKR_EQSOIL_RES_SEIS_SWV_LAYER(); }
};

// The vibration of the soil column.
struct DGNKR_EQSOIL_RES_SEIS_SWV
{
    DGNKR_EQSOIL_RES_SEIS_SWV_LAYER Upper, Lower;  // a single layer is the upper one
    double dAlpha = 0.0;                           // impedance ratio
    double dOmega0 = 0.0;                          // rad/s
    double dResidual = 0.0;                        // of the frequency equation
    double dTG = 0.0;                              // ground period

    DGNKR_EQSOIL_RES_SEIS_SWV& Init() { return *this = DGNKR_EQSOIL_RES_SEIS_SWV(); }
};

// The response spectrum at the ground period.
struct DGNKR_EQSOIL_RES_SEIS_ARS
{
    double dFa = 0.0, dFv = 0.0;
    double dSDS = 0.0, dSD1 = 0.0;
    double dT0 = 0.0, dTs = 0.0, dTL = 0.0;
    double dSa = 0.0;  // mm/s²
    double dSv = 0.0;  // mm/s
    double dCd = 0.0;  // damping correction

    DGNKR_EQSOIL_RES_SEIS_ARS& Init() { return *this = DGNKR_EQSOIL_RES_SEIS_ARS(); }
};

// Subgrade coefficients of the thirds of the soil column.
struct DGNKR_EQSOIL_RES_SEIS_RFC
{
    double dUpper = 0.0, dMiddle = 0.0, dLower = 0.0;

    DGNKR_EQSOIL_RES_SEIS_RFC& Init() { return *this = DGNKR_EQSOIL_RES_SEIS_RFC(); }
};

struct DGNKR_EQSOIL_RES_SEIS_PRESSURE
{
    double dKh = 0.0;  // subgrade coefficient
    double dBasic = 0.0, dDesign = 0.0;

    DGNKR_EQSOIL_RES_SEIS_PRESSURE& Init() { return *this = DGNKR_EQSOIL_RES_SEIS_PRESSURE(); }
};

struct DGNKR_EQSOIL_RES_SEIS_PRES
{
    double dDepth = 0.0;
    double dU = 0.0;       // ground displacement
    double dDeltaU = 0.0;  // less that at the footing, not below 0
    DGNKR_EQSOIL_RES_SEIS_PRESSURE Above, Below;

    DGNKR_EQSOIL_RES_SEIS_PRES& Init() { return *this = DGNKR_EQSOIL_RES_SEIS_PRES(); }
};

// Of the ground-response methods.
struct DGNKR_EQSOIL_RES_SEIS
{
    bool bSingle = false;  // two layers were asked for, and one of them is empty
    DGNKR_EQSOIL_RES_SEIS_SWV Swv;
    DGNKR_EQSOIL_RES_SEIS_ARS Ars;
    DGNKR_EQSOIL_RES_SEIS_RFC UpperRfc, LowerRfc;
    CArray<DGNKR_EQSOIL_RES_SEIS_PRES> arPres;

    DGNKR_EQSOIL_RES_SEIS& Init() { return *this = DGNKR_EQSOIL_RES_SEIS(); }
};

struct DGNKR_EQSOIL_RES
{
    DGNKR_EQSOIL_RES_STAT Stat;
    DGNKR_EQSOIL_RES_SEIS Seis;

    DGNKR_EQSOIL_RES& Init() { return *this = DGNKR_EQSOIL_RES(); }
};

struct DGNKR_SOIL_RES
{
    DGNSOIL_LOAD_RES Static;
    DGNKR_EQSOIL_RES Seismic;
    // The seismic result with the static pressure added. Ground response: also at floors and corners of the
    // static diagram below the soil column.
    DGNKR_EQSOIL_RES Combined;

    DGNKR_SOIL_RES& Init() { return *this = DGNKR_SOIL_RES(); }
};
