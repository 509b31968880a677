// Extents of a regular column section across a line, distances of its bars, and the neutral-axis positions of
// a P-M curve.
#include <algorithm>
#include <cmath>

#include "keldra/base/code_list.h"
#include "keldra/keldra_rc_column_base_usd_lsd.h"
#include "keldra/keldra_tolerance.h"
#include "platform/sorvath_math.h"

using Column = CKeldra_RC_Column_Base_USD_LSD;

// The outline is described by corners and by circles of one radius.
bool Column::Calc_DistanceFromSectionToAngleLine(double px, double py, double angle, double& largest,
                                                 double& smallest)
{
    const double H = m_dSectDim[ShapeDim::Height], B = m_dSectDim[ShapeDim::Width], xc = m_dSectCenX;
    // Coordinates run from the lower left, with y from 0 to H. The radius is half the height for
    // each circle used below.
    const double r = H / 2, left = xc - B / 2, right = xc + B / 2;
    double corner[8][2], centre[2];
    int corners = 0, circles = 0;
    const auto addCorner = [&](double x, double y) {
        corner[corners][0] = x;
        corner[corners++][1] = y;
    };
    const auto addBox = [&](double x1, double x2) {
        for (const double y : {0.0, H}) addCorner(x1, y), addCorner(x2, y);
    };
    switch (m_nSectType) {
        case ShapeIndex::Box:
        // A shape supplies at most eight corners, for the octagons, and two circles, for the
        // tracks; a new shape with more needs larger arrays.
        case ShapeIndex::Rectangle: addBox(0, B); break;
        case ShapeIndex::Pipe:
        case ShapeIndex::Disc: centre[circles++] = r; break;
        case ShapeIndex::Octagon:
        case ShapeIndex::SolidOctagon: {
            const double cutX = m_dSectDim[ShapeDim::ChamferX], cutY = m_dSectDim[ShapeDim::ChamferY];
            addBox(left + cutX, right - cutX);
            for (const double y : {cutY, H - cutY}) addCorner(left, y), addCorner(right, y);
            break;
        }
        case ShapeIndex::Track:
        case ShapeIndex::SolidTrack:
            addBox(left + r, right - r);
            centre[circles++] = left + r;
            centre[circles++] = right - r;
            break;
        case ShapeIndex::HalfTrack:
            addBox(0, B - r);
            centre[circles++] = B - r;
            break;
        // An unknown outline leaves both results untouched. Callers rely on this: they preset
        // values that stay in force when false is returned.
        default: return false;
    }

    const double sine = std::sin(angle), cosine = std::cos(angle);
    const auto distance = [&](double x, double y) { return (x - px) * sine + (y - py) * cosine; };
    // Starting from the centroid gives both extremes a finite value even for a round section,
    // which has no corners.
    largest = smallest = distance(xc, m_dSectCenY);
    for (int i = 0; i < corners; ++i) {
        const double d = distance(corner[i][0], corner[i][1]);
        largest = std::max(largest, d);
        smallest = std::min(smallest, d);
    }
    for (int i = 0; i < circles; ++i) {
        const double d = distance(centre[i], r);
        const bool whole = m_nSectType != ShapeIndex::HalfTrack;  // else only the half towards +x
        // The half circle holds the outermost point in a direction only if that direction leans
        // towards +x. For a negative sine this is the opposite direction, so the circle then
        // counts for the smallest distance.
        if (whole || sine >= 0) largest = std::max(largest, d + r);
        if (whole || sine < 0) smallest = std::min(smallest, d - r);
    }
    return true;
}

bool Column::Get_Extent(double angle, double& top, double& bottom)
{
    // With -angle the distance becomes (px - x) * sin + y * cos, which measures x from the other
    // side. The outline itself therefore needs no mirrored copy.
    return Calc_DistanceFromSectionToAngleLine(FacingX(0), 0, IsMirrored() ? -angle : angle, top, bottom);
}

bool Column::Get_PartAbove(_UMD_RC_CONC_UNIT& part, const AcrossAxis& across, double height, double& area,
                           double& x, double& y) const
{
    const auto cut = [&](_UMD_RC_CONC_UNIT& unit) {
        // The centroid comes back relative to the unit's own centre and is shifted to section
        // coordinates afterwards. When false is returned, the caller must not use area, x and y.
        if (!Is_ConcComp(unit.nId, across.angle, unit, across.CrossX(height), across.CrossY(height), area, x,
                         y))
            return false;
        x += unit.dCenX;
        y += unit.dCenY;
        return true;
    };
    if (!IsMirrored()) return cut(part);
    // The mirroring works on a copy, so the unit passed in keeps its coordinates for later calls.
    _UMD_RC_CONC_UNIT image = part;
    image.dCenX = FacingX(part.dCenX);
    for (auto& corner : image.dCorner) corner[0] = FacingX(corner[0]);
    return cut(image);
}

