// Concrete parts and bar layouts of standard sections, bars of general sections, outlines of curved walls.
// Limits: docs/limits.md, "RC columns".
#pragma once

#include <algorithm>

#include "keldra/keldra_export.h"
#include "keldra/keldra_rc_records.h"
#include "platform/sorvath_records.h"

struct T_LINE_G;

// nLineKind of a column bar: its ColumnBarGroup, counted from 1.
namespace ColumnBarLine {
enum : int
{
    TopAndBottom = 1,
    Sides,
    Ring = TopAndBottom,
    Outline = TopAndBottom,  // general sections in design
    Chamfers = Sides,
    RoundEnds = Sides,
    OctagonSides = 3,
    FlatEnd = OctagonSides,  // half track
};
}  // namespace ColumnBarLine

// nLineKind of a beam bar.
namespace BeamBarLine {
enum : int
{
    Top = 1,
    Bottom,
};
}  // namespace BeamBarLine

// x runs across the width, y up the height, from the bottom left corner of the shape's bounding box.
// Shapes (ShapeIndex) and their dimensions (ShapeDim):
//   T                       H, B, web and flange thickness
//   Box                     H, B, web and top flange thickness, -, bottom flange thickness (0: as the top)
//   Pipe, Disc              D, wall thickness
//   Rectangle               H, B
//   Octagon, SolidOctagon   H, B, horizontal and vertical chamfer leg, wall thickness
//   Track, SolidTrack       H, B, wall thickness
//   HalfTrack               H, B; its round end is on the right
//
// Bars are laid out in one of two modes. Check: real bars with row, size and name. Design: every line is
// divided into equal pieces; the middle of each is one entry that carries the length of its piece.
// Entries are appended under the ids after those that the bar set holds, unless it is said to be emptied.
//
// Call order for a regular section: SetDgnBarDivNum (20 without it), Get_UmdRcConc, then Get_UmdRcColRbar or
// Get_UmdRcBeamRbar with the same shape and dimensions. `dims` holds six values; Get_UmdRcConc checks no more
// than the flange of a T. In a check a column's rows end at the first without a depth, and a line without
// count, diameter or area is left out: the result is true as long as one bar remains. Any one length unit; no
// design code enters.
class KELDRA_API CKeldra_SectData_Maker
{
    friend struct KeldraTestAccess<CKeldra_SectData_Maker>;

public:
    CKeldra_SectData_Maker() = default;
    CKeldra_SectData_Maker(const CKeldra_SectData_Maker&) = default;
    CKeldra_SectData_Maker& operator=(const CKeldra_SectData_Maker&) = default;
    virtual ~CKeldra_SectData_Maker();

    // Pieces per straight line and half circle in design, 20 to 10 000.
    void SetDgnBarDivNum(int num) { m_nDgnBarDivNum = num; }

    // --- Concrete ----------------------------------------------------------------------------------
    // Quadrilateral parts; a full circle has circleDiv of them. False, with an empty record, for other
    // shapes, for a T with a flange thicker than its height, and for a round one with circleDiv below 3 or
    // above 100 000.
    bool Get_UmdRcConc(int shape, const double* dims, _UMD_RC_CONC& conc, int circleDiv) const;
    // Inner outline of the hollow octagon, the distance of the chamfer from the outer corner and its angle in
    // radians. False when the opening has no chamfers of its own; its height and width hold all the same.
    bool CalcSectRegular_InOCT(const double* dims, double& inH, double& inB, double& inLegX, double& inLegY,
                               double& cornerDist, double& chamferAngle) const;

    // --- Columns -----------------------------------------------------------------------------------
    // Distance of the design bars from the outer face: the given one, or a default for 0.
    double Get_CvrThkOnColmDgn(int shape, const double* dims, double cover) const;
    // Empties the bar set first. False when no bar results. Line kinds: ColumnBarLine.
    bool Get_UmdRcColRbar(bool design, int shape, const double* dims, const _UMD_SECT_MAKER_COL_RBAR& input,
                          _UMD_RC_RBAR& bars) const;
    // Copies depths, counts, diameters and areas; cover and names of the target stay.
    void ConvertRebarData(const _UMD_RC_COLM_DB_RBAR& source, _UMD_SECT_MAKER_COL_RBAR& target) const;

    // General sections. Design: some 100 pieces along the closed polygon, at least 2 on each side.
    bool Get_UmdRcColRbar_Zuv(int n, const double (*points)[2], _UMD_RC_RBAR& bars) const;
    // Design: along the first outer polygon moved inward by the cover. Check: the given bars. Empties the bar
    // set first.
    bool Get_UmdRcColRbar_Zuv(bool design, const DGN_GSEC_SHAPE_D& shape, double cover,
                              const DGN_GSEC_REBAR_COLUMN& rebar, _UMD_RC_RBAR& out) const;
    // The same; empties the bar set in check mode only.
    bool Get_UmdRcColRbar_Zuv(bool design, const _UMD_RC_CON_POLY_DATA& polygons, double cover,
                              const CArray<_UMD_RC_RBAR_UNIT>& bars, _UMD_RC_RBAR& out) const;

