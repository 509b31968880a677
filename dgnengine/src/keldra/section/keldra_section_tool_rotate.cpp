// Sections turned to the neutral-axis angles of a P-M search.
#include <algorithm>
#include <cmath>

#include "keldra/keldra_section_tool.h"
#include "keldra/keldra_tolerance.h"
#include "keldra/section/curve_angle.h"
#include "platform/sorvath_math.h"
#include "platform/sorvath_services.h"

namespace {

// A mirror image or half turn: the signs that x and y take.
struct Image
{
    // Both signs are 1 or -1 and are multiplied into coordinates and first moments alike. Area has
    // no sign to change.
    double x, y;
};
constexpr Image kAboutVertical = {-1.0, 1.0}, kAboutHorizontal = {1.0, -1.0}, kHalfTurn = {-1.0, -1.0};

// Area and first moments about the reference point, in parts of the section's area, width and height.
struct Share
{
    double area = 0.0, x = 0.0, y = 0.0;

    // The values are parts of the whole section, so one tolerance suits small and large sections.
    // About the vertical axis, a share with x = 0.02 needs a partner with x = -0.02 and equal area
    // and y.
    bool IsImageOf(const Share& other, const Image& image) const
    {
        return IsEqualTol(area, other.area, DGN_TOLERANCE) &&
               IsEqualTol(x, image.x * other.x, DGN_TOLERANCE) &&
               IsEqualTol(y, image.y * other.y, DGN_TOLERANCE);
    }
};

// Buffers that every search of a thread uses again.
struct Workspace
{
    CPolyMaker slicer;
    CArray<DGL_3dp> points;
    CArray<DGL_Line3d> lines;
    std::vector<Share> bars;
};
// The unnamed namespace keeps this apart from the Workspace of the cutting functions, so the two
// do not disturb each other. The slicer stays loaded between calls, which the symmetry check
// relies on.
thread_local Workspace t_work;

// Turns by minus the angle about a centre.
class Turn
{
public:
    Turn(double x0, double y0, double angle) : m_x0(x0), m_y0(y0)
    {
        // Sine and cosine are worked out once here and then serve all the points that are turned
        // by this object.
        CDgnMathFunc::SinCos(angle, m_sin, m_cos);
    }
    void operator()(double& x, double& y) const
    {
        // Both differences are taken before x is overwritten, since the new y needs the old x. A
        // quarter turn about the origin takes (1, 0) to (0, -1).
        const double dx = x - m_x0, dy = y - m_y0;
        x = m_x0 + dx * m_cos + dy * m_sin;
        y = m_y0 - dx * m_sin + dy * m_cos;
    }

private:
    double m_x0, m_y0, m_sin, m_cos;
};

// Fills the shared t_work.points, so the result has to be used up before the next polygon is
// turned.
const CArray<DGL_3dp>& TurnedPoints(const _UMD_RC_GSEC_POLYGON& polygon, const Turn& turn)
{
    CArray<DGL_3dp>& points = t_work.points;
    points.SetSize(polygon.arVertex.GetSize());
    DGL_3dp* point = points.begin();
    for (const _UMD_RC_GSEC_VERTEX& vertex : polygon.arVertex) {
        double x = vertex.dX, y = vertex.dY;
        turn(x, y);
        (point++)->Set(x, y, 0.0);
    }
    return points;
}

// The line through x = at when vertical, otherwise through y = at. Two points one unit apart fix
// it; its length does not matter.
DGL_Line3d Level(double at, bool vertical)
{
    return vertical ? DGL_Line3d{{at, 0.0}, {at, 1.0}} : DGL_Line3d{{0.0, at}, {1.0, at}};
}

// --- Symmetry ------------------------------------------------------------------------------------

// The concrete in bands along x and along y, spaced evenly on both sides of the reference point. Single
// halves would take a section for symmetric whose holes lie differently in each.
class ConcreteShares
{
public:
    // The slicer must already hold the unturned section, and width and height must be above zero
    // because they are divisors. Index 0 of m_shares takes the bands stacked along y, index 1
    // those along x.
    ConcreteShares(CPolyMaker& slicer, double x0, double y0, double width, double height)
    {
        for (const bool vertical : {false, true}) {
            Share* const shares = m_shares[vertical];
            const double centre = vertical ? x0 : y0;
            // Sixteen steps make up the full width or height, so the bands reach that far to both
            // sides. They cover the section wherever within its bounds the reference point lies.
            const double step = (vertical ? width : height) / kHalf;
            CArray<DGL_Line3d>& lines = t_work.lines;
            lines.RemoveAll();
            // The 31 lines part the plane into 32 bands, the two outermost being open.
            for (int i = 1 - kHalf; i < kHalf; ++i) lines.Add(Level(centre + i * step, vertical));
            slicer.SetSlicingLines(lines);
            slicer.MakeSlicedPolygons();
            double total = 0.0;
            for (int i = 0; i < slicer.GetResultPolyCount(); ++i) {
                double cx, cy, area;
                slicer.GetResultCentroid(i, cx, cy, area);
                // With width 320 the step is 20. For x0 = 100 a centroid at 130 gives floor(1.5) +
                // 16 = 17, and its mirror image at 70 gives floor(-1.5) + 16 = 14. The two indexes
                // of such a pair add up to 31.
                const double band = std::floor(((vertical ? cx : cy) - centre) / step) + kHalf;
                // Overflow can leave no number.
                Share& share = shares[band > 0.0 ? int(std::min(band, 2.0 * kHalf - 1.0)) : 0];
                // A hole or recess can split a band into several pieces, so the pieces are added
                // up and the band is compared as a whole.
                share.area += area;
                share.x += area * (cx - x0) / width;
                share.y += area * (cy - y0) / height;
                total += area;
            }
            // The total is known only after the last piece, so the division by it needs a loop of
            // its own.
            for (int i = 0; i < 2 * kHalf; ++i)
                shares[i] = {shares[i].area / total, shares[i].x / total, shares[i].y / total};
        }
    }
    // Flipping y swaps the bands along y end for end, while those along x keep their places, and
    // the reverse holds for flipping x. For a swapped direction, band 17 is held against band 14.
    bool IsSymmetric(const Image& image) const
    {
        for (int i = 0; i < 2 * kHalf; ++i) {
            const int opposite = 2 * kHalf - 1 - i;
            if (!m_shares[0][i].IsImageOf(m_shares[0][image.y < 0.0 ? opposite : i], image)) return false;
            if (!m_shares[1][i].IsImageOf(m_shares[1][image.x < 0.0 ? opposite : i], image)) return false;
        }
        return true;
    }

private:
    static constexpr int kHalf = 16;
    Share m_shares[2][2 * kHalf];
};

// Bars by area and position. In design they have no area yet, and count as symmetric.
class BarShares
{
public:
    BarShares(const _UMD_RC_RBAR& bars, double x0, double y0, double width, double height)
    {
        double total = 0.0;
        for (const auto& [id, bar] : bars.mapUnit) total += bar.dArea;
        // The list is shared by the thread and may still hold the bars of an earlier section. It
        // has to be emptied before the return below, which relies on an empty list.
        m_shares.clear();
        // Guards the division by total. With no entries, IsSymmetric has nothing to object to and
        // returns true.
        if (IsZeroTol(total, DGN_TOLERANCE)) return;
        for (const auto& [id, bar] : bars.mapUnit)
            m_shares.push_back({bar.dArea / total, (bar.dX - x0) / width, (bar.dY - y0) / height});
    }
    // Whether as much area lies at the image of every bar as at its own place.
    bool IsSymmetric(const Image& image) const
    {
        // Adding up areas by place, instead of pairing bars, lets two bars at one spot match a
        // single bar of their joint area. Shares of 0.5 at x = 0.4 and -0.4 cancel to zero; 0.7
        // against 0.3 leaves 0.4 and fails. A bar on the axis is its own image and cancels itself.
        for (const Share& bar : m_shares) {
            double difference = 0.0;
            for (const Share& other : m_shares) {
                if (IsAt(other, bar.x, bar.y)) difference += other.area;
                if (IsAt(other, image.x * bar.x, image.y * bar.y)) difference -= other.area;
            }
            if (!IsZeroTol(difference, DGN_TOLERANCE)) return false;
        }
        return true;
    }

private:
    static bool IsAt(const Share& bar, double x, double y)
    {
        return IsEqualTol(bar.x, x, DGN_TOLERANCE) && IsEqualTol(bar.y, y, DGN_TOLERANCE);
    }
    // Refers to the thread's buffer, so a second object on the same thread would overwrite the
    // bars of the first.
    std::vector<Share>& m_shares = t_work.bars;
};

}  // namespace

