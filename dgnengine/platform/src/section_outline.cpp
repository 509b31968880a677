// Names, dimensions, outlines and plate lines of section shapes, and bars on lines and arcs.
#include <algorithm>
#include <cmath>
#include <initializer_list>
#include <numbers>

#include "platform/sorvath_section.h"
#include "regular_shape.h"

using namespace platform;

namespace {

using Polygons = CArray<DGN_GSEC_POLYGON>;

// --- Names and dimensions ------------------------------------------------------------------------

constexpr const wchar_t* kNames[] = {L"L",   L"C",    L"H",    L"T",  L"B",    L"P",    L"SR",
                                     L"SB",  L"2L",   L"2C",   L"CC", L"URIB", L"OCT",  L"SOCT",
                                     L"TRK", L"STRK", L"HTRK", L"CL", L"ROCT", L"BSTF", L"PSTF",
                                     L"UDT", L"CB",   L"UP",   L"Z"};
// Position of UDT in kNames; Get_SectShapeIndex returns it for ZUV as well, so it has to follow if
// entries are inserted before UDT.
constexpr int kGeneral = 21;

// Number of dimensions by shape index; 0 for a shape without an outline of its own.
constexpr int kDimensions[] = {4, 7, 7, 4, 6, 2, 1, 2, 5, 5, 5, 5, 5, 4, 3, 2, 2, 0, 0, 4, 2};

// The range is tested before the table is read. CL and ROCT have a 0 there, and UDT, CB, UP and Z
// lie past its end, so these names give false.
bool HasOutline(int shape)
{
    return shape >= 0 && shape < int(std::size(kDimensions)) && kDimensions[shape] > 0;
}

}  // namespace

int CSorvath_SectTool::Get_SectShapeIndex(const CString& name)
{
    // ZUV is not in kNames and shares the index of UDT, so turning the index back into a string
    // gives UDT.
    if (name == L"ZUV") return kGeneral;
    for (int i = 0; i < int(std::size(kNames)); ++i)
        if (name == kNames[i]) return i;
    return ShapeIndex::Unknown;
}

int CSorvath_Tool::Get_SectShapeIndex(const CString& name) const
{
    return CSorvath_SectTool::Get_SectShapeIndex(name);
}

CString CSorvath_Tool::Get_SectShapeString(int shape) const
{
    return shape >= 0 && shape < int(std::size(kNames)) ? kNames[shape] : L"";
}

// Reads seven values whatever the shape, so d must hold that many. Zero for B2 or tf2 means "as
// the first flange", except where d[4] is a gap or a lip and zero is a real value. For a box B2 is
// the distance between web centre lines: B1 = 300 and tw = 10 give 290.
void CSorvath_Tool::Get_SectionSize(int shape, const double* d, double& H, double& B1, double& tw,
                                    double& tf1, double& B2, double& tf2, double& r) const
{
    H = d[0], B1 = d[1], tw = d[2], tf1 = d[3], B2 = d[4], tf2 = d[5], r = d[6];
    const bool gap =
        shape == ShapeIndex::DoubleAngle || shape == ShapeIndex::LippedChannel || shape == ShapeIndex::CL;
    if (B2 == 0.0 && !gap && shape != ShapeIndex::DoubleChannel) B2 = shape == ShapeIndex::Box ? B1 - tw : B1;
    if (tf2 == 0.0 && !gap) tf2 = tf1;
}

// Fills the omitted dimensions in place. A zero counts as omitted, so the outline code can later
// take d[3], d[4] and d[5] of these shapes as they are.
void CSorvath_Tool::Set_Regular_DesignVariable(int shape, double* d) const
{
    if (shape == ShapeIndex::Channel || shape == ShapeIndex::H || shape == ShapeIndex::Box) {
        if (d[4] == 0.0) d[4] = shape == ShapeIndex::Box ? d[1] - d[2] : d[1];
        if (d[5] == 0.0) d[5] = d[3];
    } else if ((shape == ShapeIndex::Angle || shape == ShapeIndex::DoubleAngle) && d[3] == 0.0) {
        d[3] = d[2];
    }
}

platform::RegularShape::RegularShape(int index, const double* dims)
{
    if (!HasOutline(index) || !dims) return;
    // Copies no more values than the shape has, so the caller's array may be shorter than d.
    std::copy_n(dims, kDimensions[index], d);
    // Stiffened shapes are kept as the plain box or pipe, so the switches over the shape need no
    // case for them.
    shape = index == ShapeIndex::StiffenedBox    ? ShapeIndex::Box
            : index == ShapeIndex::StiffenedPipe ? ShapeIndex::Pipe
                                                 : index;
    // Has to come before the defaults, which derive d[4] from d[2] and d[5] from d[3]. With {400,
    // 300, 12, 8} and the rest zero, d[2] becomes 8 and d[3] 12, and the defaults are then d[4] =
    // 292 and d[5] = 12.
    if (index == ShapeIndex::StiffenedBox) std::swap(d[2], d[3]);
    CSorvath_Tool().Set_Regular_DesignVariable(shape, d);
}

