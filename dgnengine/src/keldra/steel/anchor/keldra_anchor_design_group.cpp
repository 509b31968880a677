// Geometry and forces of an anchor group.
#include <optional>

#include "keldra/base/divide.h"
#include "keldra/keldra_anchor_design.h"
#include "keldra/steel/bolt_grid.h"
#include "platform/sorvath_math.h"
#include "platform/union_area.h"

namespace {

using Anchors = CArray<DGN_ANCH_BOLT>;
using platform::Point2;

// These arrangements take their size, spacing and edges from the bounding box and the rows and
// columns. A circle has its own rules, and other values mostly give zeros.
bool IsRectangular(int arrangement)
{
    return arrangement == dgne::AnchArrnGrid || arrangement == dgne::AnchArrnColumn ||
           arrangement == dgne::AnchArrnUser;
}

// Coordinates are compared within the tolerance, so anchors of one row still match after rounding.
bool IsEqual(double a, double b)
{
    return IsEqualTol(a, b, DGN_TOLERANCE);
}

bool AreFinite(const Anchors& group)
{
    // A NaN or an infinity in either coordinate or the force makes the sum non-finite, so one test
    // covers all three. An empty group passes.
    return std::ranges::all_of(group,
                               [](const DGN_ANCH_BOLT& p) { return std::isfinite(p.x + p.y + p.dForce); });
}

// The tension in a force, negative; one that is no number stays so.
double TensionOf(double force)
{
    // A NaN fails the comparison and is handed on, so callers see it instead of a zero.
    return force > 0.0 ? 0.0 : force;
}

// The anchors within 1 % of the largest distance from the centre, the nearest first. Distances count in whole
// thousandths, of which one is always within it.
Anchors OuterRing(const Anchors& group, const Point2& centre)
{
    // Truncating to whole thousandths gives a coarse key, shared by the search for the maximum,
    // the filter and the sort.
    const auto key = [&](const DGN_ANCH_BOLT& p) {
        return std::trunc(1000.0 * std::hypot(p.x - centre.x, p.y - centre.y));
    };
    // The maximum of an empty range is undefined, so callers must pass at least one anchor.
    const double outermost = key(std::ranges::max(group, {}, key));
    // The band is 1 % but at least one step, because truncation can part equal distances by one. A
    // distance of 250 has key 250000 and takes in keys from 247500; one of 0.05 has key 50 and
    // takes in 49.
    const double innermost = outermost - std::max(1.0, 0.01 * outermost);
    Anchors ring;
    for (const DGN_ANCH_BOLT& anchor : group)
        if (key(anchor) >= innermost) ring.Add(anchor);
    // CircleCentre reads the farthest anchor from the end of the ring, so the order matters.
    // Anchors with equal keys keep the order of the group.
    std::ranges::stable_sort(ring, {}, key);
    return ring;
}

// An empty group would give 0/0 and so NaN; GetAnchorAtEdge returns before it gets here with one.
Point2 MeanOf(const Anchors& group)
{
    double x = 0.0, y = 0.0;
    for (const DGN_ANCH_BOLT& p : group) x += p.x, y += p.y;
    return Point2(x / double(group.GetSize()), y / double(group.GetSize()));
}

// Of the circle that the anchors stand on: their mean, when the outer ring about it is centred there too; two
// anchors make no ring, for any two can lie opposite each other. Else of the circle through the first three;
// none when they lie on a line.
std::optional<Point2> CircleCentre(const Anchors& group)
{
    const Point2 mean = MeanOf(group);
    if (group.GetSize() < 3) return mean;
    const Anchors ring = OuterRing(group, mean);
    const auto distance = [&](const auto& p) { return std::hypot(p.x - mean.x, p.y - mean.y); };
    // The ring's own mean may lie off the centre by 1 % of the farthest distance. With (100, 0),
    // (0, 100) and (-100, 0) the mean is (0, 33.3) and the ring holds just the two far anchors, so
    // the circle through all three decides and gives (0, 0).
    if (ring.GetSize() > 2 && distance(MeanOf(ring)) <= 0.01 * distance(ring[ring.GetUpperBound()]))
        return mean;

    // Two perpendicular bisectors a x + b y = c.
    const DGN_ANCH_BOLT &p = group[0], &q = group[1], &r = group[2];
    // A point equally far from p and q satisfies (p - q) · X = (|p|² - |q|²) / 2, which is this
    // line; the next does the same for q and r. Their intersection follows by Cramer's rule.
    const double a1 = p.x - q.x, b1 = p.y - q.y, c1 = (a1 * (p.x + q.x) + b1 * (p.y + q.y)) / 2.0;
    const double a2 = q.x - r.x, b2 = q.y - r.y, c2 = (a2 * (q.x + r.x) + b2 * (q.y + r.y)) / 2.0;
    const double det = a1 * b2 - a2 * b1;
    // The negated comparison also turns away a determinant that is NaN, not just one near zero.
    if (!(std::fabs(det) >= 1e-10)) return std::nullopt;
    return Point2((c1 * b2 - c2 * b1) / det, (a1 * c2 - a2 * c1) / det);
}

}  // namespace

