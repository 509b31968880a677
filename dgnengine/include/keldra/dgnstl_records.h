// Section, material and properties of a steel member.
#pragma once

#include <cstdint>

#include "platform/mfc.h"
#include "platform/shape_index.h"
#include "platform/unit_index.h"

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

// Places of DGNSTL_PROPERTY::dValue. y runs to the right and is the strong axis, z runs up.
namespace SteelProp {
enum : int
{
    Area,
    CentroidY,
    CentroidZ,
    Iy,  // about the strong axis
    Iz,
    RadiusY,  // of gyration
    RadiusZ,
    ShearAreaY,  // across, effective
    ShearAreaZ,
    Torsion,
    ToRight,  // from the centroid to the extreme fibres
    ToLeft,
    ToTop,
    ToBottom,
    QbVertical,  // greatest Q/b
    QbHorizontal,
    StressPointY,  // four places each
    StressPointZ = 20,
    RadiusMin = 24,
    PlasticY,  // plastic section moduli
    PlasticZ,
    ElasticY,  // elastic section moduli
    ElasticZ,
    PerimeterIn,
    PerimeterOut,
    DatabaseRatio,     // without unit
    Warping,           // 1e28 for a shape that does not warp
    ProductOfInertia,  // of an angle
    Polar,             // of the weld round a pipe
};
}  // namespace SteelProp

// Section properties.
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
