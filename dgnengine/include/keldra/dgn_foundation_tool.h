// Plan geometry of footings and piles, in the caller's length unit.
// Limits: docs/limits.md, "Footings" and "Piles".
#pragma once

#include "keldra/keldra_export.h"
#include "platform/wendrel.h"

class KELDRA_API CDgnFoundationTool
{
public:
    virtual ~CDgnFoundationTool();

    // Share of a pile's circle of the given diameter about (x, y) that lies outside the footing, 0 to 1.
    double Calc_EffectiveAreaRatio(double diameter, const dgn::FDN_RECT& footing, double x, double y);
    // Area common to both rectangles.
    double IntersectArea(const dgn::FDN_RECT& a, const dgn::FDN_RECT& b);

private:
    double CalcAreaRatioByPolygon(double diameter, const dgn::FDN_RECT& footing, double x, double y);
    // Share of the circle beyond one edge that it passes by the depth h.
    double Calc_LapingAreaRatio(double diameter, double h);
};
