// Steel sections for the tests of this folder.
#pragma once

#include <algorithm>

#include "keldra/dgnstl_records.h"

inline DGNSTL_SECTION Section(const wchar_t* shape, std::initializer_list<double> dimensions)
{
    DGNSTL_SECTION section;
    section.strShape = shape;
    section.strName = L"test";
    std::copy(dimensions.begin(), dimensions.end(), section.dDim);
    return section;
}
