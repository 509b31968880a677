// Plan outlines and bars of curved walls.
#include <algorithm>
#include <cmath>

#include "keldra/keldra_sectdata_maker.h"
#include "platform/sorvath_math.h"

namespace {

constexpr double kAngleTol = 1e-9;  // degrees

T_POINT3D Middle(const T_POINT2D& p, const T_POINT2D& q)
{
    return {(p.x + q.x) / 2.0, (p.y + q.y) / 2.0, 0.0};
}

// The wall's centre line; a segment when the radius doesn't reach both ends.
T_LINE_G CentreLine(const CArray<T_POINT2D>& outline, double radius, double angle)
{
    // The outline must run along one face and back along the other, so that its first and last
    // points lie across one end of the wall and the two middle ones across the other. For 4 points
    // the pairs are 0 and 3, and 1 and 2.
    const int64_t n = outline.GetSize();
    T_LINE_G arc;
    arc.Set(Middle(outline[0], outline[n - 1]), Middle(outline[n / 2 - 1], outline[n / 2]), true, radius,
            angle);
    return arc;
}

// Angle in degrees that a chord takes up on a circle.
double ChordAngle(double chord, double radius)
{
    // A chord of 1000 on a radius of 1000 gives 2 * asin(0.5), which is 60 degrees.
    return 2.0 * CDgnMathFunc::mathAsin(chord / (2.0 * radius)) * CDgnMathFunc::Get_trang();
}

// Points of the face that lies `offset` outside the centre line, from end A to end B.
bool AddFace(const T_LINE_G& centre, double offset, int n, bool fromB, CArray<T_POINT2D>& out)
{
    // Lengthens the ray from the arc's centre to an end by the offset; a negative offset moves
    // towards the centre.
    const auto move = [&](const T_POINT3D& end, T_POINT3D& moved) {
        T_LINE_G ray;
        ray.Set(centre.ptCenter, end);
        return ray.GetPosByLength(ray.GetLineLength() + offset, moved);
    };
    T_POINT3D start, end, point;
    if (!move(centre.ptStart, start) || !move(centre.ptEnd, end)) return false;
    T_LINE_G face;
    face.Set(start, end, true, centre.ptCenter, centre.ptRef);
    for (int k = 0; k <= n; ++k) {
        const int i = fromB ? n - k : k;
        // The ends are taken as computed, not through the ratio, so they carry no rounding from
        // it.
        if (i == 0)
            point = start;
        else if (i == n)
            point = end;
        else if (!face.GetPosByRatio(double(i) / n, point))
            return false;
        out.Add({point.x, point.y});
    }
    return true;
}

}  // namespace

bool CKeldra_SectData_Maker::Get_CurveWallPoly(CArray<T_POINT2D>& outline, double thickness, double radius,
                                               double angle, int n) const
{
    if (outline.GetSize() < 4 || n < 1) return false;
    const T_LINE_G centre = CentreLine(outline, radius, angle);
    // One face runs from A to B and the other back from B to A, which closes the loop with 2 * (n
    // + 1) points: 18 for n = 8. It is built apart, so a failure leaves the caller's outline as it
    // was.
    CArray<T_POINT2D> wall;
    if (!centre.bArc || !AddFace(centre, thickness / 2.0, n, false, wall) ||
        !AddFace(centre, -thickness / 2.0, n, true, wall))
        return false;

    // Shifts the wall so that its smallest x and y are 0.
    T_POINT2D corner = wall[0];
    for (const T_POINT2D& point : wall) corner.Set(std::min(corner.x, point.x), std::min(corner.y, point.y));
    for (T_POINT2D& point : wall) point.Set(point.x - corner.x, point.y - corner.y);
    outline = wall;
    return true;
}

