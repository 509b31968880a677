// What the connection calculators accept of a request.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "keldra/dgnstl_records.h"
#include "keldra/keldra_bolt_tool.h"
#include "platform/shape_index.h"

// The most bolts, rows, columns or ribs that one count may ask for, and the most bolts of a grid.
constexpr int64_t kMostInLine = 1000;
constexpr int64_t kMostInGrid = 10000;

// Whether all values are numbers small enough to be lengths, so that their sums and products stay finite.
template <class... Values>
bool AreLengths(Values... values)
{
    return ((std::fabs(values) <= 1e15) && ...);
}

inline bool HasSoundDimensions(const DGNSTL_SECTION& section)
{
    return std::ranges::all_of(section.dDim, [](double size) { return size >= 0.0 && AreLengths(size); });
}

// The diameter of a request's bolt; without one, that of its name.
inline double BoltDia(double dia, const CString& name)
{
    return dia > 0.0 ? dia : CKeldra_Bolt_Tool::GetHTBoltDia(name);
}

// Depth, width, web and flange thickness and root radius of a member.
struct MemberSize
{
    double H = 0.0, B = 0.0, tw = 0.0, tf = 0.0, r = 0.0;

    static MemberSize Of(const DGNSTL_SECTION& section)
    {
        using namespace ShapeDim;
        const double* d = section.dDim;
        return {d[Height], d[Width], d[Web], d[Flange], d[RootRadius]};
    }
    // Zeros for any other shape.
    static MemberSize OfH(const DGNSTL_SECTION& section)
    {
        return section.strShape == L"H" ? Of(section) : MemberSize();
    }
    // As deep and wide as the diameter, with the wall for web and flange.
    static MemberSize OfPipe(const DGNSTL_SECTION& section)
    {
        const double D = section.dDim[ShapeDim::Diameter], t = section.dDim[ShapeDim::PipeWall];
        return {D, D, t, t, 0.0};
    }
};
