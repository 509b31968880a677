// Effective-length (K) factors and unbraced lengths of the members of a frame. The services register and
// answer by the rule of ulvane.h; a host includes keldra/keldra_services.h.
// Limits: docs/limits.md, "K factors and unbraced lengths".
//
// The host derives a class from CDgnKfactCalcData or CDgnUnbracedLengthCalcData, answers its queries from its
// own model and passes it to the service. A query answers true when it has delivered its value, a list query
// the number of entries; one that is not overridden delivers nothing. Batches query from several threads at
// once. Units are any consistent ones, angles degrees; there are no design codes.
//
// Global Z is up. Local x runs from end I to end J; at beta 0 local z lies in the vertical plane and points
// upward, or along global X in a vertical member; y = z cross x; beta turns y and z about x. A member is
// vertical when its ends differ in plan by at most 1/1000 of its length. A COLUMN OUT OF PLUMB BY MORE, along
// global Y, has its strong and weak axes exchanged: deliver one X and Y for all its nodes.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/export.h"
#include "platform/tellimar.h"

namespace dgn::def {

inline constexpr enMemb enMembWall{4};
inline constexpr enDgn enDgnConcrete{1};
inline constexpr enDgn enDgnSteel{2};

}  // namespace dgn::def

namespace dgn::lib {

// Places of the six flags of a support or of a member's end.
namespace FrameDof {
enum : int
{
    Dx,
    Dy,
    Dz,
    Rx,
    Ry,
    Rz,
    Count
};
}  // namespace FrameDof

class PLATFORM_API CDgnCalcData
{
public:
    virtual ~CDgnCalcData();

    virtual bool GetMemberLength(const uint32_t& member, double& length);
    virtual bool GetNodeCoordinate(const uint32_t& node, double xyz[3]);
};

// --- K factors -----------------------------------------------------------------------------------

// A member at a node whose kind, E, inertias, length or end nodes are not delivered adds no stiffness there.
class PLATFORM_API CDgnKfactCalcData : public CDgnCalcData
{
public:
    // Whether the frame is braced against sway along global X, Y.
    virtual bool IsXBraced();
    virtual bool IsYBraced();

    // Required, and not enDgnNone.
    virtual bool GetMemberDgnType(const uint32_t& member, dgn::def::enDgn& kind);
    // Required. A node is fixed where a wall ends, or a member of kind 6, 7, 12, 13 or 16.
    virtual bool GetMemberType(const uint32_t& member, dgn::def::enMemb& kind);
    // Required, with the coordinates of both nodes.
    virtual bool GetEndNode(const uint32_t& member, uint32_t& nodeI, uint32_t& nodeJ);
    virtual bool GetMemberElasticModulus(const uint32_t& member, double& E);
    virtual bool GetMemberMomentOfInetia_y(const uint32_t& member, double& Iy);
    virtual bool GetMemberMomentOfInetia_z(const uint32_t& member, double& Iz);
    // 0 when not delivered.
    virtual bool GetMemberBetaAngle(const uint32_t& member, double& beta);
    // All twelve flags, by FrameDof in the member's axes: end I, then end J; not 0 = released. Answer false
    // for a member without a release: with true an end without a released flag counts as fixed, or as its
    // support or joint holds it where that gives the larger G (a beam with sway always counts as fixed
    // there).
    virtual bool GetMemberBeamEndReleaseI(const uint32_t& member, int flags[12]);
    // The hinges of a column need no answer here.
    virtual bool ExistBeamEndRelease(const uint32_t& member);

    // Every member that ends at the node, but no balcony or canopy arm: a beam with a free end would restrain
    // the columns like any other.
    virtual int GetNodeMemberList(const uint32_t& node, std::vector<uint32_t>& members);
    // By FrameDof in global axes; not 0 = restrained. The flags arrive as 0.
    virtual bool GetNodeSupport(const uint32_t& node, int flags[6]);
};

struct stKfactOut
{
    uint32_t nMemb = 0;  // in
    bool bOk = false;
    double dKy = 0.0;  // for bending about local y
    double dKz = 0.0;
};

// Beams and columns get the K of the alignment charts, braced (0.5 to 1) or with sway (1 to about 20), with
// G = 1 at a fixed end, 10 at a pinned one and at most 500. Concrete walls get 0.8 or 2, other members 1.
// At beta 0 or 180 Ky follows IsXBraced and Kz IsYBraced, at 90 or 270 the reverse; at any other beta both
// are braced when both directions are.
//
// What the charts take for granted, and is UNSAFE where it isn't so:
// - A pinned foot resists a little (G = 10). Without friction K of a column that sways is 1.2 to 1.5 times
//   higher: release Ry and Rz at the foot, as the column's end J.
// - Every column carries its own load. Beside pin-ended ones that lean on it take K times the root of (load
//   of all columns / load of those that hold them). The pin-ended ones get 3 to 20 with sway: take 1.
// - A member runs from joint to joint. Parts of it that meet where nothing holds them get a K of about 1 when
//   braced: half the true one, of four parts a quarter.
//
// At a joint G is the sum of EI / L of the columns over that of the beams; for a braced beam that of the
// beams over that of the columns, which count as unloaded and don't hold it in plan: K is 1 there. A member
// adds no restraint about an axis where it is hinged to the joint or an end can slide across it. A beam's far
// end counts as its support holds it, or as pinned when it is hinged there: 2 (fixed) or 1.5 times EI / L
// braced, 2/3 or 1/2 with sway. Members skewed to the designed one count with their squared cosines, less
// what the joint evades by turning about other axes: K is then approximate, and can be half the true one
// where skewed beams around a column differ in stiffness or lie close to one line.
class PLATFORM_API IDgnKfactUtil
{
public:
    IDgnKfactUtil(const IDgnKfactUtil&) = delete;
    IDgnKfactUtil& operator=(const IDgnKfactUtil&) = delete;
    virtual ~IDgnKfactUtil();
    static IDgnKfactUtil* Instance();

