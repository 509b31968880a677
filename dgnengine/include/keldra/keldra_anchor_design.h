// Geometry and factors of the design of anchors in concrete, after the chapter on anchoring of ACI 318.
// Limits: docs/limits.md, "Column bases and anchors".
#pragma once

#include "keldra/keldra_anchor_kinds.h"
#include "keldra/keldra_design.h"

namespace dgne {
// All but the circle are taken by the rectangle around the group.
enum AnchArrn : int
{
    AnchArrnGrid,
    AnchArrnColumn,
    AnchArrnCircle,  // about the origin
    AnchArrnUser
};
}  // namespace dgne

struct DGN_ANCH_BOLT
{
    double x = 0.0, y = 0.0;
    double dForce = 0.0;  // TENSION IS NEGATIVE
    int32_t nLabel = 0;   // the host's
};

// The concrete around a group.
struct DGN_ANCH_SECT
{
    bool bCircle = false;  // about the origin; else a rectangle around the group
    int32_t nArrangement = dgne::AnchArrnGrid;
    // From the outermost anchors to the edges; infinite where there is none.
    double dEdgeTop = 0.0, dEdgeBottom = 0.0, dEdgeLeft = 0.0, dEdgeRight = 0.0;
    double dDia = 0.0;
    double dHalfSide = 0.0;  // of the square that an anchor projects: 1.5 hef
};

struct DGN_ANCH_NP_INP
{
    int32_t nKind = AnchorKind::CastIn;
    int32_t nType = CastInAnchor::HeadedStud;
    double dFc = 0.0;
    double dNp = 0.0;  // pullout strength of the product; of a cast-in anchor an upper limit, 0: none
    double dDia = 0.0;
    double dAbrg = 0.0;  // net bearing area of a head
    double dHook = 0.0;  // eh
};

// The branch that a factor was taken from.
namespace EdgeFactorCase {
enum : unsigned int
{
    Far,
    Near
};
}  // namespace EdgeFactorCase

namespace SplittingCase {
enum : unsigned int
{
    NotNeeded,
    Far,
    Near
};
}  // namespace SplittingCase

// The host derives one class per design code, computes the basic strengths and multiplies them by these
// factors; none holds a strength-reduction factor. Units are any consistent set. `kind` is an AnchorKind,
// `type` a CastInAnchor or PostInstalledAnchor. No operation has a state or reports an error. A value that is
// no number gives 0 for a strength, an area or a factor, and no number for a force or an eccentricity.
class KELDRA_API CKeldra_AnchorDesign : public CKeldra_Design
{
public:
    // ANc: what the squares of the anchors in tension cover of the concrete, to 0.001 of the length unit.
    double Calc_ANc(const CArray<DGN_ANCH_BOLT>& group, const DGN_ANCH_SECT& sect) const
    {
        return GetProjectedAreaAnc(group, sect);
    }

protected:
    using Group = CArray<DGN_ANCH_BOLT>;
    enum : unsigned int
    {
        AxisX,
        AxisY
    };

    // --- The group; zeros for an empty one or an unknown arrangement -----------------------------------
    void GetAnchorBoundary(const Group& group, double& xMax, double& xMin, double& yMax, double& yMin) const;
    // The centroid, or without `geometric` the place of the resultant tension. 0 for a single anchor too.
    double CalcCenterOfAnchor(const Group& group, unsigned int axis, bool geometric) const;
    // All three are the diameter of a circle, measured at its first anchor.
    void GetSizeOfAnchorGroup(const Group& group, int arrangement, double& width, double& height,
                              double& diagonal) const;
    // Between neighbouring rows or columns; on a circle always the smallest distance of two anchors.
    double GetMaxMinAnchSpace(const Group& group, int arrangement, bool largest) const;
    // A corner belongs to two edges; of a circle the outer ring is shared out by quarters. Place its anchors
    // to 0.01 mm when the radius is below 150 mm, or when the group's centroid is not the circle's centre:
    // to whole mm some drop out then. List the outer ring first: where it has gaps its first three anchors
    // tell the centre. The lists stay as they were when there are no edges.
    void GetAnchorAtEdge(const Group& group, int arrangement, Group& left, Group& right, Group& top,
                         Group& bottom) const;
    double GetProjectedAreaAnc(const Group& group, const DGN_ANCH_SECT& sect) const;

