/*
 * Builds the full set of section properties, either from a database record or from dimensions. The
 * overload that takes a design code turns it into a length unit and passes on to the main one,
 * which fills the values and then adjusts shear areas and product of inertia for both sources.
 * Get_Cwp and Calc_SectRyz supply values by formula from the plates of the shape. Calc_Area and
 * SortingByArea rest on the same calculation, so they share its ways of failing.
 */
#include "keldra/keldra_tool_stl.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <vector>

#include "keldra/base/code_list.h"
#include "keldra/tools/steel/shear_area.h"
#include "platform/mfc_file.h"
#include "platform/platform.h"
#include "platform/sorvath_section.h"
#include "platform/sorvath_services.h"
#include "platform/zeltrin.h"

namespace {

// H, B, tw, tf, B2, tf2 of a section, a second flange without values being like the first.
struct Plates
{
    double d[8];
    Plates(int shape, const double* dimensions)
    {
        // Works on a copy, so the regular form does not reach the caller's dimensions.
        std::copy_n(dimensions, 8, d);
        CSorvath_Tool().Set_Regular_DesignVariable(shape, d);
    }
};

double Cube(double x)
{
    return x * x * x;
}

// Product of inertia of an angle whose least second moment is I = A r^2; 0 without the least radius.
double ProductByLeastRadius(const double* property)
{
    const double r = property[SteelProp::RadiusMin], I = property[SteelProp::Area] * r * r;
    const double Iy = property[SteelProp::Iy], Iz = property[SteelProp::Iz];
    return I > 0.0 && I < std::min(Iy, Iz) ? std::sqrt((Iy - I) * (Iz - I)) : 0.0;
}

}  // namespace

// Length unit in which a design code expects section properties.
int CKeldra_Tool_STL::GetCodeUnitL(int code)
{
    if (code == 9) return LengthIndex::Cm;
    if (IsOneOf(code, 24, 25, 30, 32, 35, 37, 208, 210, 214, 216, 301, 302, 303, 304, 305, 1001, 1003))
        return LengthIndex::In;
    return LengthIndex::Mm;
}

bool CKeldra_Tool_STL::CalcSectProperty(const DGNSTL_SECTION& section, const int& code,
                                        DGNSTL_PROPERTY& property, CString database)
{
    return CalcSectProperty(section, database, GetCodeUnitL(code), property);
}

bool CKeldra_Tool_STL::CalcSectProperty(const DGNSTL_SECTION& section, const CString& database,
                                        const int& lengthUnit, DGNSTL_PROPERTY& property)
{
    property.Init();
    // Points into the array inside property; the assignments below replace its contents, not the
    // array, so the pointer stays valid.
    double* value = property.dValue;
    const int shape = CSorvath_SectTool::Get_SectShapeIndex(section.strShape);
    if (section.bDatabase) {
        if (database.IsEmpty()) {
            AfxMessageBox(CDgnMSGFunction::GetValue(L"IDS_KELDRA_CALC_SECT_PROP_FAIL"));
            return false;
        }
        // The length unit matters in this branch alone; values from dimensions stay in the unit of
        // the dimensions.
        if (!GetSectDataByDB(database, section.strName, lengthUnit, property)) return false;
    } else {
        DGN_SECT_STIFFNESS s;
        if (!CSorvath_Tool().Calc_SectRegular(section.strShape, section.dDim, s, section.strOption))
            return false;
        const double* y = s.dStressY;
        const double* z = s.dStressZ;
        // The values are placed by position, so their order must match the slots of SteelProp.
        // Warping comes last and is worked out by Get_Cwp when the calculation gave none.
        property = {{s.dArea,      s.dCentY,      s.dCentZ,
                     s.dInertiaY,  s.dInertiaZ,   s.dRadiusY,
                     s.dRadiusZ,   s.dShearArea1, s.dShearArea2,
                     s.dTorsion,   s.dDistPosY,   s.dDistNegY,
                     s.dDistPosZ,  s.dDistNegZ,   s.dValue15,
                     s.dValue16,   y[0],          y[1],
                     y[2],         y[3],          z[0],
                     z[1],         z[2],          z[3],
                     s.dRadiusMin, s.dPlasticY,   s.dPlasticZ,
                     s.dModulusY,  s.dModulusZ,   s.dPeriIn,
                     s.dPeriOut,   s.dValue33,    Get_Cwp(s.dWarping, section.dDim, shape)}};
    }
    // Applied to both sources, after the values are in place.
    value[SteelProp::ShearAreaY] = EffectiveShearArea(true, shape, value[SteelProp::ShearAreaY]);
    value[SteelProp::ShearAreaZ] = EffectiveShearArea(false, shape, value[SteelProp::ShearAreaZ]);
    // Uses the centroid, so it cannot move above the two branches. Shapes other than a single
    // angle get 0.
    value[SteelProp::ProductOfInertia] =
        Calc_SectRyz(shape, section.dDim, value[SteelProp::CentroidY], value[SteelProp::CentroidZ]);
    // A database section needs no dimensions.
    if (section.bDatabase && shape == ShapeIndex::Angle && value[SteelProp::ProductOfInertia] == 0.0)
        value[SteelProp::ProductOfInertia] = ProductByLeastRadius(value);
    return true;
}