// The outline moved inward by a wall t. False means that the wall is thicker than half the section
// or that the moved chamfers overlap; `inner` has been written even then.
bool platform::Octagon::Inner(double t, Octagon& inner) const
{
    inner = {h - 2.0 * t, b - 2.0 * t, 0.0, 0.0};
    if (inner.h < 0.0 || inner.b < 0.0) return false;
    // Without chamfers the inner rectangle is the result, and the divisions by c1 and c2 below are
    // avoided.
    if (c1 == 0.0 || c2 == 0.0) return true;
    // The chamfer x/c1 + y/c2 = 1, moved by t, meets the inner sides x = t and y = t.
    const double moved = 1.0 + t * std::hypot(1.0 / c1, 1.0 / c2);
    // The moved chamfer line is cut with x = t and y = t, and t is taken off to count from the
    // inner corner. For c1 = c2 = 100 and t = 10, moved is 1.1414 and both legs are 100 * 1.0414 -
    // 10 = 94.14.
    const double leg1 = c1 * (moved - t / c2) - t, leg2 = c2 * (moved - t / c1) - t;
    if (leg1 <= 0.0 || leg2 <= 0.0) return true;  // the inner corners lie deep enough to stay square
    inner.c1 = leg1, inner.c2 = leg2;
    return 2.0 * leg1 <= inner.b && 2.0 * leg2 <= inner.h;
}

// --- Outlines ------------------------------------------------------------------------------------

bool platform::GetBox(const Polygons& outlines, double size[6])
{
    // Lists without vertices leave a zero box and return false.
    std::fill_n(size, 6, 0.0);
    double &maxX = size[2], &minX = size[3], &maxY = size[4], &minY = size[5];
    // Starting from the first polygon instead of from zero keeps the origin out of the box of a
    // section that lies away from it.
    bool first = true;
    for (const DGN_GSEC_POLYGON& polygon : outlines) {
        if (polygon.arVertex.IsEmpty()) continue;
        double x2, x1, y2, y1;
        polygon.GetMaxMin(x2, x1, y2, y1);
        maxX = first ? x2 : std::max(maxX, x2), minX = first ? x1 : std::min(minX, x1);
        maxY = first ? y2 : std::max(maxY, y2), minY = first ? y1 : std::min(minY, y1);
        first = false;
    }
    size[0] = maxX - minX;
    size[1] = maxY - minY;
    return !first;
}

namespace {

// Outline under construction; equal neighbours are one vertex.
class Ring
{
public:
    Ring() { m_polygon.nKind = 1; }
    Ring(std::initializer_list<DGN_GSEC_VERTEX> points) : Ring()
    {
        for (const DGN_GSEC_VERTEX& point : points) Add(point.dX, point.dY);
    }

    void Add(double x, double y)
    {
        CArray<DGN_GSEC_VERTEX>& points = m_polygon.arVertex;
        // The comparison is exact, so it merges points that come from the same expression, such as
        // the corners of a plate of zero thickness, but not points that differ by rounding.
        if (!points.IsEmpty() && Same(points[points.GetUpperBound()], {x, y})) return;
        points.Add({x, y});
    }
    // Counter-clockwise in steps of 5 degrees, from step `first` on.
    void Arc(double cx, double cy, double r, int first, int steps)
    {
        // Sine(k + 18) is the cosine, 18 steps being 90 degrees. Both ends are included, so 36
        // steps give 37 points.
        for (int k = first; k <= first + steps; ++k) Add(cx + r * Sine(k + 18), cy + r * Sine(k));
    }
    DGN_GSEC_POLYGON Close()
    {
        CArray<DGN_GSEC_VERTEX>& points = m_polygon.arVertex;
        // The end is compared with the start, which Add does not do. A circle drawn as two half
        // circles comes down to 72 vertices this way. The size test keeps one vertex of a ring
        // that has shrunk to a point.
        while (points.GetSize() > 1 && Same(points[0], points[points.GetUpperBound()]))
            points.RemoveAt(points.GetUpperBound());
        return m_polygon;
    }

private:
    static bool Same(const DGN_GSEC_VERTEX& a, const DGN_GSEC_VERTEX& b)
    {
        return a.dX == b.dX && a.dY == b.dY;
    }
    // Of k times 5 degrees, exact on the axes.
    static double Sine(int k)
    {
        // The remainder of a negative number is negative in C++, so 72 is added before the second
        // one: -18 becomes 54, which is 270 degrees.
        k = (k % 72 + 72) % 72;
        // std::sin gives a tiny remainder at 180 degrees. Exact values let arcs meet straight
        // sides in equal points, so that Add and Close can merge them, and let the box come out at
        // the exact size.
        if (k % 36 == 0) return 0.0;
        if (k % 18 == 0) return k == 18 ? 1.0 : -1.0;
        return std::sin(k * std::numbers::pi / 36.0);
    }

