/*
 * Sums areas and moments over mesh cells or bars, each taken as a point, and writes the results
 * into the value array of a property record. The Position overloads let the same templates serve
 * both kinds of item. A calculation runs in a fixed order: areas, centroid, optional shift, second
 * moments, section moduli, where the later steps depend on the positions left by the earlier ones.
 * The shift functions subtract a centroid, so a caller can pass them the stored values unchanged.
 */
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
    // The moments are crossed: the one about the y axis gives the x of the centroid. Areas of 100
    // at x = 0 and 300 at x = 40 give 12000 / 400 = 30.
    value[PMCvProp::CentroidX] = Divide(sy, area);
    value[PMCvProp::CentroidY] = Divide(sx, area);
}

// Every item counts at its centre, without a second moment of its own.
template <class Item>
void SetSecondMoments(const std::vector<Item>& items, double (&value)[12])
{
    value[PMCvProp::Ix] = value[PMCvProp::Iy] = 0.0;
    for (const Item& item : items) {
        const dgn::def::TPOINT2D& at = Position(item);
        // Taken about the current origin, so the result is centroidal only if the positions were
        // shifted there before.
        value[PMCvProp::Ix] += item.Area * at.y * at.y;
        value[PMCvProp::Iy] += item.Area * at.x * at.x;
    }
}

void SetBarAreas(const std::vector<DGN_MESH_PMCV_BAR>& bars, double (&value)[12])
{
    value[PMCvProp::RebarArea] = value[PMCvProp::SteelFibreArea] = value[PMCvProp::TendonArea] = 0.0;
    // The kind is used as an offset, so the three area slots must follow one another in the order
    // of the bar kinds. Bars of a kind beyond the last are left out.
    for (const DGN_MESH_PMCV_BAR& bar : bars)
        if (bar.Kind < PMCvBar::Count) value[PMCvProp::RebarArea + bar.Kind] += bar.Area;
}

// By the nearer extreme fibre.
void SetSectionModuli(double xmin, double xmax, double ymin, double ymax, double (&value)[12])
{
    value[PMCvProp::Sx] = Divide(value[PMCvProp::Ix], std::min(std::fabs(ymin), std::fabs(ymax)));
    value[PMCvProp::Sy] = Divide(value[PMCvProp::Iy], std::min(std::fabs(xmin), std::fabs(xmax)));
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
    const double area = prop.Value[PMCvProp::Area] = SumArea(mesh.Elems);
    // Leaves before anything is divided by the area or moved; the bar areas and the area itself
    // are already written.
    if (IsZeroTol(area, DGN_TOLERANCE)) return PMCvStatus::NoArea;

    SetCentroid(mesh.Elems, area, prop.Value);
    // The stored centroid keeps its input coordinates after the shift, so the caller can move the
    // bars by the same amounts. Second moments and extreme fibres have to be taken after this step
    // to refer to the new origin.
    if (move) MoveMesh(mesh, prop.Value[PMCvProp::CentroidX], prop.Value[PMCvProp::CentroidY]);
    SetSecondMoments(mesh.Elems, prop.Value);
    double xmin, xmax, ymin, ymax;
    // Uses the nodes and not the cell centres, since the extreme fibres lie on the edge of the
    // mesh. Without a bounding box the moduli are not written.
    if (GetBoundingBoxOfPoints(mesh.Nodes, xmin, xmax, ymin, ymax))
        SetSectionModuli(xmin, xmax, ymin, ymax, prop.Value);
    return PMCvStatus::PropertiesDone;
}

int CKeldraPMCvSectProp::CalcPropByBars(const Bars& bars, DGN_MESH_PMCV_PROP& prop) const
{
    SetBarAreas(bars, prop.Value);
    // The area reported is that of the steel fibres alone, so a section without them ends as one
    // without area.
    prop.Value[PMCvProp::Area] = prop.Value[PMCvProp::SteelFibreArea];
    if (IsZeroTol(prop.Value[PMCvProp::Area], DGN_TOLERANCE)) return PMCvStatus::NoArea;

    // Divides by the area of all bars, since the moments are summed over all of them. With fibres
    // of 100 at x = 0 and rebar of 300 at x = 40 this gives 30, where the stored area would give
    // 120.
    SetCentroid(bars, SumArea(bars), prop.Value);
    SetSecondMoments(bars, prop.Value);
    double xmin, xmax, ymin, ymax;
    if (GetBoundingBoxOfItems(bars, xmin, xmax, ymin, ymax))
        SetSectionModuli(xmin, xmax, ymin, ymax, prop.Value);
    return PMCvStatus::PropertiesDone;
}

bool CKeldraPMCvSectProp::CalcPlasticCentroid(const DGN_MESH_PMCV_RSEC& section, double factor, double& xp,
                                              double& yp) const
{
    double n = 0.0, mx = 0.0, my = 0.0;
    // Collects the total force and its moments about both axes. Forces of 3000 at y = 0 and 1000
    // at y = 200 put the centre at 200000 / 4000 = 50.
    const auto add = [&](double force, const dgn::def::TPOINT2D& at) {
        n += force;
        mx += force * at.y;
        my += force * at.x;
    };
    for (const DGN_MESH_PMCV_MESH_ELEM& cell : section.Mesh.Elems)
        add(cell.Area * cell.Fc * factor, cell.Centre);
    for (const DGN_MESH_PMCV_BAR& bar : section.Bars) add(bar.Area * bar.Fy, bar.Pos);
    xp = Divide(my, n);
    yp = Divide(mx, n);
    return true;
}

void CKeldraPMCvSectProp::MoveMesh(DGN_MESH_PMCV_MESH& mesh, double dx, double dy) const
{
    if (IsNoShift(dx, dy)) return;
    // Nodes and cell centres must move together, because CalcProp takes the extreme fibres from
    // the former and the second moments from the latter.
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
    // The same test as for the mesh, so that equal amounts either move both or leave both in
    // place.
    if (IsNoShift(dx, dy)) return;
    for (DGN_MESH_PMCV_BAR& bar : bars) {
        bar.Pos.x -= dx;
        bar.Pos.y -= dy;
    }
}