// --- Angles --------------------------------------------------------------------------------------

int CKeldra_Section_Tool::Get_HoldNumberToUnitList(int symType, int division) const
{
    // As many steps as division make a quarter turn. Symmetry about both axes needs one quarter
    // with both of its ends, hence the extra step; the other types take a half turn without its
    // end. The count belongs with Get_RotationAngle, which turns an index below it into an angle.
    if (!IsCurveDivision(division)) return 0;
    return symType == SectionSymmetry::BothAxes ? division + 1 : 2 * division;
}

// A section symmetric about the horizontal axis starts at 90 degrees.
double CKeldra_Section_Tool::Get_RotationAngle(int i, int symType, int division) const
{
    // For the horizontal axis the index moves on by one quarter, so i = 0 asks for step division
    // and i = 1 for division + 1. The other types use i as it is.
    if (!IsCurveDivision(division)) return 0.0;
    return RotationGlobalAngle(
        division, symType == SectionSymmetry::HorizontalAxis ? i % (4 * division) + division : i, m_dAspect);
}

// Measures and loads the unturned section, then compares concrete and bars with their images. Both
// have to agree for a symmetry to count. Without an outline or without bars the type is Unknown,
// which is kept apart from None.
int CKeldra_Section_Tool::Get_CheckedSymmetryType(const _UMD_RC_CON_POLY_DATA& concrete,
                                                  const _UMD_RC_RBAR& bars, double x0, double y0) const
{
    if (concrete.Outer.arVertex.IsEmpty() || bars.mapUnit.IsEmpty()) return SectionSymmetry::Unknown;
    double maxX, minX, maxY, minY;
    // Angle 0 leaves the shape as it is. The call gives the bounds and also loads the slicer that
    // ConcreteShares cuts next, so it has to come first.
    Get_RotateConPolyData(x0, y0, 0.0, concrete, maxX, minX, maxY, minY, &t_work.slicer);
    const double width = maxX - minX, height = maxY - minY;
    // Written as a negation so that a size that is not a number ends here too, before width and
    // height become divisors.
    if (!(width > 0.0 && height > 0.0)) return SectionSymmetry::None;

    const ConcreteShares concreteShares(t_work.slicer, x0, y0, width, height);
    const BarShares barShares(bars, x0, y0, width, height);
    const auto symmetric = [&](const Image& image) {
        return concreteShares.IsSymmetric(image) && barShares.IsSymmetric(image);
    };
    const bool vertical = symmetric(kAboutVertical), horizontal = symmetric(kAboutHorizontal);
    if (vertical) return horizontal ? SectionSymmetry::BothAxes : SectionSymmetry::VerticalAxis;
    if (horizontal) return SectionSymmetry::HorizontalAxis;
    // Symmetry about both axes includes the half turn, so that is tested only when neither axis
    // fits.
    return symmetric(kHalfTurn) ? SectionSymmetry::HalfTurn : SectionSymmetry::None;
}

