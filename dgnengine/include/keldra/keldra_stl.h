// Steel members: material by standard, grade and thickness, plastic axes, sizes and principal axes of
// sections, available plates.
// Limits: docs/limits.md, "Steel sections and grades".
#pragma once

#include "keldra/dgnstl_records.h"
#include "keldra/keldra_export.h"
#include "platform/sorvath_data.h"

namespace dgn::def {
class CForce1D;
}

// Which of the available plates stands for a thickness t.
namespace PlateChoice {
enum : int
{
    Nearest,
    Smaller,  // or the first
    AtLeast,  // t itself beyond the largest
};
}  // namespace PlateChoice

// Materials and sections need no preparation. A material is the user's own (bUser: its values come back as
// they stand, at every thickness and in no other unit) or a grade of the standard that CDgnMatlDB knows; a
// host adds grades with AddSteel. A section needs strShape and dDim, also one from a database: without
// dimensions it gets the strength of the thinnest plates.
//
// The design code picks only the units, of the strengths and of the thickness alike: kips and in for 24, 25,
// 30, 32, 35, 37, 64 to 66, 208, 210, 214, 216, 1001 and 1003, tonf and cm for 9, N and mm for every other
// id.
//
// The available plates are protected: CKeldra_Design::Set_DesignData takes them from the options.
class KELDRA_API CKeldraSTL
{
public:
    virtual ~CKeldraSTL() = default;

    // The member's steel with its strengths for the thickness, in N and mm or in the units of the design
    // code: the yield strength in SteelValue::FyDesign, the tensile strength in SteelValue::Fu1. False and a
    // reset record for an unknown grade or a thickness that is no number.
    bool GetMatlData(T_DGN_MATL_STEEL& out, CString standard, const DGNSTL_MATERIAL& material,
                     double thickness, int code, int shape, bool byCodeUnit);
    // Modulus of elasticity and yield strength of a section in the units of the design code, 0 for an unknown
    // grade.
    double GetEsforDgn(DGNSTL_MATERIAL& material, CString standard, DGNSTL_SECTION& section, int code, bool);
    double GetFyforDgn(DGNSTL_MATERIAL& material, CString standard, DGNSTL_SECTION& section, int code, bool);
    // Expected over specified yield strength, 1.0 for an unknown standard or grade.
    double GetRyforDgn(CString standard, CString grade);

    // The lines that halve the area, measured from the left edge and from the bottom fibre. False and 0 for a
    // shape without them.
    bool CalcPlasticNeutralAxis(DGNSTL_SECTION section, double& x, double& y);
    void CalcPlasticNeutralAxisShapeL(const DGNSTL_SECTION& section, double& x, double& y);
    void CalcPlasticNeutralAxisShapeC(const DGNSTL_SECTION& section, double& x, double& y);
    void CalcPlasticNeutralAxisShapeH(const DGNSTL_SECTION& section, double& x, double& y);
    void CalcPlasticNeutralAxisShapeT(const DGNSTL_SECTION& section, double& x, double& y);
    void CalcPlasticNeutralAxisShapeB(const DGNSTL_SECTION& section, double& x, double& y);
    void CalcPlasticNeutralAxisShapeP(const DGNSTL_SECTION& section, double& x, double& y);
    void CalcPlasticNeutralAxisShapeSR(const DGNSTL_SECTION& section, double& x, double& y);
    void CalcPlasticNeutralAxisShapeSB(const DGNSTL_SECTION& section, double& x, double& y);
    void CalcPlasticNeutralAxisShape2L(const DGNSTL_SECTION& section, double& x, double& y);
    void CalcPlasticNeutralAxisShape2C(const DGNSTL_SECTION& section, double& x, double& y);

