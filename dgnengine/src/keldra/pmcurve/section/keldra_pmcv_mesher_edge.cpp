// Boundary lines of the standard shapes and of general regions.
#include <algorithm>
#include <cmath>

#include "keldra/keldra_tolerance.h"
#include "keldra/pmcurve/section/keldra_pmcv_mesher.h"

using dgn::def::TPOINT2D;

namespace {

// Must be even, because the half turns below run to step kArcSteps / 2. With 36, each step is 10
// degrees and step 18 is exactly the bottom point.
constexpr int kArcSteps = 36;  // per full turn of a round end

// Appends the points of an arc about (cx, 0); steps count from the top, counter-clockwise.
void AddArc(std::vector<TPOINT2D>& points, double cx, double radius, int first, int last)
{
    // Both ends are included. Steps 0 to 18 run from the top over the left side to the bottom, and
    // 18 to 36 go on over the right side back to the top.
    for (int i = first; i <= last; ++i) {
        double s, c;
        CDgnMathFunc::SinCos(90.0 + i * 360.0 / kArcSteps, s, c);
        points.push_back({cx + radius * c, radius * s});
    }
}

std::vector<TPOINT2D> Rectangle(double x1, double y1, double x2, double y2)
{
    // Counter-clockwise from the lower left if x1 < x2 and y1 < y2. The first corner is not
    // repeated, since MakeEdgeLines closes the outline.
    return {{x1, y1}, {x2, y1}, {x2, y2}, {x1, y2}};
}

bool IsOctagon(double b, double h, double cx, double cy)
{
    // A cut may reach the middle of its side but not pass it, or the points of the outline would
    // cross over. For b = 400, cx may be at most 200.
    return cx < b / 2.0 + DGN_TOLERANCE && cy < h / 2.0 + DGN_TOLERANCE;
}

// Half sizes x, y with the corners cut by cx, cy.
std::vector<TPOINT2D> Octagon(double x, double y, double cx, double cy)
{
    // Counter-clockwise from the left end of the bottom side. With x = 200 and cx = 50, that side
    // runs from -150 to 150.
    return {{-(x - cx), -y}, {x - cx, -y},   {x, -(y - cy)}, {x, y - cy},
            {x - cx, y},     {-(x - cx), y}, {-x, y - cy},   {-x, -(y - cy)}};
}

}  // namespace

// Appends to `lines` without clearing it, so that an outline and its openings can be collected by
// successive calls; the callers clear first. With fewer than three points nothing is added and the
// result is false.
bool CKeldraPMCvMesher::MakeEdgeLines(const Loop& loop, Lines& lines)
{
    const std::vector<TPOINT2D>& points = loop.Points;
    if (points.size() < 3) return false;
    for (size_t i = 1; i < points.size(); ++i) lines.Add(MakeLine(points[i - 1], points[i]));
    // Open loops get their last side here: the four corners of a rectangle give three lines above
    // and the fourth now.
    if (!loop.IsClosed()) lines.Add(MakeLine(points.back(), points.front()));
    return true;
}

T_LINE_G CKeldraPMCvMesher::MakeLine(const TPOINT2D& from, const TPOINT2D& to)
{
    T_LINE_G line;
    line.Set({from.x, from.y, 0.0}, {to.x, to.y, 0.0});
    return line;
}

// A regular polygon of n corners at radius R has the area n / 2 * R^2 * sin(2 pi / n). Setting
// this equal to pi * r^2 gives R, slightly above r, so the polygon keeps the area of the circle.
// For r = 100 and 36 corners, R is about 100.25. The count must be above 2, as the sine is no
// longer positive below that.
double CKeldraPMCvMesher::GetEqualAreaRadius(double radius, int count)
{
    const double step = 2.0 * CDgnMathFunc::Get_pi() / count;
    return radius * std::sqrt(step / std::sin(step));
}

CKeldraPMCvMesher::Loop CKeldraPMCvMesher::MakeCirclePoints(double radius, int count)
{
    Loop loop;
    // Starts one step past angle 0 and ends on it at i = count, so no point occurs twice and the
    // closing line is left to MakeEdgeLines.
    for (int i = 1; i <= count; ++i) {
        double s, c;
        CDgnMathFunc::SinCos(i * 360.0 / count, s, c);
        loop.Points.push_back({radius * c, radius * s});
    }
    return loop;
}

