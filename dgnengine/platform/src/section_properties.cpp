// Section properties from contour integrals; round parts are exact half discs.
#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

#include "platform/outline_test.h"
#include "platform/sorvath_section.h"
#include "regular_shape.h"

using namespace platform;

namespace {

constexpr double kPi = std::numbers::pi;
using Polygons = CArray<DGN_GSEC_POLYGON>;

double Pow3(double x)
{
    return x * x * x;
}

// What lies above a level: area, first moment about the level, and the width cut there.
struct Upper
{
    double area = 0.0, moment = 0.0;
    double widthAbove = 0.0, widthBelow = 0.0;  // just above and just below the level
};

// A plane region put together of polygons, half discs and fillets. Openings have a negative weight.
class Region
{
public:
    double area = 0.0, plainArea = 0.0;  // with and without the weights of the polygons
    double cx = 0.0, cy = 0.0;
    double ix = 0.0, iy = 0.0, ixy = 0.0;  // about the centroid: bending about x, about y, product

    Region() = default;
    // `weigh` counts every polygon with its dFactor.
    Region(const Polygons& outer, const Polygons& holes, bool weigh)
    {
        for (const DGN_GSEC_POLYGON& polygon : outer)
            AddPolygon(polygon.arVertex, weigh ? polygon.dFactor : 1.0, 1.0);
        for (const DGN_GSEC_POLYGON& polygon : holes)
            AddPolygon(polygon.arVertex, weigh ? polygon.dFactor : 1.0, -1.0);
    }

    void AddPolygon(const CArray<DGN_GSEC_VERTEX>& points, double weight, double sign)
    {
        if (points.GetSize() >= 3)
            m_polygons.push_back({points.GetData(), int(points.GetSize()), weight, sign});
    }
    // The half of a disc on the right (side 1) or left (side -1) of its centre.
    void AddHalfDisc(double x, double y, double r, int side, double sign)
    {
        m_discs.push_back({x, y, r, side, sign});
    }
    // Rounding of radius r between a web and a flange; x, y is the corner, sx and sy point into the opening.
    void AddFillet(double x, double y, double r, int sx, int sy)
    {
        m_fillets.push_back(
            {x + sx * 0.223369 * r, y + sy * 0.223369 * r, 0.214602 * r * r, 0.007545 * r * r * r * r});
    }

    bool Integrate();
    // About the horizontal line y = level, or the vertical line x = level.
    Upper Above(bool horizontal, double level) const;
    // The greatest Q/b of the centroid and all vertices: first moment about the centroid of the part beyond a
    // level, over the width cut there.
    double ShearFlow(bool horizontal) const;
    // Line that halves the area between two levels; the plastic modulus about it.
    double PlasticAxis(bool horizontal, double low, double high, double& modulus) const;

private:
    // Calls side(weight, s1, t1, s2, t2) for each side of the polygons, with s across the level and t along
    // it, both from the level and the first vertex.
    template <class SIDE>
    void ForEachSide(bool horizontal, double level, SIDE&& side) const;
    // The share of half discs and fillets in Above.
    void AddRoundAbove(bool horizontal, double level, Upper& sum) const;

    struct Polygon
    {
        const DGN_GSEC_VERTEX* point;
        int count;
        double weight, sign;
    };
    struct HalfDisc
    {
        double x, y, r;
        int side;
        double sign;
    };
    struct Fillet
    {
        double x, y, area, inertia;
    };

    void Add(double a, double x, double y, double ownX, double ownY, double ownXY = 0.0)
    {
        area += a;
        cx += a * x, cy += a * y;
        ix += ownX + a * y * y, iy += ownY + a * x * x, ixy += ownXY + a * x * y;
    }

