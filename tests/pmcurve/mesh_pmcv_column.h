// A column of 400 x 400 with eight bars for the tests of the meshed P-M engine, and the steps of its run.
#pragma once

#include "keldra/keldra_mesh_pmcv.h"
#include "keldra/pmcurve/records/mesh_pmcv_dgn_input_converter.h"

// Stress block of 0.85 fc and 0.85 c, fc 28, fy 420 (N, mm).
inline DGN_MESH_PMCV_INP ColumnInput()
{
    DGN_MESH_PMCV_INP input;
    input.Sect.Rect = {400.0, 400.0};
    input.Conc.Value[PMCvMatl::Fc] = 28.0;
    input.Conc.Value[PMCvMatl::Ec] = 25000.0;
    for (double x : {-140.0, 0.0, 140.0})
        for (double y : {-140.0, 0.0, 140.0}) {
            if (x == 0.0 && y == 0.0) continue;
            DGN_MESH_PMCV_BAR bar;
            bar.Pos = {x, y};
            bar.Dia = 25.2;
            bar.Area = 500.0;
            bar.Fy = 420.0;
            bar.Es = 200000.0;
            input.Bars.push_back(bar);
        }
    const double code[15] = {0.65,  0.9, 0.8,    0.85,  0.85, 0.85, 0.003,
                             0.003, 0.0, 0.0021, 0.005, 1.0,  1e30, 1.0};
    std::copy(std::begin(code), std::end(code), input.Code.Value);
    return input;
}

template <>
struct KeldraTestAccess<CKeldraMeshPMCv>
{
    // Mesh, properties and the lines of the default angles, neither tuned nor mirrored.
    static bool MakeLines(DGN_MESH_PMCV_INP input, DGN_MESH_PMCV_RES& result,
                          const std::vector<double>& further = {})
    {
        CKeldraMeshPMCv engine;
        dgn::link::PMDgnPart table;
        CMeshPMCvDgnInputConverter::MakeUnitTable(input.Code, table);
        engine.SetRun(input, result, table);
        return engine.SetDataForStressStrain() && engine.SetDataForStrengthFactor() && engine.MakeMesh() &&
               engine.CalcProp() && engine.MakePMCv(further);
    }
};
