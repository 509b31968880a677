// The analysis document and its records.
#pragma once

#include <algorithm>
#include <cstdint>
#include <iterator>

#include "platform/mfc.h"

class PLATFORM_API CYssarkDoc
{
public:
    // The document of the process, never null.
    static CYssarkDoc* GetDocPoint();
    // Program folder with its separator.
    CString GetProgramPath() const;
};

struct T_SECTD_STIFFNESS
{
    double dValue[21] = {};

    T_SECTD_STIFFNESS& Initialize(double value = 0.0)
    {
        std::fill(std::begin(dValue), std::end(dValue), value);
        return *this;
    }
};
struct T_SECTD_DESIGN
{
    double dValue[14] = {};

    T_SECTD_DESIGN& Initialize() { return *this = T_SECTD_DESIGN(); }
};
struct T_SECTD_SECTBASE_D
{
    // Parts of a user-defined section; none of them is read.
    struct T_HOST
    {
    };

    CString strHost[4];
    double dDim[60] = {};
    double dExtra[2] = {};
    int32_t nHost[4] = {};
    T_SECTD_STIFFNESS Stiffness;
    T_SECTD_DESIGN Design;
    CArray<T_HOST> arPolygon;
    CArray<T_HOST> arLine;
    CArray<T_HOST> arShape;
    CArray<T_HOST> arPart;

    T_SECTD_SECTBASE_D& Initialize() { return *this = T_SECTD_SECTBASE_D(); }
};
