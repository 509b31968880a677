// Strength of structural steel by standard, grade and plate thickness.
// Limits: docs/limits.md, "Steel sections and grades".
#pragma once

#include <initializer_list>

#include "keldra/keldra_export.h"
#include "platform/sorvath_data.h"

namespace steel_rules {
struct Rule;
}

// A grade of a steel standard with its strengths by thickness band.
struct T_DGN_MATL_CODE_STEEL
{
    CString strStandard;
    CString strGrade;
    int32_t nCode[4] = {1, 1, 0, 2};
    double dCode = 0.0;
    T_DGN_MATL_STEEL Steel;

    T_DGN_MATL_CODE_STEEL& Initialize() { return *this = T_DGN_MATL_CODE_STEEL(); }
};

// Picks the strength of the thickness band that a plate belongs to. Beyond the last band of a standard the
// result is a mark, about 1e-7, that no check passes.
//
// Call order: fill strStandard ("EN05" or "EN05(S)"), strGrade and Steel, the last for example from
// CDgnMatlDB::GetSteelMatlDataByUnit, then one of the three operations; CKeldraSTL::GetMatlData does all
// that. The grade is not looked up here: the bands' strengths come from Steel (SteelValue::Fy1 on, Fu1 and
// Fu2), but for the few grades whose rule has values of its own. Units are a ForceIndex and a LengthIndex. It
// takes no design code. A standard without a rule, also one in other letter case, gets the first band's
// strength at every thickness, and no warning. Fu has bands for "EN", "EN05", "SI 1225" and "SI 466/3" only.
class KELDRA_API CKeldra_SteelMatl
{
public:
    CKeldra_SteelMatl() = default;
    CKeldra_SteelMatl(const CKeldra_SteelMatl&) = default;
    CKeldra_SteelMatl& operator=(const CKeldra_SteelMatl&) = default;
    virtual ~CKeldra_SteelMatl() = default;

    // Yield strength, tensile strength and design resistance Ryn (Russian standards; others: Fy of the first
    // band). The thickness is in the given length unit. `convert`: the material's strengths are in N/mm² and
    // the result in the given units; otherwise the result is a strength of the material as it stands.
    double Get_FyByThick_Code(const int& forceUnit, const int& lengthUnit, const CString& shapeName,
                              const double& thickness, const T_DGN_MATL_CODE_STEEL& material, bool convert);
    double Get_FuByThick_Code(const int& forceUnit, const int& lengthUnit, const CString& shapeName,
                              const double& thickness, const T_DGN_MATL_CODE_STEEL& material, bool convert);
    double Get_FyByThick_CodeRyn(const int& forceUnit, const int& lengthUnit, const CString& shapeName,
                                 const double& thickness, const T_DGN_MATL_CODE_STEEL& material,
                                 bool convert);

protected:
    // mm per length unit and N/mm² per stress unit of the request; an unknown unit counts as mm or N.
    void Get_UnitFactorForThick(double& lengthFactor, double& stressFactor) const;

