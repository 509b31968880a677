// Section properties of a weld group, and their units.
#include "keldra/base/divide.h"
#include "keldra/keldra_weld_tool.h"
#include "keldra/steel/connection_input.h"
#include "platform/shape_index.h"
#include "platform/sorvath_data.h"
#include "platform/sorvath_math.h"

namespace {

// Every line runs along x or along y.
bool IsVer(const STL_WELD1& line)
{
    return IsEqualTol(line.Start.x, line.End.x, DGN_TOLERANCE);
}

double CalcI(double b, double h)
{
    return b * h * h * h / 12.0;
}

// Torsion constant of a thin strip.
double CalcJ(const STL_WELD1& line)
{
    const double a = line.dThroat, Le = line.dEffLength;
    const double k =
        IsGreaterEqualTol(Divide(Le, a), 10.0, DGN_TOLERANCE) ? 1.0 / 3.0 : 1.0 / 3.0 - 0.2 * a / Le;
    return k * Le * a * a * a;
}

}  // namespace

// In the frame of the weld lines; by the member's dimensions when its database doesn't know it.
WELD_POINT CKeldraWeldTool::GetMemberCentroid()
{
    // A section's properties show an angle with its heel at the top left.
    const bool angle = m_nShape == ShapeIndex::Angle;
    if (!angle && m_nShape != ShapeIndex::Channel) return {};
    DGNSTL_SECTION section = m_Uswe.Member;
    DGNSTL_PROPERTY member;
    if (!CalcSectProperty(section, m_Uswe.nCode, member, m_Uswe.strSectDB)) {
        section.bDatabase = false;
        CalcSectProperty(section, m_Uswe.nCode, member, m_Uswe.strSectDB);
    }
    return {member.dValue[SteelProp::ToLeft], angle ? member.dValue[SteelProp::ToTop] : 0.0};
}

// The lines as rectangles of throat by effective length.
bool CKeldraWeldTool::CalcProperty(STL_WELD& weld)
{
    using namespace WeldProperty;
    if (std::ranges::none_of(weld.arLine, [](const STL_WELD1& line) { return line.dArea > 0.0; }))
        return false;

    const WELD_POINT origin = GetMemberCentroid();
    double* value = weld.Property.dValue;
    double Qx = 0.0, Qy = 0.0, throat = 0.0;
    value[Xmin] = value[Ymin] = HUGE_VAL;
    value[Xmax] = value[Ymax] = -HUGE_VAL;
    for (const STL_WELD1& line : weld.arLine) {
        if (!(line.dArea > 0.0)) continue;
        const double A = line.dArea, x = line.Centre.x - origin.x, y = line.Centre.y - origin.y;
        const double b = IsVer(line) ? line.dThroat : line.dEffLength,
                     h = IsVer(line) ? line.dEffLength : line.dThroat;
        throat = std::max(throat, line.dThroat);
        value[Area] += A;
        Qx += A * x;
        Qy += A * y;
        value[IsVer(line) ? ShearAreaY : ShearAreaX] += 5.0 / 6.0 * A;
        value[Ix] += CalcI(b, h) + A * y * y;
        value[Iy] += CalcI(h, b) + A * x * x;
        value[Torsion] += CalcJ(line);
        for (const WELD_POINT& p : {line.Start, line.End}) {
            value[Xmin] = std::min(value[Xmin], p.x - origin.x);
            value[Xmax] = std::max(value[Xmax], p.x - origin.x);
            value[Ymin] = std::min(value[Ymin], p.y - origin.y);
            value[Ymax] = std::max(value[Ymax], p.y - origin.y);
        }
    }
    const double x = value[CentroidX] = Divide(Qx, value[Area]);
    const double y = value[CentroidY] = Divide(Qy, value[Area]);

    // About the group's own axes; a line on an axis still reaches half its throat from it.
    const double farX = std::max({value[Xmax] - x, x - value[Xmin], throat / 2.0});
    const double farY = std::max({value[Ymax] - y, y - value[Ymin], throat / 2.0});
    value[Sx] = Divide(value[Ix] - Qy * y, farY);
    value[Sy] = Divide(value[Iy] - Qx * x, farX);
    weld.dCornerDistance = CalcLength(std::min(std::fabs(value[Xmin]), std::fabs(value[Xmax])),
                                      std::min(std::fabs(value[Ymin]), std::fabs(value[Ymax])));

    // The angles on the two faces of the web share their lines; those on the base have their own.
    if (m_Uswe.nType == WeldType::ClipAngle && !m_Uswe.bAngleToBase && m_Uswe.nAngleCount > 1)
        for (int place : {Area, Ix, Iy, ShearAreaX, ShearAreaY, Sx, Sy}) value[place] *= m_Uswe.nAngleCount;
    return true;
}

// A ring of one throat's thickness, centred on the pipe's surface.
bool CKeldraWeldTool::CalcPropertyPipe(STL_WELD& weld)
{
    using namespace WeldProperty;
    DGNSTL_SECTION ring = m_Uswe.Member;
    const double a =
        GetThroatThick(std::min({m_Uswe.FlangeWeld.dLeg, ring.dDim[ShapeDim::PipeWall], m_dThick}));
    if (!IsPositiveTol(a, DGN_TOLERANCE)) return false;  // a pipe without a wall would pass for a solid bar
    ring.bDatabase = false;
    ring.dDim[ShapeDim::Diameter] += a;
    ring.dDim[ShapeDim::PipeWall] = a;
    if (!CalcSectProperty(ring, m_Uswe.nCode, weld.Property, L"KS")) return false;

    const double Ro = ring.dDim[ShapeDim::Diameter] / 2.0, Ri = Ro - a;
    double* value = weld.Property.dValue;
    value[CentroidX] = value[CentroidY] = 0.0;  // a section's are counted from its corner
    value[Xmin] = value[Ymin] = -Ro;
    value[Torsion] = CDgnMathFunc::Get_pi() * (std::pow(Ro, 4) - std::pow(Ri, 4)) / 2.0;
    return true;
}

bool CKeldraWeldTool::ConvertUnit_WeldInfo(STL_WELD& weld, T_DGN_UNIT_INDEX from, T_DGN_UNIT_INDEX to) const
{
    // Powers of length of the section properties.
    constexpr int kPowers[] = {2, 1, 1, 4, 4, 1, 1, 2, 2, 4, 1, 1, 1, 1, 2, 2, 1, 1,
                               1, 1, 1, 1, 1, 1, 1, 3, 3, 3, 3, 1, 1, 0, 6, 4, 4};
    static_assert(std::size(kPowers) == std::size(DGNSTL_PROPERTY().dValue));
    constexpr int kMostPositions = WeldAtH::Bottom + 1;
    const double factor = CSorvathUnit::Change_Factor(from, to, QuantityKind::Length);

    for (STL_WELD1& line : weld.arLine) {
        for (WELD_POINT* p : {&line.Start, &line.EffStart, &line.EffEnd, &line.End, &line.Centre})
            *p = {p->x / factor, p->y / factor};
        for (double* length : {&line.dLeg, &line.dThroat, &line.dEffLength}) *length /= factor;
        line.dArea /= factor * factor;
    }
    for (size_t i = 0; i < std::size(kPowers); ++i) weld.Property.dValue[i] /= std::pow(factor, kPowers[i]);
    for (int i = 0; i < kMostPositions; ++i) {
        weld.Position.dValue[i] /= factor;
        weld.Position.dLength[i] /= factor;
    }
    weld.dCornerDistance /= factor;
    return true;
}