double Column::Calc_MaxDistTensColmRbar(double X, double angle, double D, bool fixedOnly)
{
    if (std::fabs(angle) < DGN_TOLERANCE || std::fabs(angle - CDgnMathFunc::Get_pi() / 2) < DGN_TOLERANCE)
        return Calc_MaxDistTensColmRbar2(D * X, D * X, angle, fixedOnly);
    double top = D, bottom = 0;
    Get_Extent(angle, top, bottom);
    // X counts from the tension side: 1 puts the line at the top and 0 at the bottom. With extents
    // of 700 and 0, X = 0.5 gives 350, which at pi/4 crosses both axes at 495.
    const double axis = top - (top - bottom) * (1.0 - X);
    return Calc_MaxDistTensColmRbar2(axis / std::sin(angle), axis / std::cos(angle), angle, fixedOnly);
}

double Column::Calc_MaxDistTensColmRbar2(double x0, double y0, double angle, bool fixedOnly)
{
    const bool horizontal = std::fabs(angle) < DGN_TOLERANCE;
    const bool vertical = std::fabs(angle - CDgnMathFunc::Get_pi() / 2) < DGN_TOLERANCE;
    // Crossings of 0 and 0 would leave the line without a direction, so it is moved by a tiny
    // distance that keeps its slope.
    if (!horizontal && !vertical && x0 == 0 && y0 == 0) {
        x0 = 1e-7 / std::sin(angle);
        y0 = 1e-7 / std::cos(angle);
    }
    double largest = 0;
    for (const auto& [id, bar] : Rbar.mapUnit) {
        if (!IsBarCounted(bar, fixedOnly)) continue;
        const double x = FacingX(bar.dX);
        // Along an axis, bars on the compressed side get a negative distance and drop out against
        // the starting value of 0: for y0 = 300, bars at 50 and 550 give 250 and -250. At an
        // inclined line the distance has no sign, so such bars are skipped beforehand.
        double distance = horizontal ? y0 - bar.dY : x0 - x;
        if (!horizontal && !vertical) {
            if (bar.dY >= -std::tan(angle) * x + y0) continue;
            distance = CDgnMathFunc::mathDistanceToLine2D(x0, 0, 0, y0, x, bar.dY);
        }
        largest = std::max(largest, distance);
    }
    return largest;
}

double Column::Get_BalancedXb(double D, double d)
{
    if (D == 0) return 0.0;
    const double strength = Get_ft_Common_LSD(Get_ReBarStrength(0.0), false, 0);
    const double elastic = m_dEs * Get_ecu(0);  // stress of a bar at the ultimate strain of the concrete
    // The balanced depth is turned into X, counted from the tension side. With elastic 600,
    // strength 400, d = 450 and D = 500, it is 1 - 0.6 * 0.9 = 0.46.
    return 1.0 - SafeDivideTol(elastic, elastic + strength, DGN_TOLERANCE) * d / D;
}

double Column::Get_Xn(int i, int n, double Xb)
{
    if (n < 3 || n % 2 != 0) return 0.0;
    double exponent = 0;  // above 1 the points crowd towards Xb
    if (IsOneOf(m_nSectType, ShapeIndex::Box, ShapeIndex::Octagon, ShapeIndex::StiffenedBox))
        exponent = 0.6;
    else if (IsOneOf(m_nSectType, ShapeIndex::Pipe, ShapeIndex::Rectangle, ShapeIndex::SolidOctagon,
                     ShapeIndex::Track, ShapeIndex::HalfTrack, ShapeIndex::StiffenedPipe,
                     ShapeIndex::General))
        exponent = 1.2;
    else if (IsOneOf(m_nSectType, ShapeIndex::Disc, ShapeIndex::SolidTrack))
        exponent = 1.5;
    const int half = n / 2;
    // The first half runs from 0 to Xb and the second from Xb to 1. For n = 20, Xb = 0.4 and an
    // exponent of 1.2, i = 5 gives 0.226 and i = 15 gives 0.661.
    if (i <= half) return Xb - Xb * std::pow(std::fabs(1.0 - double(i) / half), exponent);
    return Xb + (1.0 - Xb) * std::pow(double(i - half) / half, exponent);
}
