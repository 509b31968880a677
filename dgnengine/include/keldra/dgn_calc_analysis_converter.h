// Design records as the records that CKeldra_Analysis takes. Each output is replaced as a whole.
// Limits: docs/limits.md, "Frames of beams and plates".
#pragma once

#include "keldra/fem_anal_records.h"
#include "keldra/keldra_export.h"

class KELDRA_API CDgnCalc_Analysis_Converter
{
public:
    virtual ~CDgnCalc_Analysis_Converter();

    // A design node has no spring constants: set those of a Semi support afterwards.
    static void ConvertNode(FEM_ANAL_NODE& out, const DGNFES_NODE& node);
    static void ConvertBeam(FEM_ANAL_BEAM& out, const DGNFES_BEAM& beam);
    static void ConvertPlate(FEM_ANAL_PLATE& out, const DGNFES_PLATE& plate);
    // Width and depth change places.
    static void ConvertSection(FEM_ANAL_SECT& out, const DGNFES_SECT& section);
    static void ConvertThick(FEM_ANAL_THICK& out, const double& thickness);
    static void ConvertBeamLoad(FEM_ANAL_BEAM_LOAD& out, const DGNFES_BEAM_LOAD& load);
    static void ConvertPointLoad(FEM_ANAL_POINT_LOAD& out, const DGNFES_POINT_LOAD& load);
    static void ConvertRelease(FEM_ANAL_BEAM_RELEASE& out, const DGNFES_BEAM_RELEASE& release);
};