    // --- Its forces ------------------------------------------------------------------------------------
    // Net tension on each edge, negative or 0; and the larger of two opposite edges, positive.
    void GetTensionSumAtEdge(const Group& group, int arrangement, double& top, double& bottom, double& left,
                             double& right) const;
    void GetTensionSumAtEdge(const Group& group, int arrangement, double& topBottom, double& leftRight) const;
    // Both positive.
    double GetMaxTension(const Group& group) const;
    double GetSumTension(const Group& group) const;
    double GetForceSum(const Group& group) const;
    long GetAnchorNoUnderTension(const Group& group) const;
    // Distance of the resultant tension from the centroid of the anchors in tension.
    void Calc_eNp(const Group& group, double& eNx, double& eNy) const;
    // The shears that a torsion puts on the anchors: their signed sums, which cancel, and the largest of one
    // anchor. A single anchor does not carry torsion this way.
    void ConvertTorsion(const Group& group, const double& torsion, double& Vx, double& Vy,
                        double& Vmax) const;

    // --- Tension ---------------------------------------------------------------------------------------
    // The ids 124, 131 to 134, 170, 171, 173, 174, 180, 183, 184, 188, 189, 196 and 197.
    bool CheckCode(unsigned int code) const;
    // ψec,N and ψec,Na: eccentricity, the product of the two directions.
    double CalcPecN(double hef, const Group& group, double& eNx, double& eNy, double& psiX,
                    double& psiY) const;
    double CalcPecNa(double cNa, const Group& group, double& eNx, double& eNy, double& psiX,
                     double& psiY) const;
    // ψed,N and ψed,Na: edge, with their EdgeFactorCase.
    double CalcPedN(double caMin, double hef, unsigned int& branch) const;
    double CalcPedNa(double caMin, double cNa, unsigned int& branch) const;
    // ψcp,N: splitting, with its SplittingCase; without the code's lower bound 1.5 hef / cac.
    double CalcPcpN(int kind, int type, bool cracked, double caMin, double hef, unsigned int& branch) const;
    // Critical edge distance of a post-installed anchor, and its multiple of hef; else 0.
    double Calc_Cac(int kind, int type, double hef, double& multiple) const;
    // Pullout strength; `Np` is that before the limit, `eh` the hook as taken, within 3 and 4.5 diameters.
    double CalcNp(const DGN_ANCH_NP_INP& anchor, double& Np, double& eh) const;
    double CalcAbrg(double headArea, double shankArea) const;
    double GetArea(double dia) const;
    // Reduction of the side-face blowout strength near a corner.
    double CalcNsb_RFactor(double ca1, double ca2, bool& applied) const;
    double GetLightWeightConcFactor(bool lightweight, double lambda) const;

    // --- Shear -----------------------------------------------------------------------------------------
    // Projected area with the side distances c2a and c2b, the group's width s and the member's depth ha. It
    // is not capped: take at most 4.5 ca1² for each anchor.
    double CalcAVc(bool isGroup, double ca1, double c2a, double c2b, double s, double ha) const;
    // ψec,V (always 1: no eccentricity is taken), ψed,V, ψc,V and ψh,V.
    double CalcPecV(double& eV) const;
    double CalcPedV(double ca1, double ca2) const;
    double CalcPcV(bool cracked) const;
    double CalcPhV(double ca1, double ha) const;
    // Steel strength; `base` is that without the grout pad, `reduced` tells that it holds the factor 0.6.
    double CalcVsa(bool groutPad, int kind, int type, double unused, double Ase, double futa, double& base,
                   bool& reduced) const;
    // Load-bearing length: hef, at most 8 diameters; `multiple` is 1. For an anchor with a distance sleeve
    // take 2 da instead.
    double CalcLe(int kind, int type, double hef, double da, double& multiple) const;

    // --- Least distances, with their multiples of the diameter -----------------------------------------
    // To an edge, for post-installed anchors; else 0.
    double GetCa_Req(int kind, int type, double da, unsigned int& multiple) const;
    double GetS_Req(int kind, double torque, double da, unsigned int& multiple) const;

    bool IsAdhesiveAnchor(unsigned int kind, unsigned int type) const;
    // Whether the anchor is a headed one, when `wanted`.
    bool IsNbmaxReq(unsigned int kind, unsigned int type, bool wanted) const;
    // Three or more near edges.
    bool IsNearbyEdge(int edges) const;
    bool IsPullOutReq(unsigned int kind, unsigned int type) const;

private:
    double CalcInertia(const Group& group, double& cx, double& cy) const;
};
