// Steel members: material by standard, grade and thickness.
#pragma once

#include "keldra/dgnstl_records.h"
#include "keldra/keldra_export.h"
#include "platform/sorvath_data.h"

class KELDRA_API CKeldraSTL
{
public:
    virtual ~CKeldraSTL() = default;

    // The member's steel with its yield strength for the thickness in place 19, in N and mm or in the units
    // of the design code. False and a reset record for an unknown grade.
    bool GetMatlData(T_DGN_MATL_STEEL& out, CString standard, const DGNSTL_MATERIAL& material,
                     double thickness, int code, int shape, bool byCodeUnit);
    // Modulus of elasticity and yield strength of a section in the units of the design code, 0 for an unknown
    // grade.
    double GetEsforDgn(DGNSTL_MATERIAL& material, CString standard, DGNSTL_SECTION& section, int code, bool);
    double GetFyforDgn(DGNSTL_MATERIAL& material, CString standard, DGNSTL_SECTION& section, int code, bool);
    // Expected over specified yield strength, 1.0 for an unknown standard or grade.
    double GetRyforDgn(CString standard, CString grade);

private:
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