CKeldraPMCvMesher::Loop CKeldraPMCvMesher::MakeTrackPoints(double centre, double radius)
{
    Loop loop;
    radius = GetEqualAreaRadius(radius, kArcSteps);
    // The left end runs from top to bottom and the right end from bottom to top. The lower
    // straight side arises between the two arcs, and the upper one is the closing line.
    AddArc(loop.Points, -centre, radius, 0, kArcSteps / 2);
    AddArc(loop.Points, centre, radius, kArcSteps / 2, kArcSteps);
    return loop;
}

bool CKeldraPMCvMesher::GetEdgeCircle(const SECT& section, double size, Lines& lines)
{
    return GetEdgeRing(section.Circle.D / 2.0, 0.0, size, lines);
}

bool CKeldraPMCvMesher::GetEdgePipe(const SECT& section, double size, Lines& lines)
{
    // A wall of half the diameter or more makes the inner radius zero or negative, which
    // GetEdgeRing takes as a solid circle.
    return GetEdgeRing(section.Pipe.D / 2.0, section.Pipe.D / 2.0 - section.Pipe.T, size, lines);
}

bool CKeldraPMCvMesher::GetEdgeRing(double outer, double inner, double size, Lines& lines)
{
    lines.RemoveAll();
    // As many sides of about `size` as fit on the outer circumference, but at least 12; `size`
    // must be above zero. The 1e-9 keeps a quotient just under a whole number from losing a side
    // when cut to int. An outer radius of 500 and a size of 100 give 31.4, thus 31 sides. The
    // inner circle takes the same count, so the corners of both lie at the same angles.
    const int count = std::max(int(2.0 * outer * CDgnMathFunc::Get_pi() / size + 1e-9), 12);
    const bool made = MakeEdgeLines(MakeCirclePoints(GetEqualAreaRadius(outer, count), count), lines);
    // A wall that fills the circle leaves no opening.
    return made &&
           (inner <= 0.0 || MakeEdgeLines(MakeCirclePoints(GetEqualAreaRadius(inner, count), count), lines));
}

bool CKeldraPMCvMesher::GetEdgeBox(const SECT& section, double, Lines& lines)
{
    lines.RemoveAll();
    const auto& box = section.Box;
    const double x = box.B / 2.0, y = box.H / 2.0;
    const double top = y - box.TfTop, bottom = -y + box.TfBot;  // of the opening
    // The webs are flush with the flange edges if their distance is not given (zero) or equals B -
    // Tw. Otherwise the flanges project beyond them. With B = 1000 and Tw = 100, a distance of 900
    // is plain with inner = 400, while 600 gives inner = 250 and outer = 350, leaving overhangs of
    // 150.
    const bool plain =
        IsZeroTol(box.WebDist, DGN_TOLERANCE) || IsEqualTol(box.WebDist, box.B - box.Tw, DGN_TOLERANCE);
    const double inner = plain ? x - box.Tw : (box.WebDist - box.Tw) / 2.0;
    const double outer = plain ? x : (box.WebDist + box.Tw) / 2.0;

    // Flanges that meet or overlap leave neither an opening nor a recess beside the webs, so the
    // full rectangle is the whole boundary.
    if (top <= bottom) return MakeEdgeLines({Rectangle(-x, -y, x, y)}, lines);
    // The outline with overhangs has twelve corners, counter-clockwise from the lower left: lower
    // flange, right web, upper flange, left web.
    const bool made = plain ? MakeEdgeLines({Rectangle(-x, -y, x, y)}, lines)
                            : MakeEdgeLines({{{-x, -y},
                                              {x, -y},
                                              {x, bottom},
                                              {outer, bottom},
                                              {outer, top},
                                              {x, top},
                                              {x, y},
                                              {-x, y},
                                              {-x, top},
                                              {-outer, top},
                                              {-outer, bottom},
                                              {-x, bottom}}},
                                            lines);
    // Webs that meet in the middle leave no opening; that is a valid solid section and not a
    // failure.
    return made && (inner <= 0.0 || MakeEdgeLines({Rectangle(-inner, bottom, inner, top)}, lines));
}

bool CKeldraPMCvMesher::GetEdgeOctagon(const SECT& section, double, Lines& lines)
{
    lines.RemoveAll();
    const auto& o = section.Octagon;
    return IsOctagon(o.B, o.H, o.Cx, o.Cy) &&
           MakeEdgeLines({Octagon(o.B / 2.0, o.H / 2.0, o.Cx, o.Cy)}, lines);
}