    DGN_GSEC_POLYGON m_polygon;
};

Ring Rectangle(double x1, double y1, double x2, double y2)
{
    return {{x1, y1}, {x2, y1}, {x2, y2}, {x1, y2}};
}

// Flanges of width B1 by t1 (top) and B2 by t2 (bottom) about a web, all on one centre line.
Ring Flanged(double H, double B1, double t1, double web, double B2, double t2)
{
    // Half the widest part is the centre line, which puts the left edge at x = 0. With B1 = 200,
    // B2 = 300 and web = 10, c is 150, the top flange runs from 50 to 250 and the web from 145 to
    // 155.
    const double c = std::max({B1, web, B2}) / 2.0, top = B1 / 2.0, face = web / 2.0, bottom = B2 / 2.0;
    return {{c - bottom, 0},    {c + bottom, 0},    {c + bottom, t2}, {c + face, t2},
            {c + face, H - t1}, {c + top, H - t1},  {c + top, H},     {c - top, H},
            {c - top, H - t1},  {c - face, H - t1}, {c - face, t2},   {c - bottom, t2}};
}

// Chamfered rectangle with its lower left corner at (x, y).
Ring Chamfered(double x, double y, const Octagon& o)
{
    // With both chamfers zero the eight points fall together in pairs, and Ring leaves a rectangle
    // of four.
    return {{x + o.c1, y},
            {x + o.b - o.c1, y},
            {x + o.b, y + o.c2},
            {x + o.b, y + o.h - o.c2},
            {x + o.b - o.c1, y + o.h},
            {x + o.c1, y + o.h},
            {x, y + o.h - o.c2},
            {x, y + o.c2}};
}

// Two half circles of radius r about (left, y) and (right, y), joined by straight sides.
Ring Track(double left, double right, double y, double r)
{
    Ring ring;
    // The right arc climbs from bottom to top and the left one comes back down, so the straight
    // sides arise as the joins between them. If left equals right, the result is a circle.
    ring.Arc(right, y, r, -18, 36);
    ring.Arc(left, y, r, 18, 36);
    return ring;
}

// The piece, of the given width with its web on the left, and its mirror image left of it.
void AddBackToBack(const DGN_GSEC_POLYGON& piece, double width, double gap, Polygons& outer)
{
    DGN_GSEC_POLYGON left = piece, right = piece;
    // Mirroring turns the direction of travel round; reversing the order restores it.
    std::reverse(left.arVertex.begin(), left.arVertex.end());
    for (DGN_GSEC_VERTEX& vertex : left.arVertex) vertex.dX = width - vertex.dX;
    // For width 75 and gap 10 the left piece fills 0 to 75 and the right one 85 to 160, with the
    // webs facing each other across the gap.
    for (DGN_GSEC_VERTEX& vertex : right.arVertex) vertex.dX += width + gap;
    outer.Add(left);
    outer.Add(right);
}

// U-rib with the open side up: H, width at the plate, width of the outer face, t, outer bend radius r.
// 20 vertices in a fixed order: outer fillet left from the outer face to the web (0-3), left foot outside
// and inside (4, 5), inner fillet left from the web to the outer face (6-9), then the right side likewise.
bool URib(const double* d, DGN_GSEC_POLYGON& ring)
{
    const double H = d[0], foot = d[1], face = d[2], t = d[3], r = d[4];
    const double width = std::max(foot, face);
    // Left ends of the outer face and of the foot. The wider of the two starts at 0, and the other
    // is centred on it.
    const double x0 = (width - face) / 2.0, x1 = (width - foot) / 2.0;
    const double length = std::hypot(x1 - x0, H);
    const double ux = (x1 - x0) / length, uy = H / length;  // up the left web
    // Thickness of the sloping web measured horizontally. For H = 240, foot = 320, face = 180 and
    // t = 6, the web goes from x0 = 70 to x1 = 0 with length 250, ux = -0.28 and uy = 0.96, so
    // across is 6.25.
    const double across = t / uy;
    // Where the inner side of the web meets the level y = t; with the numbers above 70 + 6.25 -
    // 1.75 = 74.5.
    const double inner = x0 + across + t * ux / uy;
    // Length that the bend takes from the face and from the web. In the same example the bend
    // turns by 73.74 degrees, so the tangent is 0.75 r.
    const double tangent = r * std::tan((std::numbers::pi - std::acos(ux)) / 2.0);
    // The two webs must not meet, neither at the inner bottom corners nor at the feet.
    if (H <= t || inner >= width / 2.0 || x1 + across >= width / 2.0) return false;
    // The face carries a bend at both ends, the web at one, hence the factor 2 for the face alone.
    if (r < 0.0 || 2.0 * tangent > face || tangent > length) return false;

    ring.nKind = 1;
    // The vertices are set by index and not through Ring, which would drop equal ones and break
    // the fixed count of 20 when a radius is zero.
    ring.arVertex.SetSize(20);
    // From the outer face to the web; both bends share their centre as far as the inner radius allows.
    const auto fillet = [&](double cornerX, double cornerY, double radius, int first, int step) {
        const double sweep = std::numbers::pi - std::acos(ux);
        const double cx = cornerX + radius * std::tan(sweep / 2.0), cy = cornerY + radius;
        for (int k = 0; k < 4; ++k) {
            // Starts at the lowest point of the circle, where it touches the face, and turns
            // clockwise to the web in three equal parts.
            const double angle = -std::numbers::pi / 2.0 - sweep * k / 3.0;
            ring.arVertex[first + step * k] = {cx + radius * std::cos(angle), cy + radius * std::sin(angle)};
        }
    };
    fillet(x0, 0.0, r, 0, 1);
    ring.arVertex[4] = {x1, H};
    ring.arVertex[5] = {x1 + across, H};
    // Filled backwards from 9, so that the ring runs down the inner web to the inner face. With r
    // no greater than t the radius is zero and the four vertices coincide in the corner.
    fillet(inner, t, std::max(r - t, 0.0), 9, -1);
    // Vertex 19 - i mirrors vertex i, so the right half is passed in the opposite sense and the
    // ring closes along the outer face. It climbs the left side first and thus runs clockwise;
    // Region::Integrate corrects the sign of such a ring.
    for (int i = 0; i < 10; ++i) ring.arVertex[19 - i] = {width - ring.arVertex[i].dX, ring.arVertex[i].dY};
    return true;
}

// Outlines with their box at (0, 0).
bool MakeOutline(const RegularShape& regular, Polygons& outer, Polygons& inner)
{
    const double* const d = regular.d;
    const double H = d[0], B = d[1];
    const bool oneSize = regular.shape == ShapeIndex::Pipe || regular.shape == ShapeIndex::Disc;
    // Written as !(x > 0) so that NaN is refused too. A pipe or disc may have B = 0, because d[1]
    // is then a wall thickness and not a width.
    if (!(H > 0.0) || (!oneSize && !(B > 0.0))) return false;
    for (const double value : regular.d)
        if (!std::isfinite(value) || value < 0.0) return false;

    switch (regular.shape) {
        case ShapeIndex::Angle:
        case ShapeIndex::DoubleAngle: {
            const double tw = d[2], tf = d[3], gap = d[4];
            // tf needs no test for zero, because RegularShape has already replaced a zero d[3] by
            // d[2].
            if (!(tw > 0.0) || tw > B || tf > H) return false;
            const DGN_GSEC_POLYGON angle =
                Ring{{0, 0}, {tw, 0}, {tw, H - tf}, {B, H - tf}, {B, H}, {0, H}}.Close();
            if (regular.shape == ShapeIndex::DoubleAngle)
                AddBackToBack(angle, B, gap, outer);
            else
                outer.Add(angle);
            return true;
        }
        case ShapeIndex::Channel:
        case ShapeIndex::DoubleChannel: {
            const bool two = regular.shape == ShapeIndex::DoubleChannel;
            // The double channel has equal flanges and keeps its gap in d[4], the place where the
            // single channel has its bottom width.
            const double tw = d[2], tf1 = d[3], B2 = two ? B : d[4], tf2 = two ? tf1 : d[5], gap = d[4];
            if (!(tw > 0.0) || !(tf1 > 0.0) || tw > std::min(B, B2) || tf1 + tf2 > H) return false;
            const DGN_GSEC_POLYGON channel =
                Ring{{0, 0}, {B2, 0}, {B2, tf2}, {tw, tf2}, {tw, H - tf1}, {B, H - tf1}, {B, H}, {0, H}}
                    .Close();
            if (two)
                AddBackToBack(channel, B, gap, outer);
            else
                outer.Add(channel);
            return true;
        }
        case ShapeIndex::H: {
            const double tw = d[2], tf1 = d[3], B2 = d[4], tf2 = d[5];
            if (!(tw > 0.0) || !(tf1 > 0.0) || tw > std::min(B, B2) || tf1 + tf2 > H) return false;
            outer.Add(Flanged(H, B, tf1, tw, B2, tf2).Close());
            return true;
        }
        case ShapeIndex::T: {
            const double tw = d[2], tf = d[3];
            if (!(tw > 0.0) || !(tf > 0.0) || tw > B || tf > H) return false;
            // A T is the flanged shape with a bottom flange as wide as the web and of zero
            // thickness. Its twelve points come down to eight for a web narrower than the flange
            // and a flange thinner than H.
            outer.Add(Flanged(H, B, tf, tw, tw, 0.0).Close());
            return true;
        }
        case ShapeIndex::Box: {
            // The flanges stand out beyond the webs, or end on them.
            const double tw = d[2], tf1 = d[3], tf2 = d[5], clear = d[4] - tw, webs = d[4] + tw;
            // The webs may stand further out than the flanges; c then follows the webs.
            const double c = std::max(B, webs) / 2.0;
            // The small tolerances admit webs that just touch and flanges that just fill the
            // height, where rounding may miss equality.
            if (!(tw > 0.0) || !(tf1 > 0.0) || clear < -1e-12 * B || clear >= B ||
                tf1 + tf2 > H * (1.0 + 1e-12))
                return false;
            // (B - tw) + tw need not give B exactly. Without the tolerance a flush box would get
            // steps of rounding size at its flanges. B = 300, tw = 10 and d[4] = 290 is flush;
            // d[4] = 200 gives webs = 210 and flanges that project by 45.
            const bool flush = std::fabs(webs - B) <= 1e-12 * B;
            outer.Add((flush ? Rectangle(0, 0, B, H) : Flanged(H, B, tf1, webs, B, tf2)).Close());
            // Where the webs meet or the flanges fill the height there is no opening, and
            // Calc_SectRegular then treats the box as solid.
            if (clear > 0.0 && tf1 + tf2 < H)
                inner.Add(Rectangle(c - clear / 2, tf2, c + clear / 2, H - tf1).Close());
            return true;
        }
        case ShapeIndex::Pipe:
        case ShapeIndex::Disc: {
            // A pipe with a zero wall is drawn solid like a disc. H = 200 with a wall of 8 has the
            // inner radius 92.
            const double R = H / 2.0, r = regular.shape == ShapeIndex::Pipe && d[1] > 0.0 ? R - d[1] : 0.0;
            if (r < 0.0) return false;
            outer.Add(Track(R, R, R, R).Close());
            if (r > 0.0) inner.Add(Track(R, R, R, r).Close());
            return true;
        }
        case ShapeIndex::Rectangle: outer.Add(Rectangle(0, 0, B, H).Close()); return true;
        case ShapeIndex::LippedChannel: {
            // A lip shorter than the thickness counts as none: its points merge and the flange
            // ends plain. FillPlateValues applies the same rule.
            const double t = d[2], lip = std::max(d[4], t);
            if (!(t > 0.0) || 2.0 * t > B || 2.0 * lip > H) return false;
            outer.Add(Ring{
                {0, 0},
                {B, 0},
                {B, lip},
                {B - t, lip},
                {B - t, t},
                {t, t},
                {t, H - t},
                {B - t, H - t},
                {B - t, H - lip},
                {B, H - lip},
                {B, H},
                {0, H}}.Close());
            return true;
        }
        case ShapeIndex::URib: {
            DGN_GSEC_POLYGON ring;
            // H and the foot width were tested above. The radius may be zero, which gives sharp
            // bends.
            if (!(d[2] > 0.0) || !(d[3] > 0.0) || !URib(d, ring)) return false;
            outer.Add(ring);
            return true;
        }
        case ShapeIndex::Octagon:
        case ShapeIndex::SolidOctagon: {
            Octagon octagon{H, B, d[2], d[3]};
            // One zero leg means no chamfer at all, so the other is dropped too.
            if (octagon.c1 == 0.0 || octagon.c2 == 0.0) octagon.c1 = octagon.c2 = 0.0;
            if (2.0 * octagon.c1 > B || 2.0 * octagon.c2 > H) return false;
            outer.Add(Chamfered(0, 0, octagon).Close());
            const double t = d[4];
            // Leaves before the wall thickness is tested, since the solid shape has just four
            // dimensions.
            if (regular.shape == ShapeIndex::SolidOctagon) return true;
            Octagon opening;
            if (!(t > 0.0) || !octagon.Inner(t, opening)) return false;
            // An opening of no height or width adds no hole; the section is then solid.
            if (opening.h > 0.0 && opening.b > 0.0) inner.Add(Chamfered(t, t, opening).Close());
            return true;
        }
        case ShapeIndex::Track:
        case ShapeIndex::SolidTrack: {
            // A solid track is treated as one whose wall reaches the centre, so no opening is
            // added below.
            const double R = H / 2.0, t = regular.shape == ShapeIndex::Track ? d[2] : R;
            // B is the overall length including the round ends; B equal to H gives a circle.
            if (B < H || !(t > 0.0) || t > R) return false;
            outer.Add(Track(R, B - R, R, R).Close());
            if (t < R) inner.Add(Track(R, B - R, R, R - t).Close());
            return true;
        }
        case ShapeIndex::HalfTrack: {
            const double R = H / 2.0;
            if (B < R) return false;
            // The flat end lies on x = 0. When B equals the radius, the arc starts and ends in
            // these corners and the doubled points are merged.
            Ring ring{{0, 0}};
            ring.Arc(B - R, R, R, -18, 36);
            ring.Add(0, H);
            outer.Add(ring.Close());
            return true;
        }
        default: return false;
    }
}

// Moves the outlines and measures them; false when a coordinate is not finite.
bool Place(Polygons& outer, Polygons& inner, double size[6], double dx, double dy)
{
    bool finite = true;
    for (Polygons* const polygons : {&outer, &inner})
        for (DGN_GSEC_POLYGON& polygon : *polygons)
            for (DGN_GSEC_VERTEX& vertex : polygon.arVertex) {
                vertex = {vertex.dX + dx, vertex.dY + dy};
                // Finite dimensions can still overflow through large values or offsets, so the
                // moved coordinates are tested.
                if (!std::isfinite(vertex.dX) || !std::isfinite(vertex.dY)) finite = false;
            }
    // The box covers the outer outlines alone. Empty outer lists fail here as well, which is how a
    // shape that could not be drawn ends with false and a zero box.
    if (finite && GetBox(outer, size)) return true;
    outer.RemoveAll();
    inner.RemoveAll();
    std::fill_n(size, 6, 0.0);
    return false;
}

// Counter-clockwise and without a repeated first vertex.
DGN_GSEC_POLYGON Normalised(const DGN_GSEC_POLYGON& polygon)
{
    DGN_GSEC_POLYGON out = polygon;
    CArray<DGN_GSEC_VERTEX>& v = out.arVertex;
    while (v.GetSize() > 1 && v[0].dX == v[v.GetUpperBound()].dX && v[0].dY == v[v.GetUpperBound()].dY)
        v.RemoveAt(v.GetUpperBound());
    // Twice the signed area, by triangles from the first vertex; its sign gives the direction.
    // Differences from that vertex keep the accuracy far from the origin. With fewer than three
    // vertices it stays zero and the order is kept.
    double area = 0.0;
    for (int64_t i = 2; i < v.GetSize(); ++i)
        area += (v[i - 1].dX - v[0].dX) * (v[i].dY - v[0].dY) - (v[i].dX - v[0].dX) * (v[i - 1].dY - v[0].dY);
    if (area < 0.0) std::reverse(v.begin(), v.end());
    return out;
}

}  // namespace

