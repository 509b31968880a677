/*
 * Answers questions about steel sections, chiefly whether a shape is symmetric, from its integer
 * type code and a few dimensions. The major and minor tests map the code to yes, no or a
 * comparison of dimensions within DGN_TOLERANCE, and the doubly and singly symmetric tests combine
 * those two. A null shape gives false in all of them, and no state is kept between calls.
 */
#include "keldra/dgn_steel_section_util.h"

#include "keldra/keldra_tolerance.h"

using namespace dgn::def::TypicalDim;

namespace {

bool SameDimension(const dgn::def::ISectionShapeTypical& shape, int a, int b)
{
    return IsEqualTol(shape.GetDimension(a), shape.GetDimension(b), DGN_TOLERANCE);
}

}  // namespace

CDgnSteelSectionUtil::~CDgnSteelSectionUtil() = default;

double CDgnSteelSectionUtil::GetMaxThickness(const Shape*)
{
    return 0.0;
}

bool CDgnSteelSectionUtil::IsGeneralSect(const dgn::def::CSteelGeneralSectParam* param)
{
    return param && param->bGeneral;
}

bool CDgnSteelSectionUtil::Is_HSS(const Shape* shape)
{
    if (!shape) return false;
    const int type = shape->GetType();
    // The type alone isn't enough: a shape of type 4 or 5 that isn't rolled gives false.
    return (type == 4 || type == 5) && shape->IsRolled();
}

bool CDgnSteelSectionUtil::IsHSS(const Shape* shape)
{
    return Is_HSS(shape);
}

// clang-format off
bool CDgnSteelSectionUtil::Is_MajorSym(const Shape* shape, const Property*)
{
    if (!shape) return false;
    switch (int(shape->GetType())) {
    case 1: case 2: case 4:    return true;
    // Symmetric only while both flange dimensions agree.
    case 5:                    return SameDimension(*shape, FlangeTop, FlangeBottom);
    case 15: case 18: case 19: return SameDimension(*shape, Width2, Width9) && SameDimension(*shape, FlangeTop, FlangeBottom);
    default:                   return false;
    }
}

bool CDgnSteelSectionUtil::Is_MinorSym(const Shape* shape, const Property*)
{
    if (!shape) return false;
    switch (int(shape->GetType())) {
    case 1: case 2: case 3: case 4: case 5: case 15: case 17: case 19: return true;
    case 21: return SameDimension(*shape, Width, Width9);
    default: return false;
    }
}
// clang-format on

bool CDgnSteelSectionUtil::Is_DoublySym(const Shape* shape, const Property* property)
{
    return Is_MajorSym(shape, property) && Is_MinorSym(shape, property);
}

// At least one axis, so a doubly symmetric shape passes too.
bool CDgnSteelSectionUtil::Is_SinglySym(const Shape* shape, const Property* property)
{
    return Is_MajorSym(shape, property) || Is_MinorSym(shape, property);
}