bool CKeldra_SectData_Maker::Get_CurveWallRebarPoints(const CArray<T_POINT2D>& outline, double spacing,
                                                      double cover, double radius, double angle,
                                                      CArray<T_POINT2D>& points) const
{
    constexpr double kMaxSteps = 1e5;
    const int64_t n = outline.GetSize();
    if (n < 4 || !(spacing >= 1e-7) || !std::isfinite(spacing)) return false;
    // Half the wall's thickness less the cover: 300 thick with a cover of 50 puts the bars 100 to
    // either side of the centre line.
    const double offset = CDgnMathFunc::mathLength(outline[0], outline[n - 1]) / 2.0 - cover;
    T_LINE_G arc = CentreLine(outline, radius, angle);
    points.RemoveAll();
    // Both ends first move in by the cover. A later failure can leave some points behind, so they
    // count only when the result is true.
    if (!ExtendAngle(arc, ChordAngle(cover, arc.dRadius), true, true)) return false;

    const double step = ChordAngle(spacing, arc.dRadius);
    double rest = arc.GetLineAngle();
    // Limits the passes of the loop below, which would grow without bound for a tiny step.
    if (rest > kMaxSteps * step || !AddRebarPoints(arc, offset, points, false)) return false;
    // Two steps that just fill the rest meet in one pair at the middle.
    while (rest > 2.0 * step + kAngleTol) {
        if (!ExtendAngle(arc, step, true, true) || !AddRebarPoints(arc, offset, points, false)) return false;
        rest = arc.GetLineAngle();
    }
    // A rest of at least one step gets a pair in its middle, so no gap is wider than a step. With
    // steps of 3 degrees, 10 leaves 4 after one pass and gets the pair; 7 leaves 1 and needs none.
    return rest < step - kAngleTol || AddRebarPoints(arc, offset, points, true);
}

bool CKeldra_SectData_Maker::ExtendAngle(T_LINE_G& arc, double angle, bool atStart, bool atEnd) const
{
    if (!atStart && !atEnd) return true;
    // Despite the name, a positive angle shortens the arc. Both new ends are found before either
    // is stored, because the positions are measured on the arc as it stands; a failure thus leaves
    // it unchanged.
    const double span = arc.GetLineAngle();
    // Ends that pass each other would leave the rest of the circle.
    if (!arc.bArc || (atStart && atEnd && 2.0 * angle >= span)) return false;
    T_POINT3D start, end;
    if (!arc.GetPosByAngle(angle, start) || !arc.GetPosByAngle(span - angle, end)) return false;
    if (atStart) arc.ptStart = start;
    if (atEnd) arc.ptEnd = end;
    return true;
}

bool CKeldra_SectData_Maker::AddRebarPoints(const T_LINE_G& arc, double offset, CArray<T_POINT2D>& points,
                                            bool atMiddle) const
{
    if (!atMiddle)
        return AddPointsByYOffset(arc.ptStart, arc.ptCenter, offset, points) &&
               AddPointsByYOffset(arc.ptEnd, arc.ptCenter, offset, points);
    T_POINT3D middle;
    return arc.GetLineCenter(middle) && AddPointsByYOffset(middle, arc.ptCenter, offset, points);
}

bool CKeldra_SectData_Maker::AddPointsByYOffset(const T_POINT3D& point, const T_POINT3D& center,
                                                double offset, CArray<T_POINT2D>& points) const
{
    double direction[2];
    // The direction points from the centre to the given point, so for a positive offset the first
    // point added is the outer one and the second the inner one.
    CDgnMathFunc::mathNormalize(point.x - center.x, point.y - center.y, direction[0], direction[1]);
    T_POINT2D plus, minus;
    GetPointsLocalYOffset(point, plus, minus, offset, direction);
    points.Add(plus);
    points.Add(minus);
    return true;
}

void CKeldra_SectData_Maker::GetPointsLocalYOffset(const T_POINT3D& point, T_POINT2D& plus, T_POINT2D& minus,
                                                   double offset, const double direction[2]) const
{
    // The offset is a true distance only because the direction has unit length.
    plus.Set(point.x + direction[0] * offset, point.y + direction[1] * offset);
    minus.Set(point.x - direction[0] * offset, point.y - direction[1] * offset);
}
