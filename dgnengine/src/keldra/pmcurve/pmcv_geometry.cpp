/*
 * Supplies angle, bounding box and text helpers for the P-M curve calculation, plus two switches
 * read from the test environment. Angles are in degrees from 0 to 360, and comparing two of them
 * treats the first quadrant as following the fourth. The box functions share one growing box and
 * report by their result whether there was any point. The functions keep no state.
 */
#include "keldra/pmcurve/pmcv_geometry.h"

#include <algorithm>
#include <cstdarg>
#include <limits>

#include "platform/sorvath_math.h"
#include "platform/sorvath_services.h"

using dgn::def::TPOINT2D;

namespace {

// 360 stands beside 0 because angles are compared as plain numbers, without wrapping.
constexpr double kBaseAngles[] = {0.0, 90.0, 180.0, 270.0, 360.0};

// Box that grows point by point.
struct Box
{
    // Starts inside out, so the first point sets all four sides. The order of the members matters,
    // as the later ones are initialized from xmin.
    double xmin = std::numeric_limits<double>::max(), xmax = -xmin, ymin = xmin, ymax = -xmin;
    void Add(const TPOINT2D& p)
    {
        xmin = std::min(xmin, p.x);
        xmax = std::max(xmax, p.x);
        ymin = std::min(ymin, p.y);
        ymax = std::max(ymax, p.y);
    }
};

// The position functor lets points and bars share one loop. For an empty list all sides are 0 and
// the result is false.
template <class List, class Position>
bool BoundingBox(const List& list, Position position, double& xmin, double& xmax, double& ymin, double& ymax)
{
    xmin = xmax = ymin = ymax = 0.0;
    if (list.empty()) return false;
    Box box;
    for (const auto& item : list) box.Add(position(item));
    xmin = box.xmin;
    xmax = box.xmax;
    ymin = box.ymin;
    ymax = box.ymax;
    return true;
}

// The box over all groups that have one; false without any.
bool BoxOfGroups(const std::vector<PolygonGroup>& groups, Box& box)
{
    bool found = false;
    for (const PolygonGroup& group : groups) {
        Box one;
        // A group without points must be skipped, or its meaningless sides would distort the
        // common box. For the others, two opposite corners are enough.
        if (!GetPolygonBoundingBox(group, one.xmin, one.xmax, one.ymin, one.ymax)) continue;
        box.Add({one.xmin, one.ymin});
        box.Add({one.xmax, one.ymax});
        found = true;
    }
    return found;
}

// Extreme of one coordinate, 0 for an empty list.
template <class Less>
double Extreme(const std::vector<TPOINT2D>& points, double TPOINT2D::*coordinate, Less less)
{
    if (points.empty()) return 0.0;
    double value = points.front().*coordinate;
    for (const TPOINT2D& p : points)
        if (less(p.*coordinate, value)) value = p.*coordinate;
    return value;
}

}  // namespace

double RadianToDegree(const double& angle)
{
    return angle * CDgnMathFunc::Get_trang();
}

double DegreeToRadian(const double& angle)
{
    return angle * CDgnMathFunc::Get_trrad();
}

// Shifts the negative half of atan2 up by a full turn: (0, -5) gives -90 and so 270. A zero vector
// and values that are not finite give 0.
double GetAngleXY(const double& x, const double& y)
{
    if (!std::isfinite(x) || !std::isfinite(y)) return 0.0;
    if (IsZeroTol(x, DGN_TOLERANCE) && IsZeroTol(y, DGN_TOLERANCE)) return 0.0;
    const double angle = RadianToDegree(std::atan2(y, x));
    return angle < 0.0 ? angle + 360.0 : angle;
}

// Tiny components become exactly 0 first, so rounding noise cannot push a direction on an axis to
// the other side of it.
double GetAngle2D(const double& x, const double& y)
{
    return CDgnMathFunc::GetAngle(0.0, 0.0, IsZeroTol(x, DGN_TOLERANCE) ? 0.0 : x,
                                  IsZeroTol(y, DGN_TOLERANCE) ? 0.0 : y, true);
}

// An upper bound belongs to the lower quadrant: 90 is in the first, 360 in the fourth. Angles are
// not wrapped, so they must already lie between 0 and 360.
int GetAngleQuadrant(double angle)
{
    return angle <= 90.0 ? 1 : angle <= 180.0 ? 2 : angle <= 270.0 ? 3 : 4;
}

// Across the zero direction the first quadrant counts as further on than the fourth: of 10 and 350
// the larger is 10. Other pairs compare as numbers.
double GetMaxAngle(double a, double b)
{
    const int qa = GetAngleQuadrant(a), qb = GetAngleQuadrant(b);
    if (qa == 1 && qb == 4) return a;
    if (qa == 4 && qb == 1) return b;
    return a > b ? a : b;
}

// Mirrors GetMaxAngle: of 10 and 350 the smaller is 350.
double GetMinAngle(double a, double b)
{
    const int qa = GetAngleQuadrant(a), qb = GetAngleQuadrant(b);
    if (qa == 1 && qb == 4) return b;
    if (qa == 4 && qb == 1) return a;
    return a < b ? a : b;
}

// Compares pair by pair from the front, so 350, 5, 10 gives 10. An empty list gives 0, which
// cannot be told from a real angle of 0.
double GetMaxAngleOfArray(const std::vector<double>& angles)
{
    if (angles.empty()) return 0.0;
    double max = angles.front();
    for (double angle : angles) max = GetMaxAngle(max, angle);
    return max;
}

