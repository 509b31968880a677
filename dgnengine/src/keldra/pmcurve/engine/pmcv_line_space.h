// What the states of a P-M line share: resolved once per request or turned section, reused from line to line.
#pragma once

#include <cstdint>
#include <vector>

#include "keldra/pmcurve/section/keldra_pmcv_stress_strain.h"
#include "keldra/pmcurve/section/pmcv_cell_layers.h"

struct PMCvLineSpace
{
    // Of the mesh: the material group of each cell, the first cell of each group.
    std::vector<uint32_t> Groups;
    std::vector<uint32_t> FirstCells;

    // Of the section turned last.
    DGN_MESH_PMCV_RSEC Section;
    PMCvCellLayers Layers;
    double TensionDepth = 0.0;  // of the extreme tension bar

    // Of the state calculated last: the law of each group.
    std::vector<PMCvConcLaw> Laws;
};