// An empty group gives four zeros. The maximum comes before the minimum in the argument list, so
// take care with the order in calls.
void CKeldra_AnchorDesign::GetAnchorBoundary(const Group& group, double& xMax, double& xMin, double& yMax,
                                             double& yMin) const
{
    xMax = xMin = yMax = yMin = 0.0;
    if (group.IsEmpty()) return;
    const auto [left, right] = std::ranges::minmax(group, {}, &DGN_ANCH_BOLT::x);
    const auto [bottom, top] = std::ranges::minmax(group, {}, &DGN_ANCH_BOLT::y);
    xMax = right.x, xMin = left.x, yMax = top.y, yMin = bottom.y;
}

// The place within the group about which the weights' moments balance, found by halving.
double CKeldra_AnchorDesign::CalcCenterOfAnchor(const Group& group, unsigned int axis, bool geometric) const
{
    // A lone anchor gives 0, not its own coordinate. Calc_eNp takes the difference of two such
    // centres, so one pulled anchor has no eccentricity.
    if (group.GetSize() < 2 || axis > AxisY) return 0.0;
    const auto coordinate = axis == AxisX ? &DGN_ANCH_BOLT::x : &DGN_ANCH_BOLT::y;
    const auto [first, last] = std::ranges::minmax(group, {}, coordinate);
    double low = first.*coordinate, high = last.*coordinate, middle = 0.0;
    // Each step halves the interval, so a width of 1000 is below 1 after ten. The count is an
    // upper limit that ends the loop if neither tolerance is met.
    for (int step = 0; step < 1002; ++step) {
        middle = (low + high) / 2.0;
        double excess = 0.0;  // of the moments on the lower side
        // With positive weights the excess grows with the middle, which is what halving needs. For
        // x = 0 and 100 with forces -10 and -30, the middle 50 gives 500 - 1500 = -1000, so the
        // search moves up; 75 gives 750 - 750 = 0 and ends it.
        for (const DGN_ANCH_BOLT& anchor : group)
            excess += (geometric ? 1.0 : -anchor.dForce) * (middle - anchor.*coordinate);
        // A NaN compares false with everything, so without this return the search would creep to
        // the upper end and give a plausible but meaningless place.
        if (std::isnan(excess)) return excess;
        if (IsZeroTol(excess, DGN_TOLERANCE) || IsEqual(low, high)) break;
        (excess > 0.0 ? high : low) = middle;
    }
    return middle;
}

// Fewer than two anchors, or an arrangement that is neither circular nor rectangular, gives three
// zeros.
void CKeldra_AnchorDesign::GetSizeOfAnchorGroup(const Group& group, int arrangement, double& width,
                                                double& height, double& diagonal) const
{
    width = height = diagonal = 0.0;
    if (group.GetSize() < 2) return;
    if (arrangement == dgne::AnchArrnCircle) {
        // The first anchor's distance from the origin counts as the radius, so coordinates must be
        // relative to the circle's centre. An anchor at (30, 40) gives 100 for all three sizes.
        width = height = diagonal = 2.0 * std::hypot(group[0].x, group[0].y);
    } else if (IsRectangular(arrangement)) {
        double xMax, xMin, yMax, yMin;
        GetAnchorBoundary(group, xMax, xMin, yMax, yMin);
        width = xMax - xMin;
        height = yMax - yMin;
        diagonal = std::hypot(width, height);
    }
}

