/*
 * Turns the input records of a model (DGNFES) into the records used for analysis (FEM_ANAL), one
 * at a time and without checking their values. The Converter functions do the work and take the
 * output first; the CKeldra_Analysis members only forward to them and take the input first, so the
 * arguments change places on the way. Nothing is kept between calls.
 */
#include "keldra/dgn_calc_analysis_converter.h"

#include "keldra/keldra_analysis.h"

using Converter = CDgnCalc_Analysis_Converter;

CDgnCalc_Analysis_Converter::~CDgnCalc_Analysis_Converter() = default;

void Converter::ConvertNode(FEM_ANAL_NODE& out, const DGNFES_NODE& node)
{
    // The list is positional, so it has to follow the order of the fields in FEM_ANAL_NODE.
    out = {
        node.x, node.y, node.z, node.dHost[1], node.Support.bUse, node.Support.nKind, node.Support.dSpring};
}

void Converter::ConvertBeam(FEM_ANAL_BEAM& out, const DGNFES_BEAM& beam)
{
    out = {{beam.nNode[0], beam.nNode[1]}, beam.nSect, beam.nMatl};
}

void Converter::ConvertPlate(FEM_ANAL_PLATE& out, const DGNFES_PLATE& plate)
{
    // Fields are assigned singly here, so anything else in `out` keeps its value, whereas the
    // functions that assign a whole record reset the rest.
    std::copy_n(plate.nNode, 4, out.nNode);
    std::copy_n(plate.dPressure, 4, out.dPressure);
    out.dHost = plate.dHost;
    out.nThick = plate.nThick;
    out.nMatl = plate.nMatl;
}

void Converter::ConvertSection(FEM_ANAL_SECT& out, const DGNFES_SECT& section)
{
    // The two sizes change places: {300, 500} becomes dDim {500, 300}. Shape number and design
    // flag are the same for every section.
    out = {.strName = section.strName,
           .dDim = {section.dSize[1], section.dSize[0]},
           .nKind = section.nKind,
           .strShape = section.strShape,
           .nShape = 5,
           .nDesign = 1};
}

void Converter::ConvertThick(FEM_ANAL_THICK& out, const double& thickness)
{
    out = {.dThick = {thickness, thickness}};
}

void Converter::ConvertBeamLoad(FEM_ANAL_BEAM_LOAD& out, const DGNFES_BEAM_LOAD& load)
{
    out = {load};
}

void Converter::ConvertPointLoad(FEM_ANAL_POINT_LOAD& out, const DGNFES_POINT_LOAD& load)
{
    out = {load};
}

void Converter::ConvertRelease(FEM_ANAL_BEAM_RELEASE& out, const DGNFES_BEAM_RELEASE& release)
{
    out = {release};
    // Keeps the low 32 bits of each key: 4294967301 would become 5.
    out.nElem = uint32_t(out.nElem);
    out.nGroup = uint32_t(out.nGroup);
}

void CKeldra_Analysis::ConvertNode(const DGNFES_NODE& node, FEM_ANAL_NODE& out)
{
    Converter::ConvertNode(out, node);
}

void CKeldra_Analysis::ConvertBeam(const DGNFES_BEAM& beam, FEM_ANAL_BEAM& out)
{
    Converter::ConvertBeam(out, beam);
}

void CKeldra_Analysis::ConvertPlate(const DGNFES_PLATE& plate, FEM_ANAL_PLATE& out)
{
    Converter::ConvertPlate(out, plate);
}

void CKeldra_Analysis::ConvertSect(const DGNFES_SECT& section, FEM_ANAL_SECT& out)
{
    Converter::ConvertSection(out, section);
}

void CKeldra_Analysis::ConvertThick(const double& thickness, FEM_ANAL_THICK& out)
{
    Converter::ConvertThick(out, thickness);
}

void CKeldra_Analysis::ConvertBeamLoad(const DGNFES_BEAM_LOAD& load, FEM_ANAL_BEAM_LOAD& out)
{
    Converter::ConvertBeamLoad(out, load);
}

void CKeldra_Analysis::ConvertPointLoad(const DGNFES_POINT_LOAD& load, FEM_ANAL_POINT_LOAD& out)
{
    Converter::ConvertPointLoad(out, load);
}

void CKeldra_Analysis::ConvertRelease(const DGNFES_BEAM_RELEASE& release, FEM_ANAL_BEAM_RELEASE& out)
{
    Converter::ConvertRelease(out, release);
}
