// Design codes of the design definitions, turned into design-code ids and unit systems.
// Limits: docs/limits.md, "Strength factors and stress blocks".
#pragma once

#include <utility>

#include "keldra/keldra_export.h"
#include "platform/mfc.h"
#include "platform/tellimar.h"
#include "platform/unit_index.h"

class KELDRA_API CDgnCodeTool
{
public:
    CDgnCodeTool(const CDgnCodeTool&) = default;

    // The design-code id, 0 for a value without one.
    static int ConvertCodeUnit(dgn::def::enDgnCode code);
    static CString GetCodeName(dgn::def::enDgnCode code);
    static std::pair<dgn::def::enForceUnit, dgn::def::enLengthUnit> GetCodeUnit(dgn::def::enDgnCode code);
    // Texts of the code's units.
    static CString GetCodeUnitForce(dgn::def::enDgnCode code);
    static CString GetCodeUnitLength(dgn::def::enDgnCode code);
    // ForceIndex and LengthIndex of a design-code id; N and mm for an unknown one.
    static int GetCodeUnitForce(int code);
    static int GetCodeUnitLength(int code);
    static bool IsLRFD(dgn::def::enDgnCode code);
    static bool IsASD(dgn::def::enDgnCode code);

private:
    CDgnCodeTool() = default;
    virtual ~CDgnCodeTool();
};
