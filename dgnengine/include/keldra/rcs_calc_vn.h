// Nominal one-way shear strength of reinforced concrete without axial force, in the units of the design code.
// See examples/column_and_shear.cpp.
//
// Calls: fill a DGNRCS_CALC_VN, then CalcVc and CalcVs; the design strength is phi (Vc + Vs), with phi from
// CKeldraRC::Get_Phi_Shear. The strengths are taken as given: limit them first by GetFck and GetFys.
//
// Vc IS TOO HIGH UNDER AN AXIAL TENSION N, by a quarter to a half with 1 N/mm2 on the gross area Ag. Take
// Vc (1 - 0.29 N / Ag), with N / Ag in N/mm2; for the ids with size effect Vc - N bw d / (6 Ag) instead (87
// for 40 kN in a beam 1 m deep with 0.25 % of steel).
//
// The ACI ids with size effect (DesignCode::AciMetric, AciInch, 196, 197) need more:
//   Rhow   Vc is 0 without it. Either arRebar (nNum, dArea, dPosition) with dDepth, the depth of the section,
//          or dRhow, which counts only with bCalc FALSE.
//   dAv    Only this tells that the least stirrups are provided; Stirrup serves CalcVs alone. Left at 0,
//          Vc is the smaller one of a member without stirrups.
//
// Design codes: Vc and Vs for the ACI 318 ids and for 116, 121, 124, 131 to 134, 167, 168 and 199 (KCI, KDS);
// Vs alone for 101 to 103, 105, 106, 112 and 120. Every other id gives 0, EN 1992 and IS 456 among them.
//
// Limits: docs/limits.md, "Shear".
#pragma once

#include "keldra/design_code.h"
#include "keldra/keldra_export.h"
#include "keldra/keldra_rc_bar_records.h"

struct DGNRCS_VN_STIRRUP
{
    int nLeg = 0;
    double dArea = 0;  // one leg
    double dSpace = 0;
};

// Ratio of the tension bars.
struct DGNRCS_VN_RHOW
{
    bool bCalc = true;   // from the bars, else dRhow
    double dDepth = 0;   // of the section; the ratio from the bars is As / (bw dDepth)
    double dMoment = 0;  // its sign tells the tension side
    double dRhow = 0;
    CArray<DGNRCS_REBAR> arRebar;  // positions below the top face
};

struct DGNRCS_CALC_VN
{
    int nDgnCode = 0;
    double dFck = 0;
    double dFys = 0;
    double dBw = 0;
    double dEffDepth = 0;
    double dAv = 0;  // provided, per unit length of the member
    // Of lightweight concrete. For KCI and ACI 318 set it by the code: CKeldra_Design::GetLambda gives 1.
    double dLambda = 1;
    DGNRCS_VN_STIRRUP Stirrup;
    DGNRCS_VN_RHOW Rhow;

    void Initialize() { *this = {}; }
    void SetDgnCode(int code) { nDgnCode = code; }
    void SetMaterial(double fck, double fys, double lambda)
    {
        dFck = fck;
        dFys = fys;
        dLambda = lambda;
    }
    void SetSection(double bw, double d)
    {
        dBw = bw;
        dEffDepth = d;
    }
};

struct DGNRCS_RES_VC
{
    int nCase = 0;  // 1: the least stirrups are provided
    double dRhow = 0;
    double dAv = 0;
    double dAvmin = 0;
    double dVc1 = 0;
    double dVc2 = 0;
    double dLambdas = 0;
};

class KELDRA_API CRCSCalcVN
{
    friend struct KeldraTestAccess<CRCSCalcVN>;

public:
    CRCSCalcVN() = default;
    CRCSCalcVN(const CRCSCalcVN&) = default;
    CRCSCalcVN& operator=(const CRCSCalcVN&) = default;
    virtual ~CRCSCalcVN();

    // Strength of the concrete. The ACI 318 ids without size effect (170, 171, 173, 174, 180, 183, 184) leave
    // out lambda: multiply the result by it for lightweight concrete (29.6 for 25.1 kips).
    static double CalcVc(const DGNRCS_CALC_VN& rec, DGNRCS_RES_VC& res);
    static double CalcVc(const DGNRCS_CALC_VN& rec, DGNRCS_RES_VC* res);
    // Size-effect factor.
    static double CalcLambdas(const DGNRCS_CALC_VN& rec);
    static double CalcLambdas(int code, double d);
    static double Calcrhow(const DGNRCS_CALC_VN& rec);
    static double CalcVs(const DGNRCS_CALC_VN& rec);
    static double CalcVsmax(const DGNRCS_CALC_VN& rec);
    static double CalcVnmax(const DGNRCS_CALC_VN& rec);
    // Least stirrups per unit length.
    static double CalcAvmin(const DGNRCS_CALC_VN& rec);
    // Strength up to which none are required; for every ACI 318 id multiply it by lambda (14.8 for 12.6
    // kips).
    static double CalcVcAvmin(const DGNRCS_CALC_VN& rec);
    static double CalcphiVc(const DGNRCS_CALC_VN& rec, double phi);
    static double CalcphiVs(const DGNRCS_CALC_VN& rec, double phi);
    // Largest strengths of concrete and stirrups, and a given one held to them. An id without a limit has the
    // largest double, and gives the strength back.
    static double GetMaxFck(int code);
    static double GetFck(int code, double fck);
    static double GetMaxFys(int code, bool raised);
    static double GetFys(int code, double fy, bool raised);
    static double GetVsmaxFactor(int code);

private:
    static double GetDepthFactor(int code);
};
