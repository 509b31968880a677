/*
 * Tests whether the outline and the bars mirror about the y or x axis through the origin, so the
 * caller must have placed the section there. The IsSymmetric tests derive one tolerance from the
 * outline and check outline and bars with it; both axes share the same code through a pointer to
 * the coordinate that changes sign. Points and bars within DGN_TOLERANCE of the axis count as
 * their own mirror image and take no part.
 */
#include "keldra/pmcurve/section/pmcv_mesh_symmetric.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "keldra/keldra_tolerance.h"
#include "keldra/pmcurve/pmcv_geometry.h"
#include "platform/sorvath_math.h"

using dgn::def::TPOINT2D;

namespace {

// The coordinate that changes sign in the mirror: x for the y axis, y for the x axis.
using Coordinate = double TPOINT2D::*;

template <class F>
void ForEachLoop(const DGN_MESH_PMCV_MESH& mesh, F&& visit)
{
    for (const DGN_MESH_PMCV_POLY& loop : mesh.Outline.Outer) visit(loop);
    for (const DGN_MESH_PMCV_POLY& loop : mesh.Outline.Inner) visit(loop);
}

bool LiesOnEdge(const TPOINT2D& p, const DGN_MESH_PMCV_MESH& mesh, double tolerance)
{
    bool found = false;
    ForEachLoop(mesh, [&](const DGN_MESH_PMCV_POLY& loop) {
        for (size_t i = 1; i < loop.Points.size() && !found; ++i) {
            const TPOINT2D &a = loop.Points[i - 1], &b = loop.Points[i];
            // A tolerance of zero goes to the overload that takes none.
            found = IsZeroTol(tolerance, DGN_TOLERANCE)
                        ? CDgnMathFunc::mathIsPointOfLine2D(a.x, a.y, b.x, b.y, p.x, p.y, true)
                        : CDgnMathFunc::mathIsPointOfLine2D(a.x, a.y, b.x, b.y, p.x, p.y, tolerance, true);
        }
    });
    return found;
}

// Mirrors the vertices of the positive side and looks for each on the other side. It passes as a
// vertex there or as a point on an edge, so an extra vertex in the middle of a straight side does
// no harm.
bool IsMeshSymmetric(const DGN_MESH_PMCV_MESH& mesh, double tolerance, Coordinate side)
{
    std::vector<TPOINT2D> positive;
    std::set<TPOINT2D> negative;
    ForEachLoop(mesh, [&](const DGN_MESH_PMCV_POLY& loop) {
        for (const TPOINT2D& p : loop.Points) {
            if (p.*side > DGN_TOLERANCE) positive.push_back(p);
            if (p.*side < -DGN_TOLERANCE) negative.insert(p);
        }
    });
    // An outline with vertices on one side only, or on the axis alone, does not count as
    // symmetric.
    if (positive.empty() || negative.empty()) return false;
    return std::all_of(positive.begin(), positive.end(), [&](TPOINT2D p) {
        p.*side = -(p.*side);
        return negative.count(p) || LiesOnEdge(p, mesh, tolerance);
    });
}

bool IsBarSymmetric(const CPMCvMeshSymmetric& test, const CPMCvMeshSymmetric::Bars& bars, double tolerance,
                    Coordinate side)
{
    // Reinforcing bars and tendons are matched apart; other kinds and inactive tendons are passed
    // over.
    for (uint32_t kind : {0u, 2u}) {
        CPMCvMeshSymmetric::Bars positive;
        std::multiset<DGN_MESH_PMCV_BAR> negative;  // bundled bars stand in one place
        for (const DGN_MESH_PMCV_BAR& bar : bars) {
            if (bar.Kind != kind || (kind == PMCvBar::Tendon && bar.Tendon.Type == PMCvTendon::Inactive))
                continue;
            if (bar.Pos.*side > DGN_TOLERANCE) positive.push_back(bar);
            if (bar.Pos.*side < -DGN_TOLERANCE) negative.insert(bar);
        }
        // With equal counts and one partner used up per bar, none can be left over on the negative
        // side.
        if (positive.size() != negative.size()) return false;
        for (DGN_MESH_PMCV_BAR& bar : positive) {
            bar.Pos.*side = -(bar.Pos.*side);
            // The set finds a candidate by the order of its records; IsSameBar then decides.
            const auto found = negative.find(bar);
            if (found == negative.end() || !test.IsSameBar(bar, *found, tolerance)) return false;
            // A partner serves once: two bundled bars at x = 50 need two at x = -50, not one.
            negative.erase(found);
        }
    }
    return true;
}

}  // namespace

bool CPMCvMeshSymmetric::IsSymmetricAboutY(const DGN_MESH_PMCV_MESH& mesh, const Bars& bars) const
{
    // Without an outer loop the answer is no, whatever the bars.
    if (mesh.Outline.Outer.empty()) return false;
    const double tolerance = GetSizeTolerance(mesh);
    return IsMeshSymmetricAboutY(mesh, tolerance) && IsBarSymmetricAboutY(bars, tolerance);
}