double CKeldra_Tool_STL::Get_Cwp(double given, const double* dimensions, int shape)
{
    // A positive value from the caller takes precedence over the formulas.
    if (given > 0.0) return given;
    const auto [d] = Plates(shape, dimensions);
    const double H = d[ShapeDim::Height], B = d[ShapeDim::Width], tw = d[ShapeDim::Web],
                 tf = d[ShapeDim::Flange], B2 = d[ShapeDim::SecondWidth], tf2 = d[ShapeDim::SecondFlange];
    switch (shape) {
        case ShapeIndex::Angle:
        case ShapeIndex::DoubleAngle: {
            // Two angles count as twice one, without regard to the gap; the double channel below
            // is treated likewise.
            const double Cw = (Cube(B - tw / 2.0) * Cube(tf) + Cube(H - tf) * Cube(tw)) / 36.0;
            return shape == ShapeIndex::DoubleAngle ? 2.0 * Cw : Cw;
        }
        case ShapeIndex::Channel:
        case ShapeIndex::DoubleChannel: {
            // Measured between centre lines: h between the middles of the flanges, b from the
            // middle of the web to the flange tip.
            const double h = H - tf, b = B - tw / 2.0;
            const double Cw =
                tf * Cube(b) * h * h / 12.0 * (3.0 * b * tf + 2.0 * h * tw) / (6.0 * b * tf + h * tw);
            return shape == ShapeIndex::DoubleChannel ? 2.0 * Cw : Cw;
        }
        case ShapeIndex::H: {
            // h0 is the distance between the flange middles. With H = 210 and two flanges of 100 x
            // 10, h0 is 200, top and bottom are 1e7 each, and the result is 4e4 * 1e14 / 2.4e8 =
            // 1.67e10.
            const double h0 = H - tf / 2.0 - tf2 / 2.0, top = tf * Cube(B), bottom = tf2 * Cube(B2);
            return h0 * h0 * top * bottom / (12.0 * (top + bottom));
        }
        case ShapeIndex::T: return (Cube(B) * Cube(tf) / 4.0 + Cube(H - tf / 2.0) * Cube(tw)) / 36.0;
        case ShapeIndex::Box: {  // B; with equal flanges it does not warp
            if (tf == tf2) return 1e28;
            const double t = std::min(tw, tf), h = H - tf, e = h / 2.0;
            return t * B2 * B2 / 24.0 * (8.0 * Cube(e) + 6.0 * h * h * e + h * h * B2 + 12.0 * e * e * h);
        }
        case ShapeIndex::Pipe:
        case ShapeIndex::Disc:
        case ShapeIndex::Rectangle: return 1e28;
        default: return 0.0;
    }
}

double CKeldra_Tool_STL::Calc_SectRyz(int shape, const double* dimensions, double cy, double cz)
{
    if (shape != ShapeIndex::Angle) return 0.0;
    const auto [d] = Plates(shape, dimensions);
    const double H = d[ShapeDim::Height], B = d[ShapeDim::Width], tw = d[ShapeDim::Web],
                 tf = d[ShapeDim::Flange];
    // Adds area times both offsets from the centroid for the top leg and for the vertical leg
    // below it, so the corner counts once. For 100 x 100 x 10 the centroid is at 28.68 and 71.32,
    // and the sum is about 504848 + 560942 = 1065790.
    return B * tf * (cy - B / 2.0) * (cz - (H - tf / 2.0)) +
           (H - tf) * tw * (cy - tw / 2.0) * (cz - (H - tf) / 2.0);
}

double CKeldra_Tool_STL::Calc_Area(const DGNSTL_SECTION& section, const int& code, CString database)
{
    DGNSTL_PROPERTY property;
    // A section that cannot be calculated counts as area 0, which SortingByArea then uses as its
    // sort key.
    return CalcSectProperty(section, code, property, database) ? property.dValue[SteelProp::Area] : 0.0;
}

void CKeldra_Tool_STL::SortingByArea(const int& code, CString database, CArray<DGNSTL_SECTION>& sections)
{
    std::vector<int> order(size_t(sections.GetSize()));
    std::iota(order.begin(), order.end(), 0);
    std::vector<double> areas;
    // Areas are worked out once per section before sorting, since each may mean reading the
    // database file. Both lists must have one entry per section.
    for (const DGNSTL_SECTION& section : sections) areas.push_back(Calc_Area(section, code, database));
    CQSortD::QSortDblWithIndex(order.data(), areas.data(), int(order.size()));

    // The sections are written back in place, so the old order has to be kept: order[i] is the
    // former position of the section that goes to i.
    const CArray<DGNSTL_SECTION> unsorted = sections;
    for (size_t i = 0; i < order.size(); ++i) sections[int64_t(i)] = unsorted[order[i]];
}

CString CKeldra_Tool_STL::GetProgramPath()
{
    return platform::GetProgramPath();
}
