// Concrete parts of standard sections.
#include "keldra/keldra_sectdata_maker.h"

#include <algorithm>
#include <cmath>

#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"

namespace {

constexpr double kPi = CDgnMathFunc::Get_pi();

// Stores a quad with its centroid and area. The corners must run around the outline, not
// crosswise. Keys are the count plus one, so they run 1, 2, 3 as long as nothing is taken out of
// the map in between.
void AddPart(const T_POINT2D (&corner)[4], _UMD_RC_CONC& conc)
{
    _UMD_RC_CONC_UNIT unit;
    double x[4], y[4];
    for (int i = 0; i < 4; ++i) {
        unit.dCorner[i][0] = x[i] = corner[i].x;
        unit.dCorner[i][1] = y[i] = corner[i].y;
    }
    CDgnMathFunc::mathPolyCentroid(4, x, y, unit.dCenX, unit.dCenY, unit.dArea);
    conc.mapUnit.SetAt(int(conc.mapUnit.GetCount()) + 1, unit);
}

void AddBox(double x1, double y1, double x2, double y2, _UMD_RC_CONC& conc)
{
    AddPart({{x1, y1}, {x2, y1}, {x2, y2}, {x1, y2}}, conc);
}

// Angles in radians, clockwise from +x.
T_POINT2D OnCircle(double cx, double cy, double r, double angle)
{
    // y grows upwards, so subtracting the sine turns clockwise: an angle of pi/2 gives the lowest
    // point, (cx, cy - r).
    return {cx + r * std::cos(angle), cy - r * std::sin(angle)};
}

// The arcs are replaced by their chords, so the part is a flat-sided quad and the ring comes out
// slightly small; more divisions bring it closer.
void AddRingPart(double cx, double cy, double r, double R, double a0, double a1, _UMD_RC_CONC& conc)
{
    AddPart(
        {OnCircle(cx, cy, r, a0), OnCircle(cx, cy, r, a1), OnCircle(cx, cy, R, a1), OnCircle(cx, cy, R, a0)},
        conc);
}

// The tip has a tiny width, so that all four corners differ.
void AddDiscPart(double cx, double cy, double R, double a0, double a1, _UMD_RC_CONC& conc)
{
    constexpr double r = 1e-7;
    AddPart(
        {OnCircle(cx, cy, r, a0), OnCircle(cx, cy, R, a0), OnCircle(cx, cy, R, a1), OnCircle(cx, cy, r, a1)},
        conc);
}

}  // namespace

CKeldra_SectData_Maker::~CKeldra_SectData_Maker() = default;

