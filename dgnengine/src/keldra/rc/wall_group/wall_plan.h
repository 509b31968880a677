// The steps of a wall group's plan geometry, in the order in which they run.
#pragma once

#include <algorithm>
#include <vector>

#include "keldra/keldra_wall_group_records.h"
#include "platform/sorvath_data.h"
#include "platform/sorvath_math.h"

namespace wall_plan {

using Walls = CArray<DWG_BASIC_INFO>;
using Joint = DWG_WALL_INPNT;
using Joints = CArray<DWG_WALL_INPNT>;
using Outlines = CArray<DWG_WALL_MULTIOUT>;

// --- Points --------------------------------------------------------------------------------------

inline double Distance(const T_POINT2D& a, const T_POINT2D& b)
{
    return CDgnMathFunc::mathLength(a, b);
}

inline bool IsSamePoint(const T_POINT2D& a, const T_POINT2D& b)
{
    return std::fabs(a.x - b.x) < 0.001 && std::fabs(a.y - b.y) < 0.001;
}

// The point u along and v to the left of the direction `angle` from the origin.
inline T_POINT2D InFrame(const T_POINT2D& origin, double angle, double u, double v)
{
    CDgnMathFunc::mathRotateZ(angle, u, v, 0.0);
    return {origin.x + u, origin.y + v};
}

// Ascending; equal keys keep their order.
template <class Iterator, class Key>
void SortBy(Iterator first, Iterator last, Key key)
{
    std::stable_sort(first, last, [&key](const auto& a, const auto& b) { return key(a) < key(b); });
}

template <class Rectangle>
T_POLYGON2D Corners(const Rectangle& r)
{
    return {r.ptCorner1, r.ptCorner2, r.ptCorner3, r.ptCorner4};
}

// --- Polygons ------------------------------------------------------------------------------------

// Lengths and areas below this count as none.
constexpr double kSmall = 1.0 + 1e-7;

double Area(const T_POLYGON2D& polygon);
bool IsInside(const T_POINT2D& p, const T_POLYGON2D& polygon, bool onOutline);
// Empty unless the two have exactly one piece in common.
T_POLYGON2D CommonPiece(const T_POLYGON2D& a, const T_POLYGON2D& b);
// Leaves the largest piece. False, with the quad unchanged, when there is none.
bool SubtractFromRect(T_POLYGON2D& quad, const T_POLYGON2D& cut);
bool UnionPolygons(const CArray<T_POLYGON2D>& polygons, Outlines& out);
// Four points counter-clockwise from the top right.
void SortRectCorners(T_POLYGON2D& points);
// Moves every side inward by d. False: unchanged.
bool OffsetPolygon(T_POLYGON2D& polygon, double d);

// --- Walls and joints ----------------------------------------------------------------------------

// Direction from a to b in (-180, 180].
double GetLineAngle(const T_POINT2D& a, const T_POINT2D& b);
void CalcWallAngleLength(Walls& walls);
T_POLYGON2D MakeRectCorners(double uStart, double uEnd, double halfWidth, double angle,
                            const T_POINT2D& origin);
void MakeWallRectangles(const Walls& walls, CArray<DWG_WALL_PNT>& rectangles,
                        CArray<DWG_WALL_PNT_EXT>& extended);

// Within 0.57 degrees, either way round; a line without length is parallel to all.
bool IsParallel(const T_POINT2D& a1, const T_POINT2D& a2, const T_POINT2D& b1, const T_POINT2D& b2);
// Whether two wall directions differ enough for a joint.
bool IsAngleApart(double a, double b);
void MakeWallJoints(const Walls& walls, Joints& joints, const CArray<DWG_WALL_PNT_EXT>& extended);
void SplitWallsByJoints(const Walls& walls, CArray<DWG_WALL_PNT>& rectangles, const Joints& joints);

// --- Bars ----------------------------------------------------------------------------------------

void LoadRebarTable(CDgnRebarDB& table, const CString& standard);
void MakeJointRebar(const Walls& walls, const CArray<DWG_WALL_PNT_EXT>& extended, Joints& joints,
                    const CDgnRebarDB& table);
void MakeWallRebar(const Walls& walls, CArray<DWG_WALL_PNT>& rectangles, const Joints& joints,
                   const CArray<int>& layouts, const CDgnRebarDB& table);

// --- Results -------------------------------------------------------------------------------------

void UnionWallOutlines(Outlines& outer, Outlines& inner, CArray<DWG_REBAR_MULTI>& rebars,
                       const CArray<DWG_WALL_PNT>& rectangles, const Joints& joints, bool bRebar);
void MakeEffectiveZones(const Walls& walls, const CArray<DWG_WALL_PNT>& rectangles, const Joints& joints,
                        Outlines& effOutX, Outlines& effOutY);

// Built-in groups 0 to 17; false, with no walls, for another number.
bool MakeRegressionModel(Walls& walls, int model);

}  // namespace wall_plan
