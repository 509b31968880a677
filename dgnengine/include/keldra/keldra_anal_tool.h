// Plate models of steel connections: member forces as line forces along the plates, bolt groups, plate
// strips, and input records of the solver.
// Limits: docs/limits.md, "Steel sections and grades".
#pragma once

#include "keldra/dgnfes_records.h"
#include "keldra/gus_records.h"
#include "keldra/keldra_layout_records.h"
#include "keldra/keldra_tool_stl.h"
#include "platform/sorvath_records.h"

// A point with the forces that moments about x (P) and y (Q) cause there.
struct SBP_POINT_LOAD
{
    double x = 0.0, y = 0.0;
    double P = 0.0, Q = 0.0;

    SBP_POINT_LOAD& Init() { return *this = SBP_POINT_LOAD(); }
};

// Its own operations are static, in any consistent units, and take no design code. For line forces call
// CalcSectProperty first: the Divide operations read SteelProp::Area, Iy or Iz from its result and the plate
// sizes from the section's dDim, which a database section needs too. They don't check that the shape is the
// one in their name, and give forces of 0, without a sign of failure, where a property or width they divide
// by is missing. For a bolt group call CalcBoltProp, then SetLoadToPoint with the sum of y² for P, of x² for
// Q; for a moment in the group's plane, as in the web of a splice, with both sums together for each (392 for
// 119 kN). Coordinates count from the centre of the group.
class KELDRA_API CKeldraAnalTool : public CKeldra_Tool_STL
{
public:
    using NodeMap = CMap<__int64, __int64, T_MESH_NODE_D, T_MESH_NODE_D&>;
    using LineMap = CMap<UINT, UINT, T_GUSBP_LINE_D, T_GUSBP_LINE_D&>;
    using PointMap = CMap<UINT, UINT, SBP_POINT_LOAD, SBP_POINT_LOAD&>;

    // Forces per length of each flange and web, with the sign opposite to the member force. Axial force on a
    // box, channel, H section, angle, single plate, and all lines of a plate's outline:
    static void DivideForceB(const DGNSTL_SECTION& section, const DGNSTL_PROPERTY& property, double N,
                             double& flange, double& web);
    static void DivideForceC(const DGNSTL_SECTION& section, const DGNSTL_PROPERTY& property, double N,
                             double& flange, double& web);
    static void DivideForceH(const DGNSTL_SECTION& section, const DGNSTL_PROPERTY& property, double N,
                             double& flange, double& web);
    static void DivideForceL(const DGNSTL_SECTION& section, const DGNSTL_PROPERTY& property, double N,
                             double& flange, double& web);
    static void DivideForceI(const double& width, double N, double& force);
    static void DivideForceP(const LineMap& lines, const NodeMap& nodes, double N, double& force);
    // Moment about the strong axis: the flanges' couple, and the force at the edge of a web.
    static void DivideMxB(const DGNSTL_SECTION& section, const DGNSTL_PROPERTY& property, double M,
                          double& flange, double& web);
    static void DivideMxH(const DGNSTL_SECTION& section, const DGNSTL_PROPERTY& property, double M,
                          double& flange, double& web);
    static void DivideMxI(const double& width, double M, double& force);
    // Moment about the weak axis. The forces of a box have the sign of the moment.
    static void DivideMyB(const DGNSTL_SECTION& section, const DGNSTL_PROPERTY& property, double M,
                          double& flange, double& web);
    static void DivideMyH(const DGNSTL_SECTION& section, const DGNSTL_PROPERTY& property, double M,
                          double& flange);

    // Area and second moments of a circle or of a rectangle B x H; false when one of them is 0.
    static bool CalcSectProp(bool circular, double D, double B, double H, double& A, double& I1, double& I2);
    // Sums of x² and y² of a bolt group; false without bolts.
    static bool CalcBoltProp(const CArray<BOLT_COORDINATE>& bolts, double& sumX2, double& sumY2);
    // Point forces P (direction 0) or Q (1) of a moment, by the sum of the squared distances.
    static void SetLoadToPoint(PointMap& points, double moment, double sum, int direction);
    // Turns the forces of a negative moment round.
    static void AdjustPointLoadBySign(PointMap& points, double Mx, double My);
    // The moment that the forces P (direction 0) or Q (1) make up.
    static double CalcMomentByPointLoad(const PointMap& points, int direction);

    // Sum of the forces from the index on, and of their moments about position 0.
    static void CalcRibForce(const CArray<double>& forces, const CArray<double>& positions, double& shear,
                             double& moment, int index);
    // Shear and moment at a force of a strip that rests on position 0 and on the last position.
    static void CalcWingForce(const CArray<double>& forces, const CArray<double>& positions, double& shear,
                              double& moment, int index);
    // Values at both ends of four equal segments that run evenly from start to end; zeros in an array of less
    // than eight.
    static void GetBeamMV(CArray<double>& values, double start, double end);
    // A force that changes evenly along a line, at the node with the given place in its list and at the next.
    static void GetForceByPosition(const NodeMap& nodes, const T_GUS_LINE_D& line, __int64 position,
                                   double start, double end, double& force1, double& force2);
    // Whether a plate element bears on its base. One pressure below 0, even by rounding, makes it false.
    static bool IsCompressionBlock(const DGNFES_PLATE& plate);

    // Releases both bending rotations at the first (0) or second (1) end of a beam.
    static bool AddBeamRelease(CArray<DGNFES_BEAM_RELEASE>& releases, __int64 element, __int64 end);
    // Distributed load between nodes i and j (from 0) on the elements. Without any value the load stays as it
    // was.
    static void SetBeamLoad(DGNFES_BEAM_LOAD& load, int i, int j, double w, UINT element);
    static void SetBeamLoad(DGNFES_BEAM_LOAD& load, int i, int j, double w1, double w2, UINT element);
    static void SetBeamLoad(DGNFES_BEAM_LOAD& load, int i, int j, double values[4],
                            const CArray<UINT>& elements);
    // Force along z on a node (from 0).
    static void SetPointLoad(DGNFES_POINT_LOAD& load, int node, double value);
    // Solid rectangle.
    static void SetSectionData(DGNFES_SECT& section, double size1, double size2, CString name);

private:
    static double GetLength(const T_MESH_NODE_D& first, const T_MESH_NODE_D& second);
};