bool CKeldra_SectData_Maker::Get_UmdRcConc(int shape, const double* dims, _UMD_RC_CONC& conc,
                                           int circleDiv) const
{
    // AddPart numbers the parts from the count in the map, so parts of an earlier call must be
    // gone first.
    conc.Initialize();
    // The range test needs the track shapes to stay neighbours in ShapeIndex, with Track first and
    // HalfTrack last.
    const bool round = shape == ShapeIndex::Pipe || shape == ShapeIndex::Disc ||
                       (shape >= ShapeIndex::Track && shape <= ShapeIndex::HalfTrack);
    // Fewer than three divisions enclose no area. With four, a disc of radius 100 has an area of
    // 20000 instead of about 31416.
    if (round && (circleDiv < 3 || circleDiv > 100000)) return false;

    const double H = dims[ShapeDim::Height], B = dims[ShapeDim::Width], R = H / 2.0;
    // Used by the round shapes only; for the others circleDiv isn't checked and has no effect on
    // the parts.
    const double step = 2.0 * kPi / circleDiv;
    switch (shape) {
        case ShapeIndex::T: {
            const double tw = dims[ShapeDim::Web], tf = dims[ShapeDim::Flange];
            // A flange as deep as the section still passes; the web box then has no height.
            if (IsGreaterTol(tf, H, DGN_TOLERANCE)) return false;
            AddBox(0.0, H - tf, B, H, conc);
            AddBox((B - tw) / 2.0, 0.0, (B + tw) / 2.0, H - tf, conc);
            return true;
        }
        case ShapeIndex::Box: {
            // A second flange of 0 stands for the same thickness as the top one. The webs fill
            // only the height between the flanges, so no corner counts twice: with H = 1000, top
            // 200 and second flange 0 they run from 200 to 800.
            const double tw = dims[ShapeDim::Web], top = dims[ShapeDim::Flange],
                         bottom = dims[ShapeDim::SecondFlange] == 0.0 ? top : dims[ShapeDim::SecondFlange];
            AddBox(0.0, 0.0, B, bottom, conc);
            AddBox(0.0, H - top, B, H, conc);
            AddBox(0.0, bottom, tw, H - top, conc);
            AddBox(B - tw, bottom, B, H - top, conc);
            return true;
        }
        case ShapeIndex::Pipe:
            // The centre (R, R) puts the section's lower left bounds at the origin, as for the
            // other shapes. Angles are computed from k and not summed, so rounding doesn't build
            // up.
            for (int k = 0; k < circleDiv; ++k)
                AddRingPart(R, R, R - dims[ShapeDim::PipeWall], R, k * step, (k + 1) * step, conc);
            return true;
        case ShapeIndex::Disc:
            for (int k = 0; k < circleDiv; ++k) AddDiscPart(R, R, R, k * step, (k + 1) * step, conc);
            return true;
        case ShapeIndex::Rectangle: AddBox(0.0, 0.0, B, H, conc); return true;
        case ShapeIndex::Octagon: {
            const double c1 = dims[ShapeDim::ChamferX], c2 = dims[ShapeDim::ChamferY],
                         t = dims[ShapeDim::OctagonWall];
            double inH, inB, c, d, dist, angle;
            // Without inner chamfers the legs are 0 and the parts still fit.
            CalcSectRegular_InOCT(dims, inH, inB, c, d, dist, angle);
            // Counter-clockwise from the left end of the bottom side. The inner points below keep
            // the same order, so that equal indices face each other across the wall.
            const T_POINT2D outer[8] = {{c1, 0.0},   {B - c1, 0.0}, {B, c2},       {B, H - c2},
                                        {B - c1, H}, {c1, H},       {0.0, H - c2}, {0.0, c2}};
            const T_POINT2D inner[8] = {{t + c, t},         {B - t - c, t},     {B - t, t + d},
                                        {B - t, H - t - d}, {B - t - c, H - t}, {t + c, H - t},
                                        {t, H - t - d},     {t, t + d}};
            for (int i = 0; i < 8; ++i) {
                const int j = (i + 1) % 8;
                // With legs of 0 the two inner points at a chamfer coincide and that part becomes
                // a triangle.
                AddPart({outer[i], outer[j], inner[j], inner[i]}, conc);
            }
            return true;
        }
        case ShapeIndex::SolidOctagon: {
            const double c1 = dims[ShapeDim::ChamferX], c2 = dims[ShapeDim::ChamferY];
            // The full-height middle; the two trapezoids at its sides taper along the chamfers.
            AddBox(c1, 0.0, B - c1, H, conc);
            AddPart({{0.0, c2}, {c1, 0.0}, {c1, H}, {0.0, H - c2}}, conc);
            AddPart({{B - c1, 0.0}, {B, c2}, {B, H - c2}, {B - c1, H}}, conc);
            return true;
        }
        case ShapeIndex::Track:
        case ShapeIndex::SolidTrack:
            // From the top down the right end, then up the left end.
            for (int k = 0; k < circleDiv; ++k) {
                // Starting a quarter turn back puts the first part at the top. With 8 divisions,
                // parts 0 to 3 go around B - R on the right and parts 4 to 7 around R on the left.
                const double cx = 2 * int64_t(k) < circleDiv ? B - R : R, a0 = (k - circleDiv / 4.0) * step;
                if (shape == ShapeIndex::Track)
                    AddRingPart(cx, R, R - dims[ShapeDim::TrackWall], R, a0, a0 + step, conc);
                else
                    AddDiscPart(cx, R, R, a0, a0 + step, conc);
            }
            if (shape == ShapeIndex::Track) {
                // The straight walls run between the centres of the two ends, where the ring parts
                // stop.
                AddBox(R, 0.0, B - R, dims[ShapeDim::TrackWall], conc);
                AddBox(R, H - dims[ShapeDim::TrackWall], B - R, H, conc);
            } else
                AddBox(R, 0.0, B - R, H, conc);
            return true;
        case ShapeIndex::HalfTrack:
            // Half of the divisions cover the round right end from top to bottom; the left end is
            // flat, so the box starts at 0.
            for (int k = 0; 2 * int64_t(k) < circleDiv; ++k) {
                const double a0 = (k - circleDiv / 4.0) * step;
                AddDiscPart(B - R, R, R, a0, a0 + step, conc);
            }
            AddBox(0.0, 0.0, B - R, H, conc);
            return true;
        default: return false;
    }
}

