// Positions of the bars of columns, beams and prestressed sections.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/sorvath_section.h"
#include "platform/src/regular_shape.h"

namespace {

using Bars = CArray<DGN_GSEC_MBAR_ZUV>;

constexpr int kMaxBars = 100000;
constexpr double kTiny = 1e-7;

// The bars of one face, in two sizes.
struct BarGroup
{
    double count, dia1, dia2, area1, area2;
};

// Collects the bars face by face until Finish moves them to the caller, so a layout serves once. A
// count or value that cannot be used marks the whole layout as damaged, and then no bars come out
// instead of a part of them.
class Layout
{
public:
    explicit Layout(Bars bars = {}) : m_bars(std::move(bars)) {}

    // With end bars the two sizes alternate; between the ends every bar has their mean.
    void Line(const BarGroup& group, double x1, double y1, double x2, double y2, bool ends)
    {
        if (std::hypot(x2 - x1, y2 - y1) < kTiny) return;
        const int n = Count(group);
        CArray<T_POINT2D> points;
        platform::BarsOnLine(x1, y1, x2, y2, n, ends, points);
        // A single bar has no partner to alternate with and gets the mean of the two sizes.
        Add(group, points, ends && n > 1);
    }
    void Arc(const BarGroup& group, double cx, double cy, double r, double startDeg, double spanDeg)
    {
        if (std::fabs(r) < kTiny) return;
        CArray<T_POINT2D> points;
        platform::BarsOnArc(cx, cy, std::fabs(r), startDeg, spanDeg, Count(group), points);
        Add(group, points, true);
    }

    bool Finish(Bars& out, double dx, double dy)
    {
        for (DGN_GSEC_MBAR_ZUV& bar : m_bars) {
            bar.dX += dx, bar.dY += dy;
            // The sum is finite only if its four terms are, so one test covers position, diameter
            // and area.
            if (!std::isfinite(bar.dX + bar.dY + bar.dDia + bar.dArea)) m_damaged = true;
        }
        if (m_damaged || m_bars.GetSize() > kMaxBars) m_bars.RemoveAll();
        out = std::move(m_bars);
        return !out.IsEmpty();
    }

private:
    // A count such as 0.6 / 0.2 may end just below a whole number.
    int Count(const BarGroup& group)
    {
        if (std::fabs(group.dia1) < kTiny || std::fabs(group.area1) < kTiny) return 0;
        // Bars already placed count towards the limit. The negated comparison catches NaN as well,
        // and it has to come before the conversion to int, which is undefined for values out of
        // range.
        if (!(group.count + double(m_bars.GetSize()) <= kMaxBars)) m_damaged = true;
        return m_damaged ? 0 : int(std::max(group.count, 0.0) + kTiny);
    }
    void Add(const BarGroup& group, const CArray<T_POINT2D>& points, bool alternate)
    {
        // Without a second size the first one stands in for it, so alternating and averaging both
        // give the first size. Otherwise the diameter and the area are averaged separately: 20 and
        // 10 give a diameter of 15, whatever the areas are.
        const double dia[] = {group.dia1, std::fabs(group.dia2) < kTiny ? group.dia1 : group.dia2};
        const double area[] = {group.area1, std::fabs(group.area2) < kTiny ? group.area1 : group.area2};
        for (int64_t k = 0; k < points.GetSize(); ++k)
            m_bars.Add({points[k].x, points[k].y, alternate ? dia[k % 2] : (dia[0] + dia[1]) / 2.0,
                        alternate ? area[k % 2] : (area[0] + area[1]) / 2.0, 1, 1});
    }