// For a circle this is the smallest straight distance between two anchors, whatever largest says.
// For rows and columns it is the gap between neighbouring lines along an axis.
double CKeldra_AnchorDesign::GetMaxMinAnchSpace(const Group& group, int arrangement, bool largest) const
{
    if (group.GetSize() < 2) return 0.0;
    if (arrangement == dgne::AnchArrnCircle) {
        double least = HUGE_VAL;
        // Every pair is measured, so the anchors need not be stored in order around the circle.
        for (int64_t i = 1; i < group.GetSize(); ++i)
            for (int64_t j = 0; j < i; ++j)
                least = std::min(least, std::hypot(group[i].x - group[j].x, group[i].y - group[j].y));
        return std::isfinite(least) ? least : 0.0;
    }
    if (!IsRectangular(arrangement)) return 0.0;
    const double sx = ExtremeGap(DistinctValues(group, &DGN_ANCH_BOLT::x), largest);
    const double sy = ExtremeGap(DistinctValues(group, &DGN_ANCH_BOLT::y), largest);
    // A zero gap on one axis does not count as a spacing, so the other axis decides: 0 and 150
    // give 150 even when the smallest is asked for.
    return largest || sx == 0.0 || sy == 0.0 ? std::max(sx, sy) : std::min(sx, sy);
}

// The outputs keep their old content when the group is empty or the arrangement is unusable, so
// pass in empty groups. They are written last, from local copies, which lets one of them be the
// input group as well.
void CKeldra_AnchorDesign::GetAnchorAtEdge(const Group& group, int arrangement, Group& left, Group& right,
                                           Group& top, Group& bottom) const
{
    if (group.IsEmpty()) return;
    Group atLeft, atRight, atTop, atBottom;
    if (IsRectangular(arrangement)) {
        double xMax, xMin, yMax, yMin;
        GetAnchorBoundary(group, xMax, xMin, yMax, yMin);
        for (const DGN_ANCH_BOLT& anchor : group) {
            // The four tests are independent: a corner anchor belongs to two edges, and a single
            // row is both top and bottom.
            if (IsEqual(anchor.x, xMin)) atLeft.Add(anchor);
            if (IsEqual(anchor.x, xMax)) atRight.Add(anchor);
            if (IsEqual(anchor.y, yMax)) atTop.Add(anchor);
            if (IsEqual(anchor.y, yMin)) atBottom.Add(anchor);
        }
    } else {
        const std::optional<Point2> centre = CircleCentre(group);
        if (arrangement != dgne::AnchArrnCircle || !centre) return;
        // Each side takes a quarter of the circle, widened by half a degree at both ends, so an
        // anchor on a diagonal counts for both neighbouring sides despite rounding.
        constexpr double kQuarter = 90.0, kOnDiagonal = 0.5;
        for (const DGN_ANCH_BOLT& anchor : OuterRing(group, *centre)) {
            const double angle = CDgnMathFunc::GetAngle(centre->x, centre->y, anchor.x, anchor.y, true);
            const auto faces = [angle](double direction) {
                // The remainder brings the difference into -180 to 180, so the quarter around 0°
                // has no break: 350° is 10° away from it. An anchor at 315° is 45° from both 0°
                // and 270° and faces right and bottom.
                return IsLessEqualTol(std::fabs(std::remainder(angle - direction, 360.0)),
                                      kQuarter / 2.0 + kOnDiagonal, DGN_TOLERANCE);
            };
            if (faces(180.0)) atLeft.Add(anchor);
            if (faces(0.0)) atRight.Add(anchor);
            if (faces(90.0)) atTop.Add(anchor);
            if (faces(270.0)) atBottom.Add(anchor);
        }
    }
    left = atLeft, right = atRight, top = atTop, bottom = atBottom;
}

void CKeldra_AnchorDesign::GetTensionSumAtEdge(const Group& group, int arrangement, double& top,
                                               double& bottom, double& left, double& right) const
{
    // NaN is set first and stays in all four results when a coordinate or force is not finite.
    top = bottom = left = right = NAN;
    if (!AreFinite(group)) return;
    Group atLeft, atRight, atTop, atBottom;
    GetAnchorAtEdge(group, arrangement, atLeft, atRight, atTop, atBottom);
    // Forces along an edge are added before compression is dropped, so compression offsets
    // tension: -30 and 10 give -20, while -30 and 50 give 0. An edge without anchors gives 0.
    top = TensionOf(GetForceSum(atTop));
    bottom = TensionOf(GetForceSum(atBottom));
    left = TensionOf(GetForceSum(atLeft));
    right = TensionOf(GetForceSum(atRight));
}

