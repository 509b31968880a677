// Load factors and the unit strip of the design codes, by design-code id.
// Limits: docs/limits.md, "Strength factors and stress blocks".
#pragma once

#include "keldra/keldra_export.h"

class KELDRA_API CDgnCodeFactorTool
{
public:
    CDgnCodeFactorTool() = default;
    CDgnCodeFactorTool(const CDgnCodeFactorTool&) = default;
    CDgnCodeFactorTool& operator=(const CDgnCodeFactorTool&) = default;
    virtual ~CDgnCodeFactorTool();

    static bool GetLoadFactor(int code, double& dead, double& live);
    static double GetDeadLoadFactor(int code);
    static double GetLiveLoadFactor(int code);
    static double GetSurfaceLoadFactor(int code);
    // Length of the unit strip in the code's length unit.
    static double Get_UnitLength(int code);
};