    Bars m_bars;
    bool m_damaged = false;
};

// Half lengths of the top (a) and side (e) bar lines of an octagon at the depth d.
bool OctagonLines(bool hollow, const double* dims, double d, double& a, double& e)
{
    const platform::Octagon outer{dims[0], dims[1], dims[2], dims[3]};
    a = outer.b / 2.0 - outer.c1, e = outer.h / 2.0 - outer.c2;
    if (!hollow) {
        // A line ends on the bisector of the corner between its face and the chamfer.
        const auto inset = [d](double along, double across) {
            // This is the angle between the face and the chamfer. With equal legs it is 45
            // degrees, and the line becomes shorter by d * tan(22.5), about 0.41 d, at each end. A
            // leg of zero gives a square corner and an inset of d.
            const double turn = along == 0.0 ? std::numbers::pi / 2.0 : std::atan(across / along);
            return d * std::tan(turn / 2.0);
        };
        a -= inset(outer.c1, outer.c2), e -= inset(outer.c2, outer.c1);
        return true;
    }
    const double t = dims[4];
    platform::Octagon inner;
    if (!outer.Inner(t, inner)) return false;
    if (t == 0.0) return true;
    // The half length changes linearly from the outer face to the inner one. With 100 outside, 80
    // inside, t = 200 and d = 50 it becomes 100 - 20 * 50 / 200 = 95. A wall of zero has returned
    // before this division.
    a -= (a - (inner.b / 2.0 - inner.c1)) * d / t;
    e -= (e - (inner.h / 2.0 - inner.c2)) * d / t;
    return true;
}

// One ring of bars, counter-clockwise from the top right.
void LayOutRow(Layout& layout, int shape, const double* dims, const DGN_GSEC_MBAR_COLUMN& row)
{
    BarGroup g[3];
    for (int i = 0; i < 3; ++i)
        g[i] = {double(row.nCount[i]), row.dDia[i][0], row.dDia[i][1], row.dArea[i][0], row.dArea[i][1]};
    const double H = dims[0], B = dims[1], d = row.dDepth, R = H / 2.0;
    switch (shape) {
        case ShapeIndex::Box:
        case ShapeIndex::StiffenedBox:
        case ShapeIndex::Rectangle:
            // The top and bottom lines include their end points and the sides do not, so a corner
            // does not get two bars. The other shapes follow the same rule where two lines meet.
            layout.Line(g[0], B - d, H - d, d, H - d, true);
            layout.Line(g[1], d, H - d, d, d, false);
            layout.Line(g[0], d, d, B - d, d, true);
            layout.Line(g[1], B - d, d, B - d, H - d, false);
            break;
        case ShapeIndex::Pipe:
        case ShapeIndex::Disc: layout.Arc(g[0], R, R, R - d, 90.0, 360.0); break;
        case ShapeIndex::Octagon:
        case ShapeIndex::SolidOctagon: {
            double a, e;
            if (!OctagonLines(shape == ShapeIndex::Octagon, dims, d, a, e)) break;
            const double cx = B / 2.0;
            // The first pass lays the top, the upper left chamfer, the left side and the lower
            // left chamfer. The second, with the signs turned, lays the opposite four and so
            // completes the ring.
            for (const double s : {1.0, -1.0}) {
                const double p = s * (R - d), q = s * (cx - d);
                layout.Line(g[0], cx + s * a, R + p, cx - s * a, R + p, true);
                layout.Line(g[1], cx - s * a, R + p, cx - q, R + s * e, false);
                layout.Line(g[2], cx - q, R + s * e, cx - q, R - s * e, true);
                layout.Line(g[1], cx - q, R - s * e, cx - s * a, R - p, false);
            }
            break;
        }
        case ShapeIndex::Track:
        case ShapeIndex::SolidTrack:
            // The straight lines run between the centres of the round ends. When B equals H they
            // have no length, Line adds nothing, and the two arcs form a circle.
            layout.Line(g[0], B - R, H - d, R, H - d, true);
            layout.Arc(g[1], R, R, R - d, 90.0, 180.0);
            layout.Line(g[0], R, d, B - R, d, true);
            layout.Arc(g[1], B - R, R, R - d, -90.0, 180.0);
            break;
        case ShapeIndex::HalfTrack:
            layout.Line(g[0], B - R, H - d, d, H - d, true);
            layout.Line(g[2], d, H - d, d, d, false);
            layout.Line(g[0], d, d, B - R, d, true);
            layout.Arc(g[1], B - R, R, R - d, -90.0, 180.0);
            break;
        default: break;
    }
}

}  // namespace