    std::vector<Polygon> m_polygons;
    std::vector<HalfDisc> m_discs;
    std::vector<Fillet> m_fillets;
};

bool Region::Integrate()
{
    // Coordinates from a point of the region keep the accuracy of a section far from the origin.
    double x0 = 0.0, y0 = 0.0;
    if (!m_polygons.empty())
        x0 = m_polygons[0].point->dX, y0 = m_polygons[0].point->dY;
    else if (!m_discs.empty())
        x0 = m_discs[0].x, y0 = m_discs[0].y;

    for (Polygon& polygon : m_polygons) {
        double a = 0.0, sx = 0.0, sy = 0.0, xx = 0.0, yy = 0.0, xy = 0.0;
        DGN_GSEC_VERTEX last = polygon.point[polygon.count - 1];
        last = {last.dX - x0, last.dY - y0};
        for (int i = 0; i < polygon.count; ++i) {
            const DGN_GSEC_VERTEX p = last, q = {polygon.point[i].dX - x0, polygon.point[i].dY - y0};
            const double cross = p.dX * q.dY - q.dX * p.dY;
            a += cross / 2.0;
            sx += cross * (p.dX + q.dX) / 6.0;
            sy += cross * (p.dY + q.dY) / 6.0;
            xx += cross * (p.dX * p.dX + p.dX * q.dX + q.dX * q.dX) / 12.0;
            yy += cross * (p.dY * p.dY + p.dY * q.dY + q.dY * q.dY) / 12.0;
            xy += cross * (p.dX * q.dY + 2.0 * (p.dX * p.dY + q.dX * q.dY) + q.dX * p.dY) / 24.0;
            last = q;
        }
        // From here on the weight also turns clockwise outlines round.
        if (a < 0.0) polygon.sign = -polygon.sign;
        const double w = polygon.weight *= polygon.sign;
        plainArea += polygon.sign * a;
        area += w * a, cx += w * sx, cy += w * sy;
        ix += w * yy, iy += w * xx, ixy += w * xy;
    }
    for (const HalfDisc& disc : m_discs) {
        const double r = disc.r, a = disc.sign * kPi * r * r / 2.0, offset = 4.0 * r / (3.0 * kPi);
        const double inertia = a * r * r / 4.0;  // about both axes through the centre of the disc
        plainArea += a;
        Add(a, disc.x - x0 + disc.side * offset, disc.y - y0, inertia, inertia - a * offset * offset);
    }
    for (const Fillet& fillet : m_fillets) {
        plainArea += fillet.area;
        Add(fillet.area, fillet.x - x0, fillet.y - y0, fillet.inertia, fillet.inertia);
    }
    if (!(area > 0.0) || !std::isfinite(area)) return false;
    cx /= area, cy /= area;
    ix -= area * cy * cy, iy -= area * cx * cx, ixy -= area * cx * cy;
    cx += x0, cy += y0;
    return std::isfinite(ix) && std::isfinite(iy) && ix > 0.0 && iy > 0.0;
}

template <class SIDE>
void Region::ForEachSide(bool horizontal, double level, SIDE&& side) const
{
    for (const Polygon& polygon : m_polygons) {
        const double t0 = horizontal ? polygon.point->dX : polygon.point->dY;
        const double weight = horizontal ? polygon.weight : -polygon.weight;
        const auto s = [&](int i) {
            return (horizontal ? polygon.point[i].dY : polygon.point[i].dX) - level;
        };
        const auto t = [&](int i) { return (horizontal ? polygon.point[i].dX : polygon.point[i].dY) - t0; };
        double s1 = s(polygon.count - 1), t1 = t(polygon.count - 1);
        for (int i = 0; i < polygon.count; ++i) {
            const double s2 = s(i), t2 = t(i);
            side(weight, s1, t1, s2, t2);
            s1 = s2, t1 = t2;
        }
    }
}

Upper Region::Above(bool horizontal, double level) const
{
    Upper sum;
    ForEachSide(horizontal, level, [&sum](double weight, double s1, double t1, double s2, double t2) {
        if (s1 == s2) return;
        const double cut = t1 - s1 * ((t2 - t1) / (s2 - s1));
        if ((s1 > 0.0) != (s2 > 0.0)) sum.widthAbove += s2 > s1 ? weight * cut : -weight * cut;
        if ((s1 < 0.0) != (s2 < 0.0)) sum.widthBelow += s2 > s1 ? weight * cut : -weight * cut;
        if (s1 <= 0.0 && s2 <= 0.0) return;
        if (s1 < 0.0) s1 = 0.0, t1 = cut;
        if (s2 < 0.0) s2 = 0.0, t2 = cut;
        sum.area += weight * (s2 - s1) * (t1 + t2) / 2.0;
        sum.moment += weight * (s2 - s1) * (s1 * (2.0 * t1 + t2) + s2 * (t1 + 2.0 * t2)) / 6.0;
    });
    AddRoundAbove(horizontal, level, sum);
    return sum;
}

void Region::AddRoundAbove(bool horizontal, double level, Upper& sum) const
{
    for (const HalfDisc& disc : m_discs) {
        const double r = disc.r, centre = (horizontal ? disc.y : disc.x) - level;
        const double h = std::clamp(-centre, -r, r);
        const double chord = std::sqrt(std::max(r * r - h * h, 0.0));
        // The whole disc's segment above the level, its moment about the centre; then the half's share.
        double a = r * r * std::acos(h / r) - h * chord, moment = 2.0 / 3.0 * Pow3(chord),
               width = 2.0 * chord;
        if (horizontal) {
            a /= 2.0, moment /= 2.0, width /= 2.0;
        } else if (disc.side > 0) {
            if (h < 0.0) a = kPi * r * r / 2.0, moment = 2.0 / 3.0 * Pow3(r), width = 0.0;
        } else {
            if (h >= 0.0)
                a = moment = width = 0.0;
            else
                a -= kPi * r * r / 2.0, moment -= 2.0 / 3.0 * Pow3(r);
        }
        sum.area += disc.sign * a;
        sum.moment += disc.sign * (moment + a * centre);
        sum.widthAbove += disc.sign * width;
        sum.widthBelow += disc.sign * width;
    }
    for (const Fillet& fillet : m_fillets) {
        const double arm = (horizontal ? fillet.y : fillet.x) - level;
        if (arm > 0.0) sum.area += fillet.area, sum.moment += fillet.area * arm;
    }
}

// In one pass over the sides: cutting the region anew at every vertex takes too long for a drawn curve.
double Region::ShearFlow(bool horizontal) const
{
    // Levels and widths that differ by no more than this differ by rounding.
    const double tolerance = 1e-6 * std::sqrt(area);
    const double centroid = horizontal ? cy : cx;
    struct Cut
    {
        double level;                               // from the centroid
        double widthAbove = 0.0, widthBelow = 0.0;  // it changes evenly up to the next cut
    };
    std::vector<double> levels = {0.0};
    ForEachSide(horizontal, centroid,
                [&levels](double, double, double, double s, double) { levels.push_back(s); });
    std::sort(levels.begin(), levels.end());
    std::vector<Cut> cuts;
    for (const double level : levels)
        if (cuts.empty() || level - cuts.back().level > tolerance) cuts.push_back({level});

    // The cut of a vertex, found from that of the vertex before.
    auto cutAt = [&cuts, at = cuts.begin()](double s) mutable {
        while (at + 1 != cuts.end() && at[1].level <= s) ++at;
        while (at->level > s) --at;
        return at;
    };
    ForEachSide(horizontal, centroid, [&](double weight, double s1, double t1, double s2, double t2) {
        auto first = cutAt(s1), last = cutAt(s2);
        if (last < first) std::swap(first, last), std::swap(t1, t2), weight = -weight;
        const double slope = first == last ? 0.0 : (t2 - t1) / (last->level - first->level);
        for (auto cut = first; cut != last; ++cut) {
            cut[0].widthAbove += weight * (t1 + slope * (cut[0].level - first->level));
            cut[1].widthBelow += weight * (t1 + slope * (cut[1].level - first->level));
        }
    });

    double greatest = 0.0, moment = 0.0;
    for (size_t i = cuts.size(); i-- > 0;) {
        const Cut& cut = cuts[i];
        if (i + 1 < cuts.size()) {
            const double h = cuts[i + 1].level - cut.level, w1 = cut.widthAbove, w2 = cuts[i + 1].widthBelow;
            moment += h * (cut.level * (w1 + w2) / 2.0 + h * (w1 + 2.0 * w2) / 6.0);
        }
        Upper upper{0.0, 0.0, cut.widthAbove, cut.widthBelow};
        AddRoundAbove(horizontal, centroid + cut.level, upper);
        // On the face of a flange the web's width governs; beyond the outline there is none.
        const double least = std::min(upper.widthAbove, upper.widthBelow);
        const double width = least > tolerance ? least : std::max(upper.widthAbove, upper.widthBelow);
        if (width > tolerance)
            greatest = std::max(greatest, (moment + upper.moment + upper.area * cut.level) / width);
    }
    return greatest;
}

double Region::PlasticAxis(bool horizontal, double low, double high, double& modulus) const
{
    const double centroid = horizontal ? cy : cx;
    double level = centroid;
    Upper upper = Above(horizontal, level);
    // Newton's steps, halving the bracket where they leave it.
    for (int i = 0; i < 100; ++i) {
        const double excess = upper.area - area / 2.0;
        if (std::fabs(excess) <= 1e-14 * area || !(low < high)) break;
        (excess > 0.0 ? low : high) = level;
        const double width = excess > 0.0 ? upper.widthAbove : upper.widthBelow;
        double next = width > 0.0 ? level + excess / width : low;
        if (!(next > low && next < high)) next = (low + high) / 2.0;
        if (next == level) break;
        level = next;
        upper = Above(horizontal, level);
    }
    modulus = 2.0 * upper.moment - area * (centroid - level);
    return level;
}

bool FillInertia(Region& region, DGN_SECT_STIFFNESS& out)
{
    if (!region.Integrate()) return false;
    out.dArea = out.dAreaX = region.area;
    out.dCentY = region.cx;
    out.dCentZ = region.cy;
    out.dInertiaY = region.ix;
    out.dInertiaZ = region.iy;
    return true;
}

// Everything that follows from the region and its box {width, height, max x, min x, max y, min y}.
bool FillProperties(Region& region, const double size[6], DGN_SECT_STIFFNESS& out)
{
    if (!FillInertia(region, out)) return false;
    out.dRadiusY = std::sqrt(region.ix / region.area);
    out.dRadiusZ = std::sqrt(region.iy / region.area);
    const double half = (region.ix - region.iy) / 2.0;
    const double least = (region.ix + region.iy) / 2.0 - std::hypot(half, region.ixy);
    out.dRadiusMin = std::sqrt(std::max(least, 0.0) / region.area);

    const double right = size[2] - region.cx, left = region.cx - size[3];
    const double top = size[4] - region.cy, bottom = region.cy - size[5];
    out.dDistPosY = right, out.dDistNegY = left;
    out.dDistPosZ = top, out.dDistNegZ = bottom;
    const double y[4] = {-left, right, right, -left}, z[4] = {top, top, -bottom, -bottom};
    std::copy_n(y, 4, out.dStressY);
    std::copy_n(z, 4, out.dStressZ);

    out.dValue15 = region.ShearFlow(true);
    out.dValue16 = region.ShearFlow(false);
    out.dPlasticAxis = region.PlasticAxis(true, size[5], size[4], out.dPlasticY) - size[5];
    region.PlasticAxis(false, size[3], size[2], out.dPlasticZ);
    out.dModulusY = region.ix / out.FibreY();
    out.dModulusZ = region.iy / out.FibreZ();

    // Solid sections; the shapes made of plates put their own values.
    out.dShearArea1 = out.dShearArea2 = region.area;
    const double weight = region.area / region.plainArea;
    out.dTorsion = weight * weight * std::pow(region.plainArea, 4) / (40.0 * (region.ix + region.iy));
    return true;
}

double Perimeter(const Polygons& polygons)
{
    double length = 0.0;
    for (const DGN_GSEC_POLYGON& polygon : polygons) {
        if (polygon.arVertex.IsEmpty()) continue;
        DGN_GSEC_VERTEX last = polygon.arVertex[polygon.arVertex.GetUpperBound()];
        for (const DGN_GSEC_VERTEX& vertex : polygon.arVertex) {
            length += std::hypot(vertex.dX - last.dX, vertex.dY - last.dY);
            last = vertex;
        }
    }
    return length;
}

// Exact round ends in place of the drawn ones: the lists keep only the straight bodies.
void AddRoundParts(const RegularShape& regular, Polygons& outer, Polygons& inner, Region& region)
{
    const double H = regular.d[0], B = regular.d[1], R = H / 2.0;
    // A body between x1 and x2, its wall face moved inward by t, with a half disc at each round end.
    const auto body = [&](double x1, double x2, double t, bool leftRound, Polygons& polygons) {
        const double sign = &polygons == &inner ? -1.0 : 1.0;
        polygons.RemoveAll();
        if (x2 > x1) {
            polygons.SetSize(1);
            polygons[0].arVertex = {{x1, t}, {x2, t}, {x2, H - t}, {x1, H - t}};
        }
        region.AddHalfDisc(x2, R, R - t, 1, sign);
        if (leftRound) region.AddHalfDisc(x1, R, R - t, -1, sign);
    };
    switch (regular.shape) {
        case ShapeIndex::Pipe:
        case ShapeIndex::Disc:
            if (!inner.IsEmpty()) body(R, R, regular.d[1], true, inner);
            body(R, R, 0.0, true, outer);
            break;
        case ShapeIndex::Track:
        case ShapeIndex::SolidTrack:
            if (!inner.IsEmpty()) body(R, B - R, regular.d[2], true, inner);
            body(R, B - R, 0.0, true, outer);
            break;
        case ShapeIndex::HalfTrack: body(0.0, B - R, 0.0, false, outer); break;
        default: break;
    }
}

void AddFillets(const RegularShape& regular, Region& region)
{
    const double* const d = regular.d;
    const double H = d[0];
    const double tw = d[2], tf1 = d[3], tf2 = d[5], r = d[6];
    if (regular.shape == ShapeIndex::Channel && r > 0.0) {
        region.AddFillet(tw, H - tf1, r, 1, -1);
        region.AddFillet(tw, tf2, r, 1, 1);
    } else if (regular.shape == ShapeIndex::H && r > 0.0) {
        const double c = std::max(d[1], d[4]) / 2.0;
        for (const int side : {-1, 1}) {
            region.AddFillet(c + side * tw / 2.0, H - tf1, r, side, -1);
            region.AddFillet(c + side * tw / 2.0, tf2, r, side, 1);
        }
    }
}

// Shear areas: the plates across and up over their full length. Torsion: open plates sum b t^3 / 3, closed
// walls 4 A^2 / sum(s / t) along their centre lines.
void FillPlateValues(const RegularShape& regular, bool hollow, DGN_SECT_STIFFNESS& out)
{
    const double* const d = regular.d;
    const double H = d[0], B = d[1], tw = d[2], tf1 = d[3], B2 = d[4], tf2 = d[5], r = d[6];
    const auto shear = [&](double across, double up) { out.dShearArea1 = across, out.dShearArea2 = up; };
    const double straight = B - H;  // side of a track
    switch (regular.shape) {
        case ShapeIndex::Angle:
        case ShapeIndex::DoubleAngle: {
            const double pieces = regular.shape == ShapeIndex::DoubleAngle ? 2.0 : 1.0;
            shear(pieces * B * tf1, pieces * H * tw);
            out.dTorsion = pieces * (B * Pow3(tf1) + (H - tf1) * Pow3(tw)) / 3.0;
            break;
        }
        case ShapeIndex::Channel:
        case ShapeIndex::H:
            shear(B * tf1 + B2 * tf2, H * tw);
            out.dTorsion = (B * Pow3(tf1) + B2 * Pow3(tf2) + (H - tf1 - tf2) * Pow3(tw)) / 3.0;
            out.dPeriOut -= (regular.shape == ShapeIndex::H ? 4.0 : 2.0) * (2.0 - kPi / 2.0) * r;
            break;
        case ShapeIndex::DoubleChannel:
            shear(4.0 * B * tf1, 2.0 * H * tw);
            out.dTorsion = 2.0 * (2.0 * B * Pow3(tf1) + (H - 2.0 * tf1) * Pow3(tw)) / 3.0;
            break;
        case ShapeIndex::T:
            shear(B * tf1, H * tw);
            out.dTorsion = (B * Pow3(tf1) + (H - tf1) * Pow3(tw)) / 3.0;
            break;
        case ShapeIndex::Box: {
            if (!hollow) break;
            const double h = H - (tf1 + tf2) / 2.0;
            shear(B * (tf1 + tf2), 2.0 * H * tw);
            out.dTorsion = 4.0 * B2 * B2 * h * h / (B2 / tf1 + B2 / tf2 + 2.0 * h / tw);
            break;
        }
        case ShapeIndex::Pipe:
        case ShapeIndex::Disc: {
            const double bore = hollow ? H - 2.0 * d[1] : 0.0;
            if (hollow) shear(out.dArea / 2.0, out.dArea / 2.0);
            out.dTorsion = kPi * (std::pow(H, 4) - std::pow(bore, 4)) / 32.0;
            out.dPeriOut = kPi * H;
            out.dPeriIn = kPi * bore;
            break;
        }
        case ShapeIndex::Rectangle: {
            const double a = std::max(H, B) / 2.0, c = std::min(H, B) / 2.0;
            out.dTorsion = a * Pow3(c) * (16.0 / 3.0 - 3.36 * (c / a) * (1.0 - std::pow(c / a, 4) / 12.0));
            break;
        }
        case ShapeIndex::LippedChannel: {
            const double t = d[2], lip = std::max(d[4], t);
            shear(2.0 * B * t, (H + (lip > t ? 2.0 * lip : 0.0)) * t);
            out.dTorsion = out.dArea * t * t / 3.0;
            break;
        }
        case ShapeIndex::URib: {
            const double t = d[3];
            shear(d[2] * t, 2.0 * H * t);
            out.dTorsion = out.dArea * t * t / 3.0;
            break;
        }
        case ShapeIndex::Octagon: {
            const double t = d[4];
            Octagon middle, outline{H, B, d[2], d[3]};
            if (!hollow || !outline.Inner(t / 2.0, middle)) break;
            shear(2.0 * B * t, 2.0 * H * t);
            const double area = middle.h * middle.b - 2.0 * middle.c1 * middle.c2;
            const double length = 2.0 * (middle.h + middle.b) -
                                  4.0 * (middle.c1 + middle.c2 - std::hypot(middle.c1, middle.c2));
            out.dTorsion = 4.0 * area * area * t / length;
            break;
        }
        case ShapeIndex::Track:
        case ShapeIndex::SolidTrack: {
            out.dPeriOut = 2.0 * straight + kPi * H;
            if (!hollow) break;
            const double t = d[2], middle = H - t, ends = kPi * middle * t / 2.0;  // half of the round walls
            shear(2.0 * straight * t + ends, ends);
            out.dPeriIn = 2.0 * straight + kPi * (H - 2.0 * t);
            const double area = straight * middle + kPi * middle * middle / 4.0;
            out.dTorsion = 4.0 * area * area * t / (2.0 * straight + kPi * middle);
            break;
        }
        case ShapeIndex::HalfTrack: out.dPeriOut = 2.0 * (B - H / 2.0) + H + kPi * H / 2.0; break;
        default: break;
    }
}

}  // namespace