// Finds the chamfer of the inner outline that keeps the wall t thick at the outer chamfer. The
// legs are set to 0 early, so they hold 0 whenever no chamfer is worked out.
bool CKeldra_SectData_Maker::CalcSectRegular_InOCT(const double* dims, double& inH, double& inB,
                                                   double& inLegX, double& inLegY, double& cornerDist,
                                                   double& chamferAngle) const
{
    const double H = dims[ShapeDim::Height], B = dims[ShapeDim::Width], c1 = dims[ShapeDim::ChamferX],
                 c2 = dims[ShapeDim::ChamferY], t = dims[ShapeDim::OctagonWall];
    inH = H - 2.0 * t;
    inB = B - 2.0 * t;
    inLegX = inLegY = 0.0;
    // Without an outer chamfer the inner corner is square, and cornerDist is the diagonal from the
    // outer corner to the inner one.
    if (c1 == 0.0 || c2 == 0.0) {
        inH = std::max(inH, 0.0);
        inB = std::max(inB, 0.0);
        cornerDist = std::sqrt(2.0 * t * t);
        chamferAngle = kPi / 2.0;
        return true;
    }

    // The lower right outer corner is the origin, the section lies towards -x and +y, and the outer chamfer
    // runs from (-c1, 0) to (0, c2).
    const T_POINT3D start(-c1, 0.0, 0.0), end(0.0, c2, 0.0);
    const double slope = c2 / c1;
    // From the outer corner to the chamfer line: 70.71 for legs of 100 and 100. The angle below is
    // measured from the vertical, here 45 degrees.
    cornerDist = CDgnMathFunc::mathDistanceFromIntersectPointToLine(start, end, T_POINT3D());
    chamferAngle = kPi / 2.0 - std::atan(slope);

    const T_POINT3D inCorner(-t, t, 0.0);
    // The square inner corner already lies at least t behind the chamfer, so no inner chamfer is
    // needed. Legs of 100 with t = 200 leave 212 there.
    if (t >= c2 - t * slope && CDgnMathFunc::mathDistanceFromIntersectPointToLine(start, end, inCorner) >= t)
        return false;

    // The inner chamfer y = q + slope x crosses the inner faces y = t and x = -t at x0 and y0.
    const double q = (cornerDist + t) * (std::sin(chamferAngle) + slope * std::cos(chamferAngle));
    const double x0 = (t - q) / slope, y0 = q - t * slope;
    // Refuses when chamfers from opposite corners would meet or cross; in that example B and H
    // must both exceed 282.84.
    if (-x0 - B >= x0 || y0 >= H - y0) return false;
    inLegX = -x0 - t;
    inLegY = y0 - t;
    return inLegX > 0.0 && inLegY > 0.0;
}