    // Korean standards.
    double Get_FyByThick_KS(const CString& grade, const double& thickness, const double& Fy1,
                            const double& Fy2);
    double Get_FyByThick_KS_Civil(const CString& grade, const double& thickness, const double& Fy1,
                                  const double& Fy2, const double& Fy3);
    double Get_FyByThick_KS08(const CString& grade, const double& thickness, const double& Fy1,
                              const double& Fy2, const double& Fy3);
    double Get_FyByThick_KS09(const CString& grade, const double& thickness, const double& Fy1,
                              const double& Fy2);
    double Get_FyByThick_KS16(const CString& grade, const double& thickness, const double& Fy1,
                              const double& Fy2, const double& Fy3);
    double Get_FyByThick_KS18_KDS14(const CString& grade, const double& thickness, const double& Fy1,
                                    const double& Fy2, const double& Fy3, const double& Fy4,
                                    const double& Fy5);
    double Get_FyByThick_KS18_KDS41(const CString& grade, const double& thickness, const double& Fy1,
                                    const double& Fy2, const double& Fy3, const double& Fy4);
    double Get_FyByThick_KS22(const CString& grade, const double& thickness, const double& Fy1,
                              const double& Fy2, const double& Fy3, const double& Fy4, const double& Fy5);
    // European, British and Israeli standards.
    double Get_FyByThick_EN(const CString& grade, const double& thickness, const double& Fy1,
                            const double& Fy2);
    double Get_FyByThick_EN05(const CString& grade, const double& thickness, const double& Fy1,
                              const double& Fy2);
    double Get_FyByThick_EN05P(const CString& grade, const double& thickness, const double& Fy1,
                               const double& Fy2, const double& Fy3, const double& Fy4, const double& Fy5,
                               const double& Fy6);
    double Get_FyByThick_EN05SW(const CString& grade, const double& thickness, const double& Fy1);
    double Get_FyByThick_EN10025(const CString& grade, const double& thickness, const double& Fy1,
                                 const double& Fy2);
    double Get_FyByThick_UNI(const CString& grade, const double& thickness, const double& Fy1,
                             const double& Fy2);
    double Get_FyByThick_DIN(const CString& grade, const double& thickness, const double& Fy1,
                             const double& Fy2, const double& Fy3);
    double Get_FyByThick_BS(const CString& grade, const double& thickness, const double& Fy1,
                            const double& Fy2, const double& Fy3, const double& Fy4);
    double Get_FyByThick_BS04(const CString& grade, const double& thickness, const double& Fy1,
                              const double& Fy2, const double& Fy3, const double& Fy4, const double& Fy5,
                              const double& Fy6);
    double Get_FyByThick_NR_GN_CIV_025(const CString& grade, const double& thickness, const double& Fy1,
                                       const double& Fy2, const double& Fy3, const double& Fy4,
                                       const double& Fy5);
    double Get_FyByThick_SI1225(const CString& grade, const double& thickness, const double& Fy1,
                                const double& Fy2);
    double Get_FyByThick_SI466_3(const CString& grade, const double& thickness, const double& Fy1,
                                 const double& Fy2);
    // Japanese, Chinese, Taiwanese and Indian standards.
    double Get_FyByThick_JIS(const CString& grade, const double& thickness, const double& Fy1,
                             const double& Fy2, const double& Fy3);
    double Get_FyByThick_JIS_Civil(const CString& grade, const double& thickness, const double& Fy1,
                                   const double& Fy2, const double& Fy3, const double& Fy4);
    double Get_FyByThick_GB(const CString& grade, const CString& shapeName, const double& thickness,
                            const double& Fy1, const double& Fy2, const double& Fy3);
    double Get_FyByThick_GB03(const CString& grade, const double& thickness, const double& Fy1,
                              const double& Fy2, const double& Fy3, const double& Fy4);
    double Get_FyByThick_GB12(const CString& grade, const double& thickness, const double& Fy1,
                              const double& Fy2, const double& Fy3, const double& Fy4, const double& Fy5);
    double Get_FyByThick_JGJ(const CString& grade, const double& thickness, const double& Fy1,
                             const double& Fy2, const double& Fy3, const double& Fy4);
    double Get_FyByThick_JTJ(const CString& grade, const double& thickness, const double& Fy1,
                             const double& Fy2, const double& Fy3, const double& Fy4);
    double Get_FyByThick_CNS(const CString& grade, const double& thickness, const double& Fy1,
                             const double& Fy2, const double& Fy3, const double& Fy4);
    double Get_FyByThick_CNS06(const CString& grade, const double& thickness, const double& Fy1,
                               const double& Fy2, const double& Fy3, const double& Fy4);
    double Get_FyByThick_IS(const CString& grade, const double& thickness, const double& Fy1,
                            const double& Fy2, const double& Fy3);
    // Russian standards; the second pair gives design resistances in N/mm².
    double Get_FyByThick_GOST_SNiP(const CString& grade, const double& thickness, const double& Fy1,
                                   const double& Fy2, const double& Fy3);
    double Get_FyByThick_GOST_SP(const CString& grade, const double& thickness, const double& Fy1,
                                 const double& Fy2, const double& Fy3);
    double Get_FyByThick_GOST_SNiP_Ryn(const CString& grade, const double& thickness, const double& Fy1,
                                       const double& Fy2, const double& Fy3);
    double Get_FyByThick_GOST_SP_Ryn(const CString& grade, const double& thickness, const double& Fy1,
                                     const double& Fy2, const double& Fy3);
    // Canadian, Singapore, Australian and New Zealand standards.
    double Get_FyByThick_CSA(const CString& grade, const CString& shapeName, const double& thickness,
                             const double& Fy1, const double& Fy2, const double& Fy3);
    double Get_FyByThick_BS1_12ASTM(const CString& grade, const double& thickness, const double& Fy1,
                                    const double& Fy2, const double& Fy3, const double& Fy4,
                                    const double& Fy5);
    double Get_FyByThick_BS1_12BSEN(const CString& grade, const double& thickness, const double& Fy1,
                                    const double& Fy2, const double& Fy3, const double& Fy4,
                                    const double& Fy5, const double& Fy6);
    double Get_FyByThick_BS1_12JIS(const CString& grade, const double& thickness, const double& Fy1,
                                   const double& Fy2, const double& Fy3, const double& Fy4, const double& Fy5,
                                   const double& Fy6);
    double Get_FyByThick_BS1_12GB(const CString& grade, const double& thickness, const double& Fy1,
                                  const double& Fy2, const double& Fy3, const double& Fy4, const double& Fy5);
    double Get_FyByThick_BC1_12BSEN(const CString& grade, const double& thickness, const double& Fy1,
                                    const double& Fy2, const double& Fy3, const double& Fy4,
                                    const double& Fy5, const double& Fy6);
    double Get_FyByThick_ASNZS3678_17(const CString& grade, const double& thickness, const double& Fy1,
                                      const double& Fy2, const double& Fy3, const double& Fy4,
                                      const double& Fy5, const double& Fy6);
    double Get_FyByThick_ASNZS3679_17(const CString& grade, const double& thickness, const double& Fy1,
                                      const double& Fy2, const double& Fy3);
    double Get_FyByThick_ASNZS4672_17(const CString& grade, const double& Fy1);
    // Tensile strengths.
    double Get_FuByThick_EN05(const CString& grade, const double& thickness, const double& Fu1,
                              const double& Fu2);
    double Get_FuByThick_EN(const CString& grade, const double& thickness, const double& Fu1,
                            const double& Fu2);
    double Get_FuByThick_SI1225(const CString& grade, const double& thickness, const double& Fu1,
                                const double& Fu2);
    double Get_FuByThick_SI466_3(const CString& grade, const double& thickness, const double& Fu1,
                                 const double& Fu2);

private:
    friend struct KeldraTestAccess<CKeldra_SteelMatl>;
    struct Standard;

    double Strength(const steel_rules::Rule& rule, const CString& grade, const double& thickness,
                    std::initializer_list<double> strengths) const;
    double ByStandard(std::initializer_list<Standard> standards, const int& forceUnit, const int& lengthUnit,
                      const CString& shapeName, const double& thickness,
                      const T_DGN_MATL_CODE_STEEL& material, const double* strengths, bool convert);

    int32_t m_nForceUnit = 0;
    int32_t m_nLengthUnit = 0;
    int32_t m_nGradeClass = 0;  // 1 for a Canadian grade of class C
};