bool CSorvath_Tool::Get_SectionPolygonData(int shape, const double* d, Polygons& outer, Polygons& inner,
                                           double size[6], double dx, double dy, bool, int) const
{
    outer.RemoveAll();
    inner.RemoveAll();
    if (!MakeOutline(RegularShape(shape, d), outer, inner)) {
        // A failure can come after an outline was added, as for an octagon whose wall is too
        // thick, so the lists are cleared again.
        outer.RemoveAll();
        inner.RemoveAll();
    }
    return Place(outer, inner, size, dx, dy);
}

bool CSorvath_Tool::Get_SectionPolygonData(const CString& name, const double* d, Polygons& outer,
                                           Polygons& inner, double size[6], double dx, double dy, bool flag,
                                           int option) const
{
    return Get_SectionPolygonData(Get_SectShapeIndex(name), d, outer, inner, size, dx, dy, flag, option);
}

bool CSorvath_Tool::Get_SectionPolygonData(const DGN_GSEC_SHAPE_D& shape, Polygons& outer, Polygons& inner,
                                           double size[6], double dx, double dy, bool) const
{
    const int index = Get_SectShapeIndex(shape.strShapeName);
    Polygons outlines, holes;  // the outputs may be the record's own lists
    bool done;
    // A regular record whose shape has no outline of its own is drawn from its stored polygons,
    // like a record of another kind.
    if (shape.nKindA == SectionKind::Regular && HasOutline(index)) {
        done = Get_SectionPolygonData(index, shape.dDim, outlines, holes, size, dx, dy);
    } else {
        for (const DGN_GSEC_POLYGON& polygon : shape.arOuterPolygon) outlines.Add(Normalised(polygon));
        for (const DGN_GSEC_POLYGON& polygon : shape.arInnerPolygon) holes.Add(Normalised(polygon));
        done = Place(outlines, holes, size, dx, dy);
    }
    // The outputs are replaced on failure too; Place has emptied both lists by then.
    outer = std::move(outlines);
    inner = std::move(holes);
    return done;
}

