// The cells of a turned section in layers by height, so that a state adds up whole layers and looks only at
// the cells along the edge of its compression zone.
#pragma once

#include <cstdint>
#include <vector>

#include "keldra/mesh_pmcv_records.h"

class PMCvCellLayers
{
public:
    struct Cell
    {
        double X, Y, Area;
        double Ymin, Ymax;
        uint32_t Index;  // in the mesh
        uint32_t Group;  // of the cell's material
    };
    // Area and its moments: force, Mx and My of a uniform stress of 1.
    struct Sum
    {
        double Area = 0.0, Mx = 0.0, My = 0.0;
    };

    void Set(const DGN_MESH_PMCV_RSEC& section, const std::vector<uint32_t>& groups);

    // Cells from the top down. Those before GetWholeEnd lie above the height, those from GetEdgeEnd on below
    // it; the cells between must be looked at one by one.
    const std::vector<Cell>& GetCells() const { return m_cells; }
    size_t GetWholeEnd(double height) const { return m_first[GetLayer(height)]; }
    size_t GetEdgeEnd(double height) const;
    // Sum of the cells before GetWholeEnd.
    const Sum& GetWholeSum(double height) const { return m_sums[GetLayer(height)]; }

private:
    static constexpr size_t kLayers = 128;

    // Layer of the cells whose lower edge has this height. A cell in an earlier layer is higher.
    size_t GetLayer(double height) const;

    std::vector<Cell> m_cells;
    size_t m_first[kLayers + 1] = {};  // first cell of each layer
    Sum m_sums[kLayers + 1];           // of all layers before
    std::vector<uint8_t> m_layers;     // of each cell of the mesh
    double m_top = 0.0;                // highest lower edge
    double m_scale = 0.0;              // layers per height
    double m_cellHeight = 0.0;         // of the highest cell
};