void CKeldra_AnchorDesign::GetTensionSumAtEdge(const Group& group, int arrangement, double& topBottom,
                                               double& leftRight) const
{
    double top, bottom, left, right;
    GetTensionSumAtEdge(group, arrangement, top, bottom, left, right);
    // Tensions are negative here, so the minimum is the stronger side and the absolute value makes
    // it positive: -20 and -50 give 50. NaN comes in all four or in none, so std::min cannot hide
    // it.
    topBottom = std::fabs(std::min(top, bottom));
    leftRight = std::fabs(std::min(left, right));
}

// The result is positive; it is 0 when the group is empty or wholly in compression.
double CKeldra_AnchorDesign::GetMaxTension(const Group& group) const
{
    double most = 0.0;
    for (const DGN_ANCH_BOLT& anchor : group) {
        // std::max would keep the old value when compared with NaN, so a NaN force has to be
        // returned here.
        if (std::isnan(anchor.dForce)) return anchor.dForce;
        most = std::max(most, -anchor.dForce);
    }
    return most;
}

// Compression is left out for each anchor, not netted as in GetForceSum. Forces of -30 and 10 give
// 30 here and -20 there.
double CKeldra_AnchorDesign::GetSumTension(const Group& group) const
{
    double sum = 0.0;
    for (const DGN_ANCH_BOLT& anchor : group) sum -= TensionOf(anchor.dForce);
    return sum;
}

double CKeldra_AnchorDesign::GetForceSum(const Group& group) const
{
    double sum = 0.0;
    for (const DGN_ANCH_BOLT& anchor : group) sum += anchor.dForce;
    return sum;
}

// The comparison has no tolerance, so even a tiny negative force counts; a NaN does not.
long CKeldra_AnchorDesign::GetAnchorNoUnderTension(const Group& group) const
{
    return std::ranges::count_if(group, [](const DGN_ANCH_BOLT& anchor) { return anchor.dForce < 0.0; });
}

// The eccentricity on each axis is the distance between the force-weighted centre of the pulled
// anchors and their plain centre. For x = 0 and 100 with forces -10 and -30 that is 75 - 50 = 25.
void CKeldra_AnchorDesign::Calc_eNp(const Group& group, double& eNx, double& eNy) const
{
    eNx = eNy = NAN;
    if (!AreFinite(group)) return;
    // With pulled anchors alone, all weights in CalcCenterOfAnchor are positive. Mixed signs could
    // put the balance point outside the group, where halving cannot find it.
    Group pulled;
    for (const DGN_ANCH_BOLT& anchor : group)
        if (anchor.dForce < 0.0) pulled.Add(anchor);
    eNx = std::fabs(CalcCenterOfAnchor(pulled, AxisX, false) - CalcCenterOfAnchor(pulled, AxisX, true));
    eNy = std::fabs(CalcCenterOfAnchor(pulled, AxisY, false) - CalcCenterOfAnchor(pulled, AxisY, true));
}

// Polar moment of the anchors about their centroid.
double CKeldra_AnchorDesign::CalcInertia(const Group& group, double& cx, double& cy) const
{
    // The centre goes back to the caller, which needs the same point for its lever arms. For the
    // corners of a 100 by 100 square each anchor adds 50² + 50² = 5000, so J is 20000.
    cx = CalcCenterOfAnchor(group, AxisX, true);
    cy = CalcCenterOfAnchor(group, AxisY, true);
    double J = 0.0;
    for (const DGN_ANCH_BOLT& anchor : group) J += std::pow(anchor.x - cx, 2) + std::pow(anchor.y - cy, 2);
    return J;
}