double GetMinAngleOfArray(const std::vector<double>& angles)
{
    if (angles.empty()) return 0.0;
    double min = angles.front();
    for (double angle : angles) min = GetMinAngle(min, angle);
    return min;
}

// Holds when a is the larger of the two in the sense of GetMaxAngle, or equal: 10 is not less than
// 350.
bool IsNotLessAngle(double a, double b)
{
    return IsEqualTol(GetMaxAngle(a, b), a, DGN_TOLERANCE);
}

bool IsNotGreaterAngle(double a, double b)
{
    return IsEqualTol(GetMinAngle(a, b), a, DGN_TOLERANCE);
}

// The tolerance is a whole degree, far coarser than in IsBaseAngle: 44.5 and 45 count as the same
// line.
bool IsSameAngle(double a, double b)
{
    return IsEqualTol(a, b, 1.0);
}

bool IsAngleInList(double angle, const std::vector<double>& angles)
{
    return std::any_of(angles.begin(), angles.end(), [&](double other) { return IsSameAngle(other, angle); });
}

bool IsBaseAngle(double angle)
{
    return std::any_of(std::begin(kBaseAngles), std::end(kBaseAngles),
                       [&](double base) { return IsEqualTol(angle, base, DGN_TOLERANCE); });
}

void GetBaseAngles(std::vector<double>& angles)
{
    angles.assign(std::begin(kBaseAngles), std::end(kBaseAngles));
}

// With two axes of symmetry one quadrant describes the whole surface; other shapes need the full
// turn.
double GetPMCvAngleSpan(uint32_t kind)
{
    return IsDoublySymmetricShape(kind) ? 90.0 : 360.0;
}

// Relies on the order of the shape values: those before General must be the doubly symmetric ones.
bool IsDoublySymmetricShape(uint32_t kind)
{
    return kind < PMCvShape::General;
}

// Works like printf, so the arguments must match the format in number and type.
CString FormatText(const wchar_t* format, ...)
{
    CString text;
    va_list args;
    va_start(args, format);
    text.FormatV(format, args);
    va_end(args);
    return text;
}

bool GetBoundingBoxOfPoints(const std::vector<TPOINT2D>& points, double& xmin, double& xmax, double& ymin,
                            double& ymax)
{
    return BoundingBox(
        points, [](const TPOINT2D& p) { return p; }, xmin, xmax, ymin, ymax);
}

bool GetBoundingBoxOfItems(const std::vector<DGN_MESH_PMCV_BAR>& bars, double& xmin, double& xmax,
                           double& ymin, double& ymax)
{
    return BoundingBox(
        bars, [](const DGN_MESH_PMCV_BAR& bar) { return bar.Pos; }, xmin, xmax, ymin, ymax);
}

// Covers the points of all loops. The sides may be used only if the result is true, since loops
// without points leave the box inside out.
bool GetPolygonBoundingBox(const PolygonGroup& group, double& xmin, double& xmax, double& ymin, double& ymax)
{
    xmin = xmax = ymin = ymax = 0.0;
    if (group.empty()) return false;
    Box box;
    bool found = false;
    for (const DGN_MESH_PMCV_POLY& loop : group)
        for (const TPOINT2D& p : loop.Points) {
            box.Add(p);
            found = true;
        }
    xmin = box.xmin;
    xmax = box.xmax;
    ymin = box.ymin;
    ymax = box.ymax;
    return found;
}

double GetPolygonsWidthX(const std::vector<PolygonGroup>& groups)
{
    Box box;
    return BoxOfGroups(groups, box) ? box.xmax - box.xmin : 0.0;
}

double GetPolygonsWidthY(const std::vector<PolygonGroup>& groups)
{
    Box box;
    return BoxOfGroups(groups, box) ? box.ymax - box.ymin : 0.0;
}

// The start value doubles as the mark for no loop at all, which gives 0.
double GetPolygonsMinSize(const std::vector<PolygonGroup>& groups)
{
    double size = std::numeric_limits<double>::max();
    for (const PolygonGroup& group : groups)
        for (const DGN_MESH_PMCV_POLY& loop : group) size = std::min(size, loop.GetMinSize());
    return size == std::numeric_limits<double>::max() ? 0.0 : size;
}

double GetMaxPointX(const std::vector<TPOINT2D>& points)
{
    return Extreme(points, &TPOINT2D::x, std::greater<>());
}

double GetMaxPointY(const std::vector<TPOINT2D>& points)
{
    return Extreme(points, &TPOINT2D::y, std::greater<>());
}

double GetMinPointX(const std::vector<TPOINT2D>& points)
{
    return Extreme(points, &TPOINT2D::x, std::less<>());
}

double GetMinPointY(const std::vector<TPOINT2D>& points)
{
    return Extreme(points, &TPOINT2D::y, std::less<>());
}

// Asks the environment on each call; PMCvRatioRun therefore asks once and keeps the answer for its
// forces.
bool IsWriteFileMeshedPM()
{
    return CTestEnvMgr::IsTestEnvYes("WriteFileMeshedPM");
}

bool IsKeepAutoTunedPMCvLine()
{
    return CTestEnvMgr::IsTestEnvYes("KeepAutoTunedPMCvLine");
}
