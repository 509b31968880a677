// Properties and dimensions of steel sections.
// Limits: docs/limits.md, "Steel sections and grades".
#pragma once

#include "keldra/dgnstl_records.h"
#include "keldra/keldra_export.h"

// Every call stands alone. A section needs strShape and either its dimensions (dDim, by ShapeDim) or
// bDatabase, strName and the name of a database, the file DBASE/NAME.SDB in the program folder. None ships
// with the library; without it the result is false, the dimensions don't step in. Properties are read by
// SteelProp. The flat leg of an angle is at the top, in the weld tool at the bottom.
//
// The design code picks only the length unit of database values: inches for 24, 25, 30, 32, 35, 37, 208, 210,
// 214, 216, 301 to 305, 1001 and 1003, cm for 9, mm for every other id. Dimensions are not converted: give
// them in that unit.
class KELDRA_API CKeldra_Tool_STL
{
public:
    CKeldra_Tool_STL() = default;
    CKeldra_Tool_STL(const CKeldra_Tool_STL&) = default;
    CKeldra_Tool_STL& operator=(const CKeldra_Tool_STL&) = default;
    virtual ~CKeldra_Tool_STL() = default;

    // Properties of a database section or from the dimensions, in the length unit of the design code or of
    // the unit index. False and all zero when there are none. From dimensions flanges are parallel and
    // corners square: weak-axis values of rolled channels and most values of hollow boxes come out up to a
    // quarter too large, take these from the database.
    bool CalcSectProperty(const DGNSTL_SECTION& section, const int& code, DGNSTL_PROPERTY& property,
                          CString database);
    bool CalcSectProperty(const DGNSTL_SECTION& section, const CString& database, const int& lengthUnit,
                          DGNSTL_PROPERTY& property);
    // 0 without properties.
    double Calc_Area(const DGNSTL_SECTION& section, const int& code, CString database);
    // Smallest area first; sections without properties lead.
    void SortingByArea(const int& code, CString database, CArray<DGNSTL_SECTION>& sections);

    // The sizes that a shape has: depth, width, web and flange thickness, radius (C, H) or gap (2C); diameter
    // and wall of a pipe; the rest 0. The short forms give the first of them, whatever the shape.
    static void GetSectionSize(const DGNSTL_SECTION& section, double& d1, double& d2, double& d3, double& d4,
                               double& d5);
    static void GetSectionSizeH(const DGNSTL_SECTION& section, double& H, double& B, double& tw, double& tf,
                                double& r);
    static void GetSectionSizeH(const DGNSTL_SECTION& section, double& H, double& B, double& tw, double& tf);
    static void GetSectionSizeC(const DGNSTL_SECTION& section, double& H, double& B, double& tw, double& tf,
                                double& r);
    static void GetSectionSizeC(const DGNSTL_SECTION& section, double& H, double& B, double& tw);
    static void GetSectionSizeB(const DGNSTL_SECTION& section, double& H, double& B, double& tw, double& tf);
    static void GetSectionSizeL(const DGNSTL_SECTION& section, double& H, double& B, double& tw);
    static void GetSectionSizeT(const DGNSTL_SECTION& section, double& H, double& B, double& tw);
    static void GetSectionSizeP(const DGNSTL_SECTION& section, double& D, double& t);
    static void GetSectionSizeSB(const DGNSTL_SECTION& section, double& H, double& B);
    static void GetSectionSizeSR(const DGNSTL_SECTION& section, double& D);
    // Writes the same sizes; a shape's other dimensions stay, so begin with an empty record.
    static void SetSectionSize(DGNSTL_SECTION& section, double d1, double d2, double d3, double d4,
                               double d5);

    // Thickness of the thickest plate; the smaller side of a solid bar.
    static double GetSectionThick(const DGNSTL_SECTION& section);
    static double GetMaxThickness(const DGNSTL_SECTION& section) { return GetSectionThick(section); }
    // Whether the section is named and has the sizes that its shape needs.
    static bool IsSectionValid(const DGNSTL_SECTION& section);

    // Program folder with its separator, and the folder of the section databases in it.
    static CString GetProgramPath();
    static CString GetDBDirectory();

private:
    static int GetCodeUnitL(int code);
    // Warping constant, product of inertia of an angle about its centroid.
    static double Get_Cwp(double given, const double* dimensions, int shape);
    static double Calc_SectRyz(int shape, const double* dimensions, double cy, double cz);
    // Fills what the database holds; false, with the property untouched, when the section is not found.
    static bool GetSectDataByDB(const CString& database, const CString& designation, int lengthUnit,
                                DGNSTL_PROPERTY& property);
};