void CKeldra_AnchorDesign::ConvertTorsion(const Group& group, const double& torsion, double& Vx, double& Vy,
                                          double& Vmax) const
{
    Vx = Vy = Vmax = 0.0;
    // Without torsion the zeros stand, and neither the centre nor J is needed.
    if (IsZeroTol(torsion, DGN_TOLERANCE)) return;
    double cx, cy;
    const double J = CalcInertia(group, cx, cy);
    for (const DGN_ANCH_BOLT& anchor : group) {
        // Each anchor's share is in proportion to its lever arm. With the 100 by 100 square, J =
        // 20000 and a torsion of 4000, both parts have size 10 and the resultant is 14.1.
        const double vx = Divide(torsion * (anchor.y - cy), J), vy = Divide(torsion * (anchor.x - cx), J);
        Vx += vx;
        Vy += vy;
        Vmax = std::max(Vmax, std::hypot(vx, vy));
    }
    // std::max drops NaN, so Vmax would look valid. The sums carry a NaN from any anchor, and
    // adding the torsion covers an empty group.
    if (std::isnan(Vx + Vy + torsion)) Vmax = NAN;
}

// Each pulled anchor contributes a square of twice dHalfSide, and overlaps count once. With a half
// side of 150 and edges far away, two anchors 100 apart give 400 × 300 = 120000, not 2 × 90000.
double CKeldra_AnchorDesign::GetProjectedAreaAnc(const Group& group, const DGN_ANCH_SECT& sect) const
{
    constexpr double kScale = 1000.0, kFar = 1e9;
    // The clamp keeps the scaled lengths within int64_t, so an infinite edge distance can be
    // passed in. A NaN would pass through it, hence the test below.
    const auto near = [=](double length) { return std::clamp(length, -kFar, kFar); };
    const auto scaled = [=](double length) { return int64_t(std::llround(near(length) * kScale)); };
    for (double length : {sect.dEdgeTop, sect.dEdgeBottom, sect.dEdgeLeft, sect.dEdgeRight, sect.dDia})
        if (std::isnan(length)) return 0.0;
    if (!(sect.dHalfSide > 0.0) || !AreFinite(group)) return 0.0;

    std::vector<platform::IntRect> squares;
    const int64_t r = scaled(sect.dHalfSide);
    for (const DGN_ANCH_BOLT& anchor : group) {
        const int64_t x = scaled(anchor.x), y = scaled(anchor.y);
        // Compressed and unloaded anchors add no square here, but they still count in the boundary
        // that places the concrete edges.
        if (IsNegativeTol(anchor.dForce, DGN_TOLERANCE)) squares.push_back({x - r, y - r, x + r, y + r});
    }

    // The rounding never makes the area larger than the concrete.
    if (sect.bCircle) {
        const double covered = platform::UnionArea(squares, scaled(near(sect.dDia) / 2.0));
        // Both directions were scaled, so the area is divided by the square of the scale.
        return std::min(covered / (kScale * kScale), GetArea(near(sect.dDia)));
    }
    double xMax, x0, yMax, y0, width, height, diagonal;
    GetAnchorBoundary(group, xMax, x0, yMax, y0);
    GetSizeOfAnchorGroup(group, sect.nArrangement, width, height, diagonal);
    // The edges are measured from the outermost anchors, which need not span a circle's diameter.
    width = std::min(width, xMax - x0);
    // Anchors at (100, 0) and (-50, ±86.6) lie on a circle of diameter 200 but span just 150 by
    // 173.2, and it is this span that the edge distances extend.
    height = std::min(height, yMax - y0);
    const double B = near(sect.dEdgeLeft) + near(width) + near(sect.dEdgeRight),
                 H = near(sect.dEdgeBottom) + near(height) + near(sect.dEdgeTop);
    // Negative edge distances can use up the whole width or height, which leaves no concrete.
    if (B <= 0.0 || H <= 0.0) return 0.0;
    // The order is left, bottom, right, top, as for the squares. The terms are rounded one by one,
    // so the sum can differ slightly from B and H.
    const platform::IntRect concrete = {scaled(x0) - scaled(sect.dEdgeLeft),
                                        scaled(y0) - scaled(sect.dEdgeBottom),
                                        scaled(x0) + scaled(width) + scaled(sect.dEdgeRight),
                                        scaled(y0) + scaled(height) + scaled(sect.dEdgeTop)};
    return std::min(platform::UnionArea(squares, concrete) / (kScale * kScale), B * H);
}
