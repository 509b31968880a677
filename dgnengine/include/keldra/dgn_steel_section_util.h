// Yes-or-no questions about a steel section.
#pragma once

#include "keldra/keldra_export.h"
#include "platform/tellimar.h"

// Null sections and parameters answer false. The section properties are not read.
class KELDRA_API CDgnSteelSectionUtil
{
    using Shape = dgn::def::ISectionShapeTypical;
    using Property = dgn::def::CSectionProperty;

public:
    CDgnSteelSectionUtil() = default;
    CDgnSteelSectionUtil(const CDgnSteelSectionUtil&) = default;
    CDgnSteelSectionUtil& operator=(const CDgnSteelSectionUtil&) = default;
    virtual ~CDgnSteelSectionUtil();

    // No section has a thickness limit: always 0.
    static double GetMaxThickness(const Shape* shape);
    static bool IsGeneralSect(const dgn::def::CSteelGeneralSectParam* param);
    // Rolled pipes and boxes.
    static bool IsHSS(const Shape* shape);
    static bool Is_HSS(const Shape* shape);
    // Single symmetry is symmetry about at least one axis.
    static bool Is_MajorSym(const Shape* shape, const Property* property);
    static bool Is_MinorSym(const Shape* shape, const Property* property);
    static bool Is_DoublySym(const Shape* shape, const Property* property);
    static bool Is_SinglySym(const Shape* shape, const Property* property);
};
