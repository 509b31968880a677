// Kinds and indexes of allowable-stress steel design.
#pragma once

#include <cstdint>

// The host's options; the library only carries the pointer.
struct STL_ASD_CALC_OPT;

enum class enPartOfSection : int32_t
{
    Outstand,  // one edge free
    Internal   // both edges supported
};

// The host's member types, named for the allowable stress that their slender plates start from: the plate's
// own or the member's. The first and the third are treated alike.
enum class DGN_MEMBER_TYPE : int32_t
{
    None,
    ByPlate1,
    ByMember2,
    ByPlate3
};

enum enCheckOKNG : uint32_t
{
    CHECK_OK,
    CHECK_NG
};

// A steel grade in one numbering for all material standards, as Get_MaterialType gives it.
namespace MaterialIndex {
// clang-format off
enum : unsigned
{
    NotSet = 0,
    SS41 = 1, SPS41 = 2, SPS50 = 3, SS400 = 4, SS490 = 5, SS540 = 6, SPS400 = 7, SPS490 = 8, SWS41 = 9,
    SWS50 = 10, SWS50Y = 11, SWS53 = 12, SWS58 = 13, SWS400 = 14, SWS490 = 15, SWS490Y = 16, SWS520 = 17,
    SWS570 = 18, SM400 = 19, SM490 = 20, SM490TMC = 21, SM490C_TMC = 22, SM490Y = 23, SM520 = 24,
    SM520TMC = 25, SM520C_TMC = 26, SM570 = 27, SM570TMC = 28, SMA41 = 30, SMA50 = 31, SMA58 = 32,
    SMA400 = 33, SMA490 = 34, SMA570 = 35, HSB500 = 36, HSB600 = 37, HSB800 = 38, SSC400 = 39, STK400 = 40,
    STK490 = 41, STK500 = 42, SN400 = 43, SN490 = 44, SHN490 = 45, SPSR400 = 46, SPAR295 = 48, SPAP235 = 49,
    STKN400 = 50, SCW490_CF = 51, SPSR490 = 52, SPAP325 = 53, STKT540 = 54, STKT590 = 55, STKN490 = 56,
    S32101 = 57, S32205 = 58, SN400A = 59, SN400B = 60, SN400C = 61, ZSS400 = 62, SM520_LSD = 63,
    SM570_LSD = 64, SWS520_LSD = 65, SPSR50 = 66, SWS490TMC = 67, SWS520TMC = 68, SWH400 = 69, SDP1 = 70,
    SDP2 = 71, SDP3 = 72, SCW410 = 73, SCW480 = 74, SHN400 = 75, HSA800 = 76, STKN400B = 77, STKN490B = 78,
    SS235 = 79, SS275 = 80, SS315 = 81, SS410 = 82, SS450 = 83, SS550 = 84, SM275 = 85, SM355 = 87,
    SM420 = 89, SM460 = 90, SM275TMC = 91, SM355TMC = 92, SM420TMC = 93, SM460TMC = 94, SMA275A = 95,
    SMA275B = 96, SMA275C = 97, SMA355A = 98, SMA355B = 99, SMA355C = 100, SMA460 = 101, HSM500 = 102,
    SN275A = 103, SN275B = 104, SN275C = 105, SN355 = 106, SN460 = 107, SHN275 = 108, SHN355 = 109,
    SHN420 = 110, SHN460 = 111, HSB380 = 112, HSB460 = 113, HSB690 = 114, HSA650 = 115, SGT275 = 116,
    SGT355 = 117, SGT410 = 118, SGT450 = 119, SGT550 = 120, SRT275 = 121, SRT355 = 122, SRT410 = 123,
    SRT450 = 124, SRT550 = 125, SNT275 = 126, SNT355 = 127, SNT460 = 128, SHT410 = 129, SHT460 = 130,
    SNRT295 = 131, SNRT360 = 132, SNRT275 = 133, SNRT355 = 134, SSC275 = 135, SWH275 = 136, SWH355 = 137,
    SWH420 = 138, SWH460 = 139, SF490 = 140, SF540 = 141, SPSR41 = 142, SS50 = 143, SS55 = 144,
    SWS570_LSD = 145, SN490B = 146, SN490C = 147, SWPC7A = 148, SWPC7B = 149, SNRT295E = 150, SNRT390E = 151,
    SNRT275A = 152, SNRT355A = 153, SWPC1 = 154, SWPD1 = 155, SWPC = 156, SWPD = 157,
    // Yield-strength categories of newer grades, see Get_fy_Range_Category_STL. For plate limits alone:
    // allowable stresses are 0 with them.
    LikeS400 = 169, LikeS490 = 170, LikeS520 = 171, LikeS570 = 172,
    NotListed = 182
};
// clang-format on
}  // namespace MaterialIndex

namespace BoltIndex {
enum : unsigned
{
    NotListed = 22  // the bolts of Get_MaterialBoltType count from 1
};
}

namespace SteelForceType {
enum : int
{
    CombinedOrNone,
    Axial,
    Bending
};
}

namespace CompStressType {
enum : int
{
    UniformOfKind1Or2,
    Uniform,
    Varying,  // opposite signs too
    NoCompression = 4
};
}

// Places in an array of six member forces.
namespace SteelForce {
enum : int
{
    N,  // tension positive
    Vy,
    Vz,
    Mx,
    My,
    Mz,
    Count
};
}  // namespace SteelForce

// The plates of a girder that can carry stiffeners. An H section has the two faces of its one web.
namespace PlateSide {
enum : int
{
    Web1,
    Web2,
    TopFlange,
    BottomFlange
};
}

namespace StiffenerKind {
enum : int
{
    Flat,
    Tee,
    URib  // stands on two lines and closes a panel
};
}

// Places in the dimensions of a stiffener.
namespace StiffenerDim {
enum : int
{
    Height = 0,
    FlatThickness = 1,
    RibWidth = 1,
    TeeThickness = 2,
    RibThickness = 3
};
}
