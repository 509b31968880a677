// Records of the analysis document. Keys count from 1; fields named Host are stored and not read.
#pragma once

#include <algorithm>
#include <cstdint>
#include <iterator>

#include "platform/mfc.h"

// The six components of a displacement or a force: along x, y, z, then about x, y, z.
namespace Dof {
enum : int
{
    X,
    Y,
    Z,
    RX,
    RY,
    RZ,
    Count
};
}
namespace BeamLoadType {
enum : int
{
    Force = 1,
    Moment,
    DistributedForce,
    DistributedMoment
};
}
namespace BeamLoadDirection {
enum : int
{
    LocalX = 1,
    LocalY,
    LocalZ,
    GlobalX,
    GlobalY,
    GlobalZ
};
}

// Keys of what belongs to a node or a plate: its key in the low 20 bits, a sequence number in the high 12.
using T_CONSD_K = uint32_t;
using T_NSPRD_K = uint32_t;
using T_CNLDD_K = uint32_t;
using T_PRESD_K = uint32_t;
namespace platform {
inline constexpr uint32_t kMaxPackedKey = 0xFFFFF, kMaxSequence = 0xFFF;
constexpr uint32_t PackKey(uint32_t key, uint32_t sequence)
{
    return (key & kMaxPackedKey) | sequence << 20;
}
constexpr uint32_t OwnerOf(uint32_t packed)
{
    return packed & kMaxPackedKey;
}
}  // namespace platform
// Keys of a beam's loads and releases, made by CAttrCtrlD.
using T_BMLDD_K = uint64_t;
using T_FRLSD_K = uint64_t;

// --- Settings: stored, without effect on the results ---------------------------------------------

struct T_ACTLD_D
{
    uint32_t nOpt[6] = {1, 1, 2, 100, 20, 3};
    double dTol = 0.001;
    uint32_t nHost[20] = {};

    T_ACTLD_D& Initialize() { return *this = T_ACTLD_D(); }
};

struct T_STYPD_D
{
    uint32_t nType = 0;
    uint32_t nHost = 0;
    double dGrav = 0.0;

    T_STYPD_D& Initialize() { return *this = T_STYPD_D(); }
};

// --- Properties ----------------------------------------------------------------------------------

struct T_MATLD_D
{
    struct Property
    {
        CString strCode, strGrade;
        double dE = 0.0;
        double dPoisson = 0.0;
        double dThermal = 0.0;
        double dWeight = 0.0;  // per volume
        double dMass = 0.0;
        CString strHost;
    };

    CString strType, strName;
    Property Prop;

    T_MATLD_D& Initialize() { return *this = T_MATLD_D(); }
};

struct T_SECTD_STIFFNESS
{
    // The places that the solver reads. A shear area of 0 means no shear deformation.
    enum : int
    {
        Area,
        ShearAreaY,
        ShearAreaZ,
        Torsion,
        InertiaY,
        InertiaZ
    };

    double dValue[21] = {};

    T_SECTD_STIFFNESS& Initialize(double value = 0.0)
    {
        std::fill(std::begin(dValue), std::end(dValue), value);
        return *this;
    }
};
struct T_SECTD_DESIGN
{
    double dValue[14] = {};

    T_SECTD_DESIGN& Initialize() { return *this = T_SECTD_DESIGN(); }
};
struct T_SECTD_SECTBASE_D
{
    // Parts of a user-defined section; none of them is read.
    struct T_HOST
    {
    };

    CString strHost[4];
    double dDim[60] = {};
    double dExtra[2] = {};
    int32_t nHost[4] = {};
    T_SECTD_STIFFNESS Stiffness;
    T_SECTD_DESIGN Design;
    CArray<T_HOST> arPolygon;
    CArray<T_HOST> arLine;
    CArray<T_HOST> arShape;
    CArray<T_HOST> arPart;

    T_SECTD_SECTBASE_D& Initialize() { return *this = T_SECTD_SECTBASE_D(); }
};

struct T_SECTD_D
{
    uint32_t nKind = 0;
    CString strName, strShape;
    uint32_t nShape = 0;
    double dDim[2] = {};
    uint32_t nDesign = 0;
    T_SECTD_STIFFNESS Stiffness;
    T_SECTD_DESIGN Design;

    T_SECTD_D& Initialize() { return *this = T_SECTD_D(); }
};

struct T_THIKD_D
{
    uint32_t nHost = 0;
    uint32_t nKind = 0;
    double dThick[2] = {};  // for membrane forces and weight; for bending (0: as the first)
    bool bHost = false;
    uint32_t nHost2 = 0;
    double dHost[2] = {};

    T_THIKD_D& Initialize() { return *this = T_THIKD_D(); }
};

// --- Structure -----------------------------------------------------------------------------------

struct T_NODED_D
{
    double x = 0.0, y = 0.0, z = 0.0;

    T_NODED_D& Initialize() { return *this = T_NODED_D(); }
};

struct T_ELEMD_D
{
    enum : int
    {
        Beam = 2,
        Plate = 4
    };

    uint32_t nType = 0;
    uint32_t nMatl = 0;
    uint32_t nProp = 0;  // section of a beam, thickness of a plate
    uint32_t nHost = 0;
    uint32_t nNode[8] = {};
    uint32_t nHost2 = 0;
    double dHost = 1.0;

    T_ELEMD_D& Initialize() { return *this = T_ELEMD_D(); }
};