bool CSorvath_Tool::Calc_SectRegular(int shape, const double* d, DGN_SECT_STIFFNESS& out, const CString&,
                                     ST_SECT_EFF_INFO_D*) const
{
    out.Initialize();
    Polygons outer, inner;
    double size[6];
    if (!Get_SectionPolygonData(shape, d, outer, inner, size, 0.0, 0.0)) return false;
    const RegularShape regular(shape, d);
    const bool hollow = !inner.IsEmpty();
    const double periOut = Perimeter(outer), periIn = Perimeter(inner);
    Region region;
    AddRoundParts(regular, outer, inner, region);
    AddFillets(regular, region);
    for (const DGN_GSEC_POLYGON& polygon : outer) region.AddPolygon(polygon.arVertex, 1.0, 1.0);
    for (const DGN_GSEC_POLYGON& polygon : inner) region.AddPolygon(polygon.arVertex, 1.0, -1.0);
    if (!FillProperties(region, size, out)) {
        out.Initialize();
        return false;
    }
    out.dPeriOut = periOut;
    out.dPeriIn = periIn;
    FillPlateValues(regular, hollow, out);
    return true;
}

bool CSorvath_Tool::Calc_SectRegular(const CString& name, const double* d, DGN_SECT_STIFFNESS& out,
                                     const CString& option, ST_SECT_EFF_INFO_D* effective) const
{
    return Calc_SectRegular(Get_SectShapeIndex(name), d, out, option, effective);
}

bool CSorvath_Tool::Calc_SectGeneral(const Polygons& outer, const Polygons& holes, DGN_SECT_STIFFNESS& out,
                                     bool weigh, double, double) const
{
    out.Initialize();
    OutlineTest test;
    test.Add(outer, false);
    test.Add(holes, true);
    Region region(outer, holes, weigh);
    double size[6];
    if (!(weigh ? test.EachCountsOnce() : test.AllCountOnce()) || !GetBox(outer, size) ||
        !FillProperties(region, size, out)) {
        out.Initialize();
        return false;
    }
    out.dPeriOut = Perimeter(outer);
    out.dPeriIn = Perimeter(holes);
    return true;
}

bool platform::CalcInertia(const Polygons& outer, const Polygons& holes, DGN_SECT_STIFFNESS& out)
{
    out.Initialize();
    Region region(outer, holes, false);
    return FillInertia(region, out);
}