    // Kinds: 0 depth, 1 width, 2 web thickness, 3 flange thickness, 4 radius; 0 where the shape has none.
    double GetSectSize(const DGNSTL_SECTION& section, unsigned int kind);
    double GetSectSizeH(const DGNSTL_SECTION& section) { return GetSectSize(section, 0); }
    double GetSectSizeB(const DGNSTL_SECTION& section) { return GetSectSize(section, 1); }
    double GetSectSizeW(const DGNSTL_SECTION& section) { return GetSectSize(section, 2); }
    double GetSectSizeF(const DGNSTL_SECTION& section) { return GetSectSize(section, 3); }
    double GetSectSizeR(const DGNSTL_SECTION& section) { return GetSectSize(section, 4); }

    // Available plate thickness next to t, by a PlateChoice. 0 without plates.
    double GetCloseStlPlateT(double t, unsigned int mode);
    double GetMaxStlPlateT();
    // Steps t up to the next plate; true while there are more.
    bool GetNextStlPlateThk(double& t);
    // Steps t up to the largest plate below the limit; true when it passed others on the way.
    bool GetNextStlPlateThk(double& t, double limit);

protected:
    static bool IsRolledHollowBox(DGNSTL_SECTION section);
    bool IsCompressive(const dgn::def::CForce1D* force);
    static bool IsCombinedRatioBySRSS(int first, int second);

    // Single angles: depth H, width B, vertical leg (thickness tw) on the left, horizontal leg (tf) at the
    // top; centroid (cx, cy) from the bottom left corner of the box. Angles in radians.

    // Angle from the horizontal to the major principal axis, -pi to 0. Legs as above have a positive Ixy. 0
    // without Ixy, and -pi/4 for equal inertias with either sign of Ixy.
    double GetRotateByPrincipalAxis(double Ixy, double Ix, double Iy);
    // Moments about the principal axes; positive ones compress the top (M1) and the right (M2). False, with
    // the moments as they are, unless kind is ShapeIndex::Angle; then whether the angle is not positive.
    // After true turn the sign of Mz for CalcScMinorShapeL.
    bool GetMomentByPrincipalAxis(int kind, double angle, double M1, double M2, double& Mw, double& Mz);
    // beta_w of AISC 360 F10, never positive; z0 is the shear centre's distance from the major axis.
    double CalcBetawShapeL(double alpha, double Iw, double z0, double H, double B, double tw, double tf,
                           double cx, double cy);
    // Section moduli on the compressed side (negative) and smallest section moduli, I about the axis in
    // question.
    double CalcScMajorShapeL(double alpha, double Mw, double Mz, double I, double H, double B, double cx,
                             double cy);
    double CalcScMinorShapeL(double alpha, double Mw, double Mz, double I, double H, double B, double tw,
                             double tf, double cx, double cy);
    double CalcSminMajorShapeL(double alpha, double I, double H, double B, double tw, double tf, double cx,
                               double cy);
    double CalcSminMinorShapeL(double alpha, double I, double H, double B, double tw, double tf, double cx,
                               double cy);

    CArray<double> m_arStlPlateThk;  // ascending

private:
    double GetCloseStlPlateT_Norm(double t);
    double GetCloseStlPlateT_Smal(double t);
    double GetCloseStlPlateT_Bigg(double t);

    bool GetMatlUser(T_DGN_MATL_STEEL& out, const DGNSTL_MATERIAL& material);
    T_DGN_MATL_STEEL GetMatlforDgn(const DGNSTL_MATERIAL& material, const CString& standard,
                                   const DGNSTL_SECTION& section, int code);
    double GetMaxThick(int shape, double* variables);

    double Get_Ry_KS(const CString& grade);
    double Get_Ry_KS08(const CString& grade);
    double Get_Ry_KS09(const CString& grade);
    double Get_Ry_KS16(const CString& grade);
    double Get_Ry_KS18(const CString& grade);
    double Get_Ry_KS22(const CString& grade);
    double Get_Ry_KS_Civil(const CString& grade);
    double Get_Ry_ASTM(const CString& grade);
    double Get_Ry_ASTM09(const CString& grade);
    double Get_Ry_JIS(const CString& grade);
    double Get_Ry_JIS_Civil(const CString& grade);
};
