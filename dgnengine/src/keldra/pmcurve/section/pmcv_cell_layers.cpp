/*
 * Sorts cells by their lower edge into equal layers from the top down and keeps the sums of area
 * and moments before each layer. Set must run before the queries and again for a newly turned
 * section; a query then only turns a height into a layer number.
 */
#include "keldra/pmcurve/section/pmcv_cell_layers.h"

#include <algorithm>

#include "keldra/keldra_tolerance.h"

size_t PMCvCellLayers::GetLayer(double height) const
{
    // With a top of 100 and a bottom of 0 the scale is 1.28, so a height of 50 gives layer 64.
    const double layer = (m_top - height) * m_scale;
    // Heights above the top and NaN land in layer 0, before which there are no cells.
    if (!(layer > 0.0)) return 0;
    return layer < double(kLayers - 1) ? size_t(layer) : kLayers - 1;
}

size_t PMCvCellLayers::GetEdgeEnd(double height) const
{
    // A cell behind this layer has its lower edge more than the highest cell's height below
    // `height`, so its upper edge lies below it too.
    return m_first[GetLayer(height - m_cellHeight - DGN_TOLERANCE) + 1];
}

void PMCvCellLayers::Set(const DGN_MESH_PMCV_RSEC& section, const std::vector<uint32_t>& groups)
{
    const std::vector<DGN_MESH_PMCV_MESH_ELEM>& cells = section.Mesh.Elems;
    m_cells.resize(cells.size());
    m_layers.resize(cells.size());
    if (cells.empty()) return;

    m_top = section.CellY[0].first;
    m_cellHeight = 0.0;
    double bottom = m_top;
    for (const auto& [ymin, ymax] : section.CellY) {
        m_top = std::max(m_top, ymin);
        bottom = std::min(bottom, ymin);
        m_cellHeight = std::max(m_cellHeight, ymax - ymin);
    }
    m_scale = m_top > bottom ? kLayers / (m_top - bottom) : 0.0;

    size_t next[kLayers] = {};
    // `next` first counts the cells of each layer, then holds the place of the layer's next cell.
    for (size_t i = 0; i < cells.size(); ++i) ++next[m_layers[i] = uint8_t(GetLayer(section.CellY[i].first))];
    m_first[0] = 0;
    for (size_t k = 0; k < kLayers; ++k) {
        m_first[k + 1] = m_first[k] + next[k];
        next[k] = m_first[k];
    }
    for (size_t i = 0; i < cells.size(); ++i) {
        const DGN_MESH_PMCV_MESH_ELEM& cell = cells[i];
        m_cells[next[m_layers[i]]++] = {
            cell.Centre.x,           cell.Centre.y, cell.Area, section.CellY[i].first,
            section.CellY[i].second, uint32_t(i),   groups[i]};
    }
    for (size_t k = 0; k < kLayers; ++k) {
        Sum sum = m_sums[k];
        for (size_t i = m_first[k]; i < m_first[k + 1]; ++i) {
            sum.Area += m_cells[i].Area;
            sum.Mx += m_cells[i].Area * m_cells[i].Y;
            sum.My += m_cells[i].Area * m_cells[i].X;
        }
        m_sums[k + 1] = sum;
    }
}
