// Gross, net and transformed section properties of a layered beam.
#include <optional>

#include "keldra/rc/layered_beam/mesh_beam_companions.h"
#include "platform/sorvath_math.h"

using Props = CKeldraMeshBeamProp;
using Prop = DGN_MESH_PART_PROP;

namespace {

constexpr double kPi = CDgnMathFunc::Get_pi();

// An area that is not given is taken as the full circle of D, so D = 20 gives about 314.
double AreaOrCircle(double area, double D)
{
    return IsZeroTol(area, DGN_TOLERANCE) ? kPi * D * D / 4 : area;
}

Prop Round(double area, double D, double x, double y)
{
    Prop prop;
    prop.A = area;
    // The extents collapse to the centre point. Steel inside the concrete therefore leaves the
    // section's outer edges, and the moduli that rest on them, unchanged.
    prop.x = prop.xmin = prop.xmax = x;
    prop.y = prop.ymin = prop.ymax = y;
    prop.Ixx = prop.Iyy = CDgnMathFunc::mathMomentOfInertiaCircle(D / 2);
    return prop;
}

void Move(Prop& prop, double dx, double dy)
{
    // The centroid and extents move together; the inertias stay as they are because they refer to
    // the part's own centroid.
    prop.x += dx, prop.xmin += dx, prop.xmax += dx;
    prop.y += dy, prop.ymin += dy, prop.ymax += dy;
}

}  // namespace

// Everything is expressed about the gross concrete centroid. Net is the concrete plus the extra
// stiffness of the bars, less the ducts; Transformed adds the bonded tendons to that.
bool Props::CalcProp(DGN_MESH_BEAM_PROP& out, const DGN_MESH_BEAM_INP& input,
                     const DGN_MESH_BEAM_PART_SET& parts)
{
    std::optional<Prop> concrete;
    for (const auto* side : {&parts.Comp, &parts.Tens}) {
        for (const DGN_MESH_BEAM_PART& part : *side) {
            Prop prop;
            if (!CalcPartProp(prop, part, true)) continue;
            Move(prop, part.x, part.y);
            // The first part is copied, not added, so that the extents of an empty Prop do not
            // enter the minima and maxima.
            if (concrete)
                AddProp(*concrete, prop);
            else
                concrete = prop;
        }
    }
    out.Gross = concrete.value_or(Prop());
    const T_POINT2D origin(out.Gross.x, out.Gross.y);
    // The gross centroid becomes 0, 0. Steel has to be placed with the same origin before it is
    // added, or its lever arms would be wrong.
    Move(out.Gross, -origin.x, -origin.y);

    // Bonded steel displaces its own area of concrete, an unbonded tendon that of its duct.
    Prop steel;
    out.Net = out.Gross;
    for (const DGN_MESH_BEAM_RBAR& bar : input.Rbars) {
        CalcRbarProp(steel, bar, origin);
        // The concrete area already counts the bar's place once, so only the excess is added: a
        // ratio of 8 adds 7 bar areas. A ratio below 1 adds nothing.
        ScaleProp(steel, std::max(BarModularRatio(input.Matl) - 1, 0.0), true);
        AddProp(out.Net, steel);
    }
    // This copy belongs between the two loops: it must include the bars but not yet the duct
    // deductions, which differ for Transformed.
    out.Transformed = out.Net;
    for (const DGN_MESH_BEAM_TNDN& tendon : input.Tndns) {
        CalcTndnProp(steel, tendon, origin, true);
        SubtractProp(out.Net, steel);
        if (IsUnbonded(tendon)) {
            SubtractProp(out.Transformed, steel);
            continue;
        }
        // The steel variable still holds the duct up to here and is now overwritten with the
        // tendon's own area.
        CalcTndnProp(steel, tendon, origin, false);
        ScaleProp(steel, std::max(TendonModularRatio(input.Matl) - 1, 0.0), true);
        AddProp(out.Transformed, steel);
    }
    // AddProp does not update the moduli, so they are worked out once the sums are complete.
    for (Prop* prop : {&out.Gross, &out.Net, &out.Transformed}) CalcModulus(*prop, true);
    return true;
}

