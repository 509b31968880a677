// Section, material and properties of a steel member.
#pragma once

#include <cstdint>

#include "platform/mfc.h"

// A section by its designation in a section database, or by its dimensions.
struct DGNSTL_SECTION
{
    struct Host
    {
        bool bUse = false;
        double dValue[5] = {};
    };

    CString strShape;  // "H", "B", "P", "L", "C", "T" ...
    CString strName;   // designation, never empty in a valid section
    bool bDatabase = false;
    int32_t nType = 1;  // 2 on a box: a rolled hollow box
    // Depth, width, web thickness, flange thickness, second flange's width and thickness, radius; a pipe has
    // diameter and wall, a double section its gap in the fifth place.
    double dDim[9] = {};
    CString strOption;
    Host HostData;

    DGNSTL_SECTION& Init() { return *this = DGNSTL_SECTION(); }
};

// A grade of the steel standard, or the user's own values.
struct DGNSTL_MATERIAL
{
    CString strGrade;
    bool bUser = false;
    double dFy = 0.0, dFu = 0.0, dEs = 0.0, dPoisson = 0.0;
    double dHost1 = 0.0, dHost2 = 0.0;

    DGNSTL_MATERIAL& Init() { return *this = DGNSTL_MATERIAL(); }
};

// Section properties. Places counted from 0: 0 area, 1 and 2 centroid, 3 and 4 second moments of area about
// the strong and the weak axis, 7 and 8 shear areas, 9 torsion, 25 to 28 section moduli, 32 warping constant,
// 33 product of inertia of an angle, 34 polar moment of a pipe.
struct DGNSTL_PROPERTY
{
    double dValue[35] = {};

    DGNSTL_PROPERTY& Init() { return *this = DGNSTL_PROPERTY(); }
};

struct DGNSTL_STUD_BOLT
{
    CString strName;
    double dValue = 0.0;
};