    // CalcOneKfactor for every item, on all processors. The first exception of a query is thrown again after
    // the other items are done.
    virtual void CalcKfactorList(CDgnKfactCalcData* model, std::vector<stKfactOut>& items);
    // False, with factors of 1 that must not be used, when a required query fails, or when the member or one
    // at its ends has a value that is no number, or a negative E, inertia or length.
    virtual bool CalcOneKfactor(CDgnKfactCalcData* model, const uint32_t& member, double* ky, double* kz);

protected:
    explicit IDgnKfactUtil(bool registered = true);
};

// --- Unbraced lengths ----------------------------------------------------------------------------

struct stUnbracedLen
{
    bool bAutoL = true;   // dLy and dLz are computed; false: both hold as stored, also one left at 0
    double dLy = 0.0;     // for buckling about y: between nodes braced along local z
    double dLz = 0.0;     // between nodes braced along local y
    bool bAutoL3 = true;  // passed through
    // Computed for several elements: the stored value, or dLz where that is 0. For one element or a wall: the
    // member's length.
    double dL3 = 0.0;
};

// Where dLy and dLz begin and end, as fractions of the member.
struct stUblnRange
{
    double dStartY = 0.0, dEndY = 0.0;
    double dStartZ = 0.0, dEndZ = 0.0;
};

// Just before and just after a design position. Off the member its first or last stretch counts.
struct stUblnSegment
{
    stUnbracedLen before, after;
    stUblnRange rangeBefore, rangeAfter;
};

struct stUblnOut
{
    uint32_t nMemb = 0;
    std::vector<stUblnSegment> vecSegment;  // one per design position; none when the member can't be read
};

struct stMembElem
{
    std::vector<uint32_t> aElem;  // in the order in which they join
};

struct stMembDgnPosi
{
    std::vector<double> aPosi;  // fractions 0 to 1, in the direction of the first element's own nodes
};

struct stMemb
{
    int32_t nType = 0;  // a dgn::def::enMemb
};

struct stElem
{
    enum : int32_t
    {
        Line,
        Planar,
        Solid  // braces in every direction
    };

    int32_t nType = Line;
    std::vector<uint32_t> aNode;
};

// GetMemberLength is required for walls, members of one element and members whose elements don't join.
class PLATFORM_API CDgnUnbracedLengthCalcData : public CDgnCalcData
{
public:
    // Required.
    virtual bool GetMembElem(const uint32_t& member, stMembElem& elements);
    virtual bool GetMembPosi(const uint32_t& member, stMembDgnPosi& positions);
    // The stored lengths; without them all are computed.
    virtual bool GetUnbracedLen(const uint32_t& member, stUnbracedLen& lengths);
    // Required for computed lengths.
    virtual bool GetMemb(const uint32_t& member, stMemb& record);
    virtual bool GetElem(const uint32_t& element, stElem& record);
    // Every element at the node.
    virtual int GetNodeElementList(const uint32_t& node, std::vector<uint32_t>& elements);
    // 0 when not delivered.
    virtual bool GetElementBetaAngle(const uint32_t& element, double& beta);
};

// Both ends of a member are braced. At a node between its elements, a line element at 30 degrees or more to
// the member braces along the local axis that it follows within 30 degrees, else along both; a planar element
// braces along the local axes that lie in its plane. Stiffness and supports play no part. Walls, members of
// one element and members whose elements don't join get their whole length. A PURLIN HOLDS THE TOP FLANGE
// ALONE: where the bottom one is compressed, take the length between what holds that.
class PLATFORM_API IDgnUnbracedLengthUtil
{
public:
    IDgnUnbracedLengthUtil(const IDgnUnbracedLengthUtil&) = delete;
    IDgnUnbracedLengthUtil& operator=(const IDgnUnbracedLengthUtil&) = delete;
    virtual ~IDgnUnbracedLengthUtil();
    static IDgnUnbracedLengthUtil* Instance();

    // The cache knows members by number only: clear it when the model changes or another one is passed.
    virtual void ClearUnbracedCache();
    // The member nMemb of every item, on all processors and without the cache. The first exception of a query
    // is thrown again after the other items are done.
    virtual void CalcUnbracedList(CDgnUnbracedLengthCalcData* model, std::vector<stUblnOut>& items);
    // From the cache, unless forced. False, without segments and without an entry in the cache, when a
    // required query fails or a position or length is no number.
    virtual bool CalcOneUnbraced(CDgnUnbracedLengthCalcData* model, const uint32_t& member, stUblnOut* out,
                                 bool force);

protected:
    explicit IDgnUnbracedLengthUtil(bool registered = true);
};

}  // namespace dgn::lib