// These names are not in kNames. Unknown tells the caller to use the stored polygons instead of a
// computed tube.
int platform::FilledTubeShape(const CString& name)
{
    if (name == L"SBSF") return ShapeIndex::StiffenedBox;
    if (name == L"SPSF" || name == L"EPC") return ShapeIndex::Pipe;
    return ShapeIndex::Unknown;
}

bool CSorvath_Tool::Get_SectionPolygonData_SRC(const DGN_GSEC_SHAPE_D& shape, Polygons& concOuter,
                                               Polygons& concInner, Polygons& steelOuter,
                                               Polygons& steelInner, double concSize[6], double steelSize[6],
                                               double dx, double dy) const
{
    Polygons concrete, voids, steel, holes;  // the outputs may be the record's own lists
    const int tube = platform::FilledTubeShape(shape.strShapeName);
    if (tube == ShapeIndex::Unknown) {
        for (const DGN_GSEC_POLYGON& polygon : shape.arOuterPolygon) concrete.Add(Normalised(polygon));
        for (const DGN_GSEC_POLYGON& polygon : shape.arInnerPolygon) voids.Add(Normalised(polygon));
        for (const DGN_GSEC_POLYGON& polygon : shape.arSteelOuter) steel.Add(Normalised(polygon));
        for (const DGN_GSEC_POLYGON& polygon : shape.arSteelInner) holes.Add(Normalised(polygon));
    } else if (Get_SectionPolygonData(tube, shape.dDim, steel, holes, steelSize, 0.0, 0.0)) {
        // The filling has the shape of the tube's opening. It is copied before the kind is set, so
        // that 2 marks the steel alone. The tube was drawn without offset because Place moves all
        // four lists below.
        concrete = holes;
        for (Polygons* const polygons : {&steel, &holes})
            for (DGN_GSEC_POLYGON& polygon : *polygons) polygon.nKind = 2;
    }

    // Noted beforehand, because Place empties the lists when it fails.
    const bool hasConcrete = !concrete.IsEmpty(), hasSteel = !steel.IsEmpty();
    // Place also returns false for an empty list, which is no error here. Comparing with
    // hasConcrete lets a section of one material pass and still catches coordinates that are not
    // finite.
    const bool concreteFits = Place(concrete, voids, concSize, dx, dy) == hasConcrete;
    const bool steelFits = Place(steel, holes, steelSize, dx, dy) == hasSteel;
    // A tube without an opening is not filled.
    const bool complete = hasConcrete || (hasSteel && tube == ShapeIndex::Unknown);
    const bool done = complete && concreteFits && steelFits;
    if (!done) {
        // A failure of one material discards both, so the caller gets no half result.
        concrete = voids = steel = holes = Polygons();
        std::fill_n(concSize, 6, 0.0);
        std::fill_n(steelSize, 6, 0.0);
    }
    concOuter = std::move(concrete);
    concInner = std::move(voids);
    steelOuter = std::move(steel);
    steelInner = std::move(holes);
    return done;
}

