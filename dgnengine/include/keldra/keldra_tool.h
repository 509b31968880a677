// Common base of the design tools.
#pragma once

#include "keldra/dgngen_records.h"
#include "keldra/keldra_export.h"

class KELDRA_API CKeldra_Tool
{
public:
    CKeldra_Tool() = default;
    CKeldra_Tool(const CKeldra_Tool&) = default;
    CKeldra_Tool& operator=(const CKeldra_Tool&) = default;
    virtual ~CKeldra_Tool() = default;

    bool IsDebugMode() const { return m_bDebug; }
    bool IsRun4Orvek(const DGNGEN_DGN_OPTION& option) const { return option.nProgram == 3; }

    // Splits a beam's bars into layers of at most `perLayer`, the first layer first. With `adjust` the last
    // layer does not hold a single bar: it takes one from the layer before, or one bar is added. No layers
    // for more than 100 000 bars.
    void GetBarNoPerLayerOfBeam(UINT total, UINT perLayer, CArray<UINT>& layers, bool adjust) const;

    // Largest moment, without its sign, of the three inner points.
    double GetMiddleM(const DGN_MOMENT& moment) const;
    // Unit indexes that a design code works in; false for others, with N and mm.
    bool GetUnitIndexByDesignCode(int code, int& force, int& length) const;

    // Whether the moments, or with `endsOnly` those at the two ends, bend the member to one side.
    bool IsSingleCurve(double M1, double M2, double M3, double M4, double M5, bool endsOnly) const;
    bool IsSingleCurve(const DGN_MOMENT& moment, bool endsOnly) const;

private:
    bool m_bDebug = false;
};