// --- Turned section ------------------------------------------------------------------------------

bool CKeldra_Section_Tool::Get_RotateConPolyData(double x0, double y0, double angle,
                                                 const _UMD_RC_CON_POLY_DATA& concrete, double& maxX,
                                                 double& minX, double& maxY, double& minY,
                                                 CPolyMaker* slicer) const
{
    // Without a slicer or an outline the bounds shrink to the reference point, and width and
    // height come out as zero.
    maxX = minX = x0;
    maxY = minY = y0;
    if (!slicer) return false;
    const Turn turn(x0, y0, angle);
    // outer refers to the shared buffer. Its bounds are taken and it is loaded before the holes
    // below overwrite it.
    const CArray<DGL_3dp>& outer = TurnedPoints(concrete.Outer, turn);
    // The bounds start from a real vertex, because the reference point may lie outside the section
    // and would stretch them.
    if (!outer.IsEmpty()) {
        maxX = minX = outer[0].x();
        maxY = minY = outer[0].y();
    }
    for (const DGL_3dp& point : outer) {
        maxX = std::max(maxX, point.x());
        minX = std::min(minX, point.x());
        maxY = std::max(maxY, point.y());
        minY = std::min(minY, point.y());
    }
    slicer->SetOutterPoly(outer);
    for (const _UMD_RC_GSEC_POLYGON& hole : concrete.arHole) slicer->AddInnerPoly(TurnedPoints(hole, turn));
    return true;
}

