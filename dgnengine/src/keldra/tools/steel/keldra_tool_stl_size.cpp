/*
 * Translates between the dDim array of a steel section and up to five sizes whose order depends on
 * its shape. GetSectionSize holds the reading order; the other getters, the thickness and the
 * validity test all go through it, so a change there reaches them too. SetSectionSize is the
 * separate writing side and has to keep the same order for the shapes it stores. The shape is
 * looked up from strShape on each call, and nothing is kept between calls.
 */
#include <algorithm>

#include "keldra/keldra_tolerance.h"
#include "keldra/keldra_tool_stl.h"
#include "platform/sorvath_section.h"

using namespace ShapeDim;

namespace {

// Places of the lipped shapes.
constexpr int kFifthSize = 3, kLip = 4;

int Shape(const DGNSTL_SECTION& section)
{
    return CSorvath_SectTool::Get_SectShapeIndex(section.strShape);
}

// Lets a caller bind all five sizes as one array with `const auto [d]`. GetSectionSize fills every
// element, so none stays uninitialised.
struct Sizes
{
    double d[5];
    explicit Sizes(const DGNSTL_SECTION& section)
    {
        CKeldra_Tool_STL::GetSectionSize(section, d[0], d[1], d[2], d[3], d[4]);
    }
};

}  // namespace

void CKeldra_Tool_STL::GetSectionSize(const DGNSTL_SECTION& section, double& d1, double& d2, double& d3,
                                      double& d4, double& d5)
{
    const double* dim = section.dDim;
    // The defaults zero the sizes that a shape lacks, so every case writes all five outputs. The
    // wrappers below pass uninitialised variables and depend on that.
    const auto set = [&](double a, double b = 0.0, double c = 0.0, double d = 0.0, double e = 0.0) {
        d1 = a, d2 = b, d3 = c, d4 = d, d5 = e;
    };
    switch (Shape(section)) {
        case ShapeIndex::Angle:
        case ShapeIndex::T:
        case ShapeIndex::Box:
        case ShapeIndex::DoubleAngle: return set(dim[Height], dim[Width], dim[Web], dim[Flange]);
        case ShapeIndex::Channel:
        case ShapeIndex::H: return set(dim[Height], dim[Width], dim[Web], dim[Flange], dim[RootRadius]);
        case ShapeIndex::Pipe:
        case ShapeIndex::Rectangle: return set(dim[Height], dim[Width]);
        case ShapeIndex::Disc: return set(dim[Diameter]);
        case ShapeIndex::DoubleChannel:
            return set(dim[Height], dim[Width], dim[Web], dim[Flange], dim[SecondWidth]);
        case ShapeIndex::LippedChannel:
        case 51:
        case 52:
        case 53:
        // The order here isn't that of the array: the third size comes from place 4, the fourth
        // from Web and the fifth from place 3.
        case 54: return set(dim[Height], dim[Width], dim[kLip], dim[Web], dim[kFifthSize]);
        default: return set(0.0);
    }
}

// Set strShape first, since it picks the places. Sizes that the shape doesn't take are ignored and
// the other places of dDim keep their old values; a shape without a case leaves the section
// unchanged.
void CKeldra_Tool_STL::SetSectionSize(DGNSTL_SECTION& section, double d1, double d2, double d3, double d4,
                                      double d5)
{
    double* dim = section.dDim;
    const int shape = Shape(section);
    switch (shape) {
        case ShapeIndex::Angle: dim[Height] = d1, dim[Width] = d2, dim[Web] = d3; break;
        case ShapeIndex::Channel:
        case ShapeIndex::H:
        case ShapeIndex::T:
        case ShapeIndex::Box:
            dim[Height] = d1, dim[Width] = d2, dim[Web] = d3, dim[Flange] = d4;
            // Relies on the numbering of ShapeIndex: T and Box must lie above H, or d5 would
            // overwrite their RootRadius place.
            if (shape <= ShapeIndex::H) dim[RootRadius] = d5;
            break;
        case ShapeIndex::Pipe:
        case ShapeIndex::Rectangle: dim[Height] = d1, dim[Width] = d2; break;
        case ShapeIndex::Disc: dim[Diameter] = d1; break;
        case ShapeIndex::LippedChannel:
        case 51:
        case 52:
        case 53:
        case 54:
            dim[Height] = d1, dim[Width] = d2, dim[kLip] = d3, dim[Web] = d4, dim[kFifthSize] = d5;
            break;
        default: break;
    }
}

void CKeldra_Tool_STL::GetSectionSizeH(const DGNSTL_SECTION& section, double& H, double& B, double& tw,
                                       double& tf, double& r)
{
    GetSectionSize(section, H, B, tw, tf, r);
}