// Released ends of a beam, six components per end in beam axes: '1' releases, and dValue is then the
// stiffness of a spring between the beam's end and its node.
struct T_FRLSD_D
{
    char cFlag[12] = {'0', '0', '0', '0', '0', '0', '0', '0', '0', '0', '0', '0'};
    double dValue[12] = {};
    uint32_t nKey2 = 0;
    uint32_t nHost = 0;

    T_FRLSD_D& Initialize() { return *this = T_FRLSD_D(); }
};

// Support: '1' holds a global component. The last two flags are not read.
struct T_CONSD_D
{
    char cFlag[8] = {'0', '0', '0', '0', '0', '0', '0', '0'};
    uint32_t nHost = 0;

    T_CONSD_D& Initialize() { return *this = T_CONSD_D(); }
};

struct T_NSPRD_D
{
    // Linear reads dSpring. The others are springs of dValue along global z below the node: compressed when
    // it moves down.
    enum : int
    {
        Linear,
        CompressionOnly,
        TensionOnly
    };

    double dSpring[6] = {};
    uint32_t nHost = 0;
    uint32_t nType = 0;
    uint32_t nHost2 = 0;
    double dHost[3] = {};
    double dValue = 0.0;

    T_NSPRD_D& Initialize() { return *this = T_NSPRD_D(); }
};

// --- Loads ---------------------------------------------------------------------------------------

// Load case.
struct T_STLDD_D
{
    CString strName, strType;
    uint32_t nKey = 0;

    T_STLDD_D& Initialize() { return *this = T_STLDD_D(); }
};

// Self weight, times a factor along each global axis.
struct T_BODFD_D
{
    uint32_t nLoadCase = 0;
    double dFactor[3] = {};
    uint32_t nHost = 0;

    T_BODFD_D& Initialize() { return *this = T_BODFD_D(); }
};

// Load on a node, in global axes.
struct T_CNLDD_D
{
    uint32_t nLoadCase = 0;
    double dValue[6] = {};
    uint32_t nHost = 0;

    T_CNLDD_D& Initialize() { return *this = T_CNLDD_D(); }
};

// Pressure at the four nodes of a plate, positive along its normal.
struct T_PRESD_D
{
    enum : int
    {
        LoadCase
    };  // the place of nOpt that is read

    uint32_t nOpt[7] = {};
    double dHost = 0.0;
    double dPressure[4] = {};
    uint32_t nHost = 0;

    T_PRESD_D& Initialize() { return *this = T_PRESD_D(); }
};

// Load on a beam. A distributed one is linear between ascending positions, per length of the beam.
struct T_BMLDD_D
{
    uint32_t nLoadCase = 0;
    uint32_t nKind = 0;
    uint32_t nType = 0;  // BeamLoadType
    uint32_t nDir = 0;   // BeamLoadDirection
    double dHost[3] = {};
    uint32_t nHost = 0;
    double dPos[4] = {};       // ratios of the beam's length; the list ends at a 0 after the first
    double dValue[4][4] = {};  // row nType - 1 holds the value at each position
    uint32_t nHost2 = 0, nHost3 = 0, nHost4 = 2;
    double dHost2[2] = {};
    uint32_t nHost5 = 0;

    bool IsDistributed() const { return nType >= BeamLoadType::DistributedForce; }
    int PointCount() const { return int(std::find(dPos + 1, dPos + 4, 0.0) - dPos); }

    T_BMLDD_D& Initialize() { return *this = T_BMLDD_D(); }
};

// Load combination.
struct T_LCOMD_D
{
    enum : int
    {
        Unused,  // the default: passed over, whatever else the term holds
        LoadCase
    };  // Term::nKind
    struct Term
    {
        uint32_t nKind = 0;
        uint32_t nLoadCase = 0;
        double dFactor = 0.0;
    };

    CString strName;
    uint32_t nHost = 0;
    CString strDesc;
    uint32_t nOpt[3] = {1, 0, 0};
    Term Entry[150];

    T_LCOMD_D& Initialize() { return *this = T_LCOMD_D(); }
};

// --- Results -------------------------------------------------------------------------------------

// Section forces of a beam: per quarter, the six at its start and the six at its end, both taken inside the
// quarter. Fx is positive in tension, Mx right-handed on the face towards +x. My and Mz are positive with
// tension on the side -z and -y (sagging); Fz = dMy/dx and Fy = dMz/dx.
struct T_STRBD_D
{
    double dValue[4][12] = {};

    T_STRBD_D& Initialize() { return *this = T_STRBD_D(); }
};

// Forces per unit width at the four nodes of one plate, not averaged with its neighbours.
struct T_STRPD_DL
{
    // The places that are filled. Mxx stresses the fibres along x; moments are positive with tension on the
    // face -z, Vx = dMxx/dx + dMxy/dy. Membrane forces are those of the plate's centre, positive in tension.
    enum : int
    {
        Nxx = 14,
        Nyy,
        Nxy,
        Mxx = 20,
        Myy,
        Mxy,
        Vx = 26,
        Vy
    };

    double dValue[4][30] = {};

    T_STRPD_DL& Initialize() { return *this = T_STRPD_DL(); }
};

// What supports and springs exert on a node, in global axes.
struct T_REACD_D
{
    double dValue[6] = {};

    T_REACD_D& Initialize() { return *this = T_REACD_D(); }
};
