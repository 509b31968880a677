#include <algorithm>

#include "keldra/keldra_tolerance.h"
#include "keldra/keldra_tool_stl.h"
#include "platform/sorvath_section.h"

namespace {

int Shape(const DGNSTL_SECTION& section)
{
    return CSorvath_SectTool::Get_SectShapeIndex(section.strShape);
}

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
    const auto set = [&](double a, double b = 0.0, double c = 0.0, double d = 0.0, double e = 0.0) {
        d1 = a, d2 = b, d3 = c, d4 = d, d5 = e;
    };
    switch (Shape(section)) {
        case 0:
        case 3:
        case 4:
        case 8: return set(dim[0], dim[1], dim[2], dim[3]);
        case 1:
        case 2: return set(dim[0], dim[1], dim[2], dim[3], dim[6]);
        case 5:
        case 7: return set(dim[0], dim[1]);
        case 6: return set(dim[0]);
        case 9: return set(dim[0], dim[1], dim[2], dim[3], dim[4]);
        case 10:
        case 51:
        case 52:
        case 53:
        case 54: return set(dim[0], dim[1], dim[4], dim[2], dim[3]);
        default: return set(0.0);
    }
}

void CKeldra_Tool_STL::SetSectionSize(DGNSTL_SECTION& section, double d1, double d2, double d3, double d4,
                                      double d5)
{
    double* dim = section.dDim;
    const int shape = Shape(section);
    switch (shape) {
        case 0: dim[0] = d1, dim[1] = d2, dim[2] = d3; break;
        case 1:
        case 2:
        case 3:
        case 4:
            dim[0] = d1, dim[1] = d2, dim[2] = d3, dim[3] = d4;
            if (shape <= 2) dim[6] = d5;
            break;
        case 5:
        case 7: dim[0] = d1, dim[1] = d2; break;
        case 6: dim[0] = d1; break;
        case 10:
        case 51:
        case 52:
        case 53:
        case 54: dim[0] = d1, dim[1] = d2, dim[4] = d3, dim[2] = d4, dim[3] = d5; break;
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
    const auto [d] = Sizes(section);
    switch (Shape(section)) {
        case 0:
        case 8: return d[2];
        case 1:
        case 2:
        case 3:
        case 4:
        case 9: return std::max(d[2], d[3]);
        case 5: return d[1];
        case 6: return d[0];
        case 7: return std::min(d[0], d[1]);
        case 10:
        case 51:
        case 52:
        case 53:
        case 54: return d[3];
        default: return section.dDim[0];
    }
}

bool CKeldra_Tool_STL::IsSectionValid(const DGNSTL_SECTION& section)
{
    if (section.strShape.IsEmpty() || section.strName.IsEmpty()) return false;
    int count = 0;  // sizes that the shape needs
    switch (Shape(section)) {
        case 0: count = 3; break;
        case 1:
        case 2:
        case 3:
        case 4: count = 4; break;
        case 5:
        case 7: count = 2; break;
        case 6: count = 1; break;
        case 9:
        case 10:
        case 51:
        case 52:
        case 53:
        case 54: count = 5; break;
        default: return false;
    }
    const auto [d] = Sizes(section);
    return std::none_of(d, d + count, [](double size) { return IsZeroTol(size, DGN_TOLERANCE); });
}
