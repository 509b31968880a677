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

    // Always true. An id without factors of its own gets 1.2 and 1.6: those of ACI 318 and KDS, not of EN
    // 1992, BS 8110, AASHTO or CSA. With the strength factors of 101 to 103, 105, 106, 117, 118, 167 and 168
    // belong 1.4 and 1.7, as 116 has here (in CKeldraRC::Get_FND_ULS_DeadLoadFactor 1.2 and 1.6).
    static bool GetLoadFactor(int code, double& dead, double& live);
    static double GetDeadLoadFactor(int code);
    static double GetLiveLoadFactor(int code);
    static double GetSurfaceLoadFactor(int code);
    // Length of the unit strip in the code's length unit; 1 for ids without one (122, 167, 168, 198).
    static double Get_UnitLength(int code);
};
