// Soil, and its static pressure on basement walls. Depths count downward from the ground surface, elevations
// upward from it.
#pragma once

#include "platform/mfc.h"

// A soil layer.
struct DGNSOIL_PROP
{
    CString strName;
    double dThick = 0.0;
    double dFriction = 0.0;  // degrees
    double dN = 0.0;         // blow count
    double dUserKH = 0.0;    // horizontal subgrade coefficient
    double dWeight = 0.0;    // total unit weight
    double dVs = 0.0;        // shear-wave velocity
    double dUserDisplace = 0.0;
    double dHost = 0.0;

    DGNSOIL_PROP& Init() { return *this = DGNSOIL_PROP(); }
};

struct DGNSOIL_USER_FORC
{
    double dDepth = 0.0;
    double dPressure = 0.0;

    DGNSOIL_USER_FORC& Init() { return *this = DGNSOIL_USER_FORC(); }
};

namespace SoilInputType {
enum : int
{
    Layers,
    UserDiagram
};
}

struct DGNSOIL_SOIL_DATA
{
    bool bFrictionFromN = false;  // sqrt(12 N) + 15 degrees in place of each layer's angle
    bool bActive = false;         // Rankine's active pressure; false: at rest, 1 - sin(phi)
    bool bUserDisplace = false;   // seismic pressure from the layers' dUserDisplace
    double dSurcharge = 0.0;
    double dFirstFloor = 0.0;  // elevation of the top underground floor
    double dWaterLevel = 0.0;  // elevation: 0 is water at the surface
    double dSurchargeFactor = 0.0, dSoilFactor = 0.0, dWaterFactor = 0.0;
    CArray<DGNSOIL_PROP> arLayer;  // from the surface down

    DGNSOIL_SOIL_DATA& Init() { return *this = DGNSOIL_SOIL_DATA(); }
};

struct DGNSOIL_USER_DATA
{
    double dFirstFloor = 0.0;           // elevation
    CArray<DGNSOIL_USER_FORC> arPoint;  // from the top down; a single one holds at all depths

    DGNSOIL_USER_DATA& Init() { return *this = DGNSOIL_USER_DATA(); }
};

struct DGNSOIL_LOAD_INP
{
    int32_t nType = 0;  // SoilInputType; others give no pressures
    int32_t nDgnCode = 0;
    CArray<double> arStoryHeight;  // from the top floor down
    DGNSOIL_SOIL_DATA Soil;
    DGNSOIL_USER_DATA User;

    DGNSOIL_LOAD_INP& Init() { return *this = DGNSOIL_LOAD_INP(); }
};

// A straight part of the pressure diagram.
struct DGNSOIL_RES_PRESS
{
    double dThick = 0.0;
    double dFriction = 0.0;                    // radians
    double dWeight = 0.0, dWaterWeight = 0.0;  // unit weights
    double dTopPressure = 0.0, dBottomPressure = 0.0;
    double dK = 0.0;
    double dLayerWeight = 0.0;  // per area, less buoyancy
    double dTop = 0.0, dBottom = 0.0;

    DGNSOIL_RES_PRESS& Init() { return *this = DGNSOIL_RES_PRESS(); }
};

struct DGNSOIL_RES_FLOOR
{
    double dDepth = 0.0;
    double dPressure = 0.0;

    DGNSOIL_RES_FLOOR& Init() { return *this = DGNSOIL_RES_FLOOR(); }
};

struct DGNSOIL_LOAD_RES
{
    double dFoundationDepth = 0.0;
    CArray<DGNSOIL_RES_PRESS> arPress;
    CArray<DGNSOIL_RES_FLOOR> arFloor;  // one more than there are stories

    DGNSOIL_LOAD_RES& Init() { return *this = DGNSOIL_LOAD_RES(); }
};
