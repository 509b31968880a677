// Input and result records of the frame and plate solver. Keys count from 1.
#pragma once

#include <algorithm>

#include "platform/mfc.h"

// How a node is supported, in global axes. Semi: six springs. CompressionSpring and TensionSpring: one spring
// along z below the node. HeldX, HeldY, HeldZ: that translation alone.
namespace BoundaryKind {
enum : int
{
    Pin,
    Fix,
    Semi,
    Free,
    CompressionSpring,
    TensionSpring,
    HeldX,
    HeldY,
    HeldZ
};
}

// Which beams a line load looks at. ListedProjected finds listed beams beside the line by their
// projection onto it; the load is not projected.
namespace LineLoadMode {
enum : int
{
    AllBeams,
    ListedProjected,
    Listed
};
}

struct DGNFES_NODE
{
    struct Boundary
    {
        bool bUse = false;
        uint32_t nKind = 0;    // BoundaryKind
        double dSpring = 0.0;  // of a spring that acts one way
        double dHost = 0.0;
    };

    uint32_t nKey = 0;
    double x = 0.0, y = 0.0, z = 0.0;
    double dHost[2] = {};
    Boundary Support;

    DGNFES_NODE& Init() { return *this = DGNFES_NODE(); }
};

struct DGNFES_BEAM
{
    int64_t nNode[2] = {};
    int64_t nSect = 0;
    int64_t nMatl = 0;
    int64_t nHost = 0;

    DGNFES_BEAM& Init() { return *this = DGNFES_BEAM(); }
};

struct DGNFES_PLATE
{
    int32_t nNode[4] = {};
    double dPressure[4] = {};  // at the nodes
    double dHost = 0.0;
    uint32_t nHost = 0;
    int32_t nThick = 0;
    int32_t nMatl = 0;
    bool bTriangle = false;  // the fourth corner does not count

    DGNFES_PLATE& Init() { return *this = DGNFES_PLATE(); }
};

struct DGNFES_SECT
{
    CString strName;
    double dSize[2] = {};  // width, depth
    uint32_t nKind = 0;
    CString strShape;

    DGNFES_SECT& Init() { return *this = DGNFES_SECT(); }
};

struct DGNFES_POINT_LOAD
{
    uint32_t nNode = 0;
    uint32_t nLoadCase = 0;
    uint32_t nGroup = 0;
    double dValue[6] = {};  // forces along x, y, z, moments about x, y, z

    DGNFES_POINT_LOAD& Init() { return *this = DGNFES_POINT_LOAD(); }
};

// Released ends of a beam: '1' or 1 for a released component (three translations, three rotations), '0' or 0
// for a held one, and the partial stiffness that it keeps.
struct DGNFES_BEAM_RELEASE
{
    int64_t nElem = 0;
    char cRelease[2][6];
    double dValue[2][6] = {};
    int64_t nGroup = 0;
    uint32_t nHost = 0;

    DGNFES_BEAM_RELEASE() { std::fill_n(&cRelease[0][0], 12, '0'); }
    DGNFES_BEAM_RELEASE& Init() { return *this = DGNFES_BEAM_RELEASE(); }
};

// A load on the beams along the line between two nodes. A distributed one is per length of the BEAM, on a
// slope too: enter snow times the cosine (130 for 120 kN).
struct DGNFES_BEAM_LOAD
{
    uint32_t nLoadCase = 0;
    uint32_t nKind = 0;
    uint32_t nType = 0;       // BeamLoadType
    uint32_t nDirection = 0;  // BeamLoadDirection
    double dHost1[3] = {};
    uint32_t nHost1 = 0;
    // Ratios of the line, or distances with bAbsolute; {0, 1} is all of it. A distributed load needs them.
    double dPosition[4] = {};
    double dValue[4][4] = {};  // row nType - 1 holds the value at each position
    uint32_t nHost2 = 0;
    bool bHost1 = false;
    uint32_t nHost3 = 2;
    double dHost2[2] = {};
    bool bHost2 = false;
    uint32_t nStartNode = 0;
    uint32_t nEndNode = 0;
    bool bReplace = false;  // the loads of the same case that the beams carry already
    uint32_t nMode = 0;     // LineLoadMode; larger values as Listed
    CArray<uint32_t> arElem;
    bool bRepeat = false;
    CArray<double> arOffset;
    bool bAbsolute = false;
    bool bHost3 = false;
    uint32_t nHost4 = 0;

    DGNFES_BEAM_LOAD& Init() { return *this = DGNFES_BEAM_LOAD(); }
};

// --- Results -------------------------------------------------------------------------------------

// Shear and bending moment at the ends of a beam.
struct DGNFES_BEAM_FORCE
{
    double dStartFz = 0.0, dStartMy = 0.0;
    double dEndFz = 0.0, dEndMy = 0.0;

    DGNFES_BEAM_FORCE& Init() { return *this = DGNFES_BEAM_FORCE(); }
};

// The same at the start and at the end of each quarter of a beam: eight values.
struct DGNFES_BEAM_FORCE_SINGLE
{
    CArray<double> arFz, arMy;

    DGNFES_BEAM_FORCE_SINGLE& Init() { return *this = DGNFES_BEAM_FORCE_SINGLE(); }
};

// Shears and bending moments per unit width at the four nodes of a plate.
struct DGNFES_PLATE_FORCE
{
    double dVx[4] = {}, dVy[4] = {};
    double dMxx[4] = {}, dMyy[4] = {};  // Mxx stresses the fibres along x

    DGNFES_PLATE_FORCE& Init() { return *this = DGNFES_PLATE_FORCE(); }
};

struct DGNFES_REACTION
{
    double dValue[6] = {};  // forces along x, y, z, moments about x, y, z

    DGNFES_REACTION& Init() { return *this = DGNFES_REACTION(); }
};