bool CSorvath_Tool::Get_RebarPosiData_Column(const DGN_GSEC_SHAPE_D& shape,
                                             const DGN_GSEC_REBAR_COLUMN& rebar, Bars& out, double dx,
                                             double dy) const
{
    // The name of a filled tube decides first, whatever nKindA says. Among the other sections,
    // those with an nKindA other than 1 count as general and get no bars from rows.
    int index = platform::FilledTubeShape(shape.strShapeName);
    if (index == ShapeIndex::Unknown)
        index = shape.nKindA == 1 ? Get_SectShapeIndex(shape.strShapeName) : ShapeIndex::General;

    Bars given = rebar.arBar;
    if (index != ShapeIndex::General)
        for (DGN_GSEC_MBAR_ZUV& bar : given)
            for (int32_t* const id : {&bar.nMatlId, &bar.nConcMatlId})
                if (*id == 0) *id = 1;
    Layout layout(std::move(given));
    // Bars given one by one take precedence, and rows are read when there are none. The first row
    // without a positive depth ends the list, even if others follow it.
    if (rebar.arBar.IsEmpty())
        for (const DGN_GSEC_MBAR_COLUMN& row : rebar.arRow) {
            if (row.dDepth <= 0.0) break;
            LayOutRow(layout, index, shape.dDim, row);
        }
    return layout.Finish(out, dx, dy);
}

bool CSorvath_Tool::Get_RebarPosiData_Beam(const DGN_GSEC_SHAPE_D& shape, const DGN_GSEC_REBAR_BEAM& rebar,
                                           Bars& out, double dx, double dy) const
{
    const int index = Get_SectShapeIndex(shape.strShapeName);
    const double H = shape.dDim[0], B = shape.dDim[1], web = index == ShapeIndex::T ? shape.dDim[2] : B;
    Layout layout;
    const auto place = [&](const CArray<DGN_GSEC_MBAR_BEAM>& layers, int64_t i, bool top) {
        if (i >= layers.GetSize() || layers[i].dDepth <= 0.0) return;
        const DGN_GSEC_MBAR_BEAM& layer = layers[i];
        // The distance to the sides comes from the first layer for the deeper ones too, so that
        // their ends line up. A web of 300 with a first depth of 50 gives 100 to either side of
        // the middle.
        const double half = web / 2.0 - layers[0].dDepth, y = top ? H - layer.dDepth : layer.dDepth;
        layout.Line({layer.dCount, layer.dDia1, layer.dDia2, layer.dArea1, layer.dArea2}, B / 2.0 - half, y,
                    B / 2.0 + half, y, true);
    };
    if (index == ShapeIndex::T || index == ShapeIndex::Rectangle)
        for (int64_t i = 0; i < std::max(rebar.arTop.GetSize(), rebar.arBot.GetSize()); ++i) {
            place(rebar.arTop, i, true);
            place(rebar.arBot, i, false);
        }
    return layout.Finish(out, dx, dy);
}

bool CSorvath_Tool::Get_RebarPosiData_PSC(const DGN_GSEC_SHAPE_D&, const DGN_GSEC_REBAR_PSC& rebar, Bars& out,
                                          double dx, double dy) const
{
    Bars bars;
    for (const DGN_GSEC_MBAR_PSC& bar : rebar.arBar) bars.Add({bar.dX, bar.dY, bar.dDia, bar.dArea, 1, 1});
    return Layout(std::move(bars)).Finish(out, dx, dy);
}