    // --- Beams: T-section and rectangle ------------------------------------------------------------
    // Replaces a cover of 0 by its default.
    void Get_CvrThkOnBeamDgn(int shape, const double* dims, double& topCover, double& botCover) const;
    // Line kinds: BeamBarLine. Empties the bar set first; false when no bar results. Design writes the
    // default covers into the input.
    bool Get_UmdRcBeamRbar(bool design, int shape, const double* dims, _UMD_RC_BEAM_RBAR& input,
                           _UMD_RC_RBAR& bars) const;

    // --- Bars on one line or circle ----------------------------------------------------------------
    // False, adding nothing, for a path without length or a first size without diameter or area. With two
    // sizes the bars alternate; values that the second size lacks are those of the first.

    // With end bars from end to end; else strictly between the ends, each with the mean of both sizes.
    bool Create_LineRbarChk(int kind, int row, double x1, double x2, double y1, double y2, bool endBars,
                            int count, const CString& name1, const CString& name2, double dia1, double dia2,
                            double area1, double area2, _UMD_RC_RBAR& bars) const;
    // pieces below 1: the design division.
    bool Create_LineRbarDgn(int kind, double x1, double x2, double y1, double y2, _UMD_RC_RBAR& bars,
                            int pieces) const;

    // Full circle about (cx, cy) through (px, py), counter-clockwise from its top.
    bool Create_CircRbarChk(int kind, int row, double px, double cx, double py, double cy, int count,
                            const CString& name1, const CString& name2, double dia1, double dia2,
                            double area1, double area2, _UMD_RC_RBAR& bars) const;
    bool Create_CircRbarDgn(int kind, double px, double cx, double py, double cy, _UMD_RC_RBAR& bars) const;

    // Round end of a track, without its end points. (cx, cy) is the middle of the track, the straight part is
    // `straight` long; the radius is the distance from (px, py) to (cx, cy). Left end from top to bottom,
    // right end from bottom to top.
    bool Create_CirLRbarChk(int kind, int row, double px, double cx, double py, double cy, double straight,
                            int count, const CString& name1, const CString& name2, double dia1, double dia2,
                            double area1, double area2, _UMD_RC_RBAR& bars) const;
    bool Create_CirLRbarDgn(int kind, double px, double cx, double py, double cy, double straight,
                            _UMD_RC_RBAR& bars) const;
    bool Create_CirRRbarChk(int kind, int row, double px, double cx, double py, double cy, double straight,
                            int count, const CString& name1, const CString& name2, double dia1, double dia2,
                            double area1, double area2, _UMD_RC_RBAR& bars) const;
    bool Create_CirRRbarDgn(int kind, double px, double cx, double py, double cy, double straight,
                            _UMD_RC_RBAR& bars) const;

    // --- Curved walls ------------------------------------------------------------------------------
    // The outline's first and last points are the corners of end A, points N/2 - 1 and N/2 those of end B.
    // The centre line is an arc from A to B with the given radius; the sign of its angle in degrees is its
    // sense.

    // Replaces the outline by 2n + 2 points on the two faces, moved to start at (0, 0). False: unchanged.
    bool Get_CurveWallPoly(CArray<T_POINT2D>& outline, double thickness, double radius, double angle,
                           int n) const;
    // Pairs of bars at the cover from both faces, from the ends towards the middle at the given spacing.
    bool Get_CurveWallRebarPoints(const CArray<T_POINT2D>& outline, double spacing, double cover,
                                  double radius, double angle, CArray<T_POINT2D>& points) const;

protected:
    // Moves ends of the arc inward by an angle in degrees. False, with the arc unchanged, when it is too
    // short.
    bool ExtendAngle(T_LINE_G& arc, double angle, bool atStart, bool atEnd) const;
    // Pairs of bars at both ends of the arc or at its middle.
    bool AddRebarPoints(const T_LINE_G& arc, double offset, CArray<T_POINT2D>& points, bool atMiddle) const;
    // The pair at a point, the one farther from the centre first.
    bool AddPointsByYOffset(const T_POINT3D& point, const T_POINT3D& center, double offset,
                            CArray<T_POINT2D>& points) const;
    void GetPointsLocalYOffset(const T_POINT3D& point, T_POINT2D& plus, T_POINT2D& minus, double offset,
                               const double direction[2]) const;

private:
    int GetDgnBarDivNum() const { return std::clamp(m_nDgnBarDivNum, 20, 10000); }

    int m_nDgnBarDivNum = 20;
};
