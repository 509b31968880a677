// Angles (degrees), lengths, extents and look-ups that the meshed P-M classes share.
#pragma once

#include <algorithm>
#include <cmath>
#include <vector>

#include "keldra/base/divide.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/mesh_pmcv_records.h"
#include "platform/mfc.h"

// Direction of (x, y) in [0, 360); 0 for a null or non-finite vector.
double GetAngleXY(const double& x, const double& y);
double GetAngle2D(const double& x, const double& y);
// 1 up to 90 degrees (and below 0), 2 up to 180, 3 up to 270, else 4.
int GetAngleQuadrant(double angle);
// The later and the earlier of two angles, read across 360 when they lie in quadrants 1 and 4.
double GetMaxAngle(double a, double b);
double GetMinAngle(double a, double b);
double GetMaxAngleOfArray(const std::vector<double>& angles);
double GetMinAngleOfArray(const std::vector<double>& angles);
bool IsNotLessAngle(double a, double b);
bool IsNotGreaterAngle(double a, double b);
// Less than 1 degree apart.
bool IsSameAngle(double a, double b);
bool IsAngleInList(double angle, const std::vector<double>& angles);
// 0, 90, 180, 270 or 360.
bool IsBaseAngle(double angle);
void GetBaseAngles(std::vector<double>& angles);
// The part of the full circle that neutral-axis angles must cover for a shape kind.
double GetPMCvAngleSpan(uint32_t kind);
bool IsDoublySymmetricShape(uint32_t kind);
double RadianToDegree(const double& angle);
double DegreeToRadian(const double& angle);

inline double CalcLength2D(double a, double b)
{
    return std::sqrt(a * a + b * b);
}
inline double CalcLength3D(double a, double b, double c)
{
    return std::sqrt(a * a + b * b + c * c);
}
// Length of (a, b) with the sign of a.
inline double SignedHypot(double a, double b)
{
    return a < 0.0 ? -CalcLength2D(a, b) : CalcLength2D(a, b);
}
// Value at x of a line through (x, value) points with ascending x, constant beyond its ends; 0 without
// points.
template <class Point>
double InterpolatePoints(double x, const std::vector<Point>& points)
{
    if (points.empty()) return 0.0;
    const auto& [firstX, firstValue] = points.front();
    const auto& [lastX, lastValue] = points.back();
    if (!(x - firstX >= DGN_TOLERANCE)) return firstValue;
    if (x - lastX > -DGN_TOLERANCE) return lastValue;
    const auto next = std::upper_bound(points.begin() + 1, points.end() - 1, x - DGN_TOLERANCE,
                                       [](double at, const Point& point) {
                                           const auto& [pointX, value] = point;
                                           return at < pointX;
                                       });
    const auto& [x0, value0] = *(next - 1);
    const auto& [x1, value1] = *next;
    return value0 + (value1 - value0) * Divide(x - x0, x1 - x0);
}
CString FormatText(const wchar_t* format, ...);

bool GetBoundingBoxOfPoints(const std::vector<dgn::def::TPOINT2D>& points, double& xmin, double& xmax,
                            double& ymin, double& ymax);
bool GetBoundingBoxOfItems(const std::vector<DGN_MESH_PMCV_BAR>& bars, double& xmin, double& xmax,
                           double& ymin, double& ymax);
using PolygonGroup = std::vector<DGN_MESH_PMCV_POLY>;
bool GetPolygonBoundingBox(const PolygonGroup& group, double& xmin, double& xmax, double& ymin, double& ymax);
double GetPolygonsWidthX(const std::vector<PolygonGroup>& groups);
double GetPolygonsWidthY(const std::vector<PolygonGroup>& groups);
double GetPolygonsMinSize(const std::vector<PolygonGroup>& groups);
// 0 for an empty list.
double GetMaxPointX(const std::vector<dgn::def::TPOINT2D>& points);
double GetMaxPointY(const std::vector<dgn::def::TPOINT2D>& points);
double GetMinPointX(const std::vector<dgn::def::TPOINT2D>& points);
double GetMinPointY(const std::vector<dgn::def::TPOINT2D>& points);

// Developer switches of the meshed P-M code.
bool IsWriteFileMeshedPM();
bool IsKeepAutoTunedPMCvLine();

// --- Lines, nodes and surfaces -------------------------------------------------------------------

inline int GetPMCvNodeMinValue()
{
    return 25;
}
// Smallest and largest axial force of all lines; the range always holds 0. False without lines.
bool GetAxialRangeOfPMCvLines(double& min, double& max, const std::vector<DGN_MESH_PMCV_LINE>& lines,
                              bool factored);
bool FindPMCvLineByAngle(DGN_MESH_PMCV_LINE& line, const std::vector<DGN_MESH_PMCV_LINE>& lines,
                         double angle);
bool FindNearestPMCvLine(DGN_MESH_PMCV_LINE& line, const std::vector<DGN_MESH_PMCV_LINE>& lines,
                         double angle);
// Of the balance angles of all lines, the one that encloses the angle with the next; -1 without lines.
int FindPMCvLineIndexByAngle(double angle, const std::vector<double>& balanceAngles);
bool IsValidPMCvLines(const std::vector<DGN_MESH_PMCV_LINE>* lines);
bool IsValidPMCvLine(const DGN_MESH_PMCV_LINE& line);
bool IsValidPMCvNode(const DGN_MESH_PMCV_NODE& node);
bool IsSamePMCvNodeValues(const DGN_MESH_PMCV_NODE& a, const DGN_MESH_PMCV_NODE& b);
// Takes away the nodes that were added at given tension strains, from the last one on, as long as the line
// keeps enough nodes.
void RemovePMCvNodeAddedToCalcTensStrain(DGN_MESH_PMCV_LINE& line);
void CopyWithoutPMCvNodeAdded(DGN_MESH_PMCV_LINE& target, const DGN_MESH_PMCV_LINE& source);
bool IsUniAxialShapeKindForForce(uint32_t kind, const DGN_MESH_PMCV_FORC& force);