bool CKeldra_Section_Tool::Get_RotateConUnitPartList(int sliceKind, double x0, double y0, double angle,
                                                     int strips, const _UMD_RC_CON_POLY_DATA& concrete,
                                                     _UMD_RC_CON_PART_LIST& out) const
{
    CPolyMaker& slicer = t_work.slicer;
    Get_RotateConPolyData(x0, y0, angle, concrete, out.dMaxX, out.dMinX, out.dMaxY, out.dMinY, &slicer);
    out.arPart.RemoveAll();
    // Other kinds get the bounds and an empty list of parts, and still return true.
    if (sliceKind != SliceKind::Strips) return true;

    // The first line lies a hair above the lowest point.
    const double height = out.dMaxY - out.dMinY;
    CArray<DGL_Line3d>& lines = t_work.lines;
    lines.RemoveAll();
    lines.Add(Level(out.dMinY + 1e-7 * height, false));
    // For a height of 100 from 0 and four strips the lines lie at 0.00001, 25, 50, 75 and 100. The
    // product is formed as a double first, so i / strips is not cut to a whole number.
    for (int i = 1; i < strips; ++i) lines.Add(Level(out.dMinY + height * i / strips, false));
    lines.Add(Level(out.dMaxY, false));
    slicer.SetSlicingLines(lines);
    slicer.MakeSlicedPolygons();
    // The count comes from the slicer and not from strips, since a strip across a hole can fall
    // into several pieces.
    out.arPart.SetSize(slicer.GetResultPolyCount());
    int i = 0;
    for (_UMD_RC_CON_PART_UNIT& part : out.arPart)
        slicer.GetResultCentroid(i++, part.dCenX, part.dCenY, part.dArea);
    return true;
}

// Copies each bar whole and then turns its position, so its other data stay as they were. Without
// bars, out is emptied and the result is false.
bool CKeldra_Section_Tool::Get_RotateRebarData(double x0, double y0, double angle, const _UMD_RC_RBAR& bars,
                                               _UMD_RC_RBAR_LIST& out) const
{
    const Turn turn(x0, y0, angle);
    out.arUnit.SetSize(bars.mapUnit.GetCount());
    _UMD_RC_RBAR_UNIT* turned = out.arUnit.begin();
    for (const auto& [id, bar] : bars.mapUnit) {
        *turned = bar;
        turn(turned->dX, turned->dY);
        ++turned;
    }
    return !bars.mapUnit.IsEmpty();
}

bool CKeldra_Section_Tool::Get_RotateSectData(int sliceKind, double x0, double y0, int strips, int division,
                                              const _UMD_RC_CON_POLY_DATA& concrete, const _UMD_RC_RBAR& bars,
                                              _UMD_RC_COL_ROTATE_SECT& out, bool skipSymmetry) const
{
    const CProfiler scope("dgnengine\\src\\keldra\\keldra_section_tool", 40,
                          "_T('CKeldra_Section_Tool::Get_RotateSectData')");
    out.Initialize();
    if (!IsCurveDivision(division)) return false;
    out.nSliceKind = sliceKind;
    // Skipping the check gives None, which costs the full half turn of angles. The type and the
    // division are stored in out because Get_RotateSectData_RbarOnly reads them back.
    out.nSymType = skipSymmetry ? SectionSymmetry::None : Get_CheckedSymmetryType(concrete, bars, x0, y0);
    out.nDivision = division;
    const int n = Get_HoldNumberToUnitList(out.nSymType, division);
    out.arPartList.SetSize(n);
    out.arRbarList.SetSize(n);
    // The lists already have their size here, but their entries are not filled when this returns
    // false.
    if (bars.mapUnit.IsEmpty()) return false;
    for (int i = 0; i < n; ++i) {
        // Concrete and bars take the same angle at the same index, so entry i of one list belongs
        // with entry i of the other.
        const double angle = Get_RotationAngle(i, out.nSymType, division);
        Get_RotateConUnitPartList(sliceKind, x0, y0, angle, strips, concrete, out.arPartList[i]);
        Get_RotateRebarData(x0, y0, angle, bars, out.arRbarList[i]);
    }
    return true;
}

// Needs an out that Get_RotateSectData has set up, since it takes the symmetry type and the
// division from there. The concrete parts stay in place and the symmetry is not tested again, so
// the new bars have to suit the stored type.
bool CKeldra_Section_Tool::Get_RotateSectData_RbarOnly(double x0, double y0, const _UMD_RC_RBAR& bars,
                                                       _UMD_RC_COL_ROTATE_SECT& out) const
{
    if (!IsCurveDivision(out.nDivision)) return false;
    const int n = Get_HoldNumberToUnitList(out.nSymType, out.nDivision);
    out.arRbarList.SetSize(n);
    for (int i = 0; i < n; ++i) {
        const double angle = Get_RotationAngle(i, out.nSymType, out.nDivision);
        Get_RotateRebarData(x0, y0, angle, bars, out.arRbarList[i]);
    }
    return !bars.mapUnit.IsEmpty();
}
