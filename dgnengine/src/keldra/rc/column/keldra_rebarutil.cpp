#include "keldra/keldra_rebarutil.h"

#include <algorithm>

#include "keldra/keldra_tolerance.h"

namespace {

double Area(const DGNRCS_REBAR& group)
{
    return std::max(group.nNum, 0) * group.dArea;
}

double ByDiameter(const DGNRCS_MATERIAL& material, double diameter, double base, double large, double small)
{
    if (!material.bSplit) return base;
    return IsGreaterEqualTol(diameter, material.dSplitDia, DGN_TOLERANCE) ? large : small;
}

}  // namespace

CKeldra_RebarUtil::~CKeldra_RebarUtil() = default;

double CKeldra_RebarUtil::GetEffectiveDepth(const CArray<DGNRCS_REBAR>& bars, double h, double c) const
{
    double area = 0, moment = 0;
    for (const DGNRCS_REBAR& group : bars) {
        area += Area(group);
        moment += Area(group) * group.dPosition;
    }
    return std::max(h - (area > DGN_TOLERANCE ? moment / area : c), DGN_TOLERANCE);
}

double CKeldra_RebarUtil::GetTotalRebarArea(const CArray<DGNRCS_REBAR>& bars) const
{
    double area = 0;
    for (const DGNRCS_REBAR& group : bars) area += Area(group);
    return area;
}

double CKeldra_RebarUtil::GetFy(const DGNRCS_MATERIAL& material, double diameter) const
{
    return ByDiameter(material, diameter, material.dFy, material.dFyLarge, material.dFySmall);
}

double CKeldra_RebarUtil::GetEs(const DGNRCS_MATERIAL& material, double diameter) const
{
    return ByDiameter(material, diameter, material.dEs, material.dEsLarge, material.dEsSmall);
}
