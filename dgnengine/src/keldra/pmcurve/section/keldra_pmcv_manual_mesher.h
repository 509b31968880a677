// Rectangles on a regular grid of cells.
#pragma once

#include <vector>

#include "keldra/mesh_pmcv_records.h"

class CKeldraPMCvManualMesher
{
public:
    virtual ~CKeldraPMCvManualMesher() = default;

    // Cells with sides of at most `size`, row by row from the lower left corner. False for a size not above
    // 0.
    bool MakeMesh(DGN_MESH_PMCV_MESH& mesh, const DGN_MESH_PMCV_SECT& section, double size) const;
    // Ends of equal parts of a length that is centred on 0.
    bool DivideLength(std::vector<double>& positions, double length, double size) const;
    bool MakeGridElems(DGN_MESH_PMCV_MESH& mesh, const std::vector<double>& x,
                       const std::vector<double>& y) const;
};