bool Props::CalcPolygonProp(Prop& out, const std::vector<T_POINT2D>& polygon, bool centroidal)
{
    out = {};
    if (polygon.size() < 3) return false;
    double S0 = 0, Sx = 0, Sy = 0, Sxx = 0, Syy = 0, Sxy = 0;
    // Starting from the last vertex brings in the closing edge, so the polygon need not repeat its
    // first point. A 2 by 3 rectangle with a corner at the origin gives S0 = 12, area 6 and Sx =
    // 36, hence x = 36 / (3 * 12) = 1.
    T_POINT2D i = polygon.back();
    out.xmin = out.xmax = i.x;
    out.ymin = out.ymax = i.y;
    for (const T_POINT2D& j : polygon) {
        const double cross = i.x * j.y - j.x * i.y;
        S0 += cross;
        Sx += cross * (i.x + j.x);
        Sy += cross * (i.y + j.y);
        Sxx += cross * (i.y * i.y + i.y * j.y + j.y * j.y);
        Syy += cross * (i.x * i.x + i.x * j.x + j.x * j.x);
        Sxy += cross * (i.x * j.y + 2 * i.x * i.y + 2 * j.x * j.y + j.x * i.y);
        out.xmin = std::min(out.xmin, j.x), out.xmax = std::max(out.xmax, j.x);
        out.ymin = std::min(out.ymin, j.y), out.ymax = std::max(out.ymax, j.y);
        i = j;
    }
    // Clockwise vertices make all the sums negative. The sign corrects area and inertias; the
    // centroid needs none, being a quotient of two sums that flip together.
    const double sign = S0 < 0 ? -1.0 : 1.0;
    out.A = sign * S0 / 2;
    out.x = Divide(Sx, 3 * S0);
    out.y = Divide(Sy, 3 * S0);
    // With centroidal false the inertias stay about the coordinate origin.
    const double shifted = centroidal ? out.A : 0.0;
    out.Ixx = sign * Sxx / 12 - shifted * out.y * out.y;
    out.Iyy = sign * Syy / 12 - shifted * out.x * out.x;
    out.Ixy = sign * Sxy / 24 - shifted * out.x * out.y;
    CalcModulus(out, false);
    return true;
}

bool Props::CalcPartProp(Prop& out, const DGN_MESH_BEAM_PART& part, bool centroidal)
{
    std::vector<T_POINT2D> polygon = part.Polygon;
    // The result is relative to the part's x and y, which is why CalcProp moves it back
    // afterwards. The shift is made on a copy.
    for (T_POINT2D& p : polygon) p.Set(p.x - part.x, p.y - part.y);
    return CalcPolygonProp(out, polygon, centroidal);
}

bool Props::CalcRbarProp(Prop& out, const DGN_MESH_BEAM_RBAR& bar, const T_POINT2D& origin)
{
    out = Round(GetRbarArea(bar), bar.D, bar.x - origin.x, bar.y - origin.y);
    return true;
}

bool Props::CalcTndnProp(Prop& out, const DGN_MESH_BEAM_TNDN& tendon, const T_POINT2D& origin, bool duct)
{
    const double area = GetTndnArea(tendon, duct);
    // A duct's diameter is worked back from its area, so that area and inertia describe the same
    // circle: 5027 gives about 80.
    out = Round(area, duct ? Root(4 * area / kPi) : tendon.D, tendon.x - origin.x, tendon.y - origin.y);
    return true;
}

void Props::CalcModulus(Prop& prop, bool minimum)
{
    const auto combined = [minimum](double a, double b) {
        return minimum ? std::min(std::fabs(a), std::fabs(b)) : a + b;
    };
    prop.ZxTop = Divide(prop.Ixx, prop.ymax - prop.y);
    prop.ZxBot = Divide(prop.Ixx, prop.ymin - prop.y);
    prop.ZyRight = Divide(prop.Iyy, prop.xmax - prop.x);
    prop.ZyLeft = Divide(prop.Iyy, prop.xmin - prop.x);
    prop.Zx = combined(prop.ZxTop, prop.ZxBot);
    prop.Zy = combined(prop.ZyRight, prop.ZyLeft);
}

// By the parallel-axis rule.
void Props::AddProp(Prop& sum, const Prop& part)
{
    const double dx = part.x - sum.x, dy = part.y - sum.y;
    // The reduced area gives both parallel-axis terms in one. Areas 300 and 100 with dy = 40 give
    // share 0.25 and area 75, so 120000 is added and the centroid moves by 10. These values and
    // the offsets must be taken before sum changes.
    const double share = Divide(part.A, sum.A + part.A), area = sum.A * share;
    sum.Ixx += part.Ixx + area * dy * dy;
    sum.Iyy += part.Iyy + area * dx * dx;
    sum.Ixy += part.Ixy + area * dx * dy;
    sum.A += part.A;
    sum.x += share * dx;
    sum.y += share * dy;
    sum.xmin = std::min(sum.xmin, part.xmin), sum.xmax = std::max(sum.xmax, part.xmax);
    sum.ymin = std::min(sum.ymin, part.ymin), sum.ymax = std::max(sum.ymax, part.ymax);
}

void Props::SubtractProp(Prop& sum, const Prop& part)
{
    // Removal is addition of a negative area and inertia. The copy matters because CalcProp
    // subtracts the same part from two sums. The extents do not shrink.
    Prop missing = part;
    ScaleProp(missing, -1.0, true);
    AddProp(sum, missing);
}

void Props::ScaleProp(Prop& prop, double factor, bool scaleArea)
{
    if (scaleArea) prop.A *= factor;
    for (double* value : {&prop.Zx, &prop.ZxTop, &prop.ZxBot, &prop.Zy, &prop.ZyRight, &prop.ZyLeft,
                          &prop.Ixx, &prop.Iyy, &prop.Ixy})
        *value *= factor;
}

double Props::GetRbarArea(const DGN_MESH_BEAM_RBAR& bar)
{
    return AreaOrCircle(bar.As, bar.D);
}

double Props::GetTndnArea(const DGN_MESH_BEAM_TNDN& tendon, bool duct)
{
    return AreaOrCircle(duct ? tendon.Aduct : tendon.Ap, tendon.D);
}