bool CKeldraPMCvMesher::GetEdgeHollowOctagon(const SECT& section, double, Lines& lines)
{
    lines.RemoveAll();
    const auto& o = section.HollowOctagon;
    if (!IsOctagon(o.B, o.H, o.Cx, o.Cy) ||
        !MakeEdgeLines({Octagon(o.B / 2.0, o.H / 2.0, o.Cx, o.Cy)}, lines))
        return false;
    const double x = o.B / 2.0 - o.T, y = o.H / 2.0 - o.T;
    // The wall fills the section, so the outline alone is the result.
    if (x <= 0.0 || y <= 0.0) return true;
    // The sloping sides move in by the wall's thickness too, which shortens the cuts.
    const double k = o.T * (o.Cx + o.Cy - std::hypot(o.Cx, o.Cy));
    // Both cuts shrink in the same ratio, which keeps the slope parallel to the outer one. For Cx
    // = Cy = 100 and T = 50, k is about 2929 and each cut becomes 100 - 29.3 = 70.7. The limits x
    // and y keep a cut from passing the middle of its side.
    const double cx = std::min(o.Cx - k / o.Cy, x), cy = std::min(o.Cy - k / o.Cx, y);
    // A thick wall can use up the cuts and leave a rectangular opening. Outer cuts of zero end
    // there too: k / 0 is then 0 / 0, and a comparison with that is false, so the test has to stay
    // in the form "greater than zero".
    return MakeEdgeLines({cx > 0.0 && cy > 0.0 ? Octagon(x, y, cx, cy) : Rectangle(-x, -y, x, y)}, lines);
}

bool CKeldraPMCvMesher::GetEdgeTrack(const SECT& section, double, Lines& lines)
{
    lines.RemoveAll();
    // Distance of the round ends' centres from the middle. L = 1000 and W = 400 give 300 with a
    // radius of 200; L = W gives 0 and thus a circle, which the tolerance below still admits.
    const double centre = (section.Track.L - section.Track.W) / 2.0;
    return centre > -DGN_TOLERANCE && MakeEdgeLines(MakeTrackPoints(centre, section.Track.W / 2.0), lines);
}

bool CKeldraPMCvMesher::GetEdgeHollowTrack(const SECT& section, double, Lines& lines)
{
    lines.RemoveAll();
    const auto& track = section.HollowTrack;
    // The opening has the same centres as the outline and a radius smaller by T, so the wall is
    // equally thick along the sides and round the ends.
    const double centre = (track.L - track.W) / 2.0, inner = track.W / 2.0 - track.T;
    return centre > -DGN_TOLERANCE && MakeEdgeLines(MakeTrackPoints(centre, track.W / 2.0), lines) &&
           (inner <= 0.0 || MakeEdgeLines(MakeTrackPoints(centre, inner), lines));
}

bool CKeldraPMCvMesher::GetEdgeHalfTrack(const SECT& section, double, Lines& lines)
{
    lines.RemoveAll();
    const double x = section.HalfTrack.L / 2.0, y = section.HalfTrack.W / 2.0;
    // The round end alone takes up a length of W / 2, so L must be at least that. With W = 400, L
    // = 200 is the limit and leaves a half disc.
    if (x < y / 2.0 - DGN_TOLERANCE) return false;  // shorter than its round end
    // Flat left side from top to bottom; the arc then continues from the bottom to the top on the
    // right, and the closing line forms the upper side.
    Loop loop{{{-x, y}, {-x, -y}}};
    AddArc(loop.Points, x - y, GetEqualAreaRadius(y, kArcSteps), kArcSteps / 2, kArcSteps);
    return MakeEdgeLines(loop, lines);
}

bool CKeldraPMCvMesher::GetEdgeRegion(const DGN_MESH_PMCV_REGN& region, Lines& lines)
{
    lines.RemoveAll();
    const auto valid = [](const Loop& loop) { return loop.IsValid(); };
    // All loops are checked before the first line is added, so a refused region leaves `lines`
    // empty. The test for an empty `Outer` is needed because all_of is true for an empty list; a
    // region without openings is accepted.
    if (region.Outer.empty() || !std::all_of(region.Outer.begin(), region.Outer.end(), valid) ||
        !std::all_of(region.Inner.begin(), region.Inner.end(), valid))
        return false;
    for (const Loop& loop : region.Outer) MakeEdgeLines(loop, lines);
    for (const Loop& loop : region.Inner) MakeEdgeLines(loop, lines);
    return true;
}