bool CPMCvMeshSymmetric::IsSymmetricAboutX(const DGN_MESH_PMCV_MESH& mesh, const Bars& bars) const
{
    if (mesh.Outline.Outer.empty()) return false;
    const double tolerance = GetSizeTolerance(mesh);
    return IsMeshSymmetricAboutX(mesh, tolerance) && IsBarSymmetricAboutX(bars, tolerance);
}

bool CPMCvMeshSymmetric::IsSymmetricBoth(const DGN_MESH_PMCV_MESH& mesh, const Bars& bars) const
{
    return IsSymmetricAboutY(mesh, bars) && IsSymmetricAboutX(mesh, bars);
}

bool CPMCvMeshSymmetric::IsSymmetricEither(const DGN_MESH_PMCV_MESH& mesh, const Bars& bars) const
{
    return IsSymmetricAboutY(mesh, bars) || IsSymmetricAboutX(mesh, bars);
}

double CPMCvMeshSymmetric::GetSizeTolerance(const DGN_MESH_PMCV_MESH& mesh) const
{
    std::vector<TPOINT2D> points;
    ForEachLoop(mesh, [&](const DGN_MESH_PMCV_POLY& loop) {
        points.insert(points.end(), loop.Points.begin(), loop.Points.end());
    });
    double xmin, xmax, ymin, ymax;
    GetBoundingBoxOfPoints(points, xmin, xmax, ymin, ymax);
    // An outline of 300 by 400 has a diagonal of 500 and so a tolerance of 0.5.
    return std::hypot(xmax - xmin, ymax - ymin) / 1000.0;
}

bool CPMCvMeshSymmetric::IsMeshSymmetricAboutY(const DGN_MESH_PMCV_MESH& mesh, double tolerance) const
{
    return IsMeshSymmetric(mesh, tolerance, &TPOINT2D::x);
}

bool CPMCvMeshSymmetric::IsMeshSymmetricAboutX(const DGN_MESH_PMCV_MESH& mesh, double tolerance) const
{
    return IsMeshSymmetric(mesh, tolerance, &TPOINT2D::y);
}

bool CPMCvMeshSymmetric::IsBarSymmetricAboutY(const Bars& bars, double tolerance) const
{
    return IsBarSymmetric(*this, bars, tolerance, &TPOINT2D::x);
}

bool CPMCvMeshSymmetric::IsBarSymmetricAboutX(const Bars& bars, double tolerance) const
{
    return IsBarSymmetric(*this, bars, tolerance, &TPOINT2D::y);
}

// Steel fibres stand for bars in a test of their own.
static CPMCvMeshSymmetric::Bars FibresAsBars(const CPMCvMeshSymmetric::Bars& bars)
{
    CPMCvMeshSymmetric::Bars fibres;
    // Only the copy changes its kind. A list of fibres alone keeps a fibre from being matched with
    // a real reinforcing bar.
    for (const DGN_MESH_PMCV_BAR& bar : bars)
        if (bar.Kind == PMCvBar::SteelFibre) fibres.emplace_back(bar).Kind = PMCvBar::Rebar;
    return fibres;
}

bool CPMCvMeshSymmetric::IsEveryBarSymmetricAboutY(const Bars& bars) const
{
    // DGN_TOLERANCE takes the place of the tolerance by size. Fibres need the second call because
    // IsBarSymmetric passes over their own kind.
    return IsBarSymmetricAboutY(bars, DGN_TOLERANCE) &&
           IsBarSymmetricAboutY(FibresAsBars(bars), DGN_TOLERANCE);
}

bool CPMCvMeshSymmetric::IsEveryBarSymmetricAboutX(const Bars& bars) const
{
    return IsBarSymmetricAboutX(bars, DGN_TOLERANCE) &&
           IsBarSymmetricAboutX(FibresAsBars(bars), DGN_TOLERANCE);
}

// Expects one of the bars to be mirrored already. The tolerance applies to x and y separately; the
// other numbers must agree within DGN_TOLERANCE, and the kind and tendon type exactly.
bool CPMCvMeshSymmetric::IsSameBar(const DGN_MESH_PMCV_BAR& a, const DGN_MESH_PMCV_BAR& b,
                                   double tolerance) const
{
    const auto same = [](double x, double y) { return IsEqualTol(x, y, DGN_TOLERANCE); };
    return a.Kind == b.Kind && std::fabs(a.Pos.x - b.Pos.x) <= tolerance &&
           std::fabs(a.Pos.y - b.Pos.y) <= tolerance && same(a.Dia, b.Dia) && same(a.Area, b.Area) &&
           same(a.TendonVal, b.TendonVal) && same(a.Fy, b.Fy) && same(a.Es, b.Es) &&
           a.Tendon.Type == b.Tendon.Type && same(a.Tendon.Fpe, b.Tendon.Fpe);
}
