// The model that CKeldra_Analysis takes. Keys count from 1; fields named Host are carried and not read.
#pragma once

#include "keldra/dgnfes_records.h"
#include "platform/yssark_records.h"

struct FEM_ANAL_NODE
{
    double x = 0.0, y = 0.0, z = 0.0;
    double dHost = 0.0;
    bool bBoundary = false;
    uint32_t nBoundary = 0;    // BoundaryKind
    double dSpring = 0.0;      // of a spring that acts one way: subgrade modulus x the node's area
    double dConstant[6] = {};  // of the springs of Semi, by Dof

    FEM_ANAL_NODE& Init() { return *this = FEM_ANAL_NODE(); }
};

struct FEM_ANAL_BEAM
{
    int64_t nNode[2] = {};
    int64_t nSect = 0;
    int64_t nMatl = 0;

    FEM_ANAL_BEAM& Init() { return *this = FEM_ANAL_BEAM(); }
};

// A convex quadrilateral.
struct FEM_ANAL_PLATE
{
    int64_t nNode[4] = {};
    // At the nodes, against the normal: downward with nodes counter-clockwise in plan. Only ADD_PressureLoad
    // reads it.
    double dPressure[4] = {};
    double dHost = 0.0;
    int64_t nThick = 0;
    int64_t nMatl = 0;

    FEM_ANAL_PLATE& Init() { return *this = FEM_ANAL_PLATE(); }
};

struct FEM_ANAL_THICK
{
    uint32_t nKind = 0;
    double dThick[2] = {};  // for membrane forces and weight; for bending (0: as the first)
    bool bHost = false;
    uint32_t nHost = 0;
    double dHost[2] = {};

    FEM_ANAL_THICK& Init() { return *this = FEM_ANAL_THICK(); }
};

struct FEM_ANAL_SECT
{
    enum : int
    {
        Depth,
        Width
    };  // places of dDim: along the beam's z and y

    CString strName;
    double dDim[8] = {};
    uint32_t nKind = 0;
    CString strShape;  // "SB", the solid rectangle
    uint32_t nShape = 0;
    uint32_t nDesign = 0;

    FEM_ANAL_SECT& Init() { return *this = FEM_ANAL_SECT(); }
};

struct FEM_ANAL_SECT_STIFF
{
    enum : int
    {
        Area,
        GrossArea,
        ShearAreaY,
        ShearAreaZ,
        Torsion,
        InertiaY,
        InertiaZ,
        FibreY,  // two distances, to +y and -y
        FibreZ = FibreY + 2,
        ShearFactorZ = FibreZ + 2,  // first moment over width, for a shear along z
        ShearFactorY,
        Corners,  // four pairs y, z
        CentroidY = Corners + 8,
        CentroidZ,
        Count
    };

    double dValue[Count] = {};

    FEM_ANAL_SECT_STIFF& Init() { return *this = FEM_ANAL_SECT_STIFF(); }
};

struct FEM_ANAL_MATERIAL
{
    CString strType, strName, strCode, strGrade, strHost;
    double dE = 0.0;
    double dPoisson = 0.0;
    double dThermal = 0.0;
    double dWeight = 0.0;  // per volume
    double dMass = 0.0;

    FEM_ANAL_MATERIAL& Init() { return *this = FEM_ANAL_MATERIAL(); }
};

struct FEM_ANAL_LOADCASE
{
    CString strName, strType, strDesc;
    uint32_t nHost = 0;

    FEM_ANAL_LOADCASE& Init() { return *this = FEM_ANAL_LOADCASE(); }
};

// Loads and releases have the fields of the design records.
struct FEM_ANAL_POINT_LOAD : DGNFES_POINT_LOAD
{
    FEM_ANAL_POINT_LOAD& Init() { return *this = FEM_ANAL_POINT_LOAD(); }
};

struct FEM_ANAL_BEAM_RELEASE : DGNFES_BEAM_RELEASE
{
    FEM_ANAL_BEAM_RELEASE& Init() { return *this = FEM_ANAL_BEAM_RELEASE(); }
};

struct FEM_ANAL_BEAM_LOAD : DGNFES_BEAM_LOAD
{
    FEM_ANAL_BEAM_LOAD& Init() { return *this = FEM_ANAL_BEAM_LOAD(); }
};