// --- Plate lines ---------------------------------------------------------------------------------

namespace {

// Extents of an outline on the level y, or of its vertices there.
void ExtentsAt(const DGN_GSEC_POLYGON& polygon, double y, double& left, double& right)
{
    bool first = true;
    const auto widen = [&](double x) {
        left = first ? x : std::min(left, x);
        right = first ? x : std::max(right, x);
        first = false;
    };
    // Remains the result when the outline does not reach the level.
    left = right = 0.0;
    const CArray<DGN_GSEC_VERTEX>& v = polygon.arVertex;
    for (int64_t i = 0; i < v.GetSize(); ++i) {
        const DGN_GSEC_VERTEX &a = v[i], &b = v[(i + 1) % v.GetSize()];
        if (a.dY == y) widen(a.dX);
        // A side along the level has both ends on the same side of the test, so the division is
        // never by zero. A side from (0, 0) to (10, 20) meets y = 5 at x = 2.5.
        if ((a.dY < y) != (b.dY < y)) widen(a.dX + (b.dX - a.dX) * ((y - a.dY) / (b.dY - a.dY)));
    }
}

}  // namespace

bool CSorvath_Tool::Get_ConvertPolygonToLine(const CString& name, const Polygons& outer,
                                             const Polygons& inner, CArray<DGN_GSEC_VERTEXLINE>& out) const
{
    out.RemoveAll();
    const bool box = name == L"B";
    // A box without an opening has no separate plates and is refused.
    if ((!box && name != L"H") || outer.IsEmpty() || (box && inner.IsEmpty())) return false;
    double right, left, top, bottom;
    outer[0].GetMaxMin(right, left, top, bottom);

    // Inner faces of the flanges and outer faces of the webs.
    double upper, lower, webLeft, webRight, clearLeft = 0.0, clearRight = 0.0;
    if (box) {
        inner[0].GetMaxMin(clearRight, clearLeft, upper, lower);
    } else {
        // Started at the opposite edges, then moved to the highest vertex below the top and the
        // lowest above the bottom. An H with levels 0, 21, 387 and 400 gives lower = 21 and upper
        // = 387.
        upper = bottom, lower = top;
        for (const DGN_GSEC_VERTEX& vertex : outer[0].arVertex) {
            if (vertex.dY < top) upper = std::max(upper, vertex.dY);
            if (vertex.dY > bottom) lower = std::min(lower, vertex.dY);
        }
    }
    // Also refuses a plain rectangle, whose vertices all lie on the two edges, so that upper stays
    // at the bottom and lower at the top.
    if (!(bottom < lower && lower < upper && upper < top)) return false;
    // Halfway between the flanges the cut meets the webs alone.
    ExtentsAt(outer[0], (lower + upper) / 2.0, webLeft, webRight);

    const auto web = [&](double x1, double x2) {
        out.Add({{(x1 + x2) / 2.0, upper}, {(x1 + x2) / 2.0, lower}, x2 - x1, 1});
    };
    const auto flange = [&](double face, double edge) {
        // The flange lines of a box span the clear width between the webs; those of an H span the
        // full flange, read at its outer edge.
        double x1 = clearLeft, x2 = clearRight;
        if (!box) ExtentsAt(outer[0], edge, x1, x2);
        out.Add({{x1, (face + edge) / 2.0}, {x2, (face + edge) / 2.0}, std::fabs(edge - face), 1});
    };
    if (box) {
        web(webLeft, clearLeft);
        web(clearRight, webRight);
    } else {
        web(webLeft, webRight);
    }
    // The order of the output is webs, top flange, bottom flange.
    flange(upper, top);
    flange(lower, bottom);
    return true;
}

