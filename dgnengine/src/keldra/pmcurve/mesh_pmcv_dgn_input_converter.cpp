/*
 * Copies code values into a freshly initialized design table: 0 to 11 keep their index, 12 and 13
 * go to 19 and 20.
 */
#include "keldra/pmcurve/mesh_pmcv_dgn_input_converter.h"

#include <algorithm>

bool CMeshPMCvDgnInputConverter::MakeUnitTable(const DGN_MESH_PMCV_CODE& code, dgn::link::PMDgnPart& table)
{
    table.Initialize();
    std::copy_n(code.Value, 12, table.dValue);
    table.dValue[19] = code.Value[12];
    table.dValue[20] = code.Value[13];
    return true;
}