void CKeldra_Tool_STL::GetSectionSizeH(const DGNSTL_SECTION& section, double& H, double& B, double& tw,
                                       double& tf)
{
    double r;
    GetSectionSize(section, H, B, tw, tf, r);
}

void CKeldra_Tool_STL::GetSectionSizeC(const DGNSTL_SECTION& section, double& H, double& B, double& tw,
                                       double& tf, double& r)
{
    GetSectionSize(section, H, B, tw, tf, r);
}

void CKeldra_Tool_STL::GetSectionSizeC(const DGNSTL_SECTION& section, double& H, double& B, double& tw)
{
    double tf, r;
    GetSectionSize(section, H, B, tw, tf, r);
}

void CKeldra_Tool_STL::GetSectionSizeB(const DGNSTL_SECTION& section, double& H, double& B, double& tw,
                                       double& tf)
{
    GetSectionSizeH(section, H, B, tw, tf);
}

void CKeldra_Tool_STL::GetSectionSizeL(const DGNSTL_SECTION& section, double& H, double& B, double& tw)
{
    GetSectionSizeC(section, H, B, tw);
}

void CKeldra_Tool_STL::GetSectionSizeT(const DGNSTL_SECTION& section, double& H, double& B, double& tw)
{
    GetSectionSizeC(section, H, B, tw);
}

// Takes the first two sizes whatever the shape is, so GetSectionSizeSB can reuse it for height and
// width, and GetSectionSizeSR for a disc, whose second size is 0.
void CKeldra_Tool_STL::GetSectionSizeP(const DGNSTL_SECTION& section, double& D, double& t)
{
    double d3;
    GetSectionSizeC(section, D, t, d3);
}

void CKeldra_Tool_STL::GetSectionSizeSB(const DGNSTL_SECTION& section, double& H, double& B)
{
    GetSectionSizeP(section, H, B);
}

void CKeldra_Tool_STL::GetSectionSizeSR(const DGNSTL_SECTION& section, double& D)
{
    double d2;
    GetSectionSizeP(section, D, d2);
}

double CKeldra_Tool_STL::GetSectionThick(const DGNSTL_SECTION& section)
{
    if (section.strShape.IsEmpty()) return 0.0;
    // The ShapeDim names index d below, which holds only while GetSectionSize returns those sizes
    // in the order of their places.
    const auto [d] = Sizes(section);
    switch (Shape(section)) {
        case ShapeIndex::Angle:
        case ShapeIndex::DoubleAngle: return d[Web];
        case ShapeIndex::Channel:
        case ShapeIndex::H:
        // The second flange isn't among the five sizes, so it comes from dDim. A web of 10 with
        // flanges of 15 and 12 gives 15.
        case ShapeIndex::Box: return std::max({d[Web], d[Flange], section.dDim[SecondFlange]});
        case ShapeIndex::T:
        case ShapeIndex::DoubleChannel: return std::max(d[Web], d[Flange]);
        case ShapeIndex::Pipe: return d[PipeWall];
        case ShapeIndex::Disc: return d[Diameter];
        case ShapeIndex::Rectangle: return std::min(d[Height], d[Width]);
        case ShapeIndex::LippedChannel:
        case 51:
        case 52:
        case 53:
        case 54: return d[3];  // the wall, fourth of their sizes
        default: return section.dDim[Height];
    }
}

bool CKeldra_Tool_STL::IsSectionValid(const DGNSTL_SECTION& section)
{
    if (section.strShape.IsEmpty() || section.strName.IsEmpty()) return false;
    // Only the leading sizes are tested, so the count depends on the order in GetSectionSize. Four
    // for an H leaves out its fifth size, the root radius, which may be 0.
    int count = 0;  // sizes that the shape needs
    switch (Shape(section)) {
        case ShapeIndex::Angle: count = 3; break;
        case ShapeIndex::Channel:
        case ShapeIndex::H:
        case ShapeIndex::T:
        case ShapeIndex::Box: count = 4; break;
        case ShapeIndex::Pipe:
        case ShapeIndex::Rectangle: count = 2; break;
        case ShapeIndex::Disc: count = 1; break;
        case ShapeIndex::DoubleChannel:
        case ShapeIndex::LippedChannel:
        case 51:
        case 52:
        case 53:
        case 54: count = 5; break;
        default: return false;
    }
    const auto [d] = Sizes(section);
    return std::none_of(d, d + count, [](double size) { return IsZeroTol(size, DGN_TOLERANCE); });
}