// --- Bars on lines and arcs ----------------------------------------------------------------------

void platform::BarsOnLine(double x1, double y1, double x2, double y2, int n, bool ends,
                          CArray<T_POINT2D>& out)
{
    // A single bar cannot sit on both ends, and n - 1 parts would mean a division by zero; it goes
    // to the middle instead.
    if (n <= 1) ends = false;
    // Four bars with ends lie at 0, 1/3, 2/3 and 1 of the line, without ends at 1/5 to 4/5.
    const int parts = ends ? n - 1 : n + 1;
    for (int k = 0; k < n; ++k) {
        const double ratio = double(ends ? k : k + 1) / parts;
        out.Add({x1 + (x2 - x1) * ratio, y1 + (y2 - y1) * ratio});
    }
}

void platform::BarsOnArc(double cx, double cy, double r, double startDeg, double spanDeg, int n,
                         CArray<T_POINT2D>& out)
{
    // On a full circle both ends are the same point, so the bars divide it by n from the start
    // angle on: four lie 90 degrees apart. A shorter arc keeps its ends free: two bars on 90
    // degrees lie at 30 and 60 from the start.
    const bool full = std::fabs(spanDeg) >= 360.0 - 1e-9;
    for (int k = 0; k < n; ++k) {
        const double ratio = full ? double(k) / n : (k + 1.0) / (n + 1.0);
        const double angle = (startDeg + spanDeg * ratio) * std::numbers::pi / 180.0;
        out.Add({cx + r * std::cos(angle), cy + r * std::sin(angle)});
    }
}
