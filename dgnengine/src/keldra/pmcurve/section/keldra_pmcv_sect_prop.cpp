#include "keldra/pmcurve/section/keldra_pmcv_sect_prop.h"

#include <algorithm>
#include <cmath>

#include "keldra/pmcurve/pmcv_geometry.h"

namespace {

const dgn::def::TPOINT2D& Position(const DGN_MESH_PMCV_MESH_ELEM& cell)
{
    return cell.Centre;
}
const dgn::def::TPOINT2D& Position(const DGN_MESH_PMCV_BAR& bar)
{
    return bar.Pos;
}

template <class Item>
double SumArea(const std::vector<Item>& items)
{
    double area = 0.0;
    for (const Item& item : items) area += item.Area;
    return area;
}

template <class Item>
void SetCentroid(const std::vector<Item>& items, double area, double (&value)[12])
{
    double sx = 0.0, sy = 0.0;
    for (const Item& item : items) {
        sx += item.Area * Position(item).y;
        sy += item.Area * Position(item).x;
    }
    value[0] = DivideOrZero(sy, area);
    value[1] = DivideOrZero(sx, area);
}

// Every item counts at its centre, without a second moment of its own.
template <class Item>
void SetSecondMoments(const std::vector<Item>& items, double (&value)[12])
{
    value[8] = value[9] = 0.0;
    for (const Item& item : items) {
        const dgn::def::TPOINT2D& at = Position(item);
        value[8] += item.Area * at.y * at.y;
        value[9] += item.Area * at.x * at.x;
    }
}

void SetBarAreas(const std::vector<DGN_MESH_PMCV_BAR>& bars, double (&value)[12])
{
    value[5] = value[6] = value[7] = 0.0;
    for (const DGN_MESH_PMCV_BAR& bar : bars)
        if (bar.Kind < 3) value[5 + bar.Kind] += bar.Area;
}

// By the nearer extreme fibre.
void SetSectionModuli(double xmin, double xmax, double ymin, double ymax, double (&value)[12])
{
    value[10] = DivideOrZero(value[8], std::min(std::fabs(ymin), std::fabs(ymax)));
    value[11] = DivideOrZero(value[9], std::min(std::fabs(xmin), std::fabs(xmax)));
}

bool IsNoShift(double dx, double dy)
{
    return IsZeroTol(dx, DGN_TOLERANCE) && IsZeroTol(dy, DGN_TOLERANCE);
}

}  // namespace

int CKeldraPMCvSectProp::CalcProp(const Bars& bars, DGN_MESH_PMCV_MESH& mesh, DGN_MESH_PMCV_PROP& prop,
                                  bool move) const
{
    SetBarAreas(bars, prop.Value);
    const double area = prop.Value[4] = SumArea(mesh.Elems);
    if (IsZeroTol(area, DGN_TOLERANCE)) return 22;

    SetCentroid(mesh.Elems, area, prop.Value);
    if (move) MoveMesh(mesh, prop.Value[0], prop.Value[1]);
    SetSecondMoments(mesh.Elems, prop.Value);
    double xmin, xmax, ymin, ymax;
    if (GetBoundingBoxOfPoints(mesh.Nodes, xmin, xmax, ymin, ymax))
        SetSectionModuli(xmin, xmax, ymin, ymax, prop.Value);
    return 21;
}

int CKeldraPMCvSectProp::CalcPropByBars(const Bars& bars, DGN_MESH_PMCV_PROP& prop) const
{
    SetBarAreas(bars, prop.Value);
    prop.Value[4] = prop.Value[6];
    if (IsZeroTol(prop.Value[4], DGN_TOLERANCE)) return 22;

    SetCentroid(bars, SumArea(bars), prop.Value);
    SetSecondMoments(bars, prop.Value);
    double xmin, xmax, ymin, ymax;
    if (GetBoundingBoxOfItems(bars, xmin, xmax, ymin, ymax))
        SetSectionModuli(xmin, xmax, ymin, ymax, prop.Value);
    return 21;
}

bool CKeldraPMCvSectProp::CalcPlasticCentroid(const DGN_MESH_PMCV_RSEC& section, double factor, double& xp,
                                              double& yp) const
{
    double n = 0.0, mx = 0.0, my = 0.0;
    const auto add = [&](double force, const dgn::def::TPOINT2D& at) {
        n += force;
        mx += force * at.y;
        my += force * at.x;
    };
    for (const DGN_MESH_PMCV_MESH_ELEM& cell : section.Mesh.Elems)
        add(cell.Area * cell.Fc * factor, cell.Centre);
    for (const DGN_MESH_PMCV_BAR& bar : section.Bars) add(bar.Area * bar.Fy, bar.Pos);
    xp = DivideOrZero(my, n);
    yp = DivideOrZero(mx, n);
    return true;
}

void CKeldraPMCvSectProp::MoveMesh(DGN_MESH_PMCV_MESH& mesh, double dx, double dy) const
{
    if (IsNoShift(dx, dy)) return;
    for (dgn::def::TPOINT2D& node : mesh.Nodes) {
        node.x -= dx;
        node.y -= dy;
    }
    for (DGN_MESH_PMCV_MESH_ELEM& cell : mesh.Elems) {
        cell.Centre.x -= dx;
        cell.Centre.y -= dy;
    }
}

void CKeldraPMCvSectProp::MoveBars(Bars& bars, double dx, double dy) const
{
    if (IsNoShift(dx, dy)) return;
    for (DGN_MESH_PMCV_BAR& bar : bars) {
        bar.Pos.x -= dx;
        bar.Pos.y -= dy;
    }
}
